namespace Quendrix;

public partial class TaskResult
{
    /// <summary>0 opened, 1 seen to the end, 2 done.</summary>
    public int status;
}
