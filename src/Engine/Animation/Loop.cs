namespace Quendrix.Engine;

/// <summary>What a tween does in its second round.</summary>
public enum Loop
{
    /// <summary>Begins again at its start.</summary>
    Restart,

    /// <summary>Goes back the way it came.</summary>
    ThereAndBack,

    /// <summary>Goes the same way again from where it is.</summary>
    Added,
}
