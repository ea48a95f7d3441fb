namespace Quendrix;

/// <summary>Title and voice tell what to do next, and the hand shows how a sticker gets into the picture.</summary>
public sealed partial class StickersScene
{
    const string Fill = "FillAlbum", Win = "WinSticker", WinWithGame = "WinStickerWithGame";

    /// <summary>Where the hand carries the sticker, in the screen's height above the middle.</summary>
    const float Shown = 0.12f;

    Rect tray;
    Sequence? tellingHowToWin;

    bool IsInTray(int sticker) => tray.Contains(page.Places[sticker]);
    IEnumerable<int> Earned => Enumerable.Range(0, answers.Count).Where(i => isEarned[i]);

    /// <summary>The key of the text, and in "[album]…" of its recording. Empty when all stickers are in the picture: it is then called by its name.</summary>
    string Invitation => Earned.Any(IsInTray) ? Fill : isShown.Zip(isEarned).Contains((true, false)) ? HowToWin : "";

    static string HowToWin => AppConfig.isBonusTasks ? WinWithGame : Win;

    void ShowInvitation()
    {
        string text = Invitation == "" ? task.title : Localization.Translate(Invitation);
        if (titleBubbleScript && titleBubbleScript.GetTitleText != text) titleBubbleScript.BubbleAllUpdate(text, "", bubleAreaSize);
    }

    /// <summary>For a child who taps a grey sticker. Who taps on hears it to its end.</summary>
    void TellHowToWin()
    {
        if (tellingHowToWin is not { IsRunning: true }) tellingHowToWin = StartSequence(Say(HowToWin));
    }

    static IEnumerator<Wait> Say(string text) => EncourageData.PlayNextEncourageIe("[album]" + text);

    IEnumerator<Wait> Invite(string invitation)
    {
        yield return Wait.For(Say(invitation));
        if (invitation != Fill || _pause || held is not null || !Earned.All(IsInTray)) yield break;
        HandHelper.IsTaskHelper = true;
        HandHelper.Instance.Show(HandStart, Rotation.None);
        HandHelper.Instance.ShowDrag(answerObjects[Earned.First()].Position, new(0, Shown * ScreenHeight, 0));
    }

    /// <summary>A sticker is in the picture: the hand shows the next one, or the way out when the tray has no more.</summary>
    IEnumerator<Wait> PraiseAndGoOn()
    {
        yield return Wait.For(EncourageData.Praise());
        if (_pause || held is not null || HandHelper.isAnimation || InputS.IsTouched) yield break;
        var next = Earned.Where(IsInTray).Select(i => answerObjects[i]).FirstOrDefault(wayOut.Object);
        HandHelper.PointAt(next);
    }

    /// <summary>A touch ends the show: the sticker that the hand was carrying goes back to its place.</summary>
    protected override void OnInterruptHelper()
    {
        if (held is not { } carried) return;
        page.Places[carried.Index] = heldFrom;
        Drop(carried.Index);
    }
}
