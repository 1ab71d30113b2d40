"""Little voices that sing, hum and giggle, without a word.

A line is written in syllables of letters, pitch and seconds: `la c4 .2, la e4 .2, lu g4>e4 .5`. Vowels share the time
that the consonants leave; `m` and `n` alone are hummed, `_` is silence. `>` slides from pitch to pitch.

A voice is a row of overtones from the throat, and a mouth that lets some of them out: three of its tones move with the
letters, and the ear knows the letter by them.
"""
import re

import numpy as np

from foley import mix
from score import hertz, key, name
from space import place
from waves import RATE, db, luck, smooth, swell

HOP = 220                       # the mouth moves slowly: it is looked at 200 times a second

#: letter: three tones of the mouth, dB of the throat and of the breath, seconds (0: its share of the rest)
LETTERS = {
    'a': (1000, 1550, 3100, 0, -30, 0), 'e': (640, 2300, 3200, 0, -30, 0), 'i': (400, 2900, 3600, 0, -30, 0),
    'o': (620, 1080, 3100, 0, -30, 0), 'u': (440, 1100, 3000, -1, -30, 0),
    'w': (380, 800, 2900, -5, -40, .05), 'y': (340, 2800, 3600, -4, -36, .05), 'l': (420, 1350, 3200, -5, -40, .05),
    'm': (560, 1050, 2500, -6, -50, .07), 'n': (560, 1400, 2900, -7, -50, .06),
    'h': (700, 1700, 3200, -50, -23, .06), 's': (2500, 4200, 5200, -60, -26, .08),
    'p': (600, 1000, 2500, -30, -22, .012), 't': (900, 3200, 4600, -30, -25, .012), 'k': (700, 2100, 3000, -30, -23, .015),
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
        word = ''.join('_' * (found != [] and letter in 'ptk') + letter for letter in word)
        hummed = not set(word) & set('aeiou')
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
    pitch, mouth = [], []
    for letter, length, keys, phase in letters(line):
        count = max(1, round(length * RATE / HOP))
        pitch += list(np.interp(np.linspace(0, 8, count), range(9), keys))
        tones, levels = np.array(LETTERS[letter][:3]) / size, LETTERS[letter][3:5]
        sinking = np.linspace(0, -5 * length, count) - 2 * phase
        mouth += [(*tones, levels[0] + sink, levels[1]) for sink in sinking]

    def soft(curve, seconds):
        return smooth(np.array(curve, float), seconds / HOP)
    pitch = soft(pitch, .05)
    t = np.arange(pitch.size) * HOP / RATE
    held = np.minimum(1, np.convolve(np.abs(np.gradient(pitch)) < .02, np.ones(60) / 60)[:t.size] ** 4)
    pitch += -1.2 * np.exp(-t / .035) + .2 * held * np.sin(2 * np.pi * luck.uniform(5, 5.8) * t)
    pitch += soft(luck.normal(0, .5, t.size), .12)
    return pitch, *(soft(curve, seconds) for curve, seconds in zip(zip(*mouth), (.05, .05, .05, .03, .015)))


def resound(f, tones, size):
    """How much of a frequency the mouth lets out; `tones` has one row for each moment."""
    tones = [*tones, np.full_like(tones[0], 4300 / size), np.full_like(tones[0], 5300 / size)]
    widths = (120, 150, 230, 350, 450)
    return np.abs(np.prod([tone ** 2 / (tone ** 2 - f ** 2 + 1j * f * width) for tone, width in zip(tones, widths)], axis=0))


def voice(line, size=1., bright=1.1, higher=0.):
    """One child; a smaller one has a smaller head (`size`), `bright` ones sing out, soft ones keep it to themselves."""
    pitch, *tones, throat, breath = curves(line, size)
    pitch = pitch + higher
    hz = hertz(pitch)
    tones[0] = np.maximum(tones[0], hz * 1.03)          # who sings high opens the mouth, or the note would be thin
    count = pitch.size * HOP
    at, frames = np.arange(count), np.arange(pitch.size) * HOP
    turn = 2 * np.pi * np.cumsum(np.interp(at, frames, hz)) / RATE
    overtones = np.arange(1, int(8500 / hz.min()) + 1)
    levels = np.array([resound(n * hz, tones, size) * n ** (bright - 1.9) * (n * hz < 9000) for n in overtones])
    levels *= np.outer(overtones, hz) / (np.outer(overtones, hz) + 900)         # lips hold the low tones back
    levels *= db(throat) / np.sqrt(np.sum(levels ** 2, axis=0)) ** .8
    sound = sum(np.interp(at, frames, level) * np.sin(n * turn + n * n * .35) for n, level in zip(overtones, levels))
    sound += breathe(tones, db(breath), size)
    return sound * swell(count / RATE, .02, .08 + .15 * count / RATE)


def breathe(tones, loud, size):
    """Air through the same mouth."""
    width = 4 * HOP
    window = np.hanning(width + 1)[:-1]
    noise = luck.standard_normal((loud.size + 3) * HOP)
    parts = np.lib.stride_tricks.sliding_window_view(noise, width)[::HOP] * window
    f = np.fft.rfftfreq(width, 1 / RATE)
    gain = resound(f[None], [tone[:, None] for tone in tones], size) * (f > 250) * (f < 9000)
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


def own(line, vowel, pace):
    """The same line out of another mouth."""
    syllables = (syllable.split() for syllable in line.split(','))
    return ','.join(f'{re.sub("[aeou]", vowel, word)} {pitches} {float(seconds) * pace}' for word, pitches, seconds in syllables)


def crowd(people, *lines, spread=.4):
    """Children who shout the lines. They are few, and each has a head, a pitch, a vowel and a moment of its own: many that are
    alike melt into a buzz."""
    layers = []
    for n in range(people):
        size = .84 + .36 * (n * .618 % 1)
        line = own(lines[n % len(lines)], 'aeoau'[n % 5], luck.uniform(.85, 1.2))
        child = voice(line, size, luck.uniform(.9, 1.4), luck.uniform(4, 9) - 18 * (size - 1))
        layers.append((spread * n / people, -9 * n / people, place(child / np.std(child), luck.uniform(-.8, .8))))
    return mix(*layers)
