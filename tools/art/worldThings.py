"""What stands on the world map: cities, fields and mines, monsters, camps, woods and hills. A tile of
the map is TILE units long; each thing stands around the middle of its own tiles."""
import base64
import math
import pathlib
import sys

from buildings import DRAWN, PROPS, chimney, house, person, tower
from dressCastles import CASTLES, MARCHES, light
from isometric import Drawing, mix, project

sys.path.insert(0, str(pathlib.Path(__file__).resolve().parent / "sculptures"))
from monsters import MONSTERS  # noqa: E402
from sculptor import Sculpture  # noqa: E402

TILE = 1.5
THINGS = {}


def thing(*names):
    def note(function):
        for name in names:
            THINGS[name] = function
        return function
    return note


def smaller(name, scale, shift=(0, 0), drawn=None):
    """A building of the city, smaller."""
    def draw(d, look):
        inner = Drawing(f"{d.name}_{name}")
        (drawn or PROPS.get(name) or DRAWN[name])(inner, look)
        x, y = project((*shift, 0))
        d.reach([(x + inner.box[i] * scale, y + inner.box[i + 1] * scale) for i in (0, 2)])
        d.put(f'<g transform="translate({x:.1f} {y:.1f}) scale({scale})">{inner.svg()}</g>')
    return draw


# ---- the players' cities, which look greater after every five levels

for number, dressed in enumerate(CASTLES, 1):
    THINGS[f"map_castle_{number}"] = smaller(f"castle_{number}", 0.55, drawn=lambda d, look, draw=dressed: draw(d))
for number, *colors in MARCHES[1:]:
    THINGS[f"map_march_{number}"] = light(*colors)


def hut(d, look, x, y, size=0.62, roof=None):
    house(d, look, x, y, size, size * 0.85, size * 0.5, roof or look.roof4, size * 0.62, surface="planks")
    d.door("l", x + size * 0.32, y + size * 0.85, 0.06, size * 0.3, size * 0.36)


@thing("map_city_1")
def hamlet(d, look):
    d.pad(3.1, 3.1, look.pad)
    d.fence((-1.35, -1.35), (1.35, -1.35), look.wood)
    d.fence((-1.35, -1.35), (-1.35, 1.35), look.wood)
    hut(d, look, -1.1, -1.05)
    hut(d, look, 0.25, -1.1, 0.7)
    house(d, look, -0.5, -0.35, 1.05, 0.8, 0.62, look.roof, 0.6)
    d.door("l", -0.15, 0.45, 0.05, 0.28, 0.42)
    d.window("r", 0.55, 0.15, 0.26, 0.2, 0.24)
    d.flag(0.02, 0.05, 1.18, 0.5, look.flag, 1.0)
    hut(d, look, 0.72, 0.3, 0.55)
    d.bush(-0.95, 0.55, 0.9, look.leaf)
    d.fence((1.35, 1.35), (1.35, -1.35), look.wood)
    d.fence((-1.35, 1.35), (-0.35, 1.35), look.wood)
    d.fence((0.35, 1.35), (1.35, 1.35), look.wood)


@thing("map_city_2")
def village(d, look):
    d.pad(3.2, 3.2, look.pad)
    tower(d, look, -1.3, -1.3, 0.24, 0.75, look.roof4, 0.5, None, False)
    d.block(-1.1, -1.4, 0, 2.3, 0.16, 0.5, look.wood, "planks")
    d.block(-1.4, -1.1, 0, 0.16, 2.3, 0.5, look.wood, "planks")
    hut(d, look, -0.95, -1.0, 0.66, look.roof)
    hut(d, look, 0.3, -0.95, 0.62, look.roof)
    d.block(-0.42, -0.42, 0, 0.9, 0.9, 0.95, look.wall, look.surface, top="none")
    d.door("l", -0.12, 0.48, 0.02, 0.3, 0.46)
    d.window("l", 0.2, 0.48, 0.55, 0.16, 0.26)
    d.window("r", 0.48, 0.2, 0.5, 0.18, 0.28)
    d.hip(-0.42, -0.42, 0.95, 0.9, 0.9, 0.75, look.roof, look.tiles, 0.14)
    d.flag(0.03, 0.03, 1.62, 0.45, look.flag, 1.1)
    tower(d, look, 1.3, -1.3, 0.24, 0.75, look.roof4, 0.5, None, False)
    tower(d, look, -1.3, 1.3, 0.24, 0.75, look.roof4, 0.5, None, False)
    hut(d, look, -1.0, 0.5, 0.5)
    hut(d, look, 0.72, 0.35, 0.5)
    d.block(1.24, -1.1, 0, 0.16, 2.3, 0.46, look.wood, "planks")
    d.block(-1.1, 1.24, 0, 0.8, 0.16, 0.46, look.wood, "planks")
    d.block(0.35, 1.24, 0, 0.8, 0.16, 0.46, look.wood, "planks")
    tower(d, look, 1.3, 1.3, 0.25, 0.8, look.roof4, 0.5, None, False)


