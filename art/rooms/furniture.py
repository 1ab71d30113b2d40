"""What stands and hangs in more than one room. Each function gives one thing, ready to be placed by the `Room`."""
import base64
import re
from math import atan2, copysign, cos, e, hypot, pi, radians, sin, tau
from pathlib import Path
from random import Random

import bpy

from shapes import (MADE, arch_line, ball, box, bulbs, cushion, egg, grid, heart_line, lathe, linear, mesh, outward, paint, painted, pane, ring, rods, rounded, sheet, slab,
                    smooth_line, star_line, thing, tube)

GOLD, BULB = '#FFC22E', '#FFCF78'


def gold():
    return paint('#F7B02A', .62, metal=.35)


def star(r, colour=GOLD, thick=None, at=(0, 0, 0), turn=(0, 0, 0)):
    return slab(star_line(r), thick or r * .5, colour, at, turn, r * .16)


def heart(r, colour='#E8356F', thick=None, at=(0, 0, 0), turn=(0, 0, 0)):
    return slab(heart_line(r), thick or r * .55, colour, at, turn, r * .2)


def garland(wide, sag, colours, size=44):
    """Little flags on a cord between two golden knobs, from its left end."""
    cord = [(wide * i / 40, 0, -sag * 4 * (i / 40) * (1 - i / 40)) for i in range(41)]
    count = max(2, round(wide / (size * 1.2)))
    flags = []
    for i in range(count):
        u = (i + .5) / count
        x, z = wide * u, -sag * 4 * u * (1 - u)
        lean = -sag * 4 * (1 - 2 * u) / wide
        flags.append(slab([(-size * .44, 0), (size * .44, 0), (0, -size)], 5, paint(colours[i % len(colours)], .15), (x, -3, z), (0, -lean * 40, 0),
                          2))
    return thing(tube(cord, 2.5, '#FFF6E6'), flags, [ball(8, gold(), (x, 0, 1)) for x in (0, wide)])


def fairy_lights(wide, sag, colours=(BULB,), cord='#FFF6E6'):
    """Nine lamps on a cord, from its left end."""
    place = lambda u: (wide * u, 0, -sag * 4 * u * (1 - u))
    lamps = [(place((i + .5) / 9), paint(colours[i % len(colours)], glow=4.)) for i in range(9)]
    return thing(tube([place(i / 40) for i in range(41)], 2, cord), [ball(8, colour, (x, 0, z - 9)) for (x, _, z), colour in lamps])


def glow_in_the_sky(r, at, colours=('#B850D8', '#FF6494', '#FFA868', '#FFDF94', '#FFF6DC'), strong=1.15, solid=(0, .8, 1, 1, 1), line=None):
    """Light that fades into the colour of the sky behind it: its `colours` from the rim to the middle, and how `solid` each is. `line` cuts it out."""
    made, (clear, light, mix, out), tone, links = outward('glow', r, 'BsdfTransparent', 'Emission', 'MixShader', 'OutputMaterial')
    light.inputs[1].default_value = strong
    stops = tone.color_ramp.elements
    for where in (.2, .36, .56):
        stops.new(where)
    for stop, colour, much in zip(stops, colours, solid):
        stop.color = *linear(colour), much
    for a, b in ((tone.outputs[0], light.inputs[0]), (tone.outputs[1], mix.inputs[0]), (clear.outputs[0], mix.inputs[1]), (light.outputs[0], mix.inputs[2]),
                 (mix.outputs[0], out.inputs[0])):
        links.new(a, b)
    return pane(line or [(r * x, r * z) for x, z in ((-1, -1), (1, -1), (1, 1), (-1, 1))], made, at)


