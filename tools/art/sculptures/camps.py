"""The yards in which troops are trained: backgrounds for pictures of troops."""
import math
import random

import gear
from engines import DARK_WOOD, beam, wheel
from gear import KITE, ROUND, STAR, shield
from people import GOLD, STEEL, WOOD, mix

WALL = "#c2ab88"


def ground(s, color="#bb9c6c", stones=40, seed=1):
    r = random.Random(seed)
    s.body("stone", 2)
    s.box((0, -10, 300), (400, 10, 800), color)
    for _ in range(9):
        s.ball((r.uniform(-110, 110), -1, r.uniform(-90, 120)), (r.uniform(18, 40), 1.6, r.uniform(12, 26)), mix(color, r.choice(("#8a6a44", "#dcc090")), 0.35))
    for _ in range(stones):
        s.body("stone")
        x, z, size = r.uniform(-120, 120), r.uniform(-95, 130), r.uniform(1.2, 3.6)
        s.ball((x, 0.4, z), (size * 1.4, size, size), mix("#a89c8a", "#7c7468", r.random()))


def wall(s, z=-110, high=84, color=WALL, gate=None):
    s.body("blocks", 0)
    s.box((0, high / 2, z - 12), (220, high / 2, 12), color, edge=0.5)
    if gate is not None:
        s.box((gate, 18, z), (19, 30, 16), cuts=True)
        s.tube((gate, 46, z - 40), (gate, 46, z + 20), 19, 19, cuts=True)
        s.body("wood", 0)
        s.box((gate, 32, z - 8), (20, 34, 2), "#7a4d2c")
        s.body("steel", 0)
        for y in (14, 30, 46):
            s.box((gate, y, z - 5.6), (19, 1.8, 0.8), "#4c4a52", edge=0.3)
    for i in range(-9, 10):
        s.body("blocks", 0)
        s.box((i * 24, high + 8, z - 4), (7.6, 9, 5), mix(color, "#fff0d0", 0.1), edge=0.8)
    s.body("blocks", 0)
    s.box((0, high - 2, z + 2), (220, 2.6, 4), mix(color, "#6a5440", 0.25), edge=0.6)


def tower(s, x, z=-112, r=30, high=112, roof="#a8482e"):
    s.body("blocks", 0)
    s.tube((x, 0, z), (x, high, z), r, r * 0.94, WALL, 0.5)
    s.tube((x, high - 8, z), (x, high, z), r * 1.08, r * 1.12, mix(WALL, "#6a5440", 0.2), 0.5)
    s.body("scales", 0)
    s.tube((x, high, z), (x, high + 46, z), r * 1.22, 2, roof, 0.5)
    s.body("leather", 0)
    s.box((x, high * 0.62, z + r * 0.96), (4, 10, 3), "#2a1c18", edge=1)


def banner(s, x, y, z, cloth, mark=STAR):
    s.body("wood", 0)
    beam(s, (x - 15, y, z), (x + 15, y, z), 1.5)
    s.body("cloth", 0)
    s.plate([(-12, 0), (12, 0), (12, -40), (0, -50), (-12, -40)], 1.4, cloth, (x, y, z), folds=0.8, pleats=0.5)
    s.body("gold", 0)
    s.plate([(a * 12, b * 12 - 20) for a, b in mark], 3.6, GOLD, (x, y, z))


def rack(s, x, z, draws):
    """Weapons that lean against the wall."""
    s.body("wood", 0)
    for dx in (-24, 24):
        beam(s, (x + dx, 0, z), (x + dx, 42, z), 2.4, DARK_WOOD)
    for y in (14, 38):
        beam(s, (x - 26, y, z), (x + 26, y, z), 2)
    for i, (draw, *more) in enumerate(draws):
        with s.at((x - 18 + i * 36 / max(1, len(draws) - 1), 40, z + 4), (-8, 0, (i - 1.5) * 2)):
            draw(s, *more)


