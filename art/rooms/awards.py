"""What she wins: the cups of a show, the trophies of the leagues, the medals of her skills, and roses. The name of a function is the name of its picture in `UI/`.

As in `tools.py` each is built round the middle of its picture: 64 units to every side, x to the right, z up.
"""
from functools import partial
from math import atan2, cos, pi, sin, tau

import bpy
import town
from furniture import BULB, frock, glass, heart
from mathutils import Vector
from outings import paper_rose
from room import Room
from shapes import UNIT, ball, bulbs, circle_line, cushion, egg, grid, heart_line, lathe, linear, mesh, paint, painted, pane, put, slab, smooth_line, star_line, thing, tube
from tools import lean

CREAM = '#FFEBD8'

#: deep and light side of a metal
GOLD, BRONZE, SILVER = ('#D66400', '#FFDC5A'), ('#C04A0C', '#FFC07C'), ('#8C84D6', '#F4F0FF')
TEAL, BLUE = ('#047466', '#52DEC0'), ('#125CB4', '#7CCCFF')
#: the feet of the cups, the best league first
FEET = '#E8356F', '#2F94DE', '#12A292', '#5A66E0', '#8F55CC'


def metal(tones):
    return paint(tones[0], .72, metal=.1, ends=tones[1])


def polished(tones):
    """Metal that mirrors the hall: see `_hall`."""
    return paint(tones[0], .84, metal=.8, ends=tones[1])


def _hall(room, warm):
    """A bright sky over a dark edge and a warm floor, and tall windows at both sides: what is polished shows them as bands, and is metal for that."""
    room.air('#FFFFFF', 1.7)
    nodes, links = bpy.context.scene.world.node_tree.nodes, bpy.context.scene.world.node_tree.links
    place, split, mix = nodes.new('ShaderNodeTexCoord'), nodes.new('ShaderNodeSeparateXYZ'), nodes.new('ShaderNodeMixRGB')
    links.new(place.outputs['Generated'], split.inputs[0])

    def bands(axis, *tones):
        ramp, half = nodes.new('ShaderNodeValToRGB'), nodes.new('ShaderNodeMapRange')
        half.inputs['From Min'].default_value = -1
        for at, tone in tones[1:-1]:
            ramp.color_ramp.elements.new(at).color = *linear(tone), 1
        for end in (0, -1):
            ramp.color_ramp.elements[end].color = *linear(tones[end][1]), 1
        links.new(split.outputs[axis], half.inputs['Value'])
        links.new(half.outputs[0], ramp.inputs[0])
        return ramp.outputs[0]

    mix.blend_type, mix.inputs[0].default_value = 'MULTIPLY', 1
    floor = ('#FFE2B4', '#FFD9A0', '#D89A6A', '#7A4048', '#D8B4B8') if warm else ('#FFF0E0', '#FFE8DC', '#D0B8C0', '#7A6484', '#D8C8DC')
    links.new(bands('Z', *zip((0, .32, .44, .49, .54, .62, 1), (*floor, '#FFF6E8', '#FFFFFF'))), mix.inputs[1])
    links.new(bands('X', (0, '#A898B0'), (.08, '#B8A8C0'), (.13, '#FFFFFF'), (.25, '#FFFFFF'), (.31, '#B8A8C0'), (.5, '#C8B8C4'), (.7, '#B8A8C0'), (.75, '#FFFFFF'), (.82, '#FFFFFF'), (.87, '#A898B0'), (1, '#D0C8D8')), mix.inputs[2])
    links.new(mix.outputs[0], nodes['Background'].inputs[0])


def _raised(line, r, tones=('#F08A00', '#FFF19A'), edge='#B84E00'):
    """A puffy sign on the bowl; its dark edge sets it off."""
    def puff(outline, deep, colour):
        rows = [(1, 12), *((cos(t), -deep * sin(t) ** .8) for t in (pi / 2 * i / 10 for i in range(11)))]
        return mesh([(x * s, y, z * s) for s, y in rows for x, z in outline], grid(len(rows) - 1, len(outline), closed=True), colour, (0, -37.4, 19), (-7, 0, 0))
    return [puff(line(r + 3.2), 1.6, paint(edge, .3)), puff(line(r), 7, paint(tones[0], .75, ends=tones[1]))]


