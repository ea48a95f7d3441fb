#!/usr/bin/env python3
"""Figures that are one drawing on one bone: the scenes of the image task, the stickers of the album, the sampler's slideshow.

    python3 assets/figures/simple.py

A drawing that is named with its folder below assets/art is copied beside its skeleton. The skeleton's first animation is "idle".
"""
import json, pathlib, re, shutil, sys

here = pathlib.Path(__file__).parent
art = here.parent / "art"


def keys(kind, *values, step=0.2):
    fields = ["value"] if kind == "rotate" else ["x", "y"]
    rows = [dict(zip(fields, value if isinstance(value, tuple) else (value,))) for value in values]
    return {kind: [{"time": round(i * step, 2), **row} for i, row in enumerate(rows)]}


HOP = keys("translate", (0, 0), (0, 40), (0, 52), (0, 0), (0, 22), (0, 0), step=0.13)
SWAY = keys("rotate", 0, 12, -12, 9, -6, 0)
SHAKE = keys("rotate", 0, 5, -5, 5, -5, 3, 0, step=0.07)
GROW = keys("scale", (1, 1), (1.1, 0.8), (0.95, 1.35), (1.05, 1.2), (1, 1))
TURN = keys("scale", (1, 1), (-1, 1), (-1, 1), (1, 1))
SAIL = keys("translate", (0, 0), (50, 6), (70, 0), (-30, 6), (0, 0), step=0.6) | keys("rotate", 0, -6, 4, -4, 0, step=0.6)
FLY = keys("translate", (0, 0), (60, 150), (-40, 260), (-120, 140), (0, 0), step=0.35)
IDLE = keys("scale", (1, 1), (1.01, 1.02), (1, 1), step=1)


def numbered(name, *moves):
    return {f"{i + 1} {name}": move for i, move in enumerate(moves)}


# name: drawing, where its feet are on a picture 512 high (from the middle, y up), its height, its animations
SCENES = {
    "lake": ("Lessons/Storm/boat", (38, -30), 190, {"anim boat": SWAY, "anim boat2": SAIL}),
    "lake_fish": ("Lessons/Animals/fish", (95, -140), 85, {"animation": HOP | SWAY}),
    "lake_sower": ("Lessons/Jesus/sower", (-100, -225), 165, {"anim sower": SWAY}),
    "field": ("Lessons/Christmas/joseph", (-82, -35), 180, {"anim sower": SWAY}),
    "field_stones": ("stones", (-110, -145), 100, {"anim stoun": SHAKE}),
    "field_thorns": ("thorns", (-42, -240), 110, {"anim thorns": GROW}),
    "field_bird": ("Lessons/Animals/bird", (85, -48), 90, {"anim bird": FLY}),
    "field_wheat": ("wheat", (100, -225), 155, {"anim wheat": GROW | SWAY}),
    "children": ("Avatars/avatarHannah", (-82, -65), 140, numbered("anim ch 1", HOP, SWAY, TURN, GROW)),
    "children_2": ("Avatars/avatarEli", (82, -65), 140, numbered("anim ch 2", SWAY, HOP, TURN)),
    "children_3": ("Avatars/avatarSamuel", (-82, -230), 150, numbered("anim ch 3", TURN, HOP, SHAKE, SWAY)),
    "children_4": ("Avatars/avatarRuth", (82, -230), 150, {"anim1 ch 4": HOP, "anim2 ch 4": TURN}),
}

# folder below lessons/stickers: drawing, the colour of its disc, its move
STICKERS = {
    "sticker-lion": ("Lessons/Animals/lion", "#A8D88A", HOP),
    "sticker-ark": ("Lessons/Noah/ark", "#A9E1F5", SWAY),
    "sticker-moses": ("Lessons/Moses/baby_moses", "#8ADAD6", SWAY),
    "brave-hearts/sticker-david": ("Lessons/David/david_brave", "#FFE98A", HOP),
    "brave-hearts/sticker-daniel": ("Lessons/Daniel/daniel_and_lion", "#CDBEF2", GROW),
    "brave-hearts/sticker-jonah": ("Lessons/Jonah/jonah_in_fish", "#F4A3C6", SWAY | HOP),
    "jesus/sticker-child": ("Lessons/Christmas/child", "#8A74CF", GROW),
    "jesus/sticker-boat": ("Lessons/Storm/jesus_calms_the_sea", "#FFE98A", SWAY),
    "jesus/sticker-sheep": ("Lessons/LostSheep/shepherd_with_lamb", "#A8D88A", HOP),
}

