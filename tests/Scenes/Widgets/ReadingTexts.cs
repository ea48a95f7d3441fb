/*
 * Holds marked-up texts for reading and makes long ones of a wanted number of words. Creation is
 * the plain source: English wraps it in headings and signs, and Chapter cuts it into words and
 * deals them out again as numbered verses.
 */
namespace Quendrix.Scenes;

/// <summary>Texts as a child meets them, with the signs for headings, colours, pictures and figures.</summary>
static class ReadingTexts
{
    /// <summary>
    /// Keep signs out of this text, since Chapter would take them for words.
    /// </summary>
    public const string Creation = """
        1 In the beginning God created the heaven and the earth. 2 And the earth was without form, and void; and darkness was upon the face of the deep. And the Spirit of God moved upon the face of the waters.
        3 And God said, Let there be light: and there was light. 4 And God saw the light, that it was good: and God divided the light from the darkness. 5 And God called the light Day, and the darkness he called Night. And the evening and the morning were the first day.
        6 And God said, Let there be a firmament in the midst of the waters, and let it divide the waters from the waters. 7 And God made the firmament, and divided the waters which were under the firmament from the waters which were above the firmament: and it was so. 8 And God called the firmament Heaven. And the evening and the morning were the second day.
        9 And God said, Let the waters under the heaven be gathered together unto one place, and let the dry land appear: and it was so. 10 And God called the dry land Earth; and the gathering together of the waters called he Seas: and God saw that it was good.
        """;

    /// <summary>
    /// The leading line break in the searched text ties the match to the start of a paragraph. If
    /// the start of verse 3 or 6 is reworded, Replace finds nothing and the picture or heading is
    /// silently left out.
    /// </summary>
    public static readonly string English = $"""
        ###Genesis 1
        >~B6312C~How everything began
        {Creation.Replace("\n3 And", "\n[LIGHT]\n3 And").Replace("\n6 And", "\n##The sky and the sea\n6 And")}
        [LAMB]
        *To read on your own
        King James Version>
        """;

    /// <summary>
    /// The string is not interpolated, so the braces around 40 дней stay in the text as they are.
    /// </summary>
    public const string Russian = """
        ###Ной и ковчег
        >~B6312C~История о радуге
        1 Ной любил Бога и слушался Его. 2 Однажды Бог сказал Ною: «Скоро придёт большая вода. Построй ковчег, такой большой, чтобы в нём хватило места для всех зверей». 3 И Ной взял пилу и топор и принялся за работу.
        [ARK]
        4 Звери пришли к ковчегу по двое: львы и жирафы, слоны и овцы. 5 Последним пришёл маленький ёжик. А потом пошёл дождь, и он шёл {40 дней}.
        ##Голубь приносит листок
        6 Когда дождь перестал, Ной выпустил голубя. 7 Вечером голубь вернулся, и в клюве у него был зелёный листок! 8 Вода уходила, и на горах уже росла трава.
        [LAMB]
        9 Ной открыл дверь, и все вышли на солнце. 10 А в небе Бог зажёг радугу — знак того, что Он никогда не забудет о нас.
        """;

    /// <summary>As long as the longest chapters, with verses that are numbered through.</summary>
    public static string Chapter(int words, string between)
    {
        // Digits are separators too, so the old verse numbers vanish and only words remain.
        var verses = Creation.Replace('\n', ' ').Split([' ', .. "0123456789"], StringSplitOptions.RemoveEmptyEntries);
        var lines = new List<string>();
        for (int verse = 0, at = 0; at < words; verse++)
        {
            // Lengths run from 14 to 30 words: 14, 19, 24, 29, 17 and so on, with the last cut to
            // fit. For 40 words the verses have 14, 19 and 7; for 0 the result is empty. The
            // modulo below starts the source over when its words run out.
            int length = Math.Min(14 + verse * 5 % 17, words - at);
            lines.Add($"{verse + 1} " + string.Join(' ', Enumerable.Range(at, length).Select(i => verses[i % verses.Length])));
            at += length;
        }
        return string.Join(between, lines);
    }
}
