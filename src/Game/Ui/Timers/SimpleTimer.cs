namespace Quendrix;

/// <summary>A ring that runs round while something loads.</summary>
public class SimpleTimer : Behaviour
{
    const float Size = 90, Step = 2;

    CircleTimerScript ring = null!;
    float progress;

    /// <summary>Creates a loading ring in front of everything in the middle of the screen, or on the given object.</summary>
    public static SceneObject CreateInstance(SceneObject? parentTrf = null)
    {
        var padding = QuendrixController.padding;
        var o = new SceneObject("prefSimpleTimer", parentTrf)
            { LocalPosition = new(0, 0, parentTrf ? -padding : QuendrixController.messagePosZ - padding) };
        o.Add<SimpleTimer>().Init();
        return o;
    }

    public void Init()
    {
        // On an object of its own: on a button or a card it would measure itself by that.
        ring = new SceneObject("Ring", Object).Add<CircleTimerScript>();
        ring.SetShowMode(false, false, Size);
        ring.UpdateSector(progress);
    }

    protected override void OnFixedStep()
    {
        ring.UpdateSector(progress);
        progress = progress >= 100 ? 0 : progress + Step;
    }
}
