"""What water does at the hairdresser's: foam swells on her head, hair sticks together, and drops fall from it; wet strands sway in the air of the drier."""
from functools import lru_cache
from types import SimpleNamespace

import bmesh
import numpy as np
from mathutils import Quaternion, Vector

import export
import hair
import head
import paint
import skeleton
from clay import MIDDLE, Plain, clay
from library import UPRIGHT, rest, save, turn_to
from props import ball, mesh, turned
from motion import RATE
from paint import rgb
from people import Girl
from skeleton import REST
from surface import join, mix, smooth, spline
from things import Thing

#: where they hang: on the wet strands beside her face, from which drops fall twice as often, and at the points of those behind her
BEFORE = (.106, -.068, .985), (-.102, -.070, .915)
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


def beads():
    """Water that has stayed on the locks beside her face: each bead is clear, with light in its foot and a gleam."""
    random, places, parts = np.random.RandomState(8), [], []
    points = skeleton.grown(locks().points[heaped(locks().points) > .014])
    low, high = np.quantile(points[np.abs(points[:, 0]) > .07, 2], (.02, .55))
    for place in points[random.permutation(len(points))]:
        near = points - place
        near = near[np.hypot(near[:, 0], near[:, 2]) < .010]
        on_top = near[:, 1].min() > -.0015 and near[:, 0].min() < -.003 and near[:, 0].max() > .003
        if len(places) < 8 and on_top and abs(place[0]) > .06 and low < place[2] < high and all(np.hypot(*(place - other)[::2]) > .036 for other in places):
            places.append(place)
    a = np.linspace(0, 2 * np.pi, 10, endpoint=False)
    shape = np.vstack([(0, -.3, -.1), np.column_stack([np.sin(a) * (1 - .5 * smooth(np.cos(a), .1, .9)), 0 * a, np.cos(a) + .9 * smooth(np.cos(a), .7, 1)])])
    fan = [(0, i % 10 + 1, i, i - 1) for i in range(2, 11, 2)]
    for place in places:
        r = .0042 + .0030 * random.rand()
        parts += [(place + r * (size * shape + aside), fan, colour) for colour, size, aside in
                  (('#1e2c34', 1, (0, -.8, 0)), ('#364a54', .62, (.16, -1.1, -.20)), ('#dfe6ea', .24, (-.30, -1.4, .25)))]
    return mesh(parts)


def drops(path):
    """Each drop hangs on a bone of its own; they grow, fall and start again one after the other. Beads lie still."""
    places = on_head(TIPS) @ np.array(UPRIGHT).T
    nodes = [{'name': 'salon_drop', 'children': [1, *range(2, DROPS + 2)]}, {'name': 'drops', 'mesh': 0, 'skin': 0}]
    nodes += [{'name': f'drop {i}', 'translation': place.tolist()} for i, place in enumerate(places)]
    points, normals, colours, corners = mesh([turned('#10181c', (.0004, -.0115), (.0050, -.0095), (.0078, -.0040), (.0070, .0025), (.0026, .0115), (.0002, .0190)),
                                              ball('#5c686e', .0020, (-.0026, -.0080, -.0010), 1.5)])
    count = len(points)
    whole = (np.tile(points, (DROPS, 1)), np.tile(normals, (DROPS, 1)), np.tile(colours, (DROPS, 1)),
             np.concatenate([corners + i * count for i in range(DROPS)]), np.repeat(np.eye(DROPS + 2)[2:], count, axis=0))
    still = beads()
    still = *still[:3], still[3] + len(whole[0]), np.tile(np.eye(DROPS + 2)[0], (len(still[0]), 1))
    whole = [np.concatenate(pair) for pair in zip(whole, still)]
    t = np.linspace(0, 1, round(FALL * RATE) + 1)

    def falling(ends):
        tracks = {}
        for i, place in enumerate(places):
            way = (t + i / DROPS) % 1 if not ends else t
            down = .45 * smooth(way, .35, 1.1) ** 2
            size = smooth(way, 0, .3) * smooth(way, 1, .9) if not ends else smooth(t, 1, .5) * (i % 3 == 0)
            tracks[i + 2, 'translation'] = place - np.outer(down, (0, 1, 0))
            tracks[i + 2, 'scale'] = np.repeat(np.maximum(.6 * size, .0001)[:, None], 3, axis=1)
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


