using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Chooses the animations of a speaking mouth by the letters that a voice-over has reached.</summary>
public sealed class SpeakAnim
{
    const string Silent = "-";

    /// <summary>Each app text lists the letters of one animation.</summary>
    static readonly (string Letters, string Animation)[] mouths = [("speak_a_str", "speakA"), ("speak_o_str", "speakO"), ("speak_z_str", "speakZ")];

    readonly Task.VoiceoverData[] words;
    string animNamePrev = "";

    public SpeakAnim(Task.VoiceoverData[] words)
    {
        this.words = words;
        foreach (var word in words) word.curCharIdx = -1;
    }

    /// <summary>Empty between words, at a letter without an animation, and when the call before gave the same one.</summary>
    public string At(float time)
    {
        foreach (var word in words)
        {
            if (word.word == "" || time < word.startTime || time >= word.endTime) continue;
            float share = (time - word.startTime) / (word.endTime - word.startTime);
            word.curCharIdx = Math.Min((int)(share * word.word.Length), word.word.Length - 1);
            string animation = GetSpeakAnim(word.word[word.curCharIdx]);
            if (animation != Silent && animation != animNamePrev) return animNamePrev = animation;
        }
        return animNamePrev = "";
    }

    static string GetSpeakAnim(char letter) =>
        mouths.FirstOrDefault(mouth => Localization.Translate(mouth.Letters).Contains(letter)).Animation ?? Silent;
}
