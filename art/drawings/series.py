#!/usr/bin/env python3
"""Pictures that come in series: dyes, digits, coins, stage effects, badges.

    python3 art/drawings/series.py
"""
from pathlib import Path

from ink import *

RESOURCES = Path(__file__).parents[2] / 'assets/resources'
GOLD, DEEP = '#FFC22E', '#D67F0C'


def write(name, *parts, size=(128, 128), box=None, sharp=1):
    """Parts may be functions: they get the drawing, for its gradients."""
    d = Drawing(box or '0 0 128 128', size, sharp=sharp)
    for part in parts:
        d += part(d) if callable(part) else part
    (RESOURCES / name).parent.mkdir(parents=True, exist_ok=True)
    (RESOURCES / f'{name}.svg').write_text(d.text())


def disc(tone, r=58):
    light, face, deep = TONES[tone]
    return lambda d: oval(64, 64, r, fill=deep) + oval(64, 64 - r * .07, r * .98, r * .93, d.fade(light, (.7, face, 1)))


# -- the effects that a hit in the tap game sets off: `_b` is the large one of a single ring -----------------
def burst(x, y, r, colour, width=7):
    rays = ''.join(f'M{number(a)} {number(b)}L{number(c)} {number(e)}' for (a, b), (c, e) in zip(ring_of(8, r * .35, middle=(x, y)), ring_of(8, r, middle=(x, y))))
    return path(rays, line=colour, width=width)


def lamp(x, turn, colour):
    return group(path('M-12-20h24l6 16h-36z', CREAM, line=CREAM, width=5), path('M-15 4h30L30 56H-30z', colour, o=.85), at=(x, 34), turn=turn)


def dancer(skirt=GOLD):
    return (path('M61 71Q46 66 50 50M67 71q14 0 20-12M62 88v20M66 90l13 8-12 12', line=CREAM, width=7) + path('M57 68h14l-1 13 19 8q-4 7-11 3-7 6-13 0-7 5-13-1-7 3-11-4l17-8z', skirt) + oval(65, 56, 10, fill=CREAM))


HANDS = path('M42 84L34 56M52 80l-4-32M62 78l2-32M72 80l7-26M40 84q2 18 18 18t20-18l10-16', line=CREAM, width=11)
EFFECTS = {
    'Particle_firework_01': ('raspberry', burst(48, 46, 24, CREAM) + burst(86, 64, 17, GOLD, 6) + path('M48 74v30M86 86v16', line=CREAM, width=6, dash=11)),
    'Particle_fire_01': ('orange', path('M64 84V40M58 84Q52 54 38 44M70 84Q76 54 90 44M54 86Q44 70 28 68M74 86Q84 70 100 68', line=GOLD, width=6) + path('M52 84h24l-6 28H58z', CREAM) + sparkle(64, 28, 17, CREAM) + sparkle(34, 38, 12, CREAM) + sparkle(94, 38, 12, CREAM) + sparkle(24, 66, 9, CREAM) + sparkle(104, 66, 9, CREAM)),
    'Particle_somke_01': ('violet', path('M36 90a18 18 0 0 1 0-36 22 22 0 0 1 38-12 18 18 0 0 1 22 22 14 14 0 0 1-4 26z', CREAM) + oval(46, 30, 7, fill=CREAM) + oval(88, 30, 5, fill=GOLD) + path('M54 72a12 12 0 0 1 20-6', line='#CDA0F7', width=6)),
    'Particle_star_01': ('indigo', star(58, 66, 28, GOLD) + star(92, 36, 13, CREAM) + star(34, 32, 10, CREAM) + star(94, 88, 9, CREAM)),
    'Light_Effect_1': ('blue', lamp(64, 0, GOLD) + oval(64, 96, 34, 7, CREAM)),
    'Light_Effect_2': ('blue', lamp(40, -22, '#FF9CC0') + lamp(88, 22, GOLD) + oval(64, 96, 34, 7, CREAM)),
    'Light_Effect_3': ('blue', lamp(30, -24, '#FF9CC0') + lamp(98, 24, '#C9F2A0') + lamp(64, 0, GOLD) + oval(64, 96, 38, 7, CREAM)),
    'Character_Effect_1': ('teal', dancer('#FF7BA6') + sparkle(38, 36, 15, GOLD) + sparkle(94, 44, 12, GOLD) + sparkle(32, 88, 10, GOLD) + sparkle(100, 92, 11, GOLD)),
    'Character_Effect_2': ('teal', dancer('#FF7BA6') + heart(38, 38, 13, '#FF7BA6') + heart(94, 40, 10, '#FF7BA6') + heart(30, 84, 10, '#FF7BA6') + heart(102, 86, 12, '#FF7BA6')),
    'Character_Effect_3': ('teal', dancer('#FF7BA6') + path('M28 90q38 20 70 0t-2-28M28 66q-8-24 22-34t46 6', line=GOLD, width=8, dash=13)),
    'Viewer_Effect_1': ('green', group(HANDS, at=(2, 0)) + path('M30 34l-8-8M50 26l-2-10M84 34l6-9', line=GOLD, width=7)),
    'Viewer_Effect_2': ('green', path('M30 52l44-22v56L30 70z', CREAM, line=CREAM, width=8) + path('M40 74l6 24h12l-6-24z', GOLD, line=GOLD, width=4) + path('M88 46q10 12 0 24M100 36q18 22 0 44', line=CREAM, width=8)),
}


