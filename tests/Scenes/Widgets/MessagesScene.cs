/*
 * Lists forms of message by name, each with an action that opens it. Rise builds the panels and
 * reports an accepted offer through Say; Close hides the boxes that are still there.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Messages that leave the game running, in three languages: boxes in the middle, panels at the lower edge.</summary>
public sealed class MessagesScene : ButtonSheetScene
{
    protected override (string Name, Action Open)[] Forms =>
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
        // The origin is the middle of the screen, so at a height of 1000 the two positions are
        // -500 and NaviBarHeight above that.
        float bottom = -ScreenHeight / 2;
        var panel = MessageBox.ShowAsPanel(hint, new(0, bottom), new(0, bottom + NaviBarHeight), modeStr: "offer", buttonName: button);
        panel.OnClickOk = mode => Say(mode + " was taken");
    }

    protected override void Close()
    {
        // ToArray makes a copy to walk over, so hiding a box may change the list of instances
        // without breaking the loop.
        foreach (var box in MessageBox.GetInstances().ToArray()) box.HideInstance();
    }
}
