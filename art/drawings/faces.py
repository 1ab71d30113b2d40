#!/usr/bin/env python3
"""The fifty rivals' portraits and the pictures of the face design: one face, drawn with many choices.

    python3 art/drawings/faces.py

A face lives in a space of its own: its middle at (0, 0), 414 wide, from -244 to 224. Hair reaches beyond it.
"""
from pathlib import Path
from random import Random

from ink import *

RESOURCES = Path(__file__).parents[2] / 'assets/resources'
#: light, middle, shade and line of skin; the game's own six come from its table of skin colours
SKINS = [('#FFF1E4', '#FDD3B9', '#F0AE90', '#D07F63'), ('#FFDFC4', '#F7C3A2', '#E39C76', '#B9694A'), ('#EDBE93', '#CF8F60', '#B0703F', '#824A26'),
         ('#C98A60', '#9C5F3F', '#7F4A30', '#57301F'), ('#96603F', '#734430', '#5A3324', '#3B2017'), ('#F8D2A6', '#E8B07E', '#CE8C5C', '#A0623A')]
#: light, middle, dark and shine of hair
HAIRS = [('#C8793F', '#9A5230', '#6B3326', '#E2A065'), ('#7A4A3C', '#54302C', '#381F22', '#A5705A'), ('#51396E', '#3A2750', '#271B3A', '#8A74A8'),
         ('#C8493A', '#9A3030', '#6B2230', '#E0806E'), ('#F7D27A', '#E2A94A', '#B87A2A', '#FFEDB8'), ('#F08A4A', '#C9582C', '#96381E', '#FFC08A'),
         ('#F58FB8', '#D85A94', '#A8386E', '#FFC9DE'), ('#6FC3E8', '#3C8CC8', '#2A6298', '#B9E6FA'), ('#B98BE6', '#8F55CC', '#61309A', '#DCC2F5')]
IRISES = [('#9ADCFF', '#2F94DE', '#1A4F94'), ('#B6E88A', '#4FA838', '#2A6420'), ('#C99A6C', '#8A5630', '#4E2E18'), ('#FFCF75', '#C67A22', '#7A430E'),
          ('#8FE6D6', '#1E9C8C', '#0C5C54'), ('#D3B4F7', '#8F55CC', '#4E2A84')]
CLOTHES = ['#E8356F', '#12A292', '#F58A1F', '#8F55CC', '#2F94DE', '#5A66E0', '#4FA838', '#FFC22E']
GROUNDS = ['#FF9CBB', '#A4DE6C', '#FFC06B', '#9BA5FF', '#6FE0CD', '#CDA0F7', '#FF9C86', '#8AD2FF', '#FFE27A']

SHAPES = [
    'M0 224C80 224 138 182 172 124 194 86 207 40 207-16 207-150 122-244 0-244S-207-150-207-16C-207 40-194 86-172 124-138 182-80 224 0 224z',
    'M0 222C92 222 156 190 190 132 212 92 212 40 207-16 207-150 122-244 0-244S-207-150-207-16C-212 40-212 92-190 132-156 190-92 222 0 222z',
    'M0 226C62 226 108 196 140 136 172 84 204 40 207-16 207-150 122-244 0-244S-207-150-207-16C-204 40-172 84-140 136-108 196-62 226 0 226z',
    'M0 236C34 236 92 200 142 126 176 80 207 40 207-16 207-150 122-244 0-244S-207-150-207-16C-207 40-176 80-142 126-92 200-34 236 0 236z',
    'M0 252C80 252 130 206 164 140 190 92 207 40 207-16 207-150 122-244 0-244S-207-150-207-16C-207 40-190 92-164 140-130 206-80 252 0 252z',
    'M0 216C104 216 168 206 192 140 206 96 207 40 207-16 207-150 122-244 0-244S-207-150-207-16C-207 40-206 96-192 140-168 206-104 216 0 216z']
#: width, height and turn of the eyes
EYES = [(1, 1, 0), (1, 1.16, 0), (1.08, .84, 0), (1, 1, 9), (1, 1, -9), (1.12, 1.14, 0)]
#: width, length and size of the tip of the noses
NOSES = [(1, 1, 1), (.74, .8, .8), (.95, 1.28, 1), (1.42, 1, 1.05), (1.05, .84, 1.2), (1.3, 1.05, 1.5)]


