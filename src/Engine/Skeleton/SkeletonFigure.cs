namespace Quendrix.Engine;

/// <summary>
/// A figure on bones: shows a skeleton and plays its animations on <see cref="Tracks"/>. Its units are those of the
/// skeleton, y up, around the origin that the editor had.
/// </summary>
public sealed class SkeletonFigure : Visual
{
    SkeletonAsset? asset;
    SkeletonTracks? tracks;
    bool isStale = true;
    float grey;
    [NotCloned] SkeletonPainter? painter;
    [NotCloned] List<BoneFollower>? followers;

    /// <summary>A new object with the figure, and below it one for each bounding box, unless they are not wanted.</summary>
    public static SkeletonFigure Create(SkeletonAsset asset, SceneObject? parent = null, bool withBoxes = true)
    {
        var figure = new SceneObject(asset.Name, parent).Add<SkeletonFigure>();
        figure.Asset = asset;
        if (withBoxes) figure.AddBoxes();
        return figure;
    }

    /// <summary>Setting it restarts the figure.</summary>
    public SkeletonAsset? Asset
    {
        get => asset;
        set
        {
            asset = value;
            painter?.Dispose();
            painter = null;
            Restart();
        }
    }

    public SkeletonData? Data => asset?.Data;

    /// <exception cref="InvalidOperationException">The figure has no <see cref="Asset"/> yet.</exception>
    public SkeletonTracks Tracks => tracks ?? throw new InvalidOperationException($"{this} has no skeleton yet");

    public SkeletonPose Pose => Tracks.Pose;

    /// <summary>Multiplied with the speed of the tracks: 0 holds, below 0 runs back, 1000 is at the end in the next frame.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>How much of the colour is gone, from 0 to 1: for what isn't earned yet.</summary>
    public float Grey { get => grey; set => Set(ref grey, value); }

    public string Skin
    {
        get => tracks?.Pose.Skin?.Name ?? "default";
        set
        {
            if (Data == null) return;
            if (Data.FindSkin(value) is not { } skin) Log.Warning($"{this} has no skin \"{value}\"");
            else Tracks.Ground.Skin = Tracks.Pose.Skin = skin;
            Show();
        }
    }

    internal List<BoneFollower> Followers => followers ??= [];

    public override Rect LocalBounds => Drawn?.Bounds ?? default;

    /// <summary>Puts the figure at rest, with new tracks: listeners of the old ones have to subscribe again. The skin stays on.</summary>
    public void Restart()
    {
        var skin = Data?.FindSkin(Skin);
        tracks = asset == null ? null : new(asset.Data);
        if (tracks != null) tracks.Ground.Skin = tracks.Pose.Skin = skin;
        Show(anew: true);
    }

    /// <summary>An object below this one for each bounding box of the skeleton, named after its slot.</summary>
    public void AddBoxes()
    {
        if (Data == null) return;
        foreach (var (slot, _) in Data.Boxes.ToArray())
        {
            var follower = new SceneObject(slot.Name, Object).Add<BoxFollower>();
            follower.Slot = slot.Name;
            follower.Follow(this);
        }
    }

    /// <summary>
    /// Shows what the tracks say now. It happens by itself in every frame; call it where the place of a bone or the
    /// bounds are needed right after a change.
    /// </summary>
    public void Show() => Show(anew: false);

    void Show(bool anew)
    {
        if (!(tracks?.Apply() ?? false) && !anew) return;
        isStale = true;
        Changed();
        if (tracks == null || followers == null) return;
        for (var i = 0; i < followers.Count; i++) followers[i].Follow(this);
    }

    protected internal override void OnPose()
    {
        if (tracks == null) return;
        tracks.Update(Clock.Delta * Speed);
        Show();
    }

    internal override bool IsIndivisible => Alpha < 1 || grey > 0;

    protected internal override void Draw(DrawContext to) => Drawn?.Draw(to.Canvas, to.PixelsPerUnit, Alpha, Tint.Grey(grey));

    protected internal override void OnDestroy() => painter?.Dispose();

    SkeletonPainter? Drawn
    {
        get
        {
            if (asset == null) return null;
            var tint = Color.WithAlpha(1);
            if (painter != null && !isStale && painter.Tint.Equals(tint)) return painter;
            painter ??= new(asset.Pages, asset.Data.Scale);
            painter.Build(Pose, tint);
            isStale = false;
            return painter;
        }
    }
}