def fort(d, look, wall, roof, keep, high, towers, crown=None):
    """Walls with towers around a keep that overlooks them."""
    stone, dark = look.stone, look.dark_stone
    d.pad(3.5, 3.5, look.pad)
    d.block(-1.5, -1.5, 0, 3.0, 3.0, 0.12, dark, "blocks", top=mix(look.pad, "#ffffff", 0.15))
    tower(d, look, -1.25, -1.25, towers, wall + 0.42, roof, 0.6, None, False)
    d.block(-1.0, -1.34, 0.1, 2.1, 0.2, wall, stone, "stone", shadow=False)
    d.merlons(-1.0, -1.34, wall + 0.1, 2.1, 0.2, stone, 0.12, 0.11)
    d.block(-1.34, -1.0, 0.1, 0.2, 2.1, wall, stone, "stone", shadow=False)
    d.merlons(-1.34, -1.0, wall + 0.1, 0.2, 2.1, stone, 0.12, 0.11)
    hut(d, look, -0.98, -0.95, 0.5, look.roof)
    hut(d, look, 0.5, -0.98, 0.5, look.roof)
    hut(d, look, -1.0, 0.42, 0.5, look.roof)
    low = -keep / 2
    d.block(low, low, 0.1, keep, keep, high, stone, "stone", top="none")
    d.shade([(a, b, high + 1.1) for a in (-0.3, 0.3) for b in (-0.3, 0.3)])
    for t in (0.2, 0.62):
        d.window("l", low + keep * t, -low, high * 0.62, 0.16, 0.3)
        d.window("r", -low, -low - keep * t, high * 0.62, 0.16, 0.3)
    d.merlons(low - 0.06, low - 0.06, high + 0.1, keep + 0.12, keep + 0.12, stone, 0.13, 0.13)
    if crown:
        inner = keep * 0.62
        d.block(-inner / 2, -inner / 2, high + 0.1, inner, inner, 0.42, look.wall, look.surface, top="none", shadow=False)
        d.window("l", -0.08, inner / 2, high + 0.2, 0.16, 0.22)
        d.window("r", inner / 2, 0.08, high + 0.2, 0.16, 0.22)
        d.hip(-inner / 2, -inner / 2, high + 0.52, inner, inner, 0.85, crown, look.tiles, 0.14)
        d.flag(0, 0, high + 1.32, 0.5, look.flag, 1.25)
    else:
        d.hip(low + 0.08, low + 0.08, high + 0.1, keep - 0.16, keep - 0.16, 0.8, roof, look.tiles, 0.1)
        d.flag(0, 0, high + 0.86, 0.5, look.flag, 1.2)
    tower(d, look, 1.25, -1.25, towers, wall + 0.42, roof, 0.6, None, False)
    tower(d, look, -1.25, 1.25, towers, wall + 0.42, roof, 0.6, None, False)
    hut(d, look, 0.62, 0.4, 0.46, look.roof)
    d.block(1.14, -1.0, 0.1, 0.2, 2.1, wall, stone, "stone", shadow=False)
    d.merlons(1.14, -1.0, wall + 0.1, 0.2, 2.1, stone, 0.12, 0.11)
    d.block(-1.0, 1.14, 0.1, 2.1, 0.2, wall, stone, "stone", shadow=False)
    d.merlons(-1.0, 1.14, wall + 0.1, 2.1, 0.2, stone, 0.12, 0.11)
    d.block(-0.36, 1.08, 0.1, 0.72, 0.34, wall + 0.2, stone, "stone", shadow=False)
    d.merlons(-0.36, 1.08, wall + 0.3, 0.72, 0.34, stone, 0.12, 0.12)
    d.door("l", -0.2, 1.42, 0.1, 0.4, wall * 0.98)
    tower(d, look, 1.25, 1.25, towers + 0.02, wall + 0.5, roof, 0.65, None, False)


for number, how in enumerate((
        dict(wall=0.38, keep=0.9, high=0.95, towers=0.22),
        dict(wall=0.46, keep=1.05, high=1.1, towers=0.25),
        dict(wall=0.52, keep=1.15, high=1.2, towers=0.27),
        dict(wall=0.58, keep=1.25, high=1.3, towers=0.29),
        dict(wall=0.62, keep=1.3, high=1.45, towers=0.31),
        dict(wall=0.66, keep=1.35, high=1.6, towers=0.33)), 3):
    def castle(d, look, number=number, how=how):
        roofs = [look.roof, look.roof2, look.roof2, "#7a5fa8", "#c99a35", "#b8433c"]
        crowns = [None, None, look.roof, "#5b468c", "#e0b040", "#e0b040"]
        fort(d, look, roof=roofs[number - 3], crown=crowns[number - 3], **how)
    THINGS[f"map_city_{number}"] = castle


# ---- fields and mines, where troops gather

def nugget(d, x, y, z, color, size=1.0):
    px, py = project((x, y, z))
    d.reach([(px - 6 * size, py - 8 * size), (px + 6 * size, py + 3 * size)])
    d.put(f'<g transform="translate({px:.1f} {py:.1f}) scale({size})"><path d="M-5 1L-4 -5L1 -8L6 -4L5 1L0 3Z" fill="{color}" '
          f'stroke="{mix(color, "#2a1608", 0.65)}" stroke-width="1.1" stroke-linejoin="round"/>'
          f'<path d="M-4 -5L1 -8L2 -4L-1 -2Z" fill="#fff8d8" opacity="0.7"/></g>')


@thing("map_resource_1")
def gold_vein(d, look):
    d.pad(1.8, 1.8, mix(look.pad, "#e0b860", 0.35))
    d.rock(-0.35, -0.35, 1.9, "#a08a6a")
    d.rock(0.25, -0.4, 1.5, "#ab9472")
    d.rock(-0.45, 0.2, 1.3, "#98825f")
    for x, y, z, s in ((-0.42, -0.2, 0.32, 0.9), (0.2, -0.25, 0.25, 0.8), (-0.15, -0.3, 0.5, 0.8), (-0.4, 0.3, 0.12, 0.75),
                       (0.12, 0.3, 0, 1.1), (0.32, 0.18, 0, 0.9), (0.2, 0.45, 0, 0.8)):
        nugget(d, x, y, z, "#f4c430", s)


@thing("map_resource_2")
def corn(d, look):
    smaller(201, 0.56)(d, look)


@thing("map_resource_3")
def timber(d, look):
    d.pad(1.8, 1.8, mix(look.pad, "#6f8a3c", 0.3))
    d.pine(-0.5, -0.5, 1.15, look.pine)
    d.pine(0.05, -0.6, 1.25, look.pine)
    d.pine(0.6, -0.5, 1.0, look.pine)
    d.pine(-0.62, 0.1, 1.0, look.pine)
    for i, z in ((0, 0), (1, 0), (2, 0), (0.5, 0.13), (1.5, 0.13), (1, 0.26)):
        d.log(-0.2, 0.12 + i * 0.15, z, 0.72, 0.075)
    px, py = project((-0.45, 0.55, 0))
    d.put(f'<ellipse cx="{px:.1f}" cy="{py:.1f}" rx="7" ry="3.6" fill="#8a5a30" stroke="#331d0e"/><path d="M{px - 7:.1f} {py:.1f}v-5a7 3.6 0 0 1 14 0v5" fill="#8a5a30" stroke="#331d0e"/>'
          f'<ellipse cx="{px:.1f}" cy="{py - 5:.1f}" rx="7" ry="3.6" fill="#e0b880" stroke="#331d0e"/><path d="M{px + 1:.1f} {py - 6:.1f}l9 -9" stroke="#5a3a20" stroke-width="2.4"/><path d="M{px - 3:.1f} {py - 7:.1f}l5 -4l3 4l-4 4Z" fill="#b8c0c8" stroke="#2a2a30"/>')