def laugh(w=1., h=1., bend=0):
    w, low = 54 * w, 58 * h
    a, b = 136 - bend, 150 + bend * .4
    return (path(f'M{-w:.0f} {a:.0f}Q0 {b + 4:.0f} {w:.0f} {a:.0f} {w * .85:.0f} {a + low:.0f} 0 {a + low:.0f}S{-w:.0f} {a + low:.0f} {-w:.0f} {a:.0f}z', '#A81A52')
            + path(f'M{-w * .82:.0f} {a + 8:.0f}Q0 {b + 8:.0f} {w * .82:.0f} {a + 8:.0f}L{w * .7:.0f} {a + 25:.0f}Q0 {b + 22:.0f} {-w * .7:.0f} {a + 25:.0f}z', '#FFF')
            + path(f'M{-w * .46:.0f} {a + low - 7:.0f}Q0 {a + low - 26:.0f} {w * .46:.0f} {a + low - 7:.0f} {w * .2:.0f} {a + low:.0f} 0 {a + low:.0f}T{-w * .46:.0f} {a + low - 7:.0f}z', '#FF7BA6'))


def lips(w=1., h=1., bend=0.):
    """Closed lips around (0, 0); the face design shows their shape."""
    w, up, low = 56 * w, 24 * h, 32 * h
    half = f'{-w * .5:.0f} {-up:.0f} {-w * .16:.0f} {-up:.0f}Q{-w * .06:.0f} {-up:.0f} 0 {-up * .7:.0f}Q{w * .06:.0f} {-up:.0f} {w * .16:.0f} {-up:.0f}Q{w * .5:.0f} {-up:.0f} {w:.0f} {-bend:.0f}'
    return (path(f'M{-w:.0f} {-bend:.0f}Q{half}Q{w * .55:.0f} {low:.0f} 0 {low:.0f}T{-w:.0f} {-bend:.0f}z', '#F0668A') + path(f'M{-w:.0f} {-bend:.0f}Q{-w * .4:.0f} {5 + bend * .4:.0f} 0 {2 + bend * .4:.0f}Q{w * .4:.0f} {5 + bend * .4:.0f} {w:.0f} {-bend:.0f}', line='#A81A52', width=7)
            + path(f'M{-w * .26:.0f} {low * .62:.0f}Q0 {low * .78:.0f} {w * .26:.0f} {low * .62:.0f}', line='#FFF', width=7, o=.6))


def nose(d, w, length, tip):
    """A nose as the face design shows it: its bridge fades into the forehead."""
    side, high, r = 30 * w, -86 * length, 25 * tip
    return (path(f'M-13 {high:.0f}Q-12-30 {-side:.0f} 0Q{-side - 10:.0f} 26 {-side * .4:.0f} 24Q0 36 {side * .4:.0f} 24Q{side + 10:.0f} 26 {side:.0f} 0Q12-30 13 {high:.0f}z', d.fade(('#F0AE90', 0), ('#F0AE90', .5), ('#E89A7C', .8)))
            + oval(0, 2, r, r * .86, '#FFDCC8') + oval(-r * .25, -r * .3, r * .36, r * .28, '#FFF', o=.9) + path(f'M{-side * .55:.0f} 20h.1M{side * .55:.0f} 20h.1', line='#B5654A', width=9 * (.7 + .3 * w)))


def eye(iris, shade, line, lashes=True, shape=0):
    wide, high, turn = EYES[shape]
    lid = ('M66 22C73-24 54-66 14-67-8-68-25-63-38-53-47-56-57-63-63-73-65-60-61-50-55-42-66-39-79-42-88-49-84-36-77-28-67-22-78-19-89-20-100-25-92-8-81 3-67 17-55-22-27-49 14-49 48-49 59-18 66 22z'
           if lashes else 'M66 22C73-24 54-64 14-65-24-66-56-44-69-12L-84-6-67 17C-55-22-27-50 14-50 48-50 59-18 66 22z')
    parts = (path('M-74 6C-76-58-30-96 18-92 56-88 74-52 66-4 44-50-40-56-74 6z', shade, o=.4) + path('M-66 16C-58-30-24-56 14-56 50-56 68-22 62 16 50 46 14 56-12 52-42 48-58 36-66 16z', '#FFF')
             + oval(0, -4, 48 * (1 if wide < 1.1 else .96), fill=iris) + oval(0, -5, 24, fill='#2A1836') + path(lid, '#3A2140') + path('M-67 22C-58 43-38 54-10 57', line=line, width=4, o=.45))
    return f'<g transform="rotate({turn}) scale({wide} {high})">{parts}</g>'


