"""Siege engines and chariots. They look along z and stand on the ground."""
import math

from gear import BLADE, ROUND, shield
from people import GOLD, STEEL, WOOD
from sculptor import curve

DARK_WOOD = "#6a4226"


def beam(s, a, b, thick=2.2, color=WOOD):
    s.bone(a, b, thick, thick, color)


def wheel(s, middle, r, tier=0, spokes=8, side=1, blades=False):
    """A wheel that turns around x. Its outer face looks towards `side`."""
    wood = DARK_WOOD if tier < 4 else "#7a2c24"
    with s.at(middle, (0, 0, 90)):
        s.body("wood", 0)
        s.ring((0, 0, 0), r - 2.4, 2.9, wood)
        s.body("steel" if tier < 4 else "gold")
        s.ring((0, 0, 0), r - 0.2, 1.9, STEEL if tier < 4 else GOLD)
        s.body("wood", 0.5)
        for i in range(spokes):
            a = math.tau * i / spokes
            s.bone((0, 0, 0), ((r - 3) * math.sin(a), 0, (r - 3) * math.cos(a)), 1.9, 1.5, WOOD if tier < 4 else "#a8443a")
        s.body("steel" if tier < 3 else "gold", 0.5)
        s.tube((0, 4.6, 0), (0, -4.6, 0), 4, 4, STEEL if tier < 3 else GOLD, 1)
        s.bone((0, -side * 4, 0), (0, -side * 8, 0), 2.6, 1.2, STEEL if tier < 3 else GOLD)
        if blades:
            s.body("steel", 0)
            for i in range(3):
                with s.at((0, -side * 7, 0), (0, i * 60, 0)):
                    s.plate([(-13, 0), (0, 2.8), (13, 0), (0, -2.8)], 1.2, "#d5dee6", turn=(90, 0, 0))


def frame(s, wide, long, high, tier=0, r=12):
    """A wagon's base on four wheels."""
    s.body("wood", 0)
    for x in (-wide, wide):
        s.box((x, high, 0), (2.8, 3.4, long), WOOD, edge=0.6)
    for z in (-long + 5, 0, long - 5):
        s.box((0, high, z), (wide, 2.6, 2.8), DARK_WOOD, edge=0.6)
    for x in (-1, 1):
        for z in (-long + 8, long - 8):
            wheel(s, (x * (wide + 7), r, z), r, tier, side=x)


def ram(s):
    """A battering ram under a roof of hides."""
    frame(s, 18, 40, 14, r=13)
    s.body("wood", 0)
    for z in (-33, 33):
        for x in (-17, 17):
            beam(s, (x, 14, z), (x * 0.9, 50, z), 2.6)
        beam(s, (-16, 50, z), (0, 72, z), 2.4)
        beam(s, (16, 50, z), (0, 72, z), 2.4)
    for x in (-1, 1):
        s.body("leather", 0)
        s.plate([(-38, -17), (38, -17), (38, 17), (-38, 17)], 2.4, "#9a6a42", (x * 12, 61.5, 0), (0, 90, 0) if x > 0 else (0, 90, 0), 0) if False else None
        for i in range(5):
            s.body("leather" if i % 2 else "wood", 0.5)
            z = -32 + i * 16
            s.box((x * 12, 62, z), (1.7, 17, 8.4), "#a0714a" if i % 2 else "#855534", (0, 0, x * 47), 0.8)
    s.body("wood", 0)
    s.tube((0, 32, -38), (0, 32, 50), 7, 7, "#9a6436", 1)
    s.body("steel", 1)
    s.tube((0, 32, 48), (0, 32, 60), 8.4, 7, STEEL, 1.6)
    s.ball((0, 32, 62), (7, 7, 6), STEEL)
    for x in (-1, 1):  # horns
        s.body("gold", 0.4)
        s.rope(curve((x * 6, 36, 56), (x * 12, 40, 52), (x * 14.5, 33, 54), (x * 10.5, 27, 60), (x * 11, 30, 63), steps=4), lambda t: 3 - 2.1 * t, GOLD)
    s.body("cloth", 0)
    for z in (-22, 24):
        for x in (-3, 3):
            s.bone((x * 2.2, 32, z), (x, 66, z), 0.9, 0.9, "#e0c898")


def catapult(s):
    frame(s, 19, 34, 15, r=13)
    s.body("wood", 0)
    for x in (-1, 1):
        beam(s, (x * 18, 16, 2), (x * 18, 56, 8), 3.2)
        beam(s, (x * 18, 16, -24), (x * 18, 46, 5), 2.4, DARK_WOOD)
        beam(s, (x * 18, 16, 30), (x * 18, 50, 9), 2.4, DARK_WOOD)
    s.box((0, 57, 9), (21, 4, 4), DARK_WOOD, edge=1)
    s.body("leather")
    s.box((0, 58, 5), (9, 4.6, 2.4), "#b8452f", edge=1.5)
    s.body("cloth", 0.4)
    s.tube((-21, 20, 4), (21, 20, 4), 5, 5, "#d8bc8c", 1)
    with s.at((0, 20, 4), (s.strike * 52, 0, 0)):
        s.body("wood", 0.5)
        s.bone((0, 0, 0), (0, 48, -38), 3.6, 2.8, "#a8723e")
        s.body("wood", 0.5)
        s.ball((0, 53, -42), (10, 6, 10), DARK_WOOD, (38, 0, 0))
        if s.strike < 0.9:
            s.body("stone")
            s.ball((0, 60, -41), (8, 7.4, 8), "#9d978d")