def mine(d, look, rock, ore, glow):
    d.pad(1.8, 1.8, mix(look.pad, rock, 0.4))
    d.rock(-0.42, -0.42, 2.3, rock)
    d.rock(0.28, -0.5, 1.8, mix(rock, "#ffffff", 0.08))
    d.rock(-0.6, 0.12, 1.4, mix(rock, "#000000", 0.08))
    px, py = project((-0.1, 0.1, 0))
    d.put(f'<path d="M{px - 11:.1f} {py + 2:.1f}v-15l5 -5h12l5 5v15Z" fill="#1c1210" stroke="#6b4326" stroke-width="3.2" stroke-linejoin="round"/>'
          f'<path d="M{px - 13:.1f} {py - 13:.1f}h26" stroke="#a8743f" stroke-width="3.4" stroke-linecap="round"/>')
    for x, y, z, s in ((-0.5, -0.3, 0.5, 0.8), (0.3, -0.3, 0.32, 0.8), (0.42, 0.22, 0, 1.1), (0.25, 0.42, 0, 0.95), (0.55, 0.0, 0, 0.8)):
        if glow:
            cx, cy = project((x, y, z))
            d.put(f'<circle cx="{cx:.1f}" cy="{cy - 5:.1f}" r="{9 * s:.1f}" fill="{ore}" opacity="0.35" filter="url(#soft)"/>')
            d.put(f'<path d="M{cx - 4 * s:.1f} {cy + 2:.1f}l{-1 * s:.1f} {-9 * s:.1f}l{5 * s:.1f} {-8 * s:.1f}l{5 * s:.1f} {8 * s:.1f}l{-1 * s:.1f} {9 * s:.1f}Z" fill="{ore}" stroke="{mix(ore, "#180a30", 0.6)}" stroke-width="1"/>'
                  f'<path d="M{cx:.1f} {cy - 15 * s:.1f}v{16 * s:.1f}l{-4 * s:.1f} 0l{-1 * s:.1f} {-8 * s:.1f}Z" fill="#ffffff" opacity="0.45"/>')
        else:
            nugget(d, x, y, z, ore, s)


@thing("map_resource_4")
def iron(d, look):
    mine(d, look, "#8a857f", "#b8c4d4", False)


@thing("map_resource_5")
def mithril(d, look):
    mine(d, look, "#6f6a86", "#a884f0", True)


# ---- monsters; they look to the lower left

def beast(d, x, y, name, tall, turn=-38):
    """A monster of sculptures/monsters.py, `tall` units high."""
    px, py = project((x, y, 0))
    sculpture, side = Sculpture(), 200
    MONSTERS[name](sculpture)
    view = 24, turn
    left, low, wide = sculpture.fitting(side, side, view)
    size = tall * wide / 100
    picture = sculpture.draw(side, side, view=view, area=(left, low, wide), samples=2, outline=side / size * 1.15, line=side / size * 0.5)
    corner = px + left * size / wide, py - size - low * size / wide
    d.soft_spot(x, y, size / 170, 0.42)
    d.reach([corner, (corner[0] + size, corner[1] + size)])
    d.put(f'<image x="{corner[0]:.1f}" y="{corner[1]:.1f}" width="{size:.1f}" height="{size:.1f}" href="data:image/png;base64,{base64.b64encode(picture).decode()}"/>')


@thing("monster_1")
def wolves(d, look):
    d.pad(1.3, 1.3, mix(look.pad, "#6f8a3c", 0.5), opacity=0.6)
    beast(d, 0.36, -0.42, "wolf", 50)
    beast(d, -0.08, 0.2, "wolf", 66)


@thing("monster_2")
def bandits(d, look):
    d.pad(1.5, 1.5, look.pad, opacity=0.75)
    d.tent(-0.2, -0.7, 0.8, 0.6, 0.62, "#b08a58", "#8f6a40")
    beast(d, -0.1, 0.3, "bandit", 62)


@thing("monster_3")
def bear(d, look):
    d.pad(1.3, 1.3, mix(look.pad, "#6f8a3c", 0.5), opacity=0.6)
    d.rock(0.42, -0.4, 1.3)
    beast(d, 0, 0.12, "bear", 64)


@thing("monster_4")
def raiders(d, look):
    d.pad(1.5, 1.5, look.pad, opacity=0.75)
    d.flag(0.45, -0.55, 0, 1.3, "#3a3036", 1.4)
    beast(d, -0.1, 0.3, "raider", 64)


@thing("monster_5")
def giant(d, look):
    d.pad(1.4, 1.4, mix(look.pad, "#8a8a80", 0.4), opacity=0.7)
    d.rock(-0.55, -0.1, 0.9)
    beast(d, 0, 0.15, "giant", 68)


# ---- great monsters, which take four tiles

for number, (name, ground) in enumerate((("hydra", "#6f7a3c"), ("boar", "#8a7a5a"), ("roc", "#8a8078"), ("kraken", "#c8b078")), 1):
    def boss(d, look, name=name, ground=ground):
        d.pad(2.7, 2.7, mix(look.pad, ground, 0.6))
        d.rock(-1.0, -0.3, 1.2)
        d.rock(0.75, -0.85, 1.5)
        beast(d, 0.1, 0.2, name, 100)
        d.rock(0.1, 1.15, 0.8)
    THINGS[f"map_boss_{number}"] = boss


# ---- buildings of alliances, and buildings that belong to nobody

@thing("map_alliance_build_1")
def alliance_palace(d, look):
    """The palace of an alliance. It takes nine tiles."""
    smaller(101, 0.62)(d, look)


@thing("map_alliance_build_8")
def outpost(d, look):
    smaller(120, 1.0)(d, look)


@thing("map_alliance_build_6")
def alliance_flag(d, look):
    d.pad(1.3, 1.3, look.pad)
    d.drum(0, 0, 0, 0.42, 0.14, look.dark_stone, "blocks")
    d.drum(0, 0, 0.14, 0.28, 0.14, look.stone, "stone", shadow=False)
    d.flag(0, 0, 0.28, 1.55, look.flag2, 2.0)


def cannon(d, look, size):
    d.pad(1.9 * size, 1.9 * size, look.pad)
    d.drum(0, 0, 0, 0.72 * size, 0.5 * size, look.stone, "stone", top=mix(look.wood, "#ffffff", 0.1))
    d.round_merlons(0, 0, 0.5 * size, 0.72 * size, look.stone, 14)
    px, py = project((0, 0, 0.6 * size))
    d.reach([(px - 34 * size, py - 22 * size)])
    d.put(f'<g transform="translate({px:.1f} {py:.1f}) scale({size})" stroke="#17151c" stroke-width="1.4"><circle cx="8" cy="1" r="7.5" fill="#8a5a30"/><path d="M-30 -14l6 -7l34 12q8 5 3 11q-5 5 -12 1Z" fill="#4c4e5a"/>'
          '<path d="M-26 -17l34 12" stroke="#9aa0b0" stroke-width="2.6"/><ellipse cx="-27" cy="-17.6" rx="3.2" ry="5.4" transform="rotate(38 -27 -17.6)" fill="#1c1c22"/><circle cx="2" cy="3" r="7.5" fill="#a8743f"/><path d="M2 -4v14M-5 3h14" stroke-width="1.6"/></g>')


