"""The girl with the plaits."""
from child import *

SLOTS = [*SLOTS[:6], ("plait_left", "plait_left", "plait_left"), ("plait_right", "plait_right", "plait_right"), *SLOTS[6:]]
SKELETONS = {"girl": ["idle", "glad", "sad"], "Girl_glad": ["glad"], "Girl_sad": ["sad"]}
