"""Three faces to choose from (easy, hard, can't), a question mark that takes the choice back, and a line for the choice's text."""

ORIGIN = (165, 100)
SIZE = (330, 200)
FACES = {"easy": 58, "hard": 165, "cant": 272}


def box(left, top, right, bottom):
    return [(left, top), (right, top), (right, bottom), (left, bottom)]


BONES = {"root": (None, 165, 100), "question": ("root", 165, 24)} | {face: ("root", x, 100) for face, x in FACES.items()}
SLOTS = [(name, name, name) for name in ["question", *FACES]]
SOFT = {}

# The regions hang on the root, so that a face that has shrunk is as easy to touch as before.
BOXES = {
    "canvas": ("root", box(0, 0, 330, 200)),
    "text_box": ("root", box(10, 158, 320, 200)),
    "question1_box": ("question", box(125, -6, 205, 48)),
} | {f"{face}1_box": ("root", box(x - 53, 48, x + 53, 158)) for face, x in FACES.items()}


def pose(sizes, moves):
    """Every animation sets all bones, since it may follow any other."""
    still = {"rotate": {0: 0}, "translate": {0: (0, 0)}}
    return {"bones": {name: still | {"scale": {time: (size, size) for time, size in sizes.get(name, {0: 1}).items()}} | moves.get(name, {})
                      for name in ["question", *FACES]}}


def hop(start, height):
    return {"translate": {0: (0, 0), start: (0, 0), start + 0.2: (0, height), start + 0.45: (0, 0)}}


def others(face, sizes):
    return {name: sizes for name in ["question", *FACES] if name != face}


ANIMATIONS = {
    "idle": pose({}, {face: hop(0.1 + 0.3 * i, 6) for i, face in enumerate(FACES)}),
    "question": pose({"question": {0: 1, 0.2: 1.25, 0.5: 1}}, {face: hop(0.1 + 0.25 * i, 18) for i, face in enumerate(FACES)}),
}
for face in FACES:
    ANIMATIONS[face] = pose(others(face, {0: 1, 0.3: 0.6}) | {face: {0: 1, 0.25: 1.35, 0.5: 1.15}}, {})
    ANIMATIONS[f"{face}_node"] = pose(others(face, {0: 0.6}) | {face: {0: 1.15}}, {face: {"rotate": {0: 0, 0.3: 10, 0.8: -10, 1.2: 0}}})