def _light(deep):
    """A soft bow of light on the bowl, from its rim down."""
    radius = lambda z: 31 + 8 * sin(pi / 2 * min(1, (z + 2) / 44)) ** .8 + .9
    def bow(wide, low, high):
        ends = [(t, s * wide * min(1, 4 * t, 4 - 4 * t) ** .5 * (.55 + .45 * t)) for t in (i / 20 for i in range(21)) for s in (-1, 1)]
        return mesh([(radius(z) * cos(a), radius(z) * sin(a), z) for t, aside in ends for z, a in [(low + (high - low) * t, -2.42 + aside)]], grid(20, 1), glass('#FFFFF0', deep))
    return [bow(.15, 3, 41), bow(.10, 6, 38.5), bow(.05, 9, 36)]


def _cup(tones, foot, emblem, top=None, light=.26, rim=None):
    """A round bowl, dark within, two handles that grow out of it, a foot of enamel."""
    shine = polished(tones)
    bowl = lathe([(0, -20), (10, -19), (24, -10), (34, 6), (38, 26), (39, 42), (42.5, 45.5), (42, 49), (38, 49.5), (36, 46)], shine, soft=1)
    inside = lathe([(0, 2), (24, 6), (33, 26), (36.4, 47)], paint(tones[0], .1))
    handles = [tube(smooth_line([(s * 34, 0, 35), (s * 47, 0, 39), (s * 57, 0, 32), (s * 55, 0, 17), (s * 43, 0, 6), (s * 29, 0, 3)], 8), 5.2, shine)
               for s in (-1, 1)]
    stem = lathe([(19, -36), (13, -33), (7, -28), (7, -25), (11, -22), (8, -18), (0, -18)], shine, soft=1)
    base = lathe([(0, -58), (27, -58), (30, -55), (30, -50), (26, -40), (22, -36), (0, -36)], paint(foot, .7), soft=1)
    whole = lean(thing(bowl, inside, _light(light), handles, stem, base, lathe([(28, -59), (32, -57), (32, -53), (28, -51)], rim or shine, soft=1),
                       lathe([(38, 50), (42.5, 49.6), (43.4, 47), (42, 44.6)], rim, soft=1) if rim else None, emblem, top), 0, 10)
    whole.scale = [.78 if top else .94] * 3
    return thing(put(whole, 0, 0, -14 if top else 1))


def cup(place):
    return _cup(GOLD, FEET[place], _raised(star_line, 21))


def cup_place():
    """One that is still to be won: the same in violet glass with a white rim. In silver it looked like one that she has, and dark glass sank into the floor."""
    return _cup(('#9A68F2', '#E9DCFF'), '#A67EF6', _raised(star_line, 21, ('#A476F4', '#FFFFFF'), '#7C48DC'), rim=paint('#FFFFFF', .6))


def cup_plate():
    """A flat one of gold, on which a cup stands."""
    shine = polished(GOLD)
    return lean(thing(lathe([(0, -7), (50, -7), (59, -3), (61, 1), (58, 4), (53, 3)], shine, soft=1), lathe([(53, 3), (50, 1), (0, 1)], paint('#F08A00', .5, ends='#FFE27A'))), 0, 16)


