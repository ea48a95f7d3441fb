namespace Quendrix;

/// <summary>
/// The picture in a lesson's icon. It comes from the disk or the server, and counts how long the child looked at an empty frame.
/// </summary>
public class IconPicture : Behaviour
{
    const float Round = 0.54f;

    Lesson lesson = null!;
    MeshVisual quad = null!;
    DownloadScript? download;
    Color tint = Color.White;
    float secondsEmpty;

    /// <summary>To be fetched again in the next frame, in the low resolution.</summary>
    string pathToRetry = "";

    /// <summary>Null until it has arrived.</summary>
    public Picture? Picture => quad.Picture;

    public static IconPicture Create(SceneObject parent, Lesson lesson, Vec3 place, float side)
    {
        var quad = MeshVisual.Create("Picture", parent, Mesh.Quad(new(side, side), Round));
        quad.Object.LocalPosition = place;
        var picture = quad.Object.Add<IconPicture>();
        (picture.lesson, picture.quad) = (lesson, quad);
        IconStatistics.totalIcons++;
        picture.Load();
        return picture;
    }

    public void Show(float grey, Color color)
    {
        (quad.Grey, tint) = (grey, color);
        quad.Color = Picture is null ? ColorUtils.quendrixColors[QuendrixController.QuendrixColors.ShadeWhite] : tint;
    }

    void Load()
    {
        string path = LessonIconController.GetIconPathForLesson(lesson);
        bool isHere = Storage.IsTexturePath(path) || Storage.FileExists(path);
        if (IconCache.Find(path) is { } known) Take(known);
        else if (Storage.IsTexturePath(path)) quad.Picture = Storage.GetTextureFromPath(path);
        else if (isHere) Storage.GetTextureFromDiskAsync(path, picture =>
        {
            if (!Arrive(path, picture) && this) Replace(path);
        });
        if (!isHere || lesson.NeedIconUpdate) Fetch(path);
    }

    /// <summary>The file is damaged.</summary>
    void Replace(string path)
    {
        if (Storage.UnpackPreloadedFile(path)) Storage.GetTextureFromDiskAsync(path, picture => Arrive(path, picture));
        else if (!download) Fetch(path);
    }

    void Fetch(string path, bool isRetry = false)
    {
        var fetching = download = DownloadScript.InstantiateDownload(IsInSight ? 1 : 0);
        (fetching.isLessonIcon, fetching.lessonNum, fetching.isSmallIcon) = (true, lesson.number, isRetry);
        fetching.StartDownloadTextureDeduped(path, lesson.RemoteIconVersion, picture =>
        {
            // The file may be a smaller one than was asked for.
            if (Arrive(LessonIconController.GetIconPathForLesson(lesson), picture)) lesson.NeedIconUpdate = false;
            // A full-size icon took too long.
            else if (picture is null && !fetching.isSmallIcon && Backend.HasServer) pathToRetry = path;
        });
    }

    /// <summary>Shows a full-size picture in place of the small one that came before it.</summary>
    public static void Improve(string path, Picture? picture)
    {
        if (!QuendrixController.objectsTrf) return;
        foreach (var icon in QuendrixController.objectsTrf.GetAllBelow<IconPicture>(inactiveToo: true))
            if (LessonIconController.GetIconPathForLesson(icon.lesson) == path) icon.Arrive(path, picture);
    }

    /// <summary>False for what is no picture.</summary>
    bool Arrive(string path, Picture? picture)
    {
        if (!picture || picture.Size.X < 2) return false;
        IconCache.Keep(path, picture);
        if (!this) return true;
        if (Picture is null && secondsEmpty > 0) IconStatistics.CountWait(secondsEmpty);
        Take(picture);
        return true;
    }

    void Take(Picture picture)
    {
        quad.Picture = picture;
        Show(quad.Grey, tint);
    }

    bool IsInSight => Math.Abs(Object.Position.Y) < QuendrixController.ScreenHeight / 2;

    protected override void OnFrame()
    {
        if (Picture is null && (download || pathToRetry != "") && IsInSight) secondsEmpty += Clock.RealDelta;
        if (pathToRetry == "") return;
        Fetch(pathToRetry, isRetry: true);
        pathToRetry = "";
    }

    protected override void OnDestroy()
    {
        if (download) download.StopDnldTexture();
        if (Picture is null && secondsEmpty > 0) IconStatistics.CountStayedGray(secondsEmpty, isExit: HomeScene.IsHidden);
    }
}