#: where wet strands lie together beside her left cheek and behind her shoulder, so that face and cape are free; how far aside of that each one begins and ends, its length, half its width and
#: where in its waves it begins
TOGETHER = np.array([(.103, -.046, 1.112), (.112, -.042, 1.046), (.118, -.036, 1.002), (.124, -.020, .962), (.127, .000, .926), (.127, .020, .896), (.124, .036, .870),
                     (.121, .046, .848), (.120, .052, .830), (.122, .056, .814)])
CLINGING = ((-.003, -.010, .98, .0290, .2), (.013, .005, 1., .0280, .4), (.028, .018, .86, .0230, .6))


def clinging(side, stagger):
    """Wet strands on one side of her face, so close that they are one lock: tips apart are cut straw."""
    s, size, parts = np.linspace(0, 1, 12), np.array((.5, .75, .90, .98, 1, .98, .92, .82, .68, .52, .34, .14)), []
    for k, (root, end, long, wide, phase) in enumerate(CLINGING):
        path = spline(TOGETHER, s * (long - stagger * (k % 2)))
        sways = .0060 * smooth(s, .25, .7) * np.sin(2 * np.pi * 1.25 * s + phase)
        path = path + np.outer(mix(root, end, smooth(s, .35, .85)) * mix(1, .35, smooth(s, .8, 1)) + sways, (1, .25, 0)) + np.outer(smooth(s, 0, .3) * (1 - .25 * k), (0, -.004, 0))
        parts.append(hair.curl([], path * (side, 1, 1), size * wide, .42, rings=22, sides=7, ends='tip', root=.3))
    return parts


@lru_cache(1)
def locks():
    """Her long hair as water leaves it: without waves, close to her head and drawn together below it. It ends above her waist,
    or dark specks are seen between that and her arms."""
    with hair.finer(2):
        thin = hair.hanging_hair(join(clinging(1, 0), clinging(-1, .08)), lies=True)
        wet = hair.pressed(hair.whole(hair.long_hair(0, locks=False), thin), .011, 1.06, .08)
    x, y, z = wet.points.T
    wet = wet.moved(np.column_stack([-.16 * x, -.10 * (y - .05) * (y > .05), .6 * (.86 - z).clip(0) * (y > 0)]) * smooth(z, 1.07, .97)[:, None])
    wet = hair.waved(wet, 1.07, .125, .012)
    wet = hair.lit_as_one(hair.shown(hair.rounded(wet, .011), head.build(Girl.face)).on_neck(), share=.8, below=(.9, 1.1), dusk=.6)
    return hair.each_lit(wet, .12).thinned(10500, .0001)               # any more, and strands are the grain of wood


def shaded(surface):
    """Its roots are the wettest, and foam lies over them."""
    return hair.nook(surface) * mix(np.array((.58, .46, .42)), 1, smooth(heaped(surface.points), .002, .026)[:, None])


def wet_hair(path, armature):
    ob, = export.wear([Thing('wet_hair', locks(), look=dict(two_sided=True), warm=True, dusk=shaded)], armature, None)
    ob.data.materials.clear()
    return export.save(path, armature, [ob])


# -- foam -------------------------------------------------------------------------------------------------------
#: where it begins to grow, seen from the front: aside of the joint of her head and above it
HEAPS = np.array([(wide * np.sin(a), .125 + tall * np.cos(a)) for count, wide, tall, ends in ((12, .146, .150, 1.45), (10, .122, .104, 1.2))
                  for a in np.linspace(-ends, ends, count)])
