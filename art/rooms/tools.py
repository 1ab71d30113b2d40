"""What a finger carries in spa, hair salon and clinic, the germs there, and the magnifying glass that finds some in her hair.

The name of a function is the name of its picture in `UI/`. Each thing is built round the middle of its picture: 64 units to every side, x to the right, z up.
"""
from functools import partial
from math import cos, pi, radians, sin, tau

import numpy as np
from mathutils import Vector

import denoise
from fittings import CREAM
from furniture import gold, heart, star
from room import Room
from shapes import ball, box, cushion, egg, grid, lathe, mesh, paint, ring, rods, rounded, slab, smooth_line, thing, tube

MINT, TEAL, PINK, VIOLET, BLUE, RED = '#4FD8C4', '#12A292', '#FF8DB6', '#A06ADC', '#4DAEF2', '#EE3F74'
SOFT = '#E9EDF8'


def lean(what, across=0., nod=12., turn=0.):
    """`across` turns it like the hand of a clock, `nod` shows its top, `turn` one of its sides."""
    what.rotation_euler = [radians(a) for a in (nod, across, turn)]
    return what


def rod(line, r, colour):
    """A bent rod with round ends."""
    return tube(line, r, colour), [ball(r, colour, line[i]) for i in (0, -1)]


def sign(outline, colour, y, z=0.):
    return slab(outline, 5, paint(colour, .4), (0, y, z), r=2)


def drop(r):
    """A drop of water, as an outline."""
    return [(r * 1.05 * sin(t) * sin(t / 2) ** 1.4, r * 1.25 * cos(t)) for t in (tau * (i + .5) / 48 for i in range(48))]


def pump(colour, what):
    """A bottle that sprays to the left."""
    return lean(thing(lathe([(0, -56), (25, -56), (31, -51), (32, -44), (32, -8), (28, 3), (14, 9), (12, 14), (0, 14)], paint(colour, .65), soft=1),
                      lathe([(15, 9), (16, 12), (16, 22), (13, 25), (6, 26), (6, 40), (0, 40)], gold()),
                      tube(smooth_line([(12, 0, 42), (-10, 0, 43), (-24, 0, 40), (-30, 0, 30)], 6), 7, gold()), what),
                4, 10, -12)


def flask(colour, what):
    """Round, with a golden lid."""
    glass = thing(lathe([(0, -52), (22, -52), (38, -44), (48, -26), (48, -10), (36, 8), (16, 17), (13, 24), (0, 24)], paint(colour, .75), soft=1))
    glass.scale.y = .7
    return lean(thing(glass, lathe([(17, 18), (18, 22), (18, 38), (15, 43), (0, 44)], gold()), what), 0, 10)


def shower(colour, dark):
    """Its water comes to the left."""
    face = [ball(2.6, paint(dark, .3), (r * cos(tau * i / n), r * sin(tau * i / n), -2.4), .5) for r, n in ((0, 1), (11, 6), (22, 11))
            for i in range(n)]
    head = thing(lathe([(31, -2), (36, 0), (38, 5), (36, 11), (26, 18), (13, 24), (10, 34), (0, 36)], paint(colour, .65), soft=1),
                 lathe([(0, -2), (31, -2)], paint(CREAM, .5)), face)
    head.rotation_euler = Vector((0, 0, -1)).rotation_difference(Vector((-.66, -.68, -.3))).to_euler()
    head.location = Vector((-22, 0, 20)) / 100
    grip = smooth_line([(0, 20, 32), (10, 16, 24), (22, 8, 2), (43, 0, -47)], 10)
    return thing(head, tube(grip, 9, paint(colour, .65)), rod(grip[18:], 10.5, paint(CREAM, .6)), tube(grip[16:19], 12, gold()))


# -- spa ------------------------------------------------------------------------------------------------------
def spa_nozzle():
    return shower(MINT, TEAL)


