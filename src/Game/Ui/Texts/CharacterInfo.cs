/*
 * Pairs a character with its width, as TextInfoS lists them.
 */
namespace Quendrix;

public struct CharacterInfo
{
    public char character;
    public float width;
}
