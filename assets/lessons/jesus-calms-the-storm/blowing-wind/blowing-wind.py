"""The wind: a cloud that blows, and then falls asleep."""
from moves import bob, breathe, wave

ORIGIN = (60, 150)
SIZE = (500, 290)
BONES = {"root": (None, 60, 150), "cloud": ("root", 0, 0), "gust": ("cloud", 100, 42)}
SLOTS = [("cloud", "cloud", "cloud_wild", "cloud_still"), ("gust", "gust", "gust")]
SOFT, BOXES = {}, {}

ANIMATIONS = {
    "blow": {
        "bones": {
            "cloud": {"scale": {0: (1, 1), 0.4: (1.06, 1.08), 0.7: (0.97, 0.95), 1.4: (1, 1)}, "rotate": wave(1.4, 3)},
            "gust": {"scale": {0: (0.8, 0.8), 0.4: (0.35, 0.4), 0.75: (1.05, 1.05), 1.4: (0.8, 0.8)}},
        },
        "slots": {"cloud": {0: "cloud_wild"}, "gust": {0: "gust"}},
    },
    "rest": {
        "bones": {"cloud": {"scale": breathe(4, 1), "translate": bob(4, 6, 1, 0.25)}},
        "slots": {"cloud": {0: "cloud_still"}, "gust": {0: None}},
    },
}
