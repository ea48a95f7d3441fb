namespace Quendrix.TaskScripts;

public sealed partial class TaskColorizeImageScript
{
    const string Scribble =
        "move1(0.3);down(0.3);move2(0.3);up(0.3);down(0.3);move3(0.3);up(0.3);down(0.3);move1(0.3);up(0.3);call(end)";

    Sequence? waitingForVoice;

    /// <summary>A child needs no lesson in painting: the hand shows the way on. In the automatic test it scribbles.</summary>
    public override bool AnimHelper()
    {
        if (!HandHelper.isInAutoTest)
        {
            if (!base.AnimHelper()) return false;
            _LessonNavigation?.AnimHelperToFwd(1);
        }
        else if (waitingForVoice is { IsRunning: true }) return false;
        else if (currStatus == TaskResult.Status.Done) _LessonNavigation?.AnimHelperToFwd(1.5f);
        else
        {
            var area = pages[selectedSlide].View.Bounds.Inflated(-2 * padding);
            HandHelper.Instance.AnimHelper(new(area.Left, area.Center.Y), new(area.Right, area.Top), area.Center, Scribble, false, step =>
            {
                if (step == "end" && this) waitingForVoice = StartSequence(CountScribble());
            });
        }
        return true;
    }

    IEnumerator<Wait> CountScribble()
    {
        yield return Wait.Until(() => Image.voiceoverAudioPath == "" || Settings.AccelerateTest || !voiceOverAudio.IsPlaying());
        Sheet.isWasPaint = true;
        CheckAllCorrect();
        NotifyOnNewAnswerGiven(Sheets.All(sheet => sheet.isWasPaint));
        _LessonNavigation?.AnimHelperToFwd(0);
    }
}
