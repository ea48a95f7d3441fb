#!/usr/bin/env python3
"""How light the game is on its home screen, side by side with GCompris (Debian's gcompris-qt and libqt5svg5), on software OpenGL.

    ./package.sh linux-x64 && bench/light.py [--aspect W:H] [program ...]

Each start is a first one, on a new data folder. Prints the medians of five. Use a machine that does nothing else. The picture is
the tall one, as in earlier figures; --aspect 16:10 measures the wide one, with which the game begins on a wide display.
"""
import argparse, contextlib, mmap, os, pathlib, statistics, subprocess, sys, tempfile, time

RUNS, WIDTH, HEIGHT = 5, 1280, 1024
SETTLE_SECONDS, CPU_SECONDS = 12, 3
root = pathlib.Path(__file__).parent.parent


@contextlib.contextmanager
def running(command, **options):
    process = subprocess.Popen(command, stdout=options.pop("stdout", subprocess.DEVNULL), stderr=subprocess.DEVNULL, **options)
    try:
        yield process
    finally:
        process.terminate()
        process.wait()


def shows_something(screen):
    """Whether samples from all over the virtual screen have several colours."""
    return len(set(screen[-4 * WIDTH * HEIGHT::4 * 331])) > 8


def cpu_seconds(pid):
    fields = pathlib.Path(f"/proc/{pid}/stat").read_text().rsplit(")", 1)[1].split()
    return (int(fields[11]) + int(fields[12])) / os.sysconf("SC_CLK_TCK")


def megabytes(pid):
    return int(pathlib.Path(f"/proc/{pid}/statm").read_text().split()[1]) * mmap.PAGESIZE / 2**20


def measure(command_for):
    """Seconds to the first picture, resident megabytes, and cores in use."""
    server = ["Xvfb", "-displayfd", "1", "-screen", "0", f"{WIDTH}x{HEIGHT}x24", "-fbdir"]
    with tempfile.TemporaryDirectory() as home, running([*server, home], stdout=subprocess.PIPE) as xvfb:
        environment = os.environ | {"DISPLAY": ":" + xvfb.stdout.readline().decode().strip(), "HOME": home, "XDG_CACHE_HOME": cache}
        with open(f"{home}/Xvfb_screen0", "rb") as file:
            screen = mmap.mmap(file.fileno(), 0, access=mmap.ACCESS_READ)
        command, start = command_for(pathlib.Path(home)), time.monotonic()
        with running(command, env=environment) as program:
            while not shows_something(screen):
                if program.poll() is not None or time.monotonic() > start + 30:
                    sys.exit(f"{command[0]} showed nothing")
                time.sleep(0.005)
            first = time.monotonic() - start
            time.sleep(SETTLE_SECONDS)
            before = cpu_seconds(program.pid)
            time.sleep(CPU_SECONDS)
            if program.poll() is not None:
                sys.exit(f"{command[0]} ended early")
            return first, megabytes(program.pid), (cpu_seconds(program.pid) - before) / CPU_SECONDS


def game(program):
    def command(home):
        # The link passes the questions of the first start, and after a rest the taps keep the puppy moving.
        (home / "home.play").write_text('link "#/en-gb"\nwait 4\n' + 'wait 3\ntap "Puppy"\n' * 20)
        return [program, "--data", home / "data", "--play", home / "home.play", "--aspect", options.aspect]
    return command


parser = argparse.ArgumentParser()
parser.add_argument("--aspect", default="9:16")
parser.add_argument("programs", nargs="*", default=[str(root / "out/Quendrix-linux-x64/Quendrix")])
options = parser.parse_args()
programs = {"gcompris-qt": lambda home: ["/usr/games/gcompris-qt", "--window", "--opengl-renderer"]}
programs |= {path: game(path) for path in options.programs}
# The driver keeps its compiled programs here, as it does on a computer that has run either game before.
with tempfile.TemporaryDirectory() as cache:
    rounds = [[measure(command) for command in programs.values()] for _ in range(RUNS)]
medians = [[statistics.median(values) for values in zip(*runs)] for runs in zip(*rounds)]
for name, (first, memory, cores) in zip(programs, medians):
    print(f"{name}\n  first picture {first:.2f} s ({first / medians[0][0]:.2f})   memory {memory:.0f} MB ({memory / medians[0][1]:.2f})"
          f"   {cores:.2f} cores")
