using System;

namespace Quendrix.Engine;

/// <summary>Where this folder's warnings go until the engine's log is there.</summary>
static class DataLog
{
    public static void Warning(string text) => Console.Error.WriteLine(text);
}
