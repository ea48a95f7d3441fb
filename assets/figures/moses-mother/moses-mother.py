"""The mother of Moses, in a green dress. She can cradle her baby."""
from woman import *
from woman import ANIMATIONS_WITH_BABY as ANIMATIONS, SLOTS_WITH_BABY as SLOTS
