"""Clothes for boys."""
from clothes import (FLASH, HOOD, JACKET_COLLAR, SHIRT_COLLAR, STAR, Part, above, along_arm, armhole, below, bow, buttons, collar, drawn, edging, glitter, knit,
                     neck, no_arms, np, open_front, piece, plaid, sew, sleeve, smooth, star, weave, where)
from footwear import trainers
from paint import halved
from things import item

LOOSE = lambda p: .002 + .005 * smooth(p[..., 2], .88, .74)


def shirt(f, colour, trim, prints, lines, *more, width=.007, loose=LOOSE):
    return sew(Part(piece(f, lines, .005, loose), colour, trim, lines, prints, width=width), *more)


@item('#16b3a2 #ffffff #ffd23f', '#e8356f #ffffff #ffd23f', '#5a66e0 #ffffff #ff9a3d', '#ffc22e #e8356f #e8356f', '#8f55cc #ffffff #ffd23f',
      '#ffffff #2b4fb0 #2f7df0', '#ff8a3c #ffffff #ffffff', styles='Sporty Streetwear')
def boy_top_001(f, cloth, trim, stripe):
    """T-shirt with a star between two stripes."""
    return shirt(f, cloth, trim, [where(stripe, lambda p: .0045 - abs(abs(p[..., 2] - .795) - .040) - 9 * (abs(p[..., 0]) > .09)),
                                  star(stripe, (0, .795), .030)], (neck(.876, width=.044), sleeve(.55), above(.650)))


@item('#ff9a3d #ffffff #43204f', '#8f55cc #ffffff #ffd23f', styles='Streetwear Neutral')
def boy_top_002(f, cloth, trim, print_):
    """Hooded sweater with a flash."""
    loose = lambda p: LOOSE(p) + .004 * smooth(along_arm(p), 0, .8) * smooth(along_arm(p), 1.7, 1.5)
    lines = neck(.880, width=.052), sleeve(1.78), above(.646)
    hood = collar(f, piece(f, lines, .005, loose), *HOOD, start=1, corner=14, thick=.0050, lift=.0085, rows=6)
    return shirt(f, cloth, trim, [drawn(print_, FLASH, (0, .780), .038), knit()], lines, Part(hood, cloth, prints=[knit(), edging(trim)]), width=.012, loose=loose)


@item('#ffffff #43204f #e8356f', '#dff0ff #2b4fb0 #ffc22e', styles='Elegant AttheOffice BlackTie')
def boy_top_003(f, cloth, vest, tie):
    """Shirt, waistcoat and bow tie."""
    over = neck(.806, width=.058, power=1), armhole(.056), above(.655)
    lines = neck(.876, .876, .050), sleeve(1.80), above(.680)
    # flat below the waistcoat, and room for shoulders and elbows
    wide = lambda p: .0105 * smooth(along_arm(p), -.06, .35) * smooth(along_arm(p), 1.95, 1.40)
    return sew(Part(piece(f, lines, .0045, wide, steps=1, hidden=over, even=True), cloth, cloth, lines[1:2]),
               Part(piece(f, over, .0100, lambda p: .005 * smooth(p[..., 2], .708, .688)), vest, tie, over[:1], width=.003),
               Part(collar(f, piece(f, lines[1:], .0110, steps=1), *SHIRT_COLLAR, point=9.), cloth, prints=[edging(tie)]),
               Part(bow((0, -.058, .868), .022), tie), Part(buttons(f, (.790, .757, .724), .0050, 0, .0120), tie))


def trousers(f, cloth, trim, low=.082, prints=(), loose=None, width=.008, more=()):
    lines = below(.690), above(low), no_arms
    return sew(Part(piece(f, lines, .0055, loose or (lambda p: .003 + .010 * smooth(p[..., 2], .50, .15)), crisp=False), cloth, trim, lines[1:2], list(prints),
                    width=width), *more)


@item('#4f7fe0 #ffffff #ffffff', '#43204f #ffffff #e8356f', '#e8356f #ffffff #ffd23f', '#ffffff #ffffff #ffc22e', styles='Sporty')
def boy_bottom_001(f, cloth, trim, stripe):
    """Track-suit trousers with a stripe."""
    surface, picture = trousers(f, cloth, cloth, prints=[where(stripe, lambda p: np.minimum(.0085 - abs(p[..., 1] - .003), abs(p[..., 0]) - .056))])
    return surface, halved(picture)                                                      # it has no fine pattern


@item('#3f74c8 #ffe9b0', '#5a5070 #ffffff', styles='Denim Streetwear')
def boy_bottom_002(f, denim, seam):
    """Jeans, rolled up."""
    return trousers(f, denim, '#cfe0ff', .098, [weave('#ffffff'),
                                                where(seam, lambda p: .0010 - abs(abs(p[..., 1] - .003) - .0035) - 9 * (abs(p[..., 0]) < .055))],
                                                width=.018)


@item('#3b4fa6 #ffd23f #7f98f0', '#1f8a68 #ffd23f #58c79a', styles='Beachy Neutral')
def boy_bottom_003(f, cloth, line, light):
    """Chequered shorts with slanted pockets, a fly and turned-up hems."""
    slant = lambda p: np.minimum(.0016 - abs(p[..., 2] - .617 + 1.3 * (abs(p[..., 0]) - .056)) * .6, .0150 - abs(abs(p[..., 0]) - .046)) - .01 * (p[..., 1] > 0)
    surface, picture = trousers(f, cloth, cloth, .345, [plaid(light, line, .040), where(line, slant)], lambda p: .002 + .008 * smooth(p[..., 2], .56, .36), .018)
    return surface, halved(picture)


@item('#e8356f #ffc22e #ffffff', '#12a292 #ffc22e #ffffff', styles='Sporty Metallic RedCarpet')
def boy_jacket_001(f, colour, trim, star_):
    """Team jacket."""
    lines = [neck(.878, .896, .050), sleeve(1.76), above(.652), open_front(.022, .010)]
    edge = lambda p: np.minimum(1.76 * .12 - along_arm(p) * .12, p[..., 2] - .652)
    ground = piece(f, [above(.79), sleeve(.2)], .0160, steps=1)
    return sew(Part(piece(f, lines, .0135, lambda p: .002 + 0 * p[..., 0], hem=.006), colour, trim, [edge], [glitter('#ffffff', .005)],
                    width=.014), Part(collar(f, ground, *JACKET_COLLAR, start=12, corner=20, point=5.), trim, prints=[edging('#ffffff')]),
               Part(buttons(f, (.806,), .0150, -42, .0170, STAR), star_))


@item('#4f7fe0 #ffd23f #ffffff', '#e8356f #ffd23f #ffffff', '#16b3a2 #ffd23f #ffffff', styles='Sporty Streetwear')
def boy_shoes_001(f, colour, stripe, white):
    """Trainers."""
    return trainers(f, colour, stripe, white)


@item('#43204f #ffd23f #ffffff', '#ff9a3d #43204f #ffffff', styles='Streetwear Punk')
def boy_shoes_002(f, colour, stripe, white):
    """High trainers."""
    return trainers(f, colour, stripe, white, .118)
