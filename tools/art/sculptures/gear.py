"""What people hold. The hand is at the origin; shafts and blades run along y."""
import math

from people import GOLD, LEATHER, STEEL, WOOD, mix
from sculptor import curve

BLADE = "#c6d2de"
GLOW = "#7fe3ff"


def shaft(s, low, high, color=WOOD, thick=1.3):
    s.body("wood")
    s.bone((0, low, 0), (0, high, 0), thick, thick, color)


def sword(s, tier, long=36, wide=3.4, glow=None):
    trim = GOLD if tier >= 2 else STEEL
    s.body("gem" if glow else "steel", 0)
    s.plate([(-wide, 5), (wide, 5), (wide * 0.86, long - 7), (0, long + 2), (-wide * 0.86, long - 7)], 1.3, glow or BLADE)
    s.body("steel", 0)
    s.plate([(-wide * 0.28, 5), (wide * 0.28, 5), (0, long - 8)], 2.1, mix(glow or BLADE, "#ffffff" if glow else "#3a4450", 0.45))
    s.body("gold")
    s.rope(curve((-wide * 2.5, 6.4, 0), (0, 4, 0), (wide * 2.5, 6.4, 0), steps=3), 1.4, trim)
    s.ball((0, -5.4, 0), 2.3, trim)
    if tier >= 4:
        s.body("gem")
        s.ball((0, 4.6, 0.9), 1.8, "#d0342c")
    s.body("leather")
    s.bone((0, -4, 0), (0, 4, 0), 1.5, 1.5, LEATHER)


def spear(s, tier, low=-42, high=50, flag=None):
    shaft(s, low, high)
    s.body("steel", 0)
    s.plate([(0, 15), (3.6, 3), (1.2, 0), (-1.2, 0), (-3.6, 3)], 1.8, BLADE, (0, high, 0))
    s.body("gold" if tier >= 2 else "steel")
    s.bone((0, high - 4, 0), (0, high, 0), 2, 1.4, GOLD if tier >= 2 else STEEL)
    if flag:
        s.body("cloth", 0)
        s.plate([(0, 0), (-22, -2), (-16, -6), (-24, -11), (0, -13)], 0.9, flag, (-1, high - 4, 0), folds=1.2, pleats=0.35)


def axe(s, tier, low=-26, high=36, size=1.0, double=False):
    shaft(s, low, high, thick=1.6)
    s.body("steel", 0)
    for side in (1, -1) if double else (1,):
        k = size * side
        s.plate([(0, 4 * size), (7 * k, 7 * size), (12 * k, 12 * size), (15 * k, 0), (12 * k, -12 * size), (7 * k, -6 * size), (0, -4 * size)], 2.2, BLADE, (0, high - 6, 0))
        s.plate([(11.6 * k, 13 * size), (15 * k, 11 * size), (17.5 * k, 0), (15 * k, -11 * size), (11.6 * k, -13 * size), (14.2 * k, 0)], 1.2, "#e4ecf2", (0, high - 6, 0))
    s.body("gold" if tier >= 2 else "steel")
    s.tube((0, high - 11, 0), (0, high - 1, 0), 2.6, 2.6, GOLD if tier >= 2 else STEEL, 0.6)
    s.bone((0, high, 0), (0, high + 5, 0), 1.6, 0.5, STEEL)
    s.ball((0, low, 0), 2.2, STEEL)


def halberd(s, tier):
    shaft(s, -44, 48, thick=1.5)
    s.body("steel", 0)
    s.plate([(0, 4), (6, 8), (12, 12), (13, 0), (11, -12), (6, -5), (0, -4)], 2, BLADE, (0, 38, 0))
    s.plate([(0, 2.4), (-11, 0), (0, -3)], 2, BLADE, (0, 38, 0))
    s.plate([(0, 20), (2.8, 5), (1, 0), (-1, 0), (-2.8, 5)], 2, BLADE, (0, 47, 0))
    s.body("gold")
    s.tube((0, 32, 0), (0, 46, 0), 2.2, 2.2, GOLD, 0.5)


