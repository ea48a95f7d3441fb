namespace Quendrix;

/// <summary>
/// A panel that rises from the lower edge over a dark overlay. A tap on the overlay closes it, and so does pulling it down
/// by its upper part.
/// </summary>
public sealed class SlidingSheet : QuendrixController
{
    const float InSeconds = 0.4f, OutSeconds = 0.3f, Darkness = 0.4f;

    /// <summary>Its lower corners stay this far below the screen.</summary>
    const float Skirt = 40;

    /// <summary>Pulled down this far, it closes.</summary>
    const float WayToClose = 200;

    QenSprite overlay = null!;
    float restY, hiddenY;

    /// <summary>The pointer's height when it took hold; null while nobody pulls.</summary>
    float? grabbedAt;

    public bool IsClosing { get; private set; }

    /// <summary>The sheet's object is the middle of its upper edge.</summary>
    /// <param name="size">What is seen of it.</param>
    /// <param name="handleHeight">The height of the upper part that pulls it.</param>
    public static SlidingSheet Create(string name, Vec2 size, float posZ, float handleHeight)
    {
        var sheet = new SceneObject(name, objectsTrf).Add<SlidingSheet>();
        (sheet.restY, sheet.hiddenY) = (size.Y - ScreenHeight / 2, -ScreenHeightUnSafe / 2 - padding);
        sheet.Object.LocalPosition = new(0, sheet.hiddenY, posZ);
        var whole = size.WithY(size.Y + Skirt);
        var ground = TaskUtils.CreatePanel(sheet.Object, new(0, -whole.Y / 2, 0), whole);
        ground.Color = ColorUtils.CreamLight;
        TaskUtils.CreateSwipeHandlerObj(sheet.Object, new(0, -padding, -1));

        var handle = new SceneObject("ClickProtect", sheet.Object) { LocalPosition = new(0, -handleHeight / 2, -12) };
        handle.Add<BoxCollider>().Size = size.WithY(handleHeight);
        OnPress(handle, () => sheet.grabbedAt = InputS.mousePosition.Y);
        sheet.overlay = TaskUtils.OverlayFadeIn(objectsTrf, posZ + 1, Darkness, OutSeconds);
        sheet.overlay.Object.Name = name + "Overlay";
        OnPress(sheet.overlay.Object, sheet.Close);
        sheet.SlideTo(sheet.restY, InSeconds);
        soundControl?.PlayNewAudioOnce(soundControl.slideUp);
        return sheet;
    }

    static void OnPress(SceneObject o, Action action)
    {
        var button = o.Add<ButtonS>();
        button.SetNotScaleOnClick = button.muteClickSound = true;
        button.SubscribeOnDown(_ => action());
    }

    public void Close()
    {
        if (IsClosing) return;
        (IsClosing, grabbedAt) = (true, null);
        overlay.DoFade(0, OutSeconds);
        SlideTo(hiddenY, OutSeconds).Then(Object.Destroy);
        soundControl?.PlayNewAudioOnce(soundControl.slideDown);
    }

    Tween SlideTo(float y, float seconds) => Object.MoveLocallyTo(Axis.Y, y, seconds).Ease(Ease.OutSine);

    protected override void OnFrame()
    {
        if (IsClosing || grabbedAt is not { } from) return;
        float pulled = Math.Max(0, from - InputS.mousePosition.Y);
        if (pulled > WayToClose) Close();
        else if (InputS.GetMouseButton(0))
        {
            Object.KillTweens();
            Object.LocalPosition = Object.LocalPosition.WithY(restY - pulled);
        }
        else
        {
            grabbedAt = null;
            SlideTo(restY, OutSeconds);
        }
    }

    protected override void OnDestroy()
    {
        if (overlay) overlay.Object.Destroy();
    }
}
