#!/usr/bin/env python3
"""Make-up in every shade: `Makeup/products/lipstick_003` shows how it looks on her; `eyeshadow` without a number does so for all of that kind.
The pans of eye shadow and what paints (`..._brush`) are photographed by `../rooms/makeup.py`.

    python3 art/drawings/products.py

`SHADES` is the one table of make-up colours, in the order of the products: who paints the faces reads it too.
`Makeup/motifs/` holds the pictures of the face paint, for the pot's lid and for her cheek.
"""
from pathlib import Path

from ink import *
from series import petals, write

RESOURCES = Path(__file__).parents[2] / 'assets/resources'
SHADES = {
    'eyeshadow': '8F55CC FF7BA6 5FB4F0 4FC9A8 F2B63C 7A3A8E FF8A6E 12A292 CDA0F7 4FA05A F5703C B9B4D9'.split(),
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


def open_eye():
    return (light('iris', '#9BE07A', '#4FA838', '#1F6A2A') + path('M14 76Q34 42 66 42 98 44 114 72 96 102 62 102 30 100 14 76z', '#FFF') + path('M14 76Q34 42 66 42 98 44 114 72 98 56 66 56 34 58 14 76z', '#C9B4E6', o=.45)
            + oval(66, 72, 25, 27, 'url(#iris)') + oval(66, 71, 12, 14, INK) + oval(76, 60, 7.5, fill='#FFF') + oval(57, 83, 4, fill='#FFF', o=.8))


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


def blush(colour, n):
    """Round, swept up, a heart, over the nose, with freckles, with glitter."""
    form, soft = (n - 1) % 6, light('soft', colour, colour, mix(colour, SKIN, .8), at=(.5, .5, .55))
    spot = {1: group(oval(0, 0, 27, 13, 'url(#soft)'), at=(31, 74), turn=28), 2: heart(32, 80, 22, colour)}.get(form, oval(32, 80, 23, 19, 'url(#soft)'))
    made = soft + (oval(64, 74, 40, 12, mix(colour, SKIN, .35)) if form == 3 else '') + both(spot)
    if form == 4:
        made += both(''.join(oval(x, y, 2.8, fill=mix(colour, '#5A2A30', .5)) for x, y in ((24, 76), (33, 72), (41, 78), (29, 85), (38, 87))))
    made += both(path('M26 52q13-17 26 0', line=INK, width=8)) + path('M50 92q14 14 28 0', line=INK, width=8)
    return made + (glitter((24, 74, 8), (40, 86, 6), (104, 74, 8), (88, 86, 6)) if form == 5 else '')


def liner(colour, n):
    """Some are thick, most end in a wing; some lie below the eye too, some are dotted above."""
    wide = 7 if n % 3 else 13
    made = path('M14 77Q34 42 66 42 98 44 114 72', line=colour, width=wide + 4) + (path('M92 54q18 4 30-20-2 26-14 40z', colour, line=colour, width=5) if n % 4 != 1 else '')
    made += path('M34 98q30 12 64-8', line=colour, width=7) if n % 4 == 3 else ''
    return made + (''.join(oval(x, y, 4.6, fill=colour) for x, y in ((20, 44), (36, 30), (54, 23), (74, 23), (92, 30))) if n % 4 == 0 else path('M22 30Q58 6 106 24', line='#8A4A2C', width=9))


def worn(kind, colour, n, motif):
    """A round piece of her face with nothing on it but this, in a golden rim like those of the pans. Number 0 is its sign."""
    picture = {
        'eyeshadow': lambda: light('lid', mix(colour, '#FFFFFF', .5), colour, mix(colour, '#43204F', .4)) + path('M8 78Q14 28 62 26q50 0 58 50Q66 112 8 78z', 'url(#lid)') + path('M8 78q56 32 112-2M30 94l-8 15M64 101v17M98 93l8 14', line=INK, width=9),
        'eyeline': lambda: open_eye() + liner(colour, n),
        'eyelash': lambda: open_eye() + lashes(colour, n),
        'lipstick': lambda: lips(colour, n) + (glitter((40, 92, 9), (92, 86, 11), (84, 44, 7)) if n % 4 == 0 else ''),
        'lipgloss': lambda: lips(colour, 1) + path('M30 50q8-8 20-8M80 43q10 0 18 6', line='#FFF', width=8, o=.9) + path('M42 83q22 11 44-1', line='#FFF', width=12, o=.9) + (glitter((100, 84, 14), (26, 82, 11)) if n % 2 == 0 else ''),
        'cheek': lambda: blush(colour, n),
        'painting': lambda: group(motif, at=(64 - 64 * .82, 64 - 64 * .82), scale=.82),
    }[kind]()
    rim = ''.join(f'<stop offset="{at}" stop-color="{tone}"/>' for at, tone in ((0, '#FFE07A'), (.35, '#FBB92F'), (1, '#C9790F')))
    disc = (oval(64, 64, 64, fill='url(#rim)') + path('M14 47a53 53 0 0 1 40-40', line='#FFF3B8', width=3.5) + oval(64, 64, 56.5, fill='#B86A1E') + oval(64, 65, 55.5, fill='url(#skin)')
            + group(picture, at=(64 - 64 * .87, 64 - 64 * .87), scale=.87))
    return (f'<linearGradient id="rim" x1=".3" x2=".7" y2="1">{rim}</linearGradient>' + light('skin', '#FFEFE0', SKIN, '#F9BE9E', at=(.4, .3, .8))
            + group(disc, at=(64 - 64 * .92, 64 - 64 * .92), scale=.92))


def main():
    pictures = list(motifs().items())
    for name, picture in pictures:
        write(f'Makeup/motifs/{name}', picture)
    (RESOURCES / 'Makeup/products').mkdir(exist_ok=True)
    write('Makeup/products/eyeshadow', worn('eyeshadow', '#' + SHADES['eyeshadow'][0], 0, ''))
    for kind, shades in SHADES.items():
        for i, shade in enumerate(shades if kind != 'eyeshadow' else ()):
            write(f'Makeup/products/{kind}_{i + 1:03}', worn(kind, f'#{shade}', i + 1, pictures[i][1]), sharp=.5)    # there are very many


if __name__ == '__main__':
    main()
