"""Skirts, each made for the top of the same number."""
from clothes import (HEART, STAR, Part, bow, buttons, dots, fade, flowers, glitter, hem, hoop, lace, leopard, mix, np, plaid, pocket, scatter, sequins,
                     sew, sewn, sewn_on, skirt, smooth, stitches, uprights, weave, where)
from surface import weights
from things import item


def belt(f, colour, tall=.018, thick=.0142, prints=()):
    return Part(hoop(f, .706, tall, thick, sides=24), colour, prints=[*prints, sewn], stiff=True)


def shaded(line):
    """What lies below another tier is darker from this share of its height on."""
    return lambda picture, p: picture * mix(1, np.array((.93, .66, .80)), smooth(p[..., 4:5], line - .12, line + .12))


def tiers(f, colours, trims=(), top=.704, length=.045, flare=.040, grow=.017, folds=14, prints=(), first=.0100, scallop=.008, **more):
    """Flounces below each other, each a little wider; colours and trims take turns."""
    parts, out = [], first
    for i, colour in enumerate(colours):
        trim = trims[i % len(trims)] if trims else None
        cloth = skirt(f, top, length + .022, flare + .012, folds=folds, depth=.008, curve=.7, rings=4, thick=out, scallop=scallop, **more)
        parts.append(Part(cloth, colour, trim, [hem(length + .022)], prints, width=.006))
        top, out, folds = top - length, out + grow, folds + 2
    return parts


@item('#2f7df0 #7fbcff #ffc22e', '#2f7df0 #7fbcff #ffc22e', '#ff8fb8 #ffc4da #ffc22e', '#8f55cc #cda0f7 #ffc22e', styles='Sporty Streetwear Prints')
def skirts_001(f, cloth, fold, gold):
    """Pleated skirt with a scalloped golden hem over a white flounce."""
    shape = dict(top=.710, length=.142, flare=.090, folds=12, scallop=.013, pleats=True)
    return sew(Part(skirt(f, **shape, depth=.013), cloth, gold, [hem(.142)], [uprights(fold, 12, .1)], width=.008),
               Part(skirt(f, **shape, depth=.013, rings=4, reach=(.6, 1.19), lift=-.008, soft=True), '#ffffff', prints=[shaded(.25)]), belt(f, gold))


@item('#e8356f #ffffff #ffc22e', '#2f94de #ffffff #ffd23f', '#f2553f #ffd23f #ffffff', styles='Sporty Nautical')
def skirts_002(f, cloth, fold, gold):
    """Cheer skirt with broad pleats and two stripes."""
    two = lambda p: .0032 - abs(abs(p[..., 4] * .150 - .017) - .0062)
    return sew(Part(skirt(f, .710, .150, .075, folds=10, depth=.015, pleats=True), cloth, prints=[uprights(fold, 10, .0), where(gold, two)]),
               belt(f, fold))


@item('#5a4fb8 #ffffff #ffc22e', '#e8508a #ffffff #ffd23f', '#2f6fb8 #ffffff #ff9a3d', styles='Streetwear Neutral Sporty')
def skirts_003(f, cloth, stripe, gold):
    """Sporty skirt with stripes at the sides and a drawstring."""
    side = lambda p: np.minimum(.011 - abs(p[..., 1] - .004), abs(p[..., 0]) - .05)
    return sew(Part(skirt(f, .710, .150, .074, folds=9, depth=.015, curve=.85), cloth, stripe, [hem(.150)],
                    [where(gold, lambda p: .0022 - abs(hem(.150)(p) - .0165)), where(stripe, side), where(gold, lambda p: side(p) - .0075)],
                    width=.010),
               belt(f, stripe, .020), Part(bow((0, -.064, .704), .020, share=weights(Spine=1)), gold))


@item('#ee2f6e #ffa6c4 #ffc22e', '#16b3a2 #a6efe4 #ffd23f', '#8f55cc #dcbcfa #ffd23f', styles='Romantic Elegant')
def skirts_004(f, cloth, light, gold):
    """Tutu of scalloped tulle."""
    dome = dict(top=.708, length=.100, flare=.118, curve=.58)
    return sew(Part(skirt(f, **dome, folds=11, depth=.010, rings=6, scallop=.016), cloth, prints=[glitter('#ffffff', .006)]),
               Part(skirt(f, **dome, folds=11, depth=.006, rings=4, scallop=.016, reach=(.45, 1.30), lift=-.023), light, prints=[shaded(.28)]),
               Part(skirt(f, **dome, folds=11, depth=.004, rings=4, scallop=.012, reach=(.8, 1.52), lift=-.038), '#ffffff', prints=[shaded(.28)]),
               belt(f, gold, .016))