@thing("map_alliance_build_7")
def light_cannon(d, look):
    cannon(d, look, 1.0)


@thing("map_alliance_build_9")
def heavy_cannon(d, look):
    cannon(d, look, 1.25)


def horned_pillar(d, look, x, y):
    """A pillar with horns that open to the sides."""
    d.block(x - 0.13, y - 0.13, 0.14, 0.26, 0.26, 0.14, look.dark_stone, shadow=False)
    d.drum(x, y, 0.28, 0.1, 0.82, look.stone, "stone", shadow=False)
    d.shade([(x, y, 1.3)])
    px, py = project((x, y, 1.1))
    d.reach([(px - 13, py - 16), (px + 13, py + 4)])
    d.put(f'<path d="M{px:.1f} {py + 3:.1f}c-9 0 -13 -8 -10 -17c1 6 4 9 10 9s9 -3 10 -9c3 9 -1 17 -10 17Z" '
          f'fill="{look.gold}" stroke="#5a3a14" stroke-width="1.1" stroke-linejoin="round"/>')


@thing("map_alliance_build_11")
def altar(d, look):
    """An altar with a fire that calls beasts. It takes four tiles."""
    d.pad(2.8, 2.8, look.pad)
    d.block(-1.15, -1.15, 0, 2.3, 2.3, 0.14, look.dark_stone, "blocks", top=look.stone, top_surface="blocks")
    horned_pillar(d, look, -0.88, -0.88)
    horned_pillar(d, look, 0.88, -0.88)
    horned_pillar(d, look, -0.88, 0.88)
    d.block(-0.7, -0.7, 0.14, 1.4, 1.4, 0.16, look.dark_stone, "blocks", top=look.stone, shadow=False)
    d.block(-0.46, -0.46, 0.3, 0.92, 0.92, 0.5, look.stone, "stone", shadow=False)
    d.block(-0.54, -0.54, 0.8, 1.08, 1.08, 0.1, look.dark_stone, shadow=False, top=look.stone)
    d.banner("l", -0.2, 0.55, 0.86, 0.4, 0.5, look.flag)
    d.banner("r", 0.55, 0.2, 0.86, 0.4, 0.5, look.flag)
    d.drum(0, 0, 0.9, 0.16, 0.16, look.gold, "plain", r_top=0.3, top="#3a1c10", shadow=False)
    px, py = project((0, 0, 1.06))
    d.reach([(px - 22, py - 46)])
    d.put(f'<circle cx="{px:.1f}" cy="{py - 16:.1f}" r="22" fill="#ffb03a" opacity="0.4" filter="url(#soft)"/>'
          f'<path d="M{px:.1f} {py + 4:.1f}c-13 0 -15 -11 -9 -20c1 4 3 6 5 6c-2 -13 3 -20 8 -29c0 11 9 15 9 28c2 -1 3 -3 3 -6c5 11 0 21 -16 21Z" '
          'fill="#f2681c" stroke="#a8341c" stroke-width="1.2" stroke-linejoin="round"/>'
          f'<path d="M{px:.1f} {py + 3:.1f}c-8 0 -8 -8 -4 -13c2 3 3 2 3 -1c0 -5 2 -8 4 -11c0 7 5 9 5 16c0 6 -3 9 -8 9Z" fill="#ffd84a"/>')
    for x, y in ((0.82, 0.3), (0.3, 0.82)):
        d.drum(x, y, 0.14, 0.11, 0.12, look.gold, "plain", r_top=0.15, top="#ff9a3a", shadow=False)


@thing("map_large_mine")
def large_mine(d, look):
    smaller(204, 0.95)(d, look)


@thing("map_rose_garden")
def rose_garden(d, look):
    d.pad(2.7, 2.7, mix(look.pad, "#7fa048", 0.5))
    d.fence((-1.1, -1.1), (1.1, -1.1), "#f2e8d8")
    d.fence((-1.1, -1.1), (-1.1, 1.1), "#f2e8d8")
    smaller(114, 0.5, (0, 0))(d, look)
    for i, (x, y) in enumerate(((-0.8, -0.8), (0, -0.85), (0.8, -0.8), (-0.85, 0), (0.85, 0), (-0.8, 0.8), (0, 0.85), (0.8, 0.8))):
        d.bush(x, y, 0.95, "#4f8a3c")
        px, py = project((x, y, 0))
        for k in range(6):
            a = k * 1.9 + i
            d.put(f'<circle cx="{px + math.cos(a) * 6:.1f}" cy="{py - 5 + math.sin(a) * 4:.1f}" r="2.1" fill="{("#e0405a", "#f48aa0", "#fff0f0")[i % 3]}" stroke="#6a1828" stroke-width="0.5"/>')


for number, (r, h, roof) in enumerate(((0.42, 0.9, 0), (0.5, 1.15, 1), (0.56, 1.3, 2), (0.62, 1.5, 3)), 1):
    def stronghold(d, look, number=number, r=r, h=h, roof=roof):
        tops = [look.roof4, look.roof3, look.roof2, "#7a5fa8"]
        d.pad(2.0, 2.0, look.pad)
        d.block(-0.72, -0.72, 0, 1.44, 1.44, 0.26, look.dark_stone, "blocks", top=look.stone)
        if number > 2:
            tower(d, look, -0.52, -0.5, 0.22, 0.9, tops[roof], 0.45, None, False)
            tower(d, look, 0.52, -0.52, 0.22, 0.9, tops[roof], 0.45, None, False)
        tower(d, look, 0, 0, r, h, tops[roof], 0.75, "#e8e0d0")
        if number > 1:
            tower(d, look, -0.52, 0.52, 0.2, 0.6, tops[roof], 0.4, None, False)
            tower(d, look, 0.52, 0.54, 0.2, 0.6, tops[roof], 0.4, None, False)
    THINGS[f"map_stronghold_{number}"] = stronghold


