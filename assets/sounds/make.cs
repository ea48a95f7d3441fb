// Makes every sound of the game into this folder:   dotnet run assets/sounds/make.cs [NAME ...]
//
// All tones are taken from C major without F and B, so that whatever sounds together fits together. All are brought to
// the same loudness; the game's channels set the volume. Needs ffmpeg for the Ogg files.

using System.Diagnostics;
using System.Runtime.CompilerServices;

// Keeps a table from a sound's name to a recipe, a function that builds a Sheet, and at the end
// runs the recipes asked for and saves each result as an Ogg file. A Sheet holds samples for two
// sides: Play, Glide and Noise add to them through Write, while Run, Chord and Melody are built on
// Play. Room adds echo to what is already there, so it closes a recipe. Save then works out the
// loudness, fades the end unless the sound loops, and pipes the samples to ffmpeg. No samples are
// computed before a recipe is run.
var sounds = new Dictionary<string, Func<Sheet>>
{
    // Buttons and boxes
    ["buttonClickDown"] = () => new Sheet(0.12).Play(Wood, "C5").Noise(0, 0.02, 2500, 1200, 0.15),
    ["buttonClickUp"] = () => new Sheet(0.12).Play(Wood, "G5").Noise(0, 0.015, 3500, 2500, 0.1),
    ["toggling"] = () => new Sheet(0.16).Play(Wood, "E5").Play(Wood, "A5", 0.05, 0.7),
    ["dragSound"] = () => new Sheet(0.25).Glide(0, 0.1, 330, 880).Play(Marimba, "A5", 0.07, 0.35).Room(0.1),
    ["slideUp"] = () => new Sheet(0.5).Noise(0, 0.3, 500, 2600, 0.5).Run(Marimba, "C5 E5 G5", 0.06, 0.35).Room(0.1),
    ["slideDown"] = () => new Sheet(0.5).Noise(0, 0.3, 2600, 500, 0.5).Run(Marimba, "G5 E5 C5", 0.06, 0.35).Room(0.1),

    // Right and wrong
    ["letterSuccess"] = () => new Sheet(0.6).Run(Marimba, "E5 A5", 0.08).Room(0.15),
    ["letterFailure"] = () => new Sheet(0.35).Play(Wood, "D4").Play(Wood, "C4", 0.09, 0.8),
    ["successClip"] = () => new Sheet(1.5).Run(Marimba, "C5 E5 G5 C6", 0.085).Play(Bell, "E6", 0.34, 0.5).Room(0.25),
    ["failureClip"] = () => new Sheet(0.8).Play(Marimba, "E4").Play(Marimba, "C4", 0.17, 0.9).Glide(0.17, 0.25, 262, 240, 0.2).Room(0.15),
    ["taskReady"] = () => new Sheet(1.2).Play(Bell, "G5", 0, 0.8).Play(Bell, "C6", 0.11).Room(0.2),
    ["smallHit"] = () => new Sheet(0.25).Play(Wood, "G4").Play(Wood, "G5", 0, 0.4).Noise(0, 0.03, 1500, 500, 0.3),

    // Rewards
    ["coin"] = () => new Sheet(1).Play(Bell, "E6", 0, 0.7).Play(Bell, "A6", 0.07).Room(0.1),
    ["bonusEarned"] = () => new Sheet(1.4).Run(Bell, "E5 G5 C6 E6", 0.07, 0.8).Run(Marimba, "E5 G5 C6 E6", 0.07, 0.6).Room(0.2),
    ["newRecord"] = () => new Sheet(2.2).Run(Marimba, "G4 C5 E5 G5 E5 G5", 0.11).Chord(Bell, "C5 E5 G5 C6", 0.7, 0.5).Room(0.25),
    ["lessonFinishedClip"] = () => new Sheet(3).Run(Marimba, "C5 D5 E5 G5 A5 C6", 0.09).Chord(Marimba, "C4 G4 E5 C6", 0.6, 0.6)
        .Run(Bell, "G5 C6 E6 G6 C7", 0.1, 0.35, 0.65).Room(0.3),
    ["magicMallet"] = () => new Sheet(1.8).Run(Bell, "C5 D5 E5 G5 A5 C6 D6 E6 G6 A6 C7", 0.055, 0.5).Noise(0, 0.7, 3000, 9000, 0.12).Room(0.35),

    // Things
    ["bubbleApear"] = () => new Sheet(0.2).Glide(0, 0.09, 390, 1050).Glide(0.06, 0.05, 900, 1500, 0.3).Room(0.08),
    ["submarineSound"] = () => new Sheet(2).Play(Soft, "C5").Play(Soft, "C5", 0.45, 0.35).Play(Soft, "C5", 0.9, 0.12).Room(0.4),
    ["penScratch"] = () => Strokes(1.2, 5, 2400, 4200),
    ["scratchingClip"] = () => Strokes(1, 4, 1200, 2600),
    ["pshshsh_sound_2"] = () => new Sheet(0.9).Noise(0, 0.8, 5500, 1800, 1),
    ["beep8c"] = () => new Sheet(0.22).Play(Soft, "C6"),

    // Music
    ["lessonSuccessLoop"] = SuccessLoop,
    ["mainTheme"] = MainTheme,
};

