"""The places where she goes between two dances. The name of a function is the name of its picture in `Backdrops/`; toys go to `UI/`."""
from math import cos, exp, sin, tau
from random import Random

import gowns
from fittings import (CREAM, WHITE, arcade, awning, ball_lake, booth, bubble, cake, climbing_wall, cloud_bed, coffee_machine, counter, cupboard,
                      cupcake, duck, foam, lather, mug, paper, portrait, ring_lamp, scales, slide, striped_ball, sweets, tall_jar,
                      teddy, tiles, towel, trampoline, tub, whale)
from furniture import along, balloon, cloud, fairy_lights, far_cloud, framed, garland, gold, hanging_lamp, heart, pot, pouffe, shelf, sofa, star, window
from pet import doctor
from room import Room
from shapes import UNIT, arch_line, ball, box, bulbs, circle_line, egg, grid, lathe, mesh, paint, pane, put, ring, thing, tube


def _daylight(room, left, above, air, strong=1.15, lamp=70):
    """From a window at the left, from a lamp above her, and from everywhere."""
    room.lamp(240, -160, 760, left, 330, 300)
    room.lamp(683, -60, 620, above, lamp, 200, (683, 690, 560))
    room.air(air, strong)


def restaurant(out):
    """Only what is above her table is seen."""
    room = Room(eye=384, foot=596)
    room.walls(-70, 1436, -20, paint('#A2E6C0', .05), paint('#ACEECA', .05), paint('#FFE6C8', .5), CREAM)
    room.stripes(-70, 1436, -20, 440, 62, paint('#BEF1D2', .05))
    room.hang(box(1506, 10, 160, paint('#FFC6DC', .3), 3), 683, 596, 2)
    room.hang(box(1506, 26, 16, paint('#FFFAF0', .4), 6), 683, 444, 2)
    for x in (312, 1286):                                             # an evening street behind them
        room.hang(window(250, 210, rim=CREAM, sky=('#EAF8FF', '#62C0F8'), arch=False), x, 352)
        room.hang(awning(300, ['#FF7A68', CREAM]), x, 112, 4)
    room.hang(booth(480, 236, '#F0588C'), 312, 646, 60)
    room.hang(counter(760, ['#F0588C', '#FFF0DC']), 1240, 500, 6)
    room.hang(shelf(216, CREAM, *(put(mug(c, 1.1), x, -28) for x, c in ((-76, '#F2705A'), (-26, '#FFC83E'), (24, '#5CCFC0'), (74, '#FF8FB0')))), 1010,
              222)
    room.hang(shelf(216, CREAM,
                    *(put(tall_jar(c, h), x, -28)
                      for x, c, h in ((-70, '#FFB43E', 52), (-22, '#FF8FA8', 62), (28, '#8ED081', 50), (76, '#F2705A', 58)))),
              1010, 318 - 190)
    room.hang(cake('#FFD9A0', '#FF9CBC'), 1300, 508, 70)
    room.hang(sweets([(92, 20), (68, 108), (44, 192)], ['#F2705A', '#5CCFC0', '#FFC22E', '#B49CF0']), 462, 610, 150)
    for x in (-60, 905):
        room.hang(fairy_lights(520, 40), x, 26, 240)
    room.unseen(room.hang(thing(box(160, 104, 22, paint(CREAM, .4), 11)), 1013, 508, 90))  # the coffee machine's foot: the whole of it left a smudge on the wall
    room.hang(thing(*(put(cupcake(c, i, .95), x, y)
                      for x, y, c, i in ((-46, 0, '#F2705A', '#FFF6EC'), (6, -14, '#5CCFC0', '#FFD0E0'), (58, 0, '#FFC22E', '#FFF6EC')))),
              1450, 507, 60)
    room.hang(framed(130, 150, [heart(32, '#F2705A', 12, (0, -16, 16)), [ball(5, '#FFC83E', (x, -16, -44)) for x in (-20, 0, 20)]], '#FFF6EC',
                     '#FFE6EC'),
              62, 236)
    for x in (512, 838):
        room.hang(hanging_lamp(190, '#FF7A68', 36), x, -40, 220)
    _daylight(room, '#FFEFD8', '#FFF2E0', '#FFF4EC')
    return room.shoot(out, 'Café: evening sun in the windows, cakes under glass, a bench for guests.', rays=36)


