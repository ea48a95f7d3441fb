namespace Quendrix.Models.Tasks;

/// <summary>A quiz in one of its many views. The music, story, video, sticker, shop and user screens are such tasks too.</summary>
public sealed partial class TaskChooseAnswers : TaskWithResult
{
    public enum View
    {
        Default, AudioStory, Bubble, Chat, Carousel, Drop, Images, ImagePairs, Music, Opposites,
        PositionedButtons, Shop, Snake, Sort, Toggle, UserInfo, Video, Quiz, Stickers
    }

    public enum Choice { Single, Multiple }

    /// <summary>The shape of the answers.</summary>
    public enum ItemType { Circle, Rect, Square }

    const int smallestSnakeField = 6, largestSnakeField = 15;

    public View view;
    /// <summary>The view was named in the additional data, so the task's own data don't change it.</summary>
    public bool isAdditionalView;
    public Answer[] answers = [];
    public Choice choice;
    public int minCorrectAnswers, maxCorrectAnswers, answersToShow = 2, easyModeLevelUpTo = -1;
    public bool allAnswersCorrect, shuffleAnswers, keepAnswersOnDone, allowSharingAndSaving;

    public string text = "", textBefore = "", textAfter = "", bubbleText = "", bubblePosition = "";
    public ItemType itemType;
    public float itemOverlaps;
    public int imageMode;
    public bool isFillShape, isAnswersInTitle, checkMarkDisable, isSkelMode, isCustomized, onlyTextInAnswers;
    public bool sharedAnswersBackground = true;
    /// <summary>Kept by the hand helper.</summary>
    public int handAnswerTarget = -1;

    public bool isCarousel3d;
    public float c3dHeight;
    public int c3dposYPc, c3dRadiuseH, c3dRadiuseV;

    public ToggleControlData toggleControlData = new([], []);
    public int colNum, rowNum;
    public string alphabet = "";

    /// <summary>The captions and colours of the two sides of a switch.</summary>
    public sealed record ToggleControlData(string[] texts, Color[] colors);

    public override string ThumbnailAlias => viewStr switch
    {
        "sort" => "tn_sort",
        "opposites" => "tn_opposites",
        "carousel" or "carousel_3d" => "tn_carousel",
        "image_pairs" => "tn_chooseanswers_pairs",
        "default" => "tn_chooseanswers_basic",
        "snake" => "tn_snake",
        "positioned_buttons" => "tn_positioned",
        _ => "tn_chooseanswers",
    };
    protected override bool HidesAnswerStars => viewStr == "toggle";
    protected override bool WantsCheckMark => AppConfig.forceFinalizingTask || viewStr is not ("sort" or "snake" or "drop");
    protected override float PraiseDelay => answType switch { AnswType.MultyLimitCorrect => 10, AnswType.MultiAnyCorrect => 7, _ => 3 };

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        ReadAdditionalData(o["additional_data"]);
        var data = o["data"];
        if (!data.IsGiven())
        {
            Dbg.LogWarning("The task has no \"data\"");
            return;
        }
        itemType = data["answer_shape"].AsText() switch { "rectangle" => ItemType.Rect, "square" => ItemType.Square, _ => ItemType.Circle };
        isFillShape = data["fill_shape"].AsBool();
        answersToShow = data["answers_to_show"].AsInt();
        easyModeLevelUpTo = data["easy_mode_up_to_level"].AsInt(-1);
        // Named the wrong way round, but lessons are written for it: true takes the check boxes away.
        checkMarkDisable = data["answers_have_check_mark"].AsBool(checkMarkDisable);
        isAnswersInTitle = data["answers_in_title"].AsBool();
        sharedAnswersBackground = data["shared_answers_background"].AsBool(true);
        shuffleAnswers = data["shuffle_answers"].AsBool();
        if (!data["answers"].IsGiven())
        {
            Dbg.LogWarning("The task has no \"answers\"");
            return;
        }

