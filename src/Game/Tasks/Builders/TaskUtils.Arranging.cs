namespace Quendrix;

/// <summary>
/// Puts things into an area: an object with a box collider, which is its size. A sprite on it may hang from any of its
/// anchors; what is laid out stands in the area's middle all the same.
/// </summary>
public static partial class TaskUtils
{
    /// <summary>How much things may grow to fill their area.</summary>
    const float MostGrowth = 2;

    /// <summary>Items stand this far in front of their area.</summary>
    const float ItemDepth = -5;

    public static Vec2 GetAreaSize(SceneObject area) =>
        area.Get<BoxCollider>() is { } solid ? solid.Size : area.Get<BoxCollider2D>()?.Size ?? Vec2.Zero;

    static Anchor GetAreaAnchor(SceneObject area) => (Anchor)(area.Get<Sprite>()?.Anchor ?? Engine.Anchor.MiddleCenter);

    static Vec2 GetAreaCenter(SceneObject area) => ((Engine.Anchor)GetAreaAnchor(area)).Place(GetAreaSize(area)).Center;

    /// <summary>The scale at which objects fit into an area, and their positions in it.</summary>
    /// <param name="columnCount">
    /// With columns or rows all things count as large as the first, and padding and spacing twice; without, they flow in rows.
    /// </param>
    /// <param name="parentAnchor">Of the area.</param>
    /// <param name="newLines">In a flow, rows end after these things only.</param>
    public static float SetGridFitInArea(Vec2[] objsSizes, Vec2 areaParentSize, int objsCount, int columnCount, int rowCount, out Vec2[] objsPos,
        Vec2 objsPadding, Vec2 objsSpacing, Anchor anchorToArea = Anchor.MiddleCenter, bool isParentAlignUP = false, bool[]? newLines = null,
        Anchor parentAnchor = Anchor.MiddleCenter)
    {
        float scale = columnCount != 0 || rowCount != 0
            ? CalcScaleIcon.GetObjsScaleToFitArea(objsSizes[0], objsCount, columnCount, rowCount, 2 * objsPadding, 2 * objsSpacing, areaParentSize,
                out objsPos, MostGrowth, anchorToArea, isParentAlignUP)
            : CalcScaleIcon.GetObjsScaleToFitArea(objsSizes, objsSpacing, objsPadding, areaParentSize,
                out objsPos, MostGrowth, anchorToArea, newLines, isParentAlignUP: isParentAlignUP);
        var center = ((Engine.Anchor)parentAnchor).Place(areaParentSize).Center;
        for (int i = 0; i < objsPos.Length; i++) objsPos[i] += center;
        return scale;
    }

    public static float SetGridFitInArea(Vec2[] objsSizes, SceneObject areaParent, int objsCount, int columnCount, int rowCount, out Vec2[] objsPos,
        Vec2 objsPadding, Vec2 objsSpacing, Anchor anchorToArea = Anchor.MiddleCenter, bool isParentAlignUP = false, bool[]? newLines = null) =>
        SetGridFitInArea(objsSizes, GetAreaSize(areaParent), objsCount, columnCount, rowCount, out objsPos, objsPadding, objsSpacing,
            anchorToArea, isParentAlignUP, newLines, GetAreaAnchor(areaParent));

    /// <summary>Lays objects out in rows and makes them items, named by their indexes.</summary>
    /// <param name="idxColor">Of the palette of bubbles, for their texts; none when negative.</param>
    /// <param name="areaSize">That of the parent's collider when left out.</param>
    public static void SetObjsInArea(SceneObject[] objs, string objsBaseName, Vec2[] objsSizes, SceneObject areaParent,
        Vec2 objsSpacing, Vec2 objsPadding, Anchor anchorToArea = Anchor.MiddleCenter, bool[]? newLines = null,
        int idxColor = -1, Vec2? areaSize = null)
    {
        if (objs.Length == 0) return;
        float scale = SetGridFitInArea(objsSizes, areaSize ?? GetAreaSize(areaParent), objsSizes.Length, 0, 0,
            out var places, objsPadding, objsSpacing, anchorToArea, newLines: newLines, parentAnchor: GetAreaAnchor(areaParent));
        for (int i = 0; i < objsSizes.Length; i++)
        {
            var o = objs[i];
            o.Name = $"{objsBaseName}_{i}";
            o.SetParent(areaParent);
            o.LocalScale = new(scale, scale, scale);
            var item = MakeItem(o, i, places[i]);
            item.defaultScale = scale;
            if (idxColor >= 0 && o.GetBelow<IQenText>() is not null)
                item.SetColorScore_8(Math.Min(idxColor, 7), ItemAnim.ScoreObjType.Bubble, setColorDef: true);
        }
    }

