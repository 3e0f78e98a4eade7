"""Goods: what bags hold, prices name and rewards bring. They have the names of the signs that they replace."""
import math
import random

import gear
from engines import DARK_WOOD, beam
from gear import CROSS, KITE, ROUND, STAR
from people import GOLD, LEATHER, STEEL, WOOD, flame, mix
from sculptor import curve
from things import GEMS, chest, coins, cup, gem, gift, thing

PAPER, RED = "#f2dfb4", "#c2302a"


@thing("wheat")
def wheat(s):
    for i in range(5):
        lean, z = (i - 2) * 0.34, -abs(i - 2) * 2
        way = math.sin(lean), math.cos(lean)
        s.body("cloth", 0)
        s.rope([(way[0] * -9, -6, z), (0, 8, z), (way[0] * 30, 8 + way[1] * 24, z)], 1.7, "#e0a838")
        for k in range(5):
            for side in (-1, 0, 1) if k == 4 else (-1, 1):
                s.body("skin", 0.2)
                x, y = way[0] * (19 + k * 5.6), 8 + way[1] * (15 + k * 5.6)
                s.bone((x + side * 2.6 * way[1], y - side * 2.6 * way[0], z + 1), (x + side * 5 * way[1] + way[0] * 6, y - side * 5 * way[0] + way[1] * 6, z + 2), 3.5, 1.4, "#ffdc6a" if (i + k) % 2 else "#ffc83e")
    s.body("cloth")
    s.ring((0, 8, 0), 6.6, 2.9, RED)


@thing("wood-pile")
def wood(s):
    for i, (x, y) in enumerate(((-15, 8), (0, 8), (15, 8), (-7.5, 21), (7.5, 21), (0, 34))):
        s.body("wood", 0)
        s.tube((x, y, -24), (x, y, 20), 7.6, 7.6, "#8e5c36", 0.7)
        for r, color, z in ((6.2, "#ecc890", 20.8), (4, "#d8a868", 21.2), (1.8, "#ecc890", 21.6)):
            s.body("wood", 0)
            s.tube((x, y, 18), (x, y, z), r, r, color, 0.2)


def stones(s, colors, glow=False, seed=3):
    r = random.Random(seed)
    for x, y, z, size in ((-13, 9, 4, 13), (12, 8, 8, 12), (0, 11, -10, 15), (2, 25, -2, 12), (-20, 6, 15, 7), (18, 5, 18, 6)):
        s.body("gem" if glow else "steel", 0)
        for _ in range(2):
            s.box((x, y, z), (size * 0.74, size * 0.66, size * 0.7), r.choice(colors), (r.uniform(0, 90), r.uniform(0, 90), r.uniform(0, 90)), size * 0.12)


@thing("ore")
def ore(s): stones(s, ("#aab4c2", "#c4ceda", "#8e99a8"))


@thing("stone-block")
def block(s):
    for x, y, z, turn in ((-14, 9, 0, 6), (14, 9, 2, -8), (0, 26, 0, 12)):
        s.body("stone", 0)
        s.box((x, y, z), (13, 8.6, 11), "#b4ab9c", (0, turn, 0), 1.2)


def spikes(s, color, light):
    for x, z, tall, lean, r in ((0, 0, 50, 0, 8.4), (-13, 4, 36, -0.25, 7), (13, 3, 40, 0.22, 7), (-6, 12, 24, -0.12, 5.4), (9, 13, 21, 0.3, 5), (-22, -2, 22, -0.5, 5)):
        s.body("gem", 0)
        top = (x + math.sin(lean) * tall, math.cos(lean) * tall, z)
        neck = tuple(a + (b - a) * 0.72 for a, b in zip((x, 0, z), top))
        s.tube((x, -2, z), neck, r * 0.8, r, color, 0.3)
        s.tube(neck, top, r, 0.4, light, 0.2)
    s.body("stone", 3)
    s.ball((0, 0, 3), (26, 6, 17), "#7c7488")


@thing("crystal-cluster")
def crystals(s): spikes(s, "#38b8d8", "#9cecff")


@thing("crystal-growth")
def amber(s): spikes(s, "#e08a2a", "#ffd080")


@thing("crystal-shine")
def violet(s): spikes(s, "#8a48c8", "#d8a4ff")


def coin(s, place, size=1.0, turn=(62, 0, 0), color=GOLD, mark=STAR):
    with s.at(place, turn, size):
        s.body("gold", 0)
        s.tube((0, -2, 0), (0, 2, 0), 15, 15, color, 0.8)
        s.ring((0, 2, 0), 13, 1.4, mix(color, "#fff6cc", 0.3))
        s.plate([(x * 14, y * 14) for x, y in mark], 2, mix(color, "#fff6cc", 0.45), (0, 2.4, 0), (-90, 0, 0))


@thing("coins")
def gold(s):
    for x, z, n in ((-16, -4, 6), (0, -12, 10), (15, -5, 7), (-4, 8, 4)):
        for i in range(n):
            s.body("gold", 0)
            s.tube((x + (i % 3 - 1) * 0.8, i * 4, z), (x + (i % 3 - 1) * 0.8, i * 4 + 3.6, z), 9.4, 9.4, GOLD if i % 2 else "#f8cf5c", 0.7)
    coin(s, (16, 9, 14), 0.72, (58, -10, 0))


@thing("coins-pile")
def hoard(s):
    s.body("gold", 4)
    s.ball((0, 0, 0), (28, 16, 20), GOLD)
    coins(s, 70, 29, 20, 16, 2)
    gem(s, (-9, 20, 6), 1.3, GEMS[0])
    gem(s, (10, 17, 9), 1.2, GEMS[1])


