using System.Globalization;

namespace Quendrix;

/// <summary>What the game asks of the system below it.</summary>
public static partial class PlatformAPIs
{
    sealed class Bridge : Behaviour;

    /// <summary>Runs the sequences of the services, which outlive every screen.</summary>
    public static Behaviour Instance => field ? field : field = new SceneObject("PlatformAPIs").Add<Bridge>();

    /// <summary>The keys of the feature file are built with this name, whatever the game really runs on.</summary>
    public static string PlatformName() => "android";

    /// <summary>One with "debug" in it marks a developer's installation.</summary>
    public static string PackageId => Installation.Settings["packageId"].AsText("quendrix");

    /// <summary>Made up for this installation: it says nothing about the computer or who owns it.</summary>
    public static string DeviceId
    {
        get
        {
            var stored = Installation.Preferences;
            if (!stored.Exists("device-id")) stored.SetText("device-id", Guid.NewGuid().ToString("N"));
            return stored.GetText("device-id");
        }
    }

    /// <summary>The country of the device, such as "GB".</summary>
    public static string getLocale() => CountryOf(CultureInfo.CurrentCulture.Name) ?? Localization.DefaultLanguageFullCode;

    /// <summary>Before it may stand a script, and behind it a modifier: "sr-Latn-RS", "de-DE-EURO". Large regions have a number.</summary>
    internal static string? CountryOf(string culture) =>
        culture.Split('-').Skip(1).FirstOrDefault(part => part.Length == 2 || part.Length == 3 && part.All(char.IsAsciiDigit));

    /// <summary>One number that grows with each version.</summary>
    public static string GetVersionCode()
    {
        var version = typeof(PlatformAPIs).Assembly.GetName().Version!;
        return (version.Major * 10000 + version.Minor * 100 + version.Build).ToString(CultureInfo.InvariantCulture);
    }
}