def shade(r, tint='#A4B4E4'):
    """The soft shadow around the foot of a thing: a floor so bright shows hardly any other."""
    made, (clear, out), tone, links = outward('shade', r, 'BsdfTransparent', 'OutputMaterial')
    for end, at, colour in zip(tone.color_ramp.elements, (0, .62), ('#FFFFFF', tint)):
        end.position, end.color = at, (*linear(colour), 1)
    tone.color_ramp.interpolation = 'EASE'
    links.new(tone.outputs[0], clear.inputs[0])
    links.new(clear.outputs[0], out.inputs[0])
    return painted(mesh([(r * x, r * y, .7) for x, y in ((-1, -1), (1, -1), (1, 1), (-1, 1))], [(0, 1, 2, 3)], made))


#: a skirt from its hem up, and how it falls: how many folds, and how deep they are
SKIRT, FOLDS, DEEP = [(80, -232), (72, -190), (56, -130), (38, -88), (25, -64)], 8, .15


def _on_skirt(z, a, out=1.5):
    """A place on its folds."""
    low, high = SKIRT[0][1], SKIRT[-1][1]
    r = next(r + (q - r) * (z - y) / (x - y) for (r, y), (q, x) in zip(SKIRT, SKIRT[1:]) if y <= z <= x)
    r = r * (1 + DEEP * sin(a * FOLDS) * (1 - (z - low) / (high - low))) + out
    return r * cos(a), r * sin(a), z


#: how wide each is at its hem, and where it begins
FRILLS = (82, -168), (66, -114), (50, -64)


def frock(colour, dark, size=1., cut=0):
    """A dress on its hanger; its hook is the origin. There are four cuts: dots and a collar, frills, pearls on the hem, and a ball gown. `gowns` has
    two that are seen from near."""
    light, deep, cream = paint(colour, .12, sheen=.6), paint(dark, .12, sheen=.6), paint('#FFF6E6', .25, sheen=.4)
    band = lambda z, r, cloth: tube([_on_skirt(z, tau * i / 120) for i in range(120)], r, cloth, closed=True)
    row = lambda z, r, count, shift=0.: [ball(r, cream, _on_skirt(z, pi + pi * (i + .5 + shift) / count), .8) for i in range(count)]
    plain = lambda: lathe(SKIRT, light, folds=FOLDS, fold=DEEP, soft=1)
    skirt = (
        lambda: (plain(), band(-226, 6, cream), [row(z, 6.5, 9 - i, i % 2 / 2) for i, z in enumerate((-206, -176, -146, -116))]),
        lambda: [lathe([(r, z - 62), (r * .86, z - 34), (r * .62, z - 4), (r * .5, z)], (light, deep)[i % 2], folds=12 + 2 * i, fold=.13, soft=1)
                 for i, (r, z) in enumerate(FRILLS)],
        lambda: (plain(), band(-226, 6, deep), row(-198, 8, 8), band(-172, 3.5, deep)),
        lambda: (plain(), band(-226, 6, cream), band(-200, 4, deep), band(-176, 4, deep), row(-152, 4.5, 12)))[cut]()
    top = (lathe([(25, -66), (30, -42), (30, -22), (17, -10)], deep if cut % 2 else light, soft=1),
           lathe([(26, -73), (30, -66), (27, -58)], (cream, cream, deep, light)[cut], soft=1))
    sleeves = [egg(34, 40, 34, (light, light, cream, deep)[cut], (s * 35, 0, -42), (0, s * 28, 0)) for s in (-1, 1) if cut != 1]
    collar = [egg(24, 44, 13, cream, (s * 11, -12, -22), (0, s * 24, 0)) for s in (-1, 1) if cut % 2 == 0]
    dress, deep = thing(skirt, top, sleeves, collar), .42
    for part in dress.children:                                                 # flat, as cloth hangs
        part.location.y *= deep
        part.scale.y *= deep
    sash = bow(paint((dark, '#FFF6E6', '#F0487E', '#FFD45A')[cut], .2, sheen=.5), gold(), (0, -15, -66)) if cut < 3 else []
    for loop in sash[:2]:
        loop.scale = [.7] * 3
    whole = thing(*dress.children, sash, heart(9, '#FFF6E6', 5, (0, -33 * deep, -40)) if cut == 1 else [ball(3.4, paint(GOLD, .5), (0, -33 * deep, z)) for z in (-34, -46)],
                  tube([(-34, 0, -16), (0, 0, -4), (34, 0, -16)], 3, '#FFF6E6'), tube([(0, 0, -4), (0, 0, 6), (5, 0, 10), (9, 0, 5)], 2, '#FFF6E6'))
    whole.scale = [size] * 3
    return whole