@thing("two-coins")
def copper(s):
    coin(s, (-9, 17, -4), 1, (70, 0, 8), "#c8824a")
    coin(s, (11, 14, 8), 1, (66, 0, -10), "#dc9a5c")


@thing("crown-coin")
def royal(s, color="#d8483a"):
    coin(s, (0, 20, 0), 1.3, (72, 0, 0), color, [(-0.62, -0.4), (0.62, -0.4), (0.72, 0.42), (0.34, 0.1), (0, 0.6), (-0.34, 0.1), (-0.72, 0.42)])


@thing("crown-coin-gold")
def regal(s): royal(s, GOLD)


@thing("token")
def token(s):
    coin(s, (-9, 17, -4), 1, (70, 0, 8), "#b4c0cc", CROSS)
    coin(s, (11, 14, 8), 1, (66, 0, -10), "#ccd6e0", CROSS)


HEART = [(0, -9), (9, 1), (8, 7), (4, 8.6), (0, 5), (-4, 8.6), (-8, 7), (-9, 1)]


def bottle(s, color, round=True):
    s.body("gem", 2)
    if round:
        s.ball((0, 17, 0), (18, 17, 18), color)
    else:
        s.tube((0, 0, 0), (0, 30, 0), 20, 7, color, 2)
    s.bone((0, 28, 0), (0, 44, 0), 6, 5.6, mix(color, "#ffffff", 0.5))
    s.body("wood")
    s.tube((0, 45, 0), (0, 53, 0), 5, 6, "#b8844c", 0.8)
    s.body("gold")
    s.ring((0, 44, 0), 6.4, 1.6, GOLD)
    s.ring((0, 31 if round else 33, 0), 7.4, 1.3, GOLD)


@thing("health-potion")
def potion(s):
    bottle(s, "#4cb84a")
    s.body("gold", 0)
    s.plate(HEART, 4, "#fff2d0", (0, 17, 17))


@thing("round-potion")
def drink(s): bottle(s, "#b848b0")


@thing("erlenmeyer")
def flask(s): bottle(s, "#3ab0dc", False)


@thing("water-drop")
def drop(s, color="#3a90e0", tip="#6ab8f4"):
    s.body("gem", 4)
    s.ball((0, 17, 0), (17, 17, 17), color)
    s.bone((0, 22, 0), (0, 50, 0), 13, 0.6, tip)


@thing("life-drop")
def life(s):
    drop(s, "#e0a02c", "#ffe08a")
    s.body("gold", 0)
    s.plate(HEART, 4, "#fff2d0", (0, 16, 16))


def tome(s, color, mark=STAR):
    with s.at((0, 26, 0), (-12, -18, 4)):
        s.body("cloth", 0)
        s.box((1, 0, 0), (20, 25, 6), "#f4e6c4", edge=0.6)
        s.body("leather", 0)
        for z in (-7, 7):
            s.box((0, 0, z), (22, 28, 1.6), color, edge=0.8)
        s.bone((-21, -26, 0), (-21, 26, 0), 7.6, 7.6, color)
        s.body("gold", 0)
        s.plate([(x * 18, y * 18) for x, y in mark], 2, GOLD, (2, 0, 8.6))
        for x in (-17, 19):
            for y in (-25, 25):
                s.ball((x, y, 8.4), (3.6, 3.6, 1.8), GOLD)


@thing("spell-book")
def spells(s): tome(s, "#345ca8")


@thing("rule-book")
def rules(s): tome(s, "#a8342e", CROSS)


COVERS = {"red": "#a8342e", "bronze": "#a8683a", "blue": "#3a78c0", "yellow": "#d8a830", "brown": "#6e442a", "silver": "#98a4b2", "gold": "#e0a02c", "green": "#4a8a44", "orange": "#d8742c",
          "cyan": "#3a9aa8"}
for name, cover in COVERS.items():
    thing(f"spell-book-{name}")(lambda s, cover=cover: tome(s, cover))
    thing(f"rule-book-{name}")(lambda s, cover=cover: tome(s, cover, CROSS))


@thing("fleur-de-lys")
def lily(s):
    s.body("gold", 1.4)
    s.plate([(0, 56), (-8, 42), (-7, 28), (0, 20), (7, 28), (8, 42)], 7, GOLD)
    for x in (-1, 1):
        s.rope(curve((x * 3, 20, 0), (x * 11, 32, 0), (x * 22, 38, 0), (x * 27, 27, 0), (x * 20, 22, 0), steps=5), lambda t: 3.2 + 3 * math.sin(t * 2.4), GOLD)
        s.rope(curve((x * 2, 18, 0), (x * 7, 8, 0), (x * 13, 4, 0), steps=4), lambda t: 3.4 - 1.8 * t, GOLD)
    s.bone((0, 20, 0), (0, -2, 0), 4, 1.6, GOLD)
    s.body("gold", 0.4)
    s.box((0, 19, 0), (13, 3.4, 5), "#ffe08a", edge=1.4)
    gem(s, (0, 19, 5.4), 0.8, GEMS[0])


def ribbon(s, color, shape):
    for x in (-1, 1):
        s.body("cloth", 0)
        s.plate([(-6, 24), (6, 24), (6, -8), (-6, -8)], 2, color if x > 0 else mix(color, "#1a1020", 0.25), (x * 7, 40, x), (0, 0, x * -16))
        s.plate([(-2, 24), (2, 24), (2, -8), (-2, -8)], 3, "#f6ecd8", (x * 7, 40, x), (0, 0, x * -16))
    s.body("gold")
    s.ring((0, 33, 3), 4, 1.4, shape, (90, 0, 0))


