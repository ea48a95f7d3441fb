namespace Quendrix.Models.Tasks;

/// <summary>Starts a level of the platform game.</summary>
public sealed class TaskMiniGame : TaskDummy
{
    public string miniGameNameStr = "";

    public override string ThumbnailAlias => "tn_minigame";
    protected override bool WantsCheckMark => true;
    protected override bool HasHand => false;

    public override void UpdateFromJson(Json o)
    {
        // Before the hints are read: they must not offer a panel that the screen doesn't have.
        if (o["additional_data"].Exists) forceDisableBiblePanel = true;
        base.UpdateFromJson(o);
        miniGameNameStr = o["additional_data"]["game_name"].AsText();
        AnswerStarsCount = 1;
    }
}
