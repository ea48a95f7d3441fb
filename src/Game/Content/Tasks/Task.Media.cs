using System.Collections.ObjectModel;

namespace Quendrix.Models.Tasks;

/// <summary>A task's sounds, and what its events do.</summary>
public partial class Task
{
    public string voiceoverAudioPath = "", backgroundAudioPath = "";
    public VoiceoverData[] voiceoverTsDatas = [];
    /// <summary>Files and texts said when the task is done, in place of the usual ones.</summary>
    public string resultVoiceOverPath = "", encourageVoiceOverPath = "", encourageCustomText = "", encourageCustomTextKey = "";
    /// <summary>The task's sounds as they came, for models that know more of them.</summary>
    public Json audioObj = Json.Missing;

    /// <summary>A slot stays empty where the type of an object is unknown.</summary>
    public TEventObject?[] taskObjects = [];
    public IReadOnlyDictionary<string, TEventHandlerContainer> eventHandlers = ReadOnlyDictionary<string, TEventHandlerContainer>.Empty;

    static readonly string extension = CommonUtils.GetAudioFormatExtension();
    static readonly string resultVoiceKey = "res_vo_" + extension, encourageVoiceKey = "encrg_vo_" + extension;

    public void UpdateAudioFromJson(Json o)
    {
        var data = o["data"];
        if (!data.IsObject)
        {
            Dbg.LogWarning("The task has no \"data\"");
            return;
        }
        audioObj = data["audio"];
        voiceoverAudioPath = AudioPath(audioObj["voiceover"][extension]);
        backgroundAudioPath = AudioPath(audioObj["background"][extension]);
        voiceoverTsDatas = data["vo_timestamps"].Each(word => new VoiceoverData(word));
        resultVoiceOverPath = data[resultVoiceKey].AsText();
        encourageVoiceOverPath = data[encourageVoiceKey].AsText();
        encourageCustomText = data["encrg_text"].AsText();
        encourageCustomTextKey = data["encrg_text_key"].AsText();
    }

    public void UpdateEventsFromJson(Json o)
    {
        if (o["objects"].IsArray) taskObjects = o["objects"].Each(ReadObject);
        if (!o["event_handlers"].IsObject) return;
        var found = new Dictionary<string, TEventHandlerContainer>();
        foreach (var (name, handlers) in o["event_handlers"].Members)
            if (handlers.IsArray) found[name] = new() { handlers = handlers.Each(ReadHandler) };
        eventHandlers = found;
    }

    TEventObject? ReadObject(Json o)
    {
        TEventObject? found = o["type"].OnlyText() switch
        {
            "audio" => new TEventObjectAudio(),
            "skel" => new TEventObjectSkel(),
            _ => null,
        };
        if (found == null) Dbg.Log(o["type"].IsText ? "Object not found." : "Object type not found.");
        found?.UpdateFromJson(this, o);
        return found;
    }

    TEventHandler ReadHandler(Json o)
    {
        string id = o["object_id"].AsText();
        var found = taskObjects.LastOrDefault(candidate => candidate?.id == id);
        if (found == null) Dbg.LogWarning($"Object #{id} for event handler not found.");
        return new() { tObject = found, actions = o["actions"].EachText(), parameters = o["parameters"].AsText() };
    }

    /// <summary>When a word of the voice-over is heard, in seconds.</summary>
    public sealed class VoiceoverData(Json o)
    {
        public string word = o["word"].AsText();
        public float startTime = o["start_time"].AsFloat();
        public float endTime = o["end_time"].AsFloat();
        /// <summary>Kept by the screen that marks the words.</summary>
        public int curCharIdx;
    }
}
