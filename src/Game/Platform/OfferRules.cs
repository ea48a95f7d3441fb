namespace Quendrix;

/// <summary>Which offer suits a family now: seldom, never the same one too often, and nothing that it has answered already.</summary>
public sealed record OfferRules
{
    /// <summary>In percent of the lessons of each group, and of all.</summary>
    public float Intro { get; init; }
    public float Christmas { get; init; }
    public float Easter { get; init; }
    public float Regular { get; init; }
    public float Total { get; init; }

    // How often each form of the paper screen was shown.
    public int Magnets { get; init; }
    public int Congratulations { get; init; }
    public int Invitations { get; init; }
    /// <summary>"Ask me later".</summary>
    public bool IsPostponed { get; init; }
    /// <summary>A parent wrote to us: nothing is left to invite to.</summary>
    public bool HasWritten { get; init; }

    // Screens that can open at all.
    public bool HasPaper { get; init; } = true;
    public bool HasReminders { get; init; } = true;
    public bool HasRating { get; init; } = true;
    public bool HasSharing { get; init; } = true;

    public int TasksFinished { get; init; }
    /// <summary>A time was chosen, or it was declined.</summary>
    public bool IsTimeChosen { get; init; }
    public int RemindersAsked { get; init; }
    public int RatingShown { get; init; }
    public int RatingTaken { get; init; }
    public int SharingShown { get; init; }
    public int SharingTaken { get; init; }

    public Offer Paper()
    {
        if (!HasPaper) return Offer.None;
        if (Magnets == 0 && Intro <= 99 && Total > 0) return Offer.PaperMagnet;
        if (Congratulations == 0 && Math.Max(Intro, Math.Max(Christmas, Easter)) > 99) return Offer.PaperCongratulation;
        return !HasWritten && IsInvited ? Offer.PaperInvitation : Offer.None;
    }

    /// <summary>Each time the child must have come further, and less far after "later".</summary>
    bool IsInvited =>
        Invitations == 0 && (Regular > 67 || Total > 50)
        || Invitations <= 1 && IsPostponed && (Regular > 77 || Total > 70)
        || Invitations <= 2 && IsPostponed && (Regular > 93 || Total > 75)
        || Invitations <= 3 && (Regular > 98 || Total > 80)
        || Invitations <= 4 && Total > 99.9f;

    /// <summary>There is a question left that the family has not answered for good.</summary>
    public bool IsSomethingLeft =>
        HasRating && RatingTaken == 0 || HasSharing && SharingTaken < 3 || HasReminders && RemindersAsked <= 1 && !IsTimeChosen;

    public Offer Question()
    {
        if (HasReminders && RemindersAsked == 0 && !IsTimeChosen) return Offer.Reminders;
        if (HasRating && (TasksFinished > 5 && RatingShown == 0 || TasksFinished > 50 && RatingShown <= 1 && RatingTaken == 0)) return Offer.Rating;
        bool isSharing = TasksFinished > 15 && SharingShown == 0
            || TasksFinished > 35 && SharingShown <= 1 && SharingTaken == 0
            || TasksFinished > 70 && SharingShown <= 1
            || TasksFinished > 120 && SharingShown <= 2 && SharingTaken <= 1;
        return HasSharing && isSharing ? Offer.Sharing : Offer.None;
    }
}