@item('#f2453f #ffffff #ffffff', '#2f94de #ffffff #ffffff', '#12a292 #ffffff #ffe9a8', styles='Vintage PolkaDots')
def skirts_005(f, cloth, dot, petticoat):
    """Round skirt with dots and a petticoat."""
    return sew(Part(skirt(f, .710, .152, .095, folds=9, depth=.010, curve=.9), cloth, prints=[dots(dot, .0085, .036)]),
               Part(skirt(f, .710, .152, .095, folds=9, depth=.010, curve=.9, rings=4, reach=(.6, 1.16), lift=-.0055, soft=True), petticoat),
               belt(f, dot),
               Part(bow((.0, -.066, .706), .026, share=weights(Spine=1)), cloth))


@item('#2b4fb0 #ffffff #e8356f', '#e8356f #ffffff #ffd9e6', '#12958a #ffffff #ffc22e', '#ffffff #2b4fb0 #ffc22e', styles='Nautical Vintage')
def skirts_006(f, cloth, stripe, gold):
    """Sailor's skirt with fine pleats."""
    lines = lambda p: .0030 - abs(abs(p[..., 4] * .150 - .020) - .0055)
    return sew(Part(skirt(f, .710, .150, .066, folds=18, depth=.008, pleats=True), cloth, prints=[where(stripe, lines)]), belt(f, cloth),
               *[Part(buttons(f, (height,), .0062, turn, lift), gold) for turn in (26, -26) for height, lift in ((.692, .0190), (.672, .0285))])


@item('#ffe27a #ff6f9f #ffffff', '#ff9c86 #ffffff #ffd23f', '#9be0d4 #ffffff #ff8f4f', styles='Floral Boho Beachy')
def skirts_007(f, cloth, flower, middle):
    """Three flounces with blossoms."""
    return sew(*tiers(f, (cloth, cloth, cloth), (flower,), prints=[flowers(flower, middle, .0105, .038)], length=.046), belt(f, flower, .014))


@item('#3f74c8 #fff6e6 #e8356f', '#5a8fd8 #ffffff #ffb31f', '#8a4fb8 #ffffff #ffd23f', styles='Denim Streetwear')
def skirts_008(f, denim, light, patch):
    """Denim skirt with pockets and hearts."""
    return sew(Part(skirt(f, .710, .140, .055, folds=6, depth=.010, curve=1.0), denim, light, [hem(.140)],
                    [weave('#ffffff'), stitches('#ffe9b0', hem(.140), .016, 50), sewn_on(pocket(.050, .652), '#ffe9b0')], width=.009),
               belt(f, denim, .020, prints=[weave('#ffffff')]), Part(buttons(f, (.706,), .0078, 0, .0150), '#ffc22e'),
               Part(buttons(f, (.610,), .016, 38, .046, HEART, puff=.2), patch))


@item('#43204f #c23be0 #ffd23f', '#5a2a3a #ff4f6f #ffffff', '#2c2a5c #2fc0e8 #ffffff', styles='Punk Leather Metallic')
def skirts_009(f, leather, tulle, metal):
    """Short leather skirt over wild tulle."""
    return sew(Part(skirt(f, .710, .100, .062, folds=7, depth=.008, curve=1., rings=5), leather, metal, [hem(.100)], width=.004),
               Part(skirt(f, .710, .100, .062, folds=11, depth=.008, curve=1., rings=4, scallop=.009, reach=(.6, 1.45), lift=-.021), tulle),
               belt(f, leather, .020), *[Part(buttons(f, (.706,), .0050, turn, .0145), metal) for turn in range(-90, 91, 30)])


@item('#ffc22e #fff3b0 #e8356f', '#e8356f #ffb3cc #ffd23f', '#3f9ff0 #d6f0ff #ffffff', styles='Cocktail Metallic RedCarpet')
def skirts_010(f, cloth, light, ribbon):
    """Flounces that glitter."""
    return sew(*tiers(f, (cloth, cloth, cloth), (ribbon,), prints=[sequins(light)], length=.044, folds=12, grow=.014, flare=.032),
               belt(f, ribbon, .016))


@item('#7a2fc0 #d8b0ff #ffc22e', '#d81f5a #ffb0c8 #ffd23f', '#1f6fd0 #b0dcff #ffffff', styles='BlackTie RedCarpet Elegant')
def skirts_011(f, cloth, light, gold):
    """Ball gown, gathered up in front of a lighter petticoat."""
    return sew(Part(skirt(f, .710, .200, .122, folds=9, depth=.016, curve=.75, rings=7, scallop=.024), cloth, gold, [hem(.200)],
                    [glitter(light, .010)], width=.006),
               Part(skirt(f, .710, .200, .122, folds=15, depth=.006, curve=.75, rings=5, scallop=.010, reach=(.55, 1.25), lift=-.031), light,
                    '#ffffff', [hem(.140)], [glitter('#ffffff', .012)], width=.008),
               belt(f, gold, .014), Part(buttons(f, (.706,), .012, 0, .0150, STAR), gold))


