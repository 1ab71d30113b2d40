"""Dresses to dream of, seen from near: satin in folds, lace below it, bows. The origin is the hook of the hanger."""
from math import cos, pi, sin, tau

import bpy
import numpy as np
from mathutils import Vector

from furniture import bow, gold, star
from shapes import UNIT, ball, grid, linear, mesh, paint, put, thing, tube

CREAM = '#FFF4E4'


def _satin(colour, ends=None):
    return paint(colour, .62, sheen=.5, ends=ends)


def _round(r, z, colour, folds=0, deep=0., rows=24, at=(0, 0, 0), turn=(0, 0, 0), stray=.4):
    """Cloth round a body: `r` and `z` of the angle and the way down (0 to 1). Its folds are round outside and narrow inside, and grow on their way; the more they `stray`, the less are two alike."""
    def place(a, u):
        out = r(a, u) * (1 + deep * u ** .7 * (abs(sin(a * folds / 2 + stray * sin(3 * a))) ** .7 - .6))
        return out * cos(a), out * sin(a), z(a, u)
    columns = 288
    return mesh([place(tau * j / columns, i / rows) for i in range(rows + 1) for j in range(columns)], grid(rows, columns, closed=True), colour, at, turn, thick=1.2)


def _frill(top, high, narrow, wide, cloth, folds, lace=7):
    """Lace looks out below it."""
    skirt = lambda more, inside, colour: _round(lambda a, u: (narrow + (wide - narrow) * u ** .8) * inside,
                                                lambda a, u: top - (high + more) * u + 2.5 * u * sin(a * folds / 2), colour, folds, .17)
    return [skirt(0, 1, cloth), skirt(lace, .985, paint(CREAM, .3, sheen=.5))]


def _ribbon(colour, at, size=1.):
    """A bow with two tails."""
    x, y, z = at
    tails = [mesh([(x + s * (3 + 20 * u + side * (4 + 5 * u)) * size, y - (2 + 3 * sin(u * 5)) * size, z - 44 * u * size + (s * side * 4 * u) * size)
                   for u in (i / 12 for i in range(13)) for side in (-1, 0, 1)], grid(12, 2), colour, thick=1.5) for s in (-1, 1)]
    loops = bow(colour, gold(), at)
    for part in loops:
        part.scale = [size] * 3
    return tails + loops


def _bodice(cloth, trim, sleeves):
    waist = _round(lambda a, u: 30 - 8 * u ** 1.6 + 2 * sin(pi * u), lambda a, u: -24 - 48 * u - 8 * (1 - u) * abs(cos(a + pi / 2)) ** 6, cloth, 14, .05)
    frill = _round(lambda a, u: 27 + 9 * u, lambda a, u: -20 - 12 * u - 8 * abs(cos(a + pi / 2)) ** 6, trim, 26, .2)
    puffs = [_round(lambda a, u: 4 + 19 * sin(pi * min(1, .08 + .86 * u)) ** .7, lambda a, u: 22 - 40 * u, cloth, 11, .16, at=(s * 38, 0, -37), turn=(0, -s * 38, 0))
             for s in (-1, 1) if sleeves]
    cuffs = [_round(lambda a, u: 13 + 6 * u, lambda a, u: -15 - 7 * u, trim, 16, .2, at=(s * 38, 0, -37), turn=(0, -s * 38, 0)) for s in (-1, 1) if sleeves]
    return waist, frill, puffs, cuffs


def _hanger(colour=None, neck=10):
    """Its hook is so long."""
    made = colour or paint('#FFF6E6', .4)
    return [tube([(-36, 0, -18), (0, 0, -4), (36, 0, -18)], 3, made), tube([(0, 0, -4), (0, 0, neck - 4), (5, 0, neck), (9, 0, neck - 5)], 2, made)]


def on_hanger(dress):
    """For a hand that holds it up by the hook, which is seen above the fist."""
    return thing(dress, put(thing(_hanger(gold(), 24)), 0, 0, 17))


def _flat(parts, deep=.72):
    """As cloth hangs."""
    dress = thing(parts)
    for part in dress.children:
        part.location.y *= deep
        part.scale.y *= deep
    return list(dress.children)


