#!/usr/bin/env python3
"""The frames of the magazine covers, and the small pictures of the stages.

    python3 art/drawings/shows.py
"""
import re
from base64 import b64decode, b64encode
from io import BytesIO
from pathlib import Path

from PIL import Image, ImageEnhance, ImageFilter

import rooms
from ink import *

RESOURCES = Path(__file__).parents[2] / 'assets/resources'


def write(name, d):
    (RESOURCES / f'CoverShoot/{name}.svg').write_text(d.text())


def photo_in(name):
    """The photograph that a drawing holds."""
    return Image.open(BytesIO(b64decode(re.search(r'base64,([^"]+)', (RESOURCES / f'{name}.svg').read_text())[1])))


def embedded(photo, x, y, wide, high, more=''):
    data = BytesIO()
    photo.convert('RGB').save(data, 'JPEG', quality=82)
    return f'<image x="{x}" y="{y}" width="{wide}" height="{high}"{more} href="data:image/jpeg;base64,{b64encode(data.getvalue()).decode()}"/>'


def paper(note, box='0 0 562 768'):
    return Drawing(box, None, note, .5)


def sticker(d, x, y, sign, tone, size=.78, turn=-12):
    """What the magazine is about."""
    light, face, deep = TONES[tone]
    edge = path(points(p for pair in zip(ring_of(14, 84), ring_of(14, 70, -77)) for p in pair), CREAM, line=CREAM, width=12)
    return group(path('M-60 30Q0 110 60 30Q80 90 0 96Q-80 90-60 30z', INK, o=.2), edge, oval(0, 0, 66, fill=d.fade(light, face, deep)), oval(0, 0, 54, line=CREAM, width=3, o=.8), sign, at=(x, y), scale=size, turn=turn)


def note(x, y, r, fill):
    return group(path('M-4 14V-14L14-18V8', line=fill, width=5) + oval(-9, 14, 7, 6, fill) + oval(9, 9, 7, 6, fill), at=(x, y), scale=r / 16)


def teasers(d):
    """What else is in the magazine: a star, a shoe and a pom-pom."""
    shoe = group(path('M34 42q12 6 18-6 8 20 28 22 16 2 16 14H34z', CREAM, line=CREAM, width=6) + path('M34 82h60', line=CREAM, width=8) + path('M58 50l-5 7M67 55l-5 7', line='#FFC22E', width=5),
                 at=(-84, -80), scale=1.3)
    pompom = ''.join(path(f'M0 0L{x:.0f} {y:.0f}', line=tone, width=7) for count, r, tone in ((22, 50, '#E8487E'), (19, 42, '#FF7BA6'), (15, 33, '#FFA8C4'), (9, 17, '#FFD6E2'))
                     for x, y in ring_of(count, r, count))
    return ''.join(sticker(d, x, y, sign, tone, .5, turn) for x, y, sign, tone, turn in (
        (62, 372, star(2, 5, 42, '#D67F0C') + star(0, 0, 42, CREAM), 'gold', -8), (56, 468, shoe, 'violet', 6), (63, 564, pompom, 'teal', -6)))


