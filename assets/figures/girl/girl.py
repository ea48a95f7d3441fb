"""The girl with the plaits. She also asks for stars on the rating screen."""
from child import *

SLOTS = [*SLOTS[:6], ("plait_left", "plait_left", "plait_left"), ("plait_right", "plait_right", "plait_right"), *SLOTS[6:],
         ("thumb", "arm_right", None, "thumb")]

RATING = {
    "0_idle": ANIMATIONS["idle"],
    "1_smile": {
        "bones": {"hips": {"translate": {0: (0, 0), 0.25: (0, 36), 0.5: (0, 0), 2: (0, 0)}},
                  "head": {"rotate": {0: 0, 0.5: 6, 1.2: -5, 2: 0}},
                  **pair("arm", {0: 0, 0.25: 70, 0.8: 30, 2: 0}), **pair("plait", {0: 0, 0.4: 22, 0.8: 0})},
        "slots": {"mouth": {0: "mouth_open", 1.6: "mouth_smile"}, **eyes(t0="happy", t1_4="open")},
    },
    # She raises her thumb, and keeps it up.
    "2_thumb": {
        "bones": {"arm_right": {"rotate": {0: 0, 0.45: 88, 0.7: 74, 0.9: 74}}, "head": {"rotate": {0: 0, 0.6: 5}}},
        "slots": {"thumb": {0: None, 0.2: "thumb"}, "mouth": {0: "mouth_open"}, **eyes(t0="happy")},
    },
    "3_thumb": {
        "bones": {"arm_right": {"rotate": {0: 74, 1.5: 82, 3: 74}}, "head": {"rotate": {0: 5, 1.5: -2, 3: 5}}},
        "slots": {"thumb": {0: "thumb"}, "mouth": {0: "mouth_smile"}, **eyes(t0="open", t2="shut", t2_12="open")},
    },
    # She opens her arms in a question, and waits.
    "4_ask": {
        "bones": {**pair("arm", {0: 0, 0.5: 44, 0.8: 38}), **pair("brow", {0: 0, 0.5: -12}), "head": {"rotate": {0: 0, 0.6: -7}}},
        "slots": {"thumb": {0: None}, "mouth": {0: "mouth_smile"}, **eyes(t0="open")},
    },
    "5_ask": {
        "bones": {**pair("arm", {0: 38, 1.5: 32, 3: 38}), **pair("brow", {0: -12}), "head": {"rotate": {0: -7, 1.5: -3, 3: -7}}},
        "slots": eyes(t0="open", t1="shut", t1_12="open"),
    },
}
ANIMATIONS = ANIMATIONS | RATING
SKELETONS = {"girl": ["idle", "glad", "sad"], "Girl_glad": ["glad"], "Girl_sad": ["sad"], "Girl_rate": list(RATING)}