def spa_hook():
    """On the wall: a rail whose clip holds the shower, and its hose, which hangs in a bow to the tap, above the tray with the tools.

    It lies behind the shower, middle on middle.
    """
    steel, x = paint('#DCE3F4', .75), 31
    line = smooth_line([(43, 0, -44), (49, 0, -56), (62, 2, -66), (78, 6, -62), (87, 10, -44), (88, 12, -16)], 12)
    plate = lambda r, z: lathe([(0, 0), (r, 0), (r + 3, 4), (r + 1, 9), (r * .66, 12), (r * .56, 20), (0, 21)], steel, (x, 34, z), (90, 0, 0))
    clip = [(x + 17 * cos(a), 4 + 12 * sin(a), -18 + 5 * cos(a)) for a in (pi * (i / 12) for i in range(13))]
    return thing(plate(17, 56), plate(17, -54), tube([(x, 14, 68), (x, 14, -66)], 6.5, steel),
                 [ball(9, gold(), (x, 14, z)) for z in (70, -68)],
                 box(30, 20, 28, gold(), 8, (x, 12, -32)), rod(clip, 5.5, gold()),
                 tube(line, 7, paint('#7F8CC4', .6)), [tube(line[i:i + 2], 9, paint('#C9D2F0', .7)) for i in range(0, len(line) - 1, 3)],
                 lathe([(0, 0), (17, 0), (20, 4), (18, 9), (13, 12), (13, 26), (0, 27)], gold(), (88, 34, -8), (90, 0, 0)))


def spa_cleanser():
    return pump('#FF5A92', sign(drop(15), CREAM, -33, -26))


def spa_mask():
    return lean(thing(lathe([(0, -46), (30, -46), (38, -41), (43, -28), (44, 6), (42, 11), (38, 11), (36, 2), (0, 2)], paint(CREAM, .5), soft=1),
                      lathe([(39, 4), (33, 13), (20, 18), (13, 24), (7, 27), (0, 28)], paint('#9AD850', .5), soft=1),
                      star(15, gold(), 6, (0, -44, -20))),
                0, 20)


def spa_needle():
    steel = paint('#C3CDEB', .7)
    return lean(thing(ring(15, 4.5, steel, (0, 0, 42)), tube([(0, 0, -10), (0, 0, 27)], 4.5, steel),
                      lathe([(0, -60), (9, -57), (13, -48), (12, -30), (8, -4), (6, 2), (0, 3)], paint(MINT, .6))),
                -38, 0)


def spa_swab():
    return lean(thing(tube([(0, 0, -34), (0, 0, 34)], 4.5, gold()), [egg(23, 23, 38, paint('#FFFFFF', .05), (0, 0, z)) for z in (-56, 18)]), 40, 0)


def spa_nosestrip():
    line = rounded([(-50, 20), (-18, 28), (18, 28), (50, 20), (52, -14), (26, -26), (0, -8), (-26, -26), (-52, -14)], .4)
    return lean(thing(slab(line, 9, paint(CREAM, .3), r=4), slab([(x * .56, z * .56 + 4) for x, z in line], 9, paint(MINT, .4), (0, -4, 0), r=3),
                      [ball(3, paint(CREAM, .4), (x, -9, 8)) for x in (-12, 0, 12)]),
                0, 0, -10)


def spa_steam():
    steam = [rod([(x + 4 * sin(z / 5), 0, z) for z in range(16, 54, 2)], 3.6, paint('#FFFFFF', .1)) for x in (-18, 0, 18)]
    return lean(thing(cushion(96, 70, 52, paint(CREAM, .6), (0, 0, -56), puffy=.62),
                      lathe([(32, -12), (29, -6), (22, 4), (18, 5), (16, 0), (0, 0)], paint(MINT, .6)), ball(10, gold(), (0, -33, -30), .9), steam),
                0, 10)


def spa_pouch():
    """A cool ball that rolls below her eyes."""
    return lean(thing(lathe(rounded([(0, -58), (19, -58), (19, 12), (0, 12)], .3), paint(MINT, .6)),
                      lathe(rounded([(0, 8), (21, 8), (21, 25), (0, 25)], .3), gold()), ball(20, paint('#BFEBFF', .9), (0, 0, 36)),
                      heart(9, CREAM, 5, (0, -19, -24))),
                -38, 0)


def spa_concealer():
    return lean(thing(lathe([(0, -56), (17, -56), (20, -52), (20, -8), (0, -8)], paint(CREAM, .6)),
                      lathe([(20.5, -8), (21, -6), (21, 4), (16, 6), (0, 6)], gold()),
                      lathe([(0, 4), (13, 4), (13, 32), (11, 40), (5, 46), (0, 47)], paint('#F3B68E', .35)),
                      tube([(0, -20, -44), (0, -20, -20)], 3, paint(MINT, .5))),
                28, 8)


def spa_perfume():
    return flask(PINK, heart(18, CREAM, 6, (0, -35, -18)))