def effects():
    for name, (tone, sign) in EFFECTS.items():
        write(f'_effects/{name}', disc(tone), sign, size=(92, 92))
        write(f'_effects/{name}_b', disc(tone, 62), sign, size=(112, 112))


# -- the hair salon -------------------------------------------------------------------------------------------
def petals(x, y, r, colour, middle=GOLD, count=5):
    return ''.join(oval(px, py, r * .56, fill=colour) for px, py in ring_of(count, r * .68, middle=(x, y))) + oval(x, y, r * .42, fill=middle)


def foam():
    """Shining bubbles on the foam in her hair, in the colour of each shampoo."""
    for name, tint, deep in (('', '#BFF0FF', '#A993F5'), ('pink-', '#FFD0B8', '#F07FC0'), ('green-', '#FFF2A8', '#52C8A4')):
        for i, r in enumerate((15, 9, 6), 1):
            def clear(d):
                skin = d.fade((0, '#FFFFFF', .1), (.6, '#FFFFFF', .2), (.78, tint, .7), (.9, '#FFB8E2', .8), (1, deep, .9), round_at=())
                return oval(64, 64, r, fill=skin) + oval(64 - r * .36, 64 - r * .38, r * .28, fill='#FFF') + oval(64 + r * .42, 64 + r * .42, r * .13, fill='#FFF')
            write(f'UI/foam-{name}{i}', clear, size=(160, 160))


# -- numbers ----------------------------------------------------------------------------------------------------
DIGITS = ['M32 14q16 0 16 26T32 66 16 40 32 14z', 'M22 22l14-8v52', 'M17 26q2-12 15-12t15 12q0 10-14 22L18 65h30', 'M18 20q6-6 14-6 14 0 14 12 0 11-13 12 15 1 15 14 0 14-16 14-10 0-16-7', 'M38 66V14L15 50h34',
          'M45 15H22l-3 22q6-4 13-4 16 0 16 16 0 17-17 17-9 0-14-6', 'M42 15Q17 24 17 48q0 18 15 18t15-16-15-15q-9 0-14 8', 'M17 15h31L28 66', 'M32 38q-13-1-13-12t13-12 13 12-13 12q-16 1-16 14t16 14 16-14-16-14z', 'M22 65q25-9 25-33 0-18-15-18T17 30t15 15q9 0 14-8']


def digit(value, light, face, rim, at=(0, 0), scale=1.):
    d = DIGITS[value]
    return group(path(d, line=rim, width=25), path(d, line=face, width=13), path(d, line=light, width=5, o=.9), at=at, scale=scale)


