#!/usr/bin/env python3
"""Our own arrangements of free melodies, with broken chords and a soft bass.
Needs numpy and ffmpeg; writes the MP3 files beside it, and the music of the sampler."""
import re, subprocess
from pathlib import Path
import numpy as np

RATE = 32000
LOUDNESS = -27  # LUFS; the recorded voices have -18, and the game lowers the music while somebody speaks
NOTES = dict(C=0, D=2, E=4, F=5, G=7, A=9, B=11)
CHORDS = {'C': "C E G", 'F': "F A C'", 'G': "G B D'", 'G7': "F G B", 'Am': "A C' E'"}


def frequency(note):
    """C is the middle one, C' the next above, B, the next below."""
    return 440 * 2 ** ((NOTES[note[0]] - 9) / 12 + note.count("'") - note.count(","))


def struck(pitch, seconds, partials):
    """Each partial has its pitch against the note's, its strength, and how fast it fades."""
    t = np.arange(int(RATE * (seconds + 1.6))) / RATE
    wave = sum(strength * np.sin(2 * np.pi * pitch * ratio * t) * np.exp(-fading * t) for ratio, strength, fading in partials)
    return wave * np.minimum(1, t / .004) * np.clip((seconds + 1.6 - t) / .5, 0, 1)


def bell(pitch, seconds):
    return struck(pitch, seconds, [(1, 1, 2.4), (2, .35, 3.6), (3, .12, 5.5), (4.16, .05, 9)])


def marimba(pitch, seconds):
    return struck(pitch, seconds, [(1, 1.2, 4.5), (3.93, .2, 14), (9.3, .04, 40)])


def flute(pitch, seconds):
    t = np.arange(int(RATE * (seconds + .25))) / RATE
    trembling = .004 * np.sin(2 * np.pi * 4.8 * t) * np.clip((t - .3) / .5, 0, 1)
    wave = sum(strength * np.sin(2 * np.pi * pitch * ratio * t + ratio * pitch * trembling) for ratio, strength in [(1, .5), (2, .12), (3, .04)])
    return wave * np.minimum(1, t / .07) * np.clip((seconds + .25 - t) / .3, 0, 1)


def bass(pitch, seconds):
    t = np.arange(int(RATE * (seconds + .3))) / RATE
    wave = np.sin(2 * np.pi * pitch * t) + .25 * np.sin(4 * np.pi * pitch * t)
    return wave * np.minimum(1, t / .05) * np.clip((seconds + .3 - t) / .3, 0, 1)


def parts(text):
    return [(name, float(beats)) for name, beats in (part.split(':') for part in text.split())]


def verse(song, instrument=bell, octave=1, glitter=False):
    """One time through the song. With glitter, bells double the long notes an octave higher."""
    melody, chords, beat, step = song
    melody, chords = parts(melody), parts(chords)
    length = sum(beats for _, beats in melody)
    assert length == sum(beats for _, beats in chords), (length, sum(beats for _, beats in chords))
    out = np.zeros(int(RATE * (length * beat + 4)))

    def add(at, wave, strength):
        start = int(at * beat * RATE)
        out[start:start + len(wave)] += strength * wave[:len(out) - start]

    at = 0
    for note, beats in melody:
        pitch = frequency(note) * 2 ** octave
        add(at, instrument(pitch, beats * beat), .34)
        if glitter and beats >= 1:
            add(at, bell(pitch * 2, beats * beat), .07)
        at += beats
    at = 0
    for chord, beats in chords:
        notes = CHORDS[chord].split()
        add(at, bass(frequency(notes[0]) / 2, beats * beat), .10)
        for i in range(int(np.ceil(beats / step))):
            add(at + i * step, bell(frequency(notes[(0, 1, 2, 1)[i % 4]]), .5 * beat), .085)
        at += beats

    for delay, share in [(.031, .22), (.047, .18), (.071, .14), (.113, .1)]:  # a small room
        out[int(RATE * delay):] += share * out[:-int(RATE * delay)]
    out[-RATE:] *= np.linspace(1, 0, RATE)
    return out * 10 ** ((LOUDNESS - loudness(out)) / 20), length * beat