def spa_cucumber():
    seeds = [rod([(14 * cos(a), -13, 14 * sin(a)), (25 * cos(a), -13, 25 * sin(a))], 3, paint('#F6FBC8', .5))
             for a in (tau * i / 9 for i in range(9))]
    return thing(lathe([(0, 0), (50, 0), (55, 3), (55, 9), (51, 12)], paint('#3F9E3C', .5), turn=(90, 0, 0)),
                 lathe([(51, 12), (46, 12.6), (0, 12.6)], paint('#C5EC94', .6), turn=(90, 0, 0)),
                 lathe([(33, 12), (31, 13), (0, 13)], paint('#A2DB6C', .6), turn=(90, 0, 0)), seeds)


# -- hair salon -----------------------------------------------------------------------------------------------
def hair_shower():
    return shower('#B98AF0', '#6B35A8')


def hair_shampoo():
    return lean(thing(lathe([(0, -56), (24, -56), (30, -51), (31, -42), (31, 8), (26, 18), (14, 24), (12, 28), (0, 28)], paint(VIOLET, .7), soft=1),
                      lathe([(17, 24), (18, 28), (18, 44), (15, 48), (0, 49)], gold()),
                      [ball(r, paint('#DDF3FF', .8), (x, -28, z), 1) for x, z, r in ((-7, -30, 11), (11, -12, 8), (-6, 0, 6))]),
                0, 10)


def hair_shampoo_2():
    return flask('#FF6FA5', heart(20, CREAM, 6, (0, -35, -18)))


def hair_shampoo_3():
    """A tube that stands on its lid."""
    rows = [((24 + 12 * v) * cos(a), (23 * (1 - v) ** .6 + 2) * sin(a), -34 + 88 * v) for v in (i / 14 for i in range(15))
            for a in (tau * j / 40 for j in range(40))]
    cloth = mesh(rows, grid(14, 40, closed=True) + [tuple(range(560, 600))], paint('#7CCB45', .55))
    leaf = [(12 * sin(t) * abs(sin(t / 2)), 22 * cos(t)) for t in (tau * i / 40 for i in range(40))]
    return lean(thing(cloth, box(72, 6, 9, paint('#5DAE2E', .5), 3, (0, 0, 48)), lathe([(0, -56), (24, -56), (26, -53), (26, -36), (0, -34)], gold()),
                      slab(leaf, 5, paint(CREAM, .4), (0, -20, 4), (-12, 32, 0), 2)),
                0, 10)


def hair_spray():
    dark = paint('#43204F', .6)
    face = thing(lathe([(0, 0), (20, 0), (20, 4), (0, 5)], paint(CREAM, .4), (0, -30, -16), (90, 0, 0)),
                 [ball(3, dark, (s * 7, -35, -14)) for s in (-1, 1)], [tube([(s * 12, -35, -4), (s * 4, -35, -8)], 1.8, dark) for s in (-1, 1)],
                 tube([(7 * cos(a), -35, -29 + 5 * sin(a)) for a in (pi * i / 10 for i in range(11))], 1.8, dark))
    return lean(thing(lathe([(0, -56), (26, -56), (33, -50), (34, -40), (34, 6), (30, 14), (22, 18), (0, 18)], paint(MINT, .65), soft=1),
                      lathe([(25, 15), (26, 19), (26, 38), (22, 43), (0, 44)], gold()), face),
                0, 10)


def hair_dryer():
    air = thing(lathe([(0, -48), (14, -47), (26, -40), (32, -26), (32, -8), (27, 12), (22, 26), (0, 26)], paint(CREAM, .65), soft=1),
                lathe([(22, 22), (24, 24), (24, 42), (21, 44), (19, 42), (18, 30), (0, 30)], gold()),
                [lathe([(r, z), (r + 1.2, z + 2), (r, z + 5)], paint(VIOLET, .5)) for r, z in ((30.4, -32), (32, -21), (31.6, -10))])
    air.rotation_euler.y, air.location.z = -pi / 2, .18
    return lean(thing(air, box(24, 22, 62, paint(VIOLET, .6), 9, (12, 0, -60), (0, -10, 0)), ball(4.5, gold(), (13, -12, -20))), 0, 4, 24)


def comb():
    back = rounded([(-50, 32), (50, 32), (50, 6), (-50, 6)], .32)
    return (slab(back, 18, paint('#9A5CE0', .7), r=7), tube([(-41, -10, 8), (41, -10, 8)], 4, gold()),
            [tube([(x, 0, 8), (x, 0, -30 - 5 * cos(x / 26))], 4.2, paint('#FFF1DC', .6)) for x in range(-42, 43, 12)], heart(8, CREAM, 5, (0, -11, 21)))


def hair_comb():
    return lean(thing(comb()), 24, 12)


