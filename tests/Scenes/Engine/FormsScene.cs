/*
 * Draws the forms that Mesh can make, then lines, then drums that turn, then quads with other
 * angles and looks. Each sample takes the next free place from the grid, so the order of the calls
 * in Build is the order on the screen. Show, Line and Drum each make one sample; the first two let
 * the caller change it through a callback.
 */
namespace Quendrix.Scenes;

/// <summary>Forms with pictures on them, lines, and a drum that turns.</summary>
public sealed class FormsScene : DemoScene
{
    /// <summary>
    /// An instance field, and DemoScene.All makes an object of each scene, so the picture is loaded
    /// when that list is built and not when the scene opens.
    /// </summary>
    readonly Picture photo = Assets.Picture("Thumbnails/tn_slideshow")!;
    readonly SampleGrid grid = new(3, 192);

    public override void Build()
    {
        Camera.Main.Clear = Color.Parse("f6c177");

        Show("square", Mesh.Quad(new(100, 100)));
        Show("rounded by a third", Mesh.Quad(new(100, 100), 0.35f));
        Show("a picture, repeated", Mesh.Quad(new(130, 100), 0.2f), m =>
        {
            m.Repeats = true;
            // Matches the form: 130 / 2.6 and 100 / 2 are both 50, so the picture is scaled alike
            // in both directions.
            m.PictureScale = new(2.6f, 2);
            m.PictureOffset = new(0.3f, 0);
        });

        Show("disc", Mesh.Disc(52));
        Show("ring", Mesh.Ring(52, 34), m => (m.Picture, m.Color) = (null, Color.Parse("3c9ad6")));
        Show("any outline", Mesh.Polygon(Star(), new(-52, -52, 104, 104)));

        // The picture points are all zero, which would take one spot of the photo for the whole
        // triangle; without a picture the three colours show.
        Show("colours of its points", new Mesh([new(-55, -45), new(55, -45), new(0, 50)], new Vec2[3], [0, 1, 2],
            [Color.Parse("e4572e"), Color.Parse("ffd23f"), Color.Parse("3c9ad6")]), m => m.Picture = null);
        Line("a line of three colours", t => new(-60 + 120 * t, 30 * MathF.Sin(7 * t)), line =>
        {
            line.SetColors([Color.Parse("e4572e"), Color.Parse("ffd23f"), Color.Parse("3e8e41")]);
            line.EndWidth = 3;
        });
        // At t = 0 and t = 1 the point is (0, 45), so the two ends meet.
        Line("a closed line", t => new(45 * MathF.Sin(2 * MathF.PI * t), 45 * MathF.Cos(2 * MathF.PI * t)),
            line => line.Color = Color.Parse("7b3fa0"));

        Drum("a drum, lit from the front", new(0, 0, 0));
        Drum("lying", new(0, 0, 90));
        Drum("tilted", new(-14, 0, 0));

        Show("turned in space", Mesh.Quad(new(100, 100), 0.35f), m => m.Object.LocalEulerAngles = new(20, 40, 10));
        Show("its other face", Mesh.Quad(new(100, 100), 0.35f), m => m.Object.LocalEulerAngles = new(0, 180, 0));
        Show("grey and faint", Mesh.Quad(new(100, 100), 0.35f), m => (m.Grey, m.Alpha) = (1, 0.5f));
    }

    void Show(string caption, Mesh mesh, Action<MeshVisual>? more = null)
    {
        var visual = grid.Next(caption).Add<MeshVisual>();
        visual.Mesh = mesh;
        visual.Picture = photo;
        // Runs last, so that a sample can replace the photo or take it away.
        more?.Invoke(visual);
    }

    void Line(string caption, Func<float, Vec2> at, Action<Line> more)
    {
        var line = grid.Next(caption).Add<Line>();
        // 41 points for 40 pieces: i / 40f runs from 0 to 1 with both ends included.
        line.Points = [.. Enumerable.Range(0, 41).Select(i => at(i / 40f))];
        line.Width = 12;
        more(line);
    }

    void Drum(string caption, Vec3 angles)
    {
        // The picture wraps around the drum. Its stripes are 54 wide and start at 3, 63 and so on
        // to 303, so 3 stay free at either edge; at the seam these make the same gap of 6 as
        // between the others.
        var visual = MeshVisual.Create("drum", grid.Next(caption), Mesh.Cylinder(55, 60), VectorPicture.Parse("""
            <svg xmlns="http://www.w3.org/2000/svg" width="360" height="60"><rect width="360" height="60" fill="#fff"/>
            <g fill="#3c9ad6"><rect x="3" width="54" height="60" rx="8"/><rect x="123" width="54" height="60" rx="8"/>
            <rect x="243" width="54" height="60" rx="8"/></g>
            <g fill="#f2711c"><rect x="63" width="54" height="60" rx="8"/><rect x="183" width="54" height="60" rx="8"/>
            <rect x="303" width="54" height="60" rx="8"/></g></svg>
            """));
        visual.Light = 0.6f;
        // Tilts the parent, the place from the grid, and leaves the drum's own angles to Turning,
        // so the two don't overwrite each other.
        visual.Object.Parent!.LocalEulerAngles = angles;
        visual.Object.Add<Turning>();
    }

    /// <summary>
    /// Ten points, 36 degrees apart, alternate between a radius of 54 and 26. Sine comes first, so
    /// point 0 is the tip on top, (0, 54), and point 1 is about (15, 21), to its right.
    /// </summary>
    static IEnumerable<Vec2> Star() => Enumerable.Range(0, 10).Select(i =>
    {
        var (sin, cos) = MathF.SinCos(i * MathF.PI / 5);
        return new Vec2(sin, cos) * (i % 2 == 0 ? 54 : 26);
    });
}
