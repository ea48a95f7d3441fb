namespace Quendrix.Brivo2d;

// The state of a visit, as the task screen stores it and the next visit restores it.
public partial class MCtrl
{
    public const int FullHealth = 100;

    /// <summary>Names, each followed by ";": the friends that were used up, and the checkpoints that were reached.</summary>
    public static string resultFriendsStr = "", resultAngelStr = "";
    /// <summary>One name or none: the item that is carried, and the friend whose music plays.</summary>
    public static string resultPlayerKeyStr = "", resultMusicStr = "";
    public static int resultHealthPoints = FullHealth, resultScores;
    /// <summary>In this visit or an earlier one.</summary>
    public static bool wasGoalReached;
    /// <summary>Where the player was last; (0, 0) means nowhere.</summary>
    public static float resultPlayerXpos, resultPlayerYpos;

    /// <summary>Resets everything but the music.</summary>
    public static void ResetMiniGameRes()
    {
        resultFriendsStr = resultPlayerKeyStr = resultAngelStr = "";
        resultHealthPoints = FullHealth;
        resultScores = 0;
        wasGoalReached = false;
        resultPlayerXpos = resultPlayerYpos = 0;
    }

    protected static string[] NamesIn(string list) => list.Split(';', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Each name is listed once.</summary>
    protected static void AddName(ref string list, string name)
    {
        if (!NamesIn(list).Contains(name)) list += name + ";";
    }

    protected static void StorePlayerPosition()
    {
        if (playerChSet) (resultPlayerXpos, resultPlayerYpos) = (playerChSet.Object.LocalPosition.X, playerChSet.Object.LocalPosition.Y);
    }
}
