"""The little town, a toy world on a table: every venue is a house that looks like what one does there. She looks down on it from a hill.

Houses are pictures of their own, for each is a button. A broad path leads past her to the largest, where she goes next, and on to the tent of the
show. They stand as far apart as the screen is wide, and the land below them is drawn out with it: one for phones, one for tablets. A house that moves
in `Map.json` moves in `LANDS`, too.
"""
from math import cos, pi, sin, tau
from random import Random

import bpy
import numpy as np
from mathutils.kdtree import KDTree

from fittings import duck
from furniture import along, bow, comb, curl, gold, heart, star
from room import Room
from shapes import (UNIT, arch_line, ball, box, circle_line, cushion, egg, grid, lathe, linear, mesh, paint, pane, put, ring, rods, rounded, slab, smooth_line, stitches, thing,
                    tube)

EYE, VIEW = -420, 20


def _noon(foot):
    """Sun from the upper left, and light from the whole sky."""
    room = Room(eye=EYE, foot=foot, view=VIEW)
    room.sun('#FFE6BA', 2.9, -48, 42)
    room.air('#DCE8FF', .74)
    return room


#: the house that is next stands open
OPEN = False


def _door(colour, front, z=0, wide=56, high=96, x=0, rim='#FFF6E6'):
    """It lies deep in its frame and has two panels, and a round window full of light. An open one is light inside, and its leaf leans out beside it."""
    panel = lambda x, front, s: [slab(rounded([(-wide * .32, 0), (wide * .32, 0), (wide * .32, high * .3), (-wide * .32, high * .3)], .2), 5, paint(colour, .5), (x, front - s * 6, z + high * .09), r=2.4),
                                 lathe([(wide * .3, 0), (wide * .3, 4), (wide * .24, 5)], gold(), (x, front - s * 5, z + high - wide * .54), (s * 90, 0, 0)),
                                 lathe([(wide * .25, 0), (wide * .25, 2), (0, 3)], paint('#FFC04A', .4, glow=1.1), (x, front - s * 5, z + high - wide * .54), (s * 90, 0, 0)),
                                 tube([(x, front - s * 9, z + high - wide * .8), (x, front - s * 9, z + high - wide * .28)], 1.5, gold()),
                                 ball(4.6, gold(), (x + wide * .35, front - s * 10, z + high * .46))]
    leaf = lambda x, front, sides=(1,): [slab(arch_line(wide, high), 10, paint(colour, .4), (x, front, z), r=2), [panel(x, front, s) for s in sides]]
    rim = slab(arch_line(wide + 16, high + 8) + arch_line(wide - 1, high)[::-1], 20, paint(rim, .5), (x, front - 8, z), r=3.5)
    if not OPEN: return [rim, leaf(x, front - 4)]
    swung = put(thing(leaf(wide / 2, 0, (-1, 1))), x - wide / 2, front - 20, 10)
    swung.scale.z = 1 - 10 / high
    swung.rotation_euler.z = -2.5
    return [rim, slab(arch_line(wide, high), 4, paint('#FFD873', .2, glow=1.5, ends='#FFF6CC'), (x, front - 4, z), r=1), swung]


def _tufts(x, y):
    return [[ball(r, paint(c, .1), (s * (x - a), y + b, r * .5), .9) for a, b, r, c in ((0, 4, 12, '#63BE62'), (14, 0, 9, '#86D873'), (-2, -7, 8, '#9BE27E'))] for s in (-1, 1)]


def _lawn(wide, deep, colour, high, r):
    """A small round lawn: its edge bulges on all four sides."""
    curve = lambda a: abs(a) ** .5 * (1 if a > 0 else -1)
    return slab([(wide / 2 * curve(cos(tau * i / 72)), deep / 2 * curve(sin(tau * i / 72))) for i in range(72)], high, colour, (0, 0, high / 2), (-90, 0, 0), r)


def _plot(wide, front, door=0, x=0):
    """What a house stands on: a step before the door, grass round it and a thin shadow below."""
    near, deep = front - 34, 106 - front
    return [put(thing(_lawn(wide + 2, deep + 5, '#62B05A', 2, .5), _lawn(wide - 3, deep, paint('#7CCB5E', .1), 10, 4)), x, near + deep / 2, 0),
            box(68, 20, 13, paint('#FFEBD6', .3), 3, (door, near + 12 + abs(door) / 5, 0)), put(thing(_tufts(wide / 2 - 13, near + 22)), x, 0, 7)]


def _round_plot(r, step=0, grass=True):
    """The same below what is round."""
    return [lathe([(r + 2.5, -2), (r + 2.5, 0), (0, 0)], '#62B05A'), grass and [lathe([(r - 3, 0), (r, 3), (r, 6), (r - 4, 9), (0, 9)], paint('#7CCB5E', .1), soft=1),
            box(68, 20, 12, paint('#FFEBD6', .3), 3, (0, step, 0)), put(thing(_tufts(r * .74, -r * .62)), 0, 0, 7)]]


def _window(x, front, z, rim, wide=24, high=34, flowers=('#FF4F86', '#FFD24A', '#FF9DBE')):
    """One looks into a warm room between two curtains; flowers stand before it."""
    glass = pane(arch_line(wide, high), paint('#FF7A14', .3, glow=1.5, ends='#FFE25A'), (x, front - 1, z))
    drape = lambda s: mesh([(x + s * (wide / 2 - wide * (.2 + .26 * max(0, v - .3)) * u), front - 3 - 1.6 * sin(u * 12), z + v * high * .96)
                            for v in (i / 12 for i in range(13)) for u in (j / 12 for j in range(13))], grid(12, 12), paint('#FF8FB0', .1))
    frame = slab(arch_line(wide + 12, high + 12), 16, paint(rim, .45), (x, front - 6, z - 6), r=3, holes=[[(a, b + 6) for a, b in arch_line(wide, high)]])
    trough = box(wide + 18, 15, 9, paint('#E8356F', .45), 3, (x, front - 18, z - 13))
    blooms = [[ball(5.4, paint('#4FAE5C', .1), (x + a, front - 18, z - 3), .8), ball(4.6, paint(c, .3), (x + a * .96, front - 22, z + 1 + i % 2 * 2))]
              for i, (a, c) in enumerate(zip((-wide * .45, 0, wide * .45), flowers))]
    return [glass, drape(-1), drape(1), frame, trough, blooms, rods([[(x, front - 6, z), (x, front - 6, z + high)], [(x - wide / 2, front - 6, z + high * .52), (x + wide / 2, front - 6, z + high * .52)]], 1.5, '#FFF6E6')]


def _porthole(x, front, z, r, rim):
    """A round window with a golden rim."""
    return [pane(circle_line(r), paint('#FF7A14', .3, glow=1.5, ends='#FFE25A'), (x, front - 2, z)), ring(r + 3, 5, paint(rim, .5), (x, front - 3, z)), ring(r, 2, gold(), (x, front - 7, z)),
            rods([[(x - r, front - 4, z), (x + r, front - 4, z)], [(x, front - 4, z - r), (x, front - 4, z + r)]], 1.6, '#FFF6E6')]


def _turned(angle, *parts):
    """On the wall of what is round."""
    made = thing(*parts)
    made.rotation_euler.z = angle
    return made


def _belt(wide, deep, z, r):
    """A closed line round a box with such round corners."""
    corners = [(s * (wide / 2 - r), t * (deep / 2 - r), a) for s, t, a in ((1, -1, -pi / 2), (1, 1, 0), (-1, 1, pi / 2), (-1, -1, pi))]
    line = [(x + r * cos(a + pi * i / 16), y + r * sin(a + pi * i / 16)) for x, y, a in corners for i in range(9)]
    return [(x, y, z) for x, y in along(line + line[:1], 2)]


def clinic():
    """The doctor's bag: leather with seams, golden buckles, and a heart that wears a plaster."""
    blue, deep, thread = paint('#2F92E2', .5), paint('#1A62B4', .5), paint('#D8F0FF', .3)
    return [_plot(190, -58), box(186, 116, 128, blue, 30), box(194, 124, 38, deep, 17, (0, 0, 96)), stitches(_belt(195, 125, 102, 17), thread, 1.4, 4, 3), stitches(_belt(195, 125, 124, 17), thread, 1.4, 4, 3),
            tube(_belt(188, 118, 9, 30), 5, deep, closed=True), stitches(_belt(187, 117, 90, 30), thread, 1.4, 4, 3),
            tube(smooth_line([(-44, 0, 126), (-44, 0, 156), (-26, 0, 176), (26, 0, 176), (44, 0, 156), (44, 0, 126)], 8), 9, deep),
            stitches(smooth_line([(-44, -9, 136), (-44, -9, 156), (-26, -9, 176), (26, -9, 176), (44, -9, 156), (44, -9, 136)], 10), thread, 1.2, 3, 2),
            [lathe([(13, 0), (14, 5), (11, 10)], gold(), (s * 44, 0, 130), soft=1) for s in (-1, 1)],
            [[box(24, 8, 34, gold(), 5, (s * 66, -62, 96)), box(13, 6, 19, deep, 3, (s * 66, -66, 103)), ball(3.4, gold(), (s * 66, -70, 113))] for s in (-1, 1)],
            ring(30, 5, gold(), (0, -66, 124)), lathe([(29, 0), (29, 8), (24, 12), (0, 12)], paint('#FFFFFF', .5), (0, -60, 124), (90, 0, 0)),
            heart(20, paint('#F0305E', .8), 13, (0, -74, 124)), box(27, 6, 10, '#FFD9A8', 4, (0, -84, 119), (0, 35, 0)), [ball(1.3, '#D89A62', (x, -88, 124 - x * .7)) for x in (-3, 0, 3)],
            [_window(s * 67, -58, 26, '#FFFFFF', 25, 38) for s in (-1, 1)], _door('#F25A46', -58, high=78, wide=46)]


