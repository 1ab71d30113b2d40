"""The catalogue of everything that can be worn, as the game reads it.

One file for each category and an index of them. Items stand in the order in which children meet them:
every design once in its first colour, then the other colours.
"""
import makeup
from files import text
from things import ITEMS

FOLDER = 'assets_config'
#: kind of item: name of its category, its number, the venue whose lists show it
CATEGORIES = {
    'body': ('Basic_Body', 1, ''), 'head': ('Basic_Head', 2, ''), 'eyelash': ('Basic_Eyelash', 5, ''),
    'pom_poms': ('Dressup_Pompoms', 90, 'Dress'), 'wristband': ('Dressup_WristBand', 91, 'Dress'), 'suits': ('Dressup_Suits', 92, 'Dress'),
    'hairdeco': ('Dressup_Hairdeco', 109, 'Dress'), 'skirts': ('Dressup_Skirts', 112, 'Dress'), 'shoes': ('Dressup_Shoes', 113, 'Dress'),
    'earrings': ('Dressup_Earrings', 116, 'Dress'), 'glasses': ('Dressup_Glasses', 117, 'Dress'), 'necklace': ('Dressup_Necklace', 118, 'Dress'),
    'gloves': ('Dressup_Gloves', 119, 'Dress'), 'intro_dress': ('Dressup_Tutus', 120, 'Dress'), 'jacket': ('Dressup_Jacket', 121, 'Dress'),
    'top': ('Dressup_Top', 122, 'Dress'), 'bottom': ('Dressup_Bottom', 123, 'Dress'), 'socks': ('Dressup_Socks', 124, 'Dress'),
    'boy_body': ('Basic_Body', 1, ''), 'boy_head': ('Basic_Head', 2, ''), 'boy_eyelash': ('Basic_Eyelash', 5, ''),
    'boy_bottom': ('Boy_Bottom', 130, 'Dress'), 'boy_jacket': ('Boy_Jackets', 131, 'Dress'), 'boy_top': ('Boy_Top', 132, 'Dress'),
    'boy_hair': ('Boy_Hair', 133, 'Dress'), 'boy_shoes': ('Boy_Shoes', 134, 'Dress'),
    'eyebrow': ('Makeup_Eyebrow', 210, 'Home'), 'eyecolor': ('Makeup_Eyecolor', 211, 'Home'),
    'towel': ('Spa_Towel', 417, 'Spa'), 'toy': ('Spa_Towel', 417, ''), 'clinic_dress': ('Clinic_Hospitalgown', 430, 'Clinic'),
    'headdress': ('HairSalon_HeadDress', 509, 'HairSalon'), 'hair': ('HairSalon_Hair', 510, 'HairSalon'), 'photo': ('Photo_BgTxture', 310, 'Photo'),
}

#: styles whose things are special: the first wear of each brings more coins
PRECIOUS = {'RedCarpet', 'BlackTie'}
#: kinds whose icons are taken from the models
SHOWN = [kind for kind, (_, _, scene) in CATEGORIES.items() if scene in ('Dress', 'Home', 'Spa', 'Clinic') and kind not in ('suits', 'boy_hair')]


def suits():
    """Every top whose skirt has the same number and colour: (number, the top's item, colour)."""
    for item in ITEMS.values():
        skirt = ITEMS.get(item.name.replace('top_', 'skirts_')) if item.kind == 'top' else None
        for variant in range(min(len(item.colours), len(skirt.colours)) if skirt else 0):
            yield item.name.replace('top_', ''), item, variant


def path(kind, name):
    return {kind: name, 'assetBundlePath': ''}


def row(name, kind, index, styles, models=(), icon=True):
    """`models` are pairs of a model and its material."""
    return {'categoryType': CATEGORIES[kind][1], 'name': name, 'id': name, 'index': index, 'useRankLock': False, 'rankLevel': 0, 'useRvLock': False,
            'isLock': bool(PRECIOUS & set(styles.split())), 'scene': CATEGORIES[kind][2], 'iconChangeColor': False, 'tags': styles.split(),
            'modelHolderList': [{**path('fbxPath', model), 'materialHolderList': [path('materialPath', material)]} for model, material in models],
            'materialHolderList': [], 'imageHolderList': [path('imagePath', f'Icons/{name}')] if icon else [], 'foldOut': True}


def rows(resources):
    """All rows of all kinds."""
    made = {kind: [] for kind in CATEGORIES}
    for item in ITEMS.values():
        if item.kind not in CATEGORIES or item.name.endswith('_t'):
            continue
        model = item.model or item.name
        parts = [p.stem.removeprefix(model) for p in sorted((resources / f'Models/{item.kind}').glob(f'{model}*.glb'))]
        parts = [p for p in parts if not p or p.startswith('_part')]
        for variant, name in enumerate(item.ids()):
            models = [(f'Models/{item.kind}/{model}{p}', f'Materials/{item.kind}/{name}{p}') for p in parts]
            number = int(''.join(c for c in item.name if c.isdigit()) or 1)
            made[item.kind].append(row(name, item.kind, variant * 100 + number, item.styles, models, (resources / f'Icons/{name}.png').exists()))
    for number, top, variant in suits():
        made['suits'].append(row(f'suits_{number}_{variant + 1}', 'suits', variant * 100 + int(number), top.styles))
    made['photo'] += backgrounds(resources)
    return made


def backgrounds(resources):
    """Places to be photographed in front of."""
    for i, picture in enumerate(sorted((resources / 'Backdrops').glob('photo-*')), 1):
        yield {**row(f'photo_{i:03}_1', 'photo', i, ''), 'imageHolderList': [path('imagePath', f'Backdrops/{picture.stem}')]}


def write(resources):
    """Writes all files of the catalogue, and says which paths lead nowhere."""
    shipped, index, names, missing = resources.parent / 'shipped', [], set(), []
    worn = {}
    for kind, items in rows(resources).items():
        worn.setdefault(CATEGORIES[kind][:2], []).extend(items)
    for (name, number), items in {**worn, **makeup.rows()}.items():
        entry = {'categoryType': number, 'dressName': name, 'jsonFilePathByLocal': f'/{FOLDER}/{name}.json', 'jsonFilePathByServer': '',
                 'assetsHolderList': [], 'foldOut': True}
        index.append(entry)
        text(shipped / FOLDER / f'{name}.json', {**entry, 'assetsHolderList': sorted(items, key=lambda i: i['index'])})
        names |= {item['id'] for item in items}
        missing += faults(resources, items)
    text(shipped / FOLDER / 'KiwaDressAssetsHolder.json', {'version': 1, 'dessCategoryHoldersList': index})
    print(f'{len(names)} things in the catalogue, {len(missing)} faults')
    return missing


def faults(resources, items):
    """Paths that lead nowhere."""
    return [f"{item['id']}: {p} is not there" for item in items for p in paths(item) if not any((resources / p).parent.glob((resources / p).name + '.*'))]


def paths(item):
    for model in item['modelHolderList']:
        yield model['fbxPath']
        yield from (m['materialPath'] for m in model['materialHolderList'])
    yield from (m['materialPath'] for m in item['materialHolderList'])
    yield from (i['imagePath'] for i in item['imageHolderList'])
