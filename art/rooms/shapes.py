"""The few shapes from which all furniture is put together. Sizes are canvas units; a thing stands on its origin and looks at the child.

Whoever builds a thing gets an empty object with all its parts, which `Room.stand` and `Room.hang` put into their places.
"""
from math import cos, pi, sin, tau

import bpy
from mathutils import Vector

#: canvas units in one of Blender's, so that lamps have sane strengths
UNIT = 100
MADE = {}


def linear(colour):
    """#rrggbb as light."""
    part = [int(colour[i:i + 2], 16) / 255 for i in (1, 3, 5)]
    return [c / 12.92 if c <= .04045 else ((c + .055) / 1.055) ** 2.4 for c in part]


def paint(colour, gloss=.35, glow=0., metal=0., ends=None, sheen=0.):
    """A material: `gloss` from 0 (plaster) to 1 (a mirror); with `ends` it runs from `colour` below to `ends` above."""
    if not isinstance(colour, str):
        return colour
    key = colour, gloss, glow, metal, ends, sheen
    if key in MADE:
        return MADE[key]
    made = MADE[key] = bpy.data.materials.new(colour)
    made.use_nodes = True
    nodes, links = made.node_tree.nodes, made.node_tree.links
    look = nodes['Principled BSDF']
    look.inputs['Base Color'].default_value = *linear(colour), 1
    look.inputs['Roughness'].default_value = 1 - gloss * .92
    look.inputs['Specular'].default_value = .12 + .5 * gloss
    look.inputs['Metallic'].default_value = metal
    look.inputs['Sheen'].default_value = sheen
    if ends:
        place, split, ramp = nodes.new('ShaderNodeTexCoord'), nodes.new('ShaderNodeSeparateXYZ'), nodes.new('ShaderNodeValToRGB')
        for end, tone in zip(ramp.color_ramp.elements, (colour, ends)):
            end.color = *linear(tone), 1
        links.new(place.outputs['Generated'], split.inputs[0])
        links.new(split.outputs['Z'], ramp.inputs[0])
        links.new(ramp.outputs[0], look.inputs['Emission' if glow else 'Base Color'])
    if glow:
        look.inputs['Emission'].default_value = look.inputs['Base Color'].default_value = *linear(colour), 1
        if not gloss:
            look.inputs['Base Color'].default_value = 0, 0, 0, 1                # a picture that no lamp reaches: the sky
        look.inputs['Emission Strength'].default_value = glow
    return made


def _object(data, colour, at=(0, 0, 0), turn=(0, 0, 0)):
    made = bpy.data.objects.new('piece', data)
    bpy.context.collection.objects.link(made)
    data.materials.append(paint(colour))
    made.location, made.rotation_euler = Vector(at) / UNIT, [a * pi / 180 for a in turn]
    return made


def mesh(points, faces, colour, at=(0, 0, 0), turn=(0, 0, 0), round_by=0., fine=0, thick=0.):
    """Any shape by its corners. `round_by` softens its edges, `fine` divides it into curves, `thick` gives a sheet a body."""
    data = bpy.data.meshes.new('piece')
    data.from_pydata([Vector(p) / UNIT for p in points], [], faces)
    data.polygons.foreach_set('use_smooth', [True] * len(data.polygons))
    made = _object(data, colour, at, turn)
    if thick:
        made.modifiers.new('body', 'SOLIDIFY').thickness = thick / UNIT
    if round_by:
        edge = made.modifiers.new('soft', 'BEVEL')
        edge.width, edge.segments, edge.limit_method, edge.harden_normals = round_by / UNIT, 5, 'ANGLE', True
        data.use_auto_smooth = True
    if fine:
        made.modifiers.new('fine', 'SUBSURF').render_levels = fine
    return made


def grid(rows, columns, closed=False):
    """The faces between points that were given row by row; `closed` joins the last column to the first."""
    wide = columns + (not closed)
    return [(i * wide + j, i * wide + (j + 1) % wide, (i + 1) * wide + (j + 1) % wide, (i + 1) * wide + j) for i in range(rows)
            for j in range(columns)]


def box(wide, deep, high, colour, r=8, at=(0, 0, 0), turn=(0, 0, 0)):
    """A box on its foot."""
    x, y = wide / 2, deep / 2
    points = [(-x, -y, 0), (x, -y, 0), (x, y, 0), (-x, y, 0), (-x, -y, high), (x, -y, high), (x, y, high), (-x, y, high)]
    return mesh(points, [(3, 2, 1, 0), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)], colour, at, turn,
                min(r, x * .98, y * .98, high * .49))


