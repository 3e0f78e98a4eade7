"""The buildings of the city, each drawn around the middle of its plot."""
import math

from isometric import Drawing, mix, project


class Look:
    """What differs between the buildings of the two editions."""

    def __init__(self, **values):
        self.__dict__.update(values)


LOOKS = {
    "kest": Look(stone="#c8bda4", wall="#eddcb6", surface="timber", wood="#a8743f", dark_stone="#9d9486",
                 roof="#b9513a", roof2="#476fa6", roof3="#7c8f3f", roof4="#c98a3a", tiles="tiles",
                 pad="#c4a874", flag="#c23a2c", flag2="#2f5f9e", leaf="#5f9c3b", pine="#3f7d4a", gold="#f1c75a",
                 cloth="#f7ead0", ground=("#84a94c", "#a9c25c", "#5f8c3c", "#d0b07a", "#3f9cc0")),
    "zym": Look(stone="#c7a988", wall="#d2a878", surface="boards", wood="#a2683d", dark_stone="#8f8078",
                roof="#3f7c86", roof2="#a8563c", roof3="#8a6f58", roof4="#c08044", tiles="slate",
                pad="#d3ab74", flag="#2c7f86", flag2="#c96a2a", leaf="#8a9c45", pine="#5f8c4a", gold="#e9b45a",
                cloth="#f3e2c4", ground=("#c2a35f", "#d8bd76", "#9a9048", "#e0bd88", "#3fa0a4")),
}

DRAWN = {}


def building(*ids):
    def note(function):
        for bid in ids:
            DRAWN[bid] = function
        return function
    return note


def house(d, look, x, y, w, dep, h, roof, tall=0.62, along="x", surface=None, wall=None):
    """Walls with a gabled roof."""
    wall = wall or look.wall
    surface = surface or look.surface
    d.block(x, y, 0, w, dep, 0.12, look.dark_stone, "stone", top="none")
    d.block(x, y, 0.1, w, dep, h - 0.1, wall, surface, top="none", shadow=False)
    d.shade([(x + a, y + b, h) for a in (0, w) for b in (0, dep)] +
            [(x + w / 2, y + dep / 2, h + tall)])
    d.gable(x, y, h, w, dep, tall, roof, look.tiles, wall=wall, along=along)


def chimney(d, look, x, y, z, tall=0.4, size=0.2):
    d.block(x, y, z, size, size, tall, mix(look.dark_stone, "#8a4a34", 0.3), "stone", shadow=False)
    d.block(x - 0.03, y - 0.03, z + tall, size + 0.06, size + 0.06, 0.06, look.dark_stone, shadow=False, top="#2a201c")


def tower(d, look, x, y, r, h, roof, cone=0.9, flag=None, windows=True):
    d.drum(x, y, 0, r * 1.12, 0.18, look.dark_stone, "stone", lid=True)
    d.drum(x, y, 0.16, r, h, look.stone, "stone", lid=False, shadow=False)
    d.shade([(x, y, h + cone)] + [(x + a, y + b, h) for a in (-r, r) for b in (-r, r)])
    d.drum(x, y, h + 0.1, r, 0.12, look.dark_stone, "plain", r_top=r * 1.18, shadow=False, lid=False)
    d.drum(x, y, h + 0.2, r * 1.18, 0.16, look.stone, "stone", shadow=False)
    if windows:
        for side, wx, wy in (("l", x - 0.07, y + r), ("r", x + r, y + 0.07)):
            d.window(side, wx, wy, h * 0.6, 0.13, 0.3)
    if cone:
        d.cone(x, y, h + 0.34, r * 1.32, cone, roof, look.tiles)
        if flag:
            d.flag(x, y, h + 0.3 + cone, 0.42, flag, 0.9)
    else:
        d.round_merlons(x, y, h + 0.36, r * 1.18, look.stone)
        if flag:
            d.flag(x, y, h + 0.36, 0.95, flag)


def crates(d, places):
    for x, y, *more in places:
        d.crate(x, y, *more)


# ---- the middle of the city

@building(101)
def castle(d, look):
    d.pad(7.0, 7.0, look.pad)
    d.block(-2.5, -2.5, 0, 5, 5, 0.28, look.dark_stone, "blocks", top=mix(look.pad, "#ffffff", 0.15), top_surface="blocks")
    # the rear towers and the wall between them
    tower(d, look, -2.05, -2.05, 0.5, 2.0, look.roof2, 1.0, look.flag)
    d.block(-1.6, -2.2, 0.28, 3.4, 0.35, 1.25, look.stone, "stone", shadow=False)
    d.merlons(-1.6, -2.2, 1.53, 3.4, 0.35, look.stone)
    d.block(-2.2, -1.6, 0.28, 0.35, 3.4, 1.25, look.stone, "stone", shadow=False)
    d.merlons(-2.2, -1.6, 1.53, 0.35, 3.4, look.stone)
    # the keep
    d.block(-1.35, -1.35, 0.28, 2.5, 2.5, 2.0, look.stone, "stone", top="none")
    d.shade([(a, b, 4.6) for a in (-0.9, 0.6) for b in (-0.9, 0.6)])
    for i in range(3):
        d.window("l", -1.1 + i * 0.78, 1.15, 1.45, 0.24, 0.52)
        d.window("r", 1.15, 0.9 - i * 0.78, 1.45, 0.24, 0.52)
    d.block(-1.47, -1.47, 2.22, 2.74, 2.74, 0.16, look.dark_stone, "blocks", shadow=False)
    d.merlons(-1.47, -1.47, 2.38, 2.74, 2.74, look.stone, 0.2, 0.2)
    d.block(-0.95, -0.95, 2.38, 1.7, 1.7, 0.85, look.wall, look.surface, top="none", shadow=False)
    for i in range(2):
        d.window("l", -0.72 + i * 0.82, 0.75, 2.62, 0.24, 0.42)
        d.window("r", 0.75, 0.52 - i * 0.82, 2.62, 0.24, 0.42)
    d.hip(-0.95, -0.95, 3.23, 1.7, 1.7, 1.5, look.roof2, look.tiles, 0.2)
    d.flag(-0.1, -0.1, 4.7, 0.75, look.flag, 1.5)
    d.banner("l", -0.35, 1.16, 2.15, 0.42, 0.95, look.flag2)
    d.banner("r", 1.16, 0.12, 2.15, 0.42, 0.95, look.flag2)
    # towers at the sides, then the front wall with its gate
    tower(d, look, 2.05, -2.05, 0.5, 2.0, look.roof2, 1.0, look.flag)
    tower(d, look, -2.05, 2.05, 0.5, 2.0, look.roof2, 1.0, look.flag)
    d.block(1.85, -1.6, 0.28, 0.35, 3.3, 1.15, look.stone, "stone", shadow=False)
    d.merlons(1.85, -1.6, 1.43, 0.35, 3.3, look.stone)
    d.block(-1.6, 1.85, 0.28, 3.3, 0.35, 1.15, look.stone, "stone", shadow=False)
    d.merlons(-1.6, 1.85, 1.43, 3.3, 0.35, look.stone)
    d.block(-0.75, 1.7, 0.28, 1.5, 0.6, 1.6, look.stone, "stone", shadow=False)
    d.merlons(-0.75, 1.7, 1.88, 1.5, 0.6, look.stone, 0.2, 0.2)
    d.door("l", -0.4, 2.3, 0.28, 0.8, 1.12)
    d.banner("l", -0.7, 2.31, 1.72, 0.22, 0.7, look.flag)
    d.banner("l", 0.48, 2.31, 1.72, 0.22, 0.7, look.flag)
    for i, z in enumerate((0.19, 0.1)):
        d.block(-0.55 - i * 0.08, 2.5 + i * 0.22, 0, 1.1 + i * 0.16, 0.22, z, look.dark_stone, shadow=False)
    d.window("r", 2.2, 1.0, 0.8, 0.2, 0.42)
    d.window("r", 2.2, -0.6, 0.8, 0.2, 0.42)
    tower(d, look, 2.05, 2.05, 0.55, 2.15, look.roof2, 1.1, look.flag)
    d.bush(-2.3, 3.0, 1.2, look.leaf)
    d.bush(1.3, 3.0, 1.1, look.leaf)
    d.pine(3.0, 0.6, 1.0, look.pine)
    d.pine(3.05, -0.6, 0.85, look.pine)


@building(104)
def watch_tower(d, look):
    d.pad(2.4, 2.4, look.pad)
    d.block(-0.62, -0.62, 0, 1.24, 1.24, 0.3, look.dark_stone, "blocks")
    d.block(-0.5, -0.5, 0.3, 1.0, 1.0, 2.0, look.stone, "stone", top="none")
    d.window("l", -0.1, 0.5, 1.4, 0.2, 0.45)
    d.window("r", 0.5, 0.1, 1.4, 0.2, 0.45)
    d.door("l", -0.18, 0.5, 0.3, 0.36, 0.6)
    d.block(-0.68, -0.68, 2.3, 1.36, 1.36, 0.14, look.wood, "boards", shadow=False)
    d.shade([(a, b, 3.3) for a in (-0.6, 0.6) for b in (-0.6, 0.6)])
    for x, y in ((-0.62, -0.62), (0.52, -0.62), (-0.62, 0.52), (0.52, 0.52)):
        d.block(x, y, 2.44, 0.1, 0.1, 0.62, look.wood, shadow=False)
        if (x, y) == (-0.62, 0.52):
            d.block(-0.62, 0.56, 2.44, 1.24, 0.05, 0.28, look.wood, "planks", shadow=False)
    d.block(0.57, -0.62, 2.44, 0.05, 1.24, 0.28, look.wood, "planks", shadow=False)
    d.hip(-0.64, -0.64, 3.06, 1.28, 1.28, 0.75, look.roof, look.tiles, 0.2)
    d.flag(0, 0, 3.75, 0.5, look.flag2)
    d.crate(0.8, 0.35)
    d.bush(-0.8, 0.95, 0.8, look.leaf)


@building(103)
def turret(d, look):
    d.pad(2.2, 2.2, look.pad)
    tower(d, look, 0, 0, 0.62, 1.35, look.roof, 0, look.flag)
    d.log(-0.2, 0.1, 1.86, 0.75, 0.09, "#4a4a50")
    d.barrel(0.85, 0.35)
    d.barrel(0.7, 0.62)


@building(102)
def gate(d, look):
    d.pad(3.2, 2.6, look.pad)
    tower(d, look, -1.0, -0.1, 0.45, 1.5, look.roof, 0.8, look.flag)
    d.block(-0.75, -0.45, 0, 1.5, 0.75, 1.45, look.stone, "stone")
    d.merlons(-0.75, -0.45, 1.45, 1.5, 0.75, look.stone)
    d.door("l", -0.42, 0.3, 0, 0.84, 1.05)
    tower(d, look, 1.0, -0.1, 0.45, 1.5, look.roof, 0.8, look.flag)


