namespace Quendrix;

/// <summary>Tells in the log which values of "quendrix.json" are of a kind that the game can't use.</summary>
static class InstallationCheck
{
    static readonly (string Keys, Func<Json, bool> IsUsable, string Wanted)[] rules =
    [
        ("hosts analytics socialPages", value => value.IsObject, "a group in braces"),
        ("edition", value => value.AsText() is "main" or "partner", "\"main\" or \"partner\""),
        ("pictureWidth", value => value.AsInt() > 0, "a number above 0"),
        ("hosts.production hosts.pings", value => value.IsArray && !value.EachText().Any(HasProtocol),
            "a list of servers without https://, as in [\"example.org\"]"),
        ("hosts.staging hosts.testing hosts.temporary hosts.local hosts.results hosts.cloud",
            value => value.AsText() != "" && !HasProtocol(value.AsText()), "a server without https://, as in \"example.org\""),
        ("packageId analytics.key logEmail volunteersEmail paperLessonsEmail testVideo", value => value.AsText() != "", "a text in quotes"),
        ("analytics.address", value => Storage.IsSafeAddress(value.AsText()), "an address that begins with https://"),
        ("website storePage testBuildsPage donatePage socialPages.*", value => PlatformAPIs.IsWebAddress(value.AsText()),
            "a web address, as in \"https://example.org\""),
    ];

    /// <summary>The game puts "https://" before each host.</summary>
    static bool HasProtocol(string host) => host.Contains("://", StringComparison.Ordinal);

    public static void Run()
    {
        foreach (var (keys, isUsable, wanted) in rules)
            foreach (string key in keys.Split(' ').SelectMany(KeysOf))
                if (Installation.Settings[key] is var value && value.IsGiven() && !(value.IsText && value.AsText() == "") && !isUsable(value))
                    Dbg.LogWarning($"quendrix.json: \"{key}\" can't be used: it has to be {wanted}");
    }

    static IEnumerable<string> KeysOf(string key) => !key.EndsWith('*') ? [key]
        : Installation.Settings[key[..^2]].Members.Select(member => key[..^1] + member.Key);
}
