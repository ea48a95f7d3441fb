#!/usr/bin/env python3
"""Speaks all that the lessons want spoken and that has no recording yet, and deletes what it spoke for texts that are gone.

    assets/lessons/speak.py [--again] [FOLDER ...]
    assets/lessons/speak.py --level FILE [RESULT]
    assets/lessons/speak.py --wave FILE TEXT

It speaks English only. For other languages it lists the files that are missing: record them yourself, or the texts stay silent.
Without folders: all lessons. --again speaks anew what is there, after a change of pronunciation.txt.
Recordings of people stay as they are: it replaces and deletes only files that spoken.txt lists with their hashes.
All recordings are equally loud. What the tool spoke otherwise is spoken anew; --level does it for any other sound, in place or
as RESULT, whose name tells the format. For scripts that mix their own sounds, --wave writes one text as an unprocessed wave file.
Needs Debian's festival, festvox-us-slt-hts, sox and ffmpeg. docs/content.md tells how a lesson asks for voices.
"""
import concurrent.futures, difflib, functools, hashlib, json, os, pathlib, re, shutil, subprocess, sys, tempfile, threading, wave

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
SOUNDS = """aa ae ah ao aw ax axr ay b ch d dh dx eh el em en er ey f g hh hv ih iy jh k l m n nx ng ow oy p r s sh t th uh uw v w y z
    zh""".split()


class SpokenFiles:
    """The files that this tool spoke, by name and hash. A copy in another lesson counts, too; any other file is a person's."""

    def __init__(self, path):
        self.path, self.lock = path, threading.Lock()
        # Passes over the marks that git leaves where two authors' lists meet.
        self.known = set(re.findall(r"^([0-9a-f]{16}) (\S+)$", path.read_text(), re.MULTILINE)) if path.exists() else set()

    @staticmethod
    def entry(file, content):
        return hashlib.sha256(content).hexdigest()[:16], file.name

    def has(self, file):
        return self.entry(file, file.read_bytes()) in self.known

    def write(self, file, content):
        """Listed first: if the tool is stopped in between, the file is not taken for a person's."""
        if file.exists() and not self.has(file):
            return print(f"Somebody changed {file.relative_to(here)}: it stays as it is", flush=True)
        with self.lock:
            self.known.add(self.entry(file, content))
            self.save()
        file.parent.mkdir(exist_ok=True)
        part = file.with_name(f".{file.name}")
        part.write_bytes(content)
        part.replace(file)

    def save(self):
        self.path.write_text("".join(f"{hash} {name}\n" for hash, name in sorted(self.known, key=lambda entry: entry[::-1])))

    def forget_missing(self):
        self.known &= {self.entry(file, file.read_bytes()) for file in recordings()}
        self.save()


def recordings():
    return sorted(file for file in here.rglob("voice/*") if file.is_file() and not file.name.startswith("."))


