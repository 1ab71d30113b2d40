"""Her mouth follows the lines that the sound recipe lets her sing."""
import re
from pathlib import Path

import numpy as np

SOUNDS = Path(__file__).parent.parent / 'sound' / 'dancer.py'
#: how far each vowel opens the mouth; hummed ones leave it shut
OPEN = dict(a=1., e=.65, i=.40, o=.75, u=.45, m=.06)
#: and which ones make it round
ROUND = dict(o=.7, u=1.)


def lines():
    """What is sung, by the name of the sound: 'ya c5 .15, hu e5>g5 .65'."""
    return dict(re.findall(r"says\('([^']+)', '([^']+)'", SOUNDS.read_text())) if SOUNDS.exists() else {}


def sings(sound, after=.04):
    """Opens the mouth for every syllable of a sound that starts with the clip."""
    def add(p, beat):
        seconds = p['seconds']
        at = after
        for syllable in lines().get(sound, '').split(', '):
            if not syllable.strip():
                continue
            word, _, length = syllable.split()
            mouth = max(OPEN.get(letter, 0) for letter in word)
            middle, half = at + float(length) / 2, float(length) / 2 + .03
            wave = np.clip(1 - ((seconds - middle) / half) ** 2, 0, 1) ** .6
            p['talk'] = p['talk'] + wave * np.maximum(mouth - p['talk'], 0)          # between two syllables it is as it was, and may be closed
            p['round'] = p['round'] + wave * np.maximum(max(ROUND.get(letter, 0) for letter in word) - p['round'], 0)
            p['brow'] = p['brow'] + .4 * wave * (mouth > .5)
            at += float(length)
    return add
