"""The girl and the boy hold up a banner. The screen writes into its box "text_field"."""
from moves import bob, wave

ORIGIN = (0, 0)
SIZE = (470, 500)
SOFT = {}
BONES = {"root": (None, 0, 0), "both": ("root", 0, 168), "banner": ("both", 0, 0),
         "girl_head": ("both", -102, 16), "boy_head": ("both", 102, 16)}
SLOTS = [("banner", "banner", "banner"), ("girl_body", "both", "girl_body"), ("boy_body", "both", "boy_body"),
         ("girl_head", "girl_head", "girl_head"), ("boy_head", "boy_head", "boy_head")]
BOXES = {"text_field": ("banner", [(-180, -254), (180, -254), (180, -184), (-180, -184)])}


def cheer(length, rounds, lift):
    return {"bones": {"banner": {"translate": bob(length, lift, rounds)},
                      "girl_head": {"rotate": wave(length, 5)}, "boy_head": {"rotate": wave(length, 5, 1, 0.3)}}}


ANIMATIONS = {"0_cool": cheer(2.4, 2, 6), "1_alert": cheer(1.8, 3, 10)}
