"""Contact sheets: every clip on the beat, and every move danced by the whole team as its camera sees it.

The game's own tool `build/contact_sheet` draws them from the finished files; here stands who is where and when.
"""
import json
import math
import re
import subprocess
from pathlib import Path

import lineup
import tables
from dances import MIRRORED
from motion import RATE
from repertoire import CLIPS, SETS

PROJECT = Path(__file__).resolve().parents[2]
GIRL = 'body_002 head_001 eyelash_001 eyebrow_001_1 eyecolor_001_1 hair_004_1 top_001_1 skirts_001_1 socks_001_1 shoes_001_1'.split()
BOY = 'boy_body_001 boy_head_001 boy_eyelash_001 boy_eyebrow_001_1 eyecolor_003_1 boy_hair_001_1 boy_top_001_1 boy_bottom_001_1 boy_shoes_001_1'.split()
#: the hair of the girls on the six places; the others are boys
TEAM = 'hair_004_1', 'hair_003_1', None, 'hair_002_1', None, 'hair_005_1'


#: what she has in her hands
HELD = {'com_standby_phone_in': 'phone', 'restaurant_hamburger': 'hamburger', 'restaurant_cake': 'cake cake_fork cake_bite', 'restaurant_salad': 'salad salad_fork salad_bite',
        'restaurant_heguozhi': 'juice', 'restaurant_coffee': 'coffee', 'Clinic_chiyao': 'cup pill', 'Clinic_fubingdai': 'ice_bag'}


def dancer(clip, time, file='', hair='hair_004_1', at=(0, 0)):
    wears = [hair if item.startswith('hair_') else item for item in GIRL] if hair else BOY
    return {'at': at, 'clip': clip, 'file': file or ('show_girl' if hair else 'show_boy'), 'time': time, 'boy': not hair,
            'wears': wears, 'holds': HELD.get(clip, '').split()}


def draw(target, cells, columns, size, plain=False):
    width, height = size
    for one in (one for cell in cells for one in cell['dancers']):
        number = re.fullmatch(r'(?:hello|win|joy|a_b|b_a)_0(\d)', one['clip'])
        one.setdefault('mirrored', bool(number) and int(number[1]) in MIRRORED)
    plan = target.with_suffix('.json')
    plan.write_text(json.dumps({'columns': columns, 'width': width, 'height': height, 'cells': cells, 'plain': plain}))
    subprocess.run([PROJECT / 'build/contact_sheet', plan, target], cwd=PROJECT, check=True)
    print(target)


#: height of the picture's middle and what fits into it, in metres; care venues show her as near as the game does
VIEWS = {'face': (1.03, .46), 'salon': (.90, .84), 'restaurant': (.90, .84), 'clinic': (.90, .84)}


def clip_sheets(folder, file, names, columns=8, rows=8):
    """A row for every eight beats, and as many sheets as it takes."""
    cells, (middle, high) = [], VIEWS.get(file, (.66, 1.50))
    for name in names:
        clip = CLIPS[name]
        count = columns * max(round(clip.beats / columns), 1) if clip.length > 1 else columns // 2
        for i in range(1, count + 1):
            cells.append({'camera': (.7, middle + .25, 4.6), 'target': (0, middle, 0), 'view': math.degrees(high / 4.65),
                          'dancers': [dancer(name, i / count * clip.length, file, None if file.endswith('_boy') else 'hair_004_1')]})
    for i in range(0, len(cells), columns * rows):
        draw(folder / f'{file}_{i // columns // rows + 1}.png', cells[i:i + columns * rows], columns, (180, 220))


def parts_of(lists, place):
    return next(parts for places, parts in lists.items() if str(place) in places).split()


def moment(clips, time):
    """Which of several clips is played at a time, and where it is then."""
    for clip in clips[:-1]:
        if time < CLIPS[clip].length:
            return clip, time
        time -= CLIPS[clip].length
    return clips[-1], time


def team_sheet(folder, move, formation, count=15, columns=3):
    seconds, lists = (tables.FORMATION_A if formation == 'A' else tables.FORMATION_B)[move]
    slots = lineup.A if formation == 'A' else lineup.B
    name = f'dance_{move + 1:02}'
    camera, target = lineup.flown(*(lineup.FLIGHTS.get(f'{name}_{formation.lower()}') or lineup.FLIGHTS[name]))
    cells = []
    for i in range(count):
        time = (i + .5) / count * seconds
        frame = min(round(time * RATE), len(camera) - 1)
        cells.append({'camera': camera[frame].tolist(), 'target': target[frame].tolist(), 'dancers': [
            dancer(*moment([f'dance_{part}' for part in parts_of(lists, place + 1)], time), hair=hair, at=slots[place]) | {'mirrored': place + 1 in MIRRORED}
            for place, hair in enumerate(TEAM)]})
    draw(folder / f'move_{move}{formation}.png', cells, columns, (500, 281))


def make(folder, names=()):
    """All sheets, or only those of some clips, files (`clinic`) or moves (`move_5`, `move_5A`)."""
    for file, clips in SETS.items():
        wanted = [clip for clip in clips if not names or file in names or clip in names]
        if wanted and not (names and file.endswith('_boy') and file not in names):
            clip_sheets(folder, file, wanted)
    for formation, table in (('A', tables.FORMATION_A), ('B', tables.FORMATION_B)):
        for move in table:
            if not names or {f'move_{move}', f'move_{move}{formation}'} & set(names):
                team_sheet(folder, move, formation)
