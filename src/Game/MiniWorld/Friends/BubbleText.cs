namespace Quendrix.Brivo2d;

/// <summary>
/// The one speech bubble of the mini-world, above the player's head: a text, perhaps the picture of what a friend waits
/// for, and perhaps buttons. A question stands on a panel in the middle of the view, like everywhere in the game.
/// </summary>
public class BubbleText : MCtrl
{
    /// <summary>The numbers that the buttons report.</summary>
    public const int Yes = 0, No = 1, Picture = 0;

    const float PanelWidth = 400, PanelFont = 40, PanelGap = 32, Margin = 1.1f, PictureScale = 0.75f, InFront = -2;
    const string RoomForPicture = "\u00A0\u00A0\u00A0\u00A0\u00A0";

    static readonly Color textColor = Color.Parse("85E1FF");

    Sprite slisedSprBubble = null!;
    SceneObject yesNoBntsTrf = null!;
    BtnHelper btnPicUpScrt = null!, btnNoScrt = null!, btnYesScrt = null!;
    IQenText textMesh = null!;
    SceneObject? keyObj, followTrf;
    Sprite? panel;
    Sequence? hideAfterCo;

    public bool IsShown { get; private set; }
    /// <summary>The size of the balloon.</summary>
    public Vec2 Size { get; private set; }

    /// <summary>Of a unit of the game's other screens, in units of the mini-world.</summary>
    static float Unit => ScreenHeight / QuendrixController.ScreenHeight;
    bool IsQuestion => panel && panel.Object.Active;

    static float BottomY => playerChSet!.Object.Position.Y + playerHeight + padding / 2;
    static float ViewTop => f_camera!.Object.Position.Y + ScreenHeight / 2;

    protected override void OnCreate()
    {
        bubbleText = this;
        slisedSprBubble = Object.Get<Sprite>()!;
        textMesh = UTextCreate.CreateUiTextGO(Object, "TextMesh");
        textMesh.ForceNotCreateTextLink = true;
        yesNoBntsTrf = Object.Find("YesNoBtns")!;
        yesNoBntsTrf.LocalScale *= 1.5f;
        (btnPicUpScrt, btnNoScrt, btnYesScrt) = (Button("btnPic"), Button("btnNo"), Button("btnYes"));
        HideBubble();

        BtnHelper Button(string name)
        {
            var button = yesNoBntsTrf.Find(name)!.Add<BtnHelper>();
            button.AddToTouchList();
            return button;
        }
    }

    /// <param name="charSet">The friend that talks; its key is the picture.</param>
    /// <param name="text">A key of the level's texts.</param>
    /// <param name="OnClickBtn">Without it there are no buttons.</param>
    /// <param name="hideAfterSec">-1 for never.</param>
    public void ShowBubble(CharacterSettings? charSet, bool isPlayerPosX, string text, Action<int>? OnClickBtn = null, float hideAfterSec = -1,
        bool isYesNoBtn = false)
    {
        if (!f_camera || !playerChSet) return;
        hideAfterCo?.Stop();
        var picture = isYesNoBtn ? null : charSet?.key?.Get<Sprite>();
        ShowText(LocalizationM.Translate(text.Replace("\\n", "\n")) + (picture ? RoomForPicture : ""));
        ShowKeyPic(picture);
        ShowButtons(OnClickBtn, isYesNoBtn);
        if (isYesNoBtn) ShowPanel();
        followTrf = isPlayerPosX || !charSet ? playerChSet.Object : charSet.Object;
        UpdatePosition();
        IsShown = textMesh.Visible = true;
        slisedSprBubble.Enabled = !isYesNoBtn;
        if (hideAfterSec > -1) hideAfterCo = After(hideAfterSec, HideBubble);
    }

    /// <summary>The buttons go too: unseen ones would still be pressed.</summary>
    public void HideBubble()
    {
        IsShown = slisedSprBubble.Enabled = textMesh.Visible = yesNoBntsTrf.Active = false;
        keyObj?.Destroy();
        panel?.Object.Active = false;
    }

