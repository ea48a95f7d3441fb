namespace Quendrix.TaskScripts;

/// <summary>A card with a title and a text, where there is nothing to play. Its task is done as soon as it is shown.</summary>
public abstract class TaskPageScript : TaskScript
{
    const float CardDepth = -10, WidestCard = 620, PictureSide = 180, TitleSize = 40, TextSize = 30, SmallestText = 14;

    readonly ArrowReminder arrow = new();

    public override bool HasDemonstration => false;

    /// <param name="picturePath">A built-in picture above the title; none when empty.</param>
    protected void ShowPage(string title, string text, string picturePath = "")
    {
        BuildCard(title, text, picturePath);
        _NavigationBar?.ShowPanel(0);
        _NavigationBar?.SetVisible(true);
        _NavigationBar?.SetOnErrorMode();
        SaveWithoutPlaying(isDone: true);
        SaveLastTaskId();
        StopLoadingProcess(isPause: false);
        BackController.isBackPrevent = false;
    }

    protected override void OnFrame()
    {
        if (!_pause && !IsAnyPanelOpen && !IsQuestionSpoken) arrow.Update(isEnd: true);
    }

    void BuildCard(string title, string text, string picturePath)
    {
        float margin = 2 * padding, width = Math.Min(ScreenWidth - 2 * margin, WidestCard), bottom = -margin;
        var content = new SceneObject("Page", Object);
        if (picturePath != "") Append(QenSprite.CreateSpriteFromTexture("Picture", content, new(0, PictureSide), picturePath).Object, PictureSide);
        AppendText("Title", title, TitleSize, 0.2f * ScreenHeight);
        AppendText("Text", text, TextSize, 0.4f * ScreenHeight);

        bottom -= padding;
        TaskUtils.CreateCustomPanel(content, new(0, bottom / 2), new(width, -bottom), "panelBorder");
        content.LocalPosition = new(0, (NaviBarHeight - bottom) / 2, CardDepth);

        void AppendText(string name, string words, float size, float highest)
        {
            if (words == "") return;
            var label = UTextCreate.CreateUiTextGO(content, name);
            label.Init(new(width - 2 * margin, highest), SmallestText, size, ColorUtils.quendrixColors[QuendrixColors.TextDefault], words,
                TextAlignment.MiddleCenter, new(0.5f, 0.5f));
            label.BreakEvenly();
            Append(label.gameObj, Math.Min(label.preferredHeight, highest));
        }

        void Append(SceneObject part, float height)
        {
            part.LocalPosition = new(0, bottom - height / 2, -1);
            bottom -= height + margin;
        }
    }
}
