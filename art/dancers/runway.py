"""Twelve dancers in twelve outfits, as the game draws them: does the wardrobe charm? And the faces that a child can design."""
import math
import random

from sheets import draw

FACE = 'body_002 head_001 eyelash_002 eyebrow_001_1'
BOY = 'boy_body_001 boy_head_001 boy_eyelash_001 boy_eyebrow_001_1'
#: the game's colours of skin
SKIN = '#fff0e8', '#ffe5d5', '#facacd', '#ecb697', '#e5a788', '#ce7f58'
#: eyes, hair and clothes, then a clip, a second of it, and the number of a colour of skin
ROWS = [[
    ('eyecolor_002_1 hair_003_1 top_004_1 skirts_004_1 shoes_004_1', 'du_pose02', 2.1, 1),
    ('eyecolor_003_1 hair_009_1 top_005_1 skirts_005_1 socks_002_1 shoes_002_1', 'du_pose01', 1.0, 5),
    ('eyecolor_001_1 hair_002_1 top_001_1 skirts_001_1 socks_001_1 shoes_001_1 wristband_001_1', 'du_pose03', 1.0, 1),
    ('eyecolor_004_1 hair_005_1 top_009_1 skirts_009_1 socks_007_1 shoes_009_1 wristband_005_1', 'win_02', 1.2, 1),
    ('boy eyecolor_003_1 boy_hair_001_1 boy_top_003_1 boy_bottom_001_2 boy_shoes_002_1', 'win_03', 1.0, 3),
    ('eyecolor_006_1 hair_008_1 top_013_1 skirts_013_1 socks_001_1 shoes_013_1 pom_poms_002_1', 'win_01', 1.9, 4),
], [
    ('eyecolor_007_1 hair_006_1 top_006_1 skirts_006_1 socks_008_1 shoes_006_1', 'win_04', 1.2, 1),
    ('eyecolor_005_1 hair_004_1 top_011_1 skirts_011_1 shoes_011_1 necklace_004_1 gloves_001_1', 'du_pose01', 1.0, 0),
    ('eyecolor_010_1 hair_007_1 top_017_1 skirts_017_1 socks_003_2 shoes_001_3 pom_poms_003_1', 'win_05', 1.0, 2),
    ('boy eyecolor_002_1 boy_hair_001_4 boy_top_002_1 boy_bottom_002_1 boy_shoes_001_1', 'du_pose03', 1.0, 4),
    ('eyecolor_003_1 hair_001_1 top_008_1 skirts_008_1 socks_005_1 shoes_008_1 glasses_002_1', 'du_pose02', 0.8, 3),
    ('eyecolor_008_1 hair_009_4 top_007_2 skirts_007_2 shoes_007_2 wristband_004_1 earrings_004_1', 'win_06', 1.2, 5),
]]


def show(folder, rows=ROWS, name='runway', size=(1500, 620)):
    cells = []
    for row in rows:
        middle, dancers = (len(row) - 1) / 2, []
        for i, (wears, clip, time, skin) in enumerate(row):
            boy = wears.startswith('boy ')
            dancers.append({'at': (-(i - middle) * .60, 0), 'clip': clip, 'time': time, 'boy': boy, 'skin': SKIN[skin],
                            'wears': f'{BOY if boy else FACE} {wears.removeprefix("boy ")}'.split()})
        cells.append({'camera': (0, .95, 7.6), 'target': (0, .66, 0), 'view': math.degrees(2 * math.atan(1.52 / 2 / 7.6)), 'dancers': dancers})
    draw(folder / f'{name}.png', cells, 1, size)


HAIR = 'hair_001_1 hair_002_1 hair_003_1 hair_004_1 hair_005_1 hair_006_1 hair_007_1 hair_008_1 hair_009_1'.split()


def faces(folder, seed=1):
    """Every choice of the face design, a row for a feature; then as many mixes of them."""
    chance = random.Random(seed)
    single = [[choice * (row == feature) for feature in range(4)] for row in range(4) for choice in range(6)]
    mixed = [[chance.randrange(6) for _ in range(4)] for _ in range(24)]
    for name, looks, others in ('faces', single, False), ('faces_mixed', mixed, True):
        cells = []
        for i, face in enumerate(looks):
            eyes, hair = f'eyecolor_{chance.choice((1, 2, 3, 4, 6, 7, 9)):03}_1', chance.choice(HAIR)
            wears = f'{FACE} {eyes if others else "eyecolor_001_1"} {hair if others else "hair_004_1"} top_001_1'.split()
            cells.append({'camera': (.12 if others else 0, 1.06, 2.6), 'target': (0, 1.045, 0), 'view': 7.4,
                          'dancers': [{'clip': 'face_stay', 'time': 0, 'wears': wears, 'face': face, 'skin': SKIN[chance.randrange(6) if others else 1]}]})
        draw(folder / f'{name}.png', cells, 6, (300, 330))