def show():
    """The heart of the town: a wide tent with two roofs, full of light, and a star on its top."""
    stripes, light = ('#E8356F', '#FFF6E6', 24), paint('#FFD56A', glow=2)
    roof = lambda line, r, z, stripes, count, size: [lathe(line, stripes[0], stripes=stripes, soft=1), ring(r, 6, gold(), (0, 0, z), (90, 0, 0)),
                                                     [ball(size, light, (r * cos(a), r * sin(a), z - 6)) for a in (tau * (i + .5) / count for i in range(count))]]
    flag = lambda s, colour: [tube([(s * 122, -30, 80), (s * 122, -30, 172)], 3.5, gold()), ball(6, gold(), (s * 122, -30, 174)),
                              slab([(s * 125, 169), (s * 166, 154), (s * 125, 139)], 4, colour, (0, -30, 0), r=1)]
    return [_round_plot(150, -134), lathe([(116, 0), (116, 90)], stripes[0], stripes=stripes),
            roof([(146, 80), (112, 97), (82, 114), (60, 130)], 146, 81, stripes, 26, 7.5),
            roof([(86, 134), (56, 156), (28, 180), (6, 206)], 86, 135, ('#E8356F', '#FFF6E6', 16), 16, 6), flag(-1, '#3FC8B4'), flag(1, '#8F55CC'),
            star(36, paint('#FFBE2A', .5, glow=.3), 22, (0, 0, 230)),
            slab(arch_line(108, 86), 8, gold(), (0, -115, 0), r=3), slab(arch_line(94, 80), 8, paint('#FFD873', .2, glow=1.5, ends='#FFF6CC'), (0, -118, 0), r=1),
            [mesh([(s * 48, -125, 0), (s * 30, -131, 0), (s * 26, -128, 36), (s * 6, -125, 78), (s * 44, -125, 64)], [(0, 1, 2, 3, 4)], '#C42058', thick=5)
             for s in (-1, 1)]]


def photo():
    """A camera with a large lens, and the door beside it."""
    violet, deep = paint('#8F5CD4', .45), paint('#6234A6', .4)
    lens = lambda r, a, b, colour: lathe([(r, a), (r, b - 3), (r - 3, b), (0, b)], colour, (38, -50, 72), (90, 0, 0))
    return [_plot(220, -50, -62), box(216, 100, 140, violet, 16), box(218, 102, 62, deep, 4, (0, 0, 44)), [stitches(_belt(219, 103, z, 5), paint('#E8DCFF', .3), 1.4, 4, 3) for z in (50, 100)], box(86, 70, 34, violet, 12, (20, 0, 134)),
            box(52, 8, 18, paint('#FFF3C0', .4, glow=.8), 5, (20, -36, 143)), lathe([(15, 0), (15, 12), (0, 14)], '#F0483A', (84, 0, 138)),
            lathe([(13, 0), (13, 9), (0, 10)], gold(), (-68, 0, 138)), _door('#E8356F', -50, high=84, wide=46, x=-62),
            lens(60, 0, 18, paint('#FFF6E6', .6)), ring(58, 3, gold(), (38, -68, 72)), lens(49, 0, 30, deep), ring(44, 2.4, paint('#FF5CA8', .4, glow=1.), (38, -80, 72)), lens(41, 28, 32, paint('#2A1550', .9)),
            lens(28, 30, 34, paint('#5A50C8', .95)), ball(8, paint('#FFFFFF', glow=1.4), (22, -84, 91), .8)]


def makeup():
    """A box for powder below a round mirror with bulbs; a lipstick is its tower, and a brush leans behind it."""
    coral, deep, rose, cream = paint('#FF7A62', .6), paint('#E84A4E', .5), paint('#E01E58', .75), paint('#FFF0DC', .4)
    bulbs = [ball(7, paint('#FFE9A0', glow=2), (-14 + 45 * cos(a), -12, 170 + 45 * sin(a))) for a in (tau * (i + .5) / 14 for i in range(14))]
    brush = thing(lathe([(5, 0), (6, 90), (8, 94)], gold()), lathe([(9, 92), (9, 112)], rose), lathe([(8, 110), (17, 128), (18, 146), (10, 162), (0, 166)], paint('#FFB0C8', .1, ends='#FFF0F4'), folds=16, fold=.06, soft=1))
    brush.rotation_euler.y, brush.scale = -.3, [.66] * 3
    return [_plot(202, -58, -14, 2), cushion(172, 116, 126, coral, (-14, 0, 0), puffy=.3), box(182, 124, 18, cream, 8, (-14, 0, 86)),
            [put(thing(_dots([(x, y, 0) for x, y, _ in _belt(184, 126, 0, 8)[::6]], 4.4, gold())), -14, 0, z) for z in (86, 104)],
            tube([(x - 14, y, z) for x, y, z in _belt(172, 116, 9, 26)], 5, deep, closed=True),
            lathe([(42, 0), (50, 5), (50, 13), (37, 16), (37, 10), (0, 10)], rose, (-14, 4, 170), (90, 0, 0)), ring(38, 2.4, gold(), (-14, -13, 170)),
            pane(circle_line(37), paint('#7CC8FF', .9, glow=.6, ends='#F2FCFF'), (-14, -10, 170)), bulbs,
            rods([[(-34, -12, 158), (-4, -12, 188)], [(-20, -12, 152), (8, -12, 180)]], 3, paint('#FFFFFF', glow=1)),
            lathe([(12, 0), (16, 8), (10, 22)], gold(), (-14, 6, 104)), heart(12, rose, 9, (-14, -14, 224)),
            [_porthole(-14 + s * 59, -59, 44, 16, '#FFF0DC') for s in (-1, 1)],
            put(thing(lathe([(22, 0), (22, 60), (0, 62)], rose), lathe([(23, 58), (23, 66), (20, 68), (20, 98), (0, 100)], gold()), lathe([(17, 98), (17, 132), (0, 132)], cream)), 84, 16),
            mesh([(14 * cos(a), 14 * sin(a), 0) for a in (tau * i / 20 for i in range(20))]
                 + [(14 * cos(a), 14 * sin(a), 40 + 14 * cos(a)) for a in (tau * i / 20 for i in range(20))],
                 [(i, (i + 1) % 20, 20 + (i + 1) % 20, 20 + i) for i in range(20)] + [tuple(range(20, 40))], rose, (84, 16, 130), round_by=2),
            put(brush, -72, 34, 78), _door('#8F3CC0', -58, x=-14, high=76, wide=48, rim='#FFC23A')]


def gym():
    """A hall below a padded roof, with a star of lamps, and a large barbell on it."""
    green, light, iron = paint('#3FA832', .45), paint('#8EDC5A', .45), paint('#C8D2F0', .75)
    pad = lambda i: mesh([(-100 + 25 * (i + u), -(64 + 5 * sin(pi * u) ** .5) * cos(a), 86 + (58 + 5 * sin(pi * u) ** .5) * sin(a) ** .8) for a in (pi * k / 24 for k in range(25)) for u in (j / 12 for j in range(13))],
                         grid(24, 12), (green, light)[i % 2])
    seam = lambda x: [(x, -65 * cos(a), 86 + 59 * sin(a) ** .8) for a in (pi * k / 40 for k in range(41))]
    plates = [[lathe([(r, 0), (r + 2, 4), (r + 2, 11), (r - 4, 16), (r * .62, 16), (r * .58, 12), (r * .34, 12), (r * .3, 18), (0, 18)], colour, (s * x, 0, 188), (0, s * 90, 0)),
               ring(r * .8, 2, gold(), (s * (x + 17), 0, 188), (0, 0, 90))] for s in (-1, 1) for x, r, colour in ((52, 45, paint('#E8356F', .6)), (74, 33, paint('#FFB62A', .6)))]
    return [_plot(196, -56), box(180, 112, 100, paint('#FFF0D2', .2), 8), [box(180, 4, 5, '#FFD08A', 1.5, (0, -56, z)) for z in (22, 40, 58, 76)], box(186, 118, 12, green, 4), [pad(i) for i in range(8)],
            rods([seam(-100 + 25 * i) for i in range(9)], 3, paint('#FFFFF0', .4)), slab([(63 * cos(a), 86 + 56 * sin(a) ** .8) for a in (pi * k / 24 for k in range(25))], 4, green, (-97, 0, 0), (0, 0, 90), r=1),
            tube([(-104, -67, 86), (104, -67, 86)], 7, paint('#FFFFF0', .4)), tube([(-104, 0, 188), (104, 0, 188)], 7, iron), [ball(9, gold(), (s * 103, 0, 188)) for s in (-1, 1)],
            [box(12, 14, 44, iron, 3, (s * 30, 0, 146)) for s in (-1, 1)], plates,
            lathe([(36, 0), (36, 8), (31, 12), (0, 12)], paint('#E8356F', .5), (0, -60, 122), (90, 0, 0)), ring(35, 4, gold(), (0, -70, 122)),
            [ball(3.6, paint('#FFE9A0', glow=2), (35 * cos(a), -75, 122 + 35 * sin(a))) for a in (tau * (i + .5) / 14 for i in range(14))], star(24, paint('#FFC22E', .7, glow=.3), 14, (0, -76, 121)),
            [_window(s * 60, -56, 24, '#3FA832', 27, 42) for s in (-1, 1)], _door('#E8356F', -56, high=78, wide=48, rim='#FFC23A')]


