using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Somebody in a picture says something in a speech bubble. There is nothing to answer.</summary>
public sealed class TaskBubbleScript : TaskScript
{
    const float BubbleHeight = 190, WidestBubble = 720, TailSide = 52, TextSize = 42, BubbleDepth = -5;

    readonly ArrowReminder arrow = new();
    TaskBubble task = null!;

    public override bool HasDemonstration => false;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskBubble bubble) return;
        // Autoplay keeps the hand from pointing at hints: there is nothing to solve.
        (task, bubble.isShowHandHelper, isAutoPlayEnabled) = (bubble, false, true);
        if (task.text == "" || task.imagePath == "") Quit("A bubble needs a text and a picture.");
        else LoadTaskAreas(_ => LoadPicture(task.imagePath, Build));
    }

    void Build(Picture? picture)
    {
        var area = oWorkArea ?? Object;
        var room = (oWorkArea ? TaskUtils.GetAreaSize(oWorkArea) : new Vec2(ScreenWidth, 0.7f * ScreenHeight)) - 4 * padding * Vec2.One;
        if (picture)
        {
            var below = room.WithY(room.Y - BubbleHeight - TailSide / 2);
            var size = picture.Size * picture.Size.ScaleToFit(below);
            QenSprite.CreateSpriteFromTexture("Picture", area, size, picture).Object.LocalPosition = new(0, (below.Y - room.Y) / 2, -1);
        }
        AddBubble(area, new(Math.Min(room.X, WidestBubble), BubbleHeight), (room.Y - BubbleHeight) / 2);
        SetTask();
    }

    void AddBubble(SceneObject area, Vec2 size, float y)
    {
        var bubble = UiSprites.CreateRounded("SpeechBubble", area, "circleR40", size, Color.White, corner: 48).Object;
        var tail = UiSprites.CreateRounded("Tail", bubble, "circleR40", new(TailSide, TailSide), Color.White, corner: 8).Object;
        tail.LocalPosition = new(0, -size.Y / 2, 0.1f);
        tail.TurnLocallyTo(new(0, 0, 45), 0);
        UTextCreate.CreateFitted(bubble, "Text", task.text, size - 4 * padding * Vec2.One, new(0, 0, -1), TextSize, style: FontStyle.Bold);
        (bubble.LocalPosition, bubble.LocalScale) = (new(0, y, BubbleDepth), nearZeroVector);
        bubble.ScaleTo(Vec3.One, 0.4f).Delay(0.3f).Ease(Ease.OutBack);
    }

    /// <summary>With nothing to solve there is no countdown before the forward button.</summary>
    public override void RunTask(bool isNavigationEnable)
    {
        base.RunTask(isNavigationEnable);
        frwButtonTScript?.SetCircleTimer(0);
    }

    protected override void OnFrame()
    {
        if (InitBaseTaskUpdate() && !IsAnyPanelOpen && !IsQuestionSpoken) arrow.Update(isEnd: true);
    }

    public override void SaveResult()
    {
        if (IsLoaded) SaveCurrentResult(new TaskBubbleResult(task.taskId));
    }
}
