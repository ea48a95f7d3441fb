/*
 * Opens the hints panel with a chosen number of cards, four at the start. Each button calls the
 * local function Open, which removes the panel that is up, builds a new one from the first cards
 * of a fixed list and shows it.
 */
using static Quendrix.HintsPanel;

namespace Quendrix.Scenes;

/// <summary>The hints panel with two, four and six cards. Without a task the cards do nothing.</summary>
public sealed class HintsScene : UiScene
{
    /// <summary>
    /// The order matters, as a panel takes its cards from the front: two cards are HelpText and
    /// HelpHand, and the one with a timer comes only with four or more.
    /// </summary>
    static readonly HintProp[] hints =
    [
        new() { name = HintButtonName.HelpText },
        new() { name = HintButtonName.HelpHand, score = 20 },
        new() { name = HintButtonName.BibleHint },
        new() { name = HintButtonName.FirstLetter, score = 5, timer = 10 },
        new() { name = HintButtonName.FriendHelp, score = 100 },
        new() { name = HintButtonName.HelpText, score = 5 },
    ];

    protected override void Show(SceneObject root)
    {
        // Centres the buttons on the middle count: x is -160, 0 and 160.
        foreach (int count in (int[])[2, 4, 6])
            ButtonS_UI.CreateButtonS(root, new(80 * (count - 4), 200, 0), btnSize: new(140, 70), btnCaption: $"{count} hints")
                .SubscribeOnButtonClick((string _) => Open(count));
        Open(4);

        void Open(int count)
        {
            DestroyInstance();
            Instance.CreatePanelObj(root, hints[..count], null, 0.24f);
            Instance.ShowPanel(0.5f);
            // If no object has this name, the whole chain is skipped and no cooldown starts.
            Scene.Find("Hint_Letters")?.Get<HintButtonHelper>()!.StartCooldown();
        }
    }
}
