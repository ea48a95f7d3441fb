using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>Something that a task's events act on.</summary>
public abstract class TEventObject(string type)
{
    public readonly string type = type;
    public Task? task;
    public string id = "";

    public virtual void UpdateFromJson(Task owner, Json json)
    {
        task = owner;
        id = json["id"].AsText();
    }
}
