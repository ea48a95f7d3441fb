"""The boy with the curls."""
from child import *

SKELETONS = {"boy": ["glad", "sad"], "Boy_glad": ["glad"], "Boy_sad": ["sad"]}
