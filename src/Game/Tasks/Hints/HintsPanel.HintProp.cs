namespace Quendrix;

public partial class HintsPanel
{
    public enum HintButtonName { HelpText, HelpHand, FirstLetter, BibleHint, FriendHelp }

    /// <summary>One hint that a task offers.</summary>
    public sealed class HintProp
    {
        public HintButtonName name;
        /// <summary>In diamonds.</summary>
        public int score;
        /// <summary>Seconds until the hint can be taken again.</summary>
        public int timer;
        public string text = "", bibleReference = "";
        public bool isDisable;
        /// <summary>The hint says how the game works, and another one helps to solve it.</summary>
        public bool isHowTo;
        /// <summary>The seconds of the verse's reading that belong to a Bible hint.</summary>
        public float voStart, voEnd;
    }
}
