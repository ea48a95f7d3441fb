/*
 * Gives the trial scenes their common tools: a captioned button, a status text and a step run on
 * each frame by a small behaviour.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>The base of small experiments with one facility each.</summary>
public abstract class TrialScene : UiScene
{
    protected static ButtonS_UI Button(SceneObject root, string name, Vec2 place, Action press, float width = 220) =>
        ButtonS_UI.CreateButtonS(root, new(place.X, place.Y, -5), ButtonTypes.NoIcon, new(width, 60), ButtonColors.Blue, name, fontMaxSize: 26)
            .Named(name, press);

    protected static IQenText Status(SceneObject root, string text, float y) =>
        UTextCreate.CreateFitted(root, "StatusText", text, new(500, 160), new(0, y, -1), maxSize: 26, Color.White);

    /// <summary>
    /// Each call adds a Stepper of its own, so a second step on one owner does not replace the
    /// first.
    /// </summary>
    protected static void EachFrame(SceneObject owner, Action step) => owner.Add<Stepper>().Step = step;

    sealed class Stepper : Behaviour
    {
        public Action? Step { get; set; }

        protected override void OnFrame() => Step?.Invoke();
    }
}
