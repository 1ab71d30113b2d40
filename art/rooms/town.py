"""The little town, a toy world on a table: every venue is a house that looks like what one does there. She looks down on it from a hill.

Houses are pictures of their own, for each is a button; `LOTS` says where the middle of their ground is; `assets/scenes/Map.json` has their doorsteps.
"""
from math import atan2, cos, pi, sin, tau
from random import Random

from fittings import duck
from furniture import balloon, far_cloud, gold, heart, star
from room import LEFT, WIDE, Room
from shapes import arch_line, ball, box, cushion, lathe, mesh, paint, painted, pane, put, ring, slab, smooth_line, thing, tube

#: in the units of the map, which are smaller than those of the picture, and how large: the nearer, the larger
LOTS = {'clinic': (-782, 104, 1.14), 'show': (-439, 115, 1.36), 'photo': (220, 97, 1.24), 'gym': (774, 52, 1.24), 'makeup': (484, -56, 1.3),
        'cafe': (-109, -110, 1.42), 'home': (-776, -240, 1.18), 'dress': (-491, -282, 1.35), 'hair': (218, -275, 1.35), 'spa': (776, -291, 1.22)}
EYE, VIEW = -420, 20


def _noon(foot):
    """Sun from the upper left, and light from the whole sky."""
    room = Room(eye=EYE, foot=foot, view=VIEW)
    room.sun('#FFE6BA', 2.9, -48, 42)
    room.air('#DCE8FF', .74)
    return room


def _door(colour, front, z=0, wide=56, high=96, x=0):
    """With a round window full of light."""
    return [slab(arch_line(wide + 18, high + 9), 12, paint('#FFF6E6', .3), (x, front - 2, z), r=3),
            slab(arch_line(wide, high), 12, paint(colour, .4), (x, front - 8, z), r=3),
            lathe([(wide * .27, 0), (wide * .27, 3), (0, 5)], paint('#FFE07A', .3, glow=.8), (x, front - 15, z + high - wide * .52), (90, 0, 0)),
            ball(5, gold(), (x + wide * .3, front - 17, z + high * .38))]


def _window(x, front, z, rim, wide=24, high=34):
    return [slab(arch_line(wide + 10, high + 10), 8, rim, (x, front - 2, z - 5), r=3),
            slab(arch_line(wide, high), 6, paint('#FFE58A', .3, glow=.7), (x, front - 6, z), r=2), box(3, 3, high, rim, 0, (x, front - 10, z))]


def clinic():
    """The doctor's bag, with its handle and a heart that wears a plaster."""
    blue, deep = paint('#3FA0E8', .4), paint('#2478C4', .4)
    return [box(186, 116, 128, blue, 30), box(192, 122, 36, deep, 16, (0, 0, 96)),
            tube(smooth_line([(-44, 0, 126), (-44, 0, 156), (-26, 0, 176), (26, 0, 176), (44, 0, 156), (44, 0, 126)], 8), 9, deep),
            [box(22, 10, 30, gold(), 5, (s * 62, -62, 92)) for s in (-1, 1)],
            lathe([(26, 0), (26, 8), (22, 11), (0, 11)], '#FFFFFF', (0, -60, 122), (90, 0, 0)),
            heart(17, '#E8356F', 9, (0, -72, 122)), box(24, 6, 8, '#FFD9A8', 3, (0, -79, 118), (0, 35, 0)),
            _window(-68, -58, 34, deep, 20, 30), _window(68, -58, 34, deep, 20, 30), _door('#F25A46', -58, high=84, wide=50)]


def show():
    """A tent with stripes and flags."""
    stripes = '#E8356F', '#FFF6E6', 20
    return [lathe([(88, 0), (88, 96)], stripes[0], stripes=stripes),
            lathe([(104, 92), (70, 118), (34, 146), (6, 186)], stripes[0], stripes=stripes, soft=1), ring(103, 5, gold(), (0, 0, 93), (90, 0, 0)),
            [ball(6, paint('#FFD56A', glow=2), (104 * cos(a), 104 * sin(a), 88)) for a in (tau * i / 20 for i in range(20))],
            tube([(0, 0, 180), (0, 0, 222)], 3.5, gold()), slab([(3, 222), (38, 211), (3, 200)], 4, '#FFC22E', r=1),
            slab(arch_line(102, 92), 8, paint('#5A2FA8', .2), (0, -88, 0), r=2),
            [mesh([(s * 50, -95, 0), (s * 24, -101, 0), (s * 20, -98, 40), (s * 8, -95, 84), (s * 46, -95, 66)], [(0, 1, 2, 3, 4)], '#C42058',
                  thick=5)
             for s in (-1, 1)],
            star(25, paint('#FFC22E', .5, glow=.4), 14, (0, -102, 36))]


