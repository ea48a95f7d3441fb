"""The bones and movements that Miriam, her mother and the princess share. Their feet stand at (0, 0)."""
from moves import bob, lift, wave

__all__ = ["ORIGIN", "SIZE", "BONES", "SLOTS", "SOFT", "BOXES", "ANIMATIONS"]

ORIGIN = (0, 0)
SIZE = (320, 530)

BONES = {
    "root": (None, 0, 0),
    "foot_left": ("root", -42, -10),
    "foot_right": ("root", 42, -10),
    "body": ("root", 0, -20),
    "arm_left": ("body", -54, -258),
    "arm_right": ("body", 54, -258),
    "hands": ("body", 0, -256),
    "head": ("body", 0, -290),
    "face": ("head", 0, -370),
}

SLOTS = [
    ("shadow", "root", "shadow"),
    ("hair_back", "head", "hair_back"),
    ("foot_left", "foot_left", "foot_left"),
    ("foot_right", "foot_right", "foot_right"),
    ("arm_left", "arm_left", "arm_left"),
    ("arm_right", "arm_right", "arm_right"),
    ("robe", "body", "robe"),
    ("head", "head", "head"),
    ("eyes", "face", "eyes_open", "eyes_shut", "eyes_happy"),
    ("mouth", "face", "mouth_smile", "mouth_open", "mouth_sad", "mouth_oh"),
    ("brows", "face", "brows_calm", "brows_sad"),
    ("hair", "head", "hair"),
    ("hands", "hands", None, "hands_folded"),
]

SOFT = {}
BOXES = {"body_box": ("body", [(-140, -520), (140, -520), (140, 0), (-140, 0)])}

BLINKING = {0: "open", 1.2: "shut", 1.32: "open"}
TALKING = {0.2 * i: "smile" if i % 2 else "open" for i in range(10)}
SWAYING = {"body": {"scale": {0: (1, 1), 1.5: (1.005, 1.018), 3: (1, 1)}}, "head": {"rotate": wave(3, 2, 1, 0.25)}}


def animation(bones, eyes=BLINKING, mouth="smile", brows="calm", hands=None):
    """A part of the face is one look, or looks by time. A picture for `hands` takes the place of both arms."""
    looks = {"eyes": eyes, "mouth": mouth, "brows": brows}
    slots = {slot: {t: f"{slot}_{name}" for t, name in (look if isinstance(look, dict) else {0: look}).items()} for slot, look in looks.items()}
    arms = {arm: {0: None if hands else arm} for arm in ("arm_left", "arm_right")}
    return {"bones": bones, "slots": slots | arms | {"hands": {0: hands}}}


def steps(length):
    return {
        "foot_left": {"translate": lift(length, 20, 1, 0.25)},
        "foot_right": {"translate": lift(length, 20, 1, 0.75)},
        "body": {"rotate": wave(length, 2.5, 1, 0.25), "translate": bob(length, 5, 2, 0.5)},
        "head": {"rotate": wave(length, -2, 1, 0.35)},
        "arm_left": {"rotate": wave(length, 12)},
        "arm_right": {"rotate": wave(length, 12)},
    }


ANIMATIONS = {
    "idle": animation(SWAYING | {"arm_left": {"rotate": wave(3, 2)}, "arm_right": {"rotate": wave(3, -2)}}),
    "walk": animation(steps(0.7), eyes="open"),
    "run": animation(steps(0.4), eyes="open", mouth="open"),
    "pray": animation(SWAYING, eyes="shut", hands="hands_folded"),
    "watch": animation({
        "body": {"rotate": {0: 0, 0.6: -6, 2.2: -6, 3: 0}},
        "head": {"rotate": {0: 0, 0.6: -7, 2.2: -7, 3: 0}},
        "face": {"translate": {0: (0, 0), 0.5: (14, -4), 2.3: (14, -4), 3: (0, 0)}},
    }, mouth="sad", brows="sad", hands="hands_folded"),
    "wonder": animation({
        "head": {"rotate": {0: 0, 0.3: 8, 1.7: 8, 2: 0}},
        "arm_left": {"rotate": {0: 0, 0.3: -50, 1.7: -46, 2: 0}},
    }, mouth="oh"),
    "talk": animation({
        "head": {"rotate": {0: 0, 0.5: 4, 1.3: -3, 2: 0}},
        "arm_left": {"rotate": {0: 0, 0.4: -34, 1: -20, 1.5: -34, 2: 0}},
        "arm_right": {"rotate": {0: 0, 0.4: 44, 1: 28, 1.5: 44, 2: 0}},
    }, mouth=TALKING),
    "glad": animation({
        "body": {"translate": {0: (0, 0), 0.35: (0, 34), 0.7: (0, 0)}},
        "foot_left": {"translate": {0: (0, 0), 0.35: (0, 34), 0.7: (0, 0)}},
        "foot_right": {"translate": {0: (0, 0), 0.35: (0, 34), 0.7: (0, 0)}},
        "arm_left": {"rotate": {0: -30, 0.35: -72, 0.7: -30}},
        "arm_right": {"rotate": {0: 30, 0.35: 72, 0.7: 30}},
    }, eyes="happy", mouth="open"),
}

SLOTS_WITH_BABY = [*SLOTS[:-1], (*SLOTS[-1], "baby_in_arms")]
ANIMATIONS_WITH_BABY = ANIMATIONS | {
    "cradle": animation({
        "body": {"rotate": wave(2.4, 3, 1, 0.25)},
        "head": {"rotate": {0: 6, 1.2: 9, 2.4: 6}},
        "hands": {"rotate": wave(2.4, 4, 1, 0.35)},
    }, eyes="happy", hands="baby_in_arms"),
}
