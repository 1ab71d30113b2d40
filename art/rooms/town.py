"""The little town, a toy world on a table: every venue is a house that looks like what one does there. She looks down on it from a hill.

Houses are pictures of their own, for each is a button. They stand along two streets, as far apart as the screen is wide: so the land below them is
the same everywhere from left to right, and calm.
"""
from math import atan2, cos, pi, sin, tau
from random import Random

from fittings import duck
from furniture import far_cloud, gold, heart, star
from room import LEFT, WIDE, Room
from shapes import arch_line, ball, box, cushion, lathe, mesh, paint, painted, pane, put, ring, slab, smooth_line, thing, tube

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


#: the piece of the picture that each house fills: a finger means the house, not the air around it
PLACES = {'clinic': (579, 476, 208, 240), 'show': (567, 440, 232, 292), 'photo': (566, 486, 234, 225), 'gym': (573, 434, 220, 281),
          'makeup': (579, 452, 213, 263), 'cafe': (565, 454, 263, 271), 'home': (557, 453, 242, 262), 'dress': (574, 475, 217, 235),
          'hair': (589, 474, 188, 233), 'spa': (572, 468, 222, 267)}


def house(name):
    def build(out):
        room = _noon(700)
        made = thing(globals()[name]())
        room.stand(made, 683, 672, size={'dress': .9, 'hair': .83}.get(name, 1.02))
        room.shoot(out, 'A house of the town, and the button that leads there.', 1.5, part=PLACES[name], clear=True, shown=.75, glow=.25)
    return build


def _tree(size=1., seed=0):
    dice, leaf = Random(seed), [paint(c, .1) for c in ('#9BD98C', '#AEE29A', '#8FD088')]
    made = thing(lathe([(8, 0), (6, 40)], '#CFA27E'),
                 [ball(r * dice.uniform(.92, 1.08), leaf[i % 3], (x, y, z))
                  for i, (x, y, z, r) in enumerate(((0, 0, 74, 34), (-24, -6, 56, 25), (24, -4, 56, 26), (0, -18, 54, 26), (2, 2, 100, 24)))])
    made.scale = [size] * 3
    return made


def town(out):
    """The land with its two streets, under a sky that is painted behind the table."""
    room, dice = _noon(300), Random(3)
    room.sun('#FFD08A', 1.2, -58, 30)                                         # late light: it draws long shadows
    ground = EYE - 300

    def street(line, wide):
        """As wide everywhere as it is on the map."""
        line = smooth_line([(*room.floor(x, y)[:2], 0) for x, y in line], 12)
        for grow, colour, lift in ((5, '#FFF6E2', 2), (0, '#F6CF98', 3)):
            points, faces = [], []
            for i, (x, y, _) in enumerate(line):
                (ax, ay, _), (bx, by, _) = line[max(i - 1, 0)], line[min(i + 1, len(line) - 1)]
                a, half = atan2(by - ay, bx - ax) + pi / 2, wide + grow
                points += [(x + half * cos(a), y + half * sin(a), ground + lift), (x - half * cos(a), y - half * sin(a), ground + lift)]
                if i:
                    faces.append((2 * i - 2, 2 * i - 1, 2 * i + 1, 2 * i))
            painted(mesh(points, faces, paint(colour, .1)))
    mesh([(-2100, -2600, ground), (2100, -2600, ground), (2100, 400, ground), (-2100, 400, ground)], [(0, 1, 2, 3)], paint('#9AD67E', .05))
    sky = pane([(-1400, ground - 10), (1400, ground - 10), (1400, ground + 440), (-1400, ground + 440)], paint('#F2FAFF', 0, glow=1., ends='#5CBCF6'),
               (0, 260, 0))
    sky.visible_shadow = False
    for x, wide, tall, y, foot, top in ((-640, 620, 128, 250, '#D4F0D0', '#C8EAF0'), (120, 700, 104, 248, '#D4F0D0', '#C8EAF0'),
                                        (760, 600, 134, 246, '#D4F0D0', '#C8EAF0'), (-420, 760, 62, 200, '#B4E698', '#C8EEB8'),
                                        (560, 760, 70, 196, '#B4E698', '#C8EEB8')):
        hill = pane([(x + wide * cos(a), ground + tall * sin(a)) for a in (pi * i / 40 for i in range(41))], paint(foot, 0, glow=1., ends=top), (0, y, 0))
        hill.visible_shadow = False
    for x, z, size in ((-820, 300, 1.5), (-330, 350, 1.2), (420, 340, 1.3), (900, 310, 1.5)):
        for puff in far_cloud(size, (x, 240, ground + z), 1.4):
            puff.visible_shadow = False
    for y in (374, 601):
        street([(x, y + 3 * (-1) ** k) for k, x in enumerate(range(-520, 2000, 280))], 46)
    for x in (531, 835):                                                      # from one to the other, between two houses
        street([(x, 366), (x + 10, 450), (x - 10, 530), (x, 604)], 24)
    for i, (x, y, size) in enumerate(((-150, 322, .8), (226, 318, .9), (1140, 318, .9), (1500, 322, .8), (225, 548, 1), (1141, 548, 1),
                                      (-190, 560, 1), (1560, 560, 1))):
        room.stand(_tree(1, i), x, y, turn=i * 50, size=size * 1.15)
    for x, y in ((720, 704), (850, 688)):
        bed = [ball(13, paint('#7CCB78', .1), (k * 15, 0, 3), .7) for k in (-2, -1, 0, 1, 2)] + [ball(8,
                paint(dice.choice(('#FFA6C4', '#FFE08A', '#FFFFFF')), .2), (k * 13, -6 + 9 * (k % 2), 14)) for k in (-2, -1, 0, 1, 2)]
        room.stand(thing(bed), x, y)
    room.shoot(out, 'The land on which the little town stands, on a sunny afternoon.', .86, part=(LEFT, -111, WIDE, 990), shown=.7, glow=.2, pale=.3)


HOUSES = {f'town-{name}': house(name) for name in PLACES}
