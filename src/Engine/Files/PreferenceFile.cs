using System.Text;

namespace Quendrix.Engine;

/// <summary>
/// The preferences on the disk, with a second copy. A damaged file is kept under another name, and the copy takes its place.
/// The copy is also read while the file can't be read. While that holds for both, nothing takes their place: what is set meanwhile lies
/// in a file of its own.
/// </summary>
sealed class PreferenceFile(string file, FolderClaim? claim)
{
    const UnixFileMode OwnerFolder = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    readonly PatientReader reader = new(isBesideFrames: true);
    bool isMeanwhileUnread;

    string Main => claim is null ? Path.GetFullPath(file) : Path.Join(claim.Folder, Path.GetFileName(file));
    string Copy => Main + ".copy";
    string Meanwhile => Main + ".meanwhile";

    public bool Exists => DataFolder.IsThere(Main) || DataFolder.IsThere(Copy);

    /// <summary>Neither could be read, and one of them is still there: its values are unknown.</summary>
    public bool IsUnread { get; private set; }

    /// <param name="meanwhile">What was set while neither could be read.</param>
    public Dictionary<string, PreferenceValue> Read(out Dictionary<string, PreferenceValue> meanwhile)
    {
        bool isUnread = isMeanwhileUnread = false;
        meanwhile = ValuesOf(Load(Meanwhile, ref isMeanwhileUnread));
        var json = Load(Main, ref isUnread) ?? Load(Copy, ref isUnread);
        IsUnread = isUnread && json is null;
        return ValuesOf(json);
    }

    public bool Write(Json json)
    {
        if (IsUnread && isMeanwhileUnread || claim is { IsFolderGone: true }) return false;
        try
        {
            var folder = Path.GetDirectoryName(Main)!;
            if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
            else Directory.CreateDirectory(folder, OwnerFolder);

            var content = Encoding.UTF8.GetBytes(json.ToIndentedString());
            foreach (string place in IsUnread ? [Meanwhile] : (string[])[Main, Copy]) WholeFile.Write(place, content, ownerOnly: true);
            if (!IsUnread && !isMeanwhileUnread) File.Delete(Meanwhile);
            return true;
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            Log.Warning($"Can't save the preferences: {e.Message}");
            return false;
        }
    }

    static Dictionary<string, PreferenceValue> ValuesOf(Json? json)
    {
        var values = new Dictionary<string, PreferenceValue>(StringComparer.Ordinal);
        foreach (var (key, value) in (json ?? Json.Missing).Members)
            if (PreferenceValue.From(value) is { } known) values[key] = known;
        return values;
    }

    Json? Load(string file, ref bool isUnread)
    {
        if (!DataFolder.IsThere(file)) return null;
        try
        {
            if (Json.TryParse(reader.ReadText(file), out var json) && json.IsObject) return json;
            File.Move(file, file + DataFolder.EndingAside(file), overwrite: true);
            Log.Warning($"The preferences in \"{file}\" are damaged and set aside");
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            // It is tried again and again.
            if (!IsUnread) Log.Warning($"The preferences in \"{file}\" can't be read: {e.Message}");
            isUnread = true;
        }
        return null;
    }
}
