namespace Quendrix.TaskScripts;

/// <summary>One word as a centred row of picture cards. A hyphen takes half a place and can't be touched.</summary>
public sealed class WordPicRowScript : Behaviour
{
    const float HyphenWidth = 0.5f;

    public SceneObject[] letterObjects = [];

    /// <summary>The width of a row, in cards.</summary>
    public static float WidthOf(PictureWords.Piece[] word, float gap) => word.Sum(WidthOf) + gap * (word.Length - 1);

    static float WidthOf(PictureWords.Piece cell) => cell.letter == PictureWords.Hyphen ? HyphenWidth : 1;

    /// <param name="gap">The space between two cards, in cards.</param>
    public void CreatePicLetters(PictureWords.Piece[] word, Func<PictureWords.Piece, Picture?> pictureOf, float side, float gap)
    {
        float left = -WidthOf(word, gap) / 2;
        letterObjects = new SceneObject[word.Length];
        foreach (var (i, cell) in word.Index())
        {
            letterObjects[i] = cell.letter == PictureWords.Hyphen ? CreateHyphen(side) : CreateCard(cell.letter, pictureOf(cell), side);
            letterObjects[i].LocalPosition = new((left + WidthOf(cell) / 2) * side, 0);
            left += WidthOf(cell) + gap;
        }
    }

    SceneObject CreateHyphen(float side) =>
        QenSprite.CreateSpriteFromTexture("hyphen", Object, new(HyphenWidth * side, 0), "Textures/hyphen").Object;

    /// <summary>Without a picture the card shows the letter itself, so that the word can still be spelled.</summary>
    SceneObject CreateCard(string letter, Picture? picture, float side)
    {
        var card = Tiles.Card($"pic_{letter}", Object, side, picture).Object;
        if (!picture) UTextCreate.CreateFitted(card, "Letter", letter, new(side, side), new(0, 0, -0.1f), 0.6f * side);
        return card;
    }
}