def _crown(shine=None):
    """A golden band with six tips, and a gem below each."""
    shine, tips, columns, rows = shine or metal(GOLD), 6, 96, 8
    rim = [(tau * (i - 8) / columns - tau / 4, 1 - abs(tips * i / columns % 1 * 2 - 1)) for i in range(columns)]          # one tip in front
    up = lambda a, z: ((38 + .13 * (z + 38)) * cos(a), (38 + .13 * (z + 38)) * sin(a), z)
    band = mesh([up(a, -38 + v / rows * (24 + 44 * high)) for v in range(rows + 1) for a, high in rim], grid(rows, columns, closed=True), shine, thick=5)
    gem = lambda i: paint(('#F0407C', '#3FA8F0')[i % 2], .95)
    tops = [a for a, high in rim if high == 1]
    return thing(band, [tube([up(a, z) for a, _ in rim], 3.6, shine, closed=True) for z in (-37, -15)],
                 [(ball(7, shine, up(a, 33)), ball(7, gem(i), up(a, -26))) for i, a in enumerate(tops)])


def trophy(place):
    """The plain one first, the crowned one last."""
    red, tones = ('#D01250', '#FF6E9E'), (BRONZE, SILVER, TEAL, BLUE, GOLD)[place]
    sign = _raised(heart_line, 18, red, '#A80C48') if place in (1, 4) else _raised(star_line, 21)
    top = None
    if place == 3:
        top = [lathe([(40, 48), (39, 56), (30, 70), (14, 78), (0, 79)], metal(BLUE), soft=1), ball(8, metal(GOLD), (0, 0, 84))]
    if place == 4:
        top = put(_crown(), 0, 0, 64)
        top.scale = .80, .80, .58
    return _cup(tones, '#F2CDBC', sign, top, .26 if place else .6)          # or dull bronze would be clay


# -- medals ------------------------------------------------------------------------------------------------------
def _medal(light, face, *sign):
    """Enamel in a golden frame."""
    frame = lathe([(0, 0), (54, 0), (61, 4), (63, 10), (60, 16), (55, 17), (52, 12), (0, 12)], metal(GOLD), turn=(90, 0, 0), soft=1)
    enamel = lathe([(53, 11), (50, 14), (32, 17), (0, 18)], paint(face, .72, ends=light), turn=(90, 0, 0), soft=1)
    return lean(thing(frame, enamel, sign), 0, 0, 0)


def skill_style():
    """A dress on its hanger."""
    dress = frock('#FF7EB0', '#D83A78', .32, 0)
    return _medal('#FFF6E6', '#F6D8E8', put(dress, 0, -30, 37))


def skill_fitness():
    """A heart that beats."""
    beat = [(-29, -36, 4), (-15, -37, 4), (-8, -38, 16), (3, -38, -12), (10, -38, 4), (19, -37, 4)]
    return _medal('#8ED65A', '#3F9A30', heart(33, paint(CREAM, .5), 20, (0, -25, 1)), tube(beat, 3.6, paint('#4FB038', .4)), ball(6.5, metal(GOLD), (22, -36, 4)))


def skill_dance():
    """Somebody who dances on the tip of a foot."""
    skin = paint(CREAM, .5)
    limb = lambda r, *line: [tube(smooth_line([(x, -27, z) for x, z in line], 6), r, skin), ball(r, skin, (line[-1][0], -27, line[-1][1])), ball(r, skin, (line[0][0], -27, line[0][1]))]
    skirt = lathe([(0, 6), (7, 4), (18, -4), (30, -9), (29, -13), (16, -11), (0, -10)], paint('#FF7FAE', .4), (0, -29, 0), (0, 8, 0), folds=9, fold=.12)
    return _medal('#8C98FF', '#4A56D6', limb(3.8, (-4, 14), (-17, 19), (-19, 36)), limb(3.8, (5, 14), (17, 20), (24, 33)), limb(4.2, (0, -8), (0, -22), (-1, -40)),
                  limb(4.2, (3, -8), (18, -18), (4, -26)), egg(14, 13, 22, skin, (0, -28, -1)), ball(10, skin, (1, -29, 29)), ball(5.5, metal(GOLD), (5, -29, 41)), skirt)


#: the houses in which she learns something, and how large each is
HOUSES = {'dress': 1.5, 'makeup': 1.4, 'hair': 1.38, 'spa': 1.36, 'clinic': 1.56, 'gym': 1.28, 'dance': 1.38}
#: the podium that carries such a house: its radius, how high it is, and where it stands in the picture
ROUND, STEP, PODIUM = 204, 104, (683, 590)


