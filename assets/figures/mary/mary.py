"""Mary, in light and dark blue. She can fold her hands and rock her baby."""
from moves import around, wave
from nativity import BONES, BOXES, ORIGIN, SOFT, animations, pose, slots

SIZE = (340, 540)
SLOTS = slots(behind=["hood"]) + [("hands", "hands", None, "hands_folded", "baby")]
ANIMATIONS = animations() | {
    "cradle": pose(2.4, "happy", "smile", around(5, 2.4, 2), hands={"rotate": wave(2.4, 3)}, body={"rotate": wave(2.4, 2)}),
}

# These pictures have sleeves of their own, and take the place of both arms.
for name, animation in ANIMATIONS.items():
    hands = {"adore": "hands_folded", "cradle": "baby"}.get(name)
    animation["slots"] |= {"hands": {0: hands}, **{arm: {0: None if hands else arm} for arm in ("arm_left", "arm_right")}}
