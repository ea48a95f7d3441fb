"""David as a shepherd boy, with his staff, bag and sling. He can also carry a basket, or wear Saul's armour."""
from moves import bob, breathe, eyes, step, wave

ORIGIN = (300, 596)
SIZE = (380, 550)

BONES = {
    "root": (None, 300, 596),
    "foot_left": ("root", 262, 530),
    "foot_right": ("root", 338, 530),
    "body": ("root", 300, 540),
    "arm_left": ("body", 244, 344),
    "arm_right": ("body", 356, 344),
    "hand": ("arm_right", 420, 460),
    "head": ("body", 300, 306),
    "ribbon": ("head", 418, 162),
    "helmet": ("head", 300, 180),
    "brows": ("head", 300, 186),
    "eyes": ("head", 300, 222),
}

SLOTS = [
    ("shadow", "root", "shadow"),
    ("foot_left", "foot_left", "foot_left"),
    ("foot_right", "foot_right", "foot_right"),
    ("body", "body", "body"),
    ("staff", "arm_left", "staff"),
    ("arm_left", "arm_left", "arm_left"),
    ("held", "hand", "sling", "basket"),
    ("arm_right", "arm_right", "arm_right"),
    ("mail", "body", None, "mail"),
    ("ribbon", "ribbon", "ribbon"),
    ("head", "head", "head"),
    ("mouth", "head", "mouth_smile", "mouth_open", "mouth_unsure"),
    ("eye_left", "eyes", "eye_left_open", "eye_left_shut", "eye_left_happy"),
    ("eye_right", "eyes", "eye_right_open", "eye_right_shut", "eye_right_happy"),
    ("brows", "brows", "brows"),
    ("hair", "head", "hair"),
    ("helmet", "helmet", None, "helmet"),
]

SOFT = {}
BOXES = {"body_box": ("body", [(170, 60), (430, 60), (430, 590), (170, 590)])}

STILL = {"rotate": {0: 0}, "translate": {0: (0, 0)}}
USUAL = {"staff": "staff", "held": "sling", "mail": None, "ribbon": "ribbon", "mouth": "mouth_smile", "hair": "hair", "helmet": None}


def pose(bones, looks=None, **pictures):
    """Every animation sets all bones and pictures, since it may follow any other."""
    slots = {slot: keys if isinstance(keys, dict) else {0: keys} for slot, keys in (USUAL | pictures).items()}
    return {"bones": {name: STILL | bones.get(name, {}) for name in BONES if name != "root"}, "slots": slots | (looks or eyes(t0="open"))}


WALKING = {
    "foot_left": step(0.6, 0),
    "foot_right": step(0.6, 0.5),
    "body": {"translate": bob(0.6, 5, 2), "rotate": wave(0.6, 2)},
    "arm_left": {"rotate": wave(0.6, 4, 1, 0.5)},
    "hand": {"rotate": wave(0.6, 9, 1, 0.2)},
    "ribbon": {"rotate": wave(0.6, 9, 2, 0.2)},
    "eyes": {"translate": {0: (7, 0)}},
}

ANIMATIONS = {
    "idle": pose({
        "body": {"scale": breathe(4, 2)},
        "head": {"rotate": {0: 0, 1.4: 2.5, 3: -2, 4: 0}},
        "hand": {"rotate": wave(4, 6, 2, 0.25)},
        "ribbon": {"rotate": wave(4, 6, 2, 0.25)},
    }, eyes(t0="open", t1_2="shut", t1_32="open", t3_5="shut", t3_62="open")),
    "greet": pose({
        "head": {"rotate": {0: 0, 0.35: 6, 1.6: 6, 2: 0}},
        "arm_right": {"rotate": {0: 0, 0.35: 106, 0.6: 82, 0.85: 106, 1.1: 82, 1.35: 106, 1.6: 90, 2: 0}},
    }, eyes(t0="open", t0_25="happy", t1_75="open"), mouth="mouth_open", held=None),
    "walk": pose(WALKING),
    "carry": pose(WALKING | {"arm_right": {"rotate": {0: 22}}, "hand": {"rotate": {0: -28, 0.3: -16, 0.6: -28}}}, held="basket"),
    "talk": pose({
        "head": {"rotate": {0: 0, 0.4: 5, 1: 2, 1.6: 5, 2: 0}},
        "arm_right": {"rotate": {0: 0, 0.4: 72, 1: 60, 1.6: 72, 2: 0}},
        "hand": {"rotate": {0: 0, 0.45: -80, 1: -54, 1.6: -76, 2: 0}},
        "eyes": {"translate": {0: (0, 0), 0.3: (6, 4), 1.7: (6, 4), 2: (0, 0)}},
    }, mouth={i * 0.2: "mouth_smile" if i % 2 else "mouth_open" for i in range(10)}),
    "armoured": pose({
        "body": {"rotate": wave(1.6, 5, 1, 0.25)},
        "arm_left": {"rotate": {0: -14}, "translate": {0: (0, -16)}},
        "arm_right": {"rotate": {0: 14}, "translate": {0: (0, -16)}},
        "helmet": {"rotate": wave(1.6, 6, 1, 0.4)},
        "eyes": {"translate": {0: (0, -8)}},
    }, staff=None, held=None, ribbon=None, hair=None, mail="mail", helmet="helmet", mouth="mouth_unsure"),
    "whirl": pose({
        "body": {"rotate": wave(0.45, 1.5)},
        "arm_right": {"rotate": {0: 84, 0.22: 96, 0.45: 84}},
        "hand": {"rotate": {i * 0.1125: (i * 90, "line") for i in range(5)}},
        "eyes": {"translate": {0: (8, 5)}},
    }),
    "cheer": pose({
        **{part: {"translate": {0: (0, 0), 0.3: (0, 46), 0.6: (0, 0), 0.8: (0, 0)}} for part in ("body", "foot_left", "foot_right")},
        "arm_left": {"rotate": {0: 0, 0.3: 5, 0.8: 0}},
        "arm_right": {"rotate": {0: 90, 0.3: 108, 0.8: 90}},
        "ribbon": {"rotate": wave(0.8, 14)},
    }, eyes(t0="happy"), mouth="mouth_open", held=None),
}
