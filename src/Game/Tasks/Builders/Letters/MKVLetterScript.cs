namespace Quendrix;

/// <summary>A letter of a verse that the child can fill in.</summary>
public class MKVLetterScript : Behaviour
{
    /// <summary>The child has put a letter there, a right or a wrong one.</summary>
    public bool chosen;
}
