"""The dove with the olive twig."""
from moves import bob, breathe, wave

ORIGIN = (300, 475)
SIZE = (500, 400)

BONES = {
    "root": (None, 300, 475),
    "shadow": ("root", 300, 475),
    "body": ("root", 290, 360),
    "leg_far": ("body", 326, 432),
    "leg_near": ("body", 286, 432),
    "torso": ("body", 290, 430),
    "wing_folded": ("torso", 300, 310),
    "wing_near": ("body", 290, 318),
    "wing_far": ("body", 342, 318),
    "head": ("body", 348, 290),
    "eye": ("head", 382, 190),
    "beak": ("head", 430, 206),
    "jaw": ("beak", 430, 210),
    "twig": ("beak", 450, 212),
}

SLOTS = [
    ("shadow", "shadow", "shadow"),
    ("wing_far", "wing_far", None, "wing_far"),
    ("leg_far", "leg_far", "leg_far"),
    ("leg_near", "leg_near", "leg_near"),
    ("body", "torso", "body"),
    ("head", "head", "head"),
    ("jaw", "jaw", "beak_lower"),
    ("twig", "twig", "twig"),
    ("beak", "beak", "beak_upper"),
    ("eye", "eye", "eye_open", "eye_shut", "eye_happy"),
    ("wing", "wing_folded", "wing_folded"),
    ("wing_near", "wing_near", None, "wing_near"),
]

SOFT = {}

BOXES = {
    "body_box": ("body", [(66, 350), (280, 250), (280, 150), (430, 140), (480, 210), (410, 400), (300, 470), (190, 420)]),
}

ANIMATIONS = {
    "idle": {
        "bones": {
            "torso": {"scale": breathe(4, 2)},
            "head": {"rotate": {0: 0, 0.9: 0, 1.1: -9, 2: -9, 2.2: 5, 3.2: 5, 3.4: 0, 4: 0}, "translate": {0: (0, 0), 1: (0, 3), 2: (0, 0), 3: (0, 3), 4: (0, 0)}},
            "wing_folded": {"rotate": {0: 0, 2.5: 0, 2.6: -7, 2.72: 2, 2.84: -5, 3: 0}},
            "twig": {"rotate": {0: 0, 1: 4, 1.3: -4, 2.1: 3, 2.5: -4, 3.3: 2, 4: 0}},
        },
        "slots": {"eye": {0: "eye_open", 1: "eye_shut", 1.12: "eye_open", 3.3: "eye_shut", 3.42: "eye_open"}},
    },
    "fly": {
        "bones": {
            "body": {"translate": {t: (0, v[1] + 110, "line") for t, v in bob(0.6, -12, 1, 0.1).items()}, "rotate": {0: 8}},
            "shadow": {"scale": {0: (0.62, 0.6), 0.3: (0.7, 0.68), 0.6: (0.62, 0.6)}},
            "wing_near": {"rotate": {0: -18, 0.3: 82, 0.6: -18}, "scale": {0: (1, 1), 0.3: (1, 0.82), 0.6: (1, 1)}},
            "wing_far": {"rotate": {0: -30, 0.3: 66, 0.6: -30}, "scale": {0: (1, 1), 0.3: (1, 0.82), 0.6: (1, 1)}},
            "leg_near": {"rotate": {0: -62}, "translate": {0: (-6, 8)}},
            "leg_far": {"rotate": {0: -58}, "translate": {0: (-6, 8)}},
            "head": {"rotate": wave(0.6, 2.5, 1, 0.3)},
            "twig": {"rotate": wave(0.6, 8, 1, 0.5)},
        },
        "slots": {"wing": {0: None}, "wing_near": {0: "wing_near"}, "wing_far": {0: "wing_far"}, "eye": {0: "eye_open"}},
    },
}
