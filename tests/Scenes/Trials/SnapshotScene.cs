/*
 * Sets up a figure, a white plane and a radial progress, then leaves the rest to buttons. One
 * capture takes the screen and lives only as long as its fading quad; the other takes a piece of
 * the world, replaces the plane's picture and is written to storage.
 */
namespace Quendrix.Scenes;

/// <summary>A figure and a radial progress, drawn into textures: the whole screen fades away, the figure alone becomes a JPEG file.</summary>
public sealed class SnapshotScene : TrialScene
{
    protected override void Show(SceneObject root)
    {
        var stage = new SceneObject("TestSkel", root) { LocalPosition = new(-130, 150, -50) };
        SkelTask.CreateSkeletonObjFromLocal("lamb", stage, 0.33f);
        var plane = Sprite.Create("Plane1", root, Texture.Solid(Color.White, 200, 200));
        plane.Object.LocalPosition = new(130, 230, 0);
        var progress = new SceneObject("Progress", TaskUtils.CreatePanel(root, new(0, -30, 0), new(160, 160)).Object).Add<RadialProgress>();
        progress.Object.LocalPosition = new(0, 0, -1);

        Button(root, "Progress", new(0, -200), progress.InitProgress);
        Button(root, "Whole screen", new(0, -280), () =>
        {
            var screen = Capture.Screen();
            var quad = TaskUtils.CreateSpriteQuad(screen, new(200, 300), new("Screenshot", root) { LocalPosition = new(0, 0, -100) });
            // The quad is destroyed before its texture is freed, so that it is not left showing a
            // freed one.
            quad.FadeTo(0, 1).Then(() => quad.Object.Destroy()).Then(screen.Free);
        });
        Button(root, "Save figure", new(0, -360), () =>
        {
            // The centre shares the figure's x and lies 80 above its origin.
            var figure = Capture.World(Rect.FromCenter(new(-130, 230), new(200, 200)));
            plane.Picture = figure;
            Storage.WriteBytes("/SavedRT.jpg", figure.ToJpeg());
        });
    }
}
