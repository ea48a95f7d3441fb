/*
 * Builds eight kinds of widget in turn, 400 rounds long, in areas of odd sizes and with random
 * text, and looks for errors in the log at the end. A round sets a language, makes an area with a
 * collider of the drawn size, calls one builder, runs two frames and destroys the area. Sizes,
 * texts and switches come from one random generator with a fixed seed, so a run can be repeated,
 * but an added or moved draw changes the rounds after it.
 */
using Quendrix.TaskScripts;
using static Quendrix.QuendrixController;
using View = Quendrix.Models.Tasks.TaskMemorizeKeyVerse.View;

namespace Quendrix.Tests;

/// <summary>Whatever stands in a lesson, and however little room a screen leaves: every widget is there in the end, and nothing fails.</summary>
public class AnyAreaTests : WidgetTest
{
    /// <summary>
    /// Text draws single UTF-16 units from here, so the emoji, which takes two, can turn up as a
    /// lone half, and a combining sign can stand without its letter.
    /// </summary>
    const string Characters =
        "abcXYZ ,.()[]{}<>#*~1239-\u00AD\u00A0\n\r\u2014\u2010\u2019'\u02BCжЩ我हि\u094Dम\u200B\u200A\u0011\U0001F600\"/;:=\\\t\0";

    static readonly string[] languages = ["en", "ru", "zh", "hi", "tr", "ua"];

    readonly Random random = new(4);

    [Fact]
    public void WidgetsAreLaidOutForAnyTextInAnyArea()
    {
        Action<SceneObject, Vec2>[] widgets = [ReadingText, Verse, VerseInBubble, Blanks, Keyboard, RowKeyboard, Wheel, Window];
        for (int i = 0; i < 400; i++)
        {
            // Language and widget both follow from i: ReadingText, at 0, 8 and 16, meets en, zh
            // and tr, and starts over at 24.
            Settings.Language = languages[i % languages.Length];
            var size = new Vec2(Side(), Side());
            var area = new SceneObject("area", objectsTrf);
            area.Add<BoxCollider>().Size = new(size.X, size.Y);
            widgets[i % widgets.Length](area, size);
            Frames(2);
            area.DestroyNow();
        }
        Assert.DoesNotContain(Lines, l => l.Kind is LogKind.Error or LogKind.Exception);
    }

    void ReadingText(SceneObject area, Vec2 size)
    {
        var viewer = TextViewer.Create(area, Vec3.Zero, size, Text(), Side(), Maybe ? [] : null, new(Side(), Side()), fontSizeMultiplyer: Side());
        viewer.Search(Text());
        // The two ends may be -1, lie past the last word or come in reverse order.
        foreach (var paragraph in viewer.ParagraphsList) viewer.SelectWords(paragraph, random.Next(-1, 5), random.Next(-1, 20), Maybe);
        viewer.Resize(new(Side(), Side()));
    }

    void Verse(SceneObject area, Vec2 size)
    {
        var verse = TextByLetters.CreateInstance(area, Text(), Maybe, Vec2.Zero, new(Side() / 10, 5), default,
            Maybe ? Text() : "", Maybe ? Text() : "", (View)random.Next(4));
        verse.InitLettersObjs(null, Maybe, new(2, 4), random.NextSingle(), false);
        // The result needn't match the verse, neither in length nor in its letters.
        verse.resultChars = [.. Text()];
        verse.PreProcessingLetterObjects();
        verse.OnMouseUpButton("A", 0);
        verse.OnMouseUpBackSpBtn();
    }

    void VerseInBubble(SceneObject area, Vec2 size) =>
        TextByLetters.GetAreaSizeByMaxFontSize(area, Text(), new(5, 5), ref size, random.Next(10), new(2, 4),
            2 * random.NextSingle(), out _, out _, out _, out _);

    void Blanks(SceneObject area, Vec2 size)
    {
        var text = TextWithMissingWords.CreateInstance(area, Text(), Maybe, random.Next(50));
        for (int i = 0; i < text.words.Length; i++) text.SetWordDescriptions(i, Maybe);
    }

    void Keyboard(SceneObject area, Vec2 size) =>
        CustomKeyboard.CreateInstance(area, CustomKeyboard.KeybType.ColoredCircle, Text(), Maybe, default,
            (CustomKeyboard.BackSpcPos)random.Next(3), Maybe, new(Side() / 10, 4));

    void RowKeyboard(SceneObject area, Vec2 size) =>
        CustomKeyboard.CreateInstanceWithNewLine(area, CustomKeyboard.KeybType.WoodenSquare, Text(), isFitExactly: Maybe);

    void Wheel(SceneObject area, Vec2 size)
    {
        var wheel = WheelAiming.CreateNewInstance("drum", area, new(size.X, size.Y, size.X), new(0, 0, Maybe ? 90 : 0),
            Maybe, Texture.Solid(Color.White));
        // The captions come from splitting a text, so there may be fewer or more of them than
        // points, and the index below can lie beyond the last point.
        wheel.CreatePointsW(random.Next(1, 30), Text().Split(' '), Color.Black, random.Next(60),
            pointZoomFactor: 2 * random.NextSingle(), isClickablePoint: true);
        wheel.AnimToItemIdx(random.Next(9));
    }

    void Window(SceneObject area, Vec2 size) =>
        new SceneObject("window", area).Add<ScrollArea>().CreateBaseObj("window", area, Vec3.Zero, size, Text(), Maybe, Maybe, Maybe, Maybe);

    bool Maybe => random.Next(2) == 0;

    /// <summary>
    /// Three draws in eight give a common size from 0 to 899; the others give 0, 1, -30, a fraction
    /// below 20, or 5000.
    /// </summary>
    float Side() => random.Next(8) switch { 0 => 0, 1 => 1, 2 => -30, 3 => 20 * random.NextSingle(), 4 => 5000, _ => random.Next(900) };

    string Text() =>
        string.Concat(Enumerable.Range(0, Maybe ? random.Next(20) : random.Next(300)).Select(_ => Characters[random.Next(Characters.Length)]));
}
