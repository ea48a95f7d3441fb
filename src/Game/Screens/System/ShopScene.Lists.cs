namespace Quendrix;

/// <summary>The songs and audio stories on offer. Tasks add what they know to the new lists.</summary>
public partial class ShopScene
{
    public static List<string> MusicListNew = [], StoryListNew = [], musicListCurrent = [], storyListCurrent = [];

    /// <summary>Brings the current lists in line with the new ones. True when there is other music than before.</summary>
    public static bool UpdateMediaLists(bool loadFromDisk)
    {
        if (loadFromDisk)
        {
            MusicListNew = Load("musicList");
            StoryListNew = Load("storyList");
        }
        Update(ref storyListCurrent, StoryListNew, "storyList");
        return Update(ref musicListCurrent, MusicListNew, "musicList");
    }

    static bool Update(ref List<string> current, List<string> offered, string key)
    {
        List<string> updated = [.. current.Intersect(offered), .. offered.Except(current)];
        if (updated.SequenceEqual(current)) return false;
        current = updated;
        Installation.Preferences.SetText(key, string.Concat(updated.Select(path => path + " ")));
        return true;
    }

    static List<string> Load(string key) => [.. Installation.Preferences.GetText(key).Split(' ', StringSplitOptions.RemoveEmptyEntries)];
}
