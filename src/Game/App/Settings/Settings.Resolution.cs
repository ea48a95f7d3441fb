namespace Quendrix;

/// <summary>What this device is good for.</summary>
public static partial class Settings
{
    /// <summary>The width of the pictures, which is a part of their paths. The installation chooses it.</summary>
    public static string BestResolution => Number(Installation.Settings.PictureWidth);

    // The best times measured so far, in milliseconds; -1 before the first.
    public static float minGpuSetPixelsDelay
    {
        get => Store.GetFloat("minGpuSetPixelsDelay", -1);
        set => Store.SetFloat("minGpuSetPixelsDelay", value);
    }
    public static float minGpuReadPixelsDelay
    {
        get => Store.GetFloat("minGpuReadPixelsDelay", -1);
        set => Store.SetFloat("minGpuReadPixelsDelay", value);
    }

    /// <summary>Taking a picture of the screen would be felt.</summary>
    public static bool isSlowGPU4ReadPixels => minGpuReadPixelsDelay > Features.minGpuSpeedForReadPixels;
}
