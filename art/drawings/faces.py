#!/usr/bin/env python3
"""The pictures of the face design: one face, drawn with many choices.

    python3 art/drawings/faces.py

A face lives in a space of its own: its middle at (0, 0), 414 wide, from -244 to 224. Hair reaches beyond it.
"""
from pathlib import Path

from ink import *

RESOURCES = Path(__file__).parents[2] / 'assets/resources'
#: light, middle, shade and line of skin; light, middle, dark and shine of hair; the iris
SKIN, HAIR, IRIS = ('#FFF1E4', '#FDD3B9', '#F0AE90', '#D07F63'), ('#C8793F', '#9A5230', '#6B3326', '#E2A065'), ('#9ADCFF', '#2F94DE', '#1A4F94')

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


def eye(iris, shade, line, shape=0):
    wide, high, turn = EYES[shape]
    lid = 'M66 22C73-24 54-66 14-67-8-68-25-63-38-53-47-56-57-63-63-73-65-60-61-50-55-42-66-39-79-42-88-49-84-36-77-28-67-22-78-19-89-20-100-25-92-8-81 3-67 17-55-22-27-49 14-49 48-49 59-18 66 22z'
    parts = (path('M-74 6C-76-58-30-96 18-92 56-88 74-52 66-4 44-50-40-56-74 6z', shade, o=.4) + path('M-66 16C-58-30-24-56 14-56 50-56 68-22 62 16 50 46 14 56-12 52-42 48-58 36-66 16z', '#FFF')
             + oval(0, -4, 48 * (1 if wide < 1.1 else .96), fill=iris) + oval(0, -5, 24, fill='#2A1836') + path(lid, '#3A2140') + path('M-67 22C-58 43-38 54-10 57', line=line, width=4, o=.45))
    return f'<g transform="rotate({turn}) scale({wide} {high})">{parts}</g>'


#: hair parted in the middle, and its light
MIDDLE = 'M0-296C-150-296-250-200-246-40-244 10-236 40-222 60-212 0-206-40-190-80-120-190-40-200 0-262 40-200 120-190 190-80 206-40 212 0 222 60 236 40 244 10 246-40 250-200 150-296 0-296z'
SHINE = 'M-10-276C-90-270-160-220-196-156'


def write(name, d):
    (RESOURCES / f'_faces/{name}.svg').write_text(d.text())


def skin_drawing(size=128):
    d = Drawing('0 0 128 128', (size, size))
    light, middle, shade, line = SKIN
    return d, d.fade(light, (.66, middle, 1), shade, round_at=(-20, -40, 290)), d.fade(('#FF6F91', .55), ('#FF6F91', 0), round_at=())


def main():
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
        d += group(path('M0-300C-170-300-262-200-256-40-250 40-240 70-222 90H222C240 70 250 40 256-40 262-200 170-300 0-300z', HAIR[2]), oval(-208, 22, 26, 38, SKIN[2]), oval(208, 22, 26, 38, SKIN[2]), path(SHAPES[shape], skin, line='#E39C76', width=10), quiet,
                   oval(-134, 80, 50, fill=blush), oval(134, 80, 50, fill=blush), path(MIDDLE, HAIR[1]), path(SHINE, line=HAIR[3], width=18), at=(64, 70), scale=.215)
        write(f'face_0{i + 1}', d)

        d, skin, blush = skin_drawing(112)
        iris = d.fade(*IRIS, round_at=())
        d += [oval(64, 64, 58, fill='#F0AE90'), oval(64, 62, 54, fill='#FFE2CF'), group(group(eye(iris, SKIN[2], SKIN[3], shape=i), oval(-16, -22, 13, fill='#FFF'), oval(16, 18, 7, fill='#FFF', o=.9), at=(4, 22)), path('M-60-6C-36-30 10-36 50-16 56-12 54-2 46-4 12-16-24-16-54 0-62 4-66 0-60-6z', HAIR[2]).replace('<path', '<path transform="translate(0 -78)"'), at=(65, 62), scale=.56)]
        write(f'eye_0{i + 1}', d)

        d, skin, blush = skin_drawing(112)
        d += [oval(64, 64, 58, fill='#F0AE90'), oval(64, 62, 54, fill='#FFE2CF'), oval(22, 74, 18, fill=blush), oval(106, 74, 18, fill=blush),
              group(nose(d, *NOSES[shape]), at=(64, 70), scale=.74)]
        write(f'nose_0{i + 1}', d)

        d, skin, blush = skin_drawing(112)
        form = lips(*((1, 1, 0), (1.28, 1, 0), (.74, 1.05, 0), (1, 1.42, 0), (1.16, 1.1, 15), (.84, 1.3, -4))[shape])
        d += [oval(64, 64, 58, fill='#F0AE90'), oval(64, 62, 54, fill='#FFE2CF'), group(form, at=(64, 62), scale=.7)]
        write(f'mouth_0{i + 1}', d)


if __name__ == '__main__':
    main()
