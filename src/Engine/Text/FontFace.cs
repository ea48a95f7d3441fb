using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>One font file, opened for both libraries: HarfBuzz shapes with it, Skia draws with it. Measures are parts of the font size.</summary>
sealed class FontFace
{
    /// <summary>Glyphs are placed at this size and scaled from there: tiny sizes would lose their places to rounding.</summary>
    public const float DrawnSize = 64;

    // Ligatures are off: letters are counted, coloured and covered one by one. Scripts that need theirs have other features for it.
    static readonly Feature[] letterByLetter =
        [new(new Tag('l', 'i', 'g', 'a'), 0), new(new Tag('c', 'l', 'i', 'g'), 0)];

    readonly HarfBuzzSharp.Font shaper;
    readonly SKTypeface typeface;
    readonly bool embolden;
    readonly float slant;
    readonly ConcurrentDictionary<float, SKFont> drawn = new();
    readonly byte[] coverage = new byte[0x10000]; // 0 not asked yet, 1 missing, 2 there

    public string Family { get; }
    public float UnitsPerEm { get; }
    public float Ascent { get; }
    public float Descent { get; }
    public ushort Hyphen { get; }
    public float HyphenWidth { get; }

    FontFace(SKTypeface typeface, Blob blob, int index, FontStyle style)
    {
        using var face = new Face(blob, index);
        UnitsPerEm = face.UnitsPerEm;
        shaper = new HarfBuzzSharp.Font(face);
        shaper.SetScale(face.UnitsPerEm, face.UnitsPerEm);
        shaper.SetFunctionsOpenType();

        Family = typeface.FamilyName;
        this.typeface = typeface;
        embolden = style.HasFlag(FontStyle.Bold) && !typeface.IsBold;
        slant = style.HasFlag(FontStyle.Italic) && !typeface.IsItalic ? -0.2f : 0;

        var extents = shaper.GetFontExtentsForDirection(Direction.LeftToRight);
        Ascent = extents.Ascender / UnitsPerEm;
        Descent = -extents.Descender / UnitsPerEm;
        if (shaper.TryGetNominalGlyph('\u2010', out var hyphen) || shaper.TryGetNominalGlyph('-', out hyphen))
        {
            Hyphen = (ushort)hyphen;
            HyphenWidth = shaper.GetHorizontalGlyphAdvance(hyphen) / UnitsPerEm;
        }
    }

    /// <summary>Null when the file holds no usable font.</summary>
    public static FontFace? Open(string file, int index, FontStyle style)
    {
        // Mapped, not read: a Chinese font has 20 MB and more, and a text needs a few pages of it.
        if (!File.Exists(file) || SKData.Create(file) is not { } data) return null;
        if (SKTypeface.FromData(data, index) is not { GlyphCount: > 0 } typeface)
        {
            data.Dispose();
            return null;
        }
        using var blob = new Blob(data.Data, (int)data.Size, MemoryMode.ReadOnly, data.Dispose);
        return new FontFace(typeface, blob, index, style);
    }

    public static FontFace Open(SKTypeface typeface, FontStyle style)
    {
        using var stream = typeface.OpenStream(out var index);
        var length = stream.Length;
        var memory = Marshal.AllocHGlobal(length);
        stream.Read(memory, length);
        using var blob = new Blob(memory, length, MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(memory));
        return new FontFace(typeface, blob, index, style);
    }

    public bool Has(int codepoint)
    {
        if (codepoint > 0xFFFF) return shaper.TryGetNominalGlyph((uint)codepoint, out _);
        ref var known = ref coverage[codepoint];
        if (known == 0) known = (byte)(shaper.TryGetNominalGlyph((uint)codepoint, out _) ? 2 : 1);
        return known == 2;
    }

    /// <summary>The font that Skia draws with; the size is a factor, other than 1 under a size tag.</summary>
    public SKFont Drawn(float size = 1) => drawn.GetOrAdd(size, size => new SKFont(typeface, DrawnSize * size)
    {
        Subpixel = true,
        LinearMetrics = true,
        Hinting = SKFontHinting.Slight, // upright only: widths stay, and edges that Roboto's strokes share don't show twice
        Edging = SKFontEdging.Antialias,
        Embolden = embolden,
        SkewX = slant,
    });

    public void Shape(HarfBuzzSharp.Buffer buffer) => shaper.Shape(buffer, letterByLetter);
}
