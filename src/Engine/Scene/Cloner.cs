using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Quendrix.Engine;

/// <summary>
/// Copies a tree of objects with the present state of their behaviours. References inside the tree point into the copy,
/// others stay. Lists, sets, tables and arrays are copied with it, what is owned is duplicated, subscribers and handles
/// (delegates, sequences, <see cref="NotClonedAttribute"/>) are left out, everything else is shared.
/// </summary>
sealed class Cloner
{
    /// <summary>A field that may need work; some are empty in every copy.</summary>
    readonly record struct Part(FieldInfo Field, bool IsLeftOut);

    // A letter tile is copied hundreds of times: what reflection says of a class is asked once.
    static readonly ConcurrentDictionary<Type, Part[]> plans = new();
    static readonly ConcurrentDictionary<Type, bool> marked = new(), holding = new();

    static readonly Type[] lists =
        [typeof(List<>), typeof(HashSet<>), typeof(Queue<>), typeof(Stack<>), typeof(SortedSet<>), typeof(LinkedList<>)];

    readonly Dictionary<EngineObject, EngineObject> copies = new(ReferenceEqualityComparer.Instance);

    readonly Dictionary<IOwned, object> ownCopies = new(ReferenceEqualityComparer.Instance);

    /// <summary>The copy is dormant until it is awakened.</summary>
    public SceneObject Copy(SceneObject original)
    {
        var copy = original.CopyTree(null, copies);
        foreach (var behaviour in copies.Values.OfType<Behaviour>().ToArray()) MendFields(behaviour);
        return copy;
    }

    void MendFields(object copy)
    {
        foreach (var (field, isLeftOut) in Plan(copy.GetType()))
        {
            var value = field.GetValue(copy);
            if (value is null) continue;
            var own = isLeftOut ? null : Convert(value);
            // What is no reference was changed in its box only.
            if (!ReferenceEquals(own, value) || value is ValueType) field.SetValue(copy, own);
        }
    }

    object? Convert(object value)
    {
        switch (value)
        {
            case IOwned owned:
                // What two fields share stays shared in the copy.
                if (!ownCopies.TryGetValue(owned, out var own)) ownCopies[owned] = own = owned.CopyForClone();
                return own;
            case EngineObject o:
                return copies.GetValueOrDefault(o, o);
            case Array array:
                var copy = (Array)array.Clone();
                if (HoldsReferences(array.GetType().GetElementType()!)) ConvertItems(copy);
                return copy;
            case ValueType when HoldsReferences(value.GetType()):
                MendFields(value);
                return value;
        }
        return CopyCollection(value) ?? value;
    }

    void ConvertItems(Array array)
    {
        var place = new int[array.Rank];
        for (var i = 0; i < array.Length; i++)
        {
            for (int axis = array.Rank - 1, rest = i; axis >= 0; axis--) (rest, place[axis]) = Math.DivRem(rest, array.GetLength(axis));
            if (array.GetValue(place) is { } item) array.SetValue(ConvertItem(item), place);
        }
    }

    object? ConvertItem(object item) => item is Delegate || IsMarked(item.GetType()) ? null : Convert(item);

    /// <summary>Null for anything but the framework's own collections.</summary>
    object? CopyCollection(object value)
    {
        var type = value.GetType();
        if (!type.IsGenericType || type.Namespace != "System.Collections.Generic") return null;
        var kind = type.GetGenericTypeDefinition();
        if (kind == typeof(Dictionary<,>) || kind == typeof(SortedDictionary<,>))
        {
            var table = (IDictionary)MakeLike(value);
            foreach (DictionaryEntry pair in (IDictionary)value)
                table[Convert(pair.Key)!] = pair.Value is null ? null : ConvertItem(pair.Value);
            return table;
        }
        if (!lists.Contains(kind)) return null;
        var items = new List<object?>();
        foreach (var item in (IEnumerable)value)
        {
            var own = item is null ? null : ConvertItem(item);
            if (own is not null || item is null) items.Add(own);
        }
        if (kind == typeof(Stack<>)) items.Reverse();
        var typed = Array.CreateInstance(type.GetGenericArguments()[0], items.Count);
        for (var i = 0; i < items.Count; i++) typed.SetValue(items[i], i);
        return MakeLike(value, typed);
    }

    /// <summary>What the package has to keep of the collections when it drops the framework's unused code.</summary>
    const DynamicallyAccessedMemberTypes Made = DynamicallyAccessedMemberTypes.PublicConstructors | DynamicallyAccessedMemberTypes.PublicProperties;

    /// <summary>Tables and sets keep their way of comparing, such as one that doesn't mind the case.</summary>
    [DynamicDependency(Made, typeof(List<>)), DynamicDependency(Made, typeof(HashSet<>))]
    [DynamicDependency(Made, typeof(Queue<>)), DynamicDependency(Made, typeof(Stack<>))]
    [DynamicDependency(Made, typeof(SortedSet<>)), DynamicDependency(Made, typeof(LinkedList<>))]
    [DynamicDependency(Made, typeof(Dictionary<,>)), DynamicDependency(Made, typeof(SortedDictionary<,>))]
    static object MakeLike(object collection, params object[] items)
    {
        var type = collection.GetType();
        return type.GetProperty("Comparer")?.GetValue(collection) is { } comparer
            ? Activator.CreateInstance(type, [.. items, comparer])! : Activator.CreateInstance(type, items)!;
    }

    static bool IsLeftOut(FieldInfo field) =>
        typeof(Delegate).IsAssignableFrom(field.FieldType) || IsMarked(field.FieldType) ||
        field.IsDefined(typeof(NotClonedAttribute), false);

    static bool IsMarked(Type type) =>
        marked.GetOrAdd(type, static t => t == typeof(Sequence) || t.IsDefined(typeof(NotClonedAttribute), true));

    /// <summary>The fields of the class and those above it; the base class minds its own.</summary>
    static Part[] Plan(Type type) => plans.GetOrAdd(type, static t =>
    {
        var fields = new List<Part>();
        for (var c = t; c is not null && c != typeof(Behaviour) && c != typeof(object) && c != typeof(ValueType); c = c.BaseType)
            fields.AddRange(c.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                .Select(f => new Part(f, IsLeftOut(f)))
                .Where(p => p.IsLeftOut || HoldsReferences(p.Field.FieldType)));
        return [.. fields];
    });

    static bool HoldsReferences(Type type) => holding.GetOrAdd(type, static t =>
    {
        if (t == typeof(string) || t.IsPrimitive || t.IsEnum || t.IsPointer) return false;
        return !t.IsValueType || t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .Any(f => HoldsReferences(f.FieldType));
    });
}