@thing("medal")
def medal(s, metal=GOLD, band=RED):
    ribbon(s, band, metal)
    coin(s, (0, 15, 3), 1.05, (86, 0, 0), metal)


@thing("medal-silver")
def silver(s): medal(s, "#bcc6d2", "#3a6ab0")


@thing("medal-bronze")
def bronze(s): medal(s, "#c8844c", "#4a8a4c")


@thing("medal-cyan")
def sky(s): medal(s, "#5cc8dc", "#6a3a9a")


@thing("star-medal")
def star(s, color=GOLD, band=RED):
    ribbon(s, band, color)
    s.body("gold", 0)
    s.plate([(x * 30, y * 30) for x, y in STAR], 6, color, (0, 14, 3))
    s.ball((0, 14, 6), (6.4, 6.4, 3.6), "#fff0b0")


@thing("ribbon-medal")
def order(s): star(s, "#c8d0da", "#7a3aa8")


@thing("cut-diamond")
def diamond(s): gem(s, (0, 24, 0), 5.4, "#4cc8f0")


@thing("rune-stone")
def rune(s):
    s.body("stone", 3)
    s.ball((0, 24, 0), (19, 25, 8), "#7c6c9c")
    s.box((0, 22, 0), (12, 18, 7), "#8a7aac", edge=3)
    s.body("fire", 0)
    s.rope([(-6, 10, 10), (-6, 38, 9.4), (6, 29, 10), (-6, 23, 10.4), (7, 9, 10)], 1.6, "#7ae8ff")


@thing("ticket")
def ticket(s):
    for z, turn, color in ((-4, 14, "#e08a34"), (4, -8, "#f4b044")):
        with s.at((0, 24, z), (0, 0, turn)):
            s.body("cloth", 0)
            s.box((0, 0, 0), (27, 14, 1.4), color, edge=0.5)
            for x in (-27, 27):
                s.tube((x, 0, -6), (x, 0, 6), 4.4, 4.4, cuts=True)
            s.body("gold", 0)
            s.plate([(x * 15, y * 15) for x, y in STAR], 3.6, "#fff4d0")
            for x in (-18, 18):
                s.box((x, 0, 0), (0.7, 11, 1.9), "#fff4d0", edge=0.2)


@thing("hourglass")
def hourglass(s, sand="#f0c050", cap=GOLD):
    for y in (0, 54):
        s.body("gold", 0.4)
        s.tube((0, y - 2.4, 0), (0, y + 2.4, 0), 20, 20, cap, 1)
        s.tube((0, y + (4 if y == 0 else -4) - 2, 0), (0, y + (4 if y == 0 else -4) + 2, 0), 16, 16, "#a8522c", 1)
    s.body("gem", 1.5)
    s.tube((0, 6, 0), (0, 25, 0), 13.6, 3.4, "#cfe6ee", 1.4)
    s.tube((0, 29, 0), (0, 48, 0), 3.4, 13.6, "#cfe6ee", 1.4)
    s.bone((0, 25, 0), (0, 29, 0), 3, 3, "#cfe6ee")
    s.body("fur", 1)
    s.tube((0, 5.6, 0), (0, 17, 0), 14.4, 8, sand, 1)
    s.tube((0, 33, 0), (0, 41, 0), 6.6, 11.6, sand, 1)
    for i in range(4):
        a = math.tau * (i + 0.5) / 4
        s.body("gold", 0.4)
        s.bone((16.6 * math.sin(a), 4, 16.6 * math.cos(a)), (16.6 * math.sin(a), 50, 16.6 * math.cos(a)), 1.7, 1.7, cap)


@thing("hospital-cross")
def healing(s):
    hourglass(s, "#e0584a", "#c8d2dc")
    with s.at((14, 14, 17)):
        s.body("cloth", 0)
        s.tube((0, 0, -2), (0, 0, 2), 14, 14, "#ffffff", 0.8)
        s.plate([(-3.4, 10), (3.4, 10), (3.4, 3.4), (10, 3.4), (10, -3.4), (3.4, -3.4), (3.4, -10), (-3.4, -10), (-3.4, -3.4), (-10, -3.4), (-10, 3.4), (-3.4, 3.4)], 6, "#d8322a")


@thing("swordman")
def drill(s):
    hourglass(s, "#6aa0e0", "#a8b4c2")
    with s.at((13, 4, 18), (0, 0, 20)):
        gear.sword(s, 3, 40, 4.2)


@thing("teleport")
def portal(s):
    s.body("stone", 1)
    s.tube((0, -3, 0), (0, 3, 0), 23, 20, "#8a8498", 1)
    s.body("gold", 0)
    s.ring((0, 28, 0), 21, 3.6, "#7a58b8", (90, 0, 0))
    s.body("fire", 2)
    for i in range(3):
        s.rope(curve(*[(17 * (1 - k / 7) * math.sin(i * 2.1 + k * 0.75), 28 + 17 * (1 - k / 7) * math.cos(i * 2.1 + k * 0.75), 0) for k in range(7)], steps=3), lambda t: 3.6 - 1.6 * t, "#b088ff" if i % 2 else "#7ad8ff")
    for i in range(6):
        a = math.tau * i / 6
        gem(s, (21 * math.sin(a), 28 + 21 * math.cos(a), 3.6), 0.6, GEMS[1])


def guard(s, color, mark, rim=GOLD, shape=KITE):
    with s.at((0, 28, 0), (-6, -14, 0)):
        gear.shield(s, shape, 28, color, rim, mark, "#f4ead2", boss=False)