def rail(wide, high, colours, sizes=None):
    """Dresses on a rail with feet."""
    metal = paint('#FFF3F8', .6)
    x = wide / 2
    frocks = []
    for i, colour in enumerate(colours):
        made = frock(*colour, size=(sizes or [1] * len(colours))[i], cut=i % 4)
        made.location = ((-x + wide * (i + .5) / len(colours)) / 100, (-66 if i % 2 else -28) / 100, (high - 8) / 100)  # skirts are wider than the rail
        made.rotation_euler.z = radians((-14, 8, -6, 12)[i % 4])
        frocks.append(made)
    return thing(tube([(-x, 0, 0), (-x, 0, high), (x, 0, high), (x, 0, 0)], 6, metal), [ball(10, gold(), (s * x, 0, high)) for s in (-1, 1)],
                 [box(16, 90, 12, metal, 5, (s * x, 0, 0)) for s in (-1, 1)], frocks)


def sofa(wide, colour, deep, cushions=()):
    cloth, seat = paint(colour, .12, sheen=.5), paint(deep, .12, sheen=.5)
    x = wide / 2
    return thing(cushion(wide * .94, 70, 210, cloth, (0, 40, 20), puffy=.25),
                 [cushion(wide * .3, 60, 130, cloth, (i * wide * .27, 18, 90), puffy=.45) for i in (-1, 0, 1)],
                 [cushion(wide * .41, 130, 62, cloth, (s * wide * .2, -20, 58), puffy=.3) for s in (-1, 1)],
                 box(wide * .9, 130, 56, seat, 20, (0, -10, 18)), [cushion(64, 150, 130, cloth, (s * (x - 30), -14, 16), puffy=.35) for s in (-1, 1)],
                 [lathe([(7, 0), (10, 22)], gold(), (s * (x - 40), y, 0)) for s in (-1, 1) for y in (-60, 50)], cushions)


def pillow(line, thick, cloth, trim):
    """Stuffed, with piping round its seam; a button in its middle draws it together. It has this outline."""
    rows, count = 18, len(line)
    deep = lambda k, a: thick / 2 * (1 - k ** 3) ** .5 * (1 - .5 * e ** -((k / .2) ** 2)) * (1 - .1 * e ** -(((k - .3) / .2) ** 2) * (1 + cos(8 * a)) / 2)
    sides = [mesh([(k * x, side * deep(k, atan2(z, x)), k * z) for k in (1 - i / rows for i in range(rows + 1)) for x, z in line], grid(rows, count, closed=True), cloth, fine=1)
             for side in (-1, 1)]
    return thing(sides, tube([(x, 0, z) for x, z in line], thick * .07, trim, closed=True), egg(thick * .36, thick * .2, thick * .36, trim, (0, -thick * .31, -thick * .18)))


