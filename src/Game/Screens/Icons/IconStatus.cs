namespace Quendrix;

/// <summary>What a lesson's icon shows, and so what a tap on it does.</summary>
public enum IconStatus { Done, Available, Locked, LockedNeedDownload, Soon, NeedDownload, BeingDownloaded, Grouped, Bell }
