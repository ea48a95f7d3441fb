namespace Quendrix;

/// <summary>The puppy on the home screen. It looks around, and is glad about every touch.</summary>
public class HomePuppy : TouchBehaviourS
{
    public const string Figure = "figures/dog";
    const float Scale = 0.36f;

    SkeletonFigure? figure;

    /// <param name="place">Of its feet.</param>
    public static void Create(SceneObject parent, Vec3 place)
    {
        if (SkeletonAsset.Load(Figure) is not { } asset) return;
        var puppy = new SceneObject("Puppy", parent) { LocalPosition = place, LocalScale = new(Scale, Scale, 1) }.Add<HomePuppy>();
        puppy.figure = SkeletonFigure.Create(asset, puppy.Object, withBoxes: false);
        puppy.figure.Tracks.Set(0, "idle", loop: true);
        var collider = puppy.Object.Add<BoxCollider>();
        (collider.Size, collider.Center) = (new(320, 380, 1), new(0, 190, 0));
    }

    protected override void OnMouseUpAsButtonS()
    {
        figure!.Tracks.Set(0, "happy", loop: false);
        figure.Tracks.Add(0, "idle", loop: true);
    }
}
