namespace Quendrix.Models.Tasks;

/// <summary>A task to put in order: letters, words, a code lock or a jigsaw.</summary>
public sealed partial class TaskUnjumble : TaskWithSkeletons
{
    public enum View { Letters, Words, Images, Traffic, Codelock, Jigsaw }

    /// <summary>One word below the other, or all in line.</summary>
    public enum LineView { Words, Inline }

    public View view;
    public LineView lineView;
    public string text = "", jumbledText = "";
    public string[] words = [];
    public FbImage[] fbImages = [];
    public bool autoForward, notScaleSkel, keepAnswersOrder, gameMode, verticalMode, cleanDuplicates;

    /// <summary>The jigsaw's columns and rows, and how it is cut.</summary>
    public (int x, int y) geometry;
    public string mode = "";
    public bool forceLevelDifficulty;

    /// <summary>"traffic", "codelock" or "jigsaw", where the additional data name one.</summary>
    string additionalType = "";

    public override string ThumbnailAlias => viewStr switch
    {
        "words" => "tn_unjumble_words",
        "images" => "tn_unjumble_pic",
        "codelock" => "tn_unjumble_codelock",
        "jigsaw" => "tn_unjumble_jigsaw",
        _ => "tn_unjumble_letters",
    };
    protected override bool HidesAnswerStars => true;
    protected override bool WantsCheckMark => AppConfig.forceFinalizingTask;
    protected override float PraiseDelay => viewStr == "words" ? 1.6f : base.PraiseDelay;

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        ReadAdditionalData(o["additional_data"]);
        var data = o["data"];
        viewStr = "letters";
        if (data["unjumble"].IsText) ReadView(data, data["unjumble"].AsText());

        if (data["view"].IsText) lineView = data["view"].AsText() == "words" ? LineView.Words : LineView.Inline;
        text = data["text"].OnlyPrepared();
        jumbledText = data["jumbled_text"].OnlyText();
        gameMode = data["game_mode"].AsBool();
        verticalMode = data["vertical_mode"].AsBool();
        cleanDuplicates = data["remove_duplicates"].AsBool();
        minAnswerCount = data["min_correct_answers"].AsInt(minAnswerCount);
        isAnswersItemAlwaysCorrect = true;

        switch (view)
        {
            case View.Letters when lineView == LineView.Words:
                // Words in braces are shown, not asked.
                AnswerStarsCount = text.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries).Count(word => !word.Contains('{'));
                ReadWords(data["words"]);
                break;
            case View.Words:
                ReadWords(data["words"]);
                break;
            case View.Images:
                fbImages = data["images"].Each(image => new FbImage(this, image));
                break;
            case View.Traffic when data["text"].IsText:
                BuildTraffic();
                break;
        }
    }

    void ReadAdditionalData(Json additional)
    {
        autoForward = additional["auto_forward"].AsBool();
        notScaleSkel = additional["scale"].AsText() == "notscale";
        if (additional["type"].AsText() is "traffic" or "codelock") additionalType = additional["type"].AsText();
        if (additional["unjumble"].AsText() == "jigsaw")
        {
            additionalType = "jigsaw";
            geometry = (additional["geometry"]["width"].AsInt(), additional["geometry"]["height"].AsInt());
            mode = additional["mode"].AsText();
            forceLevelDifficulty = additional["force_level_difficulty"].AsBool();
        }
        wordGroups = additional["word_groups"].Each(group => new wordGroup(group));
        ReadSkeletons(additional["skel"]);
    }

    void ReadView(Json data, string name)
    {
        viewStr = name;
        view = name switch { "words" => View.Words, "images" => View.Images, _ => View.Letters };
        if (name == "letters" && additionalType == "traffic")
        {
            view = View.Traffic;
            viewStr = "traffic";
        }
        if (additionalType == "codelock" || name == "codelock")
        {
            view = View.Codelock;
            keepAnswersOrder = data["keep_answers_order"].AsBool();
        }
        if (additionalType == "jigsaw" || name == "jigsaw")
        {
            view = View.Jigsaw;
            viewStr = "jigsaw";
            geometry = (data["geometry_cols"].AsInt(geometry.x), data["geometry_rows"].AsInt(geometry.y));
            if (mode == "") mode = data["view"].AsText();
            forceLevelDifficulty = data["force_difficulty_level"].AsBool(forceLevelDifficulty);
            imagePath = PicturePath(data["jigsaw_image"]);
        }
    }

    void ReadWords(Json list)
    {
        isLongDelayBeforeShowDonePanel = false;
        if (text != "" || !list.IsArray) return;
        words = list.EachText();
        AnswerStarsCount = words.Length;
    }
}
