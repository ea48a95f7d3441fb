namespace Quendrix.Engine;

/// <summary>
/// Everything that lives, without a parent or below others. <see cref="GameLoop"/> runs its frames.
/// </summary>
public static class Scene
{
    internal static readonly List<SceneObject> RootList = [];
    static readonly List<EngineObject> leaving = [];
    static readonly List<SceneObject> endedTrees = [];
    static readonly List<Behaviour> newcomers = [];

    static readonly CallList onFrame = new(), onLateFrame = new(), onFixedStep = new(), onPose = new();

    /// <summary>The behaviours that are told of overlaps.</summary>
    internal static readonly CallList OverlapListeners = new();

    static readonly (Callbacks Flag, CallList List)[] callLists =
    [
        (Callbacks.Frame, onFrame), (Callbacks.LateFrame, onLateFrame), (Callbacks.FixedStep, onFixedStep), (Callbacks.Pose, onPose),
        (Callbacks.Overlap, OverlapListeners),
    ];

    /// <summary>Objects without a parent, in order.</summary>
    public static IReadOnlyList<SceneObject> Roots => RootList;

    /// <summary>Every object that lives, each before its children.</summary>
    public static IEnumerable<SceneObject> All => RootList.ToArray().Where(r => r.IsAlive).SelectMany(r => r.SelfAndBelow());

    /// <summary>The first active object of this name, wherever it is.</summary>
    public static SceneObject? Find(string name) => All.FirstOrDefault(o => o.Name == name && o.IsActive);

    /// <summary>The first active behaviour of a kind, wherever it is.</summary>
    public static T? FindAny<T>() where T : class => All.Where(o => o.IsActive).Select(o => o.Get<T>()).FirstOrDefault(b => b is not null);

    /// <summary>Grows when anything moved, changed its look, came or went: an equal number means an equal picture.</summary>
    public static long PictureVersion { get; private set; }

    /// <summary>Grows when the tree or an active flag changed: lists in hierarchy order are built anew then.</summary>
    internal static long FamilyVersion { get; private set; }

    internal static void PictureChanged() => PictureVersion++;

    internal static void FamilyChanged()
    {
        FamilyVersion++;
        PictureVersion++;
    }

    internal static bool IsBuildingTemplate { get; private set; }

    /// <summary>Objects that the function makes stay out of the scene until they are awakened.</summary>
    internal static SceneObject BuildDormant(Func<SceneObject> build)
    {
        var outer = IsBuildingTemplate;
        IsBuildingTemplate = true;
        try { return build(); }
        finally { IsBuildingTemplate = outer; }
    }

    internal static void AddRoot(SceneObject o)
    {
        if (!RootList.Contains(o)) RootList.Add(o);
    }

    internal static void DestroyLater(EngineObject o) => leaving.Add(o);

    /// <summary>At the end of the frame, when every OnDestroy has run: one may read what another tree held.</summary>
    internal static void CutLater(SceneObject o) => endedTrees.Add(o);

    internal static void Register(Behaviour b)
    {
        if (!b.HasStarted) newcomers.Add(b);
        var wanted = CallbackTable.Of(b.GetType());
        foreach (var (flag, list) in callLists)
            if ((wanted & flag) != 0) list.Add(b);
    }

    internal static void Unregister(Behaviour b)
    {
        newcomers.Remove(b);
        var wanted = CallbackTable.Of(b.GetType());
        foreach (var (flag, list) in callLists)
            if ((wanted & flag) != 0) list.Remove(b);
    }

    internal static void RunFirstFrames()
    {
        var now = newcomers.ToArray();
        newcomers.Clear();
        foreach (var b in now)
            if (b.IsOn && !b.HasStarted) b.Start();
    }

    internal static void RunFrames() => onFrame.Run(static b => b.OnFrame());
    internal static void RunFixedSteps() => onFixedStep.Run(static b => b.OnFixedStep());
    internal static void RunPoses() => onPose.Run(static b => b.OnPose());
    internal static void RunLateFrames() => onLateFrame.Run(static b => b.OnLateFrame());

    internal static void TellAll(Action<Behaviour> message)
    {
        foreach (var o in All.ToArray())
            if (o.IsActive) o.Tell(message);
    }

    internal static void EndDestroyed()
    {
        // OnDestroy may destroy more.
        for (var i = 0; i < leaving.Count; i++)
        {
            switch (leaving[i])
            {
                case SceneObject o:
                    o.End();
                    break;
                case Behaviour b:
                    b.End();
                    b.Object.Forget(b);
                    break;
            }
        }
        leaving.Clear();
        foreach (var tree in endedTrees) tree.CutLinks();
        endedTrees.Clear();
    }

    /// <summary>
    /// Ends all objects and sequences at once and sets the clocks back: between tests, and when the program closes. What else
    /// lives from frame to frame begins anew with <see cref="GameLoop.Begin"/>.
    /// </summary>
    public static void Reset()
    {
        foreach (var root in RootList.ToArray()) root.DestroyNow();
        EndDestroyed();
        SequenceRunner.Clear();
        MainThread.Clear();
        newcomers.Clear();
        Clock.Reset();
    }
}
