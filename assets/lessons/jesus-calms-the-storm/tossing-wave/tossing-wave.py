"""A wave that rears up, and then lies down."""
from moves import breathe, wave

ORIGIN = (0, 146)
SIZE = (400, 320)
BONES = {"root": (None, 0, 146), "wave": ("root", 0, 140)}
SLOTS = [("wave", "wave", "wild", "still")]
SOFT, BOXES = {}, {}

ANIMATIONS = {
    "toss": {
        "bones": {"wave": {"scale": {0: (1.04, 0.88), 0.6: (0.95, 1.08), 1.2: (1.04, 0.88)}, "rotate": wave(1.2, 4)}},
        "slots": {"wave": {0: "wild"}},
    },
    "rest": {"bones": {"wave": {"scale": breathe(3, 1)}}, "slots": {"wave": {0: "still"}}},
}
