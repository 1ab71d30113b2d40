"""Earrings, necklaces, glasses and gloves."""
import numpy as np

import body
from clay import EYE
from clothes import (FLOWER, HEART, ROUND, STAR, Part, badge, from_arm, glitter, join, like_skin, outline, pair, piece, ring, sew, smooth, sweep,
                     weights)
from things import item

HEAD = weights(Head=1)
LOBE = np.array((.1065, .001, 1.0262))                  # where an earring hangs, in the space of heads
OUT = np.array((.80, -.60, 0))


# -- ears ----------------------------------------------------------------------------------------
def earrings(colour, hanging, *more, stud=.0052):
    """A stud and what hangs from it."""
    return sew(Part(pair(badge(LOBE, OUT, HEAD, stud, sides=10)).on_neck(), colour), Part(pair(*hanging).on_neck(), more[0] if more else colour),
               *[Part(pair(*part).on_neck(), paint) for part, paint in zip(more[1::2], more[2::2])])


def drop(low, size, shape=ROUND, **more):
    """The same on both faces, so that it can be seen from everywhere."""
    place = LOBE + OUT * .0015 - (0, 0, low)
    return join(badge(place, OUT, HEAD, size, shape, **more), badge(place, -OUT, HEAD, size, shape, **more))


@item('#ffc22e #ffc22e', '#e8356f #ffc22e', '#6fc8ff #ffffff', styles='Metallic Streetwear')
def earrings_001(f, star, stud):
    """Stars."""
    return earrings(stud, [drop(.021, .0145, STAR)], star)


@item('#ffc22e #ffc22e', '#ffffff #ffc22e', '#ff8fb8 #ffc22e', '#8f55cc #ffe27a', styles='Cocktail Metallic Boho')
def earrings_002(f, colour, stud):
    """Hoops."""
    angle = 2 * np.pi * np.arange(16) / 16
    ahead = np.cross(OUT, (0, 0, 1))
    out = np.outer(np.cos(angle), (0, 0, 1)) + np.outer(np.sin(angle), ahead)
    return earrings(stud, [ring(LOBE - (0, 0, .0195) + OUT * .002 + out * .0165, out, OUT, HEAD, .0026, .0026, sides=5)], colour)


@item('#ff5a8f #ffc22e', '#5fd0a0 #ffffff', styles='Romantic')
def earrings_003(f, heart, stud):
    """Hearts."""
    return earrings(stud, [drop(.020, .0125, HEART)], heart)


@item('#ffffff #ffc22e #ffc22e', '#ff8fb8 #ffffff #ffc22e', styles='Floral Beachy Elegant')
def earrings_004(f, petals, middle, stud):
    """Blossoms with a drop."""
    return earrings(stud, [badge(LOBE + OUT * .002, OUT, HEAD, .0120, FLOWER, coarse=True)], petals,
                    [badge(LOBE + OUT * .008, OUT, HEAD, .0042, sides=8), drop(.022, .0058, sides=10)], middle, stud=.003)


# -- neck ----------------------------------------------------------------------------------------
def round_neck(f, front=.862, back=.892, lift=.0075, count=26):
    """A ring that lies on collar bones and neck."""
    angle = 2 * np.pi * np.arange(count) / count
    high = back + (front - back) * smooth(np.cos(angle), -.2, 1)
    path = outline(f, angle, high)
    return path + np.column_stack([np.sin(angle), -np.cos(angle),
                                   .3 + 0 * angle]) * lift, np.column_stack([np.sin(angle), -np.cos(angle), 0 * angle]), like_skin(f, path)


def chain(f, thick=.0022, **more):
    path, out, share = round_neck(f, **more)
    return ring(path, out, (0, 0, 1), share, thick, thick, sides=5)


def pendant(f, size, shape, low=.006, **more):
    path, out, share = round_neck(f)
    return badge(path[0] + out[0] * .002 - (0, 0, low), out[0] + (0, 0, .25), share[0], size, shape, **more)


def beads(f, size, begin=0, step=1, **more):
    path, out, share = round_neck(f, count=34, **more)
    return [sweep([p - o * size * .98, p + o * size * .98], size, size, (0, 0, 1), s, rings=2, sides=6) for p, o,
            s in list(zip(path, out, share))[begin::step]]


@item('#ffc22e #e8356f', '#ffffff #6fc8ff', styles='Romantic Streetwear')
def necklace_001(f, gold, heart):
    """A heart on a chain."""
    return sew(Part(chain(f), gold), Part(pendant(f, .0135, HEART), heart))


@item('#fff6e6 #ffc22e', '#ffd6e4 #e8356f', styles='Elegant BlackTie Vintage')
def necklace_002(f, pearl, clasp):
    """Pearls."""
    return sew(Part(join(beads(f, .0062)), pearl), Part(pendant(f, .0090, FLOWER, 0), clasp))


