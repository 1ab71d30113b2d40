#!/usr/bin/env python3
"""Make-up in every shade, as it lies on the shelf: `Makeup/products/lipstick_003`. Without a number it is the sign of all of that kind.
What paints (`..._brush`) is photographed by `../rooms/makeup.py`; pens and lipsticks are shown by the same photograph, so make those first.

    python3 art/drawings/products.py

`SHADES` is the one table of make-up colours, in the order of the products: who paints the faces reads it too.
`Makeup/motifs/` holds the pictures of the face paint, for the pot's lid and for her cheek.
"""
import re
from math import cos, sin
from pathlib import Path

from ink import *
from series import petals, write

RESOURCES = Path(__file__).parents[2] / 'assets/resources'
SHADES = {
    'eyeshadow': 'FF7BA6 8F55CC 5FB4F0 4FC9A8 F2B63C 7A3A8E FF8A6E 12A292 CDA0F7 4FA05A F5703C B9B4D9'.split(),
    'eyeline': '2A1836 6B3A2A 2B3A8E 6A2A6E 1F7A4E 2F7BE0 C4265E D69A1C 0E8A84 7A3FC0 A8643A 8F93B8'.split(),
    'eyelash': '2A1836 4A2A24 2B3A8E 7A3A8E 12A292 2F7BE0 E8356F F2B63C 4FA838 8F55CC F58A1F B9B4D9'.split(),
    'lipstick': 'F4588A F05A62 FF7F86 D9629E FF9C80 B668A4 FF8FBA E88468 F075BC A57CD4 FFA96C DC6480'.split(),
    'lipgloss': 'FF7BA6 FF9C86 F58FB8 FFB07A E870A8 CDA0F7 FF6F91 F7A8C8 E88AE0 FFC2A0 F0668A D98CF0'.split(),
    'cheek': 'FF7BA6 FF9C86 E8709C F2A06E D65F86 FFB3C8 C96A5A F58FB8 E88AC8 FFC08A B85A7A FF8A6E'.split(),
    'painting': '43204F 8F55CC F58A1F E8356F FFC22E E8356F FF7BA6 2F94DE F2B63C 5A66E0 12A292 FF9C86'.split(),
}
SKIN = '#FFDCC4'


def wing(colour, spot):
    half = path('M60 62C50 20 14 8 10 30 6 54 30 64 40 66 20 74 18 96 30 104 46 112 58 88 60 74z', colour) + oval(30, 36, 9, fill=spot) + oval(36, 88, 7, fill=spot)
    return half + group(half, at=(128, 0), flip=True) + path('M64 50V92M64 50l-9-16M64 50l9-16', line=INK, width=7)


def motifs():
    """The first four cover the whole face, the others sit on a cheek."""
    rainbow = ''.join(path(f'M{64 - r} 90a{r} {r} 0 0 1 {2 * r} 0', line=c, width=11) for r, c in ((50, '#E8356F'), (39, '#FFC22E'), (28, '#4FA838'), (17, '#2F94DE')))
    return {
        'cat': path('M64 78l-12-12h24z', '#FF7BA6', line='#FF7BA6', width=7) + path('M44 74L8 64M44 84L8 88M84 74l36-10M84 84l36 4M64 84v8M64 92q-9 9-18 2M64 92q9 9 18 2', line=INK, width=7) + path('M30 44L24 18l22 14M98 44l6-26-22 14', line=INK, width=8),
        'butterfly': wing('#8F55CC', '#FFE27A'),
        'tiger': path('M64 14v22M46 18l5 18M82 18l-5 18M10 54l26 6M12 74l24 0M16 94l22-8M118 54l-26 6M116 74l-24 0M112 94l-22-8', line='#43204F', width=10) + path('M64 74l-11-11h22z', '#F58A1F', line='#F58A1F', width=7),
        'hero': path('M64 46Q30 28 8 40 6 78 36 84 56 84 64 68 72 84 92 84 122 78 120 40 98 28 64 46zM36 52q14 0 16 12-18 6-24-6 2-6 8-6zM92 52q-14 0-16 12 18 6 24-6-2-6-8-6z', '#E8356F').replace('<path', '<path fill-rule="evenodd"') + star(64, 30, 16, '#FFC22E'),
        'star': star(64, 66, 50, '#FFC22E') + star(64, 64, 28, '#FFE27A'), 'heart': heart(64, 66, 46, '#E8356F') + path('M34 48q3-10 12-13', line='#FFF', width=8, o=.7),
        'flower': petals(64, 64, 50, '#FF7BA6'), 'snow': path('M64 14v100M21 39l86 50M107 39L21 89M50 22l14 12 14-12M50 106l14-12 14 12M18 56l18-4-6-18M110 72l-18 4 6 18M30 94l6-18-18-4M98 34l-6 18 18 4', line='#2F94DE', width=9),
        'moon': path('M78 14a52 52 0 1 0 34 74A44 44 0 0 1 78 14z', '#FFC22E') + star(100, 36, 13, '#FFE27A'), 'note': path('M46 96V28l50-12v66', line='#5A66E0', width=13) + oval(34, 98, 19, 16, '#5A66E0') + oval(84, 84, 19, 16, '#5A66E0'),
        'rainbow': rainbow + ''.join(oval(x, 94, 12, fill='#FFF') for x in (14, 28, 100, 114)), 'shell': path('M64 108L14 58Q14 20 64 18t50 40z', '#FF9C86', line='#FF9C86', width=8) + path('M64 100V30M58 98L36 34M70 98l22-64M52 94L22 52M76 94l30-42', line='#FFF', width=6, o=.8),
    }


