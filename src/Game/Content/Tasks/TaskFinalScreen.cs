namespace Quendrix.Models.Tasks;

/// <summary>A closing text.</summary>
public sealed class TaskFinalScreen : Task
{
    public string text = "";

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        text = o["data"]["text"].AsPrepared();
    }
}
