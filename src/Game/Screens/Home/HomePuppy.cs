namespace Quendrix;

/// <summary>
/// The puppy on the home screen. It greets whoever comes home, and is glad about every touch. In between it rests most of
/// the time: a screen on which nothing moves costs the battery next to nothing.
/// </summary>
public class HomePuppy : TouchBehaviourS
{
    const string Figure = "figures/dog";
    const float Scale = 0.23f;

    /// <summary>All in seconds. One round of looking about ends as it began.</summary>
    const double BeforeGreeting = 0.6, Round = 4, Rest = 176;

    SkeletonFigure? figure;
    Sequence? life;

    /// <summary>Loading takes a tenth of a second, but only once.</summary>
    public static SkeletonAsset? Load() => SkeletonAsset.Load(Figure, size: Scale);

    /// <param name="place">Of its feet.</param>
    public static void Create(SceneObject parent, Vec3 place) =>
        new SceneObject("Puppy", parent) { LocalPosition = place, LocalScale = new(Scale, Scale, 1) }.Add<HomePuppy>();

    protected override void OnCreate()
    {
        if (Load() is not { } asset) return;
        figure = SkeletonFigure.Create(asset, Object, withBoxes: false);
        figure.Tracks.Set(0, "idle", loop: true);
        var collider = Object.Add<BoxCollider>();
        (collider.Size, collider.Center) = (new(320, 380, 1), new(0, 190, 0));
    }

    protected override void OnEnable() => BeGlad(BeforeGreeting);

    protected override void OnMouseUpAsButtonS() => BeGlad(0);

    void BeGlad(double delay)
    {
        life?.Stop();
        if (figure) life = StartSequence(Live(delay));
    }

    IEnumerator<Wait> Live(double delay)
    {
        figure!.Speed = 1;
        if (delay > 0) yield return Wait.Seconds(delay);
        figure.Tracks.Set(0, "happy", loop: false);
        figure.Tracks.Add(0, "idle", loop: true);
        yield return Wait.Seconds(Round);
        while (true)
        {
            figure.Speed = 0;
            yield return Wait.Seconds(Rest);
            figure.Speed = 1;
            yield return Wait.Seconds(Round);
        }
    }
}