def _gym():
    """She jumps under a rainbow of lamps, in the middle of a lake of balls; a friend jumps with her, and a slide ends there, too. The room, and its balls."""
    room = Room(eye=262, foot=500, view=30.1)
    room.walls(90, 1290, -40, paint('#84E8CE', .05, glow=.13), paint('#7CE4CA', .05, glow=.13), '#2A82DC', CREAM)
    room.stripes(90, 1290, -40, 500, 60, paint('#C0FAE6', .05))
    room.hang(window(330, 330, rim=CREAM, sky=('#DCF5FF', '#46B4FA')), 683, 470, 14)
    room.hang(arcade(352, 340, 17, ['#FF5288', '#FF9C34', '#FFD03C', '#7386F6']), 683, 500, 10)
    edge = arch_line(616, 477)
    room.hang(thing(tube([(x, -14, z) for x, z in edge], 10, gold()), bulbs([(x, -26, z) for x, z in along(edge, 50)], 11, '#FFB637', 3.)), 683, 500, 10)
    room.unseen(room.hang(thing(tube([(x * 1.03, -3, z * 1.01) for x, z in edge], 12, paint('#FFB84A', 0, glow=2.))), 683, 500, 2))   # their light on the wall
    for x in (404, 962):                                              # in which it ends
        room.hang(cloud(.9, '#DDE5FB'), x, 470, 60)
    for x in (70, 870):                                               # from wall to wall, behind the bar with her points
        room.hang(garland(430, 50, ['#FFB81E', '#FF5C92', '#38B8F4', '#7F62EA'], 58), x, 20, 34)
    for x, bunch in ((276, ((-46, 216, '#FF4F8C'), (46, 204, '#7F62EA'), (4, 294, '#FFB81E'))), (1244, ((-12, 196, '#FF9A3C'), (-4, 284, '#FF4F8C')))):
        room.hang(thing([balloon(u, -20 - 14 * i, z, 39, colour) for i, (u, z, colour) in enumerate(bunch)]), x, 470, 60)
    room.hang(climbing_wall(260, 330, '#A48EF4', ['#FF6F9C', '#FFD03C', '#5CD8F2', '#FFF0DC', '#5ED0A4', '#FF9A5C']), 1380, 500, 210, -90)
    room.stand(slide(250, 290, '#FFA81C', '#FF5C92'), 92, 580, -14, 1.14)
    pink, yellow = ('#FFF0F6', '#FF6AA4', '#D03478'), ('#FFFBE8', '#FFC634', '#E88C22')
    mint, white = ('#F6FFFC', '#56DEB8', '#22A488'), ('#FFFFFF', '#DCE2FC', '#93A0DC')
    lake = ball_lake(room, [('#E0F5FF', '#3CB4FA', '#2692EA'), ('#DCF2FF', '#34AAF6', '#2288E2'), ('#D4EEFF', '#30A0F0', '#207EDA'), ('#CCEAFF', '#2C96EC', '#1E74D0')],
                     [(420, 565, 60, mint), (60, 600, 90, yellow), (-60, 690, 120, mint), (160, 765, 70, white), (345, 735, 105, pink), (620, 500, 60, pink),
                      (740, 505, 50, yellow), (930, 580, 60, mint), (1190, 560, 80, pink), (1290, 745, 115, yellow), (1450, 690, 120, mint)])
    room.stand(trampoline(240, 190, 57, 11, ('#FF9C34', '#FFF0DC')), 1052, 594)
    room.stand(trampoline(430, 280, 76, 9), 683, 742)
    _daylight(room, '#FFF6E4', '#FFF8EC', '#F2FCF6', 1.03)
    room.lamp(683, 250, 60, '#FFE0A0', 120, 300, (683, 620, 500))         # the sun comes in
    room.lamp(1060, -40, 560, '#FFF3DC', 170, 300, (1200, 330, 0))        # behind her friend,
    room.lamp(420, 60, 520, '#FFEBC8', 110, 300, (40, 360, 0))           # and in both corners
    room.lamp(960, 60, 520, '#FFEBC8', 110, 300, (1310, 360, 0))
    return room, lake


def gym(out):
    return _gym()[0].shoot(out, 'Gym: a lake of balls with two trampolines, a rainbow, a wall to climb and a slide.', rays=36)


