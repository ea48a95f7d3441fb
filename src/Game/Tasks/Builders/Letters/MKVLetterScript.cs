namespace Quendrix;

/// <summary>A letter of a verse that the child can fill in.</summary>
public class MKVLetterScript : Behaviour
{
    /// <summary>True when the child has entered a letter here, right or wrong.</summary>
    public bool chosen;
}
