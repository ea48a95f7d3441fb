using System.Globalization;

namespace Quendrix;

/// <summary>
/// Joins Devanagari letters for a font that keeps its joined forms as private characters. The fonts that the game draws
/// with join them by themselves, so its own texts don't go through here.
/// </summary>
public static class HindiCorrector
{
    /// <summary>
    /// Typed after its letter but drawn before it, which is why Correct has to move it.
    /// </summary>
    const char signI = '\u093F';

    /// <summary>"found replacement | …" in this order: later rows find what earlier ones made. Four digits name a character.</summary>
    static readonly (string Found, string Replacement)[] gsub = Read("""
        # Doubled consonants
        ट्ट F5A2+F61F | ठ्ठ F5A3+F61F | ड्ड F5A4+F61F | ढ्ढ F5A5+F61F | द्द F5A6+F61F
        # With the small "ra" below
        क्र F3D1 | ख्र F3D2 | ग्र F3D3 | घ्र F3D4 | च्र F3D5 | ज्र F3D6 | झ्र F3D7 | ञ्र F3D8 | ट्र ट+F1B0
        ठ्र ठ+F1B0 | ड्र ड+F1B0 | ढ्र ढ+F1B0 | ण्र F3D9 | त्र F3DA | थ्र F3DB | द्र F3DC | ध्र F3DD
        न्र F3DE | प्र F3DF | फ्र F3E0 | ब्र F3E1 | भ्र F3E2 | म्र F3E3 | य्र F3E4 | ल्र F3E5 | व्र F3E6
        श्र F3E7 | ष्र F3E8 | स्र F3E9 | ह्र F3EA
        # "Ra" above the letter that follows it
        र्क क+F005 | र्ख ख+F306 | र्ग ग+F306 | र्घ घ+F306 | र्ङ ङ+F003 | र्च च+F306 | र्छ छ+F306
        र्ज ज+F306 | र्झ झ+F306 | र्ञ ञ+F306 | र्ट ट+F001 | र्ठ ठ+F001 | र्ड ड+F001 | र्ढ ढ+F001
        र्ण ण+F306 | र्त त+F306 | र्थ थ+F306 | र्द द+F000 | र्ध ध+F306 | र्न न+F306 | र्ऩ ऩ+F306
        र्प प+F306 | र्फ+093C 095E+F306 | र्ब ब+F306 | र्भ भ+F306 | र्म म+F306 | र्य य+F306 | र्र र+F000
        र्ऱ ऱ+F000 | र्ल ल+F002 | र्ळ ळ+F002 | र्ऴ ऴ+F002 | र्व व+F306 | र्श श+F306 | र्ष ष+F306
        र्स स+F306 | र्ह ह+F306
        # Other joined letters
        क्ष F337 | ज्ञ F338 | त्न F363 | द्ध F371 | द्भ F372 | द्म F373 | द्य F374 | द्व F375 | ट्ठ F376
        स्त F35B+त
        # Half letters
        क् F33A | ख् F33B | ग् F33C | घ् F33D | च् F33E | छ् F33F | ज् F340 | झ् F341 | ञ् F342 | ण् F343
        त् F344 | थ् F345 | ध् F346 | न् F347 | प् F348 | फ् F349 | ब् F34A | भ् F34B | म् F34C | य् F34D
        ऱ् F34E | ल् F353 | ळ् F34F | व् F350 | श् F351 | ष् F352 | स् F35B | ह् F35C
        # Nasal and dotted forms
        कैं कै+F01B | लं ल+F01B | ढ+093C 095D
        # U
        कु क+F018 | कू क+F019 | रू F555 | हु ह+F018 | हू ह+F019
        # E and AI
        के क+F00D | टे ट+F00D | ट+F1B0+े ट+F1B0+F00D | रे र+F00E | ले ल+F00D | ळे ळ+F00D | F375+े F375+F00D
        कै क+F00F
        # I, which stands before its letters
        F33A+लि F31E+F33A+ल | F35B+टि F31E+F35B+ट | F353+कि F31E+F353+क | कि F311+क | खि F315+ख | गि F30F+ग
        चि F30F+च | जि F30F+ज | टि F30F+ट | ठि F30F+ठ | डि F30F+ड | ति F30F+त | दि F30C+द | धि F30F+ध
        नि F30F+न | फि F311+फ | बि F30F+ब | भि F30F+भ | मि F30F+म | रि F30C+र | लि F30F+ल | वि F30F+व
        शि F315+श | सि F30F+स | हि F30F+ह | F337+ि F315+F337 | F376+ि F30F+F376
        # II
        ीँ ी+F300 | की क+F32A | टी ट+F32B | फी फ+F32A | री र+F32B | ली ल+F32A | F363+ी F363+F32A
        """);

    /// <summary>
    /// Must not be applied twice to a text: "कथि" becomes "किथ", in which a second pass would find
    /// "कि" and move the sign in front of "क".
    /// </summary>
    public static string Correct(string text)
    {
        // Each row goes over the whole text before the next one starts: "कैं" becomes "कै" with
        // F01B, and the later row for "कै" makes "क", F00F, F01B of it. In the other order the
        // longer row would find nothing.
        foreach (var (found, replacement) in gsub) text = text.Replace(found, replacement);
        // Where no form exists, the sign I still stands before its letter.
        var letters = text.ToCharArray();
        // A swapped sign lands behind the loop's position, so it moves by one place only. A sign
        // after a space has no letter to pass and stays.
        for (int i = 0; i + 1 < letters.Length; i++)
            if (letters[i + 1] == signI && letters[i] != ' ') (letters[i], letters[i + 1]) = (letters[i + 1], letters[i]);
        return new string(letters);
    }

    /// <summary>
    /// Each row needs one space between its halves. A blank line or a row without a space throws
    /// while the class is initialized, so Correct would fail for every text.
    /// </summary>
    static (string, string)[] Read(string table) =>
    [
        .. table.Split('\n').Where(line => !line.StartsWith('#')).SelectMany(line => line.Split(" | ")).Select(row => row.Split(' '))
            .Select(row => (Characters(row[0]), Characters(row[1]))),
    ];

    /// <summary>
    /// "ट+F1B0" gives the letter and one private character. A part that starts with 0 or F is
    /// parsed as hexadecimal, anything else is taken literally, and an empty part throws.
    /// </summary>
    static string Characters(string parts) => string.Concat(parts.Split('+').Select(part =>
        part[0] is '0' or 'F' ? ((char)int.Parse(part, NumberStyles.HexNumber, CultureInfo.InvariantCulture)).ToString() : part));
}