def home():
    """A cottage with a heart in its gable, below a roof of round tiles."""
    tiles = [tube([(s * (6 + 15 * k), -80, 181 - 12.2 * k), (s * (6 + 15 * k), 76, 181 - 12.2 * k)], 8, paint(('#FFB52A', '#FF9A1E')[k % 2], .4)) for s in (-1, 1) for k in range(8)]
    verge = tube([(-112, -78, 82), (0, -78, 174), (112, -78, 82)], 5, paint('#FFFFFF', .4))
    roof = [mesh([(0, -72, 172), (s * 108, -72, 84), (s * 108, 72, 84), (0, 72, 172)], [(0, 1, 2, 3)], paint('#FFB52A', .35), thick=16, round_by=4)
            for s in (-1, 1)]
    wall = mesh([(-78, -56, 0), (78, -56, 0), (78, -56, 92), (0, -56, 156), (-78, -56, 92), (-78, 56, 0), (78, 56, 0), (78, 56, 92), (0, 56, 156),
                 (-78, 56, 92)],
                [(0, 1, 2, 3, 4), (9, 8, 7, 6, 5), (0, 5, 6, 1), (1, 6, 7, 2), (4, 9, 5, 0), (2, 7, 8, 3), (3, 8, 9, 4)], paint('#FFF8EE', .2))
    return [_plot(178, -56), wall, roof, tiles, verge, box(26, 26, 64, '#F07A5A', 4, (50, 20, 128)), box(34, 34, 12, '#C9503A', 4, (50, 20, 186)),
            heart(18, paint('#F0305E', .7), 12, (0, -62, 124)),
            [_window(s * 57, -56, 40, '#FFFFFF', 24, 36) for s in (-1, 1)],
            _door('#E8356F', -56, high=86, wide=48)]


def _satin():
    """It is as bright as its folds: see `_frill`."""
    made = paint('#FF5E92', .5, ends='#FF5E93', sheen=.3)
    nodes, links = made.node_tree.nodes, made.node_tree.links
    fold = nodes.new('ShaderNodeVertexColor')
    fold.layer_name = 'folds'
    links.new(fold.outputs['Color'], nodes['Principled BSDF'].inputs['Base Color'])
    return made


def _frill(r, top, z, high, deep, light, folds=18):
    """A flounce from a radius above to one at its hem. It falls in folds, and has a seam of golden thread and a hem of pearls."""
    wave = lambda a: sin(folds * a + .5 * sin(3 * a))
    def at(a, t, out=0.):
        far = top + (r - top) * t ** 1.15 + r * .075 * t ** .8 * wave(a) + out
        return far * cos(a), far * sin(a), z + high * (1 - t) - 2 * t * wave(a)
    columns, rows = folds * 20, 14
    around = lambda t, out: [at(tau * i / columns, t, out) for i in range(columns)]
    cloth = mesh([p for k in range(rows + 1) for p in around(k / rows, 0)], grid(rows, columns, closed=True), _satin(), thick=1.5)
    shade, bright = np.array(linear(deep)), np.array(linear(light))
    tones = [[*(shade + (bright - shade) * (.5 + .5 * wave(tau * i / columns)) ** .8), 1] for i in range(columns)] * (rows + 1)
    cloth.data.color_attributes.new('folds', 'FLOAT_COLOR', 'POINT').data.foreach_set('color', np.array(tones, np.float32).ravel())
    return [cloth, tube(around(1, .5), 3, paint('#FFF6EC', .4), closed=True), stitches(around(.76, 1.4), paint('#FFD65A', .5), 1.3, 6, 4),
            _dots([(x, y, h - 5) for x, y, h in around(1, .5)[::7]], 4.2, paint('#FFF6EC', .7))]


def dress():
    """The roof is a frock on its golden hanger: three flounces, a sash with a bow, and a laced bodice."""
    satin, sash = paint('#D81F5E', .5, ends='#FF6A9C', sheen=.4), paint('#FFB52A', .65, metal=.2)
    tail = lambda s: mesh([(s * (8 + 24 * t + (u - .5) * (14 + 6 * t)), -52 - 50 * t - 2 * sin(t * 7), 160 - 38 * t + (5 if t == 1 and u == .5 else 0)) for t in (i / 8 for i in range(9)) for u in (0, .5, 1)],
                          grid(8, 2), sash, thick=2)
    neck = lambda a: 196 + 11 * abs(sin(2 * a)) ** .7 * (sin(a) < 0)               # like the top of a heart in front
    body = lambda a, t: ((34 + 9 * sin(t * pi * .6)) * cos(a), (32 + 9 * sin(t * pi * .6)) * sin(a), 168 + (neck(a) - 168) * t)
    rim = [body(tau * i / 96, 1) for i in range(96)]
    bodice = [mesh([body(tau * i / 96, k / 10) for k in range(11) for i in range(96)], grid(10, 96, closed=True), satin, thick=3), tube(rim, 2.6, '#FFF6EC', closed=True),
              rods([[(s * 8, -40.5 - .3 * k, 174 + 8 * k), (-s * 8, -41 - .3 * k, 181 + 8 * k)] for k in range(2) for s in (-1, 1)], 1.8, '#FFF6E6'),
              [tube(smooth_line([(s * 26, -30, 203), (s * 28, -16, 216), (s * 27, 0, 218)], 6), 3.2, satin) for s in (-1, 1)]]
    hanger = tube(smooth_line([(-46, 0, 210), (-24, 0, 219), (0, 0, 226), (24, 0, 219), (46, 0, 210)], 6), 4, gold()), tube(smooth_line([(0, 0, 226), (0, 0, 231), (8, 0, 235), (5, 0, 243), (-5, 0, 242)], 8), 3, gold())
    return [_plot(186, -56), box(164, 112, 100, '#FFE6D2', 8), [box(6, 4, 92, '#FF9CBC', 1.5, (x, -56, 2)) for x in range(-78, 79, 12)], box(170, 118, 12, '#E8356F', 4),
            _frill(112, 60, 86, 38, '#A80A40', '#FF4A80'), _frill(91, 42, 113, 35, '#F2689C', '#FFD0E0', 16), _frill(69, 32, 139, 30, '#A80A40', '#FF4A80', 14),
            lathe([(35, 163), (39, 165), (39, 173), (35, 176)], sash, soft=1), bodice, hanger, bow(sash, gold(), (0, -44, 168)), [tail(s) for s in (-1, 1)],
            [_window(s * 57, -56, 22, '#FFF6EC', 30, 44) for s in (-1, 1)], _door('#8F55CC', -56, high=80, wide=48, rim='#FFC23A')]


def cafe():
    """A cup, full to the brim, on its saucer."""
    cup, cream = paint('#F8962A', .55), paint('#FFF3E0', .2)
    return [_round_plot(100, grass=False), lathe([(70, 0), (112, 8), (116, 14), (80, 10), (0, 10)], paint('#FFFFFF', .6), soft=1),
            lathe([(50, 8), (70, 22), (86, 60), (92, 112), (93, 126), (86, 126), (84, 110), (0, 108)], cup, soft=1),
            ring(92, 6, paint('#FFF6E6', .5), (0, 0, 124), (90, 0, 0)),
            tube(smooth_line([(86, 0, 104), (122, 0, 106), (130, 0, 74), (112, 0, 46), (76, 0, 42)], 8), 10, cup),
            [ball(r, cream, (x, y, z), .9)
             for x, y, z, r in ((-48, -14, 122, 32), (46, -16, 122, 32), (0, -30, 122, 34), (-24, 24, 130, 34), (28, 22, 130, 34), (-20, -6, 148, 30),
                                (20, 2, 150, 29), (0, 0, 172, 21))],
            _dots([(x, y, z) for x, y, z in ((-52, -42, 132), (-36, -40, 144), (-12, -62, 138), (10, -60, 142), (34, -44, 144), (52, -44, 132), (-24, -34, 164), (16, -28, 168), (30, -26, 160), (-4, -34, 160))], 4, paint('#FF5E92', .5)),
            ring(88, 3, gold(), (0, 0, 92), (90, 0, 0)), [_turned(s * .68, _porthole(0, -82, 58, 16, '#FFF6E6')) for s in (-1, 1)],
            ball(15, paint('#E8204E', .8), (0, -4, 199)), tube(smooth_line([(0, -4, 212), (4, -4, 222), (14, -4, 230)], 6), 2, '#3E9A48'), _door('#E8356F', -84, z=10, high=78, wide=46, rim='#FFC23A')]


