"""The moves of the studio as signs, and the discs on which they lie: whoever dances there is the only one with a face.

Each shows a pose of its move, as she who leads dances it, drawn over her own joints. Arms are longer and pom-poms larger than hers, or on a small disc they
would stick to her head.
"""
import sys
from pathlib import Path

import numpy as np
from mathutils import Vector

import motion
import tables
from repertoire import CLIPS
from sheets import moment, parts_of

sys.path.append(str(Path(__file__).parents[1] / 'drawings'))
from ink import CREAM, INK, TONES, Drawing, group, number, oval, path, ring_of    # noqa: E402

#: the beat of each move on which no other one looks like it, and the colour of its disc
MOVES = ((1.9, 'blue'), (6.4, 'coral'), (1.4, 'teal'), (5.9, 'raspberry'), (1.4, 'indigo'), (7.4, 'green'), (1.4, 'orange'), (1.4, 'violet'),
         (4.4, 'blue'), (13.4, 'coral'), (4.9, 'teal'), (5.4, 'raspberry'), (5.9, 'indigo'), (1.4, 'green'))
#: metres: the thickness of a limb, the radius of a head and of a pom-pom; then how far from the disc's middle all may reach, and the thickness of the edge
LIMB, HEAD, POM, ROOM, EDGE = .102, .160, .118, 53, 5
GOLD = '#FFD964'


def pose(move):
    """Her joints, as (to her left, up), and the way from her neck to the top of her head."""
    _, lists = tables.FORMATION_A.get(move) or tables.FORMATION_B[move]
    clips = [f'dance_{part}' for part in parts_of(lists, 1)]
    name, time = moment(clips, MOVES[move][0] * sum(CLIPS[clip].length for clip in clips) / sum(CLIPS[clip].beats for clip in clips))
    body = motion.frames(CLIPS[name])[round(time * motion.RATE)]
    up = body.turned['Head'] @ Vector((0, 0, 1))
    return {bone: np.array((place.x, place.z)) for bone, place in body.placed.items()}, np.array((up.x, up.z)) / np.hypot(up.x, up.z)


def middle_of(rounds):
    """Of the smallest circle round some others, and its radius."""
    middle = np.mean([place for place, _ in rounds], 0)
    for i in range(2000):
        place, r = max(rounds, key=lambda one: np.hypot(*(one[0] - middle)) + one[1])
        middle = middle + (place - middle) / np.hypot(*(place - middle)) * .3 / (i + 10)
    return middle, np.hypot(*(place - middle)) + r


def figure(joints, up, ink, tassels, edge=0):
    """She in one colour and her pom-poms in another; all of it as much thicker as an `edge` round her needs."""
    across = np.array((up[1], -up[0]))
    head = joints['Head'] + up * .125
    hands = {}
    for s in 'LR':
        shoulder, elbow, wrist = (joints[f'{s} {bone}'] for bone in ('Arm', 'Forearm', 'Hand'))
        hands[s] = shoulder, shoulder + (elbow - shoulder) * 1.22, wrist + (elbow - shoulder) * .22 + (wrist - elbow) * .45
    feet = {}
    for s in 'LR':                                                              # in the air they point on
        knee, ankle, toes = (joints[f'{s} {bone}'] for bone in ('Shin', 'Foot', 'Toe'))
        feet[s] = ankle + (ankle - knee) * .16 if ankle[1] > .15 else toes
    middle, far = middle_of([(head, HEAD), *((way[-1], POM) for way in hands.values()), *((foot, LIMB / 2) for foot in feet.values())])
    scale = ROOM / far

    def at(place):
        return 64 + (place[0] - middle[0]) * scale, 62 - (place[1] - middle[1]) * scale

    def line(*places):
        return 'M' + 'L'.join(f'{number(x)} {number(y)}' for x, y in map(at, places))

    limb, parts = LIMB * scale + edge, []
    for s in 'LR':
        parts += [path(line(joints[f'{s} Thigh'], joints[f'{s} Shin'], joints[f'{s} Foot'], feet[s]), line=ink, width=limb),
                  path(line(joints['Chest'] * .3 + hands[s][0] * .7, *hands[s][1:]), line=ink, width=limb * .88)]
    down = joints['Hips'] - joints['Chest']
    down /= np.hypot(*down)
    aside = np.array((-down[1], down[0]))
    top, hem = joints['Chest'] - down * .04, joints['Hips'] + down * .09
    dress = [(top, .065), (joints['Waist'], .045), (hem, .205)]
    parts.append(path(line(*(place + aside * wide for place, wide in dress), *(place - aside * wide for place, wide in dress[::-1])) + 'z', ink,
                      line=ink, width=.05 * scale + edge))
    tail = np.sign((joints['Hips'] - head)[0]) or 1                             # her hair flies where she comes from
    lock = [number(v) for x, y in ((.2, .75), (1.1, 1.5), (1.75, .7), (1.45, -.35), (1.2, .3), (.95, .4), (.7, .3)) for v in at(head + (across * x * tail + up * y) * HEAD)]
    parts += [path('M{} {}C{} {} {} {} {} {}C{} {} {} {} {} {}z'.format(*lock), ink, line=ink, width=.03 * scale + edge),
              path(line(joints['Chest'], head), line=ink, width=limb * .8),
              oval(*at(head), HEAD * scale + edge / 2, fill=ink)]
    for way in hands.values():
        x, y = at(way[-1])
        r = POM * scale
        parts += [oval(*knot, r * .36 + edge / 2, fill=tassels) for knot in ring_of(9, r * .68, middle=(x, y))] + [oval(x, y, r * .75, fill=tassels)]
    return ''.join(parts)


def disc(colour):
    """Round and shiny as the game's buttons. A move keeps its colour in her dance: one sees at once which ones come again."""
    light, face, deep = TONES[colour]
    d = Drawing('0 0 144 144', None, 'Below a move. Drawn by art/dancers/signs.py.', 1)
    d += [oval(72, 72, 72, fill=CREAM), oval(72, 72, 65, fill=deep), oval(72, 69, 65, 62, fill=d.fade(light, (.62, face, 1))),
          path('M21 52q8-20 26-29M59 18h1', line='#FFFFFF', width=8, o=.7)]
    return d.text()


def make(folder):
    for move, (_, colour) in enumerate(MOVES):
        her = pose(move)
        d = Drawing('0 0 128 128', None, 'A move of the studio. Drawn by art/dancers/signs.py.', 1)
        d += [group(figure(*her, INK, INK, EDGE), o=.4), figure(*her, CREAM, GOLD)]
        (folder / f'UI/move-{move + 1}.svg').write_text(d.text())
        (folder / f'UI/disc-{colour}.svg').write_text(disc(colour))
