"""What is worn over a top or in place of a skirt: jackets and trousers."""
from clothes import (HEART, JACKET_COLLAR, STAR, Part, above, along_arm, below, bow, buttons, collar, edging, flowers, glitter, hoop, knit, neck,
                     no_arms, np, open_front, piece, puff, scatter, sew, sleeve, smooth, weave, where)
from things import item


def over_puffs(p):
    """Shirts have puffed sleeves, and jackets go over them."""
    return puff(-.50, .78, .0105)(p) * smooth(abs(p[..., 0]), .040, .066)


def jacket(f, colour, trim, length=1.78, low=.668, gap=.020, wider=.010, prints=(), turned_down=True, seam='#ffffff', more=(), width=.008, room=None, hems=None):
    """Open in front, wide enough for a shirt below it."""
    lines = [neck(.878, .896, .050), sleeve(length), above(low), open_front(gap, wider)]
    loose = room or (lambda p: .002 * smooth(along_arm(p), .2, .8) + .0055 * smooth(p[..., 2], .750,
                                                                                    .715) * (along_arm(p) < 0))                # over belts
    parts = [Part(piece(f, lines, .0125, lambda p: loose(p) + over_puffs(p), hem=.0060), colour, trim, hems or lines, list(prints), width=width)]
    if turned_down:                                                          # over the shirt's own collar
        ground = piece(f, [above(.79), sleeve(.2)], .0150, over_puffs, steps=1)
        parts.append(Part(collar(f, ground, *JACKET_COLLAR, start=12, corner=20, point=5.), trim, prints=[edging(seam)]))
    return sew(*parts, *more)


@item('#ff9c86 #fff6e6 #ffc22e', '#a58cf0 #ffffff #ffc22e', styles='Neutral Vintage')
def jacket_001(f, colour, trim, button):
    """Cardigan."""
    return jacket(f, colour, trim, prints=[knit()], turned_down=False, more=[Part(buttons(f, (.840, .812, .784, .756, .728, .700), .0055, 24, .0160), button)])


@item('#4a7fd0 #ffe9b0 #e8356f', '#f2b6cc #ffffff #ffc22e', '#43204f #ffd23f #2fc0e8', '#7fc0f0 #ffffff #ff8f4f', styles='Denim Streetwear')
def jacket_004(f, denim, seam, badge_):
    """Denim jacket with a star on its heart."""
    pocket = lambda p: np.minimum(.016 - abs(abs(p[..., 0]) - .046),
                                  np.minimum(.812 - p[..., 2], p[..., 2] - .782)) * (p[..., 1] < 0) - .02 * (p[..., 1] >= 0)
    return jacket(f, denim, denim, low=.690, prints=[weave('#ffffff'), where(seam, lambda p: .0010 - abs(pocket(p))),
                                                     where(seam, lambda p: .0011 - abs(p[..., 2] - .835) - (abs(p[..., 0]) > .085))],
                  more=[Part(buttons(f, (.832, .796, .760, .724), .0055, 20, .0160), seam),
                        Part(buttons(f, (.800,), .0120, -42, .0150, STAR), badge_)])


@item('#5a66c0 #ffffff #ffc22e', '#e8356f #ffffff #ffc22e', styles='AttheOffice Elegant')
def jacket_008(f, colour, trim, button):
    """Blazer with golden buttons."""
    return jacket(f, colour, trim, low=.652, gap=.012, wider=.014, width=.0035,
                  more=[Part(buttons(f, (.772, .740, .708), .0065, 19, .0160), button),
                        Part(buttons(f, (.812,), .0085, -40, .0150, HEART), button)])


@item('#ffffff #ff8fb8', '#ffe9c8 #a8643c', styles='RedCarpet Elegant Romantic')
def jacket_012(f, fur, ribbon):
    """Soft short jacket with a ribbon."""
    fluff = lambda p: .004 + .0035 * np.sin(p[..., 0] * 420) * np.sin(p[..., 2] * 400 + p[..., 1] * 380)
    return jacket(f, fur, fur, 1.0, .770, .016, .030, turned_down=False, room=fluff, more=[Part(bow((0, -.074, .862), .024), ribbon)])


