using Quendrix.Scenes;

namespace Quendrix;

public partial class HomeScene
{
    const float TopHeight = 68, BarHeight = 96, PuppyRoom = 112, CounterHeight = 50;

    /// <summary>What the bottom bar was built for.</summary>
    (bool HasShop, bool HasStories, bool HasChat, bool IsClassUser) barState;

    /// <summary>Behind the stars and the diamonds where no bar is, so that they can be read on any land.</summary>
    Sprite[] counterGrounds = [];

    public SceneObject? btmbarObj { get; private set; }

    static (bool, bool, bool, bool) BarState =>
        (Lesson.IsSystemSceneExist(SystemLesson.Shop), Lesson.IsSystemSceneExist(SystemLesson.StoryScene), DBChat.IsAvailable, User.IsClassUser);

    public void SetupBottomBarButtons()
    {
        barState = BarState;
        btmbarObj?.Destroy();
        float edge = AppConfig.EnableHomeSceneBorder ? padding : 0;
        btmbarObj = new SceneObject("BottomBar", Object) { LocalPosition = new(0, (BarHeight - ScreenHeight + edge) / 2, BarPosZ - 1) };
        AddPupilName(btmbarObj);
        var buttons = BarButtons().ToArray();
        float room = ScreenWidth - PuppyRoom - 2 * edge - padding, step = Math.Min(room / buttons.Length, 104), side = Math.Min(step - 5, 76);
        float middle = Math.Max(0, PuppyRoom + edge + step * buttons.Length / 2 - ScreenWidth / 2);
        foreach (var (i, (name, icon, color, press)) in buttons.Index())
        {
            var place = new Vec3(middle + (i - (buttons.Length - 1) / 2f) * step, 0, 0);
            ButtonS_UI.CreateButtonS(btmbarObj, place, icon, new(side, side), color, borderWidth: AppConfig.naviBarTransparent ? 8 : 0)
                .Named(name, press);
        }
        CheckNewChatMessages();
    }

    /// <summary>The name stands between the counters or, where the levels are there, beside the arrows below the list: never on a lesson.</summary>
    static void AddPupilName(SceneObject bar)
    {
        const float besideArrows = 180;
        float top = ScreenHeight / 2 - TopHeight / 2 - bar.LocalPosition.Y;
        if (!AppConfig.EnableDifficultySelector) User.AddNamePanel(bar, new(0, top, 0));
        else User.AddNamePanel(bar, new((ScreenWidth - besideArrows) / 2 - padding, (BarHeight + GroupArrows.Height) / 2, 0), besideArrows);
    }

    IEnumerable<(string Name, ButtonTypes Icon, ButtonColors Color, Action Press)> BarButtons()
    {
        yield return ("User", ButtonTypes.UserBoy, ButtonColors.Blue, OpenUser);
        if (barState is { HasShop: true, IsClassUser: false }) yield return ("Shop", ButtonTypes.Shop, ButtonColors.Red, LoadStore);
        if (barState.HasStories && AppConfig.isAdventureMode)
            yield return ("StoryStore", ButtonTypes.StoryStore, ButtonColors.Yellow, LoadAudioStory);
        if (AppConfig.EnableAchievements)
            yield return ("Achievement", ButtonTypes.Achievement, ButtonColors.Yellow, () => achievementHandler?.ShowAchievements());
        if (AppConfig.EnableChatList && barState.HasChat) yield return ("Chat", ButtonTypes.Chat, ButtonColors.Green, LoadChatList);
        if (AppConfig.EnableInfoButton) yield return ("Info", ButtonTypes.Info, ButtonColors.Blue, LoadInfoScene);
        yield return ("Settings", ButtonTypes.Settings, ButtonColors.Blue, () => LoadSettings(false));
    }

    /// <summary>Opens the screen that asks who is playing: the class list, the avatars or the age.</summary>
    public static void OpenUser()
    {
        if (User.IsClassUser) UsersScreen.Open(User.ActivCode);
        else if (AppConfig.isAvatarsScene) LoadAvatars();
        else LoadAccount();
    }

