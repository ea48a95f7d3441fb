namespace Quendrix;

public partial class HiddenBoxController
{
    /// <summary>In which order the boxes over a hidden text move.</summary>
    public enum AnimationType { Static, Wave, Random, Snake }
}
