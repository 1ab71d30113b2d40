"""What she can be photographed in front of: a land of sweets, a beach, a garden, a roof over the town. Her place is the middle.

Buttons lie over both ends of the picture: below 0 and above 1370 on a phone, below 325 and above 1045 on a tablet. Large things stand between them.
"""
from math import cos, degrees, hypot, pi, sin, tau
from random import Random

import bpy

from fittings import cupcake
from furniture import cloud, glow_in_the_sky, gold, heart, pot, shade, sofa, star
from room import Room
from shapes import (UNIT, arch_line, ball, box, circle_line, cushion, egg, grid, heart_line, lathe, mesh, paint, painted, pane, put,
                    rounded, slab, smooth_line, thing, tube)


def _outside(low, high, floor, air, sun='#FFE6C0', strong=2.6, gloss=.1, up=42, soft=.16):
    """Ground to the horizon, and a sky that runs from `low` to `high`."""
    foot = 540
    room = Room(eye=400, foot=foot, view=37)
    ground = 400 - foot
    box(7000, 4200, 20, paint(floor, gloss), 0, (0, 900, ground - 20))
    pane([(-4600, ground - 10), (4600, ground - 10), (4600, 1500), (-4600, 1500)], paint(low, 0, glow=1., ends=high), (0, 2900, 0))
    room.sun(sun, strong, -42, up, soft)
    room.air(air, .8)
    return room


def _spotlight(room, strong=130):
    """Where she stands is a pool of light from above the picture."""
    room.lamp(683, -300, 900, '#FFE9C0', strong, 220, (683, 700, 420)).data.spread = .55


#: of lamps that hang where she poses, as at a fair
FAIR = '#FFB81C', '#FF3C98', '#18C4EC', '#FF8A1C', '#7CE04A'


def _lamps(room, ends, sag, before, count, cord, r=12.):
    """They shine on a cord between two places of the picture, so far before the far wall, each in a halo of its own colour."""
    (x0, y0), (x1, y1) = ends
    at = lambda u: (x0 + (x1 - x0) * u, y0 + (y1 - y0) * u + sag * 4 * u * (1 - u))
    size = 1 - before / room.far
    painted(tube([room.before_wall(*at(i / 48), before) for i in range(49)], 2.6 * size, paint(cord, .3)))
    for i in range(count):
        (x, y), colour = at((i + .5) / count), FAIR[i % len(FAIR)]
        painted(ball(r * .42 * size, gold(), room.before_wall(x, y + 2, before)))
        painted(ball(r * size, paint(colour, .5, glow=.75), room.before_wall(x, y + 2 + r * 1.1, before), 1.12))
        room.halos.append((x, y + 2 + r * 1.1, r * 5, .42, colour))


#: how a light in the sky ends where nobody sees an edge
SOFTLY = 0, .3, .62, .86, 1


# -- a land of sweets ------------------------------------------------------------------------------------------
def _macaron(r):
    """So low that one step leads onto it: two halves, a swirl on the upper one, and between them the icing, which swells out in round drops."""
    shell, icing, drops = paint('#E8447E', .3), paint('#FFF3E6', .5), 40
    return thing(lathe([(r * .94, 0), (r, 4), (r * .97, 7), (0, 7)], shell, soft=1), lathe([(r * .95, 6), (r * .95, 12)], icing),
                 [egg(r * .17, r * .12, 9, icing, (r * .96 * cos(tau * i / drops), r * .96 * sin(tau * i / drops), 5)) for i in range(drops)],
                 lathe([(r * .96, 12), (r, 15), (r * .985, 19), (r * .95, 21), (0, 22)], shell, soft=1),
                 painted(lathe([(r * .86, 22.4), (r * .82, 23), (0, 23.4)], '#FF7FAE', stripes=('#F25A92', '#FF9CC0', 16), twist=1.6)), shade(r * 1.5))


def _lolly(r, high, colour):
    """A swirl on a stick, which stands in a heap of sugar."""
    profile = [(r * sin(pi * i / 24), -r * .26 * cos(pi * i / 24)) for i in range(25)]
    return thing(lathe(profile, paint(colour, .75), (0, 0, high), (90, 0, 0), stripes=(colour, '#FFF8F0', 14), twist=2.4),
                 tube([(0, 0, 0), (0, 0, high - r * .9)], r * .075, paint('#FFFFFF', .5)),
                 lathe([(r * .34, 0), (r * .3, r * .06), (r * .18, r * .13), (0, r * .15)], paint('#FFF4F8', .2), soft=1), shade(r * .9))


