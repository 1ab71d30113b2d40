"""Little voices that sing, hum and giggle, without a word.

A line is written in syllables of letters, pitch and seconds: `la c4 .2, la e4 .2, lu g4>e4 .5`. Vowels share the time
that the consonants leave; `m` and `n` alone are hummed, `_` is silence. `>` slides from pitch to pitch.

A voice is a row of puffs of air from the throat, and a mouth in which each of them rings: three of its tones move with the
letters, and the ear knows the letter by them.
"""
import re
from math import prod

import numpy as np

from foley import mix
from score import hertz, key, name
from space import place
from waves import RATE, colour, db, luck, shelf, smooth, swell

HOP = 220                       # the mouth moves slowly: it is looked at 200 times a second
PUFF = 2048                     # samples in which a puff of air has rung out

#: letter: three tones of the mouth, dB of the throat and of the breath, seconds (0: its share of the rest)
LETTERS = {
    'a': (1000, 1550, 3200, 0, -32, 0), 'A': (960, 2250, 3300, 0, -32, 0), 'e': (640, 2450, 3400, 0, -32, 0),
    'i': (400, 3000, 3750, 0, -32, 0), 'o': (650, 1100, 3200, 0, -36, 0), 'u': (560, 1250, 3200, -1, -37, 0),
    'w': (360, 800, 2900, -6, -40, .05), 'y': (330, 3000, 3700, -5, -36, .05), 'l': (400, 1350, 3300, -6, -40, .05),
    'm': (660, 1150, 2500, -6, -50, .07), 'n': (660, 1500, 2900, -7, -50, .06),
    'b': (280, 900, 2700, -15, -50, .05), 'd': (280, 2100, 3600, -15, -45, .045),
    'p': (600, 1000, 2500, -40, -20, .012), 't': (900, 3400, 5000, -40, -22, .014), 'k': (700, 2300, 3100, -40, -20, .018),
    's': (2800, 5200, 6800, -60, -24, .09), 'h': (0, 0, 0, -40, -26, .06), '~': (0, 0, 0, -30, -28, .035),
    '_': (600, 1500, 3000, -60, -60, .03),
}


def letters(line):
    """Every letter with its seconds and its pitch from beginning to end, in half tones."""
    found, before = [], 72
    for syllable in line.split(','):
        word, pitches, seconds = syllable.split()
        keys = []
        for note in pitches.split('>'):
            before = key(note, before)
            keys.append(before)
        word = re.sub('([ptk])', r'_\1~' if found else r'\1~', word)         # lips or tongue close, burst, and let air go first
        hummed = not set(word) & set('aAeiou')
        fixed = [0 if hummed and letter in 'mn_' else LETTERS[letter][5] for letter in word]
        share = (float(seconds) - sum(fixed)) / fixed.count(0)
        lengths = [length or share for length in fixed]
        assert share > .02, f'"{syllable.strip()}" is too short for its letters'
        phases = np.cumsum([0, *lengths]) / sum(lengths)
        for letter, length, start, end in zip(word, lengths, phases, phases[1:]):
            slide = np.interp(np.linspace(start, end, 9) * (len(keys) - 1), range(len(keys)), keys)
            found.append((letter, length, slide, start))
    return found


def curves(line, size):
    """What throat and mouth do, once every HOP samples: pitch in half tones, tones of the mouth, dB of throat and breath."""
    pitch, mouth, spoken = [], [], letters(line)
    for n, (letter, length, keys, phase) in enumerate(spoken):
        count = max(1, round(length * RATE / HOP))
        pitch += list(np.interp(np.linspace(0, 8, count), range(9), keys))
        shape = next(letter for letter, *_ in spoken[n:] + [('a',)] if letter not in 'h~')      # breath already knows the vowel
        tones, levels = np.array(LETTERS[shape][:3]) / size, LETTERS[letter][3:5]
        sinking = np.linspace(0, -5 * length, count) - 2 * phase
        mouth += [(*tones, levels[0] + sink, levels[1]) for sink in sinking]

    def soft(curve, seconds):
        return smooth(np.array(curve, float), seconds / HOP)
    pitch = soft(pitch, .05)
    t = np.arange(pitch.size) * HOP / RATE
    held = np.minimum(1, np.convolve(np.abs(np.gradient(pitch)) < .02, np.ones(60) / 60)[:t.size] ** 4)
    pitch += -1.2 * np.exp(-t / .035) + .2 * held * np.sin(2 * np.pi * luck.uniform(5, 5.8) * t)
    pitch += soft(luck.normal(0, .5, t.size), .12)
    *tones, loud, breath = (soft(curve, seconds) for curve, seconds in zip(zip(*mouth), (.06, .06, .06, .03, .015)))
    return pitch, *tones, loud + .5 * (pitch - pitch.mean()), breath                # who goes up gets louder


def mouth(f, tones, size):
    """What the mouth makes of a frequency; `tones` has one row for each moment."""
    tones = [*tones, *(np.array([4900, 6100, 7300, 8500, 9700]) / size)]
    widths = 130, 230, 340, 440, 500, 550, 600, 650
    rest = np.exp((np.minimum(f, 9000) / 5500) ** 2)                            # of all that lie higher
    return rest * prod(tone ** 2 / (tone ** 2 - f ** 2 + 1j * f * width) for tone, width in zip(tones, widths))


