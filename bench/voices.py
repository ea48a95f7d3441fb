#!/usr/bin/python3
"""Records what the game plays while it solves a lesson by itself, or the level "Follow the star", and looks for every spoken text in it.
Prints how loud each was (LUFS), how far above the music of that moment (dB), how far above the loudest effect beside it, and its file.
All should be within 2 LU of each other, and 15 dB or more above music and effects; else it fails.

    bench/voices.py noahs-ark            needs the Release build, xvfb, ffmpeg and Debian's python3-numpy
    bench/voices.py follow_the_star
"""
import json, os, pathlib, re, subprocess, sys, tempfile
import numpy as np

RATE, TAPS = 8000, 8
LARGEST_SPREAD, LEAST_ABOVE = 2, 15
SURE, SURE_OF_EFFECT, SURE_OF_MUSIC = 0.75, 0.5, 0.15  # of a perfect match; steps and jumps are louder than the music
SILENCE = 0.001  # the music has rests
root = pathlib.Path(__file__).resolve().parent.parent
lessons = root / "assets" / "lessons"


def record(name, raw):
    """Gives the recordings, the music and the effects that may be heard."""
    level = lessons / "levels" / name / "sounds"
    with tempfile.TemporaryDirectory() as folder:
        play = pathlib.Path(folder) / "record.play"
        if level.exists():
            program, scene = "tests/Scenes/bin/Release/net10.0/Scenes", ["miniworldrun"]
            play.write_text('until "You found him!" 400\nwait 3\nquit\n')
            voices, music = [*level.glob("say_*")], [file for file in level.iterdir() if seconds(file) > 20]
            effects = {*level.iterdir()}.difference(voices, music)
        else:
            program, scene = "src/Game/bin/Release/net10.0/Quendrix", []
            number = next(lesson["number"] for lesson in json.loads((lessons / "catalogue.json").read_text())["lessons"] if lesson["folder"] == name)
            # The automatic test skips to the end of a story, so its beginning is played first.
            tasks = json.loads((lessons / name / "en-gb.json").read_text())["tasks"]
            stories = [f'link "#///{number}/{task["id"]}"\nwait 15\n' for task in tasks if task["type"] == "animated_story"]
            # With the extra games still to play, the last page invites to one of them beside its fanfare. The arrow leads there from the
            # last counted game, page by page.
            counted = [task for task in tasks if "level-0" in task["tags"]]
            ids, last = ",".join(str(task["id"]) for task in counted), counted[-1]
            arrow = "wait 4\ntap 480 45\n" * len(last["data"].get("images", [0]))
            last_page = f'autotest --lesson {number} --level 0 --task {ids}\nlink "#///{number}/{last["id"]}"\n{arrow}wait 15\n'
            play.write_text(f'wait 8\n{"".join(stories)}{last_page}link "#///{number}"\nwait 5\nautotest --lesson {number}\n')
            voices, music = [*(lessons / name).glob("voice/*.mp3"), *lessons.glob("encouragements/voice/*.mp3")], lessons.glob("music/*.mp3")
            effects = (root / "assets" / "sounds").glob("*.ogg")
        subprocess.run(["xvfb-run", "-a", "-s", "-screen 0 1280x1024x24", root / program, *scene, "--data", f"{folder}/data", "--play", play],
                       env=os.environ | {"SDL_AUDIO_DRIVER": "disk", "SDL_AUDIO_DISK_OUTPUT_FILE": str(raw)}, stdout=sys.stderr,
                       stderr=subprocess.DEVNULL, timeout=1500)
    return sorted(voices), sorted(music), sorted(effects)


def ffmpeg(*arguments):
    return subprocess.run(["ffmpeg", "-nostdin", "-hide_banner", *arguments], check=True, capture_output=True)


def seconds(file):
    return len(read(file)) / RATE


def read(file, *form):
    # With floating point numbers ffmpeg would make the sum of both sides louder than one.
    return np.frombuffer(ffmpeg(*form, "-i", file, "-ac", "1", "-ar", str(RATE), "-f", "s16le", "-").stdout, "<i2") / 32768


def loudness(file, start=0, length=1e4):
    """Of a part of the file, played on both sides."""
    report = ffmpeg("-ss", str(start), "-t", str(length), "-i", file, "-af", "ebur128=dualmono=1", "-f", "null", "-").stderr.decode()
    return float(re.findall(r"I:\s+(\S+) LUFS", report)[-1])


def loudest(file):
    """The loudest 0.4 seconds, also of a shorter file."""
    report = ffmpeg("-i", file, "-af", "apad=pad_dur=1,ebur128=dualmono=1", "-f", "null", "-").stderr.decode()
    return max(map(float, re.findall(r"M:\s*(-?[\d.]+)", report)))


def find(part, whole):
    """Where the part fits best, and how well: 1 is perfect."""
    size = 1 << (len(whole) + len(part) - 1).bit_length()
    products = np.fft.irfft(np.fft.rfft(whole, size) * np.conj(np.fft.rfft(part, size)), size)[:len(whole) - len(part) + 1]
    energy = np.concatenate([[0], np.cumsum(whole ** 2)])
    energy = energy[len(part):] - energy[:-len(part)]
    fit = products / np.sqrt(np.maximum(energy, 1e-6 * len(part)) * np.sum(part ** 2))
    return int(np.argmax(fit)), float(np.max(fit))