def covers():
    """Three magazines: of stars, of fashion, of the street. Their pictures run to the edge; `photo_cover` is what light does on their glossy, bent paper, and the lower corner
    curls up from reading. Its three photos have a picture of their own: `photo_wall` lies behind her, `photo_front` before her, below the headlines.
    On the first she cheers, on the second she hugs her rabbit, and the third shows only her face."""
    bars, left = '', 0
    for i, (black, white) in enumerate(zip((3, 1, 2, 4, 1, 3, 2, 1, 4, 1, 2, 3), (2, 1, 3, 1, 2, 2, 1, 3, 1, 2, 1, 0))):
        bars += rect(8 + 1.9 * left, 7, 1.9 * black, 38 + 5 * (i in (0, 1, 10, 11)), INK)
        left += black + white
    price = group(rect(0, 0, 16 + 1.9 * left, 56, '#FFF', 4), bars, at=(60, 713), scale=.8)

    def gloss(d, deep):
        """It bends at its fold and away at its free edge; a window is mirrored beside her face."""
        bend = d.fade((0, deep, .4), (.015, deep, .1), (.04, '#FFF', .14), (.11, '#FFF', .4), (.24, '#FFF', 0), (.78, deep, 0), (.94, deep, .12), (.97, deep, .08), (1, '#FFF', .5), across=True)
        shine = d.fade((0, '#FFF', .42), (1, '#FFF', 0))
        return path('M430 0H546L562 30V300z', shine) + path('M390 0H412L562 338V386z', shine) + rect(0, 0, 562, 768, bend)

    def corner(d, deep):
        shade = rooms.soft(d, path('M570 680Q500 682 478 704Q474 740 474 776H570z', deep, o=.55), by=7)
        page = path('M562 692Q532 738 486 768H562z', '#FFF6E6')
        back = path('M562 692Q520 688 496 696Q486 699 484 708Q482 738 486 768Q532 738 562 692z',
                    d.fade((.44, '#C9A8D6'), (.6, '#F3E4F4'), (.72, '#FFF'), (1, '#F0DDEE'), round_at=(562, 768, 106)))
        return shade + page + back

    def photographed(place, left, top, high, blur):
        """A part of a backdrop, as a lens shows it that looks at her: soft, the softer the nearer she is."""
        part = photo_in(f'Backdrops/{place}').convert('RGB').crop((left, top, round(left + high * 562 / 768), top + high)).resize((562, 768), Image.Resampling.LANCZOS)
        return embedded(ImageEnhance.Brightness(part.filter(ImageFilter.GaussianBlur(blur))).enhance(1.1), 0, 0, 562, 768)

    # where she is on the three photos of each magazine; for the first of fashion `../rooms/stages.py` builds a place of its own
    walls = {1: (('stage-1', 655, 0, 640, .6), ('photo-garden', 619, 0, 700, 3), ('prize', 720, 90, 480, 6)),
             2: (None, ('photo-candy', 619, 0, 720, 3), ('photo-studio', 666, 60, 560, 3)),
             3: (('stage-2', 700, 0, 520, .6), ('photo-beach', 619, 0, 720, 3), ('stage-3', 690, 0, 560, 6))}
    signs = {1: ('gold', star(2, 5, 38, '#D67F0C') + star(0, 0, 38, CREAM)), 2: ('raspberry', heart(2, 5, 38, '#A81A52') + heart(0, 0, 38, CREAM)), 3: ('blue', note(2, 5, 38, '#1A65A6') + note(0, 0, 38, CREAM))}
    for magazine, deep in enumerate(('#3B1690', '#C02460', '#B52A3A'), 1):
        for shot, place in enumerate(walls[magazine], 1):
            if not place:
                continue
            d = paper('Behind her on the front of a magazine.')
            d += photographed(*place) + rect(0, 0, 562, 768, d.fade((0, '#FFE9C4', .3), (1, '#FFE9C4', 0), round_at=(281, 330, 330)))
            write(f'photo_wall{magazine}-{shot}', d)
        d = paper('Light on the glossy paper of a magazine.')
        d += gloss(d, deep)
        write(f'photo_cover{magazine}', d)

        tone, sign = signs[magazine]
        fronts = [paper('The headline of a magazine stands on this.', '0 316 562 452') for _ in range(3)]
        near = fronts[0].fade((0, '#FFF4E0', .26), (.84, '#FFF4E0', .32), (.92, '#FFF4E0', .38), (1, '#FFF', 0), round_at=())
        fronts[0] += [oval(x, y, r, fill=near) for x, y, r in ((536, 646, 44), (478, 700, 24), (548, 392, 22), (22, 664, 34))]   # lights close to the lens
        fronts[0] += teasers(fronts[0])
        fronts[2] += sticker(fronts[2], 482, 566, sign, tone, .62, 10)
        for shot, d in enumerate(fronts, 1):
            d += price + corner(d, deep)
            write(f'photo_front{magazine}-{shot}', d)


