"""The bones and movements that Adam and Eve share. Each stands behind a bush of flowers."""
from moves import breathe, eyes, wave

ORIGIN = (300, 596)
SIZE = (440, 540)

BONES = {
    "root": (None, 300, 596),
    "flowers": ("root", 300, 596),
    "body": ("root", 300, 500),
    "arm_left": ("body", 256, 368),
    "arm_right": ("body", 344, 368),
    "head": ("body", 300, 326),
}

SLOTS = [
    ("arm_left", "arm_left", "arm_left"),
    ("arm_right", "arm_right", "arm_right"),
    ("body", "body", "body"),
    ("head", "head", "head"),
    ("mouth", "head", "mouth_smile", "mouth_open"),
    ("eye_left", "head", "eye_left_open", "eye_left_shut", "eye_left_happy"),
    ("eye_right", "head", "eye_right_open", "eye_right_shut", "eye_right_happy"),
    ("hair", "head", "hair"),
    ("flowers", "flowers", "flowers"),
]

SOFT = {}
BOXES = {}


def arms(degrees):
    """Both arms turn as in a mirror; above 0 is upwards."""
    return {"arm_left": {"rotate": {t: -d for t, d in degrees.items()}}, "arm_right": {"rotate": degrees}}


def animations(side):
    """The side is that of the arm which waves: -1 left, 1 right."""
    waving = {0: 0, 0.35: 62, 0.6: 38, 0.85: 64, 1.1: 38, 1.35: 64, 1.6: 44, 2: 0}
    return {
        "idle": {
            "bones": {"body": {"scale": breathe(4, 2)}, "head": {"rotate": {0: 0, 1.4: 2.5 * side, 3: -2 * side, 4: 0}},
                      **arms({0: 0, 1: 4, 2: 0, 3: 4, 4: 0})},
            "slots": eyes(t0="open", t1_2="shut", t1_32="open", t3_5="shut", t3_62="open"),
        },
        "greet": {
            "bones": {"arm_left" if side < 0 else "arm_right": {"rotate": {t: side * d for t, d in waving.items()}},
                      "head": {"rotate": {0: 0, 0.4: 5 * side, 1.6: 4 * side, 2: 0}}},
            "slots": {"mouth": {0: "mouth_smile", 0.2: "mouth_open", 1.8: "mouth_smile"}, **eyes(t0="open")},
        },
        "glad": {
            "bones": {"body": {"rotate": {0: 0, 0.5: 3, 1.5: -3, 2: 0}}, "head": {"rotate": {0: 0, 0.6: 4, 1.6: -4, 2: 0}},
                      "flowers": {"scale": breathe(2, 2)}, **arms({0: 20, 0.5: 60, 1: 40, 1.5: 60, 2: 20})},
            "slots": {"mouth": {0: "mouth_open"}, **eyes(t0="happy")},
        },
        "rest": {
            "bones": {"body": {"scale": breathe(4, 1)}, "head": {"rotate": {t: (5 * side + d, line) for t, (d, line) in wave(4, 1).items()}}},
            "slots": {"mouth": {0: "mouth_smile"}, **eyes(t0="shut")},
        },
    }
