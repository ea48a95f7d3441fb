using Quendrix.TaskScripts.Common;

namespace Quendrix;

/// <summary>What the bounding boxes of a figure carry, by their names: a crystal, a text, the figure's measure, a tap marker.</summary>
static class FigureBoxes
{
    public const string Crystal = "almaz", Canvas = "canvas", TouchPrefix = "*_", TextName = "oTextF";

    /// <summary>The bone that carries an actor through its story. The feet are at its origin.</summary>
    public const string ActorBone = "story_unit";

    const float InFront = -0.1f;

    public static bool HoldsText(string slot) => slot.Contains("folder") || slot.Contains("text_box");

    /// <summary>Gives a box's corners in its own space.</summary>
    public static Vec2[] CornersOf(SceneObject? box) => box?.Get<PolygonCollider2D>()?.Points ?? [];

    public static void Furnish(SceneObject figure, SkelLoader.cSkeleton skeleton, SkelTask? task)
    {
        foreach (var follower in figure.GetAllBelow<BoxFollower>())
        {
            var (box, slot) = (follower.Object, follower.Slot);
            if (slot.Contains(Crystal)) AddCrystal(box);
            else if (HoldsText(slot)) AddText(box, TextName, new(0.1f, 0.1f, 0.1f, 0.9f));
            else if (slot.Contains(Canvas)) Measure(box, skeleton);
            else if (task && (slot.StartsWith(TouchPrefix, StringComparison.Ordinal) || task.taskStoryImages.Any(image => image.bboxName == slot)))
                AddTapMarker(box);
        }
    }

    /// <summary>A text that fills the box; null when the box has no shape.</summary>
    public static IQenText? AddText(SceneObject box, string name, Color color)
    {
        var corners = CornersOf(box);
        if (corners.Length < 2) return null;
        var text = UTextCreate.CreateUiTextGO(box, name);
        text.TextContainerSize = TaskUtils.GetMaxSizeFromVertices(corners);
        text.color = color;
        text.transf.LocalPosition = ((Vec3)TaskUtils.GetCenterOfPolygon(corners)).WithZ(InFront);
        return text;
    }

    static void AddCrystal(SceneObject box)
    {
        var crystal = TaskUtils.CreateCrystalObj(box, isRandom: true);
        crystal.Object.Name = "Crystal_" + Crystal;
        crystal.isVisible = false;
        float scale = Unscale(box);
        crystal.Object.LocalScale = new(scale, scale, 1);
    }

    static void Measure(SceneObject box, SkelLoader.cSkeleton skeleton)
    {
        var corners = CornersOf(box);
        if (corners.Length == 0) return;
        skeleton.originCentre = TaskUtils.GetCenterOfPolygon(corners);
        Vec2[] inFigure = [.. corners.Select(corner => (Vec2)box.Parent!.ToLocal(box.ToWorld(corner)))];
        skeleton.canvasSize = TaskUtils.GetMaxSizeFromVertices(inFigure);
        skeleton.canvasCentre = TaskUtils.GetCenterOfPolygon(inFigure);
    }

    static void AddTapMarker(SceneObject box)
    {
        var corners = CornersOf(box);
        if (corners.Length == 0) return;
        var place = CreateRing(box, 3.5f * QuendrixController.padding * Unscale(box), faintest: 0.65f);
        place.LocalPosition = ((Vec3)TaskUtils.GetCenterOfPolygon(corners)).WithZ(InFront);
        var marker = place.Add<CrystalScrt>();
        marker.isClickAnim = true;
        marker.isVisible = false;
        (marker.blinking_delay, marker.blinking_time) = (1, 7);
    }

    /// <summary>The pulsing sign for "tap here".</summary>
    public static SceneObject CreateRing(SceneObject parent, float side, float faintest)
    {
        var ring = TaskUtils.CreateSpriteQuad(Assets.Picture("Textures/point_btnA"), new(side, side), new("point_btn", parent));
        ring.Color = new(0, 1, 1);
        ring.FadeTo(faintest, 0.3f).Ease(Ease.InOutQuad).Delay(Chance.Range(0f, 0.3f)).Repeat(Loop.ThereAndBack);
        return ring.Object;
    }

    /// <summary>Undoes the scale of the box's bones.</summary>
    static float Unscale(SceneObject box) => Math.Abs(box.LocalScale.X) > 1e-4f ? 1 / Math.Abs(box.LocalScale.X) : 1;
}
