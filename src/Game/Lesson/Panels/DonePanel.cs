using Quendrix.TaskScripts;
using Quendrix.Utils;

namespace Quendrix;

/// <summary>The panel that rises after a task was checked: praise or comfort, the task's star, and a character who says it.</summary>
public sealed class DonePanel : DraggablePanel
{
    const float SlideSeconds = 0.5f, StarSide = 116, CharacterWidth = 210, UsualContent = 640, WidestContent = 1200;

    /// <summary>One subscriber, told every state.</summary>
    public static Action<StateOfShow>? OnChangeStatePanelEvent;

    static DonePanel? instance;

    /// <summary>One subscriber each.</summary>
    public Action? OnShownPanel, OnHiddenPanel;

    TaskScript? taskScript;
    SceneObject? content;
    bool isFail;

    public static bool IsInstance => instance;
    public static DonePanel Instance => instance ? instance : instance = new SceneObject("DonePanel").Add<DonePanel>();

    /// <summary>The panel asks the child to try again, and has arrived.</summary>
    public static bool IsAskingAgain => IsFullyShown && instance!.isFail;

    /// <summary>A done panel exists, and is shown or sliding in.</summary>
    public static bool IsOpen => instance && instance.State is StateOfShow.Shown or StateOfShow.Showing;

    public static bool IsFullyShown => instance && instance.IsPanelShown;

    public static void DestroyInstance()
    {
        if (instance) instance.Object.Destroy();
        instance = null;
    }

    public static void HideIfOpen(float duration = SlideSeconds)
    {
        if (IsOpen) instance!.HidePanel(duration);
    }

    /// <summary>Builds it hidden, or renews what it shows. A zero size and colour mean the usual ones.</summary>
    public void InitPanelObj(SceneObject parentTrf, TaskScript taskScript, Vec2 overlaySize = default, Color overlayColor = default,
        bool isFail = false)
    {
        (this.taskScript, this.isFail) = (taskScript, isFail);
        if (!panelSprite) Build(parentTrf, overlaySize == Vec2.Zero ? new(ScreenWidth, 0.3f * ScreenHeight) : overlaySize);
        SetColor(overlayColor == default ? Color.White : overlayColor);
        Fill(DefaultText, hasCharacter: false);
    }

    string DefaultText => Localization.Translate(isFail ? "wrong_answer" : AppConfig.congratulationText);

    void Build(SceneObject parent, Vec2 size)
    {
        // The background goes on behind the bar, which can be transparent.
        CreateBaseSpr2dObj("128xPanel", size, Color.White, parent, "DonePanelBack", isCollider3d: true,
            anchor: TaskUtils.Anchor.UpperCenter, extendedSizeY: 2 * NaviBarHeight).Object.LocalPosition = new(0, size.Y / 2, 0);
        Object.Add<BoxCollider2D>().Size = size;
        TaskUtils.CreateSwipeHandlerObj(Object, new(0, size.Y / 2 - 1.5f * padding, -0.1f));
        var hidden = new Vec3(0, -ScreenHeight / 2 - size.Y / 2 - 4 * padding, donePanelPosZ);
        SetDragProperties(new(0, NaviBarTopYPos + size.Y / 2, donePanelPosZ), hidden, DirectionMode.Vertical, 0, padding / 2,
            new(0, size.Y / 4, 0, 0));
        SetAnimProp(SlideSeconds, Ease.OutQuart);
        Object.LocalPosition = hidden;
        SubscribeOnChangeStatePanelEvent(OnStateChange);
        if (Backend.HasServer)
            ButtonS_UI.CreateButtonS(Object, new(size.X / 2 - 3 * padding, size.Y / 2 - 3 * padding, -3), ButtonTypes.FlagSolid, new(44, 44),
                ButtonColors.Brown).Named("ReportProblem", () => BugSelectDialog.CreateObj(_LessonScene?.lesson));
        User.AddNamePanel(Object, new(0, size.Y / 2 + padding, -3));
    }

