using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Messages that leave the game running, in three languages: boxes in the middle, panels at the lower edge.</summary>
public sealed class MessagesScene : UiScene
{
    SampleTexts t = SampleTexts.All[0];
    IQenText said = null!;

    protected override void Show(SceneObject root)
    {
        root.Add<BackKey>();
        float y = 430;
        for (int i = 0; i < SampleTexts.All.Length; i++)
        {
            var language = SampleTexts.All[i];
            Button(root, new((i - 1) * 170, y), language.Language, ButtonColors.Green, () => t = language);
        }
        said = Caption(root, "Nothing was said yet", new(0, y - 55));
        y -= 110;
        var forms = Forms;
        for (int i = 0; i < forms.Length; i++)
            Button(root, new((i % 3 - 1) * 170, y - i / 3 * 70), forms[i].Name, ButtonColors.Blue, forms[i].Open);
    }

    (string Name, Action Open)[] Forms =>
    [
        ("notice", () => MessageBox.Show(t.Short)),
        ("title", () => MessageBox.Show(t.Long, t.Question, subhint: "HTTP/1.1 404 Not Found")),
        ("link", () => MessageBox.Show(t.Link, t.Question)),
        ("endless", () => MessageBox.Show(string.Join(" ", Enumerable.Repeat(t.Long, 9)), t.Question)),
        ("three", () => { MessageBox.Show(t.Long, t.Question); MessageBox.Show(t.Link); MessageBox.Show(t.Short); }),
        ("hint", () => Rise(t.Short, "")),
        ("offer", () => Rise(t.Question + "\n50#d#", t.Yes)),
        ("long offer", () => Rise(t.Long + "\n1200#d#", t.Other)),
    ];

    void Rise(string hint, string button)
    {
        float bottom = -ScreenHeight / 2;
        var panel = MessageBox.ShowAsPanel(hint, new(0, bottom), new(0, bottom + NaviBarHeight), modeStr: "offer", buttonName: button);
        panel.OnClickOk = mode => said.text = mode + " was taken";
    }

    static void Button(SceneObject root, Vec2 place, string name, ButtonColors color, Action action)
    {
        var button = ButtonS_UI.CreateButtonS(root, new(place.X, place.Y, 0), ButtonTypes.NoIcon, new(155, 54), color, name, fontMaxSize: 26);
        button.Object.Name = name;
        button.SubscribeOnButtonClick((string _) => action());
    }

    /// <summary>Takes all messages away.</summary>
    sealed class BackKey : Behaviour
    {
        protected override void OnFrame()
        {
            if (!DeviceInput.KeyWentDown("Escape")) return;
            foreach (var box in MessageBox.GetInstances().ToArray()) box.HideInstance();
        }
    }
}
