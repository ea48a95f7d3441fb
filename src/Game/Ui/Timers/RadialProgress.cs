namespace Quendrix;

/// <summary>
/// A shade that fills round an icon while something is downloaded. Between two reports it creeps on by itself, ever more
/// slowly and never to the end.
/// </summary>
public class RadialProgress : Behaviour
{
    const float TimeToComplete = 50, Braking = 0.001f, SlowestBraked = 0.002f, MostByItself = 0.95f;

    static readonly Color shade = new(0, 0, 0, 0.5f);

    MeshVisual? fill;
    Vec2 size;
    Color color = shade;
    float rate, crept = 1, currentProgress = -1;
    bool isRunning, hasStarted;

    public Vec2 SetSize
    {
        set
        {
            if (value != Vec2.Zero) size = value;
        }
    }

    public Color SetColor
    {
        set
        {
            color = value;
            if (fill) fill.Color = value;
        }
    }

    /// <summary>0 to 1; −1 before there is anything to fill.</summary>
    public float FillAmount
    {
        get => fill ? fill.Fill : -1;
        set
        {
            if (isRunning && fill) fill.Fill = value;
        }
    }

    protected override void OnCreate()
    {
        if (Object.Parent?.Get<BoxCollider>() is { } collider) size = collider.Size;
        else if (size == Vec2.Zero) Log.Warning("Can't get parent size, parent BoxCollider = null");
    }

    public void InitProgress()
    {
        if (size == Vec2.Zero)
        {
            Log.Warning("Can't Init progress, setteing size = 0");
            return;
        }
        if (!fill) CreateRadialProgress(size);
        (hasStarted, isRunning) = (true, true);
        rate = 1 / TimeToComplete;
        crept = 0;
        fill!.Fill = 0;
    }

    public void CreateRadialProgress(Vec2 size)
    {
        var padding = QuendrixController.padding;
        fill = Object.GetOrAdd<MeshVisual>();
        fill.Mesh = Mesh.Quad(size - new Vec2(padding, padding), 0.3f);
        fill.Color = color;
        Object.LocalScale = Vec3.One;
        Object.LocalPosition = new(0, 0, -0.07f * padding);
    }

    /// <summary>Shows a small first segment, for a download that waits in the queue.</summary>
    public void SetStartProgress()
    {
        Object.Active = true;
        if (hasStarted) return;
        InitProgress();
        FillAmount = 0.02f;
        isRunning = false;
    }

    /// <summary>Sets the progress in percent. 100 or more, or an invalid value, ends the display.</summary>
    public void UpdateProgress(float progress)
    {
        if (progress is not (>= 0 and < 100))
        {
            TimerStop();
            return;
        }
        Object.Active = true;
        if (!hasStarted) InitProgress();
        isRunning = true;
        if (progress == currentProgress) return;
        currentProgress = progress;
        FillAmount = progress / 100;
        if (progress >= 10) crept = 0;
    }

    public void TimerStop()
    {
        isRunning = hasStarted = false;
        Object.Active = false;
    }

    protected override void OnFrame()
    {
        if (!isRunning || crept >= 1) return;
        crept += Clock.Delta * rate;
        if (rate > SlowestBraked && crept > 0.01f) rate -= Braking;
        if (FillAmount < MostByItself) FillAmount += Clock.Delta * rate;
    }
}