def _spot():
    """Light on the podium, from the upper left and from above."""
    room = Room(eye=130, foot=590, view=30.5)
    room.air('#C8B4FF', .34)
    room.lamp(330, -40, 620, '#FFE8C0', 520, 110, (683, 400, 0)).visible_glossy = True
    room.lamp(683, -260, 200, '#FFE9C0', 60, 120, (683, 480, 0))
    room.lamp(1130, 60, -260, '#FF8AE0', 420, 160, (683, 380, 0)).visible_glossy = True             # along its edges, from behind
    room.lamp(230, 60, -260, '#8AA8FF', 260, 160, (683, 380, 0)).visible_glossy = True
    room.lamp(560, 470, 620, '#FFE0B8', 90, 120, (683, 470, 0))                # below the eaves, too
    return room


def _podium():
    """Violet enamel on a golden foot, with a cord of gold in seven swags."""
    drum = lathe([(ROUND + 6, 14), (ROUND - 4, 30), (ROUND - 6, STEP - 16), (ROUND, STEP - 6)], paint('#5A2AA8', .5, ends='#A672F2'), soft=1)
    gold, swags = paint('#FFB62A', .75, ends='#FFE486'), 7
    on = lambda t, z: ((ROUND + 3) * cos(pi + pi * t), (ROUND + 3) * sin(pi + pi * t), z)
    cord = tube([on(i / 112, STEP - 26 - 30 * (1 - (2 * (i * swags / 112 % 1) - 1) ** 2)) for i in range(113)], 4.5, gold)
    return thing(lathe([(ROUND + 16, 0), (ROUND + 20, 6), (ROUND + 18, 14), (ROUND + 4, 18)], gold, soft=1), drum,
                 lathe([(ROUND, STEP - 6), (ROUND - 4, STEP), (0, STEP)], paint('#FFE9F2', .45)), cord, [ball(9, gold, on(i / swags, STEP - 26)) for i in range(swags + 1)])


def lesson(house, out):
    """The house of the town in which she has learned it, in the light of the stage."""
    room = _spot()
    room.stand(_podium(), *PODIUM)
    home = thing(getattr(town, house)())
    room.stand(home, *PODIUM, size=HOUSES[house])
    home.location.z += (STEP + 4) / UNIT                                      # a round lawn has a thin foot
    home.location.y += 22 / UNIT
    room.shoot(out, 'Where she has learned something.', 1.7, 45, (433, 90, 500, 590), True, glow=.2, shown=1, few=True)


def way(reached, out):
    """Round the podium's edge runs the way from one level to the next: lamps that still wait, or those that shine."""
    room = _spot()
    line = [(ROUND * cos(a), ROUND * sin(a), STEP) for a in (pi + pi * i / 96 for i in range(97))]
    lamps = [(x * 1.052, y * 1.052, STEP + 9) for x, y, _ in line[6::7]]
    rim = tube(line, 15, paint('#FFB21E', .8, glow=.55) if reached else paint('#6A3AC0', .7))
    bulb = bulbs(lamps, 9.5, BULB, 6) if reached else [ball(9.5, paint('#D2B4FA', .8), place) for place in lamps]
    room.stand(thing(rim, bulb), *PODIUM)
    room.shoot(out, 'The way to the next level, round a podium.', 1.3, 45, (458, 464, 450, 124), True, glow=.25 if reached else 0, shown=1, few=True)


def crown_to_win():
    """For whoever will lead a team."""
    whole = lean(_crown(), 0, 16)
    whole.scale = [1.22] * 3
    return thing(whole)