DISC = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 320" width="320" height="320">
  <circle cx="160" cy="164" r="154" fill="#5A3422" fill-opacity="0.22"/>
  <circle cx="160" cy="157" r="154" fill="#FFF"/>
  <circle cx="160" cy="157" r="138" fill="{0}"/>
  <circle cx="160" cy="157" r="128" fill="none" stroke="#FFF" stroke-opacity="0.6" stroke-width="4" stroke-dasharray="2 12" stroke-linecap="round"/>
</svg>
"""


UNITS = {"": 1, "px": 1, "pt": 4 / 3, "pc": 16, "in": 96, "cm": 96 / 2.54, "mm": 96 / 25.4}


def picture(folder, drawing, bone):
    """The slot of a drawing that stands on its bone, and the drawing's size."""
    name = drawing.split("/")[-1]
    source = (art if "/" in drawing else folder) / f"{drawing}.svg"
    if not source.exists():
        sys.exit(f"There is no drawing {source}")
    head = source.read_text().partition("<svg")[2].partition(">")[0]
    if not (view := re.search(r'viewBox="([^"]+)"', head)):
        sys.exit(f'{source}: the <svg> needs a viewBox, such as viewBox="0 0 256 256"')
    if "/" in drawing:
        shutil.copyfile(source, folder / f"{name}.svg")
    # The viewBox counts only where the drawing program saved no size beside it.
    size = dict(zip(("width", "height"), map(float, view.group(1).split()[2:])))
    for side, length, unit in re.findall(r'\s(width|height)="([\d.]+)(px|pt|pc|in|cm|mm|)"', head):
        size[side] = round(float(length) * UNITS[unit], 2)
    width, height = size.values()
    return (name, bone, {"y": height / 2, "width": width, "height": height}), width, height


def box(name, bone, width, height):
    corners = [-width / 2, 0, width / 2, 0, width / 2, height, -width / 2, height]
    return name, bone, {"type": "boundingbox", "vertexCount": 4, "vertices": corners}


def write(file, size, bones, slots, animations):
    skeleton = {
        "skeleton": {"width": size[0], "height": size[1]},
        "bones": [{"name": "root"}, *bones],
        "slots": [{"name": name, "bone": bone, "attachment": name} for name, bone, _ in slots],
        "skins": [{"name": "default", "attachments": {name: {name: attachment} for name, _, attachment in slots}}],
        "animations": {name: {"bones": {"body": move}} for name, move in {"idle": IDLE, **animations}.items()},
    }
    file.write_text(json.dumps(skeleton, separators=(",", ":")).replace('},"', '},\n"') + "\n")


def scene_figure(name, drawing, feet, shown, animations):
    folder = here / name.split("_")[0]
    slot, width, height = picture(folder, drawing, "body")
    scale = round(shown / height, 3)
    bones = [{"name": "place", "parent": "root", "x": feet[0], "y": feet[1], "scaleX": scale, "scaleY": scale}, {"name": "body", "parent": "place"}]
    write(folder / f"{name}.json", (width * scale, shown), bones, [slot, box("touch", "body", 0.8 * width, height)], animations)


def sticker(name, drawing, colour, move):
    folder = here.parent / "lessons" / "stickers" / name
    folder.mkdir(exist_ok=True)
    (folder / "disc.svg").write_text(DISC.format(colour))
    disc, side, _ = picture(folder, "disc", "root")
    slots = [box("canvas", "root", side, side), box("*_play", "root", side, side), disc, picture(folder, drawing, "body")[0]]
    write(folder / f"{folder.name}.json", (side, side), [{"name": "body", "parent": "root", "y": 48, "scaleX": 0.92, "scaleY": 0.92}], slots, {"play": move})


def slide_sheep():
    """After each slide's animation a touch plays the one that its box names."""
    folder = here.parent / "lessons" / "sampler" / "slide-sheep"
    folder.mkdir(exist_ok=True)
    slot, width, height = picture(folder, "Lessons/Animals/sheep", "body")
    boxes = [box("canvas", "root", 400, 400), *[box(f"*_{name}", "body", width, height) for name in ("hop", "dance")]]
    write(folder / "slide-sheep.json", (400, 400), [{"name": "body", "parent": "root"}], [*boxes, slot], {"hop": HOP, "dance": HOP | SWAY})


slide_sheep()
for name, row in SCENES.items():
    scene_figure(name, *row)
for name, row in STICKERS.items():
    sticker(name, *row)
