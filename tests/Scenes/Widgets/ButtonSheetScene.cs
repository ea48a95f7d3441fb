/*
 * Builds a sheet from what a derived scene lists in Forms: a row of languages, a line that reports
 * the last event, and a grid of buttons. A language button only replaces t, and a form button runs
 * its action. BackKey watches for Escape in each frame and calls the derived scene's Close.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>A sheet of buttons that each open one form of something, with texts in the language chosen above them.</summary>
public abstract class ButtonSheetScene : UiScene
{
    protected SampleTexts t = SampleTexts.All[0];
    IQenText said = null!;

    protected abstract (string Name, Action Open)[] Forms { get; }

    /// <summary>Closes what is up, as the back key does everywhere in the game.</summary>
    protected abstract void Close();

    /// <summary>
    /// The caption exists only once Show has made it, so this may be called from actions but not
    /// while Forms is being read for the first time by other code.
    /// </summary>
    protected void Say(string text) => said.text = text;

    protected override void Show(SceneObject root)
    {
        root.Add<BackKey>().Close = Close;
        float y = 430;
        for (int i = 0; i < SampleTexts.All.Length; i++)
        {
            // Declared inside the loop, so each button's action keeps its own language.
            var language = SampleTexts.All[i];
            Button(root, new((i - 1) * 170, y), language.Language, ButtonColors.Green, () => t = language);
        }
        said = Caption(root, "Nothing was touched yet", new(0, y - 55));
        y -= 110;
        // Read once, while t is still the first language. A form must therefore read t inside its
        // action; a text taken outside would never change language.
        var forms = Forms;
        // Three to a row: i = 4 gives column 1 and row 1, so x is 0 and y is 320 - 70 = 250.
        for (int i = 0; i < forms.Length; i++)
            Button(root, new((i % 3 - 1) * 170, y - i / 3 * 70), forms[i].Name, ButtonColors.Blue, forms[i].Open);
    }

    static void Button(SceneObject root, Vec2 place, string name, ButtonColors color, Action action)
    {
        var button = ButtonS_UI.CreateButtonS(root, new(place.X, place.Y, 0), ButtonTypes.NoIcon, new(155, 54), color, name, fontMaxSize: 26);
        button.Object.Name = name;
        button.SubscribeOnButtonClick((string _) => action());
    }

    sealed class BackKey : Behaviour
    {
        public Action Close = null!;

        protected override void OnFrame()
        {
            if (DeviceInput.KeyWentDown("Escape")) Close();
        }
    }
}
