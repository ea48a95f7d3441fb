using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>A picture, a text or a skeleton on the canvas of a story.</summary>
public sealed class storyImage : TaskPart
{
    public string id = "", key = "", imagePath = "", animName = "", textContent = "";
    public Vec2 size;
    public Vec3 position;
    public prSkel? storySkel;
    public objVisibility[] objVisibilites = [];

    /// <summary>The bounding box that the picture follows, and the skeletons that own the box and the animation.</summary>
    public string bboxName = "";
    public int bboxSkelId = -1, animSkelId = -1;

    public string textColorHex = "#000000ff", textPhCorrectHex = "#ffffff55", textPhIncorrectHex = "#777777dd";
    public string textPhHighlightHex = "#00000000", textBubbleColorHex = "#ffffff00";
    public bool textInput, isClickable, isDraggable;

    /// <summary>Marks of a story map, as "answ_12_3;insert_2", and in an array.</summary>
    public string data = "";
    public string[] dataArr = [];

    /// <summary>Of a picture that is an answer: "answ_c" for a right one.</summary>
    public string? AnswerMark => Array.Find(dataArr, mark => mark.StartsWith("answ", StringComparison.Ordinal));

    /// <summary>Kept by the story player.</summary>
    public bool isVisible = true, isSelected;

    public storyImage() { }

    public storyImage(Task t, Json o) : base(t)
    {
        id = o["id"].AsText();
        key = o["key"].AsText();
        data = o["data"].AsText();
        size = o["size"].AsSize();
        position = o["position"].AsPoint();
        isClickable = o["clickable"].AsBool();
        isDraggable = o["draggable"].AsBool();
        objVisibilites = o["visibilities"].Each(v => new objVisibility(v));
        imagePath = t.PicturePath(o["image"]["raster"]);

        // Of two keys for the same thing the later one wins.
        var text = o["text"];
        textContent = text["content"].OnlyPrepared();
        textColorHex = text["color"].OnlyText(textColorHex);
        textPhCorrectHex = text["ph_correct_color"].OnlyText(text["bg_color"].OnlyText(textPhCorrectHex));
        textPhIncorrectHex = text["ph_incorrect_color"].OnlyText(textPhIncorrectHex);
        textPhHighlightHex = text["ph_highlight_color"].OnlyText(textPhHighlightHex);
        textBubbleColorHex = text["bubble_color"].OnlyText(text["effect_color"].OnlyText(textBubbleColorHex));
        textInput = text["input"].IsBool && text["input"].AsBool();

        bboxName = o["bb"]["name"].OnlyText(o["position"]["bounding_box"].OnlyText());
        if (o["position"]["skel_id"].IsGiven()) bboxSkelId = o["position"]["skel_id"].AsInt();
        if (o["bb"]["skel_id"].IsNumber) bboxSkelId = o["bb"]["skel_id"].AsInt();
        animSkelId = o["anim_skel_id"].IsNumber ? o["anim_skel_id"].AsInt() : -1;
        if (animSkelId < 0) animSkelId = bboxSkelId;
        animName = o["anim_name"].OnlyText();
        if (animName == "" && bboxName.Contains('_')) animName = bboxName[..bboxName.IndexOf('_')];

        var skel = o["image"]["skel"];
        if (skel.IsGiven()) storySkel = ReadSkel(t, skel, o["image"]["skel_timestamps"]);
    }

    prSkel? ReadSkel(Task t, Json skel, Json timestamps)
    {
        int skelId = skel["id"].AsInt();
        if (timestamps.IsGiven()) return new prSkel(t, skel, timestamps) { id = skelId, imageSize = size };
        if (t.lesson is { published: true } lesson)
            Dbg.LogWarning($"Skel id={skelId} not animated, remove it from T{t.taskId} L{lesson.number}?!");
        return null;
    }
}
