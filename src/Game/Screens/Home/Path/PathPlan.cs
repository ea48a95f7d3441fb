namespace Quendrix;

/// <summary>
/// Lessons along a path that winds from a house at the horizon to a village. Each group has a land of its own, and a river
/// with a bridge lies between two of them.
/// </summary>
public class PathPlan : ListPlan
{
    const float FirstRow = -432, Horizon = -244, RiverRoom = 204, IconStep = 320, StandBefore = 162;

    /// <summary>Ground and sky go on beyond the ends, for a list that is pulled too far.</summary>
    const float Beyond = 1000;

    /// <summary>From the back to the front; the scenery stands between the path and the banners.</summary>
    const float GroundPosZ = 2, HorizonPosZ = 1.9f, RiverPosZ = 1.6f, PathPosZ = 1.4f, BuildingPosZ = 1, BannerPosZ = 0.3f;

    readonly List<PathRow> rows = [];
    readonly float width, half;
    readonly int columns;

    /// <param name="below">Free room after the end of the path.</param>
    public PathPlan(Group[] groups, float width, float below)
    {
        this.width = width;
        columns = Math.Clamp((int)((width - 400) / IconStep), 1, Math.Clamp(groups.Max(group => group.Lessons.Length), 1, 4));
        half = 70 + (columns > 1 ? (columns - 1) * IconStep / 2 : Math.Clamp(0.3f * (width - 540), 0, 60));
        foreach (var (i, group) in groups.Index())
            foreach (var (row, lessons) in group.Lessons.Chunk(columns).Index())
                AddRow(Land.All[i % Land.All.Length], lessons, row == 0 ? group : null);
        AddRow(rows[^1].Land, [], null);
        Goal = new(rows[^1].Village.X - rows[^1].Heading * 140, rows[^1].Y - 14);
        Height = Math.Max(QuendrixController.ScreenHeight, below + 90 - rows[^1].Y);
        AddGrounds();
    }

    void AddRow(Land land, Lesson[] lessons, Group? begins)
    {
        int heading = rows.Count % 2 == 0 ? 1 : -1;
        float top = rows.Count == 0 ? FirstRow + 2 * PathRow.Radius : rows[^1].Y;
        float y = top - 2 * PathRow.Radius - (begins is not null && rows.Count > 0 ? RiverRoom : 0);
        var row = new PathRow(rows.Count, y, top, heading, half, land, [.. lessons.Select(PlaceOf)], begins);
        rows.Add(row);
        Places.AddRange(row.Places);
        if (begins is not null) GroupTops.Add(row.Banner.Y + PathRow.BannerSize.Y);
        Parts.Add(new(row.Index == 0 ? Beyond : top + PathRow.Breadth, lessons.Length == 0 ? y - Beyond : y - PathRow.Breadth,
            part => Build(part, row)));

        Place PlaceOf(Lesson lesson, int i)
        {
            float x = heading * (half + 35 - (columns - 1 - i) * IconStep + (columns - lessons.Length) * IconStep / 2);
            return new(lesson, new(x, y + 12), Stand: new(x - heading * StandBefore, y - 14));
        }
    }

    void AddGrounds()
    {
        var firsts = rows.Where(row => row.Begins is not null).ToArray();
        foreach (var (i, first) in firsts.Index())
        {
            float top = i == 0 ? Horizon : first.RiverY, bottom = i + 1 < firsts.Length ? firsts[i + 1].RiverY : -Height - Beyond;
            Parts.Add(new(top, bottom, part => AddField(part, "Ground", first.Land.Ground, top, bottom)));
        }
    }

    void AddField(SceneObject part, string name, string color, float top, float bottom)
    {
        var field = MeshVisual.Create(name, part, Mesh.Quad(new(width, top - bottom)));
        (field.Color, field.Object.LocalPosition) = (Color.Parse(color), new(0, (top + bottom) / 2, GroundPosZ));
    }

