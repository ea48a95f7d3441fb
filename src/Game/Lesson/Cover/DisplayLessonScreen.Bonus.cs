using Quendrix.Models.Tasks;

namespace Quendrix;

public sealed partial class DisplayLessonScreen
{
    const float SmallestBonusButton = 120, LargestBonusButton = 220;

    Task[] BonusTasks => [.. lesson.tasks!.Where(task => task.isBouns)];

    /// <summary>A card for each bonus task, in the room between the title and the bar.</summary>
    void ShowBonusTaskScreen()
    {
        var tasks = BonusTasks;
        if (tasks.Length == 0) return;
        float top = titleBottom - padding, room = top - NaviBarTopYPos - padding, gap = 1.5f * padding;
        int columns = (int)MathF.Ceiling(tasks.Length * (SmallestBonusButton + gap) / room), lines = (tasks.Length + columns - 1) / columns;
        float step = Math.Min(LargestBonusButton + gap, Math.Min(room / lines, 0.9f * ScreenWidth / columns));
        var menu = new SceneObject("Bonus Menu", Object) { LocalPosition = new(0, top - room / 2, CardZ) };
        for (int i = 0; i < tasks.Length; i++)
        {
            var place = new Vec2(i % columns - (columns - 1) / 2f, (lines - 1) / 2f - i / columns) * step;
            AddBonusButton(PictureCard.Create("Button_" + i, menu, new(step - gap, step - gap), place), tasks[i]);
        }
    }

    void AddBonusButton(PictureCard card, Task task)
    {
        card.Show(Assets.Picture("Thumbnails/" + task.ThumbnailAlias));
        card.Load(task.thumbnailPath);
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
        if (result.isStickersViewed) _LessonScene!.GetStickerImageFromStickersScene();
    }
}