def pouf(r, high, cloth, trim):
    """A round seat, sewn from pieces, with a button on top."""
    pieces, each, rows = 10, 10, 20
    out = lambda t: (r * sin(t) ** .5, high / 2 * (1 - copysign(abs(cos(t)) ** .65, cos(t))))
    swell = lambda a: 1 - .09 * (1 - abs(sin(pieces * a / 2))) ** 2
    line = [out(pi * i / rows) for i in range(rows + 1)]
    dent = lambda x, z: z - high * .12 * e ** -((x / (r * .24)) ** 2) * (z > high / 2)
    body = mesh([(x * swell(a) * cos(a), x * swell(a) * sin(a), dent(x, z)) for x, z in line for a in (tau * j / pieces / each for j in range(pieces * each))],
                grid(rows, pieces * each, closed=True), cloth, fine=1)
    seams = rods([[(x * .925 * cos(a), x * .925 * sin(a), dent(x, z)) for x, z in line[2:-1]] for a in (tau * i / pieces for i in range(pieces))], r * .022, trim)
    return thing(body, seams, egg(r * .26, r * .26, r * .14, trim, (0, 0, high * .84)))


def pot(colour, size=1., seed=1):
    """A plant with long soft leaves."""
    leaves, green = 9, ('#2FA36B', '#5CC98A')
    dice, parts = Random(seed), []
    for i in range(leaves):
        a, tall, out = tau * i / leaves + dice.uniform(-.3, .3), dice.uniform(110, 180), dice.uniform(40, 84)
        points, faces, steps = [], [], 10
        for k in range(steps + 1):
            u = k / steps
            r, z, half = out * u ** 1.6, tall * (u - .25 * u * u * u), 17 * sin(pi * min(1, u * .94 + .05)) ** .8
            x, y = r * cos(a), r * sin(a)
            points += [(x - half * sin(a), y + half * cos(a), z + 3), (x, y, z - 3), (x + half * sin(a), y - half * cos(a), z + 3)]
            if k:
                n = 3 * k
                faces += [(n - 3, n - 2, n + 1, n), (n - 2, n - 1, n + 2, n + 1)]
        parts.append(mesh(points, faces, paint(green[i % 2], .3), (0, 0, 52), fine=1, thick=2))
    whole = thing(lathe([(26, 0), (36, 30), (40, 58), (42, 62), (36, 62), (34, 50), (0, 50)], paint(colour, .45), soft=1), parts)
    whole.scale = [size] * 3
    return whole


def framed(wide, high, what=None, rim='#FFF6EC', ground='#FFE3EA'):
    """A picture on the wall; its middle is the origin."""
    return thing(box(wide, 12, high, paint(rim, .35), 9, (0, -6, -high / 2)), box(wide - 26, 4, high - 26, ground, 2, (0, -12, -high / 2 + 13)), what)


def print_of(drawing, wide, high, at=(0, 0, 0)):
    """The photograph that a drawing holds, printed flat; its middle is the origin. What is clear there shows the ground behind it."""
    file = Path(bpy.app.tempdir) / f'{Path(drawing).stem}.png'
    file.write_bytes(base64.b64decode(re.search(r'base64,([^"]+)', Path(drawing).read_text())[1]))
    ink = bpy.data.materials.new('print')
    ink.use_nodes = True
    look, picture = ink.node_tree.nodes['Principled BSDF'], ink.node_tree.nodes.new('ShaderNodeTexImage')
    picture.image = bpy.data.images.load(str(file))
    for name, end in ('Color', 'Base Color'), ('Alpha', 'Alpha'):
        ink.node_tree.links.new(picture.outputs[name], look.inputs[end])
    made = mesh([(s * wide / 2, 0, t * high / 2) for s, t in ((-1, -1), (1, -1), (1, 1), (-1, 1))], [(0, 1, 2, 3)], ink, at)
    made.data.uv_layers.new()
    for corner, place in zip(made.data.uv_layers[0].data, ((0, 0), (1, 0), (1, 1), (0, 1))):
        corner.uv = place
    return made


def shelf(wide, colour='#FFF6EC', *things):
    """What stands on it has its place from the shelf's middle."""
    return thing(box(wide, 56, 12, paint(colour, .35), 5, (0, -28, -12)),
                 [box(8, 40, 26, paint(colour, .35), 3, (s * wide * .36, -20, -36)) for s in (-1, 1)], things)