@thing("map_palace")
def throne(d, look):
    """The palace of the kingdom. It is five tiles wide."""
    stone, gold = "#efe4cc", look.gold
    d.pad(7.6, 7.6, look.pad)
    for i, z in enumerate((0, 0.2, 0.4)):
        half = 3.3 - i * 0.45
        d.block(-half, -half, z, 2 * half, 2 * half, 0.22, mix(look.dark_stone, stone, 0.3 + i * 0.3), "blocks", top=stone, shadow=i == 0)
    own = type(look)(**{**look.__dict__, "stone": stone, "dark_stone": mix(stone, "#8a7a60", 0.4)})
    tower(d, own, -2.0, -2.0, 0.5, 2.3, gold, 1.0)
    d.block(-1.5, -1.5, 0.6, 3.0, 3.0, 1.5, stone, "blocks", top="none")
    for i in range(4):
        d.window("l", -1.25 + i * 0.72, 1.5, 1.2, 0.26, 0.6)
        d.window("r", 1.5, 1.2 - i * 0.72, 1.2, 0.26, 0.6)
    d.merlons(-1.6, -1.6, 2.1, 3.2, 3.2, stone, 0.2, 0.2)
    d.drum(0, 0, 2.1, 1.05, 0.7, stone, "stone", shadow=False)
    d.shade([(a, b, 4.6) for a in (-0.8, 0.8) for b in (-0.8, 0.8)])
    d.dome(0, 0, 2.8, 1.1, 1.35, gold, 9)
    d.drum(0, 0, 4.1, 0.14, 0.3, gold, "plain", shadow=False)
    d.flag(0, 0, 4.3, 0.85, look.flag, 1.9)
    tower(d, own, 2.0, -2.0, 0.5, 2.3, gold, 1.0, look.flag)
    tower(d, own, -2.0, 2.0, 0.5, 2.3, gold, 1.0, look.flag)
    d.block(-0.7, 1.6, 0.6, 1.4, 0.7, 1.5, stone, "blocks", shadow=False)
    d.gable(-0.7, 1.6, 2.1, 1.4, 0.7, 0.55, gold, look.tiles, wall=stone, along="y", over=0.1)
    d.door("l", -0.4, 2.3, 0.6, 0.8, 1.15)
    d.banner("l", -1.25, 1.51, 2.0, 0.3, 0.8, look.flag)
    d.banner("l", 0.95, 1.51, 2.0, 0.3, 0.8, look.flag)
    tower(d, own, 2.0, 2.0, 0.54, 2.4, gold, 1.05)


@thing("map_battery")
def battery(d, look):
    """A gun that guards the palace. It is three tiles wide."""
    d.pad(4.0, 4.0, look.pad)
    d.block(-1.5, -1.5, 0, 3.0, 3.0, 0.4, look.dark_stone, "blocks", top=look.stone, top_surface="blocks")
    d.merlons(-1.5, -1.5, 0.4, 3.0, 3.0, look.stone, 0.2, 0.18)
    tower(d, look, -0.55, -0.55, 0.6, 1.5, look.roof, 0, look.flag)
    px, py = project((0.55, 0.55, 0.4))
    inner = Drawing(f"{d.name}_cannon")
    cannon(inner, look, 1.0)
    d.put(f'<g transform="translate({px:.1f} {py:.1f})">{"".join(inner.parts)}</g>')


# ---- the buildings of a battlefield, three tiles on a side

def pyramid(d, look, half, steps, top):
    stone = "#e2c48a"
    d.pad(4.0, 4.0, look.pad)
    high = 0.42
    for i in range(steps):
        h = half * (1 - i / steps)
        shade = mix(stone, "#b98a4e", 0.3 if i % 2 else 0.0)
        d.block(-h, -h, i * high, 2 * h, 2 * h, high, shade, "blocks", top=stone, shadow=i == 0)
    d.door("l", -0.3, half, 0, 0.6, 0.36)
    d.block(-0.24, -0.24, steps * high, 0.48, 0.48, 0.3, top, "plain", shadow=False)


@thing("map_pyramid_build_1")
def great_pyramid(d, look):
    pyramid(d, look, 1.75, 7, look.gold)
    d.flag(0, 0, 3.2, 0.7, look.flag, 1.7)


@thing("map_pyramid_build_2")
def small_pyramid(d, look):
    pyramid(d, look, 1.25, 4, look.gold)


@thing("map_pyramid_build_3")
def supply_camp(d, look):
    d.pad(4.0, 4.0, look.pad)
    d.tent(-1.1, -1.0, 1.5, 1.2, 1.0, "#d9c49a", look.flag)
    for x, y in ((0.7, -0.7), (1.1, -0.5), (0.8, -0.2)):
        d.crate(x, y, 0.38)
    for x, y in ((-0.6, 0.8), (-0.2, 1.0), (0.2, 0.9)):
        d.sack(x, y)
    for x, y in ((0.8, 0.5), (1.1, 0.8)):
        d.barrel(x, y, 0, 0.16, 0.42)
    d.flag(1.3, -1.2, 0, 1.1, look.flag, 1.4)


@thing("map_pyramid_build_4")
def carrier_post(d, look):
    d.pad(4.0, 4.0, look.pad)
    hut(d, look, -0.8, -0.8, 0.9)
    smaller(107, 0.6, (0.5, 0.4))(d, look)
    d.flag(1.2, -1.1, 0, 1.1, look.flag, 1.4)


@thing("map_pyramid_build_5")
def tower_of_blessing(d, look):
    d.pad(4.0, 4.0, look.pad)
    d.block(-1.2, -1.2, 0, 2.4, 2.4, 0.3, look.dark_stone, "blocks", top=look.stone)
    d.drum(0, 0, 0.3, 0.62, 1.9, "#efe4cc", "stone")
    d.drum(0, 0, 2.2, 0.8, 0.2, look.gold, "plain", shadow=False)
    d.dome(0, 0, 2.4, 0.66, 0.9, look.gold, 7)


@thing("map_pyramid_build_6")
def field_hospital(d, look):
    d.pad(4.0, 4.0, look.pad)
    d.tent(-1.3, -1.2, 1.4, 1.3, 1.1, "#f3ead6", "#c23a2c")
    d.tent(0.1, -0.2, 1.3, 1.2, 1.0, "#f3ead6", "#c23a2c")
    for x, y in ((-0.9, 0.8), (-0.5, 1.0)):
        d.crate(x, y, 0.3)


@thing("map_pyramid_build_7")
def stage(d, look):
    d.pad(4.0, 4.0, look.pad)
    d.block(-1.4, -1.4, 0, 2.8, 2.8, 0.42, "#b98a4e", "planks", top="#d2a566")
    for x, y in ((-1.2, -1.2), (1.2, -1.2), (-1.2, 1.2), (1.2, 1.2)):
        d.flag(x, y, 0.42, 1.2, look.flag, 1.3)


