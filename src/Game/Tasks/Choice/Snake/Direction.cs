namespace Quendrix.TaskScripts.SnakeGame;

/// <summary>The snake's heading by the compass; Z is none.</summary>
public enum Direction { Z, N, S, W, E }