def cup(size=1.):
    metal = gold()
    line = [(30, 0), (30, 12), (16, 18), (8, 26), (7, 40), (22, 52), (36, 76), (40, 108), (42, 112), (38, 110), (0, 70)]
    whole = thing(lathe(line, metal, soft=1),
                  [tube(smooth_line([(s * 36, 0, 100), (s * 56, 0, 101), (s * 63, 0, 84), (s * 50, 0, 66), (s * 28, 0, 62)], 8), 5, metal) for s in (-1, 1)],
                  star(16, '#FFF6E6', 8, (0, -40, 86)))
    whole.scale = [size] * 3
    return whole


def pompom(r, colours):
    """Strips of foil that stand out to all sides."""
    strips = []
    for i in range(150):
        up, a = 1 - 2 * (i + .5) / 150, i * 2.4
        flat, far = (1 - up * up) ** .5, r * (.88 + .12 * (i % 3))
        strips.append(tube([(0, 0, 0), (far * flat * cos(a), far * flat * sin(a), far * up)], r * .085, paint(colours[i % len(colours)], .6)))
    return thing(strips)


def stage(r, colour, top, high=16, lamps=28, size=.28):
    """Where she stands: a low round stage with lamps around it, whose `size` is a part of its height."""
    size *= high
    return thing(lathe([(r, 0), (r, high - 5), (r - 5, high), (r - 18, high), (0, high)], paint(colour, .2)),
                 lathe([(r - 22, high), (r - 26, high + 2), (0, high + 2)], paint(top, .62)),
                 bulbs([(r * cos(tau * i / lamps), r * sin(tau * i / lamps), high * .45) for i in range(lamps)], size, BULB, 3))


def hanging_lamp(cord, colour, r=44):
    """From its ceiling down."""
    return thing(tube([(0, 0, 0), (0, 0, -cord)], 2.5, '#FFF6E6'),
                 lathe([(r, -cord - r * .9), (r * .9, -cord - r * .5), (r * .5, -cord - r * .12), (8, -cord)], paint(colour, .5), soft=1),
                 ball(r * .42, paint('#FFEFC8', glow=4), (0, 0, -cord - r * .82)))


def balloon(x, y, z, r, colour):
    """On its string, which is tied at the origin."""
    skin = lathe([(r * w, r * h)
                  for w, h in ((.17, -1.42), (.05, -1.28), (.12, -1.2), (.34, -1.0), (.66, -.66), (.9, -.22), (1, .2), (.92, .6), (.68, .92),
                               (.34, 1.1), (0, 1.15))],
                 paint(colour, .82), (x, y, z), soft=1)
    return [skin, tube([(x * (i / 8) ** 1.6, y * i / 8, (z - r * 1.2) * i / 8) for i in range(9)], 1.4, '#FFF6EC')]


def far_cloud(size, at=(0, 0, 0), glow=.95, colour='#FFFFFF'):
    """Flat, and as bright as the sky in which it stands: behind a window, over a town."""
    mist = paint(colour, 0, glow=glow)
    return [ball(r * size, mist, (at[0] + x * size, at[1], at[2] + z * size), .8)
            for x, z, r in ((-46, 0, 26), (-16, 14, 36), (20, 8, 32), (48, -2, 22))]


def cloud(size, colour='#FFFFFF', glow=0.):
    """Round and near, with light and shadow."""
    puffs = ((-88, 0, 0, 40), (-44, -10, 24, 56), (8, 6, 40, 64), (56, -8, 18, 52), (94, 0, -4, 36), (0, -30, 0, 58), (-50, -24, -6, 44),
             (52, -26, -8, 44))
    return thing([ball(r * size, paint(colour, .05, glow=glow), (x * size, y * size, z * size), .84) for x, y, z, r in puffs])


