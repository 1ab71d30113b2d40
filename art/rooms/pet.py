"""Her cat, as she holds it on the title page: the very model, with soft fur, sitting as a room needs it."""
from math import cos, radians, sin, tau
from pathlib import Path

import bmesh
import bpy
import numpy as np
from mathutils import Matrix, Vector
from mathutils.bvhtree import BVHTree

from furniture import gold
from shapes import UNIT, box, egg, lathe, linear, paint, put, ring, rods, smooth_line, thing, tube

RESOURCES = Path(__file__).parents[2] / 'assets/resources'
FUR, CREAM, COAT = '#FFA856', '#FFF6E8', '#F4F6FF'


def _pieces(parts):
    """What hangs together in a mesh: its corners, and the box (low, high) that holds them, in units."""
    rest = set(parts.verts)
    while rest:
        piece, ends = set(), [rest.pop()]
        while ends:
            piece.add(end := ends.pop())
            ends += {edge.other_vert(end) for edge in end.link_edges} - piece
        rest -= piece
        places = np.array([v.co for v in piece]) * UNIT
        yield list(piece), places.min(0), places.max(0)


def _model():
    """Sitting upright, 200 units tall; the origin is where it sits."""
    np.bool = bool                                                           # Blender 3.4 reads models by a name that numpy has dropped
    before = set(bpy.data.objects)
    bpy.ops.import_scene.gltf(filepath=str(RESOURCES / 'Models/toy/toy_006.glb'))
    new = set(bpy.data.objects) - before
    made = next(ob for ob in new if ob.type == 'MESH')
    places = np.array([made.matrix_world @ v.co for v in made.data.vertices])
    made.parent = None
    made.modifiers.clear()
    made.shape_key_clear()
    made.vertex_groups.clear()
    back = np.array(Matrix.Rotation(radians(-18), 3, 'Z') @ Matrix.Rotation(radians(7), 3, 'Y'))
    made.matrix_world = Matrix()
    made.data.vertices.foreach_set('co', ((places - (-.151, -.090, .768)) @ back.T * 7.4).ravel())
    for other in new - {made}:
        bpy.data.objects.remove(other)
    return made


def _coat(picture=None, colour=None):
    """Fur, painted like the model's or in one colour."""
    made = bpy.data.materials.new('fur')
    made.use_nodes = True
    nodes, links = made.node_tree.nodes, made.node_tree.links
    look = nodes['Principled BSDF']
    look.inputs['Roughness'].default_value, look.inputs['Specular'].default_value, look.inputs['Sheen'].default_value = .75, .12, .5
    if picture:
        painted = nodes.new('ShaderNodeTexImage')
        painted.image = picture
        bright = nodes.new('ShaderNodeHueSaturation')
        bright.inputs['Value'].default_value, bright.inputs['Saturation'].default_value = 1.14, .97
        links.new(painted.outputs['Color'], bright.inputs['Color'])
        links.new(bright.outputs['Color'], look.inputs['Base Color'])
        links.new(bright.outputs['Color'], look.inputs['Emission'])
        look.inputs['Emission Strength'].default_value = .09
    else:
        look.inputs['Base Color'].default_value = look.inputs['Emission'].default_value = *linear(colour), 1
        look.inputs['Emission Strength'].default_value = .05
    return made


