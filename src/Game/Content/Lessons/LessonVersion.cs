using System.Globalization;
using System.Text.RegularExpressions;

namespace Quendrix;

/// <summary>"major.minor.patch" of content. Parts that can't be read keep their value and are reported.</summary>
public sealed partial class LessonVersion(int majorVersion, int minorVersion, int patchVersion)
{
    public int major = majorVersion, minor = minorVersion, patch = patchVersion;

    public LessonVersion() : this(1, 1, 1) { }

    /// <param name="info">Is added to warnings, to tell whose version it is.</param>
    public LessonVersion(string? version, string info = "") : this(0, 0, 0) => UpdateFromVersionString(version, info);

    [GeneratedRegex(@"^\d+(\.\d+)*$")]
    private static partial Regex Valid();

    public static bool IsVersionStringValid(string? version)
    {
        if (!string.IsNullOrEmpty(version)) return Valid().IsMatch(version);
        Dbg.LogWarning("Version string is null or empty.");
        return false;
    }

    public void UpdateFromVersionString(string? version, string info = "")
    {
        if (string.IsNullOrEmpty(version))
        {
            Dbg.LogWarning("Version string is null or empty, major, minor and patch versions will have their default values.");
            return;
        }
        Span<Range> parts = stackalloc Range[4]; // the fourth takes all that is too much
        int count = version.AsSpan().Split(parts, '.');
        Read(version, parts[0], "major", ref major, info);
        if (count > 1) Read(version, parts[1], "minor", ref minor, info);
        if (count > 2) Read(version, parts[2], "patch", ref patch, info);
    }

    static void Read(string version, Range part, string name, ref int value, string info)
    {
        if (int.TryParse(version.AsSpan(part), NumberStyles.Integer, CultureInfo.InvariantCulture, out int number)) value = number;
        else Dbg.LogWarning($"Couldn’t parse lesson {name} version, passed version string is “{version}”. {info}");
    }

    public bool Equals(LessonVersion? other) => other != null && (major, minor, patch) == (other.major, other.minor, other.patch);

    public bool EqualsOrLessThan(LessonVersion other) =>
        (major, minor, patch).CompareTo((other.major, other.minor, other.patch)) <= 0;

    public override string ToString() => FormattableString.Invariant($"{major}.{minor}.{patch}");
}
