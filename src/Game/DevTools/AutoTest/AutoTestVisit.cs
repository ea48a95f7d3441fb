using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>Follows one task screen during an <see cref="AutoTestRun"/>, takes its pictures and judges how it went.</summary>
sealed class AutoTestVisit(TaskScript screen, Task task, string shotsFolder)
{
    public const string Done = "done", NoDemonstration = "no demonstration";

    /// <summary>Seconds after which a transition or a last answer has come to rest.</summary>
    const double Settled = 0.5;

    /// <summary>Seconds between two presses of Forward in a task without a demonstration.</summary>
    const double BetweenForwards = 2;

    double? runningSince, doneSince;
    double lastForward;
    bool hasStartShot, hasSettledShot, hasToldOpening;

    public TaskScript Screen => screen;
    public Task Task => task;

    /// <summary>The first thing that went wrong; empty while all is well.</summary>
    public string Problem { get; private set; } = "";

    /// <summary>Read after the task was left. Only the stored result counts, or an answer that led on to another task.</summary>
    public string Verdict
    {
        get
        {
            if (Problem != "") return Problem;
            if (!screen.HasDemonstration) return NoDemonstration;
            var stored = LessonResult.ReadStored(task.syLesson)?.GetTaskResult_(task.taskId)?.status;
            if (stored == TaskResult.Status.Done || screen.answerGotoTaskId >= 0) return Done;
            return stored is null ? "left without a stored result" : $"left with the status {stored}";
        }
    }

    public void Fail(string problem)
    {
        if (Problem == "") Problem = problem;
    }

    /// <summary>Called in every frame while the screen lives.</summary>
    public void Follow()
    {
        if (screen.isSomethingWrong) Fail("ended by the error exit");
        if (!screen.IsLoaded || QuendrixController.isLoadingProcess) return;
        double now = Clock.Time;
        runningSince ??= lastForward = now;
        if (!hasStartShot && now - runningSince >= Settled)
        {
            TellFrames();
            hasStartShot = Shot("start");
        }
        if (doneSince is null && screen.currStatus == TaskResult.Status.Done)
        {
            TellFrames();
            // Replaced by a later one unless the task is left at once.
            Shot("solved");
            doneSince = now;
        }
        if (!hasSettledShot && now - doneSince >= Settled) hasSettledShot = Shot("solved");
        if (screen.HasDemonstration || now - lastForward < BetweenForwards) return;
        lastForward = now;
        TellFrames();
        QuendrixController._LessonNavigation?.GoForward(false);
    }

    /// <summary>For bench/frames.sh. Whatever came before the first call belongs to the opening.</summary>
    void TellFrames()
    {
        FrameTimes.Tell($"Task {task.lesson.number}/{task.taskId} {task.type} {task.viewStr}, {(hasToldOpening ? "playing" : "opening")}: ");
        hasToldOpening = true;
    }

    public bool Shot(string moment)
    {
        if (shotsFolder != "") Host.Current!.Capture(Path.Join(shotsFolder, $"{task.lesson.number}-{task.taskId:00}-{moment}.png"));
        return true;
    }
}
