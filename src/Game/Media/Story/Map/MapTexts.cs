using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>The texts of a story map that are completed letter by letter. One of them takes the keys at a time.</summary>
sealed class MapTexts
{
    static readonly Vec2 spacing = new(2, 4);

    sealed record Entry(TextByLetters Text, string Group, storyImage Image, SceneObject Picture);

    readonly List<Entry> entries = [];
    int active = -1;

    /// <summary>Called when the child has completed a text.</summary>
    public Action? Completed { get; set; }

    public bool Any => entries.Count > 0;
    public int OpenCount => entries.Count(entry => !entry.Text.isAllCorrectDef);
    public int DoneGroupCount => entries.GroupBy(entry => entry.Group).Count(group => group.All(entry => entry.Text.isAllCorrectDef));
    public string Content => string.Concat(entries.Select(entry => entry.Image.textContent));
    public string[] Results => [.. entries.Select(entry => entry.Text.CreateResultStr())];
    public TextByLetters? Active => entries.ElementAtOrDefault(active)?.Text;

    /// <summary>Each text's rectangle on the canvas.</summary>
    public IEnumerable<Rect> Areas => entries.Select(entry => Rect.FromCenter(entry.Picture.LocalPosition, entry.Text.AreaSize));

    public void Build(TaskAnimatedStory map, SceneObject[] pictures, string[]? stored)
    {
        foreach (var (image, picture) in map.storyImages.Zip(pictures))
            foreach (string mark in image.dataArr)
            {
                TaskAnimatedStory.GetSubTaskData(mark, out string kind, out string id, out string group);
                if (kind != "insert" || !id.Contains("ltrs")) continue;
                int tail = Array.FindIndex(map.storyImages, other => other.dataArr.Contains("tail_" + id));
                var text = Create(image, picture, map.fontSizeMaxPc, tail < 0 ? Vec2.Zero : pictures[tail].Position,
                    stored?.ElementAtOrDefault(entries.Count));
                entries.Add(new(text, group, image, picture));
            }
        ActivateNext();
    }

    TextByLetters Create(storyImage image, SceneObject picture, float largestFont, Vec2 tail, string? stored)
    {
        var highlight = ColorUtils.HexToColor(image.textPhHighlightHex);
        var colors = new TextByLetters.VColors(ColorUtils.HexToColor(image.textPhCorrectHex), ColorUtils.HexToColor(image.textPhIncorrectHex),
            highlight == Color.Clear ? new(0, 1, 1) : highlight, ColorUtils.HexToColor(image.textColorHex), highlight,
            ColorUtils.HexToColor(image.textBubbleColorHex));
        var (size, margin) = (image.size, colors.bubbleColor.A > 0 ? QuendrixController.padding * Vec2.One : Vec2.Zero);
        var letters = TextByLetters.GetAreaSizeByMaxFontSize(picture, image.textContent, margin, ref size, largestFont, spacing, 1,
            out string verse, out string missing, out string remaining, out var words);
        var text = TextByLetters.CreateInstance(picture, "", isScrollable: false, size, Vec2.Zero,
            colors, currIdxCb: (_, id) => Activate(id), tilePosition: tail);
        (text.VerseFormattedStr, text.id) = (verse, entries.Count);
        text.InitLettersObjs(null, isLettersAnimated: false, spacing, 1, isBlinkCursor: true, letters);
        text.resultChars = [.. stored ?? ""];
        text.PreProcessingLetterObjects(missing, remaining, words);
        text.SubscribeOnCheckAllCorrect((isComplete, isLoad, _) =>
        {
            if (!isComplete || isLoad) return;
            ActivateNext();
            Completed?.Invoke();
        });
        return text;
    }

    void ActivateNext()
    {
        int next = entries.FindIndex(entry => !entry.Text.isAllCorrectDef);
        if (next >= 0 && !entries[next].Text.selLtrObj) entries[next].Text.SelectNextLetter(-1);
        Activate(next);
    }

    void Activate(int id)
    {
        active = id;
        foreach (var entry in entries) entry.Text.EnableCursor(entry.Text.id == id);
    }

    public void Update() => entries.ForEach(entry => entry.Text.UpdateThis());
}
