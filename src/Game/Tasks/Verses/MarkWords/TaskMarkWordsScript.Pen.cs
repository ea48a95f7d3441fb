namespace Quendrix.TaskScripts;

/// <summary>The pen with its trail, in the child's finger or in the hand.</summary>
public sealed partial class TaskMarkWordsScript
{
    const string WheelScript = "move1(1.0);call(count);move2(0.5);move1(0.5);pause(1.0)";
    const float TrailDepth = -100, TrailSeconds = 0.55f, EmissionRate = 0.2f;

    /// <summary>A finger that has gone so far sideways, and less far up or down, draws.</summary>
    const float StrokeStart = 10;

    Particles trail = null!;

    /// <summary>Where the finger came down on the sheet; null while it isn't on it.</summary>
    Vec2? pressedAt;

    /// <summary>The passage that the stroke changed last: moving within it changes nothing more.</summary>
    int lastPassage = -1;

    void CreateTrail()
    {
        float size = task.strikeOut ? 8 : 44;
        trail = new SceneObject("PenTrail", Object).Add<Particles>();
        trail.Picture = Assets.Picture("Textures/Particle_spot");
        (trail.Rate, trail.StartSpeed, trail.Radius, trail.Lifetime, trail.StartSize) = (0, 0, 0, TrailSeconds, (size, size));
        trail.Play();
    }

    protected override void Play(bool isScrolling)
    {
        wheel?.TakesInput = true;
        if (wheel?.HasNewNumber() == true) CheckAllCorrect(isLoadTask: false);
        trail.Object.Position = posDrag.WithZ(TrailDepth);
        if (InputS.GetMouseButtonDown(0) && !isScrolling && sheet.Touched(posMouse)) Press();
        if (pressedAt is not { } start || isScrolling) return;

        var way = (Vec2)posDrag - start;
        isDrawing |= Math.Abs(way.X) > Math.Max(StrokeStart, Math.Abs(way.Y));
        trail.RateByDistance = isDrawing && !HandHelper.isAnimation ? EmissionRate * (task.strikeOut ? 1.5f : 1) : 0;
        if (sheet.Touched(posMouse)?.Get<WordMark>() is { } mark && mark.passage != lastPassage) SetMarkWords(lastPassage = mark.passage);
    }

    void Press()
    {
        pressedAt = posDrag;
        var ink = task.strikeOut ? verseTextColor.WithAlpha(0.9f) : Paint.WithAlpha(0.15f);
        trail.ColorsOverLife = [ink, ink.WithAlpha(0)];
        Scratch();
    }

    protected override void LiftPen()
    {
        base.LiftPen();
        (pressedAt, lastPassage) = (null, -1);
        if (trail) trail.RateByDistance = 0;
        if (_pause || currStatus == TaskResult.Status.Done) wheel?.TakesInput = false;
    }

    protected override void OnInterruptHelper()
    {
        base.OnInterruptHelper();
        ShowMark(null);
    }

    public override bool AnimHelper()
    {
        if (!base.AnimHelper()) return false;
        int passage = rules.NextToMark;
        if (Array.Find(marks, mark => mark.passage == passage) is { } next) ShowStroke(next.Object, next.Size.X);
        else if (wheel is null) HandHelper.AnimHelperStop();
        else HandHelper.Instance.AnimHelper(wheel.Position, wheel.Position + new Vec3(0, 50), Vec3.Zero, WheelScript, cb: call =>
        {
            if (call == "count") wheel.TurnToRightNumber();
        });
        return true;
    }
}
