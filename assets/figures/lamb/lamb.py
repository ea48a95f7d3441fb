"""The lamb: a woolly cloud on four short legs."""
from moves import bob, breathe, eyes, step, wave

ORIGIN = (310, 600)
SIZE = (440, 530)

BONES = {
    "root": (None, 310, 600),
    "shadow": ("root", 310, 598),
    "body": ("root", 300, 440),
    "torso": ("body", 300, 510),
    "tail": ("body", 176, 402),
    "leg_back_far": ("body", 274, 490),
    "leg_front_far": ("body", 400, 490),
    "leg_back_near": ("body", 226, 490),
    "leg_front_near": ("body", 352, 490),
    "head": ("body", 400, 340),
    "crown": ("head", 410, 160),
    "ear_left": ("head", 336, 198),
    "ear_right": ("head", 488, 198),
    "eyes": ("head", 413, 228),
    "muzzle": ("head", 415, 290),
}

REST = {"head": (-12, -28, 1.14)}

SLOTS = [
    ("shadow", "shadow", "shadow"),
    ("tail", "tail", "tail"),
    ("leg_back_far", "leg_back_far", "leg_back_far"),
    ("leg_front_far", "leg_front_far", "leg_front_far"),
    ("leg_back_near", "leg_back_near", "leg_back_near"),
    ("leg_front_near", "leg_front_near", "leg_front_near"),
    ("body", "torso", "body"),
    ("bell", "head", None, "bell"),
    ("ear_left", "ear_left", "ear_left"),
    ("ear_right", "ear_right", "ear_right"),
    ("head", "head", "head"),
    ("eye_left", "eyes", "eye_left_open", "eye_left_shut", "eye_left_happy"),
    ("eye_right", "eyes", "eye_right_open", "eye_right_shut", "eye_right_happy"),
    ("mouth", "muzzle", "mouth_shut", "mouth_open", "mouth_sad", "mouth_bleat"),
    ("nose", "muzzle", "nose"),
    ("crown", "crown", "crown"),
    ("brows", "eyes", None, "brows"),
    ("tear", "eyes", None, "tear"),
]

SOFT = {}

BOXES = {
    "head_box": ("head", [(230, 170), (330, 80), (490, 80), (594, 170), (594, 230), (500, 340), (330, 340), (230, 230)]),
    "body_box": ("body", [(130, 360), (460, 340), (460, 600), (190, 600), (130, 460)]),
}

ANIMATIONS = {
    "idle": {
        "bones": {
            "torso": {"scale": breathe(4, 2)},
            "head": {"rotate": {0: 0, 1.5: -2.5, 3: 2, 4: 0}, "translate": {0: (0, 0), 1: (0, 3), 2: (0, 0), 3: (0, 3), 4: (0, 0)}},
            "crown": {"rotate": wave(4, 1, 2, 0.25)},
            "ear_left": {"rotate": {0: 0, 1.9: 0, 2: 16, 2.12: -5, 2.24: 10, 2.4: 0}},
            "ear_right": {"rotate": {0: 0, 1.95: 0, 2.05: -12, 2.2: 4, 2.4: 0}},
            "tail": {"rotate": {0: 0, 3: 0, 3.08: 18, 3.16: -14, 3.24: 18, 3.32: -14, 3.44: 0}},
        },
        "slots": eyes(t0="open", t0_8="shut", t0_92="open", t3_1="shut", t3_22="open"),
    },
    "happy": {
        "bones": {
            "root": {"scale": {0: (1, 1), 0.16: (1.04, 0.93), 0.28: (0.97, 1.04), 0.5: (1, 1), 0.76: (1.05, 0.92), 0.9: (0.99, 1.02), 1: (1, 1)}},
            "shadow": {"scale": {0: (1, 1), 0.18: (1.04, 1), 0.46: (0.7, 0.7), 0.74: (1.04, 1), 1: (1, 1)}},
            "body": {"translate": {0: (0, 0), 0.18: (0, 0), 0.46: (0, 90), 0.74: (0, 0), 1: (0, 0)}, "rotate": {0: 0, 0.18: 0, 0.34: 8, 0.62: -7, 0.78: 0, 1: 0}},
            "leg_front_near": {"rotate": {0: 0, 0.18: 0, 0.42: 34, 0.74: 0, 1: 0}},
            "leg_front_far": {"rotate": {0: 0, 0.18: 0, 0.4: 42, 0.74: 0, 1: 0}},
            "leg_back_near": {"rotate": {0: 0, 0.18: 0, 0.46: -36, 0.74: 0, 1: 0}},
            "leg_back_far": {"rotate": {0: 0, 0.18: 0, 0.44: -44, 0.74: 0, 1: 0}},
            "head": {"rotate": {0: 0, 0.16: -4, 0.42: 6, 0.78: -4, 1: 0}},
            "ear_left": {"rotate": {0: 0, 0.18: 8, 0.32: 26, 0.58: -28, 0.8: 18, 1: 0}},
            "ear_right": {"rotate": {0: 0, 0.18: -8, 0.32: -26, 0.58: 28, 0.8: -18, 1: 0}},
            "tail": {"rotate": wave(1, 18, 5, 0.25)},
        },
        "slots": {"mouth": {0: "mouth_open"}, **eyes(t0="happy")},
    },
}


def with_bell(animation, is_sad=False):
    """The lamb of "The lost sheep" wears a bell, so that a child can tell it from the flock."""
    shown = {"bell": "bell", "brows": "brows" if is_sad else None, "tear": "tear" if is_sad else None, "mouth": "mouth_shut"}
    return {"bones": animation["bones"], "slots": {**{slot: {0: part} for slot, part in shown.items()}, **animation["slots"]}}


ANIMATIONS |= {
    "stand": with_bell(ANIMATIONS["idle"]),
    "skip": with_bell(ANIMATIONS["happy"]),
    "trot": with_bell({
        "bones": {
            "leg_front_near": step(0.6, 0), "leg_back_far": step(0.6, 0), "leg_front_far": step(0.6, 0.5), "leg_back_near": step(0.6, 0.5),
            "body": {"translate": bob(0.6, 4, 2)},
            "head": {"rotate": wave(0.6, 3)},
            "tail": {"rotate": wave(0.6, 16, 2)},
        },
        "slots": eyes(t0="open"),
    }),
    "cry": with_bell({
        "bones": {
            "torso": {"rotate": wave(2.4, 0.8, 8)},
            "head": {"rotate": {0: -5, 1: -5, 1.3: 6, 2: 6, 2.4: -5}},
            "ear_left": {"rotate": {0: 32}},
            "ear_right": {"rotate": {0: -32}},
        },
        "slots": {"mouth": {0: "mouth_sad", 1.2: "mouth_bleat", 2.1: "mouth_sad"}, **eyes(t0="open", t1_3="shut", t2="open")},
    }, is_sad=True),
}