def comb_below():
    """Small, in the corner of a card that shows what becomes of her hair."""
    small = lean(thing(comb()), 12, 12)
    small.scale = [.46] * 3
    small.location = Vector((31, 0, -34)) / 100
    return small


def brush(colour, light):
    """For who mixes colours herself, tip up: soft hair full of colour in a golden band."""
    hair = [egg(19, 24, 70 - .03 * x * x, paint(light if i % 2 else colour, .6), (x, -3 * (i % 2), -12), (0, x * .2, 0))
            for i, x in enumerate((-20, -13, -6.5, 0, 6.5, 13, 20))]
    return lean(thing(hair, cushion(54, 25, 18, gold(), (0, 0, -9), puffy=.3),
                      lathe([(0, -60), (8, -59), (12, -53), (12, -40), (9, -24), (13, -12), (18, -5), (0, -4)], paint('#9A5CE0', .7), soft=1),
                      ball(4, paint(CREAM, .5), (0, -11, -49), .6)),
                0, 14)


#: the first one gives her own colour back
DYES = ('#FFF6E6', '#FF2F1C', '#FF6F12', '#FF9C14', '#9CEB14', '#4FE01E', '#18E282', '#1CE6D0', '#22BDF7', '#2273F7', '#2E40EE', '#6430F2', '#8F30F5', '#D92BF2',
        '#F726B4', '#F72877', '#F2263F', '#FFE619')


def dye(colour):
    """A flask of glass, so full of colour that one sees in the list what becomes of her hair."""
    own = colour == DYES[0]
    flask = thing(lathe([(0, -54), (26, -54), (40, -47), (45, -33), (44, -14), (34, 4), (18, 14), (15, 20), (0, 20)], paint(colour, .72), soft=1))
    flask.scale.y = .66
    back = [(17 * cos(a), -34, -22 + 17 * sin(a)) for a in (radians(150 + i * 11) for i in range(26))]
    arrow = [tube(back, 4, paint(VIOLET, .5)), slab([(-7, 1), (-27, -5), (-4, -21)], 7, paint(VIOLET, .5), (0, -34, 0), r=2)]
    return lean(thing(flask, lathe([(18, 14), (20, 18), (20, 26), (17, 29), (0, 29)], gold()), lathe([(0, 27), (15, 27), (17, 31), (16, 49), (12, 54), (0, 55)], paint(CREAM, .6)),
                      arrow if own else sign(drop(14), CREAM, -31, -24)),
                0, 8)


def _friendly(y, z):
    """A small face for what a child may be afraid of."""
    ink = paint('#43204F', .7)
    smile = [(5.5 * cos(a), y - 1.5, z - 8 + 5 * sin(a)) for a in (pi + pi * i / 10 for i in range(11))]
    return [ball(3.6, ink, (s * 7, y + .5, z)) for s in (-1, 1)], [ball(1.2, paint('#FFFFFF', glow=1.5), (s * 7 - 1, y - 3, z + 1.4)) for s in (-1, 1)], tube(smile, 1.5, ink)


# -- clinic ---------------------------------------------------------------------------------------------------
def tool_cotton():
    wool = [ball(r, paint(SOFT, .02), (x, y, z))
            for x, y, z, r in ((-20, 0, -22, 22), (-38, -2, -20, 14), (-30, -4, -38, 14), (-10, -6, -38, 15), (2, -2, -24, 14), (-4, -4, -8, 14),
                               (-24, -6, -4, 14), (-20, -16, -22, 14))]
    return thing(wool, tube([(-14, 0, -14), (42, 0, 46)], 6, paint(MINT, .5)), ball(10, paint(SOFT, .02), (42, 0, 46)))


def tool_ice():
    """A soft bag full of ice: it is gathered below its round cap, and a snowflake says that it is cold."""
    line = smooth_line([(0, -54), (26, -54), (44, -46), (54, -28), (52, -8), (38, 10), (21, 20), (15, 27), (15, 33)], 6)
    points = []
    for r, z in line:
        tied = max(0, min(1, (z + 26) / 48))
        for a in (tau * i / 144 for i in range(144)):
            lump = 2.4 * sin(3 * a + z * .09) * sin(z * .08 + 1) * sin(pi * min(1, (z + 54) / 60)) + 1.5 * sin(7 * a - z * .13) * sin(pi * min(1, (z + 54) / 60))
            pleat = 1 - .12 * tied * (1 - abs(sin(8 * a + .5 * sin(z * .08))) ** .6)
            points.append(((r * pleat + lump) * cos(a), .74 * (r * pleat + lump) * sin(a), z))
    bag = mesh(points, grid(len(line) - 1, 144, closed=True), paint('#3FA4F0', .6, ends='#8ED6FF'), fine=1)
    at = lambda r, a: (r * cos(a), -43 + .008 * (r * cos(a)) ** 2, -22 + r * sin(a))
    turns = [pi / 6 + i * pi / 3 for i in range(6)]
    flake = [tube(line, 2.3, paint('#FFFFFF', .5)) for a in turns for line in ([at(0, a), at(23, a)], [at(21, a - .38), at(13, a), at(21, a + .38)])]
    cap = lathe([(0, 28), (21, 28), (25, 31), (26, 36), (25, 42), (21, 46), (10, 48.5), (0, 49)], paint('#FFF0DC', .7), soft=1)
    return lean(thing(bag, flake, cap, lathe([(18, 24), (20, 27), (18, 30)], gold()), ball(6, gold(), (0, 0, 50), .7)), 7, 12)


