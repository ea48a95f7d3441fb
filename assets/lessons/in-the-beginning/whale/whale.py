"""The whale beats its tail, and can blow a fountain."""
from moves import bob, wave

ORIGIN = (128, 232)
SIZE = (236, 216)
BONES = {"root": (None, 128, 232), "body": ("root", 150, 160), "tail": ("body", 72, 142), "fin": ("body", 134, 186), "spout": ("body", 168, 88)}
SLOTS = [("spout", "spout", None, "spout"), ("tail", "tail", "tail"), ("body", "body", "body"), ("fin", "fin", "fin"),
         ("eye", "body", "eye", "eye_happy")]
SOFT = {}
BOXES = {}

SWIMMING = {"body": {"translate": bob(2.4, 4), "rotate": wave(2.4, 2, 1, 0.25)}, "tail": {"rotate": wave(2.4, 7, 2)},
            "fin": {"rotate": wave(2.4, 12, 2, 0.2)}}
ANIMATIONS = {
    "idle": {"bones": SWIMMING},
    "blow": {
        "bones": {**SWIMMING, "spout": {"scale": {0: (0, 0), 0.4: (1.2, 1.3), 0.8: (1, 1), 1.3: (1.2, 1.3), 1.9: (1, 1), 2.4: (0, 0)}}},
        "slots": {"spout": {0: "spout"}, "eye": {0: "eye", 0.3: "eye_happy", 1.5: "eye"}},
    },
}