def gym_ball_sinks(out):
    """What lies before the big ball."""
    room, lake = _gym()
    near = room.floor(66, 704)[1]
    room.only(*(one for one in lake if one.location.y * UNIT < near))
    return room.shoot(out, 'The balls in which the big one is sunk: the same as in the picture of the gym.', part=(0, 660, 132, 60), clear=True, spare=16, rays=36)


def _moon_lamp(r):
    """A full moon to sleep below, as thick as a cushion, with the light of its rim on the wall."""
    disc, crater = paint('#FFA838', .1, glow=.12, ends='#FFD67C'), paint('#FFA038', .1, glow=.1)
    body = lathe([(r, 0), (r, 18), (r * .985, 34), (r * .93, 48), (r * .8, 56), (0, 62)], disc, (0, 0, 0), (90, 0, 0), soft=1)
    spots = [lathe([(size, 0), (size * .9, 5), (0, 7)], crater, (r * x, -58 + 14 * (x * x + z * z) ** 2, r * z), (90, 0, 0), soft=1)
             for x, z, size in ((-.62, .44, 40), (-.80, .06, 24), (-.40, .72, 20), (.66, .34, 30), (.50, .66, 46), (.84, -.02, 20))]
    return thing(body, spots, tube([(x, -8, z) for x, z in circle_line(r + 8)], 9, paint('#FFC060', 0, glow=7), closed=True))


def _stool():
    """On it the doctor sits, as high as her patient."""
    return pouffe(80, 132, '#22AEC4')


