"""A pencil colours a rainbow and ticks two boxes. The screen plays it three times as fast."""
ORIGIN = (0, 90)
SIZE = (400, 480)
SOFT = BOXES = {}
BONES = {"root": (None, 0, 90), "sheet": ("root", 0, 0), "pencil": ("sheet", 0, 0)}
REST = {"sheet": (0, 40, 1.25)}
MARKS = ["bow0", "bow1", "bow2", "tick0", "tick1"]
SLOTS = [("sheet", "sheet", "sheet"), *[(mark, "sheet", mark) for mark in MARKS], ("pencil", "pencil", "pencil")]

ANIMATIONS = {"0_fill": {
    "bones": {"pencil": {"translate": {
        0: (-96, 4), 1: (0, 96), 2: (96, 4), 3: (0, 74), 4: (-74, 4), 5: (0, 52), 6: (52, 4),
        7: (-112, -52), 7.4: (-100, -64), 8: (-78, -36), 9: (-112, -120), 9.4: (-100, -132), 10: (-78, -104), 11: (60, -130), 12: (60, -130)}}},
    "alpha": {mark: {0: 0, 2 * i + 0.5: 0, 2 * i + 2: 1} for i, mark in enumerate(MARKS)},
}}
