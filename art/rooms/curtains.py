"""Velvet: the curtain before a clip, those at the sides of the stage, and the short one above, which is tiled."""
from math import cos, pi, sin, tau

from furniture import BULB, fairy_lights, gold, star, swag
from room import LEFT, WIDE, Room
from shapes import bulbs, circle_line, grid, lathe, mesh, paint, slab, thing, tube

FOLD = 114
#: cloth in its folds and where light falls on it: of her own stage, and of the one for guests
OURS, GUESTS = ('#B01E54', '#DE2F68'), ('#C42848', '#FA6468')


def _hall(soft=.16):
    """Seen from so far away that every fold looks alike."""
    room = Room(eye=384, foot=1200, view=5)
    room.sun('#FFE9DC', 3.1, -48, 36, soft)
    room.air('#FFDDEA', .7)
    return room


def _velvet(left, right, foot, tones, deep=24., drop=26., hem=11.):
    """From above the picture down to `foot`, with a golden hem that hangs in scallops. A fold is as wide everywhere."""
    columns, rows = 24, 30
    count = round((right - left) / FOLD * columns)
    points, edge = [], []
    for i in range(rows + 1):
        v = i / rows
        for j in range(count + 1):
            u = j / columns
            low = foot + drop * abs(sin(pi * u)) ** .8
            z, y = 460 - v * (460 + low - 384), -deep * (sin(pi * u) ** 2 + .18 * sin(tau * u * 2 + .8)) * (.55 + .45 * v)
            points.append((left - 683 + u * FOLD, y, z))
            if i == rows:
                edge.append((left - 683 + u * FOLD, y - 4, z + 2))
    cloth = mesh(points, grid(rows, count), paint(tones[0], .1, ends=tones[1], sheen=.9), thick=4)
    return thing(cloth, tube(edge, hem, gold()))


def _lamps(places, r):
    lamps = bulbs(places, r, BULB, 4)
    for lamp in lamps:
        lamp.visible_shadow = False
    return lamps


def _medal(r):
    lamps = _lamps([((r - 14) * sin(a), -54, (r - 14) * cos(a)) for a in (tau * i / 22 for i in range(22))], 6.5)
    return thing(lathe([(r, 0), (r, 16), (r - 8, 22), (r - 20, 22), (r - 24, 14), (0, 14)], gold(), (0, -30, 0), (90, 0, 0)),
                 lathe([(r - 22, 15), (r - 24, 17), (0, 17)], paint('#8A50CC', .4), (0, -30, 0), (90, 0, 0)), lamps)


def curtain_clip(out):
    """Before the clip of another team, as festive as a theatre is before it begins. `curtain_medal` hangs before it three times, with whoever leads them and
    two friends. On a long screen it goes on at both sides, mirrored: there one sees the stars that hang behind these medals."""
    room = _hall(.8)
    _velvet(LEFT - FOLD - 31, LEFT + WIDE + FOLD, 826, GUESTS)
    for side in (-1, 1):
        for x, y, r in ((436, 612, 34), (300, 640, 18), (352, 410, 38), (280, 486, 18), (424, 330, 17), (196, 360, 20)):
            room.hang(star(r, gold(), 8), 683 + side * x, y, 30)
        for x in (294, 456):                                                    # lights hang between two of them
            room.hang(star(22, gold(), 8), 683 + side * x, 212, 36)
        room.hang(fairy_lights(162, 50), 683 - 81 + side * 375, 212, 34)
    # Two lamps on the floor search the curtain.
    room.beams = [(683 + side * 430, 790, 683 - side * 130, -40, 150, .7, '#FFF0B0') for side in (-1, 1)]
    room.shoot(out, 'The curtain before the clip of another team.', .8, part=(183, 0, 1000, 900), clear=True, shown=.5, glow=.3)


def curtain_medal(out):
    """A golden frame full of lamps for a portrait."""
    room = _hall(.8)
    room.hang(_medal(184), 683, 400)
    room.shoot(out, 'Hangs on that curtain, round the portraits of those who will dance.', .9, part=(483, 200, 400, 400), clear=True, shown=.5, glow=.3)


