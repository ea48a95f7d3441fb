namespace Quendrix;

/// <summary>
/// Scatters trees, animals and flowers over one strip of land, wherever there is room. The same seed gives the same picture.
/// </summary>
/// <param name="taken">What nothing may stand on.</param>
sealed class Scenery(SceneObject parent, Land land, Rect strip, List<Rect> taken, int seed)
{
    const float PatchPosZ = 1.8f, ThingPosZ = 0.8f;
    const int Tries = 250;

    /// <summary>The part of a picture's box that it really fills.</summary>
    const float Solid = 0.76f;

    readonly Random random = new(seed);

    public void Scatter()
    {
        // A wide screen gets more of everything, but not in proportion: its lessons take more room too.
        float screens = MathF.Sqrt(strip.Width / 540);
        for (int i = 0; i < 2 * screens; i++) AddPatch(i % 2 == 0 ? new(1, 1, 0.8f, 0.16f) : new(0.2f, 0.4f, 0.1f, 0.06f));
        Add(land.Large, screens * screens);
        Add(land.Middling, 1.6f * screens);
        Add(land.Small, 7 * screens);
    }

    void AddPatch(Color color)
    {
        var patch = Sprite.Create("Patch", parent, Assets.Picture("Home/patch"));
        var place = AnyPlace(patch.Size);
        (patch.Color, patch.FlipX, patch.Object.LocalPosition) = (color, random.Next(2) == 0, new(place.X, place.Y, PatchPosZ));
    }

    void Add(string[] names, float count)
    {
        for (int i = 0; i < count; i++)
        {
            string name = names[(seed + i) % names.Length];
            var (picture, size) = Land.Thing(name);
            if (FindRoom(size * Solid) is not { } place) continue;
            var thing = Sprite.Create(name, parent, picture);
            // What stands lower is nearer. Animals look towards the middle.
            (thing.Size, thing.FlipX) = (size, place.X > 0 && size.X == size.Y);
            thing.Object.LocalPosition = new(place.X, place.Y, ThingPosZ + (place.Y - size.Y / 2 - strip.Top) / 10000);
        }
    }

    Vec2? FindRoom(Vec2 size)
    {
        for (int i = 0; i < Tries; i++)
        {
            var place = AnyPlace(size);
            if (taken.Exists(Rect.FromCenter(place, size).Overlaps)) continue;
            taken.Add(Rect.FromCenter(place, size / Solid));
            return place;
        }
        return null;
    }

    Vec2 AnyPlace(Vec2 size) => new(
        strip.Left + size.X / 2 + random.NextSingle() * (strip.Width - size.X),
        strip.Bottom + size.Y / 2 + random.NextSingle() * (strip.Height - size.Y));
}
