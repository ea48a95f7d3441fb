namespace Quendrix.Brivo2d;

public enum RC_Direction { UP, DOWN, LEFT, RIGHT }
