/*
 * Puts three samples of text on the root: a caption whose preferred size is written out each
 * frame, a fitted sentence with a box laid over some letters, and a corrected Hindi line. The box
 * is measured once, while the scene is built.
 */
namespace Quendrix.Scenes;

/// <summary>Texts are measured and shaped: a preferred size, the box of four letters among soft hyphens, and Hindi.</summary>
public sealed class MeasuringScene : TrialScene
{
    protected override void Show(SceneObject root)
    {
        var size = Status(root, "", 200);
        var sample = Caption(root, "One line", new(0, 330), size: 40);
        Button(root, "Two lines", new(0, 420), () => sample.text = "ddjhg\r\nerwerw");
        EachFrame(root, () => size.text = $"text width = {sample.preferredWidth:f0}   text height = {sample.preferredHeight:f0}");

        const string Sentence = "Молодой пастух и путе\u00ADшественник оста\u00ADновились у колодца";
        var russian = UTextCreate.CreateFitted(root, "IQenText", Sentence, new(220, 400), new(0, -60, -2), maxSize: 40, Color.White);
        // Counted from 0 these are “стух”; the first soft hyphen comes later, at 21.
        var letters = russian.GetPhraseBounds(10, 13);
        TaskUtils.CreateOverlay(root, letters.Size, new(1, 0.5f, 0, 0.7f), "TestPosition", isBoxCollider: true).Object.Position =
            letters.Center.WithZ(0);

        Caption(root, HindiCorrector.Correct("नूह ने एक बड़ी नाव बनाई"), new(0, -360), size: 36);
    }
}
