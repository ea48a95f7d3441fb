namespace Quendrix;

public partial class QenTextBase
{
    /// <summary>With FitEachLine a text shrinks until it needs no more lines than it has of itself.</summary>
    public enum TextFitMode { Default, FitEachLine }
}