def photo():
    """A camera with a large lens, and the door beside it."""
    violet, deep = paint('#8F5CD4', .45), paint('#6234A6', .4)
    lens = lambda r, a, b, colour: lathe([(r, a), (r, b - 3), (r - 3, b), (0, b)], colour, (38, -50, 72), (90, 0, 0))
    return [box(216, 100, 140, violet, 16), box(218, 102, 62, deep, 4, (0, 0, 44)), box(86, 70, 34, violet, 12, (20, 0, 134)),
            box(52, 8, 18, paint('#FFF3C0', .4, glow=.8), 5, (20, -36, 143)), lathe([(15, 0), (15, 12), (0, 14)], '#F0483A', (84, 0, 138)),
            lathe([(13, 0), (13, 9), (0, 10)], gold(), (-68, 0, 138)), _door('#E8356F', -50, high=84, wide=46, x=-62),
            lens(60, 0, 18, paint('#ECE6FF', .6)), lens(49, 0, 30, deep), lens(41, 28, 32, paint('#2A1550', .9)),
            lens(28, 30, 34, paint('#5A50C8', .95)), ball(8, paint('#FFFFFF', glow=1.4), (22, -84, 91), .8)]


def makeup():
    """A flask of scent, and a lipstick as its tower."""
    return [cushion(170, 116, 146, paint('#FF7A66', .55), (-12, 0, 0), puffy=.35), lathe([(25, 0), (25, 22), (0, 24)], gold(), (-12, 0, 140)),
            ball(26, paint('#E8356F', .6), (-12, 0, 184)), lathe([(20, 0), (20, 100), (0, 102)], gold(), (84, 16, 0)),
            lathe([(16, 0), (16, 30), (0, 30)], paint('#FFF0C8', .6), (84, 16, 100)),
            mesh([(14 * cos(a), 14 * sin(a), 0) for a in (tau * i / 20 for i in range(20))]
                 + [(14 * cos(a), 14 * sin(a), 40 + 14 * cos(a)) for a in (tau * i / 20 for i in range(20))],
                 [(i, (i + 1) % 20, 20 + (i + 1) % 20, 20 + i) for i in range(20)] + [tuple(range(20, 40))], paint('#E8356F', .5), (84, 16, 130),
                 round_by=2),
            _door('#E8356F', -56, x=-12, high=88)]


def gym():
    """A hall below a barbell."""
    green, iron = paint('#5CB848', .4), paint('#C8D2F0', .7)
    plates = [lathe([(r, 0), (r, 12), (r - 4, 15), (0, 15)], colour, (s * x, 0, 190), (0, s * 90, 0)) for s in (-1, 1)
              for x, r, colour in ((62, 37, green), (80, 27, gold()))]
    return [box(176, 112, 96, paint('#FFF6EC', .2), 8), box(194, 128, 14, paint('#3E8A36', .4), 6, (0, 0, 90)),
            cushion(188, 122, 108, green, (0, 0, 50), puffy=.55), tube([(-104, 0, 190), (104, 0, 190)], 6, iron),
            [box(12, 14, 40, iron, 3, (s * 34, 0, 150)) for s in (-1, 1)], plates, _window(-62, -56, 30, green, 22, 38),
            _window(62, -56, 30, green, 22, 38), _door('#4FA838', -56, high=84, wide=52)]


