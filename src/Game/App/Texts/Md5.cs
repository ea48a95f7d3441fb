/*
 * Computes the 16-byte MD5 sum in managed code. Hash passes the whole 64-byte blocks of the input
 * to Add, then builds one or two closing blocks from the leftover bytes and passes those on too.
 * Add changes the caller's four-word state in place, so the blocks must come in their order, and
 * the sum is that state written out little-endian.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace Quendrix;

/// <summary>
/// The MD5 sum, which tells changed tasks from unchanged ones. The framework's own needs OpenSSL on Linux, and playing offline must not.
/// </summary>
static class Md5
{
    const int BlockSize = 64, LengthSize = sizeof(ulong), Steps = 64;

    static readonly int[][] turns = [[7, 12, 17, 22], [5, 9, 14, 20], [4, 11, 16, 23], [6, 10, 15, 21]];
    static readonly uint[] sines = [.. Enumerable.Range(1, Steps).Select(i => (uint)(Math.Abs(Math.Sin(i)) * 4294967296))];

    public static byte[] Hash(ReadOnlySpan<byte> data)
    {
        uint[] state = [0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476];
        var rest = data[(data.Length / BlockSize * BlockSize)..];
        Add(state, data[..^rest.Length]);
        // The rest, the 0x80 byte and the 8-byte length in bits must fit: a rest of 55 fills one
        // block exactly, 56 needs two. Bytes in between stay zero.
        var end = new byte[rest.Length + 1 + LengthSize > BlockSize ? 2 * BlockSize : BlockSize];
        rest.CopyTo(end);
        end[rest.Length] = 0x80;
        BinaryPrimitives.WriteUInt64LittleEndian(end.AsSpan(^LengthSize..), 8 * (ulong)data.Length);
        Add(state, end);
        var sum = new byte[state.Length * sizeof(uint)];
        for (int i = 0; i < state.Length; i++) BinaryPrimitives.WriteUInt32LittleEndian(sum.AsSpan(i * sizeof(uint)), state[i]);
        return sum;
    }

    static void Add(uint[] state, ReadOnlySpan<byte> blocks)
    {
        for (; blocks.Length > 0; blocks = blocks[BlockSize..])
        {
            var (a, b, c, d) = (state[0], state[1], state[2], state[3]);
            for (int i = 0; i < Steps; i++)
            {
                var (mixed, word) = (i / 16) switch
                {
                    0 => (b & c | ~b & d, i),
                    1 => (b & d | c & ~d, 5 * i + 1),
                    2 => (b ^ c ^ d, 3 * i + 5),
                    _ => (c ^ (b | ~d), 7 * i),
                };
                // The sums rely on uint wrapping at 32 bits. The remainder keeps the word inside
                // the block: step 20 gives 5 * 20 + 1 = 101, so word 5.
                uint sum = a + mixed + sines[i] + BinaryPrimitives.ReadUInt32LittleEndian(blocks[(word % 16 * sizeof(uint))..]);
                (a, b, c, d) = (d, b + BitOperations.RotateLeft(sum, turns[i / 16][i % 4]), b, c);
            }
            state[0] += a;
            state[1] += b;
            state[2] += c;
            state[3] += d;
        }
    }
}
