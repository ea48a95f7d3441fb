namespace Quendrix;

/// <summary>The lessons to choose from.</summary>
public partial class HomeScene
{
    /// <summary>Null before the first one is built.</summary>
    public static SceneObject? isSceneObject;

    public static bool IsHidden => !isSceneObject || !isSceneObject.IsActive;
}
