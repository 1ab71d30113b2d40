"""Dresses to dream of, seen from near: satin in folds, lace below it, bows. The origin is the hook of the hanger."""
from math import cos, pi, sin, tau

from furniture import bow, gold, star
from shapes import ball, grid, mesh, paint, put, thing, tube

CREAM = '#FFF4E4'


def _satin(colour, ends=None):
    return paint(colour, .62, sheen=.5, ends=ends)


def _round(r, z, colour, folds=0, deep=0., rows=24, at=(0, 0, 0), turn=(0, 0, 0), stray=.4):
    """Cloth round a body: `r` and `z` of the angle and the way down (0 to 1). Its folds are round outside and narrow inside, and grow on their way; with no `stray` all are alike."""
    def place(a, u):
        out = r(a, u) * (1 + deep * u ** .7 * (abs(sin(a * folds / 2 + stray * sin(3 * a))) ** .7 - .6))
        return out * cos(a), out * sin(a), z(a, u)
    columns = 288
    return mesh([place(tau * j / columns, i / rows) for i in range(rows + 1) for j in range(columns)], grid(rows, columns, closed=True), colour, at, turn, thick=1.2)


def _frill(top, high, narrow, wide, cloth, folds, lace=7, stray=.4):
    """Lace looks out below it."""
    skirt = lambda more, inside, colour: _round(lambda a, u: (narrow + (wide - narrow) * u ** .8) * inside,
                                                lambda a, u: top - (high + more) * u + (2.5 * u * sin(a * folds / 2) if stray else 0), colour, folds, .17, stray=stray)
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


def _top(cloth, trim, ribbon):
    """Of a dress that hangs from its straps, with the origin between them. Its neckline is straight."""
    body = _round(lambda a, u: 28 - 8 * u ** 1.4, lambda a, u: -17 - 36 * u, cloth, 16, .04, stray=0)
    frill = _round(lambda a, u: 27.5 + 3 * u, lambda a, u: -15 - 7 * u, trim, 26, .12, stray=0)
    straps = [mesh([(s * (21 + 10 * u ** 1.3 + v * (6.5 - 2 * u)), side * 19 * (1 - u ** 2), -18 + 19 * u)
                    for u in (i / 12 for i in range(13)) for v in (-1, -.5, 0, .5, 1)], grid(12, 4), cloth, thick=2) for s in (-1, 1) for side in (-1, 1)]
    band = _round(lambda a, u: 21.5, lambda a, u: -49 - 7 * u, ribbon)
    return [body, frill, straps, band]


def tiered(light, colour, dark, ribbon):
    """A party dress to be held up: three frills like a fan, each with lace, and a bow."""
    tiers = ((-94, 32, 46, 82, colour, 30), (-74, 30, 32, 70, light, 26), (-52, 32, 19, 56, colour, 22))
    skirt = [_frill(top, high, narrow, wide, _satin(cloth), folds, 5, 0) for top, high, narrow, wide, cloth, folds in tiers]
    dots = [ball(2.6, paint(dark, .4), (70 * cos(a), 70 * sin(a), -100), .7) for a in (-pi + pi * i / 13 for i in range(14))]
    return thing(_flat([skirt, dots, _top(paint(colour, .15), paint(CREAM, .3, sheen=.5), _satin(ribbon))]), _ribbon(_satin(ribbon), (0, -19, -52), .7))


def belled(light, colour, dark, ribbon):
    """The same for a ball: two bows draw its upper skirt up."""
    fall = lambda a: abs(sin(2 * a + pi / 2)) ** .8                                   # 0 where it is drawn up
    down = lambda a, u: u * (40 + 26 * fall(a))
    wide = lambda far: 21 + 60 * (far / 72) ** .62
    under = _frill(-52, 72, 20, 80, _satin(light, '#FFF0FF'), 24, 5, 0)
    over = _round(lambda a, u: wide(down(a, u)) + 3 * u * fall(a), lambda a, u: -50 - down(a, u), _satin(colour, dark), 20, .08, 48, stray=0)
    hem = lambda a: (wide(down(a, 1)) + 3 * fall(a)) * (1 + .08 * (abs(sin(a * 10)) ** .7 - .6))                    # in the folds above it
    edge = _round(lambda a, u: hem(a) + 1 + 2 * u, lambda a, u: -48 - down(a, 1) - 7 * u, paint(CREAM, .3, sheen=.5), rows=6)
    bows = [_ribbon(_satin(ribbon), (68 * cos(a), 68 * sin(a) * .72 - 4, -88), .42) for a in (-pi / 4, -3 * pi / 4)]
    return thing(_flat([under, over, edge, _top(paint(colour, .15, ends=dark), paint(CREAM, .3, sheen=.5), _satin(ribbon))]), bows, _ribbon(_satin(ribbon), (0, -19, -52), .7))
