using static Quendrix.QuendrixController;

namespace Quendrix;

public static partial class TaskUtils
{
    /// <summary>A row of thumbnails for the running lesson: its first screen, each task with a star, and its result.</summary>
    /// <param name="template">Used by the classic style only.</param>
    /// <param name="itemHeightP">In percent of the screen's height, like the width. A width of -1 gives the shape of the screen.</param>
    /// <param name="TumbNailAreaYpos">Of their upper edges.</param>
    public static ThumbnailItem[] CreateThumbnailsObjs(SceneObject? template, string itemBaseName, SceneObject parentTrf, float itemHeightP,
        float itemWidthP, float TumbNailAreaYpos, float gapTumbNail, bool isAnswerItems, bool isNewStyle)
    {
        int[] stops = [-1, .. _LessonNavigation!.GetTasksListForThumnails(), LessonNavigation.resultScreenTaskIdx];
        var size = new Vec2(itemWidthP == -1 ? safeAspect * itemHeightP : itemWidthP, itemHeightP) * (ScreenHeight / 100);
        return [.. stops.Select(Create)];

        ThumbnailItem Create(int taskIdx, int place)
        {
            string name = $"{(itemBaseName == "" ? "ThumbNailObj" : itemBaseName)}_{place}";
            var controller = isNewStyle ? NewThumbnail(name, parentTrf, size) : ClassicThumbnail(template!, name, parentTrf, size);
            controller.Object.LocalPosition = new((size.X + gapTumbNail) * place, TumbNailAreaYpos, -5);
            var item = controller.Object.Add<ThumbnailItem>();
            (item.itemId, item.taskIdx) = (place, taskIdx);
            if (place == 0) controller.InitializeAsFirstScreen(size, isAnswerItems, taskIdx);
            else if (place == stops.Length - 1) controller.InitializeAsResult(size, isAnswerItems, taskIdx);
            else controller.Initialize(size, _LessonScene!.lesson!.GetTaskByIndex(taskIdx), isAnswerItems, taskIdx);
            controller.SetItem(size, isVisible: controller.task is not null);
            return item;
        }
    }

    /// <summary>The frame of one thumbnail. Its controller builds the rest when it is initialised.</summary>
    public static TaskThumbnailControllerBase NewThumbnail(string name, SceneObject parent, Vec2 size)
    {
        var border = QenSprite.CreateSpriteFromCollection(name, parent, size, "", "thumbBorder", isCollider3d: true, border: 0.5f,
            anchor: Anchor.UpperCenter);
        border.Color = ColorUtils.quendrixColors[QuendrixColors.ThumbBorder];
        return border.Object.Add<TaskThumbnailControllerNew>();
    }

    public static TaskThumbnailControllerBase ClassicThumbnail(SceneObject template, string name, SceneObject parent, Vec2 size)
    {
        var frame = template.Clone(parent, name);
        frame.Get<Sprite>()!.Stretch(size);
        var collider = frame.GetOrAdd<BoxCollider>();
        (collider.Size, collider.Center) = (size, new Vec2(0, -size.Y / 2));
        return frame.Add<TaskThumbnailController>();
    }
}
