using System.Threading;

namespace Quendrix.Engine;

/// <summary>
/// Small values under text keys that outlive the program: whole numbers, floats and texts. Lies in one file that only
/// its owner may read, and saves itself soon after a change; call <see cref="Save"/> when the program ends.
/// </summary>
public sealed class Preferences : IDisposable
{
    // Soon enough that a crash costs nothing that a child noticed, and counters don't keep the disk busy.
    static readonly TimeSpan afterChange = TimeSpan.FromSeconds(0.2), betweenSaves = TimeSpan.FromSeconds(2);

    readonly PreferenceFile file;
    readonly Dictionary<string, PreferenceValue> values = new(StringComparer.Ordinal);
    readonly Lock access = new(), saving = new();
    readonly Timer timer;
    long lastSave;
    bool isChanged;

    /// <param name="claim">Of the file's folder: follows it to another name.</param>
    public Preferences(string file, FolderClaim? claim = null)
    {
        this.file = new PreferenceFile(file, claim);
        IsNew = !this.file.Exists;
        timer = new Timer(_ => Save());
        Read();
    }

    /// <summary>There was no file when they were opened, not even a damaged one: the program was never used here.</summary>
    public bool IsNew { get; }

    /// <summary>Their file is there and can't be read yet. As soon as it can, its values count again.</summary>
    public bool IsUnread { get; private set; }

    /// <summary>A key that is missing, or holds a value of another type, gives the fallback. So do the other two.</summary>
    public int GetInt(string key, int fallback = 0) =>
        Get(key) is { Type: PreferenceType.Int } value ? value.Bits : fallback;

    public float GetFloat(string key, float fallback = 0) =>
        Get(key) is { Type: PreferenceType.Float } value ? BitConverter.Int32BitsToSingle(value.Bits) : fallback;

    public string GetText(string key, string fallback = "") => Get(key)?.Text ?? fallback;

    public void SetInt(string key, int value) => Set(key, PreferenceValue.Of(value));
    public void SetFloat(string key, float value) => Set(key, PreferenceValue.Of(value));
    public void SetText(string key, string value) => Set(key, PreferenceValue.Of(value));

    public bool Exists(string key) => Get(key) != null;

    public void Delete(string key)
    {
        lock (access)
            if (values.Remove(key)) Changed();
    }

    public void DeleteAll()
    {
        lock (access)
        {
            if (values.Count == 0) return;
            values.Clear();
            Changed();
        }
    }

    /// <summary>Writes what changed at once. False when the disk refused it: then it is tried again later.</summary>
    public bool Save()
    {
        lock (saving)
        {
            var json = new Json();
            if (IsUnread) Read();
            lock (access)
            {
                if (!isChanged) return true;
                foreach (var (key, value) in values) json[key] = value.ToJson();
                isChanged = false;
                lastSave = Environment.TickCount64;
            }
            if (file.Write(json)) return true;
            lock (access) Changed();
            return false;
        }
    }

    public void Dispose()
    {
        timer.Dispose();
        Save();
    }

    PreferenceValue? Get(string key)
    {
        lock (access) return values.TryGetValue(key, out var value) ? value : null;
    }

    void Set(string key, PreferenceValue value)
    {
        lock (access)
        {
            if (values.TryGetValue(key, out var old) && old == value) return;
            values[key] = value;
            Changed();
        }
    }

    void Read()
    {
        var stored = file.Read(out var meanwhile);
        lock (access)
        {
            foreach (var (key, value) in meanwhile) values.TryAdd(key, value);
            // What was set without them began from nothing: counters, the level.
            foreach (var (key, value) in stored) values[key] = value;
            IsUnread = file.IsUnread;
            if (IsUnread)
            {
                lastSave = Environment.TickCount64;
                SaveLater();
            }
            else if (meanwhile.Count > 0) Changed();
        }
    }

    void Changed()
    {
        if (isChanged) return;
        isChanged = true;
        SaveLater();
    }

    void SaveLater()
    {
        var rest = betweenSaves.TotalMilliseconds - (Environment.TickCount64 - lastSave);
        timer.Change((long)Math.Max(afterChange.TotalMilliseconds, rest), Timeout.Infinite);
    }
}
