using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>A window as settings and lists of names have it: title, scrolling list, buttons below.</summary>
public sealed class WindowsScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        var size = new Vec2(Math.Min(ScreenWidth, 700), ScreenHeight);
        TaskUtils.CreatePanel(root, new(0, 0, 5), size, 0.01f, QuendrixColors.ShadeWhite);
        new SceneObject("window", root).Add<Window>().Build(root, size);
    }

    sealed class Window : ScrollArea
    {
        public void Build(SceneObject root, Vec2 size)
        {
            CreateBaseObj("Settings", root, new(0, 0, -100), size, "Settings", isBackButton: true, isHomeButton: true,
                topLine: true, bottomLine: true);
            scrollAreaTrf = new SceneObject("list", _trf) { LocalPosition = new(0, titleBottomYPos, -2 * padding) };
            buttonShiftYpos = padding;
            var place = new Vec3(0, btnWithLabelSize.Y / 2, -1);
            (ButtonTypes Icon, string Caption)[] rows =
            [
                (ButtonTypes.Music, "Music"), (ButtonTypes.SoundOn, "Sounds"), (ButtonTypes.UserGirl, "Friends"), (ButtonTypes.Flag, "Country"),
                (ButtonTypes.Rate, "Rate us"), (ButtonTypes.Gift, "Gifts"), (ButtonTypes.Heart, "Favourites"), (ButtonTypes.Feedback, "Write to us"),
                (ButtonTypes.Info, "About"), (ButtonTypes.Rules, "Rules"), (ButtonTypes.Lock, "For parents"), (ButtonTypes.Bug, "Found a bug?"),
            ];
            foreach (var (icon, caption) in rows)
                CreateButtonWithLabel(icon, caption, ref place, name => TitleStr = name, (int)icon % 2 == 0 ? ButtonColors.Blue : ButtonColors.Green);
            foreach (var caption in buttonTexts) caption.FontSize(minFontSize);
            AddScroller(scrollAreaTrf, new(size.X, scrollViewSize.Y), isBotProtect: true, isTopProtect: true, contentExt: padding);
        }

        protected override void OnBackBtnClick(int id) => ScroolToPos(0);
        protected override void OnClickHomeBtn(int id) => SetTitleHeight(15 * padding);
    }
}
