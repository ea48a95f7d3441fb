/*
 * Sends each press through Run, which starts the chosen effect on a fresh dove. The variable
 * effect keeps the last number, so "Disappear" plays that one as going.
 */
namespace Quendrix.Scenes;

/// <summary>A button for each effect of <see cref="AnimTest"/>, and one that turns coming into going.</summary>
public sealed class TweenEffectsScene : TrialScene
{
    const float Duration = 2;

    protected override void Show(SceneObject root)
    {
        SceneObject? dove = null;
        int effect = 6;
        // Five buttons to a row: number 7 lands at (0, -315).
        foreach (int i in Enumerable.Range(0, 9)) Button(root, $"{i}", new((i % 5 - 2) * 100, -240 - i / 5 * 75), () => Run(effect = i, true), 80);
        Button(root, "Disappear", new(0, -400), () => Run(effect, false));
        Run(effect, true);

        void Run(int number, bool isAppearing)
        {
            // Effects 6 to 8 do not end by themselves.
            if (dove) dove.Destroy();
            dove = QenSprite.CreateSpriteFromTexture("dove", root, new(200, 200), "Lessons/Noah/dove").Object;
            dove.LocalPosition = new(-130, 50, 0);
            dove.Add<AnimTest>().TweenEffect(new(130, 280, 0), number, Duration, isAppearing);
        }
    }
}
