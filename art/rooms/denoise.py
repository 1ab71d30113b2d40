"""Takes a photograph with few rays and cleans it: light and colour of things apart, so that edges and patterns stay sharp."""
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

import bpy
import numpy as np

PASSES = {'DiffCol': 'diffuse_color', 'DiffDir': 'diffuse_direct', 'DiffInd': 'diffuse_indirect', 'GlossCol': 'glossy_color',
          'GlossDir': 'glossy_direct', 'GlossInd': 'glossy_indirect', 'TransCol': 'transmission_color', 'TransDir': 'transmission_direct',
          'TransInd': 'transmission_indirect', 'Emit': 'emit', 'Env': 'environment', 'Normal': 'normal'}


def render(wide, high, rays, clear, sharp_to=None, soft=0.):
    """All that Blender knows of the picture, cleaned: linear colours with alpha, the first row on top. What is further away than `sharp_to` is out of focus."""
    scene = bpy.context.scene
    scene.render.engine = 'CYCLES'
    scene.render.resolution_x, scene.render.resolution_y = round(wide), round(high)
    scene.render.film_transparent = clear
    scene.render.use_persistent_data = False
    scene.cycles.samples, scene.cycles.use_adaptive_sampling, scene.cycles.use_denoising, scene.cycles.use_auto_tile = rays, False, False, False
    scene.cycles.max_bounces, scene.cycles.diffuse_bounces, scene.cycles.glossy_bounces = 6, 4, 2
    scene.cycles.sample_clamp_indirect, scene.cycles.sample_clamp_direct, scene.cycles.caustics_reflective = 3, 8, False
    layer = scene.view_layers[0]
    for name in PASSES.values():
        setattr(layer if hasattr(layer, f'use_pass_{name}') else layer.cycles, f'use_pass_{name}', True)
    layer.use_pass_z = True
    scene.use_nodes = True
    nodes, links = scene.node_tree.nodes, scene.node_tree.links
    nodes.clear()
    seen, out = nodes.new('CompositorNodeRLayers'), nodes.new('CompositorNodeOutputFile')
    out.base_path, out.format.file_format, out.format.color_depth, out.format.color_mode = bpy.app.tempdir, 'OPEN_EXR', '32', 'RGBA'
    out.file_slots.clear()
    for name in (*PASSES, 'Depth', 'Image'):
        out.file_slots.new(name)
        links.new(seen.outputs[name], out.inputs[name])
    scene.frame_set(1)
    bpy.ops.render.render()
    return clean(Path(bpy.app.tempdir), round(wide), round(high), clear, sharp_to, soft)


def clean(folder, wide, high, clear, sharp_to, soft):
    """The passes that lie in this folder as one picture."""
    def read(name):
        image = bpy.data.images.load(str(folder / f'{name}0001.exr'))
        image.colorspace_settings.name = 'Linear'
        data = np.empty(len(image.pixels), np.float32)
        image.pixels.foreach_get(data)
        bpy.data.images.remove(image)
        return data.reshape(high, wide, 4)[::-1]

    p = {name: read(name)[..., :3] for name in PASSES}
    depth, alpha = np.minimum(read('Depth')[..., 0], 1e3), read('Image')[..., 3:]
    diffuse = smooth(p['DiffDir'] + p['DiffInd'], p['DiffCol'], p['Normal'], depth, 5) * p['DiffCol']
    gloss = smooth(p['GlossDir'] + p['GlossInd'], p['GlossCol'], p['Normal'], depth, 3) * p['GlossCol']
    clear_through = (p['TransDir'] + p['TransInd']) * p['TransCol']
    picture = np.concatenate([diffuse + gloss + clear_through + p['Emit'] + (0 if clear else p['Env']), alpha], -1)
    if clear:                                                                   # an edge has the colour of what is there, and less of it
        picture[..., :3] /= np.maximum(alpha, .02)
    return out_of_focus(picture, depth > sharp_to, soft) if sharp_to else picture


def out_of_focus(picture, far, r):
    """Nothing of what is near runs into what is soft behind it, and its own edges stay as they are."""
    far = np.min([np.roll(far, at, (0, 1)) for at in ((0, 0), (0, 1), (0, -1), (1, 0), (-1, 0))], 0)[..., None].astype(np.float32)
    return np.where(far > 0, blur(picture * far, r) / np.maximum(blur(far, r), 1e-3), picture)


