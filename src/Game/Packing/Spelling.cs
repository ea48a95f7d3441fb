namespace Quendrix.Packing;

/// <summary>Finds the word that an author may have meant.</summary>
static class Spelling
{
    /// <summary>How a message about an unknown word goes on; empty when none is near.</summary>
    public static string Ask(string written, IEnumerable<string> known) => Nearest(written, known) is { } meant ? $". Do you mean \"{meant}\"?" : "";

    /// <summary>Null when none is near. Capitals, hyphens and underlines don't count.</summary>
    /// <param name="most">The letters that may differ; in short words it is one.</param>
    public static string? Nearest(string written, IEnumerable<string> known, int most = 2)
    {
        string plain = Plain(written);
        return known.Select(word => (Word: word, Distance: Distance(plain, Plain(word))))
            .Where(word => word.Distance <= (plain.Length < 6 ? 1 : most)).OrderBy(word => word.Distance).FirstOrDefault().Word;
    }

    static string Plain(string word) => word.ToLowerInvariant().Replace("-", "").Replace("_", "");

    /// <summary>How many letters have to be added, removed, changed, or swapped with their neighbour.</summary>
    static int Distance(string a, string b)
    {
        var steps = new int[a.Length + 1, b.Length + 1];
        for (int i = 0; i <= a.Length; i++)
            for (int j = 0; j <= b.Length; j++)
            {
                if (i == 0 || j == 0)
                {
                    steps[i, j] = i + j;
                    continue;
                }
                steps[i, j] = Math.Min(Math.Min(steps[i - 1, j], steps[i, j - 1]) + 1, steps[i - 1, j - 1] + (a[i - 1] == b[j - 1] ? 0 : 1));
                if (i > 1 && j > 1 && a[i - 1] == b[j - 2] && a[i - 2] == b[j - 1]) steps[i, j] = Math.Min(steps[i, j], steps[i - 2, j - 2] + 1);
            }
        return steps[a.Length, b.Length];
    }
}
