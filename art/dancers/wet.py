"""What water does at the hairdresser's: foam swells on her head, hair sticks together, and drops fall from it; wet strands sway in the air of the drier."""
from types import SimpleNamespace

import bmesh
import numpy as np
from mathutils import Quaternion, Vector

import export
import hair
import head
import skeleton
from clay import MIDDLE, Plain, clay, outward
from library import UPRIGHT, rest, save, turn_to
from props import mesh, turned
from motion import RATE
from paint import rgb
from people import Girl
from skeleton import REST
from surface import join, mix, smooth, spline
from things import Thing

#: where they hang: at the points of wet strands; from the two before her drops fall twice as often
BEFORE = (.068, -.104, .838), (-.068, -.104, .838)
TIPS = np.array((BEFORE[0], (-.096, .056, .800), (.050, .090, .785), BEFORE[1], (.096, .056, .800),
                 BEFORE[0], (-.050, .090, .785), (.020, .096, .772), BEFORE[1], (-.020, .096, .772)))
DROPS = len(TIPS)
FALL = 1.2                              # seconds from the hair to the floor's edge of the picture


def on_neck(points):
    """From the space in which hair is modelled to the tailor's dummy."""
    middle = np.array(skeleton.HEAD_MIDDLE)
    return middle + (points - middle) * skeleton.HEAD_SIZE


def on_head(points):
    """And to the dancer herself."""
    return skeleton.grown(on_neck(points))


def drops(path):
    """Each drop hangs on a bone of its own; they grow, fall and start again one after the other."""
    places = on_head(TIPS) @ np.array(UPRIGHT).T
    nodes = [{'name': 'salon_drop', 'children': [1, *range(2, DROPS + 2)]}, {'name': 'drops', 'mesh': 0, 'skin': 0}]
    nodes += [{'name': f'drop {i}', 'translation': place.tolist()} for i, place in enumerate(places)]
    points, normals, colours, corners = mesh([turned('#d4f0ff', (.0004, -.0115), (.0050, -.0095), (.0078, -.0040), (.0070, .0025), (.0026, .0115), (.0002, .0190))])
    count = len(points)
    whole = (np.tile(points, (DROPS, 1)), np.tile(normals, (DROPS, 1)), np.tile(colours, (DROPS, 1)),
             np.concatenate([corners + i * count for i in range(DROPS)]), np.repeat(np.eye(DROPS + 2)[2:], count, axis=0))
    t = np.linspace(0, 1, round(FALL * RATE) + 1)

    def falling(ends):
        tracks = {}
        for i, place in enumerate(places):
            way = (t + i / DROPS) % 1 if not ends else t
            down = .45 * smooth(way, .35, 1.1) ** 2
            size = smooth(way, 0, .3) * smooth(way, 1, .9) if not ends else smooth(t, 1, .5) * (i % 3 == 0)
            tracks[i + 2, 'translation'] = place - np.outer(down, (0, 1, 0))
            tracks[i + 2, 'scale'] = np.repeat(np.maximum(size, .0001)[:, None], 3, axis=1)
        return FALL, tracks
    return save(path, nodes, {'drop_start': falling(False), 'drop_end': falling(True)}, lambda _: .002, [whole])


def strands(path):
    """Only the bones of the hair have tracks: whatever hair hangs on them sways."""
    t = np.linspace(0, 1, round(2 * RATE) + 1)

    def sway(strength):
        tracks = {}
        for i, bone in enumerate(b for b in skeleton.NAMES if 'Lock' in b or 'Tail' in b):
            still = (REST[skeleton.PARENT[bone]].inverted() @ REST[bone]).to_quaternion()
            turns = [still @ Quaternion(Vector((0, 1, 0)), .16 * s * np.sin(2 * np.pi * (2 * x - i * .13)))
                     @ Quaternion(Vector((0, 0, 1)), .10 * s * np.sin(2 * np.pi * (3 * x - i * .21))) for x, s in zip(t, strength)]
            tracks[skeleton.INDEX[bone] + 1, 'rotation'] = np.array([turn_to(q.to_matrix()) for q in turns])
        return 2., tracks
    return save(path, rest(), {'hair_start': sway(np.ones(len(t))), 'hair_end': sway(smooth(t, .6, 0))}, lambda _: .004)


