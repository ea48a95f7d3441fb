#!/usr/bin/env python3
"""What painting takes of the memory, and what of it stays: five visits to a page to colour, each with 20 taps and back home.

    bench/painting.py [program ...]

Several programs, such as a build before a change and one after it, are measured side by side, without a window.
"""
import pathlib, re, subprocess, sys, tempfile

VISITS, TAPS = 5, 20
LIMITS = {"painting": 330, "home again": 250}
root = pathlib.Path(__file__).parent.parent

home = ['link "#/en-gb"', "wait 8", "memory"]
taps = [line for i in range(TAPS) for line in (f"tap {100 + i % 5 * 80} {350 + i // 5 * 100}", "wait 0.4")]
visit = ['link "#///2/6"', "wait 7", *taps, "wait 3", "memory", *home]


def megabytes(program):
    """At home, while painting, and at home again: the most of all visits."""
    with tempfile.TemporaryDirectory() as folder:
        script = pathlib.Path(folder, "visits.play")
        script.write_text("\n".join(home + VISITS * visit))
        run = subprocess.run([program, "--headless", "--data", f"{folder}/data", "--play", script], capture_output=True, text=True)
    if run.returncode:
        sys.exit(run.stderr or run.stdout)
    first, *later = [int(mb) for mb in re.findall(r"Memory: (\d+) MB", run.stdout + run.stderr)]
    return {"home": first, "painting": max(later[::2]), "home again": max(later[1::2])}


failed = False
for program in sys.argv[1:] or [str(root / "src/Game/bin/Release/net10.0/Quendrix")]:
    print(program)
    for place, taken in megabytes(program).items():
        limit = LIMITS.get(place, taken)
        failed |= taken > limit
        print(f"  {place}: {taken} MB" + (f", at most {limit}" if place in LIMITS else "") + (" TOO MUCH" if taken > limit else ""))
sys.exit(failed)
