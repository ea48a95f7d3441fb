namespace Quendrix.Models.Tasks;

public sealed class TaskVideo : TaskWithResult
{
    public string videoPath = "";
    public bool toFitWidth, forceLandscapeOnStart;

    public override string ThumbnailAlias => "tn_video";
    protected override bool HasHand => false;

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        // The address stands beside the data, not in them.
        videoPath = lesson.FilmPath(o["video_url"].OnlyText());
        toFitWidth = o["data"]["fit_width"].AsBool();
        forceLandscapeOnStart = o["data"]["landscape_on_start"].AsBool();
        isAllowBgMusic = needsResolve = false;
        isAnswersItemAlwaysCorrect = true;
        AnswerStarsCount = 0;
    }
}
