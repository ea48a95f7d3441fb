namespace Quendrix.Engine;

/// <summary>
/// Returns memory that earlier screens needed to the system: when the program asks for it, in a moment when the picture stands still, or,
/// when a good deal came together, while the game goes on.
/// </summary>
sealed class SpareMemory
{
    const int RestedFrames = 45;

    /// <summary>Frames in which the finalizers free the images that nothing shows any more.</summary>
    const int FramesToFinalize = 15;

    /// <summary>The first frames of a new screen are long enough as they are.</summary>
    const int FramesToOpen = 10;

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
    long askedIn = -FramesToOpen - 1;

    /// <summary>The last screen's textures are too young to go at once, so the first rest takes them.</summary>
    bool isRestAwaited;

    /// <summary>Does it when the new screen is there, also where that never rests.</summary>
    public void ReturnSoon() => (askedIn, isRestAwaited) = (Clock.Frame, true);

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
        else if (IsAskedNow || restedFrames == RestedFrames && (isRestAwaited || Environment.WorkingSet > held + Allowance)
            || Clock.Frame % FramesBetweenChecks == 0 && Environment.WorkingSet > held + AllowanceInPlay) Collect(surface);
    }

    bool IsAskedNow => Clock.Frame == askedIn + FramesToOpen;

    void Collect(WindowSurface? surface)
    {
        if (IsAskedNow || restedFrames == RestedFrames) FreeTextures(TextureAgeAtRest, surface);
        if (restedFrames == RestedFrames) isRestAwaited = false;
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
