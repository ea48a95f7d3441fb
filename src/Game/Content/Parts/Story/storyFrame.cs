namespace Quendrix;

/// <summary>What the camera of a story sees from one moment to another, and the sentence told meanwhile. Times are seconds.</summary>
public sealed class storyFrame(Json o) : TaskPart
{
    public Vec2 start_size = o["start"]["viewport"]["size"].AsSize();
    public Vec2 start_position = o["start"]["viewport"]["position"].AsPoint();
    public float start_timestamp = o["start"]["timestamp"].AsFloat();
    public Vec2 end_size = o["end"]["viewport"]["size"].AsSize();
    public Vec2 end_position = o["end"]["viewport"]["position"].AsPoint();
    public float end_timestamp = o["end"]["timestamp"].AsFloat();
    public string phraseText = o["phrase"]["text"].AsPrepared();
    public float[] highlight_ts = o["phrase"]["highlight_timestamps"].EachFloat();
    public bool pauseAtEnd = o["pause_at_end"].AsBool();
    public QenTextBase.TextFitMode fitMode = FitModeOf(o["fit_mode"]);
    public string[] frTags = o["tag"].AsText().Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>Set by the story player where it joins frames.</summary>
    public int startFrIdx = -1, endFrIdx = -1;
    public float macroStartAudioTime = -1, macroEndAudioTime = -1;

    public storyFrame() : this(Json.Missing) { }

    public static QenTextBase.TextFitMode FitModeOf(Json mode) =>
        mode.AsText() == "fit_each_line" ? QenTextBase.TextFitMode.FitEachLine : QenTextBase.TextFitMode.Default;
}
