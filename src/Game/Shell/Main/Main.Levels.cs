namespace Quendrix;

/// <summary>The levels of difficulty, as the child picks them.</summary>
public partial class Main
{
    public DifficultyLevel[] difficultyLevels = [];

    /// <summary>The feature file tells how many there are.</summary>
    public static void OnFeaturesUpdate()
    {
        if (mainScript && Localization.IsInitialized) mainScript.UpdateLocalizableTexts();
    }

    public void UpdateLocalizableTexts()
    {
        soonStr = Localization.Translate("soon");
        string level = Localization.Translate("Level");
        difficultyLevels = [.. Enumerable.Range(0, Features.difficultyLevels).Select(i => new DifficultyLevel(i, $"{level}: {i + 1}"))];
        if (Settings.ShowUniversalLevel)
            difficultyLevels = [.. difficultyLevels, new(Features.difficultyLevels, $"{level}: {(Settings.Language == "ru" ? "ВСЕ" : "ALL")}")];
    }
}
