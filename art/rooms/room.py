"""A room as a camera sees it, and its photograph.

Places are those of the picture: 1366 x 768 canvas units are the middle of a screen, and on both sides 217 more are seen on a long one.
The far wall is as wide and high as it looks; whatever stands before it is placed by where it touches the floor in the picture.
"""
import base64
import sys
from math import pi, radians, sin, tan, tau
from pathlib import Path

import bpy
import numpy as np
from mathutils import Vector
from PIL import Image

import denoise
import shapes
from shapes import UNIT, box, linear

sys.path.append(str(Path(__file__).parents[1] / 'drawings'))
from packed import packed                                             # noqa: E402

LEFT, WIDE, HIGH = -217, 1800, 768
#: a small, grainy picture is enough
QUICK = False


def draw(path, note, photograph, part, taken, shown, stretches=None):
    """A drawing that shows a `part` of what was `taken`, `shown` times as large; it `stretches` between such rims (left, top, right, bottom)."""
    kind, code, (x, y, wide, high) = 'png' if photograph.startswith(b'\x89PNG') else 'jpeg', base64.b64encode(photograph).decode(), taken
    window, size = ' '.join(map(str, part)), f'width="{part[2] * shown:g}" height="{part[3] * shown:g}"' + (
        f' data-slice="{" ".join(map(str, stretches))}"' if stretches else '')
    Path(path).write_text(f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{window}" {size}>\n'
                          f'  <!-- {note} Built and photographed by art/rooms. -->\n'
                          f'  <image x="{x}" y="{y}" width="{wide}" height="{high}" href="data:image/{kind};base64,{code}"/>\n</svg>\n')


