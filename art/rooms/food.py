"""What the café serves: `UI/food-*` and the plate below it. Each dish stands on its origin, 128 units wide and seen a little from above.

`_left` is the same dish after a meal. She holds the same things in her hands: `../dancers/props.py`.
"""
from functools import partial
from math import cos, pi, radians, sin, sqrt, tau
from random import Random

from mathutils import Euler, Vector

from furniture import glass
from room import Room
from shapes import UNIT, ball, box, egg, grid, heart_line, lathe, linear, mesh, paint, put, ring, slab, smooth_line, thing, tube

#: how far the child looks down on the table
NOD = 17
CREAM = '#FFE9CC'


def soft(colour, gloss=.5, ends=None, deep=.12, lacquer=0.):
    """Light goes a little way into what one can eat, and `lacquer` lies over it."""
    made = paint(colour, gloss, ends=ends)
    look = made.node_tree.nodes['Principled BSDF'].inputs
    look['Subsurface'].default_value, look['Subsurface Radius'].default_value = deep, (.12, .05, .03)
    look['Subsurface Color'].default_value = *linear(ends or colour), 1
    look['Clearcoat'].default_value, look['Clearcoat Roughness'].default_value = lacquer, .12
    return made


def crumb(colour, pores, size=.09, deep=.5):
    """Baked dough with small holes, or meat."""
    made = paint(colour, .2, sheen=.01 * size)
    nodes, links = made.node_tree.nodes, made.node_tree.links
    place, noise, ramp, bump = (nodes.new(f'ShaderNode{kind}') for kind in ('TexCoord', 'TexNoise', 'ValToRGB', 'Bump'))
    noise.inputs['Scale'].default_value, noise.inputs['Detail'].default_value = 1 / size, 3
    for end, tone, at in zip(ramp.color_ramp.elements, (pores, colour), (.36, .52)):
        end.color, end.position = (*linear(tone), 1), at
    bump.inputs['Strength'].default_value, bump.inputs['Distance'].default_value = deep, .02
    look = nodes['Principled BSDF'].inputs
    links.new(place.outputs['Object'], noise.inputs['Vector'])
    links.new(noise.outputs['Fac'], ramp.inputs[0])
    links.new(noise.outputs['Fac'], bump.inputs['Height'])
    links.new(ramp.outputs[0], look['Base Color'])
    links.new(bump.outputs[0], look['Normal'])
    return made


def swirl(r, high, colour, at=(0, 0, 0), rounds=3.2):
    """Cream from a piping bag: a rope that winds up to its tip."""
    rows, columns, points = 84, 56, []
    for i in range(rows + 1):
        t = i / rows
        for k in range(columns):
            a, rope = tau * k / columns, (t * (rounds + 1) - k / columns) % 1
            out = r * ((1 - t) ** .8 * (.80 + .24 * sin(pi * rope) ** .7) + .015) * min(1, (t * 30 + .3) ** .5)
            points.append((out * cos(a), out * sin(a), high * t ** .92))
    return mesh([(0, 0, 0)] * columns + points, grid(rows + 1, columns, closed=True), colour, at, fine=1)


def lettuce(r, z, waves, seed, inner=.55, colour=('#5DB82E', '#B6EA62')):
    """A frilled leaf all around."""
    dice, rows, columns = Random(seed), 8, waves * 14
    tilt = [dice.uniform(.7, 1.3) for _ in range(waves)]
    points = []
    for i in range(rows + 1):
        t = i / rows
        for k in range(columns):
            a = tau * k / columns
            w = tilt[int(k / 14)] * (1 if k % 14 else 1)
            frill = sin(a * waves) + .35 * sin(a * waves * 2.3 + 1)
            out = r * (inner + (1 - inner) * t) * (1 + .05 * t * sin(a * 5 + seed) + .03 * t * cos(a * waves))
            points.append((out * cos(a), out * sin(a), z - 5 * t ** 2 + 5.2 * t ** 2 * frill * (.8 + .2 * w)))
    return mesh(points, grid(rows, columns, closed=True), soft(colour[0], .55, colour[1], .2), fine=1, thick=1.4)


