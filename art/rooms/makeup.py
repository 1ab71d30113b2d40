"""What paints each kind of make-up, in every shade. The name of a function is its kind.

Built like what a finger carries in `tools.py`; what paints has its tip at the upper edge.
"""
import sys
from functools import partial
from math import cos, sin, tau
from pathlib import Path

from fittings import CREAM
from furniture import gold
from shapes import ball, cushion, egg, grid, lathe, mesh, paint, thing, tube
from tools import lean, photograph

sys.path.append(str(Path(__file__).parents[1] / 'drawings'))
from products import SHADES                                           # noqa: E402

GRIP = '#F0447E'


def _brush(colour, top, wide, grip=GRIP):
    """Hairs from a golden ring at the height `top` up to the edge, `wide` where they are thickest, with powder on their tips."""
    full, high = top + (60 - top) * .56, 60 - top
    return thing(lathe([(0, -61), (5, -60), (9, -53), (11, -34), (10, top - 20), (10, top - 10), (0, top - 10)], paint(grip, .7), soft=1),
                 lathe([(10, top - 20), (11.5, top - 18), (12.5, top - 2), (11, top), (0, top)], gold()),
                 lathe([(11, top - 2), (wide * .86, top + high * .3), (wide * .97, full - high * .1), (0, full - high * .1)], paint(CREAM, .15)),
                 lathe([(wide * .97, full - high * .12), (wide, full), (wide * .9, full + high * .2), (wide * .55, full + high * .38), (0, 60)],
                       paint(colour, .25), soft=1))


def eyeshadow(colour):
    return _brush(colour, 12, 17, '#19B5A5')                                    # a cool one: a rosy one was taken for a part of the hand that holds it


def cheek(colour):
    return _brush(colour, 0, 29)


def painting(colour):
    return thing(_brush(colour, 14, 12, '#8F55CC'), lathe([(11, 40), (8, 48), (3, 57), (0, 62)], paint(colour, .35)))


def _wand(*head):
    """The lid of a small bottle, with what is in it."""
    return thing(lathe([(0, -61), (14, -61), (18, -57), (18, -16), (16, -12), (0, -12)], paint(GRIP, .7)),
                 lathe([(17, -14), (18.5, -12), (18.5, -3), (15, 0), (0, 0)], gold()), tube([(0, 0, -2), (0, 0, 30)], 4, paint(CREAM, .6)), head)


def eyelash(colour):
    hairs = [(r, 12 + 4 * i + z) for i in range(11) for r, z in ((6, 0), (14 - .5 * max(0, i - 6) ** 1.6, 2))]
    return _wand(lathe([(0, 10), *hairs, (0, 59)], paint(colour, .45)))


def lipgloss(colour):
    return _wand(egg(27, 22, 48, paint(colour, .9), (0, 0, 13)))


def eyeline(colour):
    return lean(thing(lathe([(0, -66), (9, -65), (14, -58), (14, -46), (0, -46)], paint(CREAM, .6)),
                      lathe([(14, -48), (15, -46), (15, -38), (14, -36)], gold()),
                      lathe([(14, -38), (14, 26), (0, 26)], paint(colour, .7)), lathe([(14, 26), (5.5, 53), (0, 53)], paint('#FFDDB0', .2)),
                      lathe([(5.8, 52), (2, 64), (0, 66)], paint(colour, .5))),
                38, 0)


def lipstick(colour):
    """Its tip is cut askew."""
    cut = [(15 * cos(a), 15 * sin(a), 6 if low else 42 + 15 * cos(a)) for low in (1, 0) for a in (tau * i / 48 for i in range(48))]
    return lean(thing(lathe([(0, -60), (21, -60), (24, -57), (24, -16), (0, -16)], paint(CREAM, .7)), lathe([(20, -18), (20, 6), (18, 9), (0, 9)], gold()),
                      mesh(cut, grid(1, 48, closed=True) + [tuple(range(48, 96))], paint(colour, .6), round_by=3.5)),
                20, 6)


def sponge():
    """It wipes everything off again."""
    blue, hole = paint('#58B8F8', .25), paint('#2A84CC', .1)
    soap = [ball(r, paint('#FFFFFF', .8), (x, -18, z)) for x, z, r in ((14, 34, 13), (33, 38, 17), (48, 20, 11), (30, 20, 10))]
    holes = [ball(r, hole, (x, -22, z), .9)
             for x, z, r in ((-36, 10, 6), (-14, 0, 4), (-32, -20, 4.5), (-8, -24, 7), (20, -10, 5), (38, -22, 5.5), (-8, 17, 3.5))]
    return lean(thing(cushion(112, 46, 74, blue, (0, 0, -46), puffy=.3), holes, soap), 0, 12, -8)


PRODUCTS = {f'{kind}_{i + 1:03}_brush': partial(photograph, partial(globals()[kind], f'#{shade}'), 128, shown=.5)
            for kind, shades in SHADES.items() for i, shade in enumerate(shades)}
PRODUCTS |= {'makeup-clear': partial(photograph, sponge, 128), 'brush-paint': partial(photograph, partial(painting, '#9AD850'), 128)}
