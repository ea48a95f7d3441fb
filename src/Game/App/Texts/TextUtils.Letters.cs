/*
 * Replaces accented, Greek and Cyrillic letters by plain Latin ones, through two frozen tables
 * that LetterTable parses from text when the class is initialised. One table goes by looks and the
 * other by transliteration, and both are applied by ReplaceWithDict, one character at a time. A
 * character without an entry passes through unchanged.
 */
using System.Collections.Frozen;
using System.Text;

namespace Quendrix;

/// <summary>Look-alike letters and their transliteration, over Latin, Greek and Cyrillic.</summary>
public static partial class TextUtils
{
    /// <summary>Each letter and the plain capital that a child would take it for.</summary>
    public static readonly FrozenDictionary<char, string> SimilarCharacters = LetterTable("""
        ÄÆǼäæǽЯя A | ÀÁÂÃÄÅǺĀĂĄǍΑΆẢẠẦẪẨẬẰẮẴẲẶАàáâãåǻāăąǎªαάảạầấẫẩậằắẵẳặа A | Бб B | ÇĆĈĊČçćĉċč C | ДдÐĎĐΔðďđδ D
        ÈÉÊËĒĔĖĘĚΕΈẼẺẸỀẾỄỂỆЕЭèéêëēĕėęěέεẽẻẹềếễểệеэЁёЄє E | Ффƒ F | ĜĞĠĢΓГҐĝğġģγгґ G | ĤĦĥħ H
        ÌÍÎÏĨĪĬǏĮİΗΉΊΙΪỈỊИЫìíîïĩīĭǐįıηήίιϊỉịиыЇї I | ÝŸŶΥΎΫỲỸỶỴЙýÿŷỳỹỷỵйĲĳĴĵJj I | ĶΚКķκкξ K | ĹĻĽĿŁΛЛĺļľŀłλл L | Ммμ M
        ÑŃŅŇΝНñńņňŉνн N | ÒÓÔÕŌŎǑŐƠØǾΟΌΩΏỎỌỒỐỖỔỘỜỚỠỞỢОòóôõōŏǒőơøǿºοόωώỏọồốỗổộờớỡởợо O | ÖŒöœ O | Ппπψ P | ŔŖŘΡРŕŗřρр R
        ŚŜŞȘŠΣСśŝşșšſσςсß S | ȚŢŤŦτТțţťŧт T | ÙÚÛŨŪŬŮŰŲƯǓǕǗǙǛŨỦỤỪỨỮỬỰУùúûũūŭůűųưǔǖǘǚǜυύϋủụừứữửựуЮю U | Üü U | Ввβ V | Ŵŵ W
        Хх X | ŹŻŽΖЗźżžζзЖж Z | ЦцЧч C | ШшЩщ S | ЪъЬь I
        """);

    /// <summary>Each letter and how it is written in plain Latin letters.</summary>
    public static readonly FrozenDictionary<char, string> ForeignCharacters = LetterTable("""
        äæǽ ae | öœ oe | ü ue | Ä Ae | Ü Ue | Ö Oe | ÀÁÂÃÄÅǺĀĂĄǍΑΆẢẠẦẪẨẬẰẮẴẲẶА A | àáâãåǻāăąǎªαάảạầấẫẩậằắẵẳặа a | Б B | б b
        ÇĆĈĊČ C | çćĉċč c | Д D | д d | ÐĎĐΔ Dj | ðďđδ dj | ÈÉÊËĒĔĖĘĚΕΈẼẺẸỀẾỄỂỆЕЭ E | èéêëēĕėęěέεẽẻẹềếễểệеэ e | Ф F | ф f
        ĜĞĠĢΓГҐ G | ĝğġģγгґ g | ĤĦ H | ĥħ h | ÌÍÎÏĨĪĬǏĮİΗΉΊΙΪỈỊИЫ I | ìíîïĩīĭǐįıηήίιϊỉịиыї i | Ĵ J | ĵ j | ĶΚК K | ķκк k
        ĹĻĽĿŁΛЛ L | ĺļľŀłλл l | М M | м m | ÑŃŅŇΝН N | ñńņňŉνн n | ÒÓÔÕŌŎǑŐƠØǾΟΌΩΏỎỌỒỐỖỔỘỜỚỠỞỢО O
        òóôõōŏǒőơøǿºοόωώỏọồốỗổộờớỡởợо o | П P | п p | ŔŖŘΡР R | ŕŗřρр r | ŚŜŞȘŠΣС S | śŝşșšſσςс s | ȚŢŤŦτТ T | țţťŧт t
        ÙÚÛŨŪŬŮŰŲƯǓǕǗǙǛŨỦỤỪỨỮỬỰУ U | ùúûũūŭůűųưǔǖǘǚǜυύϋủụừứữửựу u | ÝŸŶΥΎΫỲỸỶỴЙ Y | ýÿŷỳỹỷỵй y | В V | в v | Ŵ W | ŵ w
        ŹŻŽΖЗ Z | źżžζз z | ÆǼ AE | ß ss | Ĳ IJ | ĳ ij | Œ OE | ƒ f | ξ ks | π p | β v | μ m | ψ ps | Ё Yo | ё yo | Є Ye
        є ye | Ї Yi | Ж Zh | ж zh | Х Kh | х kh | Ц Ts | ц ts | Ч Ch | ч ch | Ш Sh | ш sh | Щ Shch | щ shch | ЪъЬь ' | Ю Yu
        ю yu | Я Ya | я ya
        """);

    /// <summary>
    /// The listed small letters become capitals, but most plain Latin ones have no entry: "бb"
    /// gives "Bb". Fold the case as well before comparing two results.
    /// </summary>
    public static string MakeSimilar(string s) => ReplaceWithDict(s, SimilarCharacters);
    public static string RemoveDiacritics(string s) => ReplaceWithDict(s, ForeignCharacters);
    /// <summary>
    /// One character can't hold a longer replacement, so just its first letter is kept: 'щ' gives
    /// 's', where the string overload gives "shch".
    /// </summary>
    public static char RemoveDiacritics(char c) => ForeignCharacters.TryGetValue(c, out var latin) ? latin[0] : c;

    /// <summary>
    /// The result can be longer than the input, whose length is just the starting capacity. A
    /// combining accent after its letter has no entry in the tables here and stays; accented
    /// letters are matched as single characters.
    /// </summary>
    public static string ReplaceWithDict(string s, IReadOnlyDictionary<char, string> letters)
    {
        var result = new StringBuilder(s.Length);
        foreach (char c in s)
            if (letters.TryGetValue(c, out var other)) result.Append(other);
            else result.Append(c);
        return result.ToString();
    }

    /// <summary>Reads "letters replacement | letters replacement …"; a letter listed twice keeps its first replacement.</summary>
    static FrozenDictionary<char, string> LetterTable(string table)
    {
        var letters = new Dictionary<char, string>();
        foreach (var entry in table.Split(['|', '\n'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            // Trimming leaves "letters replacement" with one space between. An entry without that
            // space would throw here and keep the whole class from initialising.
            var parts = entry.Split(' ');
            // TryAdd makes the order of entries count: Ä stands under "Ae" before it comes again
            // under "A", so "Ae" wins.
            foreach (char c in parts[0]) letters.TryAdd(c, parts[1]);
        }
        return letters.ToFrozenDictionary();
    }
}
