using System.Text;

namespace Quendrix.Packing;

/// <summary>A text file as its author saved it.</summary>
static class SourceText
{
    static readonly UTF8Encoding strict = new(false, throwOnInvalidBytes: true);

    /// <summary>Null, and reported, when its letters can't be read.</summary>
    public static string? Read(string file, Mistakes mistakes)
    {
        var bytes = File.ReadAllBytes(file);
        try
        {
            strict.GetCharCount(bytes);
            return File.ReadAllText(file);
        }
        catch (DecoderFallbackException e)
        {
            int line = 1 + bytes.AsSpan(0, Math.Clamp(e.Index, 0, bytes.Length)).Count((byte)'\n');
            mistakes.Add(file, line, "This line has letters that can't be read: save the file with the encoding UTF-8");
            return null;
        }
    }
}
