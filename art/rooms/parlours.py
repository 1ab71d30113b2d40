"""Where she is dressed, made up and combed, where she lives and where she trains. The name of a function is the name of its picture in `Backdrops/`;
toys go to `UI/`.
"""
from math import cos, pi, radians, sin, tau
from random import Random

import gowns
import town
from awards import crown_to_win
from fittings import rabbit, teddy
from furniture import (along, bottle, bow, cloud, cream_jar, cup, curl, drawers, fairy_lights, far_cloud, framed, frock, glass, gold, heart, lit_frame, plait,
                       pot, rail, reflection, shelf, stage, star, swag, window)
from room import HIGH, LEFT, WIDE, Room
from shapes import (UNIT, arch_line, ball, box, bulbs, circle_line, cushion, egg, grid, lathe, linear, mesh, paint, painted, pane, put, ring, rounded, sheet, slab, smooth_line,
                    stitches, thing, tube)


def _gleam(*streaks):
    """Light on a mirror, as soft strokes: each has its foot, how wide it is, from where to where it runs, and how it leans."""
    arc = [pi * i / 12 for i in range(13)]
    return [pane([(x + wide / 2 * (1 - cos(t)) + (high - low) * lean * up, (low, high)[up] + wide / 2 * (1 - 2 * up) * (1 - sin(t)))
                  for up, turn in ((0, arc), (1, arc[::-1])) for t in turn], glass('#FFFFFF', .2), (0, -4, 0))
            for x, wide, low, high, lean in streaks]


def _shines(r, *bands):
    """Light across a round glass: slanting bands, each from so far beside its middle to so far."""
    along, aside = (sin(.7), cos(.7)), (cos(.7), -sin(.7))
    return [pane([tuple(s * q + way * (r * r - s * s) ** .5 * p for p, q in zip(along, aside))
                  for way in (1, -1) for s in (start + (end - start) * i / 12 for i in (range(13) if way > 0 else range(12, -1, -1)))], glass('#FFFFFF', .26), (0, -2, 0))
            for start, end in bands]


# -- dress-up ------------------------------------------------------------------------------------------------
def _sunlit(edge):
    """Cloth on which light falls round its origin."""
    cloth = paint(edge, .05, ends='#7CEEDC')
    nodes, links = cloth.node_tree.nodes, cloth.node_tree.links
    size, pool = nodes.new('ShaderNodeMapping'), nodes.new('ShaderNodeTexGradient')
    size.inputs['Scale'].default_value, pool.gradient_type = [UNIT / 300] * 3, 'SPHERICAL'
    nodes['ColorRamp'].color_ramp.elements[0].position = .2
    links.new(nodes['Texture Coordinate'].outputs['Object'], size.inputs[0])
    links.new(size.outputs[0], pool.inputs[0])
    links.new(pool.outputs['Fac'], nodes['ColorRamp'].inputs[0])
    links.new(nodes['ColorRamp'].outputs[0], nodes['Principled BSDF'].inputs['Emission'])      # no grey shade on it
    nodes['Principled BSDF'].inputs['Emission Strength'].default_value = .22
    return cloth


def _velvet(high, heart=300, rays=22):
    """What hangs in the fitting booth: cloth that runs out from behind her in broad folds, as rays of light, below a short curtain with a golden hem."""
    def fold(i):
        rows = []
        for step in range(13):
            a = tau * (i + .5 + step / 12) / rays
            far = min(212 / max(1e-6, abs(cos(a))), (high - heart if sin(a) > 0 else heart + 4) / max(1e-6, abs(sin(a))))
            rows += [(far * t * cos(a), -10 * min(1, t * far / 150) * sin(pi * step / 12) ** .7, far * t * sin(a)) for t in (j / 16 for j in range(17))]
        return painted(mesh(rows, grid(12, 16), _sunlit(('#08B0C8', '#3CE6E2')[i % 2]), (0, 70, heart)))
    hem = [(x, 20, high - 92 - 26 * abs(sin(pi * x / 84)) ** .8) for x in range(-210, 211, 6)]
    return thing([fold(i) for i in range(rays)], box(420, 110, 4, paint('#2CC4D2', .1), 0, (0, 50, 0)),
                 painted(mesh([p for x, y, z in hem for p in ((x, y, high + 20), (x, y, z))], [(2 * i, 2 * i + 1, 2 * i + 3, 2 * i + 2) for i in range(len(hem) - 1)],
                              paint('#6B3FD0', .1, sheen=.7), thick=4)), painted(tube(hem, 5, gold())))


def _pump(colour, sign, turn=-26):
    """A court shoe with a heel, its toe at the left and a little to the child."""
    slow = lambda x, start, end: (t := min(1, max(0, (x - start) / (end - start)))) * t * (3 - 2 * t)
    rise = lambda x: 3 + 32 * slow(x, -18, 32)
    round_ = lambda x, r: max(.0004, 1 - abs((x + 2) / r) ** (2.4 if x > -2 else 3)) ** .5
    places = [-46 + 44 * (1 - cos(pi * i / 40)) for i in range(41)]

    def shell(less, cloth, thick):
        """Round the foot: closed over the toes, and open behind them."""
        rows = []
        for x in places:
            wide = max(.2, (18 - 4 * slow(x, -20, 24)) * round_(x, 44.02) - less)
            high = (19 + 13 * slow(x, -36, -8) + 2 * slow(x, 8, 40)) * max(.1, min(1, (x + 50) / 16)) ** .55 - less
            open_ = pi * (1 - .42 * slow(x, -17, 0))
            rows += [(x * (1 - less * .02), wide * sin(a), rise(x) + less + high / 2 * (1 - cos(a))) for a in (-open_ + 2 * open_ * j / 32 for j in range(33))]
        return mesh(rows, grid(40, 32), cloth, thick=thick, fine=1)
    sole = [(x * 1.03, s * (19 - 4 * slow(x, -20, 24)) * round_(x, 44.02), rise(x) - 1) for x in places for s in (-1, 1)]
    cream = paint('#FFF2E0', .6)
    shoe = thing(shell(0, paint(colour, .8, sheen=.3), 1.6), shell(2.2, paint('#FFE0CC', .2), .6), mesh(sole, grid(40, 1), cream, thick=3),
                 lathe([(0, 0), (5, 0), (4.4, 10), (5.4, 22), (11, 35)], cream, (31, 0, 0), soft=1), put(sign, -25, -7, 33))
    shoe.rotation_euler.z = radians(turn)
    return shoe


def _pair(colour, *signs):
    """One shoe before the other."""
    return thing(put(_pump(colour, signs[0]), 14, 20), put(_pump(colour, signs[1]), -8, -18))


def _handbag(colour, flap, clasp):
    """Of soft leather with a flap: piping, a seam, a golden clasp, and a padded handle in two rings."""
    round_ = lambda v, power: abs(v) ** power * (1 if v > 0 else -1)
    body = [((45 - 7 * u) * (1 - .10 * (2 * u - 1) ** 8) * round_(cos(a), .5), (19 - 7 * u) * (1 - .22 * (2 * u - 1) ** 6) * round_(sin(a), .5), 62 * u)
            for u in (i / 16 for i in range(17)) for a in (tau * j / 64 for j in range(64))]
    leaf = [(-40, 62), (-42, 40), (-32, 24), (-12, 18), (0, 15), (12, 18), (32, 24), (42, 40), (40, 62)]
    edge, seam = smooth_line(leaf, 6), smooth_line([(x * .86, 62 - (62 - z) * .86) for x, z in leaf], 8)
    front = lambda z: -20.5 + 7 * z / 62
    handle = [(27 * cos(t), 0, 64 + 32 * sin(t)) for t in (pi * i / 20 for i in range(21))]
    return thing(mesh(body, grid(16, 64, closed=True) + [tuple(range(63, -1, -1)), tuple(range(16 * 64, 17 * 64))], paint(colour, .5, sheen=.3)),
                 slab(edge, 6, paint(flap, .55, sheen=.3), (0, front(0) - 1, 0), (-6.4, 0, 0), r=2.5),
                 tube([(x, front(z) - 3, z) for x, z in edge], 2.2, gold()), stitches([(x, front(z) - 4.6, z) for x, z in seam], '#FFF6E6', .8, 2, 2),
                 tube([(x, y, 4) for x, y, z in body[:64]], 2.4, paint(flap, .5), closed=True),
                 tube(handle, 4.6, paint(flap, .55, sheen=.3)), [ring(6, 1.8, gold(), (s * 27, -3, 62)) for s in (-1, 1)], put(clasp, 0, -27, 25))


