/*
 * Shows rings in three groups: buttons locked for some seconds, fixed percentages on buttons and
 * on pictures, and two signs of loading. Show places them from top to bottom, moving x along
 * within a row. The first rings are given a time and the second a fixed percentage, while the
 * countdown at the end is moved on by Count, an iterator that runs as a sequence on the countdown
 * itself.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Rings that count down on buttons, that show a progress or that something loads.</summary>
public sealed class TimersScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        Caption(root, "Locked for 1, 4 and 30 seconds", new(0, 420));
        var x = -150;
        // x runs through -150, 0 and 150, which centres the three buttons.
        foreach (var seconds in (int[])[1, 4, 30])
        {
            var button = ButtonS_UI.CreateButtonS(root, new(x, 350, 0), ButtonTypes.Forward, new Vec2(90, 90), ButtonColors.Red);
            button.AttachTimer(color: QuendrixColors.Yellow).SetCircleTimer(seconds, setBtnTypeOnEnd: ButtonTypes.CheckMark);
            x += 150;
        }

        Caption(root, "0, 10, 50 and 100 percent", new(0, 250));
        x = -180;
        // x starts at -180 and grows by 120, so the four columns stand at -180, -60, 60 and 180,
        // each with a button above and a picture below at the same percentage.
        foreach (var percent in (int[])[0, 10, 50, 100])
        {
            ButtonS_UI.CreateButtonS(root, new(x, 180, 0), ButtonTypes.Play, new Vec2(90, 90))
                .AttachTimer(color: QuendrixColors.Yellow).UpdateProgress(percent);
            var icon = Sprite.Create("icon", root, Assets.Picture("Thumbnails/tn_map"));
            icon.Size = new(110, 82);
            icon.Object.LocalPosition = new(x, 50, 0);
            icon.Object.Add<BoxCollider>().Size = new(110, 82, 1);
            new SceneObject("progress", icon.Object).Add<RadialProgress>().UpdateProgress(percent);
            x += 120;
        }

        Caption(root, "Loading", new(-130, -70));
        var busy = SimpleTimer.CreateInstance(root);
        busy.LocalPosition = new(-130, -180, -5);
        var count = CountdownControl.CreateObj("Countdown", root, 5);
        count.Object.LocalPosition = new(130, -180, -5);
        count.StartSequence(Count());

        // Reads count from the enclosing method, so count must be assigned before the sequence
        // starts.
        IEnumerator<Wait> Count()
        {
            // 40 steps of 0.125 seconds make the 5 seconds given to CreateObj. The step passed to
            // the update and the wait must stay equal, or the ring runs faster or slower than the
            // clock.
            for (var i = 0; i < 40; i++)
            {
                count.CoundownUpdate(0.125f);
                yield return Wait.Seconds(0.125);
            }
        }
    }
}
