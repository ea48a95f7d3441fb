/*
 * Builds one hint card and keeps its look in step with its state. Create makes the card under a
 * parent and ties its button to the caller's handler, which gets the card itself and decides what
 * a press does. After that Refresh alone chooses what is seen: HighlightWith and StartCooldown
 * change the state and call it, and it runs again when the box closes or the timer ends.
 */
using static Quendrix.HintsPanel;

namespace Quendrix;

/// <summary>One card of the <see cref="HintsPanel"/>: picture, caption, price and cooldown. The whole card is a button.</summary>
public sealed class HintButtonHelper : QuendrixController
{
    /// <summary>
    /// Size before scaling: the panel shrinks cards through LocalScale and multiplies this by the
    /// same factor for its own height and spacing.
    /// </summary>
    public static readonly Vec2 CardSize = new(164, 200);

    const float IconSize = 116, IconY = 30, Corner = 28;

    /// <summary>The mode is the hint's name in analytics; the caption is a key of the app's texts.</summary>
    static readonly Dictionary<HintButtonName, (string Mode, string Icon, string Caption)> kinds = new()
    {
        [HintButtonName.HelpText] = ("HintText", "hints_help", "ShowHelpText"),
        [HintButtonName.HelpHand] = ("Hand", "hints_hand_help", "ShowOneAnswer"),
        [HintButtonName.FirstLetter] = ("Letters", "hints_first_letter", "ShowOneHint"),
        [HintButtonName.BibleHint] = ("BibleHint", "bible_hint", "ShowBibleHint"),
        [HintButtonName.FriendHelp] = ("FriendHelp", "hint_friend_help", "ShowBibleHint"),
    };

    Sprite highlight = null!;
    /// <summary>
    /// Stays null for a hint without a price, as the timer does for one without a cooldown, so each
    /// use tests for it.
    /// </summary>
    SceneObject? price;
    CircleTimerScript? timer;
    MessageBox? question;

    public HintProp Hint { get; private set; } = null!;
    public string Mode => kinds[Hint.name].Mode;
    public bool IsCoolingDown => timer && timer.IsTimerRun;

    /// <summary>Highlights the card while the box asks the child about it.</summary>
    public void HighlightWith(MessageBox box)
    {
        question = box;
        box.OnClose = _ =>
        {
            // The card may be destroyed while the box is still open.
            if (this) Refresh();
        };
        Refresh();
    }

    public static HintButtonHelper Create(SceneObject parent, HintProp hint, Action<HintButtonHelper> onPress)
    {
        // A hint name without an entry in the table throws here, so a new enum value needs one.
        var card = new SceneObject("Hint_" + kinds[hint.name].Mode, parent).Add<HintButtonHelper>();
        // Has to come before Build, which reads the hint's name, price and timer.
        card.Hint = hint;
        card.Build();
        card.Object.Add<BoxCollider>().Size = CardSize;
        var button = card.Object.Add<ButtonS>();
        button.OnClickScaleValue = 1.05f;
        button.SubscribeOnButtonClick((string _) => onPress(card));
        return card;
    }

    void Build()
    {
        var (_, iconName, caption) = kinds[Hint.name];
        // The plates lie behind one another by Z. The highlight is 176 x 212 and shows a rim of 6
        // around the card; the face, 188 high and raised by 3, leaves 9 of the lip below and 3
        // above.
        highlight = Plate("hl", CardSize + new Vec2(12, 12), ColorUtils.quendrixColors[QuendrixColors.Yellow], Corner + 6, new(0, 0, 0.3f));
        Plate("lip", CardSize, Color.Parse("E3C18F"), Corner, new(0, 0, 0.2f));
        Plate("face", CardSize - new Vec2(6, 12), ColorUtils.CreamLight, Corner - 3, new(0, 3, 0.1f));

        var icon = TaskUtils.CreateSpriteFromCollection("buttonIcon", Object, new(IconSize, IconSize), "HintsCollection", iconName).Object;
        icon.LocalPosition = new(0, IconY, -0.5f);
        UTextCreate.CreateFitted(Object, "Description", Localization.Translate(Hint.isHowTo ? "ShowHowTo" : caption),
            new(CardSize.X - 16, 56), new(0, -59, -0.5f), 24);
        if (Hint.score > 0) price = CreatePrice();
        if (Hint.timer > 0) timer = CreateTimer(icon);
        Refresh();
    }

    Sprite Plate(string name, Vec2 size, Color color, float corner, Vec3 place)
    {
        var plate = UiSprites.CreateRounded(name, Object, "circleR40", size, color, corner);
        plate.Object.LocalPosition = place;
        return plate;
    }

    SceneObject CreatePrice()
    {
        var tag = PriceLabel.Init(Object, new(104, 0), Hint.score).Object;
        tag.Name = "Score";
        tag.LocalPosition = new(28, CardSize.Y / 2 - 2, -1.5f);
        return tag;
    }

    static CircleTimerScript CreateTimer(SceneObject icon)
    {
        // The sprite veils the picture and gives the ring its size.
        var veil = TaskUtils.CreateSpriteFromCollection("Timer", icon, new(IconSize, IconSize), "ButtonIconCollection", "circleR40");
        veil.Color = ColorUtils.quendrixColors[QuendrixColors.BlackTransp];
        veil.Object.LocalPosition = new(0, 0, -0.2f);
        var timer = veil.Object.Add<CircleTimerScript>();
        timer.SetShowMode(isShowAsPeriscop: false, isShowText: true);
        return timer;
    }

    public void StartCooldown()
    {
        if (!timer) return;
        timer.SetStartTime(Hint.timer, 0, "#ffffff");
        timer.timStart();
        // Nothing polls the timer, so its end has to bring the price back and hide the ring.
        timer.OnEndTimer(Refresh);
        Refresh();
    }

    void Refresh()
    {
        // Lit while its question is open or while it cools down; the price and the ring take
        // turns.
        highlight.Enabled = question && question.IsShown || IsCoolingDown;
        if (price) price.Active = !IsCoolingDown;
        if (timer) timer.Object.Active = IsCoolingDown;
    }
}
