"""The puppy: the game's mascot. It stands in three-quarter view and looks at the child."""

from moves import bob, breathe, eyes, step, wave

ORIGIN = (320, 600)
SIZE = (520, 560)

BONES = {
    "root": (None, 320, 600),
    "shadow": ("root", 320, 598),
    "body": ("root", 318, 440),
    "torso": ("body", 318, 520),
    "tail1": ("body", 190, 425),
    "tail2": ("tail1", 120, 396),
    "tail3": ("tail2", 94, 330),
    "leg_back_far": ("body", 290, 490),
    "leg_front_far": ("body", 424, 490),
    "leg_back_near": ("body", 196, 474),
    "leg_front_near": ("body", 372, 500),
    "neck": ("body", 408, 360),
    "tag": ("neck", 409, 362),
    "head": ("neck", 404, 335),
    "ear_left1": ("head", 312, 118),
    "ear_left2": ("ear_left1", 236, 180),
    "ear_right1": ("head", 500, 114),
    "ear_right2": ("ear_right1", 566, 176),
    "brows": ("head", 412, 165),
    "eyes": ("head", 412, 218),
    "muzzle": ("head", 415, 270),
    "z1": ("root", 500, 270),
    "z2": ("root", 500, 270),
}

SLOTS = [
    ("shadow", "shadow", "shadow"),
    ("tail", "tail1", "tail"),
    ("leg_back_far", "leg_back_far", "leg_back_far"),
    ("leg_front_far", "leg_front_far", "leg_front_far", "leg_front_far_lying"),
    ("body", "torso", "body"),
    ("leg_back_near", "leg_back_near", "leg_back_near", "leg_back_near_lying"),
    ("leg_front_near", "leg_front_near", "leg_front_near", "leg_front_near_lying"),
    ("collar", "neck", "collar"),
    ("tag", "tag", "tag"),
    ("head", "head", "head"),
    ("brows", "brows", "brows"),
    ("eye_left", "eyes", "eye_left_open", "eye_left_shut", "eye_left_happy"),
    ("eye_right", "eyes", "eye_right_open", "eye_right_shut", "eye_right_happy"),
    ("mouth", "muzzle", "mouth_shut", "mouth_small", "mouth_open", "mouth_wide"),
    ("nose", "muzzle", "nose"),
    ("ear_left", "ear_left1", "ear_left"),
    ("ear_right", "ear_right1", "ear_right"),
    ("z1", "z1", None, "z"),
    ("z2", "z2", None, "z"),
]

PLACES = {"z": (500, 270)}

SOFT = {
    "tail": (["tail1", "tail2", "tail3"], (151, 326)),
    "ear_left": (["ear_left1", "ear_left2"], (228, 304)),
    "ear_right": (["ear_right1", "ear_right2"], (572, 296)),
}

BOXES = {
    "head_box": ("head", [(200, 110), (320, 80), (490, 80), (600, 110), (600, 290), (490, 344), (310, 344), (200, 290)]),
    "body_box": ("body", [(164, 400), (230, 350), (430, 350), (468, 400), (470, 600), (180, 600)]),
}