    void Build(SceneObject part, PathRow row)
    {
        AddPath(part, row);
        if (row.Index == 0) AddHorizon(part, row);
        else if (row.Begins is not null) AddRiver(part, row);
        if (row.Begins is { } group)
        {
            var banner = Add(part, "banner", row.Banner, BannerPosZ).Object;
            AddHeading(new SceneObject("Heading", banner) { LocalPosition = new(0, 6, 0) }, group, 256);
        }
        if (row.Places.Length == 0) Add(part, "Scenery/village", row.Village, BuildingPosZ).Scale = new(1.3f, 1.3f);

        List<Rect> taken = [.. rows.Skip(row.Index - 1).Take(3).SelectMany(near => near.Taken(width))];
        float top = row.Index == 0 ? Horizon - 10 : row.Top, bottom = row.Places.Length == 0 ? -Height : row.Y;
        // Each bank of a river belongs to its own land.
        float bank = row.Index > 0 && row.Begins is not null ? row.RiverY : top;
        if (bank < top) new Scenery(part, rows[row.Index - 1].Land, Strip(top, bank + 50), taken, row.Index).Scatter();
        new Scenery(part, row.Land, Strip(bank, bottom), taken, row.Index + 3).Scatter();

        Rect Strip(float from, float to) => Rect.FromEdges(-width / 2, to, width / 2, from);
    }

    static void AddPath(SceneObject part, PathRow row)
    {
        // A bend's picture has the middle of its circle in a corner.
        const float bend = 180;
        float x = -row.Heading * (row.Half + bend / 2), down = row.Top - row.Y - 2 * PathRow.Radius;
        if (row.Index > 0) AddBend(row.Top - PathRow.Radius + bend / 2, isLower: false);
        AddBend(row.Y + PathRow.Radius - bend / 2, isLower: true);
        AddStraight(new(row.SideX, (row.Top + row.Y) / 2), down + 6, 90, 1);
        float length = 2 * row.Half - (row.Places.Length == 0 ? 10 : 0);
        AddStraight(new(-row.Heading * (row.Half - length / 2), row.Y), length + 6, 0, Math.Max(1, (int)MathF.Round(length / 160)));

        void AddBend(float y, bool isLower)
        {
            var sprite = Add(part, "pathTurn", new(x, y), PathPosZ);
            (sprite.FlipX, sprite.FlipY) = (row.Heading > 0, isLower);
        }

        void AddStraight(Vec2 middle, float length, float degrees, int tiles)
        {
            for (int i = 0; i < tiles; i++)
            {
                var tile = Add(part, "pathStraight", middle + new Vec2((i - (tiles - 1) / 2f) * length / tiles, 0), PathPosZ + 0.05f);
                (tile.Size, tile.Object.LocalEulerAngles) = (tile.Size.WithX(length / tiles + 2), new(0, 0, degrees));
            }
        }
    }

    void AddHorizon(SceneObject part, PathRow row)
    {
        AddField(part, "Sky", "7CCBF2", Beyond, Horizon);
        var horizon = Add(part, "horizon", new(0, Horizon + 126), HorizonPosZ);
        horizon.Size = horizon.Size.WithX(Math.Max(width, horizon.Size.X));
        Add(part, "Scenery/house", row.House, BuildingPosZ).Scale = new(0.86f, 0.86f);
    }

    void AddRiver(SceneObject part, PathRow row)
    {
        const float tile = 540;
        int beside = (int)MathF.Ceiling((width - tile) / 2 / tile);
        for (int i = -beside; i <= beside; i++) Add(part, "river", new(i * (tile - 2), row.RiverY), RiverPosZ).Size = new(tile + 2, 130);
        Add(part, "bridge", new(row.SideX, row.RiverY), BuildingPosZ);
        Add(part, "Scenery/ducks", new(row.SideX + row.Heading * 150, row.RiverY - 4), BuildingPosZ);
        Add(part, "Scenery/boat", new(row.Heading * (row.Half + 90), row.RiverY + 22), BuildingPosZ);
    }

    static Sprite Add(SceneObject part, string picture, Vec2 place, float z)
    {
        var sprite = Sprite.Create(picture[(picture.LastIndexOf('/') + 1)..], part, Assets.Picture("Home/" + picture));
        sprite.Object.LocalPosition = new(place.X, place.Y, z);
        return sprite;
    }
}
