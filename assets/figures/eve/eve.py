"""Eve: long hair with a flower in it."""
from eden import *

SLOTS = [("hair_back", "head", "hair_back"), *SLOTS]
ANIMATIONS = animations(1)