def _iris(x, z, wide, high):
    """Green, lighter below, round a wide pupil; it is drawn anew, for the model's picture has few dots there."""
    made = bpy.data.materials.new('iris')
    made.use_nodes = True
    nodes, links = made.node_tree.nodes, made.node_tree.links
    look, place = nodes['Principled BSDF'], nodes.new('ShaderNodeTexCoord')
    look.inputs['Roughness'].default_value, look.inputs['Specular'].default_value = .8, .1
    moved, level, far, split = (nodes.new(f'ShaderNode{kind}') for kind in ('VectorMath', 'VectorMath', 'VectorMath', 'SeparateXYZ'))
    moved.operation, level.operation, far.operation = 'SUBTRACT', 'MULTIPLY', 'LENGTH'
    moved.inputs[1].default_value, level.inputs[1].default_value = Vector((x, 0, z)) / UNIT, (UNIT / wide, 0, UNIT / high)
    links.new(place.outputs['Object'], moved.inputs[0])
    links.new(moved.outputs[0], level.inputs[0])
    links.new(level.outputs[0], far.inputs[0])
    links.new(level.outputs[0], split.inputs[0])
    down, ring, mix = nodes.new('ShaderNodeMapRange'), nodes.new('ShaderNodeValToRGB'), nodes.new('ShaderNodeMixRGB')
    down.inputs['From Min'].default_value, down.inputs['From Max'].default_value = .5, -.6
    links.new(split.outputs['Z'], down.inputs['Value'])
    green = nodes.new('ShaderNodeMixRGB')
    green.inputs['Color1'].default_value, green.inputs['Color2'].default_value = (*linear('#23A858'), 1), (*linear('#A8F056'), 1)
    links.new(down.outputs[0], green.inputs['Fac'])
    steps = ring.color_ramp.elements
    steps[0].position, steps[0].color, steps[1].position, steps[1].color = .46, (0, 0, 0, 1), .50, (1, 1, 1, 1)
    for at, colour in (.86, 1), (.90, 0):
        steps.new(at).color = colour, colour, colour, 1
    links.new(far.outputs['Value'], ring.inputs[0])
    links.new(ring.outputs[0], mix.inputs['Fac'])
    mix.inputs['Color1'].default_value = *linear('#3A1A34'), 1
    links.new(green.outputs[0], mix.inputs['Color2'])
    links.new(mix.outputs[0], look.inputs['Base Color'])
    return made


def _part(parts, chosen, material):
    """Only these pieces of the model, smooth."""
    made = parts.copy()
    keep = {v.index for piece in chosen for v in piece}
    bmesh.ops.delete(made, geom=[v for v in made.verts if v.index not in keep])
    data = bpy.data.meshes.new('part')
    made.to_mesh(data)
    made.free()
    ob = _soft(data, material)
    ob.modifiers.new('round', 'SUBSURF').levels = 2
    return _as_mesh(ob)


def _soft(data, material):
    data.polygons.foreach_set('use_smooth', [True] * len(data.polygons))
    data.polygons.foreach_set('material_index', [0] * len(data.polygons))
    data.materials.clear()
    data.materials.append(material)
    ob = bpy.data.objects.new('part', data)
    bpy.context.collection.objects.link(ob)
    return ob


def _as_mesh(ob):
    """With all that its modifiers do."""
    bpy.context.view_layer.update()
    made = bpy.data.objects.new(ob.name, bpy.data.meshes.new_from_object(ob.evaluated_get(bpy.context.evaluated_depsgraph_get())))
    bpy.context.collection.objects.link(made)
    made.matrix_world = ob.matrix_world
    bpy.data.objects.remove(ob)
    return made


def _furry(ob, long=.68, bare=()):
    """Short soft hair all over it, but not where it is `bare`: ovals (x, z, wide, high) in front."""
    made = _as_mesh(ob)
    area = sum(face.area for face in made.data.polygons) * UNIT ** 2
    made.modifiers.new('fur', 'PARTICLE_SYSTEM')
    system = made.particle_systems[0]
    hair = system.settings
    hair.type, hair.count, hair.hair_length, hair.hair_step, hair.display_step, hair.render_step = 'HAIR', round(area * .32), .034, 3, 2, 2
    hair.child_type, hair.rendered_child_count, hair.child_length, hair.roughness_2, hair.roughness_2_size = 'INTERPOLATED', 10, 1, .012, .3
    hair.use_advanced_hair = True
    hair.normal_factor, hair.factor_random, hair.object_align_factor = .010 * long, .0013 * long, (0, 0, -.006 * long)
    hair.root_radius, hair.tip_radius, hair.radius_scale = 1, .3, .5 / UNIT
    if bare:
        within = lambda x, y, z: y < -20 and any(((x - a) / (wide + 1)) ** 2 + ((z - b) / (high + 1)) ** 2 < 1 for a, b, wide, high in bare)
        made.vertex_groups.new(name='fur').add([v.index for v in made.data.vertices if not within(*v.co * UNIT)], 1, 'REPLACE')
        system.vertex_group_density = 'fur'
    return made


