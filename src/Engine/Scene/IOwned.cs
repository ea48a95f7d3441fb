namespace Quendrix.Engine;

/// <summary>
/// Something that a behaviour has for itself alone, like its material or a texture that it frees:
/// the copy of the behaviour gets its own.
/// </summary>
public interface IOwned
{
    object CopyForClone();
}
