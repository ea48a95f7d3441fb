using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>The opponent's periscope with the time until its next shot. From the first hit on it stands in the title's place.</summary>
public sealed class SeaCountdown
{
    const int RoundSeconds = 21, RedSeconds = 3;
    const float MoveSeconds = 2, Depth = -150, AboveScreen = 70;

    static readonly int[] beepTimes = [10, 5, 3, 2, 1];

    readonly CircleTimerScript timer;
    readonly SceneObject? title;
    readonly float titleY, shownY;
    readonly HashSet<int> beeped = [];

    public Vec2 Position => timer.Object.Position;
    public bool HasRunOut => timer.IsTimerRun && SecondsLeft == 0;

    int SecondsLeft => (int)timer.GetCurrentTime;

    public SeaCountdown(SceneObject screen, SceneObject? title)
    {
        this.title = title;
        titleY = title?.LocalPosition.Y ?? 0;
        shownY = title?.Get<BoxCollider>()!.Bounds.Center.Y ?? ScreenHeight / 2 - AboveScreen;
        var scope = TaskUtils.CreateSpriteFromCollection("TimerScope", screen, new(190, 136), SeaBoardView.Collection, "periscope").Object;
        scope.LocalPosition = new(0, ScreenHeight / 2 + AboveScreen, Depth);
        timer = scope.Add<CircleTimerScript>();
        timer.SetShowMode(isShowAsPeriscop: true, isShowText: true);
        timer.SetStartTime(RoundSeconds - 1, RedSeconds);
    }

    /// <summary>Begins a new round; the first one brings the periscope down.</summary>
    public void Restart(bool isPaused)
    {
        if (!timer.IsTimerRun) Move(shownY, titleY + ScreenHeight / 2 - shownY + AboveScreen + 2 * padding);
        timer.SetStartTime(RoundSeconds, RedSeconds);
        timer.timStart();
        timer.timPaused = isPaused;
    }

    public void End()
    {
        timer.timStop();
        Move(ScreenHeight / 2 + AboveScreen, titleY);
    }

    public void SetPause(bool value) => timer.timPaused = value;

    /// <summary>Call it each frame. Each warning sounds once between two shots of the opponent.</summary>
    public void Beep()
    {
        if (beepTimes.Contains(SecondsLeft) && beeped.Add(SecondsLeft)) soundControl?.PlayNewAudioOnce(Assets.Sound("Sounds/beep8c"));
    }

    public void ResetBeeps() => beeped.Clear();

    void Move(float scopeY, float newTitleY)
    {
        timer.Object.MoveLocallyTo(Axis.Y, scopeY, MoveSeconds);
        title?.MoveLocallyTo(Axis.Y, newTitleY, MoveSeconds);
    }
}