@building(105)
def depot(d, look):
    d.pad(3.0, 3.0, look.pad)
    house(d, look, -1.05, -1.0, 2.1, 1.5, 0.8, look.roof4, 0.85, surface="planks", wall=look.wood)
    d.opening("l", -0.4, 0.5, 0.1, 0.8, 0.62, "#2a1a12", False, width=2.6)
    d.opening("l", -0.38, 0.5, 0.1, 0.38, 0.6, mix(look.wood, "#2a1a12", 0.2), False, width=1)
    d.window("r", 1.05, 0.05, 0.35, 0.24, 0.3, False)
    crates(d, [(0.75, 0.7, 0.36), (0.35, 0.85, 0.3), (0.72, 0.78, 0.26, 0.36), (-0.75, 0.85, 0.3)])
    d.barrel(1.25, 0.25)
    d.barrel(1.3, 0.6)
    d.sack(-0.2, 1.15)
    d.sack(-0.05, 1.25)


@building(111)
def embassy(d, look):
    d.pad(3.0, 3.0, look.pad)
    d.block(-1.1, -1.0, 0, 2.2, 1.8, 0.22, look.dark_stone, "blocks", top=look.stone)
    d.block(-0.9, -0.85, 0.22, 1.7, 1.25, 0.95, look.wall, "plain", top="none")
    for i in range(4):
        d.drum(-0.84 + i * 0.54, 0.62, 0.22, 0.075, 0.9, "#f4ecd8", "plain", shadow=False)
    d.door("l", -0.2, 0.4, 0.22, 0.34, 0.58, "#8f3a2c")
    d.window("r", 0.8, 0.1, 0.5, 0.2, 0.42)
    d.window("r", 0.8, -0.45, 0.5, 0.2, 0.42)
    d.block(-1.0, -0.92, 1.14, 1.95, 1.72, 0.1, "#f4ecd8", shadow=False)
    d.gable(-1.0, -0.92, 1.24, 1.95, 1.72, 0.62, look.roof2, look.tiles, wall="#f4ecd8", over=0.1)
    d.flag(-1.2, 1.0, 0, 1.5, look.flag, 1.2)
    d.flag(1.15, 1.0, 0, 1.5, look.flag2, 1.2)
    d.bush(-0.6, 1.15, 0.8, look.leaf)
    d.bush(0.6, 1.15, 0.8, look.leaf)