def tool_pill():
    """Without a face, and with a cross: nobody should take it for a sweet."""
    half = [(17 * cos(a), 24 + 17 * sin(a)) for a in (pi / 2 * i / 10 for i in range(11))]
    a, plus = radians(40), [(-2, 8), (2, 8), (2, 2), (8, 2), (8, -2), (2, -2), (2, -8), (-2, -8), (-2, -2), (-8, -2), (-8, 2), (-2, 2)]
    return lean(thing(lathe([(17, 0), *half], paint(RED, .8)), lathe([(r, -z) for r, z in reversed(half)] + [(16.4, 0)], paint(CREAM, .7)),
                      tube([(-7, -14, 6), (-7, -14, 24)], 2.2, paint('#FFFFFF', glow=.8)),
                      sign([(x * cos(a) - z * sin(a), x * sin(a) + z * cos(a)) for x, z in plus], RED, -16, -18)),
                40, 0)


def tool_spray():
    return pump(BLUE, [box(w, deep, h, paint('#FFFFFF', .4), 2.5, (0, -32, -25 - h / 2)) for w, deep, h in ((32, 6, 11), (11, 5, 32))])


def tool_stethoscope():
    hose, steel = paint(BLUE, .6), paint('#D5DCF0', .7)
    arms = [smooth_line([(-20 + s * 10, 0, 50), (-20 + s * 25, 0, 42), (-20 + s * 25, 0, 18), (-20, 0, -6)], 10) for s in (-1, 1)]
    return thing([(tube(arm[:16], 4.5, steel), tube(arm[14:], 6.5, hose), ball(7.5, paint(CREAM, .5), arm[0])) for arm in arms],
                 tube(smooth_line([(-20, 0, -6), (-20, 0, -34), (4, 0, -52), (28, 0, -40), (32, 0, -14)], 10), 6.5, hose),
                 lathe([(0, 0), (23, 0), (25, 4), (24, 9), (20, 11)], gold(), (32, 2, -4), (90, 0, 0)),
                 lathe([(20, 11), (18, 12), (0, 12)], paint(CREAM, .4), (32, 2, -4), (90, 0, 0)), heart(11, RED, 5, (32, -12, -4)))


def tool_syringe():
    return lean(thing(lathe([(0, -30), (8, -30), (15, -25), (16, -20), (16, 4), (0, 4)], paint('#FF7BA6', .75)),
                      lathe([(16, 3), (16, 22), (23, 23), (24, 26), (23, 29), (0, 29)], paint(CREAM, .7)),
                      lathe([(16.4, 2), (16.8, 4), (16.4, 7)], gold()), tube([(0, 0, 26), (0, 0, 50)], 5, gold()),
                      lathe([(0, 48), (15, 48), (17, 51), (15, 55), (0, 55)], gold()), lathe([(3, -39), (6, -37), (7, -29)], gold()),
                      tube([(0, 0, -54), (0, 0, -36)], 2.4, paint('#B9C4E4', .7)), _friendly(-15.5, -6)),
                40, 0)


def tool_thermometer():
    return lean(thing(lathe([(0, -30), (13, -28), (14, -20), (14, 40), (12, 49), (6, 55), (0, 56)], paint(CREAM, .6)),
                      ball(20, paint(RED, .8), (0, 0, -37)), tube([(-2, -12, -30), (-2, -12, 24)], 4, paint(RED, .6)),
                      [tube([(6, -12, z), (10, -10, z)], 1.5, paint(BLUE, .4)) for z in (-6, 4, 14, 24, 34)]),
                40, 0)


