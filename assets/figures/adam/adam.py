"""Adam: dark curls and a short beard."""
from eden import *

ANIMATIONS = animations(-1)
