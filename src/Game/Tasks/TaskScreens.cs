/*
 * Picks the screen that plays a lesson task from an ordered table of rows, each with an object
 * name, a test and a factory. Create takes the first row whose test passes, or the error row, and
 * hangs a new screen below the given parent; HasScreen runs the same search without building
 * anything. For makes a row out of a model type and a screen type, and Chat builds on it for the
 * chat screen. The table is filled once, but its delegates run later: tests during each search,
 * factories only for the chosen row.
 */
using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;
using Choose = Quendrix.Models.Tasks.TaskChooseAnswers.View;

namespace Quendrix;

/// <summary>Which screen shows which task. A new view adds a row; a task without one gets the error screen.</summary>
public static class TaskScreens
{
    /// <summary>The first row that fits is taken: a row without a condition goes below the other rows of its model.</summary>
    static readonly Row[] rows =
    [
        // Quizzes
        For<TaskChooseAnswers, TaskChooseAnswersDefaultScript>("TaskChooseAnswers",
            task => task.view is Choose.Default or Choose.Bubble or Choose.Quiz),
        For<TaskChooseAnswers, TaskChooseAnswersImagesScript>("TaskChooseAnswers", task => task.view == Choose.Images),
        For<TaskChooseAnswers, TaskChooseAnswersToggleScript>("TaskChooseAnswers", task => task.view == Choose.Toggle),
        For<TaskChooseAnswers, TaskChooseAnswersOppositScript>("TaskChooseAnswers", task => task.view == Choose.Opposites),
        For<TaskChooseAnswers, TaskSortScript>("TaskChooseAnswers", task => task.view == Choose.Sort),
        For<TaskChooseAnswers, TaskChooseAnswersPositionedButtonsScript>("TaskChooseAnswers", task => task.view == Choose.PositionedButtons),
        For<TaskChooseAnswers, TaskChooseAnswersDropScript>("TaskChooseAnswers", task => task.view == Choose.Drop),
        For<TaskChooseAnswers, TaskChooseAnswersImagePairsScript>("TaskChooseAnswers", task => task.view == Choose.ImagePairs),
        For<TaskChooseAnswers, TaskChooseAnswersCarouselScript>("TaskChooseAnswers", task => task.view == Choose.Carousel),
        For<TaskSort, TaskSortScript>("TaskSort"),

        // Sorting, matching and games
        For<TaskMatch, TaskMatchStickersScript>("TaskMatch", task => task.view is "stickers" or "puzzle" or "images"),
        For<TaskClassify, TaskClassifyChooseScript>("TaskClassifyChoose", task => task.view == TaskClassify.View.Smileys),
        For<TaskClassify, TaskClassifyScript>("TaskClassify"),
        For<TaskChooseAnswers, TaskSnakeScript>("TaskChooseAnswers", task => task.view == Choose.Snake),

        // Words and letters
        For<TaskCrossword, TaskCrosswordScript>("TaskCrossword"),
        For<TaskFindWords, TaskRevealTextScript>("TaskRevealText", task => task.view == TaskFindWords.View.RevealText),
        For<TaskFindWords, TaskFindWordsScript>("TaskFindWords",
            task => task.view is TaskFindWords.View.FindWords or TaskFindWords.View.FindWordsAngled),
        For<TaskUnjumble, TaskUnjumbleWordsScript>("TaskUnjumbleWords", task => task.view == TaskUnjumble.View.Words),
        For<TaskUnjumble, TaskUnjumbleLettersTrafficScript>("TaskUnjumbleLettersTraffic", task => task.view == TaskUnjumble.View.Traffic),
        For<TaskUnjumble, TaskUnjumbleCodelockScript>("TaskUnjumbleCodeLock", task => task.view == TaskUnjumble.View.Codelock),
        For<TaskUnjumble, TaskUnjumbleJigsawScript>("TaskUnjumbleJigsaw", task => task.view == TaskUnjumble.View.Jigsaw),
        For<TaskUnjumble, TaskUnjumbleLettersScript>("TaskUnjumbleLetters"),

        // Verses and texts
        For<TaskMemorizeKeyVerse, TaskMemorizeKeyVerseArrowScript>("TaskMemorizeKeyVerse",
            task => task.view == TaskMemorizeKeyVerse.View.FollowArrows),
        For<TaskMemorizeKeyVerse, TaskMemorizeKeyVersePhraseScript>("TaskMemorizeKeyVerse", task => task.view == TaskMemorizeKeyVerse.View.Phrase),
        For<TaskMemorizeKeyVerse, TaskSeaBattleScript>("TaskMemorizeKeyVerse", task => task.view == TaskMemorizeKeyVerse.View.Seabattle),
        For<TaskMemorizeKeyVerse, TaskMemorizeKeyVerseScript>("TaskMemorizeKeyVerse"),
        For<TaskInputText, TaskInputTextScript>("TaskInputText", task => !task.viewStr.Contains("chat")),
        For<TaskTextsMap, TaskTextScript>("TaskTextMap"),
        For<TaskFillBlanks, TaskTextReaderScript>("TaskTextReader", task => task.textReader),
        For<TaskFillBlanks, TaskFillBlanksScript>("TaskFillBlanks"),
        For<TaskMarkWords, TaskMarkWordsColorizeScript>("TaskMarkWordsColorize", task => task.view == TaskMarkWords.View.Colorize),
        For<TaskMarkWords, TaskMarkWordsScript>("TaskMarkWords"),
        For<TaskFirstLetter, TaskFirstLetterScript>("TaskFirstLetter"),
        For<TaskMatch, TaskMatchLettersScript>("TaskMatchLetters"),

        // Stories, slides and films
        For<TaskAnimatedStory, TaskAnimatedStoryScript>("TaskAnimatedStory", task => task.view == TaskAnimatedStory.View.AnimStory),
        For<TaskAnimatedStory, TaskMapScript>("TaskMap", task => task.view == TaskAnimatedStory.View.TaskMap),
        For<TaskMap, TaskMapScript>("TaskMap"),
        For<TaskSlideshow, TaskSlideshowScript>("TaskSlideshow"),
        For<TaskVideo, TaskVideoScript>("TaskVideo"),
        For<TaskImage, TaskImageScript>("TaskImage"),
        For<TaskBubble, TaskBubbleScript>("TaskBubble"),

        // Painting
        For<TaskColorizeImage, TaskDrawByDotsScript>("TaskDrawByDots", task => task.view == TaskColorizeImage.View.ByDots),
        For<TaskColorizeImage, TaskColorizeImageScript>("TaskColorizeImages"),

        // Chat and the mini world
        Chat<TaskChooseAnswers>("TaskChooseAnswers", TaskChatScript.ChatType.ChooseAnswer),
        Chat<TaskFindWords>("TaskFindWords_Chat", TaskChatScript.ChatType.FindWords),
        Chat<TaskInputText>("TaskChat", TaskChatScript.ChatType.InputText),
        For<TaskMiniGame, TaskMiniGameScript>("TaskMiniGame"),

        // The game's own screens
        For<TaskChooseAnswers, ShopScene>("TaskChooseAnswers", task => task.view == Choose.Shop),
        For<TaskChooseAnswers, UserInfoTaskScript>("TaskChooseAnswers", task => task.view == Choose.UserInfo),
        For<TaskChooseAnswers, MusicScene>("TaskChooseAnswers", task => task.view is Choose.Music or Choose.AudioStory),
        For<TaskChooseAnswers, VideoScene>("TaskChooseAnswers", task => task.view == Choose.Video),
        For<TaskChooseAnswers, StickersScene>("TaskChooseAnswers", task => task.view == Choose.Stickers),
        For<TaskDummy, DummyWelcomeScene>("TaskDummy", task => task.view == TaskDummy.View.Welcome),
        For<TaskAnimatedStory, ShareScreen>("TaskAnimatedStory", task => task.view == TaskAnimatedStory.View.ShareScene),
        For<TaskAnimatedStory, RateScreen>("TaskAnimatedStory", task => task.view == TaskAnimatedStory.View.RateScene),
        For<TaskAnimatedStory, NotifyScene>("TaskAnimatedStory", task => task.view == TaskAnimatedStory.View.NotifyScene),
        For<TaskAnimatedStory, PaperScene>("TaskAnimatedStory", task => task.view == TaskAnimatedStory.View.PaperScene),
        For<TaskAnimatedStory, LabScene>("TaskAnimatedStory", task => task.view == TaskAnimatedStory.View.LabScene),
        For<TaskDummy, TaskDummyScript>("TaskDummy", task => task.view == TaskDummy.View.Default),
    ];

