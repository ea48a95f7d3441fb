/*
 * Opens an overlay with verses of a psalm as soon as the scene is built, and again at each press
 * of the button. Both ways go through the local function Open, which hands the same single overlay
 * a new sequence of verses.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>The overlay of Bible verses; the button below it opens it again.</summary>
public sealed class BibleVersesScene : UiScene
{
    /// <summary>
    /// The second verse is a verbatim string, so its \r\n reaches the overlay as four characters,
    /// backslashes included, and not as a line break.
    /// </summary>
    static readonly (string Reference, string Text)[] psalm =
    [
        ("Psalm 23:1", "The LORD is my shepherd; I shall not want."),
        ("Psalm 23:2", @"He maketh me to lie down in green pastures:\r\nhe leadeth me beside the still waters."),
        ("Psalm 23:3", "He restoreth my soul: he leadeth me in the paths of righteousness for his name’s sake."),
        ("Psalm 23:4", "Yea, though I walk through the valley of the shadow of death, I will fear no evil: for thou art with me; "
            + "thy rod and thy staff they comfort me."),
        ("Psalm 23:6", "Surely goodness and mercy shall follow me all the days of my life: and I will dwell in the house of the LORD for ever."),
    ];

    protected override void Show(SceneObject root)
    {
        var overlay = BibleVersesOverlay.Create(root);
        ButtonS_UI.CreateButtonS(root, Vec3.Zero, ButtonTypes.Bible).SubscribeOnButtonClick((string _) => Open());
        Open();

        // Select is lazy: the BibleVerse objects are made while the sequence is being read, and
        // made anew at each reading.
        void Open() => overlay.ShowVerses(psalm.Select(verse => new BibleVerse { reference = verse.Reference, text = verse.Text }));
    }
}
