"""Her hub, and the halls where everybody meets. The name of a function is the name of its picture in `Backdrops/`."""
from math import cos, sin, tau
from pathlib import Path
from random import Random

import gowns
import town
from fittings import cupboard, teddy
from furniture import BULB, GOLD, cloud, cup, framed, gold, heart, pot, print_of, sofa, stage, star
from pet import CREAM, FUR, her_cat
from room import Room
from shapes import arch_line, ball, box, bulbs, circle_line, egg, lathe, paint, pane, put, ring, sheet, slab, smooth_line, thing, tube

RESOURCES = Path(__file__).parents[2] / 'assets/resources'


def _hall():
    """The hub without anything in it: violet plaster over panels, and boards of honey that shine."""
    room = Room(eye=384, foot=584)
    room.walls(-40, 1406, -40, paint('#BC7CF2', .08), paint('#AC6AE8', .08), paint('#F0A05C', .55))
    room.boards(100, '#BC6A3A')
    room.far_wall += [room.hang(box(1446, 5, 132, paint('#9C5CE0', .3), 0), 683, 572, 1), room.hang(box(1446, 14, 12, gold(), 5), 683, 446, 3)]
    for x in range(-4, 1400, 72):
        room.far_wall.append(room.hang(box(52, 4, 84, paint('#B478F0', .3), 2), x + 4, 548, 6))
    return room


def _lit():
    """As things see it that are photographed alone."""
    room = _hall()
    room.lamp(240, -160, 760, '#FFF1DE', 400, 300)
    room.lamp(683, -60, 620, '#FFF4E6', 70, 200, (683, 690, 560))
    room.air('#FAF0FF', 1.2)
    return room


def _outside(room):
    """Her town on the evening of a show, far behind the round window: the sky glows over hills with trees, and there is light in all houses."""
    for foot, top, low, high in (('#FFD9A0', '#FF9CB4', 420, 310), ('#FF9CB4', '#B478E8', 310, 190), ('#B478E8', '#7458D8', 190, 0)):
        room.hang(pane([(-460, 0), (460, 0), (460, low - high), (-460, low - high)], paint(foot, 0, glow=1.05, ends=top)), 683, low, -1500)
    dice = Random(8)
    for _ in range(26):
        room.hang(ball(dice.choice((1.2, 1.8, 2.6)), paint('#FFF6DC', 0, glow=2)), dice.uniform(470, 900), dice.uniform(96, 220), -1400)
    for x, y, size, colour in ((560, 330, .62, '#FFC4CC'), (850, 318, .54, '#F8BCDC')):
        room.hang(cloud(size, colour, .3), x, y, -1200)
    for x, y, wide, high, far, colour in ((860, 372, 620, 90, 1000, '#B0A4FF'), (520, 388, 560, 150, 760, '#84F0C4'), (850, 412, 620, 200, 560, '#80F090'),
                                          (500, 462, 520, 260, 420, '#88EC5C')):
        room.hang(egg(wide, 160, high, paint(colour, .05)), x, y + high, -far)
    for build, x, y, size, far in ((town.home, 770, 414, .13, 560), (town.cafe, 806, 410, .13, 560), (town.dress, 842, 412, .13, 560), (town.home, 880, 416, .13, 560)):
        room.hang(thing(build()), x, y, -far).scale *= size
    for build, x, y, size, far in ((town._cherry, 742, 418, .2, 560), (town._tree, 905, 420, .22, 560), (town._cherry, 606, 440, .26, 470), (town._cherry, 530, 462, .34, 420), (town._tree, 498, 468, .4, 420)):
        room.hang(build(), x, y, -far).scale *= size
    room.lamp(300, -200, -500, '#FFE4BC', 1700, 300, (700, 460, -620))


def _round_frame():
    """Of the window, with its lamps."""
    return thing(ring(248, 24, paint('#EE4A84', .5), (0, -14, 0)), ring(227, 8, paint('#FFF6EC', .5), (0, -30, 0)),
            bulbs([(248 * sin(tau * i / 28), -36, 248 * cos(tau * i / 28)) for i in range(28)], 9, BULB, 4))


