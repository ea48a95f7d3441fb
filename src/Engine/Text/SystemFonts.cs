/*
 * Looks for a face in two ways: by character, trying one family after another until a face has it,
 * and by family name, asking Skia's font manager first and the font files on disk second. The
 * search by character opens its families through the search by name, so they share one cache of
 * faces. Answers are kept as long as the process runs, null included, so a font installed later
 * may stay unseen until a restart. Threads may run the same search at once, but one result is
 * kept.
 */
using System.Collections.Concurrent;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>Finds the fonts that are installed on this machine, by family and by character.</summary>
static class SystemFonts
{
    /// <summary>The fonts for each script, best first; the names on Linux, Windows and macOS.</summary>
    static readonly (int First, int Last, string[] Families)[] scripts =
    [
        (0x0590, 0x05FF, ["Noto Sans Hebrew", "Segoe UI", "Arial Hebrew"]),
        (0x0600, 0x08FF, ["Noto Sans Arabic", "Noto Naskh Arabic", "Segoe UI", "Geeza Pro"]),
        (0x0900, 0x097F, ["Noto Sans Devanagari", "Nirmala UI", "Devanagari Sangam MN"]),
        (0x1CD0, 0x1CFF, ["Noto Sans Devanagari", "Nirmala UI", "Devanagari Sangam MN"]),
        (0x2E80, 0x9FFF, ["Noto Sans CJK SC", "Noto Sans SC", "Microsoft YaHei", "PingFang SC", "WenQuanYi Micro Hei"]),
        (0xA8E0, 0xA8FF, ["Noto Sans Devanagari", "Nirmala UI"]),
        (0xF900, 0xFAFF, ["Noto Sans CJK SC", "Noto Sans SC", "Microsoft YaHei", "PingFang SC"]),
        (0xFB50, 0xFDFF, ["Noto Sans Arabic", "Noto Naskh Arabic", "Segoe UI", "Geeza Pro"]),
        (0xFE70, 0xFEFE, ["Noto Sans Arabic", "Noto Naskh Arabic", "Segoe UI", "Geeza Pro"]),
        (0xFF00, 0xFFEF, ["Noto Sans CJK SC", "Noto Sans SC", "Microsoft YaHei", "PingFang SC"]),
    ];

    /// <summary>
    /// Tried in this order after the script's own families, or straight away for characters outside
    /// the ranges above.
    /// </summary>
    static readonly string[] anythingElse =
        ["Noto Sans", "DejaVu Sans", "Noto Sans Symbols", "Noto Sans Symbols2", "Noto Sans Math", "Noto Sans CJK SC",
            "Segoe UI Symbol", "Arial Unicode MS"];

    static readonly ConcurrentDictionary<(string, FontStyle), FontFace?> faces = new();
    static readonly ConcurrentDictionary<(int, FontStyle), FontFace?> byCharacter = new();
    /// <summary>
    /// Filled by the first search that gets as far as the files, so the folders are walked once at
    /// most.
    /// </summary>
    static readonly Lazy<string[]> files = new(ListFiles);

    /// <summary>The face that draws a character which the text's own font lacks; null when no font here has it.</summary>
    public static FontFace? For(int codepoint, FontStyle style) => byCharacter.GetOrAdd((codepoint, style), static key =>
    {
        var (codepoint, style) = key;
        // U+05D0 lies in the first range, so "Noto Sans Hebrew", "Segoe UI" and "Arial Hebrew"
        // come before the general list.
        var families = scripts.Where(s => codepoint >= s.First && codepoint <= s.Last).SelectMany(s => s.Families);
        foreach (var family in families.Concat(anythingElse))
            if (Open(family, style) is { } face && face.Has(codepoint)) return face;
        return SKFontManager.Default.MatchCharacter(codepoint) is { GlyphCount: > 0 } match ? FontFace.Open(match, style) : null;
    });

    public static FontFace? Open(string family, FontStyle style) => faces.GetOrAdd((family, style), static key =>
    {
        var (family, style) = key;
        // A family with only a regular file still serves bold: the third try opens that file but
        // passes on the wanted style. For Normal it would repeat the second try.
        return FromManager(family, style) ?? FromFiles(family, style)
            ?? (style == FontStyle.Normal ? null : FromFiles(family, FontStyle.Normal, style));
    });

    static FontFace? FromManager(string family, FontStyle style)
    {
        var wanted = new SKFontStyle(
            style.HasFlag(FontStyle.Bold) ? SKFontStyleWeight.Bold : SKFontStyleWeight.Normal, SKFontStyleWidth.Normal,
            style.HasFlag(FontStyle.Italic) ? SKFontStyleSlant.Italic : SKFontStyleSlant.Upright);
        // The manager may answer with a substitute for a family that it lacks. Comparing the names
        // turns that into null, so the files get their turn.
        return SKFontManager.Default.MatchFamily(family, wanted) is { GlyphCount: > 0 } match && SameName(match.FamilyName, family)
            ? FontFace.Open(match, style) : null;
    }

    // The Skia build for Linux that needs nothing installed knows no system fonts either, so their files are found by name:
    // "Noto Sans Arabic" is NotoSansArabic-Regular.ttf, "Noto Sans CJK SC" one of the fonts inside NotoSansCJK-Regular.ttc.
    static FontFace? FromFiles(string family, FontStyle file, FontStyle? style = null)
    {
        var name = family.Replace(" ", "");
        foreach (var path in files.Value)
        {
            // "NotoSansArabic-Regular" gives two parts. "DejaVuSans" gives one and counts as
            // regular.
            var parts = Path.GetFileNameWithoutExtension(path).Split('-');
            var collection = path.EndsWith(".ttc", StringComparison.OrdinalIgnoreCase);
            if (parts.Length > 2 || !StyleIs(parts.ElementAtOrDefault(1), file)) continue;
            // A collection's file name need only begin the family's: "NotoSansCJK" fits
            // "NotoSansCJKSC". Which font inside is meant is settled below by its own name.
            if (collection ? !name.StartsWith(parts[0], StringComparison.OrdinalIgnoreCase) : !SameName(parts[0], name)) continue;
            for (var i = 0; i < (collection ? 16 : 1); i++)
            {
                using var inside = SKTypeface.FromFile(path, i);
                // Behind the last font of a collection nothing opens, and the search goes on with
                // the next file.
                if (inside is not { GlyphCount: > 0 }) break;
                if (SameName(inside.FamilyName, family)) return FontFace.Open(path, i, style ?? file);
            }
        }
        return null;
    }

    static bool SameName(string a, string b) => a.Equals(b, StringComparison.OrdinalIgnoreCase);

    static bool StyleIs(string? written, FontStyle style) =>
        SameName(written ?? "Regular", style == FontStyle.Normal ? "Regular" : style.ToString());

    static string[] ListFiles()
    {
        // Elsewhere the list stays empty, and only the font manager can find a family.
        if (!OperatingSystem.IsLinux()) return [];
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        IEnumerable<string> folders = ["/usr/share/fonts", "/usr/local/share/fonts", $"{home}/.local/share/fonts", $"{home}/.fonts"];
        var all = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        // The first file that fits wins, so sorting makes the choice independent of the order in
        // which the folders list their files.
        return [.. folders.Where(Directory.Exists)
            .SelectMany(f => Directory.EnumerateFiles(f, "*.?t?", all))
            .Where(f => Path.GetExtension(f).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc")
            .Order(StringComparer.Ordinal)];
    }
}