    /// <summary>Copies of a picture, laid out in an area as items with colliders.</summary>
    /// <param name="names">
    /// One for each copy, which then shows the picture of that name in the template's size; or one for all, to be numbered.
    /// </param>
    /// <param name="columnCount">Rows follow from columns, and columns from rows. Without both the copies flow in rows.</param>
    /// <param name="animTargetPos">Where they will go, in the world.</param>
    public static SceneObject[] CreateTemplatesInArea(SceneObject template, string[] names, SceneObject areaParent,
        int imagesCount, int columnCount, int rowCount, Vec2 iconPaddings, bool isColor = false,
        Vec3 animTargetPos = default, Anchor anchor = Anchor.MiddleCenter, bool isParentAlignUP = false, bool isCenteringLastRow = false)
    {
        if (imagesCount < 1) return [];
        if (columnCount > 0 && rowCount == 0) rowCount = (imagesCount + columnCount - 1) / columnCount;
        else if (rowCount > 0 && columnCount == 0) columnCount = (imagesCount + rowCount - 1) / rowCount;

        Vec2 size = GetPictureSize(template), areaSize = GetAreaSize(areaParent), center = GetAreaCenter(areaParent);
        float scale = rowCount < 1 || columnCount < 1
            ? CalcScaleIcon.GetObjsScaleToFitArea([.. Enumerable.Repeat(size, imagesCount)], iconPaddings,
                iconPaddings, areaSize, out var places, MostGrowth, anchor)
            : CalcScaleIcon.GetObjsScaleToFitArea(size, imagesCount, columnCount, rowCount, iconPaddings,
                iconPaddings, areaSize, out places, MostGrowth, Anchor.MiddleLeft, isParentAlignUP, isCenteringLastRow);

        bool hasOwnNames = names.Length > 0 && (imagesCount < 2 || imagesCount == names.Length);
        var copies = new SceneObject[imagesCount];
        for (int i = 0; i < imagesCount; i++)
        {
            var copy = copies[i] = template.Clone(areaParent, hasOwnNames ? names[i] : $"{(names.Length > 0 ? names[0] : "image")}_{i}");
            if (hasOwnNames) ShowPicture(copy, names[i], size);
            Enlarge(copy, scale);
            copy.GetOrAdd<BoxCollider>().Size = new(scale * size.X, scale * size.Y, 1);
            var item = MakeItem(copy, i, center + places[i]);
            item.targetPosition = copies[0].ToLocal(animTargetPos);
            if (isColor && copy.Get<PictureVisual>() is { } picture) picture.Color = item.SetColorPallete12(i);
            if (copy.Get<ButtonS>() is { } button) button.ScaleDef = copy.LocalScale.Y;
        }
        return copies;
    }

    public static SceneObject CreateTemplateInArea(SceneObject template, SceneObject areaParent, Vec2 iconPaddings,
        bool isColor = false, Vec3 animTargetPos = default) =>
        CreateTemplatesInArea(template, [], areaParent, 1, 0, 0, iconPaddings, isColor, animTargetPos)[0];

    static ItemAnim MakeItem(SceneObject o, int id, Vec2 place)
    {
        o.LocalPosition = new(place.X, place.Y, ItemDepth);
        o.Tag = "item";
        var item = o.GetOrAdd<ItemAnim>();
        item.itemId = id;
        item.startPosition = o.LocalPosition;
        return item;
    }

    static Vec2 GetPictureSize(SceneObject o) => o.Get<PictureVisual>()?.LocalBounds.Size ?? Vec2.Zero;

    /// <summary>In its own proportions, as large as it can be in the given size.</summary>
    static void ShowPicture(SceneObject o, string name, Vec2 size)
    {
        if (o.Get<Sprite>() is { } sprite) sprite.SpriteName = name;
        else o.Get<QenSprite>()?.SetTexture(name);
        if (o.Get<PictureVisual>() is { Picture: { } picture } visual)
            SetPictureSize(visual, picture.Size * picture.Size.ScaleToFit(size));
    }

    /// <summary>Resizes the picture, so that its sliced corners stay as they are, and scales its children.</summary>
    static void Enlarge(SceneObject o, float by)
    {
        if (o.Get<PictureVisual>() is { } visual) SetPictureSize(visual, visual.LocalBounds.Size * by);
        foreach (var child in o.Children)
        {
            if (child.Get<Sprite>() is { } sprite) sprite.Size *= by;
            else child.LocalScale = new(by, by, by);
        }
    }

    static void SetPictureSize(PictureVisual visual, Vec2 size)
    {
        if (visual.Object.Get<QenSprite>() is { } own) own.Size = size;
        else if (visual is Sprite sprite) sprite.Stretch(size);
        else if (visual is MeshVisual quad) quad.Size = size;
    }
}
