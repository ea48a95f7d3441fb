namespace Quendrix.Tests;

public sealed class ClearAssetsTests : LessonTest
{
    [Theory]
    [InlineData(22, 0.9, 1, true)]
    [InlineData(22, 1.1, 1, false)]
    [InlineData(11, 0.4, 1, true)]
    [InlineData(6, 0.1, 1, true)]
    [InlineData(5, 0.01, 1, false)]
    [InlineData(6, 90, 15, true)]
    [InlineData(51, 90, 1, true)]
    [InlineData(51, -1, 20, false)]
    public void Parents_are_asked_when_there_are_many_lessons_or_little_space(int lessons, double gigabytes, int days, bool expected) =>
        Assert.Equal(expected,
            ClearAssets.IsWorthAsking(lessons, gigabytes < 0 ? Storage.NO_INFORMATION_AVAILABLE : (long)(gigabytes * (1 << 30)), days));

    [Fact]
    public void Only_old_lessons_that_can_come_back_go_by_themselves()
    {
        // Lesson 1 ships with the game; 14 is open, 13 was played today, 12 never.
        int[] numbers = [1, 11, 12, 13, 14];
        Catalogue(string.Join(',', numbers.Select(number => $$"""{"number":{{number}}}""")));
        foreach (int number in numbers)
        {
            Storage.WriteString($"/lessons/audios/{number}/a.mp3", "sound");
            Lesson.SetAndSaveAssetsDownloadedForLang(number, "gb", true);
            if (number == 12) continue;
            Storage.WriteString(LessonResult.GetStorageResultPath(number), "precious");
            if (number != 13)
                File.SetLastWriteTimeUtc(Storage.GetAbsolutePath(LessonResult.GetStorageResultPath(number))!, DateTime.UtcNow.AddDays(-3));
        }
        Lesson.currentNumber = 14;

        ClearAssets.CheckIfNeedClearLessonAssets(float.MaxValue, 48);
        Assert.Equal(numbers, Lesson.assetsDownloadedForLessonList);
        Settings.SetFlag("clear_cache_auto", true);
        ClearAssets.CheckIfNeedClearLessonAssets(float.MaxValue, 48);
        Assert.Equal([1, 12, 13, 14], Lesson.assetsDownloadedForLessonList);
        Assert.Equal((false, "precious"),
            (Storage.FileExists("/lessons/audios/11/a.mp3"), Storage.ReadString(LessonResult.GetStorageResultPath(11))));
        Lesson.currentNumber = 0;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_panel_clears_what_can_come_back_and_keeps_its_switch(bool byBackKey)
    {
        QuendrixController.InitBaseObjs();
        Camera.CreateMain();
        foreach (int number in (int[])[1, .. Enumerable.Range(11, 22)])
        {
            Storage.WriteString($"/lessons/audios/{number}/a.mp3", new string('x', 1 << 20));
            Lesson.GetLessonSizeFromDict(number);
        }
        var panel = ClearAssets.CreateInstance(null);
        panel.ShowClearCacheDialog();
        Frames(120);
        Assert.Contains(">22.0 MB", Text("Measuring"));
        Click("ButtonOk");
        Until(() => Text("Measuring").Contains(">12.0 MB"));
        Frames(120);
        Assert.Contains(">0.0 MB", Text("Measuring"));
        Assert.Equal((true, false), (Storage.FileExists("/lessons/audios/1/a.mp3"), Storage.FileExists("/lessons/audios/11/a.mp3")));

        panel.Object.GetBelow<ToggleS>()!.SetState(ToggleS.States.On);
        if (byBackKey) BackController.DoBack();
        else Click("ButtonCancel");
        Frames(60);
        Assert.True(Settings.HasFlag("clear_cache_auto"));
        Assert.False(CustomDialog.isInstance);

        string Text(string name) => panel.Object.SelfAndBelow().First(o => o.Name == name).GetBelow<Label>()!.Text;
        void Click(string name) => panel.Object.SelfAndBelow().First(o => o.Name == name).Get<ButtonS>()!.SetMouseUpAsButton();
    }
}
