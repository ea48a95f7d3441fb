/*
 * Works out which of the game's language codes fits the device, and which .NET culture fits a game
 * language. Settings passes the first result through FindClosestMatchingLanguage before storing
 * it, and takes the culture anew whenever it sets a language. The field lastSysLanguage only keeps
 * the log from repeating itself.
 */
using System.Globalization;

namespace Quendrix;

/// <summary>What the device speaks.</summary>
public static partial class Localization
{
    static string lastSysLanguage = "";

    /// <summary>The nearest of our languages, whether it is installed or not.</summary>
    public static string GetSystemLanguage()
    {
        var system = CultureInfo.CurrentUICulture;
        var country = PlatformAPIs.getLocale().ToLowerInvariant();
        if (system.Name != lastSysLanguage)
        {
            lastSysLanguage = system.Name;
            Dbg.Log($"systemLanguage is {system.EnglishName}, native Locale is {country}");
        }
        // The two-letter name has lost the region, so English and German look for it in the
        // device's locale: "en" with a locale of "en_GB" gives "gb", with "en_US" it gives "en".
        return system.TwoLetterISOLanguageName switch
        {
            "af" or "ar" or "bg" or "ca" or "cs" => "cs",
            "eu" or "es" => "es",
            "be" or "ru" => "ru",
            "zh" => "zh",
            "en" => country.Contains("gb") ? "gb" : "en",
            "fr" => "fr",
            "de" => country.Contains("at") ? "at" : "de",
            "it" => "it",
            "no" or "nb" or "nn" or "sv" => "no",
            "pt" => "pt",
            "ro" => "ro",
            "sr" or "hr" or "bs" => "hr",
            "tr" => "tr",
            "uk" => "ua",
            _ => DefaultLanguage,
        };
    }

    /// <summary>The culture that writes dates as a language does; a neighbour's of the same region, or English, when there is none.</summary>
    public static CultureInfo GetSpecificCulture(string language)
    {
        var full = ToFullCode(language);
        try
        {
            var own = CultureInfo.GetCultureInfo(full, predefinedOnly: true);
            if (!own.IsNeutralCulture) return own;
        }
        catch (CultureNotFoundException) { }
        // Without a hyphen IndexOf gives -1, and the whole code becomes the region. A bare "-"
        // would match nearly any culture, hence the test below.
        var region = "-" + full[(full.IndexOf('-') + 1)..];
        return CultureInfo.GetCultures(CultureTypes.SpecificCultures)
                .FirstOrDefault(c => region != "-" && c.Name.Contains(region, StringComparison.OrdinalIgnoreCase))
            ?? CultureInfo.GetCultureInfo("en-US");
    }
}
