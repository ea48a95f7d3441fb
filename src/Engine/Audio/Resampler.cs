/*
 * Converts what a decoder gives to stereo at the mixer's rate. When the rates are equal, Read
 * passes the samples on and the window and filters stay unused. Otherwise it computes where each
 * output frame falls in the source, lets FillWindow slide the window there, and weighs 24 source
 * frames with the filter for that place. Seek sets the position, the window and the decoder
 * together, since they must agree.
 */
namespace Quendrix.Engine;

/// <summary>A decoder's samples as the mixer wants them: stereo, at its rate, every output frame at its exact place.</summary>
sealed class Resampler : IDisposable
{
    const int Taps = 24;

    readonly SoundDecoder decoder;
    readonly int rate;
    readonly float[][] filters;
    readonly float[] raw;
    // Source frames from windowStart on, in stereo.
    readonly float[] window = new float[2 * 4096];
    long windowStart, position;
    int windowLength;
    bool atEnd;

    public Resampler(SoundDecoder decoder)
    {
        this.decoder = decoder;
        rate = decoder.Frequency;
        raw = new float[1024 * decoder.Channels];
        filters = MakeFilters(rate);
        Seek(0);
    }

    /// <summary>The length at the mixer's rate.</summary>
    public static long Convert(long frames, int rate) => (frames * Mixer.Rate + rate - 1) / rate;

    public void Seek(long frame)
    {
        position = frame;
        // Starts 12 source frames early, so that the left half of the first filter has something
        // to work on: output frame 44100 at a rate of 48000 lies at 48000, and reading starts at
        // 47988.
        windowStart = rate == Mixer.Rate ? frame : Math.Max(0, frame * rate / Mixer.Rate - Taps / 2);
        windowLength = 0;
        atEnd = false;
        decoder.Seek(windowStart);
    }

    /// <summary>The number of frames; 0 at the end.</summary>
    public int Read(Span<float> stereo)
    {
        if (rate == Mixer.Rate) return ReadSource(stereo);
        var count = stereo.Length / 2;
        for (var i = 0; i < count; i++, position++)
        {
            var center = position * rate / Mixer.Rate;
            while (!atEnd && center + Taps / 2 >= windowStart + windowLength) FillWindow(center - Taps / 2);
            // Only at the end of the source can the window stop short of the center. The position
            // stays here, so the next call gives 0.
            if (center >= windowStart + windowLength) return i;

            // The remainder picks the filter. At a rate of 48000 there are 147, and output frame 1
            // has center 1 and remainder 3900, which gives filter 13.
            var filter = filters[position * rate % Mixer.Rate * filters.Length / Mixer.Rate];
            float left = 0, right = 0;
            var first = (int)(center - Taps / 2 + 1 - windowStart);
            // Taps before the start or behind the end of the source are left out, which counts
            // them as silence.
            for (var t = Math.Max(0, -first); t < Taps && first + t < windowLength; t++)
            {
                left += window[(first + t) * 2] * filter[t];
                right += window[(first + t) * 2 + 1] * filter[t];
            }
            stereo[i * 2] = left;
            stereo[i * 2 + 1] = right;
        }
        return count;
    }

    void FillWindow(long keepFrom)
    {
        // At most 24 frames are kept, so there is room to read into, and a result of 0 means the
        // end rather than a full window.
        var drop = (int)Math.Clamp(keepFrom - windowStart, 0, windowLength);
        window.AsSpan(drop * 2, (windowLength - drop) * 2).CopyTo(window);
        windowStart += drop;
        windowLength -= drop;
        var got = ReadSource(window.AsSpan(windowLength * 2));
        windowLength += got;
        atEnd = got == 0;
    }

    int ReadSource(Span<float> stereo)
    {
        var channels = decoder.Channels;
        if (channels == 2) return decoder.Read(stereo);
        var frames = decoder.Read(raw.AsSpan(0, Math.Min(raw.Length, stereo.Length / 2 * channels)));
        for (var i = 0; i < frames; i++)
        {
            // One channel sounds on both sides; of more than two, the first two are the front.
            stereo[i * 2] = raw[i * channels];
            stereo[i * 2 + 1] = raw[i * channels + (channels == 1 ? 0 : 1)];
        }
        return frames;
    }

    /// <summary>One windowed sinc for each place that an output frame can have between two source frames.</summary>
    static float[][] MakeFilters(int rate)
    {
        if (rate == Mixer.Rate) return [];
        var places = Mixer.Rate / GreatestCommonDivisor(Mixer.Rate, rate);
        // A source above the mixer's rate holds tones that the output can't carry and that would
        // fold back as false ones. At 48000 the cutoff is about 0.87 of the source's band.
        var cutoff = Math.Min(1.0, 0.95 * Mixer.Rate / rate);
        return Enumerable.Range(0, places).Select(place =>
        {
            var filter = new float[Taps];
            for (var t = 0; t < Taps; t++)
            {
                // The distance from the output's place to this tap. It stays within 12 either way,
                // inside the 12.5 where the cosine window reaches zero.
                var x = t - Taps / 2 + 1 - (double)place / places;
                var sinc = x == 0 ? 1 : Math.Sin(Math.PI * x * cutoff) / (Math.PI * x * cutoff);
                filter[t] = (float)(cutoff * sinc * Math.Pow(Math.Cos(Math.PI * x / (Taps + 1)), 2));
            }
            // With a sum of 1 a steady level comes out unchanged, whichever filter is used.
            var sum = filter.Sum();
            for (var t = 0; t < Taps; t++) filter[t] /= sum;
            return filter;
        }).ToArray();
    }

    static int GreatestCommonDivisor(int a, int b) => b == 0 ? a : GreatestCommonDivisor(b, a % b);

    public void Dispose() => decoder.Dispose();
}
