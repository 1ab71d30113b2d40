"""The four stages of the show, and the room where she keeps her shows. The name of a function is the name of its picture in `Backdrops/`."""
from math import cos, pi, sin, tau
from random import Random

from furniture import cloud, fairy_lights, glass, gold, heart, lit_frame, pillow, pouf, shade, star
from pet import guest
from room import Room
from scenery import BEAMS, BEHIND, MIDDLE, Stage, bed, bloom, crescent, flower, light, mirror_ball
from shapes import UNIT, ball, box, bulbs, circle_line, cushion, heart_line, lathe, mesh, paint, painted, pane, put, ring, rounded, sheet, slab, star_line, thing, tube


def _sky(*lamps, rows=False, clouds=('#4C60EC', '#C080F4', '#B060F0', '#7C4CEC'), air=('#FF6CC4', '#4434D0', '#0A1064'), ground=('#2038A8', '#2E4CC4'), bright=1.):
    """Stars above a sea of clouds, or above `rows` where children sit."""
    far, high, near, low = clouds
    s = Stage((*ground, '#FFD27A' if rows else '#E070E0'), air, lamps, calm=not rows)
    dice = Random(11)
    for _ in range(160):                                                    # far stars, the smaller the more
        s.back(ball(1.9 + 4.2 * dice.random() ** 3, paint('#FFF3D0', glow=2.4)), dice.uniform(-420, 1790), dice.uniform(84, 330), 640)
    for i, (x, y, r) in enumerate(((60, 210, 34), (196, 300, 26), (316, 170, 24), (930, 180, 22), (1124, 190, 25),
                                   (1250, 290, 34), (-84, 290, 28), (-160, 190, 22), (1400, 190, 26), (1490, 300, 28))):
        if not rows or x != 930:                                            # there is a beam
            s.hung(star(r, paint('#FFB92E', .5, glow=.45)), x, y, 150 + 20 * (i % 3), (11, -9, 6)[i % 3])
    for x, y, size, colour, behind, turn in ((-60, 324, 2.35, far, 385, .6), (400, 344, 1.95, far, 490, 0),
                                             (966, 344, 1.95, far, 490, 0), (1426, 324, 2.35, far, 385, -.6),
                                             (170, 376, 1.95, high, 355, .15), (683, 384, 1.6, high, 380, 0),
                                             (1196, 376, 1.95, high, 355, -.15)):
        made = s.back(cloud(size, colour, .11), x, y, behind)
        # they stand along the round sky, too flat to cut into it or each other
        made.scale.y, made.rotation_euler.z = made.scale.y * .2, turn
    for i, a in enumerate(() if rows else range(-84, 85, 12)):              # a soft sea of them rises round the stage: nothing there competes with who dances
        row, turn = i % 2, a * pi / 180
        made, away = cloud((1.7, 1.5)[row], (near, low)[row], .12), (830, 770)[row]
        made.scale.x, made.scale.y, made.rotation_euler.z = made.scale.x * 1.2, made.scale.y * .3, -turn
        made.location = [c / UNIT for c in (away * sin(turn), MIDDLE + away * cos(turn), s.low + (44, 0)[row])]
    light(s, bright=bright)
    return s


def _moon(colour, glow):
    return thing(slab(crescent(150), 44, paint(colour, .5, glow=glow), r=14),
                 bulbs([(150 * .92 * cos(a), -30, 150 * .92 * sin(a)) for a in (pi * (.42 + 1.16 * i / 13) for i in range(14))], 6.6, '#FFF0B0', 2.4))


def stage_1(out):
    s = _sky('#FF8CD8', '#7CB8FF', '#7CB8FF', '#FF8CD8')
    s.halos = [(664, 244, 420, .3, '#FF70B0'), (664, 244, 230, .3, '#FFC870')]
    s.hung(_moon('#FFC838', .5), 683, 246, 250, -24, tied=(-22, 141))
    s.spots(*BEAMS[:2], *BEAMS[3:])                                         # none hangs before the moon
    s.shoot(out, 'Stage: a crescent moon among hanging stars.', rays=24, glow=.6, **BEHIND | {'soft': 1})


