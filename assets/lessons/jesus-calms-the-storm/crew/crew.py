"""The boat with Jesus and three of his friends. All four are drawn at the same place and share their faces; REST seats them."""

ORIGIN = (750, 720)
SIZE = (1540, 1360)

FRIENDS = {"andrew": 1250, "john": 690, "peter": 980}
PEOPLE = ["jesus", *FRIENDS]
FACES = [f"face_{look}" for look in ("calm", "asleep", "glad", "talk", "afraid", "amazed")]

BONES = {"root": (None, 750, 720), "boat": ("root", 750, 640), "sail": ("boat", 850, -480), "flag": ("boat", 864, -580),
         "zzz": ("boat", 330, 170)}
for who in PEOPLE:
    BONES |= {who: ("boat", 300, 480), f"{who}_head": (who, 300, 300), f"{who}_left": (who, 240, 344), f"{who}_right": (who, 360, 344)}

REST = {"jesus": (50, 50, 1.02)} | {who: (x - 300, 0, 0.92) for who, x in FRIENDS.items()}

SLOTS = [("inside", "boat", "inside"), ("mast", "boat", "mast"), ("flag", "flag", "flag"), ("sail", "sail", "sail"),
         ("pillow", "boat", "pillow"), ("jesus_hair", "jesus_head", "jesus_hair")]
for who in PEOPLE:
    SLOTS += [(f"{who}_robe", who, f"{who}_robe"), *[(f"{who}_{side}", f"{who}_{side}", f"{who}_arm_{side}") for side in ("left", "right")],
              (f"{who}_head", f"{who}_head", f"{who}_head"), (f"{who}_face", f"{who}_head", *FACES)]
SLOTS += [("hull", "boat", "hull"), ("wash", "root", "wash"), ("zzz", "zzz", None, "zzz")]

SOFT, BOXES = {}, {}

# A pose: face, x, y, lean, head's tilt, how high the left and the right arm are raised, how much they wave.
STANDING = ("calm", 0, 0, 0, 0, 0, 0, 1)
TEACHING = ("talk", 0, 0, 3, 3, 60, 14, 12)
POINTING = ("talk", 0, 0, -3, -3, 6, 76, 4)
ASLEEP = ("asleep", 120, -60, 50, -10, -48, -40, 1)
COMMANDING = ("talk", 0, 80, 0, 0, 102, 82, 2)
BLESSING = ("calm", 0, 10, 0, -3, 46, 46, 3)
WAVING = ("glad", 0, 6, 0, 4, 0, 98, 13)
AFRAID = ("afraid", 0, -6, 0, 0, 96, 96, 14)
CALLING = ("afraid", -24, 0, 12, 6, 68, 10, 14)
WATCHING = ("amazed", 0, -8, 3, 6, 0, 0, 1)
AMAZED = ("amazed", 0, 4, 0, 4, 34, 34, 4)
GLAD = ("glad", 0, 8, 0, -4, 100, 100, 9)

# The steps of the story, each beginning where the one before ends: the poses of Jesus, Andrew, John and Peter, and the boat's tilt.
STEPS = {
    "teach": (TEACHING, STANDING, STANDING, STANDING, 0.6),
    "point": (POINTING, STANDING, STANDING, STANDING, 0.6),
    "sail": (STANDING, WAVING, STANDING, WAVING, 1.4),
    "sleep": (ASLEEP, STANDING, STANDING, STANDING, 1.4),
    "worry": (ASLEEP, WATCHING, WATCHING, WATCHING, 3),
    "storm": (ASLEEP, AFRAID, AFRAID, AFRAID, 7),
    "wake": (ASLEEP, AFRAID, CALLING, CALLING, 5),
    "command": (COMMANDING, WATCHING, WATCHING, WATCHING, 3.5),
    "calm": (BLESSING, AMAZED, WATCHING, AMAZED, 0.4),
    "ask": (TEACHING, STANDING, STANDING, STANDING, 0.4),
    "wonder": (STANDING, AMAZED, AMAZED, AMAZED, 0.4),
    "rejoice": (BLESSING, GLAD, WAVING, GLAD, 1),
}
LENGTH, CHANGE = 15, 0.8  # seconds: longer than any step is shown, and the way from one pose to the next


def swing(first, middle, amount, beat):
    times = [CHANGE + beat * i for i in range(int((LENGTH - CHANGE) / beat) + 1)]
    return {0: first} | {time: middle + amount * (-1) ** i for i, time in enumerate(times)}


def looks(face, late):
    """A talking mouth opens and shuts, and calm eyes blink."""
    if face == "talk":
        return {0.22 * i: "face_talk" if i % 2 and i % 9 else "face_calm" for i in range(50)}
    blinks = [1.5 + late + 3.7 * i for i in range(4)] if face == "calm" else []
    return {0: f"face_{face}"} | {time: "face_asleep" for time in blinks} | {time + 0.12: "face_calm" for time in blinks}


def step(before, now):
    tilt = now[-1]
    bones = {"boat": {"rotate": swing(0, 0, tilt, 1.1 if tilt > 2 else 2)}, "sail": {"rotate": swing(0, 0, -0.6 * tilt, 1.1)},
             "flag": {"rotate": swing(0, 0, 3 + tilt, 0.4 if tilt > 2 else 1.5)}}
    slots = {"zzz": {0: None}, "wash": {0: None if tilt > 3 else "wash"}}
    if now[0] == ASLEEP:
        slots["zzz"] = {0: "zzz"} if before[0] == ASLEEP else {0: None, 1.2: "zzz"}
        bones["zzz"] = {"scale": {time: (size, size) for time, size in swing(0.9, 0.9, 0.15, 1.4).items()}}
    for i, (who, old, (face, x, y, lean, head, left, right, waving)) in enumerate(zip(PEOPLE, before, now)):
        beat = (0.36 if face == "afraid" else 0.6 if waving > 5 else 1.6) + 0.04 * i
        bones[who] = {"translate": {0: old[1:3], CHANGE: (x, y)}, "rotate": {0: old[3], CHANGE: lean}}
        bones[f"{who}_head"] = {"rotate": swing(old[4], head, 2, 1.3 + 0.2 * i)}
        bones[f"{who}_left"] = {"rotate": swing(-old[5], -left, waving if left else 0, beat)}
        bones[f"{who}_right"] = {"rotate": swing(old[6], right, waving if right else 0, beat)}
        slots[f"{who}_face"] = looks(face, 0.8 * i)
    return {"bones": bones, "slots": slots}


rows = list(STEPS.values())
ANIMATIONS = {name: step(before, now) for name, before, now in zip(STEPS, [rows[0], *rows], rows)}
