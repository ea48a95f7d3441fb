namespace Quendrix.TaskScripts;

/// <summary>
/// A word of a jumbled verse on a block.
/// Its upper side, with a gold rim, turns to the front when the word is given or solved.
/// </summary>
public sealed class WordTile : WordScript
{
    public const float Height = 64;

    const float FontSize = 36, TextMargin = 17, LongestWord = 2000, LiftShare = 0.3f, LiftSeconds = 0.15f;

    /// <summary>The wooden block, and the white one of work areas of another type.</summary>
    static readonly (string Sprite, Color Text) wood = ("WoodenCube128", Color.Parse("6E3000")),
        white = ("texture_stroke", Color.Parse("281E37"));

    public JumbledVerse.Word Word { get; private set; } = null!;
    public Vec2 Size { get; private set; }

    /// <summary>How far the block stands above the tile's place.</summary>
    public float Lift { get; private set; }

    /// <param name="holder">Carries the tile's place and scale, so that it can be lifted and turned on its own.</param>
    public static WordTile Create(SceneObject holder, JumbledVerse.Word word, int workAreaType)
    {
        var look = workAreaType == 0 ? wood : white;
        var tile = new SceneObject("block", holder).Add<WordTile>();
        tile.Word = word;
        var face = tile.AddFace("faceSpr", look.Sprite, look.Text);
        face.LocalPosition = new(0, 0, -Height / 2);
        var top = tile.AddFace("topSpr", "texture_ylw_stroke1", look.Text);
        (top.LocalPosition, top.LocalEulerAngles) = (new(0, Height / 2, 0), new(90, 0, 0));
        tile.Object.Add<BoxCollider>().Size = new(tile.Size.X, Height, Height);
        if (word.IsGiven) tile.MarkDone();
        return tile;
    }

    /// <summary>Raises the block out from under the finger, or lowers it.</summary>
    public void MoveWordSprite(bool up) => Object.MoveLocallyTo(Axis.Y, Lift = up ? LiftShare * Height : 0, LiftSeconds);

    SceneObject AddFace(string name, string spriteName, Color ink)
    {
        var face = Sprite.Create(name, Object, TaskUtils.FindCollection("FrameCollection")!, spriteName);
        var text = UTextCreate.CreateUiTextGO(face.Object, "tMesh");
        (text.richText, text.fontStyle) = (false, FontStyle.Bold);
        text.Init(new(LongestWord, Height), FontSize, ink, Word.Text.Trim('<', '>'), pivot: new(0.5f, 0.5f));
        text.horizontalOverflow = HorizontalWrapMode.Overflow;
        text.gameObj.LocalPosition = new(0, 2, -4);
        Size = new(Math.Max(Height, text.preferredWidth + 2 * TextMargin), Height);
        face.Borders = Borders.All(0.4f);
        face.Scale = Vec2.One * (Height / face.Picture!.Size.Y);
        face.Stretch(Size);
        return face.Object;
    }
}
