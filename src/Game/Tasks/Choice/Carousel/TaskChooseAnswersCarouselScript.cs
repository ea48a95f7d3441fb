using System.Numerics;
using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Answers on a ring that the child turns. In single choice the one that comes to rest in front is the answer.</summary>
public sealed class TaskChooseAnswersCarouselScript : TaskChooseAnswersScript
{
    const string HandTap = "move1(1.0);click(0.5);", HandSwipe = "move1(1.0);down(0.5);move2(1.0);upreal(0.5);move3(1.0);upfake(0.5);";
    const string HandTurn = "move1(1.0);down(0.5);move2(1.0);up(0.5);";
    const float BubbleDepth = -250, LongestTurn = 10, HandleDistance = 260;

    CarouselController ring = null!;
    CloudItem[] clouds = [];
    Visual? spot;
    BubbleUI_Script? answerBubble;
    Sequence? selecting;
    bool[] selectedBeforePress = [];

    /// <summary>The hand plays for the child, so what it does is no answer. A touch ends it.</summary>
    static bool IsHandShowing => InputS.IsSimulationMode && !HandHelper.isInAutoTest;

    /// <summary>A flat ring with several right answers needn't be turned.</summary>
    bool IsTappedAnywhere => !choiceSingle && !task.isCarousel3d;

    static Vec2 AnswerBubbleSize => new(Math.Min(0.85f * ScreenWidth, 520), 0.08f * ScreenHeight);

    protected override void SetOnStart()
    {
        tailRightOrient = task.tailOrient is not ("" or "left");
        // Without "choice_options" one right card is asked for. With a minimum of 0, choosing none would solve the task.
        if (!choiceSingle && task.maxCorrectAnswers == 0)
            task.minCorrectAnswers = task.maxCorrectAnswers = task.AnswerStarsCount = Math.Max(1, task.minCorrectAnswers);
    }

    protected override void SetAreas(Task.Area[] areasData)
    {
        if (Array.Find(areasData, area => area.name == "work") is not { oArea: { } work } workArea
            || answers.Any(answer => answer.imagePaths.FirstOrDefault("") == ""))
        {
            Quit("A carousel needs a work area, and a picture for each answer.");
            return;
        }
        foreach (var area in areasData.Where(area => area.name == "bubble")) SetTitle(area);
        if (task.isCarousel3d) CreateAnswerBubble(work, workArea);
        LoadPictures(answers.Select(answer => answer.imagePaths[0]), pictures =>
            LoadPictures(answers.Select(answer => answer.imagePaths.ElementAtOrDefault(1) ?? ""), highlights =>
                CreateClouds(work, pictures, highlights)));
    }

    void SetTitle(Task.Area area)
    {
        area.oArea!.LocalPosition = area.oArea.LocalPosition.WithZ(BubbleDepth);
        ListPicksInTitle(area);
    }

    void CreateAnswerBubble(SceneObject work, Task.Area area)
    {
        answerBubble = BubbleUI_Script.Create(" ", AnswerBubbleSize, "AnswerBubbleUI", work,
            padding: new Vector4(padding, padding, padding, padding / 3),
            spriteResurcePath: "Textures/white_bubble", bgColor: area.itemsBgColor.Or(Color.White), textColor: area.fontColor,
            textShadowColor: area.itemsFontEffectColor);
        answerBubble.Object.LocalPosition = new(0, (TaskUtils.GetAreaSize(work).Y + AnswerBubbleSize.Y) / 2, BubbleDepth);
        answerBubble.Object.Active = false;
    }

    void CreateClouds(SceneObject work, Picture?[] pictures, Picture?[] highlights)
    {
        (ring, clouds) = task.isCarousel3d
            ? CarouselHelper.CreateInPerspective(work, task, answers, pictures, highlights)
            : CarouselHelper.CreateFlat(work, task, answers, pictures);
        (ring.OnCloudDown, ring.OnCloudUp) = (OnCloudDown, OnCloudUp);
        answerObjects = [.. clouds.Select(cloud => cloud.Object)];
        foreach (var (i, item) in Items.Index()) item.idMark = answers[i].id;
        spot = ring.Object.Find("Ground")!.Find(CarouselHelper.Spot)?.Get<Visual>();
        ShowSpot();
        LoadResult();
        SetTask();
    }

    protected override void UpdateThis()
    {
        if (InputS.WasCancelled && ring.Cancel()) selecting = StartSequence(RestorePicksIe());
        bool isFree = ring.UpdateCarousel(posMouse, posDrag);
        ShowSpot();
        // A check mark that is pressed while the answer is on its way to the front waits for it.
        isAnswerAnimationPlaying = selecting is { IsRunning: true };
        isCanAnimHelper = isFree && !isAnswerAnimationPlaying;
        bool isChecked = isAnswerGiven && IsDoneCheckWaiting;
        JudgeNewAnswer();
        if (isChecked) CheckDoneWithDelay(isResultLoading: false, isClickBtn: true, isShowIfNotDone: true);
    }

