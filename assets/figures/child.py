"""The bones and movements that the girl and the boy share. They praise and comfort after a task."""
from moves import eyes

ORIGIN = (300, 596)
SIZE = (400, 560)

BONES = {
    "root": (None, 300, 596),
    "shadow": ("root", 300, 596),
    "hips": ("root", 300, 500),
    "leg_left": ("hips", 269, 496),
    "leg_right": ("hips", 331, 496),
    "body": ("hips", 300, 500),
    "arm_left": ("body", 238, 346),
    "arm_right": ("body", 362, 346),
    "head": ("body", 300, 320),
    "face": ("head", 300, 240),
    "brow_left": ("face", 246, 184),
    "brow_right": ("face", 354, 184),
    "plait_left": ("head", 178, 200),
    "plait_right": ("head", 422, 200),
    "star_left": ("root", 300, 300),
    "star_right": ("root", 300, 300),
}

SLOTS = [
    ("shadow", "shadow", "shadow"),
    ("star_left", "star_left", None, "star"),
    ("star_right", "star_right", None, "star"),
    ("leg_left", "leg_left", "leg_left"),
    ("leg_right", "leg_right", "leg_right"),
    ("body", "body", "body"),
    ("head", "head", "head"),
    ("mouth", "face", "mouth_smile", "mouth_open", "mouth_sorry"),
    ("eye_left", "face", "eye_left_open", "eye_left_shut", "eye_left_happy"),
    ("eye_right", "face", "eye_right_open", "eye_right_shut", "eye_right_happy"),
    ("hair", "head", "hair"),
    ("brow_left", "brow_left", "brow_left"),
    ("brow_right", "brow_right", "brow_right"),
    ("arm_left", "arm_left", "arm_left"),
    ("arm_right", "arm_right", "arm_right"),
]

SOFT = {}

BOXES = {
    "canvas": ("root", [(100, 36), (500, 36), (500, 596), (100, 596)]),
    "text_field": ("root", [(520, 140), (1120, 140), (1120, 480), (520, 480)]),
}


def pair(name, degrees):
    """The left and the right one turn as in a mirror; above 0 is outwards."""
    return {f"{name}_left": {"rotate": {t: -d for t, d in degrees.items()}}, f"{name}_right": {"rotate": degrees}}


def star(side):
    """Flies out from behind the child at the first jump."""
    return {
        "translate": {0: (0, 0), 0.3: (0, 0), 0.8: (side * 185, 210), 1.7: (side * 195, 240), 3.2: (0, 0)},
        "scale": {0: (0, 0), 0.3: (0, 0), 0.7: (1.2, 1.2), 1.4: (1, 1), 1.7: (0, 0)},
        "rotate": {0: 0, 1.7: side * -160},
    }


ANIMATIONS = {
    "idle": {
        "bones": {
            "body": {"scale": {0: (1, 1), 1: (1.005, 1.018), 2: (1, 1), 3: (1.005, 1.018), 4: (1, 1)}},
            "head": {"rotate": {0: 0, 1.4: 3, 3: -2, 4: 0}},
            **pair("arm", {0: 0, 1: 4, 2: 0, 3: 4, 4: 0}),
            **pair("plait", {0: 0, 1.6: 3, 3.2: -2, 4: 0}),
        },
        "slots": eyes(t0="open", t1_2="shut", t1_32="open", t3_5="shut", t3_62="open"),
    },
    # Two jumps with the arms up, then a happy sway.
    "glad": {
        "bones": {
            "hips": {"translate": {0: (0, 0), 0.2: (0, -6), 0.48: (0, 56), 0.76: (0, -6), 1.02: (0, 42), 1.28: (0, -4), 1.45: (0, 0), 3.2: (0, 0)}},
            "shadow": {"scale": {0.2: (1, 1), 0.48: (0.72, 0.72), 0.76: (1, 1), 1.02: (0.8, 0.8), 1.28: (1, 1)}},
            "body": {"scale": {0: (1, 1), 0.2: (1.05, 0.93), 0.42: (0.98, 1.03), 0.76: (1.05, 0.94), 1: (0.98, 1.02), 1.28: (1.04, 0.95), 1.5: (1, 1)},
                     "rotate": {1.4: 0, 1.85: 3, 2.4: -3, 2.9: 1.5, 3.2: 0}},
            "head": {"rotate": {0: 0, 0.5: 4, 1.05: -4, 1.5: 0, 1.95: 5, 2.5: -5, 3.2: 0}},
            **pair("arm", {0: 6, 0.2: 0, 0.48: 100, 0.76: 70, 1.02: 104, 1.3: 74, 1.6: 88, 2.1: 12, 2.6: 18, 3.2: 6}),
            **pair("leg", {0.22: 0, 0.48: 16, 0.74: 0, 1.02: 12, 1.26: 0}),
            **pair("plait", {0.2: 0, 0.42: -6, 0.68: 30, 0.92: -4, 1.2: 24, 1.5: -4, 1.9: 5, 2.5: -2, 3.2: 0}),
            "star_left": star(-1),
            "star_right": star(1),
        },
        "slots": {"mouth": {0: "mouth_smile", 0.22: "mouth_open", 2.1: "mouth_smile"}, "star_left": {0: "star"}, "star_right": {0: "star"},
                  **eyes(t0="open", t0_25="happy", t1_6="open", t2_7="shut", t2_82="open")},
    },
    # Sorry for a moment, then a shrug and a nod: try again.
    "sad": {
        "bones": {
            "head": {"rotate": {0: 0, 0.6: 8, 1.7: 8, 2.2: -3, 3.4: -3, 4: 0},
                     "translate": {0: (0, 0), 0.6: (0, -8), 1.7: (0, -8), 2.2: (0, 0), 2.6: (0, -7), 2.85: (0, 0), 3.1: (0, -7), 3.35: (0, 0)}},
            "face": {"translate": {0: (0, 0), 0.6: (0, -6), 1.7: (0, -6), 2.2: (0, 0)}},
            "body": {"scale": {0: (1, 1), 0.7: (1.01, 0.975), 1.7: (1.01, 0.975), 2.2: (1, 1.015), 4: (1, 1)}},
            **pair("brow", {0: 0, 0.4: -20, 1.8: -20, 2.2: 0}),
            **pair("arm", {0: 0, 0.6: -8, 1.7: -8, 2.2: 42, 3.2: 36, 4: 0}),
            **pair("plait", {0: 0, 0.8: -4, 1.8: -4, 2.4: 7, 3: 0, 3.4: 4, 4: 0}),
        },
        "slots": {"mouth": {0: "mouth_sorry", 2: "mouth_smile"}, **eyes(t0="open", t1_1="shut", t1_3="open", t3_6="shut", t3_72="open")},
    },
}