def digits():
    for value in range(10):
        write(f'_digits/{value}', digit(value, CREAM, CREAM, INK), size=(36, 45), box='0 0 64 80')
    for value, (light, face, rim) in enumerate((('#FFE27A', '#FFC22E', '#A85E06'), ('#FFFFFF', '#D9D0F2', '#7A68B8'), ('#FFD2A0', '#F58A1F', '#9C4806')), 1):
        write(f'_digits/{value}_{value}', digit(value, light, face, rim), size=(42, 52), box='0 0 64 80')
        glow = {1: 'raspberry', 2: 'violet', 3: 'teal'}[value]
        write(f'UI/count-{value}', lambda d, g=glow: oval(128, 128, 126, fill=d.fade((TONES[g][0], .9), (.62, TONES[g][0], .7), (TONES[g][0], 0), round_at=())), digit(value, '#FFE27A', CREAM, INK, (44, 24), 2.6), size=(256, 256), box='0 0 256 256')
    write('UI/count-go', lambda d: oval(128, 128, 126, fill=d.fade(('#FFE27A', .9), (.62, '#FFE27A', .7), ('#FFE27A', 0), round_at=())), burst(128, 128, 118, CREAM, 12),
          path('M104 76v104l74-52z', INK, line=INK, width=52), path('M104 76v104l74-52z', '#4FA838', line='#4FA838', width=24), path('M104 92v36', line='#A4DE6C', width=12), size=(256, 256), box='0 0 256 256')


# -- "put it here": bulbs round the part of her face that is next ------------------------------------------------
#: size, then place, bend, place, bend ... along the string
HERE = {
    'lips': ((192, 112), (16, 50), (58, 12), (78, 20), (88, 22), (96, 30), (104, 22), (114, 20), (134, 12), (176, 50), (144, 96), (96, 96), (48, 96), (16, 50)),
    'lid': ((192, 128), (14, 66), (20, 14), (96, 14), (172, 14), (178, 66), (160, 114), (96, 114), (32, 114), (14, 66)),
    'liner': ((192, 88), (14, 26), (40, 70), (96, 70), (152, 70), (178, 26)),
    'lash': ((192, 128), (14, 84), (16, 14), (96, 14), (176, 14), (178, 84), (178, 114), (150, 104), (128, 72), (96, 72), (64, 72), (42, 104), (14, 114), (14, 84)),
    'pouch': ((192, 112), (14, 40), (18, 98), (96, 98), (174, 98), (178, 40), (178, 12), (152, 20), (130, 46), (96, 46), (62, 46), (40, 20), (14, 12), (14, 40)),
    'nose': ((160, 112), (36, 20), (80, 10), (124, 20), (150, 28), (146, 62), (140, 98), (104, 92), (80, 84), (56, 92), (20, 98), (14, 62), (10, 28), (36, 20)),
    'face': ((288, 352), (144, 16), (272, 20), (272, 150), (262, 262), (144, 336), (26, 262), (16, 150), (16, 20), (144, 16)),
}


def along(places, gap):
    """Points at even distances on a line of soft bends."""
    line = [tuple(a * (1 - t) ** 2 + 2 * b * t * (1 - t) + c * t * t for a, b, c in zip(*places[i:i + 3])) for i in range(0, len(places) - 2, 2) for t in (k / 40 for k in range(40))] + [places[-1]]
    far = [0.]
    for (x, y), (u, v) in zip(line, line[1:]):
        far.append(far[-1] + ((u - x) ** 2 + (v - y) ** 2) ** .5)
    count = round(far[-1] / gap)
    return [min(zip(far, line), key=lambda at: abs(at[0] - far[-1] * i / count))[1] for i in range(count + (places[0] != places[-1]))]


def here():
    for name, (size, *places) in HERE.items():
        dots = ''.join(f'M{x:.0f} {y:.0f}h.1' for x, y in along(places, 27))
        write(f'UI/here-{name}', path(dots, line=DEEP, width=20), path(dots, line='#FFE27A', width=14), size=size, box='0 0 {} {}'.format(*size))