def strawberry(r, at, turn=(0, 0, 0)):
    """Glossy, with a seed in each dimple."""
    line = [(0, -1.02), (.28, -.95), (.55, -.66), (.82, -.16), (.97, .30), (.92, .64), (.66, .86), (.30, .92), (0, .88)]
    red, seeds = soft('#D9123A', .75, '#FF3A4E', .15, 1.), []
    radius = lambda z: next(a + (b - a) * (z - low) / (high - low) for (a, low), (b, high) in zip(line, line[1:]) if low <= z <= high)
    for row, z in enumerate((-.72, -.44, -.14, .16, .46)):
        n = round(3 + 9 * radius(z))
        for a in (tau * (k + row % 2 / 2) / n for k in range(n)):
            q = radius(z) * r * 1.0
            seeds.append(egg(r * .09, r * .07, r * .15, soft('#FFD672', .5), (q * cos(a), q * sin(a), z * r - r * .07)))
    star = [mesh([(0, 0, 0), (r * .17, r * .30, r * .10), (0, r * .82, -r * .02), (-r * .17, r * .30, r * .10)], [(0, 1, 2, 3)], soft('#3E9A2C', .45, '#7ED04A'), (0, 0, r * .92), (0, 0, 51.4 * i), fine=2, thick=1.2)
            for i in range(7)]
    whole = thing(lathe([(q * r, z * r) for q, z in line], red, soft=2), seeds, star, tube([(0, 0, r * .9), (r * .06, 0, r * 1.22)], r * .07, soft('#5CB03A')))
    whole.location, whole.rotation_euler = Vector(at) / UNIT, [radians(a) for a in turn]
    return whole


# -- the dishes ---------------------------------------------------------------------------------------------------
BUN = [(0, 40), (38, 40), (45, 43), (47.5, 50), (46, 59), (40, 68), (29, 75.5), (15, 79.5), (0, 80.5)]


def _sesame():
    """Lies on the bun, each seed turned another way."""
    dice, seeds = Random(3), []
    for i in range(46):
        a, r = i * 2.39996, 43 * sqrt((i + .5) / 46)
        (r0, z0), (r1, z1) = next(ends for ends in zip(BUN[-1:3:-1], BUN[-2:2:-1]) if ends[1][0] >= r)
        seed = egg(4.4, 2.6, 7, soft('#FFF0CC', .45), (0, 0, -3.5))
        whole = thing(seed)
        steep = (z0 - z1) / (r1 - r0)
        whole.rotation_euler = (Vector((steep * cos(a), steep * sin(a), 1)).to_track_quat('Y', 'Z') @ Euler((0, dice.uniform(0, tau), 0)).to_quaternion()).to_euler()
        seeds.append(put(whole, r * cos(a), r * sin(a), z0 + (z1 - z0) * (r - r0) / (r1 - r0) + .4))
    return seeds


def burger():
    meat = lathe([(0, 15), (38, 15), (45, 17), (48, 21.5), (46, 26), (38, 28), (0, 28)], crumb('#86451F', '#57290F', .04, .8), soft=2, folds=17, fold=.018)
    half = 43
    slope = lambda x, y: 29.5 - .085 * max(0, sqrt(x * x + y * y) - 42) ** 1.75
    cheese = mesh([(x * cos(.32) - y * sin(.32), x * sin(.32) + y * cos(.32), slope(x, y)) for x, y in ((half * (i / 10 - 1), half * (k / 10 - 1)) for i in range(21) for k in range(21))],
                  grid(20, 20), soft('#FFB21E', .6, None, .2, .4), fine=1, thick=3)
    tomato = [lathe([(0, 0), (21, 0), (24, 1.5), (24.5, 3.5), (23, 5.5), (0, 6)], soft('#E8281E', .7, '#FF5A3C', .15, .6), (x, y, 30), soft=1) for x, y in ((-23, -22), (23, -23), (0, 18))]
    return [lathe([(0, 0), (34, 0), (42, 3), (45, 9), (43.5, 14), (38, 16), (0, 16)], soft('#E09A48', .4, '#F6C47A', .15), soft=2), meat, cheese, tomato,
            lettuce(57, 39, 11, 2), lathe(BUN, soft('#F4B867', .42, '#D27222', .15, .35), soft=2), _sesame()]


