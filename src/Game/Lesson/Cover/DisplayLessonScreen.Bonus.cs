using Quendrix.Models.Tasks;

namespace Quendrix;

public sealed partial class DisplayLessonScreen
{
    const float LargestBonusButton = 220;

    bool isStickerOffered;

    /// <summary>The card of the first bonus task that is not done.</summary>
    SceneObject? nextGame;

    Task[] BonusTasks => [.. lesson.tasks!.Where(task => task.isBouns)];

    /// <summary>A card for each bonus task, in the room between the title and the buttons below, in the grid that makes them largest.</summary>
    void ShowBonusTaskScreen()
    {
        var tasks = BonusTasks;
        if (tasks.Length == 0) return;
        float top = titleBottom - padding, room = top - NaviBarTopYPos - RatingRowHeight - padding, gap = 1.5f * padding;
        int columns = Enumerable.Range(1, tasks.Length).MaxBy(StepFor), lines = LinesFor(columns);
        float step = StepFor(columns);
        var menu = new SceneObject("Bonus Menu", Object) { LocalPosition = new(0, top - room / 2, CardZ) };
        for (int i = 0; i < tasks.Length; i++)
        {
            int inLine = Math.Min(columns, tasks.Length - i / columns * columns);
            var place = new Vec2(i % columns - (inLine - 1) / 2f, (lines - 1) / 2f - i / columns) * step;
            AddBonusButton(PictureCard.Create("Button_" + i, menu, new(step - gap, step - gap), place), tasks[i]);
        }

        int LinesFor(int across) => (tasks.Length + across - 1) / across;
        float StepFor(int across) => Math.Min(LargestBonusButton + gap, Math.Min(room / LinesFor(across), 0.9f * ScreenWidth / across));
    }

    void AddBonusButton(PictureCard card, Task task)
    {
        card.Show(Assets.Picture("Thumbnails/" + task.ThumbnailAlias));
        card.Load(task.thumbnailPath);
        if (LessonResult.GetTaskResult(task)?.IsDone() != true) nextGame ??= card.Object;
        var button = card.Object.Add<ButtonS>();
        button.Id = lesson.GetIndexByTask(task);
        button.OnClickScaleValue = 1.08f;
        button.SubscribeOnButtonClick((int taskIdx) => _LessonNavigation!.GoToTask(taskIdx, true, true, TransitionMode.Norm, true));
    }

    /// <summary>A done lesson with a done bonus task earns its sticker, once.</summary>
    void MaybeOfferSticker()
    {
        if (LessonResult.currentLessonResult is not { isStickersViewed: false } result) return;
        bool isDebug = Settings.HasFlag(Settings.DebugStickers);
        if (!isDebug && !BonusTasks.Any(task => LessonResult.GetTaskResult(task)?.IsDone() == true)) return;
        result.isBonusTaskDone = true;
        result.isStickersViewed = isDebug || result.isDone;
        result.SaveToLocal();
        if (!result.isStickersViewed) return;
        isStickerOffered = true;
        _LessonScene!.GetStickerImageFromStickersScene();
    }

    /// <summary>Tells a child who can't read what the cards are for. The offer of a sticker speaks for itself.</summary>
    IEnumerator<Wait> TellWhatToDo()
    {
        if (BonusTasks.Length == 0 || isStickerOffered || Settings.isAutoTest) yield break;
        bool canWinSticker = isDone && LessonResult.currentLessonResult is { isStickersViewed: false }
            && lesson.GetTagProp().lessonIds is [.., var last] && Lesson.GetLessonByNumber(last) is { isStickersScene: true };
        yield return Wait.For(EncourageData.PlayNextEncourageIe(canWinSticker ? "[what-now]sticker" : "[what-now]game"));
        if (IsPaused || NaviPanel.IsOpen) yield break;
        if (nextGame is not null) HandHelper.PointAt(nextGame);
        else _LessonNavigation!.AnimHelperToHome(0);
    }
}
