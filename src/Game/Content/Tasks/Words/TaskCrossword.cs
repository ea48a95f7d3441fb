namespace Quendrix.Models.Tasks;

public sealed class TaskCrossword : TaskWithResult
{
    /// <summary>In cells.</summary>
    public float width, height;
    public CwData[] vcwData = [], hcwData = [];
    public bool followNsequenceNumber, isZoomMode;
    public int keybTextBgColorIndex = 7;
    public CustomKeyboard.KeybType keyboardType = CustomKeyboard.KeybType.ColoredCircle;

    public override string ThumbnailAlias => "tn_crossword";
    protected override bool HidesAnswerStars => true;
    protected override bool WantsCheckMark => AppConfig.forceFinalizingTask;
    protected override bool HasFirstLetterHint => true;

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        var data = o["data"];
        if (data["keyboard"].AsText() == "system") keyboardType = CustomKeyboard.KeybType.None;
        isZoomMode = data["zoom"].AsBool();
        keybTextBgColorIndex = data["keyb_color_idx"].AsInt(keybTextBgColorIndex);
        if (Features.HasFlag("disableCrosswordQwertyKeyb"))
        {
            keyboardType = CustomKeyboard.KeybType.None;
            isZoomMode = true;
        }
        width = data["geometry"]["width"].AsFloat();
        height = data["geometry"]["height"].AsFloat();
        followNsequenceNumber = data["follow_number"].AsBool();
        vcwData = data["words"]["vertical"].Needed("words.vertical").Each(word => new CwData(this, word));
        hcwData = data["words"]["horizontal"].Needed("words.horizontal").Each(word => new CwData(this, word));
        AnswerStarsCount = vcwData.Length + hcwData.Length;
        isAnswersItemAlwaysCorrect = true;
        NumberWords();
    }

    /// <summary>Words without a number take the smallest free ones, the vertical words first.</summary>
    void NumberWords()
    {
        CwData[] words = [.. vcwData, .. hcwData];
        var used = words.Select(word => word.number).ToHashSet();
        int next = 1;
        foreach (var word in words.Where(word => word.number == 0))
        {
            while (!used.Add(next)) next++;
            word.number = next;
        }
    }
}