#: soft lobes all round it, like whipped cream: degrees from the front and above the middle of her head, radius
PUFFS = (-96, 18, .036), (-76, 36, .044), (-45, 47, .046), (-14, 51, .044), (16, 51, .044), (47, 47, .046), (78, 36, .044), (97, 18, .036), \
    (-114, 44, .046), (114, 44, .046), (-64, 66, .046), (64, 66, .046)
#: smaller ones lie over the edge of her hair on her forehead, no two alike: without them it is a cap
FRINGE = (-66, 20, .023), (-48, 28, .028), (-28, 33, .023), (-9, 32, .027), (10, 35, .022), (28, 31, .028), (47, 28, .024), (65, 19, .025)
#: and where it runs down her hair, seen from the front: how far aside, where each run begins and ends, its radius there
RUNS = (-.122, 1.120, 1.066, .028, .020), (-.111, 1.125, .984, .022, .0130), (-.096, 1.155, 1.110, .020, .013), (-.120, 1.050, 1.020, .016, .013), \
    (.094, 1.155, 1.106, .021, .013), (.112, 1.125, .962, .023, .0135), (.124, 1.120, 1.052, .029, .018), (.103, 1.020, .996, .015, .012)
#: a heap of clouds on top of her head
HEAP = SimpleNamespace(blobs=[((0, .022, 1.194), (.100, .098, .062), 0), ((0, .074, 1.144), (.098, .062, .074), .030)])
CLOUDS = [(hair.over(turn, rise, .72 * r), r) for turn, rise, r in PUFFS] + [(hair.over(turn, rise, .45 * r), r) for turn, rise, r in FRINGE]
#: what a child makes of it: a curl as on an ice cream, whose tip falls over; and a dab lands on her nose
WINDS = np.linspace(0, 1, 80)
CURL = np.column_stack([-.004 + .043 * (1 - WINDS) ** .8 * np.cos(13 * WINDS + 2.6) - .012 * smooth(WINDS, .86, 1.04), .004 + .040 * (1 - WINDS) ** .8 * np.sin(13 * WINDS + 2.6),
                        1.262 + .084 * WINDS - .008 * smooth(WINDS, .92, 1.02)])
THICK = .0215 * (1 - WINDS) ** .6 + .0050
DAB = ((.001, -.1245, 1.0235), .0092), ((-.007, -.1200, 1.0290), .0056)
#: what she holds up on her palm: balls round the middle of its foot
SCOOP = ((0, 0, .018), .030), ((-.026, -.006, .012), .020), ((.025, -.008, .013), .021), ((.004, -.022, .010), .019), ((0, .020, .012), .020), ((-.006, 0, .046), .021), \
    ((.012, -.004, .040), .017), ((.002, 0, .068), .011)
#: the picture on it, which looks at her from in front: how many points wide and high, and where it begins and ends
FINE, WEST, FOOT, WIDE = 640, -.200, .910, .440


def melted(a, b, soft):
    """Two shapes as one, without a seam."""
    h = np.clip(.5 + .5 * (a - b) / soft, 0, 1)
    return mix(a, b, h) - soft * h * (1 - h)


def stirred(p):
    """No two sides of it are alike."""
    return p + .0050 * np.sin(p[..., [2, 0, 1]] * (38, 33, 41) + (.6, 2, 1))


@lru_cache(1)
def running():
    """Small heaps one below the other, half sunk into her hair."""
    strands, heaps = locks().points, []
    for k, (aside, top, end, thick, thin) in enumerate(RUNS):
        for t in np.linspace(0, 1, max(2, round((top - end) / .014))):
            r, x, z = mix(thick, thin, t ** .8) * (1 + .14 * np.sin(9 * t + 2 * k)), aside + .003 * np.sin(6 * t + k), mix(top, end, t)
            near = strands[(abs(strands[:, 0] - x) < .007) & (abs(strands[:, 2] - z) < .008)]
            if len(near):
                heaps.append((near[np.argmin(near[:, 1])] + (0, .4 * r, 0), r))
    return heaps


