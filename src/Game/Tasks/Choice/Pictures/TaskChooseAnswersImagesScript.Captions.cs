namespace Quendrix.TaskScripts;

/// <summary>A picture that fills its cell shows its text above it while it is pressed, and long enough to read it afterwards.</summary>
public partial class TaskChooseAnswersImagesScript
{
    const float QuickFade = 0.1f, SecondsPerLetter = 0.08f, ShortestReading = 0.5f, ShownPanelDepth = -10;

    Sequence? ShowTextWithDelayCo;

    void ShowTextPanel(int idx, bool isShown)
    {
        if (answerObjects[idx].GetBelow<TextPanel>() is not { } panel) return;
        ShowTextWithDelayCo?.Stop();
        foreach (var other in Object.GetAllBelow<TextPanel>())
        {
            other.Object.KillTweens();
            other.DoFadeKill();
            other.DoFade(other == panel && isShown ? 1 : 0, QuickFade);
        }
        panel.Object.LocalPosition = new(0, (TaskUtils.GetAreaSize(answerObjects[idx]).Y + panel.Size.Y) / 2, ShownPanelDepth);
    }

    void HideTextPanel(int idx, bool isAfterReading)
    {
        if (answerObjects[idx].GetBelow<TextPanel>() is not { } panel) return;
        if (!isAfterReading) panel.DoFade(0, QuickFade);
        else if (ShowTextWithDelayCo is not { IsRunning: true })
            ShowTextWithDelayCo = StartSequence(ShowTextWithDelayIe(panel, TaskUtils.GetAreaSize(answerObjects[idx]).Y));
    }

    static IEnumerator<Wait> ShowTextWithDelayIe(TextPanel textPanel, float posY)
    {
        yield return Wait.Seconds(Math.Max(SecondsPerLetter * textPanel.QenText.text.Length, ShortestReading));
        textPanel.DoFade(0, 0.9f);
        yield return textPanel.Object.MoveLocallyTo(Axis.Y, posY, 1);
    }
}
