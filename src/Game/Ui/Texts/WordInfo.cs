/*
 * Holds a word together with two character indexes, without any logic.
 */
namespace Quendrix;

public struct WordInfo
{
    public string word;
    public int firstCharacterIndex, lastCharacterIndex;
}
