"""What belongs to the places where she goes: café, gym, clinic, spa and studio. Like `furniture.py`, each function gives one thing."""
from math import cos, exp, hypot, pi, sin, tau
from random import Random

import bpy
from mathutils import Vector

from furniture import glass, gold, heart, star
from shapes import (UNIT, arch_line, ball, box, circle_line, cushion, egg, grid, heart_line, lathe, linear, mesh, paint, painted, put, ring, rounded, slab, smooth_line,
                    star_line, thing, tube)

#: white under so many lamps
CREAM, WHITE = '#F3E8DA', '#DEE5F0'


def bubble(r):
    made = ball(r, glass('#F2FBFF', .5, blown=True))
    made.visible_shadow = made.visible_diffuse = False
    return thing(made, egg(r * .4, 2, r * .24, paint('#FFFFFF', glow=1.5), (-r * .36, -r * .96, r * .36), (0, -35, 0)))


def pearl(r, colour):
    """A bubble on foam: it shimmers, and one does not see through it."""
    return thing(ball(r, paint('#FFFFFF', .9, ends=colour)), egg(r * .5, 3, r * .32, paint('#FFFFFF', glow=1.2), (-r * .34, -r * .86, r * .42), (0, -35, 0)))


def awning(wide, colours):
    """Striped cloth over a window, from its upper edge; its hem is scalloped."""
    fall, deep = 58, 64
    count = max(3, round(wide / 38))
    half = wide / count / 2
    strips = []
    for i in range(count):
        middle = -wide / 2 + half * (2 * i + 1)
        rows = [(half, -deep * t, -fall * t ** 1.25) for t in (k / 6 for k in range(7))] + [(half * cos(a), -deep, -fall - 10 - half * .9 * sin(a))
                                                                                            for a in (pi / 2 * k / 8 for k in range(8))] + [(.5,
                -deep, -fall - 10 - half * .9)]
        points = [(middle + s * w, y, z) for w, y, z in rows for s in (-1, 1)]
        strips.append(mesh(points, grid(len(rows) - 1, 1), paint(colours[i % len(colours)], .15, sheen=.3), thick=4))
    return thing(strips)


def mug(colour, size):
    body = paint(colour, .6)
    whole = thing(lathe([(0, 0), (13, 0), (17, 4), (20, 34), (18, 36), (16, 32), (0, 30)], body),
                  tube([(18, 0, 28), (30, 0, 28), (33, 0, 18), (28, 0, 9), (16, 0, 8)], 3.4, body))
    whole.scale = [size] * 3
    return whole


def tall_jar(colour, high, r=17):
    return thing(lathe([(0, 0), (r - 3, 0), (r, 4), (r, high - 14), (r * .72, high - 4), (r * .72, high)], paint(colour, .7), soft=1),
                 lathe([(r * .8, high), (r * .8, high + 9), (r * .6, high + 12), (0, high + 12)], gold()))


def cupcake(colour, icing, size=1.):
    whole = thing(lathe([(0, 0), (16, 0), (23, 26), (0, 27)], paint(colour, .2), folds=12, fold=.03),
                  [ball(r, paint(icing, .3), (0, 0, z), .62) for r, z in ((27, 32), (21, 44), (13, 55))], ball(7, paint('#E8356F', .7), (0, 0, 67)))
    whole.scale = [size] * 3
    return whole


def cake(sponge, icing):
    """On a stand, under glass."""
    drops = [egg(17, 14, 22 + 12 * (i % 3 == 0) + 6 * (i % 2), paint(icing, .5),
                 (46 * cos(tau * i / 18), 46 * sin(tau * i / 18), 62 - 10 * (i % 3 == 0) - 5 * (i % 2)))
             for i in range(18)]
    dome = lathe([(64, 30), (65, 70), (58, 104), (36, 126), (0, 134)], glass('#FFFDF4', .42, blown=True), soft=1)
    dome.visible_shadow = dome.visible_diffuse = False
    return thing(lathe([(34, 0), (30, 4), (9, 10), (9, 20), (66, 26), (72, 32), (0, 32)], paint(WHITE, .6)),
                 lathe([(48, 32), (50, 36), (50, 74), (46, 82), (0, 82)], paint(sponge, .15)),
                 lathe([(51, 70), (51, 80), (44, 86), (0, 87)], paint(icing, .5), soft=1), drops,
                 [ball(9, paint('#E8356F', .7), (26 * cos(a), 26 * sin(a), 93)) for a in (tau * i / 6 for i in range(6))], dome,
                 ball(8, gold(), (0, 0, 140)))


