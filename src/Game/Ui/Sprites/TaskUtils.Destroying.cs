namespace Quendrix;

/// <summary>Objects that are destroyed in the middle of a frame leave their parent at once, so that layouts don't count them.</summary>
public static partial class TaskUtils
{
    public static void DestroyTrf(SceneObject? transf)
    {
        if (transf) DestroyObjs(transf);
    }

    public static void DestroyObjs(params SceneObject?[]? objs)
    {
        if (objs is null or []) return;
        foreach (var obj in objs)
            if (obj) obj.SetParent(QuendrixController.forDestroyTrf);
        foreach (var gone in QuendrixController.forDestroyTrf.Children.ToArray()) gone.Destroy();
    }
}
