namespace Quendrix.Models.Tasks;

/// <summary>Things are sorted into groups.</summary>
public sealed class TaskClassify : TaskWithSkeletons
{
    public enum View { Default, Smileys }

    public View view;
    public string layout = "";
    public int rows, cols;
    public itemGroup[] itemGroups = [];
    public bool isHScroll, isVScroll, inOrderMode, cropCellBgImage;
    public TaskUtils.Anchor questionAlignment = TaskUtils.Anchor.MiddleCenter, groupNameAlignment = TaskUtils.Anchor.MiddleCenter;
    public Vec2 questionOffset, answerOffset;
    public float groupNameOffset;
    public int groupNameFontSize = 36;
    public Color groupNameFontColor = new(0.4f, 0.4f, 0.4f, 0.85f);

    public bool IsScrollMode => isHScroll || isVScroll;
    public override string ThumbnailAlias => "tn_classify";
    protected override bool HidesAnswerStars => true;
    protected override bool WantsCheckMark => AppConfig.forceFinalizingTask;
    protected override float PraiseDelay => 1.5f;

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        isAnswersItemAlwaysCorrect = true;

        var additional = o["additional_data"];
        ReadSkeletons(additional["skel"]);
        questionAlignment = additional["question_alignment"].AsText() switch
        {
            "left,top" or "center,top" or "right,top" => TaskUtils.Anchor.UpperCenter,
            "left,bottom" or "center,bottom" or "right,bottom" => TaskUtils.Anchor.LowerCenter,
            _ => TaskUtils.Anchor.MiddleCenter,
        };
        questionOffset = new(0, additional["question_v_offset"].AsFloat());
        answerOffset = new(0, additional["answer_v_offset"].AsFloat());
        cropCellBgImage = additional["crop_group_background_image"].AsBool();

        var name = additional["group_name_properties"];
        groupNameOffset = name["v_offset"].AsFloat();
        if (name["font_size"].AsInt() >= 1) groupNameFontSize = name["font_size"].AsInt();
        if (name["font_color"].AsText() is not "" and var color) groupNameFontColor = ColorUtils.GetColorFromRGBAstr(color, taskId.ToString());
        if (name["alignment"].AsText() is not "" and var alignment) groupNameAlignment = GetAlignmentFromStr(alignment);

        var data = o["data"];
        layout = data["layout"].AsText();
        (rows, cols) = layout switch { "4" => (2, 2), "3" => (3, 1), "2ns" => (2, 1), "2we" => (1, 2), "1" => (1, 1), _ => (0, 0) };
        view = data["view"].AsText() == "smileys" ? View.Smileys : View.Default;
        viewStr = view == View.Smileys ? "smileys" : "default";
        isHScroll = data["h_scroll"].AsBool();
        isVScroll = data["v_scroll"].AsBool();
        inOrderMode = data["show_in_order"].AsBool();
        if (!data["groups"].IsArray) return;
        itemGroups = data["groups"].Each(group => new itemGroup(this, group));
        AnswerStarsCount = itemGroups.Sum(group => group.items.Length);
    }
}
