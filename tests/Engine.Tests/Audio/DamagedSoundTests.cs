using System.Buffers.Binary;
using System.Numerics;
using System.Threading.Tasks;
using Xunit;

namespace Quendrix.Engine.Tests;

/// <summary>Sounds in which some bytes are wrong. Those of an Ogg file were forged: its checksums are right.</summary>
public class DamagedSoundTests : SceneTest
{
    /// <summary>Of the processor's time: other programs may keep it busy.</summary>
    static readonly TimeSpan longest = TimeSpan.FromSeconds(2);

    [Theory]
    [InlineData("tones.ogg")]
    [InlineData("blip.ogg")]
    [InlineData("plain.mp3")]
    public async Task Every_damaged_file_ends_soon(string file)
    {
        var sound = File.ReadAllBytes(Samples.PathOf(file));
        var lastPage = Math.Max(0, sound.AsSpan().LastIndexOf("OggS"u8));
        for (var seed = 0; seed < 200; seed++)
        {
            var random = new Random(seed);
            var damaged = (byte[])sound.Clone();
            // Most that can go wrong is in the headers, and in what the last page says of the end.
            var (start, end) = (seed % 3) switch { 0 => (4, 300), 1 => (lastPage + 5, lastPage + 14), _ => (4, sound.Length) };
            for (var i = random.Next(1, 6); i > 0; i--) damaged[random.Next(start, end)] = (byte)random.Next(256);
            if (file.EndsWith(".ogg")) MendChecksums(damaged);
            await HearAll($"{file}, seed {seed}", damaged);
            // Only the damaged frames of an MP3 are silent.
            if (file.EndsWith(".mp3")) Assert.Empty(Lines);
        }
    }

    [Fact]
    public async Task Comments_without_end_are_not_read()
    {
        var sound = File.ReadAllBytes(Samples.PathOf("tones.ogg"));
        var comments = sound.AsSpan().IndexOf("\u0003vorbis"u8) + 7;
        var count = comments + 4 + BinaryPrimitives.ReadInt32LittleEndian(sound.AsSpan(comments));
        BinaryPrimitives.WriteInt32LittleEndian(sound.AsSpan(count), int.MaxValue);
        MendChecksums(sound);
        Assert.Equal(300, Samples.Pitch((await HearAll("comments", sound)).AsSpan(0, Mixer.Rate / 2)));
    }

    /// <summary>One of 1,048,576 entries fits into 23 bytes.</summary>
    [Fact]
    public async Task A_code_book_that_claims_far_more_than_it_holds_takes_no_memory()
    {
        var sound = File.ReadAllBytes(Samples.PathOf("tones.ogg"));
        (long Value, int Bits)[] book = [(100, 16), (1 << 20, 24), (1, 1), (20 - 1, 5), (1 << 20, 21), (1, 4), (0, 64), (0, 4), (0, 1), (0, 1)];
        var (bits, length) = (BigInteger.Zero, 0);
        foreach (var part in book)
        {
            bits |= (BigInteger)part.Value << length;
            length += part.Bits;
        }
        bits.ToByteArray().CopyTo(sound, sound.AsSpan().IndexOf("BCV"u8) + 3);
        MendChecksums(sound);
        var before = GC.GetTotalAllocatedBytes();
        await HearAll("code book", sound);
        Assert.InRange(GC.GetTotalAllocatedBytes() - before, 0, 100 << 20);
    }

    static async Task<float[]> HearAll(string name, byte[] sound)
    {
        var hearing = Task.Run(() =>
        {
            var mixer = new Mixer();
            new Voice(mixer) { Clip = AudioClip.FromBytes(name, sound) }.Play();
            return mixer.Hear(9);
        });
        for (var start = Environment.CpuUsage.TotalTime; !hearing.IsCompleted;)
        {
            await Task.WhenAny(hearing, Task.Delay(50, TestContext.Current.CancellationToken));
            Assert.True(Environment.CpuUsage.TotalTime - start < longest, name + " goes on and on");
        }
        return await hearing;
    }

    static void MendChecksums(byte[] sound)
    {
        for (int at = 0, end; at + 27 <= sound.Length; at = end)
        {
            var pieces = sound.AsSpan(at + 27, Math.Min(sound[at + 26], sound.Length - at - 27));
            end = at + 27 + pieces.Length;
            foreach (var piece in pieces) end += piece;
            end = Math.Min(end, sound.Length);
            sound.AsSpan(at + 22, 4).Clear();
            BinaryPrimitives.WriteUInt32LittleEndian(sound.AsSpan(at + 22), Checksum(sound.AsSpan(at, end - at)));
        }
    }

    static uint Checksum(ReadOnlySpan<byte> page)
    {
        uint sum = 0;
        foreach (var value in page)
        {
            sum ^= (uint)value << 24;
            for (var bit = 0; bit < 8; bit++) sum = sum << 1 ^ (sum >> 31) * 0x04C11DB7;
        }
        return sum;
    }
}