def ballista(s):
    frame(s, 14, 30, 14, r=13)
    s.body("wood", 0)
    beam(s, (0, 14, -4), (0, 42, -2), 4.6, DARK_WOOD)
    for x in (-1, 1):
        beam(s, (x * 13, 15, 14), (0, 36, 0), 2.4)
        beam(s, (x * 13, 15, -20), (0, 36, -3), 2.4)
    with s.at((0, 48, 0), (-9, 0, 0)):
        s.body("wood", 0)
        s.box((0, 0, 0), (4.4, 3.6, 42), "#a8723e", edge=0.8)
        s.body("steel", 0)
        s.box((0, 2, 26), (17, 8, 4), "#7a2c24", edge=1)
        for x in (-1, 1):
            s.body("gold")
            s.tube((x * 13, -8, 26), (x * 13, 12, 26), 4, 4, GOLD, 0.8)
            s.body("wood", 1)
            s.rope(curve((x * 13, 2, 26), (x * 30, 2, 24), (x * 44, 2, 12), steps=4), lambda t: 3.4 - 1.8 * t, DARK_WOOD)
            s.body("cloth", 0)
            s.bone((x * 44, 2, 12), (0, 5, -24), 0.8, 0.8, "#f4ead2")
        s.body("wood")
        s.bone((0, 6, -26), (0, 6, 52), 1.8, 1.8, "#d9b27a")
        s.body("steel", 0)
        s.bone((0, 6, 50), (0, 6, 64), 4.4, 0.4, BLADE)
        s.body("feathers", 0)
        for turn in (0, 90):
            s.plate([(-6, 0), (-6, -8), (0, -12), (6, -8), (6, 0)], 1, "#b8452f", (0, 6, -16), (90, 0, turn))


def trebuchet(s):
    frame(s, 20, 36, 8, r=9)
    s.body("wood", 0)
    for x in (-1, 1):
        beam(s, (x * 20, 10, -30), (x * 12, 82, 0), 3)
        beam(s, (x * 20, 10, 30), (x * 12, 82, 0), 3)
        beam(s, (x * 17, 36, -19), (x * 17, 36, 19), 2, DARK_WOOD)
    s.body("steel")
    s.tube((-16, 82, 0), (16, 82, 0), 3, 3, STEEL)
    s.body("wood", 0.5)
    s.bone((0, 72, 20), (0, 122, -56), 4.4, 2, "#a8723e")
    s.body("wood", 0)
    s.box((0, 56, 24), (12, 13, 11), DARK_WOOD, edge=1)
    s.body("steel", 0)
    for y in (46, 66):
        s.box((0, y, 24), (12.8, 1.8, 11.8), STEEL, edge=0.5)
    s.body("stone")
    for x, z in ((-5, 21), (5, 22), (0, 28)):
        s.ball((x, 70, z), 6, "#9d978d")
    s.body("cloth", 0.5)
    s.rope(curve((0, 122, -56), (0, 100, -64), (0, 84, -58), steps=4), 1, "#e0c898")
    s.rope([(0, 122, -56), (0, 84, -50)], 1, "#e0c898")
    s.body("stone")
    s.ball((0, 79, -54), 7.6, "#9d978d")


def siege_tower(s):
    frame(s, 20, 24, 10, 4, r=10)
    for i, (y, half) in enumerate(((34, 21), (66, 18.6), (94, 16.6))):
        s.body("wood", 0)
        s.box((0, y, 0), (half, 15.4, half), ("#99683e", "#8a5a34", "#99683e")[i], edge=0.8)
        for x in (-1, 1):
            for z in (-1, 1):
                s.box((x * half, y, z * half), (2.2, 16, 2.2), DARK_WOOD, edge=0.6)
        s.body("steel", 0)
        for x in (-half * 0.5, half * 0.5):
            s.ball((x, y + 7, half + 1), 1.6, STEEL)
        s.body("gold", 0.3)
        s.box((0, y + 15.6, 0), (half + 2.4, 1.8, half + 2.4), GOLD if i == 2 else DARK_WOOD, edge=0.6)
        s.body("leather", 0)
        s.box((0, y - 1, half), (2, 7, 1.6) if i < 2 else (6, 8, 1.6), "#1c1310", edge=0.6)
        s.box((half, y - 1, 0), (1.6, 7, 2), "#1c1310", edge=0.6)
    s.body("wood", 0)  # battlements
    for i in range(4):
        for j in range(4):
            if i in (0, 3) or j in (0, 3):
                s.box((-16 + i * 10.7, 116, -16 + j * 10.7), (3.8, 5, 3.8), "#a8723e", edge=0.8)
    with s.at((0, 62, 20)):
        shield(s, ROUND, 10, "#b8452f", GOLD)
    s.body("wood")
    s.bone((-10, 112, -10), (-10, 150, -10), 1.6, 1.3, DARK_WOOD)
    s.body("cloth", 0)
    s.plate([(0, 0), (30, -4), (22, -10), (32, -17), (0, -18)], 1, "#c03a2c", (-10, 149, -10), (0, 20, 0), folds=1.6, pleats=0.3)