@item('#e8356f #ffc22e #ffffff', '#12a292 #ffc22e #ffffff', '#8f55cc #ffe27a #ffffff', '#ffc22e #e8356f #ffffff', styles='Sporty Streetwear Metallic')
def jacket_015(f, colour, trim, star):
    """Shining team jacket with striped cuffs."""
    edge = lambda p: np.minimum(1.78 * .12 - along_arm(p) * .12, p[..., 2] - .676)
    return jacket(f, colour, trim, low=.676, hems=[edge], width=.014,
                  prints=[glitter('#ffffff', .006), where(star, lambda p: .0018 - abs(edge(p) - .007))],
                  more=[Part(buttons(f, (.806,), .0150, -42, .0150, STAR), star)])


# -- trousers ------------------------------------------------------------------------------------
def trousers(f, colour, trim, low=.085, loose=None, prints=(), belt='', more=(), width=.008, thick=.0075, seams=()):
    lines = [below(.716), above(low), no_arms]
    return sew(Part(piece(f, lines, thick, loose, hem=.0050, crisp=False), colour, trim, [above(low), *seams], list(prints), width=width),
               Part(hoop(f, .708, .016, .0125), belt or trim), *more)


@item('#3f74c8 #ffe9b0 #ff8fb8', '#5a5070 #ffffff #ffc22e', styles='Denim Streetwear')
def bottom_001(f, denim, seam, patch):
    """Jeans, rolled up, with a heart on the pocket."""
    side = lambda p: .0010 - abs(abs(p[..., 1] - .003) - .0035) - 9 * (abs(p[..., 0]) < .055)
    return trousers(f, denim, '#cfe0ff', .098, lambda p: .001 + .004 * smooth(p[..., 2], .4, .1), [weave('#ffffff'), where(seam, side)], denim,
                    [Part(buttons(f, (.708,), .0065, 0, .0150), seam), Part(buttons(f, (.668,), .0110, 40, .0100, HEART), patch)],
                    .018)


@item('#e8356f #ffd23f', '#5a56d8 #6fe0ff', '#12a292 #ffe27a', '#43204f #ff8fb8', styles='Sporty Punk Prints')
def bottom_006(f, colour, star):
    """Leggings with stars."""
    return trousers(f, colour, star, .100, prints=[scatter(STAR, star, .0085, .040, 20)], width=.005, thick=.0050)


@item('#ffb03f #ffffff #e8356f', '#6fd8c8 #ffffff #ff8f4f', styles='Boho Beachy Floral')
def bottom_007(f, colour, flower, middle):
    """Wide summer trousers with blossoms."""
    return trousers(f, colour, middle, .150, lambda p: .002 + .026 * smooth(p[..., 2], .56, .20), [flowers(flower, middle, .0120, .044)], middle)


@item('#ffffff #e8356f #2b4fb0', '#ffe9a8 #12958a #e8356f', styles='Nautical Vintage Sporty')
def bottom_008(f, colour, stripe, button):
    """Sailor's shorts."""
    return trousers(f, colour, stripe, .470, lambda p: .002 + .010 * smooth(p[..., 2], .57, .48), [], stripe,
                    [Part(buttons(f, (.690, .668), .0058, s * 28, .0100), button) for s in (-1, 1)], .010)


@item('#8f55cc #ffc22e', '#e8356f #ffc22e', '#2f94de #ffffff', '#16b3a2 #ffe27a', styles='Metallic Cocktail RedCarpet')
def bottom_010(f, colour, gold):
    """Glittering trousers that swing below the knee."""
    return trousers(f, colour, gold, .090, lambda p: .001 + .030 * smooth(p[..., 2], .34, .09), [glitter('#ffffff', .02)], gold, width=.010)