def _jukebox():
    """Plays what the team dances to; its tubes of light run round it like a rainbow."""
    body, deep, arch = paint('#8C5ADA', .55), paint('#6A3CB8', .5), lambda wide, high, y: [(x, y, z + 24) for x, z in arch_line(wide, high)]
    disc = lathe([(50, 0), (50, 4), (18, 5), (0, 5)], paint('#4A2A86', .8), (0, -50, 226), (90, 0, 0))
    return thing(slab(arch_line(196, 366), 92, body, (0, 0, 0), r=14), box(216, 112, 30, deep, 12),
                 [tube(arch(wide, high, -48), 7.5, paint(colour, .4, glow=1.25))
                  for wide, high, colour in ((172, 326, '#FFC23A'), (146, 308, '#FF5E96'), (120, 290, '#4FD8C8'))],
                 slab([(x, z + 150) for x, z in arch_line(98, 148)], 6, paint('#FFE9B4', .3, glow=.75), (0, -46, 0), r=2),
                 disc, lathe([(18, 0), (18, 3), (0, 4)], paint('#FF5E96', .4), (0, -56, 226), (90, 0, 0)), ball(4, gold(), (0, -61, 226)),
                 box(100, 16, 18, paint('#FFF6EC', .4), 5, (0, -52, 140)),
                 [ball(5, paint(c, .4, glow=.5), (x, -61, 149)) for x, c in ((-34, '#FF5E96'), (-12, '#FFC23A'), (12, '#4FD8C8'), (34, '#8A7CF8'))],
                 box(96, 10, 96, deep, 8, (0, -46, 36)), [box(7, 8, 80, gold(), 3, (x, -53, 44)) for x in (-36, -18, 18, 36)],
                 heart(24, paint('#FF5E96', .4), 12, (0, -60, 82)))


def _poster():
    """Of the whole team, in a golden frame below a lamp of its own."""
    return thing(framed(186, 140, print_of(RESOURCES / 'Backdrops/friends.svg', 168, 105, (0, -18, 2)), GOLD, paint('#FF9CC4', .1)),
                 tube([(-50, -40, 88), (50, -40, 88)], 7, gold()), [tube([(x, 0, 80), (x, -40, 88)], 3, gold()) for x in (-36, 36)])


def _keepsakes():
    """What the team has won and loves, on the boards of a bookcase."""
    dice = Random(3)
    books, x = [], -92
    for colour in ('#F0487E', '#FFC838', '#2CBBA8', '#FF8A4C', '#5A8CF0', '#F0487E'):
        wide = dice.uniform(13, 19)
        books.append(box(wide, 44, dice.uniform(56, 74), paint(colour, .3), 3, (x + wide / 2, 0, 166)))
        x += wide + 1
    return thing(books, put(cup(.66), 52, 0, 166), put(teddy(.8, '#E2A46A', '#FFE3BC'), -46, 0, 262), put(pot('#FF6E9E', .44, seed=3), 46, 6, 262))


def _pendant(cord):
    """A golden bell full of light."""
    return thing(tube([(0, 0, 0), (0, 0, -cord)], 2.5, gold()),
                 lathe([(40, -cord - 46), (37, -cord - 30), (25, -cord - 10), (8, -cord)], paint('#FF5E92', .6), soft=1),
                 ring(40, 3.5, gold(), (0, 0, -cord - 46), (90, 0, 0)), ball(19, paint('#FFE9B8', glow=5), (0, 0, -cord - 44)))


