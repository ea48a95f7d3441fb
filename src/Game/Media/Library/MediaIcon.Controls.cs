namespace Quendrix;

/// <summary>The play button with its ring, and the buttons that slide out of it while a bought piece plays.</summary>
public sealed partial class MediaIcon
{
    const float ControlsY = 22 - Side / 2, UnfoldSeconds = 0.25f;

    readonly List<(SceneObject Button, float X)> controls = [];
    ButtonS_UI statusButton = null!;
    CircleTimerScript ring = null!;
    bool counterUpdated;
    float playX;

    public StatusA Status
    {
        get;
        set
        {
            field = value;
            statusButton.ButtonType = value == StatusA.Play ? ButtonTypes.Pause : ButtonTypes.Play;
            UnfoldPlayControl(value != StatusA.Stop && isPurchased && isDownloded);
        }
    }

    /// <param name="progress">In percent; below 0 empties the ring.</param>
    public void UpdatePlayProgress(float progress)
    {
        ring.UpdateProgress(progress);
        bool isListened = progress > AudioControlBase.ListenedThreshold;
        if (isListened && !counterUpdated) UpdatePlaysCounter();
        counterUpdated = isListened;
    }

    void AddControls()
    {
        statusButton = ButtonS_UI.CreateButtonS(Object, new(0, ControlsY, -2), ButtonTypes.Play, new Vec2(88, 88), ButtonColors.Red)
            .Named("Status", () => OnClick?.Invoke());
        ring = statusButton.AttachTimer(color: QuendrixColors.Yellow);
        bool canWind = !Features.HasFlag("disableAudioRewind");
        // The row is centred as a whole, and so the play button makes way.
        playX = canWind ? 37 : 43;
        Add("Replay", ButtonTypes.Replay, canWind ? -123 : -43, () => OnReplayClick?.Invoke());
        if (!canWind) return;
        Add("RewindDown", ButtonTypes.RewindBack, -49, () => OnRewindClick?.Invoke(-1));
        Add("RewindUp", ButtonTypes.Rewind, 123, () => OnRewindClick?.Invoke(1));

        void Add(string name, ButtonTypes type, float x, Action press)
        {
            var button = ButtonS_UI.CreateButtonS(Object, new(0, ControlsY, -0.6f), type, new Vec2(64, 64)).Named(name, press).Object;
            button.Active = false;
            controls.Add((button, x));
        }
    }

    void UnfoldPlayControl(bool unfold)
    {
        statusButton.Object.MoveLocallyTo(Axis.X, unfold ? playX : 0, UnfoldSeconds);
        foreach (var (button, x) in controls)
        {
            button.Active |= unfold;
            if (button.Active) button.MoveLocallyTo(Axis.X, unfold ? x : 0, UnfoldSeconds).Then(() => button.Active = unfold);
        }
    }
}
