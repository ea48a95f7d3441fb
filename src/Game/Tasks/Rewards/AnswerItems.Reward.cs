using System.Globalization;

namespace Quendrix;

/// <summary>
/// The show for a solved task: the stars gather in a big one, which flies to the star counter, and a badge shows the diamonds.
/// The show pays nothing: the lesson booked the reward when it was earned, so the show may be cut off anywhere.
/// </summary>
public partial class AnswerItems
{
    const float PopSeconds = 0.3f, GatherSeconds = 1, AdmireSeconds = 1.2f, FlySeconds = 0.4f;

    /// <summary>The big star stands behind the done panel.</summary>
    const float ResultStarPosZ = donePanelPosZ + 10;

    ResultStar? resultStar;
    DiamondReward? badge;
    Sequence? rewarding;
    float badgeSeconds = 0.3f;
    bool isTaskRow, isFlying, isGathering;

    public void AnimToCorrectAnswer()
    {
        if (!_LessonScene || resultStar) return;
        selecting?.Stop();
        rewarding?.Stop();
        isFlying = false;
        resultStar = ResultStar.Create(_LessonScene.Object, 0, _LessonScene.GetCurrentTaskScript()?.GetTaskPoints() ?? 0);
        resultStar.Object.LocalPosition = new(0, doneStarPosY, ResultStarPosZ);
        resultStar.Object.LocalScale = nearZeroVector;
        resultStar.Object.ScaleTo(1, PopSeconds).Ease(Ease.OutBounce).Then(ShowDiamonds);
        rewarding = StartSequence(Reward(resultStar));
        if (NaviPanel.IsOpen) FinishReward();
    }

    /// <summary>Sends the big star to the counter now, before the pause menu covers half of it.</summary>
    public void FinishReward()
    {
        if (!resultStar || isFlying) return;
        rewarding?.Stop();
        resultStar.Object.CompleteTweens();
        RemovePlate();
        foreach (var point in answerItemPoints)
        {
            point.Sprite.Object.CompleteTweens();
            point.Sprite.Object.LocalScale = nearZeroVector;
        }
        resultStar.Fill = 1;
        FlyToCounter(resultStar);
        HideBadge();
    }

    protected override void OnDestroy()
    {
        if (resultStar) resultStar.Object.Destroy();
        HideBadge();
        if (!isTaskRow) return;
        // What the child did not wait for still reaches the counters.
        if (DiamondScorePanel.instance is { } diamonds && diamonds && diamonds.actualScore != Scores.TotalAdditionalScores)
            DiamondReward.AddScore(0, showFly: false, Vec3.Zero);
        if (StarScorePanel.instance) StarScorePanel.instance.UpdateScoreOnly();
        if (achievementHandler) achievementHandler.CheckStars();
    }

    IEnumerator<Wait> Reward(ResultStar big)
    {
        if (answerItemPoints.Length == 0)
        {
            // Without a row there is no flight: the star stays until the task is left.
            big.Fill = 1;
            StarScorePanel.Instance.UpdateScore();
            ShowLessonProgress();
            yield break;
        }
        foreach (var star in answerItemPoints)
        {
            yield return Wait.Seconds(SecondsBetweenStars);
            star.DisplayMode = SpriteWithMask.DisplayMode.Full;
            star.ItemState = AnswerItemPoint.State.Gold;
            star.Pulse();
        }
        yield return Wait.For(Gather(big));
        yield return Wait.Seconds(AdmireSeconds);
        FlyToCounter(big);
        yield return Wait.Seconds(badgeSeconds);
        HideBadge();
    }

    IEnumerator<Wait> Gather(ResultStar big)
    {
        isGathering = true;
        RemovePlate();
        yield return Wait.Seconds(0.2f);
        foreach (var (i, point) in answerItemPoints.Index())
        {
            var star = point.Sprite.Object;
            star.CompleteTweens();
            // Stars that are never seen leave nothing to watch: the big one fills at once.
            if (!point.isInvisible) yield return star.MoveTo(new Vec2(0, doneStarPosY), GatherSeconds / answerItemPoints.Length);
            star.LocalScale = nearZeroVector;
            big.Fill = (i + 1f) / answerItemPoints.Length;
        }
        if (answerItemPoints[0].isInvisible) yield return Wait.Seconds(GatherSeconds);
    }

    /// <summary>To the star counter, or to the lesson's progress when a task is played again: the counter then stays as it is.</summary>
    void FlyToCounter(ResultStar big)
    {
        isFlying = true;
        var star = big.Object;
        float x = _LessonScene is { HasEarnedStars: false } ? EndOfLessonProgress : -0.42f * ScreenWidth;
        new TweenSequence()
            .Append(star.MoveLocallyTo(new Vec3(x, 0.485f * ScreenHeight, ResultStarPosZ - padding), FlySeconds))
            .Insert(0.1f * FlySeconds, star.ScaleTo(0.2f, 0.9f * FlySeconds))
            .Call(() =>
            {
                star.Destroy();
                if (StarScorePanel.instance) StarScorePanel.instance.UpdateScoreOnly();
            });
        new TweenSequence().Wait(FlySeconds + 0.15f).Call(ShowLessonProgress);
        // Brings the bar in for the star's arrival.
        StarScorePanel.Instance.AddAdditionalScore(0);
    }

    /// <summary>How far the bar will reach with the running task.</summary>
    static float EndOfLessonProgress
    {
        get
        {
            if (ScorePanel.lessonProgressInd is not { } bar || !bar) return 0;
            int done = _LessonScene!.DoneTasksCount(out int all);
            return bar.Object.Position.X + bar.Width * (done / Math.Max(all, 1f) - 0.5f);
        }
    }

    static void ShowLessonProgress()
    {
        if (!_LessonScene || !ScorePanel.lessonProgressInd) return;
        int done = _LessonScene.DoneTasksCount(out int all);
        ScorePanel.lessonProgressInd.SetPartsCount = all;
        ScorePanel.lessonProgressInd.SetProgressInPart(done);
    }

    void ShowDiamonds()
    {
        if (!this || !resultStar || badge || _LessonScene is not { lesson: { } lesson, diamondsToShow: >= 1 and var diamonds } scene) return;
        scene.diamondsToShow = 0;
        string text = InRowText(lesson, diamonds);
        if (text != "") badgeSeconds = 1.2f;
        var place = resultStar.Object.LocalPosition + new Vec3(0.4f * resultStar.Size.X, -0.73f * resultStar.Size.Y, -1);
        if (standardRewardDiamondAppearance) DiamondReward.AddScore(diamonds, showFly: true, place);
        else badge = DiamondReward.Create(scene.Object, place, diamonds, text);
    }

    /// <summary>The texts hold a 3 where the diamonds go, or a 5 where the number of tasks goes.</summary>
    static string InRowText(Lesson lesson, int diamonds)
    {
        if (!lesson.IsRowRewarded) return "";
        var (fewKey, manyKey) = lesson.quizMode ? ("questionsInRow3", "questionsInRow") : ("tasksInRow3", "tasksInRow");
        return diamonds < 5
            ? Localization.Translate(fewKey).Replace("3", diamonds.ToString(CultureInfo.InvariantCulture))
            : Localization.Translate(manyKey).Replace("5", lesson.tasksInRow.ToString(CultureInfo.InvariantCulture));
    }

    void HideBadge()
    {
        if (badge is { } shown && shown) shown.AddScoreAndHide(() => shown.Object.Destroy());
        badge = null;
    }
}
