namespace Quendrix.Models.Tasks;

/// <summary>A verse to learn by heart, in one of four games. What stands in brackets is shown, not asked.</summary>
public sealed class TaskMemorizeKeyVerse : TaskWithResult
{
    public enum View { Default, Seabattle, FollowArrows, Phrase }

    public View view;
    public string verse = "", missingLetters = "", remainingLetters = "";
    /// <summary>Letters that don't belong there are mixed in.</summary>
    public bool addRandomLetter = true;

    public override string ThumbnailAlias => viewStr switch
    {
        "sea_battle" => "tn_seabattle",
        "arrows" => "tn_zigzag",
        "gems" => "tn_memorize_phrase",
        _ => "tn_memorize",
    };
    protected override bool HidesAnswerStars => true;
    protected override bool WantsCheckMark => AppConfig.forceFinalizingTask;
    protected override float PraiseDelay => 1.5f;

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        var data = o["data"];
        if (data.IsNull)
        {
            Dbg.LogWarning("The task has no \"data\"");
            return;
        }
        verse = data["verse"].OnlyPrepared();
        // Any value counts, also "false".
        addRandomLetter = data["random_letter"].AsText() != "";
        viewStr = data["view"].AsText() is not "" and var name ? name : "default";
        if (o["additional_data"]["type"].AsText() is not "" and var type) viewStr = type == "phrase" ? "gems" : type;
        view = viewStr switch
        {
            "sea_battle" => View.Seabattle,
            "arrows" => View.FollowArrows,
            "gems" => View.Phrase,
            _ => View.Default,
        };

        if (viewStr is "sea_battle" or "default")
        {
            missingLetters = data["missing_letters"].OnlyPrepared();
            remainingLetters = data["remaining_letters"].OnlyPrepared();
            AnswerStarsCount = CountLetters(verse);
        }
        else AnswerStarsCount = CountWords(verse);
        isAnswersItemAlwaysCorrect = true;
    }

    static int CountLetters(string verse)
    {
        int count = 0;
        bool isShown = false;
        foreach (char c in verse)
        {
            if (c == '[') isShown = true;
            else if (isShown) isShown = c != ']';
            else if (!TextUtils.IsPunctuationMark(c)) count++;
        }
        return count;
    }

    static int CountWords(string verse)
    {
        int count = 0;
        for (int i = 0; i < verse.Length; i++)
            if (!TextUtils.IsPunctuationMark(verse[i]) && (i == 0 || TextUtils.IsPunctuationMark(verse[i - 1]))) count++;
        return count;
    }
}