def _larger(what, size):
    what.scale = [size] * 3
    return what


def _niche(wide, high, low, top, boards, *things):
    """With lamps round it, and boards at these heights; its back runs from one colour to the other."""
    board = paint('#FFF6EC', .4)
    return thing(pane(arch_line(wide, high), paint(low, .1, ends=top), (0, -8, 0)), lit_frame(lambda grow: arch_line(wide + 2 * grow, high + grow), 12, '#FF9CC0', 44, 6),
                 [box(wide, 70, 10, board, 3, (0, -36, z)) for z in boards], box(wide + 72, 84, 24, board, 8, (0, -42, -18)), things)


def _vault(grow=0):
    """A closet's outline, grown by so much: two stand in the wall."""
    wide, high, low = 126 + grow, 358 + grow, 250
    return [(-wide, 0), *((wide * cos(a), low + (high - low) * sin(a)) for a in (pi - pi * i / 48 for i in range(49))), (wide, 0)]


def _closet(*things):
    """Let deep into the wall, with warm light inside and a golden rim."""
    deep, line, gilt, cream = 96, _vault(), gold(), paint('#FFECF4', .5)
    rim = lambda grow, r, what: tube([(x, -8, z) for x, z in _vault(grow)], r, what)
    return thing(pane(line, paint('#A02890', .1, ends='#E45CA8'), (0, deep, 0)),
                 mesh([(x, y, z) for y in (0, deep) for x, z in line], grid(1, len(line) - 1), paint('#D868B4', .2)),
                 box(252, deep, 10, paint('#E8A0D0', .5), 0, (0, deep / 2, -9)), rim(13, 13, cream), rim(0, 4, gilt), rim(27, 5, gilt),
                 box(318, 70, 30, cream, 9, (0, -22, -27)), tube([(-155, -58, -4), (155, -58, -4)], 4, gilt), things)


def _gowns():
    """Two of her best dresses, each whole and clear of the other one, and shoes below them."""
    hung = []
    for cut, x, colours in ((gowns.draped, -67, ('#FFF2C0', '#FFB021', '#FFC94E', '#8A55DC')), (gowns.frilled, 54, ('#D8F0FF', '#3C9CF8', '#FFF6E6', '#FFC22E'))):
        hung.append(put(cut(*colours), x, 34, 305))
        hung[-1].scale = .82, .82, .93
    shoes = [put(_larger(_pair(colour, *signs), .96), x, 12, 2) for x, colour, signs in ((-62, '#20C0B0', [heart(7, '#FFE3EE', 5) for _ in '12']),
                                                                                       (50, '#F0407C', [star(8, thick=5) for _ in '12']))]
    return _closet(tube([(-104, 34, 314), (104, 34, 314)], 5, gold()), hung, shoes)


def _treasures():
    """What goes with a dress: shoes and bags, and above them a cushion for the crown."""
    shoes = [put(_larger(_pair(colour, *signs), 1.1), x, 34, 124)
             for x, colour, signs in ((-58, '#8A55EC', [star(8, thick=5) for _ in '12']), (62, '#20C0B0', [heart(7, '#FFE3EE', 5) for _ in '12']))]
    bags = [put(_larger(_handbag(*colours, clasp), 1.16), x, 24, 2)
            for x, colours, clasp in ((-58, ('#FFC83E', '#FFDC7A'), heart(10, '#F0407C', 6)), (58, ('#3FA4F4', '#8ACCFF'), star(11, thick=6)))]
    return _closet(cushion(116, 54, 32, paint('#8A55DC', .2, sheen=.9), (0, 24, 204), puffy=.6), shoes, bags,
                   [box(252, 90, 10, paint('#FFECF4', .5), 3, (0, 48, z)) for z in (114, 196)])


def _rug(r):
    """Round, with a scalloped golden hem and a ring of gold."""
    hem = [((r + 13 * abs(sin(a * 14)) ** .7) * cos(a), (r + 13 * abs(sin(a * 14)) ** .7) * sin(a), 3) for a in (tau * i / 336 for i in range(336))]
    disc = lambda r, z, cloth: mesh([(r * cos(tau * i / 96), r * sin(tau * i / 96), z) for i in range(96)], [tuple(range(96))], cloth)
    return thing(mesh(hem, [tuple(range(336))], paint('#6A3CC8', .05, sheen=.8)), tube(hem, 4, gold(), closed=True), painted(disc(r - 14, 3.6, paint('#FFD27A', .2))),
                 painted(disc(r - 22, 4, paint('#7C48DC', .05, sheen=.8))))


def _dressing_room():
    """The room and the booth before which she turns, which are two pictures."""
    room = Room(eye=187, foot=530, view=35.5)
    room.walls(-230, 1436, -60, paint('#7E44CC', .05), paint('#6A36B4', .05), paint('#FF9F6C', .62))
    room.stripes(-230, 1430, -60, 530, 74, paint('#8C54DA', .05))
    room.boards(110, '#E07C4E')
    # a long screen shows both closets; on others, the signs for what she can put on stand before one, and the other one is beyond their edge
    for x, things in ((3, _gowns()), (894, _treasures())):
        room.opening(_vault(2), x, 503)
        room.hang(things, x, 503)
    crown = room.hang(thing(_larger(thing(crown_to_win()), .80)), 894, 219, -22)
    room.stand(_rug(430), 476, 690).scale.y *= .46
    podium = room.stand(stage(290, '#E8356F', '#FF9DBB', 26, 24, .36), 476, 690)
    podium.scale.y *= .4                                                        # so flat that all of it is seen below her

    inside = _velvet(530)
    booth = thing(inside, lit_frame(lambda grow: arch_line(356 + 2 * grow, 512 + grow), 18, '#E0306F', 47, 11, '#FFD58C', 3.2),
                  box(452, 48, 42, paint('#FFE9DC', .5), 12, (0, -18, -18)))
    room.stand(booth, 476, 678).location.z += .12                               # on the stage
    room.lamp(240, -160, 760, '#FFF0DC', 260, 160)
    room.spot(476, -260, 620, (476, 640, 330), 46, strong=1500)                 # the main light: a pool where she stands
    room.beams = [(476, -330, 476, 860, 330, .3, '#FFD9A0')]
    for x in (3, 894):                                                          # in each closet, and before it
        room.lamp(x, 190, -30, '#FFD8A8', 34, 120, (x, 503, -50))
        room.lamp(x, 60, 330, '#FFE8D0', 90, 120, (x, 350, 0))
    room.lamp(476, 300, 170, '#FFB46A', 500, 260, (476, 300, 0))                # the bulbs' light on the wall round the booth
    room.air('#F4E4FF', .72)
    return room, booth, podium, inside, crown


def dress(out):
    room, _, _, inside, crown = _dressing_room()
    for part in inside.children_recursive:
        part.hide_render = True                                                 # the frame stays, for its shade: the other picture lies exactly on it
    return room.unseen(crown).shoot(out, 'Dress-up: the fitting booth stands before it, between two closets in the wall.', rays=32)


