using System.Threading;
using System.Diagnostics.CodeAnalysis;

namespace Quendrix.Engine;

/// <summary>
/// Whatever can be destroyed while others still hold it. It converts to true while it lives:
/// "if (button) …" is the one test for "is there and not gone".
/// </summary>
public abstract class EngineObject
{
    static int lastId;

    /// <summary>Unique in this run.</summary>
    public int Id { get; private set; } = Interlocked.Increment(ref lastId);

    public bool IsAlive { get; private protected set; } = true;

    public static implicit operator bool([NotNullWhen(true)] EngineObject? o) => o is { IsAlive: true };

    internal void TakeNewId() => Id = Interlocked.Increment(ref lastId);
}