def barrel(s, x, z, size=1.0):
    with s.at((x, 0, z), size=size):
        s.body("wood", 0.5)
        s.tube((0, 0, 0), (0, 15, 0), 10, 12.6, WOOD, 0.5)
        s.tube((0, 15, 0), (0, 30, 0), 12.6, 10, WOOD, 0.5)
        s.body("steel")
        for y, r in ((6, 11.4), (24, 11.4)):
            s.ring((0, y, 0), r, 1.1, STEEL)


def crate(s, x, z, half=13, turn=12):
    with s.at((x, half, z), (0, turn, 0)):
        s.body("wood", 0)
        s.box((0, 0, 0), (half, half, half), "#a8753f", edge=0.6)
        for y in (-1, 1):
            s.box((0, y * half * 0.86, 0), (half * 1.07, half * 0.14, half * 1.07), DARK_WOOD, edge=0.5)


def hay(s, x, z, turn=0, y=0):
    with s.at((x, y + 9, z), (0, turn, 0)):
        s.body("fur", 0.5)
        s.box((0, 0, 0), (18, 9, 10), "#d8b050", edge=3)
        s.body("cloth")
        for dx in (-8, 8):
            s.box((dx, 0, 0), (1, 9.5, 10.5), "#8a5a2c", edge=0.4)


def target(s, x, z, size=1.0):
    with s.at((x, 0, z), (-8, 0, 0), size):
        s.body("wood", 0)
        for dx in (-1, 1):
            beam(s, (dx * 20, 0, 4), (dx * 8, 66, -4), 2.2, DARK_WOOD)
        beam(s, (0, 0, -26), (0, 60, -6), 2.2, DARK_WOOD)
        for i, (r, color) in enumerate(((24, "#e8d8b0"), (19, "#c23a2c"), (13.6, "#f4ead2"), (8.6, "#3f74b8"), (4, "#f2c23c"))):
            s.body("cloth", 0)
            s.tube((0, 40, -3 + i * 0.5), (0, 40, 3 + i * 0.9), r, r, color, 0.3)
        for a, b in ((3, 44), (-8, 36), (10, 33)):
            with s.at((a, b, 6), (0, -90, 0)):
                gear.arrow(s, 3, 24)


def stables(s, cloth="#7450a8"):
    ground(s, "#b89a62")
    wall(s, high=62)
    s.body("wood", 0)
    s.box((0, 44, -112), (150, 44, 20), "#a06c40", edge=0.5)
    for x in (-96, -32, 32, 96):
        s.box((x, 30, -88), (20, 30, 8), cuts=True)
        s.tube((x, 56, -110), (x, 56, -70), 20, 20, cuts=True)
    for x in (-96, -32, 32, 96):
        s.body("leather", 0)
        s.box((x, 40, -98), (22, 40, 3), "#2e1e18")
        s.body("wood", 0)
        s.box((x, 15, -90), (20, 14, 1.8), "#8a5a34", edge=0.5)
        beam(s, (x - 18, 4, -88), (x + 18, 26, -88), 1.8, DARK_WOOD)
    s.body("scales", 0)
    s.box((0, 100, -98), (160, 26, 2.4), "#a8482e", (-52, 0, 0), 0.6)
    s.body("wood", 0)
    for x in (-64, 0, 64):
        beam(s, (x, 0, -88), (x, 88, -88), 3.2, DARK_WOOD)
    for x, z, turn in ((-84, -52, 8), (-62, -50, -10), (86, -46, 14)):
        hay(s, x, z, turn)
    hay(s, -78, -52, 3, 18)
    banner(s, 0, 82, -84, cloth)
    barrel(s, 56, -56, 0.9)


def range_(s, cloth="#5b8f34"):
    ground(s, "#8fa653", 20)
    wall(s, high=70, gate=0)
    for x in (-64, 64):
        target(s, x, -74, 1.05)
    tower(s, 0, -118, 26, 96, "#4a7a4a")
    hay(s, -94, -40, 15)
    hay(s, 92, -38, -15)
    banner(s, -33, 62, -104, cloth)
    banner(s, 33, 62, -104, cloth)