def _cane(high, r, thick=25):
    """Of sugar, twisted, and as tall as a tree; it bends to the right, round a circle of this size."""
    line = [(0, z, 1) for z in range(0, high - r, 12)] + [(r - r * cos(a), high - r + r * sin(a), 1) for a in (pi * i / 26 for i in range(27))]
    line += [(2 * r, high - r - 10 * i, 1) for i in (1, 2)] + [(2 * r, high - r - 20 - thick * sin(a), cos(a)) for a in (pi / 2 * i / 8 for i in range(1, 9))]
    columns, points, turned = 24, [], 0.
    for i, (x, z, wide) in enumerate(line):
        (x0, z0, _), (x1, z1, _) = line[max(i - 1, 0)], line[min(i + 1, len(line) - 1)]
        long = hypot(x1 - x0, z1 - z0)
        u, v, out = (x1 - x0) / long, (z1 - z0) / long, thick * wide
        turned += long / 2 / 50
        points += [(x + out * cos(a) * v, out * sin(a), z - out * cos(a) * u) for a in (tau * j / columns + turned for j in range(columns))]
    cane = mesh(points, grid(len(line) - 1, columns, closed=True), paint('#FF6FB2', .65))
    cane.data.materials.append(paint('#FFFFFF', .7, glow=.12))
    cane.data.polygons.foreach_set('material_index', [i % columns // 6 % 2 for i in range(len(cane.data.polygons))])
    return thing(cane, lathe([(62, 0), (56, 12), (38, 22), (0, 26)], paint('#FFF4F8', .2), soft=1), shade(110))


def _road(room, near, far, half):
    """Of soft sugar, between two smooth kerbs of cream: it leads from the child to the palace."""
    size, ground, tones = half / 2, room.eye - room.foot, [paint(colour, .25) for colour in ('#FFA6D8', '#D590F0')]
    box(half * 2, far - near, 6, paint('#B678E0', .2), 0, (0, (near + far) / 2, ground - 5))
    first = [box(size - 2, size - 2, 12, tone, 5) for tone in tones]
    for row in range(round((far - near) / size)):
        for column in range(4):
            copy = first[(row + column) % 2].copy()
            bpy.context.scene.collection.objects.link(copy)
            put(copy, (column - 1.5) * size, near + row * size, ground - 9)
    for one in first:
        bpy.data.objects.remove(one)
    for side in (-1, 1):
        tube([(side * (half + 8), near, ground + 4), (side * (half + 8), far, ground + 4)], half * .085, paint('#FFF6EC', .5))


def _mint(r, colour):
    """A peppermint that lies on the ground."""
    return thing(lathe([(r * .9, 0), (r, r * .07), (r * .97, r * .16), (r * .8, r * .22), (r * .5, r * .25), (r * .25, r * .26), (0, r * .26)],
                       paint(colour, .7), stripes=(colour, '#FFF8F0', 12), twist=1.1), shade(r * 1.5))


def _drop(r, colour, dice):
    """Jelly in sugar."""
    sugar = [ball(r * .05, paint('#FFFFFF', .3), (r * .98 * sin(t) * cos(a), r * .98 * sin(t) * sin(a), r * 1.08 * cos(t)))
             for t, a in ((dice.uniform(.2, 1.4), dice.uniform(pi, tau)) for _ in range(26))]
    return thing(lathe([(r, 0), (r * 1.02, r * .2), (r * .9, r * .62), (r * .56, r * .98), (0, r * 1.08)], paint(colour, .7), soft=1), sugar, shade(r * 1.7))


def _sauce(r, colour, at, high):
    """Lies on a hill as high as this share of its width, and runs down in round drops."""
    columns, rows, points = 108, 20, []
    for far in (i / rows for i in range(rows + 1)):
        out = r * (.98 + .035 * (1 - far ** 8) ** .5)                           # its edge is round and lies on the cream
        for a in (tau * j / columns for j in range(columns)):
            down = far * (.74 + .16 * sin(a * 4.5) ** 2 + .05 * sin(a * 2 + 1))
            points.append((out * sin(down) * cos(a), out * sin(down) * sin(a), out * high * cos(down)))
    return mesh(points, grid(rows, columns, closed=True), paint(colour, .7), at, fine=1)


def _sprinkles(r, at, high, dice):
    """Of sugar, few and large, on the near side of such a hill."""
    tones = [paint(colour, .5) for colour in ('#FFFFFF', '#FFC22E', '#F0407A', '#8F5CD4')]
    for i in range(24):
        a, down = pi * (1.1 + .8 * (i % 8 + dice.uniform(.2, .8)) / 8), 1.06 + .17 * (i // 8 + dice.uniform(.1, .7))
        x, y, z = r * sin(down) * cos(a), r * sin(down) * sin(a), r * high * cos(down)
        cushion(r * .085, r * .03, r * .03, tones[i % 4], (at[0] + x, at[1] + y, at[2] + z), puffy=.8).rotation_euler.y = dice.uniform(0, pi)


def _blossom(r, colour):
    """Of icing, and it grows on the ground."""
    return thing([egg(r * .52, r * .52, r * .3, paint(colour, .4), (r * .62 * cos(tau * i / 5), r * .62 * sin(tau * i / 5), r * .22)) for i in range(5)],
                 ball(r * .36, paint('#FFD24A', .5), (0, 0, r * .42)), shade(r * 1.8))


def _icing(long, wide, colour, dice):
    """It has run out over the ground, thick and with a round edge, and sugar lies on it."""
    line = [(k * cos(a), k * sin(a)) for a, k in ((tau * i / 72, 1 + .09 * sin(tau * i / 24) + .06 * sin(tau * i / 14.4 + 1)) for i in range(72))]
    rings = ((1, 0), (1.015, 6), (1, 11), (.97, 15), (.92, 17), (0, 18))
    sugar = [(dice.uniform(0, tau), dice.uniform(.2, .8), dice.choice(('#FFFFFF', '#F0407A', '#FFBE2E', '#9A62E0', '#3FA0E8'))) for _ in range(16)]
    return thing(mesh([(long * k * x, wide * k * y, z) for k, z in rings for x, y in line], grid(len(rings) - 1, 72, closed=True), paint(colour, .8)),
                 [cushion(20, 7, 7, tone, (long * k * cos(a), wide * k * sin(a), 17), (0, 0, degrees(3 * a)), puffy=.8) for a, k, tone in sugar])


def _cone(r, high, roof, at):
    """Ice cream, upside down on a tower: its wafer is the roof, and it has run down over the wall."""
    x, y, z = at
    drops = [egg(r * .36, r * .36, r * (.34 + .3 * (i % 3 == 0) + .14 * (i % 2)), paint('#FFF4F4', .4, glow=.1),
                 (x + r * .96 * cos(tau * i / 14), y + r * .96 * sin(tau * i / 14), z - r * (.2 + .24 * (i % 3 == 0)))) for i in range(14)]
    wafer = [tube([(x + r * (1 - u) * cos(a + s * u * 3), y + r * (1 - u) * sin(a + s * u * 3), z + r * .2 + high * u) for u in (i / 14 for i in range(14))],
                  r * .035, paint('#FFF2F4', .2)) for s in (-1, 1) for a in (tau * i / 9 for i in range(9))]
    return [lathe([(r * 1.0, 0), (r * 1.14, r * .1), (r * 1.08, r * .26), (r * .9, r * .3)], paint('#FFF4F4', .4, glow=.1), at, soft=1), drops,
            lathe([(r, r * .2), (0, high + r * .2)], paint(roof, .35), at), wafer, ball(r * .24, paint('#FFD24A', .7), (x, y, z + high + r * .3))]


def _palace():
    """Of sponge and icing: towers at both sides of whoever poses, behind her shoulders a dome of cream, behind her skirt the door."""
    cream = paint('#FFF4F4', .4, glow=.1)

    def icing(left, right, y, z):
        count = round((right - left) / 38)
        return [egg(56, 46, 46 + 26 * (i % 2), cream, (left + (right - left) * i / count, y, z - 16 * (i % 2))) for i in range(count + 1)]

    def window(x, y, z, wide, high):
        """Somebody is at home: a warm lamp behind bars of icing, deep in a frame with a sill."""
        hole, high_hole, foot, bar = wide * .8, high * .86, high * .07, wide * .085
        lamp = glow_in_the_sky(high * .62, (x, y - 3, z + high * .4), ('#F06A10', '#F87A10', '#FF9A20', '#FFC040', '#FFF0A8'), 1.15, [1] * 5,
                               [(u, v + foot - high * .4) for u, v in arch_line(hole, high_hole)])
        return (slab(arch_line(wide, high), 24, cream, (x, y, z), r=3, holes=[[(u, v + foot) for u, v in arch_line(hole, high_hole)][::-1]]), painted(lamp),
                box(bar, 6, high_hole, cream, 2, (x, y - 8, z + foot)), [box(hole, 6, bar, cream, 2, (x, y - 8, z + high * part)) for part in (.32, .62)],
                cushion(wide * 1.24, 30, high * .1, cream, (x, y - 12, z - high * .04), puffy=.4))
    towers = [[lathe([(r * 1.04, 0), (r, 12), (r * .95, high)], paint(colour, .3), (x, y, 0), stripes=(colour, '#FFF4F6', 12)),
               _cone(r * 1.16, r * 2.2, roof, (x, y, high)), window(x, y - r, high * .5, r * .64, r * 1.05)]
              for x, y, r, high, colour, roof in ((-290, -40, 82, 236, '#A77CF6', '#1FB4DC'), (290, -40, 82, 236, '#A77CF6', '#1FB4DC'))]
    dome = [lathe([(r, z), (r * 1.04, z + 20), (r * .98, z + 44), (r * .86, z + 56)], paint(colour, .45), soft=1)
            for r, z, colour in ((236, 256, '#FFF4F4'), (202, 308, '#FFB4D4'), (158, 360, '#FFF4F4'), (108, 410, '#FFB4D4'), (56, 456, '#FFF4F4'))]
    door = [slab(arch_line(108, 132), 14, cream, (0, -78, 0), r=5), slab(arch_line(82, 116), 14, paint('#1FB4DC', .4), (0, -86, 0), r=5),
            slab(heart_line(16), 12, gold(), (0, -98, 74), r=4), ball(8, gold(), (26, -98, 46))]
    sweets = [egg(r, r, r * 1.1, paint(colour, .5), (side * x, -100 - .8 * r, -4)) for side in (-1, 1)
              for x, r, colour in ((118, 26, '#FFC22E'), (160, 34, '#FF7CB8'), (204, 24, '#5CE0C0'), (352, 30, '#FF7CB8'), (396, 38, '#FFC22E'))]
    return thing(box(470, 150, 250, paint('#B088FA', .2), 14), icing(-215, 215, -80, 236), dome, ball(34, paint('#FFD24A', .7), (0, 0, 530)), towers, door,
                 [window(x, -76, 60, 66, 112) for x in (-160, 160)], sweets)


def photo_candy(out):
    """A land of sweets. Whoever poses stands on a macaron, before a palace; two canes make a portal for her, wider than what the camera sees.

    What stands at the sides leaves room for buttons: on a tablet the camera's one hides the small lolly at the right, which is made for that.
    The air is clear and the sun stands at the left, as on her: milky air would take the colours away from all sweets.
    """
    room, dice = _outside('#FFC0DC', '#7A50E8', '#3CC8A8', '#F8E8FA', strong=2.5, gloss=.3, up=48, soft=.12), Random(4)
    for x, far, r, cream, sauce in ((-930, 700, 420, '#FF8CBE', '#8A48D0'), (930, 720, 440, '#74C2F8', '#F0407E'),
                                    (-1700, 640, 460, '#FFC04A', '#F0588E'), (1700, 640, 460, '#CDB0FA', '#F9962A')):
        ball(r, paint(cream, .3), (x, far, -180), .86)
        _sauce(r, sauce, (x, far, -180), .86)
        _sprinkles(r, (x, far, -180), .86, dice)
    for x, far, r, cream in ((-640, 1500, 420, '#F4B4DE'), (640, 1560, 440, '#C8B0F6')):
        ball(r, paint(cream, .2), (x, far, -180), .7)                            # farther away, and paler
    put(_palace(), 0, 560, -140)
    glow_in_the_sky(1300, (0, 2700, 480), ('#A060F0', '#C878F4', '#F090E4', '#FFB0DC', '#FFD8DC'), 1., SOFTLY)     # behind her and the palace
    room.halos = [(683 + side * x, y, 92, .55, '#FF9A30') for side in (-1, 1) for x, y in ((194, 376), (106, 414))]
    for side in (-1, 1):
        _lamps(room, ((683 + side * 292, 40), (683 + side * 960, -30)), 62, 292, 9, '#FFF4E6')
    _lamps(room, ((683 - 292, 40), (683 + 292, 40)), 74, 292, 11, '#FFF4E6')     # none hangs on a corner of the finder
    for x, far, z, size, colour in ((-1340, 1900, 640, 2.2, '#FFFFFF'), (1340, 1900, 600, 2.2, '#FFE9F6')):
        put(cloud(size, colour, .25), x, far, z)
    for x, y, r, high, colour in ((-112, 560, 54, 190, '#9A62E0'), (84, 630, 94, 242, '#FF5AA6'), (242, 640, 61, 180, '#2E9FE8'),
                                  (1286, 630, 88, 300, '#FF9430'), (1113, 646, 54, 170, '#9A62E0')):
        room.stand(_lolly(r, high, colour), x, y, turn=(683 - x) / 60)
    for side in (-1, 1):
        room.stand(_cane(548, 52), 683 + side * 348, 588).scale.x *= -side
    _road(room, -880, 470, 110)
    _spotlight(room, 14)
    macaron = room.stand(_macaron(112), 688, 706)
    macaron.scale.y *= 1.42                                                      # the game looks down on her feet from higher up
    macaron.location.z += 4 / UNIT
    for x, y, colour, icing, size in ((452, 590, '#FF9430', '#FFF4F4', 1.35), (914, 590, '#2E9FE8', '#FFE0EE', 1.35), (164, 566, '#9A62E0', '#FFE0EE', 1.2),
                                      (1200, 566, '#F0508C', '#FFF4F4', 1.2)):
        room.stand(cupcake(colour, icing), x, y, size=size)
    for x, y, r, colour in ((1210, 720, 50, '#F0407A'), (366, 712, 46, '#1DB5A2'), (1006, 712, 46, '#FF9430')):
        room.stand(_mint(r, colour), x, y)
    for x, y, long, wide, colour in ((130, 706, 230, 170, '#FF9CC6'), (1240, 700, 230, 170, '#FF9CC6'), (226, 560, 230, 170, '#8CE8D8'),
                                     (1150, 562, 230, 170, '#8CE8D8'), (-150, 610, 210, 190, '#FFD08A'), (1530, 610, 210, 190, '#FFD08A')):
        room.stand(_icing(long, wide, colour, dice), x, y)
    for x, y, r, colour in ((430, 640, 24, '#FFFFFF'), (466, 624, 17, '#FF7CB2'), (936, 640, 24, '#FFFFFF'), (900, 624, 17, '#FF7CB2'),
                            (510, 560, 18, '#FFFFFF'), (490, 570, 14, '#B07CF0'), (860, 560, 18, '#FFFFFF'), (880, 570, 14, '#B07CF0')):
        room.stand(_blossom(r, colour), x, y)
    for x, y, r, colour in ((78, 700, 46, '#1DB5A2'), (0, 640, 36, '#FF7A5E'), (1376, 628, 34, '#9A62E0'), (1246, 650, 40, '#FFBE2E'), (-60, 712, 54, '#FF9430')):
        room.stand(_drop(r, colour, dice), x, y)
    room.shoot(out, 'For photos: a land of sweets.', rays=60, glow=.2, far=470)


# -- the beach ---------------------------------------------------------------------------------------------------
def _palm(high, lean, dice):
    trunk = smooth_line([(0, 0, 0), (lean * .25, 0, high * .35), (lean * .6, 0, high * .7), (lean, 0, high)], round(high / 42))
    wood = [lathe([(17 - i * .25, -9), (20 - i * .25, 8), (15 - i * .25, 10)], '#C98A52', p) for i, p in enumerate(trunk)]
    top, leaves = trunk[-1], []
    for i in range(10):
        a, long = tau * i / 10 + dice.uniform(-.15, .15), dice.uniform(150, 190)
        points, faces = [], []
        for k in range(13):
            u = k / 12
            r, z, half = long * (u - .12 * u * u), 46 * sin(u * 2.4) - 96 * u * u, 30 * sin(pi * min(1, .08 + u * .93)) ** .6 * (1 if k % 2 else .66)
            points += [(r * cos(a) - half * sin(a), r * sin(a) + half * cos(a), z - half * .5), (r * cos(a), r * sin(a), z),
                       (r * cos(a) + half * sin(a), r * sin(a) - half * cos(a), z - half * .5)]
            if k:
                n = 3 * k
                faces += [(n - 3, n - 2, n + 1, n), (n - 2, n - 1, n + 2, n + 1)]
        leaves.append(mesh(points, faces, paint(('#2FB07A', '#4CCB8C')[i % 2], .25), top, thick=3))
    return thing(wood, leaves, [ball(15, paint('#A8693C', .4), (top[0] + x, -14, top[2] - 12)) for x in (-15, 4, 20)])


def _flamingo():
    """A ring to swim with, as pink as can be."""
    pink, wing, line = paint('#FF4F96', .6), paint('#FF93BE', .6), [tau * i / 36 for i in range(37)]
    neck = smooth_line([(58, -10, 40), (92, -10, 78), (84, -10, 128), (50, -10, 150), (52, -10, 190), (84, -10, 204)], 8)
    return thing(tube([(78 * cos(a), 78 * sin(a), 32) for a in line], 32, pink), tube(neck, 15, pink), ball(25, pink, (84, -10, 204)),
                 egg(34, 22, 22, paint('#FFF8F0', .6), (110, -10, 188)), egg(22, 18, 26, paint('#43204F', .6), (126, -10, 174)),
                 ball(5, paint('#43204F', .9), (92, -33, 210)),
                 [egg(84 - 18 * i, 26, 46 - 8 * i, wing, (-26 - 16 * i, -104, 22 + 16 * i), (0, 14 + 10 * i, 0)) for i in range(3)])


def _boat(hull, sail):
    sails = slab([(8, 40), (8, 300), (150, 52)], 8, paint(sail, .4), r=3), slab([(-8, 46), (-8, 250), (-104, 60)], 8, paint('#FFF8F0', .4), r=3)
    return thing(slab(rounded([(-130, 34), (150, 34), (104, -14), (-96, -14)], .3), 70, paint(hull, .5), r=12), sails,
                 tube([(0, 0, 20), (0, 0, 316)], 5, '#FFF6EC'), slab([(0, 316), (44, 302), (0, 288)], 4, '#F0407A', r=1),
                 heart(18, '#FFF8F0', 5, (50, -8, 120)))


def _surfboard(colour, stripe):
    board = slab(rounded([(0, 0), (-34, 60), (-36, 170), (0, 280), (36, 170), (34, 60)], .4), 10, paint(colour, .6), r=4)
    return thing(board, box(10, 12, 250, stripe, 2, (0, -1, 14)), heart(18, stripe, 5, (0, -8, 206)))


def _sandcastle():
    sand, shell = paint('#FFB95E', .08), paint('#FFF4F0', .4)

    def tower(x, y, r, high, flag):
        teeth = [box(r * .42, r * .42, r * .5, sand, 3, (x + r * 1.02 * cos(a), y + r * 1.02 * sin(a), high + r * .3))
                 for a in (tau * i / 8 for i in range(8))]
        return [lathe([(r * 1.1, 0), (r, high), (r * 1.22, high + r * .12), (r * 1.22, high + r * .4), (0, high + r * .4)], sand, (x, y, 0)), teeth,
                tube([(x, y, high), (x, y, high + r * 2.4)], 2.6, '#FFF6EC'),
                slab([(x, high + r * 2.4), (x + r * 1.3, high + r * 2), (x, high + r * 1.6)], 4, flag, (0, y, 0), r=1),
                slab(arch_line(r * .6, r * .9), 6, paint('#A8602C', .1), (x, y - r * 1.02, high * .5), r=2)]
    return thing(lathe([(170, 0), (150, 26), (0, 34)], sand, soft=1), box(190, 90, 104, sand, 8),
                 tower(-96, -20, 34, 130, '#1DB5A2'), tower(96, -20, 34, 130, '#8F55CC'), tower(0, 20, 46, 190, '#F0407A'),
                 slab(arch_line(48, 66), 8, paint('#A8602C', .1), (0, -50, 30), r=2), [egg(18, 8, 16, shell, (x, -50, 96)) for x in (-66, -33, 0, 33, 66)])


def photo_beach(out):
    """A beach in the evening: two palms are a portal for whoever poses on a round towel, and boats come home behind her."""
    room, dice = _outside('#FF9C9C', '#A44CEC', '#FFD896', '#FFE4D8', '#FFDDB0', 2.5), Random(2)
    ground = -140
    edge = [(x, 190 + 26 * sin(x / 230), ground + 2) for x in range(-4400, 4401, 80)]
    mesh([*edge, *((x, 2900, z) for x, _, z in edge)], [(i, i + 1, len(edge) + i + 1, len(edge) + i) for i in range(len(edge) - 1)], paint('#0CC4E0', .25, glow=.12))
    tube(edge, 13, paint('#FFFFFF', .3))
    for far, wide in ((300, 8), (470, 7), (760, 7)):                              # waves roll in
        for x in range(-2600, 2601, 520):
            x += dice.uniform(-120, 120)
            tube([(x + 34 * i, far + 10 * sin(i * .9), ground + 3) for i in range(9)], wide, paint('#C8F6FA', .4))
    glow_in_the_sky(1700, (0, 2894, ground + 120), ('#D85CE0', '#FF68BC', '#FF7CA0', '#FF9880', '#FFB870'), 1., SOFTLY)
    pane(circle_line(620, 0, ground), paint('#FFB040', 0, glow=1.25, ends='#FFDC6A'), (0, 2890, 0))     # it sets behind her
    for i in range(8):                                                            # and its light lies on the water
        far, wide = 340 + 190 * i, 330 - 26 * (i % 3) - 18 * i
        tube([(-wide, far, ground + 4), (wide, far, ground + 4)], 6, paint('#FFE07A', .3, glow=.8))
    for side in (-1, 1):
        _lamps(room, ((683 + side * 347, 116), (683 + side * 714, 184)), 34, 304, 5, '#7A3A8E')
    _lamps(room, ((683 - 347, 116), (683 + 347, 116)), 62, 304, 9, '#7A3A8E')
    for x, r, colour in ((-1900, 420, '#8A5CE0'), (1500, 460, '#7A54DC'), (2300, 360, '#9A6CE8')):
        ball(r, paint(colour, .05), (x, 2600, ground), .7)
    for x, far, z, size in ((-1800, 2500, 760, 2.2), (1700, 2500, 800, 2.4)):
        put(cloud(size, '#FFC0D8', .35), x, far, z)
    put(_boat('#F0407A', '#FFF0DC'), 400, 860, ground + 8)
    put(_boat('#8F55CC', '#FF6CA8'), -560, 1180, ground + 8)
    put(_boat('#1DB5A2', '#FF8A3C'), 1180, 1100, ground + 8)
    for x, y, high, lean, size in ((385, 590, 580, -58, .85), (981, 590, 580, 58, .85), (-70, 560, 520, 50, .76), (1420, 560, 520, -50, .76)):
        room.stand(_palm(high, lean, dice), x, y, size=size)
    room.stand(_flamingo(), 294, 606, turn=-12, size=.84)
    for x, y, colour, stripe, turn in ((76, 566, '#FF9430', '#FFF8F0', -8), (138, 572, '#1DB5A2', '#FFF8F0', 5)):
        room.stand(_surfboard(colour, stripe), x, y, turn=turn, size=.8)
    room.stand(_sandcastle(), 1146, 604, turn=-6, size=.92)
    umbrella = lathe([(150, 0), (130, 42), (82, 78), (0, 98)], '#F0407A', (0, 0, 210), stripes=('#F0407A', '#FFF8F0', 12), soft=1)
    room.stand(thing(umbrella, tube([(0, 0, 0), (0, 0, 310)], 5, '#FFF6EC'), ball(10, gold(), (0, 0, 312))), -74, 640, size=.84)
    room.stand(thing(box(190, 84, 6, '#1FB4DC', 2), [box(22, 85, 7, '#FFFFFF', 2, (x, 0, 0)) for x in (-68, -23, 23, 68)]), -20, 700, turn=-8)
    room.stand(thing(lathe([(34 * sin(pi * i / 16), 34 - 34 * cos(pi * i / 16)) for i in range(17)], '#FFC22E', stripes=('#FFC22E', '#FFFFFF', 8))),
               1330, 690, size=1.3)
    towel = room.stand(thing(lathe([(118, 0), (118, 5), (112, 7), (0, 7)], paint('#FFF4E6', .1)),
                             painted(lathe([(106, 7.6), (0, 8)], '#FF6CA4', stripes=('#FF6CA4', '#FF8CB8', 16)))), 688, 706)
    towel.scale.y *= 1.42                                                        # the game looks down on her feet from higher up
    for x, y, r, colour, turn in ((470, 690, 24, '#FF6A5E', 20), (900, 640, 18, '#FF6A5E', -30), (520, 600, 14, '#F0508C', 50)):
        room.stand(thing(star(r, colour, 10, turn=(-80, 0, 0))), x, y, turn=turn)
    for x, y in ((440, 640), (880, 700), (1010, 720), (350, 720)):
        room.stand(thing([egg(24 - 4 * abs(i), 9, 20 - 4 * abs(i), paint('#FFF0EC', .5), (i * 7, 0, 0), (0, i * 16, 0)) for i in range(-2, 3)]), x, y)
    _spotlight(room, 14)
    room.shoot(out, 'For photos: a beach in the evening.', rays=60, glow=.3)


# -- the garden ----------------------------------------------------------------------------------------------------
def _rose(r, colour, at):
    return [ball(r, paint(colour, .2), at, .9),
            [cushion(r * 1.1, r * .6, r * 1.0, paint(colour, .2), (at[0] + r * .62 * cos(a), at[1] - r * .35, at[2] + r * .62 * sin(a) - r * .5),
                     (0, -a * 57.3, 0), puffy=.9)
             for a in (tau * k / 5 for k in range(5))],
            ball(r * .42, paint('#FFF2D8', .2), (at[0], at[1] - r * .72, at[2]))]


def _tulip(high, colour, dice):
    return thing(tube([(0, 0, 0), (0, 0, high)], 2.4, '#3FA85A'),
                 lathe([(0, 0), (11, 4), (14, 16), (11, 30), (12, 34)], paint(colour, .3), (0, 0, high - 4), folds=3, fold=.1, soft=1),
                 cushion(9, 3, high * .8, '#5CC46A', (6, 0, 0), (0, dice.uniform(8, 20), 0), puffy=.9))


def photo_garden(out):
    """A garden in spring."""
    room, dice = _outside('#EAF8FF', '#62B8F8', '#8FD86A', '#EAF4FF'), Random(6)
    ground = -140
    for x, far, r, colour in ((-1400, 2000, 900, '#A9E08A'), (300, 2300, 900, '#BDE99A'), (1700, 2000, 900, '#A0DA84')):
        ball(r, paint(colour, .05), (x, far, ground - 120), .42)
    for x, far, z, size in ((-1500, 2400, 560, 2.4), (-500, 2500, 700, 1.6), (900, 2500, 600, 1.8), (1900, 2400, 720, 2.4)):
        put(cloud(size, '#FFFFFF', .3), x, far, z)
    path = [p[:2]
            for p in smooth_line([(40, 760, 0), (-60, 520, 0), (-10, 260, 0), (-70, 0, 0), (-70, -300, 0), (-110, -700, 0), (-130, -1100, 0)], 8)]
    mesh([(x, y, ground + 1.5) for x, y in path] + [(x + 140, y, ground + 1.5) for x, y in reversed(path)],
         [(i, i + 1, 2 * len(path) - 2 - i, 2 * len(path) - 1 - i) for i in range(len(path) - 1)], paint('#FFE6BE', .1))
    for x in range(-1400, 1401, 42):
        if abs(x) > 250:
            slab([(-14, 0), (-14, 96), (0, 114), (14, 96), (14, 0)], 8, paint('#FFFFFF', .3), (x, 130, ground), r=2)
    for s in (-1, 1):
        for z in (34, 76):
            box(1180, 8, 10, '#F4F4FF', 2, (s * 840, 140, ground + z))
    arch = [(268 * cos(a), 268 * sin(a) * 1.0) for a in (pi * i / 26 for i in range(27))]
    line = [(268, z) for z in range(-240, 0, 34)] + arch + [(-268, z) for z in range(-34, -250, -34)]
    [ball(dice.uniform(20, 30), paint(dice.choice(('#4DBB63', '#6FCF6A', '#38A257')), .15),
          (x * dice.uniform(.94, 1.06), dice.uniform(10, 40), z + 110 + dice.uniform(-14, 14)), .8)
     for x, z in line * 2]
    [_rose(dice.uniform(19, 25), dice.choice(('#FF5E92', '#FFFFFF', '#C08CFA', '#FF9CBB', '#F0407A')), (x, -18, z + 110)) for x, z in line]
    for i in range(120):
        x, y = dice.uniform(-217, 1583), dice.uniform(596, 740)
        if abs(x - 683) > 215 + (y - 596) * .7:
            room.stand(_tulip(dice.uniform(40, 62), dice.choice(('#FF5E92', '#FFC22E', '#FFFFFF', '#B480F0', '#FF7A5E')), dice), x, y)
    fur = paint('#FFFFFF', .08, sheen=.5)
    bunny = [cushion(66, 60, 74, fur, puffy=.9), ball(30, fur, (0, -10, 88)),
             [cushion(15, 10, 58, fur, (s * 13, -6, 104), (0, s * 9, 0), puffy=.9) for s in (-1, 1)],
             [cushion(8, 4, 42, '#FFB0C4', (s * 14, -12, 110), (0, s * 9, 0), puffy=.9) for s in (-1, 1)],
             [ball(4.4, paint('#2E1836', .9), (s * 12, -38, 92)) for s in (-1, 1)], ball(4, '#F0668A', (0, -41, 82)), ball(14, fur, (34, 20, 18)),
             [cushion(24, 34, 15, fur, (s * 17, -30, 0), puffy=.9) for s in (-1, 1)]]
    room.stand(thing(bunny), 950, 672, turn=-14)
    room.stand(thing(lathe([(34, 0), (44, 36), (46, 40), (38, 38), (0, 30)], '#C98A52'),
                     [ball(14, c, (x, y, 42)) for x, y, c in ((-18, -8, '#FF7A5E'), (8, -14, '#FFC22E'), (22, 4, '#FF5E92'), (-2, 10, '#5CC46A'))],
                     tube([(44 * cos(a), 0, 38 + 46 * sin(a)) for a in (pi * i / 16 for i in range(17))], 4, '#B87A42')),
               420, 676)
    for x, z, colour in ((-560, 210, '#FF8AB4'), (520, 250, '#FFC22E'), (-380, 330, '#8A7CF4'), (660, 120, '#FF7A5E')):
        wing = rounded([(0, 0), (26, 24), (34, 4), (14, -6), (22, -24), (4, -18)], .35)
        made = thing([slab([(s * a, b) for a, b in wing], 3, paint(colour, .3), (0, 0, 0), (0, 0, s * 28), r=1) for s in (-1, 1)],
                     cushion(5, 5, 34, '#43204F', (0, 0, -18), puffy=.9))
        made.location, made.rotation_euler = (x / 100, -.6, z / 100), (0, .35 if x < 0 else -.35, 0)
    room.shoot(out, 'For photos: a garden in spring.', glow=.2)


# -- on the roof -----------------------------------------------------------------------------------------------------
def photo_city(out):
    """On a roof at night, high over the town."""
    room, dice = _outside('#B86AE0', '#1E1A6A', '#8A62C8', '#C8C0FF', '#E0D4FF', 1.1, gloss=.5), Random(8)
    ground = -140
    glow_in_the_sky(1150, (0, 2890, 680), ('#7A3CC8', '#A850D8', '#D868D0', '#F48CC0', '#FFB8B8'), 1., SOFTLY)
    pane(circle_line(480), paint('#FFCC98', 0, glow=1.2, ends='#FFEABC'), (0, 2790, 680))     # the moon rises behind her, before the stars
    for i in range(70):
        ball(dice.uniform(3, 8), paint('#FFF4D0', glow=2), (dice.uniform(-2600, 2600), 2800, dice.uniform(420, 1300)))
    for far, count, low, high in ((2100, 22, 420, 820), (1400, 20, 250, 520)):
        for i in range(count):
            x, wide, tall = ((i - (count - 1) / 2) * (230 if far > 2000 else 190) + dice.uniform(-20, 20), dice.uniform(140, 190),
                             dice.uniform(low, high))
            box(wide, 110, tall + 400, paint(dice.choice(('#7C6AE6', '#9A78F0', '#5E8BF0', '#C870D0', '#6A58D4')), .25), 12, (x, far, ground - 400))
            glass = paint(dice.choice(('#FFD98A', '#FFD98A', '#FFB0D8', '#A8E4FF')), .3, glow=1.4)
            for row in range(int(tall / 70)):
                for column in (-1, 0, 1):
                    if dice.random() < .72:
                        box(26, 6, 34, glass, 4, (x + column * wide * .29, far - 56, ground + tall - 60 - row * 66))
    rail = paint('#FFE9F6', .6)
    for z in (70, 118):
        tube([(-2000, 40, ground + z), (2000, 40, ground + z)], 6 if z > 100 else 3, rail)
    for x in range(-1900, 1901, 190):
        tube([(x, 40, ground), (x, 40, ground + 118)], 5, rail)
    for side in (-1, 1):
        room.hang(thing(tube([(0, 0, 0), (0, 0, 470)], 6, rail), ball(15, paint('#FFB81C', .5, glow=.75), (0, 0, 474))), 683 + side * 330, 540)
        _lamps(room, ((683 + side * 330, 74), (683 + side * 950, 40)), 64, 8, 9, '#FFE9F6')
    _lamps(room, ((683 - 330, 74), (683 + 330, 74)), 66, 8, 9, '#FFE9F6')
    room.stand(sofa(300, '#F0588E', '#D83E76',
                    [cushion(76, 32, 72, paint('#FFC22E', .1), (-70, -54, 112), (-14, -12, 0), puffy=.4),
                     cushion(76, 32, 72, paint('#5CB8EE', .1), (60, -54, 112), (-14, 12, 0), puffy=.4)]),
               270, 640, turn=16, size=.86)
    room.stand(sofa(300, '#F0588E', '#D83E76',
                    [cushion(76, 32, 72, paint('#B480F0', .1), (-60, -54, 112), (-14, -12, 0), puffy=.4),
                     cushion(76, 32, 72, paint('#FFC22E', .1), (70, -54, 112), (-14, 12, 0), puffy=.4)]),
               1096, 640, turn=-16, size=.86)
    for i, (x, y, colour) in enumerate(((20, 660, '#FFC22E'), (1346, 660, '#1DB5A2'), (-150, 700, '#F0588E'), (1516, 700, '#FFC22E'))):
        room.stand(pot(colour, 1.2, seed=i), x, y)
    room.lamp(683, 100, 420, '#FFD9A0', 280, 160, (683, 640, 300))
    _spotlight(room, 80)
    room.shoot(out, 'For photos: on a roof at night.', glow=.5)
