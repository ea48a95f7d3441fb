namespace Quendrix;

/// <summary>
/// Counts how often something happened to each lesson or task, with how many of them it happened at all, and in which
/// order it happened first: "en:12;13;de:5;". A number in another language is another lesson.
/// </summary>
/// <param name="key">Before the keys in the preferences.</param>
sealed class UsageCounter(string key, bool keepsSequence = true)
{
    string TotalKey => key + "total";
    string SequenceKey => key + "sequence";
    string LanguageKey => key + "sequencelang";
    public string CountsKey => key + "cnts";

    static Preferences Store => Installation.Preferences;

    public int Total { get; private set; }
    public string Sequence { get; private set; } = "";

    public void Load()
    {
        Total = Store.GetInt(TotalKey);
        if (keepsSequence) Sequence = Store.GetText(SequenceKey);
    }

    /// <summary>True when it is the first time for this one.</summary>
    /// <param name="lessonOfTask">Needed for a task, since its number is unique only within its lesson.</param>
    public bool Register(int number, string language, int? lessonOfTask = null)
    {
        string item = FormattableString.Invariant($"{lessonOfTask:0'/'}{number}_{language}");
        int count = Settings.IntValueForKey(CountsKey, item, -1);
        // The first versions had a key for each.
        if (count < 1) count = Math.Max(0, Store.GetInt(key + item));
        Settings.IntValueForKey(CountsKey, item, count + 1);
        if (count > 0) return false;

        Load();
        Store.SetInt(TotalKey, ++Total);
        if (keepsSequence) Append(number, language);
        return true;
    }

    void Append(int number, string language)
    {
        if (Store.GetText(LanguageKey) != language)
        {
            Sequence += language + ":";
            Store.SetText(LanguageKey, language);
        }
        Sequence += FormattableString.Invariant($"{number};");
        Store.SetText(SequenceKey, Sequence);
    }

    /// <summary>For three versions two counters stood under each other's names: takes over what the other one has.</summary>
    public void TakeBack(UsageCounter other, int atLeast)
    {
        string sequence = Store.GetText(SequenceKey), counts = Store.GetText(other.CountsKey);
        if (sequence == "" || counts == "") return;
        Store.SetText(other.SequenceKey, sequence);
        Store.SetText(CountsKey, counts);
        Store.SetInt(TotalKey, Math.Max(atLeast, Total + Store.GetInt(other.TotalKey)));
        Load();
    }
}
