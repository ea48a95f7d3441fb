using System.Globalization;

namespace Quendrix;

/// <summary>Lists that outlive the program, such as the lessons that were bought: see <see cref="ListFile"/> for their form.</summary>
public static partial class Storage
{
    public static FileResult SaveListBinary(IEnumerable<int> list, string path) => WriteBytes(path, ListFile.Write([.. list]));
    public static FileResult SaveListBinary(IEnumerable<string> list, string path) => WriteBytes(path, ListFile.Write([.. list]));

    /// <summary>False when there was nothing in it.</summary>
    public static bool LoadListBinary(string path, out List<int> list) => Load(path, ListFile.ReadNumbers, out list);
    public static bool LoadListBinary(string path, out List<string> list) => Load(path, ListFile.ReadTexts, out list);

    /// <summary>For a list that a child would miss, and that only grows: it is joined with what is stored, in two copies.</summary>
    /// <returns>False when neither of them holds it now. One that can't be read stays as it is.</returns>
    public static bool SaveListWithCopy(IEnumerable<int> list, string path)
    {
        var file = ListFile.Write([.. ReadCopies(path).Union(list)]);
        return CopiesOf(path).Count(HoldsIt) > 0;

        bool HoldsIt(string copy)
        {
            byte[]? old = ReadBytes(copy, out bool isHeld);
            if (isHeld || old is not null && !ListFile.IsWhole(old) && !Installation.Data.SetAside(copy)) return false;
            return old.AsSpan().SequenceEqual(file) || WriteBytes(copy, file);
        }
    }

    /// <summary>A damaged or missing copy is replaced; what was there is kept under another name.</summary>
    public static List<int> LoadListWithCopy(string path)
    {
        var list = ReadCopies(path);
        if (list.Count > 0) SaveListWithCopy(list, path);
        return list;
    }

    /// <summary>What the copies hold together. Where none is whole, that is what is left of them.</summary>
    static List<int> ReadCopies(string path)
    {
        string[] whole = [.. CopiesOf(path).Where(copy => ListFile.IsWhole(ReadBytes(copy)))];
        return [.. (whole is [] ? CopiesOf(path) : whole).SelectMany(copy => LoadListBinary(copy, out List<int> numbers) ? numbers : []).Distinct()];
    }

    static string[] CopiesOf(string path) => [path, path + ".copy"];

    /// <summary>A list that belongs to a language, whoever plays. None of them holds anything that a child would miss.</summary>
    public static FileResult SerealizeListInResult(string fileName, string language, IEnumerable<int> list) =>
        WriteFetched(CommonList(fileName, language), ListFile.Write([.. list]));
    public static FileResult SerealizeListInResult(string fileName, string language, IEnumerable<string> list) =>
        WriteFetched(CommonList(fileName, language), ListFile.Write([.. list]));
    public static bool DeSerealizeListInResult(string fileName, string language, out List<int> list) =>
        LoadListBinary(ListToRead(fileName, language), out list);
    public static bool DeSerealizeListInResult(string fileName, string language, out List<string> list) =>
        LoadListBinary(ListToRead(fileName, language), out list);

    static string CommonList(string fileName, string language) => $"{GetResultCommonPathByLanguage(language)}/{fileName}";

    // The first versions kept a list for each child.
    static string ListToRead(string fileName, string language) =>
        CommonList(fileName, language) is var common && FileExists(common) ? common : $"{GetResultPathByLanguage(language)}/{fileName}";

    static bool Load<T>(string path, Func<byte[], List<T>> read, out List<T> list)
    {
        list = [];
        if (ReadBytes(path) is not { } file) return false;
        try
        {
            list = read(file);
        }
        catch (Exception e) when (e is IOException or FormatException)
        {
            Dbg.LogWarning($"The list \"{path}\" can't be read: {e.Message}");
        }
        return list.Count > 0;
    }

    /// <summary>A picture as the first versions saved it; null when the file is missing or broken.</summary>
    public static byte[]? DeserializeBytes(string path) => Load(path, ListFile.ReadBytes, out var bytes) ? [.. bytes] : null;

    /// <summary>As {"12":"text"}.</summary>
    public static FileResult SaveDictAsJson(Dictionary<int, string> dictObj, string path)
    {
        var json = new Json();
        foreach (var (key, value) in dictObj) json[key.ToString(CultureInfo.InvariantCulture)] = value;
        return WriteString(path, json.ToString());
    }

    public static Dictionary<int, string> LoadDictAsJson(string path)
    {
        var loaded = new Dictionary<int, string>();
        if (!Json.TryParse(ReadString(path), out var json)) Dbg.LogWarning($"\"{path}\" is missing or no JSON.");
        foreach (var (key, value) in json.Members)
            if (int.TryParse(key, CultureInfo.InvariantCulture, out int number)) loaded[number] = value.AsText();
        return loaded;
    }
}
