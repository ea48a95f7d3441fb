#!/usr/bin/env python3
"""Speaks all that the lessons want spoken and that has no recording yet, and deletes recordings that nothing wants.

    assets/lessons/speak.py [--again] [FOLDER ...]
    assets/lessons/speak.py --wave FILE TEXT
    assets/lessons/speak.py --level FILE RESULT

It speaks English only. For other languages it lists the files that are missing: record them yourself, or the texts stay silent.
Without folders: all lessons. --again speaks anew what is there, after a change of pronunciation.txt.
All recordings are made equally loud. One that is not is spoken anew, and the tool fails when it still is not.
For scripts that mix their own sounds, --wave writes one text as an unprocessed wave file, and --level makes a sound as loud as
the recordings; the result's name tells its format.
Needs Debian's festival, festvox-us-slt-hts, sox and ffmpeg. docs/content.md tells how a lesson asks for voices.
"""
import concurrent.futures, difflib, json, os, pathlib, re, shutil, subprocess, sys, tempfile, wave

here = pathlib.Path(__file__).resolve().parent
root = here.parent.parent

# Played so much faster, the one voice sounds younger. It is spoken that much slower first.
VOICES = {"narrator": 1.0, "boy": 1.07, "girl": 1.17}
VOICE = "voice_cmu_us_slt_arctic_hts"
PACE, RATE = 0.88, 32000
LEAD, BETWEEN_SENTENCES = 0.1, 0.4  # seconds
BEFORE_WORD, AFTER_WORD = 0.06, 0.12  # seconds that are kept around the words of a sentence
LOUDNESS, TOLERANCE = -18, 1  # LUFS of every recording, and by how much a finished one may differ
HIGHEST_PEAK = 0.8


def need(*tools):
    """Ends with what to do when one of the programs isn't there."""
    missing = [tool for tool in tools if not shutil.which(tool)]
    if not missing and "festival" in tools and subprocess.run(["festival", "-b", f"({VOICE})"], capture_output=True).returncode:
        missing = ["the voice festvox-us-slt-hts"]
    if missing:
        sys.exit(f"Nothing was spoken, since {' and '.join(missing)} can't be found on this computer.\n"
                 "On Debian and Ubuntu, install all that is needed with: sudo apt install festival festvox-us-slt-hts sox ffmpeg")


def check_folders(names):
    """Ends when there is no lesson in a folder of this name."""
    known = sorted({file.parent.name for file in here.rglob("*.json") if re.fullmatch(r"[a-z]{2}-[a-z]{2}", file.stem)} - {"alphabet"})
    for name in names:
        if name not in known:
            meant = difflib.get_close_matches(name, known, 1)
            sys.exit(f'Nothing was spoken: there is no lesson "{name}" in assets/lessons. '
                     + (f'Do you mean "{meant[0]}"?' if meant else f"There are {', '.join(known)}."))


def wanted_recordings():
    built = subprocess.run(["dotnet", "build", root / "src/Game", "-c", "Release", "--nologo", "-v", "quiet", "-p:PackLessons=false"],
                           stdout=subprocess.PIPE)
    if built.returncode:
        sys.exit(built.stdout.decode())
    listed = subprocess.run(["dotnet", root / "src/Game/bin/Release/net10.0/Quendrix.dll", "--voices", here.parent], stdout=subprocess.PIPE)
    if listed.returncode:
        sys.exit(listed.stdout.decode())
    return {order["file"]: order for order in json.loads(listed.stdout)}


def voice_commands():
    """Festival's commands that choose the voice and teach it the lines of pronunciation.txt."""
    yield f"({VOICE})"
    for line in (here / "pronunciation.txt").read_text().splitlines():
        if line.strip() and not line.startswith("#"):
            word, sounds = line.split(maxsplit=1)
            syllables = " ".join(f"(({s.replace('*', '')}) {int('*' in s)})" for s in sounds.split("-"))
            yield f"""(lex.add.entry '("{word}" nil ({syllables})))"""


def sentences(text):
    """Each as a list of (word as it is written, word as Festival gets it)."""
    result = [[]]
    for token in re.sub(r"\s*[—–]\s*|\s+-\s+", ", ", text).split():
        word = re.sub(r"^[\W_]+|[\W_]+$", "", token)
        if not word:
            continue
        mark = re.search(r"[.!?,;:…]|$", token[token.index(word) + len(word):]).group().replace("…", ",")
        plain = re.sub(r"[^\w'.,:-]", "", word.replace("’", "'"))
        result[-1].append((word, (plain.capitalize() if plain.isupper() else plain) + mark))
        if mark and mark in ".!?":
            result.append([])
    return [sentence for sentence in result if sentence]


def synthesise(all_sentences, speed, folder):
    """Writes a wave for each sentence, and gives the times of their words."""
    script = [*voice_commands(), f"""(set! hts_engine_params (append hts_engine_params '(("-r" {PACE / speed}))))""", """
        (define (speak utterance file) (let ((token nil))
          (utt.save.wave (utt.synth utterance) file 'riff)
          (set! token (utt.relation.first utterance 'Token))
          (while token
            (mapcar (lambda (w) (format t "%s %s " (item.feat w "word_start") (item.feat w "word_end"))) (item.daughters token))
            (format t ";")
            (set! token (item.next token)))
          (format t "\\n")))"""]
    script += [f'(speak (Utterance Text "{" ".join(said for _, said in s)}") "{folder}/{i}.wav")' for i, s in enumerate(all_sentences)]
    (folder / "script").write_text("\n".join(script))
    lines = subprocess.run(["festival", "-b", folder / "script"], check=True, stdout=subprocess.PIPE, text=True).stdout.splitlines()
    for sentence, line in zip(all_sentences, lines, strict=True):
        tokens = [[float(n) for n in token.split() if float(n) > 0] for token in line.split(";")[:-1]]
        yield [(word, min(times), max(times)) for (word, _), times in zip(sentence, tokens, strict=True) if times]