@thing("map_pyramid_build_8")
def relic(d, look):
    d.pad(4.0, 4.0, look.pad)
    d.block(-1.2, -1.2, 0, 2.4, 2.4, 0.24, "#cfc4a8", "blocks", top="#e6dcc2")
    for x, y in ((-0.95, -0.95), (0.95, -0.95), (-0.95, 0.95)):
        d.drum(x, y, 0.24, 0.17, 1.5, "#cfc4a8", "plain")
    d.cone(0, 0, 0.24, 0.4, 1.7, "#58b5c8", "plain")


@thing("map_pyramid_build_9")
def field_battery(d, look):
    battery(d, look)


# ---- things to be found

@thing("map_ruin")
def ruin(d, look):
    d.pad(2.4, 2.4, mix(look.pad, "#8a9a60", 0.4))
    stone = "#cfc4a8"
    d.block(-0.95, -0.95, 0, 1.9, 1.9, 0.14, mix(stone, "#6a6a50", 0.3), "blocks", top=stone, top_surface="blocks")
    for x, y, h in ((-0.75, -0.75, 1.25), (0.0, -0.75, 1.25), (0.75, -0.75, 0.7), (-0.75, 0.0, 1.0)):
        d.drum(x, y, 0.14, 0.13, h, stone, "plain")
    d.block(-0.95, -0.92, 1.39, 1.1, 0.34, 0.18, stone, "blocks", shadow=False)
    d.drum(0.75, 0.1, 0.14, 0.13, 0.35, stone, "plain")
    d.log(-0.3, 0.6, 0.14, 0.8, 0.12, stone)
    d.bush(-0.8, 0.75, 0.8, look.leaf)
    d.bush(0.85, 0.75, 0.7, look.leaf)


@thing("map_camp")
def camp(d, look):
    smaller(205, 0.62)(d, look)


@thing("map_chest")
def chest(d, look):
    d.pad(1.2, 1.2, look.pad, opacity=0.7)
    d.block(-0.34, -0.24, 0, 0.68, 0.48, 0.3, "#9a5f2c", "boards")
    d.block(-0.38, -0.28, 0.3, 0.76, 0.56, 0.16, "#b8742f", "boards", shadow=False)
    for x in (-0.26, 0.18):
        d.polygon([(x, 0.29, 0), (x + 0.09, 0.29, 0), (x + 0.09, 0.29, 0.46), (x, 0.29, 0.46)], look.gold, 'stroke="#6d4a14" stroke-width="0.8"')
    d.polygon([(-0.07, 0.3, 0.2), (0.08, 0.3, 0.2), (0.08, 0.3, 0.38), (-0.07, 0.3, 0.38)], "#fff0a0", 'stroke="#6d4a14" stroke-width="1"')
    for x, y in ((0.45, 0.25), (0.32, 0.45), (-0.42, 0.4)):
        nugget(d, x, y, 0, "#f4c430", 0.6)


@thing("map_wagon")
def wagon(d, look):
    smaller(107, 0.72)(d, look)


# ---- woods, hills and stones between them

def grove(kind, places):
    def draw(d, look):
        for x, y, size in places:
            if kind == "pine":
                d.pine(x, y, size * 1.15, look.pine)
            else:
                d.tree(x, y, size * 1.1, (look.leaf, mix(look.leaf, "#2f6a34", 0.35), mix(look.leaf, "#c8c040", 0.25))[int(size * 100) % 3])
    return draw


STANDS = [[(-0.5, -0.4, 0.85), (0.15, -0.55, 1.0), (0.55, -0.1, 0.86), (-0.25, 0.1, 1.05), (0.2, 0.42, 0.9), (-0.6, 0.4, 0.82)],
          [(-0.1, -0.6, 0.95), (0.5, -0.35, 0.86), (-0.58, -0.1, 1.04), (0.05, 0.02, 0.88), (0.5, 0.4, 1.02), (-0.2, 0.55, 0.8)],
          [(-0.4, -0.5, 1.08), (0.35, -0.5, 0.83), (0.0, -0.1, 0.94), (0.6, 0.15, 1.0), (-0.5, 0.3, 0.88), (0.1, 0.5, 1.04)]]
for number, stand in enumerate(STANDS, 1):
    THINGS[f"land_leaves_{number}"] = grove("leaf", stand)
    THINGS[f"land_pines_{number}"] = grove("pine", stand)
THINGS["land_trees_1"] = grove("leaf", [(-0.2, -0.2, 1.0), (0.35, 0.25, 0.8)])
THINGS["land_trees_2"] = grove("leaf", [(0.1, 0, 1.05)])
THINGS["land_trees_3"] = grove("pine", [(-0.25, 0.1, 1.0), (0.3, -0.2, 0.8)])


@thing("land_rocks_1")
def rocks(d, look):
    d.rock(-0.2, -0.15, 1.2)
    d.rock(0.3, 0.1, 0.8)
    d.bush(-0.1, 0.4, 0.6, look.leaf)


@thing("land_rocks_2")
def stones(d, look):
    d.rock(0.1, 0, 0.9)
    d.rock(-0.35, 0.25, 0.6)


