namespace Quendrix.Brivo2d;

/// <summary>The names by which the game finds the objects of a level.</summary>
public static class LevelNames
{
    public const int AngelCount = 7;

    // Every level has these. The tile map is followed by the level's name, an angel by its number.
    public const string TileMap = "TileMap_", Player = "AnimatedPlayer", Friends = "Friends", Trash = "Trash";
    public const string Angel = "Animated_Angel", Exit = "spr_Exit";

    // These are optional.
    public const string Start = "PosForStart", ContinueAfterEnd = "PosToContiniueAfterEnd";
    public const string StarDestination = "spr_svet_cheta", SpeedStar = "vifliem_star", FirstMusic = "spr_angel_first_music";

    /// <summary>Finds an object at any depth.</summary>
    public static SceneObject? Find(SceneObject level, string name) => level.SelfAndBelow().FirstOrDefault(o => o.Name == name);
}
