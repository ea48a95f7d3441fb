namespace Quendrix;

/// <summary>The paths that the game and its server share, and what can be told from a path.</summary>
public static partial class Storage
{
    public const string iconsFullResDnldFileName = "IconsFullResDnld.bytes", assetsDnldListFileName = "AssetsDownloadedList.bytes",
        newlyPublishedListFileName = "NewlyPublishedList.bytes", PurchasedLessonsFilePath = "/purchasedLessons.byte",
        StickersListPath = "/lessons/stickersLessonsList.bytes", ResultImagesPath = "/results/images/", UsersFolder = "/users";

    const string BuiltInPicture = ".asset";

    public static string GetLanguagesJsonPath() => $"/api/{ApiFlavorUrlString}/languages.json";
    public static string GetAddDataJsonPath() => $"/api/{ApiFlavorUrlString}/additional_data.json";

    public static string GetLessonsJsonPath(string language, int level) =>
        $"/api/{ApiFlavorUrlString}/lessons/{Localization.ToFullCode(language)}{(IsDevServer ? "" : $"/level{level}")}.json";

    public static string GetAlphabetJsonPath(string language) =>
        $"/api/{ApiVersionUrlString}/alphabets/alphabet-{Localization.GetBackendLanguageName(language)}.json";

    /// <summary>Flags are as large in one width as in another: the game stays with that of those that ship, unless its settings fix one.</summary>
    public static string GetLanguagesFlagsPath() => $"/lessons/flags/{Installation.Settings.PictureWidth ?? Settings.UsualWidth}/";
    static IEnumerable<string> FlagFolders => new[] { GetLanguagesFlagsPath(), $"/lessons/flags/{Settings.UsualWidth}/" }.Distinct();

    /// <summary>The file of a flag; null when it isn't here.</summary>
    public static string? FindFlag(string name) => FlagFolders.Select(folder => folder + name).FirstOrDefault(FileExists);

    public static string GetUsersFolder(string userActCode) => $"{UsersFolder}/{Segment(userActCode)}";
    public static string GetUsersNameListPath(string userActCode) => GetUsersFolder(userActCode) + "/usersNamesList.json";
    public static string GetLessonsToUploadResPath(int userId) => $"{UsersFolder}/lessonsToUpldRes-{userId}.json";

    /// <param name="user">The name of a results folder; the current user's when null.</param>
    public static string GetResultPathByLanguage(string language, string? user = null) =>
        $"/results/{Segment(user ?? User.GetIdentifier())}/{language}";

    /// <summary>Pupils of a class have a folder each, so that they don't paint over each other's pictures.</summary>
    public static string GetColoringPath(int imageId) =>
        $"{ResultImagesPath}{(User.GetIdentifier() is not "default" and var pupil ? Segment(pupil) + "/" : "")}ColoringSaveResults{imageId}.png";

    public static string GetResultCommonPathByLanguage(string language) => $"/results/common/{language}";

    /// <summary>A built-in picture.</summary>
    public static string GetThumbnailResourcePath(string thumbnailAlias, bool isResult, bool isFirstScreen) =>
        $"Thumbnails/{(isResult ? "tn_result" : isFirstScreen ? "tn_first_screen" : thumbnailAlias)}{BuiltInPicture}";

    // What people typed is one part of a path, here and in an address, whatever it holds.
    static string Segment(string text) => Uri.EscapeDataString(text);

    /// <summary>Without the time stamp behind it.</summary>
    public static string GetPathWoTs(string path) => path.IndexOf('?') is > 0 and var query ? path[..query] : path;

    public static string RemoveQueryString(string path) => path.LastIndexOf('?') is >= 0 and var query ? path[..query] : path;
    public static string GetFileName(string path) => Path.GetFileName(RemoveQueryString(path));

    /// <summary>Null when the path leads out of the data folder.</summary>
    public static string? GetAbsolutePath(string path) => Installation.Data.FileOf(Local(path));

    /// <summary>As players of sounds and videos take it; null when the path leads out of the data folder.</summary>
    public static string? GetUrlPathFromPath(string path) => GetAbsolutePath(path) is { } file ? new Uri(file).AbsoluteUri : null;

    public static string GetLivePathFromPath(string path) => path.Replace($"/{ApiVersionUrlString}/", "/live/");

    /// <summary>Developers who load everything from the server see what authors have just saved.</summary>
    public static string GetConditionedPath(string path) => Settings.LoadAllFromWeb ? GetLivePathFromPath(path) : path;

    /// <summary>Whether a path names a picture that ships with the game, not a file.</summary>
    public static bool IsTexturePath(string path) => path.EndsWith(BuiltInPicture, StringComparison.Ordinal);
    public static string GetResourceFromPath(string path) => IsTexturePath(path) ? path[..^BuiltInPicture.Length] : path;
    public static bool IsTextAssetPath(string path) => Path.GetExtension(path) is ".txt" or ".json" or ".atlas";
}
