using System.Globalization;
using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>
/// The app's own screens (music, videos, the shop …) are tasks of system lessons. Each lesson that is on the device tells
/// which screens it holds; the first one wins.
/// </summary>
public sealed partial class Lesson
{
    const int DefaultMusicPriority = 5, SecondsBetweenUpdates = 300, TsTolerance = 12;

    /// <summary>The published system lessons of the catalogue.</summary>
    public static readonly Dictionary<int, Lesson> systemLessonsMap = [];

    /// <summary>For each screen its lesson, and "lesson number/task id".</summary>
    public static readonly Dictionary<QuendrixController.SystemLesson, Lesson> systemScene2LessonsMap = [];
    public static readonly Dictionary<QuendrixController.SystemLesson, string> systemTaskDic = [];

    /// <summary>Without its key in the installation's settings an offer would lead nowhere: it is never made, and has no button.</summary>
    static readonly Dictionary<QuendrixController.SystemLesson, string> neededSettings = new()
    {
        [QuendrixController.SystemLesson.RateScene] = "storePage",
        [QuendrixController.SystemLesson.PaperScene] = "paperLessonsEmail",
        [QuendrixController.SystemLesson.ShareScene] = "website",
    };

    static string sysLessonsLanguage = "";
    static double lastTimeSysLessonsDownloaded = -1;

    public static bool IsSystemSceneExist(QuendrixController.SystemLesson scene) => systemTaskDic.ContainsKey(scene);
    public static bool IsSystemSceneDownloaded(QuendrixController.SystemLesson scene) =>
        systemScene2LessonsMap.TryGetValue(scene, out var lesson) && lesson.WasDownloaded;
    public static bool IsSystemSceneReady(QuendrixController.SystemLesson scene) => IsSystemSceneExist(scene) && IsSystemSceneDownloaded(scene);

    public static void ClearSystemLessons()
    {
        sysLessonsLanguage = "";
        systemLessonsMap.Clear();
        systemScene2LessonsMap.Clear();
        systemTaskDic.Clear();
    }

    void RegisterSystemScene(QuendrixController.SystemLesson scene, string taskId)
    {
        if (neededSettings.TryGetValue(scene, out string? key) && Installation.Settings[key].AsText() == "") return;
        if (systemTaskDic.TryAdd(scene, $"{number}/{taskId}")) systemScene2LessonsMap[scene] = this;
    }

    /// <summary>Several tasks of one music, story or video screen are joined: "music_scene_2" is the screen's second list.</summary>
    void JoinSystemScreen(Json o, Task task, Dictionary<(QuendrixController.SystemLesson, int), TaskChooseAnswers> lists)
    {
        string type = o["additional_data"]["type"].AsText();
        var scene = SceneOf(type);
        if (scene == QuendrixController.SystemLesson.None) return;
        RegisterSystemScene(scene, o["id"].AsText());
        if (scene is not (QuendrixController.SystemLesson.MusicScene or QuendrixController.SystemLesson.StoryScene
            or QuendrixController.SystemLesson.VideoScene) || task is not TaskChooseAnswers list) return;

        int afterName = type.IndexOf('_', Math.Min(type.Length, "music_scene".Length)) + 1;
        int.TryParse(afterName > 0 ? type[afterName..] : "", CultureInfo.InvariantCulture, out int listNumber);
        if (!lists.TryAdd((scene, listNumber), list)) lists[(scene, listNumber)].MusicSceneDataset = list.MusicSceneDataset;
    }

    static QuendrixController.SystemLesson SceneOf(string type) => type switch
    {
        "user_info" => QuendrixController.SystemLesson.UserInfo,
        "wizard_scene" => QuendrixController.SystemLesson.WizardScene,
        "shop_scene" => QuendrixController.SystemLesson.Shop,
        "lab_scene" => QuendrixController.SystemLesson.LabScene,
        "paper_scene" => QuendrixController.SystemLesson.PaperScene,
        "notify_scene" => QuendrixController.SystemLesson.NotifyScene,
        "welcome_scene" => QuendrixController.SystemLesson.WelcomeScene,
        "rate_scene" => QuendrixController.SystemLesson.RateScene,
        "share_scene" => QuendrixController.SystemLesson.ShareScene,
        _ when type == EncourageData.TaskTypeName => QuendrixController.SystemLesson.EncourageScene,
        _ when type.Contains("video_scene") => QuendrixController.SystemLesson.VideoScene,
        _ when type.Contains("music_scene") || type.Contains("music_default") => QuendrixController.SystemLesson.MusicScene,
        _ when type.Contains("story_scene") => QuendrixController.SystemLesson.StoryScene,
        _ => QuendrixController.SystemLesson.None,
    };

