using System.Globalization;
using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>One answer of a quiz; also a song, a story or a thing in the shop.</summary>
public sealed class Answer(TaskChooseAnswers? t, Json o) : TaskPart(t)
{
    public int id = o["id"].AsInt();
    public string text = o["text"].AsPrepared();
    public bool isCorrect = o["is_correct"].AsBool();
    public bool isNecessary = o["is_necessary"].AsBool();
    public bool isPreferred = o["preferred"].AsBool();
    /// <summary>What a song, a story or a film costs, in diamonds. Null: as much as its list says.</summary>
    public int? price = o["price"].AsText() != "" ? o["price"].AsInt() : null;
    public int gotoTaskId = o["goto_task_id"].AsInt(-1);
    public string imageVideoUrl = t?.lesson.FilmPath(o["video_url"].AsText()) ?? "";
    public string imageSoundPath = SoundOf(o);
    public string itemBgColor = o["bg_color"].AsText();
    public string bgImagePath = t?.PicturePath(o["bg_raster"]) ?? "";
    public Vec2 textAnchor = AnchorOf(o["text_anchor"]);
    public Vec2 imageAnchor = AnchorOf(o["image_anchor"]);
    public float skelScale = o["skel_scale"].IsNumber && o["skel_scale"].AsFloat() > 0.01f ? o["skel_scale"].AsFloat() : 1;
    /// <summary>The languages that the answer is meant for; null is for all.</summary>
    public string[]? lgTags = o["languages"].IsArray ? o["languages"].EachText() : null;

    // Either a button beside a picture of the task, or pictures of its own.
    public string buttonPosition = IsButton(t) && o["button"]["position"].AsText() != "right" ? "left" : o["button"]["position"].AsText();
    public float buttonOffset = o["button"]["offset"].AsFloat();
    public string[] imageTexts = t == null || IsButton(t) ? []
        : o["images"].IsArray ? o["images"].Each(image => image["text"].AsPrepared())
        : [o["short_text"].AsPrepared()];
    public string[] imagePaths = t == null || IsButton(t) ? []
        : o["images"].IsArray ? o["images"].Each(image => t.PicturePath(image["image"]["raster"]))
        : o["image"]["raster"].IsGiven() ? [t.PicturePath(o["image"]["raster"])] : [];
    public prSkel? storySkel = t != null && !IsButton(t) && o["skel"].IsGiven() ? new prSkel(t, o["skel"]) : null;

    /// <summary>The song has no sound of its own.</summary>
    public bool isDefaultAudio;

    public Answer() : this(null, Json.Missing) { }

    static bool IsButton(TaskChooseAnswers? t) => t?.view == TaskChooseAnswers.View.PositionedButtons;

    static readonly string voiceKey = "voiceover_" + CommonUtils.GetAudioFormatExtension(),
        soundKey = "sound_" + CommonUtils.GetAudioFormatExtension();

    static string SoundOf(Json o) => o[voiceKey].AsText() is not "" and var voice ? voice : o[soundKey].AsText();

    static Vec2 AnchorOf(Json anchor)
    {
        if (!anchor.IsGiven()) return new(-1, -1);
        var parts = anchor.AsText().Split(',');
        if (parts.Length < 2) throw new FormatException($"An anchor is \"x,y\", not \"{anchor.AsText()}\"");
        return new(Number(parts[0]), Number(parts[1]));

        static float Number(string s) => float.TryParse(s, CultureInfo.InvariantCulture, out float number) ? number : 0;
    }
}