def works(s, cloth="#b8452f"):
    ground(s, "#b0925f", 50)
    wall(s, high=70, gate=-14)
    s.body("wood", 0)
    for x in (26, 106):
        beam(s, (x, 0, -50), (x, 72, -50), 3.4, DARK_WOOD)
    s.body("scales", 0)
    s.box((66, 84, -72), (44, 34, 2.4), "#a05a38", (-60, 0, 0), 0.6)
    for x, z, r in ((88, -40, 20), (72, -44, 15)):
        with s.at((x, r, z), (0, 70, 0)):
            wheel(s, (0, 0, 0), r)
    for i in range(4):
        s.body("wood", 0)
        s.tube((-110, 8 + i % 2 * 12, -66 + i * 8), (-50, 8 + i % 2 * 12, -68 + i * 8), 7, 7, "#9a6a3e", 0.6)
    s.body("steel", 1)
    s.box((48, 25, -50), (13, 4, 7), "#5a626e", edge=1)
    s.bone((35, 25, -50), (25, 27, -50), 3.4, 1, "#5a626e")
    s.body("wood", 0)
    s.tube((48, 0, -50), (48, 21, -50), 10, 9, DARK_WOOD, 0.6)
    banner(s, -66, 62, -104, cloth)
    crate(s, -84, -26)


def barracks(s, cloth="#b23a2a"):
    ground(s)
    wall(s, gate=0, high=82)
    tower(s, -96)
    tower(s, 96)
    rack(s, -62, -60, [(gear.spear, 1), (gear.halberd, 3), (gear.spear, 1), (gear.axe, 2)])
    for x in (60, 80):
        barrel(s, x, -54 + x / 10)
    for x in (-40, 40):
        banner(s, x, 76, -104, cloth)
    with s.at((70, 42, -74), (-8, -12, 0)):
        shield(s, KITE, 24, "#3f74b8", STEEL, STAR)


def fortress(s, cloth="#8a8078"):
    ground(s, "#a8957a", 70, 4)
    wall(s, high=98, gate=0, color="#a49a8c")
    tower(s, -84, high=126, roof="#5a6a7c")
    tower(s, 84, high=126, roof="#5a6a7c")
    for x in (-62, 62):
        s.body("wood", 0)
        for k in range(3):
            a = math.radians(k * 60)
            s.bone((x - 20 * math.cos(a), 13 - 15 * math.sin(a), -46), (x + 20 * math.cos(a), 13 + 15 * math.sin(a), -40), 2.6, 1.2, DARK_WOOD)
    banner(s, -34, 88, -104, "#4a5a70", ROUND)
    banner(s, 34, 88, -104, "#4a5a70", ROUND)


def palace(s, cloth="#5c3a8a"):
    s.body("stone", 0)
    s.box((0, -10, 300), (400, 10, 800), "#9c90a8")
    s.body("cloth", 0)
    s.box((0, 0.4, 300), (40, 0.8, 500), "#8a2c44", edge=0.3)
    s.body("gold", 0)
    for x in (-38, 38):
        s.box((x, 1, 300), (2, 0.8, 500), GOLD, edge=0.3)
    s.body("blocks", 0)
    s.box((0, 90, -124), (220, 90, 12), "#6c5c88")
    for x in (-88, -46, 46, 88):
        s.body("steel", 0.5)
        s.tube((x, 0, -96), (x, 130, -96), 10, 9, "#d8ccd8", 0.5)
        s.body("gold", 0.5)
        s.tube((x, 0, -96), (x, 8, -96), 14, 12, GOLD, 1)
        s.tube((x, 112, -96), (x, 122, -96), 10, 14, GOLD, 1)
    for x in (-67, 67):
        banner(s, x, 96, -108, cloth)
    s.body("gold", 0.5)
    s.ring((0, 84, -110), 26, 3, GOLD, (90, 0, 0))
    s.body("gem", 0)
    s.tube((0, 84, -114), (0, 84, -110), 24, 24, "#5aa0e0", 0.4)
    for i in range(8):
        a = math.tau * i / 8
        s.body("gold", 0)
        s.bone((0, 84, -109), (24 * math.cos(a), 84 + 24 * math.sin(a), -109), 1.2, 1.2, GOLD)


CAMPS = {116: stables, 117: range_, 118: works, 119: barracks, 120: fortress, 302: palace}
