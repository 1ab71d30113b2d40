"""The very first pictures: the name of the game in solid letters, the stage on which everything begins, and its curtain.

`../drawings/rooms.py splash` makes the splash picture of the title's; run it afterwards.
"""
import io
from functools import partial
from math import cos, degrees, pi, radians, sin, tau
from random import Random

import bpy
import numpy as np
from mathutils import Vector
from mathutils.geometry import interpolate_bezier, intersect_line_line_2d
from PIL import Image, ImageChops, ImageFilter

import awards
import denoise
import room
from food import soft, swirl
from furniture import BULB, balloon, bow, cloud, fairy_lights, garland, glow_in_the_sky, gold, heart, radio, star, swag
from room import HIGH, LEFT, WIDE, Room
from shapes import UNIT, ball, box, bulbs, cushion, egg, grid, lathe, mesh, paint, pane, put, ring, sheet, slab, star_line, thing, tube

NAME = 'Glamvine'
FACE = '/usr/share/fonts/opentype/cherrybomb/CherryBomb-Regular.otf'
#: how each letter dances: up, and turned to the left in degrees
BOUNCE = (0, 5), (10, -3), (-6, 4), (4, -3), (-5, 3), (2, -3), (-4, 4), (5, -5)


def _letter(sign, font, size, colour, thick, soft, grown=0., at=(0, 0, 0), turn=0.):
    data = bpy.data.curves.new(sign, 'FONT')
    data.body, data.font, data.size, data.align_x = sign, font, size / UNIT, 'CENTER'
    data.extrude, data.bevel_depth, data.bevel_resolution, data.offset = thick / UNIT, soft / UNIT, 6, grown / UNIT
    data.resolution_u = 24
    made = bpy.data.objects.new(sign, data)
    bpy.context.collection.objects.link(made)
    data.materials.append(paint(colour) if isinstance(colour, str) else colour)
    made.location, made.rotation_euler = Vector(at) / UNIT, (pi / 2, radians(turn), 0)
    return made


def _upright(ink):
    """Letters are written lying down: their colours run along another axis."""
    links, split = ink.node_tree.links, next(node for node in ink.node_tree.nodes if node.type == 'SEPXYZ')
    ramp = split.outputs['Z'].links[0].to_socket if split.outputs['Z'].links else None
    if ramp:
        links.new(split.outputs['Y'], ramp)
    return ink


def name(out):
    """Puffy letters that dance, with one rim around all, so that they are read before anything."""
    stage = Room()
    wide, high, sharp = 880, 260, 2
    font = bpy.data.fonts.load(FACE)
    size, x, places = 232, 0., []
    for sign in NAME:
        probe = _letter(sign, font, size, '#FFFFFF', 1, 0)
        bpy.context.view_layer.update()
        low, top = probe.bound_box[0][0] * UNIT, probe.bound_box[6][0] * UNIT
        places.append((x - low, top - low))
        x += top - low + 13
        bpy.data.objects.remove(probe)
    for i, (sign, (left, _), (up, turn)) in enumerate(zip(NAME, places, BOUNCE)):
        _letter(sign, font, size, _upright(paint('#FFB000', .9, ends='#FFFBE2')), 14, 9, -6, (left - (x - 13) / 2, -20 * (i % 2), up - 62), turn)
    for side in (-1, 1):
        for i, (away, up, turn, long) in enumerate(((344, 34, 58, 74), (340, -4, 92, 66), (346, -34, 124, 52))):
            _leaf(long, GREEN[i], (side * away, 30, up), (0, side * turn, 0))
    eye = bpy.context.scene.camera
    eye.data.type, eye.data.ortho_scale, eye.data.shift_y, eye.location = 'ORTHO', wide / UNIT, 0, (0, -20, 0)
    stage.air('#FFF8E8', .62)
    for place, strong, big in (((-3, -5, 6), 560, 1.6), ((4, -7, 4), 420, 2.4)):
        light = bpy.data.lights.new('lamp', 'AREA')
        light.size, light.energy = big, strong
        made = bpy.data.objects.new('lamp', light)
        bpy.context.collection.objects.link(made)
        made.location = place
        made.rotation_euler = (-Vector(place)).to_track_quat('-Z', 'Y').to_euler()
    picture = denoise.develop(denoise.render(wide * sharp, high * sharp, 24 if room.QUICK else 64, True), 1.08, 0)
    file = io.BytesIO()
    _framed(Image.fromarray((picture * 255 + .5).astype(np.uint8)), sharp).save(file, 'PNG', optimize=True)
    whole = 0, 0, wide, high
    room.draw(out, 'The name of the game.', file.getvalue(), whole, whole, 1)


def _grown(alpha, by):
    """What lies within so many pixels."""
    soft = alpha.filter(ImageFilter.GaussianBlur(by / 2))
    return soft.point(lambda a: min(255, max(0, (a - 5) * 12)))


def _filled(size, top, foot, mask):
    """A colour that changes from above to below, where the mask is."""
    shade = Image.linear_gradient('L').resize(size)
    ink = Image.composite(Image.new('RGB', size, foot), Image.new('RGB', size, top), shade)
    ink.putalpha(mask)
    return ink


