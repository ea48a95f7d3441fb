namespace Quendrix.Engine;

/// <summary>The program can't run here; the message says in one sentence what is missing.</summary>
public sealed class HostException(string message) : Exception(message);
