namespace Quendrix.Engine;

/// <summary>An exception ends only the call that threw it; it is logged and the frame goes on.</summary>
static class Guard
{
    /// <param name="where">What the log names as the place: the caller, or a few words. Converted to text only after an exception.</param>
    public static void Run(Action action, object where)
    {
        try { action(); }
        catch (Exception e) { Log.Exception(e, $"{where}"); }
    }
}