def need(*tools, tell=sys.exit):
    """Ends with what to do when one of the programs isn't there, or only tells it."""
    missing = [tool for tool in tools if not shutil.which(tool)]
    if not missing and "festival" in tools and subprocess.run(["festival", "-b", f"({VOICE})"], capture_output=True).returncode:
        missing = ["the voice festvox-us-slt-hts"]
    if missing:
        tell(f"Nothing can be spoken, since {' and '.join(missing)} can't be found on this computer.\n"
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


@functools.cache
def voice_commands():
    """Festival's commands that choose the voice and teach it the lines of pronunciation.txt."""
    commands, file = [f"({VOICE})"], here / "pronunciation.txt"
    for number, line in enumerate(file.read_text(encoding="utf-8").splitlines(), 1):
        if not line.strip() or line.startswith("#"):
            continue
        word, *sounds = line.split(maxsplit=1)
        syllables = [syllable.replace("*", " ").split() for syllable in "".join(sounds).split("-")]
        if unknown := [sound for syllable in syllables for sound in syllable if sound not in SOUNDS]:
            sys.exit(f'{file}({number}): there is no sound "{unknown[0]}". The sounds are {" ".join(SOUNDS)}')
        if not all(syllables):
            sys.exit(f'{file}({number}): "{word}" needs its sounds, as in: moses   *m ow - z ax s')
        stressed = " ".join(f"(({' '.join(s)}) {int('*' in written)})" for s, written in zip(syllables, sounds[0].split("-")))
        commands.append(f"""(lex.add.entry '("{word}" nil ({stressed})))""")
    return commands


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


def speak(order, own):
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
        level(folder / "all.wav", folder / "all.mp3")
        if order["times"]:
            lines = ",\n".join(json.dumps(words, ensure_ascii=False) for words in times)
            own.write(file.with_suffix(".json"), f"[\n{lines}\n]\n".encode())
        own.write(file, (folder / "all.mp3").read_bytes())
    print(f"{file.relative_to(here)}: {len(sound) / 2 / RATE / speed:.1f} s", flush=True)


def write_wave(file, text):
    subprocess.run(["text2wave", "-F", str(RATE), "-eval", f"(begin {' '.join(voice_commands())})", "-o", file], input=text.encode(), check=True)


def not_level(files, pool):
    return [file for file, is_right in zip(files, pool.map(is_level, files)) if not is_right]


def level_one(file, result=None):
    """Over itself when there is no other result."""
    file, result = pathlib.Path(file), pathlib.Path(result or file)
    if not file.exists():
        sys.exit(f'There is no file "{file}"')
    with tempfile.TemporaryDirectory() as folder:
        done = pathlib.Path(folder, "done" + result.suffix)
        level(file, done)
        shutil.copyfile(done, result)
    if not is_level(result):
        sys.exit(f"More than {TOLERANCE} LU away from {LOUDNESS} LUFS: {result}")


def name_files(files):
    return "\n".join(f"  {file.relative_to(here)}" for file in files)


def main(arguments):
    if arguments[:1] == ["--wave"] and len(arguments) == 3:
        need("festival")
        return write_wave(*arguments[1:])
    if arguments[:1] == ["--level"] and len(arguments) in (2, 3):
        need("ffmpeg")
        return level_one(*arguments[1:])
    names = [pathlib.Path(name).name for name in arguments if name != "--again"]
    if any(name.startswith("-") for name in names):
        sys.exit(__doc__)
    # Before the long build. Looking for texts to record takes only ffmpeg.
    need("festival", "sox", "ffmpeg", tell=print if shutil.which("ffmpeg") else sys.exit)
    pool = concurrent.futures.ThreadPoolExecutor(max(1, os.cpu_count() // 2))
    check_folders(names)
    voice_commands()  # Tells mistakes in pronunciation.txt before anything is changed.
    is_meant = lambda file: not names or file.parent.parent.name in names
    wanted, own = wanted_recordings(), SpokenFiles(here / "spoken.txt")
    files = [file for file in map(pathlib.Path, wanted) if is_meant(file)]
    # Only texts in other languages name theirs.
    for file in files:
        if "language" in wanted[str(file)] and not file.exists():
            order = wanted[str(file)]
            print(f"{order['language']}, to be recorded: {file.relative_to(here)}: {' '.join(p['text'] for p in order['passages'])}")
    people = [file for file in files if file.exists() and not own.has(file)]
    english = [file for file in files if "language" not in wanted[str(file)] and file not in people]
    is_there = lambda file: file.exists() and (not wanted[str(file)]["times"] or file.with_suffix(".json").exists()) and is_level(file)
    missing = english if "--again" in arguments else [file for file, there in zip(english, pool.map(is_there, english)) if not there]
    if missing:
        need("festival", "sox")
    unwanted = [file for file in recordings() if is_meant(file) and str(file.with_suffix(".mp3")) not in wanted]
    kept = [file for file in unwanted if not own.has(file)]
    for file in set(unwanted) - set(kept):
        file.unlink()
    list(pool.map(lambda file: speak(wanted[str(file)], own), missing))
    own.forget_missing()
    print(f"Spoken: {len(missing)}" if missing else "There was nothing left to speak.")
    if kept:
        print(f"No text wants these recordings of people any more. They stay until you rename or delete them:\n{name_files(kept)}")
    if unheard := [file for file in recordings() if is_meant(file) and file.suffix not in (".mp3", ".json") and file not in unwanted]:
        print(f"The game plays only MP3. Save these again, with the ending .mp3 in small letters:\n{name_files(unheard)}")
    if wrong := not_level(people, pool):
        sys.exit(f"These recordings of people are not as loud as the rest. Run speak.py --level with each of them:\n{name_files(wrong)}")
    if wrong := not_level(missing, pool):
        sys.exit(f"More than {TOLERANCE} LU away from {LOUDNESS} LUFS:\n{name_files(wrong)}")


try:
    main(sys.argv[1:])
except subprocess.CalledProcessError as error:
    sys.exit(f"{pathlib.Path(error.cmd[0]).name} failed, so not all was done. {(error.stderr or '').strip()[-500:]}")
