/*
 * Reads the skins and makes their attachments: pictures, meshes and bounding boxes. It takes two
 * passes, because a linked mesh can name a parent that comes later or in another skin: ReadSkin
 * puts such meshes in "borrowers", and ReadBorrowers resolves them once all skins are there.
 * Picture is the common end for regions, meshes and linked meshes; it places the net on the atlas
 * page and remembers it in "nets" for others to borrow. Bones and slots must have been read
 * before.
 */
using System.Numerics;
using System.Text.Json;

namespace Quendrix.Engine;

partial class SkeletonReader
{
    /// <summary>A net of triangles before it knows its place on a page: others may borrow it for their own picture.</summary>
    sealed record Net(AttachmentPoints Points, Vector2[] PicturePlaces, ushort[] Triangles);

    /// <summary>
    /// Key is the entry's name in the skin, under which the mesh is added later. Node belongs to
    /// the JSON document, so it has to be used before Read disposes that.
    /// </summary>
    sealed record Borrower(SkeletonSkin Skin, SlotData Slot, string Key, JsonElement Node);

    /// <summary>
    /// Every picture attachment made so far with its net, borrowed ones included, which is what
    /// lets a borrower lend in turn.
    /// </summary>
    readonly Dictionary<Attachment, Net> nets = [];
    readonly List<Borrower> borrowers = [];

    void ReadSkins()
    {
        if (isNewer)
        {
            foreach (var skin in root.Items("skins")) ReadSkin(skin.Name(), skin.Members("attachments"));
        }
        else
        {
            foreach (var skin in root.Members("skins")) ReadSkin(skin.Name, root.Member("skins")!.Value.Members(skin.Name));
        }
        ReadBorrowers();
    }

    void ReadSkin(string name, IEnumerable<JsonProperty> slots)
    {
        place = $"Skin \"{name}\"";
        var skin = new SkeletonSkin(name);
        data.SkinList.Add(skin);
        foreach (var slotEntry in slots)
        {
            var slot = SlotNamed(slotEntry.Name);
            // EnumerateObject would throw an InvalidOperationException here, which Read doesn't
            // catch and give a place.
            if (slotEntry.Value.ValueKind != JsonValueKind.Object) throw new SkeletonFormatException($"the slot \"{slot.Name}\" is no object");
            foreach (var entry in slotEntry.Value.EnumerateObject())
            {
                place = $"Attachment \"{entry.Name}\" of the slot \"{slot.Name}\"";
                // Null means either a kind that is left out or a linked mesh that ReadBorrowers
                // will add.
                if (ReadAttachment(skin, slot, entry.Name, entry.Value) is { } attachment) skin.Add(slot.Index, entry.Name, attachment);
            }
        }
    }

    Attachment? ReadAttachment(SkeletonSkin skin, SlotData slot, string key, JsonElement node)
    {
        switch (node.Text("type") ?? "region")
        {
            case "region":
                return ReadPicture(key, node);
            // The names need no distinction, as ReadPoints tells weighted points from plain ones
            // by the count of numbers. The picture places are fractions, so they are read with a
            // scale of 1.
            case "mesh" or "weightedmesh" or "skinnedmesh":
                var places = Pairs(node.Numbers("uvs"), 1);
                return Picture(key, node, new(ReadPoints(node, places.Length), places, ReadTriangles(node, places.Length)));
            case "linkedmesh" or "weightedlinkedmesh":
                borrowers.Add(new(skin, slot, key, node));
                return null;
            case "boundingbox":
                return new BoxAttachment(NameOf(key, node), ReadPoints(node, node.Whole("vertexCount")));
            default:
                return null; // paths, points and clips move or cut nothing here
        }
    }

    static string NameOf(string key, JsonElement node) => node.Text("name") ?? key;

    AtlasRegion ReadRegion(string key, JsonElement node)
    {
        // "path" goes before "name", and "name" before the key in the skin.
        var path = node.Text("path") ?? NameOf(key, node);
        return atlas.Find(path) ?? throw new SkeletonFormatException($"the atlas has no picture \"{path}\"");
    }

    PictureAttachment ReadPicture(string key, JsonElement node)
    {
        var region = ReadRegion(key, node);
        var size = new Vector2(node.Number("width", region.FullWidth), node.Number("height", region.FullHeight)) * scale;
        // Row vectors take the leftmost matrix first: scale, then turn, then move, so x and y are
        // neither stretched nor turned by the picture's own values.
        var turn = Matrix3x2.CreateScale(node.Number("scaleX", 1), node.Number("scaleY", 1))
            * Matrix3x2.CreateRotation(node.Number("rotation") * (MathF.PI / 180))
            * Matrix3x2.CreateTranslation(node.Number("x") * scale, node.Number("y") * scale);

        // Only the part that was not trimmed away.
        float left = region.OffsetX / region.FullWidth, right = left + region.Width / region.FullWidth;
        // The offset counts from the lower edge, picture places from the upper one. With a full
        // height of 50, an offset of 5 and a height of 40, bottom is 0.9 and top 0.1.
        float bottom = 1 - region.OffsetY / region.FullHeight, top = bottom - region.Height / region.FullHeight;
        Vector2[] corners = [new(left, top), new(right, top), new(right, bottom), new(left, bottom)];
        // Moves the origin to the middle of the untrimmed picture, so that it turns around that,
        // and makes y point up: the corner 0.1, 0.1 of a picture of 100 by 50 lands at -40, 20
        // before the turn.
        var points = corners.Select(c => Vector2.Transform(new Vector2(c.X - 0.5f, 0.5f - c.Y) * size, turn));
        return Picture(key, node, new(new([.. points]), corners, [0, 1, 2, 0, 2, 3]));
    }

