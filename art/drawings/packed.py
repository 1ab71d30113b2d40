"""Small files for photographs that are parts of drawings."""
import io

import numpy as np
from PIL import Image


def packed(picture):
    """In the 256 colours that suit it best: a third of the size, and nobody sees it."""
    few, file = picture.quantize(256, Image.Quantize.LIBIMAGEQUANT), io.BytesIO()

    def seen(colours):
        colours = np.asarray(colours, float)
        return colours * np.where(np.arange(4) < 3, colours[..., 3:] / 255, 1)
    number, colours, wanted = np.array(few), seen(np.reshape(few.getpalette('RGBA'), (-1, 4))), seen(picture)
    astray = np.abs(wanted - colours[number]).max(-1) > 30                       # single spots get a colour of somewhere else
    number[astray] = np.abs(wanted[astray][:, None] - colours).sum(-1).argmin(1)
    few.putdata(number.ravel())
    few.save(file, 'PNG', optimize=True)
    return file.getvalue()
