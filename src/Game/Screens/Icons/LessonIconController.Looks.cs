/*
 * Draws a lesson's icon in two layers. Build makes the lasting parts: the collider, the frame, the
 * picture and, if wanted, the title. ShowStatus then tints picture and frame and puts badges,
 * pills, the lock or the download ring below one object, marks, which it throws away and makes
 * anew on each call. The helpers that add marks use that object as their parent, so they only work
 * from within ShowStatus, and ShowStatus only after Build. While a lesson is downloaded,
 * ShowProgress changes ring and picture without a rebuild.
 */
namespace Quendrix;

public partial class LessonIconController
{
    const float FrameSide = 2 * Above, PictureSide = 166, Corner = 54, TitleHeight = 46, MarkSide = 58, GreyWhileAway = 0.85f;
    const float TitleSize = 23, SmallestInOneLine = 21, TwoLinesHeight = 66;

    /// <summary>In the icon, from the back to the front.</summary>
    const float GlowPosZ = 0.4f, StackPosZ = 0.2f, PicturePosZ = -0.3f, TitlePosZ = -0.6f, MarkPosZ = -2;

    /// <summary>
    /// The frame is closedFrame for lessons that are locked or not on the device; dimmed tints the
    /// picture of locked ones only.
    /// </summary>
    static readonly Color doneFrame = ColorUtils.SunYellow, closedFrame = Color.Parse("E6E0D6"), dimmed = Color.Parse("DADDE6");
    static readonly Vec3 leftCorner = new(-72, 72, 0), rightCorner = new(72, 72, 0);

    Sprite frame = null!;
    /// <summary>
    /// Whatever hangs below marks is gone after the next ShowStatus, the padlock and the ring too.
    /// </summary>
    SceneObject? marks, padlock;
    MeshVisual? ring;
    string label = "";

    /// <summary>The lesson to play next: it shines, and carries a play button.</summary>
    public bool IsNext
    {
        get;
        set
        {
            // Without a change nothing is rebuilt. A change needs the frame and the picture, so
            // Build must have run.
            if (field == value) return;
            field = value;
            ShowStatus();
        }
    }

    public void Bounce() => Object.PunchPosition(new(0, 26, 0), 0.9f, swingsPerSecond: 5, elasticity: 0);

    void Build(bool showTitle)
    {
        var collider = Object.Add<BoxCollider>();
        collider.Size = showTitle ? new(Width, Above + Below, 0.1f) : new(FrameSide, FrameSide, 0.1f);
        // The box reaches from Above over the middle to Below under it, so its centre is half the
        // difference: with 90 and 110 it would be 200 high and centred at -10.
        collider.Center = new(0, showTitle ? (Above - Below) / 2 : 0, 0);
        frame = AddCard("Frame", Object, FrameSide, Color.White, 0);
        Picture = IconPicture.Create(Object, lesson, new(0, 3, PicturePosZ), PictureSide);
        if (showTitle) AddTitle();
    }

    /// <summary>A title that would get small in one line takes two, on a higher plate.</summary>
    void AddTitle()
    {
        // Puts the lower edge of a one-line plate at -Below. The higher plate has the same centre
        // and so grows by 10 both up and down.
        var place = new Vec3(0, TitleHeight / 2 - Below, TitlePosZ);
        var title = UTextCreate.CreateFitted(Object, "Title", lesson.iconTitle, new(Width - 26, TitleHeight - 8), place + new Vec3(0, 2, -0.2f),
            TitleSize, style: FontStyle.Bold);
        // The size that the text got when it was fitted into one line tells how long it is: 21
        // stays in one line, 20 takes two.
        bool isLong = title.fontSizeUsedForBestFit < SmallestInOneLine;
        if (isLong)
        {
            (title.lineSpacing, title.TextContainerSize) = (0.9f, new(Width - 34, TwoLinesHeight - 12));
            title.BreakEvenly();
        }
        var size = new Vec2(Width, isLong ? TwoLinesHeight : TitleHeight);
        UiSprites.CreateRounded("Plate", Object, "button2", size, Color.White).Object.LocalPosition = place;
    }

