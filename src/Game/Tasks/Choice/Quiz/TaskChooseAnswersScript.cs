using Quendrix.Models.Tasks;
using View = Quendrix.Models.Tasks.TaskChooseAnswers.View;

namespace Quendrix.TaskScripts;

/// <summary>
/// The frame of all quiz screens: the child picks one or several items, and the frame judges, pays, saves and restores them.
/// A view supplies the items and their effects through the virtual methods. This file holds the steps of the start, in order.
/// </summary>
public abstract partial class TaskChooseAnswersScript : TaskScript
{
    protected TaskChooseAnswers task = null!;

    /// <summary>The answers that are shown; the arrays of this class follow their order.</summary>
    protected List<Answer> answers = [];
    protected string[] answerTxts = [], texShortNames = [];

    // The title bubble, where it lists the picked answers.
    protected SceneObject? oBubbleUI;
    protected Vec2 bubbleAreaSize;
    protected bool tailRightOrient;

    // How the work area wants its items. Clear and zero mean that it doesn't say.
    protected Color itemFontColorDef, itemFontShadowColorDef, selectedItemFontColor = Color.White;
    protected Vec2 itemsPadding, itemsSpacing, itemsSize;
    protected TaskUtils.Anchor itemsAlignment = TaskUtils.Anchor.MiddleCenter;
    protected bool isItemsScrollable;

    protected bool choiceSingle => task.choice == TaskChooseAnswers.Choice.Single;
    protected int imageMode => task.imageMode;

    /// <summary>The colour of texts on light cards.</summary>
    protected Color Ink => itemFontColorDef.Or(ColorUtils.quendrixColors[QuendrixColors.TextDefault]);

    protected override void OnFirstFrame()
    {
        if (QuizOf(InitCurrentTask()) is not { } quiz) return;
        task = quiz;
        answers = task.view == View.ImagePairs ? DealPairs() : [.. RelevantAnswers(task.answers.Length)];
        if (answers is [])
        {
            Dbg.LogWarning("task.answers is null, quitting.");
            Quit();
            return;
        }
        answerTxts = [.. answers.Select(answer => answer.text)];
        texShortNames = [.. answers.Select((answer, i) => answer.imageTexts.FirstOrDefault() ?? $"ShortText{i}")];
        SetOnStart();
        LoadTaskAreas(SetAreas);
    }

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate(isInitOnDone: true)) return;
        UpdateThis();
        ShowCheckMarkIfForgotten();
    }

    /// <summary>The quiz that the screen plays for this task.</summary>
    protected virtual TaskChooseAnswers? QuizOf(Task? model) => model as TaskChooseAnswers;

    /// <summary>The answers are known, and nothing is built yet.</summary>
    protected virtual void SetOnStart() { }

    protected virtual void SetAreas(Task.Area[] areasData)
    {
        if (task.view == View.Quiz && areasData[0].name != "blank")
        {
            Dbg.LogWarning("Quiz task must have top area as 'blank'");
            Quit();
            return;
        }
        foreach (var area in areasData.Where(area => area.name == "bubble")) SetBubbleArea(area);
        if (Array.Find(areasData, area => area.name == "work") is not { } work)
        {
            Quit("No work area.");
            return;
        }
        ReadWorkArea(work);
        LoadPicture(task.viewStr is "positioned_buttons" or "drop" ? task.imagePath : "", picture => LoadTextures(picture, work.itemsBgImagePath));
    }

    /// <summary>Loads the pictures of the answers and their backgrounds, and goes on to build the items.</summary>
    /// <param name="imageTexture">The task's own picture, in the views that have one.</param>
    protected virtual void LoadTextures(Picture? imageTexture, string itemsBgImagePath)
    {
        string[] backgrounds = [.. answers.Select(answer =>
            answer.bgImagePath != "" ? answer.bgImagePath
            : itemsBgImagePath != "" ? itemsBgImagePath
            : answer.imagePaths.ElementAtOrDefault(1) ?? "")];
        LoadPictures(answers.Select(answer => answer.imagePaths.FirstOrDefault() ?? ""), textures =>
            LoadPictures(backgrounds, bgTextures => BuildItems(textures, bgTextures.Any(picture => picture) ? bgTextures : null)));
    }

    void BuildItems(Picture?[] textures, Picture?[]? bgTextures)
    {
        var template = GetAreaTemplates();
        if (template) PlanGrid(template, textures.Length);
        CreateAnswersButtons(template, oWorkArea!, textures, bgTextures);
        UnselectButtons();
        var finish = WhenLoaded<bool>(_ =>
        {
            OnAfterLoadSkels();
            LoadResult();
            OnAfterLoadResult();
            SetTask();
        });
        LoadSkels(() => finish(true));
    }

    protected virtual void LoadSkels(Action callback) => callback();
    protected virtual void OnAfterLoadSkels() { }
    protected virtual void OnAfterLoadResult() { }

    IEnumerable<Answer> RelevantAnswers(int count) => task.answers.Take(count).Where((_, i) => task.IsAnswRelevantByLang(i));

    /// <summary>Two cards of each answer, as many as suit the child's level, mixed.</summary>
    List<Answer> DealPairs()
    {
        int pairs = AppConfig.IsPartner ? 8 : Settings.LevelOfDifficulty switch { 0 => 4, 1 => 6, 2 => 8, _ => 10 };
        TaskUtils.ShuffleArray(task.answers);
        List<Answer> cards = [.. RelevantAnswers(pairs), .. RelevantAnswers(pairs)];
        TaskUtils.MixInPlace(cards);
        return cards;
    }

    void SetBubbleArea(Task.Area area)
    {
        area.oArea!.LocalPosition = area.oArea.LocalPosition.WithZ(-1.5f * padding);
        if (task.isAnswersInTitle) ListPicksInTitle(area);
        if (task.view != View.Quiz) return;
        isShowDonePanelOnDone = false;
        if (!quizTimer) return;
        quizTimer.Object.LocalPosition = new(0, (ScreenHeight - quizTimer.Size.Y) / 2 - 2 * padding, -1);
        quizTimer.CounterColor = area.itemsFontColor.Or(ColorUtils.quendrixColors[QuendrixColors.Black]);
        quizTimer.BackColor = area.fontColor;
    }

    protected void ListPicksInTitle(Task.Area area)
    {
        (oBubbleUI, bubbleAreaSize) = (area.oArea, area.rect.Size);
        float tailX = task.tailLeft > 0 ? (task.tailLeft - 50) / 100 * 0.95f * area.rect.Width : 0;
        titleBubbleScript!.SetTail(tailRightOrient, task.tailTop, tailX, area.bgColor);
    }

    void ReadWorkArea(Task.Area area)
    {
        itemFontColorDef = area.itemsFontColor.Or(itemFontColorDef);
        selectedItemFontColor = area.selectedItemsFontColor.Or(selectedItemFontColor);
        itemFontShadowColorDef = area.itemsFontEffectColor;
        itemsPadding = Or(area.itemsPadding * ScreenHeight / 100, itemsPadding);
        itemsSpacing = Or(area.itemsSpacing * ScreenHeight / 100, itemsSpacing);
        itemsSize = Or(area.itemsSize * ScreenHeight / 100, itemsSize);
        itemsAlignment = area.itemsAlignment;
        isItemsScrollable = area.isScrollable;
    }

    /// <summary>What the lesson gives, or the usual value where it gives none.</summary>
    protected static Vec2 Or(Vec2 given, Vec2 usual) => given == Vec2.Zero ? usual : given;
}