def curl(r, at=(0, 0, 0), colours=('#6A78F0', '#4652C8')):
    """A lock of hair, rolled up."""
    x, y, z = at
    line = [(r * k / 34 * cos(k * .42), 0, r * k / 34 * sin(k * .42)) for k in range(4, 27)]
    return [ball(r, paint(colours[0], .45), at), tube(line, r * .07, paint(colours[1], .4), (x, y - r * .93, z))]


def comb():
    """Of gold."""
    return thing(box(84, 12, 22, gold(), 6, (0, 0, 10)), [box(6, 8, 26, gold(), 2, (x, 0, -12)) for x in range(-36, 40, 12)])


def bow(colour, knot, at=(0, 0, 0)):
    x, y, z = at
    loop = [(3, 0), (9, 12), (14, 24), (14, 30), (9, 35), (0, 36)]
    return [lathe(loop, colour, (x, y, z), (0, s * 74, 0), soft=1) for s in (-1, 1)] + [ball(8, knot, (x, y - 6, z))]


def along(line, gap):
    """Places on a line (x, z), as far apart as fits best."""
    lengths = [hypot(b[0] - a[0], b[1] - a[1]) for a, b in zip(line, line[1:])]
    count, places = max(1, round(sum(lengths) / gap)), []
    step, left = sum(lengths) / count, 0
    for (a, b), far in zip(zip(line, line[1:]), lengths):
        while left <= far + 1e-3 and len(places) <= count:
            places.append(tuple(p + (q - p) * left / (far or 1) for p, q in zip(a, b)))
            left += step
        left -= far
    return places


def lit_frame(shape, thick, colour, gap=54, lamps=9, bulb=BULB, glow=4.):
    """A frame with lamps. `shape` gives its line, grown by as much as it is asked for."""
    rim = '#FFF6EC'
    rod = lambda grow, r, what: tube([(x, -14, z) for x, z in shape(grow)], r, what)
    return thing(rod(thick, thick, paint(colour, .5)), rod(0, 7, paint(rim, .5)), rod(thick * 2, 8, paint(rim, .5)),
                 bulbs([(x, -14 - thick * .7, z) for x, z in along(shape(thick), gap)], lamps, bulb, glow))


def plait(line, r, colours, gap=46):
    """Three strands of hair, woven along a line (x, z): so wide to each side, and crossing after every `gap`."""
    fine, far = along(line, gap / 14), 0.
    strands = [[], [], []]
    for (x, z), (u, w) in zip(fine, fine[1:]):
        long = hypot(u - x, w - z) or 1e-6
        far += long
        for k, strand in enumerate(strands):
            a = pi * far / gap + tau * k / 3
            out = r * sin(a)
            strand.append((x - (w - z) / long * out, -r * .42 * (1 + sin(2 * a)), z + (u - x) / long * out))
    return thing([tube(strand, r * .52, paint(colours[k % len(colours)], .45)) for k, strand in enumerate(strands)])


def glass(colour='#E8F4FF', strong=.14, blown=False):
    """Nearly clear, as what lies over all that a mirror shows; `blown` into a dome or a bubble, it is light at its edge."""
    if (colour, strong) not in MADE:
        made = MADE[colour, strong] = bpy.data.materials.new('glass')
        made.use_nodes = True
        nodes, links = made.node_tree.nodes, made.node_tree.links
        nodes.clear()
        clear, light, mix, out = (nodes.new(f'ShaderNode{kind}') for kind in ('BsdfTransparent', 'Emission', 'MixShader', 'OutputMaterial'))
        light.inputs[0].default_value, mix.inputs[0].default_value = (*linear(colour), 1), strong
        if blown:
            edge = nodes.new('ShaderNodeLayerWeight')
            edge.inputs[0].default_value = strong / 2
            links.new(edge.outputs['Facing'], mix.inputs[0])
        links.new(clear.outputs[0], mix.inputs[1])
        links.new(light.outputs[0], mix.inputs[2])
        links.new(mix.outputs[0], out.inputs[0])
        bpy.context.scene.cycles.min_transparent_bounces = 8                    # else it is grainy
    return MADE[colour, strong]


