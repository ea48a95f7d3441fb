namespace Quendrix.Engine;

/// <summary>An exception ends only the call that threw it; it is logged and the frame goes on.</summary>
static class Guard
{
    public static void Run(Action action, string where)
    {
        try { action(); }
        catch (Exception e) { Log.Exception(e, where); }
    }
}