def cushion(wide, deep, high, colour, at=(0, 0, 0), turn=(0, 0, 0), puffy=.5):
    """Between a box (0) and a ball (1)."""
    power, rows, columns = 2 / (2 + 10 * (1 - puffy) ** 2), 24, 48
    bend = lambda v: abs(v) ** power * (1 if v > 0 else -1)
    points = [(wide / 2 * bend(cos(a)) * bend(sin(t)), deep / 2 * bend(sin(a)) * bend(sin(t)), high / 2 * (1 - bend(cos(t))))
              for t in (pi * i / rows for i in range(rows + 1)) for a in (tau * j / columns for j in range(columns))]
    return mesh(points, grid(rows, columns, closed=True), colour, at, turn)


def egg(wide, deep, high, colour, at=(0, 0, 0), turn=(0, 0, 0)):
    return cushion(wide, deep, high, colour, at, turn, puffy=1)


def ball(r, colour, at=(0, 0, 0), flat=1.):
    return lathe([(r * sin(pi * i / 16), r * flat * -cos(pi * i / 16)) for i in range(17)], colour, at)


def outward(name, r, *more):
    """A new material whose tone runs from its rim, `r` units away, to its middle: it, the nodes `more` that make something of that, the tone, and what links them."""
    made = bpy.data.materials.new(name)
    made.use_nodes = True
    nodes, links = made.node_tree.nodes, made.node_tree.links
    nodes.clear()
    place, wide, ball_of, tone, *others = (nodes.new(f'ShaderNode{kind}') for kind in ('TexCoord', 'Mapping', 'TexGradient', 'ValToRGB', *more))
    ball_of.gradient_type, wide.inputs['Scale'].default_value = 'SPHERICAL', [UNIT / r] * 3
    for a, b in ((place.outputs['Object'], wide.inputs[0]), (wide.outputs[0], ball_of.inputs[0]), (ball_of.outputs['Fac'], tone.inputs[0])):
        links.new(a, b)
    return made, others, tone, links


