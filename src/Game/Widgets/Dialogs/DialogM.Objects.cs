/*
 * Fills the head with the caller's objects, stacked or side by side, and tells which one is in the
 * middle. SetObjects moves them into a list below the head, Stack or LineUp places them and
 * returns the height of the view, and headBottom follows from that. Only two or more objects get a
 * ScrollingHelper, and without one there is nothing for SelectedItemNum to scroll.
 */
namespace Quendrix;

// Things to choose from: a flat list that rests at one of them in the middle, or an upright one.
public partial class DialogM
{
    const float LargestObject = 152;

    /// <summary>The ground of the panel.</summary>
    static readonly Color paper = ColorUtils.CreamLight;

    List<SceneObject> customObjs = [];
    ScrollingHelper? objectsView;
    bool isVerticalScroll;
    float objectStep;

    /// <summary>The index of the centred object, or -1 without objects. Setting it scrolls to that object.</summary>
    public static int SelectedItemNum
    {
        get => current ? current.ObjectInTheMiddle : -1;
        set
        {
            if (!current || value < 0 || value >= current.customObjs.Count || current.isVerticalScroll || !current.objectsView) return;
            // The list is at 0 when its middle object is centred. With five objects and a step of
            // 180, index 2 gives 0 and index 0 gives 360.
            float middle = (current.customObjs.Count - 1) / 2f;
            current.objectsView.AnimToPos(new((middle - value) * current.objectStep, 0), 0.3f);
        }
    }

    /// <summary>
    /// Measures in the world, where the middle of the screen is x = 0. Objects a step or more away
    /// don't count, so the result is -1 while the dialog is still far off to the side.
    /// </summary>
    int ObjectInTheMiddle => Enumerable.Range(0, customObjs.Count)
        .Where(i => Math.Abs(customObjs[i].Position.X) < objectStep)
        .OrderBy(i => Math.Abs(customObjs[i].Position.X)).FirstOrDefault(-1);

    void SetObjects(List<SceneObject> objects)
    {
        // The new objects may be those that are shown already.
        foreach (var o in objects) o.SetParent(null);
        ClearHead();
        // A copy, so later changes to the caller's list have no effect here. It must be set before
        // Stack and LineUp, which read it.
        customObjs = [.. objects];
        if (customObjs.Count == 0) return;
        var list = new SceneObject("ObjsList", head);
        foreach (var o in customObjs) o.SetParent(list, keepWorld: false);
        float height = isVerticalScroll ? Stack(list) : LineUp(list);
        headBottom = -3 * padding - height;
    }

    /// <returns>The height of the view.</returns>
    float Stack(SceneObject list)
    {
        float y = 0;
        foreach (var o in customObjs)
        {
            float room = 1.1f * Extent(o).Y;
            o.LocalPosition = new(0, y - room / 2, -1);
            y -= room;
        }
        objectStep = ScreenWidth;
        list.LocalPosition = new(0, -3 * padding, -0.7f * padding);
        float height = Math.Min(0.5f * ScreenHeight, -y);
        if (customObjs.Count > 1)
        {
            objectsView = list.Add<ScrollingHelper>();
            objectsView.SetScrollController(DirectionMode.Vertical, new(Width - 2 * padding, height), isSetMasks: true, contentAreaExtension: padding,
                isBotProtect: true, isTopProtect: true, fadeColor: paper);
        }
        return height;
    }

    float LineUp(SceneObject list)
    {
        float width = Width, height = 1;
        objectStep = Math.Clamp(0.44f * width, 165, 190);
        for (int i = 0; i < customObjs.Count; i++)
        {
            var o = customObjs[i];
            // Undoes the shrinking of an earlier layout, which Extent would otherwise measure.
            o.LocalScale = Vec3.One;
            var size = Extent(o);
            // Limits the shorter side to 152 and the width to one step, and never enlarges. At a
            // step of 176, an object of 200 x 300 gets min(0.76, 0.88) = 0.76 and becomes 152 x
            // 228.
            float shrink = Math.Min(LargestObject / Math.Min(size.X, size.Y), (customObjs.Count > 1 ? objectStep : width - 3 * padding) / size.X);
            if (shrink < 1) o.LocalScale = new(shrink, shrink, shrink);
            o.LocalPosition = new(i * objectStep, 0, 0);
            height = Math.Max(height, size.Y * Math.Min(shrink, 1));
        }
        list.LocalPosition = new(0, -3 * padding - height / 2, -0.7f * padding);
        if (customObjs.Count > 1)
        {
            objectsView = list.Add<ScrollingHelper>();
            objectsView.SetScrollController(DirectionMode.Horizontal, new(width, height), isParentUpperAnchor: false,
                contentAreaExtension: width / 2, stepItemsOffset: objectStep);
            // Each mask's inner edge is 1.2 paddings inside the panel's edge; from there it
            // reaches three screen widths outwards.
            foreach (int side in (int[])[-1, 1])
                TaskUtils.CreateSPR2DMask(side < 0 ? "leftMask" : "rightMask", head, new(3 * ScreenWidth, height + 2 * padding),
                    new(side * (width / 2 - 1.2f * padding + 1.5f * ScreenWidth), list.LocalPosition.Y, -5), 15);
        }
        return height;
    }

    /// <summary>The size of an object's touchable area.</summary>
    static Vec2 Extent(SceneObject o)
    {
        // Starting at 1 keeps LineUp from dividing by zero when an object has no box.
        float width = 1, height = 1;
        foreach (var box in o.GetAllBelow<BoxCollider>(inactiveToo: true))
            (width, height) = (Math.Max(width, box.Size.X), Math.Max(height, box.Size.Y));
        return new(width * o.LocalScale.X, height * o.LocalScale.Y);
    }
}
