"""The great fish that carries Jonah: round and friendly, with a mouth that opens wide."""
from moves import wave

ORIGIN = (394, 590)
SIZE = (745, 530)

BONES = {
    "root": (None, 394, 590),
    "body": ("root", 420, 330),
    "tail": ("body", 128, 262),
    "fin_top": ("body", 410, 160),
    "fin": ("body", 446, 452),
}

SLOTS = [
    ("tail", "tail", "tail"),
    ("fin_top", "fin_top", "fin_top"),
    ("body", "body", "body_shut", "body_half", "body_open"),
    ("eye", "body", "eye_open", "eye_shut", "eye_happy"),
    ("fin", "fin", "fin"),
]

SOFT = {}
BOXES = {}


def paddling(length, rounds):
    return {
        "tail": {"rotate": wave(length, 12, rounds, 0.25)},
        "fin": {"rotate": wave(length, 13, rounds, 0.75)},
        "fin_top": {"rotate": wave(length, 3, rounds, 0.25)},
    }


ANIMATIONS = {
    "idle": {"bones": paddling(4, 2), "slots": {"body": {0: "body_shut"}, "eye": {0: "eye_open", 2.6: "eye_shut", 2.74: "eye_open"}}},
    "swim": {
        "bones": paddling(0.9, 1) | {"body": {"rotate": wave(0.9, 2, 1, 0.75)}},
        "slots": {"body": {0: "body_shut"}, "eye": {0: "eye_open"}},
    },
    "gape": {
        "bones": paddling(2, 2) | {"body": {"scale": {0: (1, 1), 0.4: (1, 1.05), 1.5: (1, 1.05), 1.75: (1.04, 0.96), 2: (1, 1)}}},
        "slots": {
            "body": {0: "body_half", 0.12: "body_open", 1.5: "body_half", 1.6: "body_shut"},
            "eye": {0: "eye_open", 1.6: "eye_happy"},
        },
    },
}
