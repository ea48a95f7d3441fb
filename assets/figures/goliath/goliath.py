"""Goliath: a grumpy giant in bronze, with a spear and a shield. He topples, and is never shown hurt."""
from moves import bob, eyes, wave

ORIGIN = (300, 1000)
SIZE = (660, 1080)

BONES = {
    "root": (None, 300, 1000),
    "whole": ("root", 430, 1000),
    "leg_left": ("whole", 222, 770),
    "leg_right": ("whole", 378, 770),
    "body": ("whole", 300, 760),
    "arm_spear": ("body", 150, 360),
    "arm_shield": ("body", 450, 360),
    "head": ("body", 300, 330),
    "helmet": ("head", 300, 150),
    "brows": ("head", 300, 190),
    "eyes": ("head", 300, 218),
}

SLOTS = [
    ("shadow", "root", "shadow"),
    ("leg_left", "leg_left", "leg_left"),
    ("leg_right", "leg_right", "leg_right"),
    ("body", "body", "body"),
    ("spear", "arm_spear", "spear"),
    ("arm_spear", "arm_spear", "arm_spear"),
    ("arm_shield", "arm_shield", "arm_shield"),
    ("head", "head", "head"),
    ("mouth", "head", "mouth_shut", "mouth_open", "mouth_oh"),
    ("nose", "head", "nose"),
    ("eye_left", "eyes", "eye_left_open", "eye_left_shut", "eye_left_wide"),
    ("eye_right", "eyes", "eye_right_open", "eye_right_shut", "eye_right_wide"),
    ("helmet", "helmet", "helmet"),
    ("brows", "brows", "brows"),
]

SOFT = {}
BOXES = {"body_box": ("body", [(130, 40), (470, 40), (470, 1000), (130, 1000)])}

STILL = {"rotate": {0: 0}, "translate": {0: (0, 0)}}
TALKING = {i * 0.25: "mouth_shut" if i % 2 else "mouth_open" for i in range(8)}


def pose(bones, mouth, looks):
    """Every animation sets all bones and pictures, since it may follow any other."""
    return {"bones": {name: STILL | bones.get(name, {}) for name in BONES if name != "root"}, "slots": {"mouth": mouth} | looks}


ANIMATIONS = {
    "idle": pose({"body": {"translate": bob(4, 4, 2, 0.25)}, "head": {"rotate": wave(4, 2, 1, 0.25)}, "arm_shield": {"rotate": wave(4, 2, 2, 0.25)}},
                 {0: "mouth_shut"}, eyes(t0="open", t2_4="shut", t2_55="open")),
    "stomp": pose({
        "leg_left": {"translate": {0: (0, 0), 0.4: (-8, 70), 0.55: (0, 0), 1.4: (0, 0)}},
        "leg_right": {"translate": {0: (0, 0), 0.7: (0, 0), 1.1: (8, 70), 1.25: (0, 0), 1.4: (0, 0)}},
        "body": {"rotate": {0: 0, 0.4: -4, 0.7: 0, 1.1: 4, 1.4: 0},
                 "translate": {0: (0, 0), 0.4: (0, 14), 0.58: (0, -12), 1.1: (0, 14), 1.28: (0, -12), 1.4: (0, 0)}},
    }, {0: "mouth_shut"}, eyes(t0="open")),
    "shout": pose({
        "head": {"rotate": {0: 0, 0.3: -5, 1: 3, 1.7: -5, 2: 0}},
        "arm_spear": {"translate": {0: (0, 0), 0.35: (0, 34), 0.5: (0, 0), 1.35: (0, 34), 1.5: (0, 0), 2: (0, 0)}},
        "arm_shield": {"rotate": {0: 0, 0.4: 34, 1: 22, 1.5: 34, 2: 0}},
    }, TALKING, eyes(t0="open")),
    "mock": pose({
        "body": {"rotate": {0: 0, 0.4: 5, 1.7: 5, 2: 0}, "translate": bob(2, 5, 6, 0.25)},
        "head": {"rotate": {0: 0, 0.4: 10, 1.7: 10, 2: 0}},
        "eyes": {"translate": {0: (0, 0), 0.3: (-7, -5), 1.7: (-7, -5), 2: (0, 0)}},
    }, TALKING, eyes(t0="open")),
    # He lies still long enough for a story to hide him.
    "fall": pose({
        "whole": {"rotate": {0: 0, 0.4: -7, 0.8: 1, 1.3: -11, 1.8: (-2, "line"), 2.3: (-14, "line"), 2.7: (-40, "line"),
                             3: -84, 6: -84}},
        "arm_shield": {"rotate": {0: 0, 0.4: 50, 0.8: 20, 1.3: 60, 1.8: 20, 2.5: 70, 3: 0}},
        "helmet": {"translate": {0: (0, 0), 0.15: (0, 36), 0.5: (0, 16)}},
        "brows": {"translate": {0: (0, 0), 0.15: (0, 16)}},
    }, {0: "mouth_oh"}, eyes(t0="wide", t3="shut")),
}
