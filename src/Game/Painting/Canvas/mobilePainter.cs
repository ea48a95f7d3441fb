using static Quendrix.ColorUtils;

namespace Quendrix.Painting;

/// <summary>
/// Paints into the pixels of one picture. It knows no scene: it is handed texture coordinates, from 0 to 1, and tells which
/// pixels it changed.
/// </summary>
public sealed partial class mobilePainter
{
    public DrawMode drawMode = DrawMode.Wizard;
    public Color32 paintColor = new(255, 255, 0, 0);

    /// <summary>Each region takes its own colour, except in free drawing.</summary>
    public bool paintColorMagic, isDrawingOnly;

    /// <summary>The radius in pixels with which a stroke begins.</summary>
    public int startBrushSize = 32;

    /// <summary>Null: nothing can be taken back.</summary>
    public UndoHistory? undo;

    PaintPicture picture = null!;
    PixelRect changed;
    bool hasUnkeptPaint;

    // In pixels: the current point, and the one up to which the stroke is bridged.
    Vec2 pixelUV;
    Vec2? anchor;

    // The pixel on which the tap or stroke began.
    Color32 clickColor;
    byte startRegion;
    bool startedOnLine;

    /// <summary>The radius at this moment of the stroke.</summary>
    public int brushSize { get; private set; } = 32;

    public bool IsDrawing { get; private set; }

    /// <summary>A pencil or brush is on the paper.</summary>
    public bool IsStroking => IsDrawing && drawMode is DrawMode.Paint or DrawMode.PaintC;

    public void InitializePixels(PaintPicture next)
    {
        (picture, changed, hasUnkeptPaint, IsDrawing, anchor) = (next, default, false, false, null);
        undo?.Begin(picture.Bytes);
    }

    /// <summary>The pixels that changed since the last call.</summary>
    public PixelRect TakeChanged()
    {
        var taken = changed;
        changed = default;
        return taken;
    }

    public Vec2 GetPixelUV(Vec2 touchPoint) => touchPoint * new Vec2(picture.Width, picture.Height);

    /// <summary>Fills, or begins a stroke, as the mode says. False when the tap was refused: on a line, or without a tool.</summary>
    public bool DrawBegan(Vec2 touchPoint)
    {
        brushSize = startBrushSize;
        pixelUV = GetPixelUV(touchPoint);
        int x = (int)pixelUV.X, y = (int)pixelUV.Y;
        if (!picture.Contains(x, y)) return IsDrawing = false;
        clickColor = picture.Pixels[x + y * picture.Width];
        startRegion = picture.Map is null ? clickColor.A : picture.MapAt(x, y);
        startedOnLine = picture.Map is not null && (startRegion == 0 || clickColor.A == 0 || picture.IsOutline(clickColor));
        if (useLockArea) CreateAreaLockMask(x, y);
        IsDrawing = drawMode switch
        {
            DrawMode.Wizard or DrawMode.Fill or DrawMode.Erase => FillTappedRegion(),
            DrawMode.FloodFill => anchor != pixelUV && FloodFillBySettings(x, y),
            DrawMode.Paint or DrawMode.PaintC => !startedOnLine,
            DrawMode.Pattern or DrawMode.CustomBrush => true,
            _ => false,
        };
        if (IsDrawing) anchor = pixelUV;
        return IsDrawing;
    }

    /// <summary>A tap or stroke that changed nothing is no step for undo.</summary>
    public void DrawEnd()
    {
        if (hasUnkeptPaint) undo?.Keep(picture.Bytes);
        (IsDrawing, hasUnkeptPaint, anchor) = (false, false, pixelUV);
    }

    /// <summary>Ends the stroke and takes it back, where undo is on.</summary>
    public void CancelStroke()
    {
        if (undo is not null && hasUnkeptPaint)
        {
            undo.Restore(picture.Bytes);
            (changed, hasUnkeptPaint) = (picture.Whole, false);
        }
        DrawEnd();
    }

    public void DoUndo()
    {
        if (undo is null) return;
        DrawEnd();
        undo.StepBack(picture.Bytes);
        changed = picture.Whole;
    }

    /// <summary>The paint, one step away from the outlines' colours: else what it covers could never be painted again.</summary>
    Color32 Paint
    {
        get
        {
            var paint = paintColor;
            int step = paint.B < 128 ? 1 : -1;
            while (picture.Map is not null && paint.HasRgbOfAny(picture.Outlines)) paint = paint with { B = (byte)(paint.B + step) };
            return paint;
        }
    }

    Color32 OwnColor(byte region, Color32 otherwise) => region < picture.Colors.Length ? picture.Colors[region] : otherwise;

    void NoteChange(int left, int bottom, int right, int top)
    {
        changed = changed.Union(new(left, bottom, right, top));
        hasUnkeptPaint = true;
    }

    void NoteChange(int x, int y) => NoteChange(x, y, x + 1, y + 1);

    /// <summary>All four bytes, whatever the region.</summary>
    void DrawPoint(int x, int y)
    {
        if (!picture.Contains(x, y)) return;
        picture.Pixels[x + y * picture.Width] = paintColor;
        NoteChange(x, y);
    }
}
