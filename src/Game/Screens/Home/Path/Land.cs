namespace Quendrix;

/// <summary>
/// The country that a group of lessons lies in: its ground, and the pictures that grow and stand on it, from large to small.
/// </summary>
public record Land(string Ground, string[] Large, string[] Middling, string[] Small)
{
    /// <summary>The groups take turns.</summary>
    public static readonly Land[] All =
    [
        new("97D36B", ["appleTree", "pond", "blossomTree", "cypresses"], ["sheep", "bush", "rabbit", "bush"],
            ["daisies", "grass", "poppies", "grass", "mushrooms"]),
        new("EFC57E", ["palm", "tent", "palm", "village"], ["camel", "rocks", "lion", "rocks"], ["ripples", "pebbles", "ripples", "grass"]),
        new("84CF97", ["orangeTree", "well", "cypresses", "village"], ["donkey", "bush", "sheep", "rocks"],
            ["violets", "grass", "daisies", "grass"]),
        new("C9D968", ["autumnTree", "pond", "appleTree", "well"], ["wheat", "ox", "wheat", "bush"],
            ["poppies", "grass", "mushrooms", "grass"]),
    ];

    const float AnimalSide = 96;

    /// <summary>Animals are those of the lessons.</summary>
    public static (Picture? Picture, Vec2 Size) Thing(string name)
    {
        if (!Assets.Exists("Home/Scenery/" + name, AssetKind.Picture))
            return (Assets.Picture("Lessons/Animals/" + name), new(AnimalSide, AnimalSide));
        var picture = Assets.Picture("Home/Scenery/" + name);
        return (picture, picture?.Size ?? Vec2.Zero);
    }
}