def lathe(profile, colour, at=(0, 0, 0), turn=(0, 0, 0), folds=0, fold=.0, soft=0, stripes=None, twist=0.):
    """Turned on a lathe: `profile` is (radius, height), from below. `folds` waves run around it and grow towards its foot; `stripes` are two colours
    and how many, `twist` turns them into a swirl.
    """
    columns = folds * 10 if folds else stripes[2] * 4 if stripes else 48
    high = profile[-1][1] - profile[0][1] or 1
    wave = lambda a, z: 1 + fold * sin(a * folds) * (1 - (z - profile[0][1]) / high)
    points = [(r * wave(a, z) * cos(a), r * wave(a, z) * sin(a), z) for i, (r, z) in enumerate(profile)
              for a in (tau * j / columns + twist * i / len(profile) for j in range(columns))]
    faces = grid(len(profile) - 1, columns, closed=True)
    made = mesh(points, faces, colour, at, turn, fine=soft)
    if stripes:
        made.data.materials.append(paint(stripes[1]))
        made.data.polygons.foreach_set('material_index', [i % columns // 4 % 2 for i in range(len(faces))])
    return made


def tube(points, r, colour, at=(0, 0, 0), closed=False, turn=(0, 0, 0)):
    """A bent rod with round ends."""
    return rods([points], r, colour, at, closed, turn)


def rods(lines, r, colour, at=(0, 0, 0), closed=False, turn=(0, 0, 0)):
    """Many of them as one piece."""
    data = bpy.data.curves.new('rod', 'CURVE')
    data.dimensions, data.bevel_depth, data.bevel_resolution, data.use_fill_caps = '3D', r / UNIT, 6, True
    for points in lines:
        line = data.splines.new('POLY')
        line.points.add(len(points) - 1)
        for point, place in zip(line.points, points):
            point.co = *(Vector(place) / UNIT), 1
        line.use_cyclic_u = closed
    return _object(data, colour, at, turn)


def stitches(line, colour, r=1.1, long=3, gap=2):
    """A seam that one sees: of every `long` + `gap` steps of a line the first are thread."""
    return rods([line[i:i + long + 1] for i in range(0, len(line) - long, long + gap)], r, colour)


def ring(r, thick, colour, at=(0, 0, 0), turn=(0, 0, 0)):
    """A round frame that stands upright."""
    return tube([(r * cos(tau * i / 96), 0, r * sin(tau * i / 96)) for i in range(96)], thick, colour, at, True, turn)


def slab(outline, thick, colour, at=(0, 0, 0), turn=(0, 0, 0), r=4, holes=()):
    """A flat shape (x, z) that stands upright and has a soft edge: a star, a heart, a picture."""
    data = bpy.data.curves.new('slab', 'CURVE')
    data.dimensions, data.fill_mode, data.bevel_depth, data.bevel_resolution, data.extrude = '2D', 'BOTH', r / UNIT, 4, max(thick / 2 - r, 0) / UNIT
    for line in (outline, *holes):
        made = data.splines.new('POLY')
        made.points.add(len(line) - 1)
        for point, (x, z) in zip(made.points, line):
            point.co = x / UNIT, z / UNIT, 0, 1
        made.use_cyclic_u = True
    made = _object(data, colour, at)
    made.rotation_euler = [(90 + turn[0]) * pi / 180, turn[1] * pi / 180, turn[2] * pi / 180]
    return made


def pane(outline, colour, at=(0, 0, 0)):
    """A flat shape (x, z) without a body: sky behind a window, a pattern on a wall. Only such a shape can run from one colour to another."""
    return mesh([(x, 0, z) for x, z in outline], [tuple(range(len(outline)))], colour, at)


def circle_line(r, x=0., z=0.):
    return [(x + r * cos(tau * i / 72), z + r * sin(tau * i / 72)) for i in range(72)]


def star_line(r, slim=.55, soft=.34):
    """Fat and round, like the one that she earns."""
    corner = [(r * (1 if i % 2 == 0 else slim) * sin(tau * i / 10), r * (1 if i % 2 == 0 else slim) * cos(tau * i / 10)) for i in range(10)]
    return rounded(corner, soft)


def heart_line(r):
    """Blunt where its two halves meet above, so that its soft edge has no spike there; below they end in a clean point."""
    half = [(r * sin(t) ** 3, r / 16 * (13 * cos(t) - 5 * cos(2 * t) - 2 * cos(3 * t) - cos(4 * t))) for t in (.5 + i * .1 for i in range(19))]
    return half + [(0, -.9 * r)] + [(-x, z) for x, z in reversed(half)]


def arch_line(wide, high):
    """A door that ends in half a circle; it stands on its middle."""
    r = wide / 2
    return [(-r, 0), *((r * cos(a), high - r + r * sin(a)) for a in (pi - pi * i / 40 for i in range(41))), (r, 0)]


def rounded(corners, by):
    """The same line with its corners cut round; `by` is the part of each side that goes."""
    line = []
    for i, corner in enumerate(corners):
        before, after = corners[i - 1], corners[(i + 1) % len(corners)]
        a, b = ([c + (n - c) * by for c, n in zip(corner, near)] for near in (before, after))
        line += [tuple((1 - t) ** 2 * p + 2 * t * (1 - t) * c + t * t * q for p, c, q in zip(a, corner, b)) for t in (k / 6 for k in range(7))]
    return line


def smooth_line(points, steps):
    """Through all points without a corner."""
    line = [points[0], *points, points[-1]]
    return [tuple(.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t ** 3)
                  for a, b, c, d in zip(*line[i:i + 4]))
            for i in range(len(line) - 3) for t in (k / steps for k in range(steps))]


def sheet(wide, high, colour, folds=5, deep=10., at=(0, 0, 0), gather=0., waist=.5):
    """Hanging cloth, from its rail down. `gather` draws it together at `waist`, as a curtain that is tied."""
    rows, columns = 24, folds * 12
    points = []
    for i in range(rows + 1):
        v = i / rows
        tied = 1 - gather * max(0., 1 - abs(v - waist) / .32) ** 1.5 if gather else 1
        for j in range(columns + 1):
            u = j / columns
            points.append(((u - .5) * wide * tied, deep * sin(u * folds * tau) * (.6 + .4 * v), -v * high))
    return mesh(points, grid(rows, columns), colour, at, thick=2)


def bulbs(places, r, colour='#FFE9B0', glow=5.):
    """Lamps like those around a stage mirror."""
    return [ball(r, paint(colour, glow=glow), place) for place in places]


def thing(*parts):
    """Puts parts together, so that they can be placed as one."""
    whole = bpy.data.objects.new('thing', None)
    bpy.context.collection.objects.link(whole)
    for part in flat(parts):
        part.parent = whole
    return whole


def painted(what):
    """What lies a hair above a floor throws no shade on it: else its edge is dark."""
    what.visible_shadow = what.visible_diffuse = False
    return what


def put(what, x, y=0, z=0):
    """Moves a thing to its place within another."""
    what.location = Vector((x, y, z)) / UNIT
    return what


def flat(parts):
    for part in parts:
        if isinstance(part, (list, tuple)):
            yield from flat(part)
        elif part:
            yield part