def _hub():
    """Her own hall on the evening of a show, and all light is where she stands: a round window, the door to the stage, a sofa, and music."""
    room = _hall()
    room.unseen(room.stand(_frame(), 312, 604, size=.86))
    room.opening(circle_line(232), 683, 330)
    room.hang(_round_frame(), 683, 330, 18).scale = [.94] * 3
    _outside(room)
    room.hang(_poster(), 118, 318).scale *= .75                                     # whole on a phone, like all that stands here
    for x in 392, 974:
        room.hang(_pendant(179), x, -20, 60)
        room.lamp(x, 218, 150, '#FFB45C', 90, 60, (x, 420, 0))
    cushions = [heart(50, paint('#FFC838', .15, sheen=.4), 40, (0, -74, 150), (-12, 8, 0))]
    room.stand(sofa(262, '#2CC4B4', '#1C9C90', cushions), 116, 628, 4, .57)
    music = room.hang(thing(box(222, 120, 16, paint('#FFF6EC', .4), 6, (0, 0, -16)), [box(14, 90, 40, gold(), 4, (s * 74, 10, -54)) for s in (-1, 1)], _jukebox()), 1076, 470, 60)
    music.scale *= .56                                                             # on the wall, for the floor below is the way on
    room.stand(cupboard(206, 340, '#F2A050', '#F0588E', _keepsakes()), 1252, 606, size=.75)
    room.stand(thing(lathe([(352, 0), (352, 6), (0, 6)], paint('#C42C78', .05, sheen=.5)), lathe([(336, 6), (336, 7.5), (320, 7.5)], paint('#FFC84C', .1))), 683, 690)
    room.stand(stage(254, '#EE4A84', '#FF9896', 26), 683, 686)
    room.bulbs_only_shine()
    room.air('#E6D2FF', 1.08)
    room.lamp(683, -300, 640, '#FFE0A8', 540, 60, (683, 700, 560)).data.spread = 1.0               # on her
    room.lamp(240, -160, 760, '#FFE6CC', 150, 300)
    room.lamp(683, 300, 330, '#FFC890', 150, 500, (683, 300, 0))                   # the bulbs of the window
    room.lamp(114, 190, 120, '#FFD9A0', 16, 60, (114, 360, 0))
    room.lamp(1240, 150, 340, '#FFD9A0', 70, 120, (1240, 420, 40))
    return room


def hub(out):
    room = _hub()
    room.beams = [(683, -160, 683, 860, 250, .3, '#FFDFA0')]
    room.shoot(out, 'The hub: her own hall in the evening. Through the round window she sees her town.', rays=24, far=535)


def hub_cat(out):
    """She waits at home, and likes to be touched."""
    room = _lit().unseen()
    room.air('#F4DCFF', .6)                                                  # in more light her fur is pale beside the dancers
    room.stand(thing(put(her_cat(10), 0, 0, 18)), 1004, 704, size=.77)
    room.shoot(out, 'The cat of the hub. Its tail is a picture of its own.', 1, part=(924, 533, 160, 184), clear=True, shown=.8)


def _at_home():
    """The cat of the hub on a cushion of her own."""
    room, velvet = _lit().unseen(), paint('#1FA89C', .12, ends='#3CDCC8', sheen=.7)
    room.air('#F4DCFF', .7)
    pouf = thing(lathe([(78, 0), (94, 12), (98, 34), (94, 58), (80, 70), (40, 75), (0, 76)], velvet, soft=1), ring(97, 5, gold(), (0, 0, 34), (90, 0, 0)))
    pet = put(her_cat(glad=True), 0, -34, 95)
    room.stand(thing(pouf, pet), 1004, 716, size=.9)
    return room, pouf, pet


def hub_pet(out):
    room, pouf, _ = _at_home()
    room.unseen(pouf)
    room.shoot(out, 'The cat of the hub, who laughs. Its tail is a picture of its own.', 1.4, part=(894, 410, 220, 280), clear=True, shown=.8)


def hub_pouf(out):
    room, _, pet = _at_home()
    room.unseen(pet)
    room.shoot(out, 'Where the cat of the hub sits.', 1.4, part=(894, 600, 220, 150), clear=True, shown=.8)


def _to_try(out, gown, turn, *colours):
    """Turned to her who may wear it; the lamp above her lights that side, and its folds lie in the shade on the other one."""
    side = 1 if turn > 0 else -1
    room, dress = Room(), gowns.on_hanger(gown(*colours))
    dress.rotation_euler.x = .2                                              # its hems are seen a little from above
    room.hang(dress, 683, 260, 60, turn).scale *= .94
    room.lamp(683 + side * 330, -40, 330, '#FFEFD6', 300, 60, (683, 400, 60)).visible_glossy = True
    room.lamp(683 - side * 320, 320, -60, '#FFC0F0', 120, 80, (683, 380, 60)).visible_glossy = True              # its rim shines
    room.lamp(683, 400, 460, '#FFF4E6', 42, 240, (683, 320, 60))                                                # and its bodice isn't dark below the frill
    room.air('#E6D4FF', .76)
    room.shoot(out, 'What shall she wear? A friend holds it up by its hanger.', 2.6, part=(593, 216, 180, 184), clear=True, shown=1, few=True)


def hub_dress_green(out):
    _to_try(out, gowns.tiered, -4, ('#067A88', '#12BDB4', '#58F0D8'), ('#4CD8D0', '#A8F8EA', '#F0FFFA'), '#FF5A94', '#D82468')


