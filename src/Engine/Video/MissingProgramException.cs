namespace Quendrix.Engine;

/// <summary>The outside program that decodes videos can't be started.</summary>
sealed class MissingProgramException(string program) : IOException($"Videos need the program \"{program}\", which is not installed");
