using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// A text laid out in a rectangle: lines, a box for every character of the string, and the glyphs to draw.
/// The rectangle's upper left corner is the origin and y is up, so what lies inside has negative y.
/// </summary>
public sealed class TextLayout : IDisposable
{
    const int MostInBlob = 1000;

    /// <summary>Arabic letters reach far below their base line and leave room above: raised, they stand in the middle of the line.</summary>
    const float ArabicRise = 0.13f;

    [ThreadStatic] static SKPaint? paint;
    [ThreadStatic] static List<TextLine>? found;

    readonly ShapedText shaped;
    readonly TextLine[] lines;
    readonly float firstTop; // in units of the font size from the rectangle's upper edge, downwards
    readonly float shift;    // to the right, in units of the font size
    readonly float rise;     // of the letters in their lines
    float[]? left;           // of every character and the end, in units of the font size
    List<(Color? Color, SKTextBlob Glyphs)>? drawn;

    public TextLayout(string text, TextFormat format, Vec2 container)
    {
        Text = text;
        Format = format;
        Container = container;
        shaped = ShapedText.Of(text, format);
        if (shaped.Levels != null && text.AsSpan().ContainsAnyInRange('\u0600', '\u08FF')) rise = ArabicRise;

        found ??= [];
        found.Clear();
        var breaker = new LineBreaker(shaped, format, container.X, format.Size);
        while (breaker.Next(out var line))
        {
            found.Add(line);
            Height = Math.Max(Height, line.Bottom * format.Size);
            Width = Math.Max(Width, line.Width * format.Size);
        }
        lines = [.. found];
        firstTop = (container.Y - Height) * ((int)format.Alignment / 3) / 2 / format.Size;
        if (format.AlignByInk && InkBox(0, text.Length) is { Width: > 0 } ink)
        {
            shift = ((container.X - ink.Width) * ((int)format.Alignment % 3) / 2 - ink.Left) / format.Size;
            firstTop += ((container.Y - ink.Height) * ((int)format.Alignment / 3) / 2 + ink.Top) / format.Size;
            left = null;
        }
    }

    public string Text { get; }
    public TextFormat Format { get; }
    public Vec2 Container { get; }

    /// <summary>Of the lines as they were wrapped, without spaces that hang over their ends.</summary>
    public float Width { get; }
    public float Height { get; }

    public int LineCount => lines.Length;

    /// <summary>The first character of a line. Tags belong to the letter behind them.</summary>
    public int LineStart(int line) => lines[line].Start;

