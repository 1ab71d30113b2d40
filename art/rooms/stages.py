"""What stands behind the team in a show: a stage with steps, and beyond it another world for each of the four backdrops.

The camera looks down on them, so the horizon lies high. The game lets the picture go with the camera as if it stood behind the stage.
"""
from math import cos, pi, sin, tau
from random import Random

from furniture import BULB, gold, star
from room import Room
from shapes import ball, box, bulbs, cushion, heart_line, lathe, mesh, moon_line, paint, pane, ring, slab, smooth_line, thing, tube


def _evening(low, high, air, strong=.62, floor='#B27ADF'):
    """The stage, with a sky that runs from `low` at its foot to `high`."""
    room = Room(eye=200, foot=500)
    ground = -300
    box(5200, 2900, 20, paint(floor, .62), 0, (0, 250, ground - 20))
    pane([(-2600, ground - 60), (2600, ground - 60), (2600, 470), (-2600, 470)], paint(low, 0, glow=1., ends=high), (0, 1700, 0))
    r_far = 1150                                                            # the steps are round, with their middle behind the sky
    for i, (r, colour) in enumerate(((1150, '#9A5CD6'), (985, '#A869DE'), (820, '#B678E6'))):
        top = 34 * (i + 1)
        lathe([(r, 0), (r, top - 5), (r - 5, top), (0, top)], paint(colour, .55), (0, r_far, ground))
        lathe([(r - 1, top - 4), (r + 3, top), (r - 5, top + 3)], paint('#FFD9F2', glow=2.2), (0, r_far, ground))
        bulbs([(r * sin(a) + 0, r_far - r * cos(a), ground + top - 19) for a in (k * 52 / r for k in range(-22, 23))], 6.5, BULB, 5)
    room.lamp(360, -260, 700, '#FFE2F4', 300, 260, (683, 560, 200))
    room.lamp(1060, -260, 700, '#D9D4FF', 240, 260, (683, 560, 200))
    room.air(air, strong)
    return room


def _light(colour, strong=1.2):
    return paint(colour, .3, glow=strong)


def _puffs(x, before, high, size, colour, seed=0):
    """A bank of clouds; its foot is behind the steps."""
    dice, made = Random(seed), paint(colour, .05)
    for i in range(9):
        u = i / 4 - 1
        r = size * (1.05 - .55 * u * u) * dice.uniform(.5, .74)
        ball(r, made, (x + u * size * 1.7, -before + dice.uniform(-40, 40), -300 + high + r * .3 + size * .5 * (1 - u * u)), .92)


def stage_1(out):
    """A crescent moon among hanging stars, while the sky is still pink."""
    room = _evening('#FF9AC4', '#3C2299', '#E0CCFF', 1.)
    for x, before, high, size, colour in ((-900, -700, 60, 230, '#C88AEA'), (900, -700, 60, 230, '#C88AEA'), (-520, -560, 20, 170, '#F3A6DC'), (540, -560, 20, 170, '#F3A6DC'), (-1010, -420, 20, 180, '#FFB6DA'), (1010, -420, 20, 180, '#FFB6DA'), (0, -800, 60, 150, '#E59AE4'), (-1500, -640, 0, 260, '#E59AE4'), (1500, -640, 0, 260, '#E59AE4')):
        _puffs(x, before, high, size, colour, round(x))
    slab(moon_line(190), 50, paint('#FFC24A', .4, glow=.5), (-10, 620, 60), (0, -12, 0), r=14)
    for x, y, r, before in ((-700, 150, 44, -300), (-470, 20, 30, -420), (-300, 190, 34, -260), (330, 190, 34, -260), (500, 10, 38, -420), (680, 120, 40, -300), (-860, 0, 34, -200), (880, 10, 36, -200), (-150, 230, 22, -480), (200, 80, 24, -480)):
        star(r, paint('#FFBE3C', .5, glow=.55), r * .6, (x, -before, y), (0, 0, x * .02))
        tube([(x, -before, y + r), (x, -before, 700)], 1.6, '#FFE9C0')
    room.lamp(660, 150, -420, '#FFD27A', 260, 200, (683, 500, -200))
    room.shoot(out, 'Stage: a crescent moon among hanging stars, while the sky is still pink.')


def stage_2(out):
    """A toy town at night: everybody is still awake."""
    room, dice = _evening('#B46AE0', '#221C74', '#CDC8FF', .95), Random(5)
    ball(120, paint('#FFE7A8', .2, glow=.75), (430, 1300, 300))
    for far, count, low, high in ((900, 15, 260, 520), (640, 13, 170, 330)):
        for i in range(count):
            x, wide, tall = (i - (count - 1) / 2) * (230 if far > 700 else 240) + dice.uniform(-20, 20), dice.uniform(130, 180), dice.uniform(low, high)
            wall = dice.choice(('#7C6AE6', '#9A78F0', '#5E9BF0', '#E07AC8', '#6A58D4') if far > 700 else ('#F08AC4', '#8A7CF4', '#5CB8EE', '#B07AF0'))
            box(wide, 110, tall, paint(wall, .25), 16, (x, far, -300))
            if dice.random() < .45:
                lathe([(wide * .42, 0), (wide * .3, 40), (0, 84)], paint(dice.choice(('#FF7BA6', '#FFC22E', '#5FD8C4')), .3), (x, far, tall - 300), soft=1)
            glass = _light(dice.choice(('#FFD98A', '#FFD98A', '#FFB0D8', '#A8E4FF')), 1.5)
            for row in range(int((tall - 40) / 62)):
                for column in (-1, 0, 1):
                    if dice.random() < .8:
                        box(24, 6, 32, glass, 5, (x + column * wide * .29, far - 56, tall - 352 - row * 62))
    star(62, _light('#FFC23A', .8), 26, (-300, 520, 130))
    slab(heart_line(58), 26, _light('#FF5E98', .8), (330, 520, 110), r=9)
    for i in range(40):
        ball(dice.uniform(3, 7), _light('#FFF4D0', 2), (dice.uniform(-1700, 1700), 1600, dice.uniform(120, 440)))
    room.shoot(out, 'Stage: a toy town at night.')


