"""A letter flies into a post box."""
ORIGIN = (0, 50)
SIZE = (400, 560)
SOFT = BOXES = {}
BONES = {"root": (None, 0, 50), "postbox": ("root", 0, 208), "letter": ("root", 0, 0)}
SLOTS = [("postbox", "postbox", "postbox"), ("letter", "letter", "letter")]

ANIMATIONS = {"0_send": {"bones": {
    "letter": {"translate": {0: (-150, 120), 1.2: (-70, 290), 2.2: (0, 150), 2.9: (0, 86)},
               "rotate": {0: 24, 1.2: -10, 2.2: 0},
               "scale": {0: (0, 0), 0.6: (1, 1), 1.6: (1, 1), 2.2: (0.8, 0.8), 2.9: (0.75, 0), 3: (0, 0)}},
    "postbox": {"scale": {0: (1, 1), 2.9: (1, 1), 3.2: (1.06, 0.94), 3.5: (0.97, 1.04), 3.8: (1, 1), 4.5: (1, 1)}},
}}}