def mound(d, look, x, y, w, h):
    """A green hill with its bright side to the left."""
    color, dark = look.ground[0], look.ground[2]
    d.reach([(x - w - 3, y - h - 2), (x + w + 14, y + w * 0.26)])
    top = f"M{x - w:.0f} {y:.0f}C{x - w * .7:.0f} {y - h * .62:.0f} {x - w * .46:.0f} {y - h:.0f} {x - w * .06:.0f} {y - h:.0f}S{x + w * .66:.0f} {y - h * .6:.0f} {x + w:.0f} {y:.0f}"
    shape = top + f"Q{x + w * .5:.0f} {y + w * .24:.0f} {x:.0f} {y + w * .24:.0f}T{x - w:.0f} {y:.0f}Z"
    d.clips += 1
    clip = f"{d.name}c{d.clips}"
    d.put(f'<ellipse cx="{x + w * .24:.0f}" cy="{y + 2:.0f}" rx="{w:.0f}" ry="{w * .24:.0f}" fill="#1b2818" opacity="0.34" filter="url(#soft)"/>'
          f'<clipPath id="{clip}"><path d="{shape}"/></clipPath><g clip-path="url(#{clip})"><path d="{shape}" fill="{mix(color, "#d8d878", 0.16)}"/>'
          f'<path d="M{x + w * .02:.0f} {y - h * 1.1:.0f}Q{x + w * .2:.0f} {y - h * .2:.0f} {x - w * .2:.0f} {y + w * .3:.0f}H{x + w * 1.2:.0f}V{y - h * 1.1:.0f}Z" fill="{mix(dark, "#143428", 0.25)}" opacity="0.62" filter="url(#rim)"/>'
          f'<ellipse cx="{x - w * .42:.0f}" cy="{y - h * .5:.0f}" rx="{w * .26:.0f}" ry="{h * .32:.0f}" fill="#f6f4a8" opacity="0.4" filter="url(#rim)"/>')
    for _ in range(int(w / 2.6)):
        a, b = d.random.uniform(-0.85, 0.85), d.random.uniform(-0.9, 0.4)
        px, py = x + a * w, y + (b * h if b < 0 else b * w * 0.4)
        d.put(f'<path d="M{px:.0f} {py:.0f}l1.2 -4.6l1.4 3.4l1.2 -4l1 5.2Z" fill="{mix(dark, "#1c3020", 0.2)}" opacity="0.65"/>')
    # the hill's foot has no outline, so that it blends into the meadow
    d.put(f'</g><path d="{top}" fill="none" stroke="{mix(dark, "#16281c", 0.55)}" stroke-width="1.5" stroke-linecap="round"/>')


@thing("land_hills_1")
def hill_1(d, look):
    mound(d, look, 26, -12, 42, 32)
    mound(d, look, -16, 2, 52, 42)
    d.tree(1.05, 0.05, 0.8, look.leaf)


@thing("land_hills_2")
def hill_2(d, look):
    mound(d, look, -22, -8, 40, 27)
    mound(d, look, 20, 4, 46, 33)
    d.rock(-0.3, 0.5, 0.7)


def peak(d, look, x, w, h, rock, snow):
    """A mountain with its light side to the left."""
    rand = d.random
    left, right, top = (x - w, 6), (x + w, 8), (x + rand.uniform(-6, 6), -h)

    def ragged(a, b, n, r):
        return [(a[0] + (b[0] - a[0]) * i / n + rand.uniform(-r, r), a[1] + (b[1] - a[1]) * i / n + rand.uniform(-r, r)) for i in range(1, n)]

    rise, fall = ragged(left, top, 6, 4), ragged(top, right, 6, 4)
    ridge = ragged(top, (x + w * 0.12, w * 0.3), 6, 5)
    foot = [(x + w * 0.55, w * 0.22), (x + w * 0.12, w * 0.3), (x - w * 0.5, w * 0.2)]
    d.reach([left, right, top, (x, w * 0.32)], 4)
    line = f'stroke="{mix(rock, "#1c1612", 0.65)}" stroke-width="1.4" stroke-linejoin="round"'
    d.flat([left, *rise, top, *fall, right, *foot], rock, line)
    d.flat([top, *fall, right, *foot[:2], *ridge[::-1]], mix(rock, "#241f3c", 0.42))
    for i in range(4):  # creases
        a = rise[1 + i % 4]
        d.put(f'<path d="M{a[0] + 8:.0f} {a[1] + 5:.0f}l{rand.uniform(4, 10):.0f} {rand.uniform(12, 24):.0f}l-5 9" fill="none" stroke="{mix(rock, "#fff6dc", 0.5)}" stroke-width="2.2" opacity="0.7" stroke-linecap="round"/>')
        b = fall[i]
        d.put(f'<path d="M{b[0] - 5:.0f} {b[1] + 8:.0f}l{rand.uniform(-6, -1):.0f} {rand.uniform(12, 20):.0f}" fill="none" stroke="#1c1830" stroke-width="1.8" opacity="0.35" stroke-linecap="round"/>')
    if snow:
        cut = [rise[-2], rise[-1], top, fall[0], fall[1]]
        low = [(fall[1][0] - 8, fall[1][1] - 6), (ridge[1][0] + 5, ridge[1][1] + 8), (ridge[1][0] - 5, ridge[1][1] - 7), (rise[-2][0] + 9, rise[-2][1] + 9)]
        d.flat(cut + low, "#f6f8fc", f'stroke="#8a96b0" stroke-width="1"')
        d.flat([top, fall[0], fall[1], low[0], low[1], ridge[0]], "#b4c0dc")


@thing("land_mountain_1")
def mountain_1(d, look):
    """A mountain that takes nine tiles."""
    rock = "#a39a8c" if look.tiles == "tiles" else "#b88e68"
    d.soft_spot(0.55, -0.1, 1.9, 0.26)
    peak(d, look, -40, 62, 104, rock, True)
    peak(d, look, 46, 70, 84, mix(rock, "#8a8074", 0.3), False)
    peak(d, look, 2, 60, 58, mix(rock, "#ffffff", 0.08), False)
    for x, y, s in ((-1.2, 1.5, 1.0), (-0.6, 1.7, 0.8), (1.6, 0.9, 0.95), (1.2, 1.4, 0.8)):
        d.pine(x, y, s, look.pine)


@thing("land_mountain_2")
def mountain_2(d, look):
    rock = "#988f84" if look.tiles == "tiles" else "#ab7f5c"
    d.soft_spot(0.55, -0.1, 1.85, 0.26)
    peak(d, look, 26, 76, 122, rock, True)
    peak(d, look, -50, 58, 70, mix(rock, "#ffffff", 0.1), False)
    d.rock(-0.4, 1.9, 1.1)
    for x, y, s in ((1.7, 0.6, 0.9), (-1.7, 1.0, 1.0), (0.6, 1.8, 0.9)):
        d.pine(x, y, s, look.pine)


# ---- troops on the way: going down and up the screen, to the left

for way in ("down", "up"):
    for phase in (0, 1):
        def troop(d, look, phase=phase, way=way):
            d.soft_spot(0, 0, 0.62, 0.35)
            d.reach([(-32, -50), (32, 16)])
            step = (1.6, -1.4)[phase]
            for i, (x, y) in enumerate(((10, -13), (-6, -9), (20, -5), (3, -1), (-14, 0), (13, 6), (-3, 9))):
                bob = (i + phase) % 2
                d.put(f'<g transform="translate({x} {y - bob}) scale(0.86)">')
                person(d, "#8f9bb0" if i % 3 else "#b0b8c8", "#4a3a2c", "#c8d0dc", step if i % 2 else -step)
                if way == "up":
                    d.put('<path d="M-4 -17q4 3 8 0v9q-4 3 -8 0Z" fill="#8a5a30" stroke="#2a1810" stroke-width="0.8"/>')
                else:
                    d.put('<path d="M-8 -16q4 -2 7 0q0 7 -3.5 9.4q-3.5 -2.4 -3.5 -9.4Z" fill="#f0e2c0" stroke="#2a1810" stroke-width="0.9"/>')
                d.put(f'<path d="M5.4 -5v-25" stroke="#2a1810" stroke-width="1.9"/><path d="M5.4 -5v-23" stroke="#b98a4e" stroke-width="0.9"/><path d="M5.4 -34l2 6h-4Z" fill="#dfe6ee" stroke="#2a1810" stroke-width="0.6"/></g>')
            d.box = [-36, -52, 36, 18]
        THINGS[f"map_troop_{way}_{phase + 1}"] = troop


