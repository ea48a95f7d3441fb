"""Jonah: a man with curly hair in a striped robe, whose face shows what he feels."""
from moves import around, bob, eyes, step, wave

ORIGIN = (300, 600)
SIZE = (310, 545)

BONES = {
    "root": (None, 300, 600),
    "shadow": ("root", 300, 598),
    "foot_left": ("root", 254, 580),
    "foot_right": ("root", 346, 580),
    "body": ("root", 300, 560),
    "sash": ("body", 336, 462),
    "arm_left": ("body", 240, 344),
    "arm_right": ("body", 360, 344),
    "head": ("body", 300, 300),
}

SLOTS = [
    ("shadow", "shadow", "shadow"),
    ("foot_left", "foot_left", "foot_left"),
    ("foot_right", "foot_right", "foot_right"),
    ("robe", "body", "robe"),
    ("sash", "sash", "sash"),
    ("arm_left", "arm_left", "arm_left"),
    ("arm_right", "arm_right", "arm_right"),
    ("head", "head", "head"),
    ("mouth", "head", "mouth_smile", "mouth_sad", "mouth_open", "mouth_o"),
    ("eye_left", "head", "eye_left_open", "eye_left_shut", "eye_left_happy"),
    ("eye_right", "head", "eye_right_open", "eye_right_shut", "eye_right_happy"),
    ("hair", "head", "hair"),
    ("brows", "head", "brows_calm", "brows_sad", "brows_cross"),
    ("arms_folded", "body", None, "arms_folded"),
]

SOFT = {}
BOXES = {}


def face(mouth, brows="calm", look="open"):
    return {"mouth": {0: f"mouth_{mouth}"}, "brows": {0: f"brows_{brows}"}, **eyes(t0=look)}


def swing(length, middle, amount, rounds=1):
    return {"rotate": around(middle, length, amount, rounds)}


def walking(length):
    return {
        "foot_left": step(length, 0), "foot_right": step(length, 0.5),
        "body": {"rotate": wave(length, 2.5), "translate": bob(length, 6, 2)},
        "arm_left": swing(length, -8, 16), "arm_right": swing(length, 8, 16), "sash": swing(length, 0, 12),
    }


BLINK = eyes(t0="open", t1_4="shut", t1_52="open")
BREATH = {"scale": {0: (1, 1), 1.5: (1.005, 1.016), 3: (1, 1)}}

ANIMATIONS = {
    "idle": {
        "bones": {"body": BREATH, "head": swing(3, 0, 1.5), "arm_left": swing(3, 0, 2), "arm_right": swing(3, 0, -2)},
        "slots": face("smile") | BLINK,
    },
    "listen": {
        "bones": {"body": BREATH, "head": swing(3, 5, 1.5), "arm_left": swing(3, -22, 3), "arm_right": swing(3, 22, -3)},
        "slots": face("o") | BLINK,
    },
    "refuse": {
        "bones": {"head": {"rotate": wave(0.7, 5), "translate": {0: (-10, 0), 0.35: (10, 0), 0.7: (-10, 0)}}},
        "slots": face("sad", "cross", "shut"),
    },
    "sulk": {"bones": {"body": BREATH, "head": swing(3, 4, 1.5)}, "slots": face("sad", "cross") | BLINK},
    "sorry": {"bones": {"body": BREATH, "head": swing(3, -6, 1.5)}, "slots": face("sad", "sad") | BLINK},
    "run": {"bones": walking(0.45), "slots": face("sad", "cross")},
    "stride": {"bones": walking(0.7), "slots": face("smile")},
    "tumble": {
        "bones": {
            "body": swing(1.6, 0, 7), "arm_left": swing(1.6, -92, 18, 2), "arm_right": swing(1.6, 92, 18, 2),
            "foot_left": swing(1.6, 0, 22, 2), "foot_right": swing(1.6, 0, -22, 2),
        },
        "slots": face("o", "sad"),
    },
    "pray": {
        "bones": {"body": BREATH, "head": swing(3, 0, 2.5)},
        "slots": face("smile", "sad", "shut") | {"arm_left": {0: None}, "arm_right": {0: None}, "arms_folded": {0: "arms_folded"}},
    },
    "preach": {
        "bones": {"head": swing(1.2, 2, 3), "arm_right": swing(1.2, 92, 14), "arm_left": swing(1.2, -14, 5)},
        "slots": face("open") | {"mouth": {0: "mouth_open", 0.3: "mouth_o", 0.45: "mouth_open", 0.8: "mouth_smile", 0.95: "mouth_open"}},
    },
    "cheer": {
        "bones": {
            "body": {"translate": bob(1, 5, 2)}, "head": swing(1, 0, 3),
            "arm_left": swing(1, -100, 10, 2), "arm_right": swing(1, 100, -10, 2),
        },
        "slots": face("open", look="happy"),
    },
}
