"""A lion that roars, lies down and sleeps. Without its mane it is a lioness or a cub."""
from moves import breathe, eyes, wave

ORIGIN = (290, 498)
SIZE = (490, 370)

BONES = {
    "root": (None, 290, 498),
    "body": ("root", 270, 440),
    "tail": ("body", 146, 350),
    "head": ("root", 390, 330),
    "mane": ("head", 390, 262),
    "sound": ("head", 520, 240),
}

SLOTS = [
    ("shadow", "root", "shadow"),
    ("tail", "tail", "tail"),
    ("legs_far", "root", "legs_far"),
    ("body", "body", "body"),
    ("legs_near", "root", "legs_near"),
    ("mane", "mane", "mane"),
    ("head", "head", "head"),
    ("mouth", "head", "mouth_shut", "mouth_open"),
    ("eye_left", "head", "eye_left_open", "eye_left_shut", "eye_left_happy"),
    ("eye_right", "head", "eye_right_open", "eye_right_shut", "eye_right_happy"),
    ("brows", "head", None, "brows"),
    ("legs_lying", "root", None, "legs_lying"),
    ("sound", "sound", None, "roar", "z"),
]

SOFT = {}
BOXES = {"body_box": ("root", [(130, 290), (270, 290), (290, 150), (510, 150), (510, 380), (420, 498), (140, 498)])}

STANDING = {"legs_far": {0: "legs_far"}, "legs_near": {0: "legs_near"}, "legs_lying": {0: None},
            "mouth": {0: "mouth_shut"}, "brows": {0: None}, "sound": {0: None}}
LYING = STANDING | {"legs_far": {0: None}, "legs_near": {0: None}, "legs_lying": {0: "legs_lying"}}
LYING_BODY = {"translate": {0: (0, -56)}, "scale": breathe(3, 1)}

ANIMATIONS = {
    "idle": {
        "bones": {"body": {"scale": breathe(3, 1)}, "tail": {"rotate": wave(3, 10, 2)}, "head": {"rotate": wave(3, 3)}},
        "slots": STANDING | eyes(t0="open", t2="shut", t2_12="open"),
    },
    "roar": {
        "bones": {
            "tail": {"rotate": wave(1.8, 16, 3)},
            "head": {"rotate": {0: 0, 0.2: -5, 0.45: 10, 1.2: 7, 1.6: 0}, "scale": {0: (1, 1), 0.2: (1, 1), 0.45: (1.1, 1.1), 1.6: (1, 1)}},
            "mane": {"rotate": wave(1.8, 3, 5)},
            "sound": {"translate": {0.3: (-14, 0), 1.3: (10, 0)}},
        },
        "slots": STANDING | eyes(t0="open") | {
            "brows": {0: "brows"}, "mouth": {0: "mouth_shut", 0.3: "mouth_open", 1.4: "mouth_shut"}, "sound": {0: None, 0.3: "roar", 1.3: None},
        },
    },
    "purr": {
        "bones": {"body": LYING_BODY, "tail": {"rotate": wave(3, 12, 2)}, "head": {"translate": {0: (0, -104)}, "rotate": wave(3, 7)}},
        "slots": LYING | eyes(t0="happy"),
    },
    "sleep": {
        "bones": {
            "body": LYING_BODY,
            "tail": {"rotate": {0: 24, 1.5: 30, 3: 24}},
            "head": {"translate": {0: (0, -114), 1.5: (0, -108), 3: (0, -114)}, "rotate": {0: -7}},
            "sound": {"translate": {0: (-60, 0), 3: (-50, 44)}},
        },
        "slots": LYING | {"sound": {0: None, 0.5: "z"}} | eyes(t0="shut"),
    },
}
