namespace Quendrix;

/// <summary>The stars and diamonds of one language, and which tasks have paid them.</summary>
public sealed partial class Scores
{
    int stars, diamonds;
    Sequence? saveAtEndOfFrame;

    /// <summary>A task pays its stars once for ever.</summary>
    public Receipts StarReceipts { get; } = new();

    /// <summary>A task pays its diamonds once a play: a replay removes the receipt.</summary>
    public Receipts DiamondReceipts { get; } = new();

    /// <summary>Stars. Setting saves.</summary>
    public int CurrentLangTotalScore { get => stars; set => SetTotal(ref stars, value); }

    /// <summary>Diamonds. Setting saves. They may be negative, since a price is checked against all languages together.</summary>
    public int CurrentLangTotalAdditionalScore { get => diamonds; set => SetTotal(ref diamonds, value); }

    /// <summary>For results that were paid elsewhere: on another device, or by a version without receipts.</summary>
    public void AddReceiptsForDoneTasks(LessonResult result)
    {
        foreach (var task in result.taskResults.Where(task => task.IsDone()))
        {
            StarReceipts.Add(result.lessonNo, task.taskId);
            DiamondReceipts.Add(result.lessonNo, task.taskId);
        }
    }

    /// <summary>Inside a lesson a total is saved together with the result that earned it, at the latest when the frame ends.</summary>
    void SetTotal(ref int total, int value)
    {
        if (total == value) return;
        total = value;
        if (!IsInLesson) Save();
        else if (saveAtEndOfFrame is not { IsRunning: true })
        {
            // The lesson may be closed within this frame, so the sequence belongs to something that outlives it.
            Behaviour owner = QuendrixController.mainScript ? QuendrixController.mainScript : QuendrixController._LessonScene!;
            saveAtEndOfFrame = owner.StartSequence(SaveAtEndOfFrame());
        }
    }

    IEnumerator<Wait> SaveAtEndOfFrame()
    {
        yield return Wait.EndOfFrame;
        if (held.GetValueOrDefault(language) == this) SaveWithRunningTask();
    }

    void ResetTotals()
    {
        stars = diamonds = 0;
        StarReceipts.Clear();
        DiamondReceipts.Clear();
        folder.Put(ResultFolder.TotalsFile, TotalsToJson().ToString());
        Save();
    }

    Json TotalsToJson() => new()
    {
        ["stars"] = stars,
        ["diamonds"] = diamonds,
        ["paid_stars"] = StarReceipts.ToJson(),
        ["paid_diamonds"] = DiamondReceipts.ToJson(),
    };

    void ReadTotals(Json json)
    {
        stars = json["stars"].AsInt();
        diamonds = json["diamonds"].AsInt();
        StarReceipts.Read(json["paid_stars"]);
        DiamondReceipts.Read(json["paid_diamonds"]);
    }
}
