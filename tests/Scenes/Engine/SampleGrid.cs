namespace Quendrix.Scenes;

/// <summary>Cards in rows, each with a caption and a place for one sample.</summary>
sealed class SampleGrid(int columns, float height)
{
    static readonly Color ink = Color.Parse("5a3422");

    static readonly Picture card = VectorPicture.Parse(
        """<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64"><rect width="64" height="64" rx="16" fill="#fffaf0"/></svg>""", "card");

    int count;

    /// <summary>Room for the sample, in units.</summary>
    public Vec2 Room => new(Screen.Width / columns - 24, height - 44);

    /// <summary>An object in the middle of the next card.</summary>
    public SceneObject Next(string caption)
    {
        var width = Screen.Width / columns;
        var cell = new SceneObject(caption)
        {
            LocalPosition = new((count % columns + 0.5f) * width - Screen.Width / 2, Screen.Height / 2 - (count / columns + 0.5f) * height, 0),
        };
        count++;
        var ground = Sprite.Create("card", cell, card);
        ground.Borders = Borders.All(0.3f);
        ground.Size = new(width - 10, height - 10);
        ground.Object.LocalPosition = new(0, 0, 20);

        var label = new SceneObject("caption", cell) { LocalPosition = new(0, 20 - height / 2, 0) }.Add<Label>();
        label.Container = new(width - 18, 22);
        label.FitBetween(17, 9);
        label.Color = ink;
        label.Text = caption;
        return new("sample", cell) { LocalPosition = new(0, 12, 0) };
    }
}