def wall_breaker(s):
    """A dragon of steel that swings against walls."""
    frame(s, 20, 42, 14, 5, r=15)
    for z in (-30, 28):
        s.body("gold", 0)
        for x in (-1, 1):
            beam(s, (x * 19, 14, z), (x * 13, 74, z), 3.2, "#7a2c24")
            s.ball((x * 13, 74, z), 5, GOLD)
        beam(s, (-13, 72, z), (13, 72, z), 3, GOLD)
    s.body("steel", 0.8)
    for i in range(6):
        for x in (-1, 1):
            s.box((x * 10, 78, -30 + i * 12), (1.6, 13, 7), STEEL, (0, 0, x * 52), 0.8)
    s.body("gold", 0.5)
    s.bone((0, 87, -36), (0, 87, 36), 2.6, 2.6, GOLD)
    s.body("steel", 1)
    s.tube((0, 38, -42), (0, 38, 40), 9, 9, "#5a626e", 1)
    s.body("gold")
    for z in (-30, -4, 24):
        s.ring((0, 38, z), 9.4, 1.6, GOLD, (90, 0, 0))
    s.body("steel", 3)
    s.bone((0, 40, 44), (0, 38, 60), 12, 9, STEEL)
    s.bone((0, 42, 58), (0, 38, 74), 8, 6, STEEL)
    s.bone((0, 29, 56), (0, 27, 70), 5, 3.6, STEEL)
    s.body("gold", 0.5)
    for x in (-1, 1):
        s.rope(curve((x * 8, 48, 50), (x * 15, 58, 42), (x * 16, 68, 30), steps=4), lambda t: 4 - 3.2 * t, GOLD)
        s.rope(curve((x * 10, 40, 46), (x * 20, 42, 38), (x * 24, 46, 26), steps=4), lambda t: 3 - 2.4 * t, GOLD)
        for z in (62, 67, 72):
            s.bone((x * 5, 35, z), (x * 4.6, 30, z + 0.5), 1.4, 0.3, "#fff6dc")
    for x in (-1, 1):
        s.body("gem")
        s.ball((x * 8, 45, 58), (2.4, 2.6, 3.4), "#ff5a28")


def cart(s, tier, cloth):
    """A chariot's body, over its axle."""
    look = [("#9a683c", DARK_WOOD), ("#94602f", DARK_WOOD), ("#7f8b98", STEEL), ("#a8382c", GOLD), ("#8694a6", GOLD), ("#e0a32c", "#7a2c50")][tier]
    r = [17, 18, 18, 20, 20, 22][tier]
    s.body("wood", 0)
    beam(s, (-22, r, 0), (22, r, 0), 2.4, DARK_WOOD)
    s.box((0, r + 4, 0), (15, 2.4, 17), DARK_WOOD, edge=0.8)
    beam(s, (0, r + 2, 14), (0, 42, 62), 2.2, DARK_WOOD)
    s.body("wood" if tier < 2 else "steel" if tier in (2, 4) else "cloth" if tier == 3 else "gold", 0.4)
    side = [(-18, 0), (16, 0), (19, 24), (8, 27), (-4, 20), (-18, 16)]
    for x in (-1, 1):
        s.plate([(-a, b) for a, b in side], 2.2, look[0], (x * 15, r + 5, 0), (0, 90, 0), folds=0)
    s.plate([(-16, 0), (16, 0), (17, 24), (0, 30), (-17, 24)], 2.4, look[0], (0, r + 5, 17), bend=-0.012)
    s.body("gold" if tier >= 3 else "steel" if tier == 2 else "wood", 0.3)
    rim = curve((-16, r + 21, -18), (-16, r + 25, -4), (-16, r + 32, 8), (-15, r + 30, 16), (0, r + 35.5, 19), (15, r + 30, 16), (16, r + 32, 8), (16, r + 25, -4), (16, r + 21, -18), steps=2)
    s.rope(rim, 1.8, look[1])
    if tier >= 1:
        with s.at((-18, r + 18, 2), (0, -90, 0)):
            shield(s, ROUND, 9.5, cloth, GOLD if tier >= 3 else STEEL, wood=tier == 1)
    for x in (-1, 1):
        wheel(s, (x * 23, r, 0), r, tier, side=x, blades=tier == 3 or tier == 5)
