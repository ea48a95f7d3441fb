namespace Quendrix.TaskScripts;

// The shots of the child and of the opponent.
public sealed partial class TaskSeaBattleScript
{
    const int PointsPerHit = 5, WheelWaitFrames = 200;
    const float ShellSpeed = 850, BotShellSpeed = 500, ShellDepth = -400, SplashDepth = -405, SplashSeconds = 0.6f, SmokeSeconds = 1;

    static readonly Vec2 shellSize = new(64, 64);

    Sequence? fireAnimCo;
    int shellsInFlight;
    bool isBotFire;

    void Fire()
    {
        if (IsLoaded && !IsPaused && Board.HiddenCount > 0 && fireAnimCo is not { IsRunning: true })
            fireAnimCo = StartSequence(fireAnim(iLetterSel));
    }

    /// <summary>The shell takes the letter at which its wheel comes to rest.</summary>
    IEnumerator<Wait> fireAnim(int cell)
    {
        shellsInFlight++;
        yield return Wait.UntilFrames(() => !wheels.IsLetterTurning, WheelWaitFrames);
        StartSequence(fireFlyAnim(cell, wheels.Letter));
    }

    IEnumerator<Wait> fireFlyAnim(int cell, char letter)
    {
        yield return Wait.Seconds(LaunchShell(letter, wheels.FireButton.Object.Position, cell, ShellSpeed));
        shellsInFlight--;
        if (!Board.Shoot(cell, letter))
        {
            Splash(cell);
            yield break;
        }
        AddTaskAdditionalScore(PointsPerHit);
        DiamondScorePanel.Instance.AddAdditionalScore(PointsPerHit);
        ScoreFly.Show(Object, $"+{PointsPerHit}", view.PlaceOf(cell));
        soundControl?.PlayNote();
        StopHintHelper();
        Reveal(cell);
        wheels.SetNextPoint();
        if (iLetterSel == cell) SetAimOnNextLetter();
    }

    IEnumerator<Wait> botFire()
    {
        isBotFire = true;
        countdown.ResetBeeps();
        int cell = Board.DrawHidden();
        yield return Wait.Seconds(LaunchShell(Board.LetterAt(cell), countdown.Position, cell, BotShellSpeed));
        isBotFire = false;
        if (Board.Shoot(cell, Board.LetterAt(cell))) Reveal(cell);
    }

    void Reveal(int cell)
    {
        view.MarkLetterAsCorrect(cell);
        if (Board.HiddenCount > 0) countdown.Restart(IsPaused);
        CheckAllCorrect(isLoad: false);
        SaveProgress();
    }

    /// <returns>The seconds until the shell arrives.</returns>
    float LaunchShell(char letter, Vec2 from, int cell, float speed)
    {
        soundControl?.PlayNewAudioOnce(Assets.Sound("Sounds/pshshsh_sound_2"));
        var flight = new SceneObject("flight", Object) { Position = new(from.X, from.Y, ShellDepth) };
        var shell = TaskUtils.CreateSpriteFromCollection("fire", flight, shellSize, SeaBoardView.Collection, "shell").Object;
        shell.LocalPosition = new(0, 0, -2);
        UTextCreate.CreateFitted(shell, "TextMesh", $"{letter}", shellSize, new(0, 0, -1), maxSize: 36, ColorUtils.Ink, FontStyle.Bold);
        var smoke = CustomParticles.CreateInstance(flight, "Textures/Particle_smoke");
        smoke.Object.LocalPosition = Vec3.Zero;
        smoke.PresetSeaBattle();
        smoke.Play();

        float seconds = Vec2.Distance(from, view.PlaceOf(cell)) / speed;
        flight.MoveTo(view.PlaceOf(cell), seconds).Ease(Ease.Linear).Then(() =>
        {
            shell.Destroy();
            smoke.Stop();
        });
        After(seconds + SmokeSeconds, flight.Destroy);
        return seconds;
    }

    void Splash(int cell)
    {
        soundControl?.PlayNewAudioOnce(soundControl.failureClip);
        var splash = TaskUtils.CreateSpriteFromCollection("WaterSplash", Object, new(150, 150), SeaBoardView.Collection, "watersplash");
        splash.Object.Position = ((Vec3)view.PlaceOf(cell)).WithZ(SplashDepth);
        splash.Object.LocalScale = 0.2f * Vec3.One;
        splash.Object.ScaleTo(1, SplashSeconds).Ease(Ease.OutCubic);
        splash.FadeTo(0, SplashSeconds).Delay(SplashSeconds / 2).Then(splash.Object.Destroy);
    }
}