#: the bulbs of the booth, and their light on its frame: drawn, for a photograph would need thousands of rays for it
SHINE = '''  <filter id="far" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="11"/></filter>
  <filter id="near" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="3"/></filter>
  <g transform="translate(683 187) scale(1.023) translate(-683 -187)" fill="none" stroke="#FFC878" stroke-linecap="round" stroke-dasharray="0 47.55">
    <path d="M280 620.4V334A196 196 0 0 1 672 334V620.8" stroke-width="56" opacity=".36" filter="url(#far)"/>
    <path d="M280 620.4V334A196 196 0 0 1 672 334V620.8" stroke-width="33" stroke="#FFE0A4" opacity=".85" filter="url(#near)"/>
    <path d="M280 620.4V334A196 196 0 0 1 672 334V620.8" stroke-width="23" stroke="#FFF6E2"/>
  </g>
</svg>'''


def dress_booth(out):
    room, booth, podium, *_ = _dressing_room()
    around = slab([(-216, -10), (216, -10), (216, 900), (-216, 900)], 2, '#FFFFFF', (0, 6, 0), r=.5, holes=[arch_line(360, 514)])
    room.only(booth, podium)
    around.parent, around.visible_shadow, around.visible_diffuse = booth, False, False
    room.shoot(out, 'The fitting booth before which she turns, and its podium. They go with her when she is moved, and stay bright when the room steps back.',
               1.5, part=(166, 88, 620, 664), clear=True, glow=.3, shown=.75, few=True)
    out.write_text(out.read_text().replace('</svg>', SHINE))


def toy_crown(out):
    room, *_, crown = _dressing_room()
    room.only(crown)
    return room.shoot(out, 'The crown in the closet of the dressing room.', 2, 64, part=(824, 143, 140, 130), clear=True, glow=0, shown=.75)


# -- make-up -------------------------------------------------------------------------------------------------
def _ballerina():
    """Who dances on the music box: her foot is the origin."""
    skin, dress, hair = paint('#FFD9C2', .4), paint('#FF7BA6', .2, sheen=.6), paint('#8A4A2C', .4)
    tutu = [lathe([(r, z - 7), (r * .97, z - 1), (10, z + 7)], cloth, soft=1, folds=11, fold=.10) for r, z, cloth in ((42, 60, paint('#FFC4DA', .2, sheen=.6)), (36, 65, dress))]
    arms = [tube([(s * 9, 0, 92), (s * 25, -2, 108), (s * 25, -2, 130), (s * 6, -4, 146)], 3.6, skin) for s in (-1, 1)]
    return thing(lathe([(3, 0), (5, 14), (8, 60)], skin), tube([(4, 0, 50), (26, -4, 42), (5, -6, 28)], 4.2, skin), tutu, lathe([(9, 66), (11, 84), (9, 96), (4, 100)], dress, soft=1),
                 arms, ball(17, skin, (0, 0, 116)), egg(37, 34, 30, hair, (0, 4, 108)), ball(9, hair, (0, 2, 139)), ring(8, 2.4, gold(), (0, 2, 133), (90, 0, 0)),
                 [ball(2.2, paint('#43204F', .6), (s * 6, -16.4, 115)) for s in (-1, 1)], [ball(2.6, paint('#FF9CB0', .2), (s * 10, -13.6, 109), .5) for s in (-1, 1)])


def _flacon(high, colour, at):
    """Scent in a round bottle of coloured glass, with a golden neck and a stopper of the same glass."""
    x, y, z = at
    r, scent = high * .34, paint(colour, .95)
    return thing(lathe([(r * .5, 0), (r * .56, 4), (r * .5, 7)], gold(), at), ball(r, scent, (x, y, z + r + 5)),
                 lathe([(r * .4, 0), (r * .4, high * .13)], gold(), (x, y, z + 2 * r), soft=1), ball(r * .42, scent, (x, y, z + 2 * r + high * .2)))


def _vanity():
    """The room with its table, and who dances on it."""
    room = Room(eye=259, foot=860, view=30)
    satin = paint('#74A4FF', .5, sheen=.5)
    room.walls(-260, 1626, -80, satin, satin, paint('#FFD3DC', .5))
    # the ring of lamps stands out from the wall, and has to meet `makeup-lamp`
    x, y, r, before, rim = 476, 402, 358, 70, paint('#FFCC58', .6)
    # quilted, with a golden button wherever two seams meet; it ends at the mirror
    across, up = 122, 136
    inside = lambda u, v: (u + 683 - x) ** 2 + (700 - v - y) ** 2 < (r - 8) ** 2
    quilt = [(u, -20 * _puffed(u / across, v / up), v) for v in (3.9 * i for i in range(201)) for u in (-950 + 1900 * j / 480 for j in range(481))]
    buttons = [(across * (i + j) / 2, up * (i - j) / 2) for i in range(-16, 17) for j in range(-16, 17) if 0 < i - j < 12 and abs(i + j) < 16]
    room.hang(thing(mesh(quilt, [face for face in grid(200, 480) if not inside(*quilt[face[0]][::2])], satin),
                    [ball(7, gold(), (u, -9, v), .7) for u, v in buttons if not inside(u, v)]), 683, 700)
    # it shows the other side of the room, where dresses for the show wait
    room.opening(circle_line(r - 6), x, y)
    dresses = rail(250, 330, [('#FFE08A', '#F5A623'), ('#FF9CC8', '#E8417E'), ('#8CEADB', '#2DB8A6')], (1.1, 1.14, 1.1))
    view = window(330, 430, '#FF9CC0', sky=('#D6F2FF', '#7CC6FA'))
    room.hang(reflection(1500, 900, 360, paint('#A468F8', .05), paint('#B47CFA', .05), paint('#F2B98E', .4), put(dresses, -330, 230), put(view, 150, 356, 150),
                         put(fairy_lights(900, 70), -450, 300, 640)), x, 700)
    room.hang(thing(pane(circle_line(r), glass('#DCE6FF', .07), (0, -1, 0)), _shines(r, (-262, -214), (-190, -174))), x, y, before)
    lamps = [(r * cos(a), -16, r * sin(a)) for a in (tau * (i + .5) / 30 for i in range(30))]
    room.hang(thing(ring(r, 25, paint('#FF7FAE', .5), (0, 2, 0)), ring(r + 30, 9, rim), ring(r - 30, 9, rim), bulbs(lamps, 16, '#FFCB78', 3.4),
                    ring(r + 10, 10, paint('#FFA860', glow=15), (0, 30, 0))), x, y, before)             # the last one is hidden, and shines on the wall
    # the right one fits between mirror and lists
    for x, wide, things in ((-42, 214, (_flacon(116, '#FFC23E', (-66, -28, 0)), cream_jar(27, '#FFD9C8', at=(0, -28, 0)), _flacon(92, '#F0487E', (66, -28, 0)))),
                            (988, 160, (_flacon(112, '#2FCDB8', (-36, -28, 0)), _flacon(86, '#FF8FC0', (40, -28, 0))))):
        room.hang(shelf(wide, '#FFF6EC', tube([(-wide / 2, -57, -6), (wide / 2, -57, -6)], 5, gold()), things), x, 290, 20)
    # the table before her, with all that a face needs
    room.hang(thing(box(2400, 300, 30, paint('#FFE6EE', .65), 14, (0, -150, -30)), box(2400, 270, 300, paint('#FFB6CC', .4), 4, (0, -150, -330))), 683,
              655)
    on_table = lambda what, x, before: room.hang(what, x, 259 + 398 * room.far / (room.far - before), before)    # a hair deep in it, for a clean edge
    # a music box: its lid stands open behind the dancer
    cloth, inner = paint('#A274F0', .4), paint('#FFE9F0', .3)
    lid = thing(box(180, 16, 130, cloth, 8), slab(rounded([(-73, 16), (-73, 114), (73, 114), (73, 16)], .3), 6, inner, (0, -9, 0)), heart(26, gold(), 10, (0, -14, 66)))
    on_table(thing(box(180, 130, 58, cloth, 12), box(186, 136, 9, gold(), 4, (0, 0, 50)), box(156, 106, 4, inner, 2, (0, 0, 58)), put(lid, 0, 62, 56), heart(15, gold(), 8, (0, -67, 26)),
                   lathe([(30, 60), (30, 66), (26, 69), (0, 69)], gold()), [ball(9, gold(), (s * 74, y, -2)) for s in (-1, 1) for y in (-54, 54)]), -50, 120)
    dancer = _ballerina()
    dancer.scale = [1.2] * 3
    dancer = on_table(thing(put(dancer, 0, 0, 69)), -50, 120)
    brushes = [thing(tube([(x, 0, 40), (x * 2.2, 0, 130)], 5, c), ball(13, t, (x * 2.3, 0, 142), 1.5))
               for x, c, t in ((-16, '#FFC22E', '#FF8F86'), (0, '#FFF3EC', '#8FDCCB'), (16, '#FFC22E', '#FF7FA4'))]
    on_table(thing(lathe([(0, 0), (34, 0), (38, 70), (32, 70), (30, 10)], paint('#8FDCCB', .5), soft=1), brushes), 1000, 90)
    room.lamp(150, -200, 800, '#FFF1E6', 300, 300)
    room.gleam(200, -100, 700, 160, 120, (476, 402, 0))
    room.lamp(476, 150, -60, '#FFF0DC', 90, 300, (476, 560, -360))
    room.air('#F4F0FF', .7)
    return room, dancer