def hair():
    """Curls for a roof, with a comb and a bow in them; the poles of a hairdresser at its corners."""
    stuck = comb()
    stuck.location, stuck.rotation_euler, stuck.scale = (.52, .04, 1.9), (0, .4, 0), [1.15] * 3
    pole = lambda x: put(thing(lathe([(9, 10 + 3 * i) for i in range(24)], '#FFFFFF', stripes=('#FFFFFF', '#E8356F', 8), twist=5), lathe([(13, 0), (13, 8), (9, 12)], gold(), soft=1), lathe([(9, 76), (13, 80), (13, 88)], gold(), soft=1)), x, -62, 4)
    satin = bow(paint('#FF4F8C', .5, sheen=.3), gold(), (0, 0, 0))
    tied = put(thing(satin), -50, -82, 146)
    tied.scale = [1.35] * 3
    return [_plot(190, -56), box(158, 112, 104, '#B58CF0', 8), [box(7, 4, 96, '#D8C0FF', 1.5, (x, -56, 2)) for x in range(-72, 73, 12)], box(164, 118, 12, '#7A42C0', 4),
            [curl(r, at)
             for *at, r in ((-82, -28, 98, 29), (82, -28, 98, 29), (-52, -44, 118, 34), (52, -44, 118, 34), (0, -52, 124, 38), (-32, 0, 156, 36),
                            (32, 0, 156, 34), (0, 16, 176, 34), (-74, 26, 116, 32), (74, 26, 116, 32))],
            stuck, tied, [pole(s * 84) for s in (-1, 1)], [_window(s * 53, -56, 22, '#FFFFFF', 26, 40) for s in (-1, 1)], _door('#E8356F', -56, high=76, wide=44, rim='#FFC23A')]


def dance():
    """A radio with two speakers for windows, lights that leap to the music, and notes that dance on it."""
    blue, deep, rim = paint('#5A68F0', .5), paint('#3A44BC', .45), paint('#FFF6E6', .5)
    speaker = lambda x: [lathe([(40, 0), (40, 9), (35, 14), (31, 11)], rim, (x, -50, 72), (90, 0, 0), soft=1), ring(34, 2.6, gold(), (x, -64, 72)),
                         lathe([(31, 10), (28, 8), (13, 1), (0, 1)], paint('#2A2E8C', .4), (x, -50, 72), (90, 0, 0)), [ring(r, 1.7, paint('#FF5CA8', .4, glow=1.1), (x, y, 72)) for r, y in ((27, -60), (20, -57))],
                         ball(12, gold(), (x, -57, 72), .8), [ball(2.4, gold(), (x + 37.5 * cos(a), -62, 72 + 37.5 * sin(a))) for a in (tau * (i + .5) / 8 for i in range(8))]]
    bars = [[box(6, 4, 3.6, paint(c, .3, glow=1.2), 1, (-24 + 8 * i, -66, 107 + 5 * k)) for k in range(n)] for i, (n, c) in enumerate(zip((2, 4, 3, 5, 3, 4, 2), ('#FF5EA8', '#FF9A3C', '#FFD83C', '#7CE86A', '#4AD8F0', '#8A9CFF', '#FF5EA8')))]
    return [_plot(232, -54), cushion(232, 108, 140, blue, puffy=.2), [speaker(s * 70) for s in (-1, 1)], box(70, 14, 36, rim, 6, (0, -54, 101)), box(62, 14, 29, '#241A6A', 4, (0, -57, 104.5)), bars,
            tube(smooth_line([(-84, 0, 130), (-84, 0, 158), (-66, 0, 170), (66, 0, 170), (84, 0, 158), (84, 0, 130)], 8), 8, deep), [lathe([(13, 0), (13, 8), (9, 14)], gold(), (s * 84, 0, 132), soft=1) for s in (-1, 1)],
            [lathe([(11, 0), (11, 10), (8, 13), (0, 13)], paint(c, .6), (x, -10, 134), soft=1) for x, c in ((-52, '#FF5E92'), (52, '#3FC8B4'))],
            [ball(16, gold(), (x, -14, 150 + up), .85) for x, up in ((-24, 0), (24, 8))],
            [tube([(x + 13, -14, 152 + up), (x + 13, -14, 208 + up)], 5, gold()) for x, up in ((-24, 0), (24, 8))],
            tube([(-11, -14, 208), (37, -14, 216)], 9, gold()), _door('#E8356F', -54, high=78, wide=46, rim='#FFC23A')]


def spa():
    """A tub full of foam, on golden feet, with a duck."""
    teal, white = paint('#12A896', .65), paint('#FFFFFF', .35)
    wall = [(56, 0), (80, 16), (94, 60), (98, 104)]
    return [_round_plot(108, -112), lathe([*wall, (0, 104)], teal, soft=1),
            lathe([(98, 96), (108, 101), (109, 112), (98, 117), (90, 110)], paint('#FFF6E6', .6), soft=1), tube([(96 * cos(tau * i / 96), 96 * sin(tau * i / 96), 90) for i in range(96)], 3, gold(), closed=True),
            _dots([(83 * cos(tau * i / 48), 83 * sin(tau * i / 48), 20) for i in range(48)], 4.4, gold()),
            [[ball(15, gold(), (s * 66, -40, 6)), ball(7, gold(), (s * 72, -52, 4))] for s in (-1, 1)], [_turned(s * .64, _porthole(0, -94, 58, 17, '#FFF6E6')) for s in (-1, 1)],
            [ball(r, white, (x, y, z))
             for x, y, z, r in ((-64, -10, 116, 32), (66, 0, 114, 30), (-30, 20, 138, 34), (34, 22, 134, 33), (0, -38, 118, 34), (0, 30, 152, 30),
                                (-44, -40, 112, 24), (42, -44, 110, 24), (-84, -30, 112, 17), (84, -34, 112, 16), (-20, -70, 112, 19), (20, -72, 110, 16), (-12, 4, 164, 22))],
            tube(smooth_line([(-74, 40, 100), (-74, 40, 156), (-60, 40, 182), (-34, 36, 186), (-24, 30, 172)], 8), 7, gold()), lathe([(20, 0), (18, 6), (7, 14)], gold(), (-23, 28, 160), soft=1),
            put(duck(.86), 48, -42, 130),
            [ball(r, paint(c, .95), at) for r, c, at in ((10, '#BFF2FF', (-98, -30, 150)), (7, '#FFD6F0', (94, -20, 172)), (11, '#D6E0FF', (78, -10, 196)), (6, '#BFF2FF', (-84, -34, 172)), (5, '#FFD6F0', (6, -30, 196)))],
            _door('#F25A46', -92, high=76, wide=46, rim='#FFC23A')]


#: the piece of the picture that each house fills: a finger means the house, not the air around it
PLACES = {'clinic': (579, 476, 208, 252), 'show': (507, 391, 352, 366), 'photo': (566, 486, 234, 237), 'gym': (573, 434, 220, 293),
          'makeup': (579, 452, 213, 275), 'cafe': (565, 454, 263, 283), 'home': (557, 453, 242, 274), 'dress': (574, 475, 217, 247),
          'hair': (589, 474, 188, 245), 'spa': (572, 468, 222, 279),
          'dance': (559, 450, 248, 275)}


def house(name, is_open=False):
    def build(out):
        global OPEN
        OPEN = is_open
        room = _noon(700)
        made = thing(globals()[name]())
        room.stand(made, 683, 672, size={'dress': .78, 'hair': .8, 'makeup': .9, 'gym': .94, 'clinic': 1, 'spa': .95, 'dance': .98, 'cafe': .95, 'home': .92, 'photo': .98}.get(name, 1.02))
        note = 'A house of the town, and the button that leads there.' if not is_open else 'The same, where she goes next: large, and open.'
        room.shoot(out, note, 2.6 if is_open else 1.5, part=PLACES[name], clear=True, shown=1.3 if is_open else .75, glow=.25)
    return build


