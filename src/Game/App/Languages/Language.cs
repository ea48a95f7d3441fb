namespace Quendrix;

/// <summary>One language that the game speaks.</summary>
public class Language(string fullCode, string shortCode, string localizedName, string flagFileName, string fullNameEnglish,
    Language.Availability availability)
{
    [Flags]
    public enum Availability { Normal = 1, Dev = 2, Total = Normal | Dev }

    /// <summary>What a language still lacks.</summary>
    public enum NeedVolunteers { None, Voiceover, Translation, All }

    public NeedVolunteers needVolunteers;
    public int id;

    public string shortCode { get; } = shortCode;
    public string fullCode { get; } = fullCode;
    /// <summary>The language's name in itself.</summary>
    public string localizedName { get; } = localizedName;
    public string flagFileName { get; } = flagFileName;
    public string fullNameEnglish { get; } = fullNameEnglish;
    public Availability Visibility { get; } = availability;

    public bool IsAvailableFor(Availability availability) => (Visibility & availability) == availability;
}
