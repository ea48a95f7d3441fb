using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>What a child can do after the last task of a lesson: finish it, win its sticker, put that into the album, play an extra game.</summary>
sealed class NextStep
{
    readonly Lesson lesson;

    /// <summary>The first task that keeps the lesson from being done.</summary>
    public Task? OpenTask { get; }

    /// <summary>The edition's extra games.</summary>
    public Task[] Games { get; }

    public LessonSticker? Sticker { get; }
    public bool IsStickerWon { get; }

    /// <summary>The child sees it in colour for the first time.</summary>
    public bool IsStickerNew { get; }

    public NextStep(Lesson lesson)
    {
        this.lesson = lesson;
        Games = AppConfig.isBonusTasks ? [.. lesson.tasks!.Where(task => task.isBouns)] : [];
        if (LessonResult.currentLessonResult is not { } result) return;
        bool isDebug = Settings.HasFlag(Settings.DebugStickers);
        OpenTask = isDebug ? null : result.FirstOpenTask;
        Sticker = LessonSticker.Of(lesson);
        if (OpenTask is not null || Sticker is null) return;
        IsStickerWon = isDebug || result.keepsSticker || Games is [] || Games.Any(IsDone);
        IsStickerNew = IsStickerWon && !result.keepsSticker && (isDebug || !result.isStickersViewed);
    }

    public static bool IsDone(Task task) => LessonResult.GetTaskResult(task)?.IsDone() == true;

    /// <summary>The extra game to play next: one that a child who can't read can play, where there is one.</summary>
    public Task? NextGame => Games.Where(task => !IsDone(task)).OrderBy(task => task.needsReading).FirstOrDefault(MayInvite);

    /// <summary>Only an extra game is missing.</summary>
    public bool IsStickerToWin => OpenTask is null && Sticker is not null && !IsStickerWon;

    /// <summary>Games that need reading are offered only for the sake of the sticker.</summary>
    bool MayInvite(Task task) => !task.needsReading || IsStickerToWin;

    public string Title => Localization.Translate(OpenTask is not null ? "LessonNotFinished" : IsStickerNew ? "You got a sticker!"
        : IsStickerToWin ? "OneMoreGame" : Games is [] ? "LessonFinished" : "WhatToDoNow");

    /// <summary>The key of the recording that says what to tap.</summary>
    public string Voice => OpenTask is not null ? lesson.quizMode ? "[what-now]question" : "[what-now]open"
        : IsStickerNew ? "[sticker]album"
        : IsStickerToWin ? "[what-now]sticker"
        : Games is [] ? "[what-now]home" : "[what-now]game";

    /// <summary>Notes what the album and the next visit have to know.</summary>
    public void Store()
    {
        if (LessonResult.currentLessonResult is not { } result) return;
        bool isGameDone = result.isBonusTaskDone || Games.Any(IsDone) || Settings.HasFlag(Settings.DebugStickers);
        if (!IsStickerNew && isGameDone == result.isBonusTaskDone) return;
        (result.isBonusTaskDone, result.isStickersViewed) = (isGameDone, result.isStickersViewed || IsStickerNew);
        result.SaveToLocal();
    }
}
