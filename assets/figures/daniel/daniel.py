"""Daniel: a grey-bearded man in a teal coat and a turban, who kneels to pray."""
from moves import eyes, wave

ORIGIN = (300, 596)
SIZE = (330, 560)

BONES = {
    "root": (None, 300, 596),
    "body": ("root", 300, 560),
    "arm_left": ("body", 240, 344),
    "arm_right": ("body", 360, 344),
    "head": ("body", 300, 300),
    "brows": ("head", 300, 168),
}

SLOTS = [
    ("shadow", "root", "shadow"),
    ("foot_left", "root", "foot_left"),
    ("foot_right", "root", "foot_right"),
    ("robe", "body", "robe", "robe_kneeling"),
    ("arm_left", "arm_left", "arm_left"),
    ("arm_right", "arm_right", "arm_right"),
    ("head", "head", "head"),
    ("beard", "head", "beard"),
    ("mouth", "head", "mouth_smile", "mouth_open"),
    ("eye_left", "head", "eye_left_open", "eye_left_shut", "eye_left_happy"),
    ("eye_right", "head", "eye_right_open", "eye_right_shut", "eye_right_happy"),
    ("hat", "head", "hat"),
    ("brows", "brows", "brows_kind"),
    ("arms_praying", "body", None, "arms_praying"),
]

SOFT = {}
BOXES = {"body_box": ("body", [(180, 50), (420, 50), (430, 590), (170, 590)])}

LIMBS = ["foot_left", "foot_right", "arm_left", "arm_right"]
STANDING = {limb: {0: limb} for limb in LIMBS} | {"robe": {0: "robe"}, "arms_praying": {0: None}, "mouth": {0: "mouth_smile"}}
KNEELING = STANDING | {limb: {0: None} for limb in LIMBS} | {"robe": {0: "robe_kneeling"}, "arms_praying": {0: "arms_praying"}}
BREATH = {0: (1, 1), 2: (1.005, 1.016), 4: (1, 1)}

ANIMATIONS = {
    "idle": {
        "bones": {
            "body": {"scale": BREATH},
            "head": {"rotate": {0: 0, 1.4: 2, 3: -1.5, 4: 0}},
            "arm_left": {"rotate": wave(4, 2, 2)},
            "arm_right": {"rotate": wave(4, -2, 2)},
        },
        "slots": STANDING | eyes(t0="open", t1_6="shut", t1_72="open"),
    },
    "greet": {
        "bones": {
            "head": {"rotate": {0: 0, 0.35: 5, 1.6: 4, 2: 0}},
            "arm_left": {"rotate": {0: 0, 0.35: -105, 0.6: -80, 0.85: -105, 1.1: -80, 1.35: -105, 1.6: -85, 2: 0}},
            "brows": {"translate": {0: (0, 0), 0.3: (0, 5), 1.7: (0, 5), 2: (0, 0)}},
        },
        "slots": STANDING | {"mouth": {0: "mouth_smile", 0.2: "mouth_open", 1.8: "mouth_smile"}} | eyes(t0="open", t0_25="happy", t1_75="open"),
    },
    "pray": {
        "bones": {
            "body": {"translate": {0: (0, -70)}, "scale": BREATH},
            "head": {"translate": {0: (0, -4), 2: (0, -12), 4: (0, -4)}, "rotate": {0: -2, 2: 2, 4: -2}},
        },
        "slots": KNEELING | eyes(t0="shut"),
    },
    "shake_head": {
        "bones": {"head": {"rotate": {0: 0, 0.2: 7, 0.6: -7, 0.8: 0}, "translate": {0: (0, 0), 0.2: (-9, 0), 0.6: (9, 0), 0.8: (0, 0)}}},
        "slots": STANDING | eyes(t0="shut"),
    },
    "cheer": {
        "bones": {
            "head": {"rotate": wave(1.6, 4)},
            "arm_left": {"rotate": {0: -85, 0.4: -105, 0.8: -85, 1.2: -105, 1.6: -85}},
            "arm_right": {"rotate": {0: 85, 0.4: 105, 0.8: 85, 1.2: 105, 1.6: 85}},
        },
        "slots": STANDING | {"mouth": {0: "mouth_open"}} | eyes(t0="happy"),
    },
}
