/*
 * Shows animated figures and the timeline of a story. Show places four children in a row, a
 * speaker with a text and a dog, whose animations the button steps through. Below them, dragging
 * on the timeline writes its percentage into a caption.
 */
using Quendrix.Handlers;

namespace Quendrix.Scenes;

/// <summary>The four children who praise and comfort, a figure that plays its next animation at each press, and a story's timeline.</summary>
public sealed class FiguresScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        // Index pairs each name with its number, which gives x = -195, -65, 65 and 195, centred on
        // the screen.
        foreach (var (index, name) in ((string[])["Girl_glad", "Boy_glad", "Girl_sad", "Boy_sad"]).Index())
            SkelTask.CreateSkeletonObjFromLocal(name, new(name, root) { LocalPosition = new(130 * index - 195, 260) }, new Vec2(130, 180));
        SkelTask.CreateSkeletonObjFromLocal("Boy_glad", new("speaker", root) { LocalPosition = new(-150, 50) }, 0.3f, textField: "Well done!");

        var dog = SkelTask.CreateSkeletonObjFromLocal("dog", root, 0.5f, posY: -220)!.Get<SkelAnimControl>()!;
        // Puts all the dog's animations into one group. It has to be there before InitAnimations,
        // and PlayNext then goes on from it at each press.
        dog.ownGroups = [new(Json.Missing) { anim_names = dog.GetAllAnims() }];
        dog.InitAnimations(null, null);
        ButtonS_UI.CreateButtonS(root, new(180, -150, 0), QuendrixController.ButtonTypes.Play, new Vec2(80, 80))
            .SubscribeOnButtonClick((string _) => dog.PlayNext("", force: true));

        var timeline = AnimStoryProgress.CreateInstance(root);
        var told = Caption(root, "Drag along the timeline", new(0, -380));
        timeline.InitCrystallCountAndPosition([0, 10, 30], 40, framesWithClickAmim: [1]);
        // Subscribed before the timeline is shown; the format drops decimals, so 33.4 reads "33
        // %".
        timeline.SubscribeOnProgress((percent, _, _, _) => told.text = $"{percent:0} %");
        timeline.Show(AnimStoryProgress.ShowMode.def);
    }
}