def loudness(file):
    """In LUFS, as ffmpeg measures it."""
    report = subprocess.run(["ffmpeg", "-nostdin", "-hide_banner", "-i", file, "-af", "ebur128", "-f", "null", "-"],
                            check=True, stderr=subprocess.PIPE, text=True).stderr
    return float(re.findall(r"I:\s+(\S+) LUFS", report)[-1])


def is_level(file):
    return abs(loudness(file) - LOUDNESS) <= TOLERANCE


def level(file, result):
    """Writes a sound as loud as all recordings. Single peaks are held down, which costs loudness: hence the rounds."""
    form = {".mp3": ["-b:a", "32k", "-ar", "22050", "-id3v2_version", "0"], ".ogg": ["-c:a", "libvorbis", "-q:a", "2"]}
    gain = LOUDNESS - loudness(file)
    for _ in range(6):
        subprocess.run(["ffmpeg", "-nostdin", "-v", "error", "-y", "-i", file, "-af", f"volume={gain:.2f}dB,alimiter=limit={HIGHEST_PEAK}:level=0:latency=1",
                        *form.get(pathlib.Path(result).suffix, []), "-map_metadata", "-1", "-bitexact", result], check=True)
        missing = LOUDNESS - loudness(result)
        if abs(missing) < 0.2:
            break
        gain += missing


def speak(order):
    file, speed = pathlib.Path(order["file"]), VOICES[order["voice"]]
    passages = [sentences(passage["text"]) for passage in order["passages"]]
    silence = lambda seconds: bytes(2 * round(seconds * speed * RATE))
    with tempfile.TemporaryDirectory() as name:
        folder, sound, times = pathlib.Path(name), bytearray(silence(LEAD)), []
        spoken = enumerate(synthesise([s for passage in passages for s in passage], speed, folder))
        for passage, given in zip(passages, order["passages"]):
            times.append([])
            for n in range(len(passage)):
                i, words = next(spoken)
                sound += silence(BETWEEN_SENTENCES if n else 0)
                start, end, now = max(0, words[0][1] - BEFORE_WORD), words[-1][2] + AFTER_WORD, len(sound) / 2 / RATE
                with wave.open(str(folder / f"{i}.wav")) as sentence:
                    sound += sentence.readframes(round(end * RATE))[2 * round(start * RATE):]
                times[-1] += [[word, *(round((now + t - start) / speed, 2) for t in span)] for word, *span in words]
            sound += silence(given["pause"])
        subprocess.run(["sox", "-R", "-t", "s16", "-r", str(RATE), "-c", "1", "-", folder / "all.wav", "gain", "-6", "speed", str(speed),
                        "rate", "22050", "highpass", "80", "norm", "-2"], input=sound, check=True)
        file.parent.mkdir(exist_ok=True)
        level(folder / "all.wav", file)
    if order["times"]:
        file.with_suffix(".json").write_text("[\n" + ",\n".join(json.dumps(words, ensure_ascii=False) for words in times) + "\n]\n")
    print(f"{file.relative_to(here)}: {len(sound) / 2 / RATE / speed:.1f} s", flush=True)


def write_wave(file, text):
    subprocess.run(["text2wave", "-F", str(RATE), "-eval", f"(begin {' '.join(voice_commands())})", "-o", file], input=text.encode(), check=True)


def fail_unless_level(files, pool):
    wrong = [file for file, is_right in zip(files, pool.map(is_level, files)) if not is_right]
    if wrong:
        sys.exit(f"More than {TOLERANCE} LU away from {LOUDNESS} LUFS: " + ", ".join(map(str, wrong)))


def main(arguments):
    if arguments[:1] == ["--wave"]:
        need("festival")
        return write_wave(*arguments[1:])
    need("ffmpeg")
    pool = concurrent.futures.ThreadPoolExecutor(max(1, os.cpu_count() // 2))
    if arguments[:1] == ["--level"]:
        level(*arguments[1:])
        return fail_unless_level(arguments[2:], pool)
    names = [pathlib.Path(name).name for name in arguments if name != "--again"]
    check_folders(names)
    is_meant = lambda file: not names or file.parent.parent.name in names
    wanted = wanted_recordings()
    files = [file for file in map(pathlib.Path, wanted) if is_meant(file)]
    # Only texts in other languages name theirs.
    recorded = [file for file in files if "language" in wanted[str(file)]]
    for file in recorded:
        if not file.exists():
            order = wanted[str(file)]
            print(f"{order['language']}, to be recorded: {file.relative_to(here)}: {' '.join(p['text'] for p in order['passages'])}")
    spoken = [file for file in files if file not in recorded]
    is_there = lambda file: file.exists() and (not wanted[str(file)]["times"] or file.with_suffix(".json").exists()) and is_level(file)
    missing = spoken if "--again" in arguments else [file for file, there in zip(spoken, pool.map(is_there, spoken)) if not there]
    if missing:
        need("festival", "sox")
    for file in here.rglob("voice/*"):
        if is_meant(file) and str(file.with_suffix(".mp3")) not in wanted:
            file.unlink()
    list(pool.map(speak, (wanted[str(file)] for file in missing)))
    fail_unless_level([*missing, *(file for file in recorded if file.exists())], pool)
    print(f"Spoken: {len(missing)}" if missing else "There was nothing left to speak.")


main(sys.argv[1:])