def magazine():
    """What makes a magazine of them on the screen: its pages and its shadow behind it, and the ledge on which it stands."""
    d = Drawing('0 0 642 848', None, 'The pages of the magazine, and its shadow on the wall.', .5)
    # Thin paper: its lower corners stand off the wall, and no two pages end alike.
    d += rooms.soft(d, path('M44 60H600L624 830Q330 792 20 830z', '#6A2A7A', o=.55), by=12)
    for sheet, colour in (('M44 40H606Q617 420 611 816Q320 806 44 814z', '#CDB4D8'), ('M44 40H605Q615 420 609 814Q320 805 44 812z', '#FFFBF2'),
                          ('M42 39H608Q606 500 607 810Q320 814 42 809z', '#D3BCDC'), ('M42 40H607Q604 500 605 809Q320 812 42 808z', '#FFFBF2')):
        d += path(sheet, colour)
    write('magazine', d)
    d.note = 'The same in golden light: the chosen one.'
    d.parts.insert(1, rooms.soft(d, rect(20, 20, 602, 808, '#FFC93A', 26), by=7))
    write('magazine-on', d)
    for side, box in (('left', '-30 0 74 848'), ('right', '598 0 100 848')):
        d = Drawing(box, None, 'The pages of the magazine that stands in the studio, and its shadow behind it.', .7)
        d += rooms.soft(d, path('M30 58H622V860H30z', '#2C1660', o=.55), by=13)
        # few and thin: they bend, and no two of them end alike
        d += [path(f'M38 {top}H602Q{bend} 440 {end} 816H38z', colour) for top, bend, end, colour in
              ((45, 638, 610, '#A81A52'), (44, 634, 609, '#FFF6E6'), (43, 626, 608, '#CDB2D2'), (43, 623, 607, '#FFFDF6'), (41, 613, 605, '#CDB2D2'), (41, 610, 604, '#FFFDF6'))]
        write(f'magazine-{side}', d)
    d = Drawing('0 0 40 88', None, 'The peg by which a magazine hangs at the newsstand.', 1)
    d += path('M10 8Q10 4 14 4H26Q30 4 30 8L33 80Q33 84 29 84H11Q7 84 7 80z', '#A81A52') + path('M10 7Q10 3 14 3H26Q30 3 30 7L33 76Q33 80 29 80H11Q7 80 7 76z', d.fade('#FF9CBC', '#F0588C', '#D8346E'))
    d += path('M20 8V76', line='#A81A52', width=3, o=.6) + rect(4, 34, 32, 9, '#FFD45C', 4) + path('M14 10L12 28', line='#FFF', width=4, o=.7)
    write('peg', d)
    d = Drawing('0 0 680 124', None, 'The podium with lamps round it, as far as it is seen beside and before the magazine that leans in its golden rail.', .9)
    left, right, foot = 78, 588, 21                                              # of the magazine, where the rail hides its lower edge
    d += path('M14 32H666V134H14z', d.fade((0, '#C42468'), (.3, '#FF5C94'), (.6, '#E8356F'), (1, '#A81A52'), across=True))
    for y, wide, high, colour in (32, 326, 30, '#FFC22E'), (29, 322, 26, d.fade((0, '#FF9CBC'), (.5, '#FFD0DC'), (1, '#FF8FB4'), across=True)):
        top = lambda x: y - high * (1 - ((x - 340) / wide) ** 2) ** .5
        d += path(f'M{left} {foot}V{top(left):.1f}A{wide} {high} 0 1 0 {right} {top(right):.1f}V{foot}z', colour)
    d += [rect(left - 12 - deep, foot, right - left + 24 + 2 * deep, 10 + deep, '#7A1450', 6, o=.16) for deep in (3, 6, 9)]
    d += rect(left - 12, foot - 3, right - left + 24, 12, '#D67F0C', 6) + rect(left - 12, foot - 4, right - left + 24, 10, d.fade('#FFE9A0', '#FFC22E'), 5)
    for i in range(15):
        a = pi * (i + .5) / 15
        x, y = 340 - 318 * cos(a), 54 + 29 * sin(a)
        d += oval(x, y, 12 * (.35 + .65 * sin(a)), 12, fill='#FFB84A', o=.45) + oval(x, y, 8 * (.4 + .6 * sin(a)), 8, fill='#FFF6D0')
    write('ledge', d)


