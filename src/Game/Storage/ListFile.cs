using System.Buffers.Binary;
using System.Text;

namespace Quendrix;

/// <summary>
/// One array in the published binary format MS-NRBF, in which all versions of the game keep their lists. Only arrays of
/// whole numbers, texts and bytes are known: nothing else can come out of a file.
/// </summary>
static class ListFile
{
    // The kinds of records, and of the values in a plain array.
    const byte Text = 6, Reference = 9, Null = 10, End = 11, FewNulls = 13, ManyNulls = 14, PlainArray = 15, TextArray = 17;
    const byte ByteValues = 2, IntValues = 8;

    /// <summary>The format's version, and the id of the array.</summary>
    static readonly byte[] header = [0, 1, 0, 0, 0, 0xFF, 0xFF, 0xFF, 0xFF, 1, 0, 0, 0, 0, 0, 0, 0];

    public static byte[] Write(int[] numbers) => Write(PlainArray, numbers.Length, file =>
    {
        file.Write(IntValues);
        foreach (int number in numbers) file.Write(number);
    });

    public static byte[] Write(string[] texts) => Write(TextArray, texts.Length, file =>
    {
        var ids = new Dictionary<string, int>();
        foreach (var text in texts)
            if (ids.TryGetValue(text, out int id))
            {
                file.Write(Reference);
                file.Write(id);
            }
            else
            {
                file.Write(Text);
                file.Write(ids[text] = ids.Count + 2);
                file.Write(text);
            }
    });

    /// <summary>True for a list of numbers just as it was written.</summary>
    public static bool IsWhole(byte[]? file)
    {
        try
        {
            return file is not null && HasHeader(file) && file.AsSpan().SequenceEqual(Write([.. ReadNumbers(file)]));
        }
        catch (Exception e) when (e is IOException or FormatException)
        {
            return false;
        }
    }

    /// <summary>A plain run of numbers without a header is taken too.</summary>
    public static List<int> ReadNumbers(byte[] file)
    {
        var values = HasHeader(file) ? Values(file, IntValues, sizeof(int)) : file;
        var numbers = new List<int>(values.Length / sizeof(int));
        for (; values.Length >= sizeof(int); values = values[sizeof(int)..]) numbers.Add(BinaryPrimitives.ReadInt32LittleEndian(values));
        return numbers;
    }

    public static List<byte> ReadBytes(byte[] file) =>
        HasHeader(file) ? [.. Values(file, ByteValues, 1)] : throw new FormatException("The header is missing");

    public static List<string> ReadTexts(byte[] file)
    {
        if (!HasHeader(file)) throw new FormatException("The header is missing");
        using var reader = new BinaryReader(new MemoryStream(file, header.Length, file.Length - header.Length), Encoding.UTF8);
        int count = ReadCount(reader, TextArray);
        var texts = new List<string>();
        var byId = new Dictionary<int, string>();
        while (texts.Count < count)
            switch (reader.ReadByte())
            {
                case Text:
                    int id = reader.ReadInt32();
                    texts.Add(byId[id] = reader.ReadString());
                    break;
                case Reference: texts.Add(byId.GetValueOrDefault(reader.ReadInt32(), "")); break;
                case Null: texts.Add(""); break;
                case FewNulls: AddEmpty(reader.ReadByte()); break;
                case ManyNulls: AddEmpty(reader.ReadInt32()); break;
                default: throw new FormatException("There is something else than texts in it");
            }
        return texts;

        void AddEmpty(int more) => texts.AddRange(Enumerable.Repeat("", Math.Clamp(more, 0, count - texts.Count)));
    }

    static byte[] Write(byte kind, int count, Action<BinaryWriter> writeItems)
    {
        var content = new MemoryStream();
        using var file = new BinaryWriter(content, Encoding.UTF8);
        file.Write(header);
        file.Write(kind);
        file.Write(1);
        file.Write(count);
        writeItems(file);
        file.Write(End);
        return content.ToArray();
    }

    static bool HasHeader(byte[] file) => file.AsSpan().StartsWith(header);

    // Of a file that was cut short, what is left.
    static ReadOnlySpan<byte> Values(byte[] file, byte kind, int size)
    {
        using var reader = new BinaryReader(new MemoryStream(file, header.Length, file.Length - header.Length));
        int count = ReadCount(reader, PlainArray);
        if (reader.ReadByte() != kind) throw new FormatException("It holds values of another kind");
        var values = file.AsSpan(header.Length + (int)reader.BaseStream.Position);
        return values[..(int)Math.Min(values.Length, (long)count * size)];
    }

    static int ReadCount(BinaryReader reader, byte kind)
    {
        if (reader.ReadByte() != kind) throw new FormatException("It holds no such list");
        reader.ReadInt32();
        return reader.ReadInt32() is >= 0 and var count ? count : throw new FormatException("Its length is negative");
    }
}
