/*
 * Builds the strip and lets the child drag it sideways between two places: tucked in, where only
 * its left end is on the screen, and pulled out, where the text and the icon are seen too.
 * CreateObj hands over to CreateTemplate, which adds the parts, works out both places and passes
 * them on through AnimPositionUpdate. After that OnFrame runs the drag and pauses the icon's
 * button meanwhile.
 */
namespace Quendrix;

/// <summary>A strip at the right edge of a lesson's first screen that offers the older lesson which this one replaced.</summary>
public class AdditionalLessonPanel : PanelBase
{
    public const string nameObj = "AdditionalLessonPanelObj";
    const float IconPosZ = -250;

    public static LessonIconController? iconController { get; private set; }

    /// <summary>Of the icon, which is higher than the strip.</summary>
    public float Height { get; private set; }

    public static AdditionalLessonPanel CreateObj(SceneObject? parentTrf, Lesson additionalLesson, float panelHeight)
    {
        var panel = CreateGO(nameObj, parentTrf).Add<AdditionalLessonPanel>();
        panel.CreateTemplate(panelHeight, additionalLesson);
        return panel;
    }

    /// <summary>Call it after moving the strip up or down.</summary>
    public void AnimPositionUpdate()
    {
        var place = Object.LocalPosition;
        // Both ends take Y and Z from where the strip is now, so without a new call they would
        // keep the old height.
        SetDragProperties(place.WithX(shownPanelPos.X), place.WithX(hiddenPanelPos.X), DirectionMode.Horizontal);
    }

    void CreateTemplate(float panelHeight, Lesson additionalLesson)
    {
        CreateTemplate(panelHeight);
        // What is behind the strip must not take its taps.
        var solid = Object.Add<BoxCollider>();
        solid.Size = new Vec2(1.5f * ScreenWidth, panelHeight);
        // Half of the collider's width, which puts its left edge at 0, where the strip begins.
        solid.Center = new(0.75f * ScreenWidth, 0, 0);
        AddStar(Object.Find("Circle")!, 0.7f * panelHeight, Scores.currLangScores.GetScoreByLessonNum(additionalLesson.number));
        var box = new Vec2(Math.Min(ScreenWidth, ScreenHeight) / 3 - padding, panelHeight - 2 * padding);
        UTextCreate.CreateFitted(Object, "panelText", Localization.Translate("PreviousVersion"), box,
            new(panelHeight + (padding + box.X) / 2, 0, -1),
            30, defaultBlackColor, minSize: 15).gameObj.Add<BoxCollider>().Size = new(box.X, box.Y, 1);

        Height = 1.5f * panelHeight;
        // From the strip's left end to the icon's right edge. With a panelHeight of 100, a padding
        // of 20 and a box 200 wide, Height is 150 and width 470, so the icon's middle is at 395.
        float width = panelHeight + padding + box.X + Height, scale = Height / LessonIconController.Width;
        iconController = LessonIconController.CreateInstance(Object, additionalLesson, new(width - Height / 2, 0, IconPosZ));
        iconController.Object.LocalScale = new(scale, scale, 1);

        (shownPanelPos, hiddenPanelPos) = (new(ScreenWidth / 2 - width - 1.5f * padding, 0, 0), new(ScreenWidth / 2 - panelHeight, 0, 0));
        Object.LocalPosition = new(hiddenPanelPos.X, NaviBarTopYPos + panelHeight + padding, Object.LocalPosition.Z);
        AnimPositionUpdate();
    }

    static void AddStar(SceneObject circle, float side, int score)
    {
        var star = TaskUtils.CreateSpriteFromCollection("Star", circle, new(side, side), spriteName: "icon-star-gold").Object;
        star.LocalPosition = new(0, 0, -1);
        UTextCreate.CreateFitted(star, "text", score > 0 ? $"{score}" : "", new(side / 2, side / 2), new(-1, -4, -1), 30, defaultBlackColor,
            FontStyle.Bold);
    }

    protected override void OnFrame()
    {
        // DragController stands first so that it runs in each frame. A shift of up to one padding
        // still counts as a tap.
        bool isDragged = DragController(Camera.Main.ToWorld(InputS.mousePosition)) && MouseDragShift.Length > padding;
        if (iconController && iconController.buttonScrt is { } button && button.IsPaused != isDragged) button.IsPaused = isDragged;
    }
}
