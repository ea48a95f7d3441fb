/*
 * Shows how one text fits boxes of different shapes. Show puts each verse into a row of three
 * boxes, then adds samples with links, size marks, tags, an outline and a shadow, and last writes
 * the alignments over one another in one shared frame. Box draws a Frame at depth 0 and lays the
 * text over it at depth -1, with the same place and size. The alignment loop does without Box, so
 * that it draws one frame and not one for each text.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Texts that fit themselves into their boxes, in six languages, with links, marks and looks.</summary>
public sealed class TextsScene : UiScene
{
    static readonly Color ink = ColorUtils.quendrixColors[QuendrixColors.TextDefault];

    protected override void Show(SceneObject root)
    {
        string[] verses =
        [
            "In the beginning God created the heaven and the earth.",
            "Und Gott sah an alles, was er ge\u00ADmacht hatte; Donaudampf\u00ADschifffahrts\u00ADgesellschaft.",
            "В начале сотворил Бог небо и землю. Земля же была безвидна и пуста.",
            "आदि में परमेश्वर ने आकाश और पृथ्वी की सृष्टि की।",
            "في البدء خلق الله السماوات والأرض. وكانت الأرض خربة وخالية.",
            "起\u200A初\u200A神\u200A创\u200A造\u200A天\u200A地。 地\u200A是\u200A空\u200A虚\u200A混\u200A沌。",
        ];
        // Rows step down by 80 and boxes are 70 high, so 10 stays free between them; the sixth row
        // is at 410 - 5 * 80 = 10. The widths 170, 130 and 200 around -175, -15 and 160 leave 10
        // between columns too.
        for (var i = 0; i < verses.Length; i++)
        {
            Box(root, verses[i], new(-175, 410 - i * 80), new(170, 70));
            Box(root, verses[i], new(-15, 410 - i * 80), new(130, 70));
            Box(root, verses[i], new(160, 410 - i * 80), new(200, 70));
        }

        var link = Box(root, "Noah built an ark. Read it in {Genesis 6:9 to 22} or on {https://example.org/ark}.", new(-130, -90), new(250, 90));
        Box(root, "One {link} only", new(130, -90), new(250, 90));
        Box(root, "\uE0031.4 times\uE000, normal and \uE0040.7 times\uE000,\nin <color=#FB1853FF>red</color>, <b>bold</b> and <i>slanted</i>",
            new(-130, -190), new(250, 90));
        var looks = Box(root, "Shadow and outline", new(130, -190), new(250, 90), Color.White);
        looks.SetOutline(ink);
        looks.SetShadow(new(0, 0, 0, 0.3f), new(4, -6));

        TextAlignment[] corners = Enum.GetValues<TextAlignment>();
        foreach (var alignment in corners)
        {
            var text = UTextCreate.CreateUiTextGO(root);
            // Each alignment writes its own name, so a word in the wrong corner shows at once.
            text.Init(new(500, 120), 22, ink, alignment.ToString(), alignment, new(0.5f, 0.5f));
            text.gameObj.LocalPosition = new(0, -310, -1);
        }
        Frame(root, new(0, -310), new(500, 120));
    }

    /// <summary>
    /// The colour is nullable because ink is a static field and no compile-time constant, so it
    /// can't be the default itself; null means ink.
    /// </summary>
    static IQenText Box(SceneObject root, string verse, Vec2 place, Vec2 size, Color? color = null)
    {
        Frame(root, place, size);
        var text = UTextCreate.CreateUiTextGO(root);
        text.gameObj.LocalPosition = new(place.X, place.Y, -1);
        text.Init(size, 5, 40, color ?? ink, verse, TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        return text;
    }

    static void Frame(SceneObject root, Vec2 place, Vec2 size)
    {
        var frame = Sprite.Create("frame", root, Texture.Solid(Color.White));
        frame.Size = size;
        frame.Object.LocalPosition = new(place.X, place.Y, 0);
    }
}
