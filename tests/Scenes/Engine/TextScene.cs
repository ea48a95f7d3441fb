namespace Quendrix.Scenes;

/// <summary>Six scripts, the tags, the nine alignments, and one text in boxes of different sizes.</summary>
public sealed class TextScene : DemoScene
{
    static readonly Color ink = Color.Parse("3b2f5c"), orange = Color.Parse("f2711c"), plum = Color.Parse("7b3fa0");

    static readonly string[] scripts =
    [
        "Grüße, mały żółwiu! ¿Dónde está el ñandú?",
        "Привет, ёжик! Їжачок уже тут",
        "Γειά σου, μικρή χελώνα! Πού πας;",
        "नमस्ते, छोटे कछुए! तुम कहाँ जा रहे हो?",
        "مرحبًا أيتها السلحفاة الصغيرة! هل أنتِ 7؟",
        "你好，小乌龟！你要去哪里？我们一起走吧。",
    ];

    readonly Picture card = VectorPicture.Parse(
        """<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64"><rect width="64" height="64" rx="20" fill="#fff"/></svg>""", "card");

    public override void Build()
    {
        Camera.Main.Clear = Color.Parse("ffe9c9");

        var title = Write("Letters of the world", new(0, 430), new(500, 70), 56);
        title.Color = Color.Parse("ffd23f");
        title.Style = FontStyle.Bold;
        title.Outline = plum;
        title.Shadow = plum.WithAlpha(0.35f);

        for (var i = 0; i < scripts.Length; i++)
            WriteOnCard(scripts[i], new(i % 2 * 256 - 128, 320 - i / 2 * 136), new(244, 124), 30);

        WriteOnCard("<b>Bold</b>, <i>slanted</i>, <color=#f2711c>orange</color>, <size=84>large</size> and <size=40>small</size>; "
            + "here <color=#00000000>hides</color> a word", new(0, -86), new(500, 124), 30);

        Card(new(-128, -238), new(244, 160));
        for (var i = 0; i < 9; i++)
        {
            var corner = Write($"{i}", new(-128, -238), new(212, 136), 30);
            corner.Alignment = (TextAlignment)i;
            corner.Color = i == 4 ? orange : ink;
        }

        // The same words, as large as each card allows.
        const string words = "As large as it fits";
        WriteOnCard(words, new(128, -184), new(244, 52), 60);
        WriteOnCard(words, new(66, -270), new(120, 96), 60);
        WriteOnCard(words, new(190, -270), new(120, 96), 60).Object.LocalRotation = Rotation.AboutZ(8);
        WriteOnCard("Too wide for one line: Tur\u00ADtle\u00ADpa\u00ADrade\u00ADmu\u00ADsic\u00ADteach\u00ADer\u00ADhat\u00ADbox\u00ADmak\u00ADer",
            new(0, -395), new(500, 124), 30).FontSize = 34;
    }

    Label WriteOnCard(string text, Vec2 at, Vec2 size, float largest)
    {
        Card(at, size);
        return Write(text, at, size - new Vec2(24, 12), largest);
    }

    void Card(Vec2 at, Vec2 size)
    {
        var sprite = Sprite.Create("card", null, card);
        sprite.Borders = Borders.All(0.4f);
        sprite.Size = size;
        sprite.Anchor = Anchor.MiddleCenter;
        sprite.Object.LocalPosition = new(at.X, at.Y, 1);
    }

    static Label Write(string text, Vec2 at, Vec2 size, float largest)
    {
        var label = new SceneObject(text) { LocalPosition = at }.Add<Label>();
        label.Container = size;
        label.FitBetween(largest, 10);
        label.Color = ink;
        label.Text = text;
        return label;
    }
}