def sweets(plates, colours):
    """A stand with round `plates` (radius, height), full of little cakes."""
    parts = [tube([(0, 0, 0), (0, 0, plates[-1][1] + 74)], 5, gold()), slab(heart_line(18), 12, gold(), (0, 0, plates[-1][1] + 88), r=5)]
    for r, z in plates:
        count = max(3, round(tau * (r - 20) / 46))
        parts += [lathe([(0, z), (r, z + 4), (r + 5, z + 11), (r, z + 10), (0, z + 8)], paint(WHITE, .6)),
                  [put(cupcake(colours[i % len(colours)], ('#FFF6EC', '#FFD0E0')[i % 2], .92), (r - 20) * cos(tau * (i + .25) / count),
                       (r - 20) * sin(tau * (i + .25) / count), z + 10) for i in range(count)]]
    return thing(parts)


def booth(wide, high, colour):
    """The padded back of a bench."""
    count = round(wide / 58)
    return thing([cushion(wide / count + 2, 74, high + 16 * sin(pi * (i + .5) / count), paint(colour, .3, sheen=.3),
                          (wide * ((i + .5) / count - .5), 0, 0), puffy=.5)
                  for i in range(count)])


def counter(wide, colours):
    """From its board down, for the far wall."""
    high = 200
    count = round(wide / 46)
    return thing(box(wide + 24, 150, 20, paint(CREAM, .6), 9, (0, -74, -20)), box(wide, 120, high, colours[0], 4, (0, -62, -high - 18)),
                 [cushion(wide / count - 2, 26, high - 16, paint(colours[i % len(colours)], .35), (wide * ((i + .5) / count - .5), -124, -high - 16),
                          puffy=.2)
                  for i in range(count)])


def climbing_wall(wide, high, ground, colours):
    """Its grips are hearts, stars and pebbles."""
    gap = 56
    dice, places = Random(3), []
    for _ in range(900):
        x, z = dice.uniform(-wide / 2 + 38, wide / 2 - 38), dice.uniform(34, high - 34)
        if all((x - a) ** 2 + (z - b) ** 2 > gap * gap for a, b in places):
            places.append((x, z))
    grips = []
    for i, (x, z) in enumerate(places):
        colour, size, lean = paint(colours[i % len(colours)], .45), dice.uniform(15, 21), dice.uniform(-25, 25)
        if i % 3 == 0:
            grips.append(slab(heart_line(size) if i % 2 else star_line(size * 1.15), 20, colour, (x, -32, z), (0, lean, 0), 5))
        else:
            grips.append(egg(size * 2.1, 30, size * 1.6, colour, (x, -26, z - size * .8), (0, lean, 0)))
    line = rounded([(-wide / 2, 0), (-wide / 2, high), (wide / 2, high), (wide / 2, 0)], .05)
    return thing(slab(line, 26, paint(ground, .2), (0, -13, 0), r=8), grips)


def toy_ball(r, pale, colour, deep):
    """Glossy: a `pale` light at its upper left, and `deep` on the other side. Both are painted, for lamps would flicker on so many."""
    made = ball(r, paint(colour, .5, ends=deep))
    nodes, links = made.active_material.node_tree.nodes, made.active_material.node_tree.links
    away, ramp = nodes.new('ShaderNodeVectorMath'), next(node for node in nodes if node.type == 'VALTORGB')
    away.operation, away.inputs[1].default_value = 'DISTANCE', (.31, .20, .85)
    links.new(next(node for node in nodes if node.type == 'TEX_COORD').outputs['Generated'], away.inputs[0])
    links.new(away.outputs['Value'], ramp.inputs[0])
    face, shade = ramp.color_ramp.elements
    face.position, shade.position = .34, 1
    for far, share in ((.12, .4), (.07, 1)):
        ramp.color_ramp.elements.new(far).color = *Vector(linear(colour)).lerp(Vector(linear(pale)), share), 1
    return made


def ball_lake(room, water, drifts, r=31):
    """The whole floor lies deep in balls. Most have the colours of the `water` (light, face, shade), the first far away in the middle, the last before the eye
    and at the walls; others have drifted together around places (x, y, radius in the picture, colours). Gives all balls.
    """
    dice, top, lake = Random(6), room.eye - room.foot, []
    made = {colours: toy_ball(r, *colours) for colours in {*water, *(drift[3] for drift in drifts)}}
    rows, wide, last = round(room.far * .62 / (r * 1.6)), 1900, len(water) - 1
    for row in range(rows):
        for column in range(-round(wide / r / 2), round(wide / r / 2)):
            x, y = (column + row % 2 / 2) * r * 2 + dice.uniform(-.4, .4) * r, -row * r * 1.6 - r + dice.uniform(-.4, .4) * r
            colours = water[min(max(round(max(row / rows, abs(x) / 700) * last + dice.uniform(-.55, .55)), 0), last)]
            near = room.far / (room.far + y)
            for u, v, far, drifted in drifts:
                away = hypot(683 + x * near - u, (room.eye - top * near - v) * 2) / far
                if dice.random() < 1.7 - 1.2 * away:
                    colours = drifted
            one = made[colours].copy()
            bpy.context.scene.collection.objects.link(one)
            lake.append(put(one, x, y, top - r * .24 + dice.uniform(-.3, .3) * r))
    for one in made.values():
        bpy.data.objects.remove(one)
    return lake