def whole(out):
    """All of it as small as a toy, for the round window in the hub."""
    room = _noon(700)
    tent, *others = [thing(build()) for build in (show, home, dress)]
    room.stand(tent, 683, 640, size=.44)
    for made, x in zip(others, (633, 735)):
        room.stand(made, x, 668, size=.36)
    room.stand(lathe([(170, -60), (168, -12), (150, 0), (0, 0)], paint('#86D766', .1), soft=1), 683, 668)
    room.through(circle_line(98), 683, 604, 300)
    room.shoot(out, 'The whole town, as far away as the hub.', 1.5, 64, (583, 504, 200, 200), True, glow=.25, shown=.75, few=True)


def _tree(leaves=('#6FC97C', '#8EDC88', '#5FBC78')):
    leaf = [paint(c, .1) for c in leaves]
    return thing(lathe([(8, 0), (6, 40)], '#CFA27E'),
                 [ball(r, leaf[i % 3], (x, y, z))
                  for i, (x, y, z, r) in enumerate(((0, 0, 74, 34), (-24, -6, 56, 25), (24, -4, 56, 26), (0, -18, 54, 26), (2, 2, 100, 24)))])


def _cherry():
    """A tree in blossom."""
    return _tree(('#FFA9C8', '#FFC4D8', '#FF96BC'))


def _bush():
    leaf = [paint(c, .1) for c in ('#74CB76', '#90DA84', '#66C070')]
    return thing([ball(r, leaf[i], (x, y, r * .6), .86) for i, (x, y, r) in enumerate(((-25, 4, 22), (4, 0, 30), (31, 2, 20)))])


def _dots(places, r, colour):
    """Blossoms, so many that they have to be one thing: each is a ball of few faces."""
    points, faces, rows, columns = [], [], 6, 10
    for i, (x, y, z) in enumerate(places):
        points += [(x + r * sin(pi * k / rows) * cos(tau * j / columns), y + r * sin(pi * k / rows) * sin(tau * j / columns), z - r * .85 * cos(pi * k / rows))
                   for k in range(rows + 1) for j in range(columns)]
        faces += [[corner + i * (rows + 1) * columns for corner in face] for face in grid(rows, columns, closed=True)]
    return mesh(points, faces, paint(colour, .2))


def _blooms(colours=('#FF6F9F', '#FFFFFF'), wide=64, high=34, seed=1):
    """A low hedge full of blossoms."""
    dice, count = Random(seed), max(2, round(wide / 20))
    balls = [((i + .5 - count / 2) * wide / count, dice.uniform(-5, 5), high * dice.uniform(.42, .6), high * dice.uniform(.5, .62)) for i in range(count)]
    flowers = [[] for _ in colours]
    for i, (x, y, z, r) in enumerate(balls):
        for k in range(7):
            a, up = -pi / 2 + (k - 3) * .42, (.25, .8, 1.2)[(k + i) % 3] + dice.uniform(-.1, .1)
            flowers[k % len(colours)].append((x + r * cos(up) * cos(a), y + r * cos(up) * sin(a), z + r * sin(up)))
    return thing([ball(r, paint(('#4FAE5C', '#63C064')[i % 2], .1), (x, y, z)) for i, (x, y, z, r) in enumerate(balls)],
                 [_dots(places, 6.5, colour) for places, colour in zip(flowers, colours)])


def _fence(wide, high=40):
    """White pickets with round heads."""
    white, count = paint('#FFF8EA', .3, glow=.26), max(2, round(wide / 17))
    return thing([slab(arch_line(11, high), 6, white, ((i + .5 - count / 2) * wide / count, 0, 0), r=2) for i in range(count)],
                 [box(wide, 4, 6, white, 1, (0, 4, high * part)) for part in (.28, .62)])


def _daisies():
    """Flowers here and there in the grass."""
    dice = Random(4)
    return thing([ball(dice.uniform(4, 6), paint(('#FFFFFF', '#FFE27A', '#FFB4D0')[i % 3], .2, glow=.1),
                       (70 * cos(2.4 * i) * (i / 11) ** .5, 70 * sin(2.4 * i) * (i / 11) ** .5, 3), .7) for i in range(11)])


def _bed():
    """Flowers in a row of leaves."""
    return thing([ball(15, paint('#5FBE66', .1), (k * 19, 0, 8), .7) for k in (-2, -1, 0, 1, 2)],
                 [ball(9, paint(('#FF9DBE', '#FFFFFF', '#FFDF7A')[k % 3], .2), (k * 14, -9 + 10 * (k % 2), 21), .8) for k in range(-3, 4)])


def _heart_bed():
    """A heart of flowers in the lawn."""
    line = [(5.4 * 16 * sin(t) ** 3, 5.4 * (13 * cos(t) - 5 * cos(2 * t) - 2 * cos(3 * t) - cos(4 * t))) for t in (tau * (i + .5) / 30 for i in range(30))]
    dice, spots = Random(7), [[], [], []]
    for rows, part in enumerate((1, .72, .44, .16)):
        for i in range(0, 30, rows + 1):
            x, y = line[i]
            for k in range(4):
                spots[0 if part == 1 else 1 + rows % 2].append((x * part + dice.uniform(-9, 9), y * part + dice.uniform(-7, 7), 17 + dice.uniform(0, 8)))
    return thing([ball(15, paint('#4FAE5C', .1), (x * part, y * part, 6)) for part in (1, .72, .44, .16) for x, y in line[::1 if part == 1 else 2]],
                 [_dots(places, 6.5, colour) for places, colour in zip(spots, ('#FFFFFF', '#FF4F86', '#FF8FB4'))])


def _border():
    """Flowers before the town."""
    return thing([put(_blooms(colours, 76, 40, i), 66 * (i - 1.5), -6 * (i % 2))
                  for i, colours in enumerate((('#FF6FA6', '#FFFFFF'), ('#FFC93C', '#FF9A3C'), ('#A77BE8', '#FFFFFF'), ('#FF5E6E', '#FFD24A')))])


def _sheep():
    wool, face = paint('#FFFFFF', .05), paint('#6B4A5E', .3)
    return thing([ball(r, wool, (x, y, z)) for x, y, z, r in ((-16, 0, 30, 17), (14, 0, 31, 17), (0, -8, 28, 18), (0, 4, 42, 16), (-14, -6, 40, 12), (13, -6, 42, 12))],
                 egg(20, 18, 24, face, (31, -10, 32)), ball(9, wool, (28, -8, 56)),
                 [ball(2.6, '#FFFFFF', (31 + s * 5, -19, 47)) for s in (-1, 1)], [box(6, 6, 18, face, 2, (x, y, 0)) for x in (-13, 13) for y in (-8, 8)])


def balloon(out):
    """With a basket, over the roofs."""
    room = _noon(700)
    skin = [(10, 42), (21, 54), (37, 74), (48, 96), (50, 114), (46, 132), (35, 147), (18, 156), (0, 159)]
    room.stand(thing(lathe(skin, '#FF7BA6', stripes=('#FF7BA6', '#FFF6E6', 16), soft=1), ring(13, 3, gold(), (0, 0, 42), (90, 0, 0)),
                     [tube([(s * 11, -6, 42), (s * 12, -6, 18)], 1.4, '#C98A5E') for s in (-1, 1)],
                     lathe([(11, 0), (14, 20), (11, 20), (0, 16)], paint('#D79A62', .2), soft=1)), 683, 690)
    room.shoot(out, 'A balloon over the town; it answers a finger.', 1.5, part=(627, 526, 112, 174), clear=True, shown=.75, glow=.25)


