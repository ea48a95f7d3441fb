namespace Quendrix;

/// <summary>Tells a parent what this installation sends and when. Before a picture goes to the makers, it asks whether that may be.</summary>
public sealed class PrivacyScene : GenericScene
{
    /// <summary>The text viewer reaches about this far in front of its object.</summary>
    const float ViewerDepth = 70;

    static readonly Vec2 buttonSize = new(200, 64);

    const string AboutPicture = "PrivacyPicture", AboutNothing = "PrivacyNothing";

    /// <summary>Each section has a title and a text under its key, and is shown when one of its settings is set, or has none.</summary>
    static readonly (string Key, string[] Settings)[] sections =
    [
        (AboutPicture, []),
        (AboutNothing, []),
        ("PrivacyDevice", []),
        ("PrivacyColours", ["hosts.production", "hosts.results"]),
        ("PrivacyLessons", ["hosts.production"]),
        ("PrivacyAccount", ["hosts.production"]),
        ("PrivacyErrors", ["hosts.production"]),
        ("PrivacyUsage", ["analytics.address"]),
        ("PrivacyClass", ["hosts.results"]),
        ("PrivacyChat", ["hosts.cloud"]),
        ("PrivacyMail", ["hosts.production", "website", "paperLessonsEmail", "volunteersEmail"]),
    ];

    static PrivacyScene? instance;

    TextViewer viewer = null!;
    Action<bool>? onDone;

    public static bool IsInstance => instance;

    /// <summary>The page in the markup of <see cref="TextViewer"/>.</summary>
    /// <param name="withPicture">A picture is about to be sent.</param>
    public static string Text(bool withPicture = true)
    {
        bool sendsNothing = !withPicture && !sections.Any(section => IsSet(section.Settings));
        return string.Join('\n', sections.Where(section => section.Key switch
        {
            AboutPicture => withPicture,
            AboutNothing => sendsNothing,
            _ => section.Settings is [] || IsSet(section.Settings),
        }).Select(section => $"<##{Localization.Translate(section.Key + "_title")}\n{Localization.Translate(section.Key)}")
            .Prepend(">#####" + Localization.Translate("PrivacyTitle")));
    }

    static bool IsSet(string[] settings) => settings.Any(key => Installation.Settings[key].Exists);

    /// <param name="onDone">Gets true for Accept and false for Reject.</param>
    public static void Show(Action<bool> onDone)
    {
        if (!instance) instance = new SceneObject("PrivacyScene", objectsTrf).Add<PrivacyScene>().Build(asks: true);
        instance.onDone = onDone;
    }

    /// <summary>Only the text, with a button that closes it.</summary>
    public static void ShowToRead()
    {
        if (!instance) instance = new SceneObject("PrivacyScene", objectsTrf).Add<PrivacyScene>().Build(asks: false);
    }

    /// <summary>The back key counts as Reject.</summary>
    public static void Close() => instance?.Answer(false);

    PrivacyScene Build(bool asks)
    {
        Object.LocalPosition = new(0, 0, SharingDialog.PosZ - 2 * padding);
        // Opaque, or the lesson's bar would show between the two buttons.
        TaskUtils.CreateOverlay(Object, new(ScreenWidth + padding, ScreenHeight + padding), ColorUtils.CreamShade, "WebViewObj", true, true);
        float width = DialogParts.ScreenBreadth - 2 * padding, row = buttonSize.Y + 2 * padding;
        viewer = TextViewer.Create(Object, new(0, (row - padding) / 2, 0), new(width, ScreenHeight - row - padding), Text(asks),
            contenExtends: new(padding, 2 * padding), flags: TextViewer.Flag.None, fontSizeMultiplyer: 0.9f, createColliders: false);
        if (asks) AddButton("Reject", -1, ButtonColors.Red);
        AddButton(asks ? "Accept" : "Ok", asks ? 1 : 0, ButtonColors.Blue);
        return this;

        void AddButton(string key, int side, ButtonColors color) =>
            ButtonS_UI.CreateButtonS(Object, new(side * (width - buttonSize.X) / 2, (row - ScreenHeight) / 2, -ViewerDepth), ButtonTypes.NoIcon,
                buttonSize, color, Localization.Translate(key), fontMaxSize: 30).Named(key, () => Answer(side > 0));
    }

    protected override void OnFrame() => viewer.UpdateTextViewer();

    void Answer(bool isAccepted)
    {
        if (!this) return;
        Object.Destroy();
        onDone?.Invoke(isAccepted);
    }
}
