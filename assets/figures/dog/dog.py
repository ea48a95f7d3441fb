ORIGIN = (320, 600)
SIZE = (540, 520)

BONES = {
    "root": (None, 320, 600),
    "body": ("root", 318, 440),
    "tail1": ("body", 190, 420),
    "tail2": ("tail1", 120, 385),
    "tail3": ("tail2", 108, 310),
    "leg_back_far": ("root", 286, 480),
    "leg_front_far": ("root", 434, 480),
    "leg_back_near": ("root", 222, 490),
    "leg_front_near": ("root", 370, 490),
    "tag": ("body", 409, 356),
    "head": ("body", 400, 340),
    "ear_left1": ("head", 306, 122),
    "ear_left2": ("ear_left1", 240, 190),
    "ear_right1": ("head", 500, 120),
    "ear_right2": ("ear_right1", 556, 186),
    "eyes": ("head", 412, 218),
    "muzzle": ("head", 415, 270),
}

SLOTS = [
    ("tail", "tail1", "tail"),
    ("leg_back_far", "leg_back_far", "leg_back_far"),
    ("leg_front_far", "leg_front_far", "leg_front_far"),
    ("body", "body", "body"),
    ("leg_back_near", "leg_back_near", "leg_back_near"),
    ("leg_front_near", "leg_front_near", "leg_front_near"),
    ("collar", "body", "collar"),
    ("tag", "tag", "tag"),
    ("head", "head", "head"),
    ("eye_left", "eyes", "eye_left_open", "eye_left_shut", "eye_left_happy"),
    ("eye_right", "eyes", "eye_right_open", "eye_right_shut", "eye_right_happy"),
    ("mouth", "muzzle", "mouth_shut", "mouth_open"),
    ("nose", "muzzle", "nose"),
    ("ear_left", "ear_left1", "ear_left"),
    ("ear_right", "ear_right1", "ear_right"),
]

SOFT = {
    "tail": (["tail1", "tail2", "tail3"], (166, 280)),
    "ear_left": (["ear_left1", "ear_left2"], (236, 296)),
    "ear_right": (["ear_right1", "ear_right2"], (564, 284)),
}

BOXES = {
    "head_box": ("head", [(210, 100), (590, 100), (590, 300), (480, 340), (320, 340), (210, 300)]),
    "body_box": ("body", [(160, 350), (460, 350), (470, 600), (180, 600)]),
}

ANIMATIONS = {
    "idle": {"bones": {"body": {"translate": {0: (0, 0), 2: (0, 0)}}}},
}
