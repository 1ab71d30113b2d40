"""Where she stands beside the ladder, high above her town: a golden road winds up a hill of clouds to the last cup, before the rising sun.

The name of a function is the name of its picture in `Backdrops/`. The cups are pictures of their own (`Stand` in rank_ladder.cpp); here are their shadows.
"""
from math import cos, hypot, pi, sin, tau
from random import Random

import bpy

from room import Room
from shapes import UNIT, ball, circle_line, grid, lathe, linear, mesh, paint, painted, pane, put, slab, smooth_line, star_line, thing, tube

#: of the hill at the lower edge of the picture
NEAR = 768


def _mean(rows):
    return tuple(sum(axis) / len(axis) for axis in zip(*rows))


def _around(line, i, by):
    return line[max(i - by, 0):i + by + 1]


def _mixed(one, other, share):
    return '#' + ''.join(f'{round(int(one[i:i + 2], 16) * (1 - share) + int(other[i:i + 2], 16) * share):02X}' for i in (1, 3, 5))


class _Road:
    """Over the places of its middle, `broad` is half its width where it begins and where it ends. With a `step` it begins in a round place."""

    def __init__(self, middle, broad, step):
        self.line = [_mean(_around(middle, i, 9)) for i in range(len(middle))]
        self.halves = [broad[0] + (broad[1] - broad[0]) * i / len(middle) for i in range(len(middle))]
        self.rim, self.step = .08 * sum(broad), step
        x, y, _ = self.line[0]
        self.begins = next(i for i, (u, v, _) in enumerate(self.line) if hypot(u - x, v - y) > step)

    def _rows(self):
        """Across the road. In a bend its inner rim keeps away from the bend's middle."""
        across, spans = [], []
        for i in range(len(self.line)):
            (x0, y0, _), *_, (x1, y1, _) = _around(self.line, i, 5)
            long = hypot(x1 - x0, y1 - y0)
            across.append(((y0 - y1) / long, (x1 - x0) / long, long))
        for i in range(len(self.line)):
            (a, b, _), *_, (c, d, _) = _around(across, i, 5)
            bends = (a * d - b * c) / across[i][2]
            spans.append((.8 / max(bends, 1e-4), .8 / max(-bends, 1e-4)))
        spans = [[min(self.halves[i], *side) for side in zip(*_around(spans, i, 3))] for i in range(len(spans))]
        spans = [_mean(_around(spans, i, 6)) for i in range(len(spans))]
        return [[(x + u * s, y + v * s, z) for s in (left - (left + right) * k / 12 for k in range(13))]
                for (x, y, z), (u, v, _), (left, right) in zip(self.line, across, spans)]

    def _lamps(self, rim, half):
        """Along a rim; so wide is `half` the road beside each of its places."""
        lamps, gone = [], 0
        for i in range(1, len(rim)):
            gone += hypot(*(a - b for a, b in zip(rim[i], rim[i - 1])))
            if gone > .66 * half[i]:
                gone, (x, y, z), r = 0, rim[i], .12 * half[i]
                lamps.append(ball(r, paint('#FFF0B0', glow=2.4), (x, y, z + r)))
        return [tube([(x, y, z - 2) for x, y, z in rim], self.rim, paint('#F0407C', .6, glow=.12)), *lamps]

    @staticmethod
    def _star(x, y, z, r, colour='#FFF6C8', glow=.8):
        return painted(slab(star_line(r), 3, paint(colour, .5, glow=glow), (x, y, z + 3), (-90, 0, 0), r=1.5))

    def built(self):
        rows, parts, gone = self._rows(), [], 0
        for n in range(40):                                                     # the nearer to the crown, the more it shines
            piece = rows[len(rows) * n // 40:len(rows) * (n + 1) // 40 + 1]
            parts.append(mesh([at for row in piece for at in row], grid(len(piece) - 1, 12), paint(_mixed('#FFA818', '#FFDC5A', n / 39), .5, glow=.16 + .01 * n)))
        for end in (0, -1):
            parts += self._lamps([row[end] for row in rows[self.begins:]], self.halves[self.begins:])
        for i in range(self.begins + 1, len(rows)):
            gone += hypot(*(a - b for a, b in zip(self.line[i][:2], self.line[i - 1][:2])))
            if gone > self.halves[i] * 2.3:
                gone = 0
                parts.append(self._star(*self.line[i], self.halves[i] * .5))
        if self.step:
            (x, y, z), r = self.line[0], self.step
            parts += [lathe([(r, -40), (r, 10), (0, 10)], paint('#F0407C', .6, glow=.12), (x, y, z)),
                      painted(lathe([(r * .93, 10.5), (0, 10.5)], paint('#FFE4DA', .3, glow=.16), (x, y, z))), self._star(x, y, z + 10, r * .82, '#FFA61A', .3)]
            rim = [(r * sin(tau * i / 90), r * cos(tau * i / 90)) for i in range(90)]
            parts += [tube([(x + u, y + v, z + high) for u, v in rim], 4, paint('#FFC43C', .7, glow=.2), closed=True) for high in (10, -24)]
            parts += [ball(5.5, paint('#FFF0B0', glow=2.4), (x + u * 1.03, y + v * 1.03, z - 7)) for u, v in rim[::5]
                      if min(hypot(x + u - a, y + v - b) for a, b, _ in self.line) > self.halves[0] + 6]
        return thing(parts)

    def below(self, x, y, z, r):
        """How high a ball of the hill may lie there, so that nothing of it is on the road."""
        for (u, v, w), half in [*zip(self.line[::3], self.halves[::3]), (self.line[0], self.step)]:
            apart = hypot(u - x, v - y) - half - 10
            if apart < r:
                z = min(z, w - 7 - (r * r - max(apart, 0) ** 2) ** .5)
        return z


def _melted(balls, low, high, fine):
    """One cloud like whipped cream, of many balls (x, y, z, radius)."""
    points, faces = [], []
    for x, y, z, r in balls:
        start = len(points)
        points += [(x + r * sin(t) * cos(a), y + r * sin(t) * sin(a), z + r * cos(t)) for t in (pi * i / 20 for i in range(21)) for a in (tau * j / 32 for j in range(32))]
        faces += [[start + k for k in face] for face in grid(20, 32, closed=True)]
    made = mesh(points, faces, paint(low, .05, ends=high))
    melt = made.modifiers.new('melt', 'REMESH')
    melt.mode, melt.voxel_size, melt.use_smooth_shade = 'VOXEL', fine / UNIT, True
    made.modifiers.new('soft', 'SMOOTH').iterations = 2
    return thing(made)


def _gild(made):
    """The sun behind a cloud shines through its upper edges, the more the higher they are. Below, each cloud is violet: so one sees where the next begins."""
    nodes, links = made.node_tree.nodes, made.node_tree.links
    edge, side, split = nodes.new('ShaderNodeLayerWeight'), nodes.new('ShaderNodeNewGeometry'), nodes.new('ShaderNodeSeparateXYZ')
    links.new(side.outputs['Normal'], split.inputs[0])

    def math(how, one, other):
        done = nodes.new('ShaderNodeMath')
        done.operation, done.use_clamp = how, True
        for end, value in zip(done.inputs, (one, other)):
            if isinstance(value, float):
                end.default_value = value
            else:
                links.new(value, end)
        return done.outputs[0]

    upper = math('POWER', math('MAXIMUM', split.outputs['Z'], 0.), .7)
    high = math('POWER', nodes['Separate XYZ'].outputs['Z'], 3.2)
    share = math('MULTIPLY', math('MULTIPLY', math('MULTIPLY', math('POWER', edge.outputs['Facing'], 2.4), upper), high), 3.)
    look, gold = nodes['Principled BSDF'], nodes.new('ShaderNodeMixRGB')
    gold.inputs[2].default_value, look.inputs['Emission'].default_value = (*linear('#FFB45A'), 1), (*linear('#D8762E'), 1)
    links.new(share, gold.inputs[0])
    above, violet = nodes.new('ShaderNodeMapRange'), nodes.new('ShaderNodeMixRGB')
    above.inputs['From Min'].default_value, above.inputs['From Max'].default_value, violet.inputs[1].default_value = 0., .78, (*linear('#7C34CC'), 1)
    links.new(split.outputs['Z'], above.inputs[0])
    links.new(above.outputs[0], violet.inputs[0])
    links.new(look.inputs['Base Color'].links[0].from_socket, violet.inputs[2])
    links.new(violet.outputs[0], gold.inputs[1])
    links.new(gold.outputs[0], look.inputs['Base Color'])
    links.new(share, look.inputs['Emission Strength'])


def _hill(road, place, summit, foot, dice):
    """Of clouds, `foot` units wide to both sides at the lower edge of the picture."""
    puffs, y = [], summit[1] + 2

    def puff(x, y, z, r):
        puffs.append((x, y, road.below(x, y, z, r), r))
        return puffs[-1][2]

    while y < NEAR + 62:
        high = min((NEAR - y) / (NEAR - summit[1]), 1)
        half = 84 + (foot - 84) * (1 - high) ** 1.1
        x = -half
        while x < half + 20:
            r = (112 - 54 * high) * dice.uniform(.88, 1.14)
            u, v, w = place(summit[0] + x, y)
            w = puff(u, v, w - r * .85, r)
            a = dice.uniform(-.8, .8)                                             # a smaller one swells out of it
            puff(u + .8 * r * sin(a), v - .5 * r * cos(a), w + .3 * r, r * .62)
            x += r * 1.3
        y += 66 - 30 * high
    _melted(puffs, '#CC48C4', '#FFD2DE', 5)
    _gild(paint('#CC48C4', .05, ends='#FFD2DE'))


def _shine(*tones):
    """The light of a sun that has not risen yet, from its heart outwards: it ends nowhere. For a round `pane`."""
    made = bpy.data.materials.new('shine')
    made.use_nodes = True
    nodes, links = made.node_tree.nodes, made.node_tree.links
    nodes.clear()
    place, middle, apart = nodes.new('ShaderNodeTexCoord'), nodes.new('ShaderNodeVectorMath'), nodes.new('ShaderNodeVectorMath')
    light, through, both, out = (nodes.new(f'ShaderNode{kind}') for kind in ('Emission', 'BsdfTransparent', 'MixShader', 'OutputMaterial'))
    middle.operation, apart.operation = 'MULTIPLY_ADD', 'LENGTH'
    middle.inputs[1].default_value, middle.inputs[2].default_value = (2, 0, 2), (-1, 0, -1)
    links.new(place.outputs['Generated'], middle.inputs[0])
    links.new(middle.outputs[0], apart.inputs[0])
    for goes, steps in ((light.inputs[0], [linear(tone) for tone in tones]), (both.inputs[0], [[(.5 + .5 * cos(pi * i / 7)) ** .65] * 3 for i in range(8)])):
        ramp = nodes.new('ShaderNodeValToRGB')
        ramp.color_ramp.interpolation = 'B_SPLINE'
        for _ in steps[2:]:
            ramp.color_ramp.elements.new(.5)
        for i, (end, step) in enumerate(zip(ramp.color_ramp.elements, steps)):
            end.position, end.color = i / (len(steps) - 1), (*step, 1)
        links.new(apart.outputs['Value'], ramp.inputs[0])
        links.new(ramp.outputs[0], goes)
    light.inputs[1].default_value = 1.15
    for i, shader in enumerate((through, light)):
        links.new(shader.outputs[0], both.inputs[1 + i])
    links.new(both.outputs[0], out.inputs[0])
    return made


def _cloud(room, x, y, size, dice):
    """A large soft one in the evening sky."""
    balls = [(u * size, dice.uniform(-8, 8), w * size, r * size) for u, w, r in ((-118, -2, 30), (-68, 14, 50), (4, 36, 66), (80, 12, 46), (124, -4, 26), (-24, -6, 34), (40, -6, 34))]
    room.hang(_melted(balls, '#8448DC', '#F0CCFF', 4), x, y, -370)


def _hung_star(room, x, y, r):
    """Of gold, on a thread from above."""
    gold = paint('#FFC22E', .6, glow=.5)
    room.hang(thing(slab(star_line(r), 12, gold, r=5), tube([(0, 6, r * .8), (0, 6, y + 200)], 1.6, paint('#FFD98A', glow=.5))), x, y, -300)


def _sky(room, left, wide, summit, sun, dice, clouds, stars):
    for below, above, colour, ends in ((800, 430, '#C054D0', '#7434C4'), (430, -60, '#7434C4', '#3A1F9A')):
        room.hang(pane([(-2600, 0), (2600, 0), (2600, below - above), (-2600, below - above)], paint(colour, 0, glow=.95, ends=ends)), 683, below, -600)
    for _ in range(60):                                                         # none in the glow, and none behind the list
        x, y = dice.uniform(left, left + wide), dice.uniform(10, 420)
        if x < summit[0] - .5 * sun:
            room.hang(ball(1.4 + 2.4 * dice.random() ** 2, paint('#FFF6E0', glow=2)), x, y, -500)
    room.hang(pane(circle_line(sun), _shine('#FFE478', '#FFA84C', '#FF5E84', '#FF48AC', '#C83CD0', '#7034C4')), summit[0], summit[1] - 10, -500)
    for cloud in clouds:
        _cloud(room, *cloud, dice)
    for star in stars:
        _hung_star(room, *star)
    x, y = summit[0], summit[1] - 110
    room.beams = [(x, y, x + 1100 * sin(a), y - 1100 * cos(a), 130, .5, '#FFA848') for a in (i * .36 for i in range(-3, 4))]  # broad rays of the last cup


def _way_up(out, road, broad, foot, sun, part, cups, clouds, stars, step=0):
    """`road` is its middle as it is seen, from the child up to the summit; `cups` are where they stand below the summit, from half height, and their size."""
    room, dice, summit, (left, wide) = Room(eye=-120), Random(5), road[-1], part

    def place(x, y):
        """What is seen there lies the further away the higher it is."""
        deep = -260 + 470 * (NEAR - y) / (NEAR - summit[1])
        near = room.far / (room.far + deep)
        return (x - 683) / near, deep, (room.eye - y) / near

    _sky(room, left, wide, summit, sun, dice, clouds, stars)
    way = _Road([place(*at) for at in smooth_line(road, 24)], broad, step)
    way.built()
    _hill(way, place, summit, foot, dice)
    sea = [(x + dice.uniform(-20, 20), dice.uniform(-40, 40), dice.uniform(34, 104)) for x in range(left - 800, left + wide - 500, 30)]
    room.hang(_melted([(x, y, dice.uniform(-40, 10) + (70 - r) * .6, r) for x, y, r in sea], '#B44CD0', '#FFB0E0', 6), 683, 752, -40)
    for x, y, size in cups:
        u, v, w = place(683 + x, 384 - y + 16 * size)
        cup = thing(lathe([(50, 0), (50, 44), (20, 50), (14, 70), (40, 100), (52, 150), (0, 150)], '#FFFFFF'))
        put(cup, u, v, w)
        cup.scale = [size * (1 + v / room.far)] * 3
        room.unseen(cup)
    room.spare_bulbs()
    room.air('#E0BCFF', .56)
    room.sun('#FFF0DC', 2.1, -40, 46)
    for aside in (-240, 0, 240):                                                 # over the summit, from behind: it gilds the clouds below the cup
        room.lamp(summit[0] + aside, summit[1] - 190, -420, '#FF9A24', 1000, 260, (summit[0] + aside / 3, summit[1] + 130, 40))
    room.shoot(out, 'The way up the ladder.', rays=12, part=(left, 0, wide, 768))


def hub_ladder(out):
    """For a long screen."""
    _way_up(out, ((100, 880), (240, 790), (440, 728), (670, 704), (826, 676), (850, 625), (744, 590), (600, 568), (520, 523), (572, 482), (690, 463), (784, 442), (790, 411), (734, 383),
                  (692, 364), (683, 342)), (76, 25), 470, 540, (683 - 1010, 2020),
            ((-166, -340, .88), (166, -284, .92), (-164, -141, .8), (126, -66, .62), (0, 34, 1.22)),
            ((-60, 500, 1.5), (250, 120, 1.2), (1080, 122, 1.3), (1420, 400, 1.6), (470, 330, .9)),
            ((-84, 130, 42), (30, 66, 28), (500, 130, 36), (862, 74, 30), (940, 200, 40)))


def hub_ladder_tall(out):
    """Where it has less room it winds more, and begins below her feet."""
    _way_up(out, ((452, 688), (560, 722), (670, 722), (752, 698), (762, 655), (694, 621), (616, 596), (588, 562), (626, 528), (702, 505), (764, 474), (754, 440), (708, 410), (686, 381), (683, 356)),
            (50, 23), 400, 440, (683 - 680, 1720), ((-36, -345, .74), (84, -276, .76), (-96, -176, .68), (98, -92, .56), (0, 30, .98)),
            ((330, 470, 1.2), (270, 120, 1.1), (960, 120, 1.1), (1300, 300, 1.5)),
            ((470, 124, 30), (560, 64, 24), (772, 90, 34)), 76)
