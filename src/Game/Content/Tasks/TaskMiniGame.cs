namespace Quendrix.Models.Tasks;

/// <summary>The door to a game of its own.</summary>
public sealed class TaskMiniGame : TaskDummy
{
    public string miniGameNameStr = "";

    public override string ThumbnailAlias => "tn_minigame";

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        if (o["additional_data"].Exists)
        {
            miniGameNameStr = o["additional_data"]["game_name"].AsText();
            forceDisableBiblePanel = true;
        }
        AnswerStarsCount = 1;
    }
}
