using System.Reflection;
using System.Runtime.CompilerServices;
using System.Threading;

namespace Quendrix.Engine;

/// <summary>
/// The first call of a method waits until the runtime has translated it, and a new kind of screen calls hundreds for the
/// first time. So a thread that nobody waits for goes through the game's methods while the first screen stands.
/// </summary>
static class FirstCalls
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    public static void Prepare() =>
        new Thread(() => Guard.Run(PrepareAll, "First calls")) { IsBackground = true, Priority = ThreadPriority.Lowest }.Start();

    static void PrepareAll()
    {
        var engine = typeof(FirstCalls).Assembly;
        var users = AppDomain.CurrentDomain.GetAssemblies().Where(a => a.GetReferencedAssemblies().Any(r => r.Name == engine.GetName().Name));
        foreach (var type in users.Append(engine).SelectMany(a => a.GetTypes()).Where(t => !t.ContainsGenericParameters))
        {
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
                if (!method.ContainsGenericParameters && method.GetMethodBody() is not null) RuntimeHelpers.PrepareMethod(method.MethodHandle);
            // Frames come first.
            Thread.Sleep(1);
        }
    }
}
