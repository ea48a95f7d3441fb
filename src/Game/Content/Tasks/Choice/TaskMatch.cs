namespace Quendrix.Models.Tasks;

/// <summary>Pairs are brought together.</summary>
public sealed class TaskMatch : TaskWithResult
{
    public string view = "";
    public MatchItem[] matchItems = [], matchItemsOrderedByPart2 = [];

    public override string ThumbnailAlias => "tn_match";
    protected override bool HidesAnswerStars => true;
    protected override bool WantsCheckMark => AppConfig.forceFinalizingTask || viewStr is "stickers" or "images";

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        var data = o["data"];
        if (!data.Exists) return;
        view = viewStr = o["additional_data"]["view"].AsText() is "puzzle" or "images" ? o["additional_data"]["view"].AsText()
            : data["view"].AsText();
        matchItems = data["items"].Each(item => new MatchItem(this, item));
        matchItemsOrderedByPart2 = [.. matchItems.OrderBy(item => item.part2Position)];
        AnswerStarsCount = matchItems.Count(item => item.part1Text != "" || view is "puzzle" or "images");
        isAnswersItemAlwaysCorrect = view == "puzzle";
    }
}
