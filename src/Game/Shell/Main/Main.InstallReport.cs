using System.Globalization;
using System.Runtime.InteropServices;

namespace Quendrix;

/// <summary>Tells the makers of a new installation, once.</summary>
public partial class Main
{
    const string InstallReportedKey = "app_installed_event_sent", InstallSentKey = "app_installed_analytics_sent";

    void ReportInstallation()
    {
        var stored = Installation.Preferences;
        if (!isFreshAppInstall && stored.GetInt(InstallReportedKey) == 1) return;
        if (stored.GetInt(InstallSentKey) != 1)
        {
            // Receivers count a new installation as 1.
            SendEvent("AppInstalled", new(WhatRuns()) { ["isUpdate"] = isFreshAppUpdate ? "0" : "1" });
            StartSequence(postInstallTrackingRequest(Storage.GetInstallReportUrl(), isTrackingEnabled: false));
            stored.SetInt(InstallSentKey, 1);
        }
        stored.SetInt(InstallReportedKey, 1);
    }

    public IEnumerator<Wait> postInstallTrackingRequest(string url, bool isTrackingEnabled)
    {
        if (Storage.LeadsNowhere(url)) yield break;
        var device = $"""
            deviceModel = {RuntimeInformation.OSArchitecture}
            deviceName = desktop
            deviceType = Desktop
            processorCount = {Environment.ProcessorCount}
            processorFrequency = 0
            processorType = {RuntimeInformation.ProcessArchitecture}

            """;
        var form = new WebForm()
            .Add("event", "MOBILE_APP_INSTALL")
            .Add("advertiser_tracking_enabled", isTrackingEnabled ? "1" : "0")
            .Add("application_tracking_enabled", "1")
            .Add("bundle_id", PlatformAPIs.PackageId)
            .Add("bundle_version", Settings.APP_VERSION)
            .Add("time", new DateTimeOffset(Clock.UtcNow()).ToLocalTime().ToString("O", CultureInfo.InvariantCulture))
            .Add("device_id", PlatformAPIs.DeviceId)
            .Add("device_os", RuntimeInformation.OSDescription)
            .Add("device_system_info", device.ReplaceLineEndings("\n"));
        using var request = WebRequest.Post(url, form);
        yield return request;
        Dbg.Log(request.Error == null ? $"The installation was reported: {request.Text}" : $"The installation can't be reported: {request.Error}");
    }
}
