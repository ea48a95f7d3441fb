namespace Quendrix.Models.Results;

public class TaskChooseAnswersResult(int taskId_ = 0, int[]? answerIds_ = null) : TaskResult(taskId_)
{
    /// <summary>The chosen answers in the order of the screen; a negative id was offered and is off.</summary>
    public int[]? answerIds = answerIds_;
    /// <summary>Their places on the screen. Not stored.</summary>
    public int[]? answerInxs;
    /// <summary>Music and video: "id:pausedAt;" for each owned item. Stickers: "x:y;" for each.</summary>
    public string? answersStr;

    // The track that was playing.
    public float playTime;
    public string? playAudioPath;

    protected override void WriteResult(Json result)
    {
        result["answer_ids"] = ArrayOf(answerIds);
        if (playTime > 0) result["play_time"] = playTime;
        result["play_audio_path"] = UnlessEmpty(playAudioPath);
        result["answers_str"] = answersStr;
    }

    protected override void ReadResult(Json result)
    {
        if (taskId == 0) return;
        if (result["answer_ids"].Items.Count > 0) answerIds = result["answer_ids"].EachInt();
        playTime = result["play_time"].AsFloat();
        playAudioPath = result["play_audio_path"].AsTextIfGiven();
        if (result["answers_str"].IsText) answersStr = result["answers_str"].AsText();
    }
}
