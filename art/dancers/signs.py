"""The dance studio's moves as signs.

A photograph of a whole dancer is too small to be read there. So a doll of few thick lines strikes the pose, taken from the very clip,
and a swoosh follows the hand or foot that moves most.
"""
import math
import sys
from pathlib import Path

import numpy as np

import motion
from repertoire import CLIPS

sys.path.append(str(Path(__file__).parents[1] / 'drawings'))
from ink import CREAM, INK, TONES, Drawing, oval, path                      # noqa: E402

#: the part and the beat of each move that no other has, from how far to her left it is seen best, and the colour behind her
MOVES = (('01_4', 3.25, 0, 'indigo'), ('02', 5.5, 0, 'gold'), ('03_1', 1.5, 0, 'teal'), ('04_1', 2, 0, 'raspberry'), ('05_1', 3.25, 0, 'blue'),
         ('06_1', 2.25, -45, 'orange'), ('07_3', 1.5, 0, 'violet'), ('08_1', 5, 0, 'green'), ('09_1', 14, 0, 'coral'), ('10_2', 4.5, 0, 'teal'),
         ('11_7', 1.25, 110, 'indigo'), ('12_1', 14.5, 0, 'gold', 'spins'), ('13_1', 2, 0, 'raspberry'), ('14_1', 14, 0, 'blue'))
#: a place of the doll: where its line begins, between which joints of the dancer it points, and how long it is
DOLL = {'chest': ('hips', 'Spine', 'Neck', .24), 'head': ('chest', 'Neck', 'Head', .19)}
for s, other in 'LR', 'RL':
    DOLL |= {f'{s} shoulder': ('chest', f'{other} Arm', f'{s} Arm', .075), f'{s} elbow': (f'{s} shoulder', f'{s} Arm', f'{s} Forearm', .17),
             f'{s} hand': (f'{s} elbow', f'{s} Forearm', f'{s} Hand', .16), f'{s} hip': ('hips', f'{other} Thigh', f'{s} Thigh', .045),
             f'{s} knee': (f'{s} hip', f'{s} Thigh', f'{s} Shin', .205), f'{s} heel': (f'{s} knee', f'{s} Shin', f'{s} Foot', .205),
             f'{s} toe': (f'{s} heel', f'{s} Foot', f'{s} Toe', .07)}
HEAD, ARM, LEG, RIM = .118, .064, .071, 3.4
SKIN, HAIR, RED, GOLD = '#FFD6BC', '#F08A2C', '#E8356F', '#FFC22E'
#: her hair from the middle of her head
TAIL = (.088, -.065), (.173, -.075), (.203, .065)
#: her skirt from the waist to a hem in waves and back: every second place only pulls the line
SKIRT = ((-.050, .075), (-.085, .01), (-.180, -.070), (-.130, -.155), (-.062, -.100), (0, -.170), (.062, -.100), (.130, -.155), (.180, -.070), (.085, .01), (.050, .075))


def doll(body, turn):
    """All its places as they are seen, from a little above; y points down."""
    turn, places = math.radians(turn), {'hips': np.zeros(3)}
    for name, (start, a, b, long) in DOLL.items():
        places[name] = places[start] + np.array((body.placed[b] - body.placed[a]).normalized()) * long
    right, near = np.array((math.cos(turn), math.sin(turn), 0)), np.array((math.sin(turn), -math.cos(turn), 0))
    return {name: np.array((place @ right, .12 * place @ near - place[2])) for name, place in places.items()}


def line(places):
    return 'M' + 'L'.join(f'{x:.1f} {y:.1f}' for x, y in places)


def limb(places):
    """A line with soft joints."""
    start, *joints, end = places
    text, before = f'M{start[0]:.1f} {start[1]:.1f}', start
    for joint, after in zip(joints, [*joints[1:], end]):
        (a, b), (c, d) = joint + (before - joint) * .4, joint + (after - joint) * .4
        text, before = text + f'L{a:.1f} {b:.1f}Q{joint[0]:.1f} {joint[1]:.1f} {c:.1f} {d:.1f}', joint
    return text + f'L{end[0]:.1f} {end[1]:.1f}'


def waves(places):
    start, *rest = [f'{x:.1f} {y:.1f}' for x, y in places]
    return f'M{start}' + ''.join(f'Q{a} {b}' for a, b in zip(rest[::2], rest[1::2]))


