using System.Text;

namespace Quendrix.Engine;

/// <summary>
/// The preferences on the disk, with a second copy. A damaged file is kept under another name, and the copy takes its place.
/// The copy is also read while another program holds the file, or the disk fails.
/// </summary>
sealed class PreferenceFile(string file)
{
    const UnixFileMode OwnerFolder = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    readonly string file = Path.GetFullPath(file);
    readonly PatientReader reader = new();

    string Copy => file + ".copy";

    public bool Exists => DataFolder.IsThere(file) || DataFolder.IsThere(Copy);

    /// <summary>Neither could be read, and one of them is still there: its values are unknown, and nothing may replace them.</summary>
    public bool IsUnread { get; private set; }

    public Dictionary<string, PreferenceValue> Read()
    {
        bool isUnread = false;
        var json = Load(file, ref isUnread) ?? Load(Copy, ref isUnread) ?? new Json();
        IsUnread = isUnread && json.Count == 0;
        var values = new Dictionary<string, PreferenceValue>(StringComparer.Ordinal);
        foreach (var (key, value) in json.Members)
            if (PreferenceValue.From(value) is { } known) values[key] = known;
        return values;
    }

    public bool Write(Json json)
    {
        try
        {
            var folder = Path.GetDirectoryName(file)!;
            if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
            else Directory.CreateDirectory(folder, OwnerFolder);

            var content = Encoding.UTF8.GetBytes(json.ToIndentedString());
            WholeFile.Write(file, content, ownerOnly: true);
            WholeFile.Write(Copy, content, ownerOnly: true);
            return true;
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            Log.Warning($"Can't save the preferences: {e.Message}");
            return false;
        }
    }

    Json? Load(string file, ref bool isUnread)
    {
        if (!DataFolder.IsThere(file)) return null;
        string problem = "it holds no object";
        bool isHeld = false;
        try
        {
            // An error message of the parser holds places, never content: some values are secrets.
            if (Json.Parse(reader.ReadText(file)) is { IsObject: true } json) return json;
        }
        catch (Exception e) when (FileResult.IsExpected(e) || e is JsonParseException)
        {
            (problem, isHeld) = (e.Message, FileResult.IsHeld(e));
        }
        Log.Warning($"The preferences in \"{file}\" can't be read: {problem}");
        isUnread |= isHeld || !TrySetAside(file);
        return null;
    }

    static bool TrySetAside(string file)
    {
        try
        {
            File.Move(file, file + DataFolder.Damaged, overwrite: true);
            return true;
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            Log.Warning($"Can't set \"{file}\" aside: {e.Message}");
            return false;
        }
    }
}