@building(112)
def market(d, look):
    d.pad(3.2, 3.2, look.pad)
    house(d, look, -1.25, -1.25, 1.35, 1.1, 0.7, look.roof, 0.7)
    d.window("l", -0.95, -0.15, 0.32, 0.2, 0.3)
    d.window("l", -0.4, -0.15, 0.32, 0.2, 0.3)
    d.awning(0.3, -1.15, 1.0, 1.05, 0.85, 0.26, "#3f83a8", look.cloth)
    crates(d, [(0.4, -0.62, 0.26), (0.78, -0.62, 0.26)])
    for i, c in enumerate(("#d2442e", "#e9a52e", "#7fae3a")):
        for k in range(5):
            px, py = project((0.5 + i * 0.3 + (k % 2) * 0.09, -0.48 + (k // 2) * 0.06, 0.3))
            d.put(f'<circle cx="{px:.1f}" cy="{py:.1f}" r="2.6" fill="{c}" stroke="#3a1d10" stroke-width="0.6"/>')
    d.awning(-1.25, 0.4, 1.0, 1.05, 0.8, 0.26, "#c8482f", look.cloth)
    d.block(-1.15, 0.78, 0, 0.85, 0.34, 0.34, look.wood, "planks")
    for k in range(7):
        px, py = project((-1.05 + k * 0.1, 0.92 + (k % 2) * 0.08, 0.36))
        d.put(f'<circle cx="{px:.1f}" cy="{py:.1f}" r="2.8" fill="{("#e8b43a", "#cf5a2e")[k % 2]}" stroke="#3a1d10" stroke-width="0.6"/>')
    d.awning(0.25, 0.35, 0.95, 1.0, 0.8, 0.25, "#5e9646", look.cloth)
    d.barrel(0.45, 0.95)
    d.barrel(0.75, 1.0)
    d.sack(1.05, 1.1)


@building(113)
def college(d, look):
    d.pad(3.2, 3.2, look.pad)
    d.block(-1.25, -1.25, 0, 2.5, 2.5, 0.25, look.dark_stone, "blocks", top=look.stone)
    d.block(-1.05, -1.05, 0.25, 2.1, 2.1, 0.85, look.wall, "plain", top="#efe6d0")
    for i in range(5):
        d.drum(-0.98 + i * 0.49, 1.05, 0.25, 0.065, 0.84, "#f6efdd", "plain", shadow=False)
        d.drum(1.05, 0.98 - i * 0.49, 0.25, 0.065, 0.84, "#e2d8c2", "plain", shadow=False)
    d.door("l", -0.2, 1.06, 0.25, 0.4, 0.6, "#395f86")
    d.block(-1.14, -1.14, 1.08, 2.28, 2.28, 0.13, "#f6efdd", shadow=False)
    d.drum(0, 0, 1.2, 0.82, 0.42, look.wall, "plain", shadow=False)
    d.shade([(a, b, 2.5) for a in (-0.6, 0.6) for b in (-0.6, 0.6)])
    for i in range(5):
        px, py = project((0, 0, 1.27))
        a = math.pi * (i + 0.5) / 5
        cx, cy = px - math.cos(a) * 0.82 * 45.2, py + math.sin(a) * 0.82 * 22.6
        d.put(f'<path d="M{cx - 3:.1f} {cy:.1f}v-8a3 3 0 0 1 6 0v8Z" fill="url(#glow)" stroke="#4a3018" stroke-width="1"/>')
    d.dome(0, 0, 1.62, 0.86, 0.95, mix(look.roof2, "#3aa0a8", 0.35))
    d.drum(0, 0, 2.5, 0.1, 0.2, look.gold, "plain", shadow=False)
    px, py = project((0, 0, 2.86))
    d.reach([(px - 6, py - 8)])
    d.put(f'<circle cx="{px:.1f}" cy="{py:.1f}" r="5" fill="{look.gold}" stroke="#6d4a14" stroke-width="1"/>'
          f'<ellipse cx="{px:.1f}" cy="{py:.1f}" rx="9" ry="3" fill="none" stroke="{look.gold}" stroke-width="1.6" transform="rotate(-18 {px:.1f} {py:.1f})"/>')
    d.bush(-1.1, 1.5, 0.8, look.leaf)
    d.bush(1.45, 0.9, 0.8, look.leaf)


@building(114, 125)
def fountain(d, look):
    d.pad(2.6, 2.6, look.pad)
    d.drum(0, 0, 0, 0.95, 0.12, look.dark_stone, "blocks")
    d.drum(0, 0, 0.1, 0.8, 0.26, look.stone, "stone", top=mix(look.stone, "#ffffff", 0.3))
    cx, cy, rx, ry = d.ring(0, 0, 0.34, 0.68)
    d.put(f'<ellipse cx="{cx:.1f}" cy="{cy:.1f}" rx="{rx:.1f}" ry="{ry:.1f}" fill="#3f9fc4" stroke="#2a5a74" stroke-width="1.4"/>'
          f'<ellipse cx="{cx - 5:.1f}" cy="{cy - 2:.1f}" rx="{rx * .62:.1f}" ry="{ry * .5:.1f}" fill="#8fdcec" opacity="0.6"/>')
    d.drum(0, 0, 0.3, 0.13, 0.66, look.stone, "plain", shadow=False)
    d.drum(0, 0, 0.92, 0.16, 0.14, look.stone, "plain", r_top=0.42, top="#7fd0e4", shadow=False)
    d.drum(0, 0, 1.05, 0.07, 0.3, look.gold, "plain", shadow=False)
    px, py = project((0, 0, 1.35))
    d.reach([(px - 22, py - 16)])
    for s in (-1, -0.55, 0.55, 1):
        d.put(f'<path d="M{px:.1f} {py:.1f}q{s * 9:.1f} -13 {s * 20:.1f} {14 + 8 * abs(s):.1f}" fill="none" stroke="#d8f4fb" stroke-width="1.7" opacity="0.85" stroke-linecap="round"/>')
    d.bush(-1.0, 0.85, 0.7, look.leaf)
    d.bush(1.0, 0.5, 0.7, look.leaf)


@building(115)
def smithy(d, look):
    d.pad(3.0, 3.0, mix(look.pad, "#5a4a3c", 0.3))
    house(d, look, -1.1, -1.1, 1.5, 1.35, 0.75, look.roof3, 0.75, surface="stone", wall=look.dark_stone)
    chimney(d, look, -0.9, -0.75, 1.05, 0.85, 0.32)
    d.opening("l", -0.85, 0.25, 0.05, 0.55, 0.56, "#2a1410", True, width=2.4)
    d.opening("l", -0.78, 0.25, 0.05, 0.4, 0.36, "#ff9a32", True, "#ffcf5a", 1.2)
    d.window("r", 0.4, -0.1, 0.32, 0.2, 0.3)
    for x, y in ((0.5, -1.0), (1.3, -1.0)):
        d.line((x, y, 0), (x, y, 0.95), "#4a2f18", 3)
    d.block(0.55, -0.3, 0, 0.3, 0.3, 0.26, look.wood, "planks")
    d.block(0.5, -0.24, 0.26, 0.42, 0.18, 0.12, "#565a66", shadow=False, top="#8d94a2")
    d.polygon([(0.42, -1.08, 1.05), (1.38, -1.08, 1.05), (1.38, 0.3, 0.8), (0.42, 0.3, 0.8)], mix(look.wood, "#ffe0b0", 0.25), 'stroke="#4a2c14" stroke-width="1"')
    for i in range(1, 8):
        d.line((0.42 + i * 0.12, -1.08, 1.05), (0.42 + i * 0.12, 0.3, 0.8), "#5a3a20", 0.8)
    for x in (0.45, 1.35):
        d.line((x, 0.28, 0), (x, 0.28, 0.8), "#4a2f18", 3.2)
        d.line((x, 0.28, 0), (x, 0.28, 0.8), "#a97c48", 1.6)
    d.barrel(-0.1, 0.62)
    d.log(0.5, 0.8, 0, 0.6)
    d.log(0.5, 0.95, 0, 0.6)
    d.log(0.52, 0.87, 0.14, 0.56)


def sign(d, side, x, y, z, shape, color="#f1c75a", back="#6b4326"):
    """A round sign on a wall."""
    px, py = project((x, y, z))
    d.put(f'<circle cx="{px:.1f}" cy="{py:.1f}" r="8.5" fill="{back}" stroke="#2a1810" stroke-width="1.2"/>'
          f'<circle cx="{px:.1f}" cy="{py:.1f}" r="7" fill="none" stroke="{color}" stroke-width="1"/>'
          f'<g transform="translate({px:.1f} {py:.1f})" stroke="{color}" fill="none" stroke-width="1.7" stroke-linecap="round" stroke-linejoin="round"><path d="{shape}"/></g>')


SWORDS = "M-3.6 3.6L3.6 -3.6M3.6 3.6L-3.6 -3.6M-4.3 1.2L-1.2 4.3M4.3 1.2L1.2 4.3"
BOW = "M-2 -4.2Q4.5 0 -2 4.2M-2 -4.2V4.2M-4 0H4M4 0L2 -1.6M4 0L2 1.6"
HORSE = "M-3 3.8Q-4.4 -3.8 0 -4Q4.4 -3.8 3 3.8M-3 3.8H-1.4M3 3.8H1.4"
WHEEL = "M0 -4.2A4.2 4.2 0 1 0 0.1 -4.2M-3 -3L3 3M3 -3L-3 3"
CROSS = "M0 -4V4M-4 0H4"
STAR = "M0 -4.4L1.2 -1.4L4.3 -1.3L1.8 0.7L2.7 3.8L0 2L-2.7 3.8L-1.8 0.7L-4.3 -1.3L-1.2 -1.4Z"


def barracks_of(d, look, roof, shape, flag):
    """A long hall with a yard in front."""
    d.pad(3.3, 3.3, look.pad)
    house(d, look, -1.3, -1.3, 2.5, 1.35, 0.85, roof, 0.85, surface="stone", wall=look.stone)
    d.door("l", -0.28, 0.05, 0, 0.46, 0.64)
    for x in (-1.05, 0.55):
        d.window("l", x, 0.05, 0.32, 0.22, 0.36)
    d.window("r", 1.2, -0.5, 0.32, 0.24, 0.36)
    sign(d, "l", -0.05, 0.19, 0.98, shape)
    d.flag(-1.3, -0.55, 1.55, 0.65, flag, 1.1)


@building(119)
def barracks(d, look):
    barracks_of(d, look, look.roof, SWORDS, look.flag)
    for x in (-0.9, -0.35):
        d.line((x, 0.75, 0), (x, 0.75, 0.62), "#5a3a20", 4)
        d.line((x - 0.2, 0.75, 0.42), (x + 0.2, 0.75, 0.42), "#5a3a20", 3)
        px, py = project((x, 0.75, 0.45))
        d.put(f'<circle cx="{px:.1f}" cy="{py:.1f}" r="5.5" fill="#d9b878" stroke="#5a3a20" stroke-width="1.2"/><circle cx="{px:.1f}" cy="{py:.1f}" r="2.2" fill="#c23a2c"/>')
    d.block(0.55, 0.55, 0, 0.55, 0.12, 0.38, look.wood, "planks")
    for i in range(4):
        d.line((0.6 + i * 0.13, 0.7, 0.05), (0.58 + i * 0.13, 0.56, 0.78), "#e0e4ea", 1.4)
    d.barrel(1.3, 0.65)
    d.fence((-1.35, 1.3), (0.3, 1.3), look.wood)


@building(116)
def stables(d, look):
    d.pad(3.3, 3.3, mix(look.pad, "#a8b860", 0.15))
    house(d, look, -1.3, -1.3, 2.5, 1.2, 0.8, look.roof4, 0.75, surface="planks", wall=look.wood)
    for x in (-1.1, -0.35, 0.4):
        d.opening("l", x, -0.1, 0, 0.55, 0.52, "#2a1a12", True, width=2.2)
        d.block(x + 0.02, -0.1, 0, 0.5, 0.03, 0.22, mix(look.wood, "#ffe0b0", 0.2), "planks", shadow=False)
    sign(d, "l", -0.05, 0.05, 1.0, HORSE)
    for x, y in ((-0.7, 0.65), (0.45, 0.8)):  # horses at the rack
        px, py = project((x, y, 0))
        coat = ("#8a5530", "#d8c8a8")[x > 0]
        d.soft_spot(x + 0.05, y, 0.2)
        d.put(f'<g transform="translate({px:.1f} {py:.1f})" stroke="#2a1810" stroke-width="1" stroke-linejoin="round"><path d="M-8 0v-8M-5 1v-8M5 0v-8M8 1v-8" stroke-width="2.6" stroke="{mix(coat, "#2a1810", 0.3)}"/>'
              f'<path d="M-10 -9q0 -5 5 -5h8l5 -9l5 1l3 5l-3 2l-3 -1l-2 9q-2 3 -6 3h-8q-4 0 -4 -5Z" fill="{coat}"/><path d="M-10 -10q-4 2 -3 8" fill="none" stroke-width="2.2" stroke="#3a2010"/><path d="M8 -23q-5 3 -5 9" fill="none" stroke-width="2.4" stroke="#3a2010"/></g>')
    d.fence((-1.35, 1.35), (1.35, 1.35), look.wood)
    d.fence((1.35, 1.35), (1.35, 0.1), look.wood)
    d.block(1.0, -0.05, 0, 0.3, 0.3, 0.26, "#e2bf5e", "thatch")


@building(117)
def archery(d, look):
    barracks_of(d, look, look.roof3, BOW, look.flag2)
    for x, y in ((-0.9, 0.95), (0.0, 1.05), (0.85, 0.85)):
        d.soft_spot(x + 0.1, y, 0.2)
        px, py = project((x, y, 0.42))
        d.line((x - 0.14, y + 0.08, 0), (x, y, 0.6), "#5a3a20", 2.6)
        d.line((x + 0.14, y - 0.08, 0), (x, y, 0.6), "#5a3a20", 2.6)
        for r, c in ((9.5, "#f3e8d0"), (7, "#c8432f"), (4.6, "#f3e8d0"), (2.3, "#c8432f")):
            d.put(f'<ellipse cx="{px:.1f}" cy="{py:.1f}" rx="{r * .92:.1f}" ry="{r}" fill="{c}" stroke="#4a2c18" stroke-width="0.7"/>')
        d.put(f'<path d="M{px:.1f} {py:.1f}l-12 5m2 -3l-3 3.4l4 .4" stroke="#e8dcc0" stroke-width="1.3" fill="none"/>')


@building(118)
def siege_works(d, look):
    barracks_of(d, look, look.roof4, WHEEL, look.flag)
    # a catapult
    d.soft_spot(0.35, 0.9, 0.75, 0.35)
    d.block(-0.35, 0.7, 0.2, 1.25, 0.1, 0.12, look.wood, "boards", shadow=False)
    d.block(-0.35, 1.2, 0.2, 1.25, 0.1, 0.12, look.wood, "boards", shadow=False)
    for x in (-0.2, 0.72):
        for y in (0.68, 1.34):
            cx, cy = project((x, y, 0.2))
            d.put(f'<ellipse cx="{cx:.1f}" cy="{cy:.1f}" rx="7" ry="8.5" fill="#8a5a30" stroke="#2f1a0c" stroke-width="1.6"/><ellipse cx="{cx:.1f}" cy="{cy:.1f}" rx="2" ry="2.5" fill="#d8b070"/>')
    d.line((0.1, 0.75, 0.3), (0.35, 0.75, 0.85), "#4a2c14", 4)
    d.line((0.1, 1.25, 0.3), (0.35, 1.25, 0.85), "#4a2c14", 4)
    d.line((0.35, 0.75, 0.85), (0.35, 1.25, 0.85), "#8a5a30", 4)
    d.line((0.85, 1.0, 0.25), (-0.4, 1.0, 1.15), "#3a2010", 4.6)
    d.line((0.85, 1.0, 0.25), (-0.4, 1.0, 1.15), "#b07c44", 2.8)
    px, py = project((-0.42, 1.0, 1.2))
    d.reach([(px - 9, py - 9)])
    d.put(f'<circle cx="{px:.1f}" cy="{py:.1f}" r="6" fill="#8f8b86" stroke="#2a2320" stroke-width="1.3"/><circle cx="{px - 2:.1f}" cy="{py - 2:.1f}" r="2" fill="#d8d2c8"/>')
    d.log(-1.3, 0.9, 0, 0.6)
    d.log(-1.3, 1.05, 0, 0.6)


@building(120)
def fortress(d, look):
    d.pad(3.2, 3.2, look.pad)
    d.block(-1.2, -1.2, 0, 2.4, 2.4, 0.95, look.dark_stone, "blocks")
    d.merlons(-1.2, -1.2, 0.95, 2.4, 2.4, look.stone, 0.22, 0.2)
    d.block(-0.65, -0.65, 0.95, 1.3, 1.3, 0.75, look.stone, "stone", shadow=False)
    d.merlons(-0.65, -0.65, 1.7, 1.3, 1.3, look.stone, 0.18, 0.18)
    d.flag(0, 0, 1.75, 0.95, look.flag, 1.3)
    d.door("l", -0.3, 1.2, 0, 0.6, 0.75)
    d.window("l", -0.95, 1.2, 0.4, 0.18, 0.34)
    d.window("l", 0.72, 1.2, 0.4, 0.18, 0.34)
    d.window("r", 1.2, 0.6, 0.4, 0.18, 0.34)
    d.window("r", 1.2, -0.4, 0.4, 0.18, 0.34)
    d.log(1.0, 0.95, 1.0, 0.55, 0.08, "#4a4a52")
    d.log(1.0, -0.5, 1.0, 0.55, 0.08, "#4a4a52")


@building(121, 312)
def drill_ground(d, look):
    d.pad(3.5, 3.5, mix(look.pad, "#e0c890", 0.3), 0.08)
    d.tent(-1.3, -1.3, 1.15, 1.05, 0.95, look.flag2, look.cloth)
    d.tent(0.25, -1.35, 1.0, 0.95, 0.85, look.flag, look.cloth)
    d.flag(0.05, -0.25, 0, 1.6, look.flag, 1.5)
    for i in range(3):
        x, y = -1.0 + i * 0.62, 0.7
        d.line((x, y, 0), (x, y, 0.62), "#5a3a20", 4)
        d.line((x - 0.2, y, 0.42), (x + 0.2, y, 0.42), "#5a3a20", 3)
        px, py = project((x, y, 0.62))
        d.put(f'<circle cx="{px:.1f}" cy="{py:.1f}" r="4.4" fill="#d9b878" stroke="#5a3a20" stroke-width="1.2"/>')
    d.fence((-1.45, 1.4), (1.4, 1.4), look.wood)
    d.fence((1.4, 1.4), (1.4, -0.2), look.wood)
    d.barrel(1.05, 0.2)


@building(122)
def war_hall(d, look):
    d.pad(3.3, 3.3, look.pad)
    d.drum(0, 0, 0, 1.28, 0.2, look.dark_stone, "blocks")
    d.drum(0, 0, 0.2, 1.1, 0.95, look.stone, "stone", shadow=False)
    d.shade([(a, b, 2.0) for a in (-0.7, 0.7) for b in (-0.7, 0.7)])
    for i in range(1, 6):
        a = math.pi * i / 6
        cx, cy, rx, ry = d.ring(0, 0, 0.5, 1.1)
        wx, wy = cx - math.cos(a) * rx, cy + math.sin(a) * ry
        if i == 3:
            d.put(f'<path d="M{wx - 9:.1f} {wy + 13:.1f}v-19a9 9 0 0 1 18 0v19Z" fill="#5a3420" stroke="#2a1810" stroke-width="2.2"/><path d="M{wx:.1f} {wy + 13:.1f}v-27" stroke="#2a1810"/>')
        else:
            d.put(f'<path d="M{wx - 4:.1f} {wy:.1f}v-11a4 4 0 0 1 8 0v11Z" fill="url(#glow)" stroke="#3a2418" stroke-width="1.4"/>')
    d.cone(0, 0, 1.12, 1.32, 1.05, look.roof, look.tiles)
    d.drum(0, 0, 1.9, 0.24, 0.25, look.stone, "plain", shadow=False)
    d.cone(0, 0, 2.15, 0.34, 0.42, look.roof2, look.tiles)
    d.flag(0, 0, 2.5, 0.55, look.flag, 1.3)
    for x, y in ((-1.3, 0.95), (0.95, 1.3)):
        d.flag(x, y, 0, 1.2, look.flag, 1.1, x < 0)


# ---- farms, sawmills and mines

def rows(d, x, y, w, dep, soil, crop, tip):
    """A field with its furrows along x."""
    d.polygon([(x, y, 0), (x + w, y, 0), (x + w, y + dep, 0), (x, y + dep, 0)], soil, f'stroke="{mix(soil, "#2a1a10", 0.4)}" stroke-width="1.4" stroke-linejoin="round"')
    n = round(dep / 0.2)
    for i in range(n):
        v = y + (i + 0.5) * dep / n
        d.line((x + 0.05, v + 0.05, 0), (x + w - 0.05, v + 0.05, 0), mix(soil, "#2a1a10", 0.45), 2.2)
        for k in range(round(w / 0.1)):
            px, py = project((x + 0.07 + k * 0.1, v, 0))
            t = d.random.uniform(5.5, 8)
            lean = d.random.uniform(-1.2, 1.6)
            d.put(f'<path d="M{px:.1f} {py:.1f}l{lean:.1f} {-t:.1f}" stroke="{mix(crop, "#6b8a2a", d.random.uniform(0, 0.5))}" stroke-width="1.7" stroke-linecap="round"/>'
                  f'<ellipse cx="{px + lean:.1f}" cy="{py - t:.1f}" rx="1.4" ry="2.4" fill="{tip}"/>')


@building(201, 304)
def farm(d, look):
    d.pad(3.3, 3.3, mix(look.pad, "#8aa850", 0.25))
    rows(d, 0.0, -1.35, 1.4, 1.15, "#8a6236", "#d9b23e", "#f5d768")
    house(d, look, -1.3, -1.3, 1.1, 1.0, 0.6, look.roof, 0.62)
    d.door("l", -0.92, -0.3, 0, 0.28, 0.42)
    d.window("r", -0.2, -0.65, 0.25, 0.2, 0.26)
    rows(d, -1.35, 0.05, 1.25, 1.25, "#8a6236", "#7fae3a", "#b9d860")
    rows(d, 0.1, 0.05, 1.25, 1.25, "#8a6236", "#d9b23e", "#f5d768")
    d.fence((-1.45, 1.42), (1.45, 1.42), look.wood)
    d.fence((1.45, 1.42), (1.45, -1.3), look.wood)
    d.block(-0.15, -0.28, 0, 0.24, 0.24, 0.22, "#e2bf5e", "thatch")


@building(202, 305)
def sawmill(d, look):
    d.pad(3.2, 3.2, look.pad)
    d.pine(-1.25, -1.15, 1.1, look.pine)
    d.pine(-0.65, -1.35, 0.95, look.pine)
    d.pine(1.2, -1.25, 1.05, look.pine)
    house(d, look, -0.75, -0.95, 1.5, 1.0, 0.62, look.roof3, 0.6, surface="planks", wall=look.wood)
    d.opening("l", -0.5, 0.05, 0, 0.95, 0.45, "#2a1a12", False, width=2.4)
    cx, cy = project((-0.03, 0.1, 0.2))
    d.put(f'<circle cx="{cx:.1f}" cy="{cy:.1f}" r="9" fill="#c8ced6" stroke="#4c525c" stroke-width="1.6" stroke-dasharray="2.4 1.4"/><circle cx="{cx:.1f}" cy="{cy:.1f}" r="2" fill="#4c525c"/>')
    for layer, n in ((0, 4), (1, 3), (2, 2)):
        for i in range(n):
            d.log(0.15, 0.55 + i * 0.18 + layer * 0.09, layer * 0.15, 0.95)
    d.soft_spot(-0.7, 0.9, 0.4)
    for i in range(3):
        d.block(-1.25, 0.6, i * 0.09, 0.9, 0.5, 0.08, mix(look.wood, "#ffe0b0", 0.35), "boards", shadow=False)
    px, py = project((-0.5, 1.4, 0))
    d.put(f'<ellipse cx="{px:.1f}" cy="{py - 3:.1f}" rx="7" ry="4" fill="#d9b078" stroke="#4a2c14" stroke-width="1.4"/><path d="M{px:.1f} {py - 4:.1f}l9 -12" stroke="#8a5a30" stroke-width="2.4"/><path d="M{px - 4:.1f} {py - 8:.1f}l6 -1l2 5Z" fill="#c8ced6" stroke="#3c4048"/>')


def mine(d, look, ore, shine, gem=False):
    d.pad(3.1, 3.1, mix(look.pad, "#7a7068", 0.4))
    rock = mix("#8f8980", look.pad, 0.15)
    d.soft_spot(0.2, -0.2, 1.25, 0.35)
    for x, y, s in ((-0.9, -0.95, 3.4), (0.1, -1.0, 4.3), (0.95, -0.6, 3.2), (-0.75, -0.1, 3.0), (0.2, -0.3, 3.7)):
        d.rock(x, y, s, mix(rock, "#6d6258", d.random.random() * 0.4))
    px, py = project((0.0, 0.25, 0))
    d.put(f'<path d="M{px - 14:.1f} {py + 2:.1f}v-24q14 -9 28 0v24Z" fill="#1c1412"/>'
          f'<path d="M{px - 15:.1f} {py + 3:.1f}v-27M{px + 15:.1f} {py + 3:.1f}v-27" stroke="#3a2210" stroke-width="6.4"/><path d="M{px - 19:.1f} {py - 24:.1f}h38" stroke="#3a2210" stroke-width="7.6"/>'
          f'<path d="M{px - 15:.1f} {py + 3:.1f}v-27M{px + 15:.1f} {py + 3:.1f}v-27" stroke="#a8743f" stroke-width="4"/><path d="M{px - 18:.1f} {py - 24:.1f}h36" stroke="#b88450" stroke-width="5"/>'
          f'<circle cx="{px + 15:.1f}" cy="{py - 15:.1f}" r="3.4" fill="#ffd66b" stroke="#5a3a14"/>')
    for s in (-4, 4):
        d.put(f'<path d="M{px + s:.1f} {py + 2:.1f}l{s * 0.3 - 13:.1f} 22" stroke="#5c5650" stroke-width="1.8"/>')
    cx, cy = px - 10, py + 21
    d.reach([(cx - 16, cy + 9)])
    d.put(f'<path d="M{cx - 13:.1f} {cy - 11:.1f}h26l-3 13h-20Z" fill="#7d5a3a" stroke="#2a1810" stroke-width="1.4"/><circle cx="{cx - 6:.1f}" cy="{cy + 3:.1f}" r="3.4" fill="#4a4a50" stroke="#1c1814"/><circle cx="{cx + 6:.1f}" cy="{cy + 3:.1f}" r="3.4" fill="#4a4a50" stroke="#1c1814"/>')
    for i in range(7):
        x, y = cx - 9 + i * 3, cy - 12 - (i % 3) * 2.5
        d.put(f'<path d="M{x - 3:.1f} {y + 2:.1f}l2 -5l4 1l1 4Z" fill="{ore}" stroke="{mix(ore, "#140c10", 0.6)}" stroke-width="0.7"/>')
    for x, y, s in ((1.15, 0.35, 1.0), (0.75, 0.85, 0.8), (-1.2, 0.7, 1.0)):
        if not gem:
            d.rock(x, y, s * 1.2, ore)
            continue
        px, py = project((x, y, 0))
        for a, h in ((-7, 15), (0, 25), (7, 17)):
            d.reach([(px + a, py - h * s - 4)])
            d.put(f'<path d="M{px + a - 4:.1f} {py:.1f}l-1 {-h * s * .7:.1f}l4 {-h * s * .3:.1f}l5 {h * s * .3:.1f}l-1 {h * s * .7:.1f}Z" fill="{ore}" stroke="{mix(ore, "#140c30", 0.6)}" stroke-width="0.9"/>'
                  f'<path d="M{px + a - 4:.1f} {py:.1f}l-1 {-h * s * .7:.1f}l4 {-h * s * .3:.1f}l0 {h * s:.1f}Z" fill="{shine}" opacity="0.7"/>')


@building(203, 306)
def iron_mine(d, look):
    mine(d, look, "#8d9bb0", "#dce6f2")


@building(204, 307)
def silver_mine(d, look):
    mine(d, look, "#d6dbe2", "#ffffff")


@building(207)
def crystal_mine(d, look):
    mine(d, look, "#9a6ae0", "#e4ccff", True)


@building(205)
def military_tent(d, look):
    d.pad(3.1, 3.1, look.pad)
    d.tent(-1.25, -1.2, 1.4, 1.3, 1.15, look.cloth, look.flag)
    d.flag(0.1, -0.55, 1.1, 0.5, look.flag)
    d.tent(0.35, -0.5, 0.95, 0.95, 0.8, look.cloth, look.flag2)
    px, py = project((-0.45, 0.9, 0))
    d.soft_spot(-0.45, 0.9, 0.3)
    d.put(f'<path d="M{px - 9:.1f} {py + 2:.1f}l18 -5M{px - 9:.1f} {py - 3:.1f}l18 5" stroke="#4a2c14" stroke-width="4" stroke-linecap="round"/>'
          f'<path d="M{px - 6:.1f} {py:.1f}q-3 -9 3 -14q0 5 3 6q2 -5 0 -11q9 8 6 19q-6 4 -12 0Z" fill="#f08a2a" stroke="#b8401c"/><path d="M{px - 2:.1f} {py:.1f}q-1 -6 2 -9q4 4 3 9Z" fill="#ffe27a"/>')
    crates(d, [(0.55, 0.95, 0.3)])
    d.barrel(1.15, 0.9)


@building(206)
def hospital(d, look):
    d.pad(3.1, 3.1, look.pad)
    white = mix(look.wall, "#fffaf0", 0.6)
    d.block(-1.2, -1.2, 0, 2.2, 1.7, 0.15, look.dark_stone, "stone")
    d.block(-1.1, -1.1, 0.12, 2.0, 1.5, 0.9, white, "plain", top="none")
    d.shade([(a, b, 1.6) for a in (-1.1, 0.9) for b in (-0.5, -0.2)])
    for x in (-0.9, 0.45):
        d.window("l", x, 0.4, 0.42, 0.26, 0.36)
    d.window("r", 0.9, 0.1, 0.42, 0.24, 0.36)
    d.window("r", 0.9, -0.55, 0.42, 0.24, 0.36)
    d.door("l", -0.3, 0.4, 0.12, 0.4, 0.56, "#4f8f7a")
    d.gable(-1.1, -1.1, 1.0, 2.0, 1.5, 0.72, "#4f9a86", look.tiles, wall=white)
    px, py = project((-0.1, 0.2, 1.28))
    d.put(f'<circle cx="{px:.1f}" cy="{py:.1f}" r="10.5" fill="#fffaf0" stroke="#6b4a34" stroke-width="1.6"/><path d="M{px - 2.6:.1f} {py - 7:.1f}h5.2v4.4h4.4v5.2h-4.4v4.4h-5.2v-4.4h-4.4v-5.2h4.4Z" fill="#d03a30"/>')
    d.bush(-1.1, 0.95, 0.85, look.leaf)
    d.bush(0.45, 1.0, 0.85, look.leaf)
    d.tree(1.3, 0.3, 0.8, look.leaf)


@building(210, 123, 323)
def workshop(d, look):
    d.pad(3.1, 3.1, look.pad)
    house(d, look, -1.2, -1.2, 2.2, 1.4, 0.82, look.roof2, 0.7)
    chimney(d, look, 0.35, -0.95, 1.0, 0.75, 0.26)
    d.door("l", -0.85, 0.2, 0, 0.4, 0.56)
    d.window("l", 0.1, 0.2, 0.3, 0.5, 0.34, False)
    d.window("r", 1.0, -0.3, 0.32, 0.26, 0.34)
    cx, cy = project((-0.1, 0.35, 1.12))
    teeth = "".join(f"M{cx + math.cos(a) * 9:.1f} {cy + math.sin(a) * 9:.1f}L{cx + math.cos(a) * 13:.1f} {cy + math.sin(a) * 13:.1f}" for a in [math.tau * i / 8 for i in range(8)])
    d.put(f'<path d="{teeth}" stroke="#5a3a14" stroke-width="6"/><path d="{teeth}" stroke="{look.gold}" stroke-width="4"/><circle cx="{cx:.1f}" cy="{cy:.1f}" r="9.5" fill="{look.gold}" stroke="#5a3a14" stroke-width="1.2"/><circle cx="{cx:.1f}" cy="{cy:.1f}" r="4" fill="#6b4326" stroke="#5a3a14"/>')
    crates(d, [(0.6, 0.6, 0.34), (0.2, 0.8, 0.28), (0.62, 0.66, 0.22, 0.34)])
    d.barrel(1.25, 0.35)
    d.log(-1.2, 0.95, 0, 0.7)
    d.log(-1.2, 1.1, 0, 0.7)


# ---- places of honour

@building(301)
def miracle(d, look):
    d.pad(3.4, 3.4, look.pad)
    white = "#efe4cc"
    for i, (s, h) in enumerate(((1.4, 0.22), (1.12, 0.2), (0.84, 0.2))):
        d.block(-s, -s, i * 0.21, 2 * s, 2 * s, h, white if i % 2 else look.stone, "blocks", shadow=i == 0)
    d.shade([(a, b, 3.4) for a in (-0.3, 0.3) for b in (-0.3, 0.3)])
    for x, y in ((-0.62, -0.62), (0.62, -0.62), (-0.62, 0.62)):
        d.drum(x, y, 0.62, 0.12, 1.15, white, "plain", shadow=False)
        d.cone(x, y, 1.77, 0.17, 0.3, look.gold, "plain")
    d.block(-0.27, -0.27, 0.62, 0.54, 0.54, 1.7, mix(look.roof2, white, 0.35), "blocks", shadow=False)
    d.hip(-0.27, -0.27, 2.34, 0.54, 0.54, 0.55, look.gold, "plain", 0.05)
    px, py = project((0, 0, 3.15))
    d.reach([(px - 22, py - 22), (px + 22, py)])
    d.put(f'<circle cx="{px:.1f}" cy="{py:.1f}" r="18" fill="#8fe8ff" opacity="0.35" filter="url(#soft)"/><path d="M{px:.1f} {py - 15:.1f}l8 13l-8 13l-8 -13Z" fill="#58c6ea" stroke="#1f5f86" stroke-width="1.3"/><path d="M{px:.1f} {py - 15:.1f}l-8 13l8 2Z" fill="#d8f8ff"/>')
    d.drum(0.62, 0.62, 0.62, 0.12, 1.15, white, "plain", shadow=False)
    d.cone(0.62, 0.62, 1.77, 0.17, 0.3, look.gold, "plain")


@building(302, 324)
def palace(d, look):
    d.pad(3.4, 3.4, look.pad)
    white = mix(look.wall, "#fff8ea", 0.5)
    d.block(-1.4, -1.4, 0, 2.8, 2.8, 0.2, look.dark_stone, "blocks", top=look.stone)
    d.block(-1.2, -1.2, 0.2, 2.4, 2.1, 0.95, white, "plain", top="none")
    for i in range(5):
        d.window("l", -1.05 + i * 0.47, 0.9, 0.5, 0.2, 0.42)
    for i in range(4):
        d.window("r", 1.2, 0.65 - i * 0.5, 0.5, 0.2, 0.42)
    d.door("l", -0.25, 0.9, 0.2, 0.5, 0.7, "#7a2f3a")
    d.hip(-1.2, -1.2, 1.15, 2.4, 2.1, 0.7, look.roof, look.tiles, 0.14, 0.45)
    d.shade([(a, b, 2.7) for a in (-0.4, 0.4) for b in (-0.6, 0.2)])
    d.drum(0, -0.15, 1.75, 0.5, 0.4, white, "plain", shadow=False)
    d.dome(0, -0.15, 2.15, 0.55, 0.62, look.gold)
    d.flag(0, -0.15, 2.72, 0.55, look.flag, 1.2)
    d.bush(-1.2, 1.25, 0.9, look.leaf)
    d.bush(1.1, 1.25, 0.9, look.leaf)


@building(309)
def resurrection_hall(d, look):
    d.pad(3.2, 3.2, look.pad)
    d.block(-1.2, -1.2, 0, 2.3, 2.3, 0.22, look.dark_stone, "blocks", top=look.stone)
    d.block(-0.95, -0.95, 0.22, 1.8, 1.3, 1.05, mix(look.stone, "#b8a8d8", 0.3), "stone", top="none")
    d.door("l", -0.3, 0.35, 0.22, 0.5, 0.75, "#6b4a9a")
    d.window("l", -0.82, 0.35, 0.6, 0.2, 0.45, True)
    d.window("l", 0.5, 0.35, 0.6, 0.2, 0.45, True)
    d.window("r", 0.85, -0.1, 0.6, 0.2, 0.45, True)
    d.shade([(0, 0, 2.4), (-0.5, 0, 2.2)])
    d.gable(-0.95, -0.95, 1.26, 1.8, 1.3, 0.95, "#7a5fa8", look.tiles, wall=mix(look.stone, "#b8a8d8", 0.3))
    px, py = project((0.0, 0.15, 1.62))
    d.put(f'<circle cx="{px:.1f}" cy="{py:.1f}" r="8.5" fill="#fff3c0" stroke="#6b4a14" stroke-width="1.4"/><path d="M{px:.1f} {py - 1:.1f}v6m-3.4 -4h6.8" stroke="#8a5a14" stroke-width="1.8"/><circle cx="{px:.1f}" cy="{py - 3.2:.1f}" r="2.2" fill="none" stroke="#8a5a14" stroke-width="1.5"/>')
    d.bush(-1.1, 1.2, 0.8, look.leaf)


@building(308, 314, 313)
def saloon(d, look):
    d.pad(3.1, 3.1, look.pad)
    house(d, look, -1.2, -1.15, 2.2, 1.45, 1.25, look.roof2, 0.6)
    for x in (-1.0, -0.1, 0.6):
        d.window("l", x, 0.3, 0.85, 0.24, 0.32)
    d.door("l", -0.3, 0.3, 0, 0.5, 0.6)
    d.window("l", 0.5, 0.3, 0.2, 0.3, 0.34, False)
    d.window("l", -0.95, 0.3, 0.2, 0.3, 0.34, False)
    d.window("r", 1.0, -0.1, 0.85, 0.22, 0.32)
    d.window("r", 1.0, -0.6, 0.3, 0.22, 0.32)
    d.awning(-1.2, 0.32, 0.78, 2.2, 0.45, 0.14, look.flag2, look.cloth)
    px, py = project((-0.1, 0.42, 1.5))
    d.put(f'<path d="M{px - 20:.1f} {py - 17:.1f}l40 20v12l-40 -20Z" fill="#6b3f22" stroke="{look.gold}" stroke-width="1.6"/>'
          f'<path d="M{px - 4:.1f} {py - 4:.1f}v7l6 3v-7ZM{px + 2:.1f} {py + 1:.1f}l3 1.5v2.6l-3 -1.4" fill="{look.gold}" stroke="{look.gold}" stroke-width="1"/>')
    d.barrel(1.2, 0.65)
    d.barrel(1.25, 0.35)


@building(319)
def clock_tower(d, look):
    d.pad(2.5, 2.5, look.pad)
    d.block(-0.6, -0.6, 0, 1.2, 1.2, 0.3, look.dark_stone, "blocks")
    d.block(-0.48, -0.48, 0.3, 0.96, 0.96, 2.3, look.stone, "stone", top="none")
    d.shade([(0, 0, 3.6)])
    d.door("l", -0.17, 0.48, 0.3, 0.34, 0.55)
    px, py = project((0, 0.48, 2.1))
    d.put(f'<ellipse cx="{px:.1f}" cy="{py:.1f}" rx="10" ry="11.5" fill="#fff6dc" stroke="#6b4a14" stroke-width="2"/><path d="M{px:.1f} {py:.1f}v-7M{px:.1f} {py:.1f}l4.5 3" stroke="#3a2210" stroke-width="1.6" stroke-linecap="round"/>')
    d.block(-0.58, -0.58, 2.6, 1.16, 1.16, 0.12, look.dark_stone, shadow=False)
    d.hip(-0.5, -0.5, 2.72, 1.0, 1.0, 1.0, look.roof, look.tiles, 0.14)
    d.flag(0, 0, 3.68, 0.4, look.flag)


# ---- small places

@building(106, 110)
def notice_board(d, look):
    d.pad(2.0, 2.0, look.pad)
    d.shade([(-0.6, 0, 1.1), (0.6, 0, 1.1)])
    for x in (-0.6, 0.6):
        d.block(x - 0.06, -0.06, 0, 0.12, 0.12, 1.15, look.wood, shadow=False)
    d.face((-0.58, 0.08, 0.35), (1.16, 0, 0), (0, 0, 0.7), look.wood, "boards", 1)
    for x, z, w, h, c in ((-0.48, 0.5, 0.3, 0.4, "#f6ead0"), (-0.1, 0.45, 0.24, 0.3, "#e9d9a8"), (0.2, 0.55, 0.28, 0.36, "#f6ead0")):
        d.polygon([(x, 0.09, z), (x + w, 0.09, z), (x + w, 0.09, z + h), (x, 0.09, z + h)], c, 'stroke="#8a6a40" stroke-width="0.7"')
        for i in range(3):
            d.line((x + 0.05, 0.09, z + 0.09 + i * 0.08), (x + w - 0.05, 0.09, z + 0.09 + i * 0.08), "#8a6a40", 0.8)
    d.gable(-0.72, -0.2, 1.1, 1.44, 0.4, 0.25, look.roof, look.tiles, over=0.1)
    d.bush(-0.7, 0.4, 0.7, look.leaf)


@building(107)
def merchant(d, look):
    d.pad(2.5, 2.2, look.pad)
    d.soft_spot(0.2, 0, 0.8, 0.35)
    d.block(-0.75, -0.4, 0.25, 1.5, 0.8, 0.3, look.wood, "boards", shadow=False)
    for i in range(6):
        t, u = i / 6, (i + 1) / 6
        d.polygon([(-0.75 + 1.5 * t, 0.42, 0.55), (-0.75 + 1.5 * u, 0.42, 0.55), (-0.75 + 1.5 * u, 0.2, 1.12), (-0.75 + 1.5 * t, 0.2, 1.12)],
                  (look.cloth, look.flag)[i % 2], 'stroke="#5a3a20" stroke-width="0.7"')
        d.polygon([(-0.75 + 1.5 * t, 0.2, 1.12), (-0.75 + 1.5 * u, 0.2, 1.12), (-0.75 + 1.5 * u, -0.25, 1.18), (-0.75 + 1.5 * t, -0.25, 1.18)],
                  mix((look.cloth, look.flag)[i % 2], "#ffffff", 0.25), 'stroke="#5a3a20" stroke-width="0.5"')
    d.polygon([(0.75, 0.42, 0.55), (0.75, -0.42, 0.55), (0.75, -0.25, 1.16), (0.75, 0.2, 1.12)], "#3a2418", 'stroke="#5a3a20" stroke-width="1.4"')
    for x in (-0.5, 0.45):
        cx, cy = project((x, 0.46, 0.22))
        d.put(f'<ellipse cx="{cx:.1f}" cy="{cy:.1f}" rx="9.5" ry="11.5" fill="none" stroke="#2f1a0c" stroke-width="4.4"/><ellipse cx="{cx:.1f}" cy="{cy:.1f}" rx="9.5" ry="11.5" fill="none" stroke="#a8743f" stroke-width="2.2"/><path d="M{cx - 8:.1f} {cy - 4:.1f}l16 8M{cx:.1f} {cy - 11:.1f}v22M{cx - 8:.1f} {cy + 4:.1f}l16 -8" stroke="#6b4326" stroke-width="1.8"/>')
    crates(d, [(1.0, 0.2, 0.28)])
    d.sack(0.9, 0.75)


@building(108)
def harbor(d, look):
    d.pad(2.7, 2.7, look.pad)
    house(d, look, -1.0, -1.05, 1.5, 1.0, 0.65, look.roof2, 0.6, surface="planks", wall=look.wood)
    d.door("l", -0.45, -0.05, 0, 0.36, 0.5)
    crates(d, [(0.75, -0.4, 0.36), (0.8, -0.32, 0.26, 0.36)])
    d.barrel(0.9, 0.25)
    px, py = project((-0.1, 0.75, 0))
    d.soft_spot(0, 0.75, 0.55)
    d.put(f'<path d="M{px - 26:.1f} {py - 12:.1f}q24 9 50 1q-6 14 -17 14h-18q-12 -3 -15 -15Z" fill="#8a5530" stroke="#2a1810" stroke-width="1.4"/><path d="M{px - 22:.1f} {py - 8:.1f}q22 7 42 1" fill="none" stroke="#d8a868" stroke-width="1.8"/>'
          f'<path d="M{px:.1f} {py - 7:.1f}v-36" stroke="#5a3a20" stroke-width="2.4"/><path d="M{px + 2:.1f} {py - 42:.1f}q17 12 15 30h-15Z" fill="{look.cloth}" stroke="#5a3a20"/><path d="M{px - 2:.1f} {py - 38:.1f}q-13 12 -12 26h12Z" fill="{look.flag}" stroke="#5a3a20"/>')
    d.reach([(px - 26, py - 46)])


@building(109)
def troop_flag(d, look):
    d.pad(2.2, 2.2, look.pad)
    d.drum(0, 0, 0, 0.6, 0.18, look.dark_stone, "blocks")
    d.drum(0, 0, 0.18, 0.4, 0.2, look.stone, "stone", shadow=False)
    d.flag(0, 0, 0.38, 2.0, look.flag, 2.3)
    for x, y in ((-0.75, 0.35), (0.35, 0.75)):
        px, py = project((x, y, 0.3))
        d.put(f'<path d="M{px - 8:.1f} {py - 8:.1f}q8 -4 16 0q0 13 -8 18q-8 -5 -8 -18Z" fill="{look.flag2}" stroke="{look.gold}" stroke-width="2"/>')


@building(124, 126)
def station(d, look):
    d.pad(3.0, 3.0, look.pad)
    house(d, look, -1.15, -1.15, 2.1, 1.25, 0.78, look.roof, 0.6)
    d.door("l", -0.3, 0.1, 0, 0.4, 0.52)
    d.window("l", -0.95, 0.1, 0.3, 0.3, 0.32, False)
    d.window("l", 0.4, 0.1, 0.3, 0.3, 0.32, False)
    tower(d, look, 0.95, 0.45, 0.3, 1.3, look.roof2, 0.6, look.flag)
    crates(d, [(-0.9, 0.6, 0.3)])
    d.bush(-0.2, 0.85, 0.8, look.leaf)


@building(330)
def pet_house(d, look):
    d.pad(3.0, 3.0, mix(look.pad, "#8aa850", 0.35))
    d.drum(-0.35, -0.35, 0, 0.85, 0.62, look.wall, "planks")
    d.shade([(-0.3, -0.3, 1.6)])
    px, py = project((-0.35, 0.5, 0))
    d.put(f'<path d="M{px - 10:.1f} {py + 1:.1f}v-10a10 10 0 0 1 20 0v10Z" fill="#2a1a12" stroke="#8f6a40" stroke-width="2.4"/>')
    d.cone(-0.35, -0.35, 0.6, 1.08, 0.95, "#d8b04a", "tiles")
    d.fence((-1.3, 1.3), (1.3, 1.3), look.wood)
    d.fence((1.3, 1.3), (1.3, -0.9), look.wood)
    px, py = project((0.75, 0.55, 0))
    d.soft_spot(0.75, 0.55, 0.25)
    d.put(f'<path d="M{px - 9:.1f} {py:.1f}q-2 -11 7 -12l2 -5l3 3l4 -2l0 5q5 4 1 11Z" fill="#d98a3a" stroke="#3a1d0c" stroke-width="1.2"/><path d="M{px - 8:.1f} {py - 3:.1f}q-9 -2 -7 -10" stroke="#d98a3a" stroke-width="3.6" fill="none" stroke-linecap="round"/><circle cx="{px + 3:.1f}" cy="{py - 11:.1f}" r="1" fill="#1c0d06"/>')
    d.bush(-1.15, 0.7, 0.8, look.leaf)


@building(0)
def cottage(d, look):
    """The picture of buildings that have none of their own."""
    d.pad(2.6, 2.6, look.pad)
    house(d, look, -0.85, -0.85, 1.5, 1.3, 0.75, look.roof, 0.7)
    chimney(d, look, 0.2, -0.6, 0.95, 0.6)
    d.door("l", -0.25, 0.45, 0, 0.34, 0.5)
    d.window("l", -0.7, 0.45, 0.3, 0.22, 0.3)
    d.window("l", 0.28, 0.45, 0.3, 0.22, 0.3)
    d.window("r", 0.65, -0.05, 0.3, 0.24, 0.3)
    d.bush(-0.7, 0.85, 0.8, look.leaf)
    d.bush(0.9, 0.6, 0.8, look.leaf)


# ---- what stands between the buildings

PROPS = {}


def prop(name):
    def note(function):
        PROPS[name] = function
        return function
    return note


# What stands in the castle's place at its first levels: a hall, and later a keep.

@prop("castle_hall")
def castle_hall(d, look):
    """A lord's hall behind a palisade."""
    def palisade(x, y, w, dep, h=0.72):
        d.block(x, y, 0, w, dep, h, look.wood, "planks", shadow=False)
        d.merlons(x, y, h, w, dep, mix(look.wood, "#ffffff", 0.12), 0.14, 0.13)

    d.pad(6.4, 6.4, look.pad)
    tower(d, look, -2.2, -2.2, 0.36, 1.25, look.roof, 0.75, None, False)
    palisade(-1.85, -2.3, 3.8, 0.16)
    palisade(-2.3, -1.85, 0.16, 3.8)
    d.block(-1.3, -1.3, 0, 2.6, 2.6, 0.2, look.dark_stone, "blocks")
    d.block(-1.2, -1.2, 0.2, 2.4, 2.4, 1.0, look.stone, "stone", top="none")
    d.window("l", -0.95, 1.2, 0.72, 0.2, 0.4)
    d.window("l", 0.72, 1.2, 0.72, 0.2, 0.4)
    d.door("l", -0.3, 1.2, 0.2, 0.6, 0.85)
    for y in (-0.85, 0.0, 0.72):
        d.window("r", 1.2, y, 0.72, 0.2, 0.4)
    d.block(-1.32, -1.32, 1.2, 2.64, 2.64, 0.95, look.wall, look.surface, top="none", shadow=False)
    d.shade([(a, b, 3.6) for a in (-0.7, 0.7) for b in (-0.7, 0.7)])
    for i in range(3):
        d.window("l", -0.95 + i * 0.8, 1.32, 1.5, 0.24, 0.42)
        d.window("r", 1.32, 0.7 - i * 0.8, 1.5, 0.24, 0.42)
    d.hip(-1.32, -1.32, 2.15, 2.64, 2.64, 1.55, look.roof2, look.tiles, 0.2)
    d.flag(0, 0, 3.68, 0.7, look.flag, 1.4)
    tower(d, look, 2.2, -2.2, 0.36, 1.25, look.roof, 0.75, None, False)
    tower(d, look, -2.2, 2.2, 0.36, 1.25, look.roof, 0.75, None, False)
    d.crate(1.55, 0.6)
    d.crate(1.6, 0.95, 0.22)
    palisade(2.12, -1.85, 0.16, 3.8, 0.62)
    palisade(-1.85, 2.12, 1.25, 0.16, 0.62)
    palisade(0.62, 2.12, 1.25, 0.16, 0.62)
    for x in (-0.62, 0.44):
        d.block(x, 2.06, 0, 0.2, 0.28, 1.3, look.wood, "boards")
    d.block(-0.72, 2.08, 1.3, 1.46, 0.24, 0.18, look.wood, "boards", shadow=False)
    d.banner("l", -0.14, 2.33, 1.3, 0.28, 0.42, look.flag)
    tower(d, look, 2.2, 2.2, 0.4, 1.3, look.roof, 0.8, look.flag)
    d.bush(-2.3, 2.9, 1.1, look.leaf)
    d.pine(2.95, 0.6, 0.95, look.pine)
    d.pine(3.0, -0.6, 0.8, look.pine)


@prop("castle_keep")
def castle_keep(d, look):
    """The first stone building: a keep and low walls."""
    d.pad(6.7, 6.7, look.pad)
    d.block(-2.4, -2.4, 0, 4.8, 4.8, 0.2, look.dark_stone, "blocks", top=mix(look.pad, "#ffffff", 0.15), top_surface="blocks")
    tower(d, look, -2.05, -2.05, 0.44, 1.45, look.roof2, 0.85)
    for x, y, w, dep in ((-1.65, -2.2, 3.4, 0.3), (-2.2, -1.65, 0.3, 3.4)):
        d.block(x, y, 0.2, w, dep, 0.85, look.stone, "stone", shadow=False)
        d.merlons(x, y, 1.05, w, dep, look.stone)
    d.block(-1.25, -1.25, 0.2, 2.4, 2.4, 1.85, look.stone, "stone", top="none")
    d.shade([(a, b, 4.0) for a in (-0.7, 0.6) for b in (-0.7, 0.6)])
    for i in range(3):
        d.window("l", -1.02 + i * 0.76, 1.15, 1.3, 0.24, 0.5)
        d.window("r", 1.15, 0.82 - i * 0.76, 1.3, 0.24, 0.5)
    d.block(-1.36, -1.36, 2.05, 2.62, 2.62, 0.15, look.dark_stone, "blocks", shadow=False)
    d.merlons(-1.36, -1.36, 2.2, 2.62, 2.62, look.stone, 0.2, 0.2)
    d.hip(-0.98, -0.98, 2.2, 1.86, 1.86, 1.5, look.roof2, look.tiles, 0.1)
    d.flag(-0.05, -0.05, 3.68, 0.7, look.flag, 1.4)
    d.banner("l", -0.32, 1.16, 2.0, 0.4, 0.85, look.flag2)
    tower(d, look, 2.05, -2.05, 0.44, 1.45, look.roof2, 0.85)
    tower(d, look, -2.05, 2.05, 0.44, 1.45, look.roof2, 0.85)
    d.block(1.88, -1.65, 0.2, 0.3, 3.35, 0.75, look.stone, "stone", shadow=False)
    d.merlons(1.88, -1.65, 0.95, 0.3, 3.35, look.stone)
    d.block(-1.65, 1.88, 0.2, 3.35, 0.3, 0.75, look.stone, "stone", shadow=False)
    d.merlons(-1.65, 1.88, 0.95, 3.35, 0.3, look.stone)
    d.block(-0.65, 1.75, 0.2, 1.3, 0.5, 1.2, look.stone, "stone", shadow=False)
    d.merlons(-0.65, 1.75, 1.4, 1.3, 0.5, look.stone, 0.18, 0.18)
    d.door("l", -0.36, 2.25, 0.2, 0.72, 0.95)
    d.block(-0.5, 2.42, 0, 1.0, 0.22, 0.12, look.dark_stone, shadow=False)
    tower(d, look, 2.05, 2.05, 0.48, 1.55, look.roof2, 0.95, look.flag)
    d.bush(-2.3, 3.0, 1.2, look.leaf)
    d.bush(1.3, 3.0, 1.1, look.leaf)
    d.pine(3.0, 0.6, 1.0, look.pine)
    d.pine(3.05, -0.6, 0.85, look.pine)


@prop("tree1")
def tree1(d, look):
    d.tree(0, 0, 1.3, look.leaf)


@prop("tree2")
def tree2(d, look):
    d.tree(-0.18, -0.18, 1.0, mix(look.leaf, "#c0b040", 0.25))
    d.tree(0.2, 0.1, 1.15, look.leaf)


@prop("pine1")
def pine1(d, look):
    d.pine(0, 0, 1.3, look.pine)


@prop("pine2")
def pine2(d, look):
    d.pine(-0.25, -0.2, 1.05, look.pine)
    d.pine(0.22, 0.0, 1.25, look.pine)
    d.pine(-0.05, 0.3, 0.9, mix(look.pine, "#8aa850", 0.25))


@prop("rocks")
def rocks(d, look):
    d.rock(0, 0, 1.4, look.dark_stone)
    d.rock(0.3, 0.16, 0.8, look.dark_stone)
    d.bush(-0.2, 0.24, 0.6, look.leaf)


@prop("bushes")
def bushes(d, look):
    d.bush(-0.16, 0, 0.9, look.leaf)
    d.bush(0.16, 0.1, 0.7, mix(look.leaf, "#c0b040", 0.3))


@prop("plot")
def plot(d, look):
    """A free place to build on."""
    d.pad(2.4, 2.4, look.pad, 0.08, 0.95)
    for a, b in (((-1, 1), (1, 1)), ((1, 1), (1, -1)), ((-1, -1), (1, -1)), ((-1, -1), (-1, 1))):
        d.line((*a, 0.12), (*b, 0.12), "#f6ead0", 1.4, 'stroke-dasharray="5 4"')
    for x, y in ((-1, -1), (1, -1), (-1, 1), (1, 1)):
        d.line((x, y, 0), (x, y, 0.32), "#4a2f18", 4)
        d.line((x, y, 0), (x, y, 0.32), "#c89a5e", 2.2)


@prop("wall_x")
def wall_x(d, look):
    """A piece of the city's wall along x."""
    d.block(-2, -0.28, 0, 4, 0.56, 0.95, look.stone, "stone")
    d.merlons(-2, -0.28, 0.95, 4, 0.56, look.stone, 0.18, 0.17)


@prop("wall_y")
def wall_y(d, look):
    d.block(-0.28, -2, 0, 0.56, 4, 0.95, look.stone, "stone")
    d.merlons(-0.28, -2, 0.95, 0.56, 4, look.stone, 0.18, 0.17)


@prop("wall_tower")
def wall_tower(d, look):
    tower(d, look, 0, 0, 0.62, 1.35, look.roof, 0.95, look.flag)


@prop("wall_gate")
def wall_gate(d, look):
    """The gate in the wall towards the lower left."""
    d.block(-1.1, -0.45, 0, 2.2, 0.9, 1.55, look.stone, "stone")
    d.merlons(-1.1, -0.45, 1.55, 2.2, 0.9, look.stone, 0.2, 0.2)
    d.door("l", -0.55, 0.45, 0, 1.1, 1.15)
    d.banner("l", -1.0, 0.46, 1.35, 0.28, 0.8, look.flag)
    d.banner("l", 0.72, 0.46, 1.35, 0.28, 0.8, look.flag)


def home(d, look, roof, w, dep, h, along="x", tall=0.5):
    """A small house for the people of the city."""
    d.pad(w + 0.7, dep + 0.7, look.pad, opacity=0.75)
    house(d, look, -w / 2, -dep / 2, w, dep, h, roof, tall, along)
    d.door("l", -w / 2 + 0.1, dep / 2, 0, 0.24, 0.38)
    d.window("l", 0.08, dep / 2, 0.26, 0.18, 0.24)
    d.window("r", w / 2, 0.12, 0.26, 0.18, 0.24)
    if h > 0.8:
        d.window("l", -0.22, dep / 2, 0.68, 0.18, 0.22)
        d.window("l", 0.1, dep / 2, 0.68, 0.18, 0.22)


@prop("home1")
def home1(d, look):
    home(d, look, look.roof, 1.1, 0.95, 0.62)
    chimney(d, look, 0.15, -0.3, 0.85, 0.42, 0.16)


@prop("home2")
def home2(d, look):
    home(d, look, look.roof4, 0.95, 0.95, 0.95, "y", 0.55)
    d.barrel(0.7, 0.25, 0, 0.09, 0.24)


@prop("home3")
def home3(d, look):
    home(d, look, look.roof2, 1.15, 0.9, 0.66)
    d.bush(-0.62, 0.55, 0.55, look.leaf)


@prop("home4")
def home4(d, look):
    """Two houses wall to wall."""
    d.pad(2.4, 1.7, look.pad, opacity=0.75)
    house(d, look, -1.0, -0.45, 0.95, 0.9, 0.98, look.roof3, 0.5, "y")
    house(d, look, -0.02, -0.4, 1.0, 0.85, 0.66, look.roof, 0.48)
    chimney(d, look, 0.5, -0.25, 0.88, 0.4, 0.16)
    d.door("l", -0.88, 0.45, 0, 0.25, 0.4)
    d.window("l", -0.42, 0.45, 0.28, 0.2, 0.24)
    d.window("l", -0.8, 0.45, 0.7, 0.18, 0.22)
    d.window("l", -0.42, 0.45, 0.7, 0.18, 0.22)
    d.door("l", 0.16, 0.45, 0, 0.25, 0.4)
    d.window("l", 0.58, 0.45, 0.26, 0.2, 0.24)
    d.window("r", 0.98, 0.1, 0.26, 0.18, 0.24)


@prop("garden")
def garden(d, look):
    d.pad(1.9, 1.6, mix(look.pad, "#7a5a34", 0.3), 0.06)
    for i, (crop, tip) in enumerate((("#5f9a34", "#8fc850"), ("#4f8a3a", "#e8743a"), ("#6aa53e", "#d84a4a"), ("#5f9a34", "#f0d060"))):
        y = -0.48 + i * 0.3
        d.line((-0.62, y + 0.06, 0), (0.62, y + 0.06, 0), "#6b4a2a", 6)
        for k in range(7):
            px, py = project((-0.6 + k * 0.2, y, 0))
            d.put(f'<circle cx="{px:.1f}" cy="{py - 2:.1f}" r="4" fill="{mix(crop, "#10241c", 0.45)}"/><circle cx="{px - .8:.1f}" cy="{py - 3.2:.1f}" r="3" fill="{crop}"/>'
                  f'<circle cx="{px - .4:.1f}" cy="{py - 4.4:.1f}" r="1.5" fill="{tip}"/>')
    d.fence((-0.8, 0.68), (0.8, 0.68), look.wood, 0.2)
    d.fence((0.8, 0.68), (0.8, -0.62), look.wood, 0.2)


@prop("well")
def well(d, look):
    d.pad(1.5, 1.5, look.pad, opacity=0.75)
    d.drum(0, 0, 0, 0.36, 0.3, look.stone, "stone", top="#2c4a5c")
    for x, y in ((-0.34, 0.34), (0.34, -0.34)):
        d.line((x, y, 0), (x, y, 0.92), "#3f2614", 4.2)
        d.line((x, y, 0), (x, y, 0.92), look.wood, 2.4)
    d.line((-0.34, 0.34, 0.66), (0.34, -0.34, 0.66), "#5a3a20", 3)
    d.hip(-0.42, -0.42, 0.88, 0.84, 0.84, 0.42, look.roof, look.tiles, 0.08)


@prop("lamp")
def lamp(d, look):
    d.soft_spot(0.06, 0, 0.1)
    px, py = project((0, 0, 0))
    d.reach([(px - 13, py - 48), (px + 13, py + 2)])
    d.put(f'<circle cx="{px}" cy="{py - 37}" r="12" fill="#ffe28a" opacity="0.35" filter="url(#soft)"/>'
          f'<path d="M{px} {py}v-31" stroke="#1f1a1c" stroke-width="3.4" stroke-linecap="round"/><path d="M{px - .5} {py - 1}v-30" stroke="#5c5a64" stroke-width="1.2"/>'
          f'<path d="M{px - 4} {py - 31}l-1.4 -9h10.8l-1.4 9Z" fill="url(#glow)" stroke="#1f1a1c" stroke-width="1.5"/><path d="M{px - 6.5} {py - 40}l6.5 -5.4l6.5 5.4Z" fill="#3c3a44" stroke="#1f1a1c" stroke-width="1"/>')


@prop("hay")
def hay(d, look):
    for x, y, r, h in ((-0.2, -0.1, 0.34, 0.52), (0.3, 0.15, 0.27, 0.4)):
        d.soft_spot(x + 0.14, y, r * 1.1)
        d.dome(x, y, 0, r, h, "#dcb24a", 6)


@prop("stall")
def stall(d, look):
    d.pad(1.5, 1.4, look.pad, opacity=0.75)
    d.awning(-0.5, -0.45, 0.95, 0.95, 0.75, 0.22, look.flag2, look.cloth)
    d.block(-0.42, 0.1, 0, 0.8, 0.28, 0.3, look.wood, "planks")
    for k in range(6):
        px, py = project((-0.32 + k * 0.12, 0.2 + (k % 2) * 0.07, 0.32))
        d.put(f'<circle cx="{px:.1f}" cy="{py:.1f}" r="2.6" fill="{("#e8b43a", "#cf4a2e", "#7fae3a")[k % 3]}" stroke="#3a1d10" stroke-width="0.6"/>')


@prop("flowers")
def flowers(d, look):
    for _ in range(16):
        a, r = d.random.uniform(0, 6.28), d.random.uniform(0, 13)
        px, py = r * 1.3 * math.cos(a), r * 0.65 * math.sin(a)
        d.reach([(px - 4, py - 9), (px + 4, py + 1)])
        d.put(f'<path d="M{px:.1f} {py:.1f}l.6 -5" stroke="{mix(look.leaf, "#10241c", 0.25)}" stroke-width="1.6"/><circle cx="{px + .6:.1f}" cy="{py - 6:.1f}" r="2.3" '
              f'fill="{d.random.choice(["#f4e27a", "#f2f0e6", "#e8604a", "#b67ae0"])}" stroke="#3a2418" stroke-width="0.5"/>')


@prop("mill")
def mill(d, look):
    d.pad(3.0, 3.0, look.pad)
    d.drum(0, 0, 0, 0.86, 0.5, look.stone, "stone")
    d.drum(0, 0, 0.45, 0.78, 1.75, mix(look.wall, "#ffffff", 0.2), "plain", r_top=0.55, shadow=False)
    d.shade([(a, b, 2.8) for a in (-0.5, 0.5) for b in (-0.5, 0.5)])
    px, py = project((0.3, 0.72, 0))
    d.put(f'<path d="M{px - 8:.1f} {py + 1:.1f}v-20a8 8 0 0 1 16 0v20Z" fill="{mix(look.wood, "#2a1810", 0.25)}" stroke="#2a1810" stroke-width="1.8"/>')
    px, py = project((0.1, 0.62, 1.35))
    d.put(f'<path d="M{px - 5:.1f} {py:.1f}v-9a5 5 0 0 1 10 0v9Z" fill="url(#glow)" stroke="#3a2418" stroke-width="1.6"/>')
    d.cone(0, 0, 2.18, 0.72, 0.8, look.roof, look.tiles)
    crates(d, [(0.95, 0.5, 0.28)])
    d.sack(0.6, 1.15)


@prop("mill_sails")
def mill_sails(d, look):
    d.reach([(-52, -52), (52, 52)])
    for turn in (20, 110, 200, 290):
        d.put(f'<g transform="rotate({turn})"><path d="M0 0V-50" stroke="#2f1a0c" stroke-width="4.4" stroke-linecap="round"/><path d="M0 0V-50" stroke="{look.wood}" stroke-width="2.4" stroke-linecap="round"/>'
              f'<path d="M1.5 -13h12v36h0v-36V-48h-12Z" fill="none"/><path d="M2 -48h12v34h-12Z" fill="{look.cloth}" stroke="#5a3a20" stroke-width="1.4"/>'
              '<path d="M8 -48v34M2 -39.5h12M2 -31h12M2 -22.5h12" stroke="#8a6238" stroke-width="1" opacity="0.8"/></g>')
    d.put(f'<circle r="5" fill="{look.wood}" stroke="#2a1810" stroke-width="1.6"/>')


@prop("boat")
def boat(d, look):
    d.reach([(-34, -56), (34, 14)])
    d.put('<ellipse cx="0" cy="4" rx="32" ry="8" fill="#0c3450" opacity="0.3" filter="url(#soft)"/>'
          '<path d="M-30 -8q28 8 58 -2q-6 16 -18 17h-22q-14 -3 -18 -15Z" fill="#8a5530" stroke="#2a1810" stroke-width="1.5"/><path d="M-26 -4q25 7 50 0" fill="none" stroke="#d8a868" stroke-width="2"/>'
          f'<path d="M0 -4v-46" stroke="#5a3a20" stroke-width="2.8"/><path d="M2 -48q21 14 18 37h-18Z" fill="{look.cloth}" stroke="#5a3a20" stroke-width="1.2"/><path d="M2 -34q17 5 18.5 12h-18.5Z" fill="{look.flag}" opacity="0.85"/>'
          f'<path d="M-2 -44q-16 14 -15 32h15Z" fill="{look.cloth}" stroke="#5a3a20" stroke-width="1.2"/><path d="M0 -50l9 -3l-9 -3Z" fill="{look.flag}"/>'
          '<path d="M-34 8q6 -4 12 0t12 0M10 10q6 -4 12 0t10 -1" fill="none" stroke="#e8fbff" stroke-width="1.6" opacity="0.7" stroke-linecap="round"/>')


# ---- marks over buildings

@prop("level")
def level(d, look):
    d.reach([(-17, -15), (17, 16)])
    d.put(f'<path d="M-15 -12q15 -5 30 0q2 18 -15 27q-17 -9 -15 -27Z" fill="{mix(look.flag2, "#101828", 0.35)}" stroke="#3a2210" stroke-width="3.4"/>'
          f'<path d="M-15 -12q15 -5 30 0q2 18 -15 27q-17 -9 -15 -27Z" fill="none" stroke="{look.gold}" stroke-width="1.8"/>'
          '<path d="M-12 -10q12 -3.6 24 0q0 3 -.6 6q-12 -4 -22.8 0q-.6 -3 -.6 -6Z" fill="#fff" opacity="0.22"/>')


def person(d, coat, trousers, hat, step):
    """Somebody who walks, seen from the side."""
    d.reach([(-8, -27), (8, 3)])
    d.put('<ellipse cx="1" cy="0" rx="6" ry="2.4" fill="#1b2020" opacity="0.32"/>'
          f'<path d="M-1 -9L{-2.4 - step} -0.6M1 -9L{2.2 + step} -0.6" stroke="#2a1810" stroke-width="4" stroke-linecap="round"/>'
          f'<path d="M-1 -9L{-2.4 - step} -0.8M1 -9L{2.2 + step} -0.8" stroke="{trousers}" stroke-width="2.6" stroke-linecap="round"/>'
          f'<path d="M-4 -8q-1 -8 4 -9q5 1 4 9Z" fill="{coat}" stroke="#2a1810" stroke-width="1"/>'
          f'<path d="M0 -15L{3 - step * 2} -9.5" stroke="{mix(coat, "#2a1810", 0.25)}" stroke-width="2.4" stroke-linecap="round"/>'
          '<circle cx="0.4" cy="-19.4" r="3.3" fill="#edc294" stroke="#2a1810" stroke-width="0.9"/>'
          f'<path d="M-4.6 -20.4q5 -1.4 9.6 0q-1 -4.4 -4.8 -4.4t-4.8 4.4Z" fill="{hat}" stroke="#2a1810" stroke-width="0.9"/>')


for number, (coat, trousers, hat) in enumerate((("#b8452f", "#5a4632", "#d9b04a"), ("#3f6a9e", "#3c3a40", "#7a4c28"),
                                                ("#6f8f3c", "#6b4a2c", "#e8dcc0"), ("#8a5a9a", "#e0d0b0", "#8a5a9a"))):
    for phase in (0, 1):
        PROPS[f"person{number + 1}_{phase + 1}"] = (
            lambda d, look, c=coat, t=trousers, h=hat, p=phase: person(d, c, t, h, (1.4, -1.2)[p]))


@prop("cloud")
def cloud(d, look):
    """The shadow of a cloud."""
    d.reach([(-170, -70), (170, 70)])
    for x, y, r in ((-70, 8, 62), (0, -6, 84), (76, 6, 58)):
        d.put(f'<ellipse cx="{x}" cy="{y}" rx="{r}" ry="{r * 0.55}" fill="#1b2838" opacity="0.16" filter="url(#haze)"/>')


@prop("glow")
def glow(d, look):
    """Light around a lamp or a window at night."""
    d.reach([(-70, -70), (70, 70)])
    for r, opacity in ((44, 0.3), (30, 0.35), (14, 0.5)):
        d.put(f'<circle r="{r}" fill="#ffc868" opacity="{opacity}" filter="url(#haze)"/>')


@prop("smoke")
def smoke(d, look):
    d.reach([(-12, -12), (12, 12)])
    d.put('<circle r="8" fill="#f2ece0" opacity="0.75" filter="url(#soft)"/>')


@prop("bird")
def bird(d, look):
    d.reach([(-12, -8), (12, 6)])
    d.put('<path d="M-11 -4q6 -3 11 4q5 -7 11 -4q-7 0 -11 8q-4 -8 -11 -8Z" fill="#f7f4ec" stroke="#3a3a44" stroke-width="1"/>')


def hand(d, look=None):
    """The guide's hand. Its finger points to the upper left."""
    d.reach([(0, 0), (74, 80)])
    d.put('<g transform="translate(4 4)" stroke="#3a2010" stroke-width="2.6" stroke-linejoin="round" stroke-linecap="round">'
          '<path d="M44 52l16 -14l10 12q2 12 -8 22q-12 4 -18 -4Z" fill="#4a78b0"/>'
          '<path d="M3 2q5 -4 10 2l17 21q3 -6 9 -3q4 -5 9 -1q5 -2 8 3l7 12q4 14 -8 22q-10 6 -20 2l-17 -12q-5 -5 0 -8q4 -2 9 1l2 1l-25 -30q-4 -6 -1 -10Z" fill="#f2c79a"/>'
          '<path d="M30 25l5 8M39 22l6 9M48 21l5 9" fill="none" stroke-width="1.8"/><path d="M8 7l14 18" stroke="#fff" stroke-width="3" opacity="0.6"/></g>')


def cloud_bank(d, look=None):
    """A cloud that hides everything behind it."""
    d.reach([(0, 0), (560, 360)])
    puffs = ((120, 210, 96), (200, 140, 104), (310, 118, 112), (420, 160, 98), (470, 230, 78), (350, 240, 104), (230, 245, 104), (90, 255, 66))

    def all_of(fill, dx, dy, less):
        return "".join(f'<circle cx="{x + dx}" cy="{y + dy}" r="{r - less}" fill="{fill}"/>' for x, y, r in puffs)

    d.put(f'<g filter="url(#soft)">{all_of("#a9bfdc", 0, 6, 0)}</g><g filter="url(#soft)">{all_of("#dbe8f5", -3, -4, 7)}</g>'
          f'<g filter="url(#haze)">{all_of("#ffffff", -12, -20, 26)}</g>')
