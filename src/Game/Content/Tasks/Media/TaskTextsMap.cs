namespace Quendrix.Models.Tasks;

/// <summary>Sentences that move over a picture.</summary>
public sealed class TaskTextsMap : TaskWithResult
{
    public string text = "";
    public bool isAnimated;
    public Vec2 Size;
    public phrasesData[] phData = [];

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        var data = o["data"];
        if (!data.Exists) return;
        text = data["text"].AsPrepared();
        isAnswersItemAlwaysCorrect = true;
        AnswerStarsCount = 0;
        if (!data["view"].Exists) return;
        isAnimated = data["view"].AsText() == "animated";
        phData = data["phrases"].Each(phrase => new phrasesData(phrase));
        if (data["task_image"].Exists)
        {
            imagePath = PicturePath(data["task_image"]["image"]["raster"]);
            Size = data["task_image"]["size"].AsSize();
        }
        else Size = data["background_image"]["background"]["size"].AsSize();
    }
}
