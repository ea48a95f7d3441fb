"""The boy with the curls. He is also the friend who gets the game on the sharing screen."""
from child import *

SLOTS = [*SLOTS, ("phone", "arm_left", None, "phone")]

# That screen places him by his knees.
LOWERED = {"root": {"translate": {0: (0, -110)}}}
SHARING = {
    "3_seephone": {
        "bones": {**LOWERED, "arm_left": {"rotate": {0: -62, 1.2: -68, 2.4: -62}}, "arm_right": {"rotate": {0: 0, 1.2: 5, 2.4: 0}},
                  "head": {"rotate": {0: 7, 1.2: 3, 2.4: 7}}, "face": {"translate": {0: (-10, -4), 1.2: (-4, 0), 2.4: (-10, -4)}}},
        "slots": {"phone": {0: "phone"}, **eyes(t0="open", t1_8="shut", t1_92="open")},
    },
    "1_jump": {
        "bones": {**LOWERED,
                  "hips": {"translate": {0: (0, 0), 0.33: (0, -8), 0.7: (0, 90), 1.05: (0, -6), 1.35: (0, 60), 1.7: (0, 0), 2: (0, 0)}},
                  "arm_left": {"rotate": {0: -62, 0.33: -50, 0.7: -104, 1.05: -74, 1.35: -104, 2: -66}},
                  "arm_right": {"rotate": {0: 0, 0.33: 0, 0.7: 104, 1.05: 74, 1.35: 104, 2: 40}},
                  **pair("leg", {0.35: 0, 0.7: 16, 1.03: 0, 1.35: 12, 1.68: 0})},
        "slots": {"phone": {0: "phone"}, "mouth": {0: "mouth_open"}, **eyes(t0="happy")},
    },
}
ANIMATIONS = ANIMATIONS | SHARING
SKELETONS = {"boy": ["idle", "glad", "sad"], "Boy_glad": ["glad"], "Boy_sad": ["sad"], "Boy_share": list(SHARING)}
