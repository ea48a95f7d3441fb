/*
 * Gives the reward classes signatures that callers can compile against, with bodies that do next
 * to nothing: the void methods return at once, and sizes and positions read as zero. The star and
 * diamond counters derive from one panel class and share its static bar, heights and flag, while
 * each keeps its own instance in a static field. The other classes are reached through factories
 * that put a new component on a new scene object.
 */
namespace Quendrix;

// The public members of the reward classes that are still being written. Each class leaves this file when it lands.

public class ScorePanel : QuendrixController
{
    public const int ALWAYS_VISIBLE = 0, NEVER_VISIBLE = 1, VISIBLE_ON_NEW_SCORE = 2;
    /// <summary>
    /// The statics belong to the base class, so both counters see the same bar, progress indicator
    /// and heights; a value written through one subclass is read through the other.
    /// </summary>
    public static SceneObject? topbarObj;
    public static ProgressIndicator? lessonProgressInd;
    public static float topbarHeight, topbarHightBase, yShownPosition, yHiddenPosition, yHalfHiddenPosition;
    public static bool ForceStayShown;
    public bool scoreWidthChanged;
    public float actualScore, ScoreShownInScorePanel;
    /// <summary>
    /// Without an initializer this starts at 0, which is ALWAYS_VISIBLE.
    /// </summary>
    public int CurrentVisibilityMode { get; private set; }
    public Vec2 Size => default;
    public float LeftSidePosX => 0;
    public float RightSidePosX => 0;
    public static void ShowLessonProgressInd(bool show) { }
    public static void UpdateTopBarPosY(float p) { }
    public virtual void SetScoreText(int score, bool animate = false) { }
    public virtual void AddAdditionalScore(int scoreToAdd) { }
    public virtual void UpdateScore() { }
    public void SetVisibilityMode(int mode) { }
    public void ShowPanel(bool isNaviMode = false) { }
    public void HidePanel() { }
    public void ForceHidePanel() { }
    /// <summary>
    /// The answer is false for either argument, so a caller that keeps it as the previous mode and
    /// passes it back later will pass false.
    /// </summary>
    public bool SetFullHiddenMode(bool value) => false;
    public void SetBarShownPosition(float yShownPos, bool centering = false) { }
    public void SetTopBarPosition(bool isHide) { }
    public void SetBgFill(bool isFull) { }
}

public class StarScorePanel : ScorePanel
{
    public static StarScorePanel? instance;
    /// <summary>
    /// The first read creates the panel and stores it in the field. Later reads return that same
    /// panel for as long as the field tests true.
    /// </summary>
    public static StarScorePanel Instance => instance ? instance : instance = new SceneObject("star_score").Add<StarScorePanel>();
    /// <summary>
    /// Null is a legal result, so callers check it before they use the button.
    /// </summary>
    public static ButtonS? ButtonScript => null;
    public static void DestroyInstance() { }
    public static void SubscribeOnClick(Action<int> onClick) { }
    public void UpdateScoreOnly() { }
    public void CreateScoreLangPanel() { }
    public void SwitchScoreLangPanel(bool forceHide = false, bool autoHide = false) { }
}

public class DiamondScorePanel : ScorePanel
{
    public static DiamondScorePanel? instance;
    public static DiamondScorePanel Instance => instance ? instance : instance = new SceneObject("diamond_score").Add<DiamondScorePanel>();
    public static ButtonS? ButtonScript => null;
    public static void DestroyInstance() { }
    public static void SubscribeOnClick(Action<int> onClick) { }
}

public class AnswerItems : QuendrixController
{
    public static AnswerItems Init(SceneObject? parent, Vec2 size, Vec3 lPos, bool forceOneRow) =>
        new SceneObject("AnswItemsArea", parent).Add<AnswerItems>();
    public void SetAnswerCount(int answerCount, int minCount = -1, bool isInvisible = false) { }
    public void SetAnswerSelected(int selectedAnswerCount, int minCount, bool isStarsAnswersCorrect) { }
    public void AnimToCorrectAnswer() { }
    public void DoFade(float value, float duration) { }
}

public class DiamondReward : QuendrixController
{
    public static DiamondReward Create(SceneObject? pTrfm, Vec3 lPos, int score, string rewardText = "", Action? onCreate = null) =>
        new SceneObject("DiamondReward", pTrfm).Add<DiamondReward>();
    public static void AddScore(int diamonds, bool showFly, Vec3 pos) { }
    /// <summary>
    /// The callback runs inside this call, before it returns, so a caller must have its own state
    /// ready beforehand. Null is skipped.
    /// </summary>
    public void AddScoreAndHide(Action? callback = null) => callback?.Invoke();
}

public static class ScoreFly
{
    public static void Show(SceneObject? parentTrf, string text, Vec3 pos, float height = -1, Color color = default, bool isCanvas = true) { }
}

public class RewardPanel : DraggablePanel
{
    public static bool IsInstance => false;
    /// <summary>
    /// Each read makes another scene object, so a caller that needs the same panel twice must keep
    /// the reference.
    /// </summary>
    public static RewardPanel Instance => new SceneObject("RewardPanel").Add<RewardPanel>();
    public static void DestroyInstance() { }
}

public class BestResult : QuendrixController
{
    [Flags]
    public enum Flag
    {
        /// <summary>
        /// Some values contain others: 0x11 and 0x10001 both include ShowBestResult (1), and
        /// CounterDefault is 0x100 + 0x1000. Testing for BestResultAtSide therefore needs the whole
        /// mask: ShowBestResult &amp; 0x11 gives 1, which is not zero, yet the side bit 0x10 is not
        /// set.
        /// </summary>
        None = 0, ShowBestResult = 1, BestResultAtSide = 0x11, SwitchViewOnClick = 0x20, ShowCounter = 0x100, ShowDiamond = 0x1000,
        CounterDefault = 0x1100, Inline = 0x10001,
    }

    public static BestResult Init(string counterText, string bestResultText, Flag flags, Action<Flag>? OnClick = null) =>
        new SceneObject("BestResult", objectsTrf).Add<BestResult>();
    public Flag Flags { get; set; }
    public string CounterText { get; set; } = "";
    public string BestResultText { get; set; } = "";
    public Color CounterColor { get; set; }
    public Color BestResultColor { get; set; }
    public Color BackColor { get; set; }
    public Vec2 Size => default;
    public void IncreaseCounter(int from, int to, float duration, Action? callback = null) { }
}
