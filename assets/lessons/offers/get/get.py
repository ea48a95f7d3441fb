"""A letter arrives and opens, and a lesson rises out of it."""
ORIGIN = (0, -10)
SIZE = (400, 620)
SOFT = BOXES = {}
BONES = {"root": (None, 0, -10), "letter": ("root", 0, 0), "sheet": ("letter", 0, 0), "flap": ("letter", 0, -166)}
SLOTS = [("flap_open", "flap", None, "flap_open"), ("back", "letter", "back"), ("sheet", "sheet", "sheet"),
         ("front", "letter", "front"), ("flap", "flap", "flap")]

ANIMATIONS = {"0_get": {
    "bones": {
        "letter": {"translate": {0: (-120, 260), 1.3: (0, 0)}, "rotate": {0: 30, 1.1: -6, 1.6: 0},
                   "scale": {0: (0, 0), 1.3: (1, 1), 9.4: (1, 1), 10: (0, 0)}},
        "flap": {"scale": {0: (1, 1), 1.8: (1, 1), 2.2: (1, 0.02), 2.6: (1, 1)}},
        "sheet": {"translate": {0: (0, 0), 2.6: (0, 0), 3.8: (0, 220), 6: (0, 200), 8: (0, 220)}, "rotate": {0: 0, 3.2: 0, 4.5: -5, 7: 2, 9: -3}},
    },
    "slots": {"flap": {0: "flap", 2.2: None}, "flap_open": {0: None, 2.2: "flap_open"}},
}}