@thing("shield-reflect")
def peace(s):
    s.body("fire", 0)
    s.ring((0, 29, -8), 29, 1.6, "#8ae4ff", (90, 0, 0))
    guard(s, "#2f9ac8", STAR)


@thing("checked-shield")
def defence(s): guard(s, "#3a5ea8", CROSS)


@thing("shield")
def buckler(s): guard(s, "#8a6a3a", STAR, STEEL, ROUND)


@thing("sunken-eye")
def unseen(s):
    s.body("cloth", 2)
    s.ball((0, 24, 0), (26, 16, 12), "#5a4a6c")
    s.body("eye", 0.1)
    s.ball((0, 24, 7), (17, 9.6, 8), "#f6efe0")
    s.body("gem", 0)
    s.ball((0, 24, 13), (7, 7.4, 4), "#8a48c8")
    s.body("eye")
    s.ball((0, 24, 16), (3, 3.6, 2), "#120c14")
    s.body("gold")
    s.bone((-26, 44, 10), (26, 4, 16), 2.6, 2.6, "#d8322a")


@thing("sickle")
def sickle(s):
    s.body("wood")
    s.bone((12, -4, 0), (4, 14, 0), 3.4, 3, WOOD)
    s.body("steel", 0.3)
    s.rope(curve((4, 14, 0), (14, 34, 0), (0, 52, 0), (-20, 46, 0), (-26, 32, 0), steps=6), lambda t: 3.8 - 3 * t, "#b8c4d0")
    s.body("gold")
    s.ring((4.6, 13, 0), 3.4, 1.5, GOLD, (0, 0, -24))


@thing("broadsword")
def blade(s):
    with s.at((-16, 4, 0), (0, 0, -38), 1.1):
        gear.sword(s, 4, 52, 5)


@thing("bread")
def bread(s):
    s.body("cloth", 3)
    s.ball((0, 12, 0), (28, 13, 15), "#c8803a")
    for x in (-15, -5, 5, 15):
        s.body("cloth", 0.5)
        s.bone((x - 3, 22, 8), (x + 4, 24, -5), 2.4, 2.4, "#f6dca0")


@thing("bow-arrow")
def archery(s):
    with s.at((4, 28, 0), (0, 0, 38)):
        gear.bow(s, 4, 0.88, 0.5)


@thing("megaphone")
def call(s):
    s.body("gold", 0.5)
    s.tube((-18, 18, 0), (14, 34, 6), 6, 18, GOLD, 0.8)
    s.tube((13, 33.5, 5.8), (17, 35.5, 6.6), 19, 20, "#fff0b0", 0.6)
    s.body("leather")
    s.tube((15, 34.5, 6.2), (18, 36, 6.8), 15, 15, "#5a2c1c", 0.2)
    s.body("wood", 0.4)
    s.bone((-18, 18, 0), (-25, 14.5, -1), 5.4, 4.6, RED)
    s.rope([(-6, 18, 2), (-7, 4, 2), (0, 2, 2)], 2.4, WOOD)


@thing("running-shoe")
def boot(s, color="#a85c2c"):
    s.body("leather", 3)
    s.bone((-8, 14, 0), (-9, 44, 0), 9.6, 11, color)
    s.bone((-8, 9, 0), (16, 7, 0), 9.4, 7.4, color)
    s.ball((19, 7, 0), (8, 7, 8), color)
    s.body("leather", 0)
    s.box((4, 0, 0), (23, 2.6, 9), "#4a2a1a", edge=1.4)
    s.body("gold")
    s.ring((-9, 43, 0), 11, 2, GOLD)
    s.ring((-8, 19, 0), 10.4, 1.3, GOLD, (0, 0, -14))
    for i in range(3):
        s.body("feathers", 0.3)
        s.rope(curve((-14, 20 + i * 5, 8), (-28, 28 + i * 6, 10), (-38 + i * 4, 40 + i * 6, 8), steps=4), lambda t: 3 - 2 * t, "#fdf6e4")


@thing("walking-boot")
def shoe(s): boot(s, "#7a5a3c")


@thing("return-arrow")
def back(s):
    s.body("gold", 0.6)
    s.rope(curve((16, 4, 0), (26, 22, 0), (14, 42, 0), (-8, 42, 0), steps=6), 5.4, "#3f8ad0")
    s.plate([(0, 16), (0, -16), (-20, 0)], 10, "#3f8ad0", (-8, 42, 0))


@thing("clover")
def clover(s):
    s.body("cloth", 0.4)
    s.rope(curve((0, 26, 0), (3, 12, 0), (9, -2, 0), steps=4), 1.9, "#3f7a34")
    for i in range(4):
        with s.at((0, 28, 0), (0, 0, 45 + i * 90)):
            s.body("cloth", 1)
            for x in (-1, 1):
                s.ball((x * 5.4, 15, 0), (8, 8.6, 3), "#58b048", (0, 0, x * 14))
            s.bone((0, 2, 0), (0, 12, 0), 2, 4, "#58b048")
            s.body("cloth", 0)
            s.bone((0, 3, 2.6), (0, 16, 3.2), 0.7, 0.4, "#a8e08a")


@thing("tied-scroll")
def scroll(s, seal=RED):
    with s.at((0, 24, 0), (0, -12, 28)):
        s.body("cloth", 0)
        s.tube((-27, 0, 0), (27, 0, 0), 9, 9, PAPER, 0.7)
        for x in (-27.6, 27.6):
            s.tube((x - 0.8, 0, 0), (x + 0.8, 0, 0), 6, 6, "#c8a468", 0.2)
        s.tube((-4, 0, 0), (4, 0, 0), 9.8, 9.8, seal, 0.4)
        s.body("gold")
        s.ball((0, 0, 9.8), (5.6, 5.6, 2.4), GOLD)


