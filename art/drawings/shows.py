#!/usr/bin/env python3
"""The frames of the magazine covers, and the small pictures of the stages.

    python3 art/drawings/shows.py
"""
from pathlib import Path

import rooms
from ink import *

RESOURCES = Path(__file__).parents[2] / 'assets/resources'
def covers():
    """Black with stars, pink with hearts, blue with notes; she is seen through the middle."""
    note = lambda x, y, r, fill: group(path('M-4 14V-14L14-18V8', line=fill, width=5) + oval(-9, 14, 7, 6, fill) + oval(9, 9, 7, 6, fill), at=(x, y), scale=r / 16)
    for i, (paper, tone, motif) in enumerate(((('#5A3A86', '#2A1836', '#1A0E28'), 'gold', star), (('#FFC4D8', '#FF9CBB', '#EE6A98'), 'raspberry', heart), (('#9AD6FA', '#5FB4F0', '#3A88D0'), 'blue', note)), 1):
        light, face, deep = TONES[tone]
        ink = '#FFC22E' if i == 1 else CREAM
        d = Drawing('0 0 562 768', None, 'A magazine cover: a frame that is laid over her photo. Its name is written by the game.', .5)
        window = 'M58 144H504q30 0 30 30V654q0 30-30 30H58q-30 0-30-30V174q0-30 30-30z'
        d += path(f'M-4-4H566V772H-4z{window}', d.fade(*paper)).replace('<path', '<path fill-rule="evenodd"') + path(window, line=INK, width=22, o=.14) + path(window, line=ink, width=8) + path(window, line=deep, width=3, o=.6)
        # the name stands between its signs
        d += ''.join(motif(281 + s * x, y, r, ink, **({} if motif is note else {'o': o})) for x, y, r, o in ((238, 50, 22, 1), (246, 104, 14, .7)) for s in (-1, 1))
        d += group(path(points(p for pair in zip(ring_of(14, 84), ring_of(14, 70, -77)) for p in pair), deep, line=deep, width=10) + oval(0, 0, 62, fill=d.fade(light, face, deep)) + oval(0, 0, 50, line=CREAM, width=3, o=.7) + motif(2, 5, 36, deep) + motif(0, 0, 36, CREAM), at=(470, 640), scale=.8, turn=-12)
        d += rect(32, 700, 104, 48, '#FFF', 7) + path('M46 708v32M56 708v32M68 708v32M78 708v32M92 708v32M102 708v32M112 708v32M122 708v32', line=INK, width=4)
        d += path('M166 714h170M166 736h110', line=ink, width=9, o=.7)
        (RESOURCES / 'CoverShoot').mkdir(exist_ok=True)
        (RESOURCES / f'CoverShoot/photo_cover{i}.svg').write_text(d.text())


def small_stages():
    """The four backdrops as the stage design offers them."""
    for i, stage in enumerate((rooms.stage_1, rooms.stage_2, rooms.stage_3, rooms.stage_4), 1):
        d = stage()
        d.box, d.size, d.sharp, d.note = '299 -10 768 768', (128, 128), 1, ''
        d.inks.append('<clipPath id="card"><rect x="323" y="14" width="720" height="720" rx="144"/></clipPath>')
        d.parts = ['<g clip-path="url(#card)">', *d.parts, '</g>']
        (RESOURCES / f'UI/backdrop-{i}.svg').write_text(d.text())


if __name__ == '__main__':
    covers()
    small_stages()