def _flower(x, far, high, r, petals, heart='#FFC22E', turn=0):
    tube([(x, far, -300), (x - 14, far, high - 300 - r)], 11, '#2FA36B')
    for side in (-1, 1):
        cushion(r * .9, 16, r * .34, '#4CC07E', (x + side * r * .5, far, high * .4 - 300), (0, side * -28, 0), puffy=1)
    return thing([cushion(r * .86, r * .3, r * .86, paint(petals, .15), (r * .68 * cos(a), 0, r * .68 * sin(a) - r * .43), puffy=.95) for a in (tau * i / 6 + turn for i in range(6))],
                 ball(r * .42, paint(heart, .3), (0, -r * .14, 0), .95)), (x, far, high - 300)


def stage_3(out):
    """A garden where the flowers are taller than everybody, on a clear evening."""
    room = _evening('#FFE3B0', '#3C7FE0', '#F2F4FF', 1.35)
    for x, far, r, colour in ((-1000, 1250, 420, '#58C48E'), (-240, 1400, 460, '#74D49A'), (620, 1350, 470, '#4FBC88'), (1300, 1200, 420, '#74D49A'), (-1500, 900, 330, '#4FBC88'), (1560, 900, 330, '#58C48E')):
        ball(r, paint(colour, .05), (x, far, -300 - r * .25), .8)
    for x, far, high, r, colour, heart in ((-820, 620, 400, 130, '#FF6FA0', '#FFC22E'), (-1130, 520, 290, 100, '#B78CFA', '#FFC22E'), (-560, 760, 300, 88, '#FFF6EC', '#FFB02E'),
                                           (820, 620, 410, 130, '#B78CFA', '#FFC22E'), (1130, 520, 290, 100, '#FF6FA0', '#FFC22E'), (560, 760, 300, 88, '#FF9A7A', '#FFE27A')):
        head, at = _flower(x, far, high, r, colour, heart, x)
        head.location, head.rotation_euler = [c / 100 for c in at], (.12, 0, -x / 2600)
    cord = smooth_line([(-1300, 700, 330), (-800, 640, 220), (-350, 640, 350), (0, 640, 240), (350, 640, 350), (800, 640, 220), (1300, 700, 330)], 12)
    tube(cord, 7, '#2FA36B')
    for i, (x, y, z) in enumerate(cord[4:-2:7]):
        lathe([(16, -70), (30, -56), (33, -34), (24, -10), (8, 0)], _light(('#FFD06A', '#FF9CC0', '#9BE8FF')[i % 3], 1.3), (x, y, z), soft=1)
    room.shoot(out, 'Stage: a garden of giant flowers, with lanterns.')


def stage_4(out):
    """All lights on: a heart of bulbs between mirror balls."""
    room = _evening('#FF8AB4', '#7A1E96', '#FFD8EE', 1.)
    line = heart_line(270)
    for size, thick, colour, before in ((1.12, 60, gold(), 0), (1., 60, paint('#E8356F', .5), -22), (.78, 50, paint('#FF86AE', .5), -34)):
        slab([(x * size, z * size) for x, z in line], thick, colour, (0, 640 + before, 10), r=14)
    bulbs([(x * .9, 572, 10 + z * .9) for x, z in line[::2]], 11, BULB, 5)
    for x, far, z, r in ((-640, 500, 110, 92), (-1010, 420, 170, 66), (640, 500, 110, 92), (1010, 420, 170, 66)):
        rows, columns = 12, 24
        points = [(r * sin(t) * cos(a), r * sin(t) * sin(a), r * cos(t)) for t in (pi * i / rows for i in range(rows + 1)) for a in (tau * j / columns for j in range(columns))]
        tiles = mesh(points, [(i * columns + j, (i + 1) * columns + j, (i + 1) * columns + (j + 1) % columns, i * columns + (j + 1) % columns) for i in range(rows) for j in range(columns)], paint('#EBDCFF', .86, metal=.9), (x, far, z))
        tiles.data.polygons.foreach_set('use_smooth', [False] * len(tiles.data.polygons))
        tube([(x, far, z + r), (x, far, 700)], 3, '#FFE9F4')
    for i in range(11):
        a = pi * (i + .5) / 11
        pane([(60 * cos(a + .05), 60 * sin(a + .05)), (60 * cos(a - .05), 60 * sin(a - .05)), (2600 * cos(a - .07), 2600 * sin(a - .07)), (2600 * cos(a + .07), 2600 * sin(a + .07))], paint('#FF9AD0', 0, glow=.62), (0, 1650, -60))
    room.shoot(out, 'Stage: a heart of bulbs between mirror balls.')