ANIMATIONS = {
    "idle": {
        "bones": {
            "torso": {"scale": breathe(4, 2)},
            "neck": {"translate": {0: (0, 0), 1: (0, 4), 2: (0, 0), 3: (0, 4), 4: (0, 0)}},
            "head": {"rotate": {0: 0, 1.4: 2, 2.9: -1.5, 4: 0}},
            "tail1": {"rotate": wave(4, 3, 2, 0.1)},
            "tail2": {"rotate": wave(4, 4, 2, 0.3)},
            "ear_left1": {"rotate": {0: 0, 2.3: 0, 2.38: -8, 2.5: 0}},
            "ear_left2": {"rotate": {0: 0, 2.3: 0, 2.4: -22, 2.5: 6, 2.6: -10, 2.75: 0}},
        },
        "slots": eyes(t0="open", t1_1="shut", t1_22="open", t3_3="shut", t3_42="open"),
    },
    "wag": {
        "bones": {
            "body": {"rotate": wave(0.8, 1.2, 2)},
            "torso": {"scale": {0: (1, 1), 0.4: (1.01, 1.02), 0.8: (1, 1)}},
            "tail1": {"rotate": wave(0.8, 17, 2)},
            "tail2": {"rotate": wave(0.8, 14, 2, 0.12)},
            "tail3": {"rotate": wave(0.8, 14, 2, 0.24)},
            "head": {"rotate": {0: -4, 0.4: 4, 0.8: -4}},
            "ear_left1": {"rotate": wave(0.8, 3, 1, 0.1)},
            "ear_left2": {"rotate": wave(0.8, 5, 1, 0.2)},
            "ear_right1": {"rotate": wave(0.8, 3, 1, 0.1)},
            "ear_right2": {"rotate": wave(0.8, 5, 1, 0.2)},
            "tag": {"rotate": wave(0.8, 9, 1, 0.3)},
            "brows": {"translate": {0: (0, 5)}},
        },
        "slots": {"mouth": {0: "mouth_open"}},
    },
    "walk": {
        "bones": {
            "leg_front_near": step(0.8, 0),
            "leg_back_far": step(0.8, 0.08),
            "leg_front_far": step(0.8, 0.5),
            "leg_back_near": step(0.8, 0.58),
            "body": {"translate": bob(0.8, 4, 2, 0.1), "rotate": wave(0.8, 1, 1)},
            "neck": {"translate": bob(0.8, 3, 2, 0.3)},
            "head": {"rotate": wave(0.8, 2.5, 1, 0.2)},
            "tail1": {"rotate": wave(0.8, 8, 1)},
            "tail2": {"rotate": wave(0.8, 8, 1, 0.15)},
            "tail3": {"rotate": wave(0.8, 6, 1, 0.3)},
            "ear_left1": {"rotate": wave(0.8, -3, 2, 0.3)},
            "ear_left2": {"rotate": wave(0.8, -7, 2, 0.45)},
            "ear_right1": {"rotate": wave(0.8, 3, 2, 0.3)},
            "ear_right2": {"rotate": wave(0.8, 7, 2, 0.45)},
            "tag": {"rotate": wave(0.8, 12, 1, 0.35)},
        },
    },
    "speak": {
        "bones": {
            "torso": {"scale": breathe(1.6, 1)},
            "head": {"rotate": {0: 0, 0.3: 3, 0.7: -2, 1.1: 3, 1.6: 0}, "translate": {0: (0, 0), 0.2: (0, 4), 0.4: (0, 0), 0.8: (0, 5), 1.2: (0, 1), 1.6: (0, 0)}},
            "brows": {"translate": {0: (0, 0), 0.2: (0, 7), 0.6: (0, 1), 0.9: (0, 7), 1.3: (0, 0)}},
            "muzzle": {"scale": {0: (1, 1), 0.2: (1, 1.05), 0.4: (1, 1), 0.8: (1.02, 1.05), 1.2: (1, 1), 1.6: (1, 1)}},
            "tail1": {"rotate": wave(1.6, 6, 2)},
            "tail2": {"rotate": wave(1.6, 6, 2, 0.2)},
            "ear_left2": {"rotate": wave(1.6, 3, 2, 0.3)},
            "ear_right2": {"rotate": wave(1.6, -3, 2, 0.3)},
        },
        "slots": {
            "mouth": {0: "mouth_small", 0.12: "mouth_open", 0.28: "mouth_small", 0.4: "mouth_wide", 0.56: "mouth_small", 0.66: "mouth_shut",
                      0.76: "mouth_open", 0.94: "mouth_wide", 1.1: "mouth_small", 1.2: "mouth_open", 1.36: "mouth_small", 1.48: "mouth_shut"},
            **eyes(t0="open", t0_66="shut", t0_76="open"),
        },
    },
    "happy": {
        "bones": {
            "root": {"scale": {0: (1, 1), 0.18: (1.04, 0.93), 0.3: (0.97, 1.04), 0.55: (1, 1), 0.78: (0.98, 1.03), 0.88: (1.05, 0.92), 1.05: (0.99, 1.02), 1.2: (1, 1)}},
            "body": {"translate": {0: (0, 0), 0.2: (0, 0), 0.52: (0, 95), 0.84: (0, 0), 1.2: (0, 0)}, "rotate": {0: 0, 0.2: 0, 0.4: 5, 0.7: -3, 0.9: 0, 1.2: 0}},
            "shadow": {"scale": {0: (1, 1), 0.2: (1.04, 1), 0.52: (0.68, 0.7), 0.84: (1.04, 1), 1.2: (1, 1)}},
            "leg_front_near": {"rotate": {0: 0, 0.2: 0, 0.5: 38, 0.84: 0, 1.2: 0}},
            "leg_front_far": {"rotate": {0: 0, 0.2: 0, 0.46: 46, 0.84: 0, 1.2: 0}},
            "leg_back_near": {"rotate": {0: 0, 0.2: 0, 0.5: -26, 0.84: 0, 1.2: 0}},
            "leg_back_far": {"rotate": {0: 0, 0.2: 0, 0.46: -32, 0.84: 0, 1.2: 0}},
            "head": {"rotate": {0: 0, 0.18: -5, 0.5: 6, 0.88: -4, 1.2: 0}, "translate": {0: (0, 0), 0.18: (0, -8), 0.4: (0, 6), 0.9: (0, -10), 1.2: (0, 0)}},
            "ear_left1": {"rotate": {0: 0, 0.2: 6, 0.36: 10, 0.62: -26, 0.86: -16, 0.98: 10, 1.2: 0}},
            "ear_left2": {"rotate": {0: 0, 0.2: 4, 0.4: 12, 0.68: -24, 0.9: -12, 1.04: 12, 1.2: 0}},
            "ear_right1": {"rotate": {0: 0, 0.2: -6, 0.36: -10, 0.62: 26, 0.86: 16, 0.98: -10, 1.2: 0}},
            "ear_right2": {"rotate": {0: 0, 0.2: -4, 0.4: -12, 0.68: 24, 0.9: 12, 1.04: -12, 1.2: 0}},
            "tail1": {"rotate": wave(1.2, 14, 4, 0.25)},
            "tail2": {"rotate": wave(1.2, 12, 4, 0.4)},
            "tag": {"translate": {0: (0, 0), 0.36: (0, -2), 0.64: (0, 9), 0.9: (0, 0), 1.2: (0, 0)}},
            "brows": {"translate": {0: (0, 5)}},
        },
        "slots": {"mouth": {0: "mouth_wide"}, **eyes(t0="happy")},
    },
    "sleep": {
        "bones": {
            "body": {"translate": {0: (0, -66)}},
            "torso": {"scale": {0: (1, 1), 1.8: (1.015, 1.05), 4: (1, 1)}},
            "head": {"translate": {0: (30, -142), 1.8: (30, -139), 4: (30, -142)}, "rotate": {0: -7, 1.8: -6, 4: -7}},
            "tail1": {"rotate": {0: 14, 1.8: 16, 4: 14}},
            "tail2": {"rotate": {0: 16}},
            "ear_left1": {"rotate": {0: 7}},
            "ear_right1": {"rotate": {0: 7}},
            "brows": {"translate": {0: (0, -6)}},
            "z1": {"translate": {0: (0, 0), 4: (58, 120, "line")}, "scale": {0: (0.8, 0.8), 4: (2, 2)}},
            "z2": {"translate": {0: (29, 60, "line"), 2: (58, 120, "line"), 2.01: (0, 0, "line"), 4: (29, 60)},
                   "scale": {0: (1.4, 1.4), 2: (2, 2), 2.01: (0.8, 0.8), 4: (1.4, 1.4)}},
        },
        "slots": {
            **eyes(t0="shut"), "mouth": {0: "mouth_shut"}, "z1": {0: "z"}, "z2": {0: "z"},
            "leg_back_far": {0: None}, "leg_front_far": {0: "leg_front_far_lying"},
            "leg_back_near": {0: "leg_back_near_lying"}, "leg_front_near": {0: "leg_front_near_lying"},
        },
        "alpha": {"z1": {0: 0, 0.8: 1, 3: 1, 4: 0}, "z2": {0: 1, 1: 1, 2: 0, 2.8: 1, 4: 1}},
    },
}