    /// <summary>Finds the screens of the lessons on the device, and fetches what is missing or older than on the server.</summary>
    public static bool LoadSystemLessonsFromJson(bool doDownload)
    {
        string language = Settings.Language;
        if (DownloadLessonAssetsController.isSysLessonsDownloadInProgress)
        {
            if (sysLessonsLanguage == language) return false;
            DownloadLessonAssetsController.CancelAllDownloads(systemOnly: true);
        }
        bool isRecent = sysLessonsLanguage == language && lastTimeSysLessonsDownloaded >= 0
            && Clock.RealTime - lastTimeSysLessonsDownloaded < SecondsBetweenUpdates;
        sysLessonsLanguage = language;
        systemTaskDic.Clear();
        systemScene2LessonsMap.Clear();

        var toDownload = new List<Lesson>();
        foreach (var lesson in systemLessonsMap.Values)
        {
            var json = lesson.Asset(AssetType.jsonFile);
            ulong difference = Math.Max(json.remoteTs, json.cachedTs) - Math.Min(json.remoteTs, json.cachedTs);
            bool isDownloaded = lesson.IsDownloaded;
            if (!isDownloaded || !isRecent && (difference > TsTolerance || lesson.IsVersionRaised))
            {
                if (lesson.downloadPriority == DefaultMusicPriority)
                    DownloadLessonAssetsController.InitializeDownload(lesson, isBackground: true, isUpdate: true,
                        (number, lessonLanguage, isSuccess, _) => OnSystemLessonDownloadFinished(number, lessonLanguage, isSuccess, true),
                        DefaultMusicPriority);
                else toDownload.Add(lesson);
            }
            // The copy on the device serves until a newer one is there.
            if (isDownloaded) OnSystemLessonDownloadFinished(lesson.number, lesson.language, true, false);
        }
        if (doDownload && toDownload.Count > 0)
        {
            Dbg.Log("Will download system lessons " + string.Join(", ", toDownload.Select(lesson => lesson.number)));
            DownloadLessonAssetsController.StartDownloadingSystemLessons(toDownload, OnSystemLessonDownloadFinished);
            lastTimeSysLessonsDownloaded = Clock.RealTime;
        }
        return systemLessonsMap.Count > 0;
    }

    /// <summary>Its music is the game's own until the child chooses a song, and not that of the lesson.</summary>
    public bool BringsDefaultMusic => systemScene2LessonsMap.GetValueOrDefault(QuendrixController.SystemLesson.DefaultMusic)?.number == number;

    public static void OnSystemLessonDownloadFinished(int lessonNumber, string lessonLanguage, bool isSuccess, bool isUpdate)
    {
        if (!isSuccess || !systemLessonsMap.TryGetValue(lessonNumber, out var lesson) || lesson.language != Settings.Language) return;
        if (GetLocalLessonJson(lesson) is not "" and var json) lesson.UpdateFromJson(json, TaskParsing.FullTaskParsing);
        if ((isUpdate || !EncourageData.IsLoaded) && lesson.WasDownloaded
            && systemScene2LessonsMap.GetValueOrDefault(QuendrixController.SystemLesson.EncourageScene)?.number == lessonNumber
            && int.TryParse(systemTaskDic[QuendrixController.SystemLesson.EncourageScene].Split('/')[1], out int taskId))
            EncourageData.SetAudioData(lesson, taskId);
        if (lesson.BringsDefaultMusic && QuendrixController.backgrdMusicController)
            QuendrixController.backgrdMusicController.SetDefaultMusic(lesson.audiosPath + lesson.backgroundMusicName, lesson.lessonTs, isUpdate);
    }
}
