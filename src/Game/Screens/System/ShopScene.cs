using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>The way to songs, audio stories and videos: a large card for each answer of its task. It sells nothing itself.</summary>
public partial class ShopScene : SystemTaskScript
{
    const float TitleRoom = 190, BarRoom = 130, Gap = 24, LargestCard = 300, CaptionHeight = 56, CardPosZ = -20;

    TaskChooseAnswers task => (TaskChooseAnswers)currentTask!;

    public override void RunTask(bool isNavigationEnable)
    {
        base.RunTask(isNavigationEnable);
        backgrdMusicController.PlayBackgrdMusic();
        HomeScene.ShowCounters(true);
    }

    protected override void OnDestroyTask()
    {
        if (HomeScene.IsHidden && ScorePanel.topbarObj) HomeScene.ShowCounters(false);
    }

    protected override void OnStart()
    {
        backgrdMusicController.FixMusicOnState();
        BackgroundImageScript.DestroyGO();
    }

    protected override void SetAreas(Task.Area[] areasData)
    {
        Answer[] answers = [.. task.answers.Where((_, i) => task.IsAnswRelevantByLang(i))];
        LoadPictures(answers.Select(answer => answer.imagePaths.FirstOrDefault("")), pictures =>
        {
            RemoveAreas(areasData);
            AddLandscape(Object, "Textures/fon");
            UTextCreate.CreateFitted(Object, "Title", task.title, new(0.84f * ScreenWidth, 80), new(0, ScreenHeight / 2 - 125, -1), 52,
                Color.White, FontStyle.Bold);
            float step = Math.Min(LargestCard + Gap, (ScreenHeight - TitleRoom - BarRoom) / Math.Max(1, answers.Length));
            foreach (var (i, answer) in answers.Index())
                AddCard(answer, pictures[i], (BarRoom - TitleRoom) / 2 + ((answers.Length - 1) / 2f - i) * step, step - Gap);
            AddButtonRow();
            SetTask();
        });
    }

    protected override IEnumerator<Wait> GoHomeWithBlurIe(bool isRestart)
    {
        mainScript.RestartLessonOrGoHome(isRestart);
        yield break;
    }

    void AddCard(Answer answer, Picture? picture, float y, float height)
    {
        var card = TaskUtils.CreatePanel(Object, new(0, y, CardPosZ), new(380, height), panelColor: QuendrixColors.White).Object;
        float side = height - CaptionHeight - Gap;
        if (picture)
            QenSprite.CreateSpriteFromTexture("Picture", card, picture.Size * (side / Math.Max(picture.Size.X, picture.Size.Y)), picture)
                .Object.LocalPosition = new(0, CaptionHeight / 2, -1);
        UTextCreate.CreateFitted(card, "Caption", answer.text, new(340, CaptionHeight - 8), new(0, (CaptionHeight - height) / 2 + 10, -1),
            36, style: FontStyle.Bold);
        card.Add<ButtonS>().Named($"Offer {answer.id}", () => Open(answer)).OnClickScaleValue = 1.05f;
    }

    void AddButtonRow()
    {
        var (size, y) = (new Vec2(80, 80), 72 - ScreenHeight / 2);
        ButtonS_UI.CreateButtonS(Object, new(-60, y, CardPosZ), ButtonTypes.Home, size, ButtonColors.Red).Named("GoHome", () => GoHome(false));
        MusicButtonController.CreateInstance(Object, size, new(60, y, CardPosZ))
            .SubscribeOnSwitchState(isOn => SwitchMusicPlayback(isOn, false));
        if (Features.HasFlag("enableBgMusicCheckBox")) CreateBgMusicCheckBox(false);
    }

    /// <summary>An answer that is marked as correct leads to the media of all other languages.</summary>
    void Open(Answer answer)
    {
        if (!_loaded || task.lesson.GetTaskById(answer.gotoTaskId) is not { } target) return;
        target.shop_tag = answer.isCorrect ? "allButThisLg" : "";
        _LessonNavigation!.GoToTask(task.lesson.GetIndexByTask(target), isSaveResult: false, isThmbnailEffect: false,
            TransitionMode.ForceOverlay, false);
    }
}