def sheet(s, body):
    with s.at((0, 27, 0), (-8, -12, 3)):
        s.body("cloth", 0)
        s.plate([(-19, 24), (19, 24), (19, -22), (-19, -22)], 1.6, PAPER, bend=0.006)
        for y in (25, -23):
            s.tube((-22, y, 1), (22, y, 1), 4, 4, mix(PAPER, "#b88a4c", 0.3), 0.6)
        body()


@thing("scroll-unfurled")
def letter(s):
    def lines():
        for i in range(5):
            s.body("cloth", 0)
            s.box((-2 + i % 2 * 2, 14 - i * 6, 1.6), (12 - i % 2 * 2, 0.9, 0.8), "#8a6a44", edge=0.2)
        s.body("gold")
        s.ball((11, -15, 2.6), (5, 5, 1.6), RED)
    sheet(s, lines)


@thing("treasure-map")
def treasure(s):
    def way():
        s.body("cloth", 0)
        for i in range(6):
            s.ball((-13 + i * 4, -12 + 9 * math.sin(i * 1.1), 1.6), (1.6, 1.2, 0.8), "#7a4a2c")
        for turn in (45, -45):
            s.box((12, 9, 1.8), (7, 1.6, 0.9), "#c8302a", (0, 0, turn), 0.3)
        s.plate([(-15, 6), (-10, 16), (-5, 6)], 2, "#7a9a5c", (0, 0, 1))
    sheet(s, way)


@thing("quill-ink")
def quill(s):
    s.body("gem", 1)
    s.tube((0, 0, 0), (0, 17, 0), 13, 9, "#3a4a80", 2)
    s.body("gold")
    s.ring((0, 18, 0), 6.4, 1.9, GOLD)
    s.body("feathers", 0.5)
    s.rope(curve((1, 14, 0), (10, 34, 0), (24, 58, 0), steps=6), lambda t: 0.8 + 5.4 * math.sin(max(0, t - 0.2) * 3.4), "#f8f2e6")


@thing("id-card")
def name(s):
    with s.at((0, 26, 0), (-8, -14, 4)):
        s.body("wood", 0)
        s.box((0, 0, 0), (27, 17, 2.4), "#8a5a34", edge=1)
        s.body("cloth", 0)
        s.box((0, 0, 1.6), (23, 13, 2), PAPER, edge=0.6)
        s.body("skin", 0.5)
        s.ball((-11, 3, 4), (5, 5.6, 2), "#3a6ab0")
        s.ball((-11, -7, 4), (8, 4.4, 2), "#3a6ab0")
        for i in range(3):
            s.body("cloth", 0)
            s.box((9, 6 - i * 6, 4), (9 - i * 2, 1.1, 0.8), "#8a6a44", edge=0.2)


@thing("hammer-nails")
def hammer(s):
    with s.at((-8, 4, 0), (0, 0, -30)):
        gear.hammer(s, 2, 42)


@thing("meat")
def meat(s):
    s.body("leather", 5)
    s.ball((6, 28, 0), (20, 17, 15), "#a85430", (0, 0, 30))
    s.bone((-6, 18, 0), (-12, 12, 0), 8, 5, "#b86a3c")
    s.body("eye", 1)
    s.bone((-12, 12, 0), (-24, 1, 0), 3.4, 3.2, "#f6ead0")
    s.ball((-27, 0, 0), 4.6, "#f6ead0")
    s.ball((-23, -4, 0), 4.6, "#f6ead0")


@thing("rolled-cloth")
def cloth(s):
    for x, y, z, color in ((0, 9, 10, "#b8486e"), (0, 9, -10, "#3f74b8"), (0, 25, 0, "#d8a83c")):
        s.body("cloth", 0)
        s.tube((-26, y, z), (26, y, z), 9.4, 9.4, color, 0.8)
        for side in (-1, 1):
            s.tube((side * 26, y, z), (side * 26.8, y, z), 6.4, 6.4, mix(color, "#ffffff", 0.4), 0.2)
            s.tube((side * 26.4, y, z), (side * 27.4, y, z), 2.6, 2.6, mix(color, "#1a1020", 0.3), 0.2)


@thing("animal-hide")
def hide(s):
    s.body("fur", 1)
    s.plate([(-10, 50), (10, 50), (14, 40), (27, 42), (24, 30), (17, 26), (17, 12), (25, 4), (20, -6), (9, 2), (0, -6), (-9, 2), (-20, -6), (-25, 4), (-17, 12), (-17, 26), (-24, 30), (-27, 42), (-14, 40)], 3, "#a8703f", bend=0.004)


@thing("necklace")
def necklace(s):
    s.body("gold", 0.2)
    for i in range(21):
        a = math.pi * (i - 10) / 12
        s.ball((22 * math.sin(a), 34 - 22 * math.cos(a) * 1.1, 0), 2.5, "#fdf6e6" if i % 2 else GOLD)
    gem(s, (0, 4, 2), 1.9, "#3ab8dc")


@thing("wax-seal")
def seal(s):
    s.body("cloth", 2)
    for i in range(11):
        a = math.tau * i / 11
        s.ball((18 * math.sin(a), 26 + 18 * math.cos(a), 0), (6, 6, 4), RED)
    s.ball((0, 26, 0), (20, 20, 6), RED)
    s.body("gold", 0)
    s.plate([(x * 20, y * 20) for x, y in STAR], 3, "#f08a6a", (0, 26, 5.6))