#: where wet strands lie together on her left cheek and shoulder; how far aside of that each one begins and ends, its length, half its width and
#: where in its waves it begins
TOGETHER = np.array([(.106, -.036, 1.090), (.111, -.046, 1.040), (.114, -.055, .995), (.112, -.064, .956), (.098, -.077, .922), (.083, -.089, .888), (.077, -.099, .856),
                     (.080, -.108, .822)])
CLINGING = ((-.002, -.010, 1., .0262, .2), (.018, .010, .93, .0236, 1.1), (.027, .031, .83, .0190, 2.0))


def clinging(side, stagger):
    """Wet locks on one side of her face, which lie together until they part on her cape; each ends in a soft tip that turns in."""
    s, size, parts = np.linspace(0, 1, 12), np.array((.5, .75, .88, .96, 1, 1.04, 1.06, 1.02, .92, .74, .48, .10)), []
    for k, (root, end, long, wide, phase) in enumerate(CLINGING):
        path = spline(TOGETHER, s * (long - stagger * (k % 2)))
        sways = .0075 * smooth(s, .25, .7) * np.sin(2 * np.pi * 1.05 * s + phase)
        path = path + np.outer(mix(root, end, smooth(s, .35, 1)) + sways, (1, .25, 0)) + np.outer(smooth(s, 0, .3) * (1 - k), (0, -.004, 0))
        parts.append(hair.curl([], path * (side, 1, 1), size * wide, .55, rings=20, sides=6, ends='tip', root=.3))
    return parts


def locks():
    """Her long hair as water leaves it: without waves, close to her head and drawn together below it. It ends above her waist,
    or dark specks are seen between that and her arms."""
    with hair.finer(2):
        thin = hair.hanging_hair(join(clinging(1, 0), clinging(-1, .08)), lies=True)
        wet = hair.pressed(hair.whole(hair.long_hair(0, locks=False), thin), .011, 1.06, .08)
    x, y, z = wet.points.T
    wet = wet.moved(np.column_stack([-.16 * x, -.10 * (y - .05) * (y > .05), .6 * (.86 - z).clip(0) * (y > 0)]) * smooth(z, 1.07, .97)[:, None])
    wet = hair.lit_as_one(hair.shown(hair.rounded(wet, .011), head.build(Girl.face)).on_neck(), share=.8, below=(.9, 1.1), dusk=.6)
    return hair.each_lit(wet).thinned(9000, .0001)


def shaded(surface):
    """Its roots are the wettest, and foam lies over them."""
    return hair.nook(surface) * mix(np.array((.58, .46, .42)), 1, smooth(without_ears(surface.points), .002, .026)[:, None])


def wet_hair(path, armature):
    ob, = export.wear([Thing('wet_hair', locks(), look=dict(two_sided=True), warm=True, dusk=shaded)], armature, None)
    ob.data.materials.clear()
    return export.save(path, armature, [ob])


# -- foam -------------------------------------------------------------------------------------------------------
#: where it begins to grow, seen from the front: aside of the joint of her head and above it
HEAPS = np.array([(wide * np.sin(a), .125 + tall * np.cos(a)) for count, wide, tall, ends in ((12, .146, .150, 1.45), (10, .122, .104, 1.2))
                  for a in np.linspace(-ends, ends, count)])
#: clouds all over it, two of them on her forehead: degrees from the front and above the middle of her head, radius
PUFFS = (-46, 50, .040), (-16, 55, .048), (16, 47, .034), (8, 36, .017), (26, 40, .020), (42, 54, .046), (68, 34, .038), (-72, 34, .044), (88, 12, .030), \
    (-90, 10, .030), (84, -8, .020), (112, 44, .046), (-112, 44, .046), (10, 84, .050), (70, 66, .044), (-66, 68, .044)
