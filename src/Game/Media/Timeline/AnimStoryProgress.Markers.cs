namespace Quendrix.Handlers;

/// <summary>
/// What stands on the track: for a story a mark where each of its parts begins, and a ring in those with something to
/// tap; for a slideshow a small picture of each slide.
/// </summary>
public partial class AnimStoryProgress
{
    const float MarkerZ = -2;

    /// <summary>A marker stands where its part begins, as slides have it.</summary>
    public bool isTimeStampPointerIcon;
    public bool isShowScoreOnClick = true;
    public bool IsDimondsShow { get; set; } = true;

    readonly List<CrystalScrt> markers = [];
    readonly List<SceneObject> pauseMarks = [];

    /// <summary>Where the parts begin, in percent.</summary>
    float[] positions = [];
    Picture?[] pictures = [];
    IReadOnlyCollection<int> ringsShown = [];
    int markerCount = 3;

    /// <summary>The diamonds are spread evenly until their times are known.</summary>
    public int DiamondCount
    {
        set
        {
            markerCount = value;
            positions = [];
            RemoveMarkers();
        }
    }

    bool HasPictures => isTimeStampPointerIcon && pictures.Length > 0;

    public void SetDiamondCustomTextures(Picture?[] textures) => (pictures, DiamondCount) = (textures, textures.Length);

    /// <param name="timestamps">Seconds at which the parts begin; for slides, at which they end.</param>
    /// <param name="framesWithClickAmim">The parts that get a ring.</param>
    public void InitCrystallCountAndPosition(IReadOnlyList<float> timestamps, float timeLength,
        IReadOnlyCollection<int>? framesWithClickAmim = null)
    {
        if (timestamps.Count == 0) return;
        DiamondCount = timestamps.Count;
        var starts = isTimeStampPointerIcon ? timestamps.SkipLast(1).Prepend(0) : timestamps;
        positions = [.. starts.Select(time => timeLength > 0 ? 100 * time / timeLength : 0)];
        ringsShown = framesWithClickAmim ?? [];
        ArrangeMarkers();
    }

    public void SetProgressByCrystal(int idx)
    {
        if (markers.ElementAtOrDefault(idx) is { } marker) Report(marker.Object.LocalPosition.X, idx, false, false);
    }

    public void SetCrystalsPause(bool value) => markers.ForEach(marker => marker.SetPause(value));

    /// <summary>Each reports itself as if it was tapped.</summary>
    public void SetCrystalsDone() => Array.ForEach([.. markers], marker => marker.isDone = true);

    void RemoveMarkers()
    {
        foreach (var old in markers.Select(marker => marker.Object).Concat(pauseMarks)) old.Destroy();
        markers.Clear();
        pauseMarks.Clear();
    }

    void ArrangeMarkers()
    {
        if (!IsDimondsShow) RemoveMarkers();
        if (markerCount == 0 || !IsDimondsShow) return;
        if (positions.Length == 0)
            positions = [.. Enumerable.Range(isTimeStampPointerIcon ? 0 : 1, markerCount).Select(step => 100f / (markerCount + 1) * step)];
        while (markers.Count < markerCount) AddMarker(markers.Count);
        for (int i = 0; i < markerCount; i++)
        {
            float next = i + 1 < markerCount ? positions[i + 1] : 100;
            markers[i].Object.LocalPosition = PlaceAt(HasPictures ? positions[i] : (positions[i] + next) / 2);
            if (i < pauseMarks.Count) pauseMarks[i].LocalPosition = PlaceAt(positions[i]);
        }

        Vec3 PlaceAt(float at) => new(TrackWidth * at / 100, 0, MarkerZ);
    }

    void AddMarker(int index)
    {
        var marker = (HasPictures ? CreatePicture(pictures.ElementAtOrDefault(index)) : CreateRing(index)).Add<CrystalScrt>();
        marker.DisableParticleEffect = true;
        (marker.idx, marker.isDefEffectOnClick, marker.isShowScoreOnClick) = (index, false, isShowScoreOnClick);
        marker.SetVisible(HasPictures || ringsShown.Contains(index));
        marker.SubscribeOnCristalClick((score, x, idx) =>
        {
            if (!TakesPresses()) return;
            Report(x, idx, false, true);
            if (score > 0 && _LessonScene) _LessonScene.GetCurrentTaskScript()?.AddTaskAdditionalScore(score);
        });
        markers.Add(marker);
    }

    SceneObject CreatePicture(Picture? picture)
    {
        var size = 3 * padding * Vec2.One;
        var marker = new SceneObject("pr_almaz", track.Object);
        TaskUtils.CreateSpriteQuad(picture, size, marker, roundEdges: 1);
        marker.Add<BoxCollider2D>().Size = size;
        UiSprites.CreateRounded("bgrd", marker, "circleR40", 1.14f * size, Color.White).Object.LocalPosition = new(0, 0, 0.05f * padding);
        return marker;
    }

    SceneObject CreateRing(int index)
    {
        var mark = new SceneObject($"pointTst_{positions[index]:0.#}", track.Object) { Active = positions[index] > 1 };
        float height = track.ShownSize.Y;
        TaskUtils.CreateSpriteQuad(null, new(0.2f * height, height), mark).Color = Color.Parse("8F5C2C");
        pauseMarks.Add(mark);
        return FigureBoxes.CreateRing(track.Object, 1.7f * height, faintest: 0.6f);
    }
}
