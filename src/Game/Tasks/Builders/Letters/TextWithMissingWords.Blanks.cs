using System.Text.RegularExpressions;

namespace Quendrix;

public partial class TextWithMissingWords
{
    const float BoxSide = 30;

    /// <summary>How far the boxes of a word may overlap the spaces beside it.</summary>
    const float Tight = 6;

    /// <summary>A blank is a run of transparent dashes, which no line break divides.</summary>
    const string BlankStart = UTextCreate.ColorOpenTag + "#00ff0000>";
    const char Dash = TextUtils.dashEm;

    static readonly Color openLetter = Color.Parse("F15A24"), foundLetter = Color.Parse("448294");

    /// <summary>The letters of each word.</summary>
    string[][] letters = [];

    /// <summary>The boxes of each word.</summary>
    SceneObject[][] boxes = [];

    /// <summary>A word in brackets, and what is written right behind it.</summary>
    [GeneratedRegex(@"\[([^\[\]]+)\](\w*)")]
    private static partial Regex Bracketed();

    /// <summary>Shows the text, with room for the boxes.</summary>
    /// <returns>The side of a box: the longest word fits into a line.</returns>
    float FitBoxes(IQenText label, float width, string text, float zoom)
    {
        text = text.Replace("'", "");
        words = [.. Bracketed().Matches(text).Select(match => match.Groups[1].Value.ToUpperS())];
        letters = [.. words.Select(TextUtils.SplitLetters)];
        float dash = label.GetPreferredValues($"{Dash}{Dash}").X - label.GetPreferredValues($"{Dash}").X;
        float side = Math.Min(zoom * BoxSide, (width - dash) / letters.Select(word => word.Length).DefaultIfEmpty(1).Max());
        side = Math.Max(1, side);
        int word = 0;
        label.text = Bracketed().Replace(text, match =>
        {
            int dashes = (int)MathF.Ceiling((letters[word++].Length * side - Tight) / dash);
            return BlankStart + new string(Dash, dashes) + UTextCreate.ColorCloseTag + match.Groups[2].Value.ToUpperS();
        });
        return side;
    }

    void CreateBoxes(IQenText label, float side, bool isShowFirstLetter, bool isShowWords)
    {
        var template = Templates.Load("Templates/Tasks/Common/prefLetter2")!;
        boxes = new SceneObject[words.Length][];
        string shown = label.text;
        for (int i = 0, end = 0; i < words.Length; i++)
        {
            int start = shown.IndexOf(BlankStart, end, StringComparison.Ordinal) + BlankStart.Length;
            end = shown.IndexOf('<', start);
            var blank = label.GetPhraseBounds(start, end - 1);
            var word = new SceneObject("word_dcr", Object)
                { LocalPosition = new(blank.Center.X - side * (letters[i].Length - 1) / 2, blank.Center.Y, -1.5f) };
            boxes[i] = [.. letters[i].Select((letter, k) =>
                CreateBox(template, word, k, side, isShowWords || isShowFirstLetter && k == 0 ? letter : "-", isGap: letter == " "))];
        }
    }

    static SceneObject CreateBox(SceneObject template, SceneObject word, int place, float side, string letter, bool isGap)
    {
        var box = template.Clone(word, $"box_{place}");
        box.LocalPosition = new(place * side, 0, -0.5f);
        var sprite = box.Get<Sprite>()!;
        sprite.Size = new(side - 1, side);
        sprite.Color = ColorUtils.quendrixColors[QuendrixColors.ShadeWhite];
        sprite.Enabled = !isGap;
        var text = UTextCreate.CreateUiTextGO(box, "letMesh");
        text.fontStyle = FontStyle.Bold;
        text.Init(1.2f * new Vec2(side, side), 0.85f * side, openLetter, isGap ? "" : letter, TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        text.gameObj.LocalPosition = new(0, 1, -0.5f);
        return box;
    }
}