def eyes(*args, **more):
    one = eye(*args, **more)
    shine = ''.join(oval(x - 16, -22, 13, fill='#FFF') + oval(x + 16, 18, 7, fill='#FFF', o=.9) for x in (-96, 96))
    return group(one, at=(-96, 0)) + group(one, at=(96, 0), flip=True) + shine


def brows(colour, thick=1.):
    one = 'M-60-6C-36-30 10-36 50-16 56-12 54-2 46-4 12-16-24-16-54 0-62 4-66 0-60-6z'
    return group(path(one, colour, line=colour, width=(thick - 1) * 20), at=(-102, -112)) + group(path(one, colour, line=colour, width=(thick - 1) * 20), at=(102, -112), flip=True)


def curls(r, spots):
    return ''.join(f'M{x - r} {y}a{r} {r} 0 1 0 {2 * r} 0a{r} {r} 0 1 0 {-2 * r} 0z' for x, y in spots)


# -- hair: what lies behind the face, and what in front; `h` is a colour of HAIRS, `fill` its gradient ---------
PARTED = 'M60-300C-120-330-260-210-252-30-250 40-240 90-226 130-212 70-208 10-196-30-190-66-180-94-164-116-80-140 30-180 60-300zM40-300C170-316 258-200 252-30 250 40 240 90 226 130 212 70 210 10 200-30 190-120 120-190 40-300z'
FRINGE = 'M0-304C-170-304-262-190-266-40-266 20-250 60-226 90-214 10-196-60-186-92-150-116-120-96-96-112-60-96-30-112 0-96 30-112 60-96 96-112 120-96 150-116 186-92 196-60 214 10 226 90 250 60 266 20 266-40 262-190 170-304 0-304z'
MIDDLE = 'M0-296C-150-296-250-200-246-40-244 10-236 40-222 60-212 0-206-40-190-80-120-190-40-200 0-262 40-200 120-190 190-80 206-40 212 0 222 60 236 40 244 10 246-40 250-200 150-296 0-296z'
TOUSLED = ('M-206 70C-256 10-270-100-236-180-206-260-140-300-90-300-80-350 0-350 20-330 90-350 130-310 130-300 200-280 240-220 246-150 262-80 250 10 206 70 206 0 200-50 178-94 160-80 140-96 130-116 116-96 88-100 76-126 60-100 30-104 16-130'
           ' 0-104-34-104-46-126-60-98-92-96-108-118-124-96-150-84-178-94-200-50-206 0-206 70z')
SWEPT = 'M-214 40C-262-60-250-220-130-290-60-350 120-360 190-270 270-200 250-60 214 40 210-30 196-80 170-110 60-90-60-120-110-190-120-120-170-100-190-70-204-40-210 0-214 40z'
SHORT_BACK = 'M0-290C-150-290-250-190-250-40-250 40-230 100-206 120H206C230 100 250 40 250-40 250-190 150-290 0-290z'
LONG_BACK = 'M0-304C-170-304-260-190-262-40-260 110-290 240-270 400H270C290 240 260 110 262-40 260-190 170-304 0-304z'
SHINE = 'M-10-276C-90-270-160-220-196-156'


