namespace Quendrix.Models.Tasks;

/// <summary>A text in pictures: each stands for the first letter of its name.</summary>
public sealed class TaskFirstLetter : TaskWithResult
{
    public FlChar[] flChars = [];
    public string[] words = [];

    public override string ThumbnailAlias => "tn_unjumble_pic";
    protected override bool HidesAnswerStars => true;
    protected override bool WantsCheckMark => AppConfig.forceFinalizingTask;

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        var pictures = Alphabet.WithPictures();
        flChars = o["data"]["chars"].Needed("chars").Each(letter => new FlChar(letter, pictures));
        AnswerStarsCount = flChars.Count(letter => letter.kind == FlChar.Kind.Letter);
        isAnswersItemAlwaysCorrect = true;
        words = o["additional_data"][Settings.Language]["words"].Each(word => word.AsPrepared());
    }
}