def mace(s, tier, high=26, size=1.0):
    shaft(s, -9, high, "#5a3a26" if tier < 4 else GOLD, 1.6)
    s.body("steel")
    s.ball((0, high + 2, 0), 5 * size, STEEL)
    for i in range(6):
        with s.at((0, high + 2, 0), (0, i * 60, 0)):
            s.plate([(3 * size, 6 * size), (8 * size, 3 * size), (8 * size, -3 * size), (3 * size, -6 * size)], 1.5, BLADE if tier < 4 else GOLD)
    s.bone((0, high + 6 * size, 0), (0, high + 11 * size, 0), 1.6, 0.4, BLADE)


def hammer(s, tier, high=34):
    shaft(s, -20, high, "#6a3a24", 1.9)
    s.body("steel", 0)
    s.box((0, high, 0), (11, 6, 6), STEEL, edge=1.4)
    s.body("gold")
    for x in (-11, 11):
        s.box((x, high, 0), (2, 7.2, 7.2), GOLD, edge=1)
    s.box((0, high, 0), (2.4, 7, 7), GOLD, edge=0.8)


def club(s):
    s.body("wood", 2)
    s.bone((0, -6, 0), (0, 26, 0), 1.6, 4.4, WOOD)
    s.body("steel")
    for i in range(6):
        a = math.radians(i * 60)
        y = 17 + i % 2 * 6
        s.bone((3 * math.sin(a), y, 3 * math.cos(a)), (7 * math.sin(a), y + 1, 7 * math.cos(a)), 1, 0.3, STEEL)


def fork(s):
    shaft(s, -40, 34)
    s.body("steel", 0.5)
    for x in (-5, 0, 5):
        s.rope([(0, 34, 0), (x, 37, 0), (x, 52, 0)], [1.2, 1.1, 0.5], STEEL)


def bow(s, tier, size=1.0, drawn=0.0, glow=None):
    """A bow. Its string runs along y, on the side of -x, and the arrow flies towards x."""
    wood = [WOOD, WOOD, "#7a3f22", "#5c2f24", GOLD, GOLD][tier]
    h = 34 * size
    s.body("gold" if tier >= 4 else "wood", 1)
    for y in (-1, 1):
        s.rope(curve((0, 0, 0), (-1, y * h * 0.35, 0), (-6, y * h * 0.74, 0), (-8.5 - 3 * drawn, y * h * 0.95, 0), (-6.5, y * h * 1.06, 0), steps=4), lambda t: 2.2 - 1.2 * t, wood)
    s.body("gold" if tier >= 2 else "leather")
    s.bone((0, -5, 0), (0, 5, 0), 2.5, 2.5, LEATHER if tier < 2 else GOLD)
    s.body("cloth", 0)
    back = -9 - 16 * drawn
    for y in (-1, 1):
        s.bone((-8.5, y * h * 0.95, 0), (back, 0, 0), 0.42, 0.42, glow or "#f4ead2")
    if drawn:
        arrow(s, back, 17, glow)


def arrow(s, back, tip, glow=None):
    s.body("gem" if glow else "wood")
    s.bone((back, 0, 0), (tip, 0, 0), 0.8, 0.8, glow or "#d9b27a")
    s.body("steel", 0)
    s.plate([(6, 0), (-1, 2.8), (-1, -2.8)], 1.4, glow or BLADE, (tip, 0, 0))
    s.body("feathers", 0)
    s.plate([(-5, 3), (1, 2.4), (4, 0), (1, -2.4), (-5, -3)], 0.8, "#f4ead2", (back + 4, 0, 0))


def quiver(s, color, tips="#f4ead2"):
    """A quiver on the back."""
    s.body("leather")
    s.tube((4, 38, -13), (-10, 66, -14), 4.4, 5.2, color, 0.8)
    s.body("gold")
    s.tube((-9, 64, -14), (-10.4, 67, -14), 5.6, 5.6, GOLD, 0.5)
    for i, (x, z) in enumerate(((-3, 0), (0, 2.4), (3, 0), (0, -2.4))):
        s.body("wood")
        s.bone((-10 + x, 66, -14 + z), (-15 + x, 76 + i % 2 * 3, -14 + z), 0.6, 0.6, "#d9b27a")
        s.body("feathers", 0)
        s.bone((-13 + x, 73 + i % 2 * 3, -14 + z), (-15.6 + x, 78 + i % 2 * 3, -14 + z), 1.7, 1.4, tips)


