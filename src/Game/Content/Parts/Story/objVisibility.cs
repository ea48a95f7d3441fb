namespace Quendrix;

/// <summary>How a picture of a story comes and goes.</summary>
public sealed class objVisibility(Json o)
{
    public string id = o["id"].AsText();
    public bool isCorrect = o["is_correct"].AsBool();
    public stAction sActionOnStart = new(o["start"]), sActionOnEnd = new(o["end"]);

    public sealed class stAction(Json o)
    {
        /// <summary>In whole seconds.</summary>
        public float ts = o["ts"].AsInt();
        public stEffect[] effects = o["effects"].Each(effect => new stEffect(effect));
    }

    public sealed class stEffect(Json o)
    {
        public string type = o["type"].AsText();
        public float speed = o["speed"].AsFloat();
        public float delay = o["delay"].AsFloat();
        public int trackIdx = o["track_idx"].AsInt();
        public string[] animNames = o["anim_names"].EachText();
    }
}
