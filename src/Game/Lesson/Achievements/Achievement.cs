using System.Globalization;

namespace Quendrix;

/// <summary>One badge. Its progress only grows, and is kept in the preferences together with the day on which it was earned.</summary>
public sealed class Achievement
{
    const float Complete = 100;
    const string English = "en";

    /// <summary>The key of its texts, its picture and its stored values.</summary>
    public string Id { get; }

    /// <summary>The stars that it gives.</summary>
    public int Reward { get; }

    /// <summary>From 0 to 100.</summary>
    public float Progress { get; private set; }

    /// <summary>The zero date while it is locked.</summary>
    public DateTime UnlockDate { get; private set; }

    public bool IsUnlocked => Progress >= Complete;
    public string Title => Text(0, "Achievement title");
    public string Description => Text(1, "Achievement description");

    readonly string progressKey;

    string DateKey => progressKey + "UnlockDate";

    /// <summary>Reads what is stored for the current user.</summary>
    public Achievement(string id, int reward)
    {
        (Id, Reward, progressKey) = (id, reward, User.OwnKey(id));
        Progress = Installation.Preferences.GetFloat(progressKey) is > 0 and var stored ? Math.Min(stored, Complete) : 0;
        if (DateTime.TryParse(Installation.Preferences.GetText(DateKey), CultureInfo.InvariantCulture, out var date)) UnlockDate = date;
        Store();
    }

    /// <returns>True when this unlocked it.</returns>
    public bool RaiseProgress(float progress)
    {
        if (IsUnlocked || !(progress > Progress)) return false;
        Progress = Math.Min(progress, Complete);
        Store();
        return IsUnlocked;
    }

    void Store()
    {
        if (IsUnlocked && UnlockDate == default) UnlockDate = DateTime.Now;
        Installation.Preferences.SetFloat(progressKey, Progress);
        Installation.Preferences.SetText(DateKey, UnlockDate.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>The app text is "title|description".</summary>
    string Text(int part, string fallback)
    {
        string key = "achevements_" + Id;
        var parts = Localization.Translate(key).Split('|', StringSplitOptions.TrimEntries);
        if (parts[0] == "") parts = Localization.Translate(key, English).Split('|', StringSplitOptions.TrimEntries);
        return part < parts.Length && parts[part] != "" ? parts[part] : fallback;
    }
}
