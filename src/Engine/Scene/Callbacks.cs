/*
 * Finds by reflection which callbacks a behaviour's class overrides, so that Scene enters it only
 * in the matching call lists. Scene's Register and Unregister both ask for these flags, which are
 * kept by class after the first look.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Quendrix.Engine;

/// <summary>Which per-frame calls a behaviour's class overrides: the others are never made.</summary>
[Flags]
enum Callbacks
{
    None = 0,
    Frame = 1,
    LateFrame = 2,
    FixedStep = 4,
    Pose = 8,
    Overlap = 16,
}

static class CallbackTable
{
    static readonly ConcurrentDictionary<Type, Callbacks> known = new();

    static readonly (string Method, Callbacks Flag)[] methods =
    [
        (nameof(Behaviour.OnFrame), Callbacks.Frame),
        (nameof(Behaviour.OnLateFrame), Callbacks.LateFrame),
        (nameof(Behaviour.OnFixedStep), Callbacks.FixedStep),
        (nameof(Behaviour.OnPose), Callbacks.Pose),
        (nameof(Behaviour.OnOverlapEnter), Callbacks.Overlap),
        (nameof(Behaviour.OnOverlapStay), Callbacks.Overlap),
        (nameof(Behaviour.OnOverlapLeave), Callbacks.Overlap),
    ];

    public static Callbacks Of(Type type) => known.GetOrAdd(type, static t =>
    {
        var found = Callbacks.None;
        // A method counts when the version found is declared below Behaviour. Overriding OnFrame
        // and OnOverlapStay gives 1 | 16 = 17; a second overlap method changes nothing.
        foreach (var (method, flag) in methods)
            if (t.GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic,
                flag == Callbacks.Overlap ? [typeof(Collider)] : [])!.DeclaringType != typeof(Behaviour))
                found |= flag;
        return found;
    });
}
