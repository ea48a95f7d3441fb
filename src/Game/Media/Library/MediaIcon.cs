namespace Quendrix;

/// <summary>The card of one song, audio story or video: its picture, its price or its plays, and the buttons that play it.</summary>
public sealed partial class MediaIcon : QuendrixController
{
    public enum StatusA { Stop, Play, Pause }

    /// <summary>The card's side before it is scaled.</summary>
    public const float Side = 300;

    const float Corner = Side / 2 - 14;

    /// <summary>The name under which the card is stored in the result.</summary>
    public string id = "";
    public string mediaPath = "";

    /// <summary>The second at which it goes on.</summary>
    public float pausedAt;

    /// <summary>
    /// The whole piece was there when the card was made, or has arrived since, so the child can wind it. It stays true when the file goes;
    /// <see cref="IsDownloaded"/> looks for the file each time.
    /// </summary>
    public bool isDownloded;

    public Action? OnClick, OnReplayClick, OnShareClick;

    /// <summary>Gets -1 for back and 1 for forward.</summary>
    public Action<int>? OnRewindClick;

    public PriceLabel priceLabel = null!;

    SceneObject counter = null!, unlistenedMarker = null!, shareBtn = null!;
    IQenText playsCounter = null!;
    RadialProgress radialProgress = null!;

    public Answer Answer { get; private set; } = null!;
    public Picture? Thumbnail { get; private set; }
    public bool isPurchased { get; private set; }

    public string TitleText => Answer.imageTexts[0];
    public string FileKey => Storage.GetFileName(mediaPath);

    /// <summary>The file lies on the device now, so it can be shared.</summary>
    public bool IsDownloaded => mediaPath != "" && Storage.FileExists(Storage.GetPathWoTs(mediaPath));

    public static MediaIcon CreateIcon(SceneObject parent, int index, Answer answer, Picture? thumbnail, int price)
    {
        var card = UiSprites.CreateRounded("Card", parent, "circleR40", new(Side, Side), Color.White, corner: 40).Object;
        card.Add<BoxCollider>().Size = new Vec2(Side, Side);
        var icon = card.Add<MediaIcon>();
        (icon.Answer, icon.Thumbnail) = (answer, thumbnail);
        var button = card.Add<ButtonS>().Named($"icon_{index}", () => icon.OnClick?.Invoke());
        (button.OnClickScaleValue, button.muteClickSound) = (1.03f, true);
        icon.AddPicture(index);
        icon.AddTexts();
        icon.AddBadges(price);
        icon.AddControls();
        return icon;
    }

    /// <summary>Opens the card for good.</summary>
    public void Paid()
    {
        isPurchased = true;
        priceLabel.Object.Active = false;
        UpdatePlaysCounter();
    }

    public void CanBeShared() => shareBtn.Active = true;

    /// <param name="progress">The download in percent; -1 at its end.</param>
    public void UpdateProgress(float progress) => radialProgress.UpdateProgress((int)progress);

    public void UpdatePlaysCounter()
    {
        int early = Installation.Preferences.GetInt(FileKey), count = early > 0 ? early : PlayCounts.GetPlayCount(FileKey);
        playsCounter.text = $"{count}";
        bool isShown = count > 0 && isPurchased && !Features.HasFlag("disableAudioPlaysCounter");
        if (isShown && !counter.Active)
        {
            counter.LocalScale = nearZeroVector;
            counter.ScaleTo(Vec3.One, 0.3f);
        }
        counter.Active = isShown;
        unlistenedMarker.Active = count == 0 && isPurchased;
    }

    void AddPicture(int index)
    {
        string[] grounds = ["A9E1F5", "CDBEF2", "A8D88A", "F79C8E"];
        var inside = new Vec2(Side, Side) - 20 * Vec2.One;
        UiSprites.CreateRounded("Ground", Object, "circleR40", inside, Color.Parse(grounds[index % grounds.Length]), corner: 32)
            .Object.LocalPosition = new(0, 0, -0.1f);
        if (Thumbnail) TaskUtils.CreateSpriteQuad(Thumbnail, inside, Child("Icon", 0, 0, -0.2f), roundEdges: 0.23f).CropToFill();
        radialProgress = Child("Download", 0, 0, -0.5f).Add<RadialProgress>();
    }

    void AddTexts()
    {
        bool hasDescription = Answer.text != "";
        Add("Title", TitleText, 48, hasDescription ? 62 : 34, QuendrixColors.MediaIconTitle, FontStyle.Bold);
        if (hasDescription) Add("Discript", Answer.text, 30, 24, QuendrixColors.MediaIconDescription, FontStyle.Normal);

        void Add(string name, string text, float height, float above, QuendrixColors color, FontStyle style) =>
            UTextCreate.CreateFitted(Object, name, text, new(1.55f * Side, height), new(0, Side / 2 + above, -0.2f), 38,
                ColorUtils.quendrixColors[color], style, minSize: 15);
    }

    void AddBadges(int price)
    {
        counter = Disc("Counter", Object, 56, ColorUtils.SunYellow, new(Corner, Corner, -1));
        playsCounter = UTextCreate.CreateFitted(counter, "CounterText", "", new(44, 36), new(0, 0, -0.1f), 28, style: FontStyle.Bold);
        AddUnlistenedMarker();

        priceLabel = PriceLabel.Init(Object, new(140, 0), price);
        priceLabel.Object.LocalPosition = new(Corner - 80, Corner - 28, -1);
        string lockName = AppConfig.IsPartner ? "padlock" : "icon-lock";
        TaskUtils.CreateSpriteFromCollection("lock", priceLabel.Object, new(62, 88), "Icon1Collection", lockName, originalProportion: true)
            .Object.LocalPosition = new(92, 8, -0.5f);

        var share = OperatingSystem.IsAndroid() ? ButtonTypes.ShareAndroid : ButtonTypes.ShareiOS;
        shareBtn = ButtonS_UI.CreateButtonS(Object, new(-Corner, Corner, -1), share, new Vec2(56, 56))
            .Named("shareBtn", () => OnShareClick?.Invoke()).Object;
        counter.Active = unlistenedMarker.Active = shareBtn.Active = false;
    }

    /// <summary>Sparkles without a ground, since a disc looks like the button for sharing. A tap on them plays, and never stops what plays.</summary>
    void AddUnlistenedMarker()
    {
        unlistenedMarker = Child("", Corner, Corner - 12, -1);
        unlistenedMarker.Add<BoxCollider>().Size = new(64, 64);
        unlistenedMarker.Add<ButtonS>().Named("UnlistenedMarker", () =>
        {
            if (Status != StatusA.Play) OnClick?.Invoke();
        });
        foreach (var (side, color, z) in new[] { (84f, ColorUtils.Ink, 0f), (72f, ColorUtils.SunYellow, -0.1f) })
        {
            var stars = Sprite.Create("stars", unlistenedMarker, UiSprites.Icons, "newIcon");
            (stars.Size, stars.Color, stars.Object.LocalPosition) = (new(side, side), color, new(0, 0, z));
        }
    }

    SceneObject Child(string name, float x, float y, float z) => new(name, Object) { LocalPosition = new(x, y, z) };

    static SceneObject Disc(string name, SceneObject parent, float side, Color color, Vec3 place)
    {
        var disc = UiSprites.CreateRounded(name, parent, "circleR40", new(side, side), color).Object;
        disc.LocalPosition = place;
        return disc;
    }
}