    public int LineOf(int character)
    {
        int low = 0, high = lines.Length - 1;
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (lines[middle].Start <= character) low = middle;
            else high = middle - 1;
        }
        return low;
    }

    /// <summary>
    /// The box of a character of the string, or of the end behind the last one. Tags, line feeds and the end have no width.
    /// All boxes of a line are equally high.
    /// </summary>
    public Rect CharacterBox(int character)
    {
        var line = lines[LineOf(character)];
        var width = character == line.Hyphen ? shaped.HyphenWidth(character)
            : character < Text.Length ? shaped.X[character + 1] - shaped.X[character] : 0;
        var size = Format.Size;
        return new Rect(Left[character] * size, -(firstTop + line.Bottom) * size, width * size, line.Height * size);
    }

    /// <summary>What the letters from first to last really cover; empty when they show nothing.</summary>
    public Rect InkBox(int first, int last)
    {
        var box = SKRect.Empty;
        var glyphs = shaped.Glyphs;
        Span<float> width = stackalloc float[1];
        Span<SKRect> bounds = stackalloc SKRect[1];
        for (var i = 0; i < glyphs.Length; i++)
        {
            var glyph = glyphs[i];
            if (glyph.Character < first || glyph.Character > last) continue;
            var run = shaped.Runs[glyph.Run];
            run.Face.Drawn(run.Size).GetGlyphWidths([glyph.Id], width, bounds, null);
            if (bounds[0].IsEmpty) continue;
            bounds[0].Offset(PlaceOf(glyph.Character, lines[LineOf(glyph.Character)], glyph.X, glyph.Y));
            box = box.IsEmpty ? bounds[0] : SKRect.Union(box, bounds[0]);
        }
        var scale = Format.Size / FontFace.DrawnSize;
        return Rect.FromEdges(box.Left * scale, -box.Bottom * scale, box.Right * scale, -box.Top * scale);
    }

    /// <summary>Where the letters stand, with room for accents and slanted ends.</summary>
    public Rect Bounds
    {
        get
        {
            var x = Aligned(Width / Format.Size) * Format.Size;
            return new Rect(x, -firstTop * Format.Size - Height, Width, Height).Inflated(Format.Size * 0.3f);
        }
    }

    /// <summary>Draws into the layout's own units, y up. The letters are as sharp as the canvas allows, whatever the font size.</summary>
    public void Draw(SKCanvas canvas, in TextLook look)
    {
        if (look.Color.A <= 0) return;
        drawn ??= BuildGlyphs();
        if (drawn.Count == 0) return;

        var scale = Format.Size / FontFace.DrawnSize;
        paint ??= new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        canvas.Save();
        canvas.Scale(scale, -scale);
        if (look.Shadow is { A: > 0 } shadow)
            DrawUnder(canvas, shadow, look, look.ShadowOffset, 0);
        if (look.Outline is { A: > 0 } outline && look.OutlineWidth > 0)
            DrawUnder(canvas, outline, look, Vec2.Zero, look.OutlineWidth);
        foreach (var (color, glyphs) in drawn)
            DrawGlyphs(canvas, glyphs, color is { } own ? own.WithAlpha(own.A * look.Color.A) : look.Color, Vec2.Zero);
        canvas.Restore();
    }

    static void DrawGlyphs(SKCanvas canvas, SKTextBlob glyphs, Color color, Vec2 offset)
    {
        paint!.ColorF = color.ToSkiaF();
        canvas.DrawText(glyphs, offset.X * FontFace.DrawnSize, -offset.Y * FontFace.DrawnSize, paint);
    }

    /// <summary>A shadow or an outline is as transparent as its letters are.</summary>
    void DrawUnder(SKCanvas canvas, Color color, in TextLook look, Vec2 offset, float outline)
    {
        paint!.Style = outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        paint.StrokeWidth = outline * 2 * FontFace.DrawnSize;
        foreach (var (own, glyphs) in drawn!)
            DrawGlyphs(canvas, glyphs, color.WithAlpha(color.A * look.Color.A * (own?.A ?? 1)), offset);
        paint.Style = SKPaintStyle.Fill;
    }

    public void Dispose()
    {
        if (drawn is null) return;
        foreach (var (_, glyphs) in drawn) glyphs.Dispose();
        drawn = null;
    }

    /// <summary>The left end of a line of this width.</summary>
    float Aligned(float width) => (Container.X / Format.Size - width) * ((int)Format.Alignment % 3) / 2 + shift;

    float[] Left => left ??= PlaceCharacters();

    float[] PlaceCharacters()
    {
        var x = shaped.X;
        var places = new float[x.Length];
        foreach (var line in lines)
        {
            var from = Aligned(line.Width);
            if (shaped.Levels != null) PlaceBothWays(line, from, places);
            else for (var i = line.Start; i < line.End; i++) places[i] = from + x[i] - x[line.Start];
        }
        var end = lines[^1];
        places[^1] = shaped.Levels is { } levels && levels[^1] % 2 == 1 ? Aligned(end.Width) : Aligned(end.Width) + x[^1] - x[end.Start];
        return places;
    }

    /// <summary>Puts the runs of a line into the order in which they are seen, now that it is known what stands on the line.</summary>
    void PlaceBothWays(TextLine line, float from, float[] places)
    {
        var levels = shaped.Levels!;
        var runs = new List<(int Start, int End, int Level)>();
        for (var i = line.Start; i < line.VisibleEnd;)
        {
            var start = i;
            while (i < line.VisibleEnd && levels[i] == levels[start]) i++;
            runs.Add((start, i, levels[start]));
        }
        for (var level = 2; level > 0; level--)
            for (var i = 0; i < runs.Count; i++)
            {
                var start = i;
                while (i < runs.Count && runs[i].Level >= level) i++;
                runs.Reverse(start, i - start);
            }

        var pen = from;
        foreach (var (start, end, level) in runs)
            for (var n = 0; n < end - start; n++)
            {
                var i = level % 2 == 0 ? start + n : end - 1 - n;
                places[i] = pen;
                pen += shaped.X[i + 1] - shaped.X[i];
            }

        // Spaces at the end hang over the side to which the paragraph runs.
        var feed = Text.IndexOf('\n', line.Start);
        var leftwards = levels[feed < 0 ? Text.Length : feed] % 2 == 1;
        if (leftwards) pen = from;
        for (var i = line.VisibleEnd; i < line.End; i++)
        {
            var width = shaped.X[i + 1] - shaped.X[i];
            places[i] = leftwards ? pen -= width : pen;
            if (!leftwards) pen += width;
        }
    }

    /// <summary>
    /// Blobs of one colour each; letters that a tag made invisible get none. Long texts have several, since those that lie
    /// beside the picture cost nothing.
    /// </summary>
    List<(Color?, SKTextBlob)> BuildGlyphs()
    {
        var blobs = new List<(Color?, SKTextBlob)>();
        IEnumerable<Color?> colors = shaped.Markup is { } markup ? markup.Looks.Select(l => l.Color).Distinct() : [null];
        using var builder = new SKTextBlobBuilder();
        foreach (var color in colors)
        {
            if (color is { A: <= 0 }) continue;
            AddRuns(builder, color, blobs);
            AddHyphens(builder, color);
            if (builder.Build() is { } blob) blobs.Add((color, blob));
        }
        return blobs;
    }

    void AddRuns(SKTextBlobBuilder builder, Color? color, List<(Color?, SKTextBlob)> full)
    {
        var glyphs = shaped.Glyphs;
        var ids = new ushort[glyphs.Length];
        var places = new SKPoint[glyphs.Length];
        var line = lines[0];
        for (var i = 0; i < glyphs.Length;)
        {
            var run = glyphs[i].Run;
            var count = 0;
            for (; i < glyphs.Length && glyphs[i].Run == run && count < MostInBlob; i++)
            {
                var glyph = glyphs[i];
                if (shaped.Markup is { } markup && markup[glyph.Character].Color is var own && !Nullable.Equals(own, color)) continue;
                if (glyph.Character < line.Start || glyph.Character >= line.End) line = lines[LineOf(glyph.Character)];
                if (IsCutOff(line)) continue;
                ids[count] = glyph.Id;
                places[count++] = PlaceOf(glyph.Character, line, glyph.X, glyph.Y);
            }
            if (count > 0)
                builder.AddPositionedRun(ids.AsSpan(0, count), shaped.Runs[run].Face.Drawn(shaped.Runs[run].Size), places.AsSpan(0, count));
            if (count == MostInBlob) full.Add((color, builder.Build()!));
        }
    }

    void AddHyphens(SKTextBlobBuilder builder, Color? color)
    {
        foreach (var line in lines)
        {
            if (line.Hyphen < 0 || IsCutOff(line) || !Nullable.Equals(shaped.Markup?[line.Hyphen].Color, color)) continue;
            var face = shaped.FaceOf(line.Hyphen);
            builder.AddPositionedRun([face.Hyphen], face.Drawn(shaped.SizeOf(line.Hyphen)), [PlaceOf(line.Hyphen, line, 0, 0)]);
        }
    }

    SKPoint PlaceOf(int character, TextLine line, float x, float y) => new(
        (Left[character] + x) * FontFace.DrawnSize,
        (firstTop + line.Top + line.Size * (shaped.Font.Ascent - rise) - y) * FontFace.DrawnSize);

    bool IsCutOff(TextLine line) =>
        Format.Truncate && (firstTop + line.Top < -LineBreaker.Forgiven || firstTop + line.Bottom > Container.Y / Format.Size + LineBreaker.Forgiven);
}
