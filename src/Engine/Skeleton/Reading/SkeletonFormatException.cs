namespace Quendrix.Engine;

/// <summary>A skeleton or atlas file that cannot be read. The message says in one line what is wrong and where.</summary>
public sealed class SkeletonFormatException(string message) : Exception(message);
