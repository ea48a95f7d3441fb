namespace Quendrix.Engine;

/// <summary>
/// Looks straight along +z without perspective. The one with the lowest order draws first; the others draw over it.
/// </summary>
public sealed class Camera : Behaviour
{
    static readonly List<Camera> all = [];

    float halfHeight = 480, reach = 1040;
    Color? clear;
    uint layers = uint.MaxValue;
    float order, blur;

    /// <summary>The first camera that drew: what the pointer and the layout of screens go by.</summary>
    public static Camera Main => all.Count > 0 ? all[0] : throw new InvalidOperationException("There is no camera");

    /// <summary>The cameras that are on, in drawing order.</summary>
    public static IReadOnlyList<Camera> All => all;

    /// <summary>Half of the units that fit into the height of the picture.</summary>
    public float HalfHeight { get => halfHeight; set => Set(ref halfHeight, value); }

    /// <summary>Fills the picture before drawing; null draws over what is there.</summary>
    public Color? Clear { get => clear; set => Set(ref clear, value); }

    /// <summary>Blurs all that it draws; from 0, sharp, to 10.</summary>
    public float Blur { get => blur; set => Set(ref blur, Math.Clamp(value, 0, 10)); }

    /// <summary>One bit a layer that it sees.</summary>
    public uint Layers { get => layers; set => Set(ref layers, value); }

    /// <summary>How far it sees. What lies beyond is neither drawn nor hit: things are parked there.</summary>
    public float Reach { get => reach; set => Set(ref reach, value); }

    public float Order
    {
        get => order;
        set
        {
            Set(ref order, value);
            Sort();
        }
    }

    /// <summary>The camera that every game begins with.</summary>
    public static Camera CreateMain()
    {
        var o = new SceneObject("Main Camera") { LocalPosition = new(0, 0, -1000) };
        var camera = o.Add<Camera>();
        camera.Clear = Color.Parse("36a7df");
        return camera;
    }

    /// <summary>Units of the world for one unit of the screen.</summary>
    public float UnitsPerPixel => 2 * halfHeight / Screen.Height;

    /// <summary>A point of the screen in the world, at the depth of z = 0.</summary>
    public Vec3 ToWorld(Vec2 screen) => ToWorld(screen, 0);

    public Vec3 ToWorld(Vec2 screen, float z)
    {
        var p = Object.Position;
        return new(p.X + (screen.X - Screen.Width / 2) * UnitsPerPixel, p.Y + (screen.Y - Screen.Height / 2) * UnitsPerPixel, z);
    }

    public Vec2 ToScreen(Vec3 world)
    {
        var p = Object.Position;
        return new((world.X - p.X) / UnitsPerPixel + Screen.Width / 2, (world.Y - p.Y) / UnitsPerPixel + Screen.Height / 2);
    }

    public bool Sees(SceneObject o) => (layers & 1u << o.Layer) != 0;

    /// <summary>Whether a depth in the world lies before the camera and within its reach.</summary>
    public bool Reaches(float z)
    {
        var distance = z - Object.WorldMatrix.M43;
        return distance >= 0 && distance <= Reach;
    }

    protected internal override void OnEnable()
    {
        all.Add(this);
        Sort();
    }

    protected internal override void OnDisable() => all.Remove(this);

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Scene.PictureChanged();
    }

    // Stable: of equal orders the older one draws first.
    static void Sort()
    {
        var sorted = all.OrderBy(c => c.order).ToArray();
        all.Clear();
        all.AddRange(sorted);
    }
}
