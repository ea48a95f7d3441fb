namespace Quendrix;

/// <summary>Buying a card with diamonds, the result that remembers it, and the events.</summary>
public abstract partial class MediaBaseScene
{
    /// <summary>The mode of the box that offers a card. "Yes" in a box of this mode ends in <see cref="ShowFirstHelpEffect"/>.</summary>
    const string BuyMode = "PlayMusic";
    const int LongestEventName = 11;

    bool isAnalyticSend;

    /// <summary>The played card has just been bought; its price is taken after this.</summary>
    protected abstract void OnMediaAlreadyBeenPaid(MediaIcon icon);

    /// <summary>Offers a card, in place of an earlier offer.</summary>
    protected void OfferToBuy(MediaIcon icon)
    {
        MessageBox.HideAllPanel();
        icon.priceLabel.BuyDialog(BuyMode, offsetUp: 2 * padding, OnBuyCallback: () =>
        {
            if (this && played == icon) OnClickOkTaskMessageBox(BuyMode);
        });
    }

    /// <summary>
    /// Completes the purchase of the played card. Every screen gets this call when its box was answered; where others show a first help,
    /// this one sells.
    /// </summary>
    public override void ShowFirstHelpEffect(float delay)
    {
        if (isLeavingTask || played is not { isPurchased: false, priceLabel.Price: var price } icon || Scores.TotalAdditionalScores < price) return;
        ScoreFly.Show(Object.Parent, $"-{price}", icon.Object.Position.WithZ(scoreFlyPosZ), color: new(0, 1, 1));
        icon.Paid();
        PlayCounts.RefreshLastPlayTime(icon.FileKey);
        OnMediaAlreadyBeenPaid(icon);
        AllowSharing(icon);

        DiamondScorePanel.Instance.AddAdditionalScore(-price);
        Buy(NameOf(icon), price);
        SaveResult();
        SendEvent("reward", icon, new() { ["action"] = "redeem", ["cost"] = price, ["score"] = Scores.TotalAdditionalScores });
    }

    string NameOf(MediaIcon icon) => $"L{task.lesson.number}_{task.taskId}_{icon.id}";

    protected void AllowSharing(MediaIcon icon)
    {
        if (task.allowSharingAndSaving && icon is { isPurchased: true, IsDownloaded: true }) icon.CanBeShared();
    }

    /// <summary>A fetched file is kept only when it is bought. One that ships with the game proves nothing, and the default music is free.</summary>
    void LoadPurchases()
    {
        var stored = StoredNumbers.Entries((result as TaskChooseAnswersResult)?.answersStr).ToLookup(entry => entry.First, entry => entry.Second);
        bool isBuiltIn = Storage.IsBuiltInLesson(task.lesson.number);
        foreach (var icon in mediaList)
        {
            icon.isDownloded = icon.IsDownloaded;
            icon.pausedAt = Math.Max(0, StoredNumbers.Read(stored[icon.id].LastOrDefault("")));
            bool isFree = icon.priceLabel.Price == 0 || IsSameFile(icon.mediaPath, BackgrdMusicController.DEFAULT_MUSIC_PATH);
            // The languages share the diamonds, so a card is paid once for all of them.
            bool isBought = stored.Contains(icon.id) || Scores.langScoresList.Values.Any(scores => scores.HasBought(NameOf(icon)));
            if (isFree || isBought || icon.isDownloded && !isBuiltIn) icon.Paid();
            AllowSharing(icon);
        }
    }

    protected static bool IsSameFile(string path, string other) => path != "" && Storage.GetPathWoTs(path) == Storage.GetPathWoTs(other);

    public override void SaveResult()
    {
        if (!IsLoaded || !mediaList.Any(icon => icon.isPurchased)) return;
        SetViewed();
        var entries = from icon in mediaList
                      where icon.isPurchased
                      let position = PositionOf(icon)
                      select $"{icon.id}:{(position > 0 ? StoredNumbers.Write(position) : "0")};";
        // Cards of other languages are not on this screen, and stay bought.
        var others = from entry in StoredNumbers.Entries((LessonResult.GetTaskResult(task) as TaskChooseAnswersResult)?.answersStr)
                     where !mediaList.Any(icon => icon.id == entry.First)
                     select $"{entry.First}:{entry.Second};";
        var newResult = new TaskChooseAnswersResult(task.taskId) { answersStr = string.Concat(entries.Concat(others)) };
        CompleteResult(newResult);
        SaveCurrentResult(newResult);
    }

    /// <summary>The second at which a card goes on at the next visit.</summary>
    protected virtual float PositionOf(MediaIcon icon) => icon.pausedAt;

    protected virtual void CompleteResult(TaskChooseAnswersResult newResult) { }

    /// <summary>Reports a pass over the listened threshold, once for each time that the piece is played from near its start.</summary>
    /// <returns>True when it was reported now.</returns>
    protected bool ReportPlayback(MediaIcon icon, float percent)
    {
        if (percent is >= 10 and < 20) isAnalyticSend = false;
        if (isAnalyticSend || percent < AudioControlBase.ListenedThreshold) return false;
        string name = icon.TitleText.Length > LongestEventName ? icon.TitleText[..LongestEventName] + "…" : icon.TitleText;
        SendEvent("playback", icon, new() { ["name"] = name });
        return isAnalyticSend = true;
    }

    void SendEvent(string name, MediaIcon icon, Dictionary<string, object> properties)
    {
        (properties["type"], properties["item"], properties["taskID"]) = (mediaType, $"{icon.Answer.id}", task.taskId);
        Main.SendEvent(name, properties);
    }

    /// <summary>The music goes on from here on the screens that follow.</summary>
    protected static void KeepMusicTime()
    {
        if (backgroundAudio.audioSource is { } track) Settings.BackgroundAudioTime = track.time;
    }
}
