/*
 * Turns a tree into JSON text, compact or indented, by appending to one StringBuilder. Write picks
 * the form by kind, and WriteContainer calls it again for each child with a level one deeper, or
 * with -1 throughout for compact text. Texts and names of members pass through WriteText, which
 * escapes them; numbers and switches go out as AsText gives them.
 */
using System.Buffers;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

namespace Quendrix.Engine;

static class JsonWriter
{
    /// <summary>
    /// The quote, the backslash and the control characters up to U+001F, which JSON doesn't allow
    /// bare inside a text.
    /// </summary>
    static readonly SearchValues<char> special = SearchValues.Create(
        "\"\\\0\u0001\u0002\u0003\u0004\u0005\u0006\a\b\t\n\v\f\r\u000E\u000F"
        + "\u0010\u0011\u0012\u0013\u0014\u0015\u0016\u0017\u0018\u0019\u001A\u001B\u001C\u001D\u001E\u001F");

    public static string Write(Json json, bool indented)
    {
        // A missing root gives an empty text, but a missing item inside an array is written as
        // null, so the places of the others hold.
        if (!json.Exists) return "";
        var text = new StringBuilder();
        Write(text, json, indented ? 0 : -1);
        return text.ToString();
    }

    // A level below 0 writes everything into one line.
    static void Write(StringBuilder text, Json json, int level)
    {
        switch (json.Kind)
        {
            case JsonKind.Text: WriteText(text, json.AsText()); break;
            case JsonKind.Null or JsonKind.Missing: text.Append("null"); break;
            case JsonKind.Array or JsonKind.Object: WriteContainer(text, json, level); break;
            default: text.Append(json.AsText()); break;
        }
    }

    static void WriteContainer(StringBuilder text, Json json, int level)
    {
        // A tree that holds itself must end as an exception, not as the end of the program.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        var inner = level < 0 ? -1 : level + 1;
        text.Append(json.IsArray ? '[' : '{');
        for (var i = 0; i < json.Count; i++)
        {
            if (i > 0) text.Append(',');
            NewLine(text, inner);
            if (json.IsArray) Write(text, json.Items[i], inner);
            else
            {
                // Goes by position, not by name: the indexer by name would raise Asked for each
                // member written.
                var (name, value) = json.Members[i];
                WriteText(text, name);
                text.Append(level < 0 ? ":" : ": ");
                Write(text, value, inner);
            }
        }
        // The closing bracket returns to the outer level; an empty container stays "[]" or "{}".
        if (json.Count > 0) NewLine(text, level);
        text.Append(json.IsArray ? ']' : '}');
    }

    static void NewLine(StringBuilder text, int level)
    {
        if (level >= 0) text.Append('\n').Append(' ', level * 2);
    }

    static void WriteText(StringBuilder text, ReadOnlySpan<char> value)
    {
        text.Append('"');
        // Copies the run before each special character in one piece: a"b becomes a, then \", then
        // b.
        while (value.IndexOfAny(special) is >= 0 and var length)
        {
            text.Append(value[..length]);
            WriteEscape(text, value[length]);
            value = value[(length + 1)..];
        }
        text.Append(value).Append('"');
    }

    static void WriteEscape(StringBuilder text, char c)
    {
        text.Append('\\');
        switch (c)
        {
            case '"' or '\\': text.Append(c); break;
            case '\n': text.Append('n'); break;
            case '\t': text.Append('t'); break;
            case '\r': text.Append('r'); break;
            default: text.Append('u').Append(((int)c).ToString("x4", CultureInfo.InvariantCulture)); break;
        }
    }
}
