namespace Quendrix;

/// <summary>
/// A wheel to choose from: texts or things stand around it, and the one in front is chosen. It may be shorter than its list: what
/// turns out of sight at the back comes round as something else.
/// </summary>
public partial class WheelAiming : QuendrixController
{
    const float ClickSeconds = 0.25f, StepSeconds = 0.05f, LongestSeconds = 0.8f, Overshoot = 1.2f;

    /// <summary>The entry in front and, on the way to the next, how far it has come. Goes on beyond the end of the list.</summary>
    float front;

    /// <summary>Where it turns to, or came to rest.</summary>
    int aim;

    Tween? turning;

    /// <summary>Called with the index of the entry that comes to the front; on a wheel of items, at every movement.</summary>
    public Action<int>? OnSelectedItem;

    public void SubscribeOnSelectItem(Action<int> callback) => OnSelectedItem = callback;

    /// <summary>The index of the front entry; -1 while there are none.</summary>
    public int SelectedItemIndex { get; private set; } = -1;

    public string strSelected => labels.ElementAtOrDefault(SelectedItemIndex) ?? "";

    /// <summary>True while the wheel turns without being dragged.</summary>
    public bool isAnimating => turning is { IsRunning: true };

    /// <summary>Turns to the entry with this text, skipping most of a long way.</summary>
    public void SetPoint(string label)
    {
        int entry = Array.IndexOf(labels, label);
        if (entry < 0 || isHeld) return;
        int place = PlaceOf(entry);
        if (Math.Abs(place - front) > 0.5f) ShowFront(place - 0.5f * Math.Sign(place - front));
        TurnTo(place);
    }

    /// <summary>Jumps to the entry without an animation.</summary>
    public void SetToItemIdx(int itemIdx)
    {
        if (itemIdx < 0 || itemIdx >= Count) return;
        turning?.Kill();
        ShowFront(aim = PlaceOf(itemIdx));
    }

    /// <summary>Turns to the entry in the shorter direction.</summary>
    public void AnimToItemIdx(int itemIdx)
    {
        if (itemIdx >= 0 && itemIdx < Count) TurnTo(PlaceOf(itemIdx));
    }

    /// <summary>Turns to the next entry.</summary>
    public void NextPoint() => TurnTo(aim + 1);

    /// <summary>The text that many entries after the chosen one, or the chosen one's when the list is shorter.</summary>
    public string GetNextPoint(int iCount) => labels.ElementAtOrDefault(SelectedItemIndex + iCount) ?? strSelected;

    /// <summary>A paused wheel can't be turned by hand.</summary>
    public void SetPauseWheel(bool value)
    {
        if (value) LetGo();
        Enabled = !value;
        RefreshItems();
    }

    void ShowFront(float place)
    {
        front = place;
        ring.LocalEulerAngles = new(0, side * step * front, 0);
        RefreshItems();
    }

    void TurnTo(int place)
    {
        if (Count == 0) return;
        turning?.Kill();
        aim = AwayFromGap(place);
        float seconds = Math.Min(ClickSeconds + StepSeconds * Math.Abs(aim - front), LongestSeconds);
        turning = Tween.Value(() => front, ShowFront, aim, seconds).Ease(Ease.OutBack, Overshoot).For(this);
    }

    /// <summary>Where an entry comes to the front next, going the shorter way round; but not through a gap.</summary>
    int PlaceOf(int entry)
    {
        int here = (int)MathF.Round(front), way = entry - Wrap(here, Count);
        if (lastBeforeGap < 0 && 2 * Math.Abs(way) > Count) way -= Math.Sign(way) * Count;
        return here + way;
    }

    /// <summary>The place itself, or, when it lies in the gap, the nearer entry beside the gap.</summary>
    int AwayFromGap(int place)
    {
        int entry = Wrap(place, Count);
        if (lastBeforeGap < 0 || entry <= lastBeforeGap) return place;
        int back = entry - lastBeforeGap, on = Count - entry;
        return back <= on ? place - back : place + on;
    }

    static int Wrap(int number, int count) => (number % count + count) % count;
}
