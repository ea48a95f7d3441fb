/*
 * Loads a task's named pictures, sounds and figures side by side, and then lets the derived screen
 * build itself. SetAreas takes the colours and starts LoadAssetsIE, which counts the loads still
 * open and calls InitScene and SetTask when none is left. Derived screens read images, audios and
 * skels from InitScene on, and must expect keys to be missing.
 */
using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>
/// The base of system screens whose task is a set of named pictures, sounds, figures and texts. The screen is built when all have come.
/// </summary>
public class DummySystemScene : SystemTaskScript
{
    const float LongestLoading = 20, BlurSeconds = 0.1f;

    /// <summary>What could not be had is missing.</summary>
    protected readonly Dictionary<string, Picture> images = [];
    protected readonly Dictionary<string, StreamingAudioSourceInterop> audios = [];
    protected readonly Dictionary<string, SkeletonFigure> skels = [];

    /// <summary>The colours of the task's work area.</summary>
    protected Color bgColor, fontColor;

    protected TaskDummy task => (TaskDummy)currentTask!;

    protected override void SetAreas(Task.Area[] areasData)
    {
        // Without an area named "work" both colours keep their default value.
        if (Array.Find(areasData, area => area.name == "work") is { } work) (bgColor, fontColor) = (work.bgColor, work.fontColor);
        RemoveAreas(areasData.Where(area => area.areaType == Task.AreaType.Work));
        Object.LocalPosition = Object.LocalPosition.WithZ(ScreenPosZ);
        StartSequence(LoadAssetsIE());
    }

    protected override IEnumerator<Wait> GoHomeWithBlurIe(bool isRestart)
    {
        CameraEffects.DoBlur(BlurSeconds);
        yield return Wait.Seconds(BlurSeconds);
        mainScript.RestartLessonOrGoHome(isRestart);
    }

    IEnumerator<Wait> LoadAssetsIE()
    {
        var sounds = task.dummyAudios.Where(sound => sound.Key != "" && sound.Value != "").ToArray();
        // All pictures count as one load, each sound as one, and all figures together as one:
        // three sounds and two figures make 1 + 3 + 1 = 5. The number must stand before the first
        // load starts, since every callback lowers it.
        int waiting = 1 + sounds.Length + Math.Sign(task.dummySkels.Count);
        LoadPictures(task.dummyImages.Values.Select(file => task.lesson.rasterImagesPath + file), pictures =>
        {
            // Keys and pictures are paired by position, so the results must come in the order of
            // the files.
            foreach (var (key, picture) in task.dummyImages.Keys.Zip(pictures))
                if (picture) images[key] = picture;
            waiting--;
        });
        foreach (var (key, file) in sounds)
            Storage.GetAudioSource(task.lesson.audiosPath + file, sound =>
            {
                if (sound is not null) audios[key] = sound;
                // A failed sound counts as done too, or one missing file would hold up the screen
                // until the time limit.
                waiting--;
            });
        if (task.dummySkels.Count > 0)
            Object.Add<SkelTask>().LoadSkelSkeletons([.. task.dummySkels.Values], null, null, skeletonCanvas, (objects, _) =>
            {
                foreach (var (key, figure) in task.dummySkels.Keys.Zip(objects ?? []))
                    if (figure?.GetBelow<SkeletonFigure>(inactiveToo: true) is { } found) skels[key] = found;
                waiting--;
            });
        yield return Wait.Until(() => waiting == 0, LongestLoading);
        // After 20 seconds with a load still open, the screen is not built at all.
        if (waiting > 0) yield break;
        InitScene();
        SetTask();
    }
}