// Sets of which the game draws one by chance
string[] notes = ["C5", "D5", "E5", "G5", "A5", "C6", "D6", "E6"];
for (var i = 0; i < notes.Length; i++)
{
    // A variable of its own for each pass, because the recipe runs after the loop has ended: i is
    // shared by all passes and would by then be 8, past the end of the notes. The key is put
    // together at once, so it may use i.
    var note = notes[i];
    sounds[$"xylophone_{i}"] = () => new Sheet(0.9).Play(Marimba, note).Play(Bell, note, 0, 0.15).Room(0.15);
}
string[] bells = ["C6", "E6", "G6"];
for (var i = 0; i < bells.Length; i++)
{
    var bell = bells[i];
    sounds[$"bell_{i}"] = () => new Sheet(1.6).Play(Bell, bell).Room(0.2);
}
(int From, int To)[] swipes = [(700, 2600), (900, 3400), (2800, 800)];
for (var i = 0; i < swipes.Length; i++)
{
    var (from, to) = swipes[i];
    sounds[$"swipe_{i}"] = () => new Sheet(0.35).Noise(0, 0.28, from, to, 1);
}
for (var i = 0; i < 4; i++)
{
    // Three noises make a flip: a rise while the page lifts, a longer fall, and a low slap 0.17 s
    // into that fall. For i = 3 the lift lasts 0.145 s, the fall goes from 5640 to 1410, and the
    // slap ends at 0.365 s, inside the sheet's 0.45 s.
    var lift = 0.1 + i * 0.015;
    var pitch = 1600 + i * 250;
    sounds[$"pageFlip_{i}"] = () => new Sheet(0.45).Noise(0, lift, pitch, pitch * 2, 0.5).Noise(lift, 0.2, pitch * 2.4, pitch * 0.6, 1)
        .Noise(lift + 0.17, 0.05, 900, 500, 0.8);
}

// The level "Follow the star" carries its sounds in its own folder.
const string level = "../lessons/levels/follow_the_star/sounds/";
sounds[level + "jump"] = () => new Sheet(0.25).Glide(0, 0.18, 330, 660).Play(Wood, "G4", 0, 0.4);
sounds[level + "splash"] = () => new Sheet(0.4).Noise(0, 0.3, 1800, 600, 0.6).Glide(0.04, 0.08, 500, 1000).Glide(0.16, 0.08, 650, 1300, 0.6);
sounds[level + "brr"] = () => new Sheet(0.4).Run(Wood, "E4 D4 E4 D4 C4", 0.05);
sounds[level + "munch"] = () => new Sheet(0.6).Noise(0, 0.08, 1500, 700, 1).Noise(0.13, 0.08, 1700, 800, 1).Play(Marimba, "G5", 0.26, 0.6);
sounds[level + "toy"] = () => new Sheet(0.8).Run(Kalimba, "G5 C6 E6", 0.05).Room(0.1);
sounds[level + "select"] = () => new Sheet(0.9).Run(Bell, "E6 G6", 0.08).Room(0.15);
// "We Three Kings", John Henry Hopkins 1857.
sounds[level + "star_of_wonder"] = () => Waltz(60 / 150.0, "a a e a a a e a a G C C d e a G C C F C C C F C a G F G C C F C",
    "E5:2 D5 C5:2 A4 B4 C5 B4 A4:3  E5:2 D5 C5:2 A4 B4 C5 B4 A4:3  C5:2 C5 D5:2 D5 E5:2 E5 G5 F5 E5 D5 E5 D5 C5:2 B4 A4:3 B4:2 D5 " +
    "C5:2 C5 C5:2 G4 C5:2 A4 C5:3  C5:2 C5 C5:2 G4 C5:2 A4 C5:3  C5:2 C5 D5:2 E5 F5:2 E5 D5:2 E5  C5:2 C5 C5:2 G4 C5:2 A4 C5:3");