def home():
    """A cottage with a heart in its gable."""
    roof = [mesh([(0, -72, 172), (s * 108, -72, 84), (s * 108, 72, 84), (0, 72, 172)], [(0, 1, 2, 3)], paint('#FFB52A', .35), thick=16, round_by=4)
            for s in (-1, 1)]
    wall = mesh([(-78, -56, 0), (78, -56, 0), (78, -56, 92), (0, -56, 156), (-78, -56, 92), (-78, 56, 0), (78, 56, 0), (78, 56, 92), (0, 56, 156),
                 (-78, 56, 92)],
                [(0, 1, 2, 3, 4), (9, 8, 7, 6, 5), (0, 5, 6, 1), (1, 6, 7, 2), (4, 9, 5, 0), (2, 7, 8, 3), (3, 8, 9, 4)], paint('#FFF8EE', .2))
    return [wall, roof, box(26, 26, 64, '#F07A5A', 4, (50, 20, 128)), box(34, 34, 12, '#C9503A', 4, (50, 20, 186)),
            heart(16, '#E8356F', 9, (0, -62, 122)),
            [_window(s * 57, -56, 44, '#C98A5E', 20, 30) + [box(38, 14, 10, '#C98A5E', 3, (s * 57, -64, 30))] + [ball(7, c, (s * 57 + x, -66, 43))
                 for x, c in ((-12, '#E8356F'), (0, '#FFC22E'), (12, '#FF7BA6'))]
             for s in (-1, 1)],
            _door('#E8356F', -56, high=86, wide=48)]


def dress():
    """The roof is a frock, with a bow at its waist."""
    frill = lambda r, high, z, colour: lathe([(r, 0), (r * .93, high * .3), (r * .7, high)], paint(colour, .2, sheen=.4), (0, 0, z), folds=12,
                                             fold=.05, soft=1)
    return [box(164, 112, 92, paint('#FFF6EC', .2), 8), frill(112, 46, 72, '#E8356F'), frill(92, 44, 100, '#FFA6C4'), frill(70, 46, 126, '#FF5E92'),
            lathe([(47, 166), (40, 172), (44, 196), (32, 204), (0, 204)], paint('#FF5E92', .2), soft=1),
            lathe([(47, 164), (48, 172), (42, 176)], gold()),
            [cushion(36, 14, 26, gold(), (s * 20, -48, 158), (0, s * -16, 0), puffy=.8) for s in (-1, 1)],
            ball(9, paint('#E8961F', .5), (0, -56, 171)), _window(-58, -56, 24, '#E8356F', 20, 32), _window(58, -56, 24, '#E8356F', 20, 32),
            _door('#8F55CC', -56, high=76, wide=50)]


def cafe():
    """A cup, full to the brim, on its saucer."""
    cup, cream = paint('#F8962A', .55), paint('#FFF3E0', .2)
    return [lathe([(70, 0), (112, 8), (116, 14), (80, 10), (0, 10)], paint('#FFFFFF', .6), soft=1),
            lathe([(50, 8), (70, 22), (86, 60), (92, 112), (93, 126), (86, 126), (84, 110), (0, 108)], cup, soft=1),
            ring(92, 6, paint('#FFF6E6', .5), (0, 0, 124), (90, 0, 0)),
            tube(smooth_line([(86, 0, 104), (122, 0, 106), (130, 0, 74), (112, 0, 46), (76, 0, 42)], 8), 10, cup),
            [ball(r, cream, (x, y, z), .9)
             for x, y, z, r in ((-48, -14, 122, 32), (46, -16, 122, 32), (0, -30, 122, 34), (-24, 24, 130, 34), (28, 22, 130, 34), (-20, -6, 148, 30),
                                (20, 2, 150, 29), (0, 0, 172, 21))],
            ball(13, paint('#E8204E', .7), (0, -4, 198)), _door('#E8356F', -84, z=10, high=82, wide=50)]


