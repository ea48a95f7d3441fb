namespace Quendrix;

/// <summary>The lesson that is open. So far it shows its cover only.</summary>
public partial class LessonScene : QuendrixController
{
    /// <summary>The lesson that is open.</summary>
    public Lesson? lesson;

    /// <summary>The task and what follows it wait: somebody is asked something.</summary>
    public bool IsPaused { get; private set; }

    public void SetPauseTaskAndNavi(bool value) => IsPaused = value;

    /// <summary>Opens the current lesson.</summary>
    public static LessonScene CreateInstance(SceneObject parent, bool isSystemLesson)
    {
        DestroyInstance(cleanFlags: false);
        var scene = _LessonScene = new SceneObject("LessonScene", parent).Add<LessonScene>();
        scene.lesson = Lesson.GetCurrent();
        _LessonNavigation = scene.Object.Add<LessonNavigation>();
        scene.ShowLessonInfo(TransitionMode.None);
        return scene;
    }

    public static void DestroyInstance(bool cleanFlags)
    {
        if (_LessonScene) _LessonScene!.Object.Destroy();
        _LessonScene = null;
        _LessonNavigation = null;
    }

    public void ShowLessonInfo(TransitionMode transitionMode)
    {
        foreach (var child in Object.Children.ToArray()) child.Destroy();
        if (lesson is null) return;
        PlainScreen.Create("LessonInfo", lesson.title, Object, HomeScene.IconOf(lesson));
        BackController.Push(SceneType.LessonInfo, lesson.number);
        BackController.isBackPrevent = false;
    }
}
