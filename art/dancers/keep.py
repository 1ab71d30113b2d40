"""Puts finished files in their place, but only when somebody could see a difference.

Every computer rounds its numbers and scatters its light a little differently. Without this, making everything anew
would change hundreds of files in which nothing has changed.
"""
import io

import numpy as np
from PIL import Image

import glb


def put(path, data, grain=1.):
    """`grain` is how much the light of a picture may flicker, in 255ths."""
    path.parent.mkdir(parents=True, exist_ok=True)
    if not path.exists() or not same(path, path.read_bytes(), data, grain):
        path.write_bytes(data)


def same(path, old, new, grain):
    if old == new:
        return True
    return same_model(old, new) if path.suffix == '.glb' else path.suffix in ('.png', '.jpg') and same_picture(old, new, grain)


def same_picture(old, new, grain):
    """Single spots may differ, small areas may not."""
    a, b = (np.asarray(Image.open(io.BytesIO(data)).convert('RGBA'), float) for data in (old, new))
    if a.shape != b.shape:
        return False
    a[..., :3] *= a[..., 3:] / 255
    b[..., :3] *= b[..., 3:] / 255
    tall, wide = (n // 4 * 4 for n in a.shape[:2])
    areas = (a - b)[:tall, :wide].reshape(tall // 4, 4, -1, 4, 4).mean((1, 3))
    return np.abs(areas).max(initial=0) < 6 * grain and np.abs(a - b).mean() < grain


def same_model(old, new):
    (a, blob_a), (b, blob_b) = glb.parts(old), glb.parts(new)
    if rounded(a) != rounded(b):
        return False
    for i, accessor in enumerate(a['accessors']):
        far = np.abs(glb.values(a, blob_a, i).astype(float) - glb.values(b, blob_b, i))
        if far.max(initial=0) > (1e-3 if accessor['componentType'] == glb.CODES[np.dtype(np.float32)] else 2):
            return False
    return True


def rounded(tree):
    """The description without the last digits and without what follows from the values."""
    if isinstance(tree, dict):
        return {key: rounded(value) for key, value in tree.items() if key not in ('min', 'max')}
    if isinstance(tree, list):
        return [rounded(value) for value in tree]
    return round(tree, 4) + 0. if isinstance(tree, float) else tree
