using Quendrix.Models.Tasks;
using static Quendrix.SpriteWithMask;

namespace Quendrix;

/// <summary>A row of small stars that shows how far a task has got, in the top bar and under thumbnails.</summary>
public partial class AnswerItems : QuendrixController
{
    const float StarSide = 50, SecondsBetweenStars = 0.1f;

    public AnswerItemPoint[] answerItemPoints = [];

    Vec2 areaSize;
    bool isOneRow;
    float shown = 1;
    Sequence? selecting;
    QenSprite? plate;

    public static AnswerItems Init(SceneObject? parent, Vec2 size, Vec3 lPos, bool forceOneRow)
    {
        var row = new SceneObject("AnswItemsArea", parent) { LocalPosition = lPos }.Add<AnswerItems>();
        row.Object.Add<BoxCollider>().Enabled = false;
        (row.areaSize, row.isOneRow) = (size, forceOneRow);
        row.isTaskRow = parent && parent == ScorePanel.topbarObj;
        return row;
    }

    /// <summary>Lays out new stars.</summary>
    /// <param name="minCount">The answers that the task needs; the stars beyond them appear one by one. -1 shows all.</param>
    /// <param name="isInvisible">The stars are never seen, but the reward is.</param>
    public void SetAnswerCount(int answerCount, int minCount = -1, bool isInvisible = false)
    {
        selecting?.Stop();
        foreach (var star in answerItemPoints) star.Sprite.Object.Destroy();
        (shown, isGathering) = (1, false);
        answerItemPoints = [.. LayOut(answerCount).Select(star => new AnswerItemPoint(star.Get<SpriteWithMask>()!))];
        foreach (var (i, star) in answerItemPoints.Index())
        {
            star.DisplayMode = isInvisible || minCount >= 0 && i > minCount ? DisplayMode.Hidden : DisplayMode.Full;
            star.isInvisible = isInvisible;
        }
        RemovePlate();
        if (isTaskRow && !isInvisible && answerItemPoints is [var first, .., var last]) AddPlate(first.Sprite, last.Sprite);
    }

    /// <summary>The ground of the counters, where the stars would lie across the frame's line, and dark on a night sky.</summary>
    void AddPlate(SpriteWithMask first, SpriteWithMask last)
    {
        float side = first.Size.Y * first.Object.LocalScale.Y, length = last.Object.LocalPosition.X - first.Object.LocalPosition.X;
        plate = ScorePanel.CreatePlate(Object);
        plate?.Size = new(length + 1.8f * side, 1.15f * side);
        plate?.Object.LocalPosition = first.Object.LocalPosition + new Vec3(length / 2, 0, 0.5f);
    }

    void RemovePlate()
    {
        if (plate) plate.Object.Destroy();
        plate = null;
    }

    /// <summary>Lights so many stars, one after the other: gold when the answers are known to be right, else grey.</summary>
    public void SetAnswerSelected(int selectedAnswerCount, int minCount, bool isStarsAnswersCorrect)
    {
        if (selectedAnswerCount < 0 || rewarding is { IsRunning: true }) return;
        selecting?.Stop();
        selecting = StartSequence(Select(selectedAnswerCount, minCount, isStarsAnswersCorrect));
    }

    /// <summary>The whole top bar pushes the row down onto the title: meanwhile its stars fade, unless they fly to the big one.</summary>
    protected override void OnFrame()
    {
        float wanted = isTaskRow && !isGathering ? 1 - ScorePanel.ShownPart : 1;
        if (wanted == shown) return;
        shown = wanted;
        DoFade(shown, 0);
    }

    public void DoFade(float value, float duration)
    {
        foreach (var star in answerItemPoints) star.Sprite.DoFade(value, duration);
        if (plate) plate.DoFade(value, duration);
    }

    SceneObject[] LayOut(int count)
    {
        if (count < 1) return [];
        bool isSingle = isOneRow || count <= 5;
        var size = 0.95f * (isSingle && !isOneRow ? areaSize.WithY(areaSize.Y / 1.8f) : areaSize);
        Object.Get<BoxCollider>()!.Size = size;
        var template = CreateSpriteFromTexture("", null, new(StarSide, StarSide), AnswerItemPoint.BlankTexture).Object;
        var stars = TaskUtils.CreateTemplatesInArea(template, [], Object, count, isSingle ? count : (count + 1) / 2, isSingle ? 1 : 2,
            new(0.15f * StarSide, 0), isCenteringLastRow: true);
        template.Destroy();
        foreach (var star in stars) star.Get<BoxCollider>()!.Enabled = false;
        return stars;
    }

    IEnumerator<Wait> Select(int selected, int needed, bool areCorrect)
    {
        foreach (var (i, star) in answerItemPoints.Index())
        {
            if (i < selected)
            {
                if (!star.selected && Task.CurrentTask is { isAllCorrect: false }) yield return Wait.Seconds(SecondsBetweenStars);
                star.DisplayMode = DisplayMode.Full;
                star.ItemState = areCorrect ? AnswerItemPoint.State.Gold : AnswerItemPoint.State.Gray;
                continue;
            }
            star.ItemState = AnswerItemPoint.State.Blank;
            // Beyond the answers that are needed, half a star invites one more.
            star.DisplayMode = needed < 0 || i < needed ? DisplayMode.Full
                : i == selected || i == needed ? DisplayMode.Half : DisplayMode.Hidden;
            if (i == selected && answerItemPoints.Length > 1 && star.DisplayMode == DisplayMode.Full) star.AnimBlank();
        }
    }
}
