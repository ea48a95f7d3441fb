"""The shepherd who looks for his lost lamb: with a staff, with a lantern on it, or with the lamb on his shoulders."""
from moves import around, bob, breathe, eyes, lift

ORIGIN = (300, 596)
SIZE = (520, 550)
SOFT = {}
BOXES = {}

BONES = {
    "root": (None, 300, 596),
    "whole": ("root", 300, 596),
    "foot_left": ("whole", 255, 590),
    "foot_right": ("whole", 345, 590),
    "body": ("whole", 300, 570),
    "arm_left": ("body", 240, 346),
    "forearm_left": ("arm_left", 240, 406),
    "arm_right": ("body", 360, 346),
    "forearm_right": ("arm_right", 360, 406),
    "staff": ("body", 465, 412),
    "lantern": ("staff", 552, 156),
    "lamb_head": ("body", 456, 310),
    "head": ("body", 300, 310),
    "face": ("head", 300, 220),
}

SLOTS = [
    ("shadow", "root", "shadow"),
    ("foot_left", "foot_left", "foot_left"),
    ("foot_right", "foot_right", "foot_right"),
    ("lamb_body", "body", None, "lamb_body"),
    ("robe", "body", "robe"),
    ("lamb_legs", "body", None, "lamb_legs"),
    ("arms_holding", "body", None, "arms_holding"),
    ("arm_left", "arm_left", "arm_left"),
    ("arm_right", "arm_right", "arm_right"),
    ("forearm_right", "forearm_right", "forearm_right"),
    ("lamb_head", "lamb_head", None, "lamb_head_happy", "lamb_head_asleep"),
    ("head", "head", "head"),
    ("mouth", "head", "mouth_smile", "mouth_open", "mouth_round", "mouth_sad"),
    ("nose", "face", "nose"),
    ("brows", "face", "brows_kind", "brows_worried"),
    *[(f"eye_{side}", "face", *[f"eye_{side}_{look}" for look in ("open", "shut", "happy")]) for side in ("left", "right")],
    ("forearm_left", "forearm_left", "forearm_left"),
    ("lantern", "lantern", None, "lantern"),
    ("staff", "staff", "staff"),
]

BLINK, GLAD = eyes(t0="open", t0_6="shut", t0_72="open"), eyes(t0="happy")
ARMS = ("arm_left", "forearm_left", "arm_right", "forearm_right", "staff")


def turn(middle, length, amount, rounds=1):
    """Swings a bone to both sides of an angle."""
    return {"rotate": around(middle, length, amount, rounds)}


def steps(length, rounds=1):
    foot = lambda late: {"translate": lift(length, 18, rounds, late)}
    return {"foot_left": foot(0), "foot_right": foot(0.5), "body": {**turn(-1, length, 2, rounds), "translate": bob(length, 4, 2 * rounds)}}


def pose(length, look, mouth, brows="kind", lantern=False, lamb=None, left=(-18, 10), gaze=0, **bones):
    """An animation that repeats. Each one names all that he carries, so that any can follow any other."""
    shown = {part: None if lamb else part for part in ARMS}
    shown |= {part: part if lamb else None for part in ("lamb_body", "lamb_legs", "arms_holding")}
    shown |= {"lamb_head": lamb and f"lamb_head_{lamb}", "lantern": "lantern" if lantern else None, "brows": f"brows_{brows}"}
    mouths = {t: f"mouth_{name}" for t, name in (mouth if isinstance(mouth, dict) else {0: mouth}).items()}
    resting = {
        "body": {"scale": breathe(length, 1)}, "head": turn(0, length, 2), "face": {"translate": {0: (gaze, 0)}},
        "arm_left": turn(left[0], length, 2), "forearm_left": {"rotate": {0: left[1]}},
        "arm_right": {"rotate": {0: 38}}, "forearm_right": {"rotate": {0: 36}},
        "lantern": turn(0, length, 8), "lamb_head": turn(0, length, 4),
    }
    return {"bones": resting | bones, "slots": {**{slot: {0: part} for slot, part in shown.items()}, "mouth": mouths, **look}}


LOOK_AROUND = {"translate": {0: (10, 0), 1.2: (10, 0), 1.6: (-10, 0), 2.8: (-10, 0), 3.2: (10, 0)}}
JUMP = {"translate": {0: (0, 0), 0.4: (0, 26), 0.8: (0, 0), 1.2: (0, 26), 1.6: (0, 0)}}

ANIMATIONS = {
    "idle": pose(4, BLINK, "smile"),
    "greet": pose(2, GLAD, "open", left=(-84, 0), forearm_left=turn(-40, 2, 20, 3), head=turn(-4, 2, 1)),
    "walk": pose(0.8, eyes(t0="open"), "smile", gaze=8, arm_left=turn(-20, 0.8, 12), **steps(0.8)),
    "count": pose(1.1, eyes(t0="open"), {0: "open", 0.6: "smile"}, left=(-62, 0), gaze=-10, forearm_left=turn(-34, 1.1, 22), head=turn(4, 1.1, 3)),
    "worry": pose(3.2, BLINK, "round", "worried", left=(-74, -128), face=LOOK_AROUND),
    "search": pose(3.2, BLINK, "sad", "worried", lantern=True, face=LOOK_AROUND, arm_left=turn(-24, 3.2, 12, 4), **steps(3.2, 4)),
    "call": pose(1.6, eyes(t0="shut", t1_1="open"), {0: "round", 1.1: "sad"}, "worried", lantern=True, left=(-74, -128), gaze=8),
    "listen": pose(3, eyes(t0="open"), "round", lantern=True, left=(-104, -72), gaze=11, head=turn(-7, 3, 1)),
    "find": pose(2, GLAD, "open", lantern=True, left=(-70, -36), gaze=8, head=turn(-6, 2, 2)),
    "hold": pose(3, GLAD, "open", lamb="happy", head=turn(-5, 3, 2)),
    "carry": pose(0.9, eyes(t0="open"), "smile", lamb="asleep", gaze=7, **steps(0.9)),
    "rejoice": pose(1.6, GLAD, "open", lamb="happy", whole=JUMP, head=turn(0, 1.6, 4)),
}
