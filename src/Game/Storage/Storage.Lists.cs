using System.Globalization;

namespace Quendrix;

/// <summary>Lists that outlive the program, such as the lessons that were bought: see <see cref="ListFile"/> for their form.</summary>
public static partial class Storage
{
    const string Copy = ".copy";

    public static FileResult SaveListBinary(IEnumerable<int> list, string path) => WriteBytes(path, ListFile.Write([.. list]));
    public static FileResult SaveListBinary(IEnumerable<string> list, string path) => WriteBytes(path, ListFile.Write([.. list]));

    /// <summary>False when there was nothing in it.</summary>
    public static bool LoadListBinary(string path, out List<int> list) => Load(path, ListFile.ReadNumbers, out list);
    public static bool LoadListBinary(string path, out List<string> list) => Load(path, ListFile.ReadTexts, out list);

    /// <summary>For a list that a child would miss. It has a second copy.</summary>
    public static FileResult SaveListWithCopy(IEnumerable<int> list, string path)
    {
        var file = ListFile.Write([.. list]);
        var result = WriteBytes(path, file);
        if (result) WriteBytes(path + Copy, file);
        return result;
    }

    /// <summary>
    /// The copy takes the place of a damaged or missing list; what was there is kept under another name. While another program holds
    /// the list, or the disk fails, the copy is only read.
    /// </summary>
    /// <returns>False when neither could be read and the list is still there. Then nothing may take its place.</returns>
    public static bool LoadListWithCopy(string path, out List<int> list)
    {
        bool isWhole = ListFile.IsWhole(ReadBytes(path, out bool isHeld));
        string? whole = isWhole ? path : ListFile.IsWhole(ReadBytes(path + Copy)) ? path + Copy : null;
        LoadListBinary(whole ?? path, out list);
        if (isHeld || !isWhole && !Installation.Data.SetAside(path)) return whole is not null;
        if (list.Count > 0 && (!isWhole || ReadBytes(path + Copy)?.SequenceEqual(ReadBytes(path)!) != true)) SaveListWithCopy(list, path);
        return true;
    }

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
