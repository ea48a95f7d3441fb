namespace Quendrix.Models.Tasks;

/// <summary>A text with gaps for words or pictures; without gaps it is read aloud.</summary>
public sealed class TaskFillBlanks : TaskWithResult
{
    public string text = "";
    public FbImage[] fbImages = [];
    public prSkel[] prSkels = [];
    public int onlyRightAnswersLevelUpTo = -1;
    public bool textReader;
    public float fontSizeMultiplyer = 1;

    /// <summary>At the child's level a wrong word goes back at once.</summary>
    public bool TakesOnlyRightAnswers => onlyRightAnswersLevelUpTo >= Settings.LevelOfDifficulty || Settings.IsUniversalLevel;

    public override string ThumbnailAlias => textReader ? "tn_text_reader" : "tn_fill_blanks";
    protected override bool HidesAnswerStars => true;
    protected override bool WantsCheckMark => AppConfig.forceFinalizingTask;

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        Json data = o["data"], additional = o["additional_data"];
        textReader = additional["view"].AsText() == "text_reader" || data["view"].AsText() == "text_reader";
        viewStr = data["view"].OnlyText(additional["view"].OnlyText(viewStr));
        text = data["text"].AsPrepared();
        onlyRightAnswersLevelUpTo = data["only_right_answers_up_to_level"].AsInt(-1);
        fontSizeMultiplyer = data["font_size_scale"].AsFloat(1);
        fbImages = [.. data["images"].Items.Where(image => !image["skel"].Exists).Select(image => new FbImage(this, image))];
        prSkels = [.. data["images"].Items.Where(image => image["skel"].Exists).Select(image => new prSkel(this, image["skel"])
        {
            key = image["key"].AsText().Trim().ToUpperInvariant(),
            animationOnIdle = image["animation_on_idle"].AsText(),
            animationOnTap = image["animation_on_tap"].AsText(),
        })];
        if (textReader)
        {
            notShowDonePanelIfDone = isTextReader = true;
            needsResolve = false;
            AnswerStarsCount = 0;
        }
        else
        {
            AnswerStarsCount = fbImages.Length;
            isAnswersItemAlwaysCorrect = true;
        }
    }
}
