"""The bones and movements that Mary, Joseph, the shepherd and the angel share. All four are drawn on one body."""
from moves import around, bob, breathe, eyes, lift, wave

ORIGIN = (300, 596)
SOFT = {}
BOXES = {}

BONES = {
    "root": (None, 300, 596),
    "shadow": ("root", 300, 598),
    "whole": ("root", 300, 596),
    "foot_left": ("whole", 255, 590),
    "foot_right": ("whole", 345, 590),
    "body": ("whole", 300, 570),
    "wing_left": ("body", 256, 380),
    "wing_right": ("body", 344, 380),
    "arm_left": ("body", 242, 354),
    "arm_right": ("body", 358, 354),
    "hands": ("body", 300, 340),
    "hood": ("body", 300, 310),
    "head": ("body", 300, 310),
    "brows": ("head", 300, 190),
}


def slots(behind=(), before=()):
    """The common parts, with a person's own behind the robe and before the arms."""
    face = [(f"eye_{side}", "head", *[f"eye_{side}_{look}" for look in ("open", "shut", "happy")]) for side in ("left", "right")]
    same = lambda *names: [(name, name, name) for name in names]
    return [*same("shadow", *behind, "foot_left", "foot_right"), ("robe", "body", "robe"), *same("arm_left", "arm_right"), *before,
            *same("head", "brows"), ("mouth", "head", "mouth_smile", "mouth_open", "mouth_round"), *face]


def pose(length, look, mouth, head, **bones):
    """An animation that repeats. The hood follows the head half way; look and mouth are one name or keys."""
    head = wave(length, 2) if head is None else head
    half = {t: (v[0] / 2, "line") if isinstance(v, tuple) else v / 2 for t, v in head.items()}
    mouths = {t: f"mouth_{name}" for t, name in (mouth if isinstance(mouth, dict) else {0: mouth}).items()}
    return {"bones": {"body": {"scale": breathe(length, max(1, round(length / 3)))}, "head": {"rotate": head}, "hood": {"rotate": half}, **bones},
            "slots": {"mouth": mouths, **(look if isinstance(look, dict) else eyes(t0=look))}}


def stride(late):
    return {"translate": lift(0.8, 16, 1, late)}


def animations(has_staff=False):
    """A hand that holds a staff stays where it is."""
    def arms(keys):
        mirrored = {t: (-v[0], "line") if isinstance(v, tuple) else -v for t, v in keys.items()}
        return {"arm_left": {"rotate": mirrored}, **({} if has_staff else {"arm_right": {"rotate": keys}})}

    blink = eyes(t0="open", t1_5="shut", t1_62="open")
    raised = {"translate": {0: (0, 8)}}
    chatter = {i * 0.2: "smile" if i % 2 else "open" for i in range(12)}
    return {
        "idle": pose(4, blink, "smile", None, **arms(wave(4, 2, 2))),
        "talk": pose(2.4, blink, chatter, wave(2.4, 3), **arms(around(36, 2.4, 12))),
        "greet": pose(2, "happy", "open", {0: 0, 0.4: -4, 1.6: -4, 2: 0},
                      arm_left={"rotate": {0: 0, 0.4: -96, 0.7: -68, 1: -96, 1.3: -68, 1.6: -96, 2: 0}}),
        "walk": pose(0.8, "open", "smile", wave(0.8, 1.5), foot_left=stride(0), foot_right=stride(0.5), **arms(wave(0.8, 9)),
                     body={"rotate": wave(0.8, 2), "translate": bob(0.8, 4, 2)}),
        "wonder": pose(2, "open", "round", around(4, 2, 1), brows=raised, **arms(around(50, 2, 4, 2))),
        "rejoice": pose(1.6, "happy", "open", wave(1.6, 4), **arms(around(64, 1.6, 12, 2)),
                        whole={"translate": {0: (0, 0), 0.4: (0, 22), 0.8: (0, 0), 1.2: (0, 22), 1.6: (0, 0)}}),
        "adore": pose(4, "happy", "smile", around(5, 4, 2)),
    }
