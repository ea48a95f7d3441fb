namespace Quendrix.Engine;

/// <summary>A thing in the scene: a name, a place, children in order, and behaviours that make it do something.</summary>
public sealed partial class SceneObject : EngineObject
{
    string name;

    /// <summary>Data as much as decoration: objects are found and recognised by it.</summary>
    public string Name
    {
        get => name;
        set => name = value ?? "";
    }

    public string Tag { get; set; } = "Untagged";

    /// <summary>0 to 31; cameras and rays choose by it.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            layer = value;
            Scene.PictureChanged();
        }
    }

    int layer;

    /// <summary>Part of a template that was loaded but not brought to life: no calls, not drawn, not found.</summary>
    public bool IsDormant { get; private set; }

    public SceneObject(string name, SceneObject? parent = null)
    {
        this.name = name;
        IsDormant = Scene.IsBuildingTemplate || parent is { IsDormant: true };
        if (!IsDormant && parent is null) Scene.AddRoot(this);
        parent?.Adopt(this);
        Scene.FamilyChanged();
    }

    public override string ToString() => $"\"{Path}\"";
}
