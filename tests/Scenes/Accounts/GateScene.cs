/*
 * Opens a sum that a grown-up must solve, either with a title and note in one of three languages
 * or before a link is followed. Each button's click makes a new Captcha, and the answer goes into
 * the one shared caption.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>The gate for grown-ups, as it opens before a link and before a picture is sent, in three languages.</summary>
public sealed class GateScene : UiScene
{
    /// <summary>
    /// Order sets the place: Show puts entry i at x = (i - 1) * 170, so the three stand at -170, 0
    /// and 170.
    /// </summary>
    static readonly (string Language, string Title, string Note)[] texts =
    [
        ("English", "For grown-ups", "This part is for grown-ups. Please solve the sum to go on."),
        ("Deutsch", "Für Erwachsene", "Dieser Bereich ist für Erwachsene gedacht. Bitte löse die Rechenaufgabe, um fortzufahren."),
        ("Русский", "Только для взрослых", "Этот раздел предназначен для взрослых. Чтобы продолжить, решите, пожалуйста, пример."),
    ];

    protected override void Show(SceneObject root)
    {
        var said = Caption(root, "Nobody was asked yet", new(0, 300));
        for (int i = 0; i < texts.Length; i++)
        {
            var (language, title, note) = texts[i];
            Button(language, new((i - 1) * 170, 200), () => Captcha.Show(title, note, -200));
        }
        Button("link", new(0, 120), () => Captcha.AskBeforeLink("https://example.org/families/a-long-way/to-a-page-with-a-long-name?from=game"));

        void Button(string caption, Vec2 place, Func<Captcha> open)
        {
            var button = ButtonS_UI.CreateButtonS(root, new(place.X, place.Y, 0), ButtonTypes.NoIcon, new(160, 55),
                ButtonColors.Blue, caption, fontMaxSize: 24);
            button.Object.Name = "Open " + caption;
            // The handler is added after open() has returned, once per click, so it hears the
            // answers of the gate it has just opened.
            button.SubscribeOnButtonClick((int _) => open().callbackOk += isRight => said.text = isRight ? "A grown-up" : "A child");
        }
    }
}
