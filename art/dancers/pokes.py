"""Looks for skin and cloth that come through other cloth while she dances.

The game's own tool draws dancers whose clothes have one bright colour each; a small spot of one colour in the middle of
another one has come through. The worst moments are drawn once more as they are, to be looked at.
"""
import re

import numpy as np
from PIL import Image

import wardrobe
from repertoire import CLIPS
from sheets import draw

#: the widest kicks, deepest knees, highest arms and fastest turns: (clip, seconds)
MOMENTS = [('dance_01_1', .9), ('dance_01_2', .9), ('dance_01_3', .5), ('dance_01_3', 1.9), ('dance_02', 2.1), ('dance_02', 3.6), ('dance_03_1', .5), ('dance_03_1', 1.4),
           ('dance_03_1', 2.9), ('dance_04_1', 1.), ('dance_04_1', 2.7), ('dance_05_1', 1.5), ('dance_05_2', 3.), ('dance_06_1', 1.2), ('dance_06_1', 3.3),
           ('dance_07_6', 1.), ('dance_08_1', 1.3), ('dance_09_1', 2.), ('dance_09_1', 3.5), ('dance_10_1', 1.7), ('dance_11_1', .8), ('dance_12_1', 2.),
           ('dance_12_2', 5.), ('dance_12_4', 7.), ('dance_13_2', 3.), ('dance_13_3', 6.), ('dance_14_1', 2.), ('dance_14_2', 6.), ('win_02', 1.4), ('win_05', 1.), ('a_b_04', .9), ('enter01', 1.5)]
SIDES = ((.9, .95, 4.1), (-2.8, 1.1, -3.0))
WIDE, TALL, COLUMNS = 300, 380, 16
SMALL = 70                               # more than a spot in this many points is a hand, or an open jacket


def outfits():
    """Every suit with its shoes and socks, and mixes of neighbours."""
    names = {kind: sorted(n for n in wardrobe.ITEMS if re.fullmatch(rf'{kind}_\d+', n)) for kind in ('top', 'skirts', 'shoes', 'socks', 'jacket', 'bottom')}
    pick = lambda kind, i: names[kind][i % len(names[kind])] + '_1'
    for i in range(len(names['top'])):
        yield ['body_002', pick('top', i), pick('skirts', i), pick('shoes', i), pick('socks', i)]
        yield ['body_002', pick('top', i), pick('skirts', i + 5), pick('shoes', i + 3), pick('socks', i + 4)]
        yield ['body_002', pick('top', i), pick('bottom', i), pick('shoes', i + 6), pick('jacket', i)]


def pieces(mask):
    """Connected spots of a picture as (number of each point, sizes)."""
    number, parent = np.zeros(mask.shape, int), [0]

    def root(a):
        while parent[a] != a:
            a = parent[a]
        return a
    for y, x in np.argwhere(mask):
        near = {root(n) for n in (number[y, x - 1] if x else 0, number[y - 1, x] if y else 0) if n}
        if not near:
            parent.append(len(parent))
            near = {len(parent) - 1}
        number[y, x] = low = min(near)
        for other in near:
            parent[other] = low
    flat = np.array([root(i) for i in range(len(parent))])
    number = flat[number]
    return number, np.bincount(number.ravel(), minlength=len(parent))


def spots(cell, worn):
    """What has come through in one picture: {kind: (points, where the largest spot is)}."""
    top = cell.max(-1, keepdims=True)
    code = ((cell > top * .62) * (1, 2, 4)).sum(-1) * (top[..., 0] > 30)
    code[np.abs(cell - (204, 196, 240)).max(-1) < 14] = 0                           # nobody there
    found = {}
    for kind, colour in zip(worn, (2, 1, 4, 3, 5)):
        number, sizes = pieces(code == colour)
        for i in np.flatnonzero((sizes > 2) & (sizes < SMALL)):
            if i:
                here = number == i
                around = here.copy()
                around[1:] |= here[:-1]
                around[:-1] |= here[1:]
                around[:, 1:] |= here[:, :-1]
                around[:, :-1] |= here[:, 1:]
                if (code[around & ~here] > 0).all():
                    size, most, where = found.get(kind, (0, 0, None))
                    found[kind] = size + int(sizes[i]), max(most, int(sizes[i])), np.argwhere(here).mean(0) if sizes[i] > most else where
    return found


def near(cell, where):
    """The same moment seen from near by: the camera moves aside to the spot."""
    eye, target = np.array(cell['camera'], float), np.array(cell['target'], float)
    ahead = (target - eye) / np.linalg.norm(target - eye)
    right = np.cross(ahead, (0, 1, 0))
    right /= -np.linalg.norm(right)                                                  # x is to her left, and she looks at us
    unit = 2 * np.linalg.norm(target - eye) * np.tan(np.radians(cell['view'] / 2)) / TALL
    aside = (right * -(where[1] - WIDE / 2) + np.cross(right, ahead) * (where[0] - TALL / 2)) * unit
    return {**cell, 'camera': (eye + aside).tolist(), 'target': (target + aside).tolist(), 'view': 3.6}


def search(folder, names=()):
    """All outfits, or those with one of the named things; prints how often what comes through and draws the worst."""
    seen = []
    for worn in outfits():
        if names and not {item[:-2] for item in worn} & set(names):
            continue
        cells = [{'camera': side, 'target': (0, .52, 0), 'view': 15.5, 'dancers': [{'clip': clip, 'file': 'show_girl', 'time': min(time, CLIPS[clip].length), 'wears': worn}]}
                 for clip, time in MOMENTS for side in SIDES]
        draw(folder / 'plain.png', cells, COLUMNS, (WIDE, TALL), plain=True)
        picture = np.asarray(Image.open(folder / 'plain.png').convert('RGB'), float)
        for i, cell in enumerate(cells):
            y, x = i // COLUMNS * TALL, i % COLUMNS * WIDE
            for kind, (size, _, where) in spots(picture[y:y + TALL, x:x + WIDE], worn).items():
                seen.append((size, kind, worn, near(cell, where)))
        bad = {}
        for size, kind, which, _ in seen:
            if which is worn:
                bad[kind] = bad.get(kind, 0) + size
        print(*worn[1:], bad)
    seen.sort(key=lambda one: (not one[1].startswith('body'), -one[0]))                 # skin first
    seen = [one for i, one in enumerate(seen) if sum((one[1], one[2]) == (o[1], o[2]) for o in seen[:i]) < 2]
    if seen:
        draw(folder / 'pokes.png', [cell for *_, cell in seen[:64]], 8, (200, 200))