def makeup(out):
    room, dancer = _vanity()
    return room.unseen(dancer).shoot(out, 'Make-up: a ring of lamps behind her face, as round the mirror of a star, on quilted satin; a music box on the table.', rays=40)


def toy_ballerina(out):
    room, dancer = _vanity()
    room.only(dancer)
    return room.shoot(out, 'Who dances on the music box.', 2, 64, part=(-123, 436, 144, 196), clear=True, glow=0, shown=.75)


# -- her own room ---------------------------------------------------------------------------------------------
#: where the middle of her window's sill is seen
WINDOW = 478, 512


def _arch(grow=0):
    """Her window is as wide as she and her waving hand, who have only sky behind them."""
    return [(-328 - grow, 0), *((-(328 + grow) * cos(pi * i / 40), 330 + (150 + grow) * sin(pi * i / 40)) for i in range(41)), (328 + grow, 0)]


def _morning(room):
    """What she sees from her window: a rainbow, so wide that there is sky between it and her hair."""
    sky = pane(_arch(), paint('#C8F2FF', 0, glow=1.2, ends='#1E9CFF'), (0, -2, 0))
    rainbow = [tube([((298 - 8.6 * i) * cos(pi * j / 48), 0, (277 - 8.6 * i) * sin(pi * j / 48)) for j in range(-3, 52)], 4.9, paint(colour, 0, glow=1.1), (3, -3, 196))
               for i, colour in enumerate(('#FF5F92', '#FF9A3C', '#FFD83C', '#6CE06A', '#45C4FF', '#A070FF'))]
    # it stands on clouds, the bluer the lower; before those at the left she waves
    clouds = [puff for i, (x, z, size, colour) in enumerate((
        (-250, 370, .6, '#FFFFFF'), (-252, 146, 1.7, '#FFFFFF'), (268, 110, 1.7, '#FFFFFF'), (-150, 84, 1.9, '#D2EEFF'), (-290, 50, 1.5, '#B0E0FF'), (170, 50, 1.9, '#D2EEFF'),
        (306, 30, 1.5, '#B0E0FF'), (-190, -10, 2, '#8CD2FF'), (220, -24, 2, '#8CD2FF'))) for puff in far_cloud(size, (x, -4 - i, z), 1.1, colour)]
    for part in (*rainbow, *clouds):
        part.scale.y = .03                                                      # as flat as the sky
    for bright in (sky, *rainbow, *clouds):
        bright.visible_diffuse = False                                          # else they colour the wall around it
    room.hang(thing(sky, rainbow, clouds, lit_frame(_arch, 15, '#FFB428', 62, 11), box(750, 50, 18, '#FFF6EC', 7, (0, -24, -16)),
                    box(720, 16, 74, paint('#F0A8E0', .05), 2, (0, -10, -88))), *WINDOW, 4)    # below it ends what is seen through it


def _bedroom():
    """Her room, the bear who is a picture of his own, and the star behind him."""
    room = Room(eye=259, foot=600, view=30)
    room.walls(-120, 1486, -80, paint('#D8B4FF', .05), paint('#D0A8FF', .05), paint('#FFA8A4', .35))
    for i in range(22):
        for j in range(8):
            room.hang(star(9, paint('#FAF0FF', .1), 3), -80 + 74 * i, 40 + 74 * j - 37 * (i % 2), 2)
    _morning(room)
    # she dances: her dress for the next show, and what she has won
    room.hang(thing(ball(12, gold(), (0, -14, 12)), put(frock('#8FEBDC', '#22B3A4', .76), 0, -34)), -40, 136)
    room.hang(framed(96, 114, star(32, gold(), 14, (0, -17, 0)), '#FF7BA6', '#FFF3E4'), 982, 128)
    room.hang(shelf(130, '#FFF6EC', put(cup(.86), 0, -28)), 982, 318)
    # a chest of drawers with a lamp on the left, the bed on the right
    chest = thing(drawers(176, 190, '#FFF0F8', '#D8B8FF', 2), lathe([(0, 0), (34, 0), (34, 8), (7, 14), (7, 70)], gold(), (-42, 0, 198)),
                  lathe([(58, 62), (32, 122)], paint('#FF9C50', .1, glow=.9), (-42, 0, 198)), put(pot('#FF9CC0', .56), 50, 0, 198))
    room.stand(chest, -44, 676, 8, .92)                                         # on a tablet it is beyond the edge, as the bed is
    quilt, sheets = paint('#FF7FB4', .1, sheen=.6), paint('#FFF0FA', .1, sheen=.2)
    bow = [heart(8, '#F0487E', 6, (s * 9, -38, 58), (0, s * 90, 0)) for s in (-1, 1)]
    behind = star(128, paint('#FF6AAC', .1, sheen=.8), 44, (0, 34, 114), (-6, 0, 0))
    bear = thing(teddy(1.8, '#E2A46A', '#FFE3BC', bow), behind)
    bear.scale = [.78] * 3
    bed = thing(slab([(-190, 0), (-190, 190), *((190 * cos(pi - pi * i / 20), 190 + 90 * sin(pi * i / 20)) for i in range(21)), (190, 0)], 40,
                     paint('#A57BEC', .4), (0, 170, 0), r=16),
                heart(44, paint('#C9A8FF', .4), 20, (0, 146, 208)), box(370, 330, 94, paint('#A57BEC', .4), 20),
                cushion(364, 330, 80, sheets, (0, 0, 80), puffy=.2), cushion(378, 230, 90, quilt, (0, -60, 82), puffy=.22),
                [cushion(382, 34, 95, paint(c, .1, sheen=.6), (0, y, 81), puffy=.2) for y, c in ((28, '#FFF6F2'), (-70, '#FFD56A'))],
                [cushion(150, 60, 96, sheets, (s * 84, 100, 146), (-22, 0, 0), puffy=.45) for s in (-1, 1)],
                [heart(27, paint('#FFB4D6', .1, sheen=.4), 10, (x, -178, 124), (-8, 0, 0)) for x in (-118, -30, 58)], put(bear, -22, 0, 162))
    room.stand(bed, 948, 740, -12)
    room.stand(thing(lathe([(250, 0), (250, 7), (0, 7)], paint('#E48CC4', 0), soft=1), painted(lathe([(216, 4), (216, 8), (0, 8)], paint('#B684D2', 0), soft=1))),
               476, 724)
    room.lamp(150, -200, 800, '#FFEBCB', 520, 300)
    room.lamp(683, -60, 620, '#FFF0DA', 200, 260, (683, 600, 300))
    room.lamp(-100, 350, 70, '#FFB040', 20, 60, (-100, 300, 0))                 # what the table's throws on the wall
    room.spot(478, 100, 30, (478, 724, 383), 70, '#FFE9A8', 500)                # and the sun on the floor
    room.air('#F6EEFF', .92)
    return room, bear, behind


