/*
 * Keeps the text viewer in step with the voice-over. PrepareVoice matches the timed words to the
 * shown ones once, after the viewer exists; the button then only starts, pauses or resumes the
 * sound. FollowVoice runs each frame and works out for itself when playback begins or stops,
 * taking a non-null hiddenMarks as the sign that listening is under way. In between,
 * HighlightTimestampWord moves the lit trail and scrolls after it.
 */
namespace Quendrix.TaskScripts;

/// <summary>While the text is read aloud, a short trail of lit words follows the voice and the reader's own marks are hidden.</summary>
public sealed partial class TaskTextReaderScript
{
    const float VoiceButtonSide = 64, VoiceButtonDepth = -100;

    /// <summary>A word lights up this long before it is heard.</summary>
    const float LeadSeconds = 0.1f;

    Color timestampsHighlightColor = Color.Parse("FFFF86");
    SpokenWords spoken = null!;
    ButtonS_UI voBtn = null!;
    (int Paragraph, int First, int Last)? trail;
    /// <summary>
    /// Y of the line last scrolled to, so that the view moves only when the voice reaches another
    /// line.
    /// </summary>
    float followedLine;
    /// <summary>Null until the voice has read to the end.</summary>
    ArrowReminder? arrow;
    bool isBtnTimerSetted;

    void PrepareVoice()
    {
        var stamps = task.voiceoverTsDatas
            .Select(said => new VOTimeStamp(TextViewer.TypographTextProc(said.word), said.startTime, said.endTime));
        spoken = new(stamps, [.. WordsInReadingOrder()]);
        var place = new Vec3(0, NaviBarTopYPos + padding + VoiceButtonSide / 2, VoiceButtonDepth);
        voBtn = ButtonS_UI.CreateButtonS(Object, place, ButtonTypes.Play, new(VoiceButtonSide, VoiceButtonSide), ButtonColors.Red)
            .Named("VoiceButton", OnVOBtnClick);
    }

    /// <summary>Headings are read aloud too. Without their words the search would take later ones of the text for them.</summary>
    IEnumerable<ParagraphWords> WordsInReadingOrder()
    {
        // The id becomes pIdx, which HighlightTimestampWord uses as an index into ParagraphsList;
        // endIdx is inclusive, hence the + 1.
        var paragraphs = textViewer.ParagraphsList.Select(paragraph => (paragraph.obj, Words: paragraph.words.Select((word, i) =>
            new ParagraphWords(paragraph.id, paragraph.text[word.startIdx..(word.endIdx + 1)], i))));
        var headings = textViewer.HeadersList.Select(heading =>
            (obj: heading.gameObj, Words: heading.GetParsedText().Split().Select(word => new ParagraphWords(-1, word, 0))));
        // Y grows upwards, so descending order runs from top to bottom; SpokenWords needs this
        // because it only searches forwards.
        return paragraphs.Concat(headings).OrderByDescending(part => part.obj.LocalPosition.Y).SelectMany(part => part.Words);
    }

    void OnVOBtnClick()
    {
        if (voiceOverAudio.audioSource is not { } voice) return;
        if (voice.isPlaying) voiceOverAudio.PauseAudio();
        else if (voice.isPausing) voiceOverAudio.UnPauseAudio();
        else
        {
            voice.time = 0;
            StartSequence(PlayTaskVoiceoverIe());
        }
    }

    /// <summary>
    /// A pause counts as a stop too: the marks come back and the task is set to viewed. A voice
    /// that is neither playing nor pausing has ended, which makes the task done.
    /// </summary>
    void FollowVoice()
    {
        var voice = voiceOverAudio.audioSource;
        bool isListening = hiddenMarks is not null;
        if (voice is { isPlaying: true })
        {
            if (!isListening) BeginListening(voice.duration);
            HighlightTimestampWord(voice.time + LeadSeconds);
        }
        else if (isListening) EndListening(hasEnded: voice is { isPausing: false });
        if (!IsAnyPanelOpen) arrow?.Update(isEnd: true);
    }

    void BeginListening(float duration)
    {
        (hiddenMarks, arrow) = (Marks, null);
        // Marks reads the viewer's selection, so it has to be copied before this wipes it.
        ClearAllMarks();
        textViewer.Flags |= TextViewer.Flag.DisableSelection;
        voBtn.ButtonType = ButtonTypes.Pause;
        // Resuming after a pause comes through here again; isBtnTimerSetted keeps the timer from
        // starting over.
        if (!AppConfig.DisableFwdBtnUntilDoneSlideShow || isBtnTimerSetted || currStatusFromResult == TaskResult.Status.Done) return;
        frwButtonTScript?.SetCircleTimer((int)duration);
        isBtnTimerSetted = true;
    }

    void EndListening(bool hasEnded)
    {
        ClearAllMarks();
        ShowMarks(hiddenMarks!);
        hiddenMarks = null;
        textViewer.Flags &= ~TextViewer.Flag.DisableSelection;
        voBtn.ButtonType = ButtonTypes.Play;
        if (hasEnded)
        {
            SetDone();
            arrow = new();
        }
        else SetViewed();
        if (Settings.isAutoTest) _LessonNavigation?.AnimHelperToFwd(1);
    }

    void ClearAllMarks()
    {
        foreach (var paragraph in textViewer.ParagraphsList) textViewer.ClearParapgraphSelection(paragraph, tmp: false);
        (trail, followedLine) = (null, 0);
    }

    void HighlightTimestampWord(float time)
    {
        var now = spoken.TrailAt(time);
        if (now == trail) return;
        if (trail is { } before) textViewer.ClearParapgraphMarks(textViewer.ParagraphsList[before.Paragraph]);
        trail = now;
        if (now is not var (index, first, last)) return;

        var paragraph = textViewer.ParagraphsList[index];
        textViewer.SelectWords(paragraph, first, last, tmp: true, timestampsHighlightColor);
        float line = paragraph.words[last].boundsList[0].Center.Y;
        // Lines further down have a lower Y, so this centres the line: at -900 in a view 600 high
        // the position becomes 900 - 300 = 600.
        if (line != followedLine) textViewer.ScrollPosition = -line - textViewer.ViewSize.Y / 2;
        followedLine = line;
    }
}
