namespace Quendrix.Engine;

/// <summary>
/// Returns memory that earlier screens needed to the system: in a moment when the picture stands still, or, when a good deal
/// came together, while the game goes on.
/// </summary>
sealed class SpareMemory
{
    const int RestedFrames = 45;

    /// <summary>Frames in which the finalizers free the images that nothing shows any more.</summary>
    const int FramesToFinalize = 15;

    /// <summary>Less growth than this is not worth a collection.</summary>
    const long Allowance = 8 << 20, AllowanceInPlay = 192 << 20;

    const int FramesBetweenChecks = 300;

    /// <summary>
    /// Seconds after which a texture that was on no picture leaves the graphics card. It is long while the picture moves, since
    /// stories send their textures ahead.
    /// </summary>
    const double TextureAge = 60, TextureAgeAtRest = 3;

    int restedFrames, framesToReturn;

    /// <summary>What the program took after memory was returned last. It begins below that of the first screen.</summary>
    long held = 192 << 20;
    double wholeAt;

    /// <summary>Called in every frame.</summary>
    /// <param name="wasDrawn">The picture changed.</param>
    /// <param name="wasWhole">All of it was drawn, not only the part that changed.</param>
    /// <param name="surface">Null without a window.</param>
    public void Watch(bool wasDrawn, bool wasWhole, WindowSurface? surface)
    {
        restedFrames = wasDrawn ? 0 : restedFrames + 1;
        if (wasWhole) wholeAt = Clock.RealTime;
        if (Clock.Frame % FramesBetweenChecks == 0) FreeTextures(TextureAge, surface);
        if (framesToReturn > 0)
        {
            if (--framesToReturn == 0) Return(surface);
        }
        else if (restedFrames == RestedFrames && Environment.WorkingSet > held + Allowance
            || Clock.Frame % FramesBetweenChecks == 0 && Environment.WorkingSet > held + AllowanceInPlay) Collect(surface);
    }

    void Collect(WindowSurface? surface)
    {
        if (restedFrames == RestedFrames) FreeTextures(TextureAgeAtRest, surface);
        Assets.DropLargeImages(except: [.. SceneVisuals.All.OfType<PictureVisual>().Select(visual => visual.Picture)]);
        // The picture often rests just while an instruction is spoken.
        Sound.PlayThrough(() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true));
        framesToReturn = FramesToFinalize;
    }

    /// <summary>Spares what the last whole drawing used: it still shows, though only changed parts are drawn since then.</summary>
    void FreeTextures(double age, WindowSurface? surface) =>
        surface?.FreeTextures(unusedFor: Math.Max(age, Clock.RealTime - wholeAt + 1));

    void Return(WindowSurface? surface)
    {
        surface?.FreeUnused();
        System.Threading.Tasks.Task.Run(() =>
        {
            NativeHeap.Trim();
            held = Environment.WorkingSet;
        });
    }
}
