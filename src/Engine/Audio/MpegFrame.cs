/*
 * Gives NLayer one Layer III frame through IMpegFrame. Parse accepts or rejects the four header
 * bytes, and nearly all properties are worked out from that one word with Field. The bits can be
 * read once Bytes is filled, and Reset puts the reading position behind the header.
 */
using System.Buffers.Binary;
using NLayer;

namespace Quendrix.Engine;

/// <summary>One frame of an MP3: what its four header bytes say, and the bits that follow them.</summary>
sealed class MpegFrame : IMpegFrame
{
    public const int HeaderLength = 4;

    /// <summary>
    /// In thousands of bits a second, by header index. Version 1 uses this table, the lower
    /// versions the next.
    /// </summary>
    static readonly int[] bitRates1 = [0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320];
    static readonly int[] bitRates2 = [0, 8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160];
    static readonly int[] sampleRates = [44100, 48000, 32000];

    readonly uint header;
    int bitPosition;

    MpegFrame(uint header) => this.header = header;

    /// <summary>The whole frame with its header; empty while only the header was looked at.</summary>
    public byte[] Bytes { get; set; } = [];

    public static MpegFrame? Parse(ReadOnlySpan<byte> bytes)
    {
        var frame = new MpegFrame(BinaryPrimitives.ReadUInt32BigEndian(bytes));
        // Layer bits of 1 mean Layer III, and version bits of 1 are reserved. Bit rate index 0
        // gives no rate to compute a length from; 15 and sample rate index 3 lie outside the
        // tables.
        var isSound = frame.Field(21, 11) == 0x7FF && frame.Field(19, 2) != 1 && frame.Field(17, 2) == 1
                      && frame.BitRateIndex is > 0 and < 15 && frame.SampleRateIndex < 3;
        return isSound ? frame : null;
    }

    /// <summary>Frames of one file agree in these; what merely looks like a header seldom does.</summary>
    public bool Matches(MpegFrame other) =>
        Version == other.Version && SampleRateIndex == other.SampleRateIndex && Channels == other.Channels;

    public int Channels => ChannelMode == MpegChannelMode.Mono ? 1 : 2;
    public int SideLength => Version == MpegVersion.Version1 ? Channels == 1 ? 17 : 32 : Channels == 1 ? 9 : 17;

    public MpegVersion Version => Field(19, 2) switch
    {
        3 => MpegVersion.Version1,
        2 => MpegVersion.Version2,
        _ => MpegVersion.Version25,
    };

    public MpegLayer Layer => MpegLayer.LayerIII;
    public bool HasCrc => Field(16, 1) == 0;
    public int BitRateIndex => Field(12, 4);
    public int BitRate => (Version == MpegVersion.Version1 ? bitRates1 : bitRates2)[BitRateIndex] * 1000;
    public int SampleRateIndex => Field(10, 2);
    public int SampleRate => sampleRates[SampleRateIndex] / (Version switch { MpegVersion.Version1 => 1, MpegVersion.Version2 => 2, _ => 4 });
    public int SampleCount => Version == MpegVersion.Version1 ? 1152 : 576;
    /// <summary>
    /// Header included, fraction dropped: 128000 bits a second at 44100 give 144 * 128000 / 44100 =
    /// 417 bytes, or 418 with the padding bit.
    /// </summary>
    public int FrameLength => SampleCount / 8 * BitRate / SampleRate + Field(9, 1);
    public MpegChannelMode ChannelMode => (MpegChannelMode)Field(6, 2);
    public int ChannelModeExtension => Field(4, 2);
    public bool IsCopyrighted => Field(3, 1) == 1;
    public bool IsCorrupted => false;

    public void Reset() => bitPosition = (HeaderLength + (HasCrc ? 2 : 0)) * 8;

    public int ReadBits(int bitCount)
    {
        var value = 0;
        for (; bitCount > 0;)
        {
            // MpegDecoder catches this and leaves the frame silent.
            if (bitPosition >= Bytes.Length * 8) throw new EndOfStreamException();
            var free = 8 - bitPosition % 8;
            var take = Math.Min(free, bitCount);
            // Takes what the current byte still holds, highest bits first. Five bits from bit
            // position 6 are the last two of the first byte, then the top three of the next.
            value = value << take | Bytes[bitPosition / 8] >> free - take & (1 << take) - 1;
            bitPosition += take;
            bitCount -= take;
        }
        return value;
    }

    /// <summary>
    /// The shift counts from the lowest bit of the word, so Field(21, 11) is the top eleven.
    /// </summary>
    int Field(int shift, int bits) => (int)(header >> shift) & (1 << bits) - 1;
}
