using System.Reflection;

namespace Quendrix;

/// <summary>The facts in the upper half of the developer settings.</summary>
public sealed partial class ConsoleScene
{
    static (string Name, string Label, string Value)[] Facts =>
    [
        ("Git", "Git info:", Commit ?? "Git info unavailable"),
        ("Storage", "Storage", Installation.Data.Root),
        ("AppInfo:", "App Info:",
            $"App Ver: {Settings.APP_VERSION}  ({Settings.BUILD_VERSION})  API:{Storage.ApiVersionUrlString}\nApiHost = {Storage.ApiHost}"),
        ("ABtestInfo:", "AB test info:", string.Join('\n', ABTesting.expirements.Select(test =>
            $"exp: {test.name} ({string.Join(',', test.groups.Select(group => group.bucketsCount))})"
            + $"  bucket: {test.userBucketNum} exposure:{test.exposure}"))),
        ("Preferences", "Preferences:", $"lesson-icons-downloaded: {Settings.IconsDownloaded}\n"
            + $"saved-lesson-versions: {Installation.Preferences.GetText("saved-lesson-versions").Replace(";", "; ")}"),
        ("SystemInfo", "System info:", GetSystemSettingsString()),
        ("Features", "Features:", FeaturesText + CloudUserText),
    ];

    // The build writes the commit behind the version.
    static string? Commit =>
        typeof(ConsoleScene).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+')
            .ElementAtOrDefault(1);

    static string CloudUserText => "\n\nCloud user:\n" + (Utils.CloudAuthUtils.user is not { } user ? ""
        : $"ID: {user.UserId}\nProvider: {Cloud.CloudClient.Host}{(user.IsAnonymous ? " anonymous" : "")}\n"
            + $"Email: {user.Email}\nName: {user.DisplayName}");

    static string FeaturesText =>
        string.Concat(Features.flags.Order().Select(flag => flag + "; ")) + "\n\n"
        + string.Concat(Features.numbers.Keys.Order().Select(name => $"{name}={Features.GetInt(name, 0)}; "));

    static string GetSystemSettingsString() =>
        $"Preferred resolution: {Settings.BestResolution}, screen: {Screen.Width * Screen.Density:f0}x{Screen.Height * Screen.Density:f0}\n"
        + string.Concat(DeviceInfo.Facts.Select(fact => $"SystemInfo.{fact.Name}: {fact.Value}\n"))
        + $"{DevProfiling.GetRamMaxMinShortString()}\nFree disk space: " + Storage.FreeSpace switch
        {
            Storage.NO_INFORMATION_AVAILABLE => "NO INFO AVAILABLE",
            > 10L << 30 and var free => $"{free >> 30} GB",
            > 10L << 20 and var free => $"{free >> 20} MB",
            > 10L << 10 and var free => $"{free >> 10} KB",
            var free => $"{free} bytes",
        };

    /// <summary>Builds the list of facts anew.</summary>
    void UpdatePreferencesInfo()
    {
        if (info) info!.Object.Destroy();
        var content = new SceneObject("Info");
        var ink = ColorUtils.quendrixColors[QuendrixColors.Black];
        float y = -padding, width = ScreenWidth - 4 * padding;
        foreach (var (name, label, value) in Facts)
        {
            var block = new SceneObject(name, content);
            y -= DevUi.Text(block, "Label", label, width, 25, ink, y).preferredHeight;
            y -= DevUi.Text(block, "Value", value, width, 18, ink, y).preferredHeight + padding;
        }
        info = DevUi.Scroll(Object, content, -y, new(0, ScreenHeight / 2, -1), new(ScreenWidth, ScreenHeight / 2 - padding / 2));
    }
}