@item('#f27aa6 #dfe4ff #4a56b0', '#ffc22e #f0fff0 #2f8a6c', '#ff9a4a #ffe9d0 #b8404a', styles='AttheOffice Vintage')
def skirts_012(f, band_, line, cloth):
    """Pleated skirt in a check."""
    return sew(Part(skirt(f, .710, .150, .062, folds=12, depth=.011, pleats=True), cloth, prints=[plaid(band_, line, .044)]), belt(f, cloth))


@item('#ffffff #e8356f #ffc22e', '#ffffff #12a292 #ffc22e', '#ffffff #5a56d8 #ffc22e', styles='Sporty RedCarpet')
def skirts_013(f, cloth, fold, gold):
    """Parade skirt: coloured folds, golden scallops."""
    return sew(Part(skirt(f, .710, .152, .082, folds=12, depth=.014, scallop=.012, pleats=True), cloth, gold, [hem(.152)], [uprights(fold, 12, -.1)],
                    width=.010),
               belt(f, gold), Part(buttons(f, (.706,), .0125, 0, .0150, STAR), '#fff3b0'))


@item('#f5a64a #4a2430 #a85a28', '#ff9cc0 #6a2050 #d8487f', '#fff0d8 #43204f #c98a5a', styles='Leopard Streetwear')
def skirts_014(f, cloth, dark, brown):
    """Swinging skirt in leopard print with a frill."""
    return sew(Part(skirt(f, .710, .118, .060, folds=8, depth=.009, curve=1.0, rings=5), cloth, prints=[leopard(dark, brown)]),
               Part(skirt(f, .710, .118, .056, folds=18, depth=.006, curve=1., rings=4, scallop=.006, reach=(.8, 1.3), lift=-.020), dark),
               belt(f, dark, .014))


@item('#fff3ea #ffb0c8 #ffc22e', '#f4ecff #a98ae0 #ffc22e', '#eafff8 #4fc0a8 #ffc22e', styles='Lace Romantic BlackTie Floral')
def skirts_015(f, cloth, under, gold):
    """Lace with deep scallops over a coloured skirt."""
    return sew(Part(skirt(f, .710, .135, .090, folds=9, depth=.014, scallop=.020), under, cloth, [hem(.135)], [lace(cloth, .0155)],
                    width=.010),
               Part(skirt(f, .710, .135, .090, folds=15, depth=.006, rings=4, scallop=.008, reach=(.6, 1.24), lift=-.027), under, cloth, [hem(.084)],
                    width=.005), belt(f, gold, .012),
               Part(bow((0, -.066, .706), .024, share=weights(Spine=1)), cloth))


@item('#ff6a5a #ffffff #4fa838', '#3fc0e0 #ffffff #ffc22e', '#ffc93f #ffffff #12a292', styles='Beachy Prints Floral')
def skirts_016(f, cloth, light, leaf):
    """A slice of fruit to wear: flesh, white rind, green skin."""
    seed = scatter(lambda a: 1 - .55 * np.abs(np.sin(a)), '#43204f', .0058, .034)
    return sew(Part(skirt(f, .710, .150, .092, folds=8, depth=.016, curve=.9, rings=6), cloth, leaf, [hem(.150)],
                    [lambda picture, p: np.where(p[..., 4:5] * .15 > .048, seed(picture, p), picture),
                     where(light, lambda p: .028 - p[..., 4] * .150)], width=.018), belt(f, leaf))


@item('#3a2f9a #ff7fc0 #ffe27a', '#7a2f9a #5fd0ff #ffffff', '#1f5f9a #8fffe0 #ffe27a', styles='Metallic Prints Cocktail')
def skirts_017(f, night, glow, stars):
    """From night to dawn, with stars and pointed petals."""
    return sew(Part(skirt(f, .710, .120, .086, folds=8, depth=.013, curve=.85, scallop=.030), night, stars, [hem(.120)],
                    [fade(glow, .59, .69), scatter(STAR, stars, .0085, .042, 20), glitter('#ffffff', .004)], width=.005),
               Part(skirt(f, .710, .120, .086, folds=14, depth=.006, curve=.85, rings=4, scallop=.010, reach=(.6, 1.38), lift=-.026), glow,
                    '#ffffff', [hem(.094)], [glitter('#ffffff', .010)], width=.004), belt(f, stars, .014))
