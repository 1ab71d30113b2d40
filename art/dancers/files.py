"""Writes items as the game's own files: models without colours, textures, and a material for every colour."""
import json
import tempfile
from dataclasses import replace
from pathlib import Path

import bpy
import numpy as np

import body
import export
import hair
import paint
from wardrobe import around, wearer

#: what the game makes of a thing's shine: hair and jewels gleam, satin softly, denim and wool not at all
GLEAM = {.5: {'_Shine': .35}, .4: {'_Shine': .2}, .2: {'_Shine': 0}}
#: kinds that are woven or knitted, unless they gleam: from near their stitches are seen
WOVEN = {'top', 'skirts', 'bottom', 'jacket', 'socks', 'gloves', 'boy_top', 'boy_bottom', 'boy_jacket', 'clinic_dress', 'intro_dress', 'towel'}
#: the towel that she wears round her head at the spa is fluffy, and so is her cat
FLUFFY = {'towel_001', 'toy_006'}
#: triangles that a piece may have, by its kind, so that phones can draw six dancers in any outfit
MOST = {'top': 1900, 'skirts': 1550, 'bottom': 1900, 'jacket': 2300, 'shoes': 1340, 'wristband': 900, 'pom_poms': 1000, 'hair': 2900, 'body': 4200,
        'boy_top': 2200, 'boy_bottom': 1600, 'boy_jacket': 2300, 'boy_shoes': 1300, 'boy_hair': 2900, 'boy_body': 4200}
#: how far thinning may move the same hair for whoever is seen from near
NEAR = .0003
#: how far thinning may move a surface: towels and toys are seen from near, tops and skirts six times at once; hair stands against the light
FAR = {'towel': .0002, 'toy': .0003, 'headdress': .0004, 'top': .0010, 'skirts': .0010}


def text(path, content):
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(json.dumps(content, indent=1) + '\n')


def write(item, armature, resources, models=True):
    """`resources` is the folder below which the game finds everything; without `models` only colours are made anew."""
    figure, known = wearer(item.name), {}
    for variant, name in enumerate(item.ids()):
        for part, thing in enumerate(item.things(figure, variant)):
            more = f'_part{part + 1}' if part else ''
            if models and not variant and not item.model:
                model(thing, item, armature, resources / f'Models/{item.kind}/{item.name}{more}.glb')
            textures = dict(thing.layers)
            if thing.picture is not None:
                key = part, thing.picture.tobytes()
                if key not in known:
                    known[key] = thing.texture or f'Textures/{item.kind}/{name}{more}'
                    paint.save(thing.picture, resources / known[key], exact=thing.texture.startswith('Skin/head'))
                textures['_MainTex'] = known[key]
            shine = thing.look.get('shine', .3)
            woven = {} if thing.material != 'lit' else {'_Weave': 2, '_Shine': 0} if item.name in FLUFFY else {'_Weave': 1} if item.kind in WOVEN and shine <= .3 else {}
            text(resources / f'Materials/{item.kind}/{name}{more}.material.json',
                 {'look': thing.material, 'textures': textures, 'colors': {'_Color': thing.colour, '_Discolor': [1, 1, 1, 0]},
                  'floats': {**GLEAM.get(shine, {}), **woven},
                  **({'twoSided': True} if thing.look.get('two_sided') else {})})


def model(thing, item, armature, path):
    path.parent.mkdir(parents=True, exist_ok=True)
    if list(thing.surface.keys) == ['Fat'] or item.kind in MOST:       # clothes and hair
        knees = np.abs(thing.surface.points[:, 2] - .33) < .075 if 'body' in item.kind else None                # or they come through socks
        far = FAR.get(item.kind, .0005 if 'hair' in item.kind else .0008)
        near = hair.closeness(thing.surface) if item.kind == 'hair' else body.closeness(thing.surface) if 'body' in item.kind else None
        thing.surface = thing.surface.thinned(MOST.get(item.kind, 10000), far, kept=knees, near=near)
    with tempfile.TemporaryDirectory() as pictures:                    # only what the game hangs up as it is brings its colours
        objects = export.wear([thing, *thing.throws], armature, Path(pictures) if thing.hung else None, around(item.name, wearer(item.name)))
    for ob in objects if not thing.hung else ():
        ob.data.materials.clear()
    size = export.save(path, armature, objects)
    print(f'{path.stem}: {size / 1000:.0f} kB, {sum(len(p.vertices) - 2 for ob in objects for p in ob.data.polygons)} triangles')
    if thing.near:
        fine = thing.near()
        near = replace(thing, surface=fine.thinned(thing.finest, NEAR, near=hair.closeness(fine)) if thing.finest else fine, near=None)
        export.save(path.with_stem(f'{path.stem}_near'), armature, export.wear([near], armature, None, around(item.name, wearer(item.name))))
    if item.name == 'head_001' and thing.material == 'skin':           # touches on her face are measured on a copy
        copy = path.parents[2] / 'ModelTemplates/head_mesh.glb'
        copy.parent.mkdir(exist_ok=True)
        copy.write_bytes(path.read_bytes())
    for ob in objects:
        bpy.data.meshes.remove(ob.data)                                # with the object; the next one may need its name