def stage_1_dance(out):
    """While a team dances there: of the moon only patches were seen beside her who leads. Clear beams rise through clouds of violet: before
    pale clouds or wide magenta beams nobody stood out, and before navy ones brown hair was lost."""
    s = _sky('#FF8CD8', '#FFA63C', '#FFA63C', '#FF8CD8', clouds=('#4818B8', '#6C24B8', '#6420B8', '#4C18B8'), air=('#B038B4', '#5418C0', '#280A88'),
             ground=('#34149C', '#4C1EB4'), bright=.72)
    s.halos = [(683, 330, 500, .4, '#F040C0')]
    s.spots(*BEAMS[:2], *BEAMS[3:])
    s.smoke = .6
    # None is golden, as her own lamp is: gold that fades into violet is brown.
    s.beams = [(683, 760, x, -4000, wide, strong, colour) for x, wide, strong, colour in
               ((-5300, 860, 1., '#B44CF0'), (6666, 860, 1., '#B44CF0'), (-1100, 620, .7, '#C04CE8'), (2466, 620, .7, '#C04CE8'),
                (-1100, 360, 1.1, '#F070D0'), (2466, 360, 1.1, '#F070D0'))]
    s.shoot(out, 'The same stage without its moon, in the light for who dances there.', rays=24, glow=.6, **BEHIND | {'soft': 1})


def stage_behind(out):
    """The same hall at night behind two who talk. Beams meet where the crown shines between them, on phones and on tablets; all else is quiet.

    `../drawings/rooms.py stage-behind` seats the children.
    """
    s = _sky('#FF8CD8', rows=True, clouds=('#3414A4', '#5A1CB0', '#4C1AAC', '#3C14A4'), air=('#A030B8', '#4A18B8', '#200880'), ground=('#281088', '#3A18A0'), bright=.6)
    s.halos = [(790, 400, 420, .34, '#F050C8')]
    s.smoke = .5
    s.beams = [(x, 40, to, 1300, wide, strong, colour) for x, to, wide, strong, colour in
               ((790, 790, 460, 1.3, '#FF8CDC'), (500, 1500, 300, 1.1, '#7C6CFF'), (1080, 80, 300, 1.1, '#7C6CFF'))]
    s.shoot(out, 'The first stage behind two who talk.', rays=24, glow=.4, **BEHIND | {'soft': 1.5})


