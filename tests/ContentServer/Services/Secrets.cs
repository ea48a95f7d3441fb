using System.Security.Cryptography;
using System.Text;

namespace Quendrix.Testing;

/// <summary>Session keys and verification codes are stored only as their hashes.</summary>
static class Secrets
{
    public static string Hash(string? secret) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(secret ?? "")));
}
