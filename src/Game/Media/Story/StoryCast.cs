using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>The figures of a story: places them on its pictures, and plays their animations at the times that it gives.</summary>
public sealed class StoryCast
{
    const float OnCanvasZ = -10, LargestLag = 0.04f;
    const string ActorBox = "actor";

    sealed record Figure(prSkel Record, SkelAnimControl Control);

    /// <summary>One timed animation of a figure.</summary>
    sealed class Cue(SkelAnimControl control, AnimTS stamp)
    {
        public readonly SkelAnimControl Control = control;
        public readonly AnimTS Stamp = stamp;
        public bool IsStarted, IsOver;
        public TrackEntry? Entry;
        public float Speed;

        /// <summary>When a speaking mouth is free for its next shape.</summary>
        public float BusyUntil;
    }

    readonly List<Figure> figures = [];
    Cue[] cues = [];

    /// <summary>Gives the mouth's animation for a time; null when mouths don't follow the voice.</summary>
    public Func<float, string>? MouthAt { get; set; }

    public IEnumerable<CrystalScrt> Crystals => figures.SelectMany(figure => figure.Control.Object.GetAllBelow<CrystalScrt>());

    /// <summary>The story's own figures or, when it has none, those among the task's objects.</summary>
    public static prSkel[] RecordsOf(TaskAnimatedStory story)
    {
        foreach (var (index, image) in story.storyImages.Index()) image.storySkel?.idImage = index;
        prSkel[] own = [.. story.storyImages.Select(image => image.storySkel).OfType<prSkel>()];
        return own.Length > 0 ? own : [.. story.taskObjects.OfType<TEventObjectSkel>().Select(skel => new prSkel
        {
            id = int.TryParse(skel.id, out int id) ? id : 0, jsonPath = skel.jsonPath, dataPath = skel.dataPath,
            texturePaths = skel.texturePaths, animationNames = skel.animationNames, referenceHeight = skel.referenceHeight,
        })];
    }

    public void Add(prSkel record, SceneObject figure, SceneObject[] pictures, SceneObject canvas)
    {
        var control = figure.Get<SkelAnimControl>()!;
        figure.SetParent(record.idImage < 0 ? canvas : pictures[record.idImage], keepWorld: false);
        figure.LocalPosition = new(-control.canvasCentre.X, -control.canvasCentre.Y, record.idImage < 0 ? OnCanvasZ : 0);
        // Areas and crystals take taps of their own. All other boxes would only keep them from its picture.
        foreach (var box in control.followers.Where(box => !box.Slot.Contains("area") && !box.Slot.Contains(FigureBoxes.Crystal)))
            box.Object.Get<PolygonCollider2D>()?.Enabled = false;
        figures.Add(new(record, control));
    }

    /// <summary>Lets the boxes of figures take the taps for the pictures that name them, and actors those for their own.</summary>
    public void ConnectBoxes(storyImage[] images, SceneObject[] pictures)
    {
        foreach (var (record, control) in figures)
            if (record.idImage >= 0 && StoryPictures.IsTappable(images[record.idImage]) && AddActorBox(control) is { } box)
                Connect(box, record.idImage);
        foreach (var (index, image) in images.Index().Where(each => each.Item.bboxName != ""))
            foreach (var figure in figures.Where(figure => figure.Record.id == image.bboxSkelId))
                if (figure.Control.Object.Find(image.bboxName) is { } box) Connect(box, index);
                else Dbg.LogDevWarning($"No slot matches the bounding box \"{image.bboxName}\"", "slotName != bb name", "slotName != bb name");

        void Connect(SceneObject box, int picture)
        {
            box.Add<Visibility>().storyItemIdx = picture;
            box.Get<Collider2D>()?.Enabled = true;
            pictures[picture].Get<BoxCollider2D>()!.Enabled = false;
        }
    }

    /// <summary>A box that stays on an actor wherever the story takes it; null for other figures.</summary>
    static SceneObject? AddActorBox(SkelAnimControl control)
    {
        var data = control.skeletonAnimation.Data!;
        if (data.FindBone(FigureBoxes.ActorBone) is null) return null;
        var box = new SceneObject(ActorBox, control.Object);
        box.Add<BoneFollower>().Bone = FigureBoxes.ActorBone;
        var collider = box.Add<BoxCollider2D>();
        (collider.Size, collider.Offset) = (data.Size, new(0, data.Size.Y / 2));
        return box;
    }

    /// <summary>Moves the middle of an actor's picture to where the actor is now. Scaled about its first place, it would leap.</summary>
    public static void Centre(SceneObject picture)
    {
        if (picture.GetBelow<SkelAnimControl>()?.Object is not { } figure || figure.Find(ActorBox) is not { } box) return;
        var way = picture.ToLocal(box.Get<BoxCollider2D>()!.Bounds.Center).WithZ(0);
        picture.LocalPosition += way;
        figure.LocalPosition -= way;
    }