def crossbow(s, tier, size=1.0, double=False, glow=None):
    """A crossbow. Its stock runs along x."""
    wood = [WOOD, WOOD, "#7a3f22", "#5c2f24", "#6a2f24", "#5a3a8a"][tier]
    s.body("wood")
    s.box((0, 0, 0), (19 * size, 2.4, 2.2), wood, edge=0.8)
    s.box((-16 * size, -2.4, 0), (6, 3.4, 2), wood, (0, 0, 12), 0.8)
    for front in (14, 7) if double else (14,):
        s.body("steel" if tier < 4 else "gold", 0.6)
        x = front * size
        s.rope(curve((x - 9, 2.2, -19 * size), (x - 2, 2.2, -11 * size), (x + 1.5, 2.2, 0), (x - 2, 2.2, 11 * size), (x - 9, 2.2, 19 * size), steps=4), lambda t: 1.1 + 1.3 * math.sin(t * math.pi), STEEL if tier < 4 else GOLD)
        s.body("cloth", 0)
        for z in (-1, 1):
            s.bone((x - 9, 2.6, z * 19 * size), (x - 17, 2.6, 0), 0.5, 0.5, glow or "#f4ead2")
    with s.at((0, 3.6, 0)):
        arrow(s, -8, 19 * size, glow)
    s.body("steel" if tier < 3 else "gold")
    s.ring((20 * size, 0, 0), 3.2, 0.8, STEEL if tier < 3 else GOLD, (90, 0, 0))


def sling(s):
    s.body("leather", 0.5)
    s.rope(curve((0, 0, 0), (-6, 14, 0), (-12, 26, 2), (-9, 33, 2), steps=4), 0.7, "#c89a62")
    s.rope(curve((0, 0, 0), (3, 14, 0), (0, 27, 2), (-9, 33, 2), steps=4), 0.7, "#c89a62")
    s.ball((-8, 33, 2), (5.6, 3.6, 4), LEATHER, (0, 0, 20))
    s.body("stone")
    s.ball((-8, 35, 2), 4, "#9a958c")


# ---- shields; they face z

ROUND = [(math.sin(math.tau * i / 20), math.cos(math.tau * i / 20)) for i in range(20)]
KITE = [(-0.78, 0.62), (-0.5, 0.93), (0, 1), (0.5, 0.93), (0.78, 0.62), (0.72, 0.05), (0.42, -0.6), (0, -1.15), (-0.42, -0.6), (-0.72, 0.05)]
TOWER = [(-0.62, 1.02), (-0.3, 1.12), (0, 1.15), (0.3, 1.12), (0.62, 1.02), (0.66, -0.9), (0.3, -1.04), (0, -1.1), (-0.3, -1.04), (-0.66, -0.9)]
CROSS = [(-0.14, 0.9), (0.14, 0.9), (0.14, 0.2), (0.6, 0.2), (0.6, -0.08), (0.14, -0.08), (0.14, -0.95), (-0.14, -0.95), (-0.14, -0.08), (-0.6, -0.08), (-0.6, 0.2), (-0.14, 0.2)]
STAR = [((1 if i % 2 else 0.42) * 0.62 * math.sin(math.tau * i / 16), (1 if i % 2 else 0.42) * 0.62 * math.cos(math.tau * i / 16)) for i in range(16)]


def shield(s, outline, size, color, rim=STEEL, mark=None, mark_color=GOLD, wood=False, boss=True):
    def scaled(k, dy=0): return [(x * size * k, y * size * k + dy) for x, y in outline]
    bend = -0.16 / size
    s.body("steel" if rim == STEEL else "gold", 0)
    s.plate(scaled(1.0), 3, rim, bend=bend)
    s.body("wood" if wood else "cloth", 0)
    s.plate(scaled(0.86), 4, color, bend=bend)
    if mark:
        s.body("gold" if mark_color == GOLD else "cloth", 0)
        s.plate([(x * size * 0.8, y * size * 0.8) for x, y in mark], 5, mark_color, bend=bend)
    if boss:
        s.body("gold" if rim != STEEL or mark_color == GOLD else "steel")
        s.ball((0, size * 0.06, 1.4), (size * 0.2, size * 0.2, 3.4), rim)
