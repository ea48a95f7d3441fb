using System.Text;
using System.Text.Json;

namespace Quendrix.Packing;

/// <summary>In which line of its file each member and item of a JSON tree stands.</summary>
sealed class JsonLines
{
    readonly Dictionary<(Json Parent, string Name), int> lines = [];
    readonly Dictionary<Json, int> starts = [];
    readonly byte[] text;
    int line = 1, counted;

    /// <param name="tree">Read from the text; there may be more in it.</param>
    /// <param name="onDouble">Called for each name that an object has twice, with its line.</param>
    public JsonLines(string text, Json tree, Action<string, int> onDouble)
    {
        this.text = Encoding.UTF8.GetBytes(text);
        var reader = new Utf8JsonReader(WithoutBreaksInTexts());
        reader.Read();
        Read(ref reader, tree, onDouble);
    }

    public IEnumerable<((Json Parent, string Name) Member, int Line)> Members =>
        from entry in lines where entry.Key.Parent.IsObject select (entry.Key, entry.Value);

    /// <summary>Items are named by their number. For what is missing, the line in which its parent begins; 0 when that stands nowhere.</summary>
    public int Of(Json parent, string name) => lines.TryGetValue((parent, name), out int found) ? found : starts.GetValueOrDefault(parent);
    public int Of(Json parent, int index) => Of(parent, $"{index}");

    /// <summary>The game forgives line feeds and tabs inside a text, but this reader doesn't.</summary>
    byte[] WithoutBreaksInTexts()
    {
        byte[] copy = [.. text];
        bool isInText = false;
        for (int i = 0; i < copy.Length; i++)
            if (copy[i] == '"') isInText = !isInText;
            else if (isInText && copy[i] == '\\') i++;
            else if (isInText && copy[i] < ' ') copy[i] = (byte)' ';
        return copy;
    }

    void Read(ref Utf8JsonReader reader, Json node, Action<string, int> onDouble)
    {
        if (node.IsObject || node.IsArray) starts.TryAdd(node, LineAt(reader.TokenStartIndex));
        if (reader.TokenType == JsonTokenType.StartObject)
            while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
            {
                var name = reader.GetString()!;
                if (node.Exists && !lines.TryAdd((node, name), LineAt(reader.TokenStartIndex))) onDouble(name, line);
                reader.Read();
                Read(ref reader, node[name], onDouble);
            }
        else if (reader.TokenType == JsonTokenType.StartArray)
            for (int i = 0; reader.Read() && reader.TokenType != JsonTokenType.EndArray; i++)
            {
                lines[(node, $"{i}")] = LineAt(reader.TokenStartIndex);
                Read(ref reader, node[i], onDouble);
            }
    }

    // Positions must come in rising order.
    int LineAt(long position)
    {
        line += text.AsSpan(counted, (int)position - counted).Count((byte)'\n');
        counted = (int)position;
        return line;
    }
}
