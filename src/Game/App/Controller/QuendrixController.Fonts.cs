namespace Quendrix;

public partial class QuendrixController
{
    const string FontKey = "cur_font";

    static string _currentFont = "";

    /// <summary>The template that every label is built from, and the line spacings that suit its font.</summary>
    public static string FontTemplateName { get; private set; } = "TextUI";
    public static float defaultFontLineSpacing { get; private set; } = 1;
    public static float customFontLineSpacing { get; private set; } = 0.95f;

    public static string CurrentFont
    {
        get => _currentFont == "" ? Installation.Preferences.GetText(FontKey) : _currentFont;
        set
        {
            _currentFont = value;
            Installation.Preferences.SetText(FontKey, value);
        }
    }

    public static void InitFont()
    {
        CurrentFont = Settings.HasFlag(Settings.IsNewFont) ? "PequenaNeo" : "NotoSans";
        InitFontPref();
    }

    public static void InitFontPref() => (FontTemplateName, defaultFontLineSpacing, customFontLineSpacing) = CurrentFont switch
    {
        "NotoSans" => ("TextUI", 1, 0.95f),
        "PequenaNeo" => ("TextUINew", 1.3f, 1.05f),
        "Devanagari UI" => ("TextUiHindi", 0.7f, 0.7f),
        _ => ("TextUI", 1, customFontLineSpacing),
    };
}
