"""An angel, who hovers on beating wings whatever else he does."""
from moves import bob, wave
from nativity import BONES, BOXES, ORIGIN, SOFT, animations, slots

SIZE = (540, 560)
SLOTS = slots(behind=["wing_left", "wing_right", "hood"])
ANIMATIONS = {name: animation for name, animation in animations().items() if name in ("idle", "talk", "greet", "rejoice")}

for animation in ANIMATIONS.values():
    bones = animation["bones"]
    length = max(bones["head"]["rotate"])
    beats = round(length / 1.2)
    bones["wing_left"], bones["wing_right"] = {"rotate": wave(length, 8, beats)}, {"rotate": wave(length, -8, beats)}
    bones["whole"] = {"translate": {t: (0, 14 + y, "line") for t, (_, y, _) in bob(length, 9, beats).items()}}
