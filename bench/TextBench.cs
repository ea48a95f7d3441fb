/*
 * Compares fitting texts into a label with shaping the same texts once in HarfBuzz. All texts are
 * made beforehand, so that building strings is not timed. Run is an iterator, so the font and the
 * buffer live until the caller has finished enumerating.
 */
using HarfBuzzSharp;
using Quendrix.Engine;
using Buffer = HarfBuzzSharp.Buffer;

namespace Quendrix.Bench;

static class TextBench
{
    const int TextsARound = 500;

    public static IEnumerable<Comparison> Run()
    {
        var label = new SceneObject("label").Add<Label>();
        // The box is as high as the text at size 20, so the fit has to search between 50 and 10
        // instead of stopping at a bound.
        label.Container = ContainerForSize20();
        label.FitBetween(50, 10);

        // New texts every round, all equally wide: only figures change.
        var texts = Enumerable.Range(0, Comparison.Rounds)
            .Select(round => Enumerable.Range(0, TextsARound).Select(i => Sentence(round * TextsARound + i)).ToArray()).ToArray();

        using var blob = Blob.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", "Roboto-Regular.ttf"));
        using var face = new Face(blob, 0);
        using var shaper = new HarfBuzzSharp.Font(face);
        shaper.SetFunctionsOpenType();
        using var buffer = new Buffer();

        yield return Comparison.Of(
            "fitting a new text of 60 letters between sizes 50 and 10", round =>
            {
                foreach (var text in texts[round])
                {
                    label.Text = text;
                    // Another size would mean another search, and the rounds could no longer be
                    // compared.
                    if (label.FontSize != 20) throw new InvalidOperationException($"\"{text}\" fits at {label.FontSize}");
                }
            },
            "shaping it once with HarfBuzz", round =>
            {
                foreach (var text in texts[round])
                {
                    buffer.ClearContents();
                    buffer.AddUtf16(text);
                    // Clearing the buffer also drops script, direction and language, so they are
                    // set anew for each text.
                    buffer.GuessSegmentProperties();
                    shaper.Shape(buffer);
                }
            }, 8);
    }

    /// <summary>
    /// Five digits keep the length equal up to 99999, which is enough for 200 rounds of 500 texts.
    /// </summary>
    static string Sentence(int number) => $"Blessed are the peacemakers and the merciful {number:00000}: all of";

    static Vec2 ContainerForSize20()
    {
        var format = new TextFormat { Size = 20 };
        return new(200, TextMeasure.PreferredHeight(Sentence(0), format, 200));
    }
}
