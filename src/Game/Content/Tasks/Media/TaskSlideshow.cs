namespace Quendrix.Models.Tasks;

public sealed class TaskSlideshow : TaskWithResult
{
    public Slide[] slides = [];
    public bool isAutoPlayEnabled, isAnimPointer = true;
    public prSkel? storySkel;

    public override string ThumbnailAlias => "tn_slideshow";
    protected override bool HidesAnswerStars => true;
    protected override bool HasHand => false;

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        var data = o["data"];
        if (!data.IsGiven())
        {
            Dbg.LogWarning("The task has no \"data\"");
            return;
        }
        isAutoPlayEnabled = data["autoplay"].AsBool();
        slides = data["slides"].Each(slide => new Slide(this, slide));
        if (data["skel"].IsGiven()) storySkel = new prSkel(this, data["skel"]);
        isAnimPointer = data["anim_pointer"].AsBool(true);
        isAnswersItemAlwaysCorrect = true;
        noCongrats = true;
        AnswerStarsCount = 0;
    }
}