// "Silent Night", Franz Gruber 1818.
sounds[level + "silent_night"] = () => Waltz(60 / 96.0, "C C C C G G C C F F C C F F C C G G C C C G C C",
    "G5:1.5 A5:.5 G5 E5:3  G5:1.5 A5:.5 G5 E5:3  D6:2 D6 B5:3  C6:2 C6 G5:3  A5:2 A5 C6:1.5 B5:.5 A5 G5:1.5 A5:.5 G5 E5:3 " +
    "A5:2 A5 C6:1.5 B5:.5 A5 G5:1.5 A5:.5 G5 E5:3  D6:2 D6 F6:1.5 D6:.5 B5 C6:3 E6:3  C6 G5 E5 G5:1.5 F5:.5 D5 C5:6");
// "O come, all ye faithful", John Francis Wade 1751, from its refrain on.
sounds[level + "let_us_adore_him"] = Adeste;

// Taken from the source file's own path, so the sounds land beside it whatever the current
// directory is.
var folder = Path.GetDirectoryName(ThisFile())!;
// Without arguments everything is made. A name has to equal the last part of a key, letter case
// included: "jump" picks the level's sound although its key holds a whole path.
foreach (var (name, make) in sounds)
    if (args.Length == 0 || args.Contains(Path.GetFileName(name))) make().Save(Path.Combine(folder, name + ".ogg"));

// The compiler fills in the path of the calling source file when the argument is left out, so call
// it without one.
static string ThisFile([CallerFilePath] string path = "") => path;

// A pencil, or a finger on a scratch card: rubbing to and fro without an end.
static Sheet Strokes(double length, int count, double low, double high)
{
    // Each stroke gets an equal share of the loop and sounds for nine tenths of it, which leaves a
    // short gap before the hand turns. With 1.2 s and 5 strokes that is 0.216 s of noise every
    // 0.24 s, at strengths 1, 0.8, 0.6, 1, 0.8.
    var sheet = new Sheet(length, loops: true);
    for (var i = 0; i < count; i++)
        sheet.Noise(i * length / count, 0.9 * length / count, i % 2 == 0 ? low : high, i % 2 == 0 ? high : low, 1 - 0.2 * (i % 3));
    return sheet;
}

static Sheet SuccessLoop()
{
    // Four bars of four beats, about 7.6 s. The melody has to add up to the same 16 beats, closing
    // rest included: in a looping sheet whatever runs over is mixed into the beginning.
    const double beat = 60 / 126.0;
    var sheet = new Sheet(16 * beat, loops: true);
    sheet.Melody(Marimba, "G5:.5 A5:.5 C6:1 A5:.5 G5:.5 E5:1  G5:.5 A5:.5 C6:.5 D6:.5 E6:1 C6:1  " +
                          "D6:.5 C6:.5 A5:1 G5:.5 E5:.5 G5:1  A5:.5 G5:.5 E5:.5 D5:.5 C5:1 -:1", beat, 0.8);
    foreach (var (bar, chord) in new[] { "C3 E4 G4 C5", "A2 E4 A4 C5", "D3 D4 A4 D5", "G2 D4 G4 C5" }.Index())
        Accompany(sheet, chord.Split(' '), bar * 4, beat, 0.35);
    return sheet.Room(0.2);
}