def styles(h, fill, trim):
    light, middle, dark, shine = h
    back = lambda d: path(d, dark)
    front = lambda d, gleam=SHINE: path(d, fill) + path(gleam, line=shine, width=16)
    tail = lambda: path('M214-120C330-190 400-60 360 90 340 170 300 220 290 300 220 230 200 60 214-120z', fill) + path('M300-90C340-30 330 80 296 170', line=dark, width=13, o=.4)
    ball = lambda x, y, r: oval(x, y, r, fill=fill) + path(f'M{x - r * .55:.0f} {y - r * .5:.0f}q{r * .2:.0f}-{r * .24:.0f} {r * .6:.0f}-{r * .26:.0f}', line=shine, width=15)
    afro = [(x, y) for x, y in ring_of(15, 232, 0, (0, -110)) if y < 90] + ring_of(8, 120, 0, (0, -190))
    braid = lambda s: ''.join(oval(s * (236 + 10 * (i % 2)), 70 + 62 * i, 44 - 3 * i, 42, fill) for i in range(5)) + rect(s * 240 - 30, 352, 60, 22, trim, 10)
    wave = 'M0-304C-180-304-276-190-270-40-336 10-310 96-342 150-300 214-352 290-300 350-330 420-220 450-180 400V-40H180V400C220 450 330 420 300 350 352 290 300 214 342 150 310 96 336 10 270-40 276-190 180-304 0-304z'
    return {
        'long': (back(LONG_BACK), front(PARTED + 'M-252-30C-262 110-286 250-262 400H-206C-200 260-214 130-196-30zM252-30C262 110 286 250 262 400H206C200 260 214 130 200-30z')),
        'bob': (back(SHORT_BACK) + path('M-262-40Q-290 130-250 200H-160V-40zM262-40Q290 130 250 200H160V-40z', fill), front(FRINGE)),
        'pony': (back(SHORT_BACK) + tail(), front(PARTED) + rect(196, -150, 54, 40, trim, 16)),
        'tails': (back(SHORT_BACK) + tail() + f'<g transform="scale(-1 1)">{tail()}</g>', front(MIDDLE) + rect(190, -140, 50, 44, trim, 16) + rect(-240, -140, 50, 44, trim, 16)),
        'buns': (ball(-186, -262, 106) + ball(186, -262, 106) + back(SHORT_BACK), front(MIDDLE, 'M-176-200q20-30 46-44M120-250q30 14 50 44')),
        'bun': (ball(0, -350, 104) + back(SHORT_BACK), front(PARTED) + path('M-74-288Q0-322 74-288', line=trim, width=26)),
        'braids': (back(SHORT_BACK) + braid(-1) + braid(1), front(MIDDLE)),
        'afro': (path(curls(96, afro), fill), path('M-206-60C-190-190-110-250 0-250S190-190 206-60C150-150 80-190 0-190S-150-150-206-60z', fill) + path('M-200-256q30-50 80-66M-60-340q40-14 70-4', line=shine, width=16)
                 + path('M-208-84Q-130-214 0-214T208-84', line=trim, width=38)),
        'waves': (back(SHORT_BACK) + path(wave, fill) + path('M-290 60q-20 60 8 110M-300 220q-10 50 20 90M290 60q20 60-8 110M300 220q10 50-20 90', line=dark, width=12, o=.4), front(PARTED)),
        'scarf': (path('M0-300C-170-300-268-190-268-30-268 130-230 260-300 420H300C230 260 268 130 268-30 268-190 170-300 0-300z', trim), ''),
        # boys
        'tousled': (back(SHORT_BACK.replace('100', '60').replace('120', '80')), front(TOUSLED, 'M-160-226q26-34 60-44M-30-300q-24 30-26 70M90-290q16 26 14 56')),
        'swept': (back(SHORT_BACK.replace('100', '60').replace('120', '80')), front(SWEPT, 'M-60-300q80-40 170 10')),
        'curly': (path(curls(70, [(x, y) for x, y in ring_of(14, 206, 0, (0, -110)) if y < 0]), fill), path(curls(58, [(-170, -150), (-110, -206), (-40, -230), (40, -230), (110, -206), (170, -150), (-80, -280), (0, -300), (80, -280)]), fill) + path('M-150-250q14-22 40-30M-30-330q24-10 44-4', line=shine, width=15)),
        'cap': (back(SHORT_BACK.replace('100', '60').replace('120', '80')), path('M-224 20q-6-90 20-130H204q26 40 20 130-30-40-34-90H-190q-4 50-34 90z', fill) + path('M-236-96C-240-240-140-324 0-324S240-240 236-96Q0-150-236-96z', trim)
                + path('M-250-84Q0-190 250-84 180-30 0-60-180-30-250-84z', trim) + path('M-250-84Q0-190 250-84 180-30 0-60-180-30-250-84z', INK, o=.25) + star(0, -226, 44, CREAM)),
    }