def ffmpeg(wave, *arguments):
    return subprocess.run(['ffmpeg', '-hide_banner', '-y', '-f', 'f32le', '-ar', str(RATE), '-ac', '1', '-i', '-', *arguments],
                          input=wave.astype('<f4').tobytes(), check=True, stderr=subprocess.PIPE).stderr.decode()


def loudness(wave):
    return float(re.findall(r'I:\s+(\S+) LUFS', ffmpeg(wave, '-af', 'ebur128', '-f', 'null', '-'))[-1])


def write(name, *verses, rest=0):
    """Plays the verses one after the other, with so many seconds of rest after each."""
    out = np.zeros(int(RATE * (sum(seconds + rest for _, seconds in verses) + 4)))
    at = 0
    for wave, seconds in verses:
        out[int(at * RATE):][:len(wave)] += wave
        at += seconds + rest
    ffmpeg(out, '-b:a', '48k', '-map_metadata', '-1', '-id3v2_version', '0', Path(__file__).parent / f'{name}.mp3')


# Each song: melody, chords, the seconds of a beat, and how many beats lie between two notes of a broken chord.

# William Bradbury, 1862
jesus_loves_me = ("""
    G:1 E:1 E:1 D:1 E:1 G:1 G:2   A:1 A:1 C':1 A:1 A:1 G:1 G:2   G:1 E:1 E:1 D:1 E:1 G:1 G:2   A:1 A:1 G:1 C:1 E:1 D:1 C:2
    G:2 E:1 G:1 A:1 C':3   G:2 E:1 C:1 E:1 D:3   G:2 E:1 G:1 A:1 C':3   A:1 G:1 C:1 E:1 D:2 C:2""",
    "C:4 C:4 F:4 C:4 C:4 C:4 F:2 C:2 G7:2 C:2   C:4 F:4 C:4 G:4 C:4 F:4 F:1 C:3 G7:2 C:2", .5, .5)

# Ludwig van Beethoven, 1824
joyful_joyful = ("""
    E:1 E:1 F:1 G:1 G:1 F:1 E:1 D:1   C:1 C:1 D:1 E:1 E:1.5 D:.5 D:2   E:1 E:1 F:1 G:1 G:1 F:1 E:1 D:1   C:1 C:1 D:1 E:1 D:1.5 C:.5 C:2
    D:1 D:1 E:1 C:1 D:1 E:.5 F:.5 E:1 C:1   D:1 E:.5 F:.5 E:1 D:1 C:1 D:1 G,:2
    E:1 E:1 F:1 G:1 G:1 F:1 E:1 D:1   C:1 C:1 D:1 E:1 D:1.5 C:.5 C:2""",
    """C:4 G7:4 C:4 C:1.5 G:2.5   C:4 G7:4 C:4 G:1.5 C:2.5
    G:2 C:2 G:2 C:2 G:2 C:1 G:1 Am:1 G:3   C:4 G7:4 C:4 G:1.5 C:2.5""", .5, .5)

# "New Britain", 1829, the melody of "Amazing grace"
amazing_grace = ("""
    G:1 C':2 E':.5 C':.5 E':2 D':1   C':2 A:1 G:2 G:1   C':2 E':.5 C':.5 E':2 D':1   G':5 E':1
    G':1.5 E':.5 G':.5 E':.5 C':2 G:1   A:1.5 C':.5 C':.5 A:.5 G:2 G:1   C':2 E':.5 C':.5 E':2 D':1   C':5""",
    "C:7 F:3 C:9 G:5 C:7 F:3 C:8 G:1 C:5", .62, 1)

