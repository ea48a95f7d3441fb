"""Movements that all figures share, as keys for their animations."""
from math import cos, pi


def eyes(**times):
    """Both eyes change together: eyes(t0="open", t1_2="shut")."""
    keys = {float(t[1:].replace("_", ".")): look for t, look in times.items()}
    return {f"eye_{side}": {t: f"eye_{side}_{look}" for t, look in keys.items()} for side in ("left", "right")}


def wave(length, amount, rounds=1, late=0.0):
    """There and back, ending as it began. Late, in parts of a round, lets one thing drag behind another."""
    steps = 12 * rounds
    return {length * i / steps: (amount * cos(2 * pi * (i / 12 - late)), "line") for i in range(steps + 1)}


def around(middle, length, amount, rounds=1):
    """A wave to both sides of an angle."""
    return {t: (middle + v, "line") for t, (v, _) in wave(length, amount, rounds).items()}


def bob(length, amount, rounds=1, late=0.0):
    """The same, up and down."""
    return {t: (0, v, "line") for t, (v, _) in wave(length, amount, rounds, late).items()}


def lift(length, amount, rounds=1, late=0.0):
    """Only the upper half of that: a foot rises, and then stands."""
    return {t: (0, max(0, v), "line") for t, (v, _) in wave(length, amount, rounds, late).items()}


def step(length, late):
    """A leg swings forward through the air and back on the ground."""
    return {"rotate": wave(length, 19, 1, late), "translate": lift(length, 13, 1, late - 0.25)}


def breathe(length, rounds):
    half = length / rounds / 2
    return {half * i: (1.01, 1.03) if i % 2 else (1, 1) for i in range(2 * rounds + 1)}
