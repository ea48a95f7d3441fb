/*
 * Shows a wizard page with a wheel of avatar pictures and a bubble that names the selected one.
 * InitScene builds it all; from then on the wheel reports its selection to Select, which writes it
 * to avatarStr and renames the bubble. That is only a preview: the OK button stores the choice in
 * Settings and finishes the page, while OnDestroy puts avatarStr back to the stored avatar.
 */
namespace Quendrix;

/// <summary>Lets the child choose who it is, on a wheel of avatars with the chosen one's name in a bubble.</summary>
public class AvatarsScene : WizardPage
{
    public const string YoungestAge = "3";
    const float AvatarHeight = 290, FeetY = -265, BubbleY = 120, WidestWheel = 620;

    /// <summary>So much higher than the front of the wheel stands its back: still on the hills.</summary>
    const float BackRise = 88;

    /// <summary>In front of the widest wheel, which would otherwise take the button's taps.</summary>
    const float ButtonPosZ = -WidestWheel - 160;

    const double SecondsBeforeHint = 8;

    /// <summary>Who taps at the side again and again sees one avatar after the other; a double tap still brings only one.</summary>
    public const double SecondsBetweenTaps = 0.5;

    static AvatarsScene? instance;

    string[] nicknames = [];
    IQenText name = null!;
    WheelAiming wheel = null!;
    int itemInxLast;

    /// <summary>
    /// Only looks, whereas Instance creates the scene when there is none.
    /// </summary>
    public static bool IsOpen => instance;
    public static AvatarsScene Instance => instance ? instance : instance = Create<AvatarsScene>("UserCharacterSelection");

    public void InitScene()
    {
        Begin("AvatarQuestionText");
        BackController.Clear();
        BackController.Push(SceneType.UserInfo);
        Settings.UserAgeString = YoungestAge;
        nicknames = Installation.Preferences.GetText("AvatarNicks").Split(';');
        var ok = ButtonS_UI.CreateButtonS(Object, new(0, 110 - ScreenHeight / 2, ButtonPosZ), ButtonTypes.Forward, new(104, 104),
            ButtonColors.Red, borderWidth: 10)
            .Named("ButtonOk", OnClickOkBtn);
        After(Settings.isAutoTest ? 1 : SecondsBeforeHint, () => HandHelper.PointAt(ok.Object));
        // Without avatars neither bubble nor wheel is made, so name and wheel stay null. The OK
        // button is there all the same, and its handler uses neither.
        if (Avatars.avatarList.Count == 0)
        {
            Dbg.LogWarning("Not set Avatars");
            return;
        }
        // The bubble comes first, since Select writes to its text as soon as the wheel reports an
        // item.
        AddBubble();
        AddWheel();
    }

    void AddBubble()
    {
        var bubble = UiSprites.CreateRounded("AnswerBubble", Object, "128x128_circle", new(380, 88), Color.White).Object;
        bubble.LocalPosition = new(0, BubbleY, -250);
        var tail = UiSprites.CreateRounded("Tail", bubble, "128x128_circle", new(44, 44), Color.White, corner: 6).Object;
        (tail.LocalPosition, tail.LocalEulerAngles) = (new(0, -38, 0.1f), new(0, 0, 45));
        name = UTextCreate.CreateFitted(bubble, "Name", "", new(330, 70), new(0, 0, -1), 42, style: FontStyle.Bold);
    }

    void AddWheel()
    {
        // Screens narrower than about 861 (620 / 0.72) get a smaller wheel, and then 5 instead of
        // 7 goes to CreatePointsObjW.
        float size = Math.Min(0.72f * ScreenWidth, WidestWheel);
        QenItemBase[] items = [.. Avatars.avatarList.Select(AddAvatar)];
        wheel = WheelAiming.CreateNewInstance("AvatarsWheel", Object, new(size, AvatarHeight / 2, size), isMeshCollider: true);
        // Tilted about its middle, the wheel has its front at FeetY and its back BackRise higher.
        // So the middle lies at -265 + 44 = -221, and at full size the angle is asin(88 / 620),
        // about 8.2 degrees.
        wheel.Object.LocalPosition = new(0, FeetY + BackRise / 2, -size / 2 - 5 * padding);
        wheel.Object.LocalEulerAngles = new(-float.RadiansToDegrees(MathF.Asin(BackRise / size)), 0, 0);
        wheel.CreatePointsObjW(size < WidestWheel ? 5 : 7, items, flatMode: true);
        wheel.SubscribeOnSelectItem(Select);
        // itemInxLast is assigned before the call, so that a Select for the starting avatar finds
        // the same index and plays no swipe.
        wheel.SetToItemIdx(itemInxLast = Avatars.GetAvatarIdx(avatarStr));
    }

    QenSprite AddAvatar(string avatar, int index)
    {
        // Scaled to one common height with its proportions kept: 200 by 400 becomes 145 by 290.
        var picture = Avatars.PictureOf(avatar)!;
        var item = QenSprite.CreateSpriteFromTexture($"Item_{index}", Object, picture.Size * (AvatarHeight / picture.Size.Y), picture,
            isCollider3d: true);
        var shadow = Sprite.Create("Shadow", item.Object, Assets.Picture("Home/shadow"));
        (shadow.Size, shadow.Object.LocalPosition) = (new(160, 36), new(0, 8 - AvatarHeight / 2, 1));
        return item;
    }

    void Select(int index)
    {
        avatarStr = Avatars.avatarList[index];
        // Nicknames belong to avatars by position. With "Tom;;Ann" index 1 is empty and index 3
        // lies beyond the end, so both show the avatar's translated name.
        name.text = nicknames.ElementAtOrDefault(index) is { Length: > 0 } nickname ? nickname : Localization.Translate(avatarStr);
        if (index != itemInxLast) soundControl?.PlaySwipe();
        itemInxLast = index;
    }

    void OnClickOkBtn()
    {
        if (Settings.AvatarDef == "") Settings.AvatarDef = avatarStr;
        // Compared before the setting is overwritten; the scores are refreshed after it, and only
        // for a real change.
        bool isOther = Settings.Avatar != avatarStr;
        Settings.Avatar = avatarStr;
        if (isOther) Scores.RefreshScoreForUsers();
        Finish("WizardAvatar", new() { ["avatar"] = avatarStr });
    }

    /// <summary>Leaving by the back key keeps the old avatar.</summary>
    protected override void OnDestroy()
    {
        if (avatarStr == Avatars.Stored) return;
        avatarStr = Avatars.Stored;
        NeedIconsLabelUpdate = true;
    }
}