    /// <summary>
    /// The depth counts from the parent. Cards below marks, which is at MarkPosZ, subtract that
    /// first: 0.2 - -2 gives 2.2, which lands at 0.2 in the icon, behind the frame.
    /// </summary>
    static Sprite AddCard(string name, SceneObject parent, float side, Color color, float z)
    {
        var card = UiSprites.CreateRounded(name, parent, "button2", new(side, side), color, Corner);
        card.Object.LocalPosition = new(0, 0, z);
        return card;
    }

    void ShowStatus()
    {
        marks?.Destroy();
        marks = new SceneObject("Marks", Object) { LocalPosition = new(0, 0, MarkPosZ) };
        bool isLocked = Status is IconStatus.Locked or IconStatus.LockedNeedDownload;
        // A group has a status of its own, so whether its lesson is done must be asked separately.
        bool isDone = Status == IconStatus.Done || Status == IconStatus.Grouped && LessonLocks.IsDone(lesson);
        bool isAway = Status is IconStatus.Soon or IconStatus.Bell or IconStatus.NeedDownload or IconStatus.LockedNeedDownload;
        // LockedNeedDownload is both locked and away: it gets the stronger grey of the one and the
        // tint of the other.
        Picture.Show(isAway ? GreyWhileAway : isLocked ? 0.55f : 0, isLocked ? dimmed : Color.White);
        frame.Color = isDone ? doneFrame : isLocked || isAway ? closedFrame : Color.White;
        switch (Status)
        {
            case IconStatus.Bell: AddBadge(ButtonTypes.Notify, ButtonColors.Yellow, rightCorner); break;
            case IconStatus.Soon: AddPill("Soon", soonStr, new(130, 44), Vec3.Zero, doneFrame); break;
            case IconStatus.NeedDownload: AddBadge(ButtonTypes.Download, ButtonColors.Blue, rightCorner); break;
            // Must come after Picture.Show above, because the ring sets the picture's grey again.
            case IconStatus.BeingDownloaded: AddRing(); break;
            case IconStatus.Grouped: AddStack(); break;
        }
        // The right corner holds one mark at most: the statuses that got a badge there in the
        // switch are neither locked, done nor Available. A group that is done has its stack and
        // the check mark.
        if (isLocked) AddLock();
        else if (isDone) AddBadge(ButtonTypes.CheckMark, ButtonColors.Green, rightCorner);
        else if (IsNext && Status == IconStatus.Available)
            AddBadge(ButtonTypes.Play, ButtonColors.Red, rightCorner).LocalScale = new(1.2f, 1.2f, 1);
        AddNotes();
    }

    /// <summary>Marks that don't depend on the status.</summary>
    void AddNotes()
    {
        if (IsNext) AddPicture("Glow", Assets.Picture("Home/glow"), 330, new(0, 0, GlowPosZ - MarkPosZ));
        // With 16 more than the frame, 8 stick out on each side. Without a list nothing is
        // highlighted.
        if (Features.highlightedLessons?.Contains(lesson.number) == true)
            AddCard("Highlight", marks!, FrameSide + 16, ColorUtils.HexToColor(Features.highlightedLessonsColor), StackPosZ - MarkPosZ);
        // Stars and the dot share the left corner, so a new lesson with a score shows only its
        // stars.
        if (Score is > 0 and var score) AddStars(score);
        else if (lesson.IsNew) AddNewDot();
        if (IsTeacherMode && label != "") AddPill("PartnerLabel", label, new(label.Length > 4 ? 150 : 64, 34), new(0, -56, 0), Color.White);
    }

    void AddLock()
    {
        var picture = TaskUtils.FindCollection("")!.Find(AppConfig.isAdventureMode ? "padlock" : "icon-lock");
        padlock = AddPicture("Lock", picture, 78, rightCorner + new Vec3(-6, -4, 0));
        if (IsSold) PriceLabel.Init(marks, new(132, 0), lesson.price).Object.LocalPosition = new(0, -42, -0.2f);
    }

