namespace Quendrix.Engine;

/// <summary>An exception ends only the call that threw it; it is logged and the frame goes on.</summary>
static class Guard
{
    /// <param name="where">Whoever did it, or a few words. It becomes a text only when it is needed.</param>
    public static void Run(Action action, object where)
    {
        try { action(); }
        catch (Exception e) { Log.Exception(e, $"{where}"); }
    }
}
