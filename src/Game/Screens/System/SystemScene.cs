using System.Globalization;
using Quendrix.Models.Tasks;
using Quendrix.TaskScripts.Common;

namespace Quendrix;

/// <summary>
/// The base of the screens that are written as an animated story: rate, share, reminders, paper lessons and the lab. It hands
/// the task's pieces to the screen in a fixed order: areas, pictures and texts, figures, and then <see cref="SystemTaskScript.InitScene"/>.
/// </summary>
public class SystemScene : SystemTaskScript
{
    public const string keyTitle = "TITLE", keySubtitle = "SUBTITLE", keyHint = "HINT";

    protected SkelTask? skelTask;
    protected SceneObject?[] skeletonObjs = [];

    /// <summary>One slot for each story image, for the objects that the screen makes of them.</summary>
    protected SceneObject?[] taskAnswerImageObjs = [];

    /// <summary>The keyed texts are spoken.</summary>
    public bool isVoiceSystemScenes => Features.HasFlag("enableSysScenesVoiceover");

    protected TaskAnimatedStory task => (TaskAnimatedStory)currentTask!;

    /// <summary>Adds diamonds to the task's result, and stores it.</summary>
    public void AddScoreAndSave(int rewardedScore)
    {
        result = LessonResult.GetTaskResult(task) ?? new TaskAnimatedStoryResult(task.taskId);
        AddTaskAdditionalScore(rewardedScore);
        SaveCurrentResult(result);
        DiamondScorePanel.Instance.UpdateScore();
    }

    /// <summary>Called for each area named "bubble".</summary>
    protected virtual void SetBubbles(Task.Area area, int index) { }

    /// <param name="index">The picture's place among all pictures and texts, from left to right.</param>
    protected virtual void SetImage(Picture texture, storyImage image, int index) { }

    /// <summary>Called for keyed texts, and for pictures that can't be had.</summary>
    protected virtual void SetText(storyImage image) { }

    /// <summary>An override places the figures and then calls this one. Without objects they could not be loaded.</summary>
    protected virtual void SetSkelGO(SceneObject?[]? skeletons, SkelLoader.cSkeleton[]? loaders)
    {
        InitScene();
        SetTask();
    }

    protected override void SetAreas(Task.Area[] areasData)
    {
        Object.LocalPosition = Object.LocalPosition.WithZ(ScreenPosZ);
        foreach (var (i, area) in areasData.Index())
            if (area.name == "bubble") SetBubbles(area, i);
        taskAnswerImageObjs = new SceneObject?[task.storyImages.Length];
        storyImage[] images = [.. task.storyImages.Where(image => image.storySkel is null).OrderBy(image => image.position.X)];
        LoadPictures(images.Select(image => image.imagePath), pictures =>
        {
            foreach (var (i, image) in images.Index())
                if (pictures[i] is { Size.X: > 1 } picture) SetImage(picture, image, i);
                else SetText(image);
            LoadSkel();
        });
    }

    protected override IEnumerator<Wait> GoHomeWithBlurIe(bool isRestart)
    {
        yield return Wait.Seconds(0.2);
        mainScript.RestartLessonOrGoHome(isRestart);
    }

    void LoadSkel()
    {
        prSkel[] figures = [.. task.taskObjects.OfType<TEventObjectSkel>().Select(figure => new prSkel
        {
            id = int.TryParse(figure.id, CultureInfo.InvariantCulture, out int id) ? id : 0,
            jsonPath = figure.jsonPath,
            dataPath = figure.dataPath,
            texturePaths = figure.texturePaths,
            animationNames = figure.animationNames,
            referenceHeight = figure.referenceHeight,
        })];
        if (figures.Length == 0)
        {
            InitScene();
            SetTask();
            return;
        }
        var deliver = WhenLoaded<SkelLoader.cSkeleton[]?>(loaders => SetSkelGO(skeletonObjs, loaders));
        (skelTask = Object.Add<SkelTask>()).LoadSkelSkeletons(figures, null, null, skeletonCanvas, (objects, loaders) =>
        {
            skeletonObjs = objects ?? [];
            // They have been loaded standing still.
            foreach (var figure in skeletonObjs) figure?.Get<SkeletonFigure>()!.Speed = 1;
            deliver(loaders);
        });
    }
}