#: small ones at the feet of the ears and of the duck, and those that slide down her wet locks: place, radius
COLLARS = ((.062, -.030, 1.248), .021), ((-.062, -.030, 1.246), .023), ((.016, -.066, 1.246), .022)
SLIDING = ((.104, -.044, 1.128), .028), ((.111, -.050, 1.094), .022), ((.115, -.058, 1.064), .016), ((.117, -.065, 1.040), .011), ((.117, -.069, 1.022), .007), \
    ((-.104, -.042, 1.116), .026), ((-.111, -.050, 1.084), .019), ((-.115, -.058, 1.058), .012)
#: what a child makes of it: a heap of clouds on top of her head, with a bear's ears, hollow in front
HEAP = SimpleNamespace(blobs=[((0, .022, 1.190), (.100, .098, .070), 0), ((0, .074, 1.150), (.100, .062, .078), .030)])
CLOUDS = [*((hair.over(turn, rise, .75 * r), r) for turn, rise, r in PUFFS), *((np.array(centre), r) for centre, r in (*COLLARS, *SLIDING))]
EARS = SimpleNamespace(blobs=[((.098, .012, 1.296), (.054, .042, .054), 0)])
HOLLOW = SimpleNamespace(blobs=[((.099, -.066, 1.298), (.038, .048, .038), 0)])


def melted(a, b, soft):
    """Two shapes as one, without a seam."""
    h = np.clip(.5 + .5 * (a - b) / soft, 0, 1)
    return mix(a, b, h) - soft * h * (1 - h)


def stirred(p):
    """No two sides of it are alike."""
    return p + .0060 * np.sin(p[..., [2, 0, 1]] * (38, 33, 41) + (.6, 2, 1)) + .0022 * np.sin(p[..., [1, 2, 0]] * (96, 104, 88) + (1, 0, 2))


def without_ears(p):
    q = stirred(p)
    far = clay(q, HEAP)
    for centre, r in CLOUDS:
        far = melted(far, np.linalg.norm(q - centre, axis=-1) - r, .009)
    return far


def whipped(p):
    """Soap on her hair: how far these places are from it, negative inside."""
    return melted(without_ears(p), -melted(-clay(p, EARS), clay(p, HOLLOW), .018), .024)


def skin_of(shape, low, high, step):
    """The surface between these corners: its points, and its faces. Each small cube through which it passes has one point."""
    axes = [np.arange(a, b, step) for a, b in zip(low, high)]
    grid = np.stack(np.meshgrid(*axes, indexing='ij'), -1)
    inside = shape(grid) < 0
    corners = np.stack([inside[i:i - 1 or None, j:j - 1 or None, k:k - 1 or None] for i in (0, 1) for j in (0, 1) for k in (0, 1)])
    through = corners.any(0) & ~corners.all(0)
    number = np.cumsum(through).reshape(through.shape) - 1
    points = grid[:-1, :-1, :-1][through] + step / 2
    for _ in range(6):
        way = np.stack([shape(points + a) - shape(points - a) for a in np.eye(3) * 1e-4], -1) / 2e-4
        points = points - way * (shape(points) / np.maximum((way ** 2).sum(-1), .1))[:, None]
    faces = []
    for axis in range(3):
        a, b = (axis + 1) % 3, (axis + 2) % 3
        leaves = np.argwhere(np.diff(inside.astype(int), axis=axis))
        leaves = leaves[(leaves[:, a] > 0) & (leaves[:, b] > 0) & (leaves[:, a] < through.shape[a]) & (leaves[:, b] < through.shape[b])]
        around = np.array([number[tuple((leaves - np.eye(3, dtype=int)[a] * i - np.eye(3, dtype=int)[b] * j).T)] for i, j in ((0, 0), (1, 0), (1, 1), (0, 1))]).T
        out = inside[tuple(leaves.T)]
        faces.append(np.where(out[:, None], around, around[:, ::-1]))
    faces = np.vstack(faces)
    return points, np.vstack([faces[:, [0, 1, 2]], faces[:, [0, 2, 3]]])