@item('#ff6f9f #ffc93f #5fd0a0', '#8f6ae8 #6fe0ff #ffffff', styles='Beachy Boho Prints')
def necklace_003(f, a, b, c):
    """Wooden beads in three colours."""
    return sew(*[Part(join(beads(f, .0072, i, 3)), colour) for i, colour in enumerate((a, b, c))])


@item('#ffc22e #ffe27a', '#e8f4ff #6fc8ff', styles='RedCarpet BlackTie Metallic')
def necklace_004(f, gold, star):
    """Three stars for a star."""
    path, out, share = round_neck(f)
    small = [badge(path[i] + out[i] * .003 - (0, 0, .004), out[i] + (0, 0, .25), share[i], .0095, STAR) for i in (3, -3)]
    return sew(Part(chain(f, .0030), gold), Part(join(pendant(f, .0165, STAR, .008), *small), star, prints=[glitter('#ffffff', .05)]))


# -- nose ----------------------------------------------------------------------------------------
def glasses(shape, colour, glass=None, size=.0420, thick=.0036):
    """Two rims, a bridge and two arms; `glass` fills the rims."""
    angle = 2 * np.pi * np.arange(24) / 24
    middle, way = np.array((EYE[0] + .002, -.1185, EYE[2] + .001)), np.array((.26, -.96, 0))
    side = np.array((.96, .26, 0))
    out = np.outer(np.sin(angle), side) + np.outer(np.cos(angle), (0, 0, 1))
    path = middle + out * (size * shape(angle))[:, None]
    rim = ring(path, out, way, HEAD, thick, thick, sides=6)
    arm = sweep([middle + side * size * .98 + (0, 0, .010), (.1090, -.050, EYE[2] + .012), (.1140, .012, EYE[2] + .010)], .0034, .0022, (1, 0, 0),
                HEAD, rings=6, sides=6)
    bridge = sweep([middle - side * size * .93 + (0, 0, .008), (0, -.1265, EYE[2] + .014), (middle - side * size * .93) * (-1, 1, 1) + (0, 0, .008)],
                   .0030, .0026, (0, -1, 0), HEAD, rings=6, sides=6)
    parts = [Part(join(pair(rim, arm), bridge).on_neck(), colour)]
    if glass:
        parts.append(Part(pair(badge(middle, way, HEAD, size * .99, shape, puff=.08, sides=24, coarse=True)).on_neck(), glass,
                          prints=[lambda picture, p: picture + (1 - picture) * .35 * (np.abs(p[..., 3] + p[..., 4] - 1.25) < .10)[..., None]]))
    return sew(*parts)


@item('#e8356f', '#8f55cc', '#43204f', styles='AttheOffice Vintage')
def glasses_001(f, rim):
    """Round reading glasses."""
    return glasses(ROUND, rim)


@item('#ffc22e #ff6f9f', '#ffffff #e8356f', '#8f55cc #ffb3cc', styles='Romantic Beachy Prints')
def glasses_002(f, rim, glass):
    """Hearts against the sun."""
    return glasses(lambda a: HEART(a) * 1.08, rim, glass)


@item('#e8356f #ffc22e', '#ffc22e #5a56d8', '#ffffff #12a292', styles='RedCarpet Punk Metallic')
def glasses_003(f, rim, glass):
    """Stars for stars."""
    return glasses(lambda a: STAR(a) * 1.22, rim, glass)


# -- hands ---------------------------------------------------------------------------------------
def gloves(f, begin, colour, trim, prints=(), more=()):
    lines = [from_arm(begin), *more]
    return sew(Part(piece(f, lines, .0014, steps=1, hem=.0022, fingers=True), colour, trim, lines, list(prints), width=.006))


def to_knuckles(p):
    wrist, ahead, _, _ = body.hand_axes()
    return .0330 - (np.stack([np.abs(p[..., 0]), p[..., 1], p[..., 2]], -1) - wrist) @ ahead


@item('#ffffff #ffc22e', '#e8356f #ffffff', '#8f55cc #ffe27a', styles='Elegant BlackTie Vintage')
def gloves_001(f, colour, trim):
    """Short gloves."""
    return gloves(f, 1.86, colour, trim)


@item('#ffffff #e8d8ff', '#43204f #ffc22e', '#e8356f #ffb3cc', styles='BlackTie RedCarpet Cocktail')
def gloves_002(f, colour, trim):
    """Long gloves, up over the elbow."""
    return gloves(f, .74, colour, trim, [glitter(trim, .01)])


@item('#43204f #ffd23f', '#ff6f9f #ffffff', styles='Punk Sporty Leather')
def gloves_003(f, colour, trim):
    """Without fingers."""
    return gloves(f, 1.72, colour, trim, more=[to_knuckles])
