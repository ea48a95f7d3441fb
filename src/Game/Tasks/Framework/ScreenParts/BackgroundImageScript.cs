namespace Quendrix;

/// <summary>The one picture behind the tasks. It stays from task to task, and is loaded again only when it is another.</summary>
public sealed class BackgroundImageScript : QuendrixController
{
    const float Depth = -0.4f, StripDepth = -0.2f;

    /// <summary>Up to here a picture that is narrower than the screen grows to cover it, in place of leaving thin lines beside it.</summary>
    const float MostMissing = 1.05f;

    /// <summary>Smaller pictures stand for a download that failed.</summary>
    const int SmallestSide = 5;

    static BackgroundImageScript? instance;

    BackgroundImage? wanted;
    string wantedPath = "", shownPath = "";

    public static BackgroundImageScript Instance =>
        instance ? instance : instance = new SceneObject("SharedBackgroundImage", objectsTrf).Add<BackgroundImageScript>();

    public static SceneObject? isSceneObject => instance ? instance.Object : null;
    public static bool IsLoading => instance && !instance.isBgTextureLoaded;

    public Picture? BgTexture { get; private set; }
    public bool isBgTextureLoaded { get; private set; }

    public static void DestroyGO() => isSceneObject?.Destroy();

    /// <summary>Shows the task's own picture, else the one that the lesson's tasks share, else the lesson's.</summary>
    /// <param name="parentTrf">Null moves it into the lesson; otherwise it stays where it is.</param>
    /// <param name="isNoBgImage">The lesson's pictures don't stand in.</param>
    public void InitWithTask(BackgroundImage? bgImage, Vec3 taskObjPos, SceneObject? parentTrf = null, bool isNoBgImage = false)
    {
        if (parentTrf is null && _LessonScene) Object.SetParent(_LessonScene.Object, keepWorld: false);
        Object.LocalPosition = taskObjPos.WithZ(Depth);
        isBgTextureLoaded = false;
        wanted = bgImage;
        if (bgImage is null) return;

        string path = wantedPath = PathOf(bgImage, isNoBgImage || !_LessonScene ? null : _LessonScene.lesson);
        if (path == "") Finish();
        else if (path == shownPath) Show();
        else Storage.GetTexture(path, picture => BackgroundTextureLoaded(path, picture));
    }

    /// <summary>Empty when there is none.</summary>
    public static string PathOf(BackgroundImage? image, Lesson? lesson)
    {
        string?[] candidates = image is null ? [] : [image.bgPath, lesson?.sharedBgImagePath, lesson?.imagePath];
        return candidates.FirstOrDefault(path => path is { Length: > 0 }) ?? "";
    }

    void BackgroundTextureLoaded(string path, Picture? picture)
    {
        bool isWanted = this && path == wantedPath;
        if (isWanted && picture is { Size: { X: >= SmallestSide, Y: >= SmallestSide } })
        {
            Free(shownPath, BgTexture);
            (shownPath, BgTexture) = (path, picture);
            Show();
            return;
        }
        Free(path, picture);
        if (isWanted) Finish();
    }

    void Show()
    {
        foreach (var child in Object.Children.ToArray()) child.Destroy();
        if (wanted is not null && BgTexture is { } picture)
        {
            var screen = new Vec2(ScreenWidth, ScreenHeight);
            var size = SizeOnScreen(picture.Size, wanted.scaleHeight ? Fit.Width : GetFitFromString(wanted.fit));
            if (ScreenWidth / size.X is > 1 and < MostMissing and var missing) size *= missing;
            size += Vec2.One;
            var quad = TaskUtils.CreateSpriteQuad(picture, size, new SceneObject("background", Object)).Object;
            quad.LocalPosition = wanted.scaleHeight ? Vec2.Zero : TaskUtils.PositionFromAnchor(wanted.anchor, screen, size);
            quad.Add<BoxCollider>().Size = size;
            if (size.Y < ScreenHeight) AddStripAbove(picture, quad.LocalPosition.Y + size.Y / 2);
        }
        UnloadHomeBackground();
        Finish();
    }

    /// <summary>The best fit covers the screen.</summary>
    static Vec2 SizeOnScreen(Vec2 picture, Fit fit)
    {
        if (fit == Fit.Best) fit = picture.X / picture.Y >= safeAspect ? Fit.Height : Fit.Width;
        return TaskScripts.AreaPlan.PictureSize(picture, new(ScreenWidth, ScreenHeight), fit);
    }

    /// <summary>Continues a short picture to the top of the screen, in the colour of its upper left corner.</summary>
    void AddStripAbove(Picture picture, float pictureTop)
    {
        int overlap = (int)(padding / 4);
        float height = ScreenHeightUnSafe / 2 - objectsPosYoffset - pictureTop + 2 * overlap;
        var strip = TaskUtils.CreateSpriteQuad(null, new(ScreenWidth + padding, height), new SceneObject("bgdExTop", Object));
        var corner = Texture.Of(picture, new Rect(overlap, picture.Size.Y - overlap - 1, 1, 1), keepPixels: true);
        strip.Color = corner.GetPixel(0, 0);
        corner.Free();
        strip.Object.LocalPosition = new(0, pictureTop - overlap + height / 2, StripDepth);
    }

    /// <summary>Lets what scrolls behind this strip of the screen fade into the picture.</summary>
    public static void FadeOver(SceneObject parent, Rect strip, float z)
    {
        if (isSceneObject?.Find("background")?.Get<MeshVisual>() is { Picture: not null } picture) ListFade.Create(parent, strip, picture, z);
    }

    void Finish()
    {
        isBgTextureLoaded = true;
        HideLoadingIndicatorSimple();
    }

    static void Free(string path, Picture? picture)
    {
        if (picture is Texture texture && !Storage.IsTexturePath(path)) texture.Free();
    }

    protected override void OnDestroy() => Free(shownPath, BgTexture);
}