def hair():
    """Curls for a roof, and a comb in them."""
    curl = lambda x, y, z, r: [ball(r, paint('#6A78F0', .45), (x, y, z)),
                               tube([(r * k / 34 * cos(k * .42), 0, r * k / 34 * sin(k * .42)) for k in range(4, 27)], r * .07, paint('#4652C8', .4),
                                    (x, y - r * .93, z), turn=(0, 0, 0))]
    comb = thing(box(84, 12, 22, gold(), 6, (0, 0, 10)), [box(6, 8, 26, gold(), 2, (x, 0, -12)) for x in range(-36, 40, 12)])
    comb.location, comb.rotation_euler = (.52, .1, 1.86), (0, .4, 0)
    return [box(158, 112, 104, paint('#FFF6EC', .2), 8),
            [curl(*c)
             for c in ((-80, -24, 96, 28), (80, -24, 96, 28), (-56, -38, 122, 34), (56, -38, 122, 34), (0, -50, 126, 38), (-30, 4, 156, 36),
                       (32, 4, 156, 34), (0, 20, 170, 34), (-74, 26, 116, 32), (74, 26, 116, 32))],
            comb, [cushion(34, 14, 24, '#FF5E92', (-64 + s * 17, -66, 140), (0, s * -16, 0), puffy=.8) for s in (-1, 1)],
            ball(8, '#C42058', (-64, -74, 152)), _window(-57, -56, 28, '#5A66E0', 20, 34), _window(57, -56, 28, '#5A66E0', 20, 34),
            _door('#8F55CC', -56, high=80, wide=50)]


def spa():
    """A tub full of foam, with a duck."""
    teal, white = paint('#1DB5A2', .55), paint('#FFFFFF', .3)
    return [lathe([(56, 0), (80, 16), (94, 60), (98, 104), (0, 104)], teal, soft=1),
            lathe([(98, 98), (106, 102), (106, 112), (98, 116), (90, 110)], white, soft=1), [ball(13, gold(), (s * 62, -36, 4)) for s in (-1, 1)],
            [ball(r, white, (x, y, z))
             for x, y, z, r in ((-64, -10, 116, 32), (66, 0, 114, 30), (-30, 20, 138, 34), (34, 22, 134, 33), (0, -38, 118, 34), (0, 30, 152, 30),
                                (-44, -40, 112, 24), (42, -44, 110, 24))],
            tube(smooth_line([(-74, 40, 100), (-74, 40, 152), (-60, 40, 170), (-40, 40, 166), (-36, 40, 150)], 8), 7, paint('#E6ECFF', .8)),
            put(duck(.72), 50, -40, 130),
            [ball(r, paint('#E8FBFF', .9), at) for r, at in ((8, (-96, -30, 150)), (6, (92, -20, 170)), (9, (74, -10, 186)))],
            _door('#F25A46', -92, high=80, wide=48)]


def house(name):
    def build(out):
        room = _noon(700)
        made = thing(globals()[name]())
        room.stand(made, 683, 672, size={'dress': .9, 'hair': .83}.get(name, 1.02))      # two stand before others
        room.shoot(out, 'A house of the town, and the button that leads there.', 1.5, part=(541, 432, 284, 310), clear=True, shown=.75, glow=.25)
    return build


def _tree(size=1., seed=0):
    dice, leaf = Random(seed), [paint(c, .1) for c in ('#6CC95A', '#85D868', '#58B850')]
    made = thing(lathe([(8, 0), (6, 40)], '#B97A4E'),
                 [ball(r * dice.uniform(.92, 1.08), leaf[i % 3], (x, y, z))
                  for i, (x, y, z, r) in enumerate(((0, 0, 74, 34), (-24, -6, 56, 25), (24, -4, 56, 26), (0, -18, 54, 26), (2, 2, 100, 24)))])
    made.scale = [size] * 3
    return made


def _walker(coat, hair, step=0, skin='#FFD3B4', tails=False):
    """One of those who live here: a doll with a large head, who looks up to the hill and waves."""
    def on_face(aside, up, out=14.):
        a, b = aside * pi / 180, up * pi / 180
        return out * sin(a) * cos(b), -out * cos(a) * cos(b), 56 + out * sin(b)
    high = step >= 0                                                          # one hand is up, the other swings
    arms = [tube(smooth_line([(s * 7, 0, 36), (s * 17, -3, 36 if up else 27), (s * 21, -5, 50 if up else 18)], 4), 3.4, skin)
            for s, up in ((1, high), (-1, not high))]
    return thing(lathe([(16, 11), (16.5, 14), (10, 32), (7, 41), (0, 43)], paint(coat, .35), soft=1), arms,
                 [tube([(s * 6, 0, 13), (s * 6, -step * s * 3, 3)], 3.6, skin) for s in (-1, 1)],
                 [ball(5, paint(hair, .4), (s * 6, -2 - step * s * 3, 2), .7) for s in (-1, 1)], ball(14, paint(skin, .25), (0, 0, 56)),
                 ball(15.6, paint(hair, .35), (0, 4.6, 60.5)), [ball(7, paint(hair, .35), (s * 17, 4, 56), 1.2) for s in (-1, 1) if tails],
                 [ball(2.5, paint('#43204F', .7), on_face(s * 24, 8)) for s in (-1, 1)],
                 [ball(2.8, paint('#FF9A96', .1), on_face(s * 42, -10, 12.4)) for s in (-1, 1)],
                 tube([on_face(x, -16 - 9 * (1 - (x / 18) ** 2), 14.2) for x in (-18, -9, 0, 9, 18)], 1.1, '#D8325E'))