@thing("big-egg")
def egg(s, color="#f2d472"):
    s.body("leather", 2)
    for i in range(14):
        a = math.tau * i / 14
        s.rope(curve((18 * math.sin(a), 1, 18 * math.cos(a)), (22 * math.sin(a + 0.3), 7, 22 * math.cos(a + 0.3)), (20 * math.sin(a + 0.6), 12, 20 * math.cos(a + 0.6)), steps=3), 2, "#a8743f")
    s.body("skin", 3)
    s.ball((0, 26, 0), (17, 21, 17), color)
    s.body("gold", 0)
    for i, (x, y) in enumerate(((-8, 30), (6, 36), (9, 22), (-3, 18), (0, 42))):
        s.ball((x, y, math.sqrt(max(0, 289 - x * x - (y - 26) ** 2 * 0.65)) - 0.6), (3.2, 3.2, 1.2), "#c8743c")


@thing("banknote")
def note(s):
    for i in range(3):
        with s.at((i * 3 - 3, 18 + i * 5, i * 5), (-20, 0, 10 - i * 9)):
            s.body("cloth", 0)
            s.box((0, 0, 0), (28, 15, 1), "#7ab06a", edge=0.4)
            s.box((0, 0, 0.4), (24, 11.6, 1), "#cfe6b8", edge=0.4)
            s.tube((0, 0, 0), (0, 0, 2), 7, 7, "#4c8a48", 0.3)


@thing("jigsaw-piece")
def piece(s):
    with s.at((0, 26, 0), (-8, -16, 8)):
        s.body("gold", 0)
        s.box((0, 0, 0), (17, 17, 3), "#9a5ac8", edge=0.8)
        s.tube((0, 20, -3), (0, 20, 3), 6.4, 6.4, "#9a5ac8", 0.6)
        s.tube((20, 0, -3), (20, 0, 3), 6.4, 6.4, "#9a5ac8", 0.6)
        s.tube((-15, 0, -6), (-15, 0, 6), 6, 6, cuts=True)
        s.tube((0, -15, -6), (0, -15, 6), 6, 6, cuts=True)
        s.plate([(x * 13, y * 13) for x, y in STAR], 8, "#f6dcff", (2, 2, 0))


def post(s, color, seal, mark=None):
    with s.at((0, 24, 0), (-8, -12, 6)):
        s.body("cloth", 0)
        s.box((0, 0, 0), (27, 18, 2.4), color, edge=0.6)
        s.plate([(-27, 18), (27, 18), (0, -4)], 6.4, mix(color, "#ffffff", 0.25))
        s.body("gold")
        if mark:
            s.plate([(x * 0.9, y * 0.9) for x, y in mark], 11, seal, (0, -2, 0))
        else:
            s.ball((0, -2, 3.4), (6.4, 6.4, 2), seal)


@thing("envelope")
def packet(s): post(s, "#c8302a", GOLD)


@thing("love-letter")
def love(s): post(s, "#f4d4dc", "#d8325a", [(0, -8), (8, 1), (7, 6), (3.6, 7.6), (0, 4.6), (-3.6, 7.6), (-7, 6), (-8, 1)])


@thing("coffee-cup")
def coffee(s):
    s.body("gem", 1)
    s.tube((0, 0, 0), (0, 3, 0), 25, 28, "#f6ecdc", 1)
    s.tube((0, 4, 0), (0, 27, 0), 11, 18, "#f6ecdc", 1)
    s.rope(curve((16, 24, 0), (28, 22, 0), (25, 10, 0), (12, 9, 0), steps=4), 2, "#f6ecdc")
    s.body("leather")
    s.tube((0, 26, 0), (0, 27.6, 0), 15.6, 15.6, "#6a3c22", 0.3)
    s.body("gold")
    s.ring((0, 27, 0), 17.4, 1.1, GOLD)
    s.ring((0, 15, 0), 14.4, 0.8, RED)


@thing("musical-notes")
def lute(s):
    with s.at((0, 22, 0), (0, -10, -36)):
        s.body("wood", 2)
        s.ball((0, -4, 0), (16, 19, 8), "#c07a38")
        s.body("wood", 0)
        s.box((0, 26, 2), (3.2, 18, 2.4), DARK_WOOD, edge=0.8)
        s.box((0, 46, 0), (5, 5, 2.4), "#7a3a22", (-20, 0, 0), 0.8)
        s.body("leather")
        s.tube((0, 0, 6), (0, 0, 8.6), 5, 5, "#2a1810", 0.2)
        for x in (-1.6, 0, 1.6):
            s.body("cloth", 0)
            s.bone((x, -14, 8.6), (x, 44, 5.4), 0.4, 0.4, "#fff4d8")


@thing("queen-crown")
def tiara(s):
    s.body("gold", 0.3)
    s.ring((0, 8, 0), 22, 2, GOLD)
    for i in range(-4, 5):
        a = i * 0.3
        high = 26 - abs(i) * 4
        with s.at((22 * math.sin(a), 8, 22 * math.cos(a)), (0, math.degrees(a), 0)):
            s.body("gold", 0)
            s.plate([(-3.6, 0), (3.6, 0), (0, high)], 1.6, GOLD)
            s.ball((0, high + 1, 0), 2.2, "#fff6e0")
            if i % 2 == 0:
                gem(s, (0, 5, 2), 0.7, "#e0507a")


