namespace Quendrix;

/// <summary>When a skeleton plays one of its animations, in seconds.</summary>
public sealed class AnimTS(Json o)
{
    public int id = o["id"].AsInt();
    public string animName = o["anim_name"].AsText();
    public string type = o["type"].AsText();
    public float startTS = o["ts_start"].AsFloat();
    public float endTS = o["ts_end"].AsFloat();
    public int trackIdx = o["track_idx"].AsInt();
    public bool isNoTs = o["no_ts"].AsBool();

    /// <summary>Kept by the story player.</summary>
    public int isPlayed;

    public AnimTS() : this(Json.Missing) => trackIdx = -1;
}
