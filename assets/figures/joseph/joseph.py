"""Joseph: a young man in a brown coat, with a walking staff."""
from nativity import BONES, BOXES, ORIGIN, SOFT, animations, slots

SIZE = (340, 540)
SLOTS = slots(before=[("staff", "arm_right", "staff")])
ANIMATIONS = animations(has_staff=True)
