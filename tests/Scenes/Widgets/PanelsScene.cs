/*
 * Shows two panels that can be dragged or moved by a button, with a caption naming the last state
 * reported. Show creates the caption first, because both panels write into it through the callback
 * they get. Drawer and Side each set a shown and a hidden position, the drag properties and the
 * easing, then pass the pointer in world coordinates to DragController once a frame.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>A drawer at the lower edge and a panel at the right one: tap the buttons, or pull the panels themselves.</summary>
public sealed class PanelsScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        var state = Caption(root, "", new(0, 300), ScreenWidth - 40, 26);
        var drawer = new SceneObject("Drawer", root).Add<Drawer>();
        drawer.Build(root, s => state.text = $"Drawer: {s}");
        var side = Side.Create(root, s => state.text = $"Side panel: {s}");
        ButtonS_UI.CreateButtonS(root, new(0, 200, 0), ButtonTypes.Up, new Vec2(260, 64), ButtonColors.Blue, "Drawer")
            .SubscribeOnButtonClick((string _) => Toggle(drawer));
        ButtonS_UI.CreateButtonS(root, new(0, 110, 0), ButtonTypes.Backward, new Vec2(260, 64), ButtonColors.Green, "Side")
            .SubscribeOnButtonClick((string _) => Toggle(side));
    }

    static void Toggle(DraggingHandler panel)
    {
        // Only Hidden leads to showing; in any other state a press hides the panel.
        if (panel.State == DraggingHandler.StateOfShow.Hidden) panel.AnimToShowPanel(0.4f);
        else panel.AnimToHidePanel(0.4f);
    }

    sealed class Drawer : DraggablePanel
    {
        const float Height = 230;

        public void Build(SceneObject root, Action<StateOfShow> tell)
        {
            CreateBaseObj(new(ScreenWidth - 2 * padding, Height), ColorUtils.quendrixColors[QuendrixColors.White],
                root, 1, "drawer", isCollider3d: true, isCollider2D: true);
            TaskUtils.CreateSwipeHandlerObj(Object, new(0, Height / 2 - 1.5f * padding, -1));
            ButtonTypes[] types = [ButtonTypes.Home, ButtonTypes.Music, ButtonTypes.Replay, ButtonTypes.Settings];
            // The 1.5 centres four buttons: x becomes -165, -55, 55 and 165. Another number of
            // types needs (count - 1) / 2 in its place.
            for (int i = 0; i < types.Length; i++)
                ButtonS_UI.CreateButtonS(Object, new((i - 1.5f) * 110, -10, -2), types[i], new Vec2(84, 84), ButtonColors.Red);
            // With a screen height of 1000 and a padding of 10, shown is -395 and hidden is -585.
            // The upper edge then lies at -470 when hidden, so a strip of three paddings stays on
            // the screen to pull at.
            float shown = -ScreenHeight / 2 + Height / 2 - padding, hidden = shown - Height + 4 * padding;
            Object.LocalPosition = new(0, hidden, -100);
            SetDragProperties(new(0, shown, -100), Object.LocalPosition, DirectionMode.Vertical, 8 * padding, 4);
            SetDragTransfNames("drawerProt2d");
            SetAnimProp(0.35f, Ease.OutCubic);
            SubscribeOnChangeStatePanelEvent(tell);
        }

        protected override void OnFrame() => DragController(Camera.Main.ToWorld(InputS.mousePosition));
    }

    sealed class Side : PanelBase
    {
        public static Side Create(SceneObject root, Action<StateOfShow> tell)
        {
            var side = CreateGO("Side", root).Add<Side>();
            side.CreateTemplate(120);
            QenSprite.CreateSpriteFromTexture("star", side.Object.Find("Circle"), new(70, 70),
                "Textures/star").Object.LocalPosition = new(-13, 4, -1);
            Caption(side.Object, "A panel from the side", new(250, 0), 230, 26).color = ColorUtils.quendrixColors[QuendrixColors.TextDefault];
            // The same vector places the panel and serves as its hidden position below, so the two
            // cannot differ. The shown position lies 296 further left.
            var hidden = side.Object.LocalPosition = new(ScreenWidth / 2 - 94, -120, -150);
            side.SetDragProperties(new(ScreenWidth / 2 - 390, -120, -150), hidden, DirectionMode.Horizontal, 10 * padding, 4);
            side.SetAnimProp(0.4f, Ease.OutCubic);
            side.SubscribeOnChangeStatePanelEvent(tell);
            return side;
        }

        protected override void OnFrame() => DragController(Camera.Main.ToWorld(InputS.mousePosition));
    }
}
