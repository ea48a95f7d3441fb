using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>An offer in which a hand holds up a phone. Its first two pictures are the phone and the hand.</summary>
public abstract class PhoneScene : OfferScene
{
    const float PhonePosZ = -10;

    static readonly Vec2[] pictureSizes = [new(460, 853), new(1047, 1077), new(150, 150), new(200, 200), new(216, 180)];

    protected SceneObject phone = null!;
    protected SkeletonFigure? character;
    protected ButtonS_UI closeButton = null!;

    Sequence? sayThanksSequence;

    /// <summary>Everything is a little smaller on a narrow screen.</summary>
    protected static float aspectScale => Screen.Aspect <= 0.5f ? 0.89f : 0.95f;

    protected static Vec2 PhoneSize => pictureSizes[0] * aspectScale;

    /// <summary>The family said yes, and the store page or the mail program has been asked to open.</summary>
    protected abstract bool HasLeftForOutside { get; }

    protected static Vec3 Scaled(float x, float y, float z) => new(x * aspectScale, y * aspectScale, z);

    protected override void SetBubbles(Task.Area area, int index) => area.oArea?.Active = false;

    protected override void SetImage(Picture texture, storyImage image, int index)
    {
        var size = (index < pictureSizes.Length ? pictureSizes[index] : new(100, 100)) * aspectScale;
        var picture = taskAnswerImageObjs[index] = TaskUtils.CreateSpriteQuad(texture, size).Object;
        picture.Add<BoxCollider>().Size = size;
        Put(picture, Object, new(0, -ScreenHeight / 2 - size.Y / 2 - padding));
    }

    /// <summary>Builds the phone below the screen. Without all of its pictures the screen closes, and this returns false.</summary>
    /// <param name="depth">How far below the middle the phone waits, in screen heights.</param>
    protected bool BuildPhone(int picturesNeeded, float depth, float figureScale)
    {
        if (taskAnswerImageObjs.Take(picturesNeeded).Count(picture => picture) < picturesNeeded)
        {
            Dbg.LogWarning("Not images for scene! exit.");
            CloseSceneNoAction(false);
            return false;
        }
        SetStage();
        character = TakeFigure(0, "SkelGO", figureScale * aspectScale);
        if (!character) Dbg.LogWarning("The skeleton was not loaded");
        titleBubbleScript?.BubbleAllUpdate($"{TextOf(keyTitle)}[{TextOf(keySubtitle)}]");

        phone = new("Phone", Object) { LocalPosition = new(0, -depth * ScreenHeight * aspectScale, PhonePosZ) };
        TakePicture(0, "PhoneSprite", phone, new(0, 0, -0.5f));
        TakePicture(1, "Hand", phone, Scaled(160.32f, -189.12f, -1));
        var corner = new Vec3(PhoneSize.X / 2 - 2 * padding, PhoneSize.Y / 2 - 2 * padding, -padding);
        closeButton = AddCloseButton("Close", phone, corner, () => CloseScene(false, "back", "", false));
        return true;
    }

    protected SceneObject TakePicture(int index, string name, SceneObject parent, Vec3 place)
    {
        var picture = taskAnswerImageObjs[index]!;
        picture.Name = name;
        Put(picture, parent, place);
        return picture;
    }

    protected void ShowTitle(float seconds)
    {
        if (!oHeaderArea || !titleBubbleScript) return;
        oHeaderArea.Active = true;
        PopUp(Hide(titleBubbleScript).Object, seconds);
    }

    /// <summary>Moves the phone from side to side for as long as the screen lives.</summary>
    /// <param name="unitsPerDegree">How far it goes for each degree that it leans.</param>
    protected IEnumerator<Wait> Sway(float reach, Vec2 speed, float unitsPerDegree)
    {
        for (int direction = 1; ; )
        {
            // What the hand points at stays where it is.
            yield return Wait.Until(() => !HandHelper.isAnimation);
            if (Math.Abs(phone.LocalPosition.X) > reach) direction = -Math.Sign(phone.LocalPosition.X);
            phone.LocalPosition += (Vec3)(speed * (direction * Clock.Delta));
            phone.LocalRotation = Rotation.AboutZ(phone.LocalPosition.X / unitsPerDegree);
            yield return Wait.Frame;
        }
    }

    protected static bool IsPressed(string colliderName) =>
        DeviceInput.WentDown(0) && Rays.Seen(mainCamera, InputS.mousePosition)?.Object.Name == colliderName;

    protected static Vec3 MoveTowards(Vec3 from, Vec3 to, float step) =>
        Vec3.Distance(from, to) <= step ? to : from + (to - from).Normalized * step;

    protected abstract void ShowThanks();

    /// <summary>Called when the family is back from the browser or the mail program.</summary>
    protected abstract void OnReturn();

    /// <summary>Thanks, and leaves after some seconds. A message about the clipboard is left open until it has been read.</summary>
    protected void SayThanks(float seconds)
    {
        sayThanksSequence?.Stop();
        sayThanksSequence = StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            ShowThanks();
            yield return Wait.Seconds(seconds);
            yield return Wait.Until(() => MessageBox.isInstances() == 0);
            GoHome(false);
        }
    }

    protected override void OnApplicationStateChange(bool isBackground, string flavor)
    {
        if (!HasLeftForOutside) return;
        if (isBackground) sayThanksSequence?.Stop();
        else OnReturn();
    }
}
