using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>Plays the sounds that a task has for its events.</summary>
public static class TEventManager
{
    /// <summary>When a task is set up, becomes done, and is left.</summary>
    public const string Started = "task_started", Finished = "task_finished", BeforeLeave = "task_before_leave";

    const float Volume = 0.8f;

    public static IReadOnlyList<string> Names { get; } = [Started, Finished, BeforeLeave];

    /// <param name="mayLoop">False while the task is left: nothing would end the loop.</param>
    public static void InvokeEvent(Task task, string eventName, bool mayLoop = true)
    {
        if (!task.eventHandlers.TryGetValue(eventName, out var container)) return;
        foreach (var handler in container.handlers)
        {
            if (handler.tObject is null) Dbg.LogWarning("TObject not found.");
            else if (handler.tObject is TEventObjectAudio { audioPath: not "" } audio) Play(audio.audioPath, mayLoop && handler.parameters == "looped");
            else Dbg.Log($"Event \"{eventName}\": object #{handler.tObject.id} has nothing to play.");
        }
    }

    /// <summary>Plays a sound in place of what the sound channel was playing.</summary>
    static void Play(string path, bool isLooped) => Storage.GetAudioSource(path, sound =>
    {
        if (sound is null) return;
        if (QuendrixController.soundControl is not { } channel)
        {
            sound.Destroy();
            return;
        }
        Dbg.Log(path);
        channel.audioSource?.Destroy();
        channel.audioSource = sound;
        channel.PlayAudio(sound.clip, isLooped, AudioControlBase.AudioKind.Sound, Volume);
    });
}
