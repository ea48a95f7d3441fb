using Quendrix.TaskScripts.ChooseAnswerDrop;

namespace Quendrix.TaskScripts;

/// <summary>The child drags answers onto a picture. It takes the correct ones in, and shakes the others off.</summary>
public sealed partial class TaskChooseAnswersDropScript : TaskChooseAnswersScript
{
    const string HandInTest = "pause(0.1);move1(0.5);down(0.1);move3(0.2);upreal(0.1);up(0.1);";
    const string HandForChild = "pause(0.2);move1(1.0);down(0.1);move3(0.5);move1(0.6);up(0.1);";
    const int DiamondsForDrop = 5;

    DropDeck deck = null!;
    DropScript? held;
    Vec2 dragObjOffset;

    bool IsFirstPlay => task.lesson.TaskReplaysGetCount(task.taskId) == 0;

    protected override void SetOnStart()
    {
        deck = new(answers.Select(answer => answer.isCorrect), task.answersToShow,
            isEasy: Settings.LevelOfDifficulty <= task.easyModeLevelUpTo || Settings.IsUniversalLevel);
        task.AnswerStarsCount = deck.CorrectCount;
        forceSaveWrongResult = true;
    }

    protected override void UpdateThis()
    {
        if (InputS.GetMouseButtonDown(0) && !held) Grab();
        if (held is { } bubble)
        {
            InputS.HoldPointer();
            bubble.Follow((Vec2)posDrag - dragObjOffset);
            if (InputS.GetMouseButtonUp(0) && !InputS.WasCancelled) Release(bubble);
            else if (InputS.IsFingerLifted) OnInterruptHelper();
        }
        isCanAnimHelper = !held && fillCo is not { IsRunning: true };
    }

    void Grab()
    {
        if (Rays.Seen2D(mainCamera, posMouse)?.Object.Get<DropScript>() is not { } bubble) return;
        (held, dragObjOffset) = (bubble, posDrag - bubble.Object.Position);
        bubble.Lift();
        if (answers[bubble.itemId].imageSoundPath != "") PlayImageSound(bubble);
        else soundControl?.PlayNewAudioOnce(soundControl.buttonClickDown);
    }

    void Release(DropScript bubble)
    {
        held = null;
        // A tapped answer may touch the picture, too.
        bool isDropped = bubble.IsOver(imagePlaceholder) && Vec2.Distance(bubble.Object.LocalPosition, bubble.startPosition) >= TapFilter.TapWay;
        imagePlaceholder.Object.CompleteTweens();
        if (isDropped && deck.Drop(bubble.itemId)) TakeIn(bubble);
        else
        {
            if (isDropped) ShakeOff();
            bubble.GoBack();
        }
    }

    void TakeIn(DropScript bubble)
    {
        var target = imagePlaceholder.Object;
        bubble.VanishInto(target.Position);
        target.ScaleTo(1.3f, 0.15f).Repeat(Loop.ThereAndBack, 2);
        soundControl?.PlayNewAudioOnce(soundControl.successClip);
        if (!deck.IsEasy) DealAnew();
        else if (deck.Next() is { } next) bubbles[next].Appear(bubble.startPosition);

        if (IsFirstPlay && AppConfig.IsPartner) AddScore(DiamondsForDrop, isFlyShow: true, target.Position);
        else if (IsFirstPlay) task.additionalPoints += DiamondsForDrop;
        CheckAllCorrect(isLoad: false);
        SaveProgress();
    }

    void ShakeOff()
    {
        imagePlaceholder.Object.ShakePosition(new(20, 20, 0), 0.7f);
        soundControl?.PlayNewAudioOnce(soundControl.failureClip);
        if (!deck.IsEasy && !AppConfig.IsPartner && task.additionalPoints > 0) task.additionalPoints--;
    }

    protected override bool CheckAllCorrect(bool isLoad)
    {
        SelectedAnswCount = deck.Dropped;
        forceHideDonePanelForOldNav = !choiceSingle && deck.IsEnough(task.minCorrectAnswers, task.allAnswersCorrect);
        if (deck.CorrectLeft == 0 && !task.keepAnswersOnDone) StartSequence(TaskDoneAnim());
        bool isSolved = forceHideDonePanelForOldNav || deck.CorrectLeft == 0;
        NotifyOnNewAnswerGiven(isSolved, isLoad);
        return isSolved;
    }

    protected override void LoadResult()
    {
        int[] ids = LoadStatusAndIds();
        foreach (var bubble in bubbles)
            bubble.isSelected = ids.Contains(bubble.idMark) && deck.Drop(bubble.itemId);
        DealAnew();
        if (deck.Dropped == 0) return;
        // What earlier drops have earned is paid only with the solved task, and a restart must not lose it.
        if (IsFirstPlay && !AppConfig.IsPartner && task.additionalPoints == task.authoredAdditionalPoints && currStatus != TaskResult.Status.Done)
            task.additionalPoints += DiamondsForDrop * deck.Dropped;
        if (task.taskId != task.belongsToGroupId) CheckAllCorrect(isLoad: true);
    }

    protected override void OnInterruptHelper()
    {
        held?.GoBack();
        held = null;
    }

    protected override bool AnimHelperT(int targetAnswerIdx)
    {
        // The author's choice may not be on the table.
        var bubble = bubbles.Prepend(bubbles[targetAnswerIdx]).FirstOrDefault(each =>
            each is { isMarked: true, isSelected: false, Object.IsActive: true });
        if (bubble is null) HandHelper.AnimHelperStop();
        else
            HandHelper.Instance.AnimHelper(oWorkArea!.ToWorld(bubble.startPosition), Vec3.Zero, imagePlaceholder.Object.Position,
                Settings.isAutoTest ? HandInTest : HandForChild);
        return bubble is not null;
    }
}