def frilled(light, colour, dark, ribbon):
    """Three frills with lace, dots on the middle one, and a bow at the waist."""
    tiers = ((-168, 66, 50, 84, colour, 26), (-118, 62, 36, 68, light, 22), (-70, 58, 21, 52, colour, 18))
    skirt = [_frill(top, high, narrow, wide, _satin(cloth, light if cloth == colour else None), folds) for top, high, narrow, wide, cloth, folds in tiers]
    dots = [ball(3, paint(dark, .4), (r * cos(a), r * sin(a), z), .7) for z, r, n, shift in ((-140, 55, 22, 0), (-156, 62, 22, .5), (-170, 67.5, 22, 0))
            for a in (-pi + pi * (i + shift) / (n / 2) for i in range(n // 2 + 1))]
    body = _bodice(_satin(colour, light), paint(CREAM, .3, sheen=.5), sleeves=False)
    band = _round(lambda a, u: 23.5, lambda a, u: -66 - 9 * u, _satin(ribbon))
    return thing(_flat([skirt, dots, body, band]), _ribbon(_satin(ribbon), (0, -21, -70), .95), _hanger())


def draped(light, colour, dark, ribbon):
    """A ball gown: its upper skirt is drawn up by bows, and stars are on the one below."""
    swags = 6
    fall = lambda a: abs(sin((a + pi / 2) * swags / 2 + pi / 2)) ** .8                 # 0 where it is drawn up
    down = lambda a, u: u * (74 + 48 * fall(a))
    wide = lambda far: 25 + 68 * (far / 164) ** .8                                    # over the skirt below
    under = _frill(-72, 164, 21, 84, _satin(light, '#FFF0FF'), 22, 8)
    over = _round(lambda a, u: wide(down(a, u)) + (3 * sin(u * 24) + 4) * u * fall(a), lambda a, u: -70 - down(a, u), _satin(colour, dark), 16, .1, 72)
    edge = _round(lambda a, u: wide(down(a, 1)) + 1 + 2 * u, lambda a, u: -68 - down(a, 1) - 10 * u, paint(CREAM, .3, sheen=.5), 44, .04, 6)
    stars = [star(6, '#FFC22E', 2.5, (r * cos(a), r * sin(a), z), (0, 0, a * 180 / pi + 90)) for z, r, shift in ((-212, 82, 0), (-190, 77, .5))
             for a in (-pi + pi * (i + shift) / 8 for i in range(9))]
    body = _bodice(_satin(colour, dark), paint(CREAM, .3, sheen=.5), sleeves=True)
    band = _round(lambda a, u: 23.5, lambda a, u: -66 - 9 * u, _satin(ribbon))
    ups = [-pi / 2 + tau * (i + .5) / swags for i in (-2, -1, 0, 1)]
    bows = [_ribbon(_satin(ribbon), (66 * cos(a), 66 * sin(a) * .72 - 3, -146), .5) for a in ups if sin(a) < -.3]
    return thing(_flat([under, over, edge, stars, body, band]), bows, _ribbon(_satin(ribbon), (0, -21, -70), .95), _hanger())


def _cloth():
    """Takes the colours and the clearness that a sheet was given point by point."""
    made = bpy.data.materials.new('cloth')
    made.use_nodes = True
    nodes, links = made.node_tree.nodes, made.node_tree.links
    look, colour = nodes['Principled BSDF'], nodes.new('ShaderNodeVertexColor')
    colour.layer_name = 'cloth'
    look.inputs['Roughness'].default_value, look.inputs['Specular'].default_value, look.inputs['Sheen'].default_value = .5, .5, .6
    links.new(colour.outputs['Color'], look.inputs['Base Color'])
    links.new(colour.outputs['Alpha'], look.inputs['Alpha'])
    return made


def _gathered(top, high, narrow, wide, tones, folds, deep=.13, clear=0., edge=None, start=0.):
    """A skirt or a frill, gathered above: fine pleats run together into wide folds that hang over at the hem. `tones` are those of its valleys, its sides
    and its ridges. Towards the hem it is as `clear` as that, but for a ribbon along its `edge`."""
    rows, columns = 40, 560
    points, shades = [], []
    valley, side, ridge = (np.array(linear(tone)) for tone in tones)
    for i in range(rows + 1):
        u = i / rows
        for j in range(columns):
            a = tau * j / columns
            p = folds * a + start + .9 * sin(2 * a + start) + .5 * sin(5 * a + 2 * start)
            grown, fine = u ** .9, (1 - u) ** 2
            r = (narrow + (wide - narrow) * (.25 * u + .75 * u ** .72)) * (1 + deep * grown * (cos(p) + .25 * cos(2 * p + a)) + .035 * fine * min(1, 8 * u) * cos(3 * p))
            b = a + .62 * grown * sin(2 * p) / folds
            points.append((r * cos(b), r * sin(b), top - high * u - 2.2 * grown * cos(p) * high / 60 + 1.5 * u * sin(2 * a + start)))
            lit = .5 + .5 * (cos(p) * (1 - .6 * fine) + .5 * fine * cos(3 * p))
            shade = side + (ridge - side) * (2 * lit - 1) ** 1.5 if lit > .5 else side + (valley - side) * (1 - 2 * lit)
            sewn = edge and u > .93
            shades += [*(linear(edge) if sewn else shade), 1 if sewn else 1 - clear * min(1, max(0, 2.2 * u - .5))]
    made = mesh(points, grid(rows, columns, closed=True), _cloth(), thick=0 if clear else .8)
    made.data.color_attributes.new('cloth', 'FLOAT_COLOR', 'POINT').data.foreach_set('color', shades)
    return made


def _sash(colour, dark, y, z, size=1.):
    """A ribbon that somebody has tied: two loops with creases towards their knot, and two ends that fall."""
    def loop(s):
        shape = lambda u, v: (s * 27 * sin(pi * u) ** .8 * (1 - .3 * v * v), -7 * sin(tau * u) - 1.8 * cos(6 * v) * sin(pi * u),
                              v * (3 + 11 * sin(pi * u) ** 1.2) + 3 * sin(pi * u))
        return mesh([shape(i / 32, j / 10 - 1) for i in range(33) for j in range(21)], grid(32, 20), colour, thick=.8)
    def end(s):
        return mesh([(s * (2 + 15 * u + 3 * sin(5 * u)) + v * (2.5 + 4.5 * u), -4 - 30 * u ** .8 - 1.6 * cos(4 * v) * u + 2 * sin(7 * u), -(44 - 5 * abs(v)) * u - s * v * 2 * u)
                     for u in (i / 24 for i in range(25)) for v in (j / 6 - 1 for j in range(13))], grid(24, 12), colour, thick=.8)
    knot = mesh([((4.6 + .5 * cos(6 * a)) * cos(a), (4.6 + .5 * cos(6 * a)) * sin(a) - 6, 5.5 * v * (1 - .1 * cos(a))) for v in (-1, -.6, 0, .6, 1) for a in (tau * j / 48 for j in range(48))],
                grid(4, 48, closed=True), dark, thick=.8)
    tied = [loop(-1), loop(1), end(-1), end(1), knot]
    for part in tied:
        part.scale, part.location = [size] * 3, Vector((0, y, z)) / UNIT
    return tied


def _top(tones, frill, ribbon):
    """Of a dress that hangs from thin straps, with the origin between them: draped cloth, and a clear frill about its neckline."""
    valley, side, ridge = tones
    body = _round(lambda a, u: 25 - 7.5 * u ** 1.2 + 1.5 * sin(pi * u), lambda a, u: -19 - 36 * u + 3 * sin(a) * (1 - u), paint(side, .45, sheen=.5, ends=ridge), 22, .05, stray=.8)
    straps = [tube([(s * 31, 0, 4), (s * 30.5, front * 3, 2), (s * 22, front * 15, -22)], 1.8, paint(side, .4)) for s in (-1, 1) for front in (-1, 1)]
    band = _round(lambda a, u: 18.6 + .8 * sin(pi * u), lambda a, u: -51 - 8 * u, ribbon, 9, .03)
    return [body, _gathered(-18, 13, 24.5, 31, frill, 15, .09, .45, frill[2]), straps, band]


def tiered(tones, pale, ribbon, dark):
    """A party dress to be held up: three clear frills, one over the other, on satin."""
    skirt = [_gathered(-54, 78, 17, 54, tones, 9, .06), _gathered(-105, 30, 40, 67, tones, 14, .13, .3, pale[2], 1), _gathered(-83, 31, 28, 58, pale, 12, .12, .3, '#FFFFFF', 2.5),
             _gathered(-54, 35, 17.5, 46, tones, 10, .1, .2, pale[2], 4)]
    return thing(_flat([skirt, _top(tones, pale, ribbon)]), _sash(ribbon, dark, -15, -55, .82))


def belled(tones, pale, ribbon, dark):
    """The same for a ball: a satin skirt in deep folds, and a clear one over it that is longer."""
    skirt = [_gathered(-54, 79, 16, 58, pale, 9, .13, .3, '#FFFFFF', .6), _gathered(-54, 68, 17.5, 61, tones, 9, .15, start=.6),
             _gathered(-53, 33, 18.5, 51, pale, 12, .12, .5, '#FFFFFF', 3)]
    return thing(_flat([skirt, _top(tones, pale, ribbon)]), _sash(ribbon, dark, -15, -55, .82))