def _framed(letters, sharp):
    """A rim around every letter, and a thick plate behind all."""
    alpha, size = letters.getchannel('A'), letters.size
    rim, plate = _grown(alpha, 7 * sharp), _grown(alpha, 22 * sharp)
    whole = Image.new('RGBA', size)
    shadow = ImageChops.offset(plate, 0, 10 * sharp).filter(ImageFilter.GaussianBlur(7 * sharp)).point(lambda a: a * .4)
    whole.alpha_composite(_filled(size, '#2A0F4A', '#2A0F4A', shadow))
    for down in range(9 * sharp, 0, -1):                               # the plate is thick
        whole.alpha_composite(_filled(size, '#34135A', '#34135A', ImageChops.offset(plate, 0, down)))
    whole.alpha_composite(_filled(size, '#8A3FC4', '#5A2390', plate))
    inner = ImageChops.subtract(plate, ImageChops.offset(plate, 0, 3 * sharp))
    whole.alpha_composite(_filled(size, '#D79BFF', '#B070E8', inner.point(lambda a: a * .8)))
    for down in range(7 * sharp, 0, -1):
        whole.alpha_composite(_filled(size, '#B01458', '#B01458', ImageChops.offset(rim, 0, down)))
    whole.alpha_composite(_filled(size, '#FF5E9C', '#E8356F', rim))
    whole.alpha_composite(letters)
    return whole


# -- the stage -------------------------------------------------------------------------------------------------
GREEN = '#3FC79A', '#23A586', '#7BE0B4'


def _bunch(colours, size=1., side=1, up=0):
    """Its highest balloon flies on that side. On longer strings all fly so much higher."""
    places = (-46, 0, 250, 40), (34, -18, 290, 44), (-8, -34, 196, 38), (70, 6, 206, 36), (-86, 10, 178, 33)
    whole = thing([balloon(side * x, y, z + up, r, colour) for (x, y, z, r), colour in zip(places, colours)], heart(20, gold(), 14, (0, -8, 12)))
    whole.scale = [size] * 3
    return whole


def _leaf(size, colour, at, turn):
    line = [(size * .42 * sin(pi * t) ** .8 * (1 - .25 * t), size * t) for t in (i / 8 for i in range(9))]
    return slab(line + [(-x, z) for x, z in line[-2:0:-1]], 5, paint(colour, .45), at, turn, 2)