# ---- marks

@thing("map_cursor")
def cursor(d, look):
    """The corners of a frame around a chosen tile."""
    h = TILE / 2
    for a, b, c in (((-h, -h), (1, 0), (0, 1)), ((h, -h), (-1, 0), (0, 1)), ((h, h), (-1, 0), (0, -1)), ((-h, h), (1, 0), (0, -1))):
        points = [project((a[0] + b[0] * 0.46, a[1] + b[1] * 0.46, 0)), project((*a, 0)), project((a[0] + c[0] * 0.46, a[1] + c[1] * 0.46, 0))]
        d.reach(points, 4)
        path = "M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in points)
        d.put(f'<path d="{path}" fill="none" stroke="#3a2408" stroke-opacity="0.6" stroke-width="7" stroke-linejoin="round" stroke-linecap="round"/>'
              f'<path d="{path}" fill="none" stroke="#ffe88a" stroke-width="4" stroke-linejoin="round" stroke-linecap="round"/>')


@thing("map_dot")
def dot(d, look):
    """A dot for a place seen from afar. The client tints it."""
    d.reach([(-9, -9), (9, 9)])
    d.put('<circle r="7.4" fill="#30241c" opacity="0.75"/><circle r="5.6" fill="#ffffff"/>')


@thing("map_arrow")
def arrow(d, look):
    """An arrow, repeated along a march's way. The client tints it."""
    d.reach([(-8, -7), (8, 7)])
    d.put('<path d="M-7 -6h6l7 6l-7 6h-6l6 -6Z" fill="#ffffff"/>')


@thing("map_way_home")
def way_home(d, look):
    d.reach([(-9, -12), (9, 12)])
    d.put('<path d="M-7 -10L8 0L-7 10L-3 0Z" fill="#ffe27a" stroke="#3a2210" stroke-width="2.4" stroke-linejoin="round"/>')


@thing("map_level")
def level(d, look):
    d.reach([(-15, -11), (15, 11)])
    d.put('<path d="M-9 -9.4H9L14 0L9 9.4H-9L-14 0Z" fill="#35282c" stroke="#2a1810" stroke-width="3" stroke-linejoin="round"/>'
          '<path d="M-9 -9.4H9L14 0L9 9.4H-9L-14 0Z" fill="#4a3a3c" stroke="#e8c878" stroke-width="1.5" stroke-linejoin="round"/>')


DIGITS = ("M0 -5.4Q3.4 -5.4 3.4 0T0 5.4T-3.4 0T0 -5.4Z", "M-2 -3.4L0.8 -5.4V5.4", "M-3.2 -3Q-2.8 -5.4 0 -5.4T3.2 -2.8Q3.2 -0.6 -3.2 5.2H3.6",
          "M-3 -4.4Q-1.6 -5.4 0 -5.4Q3 -5.4 3 -2.8Q3 -0.3 -0.6 -0.3Q3.4 -0.3 3.4 2.6Q3.4 5.4 0 5.4Q-2 5.4 -3.4 4.4", "M1.4 5.4V-5.4L-3.6 2.4H3.8",
          "M3 -5.3H-2.6L-3 -0.4Q-1.4 -1.4 0.2 -1.4Q3.4 -1.2 3.4 2T0 5.4Q-2 5.4 -3.3 4.4", "M2.6 -5Q-3.4 -5 -3.4 1.4Q-3.4 5.4 0 5.4T3.4 2T0 -1.2T-3.4 2",
          "M-3.4 -5.2H3.4L-0.8 5.4", "M0 -0.4Q-3 -0.6 -3 -2.9T0 -5.4T3 -2.9T0 -0.4Q-3.5 -0.2 -3.5 2.5T0 5.4T3.5 2.5T0 -0.4Z", "M-2.6 5Q3.4 5 3.4 -1.4Q3.4 -5.4 0 -5.4T-3.4 -2T0 1.2T3.4 -2")
SIGNS = {"map_sign_x": "M-3.2 -5.2L3.2 5.2M3.2 -5.2L-3.2 5.2", "map_sign_y": "M-3.2 -5.2L0 0L3.2 -5.2M0 0V5.2", "map_sign_colon": "M0 -1.8V-1.7M0 3.6V3.7",
         "map_sign_k": "M-2.6 -5.4V5.4M2.6 -1.6L-2.2 2.2L2.8 5.4", "map_sign_m": "M-4.2 5.4V-1.4M-4.2 0.4Q-2.6 -2 -0.4 -0.6V5.4M-0.4 0.4Q1.6 -2 3.8 -0.4V5.4"}
SIGNS.update({f"map_digit_{number}": path for number, path in enumerate(DIGITS)})
for name, path in SIGNS.items():
    def sign(d, look, path=path):
        d.reach([(-5, -7), (5, 7)])
        d.put(f'<g fill="none" stroke-linecap="round" stroke-linejoin="round"><path d="{path}" stroke="#2a1810" stroke-width="3.6"/><path d="{path}" stroke="#fff2c8" stroke-width="1.9"/></g>')
    THINGS[name] = sign


@thing("map_shield")
def shield(d, look):
    """A dome over a protected city."""
    d.reach([(-96, -92), (96, 50)])
    d.put('<path d="M-92 0C-92 -60 -52 -88 0 -88S92 -60 92 0C60 44 -60 44 -92 0Z" fill="#8fd8ff" opacity="0.2"/>'
          '<path d="M-92 0C-92 -60 -52 -88 0 -88S92 -60 92 0" fill="none" stroke="#d8f4ff" stroke-width="3" opacity="0.7"/>'
          '<path d="M-66 -34q14 -30 44 -38" fill="none" stroke="#ffffff" stroke-width="6" stroke-linecap="round" opacity="0.55" filter="url(#soft)"/>')
