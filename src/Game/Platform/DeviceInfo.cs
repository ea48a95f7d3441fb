using System.Runtime.InteropServices;

namespace Quendrix;

/// <summary>What reports and the developer settings say about this computer.</summary>
public static class DeviceInfo
{
    public static string Model => RuntimeInformation.RuntimeIdentifier;
    public static string Name => Environment.MachineName;
    public static string OperatingSystem => RuntimeInformation.OSDescription;

    /// <summary>Empty without a window.</summary>
    public static GraphicsCard GraphicsCard => Host.Current?.GraphicsCard ?? GraphicsCard.None;

    public static (string Name, string Value)[] Facts =>
    [
        ("deviceModel", Model),
        ("deviceName", Name),
        ("deviceType", "Desktop"),
        ("deviceUniqueIdentifier", PlatformAPIs.DeviceId),
        ("operatingSystem", OperatingSystem),
        ("graphicsMemorySize", GraphicsCard.Megabytes is { } size ? $"{size}" : "unknown"),
        ("systemMemorySize", $"{Settings.MemoryMegabytes}"),
    ];

    /// <summary>Bytes in use and free on the computer as of the last garbage collection, all that it has, and those on the game's heap.</summary>
    public static (long Used, long Free, long Total, long Heap) Memory
    {
        get
        {
            var info = GC.GetGCMemoryInfo();
            long total = info.TotalAvailableMemoryBytes;
            return (info.MemoryLoadBytes, total - info.MemoryLoadBytes, total, GC.GetTotalMemory(false));
        }
    }
}