def home(out):
    room, bear, behind = _bedroom()
    behind.hide_render = True                                                   # what of it is deep in the pillows would be black
    bear.location.z += .12                                                      # where he sits in the blanket it would be black, and tablets do without him
    room.unseen(bear).shoot(out, 'Home: her own room, with her bed and a large window full of morning.', rays=40, soft=.5)
    # The halos of the lamps are drawn, for a photograph of them would be soft, or need thousands of rays.
    lamps = ''.join(f'M{WINDOW[0] + x:.0f} {WINDOW[1] - z:.0f}h.1' for x, z in along(_arch(15), 62))
    out.write_text(out.read_text().replace('</svg>', f'''  <filter id="far" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="9"/></filter>
  <g fill="none" stroke-linecap="round">
    <path d="{lamps}" stroke="#FFD66B" stroke-width="44" opacity=".6" filter="url(#far)"/>
    <path d="{lamps}" stroke="#FFF8DC" stroke-width="21"/>
  </g>
</svg>'''))


def home_curtain(out):
    room, *_ = _bedroom()
    cloth = paint('#FF4F96', .1, ends='#FF6CA8', sheen=.6)
    curtain = room.hang(thing(sheet(100, 640, cloth, 3, 13, (0, 0, 0), .4, .58), ring(31, 8, gold(), (0, 0, -371), (90, 0, 0))), 120, -20, 96)
    room.only(curtain)
    return room.shoot(out, 'A curtain of her room; the morning wind plays with it.', 1, 40, part=(48, 0, 144, 640), clear=True, glow=0, shown=1)


def toy_teddy(out):
    room, bear, _ = _bedroom()
    room.only(bear)
    return room.shoot(out, 'Her oldest friend, who sits on her bed, before a cushion like a star.', 2, 64, part=(810, 365, 236, 236), clear=True, glow=0, shown=.95)


def toy_rabbit(out):
    room, bear, _ = _bedroom()
    bow = [heart(9, '#FFC22E', 6, (s * 9, -36, 52), (0, s * 90, 0)) for s in (-1, 1)]
    friend = put(rabbit(1.4, worn=bow), -22, 0, 162)
    friend.parent = bear.parent
    for part in bear.children_recursive:                                        # he sits where the bear does
        part.hide_render = True
    room.only(friend)
    return room.shoot(out, 'Her rabbit, who sits beside her bear.', 2, 64, part=(821, 310, 220, 292), clear=True, glow=0, shown=.95)


# -- hair salon -----------------------------------------------------------------------------------------------
PINK, VIOLET = '#FFA9CF', '#A06ADC'
CHAIR, QUILT = '#FFE9DC', '#CDB2F6'                                         # pale: hair of every colour stands out from it
HAIR = '#F47BB0', '#FF9AC6', '#E8609C'


def _narrower(part):
    """How wide a chair's back is at this part of its height: it ends round behind her head."""
    return max(0., 1 - max(0., (part - .6) / .4) ** 2.6) ** (1 / 2.6)


def _puffed(x, z):
    """How high a quilt stands here, where a diamond is as wide and as high as 1."""
    return .3 + .7 * (abs(sin(pi * (x + z)) * sin(pi * (x - z))) + .02) ** .5


def _tufted(wide, high, colour, deep, across, up):
    """Diamonds with a golden button wherever two seams meet."""
    half = lambda z: wide / 2 * _narrower(z / high)
    rows, columns = 260, 180
    points = []
    for i in range(rows + 1):
        z = high * sin(pi / 2 * i / rows)                                       # closer where it narrows
        for j in range(columns + 1):
            u = 2 * j / columns - 1
            x = u * half(z)
            edge = max(0., 1 - abs(u) ** 9) ** .5 * max(0., 1 - (z / high) ** 24) ** .5
            points.append((x, -deep * edge * _puffed(x / across, z / up), z))
    buttons = [(across * (i + j) / 2, up * (i - j) / 2) for i in range(-12, 13) for j in range(-12, 13)]
    return (mesh(points, grid(rows, columns), colour),
            [ball(across * .085, gold(), (x, -deep * .44, z), .7) for x, z in buttons if .04 < z / high < .95 and abs(x) < .9 * half(z)])


def _back(wide, high, cloth, inner, across, up):
    """The back of a hairdresser's chair: quilted, with a golden cord along the soft roll that goes round it."""
    roll = wide * .05

    def line(less):
        bend = [(cos(pi / 2 * i / 24) ** (1 / 1.3), .6 + .4 * sin(pi / 2 * i / 24) ** (1 / 1.3)) for i in range(24)]
        side = [((wide / 2 - less) * x, (high - less) * z) for x, z in ((1, 0), *bend, (0, 1))]
        return side + [(-x, z) for x, z in side[-2::-1]]
    return thing(slab(line(0), wide * .2, cloth, (0, wide * .1, 0), r=wide * .05), tube([(x, -roll * .3, z) for x, z in line(roll * .4)], roll, cloth),
                 tube([(x, -roll * .95, z) for x, z in line(roll * 1.45)], roll * .24, gold()), _tufted(wide - 2.6 * roll, high - 1.3 * roll, inner, wide * .11, across, up))


def _armrest(cloth, inner, side, high):
    """A quilted roll that ends in a curl of golden cord, like a lock of hair. A plain one looked like her knee."""
    places = [(tau * j / 120, 112 - 224 * i / 120) for i in range(121) for j in range(120)]
    far = lambda a, y: 41 + 11 * _puffed(a / tau * 4, y / 112)
    roll = [(far(a, y) * sin(a), y, far(a, y) * cos(a)) for a, y in places]
    buttons = [(0, 0), (tau / 8, 56), (tau / 8, -56), (-tau / 8, 56), (-tau / 8, -56)]
    winds = [(pi + tau * 1.7 * i / 90, 41 - 34 * i / 90) for i in range(91)]
    cord = [(-41, 40 - high), *((r * cos(a), -r * sin(a)) for a, r in winds)]
    curl = thing(mesh(roll, grid(120, 120, closed=True), inner), [ball(6, gold(), (46 * sin(a), y, 46 * cos(a))) for a, y in buttons],
                 lathe([(0, 108), (52, 108), (56, 114), (56, 122), (48, 130), (0, 130)], cloth, (0, 0, 0), (90, 0, 0)), [ring(r, 4, gold(), (0, y, 0)) for r, y in ((54, -107), (49, 112))],
                 tube([(side * x, -131, z) for x, z in cord], 4.5, gold()), ball(9, gold(), (0, -132, 0), .8))
    return thing(put(curl, side * 6), cushion(70, 250, high, cloth, (-side * 9, 0, 10 - high), puffy=.2))


def _hood():
    """What dries her hair: dark inside, where warm air comes from small lights. Its opening is the origin, and it looks a little at the child."""
    shell = [(90, 0), (94, 14), (94, 46), (84, 88), (62, 118), (32, 134), (0, 138)]
    vents = [ball(5.5, paint('#FFB45A', glow=3), (r * cos(a), r * sin(a), z)) for r, z, count in ((70, 58, 14), (44, 96, 9)) for a in (tau * i / count for i in range(count))]
    hood = thing(lathe(shell, paint('#56D2C0', .6), soft=1), lathe([(r * .9, z * .94) for r, z in shell], paint('#4A2C7E', .2), soft=1), vents,
                 lathe([(80, 2), (84, -6), (94, -8), (101, 0), (98, 12), (92, 14)], paint(PINK, .5), soft=1),
                 lathe([(30, 130), (26, 146), (0, 148)], gold(), soft=1))
    hood.rotation_euler.x = radians(-24)
    return hood


