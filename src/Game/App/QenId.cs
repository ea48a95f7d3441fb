using System.Security.Cryptography;

namespace Quendrix;

/// <summary>Short random names for things that nobody else may guess or repeat.</summary>
public static class QenId
{
    const int defLen = 11;
    const string symbols = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    /// <summary>No symbol comes twice, so there are 62 at most.</summary>
    public static string GetUUID(int len = defLen)
    {
        var mixed = symbols.ToCharArray();
        RandomNumberGenerator.Shuffle<char>(mixed);
        return new string(mixed, 0, Math.Min(len < 1 ? defLen : len, mixed.Length));
    }
}
