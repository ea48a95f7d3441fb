namespace Quendrix;

/// <summary>Screens of the game itself that are tasks of system lessons, and open by a link into them.</summary>
public partial class Main
{
    /// <summary>The rate screen asks, not the share screen.</summary>
    public bool isRateAppQuestion;

    public void LoadWizard()
    {
        ShowLoadingIndicatorSimple();
        HomeScene.HideScene(true);
        LoadSystemScene(SystemLesson.WizardScene);
    }

    /// <summary>Goes home when the current language doesn't have the screen, or its lesson is not on the device yet.</summary>
    public void LoadSystemScene(SystemLesson scene)
    {
        if (Lesson.IsSystemSceneReady(scene))
        {
            LoadSystemSceneImmediate(scene);
            return;
        }
        string message = $"Scene {scene} doesn't exist in {Settings.Language} language";
        Dbg.LogWarning(message);
        LoadHome(forceNotLoadSysScene: true);
        if (!Settings.isDeveloperMode) return;
        if (!Lesson.IsSystemSceneExist(scene) || Lesson.IsSystemSceneDownloaded(scene)) MessageBox.Show(message, "System scene");
        else DownloadScript.DownloadFailedCheckNetworkMessage(message, false);
    }

    public void LoadSystemSceneImmediate(SystemLesson scene)
    {
        if (Lesson.systemTaskDic.TryGetValue(scene, out var task) && Lesson.systemScene2LessonsMap.TryGetValue(scene, out var lesson))
            deepLinkCtrl.Goto($"#/{lesson.language}/level/{task}", isSystemScene: true);
    }
}
