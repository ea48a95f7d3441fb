using Quendrix.Models.Tasks;
using Quendrix.TaskScripts.Common;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>A picture to look at. Figures on it move when they are touched, and send a crystal flying.</summary>
public sealed class TaskImageScript : TaskScript
{
    const float PictureDepth = -15, FigureDepth = -20, CrystalDepth = -400, FlightSeconds = 1.5f, PictureCorner = 0.12f;

    readonly ArrowReminder arrow = new();
    readonly HashSet<SkelAnimControl> touchedFigures = [];
    TaskImage task = null!;
    int figureCount;

    public override bool HasDemonstration => false;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskImage image) return;
        // Autoplay keeps the hand from pointing at hints: there is nothing to solve.
        (task, image.isShowHandHelper, isAutoPlayEnabled) = (image, false, true);
        if (task.imagePath == "") Quit("The task names no picture.");
        else LoadTaskAreas(_ => LoadPicture(task.imagePath, picture => StartSequence(Build(picture))));
    }

    IEnumerator<Wait> Build(Picture? picture)
    {
        if (!picture || !oWorkArea)
        {
            Quit("The picture can't be shown.");
            yield break;
        }
        var room = TaskUtils.GetAreaSize(oWorkArea) - 2 * padding * Vec2.One;
        var size = picture.Size * picture.Size.ScaleToFit(room);
        var middle = oWorkArea.LocalPosition;
        TaskUtils.CreateSpriteQuad(picture, size, new("bgImageArea", Object) { LocalPosition = middle.WithZ(PictureDepth) }, PictureCorner);

        yield return SkelTask.Preload(ImageScenes.FiguresOf(task.title));
        var loader = new SceneObject("Figures", Object) { LocalPosition = middle.WithZ(FigureDepth) }.Add<SkelLoader>();
        loader.LoadAnimatedSkeletons(ImageScenes.SkeletonsOf(task.title, size.Y), (figures, _) =>
        {
            foreach (var (i, figure) in figures.Index()) figure?.LocalPosition = new(0, 0, -i);
            figureCount = figures.Count(figure => figure);
            SetTask();
        });
    }

    public override void RunTask(bool isNavigationEnable)
    {
        base.RunTask(isNavigationEnable);
        if (currStatus == Status.FullyViewed) frwButtonTScript?.SetCircleTimer(-1);
    }

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate()) return;
        if (!IsAnyPanelOpen) arrow.Update(isEnd: figureCount > 0 && touchedFigures.Count == figureCount);
        if (!InputS.GetMouseButtonDown(0)) return;
        if (Rays.Seen2D(mainCamera, posMouse)?.Object.GetAbove<SkelAnimControl>() is not { } figure) return;
        figure.PlayNext("", force: true);
        touchedFigures.Add(figure);
        SendCrystal(posDrag);
    }

    void SendCrystal(Vec3 from)
    {
        var crystal = TaskUtils.CreateCrystalObj(Object, isRandom: true);
        crystal.isVisible = true;
        crystal.Object.Get<Collider2D>()?.Enabled = false;
        crystal.Object.Position = from.WithZ(CrystalDepth);
        float side = Chance.Below(2) == 0 ? 1 : -1, reach = ScreenHeight / 2 + 100;
        crystal.Object.TurnBy(new(0, 0, side * 179), FlightSeconds);
        crystal.Object.MoveTo(new Vec3(side * (ScreenWidth / 2 + 50), Chance.Range(-reach, reach), CrystalDepth), FlightSeconds)
            .Ease(Ease.Linear).Then(crystal.Object.Destroy);
        soundControl?.PlayNewAudioOnce(soundControl.successClip);
    }

    public override void SaveResult()
    {
        if (IsLoaded) SaveCurrentResult(new TaskImageResult(task.taskId));
    }
}