#: The land begins and ends here, in widths of the screen: she pulls it along.
WEST, EAST = -.12, 1.72
#: For which width of the screen the land is painted; its houses: where on the screen (x is a part of its width) and how large, as `Map.json` has them
#: (the first is the plot of whichever is next); its paths, with half their width at both ends; its pond, with its radius and the ducks whose shadows lie
#: on it; where the cat sits and where she stands; what else stands on the lawns.
LANDS = {
    'town': (1536, {'dress': (.56, 634, 2.1), 'home': (.078, 640, 1.2), 'cafe': (.19, 322, 1.0), 'show': (.775, 430, 1.75), 'makeup': (.905, 676, 1.15),
                    'gym': (1.045, 372, .98), 'hair': (1.12, 612, 1.25), 'clinic': (1.22, 364, 1), 'spa': (1.36, 650, 1.25), 'photo': (1.5, 420, 1.15)},
             [([(-.05, 900), (.14, 780), (.34, 736), (.56, 672), (.69, 606), (.73, 530), (.775, 440)], 130, 70),
              ([(.775, 440), (.56, 380), (.34, 352), (.19, 360), (.0, 372), (-.3, 380)], 34, 34), ([(-.3, 720), (.078, 700), (.24, 730)], 46, 46),
              ([(.775, 440), (.86, 432), (.94, 416), (1.045, 410), (1.22, 402), (1.5, 462), (1.9, 470)], 50, 40),
              ([(.69, 616), (.79, 696), (.91, 722), (1.12, 656), (1.36, 706), (1.9, 720)], 60, 50)],
             (.187, 478, 94, [(.166, 490, .44), (.193, 490, .25), (.208, 491, .23), (.222, 493, .21)]), (.215, 724), (.33, 736),
             [(_cherry, .03, 250, 1.1), (_tree, .1, 240, 1.2), (_cherry, .285, 244, 1.1), (_tree, .36, 240, 1.2), (_tree, .57, 250, 1.2), (_cherry, .86, 254, 1.3), (_tree, .93, 270, 1.5),
              (_cherry, .985, 262, 1.3), (_tree, 1.13, 244, 1.2), (_cherry, 1.2, 250, 1.2), (_tree, 1.36, 250, 1.2), (_cherry, 1.44, 250, 1.2), (_tree, 1.62, 260, 1.2), (_tree, -.07, 304, 1.2),
              (_bush, -.07, 576, 1.2), (_daisies, .665, 716, 1.4), (_daisies, .745, 748, 1.6), (_sheep, 1.29, 500, 1.1), (_sheep, 1.34, 516, 1.2), (_heart_bed, .8, 556, .8), (_border, 1.04, 750, 1.1), (_tree, 1.66, 560, 1.6),
              (_daisies, .32, 440, 1), (_daisies, .84, 750, 1.3), (_daisies, .56, 470, .9), (_daisies, .3, 310, .7), (_daisies, 1.22, 520, 1.1), (_daisies, 1.5, 560, 1.1)]),
    'town-narrow': (1060, {'dress': (.445, 638, 1.85), 'home': (.088, 510, 1), 'clinic': (1.1, 340, .92), 'cafe': (.165, 308, .94), 'show': (.605, 344, 1.28), 'gym': (.895, 340, .86), 'hair': (.9, 566, 1),
                           'makeup': (.75, 712, 1.07), 'spa': (1.14, 600, 1.15), 'photo': (1.42, 630, 1.2)},
                    [([(-.1, 900), (.2, 750), (.445, 672), (.59, 590), (.64, 470), (.605, 360)], 116, 50),
                     ([(.605, 360), (.4, 344), (.165, 346), (-.3, 350)], 28, 28), ([(-.3, 566), (.088, 562), (.2, 596), (.3, 690)], 28, 30),
                     ([(.605, 360), (.74, 388), (.895, 394), (1.1, 390), (1.9, 400)], 34, 34), ([(.56, 620), (.7, 590), (.89, 606), (1.14, 656), (1.42, 690), (1.9, 700)], 36, 44),
                     ([(.445, 672), (.56, 740), (.745, 766), (1, 740), (1.14, 656)], 50, 34)],
                    (.092, 638, 78, [(.065, 646, .36), (.106, 643, .2), (.128, 642, .18), (.15, 640, .17)]), (.647, 534), (.205, 720),
                    [(_cherry, .255, 244, 1.05), (_tree, .01, 240, 1.1), (_tree, .33, 244, 1.1), (_cherry, .4, 248, 1), (_tree, .76, 250, 1.1), (_cherry, .97, 250, 1.1), (_tree, 1.05, 244, 1.1), (_cherry, 1.14, 254, 1.2),
                     (_tree, 1.24, 246, 1.2), (_cherry, 1.4, 250, 1.1), (_tree, 1.5, 246, 1.2), (_cherry, 1.63, 250, 1.2), (_tree, -.07, 304, 1), (_heart_bed, 1.28, 500, .8), (_sheep, .355, 300, .7), (_sheep, .41, 308, .75),
                     (_sheep, 1.06, 470, .9), (_sheep, 1.46, 480, .9), (_border, 1.1, 720, .8), (_tree, 1.66, 560, 1.4), (_daisies, .32, 430, .9), (_daisies, .76, 500, .9), (_daisies, 1.3, 740, 1)])}
#: a circle on the ground looks so flat
FLAT = .42
#: how high the lawns lie above the paths, how wide their kerb is, and how far its stones are apart
LAWN, KERB, STONE = 15, 17, 62


def _painted_by_corner():
    """The ground has a colour in every corner."""
    made = paint('#86D766', .08, ends='#86D767')
    nodes, links = made.node_tree.nodes, made.node_tree.links
    corner = nodes.new('ShaderNodeVertexColor')
    corner.layer_name = 'ground'
    links.new(corner.outputs['Color'], nodes['Principled BSDF'].inputs['Base Color'])
    return made


def _sheet(across, deep, high, colours):
    """Ground with a colour in every corner: so many corners that only numpy is fast enough."""
    rows, columns = across.shape
    data = bpy.data.meshes.new('ground')
    data.vertices.add(rows * columns)
    data.vertices.foreach_set('co', (np.stack([across, deep, high], -1) / UNIT).astype(np.float32).ravel())
    corner = np.arange(rows * columns, dtype=np.int32).reshape(rows, columns)
    faces = np.stack([corner[:-1, :-1], corner[:-1, 1:], corner[1:, 1:], corner[1:, :-1]], -1).reshape(-1, 4)
    data.loops.add(faces.size)
    data.loops.foreach_set('vertex_index', faces.ravel())
    data.polygons.add(len(faces))
    data.polygons.foreach_set('loop_start', np.arange(0, faces.size, 4, dtype=np.int32))
    data.polygons.foreach_set('loop_total', np.full(len(faces), 4, np.int32))
    data.polygons.foreach_set('use_smooth', np.ones(len(faces), bool))
    data.update(calc_edges=True)
    data.color_attributes.new('ground', 'FLOAT_COLOR', 'POINT').data.foreach_set('color', np.concatenate([colours, np.ones((rows, columns, 1))], -1).astype(np.float32).ravel())
    data.materials.append(_painted_by_corner())
    made = bpy.data.objects.new('ground', data)
    bpy.context.collection.objects.link(made)
    return made


def _in_a_row(places, apart):
    """Of all places along some lines as many as are so far apart, one beside the other."""
    near, chosen = np.full(len(places), np.inf), []
    following = 0
    while True:
        chosen.append(places[following])
        near = np.minimum(near, np.hypot(*(places - places[following]).T))
        free = np.flatnonzero(near >= apart)
        if not len(free): return np.array(chosen)
        following = free[near[free].argmin()]


def _beside(x, y, paths, circles):
    """How far each place is from all paths (a line and half its width at both ends) and circles (their middle and radius); below 0 it lies on one."""
    away = [np.hypot(x - a, (y - b) / FLAT) - r for a, b, r in circles]
    for line, first, last in paths:
        aside = np.full(x.shape, np.inf, np.float32)
        for i, ((ax, ay), (bx, by)) in enumerate(zip(line, line[1:])):
            u, v = bx - ax, (by - ay) / FLAT
            part = np.clip(((x - ax) * u + (y - ay) / FLAT * v) / (u * u + v * v), 0, 1)
            aside = np.minimum(aside, np.hypot(x - ax - part * u, (y - ay) / FLAT - part * v) - first - (last - first) * (i + part) / (len(line) - 1))
        away.append(aside)
    soft = 16                                                                 # so round are the corners of a lawn where paths meet
    return -soft * np.log(sum(np.exp(-np.clip(a, -200, 600) / soft) for a in away))


def _kerb(across, deep, away):
    """Long stones around the lawns: how far each place is from the next seam, and its stone's own tone."""
    middle, kerb = np.abs(away - KERB / 2) < 1.2, (away > -1) & (away < KERB + 1)
    stones = _in_a_row(np.stack([across[middle], deep[middle]], -1)[::3], STONE)
    tree = KDTree(len(stones))
    for i, at in enumerate(stones):
        tree.insert((*at, 0), i)
    tree.balance()
    nearest = [tree.find_n((a, b, 0), 2) for a, b in zip(across[kerb], deep[kerb])]
    seam, turn = np.full(away.shape, 9., np.float32), np.zeros(away.shape, np.float32)
    seam[kerb] = [(second[2] - first[2]) / 2 for first, second in nearest]     # it is where two stones are equally near
    turn[kerb] = [first[1] * .618 % 1 for first, _ in nearest]
    return seam, turn


def _mix(a, b, part):
    """Two colours, or pictures of them."""
    a, b = (np.array(linear(c), np.float32) if isinstance(c, str) else c for c in (a, b))
    return a + (b - a) * part[..., None]


def _step(what, wide):
    """From 0 to 1 where this passes 0."""
    return np.clip(what / wide + .5, 0, 1)


def _paving(x, y, across, deep, plaza):
    """Rows of round stones, and rays on the plaza: their colours and how high they are."""
    row = np.floor(deep / 44)
    column = np.floor(across / 60 + row * .5)
    joint = np.minimum(30 - np.abs((across / 60 + row * .5) % 1 - .5) * 60, 22 - np.abs((deep / 44) % 1 - .5) * 44)
    stones = _mix('#F0BC7C', _mix('#FFD795', '#FFE9C2', np.sin(row * 12.9 + column * 78.2) * 43758.5 % 1), _step(joint - 2, 1.6))
    high = 2 * np.clip(joint / 5, 0, 1) ** .5
    if not plaza: return stones, high
    a, b, r = plaza
    far, angle = np.hypot(x - a, (y - b) / FLAT), np.arctan2((y - b) / FLAT, x - a)
    rays = _mix(_mix('#FFF0D2', '#FFA9BA', _step(np.sin(angle * 18), .12)), '#F7A93A', _step(far - r + 15, 1.5))
    return _mix(stones, rays, _step(r - 4 - far, 1.5)), np.where(far < r - 4, 2, high)