def _clinic():
    """She sits in her bed, below a moon that shines. The room, the quilt that lies around her, and her bear."""
    room = Room(eye=384, foot=590)
    room.walls(-50, 1416, -10, paint('#9A8CFA', .05, ends='#7462EE'), paint('#9A84F6', .05), paint('#FBE6EE', .6), WHITE)
    tiles(room, paint('#E0B4F0', .6))
    room.hang(box(1466, 8, 130, paint('#FF8CB8', .2), 2), 683, 590, 2)
    room.hang(box(1466, 20, 12, paint(WHITE, .4), 5), 683, 466, 2)
    dice, near_star = Random(5), paint('#FFD98A', .1, glow=.5)
    for x in range(-20, 1400, 92):                                    # a night full of stars on the paper
        for y in range(40 + x // 92 % 2 * 48, 440, 96):
            room.hang(star(dice.choice((7, 9, 12)), near_star, 3, turn=(0, dice.uniform(-20, 20), 0)), x + dice.uniform(-14, 14), y, 2)
    for x in (-50, 190):                                              # and lamps that somebody left on for her
        room.hang(fairy_lights(160, 24, ('#FFB04A',)), x, 376, 16).scale *= 1.5
        room.halos += [(x + 240 * u, 390 + 144 * u * (1 - u), 54, .4, '#FF8A28') for u in ((i + .5) / 9 for i in range(9))]
    room.hang(_moon_lamp(272), 683, 356, 20)
    room.halos.append((683, 356, 640, .14, '#FF9A5A'))
    room.hang(cloud(1.5, '#E2E4FF'), 1036, 470, 70)
    bed, quilt = (room.hang(part, 683, 600, 656) for part in cloud_bed(540))
    room.unseen(room.hang(thing(egg(150, 96, 420, '#B9A4F4', (0, 6, 90))), 683, 600, 656))           # her shadow on it
    for side in (-1, 1):                                              # clouds below the ceiling, and stars on them that shine
        stars = [thing(tube([(x, 0, 0), (x, 0, -long)], 2, WHITE), put(star(r, paint('#FFB62E', .3, glow=.2)), x, 0, -long - r * .8))
                 for x, long, r in ((-side * 16, 104, 44), (-side * 86, 64, 28))]
        room.hang(thing(stars, cloud(1.5, '#E8EAFF')), 683 + side * 452, 96, 120)
    room.stand(thing(balloon(-30, 0, 300, 44, '#FF86A6'), balloon(38, -10, 340, 48, '#FFD25E'), balloon(20, -30, 250, 38, '#B49CF0'),
                     box(54, 50, 44, paint('#FF86A6', .3), 6), box(12, 52, 46, paint('#FFF3E0', .3), 2)), 48, 640, size=1.25)
    things = [put(tall_jar(c, h, 15), x, 0, z)
              for x, z, c, h in ((-58, 248, '#FF9CB8', 50), (2, 248, '#FFD25E', 60), (60, 248, '#7FD6B4', 50), (-52, 139, '#B49CF0', 56))]
    room.stand(cupboard(200, 330, WHITE, '#FFC6D6', [*things, put(heart(26, '#FF6E92'), 40, -10, 168), put(fairy_lights(196, 20, ('#FFB04A',)), -98, -44, 326)]), 1320, 640, -14)
    room.unseen(room.stand(_stool(), 306, 700, 8))                                  # the doctor is a picture of her own, sharper than the room
    rainbow = [tube([(x, -18, z - 38) for x, z in arch_line(w, w * .5 + 16)], 7, paint(c, .2)) for w, c in ((116, '#FF4F8C'), (88, '#FFB020'), (60, '#34B4F4'))]
    room.hang(framed(176, 128, rainbow, '#FFC63E', '#FFF3E0'), 1326, 222)             # she has drawn it
    bear = room.hang(thing(teddy(.95, '#D8844A', '#FFE6C8')), 868, 647, 791)
    room.unseen(bear)
    room.lamp(683, -40, 560, '#FFE9C4', 260, 180, (683, 480, 60))             # falls on her bed and the wall behind it
    _daylight(room, '#FFF0D8', '#FFF6EC', '#EAF0FF', .98, lamp=26)
    room.lamp(560, -100, 1040, '#FFF3E2', 3, 60, (683, 640, 960))
    for side in (-1, 1):                                              # both corners are warm
        room.lamp(683 + side * 330, 120, 520, '#FFC48A', 100, 300, (683 + side * 720, 380, 0))
    return room, quilt, bear


def clinic(out):
    room, _, bear = _clinic()
    for part in bear.children_recursive:
        part.hide_render = True                                                 # the scene has his shadow, which is softer
    return room.shoot(out, 'Clinic: a moon shines over a soft bed.', rays=27)


def clinic_quilt(out):
    """What lies before her waist."""
    room, quilt, _ = _clinic()
    room.only(quilt)
    return room.shoot(out, 'The quilt around the patient: the same as in the picture of her room.', part=(533, 540, 300, 80), clear=True, rays=36)


def clinic_doctor(out):
    """She sits beside the bed and laughs at the patient."""
    room, cat = Room(eye=384, foot=590), put(doctor(16), 0, 0, 130)
    cat.scale = [1.45] * 3
    room.stand(thing(_stool(), cat), 306, 700, 8)
    room.lamp(60, -60, 900, '#FFF0DC', 250, 90, (286, 480, 200)).visible_glossy = True
    room.lamp(620, 200, 200, '#FFD070', 60, 120, (286, 440, 160))                # the moon's light on her cheek
    room.air('#C8D4FF', .5)
    return room.shoot(out, 'The doctor of the clinic.', 2, part=(156, 220, 300, 490), clear=True, rays=36, glow=0, shown=1, few=True)


def spa(out):
    """She sits in the tub, and the child at its other end."""
    room = Room(eye=259, foot=620, view=43)
    room.walls(-160, 1526, -20, paint('#1E98AA', .3), paint('#2AA6B4', .3), paint('#FF9AB8', .5), None)
    scales(room, -160, 1526, -60, 620, ['#2CB4C6', '#44CCCE', '#2098B8', '#36C0C6'])
    x, y = 560, 350                                                             # the window behind her
    view = [far_cloud(size, (x, -4, z), 1.4) for size, x, z in ((1.1, -190, -20), (1., 190, 60), (.6, -130, 150))]
    room.hang(thing(pane(circle_line(282), paint('#B4EAFC', 0, glow=1.2, ends='#48B4F4'), (0, -16, 0)), view,
                    ring(296, 22, paint('#FF5E96', .6), (0, -22, 0)), ring(320, 6, gold(), (0, -18, 0)), bulbs([(x, -42, z) for x, z in circle_line(297)[::3]], 17, '#FFB27E', 3.6)), x, y, 30)
    for a in range(12):                                                         # its lamps shine on the tiles around it
        u, v = cos(tau * a / 12), sin(tau * a / 12)
        room.lamp(x + 352 * u, y + 352 * v, 90, '#FFD2A0', 15, 60, (x + 400 * u, y + 400 * v, 0))
    for x, jars in ((1062, (('#FF9CBC', 62, -78), ('#FFD46E', 48, -34))), (54, (('#FF9CBC', 54, -78), ('#FFD46E', 44, -36)))):
        room.hang(shelf(230, WHITE, [put(tall_jar(c, h, 18), at, -28) for c, h, at in jars], put(towel(WHITE), 24, -28),
                        put(towel('#8CE0D4'), 72, -28), put(towel('#FFB4CC'), 48, -28, 41)),
                  x, 290, 16)
        room.hang(fairy_lights(226, 30, ('#FFB27E',)), x - 113, 304, 60)
    room.stand(pot('#FF9CBC', seed=4), -110, 690, size=1.3)
    dice, heaps = Random(5), []
    for r, count in ((0, 1), (.3, 7), (.56, 13), (.8, 19)):
        heaps += [(670 * r * cos(a), 312 * r * sin(a), 160 + dice.choice((0, 0, 26)), dice.uniform(60, 106))
                  for a in (tau * (k + dice.uniform(-.2, .2)) / count for k in range(count))]
    room.stand(thing(tub(1420, 640, 250, '#F2B6CB'),
                     mesh([(650 * cos(tau * i / 60), 290 * sin(tau * i / 60), 186) for i in range(60)], [tuple(range(60))], '#DCE0F0'),
                     foam(heaps, lather('#E4DAF0'), 8)), 740, 963)                       # more light falls on it than on what lies before her
    for x, y, r in ((140, 170, 26), (20, 420, 19), (938, 130, 20), (1200, 130, 30), (1330, 300, 22)):
        room.hang(bubble(r), x, y, 160)
    room.lamp(240, -160, 560, '#FFEACB', 310, 220)
    room.lamp(560, -60, 420, '#FFF0DC', 70, 200, (560, 690, 460))
    room.lamp(1200, 60, 420, '#FFF4DC', 110, 260, (1200, 330, 0))
    room.air('#F2FBFF', .9)
    return room.shoot(out, 'Spa: a tub full of foam before a round window in a wall of scales.', rays=27, glow=.8)


def spa_foam(out):
    """High at both ends, and low before the duck in her arms."""
    room = Room(eye=120, foot=620, view=30)
    dice = Random(8)
    up = lambda x: 84 * exp(-((abs(x) - 320) / 110) ** 2) - 96
    heaps = [(x + dice.uniform(-12, 12), -row * 48, up(x) - row * 46 + dice.uniform(-6, 8), dice.choice((54, 74, 94)))
             for row in range(6) for x in range(-376 + 47 * (row % 2), 377, 94)]
    room.hang(thing(foam(heaps)), 683, 560, 100)
    room.lamp(330, -300, 400, '#FFFAF2', 330, 160, (683, 600, 100))
    room.air('#FFF6FC', .74)
    return room.shoot(out, 'The foam before her, in which she sits.', part=(183, 400, 1000, 270), clear=True, glow=.2, edge=2, sharp=1.7, shown=.85, rays=24, few=True)


def spa_board(out):
    """It lies across the tub, and on it the tools are handed to her. Foam has swelled over its edge."""
    room = Room(eye=60, foot=620, view=30)
    slats = [box(376 - 12 * (i in (0, 4)), 33, 16, paint(('#F2A048', '#F8B25E')[i % 2], .5), 7, (0, 76 - 38 * i, 0)) for i in range(5)]
    rails = [tube([(s * 166, -92, 16), (s * 166, -80, 24), (s * 166, 80, 24), (s * 166, 92, 16)], 6, gold()) for s in (-1, 1)]
    heaps = [(x, -108 - 8 * (i % 2), -24 - 6 * (i % 2), r) for i, (x, r) in enumerate(((-142, 34), (-78, 44), (-6, 36), (66, 46), (140, 34)))]
    room.hang(thing(slats, rails, foam(heaps, each=4)), 683, 560, 100)
    room.lamp(520, -240, 540, '#FFF8F0', 300, 160, (683, 600, 100))
    room.air('#FFF0F8', .66)
    return room.shoot(out, 'A board across the tub, on which her tools lie.', 2, part=(473, 480, 420, 150), clear=True, glow=.2, edge=2, shown=1, few=True)


def _spotlight(aside):
    """Hangs from the ceiling, turned to the middle of the room; `aside` is how far it leans there."""
    dark, inner = paint('#5A3CB0', .5), paint('#FFF0C8', 0, glow=4)
    barrel = thing(lathe([(0, 0), (22, 2), (30, 14), (30, 62), (36, 78), (33, 78), (28, 66), (0, 64)], dark, soft=1), lathe([(28, 70), (0, 71)], inner),
                   ring(35, 3.5, gold(), (0, 0, 78), (90, 0, 0)))
    barrel.rotation_euler = (2.5, 0, aside)
    return thing(put(barrel, 0, 0, -96), tube([(0, 0, 0), (0, 0, -96)], 5, dark))


def _lit_star(r):
    """On the wall, with lamps along its edge."""
    points = [(x * .80, z * .80) for i in range(10) for x, z in [((r if i % 2 == 0 else r * .55) * sin(tau * i / 10), (r if i % 2 == 0 else r * .55) * cos(tau * i / 10))]]
    places = [at for a, b in zip(points, points[1:] + points[:1]) for at in (a, ((a[0] + b[0]) / 2, (a[1] + b[1]) / 2))]
    return thing(star(r * 1.08, '#E8356F', 20, (0, -10, 0)), star(r * .93, paint('#FFB627', .4), 12, (0, -22, 0)), bulbs([(x, -32, z) for x, z in places], r * .075, '#FFF0C0', 3))


def paper_rose(r, colour):
    """Large, as for a party: one broad strip of paper, rolled up, whose edge is cut into petals and bent outwards."""
    turns, each, rows, points = 4.6, 44, 5, []
    for i in range(round(turns * each) + 1):
        a, far = tau * i / each, i / turns / each
        petal = abs(sin(a * (1.9 - .5 * far))) ** .6
        for v in (j / rows for j in range(rows + 1)):
            wide = r * (.05 + .72 * far ** .8 + (.06 + .2 * far) * v ** 2 * petal)
            points.append((wide * cos(a), -r * (.42 * (1 - far ** 1.6) + (.34 - .1 * far) * v * (.55 + .45 * petal) - .4 * far * (1 - v)), wide * sin(a)))
    return thing(mesh(points, grid(round(turns * each), rows), paint(colour, .12, sheen=.4), thick=r * .012), ball(r * .66, paint(colour, .12), (0, r * .4, 0)))


def photo_studio(out):
    """A magazine or she herself stands in the middle, in the light of lamps on both sides, between two banks of paper roses. What is beside them is for
    a broad screen: gowns to choose from, and an armchair."""
    room = Room(eye=330, foot=560, view=42)
    room.walls(-100, 1466, 0, paint('#10A4B4', .08), paint('#10A4B4', .08), paint('#F0A05C', .55), CREAM)
    room.folds(-100, 1466, 0, 560, 128, paint('#0A8CA6', .5, ends='#1CB8C6', sheen=.6), 40)
    room.hang(box(1562, 28, 30, paint('#0A8CA6', .2), 2), 683, 560)                         # the skirting would look out between the folds
    room.boards(84, '#B4683A')
    room.stand(paper(520, 490, paint('#F0407E', .1, ends='#FF86A8')), 683, 576)
    tones = '#FF5E92', '#FFD9C8', '#FF8A5C', '#FFB0CC', '#F0407E'
    for x, y, r, before in ((432, 572, 66, 190), (356, 590, 60, 230), (414, 486, 62, 150), (350, 506, 50, 180), (440, 404, 54, 130), (374, 424, 56, 140),
                            (424, 330, 48, 110), (366, 352, 36, 110), (440, 262, 44, 100), (388, 270, 40, 100), (424, 198, 38, 90), (378, 210, 26, 80), (408, 146, 28, 80)):
        for s in (-1, 1):
            rose = room.hang(paper_rose(r * 1.12, tones[(x + y) // 2 % 5]), 683 + s * (683 - x), y + (s > 0) * 8, before)
            rose.rotation_euler = (.06, (x * 7 + s) % 6, -s * .3)
    for cut, x, turn, colours in ((gowns.draped, 134, 8, ('#FFF2C0', '#FFB021', '#FFC94E', '#8A55DC')), (gowns.frilled, 246, -8, ('#FF9CC4', '#F2488A', '#FFF6E6', '#FFC22E'))):
        gown = room.hang(cut(*colours), x, 184, 200, turn)
        gown.scale = [1.42 * k for k in gown.scale]
    room.hang(thing(tube([(-150, 0, 0), (150, 0, 0)], 7, gold()), [ball(13, gold(), (s * 150, 0, 0)) for s in (-1, 1)],
                    [tube([(s * 140, 0, 0), (s * 140, 0, -420)], 7, gold()) for s in (-1, 1)]), 190, 172, 200)
    for x, wide in (-90, 480), (976, 480):
        room.hang(thing(fairy_lights(wide, 44)), x, 18, 60)
    room.stand(sofa(270, '#FF6E9C', '#E8407A', [heart(50, '#FFC22E', 34, (0, -34, 176), (-12, 0, 0))]), 1216, 606, -14)
    room.stand(ring_lamp(300), 1084, 640, -8)
    room.hang(_lit_star(100), 1256, 232, 30)
    for x, aside in (452, -.6), (914, .6):
        room.hang(_spotlight(aside), x, -30, 210)
    room.bulbs_only_shine()
    room.lamp(683, -60, 460, '#FFE0AC', 190, 90, (683, 420, 20)).data.spread = 1.3          # on what is photographed
    room.lamp(970, 300, 230, '#FFF0D8', 40, 120, (683, 300, 60))
    room.lamp(1256, 180, 330, '#FFD890', 60, 120, (1256, 232, 0))
    room.lamp(170, 40, 560, '#FFE4B8', 40, 160, (190, 400, 100))
    room.lamp(240, -160, 760, '#FFF1E4', 240, 260)
    room.air('#E4F4FF', .9)
    room.beams = [(452, 60, 640, 620, .26, .34, '#FFE9B8'), (914, 60, 726, 620, .26, .34, '#FFE9B8')]
    return room.shoot(out, 'Photo studio: a roll of paper between roses, in the light of many lamps; gowns, and a camera that waits in a ring of light.', rays=24)


def newsstand(out):
    """Where her magazine is sold, in the evening: magazines stand on its counter, below a striped awning."""
    room = Room(eye=330, foot=800, view=30)
    room.walls(-300, 1666, -60, paint('#8450D8', .1), paint('#8450D8', .1), paint('#F29AC0', .4))
    room.stripes(-300, 1666, -60, 640, 74, paint('#9562E6', .1))
    room.hang(thing(box(1990, 14, 26, paint('#F0588C', .4), 6, (0, -6, -13)), bulbs([(x, -20, 0) for x in range(-990, 991, 66)], 9, '#FFE9B0', 4)), 683, 112)
    front = [box(98, 16, 190, paint(colour, .35), 14, (x, -118, -236)) for x, colour in zip(range(-990, 991, 104), ('#FF7BA6', '#F86C9C') * 10)]
    room.hang(thing(box(1990, 150, 28, paint(CREAM, .5), 11, (0, -75, -28)), box(1990, 110, 240, paint('#E04A80', .3), 4, (0, -55, -266)), front), 683, 562)
    room.hang(awning(1990, ['#F0588C', CREAM]), 683, 0, 150)
    room.lamp(683, -60, 700, '#FFF0DC', 260, 500, (683, 430, 0))
    for x in (120, 683, 1246):
        room.lamp(x, 60, 300, '#FFDCA8', 40, 160, (x, 420, 0))
    room.air('#EFE4FF', .9)
    return room.shoot(out, 'Newsstand: a counter for magazines below a striped awning.', .75, rays=36)


def cafe_machine(out):
    return portrait(Room(eye=384, foot=596), out, coffee_machine(), (1013, 508, 90), (913, 308, 200, 208),
                    'The coffee machine on the counter: it steams, and more so when it is touched.')


def gym_ball(out):
    return portrait(Room(eye=262, foot=500, view=30.1), out, striped_ball(50, '#B01C58', '#FF5C90'), (420, 640, 540), (368, 538, 104, 104),
                    'The big ball of the gym: it bounces when it is touched.')


def toy_bear(out):
    room, _, bear = _clinic()
    room.only(bear)
    room.lamp(700, 460, 880, '#FFE2C4', 8, 30, (868, 600, 791))               # all others hang behind him, and would leave him flat
    return room.shoot(out, 'A bear who has been very brave; he sits on her bed.', 2, 64, part=(823, 516, 110, 152), clear=True, glow=0, shown=.75)


def toy_duck(out):
    return portrait(Room(eye=259, foot=620, view=43), out, duck(.93), (272, 690, 240), (191, 570, 136, 136), 'The duck on the foam.')


def toy_whale(out):
    return portrait(Room(eye=259, foot=620, view=43), out, whale(.95), (1160, 690, 240), (1010, 470, 340, 270), 'A whale who blows bubbles beside the tub.')