def slide(long, high, colour, steps):
    """Its ladder stands at the left, its foot at the right."""
    line = [(-46, high), *((long * t, high * (1 - t) * (1 - .22 * sin(pi * t)) + 36 * t * t) for t in (k / 24 for k in range(25))), (long + 34, 36)]
    wide = 120
    profile = [(-wide / 2, 30), (-wide / 2 + 6, 4), (-wide / 4, -4), (wide / 4, -4), (wide / 2 - 6, 4), (wide / 2, 30)]
    chute = mesh([(x, y, z + up) for x, z in line for y, up in profile], grid(len(line) - 1, len(profile) - 1), paint(colour, .6), thick=5)
    rails = [tube([(x, s * wide / 2, z + 32) for x, z in line], 8, paint(CREAM, .5)) for s in (-1, 1)]
    posts = [tube([(x, s * wide / 2, 0), (x, s * wide / 2, high + up)], 8, paint(CREAM, .5)) for s in (-1, 1) for x, up in ((-46, 96), (4, 30))]
    arch = tube([(-46, wide / 2 * cos(a), high + 96 + wide / 2 * sin(a)) for a in (pi * k / 16 for k in range(17))], 8, paint(CREAM, .5))
    rungs = [tube([(-46, -wide / 2, z), (-46, wide / 2, z)], 7, paint(steps, .5)) for z in range(34, int(high), 40)]
    return thing(chute, rails, posts, arch, rungs)


def shine(r, x, z, y):
    """The light that lies on everything smooth."""
    return egg(r * 1.5, 3, r * .8, paint('#FFFFFF', glow=.9), (x, y, z), (0, -38, 0))


def striped_ball(r, low, high):
    band = [(r * 1.006 * cos(a), r + r * 1.006 * sin(a)) for a in (-.2 + .4 * i / 8 for i in range(9))]
    return thing(ball(r, paint(low, .6, ends=high), (0, 0, r)), lathe(band, paint('#FFF6EC', .5)), shine(r * .2, -r * .42, r * 1.42, -r * .8))


def trampoline(wide, deep, high=44, lean=0., pad=('#FF5C92', '#FFC43A'), bed='#7A62E2', ring='#A494FA'):
    """Oval, on legs, with a padded edge and a star to land on. Its cloth gives way in the middle, and leans to the child by an angle.

    What nobody sees of it makes its shadow wider, for light that comes from everywhere would leave none beside it, and blue: a black one looked like a hole.
    """
    sag, x, y, count = deep * .066, wide / 2, deep / 2, 20

    def edge(a, r=1.):
        return x * r * cos(a), y * r * sin(a)

    def cloth(line, colour, lift=0.):
        """A piece of the bed, from its middle to this line, whose points are shares of the whole."""
        spread = [(u * k / 12, v * k / 12) for k in range(13) for u, v in line]
        points = [(x * u, y * v, lift - 6 - sag * (1 - u * u - v * v) ** 2) for u, v in spread]
        return painted(mesh(points, grid(12, len(line), closed=True), colour))
    pads = [tube([(*edge(tau * i / 120, .96), -5) for i in range(120)], 11.4, paint('#FFF0DC', .35), closed=True)]
    for i in range(count):
        pads.append(tube([(*edge(tau * (i + .04 + .92 * k / 14) / count, .96), -5) for k in range(15)], 12.4, paint(pad[i % 2], .4)))
    disc = lambda r: [(r * cos(tau * i / 72), r * sin(tau * i / 72)) for i in range(72)]
    top = thing(cloth(disc(.96), paint(bed, .3)), cloth(disc(.8), paint(ring, .3), 1), cloth(disc(.72), paint(bed, .3), 2),
                cloth([(u * .0062, v * .0062) for u, v in star_line(100)], paint('#FFE9A8', .3), 3), pads)
    brim = mesh([(*edge(tau * i / 72, r), z) for r, z in ((1, 0), (1.12, 6)) for i in range(72)], grid(1, 72, closed=True), paint('#4C9CFA', .1, glow=.5))
    brim.visible_camera, brim.parent = False, top
    top.rotation_euler.x = lean * pi / 180
    legs = [tube([(*edge(a, .9), high - 8 + sin(a) * y * .9 * sin(lean * pi / 180)), (*edge(a, .94), 3)], 7, paint('#A08CF0', .5))
            for a in (tau * (i + .5) / 8 for i in range(8))]
    return thing(put(top, 0, 0, high), legs)