    /// <summary>Puts every figure where it is at this time of the story.</summary>
    public void Start(float time)
    {
        foreach (var (_, control) in figures.Where(figure => figure.Record.animTS.Length > 0))
        {
            control.StopSequences();
            control.StopAllSkelAudio();
            control.StopAllAnim();
            control.InitAnimation();
        }
        cues = [.. figures.SelectMany(figure => figure.Record.animTS.Select(stamp => new Cue(figure.Control, stamp)))
            .Where(cue => !cue.Stamp.isNoTs).OrderBy(cue => cue.Stamp.startTS)];
        Play(time);
        // New figures are posed only in the next frame: this one would show all actors at once.
        foreach (var (_, control) in figures) control.skeletonAnimation.Show();
    }

    /// <param name="isExact">No figure may be ahead of this time, not even by a frame.</param>
    public void Play(float time, bool isExact = false)
    {
        foreach (var cue in cues)
            if (!cue.IsOver && time >= cue.Stamp.startTS) Play(cue, time, isExact ? 0 : LargestLag);
    }

    void Play(Cue cue, float time, float largestLag)
    {
        var (control, stamp) = (cue.Control, cue.Stamp);
        cue.IsOver = time >= stamp.endTS;
        bool isLoop = stamp.type == "loop";
        // A figure without mouths for the letters, such as the puppy, speaks all words alike.
        if (stamp.animName == "speak" && MouthAt != null && control.CheckAnimExist("speakA"))
        {
            if (!cue.IsOver && time > cue.BusyUntil && MouthAt(time) is not "" and var mouth)
                cue.BusyUntil = time + control.PlayAnim(stamp.trackIdx, mouth);
        }
        else if (isLoop && cue.IsOver)
        {
            if (cue.IsStarted) control.StopAnim(stamp.animName);
        }
        else if (!cue.IsStarted) Begin(cue, isLoop, late: time - stamp.startTS);
        else KeepInStep(cue, time, largestLag);
        cue.IsStarted = true;
    }

    /// <summary>An animation that should have begun earlier joins in where it would be by now, without the sounds before that.</summary>
    static void Begin(Cue cue, bool isLoop, float late)
    {
        var (control, stamp) = (cue.Control, cue.Stamp);
        if (control.PlayAnim(stamp.trackIdx, stamp.animName, isLoop, stamp.type == "fit" ? stamp.endTS - stamp.startTS : 0) == 0) return;
        (cue.Entry, cue.Speed) = (control.skeletonAnimation.Tracks.Current(control.settedAnims[stamp.animName]), control.currentTimeScale);
        if (late > LargestLag + Clock.Delta) cue.Entry!.Time = late * cue.Speed;
    }

    /// <summary>Figures count the frames' time, while the story's clock also follows the voice.</summary>
    static void KeepInStep(Cue cue, float time, float largestLag)
    {
        if (cue.Entry is not { } entry || cue.Control.currentTimeScale != cue.Speed) return;
        // The figure moves on later in this frame.
        float due = (time - Clock.Delta - cue.Stamp.startTS) * cue.Speed;
        if (Math.Abs(entry.Time - due) > largestLag * cue.Speed) entry.Time = due;
    }

    /// <summary>Plays what a picture does when it is selected, or the same name with "_" when it is let go.</summary>
    /// <returns>The animation's name; null when there is none.</returns>
    public string? PlaySelectAnim(storyImage item, bool isSelected)
    {
        string name = isSelected ? item.animName : item.animName + "_";
        if (item.animName == "" || figures.Find(figure => figure.Record.id == item.animSkelId)?.Control is not { } control
            || !control.CheckAnimExist(name))
            return null;
        control.StopAnimIm(name);
        if (control._pause) FinishWhileHeld(control, name);
        else control.PlayAnim(-1, name);
        return name;
    }

    /// <summary>In a held story only the tapped animation moves; the figure's timed ones stay with the clock.</summary>
    static void FinishWhileHeld(SkelAnimControl control, string name)
    {
        float speed = control.currentTimeScale;
        control.PlayAnim(-1, name);
        control.currentTimeScale = speed > 0 ? speed : 1;
        control.SetPause(true);
        var entry = control.skeletonAnimation.Tracks.Current(control.settedAnims[name])!;
        control.StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            while (control._pause && entry.Time < entry.End)
            {
                control.Advance(entry, Clock.Delta);
                yield return Wait.Frame;
            }
        }
    }

    public void SetPause(bool value) => figures.ForEach(figure => figure.Control.SetPause(value));
    public void StopSounds() => figures.ForEach(figure => figure.Control.StopAllSkelAudio());

    /// <summary>Crystals keep their size on the screen, however close the camera is.</summary>
    public void ShowCrystals(bool value)
    {
        foreach (var crystal in Crystals)
        {
            crystal.isVisible = value;
            KeepSize(crystal);
        }
    }

    public static void KeepSize(CrystalScrt crystal)
    {
        var box = crystal.Object.Parent!;
        float scale = ((Vec2)(box.ToWorld(new Vec3(1, 0)) - box.Position)).Length;
        if (scale > 1e-4f) crystal.Object.LocalScale = new(1 / scale, 1 / scale, 1);
    }
}
