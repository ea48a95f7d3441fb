/*
 * Sets square pictures side by side under one view object, whose ScrollingHelper is updated each
 * frame.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Seven pictures in a row that scrolls from one to the next.</summary>
public sealed class PictureRowScene : TrialScene
{
    protected override void Show(SceneObject root)
    {
        // A height of 1000 gives a side of 250 and a step of 300. Layout and scrolling must share
        // this step, or the stops miss the pictures.
        float side = 0.25f * ScreenHeight, step = side + 0.05f * ScreenHeight;
        var view = new SceneObject("ScrollerViewArea", root);
        for (int i = 0; i < 7; i++)
            QenSprite.CreateSpriteFromTexture($"picture{i}", view, new(side, side), "Thumbnails/tn_map", true)
                .Object.LocalPosition = new(i * step, 0, -1);
        var scrolling = view.Add<ScrollingHelper>();
        scrolling.SetScrollController(DirectionMode.Horizontal, new(ScreenWidth, ScreenHeight / 3), false, false, 0, step);
        EachFrame(view, () => scrolling.UpdateScrolling());
    }
}
