/*
 * Reads a sound whose JSON names one file per audio format, and has the owning task make the path
 * from that name.
 */
using Quendrix.Models.Tasks;

namespace Quendrix;

public sealed class TEventObjectAudio() : TEventObject("audio")
{
    public string title = "", audioName = "", audioPath = "";

    public override void UpdateFromJson(Task owner, Json json)
    {
        base.UpdateFromJson(owner, json);
        title = json["title"].AsText();
        audioName = json["audio"][CommonUtils.GetAudioFormatExtension()].AsText();
        audioPath = owner.AudioPath(audioName);
    }
}
