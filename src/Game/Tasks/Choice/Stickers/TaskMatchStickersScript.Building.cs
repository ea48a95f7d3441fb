using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Builds the placeholders in the first work area and the stickers in the second.</summary>
public sealed partial class TaskMatchStickersScript
{
    const int MostInOneColumn = 5;
    /// <summary>The picture's height in cells, a little more than one since pictures have a clear margin; and the sticker's in pictures.</summary>
    const float OwnerShare = 1.08f, StickerShare = 0.7f;

    const float ShareStep = 4;

    const float CellDepth = -1, PlaceholderDepth = -2, BlankDepth = -1, StickerDepth = -5;

    static readonly Vec2 usualCell = new(600, 220), largestSticker = new(190, 190), largestPiece = new(300, 210);
    static readonly Color outlineGround = Color.Parse("FFF9EED9"), outlineRim = Color.Parse("C98F57");

    static Vec2 RoomIn(SceneObject area) => TaskUtils.GetAreaSize(area) - new Vec2(3 * padding, padding);

    void CreatePlaceholders(Task.Area work, Picture?[] pictures)
    {
        int count = board.Owners.Length;
        var room = RoomIn(oWorkArea!);
        var texts = IsImagesView ? [] : board.Owners.Select(item => task.matchItems[item].part1Text);
        var largest = usualCell.WithX(ItemCard.RowWidth(usualCell.X, room.Y / count, texts));
        var (size, places) = EvenGrid.Fill(room, largest, count, 0.75f * padding, columns: count > MostInOneColumn ? 2 : 1);
        SceneObject[] cells = [.. places.Select((place, i) => ItemCard.CreatePlate($"CellArea_{i}", oWorkArea!, size,
            work.itemsBgColor.Or(ItemCard.Tint(i)), new(place.X, place.Y, CellDepth)).Object)];
        phScripts = [.. cells.Zip(board.Owners,
            (cell, item) => FillCell(cell, size, task.matchItems[item].part1Text, pictures[item], work.itemsFontColor))];
        ItemCard.EvenOutFonts(cells);
    }

    /// <summary>A cell has an empty frame for the sticker. Right of it stands a text, or left of it a picture, larger than the sticker.</summary>
    StickerPhScript FillCell(SceneObject cell, Vec2 size, string text, Picture? picture, Color ink)
    {
        float owner = IsImagesView ? Math.Min(OwnerShare * size.Y, 0.55f * size.X) : 0;
        float side = IsImagesView ? StickerShare * owner : Math.Min(size.Y - 2 * padding, 0.42f * size.X);
        float x = IsImagesView ? (owner + padding) / 2 : (side - size.X) / 2 + 1.3f * padding;
        var placeholder = new SceneObject("Placeholder", cell) { LocalPosition = new(x, 2, PlaceholderDepth) };
        Sprite.Create("frame", placeholder, Assets.Picture("Textures/stickers-placeholder")).Size = new(side, side);
        var room = IsImagesView ? Rect.FromCenter(new(-(side + padding) / 2, 2), new(owner, owner))
            : Rect.FromEdges(x + side / 2 + padding, -side / 2, size.X / 2 - padding, side / 2);
        ItemCard.Fill(cell, room, picture, picture ? "" : text, ink);
        return AddPlaceholder(placeholder, Rect.FromCenter(cell.Position, size), side);
    }

    static StickerPhScript AddPlaceholder(SceneObject placeholder, Rect target, float height)
    {
        var script = placeholder.Add<StickerPhScript>();
        (script.target, script.middle, script.height) = (target, placeholder.Position, height);
        return script;
    }

    void CreateStickers(Picture?[] pictures)
    {
        var grid = EvenGrid.Fit(RoomIn(oWorkArea2!), largestSticker, task.matchItems.Length, padding);
        TaskUtils.ShuffleArray(grid.Places);
        stickers = [.. task.matchItems.Select((item, i) =>
        {
            var card = ItemCard.Create($"sticker-{item.id}", oWorkArea2!, grid.ItemSize, Color.White, pictures[i],
                pictures[i] ? "" : item.part2Text);
            card.LocalPosition = ((Vec3)grid.Places[i]).WithZ(StickerDepth);
            var sticker = StickerPiece.AddTo(card, grid.ItemSize);
            sticker.blank = CreateBlank(grid.Places[i], grid.ItemSize, item.part2Text);
            return sticker;
        })];
        ItemCard.EvenOutFonts(stickers.Select(sticker => sticker.blank!));
        foreach (var sticker in stickers) sticker.blank!.Active = false;
    }

    SceneObject CreateBlank(Vec2 place, Vec2 size, string label)
    {
        var blank = Templates.Instantiate("Templates/Tasks/Common/MatchBlank", oWorkArea2)!;
        blank.LocalPosition = ((Vec3)place).WithZ(BlankDepth);
        blank.Get<Sprite>()!.Size = size;
        ItemCard.Fill(blank, Rect.FromCenter(Vec2.Zero, 0.8f * size), null, label);
        return blank;
    }

