namespace Quendrix.Engine;

/// <summary>One laid-out line, from its first character up to the next line's. Measures are parts of the font size; Top counts downwards.</summary>
readonly record struct TextLine(int Start, int End)
{
    /// <summary>Leaves out the spaces that hang over the line's end.</summary>
    public int VisibleEnd { get; init; }
    public float Width { get; init; }
    public float Top { get; init; }
    public float Height { get; init; }

    /// <summary>The size of its largest letters: 1 without size tags.</summary>
    public float Size { get; init; }

    /// <summary>The soft hyphen that shows at its end, or −1.</summary>
    public int Hyphen { get; init; }

    /// <summary>Its last word is too wide for a line and doesn't end here.</summary>
    public bool CutsWord { get; init; }

    public float Bottom => Top + Height;
}
