using System.Xml;

namespace Quendrix.Engine;

/// <summary>
/// Opens the XML of an SVG drawing, which may come from a stranger: nothing is taken from outside the file, and it may not
/// unfold to more parts than a picture needs.
/// </summary>
public static class DrawingReader
{
    static readonly XmlReaderSettings settings = new() { DtdProcessing = DtdProcessing.Ignore, XmlResolver = null };

    /// <exception cref="InvalidDataException">It holds too much, or itself.</exception>
    /// <exception cref="XmlException">It is no XML.</exception>
    public static XmlReader Open(byte[] svg) => Checked(() => XmlReader.Create(new MemoryStream(svg), settings));

    /// <summary>Reads a drawing from a text, and ignores the encoding that the text names.</summary>
    public static XmlReader Open(string svg) => Checked(() => XmlReader.Create(new StringReader(svg.TrimStart('\uFEFF')), settings));

    internal static XmlReader Unchecked(byte[] svg) => XmlReader.Create(new MemoryStream(svg), settings);

    static XmlReader Checked(Func<XmlReader> open)
    {
        using (var reader = open()) DrawingParts.Check(reader);
        return open();
    }
}