# -- rewards ------------------------------------------------------------------------------------------------------
COINS = {'': path('M64 41L71 53 84 56 75 66 76 79 64 74 52 79 53 66 44 56 57 53z', CREAM, line=CREAM, width=6),
         'hair': path('M42 52h44v10H42zM46 64v18M55 64v18M64 64v18M73 64v18M82 64v18', CREAM, line=CREAM, width=5), 'clinic': path('M64 42v38M45 61h38', line=CREAM, width=13), 'spa': path('M64 38q20 20 20 32 0 14-20 14T44 70q0-12 20-32z', CREAM),
         'gym': path('M42 44q7 5 14 0l12 14 16 5q6 2 6 11H40q-3-16 2-30z', CREAM, line=CREAM, width=4) + path('M39 83h52', line=CREAM, width=6) + path('M62 62l7-6M70 67l6-6', line=DEEP, width=4), 'makeup': path('M38 60Q50 42 58 45q4 1 6 4 2-3 6-4 8-3 20 15-12 20-26 20T38 60z', CREAM)}


def coins():
    """Thick ones, seen a little from the side: they stand on the floor of a room."""
    for name, sign in COINS.items():
        write(f'UI/coin{name and "-" + name}', path('M58 62L69 66', line=DEEP, width=108), path('M113 50q5 16 0 32M106 32q6 6 9 13M106 100q6-6 9-13', line='#F6A624', width=4),
              oval(58, 62, 53, fill='#FFB428'), lambda d: oval(58, 62, 44, fill=d.fade('#FFE98E', (.75, GOLD, 1))), oval(58, 62, 34, fill=DEEP, o=.45),
              path('M17 43Q26 25 42 18', line='#FFF6D8', width=6), group(sign, at=(-6, 1)))


def leagues():
    """Badges, the best league first: each has its trophy's colour and a star less."""
    for i, (tone, stars) in enumerate((('gold', 5), ('blue', 4), ('teal', 3), ('violet', 2)), 1):
        light, face, deep = TONES[tone]
        row = ''.join(star(160 + (k - (stars - 1) / 2) * 44, 62 + abs(k - (stars - 1) / 2) ** 2 * 3, 21 if k == (stars - 1) / 2 or stars % 2 == 0 else 17, CREAM if tone != 'gold' else '#E8356F') for k in range(stars))
        ends = path('M20 60h60v66H20l20-32zM300 60h-60v66h60l-20-32z', deep, line=deep, width=12) + path('M22 64h54v58H22l19-29zM298 64h-54v58h54l-19-29z', face)
        write(f'_ranking/league_{i}', ends, path('M50 22Q160 0 270 22v82Q160 82 50 104z', deep, line=deep, width=14), lambda d, a=light, b=face: path('M52 24Q160 3 268 24v74Q160 77 52 98z', d.fade(a, (.7, b, 1))), path('M66 32Q110 24 150 23', line='#FFF', width=7, o=.7), row, size=(320, 140), box='0 0 320 140')


def small_games():
    """The shelf with other games, until there are some: toys of this one."""
    toys = [('raspberry', heart(64, 62, 34, CREAM)), ('teal', star(64, 64, 40, GOLD)), ('orange', path('M36 74q0-40 28-40t28 40q-28 14-56 0z', CREAM) + oval(64, 32, 9, fill='#E8356F')), ('indigo', path('M50 88V44l34-8v42', line=CREAM, width=11) + oval(40, 88, 14, 12, CREAM) + oval(74, 79, 14, 12, CREAM))]
    for i, (tone, toy) in enumerate(toys):
        light, face, deep = TONES[tone]
        write(f'_pieces/icon_moreapps_{i}', rect(4, 4, 120, 120, deep, 30), lambda d, a=light, b=face: rect(4, 4, 120, 113, d.fade(a, (.7, b, 1)), 30), toy)