def her_cat(looks=0, arms=(), spread=0, dressed=None, glad=False):
    """She laughs, and `looks` so many degrees to the right, or is so `glad` that she shuts her eyes. Instead of her own `arms` she has some along these
    lines, and then her feet are `spread` aside. She is `dressed` in what this makes of her body.
    """
    made, parts = _model(), bmesh.new()
    parts.from_mesh(made.data)
    bpy.data.objects.remove(made)
    bmesh.ops.remove_doubles(parts, verts=parts.verts, dist=1e-4)
    for v in parts.verts:
        t = min(max((v.co.z * UNIT - 86) / 18, 0), 1)
        v.co = Matrix.Rotation(radians(looks) * t * t * (3 - 2 * t), 3, 'Z') @ (v.co - Vector((.05, 0, 0)))
    furry, smooth, eyes, bare, shut = [], [], [], [], []
    for piece, low, high in list(_pieces(parts)):
        (x, _, z), (wide, deep, tall) = (low + high) / 2, high - low
        if z < -20 or arms and 30 < z < 70 and tall < 40:                        # the tail hangs down
            continue
        if z < 10 and tall < 40:
            for v in piece:
                v.co += Vector((spread if x > 0 else -spread, -spread * .7, 3)) / UNIT
        if tall > 100:
            body = piece                                                         # and her head
        if glad and 130 < z < 160 and wide < 50:
            if wide > 18:
                shut.append((x, low[2] + 5))
            continue
        if 130 < z < 160 and wide > 18:
            eyes.append((piece, x, high[2] - wide * .71, wide / 2, wide * .71))
        elif tall > 100 or z < 80 and tall < 40 or 160 < z and deep > 14 or 110 < z < 125 and deep > 18:
            furry.append(piece)
            continue
        else:
            smooth.append(piece)
        if 98 < z < 160:
            bare.append((x, z, wide / 2, tall / 2))
            for v in piece:
                v.co.y -= .012
    if shut:
        face = BVHTree.FromBMesh(parts)
        before = lambda x, z: face.ray_cast(Vector((x, -300, z)) / UNIT, (0, 1, 0))[0] * UNIT - Vector((0, 2, 0))
        shut = [[before(x + 12 * s, z + 13 * (1 - s * s)) for s in np.linspace(-1, 1, 13)] for x, z in shut]
    picture = _coat(bpy.data.images.load(str(RESOURCES / 'Textures/toy/toy_006_1.jpg')))
    whole = [_furry(_part(parts, furry, picture), bare=bare), _part(parts, smooth, picture)] + [_part(parts, [eye], _iris(*place)) for eye, *place in eyes]
    cream, orange = _coat(colour=CREAM), _coat(colour=FUR)
    return thing(whole, [rods(shut, 3.2, paint('#3A1A34', .4))] if shut else (), dressed(_part(parts, [body], picture)) if dressed else [_furry(tube(line[:-1], 12, orange)) for line in arms],
                 [_furry(egg(32, 30, 29, cream, line[-1]), .5) for line in arms])


def _skin(body, out, colour, keep, cuts):
    """Cloth that lies so far `out` on her body, cut along planes (place, normal), of which only those faces stay that one wants to `keep`."""
    cloth = bmesh.new()
    cloth.from_mesh(body.data)
    cloth.normal_update()
    for v, way in [(v, v.normal.copy()) for v in cloth.verts]:
        v.co += way * out / UNIT
    for place, way in cuts:
        bmesh.ops.bisect_plane(cloth, geom=[*cloth.verts, *cloth.edges, *cloth.faces], plane_co=Vector(place) / UNIT, plane_no=way, dist=1e-5)
    bmesh.ops.delete(cloth, geom=[f for f in cloth.faces if not keep(*(f.calc_center_median() * UNIT))], context='FACES')
    data = bpy.data.meshes.new('cloth')
    cloth.to_mesh(data)
    cloth.free()
    made = _soft(data, paint(colour, .15, sheen=.4))
    solid = made.modifiers.new('thick', 'SOLIDIFY')
    solid.thickness, solid.offset = 2 / UNIT, 1
    return made


