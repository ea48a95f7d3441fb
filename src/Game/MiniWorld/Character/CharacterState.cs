namespace Quendrix.Brivo2d;

public enum CharacterState { IDLE, WALKING, RUNNING, JUMPING, FALLING, SLIDING, HOLDING, CLIMBING, WALL_JUMPING }