def both(part):
    """The same on the other half of her face."""
    return part + group(part, at=(128, 0), flip=True)


def stroke(x, y, u, v, bend, wide):
    """A stroke of a fine brush: it begins round, bends, and ends in a hair."""
    mx, my = (x + u) / 2, (y + v) / 2 + bend
    return f'M{x} {y - wide / 2:.1f}Q{mx} {my - wide * .4:.1f} {u} {v}Q{mx} {my + wide * .4:.1f} {x} {y + wide / 2:.1f}q{wide * .7 * (1 if x > u else -1):.1f}-{wide / 2:.1f} 0-{wide}z'


def on_face():
    """The first four as they lie on her skin, finer than on the lid. Her eyes are at 30 and 98, 64 from above, her brows 36, her lips 97."""
    muzzle = both(oval(53, 87, 12, 8, '#FFF', o=.62)) + both(''.join(oval(x, y, 1.3, fill=INK) for x, y in ((50, 84), (45, 87), (51, 89))))
    nose = lambda colour, light: path('M64 85q-9-4-9-8.500 9-4 18 0 0 4.500-9 8.500z', colour) + path('M58 77.500q4-1.800 8-1', line=light, width=2) + path('M64 85v4', line=INK, width=2)
    wing = (path('M59 66C54 40 34 24 13 26 1 28 1 50 7 66 12 80 30 84 42 80 53 77 58 72 59 66z', '#8F55CC', o=.92) + path('M55 63C50 44 34 31 17 32 8 34 8 50 12 62 18 74 32 78 41 75 50 73 54 69 55 63z', '#FF8FC4')
            + path('M48 60C44 48 32 39 21 40 14 42 15 52 18 60 23 69 33 71 39 69 45 67 48 64 48 60z', '#FFC9E2') + path('M52 78C40 80 26 84 25 93 26 102 42 101 49 92 54 86 55 82 52 78z', '#8F55CC', o=.92) + path('M49 82C41 84 31 87 31 92 33 97 42 95 46 90 48 87 50 84 49 82z', '#FFD75E')
            + ''.join(oval(x, y, r, fill='#FFF') for x, y, r in ((10, 37, 1.8), (7, 45, 1.5), (7, 53, 1.3), (16, 30, 1.6), (23, 29, 1.3))) + path('M63 50q-2-12-9-15', line='#61309A', width=1.8) + oval(54, 34, 1.9, fill='#FFD75E'))
    return {
        'cat': both(path('M31 27q0-13 5-20 10 5 16 14-10 1-21 6z', '#8F55CC') + path('M35 22q0-7 2.500-10 6 3.500 9 8-6 0-11.500 2z', '#FFA9CB')) + muzzle + nose('#FF6FA4', '#FFF')
        + both(path(stroke(42, 84, 12, 81, -2, 2.8) + stroke(40, 89, 10, 90, -1, 2.8) + stroke(42, 94, 15, 100, 1, 2.8), '#61309A')),
        'butterfly': both(wing) + path('M64 49q3.500 3 3 14-.500 12-3 17-2.500-5-3-17-.500-11 3-14z', '#61309A'),
        'tiger': oval(64, 18, 27, 13, '#FFA640', o=.4) + oval(64, 22, 18, 17, '#FFA640', o=.4) + both(oval(24, 88, 17, 12, '#FFA640', o=.5)) + muzzle + nose('#E8641E', '#FFD0A0')
        + path('M61.500 9q2.500-2 5 0 1 14-2.500 27-3.500-13-2.500-27z', '#5A2A30') + both(path('M50 10q3-2 5 1 1 12 4 21-8-8-9-22zM40 14q3-2 4 1 2 9 7 15-9-5-11-16z', '#5A2A30') + path(stroke(8, 79, 30, 82, 2, 4.4) + stroke(10, 88, 34, 89, 2, 4.4) + stroke(15, 97, 36, 95, 2, 4.4), '#5A2A30')),
        'hero': path('M64 46Q30 28 8 40 6 78 36 84 56 84 64 68 72 84 92 84 122 78 120 40 98 28 64 46z', '#E8356F', line='#FFD75E', width=2.4) + both(path('M14 45q16-7 36 3', line='#FF9CBB', width=2.4)) + star(64, 33, 12, '#FFC22E') + star(64, 33, 6, '#FFF0B0')
        + both(star(20, 74, 2.2, '#FFE27A') + star(46, 76, 1.8, '#FFE27A')),
    }


