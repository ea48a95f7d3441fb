/*
 * Shows a greeting, the row of days and a gift that can be opened once. InitScene lays everything
 * out, and a tap on the gift runs OpenGift, which swaps the picture, books the reward, sends
 * diamonds to the counter and closes the scene a little later. isOpened guards the single opening,
 * silences the helping hand, and is the result when the child leaves by the cross.
 */
namespace Quendrix;

/// <summary>Welcomes a child that comes back with a gift box full of diamonds.</summary>
public class DummyWelcomeScene : DummySystemScene
{
    const float GiftSide = 330, GiftY = -70, DaysY = 200, SecondsOpen = 2.2f;

    Sprite gift = null!;
    bool isOpened;

    public override string sceneName() => "welcome";

    protected override void InitScene()
    {
        oHeaderArea?.Destroy();
        AddLandscape(Object, "Textures/fon");
        // The task's own title goes before the built-in translation.
        string greeting = task.dummyTexts.GetValueOrDefault("TITLE") ?? Localization.Translate("WelcomeBack");
        UTextCreate.CreateFitted(Object, "Title", greeting, new(0.84f * ScreenWidth, 80), new(0, 360, -1), 56, Color.White, FontStyle.Bold);
        UTextCreate.CreateFitted(Object, "Subtitle", Localization.Translate("WelcomeGift"), new(0.84f * ScreenWidth, 44), new(0, 300, -1),
            30, Color.White);
        if (AppConfig.EnableAchievements) AddDays();
        AddGift();
        AddCloseButton(() => CloseScene(isOpened, "", "", true));
    }

    /// <summary>A star is won when the row is long enough, as the number above it says.</summary>
    void AddDays()
    {
        var panel = TaskUtils.CreatePanel(Object, new(0, DaysY - 20, -1), new(360, 140), panelColor: QuendrixColors.White).Object;
        int row = Main.DaysInARowAppLaunched();
        string days = $"{Localization.Translate("DaysInARow")}: {row}";
        UTextCreate.CreateFitted(panel, "Days", days, new(320, 40), new(0, 42, -1), 28, style: FontStyle.Bold);
        foreach (var (i, (count, _)) in GamesServiceScript.ForDays.Index())
        {
            // A row of 5 days turns the marks for 5 days or fewer gold and leaves the higher ones
            // grey.
            var star = TaskUtils.CreateSpriteFromCollection($"Mark {count}", panel, new(80, 80),
                spriteName: row >= count ? "icon-star-gold" : "icon-star-gray").Object;
            // Subtracting 1 centres a set of three marks, at -96, 0 and 96.
            star.LocalPosition = new((i - 1) * 96, -18, -1);
            UTextCreate.CreateFitted(star, "Count", $"{count}", new(40, 36), new(0, -3, -1), 26, style: FontStyle.Bold);
        }
    }

    void AddGift()
    {
        var glow = Sprite.Create("Glow", Object, Assets.Picture("Home/glow"));
        (glow.Size, glow.Object.LocalPosition) = (new(1.6f * GiftSide, 1.6f * GiftSide), new(0, GiftY - 30, -0.5f));
        // The sprite starts without a picture, because ShowGift sets both picture and size.
        gift = Sprite.Create("Gift", Object, null);
        ShowGift("GIFT", "Home/gift");
        gift.Object.LocalPosition = new(0, GiftY, -2);
        gift.Object.Add<BoxCollider>().Size = new(GiftSide, GiftSide, 0.1f);
        gift.Object.Add<ButtonS>().Named("Gift", OpenGift).OnClickScaleValue = 1.08f;
        gift.Object.PunchRotation(new(0, 0, 8), 1.2f, swingsPerSecond: 6).Delay(0.6f);
        After(Settings.isAutoTest ? 1 : 5, () =>
        {
            // The timer isn't cancelled by a tap, so the flag is tested when it fires.
            if (!isOpened) HandHelper.PointAt(gift.Object);
        });
    }

    void ShowGift(string key, string builtIn)
    {
        // A picture from the task goes before the built-in one, so a failed download still leaves
        // a gift to tap.
        var picture = gift.Picture = images.GetValueOrDefault(key) ?? Assets.Picture(builtIn)!;
        // The longer side becomes 330 and the shape is kept: 500 by 250 turns into 330 by 165. The
        // closed and the open box thus take up like room.
        gift.Size = picture.Size * (GiftSide / Math.Max(picture.Size.X, picture.Size.Y));
    }

    void OpenGift()
    {
        // The scene stays open for 2.2 seconds after the tap, and a second tap in that time would
        // pay the reward again.
        if (isOpened || !_loaded) return;
        isOpened = true;
        ShowGift("GIFT_OPEN", "Home/giftOpen");
        // Noted at once: leaving by the back key must not bring a second present.
        Settings.WelcomeRewardAcceptedTimeSecUtc = TimeUtils.EpochSeconds;
        Scores.currLangScores.CurrentLangTotalAdditionalScore += Features.welcomeback_reward;
        soundControl?.PlayNewAudioOnce(soundControl.bonusEarned);
        DiamondReward.AddScore(Features.welcomeback_reward, showFly: true, gift.Object.Position);
        FlyDiamonds();
        After(SecondsOpen, () => CloseScene(true, "", "", true));
    }

    void FlyDiamonds()
    {
        var counter = new Vec2(DiamondScorePanel.Instance.Object.Position.X, ScreenHeight / 2 - 2 * padding);
        for (int i = 0; i < 8; i++)
        {
            var diamond = QenSprite.CreateSpriteFromTexture("Diamond", Object, new(64, 64), "Textures/diamond_100").Object;
            // i * 3 % 8 runs through 0, 3, 6, 1, 4, 7, 2, 5, so the diamonds start from eight
            // different places between -77 and 77, but not from left to right.
            diamond.LocalPosition = new((i * 3 % 8 - 3.5f) * 22, GiftY + 30, -1.5f);
            // The last diamond starts after 0.7 seconds and lands at 1.5, before the scene closes
            // at 2.2. Each one destroys itself on landing.
            diamond.MoveTo(counter, 0.8f).Ease(Ease.InOutCubic).Delay(0.1f * i).Then(diamond.Destroy);
        }
    }
}
