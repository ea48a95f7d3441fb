using static Quendrix.QuendrixController;

namespace Quendrix;

// Long lists tell when an end comes near, so that more can be loaded: once, until the list was well away from both ends.
public partial class ScrollingHandler
{
    public Action? OnScrollToBottom { get; set; }
    public Action? OnScrollToTop { get; set; }

    /// <summary>Called when an end is reached: true for the top.</summary>
    public Action<bool>? OnScrollToEdges { get; set; }

    bool toldBottom, toldTop;

    public void SubscribeOnScrollToBottom(Action? callback) => OnScrollToBottom = callback;
    public void SubscribeOnScrollToTop(Action? callback) => OnScrollToTop = callback;
    public void SubscribeOnScrollToEdges(Action<bool>? callback) => OnScrollToEdges = callback;

    void TellEdges()
    {
        var (low, high) = Range;
        float fromTop = isHorizontal ? high - Place : Place - low, toBottom = Overflow - fromTop;
        if (Overflow <= 10 * padding)
        {
            toldBottom = toldTop = false;
        }
        else if (toBottom <= padding)
        {
            if (toldBottom) return;
            toldBottom = true;
            Dbg.Log("SCROLL: Scroll to bottom!!");
            OnScrollToBottom?.Invoke();
            OnScrollToEdges?.Invoke(false);
        }
        else if (fromTop <= ViewLength)
        {
            if (toldTop) return;
            toldTop = true;
            Dbg.Log("SCROLL: Scroll to top!!");
            OnScrollToTop?.Invoke();
            OnScrollToEdges?.Invoke(true);
        }
        else if ((toldBottom || toldTop) && toBottom > 10 * padding && fromTop > ViewLength + 5 * padding)
        {
            toldBottom = toldTop = false;
            Dbg.Log("SCROLL: reset fires flags");
        }
    }
}