def tool_xray():
    frame = lambda x, z: rounded([(-x, -z), (-x, z), (x, z), (x, -z)], .22)
    bone = lean(thing(tube([(0, 0, -17), (0, 0, 17)], 5.5, paint('#FFFFFF', .4)),
                      [ball(8, paint('#FFFFFF', .4), (x, 0, z)) for x in (-6, 6) for z in (-20, 20)]),
                50, 0)
    bone.location = Vector((0, -12, 6)) / 100
    return lean(thing(slab(frame(52, 46), 18, paint(BLUE, .6), r=7), slab(frame(41, 29), 6, paint('#3A3FA8', .7), (0, -8, 6), r=2), bone,
                      tube([(-9, -10, -34), (9, -10, -34)], 3.5, gold())),
                0, 4, -10)


def tray(out):
    """In it the clinic's tools come to her bed. It is as long as its screen: only what lies between its handles is stretched."""
    room, half, deep = Room(), 268, 52
    bend = lambda v, power: abs(v) ** power * (1 if v > 0 else -1)
    line = lambda less: [((half - deep) * (1 if cos(a) > 0 else -1) + (deep - less) * bend(cos(a), .5), (deep - less) * bend(sin(a), .5))
                         for a in (tau * (i + .5) / 160 for i in range(160))]
    handles = [tube(smooth_line([(s * x, y, z) for x, y, z in ((half - 8, -10, 24), (half + 12, -14, 21), (half + 18, -14, 0), (half + 12, -14, -21),
                                                             (half - 8, -10, -24))], 8), 7, gold()) for s in (-1, 1)]
    plate = lean(thing(slab(line(0), 30, paint('#8A55E4', .7), r=12), slab(line(9), 8, paint('#A97CF2', .3), (0, -16, 0), r=2),
                       tube([(x, -19, z) for x, z in line(5)], 5.5, paint('#FFF6E6', .75), closed=True), handles),
                 0, -24)
    room.hang(plate, 683, 384, 300)
    room.lamp(603, 24, 640, '#FFF6EC', 230, 200, (683, 384, 300)).visible_glossy = True
    room.air('#E6E2FF', .65)
    room.shoot(out, 'The tray with the tools of the clinic.', 2, 64, (383, 324, 600, 120), True, glow=0, shown=1, few=True, stretches=(110, 0, 110, 0))


# -- germs ----------------------------------------------------------------------------------------------------
def _eye(r, x, y, z):
    """Only the white: `germ_eye` moves in it."""
    return ball(r, paint('#FFFFFF', .7), (x, y, z))


def germ_eye():
    """What looks after a finger."""
    return [egg(2 * r, 8, 2 * r, colour, (x, y, z - r)) for r, x, y, z, colour in
            ((13, 0, 0, 0, paint('#6B4BD0', .3)), (9.5, 0, -3, 0, paint('#2C2350', .3)), (4, -4, -7, 4.5, paint('#FFFFFF', glow=1.5)),
             (1.8, 4, -7, -3.5, paint('#FFFFFF', glow=1.2)))]


def _grin(y, z, wide):
    line = [(wide * x, wide * (.32 * x * x - .3)) for x in (i / 8 - 1 for i in range(17))]
    low = [(wide * cos(a), -wide * .95 * sin(a)) for a in (pi * i / 16 for i in range(1, 16))]
    return slab(line + low, 6, paint('#7A1B48', .5), (0, y, z), r=2), ball(wide * .42, paint('#FF7FA0', .5), (0, y - 1, z - wide * .62), .6)


def germ_sore():
    """It pouts no more when the cotton wool comes."""
    green, gold_tip = paint('#7FD84A', .55), paint('#FFCF3E', .6)
    feelers = [smooth_line([(s * 17, 0, 24), (s * 22, -2, 42), (s * 36, -4, 50)], 8) for s in (-1, 1)]
    return lean(thing(egg(100, 84, 76, green, (0, 0, -46)), [(tube(line, 4, green), ball(9, gold_tip, line[-1])) for line in feelers],
                      [egg(20, 24, 18, paint('#4FB43A', .5), (s * 21, -8, -56)) for s in (-1, 1)],
                      [_eye(20, s * 19, -32, 4) for s in (-1, 1)], _grin(-41, -20, 13),
                      [ball(7, paint('#FF9CB4', .3), (s * 37, -24, -18), .7) for s in (-1, 1)]),
                0, 4)