# -- the tabs of the face design: each shows the one part that it is about, as large as it can -----------------------------
SKIN, PALE, BROWN = '#FFE6D6', '#DDA58E', '#8A5236'
BROW = 'M32 45Q60 18 95 40'
LIPS = 'M32 51Q48 36 64 46 80 36 96 51 88 86 64 86 40 86 32 51z'
NOSE = 'M56 34Q55 51 42 62 27 74 36 85 45 91 55 85 64 91 73 85 83 91 92 85 101 74 86 62 73 51 72 34 64 28 56 34z'
TEETH = 'M42 55q22-6 44 0-3 11-22 11t-22-11z'
FACE = {
    'eyecolor': ('gold', oval(64, 58, 39, fill='#FFF')
                 + ''.join(group(path('M0 0V-33A33 33 0 0 1 28.600-16.500z', tone), at=(64, 58), turn=60 * i) for i, tone in enumerate(('#3D9BEC', '#12A292', '#55B83A', '#D69A1C', '#8A5236', '#8F55CC')))
                 + oval(64, 58, 14, fill=INK) + oval(54, 46, 7, fill='#FFF')),
    'eyebrow': ('teal', path(BROW, line=CREAM, width=27) + path(BROW, line='#7A3414', width=17) + oval(64, 74, 19, 22, CREAM) + oval(64, 75, 14, 17, INK) + oval(59, 67, 5.5, fill='#FFF')),
    'skin': ('indigo', ''.join(oval(x, y, 22, fill=CREAM) + oval(x, y, 18, fill=tone) for x, y, tone in ((64, 39, SKIN), (46, 69, '#C98A5C'), (82, 69, BROWN)))),
    'face': ('orange', path('M64 19Q99 20 99 58 99 80 90 86H38Q29 80 29 58 29 20 64 19z', BROWN) + path('M64 30Q91 32 91 56 90 92 64 93 38 92 37 56 37 32 64 30z', SKIN)
             + path('M37 56Q40 40 74 34 88 38 91 56 98 28 64 26 30 28 37 56z', BROWN) + oval(53, 60, 4.5, 6.5, INK) + oval(75, 60, 4.5, 6.5, INK)
             + path('M54 75q10 8 20 0', line='#E8356F', width=5) + oval(46, 73, 5, 4, '#FF9CB0', o=.7) + oval(82, 73, 5, 4, '#FF9CB0', o=.7)),
    'eye': ('coral', path('M26 66Q42 40 66 40 90 42 102 66 86 86 64 86 42 86 26 66z', '#FFF') + oval(64, 63, 18, 21, INK) + oval(57, 54, 7, fill='#FFF') + path('M26 66Q42 40 66 40 90 42 102 66M64 39V24M43 46L34 33M85 46l9-13', line=INK, width=8)),
    'nose': ('blue', path(NOSE, CREAM, line=CREAM, width=13) + path(NOSE, '#FFC9AC') + oval(64, 69, 19, 16, '#FFB090') + oval(64, 67, 18, 15, '#FFD3BC') + oval(57, 61, 6.5, 5, '#FFF')
             + ''.join(oval(x, 81, 5.5, 3.5, '#A8543C') for x in (46, 82))),
    'mouth': ('violet', path(LIPS, '#A81A52', line='#FF5C92', width=9) + path(TEETH, '#FFF')),
}


def face_tabs():
    for name, (tone, sign) in FACE.items():
        light, face, deep = TONES[tone]
        ground = lambda d: oval(64, 60, 48, fill=deep) + oval(64, 56, 47, 44, d.fade(light, (.8, face, 1)))
        write(f'_faces/facial_icon_{name}', ground, sign, size=(104, 104))
        write(f'_faces/facial_icon_{name}_xz', ground, sign, size=(118, 118))
    for name, rim, size in (('normal', CREAM, 104), ('focus', '#E8356F', 118)):
        write(f'_faces/common_category_btn_{name}', oval(64, 68, 56, fill=INK, o=.3) + oval(64, 60, 58, fill=CREAM) + oval(64, 60, 56, fill=rim), size=(size, size))