// "Jesus Loves Me", William Bradbury 1862, twice: the second time the melody moves to a soft voice, with bells above it.
static Sheet MainTheme()
{
    // The melody and the 16 bars of chords both come to 64 beats, and the sheet holds them twice:
    // 128 beats of 0.6 s, or 76.8 s. A change to one of them must keep the three in step.
    const double beat = 60 / 100.0;
    const string melody =
        "G4 E4 E4 D4  E4 G4 G4:2  A4 A4 C5 A4  A4 G4 G4:2  G4 E4 E4 D4  E4 G4 G4:2  A4 A4 G4 C4  E4 D4 C4:2 " +
        "G4:2 E4 G4  A4:2 C5:2  G4:2 E4 C4  E4:2 D4:2  G4:2 E4 G4  A4:2 C5:2  A4 G4 C4 E4  D4:2 C4:2";
    const string bars = "C C F C C a F C C F C G C F a C";

    var sheet = new Sheet(2 * 64 * beat, loops: true);
    // The melody is written an octave lower than it sounds; octave: 1 turns G4 into G5 and so
    // lifts it above the accompaniment.
    sheet.Melody(Kalimba, melody, beat, 0.9, octave: 1);
    sheet.Melody(Soft, melody, beat, 0.55, octave: 1, from: 64);
    sheet.Melody(Bell, "C6:4 G5:4 A5:4 G5:4 C6:4 G5:4 A5:4 C6:4 E6:4 C6:4 G5:4 D6:4 E6:4 C6:4 A5:4 C6:4", beat, 0.14, from: 64);
    Chords(sheet, $"{bars} {bars}", 0, beat);
    return sheet.Room(0.25);
}

// Three beats and one chord a bar; small letters are minor chords.
static Sheet Waltz(double beat, string bars, string melody)
{
    var chords = new Dictionary<string, string>
    {
        ["C"] = "C3 E4 G4", ["F"] = "F2 A3 F4", ["G"] = "G2 B3 D4", ["a"] = "A2 C4 E4", ["d"] = "D3 A3 F4", ["e"] = "E3 B3 G4",
    };
    // The bars set the length, not the melody: 32 bars at 0.4 s a beat make 38.4 s. The melody
    // must fill three beats for each bar, or it drifts from the chords.
    var sheet = new Sheet(bars.Split(' ').Length * 3 * beat, loops: true).Melody(Kalimba, melody, beat, 0.9).Melody(Soft, melody, beat, 0.3);
    // The bass takes the first beat and the two other notes take the second and third. Bar 2,
    // counted from zero, has its bass at beat 6 and its marimba at beats 7 and 8.
    foreach (var (bar, chord) in bars.Split(' ').Select(name => chords[name].Split(' ')).Index())
        sheet.Play(Bass, chord[0], bar * 3 * beat, 0.4).Run(Marimba, $"{chord[1]} {chord[2]}", beat, 0.25, (bar * 3 + 1) * beat);
    return sheet.Room(0.25);
}

static Sheet Adeste()
{
    const double beat = 60 / 104.0;
    const string melody =
        "C5  C5 B4 C5 D5  C5:2 G4 E5  E5 D5 E5 F5  E5:2 D5 E5  F5 E5 D5 C5  B4:2 C5 F5  E5:2 D5:1.5 C5:.5  C5:3 " +
        "C5  C5:2 G4 C5  D5:2 G4:2  E5 D5 E5 F5  E5:2 D5 C5  C5:2 B4 A4  B4 C5 D5 E5  B4:2 A4:1.5 G4:.5  G4:3";

    var sheet = new Sheet(64 * beat, loops: true).Melody(Kalimba, melody, beat, 0.9).Melody(Soft, melody, beat, 0.35);
    // The melody opens with one upbeat, so the chords start at beat 1. The last bar therefore
    // reaches from beat 61 to 65, and its final beat wraps round to sound under the upbeat when
    // the loop starts again.
    Chords(sheet, "C C C C F G C C C G C C a G G G", 1, beat);
    return sheet.Room(0.25);
}

// One chord for each bar of four beats; "a" is A minor.
static void Chords(Sheet sheet, string bars, double from, double beat)
{
    var chords = new Dictionary<string, string> { ["C"] = "C3 G3 C4 E4", ["F"] = "F2 A3 C4 F4", ["G"] = "G2 G3 B3 D4", ["a"] = "A2 A3 C4 E4" };
    foreach (var (bar, name) in bars.Split(' ').Index()) Accompany(sheet, chords[name].Split(' '), from + bar * 4, beat, 0.3);
}

// Here from counts beats, not seconds. The chord needs four notes: the first is the bass, on beats
// one and three, and the rest are broken into eighths.
static void Accompany(Sheet sheet, string[] chord, double from, double beat, double level)
{
    sheet.Play(Bass, chord[0], from * beat, level * 1.3).Play(Bass, chord[0], (from + 2) * beat, level);
    // The eighths go through the chord as 1 2 3 2, twice a bar: i = 3 would ask for a fifth note
    // and takes the second again. Those on the beat are stronger and lean left, those between lean
    // right.
    for (var i = 0; i < 8; i++)
        sheet.Play(Kalimba, chord[1 + (i % 4 == 3 ? 1 : i % 4)], (from + i / 2.0) * beat, level * (i % 2 == 0 ? 0.8 : 0.55), i % 2 == 0 ? -0.4 : 0.4);
}