def heaped(p):
    """Soap on her hair: how far these places are from it, negative inside."""
    q = stirred(p)
    far = clay(q, HEAP)
    for centre, r in CLOUDS + running():
        far = melted(far, np.linalg.norm(q - centre, axis=-1) - r, .008)
    return far


def whipped(p):
    """The curl on top of it, and the dab."""
    far = np.min([np.linalg.norm(p - centre, axis=-1) - r for centre, r in zip(CURL, THICK)], axis=0)
    return np.minimum(far, melted(*(np.linalg.norm(p - np.array(centre), axis=-1) - r for centre, r in DAB), .004))


def scooped(p):
    far = np.full(p.shape[:-1], 1.)
    for centre, r in SCOOP:
        far = melted(far, np.linalg.norm(p - np.array(centre), axis=-1) - r, .006)
    return np.maximum(far, -p[..., 2])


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


def globe(fine):
    """A ball: the ways to all sides, and the faces between them."""
    made = bmesh.new()
    bmesh.ops.create_icosphere(made, subdivisions=fine, radius=1)
    ways, faces = np.array([v.co for v in made.verts]), np.array([[v.index for v in f.verts] for f in made.faces])
    made.free()
    return ways, faces


def uphill(shape, points):
    way = np.stack([shape(points + a) - shape(points - a) for a in np.eye(3) * 4e-4], -1)
    return way / np.maximum(np.linalg.norm(way, axis=-1, keepdims=True), 1e-9)


def froth():
    """The picture on the foam: bubbles of all sizes in soft light, with the colours of soap at their rims."""
    random, size = np.random.RandomState(5), WIDE / FINE
    z, x = np.mgrid[0:FINE, 0:FINE] * size + size / 2 + [[[FOOT]], [[WEST]]]
    shape = lambda p: np.minimum(heaped(p), whipped(p))
    p, found = np.stack([x, np.full_like(x, -.2), z], -1).reshape(-1, 3), np.zeros(FINE * FINE, bool)
    left = np.arange(len(p))
    for _ in range(44):                                                                         # straight ahead until it is there
        far = shape(p[left])
        found[left[far < 4e-4]] = True
        p[left, 1] += .8 * far
        left = left[(far >= 4e-4) & (p[left, 1] < .1)]
    spots = p[found]
    normal, picture = uphill(shape, spots), np.ones((FINE * FINE, 3))
    open_ = smooth(np.mean([shape(spots + normal * far) / far for far in (.008, .020, .042)], axis=0), .40, 1.0)
    lit = smooth(normal @ (-.46, -.62, .64), -.10, 1.06) * smooth(-normal[:, 1], -.05, .55)
    hue = np.sin(spots @ (23., 13., 27.) + 1)
    pearl = np.array((.74, .64, .98)) + np.outer(smooth(hue, .1, .9), (.20, .06, -.04)) + np.outer(smooth(hue, -.1, -.9), (-.10, .18, .01))
    pearl = mix(pearl, np.array((.70, .50, .93)), .7 * smooth(-normal[:, 2], .15, .85)[:, None])                  # deeper below, where it ends on her hair
    picture[found] = mix(np.ones(3), pearl, (1 - lit * (.18 + .82 * open_))[:, None])
    between = smooth(np.mean([shape(spots + normal * far) / far for far in (.012, .026)], axis=0), .97, .62)          # each puff ends in lilac shade, or all of it is one white cap
    picture[found] = mix(picture[found], np.array((.72, .54, .95)), .62 * between[:, None])
    whole, there = picture.reshape(FINE, FINE, 3), found.reshape(FINE, FINE)

    def bubble(i, j, r):
        """Clear in the middle, so the foam below is seen through it."""
        a, b = max(int(i - r - 2), 0), max(int(j - r - 2), 0)
        up, across = (np.mgrid[a:int(i + r + 3), b:int(j + r + 3)][:, :FINE - a, :FINE - b] - [[[i]], [[j]]]) / r
        far, patch = np.hypot(up, across), whole[a:a + up.shape[0], b:b + up.shape[1]]
        soft = 1.2 / r
        inside = smooth(far, 1 + soft, 1 - soft)
        turn = np.arctan2(up, across)[..., None] + random.rand() * .8
        soap = .80 + np.array((.15, .09, .16)) * np.sin(turn * (1, 2, 1) + (0, 2.2, 3.6))
        rim = inside * smooth(far, .45, 1.)
        colour = mix(patch, mix(patch, np.ones(3), .55), (inside * smooth(up - across, -1, 1))[..., None])
        colour = mix(colour, soap, (.85 * rim)[..., None])
        shine = smooth(np.hypot(up - .42, across + .40), .26 + soft, .26 - soft * .5) + .7 * smooth(np.hypot(up + .50, across - .46), .13 + soft, .10)
        patch[:] = mix(colour, np.ones(3), np.clip(shine, 0, 1)[..., None])
    at = np.argwhere(there)
    for count, small, large in ((9, 5., 8.), (6, 10., 15.)):
        for i, j in at[random.choice(len(at), count, False)]:
            bubble(i, j, small + (large - small) * random.rand() ** 2)
    for _ in range(8):                                                                          # beyond its outline, or that would be white
        grown = there.copy()
        for way in ((0, 1), (0, -1), (1, 0), (-1, 0)):
            other, near = np.roll(there, way, (0, 1)), np.roll(whole, way, (0, 1))
            whole[other & ~grown] = near[other & ~grown]
            grown |= other
        there = grown
    whole[-4:, :4] = 1                                                                          # for whatever has a colour of its own
    return whole


