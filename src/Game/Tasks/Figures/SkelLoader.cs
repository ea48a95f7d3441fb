namespace Quendrix.TaskScripts.Common;

/// <summary>
/// Makes figures from skeletons that are read already. They become children of its object, parked behind the camera's
/// limit until the caller places them. What their bounding boxes carry is in <see cref="FigureBoxes"/>.
/// </summary>
public class SkelLoader : Behaviour
{
    const float ParkedZ = 100, SecondsForSounds = 10;

    /// <summary>One skeleton to load. The loader fills in what it measured.</summary>
    public sealed class cSkeleton
    {
        /// <summary>The names of the atlas pages; the first one names the object.</summary>
        public string[] names = [], anims_name = [];
        public string name = "", jsonSkel = "", AtlasMap = "";
        public Texture[] atlasTextures = [];

        /// <summary>A built-in figure, in place of the two texts and the pages.</summary>
        public SkeletonAsset? asset;

        public float scale = 1;
        public bool AllInOne;

        /// <summary>These groups, when given, are used in place of the groups of the task.</summary>
        public animGroup[]? animGroups;
        public animBinding[]? animBindings;

        /// <summary>The size of the box "canvas", its middle in the figure, and its middle on its own bone.</summary>
        public Vec2 canvasSize, canvasCentre, originCentre;

        (SkeletonAsset? Asset, bool IsDone) read;

        /// <summary>The box "canvas". A figure without it is measured by what it draws.</summary>
        public Rect CanvasOf(SceneObject figure)
        {
            if (canvasSize != Vec2.Zero) return Rect.FromCenter(canvasCentre, canvasSize);
            var drawn = figure.Get<SkeletonFigure>()!;
            drawn.Show();
            return drawn.LocalBounds;
        }

        /// <summary>Reads the texts once, on any thread. Null when they are wrong.</summary>
        public SkeletonAsset? Read()
        {
            if (!read.IsDone) read = (asset ?? SkeletonAsset.Read(names.FirstOrDefault(name), jsonSkel, AtlasMap, atlasTextures, scale), true);
            return read.Asset;
        }
    }

    public float zSpacing = 0.01f;
    public SkelTask? skelTask;

    SkeletonAsset?[] skeletonDataAssets = [];

    /// <summary>Calls back within the call unless sounds have to be loaded. A figure that can't be made is null in its place.</summary>
    /// <param name="skelObjects">Give names, and the sizes to fit into.</param>
    public void LoadAnimatedSkeletons(cSkeleton[] skeletons, Action<SceneObject?[], cSkeleton[]>? callback, prSkel[]? skelObjects = null) =>
        StartSequence(LoadAnimatedSkeletonsIe(skeletons, callback, skelObjects ?? []));

    public string[] GetAudioPathsFromEvents(int skeletonIdx) =>
        [.. (skeletonDataAssets[skeletonIdx]?.Data.Events ?? []).Select(e => e.AudioPath).Where(path => path != "")];

    IEnumerator<Wait> LoadAnimatedSkeletonsIe(cSkeleton[] skeletons, Action<SceneObject?[], cSkeleton[]>? callback, prSkel[] records)
    {
        skeletonDataAssets = [.. skeletons.Select(skeleton => skeleton.Read())];
        var controls = skeletonDataAssets.Select(LoadAnimatedSkeleton).ToArray();
        for (int i = 0; i < controls.Length; i++) controls[i]?.LoadSounds(GetAudioPathsFromEvents(i));
        yield return Wait.Until(() => controls.All(control => control is not { IsLoadingSounds: true }), SecondsForSounds);

        for (int i = 0; i < controls.Length; i++)
            if (controls[i] is { } control) Finish(control, skeletons[i], records.ElementAtOrDefault(i));
        callback?.Invoke([.. controls.Select(control => control?.Object)], skeletons);
    }

    SkelAnimControl? LoadAnimatedSkeleton(SkeletonAsset? asset)
    {
        if (asset == null) return null;
        var figure = SkeletonFigure.Create(asset, Object);
        figure.Object.LocalPosition = new(0, 0, ParkedZ);
        return figure.Object.Add<SkelAnimControl>();
    }

    void Finish(SkelAnimControl control, cSkeleton skeleton, prSkel? record)
    {
        if (record is { key: not "" }) control.Object.Name = record.key;
        // Built-in figures share their data, so the object carries the scale.
        if (skeleton.asset != null) control.Object.LocalScale = new(skeleton.scale, skeleton.scale, 1);
        FigureBoxes.Furnish(control.Object, skeleton, skelTask);
        if (record is { referenceHeight: <= 0 }) Fit(control.Object, skeleton, record.imageSize);
        control.zSpacing = zSpacing;
        control.canvasCentre = skeleton.canvasCentre;
        control.ownGroups = skeleton.animGroups;
        control.InitAnimations(skeleton.animBindings, Object);
    }

    static void Fit(SceneObject figure, cSkeleton skeleton, Vec2 size)
    {
        if (skeleton.canvasSize.X == 0 || skeleton.canvasSize.Y == 0) return;
        float fit = skeleton.canvasSize.ScaleToFit(size);
        skeleton.scale = fit == 0 ? 1 : fit;
        skeleton.canvasCentre *= skeleton.scale;
        figure.LocalScale = new(skeleton.scale, skeleton.scale, 1);
    }
}
