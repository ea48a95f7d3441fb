/*
 * Derives the place and size of a grid's backspace key from the keys already laid out, of which
 * there must be at least one, and keeps its ButtonS for UpdateThis to poll.
 */
namespace Quendrix;

public partial class CustomKeyboard
{
    ButtonS? backspace;

    /// <summary>Adds the backspace key below the grid, in place of the last key, or in the slots that were kept for it.</summary>
    void AddBackspace(Vec2 keySize)
    {
        var keys = coloredLettersObjs;
        var last = keys[^1].LocalPosition;
        if (backSpcPos == BackSpcPos.Separate)
        {
            // A single row has no key below the first to measure from, so key height plus padding
            // stands in.
            float rowHeight = letterColumCount < keys.Length ? keys[0].LocalPosition.Y - keys[letterColumCount].LocalPosition.Y : keySize.Y + padding;
            AddBackspace(last - new Vec3(0, rowHeight), keySize);
        }
        else if (backSpcPos == BackSpcPos.InEnd && !isNewLetterRandom)
        {
            keys[^1].Active = false;
            AddBackspace(last, keySize);
        }
        else
        {
            // Centres the key over its slots and widens it by their distance: slots at x 100 and
            // 160 give 130 and 60 more width.
            Vec3 from = keys[backspaceSlot].LocalPosition, to = keys[backspaceSlot + backspaceLetterCount - 1].LocalPosition;
            AddBackspace((from + to) / 2, keySize + new Vec2(to.X - from.X, 0));
        }
    }

    void AddBackspace(Vec3 place, Vec2 size)
    {
        var button = Templates.Instantiate("Templates/Tasks/Common/itemButton", Object)!;
        button.Name = "Backspace";
        button.LocalPosition = place;
        var sprite = button.Get<Sprite>()!;
        sprite.SpriteName = size.X > 1.5f * size.Y ? "backspace_button" : "backspace_round";
        sprite.Size = size;
        button.Get<BoxCollider>()!.Size = new(size.X, size.Y, 1);
        backspace = button.Get<ButtonS>();
    }
}