GIRLS = ['long', 'bob', 'pony', 'tails', 'buns', 'bun', 'braids', 'afro', 'waves', 'scarf']
BOYS = ['tousled', 'swept', 'curly', 'cap']


def head(d, n, neck=True):
    """The head of rival number n: the same every time, and never like the one before. Also returns skin and shirt."""
    dice = Random(n * 31 + 5)
    boy = n % 3 == 0
    skin, style = SKINS[(n * 5 + n // 6) % 6], (BOYS[n // 3 % 4] if boy else GIRLS[(n * 7 + n // 10) % 10])
    natural = [0, 1, 2, 3, 4, 5] if skin in SKINS[:2] else [1, 2, 2, 1]
    hair = HAIRS[dice.choice(natural if n % 8 else [6, 7, 8])]
    shirt = dice.choice(CLOTHES)
    trim = [c for c in CLOTHES if c != shirt][n % 7]
    light, middle, shade, line = skin
    face = d.fade(light, (.66, middle, 1), shade, round_at=(-20, -40, 290))
    fill = d.fade(hair[0], (.55, hair[1], 1), hair[2])
    iris = d.fade(*dice.choice(IRISES if skin in SKINS[:2] else IRISES[1:4]), round_at=())
    blush = d.fade(('#FF6F91', .6), ('#FF6F91', 0), round_at=())
    behind, before = styles(hair, fill, trim)[style]
    parts = behind
    if neck:
        parts += path('M-50 180V270Q-190 290-260 440H260Q190 290 50 270V180z', shade) + path('M-90 276Q-200 300-270 460H270Q200 300 90 276 0 380-90 276z', shirt) + path('M-90 276Q0 380 90 276', line=CREAM, width=18)
    parts += (oval(-208, 22, 26, 38, middle) + oval(208, 22, 26, 38, shade) if style not in ('long', 'bob', 'waves', 'scarf') else '') + path(SHAPES[dice.choice([0, 0, 1, 2, 3, 5])], face)
    parts += oval(-134, 92, 60, fill=blush) + oval(134, 92, 60, fill=blush)
    if n % 5 == 2:
        parts += path('M-150 80h.1M-122 92h.1M-96 78h.1M150 80h.1M122 92h.1M96 78h.1', line=line, width=10, o=.5)
    parts += eyes(iris, shade, line, lashes=not boy, shape=dice.choice([0, 0, 3, 4])) + brows(hair[2], 1.5 if boy else 1)
    parts += oval(-6, 66, 15, 22, '#FFF', o=.26) + path('M-13 98h.1M13 98h.1', line=line, width=9, o=.8) + dice.choice([laugh(), laugh(1.15), laugh(.9, .8), laugh(1.05, .9, 6)])
    if n % 7 == 3:
        parts += path('M-172-4a76 70 0 0 0 152 0a76 70 0 0 0-152 0zM20-4a76 70 0 0 0 152 0a76 70 0 0 0-152 0zM-20-14q20-14 40 0', line=trim, width=15)
    parts += before
    if style == 'scarf':
        parts += path('M0-300C-170-300-268-190-262-30-262 110-200 240 0 262 200 240 262 110 262-30 268-190 170-300 0-300zM0-206C110-206 180-120 184-10 184 110 110 212 0 212S-184 110-184-10C-180-120-110-206 0-206z', trim).replace('<path', '<path fill-rule="evenodd"') + path('M-190-190q50-70 130-84', line='#FFF', width=16, o=.5)
    elif not boy and n % 4 == 1 and style in ('long', 'bob', 'waves', 'braids'):
        parts += group(path('M0 0L-60-36V36zM0 0L60-36V36z', trim, line=trim, width=20) + oval(0, 0, 20, fill=CREAM), at=(150, -230), turn=24)
    return parts, skin, shirt


def portrait(n):
    d = Drawing('0 0 128 128', (128, 128))
    parts = head(d, n)[0]
    d.inks.append('<clipPath id="round"><circle cx="64" cy="64" r="57"/></clipPath>')
    d += [oval(64, 64, 64, fill=CREAM), '<g clip-path="url(#round)">', rect(0, 0, 128, 128, GROUNDS[n % 9]), oval(64, 50, 46, fill='#FFF', o=.25), group(parts, at=(64, 73), scale=.172), '</g>']
    return d


def write(name, d):
    (RESOURCES / f'{name}.svg').write_text(d.text())


def skin_drawing(size=128):
    d = Drawing('0 0 128 128', (size, size))
    light, middle, shade, line = SKINS[0]
    return d, d.fade(light, (.66, middle, 1), shade, round_at=(-20, -40, 290)), d.fade(('#FF6F91', .55), ('#FF6F91', 0), round_at=())


def design():
    """What she can choose for her own face; every picture shows only the part that it changes."""
    quiet = path('M-140 0q44 34 88 0M52 0q44 34 88 0', line='#3A2140', width=13) + path('M-40 140q40 30 80 0', line='#C4506E', width=12)
    for i in range(6):
        shape = (3, 1, 2, 0, 4, 5)[i]                    # the fourth face, nose and mouth are the plain ones, with which everybody begins
        light = ('#FFF0E8', '#FFE5D5', '#FACACD', '#ECB697', '#E5A788', '#CE7F58')[i]
        dark = ('#EBC4B4', '#E6B79E', '#D99AA2', '#C28A68', '#B97A5A', '#9C5636')[i]
        d = Drawing('0 0 128 128', (112, 112))
        d += [oval(64, 64, 56, fill=dark), oval(64, 61, 51, fill=light), group(quiet, oval(-130, 80, 34, fill='#FF7BA6', o=.4), oval(130, 80, 34, fill='#FF7BA6', o=.4), at=(64, 58), scale=.21), path('M28 44q8-18 24-24', line='#FFF', width=7, o=.7)]
        write(f'skin_0{i + 1}', d)

        d, skin, blush = skin_drawing(112)
        hair = HAIRS[0]
        d += group(path('M0-300C-170-300-262-200-256-40-250 40-240 70-222 90H222C240 70 250 40 256-40 262-200 170-300 0-300z', hair[2]), oval(-208, 22, 26, 38, SKINS[0][2]), oval(208, 22, 26, 38, SKINS[0][2]), path(SHAPES[shape], skin, line='#E39C76', width=10), quiet,
                   oval(-134, 80, 50, fill=blush), oval(134, 80, 50, fill=blush), path(MIDDLE, hair[1]), path(SHINE, line=hair[3], width=18), at=(64, 70), scale=.215)
        write(f'face_0{i + 1}', d)

        d, skin, blush = skin_drawing(112)
        iris = d.fade(*IRISES[0], round_at=())
        d += [oval(64, 64, 58, fill='#F0AE90'), oval(64, 62, 54, fill='#FFE2CF'), group(group(eye(iris, SKINS[0][2], SKINS[0][3], shape=i), oval(-16, -22, 13, fill='#FFF'), oval(16, 18, 7, fill='#FFF', o=.9), at=(4, 22)), path('M-60-6C-36-30 10-36 50-16 56-12 54-2 46-4 12-16-24-16-54 0-62 4-66 0-60-6z', hair[2]).replace('<path', '<path transform="translate(0 -78)"'), at=(65, 62), scale=.56)]
        write(f'eye_0{i + 1}', d)

        d, skin, blush = skin_drawing(112)
        d += [oval(64, 64, 58, fill='#F0AE90'), oval(64, 62, 54, fill='#FFE2CF'), oval(22, 74, 18, fill=blush), oval(106, 74, 18, fill=blush),
              group(nose(d, *NOSES[shape]), at=(64, 70), scale=.74)]
        write(f'nose_0{i + 1}', d)

        d, skin, blush = skin_drawing(112)
        form = lips(*((1, 1, 0), (1.28, 1, 0), (.74, 1.05, 0), (1, 1.42, 0), (1.16, 1.1, 15), (.84, 1.3, -4))[shape])
        d += [oval(64, 64, 58, fill='#F0AE90'), oval(64, 62, 54, fill='#FFE2CF'), group(form, at=(64, 62), scale=.7)]
        write(f'mouth_0{i + 1}', d)


def main():
    (RESOURCES / '50head').mkdir(exist_ok=True)
    for n in range(1, 51):
        write(f'50head/head_{n}', portrait(n))
    design()


if __name__ == '__main__':
    main()
