using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>Every colour of the game by its name, as the edition wants it.</summary>
public static partial class ColorUtils
{
    /// <summary>The brown of the outlines in all pictures.</summary>
    public static readonly Color Ink = Color.Parse("5A3422");

    /// <summary>The three tones of cream in the pictures (docs/art.md), for sheets, plates and their rims.</summary>
    public static readonly Color CreamLight = Color.Parse("FFF9EE"), Cream = Color.Parse("FFF3DF"), CreamShade = Color.Parse("F3DAB6");

    /// <summary>The main yellow of the pictures. Unlike the yellow of the tables, it is the same in both editions.</summary>
    public static readonly Color SunYellow = Color.Parse("FFD23F");

    /// <summary>An answer is blue once it is chosen, and gold once it was found right. The frames in the pictures have the same tones.</summary>
    public static readonly Color Chosen = Color.Parse("2F80E0"), FoundRight = Color.Parse("F0B502");

    /// <summary>The ground of text fields.</summary>
    public static readonly Color Sand = Color.Parse("F7E6C8");

    /// <summary>The ground beside a picture that doesn't fill the display.</summary>
    public static Color BesidePicture => Color.Parse(AppConfig.IsPartner ? "2A5183" : "26807E");

    public static readonly Dictionary<ButtonColors, Color> buttonColors = [];
    public static readonly Dictionary<QuendrixColors, Color> quendrixColors = [];
    public static readonly Dictionary<DifficultySelectorColors, Color> dsColors = [];

    public static readonly Dictionary<ScoreColors, Color> scoreColors = new()
    {
        [ScoreColors.Yellow] = Color.Parse("FCED1E"),
        [ScoreColors.White] = Color.White,
        [ScoreColors.ColdGray] = Color.Parse("8EA3AC"),
    };

    // The main edition, then the partner edition; one column where they agree. A name stands for an entry further up,
    // with a part of its alpha if a number follows.
    const string buttonTable = """
        Red             E25700   FB1853
        RedDisabled     B5795F   815460
        Blue            3BABA9   358CFD
        BlueDisabled    89AEAD   3E6F95
        BlueDarked      048DB7
        BlueLight       5CC2EA
        Green           539B31
        GreenDisabled   537541
        GreenLight      11EB98
        Yellow          F0B502   FFD145
        YellowDisabled  CDA247   F1DEA5
        Gray            B5A895
        Black           333333
        Brown           85654E
        """;

    const string table = """
        Red                   E25700       FB1853
        Blue                  00ACA9       358CFD
        BlueLight             5CC2EA
        Green                 2C8717
        Yellow                F0B502       FFD145
        White                 FFFFFF
        ShadeWhite            FCEAC8
        WhiteTransp           FFFFFF4C
        ColdGray              818987
        WarmGray              B5A895
        Black                 333333
        DarkBlack             111111
        BlackTransp           1919198C
        Cyan                  3BABA9
        Brown                 85654E
        DarkBrown             68584D
        BrownTransp           6C4C3C45
        ColdBrown             897971
        WarmBrown             936A4F
        TextDefault           Brown        2A5183
        TextDark              DarkBrown
        TextAlternative       ColdBrown
        TextInverse           White
        TextHeader            Brown
        TextDisabled          9A8779       2A5183
        DragHandle            Brown*0.5
        ProgressIndicator     Blue         Red
        ProgressBack          Brown        TextDefault
        DrawMenuDefault       Brown
        DrawMenuDisabled      CFB099
        ThumbBorder           Brown
        ThumbSelectedBorder   White        Red
        NaviButtonHighlight   FFFFFF       Red
        ResultStarBorder      ShadeWhite   White
        TaskDone              FFE12F
        TaskUncovered         DCCCAF
        TaskClosed            ShadeWhite
        TaskHighlight         White
        PanelGradientStart    FCEAC800
        PanelGradientEnd      D9B378
        DefaultBackground     FFF0E3       36A7DF
        AchievementIconBack   FFC786
        InputTextDefaultBack  FFFFFF66
        MediaIconTitle        FFFFFF
        MediaIconDescription  F8D7A3
        """;

    const string difficultySelectorTable = """
        LevelBack             Brown
        LevelText             White
        LevelTextSelected     Yellow
        LevelTextDisabled     BlackTransp*0.35
        PanelText             TextDefault
        PanelTextHighlighted  Blue
        SwipeButton           Brown*0.5
        """;

    static ColorUtils() => UpdateColorTheme();

    /// <summary>Called when the edition is known.</summary>
    public static void UpdateColorTheme()
    {
        Fill(buttonColors, buttonTable);
        Fill(quendrixColors, table);
        Fill(dsColors, difficultySelectorTable);
    }

    static void Fill<T>(Dictionary<T, Color> colors, string rows) where T : struct, Enum
    {
        bool isPartner = AppConfig.IsPartner;
        foreach (var row in rows.Split('\n'))
        {
            var cells = row.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            colors[Enum.Parse<T>(cells[0])] = Read(isPartner ? cells[^1] : cells[1]);
        }
    }

    static Color Read(string cell)
    {
        if (Color.TryParse(cell) is { } color) return color;
        var parts = cell.Split('*');
        var named = quendrixColors[Enum.Parse<QuendrixColors>(parts[0])];
        return parts.Length == 1 ? named : named.WithAlpha(named.A * float.Parse(parts[1], System.Globalization.CultureInfo.InvariantCulture));
    }
}