@thing("wrapped-sweet")
def sweet(s):
    s.body("cloth", 1)
    s.ball((0, 24, 0), (15, 13, 12), "#e8608a")
    for x in (-1, 1):
        s.tube((x * 13, 24, 0), (x * 29, 24, 0), 2, 11, "#f8a8c0", 0.6)
    for i in (-1, 0, 1):
        s.body("cloth", 0)
        s.ring((i * 7, 24, 0), 12.4 - abs(i) * 1.6, 1.3, "#fff4f6", (0, 0, 78))


@thing("swap-bag")
def bag(s, color="#b8844c"):
    s.body("cloth", 4)
    s.ball((0, 17, 0), (21, 18, 18), color)
    s.bone((0, 32, 0), (0, 38, 0), 9, 6, color)
    s.tube((0, 40, 0), (0, 49, 0), 6, 13, mix(color, "#fff0d0", 0.2), 1)
    s.body("gold", 0.3)
    s.ring((0, 39, 0), 7, 2, GOLD)
    s.plate([(x * 17, y * 17) for x, y in STAR], 3, GOLD, (0, 17, 17.4))


def strongbox(s, wood, trim, open=False):
    s.body("wood", 0)
    s.box((0, 14, 0), (26, 14, 17), wood, edge=1)
    s.tube((-26, 28, 0), (26, 28, 0), 17, 17, wood, 0.6)
    s.body("gold", 0)
    for x in (-20, 20):
        s.box((x, 14, 0), (3, 14.6, 17.8), trim, edge=0.6)
        s.tube((x - 3, 28, 0), (x + 3, 28, 0), 17.8, 17.8, trim, 0.5)
    s.box((0, 27, 0), (26.8, 1.8, 17.8), trim, edge=0.6)
    s.box((0, 24, 18), (6, 7, 1.6), trim, edge=1)
    s.body("leather")
    s.ball((0, 24, 20), (1.8, 2.8, 0.8), "#2a1810")


@thing("locked-chest")
def locked(s): strongbox(s, "#8a5230", "#98a4b2")


@thing("strongbox")
def safe(s): strongbox(s, "#6a3a6c", GOLD)


# ---- gold as the store sells it: each pack looks like more than the one before

def heaped(s, *parts, spilled=0, wide=30):
    """Draws each part, which is (draw, x, z, turn, size), and puts coins in front."""
    for draw, x, z, turn, size in parts:
        with s.at((x, 0, z), (0, turn, 0), size):
            draw(s)
    coins(s, spilled, wide, 12, 4, 7, (0, 0, 24))


def purse(s): bag(s, "#8a5a3c")
def pouch(s): bag(s, "#b23a3a")
def sack(s): bag(s, "#c8a468")


@thing("gold-handful")
def handful(s): coins(s, 16, 18, 13, 7, 2)


@thing("gold-purse")
def gold_purse(s): heaped(s, (purse, 0, 0, 0, 0.8), spilled=9, wide=20)


@thing("gold-pouch")
def gold_pouch(s): heaped(s, (pouch, -6, 0, 10, 1), (purse, 22, 8, -16, 0.6), spilled=16, wide=28)


@thing("gold-bag")
def gold_bag(s): heaped(s, (sack, -14, -4, 12, 1.15), (pouch, 20, 0, -14, 0.9), spilled=34, wide=36)


@thing("gold-casket")
def casket(s): heaped(s, (chest, 0, 0, -14, 0.9), spilled=16, wide=34)


@thing("gold-chest")
def gold_chest(s): heaped(s, (lambda s: chest(s, "#5c3a7c"), 0, -4, -14, 1.2), (sack, 46, 6, -20, 0.7), spilled=44, wide=50)


@thing("gold-vault")
def vault(s):
    heaped(s, (lambda s: chest(s, "#a03038"), 0, -10, -10, 1.35), (sack, -50, -2, 16, 0.9), (lambda s: chest(s, "#3a5c94"), 54, -4, -26, 0.8), spilled=110, wide=74)


@thing("key")
def key(s):
    with s.at((0, 26, 0), (0, -14, -36)):
        s.body("gold", 0.4)
        s.ring((0, 20, 0), 9, 3.2, GOLD, (90, 0, 0))
        s.bone((0, 11, 0), (0, -24, 0), 2.8, 2.8, GOLD)
        for y, long in ((-22, 11), (-14, 8)):
            s.box((long / 2, y, 0), (long / 2 + 1, 2.6, 2), GOLD, edge=0.6)
        gem(s, (0, 20, 0), 1.1, GEMS[0])


@thing("drama-masks")
def mask(s):
    s.body("gold", 2)
    s.ball((0, 26, 0), (21, 25, 10), "#f4ead2")
    s.box((0, 26, -14), (40, 40, 12), cuts=True)
    for x in (-8, 8):
        s.ball((x, 31, 10), (5, 2.8, 10), cuts=True)
    s.body("leather", 0)
    s.ball((0, 26, -2), (17, 20, 6), "#2a1820")
    s.body("skin", 0.3)
    s.rope(curve((-8, 14, 7.6), (0, 10, 8.8), (8, 14, 7.6), steps=4), 1.6, RED)
    s.body("gold", 0)
    s.plate([(0, 8), (4, 0), (0, -8), (-4, 0)], 3, GOLD, (0, 41, 7))
    for x in (-1, 1):
        s.body("feathers", 0.4)
        s.rope(curve((x * 16, 42, 0), (x * 24, 52, -2), (x * 22, 62, -4), steps=4), lambda t: 1 + 2.6 * math.sin(t * 3), "#d84a6a" if x > 0 else "#3f8ad0")


