namespace Quendrix.TaskScripts;

/// <summary>The tile in a cell of a crossword, plain or turning. It is named "ltr", and "lt_" once it is locked.</summary>
public sealed class CrosswordTile : Behaviour
{
    const string FaceSprite = "texture_stroke";
    const float BlinkSeconds = 0.3f, BounceSeconds = 0.25f, Bounce = 0.14f, TurnSeconds = 1;

    /// <summary>Sizes and places as shares of the tile's side.</summary>
    const float LetterSize = 0.64f, NumberSize = 0.23f, NumberX = 0.3f, NumberY = 0.32f, FaceShare = 0.95f;

    static readonly Color blinkColor = Color.Parse("5CE1E6");

    Sprite face = null!;
    IQenText[] texts = [];
    Color ink;
    float side;
    bool isTurning;

    public int Cell { get; private set; }

    /// <summary>The letter that is seen.</summary>
    public char Letter { get; private set; } = ' ';

    public static CrosswordTile Create(SceneObject parent, int cell, float cellSide, CrosswordColors colors)
    {
        var root = colors.IsTurning ? TaskUtils.CreateRotatingLetterTemplate() : TaskUtils.CreateCustomLetterTemplate(FaceSprite, 55).Object;
        root.SetParent(parent, keepWorld: false);
        root.LocalPosition = Vec3.Zero;
        var tile = root.Add<CrosswordTile>();
        (tile.Cell, tile.ink, tile.isTurning) = (cell, colors.Letter, colors.IsTurning);
        tile.Build(cellSide);
        return tile;
    }

    void Build(float cellSide)
    {
        face = Object.GetBelow<Sprite>()!;
        face.SpriteName = FaceSprite;
        side = face.ShownSize.X;
        Object.LocalScale = FaceShare * cellSide / side * Vec3.One;
        // A tap between two tiles hits one of them.
        var collider = Object.Get<BoxCollider>()!;
        collider.Size = new(side / FaceShare, side / FaceShare, collider.Size.Z);
        texts = [.. Object.GetAllBelow<IQenText>()];
        foreach (var text in texts)
        {
            (text.fontStyle, text.color) = (FontStyle.Bold, ink);
            text.FontSize(LetterSize * side);
        }
    }

    /// <param name="isSecond">Another word begins here too, and has the left corner.</param>
    public void AddNumber(int number, bool isSecond) =>
        UTextCreate.CreateFitted(face.Object, "numLetterMesh", $"{number}", 0.36f * new Vec2(side, side),
            new((isSecond ? NumberX : -NumberX) * side, NumberY * side, -1), NumberSize * side, ink.WithAlpha(0.8f), FontStyle.Bold, minSize: 5);

    public void Show(char letter, bool isLocked)
    {
        Object.Name = isLocked ? "lt_" : "ltr";
        Letter = letter;
        texts[0].DoColorKill();
        texts[0].color = ink;
        foreach (var text in texts) text.text = $"{letter}";
    }

    public void Paint(Color color, bool isBlinking)
    {
        face.KillTweens();
        face.Color = color;
        if (isBlinking) face.ColorTo(blinkColor, BlinkSeconds).Ease(Ease.InOutQuad).Repeat(Loop.ThereAndBack);
    }

    public void FadeLetterIn(float seconds)
    {
        texts[0].color = ink.WithAlpha(0);
        texts[0].DoColor(ink, seconds);
    }

    public void FadeLetterOut(float seconds) => texts[0].DoColor(ink.WithAlpha(0), seconds);

    public void Jump(float delay = 0) =>
        Object.Parent!.PunchScale(new(Bounce, Bounce, 0), BounceSeconds, swingsPerSecond: 4, elasticity: 0).Delay(delay);

    /// <summary>The whole crossword is solved: a turning tile shows its golden face.</summary>
    public void ShowDone(bool isAtOnce)
    {
        if (isTurning) Object.TurnLocallyTo(WordScript.SolvedAngles, isAtOnce ? 0 : TurnSeconds);
    }
}