    /// <summary>
    /// Kept out of the table so that Find can answer null and HasScreen can say no. Its own test,
    /// which accepts nothing but the exact type Task, is not consulted: Create uses just its name
    /// and factory, so it serves a task of any model.
    /// </summary>
    static readonly Row error = For<Task, TaskErrorScript>("TaskError");

    /// <summary>Makes the screen below the lesson's "Task" object. It builds itself on its first frame.</summary>
    public static SceneObject Create(Task task, SceneObject parent)
    {
        // A TaskClassify with the Smileys view stops at the choosing screen; with another view it
        // fails that test and falls to the unconditional row below. A TaskDummy whose view is
        // neither Welcome nor Default fits no row and gets the error screen.
        var row = Find(task) ?? error;
        // The object is named by the row, not by the screen's type. Many screens share the name
        // "TaskChooseAnswers", so the name alone does not tell which one is running. Each call
        // makes a new object and a new screen.
        return new SceneObject(row.Name, parent).Add(row.Create()).Object;
    }

    /// <summary>
    /// False means that Create would show the error screen for this task.
    /// </summary>
    public static bool HasScreen(Task task) => Find(task) is not null;

    /// <summary>
    /// Array.Find goes from top to bottom and gives null when nothing fits, so moving a row can
    /// change which screen a task gets. For instance, a TaskMatch with the view "puzzle" must meet
    /// the stickers row before the unconditional letters row. A model matches by its exact type, so
    /// a class derived from a listed model needs rows of its own. A null task throws in the first
    /// test instead of leading to the error screen.
    /// </summary>
    static Row? Find(Task task) => Array.Find(rows, row => row.Fits(task));