@thing("pumpkin-lantern")
def pumpkin(s):
    s.body("skin", 2)
    for i in range(9):
        a = math.tau * i / 9
        s.ball((10 * math.sin(a), 19, 10 * math.cos(a)), (12, 17, 12), "#e8822a")
    s.body("wood", 1)
    s.bone((0, 34, 0), (4, 45, -2), 3.6, 2.6, "#6a8a3c")
    s.body("fire", 0)
    for x in (-8, 8):
        s.plate([(-5, -3), (5, -3), (0, 6)], 5, "#ffe060", (x, 23, 19.6), (0, x * 3, 0))
    s.plate([(-12, 3), (-6, -1), (-3, 1), (0, -2), (3, 1), (6, -1), (12, 3), (6, -7), (-6, -7)], 6, "#ffe060", (0, 12, 20))


@thing("present")
def present(s): gift(s, "#c8342e", "#f6d05a", 18)


@thing("jeweled-chalice")
def chalice(s):
    s.body("gold", 1.5)
    s.tube((0, 0, 0), (0, 4, 0), 15, 12, GOLD, 1)
    s.bone((0, 4, 0), (0, 22, 0), 4, 2.8, GOLD)
    s.ball((0, 14, 0), 5, GOLD)
    s.body("gold", 1)
    s.tube((0, 21, 0), (0, 46, 0), 8, 17, GOLD, 1.6)
    s.body("gem")
    s.tube((0, 44, 0), (0, 46.6, 0), 14, 14, "#8a1c34", 0.3)
    for i in range(7):
        a = math.tau * i / 7
        gem(s, (13.4 * math.sin(a), 35, 13.4 * math.cos(a)), 0.65, GEMS[i % 3])


@thing("cornucopia")
def horn(s):
    s.body("wood", 0.6)
    s.rope(curve((-28, 40, -4), (-27, 24, -3), (-14, 14, 0), (6, 15, 4), steps=6), lambda t: 2 + 13 * t ** 1.2, lambda t: "#a8703a" if int(t * 14) % 2 else "#c08a4c")
    for x, y, z, r, color in ((12, 20, 8, 7, "#d8342a"), (18, 9, 8, 7, "#f0a030"), (7, 7, 16, 6.4, "#8aba3c"), (20, 20, -2, 6, "#8a3aa0"), (26, 6, 14, 5.4, "#d8342a"), (13, 28, 0, 5, "#f0c83c")):
        s.body("gem", 1)
        s.ball((x, y, z), r, color)


@thing("log")
def log(s):
    for y, z in ((8, 8), (8, -9), (22, 0)):
        s.body("wood", 0)
        s.tube((-27, y, z), (27, y, z), 8.4, 8.4, "#8e5c36", 0.7)
        s.tube((26, y, z), (27.8, y, z), 6.8, 6.6, "#ecc890", 0.3)


@thing("flying-flag")
def flag(s, cloth=RED):
    s.body("wood")
    beam(s, (-15, 0, 0), (-15, 58, 0), 2, DARK_WOOD)
    s.body("gold")
    s.ball((-15, 60, 0), 3.4, GOLD)
    s.body("cloth", 0)
    s.plate([(0, 0), (40, -3), (30, -15), (41, -28), (0, -31)], 1.6, cloth, (-14, 56, 0), folds=1.8, pleats=0.24)
    s.body("gold", 0)
    s.plate([(x * 16, y * 16) for x, y in STAR], 6, GOLD, (2, 41, 0))


@thing("lantern")
def light(s):
    flame(s, (0, 6, 0), 1)
    s.body("leather")
    s.ball((0, 4, 0), (12, 5, 12), LEATHER)


# ---- war gems: each kind has its colour and its cut

def cut(s, sides, color, wide=1.0, tall=1.0, turn=0):
    """A stone seen from above: its table, and the facets around it."""
    rim = [(24 * wide * math.sin(math.tau * i / sides + turn), 24 * tall * math.cos(math.tau * i / sides + turn)) for i in range(sides)]
    light = mix(color, "#ffffff", 0.34)
    for i in range(sides):
        a, b = rim[i], rim[(i + 1) % sides]
        s.body("skin", 0)
        s.plate([a, b, (b[0] * 0.6, b[1] * 0.6), (a[0] * 0.6, a[1] * 0.6)], 5, (color, mix(color, "#1a0820", 0.3), light, mix(color, "#ffffff", 0.12))[i % 4 if sides % 4 == 0 else i % 3], (0, 26, 0))
    s.body("skin", 0)
    s.plate([(x * 0.6, y * 0.6) for x, y in rim], 9, mix(color, "#ffffff", 0.2), (0, 26, 0))
    s.body("fire", 0)
    s.plate([(x * 0.12 - 7 * wide, y * 0.12 + 7 * tall) for x, y in rim], 10, "#ffffff", (0, 26, 0))


for number, (sides, color, wide, tall, turn) in enumerate(((8, "#e0283a", 1, 1, math.tau / 16), (6, "#f2b824", 1, 1, 0), (12, "#2f74e0", 0.84, 1.05, 0), (4, "#2fae5c", 1.12, 1.12, math.tau / 8), (3, "#a048d8", 1.15, 1.15, 0), (5, "#f0802a", 1.05, 1.05, 0),
                                                           (4, "#b01c48", 0.86, 1.2, 0), (10, "#3cc8d8", 1.05, 0.8, 0)), 1):
    thing("stone-" + "abcdefgh"[number - 1])(lambda s, look=(sides, color, wide, tall, turn): cut(s, *look))


for name, metal in {"gray": "#8a8680", "bronze": "#c8844c", "silver": "#c4ced8", "gold": GOLD, "cyan": "#5cc8dc"}.items():
    thing(f"cup-{name}")(lambda s, metal=metal: cup(s, metal))