def _seat(side):
    """A chair, and above it a drying hood on an arm that comes round from behind on this side."""
    cloth, inner, metal = paint(CHAIR, .2, sheen=.6), paint(QUILT, .25, sheen=.6), paint('#FFF3F8', .6)
    arm = smooth_line([(side * x, y, z) for x, y, z in ((84, 100, 0), (92, 100, 200), (122, 100, 360), (126, 96, 480), (94, 90, 566), (40, 84, 574), (0, 76, 546))], 10)
    back, arms = _back(164, 196, cloth, inner, 40, 46), []
    back.rotation_euler.x = radians(-6)
    for s in (-1, 1):
        arms.append(put(_armrest(cloth, inner, s, 150), s * 94, -12, 146))
        arms[-1].scale = [.42] * 3
    return thing(lathe([(70, 0), (70, 8), (58, 16), (12, 20), (12, 90)], metal), cushion(170, 150, 62, cloth, (0, -10, 78), puffy=.3),
                 put(back, 0, 40, 122), arms,
                 tube(arm, 9, metal), lathe([(44, 0), (44, 8), (8, 14)], metal, (side * 84, 100, 0)), put(_hood(), 0, 20, 410))


def _hats():
    """A crown, a top hat and one of straw: what may come onto her hair."""
    def hat(profile, colour, band, ribbon, trim, size, lean, z):
        made = _larger(thing(lathe(profile, colour, soft=1), lathe(band, ribbon), trim), size)
        made.rotation_euler.x = radians(lean)
        return put(made, 0, -56, z)
    petals = [ball(11, paint('#FFF6F2', .3), (26 + 13 * cos(a), -45 + 13 * sin(a), 18), .5) for a in (tau * i / 5 for i in range(5))]
    straw = hat([(0, 0), (88, 0), (92, 4), (88, 8), (50, 10), (47, 30), (36, 44), (0, 50)], paint('#FFD67A', .2), [(53, 9), (50, 27)], paint('#F0487E', .4),
                (petals, ball(8, gold(), (26, -45, 24))), .72, 62, 60)
    velvet = hat([(0, 0), (72, 3), (76, 9), (70, 10), (44, 8), (42, 54), (48, 84), (44, 88), (0, 88)], paint('#8A55DC', .4, sheen=.6), [(47, 9), (45, 28)], gold(),
                 heart(12, '#F0487E', 6, (0, -49, 19)), .84, 8, 134)
    return _niche(200, 420, '#FFE0C4', '#FFB9D6', (120, 240), straw, velvet, cushion(120, 54, 40, paint('#F0487E', .2, sheen=.9), (0, -40, 250), puffy=.6),
                  put(_larger(thing(crown_to_win()), .95), 0, -52, 326))


def hair(out):
    room = Room(eye=384, foot=566, view=35)
    room.walls(-110, 1476, -60, paint('#B070FA', .05), paint('#A060F0', .05), paint('#FFA488', .6))
    for i in range(-12, 12):                                                    # tiles
        for j in range(i % 2, 14, 2):
            painted(box(150, 150, 1, paint('#FFC8A2', .6), 0, (150 * i + 75, -150 * j - 75, room.eye - room.foot)))
    room.folds(-110, 1476, -60, 566, 62, paint('#B070FA', .05, sheen=.3))
    shape = lambda grow: arch_line(450 + 2 * grow, 466 + grow)
    # satin of one deep colour behind her head: foam, hair and head-dress stand out from it
    room.hang(thing(sheet(520, 500, paint('#149CF0', .35, sheen=.6), 8, 13, (0, 46, 500))), 683, 566)
    room.opening(shape(2), 683, 566)
    # golden locks, curled like those on the roof of the house in the town
    curls = [curl((36, 29)[i % 2], (x, -16 - 8 * (i % 2), z), ('#FFD25A', '#F0981A')) for i, (x, z) in enumerate(along(shape(26), 52))]
    # lamps among them, and hidden behind them what shines on the wall
    lamps = thing(bulbs([(x, -44, z) for x, z in along(shape(-2), 52)], 10, '#FFCB78', 2.2), tube([(x, -4, z) for x, z in shape(48)], 8, paint('#FFA860', glow=5.5)))
    room.hang(thing(curls, lamps, tube([(x, -14, z) for x, z in shape(0)], 8, paint('#FFF6EC', .5))), 683, 566)
    for i in range(-3, 3):                                                      # the wall was bare
        room.hang(thing(swag(271, 96, paint('#F2488A', .3, ends='#FF7FB2', sheen=.6), 8), star(26, gold(), 10, (-135, -32, -40))), 815 + 265 * i, 6, 8)
    # a place for somebody else at her left; the mirror above it is a picture of its own, for it shows her. What would stand at the right, a shelf cuts through
    room.hang(shelf(190, '#FFF6EC',
                    [bottle(h, c, l, at=(x, -28, 0))
                     for x, h, c, l in ((-76, 62, VIOLET, gold()), (-38, 48, '#4FD3BF', '#FFF6EC'), (0, 66, '#F47BB0', gold()),
                                        (38, 50, '#FFC22E', '#FFF6EC'), (76, 62, '#6CC6F5', gold()))]),
              285, 486)
    room.stand(_seat(-1), 56, 706, 16, .86)
    room.hang(thing(_larger(_hats(), .80)), 1092, 552, 14)
    room.stand(stage(330, '#F0487E', '#FFBCC8'), 683, 690)
    room.lamp(683, -160, 760, '#FFE9CC', 170, 400)
    room.spot(683, -260, 620, (683, 660, 420), 50, strong=700)
    room.lamp(683, 300, 60, '#FFC070', 90, 300, (683, 300, 0))
    for x in (54, 1092):                                                        # spots from the ceiling warm the wall
        room.lamp(x, 60, 190, '#FFC48A', 30, 120, (x, 330, 0))
    room.lamp(683, 150, 130, '#FFF6EE', 110, 160, (683, 400, -46))
    room.air('#FFF0F4', .70)
    return room.shoot(out, 'Hair salon: a tall mirror behind her, and a place for somebody else beside her.', rays=40)


def hair_mirror(out):
    """Its glass is clear, but light lies on it, and its frame throws a shadow: what it shows lies behind it."""
    room = Room()
    shape = rounded([(-62, -86), (-62, 86), (62, 86), (62, -86)], .46)
    room.hang(thing(tube([(x, 4, z) for x, z in shape], 10, paint('#FFF6EC', .5), closed=True),
                    plait([(x * 1.2, z * 1.08) for x, z in (*shape[3:], *shape[:4])], 11, HAIR, 40),
                    _gleam((8, 17, 6, 70, .34), (30, 6, 2, 58, .34)),
                    [slab([(x * 1.02, z * 1.02) for x, z in shape], 1, glass('#4A2AA8', .10), (0, 2 + i, 0), r=.2, holes=[[(x * grow, z * (1 - (1 - grow) * .72)) for x, z in shape]])
                     for i, grow in enumerate((.94, .90, .86, .82, .78))],
                    bow(paint(VIOLET, .3, sheen=.4), gold(), (0, -24, -92))), 683, 384)
    room.lamp(453, 64, 640, '#FFF6EC', 300, 110, (683, 384, 0))
    room.air('#F8EEFF', .9)
    return room.shoot(out, 'The little mirror beside her, framed in a plait.', 2, part=(588, 271, 190, 226), clear=True, glow=0, shown=1)


def _wool(colour, at, size, curls, r):
    """A woolly lump: small curls all over an egg of half this width, depth and height."""
    x, y, z = at
    spots = [(2.399963 * i, 1 - 2 * (i + .5) / curls) for i in range(curls)]
    return [egg(*(1.9 * half for half in size), colour, (x, y, z - .95 * size[2]))] + \
        [ball(r * (.86 + .28 * (i * .618 % 1)), colour, (x + size[0] * cos(a) * (1 - up * up) ** .5, y + size[1] * sin(a) * (1 - up * up) ** .5, z + size[2] * up))
         for i, (a, up) in enumerate(spots)]


