namespace Quendrix.Models.Tasks;

/// <summary>Pictures, texts and skeletons that move while a story is told. Some of the app's own screens are such stories.</summary>
public class TaskAnimatedStory : TaskWithSkeletons
{
    public enum View
    {
        AnimStory, ShareScene, RateScene, NotifyScene, EncourageScene, PaperScene, AchievementsScene, LabScene,
        TaskMap, PartnerDonateScene
    }

    static readonly Dictionary<string, View> screens = new()
    {
        ["share_scene"] = View.ShareScene,
        ["rate_scene"] = View.RateScene,
        ["notify_scene"] = View.NotifyScene,
        ["paper_scene"] = View.PaperScene,
        ["achievements_scene"] = View.AchievementsScene,
        ["lab_scene"] = View.LabScene,
        ["partner_donate_scene"] = View.PartnerDonateScene,
    };

    public View view;
    public Vec2 bg_size;
    public Vec3 bg_position;
    public storyImage[] storyImages = [];
    public storyFrame[] FramesData = [];
    public storyEvent[] storyEvents = [];
    public stPause[] storyPauses = [];
    public bool autoplay, allowBgMusic, pauseAtFrameEnds;
    /// <summary>There is no voice; the story lasts so many seconds.</summary>
    public bool isSilenceAudio;
    public float silenceDuration;

    /// <summary>For the id of a moving picture its skeleton's place, and for the id of a visibility its picture's.</summary>
    public Dictionary<string, int> animationsIdMap = [], visibylityIdMap = [];

    public bool isWizard, isHeaderArea = true, isProgressArea = true, isCrystalOnProgress = true, isSetDoneOnEndCamera = true;
    public bool isShowNaviPanelAlways, isSingleAnswer = true;
    /// <summary>In percent.</summary>
    public float fontSizeMaxPc = 10;

    /// <summary>Kept by the story player.</summary>
    public int ccBtnPushCount, clickablePoints, clickedPointsCount, clicksTotalCount;
    public float clickAnimTime;

    public override string ThumbnailAlias => viewStr == "map" ? "tn_map" : "tn_anim_story";
    protected override bool WantsCheckMark => TaskTypeView == "animated_story_map" || base.WantsCheckMark;

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        var data = o["data"];
        viewStr = data["view"].AsText() is not "" and var name ? name : "anim_story";
        if (viewStr == "map")
        {
            view = View.TaskMap;
            if (data["max_font_size"].AsFloat() > 0) fontSizeMaxPc = data["max_font_size"].AsFloat();
        }
        if (o["additional_data"].IsObject) ReadAdditionalData(o["additional_data"]);
        if (!data.IsGiven()) return;

        bg_size = data["background_canvas"]["size"].AsSize();
        bg_position = new(0, 0, data["background_canvas"]["position"]["z"].AsFloat());
        storyEvents = data["event_handlers"].Each(rule => new storyEvent(this, rule));
        storyPauses = data["pauses"].Each(pause => new stPause(pause));
        storyImages = data["images"].Needed("images").Each(image => new storyImage(this, image));
        MapMovingImages();
        FramesData = data["frames"].Each(frame => new storyFrame(frame));
        autoplay = data["autoplay"].AsBool();
        isAllowBgMusic = allowBgMusic = data["allow_bg_music"].AsBool();
        pauseAtFrameEnds = data["pause_at_frame_ends"].AsBool();
        isSilenceAudio = data["vo_silence"].AsBool();
        silenceDuration = data["vo_duration"].AsFloat();
        foreach (var image in storyImages) image.dataArr = image.data.Split(';', StringSplitOptions.RemoveEmptyEntries);
        if (view == View.TaskMap) ReadMapMarks();
    }

    void ReadAdditionalData(Json additional)
    {
        tailTop = additional["bubble_tail"]["top"].AsFloat();
        tailLeft = additional["bubble_tail"]["left"].AsFloat();
        tailOrient = additional["bubble_tail"]["orientation"].OnlyText();
        needsResolve = false;
        AnswerStarsCount = 0;
        if (!additional["type"].Exists) return;

        viewStr = additional["type"].AsText();
        if (screens.TryGetValue(viewStr, out var screen)) view = screen;
        else if (viewStr == EncourageData.TaskTypeName) view = View.EncourageScene;
        else if (viewStr is "skel" or "wizard")
        {
            isWizard = viewStr == "wizard";
            ReadSkeletons(additional["skel"], "frames");
        }
        else if (viewStr != "encourage_scene")
            Dbg.LogDevWarning("Unknown scene type. typeObj.Value = " + viewStr, "unknownSysScene", viewStr);
    }

    void MapMovingImages()
    {
        for (int i = 0; i < storyImages.Length; i++)
        {
            var image = storyImages[i];
            if (image.storySkel == null) continue;
            if (image.id == "") Dbg.LogWarning("Story image ID is NULL, not adding it to the animations map.");
            else if (!animationsIdMap.TryAdd(image.id, animationsIdMap.Count))
                Dbg.LogWarning($"Key {image.id} already exists in animations IDs map.");
            foreach (var visibility in image.objVisibilites)
                if (!visibylityIdMap.TryAdd(visibility.id, i)) throw new FormatException($"Two visibilities have the id \"{visibility.id}\"");
        }
    }

    /// <summary>On a map, marks tell which pictures are answers and which come later.</summary>
    void ReadMapMarks()
    {
        isProgressArea = false;
        isShowNaviPanelAlways = true;
        isAllowBgMusic = true;
        int answerMarks = 0;
        foreach (var image in storyImages)
            foreach (string mark in image.dataArr)
                if (mark.Contains("insert_")) image.isVisible = false;
                else if (mark.Contains("answ")) answerMarks++;
        isSingleAnswer = answerMarks < 2;
        isAnswersItemAlwaysCorrect = answerMarks == 0;
        if (answerMarks > 0) minAnswerCount = 1;
        AnswerStarsCount = 1;
    }

    /// <summary>"answ_12_3" is the task 12 of the group 3.</summary>
    public static void GetSubTaskData(string? data, out string subTaskType, out string stId, out string stGroupId)
    {
        var parts = (data ?? "").Split('_', StringSplitOptions.RemoveEmptyEntries);
        subTaskType = parts.Length > 0 ? parts[0] : "";
        stId = parts.Length > 1 ? parts[1] : "";
        stGroupId = parts.Length > 2 ? parts[2] : "0";
    }

    /// <summary>The story waits at a moment of its voice-over. Times are seconds.</summary>
    public sealed class stPause(Json o)
    {
        public string id = o["id"].AsText();
        public float ts = o["ts"].AsFloat();
        public float timeout = o["timeout"].AsFloat();
    }
}
