/*
 * Turns taps and lists of names into animations on the figure's tracks. PlayNext and PlayNext2 ask
 * BeginTap for the group, which turns down a busy track unless forced, and NextName for a usable
 * name; FinishTap then sets the speed and writes the group's text. What has to wait runs as a
 * sequence, so a method can return long before its animation ends. When animBindings names an
 * animation as caller, AnimBind starts its partner on another track. A group's position in
 * animGroupSkeleton is also its default track.
 */
namespace Quendrix;

/// <summary>What a tap on a part of the figure plays, animations that start others, and sequences.</summary>
public partial class SkelAnimControl
{
    const float Gap = 0.05f;

    public delegate void EndSequence(bool pause);

    /// <summary>A sequence has ended whose crystal holds the story.</summary>
    public static event EndSequence? OnEndSequence;

    /// <summary>The boxes that were tapped.</summary>
    public List<string> oBBoxes = [];

    /// <summary>Plays the next animation of the box's group, then shows the group's text.</summary>
    /// <param name="force">Also while the track is busy.</param>
    /// <param name="trackIndexForce">In place of the group's own track, unless negative.</param>
    public void PlayNext(string boundBoxName, bool bLoop = false, bool force = false, bool isSingleSkeleton = false, int trackIndexForce = -1,
        float timeScaleForce = 1)
    {
        if (BeginTap(boundBoxName, force, trackIndexForce) is var (group, index, track) && NextName(group) is { } name) StartSequence(Play());

        IEnumerator<Wait> Play()
        {
            // The name is chosen already, so this only prepares the next tap; NextName wraps the
            // index.
            group.inxAnim++;
            var binding = BindingOf(name);
            if (binding != null)
            {
                // Both delays count from here. With caller_delay 1 and called_delay 0, the partner
                // starts after 0.05 seconds and the caller after 1.05.
                StartSequence(AnimBind(index, binding));
                yield return Wait.Seconds(binding.caller_delay + Gap);
            }
            if (CheckAnimExist(name))
            {
                // With a binding the partner may be playing already, and clearing the tracks would
                // cut it off.
                if (binding == null) StopAllAnim();
                // A name that still has a track keeps it, so FinishTap must measure the track
                // really used.
                track = SetAnimation(track, name).Track;
            }
            yield return Wait.For(FinishTap(group, track, timeScaleForce));
        }
    }

    /// <summary>Plays all animations of the box's group, and the last one over and over.</summary>
    public void PlayNext2(string boundBoxName, bool bLoop = false, bool force = false, bool isSingleSkeleton = false, int trackIndexForce = -1,
        float timeScaleForce = 1)
    {
        // NextName serves as a check here: a name from it proves that the list has a first
        // element. The index is not advanced.
        if (BeginTap(boundBoxName, force, trackIndexForce) is not var (group, _, track) || NextName(group) == null) return;
        if (CheckAnimExist(group.anim_names[0]))
        {
            StopAllAnim();
            PlaySequence(track, group.anim_names, true);
        }
        StartSequence(FinishTap(group, track, timeScaleForce));
    }

    /// <summary>Shows, without a sound, how the group's animation ends, and its text.</summary>
    public void SetAnimationToEnd(string boundBoxName)
    {
        int index = FindGroup(boundBoxName);
        if (index < 0) Dbg.LogWarning("No animation for boundBoxName = " + GroupName(boundBoxName));
        if (index < 0 || NextName(animGroupSkeleton[index]) is not { } name || !ExistsOrWarn(name)) return;
        StopAllAnim();
        // Muted, because the jump to the end can pass events that have sounds.
        SetAnimation(index, name, isMute: true);
        SetToEnd();
        // The next text pass writes it; an empty text leaves the box as it is.
        folderText = animGroupSkeleton[index].bboxText;
    }

    public bool isBoundBoxTextExist(string boundBoxName) =>
        animGroupSkeleton.Any(group => group.b_box_name == GroupName(boundBoxName) && !string.IsNullOrEmpty(group.bboxText));

    /// <summary>Plays animations one after the other, each with the animation that is bound to it. It waits during a pause.</summary>
    public void PlaySequenceEx(int trackIndex, string[] anim_names, animFrame.cCrystal? dCrystal)
    {
        StartSequence(Play());

        IEnumerator<Wait> Play()
        {
            foreach (string name in anim_names)
            {
                var binding = BindingOf(name);
                if (binding != null)
                {
                    StartSequence(AnimBind(trackIndex, binding));
                    // Rest stands still during a pause, unlike Wait.Seconds with the same number.
                    yield return Wait.For(Rest(binding.caller_delay + Gap));
                }
                var entry = PlayAlone(trackIndex, name);
                // At speed 1 the entry's End equals the seconds to wait. An unbound animation of 2
                // seconds holds the sequence for 2.05, a bound or missing one for 0.05.
                currentTimeScale = 1;
                yield return Wait.For(Rest((binding == null ? entry?.End ?? 0 : 0) + Gap));
            }
            if (dCrystal is { name: not "", do_pause: true }) OnEndSequence?.Invoke(true);
        }
    }