def _poodle(head_turned=(-13, 5, 0)):
    """The salon's own: as green as mint, which neither her hands nor cape and chair are, woolly and round, with a white face that looks up to her. He is washed, too."""
    coat, skin, ink, pink = paint('#34D2B8', .1, sheen=.6), paint('#FFF4EE', .1, sheen=.5), paint('#43204F', .85), paint('#FF8DB8', .5)
    foam, shine = paint('#F6EEFF', .35, sheen=.2), paint('#FFFFFF', 0, glow=1)
    whipped = [(15 * (1 - t) ** .8 * cos(13 * t), 15 * (1 - t) ** .8 * sin(13 * t), 76 + 16 * t) for t in (i / 60 for i in range(61))]
    head = thing(_wool(coat, (0, 12, 38), (34, 26, 34), 70, 9.5), [_wool(coat, (s * 45, 2, 14), (12, 11, 24), 34, 8.5) for s in (-1, 1)],
                 cushion(74, 56, 60, skin, (0, -8, -12), puffy=.95), cushion(42, 32, 27, skin, (0, -36, -9), puffy=.95),
                 lathe([(0, -7), (6, -5), (6.5, 3), (5, 8)], paint('#F0487E', .5), (0, -47, -9), soft=1),
                 tube([(10 * cos(a), -51 + 3 * abs(cos(a)), 1 + 6 * sin(a)) for a in (pi + pi * i / 12 for i in range(13))], 1.6, ink),
                 ball(8.4, ink, (0, -51, 12), .78), ball(2.2, shine, (-2.4, -58, 15)),
                 [(egg(19, 11, 23, ink, (s * 17.5, -32, 13)), ball(4.4, shine, (s * 17.5 - 3, -37.6, 29.5)), ball(2, shine, (s * 17.5 + 4, -37.8, 19)),
                   egg(13, 5, 8, paint('#FFB4CC', .2), (s * 28, -28, 3))) for s in (-1, 1)],
                 [ball(r, foam, (x, y, z)) for x, y, z, r in ((-24, -8, 64, 12), (-9, -18, 64, 13), (9, -19, 65, 12), (25, -8, 63, 13), (0, 2, 70, 20), (-17, 10, 66, 14), (18, 11, 66, 14))],
                 [ball(8.5 * (1 - i / 60) ** .6 + 2, foam, place) for i, place in enumerate(whipped)])
    put(head, 0, -10, 50).rotation_euler = [radians(a) for a in head_turned]
    return thing(_wool(coat, (0, 0, 28), (34, 27, 26), 70, 9.5), head,
                 [(cushion(33, 36, 30, skin, (s * 29, -38, 0), puffy=.95), ball(6.4, pink, (s * 29, -55, 12), .8),
                   [ball(2.9, pink, (s * 29 + x, -54, z), .8) for x, z in ((-8, 19), (0, 22.5), (8, 19))]) for s in (-1, 1)],
                 [heart(11, '#F0487E', 6, (s * 12, -42, 48), (0, s * 90, 0)) for s in (-1, 1)], ball(5.5, gold(), (0, -47, 48)))


def toy_poodle(out):
    room = Room(eye=40, foot=152, view=20)
    room.stand(_poodle(), 64, 150, 8, .76)
    room.lamp(-60, -150, 420, '#FFE6C4', 250, 60, (64, 100, 0))
    room.lamp(230, 90, 60, '#FF9AD0', 60, 60, (64, 90, 0))
    room.air('#DCC8FF', .40)
    return room.shoot(out, 'A poodle that likes to be touched, with foam on his head.', 4, part=(0, 0, 128, 160), clear=True, glow=0, shown=2)


def toy_poodle_waits(out):
    """On a seat of his own beside her chair he looks up to her, who chooses what to wear in her hair."""
    room = Room(eye=40, foot=206, view=20)
    cloth, trim = paint('#F0629C', .3, sheen=.6), gold()
    pleats = lathe([(50, 4), (62, 14), (66, 28), (63, 42), (54, 50)], cloth, folds=16, fold=.04)
    seat = thing(pleats, lathe([(54, 0), (58, 3), (58, 8), (54, 11)], trim, soft=1), cushion(116, 104, 22, paint('#FFD3E4', .25, sheen=.6), (0, 0, 40), puffy=.7))
    him = put(_poodle((-19, 9, -15)), 0, 0, 56)
    him.rotation_euler = 0, 0, radians(-8)
    room.stand(thing(seat, him), 72, 208, 8, .8)
    room.lamp(-60, -150, 420, '#FFE6C4', 300, 60, (72, 110, 0))
    room.lamp(240, 90, 60, '#FF9AD0', 60, 60, (72, 110, 0))
    room.air('#DCC8FF', .40)
    return room.shoot(out, 'The poodle on a seat of his own, while she chooses a head-dress.', 3, part=(0, 0, 144, 216), clear=True, glow=0, shown=2)


def hair_chair(out):
    room = Room(eye=300, foot=700, view=35)
    cloth, inner = paint(CHAIR, .25, sheen=.6), paint(QUILT, .25, sheen=.6)
    arms = [put(_armrest(cloth, inner, s, 420), s * 202, -150, 36) for s in (-1, 1)]
    for arm in arms:
        arm.scale = [.58] * 3
    room.hang(thing(put(_back(392, 690, cloth, inner, 74, 88), 0, 0, -170)), 683, 540)
    room.hang(thing(arms), 683, 316)
    her = thing(egg(230, 110, 300, PINK, (0, -150, 185)), egg(300, 180, 330, PINK, (0, -190, 275)), egg(300, 170, 110, PINK, (0, -170, 218)))
    room.unseen(room.hang(her, 683, 540))                                       # only her shade: she leans against it
    room.lamp(240, -160, 760, '#FFEBCB', 640, 220)
    room.air('#F8EEFF', .85)
    return room.shoot(out, 'The chair in which she sits, with the shade that she throws on it. It ends below the screen.', part=(383, 0, 600, 520), clear=True)


# -- dance ----------------------------------------------------------------------------------------------------
def _palace():
    """Where the show will be: towers with roofs like pointed hats, and light in every window."""
    wall, light, roofs = paint('#FFC4EC', .1), paint('#FFB838', 0, glow=1.5), (paint('#FF5E9E', .3), paint('#8A5CF0', .3))
    parts = [box(330, 60, 96, wall, 6), box(190, 70, 150, wall, 6, (0, -6, 0)), slab(arch_line(56, 84), 4, light, (0, -46, 0), r=1)]
    for i, (x, r, high, tip) in enumerate(((0, 40, 214, 118), (-92, 29, 168, 88), (92, 29, 168, 88), (-168, 32, 118, 84), (168, 32, 118, 84))):
        parts += [lathe([(r, 0), (r, high), (r * 1.16, high + 6), (0, high + 6)], wall, (x, -10, 0)),
                  lathe([(r * 1.4, high + 4), (r * .7, high + tip * .42), (r * .2, high + tip * .86), (0, high + tip)], roofs[i % 2], (x, -10, 0)),
                  ball(7, gold(), (x, -10, high + tip + 4)), slab(arch_line(r * .62, r * 1.15), 4, light, (x, -12 - r, high - r * 1.5), r=1)]
    return thing(parts, [slab(arch_line(20, 32), 4, light, (x, -44 if abs(x) < 90 else -32, z), r=1) for x, z in ((-62, 92), (62, 92), (-128, 40), (128, 40), (-62, 30), (62, 30))])


