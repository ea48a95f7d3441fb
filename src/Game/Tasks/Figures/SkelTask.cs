using Quendrix.TaskScripts.Common;

namespace Quendrix;

/// <summary>
/// Gets the figures of a task on the screen: reads their files, and has a <see cref="SkelLoader"/> build them below its
/// object.
/// </summary>
public partial class SkelTask : QuendrixController
{
    const float SecondsForFiles = 120;

    /// <summary>The figures of the last load; null where a figure could not be made.</summary>
    public SceneObject?[] oSkeletons = [];
    public animGroup[] animGroups = [];

    /// <summary>The boxes that these pictures name get tap markers. Set it before loading.</summary>
    public storyImage[] taskStoryImages = [];

    [NotCloned] OwnedTextures? pages;

    /// <param name="backgroundTextureSize">The size of the picture that they stand on; (1, 1) without one.</param>
    /// <param name="callback">Called once; with two nulls when a file can't be had. The figures are parked at z = 100.</param>
    public void LoadSkelSkeletons(prSkel[]? records, animGroup[]? animGroups, animBinding[]? animBindings, Vec2 backgroundTextureSize,
        Action<SceneObject?[]?, SkelLoader.cSkeleton[]?> callback)
    {
        if (records == null || records.Any(record => record.dataPath == "" && record.texturePaths.Length > 0))
        {
            Dbg.LogWarning(records == null ? "There are no skeleton records" : "A skeleton record has no skeleton data");
            callback(null, null);
            return;
        }
        this.animGroups = animGroups ?? [];
        var files = records.Select(record => new FigureFiles(record, pages ??= new())).ToArray();
        StartSequence(Load());

        IEnumerator<Wait> Load()
        {
            yield return Wait.Until(() => files.All(each => each.IsComplete) || files.Any(each => each.HasFailed), SecondsForFiles);
            if (!files.All(each => each.IsComplete))
            {
                callback(null, null);
                yield break;
            }
            var skeletons = files.Select(each => each.Skeleton).ToArray();
            foreach (var (skeleton, record) in skeletons.Zip(records))
            {
                skeleton.animBindings = animBindings;
                if (record.referenceHeight >= 1) skeleton.scale = GetScaleForSkeleton(backgroundTextureSize, record.referenceHeight);
            }
            // A story has dozens of skeletons: reading them would hold up a frame.
            if (skeletons.Length > 0) yield return Aside.Do(() => Array.ForEach(skeletons, skeleton => skeleton.Read()));
            var loader = Object.Add<SkelLoader>();
            loader.skelTask = this;
            oSkeletons = new SceneObject?[records.Length];
            loader.LoadAnimatedSkeletons(skeletons, (figures, _) => callback(oSkeletons = figures, skeletons), records);
        }
    }

    /// <summary>A figure is as large as on a picture that fills the screen's height, however many pixels that picture has.</summary>
    public static float GetScaleForSkeleton(Vec2 backgroundTextureSize, float referenceHeight) => ScreenHeight / referenceHeight;

    /// <param name="name_Crystals">Boxes, joined by ";". Without any, the figure's first crystal is shown as it is.</param>
    /// <returns>The last one.</returns>
    public CrystalScrt? ShowCrystal(int idxSkeleton, string? name_Crystals, float blinking_delay, float blinking_time)
    {
        if (oSkeletons.ElementAtOrDefault(idxSkeleton) is not { } figure) return null;
        CrystalScrt? crystal = null;
        if (string.IsNullOrEmpty(name_Crystals))
        {
            crystal = figure.GetBelow<CrystalScrt>();
            if (crystal) crystal.isVisible = true;
            return crystal;
        }
        foreach (var name in name_Crystals.Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            if (figure.Find(name) is not { } box) Dbg.Log("!!!wrong nameCrystal : " + name);
            else if ((crystal = box.GetBelow<CrystalScrt>()) is not null)
            {
                (crystal.blinking_delay, crystal.blinking_time) = (blinking_delay, blinking_time);
                crystal.isVisible = true;
                crystal.isDone = false;
                crystal.Object.LocalPosition = new(0, 0, crystal.Object.LocalPosition.Z);
            }
        }
        return crystal;
    }

    /// <summary>Lets the crystals blink, one figure after the other and two seconds apart.</summary>
    public void CrystalsBlink(float crystal_blinking_delay)
    {
        for (int i = 0; i < oSkeletons.Length; i++)
            foreach (var crystal in oSkeletons[i]?.GetAllBelow<CrystalScrt>() ?? [])
                if (crystal.isVisible) crystal.EffectBlink(2 * i + crystal_blinking_delay, 4, 8);
    }

    protected override void OnDestroy()
    {
        pages?.Free();
        base.OnDestroy();
    }
}
