/*
 * Fills the root from top to bottom with small display parts, each in several values or sizes so
 * that they can be compared by eye. Most of it is laid out once by running x and y; a click on the
 * middle price label opens its dialog.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Progress bars, counters, price tags, text panels, the lens for letters and a speaker.</summary>
public sealed class BadgesScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        var colors = ColorUtils.quendrixColors;
        var y = 440;
        // Rows go down from 440 to 280; the right bar differs from the left only in its place and
        // the last argument.
        foreach (var percent in (int[])[0, 3, 33, 66, 100])
        {
            ProgressIndicator.CreateNewObj(root, new(240, 25), new(-130, y, 0), colors[QuendrixColors.ProgressIndicator],
                colors[QuendrixColors.ProgressBack])
                .SetProgress(percent);
            ProgressIndicator.CreateNewObj(root, new(240, 25), new(130, y, 0), colors[QuendrixColors.ProgressIndicator],
                colors[QuendrixColors.ProgressBack], true)
                .SetProgress(percent);
            y -= 40;
        }

        var x = -210;
        foreach (var count in (int[])[0, 1, 3, 12, 120])
        {
            // Created at 0 and counted up afterwards, so that the change itself goes through the
            // animated counter.
            var counter = CircleCounter.Create(0, config: CircleCounter.Flag.Default | CircleCounter.Flag.WithAnimation);
            counter.Object.LocalPosition = new(x, 220, 0);
            counter.Count = count;
            x += 60;
        }
        var large = CircleCounter.Create(7);
        large.Size = new(64, 64);
        large.Object.LocalPosition = new(120, 220, 0);

        PriceLabel.Init(root, new(100, 40), 5).Object.LocalPosition = new(-190, 140, 0);
        var price = PriceLabel.Init(root, new(160, 40), 30);
        price.Object.LocalPosition = new(-30, 140, 0);
        // Taller than the label, 70 against 40, so a press just above or below still counts.
        price.Object.Add<BoxCollider>().Size = new(160, 70, 0.1f);
        // Set on the shared scores, not on the label, so other readers of them see 100 too.
        Scores.currLangScores.CurrentLangTotalAdditionalScore = 100;
        price.Object.Add<ButtonS>().SubscribeOnButtonClick((string _) => price.BuyDialog());
        PriceLabel.Init(root, new(160, 40), 1500, Color.White).Object.LocalPosition = new(160, 140, 0);

        var dark = colors[QuendrixColors.TextDefault];
        x = -130;
        foreach (var caption in (string[])["Noah's ark", "The animals went in two by two"])
        {
            var picture = Sprite.Create("picture", root, Assets.Picture("Thumbnails/tn_slideshow"));
            picture.Size = new(200, 150);
            picture.Object.LocalPosition = new(x, -120, 0);
            // The panel is given the picture's size, so that must be set before.
            TextPanel.CreatePanel(picture.Object, picture.Size, caption, dark);
            x += 260;
        }

        // LetterZoom is driven through static members: the object is created first, then set up,
        // and activated last.
        LetterZoom.CreateGObj(root);
        LetterZoom.Position = new(-150, -300, -400);
        LetterZoom.setBgdColor(Color.Parse("3B7F31"));
        LetterZoom.text = "Ä";
        LetterZoom.Activate();

        var speaker = Templates.Instantiate("Templates/Tasks/Common/buttonSpeaker", root)!;
        speaker.LocalPosition = new(0, -300, 0);
        speaker.Get<ButtonAudioVisual>()!.SoundOnVisual = true;
    }
}