def _vine(r, start, end, seed):
    """Winds round an arch; leaves and little stars grow on it."""
    dice, parts, line = Random(seed), [], []
    for i in range(160):
        a = radians(start + (end - start) * i / 159)
        out, before = r + 25 * sin(i * .33), -24 - 28 * cos(i * .33)
        line.append((out * cos(a), before, out * sin(a)))
        if i % 6 == 3:
            side = 1 if i % 12 == 3 else -1
            parts.append(_leaf(dice.uniform(34, 48), GREEN[i // 6 % 3], (out * cos(a), before - 12, out * sin(a)),
                               (dice.uniform(-14, 14), 90 - degrees(a) + side * dice.uniform(50, 80), 0)))
        if i % 22 == 11:
            parts.append(star(15, paint('#FFD24A', .5, glow=.5), 9, (out * cos(a), before - 22, out * sin(a)), (0, dice.uniform(-30, 30), 0)))
    return [tube(line, 5, paint('#1F9A7C', .4)), parts]


def _portal(r, colour, rim, lamps):
    """A wall with a round gate in it, and lamps along its edge. Its origin is the middle of the gate, on the floor."""
    gate = [(r * cos(a), r * sin(a)) for a in (pi * i / 72 for i in range(73))]
    wall = [(-2600, 0), (-2600, 1500), (2600, 1500), (2600, 0), *gate]
    frame = [((r + 17) * cos(a), -20, (r + 17) * sin(a)) for a in (pi * i / 96 for i in range(97))]
    return thing(slab(wall, 34, colour, r=5), tube(frame, 19, rim),
                 tube([(x * (r - 3) / (r + 17), y, z * (r - 3) / (r + 17)) for x, y, z in frame], 5, gold()),
                 bulbs([((r + 17) * cos(a), -40, (r + 17) * sin(a)) for a in (pi * (i + .5) / lamps for i in range(lamps))], 9, BULB, 6))


def _swags(stage):
    """Above everything, in front of the first gate."""
    return [stage.hang(swag(176, 104, paint('#DB3274', .16, sheen=.6)), 683 + (i - 5) * 170, -22, 860) for i in range(11)]


def _firework(r, colour, at, seed, rays=18):
    """It has just opened: sparks on their way, the largest at their ends, and a bright heart."""
    dice, fine = Random(seed), 18 / rays
    sparks = [ball(r * .09 * fine, paint('#FFF8E0', 0, glow=2.2), at)]
    for i in range(rays):
        a, long = tau * i / rays + dice.uniform(-.05, .05), r * (1 if i % 2 else .7)
        for k in range(4, 11):
            u = k / 10
            sparks.append(ball(r * (.016 + .03 * u ** 3) * fine, paint(colour if i % 2 else '#FFF3C4', 0, glow=1 + .9 * u * fine ** 5),
                               (at[0] + long * u * cos(a), at[1], at[2] + long * u * sin(a) - r * .1 * u * u)))
    return sparks


def _evening(low, fires):
    """The sky far behind the stage: warm above the land, with the first stars and fireworks."""
    dice, tones = Random(4), ('#FFC79A', '#FF8FB4', '#B45CD8', '#4B35B4', '#33288E')
    for i, (foot, top, z, high) in enumerate(zip(tones, tones[1:], (-30, 45, 110, 210), (76, 66, 101, 600))):
        pane([(-900, low + z), (900, low + z), (900, low + z + high), (-900, low + z + high)], paint(foot, 0, glow=1., ends=top), (0, 420, 0))
    for _ in range(90):
        ball(dice.choice((1.2, 1.6, 2.6)), paint('#FFF6DC', 0, glow=1.6), (dice.uniform(-480, 480), 410, low + dice.uniform(110, 420)))
    for seed, (r, colour, x, z, *rays) in enumerate(fires, 1):
        _firework(r, colour, (x, 400, low + z), seed, *rays)


def _lake(low, floor):
    """Behind a floor that ends in a quay lies a calm lake: it mirrors the sky, and lamps on its far shore."""
    water = paint('#98C4FF', .97, metal=1.)
    nodes, links = water.node_tree.nodes, water.node_tree.links
    waves, bump = nodes.new('ShaderNodeTexNoise'), nodes.new('ShaderNodeBump')
    waves.inputs['Scale'].default_value, waves.inputs['Detail'].default_value, bump.inputs['Distance'].default_value = 5, 1, .004
    links.new(nodes.new('ShaderNodeTexCoord').outputs['Object'], waves.inputs['Vector'])
    links.new(waves.outputs['Fac'], bump.inputs['Height'])
    links.new(bump.outputs[0], nodes['Principled BSDF'].inputs['Normal'])
    mesh([(-3000, -900, low - 14), (3000, -900, low - 14), (3000, 900, low - 14), (-3000, 900, low - 14)], [(0, 1, 2, 3)], water)
    quay = [(-352 * cos(a), 386 + 190 * sin(a) ** .4) for a in (pi * i / 90 for i in range(91))]       # from gate to gate
    slab([(-3000, 380), *quay, (3000, 380), (3000, 2600), (-3000, 2600)], 24, floor, (0, 0, low - 12), (90, 0, 0), 2)
    tube([(x, -y, low) for x, y in quay], 7, paint('#FFC850', .6, glow=.2))
    bulbs([(x, -76, low + 2) for x in range(-350, 351, 50)], 7, '#FFC860', 5)
    dice = Random(5)
    for at, colour in ((-222, '#FFE48C'), (222, '#FFB4E0'), (-400, '#B4FFF4'), (400, '#FFCC9C')):         # fireworks glitter on it
        for i in range(13):
            away, wide = 110 + 33 * i + dice.uniform(-9, 9), dice.uniform(10, 30) * (1 + i / 13)
            egg(wide, 5, .8, paint(colour, 0, glow=1.1), (at * (1 - away / 1408) + dice.uniform(-20, 20), -away, low - 14))


def _gates(fires, clouds, floor, last=0, polish=.78, lake=False, up=0):
    """Three gates, one behind the other, or fewer, and behind the last the evening sky. The game's camera stands before it at the height of their eyes."""
    stage = Room(eye=264, foot=400, view=30.5)
    stage.air('#F6D8FF', .42)
    low = stage.eye - stage.foot
    _evening(low, fires)
    if lake:
        _lake(low, paint(floor, polish))
    else:
        box(6000, 3000, 20, paint(floor, polish), 0, (0, -900, low - 20))
    for x, y, size in clouds:
        stage.stand(cloud(size, '#F4C4F0', .12), x, y + 2)
    for r, y, colour, rim, lamps in ((352, 404, '#FFC0DA', '#FF6FA8', 23), (492, 452, '#F08CD0', '#F04A90', 25),
                                     (700, 532, '#A45CE6', '#D9387E', 27))[last:]:
        stage.stand(_portal(r, paint(colour, .15), paint(rim, .5), lamps), 683, y)
    stage.stand(thing(_vine(513, 4, 64, 1), _vine(513, 176, 116, 2)), 683, 448)
    for x, wide in ((95, 350), (1271, -350)):                                  # from the first arch to the last
        stage.hang(thing(fairy_lights(wide, 52, ('#FFE2A0', '#FFB0D0', '#FFF0C8'), '#7A3A9E'), ball(13, gold()), ball(13, gold(), (wide, 0, 0))), x, 122, 760)
    for s in (-1, 1):
        tied = sheet(330, 900, paint('#D12E6C', .12, sheen=.6), 7, 22, gather=.5, waist=.62)
        stage.hang(tied, 683 + s * 905, -60, 800)
    colours = ['#FF5E92', '#FFC838', '#5FD6C4', '#B98CFF', '#7CC9FF']
    stage.stand(_bunch(colours, side=-1, up=up), 32, 566), stage.stand(_bunch(colours[::-1], up=up), 1334, 566)   # beside the heads of the team, or above them
    stage.swags = _swags(stage)
    stage.lamp(500, -250, 900, '#FFF0DC', 330, 400, (683, 500, 500)).visible_glossy = True   # balloons shine
    stage.lamp(1000, -200, 1100, '#FFD0EC', 170, 500, (683, 420, 300))
    stage.lamp(683, 40, 60, '#FFF0D0', 130, 300, (683, 330, -420))
    for x in (330, 1036):
        stage.lamp(x, 130, 330, '#FFD6F0', 34, 160, (x, 300, 0))
    for x in (110, 1256):
        stage.lamp(x, 60, 720, '#F0C8FF', 60, 200, (x, 300, 330))
    return stage


def title(out):
    stage = _gates(((340, '#FFC21E', 0, 40, 30), (110, '#FF5EB0', -330, 200, 20), (110, '#6FE8DC', 330, 200, 20)),
                   ((250, 400, .9), (330, 398, .6), (400, 397, .62), (465, 398, .5), (530, 398, .74), (610, 396, .45), (690, 393, .4),
                    (765, 396, .45), (836, 398, .74), (901, 398, .5), (966, 397, .62), (1036, 398, .6), (1116, 400, .9)),   # one soft bank: no edge of the floor is seen
                   '#6E34B8', 1, .95, up=130)                                     # its floor is deeper than skin and skirts, and mirrors the evening
    glow_in_the_sky(400, (0, 415, stage.eye - stage.foot + 40))                            # behind her who leads
    stage.air('#FFE4F6', .6)
    stage.lamp(683, -60, 420, '#FFD8F4', 90, 300, (683, 400, 60))                # far behind them, too
    for s in (-1, 1):
        stage.lamp(683 + s * 120, 200, 560, '#FFE0F4', 70, 200, (683 + s * 400, 260, 200))
    away = -stage.floor(683, 610)[1]
    stage.spot(683, -260, away, (683, 610, away), 34, '#FFA860', 2600, .8)       # one warm pool where the team stands
    dice = Random(8)
    for i in range(26):                                                          # what the applause has thrown, the middle left free for feet
        x = 683 + (-1) ** i * dice.uniform(110, 640)
        stage.stand(_scrap(42, 27, 5, ('#FF5E9C', '#FF7BC4')[i // 2 % 2], True), x, dice.uniform(470, 700), dice.uniform(0, 360))
    stage.shoot(out, 'Title: the stage on which the team dances behind the name, open to the evening sky.', rays=56, spare=8)


def _late(stage, air, lamps, warm=330):
    """The same stage with its lamps turned low: one warm light falls on its middle."""
    for lamp in bpy.data.lights:
        lamp.energy *= lamps
    stage.air('#E0B4FF', air)
    stage.lamp(683, -220, 330, '#FFE2B0', warm, 120, (683, 470, 60))


def _gift(size, colour, band):
    high, colour, band = size * .8, paint(colour, .35), paint(band, .3)
    loops = put(thing(bow(band, band)), 0, 0, high * 1.27)
    loops.scale = [size / 74] * 3
    return thing(box(size, size, high, colour, 5), box(size * 1.07, size * 1.07, size * .2, colour, 5, (0, 0, high)), loops,
                 box(size * .2, size * 1.09, high * 1.27, band, 2), box(size * 1.09, size * .2, high * 1.27, band, 2))


def prize(out):
    """The same stage for whoever has won a star: open to the sky, for fireworks as large as she."""
    stage = _gates(((225, '#FFC21E', -285, 235, 26), (225, '#FF5EB0', 285, 235, 26), (130, '#4FE8DC', -545, 290, 22), (130, '#FFA04A', 545, 290, 22)),
                   ((250, 400, .9), (400, 397, .62), (530, 398, .74), (690, 393, .4), (836, 398, .74), (966, 397, .62), (1116, 400, .9)), '#7A34B4', 1, lake=True)
    for x, y, size, turn, colour, band in ((-60, 628, 104, 18, '#7CC9FF', '#FFF6E6'), (62, 652, 84, -22, '#FFC838', '#FF5E92'), (168, 622, 78, 14, '#B98CFF', '#FFE27A'),
                                           (1426, 628, 104, -18, '#5FD6C4', '#FF5E92'), (1304, 652, 84, 22, '#FF8FBC', '#FFF6E6'), (1198, 622, 78, -14, '#FFC838', '#B45CE6')):
        stage.stand(_gift(size, colour, band), x, y, turn)
    r, edge = 436, [(436 * cos(a), 436 * sin(a)) for a in (tau * i / 240 for i in range(240))]
    stage.stand(thing(lathe([(r, 2), (0, 2)], paint('#D050C8', .7)), tube([(x, y, 4) for x, y in edge], 7, gold(), closed=True),
                      bulbs([(x, y, 12) for x, y in edge[::3]], 5, BULB, 6)), 683, 600)   # a dance floor, or all would stand on a bare plain
    _late(stage, .32, .62, 120)
    stage.spare_bulbs()
    for part in (part for swag in stage.swags for part in swag.children_recursive):
        part.visible_shadow = False                                            # the light from above would draw them on the floor
    stage.spot(683, -2100, 900, (683, 575, 790), 25, '#FFC47C', 6600, .16)       # a clean round pool, in which all three have room
    stage.shoot(out, 'A new star: the stage of the title, with large fireworks.', .85, rays=72, spare=8)


def party(out):
    """Behind the birthday cake: the stage of the title on a late evening, out of focus, with flags and gifts."""
    stage = _gates(((150, '#FFC21E', -250, 250, 22), (150, '#FF5EB0', 262, 262, 22), (96, '#4FE8DC', -40, 330, 20)),
                   ((430, 398, .74), (560, 396, .6), (812, 396, .66), (940, 398, .8)), '#A044B4', 1)
    for x, wide, y in ((-150, 560, 96), (410, 546, 76), (956, 560, 96)):
        stage.hang(garland(wide, 70, ('#FFC838', '#5FD6C4', '#FF6FA8', '#B98CFF'), 58), x, y, 690)
    for x, y, size, turn, colour, band in ((-70, 560, 120, 18, '#5CB8FF', '#FFF6E6'), (78, 590, 96, -22, '#FFC838', '#FF5E92'), (1436, 560, 120, -18, '#3FC7B4', '#FF5E92'), (1288, 590, 96, 22, '#FF7FB4', '#FFF6E6')):
        stage.stand(_gift(size, colour, band), x, y, turn)
    _late(stage, .22, .46)
    stage.spare_bulbs()
    stage.shoot(out, 'Behind the birthday cake: the stage of the title, late in the evening.', .55, rays=72, spare=8, soft=2)


def prize_gifts(out):
    """Gifts before the stage's left edge, where a narrow screen has cut off those that stand farther away."""
    stage = Room(eye=264, foot=400, view=30.5)
    stage.air('#F6D8FF', .8)
    for x, y, size, turn, colour, band in ((98, 716, 92, 16, '#7CC9FF', '#FFF6E6'), (182, 738, 66, -20, '#FFC838', '#FF5E92')):
        stage.stand(_gift(size, colour, band), x, y, turn)
    stage.lamp(500, -250, 900, '#FFF0DC', 330, 400, (183, 700, 500)).visible_glossy = True
    stage.lamp(683, 40, 60, '#FFF0D0', 130, 300, (183, 700, -420))
    stage.shoot(out, 'Gifts for whoever has won a star, at the edge of a narrow screen.', 1.2, part=(0, 520, 260, 248), clear=True, shown=.75, few=True)


def _scrap(long, wide, curl, colour, petal=False):
    """Paper or a petal that has fallen: it curls up from the floor."""
    rows, across = 8, (-1, -.5, 0, .5, 1)
    half = lambda u: wide / 2 * (sin(pi * (.06 + .88 * u) ** .7) ** .6 if petal else 1)
    return thing(mesh([(half(i / rows) * v, long * (i / rows - .5), 1 + curl * (abs(2 * i / rows - 1) ** 2 + .5 * petal * v * v)) for i in range(rows + 1) for v in across],
                      grid(rows, 4), paint(colour, .3, glow=.3), thick=.8))


def prize_round(out):
    """The round stage on which she, a friend and the house where she has learned something stand together, in one light."""
    stage, r, high = Room(eye=-260, foot=520, view=14.5), 590, 54
    wall = lathe([(r + 4, 22), (r - 6, 34), (r - 6, high - 8), (r, high)], paint('#6A2AB4', .5, ends='#B47AF6'), soft=1)
    edge = lambda by, z: [((r + by) * cos(a), (r + by) * sin(a), z) for a in (tau * i / 240 for i in range(240))]
    stage.stand(thing(lathe([(r + 30, 0), (r + 34, 8), (r + 30, 20), (r, 24)], paint('#F04C94', .6, ends='#FF8FC0'), soft=1), wall,
                      lathe([(r, high), (0, high)], paint('#D9489C', .3)), lathe([(r * .8, high + 1), (0, high + 1)], paint('#F078B0', .3)),
                      tube(edge(-2, high), 10, gold(), closed=True), tube([(x * .8, y * .8, high) for x, y, _ in edge(0, 0)], 5, gold(), closed=True),
                      bulbs([(x, y, 30) for x, y, _ in edge(14, 0)[::4]], 9, BULB, 6)), 683, 520)
    stage.spare_bulbs()
    stage.air('#F0D0FF', .62)
    stage.lamp(480, -900, 900, '#FFF0DC', 1500, 400, (683, 520, 0)).visible_glossy = True
    stage.spot(683, -1500, 120, (683, 520, 0), 29, '#FFCC80', 15000, .4)
    stage.shoot(out, 'The round stage of what she has learned.', 1, 150, (33, 340, 1300, 380), clear=True, glow=.25, shown=.7, few=True)


def prize_floor(out):
    """What was thrown to whoever has won a star. It lies before the title's stage."""
    stage, dice = Room(eye=374, foot=674, view=30.5), Random(7)
    box(6000, 3000, 20, paint('#EA78BA'), 0, (0, -900, stage.eye - stage.foot - 20)).is_shadow_catcher = True
    for i in range(84):
        x, y = dice.uniform(-180, 1546), 598 + 180 * dice.random() ** .9
        if abs(x - 683) > 400:
            y = 702 + .4 * (y - 598)                                            # before the gifts, and not on them
        if i % 3:
            fallen = _scrap(40, 33, 7, dice.choice(('#FF5E98', '#FF8FBC', '#FFB8D4', '#FFF0F5')), True)
        elif i % 2:
            fallen = _scrap(42, 17, 9, dice.choice(('#FFD23E', '#5FD6C4', '#B98CFF', '#7CC9FF')))
        else:
            fallen = thing(star(20, paint('#FFD23E', .6), 5, (0, 0, 3), (90, 0, 0)))
        stage.stand(fallen, x, y, dice.uniform(0, 360))
    stage.air('#F6D8FF', .9)
    stage.lamp(560, -250, 500, '#FFF0DC', 300, 500, (683, 674, 0)).visible_glossy = True
    stage.shoot(out, 'Petals and confetti on the floor round a new star.', 1.2, 40, (-217, 500, 1800, 268), clear=True, glow=0, shown=.6, few=True, dust=10)


def toy_radio(out):
    room = Room(eye=-60, foot=176, view=20)
    room.stand(radio(), 150, 232, -9)
    room.lamp(-40, -220, 600, '#FFF0DC', 190, 160, (150, 120, 0)).visible_glossy = True
    room.air('#FFE2F2', .72)
    return room.shoot(out, 'The radio to which the team dances on the title.', 2, part=(0, 0, 300, 250), clear=True, shown=.75)


def title_curtain(out):
    """The left half of the closed curtain, with the floor before it; mirrored it is the right one."""
    stage = Room(eye=264, foot=640, view=30.5)
    stage.air('#FFF0F6', .8)
    stage.hang(sheet(2100, 800, paint('#FF8FBC', .2, sheen=.5), 15, 22), 683, -60, 40)
    box(6000, 3000, 20, paint('#DDB4FF', .78), 0, (0, -1400, stage.eye - stage.foot - 20))
    _swags(stage)
    for i in range(25):
        stage.stand(thing(lathe([(26, 0), (26, 10), (19, 18), (0, 18)], gold()), ball(15, paint(BULB, glow=5), (0, 0, 24))), 683 + (i - 12) * 78, 752)
    colours = ['#FFC838', '#5FD6C4', '#FF8FBE', '#7CC9FF', '#B98CFF']
    stage.stand(_bunch(colours), -12, 728, size=1.6), stage.stand(_bunch(colours[::-1]), 1378, 728, size=1.6)   # wide screens show them, a tablet nothing of them
    stage.lamp(683, 300, 420, '#FFF0DC', 240, 120, (60, 400, 0))
    stage.lamp(683, -100, 700, '#FFF4DC', 150, 200, (683, 420, 0)).visible_glossy = True
    stage.lamp(683, 240, 1120, '#FFF0DC', 110, 300, (683, 30, 860))
    stage.lamp(683, 0, 760, '#FFE6F4', 160, 500, (683, 700, 300))
    stage.shoot(out, 'Half of the closed curtain of the title; the other half is its mirror.', rays=48, part=(LEFT, 0, WIDE // 2, HIGH), spare=8)


def _tier(r, low, high, colour, cream):
    """A layer of cake on that height: glossy icing lies on it and runs down its side in round drops."""
    top, count, rows, columns, dice = low + high, round(r / 11), 22, 360, Random(r)
    drops = [dice.uniform(.30, .58) for _ in range(count)]
    points = []
    for i in range(rows + 1):
        t = i / rows
        for a in (tau * j / columns for j in range(columns)):
            k, u = divmod(a / tau * count, 1)
            long = high * (.15 + (drops[int(k) % count] - .15) * (.5 - .5 * cos(tau * u)) ** .8)
            out = r - 13 + 20 * min(1, (t * 5) ** .5) + 2.4 * sin(pi * u) * sin(pi * t) - 9 * max(0, t - .86) / .14
            points.append((out * cos(a), out * sin(a), top + 9 - (9 * min(1, t * 4) ** 2.2) - long * max(0, t - .12) / .88))
    return [lathe([(r - 6, low - 3), (r, low + 6), (r, top - 12), (r - 12, top), (0, top)], colour, soft=1), mesh(points, grid(rows, columns, closed=True), cream),
            lathe([(r - 12, top + 9), (0, top + 9)], cream)]


#: the small ones, which the game lights, one for each year: its flames stand in the template of the question
CANDLES = '#FFC838', '#FF6FA8', '#5CB8FF', '#9A63F0'
#: the wax of the large ones in the shape of numbers, and which sign has which name
WAX, SIGNS = '#6F28C6', {**{str(i): str(i) for i in range(10)}, 'more': '+', 'asks': '?'}
#: how high the upper tier is
ICING = 251


def _table():
    """One looks at the cake from above, so that all stand on something."""
    stage = Room(eye=36, foot=640, view=24)
    stage.air('#FFF0EE', .76)
    stage.lamp(420, 40, 760, '#FFF4E0', 215, 260, (683, 520, 100))
    stage.gleam(500, -60, 760, 900, 130, (683, 520, 100))
    stage.lamp(1050, 240, 600, '#FFD6EC', 70, 260, (683, 520, 100))
    return stage


def _cupcake(colour, ink, at, size=1.):
    """In a pleated cup, with a cherry on its cream."""
    made = put(thing(lathe([(0, 0), (22, 0), (31, 34), (0, 34)], paint(ink, .3), folds=16, fold=.05), swirl(34, 44, soft(colour, .72, '#FFF0F4', .08, 1.), (0, 0, 32), 2.6),
                     ball(8.5, soft('#E0143C', .9, '#FF4A60', .1, 1.), (0, 0, 79))), *at)
    made.scale = [size] * 3
    return made


def party_table(out):
    """The long table on which the cake stands, in the light of its candles: turquoise cloth in folds, with lace and a golden hem over raspberry, sweets on plates
    and gifts. It reaches below the screen."""
    stage, front, back, top = _table(), -262, 70, 40
    stage.air('#F4DCFF', .7)
    wave = lambda x: 72 + 30 * abs(sin(pi * x / 190)) ** .7
    fold = lambda x, z: front - (top - z) * .1 - 26 * (.5 + .5 * cos(tau * x / 63.33)) ** 1.5 * min(1, max(0, top - z) / 55)
    across = range(-1300, 1301, 4)
    hang = lambda long, before, rows: [(x, fold(x, top - long(x) * v) - before * min(1, 4 * v), top + 3 - long(x) * v) for v in (i / rows for i in range(rows + 1)) for x in across]
    cloth = lambda points, rows, colour, thick=2: mesh(points, grid(rows, len(across) - 1), colour, thick=thick)
    lace, silk = paint('#FFF0E4', .3), paint('#2CD2CE', .3)
    hem = lambda by, before: [(x, fold(x, top - wave(x)) - before, top + 3 - wave(x) - by) for x in across]
    stage.stand(thing(box(2600, back - front, 20, silk, 5, (0, (front + back) / 2, top - 17)),
                      cloth(hang(lambda x: 260, 0, 10), 10, paint('#C42A66', .2, sheen=.5)),
                      cloth(hang(lambda x: wave(x) + 21, 5, 10), 10, lace), cloth(hang(wave, 9, 10), 10, silk), tube(hem(0, 12), 3.6, gold()),
                      [ball(8, lace, place) for place in hem(23, 8)[2::4]], [ball(4.4, paint('#D8447C', .2), place) for place in hem(12, 9)[::4]]), 683, 640)
    sweets = ('#FF8FBC', '#FFC838'), ('#8EE0D2', '#FF6FA8'), ('#C9A4FF', '#5CB8FF')
    for s in (-1, 1):
        plate = thing(lathe([(60, 0), (66, 5), (112, 13), (118, 17), (114, 20), (70, 13), (0, 13)], paint('#FFF2EA', .6), soft=1), ring(116, 3.4, gold(), (0, 0, 18), (90, 0, 0)))
        stage.stand(thing(put(plate, s * 378, -176, top + 3)), 683, 640)
        for i, (x, y) in enumerate(((326, -168), (378, -214), (430, -168))):
            stage.stand(thing(_cupcake(*sweets[(i + (s > 0)) % 3], (s * x, y, top + 16), 1.14)), 683, 640)
        gift = put(_gift(120, *(('#5CB8FF', '#FFF6E6'), ('#FFC838', '#FF5E92'))[s > 0]), s * 880, -110, top + 3)
        gift.rotation_euler.z = s * .3
        stage.stand(thing(gift), 683, 640)
    stage.lamp(683, 230, 120, '#FFB060', 420, 60, (683, 640, 130))                 # the candles
    stage.shoot(out, 'The table of the birthday party.', .75, 45, (-424, 420, 2214, 440), True, glow=0, shown=.7, few=True)


def _cake(stage):
    """On its upper tier her age stands as a candle, and round that burn the small ones, each in a ring of cream. Gives the cream before the number apart."""
    cream, around = soft('#FFDEC6', .72, '#FFF0E2', .08, 1.), lambda r, count, z: ((r * sin(a), -r * cos(a), z, degrees(a)) for a in (tau * i / count for i in range(count)))
    plate = lathe([(200, 40), (220, 41), (230, 46), (232, 51), (228, 53), (214, 50), (0, 50)], gold(), soft=1)
    dollops = [(y < -1, swirl(21, 26, soft('#FF9CBC', .72, '#FFC4D6', .08, 1.), (x, y, ICING), 2.4)) for x, y, *_ in around(97, 15, 0)]
    small = [(x, -(174 ** 2 - x * x) ** .5) for x in (30 * i - 165 for i in range(12))]
    candle = lambda i, x, y: (lathe([(0, 150), (7, 150), *((7, 150 + 2 * k) for k in range(1, 21)), (5, 193), (0, 193)], paint(CANDLES[i % 4], .6), (x, y, 0), stripes=(CANDLES[i % 4], '#FFF3E4', 6), twist=9),
                              ring(9.5, 5, cream, (x, y, 157), (90, 0, 0)), tube([(x, y, 191), (x, y, 200)], 1.6, paint('#5A2A50')))
    stage.stand(thing(plate, _tier(198, 50, 96, soft('#E83A7C', .6, '#FF6A9E', .05, .6), cream), _tier(116, 150, 92, soft('#2EBCAA', .6, '#62DECE', .05, .6), cream),
                      [dollop for before, dollop in dollops if not before], [candle(i, x, y) for i, (x, y) in enumerate(small)],
                      [heart(15, gold(), 8, place, (0, 0, turn)) for *place, turn in around(200, 12, 74)]), 683, 640)
    return stage.stand(thing([dollop for before, dollop in dollops if before]), 683, 640)


def birthday(out):
    """The cake of the question how old she is. The number, which is a picture of its own, throws its shade there."""
    stage = _table()
    _cake(stage)
    stage.unseen(stage.stand(thing(box(84, 16, 120, WAX, 6, (0, 4, ICING + 3))), 683, 640))
    stage.shoot(out, 'The cake of the question how old she is.', 1.2, 45, (419, 316, 528, 372), True, glow=0, shown=1, few=True)


def birthday_front(out):
    """The cream before the number."""
    stage = _table()
    stage.only(_cake(stage))
    stage.shoot(out, 'The cream on the cake before the number.', 1.5, 64, (553, 350, 260, 80), True, glow=0, shown=1, few=True)


def _area(line):
    return sum(a[0] * b[1] - b[0] * a[1] for a, b in zip(line, line[1:] + line[:1])) / 2


def _inside(point, line):
    x, y = point
    return sum((a[1] > y) != (b[1] > y) and x < a[0] + (y - a[1]) / (b[1] - a[1]) * (b[0] - a[0]) for a, b in zip(line, line[1:] + line[:1])) % 2


def _loops(line):
    """A line that crosses itself as several that don't."""
    for i, (a, b) in enumerate(zip(line, line[1:])):
        for j in range(i + 2, len(line) - (i == 0)):
            met = intersect_line_line_2d(a, b, line[j], line[(j + 1) % len(line)])
            if met:
                return _loops([tuple(met), *line[i + 1:j + 1]]) + _loops([*line[:i + 1], tuple(met), *line[j + 1:]])
    return [line]


def _strokes(sign, size):
    """The shapes of which a sign is put together, each with its holes: they lie on each other, and as one outline they would have holes there."""
    written = _letter(sign, bpy.data.fonts.load(FACE), size, '#FFFFFF', 0, 0)
    written.select_set(True)
    bpy.context.view_layer.objects.active = written
    bpy.ops.object.convert(target='CURVE')
    lines = [loop for line in written.data.splines
             for loop in _loops([(p.x * UNIT, p.y * UNIT) for a, b in zip(line.bezier_points, [*line.bezier_points[1:], line.bezier_points[0]])
                                 for p in interpolate_bezier(a.co, a.handle_right, b.handle_left, b.co, 9)[:-1]]) if abs(_area(loop)) > 40]
    bpy.data.objects.remove(written)
    middle = lambda line: [sum(place) / len(line) for place in zip(*line)]
    cut = lambda line: [hole for hole in lines if _area(hole) * _area(line) < 0 and abs(_area(hole)) < abs(_area(line)) and _inside(middle(hole), line)]
    holes = [hole for line in lines for hole in cut(line)]
    return [(line, cut(line)) for line in lines if line not in holes]


def _number(sign, out):
    """Its foot is in the icing: violet wax before a rim of cream, and a wick in the middle."""
    stage, strokes = _table(), _strokes(sign, 290)
    across, up = ([point[i] for line, _ in strokes for point in line] for i in (0, 1))
    peak = [x for x, z in zip(across, up) if z > max(up) - 2]                # the wick is there, and the flame always at the same place
    plus = sign == '+'                                                      # no candle: it stands on a stick, as high as the digits' middle
    middle, foot = (min(peak) + max(peak)) / 2, ICING - 9 - min(up) + 46 * plus
    parts = []
    for i, (line, holes) in enumerate(strokes):
        parts.append(slab(line, 46, paint(WAX, .86), (-middle, -.4 * i, foot), r=9, holes=holes))
        parts[-1].data.offset = -8 / UNIT                                    # the soft edge makes it larger
        parts += [tube([(x - middle, 0, z + foot) for x, z in rim], 12, paint('#FFF3DC', .4, glow=.16), closed=True) for rim in (line, *holes)]
    top = foot + max(up)
    stick = tube([(0, 0, ICING - 25), (0, 0, foot + min(up))], 6, paint('#FFF3DC', .4, glow=.3)) if plus else tube([(0, 0, top - 30), (0, 0, top + 26)], 4, paint('#5A2A50'))
    stage.stand(thing(parts, stick), 683, 640)
    stage.lamp(330, -150, 330, '#FFFFFF', 150, 70, (683, 300, 0)).visible_glossy = True      # shines on its edges
    stage.shoot(out, 'A candle on the birthday cake.', 1.5, 48, (583, 120, 200, 300), True, glow=0, shown=.75, few=True)


NUMBERS = {f'birthday-{name}': partial(_number, sign) for name, sign in SIGNS.items()}


def story_crown(out):
    """Whoever leads the team shall have it. It floats above its cushion."""
    def floats():
        crown = put(awards.crown_to_dream_of(), 0, 0, -6)
        crown.scale = [1.78] * 3
        return crown
    awards.photograph(floats, 1.25, out, 216, 190, 'warm')


def story_cushion(out):
    seam = [(86 * abs(cos(a)) ** .55 * (1 if cos(a) > 0 else -1), 70 * abs(sin(a)) ** .55 * (1 if sin(a) > 0 else -1), -57) for a in (tau * i / 96 for i in range(96))]
    velvet = lambda: put(thing(cushion(170, 140, 66, paint('#A06CF4', .3, sheen=.9, ends='#5A22B0'), (0, 0, -90), puffy=.72), tube(seam, 4.5, gold(), closed=True),
                               [(ball(9, gold(), (s * 86, -50, -57)), lathe([(9, -86), (5, -64), (0, -62)], gold(), (s * 89, -54, 0))) for s in (-1, 1)]), 0, 0, 68)
    awards.photograph(velvet, 1.25, out, 216, 104, 'warm')
