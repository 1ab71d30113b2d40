#!/usr/bin/env python3
"""Pictures of performances, for saved shows and votes, and the frames of the magazine covers.

    python3 art/drawings/shows.py
"""
from pathlib import Path

import rooms
from faces import head
from ink import *

RESOURCES = Path(__file__).parents[2] / 'assets/resources'
#: hands and elbows, then knees and feet, as places around the shoulders (0, 0) and the hips (0, 92); left, right
POSES = [((-78, -66), (-56, -2), (78, -66), (56, -2), (-30, 160), (-36, 246), (30, 160), (36, 246)),
         ((-36, 60), (-66, 34), (84, -56), (52, 2), (-16, 166), (-20, 250), (44, 146), (86, 206)),
         ((-90, 10), (-50, 26), (90, 10), (50, 26), (-44, 152), (-82, 232), (44, 152), (82, 232)),
         ((-20, -150), (-64, -70), (20, -150), (64, -70), (-12, 168), (-14, 250), (44, 150), (10, 186)),
         ((-92, -40), (-54, 4), (38, 62), (66, 36), (-40, 150), (-88, 208), (16, 166), (20, 250))]


def dancer(d, n, pose, at, size=1., colour='#12A292', flip=False):
    """A member of a team, number n of the rivals, in the team's colour."""
    face, skin, _ = head(d, n, neck=False)
    light, middle, shade, _ = skin
    lh, le, rh, re, lk, lf, rk, rf = POSES[pose]
    limb = lambda a, b, c, w, ink: path(f'M{a[0]} {a[1]}Q{b[0]} {b[1]} {c[0]} {c[1]}', line=ink, width=w)
    leg = lambda hip, knee, foot, ink: (path(f'M{hip} 100L{knee[0]} {knee[1]}L{foot[0]} {foot[1]}', line=ink, width=23)
                                        + path(f'M{(knee[0] + foot[0]) / 2:.0f} {(knee[1] + foot[1]) / 2:.0f}L{foot[0]} {foot[1]}', line=CREAM, width=24)
                                        + path(f'M{foot[0] - 5} {foot[1] + 6}h16', line=colour, width=24))
    body = leg(-13, lk, lf, shade) + leg(13, rk, rf, middle)
    if n % 3:
        body += path('M-30 70h60l40 66q-12 12-24 2-10 12-22 2-12 12-24 0-12 12-24 0-12 10-22-2-12 10-24-2z', '#4FA6F0') + path('M-12 78l-20 62M12 78l20 62M0 78v64', line='#2F7BE0', width=7)
    else:
        body += path(f'M-15 92L{lk[0]} {lk[1]}L{(lk[0] + lf[0] * 2) / 3:.0f} {(lk[1] + lf[1] * 2) / 3:.0f}M15 92L{rk[0]} {rk[1]}L{(rk[0] + rf[0] * 2) / 3:.0f} {(rk[1] + rf[1] * 2) / 3:.0f}', line='#2F7BE0', width=31)
    body += path('M-14-34h28v34h-28z', shade) + path('M-36-8Q0-18 36-8L30 84Q0 94-30 84z', colour, line=colour, width=8) + star(0, 34, 17, '#FFC22E') + path('M-18-12Q0 10 18-12', line=CREAM, width=7)
    for shoulder, elbow, hand in ((-34, le, lh), (34, re, rh)):
        body += limb((shoulder, 2), elbow, hand, 17, middle) + oval(*hand, 12, fill=light) + path(f'M{shoulder} 4L{(shoulder + elbow[0]) / 2:.0f} {(4 + elbow[1]) / 2:.0f}', line=colour, width=25)
    shadow = oval(0, 262, 92, 14, INK, o=.3)
    return group(shadow, body, group(face, at=(0, -78), scale=.27), at=at, scale=size, flip=flip)


def performances():
    """Five teams on the four stages and the title's."""
    sets = [(rooms.stage_1, (1, 12, 4, 22, 30), '#12A292'), (rooms.stage_2, (7, 2, 9, 13, 24), '#E8356F'), (rooms.stage_3, (16, 33, 49, 8, 11), '#F58A1F'), (rooms.stage_4, (40, 5, 46, 18, 35), '#5A66E0'), (rooms.title, (17, 21, 26, 43, 38), '#8F55CC')]
    for i, (stage, team, colour) in enumerate(sets, 1):
        d = stage()
        d.box, d.sharp, d.note = '0 0 1366 768', .35, 'A show as others have seen it.'
        for k, (x, y, size) in enumerate(((250, 384, .86), (1116, 384, .86), (440, 420, 1), (926, 420, 1), (683, 448, 1.18))):
            d += dancer(d, team[k], (i + k) % 5 if k < 4 else i % 5, (x, y), size, colour if k < 4 else '#E8356F' if colour != '#E8356F' else '#12A292', flip=k % 2 == 1)
        rooms.hem(d, 40)
        (RESOURCES / f'stage_background_{i}.svg').write_text(d.text())


def covers():
    """Black with stars, pink with hearts, blue with notes; she is seen through the middle."""
    note = lambda x, y, r, fill: group(path('M-4 14V-14L14-18V8', line=fill, width=5) + oval(-9, 14, 7, 6, fill) + oval(9, 9, 7, 6, fill), at=(x, y), scale=r / 16)
    for i, (paper, tone, motif) in enumerate((('#2A1836', 'gold', star), ('#FF9CBB', 'raspberry', heart), ('#5FB4F0', 'blue', note)), 1):
        light, face, deep = TONES[tone]
        ink = '#FFC22E' if i == 1 else CREAM
        d = Drawing('0 0 562 768', None, 'A magazine cover: a frame that is laid over her photo. Its name is written by the game.', .5)
        window = 'M58 144H504q30 0 30 30V654q0 30-30 30H58q-30 0-30-30V174q0-30 30-30z'
        d += path(f'M-4-4H566V772H-4z{window}', paper).replace('<path', '<path fill-rule="evenodd"') + path(window, line=ink, width=8) + path(window, line=deep, width=3, o=.6)
        # the name stands between its signs
        d += ''.join(motif(281 + s * x, y, r, ink, **({} if motif is note else {'o': o})) for x, y, r, o in ((238, 50, 22, 1), (246, 104, 14, .7)) for s in (-1, 1))
        d += group(path(points(p for pair in zip(ring_of(14, 84), ring_of(14, 70, -77)) for p in pair), deep, line=deep, width=10) + oval(0, 0, 62, fill=face) + motif(0, 0, 36, CREAM), at=(470, 640), scale=.8, turn=-12)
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
    performances()
    covers()
    small_stages()
