using static Quendrix.HintsPanel;

namespace Quendrix;

// Nearly every task has a panel and few children open it, so the text is laid out only when it comes into view.
public partial class BibleHintPanel
{
    const string FontSizeKey = "bibleFontSizeMul";
    const float SmallestFont = 0.62f, LargestFont = 1.5f, FontStep = 0.05f;

    /// <summary>The viewer's ground lies 51 in front of its object.</summary>
    const float ViewerPosZ = 50;

    BibleText text = new(null, null);
    TextViewer? textViewer;
    string txtForHighlight = "";
    HintProp? shownHint;
    float builtViewHeight;
    bool isViewerOutdated;

    static float FontSizeMultiplier
    {
        get
        {
            float usual = Settings.UserAge switch { <= 6 => 0.92f, <= 12 => 0.83f, _ => 0.75f };
            return Math.Clamp(Installation.Preferences.GetFloat(FontSizeKey, usual), SmallestFont, LargestFont);
        }
        set => Installation.Preferences.SetFloat(FontSizeKey, Math.Clamp(value, SmallestFont, LargestFont));
    }

    /// <summary>Fills the panel and marks the passage of the task's first Bible hint.</summary>
    public void SetBibleTexts(IReadOnlyList<BibleVerse>? bibleTexts)
    {
        string passage = currTask?.hintsProp.Find(hint => hint.name == HintButtonName.BibleHint)?.text ?? "";
        SetBibleTexts(bibleTexts, passage, BibleText.ReferenceIn(passage));
    }

    /// <param name="textForSearch">A passage to mark.</param>
    /// <param name="refForSearch">When a Bible hint of the task has this reference, its passage is marked instead.</param>
    public void SetBibleTexts(IReadOnlyList<BibleVerse>? bibleTexts, string textForSearch, string refForSearch = "")
    {
        if (!background) return;
        text = new(OpenLesson?.keyVerses, bibleTexts);
        if (currTask is null or { taskId: 0 }
            && OpenLesson is { number: > 0, biblVersesCount: > 0 } lesson && lesson.biblVersesCount != text.VerseCount)
            Dbg.LogDevWarning("Bible texts number not match source lang", "Bible texts number not match", $"{lesson.number}", true);

        shownHint = refForSearch == "" ? null : currTask?.hintsProp.FindLast(hint =>
            hint is { name: HintButtonName.BibleHint, text: not "" }
            && BibleText.Normalize(hint.bibleReference) == BibleText.Normalize(refForSearch));
        txtForHighlight = shownHint is null ? textForSearch.Trim() : BibleText.GetTextForSeach(shownHint.text);
        if (shownHint is not null) text.Include(txtForHighlight, shownHint.bibleReference);
        reading.Stop();
        isViewerOutdated = true;
        if (background.Object.Active) Fill();
    }

    void Fill()
    {
        isViewerOutdated = false;
        UpdateText();
        int marked = textViewer!.ParagraphsList.Find(paragraph => paragraph.markSelections.Count > 0)?.id ?? -1;
        int part = flags.HasFlag(Flag.PlayAllParts) ? 0 : text.PartAt(marked);
        reading.Prepare(text, OpenLesson?.audiosPath ?? "", part, shownHint?.voStart ?? 0, shownHint?.voEnd ?? 0);
    }

    void OnFontSizeChange(int direction)
    {
        FontSizeMultiplier += direction * FontStep;
        UpdateText();
    }

    /// <summary>Builds the viewer anew, at the marked passage or near the place that was being read.</summary>
    void UpdateText()
    {
        var (oldPlace, oldHeight) = textViewer ? (textViewer.ScrollPosition, textViewer.ContenSize.Y) : (0, 0);
        if (textViewer) textViewer.Object.Destroy();
        var viewerFlags = TextViewer.Flag.ConvertToSuperscript | TextViewer.Flag.DisableSelection | TextViewer.Flag.MultiSearch;
        if (Settings.Language != "zh") viewerFlags |= TextViewer.Flag.WithSpaces;
        builtViewHeight = ViewSize.Y;
        textViewer = TextViewer.Create(background!.Object, Vec3.Zero, ViewSize, text.Markup, Size.X - 8 * padding, null, new(0, 2 * padding),
            viewerFlags, FontSizeMultiplier, bgColor: new(1, 1, 1, 0), createColliders: false);
        // Double taps are meant for the background.
        textViewer.Object.Find("tr_background")!.Get<BoxCollider>()!.Enabled = false;
        textViewer.SubscribeOnBottomReached(() => achievementHandler?.UnlockAchievement(AchievementsIds.ReadBible));
        FitViewer();
        if (txtForHighlight != "") Highlight(textViewer);
        else if (oldPlace != 0) textViewer.SetScrollPos = oldPlace + 0.75f * (textViewer.ContenSize.Y - oldHeight);
        else if (PlaceOf(0) is { } first) textViewer.SetScrollPos = first;
    }

    /// <summary>The viewer hangs from an upper edge that it placed by the height that it was built with.</summary>
    void FitViewer()
    {
        if (!textViewer) return;
        textViewer.Object.LocalPosition = new(0, Size.Y / 2 - HeadHeight - builtViewHeight / 2, ViewerPosZ);
        textViewer.Resize(ViewSize);
        textViewer.SetScrollPos = textViewer.ScrollPosition;
    }

    void Highlight(TextViewer viewer)
    {
        bool isFound = viewer.Search(txtForHighlight);
        if (isFound && viewer.MissingWords == "") return;
        string problem = isFound ? $"Word not found = '{viewer.MissingWords}'" : "Not a single word not found!";
        Dbg.LogDevWarning($"Bible hint panel: {problem} taskId = {currTask?.taskId}", "NoMatchInBibleText", $"{currTask?.taskId}", true);
    }

    void ScrollToBiblePart(int partIdx)
    {
        if (PlaceOf(partIdx) is { } place) textViewer!.ScrollPosition = place;
    }

    /// <summary>The scroll position that shows a part's first words. Only the extended panel has room for the headings above them.</summary>
    float? PlaceOf(int partIdx)
    {
        if (!textViewer || partIdx < 0 || partIdx >= text.Parts.Count) return null;
        if (textViewer.ParagraphsList.ElementAtOrDefault(text.Parts[partIdx].paragraphIdx) is not { words: [var first, ..] }) return null;
        return partIdx == 0 && Extended ? 0 : -2 * padding - first.boundsList[0].Max.Y;
    }
}
