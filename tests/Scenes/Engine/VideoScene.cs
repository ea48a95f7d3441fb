namespace Quendrix.Scenes;

/// <summary>A small film that plays over and over. A click pauses it and lets it go on.</summary>
public sealed class VideoScene : DemoScene
{
    public override void Build()
    {
        var screen = MeshVisual.Create("Screen", null, Mesh.Quad(new(480, 270)));
        screen.Object.Add<BoxCollider>().Size = new(480, 270, 1);
        screen.Object.Add<VideoPlayer>();
        screen.Object.Add<Cinema>();
        new SceneObject("Text") { Position = new(0, -200, 0) }.Add<Label>();
    }

    sealed class Cinema : Behaviour
    {
        VideoPlayer player = null!;

        protected override void OnFirstFrame()
        {
            var text = Scene.Find("Text")!.Get<Label>()!;
            player = Object.Get<VideoPlayer>()!;
            player.Prepared += () => Object.Get<MeshVisual>()!.Picture = player.Texture;
            player.Failed += why => text.Text = why;
            player.FrameShown += frame => text.Text = $"{frame + 1} / {player.FrameCount}";
            player.Address = Path.Combine(AppContext.BaseDirectory, "Samples", "sea.mp4");
            player.Loop = true;
            player.Play();
        }

        protected override void OnPointerClick()
        {
            if (player.IsPlaying) player.Pause();
            else player.Play();
        }
    }
}
