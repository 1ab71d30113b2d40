"""The shelf at the right edge of a screen, from which she is dressed and made up: a white wardrobe below an awning. A function has its picture's name."""
from math import cos, pi, sin

from room import Room
from shapes import box, grid, mesh, paint, slab, thing

#: as wide as on a tablet, and on to the edge below the notch of a phone
WIDE, SCALLOP = 560, 48
CREAM = '#FFF3E6'


def _front():
    """Seen from so far away that its parts fit each other wherever they stand."""
    room = Room(eye=384, foot=900, view=6)
    room.sun('#FFF0E0', 2.3, -36, 50, .6)
    room.air('#FFF4F6', .78)
    return room


def _cloth(scallops):
    """Striped, puffed up between its seams, with a scalloped hem; it hangs from its upper edge."""
    half, strips = SCALLOP / 2, []
    for i in range(scallops):
        rows = [(1, -44 * k / 6) for k in range(7)] + [(cos(a), -44 - half * sin(a)) for a in (pi / 2 * k / 12 for k in range(1, 13))]
        across = [k / 10 for k in range(-10, 11)]
        points = [((i + .5) * SCALLOP + s * w * half, -30 + .45 * z - 13 * (1 - (s * w) ** 2) ** .5, z) for w, z in rows for s in across]
        strips.append(mesh(points, grid(len(rows) - 1, len(across) - 1), paint(('#EE3D78', CREAM)[i % 2], .3, sheen=.3)))
    return thing(strips)


def shelf(out):
    """Boards that run down, so that what lies on them can be pulled up and down."""
    room = _front()
    for i in range(8):
        room.hang(box(78, 12, 900, paint('#FFFAFA', .35), 5), 14 + 39 + i * 78, 840)
    room.hang(box(20, 40, 900, paint('#FFFAF6', .55), 9), 9, 840, 14)
    room.unseen(room.hang(_cloth(16), -2 * SCALLOP, 0, 4))
    return room.shoot(out, 'The inside of a white wardrobe, in the shade of its awning.', 1, part=(0, 0, WIDE, 768), rays=36, glow=0, shown=1)


def awning(out):
    room = _front()
    room.hang(_cloth(10), 683 - 5 * SCALLOP, -2, 4)
    return room.shoot(out, 'Striped cloth with a scalloped hem, to be laid side by side.', 2, part=(683 - SCALLOP, 0, 2 * SCALLOP, 72), clear=True, glow=0, shown=1)


def _oblong(wide, high, corner):
    """Round at its corners, on its middle."""
    x, z = wide / 2, high / 2
    arc = [pi / 2 * i / 10 for i in range(11)]
    return [(sx * (x - corner) + corner * cos(a + turn), sz * (z - corner) + corner * sin(a + turn))
            for sx, sz, turn in ((1, 1, 0), (-1, 1, pi / 2), (-1, -1, pi), (1, -1, 3 * pi / 2)) for a in arc]


def shelf_place(out):
    """Where one thing stands."""
    room = _front()
    x, y = 683, 384
    room.hang(slab(_oblong(116, 146, 24), 18, paint('#FFFCF8', .5), r=4, holes=[_oblong(112, 142, 22)[::-1]]), x, y, 10)
    room.hang(slab(_oblong(116, 146, 24), 4, paint('#E2D6FF', .2), r=1), x, y, 1)
    return room.shoot(out, 'A place in the wardrobe, where one thing stands.', 2, part=(x - 64, y - 80, 128, 160), clear=True, glow=0, shown=1, stretches=(32, 32, 50, 56))


def shelf_door(out):
    """Its open door, on which the signs for all kinds hang."""
    room = _front()
    room.hang(slab(_oblong(240, 1400, 56), 26, paint('#FFFAF6', .5), r=9), 683 + 120, 8 + 700, 14)
    room.hang(slab(_oblong(212, 1372, 42), 10, paint('#FFE3E0', .35), r=4, holes=[_oblong(204, 1364, 38)[::-1]]), 683 + 120, 4 + 700, 28)
    return room.shoot(out, 'The open door of the wardrobe; the signs for all kinds of things hang on it.', 1.5, part=(683 - 8, 0, 128, 128), clear=True, glow=0, shown=1,
                      stretches=(72, 72, 8, 8))
