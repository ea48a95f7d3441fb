#!/usr/bin/env python3
"""Turns a figure's description into the skeleton file that the game reads.

    python3 assets/figures/figure.py dog
    python3 assets/figures/figure.py assets/lessons/offers/kids     # one that lies in a lesson

FIGURE/FIGURE.py describes it in the coordinates of the drawing (y down, as in the SVG files; each file's viewBox says
which part of the drawing it is):

  ORIGIN      the point on the ground that becomes (0, 0)
  BONES       name: (parent, x, y), parents first
  REST        bone: (x, y, scale), how far from where it is drawn a bone stands, and how much larger
  SLOTS       from back to front: (slot, bone, first picture, other pictures ...)
  SOFT        picture: (bones from root to tip, the tip's x, y): the picture bends along these bones
  BOXES       slot: (bone, [(x, y) ...])
  EVENTS      name: members
  PLACES      picture: (x, y), where the middle of one lies that is not drawn at its place
  ANIMATIONS  name: {"bones": {bone: {"rotate": {time: degrees}, ...}}, "slots": {slot: {time: picture}},
              "alpha": {slot: {time: 0 to 1}}, "events": {time: event}}
  SKELETONS   name: [animations], where several skeletons wear the same parts

moves.py has the movements that many figures share. Keys are joined by a soft ease; a value written as (degrees, "line")
or (x, y, "line") goes straight to the next one.
"""
import importlib.util, json, math, pathlib, re, sys

sys.dont_write_bytecode = True
here = pathlib.Path(__file__).parent
GRID = 4  # cells along each side of a soft picture: more bend more smoothly, and take longer to draw


def view_box(path):
    return [float(n) for n in re.search(r'viewBox="([^"]+)"', path.read_text()).group(1).split()]


def number(value):
    value = round(value, 3)
    return int(value) if value == int(value) else value


def along(point, line):
    """How far along a line of points (0 to its count - 1) the nearest place to a point lies."""
    best = (math.inf, 0)
    for i in range(len(line) - 1):
        (ax, ay), (bx, by) = line[i], line[i + 1]
        dx, dy = bx - ax, by - ay
        t = max(0, min(1, ((point[0] - ax) * dx + (point[1] - ay) * dy) / (dx * dx + dy * dy)))
        best = min(best, (math.hypot(point[0] - ax - dx * t, point[1] - ay - dy * t), i + t))
    return best[1]


