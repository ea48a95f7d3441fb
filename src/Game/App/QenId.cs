using System.Buffers.Binary;

namespace Quendrix;

/// <summary>Short random names for things that nobody else may guess or repeat.</summary>
public static class QenId
{
    const int defLen = 11;
    const string symbols = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    /// <summary>No symbol comes twice, so there are 62 at most.</summary>
    public static string GetUUID(int len = defLen)
    {
        var left = symbols.ToList();
        var name = new char[Math.Min(len < 1 ? defLen : len, left.Count)];
        for (int i = 0; i < name.Length; i++)
        {
            int taken = Below(left.Count);
            name[i] = left[taken];
            left.RemoveAt(taken);
        }
        return new(name);
    }

    /// <summary>From the system's own secure numbers: the framework's generator needs OpenSSL on Linux, and playing offline must not.</summary>
    static int Below(int count) => (int)(BinaryPrimitives.ReadUInt32LittleEndian(Guid.NewGuid().ToByteArray()) % (uint)count);
}
