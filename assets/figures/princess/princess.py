"""Pharaoh's daughter, with a golden lotus in her hair. She can cradle the baby."""
from woman import *
from woman import ANIMATIONS_WITH_BABY as ANIMATIONS, SLOTS_WITH_BABY as SLOTS