# -- the clinic's bones: five pieces each, which fit every 100 units -----------------------------------------------
def bones():
    blue = '#1A65A6'
    knob = lambda x, s: f'M{x} 62h.1M{x} 98h.1M{x + 18 * s} 80h.1'
    long = path(f'M60 80H440{knob(46, 1)}{knob(454, -1)}', line=blue, width=66) + path(f'M60 80H440{knob(46, 1)}{knob(454, -1)}', line=CREAM, width=52) + path('M70 68H420', line='#FFF', width=9) + path('M70 98H420', line=SHADE, width=9)
    two = ''.join(path(f'M50 {y}Q250 {y + bend} 450 {y}', line=c, width=w) + path(f'M44 {y}h.1M456 {y}h.1', line=c, width=w * 1.35) for y, bend in ((48, -24), (112, 24)) for c, w in ((blue, 44), (CREAM, 30)))
    spine = ''.join(rect(x - 38, 46, 76, 68, c, 22) + path(f'M{x} 30V130', line=c, width=w) for c, w in ((blue, 40),) for x in range(50, 500, 100)) \
        + ''.join(rect(x - 31, 53, 62, 54, CREAM, 16) + path(f'M{x} 32V128', line=CREAM, width=25) + path(f'M{x - 14} 68h18', line='#FFF', width=8) for x in range(50, 500, 100))
    marks = [heart(0, 0, 13, '#FF7BA6'), star(0, 0, 14, GOLD), oval(0, 0, 11, fill='#12A292'), path('M-10 9L0-10 10 9z', '#2F94DE', line='#2F94DE', width=5), rect(-10, -10, 20, 20, '#8F55CC', 5)]   # which piece belongs where
    for b, bone in enumerate((long, two, spine), 1):
        for i in range(5):
            left, right = 100 * i - (60 if i == 0 else 0), 100 * i + 100 + (60 if i == 4 else 0)
            edge = lambda x, way: [(x, -10), (x + 9, 30), (x - 8, 62), (x + 8, 94), (x - 9, 130), (x, 170)][::way]
            cut = '<clipPath id="cut">' + path(points(edge(left, 1) + edge(right, -1)), '#000') + '</clipPath>'
            write(f'UI/bone-{b}-{i + 1}', cut, f'<g clip-path="url(#cut)">{bone}</g>', ''.join(group(marks[i], at=(100 * i + 50, y)) for y in ((36, 124) if b == 2 else (80,))), size=(160, 160), box=f'{100 * i - 30} 0 160 160')
    write('UI/crack', path('M70 18L52 48 76 62 50 84 66 110', line='#A81A52', width=20), path('M70 18L52 48 76 62 50 84 66 110', line='#FF9CBB', width=9))
    write('UI/xray-machine', path('M50 14H350q40 0 40 40V230q0 40-40 40H50q-40 0-40-40V54q0-40 40-40zM62 50q-16 0-16 16V216q0 16 16 16H338q16 0 16-16V66q0-16-16-16z', blue).replace('<path', '<path fill-rule="evenodd"'),
          path('M52 21H348q35 0 35 33V222q0 35-35 35H52q-35 0-35-35V54q0-33 35-33zM62 44q-22 0-22 22V216q0 22 22 22H338q22 0 22-22V66q0-22-22-22z', CREAM).replace('<path', '<path fill-rule="evenodd"'),
          path('M40 66q0-22 22-22M300 30h40', line='#FFF', width=8, o=.8), rect(160, 240, 80, 12, GOLD, 6), oval(60, 247, 7, fill='#FF7BA6'), oval(84, 247, 7, fill='#4FA838'), path('M200 268v40', line=blue, width=56), path('M200 262v44', line='#8AD2FF', width=42), path('M188 274v22', line='#FFF', width=8, o=.7), size=(400, 340), box='0 0 400 340')


# -- what the player puts on her stage ------------------------------------------------------------------------------
def night_card(d):
    return rect(4, 4, 120, 120, d.fade('#3B2478', '#7E4FB4'), 24)


