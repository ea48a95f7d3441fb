namespace Quendrix;

public partial class BubbleUI_Script
{
    /// <summary>Over the body's edge, so that no line shows between them.</summary>
    const float Seam = 0.5f;

    bool _isTailTop;

    Sprite Tail(string name) => Object.Find(name)!.Get<Sprite>()!;

    /// <summary>Adds the tail that points at the speaker.</summary>
    /// <param name="bRightOrient">The tail leans to the right.</param>
    /// <param name="tailYpos">Above 50 the tail points up.</param>
    /// <param name="tailXpos">From the middle of the bubble; 0 hides the tail.</param>
    public void SetTail(bool bRightOrient, float tailYpos, float tailXpos, Color bgColor)
    {
        Tail("tailT").Object.Active = Tail("tailB").Object.Active = false;
        if (tailXpos <= 0) return;
        _isTailTop = tailYpos > 50;
        var tail = CurrentTail;
        tail.Object.Active = true;
        tail.Color = bgColor;
        tail.Object.LocalScale = tail.Object.LocalScale.WithX(bRightOrient ? 1 : -1);
        tail.Object.LocalPosition = new(tailXpos, 0);
        PlaceTail();
    }

    Sprite CurrentTail => Tail(_isTailTop ? "tailT" : "tailB");

    void PlaceTail()
    {
        var tail = CurrentTail;
        float y = (BodySize.Y + tail.ShownSize.Y) / 2 - Seam;
        tail.Object.LocalPosition = new(tail.Object.LocalPosition.X, _isTailTop ? y : -y);
    }
}
