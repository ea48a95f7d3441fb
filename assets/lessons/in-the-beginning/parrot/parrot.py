"""A parrot in flight."""
from moves import bob, wave

ORIGIN = (128, 220)
SIZE = (236, 196)
BONES = {"root": (None, 128, 220), "body": ("root", 150, 140), "tail": ("body", 96, 158), "wing_far": ("body", 152, 116),
         "wing_near": ("body", 136, 138)}
SLOTS = [(part, part, part) for part in ("wing_far", "tail", "body", "wing_near")]
SOFT = {}
BOXES = {}

ANIMATIONS = {
    "fly": {"bones": {"body": {"translate": bob(0.7, 6, 1, 0.5)}, "tail": {"rotate": wave(0.7, 5, 1, 0.2)},
                      "wing_near": {"scale": {0: (1, 1), 0.35: (1, -0.6), 0.7: (1, 1)}},
                      "wing_far": {"scale": {0: (1, 1), 0.35: (1, 0.1), 0.7: (1, 1)}}}},
}
