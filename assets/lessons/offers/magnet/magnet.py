"""A star magnet holds a finished lesson on the door of a fridge."""
from moves import breathe, wave

ORIGIN = (0, 20)
SIZE = (430, 580)
SOFT = BOXES = {}
BONES = {"root": (None, 0, 20), "sheet": ("root", 0, -190), "star": ("root", 0, -196)}
REST = {"sheet": (-8, -16, 1), "star": (-8, -6, 1)}
SLOTS = [("door", "root", "door"), ("sheet", "sheet", "sheet"), ("star", "star", "star")]
ANIMATIONS = {"0_idle": {"bones": {"sheet": {"rotate": wave(4, 2.5)}, "star": {"rotate": wave(4, 7, 2), "scale": breathe(4, 2)}}}}
