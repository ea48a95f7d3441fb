#!/usr/bin/env python3
"""Makes the film "Two by two" from our drawings, the music box and the synthetic voice.

Needs an ffmpeg that reads SVG, and what speak.py needs. Writes assets/art/Lessons/Noah/two-by-two.mp4, and two-by-two-music.mp4
with the same pictures and no words, for languages without a voice.
"""
import pathlib, subprocess, tempfile

here = pathlib.Path(__file__).parent
art, story = here.parent / "art" / "Lessons", here / "noahs-ark"
SECONDS, RAIN, CLEARS = 24, 11, 17.5

WORDS = {0.8: "Here come the animals, two by two!", 4.8: "Big ones and small ones. There is room for them all in Noah's ark.",
         11.5: "Down comes the rain, and up goes the ark. Everyone is safe inside.", 18.5: "And look, a rainbow! God keeps his promises."}

LAND = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1280 720"><rect width="1280" height="720" fill="#A9E1F5"/>
<path d="M0 440 Q260 300 560 420 Q900 330 1280 420 V720 H0 Z" fill="#BFE3B4"/><path d="M0 520 Q500 430 1280 510 V720 H0 Z" fill="#A8D88A"/>
<path d="M0 660 Q640 620 1280 670 V720 H0 Z" fill="#6DB84E"/></svg>"""


def ramp(start, seconds):
    """Goes softly from 0 to 1."""
    return f"(0.5-0.5*cos(PI*clip((t-{start})/{seconds},0,1)))"


def walker(animal, width, start):
    """Hops from the left edge to behind the ark."""
    return art / "Animals" / f"{animal}.svg", width, f"-w+(t-{start})*215", f"600-h-16*abs(sin((t-{start})*6))", (start, start + 5.1)


def layers(land):
    """From back to front: drawing, width, x, y, and the seconds between which it is seen."""
    rise, always = ramp(RAIN + 0.5, 4), (0, SECONDS)
    storm = f"({ramp(RAIN - 1.5, 2)}-{ramp(CLEARS - 1, 2)})"
    ark = f"720-400*{ramp(RAIN + 2, 9)}", f"620-h-{rise}*(70+10*sin(t*2))"
    pairs = [("giraffe", 270), ("elephant", 250), ("lion", 180), ("sheep", 140)]
    return [
        (land, 1280, "0", "0", always),
        (art / "Creation" / "sun.svg", 190, "60", f"30-260*{storm}", always),
        (story / "great-rainbow.svg", 980, "150", f"720-700*{ramp(CLEARS, 2.5)}", (CLEARS, SECONDS)),
        *[walker(animal, width, -1.2 + 1.85 * i + late) for i, (animal, width) in enumerate(pairs) for late in (0, 0.8)],
        (story / "flood.svg", 1500, "-110+40*sin(t*1.1+2)", f"730-415*{rise}", (RAIN, SECONDS)),
        (story / "ark-open.svg", 560, *ark, (0, RAIN - 0.6)),
        (story / "ark-shut.svg", 560, *ark, (RAIN - 0.6, SECONDS)),
        (art / "Noah" / "noah.svg", 210, f"1040-150*{ramp(RAIN - 2, 1.2)}", f"690-h-90*{ramp(RAIN - 2, 1.2)}", (0, RAIN - 0.6)),
        (story / "flood.svg", 1500, "-110+70*sin(t*1.4)", f"730-250*{rise}", (RAIN, SECONDS)),
        (story / "downpour.svg", 1400, "-60", "-600+mod(t*600,300)", (RAIN, CLEARS - 0.5)),
        *[(story / "rain-cloud.svg", 460, f"{x}+14*sin(t+{x})", f"-230+{210 + x % 30}*{storm}", always) for x in (-40, 410, 860)],
        (art / "Animals" / "dove.svg", 170, f"-w+(t-{CLEARS + 1})*230", "130+24*sin(t*4)", (CLEARS + 1, SECONDS)),
    ]


def run(*command):
    subprocess.run([str(word) for word in command], check=True)


with tempfile.TemporaryDirectory() as name:
    work = pathlib.Path(name)
    (work / "land.svg").write_text(LAND)
    inputs, steps, pictures = [], [f"color=s=1280x720:r=25:d={SECONDS}[v0]"], layers(work / "land.svg")
    for i, (drawing, width, x, y, (start, end)) in enumerate(pictures):
        run("ffmpeg", "-v", "error", "-width", width, "-i", drawing, work / f"{i}.png")
        inputs += ["-i", work / f"{i}.png"]
        steps.append(f"[v{i}][{i}]overlay=x='{x}':y='{y}':enable='between(t,{start},{end})'[v{i + 1}]")
    song, softly = here / "music" / "jesus-loves-me.mp3", f"volume=0.35,afade=out:st={SECONDS - 2}:d=2"
    inputs += ["-i", song]
    steps.append(f"[{len(pictures)}:a]{softly}[a0]")
    for i, (start, words) in enumerate(WORDS.items(), 1):
        run(here / "speak.py", "--wave", work / "spoken.wav", words)
        run(here / "speak.py", "--level", work / "spoken.wav", work / f"{i}.wav")
        inputs += ["-i", work / f"{i}.wav"]
        steps.append(f"[{len(pictures) + i}:a]adelay={start * 1000:.0f}:all=1[a{i}]")
    steps.append("".join(f"[a{i}]" for i in range(len(WORDS) + 1)) + f"amix={len(WORDS) + 1}:normalize=0[sound]")
    run("ffmpeg", "-v", "error", "-y", *inputs, "-filter_complex", ";".join(steps), "-map", f"[v{len(pictures)}]", "-map", "[sound]",
        "-t", SECONDS, "-c:v", "libx264", "-crf", 30, "-tune", "animation", "-pix_fmt", "yuv420p", "-ac", 1, "-b:a", "48k",
        "-movflags", "+faststart", art / "Noah" / "two-by-two.mp4")
    run("ffmpeg", "-v", "error", "-y", "-i", art / "Noah" / "two-by-two.mp4", "-i", song, "-map", "0:v", "-map", "1:a", "-c:v", "copy",
        "-af", softly, "-t", SECONDS, "-ac", 1, "-b:a", "48k", "-movflags", "+faststart", art / "Noah" / "two-by-two-music.mp4")
