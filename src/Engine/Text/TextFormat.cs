namespace Quendrix.Engine;

/// <summary>Everything but the text and the rectangle that decides how a text is laid out.</summary>
public sealed record TextFormat
{
    /// <summary>The size that tags count from: "&lt;size=30&gt;" is half the size around it, whatever that is.</summary>
    public const float NormalSize = 60;

    const float Smallest = 0.001f;

    public static readonly TextFormat Default = new();

    public Font Font { get; init; } = Font.Default;
    public FontStyle Style { get; init; }

    /// <summary>Never quite 0, so that no measure is undefined.</summary>
    public float Size { get; init => field = value > Smallest ? value : Smallest; } = NormalSize;
    public TextAlignment Alignment { get; init; } = TextAlignment.MiddleCenter;

    /// <summary>By what is seen instead of the lines' height: a single letter stands in the very middle of its tile.</summary>
    public bool AlignByInk { get; init; }

    /// <summary>Off: lines break at line feeds only, and may run out of the rectangle.</summary>
    public bool Wrap { get; init; } = true;

    /// <summary>Lines that don't fit into the rectangle's height are not drawn. They keep their places.</summary>
    public bool Truncate { get; init; }

    /// <summary>From line to line, as a multiple of the font's own distance.</summary>
    public float LineSpacing { get; init; } = 1;

    /// <summary>Added after every letter, as a part of the font size.</summary>
    public float LetterSpacing { get; init; }

    /// <summary>Whether tags are read. Off for what people typed.</summary>
    public bool Tags { get; init; } = true;
}
