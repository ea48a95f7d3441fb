/*
 * Builds a small panel with a picture, a note and a toggle, which starts hidden and is slid by
 * Show. Create places it and calls Build, which must run before Show or ShowNote, as both use what
 * it makes. The toggle changes CantRead and the note with it; the panel itself doesn't write the
 * answer to the settings.
 */
namespace Quendrix;

/// <summary>A switch that says whether a young child can read. It slides out from behind the age wheel.</summary>
public class CantReadPanel : QuendrixController
{
    const float Seconds = 0.3f, Rise = 150;
    static readonly Vec2 size = new(164, 200);

    IQenText note = null!;
    SceneObject picture = null!;
    float hiddenY;
    bool isShown;

    public bool CantRead { get; private set; } = Settings.HasFlag("cant_read");

    public static CantReadPanel Create(SceneObject parent, Vec3 hiddenPlace)
    {
        var panel = TaskUtils.CreatePanel(parent, hiddenPlace, size, 0.45f).Object.Add<CantReadPanel>();
        panel.Object.Name = "CantReadPanel";
        panel.hiddenY = hiddenPlace.Y;
        panel.Build();
        return panel;
    }

    public void Show(bool show)
    {
        if (show == isShown) return;
        isShown = show;
        // The target is counted from hiddenY and not from the present place, so that turning round
        // halfway still ends at hiddenY or 150 above it.
        Object.MoveLocallyTo(Axis.Y, hiddenY + (show ? Rise : 0), Seconds).Ease(show ? Ease.OutSine : Ease.InSine);
        picture.ScaleTo(show ? Vec3.One : nearZeroVector, Seconds);
    }

    public void ShowNote() => note.text = Localization.Translate(CantRead ? "CantReadNote" : "CanReadNote");

    void Build()
    {
        picture = QenSprite.CreateSpriteFromTexture("Rookie", Object, new(80, 80), "Textures/rookie").Object;
        (picture.LocalPosition, picture.LocalScale) = (new(0, size.Y / 2 - padding, -1), nearZeroVector);
        note = UTextCreate.CreateFitted(Object, "Note", "", new(size.X - padding, 40), new(0, 28, -0.1f), 22, minSize: 16);
        ShowNote();
        // The switch states the opposite of the property: On means that the child can read, so a
        // true CantRead starts it as Off.
        var toggle = ToggleS.Create(Object, new(0, -14, -0.1f), new(72, 40), CantRead ? ToggleS.States.Off : ToggleS.States.On);
        toggle.Object.Name = "CanRead";
        toggle.DefineColors(ColorUtils.quendrixColors[QuendrixColors.ColdBrown], ColorUtils.quendrixColors[QuendrixColors.Blue]);
        toggle.SubscribeOnToggling(() =>
        {
            // Set first, because ShowNote picks its text by it.
            CantRead = toggle.State == ToggleS.States.Off;
            ShowNote();
        });
    }
}