def mix(colour, other, share):
    one, two = (tuple(int(c[i:i + 2], 16) for i in (1, 3, 5)) for c in (colour, other))
    return '#' + ''.join(f'{round(x + (y - x) * share):02X}' for x, y in zip(one, two))


def light(name, *stops, at=(.36, .28, .85)):
    """A round gradient with its light at the upper left; use it as url(#name)."""
    x, y, r = at
    inner = ''.join(f'<stop offset="{number(i / (len(stops) - 1))}" stop-color="{stop}"/>' for i, stop in enumerate(stops))
    return f'<radialGradient id="{name}" cx="{x}" cy="{y}" r="{r}">{inner}</radialGradient>'


def glitter(*places):
    return ''.join(sparkle(x, y, r, '#FFF') for x, y, r in places)


def lips(colour, n):
    """They smile, wet with light; some are darker towards their edge, some glitter."""
    edge = mix(colour, '#A02058', .34 if n % 3 == 0 else .12)
    return (light('lips', mix(colour, '#FFFFFF', .34), colour, edge, at=(.46, .62, .62)) + path('M10 50Q34 33 52 37q7 2 12 8 5-6 12-8 18-4 42 13-8 50-54 50T10 50z', 'url(#lips)', line='url(#lips)', width=5)
            + path('M13 52q26 17 44 14 4-1 7 1 3-2 7-1 18 3 44-14', line=mix(colour, '#A02058', .40), width=4.5) + path('M44 83q20 10 40-1', line='#FFF', width=9, o=.75) + path('M38 47q7-5 13-3', line='#FFF', width=5, o=.55))


def lashes(colour, n):
    """Natural, long, as feathers, and with stars."""
    roots = ((24, 60, -14, -13), (37, 48, -11, -19), (53, 41, -5, -23), (71, 40, 3, -24), (89, 46, 9, -20), (104, 57, 13, -14))
    long, style = (.75, 1.18, 1.05, 1)[(n - 1) % 4], (n - 1) % 4
    ways = [(x, y, x + u * long, y + v * long) for x, y, u, v in roots]
    made = path('M13 77Q34 41 66 41 98 43 115 72', line=colour, width=11) + path(''.join(f'M{x} {y}L{number(u)} {number(v)}' for x, y, u, v in ways), line=colour, width=(8, 8, 14, 7)[style])
    return made + (''.join(star(u, v, 8, '#FFC22E') for _, _, u, v in ways[::2] + ways[-1:]) if style == 3 else '')


def face():
    """With pink cheeks."""
    soft = light('soft', '#FF7BA6', '#FF7BA6', mix('#FF7BA6', SKIN, .8), at=(.5, .5, .55))
    return soft + both(oval(32, 80, 23, 19, 'url(#soft)') + path('M26 52q13-17 26 0', line=INK, width=8)) + path('M50 92q14 14 28 0', line=INK, width=8)


def rimmed(inside):
    """In a golden rim, as every pan has."""
    rim = ''.join(f'<stop offset="{at}" stop-color="{tone}"/>' for at, tone in ((0, '#FFE07A'), (.35, '#FBB92F'), (1, '#C9790F')))
    return (f'<linearGradient id="rim" x1=".3" x2=".7" y2="1">{rim}</linearGradient>' + oval(64, 67, 61, fill=INK, o=.22) + oval(64, 63, 61, fill='url(#rim)')
            + path('M15 47a52 52 0 0 1 36-34', line='#FFF3B8', width=3.5) + oval(64, 63, 54, fill='#A85E16') + inside)


def skin(picture):
    """A round piece of her face with nothing on it but this."""
    return light('skin', '#FFEFE0', SKIN, '#F9BE9E', at=(.4, .3, .8)) + rimmed(oval(64, 64, 52.5, fill='url(#skin)') + group(picture, at=(64 - 64 * .82, 64 - 64 * .82), scale=.82))


