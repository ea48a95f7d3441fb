namespace Quendrix.Painting;

public sealed partial class mobilePainter
{
    const string PrintPath = "/PrintScreen.png";

    public Color32 clearColor = Color32.White;

    /// <summary>What a cleared canvas shows in place of <see cref="clearColor"/>.</summary>
    public byte[]? clearPixels;

    public void ClearImage()
    {
        if (clearPixels is null) picture.Pixels.Fill(clearColor);
        else clearPixels.CopyTo(picture.Bytes, 0);
        NoteChange(0, 0, picture.Width, picture.Height);
    }

    public Texture GetCanvasAsTexture() => new(picture.Width, picture.Height, (byte[])picture.Bytes.Clone());

    /// <summary>Writes the picture to a file. A desktop has no service to hand it to for printing.</summary>
    public void PrintPerson()
    {
        var copy = GetCanvasAsTexture();
        if (Storage.WriteBytes(PrintPath, copy.ToPng())) Dbg.Log("Saved screen to " + Storage.GetAbsolutePath(PrintPath));
        copy.Free();
        Dbg.Log("Print plugin not supported for this platform, Application.platform: " + Environment.OSVersion.Platform);
    }

    public void OnLowMemory()
    {
        QuendrixController.LogLowMemoryEvent("COLORIZE");
        undo?.DropOldest();
    }
}
