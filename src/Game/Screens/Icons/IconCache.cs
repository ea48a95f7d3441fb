namespace Quendrix;

/// <summary>Keeps the pictures of the lessons that were in sight last, so that nothing blinks on coming home, and frees the others.</summary>
static class IconCache
{
    const int Most = 24;

    /// <summary>The one that was used last comes last.</summary>
    static readonly List<(string Path, Picture Picture)> kept = [];

    public static Picture? Find(string path)
    {
        int at = kept.FindLastIndex(entry => entry.Path == path);
        if (at < 0) return null;
        var found = kept[at];
        kept.RemoveAt(at);
        kept.Add(found);
        return found.Picture;
    }

    public static void Keep(string path, Picture picture)
    {
        kept.Add((path, picture));
        if (kept.Count <= Most || Features.HasFlag("disableUnloadIcons")) return;
        var shown = QuendrixController.objectsTrf.GetAllBelow<IconPicture>(inactiveToo: true)
            .Select(icon => icon.Picture).Append(picture).ToHashSet();
        foreach (var unused in kept.Where(entry => !shown.Contains(entry.Picture)).Take(kept.Count - Most).ToArray())
        {
            kept.RemoveAll(entry => entry.Picture == unused.Picture);
            unused.Picture.Free();
        }
    }
}