def crown_to_dream_of():
    """The same as it is seen from near: of brighter gold, with a heart in front, pearls along its band and a velvet cap."""
    velvet = lathe([(33, -30), (36, -18), (35, -6), (28, 5), (15, 11), (0, 13)], paint('#A80C4C', .2, sheen=.6, ends='#F0407C'))
    pearls = [ball(3.4, paint('#FFF8EA', .9), (42.5 * cos(a), 42.5 * sin(a), -15)) for a in (tau * i / 30 for i in range(30))]
    jewel = slab(heart_line(9.5), 9, paint('#D80C54', .95, ends='#FF3D82'), (0, -42, 1), (-6, 0, 0), 4)
    return thing(lean(thing(_crown(paint('#FF9E0A', .86, metal=.45, ends='#FFE56A')), velvet, pearls, jewel), 0, 16))


def plump(line, tones, edge):
    """As plump as a balloon within this line, in a bright rim, with a light on its shoulder."""
    rounds = 14
    on = lambda t, place, out=0: (place[0] * t, -24 * (1 - t ** 2.4) ** .5 - out, place[1] * t - 5)
    body = mesh([on(t, place) for t in (1 - (1 - i / rounds) ** 1.6 for i in range(rounds + 1)) for place in line], grid(rounds, len(line), closed=True),
                paint(tones[0], .95, metal=.1, ends=tones[1]))
    streak, spot = [on(.8, place, .4) for place in line[-9:-4]], paint('#FFFBE0', .3, glow=1.2)
    return thing(body, tube([on(1, place, 1) for place in line], 4.2, paint(edge[0], .95, metal=.1, ends=edge[1]), closed=True),
                 tube(streak, 2.6, spot), ball(2.6, spot, streak[0]), ball(2.6, spot, streak[-1]))


def star_won(tones=('#F58A00', '#FFD83A'), edge=('#FFB81E', '#FFEC8A')):
    return plump(star_line(68), tones, edge)


def heart_won():
    """For a new head-dress, among such stars."""
    return plump(heart_line(56), ('#E0125E', '#FF5C9C'), ('#FF5E9C', '#FFB4D2'))


def rose():
    """Thrown to the team when it bows: a round head on two leaves, and the shade on the floor below it."""
    green = paint('#1FA050', .45, ends='#58D070')
    leaves = [cushion(42, 8, 22, green, (side * 31, 14, -42), (0, side * 24, 0), puffy=.9) for side in (-1, 1)]
    shade = [painted(pane([(x, z * .24 - 43) for x, z in circle_line(r)], glass('#1C0038', .13), (0, 30 + r / 8, 0))) for r in (30, 37, 44, 50, 55)]
    return thing(shade, leaves, cushion(80, 16, 80, paint('#C80E48', .12), (0, 12, -34), puffy=1), put(paper_rose(43, '#F01E62'), 0, 0, 6))


def roses():
    """A few of them, as they lie where many were thrown: all on the floor, in three colours, the largest before the others, on leaves that lie flat."""
    green = paint('#1FA050', .45, ends='#58D070')
    leaves = [cushion(long, 16, 10, green, (x, y, z), (0, turn, 0), puffy=.9) for x, y, z, turn, long in ((-45, 0, -32, 8, 34), (45, 0, -32, -8, 34), (-29, -34, -37, -3, 26), (29, -34, -37, 3, 26))]
    ring = lambda r: [(x * r, 42, z * r * .16 - 38) for x, z in circle_line(1)]
    shade = [painted(mesh(ring(r) + ring(r + 3), grid(1, len(ring(r)), closed=True), glass('#1C0038', .75 * (1 - (r - 30) / 33) ** 1.4))) for r in range(30, 63, 3)]
    dark = painted(pane([(x, z) for x, _, z in ring(30)], glass('#1C0038', .75), (0, 42, 0)))
    blooms = [put(lean(thing(paper_rose(r, colour)), 0, -32), x, y, z) for r, colour, x, y, z in ((26, '#FF5CA0', -30, 0, -14), (25, '#FFB43C', 30, 0, -15), (32, '#F01E62', 0, -28, -13))]
    return thing(shade, dark, leaves, blooms)


