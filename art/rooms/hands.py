"""The soft glove that shows how: where to tap and to drag, and how a brush is held. The name of a function is the name of its picture in `UI/`.

It is built upright round the middle of its picture, 72 units to every side, x to the right, z up: one sees the back of it, and its thumb at the left.
"""
from functools import partial
from math import cos, pi, radians, sin, tau

import numpy as np

import denoise
from room import Room
from shapes import UNIT, grid, linear, mesh, paint, smooth_line, thing
from tools import rod

SHADE = '#3A1466'


def cloth():
    """White, and lilac in every fold and towards its outline, from wherever it is seen: it turns in the game."""
    made = paint('#FFFDF8', .3, sheen=.3).copy()
    nodes, links = made.node_tree.nodes, made.node_tree.links
    hollow, rim, deep, round_, both, mix = (nodes.new(f'ShaderNode{kind}') for kind in ('AmbientOcclusion', 'LayerWeight', 'MapRange', 'MapRange', 'Math', 'MixRGB'))
    hollow.samples, hollow.inputs['Distance'].default_value, rim.inputs['Blend'].default_value = 16, 26 / UNIT, .5
    for ramp, start, end in (deep, .25, 1), (round_, 1, .05):
        ramp.interpolation_type, ramp.inputs['From Min'].default_value, ramp.inputs['From Max'].default_value = 'SMOOTHSTEP', start, end
    both.operation = 'MULTIPLY'
    mix.inputs['Color1'].default_value, mix.inputs['Color2'].default_value = (*linear('#8E62E8'), 1), (*linear('#FFFDF8'), 1)
    for a, b in ((hollow.outputs['AO'], deep.inputs['Value']), (rim.outputs['Facing'], round_.inputs['Value']), (deep.outputs[0], both.inputs[0]),
                 (round_.outputs[0], both.inputs[1]), (both.outputs[0], mix.inputs['Fac']), (mix.outputs[0], nodes['Principled BSDF'].inputs['Base Color'])):
        links.new(a, b)
    return made


def fat_line(limb, steps=14):
    """Through all places (x, y, z, radius), and as thick as each of them says."""
    way = smooth_line([place[:3] for place in limb], steps)
    return [(*place, np.interp(i / (len(way) - 1) * (len(limb) - 1), range(len(limb)), [r for *_, r in limb])) for i, place in enumerate(way)]


def sewn(*limbs):
    """One smooth body."""
    points, faces = [], []
    for x, y, z, r in (place for limb in limbs for place in fat_line(limb)):
        start = len(points)
        points += [(x + r * sin(pi * i / 14) * cos(tau * j / 28), y + r * sin(pi * i / 14) * sin(tau * j / 28), z - r * cos(pi * i / 14)) for i in range(15) for j in range(28)]
        faces += [[start + k for k in face] for face in grid(14, 28, closed=True)]
    made = mesh(points, faces, cloth())
    melt = made.modifiers.new('melt', 'REMESH')
    melt.mode, melt.voxel_size, melt.use_smooth_shade = 'VOXEL', .8 / UNIT, True
    made.modifiers.new('soft', 'SMOOTH').iterations = 10
    return made


def cuff(x=12., z=-47., r=24., thick=12.):
    """Gathered like a ribbon for her hair."""
    rows = []
    for i in range(240):
        a = tau * i / 240
        puff = thick * (1 + .07 * sin(a * 13))
        rows += [(x + (r + puff * .8 * cos(t)) * cos(a), .78 * (r + puff * .8 * cos(t)) * sin(a), z + puff * sin(t)) for t in (tau * j / 32 for j in range(32))]
    return mesh(rows, [face for i in range(240) for face in ((i * 32 + j, (i + 1) % 240 * 32 + j, (i + 1) % 240 * 32 + (j + 1) % 32, i * 32 + (j + 1) % 32) for j in range(32))],
                paint('#FF4F96', .5, sheen=.4))


def folded(x, top, r):
    """A finger that is bent into the palm: one sees its knuckles."""
    return [(x * .9 + 1, -3, -14, r), (x, -11, top - r - 7, r + .8), (x, -6, top - r, r + .3), (x, 12, top - r - 4, r - 1), (x, 16, top - r - 16, r - 2)]


