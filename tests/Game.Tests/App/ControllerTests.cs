using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public sealed class ControllerTests : GameTest
{
    public ControllerTests()
    {
        Screen.Shape(0.5f, 1);
        InitBaseObjs();
    }

    [Fact]
    public void The_measures_leave_notches_out()
    {
        InitSafeArea();
        Assert.Equal((960f, 480f, 12f, 0f), (ScreenHeight, ScreenWidth, padding, objectsPosYoffset));
        Assert.Equal(76.8f, NaviBarHeight, 0.001f);

        Settings.SetFlag(Settings.SimulateSafeArea, true);
        InitSafeArea();
        Assert.Equal(960, ScreenHeight + unsafeAreaBotHeight + unsafeAreaTopHeight, 0.01f);
        Assert.Equal(21.149f, unsafeAreaBotHeight, 0.001f);
        Assert.Equal(34.626f, unsafeAreaTopHeight, 0.001f);
        Assert.Equal((unsafeAreaBotHeight - unsafeAreaTopHeight) / 2, objectsTrf.Position.Y, 0.01f);
        InitSafeArea();
        Assert.Equal([unsafeAreaTopHeight, unsafeAreaBotHeight], Bands().Select(band => band.Size.Y));

        Settings.SetFlag(Settings.DisableSafeArea, true);
        InitSafeArea();
        Assert.Equal((960f, 0f), (ScreenHeight, objectsTrf.Position.Y));
        Assert.Empty(Bands());

        static IEnumerable<QenSprite> Bands() => Scene.Roots.Select(o => o.Get<QenSprite>()).OfType<QenSprite>().Where(band => band);
    }

    [Fact]
    public void A_language_without_lessons_gives_way_at_the_start()
    {
        Settings.Language = "xx";
        Init(new SceneObject("Main").Add<Main>());
        Assert.Equal(Localization.DefaultLanguage, Settings.Language);
        Assert.NotNull(backgrdMusicController);
        Assert.True(soundControl);
    }

    [Fact]
    public void A_safe_area_never_ends_above_the_screen()
    {
        var area = SafeAreaHelper.Widened(new(0, 0.05f, 1, 0.95f));
        Assert.Equal((0.03f, 1f), (MathF.Round(area.Y, 4), area.Top));
    }

    [Fact]
    public void The_edition_comes_from_the_installation()
    {
        Assert.Equal((AppConfig.Flavor.Vornelia, "partner", true, 0.3f),
            (AppConfig.flavor, AppConfig.lessonsSuf, IsLessonLockedMode, delayBeforeHighlightNaviButton));
        ColorUtils.UpdateColorTheme();
        Assert.Equal(Color.Parse("2A5183"), ColorUtils.quendrixColors[QuendrixColors.ProgressBack]);

        Open("""{"edition":"main"}""");
        Assert.Equal((AppConfig.Flavor.QuenDrix, "", false, 5f),
            (AppConfig.flavor, AppConfig.lessonsSuf, IsLessonLockedMode, delayBeforeHighlightNaviButton));
        ColorUtils.UpdateColorTheme();
        Assert.Equal(ColorUtils.quendrixColors[QuendrixColors.Brown], ColorUtils.quendrixColors[QuendrixColors.ProgressBack]);
        Assert.Equal(Enum.GetValues<QuendrixColors>().Length, ColorUtils.quendrixColors.Count);
    }

    [Fact]
    public void Developers_keep_the_chat_that_is_switched_off_for_all()
    {
        Settings.SetFlag(Settings.EnableChat, true);
        Assert.Equal((true, false), (enableChat, taskResultChatMode));
        Features.Init("""{"data":{"flags":["disableChat"]}}""");
        Assert.Equal((false, true), (enableChat, taskResultChatMode));
        Settings.DeveloperMode = true;
        Assert.True(enableChat);
    }

    [Fact]
    public void The_font_of_the_settings_brings_its_template()
    {
        InitFont();
        Assert.Equal(("TextUI", 1f, 0.95f), (FontTemplateName, defaultFontLineSpacing, customFontLineSpacing));
        Settings.SetFlag(Settings.IsNewFont, true);
        InitFont();
        Assert.Equal(("PequenaNeo", "TextUINew", 1.3f), (CurrentFont, FontTemplateName, defaultFontLineSpacing));
    }

    [Fact]
    public void A_pretended_click_presses_clicks_and_releases()
    {
        var button = new SceneObject("button").Add<Touched>();
        button.SetMouseUpAsButton();
        Assert.Equal("down click up", string.Join(' ', button.Calls));
    }

    sealed class Touched : TouchBehaviourS
    {
        public List<string> Calls { get; } = [];
        protected override void OnMouseDownS() => Calls.Add("down");
        protected override void OnMouseUpAsButtonS() => Calls.Add("click");
        protected override void OnMouseUpS() => Calls.Add("up");
    }
}