# Johannes Brahms, 1868
lullaby = ("""
    E:.5 E:.5 G:1.5 E:.5 E:1 G:2 E:.5 G:.5   C':1 B:1.5 A:.5 A:1 G:1 D:.5 E:.5   F:1.5 D:.5 D:.5 E:.5 F:2 D:.5 F:.5   B:.5 A:.5 G:1 B:1 C':2
    C:.5 C:.5 C':2 A:.5 F:.5 G:2 E:.5 C:.5   F:1 G:1 A:1 G:2   C:.5 C:.5 C':2 A:.5 F:.5 G:2 E:.5 C:.5   F:1 E:1 D:1 C:2""",
    "C:1 C:3 C:3 C:3 C:2 G:1 G:3 G7:3 G:3 C:3 F:3 C:3 G7:3 C:3 F:3 C:3 G7:3 C:2", .66, 1)

# Conrad Kocher, 1838, the melody of "For the beauty of the earth"
beauty_of_the_earth = ("""
    C':1 B:.5 C':.5 D':1 C':1 F':1 F':1 E':2   A:1 B:1 C':1 A:1 G:1 G:1 G:2
    C':1 B:.5 C':.5 D':1 C':1 F':1 F':1 E':2   A:1 B:1 C':1 A:1 G:1 G:1 G:2
    E':1 D':.5 C':.5 E':1 G':1 F':1 F':1 E':2   A:1 B:1 C':1 F':1 E':1 D':1 C':2""",
    """C:2 G:1 C:1 F:2 C:2 F:1 G:1 C:1 F:1 C:1 G:1 C:2   C:2 G:1 C:1 F:2 C:2 F:1 G:1 C:1 F:1 C:1 G:1 C:2
    C:4 F:2 C:2 F:1 G:1 C:1 F:1 C:1 G:1 C:2""", .6, .5)

# Franz Xaver Gruber, 1818
silent_night = ("""
    G:3 A:1 G:2 E:6   G:3 A:1 G:2 E:6   D':4 D':2 B:6   C':4 C':2 G:6
    A:4 A:2 C':3 B:1 A:2   G:3 A:1 G:2 E:6   A:4 A:2 C':3 B:1 A:2   G:3 A:1 G:2 E:6
    D':4 D':2 F':3 D':1 B:2   C':6 E':6   C':2 G:2 E:2 G:3 F:1 D:2   C:12""",
    "C:12 C:12 G:12 C:12   F:12 C:12 F:12 C:12   G:12 C:12 C:6 G7:6 C:12", .27, 1)

# Lowell Mason, 1839
joy_to_the_world = ("""
    C':1 B:.75 A:.25 G:1.5 F:.5 E:1 D:1 C:1.5 G:.5   A:1.5 A:.5 B:1.5 B:.5 C':1.5 C':.5
    C':.5 B:.5 A:.5 G:.5 G:.75 F:.25 E:.5 C':.5   C':.5 B:.5 A:.5 G:.5 G:.75 F:.25 E:.5 E:.5
    E:.5 E:.5 E:.5 E:.25 F:.25 G:1.5 F:.25 E:.25   D:.5 D:.5 D:.5 D:.25 E:.25 F:1.5 E:.25 D:.25
    C:.5 C':1 A:.5 G:.75 F:.25 E:.5 F:.5   E:1 D:1 C:2""",
    "C:2 C:2 C:1 G7:1 C:2   F:2 G:2 C:2   C:2 C:2 C:2 C:2   C:2 C:2 G:2 G:2   C:2 C:2 C:1 G7:1 C:2", .62, .5)

# The default music plays for hours: it is long, always another instrument leads, and none of its other songs is for sale.
write('jesus-loves-me',
      verse(jesus_loves_me), verse(amazing_grace, flute, octave=0), verse(joyful_joyful, marimba), verse(jesus_loves_me, flute, octave=0, glitter=True),
      verse(lullaby), verse(beauty_of_the_earth, marimba, octave=0), verse(jesus_loves_me, marimba, octave=0), verse(amazing_grace, glitter=True, octave=0),
      verse(joyful_joyful, flute), verse(lullaby, flute, octave=0, glitter=True), rest=7)
write('silent-night', verse(silent_night))
write('joy-to-the-world', verse(joy_to_the_world), verse(joy_to_the_world, glitter=True))
write('../sampler/song', verse(beauty_of_the_earth, flute))
