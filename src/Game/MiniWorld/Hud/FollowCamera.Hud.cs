/*
 * Sets up the camera's panels, fits them to the screen's shape and asks whether to leave the game.
 * OnCreate fills the shared references that other mini-world classes use, and OnFirstFrame sets
 * the counters and empties the slot. A click on a panel opens the menu if there is one, else the
 * exit question, and an unanswered question ends with a hand pointing at the house. LayOut derives
 * the shared view size first, because PlacePanels measures everything by it.
 */
namespace Quendrix.Brivo2d;

public partial class FollowCamera
{
    /// <summary>
    /// ShowBubble passes this to the translation, so it is a text key as well as a text.
    /// </summary>
    public const string ExitQuestion = "Выйти из игры?";
    const float ExitQuestionSeconds = 7, HandWidth = 3, HandWay = 6, HandPause = 1;

    SceneObject heartPanelTrf = null!, scorePanelTrf = null!;
    SceneObject? menuPanelTrf;
    Sequence? unanswered;
    Sprite inventorySpr = null!;
    /// <summary>
    /// The aspect of the last layout; 0 until LayOut has run.
    /// </summary>
    float laidOutAspect;

    protected override void OnCreate()
    {
        (f_camera, followCamera, mobileJoystick) = (Object.Get<Camera>(), this, Object.GetBelow<MobileJoystick>());
        if (mainController is not { isBgr: true }) Scene.Find("DebugBackGrd")?.Destroy();

        // The children marked with ! must exist in the scene; only MenuPanel may be missing, and
        // later code checks for that.
        var hud = Object.Find("GameMenu")!;
        (bgdTrf, skyStarTrf, inventoryTrf) = (hud.Find("BackGrd")!, hud.Find("SkyStar")!, hud.Find("Inventory")!);
        (scorePanelTrf, heartPanelTrf, menuPanelTrf) = (hud.Find("ScorePanel")!, hud.Find("HeartPanel")!, hud.Find("MenuPanel"));
        inventorySpr = inventoryTrf.Get<Sprite>()!;
        foreach (var panel in new[] { scorePanelTrf, heartPanelTrf, menuPanelTrf }) panel?.Add<ClickHelper>().SubscribeOnClick(ShowMenuOrExit);
    }

    protected override void OnFirstFrame()
    {
        ScoreHandler.Init(0);
        HealthHandler.Init(FullHealth);
        ShowInventory(false);
    }

    /// <summary>
    /// Switches only the slot's picture, so the slot object itself can still be measured and hold
    /// an item.
    /// </summary>
    public void ShowInventory(bool value) => inventorySpr.Enabled = value;

    /// <summary>What Escape and the panels do.</summary>
    public void ShowMenuOrExit()
    {
        if (HasMenu) mainMenu!.Show(true);
        else ShowExitMenu();
    }

    public void ShowExitMenu()
    {
        if (!bubbleText || !playerChSet) return;
        mainController!.EndArrival();
        bubbleText.ShowBubble(null, true, ExitQuestion, Answer, ExitQuestionSeconds, isYesNoBtn: true);
        PlayOneShot(audioClips ? audioClips.clip_Question : null);
        // Asking again restarts the wait: asked at 0 s and again at 5 s, the hand comes at 12 s,
        // not at 7. The bubble hides after the same time, so the two don't overlap for long.
        unanswered?.Stop();
        unanswered = After(ExitQuestionSeconds, PointAtHouse);

        void Answer(int button)
        {
            // Either answer cancels the hand, which is meant for a question left unanswered.
            unanswered?.Stop();
            if (button == BubbleText.Yes) mainController!.ExitFromGame();
            bubbleText!.HideBubble();
        }
    }

    /// <summary>The question has gone without an answer: the hand shows the button that asks it again.</summary>
    void PointAtHouse()
    {
        if (menuPanelTrf?.GetBelow<Sprite>() is not { } house) return;
        var hand = Sprite.Create("Hand", menuPanelTrf, Assets.Picture("Textures/helper"));
        hand.Anchor = Anchor.UpperLeft;
        // One factor for both sides keeps the proportions: a picture of 1.5 by 2 becomes 3 by 4.
        hand.Size *= HandWidth / hand.Size.X;
        // Starts six units below the house; the first tween raises it to the house's height in one
        // second.
        hand.Object.LocalPosition = house.Object.LocalPosition + new Vec3(0, -HandWay, -0.1f);
        new TweenSequence()
            .Append(hand.Object.MoveLocallyTo(Axis.Y, house.Object.LocalPosition.Y, 1))
            .Append(hand.Object.ScaleTo(0.8f, 0.3f).Repeat(Loop.ThereAndBack, 4))
            .Wait(HandPause)
            .Append(hand.FadeTo(0, 0.3f))
            .Then(hand.Object.Destroy);
    }

    void LayOut()
    {
        laidOutAspect = Screen.Aspect;
        bool isPortrait = laidOutAspect < 1;
        // The size is half the view's height. With size 10 and aspect 1.5 the view is 20 high and
        // 30 wide, and the padding is 0.2.
        MainController.GetOrfoSize(laidOutAspect, isPortrait, out float size, out cameraShiftYcoef, out float followWidth);
        f_camera!.HalfHeight = size;
        mobileJoystick!.InitOnOrient(isPortrait);
        (ScreenHeight, ScreenWidth, padding) = (2 * size, 2 * size * laidOutAspect, 0.02f * size);
        noFollowWidth = ScreenWidth * followWidth;
        PlacePanels(isPortrait);
        // Read after PlacePanels, which has just moved the star.
        skyStarLocPosXdef = skyStarTrf.LocalPosition.X;
        if (mainMenu) mainMenu.ResizeScene(isPortrait, true);
    }

    void PlacePanels(bool isPortrait)
    {
        // Positions count from the middle of the view. In a landscape view 30 wide, right is 15
        // and margin 5: the heart stands at x 10, the score at 5, the menu at -5, and the slot's
        // left edge at -10.
        float width = ScreenWidth, right = width / 2, top = ScreenHeight / 2 - padding / 2, margin = isPortrait ? padding / 2 : width / 6;
        Vec2 slot = inventoryTrf!.Get<BoxCollider>()!.Size, star = skyStarTrf.Get<Sprite>()!.ShownSize;
        Place(heartPanelTrf, right - margin, top);
        Place(scorePanelTrf, right - width / (isPortrait ? 4 : 3), top);
        if (menuPanelTrf) menuPanelTrf.LocalPosition = new(right - width / (isPortrait ? 2 : 1.5f), top, scorePanelTrf.LocalPosition.Z);
        Place(inventoryTrf, margin + slot.X / 2 - right, top - slot.Y / 2);
        Place(skyStarTrf, right - star.X / 2 - (isPortrait ? padding : width / 20), (ScreenHeight - star.Y) / 2 - (isPortrait ? 1.25f * padding : 0));

        // Keeps each panel's own depth; the menu panel above takes the score panel's instead.
        static void Place(SceneObject panel, float x, float y) => panel.LocalPosition = new(x, y, panel.LocalPosition.Z);
    }
}
