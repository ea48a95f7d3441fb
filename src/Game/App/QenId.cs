namespace Quendrix;

/// <summary>Short random names for things that nobody else may guess or repeat.</summary>
public static class QenId
{
    const int defLen = 11;
    const string symbols = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    /// <summary>
    /// No symbol comes twice, so there are 62 at most. Their order comes from the system's own secure numbers: the framework's generator
    /// needs OpenSSL on Linux, and playing offline must not.
    /// </summary>
    public static string GetUUID(int len = defLen) => string.Concat(symbols.OrderBy(_ => Guid.NewGuid()).Take(len < 1 ? defLen : len));
}
