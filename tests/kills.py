#!/usr/bin/env python3
"""Kills the game again and again while it plays a lesson of quizzes by itself, and checks what it left on the disk.

    dotnet build src/Game -c Release && tests/kills.py [KILLS] [options of the game]

Every other kill comes at a random moment, the rest in the middle of a save. After each one the game must start, every task
that it reported as done must be stored, and the stars must be those of the stored tasks. A lesson that gets to its end must
have the totals of an unbroken run.
"""
import json, pathlib, random, shutil, subprocess, sys, tempfile, time

GAME = pathlib.Path(__file__).parent.parent / "src/Game/bin/Release/net10.0/Quendrix"
LESSON, TASKS = 1000, range(1, 9)
RESULTS = "files/results/default/gb"
wanted_kills, game_options = int(sys.argv[1]) if len(sys.argv) > 1 else 200, sys.argv[2:]


def start(data, script):
    play = data.parent / "script.play"
    play.write_text(script + "\n")
    return subprocess.Popen([GAME, "--headless", "--data", data, "--play", play, *game_options],
                            stdout=subprocess.PIPE, stderr=subprocess.DEVNULL, text=True)


def quiz(number):
    """Worth as many stars as its number."""
    answers = [{"id": 1, "text": "Noah", "is_correct": True}, {"id": 2, "text": "Jonah"}]
    return {"id": number, "type": "choose_answers", "points": number, "additional_points": 2,
            "data": {"title": "Who built the ark?", "choice": "single", "answers": answers}}


def prepare(data):
    """A data folder after the first start, in which the sampler holds only quizzes."""
    start(data, f"autotest --lesson {LESSON} --task 1").communicate()
    shutil.rmtree(data / "files/results/default")
    [file] = data.glob(f"files/lessons/json/*/lesson-{LESSON}.json")
    lesson = json.loads(file.read_text())
    file.write_text(json.dumps(lesson | {"tasks": [quiz(number) for number in TASKS]}))


def stored(data):
    """The done tasks and the totals, as the next start will find them."""
    texts = {file.name: file.read_text() for file in (data / RESULTS).glob("*.json")}
    texts |= json.loads(texts.get("score-pending.json", "{}"))
    results = json.loads(texts.get(f"lesson-{LESSON}.json", "{}")).get("task_results", [])
    totals = json.loads(texts.get("score-total.json", "{}"))
    return {result["task_id"] for result in results if result["status"] == 2}, totals.get("stars", 0), totals.get("diamonds", 0)


def play(data, solved=(), seconds=None, in_save=False):
    """Returns the tasks that the game reported as done, and whether it was killed."""
    # Without a list of tasks the automatic test would replay the lesson from its start.
    left = [str(task) for task in TASKS if task not in solved] or [str(TASKS[-1])]
    game = start(data, f"autotest --lesson {LESSON} --task {','.join(left)}")
    try:
        game.wait(seconds)
    except subprocess.TimeoutExpired:
        while in_save and game.poll() is None and not (data / RESULTS / "score-pending.json").exists():
            time.sleep(0.0001)
        game.kill()
    lines = [line.split("\t") for line in game.communicate()[0].splitlines()]
    assert game.returncode in (0, -9), f"the game failed by itself: {lines}"
    return {int(line[1]) for line in lines if line[-1] == "done"}, game.returncode != 0


with tempfile.TemporaryDirectory() as folder:
    fresh, data = pathlib.Path(folder, "fresh"), pathlib.Path(folder, "data")
    prepare(fresh)
    shutil.copytree(fresh, data)
    began = time.time()
    play(data)
    longest, unbroken = time.time() - began, stored(data)
    assert unbroken[:2] == (set(TASKS), sum(TASKS)), unbroken

    kills = in_saves = lessons = 0
    while kills < wanted_kills:
        shutil.rmtree(data)
        shutil.copytree(fresh, data)
        solved = set()
        while solved != set(TASKS) and kills < wanted_kills:
            reported, was_killed = play(data, solved, random.uniform(0, longest), in_save=kills % 2 == 1)
            kills += was_killed
            in_saves += (data / RESULTS / "score-pending.json").exists()
            done, stars, _ = stored(data)
            assert done >= solved | reported and stars == sum(done), f"had {solved | reported}, has {done} and {stars} stars"
            solved = done
        play(data, solved)
        assert stored(data) == unbroken, f"{stored(data)} instead of {unbroken}"
        lessons += 1
        print(f"{kills} kills, {in_saves} left a journal; {lessons} lessons ended with {unbroken[1]} stars, {unbroken[2]} diamonds", flush=True)
