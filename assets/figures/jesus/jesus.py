"""Jesus as a grown man, in a white robe with a red mantle."""
from moves import bob, eyes, wave

ORIGIN = (300, 596)
SIZE = (340, 540)

BONES = {
    "root": (None, 300, 596),
    "foot_left": ("root", 254, 590),
    "foot_right": ("root", 346, 590),
    "body": ("root", 300, 560),
    "arm_left": ("body", 240, 344),
    "hand_left": ("arm_left", 198, 448),
    "arm_right": ("body", 360, 344),
    "hand_right": ("arm_right", 402, 448),
    "head": ("body", 300, 300),
    "brows": ("head", 300, 168),
}

SLOTS = [
    ("shadow", "root", "shadow"),
    ("hair", "head", "hair"),
    ("foot_left", "foot_left", "foot_left"),
    ("foot_right", "foot_right", "foot_right"),
    ("robe", "body", "robe"),
    ("hand_left", "hand_left", "hand_left"),
    ("arm_left", "arm_left", "arm_left"),
    ("hand_right", "hand_right", "hand_right"),
    ("arm_right", "arm_right", "arm_right"),
    ("head", "head", "head"),
    ("mouth", "head", "mouth_shut", "mouth_open"),
    ("eye_left", "head", "eye_left_open", "eye_left_shut", "eye_left_happy"),
    ("eye_right", "head", "eye_right_open", "eye_right_shut", "eye_right_happy"),
    ("brows", "brows", "brows"),
]

SOFT = {}

BOXES = {"body_box": ("body", [(170, 120), (230, 70), (370, 70), (430, 120), (440, 590), (160, 590)])}

TALKING = {round(0.2 * i, 1): "mouth_open" if i % 2 and i % 7 else "mouth_shut" for i in range(15)}

ANIMATIONS = {
    "idle": {
        "bones": {
            "body": {"scale": {0: (1, 1), 1: (1.004, 1.014), 2: (1, 1), 3: (1.004, 1.014), 4: (1, 1)}},
            "head": {"rotate": {0: 0, 1.4: 2, 3: -1.5, 4: 0}},
            "arm_left": {"rotate": wave(4, 2, 2, 0.25)},
            "arm_right": {"rotate": wave(4, -2, 2, 0.25)},
        },
        "slots": {"mouth": {0: "mouth_shut"}, **eyes(t0="open", t1_2="shut", t1_32="open", t3_5="shut", t3_62="open")},
    },
    "greet": {
        "bones": {
            "body": {"rotate": {0: 0, 0.3: -2, 1.7: -2, 2: 0}},
            "head": {"rotate": {0: 0, 0.35: -4, 1: -2, 1.6: -4, 2: 0}},
            "arm_left": {"rotate": {0: 0, 0.35: -98, 0.65: -86, 0.95: -100, 1.25: -86, 1.6: -98, 2: 0}},
            "hand_left": {"rotate": {0: 0, 0.4: -20, 0.7: 12, 1: -20, 1.3: 12, 1.6: -20, 2: 0}},
            "brows": {"translate": {0: (0, 0), 0.3: (0, 5), 1.7: (0, 5), 2: (0, 0)}},
        },
        "slots": {"mouth": {0: "mouth_shut", 0.2: "mouth_open", 1.8: "mouth_shut"}, **eyes(t0="open", t0_25="happy", t1_75="open")},
    },
    "talk": {
        "bones": {
            "head": {"rotate": {0: 0, 0.7: 3, 1.5: -1, 2.3: -3, 3: 0}},
            "arm_left": {"rotate": {0: 0, 0.5: -48, 1.2: -38, 1.9: -8, 3: 0}},
            "hand_left": {"rotate": {0: 0, 0.6: -18, 1.9: 0, 3: 0}},
            "arm_right": {"rotate": {0: 0, 1.1: 6, 1.8: 50, 2.4: 40, 3: 0}},
            "hand_right": {"rotate": {0: 0, 1.1: 0, 1.9: 18, 3: 0}},
        },
        "slots": {"mouth": TALKING, **eyes(t0="open", t1_4="shut", t1_52="open")},
    },
    "welcome": {
        "bones": {
            "head": {"rotate": {0: 0, 0.8: 4, 2.3: 3, 3: 0}},
            "arm_left": {"rotate": {0: 0, 0.6: -60, 2.4: -54, 3: 0}},
            "hand_left": {"rotate": {0: 0, 0.7: -16, 2.4: -16, 3: 0}},
            "arm_right": {"rotate": {0: 0, 0.6: 60, 2.4: 54, 3: 0}},
            "hand_right": {"rotate": {0: 0, 0.7: 16, 2.4: 16, 3: 0}},
        },
        "slots": {"mouth": {0: "mouth_shut", 0.4: "mouth_open", 2.6: "mouth_shut"}, **eyes(t0="open", t0_4="happy", t2_6="open")},
    },
    "walk": {
        "bones": {
            "body": {"rotate": wave(0.9, 2, 1, 0.25), "translate": bob(0.9, 3, 2)},
            "foot_left": {"translate": {0: (0, 0), 0.22: (6, 14), 0.45: (0, 0), 0.9: (0, 0)}},
            "foot_right": {"translate": {0: (0, 0), 0.45: (0, 0), 0.67: (6, 14), 0.9: (0, 0)}},
            "arm_left": {"rotate": wave(0.9, 8, 1, 0.25)},
            "arm_right": {"rotate": wave(0.9, 8, 1, 0.25)},
        },
    },
}
