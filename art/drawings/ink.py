"""The few shapes and colours from which the script-made drawings are put together.

Every function returns a piece of SVG as text; a drawing is a list of such pieces, from back to front.
"""
from math import cos, pi, sin

CREAM, SHADE, INK = '#FFF6E6', '#EED6C4', '#43204F'
#: light, face and deep tone of everything that has a colour
TONES = {
    'raspberry': ('#FF7BA6', '#E8356F', '#A81A52'), 'violet': ('#CDA0F7', '#8F55CC', '#61309A'),
    'gold': ('#FFE27A', '#FFC22E', '#D67F0C'), 'coral': ('#FF9C86', '#F25A46', '#B53527'),
    'orange': ('#FFC06B', '#F58A1F', '#BC5A08'), 'green': ('#A4DE6C', '#4FA838', '#2F7426'),
    'teal': ('#6FE0CD', '#12A292', '#0A716B'), 'blue': ('#8AD2FF', '#2F94DE', '#1A65A6'),
    'indigo': ('#9BA5FF', '#5A66E0', '#3A3FA8'),
}


def number(value):
    return f'{value:.1f}'.rstrip('0').rstrip('.') if '.' in f'{value:.1f}' else f'{value:.0f}'


def paint(fill=None, o=1, line=None, width=0, dash=None):
    text = f' fill="{fill or "none"}"' + (f' opacity="{o}"' if o != 1 else '')
    if line:
        text += f' stroke="{line}" stroke-width="{number(width)}" stroke-linecap="round" stroke-linejoin="round"'
    return text + (f' stroke-dasharray="{dash if isinstance(dash, str) else f"0 {number(dash)}"}"' if dash else '')


def path(d, fill=None, **more):
    return f'<path d="{d}"{paint(fill, **more)}/>'


def rect(x, y, w, h, fill=None, r=0, **more):
    return f'<rect x="{number(x)}" y="{number(y)}" width="{number(w)}" height="{number(h)}"' \
        + (f' rx="{number(r)}"' if r else '') + f'{paint(fill, **more)}/>'


def oval(x, y, rx, ry=None, fill=None, **more):
    return f'<ellipse cx="{number(x)}" cy="{number(y)}" rx="{number(rx)}" ry="{number(ry or rx)}"{paint(fill, **more)}/>'


def group(*parts, at=(0, 0), scale=1, turn=0, flip=False, o=1):
    move = f'translate({number(at[0])} {number(at[1])})' + (f' rotate({number(turn)})' if turn else '')
    if flip or scale != 1:
        move += f' scale({-scale if flip else scale:.3g} {scale:.3g})'
    return f'<g transform="{move}"' + (f' opacity="{o}"' if o != 1 else '') + '>' + ''.join(parts) + '</g>'


def ring_of(count, radius, turn=-90, middle=(0, 0)):
    return [(middle[0] + radius * cos((turn + 360 * i / count) * pi / 180),
             middle[1] + radius * sin((turn + 360 * i / count) * pi / 180)) for i in range(count)]


def points(places):
    return 'M' + 'L'.join(f'{number(x)} {number(y)}' for x, y in places) + 'z'


def star(x, y, r, fill, **more):
    """Fat and round, like the one that she earns."""
    outer, inner = ring_of(5, r * .8, middle=(x, y)), ring_of(5, r * .44, -54, (x, y))
    return path(points([p for pair in zip(outer, inner) for p in pair]), fill, line=fill, width=r * .36, **more)


def heart(x, y, r, fill, **more):
    return group(path('M0 9C-8 3-11-1-11-6-11-13-3-14 0-8 3-14 11-13 11-6 11-1 8 3 0 9z', fill), at=(x, y), scale=r / 11, **more)


def sparkle(x, y, r, fill, **more):
    return group(path('M0-10q2 8 10 10-8 2-10 10-2-8-10-10 8-2 10-10z', fill), at=(x, y), scale=r / 10, **more)


def bulbs(d, size=15, gap=46, lit='#FFF0B0', rim=None):
    """Bulbs along a line: they frame mirrors and stages and join the hub's buttons."""
    return (path(d, line=rim, width=size + 7, dash=gap) if rim else '') + path(d, line=lit, width=size, dash=gap)


def scallops(left, right, y, wide, deep, fill, top=0, **more):
    """A cloth that hangs from `top` and ends in waves: curtain, awning, hem."""
    count = round((right - left) / wide)
    return path(f'M{left} {top}H{right}V{y}' + f'q{-wide / 2:g} {2 * deep}{-wide:g} 0' * count + 'z', fill, **more)


class Drawing:
    """Collects gradients and shapes; `text` is the finished file.

    Shapes are drawn in `box` ('x y width height'); `size` is what the game gets, in units. The game's picture has two
    pixels a unit, times `sharp`.
    """

    def __init__(self, box, size=None, note='', sharp=1):
        self.box, self.size, self.note, self.sharp, self.inks, self.parts = box, size, note, sharp, [], []

    def fade(self, *stops, across=False, round_at=None):
        """A gradient from stops ('#colour' or ('#colour', opacity) or (offset, '#colour', opacity)); returns its paint."""
        name, last, text = f'ink{len(self.inks)}', max(len(stops) - 1, 1), ''
        for i, stop in enumerate(stops):
            stop = (stop,) if isinstance(stop, str) else stop
            at = stop[0] if not isinstance(stop[0], str) else i / last
            colour, *clear = stop[1:] if not isinstance(stop[0], str) else stop
            text += f'<stop offset="{at:.3g}" stop-color="{colour}"' + (f' stop-opacity="{clear[0]}"' if clear else '') + '/>'
        if round_at:
            x, y, r = round_at
            units = ' gradientUnits="userSpaceOnUse"' if r > 1 else ''             # else shares of whatever it fills
            head = f'radialGradient id="{name}"{units} cx="{x}" cy="{y}" r="{r}"'
        elif round_at == ():
            head = f'radialGradient id="{name}"'
        else:
            head = f'linearGradient id="{name}"' + ('' if across else ' x2="0" y2="1"')
        self.inks.append(f'<{head}>{text}</{head.split()[0]}>')
        return f'url(#{name})'

    def __iadd__(self, part):
        self.parts.append(part if isinstance(part, str) else ''.join(part))
        return self

    def text(self):
        x, y, w, h = map(float, self.box.split())
        box, parts = self.box, self.parts
        if self.size and self.size != (w, h):
            scale = self.size[0] / w
            parts = [f'<g transform="scale({scale:.5g})' + (f' translate({number(-x)} {number(-y)})' if x or y else '') + '">', *parts, '</g>']
            box, (w, h) = '0 0 {} {}'.format(*self.size), self.size
        lines = ([f'<!-- {self.note} -->'] if self.note else []) + self.inks + parts
        return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{box}" width="{number(w * self.sharp)}" height="{number(h * self.sharp)}">\n  '
                + '\n  '.join(lines) + '\n</svg>\n')