def _lantern():
    return thing(tube([(0, 0, 0), (0, 0, 74)], 3, '#7A5FC0'), ball(10, paint('#FFD878', .3, glow=.5), (0, 0, 82)),
                 lathe([(13, 90), (0, 98)], '#7A5FC0'))


def _parasol(x, y, first, second, r=44):
    """Striped, over whatever is sold below it."""
    return [tube([(x, y, 0), (x, y, 92)], 2.6, '#FFF6E6'),
            lathe([(r, 84), (r * .6, 98), (0, 108)], first, (x, y, 0), stripes=(first, second, 10), soft=1), ball(4, gold(), (x, y, 110))]


def _ice_cream():
    """A cart with three kinds."""
    return thing(box(74, 40, 34, paint('#6FD8CC', .4), 8, (0, 0, 12)), box(80, 46, 7, paint('#FFF6E6', .4), 3, (0, 0, 46)),
                 [lathe([(13, 0), (13, 5), (0, 5)], paint('#F0588E', .4), (s * 24, -22, 13), (90, 0, 0)) for s in (-1, 1)],
                 [[lathe([(0, 0), (7, 17)], '#E8A860', (x, -6, 53)), ball(9, paint(c, .3), (x, -6, 75))]
                  for x, c in ((-22, '#FF9CBB'), (0, '#FFF3D0'), (22, '#8A5A3C'))], _parasol(0, 12, '#F0588E', '#FFF6E6', 52))


def _flowers():
    """A stall full of them."""
    colours = '#FF5E92', '#FFC22E', '#FFFFFF', '#B480F0'
    return thing(box(84, 34, 26, paint('#D89A5A', .2), 5), box(84, 22, 44, paint('#C98848', .2), 5, (0, 16, 0)),
                 [[ball(10, paint('#4DBB63', .1), (x, y, z)), ball(8, paint(colours[(i + k) % 4], .2), (x, y - 6, z + 8))]
                  for k, (y, z) in enumerate(((-6, 32), (14, 52))) for i, x in enumerate((-32, -16, 0, 16, 32))], _parasol(0, 24, '#FFC22E', '#FFF6E6', 56))


def _fountain():
    water, stone = paint('#7FD4FA', .8, glow=.12), paint('#FFF0DC', .3)
    drops = [tube(smooth_line([(0, 0, 84), (r * .5 * cos(a), r * .5 * sin(a), 96), (r * cos(a), r * sin(a), 58 if r < 30 else 18)], 5), 2.2, water)
             for r, n in ((22, 6), (46, 9)) for a in (tau * i / n for i in range(n))]
    return thing(lathe([(66, 0), (66, 17), (58, 20), (56, 11), (0, 11)], stone, soft=1), lathe([(56, 14), (0, 14)], water),
                 lathe([(11, 10), (8, 46), (28, 56), (26, 60), (0, 56)], stone, soft=1), lathe([(25, 59), (0, 59)], water),
                 heart(13, '#F0588E', 8, (0, 0, 76)), drops)


def _over_the_road(ends, colours):
    """Little flags from one lantern to the next."""
    (x0, y0, z), (x1, y1, _) = ends
    line = [(x0 + (x1 - x0) * u, y0 + (y1 - y0) * u, z + 78 - 88 * u * (1 - u)) for u in (i / 16 for i in range(17))]
    tube(line, 1.2, '#FFF6E6')
    for i, (x, y, h) in enumerate(line[2:-1:2]):
        slab([(-7, 0), (7, 0), (0, -15)], 2, paint(colours[i % len(colours)], .2), (x, y - 1, h), r=.6)


