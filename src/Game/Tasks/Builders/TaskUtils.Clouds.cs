using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>Answers as clouds, and as round pictures with a back.</summary>
public static partial class TaskUtils
{
    /// <summary>How far the frame of a round picture reaches beyond it.</summary>
    const float RoundFrame = 10;

    /// <param name="shortTexts">What the clouds say.</param>
    /// <param name="cloudsText">What each stands for; the items have it as their text where nothing is said.</param>
    /// <param name="textures">Clouds without a picture have a larger text.</param>
    /// <param name="alfa">How solid they are.</param>
    public static CloudItem[] CreateCloudsObjs(SceneObject parentTrf, string[] shortTexts, string[] cloudsText,
        Picture?[] textures, float alfa = 1, float PosZ = ItemDepth) =>
        [.. cloudsText.Select((_, i) =>
        {
            var cloud = CreateCloud("Cloud", parentTrf, i, PosZ, out var text);
            text.text = shortTexts[i];
            var item = MakeCloudItem(cloud, i, shortTexts[i] != "" ? shortTexts[i] : cloudsText[i]);
            item.SetColorEffect(Color.White.WithAlpha(alfa));
            if (i < textures.Length && textures[i] is { } picture)
            {
                var box = cloud.Find("imageBox")!;
                cloud.Get<CircleSprite>()!.CreateTextureQuad(Inside(GetAreaSize(box), picture.Size), picture, box.Position);
            }
            else
            {
                text.gameObj.SetParent(cloud, keepWorld: false);
                text.TextContainerSize = 0.88f * GetAreaSize(cloud);
            }
            return item;
        })];

    /// <summary>For a carousel: the pictures stand on their places, and their texts are hidden below them.</summary>
    /// <param name="itemHeight">As high as the template when 0.</param>
    /// <param name="highlights">By item: shown behind it while it is chosen.</param>
    public static CloudItem[] CreateCarouselClouds(SceneObject parentTrf, string[] cloudsText, Picture?[] textures, float PosZ = ItemDepth,
        float itemHeight = 0, Picture?[]? highlights = null) =>
        [.. cloudsText.Select((said, i) =>
        {
            var cloud = CreateCloud("CloudPersp", parentTrf, i, PosZ, out var text);
            text.color = Color.White.WithAlpha(0);
            text.text = said;
            var collider = cloud.Get<BoxCollider>()!;
            float height = itemHeight > 0 ? itemHeight : collider.Size.Y;
            if (i < textures.Length && textures[i] is { } picture)
            {
                var size = new Vec2(height * picture.Size.X / picture.Size.Y, height);
                (collider.Size, collider.Center) = (size, new(0, height / 2));
                if (highlights?[i] is { } highlight)
                    (cloud.Get<CircleSprite>()!.conturSel, cloud.Get<CircleSprite>()!.hasOwnHighlight) = (Stand("highlighting", highlight, 1).Object, true);
                Stand("image", picture, -1);

                Sprite Stand(string name, Picture picture, float z)
                {
                    var sprite = Sprite.Create(name, cloud, picture);
                    sprite.Anchor = Engine.Anchor.LowerCenter;
                    sprite.Size = size;
                    sprite.Object.LocalPosition = new(0, 0, z);
                    return sprite;
                }
            }
            var box = cloud.Find("textBox")!;
            box.LocalPosition = new(0, -(height + GetAreaSize(box).Y) / 2, -2);
            cloud.Get<CircleSprite>()!.SelectEffect(false);
            return MakeCloudItem(cloud, i, said);
        })];

    static SceneObject CreateCloud(string template, SceneObject parent, int number, float z, out IQenText text)
    {
        var cloud = Templates.Instantiate("Templates/Tasks/Common/" + template, parent)!;
        cloud.Name = $"{template}_{number}";
        cloud.LocalPosition = cloud.LocalPosition.WithZ(z);
        var box = cloud.Find("textBox")!;
        text = UTextCreate.CreateUiTextGO(box, "TextMesh");
        var room = GetAreaSize(box);
        text.Init(room.WithX(0.88f * room.X), 15, 40, defaultBlackColor, "", TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        return cloud;
    }

    static CloudItem MakeCloudItem(SceneObject cloud, int id, string text)
    {
        cloud.GetOrAdd<ItemAnim>().itemId = id;
        var item = cloud.Add<CloudItem>();
        item.itemId = id;
        item.Text = text;
        return item;
    }

    /// <summary>As large as it can be in a frame.</summary>
    static Vec2 Inside(Vec2 frame, Vec2 picture) => picture * picture.ScaleToFit(frame);

    /// <summary>Round pictures in columns and rows, or in a flow without both numbers.</summary>
    /// <param name="texturesOpposit">What is on their backs, if there are as many.</param>
    /// <param name="animTargetPos">Where they will go, in the world.</param>
    public static SceneObject[] CreateCircleSpriteInArea(SceneObject template, Vec2 sizeObj, Picture[] texturesIn,
        Picture[] texturesOpposit, SceneObject areaParent, int columnCount, int rowCount, Vec2 iconPaddings, Vec3 animTargetPos = default)
    {
        if (texturesIn.Length == 0) return [];
        int count = texturesIn.Length;
        var area = GetAreaSize(areaParent);
        float scale = columnCount < 1 && rowCount < 1
            ? CalcScaleIcon.GetObjsScaleToFitArea([.. Enumerable.Repeat(sizeObj, count)], iconPaddings,
                iconPaddings, area, out var places, MostGrowth)
            : CalcScaleIcon.GetObjsScaleToFitArea(sizeObj, count, columnCount > 0 ? columnCount : (count + rowCount - 1) / rowCount,
                rowCount, iconPaddings, iconPaddings, area, out places, MostGrowth);
        return CreateRoundItems(template, sizeObj.X / 2 - RoundFrame, texturesIn, texturesOpposit, _ => areaParent,
            _ => scale, i => places[i], animTargetPos);
    }

    /// <summary>A round picture in each cell.</summary>
    public static SceneObject[] CreateCircleSprites(SceneObject[] areasParent, SceneObject template,
        Picture[] texturesIn, Picture[] texturesOpposit, Vec3 animTargetPos = default)
    {
        var size = GetAreaSize(template);
        var items = CreateRoundItems(template, size.X / 2 - RoundFrame, texturesIn, texturesOpposit, i => areasParent[i],
            i => CalcScaleIcon.GetOneObjScaleToFitArea(size, Vec2.Zero, GetAreaSize(areasParent[i]), MostGrowth), _ => Vec2.Zero, animTargetPos);
        foreach (var item in items) item.Get<BoxCollider>()!.Enabled = false;
        return items;
    }

    static SceneObject[] CreateRoundItems(SceneObject template, float radius, Picture[] fronts, Picture[] backs, Func<int, SceneObject> parentOf,
        Func<int, float> scaleOf, Func<int, Vec2> placeOf, Vec3 target)
    {
        var items = new SceneObject[fronts.Length];
        for (int i = 0; i < items.Length; i++)
        {
            var o = items[i] = template.Clone(parentOf(i));
            var circle = o.GetOrAdd<CircleSprite>();
            circle.CreateTexture(radius, fronts[i]);
            if (backs.Length == fronts.Length) circle.CreateTexture(radius, backs[i], rotAngle: o.EulerAngles.WithY(180));
            o.LocalScale = new(scaleOf(i), scaleOf(i), 1);
            var item = MakeItem(o, i, placeOf(i));
            item.targetPosition = items[0].ToLocal(target);
        }
        return items;
    }
}
