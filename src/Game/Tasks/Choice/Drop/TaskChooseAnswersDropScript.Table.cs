using Quendrix.TaskScripts.ChooseAnswerDrop;

namespace Quendrix.TaskScripts;

/// <summary>Builds the picture and the answers, and deals them in a zigzag: above the picture, or beside it on a wide screen.</summary>
public sealed partial class TaskChooseAnswersDropScript
{
    const float SmallestTarget = 100, LowestBand = 200, HighestCard = 140, WidestCard = 560, DealSeconds = 0.25f, BubbleDepth = -2;

    Picture? targetPicture;
    CircleCollider2D imagePlaceholder = null!;
    DropScript[] bubbles = [];
    Sequence? fillCo;

    /// <summary>Where the answers lie, in the work area.</summary>
    Rect table;

    float SlotHeight => table.Height / deck.TableSize;

    protected override void LoadTextures(Picture? imageTexture, string itemsBgImagePath)
    {
        targetPicture = imageTexture;
        base.LoadTextures(imageTexture, itemsBgImagePath);
    }

    protected override void CreateAnswersButtons(SceneObject? prefObj, SceneObject parentArea, Picture?[] textures, Picture?[]? bgTextures)
    {
        SetupPlaceHolder(parentArea, DivideScreen(parentArea));
        bubbles = [.. answers.Select((answer, i) => CreateBubble(parentArea, i, answer, textures[i]))];
        answerObjects = [.. bubbles.Select(bubble => bubble.Object)];
    }

    /// <summary>Sets the table. The picture gets the band between the work area and the bar, or the right part of a wide screen.</summary>
    /// <returns>The picture's room.</returns>
    Rect DivideScreen(SceneObject work)
    {
        float top = TaskUtils.GetAreaSize(work).Y / 2, bottom = NaviBarHeight - ScreenHeight / 2 - work.LocalPosition.Y, side = ScreenWidth / 2;
        if (ScreenHeight < ScreenWidth)
        {
            table = Rect.FromEdges(-0.8f * side, bottom, 0.1f * side, top);
            return Rect.FromEdges(0.15f * side, bottom, 0.85f * side, top);
        }
        float between = Math.Max(-top, bottom + LowestBand);
        table = Rect.FromEdges(-side, between, side, top);
        return Rect.FromEdges(-side, bottom, side, between);
    }

    /// <summary>Without a picture the target is unseen, and takes drops all the same.</summary>
    void SetupPlaceHolder(SceneObject work, Rect room)
    {
        var target = new SceneObject("imagePlaceholder", work) { LocalPosition = ((Vec3)room.Center).WithZ(-1) };
        var size = targetPicture ? AreaPlan.PictureSize(task.lesson.SizeOf(targetPicture), 0.95f * room.Size, Fit.Best) : Vec2.Zero;
        if (targetPicture) TaskUtils.CreateSpriteQuad(targetPicture, size, target);
        imagePlaceholder = target.Add<CircleCollider2D>();
        imagePlaceholder.Radius = Math.Max(SmallestTarget, Math.Min(size.X, size.Y) / 2);
    }

    DropScript CreateBubble(SceneObject work, int idx, Answer answer, Picture? picture)
    {
        var room = new Vec2(Math.Min(0.85f * table.Width, WidestCard), Math.Min(0.8f * SlotHeight, picture ? HighestCard : 0.7f * HighestCard));
        var own = answer.itemBgColor.Split(';', StringSplitOptions.RemoveEmptyEntries) is [var first, ..]
            ? ColorUtils.GetColorFromRGBAstr(first) : default;
        var bubble = answer.text == "" && picture
            ? DropScript.CreatePicture(work, idx, picture, room.WithY((SlotHeight - padding) * (task.itemOverlaps > 0 ? task.itemOverlaps : 1)))
            : DropScript.CreateCard(work, idx, answer.text, picture, room, own.Or(ItemCard.Tint(idx)), Ink);
        (bubble.idMark, bubble.isMarked, bubble.text) = (answer.id, answer.isCorrect, answer.text);
        bubble.Object.Active = false;
        return bubble;
    }

    void DealAnew()
    {
        fillCo?.Stop();
        fillCo = StartSequence(FillWorkArea());
    }

    IEnumerator<Wait> FillWorkArea()
    {
        foreach (var bubble in bubbles.Where(bubble => !bubble.isSelected)) bubble.Object.Active = false;
        foreach (var (slot, answer) in deck.Deal().Index())
        {
            float aside = (slot % 2 == 0 ? 1 : -1) * Chance.Range(0.12f, 0.25f) * table.Width;
            bubbles[answer].Appear(new(table.Center.X + aside, table.Center.Y + table.Height / 2 - (slot + 0.5f) * SlotHeight, BubbleDepth));
            yield return Wait.Seconds(DealSeconds / deck.TableSize);
        }
    }

    IEnumerator<Wait> TaskDoneAnim()
    {
        yield return Wait.Seconds(0.6);
        foreach (var bubble in bubbles.Where(bubble => bubble.Object.IsActive && !bubble.isSelected))
        {
            if (bubble == held) held = null;
            bubble.FlyOff();
            yield return Wait.Seconds(0.02);
        }
    }
}
