namespace Quendrix.Engine;

/// <summary>A command of a play script could not do what it says.</summary>
public sealed class PlayException(string message) : Exception(message);
