namespace Quendrix;

/// <summary>
/// A wheel to choose from: texts or things stand around it, and the one in front is chosen. It may be shorter than its list:
/// what turns out of sight at the back comes round as something else. Other files: how it is built (Building), how a hand
/// turns it (Turning), what stands where (Showing).
/// </summary>
public partial class WheelAiming : QuendrixController
{
    const float ClickSeconds = 0.25f, StepSeconds = 0.05f, LongestSeconds = 0.8f, Overshoot = 1.2f;

    /// <summary>The entry in front and, on the way to the next, how far it has come. Goes on beyond the end of the list.</summary>
    float front;

    /// <summary>Where it turns to, or came to rest.</summary>
    int aim;

    Tween? turning;

    /// <summary>Hears the number of the entry that comes to the front. Of things it is told again whenever the wheel moves.</summary>
    public Action<int>? OnSelectedItem;

    public void SubscribeOnSelectItem(Action<int> callback) => OnSelectedItem = callback;

    /// <summary>Of the entry in front; -1 before there are any.</summary>
    public int SelectedItemIndex { get; private set; } = -1;

    public string strSelected => labels.ElementAtOrDefault(SelectedItemIndex) ?? "";

    /// <summary>It turns by itself.</summary>
    public bool isAnimating => turning is { IsRunning: true };

    /// <summary>Turns to the text and clicks in; most of a longer way is left out.</summary>
    public void SetPoint(string label)
    {
        int entry = Array.IndexOf(labels, label);
        if (entry < 0 || isHeld) return;
        int place = PlaceOf(entry);
        if (Math.Abs(place - front) > 0.5f) Front = place - 0.5f * Math.Sign(place - front);
        TurnTo(place);
    }

    /// <summary>Stands there at once.</summary>
    public void SetToItemIdx(int itemIdx)
    {
        if (itemIdx < 0 || itemIdx >= Count) return;
        turning?.Kill();
        Front = aim = PlaceOf(itemIdx);
    }

    /// <summary>Turns all the way, in the shorter direction.</summary>
    public void AnimToItemIdx(int itemIdx)
    {
        if (itemIdx >= 0 && itemIdx < Count) TurnTo(PlaceOf(itemIdx));
    }

    /// <summary>One on.</summary>
    public void NextPoint() => TurnTo(aim + 1);

    /// <summary>The text that comes so many after the chosen one; the chosen one where the list has no more.</summary>
    public string GetNextPoint(int iCount) => labels.ElementAtOrDefault(SelectedItemIndex + iCount) ?? strSelected;

    /// <summary>A paused wheel can't be turned by hand.</summary>
    public void SetPauseWheel(bool value)
    {
        if (value) LetGo();
        Enabled = !value;
        RefreshItems();
    }

    float Front
    {
        get => front;
        set
        {
            front = value;
            ring.LocalEulerAngles = new(0, side * step * front, 0);
            RefreshItems();
        }
    }

    void TurnTo(int place)
    {
        if (Count == 0) return;
        turning?.Kill();
        aim = AwayFromGap(place);
        float seconds = Math.Min(ClickSeconds + StepSeconds * Math.Abs(aim - front), LongestSeconds);
        turning = Tween.Value(() => front, value => Front = value, aim, seconds).Ease(Ease.OutBack, Overshoot).For(this);
    }

    /// <summary>Where an entry comes to the front next, going the shorter way round; but not through a gap.</summary>
    int PlaceOf(int entry)
    {
        int here = (int)MathF.Round(front), way = entry - Wrap(here, Count);
        if (lastBeforeGap < 0 && 2 * Math.Abs(way) > Count) way -= Math.Sign(way) * Count;
        return here + way;
    }

    /// <summary>Nothing can be chosen from a gap: the wheel goes on to its nearer end.</summary>
    int AwayFromGap(int place)
    {
        int entry = Wrap(place, Count);
        if (lastBeforeGap < 0 || entry <= lastBeforeGap) return place;
        int back = entry - lastBeforeGap, on = Count - entry;
        return back <= on ? place - back : place + on;
    }

    static int Wrap(int number, int count) => (number % count + count) % count;
}