    /// <summary>The text above, the two buttons below it, and the world behind them darkened.</summary>
    void ShowPanel()
    {
        if (!panel)
        {
            panel = Sprite.Create("panel", Object, UiSprites.Icons, "panelBorder");
            panel.Borders = Borders.All(0.45f);
            var shade = MeshVisual.Create("shade", panel.Object, Mesh.Quad(2 * new Vec2(ScreenHeight, ScreenHeight)));
            (shade.Color, shade.Object.LocalPosition) = (ColorUtils.Ink.WithAlpha(0.5f), new(0, 0, 0.1f));
        }
        var color = ColorUtils.quendrixColors[QuendrixController.QuendrixColors.TextDefault];
        textMesh.Init(new(PanelWidth * Unit, 0), PanelFont * Unit, color, textMesh.text, TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        float button = btnYesScrt.Object.Get<BoxCollider>()!.Size.Y * yesNoBntsTrf.LocalScale.Y, gap = PanelGap * Unit;
        Size = new(PanelWidth * Unit + 2 * gap, textMesh.preferredHeight + button + 3 * gap);
        textMesh.gameObj.LocalPosition = new(0, Size.Y - gap - textMesh.preferredHeight / 2, InFront);
        yesNoBntsTrf.LocalPosition = new(yesNoBntsTrf.LocalPosition.X, gap + button / 2, InFront);
        panel.Scale = new(Unit, Unit);
        panel.Size = Size / Unit;
        panel.Object.LocalPosition = new(0, Size.Y / 2, InFront / 2);
        panel.Object.Active = true;
    }

    // For the keyboard. Both return false when their button isn't shown.
    public bool TryAnswerYes() => TryPress(btnYesScrt);
    public bool TryPickUp() => TryPress(btnPicUpScrt);

    static bool TryPress(BtnHelper button)
    {
        if (!button.Object.IsActive) return false;
        button.Click();
        return true;
    }

    void ShowText(string text)
    {
        bool isPortrait = Screen.Aspect < 1;
        var size = SetText(text, ScreenHeight / (isPortrait ? 3.5f : 1.8f));
        if (BottomY + size.Y > ViewTop) size = SetText(text, ScreenHeight / (isPortrait ? 2.2f : 1.2f));
        Size = size * Margin;
        slisedSprBubble.Size = Size / slisedSprBubble.Scale.X;
        textMesh.gameObj.LocalPosition = new(0, Size.Y / 2, InFront);
    }

    Vec2 SetText(string text, float width)
    {
        textMesh.Init(new(width, 0), Screen.Aspect < 1 ? 1.1f : 1.2f, textColor, text, TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        return new(width, textMesh.preferredHeight + textMesh.lineSpacing);
    }

    /// <summary>Only the key's picture is copied, so that nothing of it can walk or be touched.</summary>
    void ShowKeyPic(Sprite? original)
    {
        keyObj?.Destroy();
        if (!original) return;
        var copy = Sprite.Create("KeyPicture", Object, original.Picture);
        (copy.Size, keyObj) = (original.ShownSize * PictureScale, copy.Object);
        int space = textMesh.text.Length - RoomForPicture.Length + 1;
        var room = textMesh.GetPhraseBounds(space, space);
        keyObj.LocalPosition = new(room.Center.X + room.Size.X + copy.Size.X / 2, room.Center.Y, InFront - 1);

        // A picture that is higher than the text makes the balloon grow.
        float growth = Math.Max(0, copy.Size.Y / 2 + padding - room.Center.Y);
        Size += new Vec2(0, growth + Math.Max(0, room.Center.Y + copy.Size.Y / 2 + padding - Size.Y));
        slisedSprBubble.Size = Size / slisedSprBubble.Scale.X;
        keyObj.Move(new(0, growth));
        textMesh.gameObj.Move(new(0, growth));
    }

    void ShowButtons(Action<int>? onClick, bool isYesNo)
    {
        yesNoBntsTrf.Active = onClick is not null;
        if (onClick is null) return;
        float height = btnPicUpScrt.Object.Get<BoxCollider>()!.Size.Y;
        yesNoBntsTrf.LocalPosition = new(yesNoBntsTrf.LocalPosition.X, Size.Y + height * 0.52f, 0);
        foreach (var (button, number, isShown) in new[] { (btnPicUpScrt, Picture, !isYesNo), (btnYesScrt, Yes, isYesNo), (btnNoScrt, No, isYesNo) })
        {
            button.Object.Active = isShown;
            button.SubscriberOnMouse(null, () => onClick(number));
        }
    }

    protected override void OnLateFrame()
    {
        if (IsShown) UpdatePosition();
    }

    /// <summary>Places the bubble at the speaker's x, above the player and within the view.</summary>
    public void UpdatePosition()
    {
        if (!followTrf) return;
        if (IsQuestion)
        {
            Object.Position = new(f_camera!.Object.Position.X, f_camera.Object.Position.Y - Size.Y / 2, followTrf.Position.Z + InFront);
            return;
        }
        float cameraX = f_camera!.Object.Position.X, reach = (ScreenWidth - Size.X) / 2;
        float x = followTrf.Position.X, y = BottomY;
        x = x < cameraX - reach ? cameraX - reach : Math.Min(x, cameraX + reach);
        if (y + Size.Y > ViewTop) y = ViewTop - Size.Y - padding / 2;
        Object.Position = new(x, y, followTrf.Position.Z + InFront);
    }
}
