using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class ScrollAreaTests : WidgetTest
{
    sealed class Window : ScrollArea
    {
        public readonly List<string> Clicked = [];
        public ScrollingHelper? View => scrollingHelper;

        public void Build() =>
            CreateBaseObj("window", objectsTrf, Vec3.Zero, new(ScreenWidth, ScreenHeight), "Names", isBackButton: true, isHomeButton: true);

        public void Fill(int count)
        {
            if (!scrollAreaTrf) scrollAreaTrf = new SceneObject("list", _trf) { LocalPosition = new(0, titleBottomYPos, -24) };
            var place = new Vec3(0, btnWithLabelSize.Y / 2);
            for (int i = 0; i < count; i++) CreateButtonWithLabel(ButtonTypes.Star, "Home", ref place, Clicked.Add);
            AddScroller(scrollAreaTrf, scrollViewSize, isBotProtect: true, isTopProtect: true);
        }

        protected override void OnBackBtnClick(int id) => Clicked.Add("back");
        protected override void OnClickHomeBtn(int id) => Clicked.Add("home");
    }

    readonly Window window;

    public ScrollAreaTests()
    {
        window = new SceneObject("w").Add<Window>();
        window.Build();
        window.Fill(30);
        Frames(2);
    }

    [Fact]
    public void ItCanBeFilledAnew()
    {
        float height = window.View!.ContentSize.Y;
        window.RemoveScroller();
        Frames(1);
        window.Fill(15);
        Frames(2);
        Assert.Equal(height / 2, window.View!.ContentSize.Y, 0.1f);
        Assert.Single(window.View.Object.GetAllBelow<ScrollingHandler>());
        Tap(new Vec2(Screen.Width / 2, 700));
        Assert.Equal(["Star"], window.Clicked);
    }

    [Fact]
    public void AHigherTitleTakesItsRoomFromTheList()
    {
        var view = window.View!;
        float top = view.Object.Position.Y, bottom = top - view.ViewSize.Y;
        window.SetTitleHeight(ScrollArea.defaultTitleHeight + 50);
        Assert.Equal((top - 50, bottom), (view.Object.Position.Y, view.Object.Position.Y - view.ViewSize.Y));
    }

    [Fact]
    public void ItScrollsToAPlaceAsFarAsItGoes()
    {
        window.ScroolToPos(-1000);
        Assert.Equal(1000 - window.View!.ViewSize.Y / 2, window.View.Position.Y, 0.1f);
        window.ScroolToPos(-99999);
        Assert.Equal(window.View.ContentSize.Y - window.View.ViewSize.Y, window.View.Position.Y, 0.1f);
        window.ScroolToPos(-1);
        Assert.Equal(0, window.View.Position.Y);
    }

    [Fact]
    public void ItsButtonsLieBeforeTheHiddenEndOfTheList()
    {
        foreach (var button in window.Object.Children.Where(c => c.Get<ButtonS>()).ToArray()) Tap(button);
        Assert.Equal(["back", "home"], window.Clicked);
    }
}
