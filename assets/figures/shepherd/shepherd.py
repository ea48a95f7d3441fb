"""A shepherd of Bethlehem, with a fleece and a crook."""
from nativity import BONES, BOXES, ORIGIN, SOFT, animations, slots

SIZE = (440, 540)
SLOTS = slots(behind=["hood"], before=[("staff", "arm_right", "staff")])
ANIMATIONS = animations(has_staff=True)
