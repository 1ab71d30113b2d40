"""What is heard of a place while nobody touches anything: small moments, from somewhere in the room or behind its window.

The game draws them one by one, now nearer and now farther, so a place never repeats itself. Whatever has a pitch keeps to c d e g a.
"""
from dataclasses import replace

import numpy as np

from effects import effect, squeak, whistles
from foley import Kind, applause, click, drop, flakes, foam, gust, mix, ring_of, run
from instruments import celesta, music_box, wood
from score import hertz, key, name
from space import place
from voice import voice
from waves import RATE, above, below, colour, luck, ring, sing, smooth, swell, times

#: not meant, and not far: who listens hears it through the music, and nobody looks up
AROUND = Kind(-30, .5, 2.4, slow=True, kilobytes=20)
#: low or soft, and yet to be heard
NEARER = replace(AROUND, loudness=-26)
#: under everything, for where the music ends and people stay
CROWD = Kind(-33, .3, 8, loop=True, kilobytes=90)


# -- over the town, and behind the windows ------------------------------------------------------------------------------
def bird(line, overtones=(1, .06)):
    """Syllables of pitches and seconds, as `g7>c8 .1`; `.` is a breath."""
    layers, at = [], 0
    for syllable in line.split(','):
        notes, seconds = syllable.split()
        seconds = float(seconds)
        if notes != '.':
            keys = [key(note) for note in notes.split('>')]
            way = smooth(np.interp(np.linspace(0, len(keys) - 1, round(seconds * RATE)), range(len(keys)), keys), .01)
            layers.append((at, 0, sing(hertz(way), swell(seconds, .012, seconds * .6), list(overtones))))
        at += seconds
    return mix(*layers)


BIRDS = [
    'g7 .09, . .05, e7 .13, . .07, g7 .09, . .05, e7 .13, . .07, g7 .09, . .05, e7 .15',       # a tit, who saws
    'c7>e7 .14, . .05, g7>e7>a7 .2, . .06, d7>c7 .16, . .08, a7>c8>a7>c8>a7 .26',              # a blackbird, who thinks of something new
    'a7>g7 .05, . .03, ' * 9 + 'c8>e7 .16',                                                    # a finch, who hurries to the end
    'e7>a7 .08, . .16, e7>a7 .08, . .5, g7>c8 .08, . .16, g7>c8 .08',                          # sparrows ask each other
]


@effect(AROUND, *(f'bird_{n}' for n in range(1, 5)))
def birds(n):
    return place(bird(BIRDS[n]), (-.7, .5, .8, -.3)[n])


@effect(NEARER, 'cuckoo')
def cuckoo():
    """In the woods behind the last house."""
    return place(bird('c6 .17, . .11, a5 .3, . .55, c6 .17, . .11, a5 .3', (1, .3, .15)), .6)


@effect(AROUND, 'bicycle')
def bicycle():
    """Somebody rings and is gone."""
    def bell(pitch, length, force):
        return ring([pitch, 2.76 * pitch], [1, .4], [.5, .2], .5)
    return mix(*((at, -5 * (n % 2), place(run(bell, note), -.8 + at)) for n, (at, note) in
                 enumerate(((0, 'e7'), (.07, 'e7'), (.14, 'e7'), (.42, 'g7'), (.49, 'g7'), (.56, 'g7')))))


# -- at home and at her wardrobe ----------------------------------------------------------------------------------------
@effect(AROUND, 'clock')
def clock():
    """Tick, tock, tick, tock."""
    return place(mix(*((.5 * n, -n % 2, run(wood, ('g5', 'e5')[n % 2], force=.5)) for n in range(4))), -.6)


@effect(AROUND, 'wind_chimes')
def wind_chimes():
    at = np.cumsum([0, .13, .22, .09, .31, .16])
    return mix(*((when, -4 * luck.random(), run(music_box, note, force=.35)) for when, note in zip(at, ('d7', 'a6', 'e7', 'g6', 'c7', 'a6'))))


@effect(NEARER, 'hangers')
def hangers():
    """Dresses are pushed along their rail."""
    hooks = ((at, -5 * luck.random(), click(luck.uniform(1900, 3100), .04)) for at in (0, .12, .2, .31, .36))
    return place(mix((0, -9, gust([900, 1700, 800], 500, swell(.5, .1, .3))), *hooks), -.7)


@effect(NEARER, 'zip')
def zipper():
    """Hundreds of small teeth, faster and faster."""
    t = times(.38)
    teeth = np.cumsum(70 + 260 * t / .38) / RATE
    return place(colour((teeth % 1 < .12) * luck.standard_normal(t.size) * swell(.38, .03, .05), above(1500, 2), below(3600, 3)), .5)


