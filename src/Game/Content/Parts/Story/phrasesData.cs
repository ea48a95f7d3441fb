namespace Quendrix;

/// <summary>A sentence that wanders over a picture.</summary>
public sealed class phrasesData(Json o) : TaskPart
{
    public Vec3 start_keyTop = PointOf(o["start_keyframe"]["top"]);
    public Vec3 start_keyBottom = PointOf(o["start_keyframe"]["bottom"]);
    public float start_timestamp = o["start_keyframe"]["timestamp"].AsFloat();
    public Vec3 end_keyTop = PointOf(o["end_keyframe"]["top"]);
    public Vec3 end_keyBottom = PointOf(o["end_keyframe"]["bottom"]);
    public float end_timestamp = o["end_keyframe"]["timestamp"].AsFloat();
    public string phrasesText = o["string"]["text"].AsText();
    public float[] highlight_ts = o["string"]["highlight_timestamps"].EachFloat();

    static Vec3 PointOf(Json o) => o.EachFloat() is [var x, var y, var z] ? new(x, y, z) : Vec3.Zero;
}
