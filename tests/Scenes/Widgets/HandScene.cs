/*
 * Lets a hand demonstrate the widgets of a screen one by one. Show builds the widgets and a list
 * of Lessons, each with a script, a target and a way to move. Start brings up the hand and calls
 * Teach, which plays one lesson and subscribes the next to its end, until the list runs out. Table
 * does the work of each frame: it updates the list and the field and lets a finger carry the
 * sheep.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>The hand shows how everything here is used, one after the other, until somebody touches the screen.</summary>
public sealed class HandScene : UiScene
{
    /// <summary>
    /// The hand starts at the position of What plus Beside and aims for that point plus Way. Left
    /// out, both are zero, so the hand works on the middle of the widget.
    /// </summary>
    readonly record struct Lesson(string Script, SceneObject What, Vec2 Beside = default, Vec2 Way = default);

    protected override void Show(SceneObject root)
    {
        var said = Caption(root, "Watch. Touch the screen, and the hand goes.", new(0, 450), ScreenWidth - 40, 22);
        var play = Button(new(-125, 380, 0), "Play");
        var russian = Button(new(125, 380, 0), "Играть");
        var toggle = ToggleS.Create(root, new(0, 300, 0), new(96, 52), ToggleS.States.Off);
        toggle.SubscribeOnToggling(() => said.text = "The switch is " + toggle.State);

        float width = Math.Min(ScreenWidth - 8 * padding, 500);
        var table = new SceneObject("table", root).Add<Table>();
        table.Field = QenInputText.CreateNewObj("name", root, new(width, 60), new(0, 250, 0), TextAlignment.MiddleLeft,
            false, 32, QenInputText.Flag.OutsideTap);
        table.Field.DummyText = "Your name";

        var list = new SceneObject("list", root) { LocalPosition = new(0, 160, -100) };
        string[] names = ["Noah", "Ной", "Jonah", "Иона", "Daniel", "Даниил", "Mary", "Мария"];
        // Buttons 64 high stand 78 apart, so the eighth is at -45 - 7 * 78 = -591, far below the
        // 250 that can be seen; the list has to scroll.
        for (int i = 0; i < names.Length; i++)
            ButtonS_UI.CreateButtonS(list, new(0, -45 - i * 78, -1), ButtonTypes.Star, new(width - 60, 64), ButtonColors.Green, names[i]);
        table.List = list.Add<ScrollingHelper>();
        // The fade takes the background colour that Build gave the camera before Show; without
        // one, Value would throw.
        table.List.SetScrollController(DirectionMode.Vertical, new(width, 250), isSetMasks: true,
            isParentUpperAnchor: true, contentAreaExtension: padding, fadeColor: Camera.Main.Clear!.Value);

        var stable = QenSprite.CreateSpriteFromTexture("stable", root, new(170, 170), "Lessons/Christmas/stable");
        stable.Object.LocalPosition = new(130, -195, 0);
        table.Sheep = QenSprite.CreateSpriteFromTexture("sheep", root, new(110, 110), "Lessons/Animals/sheep", isCollider3d: true).Object;
        table.Sheep.LocalPosition = new(-150, -205, -10);

        var wheel = WheelAiming.CreateNewInstance("wheel", root, new(440, 40, 440), isArrows: true, wheelMat: Assets.Picture("Materials/LineMeter3"));
        wheel.Object.LocalPosition = new(0, -325, 0);
        wheel.CreatePointsW(8, ["Sun", "Солнце", "Moon", "Луна", "Stars", "Звёзды", "Sea", "Море"],
            ColorUtils.quendrixColors[QuendrixColors.TextDefault], 30);
        // The entry is an index into the wheel's labels.
        wheel.OnSelectedItem = entry => said.text = wheel.Labels[entry];

        // Made after the widgets, since it holds their objects, and before Start can run, since
        // Teach reads it. The sheep's way is the difference of two positions: from (-150, -205) to
        // (130, -195) it is 280 to the right and 10 up.
        Lesson[] lessons =
        [
            new("move1(0.6);click(0.5)", play.Object),
            new("move1(0.4);click(0.5)", russian.Object),
            new("move1(0.5);click(0.5)", toggle.Object),
            new("move1(0.5);click(0.3);string(Anna);pause(0.5)", table.Field.Object, new(0, -30)),
            new("move1(0.5);down(0.2);move2(0.5);up(0.5)", list, new(60, -200), new(0, 150)),
            new("move1(0.7);down(0.3);move2(0.8);upreal(0.5);pause(0.3);move1(0.6);upfake(0.5)", table.Sheep,
                Way: stable.Object.Position - table.Sheep.Position),
            new("move1(0.5);down(0.3);move2(0.8);up(0.5)", wheel.Object, new(100, 0), new(-220, 0)),
        ];
        ButtonS_UI.CreateButtonS(root, new(-125, -415, 0), ButtonTypes.Hint, new(230, 70), ButtonColors.Red, "Show me")
            .SubscribeOnButtonClick((string _) => Start());
        ButtonS_UI.CreateButtonS(root, new(125, -415, 0), ButtonTypes.Hint, new(230, 70), ButtonColors.Red, "Покажи")
            .SubscribeOnButtonClick((string _) => Start());
        // Starts the first round without a press; the two buttons below the wheel start it again.
        table.After(1, Start);

        ButtonS_UI Button(Vec3 at, string name)
        {
            var button = ButtonS_UI.CreateButtonS(root, at, ButtonTypes.Play, new(230, 70), ButtonColors.Blue, name);
            button.SubscribeOnButtonClick((string _) => said.text = $"“{name}” was tapped");
            return button;
        }

        void Start()
        {
            HandHelper.Instance.Show(new(0, -330, handPosZ), Rotation.None);
            Teach(0);
        }

        // Plays lesson number and goes on by way of the finish event. After the last of the seven,
        // number is 7 and equals the length, so the hand is stopped and nothing more is
        // subscribed.
        void Teach(int number)
        {
            if (number == lessons.Length)
            {
                HandHelper.AnimHelperStop();
                return;
            }
            var (script, what, beside, way) = lessons[number];
            // Subscribed before the animation starts, so that its end can't be missed.
            HandHelper.SubscribeOnAnimFinishEvent(() => Teach(number + 1));
            // The position is read now and not when the list was made, so a widget that has moved
            // is still met. For the list at (0, 160) the hand goes down at (60, -40) and drags up
            // to (60, 110).
            Vec2 from = (Vec2)what.Position + beside;
            HandHelper.Instance.AnimHelper(from, from + way, default, script, returnToStartAndStop: false);
        }
    }

    /// <summary>What a screen does in each frame for its widgets, and for a sheep that can be carried.</summary>
    sealed class Table : Behaviour
    {
        /// <summary>
        /// OnFrame uses these three without a check, so Show has to set them before the first
        /// frame.
        /// </summary>
        public ScrollingHelper List = null!;
        public QenInputText Field = null!;
        public SceneObject Sheep = null!;
        /// <summary>
        /// The way from the finger to the sheep while it is carried, and null while it isn't.
        /// </summary>
        Vec3? held;

        protected override void OnFrame()
        {
            List.UpdateScrolling();
            Field.UpdateInputText();
            var finger = Camera.Main.ToWorld(InputS.mousePosition);
            // Grabs only within 55 of the middle, half the sheep's width of 110. Keeping the
            // distance stops the sheep from jumping to the finger: grabbed at x 110 while the
            // sheep is at 100, it keeps -10, and a finger at 150 puts it at 140.
            if (InputS.GetMouseButtonDown(0) && Vec2.Distance(finger, Sheep.Position) < 55) held = Sheep.Position - finger;
            if (!InputS.GetMouseButton(0)) held = null;
            // Sets the depth back to the -10 the sheep began with, as only x and y should follow
            // the finger.
            if (held is { } by) Sheep.Position = (finger + by).WithZ(-10);
        }
    }
}