@effect(AROUND, 'jars_1', 'jars_2')
def jars(n):
    """Little bottles on a shelf of glass."""
    def glass(pitch, length, force):
        return ring([pitch, 2.32 * pitch, 4.25 * pitch], [1, .5, .2], [.32, .16, .08], .35)
    notes = ('d7 . a6 . g7', 'e7 . c7')[n].split()
    return mix(*((.11 * at, -3 * luck.random(), place(run(glass, note), .6 - 1.2 * n)) for at, note in enumerate(notes) if note != '.'))


# -- spa, salon, clinic -------------------------------------------------------------------------------------------------
@effect(NEARER, 'drip_1', 'drip_2', 'drip_3')
def drips(n):
    """The tap has never been quite shut."""
    falls = (((0, 'a5'), (.62, 'e5')), ((0, 'd6'), (.2, 'g5'), (.9, 'd6')), ((0, 'g5'), ))[n]
    return mix(*((at + after, -7 * bool(after), place(drop(.62 * hertz(key(note)) * (1 + after), hertz(key(note)) * (1 + after), .11), side))
                 for (at, note), side in zip(falls, (-.6, .5, -.2)) for after in (0, .055)))


@effect(AROUND, 'bubbles')
def bubbles():
    return mix((0, 0, foam(.9, 22)), (.5, -3, foam(.6, 9)))


@effect(AROUND, 'scissors')
def scissors():
    """At the next chair: snip, snip, and a look."""
    def snip(high):
        blades = gust([2600, high], 500, swell(.07, .03, .02)) * .5
        return mix((0, -4, blades), (.06, 0, ring([high, 1.48 * high, 2.1 * high], [1, .6, .3], [.07, .05, .03], .09)))
    return place(mix(*((at, -3 * (n % 2), snip(3100 + 250 * (n % 3))) for n, at in enumerate((0, .19, .38, .95, 1.14)))), .7)


@effect(AROUND, 'spray')
def spray():
    return place(mix(*((at, -2 * n, gust([3800, 2600], 900, swell(.19, .02, .15))) for n, at in enumerate((0, .3, .6)))), -.7)


@effect(AROUND, 'instrument')
def instrument():
    """A machine that is content: all is well, and again."""
    return place(mix(*((at, -2, run(celesta, note, force=.25)) for at, note in ((0, 'g6'), (.16, 'd7'), (1, 'g6'), (1.16, 'd7')))), .7)


@effect(AROUND, 'tweezers')
def tweezers():
    """Something small is laid into a dish."""
    return place(mix(*((at, -5 * n, ring([2350, 3960, 6100], [1, .6, .3], [.4, .25, .1], .4)) for n, at in enumerate((0, .09, .15)))), -.6)


# -- café ---------------------------------------------------------------------------------------------------------------
def china(pitch, length=1, force=.7):
    return ring([pitch, 1.73 * pitch, 2.9 * pitch], [1, .7, .4], [.14, .09, .05], .16)


@effect(AROUND, 'cups_1', 'cups_2')
def cups(n):
    """A cup finds its saucer, and its spoon."""
    hits = (((0, 'a6'), (.07, 'e7'), (.4, 'c7')), ((0, 'g6'), (.24, 'd7'), (.29, 'a6'), (.33, 'd7')))[n]
    return place(mix(*((at, -4 * luck.random(), run(china, note)) for at, note in hits)), (-.7, .6)[n])


@effect(AROUND, 'spoon')
def spoon():
    """Round and round in a glass."""
    return place(mix(*((.145 * n + .01 * luck.random(), -4 * (n % 2), run(china, ('e7', 'd7')[n % 2])) for n in range(9))), .4)


@effect(AROUND, 'coffee_machine')
def coffee_machine():
    """It blows, and it fills a cup."""
    steam = gust([2400, 3300, 2800], 900, swell(1, .12, .4))
    cup = ((.75 + .05 * n, -5 * luck.random(), drop(330 + 14 * n, 470 + 22 * n, .05)) for n in range(20))
    return place(mix((0, -4, steam), *cup), .8)


@effect(AROUND, 'till')
def till():
    return place(mix((0, -6, click(1200)), (.09, 0, run(celesta, 'c7', force=.5)), (.14, -8, click(800))), .8)