/// <summary>What one part of an instrument's tone does: its pitch against the note's, its strength, and how long it rings.</summary>
record Partial(double Ratio, double Level, double Ring);

/// <summary>Attack in seconds. High notes ring shorter than low ones.</summary>
record Instrument(double Attack, params Partial[] Partials);

/// <summary>Paper for one sound: notes and noises are written on it, then it is saved.</summary>
sealed class Sheet(double seconds, bool loops = false)
{
    const int Rate = 44100;

    /// <summary>
    /// Left and right samples. The length is fixed here, so a recipe must allow for the ringing and
    /// the echo; without a loop, what goes past the end is cut off.
    /// </summary>
    readonly double[][] sides = [new double[(int)(seconds * Rate)], new double[(int)(seconds * Rate)]];
    /// <summary>
    /// A fixed seed gives the same noise on each run. The numbers are drawn in the order of the
    /// Noise calls, so swapping two of them in a recipe changes both.
    /// </summary>
    readonly Random random = new(7);
    bool isWide;

    int Length => sides[0].Length;

    public Sheet Play(Instrument instrument, string note, double at = 0, double level = 1, double side = 0)
    {
        var pitch = Pitch(note);
        foreach (var (ratio, strength, ring) in instrument.Partials)
        {
            var frequency = pitch * ratio;
            // A tone above half the sample rate, 22050 Hz, would fold back as a wrong lower one,
            // so high partials are dropped well before that. The 9.3 partial of Marimba goes from
            // A6 on: 1760 × 9.3 = 16368.
            if (frequency > 16000) continue;
            // C5, about 523 Hz, keeps the ring as given; each octave higher multiplies it by about
            // 0.76. A Kalimba's 0.4 s becomes about 0.3 s at C6.
            var life = ring * Math.Pow(523 / pitch, 0.4);
            // After seven lives the tone is down to about a thousandth, so stopping there is not
            // heard. The attack ramp keeps the start from clicking.
            Write(at, life * 7, level * strength, side,
                t => Math.Min(1, t / instrument.Attack) * Math.Exp(-t / life) * Math.Sin(Math.Tau * frequency * t));
        }
        return this;
    }

    /// <summary>Notes one after the other, each the same time after the last.</summary>
    public Sheet Run(Instrument instrument, string notes, double step, double level = 1, double at = 0)
    {
        // Notes must be parted by exactly one space: two would yield an empty note, on which Pitch
        // fails. Melody drops empty entries and so allows wider gaps between bars.
        foreach (var note in notes.Split(' '))
        {
            Play(instrument, note, at, level);
            at += step;
        }
        return this;
    }

    /// <summary>
    /// The 12 ms between notes make a quick strum: four notes are spread over 36 ms.
    /// </summary>
    public Sheet Chord(Instrument instrument, string notes, double at, double level) => Run(instrument, notes, 0.012, level, at);

    /// <summary>"G4 E4:2 -:1": a note, or a rest, and how many beats until the next.</summary>
    public Sheet Melody(Instrument instrument, string notes, double beat, double level, int octave = 0, double from = 0)
    {
        foreach (var item in notes.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = item.Split(':');
            // The octave has to stay a single digit after the shift, since Pitch reads just one
            // character of it.
            if (parts[0] != "-") Play(instrument, $"{parts[0][0]}{parts[0][1] - '0' + octave}", from * beat, level);
            // The number moves the next start and does not shorten the tone, which rings as long
            // as its instrument lets it. The invariant culture reads "1.5" alike on machines that
            // write a decimal comma.
            from += parts.Length > 1 ? double.Parse(parts[1], System.Globalization.CultureInfo.InvariantCulture) : 1;
        }
        return this;
    }

    /// <summary>A whistle that slides from one pitch to another: bubbles and drops.</summary>
    public Sheet Glide(double at, double length, double from, double to, double level = 1)
    {
        // The phase is summed sample by sample, because the pitch keeps changing and a sine of
        // pitch times time would bend wrongly. This relies on Write calling the wave once a
        // sample, in order.
        var phase = 0.0;
        Write(at, length, level, 0, t =>
        {
            // Equal times cover equal musical intervals: halfway from 330 to 660 the pitch is
            // about 467, not 495. Both ends must be above zero.
            phase += Math.Tau * from * Math.Pow(to / from, t / length) / Rate;
            return Math.Sin(phase) * Swell(t / length, 0.15);
        });
        return this;
    }

