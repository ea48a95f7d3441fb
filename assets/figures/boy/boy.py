"""The boy with the curls."""
from child import *

SKELETONS = {"boy": ["idle", "glad", "sad"], "Boy_glad": ["glad"], "Boy_sad": ["sad"]}
