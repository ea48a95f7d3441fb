/*
 * Copies a tree parent first and records each original with its copy in one table shared by the
 * recursion, by which Cloner then redirects references inside the tree.
 */
namespace Quendrix.Engine;

public sealed partial class SceneObject
{
    /// <summary>A dormant copy of this tree, whose behaviours still hold the original's references.</summary>
    internal SceneObject CopyTree(SceneObject? under, Dictionary<EngineObject, EngineObject> copies)
    {
        var copy = Scene.BuildDormant(() => new SceneObject(name, under));
        copies[this] = copy;
        copy.Tag = Tag;
        copy.layer = layer;
        copy.active = active;
        copy.localPosition = localPosition;
        copy.localRotation = localRotation;
        copy.localScale = localScale;
        foreach (var b in behaviours)
        {
            // A behaviour destroyed singly is skipped, but those of a destroyed object still come
            // along.
            if (!b.IsAlive && IsAlive) continue;
            var own = b.ShallowCopy(copy);
            copy.behaviours.Add(own);
            copies[b] = own;
        }
        foreach (var child in children)
            if (Counts(child)) child.CopyTree(copy, copies);
        return copy;
    }
}