def stage_items():
    bulb_row = lambda y, rx: path(f'M{64 - rx} {y}q{rx} 22 {2 * rx} 0', line='#FFE27A', width=7, dash=13)
    floors = [
        oval(64, 94, 54, 18, '#61309A') + oval(64, 86, 54, 18, '#CDA0F7') + oval(64, 84, 40, 12, '#E9D7FA') + bulb_row(94, 50),
        path('M10 100h108v14H10z', '#A81A52') + path('M22 84h84v16H22z', '#E8356F') + path('M34 68h60v16H34z', '#FF7BA6') + path('M34 70h60M22 86h84M10 102h108', line='#FFE27A', width=5),
        path('M64 116C20 98 10 84 10 72 10 54 50 52 64 68 78 52 118 54 118 72 118 84 108 98 64 116z', '#A81A52') + path('M64 106C24 90 15 78 15 69 15 56 50 54 64 71 78 54 113 56 113 69 113 78 104 90 64 106z', '#FF9CBB') + path('M30 70q6-6 16-5', line='#FFF', width=6),
        '<g transform="translate(64 86) scale(1 .46)">' + star(0, 14, 62, '#D67F0C') + star(0, 0, 62, GOLD) + star(0, 0, 36, '#FFF0B0') + '</g>',
    ]
    shine = lambda x, turn, colour, wide=16: group(path(f'M-7 0h14L{wide} 84h{-2 * wide}z', colour, o=.8) + rect(-12, -12, 24, 18, CREAM, 6), at=(x, 22), turn=turn)
    lights = [
        shine(64, 0, '#FFE27A', 26) + oval(64, 108, 34, 8, CREAM), shine(32, -22, '#FF7BA6') + shine(96, 22, '#8AD2FF') + oval(64, 108, 34, 8, CREAM),
        shine(24, -14, '#FF7BA6', 12) + shine(50, -4, '#FFE27A', 12) + shine(78, 4, '#A4DE6C', 12) + shine(104, 14, '#8AD2FF', 12) + oval(64, 110, 46, 7, CREAM),
        path('M64 6v22', line=CREAM, width=5) + oval(64, 56, 31, fill='#D9CDF7') + path('M36 44h56M33 58h62M38 72h52M64 25v62M48 29q-12 27 0 54M80 29q12 27 0 54', line='#8F55CC', width=3.5) + sparkle(52, 44, 13, '#FFF') + path('M18 96h.1M40 108h.1M64 100h.1M90 110h.1M110 96h.1', line='#FFE27A', width=10),
    ]
    for i in range(4):
        write(f'UI/stage-{i + 1}', night_card, floors[i])
        write(f'UI/lights-{i + 1}', night_card, lights[i])
        tone = ('raspberry', 'teal', 'orange', 'indigo')[i]
        light, face, deep = TONES[tone]
        label = (heart(64, 65, 11, CREAM), star(64, 64, 12, CREAM), path('M68 52L56 66h14L60 78', line=CREAM, width=5), path('M68 53a12 12 0 1 0 8 17 10 10 0 0 1-8-17z', CREAM))[i]
        write(f'UI/music-{i + 1}', oval(64, 68, 58, fill=INK, o=.3), oval(64, 62, 58, fill=INK), oval(64, 62, 46, line='#6A3F78', width=4), oval(64, 62, 36, line='#6A3F78', width=4), path('M24 44a44 44 0 0 1 22-22M104 80a44 44 0 0 1-22 22', line='#FFF', width=7, o=.4), oval(64, 62, 26, fill=deep), oval(64, 60, 25, fill=face), group(label, at=(0, -4)))


# -- what fingers do in the photo studio -----------------------------------------------------------------------------
def gestures():
    """How two fingers turn her: the way that a hand shows."""
    way = 'M40 28Q70 96 180 96T320 28M290 43L320 28 330 60M70 43L40 28 30 60'
    write('UI/way-round', *(path(way, line=tone, width=wide) for tone, wide in (('#61309A', 38), (CREAM, 18))), size=(360, 128), box='0 0 360 128')


