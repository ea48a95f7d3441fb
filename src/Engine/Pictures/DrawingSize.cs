namespace Quendrix.Engine;

/// <summary>Adds up what a drawing holds. Each reference counts as all that it names: a few letters can name the same a million times.</summary>
sealed class DrawingSize
{
    const int MostElements = 20_000, MostLetters = 6_000_000, MostLevels = 100;

    public int Elements { get; private set; }
    public int Letters { get; private set; }

    /// <exception cref="InvalidDataException">This is too much.</exception>
    public void AddElement(int level)
    {
        if (level > MostLevels) throw new InvalidDataException($"It has more than {MostLevels} levels, or holds itself");
        Add(1, 0);
    }

    /// <exception cref="InvalidDataException">This is too much.</exception>
    public void Add(int elements, int letters)
    {
        Elements += elements;
        Letters += letters;
        if (Elements > MostElements || Letters > MostLetters)
            throw new InvalidDataException($"It has more than {MostElements} elements or {MostLetters} letters, where each reference counts as all that it names");
    }
}
