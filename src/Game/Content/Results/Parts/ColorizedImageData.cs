namespace Quendrix.Models.Results;

/// <summary>One picture of a colouring task.</summary>
public sealed class ColorizedImageData
{
    public int imageId;
    /// <summary>The four bytes of each region's colour as Base64, joined by ",".</summary>
    public string? colors;
    public string? svg, base64EncodedPng;
    /// <summary>Not stored.</summary>
    public bool isPainted;
}
