#!/usr/bin/env python3
"""Our own arrangements of free melodies for a music box, with broken chords and a soft bass.
Needs numpy and ffmpeg; writes the MP3 files beside it."""
import subprocess
from pathlib import Path
import numpy as np

RATE = 32000
NOTES = dict(C=0, D=2, E=4, F=5, G=7, A=9, B=11)
CHORDS = {'C': "C E G", 'F': "F A C'", 'G': "G B D'", 'G7': "F G B"}


def frequency(note):
    """C is the middle one, C' the next above."""
    return 440 * 2 ** ((NOTES[note[0]] - 9) / 12 + note.count("'"))


def bell(pitch, beats, loudness):
    t = np.arange(int(RATE * (beats + 1.6))) / RATE
    wave = sum(a * np.sin(2 * np.pi * pitch * m * t) * np.exp(-k * t) for m, a, k in [(1, 1, 2.4), (2, .35, 3.6), (3, .12, 5.5), (4.16, .05, 9)])
    return loudness * wave * np.minimum(1, t / .004) * np.clip((beats + 1.6 - t) / .5, 0, 1)


def bass(pitch, beats, loudness):
    t = np.arange(int(RATE * (beats + .3))) / RATE
    wave = np.sin(2 * np.pi * pitch * t) + .25 * np.sin(4 * np.pi * pitch * t)
    return loudness * wave * np.minimum(1, t / .05) * np.clip((beats + .3 - t) / .3, 0, 1)


def parts(text):
    return [(name, float(beats)) for name, beats in (part.split(':') for part in text.split())]


def play(name, melody, chords, beat, step, times=1):
    """A beat in seconds; a broken chord has a note every so many beats."""
    melody, chords = parts(melody), parts(chords)
    length = sum(beats for _, beats in melody)
    assert length == sum(beats for _, beats in chords), name
    out = np.zeros(int(RATE * (length * times * beat + 4)))

    def add(at, wave):
        start = int(at * beat * RATE)
        out[start:start + len(wave)] += wave[:max(0, len(out) - start)]

    for verse in range(times):
        at = verse * length
        for note, beats in melody:
            add(at, bell(frequency(note) * 2, beats * beat, .34))
            if verse % 2 and beats >= 1:
                add(at, bell(frequency(note) * 4, beats * beat, .07))
            at += beats
        at = verse * length
        for chord, beats in chords:
            notes = CHORDS[chord].split()
            add(at, bass(frequency(notes[0]) / 2, beats * beat, .10))
            for i in range(int(np.ceil(beats / step))):
                add(at + i * step, bell(frequency(notes[(0, 1, 2, 1)[i % 4]]), .5 * beat, .085))
            at += beats

    for delay, share in [(.031, .22), (.047, .18), (.071, .14), (.113, .1)]:  # a small room
        out[int(RATE * delay):] += share * out[:-int(RATE * delay)]
    out *= .8 / np.abs(out).max()
    out[-RATE:] *= np.linspace(1, 0, RATE)
    subprocess.run(['ffmpeg', '-v', 'error', '-y', '-f', 's16le', '-ar', str(RATE), '-ac', '1', '-i', '-', '-b:a', '56k', '-map_metadata', '-1',
                    '-id3v2_version', '0', Path(__file__).with_name(name + '.mp3')], input=(out * 32767).astype('<i2').tobytes(), check=True)


# William Bradbury, 1862
play('jesus-loves-me', """
    G:1 E:1 E:1 D:1 E:1 G:1 G:2   A:1 A:1 C':1 A:1 A:1 G:1 G:2   G:1 E:1 E:1 D:1 E:1 G:1 G:2   A:1 A:1 G:1 C:1 E:1 D:1 C:2
    G:2 E:1 G:1 A:1 C':3   G:2 E:1 C:1 E:1 D:3   G:2 E:1 G:1 A:1 C':3   A:1 G:1 C:1 E:1 D:2 C:2""",
     "C:4 C:4 F:4 C:4 C:4 C:4 F:2 C:2 G7:2 C:2   C:4 F:4 C:4 G:4 C:4 F:4 F:1 C:3 G7:2 C:2", .5, .5, times=2)

# Franz Xaver Gruber, 1818
play('silent-night', """
    G:3 A:1 G:2 E:6   G:3 A:1 G:2 E:6   D':4 D':2 B:6   C':4 C':2 G:6
    A:4 A:2 C':3 B:1 A:2   G:3 A:1 G:2 E:6   A:4 A:2 C':3 B:1 A:2   G:3 A:1 G:2 E:6
    D':4 D':2 F':3 D':1 B:2   C':6 E':6   C':2 G:2 E:2 G:3 F:1 D:2   C:12""",
     "C:12 C:12 G:12 C:12   F:12 C:12 F:12 C:12   G:12 C:12 C:6 G7:6 C:12", .27, 1)

# Lowell Mason, 1839
play('joy-to-the-world', """
    C':1 B:.75 A:.25 G:1.5 F:.5 E:1 D:1 C:1.5 G:.5   A:1.5 A:.5 B:1.5 B:.5 C':1.5 C':.5
    C':.5 B:.5 A:.5 G:.5 G:.75 F:.25 E:.5 C':.5   C':.5 B:.5 A:.5 G:.5 G:.75 F:.25 E:.5 E:.5
    E:.5 E:.5 E:.5 E:.25 F:.25 G:1.5 F:.25 E:.25   D:.5 D:.5 D:.5 D:.25 E:.25 F:1.5 E:.25 D:.25
    C:.5 C':1 A:.5 G:.75 F:.25 E:.5 F:.5   E:1 D:1 C:2""",
     "C:2 C:2 C:1 G7:1 C:2   F:2 G:2 C:2   C:2 C:2 C:2 C:2   C:2 C:2 G:2 G:2   C:2 C:2 C:1 G7:1 C:2", .62, .5, times=2)