# -- sparks for every burst: pale, so that the game can tint them ------------------------------------------------------
def particles():
    soft = lambda *stops: lambda d: oval(64, 64, 62, fill=d.fade(*stops, round_at=()))
    shapes = {
        'glow': soft(('#FFF', 1), (.3, '#FFF', .6), ('#FFF', 0)), 'star': star(64, 66, 58, '#FFF'), 'heart': heart(64, 68, 56, '#FFF'), 'sparkle': sparkle(64, 64, 62, '#FFF'), 'dot': oval(64, 64, 52, fill='#FFF'),
        'petal': path('M64 120Q4 74 40 24q16-20 24-4 8-16 24 4 36 50-24 96z', '#FFF') + path('M64 104V50', line='#EED6E8', width=7), 'confetti': path('M22 44q28-26 46-2t40-6v46q-22 22-40 2t-46 2z', '#FFF'),
        'note': lambda d: path('M46 96V28l50-12v66', line='#B7A2CC', width=16) + path('M46 28l50-12v26l-50 12z', '#B7A2CC') + ''.join(oval(x, y, 22, 19, d.fade('#FFF', (.4, '#F2EAF8'), '#B7A2CC', round_at=(.36, .3, .72))) for x, y in ((34, 98), (84, 84))) + path('M45 88V28l49-12v58M47 36l46-11', line='#FFF', width=9),
        'puff': lambda d: ''.join(oval(x, y, r, fill=d.fade(('#FFF', .95), (.5, '#FFF', .7), ('#FFF', 0), round_at=())) for x, y, r in ((48, 74, 44), (82, 76, 42), (64, 48, 44))), 'drop': path('M64 8q42 48 42 74 0 38-42 38T22 82q0-26 42-74z', '#FFF', o=.9) + path('M42 82q1 18 16 22', line='#CFE9F7', width=9),
        'breeze': ''.join(path('M10 92Q44 66 76 80q34 14 40-16 2-24-20-26-18 0-17 15', line='#FFF', width=width, o=o) for width, o in ((20, .35), (11, 1))),
        'ring': oval(64, 64, 52, line='#FFF', width=10), 'bubble': oval(64, 64, 54, fill='#FFF', o=.25) + oval(64, 64, 54, line='#FFF', width=7, o=.9) + path('M32 54q6-20 24-26M38 70h.1', line='#FFF', width=10),
        'ray': lambda d: path('M52 0h24l40 128H12z', d.fade(('#FFF', .8), ('#FFF', 0))), 'snow': path('M64 10v108M17 37l94 54M111 37L17 91M50 18l14 12 14-12M50 110l14-12 14 12M14 56l18-4-6-18M114 72l-18 4 6 18M26 94l6-18-18-4M102 34l-6 18 18 4', line='#FFF', width=8),
    }
    for name, *tones in (('pink', '#FFC4DC', '#FF6CA6', '#D43C7C'), ('yellow', '#FFF0AC', '#FFCC38', '#E2941C'), ('blue', '#C4EEFF', '#5AC2F6', '#2C88CC')):
        # those of the gym, in colours of their own: a tint would also lie on their light
        light, colour, deep = tones
        shapes[f'ball-{name}'] = lambda d, light=light, colour=colour, deep=deep: oval(64, 64, 60, fill=d.fade(
            light, (.45, colour), deep, round_at=(.4, .3, .78))) + oval(42, 36, 13, 8, '#FFF', o=.9)
    for name, shape in shapes.items():
        write(f'Particles/{name}', shape, size=(64, 64))
    # large ones, seen from near: light on top, and the colours of soap inside of their rim
    def soap(d):
        skin = d.fade(('#FFF', .10), (.55, '#E4F6FF', .20), (.74, '#9FE8FF', .50), (.86, '#FF9FDC', .74), (.94, '#B79BFF', .90), ('#FFFFFF', .95), round_at=())
        return oval(64, 64, 60, fill=skin) + path('M92 100q14-12 18-32', line='#FFE88A', width=7, o=.8) + path('M24 62q4-24 26-35', line='#FFF', width=11, o=.95) + oval(64, 24, 5.5, fill='#FFF') + oval(84, 98, 6, fill='#FFF', o=.8)
    write('Particles/soap', soap, size=(128, 128))


def main():
    for series in (effects, foam, digits, here, coins, leagues, small_games, face_tabs, gestures, bones, stage_items, particles):
        series()


if __name__ == '__main__':
    main()
