namespace Quendrix.Engine;

/// <summary>Something to see that may let show what lies behind it.</summary>
interface ISeeThrough
{
    bool IsSeeThrough { get; }
}