def smooth(light, colour, normal, depth, rounds):
    """Averages over wider and wider circles, but never across an edge: where another side begins, something nearer, or another light."""
    slope = np.abs(np.gradient(depth)).sum(0) + .01
    lit, sure = np.where(colour.max(-1) > .004, 1, 1e-4).astype(np.float32), None             # what only shines itself knows nothing of the light
    even = evened(light.mean(-1), normal, depth, slope)
    for step in (2 ** i for i in range(rounds)):
        bright = even if step < 8 else light.mean(-1)                             # a grain is as bright as all around it, or it would stay alone
        total, weight = light * .25 * lit[..., None], .25 * lit

        def beside(way, light=light, bright=bright, step=step):
            near = lambda a: np.roll(a, (way[0] * step, way[1] * step), (0, 1))
            same = np.clip((normal * near(normal)).sum(-1), 0, 1) ** 32 * np.exp(-np.abs(depth - near(depth)) / (slope * step + .02))
            same *= near(lit) * (.125 if all(way) else .1875) * np.exp(-np.abs(bright - near(bright)) / (.45 / step ** .5 * (bright + .05)))
            return near(light) * same[..., None], same
        with ThreadPoolExecutor(8) as at_once:
            for part, same in at_once.map(beside, [(dy, dx) for dy in (-1, 0, 1) for dx in (-1, 0, 1) if dx or dy]):
                total, weight = total + part, weight + same
        light = total / weight[..., None]
        sure = weight if sure is None else sure
    # the pixels of an edge are like none of their neighbours: they take what those on both sides have found
    sure = np.clip(sure - .3, .002, None)[..., None] ** 2
    around = [(dy, dx) for dy in (-1, 0, 1) for dx in (-1, 0, 1)]
    both = sum(np.roll(light * sure, at, (0, 1)) for at in around) / sum(np.roll(sure, at, (0, 1)) for at in around)
    return np.where(sure < .04, both, light)


def evened(bright, normal, depth, slope):
    """How bright it is around each pixel, on the same side of the same thing."""
    for step in 1, 2:
        total, weight = bright.copy(), np.ones_like(bright)
        for way in ((dy * step, dx * step) for dy in (-1, 0, 1) for dx in (-1, 0, 1) if dx or dy):
            same = np.clip((normal * np.roll(normal, way, (0, 1))).sum(-1), 0, 1) ** 32 * np.exp(-np.abs(depth - np.roll(depth, way, (0, 1))) / (slope * step + .02))
            total, weight = total + np.roll(bright, way, (0, 1)) * same, weight + same
        bright = total / weight
    return bright


def blur(picture, r):
    """Three passes of a box are nearly a bell."""
    for _ in range(3):
        for axis in (0, 1):
            n = max(1, int(r))
            wide = np.concatenate([np.repeat(picture.take([0], axis), n + 1, axis), picture, np.repeat(picture.take([-1], axis), n, axis)], axis)
            total = np.cumsum(wide, axis, dtype=np.float64)
            size = picture.shape[axis]
            picture = ((total.take(range(2 * n + 1, 2 * n + 1 + size), axis) - total.take(range(size), axis)) / (2 * n + 1)).astype(np.float32)
    return picture


def develop(picture, light=1., glow=.5, dots=1):
    """From light to the colours of a screen: lamps shine a little into what is around them, as far as `dots` say, and nothing burns out."""
    colour, alpha = picture[..., :3] * light, picture[..., 3:]
    bright = np.maximum(colour - 1.05, 0)
    bright = np.minimum(bright, 4)
    if glow:
        colour = colour + glow * (.5 * blur(bright, 7 * dots) + .5 * blur(bright, 28 * dots))
    shoulder = .72
    over = np.maximum(colour - shoulder, 0)
    colour = np.where(colour > shoulder, shoulder + (1 - shoulder) * (1 - np.exp(-over / (1 - shoulder))), colour)
    colour = np.where(colour <= .0031308, colour * 12.92, 1.055 * np.maximum(colour, 1e-6) ** (1 / 2.4) - .055)
    return np.concatenate([np.clip(colour, 0, 1), alpha], -1)


def half(picture):
    """Half as wide and high. What is clear has no colour to give."""
    high, wide = (n // 2 for n in picture.shape[:2])
    four = picture[:2 * high, :2 * wide].reshape(high, 2, wide, 2, 4)
    alpha = four[..., 3:].mean((1, 3))
    return np.concatenate([(four[..., :3] * four[..., 3:]).mean((1, 3)) / np.maximum(alpha, 1e-4), alpha], -1)


def fade(picture, pale):
    """Mixes the colours of a screen with a light grey of their own brightness."""
    grey = picture[..., :3] @ np.array((.3, .59, .11), np.float32)
    return np.concatenate([picture[..., :3] * (1 - pale) + pale * (.5 + .5 * grey[..., None]), picture[..., 3:]], -1)


def save(picture, file):
    high, wide = picture.shape[:2]
    image = bpy.data.images.new('photo', wide, high, alpha=True)
    image.pixels.foreach_set(np.ascontiguousarray(picture[::-1], np.float32).ravel())
    kind = bpy.context.scene.render.image_settings
    image.file_format = 'PNG' if file.suffix == '.png' else 'JPEG'
    image.filepath_raw = str(file)
    kind.quality = 90
    image.save()
    bpy.data.images.remove(image)
