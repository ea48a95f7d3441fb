/*
 * Lays out the text either at a fixed size or in the largest size that fits a container. The
 * one-argument FontSize chooses the fixed way, the two-argument one the fitted way, and isFitted
 * remembers which. The text, container and size setters all lead to Fit or ShowAtSize, which start
 * from source and write the result to the label. Links are made or moved after that, since they
 * depend on where the words ended up.
 */
namespace Quendrix;

// After each change the layout starts anew from the text that was set, not from the text as it is shown.
public sealed partial class UiText
{
    string source = "";
    bool wasFitted;
    float size = NormalSize, sizeBefore = NormalSize;
    bool isFitted;
    float largest = NormalSize, smallest;
    Vec2 container, containerBefore;

    public TextFitMode FitMode { get; set; }
    public float fontSize => size;
    public float fontSizeUsedForBestFit => size;

    float FontScale => size / NormalSize;
    /// <summary>
    /// The smallest size starts at 0, so nothing is fitted until a valid range has been set.
    /// </summary>
    bool CanFit => isFitted && smallest > 0;

    public string text
    {
        get => label.Text;
        set
        {
            value ??= "";
            // The same text is laid out again only if the way of sizing changed since it was last
            // set.
            if (value == source && isFitted == wasFitted) return;
            wasFitted = isFitted;
            source = ReadSpecialCharacters(value);
            if (isFitted)
            {
                label.Wrap = true;
                Fit();
            }
            else
            {
                ShowAtSize();
            }
            // Needs the finished label text. If it has braces, the controller sets this property
            // again with colour tags in their place; that inner call finds no braces, so the
            // recursion ends there.
            MakeLinks();
        }
    }

    /// <summary>The text before it was fitted.</summary>
    internal string Source => source;

    public Vec2 TextContainerSize
    {
        get => container;
        set
        {
            container = value;
            if (value == containerBefore) return;
            containerBefore = value;
            if (CanFit)
            {
                Refit();
            }
            else if (size != NormalSize || sizeBefore != NormalSize)
            {
                sizeBefore = size;
                FontSize(size);
            }
        }
    }

    public void FontSize(float size)
    {
        isFitted = false;
        if (size <= 0) return;
        this.size = size;
        Object.LocalScale = new(FontScale, FontScale, FontScale);
        // The object's scale also enlarges the container, so it is divided out: at size 30 the
        // scale is 0.5, and a width of 200 becomes 400 label units.
        if (container != Vec2.Zero) label.Container = container / FontScale;
        if (source.Length == 0) return;
        ShowAtSize();
        KeepLinks();
    }

    public void FontSize(float fontSizeMax, float fontSizeMin)
    {
        label.Wrap = isFitted = true;
        // An invalid range keeps the former one, though fitting and wrapping are already switched
        // on.
        if (fontSizeMin <= 0 || fontSizeMax <= fontSizeMin || fontSizeMin == smallest && fontSizeMax == largest) return;
        (largest, smallest) = (fontSizeMax, fontSizeMin);
        Refit();
    }

    /// <summary>
    /// Narrows the container when the last line holds a single word, so that the lines become more
    /// even. It halves the interval between a width that is too narrow and one that is enough: with
    /// a room of 300 and no word wider than 150, it tries 225 first. A width is enough if the text
    /// gets no higher and its letters no smaller. The container keeps the width that was found.
    /// </summary>
    public void BreakEvenly()
    {
        const float step = 6;
        string lines = SetHyphenedText();
        if (lines.LastIndexOf('\n') is not (> 0 and var end) || lines[(end + 1)..].Trim().Contains(' ')) return;
        var room = container;
        float height = preferredHeight, letters = size, enough = room.X;
        float tooNarrow = Math.Max(room.X / 2, text.Split(' ', '\n').Max(word => GetPreferredValues(word).X));
        while (enough - tooNarrow > step)
        {
            float middle = (enough + tooNarrow) / 2;
            TextContainerSize = room.WithX(middle);
            if (preferredHeight > height || size < letters) tooNarrow = middle;
            else enough = middle;
        }
        // The last width tried may have been too narrow, so the best one is set again.
        TextContainerSize = room.WithX(enough);
    }

    void Refit()
    {
        if (source.Length == 0) return;
        Fit();
        KeepLinks();
    }

    /// <summary>Without a container or a range the text waits: the first change that lets it be fitted shows it.</summary>
    void Fit()
    {
        if (!CanFit || container == Vec2.Zero) return;
        // A line break at the very start is not counted: "\na\nb" gives 2 lines. In other modes 0
        // is passed.
        var lines = FitMode == TextFitMode.FitEachLine ? source.Skip(1).Count(c => c == '\n') + 1 : 0;
        var shown = new TextFitter(source, label.Format).Fit(container, largest, smallest, lines, out size);
        label.Container = container / FontScale;
        var scale = Object.LocalScale;
        // Keeps the sign of each axis, so a mirrored text stays mirrored.
        Object.LocalScale = new(MathF.CopySign(FontScale, scale.X), MathF.CopySign(FontScale, scale.Y), MathF.CopySign(FontScale, scale.Z));
        label.Text = shown ?? source;
    }

    void ShowAtSize() =>
        label.Text = container == Vec2.Zero ? source : new TextFitter(source, label.Format).BreakWords(source, container.X / FontScale);

    /// <summary>Lessons mark line breaks and sizes with characters of their own.</summary>
    static string ReadSpecialCharacters(string text)
    {
        if (text.AsSpan().IndexOfAny(TextUtils.newLineNS, TextUtils.size_close) < 0
            && text.AsSpan().IndexOfAnyInRange(TextUtils.size_1_2, TextUtils.size_0_7) < 0)
            return text;
        // The sizes are shares of the label's fixed 60, such as 72 for 1.2, so they keep their
        // proportion at any font size.
        return text.Replace(TextUtils.newLineNS, '\n').Replace($"{TextUtils.size_close}", "</size>")
            .Replace($"{TextUtils.size_1_2}", "<size=72>").Replace($"{TextUtils.size_1_3}", "<size=78>")
            .Replace($"{TextUtils.size_1_4}", "<size=84>").Replace($"{TextUtils.size_0_7}", "<size=42>");
    }
}
