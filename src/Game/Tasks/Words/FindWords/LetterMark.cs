namespace Quendrix;

/// <summary>Colours a cell of a letter grid by the number of selections that cover it.</summary>
public sealed class LetterMark : Behaviour
{
    const float MarkSeconds = 0.1f, UnmarkSeconds = 0.3f;

    readonly HashSet<int> idMarkList = [];

    public Color defColor, selectedColor, doubleSelectedColor;

    /// <summary>False when the cell has this mark already.</summary>
    public bool Add(int idMark)
    {
        if (!idMarkList.Add(idMark)) return false;
        Show(MarkSeconds);
        return true;
    }

    public void Remove(int idMark)
    {
        if (idMarkList.Remove(idMark)) Show(UnmarkSeconds);
    }

    void Show(float seconds) =>
        Object.Get<Sprite>()!.ColorTo(idMarkList.Count switch { 0 => defColor, 1 => selectedColor, _ => doubleSelectedColor }, seconds);
}
