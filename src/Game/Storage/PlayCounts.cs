using System.Text;

namespace Quendrix;

/// <summary>
/// How often each song, story and video was played, and when last. By the name of its file, whatever the address; what a pupil of a
/// class has heard counts under that pupil's own key, too. The file is a row of: length of the name (2 bytes), name, count (4), minutes
/// since the year 1 on the clock of the device (4).
/// </summary>
public static class PlayCounts
{
    public const string CountsFile = "/lessons/mediaPlaysCount.bytes";
    const string FormerPlace = "/mediaPlaysCount.bytes", FileWithoutTimes = "/mediaPlaysCount.byte";

    static readonly Dictionary<string, (uint Count, DateTime LastPlay)> plays = [];

    /// <summary>The file can't be read yet. It stays as it is until the new counts can be added to it.</summary>
    static bool isUnread;

    static DateTime Now => Clock.UtcNow().ToLocalTime();

    public static int GetPlayCount(string key) => (int)plays.GetValueOrDefault(key).Count;

    /// <summary>A file that was never played counts as just played.</summary>
    public static TimeSpan GetTimeSinceLastPlay(string key) =>
        plays.TryGetValue(key, out var known) ? Now - known.LastPlay : TimeSpan.Zero;

    public static void RefreshLastPlayTime(string key) => SetPlayCount(key, GetPlayCount(key));

    public static void SetPlayCount(string key, int val)
    {
        if (key == "") return;
        plays[key] = ((uint)val, Now);
        SavePlaysCount();
    }

    /// <summary>False when they could not be written.</summary>
    public static bool SavePlaysCount()
    {
        if (isUnread && Storage.ReadBytes(CountsFile, out isUnread) is { } stored) Read(stored, hasTimes: true);
        if (isUnread) return false;
        var bytes = new MemoryStream();
        var file = new BinaryWriter(bytes);
        foreach (var (key, (count, lastPlay)) in plays)
        {
            var name = Encoding.UTF8.GetBytes(key);
            file.Write((ushort)name.Length);
            file.Write(name);
            file.Write(count);
            file.Write((uint)(lastPlay.Ticks / TimeSpan.TicksPerMinute));
        }
        return Storage.WriteFetched(CountsFile, bytes.ToArray());
    }

    /// <summary>False when nothing was remembered.</summary>
    public static bool LoadPlaysCount()
    {
        plays.Clear();
        // The old file goes only when the new one is written: the disk may be full.
        if (Storage.ReadBytes(FileWithoutTimes) is { } old)
        {
            Read(old, hasTimes: false);
            if (SavePlaysCount()) Storage.DeleteFile(FileWithoutTimes);
            return true;
        }
        if (Storage.ReadBytes(FormerPlace) is { } moved && Storage.WriteBytes(CountsFile, moved)) Storage.DeleteFile(FormerPlace);
        if (Storage.ReadBytes(CountsFile, out isUnread) is not { } bytes) return false;
        Read(bytes, hasTimes: true);
        return true;
    }

    static void Read(byte[] bytes, bool hasTimes)
    {
        using var file = new BinaryReader(new MemoryStream(bytes));
        try
        {
            while (file.BaseStream.Position < bytes.Length)
            {
                var key = Encoding.UTF8.GetString(file.ReadBytes(file.ReadUInt16()));
                uint count = file.ReadUInt32();
                var lastPlay = hasTimes ? DateTime.MinValue.AddMinutes(file.ReadUInt32()) : Now;
                plays[key] = plays.TryGetValue(key, out var later) ? (count + later.Count, later.LastPlay) : (count, lastPlay);
            }
        }
        catch (EndOfStreamException e)
        {
            Dbg.LogWarning("mediaPlaysCount.byte file has wrong size: " + e.Message);
        }
    }
}
