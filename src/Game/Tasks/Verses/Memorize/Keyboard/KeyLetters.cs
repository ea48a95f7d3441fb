namespace Quendrix.TaskScripts;

/// <summary>Chooses the letters of the keyboard view.</summary>
public static class KeyLetters
{
    const int WithExtraLetters = 8, SmallestPool = 2;

    /// <summary>The letters that are asked; with extra letters, others of the verse fill them up to eight.</summary>
    public static string Choose(string asked, string verse, bool addRandomLetter)
    {
        if (asked == "" || !addRandomLetter) return asked;
        var pool = TextUtils.GetNotDuplicateLetters(verse).Except(asked)
            .Where(char.IsLetter).Where(c => !TextUtils.IsApostropheMark(c)).ToList();
        string letters = asked;
        for (int i = asked.Length; i < WithExtraLetters && pool.Count > 0; i++)
        {
            int drawn = Chance.Below(pool.Count - 1);
            letters = pool[drawn] + letters;
            if (pool.Count > SmallestPool) pool.RemoveAt(drawn);
        }
        return letters;
    }
}
