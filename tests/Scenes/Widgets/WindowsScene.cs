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
            CreateBaseObj("Settings", root, new(0, 0, -100), size, "Settings", isBackButton: true, isHomeButton: true, topLine: true, bottomLine: true);
            scrollAreaTrf = new SceneObject("list", _trf) { LocalPosition = new(0, titleBottomYPos, -2 * padding) };
            buttonShiftYpos = padding;
            var place = new Vec3(0, btnWithLabelSize.Y / 2, -1);
            ButtonTypes[] types =
            [
                ButtonTypes.Music, ButtonTypes.SoundOn, ButtonTypes.UserGirl, ButtonTypes.Flag, ButtonTypes.Rate, ButtonTypes.Gift, ButtonTypes.Heart,
                ButtonTypes.Feedback, ButtonTypes.Info, ButtonTypes.Rules, ButtonTypes.Lock, ButtonTypes.Bug,
            ];
            foreach (var type in types)
                CreateButtonWithLabel(type, type.ToString(), ref place, name => TitleStr = name, (int)type % 2 == 0 ? ButtonColors.Blue : ButtonColors.Green);
            foreach (var caption in buttonTexts) caption.FontSize(minFontSize);
            AddScroller(scrollAreaTrf, new(size.X, scrollViewSize.Y), isBotProtect: true, isTopProtect: true, contentExt: padding);
        }

        protected override void OnBackBtnClick(int id) => ScroolToPos(0);
        protected override void OnClickHomeBtn(int id) => SetTitleHeight(15 * padding);
    }
}
