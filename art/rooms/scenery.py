"""The theatre of the show: glowing steps rise behind the team, lamps hang in the air above it.

The camera of the show looks down from above the first rows, so the horizon lies high in the picture. Its floor begins at a height of 520, four
metres behind the middle of the stage (`StageWall` in the game).
"""
from math import cos, pi, radians, sin, tau

from room import Room
from shapes import UNIT, ball, box, bulbs, grid, lathe, linear, mesh, paint, thing, tube

EYE, FLOOR = 96, 520
MIDDLE = -508                                                          # of the stage, from the far wall


class Stage(Room):
    """`tones`: floor, steps, light along their edges; `sky`: from the horizon up, and how much it shines. `calm` is a single step without lamps."""

    def __init__(self, tones, sky, lamps, shine=.55, calm=False):
        super().__init__(eye=EYE, foot=FLOOR)
        self.lamps, self.low = lamps, EYE - FLOOR
        floor, step, edge = tones
        mesh([(-2600, -1100, self.low), (2600, -1100, self.low), (2600, 900, self.low), (-2600, 900, self.low)], [(0, 1, 2, 3)], paint(floor, .84))
        for i, r in enumerate((585,) if calm else (585, 705, 835)):
            self.tier(r, 150, 40 * (i + 1), paint(step, .6), paint(edge, glow=1.7), not calm)
        self.dome(1400, 1150, sky, shine)
        self.air(sky[1], .26)

    def around(self, r, high, spread=94, count=90):
        """Places on a circle behind the stage."""
        return [(r * sin(a), MIDDLE + r * cos(a), self.low + high) for a in ((2 * i / count - 1) * spread * pi / 180 for i in range(count + 1))]

    def tier(self, r, deep, high, colour, light, lamps):
        lines = [self.around(*at) for at in ((r, 0), (r, high - 5), (r + 5, high), (r + deep, high))]
        mesh([p for line in lines for p in line], grid(3, len(lines[0]) - 1), colour)
        tube(self.around(r - 3, high - 4), 3.4, light)
        if lamps:
            bulbs(self.around(r - 3, high - 22, count=66), 4.6, '#FFC45A', 2.4)

    def dome(self, r, high, sky, shine):
        """The sky of the stage: a round wall that shines by itself."""
        wall = paint(sky[0], 0)
        nodes, links = wall.node_tree.nodes, wall.node_tree.links
        place, split, ramp = nodes.new('ShaderNodeTexCoord'), nodes.new('ShaderNodeSeparateXYZ'), nodes.new('ShaderNodeValToRGB')
        ramp.color_ramp.elements.new(.42)
        for end, at, tone in zip(ramp.color_ramp.elements, (.06, .40, .80), sky):
            end.position, end.color = at, (*linear(tone), 1)
        links.new(place.outputs['Generated'], split.inputs[0])
        links.new(split.outputs['Z'], ramp.inputs[0])
        links.new(ramp.outputs[0], nodes['Principled BSDF'].inputs['Emission'])
        nodes['Principled BSDF'].inputs['Base Color'].default_value = (0, 0, 0, 1)
        nodes['Principled BSDF'].inputs['Emission Strength'].default_value = shine
        foot, head = self.around(r, 0), self.around(r, high)
        mesh(foot + head, grid(1, len(foot) - 1), wall)

    def back(self, what, x, y, behind):
        """Hangs in the air, behind the steps."""
        return self.hang(what, x, y, -behind)

    def hung(self, what, x, y, behind=150, lean=0., tied=(0, 0)):
        """The same, turned by `lean` degrees, on a thread that is `tied` to it so far to the right and up."""
        what.rotation_euler.y = radians(lean)
        right, up = tied
        return self.back(thing(what, tube([(right, 0, up), (right, 0, 900)], 1.3, paint('#FFF0C8', .3))), x, y, behind)

    def spots(self, *places, y=92):
        """Lamps on a rail, with their beams."""
        metal = paint('#5B3A9E', .7, metal=.4)
        for z in (0, 26):
            self.hang(tube([(-1300, 0, z), (1300, 0, z)], 5, metal), 683, y - 30, 60)
        for x in range(-1200, 1200, 52):
            self.hang(tube([(x, 0, 0), (x + 26, 0, 26), (x + 52, 0, 0)], 2.6, metal), 683, y - 30, 60)
        for (x, *_), colour in zip(places, self.lamps):
            body = lathe([(0, 46), (20, 42), (26, 26), (27, 0), (31, -8), (28, -9), (23, 0), (0, 0)], paint('#7A4FD0', .7, metal=.3), soft=1)
            self.hang(thing(body, ball(22, paint(colour, glow=9), (0, 0, -2), .35),
                            tube([(-30, 0, 20), (-34, 0, 54), (34, 0, 54), (30, 0, 20)], 4, metal)),
                      x, y, 70)
        self.beams = [(x, y + 6, *to, colour) for (x, *to), colour in zip(places, self.lamps)]