def small_cover():
    """Where a star gets on the front of a magazine."""
    page = photo_in('CoverShoot/photo_wall2-1').convert('RGBA').resize((250, 342), Image.Resampling.LANCZOS)
    for name, wide, x, y in ('CoverShoot/star-2', 240, 5, 54), ('UI/name', 230, 10, 8):
        part = photo_in(name).convert('RGBA')
        page.alpha_composite(part.resize((wide, round(part.height * wide / part.width)), Image.Resampling.LANCZOS), (x, y))
    d = Drawing('0 0 128 160', None, 'A magazine with a star on it.', 1)
    d += group(rect(-51, -64, 106, 140, INK, 10, o=.3) + rect(-53, -70, 106, 140, '#FFF6E6', 10) + embedded(page, -46, -63, 92, 126), at=(64, 78), turn=-5)
    (RESOURCES / 'UI/venue-cover.svg').write_text(d.text())


def photo_sets():
    """What she can be photographed before, round and small: whoever taps one is there."""
    for place, (left, top) in {'beach': (330, 110), 'candy': (610, 60), 'city': (330, 24), 'garden': (563, 0), 'studio': (1015, 90)}.items():
        small = photo_in(f'Backdrops/photo-{place}').crop((left, top, left + 580, top + 580)).resize((220, 220), Image.Resampling.LANCZOS)
        d = Drawing('0 0 128 128', None, 'Where she can be photographed.', 1)
        d.inks.append('<clipPath id="round"><circle cx="64" cy="61" r="46"/></clipPath>')
        d += oval(64, 68, 58, fill=INK, o=.3) + oval(64, 62, 60, fill='#FFF6E6') + oval(64, 62, 52, fill='#61309A') + oval(64, 60, 50, fill='#A06ADB')
        d += embedded(small, 17, 14, 94, 94, ' clip-path="url(#round)"')
        (RESOURCES / f'UI/photo-{place}-small.svg').write_text(d.text())


def small_stages():
    """The four backdrops as the stage design offers them."""
    for i in range(1, 5):
        d = rooms.stage(i, 900)
        d.box, d.size, d.sharp, d.note = '299 -10 768 768', (128, 128), 1, ''
        d.inks.append('<clipPath id="card"><rect x="323" y="14" width="720" height="720" rx="144"/></clipPath>')
        d.parts = ['<g clip-path="url(#card)">', *d.parts, '</g>']
        (RESOURCES / f'UI/backdrop-{i}.svg').write_text(d.text())


def screens():
    """What the screens of her shows (`../rooms`) hang on, and their shadow."""
    d = Drawing('-312 60 624 156', None, 'The shadow of a screen on the wall below it. The rest lies behind the screen.', .25)
    d += rooms.soft(d, path('M-220 94H220Q282 100 282 130V140Q282 186 236 186H-236Q-282 186-282 140V130Q-282 100-220 94z', INK, o=.6), by=10)
    (RESOURCES / 'UI/show-shade.svg').write_text(d.text())

    d = Drawing('0 0 9 16', None, 'A piece of the golden cord on which a screen hangs.', 1)
    d += path('M0 0H9V16H0z', '#B8620A') + path('M1.5 0H6.5V16H1.5z', '#FFC22E') + path('M2.5 0H4.5V16H2.5z', '#FFE9A0')
    (RESOURCES / 'UI/show-cord.svg').write_text(d.text())


if __name__ == '__main__':
    covers()
    magazine()
    small_cover()
    photo_sets()
    small_stages()
    screens()