def shares(heard, *sounds):
    """How strong each of the sounds is in what was heard. Each is (samples, place), and may be filtered and late by a few samples."""
    columns = [[samples[place + shift:][:len(heard)] for shift in range(-TAPS, TAPS + 1)] for samples, place in sounds]
    weights = np.linalg.lstsq(np.array(sum(columns, [])).T, heard, rcond=None)[0].reshape(len(sounds), -1)
    return [float(np.std(np.dot(w, c)) / np.std(c[TAPS])) for w, c in zip(weights, columns)]


def is_cut_off(voice, heard):
    """True when a voice ended too early: the automatic test goes on while somebody still speaks."""
    end = np.flatnonzero(np.abs(voice) > 0.1)[-1]
    last = slice(max(0, end - RATE // 5), end)
    return np.dot(heard[last], voice[last]) < 0.25 * np.dot(voice[last], voice[last])


def measure(voice, heard, tracks):
    """Where the voice was heard, how well it fits, its loudness and how far it is above the music; None when it was not heard whole."""
    samples = read(voice)
    opening = samples[:3 * RATE]
    at, fit = find(opening, heard)
    if fit < SURE or is_cut_off(opening, heard[at:]):
        return None
    # The music before the voice tells which part of which track plays.
    before = heard[max(0, at - 6 * RATE):at]
    # It takes a moment until the music is softer.
    skipped = min(RATE // 3, len(opening) // 4)
    said = heard[at + skipped:at + len(opening) - TAPS]
    padded = np.pad(samples, 2 * TAPS)
    place, match, file, track = max(((*find(before, track), file, track) for file, track in tracks.items()), key=lambda found: found[1])
    place = (place + len(before) + skipped) % int(seconds(file) * RATE)
    if match < SURE_OF_MUSIC or np.std(track[place:][:len(said)]) < SILENCE:
        share, = shares(said, (padded, 2 * TAPS + skipped))
        return at, fit, loudness(voice) + 20 * np.log10(share), None
    share, music = shares(said, (padded, 2 * TAPS + skipped), (track, place))
    loud = loudness(voice) + 20 * np.log10(share)
    length = max(1, len(said) / RATE)
    return at, fit, loud, loud - loudness(file, min(place / RATE, seconds(file) - length), length) - 20 * np.log10(music)


def above_effects(voice, at, heard, effects):
    """How far the voice was above the loudest effect beside it; None when there was none."""
    samples = read(voice)
    said = heard[at:at + len(samples) - TAPS]
    padded = np.pad(samples, 2 * TAPS)
    columns = np.array([padded[2 * TAPS + shift:][:len(said)] for shift in range(-TAPS, TAPS + 1)]).T
    rest = said - columns @ np.linalg.lstsq(columns, said, rcond=None)[0]
    least = None
    for file, effect in effects.items():
        if len(effect) >= len(rest):
            continue
        place, fit = find(effect, rest)
        if fit < SURE_OF_EFFECT:
            continue
        share, = shares(rest[place:][:len(effect) - TAPS], (np.pad(effect, 2 * TAPS), 2 * TAPS))
        above = loudest(voice) - loudest(file) - 20 * np.log10(share)
        least = min(least or above, above)
    return least


def without_doubles(found):
    """One recording may begin with the words of another. At each place only the one that fits best was heard."""
    kept = []
    for voice, (at, fit, loud, above) in sorted(found.items(), key=lambda item: -item[1][1]):
        if all(abs(at - other) > RATE / 4 for other, *_ in kept):
            kept.append((at, voice, loud, above))
    return sorted(kept)


def main(name):
    with tempfile.TemporaryDirectory() as folder:
        raw = pathlib.Path(folder) / "heard.raw"
        voices, music, effects = record(name, raw)
        heard = read(raw, "-f", "f32le", "-ar", "44100", "-ac", "2")
    # Tracks begin again at their end.
    tracks = {file: np.concatenate([track, track[:12 * RATE]]) for file in music for track in [read(file)]}
    found = without_doubles({voice: result for voice in voices if (result := measure(voice, heard, tracks))})
    effects = {file: read(file) for file in effects}
    aboves, louds = [], [loud for _, _, loud, _ in found]
    for at, voice, loud, *above in found:
        above.append(above_effects(voice, at, heard, effects))
        aboves += [decibels for decibels in above if decibels is not None]
        print(f"{loud:6.1f}", *["      --" if decibels is None else f"{decibels:5.1f} dB" for decibels in above], voice.stem, sep="  ")
    if not found:
        sys.exit("no voice was heard")
    spread, least = max(louds) - min(louds), min(aboves, default=np.inf)
    print(f"{len(found)} of {len(voices)} voices heard: {spread:.1f} LU between the softest and the loudest, {least:.1f} dB or more above music and effects")
    # A numpy truth value would count as a message, and so as a failure.
    sys.exit(bool(spread > LARGEST_SPREAD or least < LEAST_ABOVE))


main(*sys.argv[1:])