class Room:
    """`eye` is the height of the horizon in the picture, `view` the camera's angle in the game."""

    def __init__(self, eye=384, foot=590, view=35):
        bpy.ops.wm.read_factory_settings(use_empty=True)
        shapes.MADE.clear()
        self.eye, self.foot, self.far_wall, self.beams, self.smoke, self.halos = eye, foot, [], (), 0, []
        self.far = HIGH / 2 / tan(radians(view / 2))
        scene = bpy.context.scene
        lens = bpy.data.cameras.new('eye')
        lens.sensor_fit, lens.lens_unit, lens.angle = 'HORIZONTAL', 'FOV', 2 * np.arctan(WIDE / 2 / self.far)
        lens.shift_y = (eye - HIGH / 2) / WIDE
        scene.camera = bpy.data.objects.new('eye', lens)
        scene.collection.objects.link(scene.camera)
        scene.camera.location, scene.camera.rotation_euler = (0, -self.far / UNIT, 0), (pi / 2, 0, 0)
        self.air('#FFE9F2', .75)

    # -- where things are: x to the right, y away from the child, z up, all from the point of the far wall that the eye meets ------
    def floor(self, x, y):
        """The place on the floor that is seen at (x, y)."""
        near = (y - self.eye) / (self.foot - self.eye)
        return (x - 683) / near, -self.far * (1 - 1 / near), self.eye - self.foot

    def before_wall(self, x, y, before):
        """The place that is seen at (x, y), so far before the far wall."""
        near = self.far / (self.far - before)
        return (x - 683) / near, -before, (self.eye - y) / near

    def stand(self, what, x, y, turn=0., size=1.):
        """On the floor, where it is seen at (x, y); as large there as it was built."""
        near = (y - self.eye) / (self.foot - self.eye)
        shapes.put(what, *self.floor(x, y))
        what.rotation_euler.z = turn * pi / 180
        what.scale = [size / near] * 3
        return what

    def hang(self, what, x, y, before=0., turn=0.):
        """On the far wall, or some way before it."""
        shapes.put(what, *self.before_wall(x, y, before))
        what.rotation_euler.z = turn * pi / 180
        what.scale = [1 - before / self.far] * 3
        return what

    def walls(self, left, right, top, wall, side, floor, ceiling=None):
        """A hall from the far wall to behind the child. Colours or materials."""
        depth, skirting = self.far * .96, '#FFF6EC'
        wide, tall, middle = right - left, self.foot - top, (left + right) / 2 - 683
        low = self.eye - self.foot
        behind = box(wide + 40, 20, tall + 40, wall, 0, (middle, 10, low - 20))
        for s, x in ((-1, left - 683), (1, right - 683)):
            box(20, depth, tall + 40, side, 0, (x + s * 10, -depth / 2, low - 20))
            box(12, depth, 26, skirting, 4, (x - s * 6, -depth / 2, low))
        box(wide * 3, depth + 40, 20, floor, 0, (middle, -depth / 2, low - 20))
        box(wide, 12, 26, skirting, 4, (middle, -6, low))
        if ceiling:
            lid = box(wide, depth, 20, ceiling, 0, (middle, -depth / 2, low + tall))
            lid.visible_shadow = lid.visible_diffuse = False                    # the lamps shine through it
        self.far_wall.append(behind)

    def opening(self, line, x, y):
        """Cuts a hole of this shape into the far wall and its paper; the origin of the line is seen at (x, y)."""
        n = len(line)
        if sum(a[0] * b[1] - b[0] * a[1] for a, b in zip(line, line[1:] + line[:1])) < 0:
            line = line[::-1]                                                   # its sides have to look outwards
        hole = shapes.mesh([(u, depth, v) for depth in (-30, 40) for u, v in line],
                           [tuple(range(n)), tuple(range(2 * n - 1, n - 1, -1)), *((i, i + n, (i + 1) % n + n, (i + 1) % n) for i in range(n))],
                           '#FFF6EC')
        hole.hide_render = True
        self.hang(hole, x, y)
        for part in self.far_wall:
            part.modifiers.new('opening', 'BOOLEAN').object = hole

    def boards(self, wide, gap):
        """A wooden floor: the gaps between boards that run to the far wall."""
        for x in range(-1500, 1600, wide):
            shapes.painted(box(4, self.far, 1, shapes.paint(gap, .3), 0, (x, -self.far / 2, self.eye - self.foot)))

    def stripes(self, left, right, top, foot, wide, colour):
        """Wallpaper: every second stripe, a hair before the far wall."""
        for x in range(left, right - wide, wide * 2):
            self.far_wall.append(self.hang(box(wide, 2, foot - top, colour, 0), x + wide / 2, foot, 1))

    def folds(self, left, right, top, foot, wide, colour, deep=8.):
        """Cloth that hangs before the whole far wall, in soft folds."""
        line = [left - 683 + wide * i / 12 for i in range(round((right - left) / wide * 12) + 1)]
        n = len(line)
        around = [(x, -1 - deep * (.5 + .5 * sin(x / wide * tau + .6 * sin(x / 97))) ** .8) for x in line] + [(x, 0) for x in reversed(line)]
        cloth = shapes.mesh([(x, y, z) for z in (0, foot - top) for x, y in around],
                            shapes.grid(1, 2 * n, closed=True) + [(2 * n + i, 2 * n + i + 1, 4 * n - 2 - i, 4 * n - 1 - i) for i in range(n - 1)]
                            + [(2 * n - 1 - i, 2 * n - 2 - i, i + 1, i) for i in range(n - 1)], colour)
        cloth.data.use_auto_smooth = True                                       # its rims are sharp
        self.far_wall.append(self.hang(cloth, 683, foot, 1))

    def unseen(self, *things):
        """These things, or all that there are, give light and shadow, but are pictures of their own and no part of this one."""
        for made in [part for whole in things for part in whole.children_recursive] or bpy.data.objects:
            made.visible_camera = False
        return self

    def only(self, *things):
        """Of all that is there, the camera sees only these, as far as nothing stands before them; the rest still throws light and shade on them."""
        shown = {part for thing in things for part in (thing, *thing.children_recursive)}
        for part in bpy.context.scene.objects:
            part.is_holdout = part not in shown
            part.visible_camera |= part in shown

    def through(self, outline, x, y, before):
        """Whatever is not seen through this line is no part of the picture."""
        nothing = bpy.data.materials.new('nothing')
        nothing.use_nodes = True
        tree = nothing.node_tree
        tree.links.new(tree.nodes.new('ShaderNodeHoldout').outputs[0], tree.nodes['Material Output'].inputs[0])
        self.hang(shapes.painted(shapes.slab([(-400, -300), (400, -300), (400, 300), (-400, 300)], 2, nothing, r=.2, holes=[outline[::-1]])), x, y, before)

    # -- light ------------------------------------------------------------------------------------------------
    def air(self, colour, strong):
        """Light from everywhere."""
        world = bpy.data.worlds.new('air')
        world.use_nodes = True
        sky = world.node_tree.nodes['Background']
        sky.inputs[0].default_value, sky.inputs[1].default_value = (*linear(colour), 1), strong
        bpy.context.scene.world = world

    def lamp(self, x, y, before, colour='#FFF0DC', strong=600., size=300., to=None):
        """A soft lamp at a place of the picture, `before` the far wall, that shines at `to` (the same three numbers)."""
        light = bpy.data.lights.new('lamp', 'AREA')
        light.shape, light.size, light.energy, light.color = 'DISK', size / UNIT, strong, linear(colour)
        made = bpy.data.objects.new('lamp', light)
        bpy.context.scene.collection.objects.link(made)
        made.visible_glossy = False                                             # polished floors would show it as a spot
        place, aim = Vector(self.before_wall(x, y, before)), Vector(self.before_wall(*to or (683, self.foot, 300)))
        made.location, made.rotation_euler = place / UNIT, (aim - place).to_track_quat('-Z', 'Y').to_euler()
        return made

    def spot(self, x, y, before, to, wide=40., colour='#FFE0B0', strong=2000., soft=.6):
        """A lamp that leaves a pool of light at `to`, `wide` degrees wide, whose edge is `soft` from 0 to 1."""
        made = self.lamp(x, y, before, colour, strong, 60, to)
        made.data.type = 'SPOT'
        made.data = bpy.data.lights[made.data.name]                             # it has other members now
        made.data.spot_size, made.data.spot_blend, made.data.shadow_soft_size = radians(wide), soft, .3
        return made

    def gleam(self, x, y, before, strong, size, to=None):
        """A lamp that is only seen in what is polished."""
        made = self.lamp(x, y, before, '#FFF8EC', strong, size, to)
        made.visible_glossy, made.visible_diffuse = True, False

    def spare_bulbs(self):
        """What shines and is there by now is seen, but is hardly looked to for light: among hundreds of bulbs the few lamps that matter would be grainy."""
        for made in bpy.data.materials:
            made.cycles.sample_as_light = False

    def bulbs_only_shine(self):
        """What shines and is there by now is seen, but throws no light on walls and floor: lamps beside it do, and their light has no grains."""
        for made in bpy.context.scene.objects:
            if any(slot.material and slot.material.node_tree.nodes.get('Principled BSDF') and slot.material.node_tree.nodes['Principled BSDF'].inputs['Emission Strength'].default_value > 1
                   for slot in made.material_slots):
                made.visible_diffuse = False

    def sun(self, colour='#FFEFCF', strong=3., across=-50., up=50., soft=.16):
        """From so far away that it shines on everything alike: `across` from the left, if below 0, and `up` from the horizon; `soft` are its shadows."""
        light = bpy.data.lights.new('sun', 'SUN')
        light.energy, light.color, light.angle = strong, linear(colour), soft
        made = bpy.data.objects.new('sun', light)
        bpy.context.scene.collection.objects.link(made)
        a, b = radians(across), radians(up)
        made.rotation_euler = Vector((-np.sin(a) * np.cos(b), np.cos(a) * np.cos(b), -np.sin(b))).to_track_quat('-Z', 'Y').to_euler()

    # -- the photograph -----------------------------------------------------------------------------------------
    def shoot(self, path, note, sharp=1., rays=40, part=None, clear=False, glow=.5, shown=.5, spare=0, pale=0., soft=0, edge=0., few=False, far=None, haze=None, polish=0, dust=0,
              stretches=None, finish=None):
        """Writes a drawing that holds the photograph. `part` is a piece of the picture (x, y, wide, high); `clear` leaves out what is behind,
        and `edge` says how many units fade at the outline of what is left.
        `pale` lets it step back behind what stands before it in the game, and so does being `soft`, by so many units.

        What stands further away than the floor at `far` (its y in the picture) is out of focus. `haze` is the colour of the air before what is far away,
        how dense it is, and at which y it ends.

        With `few` colours it takes less than half of the space, for things of which there are very many.

        What hides less than `dust` of 255 is left out: a shadow on a clear floor has grains.

        Below what is `clear` a polished floor mirrors so many units of its foot, darker where it stands.

        `finish` may change the colours of a screen before they are written.

        So many `spare` units are taken around it and not shown, where the outermost pixels are not clean.
        """
        x, y, wide, high = part = part or (LEFT, 0, WIDE, HIGH)
        taken = x - spare, y - spare, wide + 2 * spare, high + 2 * spare
        if QUICK:
            sharp, rays = sharp / 2, rays // 2
        self._frame(*taken)
        # Twice as large: what is bright would else have steps at its edge, because its light is mixed before it is a colour.
        dots = sharp * 2
        picture = denoise.render(taken[2] * dots, taken[3] * dots, rays // 3, clear, far and (self.far + self.floor(683, far)[1]) / UNIT, 2 * dots)
        self.light_in_the_air(picture, taken, dots)
        if haze:
            colour, dense, end = haze
            away = np.clip((end - np.linspace(taken[1], taken[1] + taken[3], len(picture))) / (end - self.eye), 0, 1)[:, None, None] ** 1.4 * dense
            picture[..., :3] += (np.array(linear(colour)) - picture[..., :3]) * away
        if polish:
            self.mirror(picture, round(polish * sharp))
        if edge:
            picture[..., 3:] *= np.clip(2 * denoise.blur(picture[..., 3:], edge * dots / 2) - 1, 0, 1)
        file = Path(bpy.app.tempdir) / ('photo.png' if clear else 'photo.jpg')
        developed = denoise.fade(denoise.half(denoise.develop(picture, glow=glow * sharp, dots=2)), pale)
        if finish:
            developed = finish(developed)
        denoise.save(denoise.blur(developed, soft * sharp) if soft else developed, file)
        if dust:
            photo = np.array(Image.open(file))
            photo[photo[..., 3] < dust] = 0
            Image.fromarray(photo).save(file)
        if few:
            file.write_bytes(packed(Image.open(file)))
        draw(path, note, file.read_bytes(), part, taken, shown, stretches)

    def mirror(self, picture, deep):
        """Column by column, for a round foot touches the floor at another height in each."""
        seen = picture[..., 3] > .5
        columns = np.flatnonzero(seen.any(0))
        foot = len(picture) - 1 - seen[::-1, columns].argmax(0)
        for i in range(min(deep, len(picture) - 1 - foot.max())):
            below, fades = (foot + 1 + i, columns), (1 - i / deep) ** 1.5
            picture[below] = np.concatenate([picture[foot - i, columns, :3] * (.4 + .5 * i / deep), np.full((len(columns), 1), .8 * fades)], -1)

    def light_in_the_air(self, picture, part, sharp):
        """Adds the `beams` to the picture: from where to where, how fast each widens, how bright it is, its colour. In `smoke` they hide what is behind them,
        and keep their colour before any wall.
        Also the `halos` around what shines by itself: where, how far, how bright, their colour."""
        left, top, wide, high = part
        y, x = np.mgrid[top:top + high:1 / sharp, left:left + wide:1 / sharp].astype(np.float32)
        for x0, y0, x1, y1, spread, strong, colour in self.beams:
            long = np.hypot(x1 - x0, y1 - y0)
            ux, uy = (x1 - x0) / long, (y1 - y0) / long
            far, aside = ((x - x0) * ux + (y - y0) * uy) / long, (x - x0) * uy - (y - y0) * ux
            half = 16 + np.maximum(far, 0) * spread
            cone = np.clip(1.15 - np.abs(aside) / half, 0, 1)
            cone = cone * cone * (3 - 2 * cone) * np.clip(far * 40, 0, 1) * np.clip(1 - far, 0, 1) ** 1.2 * (.35 + .65 / (1 + 5 * np.maximum(far, 0)))
            picture[..., :3] += cone[..., None] * (strong * np.array(linear(colour), np.float32) - self.smoke * picture[..., :3])
        for x0, y0, r, strong, colour in self.halos:
            near = np.clip(1 - np.hypot(x - x0, y - y0) / r, 0, 1)
            picture[..., :3] += (near ** 2.2)[..., None] * strong * np.array(linear(colour), np.float32)

    def _frame(self, x, y, wide, high):
        """Turns the camera's window to a piece of the picture."""
        lens = bpy.context.scene.camera.data
        lens.sensor_fit = 'HORIZONTAL' if wide >= high else 'VERTICAL'
        lens.angle = 2 * np.arctan(max(wide, high) / 2 / self.far)
        lens.shift_x, lens.shift_y = (x + wide / 2 - 683) / max(wide, high), (self.eye - y - high / 2) / max(wide, high)
