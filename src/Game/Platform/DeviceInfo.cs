using System.Runtime.InteropServices;

namespace Quendrix;

/// <summary>What reports and the developer settings say about this computer.</summary>
public static class DeviceInfo
{
    public static string Model => RuntimeInformation.RuntimeIdentifier;
    public static string Name => Environment.MachineName;
    public static string OperatingSystem => RuntimeInformation.OSDescription;

    public static (string Name, string Value)[] Facts =>
    [
        ("deviceModel", Model),
        ("deviceName", Name),
        ("deviceType", "Desktop"),
        ("deviceUniqueIdentifier", PlatformAPIs.DeviceId),
        ("operatingSystem", OperatingSystem),
        ("systemMemorySize", $"{GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20}"),
    ];

    /// <summary>Bytes in use and free on the computer as of the last garbage collection, in use by the game, and on its heap.</summary>
    public static (long Used, long Free, long App, long Heap) Memory
    {
        get
        {
            var info = GC.GetGCMemoryInfo();
            return (info.MemoryLoadBytes, info.TotalAvailableMemoryBytes - info.MemoryLoadBytes, Environment.WorkingSet, GC.GetTotalMemory(false));
        }
    }
}
