"""King Darius: a crown, a curled beard and a red cloak. He worries, calls and rejoices."""
from moves import eyes, wave

ORIGIN = (300, 596)
SIZE = (350, 590)

BONES = {
    "root": (None, 300, 596),
    "figure": ("root", 300, 596),
    "body": ("figure", 300, 560),
    "arm_left": ("body", 240, 344),
    "arm_right": ("body", 360, 344),
    "head": ("body", 300, 300),
    "crown": ("head", 300, 140),
    "tear": ("head", 366, 240),
}

SLOTS = [
    ("shadow", "root", "shadow"),
    ("cloak", "body", "cloak"),
    ("foot_left", "figure", "foot_left"),
    ("foot_right", "figure", "foot_right"),
    ("robe", "body", "robe"),
    ("arm_left", "arm_left", "arm_left"),
    ("arm_right", "arm_right", "arm_right"),
    ("head", "head", "head"),
    ("beard", "head", "beard"),
    ("mouth", "head", "mouth_smile", "mouth_open", "mouth_sad"),
    ("eye_left", "head", "eye_left_open", "eye_left_shut", "eye_left_happy"),
    ("eye_right", "head", "eye_right_open", "eye_right_shut", "eye_right_happy"),
    ("crown", "crown", "hat"),
    ("brows", "head", "brows_kind", "brows_sad"),
    ("tear", "tear", None, "tear"),
]

SOFT = {}
BOXES = {"body_box": ("body", [(180, 30), (420, 30), (460, 590), (140, 590)])}

CALM = {"mouth": {0: "mouth_smile"}, "brows": {0: "brows_kind"}, "tear": {0: None}}
WORRIED = CALM | {"mouth": {0: "mouth_sad"}, "brows": {0: "brows_sad"}}

ANIMATIONS = {
    "idle": {
        "bones": {
            "body": {"scale": {0: (1, 1), 2: (1.005, 1.016), 4: (1, 1)}},
            "head": {"rotate": {0: 0, 1.2: -2, 2.8: 1.5, 4: 0}},
            "arm_left": {"rotate": wave(4, 2, 2)},
            "arm_right": {"rotate": wave(4, -2, 2)},
        },
        "slots": CALM | eyes(t0="open", t2_4="shut", t2_52="open"),
    },
    "sad": {
        "bones": {
            "head": {"rotate": {0: -5, 1.5: 4, 3: -5}, "translate": {0: (0, -10), 1.5: (0, -16), 3: (0, -10)}},
            "crown": {"rotate": {0: -4}},
            "arm_left": {"rotate": {0: 9}},
            "arm_right": {"rotate": {0: -9}},
            "tear": {"translate": {0: (0, 4), 3: (3, -16)}},
        },
        "slots": WORRIED | {"tear": {0: "tear"}} | eyes(t0="open", t1_3="shut", t1_8="open"),
    },
    "call": {
        "bones": {
            "body": {"rotate": {0: -7}},
            "head": {"rotate": {0: -6, 0.3: -9, 0.6: -6}},
            "arm_right": {"rotate": {0: 45, 0.3: 55, 0.6: 45}},
        },
        "slots": WORRIED | {"mouth": {0: "mouth_open", 0.35: "mouth_sad"}} | eyes(t0="open"),
    },
    "cheer": {
        "bones": {
            "figure": {"translate": {0: (0, 0), 0.35: (0, 40), 0.7: (0, 0), 0.8: (0, 0)}},
            "crown": {"translate": {0: (0, 0), 0.25: (0, 0), 0.5: (0, 16), 0.8: (0, 0)}},
            "arm_left": {"rotate": {0: -75, 0.35: -105, 0.8: -75}},
            "arm_right": {"rotate": {0: 75, 0.35: 105, 0.8: 75}},
        },
        "slots": CALM | {"mouth": {0: "mouth_open"}} | eyes(t0="happy"),
    },
}
