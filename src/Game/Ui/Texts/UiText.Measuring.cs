/*
 * Measures the laid-out text and finds where its characters stand. The label works in its own
 * units at size 60, so most results are multiplied by FontScale to fit the object's surroundings.
 * AddBoxCollider and GetPhraseBoundsFromVertex stay in label units. Character indexes count in the
 * label's text, tags and inserted line breaks included.
 */
namespace Quendrix;

public sealed partial class UiText
{
    public TextInfoS TextInfo { get; private set; }

    public float preferredWidth => label.PreferredWidth * FontScale;
    public float preferredHeight => label.PreferredHeight * FontScale;
    public float renderedWidth => preferredWidth;
    public float renderedHeight => preferredHeight;

    /// <summary>Does nothing: measures are always up to date.</summary>
    public void ForceMeshUpdate() { }

    public Vec2 GetPreferredValues(string textStr) => FontScale * new Vec2(
        TextMeasure.PreferredWidth(textStr, label.Format), TextMeasure.PreferredHeight(textStr, label.Format, label.Container.X));

    /// <summary>
    /// Gives the box of a phrase in the parent's space, both indexes included. The height is the
    /// font size and the middle that of the first character, whatever the last one looks like. An
    /// empty text or an index out of range gives an empty box.
    /// </summary>
    public Box GetPhraseBounds(int firstCharacterIndex, int lastCharacterIndex)
    {
        if (label.Text.Length == 0 || !IsInText(firstCharacterIndex, "firstCharacterIndex =")
            || !IsInText(lastCharacterIndex, "lastCharacterIndex  =")) return default;
        var line = label.LineOf(firstCharacterIndex);
        // Only the part on the first line counts: for characters 10 to 25 with the next line
        // starting at 20, the box ends at 19.
        if (line + 1 < label.LineCount) lastCharacterIndex = Math.Min(lastCharacterIndex, label.LineStart(line + 1) - 1);
        var box = label.CharacterBox(firstCharacterIndex);
        var center = box.Center.Y;
        box = box.Union(label.CharacterBox(lastCharacterIndex));
        var place = Object.LocalPosition;
        return new(new(place.X + FontScale * box.Center.X, place.Y + FontScale * center, 0), new(FontScale * box.Width, size, 0));
    }

    bool IsInText(int character, string name)
    {
        if (character >= 0 && character < label.Text.Length) return true;
        Dbg.LogWarning($"GetPhraseBounds: {name} {character} out of range !");
        return false;
    }

    public Vec3 GetCharPosition(int charIndex)
    {
        var center = GetPhraseBounds(charIndex, charIndex).Center;
        return new(center.X, center.Y - 0.4f * size, 0);
    }

    public Box GetPhraseBoundsFromVertex(int firstCharacterIndex, int lastCharacterIndex)
    {
        if (Math.Max(firstCharacterIndex, lastCharacterIndex) >= label.Text.Length) return default;
        var box = label.InkBox(firstCharacterIndex, lastCharacterIndex);
        return new(box.Center, box.Size);
    }

    public Box GetWordBounds(int wordIdx) => default;

    /// <summary>
    /// The collider sits on the scaled object, so its size is in label units. It is no wider than
    /// the container, if that has a width, and at least as high.
    /// </summary>
    public BoxCollider AddBoxCollider()
    {
        var collider = Object.GetOrAdd<BoxCollider>();
        var room = container / FontScale;
        var width = room.X > 0 ? Math.Min(label.PreferredWidth, room.X) : label.PreferredWidth;
        var height = Math.Max(label.PreferredHeight, room.Y);
        collider.Size = new(width, height, 0);
        // Moves the middle away from the pivot: a width of 100 with pivot 0 gives 50, with pivot
        // 0.5 it gives 0.
        collider.Center = new(width * (0.5f - Pivot.X), height * (0.5f - Pivot.Y), 0);
        return collider;
    }

    public void SetCharsInfo()
    {
        if (label.Text.Length == 0) return;
        // A snapshot: later changes of the text do not reach it, and an empty text leaves the
        // former one.
        TextInfo = new()
        {
            characterInfo = [.. label.Text.Select(c => new CharacterInfo { character = c })],
            characterCount = label.Text.Length,
        };
    }

    public string SetHyphenedText()
    {
        var text = label.Text;
        // Goes from the last line to the first, so that insertions do not shift the line starts
        // still to be read. "ab cd" broken at 3 becomes "ab\ncd".
        for (var line = label.LineCount - 1; line > 0; line--)
        {
            var start = label.LineStart(line);
            if (text[start - 1] == '\n') continue;
            text = text.Insert(start, "\n");
            // The line may also have ended inside a word, or in Chinese.
            if (text[start - 1] == ' ') text = text.Remove(start - 1, 1);
        }
        return text;
    }

    public string GetHyphenedText() => label.Text;

    public string GetParsedText() => TextUtils.RemoveTags(label.Text);
}