def town(out):
    """The hill with its roads, trees and the lake, under a sky that is painted behind the table."""
    room, dice = _noon(300), Random(3)
    room.sun('#FFD08A', 1.2, -58, 30)                                         # late light: it draws long shadows
    ground = EYE - 300
    spot = lambda x, y: (683 + x / 1.4222, 384 - y / 1.4222)

    def band(line, wide, colour, lift):
        """A road as wide everywhere as it is on the map."""
        points, faces = [], []
        line = [room.floor(x, y) for x, y in line]
        for i, (x, y, _) in enumerate(line):
            (ax, ay, _), (bx, by, _) = line[max(i - 1, 0)], line[min(i + 1, len(line) - 1)]
            a = atan2(by - ay, bx - ax) + pi / 2
            points += [(x + wide * cos(a), y + wide * sin(a), ground + lift), (x - wide * cos(a), y - wide * sin(a), ground + lift)]
            if i:
                faces.append((2 * i - 2, 2 * i - 1, 2 * i + 1, 2 * i))
        painted(mesh(points, faces, colour))
    box(4200, 3000, 20, paint('#93D672', .05), 0, (0, -1100, ground - 20))
    for x, y, r, colour in ((-60, 300, 330, '#A6E086'), (420, 286, 300, '#8ED474'), (1010, 296, 170, '#A6E086'), (1420, 290, 330, '#8ED474')):
        at = room.floor(x, y)
        ball(r, paint(colour, .05), (at[0], at[1] + 160, ground), .07)
    pane([(-1400, ground - 10), (1400, ground - 10), (1400, ground + 440), (-1400, ground + 440)], paint('#E6F6FF', 0, glow=1., ends='#4FB2F4'),
         (0, 260, 0))
    # far away: the roofs of those who come to watch
    for i in range(30):
        x, wide, tall = LEFT - 40 + i * 64 - 683 + dice.uniform(-8, 8), dice.uniform(44, 60), dice.uniform(36, 84)
        wall, roof = dice.choice((('#FFE3D0', '#FF8C8C'), ('#FFF1D8', '#F7A850'), ('#E8E0FF', '#A588EC'), ('#DDF3FF', '#6AB2E8')))
        box(wide, 50, tall, paint(wall, .1), 3, (x, 150, ground))
        lathe([(wide * .78, tall), (0, tall + 34)], paint(roof, .2), (x, 150, ground))
        for k in (-.22, .22):
            box(8, 3, 12, '#7FBCE8', 1, (x + wide * k, 124, ground + tall - 26))
    for x, wide, tall in ((-700, 560, 150), (40, 640, 128), (720, 600, 158)):
        pane([(x + wide * cos(a), ground + tall * sin(a)) for a in (pi * i / 40 for i in range(41))],
             paint('#CDF0C8', 0, glow=1., ends='#BCE6EE'), (0, 250, 0))
    for x, z, size in ((-820, 300, 1.5), (-400, 360, 1.2), (60, 330, 1.), (480, 370, 1.3), (860, 310, 1.5)):
        far_cloud(size, (x, 240, ground + z), 1.4)
    lines = [[(-320, 378), (20, 410), (250, 386), (430, 440), (610, 500), (800, 470), (1000, 420), (1300, 430), (1680, 400)],
             [(-320, 626), (60, 600), (340, 604), (830, 598), (1230, 604), (1680, 640)], [(374, 336), (372, 412)], [(136, 330), (150, 392)],
             [(838, 336), (842, 400), (826, 460)], [(606, 494), (598, 560), (570, 604)], [(1112, 412), (1124, 500), (1122, 596)],
             [(242, 388), (228, 490), (232, 596)]]
    roads = [[p[:2] for p in smooth_line([(*q, 0) for q in line], 12)] + [line[-1]] for line in lines]
    for k, road in enumerate(roads):
        band(road, 31, paint('#FFF3DC', .1), 2 + k * .1)
        band(road, 25, paint('#FFDFB0', .1), 3 + k * .1)
    # before each house a forecourt, on which its name stands
    soft = lambda u: abs(u) ** .55 * (1 if u > 0 else -1)                     # a circle on its way to a square
    around = [(soft(cos(a)), soft(sin(a))) for a in (tau * i / 72 for i in range(72))]
    for k, (x, y, size) in enumerate(LOTS.values()):
        sx, sy = spot(x, y - 26)
        (_, far, _), (_, near, _), (middle, _, _) = (room.floor(sx, sy + z) for z in (-26, 44, 9))
        half = 59 * size
        for grow, colour, lift in ((5, '#FFF6E2', 3.4), (0, '#FFDDAF', 3.65)):
            deep = (far - near) / 2 + grow * 1.6
            edge = [(middle + (half + grow) * u, (far + near) / 2 + deep * v, ground + lift + k * .5) for u, v in around]
            painted(mesh(edge, [tuple(range(72))], paint(colour, .1)))
    at = room.floor(452, 722)                                                # beside the panel that tells today's look
    lathe([(96, 0), (91, 6), (82, 3)], paint('#FFF0D0', .1), at, soft=1)
    lathe([(86, 3), (0, 3.5)], paint('#5FC0F4', .75), at)
    put(duck(.42), *room.floor(484, 716))
    for s in (-1, 1):                                                        # the stand of the big wheel, which the game turns
        (x, y, _), top = room.floor(545 + s * 50, 300), room.floor(545, 290)
        tube([(x, y, ground), (top[0], top[1], ground + 84)], 8, paint('#E8508A', .4))
    for i, (x, y, size) in enumerate(((20, 330, .7), (232, 318, .7), (470, 330, .8), (700, 336, .7), (940, 322, .6), (1130, 330, .7), (1345, 330, .8),
                                      (-60, 350, .8), (1450, 350, .9), (-190, 330, .7), (244, 560, .8), (520, 620, .8), (760, 690, .9),
                                      (1060, 650, .9), (1346, 620, 1), (20, 660, 1), (1440, 690, 1.1), (206, 726, 1), (900, 740, 1),
                                      (1180, 750, 1.1), (-150, 700, 1.1), (-40, 800, 1.2), (196, 850, 1.1), (1380, 826, 1.2), (760, 840, 1.1))):
        room.stand(_tree(1, i), x, y, turn=i * 50, size=size * 1.15)
    for x, y in ((150, 680), (820, 680), (990, 696), (1300, 700), (60, 740), (1440, 760), (980, 440), (660, 822), (1060, 820),
                 (180, 810)):
        bed = [ball(13, paint('#4DBB63', .1), (k * 15, 0, 3), .7) for k in (-2, -1, 0, 1, 2)] + [ball(8,
                paint(dice.choice(('#FF5E92', '#FFC22E', '#FFFFFF', '#B480F0')), .2), (k * 13, -6 + 9 * (k % 2), 14))
            for k in (-2, -1, 0, 1, 2)]
        room.stand(thing(bed), x, y)
    # who goes out on such a day
    fair, brown, dark = '#FFD3B4', '#D89A6C', '#9A6242'
    for x, y, coat, hair, skin, step, tails in (
            (466, 454, '#F0588E', '#8A4A2A', fair, 1, True), (500, 460, '#5CB8F0', '#F2B33A', fair, -1, False),
            (34, 424, '#9A6AE0', '#3A2A3E', brown, 1, True), (1378, 452, '#FF7A5E', '#3A2A3E', dark, -1, True),
            (1100, 538, '#5CB8F0', '#D8703A', fair, -1, True), (1134, 546, '#FFC22E', '#3A2A3E', dark, 1, False)):
        room.stand(_walker(coat, hair, step, skin, tails), x, y, turn=dice.uniform(-16, 16), size=.84)
    balloons = [balloon(x, 0, z, 15, c) for x, z, c in ((-16, 88, '#FFC22E'), (8, 108, '#5CC8F2'), (30, 84, '#F0588E'))]
    room.stand(thing(_walker('#E8356F', '#5A3424', 1, fair, True), put(thing(balloons), 20, -6, 34)), 722, 508, size=.9).location.z += .04
    # behind those who walk there, or they would look through the flags
    flags = '#F0588E', '#FFC22E', '#5CB8F0', '#2EBBA8', '#9A6AE0'
    for row in ([(64, 398), (226, 420), (404, 436)], [(1034, 434), (1180, 432), (1376, 428)], [(440, 646), (566, 640)]):
        lamps = [room.floor(x, y) for x, y in row]
        for x, y in row:
            room.stand(_lantern(), x, y)
        for ends in zip(lamps, lamps[1:]):
            _over_the_road(ends, flags)
    for what, x, y, size in ((_fountain(), 706, 606, .9), (_ice_cream(), 470, 560, .82), (_flowers(), 1004, 560, .82)):
        room.stand(what, x, y, size=size)
    boat = thing(lathe([(0, 0), (20, 2), (27, 14), (22, 12), (0, 10)], paint('#F0588E', .5), soft=1),
                 slab([(2, 16), (2, 76), (32, 20)], 3, paint('#FFFFFF', .2), r=1),
                 slab([(-3, 18), (-3, 62), (-22, 20)], 3, paint('#FFC22E', .2), r=1))
    room.stand(boat, 418, 696)
    for x, z in ((-430, 250), (-396, 264), (-360, 246), (250, 268), (286, 256)):
        tube(smooth_line([(x - 11, 100, ground + z + 6), (x - 5, 100, ground + z + 7), (x, 100, ground + z), (x + 5, 100, ground + z + 7),
                          (x + 11, 100, ground + z + 6)], 4), 1.6, '#FFFFFF')
    for x, y, size in LOTS.values():                                        # houses are pictures of their own: here they only give shadow
        sx, sy = spot(x, y)
        room.unseen(room.stand(thing(box(108, 76, 120, '#FFF6EC', 10)), sx, sy - 28 * size / 1.4222, size=size / 1.4222))
    room.shoot(out, 'The little town with all venues, on a sunny afternoon.', .86, part=(LEFT, -111, WIDE, 990), shown=.7, glow=.2, pale=.3)