    /// <summary>Adds the character, who says a sentence of its own in place of the usual text.</summary>
    public void ShowReward(bool isGlad)
    {
        if (!taskScript) return;
        var character = RewardCharacter.Next(isGlad, taskScript);
        float left = Fill(character.Sentence == "" ? DefaultText : character.Sentence, hasCharacter: true);
        var stand = new SceneObject("RewardObj", content) { LocalPosition = new(left + CharacterWidth / 2, padding / 2 - Size.Y / 2, -1) };
        character.Show(stand, new(CharacterWidth, Size.Y - 3 * padding));
        StartSequence(character.Speak());
    }

    /// <summary>Returns the left edge of the room that is kept free for the character.</summary>
    float Fill(string text, bool hasCharacter)
    {
        if (content) content.Destroy();
        content = new SceneObject("content", Object) { LocalPosition = new(0, 0, -1) };
        float taken = hasCharacter ? CharacterWidth + padding : 0;
        int points = isFail || taskScript!.currStatus != TaskResult.Status.Done ? 0 : taskScript.GetTaskPoints();
        float starRoom = points > 0 ? StarSide : 0;

        var box = new Vec2(ColumnOf(WidestContent), Size.Y - 5 * padding - starRoom);
        var color = isFail ? ColorUtils.quendrixColors[QuendrixColors.TextDefault] : ColorUtils.quendrixColors[QuendrixColors.Red];
        var label = UTextCreate.CreateFitted(content, "DoneText", text, box, new(taken / 2, starRoom / 2 - padding / 2, -1),
            isFail ? 36 : 52, color, FontStyle.Bold, 18);
        if (points > 0) AddStar(new(taken / 2, StarSide / 2 + 1.5f * padding - Size.Y / 2, -1), points);
        // A short text stays near the character.
        return -(taken + Math.Clamp(label.preferredWidth, ColumnOf(UsualContent), box.X)) / 2;

        float ColumnOf(float width) => Math.Min(Size.X, width) - 4 * padding - taken;
    }

    void AddStar(Vec3 place, int points)
    {
        var holder = new SceneObject("DoneStar", content) { LocalPosition = place, LocalScale = nearZeroVector };
        LightRays.Create(holder, 0.85f * StarSide, ColorUtils.quendrixColors[QuendrixColors.TaskDone]).Object.LocalPosition = new(0, 0, 0.5f);
        ResultStar.Create(holder, 1, points).Size = new(StarSide, StarSide);
        holder.ScaleTo(1, 0.5f).Delay(0.25f).Ease(Ease.OutBack);
    }

    public override void ShowPanel(float duration)
    {
        base.ShowPanel(duration);
        if (!_LessonNavigation || !_LessonNavigation.IsSwitching) _NavigationBar?.SetDonePanelMode(!isFail);
    }

    protected override void OnFrame()
    {
        // A drag ends when the panel goes: it must not move the next one.
        enableDragController = IsPanelShown;
        DragController(Camera.Main.ToWorld(InputS.mousePosition));
    }

    /// <summary>After a wrong answer a tap sends the panel away, since it covers answers that the child wants to touch.</summary>
    protected override void OnMouseUpAsButtonS()
    {
        if (IsAskingAgain) HidePanel(SlideSeconds);
    }

    void OnStateChange(StateOfShow state)
    {
        OnChangeStatePanelEvent?.Invoke(state);
        if (state == StateOfShow.Shown) OnShownPanel?.Invoke();
        // The child can answer while the panel still slides away.
        if (state == StateOfShow.Hiding && isFail) UncoverTask();
        if (state != StateOfShow.Hidden) return;
        if (content) content.Destroy();
        if (!NaviPanel.IsOpen) _NavigationBar?.SetModeOnHideDonePanel();
        UncoverTask();
        OnHiddenPanel?.Invoke();
    }

    static void UncoverTask()
    {
        if (!NaviPanel.IsOpen && TransitionScreen.IsInstance) TransitionScreen.Instance.Hide(0.1f);
    }
}
