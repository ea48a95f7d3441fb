using static Quendrix.DraggingHandler;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>A panel at the lower edge of the screen, 200 high: hidden at -580, shown at -380.</summary>
public class DraggablePanelTests : WidgetTest
{
    sealed class Drawer : DraggablePanel
    {
        public bool IsDragged;
        public bool IsPolled = true;

        public void Build(float threshold, float deadZone)
        {
            CreateBaseObj(new(300, 200), Color.White, objectsTrf, 1, "drawer", isCollider2D: true);
            SetDragProperties(new(0, -380), new(0, -580), DirectionMode.Vertical, threshold, deadZone);
            SetDragTransfNames("drawerProt2d");
            SetAnimProp(0.1f, Ease.OutQuad);
        }

        protected override void OnFrame()
        {
            if (IsPolled) IsDragged = DragController(Camera.Main.ToWorld(InputS.mousePosition));
        }
    }

    readonly Drawer drawer;
    readonly List<StateOfShow> told = [];

    public DraggablePanelTests()
    {
        drawer = new SceneObject("panel").Add<Drawer>();
        drawer.Build(threshold: 50, deadZone: 4);
        drawer.Object.LocalPosition = new(0, -380);
        drawer.AnimToShowPanel(0);
        Frames(2);
        drawer.SubscribeOnChangeStatePanelEvent(told.Add);
    }

    void Pull(float by, int frames = 10, bool release = true)
    {
        Vec2 from = new(270, 100);
        Press(from);
        MoveTo(from + new Vec2(0, by), frames);
        if (release) Release();
    }

    [Fact]
    public void PulledFarEnoughItGoesByItself()
    {
        Pull(-60, release: false);
        Frames(20);
        Assert.Equal([StateOfShow.Hiding, StateOfShow.Hidden], told);
        Assert.True(drawer.IsDragged);
        DeviceInput.PointerReleased();
        Frames(1);
        Assert.True(drawer.IsDragged);
        Frames(1);
        Assert.False(drawer.IsDragged);
        Assert.Equal(-580, drawer.Object.LocalPosition.Y, 0.01f);
    }

    [Theory]
    [InlineData(-40)] // not far enough
    [InlineData(60)] // where it is already
    public void OtherwiseItSlidesBackAndTellsNobody(float by)
    {
        Pull(by);
        Assert.NotEqual(-380, drawer.Object.LocalPosition.Y);
        Frames(30);
        Assert.Equal(-380, drawer.Object.LocalPosition.Y, 0.01f);
        Assert.Empty(told);
        Assert.True(drawer.IsPanelShown);
    }

    [Fact]
    public void ATapOnItIsNoDrag()
    {
        Pull(2, 2);
        Assert.False(drawer.IsDragged);
    }

    [Fact]
    public void AReleaseThatNobodySawLetsItGo()
    {
        Pull(-30, release: false);
        drawer.IsPolled = false;
        DeviceInput.PointerReleased();
        Frames(2);
        drawer.IsPolled = true;
        DeviceInput.PointerMoved(new(270, 800));
        Frames(30);
        Assert.Equal(-380, drawer.Object.LocalPosition.Y, 0.01f);
    }

    [Fact]
    public void TheLastWishCounts()
    {
        drawer.HidePanel(0.2f);
        Frames(3);
        drawer.ShowPanel(0.2f);
        Frames(30);
        Assert.Equal([StateOfShow.Hiding, StateOfShow.Showing, StateOfShow.Shown], told);
        Assert.Equal(-380, drawer.Object.LocalPosition.Y, 0.01f);

        told.Clear();
        drawer.ShowPanel(0.2f);
        drawer.AnimToHidePanel(0.1f, StateOfShow.ChildShown);
        Frames(30);
        Assert.Equal([StateOfShow.Hiding, StateOfShow.ChildShown], told);
    }
}
