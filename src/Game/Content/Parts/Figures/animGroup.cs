namespace Quendrix;

/// <summary>The animations that a tap on one part of a skeleton starts, in turn.</summary>
public sealed class animGroup(Json o) : TaskPart
{
    public string[] anim_names = o["animation_names"].EachText();
    public string skeleton_name = o["skeleton_name"].OnlyText();
    public string b_box_name = o["b_box_name"].OnlyText();
    public string bboxText = o[Settings.Language]["b_box_text"].AsPrepared();

    /// <summary>The next one, kept by the player.</summary>
    public int inxAnim;
}