def window(wide, high, curtain=None, rim='#FFF6EC', sky=('#EAF8FF', '#62C0F8'), arch=True, clouds=((-.2, .62, .62), (.24, .4, .5))):
    """Full of sky, perhaps with curtains; its sill is the origin."""
    line = arch_line(wide, high) if arch else rounded([(-wide / 2, 0), (-wide / 2, high), (wide / 2, high), (wide / 2, 0)], .08)
    frame, puffs = paint(rim, .4), []
    for x, z, size in clouds:
        puffs += far_cloud(size * wide / 200, (wide * x, 0, high * z), 1.5)
    for puff in puffs:
        puff.scale.y, puff.location.y = .03, -.04                               # as flat as the sky
    air = pane(line, paint(sky[0], 0, glow=1.25, ends=sky[1]), (0, -2, 0))
    for bright in (air, *puffs):
        bright.visible_diffuse = False                                          # else they colour the wall around it
    parts = [air, puffs, tube([(x, -8, z) for x, z in line], 10, frame), tube([(0, -6, 0), (0, -6, high)], 5, frame),
             tube([(-wide / 2, -6, high * .5), (wide / 2, -6, high * .5)], 5, frame), box(wide + 50, 40, 14, frame, 6, (0, -16, -12))]
    if curtain:
        cloth, top = paint(curtain, .1, sheen=.5), high + 34
        for s in (-1, 1):
            parts += [sheet(wide * .42, high + 110, cloth, 4, 9, (s * wide * .56, -54, top), gather=.5, waist=.66),
                      ring(wide * .12, 5, gold(), (s * wide * .56, -54, top - (high + 110) * .66), (90, 0, 0))]
        parts += [tube([(-wide * .84, -54, top + 4), (wide * .84, -54, top + 4)], 7, gold()),
                  [ball(13, gold(), (s * wide * .84, -54, top + 4)) for s in (-1, 1)]]
    return thing(parts)


def reflection(wide, high, deep, wall, stripe, floor, *things):
    """The other side of the room, as a mirror shows it: it lies behind the mirror, whose foot is the origin."""
    bands = [box(46, 4, high, stripe, 0, (x, deep - 2, 0)) for x in range(round(-wide / 2) + 23, round(wide / 2), 92)]
    return thing(box(wide, deep, 10, floor, 0, (0, deep / 2 + 10, -10)), box(wide, 20, high, wall, 0, (0, deep + 10, 0)), bands,
                 box(wide, 12, 26, '#FFF6EC', 4, (0, deep - 6, 0)), things)


def bottle(high, colour, lid='#FFF6EC', at=(0, 0, 0)):
    r = high * .3
    return thing(lathe([(0, 0), (r * .92, 0), (r, 5), (r, high * .56), (r * .8, high * .68), (r * .4, high * .74), (r * .4, high * .78)],
                       paint(colour, .7), at, soft=1),
                 lathe([(r * .52, high * .76), (r * .56, high * .8), (r * .5, high), (0, high)], paint(lid, .5), at, soft=1))


def cream_jar(r, colour, at=(0, 0, 0)):
    """Low and round, with a golden knob."""
    return thing(lathe([(0, 0), (r * .9, 0), (r, 6), (r, r * .8), (r * .92, r * .9)], paint(colour, .6), at, soft=1),
                 lathe([(r * 1.04, r * .86), (r * 1.04, r * 1.14), (r * .9, r * 1.26), (0, r * 1.32)], paint('#FFF6EC', .5), at, soft=1),
                 ball(r * .26, gold(), (at[0], at[1], at[2] + r * 1.5)))