class Figure:
    def __init__(self, name):
        self.folder = pathlib.Path(name) if "/" in name else here / name
        name = self.folder.name
        found = importlib.util.spec_from_file_location(name, self.folder / f"{name}.py")
        self.name, self.given = name, importlib.util.module_from_spec(found)
        found.loader.exec_module(self.given)
        ox, oy = self.given.ORIGIN
        self.at = {bone: (x - ox, oy - y) for bone, (_, x, y) in self.given.BONES.items()}
        self.index = {bone: i for i, bone in enumerate(self.given.BONES)}

    def place(self, x, y):
        return x - self.given.ORIGIN[0], self.given.ORIGIN[1] - y

    def bones(self):
        for name, (parent, _, _) in self.given.BONES.items():
            x, y = self.at[name]
            if parent:
                x, y = x - self.at[parent][0], y - self.at[parent][1]
            dx, dy, scale = getattr(self.given, "REST", {}).get(name, (0, 0, 1))
            yield {"name": name, **({"parent": parent} if parent else {}), "x": number(x + dx), "y": number(y + dy),
                   **({"scaleX": scale, "scaleY": scale} if scale != 1 else {})}

    def picture(self, picture, bone):
        x, y, width, height = view_box(self.folder / f"{picture}.svg")
        size = {"width": number(width), "height": number(height)}
        if picture in self.given.SOFT:
            return self.soft(picture, x, y, width, height) | size
        px, py = self.place(*getattr(self.given, "PLACES", {}).get(picture, (x + width / 2, y + height / 2)))
        return {"x": number(px - self.at[bone][0]), "y": number(py - self.at[bone][1])} | size

    def soft(self, picture, x, y, width, height):
        chain, tip = self.given.SOFT[picture]
        line = [self.at[b] for b in chain] + [self.place(*tip)]
        uvs, vertices, triangles = [], [], []
        for row in range(GRID + 1):
            for column in range(GRID + 1):
                u, v = column / GRID, row / GRID
                uvs += [number(u), number(v)]
                point = self.place(x + u * width, y + v * height)
                vertices += self.weighted(point, chain, along(point, line))
                if row < GRID and column < GRID:
                    i = row * (GRID + 1) + column
                    triangles += [i, i + 1, i + GRID + 2, i, i + GRID + 2, i + GRID + 1]
        return {"type": "mesh", "uvs": uvs, "triangles": triangles, "vertices": vertices}

    def weighted(self, point, chain, place):
        """Half way along a bone it alone pulls; at a joint both bones pull alike."""
        place = max(0, min(len(chain) - 1, place - 0.5))
        first, part = int(place), place - int(place)
        part = part * part * (3 - 2 * part)
        pulls = [(chain[first], 1 - part)] + ([(chain[first + 1], part)] if part > 0.001 else [])
        result = [len(pulls)]
        for bone, weight in pulls:
            bx, by = self.at[bone]
            result += [self.index[bone], number(point[0] - bx), number(point[1] - by), number(weight)]
        return result

    def slots_and_skin(self):
        slots, skin = [], {}
        for name, bone, first, *others in self.given.SLOTS:
            slots.append({"name": name, "bone": bone, **({"attachment": first} if first else {})})
            skin[name] = {p: self.picture(p, bone) for p in [first, *others] if p}
        for name, (bone, corners) in self.given.BOXES.items():
            slots.append({"name": name, "bone": bone, "attachment": name})
            vertices = []
            for corner in corners:
                x, y = self.place(*corner)
                vertices += [number(x - self.at[bone][0]), number(y - self.at[bone][1])]
            skin[name] = {name: {"type": "boundingbox", "vertexCount": len(corners), "vertices": vertices}}
        return slots, skin

    def keys(self, keys, fields):
        """Each key eases into the next one: slow, quick, slow."""
        times, result = sorted(keys), []
        split = lambda v: v if isinstance(v, tuple) else (v,)
        for i, time in enumerate(times):
            values = split(keys[time])
            is_line = values[-1] == "line"
            values = values[:len(fields)]
            key = {**({"time": number(time)} if time else {}), **dict(zip(fields, map(number, values)))}
            if i + 1 < len(times) and not is_line:
                after, span, curve = split(keys[times[i + 1]]), times[i + 1] - time, []
                for a, b in zip(values, after):
                    curve += [number(time + span * 0.37), number(a), number(time + span * 0.63), number(b)]
                if any(a != b for a, b in zip(values, after)):
                    key["curve"] = curve
            result.append(key)
        return result

    def animation(self, given):
        slots = {}
        for slot, keys in given.get("slots", {}).items():
            slots.setdefault(slot, {})["attachment"] = [{**({"time": number(t)} if t else {}), "name": p} for t, p in sorted(keys.items())]
        for slot, keys in given.get("alpha", {}).items():
            slots.setdefault(slot, {})["alpha"] = self.keys(keys, ["value"])
        result = {"slots": slots} if slots else {}
        result["bones"] = {bone: {kind: self.keys(keys, ["value"] if kind == "rotate" else ["x", "y"]) for kind, keys in kinds.items()}
                           for bone, kinds in given["bones"].items()}
        if "events" in given:
            result["events"] = [{"time": number(t), "name": e} for t, e in sorted(given["events"].items())]
        return result

    def write(self):
        for name, animations in getattr(self.given, "SKELETONS", {self.name: self.given.ANIMATIONS}).items():
            self.write_skeleton(name, animations)

    def write_skeleton(self, file, animations):
        slots, skin = self.slots_and_skin()
        parts = {
            "skeleton": {"width": self.given.SIZE[0], "height": self.given.SIZE[1]},
            "bones": list(self.bones()),
            "slots": slots,
            "skins": [{"name": "default", "attachments": skin}],
            "events": getattr(self.given, "EVENTS", {}),
            "animations": {name: self.animation(self.given.ANIMATIONS[name]) for name in animations},
        }
        (self.folder / f"{file}.json").write_text(json.dumps(parts, separators=(",", ":")).replace('},"', '},\n"') + "\n")


for figure in sys.argv[1:]:
    Figure(figure).write()