def bubble(fine):
    """A ball: the ways to all sides, and the faces between them."""
    ball = bmesh.new()
    bmesh.ops.create_icosphere(ball, subdivisions=fine, radius=1)
    ways, faces = np.array([v.co for v in ball.verts]), np.array([[v.index for v in f.verts] for f in ball.faces])
    ball.free()
    return ways, faces


def in_light(points, corners, deep):
    """Which way its surface looks, and its colours: light comes from above her and before her, and its shadows are those of mother-of-pearl."""
    a, b, c = (points[corners[:, i]] for i in range(3))
    normals = np.zeros_like(points)
    for i in range(3):
        np.add.at(normals, corners[:, i], np.cross(b - a, c - a))
    normals /= np.linalg.norm(normals, axis=1, keepdims=True)
    lit = smooth(normals @ (.88, .42, -.20), -.35, .80)
    shade = np.clip(.45 * (1 - lit) + 2.2 * deep, 0, 1.25)
    for _ in range(2):                                                                          # or single corners are seen in its folds
        shade = np.bincount(corners.ravel(), np.repeat(shade[corners].mean(1), 3), len(points)) / np.maximum(np.bincount(corners.ravel(), minlength=len(points)), 1)
    hue = np.sin(points @ (24., 15., 30.) + 1)
    pearl = np.array((.56, .46, .91)) + np.outer(smooth(hue, .1, .9), (.10, .02, -.01)) + np.outer(smooth(hue, -.1, -.9), (-.02, .06, .01))
    return normals, mix(np.array((.97, .96, 1)), pearl, shade[:, None])


def egg(middle, radii, colour, fine=2, turn=0.):
    """A ball: points, faces, shadows, colour."""
    ways, faces = bubble(fine)
    c, s = np.cos(turn), np.sin(turn)
    p = ways * radii
    return np.column_stack([p[:, 0], p[:, 1] * c - p[:, 2] * s, p[:, 1] * s + p[:, 2] * c]) + middle, faces, np.zeros(len(p)), np.array(rgb(colour)) ** 2.2


def duck():
    """It has climbed up there to bathe."""
    yellow = '#ffd21f'
    parts = [egg((0, .006, .014), (.0250, .0290, .0190), yellow, 3), egg((0, .034, .025), (.0105, .0120, .0070), yellow, 2, .7),
             egg((0, -.010, .037), (.0190, .0185, .0180), yellow, 3), egg((0, -.0305, .0335), (.0115, .0100, .0042), '#ff8a1f'),
             *(egg((side * .0235, .008, .017), (.0055, .0160, .0100), '#ffbe0a', 2, .25) for side in (1, -1)),
             *(egg((side * .0095, -.0250, .0430), (.0042, .0030, .0055), '#2a1550') for side in (1, -1)),
             *(egg((side * .0095 + .0012, -.0276, .0452), (.0015, .0010, .0017), '#ffffff', 1) for side in (1, -1))]
    a = np.radians(-30)
    turn = np.array(((np.cos(a), -np.sin(a), 0), (np.sin(a), np.cos(a), 0), (0, 0, 1)))
    return [(1.45 * p @ turn.T + (.002, -.028, 1.268), *more) for p, *more in parts]


def kept(faces, seen):
    """Which points are left where some are `seen`, and the faces between them."""
    used, corners = np.unique(faces[seen[faces].any(1)], return_inverse=True)
    return used, corners.reshape(-1, 3)


