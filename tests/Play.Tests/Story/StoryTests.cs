using Quendrix.Handlers;
using Quendrix.TaskScripts;
using static Quendrix.Models.Results.TaskResult;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class StoryTests : PlayedTask
{
    const int Noah = 2, NoahsStory = 20, Daniel = 6, DanielsStory = 1, SamplerStory = 54;
    const string Crystal = "pausealmaz";

    static TaskAnimatedStoryScript Story => (TaskAnimatedStoryScript)TaskScreen;
    static AnimStoryProgress Strip => Story.Object.GetBelow<AnimStoryProgress>()!;
    static string Subtitle => Story.titleBubbleScript!.GetTitleText.Replace('\u00A0', ' ');

    static void Seek(float percent)
    {
        var timeline = new StoryTimeline(((Models.Tasks.TaskAnimatedStory)Story.currentTask!).FramesData, []);
        Story.RestartCamera(timeline.MegaFrameAt(timeline.MegaFrames[0].Start + timeline.Length * percent / 100));
        Frames(15);
    }

    static void TapBar(float percent)
    {
        var track = Strip.Object.FindContaining("IndBorder") ?? Strip.Object.Find("AnimStoryProgress/IndBorder")!;
        Tap(At(track.Position + new Vec3(track.Get<Sprite>()!.ShownSize.X * percent / 100, 0)), then: 15);
    }

    static void CollectCrystal()
    {
        Until(() => Story._PauseMoving, atMost: 60);
        Seconds(0.5);
        Tap(Crystal);
        Assert.False(Story._PauseMoving);
    }

    [Fact]
    public void Noah_is_told_with_subtitles_and_each_crystal_pays_once()
    {
        OpenTask(NoahsStory, Noah);
        Assert.True(voiceOverAudio.IsPlaying());
        Assert.StartsWith("Long ago", Subtitle);
        Seek(40);
        CollectCrystal();
        Assert.Contains("shut the door", Subtitle);
        Seek(40);
        CollectCrystal();
        AssertNotSolved();

        Reopen();
        Seek(40);
        CollectCrystal();
        Assert.Equal(10, Story.TaskAdditionalScore);
        Seek(76);
        CollectCrystal();
        Seek(99);
        AssertSolvedAndPaid(diamonds: 10 + 10);

        Reopen();
        Seek(76);
        CollectCrystal();
        Seek(99);
        Seconds(10);
        LeaveLesson();
        Assert.Equal((Status.Done, (0, 0)), (Stored?.status, Earned));
    }

    [Fact]
    public void A_story_without_a_voice_keeps_its_music_and_shows_its_words_even_where_subtitles_are_off()
    {
        UseMainEdition();
        StartGame();
        Settings.SetFlag("hideHeaderText", true);
        OpenTask(DanielsStory, Daniel);
        Until(() => Story.Time > 2);
        Assert.True(Sees("CCButton"));
        Assert.False(Sees(Story.titleBubbleScript!.GetTitleText));
        Assert.Equal(0, backgroundAudio.audioSource!.volume);

        ChangeTask(NoahsStory, task => task["data"].Remove("audio"));
        OpenTask(NoahsStory, Noah);
        Until(() => Story.Time > 2);
        Shot("silent-story");
        Assert.Equal(backgroundAudio.musicVolume_, backgroundAudio.audioSource!.volume);
        Assert.False(Sees("CCButton"));
        Assert.StartsWith("Long ago", Subtitle);
        Assert.True(Sees(Story.titleBubbleScript!.GetTitleText));
    }

    [Fact]
    public void The_bar_winds_forward_only_in_a_story_that_was_heard()
    {
        OpenTask(NoahsStory, Noah);
        Until(() => Story.Time > 0);
        TapBar(90);
        Assert.InRange(Story.Time, 0, 2);
        Until(() => Story.Time > 14);
        TapBar(90);
        Assert.InRange(Story.Time, 14, 15);
        TapBar(5);
        Assert.InRange(Story.Time, 0, 1);
        TapBar(15);
        Assert.InRange(Story.Time, 2, 12);

        Seek(76);
        CollectCrystal();
        Seek(99);
        AssertSolvedAndPaid(diamonds: 10 + 10);
        Reopen();
        // Where the arrow has just gone, a tap was meant for the arrow.
        Until(() => !_NavigationBar!.IsVisible);
        Seconds(1);
        TapBar(99);
        Assert.InRange(Story.Time, 0, 10);
        Seconds(1);
        TapBar(50);
        Assert.InRange(Story.Time, 25, 60);
    }

    [Fact]
    public void The_second_tap_on_a_lessons_arrow_leaves_the_subtitles_on()
    {
        UseMainEdition();
        OpenTask(NoahsStory, Noah);
        Until(() => Story.Time > 0.5);
        Tap("CCButton");
        Assert.False(Settings.HasFlag("hideHeaderText"));
        Seconds(2);
        Tap("CCButton");
        Assert.True(Settings.HasFlag("hideHeaderText"));
    }

    [Fact]
    public void A_stop_before_a_cut_keeps_its_subtitle_and_the_counters_do_not_cover_the_next_one()
    {
        OpenTask(DanielsStory, Daniel);
        var frames = ((Models.Tasks.TaskAnimatedStory)Story.currentTask!).FramesData;
        int stop = Enumerable.Range(0, frames.Length - 1).First(i => frames[i].pauseAtEnd && new StoryTimeline(frames, []).IsCut(i + 1));
        Story.RestartCamera(stop);
        Until(() => Story._PauseMoving);
        Seconds(1);
        Assert.Equal(frames[stop].phraseText, Subtitle);

        var header = Story.Object.GetBelow<StoryHeader>()!.Object;
        float Top() => header.Position.Y + TaskUtils.GetAreaSize(header).Y / 2;
        Assert.Equal(ScreenHeight / 2, Top(), tolerance: 1);
        Tap(Crystal);
        Seconds(1.5);
        var counter = DiamondScorePanel.Instance;
        Assert.InRange(counter.Object.Position.Y, Top() + counter.Size.Y / 2 - 1, ScreenHeight / 2);
        Assert.Equal(frames[stop + 1].phraseText, Subtitle);
    }

    [Fact]
    public void At_a_stop_the_sentence_is_repeated_once_and_then_the_hand_shows_the_crystal()
    {
        OpenTask(NoahsStory, Noah);
        Seek(40);
        Until(() => Story._PauseMoving && !voiceOverAudio.IsPlaying(), atMost: 60);
        float heldAt = voiceOverAudio.audioSource!.time;
        Seconds(11);
        Assert.False(voiceOverAudio.IsPlaying());
        Seconds(1.5);
        Assert.True(voiceOverAudio.IsPlaying());
        Assert.InRange(heldAt - voiceOverAudio.audioSource!.time, 0.5f, 15);
        Until(() => !voiceOverAudio.IsPlaying());
        Assert.Equal(heldAt, voiceOverAudio.audioSource!.time, tolerance: 0.05f);
        Seconds(1.5);
        Assert.True(HandHelper.isAnimation);
        Shot("story-hand-at-crystal");

        // The puppy says it, too. Tapped in the middle of the repeated sentence, the story goes on where it was.
        Seek(40);
        Until(() => Story._PauseMoving && !voiceOverAudio.IsPlaying(), atMost: 60);
        _LessonNavigation!.ShowTextHint();
        Assert.True(voiceOverAudio.IsPlaying());
        Seconds(0.5);
        Tap(Crystal);
        Assert.InRange(Story.Time, heldAt, heldAt + 1.5f);
        Assert.Equal(Story.Time, voiceOverAudio.audioSource!.time, tolerance: 0.1f);
    }

    [Fact]
    public void Actors_who_come_later_are_not_seen_in_the_first_frame()
    {
        OpenTask(taskId: 1, Noah);
        _LessonNavigation!.GoBack();
        SkeletonFigure[] Seen() => _LessonScene!.GetCurrentTaskScript() is TaskAnimatedStoryScript story
            ? [.. story.Object.GetAllBelow<SkeletonFigure>().Where(figure => figure.LocalBounds.Width > 0)] : [];
        Until(() => Seen() is not []);
        var atFirst = Seen();
        Seconds(0.5);
        Assert.Equal(Seen().Length, atFirst.Length);
    }

    [Fact]
    public void Picture_and_voice_stay_together_through_pauses_seeks_dialogs_and_slow_frames()
    {
        UseMainEdition();
        OpenTask(NoahsStory, Noah);
        var random = new Random(1);
        var figure = Story.Object.GetBelow<SkeletonFigure>()!;
        Action[] disturbances =
        [
            () => Seek(random.Next(2, 85)),
            () => Frames(1, seconds: 0.5f),
            () => voiceOverAudio.audioSource!.time += 0.3f,
            () => While(() => _LessonScene!.SetPauseTask(true), () => _LessonScene!.SetPauseTask(false)),
            () => While(_LessonNavigation!.ShowTaskSettings, () => Tap("OK")),
            () => While(() => GameLoop.TellFocus(false), () => GameLoop.TellFocus(true)),
        ];
        for (int i = 0; i < 100; i++)
        {
            if (Story._PauseMoving || Story.Time > 70) Seek(5);
            disturbances[random.Next(disturbances.Length)]();
            Frames(random.Next(3, 20));
            if (Story._PauseMoving) continue;
            Assert.True(voiceOverAudio.IsPlaying());
            Assert.Equal(voiceOverAudio.audioSource!.time, Story.Time, tolerance: 0.1f);
            Assert.Equal(Story.Time, figure.Tracks.Current(1)!.Time, tolerance: 0.1f);
        }
        Assert.Empty(Exceptions);

        static void While(Action begin, Action end)
        {
            begin();
            Seconds(0.7);
            end();
        }
    }

    [Theory]
    [InlineData(".mp3", false)]
    [InlineData("canvas-0-0.png", false)]
    [InlineData("actor-3.json", false)]
    [InlineData("picture-sun.png", true)]
    public void With_a_broken_file_it_goes_on_or_takes_the_error_exit(string ending, bool isGivenUp)
    {
        StartGame();
        foreach (string file in Installation.Data.List("/lessons").Where(file => file.Contains($"/{Noah}/") && file.EndsWith(ending)).ToArray())
            Storage.WriteString(file, "broken");
        OpenTask(NoahsStory, Noah);
        Assert.Equal(isGivenUp, TaskScreen.isSomethingWrong);
        if (!isGivenUp) Until(() => Story.Time > 1);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void In_movie_mode_a_story_plays_without_its_controls()
    {
        Settings.SetFlag(Settings.MovieMode, true);
        OpenTask(SamplerStory);
        Assert.Equal((true, AnimStoryProgress.ShowMode.hidden), (IsMovieMode, Strip.State));
        Until(() => Stored?.status == Status.Done);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void Scenes_fade_into_each_other_unless_the_graphics_card_is_too_slow()
    {
        OpenTask(NoahsStory, Noah);
        foreach (var (milliseconds, fades) in new[] { (-1, true), (150, true), (151, false) })
        {
            Settings.minGpuReadPixelsDelay = milliseconds;
            Seek(40);
            Assert.Equal(fades, Story.Object.FindContaining("ScreenShot"));
            Seconds(2);
        }
    }

    [Fact]
    public void A_story_goes_on_when_nobody_takes_the_crystal()
    {
        OpenTask(NoahsStory, Noah);
        Seek(40);
        Until(() => Story._PauseMoving);
        for (int i = 0; i < 400 && Story._PauseMoving; i++) Frames(1, seconds: 0.5f);
        Assert.False(Story._PauseMoving);
    }

    [Theory]
    [InlineData(9, 16, 100, 245)] // Upright, the rectangle is centred.
    [InlineData(1, 1, 100, 160)] // The canvas stops at the screen's left edge,
    [InlineData(1, 1, 592, -160)] // and at its right edge.
    [InlineData(16, 9, 100, 0)] // The canvas is narrower than the screen.
    [InlineData(16, 9, -200, 620)] // The author looks past the canvas.
    public void The_camera_avoids_a_band_on_one_side_of_the_canvas(int width, int height, float left, float canvasX)
    {
        Screen.Shape((float)width / height, 1);
        OpenTask(SamplerStory);
        var frame = new storyFrame(Json.Missing) { start_size = new(432, 768), start_position = new(left, 0) };
        var view = new StoryCamera(Story.Object, new(1024, 768), [frame]).ViewOf(0, isStart: true);
        Assert.Equal(new Vec2(canvasX, 0), view.Place);
    }
}
