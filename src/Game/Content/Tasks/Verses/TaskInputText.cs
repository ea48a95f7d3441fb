namespace Quendrix.Models.Tasks;

/// <summary>The child writes something; or answers questions in a chat.</summary>
public sealed class TaskInputText : TaskWithResult
{
    public Color headerBgColor, headerTextColor, inputBgColor, inputTextColor;
    public InputTextQuestion[] questions = [];

    public override string ThumbnailAlias => viewStr.Contains("chat") ? "tn_chat" : "tn_input";
    protected override bool WantsCheckMark => AppConfig.forceFinalizingTask;
    protected override float PraiseDelay => 1.5f;
    protected override bool HasHand => false;

    public override void UpdateFromJson(Json o)
    {
        isShowHandHelper = false;
        base.UpdateFromJson(o);
        var data = o["data"];
        if (data["areas"].IsArray) areas = data["areas"].Each(ReadArea);
        if (!data["chat"].AsBool() || !IsChatOn) return;
        viewStr = "chat";
        isAnswersItemAlwaysCorrect = true;
        questions = [.. data["questions"].Each(question => new InputTextQuestion(question)).OrderBy(question => question.id)];
    }

    Area ReadArea(Json o)
    {
        var area = new Area { name = o["name"].AsText(), rect = new Rect(0, 0, 0, o["height"].AsFloat()) };
        Color background = ColorOf("bg_color"), font = ColorOf("font_color");
        if (area.name == "bubble") (headerBgColor, headerTextColor) = (background, font);
        if (area.name == "work")
        {
            (inputBgColor, inputTextColor) = (background, font);
            area.bgColor = background;
            area.itemsBgColor = ColorOf("items_bg_color");
        }
        return area;

        Color ColorOf(string key) => ColorUtils.GetColorFromRGBAstr(o[key].AsText(), taskId.ToString());
    }

    public sealed class InputTextQuestion(Json o)
    {
        public int id = o["id"].AsInt();
        public string text = o["text"].AsText();
        public string keywords = o["keywords"].AsText();
    }
}
