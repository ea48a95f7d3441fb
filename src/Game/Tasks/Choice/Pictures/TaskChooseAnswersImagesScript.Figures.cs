using Quendrix.TaskScripts.Common;
using View = Quendrix.Models.Tasks.TaskChooseAnswers.View;

namespace Quendrix.TaskScripts;

/// <summary>Loads the answers that are figures, and fits each into its cell by its box "canvas".</summary>
public partial class TaskChooseAnswersImagesScript
{
    const float ShareOfPlate = 0.8f;

    static readonly Vec2 usualCanvas = new(500, 500);

    /// <summary>The figures and their measures by answer; null for an answer without one.</summary>
    protected SceneObject?[] skeletonObjs = [];
    protected SkelLoader.cSkeleton?[] skeletonsProp = [];

    protected override void LoadSkels(Action callback)
    {
        (skeletonObjs, skeletonsProp) = (new SceneObject?[answers.Count], new SkelLoader.cSkeleton?[answers.Count]);
        foreach (var (i, answer) in answers.Index()) answer.storySkel?.idImage = i;
        prSkel[] records = [.. answers.Select(answer => answer.storySkel).OfType<prSkel>()];
        if (records is [])
        {
            callback();
            return;
        }
        Object.Add<SkelTask>().LoadSkelSkeletons(records, null, null, new(100, 100), (figures, skeletons) =>
        {
            foreach (var (i, figure) in (figures ?? []).Index())
                if (figure) SetSkelGO(records[i].idImage, figure, skeletons![i]);
            callback();
        });
    }

    void SetSkelGO(int idx, SceneObject figure, SkelLoader.cSkeleton skeleton)
    {
        (skeletonObjs[idx], skeletonsProp[idx]) = (figure, skeleton);
        var (cell, answer, canvas) = (answerObjects[idx], answers[idx], skeleton.canvasSize);
        if (canvas.X == 0 || canvas.Y == 0)
        {
            Dbg.LogShowOnScreen("SetSkelGO: skel.canvasSize = 0! Set not properly Scale and Position! name: " + skeleton.name, Color.Black);
            canvas = usualCanvas;
        }

        bool isSticker = task.view == View.Stickers;
        var room = TaskUtils.GetAreaSize(cell) * (cell.Get<AnswerPlate>() ? ShareOfPlate : 1);
        float scale = isSticker ? answer.skelScale : canvas.ScaleToFit(room);
        float side = isSticker ? 0 : answer.imageAnchor.X switch { 0 => -1, 0.5f => 0, _ => 1 };
        var offset = new Vec2(side * (room.X - scale * canvas.X) / 2, 0);
        figure.SetParent(cell, keepWorld: false);
        figure.LocalScale = new(scale, scale, 1);
        figure.LocalPosition = ((Vec3)(offset - skeleton.canvasCentre * scale)).WithZ(-0.25f * padding);
        // In step they would all blink at once.
        if (task.view == View.Images) figure.Get<SkelAnimControl>()!.PlayFirst(startTime: 0.7f * idx);
        // A touch on the figure has to reach its cell.
        if (!isSticker)
            foreach (var collider in figure.GetAllBelow<Collider3D>()) collider.Enabled = false;

        if (cell.GetBelow<BubbleUI_Script>() is not { } bubble) return;
        bubble.BubbleUpdateFitText(fitSize: new(scale * canvas.X, 0));
        bubble.Object.LocalPosition += (Vec3)offset;
    }
}