def town_wheel(out):
    room = Room(eye=384, foot=590, view=VIEW)
    room.lamp(300, -300, 900, '#FFF0CC', 900, 300, (683, 384, 0))
    room.air('#EAF2FF', .9)
    colours = ('#FFC22E', '#2EBBA8', '#9A62DA', '#FF7A5E') * 2
    around = [(62 * cos(a), 62 * sin(a)) for a in (tau * i / 8 for i in range(8))]
    room.hang(thing(ring(62, 4, paint('#F0588E', .5)), ring(42, 2, '#FFB4CE'), [tube([(0, 0, 0), (x, 0, z)], 2, '#FFB4CE') for x, z in around],
                    star(16, gold(), 10, (0, -6, 0)), [ball(11, paint(c, .5), (x, -4, z)) for (x, z), c in zip(around, colours)]),
              683, 384)
    room.shoot(out, 'The big wheel over the roofs of the town.', 1.6, part=(607, 308, 152, 152), clear=True, shown=1.2)


def town_balloon(out):
    room = Room(eye=384, foot=590, view=VIEW)
    room.lamp(300, -300, 900, '#FFF0CC', 900, 300, (683, 384, 0))
    room.air('#EAF2FF', .9)
    skin = lathe([(14, -66), (26, -48), (46, -14), (52, 14), (44, 40), (24, 57), (0, 62)], '#F0588E', stripes=('#F0588E', '#FFF6E6', 12), soft=1)
    basket = [cushion(26, 24, 22, '#D89A5A', (0, 0, -106), puffy=.3), ring(14, 3, '#B87A42', (0, 0, -86), (90, 0, 0))]
    ropes = [tube([(s * 13, -6, -68), (s * 11, -6, -86)], 1.4, '#FFF6E6') for s in (-1, 1)]
    room.hang(thing(skin, ring(15, 3, gold(), (0, 0, -66), (90, 0, 0)), basket, ropes), 683, 362)
    room.shoot(out, 'A balloon that drifts over the town.', 1.6, part=(622, 292, 122, 184), clear=True, shown=1.2)


HOUSES = {f'town-{name}': house(name) for name in LOTS}
