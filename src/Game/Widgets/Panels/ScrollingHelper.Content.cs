namespace Quendrix;

public partial class ScrollingHelper
{
    bool isHor;
    Vec2 contentSize;
    float firstCenterOffset, stepOffset;

    /// <summary>The parent of the items.</summary>
    public SceneObject? contObj { get; private set; }
    public SceneObject? ContentObject => contObj;

    /// <summary>The name of the object that scrolls.</summary>
    public string ContentTrfName => scroller ? scroller.Object.Name : "";

    /// <summary>The content's size, at least that of the view.</summary>
    public Vec2 ContentSize => scroller ? scroller.ContentSize : Vec2.Zero;

    /// <summary>Sets a new content size and keeps the scroll position as far as possible.</summary>
    /// <param name="isUpper">Makes no difference.</param>
    public void UpdateContentSize(Vec2 contentSize, bool isUpper = false, float firstCenterOffcet = 0, float stepItemsOffcet = 0)
    {
        this.contentSize = contentSize;
        (firstCenterOffset, stepOffset) = (firstCenterOffcet, stepItemsOffcet);
        FitContent();
    }

    void FitContent()
    {
        if (!scroller) return;
        float width = Math.Max(contentSize.X, viewSize.X), height = Math.Max(contentSize.Y, viewSize.Y);
        // A flat list begins with its left end in the middle of the view's object.
        float right = stepOffset > 0 ? viewSize.X / 2 : viewSize.X - width / 2;
        scroller.UpdateScroll(height, width, 0, viewSize.Y, right, viewSize.X, firstCenterOffset, stepOffset);
        scroller.ViewArea = View;
        ShowPermanentSlider();
    }

    SceneObject TakeContent(SceneObject content)
    {
        content.SetParent(Object);
        content.LocalPosition = new(0, 0, -1);
        return contObj = content;
    }

    /// <summary>Content that rests at items is moved by the middle between its first and its last one.</summary>
    SceneObject GatherChildren(bool isMovedByMiddle)
    {
        var items = Object.Children.Where(c => c.IsAlive).ToArray();
        contObj = new SceneObject("content", Object);
        foreach (var item in items) item.SetParent(contObj);
        if (!isMovedByMiddle || items.Length == 0) return contObj;
        var moved = new SceneObject("ContentCentreObj", Object)
            { LocalPosition = new((items[0].LocalPosition.X + items[^1].LocalPosition.X) / 2, 0) };
        contObj.SetParent(moved);
        return moved;
    }

    /// <summary>From the beginning of the view to the end of the last item.</summary>
    Vec2 MeasureContent()
    {
        float lowest = float.MaxValue, highest = float.MinValue;
        foreach (var item in contObj!.Children)
            if (Extent(item) is var (low, high))
            {
                lowest = Math.Min(lowest, low);
                highest = Math.Max(highest, high);
            }
        if (highest < lowest) return Vec2.Zero;
        if (isHor) return new(highest + viewSize.X / 2, 0);
        return new(0, (upperAnchor ? Math.Max(0, highest) : highest) - lowest);
    }

    /// <summary>Along the list: what can be touched counts, or else the text. Mere ornaments have no size.</summary>
    (float Low, float High)? Extent(SceneObject item)
    {
        Vec2 size, corner;
        if (item.Get<BoxCollider>() is { } box)
        {
            size = new(box.Size.X * item.LocalScale.X, box.Size.Y * item.LocalScale.Y);
            corner = new Vec2(box.Center.X * item.LocalScale.X, box.Center.Y * item.LocalScale.Y) - size / 2;
        }
        else if (item.Get<IQenText>() is { } text)
        {
            size = new(text.TextContainerSize.X, text.preferredHeight);
            corner = new(-text.Pivot.X * size.X, -text.Pivot.Y * size.Y);
        }
        else return null;
        if (size == Vec2.One) return null;
        corner += (Vec2)item.LocalPosition;
        return isHor ? (corner.X, corner.X + size.X) : (corner.Y, corner.Y + size.Y);
    }
}