def throat(f, hz, bright):
    """One puff of air: it swells, and ends with a snap, the harder the brighter she sings."""
    swelling = f / ((.7 + .3 * bright) * hz)
    return 1j * swelling / (1 - swelling ** 2 - .9j * swelling) / (1 + 1j * f / (600 * 4 ** bright))


def voice(line, size=1., bright=1.1, higher=0.):
    """One child; a smaller one has a smaller head (`size`), `bright` ones sing out, soft ones keep it to themselves.

    Each puff of air rings for itself, a little early or late and never as loud as the last: so speaks somebody, and no organ.
    """
    pitch, *tones, loud, breath = curves(line, size)
    hz = hertz(pitch + higher)
    tones[0] = np.maximum(tones[0], hz * (.5 + .7 * bright))     # who sings high or shouts opens the mouth, or it would be thin
    count, frames = pitch.size * HOP, np.arange(pitch.size) * HOP
    turns = np.cumsum(np.interp(np.arange(count), frames, hz)) / RATE
    snaps = np.interp(np.arange(1, turns[-1]), turns, np.arange(count))
    now, strong, *shape = (np.interp(snaps, frames, curve)[:, None] for curve in (hz, loud, *tones))
    snaps = np.maximum(0, snaps + .005 * RATE / now[:, 0] * luck.standard_normal(snaps.size))

    f = np.fft.rfftfreq(PUFF, 1 / RATE)
    puffs = mouth(f, shape, size) * throat(f, now, bright)
    power = np.sum(np.abs(puffs) ** 2, axis=1, keepdims=True) * now / RATE / PUFF
    puffs *= db(strong + luck.normal(0, .5, strong.shape)) / power ** .4
    puffs = np.fft.irfft(puffs * np.exp(-2j * np.pi * f / RATE * (snaps[:, None] % 1 + PUFF // 4)))     # it swells before it snaps
    sound = np.zeros(count + 2 * PUFF)
    for start, puff in zip(snaps.astype(int), puffs):
        sound[start:start + PUFF] += puff
    whispered = np.interp(np.arange(count), frames, loud) < -20                 # else the air comes in puffs, too
    air = breathe(tones, db(breath), size) * (1 + .6 * np.cos(2 * np.pi * turns) * ~whispered)
    sound = sound[PUFF // 4:][:count] + air
    return colour(sound, shelf(1300, 6)) * swell(count / RATE, .02, .08 + .15 * count / RATE)    # near the microphone


def breathe(tones, loud, size):
    """Air through the same mouth."""
    width = 4 * HOP
    window = np.hanning(width + 1)[:-1]
    noise = luck.standard_normal((loud.size + 3) * HOP)
    parts = np.lib.stride_tricks.sliding_window_view(noise, width)[::HOP] * window
    f = np.fft.rfftfreq(width, 1 / RATE)
    gain = np.abs(mouth(f, [tone[:, None] for tone in tones], size)) * f / (f + 5000) * (f > 250) * (f < 12000)
    gain *= loud[:, None] / np.sqrt(np.mean(gain ** 2, axis=1, keepdims=True))
    parts = np.fft.irfft(np.fft.rfft(parts) * gain) * window
    sound = np.zeros(noise.size)
    for n, part in enumerate(parts):
        sound[n * HOP:n * HOP + width] += part
    return sound[3 * HOP // 2:][:loud.size * HOP]


def sung(line, play=None, level=-9, size=1., bright=1.1):
    """A voice, and an instrument that softly plays along, an octave higher."""
    layers, at = [(0, 0, voice(line, size, bright))], 0
    for letter, seconds, keys, phase in letters(line) if play else ():
        if phase == 0 and letter != '_':
            layers.append((at, level, play(hertz(keys[0] + 12), .6, .5)))
        at += seconds
    return mix(*layers)


def children(people, syllable='la'):
    """A choir for the band."""
    def play(phrase):
        ends = [at for at, *_ in phrase[1:]] + [phrase[-1][0] + phrase[-1][2]]
        line = ','.join(f'{syllable} {name(hz)} {end - at}' for (at, hz, *_), end in zip(phrase, ends))
        return mix(*((luck.uniform(0, .025), 0, place(voice(line, luck.uniform(.95, 1.12), 1, luck.normal(0, .07)), side))
                     for side in np.linspace(-.7, .7, people)))
    play.phrased = True
    return play


def crowd(*lines, spread=.45):
    """Children who are glad, one line each. They are few, and each has a head, a pitch and a moment of her own: many that are
    alike melt into a buzz."""
    layers = []
    for n, line in enumerate(lines):
        size = .86 + .3 * ((n + 1) * .618 % 1)
        child = voice(line, size, luck.uniform(.9, 1.3), 12 * (1 - size))
        layers.append((spread * n / len(lines), -1.5 * n, place(child / np.std(child), .7 * (-1) ** n * luck.uniform(.2, 1))))
    return mix(*layers)