        choice = data["choice"].AsText() == "single" ? Choice.Single : Choice.Multiple;
        minCorrectAnswers = data["choice_options"]["min_correct_answers"].AsInt();
        maxCorrectAnswers = data["choice_options"]["max_correct_answers"].AsInt();
        ReadView(data);
        ReadAnswers(data["answers"]);
        textBefore = data["text_before"].AsText();
        textAfter = data["text_after"].AsText();
        text = data["text"].AsText();
        allowSharingAndSaving = data["allow_sharing_and_saving"].AsBool();
        SetAnswerType();
    }

    void ReadAdditionalData(Json additional)
    {
        imageMode = additional["image_mode"].AsInt();
        isSkelMode = additional["is_skel_mode"].AsBool();
        checkMarkDisable = additional["check_mark_disable"].AsBool();
        isCustomized = additional["is_customized"].AsBool();

        var carousel = additional["carousel3d"];
        isCarousel3d = carousel.IsGiven();
        c3dHeight = carousel["height"].AsFloat();
        c3dposYPc = carousel["position_y"].AsInt();
        c3dRadiuseH = carousel["radius_h"].AsInt();
        c3dRadiuseV = carousel["radius_v"].AsInt();

        if (additional["type"].IsText)
        {
            viewStr = additional["type"].AsText();
            var screen = ScreenOf(viewStr);
            isAdditionalView = screen != null;
            view = screen ?? view;
        }
        if (additional["view"].IsText)
        {
            viewStr = additional["view"].AsText();
            if (viewStr is "snake" or "quiz")
            {
                isAdditionalView = true;
                view = viewStr == "snake" ? View.Snake : View.Quiz;
                alphabet = additional["alphabet"].AsText();
            }
        }
    }

    /// <summary>The app's own screen that such a task is, if any.</summary>
    internal static View? ScreenOf(string type) => type switch
    {
        _ when type.Contains("story_scene") => View.AudioStory,
        _ when type.Contains("music_scene") || type.Contains("music_default") => View.Music,
        _ when type.Contains("video_scene") => View.Video,
        "shop_scene" or "shop_scene_new" => View.Shop,
        "user_info" => View.UserInfo,
        "stickers_scene" => View.Stickers,
        _ => null,
    };

    void ReadView(Json data)
    {
        if (!isAdditionalView || viewStr == "") viewStr = data["view"].AsText();
        if (viewStr == "") viewStr = "default";
        var bubble = data["bubble"];
        switch (viewStr)
        {
            case "sort":
                view = View.Sort;
                isAnswersItemAlwaysCorrect = true;
                break;
            case "opposites":
                view = View.Opposites;
                bubbleText = bubble["text"].AsText();
                break;
            case "carousel" or "clouds":
                view = View.Carousel;
                bubbleText = bubble["text"].AsText();
                tailTop = bubble["tail"]["top"].AsFloat();
                break;
            case "carousel_3d":
                view = View.Carousel;
                isCarousel3d = true;
                break;
            case "toggle":
                view = View.Toggle;
                toggleControlData = new(data["toggle_texts"].AsText().Split(';'),
                    [.. data["toggle_colors"].AsText().Split(';').Select(color => ColorUtils.HexToColor(color))]);
                break;
            case "quiz":
                view = View.Quiz;
                break;
            case "image_pairs":
                view = View.ImagePairs;
                itemType = ItemType.Square;
                isFillShape = true;
                minCorrectAnswers = maxCorrectAnswers = 100;
                isAnswersItemAlwaysCorrect = true;
                pauseOnHintsPanel = true;
                break;
            case "images" or "bubble":
                if (!isAdditionalView) view = View.Images;
                bubbleText = bubble["text"].AsText();
                itemOverlaps = bubble["overlaps_by"].AsFloat();
                bubblePosition = bubble["position"].AsText();
                tailTop = bubble["tail"]["top"].AsFloat();
                tailLeft = bubble["tail"]["left"].AsFloat();
                tailOrient = bubble["tail"]["orientation"].OnlyText();
                break;
            case "drop":
                view = View.Drop;
                isAnswersItemAlwaysCorrect = true;
                imagePath = PicturePath(data["image"]["raster"]);
                itemOverlaps = data["overlap_scale"].AsFloat();
                keepAnswersOnDone = data["keep_answers_on_done"].AsBool();
                break;
            case "snake":
                view = View.Snake;
                rowNum = Math.Clamp(data["geometry_height"].AsInt(), smallestSnakeField, largestSnakeField);
                colNum = Math.Clamp(data["geometry_width"].AsInt(), smallestSnakeField, largestSnakeField);
                alphabet = data["alphabet"].OnlyText(alphabet);
                maxCorrectAnswers = 0;
                minAnswerCount = 100;
                isAnswersItemAlwaysCorrect = true;
                pauseOnHintsPanel = true;
                break;
            case "advanced" or "positioned_buttons":
                view = View.PositionedButtons;
                break;
            default:
                if (!isAdditionalView) view = View.Default;
                break;
        }
        if (data["chat"].AsBool() && IsChatOn)
        {
            viewStr = "chat";
            view = View.Chat;
        }
        if (isCarousel3d && data["carousel3d_height"].AsFloat() > 0)
        {
            c3dHeight = data["carousel3d_height"].AsFloat();
            c3dposYPc = data["carousel3d_pos_y"].AsInt();
            c3dRadiuseH = data["carousel3d_radius_x"].AsInt();
            c3dRadiuseV = data["carousel3d_radius_y"].AsInt();
        }
    }

    void ReadAnswers(Json list)
    {
        answers = list.Each(answer => new Answer(this, answer));
        allAnswersCorrect = answers.All(answer => answer.isCorrect);
        if (view == View.Toggle) minCorrectAnswers = maxCorrectAnswers = answers.Length;
        minCorrectAnswers = Math.Clamp(minCorrectAnswers, 0, answers.Length);
        maxCorrectAnswers = Math.Clamp(maxCorrectAnswers, 0, answers.Length);
        if (view is View.Music or View.AudioStory) OfferMedia();
    }

    void SetAnswerType()
    {
        if (choice == Choice.Single)
        {
            answType = AnswType.Single;
            AnswerStarsCount = 1;
            return;
        }
        if (maxCorrectAnswers == answers.Length && minCorrectAnswers < 2)
        {
            answType = AnswType.MultiAnyCorrect;
            isAnswersItemAlwaysCorrect = true;
        }
        else if (maxCorrectAnswers == minCorrectAnswers) answType = AnswType.MultiOnlyCorrect;
        else
        {
            answType = AnswType.MultyLimitCorrect;
            minCorrectAnswers = Math.Max(1, minCorrectAnswers);
        }
        minAnswerCount = minCorrectAnswers;
        AnswerStarsCount = maxCorrectAnswers;
    }

    /// <summary>Null when no answer is correct.</summary>
    public int[]? GetCorrectAnswerIds()
    {
        int[] ids = [.. answers.Where(answer => answer.isCorrect).Select(answer => answer.id)];
        return ids.Length > 0 ? ids : null;
    }

    /// <summary>The place, not the id, of the first preferred answer; -1 without one.</summary>
    public int GetPreferredAnswerId() => Array.FindIndex(answers, answer => answer.isPreferred);

    /// <summary>Some answers are meant for some languages only; the shop can ask for all the others.</summary>
    public bool IsAnswRelevantByLang(int answIdx)
    {
        bool allBut = shop_tag == "allButThisLg";
        string language = Settings.Language == "gb" ? "en" : Settings.Language;
        return answers[answIdx].lgTags is { } languages ? allBut != languages.Contains(language) : !allBut;
    }
}