def pouffe(r, high, colour):
    return thing(cushion(r * 2, r * 2, high, paint(colour, .1, sheen=.15), (0, 0, 14), puffy=.56), ball(9, paint(GOLD, .4), (0, 0, high + 13)),
                 [lathe([(9, 0), (12, 26)], gold(), (x * r * .6, y * r * .6, 0)) for x in (-1, 1) for y in (-1, 1)])


def drawers(wide, high, colour='#FFF6F2', front='#FFE0EA', rows=3):
    """A chest of drawers; what stands on it is placed on its own."""
    deep = 130
    tall = (high - 40) / rows
    return thing(box(wide, deep, high - 20, paint(colour, .4), 12, (0, 0, 20)), box(wide + 20, deep + 16, 16, paint(colour, .5), 7, (0, 0, high - 8)),
                 [box(wide - 26, 10, tall - 12, paint(front, .4), 8, (0, -deep / 2, 28 + tall * i)) for i in range(rows)],
                 [ball(9, gold(), (s * wide * .2, -deep / 2 - 12, 22 + tall * (i + .5))) for i in range(rows) for s in (-1, 1)],
                 [lathe([(9, 0), (13, 24)], gold(), (s * (wide / 2 - 20), y, 0)) for s in (-1, 1) for y in (-deep * .36, deep * .36)])


def radio():
    """Two speakers with lamps round them, a heart that beats between them, and a star on its aerial."""
    body, cream, deep = paint('#3FD0BE', .5), paint('#FFF6E6', .5), paint('#6A3FC0', .5)
    speaker = lambda x: [lathe([(45, 0), (45, 8), (40, 13), (34, 10), (33, 0)], cream, (x, -44, 62), (90, 0, 0), soft=1),
                         lathe([(34, 7), (16, 2), (0, 2)], deep, (x, -44, 62), (90, 0, 0), soft=1), ball(14, gold(), (x, -48, 62), .8),
                         bulbs([(x + 40 * cos(a), -57, 62 + 40 * sin(a)) for a in (tau * i / 10 for i in range(10))], 3.4, BULB, 1.6)]
    handle = smooth_line([(-88, 0, 112), (-88, 0, 146), (-70, 0, 160), (70, 0, 160), (88, 0, 146), (88, 0, 112)], 8)
    return thing(cushion(250, 92, 126, body, puffy=.24), [speaker(s * 72) for s in (-1, 1)], heart(17, '#F0487E', 12, (0, -48, 76)),
                 [lathe([(9, 0), (9, 9), (0, 11)], paint(colour, .5), (x, -44, 36), (90, 0, 0)) for x, colour in ((-13, '#FFC838'), (13, '#FF7BA6'))],
                 tube(handle, 8, paint('#FF5E92', .5)), [lathe([(12, 0), (12, 9), (0, 11)], gold(), (x, 0, 122)) for x in (-44, -14)],
                 tube([(66, 16, 118), (112, 16, 206)], 3.5, gold()), star(17, gold(), 10, (114, 16, 212), (0, 14, 0)))


def swag(wide, high, colour, lamps=0):
    """Cloth between two hooks: its folds hang in bows, and so many `lamps` along its hem."""
    rows, columns, points = 30, 30, []
    for i in range(rows + 1):
        v = i / rows
        for j in range(columns + 1):
            u = j / columns
            bow = 4 * u * (1 - u)
            points.append(((u - .5) * wide, -26 * bow ** .5 * v - 9 * (1 + sin(v * 5 * tau)) * bow ** .5 * v ** .4, -v * high * (.42 + .58 * bow)))
    hem = [(x, y - 3, z) for x, y, z in points[-columns - 1:]]
    lit = [hem[round((i + .5) / lamps * columns)] for i in range(lamps)]
    return thing(mesh(points, grid(rows, columns), colour, thick=2), tube(hem, 5, gold()), ball(11, gold(), (-wide / 2, -12, -high * .42)),
                 bulbs([(x, y - 5, z - 10) for x, y, z in lit], 8, '#FFCB78', 3.4) if lamps else ())