    /// <param name="name">The name of the screen's object.</param>
    /// <param name="when">The views that it shows; all when null.</param>
    /// <param name="setUp">Sets the mode of a screen that has several.</param>
    static Row For<TModel, TScreen>(string name, Func<TModel, bool>? when = null, Action<TScreen>? setUp = null)
        where TModel : Task where TScreen : TaskScript, new() =>
        new(name, task => task.GetType() == typeof(TModel) && (when?.Invoke((TModel)task) ?? true), () =>
        {
            // Made inside the factory and not when the table is filled, so that two tasks shown by
            // the same row don't share a screen's state.
            var screen = new TScreen();
            // Runs before Create attaches the screen to its object, so the mode is already set
            // when the screen builds itself. Rows without a mode pass null and skip this.
            setUp?.Invoke(screen);
            return screen;
        });

    /// <summary>
    /// Goes by the view's text, not its enum value: "chat" may stand anywhere in it, but in lower
    /// case only. For TaskInputText this is the exact opposite of the test on its other row, so one
    /// of the two always fits. For the other two models the rows higher up are asked first, and a
    /// task reaches the chat only if its view matches none of them.
    /// </summary>
    static Row Chat<TModel>(string name, TaskChatScript.ChatType type) where TModel : Task =>
        For<TModel, TaskChatScript>(name, task => task.viewStr.Contains("chat"), screen => screen.chatType = type);

    /// <summary>
    /// The test takes the base type so that rows for different models fit in one array; For checks
    /// the exact type before it casts. The factory takes no argument, so the screen is not handed
    /// its task here.
    /// </summary>
    sealed record Row(string Name, Func<Task, bool> Fits, Func<TaskScript> Create);
}