def _lawns(room, left, right, paths, ponds, plaza=None, houses=(), feet=(), kept_free=()):
    """Grass behind a kerb, wherever there is no path and none of the circles: the shores of `ponds`, the `plaza`, and a paved court before each of the `houses`
    (its place and size). The ground is dark around the `feet` of whatever stands there (their middle and half their width), and no flowers grow by themselves
    where it is `kept_free`."""
    x, y = np.meshgrid(np.arange(left, right, 1, dtype=np.float32), np.arange(room.foot - 4, 900, .75, dtype=np.float32))
    near, low = (y - room.eye) / (room.foot - room.eye), room.eye - room.foot
    across, deep = (x - 683) / near, -room.far * (1 - 1 / near)
    courts = [(a, b + 4 * size, 80 * size) for a, b, size in houses]
    away = _beside(x, y, paths, [*ponds, *([plaza] if plaza else []), *courts]) / near * 1.4
    grass = away - KERB

    seam, turn = _kerb(across, deep, away)
    stone = np.sqrt(np.clip(1 - (2 * away / KERB - 1) ** 2, 0, 1)) * np.clip(seam / 7, 0, 1) ** .5
    ground, paved = _paving(x, y, across, deep, plaza)
    hills = 7 * np.clip(grass / 90, 0, 1) * (1 + np.sin(x / 97 + y / 41) * np.cos(x / 151 - y / 67))
    high = np.where(grass > 0, 8 + (LAWN - 8) * np.sin(np.clip(grass / 16, 0, 1) * pi / 2) + hills, np.where(away > 0, 10 * stone, paved))

    light = .5 + .3 * np.sin(across / 210 + deep / 330) + .2 * np.sin(across / 90 - deep / 150 + 2)                # the meadow lies in broad, soft patches of it
    ground = _mix(ground, _mix('#FFFFFA', '#FFEBD8', turn) * (.55 + .45 * np.clip(seam / 2.5, 0, 1))[..., None], _step(away, 1.2))
    ground = _mix(ground, _mix('#A8E860', _mix('#55BE45', '#92DC58', light), _step(grass - 9, 8)), _step(grass, 1.2))
    for a, b, r in feet:
        foot = np.hypot((x - a - .08 * r) / r, (y - b) / (FLAT * r)) - 1
        ground = ground * (1 - .6 * np.exp(-(np.clip(foot, 0, 9) / .17) ** 2))[..., None]
    _sheet(across, deep, low + high / near, ground)

    # Grass grows in tufts where it is dark, and flowers along the ways.
    dice, lawn = Random(3), np.argwhere((grass > 16) & (light < .4))
    tufts = [tuple(lawn[dice.randrange(len(lawn))]) for _ in range(round((right - left) * .14))]
    _grass([(float(across[at]), float(deep[at]), float(low + high[at] / near[at])) for at in tufts])
    bank = np.abs(grass - 26) < 1
    for a, b, r in kept_free:
        bank &= np.hypot(x - a, (y - b) / FLAT) > r
    _flowers([(*at, low + LAWN) for at in _in_a_row(np.stack([across[bank], deep[bank]], -1)[::5], 300)])


def _grass(places):
    """Tufts of three pointed blades."""
    dice, blades = Random(5), []
    for x, y, z in places:
        for lean in (-5, 0, 5):
            blades += [(x + lean * .5 - 2.6, y, z - 1), (x + lean * .5 + 2.6, y, z - 1), (x + lean * 1.5, y - 2, z + dice.uniform(8, 11) - abs(lean) / 2)]
    mesh(blades, [(i, i + 1, i + 2) for i in range(0, len(blades), 3)], paint('#8FE05A', .1, glow=.12))


def _flowers(places):
    """Five with round petals in a cushion of leaves at each place."""
    dice, petals, hearts, leaves = Random(5), ([], []), [], []
    for i, (x, y, z) in enumerate(places):
        for k, (a, b, c) in enumerate(((-36, 0, 8), (-19, -13, 12), (0, 2, 17), (19, -12, 12), (36, 1, 8))):
            a, b, c = x + a, y + b, z + c + dice.uniform(-1, 2)
            leaves.append((a, b + 5, z + 2))
            petals[i % 2].extend((a + 7 * cos(tau * j / 5 + k), b - 3 + 5 * sin(tau * j / 5 + k), c + 4 * sin(tau * j / 5 + k)) for j in range(5))
            hearts.append((a, b - 7, c + 3))
    _dots(leaves, 14, '#55B84E')
    for places, colour in zip(petals, ('#FFFFFF', '#FF77AA')):
        _dots(places, 5, colour)
    _dots(hearts, 4.4, '#FFC21F')


#: what blooms beside each house
BLOOMS = {'clinic': ('#5AA9F0', '#FFFFFF'), 'cafe': ('#FF9A3C', '#FFE27A'), 'spa': ('#FFFFFF', '#FF9DBE'), 'gym': ('#FFC93C', '#FFFFFF'),
          'home': ('#FF4F5E', '#FFD24A'), 'dress': ('#FF6FA6', '#FFFFFF'), 'photo': ('#A77BE8', '#FFE27A'), 'makeup': ('#FF7A66', '#FFFFFF'), 'hair': ('#7C86F4', '#FFB4D0'),
          'dance': ('#6F9BF6', '#FFD24A')}


def _on_lawn(room, what, x, y, turn=0., size=1.):
    """As `Room.stand`: lawns lie higher than the floor."""
    y += LAWN
    made = room.stand(what, x, y, turn, size)
    made.location.z += LAWN / UNIT * (room.foot - room.eye) / (y - room.eye)
    return made


def _yard(room, name, x, y, size, half, seed=1, fenced=False):
    """What blooms at the corner of a house, which is `half` as wide as its picture. The one that is next has a garden on both sides, with a fence."""
    colours = BLOOMS[name]
    for s in (-1, 1) if fenced else (-1,):
        if fenced:
            _on_lawn(room, _fence(52), x + s * (half + 8 * size), y - 52 * size, s * 8, size)
        _on_lawn(room, _blooms(colours, 62, 36, seed + s), x + s * (half + 2 * size), y - 30 * size, size=size)


def _shade(room, name, x, y, size):
    """The shadow of a house on the land, and its colours in the grass."""
    made = thing(globals()[name]())
    _on_lawn(room, made, x, y, size=size * .94)
    made.scale.x, made.scale.y = .8 * made.scale.x, .7 * made.scale.y              # what grows beside it would be dark within its walls
    made.location.z += .14 * made.scale.z                                       # or the ground would be black below it
    room.unseen(made)


def _pond(room, x, y, r):
    ripples = [ring(r * part, 2, paint('#B2EAF3', .6), (0, 0, 5), (90, 0, 0)) for part in (.5, .72)]
    room.stand(thing(lathe([(r, 0), (r - 4, 6), (0, 6)], paint('#8EDCEB', .7)), ripples), x, y)


def _shore(x, y, r):
    return x, y, r + 14


def _afternoon(horizon=240):
    """A sunny afternoon: the land lies in warm light from the left, with soft shadows."""
    room = Room(eye=EYE, foot=horizon, view=VIEW)
    room.sun('#FFE0A8', 4.8, -100, 41, .04)
    room.air('#DCE4FF', .44)
    _distance(room.eye - room.foot)
    return room


def _distance(ground):
    """Hills, and the sky behind them."""
    sky = pane([(-2400, ground - 40), (2400, ground - 40), (2400, ground + 170), (-2400, ground + 170)],
               paint('#DDF3FF', 0, glow=1., ends='#3AA6F2'), (0, 700, 0))
    sky.visible_shadow = False
    for x, far, r, high, colour in [(x, 300, 640, 70 + 30 * (i % 2), '#8FCBFF') for i, x in enumerate(range(-1800, 2000, 520))] + [
            (x, 200, 700, 44 + 18 * (i % 3), '#92E28A') for i, x in enumerate(range(-2000, 2100, 430))]:
        egg(2 * r, 300, 2 * high, paint(colour, .05, glow=.35), (x, far, ground - high))


