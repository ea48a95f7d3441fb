using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;

namespace Quendrix.Tests;

/// <summary>
/// Puts every static field of the game back to what it is in a new process, with the contents of the collections, arrays and
/// game objects that the fields hold. A new static needs no clean-up in any test.
/// </summary>
static class Statics
{
    const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Assembly game = typeof(Main).Assembly;
    static readonly List<Action> restorers = [];
    static readonly HashSet<object> seen = new(ReferenceEqualityComparer.Instance);

    /// <summary>The first call records the values, later ones restore them.</summary>
    public static void Restore()
    {
        if (restorers.Count == 0) RecordAll();
        foreach (var restore in restorers) restore();
    }

    static void RecordAll()
    {
        // Names that begin with "<" are the compiler's own caches.
        var types = game.GetTypes().Where(type => !type.ContainsGenericParameters && !type.FullName!.Contains('<')).ToArray();
        foreach (var type in types) RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        foreach (var field in types.SelectMany(type => type.GetFields(Declared | BindingFlags.Static)).Where(field => !field.IsLiteral))
        {
            var value = field.GetValue(null);
            if (!field.IsInitOnly) restorers.Add(() => field.SetValue(null, value));
            RecordContents(value);
        }
    }

    static void RecordContents(object? value)
    {
        if (value is null || !HoldsState(value.GetType()) || !seen.Add(value)) return;
        if (value is Array array)
        {
            var copy = (Array)array.Clone();
            restorers.Add(() => Array.Copy(copy, array, copy.Length));
            foreach (var item in copy) RecordContents(item);
            return;
        }
        for (var type = value.GetType(); type is not null; type = type.BaseType)
            foreach (var field in type.GetFields(Declared | BindingFlags.Instance))
            {
                var member = field.GetValue(value);
                // A struct is restored as a whole by its owner.
                if (!type.IsValueType) restorers.Add(() => field.SetValue(value, member));
                RecordContents(member);
            }
    }

    static bool HoldsState(Type type) =>
        !type.IsEnum && !type.IsAssignableTo(typeof(Delegate))
        && (type.IsArray || type.Assembly == game || type == typeof(StringBuilder) || type.IsAssignableTo(typeof(ITuple))
            || type.Namespace is "System.Collections.Generic" or "System.Collections.Concurrent");
}