    /// <returns>The length of the animation that plays first.</returns>
    public float PlaySequence(int trackIndex, string[] anim_name, bool isLastLoop)
    {
        // Missing names are left out with a warning, and the others still play. The figure's speed
        // is not touched, so after a standstill it has to be set separately.
        var names = anim_name.Where(ExistsOrWarn).ToArray();
        if (names.Length == 0) return 0;
        int track = SetAnimation(trackIndex, names[0]).Track;
        // A name that already has a track is queued there, and the names after it follow to that
        // track.
        for (int i = 1; i < names.Length; i++) Tracks.Add(track = SetTrackIdx(track, names[i]), names[i], isLastLoop && i == names.Length - 1);
        return Tracks.Current(track)?.End ?? 0;
    }

    /// <returns>Its length.</returns>
    public float PlayReverse(int trackIndex, string animName)
    {
        if (!ExistsOrWarn(animName)) return 0;
        var entry = SetAnimation(trackIndex, animName);
        entry.Time = entry.End;
        // This is the speed of the whole figure, so other tracks run backwards too.
        currentTimeScale = -1;
        return entry.End;
    }

    public void PlayReverseSequence(int trackIndex, string[] anim_names)
    {
        StartSequence(Play());

        IEnumerator<Wait> Play()
        {
            for (int i = anim_names.Length - 1; i >= 0; i--) yield return Wait.Seconds(PlayReverse(trackIndex, anim_names[i]));
        }
    }

    /// <summary>A tap on a crystal counts for the area that it lies in.</summary>
    static string GroupName(string box) => box.Replace(FigureBoxes.Crystal, "area").Replace("[BoundingBox]", "");

    /// <summary>
    /// When several groups share a box, the last one wins. -1 means none.
    /// </summary>
    int FindGroup(string box) => animGroupSkeleton.FindLastIndex(group => group.b_box_name == GroupName(box));
    animBinding? BindingOf(string caller) => animBindings?.FirstOrDefault(binding => binding.anim_caller == caller);

    (animGroup Group, int Index, int Track)? BeginTap(string box, bool force, int forcedTrack)
    {
        int index = FindGroup(box), track = forcedTrack >= 0 ? forcedTrack : index;
        if (index < 0)
        {
            Dbg.Log("!!! No animation for boundBoxName = " + GroupName(box));
            return null;
        }
        // Noted even if the track turns out to be busy. Crystal and area give the same name, so
        // they are entered once.
        if (!oBBoxes.Contains(GroupName(box))) oBBoxes.Add(GroupName(box));
        // An entry whose LastAppliedTime is still 0, such as one held in its first pose, does not
        // count as busy.
        return !force && Tracks.Current(track) is { LastAppliedTime: not 0 } ? null : (animGroupSkeleton[index], index, track);
    }

    static string? NextName(animGroup group)
    {
        // With three names the index runs 0, 1, 2 and returns to 0 when it reaches 3. An empty
        // list ends in the warning below.
        if (group.inxAnim >= group.anim_names.Length) group.inxAnim = 0;
        if (group.anim_names.ElementAtOrDefault(group.inxAnim) is { Length: > 0 } name) return name;
        Dbg.LogWarning("anim_name is empty!");
        return null;
    }

    IEnumerator<Wait> FinishTap(animGroup group, int track, float speed)
    {
        currentTimeScale = speed;
        // A 3 second animation at speed 2 delays the text by 1.5 seconds. An empty text clears the
        // box without waiting, and speeds of 0 or less skip the division.
        if (group.bboxText != "" && speed > 0) yield return Wait.Seconds((Tracks.Current(track)?.End ?? 0) / speed);
        if (TextBox is { } field) field.text = group.bboxText;
    }

    IEnumerator<Wait> AnimBind(int callerTrack, animBinding binding)
    {
        yield return Wait.Seconds(binding.called_delay + Gap);
        // Track 1 for a caller on track 0, otherwise track 0, so the two don't replace each other.
        // PlayAlone clears the tracks, which ends a caller that is already running.
        PlayAlone(callerTrack == 0 ? 1 : 0, binding.anim_called);
    }

    TrackEntry? PlayAlone(int track, string name)
    {
        // Checked before clearing, so a wrong name leaves the running animations alone.
        if (!ExistsOrWarn(name)) return null;
        StopAllAnim();
        return SetAnimation(track, name);
    }

    IEnumerator<Wait> Rest(float seconds)
    {
        while (seconds > 0)
        {
            yield return Wait.Frame;
            // Frames during a pause don't count, so the remaining time is kept. Zero or less ends
            // without waiting a frame.
            if (!_pause) seconds -= Clock.Delta;
        }
    }
}