def hub_dress_gold(out):
    _to_try(out, gowns.belled, 4, ('#F07A08', '#FFB218', '#FFE05A'), ('#FFC860', '#FFE9A8', '#FFFBE8'), '#F83C80', '#C81458')


def hub_cat_tail(out):
    room = _lit().unseen()
    room.air('#F4DCFF', .6)
    line = [(10, 84), (34, 80), (52, 66), (55, 50), (48, 36), (48, 24), (58, 19), (66, 24)]
    room.hang(thing([ball(11.5 - abs(i - 12) * .12, paint(CREAM if i > 40 else FUR, .15, sheen=.4), (x, 0, -z))
                     for i, (x, z) in enumerate(smooth_line(line, 7))]),
              900, 480, 330)
    room.shoot(out, 'The tail of the cat, held at its lower left.', 1, part=(900, 480, 80, 96), clear=True, shown=.8)


def _frame(lit=True):
    rim = [(-123, 0), *arch_line(246, 410)[1:-1], (123, 0), (95, 0), *reversed(arch_line(190, 382)[1:-1]), (-95, 0)]
    curve = arch_line(218, 396)[1:-1]
    lamps = [(s * 109, z) for s in (-1, 1) for z in range(22, 290, 43)] + curve[3:-3:5]
    glow = bulbs([(x + 3, -24, z) for x, z in lamps], 7.5, *((BULB, 4) if lit else ('#E0709C', 0)))
    return thing(slab(rim, 24, paint('#EE4A84' if lit else '#B8468C', .5), (3, -10, 0), r=8), glow)


def door_frame(out):
    room = _lit().unseen()
    room.stand(_frame(), 325, 604)
    room.shoot(out, 'The frame of the door to the stage.', 1, part=(195, 184, 260, 420), clear=True, shown=1)


def door_frame_off(out):
    room = _lit().unseen()
    room.stand(_frame(lit=False), 325, 604)
    room.shoot(out, 'The same with its lamps off, while something else is next.', 1, part=(195, 184, 260, 420), clear=True, shown=1)


def _microphone():
    """On its stand, on the upper step."""
    return [lathe([(0, 34), (26, 34), (26, 39), (8, 44), (0, 44)], gold(), (0, -24, 0), soft=1), tube([(0, -24, 40), (0, -24, 158)], 4, gold()),
            lathe([(0, 150), (9, 152), (13, 186), (0, 188)], paint('#7E50D0', .6), (0, -24, 0), soft=1),
            ball(21, paint('#FF86AE', .7), (0, -24, 200)), ring(20, 3.5, gold(), (0, -24, 192), (90, 0, 0))]


def door_inside(out):
    """A little of the stage: steps, a curtain, and a microphone that waits in the light."""
    room = _lit().unseen()
    room.stand(thing(pane(arch_line(196, 388), paint('#FFC6E4', 0, glow=.9, ends='#7A4ED0')),
                     [sheet(62, 368, paint('#E8356F', .2, sheen=.4), 3, 8, (s * 70, -16, 370)) for s in (-1, 1)],
                     lathe([(92, 0), (92, 18), (0, 18)], paint('#B48CF4', .5)), lathe([(70, 18), (70, 34), (0, 34)], paint('#FFE9F2', .5)),
                     pane([(-12, 372), (12, 372), (48, 30), (-48, 30)], paint('#FFF4F2', 0, glow=1.05, ends='#A88AEC'), (0, -1, 0)),
                     _microphone()),
               325, 604)
    room.shoot(out, 'What is seen through the open door.', 1, part=(195, 184, 260, 420), clear=True, shown=1)


def door_leaf(out):
    room = _lit().unseen()
    wood, deep = paint('#9A62DA', .4), paint('#8450C6', .4)
    room.stand(thing(slab(arch_line(188, 374), 16, wood, (0, -8, 0), r=5), box(124, 8, 118, deep, 4, (0, -18, 28)),
                     slab(arch_line(124, 164), 8, deep, (0, -18, 172), r=3), star(36, gold(), 14, (0, -26, 244)), ball(10, gold(), (72, -26, 146))),
               325, 604)
    room.shoot(out, 'The door to the stage.', 1, part=(229, 228, 192, 376), clear=True, shown=1)