def ribbon():
    """Satin that is folded behind itself at both ends; words stand on its front."""
    half = [(0, -20, 9), (30, -19, 8.7), (60, -17, 7.6), (82, -12, 5.6), (92, -3, 3), (86, 5, -1), (74, 9, -5), (72, 14, -7), (83, 19, -8), (96, 8, -7), (108, 19, -9), (120, 11, -8)]
    line = smooth_line([(-x, y, z) for x, y, z in half[:0:-1]] + half, 8)
    cut = lambda x, v: x - (1 if x > 0 else -1) * 15 * (1 - abs(v)) * max(0, (abs(x) - 96) / 28)          # its ends are notched
    rows = 14
    at = lambda v: [(cut(x, v), y, z + 26 * v) for x, y, z in line]
    cream = paint('#FFF2DC', .3)
    cloth = mesh([place for i in range(rows + 1) for place in at(2 * i / rows - 1)], grid(rows, len(line) - 1), paint('#5A1E9E', .55, ends='#9650DC', sheen=.3), thick=1.2)
    ends = [[at(2 * i / rows - 1)[end] for i in range(rows + 1)] for end in (0, -1)]
    return thing(cloth, [tube(edge, 2.4, cream) for edge in (at(-1), at(1), *ends)])


def _along(line, apart):
    """Places on a closed line (x, z), all as far from each other."""
    sides = [(a, b, ((b[0] - a[0]) ** 2 + (b[1] - a[1]) ** 2) ** .5) for a, b in zip(line, line[1:] + line[:1])]
    whole = sum(length for *_, length in sides)
    step, left, places = whole / round(whole / apart), 0, []
    for (x, z), (u, v), length in sides:
        while left < length:
            places.append((x + (u - x) * left / length, z + (v - z) * left / length))
            left += step
        left -= length
    return places


def _marquee(line, r, *face):
    """A sign of the theatre: a golden rim with lamps all along it."""
    return thing(face, tube([(x, -8, z) for x, z in line], r, polished(GOLD), closed=True), bulbs([(x, -8 - r, z) for x, z in _along(line, r * 2.5)], r * .52, BULB, 4))


def _burst(r, *colours):
    """The outline of a star, and what it frames: light that bursts from its middle."""
    corners = star_line(r, .56, .3)
    line = _along(corners[3:] + corners[:3], 4)
    return line, [mesh([(0, -6, 0), *((x, 0, z) for x, z in (line + line[:1])[i:i + 2])], [(0, 1, 2)],
                       paint((colours or ('#8A3CF0', '#5A1EC0'))[int((atan2(x, z) / tau + 1) * 20 + .5) % 2], .3)) for i, (x, z) in enumerate(line)]


def winners_star():
    """Behind her who leads. Of its thirty lamps one shines on every tip and one in every corner."""
    line, rays = _burst(276)
    return _marquee(line, 21.5, rays)


def _gleam(line, y, r):
    """Soft light on the upper left shoulder of a tube that follows a closed line."""
    light, places = Vector((-.52, -.68, .52)), []
    for i, (x, z) in enumerate(line):
        (a, b), (c, d) = line[i - 5], line[(i + 5) % len(line)]
        along = Vector((c - a, 0, d - b)).normalized()
        places.append(Vector((x, y, z)) + r * (light - light.dot(along) * along).normalized())
    return [painted(tube(places, wide, glass('#FFD8F0', strong), closed=True)) for wide, strong in ((3.6, .13), (2.4, .16), (1.2, .3))]


def prize_star():
    """The same behind her who holds up a cup, of pink enamel in a golden rim: before gold alone nobody would see the cup."""
    line, rays = _burst(270)
    lamps, gold = _along(line, 53), paint('#F08A00', .85, metal=.45, ends='#FFD850')
    return thing(rays, tube([(x, -10, z) for x, z in line], 26.8, gold, closed=True),
                 tube([(x, -19, z) for x, z in line], 21.8, paint('#BC0064', .9, ends='#FF2499'), closed=True), _gleam(line, -19, 21.8),
                 [tube([(x + 11 * a, -40, z + 11 * b) for a, b in circle_line(1)], 2, gold, closed=True) for x, z in lamps], bulbs([(x, -41, z) for x, z in lamps], 9.8, BULB, 4))


