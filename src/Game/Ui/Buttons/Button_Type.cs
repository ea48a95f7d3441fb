namespace Quendrix;

/// <summary>The icon and the usual size of a button. Rotate counts quarter turns.</summary>
public record struct Button_Type(Vec2 btnSize, string iconName, bool flip, float iconScale, string key, int rotate);