def _wedge(near, grow=0.):
    """A piece of a round cake, its tip to the left: seen from above, without what is nearer to the tip than `near`."""
    x, y, far, low, high = -54, 0, 102 + grow, radians(-11) - grow / 90, radians(27) + grow / 90
    arc = [(x + far * cos(a), y + far * sin(a)) for a in (low + (high - low) * i / 20 for i in range(21))]
    return arc + [(x + (near - grow) * cos(a), y + (near - grow) * sin(a)) for a in (high + (low - high) * i / 6 for i in range(7))]


def _layer(low, high, colour, near, grow=0., r=2.):
    line = _wedge(near, grow)
    n = len(line)
    return mesh([(x, y, z) for z in (low, high) for x, y in line], [tuple(range(n))[::-1], tuple(range(n, 2 * n)), *((i, (i + 1) % n, (i + 1) % n + n, i + n) for i in range(n))],
                colour, round_by=r)


def cake(near=6., whole=True):
    sponge, cream, jam = crumb('#FFE2A0', '#F8C67C', .022, .5), soft('#FFE6CC', .5, None, .2), soft('#E0244E', .8, '#FF4A70', .2, 1.)
    pink = soft('#FF84AC', .7, '#FFA6C4', .15, .8)
    layers = [(_layer(z, z + 13, sponge, near, r=4), _layer(z + 11.6, z + 16, cream, near, 1.4, 2.1), _layer(z + 15, z + 18.6, jam, near, .8, 1.7)) for z in (0, 17.5)]
    arc = [(-54 + 100 * cos(a), 100 * sin(a)) for a in (radians(-10.5 + 37 * i / 20) for i in range(21))]
    crust = mesh([(x + d, y, z) for z in (0, 54) for x, y, d in ((*p, d) for d, line in ((0, arc), (7, arc[::-1])) for p in line)],
                 [tuple(range(42))[::-1], tuple(range(42, 84)), *((i, (i + 1) % 42, (i + 1) % 42 + 42, i + 42) for i in range(42))], pink, round_by=1.6)
    parts = [layers, _layer(35, 48, sponge, near, r=4), _layer(47, 55, pink, near, 2.2, 3.9), crust, swirl(22, 24, cream, (20, 9, 54)), swirl(11, 15, cream, (-14, 4, 54)) if whole else None,
            strawberry(16, (20, 6, 82), (-10, 14, 20)) if whole else None]
    fall = lambda d: 46 - (5, 12, 7, 15, 6, 12, 8)[int(d // 14) % 7] * (.5 - .5 * cos(tau * d / 14))
    drops = slab([(100, 52), (near + 1, 52), *((d, fall(d)) for d in range(round(near) + 1, 101))], 6, pink, (-54, 0, 0), (0, 0, -11), r=2.3)
    piece = put(thing(parts, drops), 2, -2)
    piece.scale = [.92] * 3
    return [piece]


def _shine(wide, low=14, high=68, strong=.55):
    """The window, on what is `wide` at a height."""
    rows = [(-2.42 + s * .12 * min(1, 5 * t, 5 - 5 * t) ** .5, low + (high - low) * t) for t in (i / 16 for i in range(17)) for s in (-1, 1)]
    return mesh([((wide(z) + .4) * cos(a), (wide(z) + .4) * sin(a), z) for a, z in rows], grid(16, 1), glass('#FFFFFF', strong))


def _bowl():
    return [lathe([(0, 0), (24, 0), (27, 2), (27, 5), (40, 14), (50, 27), (54, 41), (55.5, 43), (54, 44.5), (51.5, 43)], soft('#1488C8', .7, '#52CCF4', .05, .8), soft=2),
            lathe([(0, 12), (30, 16), (46, 30), (51.6, 43.2)], paint('#D8F2F6', .5), soft=1), ring(54, 2, paint('#FFF4E2', .6), (0, 0, 43.2), (90, 0, 0)),
            _shine(lambda z: 40.6 + 14.6 * sin(pi / 2 * (z - 14) / 28), 17, 38, .4)]


def _slice(r, at, turn):
    """Of a cucumber."""
    whole = thing(lathe([(0, -2), (r - 1, -2), (r, 0), (r - 1, 2), (0, 2)], soft('#3F9A3A', .6)), [lathe([(0, s * 2.2), (r - 2.4, s * 2.2), (r - 1.8, s * 1.6)], soft('#CDEFA0', .6, None, .2)) for s in (-1, 1)],
                  [lathe([(0, 2.5), (r * .5, 2.3)], soft('#E6F9C4', .6)), [egg(r * .09, r * .2, 1, soft('#B9DC84', .5), (r * .38 * cos(a), r * .38 * sin(a), 2)) for a in (tau * i / 7 for i in range(7))]])
    whole.rotation_euler = [radians(a) for a in turn]
    return put(whole, *at)


def salad():
    greens = ('#3C9A24', '#86D63E'), ('#62B834', '#C4EE6C'), ('#4AA42A', '#9CE04E')
    heap = [lettuce(r, z, waves, seed, .2, greens[seed % 3]) for r, z, waves, seed in ((55, 48, 10, 1), (50, 54, 9, 2), (43, 61, 8, 3), (34, 68, 7, 4), (24, 75, 5, 5), (13, 81, 4, 7))]
    red = soft('#E0241E', .8, '#FF5038', .15, 1.)
    tomatoes = [thing(ball(r, red, at), lathe([(0, .4), (r * .3, 0)], soft('#5CB03A'), (at[0], at[1], at[2] + r))) for r, at in ((12, (-30, -34, 58)), (11.5, (31, -32, 58)), (10.5, (6, -12, 84)))]
    corn = [ball(3.8, soft('#FFC928', .6, '#FFE06A', .2, .5), at) for at in ((-14, -46, 55), (-9, -48, 53), (13, -46, 54), (19, -43, 56), (44, -20, 58), (-44, -18, 59), (20, -24, 74), (-8, -26, 79))]
    return [_bowl(), heap, tomatoes, corn, _slice(13, (-5, -38, 65), (62, 8, 0)), _slice(12.5, (13, -34, 69), (55, 24, 0)), _slice(12, (-18, -18, 81), (48, -22, 0))]


def _orange(r, at, turn):
    piece = lambda a: [(q * cos(a + b), q * sin(a + b)) for q, b in ((r * .12, 0), (r * .74, -.28), (r * .80, -.18), (r * .82, 0), (r * .80, .18), (r * .74, .28))][::-1]
    whole = thing(lathe([(0, -3), (r - 1, -3), (r + .6, -1.5), (r + .6, 1.5), (r - 1, 3), (0, 3)], soft('#FF8A12', .6), turn=(90, 0, 0)),
                  lathe([(0, 3.2), (r - 2.4, 3.2), (r - 1.6, 2.6)], soft('#FFEFC8', .4), turn=(90, 0, 0)),
                  [slab(piece(tau * i / 8), 3, soft('#FF9E22', .8, None, .2, 1.), (0, -3.4, 0), r=.9) for i in range(8)])
    whole.rotation_euler = [radians(a) for a in turn]
    return put(whole, *at)


def juice(full=62):
    """Clear glass, and ice that is seen through the juice."""
    wide = lambda z: 22 + z * .095
    ice = soft('#FFFFFF', .85, '#E2F4FF', .3, 1.)
    cubes = [box(14, 14, 14, ice, 3.4, at, turn) for at, turn in (((-9, -9, full - 6), (14, 20, 20)), ((9, -7, full - 7), (-10, -14, 50)), ((1, 8, full - 4), (20, 5, 10)),
                                                                 ((7, -11, full - 29), (10, 24, 30)), ((-9, -12, full - 42), (-14, 30, 14)))[:5 if full > 40 else 3]]
    straw = lathe([(2.7, 2.4 * i) for i in range(39)] + [(2.1, 91.2), (2.1, 86)], soft('#FF4F86', .6), stripes=('#FF4F86', '#FFF6EC', 4), twist=18)
    straw.rotation_euler = radians(-4), radians(13), 0
    return [lathe([(0, 6), (17.5, 6), (17.5 + full * .06, full - 1.5), (0, full - 1.5)], soft('#FF8400', .5, '#FFBC20', .2), (0, 3, 0)),
            lathe([(0, 5), (wide(5) - 1.6, 5), (wide(full) - 1.6, full)], glass('#FF9208', .74)), lathe([(0, full), (wide(full) - 1.6, full)], glass('#FFC04A', .6)), cubes, put(straw, -5, 2, 6),
            lathe([(0, 0), (wide(0) - 2, 0), (wide(0), 2), (wide(4), 5), (0, 5)], paint('#D6EEF8', .85)),
            lathe([(wide(z), z) for z in (2, 20, 40, 60, 80)] + [(wide(80) - 1.4, 81), (wide(80) - 2, 80)], glass('#F2FBFF', .36, blown=True)), ring(wide(80) - .8, .9, paint('#F4FBFF', .8, glow=.3), (0, 0, 80.5), (90, 0, 0)),
            _shine(wide), _orange(17, (-27, -6, 76), (0, 0, -8))]


def coffee(full=True):
    white, cocoa = soft('#FFF1E8', .75, '#FFFBF6', .1, 1.), soft('#6E3A1C', .7, '#8E5230', .1, .6)
    line = smooth_line([(32, 0, 50), (46, 0, 53), (54, 0, 43), (50, 0, 26), (38, 0, 16), (28, 0, 14)], 10)
    heart = slab(heart_line(15), 8, soft('#E8356F', .7, None, .1, 1.), (0, -34.5, 33), r=2.2)
    on_cream = lambda t, a: (30 * (1 - t) ** .8 * cos(a), 30 * (1 - t) ** .8 * sin(a), 58 + 32 * t ** .92)
    sprinkles = [tube([(-2.4, 0, 0), (2.4, 0, 0)], 1.2, soft(('#E8356F', '#7A3E1E', '#FFB01E')[i % 3], .6), on_cream(.1 + .75 * (i * .618 % 1), -pi * (.08 + .84 * (i / 15))), turn=(0, 25 * (i % 3 - 1), 50 * i)) for i in range(16 * full)]
    return put(thing(lathe([(0, 0), (23, 0), (28, 2), (33, 10), (35.5, 26), (36.5, 46), (37, 61), (36, 63), (34, 62), (33, 56)], white, soft=2), lathe([(33, 40), (33.6, 62)], soft('#E6C8AA', .4)),
                     lathe([(0, 57 if full else 44), (33.4, 57 if full else 44)], cocoa), tube(line, 5, white), heart, _shine(lambda z: 35.6 + z / 50, 16, 54, .6),
                     [swirl(29, 32, soft('#FFE9D2', .5, None, .2), (0, 0, 58)), sprinkles] if full else None), -9)


# -- after a meal -------------------------------------------------------------------------------------------------
def _crumbs(colours, places):
    return [egg(r * 2.4, r * 2, r * 1.5, soft(colours[i % len(colours)], .3), (x, y, 0)) for i, (x, y, r) in enumerate(places)]


def burger_left():
    """Teeth leave round marks."""
    bottom, meat, cheese, tomato, salad, top, seeds = burger()
    marks = [((46, 0, 82), 19), ((34, 0, 68), 13), ((39, 0, 50), 14), ((37, 0, 32), 13), ((44, 0, 14), 14), ((60, 0, 50), 26), ((62, 0, 16), 22)]
    inner = crumb('#FFE4AE', '#F6CB84', .03, .5)
    balls = [ball(r, inner, at) for at, r in marks]
    for teeth in balls:
        teeth.scale.y, teeth.location.y = 1.7, -.14
        teeth.modifiers.new('closed', 'WELD')
        teeth.hide_render = True
    for part in (bottom, meat, cheese, *tomato, salad, top):
        if part in (bottom, top):
            part.data.materials.append(inner)
        part.modifiers.new('closed', 'WELD')
        for teeth in balls:
            part.modifiers.new('bite', 'BOOLEAN').object = teeth
    kept = [seed for seed in seeds if all((seed.location.xz * UNIT - Vector(at).xz).length > r + 2 for at, r in marks)]
    for seed in seeds:
        for part in seed.children if seed not in kept else ():
            part.hide_render = True
    return [balls, bottom, meat, cheese, tomato, salad, top, seeds, _crumbs(('#E79C4A', '#FFF0CC', '#8ED84A'), ((52, -22, 2.4), (44, -34, 1.8), (57, -10, 1.6), (-50, -26, 1.7)))]


def cake_left():
    return cake(58, False) + [_crumbs(('#F9CF88', '#FF9DBB', '#FFE6CC'), ((-8, -10, 2.6), (-20, 4, 2), (-14, -22, 1.7), (-32, -8, 1.5)))]


def salad_left():
    greens = ('#3C9A24', '#86D63E'), ('#62B834', '#C4EE6C')
    return [_bowl(), lettuce(47, 40, 9, 2, .1, greens[0]), lettuce(30, 46, 7, 3, .1, greens[1]), ball(11, soft('#E0241E', .8, '#FF5038', .15, 1.), (22, -14, 50)), _slice(12, (-16, -18, 50), (50, 20, 0))]


def juice_left():
    return juice(24)


def coffee_left():
    return coffee(False)


def plate():
    china = paint('#F8E9E2', .8)
    return [lathe([(0, 0), (38, 0), (44, 1), (60, 5), (65, 7), (64, 8.4), (60, 8), (47, 3.4), (41, 2), (0, 2)], china, soft=2), ring(63.6, 1.1, paint('#F7A8BE', .7), (0, 0, 8), (90, 0, 0))]


def photograph(build, out, part=(619, 320, 128, 128), shown=1.75):
    room = Room()
    what = thing(build())
    room.hang(what, 683, 384 + 47, 300)
    what.rotation_euler = radians(NOD), 0, 0
    room.lamp(470, 60, 640, '#FFF3E0', 120, 80, (683, 384, 300)).visible_glossy = True
    room.lamp(980, 250, 420, '#FFD8C4', 34, 120, (683, 384, 300)).visible_glossy = True
    room.lamp(760, 60, 60, '#FFF0DC', 60, 120, (683, 384, 300)).visible_glossy = True     # from behind: a bright rim
    room.gleam(260, -200, 560, 1500, 190, (683, 384, 300))
    room.air('#FFE4DA', .42)
    room.shoot(out, 'A dish of the café.', 2 * shown, 64, part, True, glow=0, shown=shown, few=True)


def served(out):
    """The plate throws its shade on the cloth, and whatever stands on it throws some there."""
    photograph(plate, out, (605, 394, 156, 72), 1.5)
    shade = lambda name, x, y, rx, ry, strong: (f'  <radialGradient id="{name}"><stop offset=".5" stop-color="#7A2A3C" stop-opacity="{strong}"/><stop offset="1" stop-color="#7A2A3C" stop-opacity="0"/></radialGradient>\n'
                                                f'  <ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="url(#{name})"/>\n')
    text = out.read_text().replace('  <image', shade('cloth', 683, 437, 77, 25, .42) + '  <image')
    out.write_text(text.replace('</svg>', shade('foot', 683, 431, 50, 14.5, .26) + '</svg>'))


DISHES = {f'food-{build.__name__.replace("_", "-")}': partial(photograph, build)
          for build in (burger, cake, salad, juice, coffee, burger_left, cake_left, salad_left, juice_left, coffee_left)} | {'plate': served}
