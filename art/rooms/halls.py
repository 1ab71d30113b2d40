"""Her hub, and the halls where everybody meets. The name of a function is the name of its picture in `Backdrops/`."""
from math import cos, pi, sin, tau

from furniture import (BULB, cloud, cup, framed, frock, garland, gold, hanging_lamp, heart, pot, rail, shelf, sofa, stage, star, trunk)
from room import Room
from shapes import arch_line, ball, box, bulbs, circle_line, cushion, lathe, mesh, paint, pane, ring, sheet, slab, thing, tube


def hub(out):
    """Her own hall in the morning, with friends behind a round window."""
    room = Room(eye=384, foot=584)
    room.walls(-40, 1406, 10, paint('#FFA9C4', .05), paint('#F58CB8', .05), paint('#FFCFB4', .5), '#FFC4D8')
    room.stripes(-40, 1406, 10, 560, 60, paint('#FFC3CF', .05))
    # the window, full of sky
    room.hang(thing(pane(circle_line(232), paint('#FFF1D0', 0, glow=.95, ends='#6FCBFA'), (0, -2, 0)), cloud(.9, at=(-120, -4, 90)), cloud(.7, at=(130, -4, 130)),
                    ring(248, 24, paint('#EE4A84', .5), (0, -14, 0)), ring(270, 9, paint('#FFF6EC', .5), (0, -14, 0)), ring(227, 8, paint('#FFF6EC', .5), (0, -14, 0)),
                    bulbs([(248 * sin(tau * i / 28), -36, 248 * cos(tau * i / 28)) for i in range(28)], 9, BULB, 4)), 683, 330)
    room.hang(garland(290, 30, ['#FFC22E', '#4FD3BF', '#FF5E92', '#6CC6F5']), 130, 84, 30)
    room.hang(garland(290, 30, ['#6CC6F5', '#FF5E92', '#4FD3BF', '#FFC22E']), 946, 84, 30)
    room.stand(rail(280, 330, [('#5FE3D0', '#12A292'), ('#FF86AE', '#E8356F'), ('#FFDD6A', '#F0961F')], (1.1, 1.15, 1.1)), 36, 616, 8)
    room.stand(trunk(150, '#4FA9E8', gold()), 40, 672, 14)
    room.hang(framed(92, 112, [lathe([(0, 0), (30, 0), (30, 3), (0, 4)], gold(), (0, -14, 0), (90, 0, 0)), ball(9, '#E8356F', (0, -18, 0))], gold(), '#FFF3E4'), 1002, 200)
    room.hang(shelf(120, '#FFF6EC', cup(.78)), 1006, 364)
    cushions = [cushion(84, 34, 80, paint('#FFC22E', .1, sheen=.4), (-78, -54, 112), (-14, -12, 0), puffy=.4), heart(44, paint('#F24C84', .15, sheen=.4), 36, (62, -60, 162), (-10, 10, 0))]
    room.stand(sofa(330, '#9A6CE6', '#7E50D0', cushions), 1226, 632, -12)
    room.stand(stage(236, '#EE4A84', '#FFDCE2'), 683, 706)
    room.lamp(240, -160, 760, '#FFEBCB', 520, 300)
    room.lamp(683, -60, 620, '#FFF0DA', 200, 200, (683, 690, 560))
    room.air('#FFE6F0', 1.05)
    return room.shoot(out, 'The hub: her own hall in the morning. Her friends look in through the round window: `heads.py` photographs them.')