# -- gym and dance studio -----------------------------------------------------------------------------------------------
@effect(NEARER, 'ball')
def ball():
    """It is bounced, forgotten, and comes to rest."""
    def hop(force):
        return mix((0, 0, ring([196, 392, 610, 1080], [1, .9, .5, .25], [.1, .08, .05, .03], .12)), (0, -12 + 6 * force, click(900, .03)))
    at = np.cumsum([0, .42, .36, .3, .25, .2, .15, .1, .06])
    return place(mix(*((when, -1.8 * n, hop(1 - n / 9)) for n, when in enumerate(at))), -.7)


@effect(AROUND, 'shoes_1', 'shoes_2')
def shoes(n):
    """Soles turn on a polished floor."""
    there, back = (('a6 c7 g6', 'd7 a6'), ('e6 a6', 'g6 c7 e6'))[n]
    squeaks = (0, 0, squeak(there, .11, (1, .5, .3))), ((.3, .19)[n], -3, squeak(back, .09, (1, .5, .3)))
    return place(mix(*squeaks), (.6, -.5)[n])


@effect(NEARER, 'coach')
def coach():
    """A whistle, far away."""
    t = times(.5)
    loud = np.maximum(swell(.5, .02, .1) * ((t < .12) + (t > .2)), 0)
    return place(sing(hertz(key('g6') + .5 * np.sin(2 * np.pi * 28 * t)), smooth(loud, .015) * (.7 + .3 * np.sin(2 * np.pi * 28 * t)), [1, .3]), .8)


@effect(AROUND, 'giggle_1', 'giggle_2')
def giggle(n):
    """Somebody who waits for her turn."""
    line = ('hi e5 .11, hi d5 .11, hi e5 .11, hi c5 .12, ha a4 .2', 'hm c5 .16, hi g5 .1, hi e5 .1, hi g5 .1, hi d5 .16')[n]
    return place(voice(line, (.9, .82)[n], 1.2, 3), (-.6, .7)[n])


# -- photographers ------------------------------------------------------------------------------------------------------
@effect(AROUND, 'flash')
def flash():
    """It sings while it loads, and is ready."""
    t = np.linspace(0, 1, round(1.1 * RATE))
    loading = sing(hertz(84 + 16 * t ** .6), swell(1.1, .2, .1) * (.4 + .6 * t), [1, .1])
    return place(mix((0, -6, loading), (1.1, 0, run(celesta, 'e7', force=.3))), -.6)


@effect(NEARER, 'shutter')
def shutter():
    """Next door they take three at once."""
    one = mix((0, 0, click(900)), (.012, -4, click(1500)), (.07, -3, click(760)))
    return place(mix((0, 0, one), (.21, -1, one), (.42, -2, one)), .7)


@effect(NEARER, 'paper')
def paper():
    """Yesterday's cover is rolled up."""
    shape = swell(.7, .15, .4)
    return place(mix((0, -6, gust([1400, 2400, 1700], 900, shape)), (0, -5, flakes(shape, 1500, 5000))), .5)


# -- the theatre --------------------------------------------------------------------------------------------------------
SYLLABLES = 'ba', 'mo', 'le', 'na', 'du', 'wi', 'yo', 'ti', 'se', 'ha'


def chatter(seconds, low, size):
    """Somebody in the stalls tells her neighbour something."""
    line, left = [], seconds
    while left > .7:
        for _ in range(luck.integers(2, 6)):
            length = luck.uniform(.13, .24)
            pitch = low + luck.choice([0, 2, 4, 7, 9, 12], p=[.25, .25, .2, .15, .1, .05])
            line.append(f'{luck.choice(SYLLABLES)} {name(hertz(pitch))} {length:.2f}')
            left -= length
        pause = luck.uniform(.15, .8)
        line.append(f'_ c4 {pause:.2f}')
        left -= pause
    return voice(', '.join(line), size, .7)


@effect(CROWD, 'stalls')
def stalls():
    """A full house before it begins, or after: each says something, and no word can be understood."""
    people = []
    for n in range(12):
        said = colour(chatter(8, int(luck.integers(55, 68)), luck.uniform(.85, 1.2)), below(1900 + 100 * n))
        people.append((8 * n / 12, -.5 * n, place(said / np.std(said), .9 * (-1) ** n * luck.random())))
    return ring_of(8, *people)


@effect(NEARER, 'stalls_1', 'stalls_2', 'stalls_3')
def from_the_stalls(n):
    """One claps too early, one whistles, one cannot wait."""
    return (lambda: place(applause(3, .9), -.5),
            lambda: place(whistles('e6', 'a6', 'e6'), .6),
            lambda: place(voice('yu c5>a5 .2, hu g5>c5 .4', .85, 1.3), -.7))[n]()
