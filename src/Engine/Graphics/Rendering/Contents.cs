using System.Runtime.InteropServices;

namespace Quendrix.Engine;

/// <summary>What makes up a picture, so that two can be compared without drawing them.</summary>
sealed class Contents
{
    /// <summary>Areas are parts of the picture's width and height, from its lower left corner.</summary>
    public static readonly Rect Whole = new(0, 0, 1, 1);

    /// <summary>A visual in one place and with one look. It draws nothing outside its area.</summary>
    public readonly record struct Entry(int Id, int PlaceVersion, int LookVersion, Rect Area, bool IsIndivisible = false);

    /// <summary>All that may change any pixel: the size, cameras, masks and textures.</summary>
    public Signature Setting { get; set; }

    /// <summary>In drawing order.</summary>
    public List<Entry> Entries { get; } = [];

    public void CopyFrom(Contents other)
    {
        Setting = other.Setting;
        Entries.Clear();
        Entries.AddRange(other.Entries);
    }

    /// <summary>The area, and all of each indivisible visual that it would cut.</summary>
    public Rect WithoutCuts(Rect area)
    {
        for (var i = 0; i < Entries.Count; i++)
        {
            if (!Entries[i].IsIndivisible || !IsCut(Entries[i].Area, area)) continue;
            area = area.Union(Entries[i].Area);
            // The larger area may cut others.
            i = -1;
        }
        return area;
    }

    static bool IsCut(in Rect thing, in Rect by)
    {
        const float tolerance = 1e-5f;
        return thing.Overlaps(by) && (thing.Left < by.Left - tolerance || thing.Right > by.Right + tolerance
            || thing.Bottom < by.Bottom - tolerance || thing.Top > by.Top + tolerance);
    }

    /// <summary>The area outside which both pictures are equal; null when they are equal everywhere.</summary>
    public Rect? DifferenceTo(Contents other)
    {
        if (Setting != other.Setting) return Whole;
        Span<Entry> mine = CollectionsMarshal.AsSpan(Entries), theirs = CollectionsMarshal.AsSpan(other.Entries);
        Rect? area = null;
        // Visuals that came or went shift the rest, so the lists are matched from both ends.
        while (mine.Length > 0 && theirs.Length > 0 && mine[0].Id == theirs[0].Id)
        {
            Compare(mine[0], theirs[0]);
            mine = mine[1..];
            theirs = theirs[1..];
        }
        while (mine.Length > 0 && theirs.Length > 0 && mine[^1].Id == theirs[^1].Id)
        {
            Compare(mine[^1], theirs[^1]);
            mine = mine[..^1];
            theirs = theirs[..^1];
        }
        foreach (var entry in mine) Add(entry.Area);
        foreach (var entry in theirs) Add(entry.Area);
        return area;

        void Compare(in Entry a, in Entry b)
        {
            if (a.PlaceVersion != b.PlaceVersion || a.LookVersion != b.LookVersion) Add(a.Area.Union(b.Area));
        }

        void Add(Rect changed) => area = area?.Union(changed) ?? changed;
    }
}
