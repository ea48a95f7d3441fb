using Quendrix.Handlers;
using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;
using static Quendrix.TaskScripts.ChatQuestions;

namespace Quendrix.TaskScripts;

/// <summary>Going on from an earlier visit, written answers, and answers that are tapped.</summary>
public sealed partial class TaskChatScript
{
    const float QuestionDelay = 0.5f;

    /// <summary>Where nothing was asked, a single letter is no answer yet.</summary>
    const int ShortestMessage = 2;

    List<AQuestion> questions = [];
    ChooseItem[] chooseItems = [];
    Sequence? nextQuestion, testAnswers;

    /// <summary>The index of the open question.</summary>
    int answered;

    bool IsDone => currStatus == Status.Done;

    void ReadQuestions()
    {
        if (task is TaskFindWords search) questions = Parse(search.wordsDescription);
        if (task is TaskInputText talk) questions = [.. talk.questions.Select(asked => new AQuestion(asked.text, asked.keywords))];
        if (questions.Count > 0) task.AnswerStarsCount = questions.Count;
        if (task is not TaskChooseAnswers quiz) return;
        bool hasPictures = quiz.answers[0].imagePaths is [not "", ..];
        chooseItems = [.. quiz.answers.Select(answer => ItemOf(answer, hasPictures ? answer.imagePaths.FirstOrDefault("") : ""))];
    }

    static ChooseItem ItemOf(Answer answer, string imagePath)
    {
        string color = answer.itemBgColor.Split([';', ','], StringSplitOptions.RemoveEmptyEntries).FirstOrDefault("");
        string text = imagePath != "" && answer.imageTexts is [not "" and var caption, ..] ? caption : answer.text;
        return new(answer.id, text, answer.isCorrect, ColorUtils.HexToColor(color), imagePath);
    }

    /// <summary>Counts what was answered before, and posts the title and the open question anew, below all that.</summary>
    void Resume(bool wasDone)
    {
        answered = chatType == ChatType.FindWords ? MarkFoundWords(wasDone) : wasDone ? questions.Count : CountAnswered(questions, Talk);
        bool isSolved = wasDone || questions.Count > 0 && answered == questions.Count;
        chat.HideBottomArea(chatType == ChatType.FindWords);
        if (chatType == ChatType.InputText) chat.EnableStickerPanel();
        if (isSolved || answered > 0) Report(isSolved, isResultLoading: true);
        if (isSolved)
        {
            chat.ScrollToMessage(Talk.LastOrDefault()?.Id);
            return;
        }

        foreach (var message in Talk.Where(message => message.Says(task.title))) RemoveMessage(message);
        // More than one when the answers between them were deleted.
        while (Talk is [.., var last] && questions.Any(asked => last.Says(asked.question))) RemoveMessage(last);
        if (chatType == ChatType.ChooseAnswer) chat.AddChoose(chooseItems, OnChose);
        PostAsTask(task.title);
        AskOpenQuestion();
    }

    void AskOpenQuestion()
    {
        if (answered < questions.Count) PostAsTask(questions[answered].question);
    }

    void Report(bool isSolved, bool isResultLoading = false)
    {
        SelectedAnswCount = questions is [] ? 1 : answered;
        NotifyOnNewAnswerGiven(isSolved, isResultLoading);
        if (!isResultLoading) LessonResult.SaveTaskResultToLocal();
    }

    /// <summary>Every tap is answered, but a task that is done stays done.</summary>
    void OnChose(ChooseItem item)
    {
        if (!IsLoaded || IsPaused) return;
        Post(item.Text, chat.ownId, item.Picture ? DBMessage.MessageType.TaskMedia : DBMessage.MessageType.Text, item.ImagePath);
        PostAsTask(Localization.Translate(item.Correct ? "correct_answer" : "wrong_answer"));
        PlayVerdict(item.Correct);
        SetViewed();
        if (item.Correct && !IsDone) Report(isSolved: true);
        else LessonResult.SaveTaskResultToLocal();
    }

    static void PlayVerdict(bool isRight) => soundControl?.PlayNewAudioOnce(isRight ? soundControl.successClip : soundControl.failureClip);

    void OnChatConfirmButton(string messageId, string msg, ChatRoom.ConfirmMode mode)
    {
        if (mode == ChatRoom.ConfirmMode.Edit)
        {
            if (room is not null && chat.GetMessage(messageId) is { } row) DBChat.UpdateMessage(row.dbm);
        }
        else
        {
            Post(msg, chat.ownId);
            GoOnAsking();
        }
        ReportMessage(isAnswer: questions.Count > 0 || msg.Trim().Length >= ShortestMessage);
    }

    /// <summary>A smiley answers a question, as a word does.</summary>
    void OnChatSticker(string code)
    {
        Post(code, chat.ownId, DBMessage.MessageType.Sticker);
        GoOnAsking();
        ReportMessage(isAnswer: questions.Count > 0);
    }

    /// <summary>A second message before the next question has come still belongs to the last one.</summary>
    void GoOnAsking()
    {
        if (answered == questions.Count || nextQuestion is { IsRunning: true }) return;
        answered++;
        nextQuestion = After(QuestionDelay, AskOpenQuestion);
    }

    void ReportMessage(bool isAnswer)
    {
        if (IsDone || !isAnswer) LessonResult.SaveTaskResultToLocal();
        else Report(isSolved: answered == questions.Count);
    }

    public override bool AnimHelper()
    {
        if (!base.AnimHelper()) return false;
        if (chatType == ChatType.FindWords) ShowOpenWord();
        else if (chatType == ChatType.ChooseAnswer) ShowCorrectCard();
        else if (HandHelper.isInAutoTest && testAnswers is not { IsRunning: true }) testAnswers = StartSequence(WriteTestAnswers());
        return true;
    }

    void ShowCorrectCard()
    {
        var card = chat.ChooseItems[Array.FindLastIndex(chooseItems, item => item.Correct)].Object;
        chat.ScrollPanelTo(card);
        HandHelper.Instance.AnimHelper(card.Position, Vec3.Zero, Vec3.Zero, "move1(1.0);clreal(0.5)");
    }

    IEnumerator<Wait> WriteTestAnswers()
    {
        while (HandHelper.isInAutoTest && !IsDone)
        {
            OnChatConfirmButton("1", questions is [] ? "Autotest" : $"Autotest_{answered}", ChatRoom.ConfirmMode.Send);
            yield return Wait.Seconds(1.5f * QuestionDelay);
        }
    }
}
