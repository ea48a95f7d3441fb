"""Miriam, the big sister of Moses, in a yellow dress."""
from woman import *
