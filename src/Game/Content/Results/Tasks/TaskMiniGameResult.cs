/*
 * Carries the mini-world's state to and from the task's stored result: four texts, health, scores
 * and the player's position. The texts are passed on as they are, without being parsed here.
 * Reading overwrites all the fields, whatever they held before.
 */
namespace Quendrix.Models.Results;

/// <summary>The saved state of the mini-world.</summary>
public sealed class TaskMiniGameResult(int taskId_ = 0) : TaskResult(taskId_)
{
    /// <summary>
    /// They start empty, but can be null after a result was read.
    /// </summary>
    public string? resultFriendsStr = "", resultPlayerKeyStr = "", resultAngelStr = "", resultMusicStr = "";
    public int resultHealthPoints, resultScores;
    /// <summary>Read back without their fractions.</summary>
    public float resultPlayerXpos, resultPlayerYpos;

    protected override void WriteResult(Json result)
    {
        // A null text adds no key here, while an empty one is written, so the two remain different
        // in the save.
        if (resultFriendsStr != null) result["res_friends"] = resultFriendsStr;
        if (resultPlayerKeyStr != null) result["res_player"] = resultPlayerKeyStr;
        if (resultAngelStr != null) result["res_angel"] = resultAngelStr;
        result["res_health"] = resultHealthPoints;
        result["res_scores"] = resultScores;
        result["res_player_xpos"] = resultPlayerXpos;
        result["res_player_ypos"] = resultPlayerYpos;
        result["res_music"] = resultMusicStr;
    }

    protected override void ReadResult(Json result)
    {
        // A stored null replaces the empty text that the field began with, so readers of these
        // fields must expect null.
        resultFriendsStr = TextOrNull(result["res_friends"]);
        resultPlayerKeyStr = TextOrNull(result["res_player"]);
        resultAngelStr = TextOrNull(result["res_angel"]);
        resultHealthPoints = result["res_health"].AsInt();
        resultScores = result["res_scores"].AsInt();
        // The position is written as a float but read as a whole number, so the player may return
        // slightly off the saved spot.
        resultPlayerXpos = result["res_player_xpos"].AsInt();
        resultPlayerYpos = result["res_player_ypos"].AsInt();
        resultMusicStr = TextOrNull(result["res_music"]);
    }
}
