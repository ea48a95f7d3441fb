namespace Quendrix;

/// <summary>The characters of a text, as <see cref="IQenText.SetCharsInfo"/> found them.</summary>
public struct TextInfoS
{
    public CharacterInfo[]? characterInfo;
    public WordInfo[]? wordInfo;
    public int characterCount;
}