def new_star():
    """The same with turquoise light, behind her who has won a star of her own: hair and skirt glow before it."""
    line, rays = _burst(276, '#12B4C8', '#5CE4E6')
    return _marquee(line, 21.5, rays)


def lamp_board(wide, high, *colours, corner=None):
    """Words and numbers of the show stand on it: enamel in a golden frame full of lamps. Without a `corner` its ends are round."""
    corner = corner or high / 2
    line = [(s * (wide / 2 - corner) + corner * cos(a), (high / 2 - corner) * (1 if sin(a) > 0 else -1) + corner * sin(a))
            for s, start in ((1, -pi / 2), (-1, pi / 2)) for a in (start + pi * i / 25 for i in range(26))]
    return _marquee(line, 8, mesh([(x, -2, z) for x, z in line], [tuple(range(len(line)))], paint(colours[0], .5, ends=colours[1])))


def photograph(build, shown, out, wide=128, high=128, hall=None, glow=0):
    """What is polished stands in a `hall`, 'warm' for gold and bronze or 'clear'; lamps `glow` on what is about them."""
    room = Room()
    room.hang(thing(build()), 683, 384, 300)
    room.lamp(560, 200, 640, '#FFF6EC', 74, 50, (683, 384, 300)).visible_glossy = True
    room.lamp(300, 290, 440, '#FFFFFF', 44, 60, (683, 384, 300)).visible_glossy = True   # shines in what is round
    room.lamp(960, 330, 480, '#FFE0F0', 30, 130, (683, 384, 300)).visible_glossy = True
    _hall(room, hall == 'warm') if hall else room.air('#F4EAFF', .5)
    room.shoot(out, 'She wins it.', 2 * shown, 64, (683 - wide // 2, 384 - high // 2, wide, high), True, glow=glow, shown=shown, few=True)


AWARDS = {name.replace('_', '-'): partial(photograph, build, 1.5) for name, build in list(globals().items()) if name.startswith(('skill_', 'rose'))}
AWARDS |= {f'cup-{i + 1}': partial(photograph, partial(cup, i), 1.5, hall='warm') for i in range(5)}
AWARDS['roses'] = partial(photograph, roses, 1)
AWARDS['cup-place'] = partial(photograph, cup_place, 1.5, hall='clear')
AWARDS['cup-plate'] = partial(photograph, cup_plate, 1.5, high=52, hall='warm')
AWARDS |= {'heart-won': partial(photograph, heart_won, .75), 'star-won': partial(photograph, star_won, 4.5), 'star-level': partial(photograph, star_won, 1.9), 'star-next': partial(photograph, partial(star_won, ('#4A1E9C', '#9A6AF0'), ('#7A48D8', '#C8A4FF')), 1.5)}
AWARDS |= {f'lesson-{house}': partial(lesson, house) for house in HOUSES} | {'skill-way': partial(way, False), 'skill-gold': partial(way, True)}
AWARDS['vote-board'] = partial(photograph, partial(lamp_board, 896, 84, '#C4145A', '#EE3A78'), .7, wide=928, high=116, hall='warm')
AWARDS['place-board'] = partial(photograph, partial(lamp_board, 432, 88, '#C4145A', '#EE3A78'), 1, wide=464, high=120, hall='warm')
AWARDS['prize-board'] = partial(photograph, partial(lamp_board, 236, 148, '#FFE9C8', '#FFF8EA', corner=44), 1, wide=268, high=180, hall='warm')
AWARDS['winners-star'] = partial(photograph, winners_star, .9, wide=600, high=560, hall='warm')
AWARDS['prize-star'] = partial(photograph, prize_star, .9, wide=600, high=560, hall='warm', glow=.14)
AWARDS['new-star'] = partial(photograph, new_star, .9, wide=600, high=560, hall='warm')
AWARDS['ribbon'] = partial(photograph, ribbon, 1, wide=260, high=84)
AWARDS |= {f'trophy-{i + 1}': partial(photograph, partial(trophy, i), 1, hall='clear' if i in (1, 2, 3) else 'warm') for i in range(5)}


def league(chosen, out):
    """Where the cup of a league stands beside the ladder; the lamps of the chosen one shine."""
    room = Room(eye=250)
    shine, enamel = polished(GOLD), paint('#C8205C', .6, ends='#F45A90')
    drum = thing(lathe([(50, -31), (50, -8)], enamel, soft=1), lathe([(46, -36), (55, -35), (56, -31), (50, -28)], shine, soft=1),
                 lathe([(50, -9), (54, -6), (54, -2), (49, 1)], shine, soft=1), lathe([(50, 0), (0, 1)], paint('#FFF0B8' if chosen else '#FFC2D8', .4)))
    lamps = [(52 * sin(a), -52 * cos(a), -19) for a in (pi * (i / 8 - .5) for i in range(9))]
    room.hang(thing(drum, bulbs(lamps, 5, BULB, 4) if chosen else [ball(4, paint('#FFB0CC', .6), place) for place in lamps]), 683, 386, 340)
    room.lamp(560, 200, 640, '#FFF6EC', 74, 50, (683, 384, 300)).visible_glossy = True
    _hall(room, True)
    room.shoot(out, 'The cup of a league stands on it.', 2, 64, (683 - 60, 376, 120, 56), True, glow=0, shown=1, few=True)


AWARDS |= {'league': partial(league, False), 'league-on': partial(league, True)}

def _long_cloud(colour, more=0, y=0):
    """Calm in the middle and puffy all about it, and so much `more` to all sides."""
    body = [(x, 0, 0, 52) for x in range(-240, 241, 20)]
    body += [(x, -12, z, r) for x, z, r in (
        (-250, -8, 45), (-214, 28, 42), (-150, 36, 46), (-80, 30, 38), (-10, 38, 46), (66, 30, 38), (132, 38, 44), (204, 28, 42), (250, -4, 45),
        (-192, -34, 46), (-116, -38, 44), (-40, -34, 46), (40, -40, 44), (118, -34, 46), (196, -36, 46))]
    points, faces = [], []
    for x, deep, z, r in body:
        start, r = len(points), r + more
        points += [(x + r * sin(t) * cos(a), deep + .6 * r * sin(t) * sin(a), z + r * cos(t)) for t in (pi * i / 16 for i in range(17)) for a in (tau * j / 24 for j in range(24))]
        faces += [[start + k for k in face] for face in grid(16, 24, closed=True)]
    made = mesh(points, faces, colour, (0, y, 0))
    melt = made.modifiers.new('melt', 'REMESH')
    melt.mode, melt.voxel_size, melt.use_smooth_shade = 'VOXEL', 3 / UNIT, True
    made.modifiers.new('soft', 'SMOOTH').iterations = 8
    return made


def rung(hers, out):
    """A cloud that carries a team of the ladder. Hers is golden, and has a bright rim."""
    room = Room()
    made = [_long_cloud(paint('#FF9408', .05, ends='#FFF07A'))] if hers else [_long_cloud(paint('#6C46E6', .05, ends='#FAF4FF'))]
    if hers:
        rim = painted(_long_cloud(paint('#FFF6E0', glow=1), 7, 70))
        rim.scale = [1 + 70 / (room.far - 300)] * 3                             # it is further away
        made.append(rim)
    room.hang(thing(made), 683, 384, 300)
    room.lamp(420, -300, 800, '#FFF6EC', 200, 200, (683, 400, 300))
    room.air('#FFF4FF', .95)
    room.shoot(out, 'A team of the ladder stands on it.', 1, 36, (683 - 314, 384 - 96, 628, 192), True, glow=0, shown=1, few=True)


AWARDS |= {'rung': partial(rung, False), 'rung-on': partial(rung, True)}