    void OnCloudDown(int slot)
    {
        selecting?.Stop();
        IsFoundRight = false;
        selectedBeforePress = [.. clouds.Select(cloud => cloud.IsSelected)];
        NotifyOnNewAnswerGiven(false);
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickDown);
        if (choiceSingle) ShowTexts(IsHandShowing ? [] : [slot]);
    }

    /// <summary>The press has taken back what was chosen, and the ring chooses what comes to its front.</summary>
    IEnumerator<Wait> RestorePicksIe()
    {
        yield return Wait.Until(() => !ring.IsTurning, LongestTurn);
        foreach (var (i, cloud) in clouds.Index()) cloud.IsSelected = selectedBeforePress[i];
        ShowSelection();
        isAnswerGiven = selectedBeforePress.Contains(true);
    }

    void OnCloudUp(int slot)
    {
        soundControl?.PlaySwipe();
        selecting = StartSequence(SelectCloudIe(slot, isOnlyShown: IsHandShowing));
    }

    IEnumerator<Wait> SelectCloudIe(int released, bool isOnlyShown)
    {
        if (choiceSingle) yield return Wait.Until(() => !ring.IsTurning, LongestTurn);
        int chosen = choiceSingle ? ring.Front : released;
        if (isOnlyShown) clouds[chosen].IsSelected = !choiceSingle && selectedBeforePress[chosen];
        else if (!choiceSingle) NotePick(chosen);
        ShowSelection();
        if (isOnlyShown)
        {
            if (isHandHint && IsHandShowing && !IsTappedAnywhere && !IsNextForHand(ring.Front)) AnimHelper();
            yield break;
        }
        answerGotoTaskId = clouds[chosen].IsSelected ? answers[chosen].gotoTaskId : -1;
        ClickUpItemEffect(chosen, isClickOutsideButton: false);
    }

    /// <summary>One pick too many drops the oldest.</summary>
    void NotePick(int cloud)
    {
        picks.Remove(cloud);
        if (clouds[cloud].IsSelected) picks.Add(cloud);
        if (picks.Count <= task.maxCorrectAnswers) return;
        clouds[picks[0]].IsSelected = false;
        picks.RemoveAt(0);
    }

    void ShowSelection()
    {
        foreach (var cloud in clouds) cloud.EffectOnSelect(cloud.IsSelected);
        ShowSpot();
        ShowTexts([.. clouds.Where(cloud => cloud.IsSelected).Select(cloud => cloud.itemId)]);
        // The hand has turned the child's own answer away.
        if (choiceSingle && !clouds.Any(cloud => cloud.IsSelected)) TakeBackCheckMark();
    }

    protected override void ClickDownItemEffect(int idx, bool isSelect, bool isLoad) => clouds[idx].IsSelected = isSelect;

    protected override void ShowPicksInTitle()
    {
        if (choiceSingle) base.ShowPicksInTitle();
        else ShowSelection();
    }

    protected override void ShowPick(int idx)
    {
        clouds[idx].Object.Get<CircleSprite>()?.SelectEffect(clouds[idx].IsSelected, IsFoundRight);
        ShowSpot();
    }

    /// <summary>Pictures on a stage have no frames, so the place in front tells whether the one there is chosen.</summary>
    void ShowSpot() =>
        spot?.Color = !clouds[ring.Foremost].IsSelected ? ColorUtils.CreamLight : IsFoundRight ? ColorUtils.FoundRight : ColorUtils.Chosen;

    void ShowTexts(int[] shown)
    {
        string text = string.Join("\n", shown.Where(i => answerTxts[i] != "").Select(i => (choiceSingle ? "" : "- ") + answerTxts[i]));
        if (text == answerText) return;
        answerText = text;
        if (answerBubble)
        {
            answerBubble.Object.Active = answerText != "";
            answerBubble.BubbleAllUpdate(answerText, "", AnswerBubbleSize, bNotSetPos: true);
        }
        else if (oBubbleUI) titleBubbleScript?.BubbleAllUpdate(sTitle, answerText, bubbleAreaSize);
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        SetViewed();
        SavePickedIds();
    }

    protected override void LoadResult()
    {
        int[] ids = LoadStatusAndIds();
        int[] stored = [.. Enumerable.Range(0, answers.Count).Where(i => ids.Contains(answers[i].id))];
        if (stored is []) return;
        foreach (int idx in stored) clouds[idx].IsSelected = true;
        if (choiceSingle) ring.SetCarouselByItemIdx(stored[^1]);
        else picks.AddRange(stored);
        ShowSelection();
        CheckAllCorrect(isLoad: true);
    }

    protected override void OnInterruptHelper()
    {
        if (ring.Cancel()) selecting = StartSequence(SelectCloudIe(ring.Front, isOnlyShown: true));
    }

    /// <summary>
    /// The hand turns the ring by one place towards the target, and taps it when it is in front. At the start of the task it turns
    /// the ring back; as a hint it goes on until a correct answer is in front.
    /// </summary>
    protected override bool AnimHelperT(int targetAnswerIdx)
    {
        var hand = HandHelper.Instance;
        if (ring.Front == targetAnswerIdx || IsTappedAnywhere)
        {
            var cloud = clouds[targetAnswerIdx].Object;
            hand.AnimHelper(cloud.ToWorld(cloud.Get<BoxCollider>()!.Center), Vec3.Zero, Vec3.Zero, HandTap);
            return true;
        }
        int next = ring.Slots.NextTowards(ring.Front, targetAnswerIdx);
        int side = CarouselSlots.Turn(0, ring.Slots.AngleOf(next, ring.Front)) < 0 ? -1 : 1, half = side * Math.Min(ring.Slots.Step / 3, 30);
        Vec3 from = task.isCarousel3d ? (Vec3)ring.HandleAt(half, HandleDistance) : clouds[next].Object.Position;
        Vec3 to = task.isCarousel3d ? (Vec3)ring.HandleAt(-half, HandleDistance)
            : clouds[ring.Front].Object.Position + new Vec3(side * 4 * padding, 0);
        hand.AnimHelper(from, to, Vec3.Lerp(from, to, 0.1f), isHandHint ? HandTurn : HandSwipe);
        return true;
    }
}
