using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>A text to read, and to hear when the task has a voice-over.</summary>
public sealed class TaskTextScript : TaskPageScript
{
    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskTextsMap task) return;
        ShowPage(task.title, task.text);
        _loaded = true;
        if (task.voiceoverAudioPath != "") StartSequence(Speak());
    }

    /// <summary>A page is never run as a task, so it starts its voice itself.</summary>
    IEnumerator<Wait> Speak()
    {
        yield return Wait.Until(() => !isEncouragePlaying && !isAnswerPlaying, RunWaitSeconds);
        yield return Wait.For(PlayTaskVoiceoverIe());
    }
}
