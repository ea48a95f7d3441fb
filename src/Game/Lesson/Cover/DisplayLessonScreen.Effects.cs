namespace Quendrix;

// The celebration on the result screen.
public sealed partial class DisplayLessonScreen
{
    const float MusicVolume = 0.4f, QuietMusic = 0.01f;

    /// <summary>The stars of all markers are counted within this time, and a few of them at this pace.</summary>
    const float CountingSeconds = 2.5f, MarkerSeconds = 0.35f;

    const float HandPause = 9;
    const int HandCount = 3;

    /// <summary>The automatic test waits this long for the next lesson's download.</summary>
    const float LongestDownload = 126;

    bool hasQuietedMusic;

    void StartEffects()
    {
        var starPlace = new Vec3(0, titleBottom - 0.12f * ScreenHeight, CardZ - 2);
        if (isDone) Celebrate(page ? page.Middle : starPlace);
        var filling = !IsClean && !lesson.quizMode ? StartSequence(FillResultStar(starPlace)) : null;
        if (Settings.isAutoTest)
        {
            if (!Settings.AutoTestOnlyOneLesson) StartSequence(StarAnimHelper());
        }
        else StartSequence(Invite(filling));
    }

    /// <summary>A dialog, such as the figures of a quiz, comes first.</summary>
    IEnumerator<Wait> Invite(Sequence? filling)
    {
        yield return Wait.Until(() => !IsPaused && !DialogM.isShown() && filling is not { IsRunning: true });
        if (page)
        {
            yield return Wait.For(page.Speak());
            yield return Wait.For(KeepPointing(page.PointOut));
        }
        else if (next.OpenTask is { } open) yield return Wait.For(KeepPointing(() => PointAtMarkerOf(open)));
        else if (next is { IsStickerNew: true, Sticker: { } won }) yield return Wait.For(ShowNewSticker(won));
    }

    /// <summary>In the main edition a sticker shows itself once, below the big star.</summary>
    IEnumerator<Wait> ShowNewSticker(LessonSticker won)
    {
        float side = 0.3f * ScreenHeight;
        var sticker = StickerButton.Create(Object, won.Picture, side, new(0, titleBottom - 0.25f * ScreenHeight - side / 2, CardZ - 1), isGrey: true);
        sticker.OpenAlbumOnTap(won);
        sticker.Object.LocalScale = nearZeroVector;
        yield return sticker.Object.ScaleTo(1, 0.5f).Ease(Ease.OutBack);
        sticker.TakeColours();
        yield return Wait.For(EncourageData.PlayNextEncourageIe(next.Voice));
        yield return Wait.For(KeepPointing(() => HandHelper.PointAt(sticker.Object)));
    }

    /// <summary>The hand comes again when nobody has touched anything, or read in the Bible, for a while.</summary>
    IEnumerator<Wait> KeepPointing(Action point)
    {
        for (int i = 0; i < HandCount; i++)
        {
            if (i > 0 || IsReading) yield return Wait.For(Rest());
            if (!IsPaused && !NaviPanel.IsOpen) point();
        }

        static IEnumerator<Wait> Rest()
        {
            for (float left = HandPause; left > 0; left = InputS.IsTouched || IsReading ? HandPause : left - Clock.Delta) yield return Wait.Frame;
        }
    }

    static bool IsReading => BibleHintPanel.IsInstance && !BibleHintPanel.Instance.IsPanelHidden;

    void PointAtMarkerOf(Models.Tasks.Task task) => TransitionScreen.Markers?.PointAt(lesson.GetIndexByTask(task));

    void Celebrate(Vec2 middle)
    {
        // Over the lesson's picture they must leave the faces to be seen.
        var rays = LightRays.Create(Object, 0.62f * Math.Max(ScreenWidth, ScreenHeight), Color.Parse("FFF3B0").WithAlpha(IsClean ? 0.75f : 0.4f));
        rays.Object.LocalPosition = new(middle.X, middle.Y, RaysZ);
        var stars = CustomParticles.CreateInstance(Object);
        stars.SetProperties(startLifetime: 4, startSpeed: 30, radius: ScreenWidth / 5, velocity: new(0, -130), rateOverTime: 28);
        stars.SetColors(ColorUtils.SunYellow, Color.Parse("FFF3B040"));
        stars.Object.LocalPosition = new(0, 0.6f * ScreenHeight, FallingStarsZ);
        stars.Object.LocalScale = new(2, 2, 1);
        stars.Play();
        soundControl?.PlayNewAudio(soundControl.lessonSuccessLoop, MusicVolume, autoDestruct: true, Object);
        backgroundAudio.audioSource?.DoFade(QuietMusic, 0.5f);
        hasQuietedMusic = true;
    }

    protected override void OnDestroyTask()
    {
        if (hasQuietedMusic && backgroundAudio) backgroundAudio.audioSource?.DoFade(backgroundAudio.musicVolume_, 0.5f);
    }

    /// <summary>A big star fills marker by marker, and counts their points.</summary>
    IEnumerator<Wait> FillResultStar(Vec3 place)
    {
        if (TransitionScreen.Markers is not { lstStarsWithScore.Count: > 0 } row) yield break;
        var holder = new SceneObject("Star", Object) { LocalPosition = place, LocalScale = nearZeroVector };
        var star = ResultStar.Create(holder, 0, 0);
        star.Size = ResultStar.size * 0.85f;
        yield return holder.ScaleTo(1, 0.4f).Ease(Ease.OutBack);

        SceneObject[] markers = [.. row.lstStarsWithScore];
        int total = 0;
        for (int i = 0; i < markers.Length && row; i++)
        {
            star.Score = total += markers[i].Get<ItemAnim>()!.itemScore;
            star.Fill = (i + 1f) / row.scoreStarsCount;
            markers[i].PunchScale(new(0.3f, 0.3f, 0), MarkerSeconds, 3);
            soundControl?.PlayNewAudioOnce(soundControl.coin);
            yield return Wait.Seconds(Math.Min(MarkerSeconds, CountingSeconds / markers.Length));
        }
        holder.PunchScale(new(0.2f, 0.2f, 0), 0.6f, 4);
    }

    /// <summary>The automatic test goes on with the next lesson as soon as that is on the device, and home when there is none.</summary>
    static IEnumerator<Wait> StarAnimHelper()
    {
        yield return Wait.Seconds(TransitionScreen.LessIfTest(2));
        var next = _LessonNavigation!.NextLesson();
        if (next is { IsDownloadingNow: true }) yield return Wait.Until(() => next.IsDownloaded, LongestDownload);
        if (next is not { IsDownloaded: true } || AppConfig.hideRewindButton)
        {
            _LessonNavigation.AnimHelperToHome(1);
            yield break;
        }
        _NavigationBar!.EnableFwdButton(true);
        _NavigationBar.SetFwdButtonPingPong();
        _LessonNavigation.AnimHelperToFwd(0.1f);
    }
}
