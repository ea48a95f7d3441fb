/*
 * Collects what the task delivers and lays it out in one go. SetImage and SetText fill pictures
 * and address, which InitScene then reads, so they have to be called before it. The cross closes
 * the scene with false; the forward button, shown for a usable web address, closes it with true
 * after a right answer at the gate.
 */
using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>
/// A screen for trying out an invitation: a title, pictures and a figure, and a button to the web address of the keyed text "URL".
/// </summary>
public class LabScene : SystemScene
{
    const float FigureHeight = 320;

    readonly List<Picture> pictures = [];
    string address = "";

    public override string sceneName() => "labScene";

    /// <summary>
    /// Without a title among the story images, the title set so far stays.
    /// </summary>
    protected override void OnStart() => sTitle = task.storyImages.FirstOrDefault(image => image.key == keyTitle)?.textContent ?? sTitle;

    protected override void SetImage(Picture texture, storyImage image, int index) => pictures.Add(texture);

    protected override void SetText(storyImage image)
    {
        if (image.key == "URL") address = image.textContent.Trim();
    }

    protected override void InitScene()
    {
        oWorkArea?.Destroy();
        if (task.backgroundImage is null) AddLandscape(Object, "Textures/fon");
        // Max avoids a division by zero when there are no pictures. On a width of 1000, three
        // pictures get 280 each and four get 210.
        float side = Math.Min(280, 0.84f * ScreenWidth / Math.Max(1, pictures.Count));
        // The row is centred: four pictures with a side of 210 stand at -315, -105, 105 and 315.
        foreach (var (i, picture) in pictures.Index())
            QenSprite.CreateSpriteFromTexture($"Picture {i}", Object, picture.Size * (side / Math.Max(picture.Size.X, picture.Size.Y)),
                picture)
                .Object.LocalPosition = new((i - (pictures.Count - 1) / 2f) * side, 130, -20);
        foreach (var figure in skeletonObjs.OfType<SceneObject>())
        {
            figure.SetParent(Object);
            figure.LocalPosition = new(0, -340, -30);
            // A figure without a measurable height keeps its own scale, since the next step
            // divides by that height.
            if (figure.GetBelow<SkeletonFigure>() is not { Bounds.Height: > 0 } body) continue;
            figure.LocalScale *= FigureHeight / body.Bounds.Height;
            // The names come from the task's first skeleton object, whichever figure is being
            // placed.
            if (task.taskObjects.OfType<TEventObjectSkel>().First().animationNames is [var first, ..]) body.Tracks.Set(0, first, loop: true);
        }
        AddCloseButton(() => CloseScene(false, "", "", false));
        if (PlatformAPIs.IsWebAddress(address)) AddForwardButton();
    }

    void AddForwardButton()
    {
        var place = new Vec3(ScreenWidth / 2 - 6 * padding, 6 * padding - ScreenHeight / 2, -100);
        // The handler is added with +=, so those the gate already has keep working. The scene may
        // be gone by the time the answer comes, hence the test of this.
        var button = ButtonS_UI.CreateButtonS(Object, place, ButtonTypes.Forward, new Vec2(88, 88), ButtonColors.Green).Named("Forward", () =>
            Captcha.AskBeforeLink(address).callbackOk += isRight =>
            {
                if (isRight && this) CloseScene(true, "", "", false);
            });
        After(2, () =>
        {
            // With the gate open, the hand would point at a button behind it.
            if (!Captcha.IsInstance) HandHelper.PointAt(button.Object);
        });
    }
}
