using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>The slides in a row, a screen apart. The row follows a finger and comes to rest at a slide.</summary>
public sealed class SlideCarousel
{
    const float SwipeShare = 0.2f, LongestSwipe = 160, SpringSeconds = 0.25f;

    readonly SceneObject row;
    readonly SlideCard[] cards;
    Tween? move;

    /// <summary>While a finger holds the row: the row's x less the pointer's.</summary>
    float? grip;

    public SlideCarousel(SceneObject row, SlideCard[] cards)
    {
        (this.row, this.cards) = (row, cards);
        foreach (var (i, card) in cards.Index()) card.Object.LocalPosition = new(i * ScreenWidth, 0, 0);
    }

    /// <summary>The slide that is shown, or that the row is moving to.</summary>
    public int Index { get; private set; }
    public SceneObject CurrentCard => cards[Index].Object;
    public bool IsLast => Index == cards.Length - 1;
    public bool IsMoving => move is { IsRunning: true };
    public bool IsHeld => grip != null;

    float RestX => -Index * ScreenWidth;

    public void MoveTo(int index, float seconds, Action arrived)
    {
        (Index, grip) = (index, null);
        move?.Kill();
        move = row.MoveLocallyTo(Axis.X, RestX, seconds).Ease(seconds > SpringSeconds ? Ease.InOutCubic : Ease.OutQuad).Then(arrived);
    }

    /// <summary>Handles the pointer for one frame.</summary>
    /// <param name="swiped">Gets the slide that a swipe asks for, and the seconds in which to get there.</param>
    public void FollowPointer(float pointerX, Action<int, float> swiped)
    {
        if (InputS.GetMouseButtonDown(0) && !IsMoving && cards.Length > 1
            && InputS.ObjectUnderPointer == CurrentCard)
        {
            row.KillTweens();
            grip = row.LocalPosition.X - pointerX;
        }
        if (grip is not { } offset) return;
        row.LocalPosition = row.LocalPosition.WithX(pointerX + offset);
        if (InputS.IsSimulationMode ? !InputS.GetMouseButtonUp(0) : InputS.GetMouseButton(0)) return;

        grip = null;
        float way = row.LocalPosition.X - RestX;
        int wanted = Index - Math.Sign(way);
        if (Math.Abs(way) >= Math.Min(SwipeShare * ScreenWidth, LongestSwipe) && wanted >= 0 && wanted < cards.Length) swiped(wanted, SpringSeconds);
        else row.MoveLocallyTo(Axis.X, RestX, SpringSeconds);
    }
}
