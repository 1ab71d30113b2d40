"""What sounds as long as a finger holds a tool: rings without a seam, quiet enough to lie under everything."""
import numpy as np

from effects import effect
from foley import RUB, TOUCH, WORK, drop, flakes, gust, mix, ring_of, run, strokes, teeth
from instruments import kick
from space import place
from waves import RATE, fade, luck, ring, rustle, swell, times, wind


def air(seconds, low, high, steep=2):
    """Rustling that goes round: it fades over from its end into its beginning."""
    over = .3
    return ring_of(seconds, (0, 0, rustle(seconds + over, low, high, steep) * swell(seconds + over, over, over) ** .5))


def to_and_fro(seconds, low, high, width):
    """Air that a moving hand leads over her: nearer and brighter, farther and darker, and back."""
    turn = 2 * np.pi * times(seconds) / seconds
    over = round(.3 * RATE)
    way = np.resize(np.cos(turn), turn.size + over)
    sound = wind(low * (high / low) ** (.5 - .5 * way), width, (.75 - .25 * way) * swell(way.size / RATE, .3, .3) ** .5)
    return ring_of(seconds, (0, 0, place(sound, 0)))


def hum(seconds, *pitches):
    """Tones that fit into the ring a whole number of times."""
    turn = 2 * np.pi * times(seconds) / seconds
    return sum(np.sin(turn * round(pitch * seconds)) / (n + 1) for n, pitch in enumerate(pitches))


def drops(seconds, count, low, high):
    """Drops that fall all the time."""
    falls = ((seconds * luck.random(), -14 * luck.random(), place(drop(pitch, pitch * 1.7, .04), luck.uniform(-.6, .6)))
             for pitch in luck.uniform(low, high, count))
    return ring_of(seconds, *falls)


# -- water and air -------------------------------------------------------------------------------------------------------
@effect(WORK, 'water', 'shower')
def water(n):
    """It is not the stream that sounds, but hundreds of bubbles in it: a tap fills a basin, a shower patters on hair."""
    return mix((0, -13, air(2.6, 500, 3200)), (0, 0, drops(2.6, 420, (420, 900)[n], (2300, 3400)[n])), (0, -2, drops(2.6, 26, 380, 900)))


@effect(WORK, 'steam')
def steam():
    return mix((0, 0, to_and_fro(3, 900, 2400, 900)), (0, -9, drops(3, 14, 600, 1200)))


@effect(WORK, 'hair_drier')
def hair_drier():
    """More wind than motor, and a hand that waves it."""
    return mix((0, 0, to_and_fro(2, 600, 1500, 700)), (0, -14, air(2, 1500, 5000)), (0, -10, hum(2, 262, 392, 524)))


@effect(WORK, 'mist', 'perfume')
def mist(n):
    """Puff, puff, puff."""
    puffs = ((at, -2 * luck.random(), gust([2300 - 500 * n, 1300], 900, swell(.22, .02, .18))) for at in (0, .36, .72, 1.08))
    bells = ((at, -16, run(bell, note)) for at, note in ((.1, 'g6'), (.46, 'e6'), (.82, 'a6'), (1.18, 'd6'))) if n else ()
    return ring_of(1.44, *puffs, *bells)


def bell(pitch, length, force):
    return ring([pitch, 3.01 * pitch], [1, .1], [.6, .3], .6)


# -- hands ------------------------------------------------------------------------------------------------------------------
@effect(WORK, 'cream', 'foam')
def cream(n):
    """Round and round, with small bubbles."""
    shape = swell(.4, .15, .2)
    rounds = ((.4 * turn, 0, gust([600, 1000 + 200 * n, 600], 450, shape) + .07 * flakes(shape, 2500, 7000)) for turn in range(4))
    return mix((0, 0, ring_of(1.6, *rounds)), (0, -7 + 5 * n, drops(1.6, 10 + 40 * n, 500, 1500)))


@effect(WORK, '8.01')
def make_up_brush():
    """Powder in small circles, with a little magic in it."""
    shape = swell(.35, .12, .18)
    circles = ((.35 * turn, -2 * (turn % 2), gust([700, 1300, 700], 500, shape) + .14 * flakes(shape, 2500, 8000)) for turn in range(8))
    dust = ((at, -17 - 3 * luck.random(), place(run(bell, note), luck.uniform(-.6, .6)))
            for at, note in zip(.23 + .35 * np.arange(8), 'g6 c7 a6 e6 d7 g6 a6 c6'.split()))
    return ring_of(2.8, *circles, *dust)


@effect(WORK, 'comb')
def comb():
    runs = ((.45 * stroke, -2 * (stroke % 2), teeth(620 + 50 * stroke, 1250 + 90 * stroke, .34, 30)) for stroke in range(4))
    return mix((0, 0, ring_of(1.8, *runs)), (0, -14, air(1.8, 500, 1600)))


@effect(WORK, 'dye_brush')
def dye_brush():
    """Broad, slow and wet."""
    return mix((0, 0, ring_of(2, (0, 0, strokes(350, 900, .62, 4)))), (0, -3, drops(2, 26, 420, 900)))


@effect(RUB, '3.04')
def cotton():
    return gust([900, 1400], 600, swell(.16, .04, .1))


# -- machines ------------------------------------------------------------------------------------------------------------------
@effect(WORK, '5.06')
def x_ray():
    """It hums a fifth, and looks here and there."""
    looks = ((at, -9, run(bell, note)) for at, note in ((0, 'c6'), (.5, 'g5'), (1, 'd6'), (1.5, 'g5')))
    return mix((0, 0, hum(2, 524, 392, 524.5, 786)), (0, 2, ring_of(2, *looks)))


@effect(TOUCH, 'heart_beat')
def heart_beat():
    beat = mix((0, -13, kick(force=.9)), (0, 0, ring([392, 588, 784], [1, .8, .5], [.14, .1, .08], .2) * fade(.2, 2)))
    return mix((0, 0, beat), (.17, -5, beat))