def _evening(room):
    """Her town on the evening of a show, far behind the studio's window: a palace full of light below a deep blue sky, before which her hair is a flame."""
    for foot, top, low, high in (('#F060C0', '#A83CDC', 330, 262), ('#A83CDC', '#5024C0', 262, 190), ('#5024C0', '#20148C', 190, 90)):
        room.hang(pane([(-560, 0), (560, 0), (560, low - high), (-560, low - high)], paint(foot, 0, glow=.8, ends=top)), 683, low, -1500)
    dice = Random(5)
    for _ in range(34):
        room.hang(ball(dice.choice((1.2, 1.8, 2.8)), paint('#FFF6DC', 0, glow=2)), dice.uniform(440, 926), dice.uniform(94, 220), -1400)
    for x, y, size in ((500, 200, .6), (880, 182, .6)):
        room.hang(cloud(size, '#A860E0', .2), x, y, -1200)
    for x, y, wide, high, far, colour in ((880, 262, 520, 110, 1000, '#5C48D0'), (500, 258, 520, 130, 800, '#3C58C8'), (720, 286, 620, 180, 560, '#2078B0'),
                                          (470, 318, 560, 240, 420, '#209898')):
        room.hang(egg(wide, 160, high, paint(colour, .05)), x, y + high, -far)
    room.hang(_palace(), 716, 296, -560).scale *= .56
    for build, x, y, size, far in ((town._cherry, 520, 308, .7, 420), (town._cherry, 600, 326, .6, 420), (town._tree, 462, 306, .7, 420), (town._cherry, 900, 300, .7, 500),
                                   (town._tree, 850, 306, .55, 500)):
        room.hang(build(), x, y, -far).scale *= size
    room.lamp(300, -300, -300, '#D8B8FF', 900, 400, (700, 400, -620))


def _pool(r, *tones):
    """A floor on which light falls round her star: so far it reaches, and the tones that it has from there to its middle."""
    made = paint(tones[0], .3, ends=tones[-1])
    nodes, links = made.node_tree.nodes, made.node_tree.links
    size, light, ramp = nodes.new('ShaderNodeMapping'), nodes.new('ShaderNodeTexGradient'), nodes['ColorRamp'].color_ramp
    size.inputs['Scale'].default_value, light.gradient_type = [UNIT / r] * 3, 'SPHERICAL'
    for i, tone in enumerate(tones[1:-1], 1):
        ramp.elements.new(i / (len(tones) - 1)).color = *linear(tone), 1
    links.new(nodes['Texture Coordinate'].outputs['Object'], size.inputs[0])
    links.new(size.outputs[0], light.inputs[0])
    links.new(light.outputs['Fac'], nodes['ColorRamp'].inputs[0])
    return made


def _rays(r, before, tones, count=32):
    """From her star, so far `before` the middle of a round stage, out to its rim."""
    reach = lambda a: before * sin(a) + (r * r - (before * cos(a)) ** 2) ** .5
    around = [tau * (i - 2) / (count * 4) for i in range(count * 4)]           # half a ray aside: an edge that is level or upright would be a seam
    made = mesh([(0, 0, 0), *((reach(a) * cos(a), reach(a) * sin(a), 0) for a in around)], [(0, i + 1, (i + 1) % len(around) + 1) for i in range(len(around))], tones[0],
                (0, -before, 6.4))
    made.data.materials.append(tones[1])
    made.data.polygons.foreach_set('material_index', [i // 4 % 2 for i in range(len(around))])
    return made


def _tall_mirror():
    """It shows the dusk of the room, and its own frame once more. A gleam on it would look like a rod behind whoever dances there."""
    line = lambda grow: arch_line(196 + 2 * grow, 292 + grow)
    shown = thing(pane(line(4), paint('#9030B8', 0, glow=.8, ends='#3818A0'), (0, -2, 0)),
                  tube([(x + 12, -5, z) for x, z in line(-30)], 5, paint('#E060B0', 0, glow=.7)))
    return thing(put(shown, 0, -12), lit_frame(line, 10, '#D8409C', 58, 7, glow=2))       # before the skirting


def _stage_lamp(colour, lean):
    """It hangs from the ceiling and looks at her star."""
    metal = paint('#5430A8', .6, metal=.3)
    body = lathe([(0, 52), (22, 48), (30, 28), (31, 0), (37, -10), (33, -11), (27, 0), (0, 0)], metal, soft=1)
    made = thing(body, ball(26, paint(colour, glow=9), (0, -4, -2), .4))
    made.rotation_euler.y = lean * pi / 180
    return thing(made, tube([(0, 0, 30), (0, 0, 300)], 5, metal))


def dance(out):
    eye, foot = 250, 398
    room = Room(eye=eye, foot=foot, view=35)
    wall, wood, gap, pink = paint('#8C2CC0', .05, ends='#28128C'), paint('#5C30A8', .5), '#3C1C84', paint('#D83890', .5)
    room.walls(-700, 2066, -120, wall, paint('#4420A0', .05), wood)
    room.boards(84, gap)
    # a window as wide as a gate, in a frame of lamps: whoever leads stands before it
    gate = lambda grow: arch_line(510 + 2 * grow, 304 + grow)
    room.opening(gate(2), 683, foot)
    _evening(room)
    room.hang(lit_frame(gate, 16, '#FFA31A', 52, 11), 683, foot)
    # velvet beside it
    velvet, trim = paint('#5C1CB4', .1, glow=.05, ends='#8030D0', sheen=.6), paint('#E8A0E0', .5)
    for side in (-1, 1):
        x, niche = 683 + side * 383, lambda grow: arch_line(190 + 2 * grow, 288 + grow)
        room.opening(niche(2), x, foot)
        room.hang(thing(sheet(290, 310, velvet, 6, 24, (side * 36, 40, 300)),
                        [tube([(u, -14, v) for u, v in niche(grow)], r, colour) for grow, r, colour in ((0, 6, trim), (9, 9, pink), (18, 7, trim))]), x, foot)
        room.hang(_tall_mirror(), 683 + side * 664, foot)
    # where they dance: a stage as wide as the room, with rays out of its middle. The bright ones go along with her star in the game: `Show/floor-star`
    rays = [_pool(560, *tones) for tones in (('#30109C', '#4014A4', '#6C1CB0', '#B02C9C', '#E83C90'), ('#3C18AC', '#5020B8', '#8028C0', '#CC3CA4', '#FF5098'))]
    r = 660
    put(thing(lathe([(r, 0), (r, 5), (r - 4, 8), (r - 30, 8), (r - 34, 5), (0, 5)], paint('#FFB81E', .5)), _rays(r - 33, 0, rays),
              bulbs([((r - 17) * cos(a), (r - 17) * sin(a), 9) for a in (tau * i / 100 for i in range(100))], 7, '#FFF0B0', 3)), *room.floor(683, 626))
    for side in (-1, 1):
        room.hang(_stage_lamp('#FFE8C0', side * 32), 683 + side * 300, 100, 60)
        room.hang(_stage_lamp('#FFB0F0', side * 20), 683 + side * 520, 92, 60)
    room.spot(683, -260, 560, (683, 610, 655), 44, '#FF80C0', 900, 1)              # about her
    for x in (250, 1116):                                                       # from the ceiling on the wall only: the floor keeps its shade
        room.lamp(x, -160, 420, '#FFD8FF', 130, 240, (x, 200, 0))
    room.air('#E8D8FF', .62)
    room.spare_bulbs()
    room.smoke = .5
    # From the lamps: rosy ones onto her star, violet ones onto her friends.
    room.beams = [beam for side in (-1, 1) for beam in ((683 + side * 300, 108, 683 + side * 40, 860, 130, 2., '#FF5CA0'), (683 + side * 520, 100, 683 + side * 400, 800, 110, 2., '#9050FF'))]
    return room.shoot(out, 'Dance: the studio where the team thinks up its moves, before a window as wide as a gate.', rays=30, far=390, glow=.6, part=(LEFT, 50, WIDE, HIGH))
