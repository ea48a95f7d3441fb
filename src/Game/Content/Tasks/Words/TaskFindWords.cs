namespace Quendrix.Models.Tasks;

/// <summary>Words hide in a grid of letters; or a text hides under boxes.</summary>
public sealed class TaskFindWords : TaskWithResult
{
    public enum View { FindWords, FindWordsAngled, RevealText, Chat }

    public View view;
    public string letters = "", text = "", wordsDescription = "";
    public int fieldRowNum, fieldColNum;
    public FwWord[] words = [];
    public bool showFirstLetter, showWords, verticalScrolling;
    public HiddenBoxController.AnimationType animation;
    /// <summary>The cells whose letters are to be uncovered, row after row.</summary>
    public bool[] matrix = [];

    public override string ThumbnailAlias => view == View.Chat ? "tn_chat" : "tn_find";
    protected override bool HidesAnswerStars => true;
    protected override bool WantsCheckMark => AppConfig.forceFinalizingTask;
    protected override bool HasFirstLetterHint => true;

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        Json data = o["data"], additional = o["additional_data"];
        if (!data.IsGiven())
        {
            Dbg.LogWarning("The task has no \"data\"");
            return;
        }
        fieldRowNum = data["geometry"]["height"].AsInt();
        fieldColNum = data["geometry"]["width"].AsInt();
        letters = data["letters"].AsPrepared();
        text = data["text"].OnlyPrepared();
        wordsDescription = data["words_description"].OnlyPrepared();
        showFirstLetter = data["show_first_letter"].AsBool();
        showWords = data["show_words"].AsBool();
        animation = NameOf(data["animation"], HiddenBoxController.AnimationType.Static);

        // In the additional data the key alone counts, also when it is false.
        bool isChat = data["chat"].AsBool() || additional["chat"].IsBool;
        bool isAngled = additional["angled"].IsBool ? additional["angled"].AsBool() : data["angled"].AsBool();
        // The words of a chat turn corners, also while it is switched off.
        view = isAngled || isChat ? View.FindWordsAngled : View.FindWords;
        if (NameOf(data["view"], view) == View.RevealText && !ReadCoveredText(data)) return;
        if (isChat && IsChatOn)
        {
            viewStr = "chat";
            view = View.Chat;
        }

        // A text to uncover has no words; its stars are counted already.
        if (!data["words"].IsArray) return;
        words = data["words"].Each(word => new FwWord(this, word));
        AnswerStarsCount = words.Length;
        isAnswersItemAlwaysCorrect = true;
    }

    bool ReadCoveredText(Json data)
    {
        view = View.RevealText;
        verticalScrolling = data["vertical"].AsBool();
        // Prepared texts lose their underscores in some languages.
        letters = data["letters"].AsText();
        long cells = (long)fieldRowNum * fieldColNum;
        if (fieldRowNum < 0 || fieldColNum < 0 || cells > letters.Length)
        {
            Dbg.LogWarning($"Task {taskId}: {fieldRowNum} rows of {fieldColNum} letters need more than the {letters.Length} there are.");
            return false;
        }
        matrix = [.. letters.Take((int)cells).Select(letter => letter is not ('_' or ' '))];
        AnswerStarsCount = Math.Max(1, matrix.Count(isCovered => isCovered) / 10);
        return true;
    }

    /// <summary>"reveal_text" names RevealText.</summary>
    static T NameOf<T>(Json name, T fallback) where T : struct, Enum
    {
        if (!name.IsText) return fallback;
        if (Enum.TryParse(TextUtils.ToCamelCase(name.AsText()), out T value) && Enum.IsDefined(value)) return value;
        Dbg.LogWarning($"Unknown {typeof(T).Name} {name.AsText()}");
        return fallback;
    }
}
