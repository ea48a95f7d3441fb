using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quendrix.Tests;

/// <summary>
/// Finds what a screen left behind: objects, playing sounds, textures and subscriptions. It follows all references from the
/// statics of the game and the engine, so a new event or cache needs no entry here. Create it before the screen opens.
/// </summary>
sealed class Leftovers
{
    const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Assembly[] ours = [typeof(Main).Assembly, typeof(Scene).Assembly];
    static readonly Dictionary<Type, FieldInfo[]> fieldsOf = [];

    /// <summary>Those of <see cref="Assets"/> come first: its pictures are shared by all screens, and may stay.</summary>
    static readonly FieldInfo[] statics =
    [
        .. from type in ours.SelectMany(assembly => assembly.GetTypes())
           where !type.ContainsGenericParameters && !type.FullName!.Contains('<')
           from field in type.GetFields(Declared | BindingFlags.Static)
           where !field.IsLiteral && CanRefer(field.FieldType)
           orderby type == typeof(Assets) descending
           select field,
    ];

    /// <summary>Engine objects are numbered in the order in which they are made.</summary>
    readonly int firstId = NextId();

    int lastId = int.MaxValue;

    /// <summary>Called just before the screen is left: what is made after this belongs to the next screen.</summary>
    public void NoteWhatWasMade() => lastId = NextId();

    /// <summary>One line for each, with the fields that lead to it.</summary>
    public List<string> Find()
    {
        List<string> found = [.. from o in Scene.All where IsOfScreen(o) && !IsShared(o) select "object " + o.Path];
        foreach (var (value, path) in Reachable())
            switch (value)
            {
                case Texture { IsAlive: true } texture when IsOfScreen(texture) && path.Root != nameof(Assets):
                    found.Add($"texture \"{texture.Name}\" {texture.Size} in {path}");
                    break;
                case AudioSource { IsAlive: true, IsPlaying: true } sound when IsOfScreen(sound) && !IsMusic(sound):
                    found.Add($"sound on {sound.Object.Path}");
                    break;
                case Delegate call when OwnerOf(call.Target) is { } owner:
                    found.Add($"subscription of {owner.GetType().Name} in {path}");
                    break;
            }
        return found;
    }

    /// <summary>These are made when a screen first needs them, and then serve all.</summary>
    static bool IsShared(SceneObject o) => o.Path.Contains("OneShotAudios") || o.Path.StartsWith(nameof(LoadingProgress)) && !o.IsActive;

    static bool IsMusic(AudioSource sound) => sound.Clip == QuendrixController.backgroundAudio.audioSource?.clip;

    bool IsOfScreen(EngineObject o) => o.Id > firstId && o.Id < lastId;

    /// <summary>The destroyed behaviour that a method or a lambda belongs to.</summary>
    Behaviour? OwnerOf(object? target) => target switch
    {
        Behaviour behaviour => !behaviour && IsOfScreen(behaviour) ? behaviour : null,
        not null when target.GetType().IsDefined(typeof(CompilerGeneratedAttribute)) =>
            FieldsOf(target.GetType()).Select(field => OwnerOf(field.GetValue(target))).FirstOrDefault(owner => owner is not null),
        _ => null,
    };

    static int NextId()
    {
        var probe = new Texture(1, 1);
        probe.Free();
        return probe.Id;
    }

    /// <summary>Does not look into what is destroyed.</summary>
    static IEnumerable<(object Value, Trail Path)> Reachable()
    {
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        var open = new Queue<(object? Value, Trail Path)>();
        foreach (var field in statics)
        {
            open.Enqueue((field.GetValue(null), new(new(null, field.DeclaringType!.Name), field.Name)));
            while (open.TryDequeue(out var next))
            {
                if (next is not ({ } value, var path) || !IsFollowed(value.GetType()) || !seen.Add(value)) continue;
                yield return (value, path);
                if (value is EngineObject { IsAlive: false }) continue;
                if (value is Delegate call)
                    foreach (var single in call.GetInvocationList()) open.Enqueue((single == (object)call ? call.Target : single, path));
                else if (value is Array)
                    foreach (var item in (IEnumerable)value) open.Enqueue((item, path));
                else
                    foreach (var member in FieldsOf(value.GetType())) open.Enqueue((member.GetValue(value), new(path, member.Name)));
            }
        }
    }

    static bool IsFollowed(Type type) => type.IsArray ? CanRefer(type.GetElementType()!)
        : CanRefer(type) && (ours.Contains(type.Assembly) || type.IsAssignableTo(typeof(Delegate)) || type.IsAssignableTo(typeof(ITuple))
            || type.Namespace is "System.Collections.Generic" or "System.Collections.Concurrent" || type.Name == "Lazy`1");

    static bool CanRefer(Type type) => type != typeof(string) && type != typeof(Json) && !type.IsPointer && !type.IsFunctionPointer
        && !type.IsPrimitive && !type.IsEnum && (!type.IsValueType || FieldsOf(type).Length > 0);

    static FieldInfo[] FieldsOf(Type type) => fieldsOf.TryGetValue(type, out var fields) ? fields : fieldsOf[type] =
    [
        .. type.GetFields(Declared | BindingFlags.Instance).Where(field => CanRefer(field.FieldType)),
        .. type.BaseType is { } parent ? FieldsOf(parent) : [],
    ];

    sealed record Trail(Trail? From, string Name)
    {
        public string Root => From?.Root ?? Name;

        public override string ToString() => From is null ? Name : $"{From}.{Name}";
    }
}