def germ_bruise():
    """Round, with knobs on all sides and a single eye."""
    blue, knob = paint('#4DB4F6', .55), paint('#7FD0FF', .55)
    knobs = [ball(10, knob, (45 * cos(a) * cos(b), 45 * sin(b), 45 * sin(a) * cos(b)))
             for b, n in ((0, 11), (-.62, 9)) for a in (tau * (i + .5) / n for i in range(n)) if b == 0 or sin(a) > .5]
    return lean(thing(ball(44, blue), knobs, _eye(26, 0, -30, 8), _grin(-41, -20, 13),
                      [ball(6, paint('#FF9CC8', .3), (s * 27, -33, -14), .7) for s in (-1, 1)]),
                0, 4)


# -- who lives in her hair --------------------------------------------------------------------------------------
def _face(y, z, caught, apart=17, r=15):
    """Two great eyes and a smile. Whoever is caught squeezes them and laughs, and stars dance round its head."""
    ink = paint('#43204F', .6)
    cheeks = [ball(6.5, paint('#FF8FB0', .3), (s * (apart + r * .95), y + 7, z - r * 1.05), .5) for s in (-1, 1)]
    if caught:
        eyes = [tube([(s * (apart + 8), y - 7, z + 8), (s * (apart - 7), y - 10, z), (s * (apart + 8), y - 7, z - 8)], 3.4, ink) for s in (-1, 1)]
        stars = [star(9, gold(), 5, (x, y - 6, h)) for x, h in ((-44, 34), (0, 47), (44, 34))]
        return eyes, stars, cheeks, _grin(y - 8, z - 16, 11)
    look = [(ball(r, paint('#FFFFFF', .7), (s * apart, y, z)), ball(r * .62, paint('#3A2450', .7), (s * (apart - 2), y - r * .62, z - 1)),
             ball(r * .24, paint('#FFFFFF', glow=1.6), (s * (apart - 2) - 4, y - r * 1.2, z + 5))) for s in (-1, 1)]
    return look, cheeks, _grin(y - 8, z - 16, 9)


def _feet(colour, steps=(0, 0)):
    return [egg(20, 26, 15, colour, (s * 17, -10, -59 + up)) for s, up in zip((-1, 1), steps)]


def guest_1(caught=False):
    """Green, with feelers."""
    green, tip = paint('#6FD03C', .6), paint('#FFD24A', .6)
    feelers = [smooth_line([(s * 16, 0, 20), (s * 20, -2, 38), (s * 33, -4, 48)], 8) for s in (-1, 1)]
    return (egg(90, 76, 78, green, (0, 0, -50)), [(tube(line, 4.5, green), ball(8.5, tip, line[-1])) for line in feelers], _feet(paint('#43A32C', .5)),
            _face(-30, 0, caught))


def guest_2(caught=False):
    """A violet ball of soft knobs."""
    body, knob = paint('#9B62EA', .55), paint('#C59BFF', .55)
    knobs = [ball(11, knob, (43 * cos(a) * cos(b), 43 * sin(b), 43 * sin(a) * cos(b)))
             for b, n in ((0, 11), (-.6, 10)) for a in (tau * (i + .25) / n for i in range(n)) if b == 0 or sin(a) > .45]
    return ball(42, body), knobs, _face(-32, 2, caught)


def guest_3(caught=False, steps=(0, 0)):
    """Blue and round; it walks about."""
    blue = paint('#3FA9F5', .65)
    curl = smooth_line([(0, 0, 24), (2, 0, 40), (14, -2, 47), (17, -4, 37), (9, -5, 35)], 8)
    return (egg(92, 78, 72, blue, (0, 0, -48)), tube(curl, 4.5, blue), _feet(paint('#1F78CC', .5), steps),
            [egg(15, 15, 24, blue, (s * 44, -6, -26 + up), (0, s * 30, 0)) for s, up in zip((1, -1), steps)], _face(-31, -2, caught))


def guest_4(caught=False):
    """Orange, with a tuft."""
    orange, light = paint('#FF9526', .6), paint('#FFC14A', .6)
    tuft = [egg(16, 16, 34, light, (x, 0, 16 - abs(x) * .3), (0, x * 1.9, 0)) for x in (-15, 0, 15)]
    return cushion(86, 74, 76, orange, (0, 0, -50), puffy=.8), tuft, _feet(paint('#D96C12', .5)), _face(-31, 0, caught)


