"""A butterfly that flutters."""
from moves import bob, wave

ORIGIN = (128, 216)
SIZE = (232, 186)
BONES = {"root": (None, 128, 216), "body": ("root", 128, 130), "wings": ("body", 128, 130)}
SLOTS = [("wings", "wings", "wings"), ("body", "body", "body")]
SOFT = {}
BOXES = {}

ANIMATIONS = {
    "flutter": {"bones": {"body": {"translate": bob(2.4, 22, 2), "rotate": wave(2.4, 12)},
                          "wings": {"scale": {0.2 * i: (0.45 if i % 2 else 1, 1) for i in range(13)}}}},
}
