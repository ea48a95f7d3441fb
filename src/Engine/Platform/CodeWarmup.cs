using System.Reflection;
using System.Runtime.CompilerServices;
using System.Threading;

namespace Quendrix.Engine;

/// <summary>
/// .NET compiles code when it runs for the first time: the first dialog of a run cost up to 80 ms in one frame.
/// This does it ahead, on a thread that only takes what nobody else wants (about 0.7 s in all).
/// </summary>
public static class CodeWarmup
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    static int begun;

    /// <summary>Once in a run, when the screen that the child waits for is there.</summary>
    public static void Begin(params Assembly[] programs)
    {
        if (Interlocked.Exchange(ref begun, 1) != 0) return;
        new Thread(() => Compile([typeof(CodeWarmup).Assembly, .. programs]))
        {
            Name = "Code warm-up", IsBackground = true, Priority = ThreadPriority.Lowest,
        }.Start();
    }

    static void Compile(IEnumerable<Assembly> programs)
    {
        foreach (var type in programs.SelectMany(p => p.GetTypes()).Where(t => !t.ContainsGenericParameters))
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
                if (!method.IsAbstract && !method.ContainsGenericParameters) TryCompile(method);
    }

    /// <summary>What can't be compiled ahead is left for its first call.</summary>
    static void TryCompile(MethodBase method)
    {
        try { RuntimeHelpers.PrepareMethod(method.MethodHandle); }
        catch (Exception) { }
    }
}
