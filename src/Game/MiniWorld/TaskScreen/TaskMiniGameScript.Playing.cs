using Quendrix.Brivo2d;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

// The way into the mini-world, and the three ways out: it fails to load, the child leaves it, or the goal is reached.
public sealed partial class TaskMiniGameScript
{
    /// <summary>The lesson's objects that were active until the mini-world covered them.</summary>
    List<SceneObject> hidden = [];
    bool isPlaying;

    protected override void OnEnable() => LoadGameController.ProgressEvent += OnSetProgress;
    protected override void OnDisable() => LoadGameController.ProgressEvent -= OnSetProgress;

    static void OnSetProgress(float progress) => LoadingProgress.Instance.SetProgress(progress * 100);

    void LoadGame()
    {
        if (isPlaying) return;
        isPlaying = true;
        ActivateLoadingProcess();
        backgroundAudio.PauseAudio();
        LoadingProgress.Instance.ShowA(isSimple: true, startBtn!.Object.Position.Y, isBackGrd: false, null, 0, 0);
        _NavigationBar?.SetVisible(false);
        StopShowHintWithDelay();
        StopHintHelper();
        SetPause(true);
        MCtrl.isDeveloperMode = Settings.isDeveloperMode;
        startBtn.Object.Active = false;
        After(0, LoadLevel);
    }

    void LoadLevel()
    {
        string path = task.dummyBinaries[LoadGameController.PlatformOSPrefix];
        (MainController.OnExit, MainController.OnSaveNewResult) = (ExitFromMiniGame, OnSaveNewResult);
        MainController.LoadMiniGame(true, false, task.miniGameNameStr, Storage.GetUrlFromPath(path), false, Settings.LevelOfDifficulty,
            OnLoaded, task.lesson.lessonTs);
    }

    /// <summary>The goal counts at once, because the child may close the window without answering the exit question.</summary>
    void OnSaveNewResult()
    {
        if (MainController.isGameFinished)
        {
            bShowStarScoreOnExit |= currStatus != Status.Done && task.points > 0;
            (currStatus, newBestRes) = (Status.Done, Math.Max(newBestRes, MCtrl.resultScores));
        }
        LessonResult.SaveTaskResultToLocal();
    }

    void OnLoaded(bool isBuilt)
    {
        if (!isBuilt)
        {
            ExitFromMiniGame(false, 0);
            DownloadScript.DownloadFailedCheckNetworkMessage("not loading", force: true);
            _NavigationBar?.SetTaskMode();
            return;
        }
        hidden = [.. _LessonScene!.Object.Children.Where(child => child.Active)];
        foreach (var child in hidden) child.Active = false;
        isMiniGameMode = true;
        LoadingProgress.Instance.Diactivate();
        // The task stays paused, so that its voice doesn't speak into the game.
        StopLoadingProcess();
    }

    void ExitFromMiniGame(bool isSucsess, int toyCount)
    {
        EndMiniWorld();
        startBtn!.Object.Active = true;
        startBtn.ResetScale();
        StopLoadingProcess(isPause: false);
        _NavigationBar?.SetVisible(true);
        CheckAllCorrect(isSucsess, isLoad: false);
        if (isSucsess) startBtn.EnableButtonUI(false);
        CreateBestResultObj(isSucsess ? toyCount : MCtrl.resultScores, showCurrResult: currStatus != Status.Done);
        LessonResult.SaveTaskResultToLocal();
    }

    void EndMiniWorld()
    {
        isPlaying = isMiniGameMode = false;
        (MainController.OnExit, MainController.OnSaveNewResult) = (null, null);
        MCtrl.miniGameObj?.Destroy();
        foreach (var child in hidden.Where(child => child)) child.Active = true;
        hidden = [];
        HideLoadingIndicator();
        if (backgroundAudio && backgroundAudio.IsPausing()) backgroundAudio.UnPauseAudio();
    }

    /// <summary>A link can close the lesson while the mini-world runs.</summary>
    protected override void OnDestroyTask()
    {
        if (isPlaying) EndMiniWorld();
    }
}
