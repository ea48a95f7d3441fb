namespace Quendrix;

/// <summary>
/// Plays the animations of the figure on its object. Each name keeps the track on which it was first played. The figure
/// stands still until something is played.
/// </summary>
public partial class SkelAnimControl : Behaviour
{
    /// <summary>At this speed an animation is at its end in the next frame.</summary>
    const float SpeedToEnd = 1000;

    public SkeletonFigure skeletonAnimation = null!;
    public List<BoxFollower> followers = [];
    public List<animGroup> animGroupSkeleton = [];
    public animBinding[]? animBindings;
    public SkelTask? skelTask;
    public Vec2 canvasCentre;
    public float zSpacing = 0.01f;
    public bool _pause;

    /// <summary>Groups of a figure that no <see cref="SkelTask"/> loaded.</summary>
    public animGroup[]? ownGroups;

    /// <summary>The track of each animation.</summary>
    public Dictionary<string, int> settedAnims = [];

    float speedAfterPause;
    int[] lastDrawOrder = [];

    SkeletonTracks Tracks => skeletonAnimation.Tracks;

    /// <summary>The figure's speed, or the one that it goes on with after the pause. Setting it takes effect at once.</summary>
    public float currentTimeScale
    {
        get => _pause && skeletonAnimation.Speed == 0 ? speedAfterPause : skeletonAnimation.Speed;
        set => skeletonAnimation.Speed = speedAfterPause = value;
    }

    protected override void OnCreate() => Init();

    public bool Init()
    {
        InitEvents();
        InitFollowers();
        return true;
    }

    public void InitFollowers() => followers = Object.GetAllBelow<BoxFollower>(inactiveToo: true);

    /// <summary>Puts the figure back to rest, with empty tracks.</summary>
    public void InitAnimation()
    {
        skeletonAnimation.Restart();
        InitEvents();
    }

    /// <summary>Takes the task's groups that are meant for this figure, and holds it in its first pose.</summary>
    public void InitAnimations(animBinding[]? animBindings, SceneObject? taskTransform)
    {
        skelTask = taskTransform?.Get<SkelTask>();
        this.animBindings = animBindings;
        animGroupSkeleton = [.. ownGroups
            ?? skelTask?.animGroups.Where(group => group.skeleton_name == Object.Name || group.skeleton_name == "any") ?? []];
        foreach (var (position, group) in animGroupSkeleton.Index())
        {
            group.inxAnim = 0;
            string first = group.anim_names.FirstOrDefault("");
            if (ExistsOrWarn(first)) SetAnimation(position, first, isMute: true);
        }
        SetFirstAnimToStart(false);
    }

    public void SetFirstAnimToStart(bool isInit)
    {
        if (GetAllAnims() is [var first, ..])
        {
            if (isInit) InitAnimation();
            SetAnimation(0, first, isMute: true);
        }
        currentTimeScale = 0;
    }

    public void SetAnimToStart(int trIdx, string animName)
    {
        if (!CheckAnimExist(animName)) return;
        SetAnimation(trIdx, animName, isMute: true);
        currentTimeScale = 0;
    }

    /// <param name="trackIndex">-1 for a new one.</param>
    /// <param name="playTime">Above 0: the figure's speed is set so that the animation takes so long.</param>
    /// <returns>Its length at normal speed; 0 when there is none of that name.</returns>
    public float PlayAnim(int trackIndex, string animName, bool bLoop = false, float playTime = 0, float startTime = 0)
    {
        if (!CheckAnimExist(animName))
        {
            Dbg.LogWarning($"animation ''{animName}'' not exist!!");
            return 0;
        }
        var entry = SetAnimation(trackIndex, animName, bLoop);
        if (startTime > 0) entry.Time = startTime;
        currentTimeScale = playTime > 0 ? entry.End / playTime : 1;
        return entry.End;
    }

    /// <summary>Plays the figure's first animation over and over.</summary>
    public void PlayFirst(float startTime = 0)
    {
        if (GetAllAnims() is [var first, ..]) PlayAnim(0, first, bLoop: true, startTime: startTime);
    }

    public void SetToEnd()
    {
        currentTimeScale = SpeedToEnd;
        Tracks.Update(0);
    }