def tiles(room, colour):
    """Every second tile of the floor."""
    size = 80
    for j in range(9):
        near = [room.far / (room.far - size * (j + k)) for k in (0, 1)]
        for i, x in enumerate(range(-700, 2066, size)):
            if (i + j) % 2:
                corners = [room.floor(683 + (x + w - 683) * near[k], room.eye + (room.foot - room.eye) * near[k])
                           for w, k in ((0, 0), (0, 1), (size, 1), (size, 0))]
                put(painted(mesh(corners, [tuple(range(4))], colour)), 0, 0, .3)


def scales(room, left, right, top, foot, colours):
    """The far wall of a mermaid: glazed tiles that lie over each other like the scales of a fish, their round ends below."""
    wide, dice = 104, Random(2)
    for row, y in enumerate(range(foot + 50, top, -50)):
        for x in range(left + wide // 2 * (row % 2), right + wide, wide):
            room.hang(slab(circle_line(wide / 2 + 2), 13, paint(dice.choice(colours), .72), turn=(-8, 0, 0), r=5), x, y, 8)


def lather(white='#FFFDFE', shade=('#FF9CD6', '#D29AFF', '#A8B2FF')):
    """Soap foam: white above, and its clear colours in every hollow and below every heap; they run from one side to the other."""
    made = paint(white, .34, sheen=.2).copy()
    nodes, links = made.node_tree.nodes, made.node_tree.links
    place, split, ramp, mix, hollow, way, up, soft, both = (nodes.new(f'ShaderNode{kind}') for kind in (
        'TexCoord', 'SeparateXYZ', 'ValToRGB', 'MixRGB', 'AmbientOcclusion', 'NewGeometry', 'SeparateXYZ', 'MapRange', 'Math'))
    ramp.color_ramp.elements.new(.5)
    for end, tone in zip(ramp.color_ramp.elements, shade):
        end.color = *linear(tone), 1
    hollow.samples, hollow.inputs['Distance'].default_value = 12, 70 / UNIT
    soft.interpolation_type, soft.inputs['From Min'].default_value, soft.inputs['From Max'].default_value = 'SMOOTHSTEP', -1.1, .8
    both.operation = 'MULTIPLY'
    mix.inputs['Color2'].default_value = *linear(white), 1
    for a, b in ((place.outputs['Generated'], split.inputs[0]), (split.outputs['X'], ramp.inputs[0]), (ramp.outputs[0], mix.inputs['Color1']),
                 (way.outputs['Normal'], up.inputs[0]), (up.outputs['Z'], soft.inputs['Value']), (soft.outputs['Result'], both.inputs[0]),
                 (hollow.outputs['AO'], both.inputs[1]), (both.outputs[0], mix.inputs['Fac']), (mix.outputs[0], nodes['Principled BSDF'].inputs['Base Color'])):
        links.new(a, b)
    return made


def foam(heaps, look=None, fine=3, each=3):
    """Whipped soap: heaps (x, y, z, size), each with soft balls of half and of a fifth of its size on its shoulders, and on each of so many heaps a pearly bubble."""
    dice = Random(1)
    pearls = [put(pearl(size * dice.uniform(.16, .27), dice.choice(('#FF9CD2', '#8CCBFF', '#BE9CFF'))), x + size * dice.uniform(-.5, .5), y - size * 1.16, z + size * .44)
              for x, y, z, size in heaps[::each]]
    balls = list(heaps)
    for x, y, z, r in heaps:
        for size, count in ((.5, 3), (.2, 5)):
            turn = dice.uniform(0, tau)
            for i in range(count):                                              # those to the child and above are seen
                across, up = turn + tau * (i + dice.uniform(-.2, .2)) / count, dice.uniform(.05, .75)
                way = cos(across) * cos(up), -abs(sin(across)) * cos(up), sin(up)
                balls.append((*(a + r * (1.06 - size * .45) * b for a, b in zip((x, y, z), way)), r * size * dice.uniform(.85, 1.1)))
    points, faces = [], []
    for x, y, z, r in balls:
        start = len(points)
        points += [(x + r * sin(pi * i / 16) * cos(tau * j / 32), y + r * sin(pi * i / 16) * sin(tau * j / 32), z - r * .94 * cos(pi * i / 16)) for i in range(17) for j in range(32)]
        faces += [[start + k for k in face] for face in grid(16, 32, closed=True)]
    made = mesh(points, faces, look or lather())
    melt = made.modifiers.new('melt', 'REMESH')
    melt.mode, melt.voxel_size, melt.use_smooth_shade = 'VOXEL', fine / UNIT, True
    made.modifiers.new('soft', 'SMOOTH').iterations = 7
    return [made, pearls]


def tub(wide, deep, high, colour=WHITE):
    """Round, with a rolled edge."""
    r = wide / 2
    wall = lathe([(r * .7, 0), (r * .88, high * .2), (r * .97, high * .7), (r, high * .9), (r * 1.03, high * .93), (r * 1.045, high * .97),
                  (r * 1.03, high * 1.01), (r, high * 1.02), (r * .96, high * .99), (r * .94, high * .9), (r * .9, high * .5), (0, high * .4)],
                 paint(colour, .75), soft=1)
    wall.scale.y = deep / wide
    return wall


def towel(colour):
    """Rolled up, with its end to the child."""
    r = 23
    cloth, turns = paint(colour, .05, sheen=.7), [(r * (.86 - k / 52) * cos(k * .4), -32, r + r * (.86 - k / 52) * sin(k * .4)) for k in range(44)]
    return thing(lathe([(0, -30), (r * .84, -30), (r, -24), (r, 24), (r * .84, 30), (0, 30)], cloth, (0, 0, r), (90, 0, 0)),
                 tube(turns, 1.6, '#FFFFFF'))


def arcade(wide, high, thick, colours):
    """Padded arches around a window, one around the other, that stand on the floor: a rainbow to jump under."""
    return thing([tube([(x, -thick, z) for x, z in arch_line(wide + (2 * i + 1) * thick * 1.9, high + (i + .5) * thick * 1.9)], thick, paint(c, .3))
                  for i, c in enumerate(colours)])


def cloud_bed(wide):
    """Seen from its foot: clouds and a padded board at its head, and a quilt that comes to the child, over her legs and up to her feet. Its edge is
    turned down before her waist. Gives the bed, and the quilt.

    Their origin is where she sits.
    """
    cloud, frame = paint('#9384D6', .1, ends='#E6E4EC'), paint('#A98BE8', .4)
    head = [egg(w, 120, w * .86, cloud, (x, y, z)) for x, y, z, w in ((-372, 400, -250, 280), (-262, 440, -130, 320), (-100, 470, -30, 350), (100, 470, -20, 360),
                                                                  (266, 440, -120, 330), (384, 400, -250, 280), (0, 480, -150, 420))]
    foot = [cushion(wide + 96, 64, 280, paint('#F07AA8', .25, sheen=.4), (0, -548, -268), puffy=.2),
            tube([(x, -560, 8) for x in (-wide / 2 - 30, wide / 2 + 30)], 11, paint('#EBDDE6', .4))]
    return thing(head, _head_board(620, 170, 330), box(wide + 36, 740, 60, paint('#F3ECF6', .2), 22, (0, -200, -80)),
                 box(wide + 96, 760, 70, frame, 20, (0, -200, -140)), foot), _quilt(wide)


def _quilt(wide):
    """With stars, and with piping along its edge."""
    along = [(i / 150 - .5) * (wide + 60) for i in range(151)]
    high = lambda x, y: _over_legs(x, y) - 50 * max(abs(x) / wide * 2 - .94, 0) ** 2 / .03                     # it hangs down at both sides
    cloth = lambda line, colour: mesh([(x, y, z + high(x, y)) for y, z in line for x in along], grid(len(line) - 1, 150), paint(colour, .1, sheen=.4))
    def met(u, v):
        """Where the quilt is seen at this place of the picture: the child looks along it from its foot."""
        way = [(u * t, -1218 * (1 - t), 216 + (v - 216) * t) for t in (.5 + i / 1600 for i in range(700))]
        return next((at for at in way if at[2] < high(*at[:2])), way[-1])

    def printed(x, z, r=25):
        """It lies on every fold, and is a whole star for whoever looks along the quilt."""
        line = [met(x + k * u, z + k * v) for k in (0, .25, .5, .75, 1) for u, v in star_line(r, .6)]
        if not all(-545 < y < -178 and abs(x) < wide / 2 for x, y, _ in line):
            return []
        return painted(mesh([(x, y - 1, high(x, y) - 1.6) for x, y, _ in line], grid(4, len(line) // 5, closed=True), paint('#FFC84A', .2)))
    return thing(cloth([(-150 - i * 8, -4) for i in range(52)], '#3FA2B0'),
                 cloth(smooth_line([(-40, -40), (-44, -8), (-58, 8), (-80, 12), (-140, 12), (-158, 8), (-164, -2), (-156, -8)], 5), '#C8BACC'),
                 tube([(x, -165, 3 + high(x, -165)) for x in along], 6.5, paint('#E0407C', .3)),
                 [tube([(x + i * 6, -112, 13 + high(x + i * 6, -112)) for i in range(3)], 2.4, '#F07AA8') for x in range(-276, 270, 24)],
                 [printed(x + row % 2 * 47, z) for row, z in enumerate((-34, -84, -134)) for x in range(-282, 283, 94)])


def _head_board(wide, deep, high):
    """Padded, with a thick rim, and stitched along it."""
    bend = lambda v: abs(v) ** .747 * (1 if v > 0 else -1)                        # as a cushion's outline
    line = [(wide / 2 * bend(cos(a)), high / 2 * bend(sin(a))) for a in (tau * i / 160 for i in range(160))]
    seam = [(x * .86, -deep / 2 * (1 - .86 ** 2.68) ** .37 - 5, z * .86) for x, z in line]
    board = thing(cushion(wide, deep, high, paint('#EC82B0', .1, sheen=.4), (0, 0, -high / 2), puffy=.74),
                  tube([(x, 0, z) for x, z in line], 15, paint('#DE4F8A', .25), closed=True),
                  [tube(seam[i:i + 3], 2.6, '#FFF3E4') for i in range(0, 160, 5)],
                  [star(26, paint('#FFCB58', .2), 8, (s * 216, -74, -8), (0, 0, s * 12)) for s in (-1, 1)])
    board.rotation_euler.x = -.24
    return put(board, 0, 250, high / 2 - 70)


def _over_legs(x, y):
    """How high the quilt lies over her lap and her legs, up to her feet."""
    apart = min(max((-y - 120) / 110, 0), 1)
    lap, legs = 66 * exp(-(x / 152) ** 4), exp(-(max(abs(x) - 66, 0) / 56) ** 2) * (1 - .42 * exp(-(x / 26) ** 2))
    knees, feet = 50 * exp(-((y + 225) / 110) ** 2), 40 * exp(-((y + 440) / 50) ** 2)
    return ((1 - apart) * lap + apart * legs * (12 + knees + feet)) * min(max((20 - y) / 60, 0), 1)


def cupboard(wide, high, colour, doors, things=()):
    """Doors below, an open board with `things` above."""
    deep = 90
    wood = paint(colour, .4)
    low = high * .42
    return thing(box(wide, deep, low, wood, 10), box(wide, 10, high, wood, 4, (0, deep / 2 - 5, 0)),
                 [box(14, deep * .7, high - low, wood, 5, (s * (wide / 2 - 7), deep * .15, low)) for s in (-1, 1)],
                 [box(wide, deep * .7, 13, wood, 5, (0, deep * .15, z)) for z in (low + (high - low) * .5, high - 12)],
                 [thing(box(wide / 2 - 22, 8, low - 34, paint(doors, .35), 8, (s * wide / 4, -deep / 2 - 3, 18)),
                        ball(7, gold(), (s * 18, -deep / 2 - 12, low * .55)))
                  for s in (-1, 1)],
                 things)


def teddy(size, fur='#C98A55', light='#F6D9AE', worn=None):
    """Sits; `worn` is what he has on, else a plaster on his brave head."""
    coat, pale, dark = paint(fur, .05, sheen=1.), paint(light, .05, sheen=.8), paint('#43204F', .8)
    limbs = [egg(34, 60, 34, coat, (s * 27, -34, 0), (0, 0, s * 22)) for s in (-1, 1)] + [egg(24, 26, 50, coat, (s * 33, -12, 26), (-24, s * -26, 0))
                                                                                          for s in (-1, 1)]
    soles = [egg(24, 8, 24, pale, (s * 37, -62, 5), (0, 0, s * 22)) for s in (-1, 1)]
    head = [egg(72, 62, 62, coat, (0, -4, 58)), egg(32, 24, 24, pale, (0, -34, 64)), egg(12, 8, 9, dark, (0, -46, 78)),
            tube([(7 * cos(a), -46.6 + abs(cos(a)), 74 + 5 * sin(a)) for a in (pi + pi * k / 12 for k in range(13))], 1.3, dark)]
    ears = [(egg(26, 16, 26, coat, (s * 28, -2, 102)), egg(15, 6, 15, pale, (s * 28, -9, 107))) for s in (-1, 1)]
    eyes = [(egg(9, 6, 11, dark, (s * 17, -32, 87)), egg(3, 2, 3.4, paint('#FFFFFF', glow=1.), (s * 17 - 2, -35.5, 93))) for s in (-1, 1)]
    worn = worn or [box(30, 4, 12, paint('#FFB7A0', .3), 5, (12, -25, 106), (-38, 24, 10))]
    whole = thing(egg(64, 54, 68, coat, (0, 0, 0)), egg(42, 14, 44, pale, (0, -22, 10)), limbs, soles, head, ears, eyes, worn)
    whole.scale = [size] * 3
    return whole


def rabbit(size, fur='#C9B0FF', light='#FFF4EC', inside='#FF9CC4', worn=None):
    """The teddy's friend: sits as he does, with long soft ears, one of which is bent."""
    coat, pale, pink, dark = paint(fur, .05, sheen=1.), paint(light, .05, sheen=.8), paint(inside, .05, sheen=.6), paint('#43204F', .8)
    limbs = [egg(33, 64, 32, coat, (s * 26, -36, 0), (0, 0, s * 20)) for s in (-1, 1)] + [egg(21, 24, 48, coat, (s * 30, -14, 24), (-26, s * -24, 0)) for s in (-1, 1)]
    soles = [egg(23, 8, 23, pink, (s * 36, -65, 5), (0, 0, s * 20)) for s in (-1, 1)]
    head = [egg(74, 60, 60, coat, (0, -4, 56)), [egg(19, 18, 17, pale, (s * 7.5, -31, 64)) for s in (-1, 1)], egg(10, 8, 8, inside, (0, -42, 77)),
            [egg(13, 5, 8, pink, (s * 26, -27, 70), (0, 0, s * 40)) for s in (-1, 1)]]
    eyes = [(egg(10, 6, 13, dark, (s * 17, -31, 82)), egg(3.6, 2, 4.2, paint('#FFFFFF', glow=1.), (s * 17 - 2, -35, 89))) for s in (-1, 1)]
    upright = [egg(25, 14, 74, coat, (-17, 0, 104), (0, -12, 0)), egg(14, 6, 54, pink, (-18.5, -6, 113), (0, -12, 0))]
    bent = [egg(25, 14, 46, coat, (17, 0, 104), (0, 22, 0)), egg(25, 14, 56, coat, (29, -5, 147), (0, 138, 0)), egg(14, 6, 40, pink, (34, -12, 141), (0, 138, 0))]
    whole = thing(egg(62, 52, 66, coat, (0, 0, 0)), egg(40, 14, 42, pale, (0, -21, 9)), limbs, soles, head, eyes, upright, bent, worn or ())
    whole.scale = [size] * 3
    return whole


def duck(size=1.):
    yellow, beak, dark = paint('#FFCF2E', .6), paint('#FF8A2B', .6), paint('#43204F', .8)
    whole = thing(egg(104, 74, 62, yellow, (0, 0, 0)), egg(40, 34, 34, yellow, (42, 0, 34), (0, -40, 0)), egg(60, 60, 58, yellow, (-28, -4, 46)),
                  egg(50, 18, 34, paint('#FFAE12', .6), (14, -36, 18), (0, -14, 0)), shine(6, -40, 92, -26),
                  egg(34, 32, 11, beak, (-60, -8, 66), (0, 6, 0)), egg(27, 26, 9, beak, (-57, -8, 60), (0, -4, 0)),
                  egg(10, 7, 13, dark, (-40, -32, 78)), egg(3.6, 3, 4.4, paint('#FFFFFF', glow=1.), (-42, -36, 85)),
                  egg(12, 5, 7, paint('#FF9C6E', .3), (-30, -33.5, 66)))
    whole.scale = [size] * 3
    return whole


def whale(size=1.):
    """Looks to the tub and blows, with his tail in the air."""
    back, belly, dark, water = paint('#8E9BFF', .6), paint('#FFF1E4', .5), paint('#43204F', .8), paint('#B8ECFF', .7, glow=.16)
    tail = tube([(72 + 66 * sin(a), 5, 126 - 66 * cos(a)) for a in (pi / 2 * k / 12 for k in range(13))], 17, back)
    flukes = [egg(62, 22, 32, back, (138 + s * 22, 2, 118), (0, s * -28, 0)) for s in (-1, 1)]
    face = [(egg(18, 11, 24, dark, (x, y, 68)), egg(5.6, 4, 6.6, paint('#FFFFFF', glow=1.), (x - 3.5, y - 5, 82))) for x, y in ((-64, -60), (4, -70))]
    cheeks = [egg(24, 8, 14, paint('#FF9CB8', .3), (x, y, 54), (0, 0, turn)) for x, y, turn in ((-84, -50, -40), (28, -66, 16))]
    smile = tube([(-30 + 13 * cos(a), -74 + 2 * abs(cos(a)), 66 + 8 * sin(a)) for a in (pi + pi * k / 12 for k in range(13))], 2.2, dark)
    fins = [egg(34, 76, 18, back, (x, -44, 14), (-12, 0, turn)) for x, turn in ((-92, -50), (68, 38))]
    jets = [smooth_line([(s * x - 22, 0, z) for x, z in ((2, 128), (4, 166), (17, 196), (40, 202), (60, 185), (67, 162))], 10) for s in (-1, 1)]
    spout = [ball(15 - 6 * (i / len(jet)) ** 2, water, at) for jet in jets for i, at in enumerate(jet)]
    drops = [ball(r, water, (-22 + x, 0, z)) for x, z, r in ((0, 220, 10), (-76, 212, 8), (76, 212, 8))]
    whole = thing(egg(208, 148, 138, back, (-10, 0, 0)), egg(178, 142, 74, belly, (-18, -8, -3)), tail, flukes, face, cheeks, smile, fins, spout, drops)
    whole.scale = [size] * 3
    return whole


def portrait(room, out, what, at, part, note, few=False):
    """A thing that moves in its room: alone, in the light of the room. `at` is where it stands in the picture, `part` what is photographed."""
    room.hang(thing(what), *at)
    x, y, before = at
    ground = box(900, 900, 10, paint('#FFF4E6', .2), 0, (0, 0, -24))         # throws light back, unseen
    ground.visible_camera = False
    room.hang(thing(ground), x, y, before)
    room.lamp(x - 260, y - 420, before + 420, '#FFF6EA', 130, 160, (x, y - 60, before))
    room.air('#FFF6F2', 1.)
    return room.shoot(out, note, 2, 96, part, True, glow=0, shown=1, few=few)


def coffee_machine():
    red, steel, cream = paint('#F25A46', .65), paint('#D9D3EA', .7, metal=.4), paint(CREAM, .4)
    return thing(box(160, 104, 22, red, 11), box(136, 80, 8, steel, 4, (0, -8, 20)), box(138, 44, 110, paint('#C94434', .5), 10, (0, 24, 16)),
                 box(168, 104, 66, red, 26, (0, 0, 88)), box(132, 10, 42, cream, 5, (0, -50, 100)),
                 lathe([(52, 150), (50, 166), (36, 182), (16, 189), (0, 190)], gold(), soft=1), ball(8, red, (0, 0, 194)),
                 lathe([(54, 148), (58, 152), (54, 157)], steel),
                 lathe([(0, 0), (17, 0), (17, 6), (13, 8), (0, 8)], gold(), (0, -54, 121), (90, 0, 0)),
                 lathe([(0, 0), (12, 0), (0, 1)], paint('#FFFFFF', .3), (0, -62, 121), (90, 0, 0)),
                 tube([(0, -64, 121), (6, -64, 127)], 1.8, '#B53527'), [slab(heart_line(11), 8, red, (s * 44, -56, 121), r=3) for s in (-1, 1)],
                 [(lathe([(9, 70), (12, 76), (12, 90)], steel, (s * 34, -26, 0)), put(mug(c, .95), s * 34 - 2, -28, 27))
                  for s, c in ((-1, CREAM), (1, '#FFC83E'))])


def tripod(high, colour='#8F7BEA'):
    spread = 52
    metal = paint(colour, .5)
    return [tube([(0, 0, high), (0, 0, high * .3)], 6, metal),
            [tube([(0, 0, high * .42), (spread * cos(a), spread * sin(a), 5)], 5, metal) for a in (-pi / 2, pi / 6, 5 * pi / 6)],
            ball(9, gold(), (0, 0, high * .42))]


def ring_lamp(high, r=68):
    """A ring of light; through its middle looks the camera."""
    rim = paint('#8F7BEA', .5)
    lamp = thing(painted(ring(r, 15, paint('#FFF0D0', 0, glow=1.6))), ring(r + 15, 7, rim, (0, 4, 0)), ring(r - 15, 6, rim, (0, 4, 0)))
    eye = put(camera(), 0, 10, high - 28)
    eye.scale = [.68] * 3
    return thing(tripod(high - r, '#6A58B8'), put(lamp, 0, -16, high), tube([(0, 14, high - r - 24), (0, 14, high - 30)], 6, paint('#6A58B8', .5)), eye)


def camera():
    colour = '#8F7BEA'
    dark = paint('#4E3C9A', .6)
    return thing(box(104, 56, 70, paint(colour, .5), 16, (0, 0, 0)), box(44, 40, 20, paint(colour, .5), 8, (0, 0, 64)),
                 lathe([(0, 0), (31, 0), (31, 26), (26, 32), (24, 26), (0, 22)], dark, (0, -28, 35), (90, 0, 0)),
                 lathe([(32, 8), (34, 12), (32, 16)], gold(), (0, -28, 35), (90, 0, 0)),
                 egg(14, 4, 10, paint('#FFFFFF', glow=1.2), (-9, -54, 42), (0, -35, 0)), ball(7, paint('#E8356F', .6), (-36, 0, 72)),
                 box(20, 6, 12, paint('#FFF3D0', glow=1.5), 3, (34, -28, 50)))


def paper(wide, high, colour):
    """It hangs from a broad roll between two stands and runs out over the floor, farther than one sees; it stands where it meets the floor."""
    bow = [(-24, high), (-24, 120)] + [(-114 + 90 * cos(a), 93 - 90 * sin(a)) for a in (pi / 2 * k / 12 for k in range(13))] + [(-900, 3)]
    metal = paint('#6A58B8', .5)
    stands = [(tube([(x, 0, 0), (x, 0, high + 16)], 7, metal), ball(14, gold(), (x, 0, high + 22)),
               [tube([(x, 0, 60), (x + aside, y, 5)], 5, metal) for aside, y in ((-40, -24), (40, -24), (0, 44))]) for x in (-wide / 2 - 34, wide / 2 + 34)]
    return thing(mesh([(s * wide / 2, y, z) for y, z in bow for s in (-1, 1)], grid(len(bow) - 1, 1), colour, thick=2),
                 lathe([(0, 0), (24, 0), (24, wide), (0, wide)], colour, (-wide / 2, 0, high), (0, 90, 0)),
                 lathe([(0, 0), (10, 0), (10, wide + 44), (0, wide + 44)], paint('#F2D2A0', .2), (-wide / 2 - 22, 0, high), (0, 90, 0)), stands)
