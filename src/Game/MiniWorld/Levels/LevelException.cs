namespace Quendrix.Brivo2d;

/// <summary>What is wrong with a level, for its author.</summary>
/// <param name="place">The object in "level.json" that it is about.</param>
public sealed class LevelException(string message, Json? place = null) : Exception(message)
{
    public Json? Place { get; } = place;
}
