"""Noah: an old man with a kind face, a great beard and a staff."""
from moves import breathe, eyes, wave

ORIGIN = (300, 596)
SIZE = (360, 550)

BONES = {
    "root": (None, 300, 596),
    "shadow": ("root", 300, 598),
    "foot_left": ("root", 252, 590),
    "foot_right": ("root", 348, 590),
    "body": ("root", 300, 560),
    "sash": ("body", 264, 462),
    "arm_left1": ("body", 240, 344),
    "arm_left2": ("arm_left1", 204, 420),
    "arm_right": ("body", 362, 344),
    "staff": ("arm_right", 448, 412),
    "head": ("body", 300, 300),
    "hair": ("head", 300, 150),
    "beard": ("head", 300, 250),
    "brows": ("head", 300, 168),
    "eyes": ("head", 300, 204),
    "mouth": ("beard", 300, 282),
    "moustache": ("head", 300, 262),
}

SLOTS = [
    ("shadow", "shadow", "shadow"),
    ("foot_left", "foot_left", "foot_left"),
    ("foot_right", "foot_right", "foot_right"),
    ("robe", "body", "robe"),
    ("sash", "sash", "sash"),
    ("staff", "staff", "staff"),
    ("arm_right", "arm_right", "arm_right"),
    ("arm_left", "arm_left1", "arm_left"),
    ("head", "head", "head"),
    ("beard", "beard", "beard"),
    ("mouth", "mouth", "mouth_shut", "mouth_open"),
    ("moustache", "moustache", "moustache"),
    ("nose", "head", "nose"),
    ("eye_left", "eyes", "eye_left_open", "eye_left_shut", "eye_left_happy"),
    ("eye_right", "eyes", "eye_right_open", "eye_right_shut", "eye_right_happy"),
    ("hair", "hair", "hair"),
    ("brow_left", "brows", "brow_left"),
    ("brow_right", "brows", "brow_right"),
]

SOFT = {
    "arm_left": (["arm_left1", "arm_left2"], (186, 500)),
    "beard": (["head", "beard"], (300, 410)),
}

BOXES = {
    "head_box": ("head", [(176, 130), (230, 80), (370, 80), (426, 130), (424, 340), (340, 410), (260, 410), (176, 340)]),
    "body_box": ("body", [(230, 320), (370, 320), (430, 590), (170, 590)]),
}

ANIMATIONS = {
    "idle": {
        "bones": {
            "body": {"scale": {0: (1, 1), 1: (1.004, 1.014), 2: (1, 1), 3: (1.004, 1.014), 4: (1, 1)}},
            "head": {"rotate": {0: 0, 1.4: 2, 3: -1.5, 4: 0}},
            "beard": {"rotate": wave(4, 1.5, 2, 0.3)},
            "arm_left1": {"rotate": wave(4, 1.5, 2, 0.1)},
            "arm_left2": {"rotate": wave(4, 2, 2, 0.25)},
            "sash": {"rotate": wave(4, 3, 2, 0.2)},
            "brows": {"translate": {0: (0, 0), 2.2: (0, 0), 2.4: (0, 5), 3: (0, 5), 3.2: (0, 0), 4: (0, 0)}},
        },
        "slots": eyes(t0="open", t1_2="shut", t1_32="open", t3_5="shut", t3_62="open"),
    },
    "greet": {
        "bones": {
            "body": {"rotate": {0: 0, 0.3: -2, 1.7: -2, 2: 0}},
            "head": {"rotate": {0: 0, 0.35: 5, 1: 3, 1.6: 5, 2: 0}},
            "beard": {"rotate": {0: 0, 0.4: -3, 0.8: 2, 1.2: -2, 1.6: 2, 2: 0}},
            "arm_left1": {"rotate": {0: 0, 0.35: -76, 1.6: -76, 2: 0}},
            "arm_left2": {"rotate": {0: 0, 0.35: -40, 0.55: -18, 0.75: -58, 0.95: -18, 1.15: -58, 1.35: -18, 1.6: -40, 2: 0}},
            "brows": {"translate": {0: (0, 0), 0.3: (0, 7), 1.7: (0, 7), 2: (0, 0)}},
            "sash": {"rotate": {0: 0, 0.4: 5, 0.9: -3, 1.4: 3, 2: 0}},
        },
        "slots": {"mouth": {0: "mouth_shut", 0.2: "mouth_open", 1.8: "mouth_shut"}, **eyes(t0="open", t0_25="happy", t1_75="open")},
    },
}