def pan(colour, other, form, glitters):
    """Pressed powder in two colours, with a star or a heart stamped into it."""
    shade, white = mix(colour, '#43204F', .34), '#FFFFFF'
    grains = ''.join(oval(64 + 44 * (i / 34) ** .5 * cos(i * 2.4), 64 + 44 * (i / 34) ** .5 * sin(i * 2.4), 1.1 + i % 3 * .5, fill=white, o=.9) for i in range(4, 34))
    return light('powder', mix(colour, white, .22), colour, mix(colour, '#43204F', .14), at=(.36, .28, .9)) + light('other', mix(other, white, .3), other, at=(.3, .3, .9)) + rimmed(
        oval(64, 64.5, 52, fill='url(#powder)') + path('M27.200 101.300A52 52 0 0 1 100.800 27.700z', 'url(#other)') + path('M18 52a48 48 0 0 1 30-32', line=white, width=5, o=.5)
        + form(66, 68, 29, shade, o=.55) + form(62, 63, 29, white, o=.75) + form(64, 65.5, 28, mix(colour, white, .34))
        + (grains + glitter((32, 40, 11), (98, 60, 13), (50, 101, 9)) if glitters else ''))


def photographed(name, at, scale):
    """What paints, out of its own drawing."""
    whole = (RESOURCES / f'Makeup/products/{name}_brush.svg').read_text()
    x, y = map(float, re.search(r'viewBox="(\S+) (\S+)', whole).groups())
    return group(re.search('<image.*?/>', whole)[0], at=(at[0] - x * scale, at[1] - y * scale), scale=scale)


def stroke_of(colour, n):
    """What a pen draws: some lines are thick, most end in a wing, some have dots."""
    wide = 15 if n % 3 == 0 else 9
    return (path('M10 58Q30 20 62 16 88 14 104 24', line=colour, width=wide) + (path('M92 22q16 0 30-16-4 22-22 28z', colour, line=colour, width=5) if n % 4 != 1 else '')
            + (''.join(oval(x, y, 5, fill=colour) for x, y in ((10, 84), (22, 68), (37, 54), (55, 45), (74, 42))) if n % 4 == 0 else ''))


def gloss(colour, n):
    """A wet heart of it."""
    return (light('wet', mix(colour, '#FFFFFF', .4), colour, mix(colour, '#A02058', .3), at=(.4, .3, .85)) + heart(58, 68, 51, mix(colour, '#A02058', .35)) + heart(58, 65, 50, 'url(#wet)')
            + path('M22 50q2-16 16-20M72 33q12-6 21 4', line='#FFF', width=9, o=.9) + path('M30 68q4 12 12 19', line='#FFF', width=6, o=.55) + (glitter((74, 66, 13), (52, 54, 9), (60, 90, 8)) if n % 2 == 0 else ''))


def sticker(colour, motif):
    tint = mix('#CDA0F7' if colour == INK else colour, '#FFFFFF', .72)
    return oval(64, 67, 61, fill=INK, o=.22) + oval(64, 63, 61, fill='#FFF') + oval(64, 63, 53, fill=tint) + group(motif, at=(64 - 64 * .74, 63 - 64 * .74), scale=.74)


def product(kind, colour, n, motif):
    """As it lies on the shelf."""
    other = '#FFC86A' if n % 4 == 2 else mix(colour, '#FFFFFF', .42)                 # as it is on her lid
    return {
        'eyeshadow': lambda: pan(colour, other, heart if n % 3 == 0 else star, n % 2 == 0),
        'eyeline': lambda: stroke_of(colour, n) + photographed(f'eyeline_{n:03}', (12, 24), .86),
        'eyelash': lambda: group(lashes(colour, n), at=(-4, 13), scale=1),
        'lipstick': lambda: photographed(f'lipstick_{n:03}', (-1, -7), 1.02) + (glitter((100, 60, 12), (30, 34, 14), (112, 96, 9)) if n % 4 == 0 else ''),
        'lipgloss': lambda: gloss(colour, n),
        'cheek': lambda: pan(colour, mix(colour, '#FFFFFF', .25), heart, n % 6 == 0),
        'painting': lambda: sticker(colour, motif),
    }[kind]()


def main():
    pictures = list(motifs().items())
    for name, picture in pictures:
        write(f'Makeup/motifs/{name}', picture)
    (RESOURCES / 'Makeup/products').mkdir(exist_ok=True)
    for sign, picture in (('eyeshadow', pan('#8F55CC', '#FF9CC4', star, False)), ('lipgloss', skin(lips('#FF7BA6', 1))), ('cheek', skin(face()))):
        write(f'Makeup/products/{sign}', picture)
    for kind, shades in SHADES.items():
        size = 152 if kind == 'eyeshadow' else 140                                   # no brush lies beside it
        for i, shade in enumerate(shades):
            write(f'Makeup/products/{kind}_{i + 1:03}', product(kind, f'#{shade}', i + 1, pictures[i][1]), size=(size, size), sharp=.62)    # there are very many


if __name__ == '__main__':
    main()