def in_light(points, corners):
    """Which way the duck's surface looks, and how light it is: light comes from above her and before her."""
    a, b, c = (points[corners[:, i]] for i in range(3))
    normals = np.zeros_like(points)
    for i in range(3):
        np.add.at(normals, corners[:, i], np.cross(b - a, c - a))
    normals /= np.maximum(np.linalg.norm(normals, axis=1, keepdims=True), 1e-12)
    return normals, mix(np.array((.80, .58, .62)), np.ones(3), smooth(normals @ (.88, .42, -.20), -.5, .6)[:, None])


def egg(middle, radii, colour, fine=2, turn=0.):
    """A ball: points, faces, colour."""
    ways, faces = globe(fine)
    c, s = np.cos(turn), np.sin(turn)
    p = ways * radii
    return np.column_stack([p[:, 0], p[:, 1] * c - p[:, 2] * s, p[:, 1] * s + p[:, 2] * c]) + middle, faces, np.array(rgb(colour)) ** 2.2


def duck():
    """It has climbed up there to bathe."""
    yellow = '#ffd21f'
    parts = [egg((0, .006, .014), (.0250, .0290, .0190), yellow, 3), egg((0, .034, .025), (.0105, .0120, .0070), yellow, 2, .7),
             egg((0, -.010, .037), (.0190, .0185, .0180), yellow, 3), egg((0, -.0305, .0335), (.0115, .0100, .0042), '#ff8a1f'),
             *(egg((side * .0235, .008, .017), (.0055, .0160, .0100), '#ffbe0a', 2, .25) for side in (1, -1)),
             *(egg((side * .0095, -.0250, .0430), (.0042, .0030, .0055), '#2a1550') for side in (1, -1)),
             *(egg((side * .0095 + .0012, -.0276, .0452), (.0015, .0010, .0017), '#ffffff', 1) for side in (1, -1))]
    a = np.radians(-4)
    turn = np.array(((np.cos(a), -np.sin(a), 0), (np.sin(a), np.cos(a), 0), (0, 0, 1)))
    return [(1.30 * p @ turn.T + (.100, -.056, 1.230), *more) for p, *more in parts]


