namespace Quendrix.TaskScripts;

/// <summary>The rules of the memory game: its clock, which cards are open, the run of pairs without a miss, and the reward.</summary>
public sealed class MemoryGame
{
    public enum Phases { Preparing, Playing, Won, TimedOut }

    const float PrepareSeconds = 5, TextModeFactor = 1.75f, TextModeBonus = 3.5f, SlowClock = 0.75f;
    const int RewardWithoutTimer = 10, SlowCards = 4, SlowSeconds = 4;

    readonly int[] pairOf;
    readonly bool[] isMatched;
    float timeScaler = 1;

    /// <param name="pairOf">For each card a number that it shares with its partner.</param>
    /// <param name="textMode">One card of each pair shows only the word.</param>
    public MemoryGame(int[] pairOf, int level, bool textMode, float timeScale = 1)
    {
        (this.pairOf, isMatched, TextMode, HasTimer) = (pairOf, new bool[pairOf.Length], textMode, level != 0);
        float secondsPerCard = level switch { 0 => 1000, 1 => 2.8f, _ => 2 };
        PlayTime = (secondsPerCard * pairOf.Length * timeScale + 1) * (textMode ? TextModeFactor : 1);
    }

    public Phases Phase { get; private set; }
    public bool TextMode { get; }
    public bool HasTimer { get; }
    public float PrepareTime { get; private set; } = PrepareSeconds;
    public float PlayTime { get; private set; }
    public int Multiplier { get; private set; }
    public int Reward { get; private set; }
    public int PairsFound => isMatched.Count(matched => matched) / 2;

    /// <summary>The cards that are turned in this move.</summary>
    public int? First { get; private set; }
    public int? Second { get; private set; }

    /// <summary>Two cards are open that don't belong together. The clock stands still while the child looks at them.</summary>
    public bool IsMiss => (First, Second) is (int first, int second) && pairOf[first] != pairOf[second];

    public bool IsMatched(int card) => isMatched[card];

    public int PartnerOf(int card) => Enumerable.Range(0, pairOf.Length).Last(other => other != card && pairOf[other] == pairOf[card]);

    public void Pass(float seconds)
    {
        if (Phase == Phases.Preparing && (PrepareTime -= seconds) <= 0) Phase = Phases.Playing;
        else if (Phase == Phases.Playing && !IsMiss)
        {
            if (pairOf.Length - PairsFound <= SlowCards && PlayTime <= SlowSeconds) timeScaler = SlowClock;
            PlayTime -= seconds * timeScaler;
            if (PlayTime < 0) (Phase, PlayTime, Multiplier, First, Second) = (Phases.TimedOut, 0, 0, null, null);
        }
    }

    /// <summary>False when the card can't be turned now.</summary>
    public bool Turn(int card)
    {
        if (Phase != Phases.Playing || isMatched[card] || card == First || Second is not null) return false;
        if (First is null) First = card;
        else Second = card;
        return true;
    }

    /// <summary>Ends a move of two cards. True when they are a pair.</summary>
    public bool Resolve()
    {
        if ((First, Second) is not (int first, int second)) return false;
        bool isMiss = IsMiss;
        (First, Second) = (null, null);
        if (isMiss)
        {
            Multiplier = 0;
            return false;
        }
        isMatched[first] = isMatched[second] = true;
        if (isMatched.All(matched => matched)) Win();
        else if (TextMode) PlayTime += TextModeBonus;
        else Multiplier++;
        return true;
    }

    void Win()
    {
        Phase = Phases.Won;
        PlayTime = HasTimer ? Math.Max(PlayTime, 1) : 0;
        if (TextMode) Multiplier = 1;
        Reward = HasTimer ? (int)Math.Min(Multiplier * MathF.Floor(PlayTime), Features.LargestReward) : RewardWithoutTimer;
    }
}