    /// <summary>Air, paper and pencils: noise around a pitch that moves.</summary>
    public Sheet Noise(double at, double length, double from, double to, double level)
    {
        double low = 0, band = 0;
        Write(at, length, level, 0, t =>
        {
            // Turns the moving pitch into the step of a resonant filter, whose state lives in low
            // and band from one sample to the next.
            var f = 2 * Math.Sin(Math.PI * from * Math.Pow(to / from, t / length) / Rate);
            // Two half steps a sample keep the filter steadier at high pitches. In each, band is
            // worked out from the low just updated, so the order of the two lines matters.
            for (var i = 0; i < 2; i++)
            {
                low += f / 2 * band;
                band += f / 2 * (random.NextDouble() * 2 - 1 - low - 0.7 * band);
            }
            return band * Swell(t / length, 0.3);
        });
        return this;
    }

    /// <summary>A small hall around everything that was written so far.</summary>
    public Sheet Room(double share)
    {
        // A share of 0.2 or more makes the file stereo, and a later, smaller Room does not take
        // that back.
        isWide = share >= 0.2 || isWide;
        for (var s = 0; s < 2; s++)
        {
            var dry = sides[s];
            var wet = new double[Length];
            // Six echo lines of 29 to 37 ms, of unlike lengths so that their repeats do not fall
            // together. The second side's are 23 samples longer, which makes the two sides differ
            // and the hall seem wide.
            foreach (var delay in new[] { 1557, 1617, 1491, 1422, 1277, 1356 })
            {
                var line = new double[delay + s * 23];
                double dull = 0;
                // A loop is walked through twice, so that its end rings into its beginning.
                for (var i = loops ? -Length : 0; i < Length; i++)
                {
                    // The line is a ring: the place about to be overwritten holds what went in one
                    // full delay ago. Adding Length keeps the index from going negative during a
                    // loop's first walk, which fills the lines but writes no echo.
                    var at = (i + Length) % line.Length;
                    var back = line[at];
                    // Smooths what comes back, so each repeat loses more of its high tones; 0.72
                    // of it goes round again, which makes the echo die away.
                    dull += 0.6 * (back - dull);
                    line[at] = dry[(i + Length) % Length] + 0.72 * dull;
                    if (i >= 0) wet[i] += back / 6;
                }
            }
            // Added only after all six lines have read the dry samples; earlier, one line's echo
            // would feed the next.
            for (var i = 0; i < Length; i++) dry[i] += share * 1.5 * wet[i];
        }
        return this;
    }

    public void Save(string file)
    {
        // Measured before the fade, which can only make samples smaller, so the limit on the peak
        // still holds.
        var gain = Gain();
        // A loop keeps its end as it is, since a fade would be heard as a dip at each return.
        if (!loops) FadeOut();
        // A mono file takes the first side alone.
        var channels = isWide ? 2 : 1;
        // The input format must match what is written below: raw 32-bit floats, the channels
        // taking turns. Long stereo loops get a lower quality to stay small, and bitexact keeps
        // varying data out of the file.
        var start = new ProcessStartInfo("ffmpeg", ["-v", "error", "-y", "-f", "f32le", "-ar", $"{Rate}", "-ac", $"{channels}", "-i", "pipe:0",
            "-c:a", "libvorbis", "-q:a", loops && isWide ? "2" : "4", "-bitexact", file]) { RedirectStandardInput = true };
        using var ffmpeg = Process.Start(start)!;
        // Closing the writer ends ffmpeg's input. It has to happen before the wait, or each
        // process would wait for the other.
        using (var writer = new BinaryWriter(ffmpeg.StandardInput.BaseStream))
            for (var i = 0; i < Length; i++)
                for (var s = 0; s < channels; s++) writer.Write((float)(sides[s][i] * gain));
        ffmpeg.WaitForExit();
        Console.WriteLine($"{Path.GetFileName(file),-24} {(double)Length / Rate,6:0.00} s {new FileInfo(file).Length / 1024.0,7:0.0} KB");
    }