    /// <summary>What lies over the ends of the list, so that nobody touches a lesson there, and the puppy.</summary>
    void AddBars()
    {
        if (AppConfig.naviBarTransparent) AddHedge();
        else AddBottomGround();
        if (AppConfig.EnableDifficultySelector)
            DifficultySelector.Create(Object, new(0, (ScreenHeight - TopHeight) / 2 + 2, topBarPosZ - padding));
        if (AppConfig.naviBarTransparent) counterGrounds = [AddCounterGround(), AddCounterGround()];
        HomePuppy.Create(Object, new(PuppyRoom / 2 + padding - ScreenWidth / 2, padding - ScreenHeight / 2, PuppyPosZ));
    }

    void AddBottomGround()
    {
        const float hidden = 40;
        var place = new Vec3(0, (BarHeight - hidden - ScreenHeight) / 2, BarPosZ);
        TaskUtils.CreateCustomPanel(Object, place, new(ScreenWidth + 2 * hidden, BarHeight + hidden), "panelBorder")
            .Object.Name = "BottomGround";
    }

    Sprite AddCounterGround() => UiSprites.CreateRounded("CounterGround", Object, "button2", new(100, CounterHeight), Color.White);

    void AddHedge()
    {
        var hedge = Sprite.Create("Hedge", Object, Assets.Picture("Home/hedge"));
        (hedge.Tiled, hedge.Size, hedge.Anchor) = (true, hedge.Size.WithX(ScreenWidth), Anchor.LowerCenter);
        // The picture ends in a clear strip, which keeps its tiles from bleeding into their upper edge.
        hedge.Object.LocalPosition = new(0, -4 - ScreenHeight / 2, BarPosZ);
        hedge.Object.Add<BoxCollider>().Size = new(ScreenWidth, 2 * BarHeight, 0.1f);
    }

    /// <summary>Brings the counters of stars and diamonds onto the screen for good, or takes them off it.</summary>
    internal static void ShowCounters(bool isShown)
    {
        if (!isShown) StarScorePanel.Instance.SwitchScoreLangPanel(forceHide: true);
        foreach (var counter in (ScorePanel[])[StarScorePanel.Instance, DiamondScorePanel.Instance])
        {
            if (isShown)
                counter.SetBarShownPosition(ScreenHeight / 2, centering: AppConfig.EnableDifficultySelector || AppConfig.EnableHomeSceneBorder);
            counter.SetVisibilityMode(isShown ? ScorePanel.ALWAYS_VISIBLE : ScorePanel.NEVER_VISIBLE);
            counter.SetFullHiddenMode(true);
            counter.SetTopBarPosition(isHide: !isShown);
            if (isShown) counter.UpdateScore();
        }
        ScorePanel.ShowLessonProgressInd(false);
        StarScorePanel.SubscribeOnClick(OnStarsClick);
        DiamondScorePanel.SubscribeOnClick(OnDiamondsClick);
        foreach (var button in (ButtonS?[])[StarScorePanel.ButtonScript, DiamondScorePanel.ButtonScript]) button?.IsPaused = !isShown;
    }

    static void OnStarsClick(int id)
    {
        if (!IsHidden) StarScorePanel.Instance.SwitchScoreLangPanel();
    }

    static void OnDiamondsClick(int id)
    {
        if (!IsHidden && AppConfig.EnableStore && instance!.barState is { HasShop: true, IsClassUser: false }) LoadStore();
    }

    void UpdateBars()
    {
        if (barState != BarState) SetupBottomBarButtons();
        ScorePanel stars = StarScorePanel.Instance, diamonds = DiamondScorePanel.Instance;
        foreach (var (ground, counter) in counterGrounds.Zip([stars, diamonds]))
        {
            // Its outer end lies beyond the edge of the screen.
            var middle = counter.Object.Position;
            ground.Stretch(new(counter.Size.X + CounterHeight, CounterHeight));
            ground.Object.Position = new(middle.X + Math.Sign(middle.X) * (CounterHeight - padding) / 2, middle.Y - 1, BarPosZ);
        }
        if (!stars.scoreWidthChanged && !diamonds.scoreWidthChanged) return;
        stars.scoreWidthChanged = diamonds.scoreWidthChanged = false;
        DifficultySelector.Instance?.ShowLevels();
    }
}
