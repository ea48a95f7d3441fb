using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>A rule of a story: when this happens to that, do something.</summary>
public sealed class storyEvent(Task t, Json o) : TaskPart(t)
{
    public int id = o["id"].AsInt();
    public bool activeOnStart = o["active_on_start"].AsBool();
    public string onEvent = o["on_event"].AsText();
    public string onId = o["on_id"].AsText();
    public stHandler sHendler = new(o["handler"]);

    public sealed class stHandler(Json o)
    {
        public string type = o["type"].AsText();
        public string objId = o["obj_id"].AsText();
    }
}