PALM = [[(4, 1, -38, 15), (-3, 1, -14, 14)], [(11, 1, -38, 16), (8, 0, -14, 15)], [(17, 1, -38, 15), (22, 0, -14, 14)], [(20, 1, -38, 13), (32, 2, -18, 12)]]
THUMB = [(4, -2, -36, 15), (-15, -6, -26, 14), (-31, -8, -13, 12.8), (-38, -8, 0, 11.8)]
MIDDLE, RING, LITTLE = folded(7, 25, 10.5), folded(23.5, 21, 10), folded(38, 11, 9.2)


def hand():
    return sewn(*PALM, THUMB, MIDDLE, RING, LITTLE, [(-8, 0, -14, 14), (-13, -3, 12, 13.6), (-15, -2, 32, 13.2), (-15, 0, 49, 12.8)]), cuff()


def hand_press():
    """It taps: the finger bends, and there are sparks."""
    sparks = [rod([(x, -4, z), (x + u, -4, z + w)], 4, paint('#FFC22E', .4, glow=.3)) for x, z, u, w in ((-17, 62, 0, 8), (-34, 53, -7, 6), (4, 54, 8, 6))]
    return sewn(*PALM, THUMB, MIDDLE, RING, LITTLE, [(-8, 0, -14, 14), (-10, -7, 8, 13.6), (-11, -9, 22, 13.4), (-19, 0, 38, 12.8)]), cuff(), sparks


def hand_two():
    return sewn(*PALM, THUMB, RING, LITTLE, [(-6, 0, -14, 14), (-13, -2, 12, 13.4), (-20, 0, 47, 12.6)], [(8, 0, -14, 14), (9, -2, 12, 13.4), (14, 0, 47, 12.6)]), cuff()


def fist():
    """It holds what passes below its fingers."""
    thumb = [(2, -2, -32, 14), (-17, -6, -22, 12), (-24, -10, -6, 11), (-16, -17, 8, 10)]
    return sewn(*PALM, thumb, folded(-8.5, 23, 10.8), MIDDLE, RING, LITTLE), cuff()


def photograph(build, out, turn=-28, at=(0, 0), size=1., mirrored=False, kept=None):
    """`turn` is like that of the hand of a clock.

    Two pictures may lie behind and before what the hand holds: of the same photograph each shows what is `kept`, from its whole strength at one
    distance from the middle to nothing at another, in the direction (x, z) of what was built.
    """
    room = Room()
    what = thing(build())
    side = -1 if mirrored else 1
    room.hang(what, 683 + at[0] * side, 384 - at[1], 300)
    what.rotation_euler.y, what.scale = radians(turn), what.scale * size
    room.lamp(683 - 230 * side, 384 - 330, 640, '#FFEBCF', 240, 240, (683, 384, 300)).visible_glossy = True
    room.air('#D8C8FF', .4)

    def finish(picture):
        picture = shadow(picture)
        if kept:
            (x, z), whole, none = kept
            side_by_side, up = np.meshgrid(np.linspace(-72, 72, picture.shape[1]) - at[0] * side, np.linspace(72, -72, picture.shape[0]) - at[1])
            c, s = cos(radians(turn)), sin(radians(turn))
            along = (side_by_side * c - up * s) * x + (side_by_side * s + up * c) * z
            picture[..., 3] *= np.clip((along / size - none) / (whole - none), 0, 1)
        return picture[:, ::side]
    room.shoot(out, 'A hand that shows how.', 2, 64, (683 - 72, 384 - 72, 144, 144), True, glow=0, shown=1, finish=finish)


def shadow(picture):
    """Around it, so that a white glove is seen on white."""
    seen = picture[..., 3:]
    dark = np.clip(1.3 * denoise.blur(seen, 2.5) + .6 * denoise.blur(seen, 9), 0, 1) * (1 - seen)
    alpha = seen + dark
    tone = np.array([int(SHADE[i:i + 2], 16) / 255 for i in (1, 3, 5)], np.float32)
    return np.concatenate([(picture[..., :3] * seen + tone * dark) / np.maximum(alpha, 1e-3), alpha], -1)


HOLDS = {'turn': 85, 'at': (-11, 17), 'size': 1.12, 'mirrored': True}
HANDS = {'hand': partial(photograph, hand), 'hand-press': partial(photograph, hand_press), 'hand-two': partial(photograph, hand_two),
         'hand-cuff': partial(photograph, fist, **HOLDS, kept=((0, 1), -22, -14)), 'hand-hold': partial(photograph, fist, **HOLDS, kept=((0, 1), -20, -28))}