    PictureAttachment Picture(string key, JsonElement node, Net net, Attachment? lender = null)
    {
        var region = ReadRegion(key, node);
        // The net's places are fractions of a whole picture, so one net fits the different region
        // of each borrower.
        Vector2[] pagePlaces = [.. net.PicturePlaces.Select(p => region.ToPage(p.X, p.Y)).Select(p => new Vector2(p.X, p.Y))];
        var picture = new PictureAttachment(NameOf(key, node), net.Points, region.Page, pagePlaces, net.Triangles)
        {
            Color = node.Color("color"),
            Lender = lender,
        };
        nets[picture] = net;
        return picture;
    }

    /// <summary>Two numbers a point, or for each point the count of its bones and then bone, x, y and weight of each.</summary>
    AttachmentPoints ReadPoints(JsonElement node, int count)
    {
        var numbers = node.Numbers("vertices");
        // Two numbers a point can only mean plain points here; one with a single bone would take
        // five. The numbers 2, 0, 5, 5, 0.5, 1, 3, 3, 0.5 are one point held by bones 0 and 1 with
        // half the weight each.
        if (numbers.Length == count * 2) return new(Pairs(numbers, scale));

        var pulls = new List<int>();
        var (places, bones, weights) = (new List<Vector2>(), new List<int>(), new List<float>());
        for (var i = 0; i < numbers.Length;)
        {
            var of = (int)numbers[i++];
            // Each pull takes four numbers, so this keeps the loop below within the list, and it
            // ends the reading at a count that can't be right.
            if (of < 0 || of > (numbers.Length - i) / 4) throw new SkeletonFormatException("\"vertices\" ends too early");
            pulls.Add(of);
            for (; of > 0; of--, i += 4)
            {
                if (numbers[i] < 0 || numbers[i] >= data.Bones.Count) throw new SkeletonFormatException($"there is no bone {numbers[i]}");
                bones.Add((int)numbers[i]);
                // One place for each pull, not for each point; PullsPerPoint tells which belong
                // together. Lengths are scaled, the weight is not.
                places.Add(new Vector2(numbers[i + 1], numbers[i + 2]) * scale);
                weights.Add(numbers[i + 3]);
            }
        }
        if (pulls.Count != count) throw new SkeletonFormatException($"\"vertices\" holds {pulls.Count} points, not {count}");
        return new([.. places]) { PullsPerPoint = [.. pulls], Bones = [.. bones], Weights = [.. weights] };
    }

    static ushort[] ReadTriangles(JsonElement node, int points)
    {
        var numbers = node.Numbers("triangles");
        if (numbers.Length % 3 != 0) throw new SkeletonFormatException("\"triangles\" is no list of threes");
        // Checked before the cast, which would silently wrap a number that doesn't fit into a
        // ushort.
        if (points > ushort.MaxValue || numbers.Any(n => n < 0 || n >= points))
            throw new SkeletonFormatException("\"triangles\" names a point that does not exist");
        return [.. numbers.Select(n => (ushort)n)];
    }

    static Vector2[] Pairs(float[] numbers, float scale)
    {
        if (numbers.Length % 2 != 0) throw new SkeletonFormatException("a list of points has an odd length");
        return [.. numbers.Chunk(2).Select(p => new Vector2(p[0], p[1]) * scale)];
    }

    /// <summary>Meshes with the net of another one, which may have borrowed it itself.</summary>
    void ReadBorrowers()
    {
        // Each round must resolve at least one mesh. If A borrows from B and B from a plain mesh,
        // the first round may only manage B and the second then finds it for A. A round without
        // success means a missing parent or a circle, and ends in the exception.
        while (borrowers.Count > 0)
        {
            var before = borrowers.Count;
            borrowers.RemoveAll(TryBorrow);
            if (borrowers.Count < before) continue;
            // TryBorrow left the place at the last one it tried; the message is to name the first
            // that remains.
            place = $"Attachment \"{borrowers[0].Key}\" of the slot \"{borrowers[0].Slot.Name}\"";
            throw new SkeletonFormatException("the mesh that it is linked to does not exist");
        }
    }

    bool TryBorrow(Borrower borrower)
    {
        var (skin, slot, key, node) = borrower;
        place = $"Attachment \"{key}\" of the slot \"{slot.Name}\"";
        var from = data.FindSkin(node.Text("skin") ?? "default");
        // The parent is looked up in the same slot. False keeps the borrower for the next round,
        // also when the parent exists but has no net, like a bounding box.
        if (from?.Find(slot.Index, node.Name("parent")) is not { } lender || !nets.TryGetValue(lender, out var net)) return false;
        // "timelines" wins over "deform"; with neither, the mesh bends along.
        var bendsAlong = node.Flag("timelines", node.Flag("deform", true));
        skin.Add(slot.Index, key, Picture(key, node, net, bendsAlong ? lender.Shape : null));
        return true;
    }
}
