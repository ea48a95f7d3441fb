using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>What a window is drawn on: OpenGL, or plain memory where there is none.</summary>
abstract class WindowSurface : IDisposable
{
    public virtual GraphicsCard Card => GraphicsCard.None;

    /// <summary>A canvas of the window's present size in real pixels.</summary>
    public abstract SKCanvas Begin(int width, int height);

    /// <summary>Shows what was drawn.</summary>
    public abstract void Present();

    /// <summary>Does a little of what would hold up later frames. Called once in each.</summary>
    public virtual void Prepare() { }

    /// <summary>Frees what the driver keeps for pictures that are gone.</summary>
    public virtual void FreeUnused() { }

    /// <summary>Frees the textures that no drawing used for so many seconds.</summary>
    public virtual void FreeTextures(double unusedFor) { }

    /// <inheritdoc cref="Host.TimeUpload"/>
    public virtual float? TimeUpload(int side) => null;

    /// <inheritdoc cref="Host.TimeCopy"/>
    public virtual float? TimeCopy(SKRectI part) => null;

    /// <summary>What was drawn since <see cref="Begin"/>, before it is shown.</summary>
    public abstract SKImage Snapshot();

    public abstract void Dispose();
}