def crescent(r):
    """Two arcs that meet in soft tips."""
    outer = [(r * cos(a), r * sin(a)) for a in (pi * (.30 + 1.40 * i / 60) for i in range(61))]
    inner = [(r * .40 + r * .80 * cos(a), r * .80 * sin(a)) for a in (pi * (1.58 - 1.16 * i / 50) for i in range(51))]
    return outer + inner[1:-1]


#: how the five lamps shine: from where to where, how fast the beam widens, how bright it is
BEAMS = ((120, 540, 660, 150, .34), (400, 580, 700, 170, .26), (683, 683, 720, 210, .34), (966, 786, 700, 170, .26), (1246, 826, 660, 150, .34))

#: whoever dances before it is the sharpest
BEHIND = {'soft': 2, 'shown': 1 / 3}


def light(s, left='#FF7AC8', right='#7AA8FF', bright=1.):
    s.lamp(683, -160, 500, '#FFE9D0', 520 * bright, 260, (683, 500, 0))
    s.lamp(-200, 60, 420, left, 420 * bright, 220, (500, 420, -200))
    s.lamp(1566, 60, 420, right, 420 * bright, 220, (866, 420, -200))
    s.lamp(683, 200, 500, '#FFE9D0', 260 * bright, 260, (683, 330, -400))


def mirror_ball(r):
    steel, parts = [paint(c, .92, metal=.8) for c in ('#E8DCFF', '#FFC8E8', '#C8E4FF')], [ball(r * .97, paint('#B9A8E8', .6, metal=.5))]
    for i in range(1, 12):
        t = pi * i / 12
        count = max(6, round(24 * sin(t)))
        for k in range(count):
            a = tau * k / count
            if sin(a) > .2:
                continue
            parts.append(box(r * .22, r * .05, r * .22, steel[(i * 5 + k * 3) % 3], 1, (0, 0, 0)))
            parts[-1].location = [c * r / 100 for c in (sin(t) * cos(a), sin(t) * sin(a), cos(t) - .1)]
            parts[-1].rotation_euler = (t - pi / 2, 0, a + pi / 2)
    return thing(parts)


def flower(r, petal, streak, lit=0.):
    """Without its stalk."""
    petals = [ball(r * .46, paint(petal, .25, lit * .6, sheen=.4), (r * .74 * cos(a), 0, r * .74 * sin(a)), 1.) for a in (tau * k / 7 for k in range(7))]
    for p in petals:
        p.scale.y = .45
    if streak:
        for a in (tau * k / 7 for k in range(7)):
            line = ball(r * .3, paint(streak, .25, lit * .7), (r * .7 * cos(a), -r * .13, r * .7 * sin(a)))
            line.scale, line.rotation_euler.y = (1.25, .4, .62), -a
            petals.append(line)
    return thing(petals, ball(r * .48, paint('#FFC22E', .5, glow=.35), (0, -r * .16, 0)))


def bloom(s, x, y, r, petal):
    tall = 420 - y
    s.back(thing(flower(r, petal, None), tube([(0, 10, 0), (10, 10, -tall * .5), (0, 10, -tall * 1.4)], r * .1, paint('#159A86', .3))), x, y, 170)


def bed(s, aside, far, high, what):
    """Puts it on the steps, so many degrees beside their middle."""
    a = radians(aside)
    what.location = [c / UNIT for c in (far * sin(a), MIDDLE + far * cos(a), s.low + high)]
    what.rotation_euler.z = -a * .6
