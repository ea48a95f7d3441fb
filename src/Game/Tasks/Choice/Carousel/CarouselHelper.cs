using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>Builds a carousel in a work area: cards on a flat ring, or pictures that stand on a round stage.</summary>
static class CarouselHelper
{
    /// <summary>The place in front on the stage.</summary>
    public const string Spot = "Spot";

    const float RingDepth = -200, TrackDepth = 120, Speed = 150, UsualHeightPercent = 40;
    const int LongestLabel = 24;

    /// <summary>Five cards need this room, and each further one more. In less they would overlap, so the whole ring is made smaller.</summary>
    static readonly Vec2 roomForFive = new(590, 520), roomForEachMore = new(75, 85);

    /// <summary>Half of a card in front, with some air.</summary>
    static readonly Vec2 cardMargin = new(92, 100), largestRadii = new(330, 240);

    public static (CarouselController Ring, CloudItem[] Clouds) CreateFlat(SceneObject work, TaskChooseAnswers task, List<Answer> answers,
        Picture?[] pictures)
    {
        var ring = CreateRing(work, 2 * padding);
        string[] labels = [.. answers.Select(LabelOf)];
        var clouds = TaskUtils.CreateCloudsObjs(ring.Object, labels, [.. answers.Select(answer => answer.text)], pictures);
        foreach (var cloud in clouds) AddFace(cloud);
        Vec2 area = TaskUtils.GetAreaSize(work), more = roomForEachMore * Math.Max(0, answers.Count - 5), needed = roomForFive + more;
        float scale = Math.Min(1, needed.ScaleToFit(area));
        Vec2 room = area / (2 * scale) - cardMargin, largest = largestRadii + more / 2;
        var radii = new Vec2(Math.Clamp(room.X, 30, largest.X), Math.Clamp(room.Y, 30, largest.Y));
        ring.SetRadiusAndPositions(clouds, ring.Object.Position, radii, task.choice == TaskChooseAnswers.Choice.Single, Speed, isCarousel3D: false);
        AddGround(ring, "Textures/carouselTrack", 2.2f * radii, 0);
        ring.Object.LocalScale = new(scale, scale, 1);
        return (ring, clouds);
    }

    /// <param name="highlights">By answer: shown behind the picture that is chosen.</param>
    public static (CarouselController Ring, CloudItem[] Clouds) CreateInPerspective(SceneObject work, TaskChooseAnswers task, List<Answer> answers,
        Picture?[] pictures, Picture?[] highlights)
    {
        var area = TaskUtils.GetAreaSize(work);
        float height = area.Y * (task.c3dHeight > 0 ? Math.Min(task.c3dHeight, 100) : UsualHeightPercent) / 100;
        var radii = new Vec2(Math.Min(0.3f * area.X, largestRadii.X), Math.Min(0.19f * area.Y, largestRadii.Y));
        var ring = CreateRing(work, area.Y * (Math.Clamp(task.c3dposYPc, 0, 100) / 100f - 0.5f));
        var clouds = TaskUtils.CreateCarouselClouds(ring.Object, [.. answers.Select(answer => answer.text)], pictures, itemHeight: height,
            highlights: highlights);
        foreach (var cloud in clouds) cloud.Object.Get<BoxCollider>()!.Enabled = false;
        // The centre lies above the pictures, so that a finger anywhere on them turns the ring at about its own speed.
        var centre = (Vec2)ring.Object.Position + new Vec2(0, 1.5f * height);
        ring.SetRadiusAndPositions(clouds, centre, radii, task.choice == TaskChooseAnswers.Choice.Single, Speed, isCarousel3D: true);
        var stage = AddGround(ring, "Textures/carouselStage", new Vec2(3.15f, 2.9f) * radii, 0.05f * height);
        AddSpot(stage);
        return (ring, clouds);
    }

    /// <summary>The short text, or else the answer's text if it fits on a card. The title shows all of it anyway.</summary>
    static string LabelOf(Answer answer) =>
        answer.imageTexts.FirstOrDefault("") is not "" and var label ? label : answer.text.Length <= LongestLabel ? answer.text : "";

    /// <summary>A coloured face leaves a white rim, which keeps overlapping cards apart.</summary>
    static void AddFace(CloudItem cloud) =>
        UiSprites.CreateRounded("Face", cloud.Object, "panelCircle", TaskUtils.GetAreaSize(cloud.Object) - Vec2.One * padding,
            ItemCard.Tint(cloud.itemId), corner: 33).Object.LocalPosition = new(0, 0, -0.1f);

    static CarouselController CreateRing(SceneObject work, float y)
    {
        var ring = CarouselController.CreateNewObj(work);
        ring.Object.LocalPosition = new(0, y, RingDepth);
        return ring;
    }

    /// <summary>A frame that lies on the stage. It is seen when it has another colour than what is in it.</summary>
    static void AddSpot(Sprite stage)
    {
        float radius = 0.23f * stage.Size.X;
        var spot = MeshVisual.Create(Spot, stage.Object, Mesh.Disc(radius)).Object;
        (spot.LocalPosition, spot.LocalScale) = (new(0, -0.24f * stage.Size.Y, -1), new(1, 0.57f * stage.Size.Y / stage.Size.X, 1));
        var inside = MeshVisual.Create("Inside", spot, Mesh.Disc(0.9f * radius));
        (inside.Color, inside.Object.LocalPosition) = (ColorUtils.CreamLight, new(0, 0, -0.1f));
    }

    static Sprite AddGround(CarouselController ring, string picture, Vec2 size, float y)
    {
        var ground = Sprite.Create("Ground", ring.Object, Assets.Picture(picture)!);
        ground.Size = size;
        ground.Object.LocalPosition = new(0, y, TrackDepth);
        return ground;
    }
}