def suds(points):
    """Single bubbles, most of them where the foam ends: the point of it on which each one lies, and its ball."""
    random, balls = np.random.RandomState(7), []
    seen = np.flatnonzero((points[:, 1] < .06) & (points[:, 2] > 1.12) & (clay(points, Plain) > .012))
    seen = seen[np.abs(points[seen, 0]) + points[seen, 2] > 1.22]                              # beads on her forehead would be hard
    low = clay(points[seen], Plain)
    for root in random.choice(seen, 28, False, np.exp(-(low / .02) ** 2) / np.exp(-(low / .02) ** 2).sum()):
        r = .0050 + .0080 * random.rand() ** 2
        p, faces, deep, colour = egg(points[root] + outward(points[root], HEAP) * r * .3, (r, r, r), '#ffffff', 3 if r > .0115 else 2)
        used, faces = kept(faces, without_ears(p) > -.001)
        balls.append((root, (p[used], faces, deep[used], colour)))
    return balls


def foam(path):
    """It swells out of the middle of her head, each heap by a node of its own; the ears and the duck have the last two."""
    turn = np.array(REST['Head'].inverted())

    def to_head(places):
        return on_head(places) @ turn[:3, :3].T + turn[:3, 3]

    def part(shape, low, high, step, shown):
        points, corners = skin_of(shape, low, high, step)
        used, corners = kept(corners, shown(points))
        points = points[used]
        way = np.stack([shape(points + a) - shape(points - a) for a in np.eye(3) * 1e-4], -1)
        above = shape(points + .022 * way / np.linalg.norm(way, axis=1, keepdims=True)) / .022
        return points, corners, smooth(above, 1, .55)
    heap = part(without_ears, (-.19, -.16, .97), (.19, .19, 1.31), .0078, lambda p: clay(p, Plain) > -.004)       # nobody sees what lies in her head
    ears = part(whipped, (-.18, -.06, 1.15), (.18, .08, 1.36), .0060, lambda p: without_ears(p) > .0005)
    seen = on_head(heap[0])[:, None, ::2] - np.array(REST['Head'].translation)[::2]
    near = np.exp(-((seen - HEAPS) ** 2).sum(-1) / (2 * .026 ** 2)) + 1e-9
    near[near < np.sort(near, axis=1)[:, -4:-3]] = 0
    places = to_head(np.array([*[MIDDLE] * (len(HEAPS) + 1), duck()[0][0].mean(0) - (0, 0, .02)]))
    nodes = [{'name': 'salon_foam', 'children': [1, *range(2, len(places) + 2)]}, {'name': 'foam', 'mesh': 0, 'skin': 0}]
    nodes += [{'name': f'heap {i}', 'translation': place.tolist()} for i, place in enumerate(places)]
    near = np.pad(near / near.sum(1, keepdims=True), ((0, 0), (2, 2)))
    whole = [(to_head(heap[0]) - places[0], *heap[1:], np.ones(3), near)]
    for root, (p, faces, deep, colour) in suds(heap[0]):
        whole.append((to_head(p) - places[0], faces, deep, colour, np.tile(near[root], (len(p), 1))))
    rosy = mix(np.ones(3), np.array((1, .70, .84)), smooth(clay(ears[0], HOLLOW), .012, .001)[:, None])
    for node, parts in (len(HEAPS), [(*ears, rosy)]), (len(HEAPS) + 1, duck()):
        for p, faces, deep, colour in parts:
            whole.append((to_head(p) - places[node], faces, deep, colour, np.tile(np.eye(len(nodes))[2 + node], (len(p), 1))))
    lit = [in_light(p, faces, deep) for p, faces, deep, _, _ in whole]
    start = np.cumsum([0, *(len(part[0]) for part in whole)])
    return save(path, nodes, {}, meshes=[(
        np.vstack([part[0] for part in whole]), np.vstack([normals for normals, _ in lit]), np.vstack([light * part[3] for (_, light), part in zip(lit, whole)]),
        np.concatenate([(part[1] + first).ravel() for part, first in zip(whole, start)]), np.vstack([part[4] for part in whole]))])