def _tied(out, tones, whose=''):
    """Held by a golden cord."""
    room = _hall()
    columns, rows, points, band = 96, 60, [], []
    for i in range(rows + 1):
        v = i / rows
        tied = 1 - .46 * max(0., 1 - abs(v - .62) / .34) ** 1.3
        for j in range(columns + 1):
            u = j / columns
            points.append((u * 152 * tied, -22 * sin(u * 4 * tau) * (1 - .4 * (1 - tied)) - 10 * (1 - tied), -v * 800))
            if i == round(.62 * rows):
                band.append((u * 154 * tied, points[-1][1] - 6, -v * 800 + 18 * u))
    cloth = mesh(points, grid(rows, columns), paint(tones[0], .1, ends=tones[1], sheen=.9), thick=4)
    room.hang(thing(cloth, tube(band, 9, gold())), 600, -16)
    room.shoot(out, f'Stands at the left edge of {whose or "the screen"}; the right one is the same, mirrored.', 1, part=(600, 0, 160, 768), clear=True, shown=.5,
               glow=.2)


def curtain(out):
    """At the left edge of the screen; the right one is the same, mirrored."""
    _tied(out, OURS)


def curtain_guests(out):
    """The same for the stage on which other teams dance."""
    _tied(out, GUESTS, "the guests' stage")


def _short(out, tone, where='the upper edge'):
    """In swags between golden knots, as above the title."""
    room, wide = _hall(.5), 150
    for i in range(-2, 4):
        room.hang(swag(wide + 6, 98, paint(tone, .16, sheen=.6)), 683 + i * wide, -18)
    room.shoot(out, f'The short curtain along {where}; it is tiled.', 2, part=(683, 0, wide, 96), clear=True, shown=1, glow=0)


def curtain_hem(out):
    """Above her own theatre."""
    _short(out, '#DB3274')


def curtain_hem_guests(out):
    """Above the guests' stage."""
    _short(out, '#DC4054', "the upper edge of the guests' stage")


#: the studio's velvet: as deep as the rim of its floor, so that discs and dancers are the brightest
STUDIO = dict(colour='#1C0868', gloss=.1, ends='#3C1498', sheen=.15)


def dance_front(out):
    """Moves lie before it, so its folds are soft and all alike."""
    room, columns, rows = _hall(.5), 24, 12
    edge = lambda x: 26 - 28 * (x / 1000) ** 2                                  # how far the middle of the rim hangs lower than its ends, as a round stage does
    points = [(-1080 + 2160 * j / (27 * columns), -13 * sin(pi * j / columns) ** 2, -edge(-1080 + 2160 * j / (27 * columns)) - 340 * i / rows)
              for i in range(rows + 1) for j in range(27 * columns + 1)]
    line = lambda y, low: [(x, y, -edge(x) - low) for x in range(-1080, 1081, 40)]
    room.hang(thing(mesh(points, grid(rows, 27 * columns), paint(**STUDIO), thick=3), tube(line(-24, 0), 13, paint('#FFB31A', .35)),
                    tube(line(-26, 16), 4, paint('#FFF0D0', .4)), _lamps([(x, -40, -edge(x)) for x in range(-1050, 1051, 50)], 8.5)), 683, 130)
    room.shoot(out, "The front of the studio's round stage: velvet below a golden rim with lamps.", .6, part=(-317, 110, 2000, 330), clear=True, shown=.55, glow=.3)


def dance_rail(out):
    """Hangs from the upper edge while a dance is made up, with eight places for its moves."""
    room, columns, rows, half, corner = _hall(.5), 24, 12, 462, 32
    low = lambda x: 121 + 8 * (1 - (x / half) ** 2) - corner * (1 - (1 - (max(abs(x) - half + corner, 0) / corner) ** 2) ** .5)
    across = [half * sin(pi / 2 * (j / (6 * columns) - 1)) for j in range(12 * columns + 1)]  # closer at the round corners
    points = [(x, -9 * sin(pi * x / 58) ** 2, 30 - (30 + low(x)) * i / rows) for i in range(rows + 1) for x in across]
    rim = [(-half, -20, 30), *((x, -20, -low(x)) for x in across), (half, -20, 30)]
    places = [(114 * (i - 3.5), -(83, 88, 91, 93, 93, 91, 88, 83)[i]) for i in range(8)]
    discs = [slab(circle_line(r, x, z), 6, paint(colour, .3), (0, y, 0), r=2) for x, z in places for r, y, colour in ((32, -18, '#FFF3E6'), (27.5, -22, '#5C2CB4'))]
    room.hang(thing(mesh(points, grid(rows, 12 * columns), paint(**STUDIO), thick=3), tube(rim, 8, paint('#FFB31A', .35)), discs,
                    _lamps([(x, -32, 3 - low(x)) for x in range(-432, 433, 54)], 8.5)), 683, 100)
    room.shoot(out, 'The rail for the moves of a dance.', 1, part=(203, 100, 960, 150), clear=True, shown=1, glow=.3)