    void AddStars(int score)
    {
        var pill = AddPill("Stars", $"{score}", new(score > 99 ? 76 : 62, 36), leftCorner + new Vec3(22, 4, 0), Color.White);
        // Makes room for the star at the left end. It finds the text by the name that AddPill
        // gives it.
        pill.Find("Text")!.LocalPosition += new Vec3(6, 0, 0);
        // The star follows the pill's left edge, which is at -9 from the corner for 99 and at -16
        // for 100, where the pill gets wider.
        AddPicture("Star", TaskUtils.FindCollection("")!.Find("icon-star-gold"), 54, leftCorner + new Vec3(score > 99 ? -18 : -12, 6, -0.5f));
    }

    void AddNewDot()
    {
        var dot = CircleCounter.Create(1, hideTextAfter: 2);
        dot.Object.SetParent(marks, keepWorld: false);
        dot.Object.LocalPosition = leftCorner;
    }

    void AddStack()
    {
        // The left card moves to -14 and turns by 10 degrees, the right one to 14 and by -10, so
        // that both look out from behind the frame.
        foreach (var (side, color) in ((int, QuendrixColors)[])[(-1, QuendrixColors.BlueLight), (1, QuendrixColors.Yellow)])
        {
            var card = AddCard("Card", marks!, FrameSide - 12, ColorUtils.quendrixColors[color], StackPosZ - MarkPosZ).Object;
            (card.LocalPosition, card.LocalEulerAngles) = (card.LocalPosition + new Vec3(14 * side, 12, 0), new(0, 0, -10 * side));
        }
    }

    void AddRing()
    {
        MeshVisual.Create("Download", marks, Mesh.Disc(46)).Color = new(1, 1, 1, 0.9f);
        AddArc("Track", closedFrame, -0.1f);
        ring = AddArc("Ring", ColorUtils.buttonColors[ButtonColors.Blue], -0.2f);
        // Needs the ring from the line above. It also turns the picture grey for the start.
        ShowProgress(0);

        MeshVisual AddArc(string name, Color color, float z)
        {
            var arc = MeshVisual.Create(name, marks, Mesh.Ring(38, 25));
            (arc.Color, arc.Object.LocalPosition) = (color, new(0, 0, z));
            return arc;
        }
    }

    /// <summary>The colours return as the lesson arrives.</summary>
    void ShowProgress(float share)
    {
        // A little of the ring is seen even at 0. The share runs from 0 to 1; at 0.5 the picture's
        // grey is 0.425. Call it only once AddRing has made the ring.
        ring!.Fill = Math.Max(0.04f, share);
        Picture.Show(GreyWhileAway * (1 - share), Color.White);
    }

    SceneObject AddPicture(string name, Picture? picture, float side, Vec3 place)
    {
        // The side is the height, and the width keeps its proportion: a picture of 200 by 100 with
        // a side of 50 becomes 100 by 50.
        var sprite = Sprite.Create(name, marks, picture);
        (sprite.Size, sprite.Object.LocalPosition) = (sprite.Size * (side / sprite.Size.Y), place);
        return sprite.Object;
    }

    SceneObject AddPill(string name, string words, Vec2 size, Vec3 place, Color color)
    {
        var pill = UiSprites.CreateRounded(name, marks, "button2", size, color).Object;
        pill.LocalPosition = place;
        // The text keeps 10 free at the left and right and 3 above and below: a pill of 62 by 36
        // leaves it 42 by 30.
        UTextCreate.CreateFitted(pill, "Text", words, size - new Vec2(20, 6), new(0, 1.5f, -0.1f), 25, style: FontStyle.Bold);
        return pill;
    }

    /// <summary>The badge only looks like a button: the whole icon takes the tap.</summary>
    SceneObject AddBadge(ButtonTypes icon, ButtonColors color, Vec3 place)
    {
        var badge = ButtonS_UI.CreateButtonS(marks, place, icon, new(MarkSide, MarkSide), color, borderWidth: 8).Object;
        badge.Name = $"Badge{icon}";
        badge.Get<BoxCollider>()!.Enabled = false;
        return badge;
    }
}
