namespace Quendrix;

/// <summary>A panel that slides down from the top with a glad or a sad child on it, who says a word of encouragement.</summary>
public class RewardPanel : DraggablePanel
{
    const float SlideSeconds = 0.5f;

    static RewardPanel? instance;

    /// <summary>The recordings that belong to the character's sentence.</summary>
    public List<string> keys = [];

    public static bool IsInstance => instance;
    public static RewardPanel Instance => instance ? instance : instance = new SceneObject("RewardPanel").Add<RewardPanel>();

    public static void DestroyInstance()
    {
        if (instance) TaskUtils.DestroyTrf(instance.Object);
        instance = null;
    }

    /// <summary>Builds the panel above the upper edge of the screen.</summary>
    /// <param name="size">The width of the screen and nearly half its height when zero.</param>
    /// <param name="isShowScore">The child scored: the character is glad.</param>
    /// <param name="isOnlyScoreStars">Without a character.</param>
    public static RewardPanel CreatePanelObj(SceneObject? parentTrf, bool isGirlSkel, Vec2 size = default, bool isShowScore = false,
        bool isOnlyScoreStars = false, Color color = default)
    {
        DestroyInstance();
        var panel = Instance;
        if (size == Vec2.Zero) size = new(ScreenWidth + padding, 0.45f * ScreenHeight);
        panel.CreateBaseObj(size, color, parentTrf, isCollider3d: true, isCollider2D: true);
        panel.SetAnimProp(SlideSeconds, Ease.OutQuart);
        var hidden = new Vec3(0, (ScreenHeight + size.Y) / 2 + padding, donePanelPosZ);
        panel.SetDragProperties(new(0, ScreenHeight / 2 - size.Y, donePanelPosZ), hidden, DirectionMode.Vertical);
        panel.Object.LocalPosition = hidden;
        if (!isOnlyScoreStars) panel.AddCharacter(isGirlSkel, isShowScore);
        return panel;
    }

    void AddCharacter(bool isGirl, bool isGlad)
    {
        string sentence = EncourageData.GetNextEncouragement(!isGlad, ref isGirl, _LessonScene?.GetCurrentTaskScript(), out keys);
        var character = new SceneObject("RewardObj", Object) { LocalPosition = new(0, 0, -1) };
        SkelTask.CreateSkeletonObjFromLocal($"{(isGirl ? "Girl" : "Boy")}_{(isGlad ? "glad" : "sad")}", character,
            Size - new Vec2(4 * padding, 4 * padding), posY: 2 * padding - Size.Y / 2, textField: sentence);
    }
}
