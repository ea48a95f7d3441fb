using System.Text;

namespace Quendrix.Engine;

/// <summary>
/// The preferences on the disk, with a second copy. A broken file is kept under another name, and the copy takes its place.
/// The copy is also read while another program holds the file.
/// </summary>
sealed class PreferenceFile(string file)
{
    const UnixFileMode OwnerFolder = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    readonly string file = Path.GetFullPath(file);
    readonly PatientReader reader = new();

    string Copy => file + ".copy";

    public bool Exists => File.Exists(file) || File.Exists(Copy);

    /// <summary>Other programs held both when they were read, so that their values are still unknown. Nothing may replace them.</summary>
    public bool IsUnread { get; private set; }

    public Dictionary<string, PreferenceValue> Read()
    {
        IsUnread = false;
        var json = Load(file) ?? Load(Copy) ?? new Json();
        IsUnread &= json.Count == 0;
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

    Json? Load(string file)
    {
        if (!File.Exists(file)) return null;
        try
        {
            // An error message of the parser holds places, never content: some values are secrets.
            if (Json.Parse(reader.ReadText(file)) is { IsObject: true } json) return json;
            PutAside(file, "it holds no object");
        }
        catch (IOException e) when (FileResult.IsHeld(e))
        {
            Log.Warning($"Another program holds the preferences in \"{file}\"");
            IsUnread = true;
        }
        catch (Exception e) when (FileResult.IsExpected(e) || e is JsonParseException)
        {
            PutAside(file, e.Message);
        }
        return null;
    }

    static void PutAside(string file, string problem)
    {
        Log.Warning($"The preferences in \"{file}\" can't be read: {problem}");
        try
        {
            File.Move(file, file + ".broken", overwrite: true);
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            Log.Warning($"Can't put \"{file}\" aside: {e.Message}");
        }
    }
}