def guest(looks, held):
    """Her cat, who hugs what is `held` in her lap."""
    arms = [smooth_line([(s * 30, -8, 68), (s * 54, -34, 60), (s * 56, -72, 50), (s * 36, -104, 44)], 8) for s in (-1, 1)]
    return thing(her_cat(looks, arms, 24), put(held, 0, -70, 2))


def _white_coat(body):
    """Open down to her belly, with lapels."""
    end, slope = 34, .52
    edge = lambda far: [((s * far, 0, end), (1, 0, -s * slope)) for s in (-1, 1)]
    level = lambda z: ((0, 0, z), (0, 0, 1))
    open_ = lambda x, y, z: y < 0 and abs(x) < (z - end) * slope
    return [_skin(body, 5, COAT, lambda x, y, z: z < 84 and not open_(x, y, z), [level(84), *edge(0)]),
            _skin(body, 8, '#FFFFFF', lambda x, y, z: 40 < z < 88 and not open_(x, y, z) and (z > 74 or abs(x) < (z - end) * slope + 15),
                  [level(40), level(74), level(88), *edge(0), *edge(15)])]


def doctor(looks):
    """Her cat, who looks after her: in a white coat, with a doctor's bag, the mirror of a doctor on her forehead, and a stethoscope that is ready."""
    blue, turn = paint('#1E6FE0', .7), radians(looks)
    arms = [smooth_line(line, 8) for line in ([(-32, -8, 70), (-58, -30, 58), (-54, -66, 46), (-30, -86, 48)], [(32, -8, 70), (57, -30, 54), (62, -64, 54), (47, -84, 70)])]

    def dressed(body):
        shape = bmesh.new()
        shape.from_mesh(body.data)
        tree = BVHTree.FromBMesh(shape)
        shape.free()

        def on_head(a, z, out):
            """In this direction from the middle of her head."""
            way = Vector((sin(a), -cos(a), 0))
            return tree.ray_cast(Vector((0, -.06, z / UNIT)) + way * 3, -way)[0] * UNIT + way * out

        on_breast = lambda x, z: (x, tree.ray_cast(Vector((x / UNIT, -3, z / UNIT)), (0, 1, 0))[0].y * UNIT - 20, z)
        band = [on_head(a, 156 + 10 * cos(a), 3) for a in (tau * i / 40 for i in range(40))]
        mirror = put(thing(lathe([(15, 0), (15, 4), (10, 7), (0, 8)], paint('#BFE6FF', .9), soft=1), ring(15.5, 4, gold(), turn=(90, 0, 0))), *on_head(turn, 168, 7))
        mirror.rotation_euler = radians(68), 0, turn
        hose = [(-30, 16, 94), (-45, -8, 93), *(on_breast(*place) for place in ((-35, 82), (-28, 68), (-12, 58), (8, 54))), (28, -80, 53), (42, -98, 64)]
        bell = put(thing(lathe([(15, 0), (16, 4), (13, 8), (0, 9)], gold(), soft=1), lathe([(11, 8), (10, 11), (0, 12)], paint('#F0306A', .6), soft=1)), 45, -103, 74)
        bell.rotation_euler = radians(84), 0, radians(16)
        coat = _white_coat(body)
        bpy.data.objects.remove(body)
        return [coat, tube(smooth_line(hose, 10), 3.6, blue), tube(band, 4.6, blue, closed=True), mirror, bell]

    bag = put(_bag(), 0, -72, 0)
    bag.scale = [.68] * 3
    return thing(her_cat(looks, arms, 15, dressed), [tube(line[:-2], 14.5, paint(COAT, .15, sheen=.4)) for line in arms], bag)


def _bag():
    """Red, with a white cross that says from afar what is in it."""
    red, white = paint('#F0306A', .6), paint('#FFFFFF', .5)
    handle = smooth_line([(-20, 0, 62), (-20, 0, 80), (0, 0, 86), (20, 0, 80), (20, 0, 62)], 8)
    return thing(box(98, 40, 68, red, 17), tube(handle, 5, gold()), box(100, 42, 6, gold(), 3, (0, 0, 47)),
                 [box(wide, deep, high, white, 4, (0, -20, 28 - high / 2)) for wide, deep, high in ((38, 8, 13), (13, 9, 38))])