def kept(faces, seen):
    """Which points are left where some are `seen`, and the faces between them."""
    used, corners = np.unique(faces[seen[faces].any(1)], return_inverse=True)
    return used, corners.reshape(-1, 3)


def foam(folder):
    """It swells out of the middle of her head, each heap by a node of its own; curl and dab, the duck, and what she has in her hand, have the last three."""
    turn = np.array(REST['Head'].inverted())

    def to_head(places):
        return on_head(places) @ turn[:3, :3].T + turn[:3, 3]

    def part(shape, low, high, step, shown):
        points, corners = skin_of(shape, low, high, step)
        used, corners = kept(corners, shown(points))
        points = points[used]
        return points, corners, on_head(points + 1e-4 * uphill(shape, points)) - on_head(points)
    heap = part(heaped, (-.19, -.16, .90), (.19, .19, 1.30), .0080, lambda p: clay(p, Plain) > -.004)       # nobody sees what lies in her head
    curl = part(whipped, (-.10, -.14, 1.01), (.07, .08, 1.37), .0052, lambda p: heaped(p) > -.001)
    seen = on_head(heap[0])[:, None, ::2] - np.array(REST['Head'].translation)[::2]
    near = np.exp(-((seen - HEAPS) ** 2).sum(-1) / (2 * .026 ** 2)) + 1e-9
    near[near < np.sort(near, axis=1)[:, -4:-3]] = 0
    places = to_head(np.array([*[MIDDLE] * (len(HEAPS) + 1), duck()[0][0].mean(0) - (0, 0, .02), MIDDLE]))
    nodes = [{'name': 'salon_foam', 'children': [1, *range(2, len(places) + 2)]}, {'name': 'foam', 'mesh': 0, 'skin': 0}]
    nodes += [{'name': f'heap {i}', 'translation': place.tolist()} for i, place in enumerate(places)]
    near = np.pad(near / near.sum(1, keepdims=True), ((0, 0), (2, 3)))
    whole = []                                                                                  # points, faces, which way they look, colours, bones, spots of the picture
    for (p, faces, way), bones in (heap, near), (curl, np.tile(np.eye(len(nodes))[2 + len(HEAPS)], (len(curl[0]), 1))):
        spots = np.column_stack([p[:, 0] - WEST, FOOT + WIDE - p[:, 2]]) / WIDE
        whole.append((to_head(p) - places[0], faces, way @ turn[:3, :3].T / np.linalg.norm(way, axis=1, keepdims=True), np.ones_like(p), bones, spots))
    def alone(p, faces, normals, colours, bone):
        whole.append((p, faces, normals, colours, np.tile(np.eye(len(nodes))[bone], (len(p), 1)), np.full((len(p), 2), 1 / FINE)))
    for p, faces, colour in duck():
        p = to_head(p) - places[-2]
        normals, light = in_light(p, faces)
        alone(p, faces, normals, light * colour, -2)
    p, faces = skin_of(scooped, (-.06, -.06, -.008), (.06, .06, .09), .0070)
    way = uphill(scooped, p)
    between = smooth(np.mean([scooped(p + way * far) / far for far in (.008, .018)], axis=0), .88, .50)
    shade = np.maximum(smooth(way @ (-.46, -.62, .64), 1.03, .14), .8 * between)[:, None]
    alone(to_head(MIDDLE + p) - places[-1], faces, way @ turn[:3, :3].T, mix(np.ones(3), np.array((.72, .58, .97)), shade) ** 2.2, -1)
    start = np.cumsum([0, *(len(one[0]) for one in whole)])
    corners = np.concatenate([(one[1] + first).ravel() for one, first in zip(whole, start)])
    points, _, normals, colours, bones, spots = (np.concatenate(column) for column in zip(*whole))
    paint.save(froth(), folder / 'foam')
    return save(folder / 'foam.glb', nodes, {}, meshes=[(points, normals, colours, corners, bones, spots)])
