"""Baby Moses in his basket, whose lid comes on and off."""
from moves import wave

ORIGIN = (0, 0)
SIZE = (430, 340)

BONES = {
    "root": (None, 0, 0),
    "basket": ("root", 0, -60),
    "baby": ("basket", 0, -120),
    "head": ("baby", -84, -140),
    "tears": ("head", -84, -180),
    "arm": ("baby", 44, -190),
    "blanket": ("baby", 60, -120),
    "lid": ("basket", 204, -142),
}

SLOTS = [
    ("inside", "basket", "inside"),
    ("pillow", "baby", "pillow"),
    ("arm", "arm", "arm"),
    ("blanket", "blanket", "blanket"),
    ("head", "head", "head"),
    ("face", "head", "face_look", "face_sleep", "face_laugh", "face_cry"),
    ("tears", "tears", None, "tears"),
    ("basket", "basket", "basket"),
    ("hand", "basket", "hand"),
    ("lid", "lid", None, "lid"),
]

SOFT = {}
BOXES = {"basket_box": ("basket", [(-210, -320), (210, -320), (190, 0), (-190, 0)])}

UNDER_LID, LID_AWAY = (0.7, 0.7), (150, 170)


def animation(bones, face, **slots):
    """Sets every slot that changes, so that nothing stays from the animation before."""
    shown = {"face": {0: f"face_{face}"}, "tears": {0: None}, "lid": {0: None}, "arm": {0: "arm"}, "hand": {0: "hand"}}
    return {"bones": {"basket": {"rotate": wave(3, 2.5, 1, 0.25)}} | bones, "slots": shown | slots}


ANIMATIONS = {
    "idle": animation({"head": {"rotate": wave(3, 4, 1, 0.4)}, "arm": {"rotate": wave(3, 14, 3, 0.25)}}, "look"),
    "sleep": animation({"blanket": {"scale": {0: (1, 1), 1.5: (1, 1.08), 3: (1, 1)}}}, "sleep", arm={0: None}),
    "close": animation({
        "baby": {"scale": {0: (1, 1), 0.8: UNDER_LID}},
        "lid": {"translate": {0: LID_AWAY, 0.9: (0, 0)}, "rotate": {0: -40, 0.9: 0}, "scale": {0: (0, 0), 0.3: (1, 1)}},
    }, "sleep", arm={0: None}, hand={0: None}, lid={0: "lid"}),
    "shut": animation({"baby": {"scale": {0: UNDER_LID}}}, "sleep", arm={0: None}, hand={0: None}, lid={0: "lid"}),
    "open": animation({
        "baby": {"scale": {0: UNDER_LID, 0.2: UNDER_LID, 0.9: (1, 1)}},
        "lid": {"translate": {0: (0, 0), 0.9: LID_AWAY}, "rotate": {0: 0, 0.9: -40}, "scale": {0: (1, 1), 0.7: (1, 1), 1: (0, 0)}},
    }, "cry", hand={0: None, 0.6: "hand"}, lid={0: "lid", 1: None}),
    "cry": animation({
        "head": {"rotate": wave(3, 5, 5, 0.25)},
        "arm": {"rotate": wave(3, 22, 6, 0.25)},
        "tears": {"scale": {0.5 * i: (1.12, 1.12) if i % 2 else (1, 1) for i in range(7)}},
    }, "cry", tears={0: "tears"}),
    "laugh": animation({
        "head": {"rotate": wave(3, 6, 3, 0.25)},
        "arm": {"rotate": wave(3, 24, 5, 0.25)},
        "blanket": {"rotate": wave(3, 3, 5, 0.25)},
    }, "laugh"),
}