def strands(out):
    """Hair from very near, in round, shining locks; grey, so that it can take the colour of hers. Its edge is behind that of the glass."""
    room, r = Room(), 268
    greys = [paint(grey, .62) for grey in ('#BDBDBD', '#8C8C8C', '#D6D6D6', '#A2A2A2', '#C8C8C8')]
    fine = [paint(grey, .7) for grey in ('#F2F2F2', '#6E6E6E')]
    for lock in range(-3, 24):
        for x, thick, before, tone in ((0, 19, 0, greys[lock % 5]), (9, 4.5, 15, fine[0]), (-13, 3.5, 12, fine[lock % 2])):
            line = []
            for z in range(r, -r - 1, -8):
                at = (lock - 10) * 26 + x + 26 * sin(z / 105 + .6 + lock * .045)
                if at * at + z * z < r * r:
                    line.append((at, .0016 * (at * at + z * z) - before - 7 * (lock % 2), z))
            if len(line) > 2:
                room.hang(thing(tube(line, thick, tone)), 683, 384, 300)
    room.hang(thing(slab([(r * cos(a), r * sin(a)) for a in (tau * i / 96 for i in range(96))], 4, paint('#4A4A4A', .1))), 683, 384, 210)
    room.lamp(433, 24, 700, '#FFFFFF', 330, 170, (683, 384, 300)).visible_glossy = True
    room.air('#FFFFFF', .4)
    room.shoot(out, 'What a magnifying glass shows of her hair.', 2, 64, (683 - 270, 384 - 270, 540, 540), True, glow=0, shown=1, few=True)


def lens():
    """A magnifying glass; its middle is a little above and to the left of that of the picture."""
    x, z, r, side = -40, 40, 276, 2 ** -.5
    at = lambda far, y=0: (x + far * side, y, z - far * side)
    glint = lambda a, b: rod([(x + 231 * cos(t), -14, z + 231 * sin(t)) for t in (radians(a + (b - a) * i / 20) for i in range(21))], 5.5, paint('#FFFFFF', glow=1))
    return (ring(r, 25, paint('#FFF3E2', .7), (x, 0, z)), ring(r - 23, 8, gold(), (x, -12, z)), ring(r + 24, 7, paint('#A06ADC', .6), (x, 4, z)),
            tube([at(r + 14), at(r + 56)], 40, gold()), rod([at(r + 78), at(r + 150)], 47, paint('#9A5CE0', .7)),
            glint(120, 148), glint(155, 157))


def _on_hair(picture):
    """With a soft shadow on what it sits on."""
    own = picture[..., 3:]
    shade = np.roll(denoise.blur(own, 5), 10, 0) * .6 * (1 - own)
    return np.concatenate([(picture[..., :3] * own + np.array((.22, .02, .2), np.float32) * shade) / np.maximum(own + shade, 1e-4), own + shade], -1)


def photograph(build, size, out, shown=1, finish=None):
    room = Room()
    what = thing(build())
    room.hang(what, 683, 384, 300)
    room.lamp(453, 64, 640, '#FFF6EC', 185, 110, (683, 384, 300)).visible_glossy = True
    room.air('#E6E2FF', .6)
    room.shoot(out, 'A tool that a finger carries.', 2 * shown, 64, (683 - size / 2, 384 - size / 2, size, size), True, glow=0, shown=shown,
               few=shown < 1, finish=finish)


TOOLS = {name.replace('_', '-'): partial(photograph, build, 400 if name == 'spa_hook' else 128)
         for name, build in list(globals().items()) if name.split('_')[0] in ('spa', 'hair', 'tool') and '_' in name}
TOOLS |= {'tool-tray': tray, 'sore': partial(photograph, germ_sore, 128), 'bruise': partial(photograph, germ_bruise, 128),
          'germ-eye': partial(photograph, germ_eye, 36), 'comb-below': partial(photograph, comb_below, 128),
          'strands': strands, 'lens': partial(photograph, lens, 700)}
TOOLS |= {f'tint-{name}': partial(photograph, partial(brush, *tones), 128)
          for name, tones in (('pink', ('#F52FC4', '#FF6FDC')), ('yellow', ('#FFC400', '#FFE23A')), ('cyan', ('#12B4EE', '#5FDCFF')))}
GUESTS = guest_1, guest_2, guest_3, guest_4
POSES = {f'{i}{mark}': partial(guest, caught) for i, guest in enumerate(GUESTS, 1) for mark, caught in (('', False), ('-caught', True))}
POSES |= {'3': partial(guest_3, steps=(0, 7)), '3-step': partial(guest_3, steps=(7, 0))}
TOOLS |= {f'germ-{name}': partial(photograph, pose, 144, finish=_on_hair) for name, pose in POSES.items()}
TOOLS |= {f'hair_dye_{i:02}': partial(photograph, partial(dye, colour), 128, shown=.75) for i, colour in enumerate(DYES, 1)}