def swoosh(ways):
    """Along the longest of these ways, and wider towards its end."""
    far = lambda way: np.append(0, np.linalg.norm(np.diff(way, axis=0), axis=1).cumsum())
    way = max(ways, key=lambda way: far(way)[-1])
    steps = np.linspace(max(far(way)[-1] - 70, 0), far(way)[-1], 9)
    way = np.column_stack([np.interp(steps, far(way), values) for values in way.T])
    if np.linalg.norm(way[-1] - way[0]) < 30:                            # it came back: that would be a blot
        return ''
    ahead = np.gradient(way, axis=0)
    across = ahead[:, ::-1] * (-1, 1) / np.maximum(np.linalg.norm(ahead, axis=1), .01)[:, None] * np.linspace(0, 12, len(way))[:, None]
    return line([*(way + across), *(way - across)[::-1]]) + 'z'


def drawn(at, put, scale, side, colours, rim=0):
    """The doll, or with a rim in one colour what stands out behind her. Her hair flies to one side."""
    skin, hair, top, cloth = colours
    up = (at['chest'] - at['hips']) / np.linalg.norm(at['chest'] - at['hips'])
    across, edge = up[::-1] * (-1, 1), 2 * rim
    a, b, c = (f'{x:.1f} {y:.1f}' for x, y in put([at['head'] + (side * x, y) for x, y in TAIL]))
    parts = path(f'M{a}Q{b} {c}', line=hair, width=.075 * scale + edge)
    for wide, colour, joints in (LEG, skin, ('hip', 'knee', 'heel', 'toe')), (LEG, top, ('heel', 'toe')), (ARM, skin, ('shoulder', 'elbow', 'hand')):
        for s in 'LR':
            parts += path(limb(put([at[f'{s} {joint}'] for joint in joints])), line=colour, width=wide * scale + edge)
    trunk = [at[end] + across * wide for end, wide in (('chest', .046), ('chest', -.046), ('hips', -.03), ('hips', .03))]
    parts += path(line(put(trunk)) + 'z', top, line=top, width=.05 * scale + edge)
    parts += path(waves(put([at['hips'] + up * high + across * wide for wide, high in SKIRT])) + 'z', cloth, line=cloth, width=.016 * scale + edge)
    return parts + oval(*put(at['head']), HEAD * scale + rim, fill=hair)


def face(middle, put, scale):
    (a, b), (c, d) = put([middle + (x, .030) for x in (-.022, .026)])
    return (oval(*put(middle), HEAD * .8 * scale, fill=SKIN) + ''.join(oval(*put(middle + (x, -.006)), 2.6, 3.2, INK) for x in (-.032, .036))
            + path(f'M{a:.1f} {b:.1f}Q{(a + c) / 2:.1f} {b + 5:.1f} {c:.1f} {d:.1f}', line=RED, width=2.4))


def sign(clip, beat, turn, tone, spins=False):
    light, plain, deep = TONES[tone]
    frames, second = motion.frames(clip), clip.length / clip.beats
    now = round(beat * second * motion.RATE)
    past = [doll(body, turn) for body in frames[max(now - round(1.1 * second * motion.RATE), 0):now + 1]]
    at, side = past[-1], 1 if past[0]['head'][0] > past[-1]['head'][0] else -1           # hair flies where she came from
    # She fills the sign, and her hands and feet stand out of its disc.
    places = np.array([*at.values(), at['head'] - HEAD, *(at['head'] + (side * x, y) for x, y in TAIL)])
    low, high = places.min(0) - .062, places.max(0) + .062
    scale = 128 / max(high - low)
    put = lambda places: (np.array(places) - (low + high) / 2) * scale + 64

    d = Drawing('0 0 128 128', None, 'Drawn by art/dancers/signs.py.', 1)
    d.inks.append('<clipPath id="disc"><circle cx="64" cy="64" r="56"/></clipPath>')
    d += oval(64, 67, 56, fill=deep) + oval(64, 64, 56, fill=d.fade(light, plain, plain))
    if spins:
        d += path('M18 84A48 14 0 0 1 110 84', line=light, width=8)
    else:
        ways = [put([then[f'{s} {end}'] for then in past]) for s in 'LR' for end in ('hand', 'toe')]
        d += ['<g clip-path="url(#disc)">', path(swoosh(ways), light), '</g>']
    clothes = GOLD if tone in ('raspberry', 'coral') else RED, CREAM
    d += drawn(at, put, scale, side, [deep] * 4, RIM) + drawn(at, put, scale, side, (SKIN, HAIR, *clothes)) + face(at['head'] + (side * -.018, .028), put, scale)
    for colour, width in ((deep, 14), (light, 8)) if spins else ():
        d += path('M18 84A48 14 0 0 0 98 95M90 85L101 95L89 103', line=colour, width=width)
    return d


def write(folder):
    for number, (part, beat, turn, tone, *spins) in enumerate(MOVES, 1):
        (folder / f'UI/move-{number:02}.svg').write_text(sign(CLIPS[f'dance_{part}'], beat, turn, tone, bool(spins)).text())
