using System.Text;

namespace Quendrix.Engine;

/// <summary>
/// The preferences on the disk, with a second copy. A broken file is kept under another name, and
/// the copy takes its place.
/// </summary>
sealed class PreferenceFile(string file)
{
    const UnixFileMode OwnerFolder = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    readonly string file = Path.GetFullPath(file);

    string Copy => file + ".copy";

    public bool Exists => File.Exists(file) || File.Exists(Copy);

    public Dictionary<string, PreferenceValue> Read()
    {
        var json = Load(file) ?? Load(Copy) ?? new Json();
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

    static Json? Load(string file)
    {
        if (!File.Exists(file)) return null;
        try
        {
            // An error message of the parser holds places, never content: some values are secrets.
            if (Json.Parse(File.ReadAllText(file)) is { IsObject: true } json) return json;
            PutAside(file, "it holds no object");
        }
        catch (Exception e) when (FileResult.IsExpected(e) || e is JsonParseException)
        {
            PutAside(file, e.Message);
        }
        return null;
    }

    static void PutAside(string file, string problem)
    {
        Log.Warning($"The preferences in \"{file}\" can't be read and are put aside: {problem}");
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