def land(name):
    """What lies below the houses, with their shadows. She pulls it along."""
    screen, houses, paths, (pond, shore, r, ducks), cat, her, things = LANDS[name]
    wide = (EAST - WEST) * screen
    left, right = 683 - wide / 2, 683 + wide / 2
    place = lambda part: left + (part - WEST) * screen

    def build(out):
        room = _afternoon()
        plots = [(place(x), y, size) for x, y, size in houses.values()]
        ways = [(smooth_line([(place(x), y) for x, y in line], 10), *half) for line, *half in paths]
        ways += [([(x, y - 20), (x, y + 50)], 26 * size, 26 * size) for x, y, size in plots]
        x, y, size = houses['show']
        feet = [(x, y - 36 * size, 96 * size) for x, y, size in plots] + [(place(cat[0]) + 3, cat[1] - 3, 27)]
        kept_free = [(x, y + down, 130) for x, y, _ in plots for down in (0, 50)] + [(place(x), y, 130) for _, x, y, _ in things]
        kept_free += [(place(pond), shore, r + 110), (place(her[0]) + 40, her[1] + 50, 230)]
        _lawns(room, left - 30, right + 30, ways, [_shore(place(pond), shore, r)], (place(x), y - 30, 122 * size), plots, feet, kept_free)
        _pond(room, place(pond), shore, r)
        for x, y, size in ducks:
            room.stand(thing(lathe([(54 * size, 6.6), (0, 6.8)], paint('#5CB8D2', .5))), place(x) + 16 * size, y + 2)
        for i, (name, (x, y, size)) in enumerate(houses.items()):
            _shade(room, name, place(x), y - 20 * size, {'show': .56, 'gym': .6}.get(name, .71) * size)
            if name != 'show':
                _yard(room, name, place(x), y, min(size, 1.4), 80 * size, i, name == 'dress')
        for what, x, y, size in things:
            _on_lawn(room, what(), place(x), y, size=size)
        room.shoot(out, 'The land on which the little town stands, on a sunny afternoon.', 1.1, rays=24, part=(left, -60, wide, 888), shown=.75, glow=.2,
                   spare=4, pale=.03)
    return build


#: The hill where she chooses a place: for which width of the screen it is painted, its doors (each `Hill` in hub_screen.cpp has the same; from the middle of the
#: screen, upwards; how large the house is), the paths from door to door, its pond, and what grows there. The first door is the one that is open.
GARDENS = {
    'hub-garden': (1706, [(58, -268, 2.1), (-714, -300, 1.38), (-668, 0, 1.22), (-134, 76, 1.18), (374, 90, 1.34), (648, 2, 1.36), (392, -244, 1.5), (704, -316, 1.45)],
                   [[(58, -284), (220, -316), (392, -268), (540, -326), (704, -338), (980, -360)],
                    [(704, -338), (836, -200), (784, -60), (648, -18), (500, 46), (374, 70), (230, 74), (100, 30), (-20, 36), (-134, 56)],
                    [(-134, 56), (-290, 116), (-440, 160), (-580, 90), (-668, -20), (-610, -130), (-630, -220), (-714, -322), (-950, -350)], [(-134, 56), (-110, -56), (-50, -150), (58, -284)]],
                   (556, -112, 46),
                   [(_cherry, -800, 184, 1.2), (_tree, -700, 186, 1), (_tree, -846, 150, 1.3), (_cherry, -560, 188, 1), (_tree, -270, 190, .9), (_tree, 520, 188, 1), (_cherry, 780, 176, 1.3), (_tree, 850, 140, 1.4),
                    (_sheep, 136, 122, .8), (_sheep, 196, 104, .9), (_heart_bed, 206, -24, .7), (_cherry, 816, -84, 1),
                    (_border, 440, -396, 1), (_border, -800, -396, 1), (_daisies, -130, -364, 1), (_bush, 836, -180, .9)],
                   (96, 190, 174)),
    'hub-garden-narrow': (1024, [(10, -265, 1.75), (-418, 84, .98), (-276, 184, .78), (-120, 84, .9), (254, 178, .8), (424, 46, 1), (268, -74, .96), (416, -318, 1.04)],
                          [[(10, -280), (150, -326), (280, -346), (408, -336), (600, -340)], [(408, -336), (350, -210), (340, -130), (268, -92)],
                           [(268, -92), (340, 10), (424, 28), (340, 110), (254, 160), (120, 130), (0, 92), (-120, 66), (-200, 110), (-276, 166), (-350, 100), (-418, 66), (-600, 60)], [(-120, 66), (-210, -40), (-150, -160), (10, -280)]],
                          (146, 40, 40),
                          [(_tree, -500, 170, 1.2), (_cherry, -350, 190, 1), (_tree, -190, 190, .9), (_tree, 340, 186, 1), (_cherry, 490, 170, 1.2), (_sheep, 40, 150, .7), (_sheep, 84, 162, .65),
                           (_bed, -266, 6, .8), (_border, 226, -394, .9), (_bed, -180, -340, .9), (_bush, -490, -320, 1.4), (_bed, 236, -250, .9)],
                          (66, 236, 214))}


def _rainbow(room, x, y, r):
    """It stands on two clouds behind the hills, over the house that is next."""
    colours = '#FF5F92', '#FF9A3C', '#FFD83C', '#6CD66A', '#45B4F4', '#9A6CF0'
    thick, white = r * .045, paint('#FFF4F8', .05, glow=.1)
    room.hang(thing([ring(r - thick * (1 + 2 * i), thick * 1.04, paint(colour, .3, glow=.4)) for i, colour in enumerate(colours)],
                    [ball(r * size, white, (s * r * across, -r * .3, r * up + 36), .9) for s in (-1, 1)
                     for across, up, size in ((.46, .06, .17), (.62, .14, .2), (.82, .16, .23), (1.02, .1, .2), (1.2, .04, .15))]), x, y, -60)


def garden(name):
    screen, doors, ways, (x, y, r), things, bow = GARDENS[name]
    wide = screen + 94
    place = lambda x, y: (683 + x, 384 - y)
    x, y = place(x, y)

    def build(out):
        room = _afternoon(190)
        _rainbow(room, 683 + bow[0], *bow[1:])
        hers = smooth_line([place(*at) for at in ((-1080, -626), (-560, -416), (-270, -336), doors[0][:2])], 10)
        plots = [(*place(a, b), size) for a, b, size in doors]
        stay = [not i or a < 0 for i, (a, _, _) in enumerate(doors)]            # those at the right make way for whoever speaks, and take their own shadows along
        _lawns(room, -250, 1616, [(hers, 66, 66), *((smooth_line([place(*at) for at in way], 10), 30, 30) for way in ways)],
               [_shore(x, y + 12, r + 16)],                                     # its near bank would hide it
               houses=[(a, b, size * .8) for a, b, size in plots],
               feet=[(a, b - 30 * size, 78 * size) for (a, b, size), stays in zip(plots, stay) if stays],
               kept_free=[(x, y, r + 100), *((*place(a, b), 120) for _, a, b, _ in things), *((a, b + down, 120) for a, b, _ in plots for down in (0, 50))])
        _pond(room, x, y, r)
        room.stand(thing(duck(r / 165)), x, y + 4)
        for i, (name, (a, b, size)) in enumerate(zip(('dress', 'dance', 'gym', 'makeup', 'cafe', 'hair', 'clinic', 'spa'), plots)):
            if stay[i]:
                # Dresses and dance change places, and the ground below the broad house would be black beside the narrow one.
                _shade(room, 'dress' if name == 'dance' else name, a, b - 20 * size, .74 * size)
            _yard(room, name, a, b, min(size, 1.4), 76 * size, i, not i)
        for what, *at, size in things:
            _on_lawn(room, what(), *place(*at), size=size)
        room.shoot(out, 'The hill behind her while she chooses a place.', 1.4, rays=24, part=(683 - wide / 2, 0, wide, 768), glow=.2, spare=4, shown=.7, haze=('#D8F0FF', .05, 420))
    return build


def hub_meadow(out):
    """Where she stands on the hill, flowers grow as large as her hands."""
    room, dice = _noon(700), Random(12)
    leaf = [paint(c, .1) for c in ('#4FAE5C', '#63C064', '#7CCE6C')]
    for i in range(9):                                                          # higher towards both ends
        x, high = 463 + 55 * i, 50 + 24 * abs(i - 4) / 4 - 22 * (i in (0, 8))
        room.stand(thing([ball(dice.uniform(36, 42), leaf[(i + k) % 3], (dice.uniform(-10, 10), -34 - 6 * k, high - 40 * k), .94) for k in range(2)]), x, 700)
    for i in range(7):
        x, high = 490 + 64 * i, 84 + 18 * abs(i - 3) / 3 + dice.uniform(-12, 4)
        petal = paint(('#FFFFFF', '#FF5E92', '#FFD24A')[i % 3], .2)
        room.stand(thing([ball(15, petal, (19 * sin(tau * k / 6), -84, high + 19 * cos(tau * k / 6)), .9) for k in range(6)],
                         ball(12, gold() if i % 3 != 2 else paint('#FF9DBE', .2), (0, -94, high))), x, 700)
    room.shoot(out, 'The flowers before her on the hill.', 1.1, part=(423, 550, 520, 180), clear=True, spare=4)


PICTURES = {f'town-{name}': house(name) for name in PLACES} | {f'town-{name}-open': house(name, True) for name in PLACES if name not in ('show', 'photo', 'home')} | {'town-balloon': balloon, 'hub-meadow': hub_meadow, 'town-whole': whole} | {name: land(name) for name in LANDS} | {name: garden(name) for name in GARDENS}
