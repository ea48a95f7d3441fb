namespace Quendrix;

/// <summary>A lesson on the home screen: its picture, its title, and whether it is here, on its way, or still to be fetched.</summary>
public class LessonCard : ButtonS
{
    enum State { Unknown, Ready, ToFetch, OnItsWay, Soon }

    public const float TitleHeight = 52;
    const float Frame = 8, BadgeSize = 54, Round = 0.22f, GreyWhileAway = 0.75f;

    Lesson lesson = null!;
    MeshVisual picture = null!;
    SceneObject? badge;
    State state;
    bool isPictureRead;

    /// <param name="width">Of the frame around the picture. The title stands below, within the card.</param>
    public static LessonCard Create(SceneObject parent, Lesson lesson, Vec3 place, float width)
    {
        var size = new Vec2(width, width + TitleHeight);
        var o = TaskUtils.CreatePanel(parent, place, size, panelColor: QuendrixColors.White).Object;
        o.Name = $"Lesson {lesson.number}";
        var card = o.Add<LessonCard>();
        card.lesson = lesson;
        card.OnClickScaleValue = 1.06f;
        card.AddPicture(width - 2 * Frame);
        card.AddTitle(size);
        card.SubscribeOnButtonClick((int _) => card.Open());
        card.ShowState();
        return card;
    }

    void AddPicture(float side)
    {
        picture = TaskUtils.CreateSpriteQuad(null, new(side, side), roundEdges: Round);
        picture.Object.SetParent(Object, keepWorld: false);
        picture.Object.LocalPosition = new(0, TitleHeight / 2, -0.5f);
        picture.Color = ColorUtils.quendrixColors[QuendrixColors.ShadeWhite];
    }

    /// <summary>Null before it is read. What is no picture changes nothing.</summary>
    public Picture? Icon
    {
        get => picture.Picture;
        set
        {
            if (!picture || value is null || value.Size.X < 2) return;
            picture.Color = Color.White;
            picture.Picture = value;
        }
    }

    public string IconPath => lesson.iconPath;
    public bool IsNearScreen => Math.Abs(Object.Position.Y) < ScreenHeight;

    /// <summary>Not before it comes near the screen: there may be hundreds.</summary>
    void ReadPicture()
    {
        isPictureRead = true;
        Storage.GetTexture(HomeScene.IconPath(lesson), icon => Icon = icon, diskAsync: true);
    }

    void AddTitle(Vec2 size)
    {
        var title = UTextCreate.CreateUiTextGO(Object, "Title");
        title.Init(new(size.X - 4 * Frame, TitleHeight - Frame), 12, 26, ColorUtils.quendrixColors[QuendrixColors.TextDefault], lesson.title, pivot: new(0.5f, 0.5f));
        title.fontStyle = FontStyle.Bold;
        title.gameObj.LocalPosition = new(0, (TitleHeight - size.Y) / 2 + Frame / 4, -1);
    }

    protected override void OnFrame()
    {
        if (!isPictureRead && IsNearScreen) ReadPicture();
        if (state != CurrentState) ShowState();
        if (state == State.OnItsWay) picture.Grey = GreyOnItsWay;
    }

    /// <summary>The colours come back as the lesson comes. One that can be played meanwhile keeps them.</summary>
    float GreyOnItsWay => lesson.WasDownloaded ? 0 : GreyWhileAway * (1 - (DownloadLessonAssetsController.ProgressOf(lesson) ?? 0) / 100);

    State CurrentState =>
        !lesson.published ? State.Soon
        : DownloadLessonAssetsController.ProgressOf(lesson) != null ? State.OnItsWay
        : lesson.WasDownloaded ? State.Ready : State.ToFetch;

    void ShowState()
    {
        state = CurrentState;
        picture.Grey = state is State.ToFetch or State.Soon ? GreyWhileAway : 0;
        if (badge) badge.Destroy();
        badge = state switch
        {
            State.ToFetch => AddBadge(ButtonTypes.Download),
            State.OnItsWay => AddRing(),
            State.Soon => AddLabel(Localization.Translate("soon")),
            _ => null,
        };
    }

    /// <summary>On a white disc, so that it is seen before any picture.</summary>
    SceneObject AddRing()
    {
        const float disc = 108;
        var ring = SimpleTimer.CreateInstance(Object);
        ring.LocalPosition = new(0, TitleHeight / 2, -2);
        var ground = TaskUtils.CreateSpriteQuad(null, new(disc, disc), roundEdges: 1);
        ground.Color = new(1, 1, 1, 0.85f);
        ground.Object.SetParent(ring, keepWorld: false);
        ground.Object.LocalPosition = new(0, 0, 0.5f);
        return ring;
    }

    SceneObject AddBadge(ButtonTypes icon)
    {
        var button = ButtonS_UI.CreateButtonS(Object, CornerPlace, icon, new Vec2(BadgeSize, BadgeSize));
        // The whole card is the button.
        button.Object.Get<BoxCollider>()!.Enabled = false;
        return button.Object;
    }

    SceneObject AddLabel(string words)
    {
        var label = ButtonS_UI.CreateButtonS(Object, new(0, TitleHeight / 2, -2), ButtonTypes.NoIcon, new(0.6f * picture.LocalBounds.Width, 44), ButtonColors.Yellow, words, fontMaxSize: 26);
        label.Object.Get<BoxCollider>()!.Enabled = false;
        return label.Object;
    }

    Vec3 CornerPlace => new(picture.LocalBounds.Width / 2 - BadgeSize / 2, TitleHeight / 2 - picture.LocalBounds.Width / 2 + BadgeSize / 2, -2);

    /// <summary>Its files were cleared away, or broke. What ships with the game needs no network.</summary>
    bool IsBackAtOnce => Storage.UnpackPreloadedLesson(lesson.number) && lesson.IsDownloaded;

    void Open()
    {
        if (state == State.Soon) return;
        if (!lesson.IsDownloaded && !IsBackAtOnce)
        {
            DownloadLessonAssetsController.AddLessonForDownload(lesson.number);
            return;
        }
        lesson.SetCurrent();
        LoadLesson();
    }
}