def stage_2(out):
    s = Stage(('#5A2AA0', '#7A3CC4', '#7FE0FF'), ('#FF9A8A', '#B0489C', '#1C1A6E'), ('#FFB0E0', '#8AD2FF', '#FFF0C0', '#8AD2FF', '#FFB0E0'))
    dice = Random(4)
    s.back(thing(ball(70, paint('#FFE2A0', .5, glow=.8))), 800, 170, 820)
    walls = [('#7A5CE0', '#FFD27A'), ('#4F6AE0', '#FFE9A0'), ('#B05CD8', '#FFC45A'), ('#E0609C', '#FFE9A0'), ('#3FA0D8', '#FFE27A')]
    for i, a in enumerate(range(-60, 61, 8)):
        wide, high = dice.uniform(120, 160), dice.uniform(190, 330) * (.7 if abs(a) < 14 else 1)
        wall, lit = walls[i % 5]
        columns, rows = int(wide // 34), int(high // 42)
        panes = [box(18, 6, 25, paint(lit, glow=1.3) if dice.random() < .68 else paint('#3B2F90', .6), 3,
                     ((c - (columns - 1) / 2) * 32, -52, 18 + 42 * r))
                 for c in range(columns) for r in range(rows)]
        roof = (box(wide + 12, 112, 12, paint('#FFD9EC', .3), 4, (0, 0, high)), tube([(wide * .2, 0, high), (wide * .2, 0, high + 46)], 3, '#FFE9F4'),
                ball(7, paint('#FF5C92', glow=3), (wide * .2, 0, high + 48)))
        house = thing(box(wide, 100, high, paint(wall, .3, glow=.12), 10), panes, roof)
        far, turn = 1060 + 60 * (i % 2), a * pi / 180
        house.location, house.rotation_euler.z = [c / UNIT for c in (far * sin(turn), MIDDLE + far * cos(turn), s.low + 60)], -turn
    for shape, size, colour, x, y, lean in ((star, 52, '#FFC22E', 300, 210, 9), (heart, 50, '#FF4F8C', 1230, 236, -9),
                                            (star, 34, '#6FE0FF', 20, 250, -11), (star, 30, '#FFC22E', 1420, 190, -11)):
        s.hung(shape(size, paint(colour, .5, glow=.7)), x, y, lean=lean)
    light(s, left='#FF7AA8', right='#6FC8FF')
    s.spots(*BEAMS)
    s.shoot(out, 'Stage: a city that stays up late.', rays=24, glow=.6, **BEHIND)


def _lanterns(s, *places, glow=.9):
    """Where each hangs, its size and colour."""
    for x, y, size, colour in places:
        lantern = thing(ball(38, paint(colour, .2, glow=glow), flat=1.18), [lathe([(16, 0), (16, 8), (0, 9)], gold(), (0, 0, z)) for z in (-50, 40)],
                        [ring(38.5 * sin(a), 1.2, '#FFF6E6', turn=(90, 0, 0), at=(0, 0, 45 * cos(a))) for a in (.8, 1.2, 1.57, 1.94, 2.34)])
        lantern.scale = [size] * 3
        s.hung(lantern, x, y)


def _garden(*places):
    """Giant flowers on a turquoise stage, and lanterns."""
    s = Stage(('#0A78A0', '#10A0B0', '#FFF0A0'), ('#8CF8F0', '#20A8F4', '#2A34C0'), ('#FFF0C0', '#FFB0E0', '#FFF0C0', '#FFB0E0', '#FFF0C0'))
    for i, (x, y, r) in enumerate(((-120, 420, 330), (300, 440, 300), (683, 470, 320), (1066, 440, 300), (1486, 420, 330))):
        s.back(ball(r, paint(('#0FB0A0', '#3CDCBC')[i % 2], .1, sheen=.5), flat=.62), x, y, 640)
    # low enough to be a hedge: a single flower behind somebody's head would be her hat
    for x, y, r, petal in ((-150, 330, 62, '#C58CFA'), (-20, 300, 70, '#F0609C'), (104, 346, 56, '#FF9C86'), (214, 330, 60, '#B078F0'), (318, 362, 48, '#F0609C'),
                           (410, 384, 38, '#FF9C86'), (956, 384, 38, '#F0609C'), (1048, 362, 48, '#B078F0'), (1152, 330, 60, '#FF9C86'),
                           (1262, 346, 56, '#F0609C'), (1386, 300, 70, '#B078F0'), (1516, 330, 62, '#FF9C86')):
        bloom(s, x, y, r, petal)
    _lanterns(s, *places)
    light(s, left='#C8F4FF', right='#FFE4F4')
    return s


def stage_3(out):
    s = Stage(('#0A78A0', '#0E8CC0', '#8CF8FF'), ('#18E8E4', '#3A38FF', '#8A20F0'), ('#9CF0FF', '#D8B0FF', '#9CF0FF', '#D8B0FF', '#9CF0FF'), .8)
    # hills one behind the other, the further the bluer, calm behind who dances
    for x, y, r, behind, colour in ((180, 470, 250, 640, '#4A70F8'), (683, 500, 290, 640, '#5A5CF4'), (1186, 470, 250, 640, '#4A70F8'),
                                    (-60, 500, 300, 520, '#1496D8'), (440, 520, 230, 520, '#18A0DC'), (926, 520, 230, 520, '#18A0DC'), (1426, 500, 300, 520, '#1496D8')):
        s.back(ball(r, paint(colour, .1, .22, sheen=.5), flat=.62), x, y, behind)
    for i in range(-11, 12):
        for aside, far, high, r in (0, 810, 130, 78), (.5, 715, 58, 74):
            bed(s, 7.6 * (i + aside), far + 30 * (i % 2), high, ball(r, paint(('#0A9C94', '#14B8A0')[i % 2], .2, .12, sheen=.4), flat=.9))
    for i in range(-3, 4):
        bed(s, 8.4 * i + 3 * (i % 2), 655, 140 + 16 * (i % 2), flower(25 + 3 * abs(i) + 5 * (i % 2), *(('#8C6CFF', '#C8B4FF'), ('#4CB4FF', '#B8E8FF'), ('#C070F8', '#F0C0FF'))[i % 3], .25))
    # giants only at both ends
    for side in (-1, 1):
        for x, y, r, petal, streak in ((690, 226, 118, '#7A28E8', '#C090FF'), (496, 322, 78, '#3C50F8', '#9CC8FF')):
            s.back(thing(flower(r, petal, streak, .3), tube([(0, 12, 0), (0, 12, -500)], r * .1, paint('#0A9C94', .3))), 683 + side * x, y, 120)
    _lanterns(s, (240, 190, 1.1, '#FF9A1E'), (410, 150, .85, '#FF4F8C'), (560, 124, .7, '#FFB42E'), (806, 124, .7, '#FFB42E'), (956, 150, .85, '#FF4F8C'),
              (1126, 190, 1.1, '#FF9A1E'), glow=.62)
    light(s, left='#C8F4FF', right='#FFE4F4')
    s.halos = [(x, y, 170, .16, '#FFE8A0') for x, y in ((240, 190), (1126, 190))]
    s.spots(*((x, to, 470, wide, strong) for x, to, _, wide, strong in BEAMS))
    s.shoot(out, 'Stage: a garden of giant flowers and lanterns.', rays=24, glow=.5, **BEHIND | {'soft': .6})


def stage_guests(out):
    """Where other teams dance, in a garden at nightfall: nobody shall take their stage for hers."""
    s = Stage(('#2A28B0', '#3440D0', '#FFD890'), ('#4C60FF', '#2C2CE0', '#200C98'), (), .66, calm=True)
    dice = Random(7)
    for _ in range(90):
        s.back(ball(1.9 + 4 * dice.random() ** 3, paint('#FFF3D0', glow=2.4)), dice.uniform(-420, 1790), dice.uniform(60, 330), 524)
    # a rainbow over the whole team
    for i, colour in enumerate(('#FF2C80', '#FF6C18', '#FFC41C', '#18CC78', '#1C8CFF', '#8438FF')):
        r = 540 - 23 * i
        s.back(tube([(r * cos(a), 0, r * sin(a)) for a in (pi * k / 64 for k in range(65))], 12, paint(colour, .05, glow=.9)), 683, 560, 520)
    # The sky is brighter below it, in violet: whoever leads stands out from that.
    s.back(ball(424, paint('#9C38FF', 0, glow=.9)), 683, 560, 526).scale.y = .01
    for x, y, r, behind, colour in ((180, 500, 260, 470, '#3A2CD0'), (683, 530, 290, 470, '#7434E0'), (1186, 500, 260, 470, '#3A2CD0'),
                                    (-100, 500, 280, 420, '#2C3CD0'), (1466, 500, 280, 420, '#2C3CD0')):
        s.back(ball(r, paint(colour, .05, .1, sheen=.4), flat=.6), x, y, behind)
    for i in range(-11, 12):
        bed(s, 7.6 * i, 760, 96, ball(74, paint(('#04709C', '#088C98')[i % 2], .1, .06, sheen=.2), flat=.9))
    # large daisies that shine, but low enough to be a hedge: a single one behind somebody's head would be her hat
    for i in range(-6, 7):
        bed(s, 9 * i, 664, 108 + 14 * (i % 2), flower((31, 26)[i % 2], *(('#B478FF', None), ('#FF3C90', '#FF9CC8'))[i % 2], .5))
    _lanterns(s, (170, 250, 1.1, '#FF7A08'), (1196, 250, 1.1, '#FF7A08'), (-40, 210, .9, '#FF2C78'), (1406, 210, .9, '#FF2C78'), glow=.6)
    light(s, left='#FFD0B0', right='#FFD0B0', bright=.6)
    s.halos = [(683, 180, 230, .3, '#FF58D0'), *((x, y, 170, .3, '#FF9040') for x, y in ((170, 250), (1196, 250)))]
    s.shoot(out, 'The stage for other teams: a garden at nightfall, below a rainbow.', rays=24, glow=.4, **BEHIND | {'soft': 1})


def _front_of_fashion(out):
    """The same from near, as the lens of a photographer sees it: lanterns beside her face, and lights out of focus."""
    amber, rose = '#FF6E00', '#F23C78'
    places = (922, 240, 1.55, amber), (552, 212, 1.2, amber), (410, 324, 1.05, rose), (936, 404, .9, rose), (838, 158, .8, rose)
    s = _garden(*places)
    s.air('#A8F4FF', .7)
    s.halos = [(683, 330, 360, .5, '#FFF0C8'), *((x, y, 150 * size, .22, '#FFC870') for x, y, size, _ in places)]
    dice = Random(5)
    for i in range(34):
        x, y, r = 683 + (-1) ** i * dice.uniform(110, 290), dice.uniform(150, 440), dice.uniform(7, 24)
        s.hang(painted(pane(circle_line(r), glass(('#FFE7A0', '#FFFFFF', '#FFB8D4')[i % 3], round(dice.uniform(.2, .45), 1)))), x, y, 120 + i)
    s.shoot(out, 'Behind her on the front of a magazine: a turquoise stage with lanterns.', 1.5, 24, (402, 0, 562, 768), glow=.5, shown=.75, soft=.5)


FRONTS = {'photo_wall2-1': _front_of_fashion}


def _hearts(great=()):
    """A pink hall with mirror balls."""
    s = Stage(('#7A10C0', '#D42CA8', '#FFE0F0'), ('#F03CB0', '#8A18C8', '#4810A8'), ('#FFE27A', '#FFB0E0', '#FFF0E0', '#FFB0E0', '#FFE27A'))
    if great:
        hearts = [slab(heart_line(r), 24, paint(colour, .5, glow=.4), (0, -i * 22, 0), r=9) for i, (r, colour) in enumerate(great)]
        lamps = bulbs([(17.8 * x, -26, 17.8 * z) for x, z in heart_line(10)[::2]], 7.5, '#FFF0B0', 2.4)
        s.hung(thing(hearts, lamps), 683, 236, 250)
    for x, y, r in ((190, 230, 66), (1176, 230, 66), (-60, 180, 48), (1426, 180, 48)):
        s.hung(mirror_ball(r), x, y)
    for x, y, r, colour in ((350, 300, 30, '#FF5C92'), (1016, 300, 30, '#FF5C92'), (60, 320, 26, '#FFC22E'), (1306, 320, 26, '#FFC22E'),
                            (404, 180, 20, '#FFC22E'), (962, 180, 20, '#FFC22E')):
        s.hung(heart(r, paint(colour, .5, glow=.5)), x, y)
    light(s, left='#FFD27A', right='#C58CFF')
    s.spots(*BEAMS)
    return s


def stage_4(out):
    _hearts(((190, '#FFB52E'), (166, '#E8245F'), (118, '#FF7FAE'))).shoot(out, 'Stage: a great heart of lamps between mirror balls.', rays=24, glow=.6, **BEHIND)


def stage_4_film(out):
    """While a team dances there: a star of lamps is behind her who leads."""
    _hearts().shoot(out, 'The same stage without its heart.', rays=24, glow=.6, **BEHIND)


#: where the newest of her shows hangs: between its places on a phone and on a tablet
FILM = 620, 384


def _plate(wide, high, r):
    """The outline of a screen."""
    return [(s * (wide / 2 - r) + r * cos(a + pi * i / 20), t * (high / 2 - r) + r * sin(a + pi * i / 20))
            for s, t, a in ((1, 1, 0), (-1, 1, pi / 2), (-1, -1, pi), (1, -1, 1.5 * pi)) for i in range(11)]


def _popcorn():
    """In a striped bucket."""
    dice = Random(4)
    corn = [ball(dice.uniform(11, 15), paint(dice.choice(('#FFF3CC', '#FFE79C', '#FFFBEA')), .1), (r * cos(a), r * sin(a), 104 + z))
            for count, r, z in ((16, 46, 0), (12, 33, 9), (8, 19, 17), (1, 0, 23)) for a in (2 * pi * (i + .3 * dice.random()) / count for i in range(count))]
    return thing(lathe([(0, 0), (40, 0), (55, 102), (59, 108), (55, 104), (0, 100)], '#FFF6E6', stripes=('#FFF6E6', '#F23E6E', 12)), corn)


#: the raspberry rug where something stands on it
SHADED = '#8A2C70'


def _seats(r):
    """Soft seats before the screen, and the popcorn that somebody has spilled there. A button is between them."""
    soft, dice = lambda colour: paint(colour, .12, sheen=.5), Random(7)
    rug = 13                                                                # so high they lie on it
    for x, colour, trim in (346, '#8F5CF0', '#D9B8FF'), (896, '#12B4B8', '#A8F0E4'):
        r.stand(thing(put(pouf(98, 92, soft(colour), paint(trim, .3)), 0, 0, rug), put(shade(190, SHADED), 0, -8, rug)), x, 724)
    for line, x, turn, lean, colour, trim in ((star_line(63, .62), 404, -8, -16, '#FFC42A', '#FFF0B8'), (heart_line(62), 824, 8, 16, '#A45CF4', '#F4E4FF')):
        made = put(pillow(line, 62, soft(colour), paint(trim, .3)), 0, 0, rug + 56)
        made.rotation_euler = -.28, lean * pi / 360, 0
        r.stand(thing(made, put(shade(110, SHADED), 0, -10, rug + .4)), x, 752, turn)
    corn = [ball(9.5, paint(dice.choice(('#FFF3CC', '#FFE79C', '#FFFBEA')), .1), (x + 9 * cos(a), y + 9 * sin(a), 9 + 5 * (a > 4)))
            for x, y in ((-372, 2), (-334, 22), (-300, -6), (-92, 8), (-54, -10), (-18, 18), (74, -4), (226, -12), (336, 4), (368, 30), (402, -8), (452, 16))
            for a in (x, x + 2.1, x + 4.2)]
    r.stand(thing(corn), 620, 756)


def shows(out):
    """Her own cinema: her shows hang here, and light it. The cat that watches them is a picture of its own."""
    r = Room(eye=384, foot=600)
    wall, cloth = paint('#0E8F98', .05), '#E8356F'
    r.walls(-500, 1866, -40, wall, wall, paint('#FFB070', .7), '#FFC8D8')
    r.boards(110, '#DC8650')
    r.folds(-500, 1866, -40, 600, 104, paint('#12A0A4', .1, sheen=.4), 22)
    r.hang(box(2400, 64, 32, gold(), 8), 683, 600)
    hem = [(x, -40, -52 - 40 * abs(sin(pi * x / 157)) ** .8) for x in range(-942, 943, 6)]
    r.hang(thing(mesh([p for x, y, z in hem for p in ((x, y, 70), (x, y, z))], [(2 * i, 2 * i + 1, 2 * i + 3, 2 * i + 2) for i in range(len(hem) - 1)],
                      paint(cloth, .1, sheen=.4), thick=6), tube(hem, 7, gold()), [ball(11, gold(), (x, -42, -60)) for x in range(-942, 943, 157)]), 683, -52, 10)
    for x in -416, -102, 212, 840, 1154, 1468:                              # from one ball of the hem to the next but one; the name of the room stands between them
        r.hang(fairy_lights(314, 62), x, 8, 30)
    for size, colour in (560, '#FFC22E'), (536, '#F0507E'), (400, '#FF86A6'):
        r.stand(lathe([(size, 0), (size, 8), (size - 10, 12), (0, 12 + (560 - size) * .01)], paint(colour, .02)), 620, 706)
    _seats(r)
    # the film: it is a picture of its own, but the floor mirrors it, and its light falls on the wall round it and on whatever is near
    x, y = FILM
    glare = thing(pane(_plate(640, 350, 30), paint('#FF78C4', 0, glow=6, ends='#8F7BFF')), tube([(u, -16, v) for u, v in _plate(690, 400, 44)], 15, paint('#FFA6C0', 0, glow=4), closed=True))
    r.hang(glare, x, y, 60)
    for part in glare.children:
        part.visible_camera = part.visible_shadow = part.visible_diffuse = False
    r.lamp(x, y - 20, 230, '#FFD8B0', 260, 600, (x, y - 20, 0))
    r.lamp(x, y + 40, 90, '#FFB070', 90, 420, (x - 60, 720, 420))
    for s in (-1, 1):                                                       # on a phone its sides are seen, too
        r.lamp(x + s * 700, -60, 420, '#FFF0D8', 150, 240, (x + s * 700, 420, 0))
    r.lamp(500, -160, 760, '#FFEBCB', 300, 80)
    r.air('#F4EAFF', .8)
    r.spare_bulbs()
    r.shoot(out, 'Her shows hang here, and her cat waits for the next one.', rays=30)


def show_seat(out):
    """Who watches them all: her cat in an armchair, with popcorn."""
    r = Room(eye=250, foot=600)
    cloth, seat, trim = paint('#F23E7E', .12, sheen=.5), paint('#FF6FA4', .12, sheen=.5), gold()
    back = slab(rounded([(-132, 0), (132, 0), (156, 236), (0, 284), (-156, 236)], .3), 64, cloth, (0, 86, 20), r=28)
    chair = thing(back, cushion(214, 50, 196, seat, (0, 48, 52), puffy=.35), cushion(236, 190, 62, seat, (0, -36, 22), puffy=.3),
                  cushion(280, 190, 40, cloth, (0, -20, 8), puffy=.2), [cushion(76, 206, 112, cloth, (s * 144, -30, 8), puffy=.42) for s in (-1, 1)],
                  [lathe([(9, 0), (15, 18)], trim, (s * 118, y, 0)) for s in (-1, 1) for y in (-96, 60)])
    bucket = _popcorn()
    bucket.scale = [.6] * 3
    watcher = guest(22, bucket)
    watcher.scale = [1.68] * 3
    r.stand(thing(chair, put(watcher, 0, -30, 70)), 680, 700, 9, .78)
    r.lamp(1080, 60, 560, '#FFE6C4', 175, 70, (683, 520, 200))               # the film
    r.lamp(420, 120, 620, '#FFE8F4', 24, 160, (683, 520, 200))
    r.air('#F2EAFF', .74)
    r.shoot(out, 'Her cat watches her shows, with popcorn.', 1.5, 64, (534, 374, 314, 368), True, shown=1, few=True, glow=0)


def show_screen(out):
    """The frame of a show, with its lamps."""
    r = Room(eye=384, foot=600)
    shape = lambda grown: _plate(488 + 2 * grown, 268 + 2 * grown, 18 + grown * .8)
    r.hang(lit_frame(lambda grown: shape(grown) + shape(grown)[:1], 14.5, '#FFB01E', 42, 9), 683, 384)
    r.lamp(560, -300, 420, '#FFF6EC', 260, 160, (683, 384, 0))
    r.air('#FFE6F2', .62)
    r.shoot(out, 'The frame in which one of her shows runs.', 1.6, 48, (399, 208, 568, 352), True, glow=.4, shown=.8, few=True)


def show_play(out):
    """What holds the button that plays a show: a ring of lamps, which grows out of the frame."""
    r = Room(eye=384, foot=600)
    r.hang(thing(ring(57, 9, paint('#FFB01E', .5), (0, -14, 0)), ring(66.5, 5, paint('#FFF6EC', .5), (0, -14, 0)), slab(circle_line(54), 8, paint('#B81450', .3), r=2),
                 bulbs([(57 * sin(tau * i / 14), -21, 57 * cos(tau * i / 14)) for i in range(14)], 5.6)), 683, 384)
    r.lamp(560, -300, 420, '#FFF6EC', 260, 160, (683, 384, 0))
    r.air('#FFE6F2', .62)
    r.shoot(out, 'The lamps round the button that plays a show.', 1.6, 48, (603, 304, 160, 160), True, glow=.4, shown=.8, few=True)


def show_name(out):
    """The sign above the door of a cinema: the room's name stands on it in two lines."""
    r = Room(eye=384, foot=600)
    shape = lambda grown: _plate(206 + 2 * grown, 122 + 2 * grown, 26 + grown)
    r.hang(lit_frame(lambda grown: shape(grown) + shape(grown)[:1], 10, '#FFB01E', 27, 6.4), 683, 384)
    r.hang(slab(shape(2), 8, paint('#E0246A', .25, ends='#FF5C98'), r=2), 683, 384)
    r.lamp(560, -300, 420, '#FFF6EC', 260, 160, (683, 384, 0))
    r.air('#FFE6F2', .62)
    r.shoot(out, 'The sign with the name of the room.', 1.6, 48, (553, 296, 260, 176), True, glow=.4, shown=.8, few=True)


def _small_stage(out, note, what, cloth='#F0407C'):
    """A theatre as large as a card, in a frame of cream. `what` is on its stage."""
    r = Room(eye=-40, foot=430, view=24)
    r.air('#FFE9F8', .5)
    wide, high = 292, 176
    outline = lambda grown: rounded([(s * (wide / 2 + grown), t * (high / 2 + grown)) for s, t in ((-1, -1), (1, -1), (1, 1), (-1, 1))], .16)
    r.hang(slab(outline(4), 22, paint('#FFF6E6', .4, glow=.3), r=4, holes=[outline(1)[::-1]]), 683, 384, 200)
    r.through(outline(3), 683, 384, 190)
    velvet = paint(cloth, .15, sheen=.6)
    hem = [put(slab([(-23, 0), (23, 0), *((23 * cos(a), -20 * sin(a)) for a in (pi * i / 12 for i in range(1, 12)))], 12, velvet, r=5), x, 0, 0) for x in range(-147, 148, 42)]
    r.hang(thing(hem, [tube([(x + 23 * cos(a), -8, -20 * sin(a)) for a in (pi * i / 12 for i in range(13))], 2.6, gold()) for x in range(-147, 148, 42)]), 683, 300, 180)
    what(r, velvet)
    r.lamp(560, 180, 420, '#FFF0DC', 60, 90, (683, 400, 60))
    r.lamp(840, 240, 420, '#FFD0F0', 30, 120, (683, 400, 60))
    r.shoot(out, note, 1.6, 64, (523, 281, 320, 206), True, glow=.3, shown=.8, few=True)


def show_next(out):
    def lit(r, velvet):
        r.hang(pane([(-240, -40), (240, -40), (240, 240), (-240, 240)], paint('#F07CC4', 0, glow=.8, ends='#3A2CA8')), 683, 440, 1)
        for x, y, size in ((590, 350, 8), (620, 378, 6), (780, 350, 8), (752, 384, 6)):
            r.hang(star(size, paint('#FFE08A', .5, glow=.6)), x, y, 14)
        box(900, 170, 20, paint('#3A48D0', .6), 0, (0, -85, r.eye - r.foot - 20))
        r.hang(box(330, 8, 60, paint('#FF7FB4', .5), 3), 683, 532, 172)
        r.stand(thing(lathe([(56, 0), (56, 8), (52, 11), (0, 11)], paint('#FF8FC4', .5)), bulbs([(56 * cos(a), 56 * sin(a), 6) for a in (pi * i / 12 for i in range(24))], 3.4, '#FFF0B0', 3)), 683, 452)
        for s in (-1, 1):
            r.hang(sheet(100, 200, velvet, 4, 8, gather=.5, waist=.62), 683 + s * 132, 284, 150)
        r.beams = [(x, 284, 683 + (683 - x) * .1, 470, .2, .5, '#FFE9A0') for x in (610, 756)]
    _small_stage(out, 'The place of her next show: the curtain is open, and the stage waits for her in the light.', lit)


def show_to_come(out):
    def closed(r, velvet):
        r.hang(sheet(330, 190, velvet, 11, 8), 683, 290, 120)
        r.hang(thing(bulbs([(x, 0, 0) for x in range(-126, 127, 28)], 6, '#E8C8F0', .6)), 683, 460, 160)
    _small_stage(out, 'The place of the show after the next one: its curtain is still closed, and the lights are off.', closed, '#7A5AA0')


def show_films(out):
    """Where her films are: a stage in a round window, and the sign that plays them."""
    r = Room(eye=384, foot=600)
    velvet, trim = paint('#F0407C', .15, sheen=.6), paint('#FFC22E', .5, glow=.2)
    r.through(circle_line(62), 683, 384, 360)
    r.hang(pane([(-90, -90), (90, -90), (90, 90), (-90, 90)], paint('#FF9CD0', 0, glow=.9, ends='#4A34B8')), 683, 384, 240)
    r.hang(thing([sheet(66, 150, velvet, 4, 7, (s * 47, 0, 0), gather=.42, waist=.62) for s in (-1, 1)]), 683, 312, 280)
    r.hang(box(140, 2, 40, velvet, 0), 683, 340, 315)
    for x in range(-60, 61, 24):
        hem = [(12.5 * cos(a), -13 * sin(a)) for a in (pi * i / 12 for i in range(13))]
        r.hang(thing(slab([(-12.5, 24), *hem[::-1], (12.5, 24)][::-1], 8, velvet, r=2), tube([(a, -6, b) for a, b in hem], 2, trim)), 683 + x, 342, 310)
    r.hang(slab(rounded([(-19, -26), (-19, 26), (28, 0)], .2), 12, paint('#FFF6E6', .4, glow=.4), r=5), 683, 390, 330)
    r.lamp(560, 200, 640, '#FFF6EC', 74, 50, (683, 384, 300))
    r.lamp(960, 330, 480, '#FFE0F0', 30, 130, (683, 384, 300))
    r.air('#F4EAFF', .6)
    r.shoot(out, 'Her films are played here.', 2, 64, (619, 320, 128, 128), True, glow=0, shown=1, few=True)
