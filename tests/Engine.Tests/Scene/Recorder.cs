namespace Quendrix.Engine.Tests;

/// <summary>Writes down every call that it gets.</summary>
sealed class Recorder : Behaviour
{
    public static readonly List<string> Calls = [];

    public Action<string>? Also;
    public int Value = 7;
    public SceneObject? Friend;
    public List<SceneObject> Friends = [];
    public Sequence? Running;

    void Note(string call)
    {
        Calls.Add($"{Object.Name}.{call}");
        Also?.Invoke(call);
    }

    protected override void OnCreate() => Note("create");
    protected override void OnEnable() => Note("enable");
    protected override void OnDisable() => Note("disable");
    protected override void OnFirstFrame() => Note("first");
    protected override void OnFrame() => Note("frame");
    protected override void OnLateFrame() => Note("late");
    protected override void OnFixedStep() => Note("fixed");
    protected override void OnPose() => Note("pose");
    protected override void OnDestroy() => Note("destroy");
}