    void CreatePuzzle(Task.Area work, Picture?[] pictures)
    {
        int count = task.matchItems.Length;
        var room = RoomIn(oWorkArea!) - new Vec2(0, padding) - 2 * work.itemsPadding;
        var (columns, rows) = PuzzleCut.GridFor(count, work.itemsGridCols > 0 ? work.itemsGridCols
            : TaskUtils.GetOptimalColRowCount(room, largestPiece, count, forceMinRemainder: true).Columns);
        var outlines = PuzzleCut.CreatePuzzles(columns, rows);
        var (puzzle, waiting, pieceSize) = ShareRoom(room, columns, outlines.Length);
        var placeholders = outlines.Select((outline, i) =>
        {
            // A cell that no item is left for looks filled from the start.
            var piece = CreatePiece("Placeholder", oWorkArea!, outline, puzzle.ItemSize, i < count ? outlineGround : ItemCard.Tint(i), outlineRim);
            piece.LocalPosition = ((Vec3)puzzle.Places[i]).WithZ(PlaceholderDepth);
            return piece;
        }).ToArray();
        phScripts = [.. placeholders[..count].Select(piece =>
            AddPlaceholder(piece, Rect.FromCenter(piece.Position, puzzle.ItemSize), puzzle.ItemSize.Y))];
        CreatePuzzleStickers(outlines, pictures, waiting.Places, pieceSize);
    }

    /// <summary>
    /// On a wide screen one row of waiting pieces needs less than its area. The puzzle takes what helps it: the smaller of the two is
    /// as large as can be.
    /// </summary>
    (EvenGrid Puzzle, EvenGrid Waiting, Vec2 PieceSize) ShareRoom(Vec2 room, int columns, int cells)
    {
        var withTabs = largestPiece + Vec2.One * (2 * PuzzleOutline.TabHeight(largestPiece));
        return Enumerable.Range(0, 1 + (int)(RoomIn(oWorkArea2!).Y / ShareStep)).Select(i => Share(i * ShareStep))
            .MaxBy(share => Math.Min(share.Puzzle.ItemSize.Y, share.PieceSize.Y));

        (EvenGrid Puzzle, EvenGrid Waiting, Vec2 PieceSize) Share(float more)
        {
            var waiting = EvenGrid.Fit(RoomIn(oWorkArea2!) - new Vec2(0, more), withTabs, task.matchItems.Length, gap: 4);
            return (Lowered(EvenGrid.Fit(room + new Vec2(0, more), largestPiece, cells, gap: 0, columns), more / 2), Lowered(waiting, more / 2),
                largestPiece * (waiting.ItemSize.Y / withTabs.Y));
        }

        static EvenGrid Lowered(EvenGrid grid, float by) => grid with { Places = [.. grid.Places.Select(place => place - new Vec2(0, by))] };
    }

    void CreatePuzzleStickers(PuzzleOutline[] outlines, Picture?[] pictures, Vec2[] places, Vec2 size)
    {
        var large = new List<MeshVisual>();
        TaskUtils.ShuffleArray(places);
        stickers = [.. task.matchItems.Select((item, i) =>
        {
            var piece = CreatePiece($"sticker-{item.id}", oWorkArea2!, outlines[i], size, ItemCard.Tint(i), ItemCard.Ink);
            piece.LocalPosition = ((Vec3)places[i]).WithZ(StickerDepth);
            if (FillPiece(piece, outlines[i], size, pictures[i], item.part2Text) is { } covering) large.Add(covering);
            return StickerPiece.AddTo(piece, size);
        })];
        ItemCard.EvenOutFonts(stickers.Select(sticker => sticker.Object));
        foreach (var picture in large) picture.Enabled = false;
        StartSequence(ShowOneByOne(large));
    }

    /// <summary>Shows one picture a frame, since the graphics card takes some milliseconds for each.</summary>
    static IEnumerator<Wait> ShowOneByOne(List<MeshVisual> pictures)
    {
        foreach (var picture in pictures)
        {
            yield return Wait.Frame;
            picture.Enabled = true;
        }
    }

    static SceneObject CreatePiece(string name, SceneObject parent, PuzzleOutline outline, Vec2 size, Color ground, Color rim)
    {
        var piece = MeshVisual.Create(name, parent, outline.ToMesh(size));
        piece.Color = ground;
        outline.AddContour(piece.Object, size, size.Y / 45, rim);
        return piece.Object;
    }

    /// <summary>A wide picture covers the piece with its tabs; any other stands between the notches, together with the label.</summary>
    /// <returns>The covering picture.</returns>
    static MeshVisual? FillPiece(SceneObject piece, PuzzleOutline outline, Vec2 size, Picture? picture, string label)
    {
        float tab = PuzzleOutline.TabHeight(size);
        var cell = Rect.FromCenter(Vec2.Zero, size);
        bool isCovering = picture && picture.Size.X > 1.2f * picture.Size.Y;
        var covering = isCovering ? MeshVisual.Create("picture", piece, outline.ToMesh(size, cell.Inflated(tab)), picture) : null;
        covering?.Object.LocalPosition = new(0, 0, -0.02f);
        var free = Rect.FromEdges(cell.Left + Inset(outline.Left), cell.Bottom + Inset(outline.Bottom),
            cell.Right - Inset(outline.Right), cell.Top - Inset(outline.Top));
        if (!isCovering) ItemCard.Fill(piece, free, picture, label, mayStandBeside: false);
        else if (label != "")
        {
            var strip = free with { Height = size.Y / 4 };
            ItemCard.Create("label", piece, strip.Size, Color.White, null, label).LocalPosition = ((Vec3)strip.Center).WithZ(-0.1f);
        }
        return covering;

        float Inset(int side) => side < 0 ? tab : tab / 4;
    }
}
