namespace Quendrix.Scenes;

/// <summary>All sounds of the game: a click plays one, another click stops it.</summary>
public sealed class SoundsScene : DemoScene
{
    const int Columns = 3;
    const float Width = 170, Height = 50;

    static readonly Color resting = Color.Parse("#FFFFFF40"), sounding = Color.Parse("#FFCB3D");

    public override void Build()
    {
        foreach (var (i, name) in Assets.NamesIn("Sounds", AssetKind.Sound).Index())
        {
            var key = MeshVisual.Create(name, null, Mesh.Quad(new(Width, Height)));
            key.Object.Position = new((i % Columns - 1) * (Width + 8), 420 - i / Columns * (Height + 8), 0);
            key.Object.Add<BoxCollider>().Size = new(Width, Height, 1);
            key.Object.Add<AudioSource>().Clip = Assets.Sound("Sounds/" + name);
            key.Object.Add<Key>();
            var label = new SceneObject("Name", key.Object) { LocalPosition = new(0, 0, -1) }.Add<Label>();
            label.Container = new(Width - 10, Height);
            label.FitBetween(20, 10);
            label.Text = name;
        }
    }

    sealed class Key : Behaviour
    {
        AudioSource source = null!;

        protected override void OnCreate() => source = Object.Get<AudioSource>()!;

        protected override void OnFrame() => Object.Get<MeshVisual>()!.Color = source.IsPlaying ? sounding : resting;

        protected override void OnPointerClick()
        {
            if (source.IsPlaying) source.Stop();
            else source.Play();
        }
    }
}
