namespace Quendrix;

/// <summary>What the game offers on its own account.</summary>
public enum Offer
{
    None,
    // Three forms of the screen about lessons on paper: for who has just begun, after a whole section, and for who likes it here.
    PaperMagnet, PaperCongratulation, PaperInvitation,
    Reminders, Rating, Sharing,
}