    void Write(double at, double length, double level, double side, Func<double, double> wave)
    {
        var first = (int)(at * Rate);
        var count = (int)(length * Rate);
        // A note that starts past the end gets a negative count and writes nothing. In a loop the
        // count stays whole and the remainder below carries the ringing round to the beginning.
        if (!loops) count = Math.Min(count, Length - first);
        for (var i = 0; i < count; i++)
        {
            var value = level * wave((double)i / Rate);
            // A side only weakens the opposite channel and never strengthens its own: -0.4 gives 1
            // on the left and 0.6 on the right.
            sides[0][(first + i) % Length] += value * Math.Min(1, 1 - side);
            sides[1][(first + i) % Length] += value * Math.Min(1, 1 + side);
        }
    }

    /// <summary>What makes the loudest fifth of a second as loud as that of every other sound, as ears hear it.</summary>
    double Gain()
    {
        const double loudness = 0.14, highestPeak = 0.89;
        // A sound shorter than this window is still divided by all of it and so counts as quieter
        // than it is while it lasts, which earns it more gain.
        const int window = Rate / 5;
        double loudest = 0, sum = 0, low = 0;
        var heard = new double[Length];
        for (var i = 0; i < Length; i++)
        {
            var value = (sides[0][i] + sides[1][i]) / 2;
            // Ears are dull for low tones.
            low += 0.06 * (value - low);
            heard[i] = Math.Pow(value - 0.7 * low, 2);
            // A running sum of the last 8820 squares: the new one comes in and the one that left
            // the window goes out, so no window is added up afresh.
            sum += heard[i] - (i >= window ? heard[i - window] : 0);
            loudest = Math.Max(loudest, sum / window);
        }
        var peak = sides.Max(s => s.Max(Math.Abs));
        // The smaller gain wins, so a sound with sharp peaks may stay quieter than the rest. A
        // loudness of 0.07 asks for 2; a peak of 0.3 would allow 2.97, so 2 is used.
        return Math.Min(loudness / Math.Sqrt(loudest), highestPeak / peak);
    }

    void FadeOut()
    {
        // At most 50 ms, and a quarter of sheets shorter than 0.2 s. Counted from the end, the
        // last sample is multiplied by zero, so the sound stops without a click.
        var length = Math.Min(Length / 4, Rate / 20);
        foreach (var side in sides)
            for (var i = 0; i < length; i++) side[^(i + 1)] *= (double)i / length;
    }

    /// <summary>Rises up to a share of the time, then falls to nothing.</summary>
    static double Swell(double t, double top) =>
        t < top ? Math.Sin(Math.PI / 2 * t / top) : Math.Pow(Math.Cos(Math.PI / 2 * (t - top) / (1 - top)), 2);

    /// <summary>
    /// A letter's place in the string is its distance from C in semitones, with spaces for the
    /// black keys. A is 9, which puts A4 at 440; C5 gives 0 - 9 + 12 = 3 semitones, or 523.25.
    /// Sharps cannot be written.
    /// </summary>
    static double Pitch(string note) => 440 * Math.Pow(2, ("C D EF G A B".IndexOf(note[0]) - 9 + 12 * (note[1] - '4')) / 12.0);
}

partial class Program
{
    /// <summary>
    /// The numbers are attack, then ratio, level and ring of each partial. Bell's 1.004 beside its
    /// 1 makes a slow shimmer: at C6 the two are about 4 Hz apart. As static fields they are within
    /// reach of the static functions above, which cannot use local variables.
    /// </summary>
    static readonly Instrument
        Wood = new(0.001, new(1, 1, 0.03), new(2.7, 0.3, 0.012), new(5.2, 0.12, 0.006)),
        Marimba = new(0.002, new(1, 1, 0.16), new(3.93, 0.2, 0.05), new(9.3, 0.05, 0.02)),
        Bell = new(0.002, new(1, 1, 0.45), new(2.76, 0.3, 0.2), new(5.4, 0.12, 0.1), new(1.004, 0.4, 0.4)),
        Kalimba = new(0.003, new(1, 1, 0.4), new(2, 0.18, 0.2), new(5.9, 0.07, 0.04)),
        Bass = new(0.008, new(1, 1, 0.5), new(2, 0.4, 0.25), new(3, 0.12, 0.12)),
        Soft = new(0.03, new(1, 1, 0.35), new(2, 0.15, 0.3), new(3, 0.05, 0.2));
}
