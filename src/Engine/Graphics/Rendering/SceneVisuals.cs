namespace Quendrix.Engine;

/// <summary>All visuals of active objects in the order of the hierarchy, listed anew only when the tree changed.</summary>
static class SceneVisuals
{
    static readonly List<Visual> all = [];
    static long listedVersion = -1;

    public static List<Visual> All
    {
        get
        {
            if (listedVersion == Scene.FamilyVersion) return all;
            listedVersion = Scene.FamilyVersion;
            all.Clear();
            foreach (var root in Scene.RootList) Collect(root, all);
            return all;
        }
    }

    public static void Collect(SceneObject o, List<Visual> into)
    {
        if (!o.Active || !o.IsAlive) return;
        var behaviours = o.Behaviours;
        for (var i = 0; i < behaviours.Count; i++)
            if (behaviours[i] is Visual visual) into.Add(visual);
        var children = o.Children;
        for (var i = 0; i < children.Count; i++) Collect(children[i], into);
    }
}
