"""Builds the rooms and photographs them.

    blender -b --factory-startup -P make.py -- FOLDER [quick] [NAME ...]

FOLDER is assets/resources. Without names every room is made; `quick` takes a small, grainy picture to look at.
"""
import sys
import time
from pathlib import Path

sys.path.insert(0, str(Path(__file__).parent))
sys.dont_write_bytecode = True

import awards                                                         # noqa: E402
import curtains                                                       # noqa: E402
import food                                                           # noqa: E402
import halls                                                          # noqa: E402
import hands                                                          # noqa: E402
import ladder                                                         # noqa: E402
import makeup                                                         # noqa: E402
import outings                                                        # noqa: E402
import parlours                                                       # noqa: E402
import photos                                                         # noqa: E402
import room                                                           # noqa: E402
import shelves                                                        # noqa: E402
import stages                                                         # noqa: E402
import title                                                          # noqa: E402
import tools                                                          # noqa: E402
import town                                                           # noqa: E402

ROOMS = {name.replace('_', '-'): build for module in (curtains, halls, ladder, outings, parlours, photos, shelves, stages, title)
         for name, build in vars(module).items() if callable(build) and build.__module__ == module.__name__ and name[0] != '_'}
ROOMS |= awards.AWARDS | stages.FRONTS | food.DISHES | hands.HANDS | title.NUMBERS | tools.TOOLS | makeup.PRODUCTS | town.PICTURES


def folder_of(name):
    """Below `assets/resources`."""
    if name == 'strands':
        return 'HairSalon'
    if name.startswith('hair_dye'):
        return '_salon'
    if name in awards.AWARDS | food.DISHES | hands.HANDS | tools.TOOLS or name.split('-')[0] in ('awning', 'birthday', 'curtain', 'name', 'shelf', 'show', 'toy') or name in ('dance-front', 'dance-rail'):
        return 'UI'
    if name in makeup.PRODUCTS:
        return 'Makeup/products' if '_' in name else 'UI'
    if name in stages.FRONTS:
        return 'CoverShoot'
    return 'MainScene' if name.startswith('door-') else 'Backdrops'


resources, *names = sys.argv[sys.argv.index('--') + 1:]
if 'quick' in names:
    names.remove('quick')
    room.QUICK = True
for name in names or ROOMS:
    started = time.time()
    ROOMS[name](Path(resources) / folder_of(name) / f'{name}.svg')
    print(f'{name}: {time.time() - started:.0f} s', flush=True)
