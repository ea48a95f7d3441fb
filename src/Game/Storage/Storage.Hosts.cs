namespace Quendrix;

/// <summary>Where the server is: the installation names the hosts. Without any, every address leads nowhere.</summary>
public static partial class Storage
{
    // A name that no network ever resolves.
    const string Nowhere = "offline.invalid";

    /// <summary>No server is set up for this address: there is no use in trying.</summary>
    public static bool LeadsNowhere(string url) => url.Contains($"://{Nowhere}/", StringComparison.Ordinal);

    public const int apiVersion = 6;

    /// <summary>Which production host answered best: the probe numbers two ways to each.</summary>
    public static int apiHostIdx;

    /// <summary>A link may name another server. Then it is taken whatever the settings say.</summary>
    public static string tempServerFromDeepLink = "";

    /// <summary>The host that was chosen last.</summary>
    public static string dnldServer { get; private set; } = "";

    public static string webclientHost => HostOf("webClient");
    public static string[] productionHosts => Installation.Settings["hosts.production"].EachText();

    public static bool isTempServerFromDeepLink() => tempServerFromDeepLink != "";

    public static string ApiHost => isTempServerFromDeepLink() ? tempServerFromDeepLink : dnldServer = ChooseHost();

    /// <summary>Only a test server on this machine or next to it may do without encryption.</summary>
    public static string ApiProto => ProtoOf(ApiHost);
    public static string ProtoOf(string host) => IsNearby(host.Split(':')[0]) ? "http" : "https";

    /// <summary>True for a web address that nobody on the way can read or answer. Other texts, such as paths, are none.</summary>
    public static bool IsSafeAddress(string url) =>
        (url.StartsWith("https://", StringComparison.Ordinal) || url.StartsWith("http://", StringComparison.Ordinal))
        && Uri.TryCreate(url, UriKind.Absolute, out var address) && (address.Scheme == "https" || address.IsLoopback || IsNearby(address.Host));

    static bool IsNearby(string name) => name == "localhost" || name.EndsWith(".local", StringComparison.Ordinal);

    static string ChooseHost()
    {
        if (Settings.IsOffline) return Nowhere;
        return Settings.ApiServer switch
        {
            Settings.ApiServerEnum.Staging => HostOf("staging"),
            Settings.ApiServerEnum.Testing => HostOf("testing"),
            Settings.ApiServerEnum.Temp => HostOf("temporary"),
            Settings.ApiServerEnum.Local => HostOf("local"),
            _ => ProductionHost(),
        };
    }

    // The first host sits behind a cache that developers may want to go around: to the second one, if it answers.
    static string ProductionHost()
    {
        var hosts = productionHosts;
        if (hosts.Length == 0) return Nowhere;
        int wanted = Settings.DisableCloudFlare || Settings.DisableCache ? DownloadScript.IsRuServerReachable ? 1 : 2 : apiHostIdx / 2;
        return hosts[Math.Clamp(wanted, 0, hosts.Length - 1)];
    }

    static string HostOf(string name) => Installation.Settings["hosts." + name].AsText() is { Length: > 0 } host ? host : Nowhere;

    static bool IsDevServer =>
        Settings.ApiServer is Settings.ApiServerEnum.Testing or Settings.ApiServerEnum.Local && Settings.ApiMode == Settings.ApiModeEnum.Development;

    public static string ApiVersionUrlString => IsDevServer ? "dev" : $"v{apiVersion}";
    public static string ApiFlavorUrlString => $"{AppConfig.apiPathPart}/{ApiVersionUrlString}";

    /// <summary>A path that doesn't begin with "/" gets one: "@elsewhere/a.png" would lead to another host.</summary>
    public static string GetUrlFromPath(string path, string proto, string host) => $"{proto}://{host}{(path.StartsWith('/') ? "" : "/")}{path}";
    public static string GetUrlFromPath(string path) => GetUrlFromPath(path, ApiProto, ApiHost);
    public static string GetUrlFromPathWithFileTimestamp(string path, ulong ts) => GetUrlFromPath(path + GetUrlSuffixForTimestamp(ts, false));
    public static string GetUrlFromPathNoCache(string path) => GetUrlFromPath(path + GetUrlSuffixForTimestamp(0, true));

    /// <summary>Caches on the way may answer for half an hour.</summary>
    public static string GetUrlFromPathShortCache(string path) =>
        GetUrlFromPathWithFileTimestamp(path, (ulong)TimeUtils.EpochSeconds / 2000 * 2000);

    /// <summary>A server for class lists and pupils' results is set.</summary>
    public static bool HasResultsHost => !LeadsNowhere(GetResultsUrl("/"));

    public static string GetResultsUrl(string path)
    {
        string host = Settings.IsOffline ? Nowhere : HostOf("results");
        return GetUrlFromPath(path, ProtoOf(host), host);
    }

    /// <summary>Where new installations are reported.</summary>
    public static string GetInstallReportUrl()
    {
        string host = Settings.isDevApp ? HostOf("staging") : productionHosts.FirstOrDefault(Nowhere);
        return GetUrlFromPath("/api/app_installed", ProtoOf(host), host);
    }

    public static string GetLessonsJsonUrl(string language, int level) => GetUrlFromPath(GetLessonsJsonPath(language, level));

    /// <summary>The stamp makes caches fetch a new version; a random tail makes them fetch it in any case.</summary>
    public static string GetUrlSuffixForTimestamp(ulong ts, bool noCache) =>
        FormattableString.Invariant($"?file_ts={ts}") + (noCache || Settings.DisableCache ? $"03330{100000 + Chance.Below(677777)}" : "");

    /// <summary>The storage path of an address; a path stays as it is.</summary>
    public static string GetPathFromUrl(string url)
    {
        if (!url.StartsWith("http", StringComparison.Ordinal)) return url;
        url = url.Replace("https://", "").Replace("http://", "");
        var host = ApiHost;
        foreach (var known in url.Contains(host) ? [host] : productionHosts)
            if (known != "") url = url.Replace(known, "");
        return GetPathWoTs(url);
    }

    public static string GetDirectoryFromUrl(string url) =>
        GetPathFromUrl(url) is var path && path.LastIndexOf('/') is > 0 and var end ? path[..end] : "/";
}