    /// <summary>Moves one animation on, with its events, while the others stand still.</summary>
    public void Advance(TrackEntry entry, float seconds)
    {
        var others = settedAnims.Values.Select(Tracks.Current).OfType<TrackEntry>().Where(other => other != entry).Distinct().ToList();
        others.ForEach(other => other.Speed = 0);
        Tracks.Update(seconds);
        others.ForEach(other => other.Speed = 1);
    }

    public void SetPause(bool value)
    {
        speedAfterPause = currentTimeScale;
        skeletonAnimation.Speed = value ? 0 : speedAfterPause;
        _pause = value;
    }

    public void StopAnimIm(string animName)
    {
        StopSkelAudio(animName);
        if (settedAnims.Remove(animName, out int track)) Tracks.Clear(track);
    }

    /// <summary>Lets the animation show one more frame.</summary>
    public void StopAnim(string animName)
    {
        StopSkelAudio(animName);
        if (settedAnims.Remove(animName, out int track)) StartSequence(ClearSoon(Tracks.Current(track)));

        IEnumerator<Wait> ClearSoon(TrackEntry? entry)
        {
            Tracks.Update(0);
            yield return Wait.Frame;
            // Another animation may have got the free track meanwhile.
            if (Tracks.Current(track) == entry) Tracks.Clear(track);
        }
    }

    /// <summary>Clears all tracks; sounds go on.</summary>
    public void StopAllAnim()
    {
        Tracks.ClearAll();
        settedAnims.Clear();
    }

    public bool CheckAnimExist(string? name) => name != null && skeletonAnimation.Data!.FindAnimation(name) != null;

    public bool IsPlaying(string animName) =>
        settedAnims.TryGetValue(animName, out int track) && Tracks.Current(track) is { } entry
            && entry.Animation.Name == animName && entry.Time < entry.End;

    public string[] GetAllAnims() => [.. skeletonAnimation.Data!.Animations.Select(animation => animation.Name)];
    public string[] GetAnimsByPrefix(string prefix) => [.. GetAllAnims().Where(name => name.StartsWith(prefix, StringComparison.Ordinal))];
    public string GetAnimByIdx(int inx) => GetAllAnims().ElementAtOrDefault(inx) ?? "";

    /// <summary>The slots with bounding boxes, from back to front.</summary>
    public string[] GetDrawOrderNameBoundBox() =>
        [.. skeletonAnimation.Pose.DrawOrder.Select(slot => skeletonAnimation.Data!.Slots[slot].Name)
            .Where(name => followers.Any(box => box.Slot == name))];

    public void CrystalShow(string name)
    {
        var crystals = Object.GetAllBelow<CrystalScrt>();
        if (crystals.Count == 0) Dbg.LogWarning(" - Not find BoundingBox-collider -> not show Crystal ");
        foreach (var crystal in crystals.Where(crystal => crystal.Object.Parent!.Name == name)) crystal.isVisible = true;
    }

    int SetTrackIdx(int wanted, string animName)
    {
        if (settedAnims.TryGetValue(animName, out int known)) return known;
        return settedAnims[animName] = wanted >= 0 ? wanted : settedAnims.Values.DefaultIfEmpty(-1).Max() + 1;
    }

    TrackEntry SetAnimation(int track, string animName, bool loop = false, bool isMute = false)
    {
        internalMuteSkelAudio = isMute;
        return Tracks.Set(SetTrackIdx(track, animName), animName, loop);
    }

    bool ExistsOrWarn(string animName)
    {
        if (CheckAnimExist(animName)) return true;
        Dbg.LogDevWarning($"animation {animName} not exist!!", "animation not exist", Object.Name, forceShowOnScreen: true);
        return false;
    }

    protected override void OnLateFrame()
    {
        if (isTextPassDue) WriteTextFields();
        if (followers.Count == 0 || lastDrawOrder.AsSpan().SequenceEqual(skeletonAnimation.Pose.DrawOrder)) return;
        lastDrawOrder = [.. skeletonAnimation.Pose.DrawOrder];
        var order = GetDrawOrderNameBoundBox();
        foreach (var box in followers.Where(box => box))
            box.Object.LocalPosition = box.Object.LocalPosition.WithZ(-zSpacing * (Array.IndexOf(order, box.Slot) + 1));
    }
}
