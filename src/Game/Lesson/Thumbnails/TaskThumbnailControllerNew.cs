namespace Quendrix;

/// <summary>The thumbnail of the pause menu: a badge with the task's points, and a button that is a lock or replays the task.</summary>
public sealed class TaskThumbnailControllerNew : TaskThumbnailControllerBase
{
    const float BadgeSide = 50;

    QenSprite baseSprite = null!;
    Sprite? scoreBack, scoreStar;
    ButtonS_UI? statusBtnScript;
    bool isMarked;

    protected override void SetExtenObjs()
    {
        baseSprite = Object.Get<QenSprite>()!;
        if (task is null) return;
        var corner = new Vec3(dimensions.X / 2 - BadgeSide / 2 - padding / 3, BadgeSide / 2 + padding / 3 - dimensions.Y, -1);
        statusBtnScript = ButtonS_UI.CreateButtonS(Object, corner, ButtonTypes.Replay, new(BadgeSide, BadgeSide), ButtonColors.Brown);
        statusBtnScript.SubscribeOnButtonClick(OnReplayClick);
        if (task.points > 0) CreateBadge(corner.WithX(-corner.X), task.points);
    }

    void CreateBadge(Vec3 place, int points)
    {
        scoreBack = UiSprites.CreateRounded("IndBack", Object, "circleR40", new(BadgeSide, BadgeSide), baseSprite.Color);
        scoreBack.Object.LocalPosition = place;
        scoreStar = Sprite.Create("IndStar", scoreBack.Object, UiSprites.Icons, "starIcon");
        scoreStar.Size = new Vec2(BadgeSide, BadgeSide) * 0.84f;
        scoreStar.Object.LocalPosition = new(0, 1, -0.1f);
        var scoreVal = UTextCreate.CreateFitted(scoreStar.Object, "ScoreValue", $"{points}", scoreStar.Size, new(0, -2, -0.1f), 20,
            ColorUtils.Ink, FontStyle.Bold);
        scoreVal.gameObj.LocalEulerAngles = new(0, 0, 6.5f);
    }

    public override DoneStatus GetStatus() => currentStatus;

    public override void SetStatus(DoneStatus doneStatus)
    {
        currentStatus = doneStatus;
        bool isDone = doneStatus == DoneStatus.Done, isLocked = doneStatus == DoneStatus.Locked;
        if (backGrdSpr && !isFirstScreenThumbnail) backGrdSpr.SpriteName = isDone ? "thumbBackGrd_y2" : "thumbBackGrd2";
        if (scoreStar) scoreStar.Color = ColorUtils.quendrixColors[isDone ? QuendrixColors.TaskDone : QuendrixColors.TaskUncovered];
        if (!statusBtnScript) return;
        // An extra game has no thumbnail. On the one that is marked in its place the button would replay another task.
        statusBtnScript.Object.Active = isLocked || isDone && !(isMarked && _LessonScene?.RunningTask is { isOptional: true });
        statusBtnScript.FadeButtonColor(isLocked ? ButtonColors.Gray : ButtonColors.Brown, 0);
        statusBtnScript.ApplyButtonType(statusBtnScript.IconSprite!, isLocked ? ButtonTypes.Lock2 : ButtonTypes.Replay);
        SetGrayScale(doneStatus is DoneStatus.Locked or DoneStatus.Open);
    }

    /// <summary>Marks the task that is being played.</summary>
    public override void EffectOnCurrentSelect(bool enable)
    {
        isMarked = enable;
        baseSprite.Color = ColorUtils.quendrixColors[enable ? QuendrixColors.ThumbSelectedBorder : QuendrixColors.ThumbBorder];
    }

    public override void LockEffect()
    {
        if (!statusBtnScript) return;
        statusBtnScript.Object.CompleteTweens();
        statusBtnScript.Object.ShakeRotation(new(0, 0, 40), 0.4f, 30);
    }

    public void OnReplayClick(string name)
    {
        if (currentStatus == DoneStatus.Locked) LockEffect();
        else if (_LessonNavigation) _LessonNavigation.ShowReplayDialog(taskIdx);
    }
}
