namespace Quendrix.TaskScripts.UnjumbleLetters;

/// <summary>One word as a row of letter tiles. A tile is dragged along the row and the others make room; a right word turns over.</summary>
public sealed class WordRowScript2 : Behaviour
{
    /// <summary>The side of a tile and the distance between two, in the row's own units.</summary>
    public const float Side = 64, Step = 67;

    const float HeldScale = 1.3f, HeldDepth = -2 * Side, SlideSeconds = 0.12f, TurnDelay = 0.1f, TurnSeconds = 0.5f;
    const float StarDepth = -450, StarSpeed = 400;

    /// <summary>The tiles are cubes. The row is flattened, so that large ones don't reach through the panels in front.</summary>
    const float Flatness = 0.3f;

    /// <summary>The tiles from left to right.</summary>
    SceneObject[] letterObjects = [];
    /// <summary>The places of the tile that is held: now, and when it was lifted.</summary>
    int held = -1, start;

    public JumbledWord Word { get; private set; } = null!;

    /// <summary>The word was given or has been solved: its tiles can't be moved.</summary>
    public bool isCorrect { get; private set; }

    public static Vec2 SizeOf(JumbledWord word) => new(Step * word.Letters.Count, Side);

    /// <param name="letterObj">The tile to copy.</param>
    /// <param name="wordColor">Of the solved face; it is white with a gold rim when null.</param>
    public void CreateLetters(SceneObject letterObj, JumbledWord word, int inxWord, float scale, bool isSolved, Color? wordColor)
    {
        (Word, isCorrect) = (word, isSolved);
        Object.LocalScale = new(scale, scale, Flatness);
        letterObjects = [.. word.Letters.Select((letter, i) =>
        {
            var tile = letterObj.Clone(Object, $"ltr{inxWord}");
            var script = tile.Add<LetterScript>();
            (tile.LocalPosition, tile.LocalScale) = (Slot(i), Vec3.One);
            foreach (var text in tile.GetAllBelow<IQenText>()) (text.fontStyle, text.text) = (FontStyle.Bold, letter);
            if (wordColor is { } color) Tint(tile.Find("letterSprW/letterSprC")!.Get<Sprite>()!, color);
            if (isSolved) script.MarkDone();
            if (letter == " ") tile.Active = false;
            return tile;
        })];

        static void Tint(Sprite face, Color color) => (face.SpriteName, face.Color) = ("texture_stroke", color);
    }

    /// <summary>A place of the row, in the world.</summary>
    public Vec3 SlotPosition(int place) => Object.ToWorld(Slot(place));

    /// <summary>Lifts one of its tiles. False when the row is solved.</summary>
    public bool Pick(SceneObject tile)
    {
        held = start = isCorrect ? -1 : Array.IndexOf(letterObjects, tile);
        if (held < 0) return false;
        tile.KillTweens();
        tile.ScaleTo(HeldScale, SlideSeconds / 2);
        return true;
    }

    /// <summary>The held tile follows the pointer freely sideways, and only a little up and down.</summary>
    public void DragTo(Vec3 pointer)
    {
        var local = Object.ToLocal(pointer);
        float reach = Slot(letterObjects.Length - 1).X + Step / 2;
        letterObjects[held].LocalPosition = new(Math.Clamp(local.X, -reach, reach), Math.Clamp(local.Y, -2 * Side / 3, 0) + Side / 2, HeldDepth);

        MoveTo(Math.Clamp((int)MathF.Round((local.X - Slot(0).X) / Step), 0, letterObjects.Length - 1));
    }

    /// <summary>The held tile belongs again where it was lifted.</summary>
    public void TakeBack() => MoveTo(start);

    void MoveTo(int place)
    {
        if (place == held) return;
        Word.Move(held, place);
        TaskUtils.ShiftElement(letterObjects, held, place);
        held = place;
        foreach (var (i, tile) in letterObjects.Index())
            if (i != held) tile.MoveLocallyTo(Slot(i), SlideSeconds);
    }

    public void Drop()
    {
        letterObjects[held].MoveLocallyTo(Slot(held), SlideSeconds / 2);
        letterObjects[held].ScaleTo(1, SlideSeconds / 2);
        held = -1;
    }

    /// <summary>True when the word is right. The tiles then turn over, once.</summary>
    public bool CheckCorrect()
    {
        if (isCorrect || !Word.IsRight) return isCorrect;
        isCorrect = true;
        foreach (var tile in letterObjects) tile.Get<LetterScript>()!.MarkDone(TurnSeconds, TurnDelay);
        return true;
    }

    /// <summary>A stream of stars sweeps along the row.</summary>
    public void EffectShow()
    {
        Vec3 from = SlotPosition(-1).WithZ(StarDepth), to = SlotPosition(letterObjects.Length).WithZ(StarDepth);
        var stars = CustomParticles.CreateInstance(Object.Parent);
        stars.PresetFlyingStars();
        stars.Object.Position = from;
        stars.Play();
        stars.Object.MoveTo(to, (to.X - from.X) / StarSpeed).Ease(Ease.Linear).Then(stars.Stop);
    }

    Vec3 Slot(int place) => new(Step * (place - (Word.Letters.Count - 1) / 2f), 0, -Side);
}
