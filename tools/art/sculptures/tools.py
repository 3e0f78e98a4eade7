"""Tools, weapons and buildings that stand for research and tasks. They have the names of the signs that they replace."""
import math

import gear
from camps import crate, target
from engines import DARK_WOOD, beam, wheel
from gear import ROUND, STAR
from goods import PAPER, RED, flag, post
from people import FEATHER, GOLD, LEATHER, STEEL, WOOD, flame, helmet, mix, plume
from sculptor import curve
from things import thing


@thing("black-flag")
def truce(s): flag(s, "#3a3440")


@thing("vertical-banner")
def pennant(s): flag(s, "#3a69a8")


@thing("crossed-swords")
def swords(s):
    for x in (-1, 1):
        with s.at((x * 17, 3, x * 2), (0, 0, x * 38), 1.1):
            gear.sword(s, 3, 50, 4.4)


@thing("spears")
def spears(s):
    for x, lean in ((-1, 22), (0, 0), (1, -22)):
        with s.at((x * -7, 22, x * 3), (0, 0, lean), 0.8):
            gear.spear(s, 2, -28, 34)
    s.body("cloth")
    s.ring((0, 18, 0), 7, 2.4, RED)


@thing("arrow-flights")
def arrows(s):
    for x, lean in ((-1, 110), (0, 90), (1, 70)):
        with s.at((x * 3, 22, x * 3), (0, 0, lean)):
            gear.arrow(s, -28, 26)
    s.body("cloth")
    s.ring((0, 20, 0), 6, 2, LEATHER)


@thing("spiked-mace")
def mace(s):
    with s.at((-12, 8, 0), (0, 0, -32), 1.15):
        gear.mace(s, 3, 30, 1.5)


@thing("war-pick")
def pick(s):
    with s.at((0, 0, 0), (0, 0, -24)):
        s.body("wood")
        s.bone((0, -2, 0), (0, 52, 0), 3, 2.6, WOOD)
        s.body("steel", 0.5)
        s.rope(curve((-28, 40, 0), (-14, 49, 0), (0, 51, 0), (14, 49, 0), (28, 40, 0), steps=4), lambda t: 0.8 + 4.4 * math.sin(t * 3.14), "#98a6b6")
        s.body("gold")
        s.tube((0, 45, 0), (0, 56, 0), 4.6, 4.6, GOLD, 0.8)


@thing("metal-bar")
def bars(s, color="#c4ced8"):
    for x, y in ((-13, 6), (13, 6), (0, 18)):
        s.body("steel", 0)
        s.plate([(-12, -6), (12, -6), (8.6, 6), (-8.6, 6)], 36, color, (x, y, 0))


@thing("planks")
def planks(s):
    for i, (y, turn) in enumerate(((3, 4), (9, -6), (15, 3), (21, -3))):
        with s.at((0, y, 0), (0, turn, 0)):
            s.body("wood", 0)
            for z in (-11, 0, 11):
                s.box((0, 0, z), (30, 2.6, 5), ("#b88450", "#a06c3c", "#c89660")[(i + z) % 3], edge=0.5)


@thing("brick-pile")
def bricks(s):
    for row, count in enumerate((4, 3, 2)):
        for i in range(count):
            s.body("stone", 0)
            s.box(((i - (count - 1) / 2) * 16, 5 + row * 10, 0), (7.4, 4.6, 12), ("#b8563a", "#a84a30", "#c8664a")[(i + row) % 3], edge=0.8)


@thing("stone-wall")
def rampart(s):
    s.body("blocks", 0)
    s.box((0, 16, 0), (30, 16, 10), "#b8ac98", edge=0.6)
    for x in (-24, -8, 8, 24):
        s.box((x, 37, 0), (5.6, 5.6, 9), "#c8bca6", edge=0.8)


@thing("guarded-tower")
def turret(s):
    s.body("blocks", 0)
    s.tube((0, 0, 0), (0, 38, 0), 17, 14.6, "#c2b298", 0.6)
    s.tube((0, 36, 0), (0, 46, 0), 18, 19, "#b0a088", 0.6)
    for i in range(8):
        a = math.tau * i / 8
        s.box((16.4 * math.sin(a), 49, 16.4 * math.cos(a)), (4.4, 4.4, 3), "#c2b298", (0, math.degrees(a), 0), 0.8)
    s.body("leather", 0)
    s.box((0, 22, 15), (2.6, 7, 2.4), "#2a1c18", edge=1)


@thing("cannon")
def cannon(s):
    s.body("steel", 1)
    s.tube((-18, 16, -4), (24, 30, 6), 10, 7.4, "#5c6470", 1)
    s.ball((-20, 15.4, -4.4), (9, 9, 9), "#5c6470")
    s.tube((22, 29.4, 5.6), (27, 31, 6.6), 9, 9.4, "#707a88", 0.8)
    s.body("gold")
    s.ring((-4, 20.6, -1), 10, 1.5, GOLD, (0, 0, -72))
    with s.at((-2, 13, 12), (0, -90, 0)):
        wheel(s, (0, 0, 0), 13, 2, side=1)
    for x, z in ((26, 20), (34, 16), (30, 26)):
        s.body("steel")
        s.ball((x, 5, z), 5, "#4a505c")


@thing("hearts")
def heart(s):
    s.body("gem", 4)
    for x in (-1, 1):
        s.ball((x * 11, 34, 0), (13, 13, 9), "#d8283c")
        s.bone((x * 9, 30, 0), (0, 8, 0), 10, 3.4, "#d8283c")


@thing("horseshoe")
def shoe(s):
    s.body("steel", 0.5)
    s.rope(curve((-13, 2, 0), (-21, 22, 0), (-14, 44, 0), (0, 51, 0), (14, 44, 0), (21, 22, 0), (13, 2, 0), steps=4), 5, "#a8b4c2")
    s.body("leather")
    for i in (-2.6, -1.6, -0.7, 0.7, 1.6, 2.6):
        a = i * 0.62
        s.ball((20 * math.sin(a) * 0.98, 28 + 22 * math.cos(a), 4.6), 1.7, "#3a3038")


@thing("leather-armor")
def jerkin(s, color="#a0683a"):
    s.body("leather", 3)
    s.ball((0, 32, 0), (20, 17, 12), color)
    s.tube((0, 4, 0), (0, 28, 0), 18, 15, color, 1)
    s.ball((0, 52, 0), (9, 9, 14), cuts=True)
    for x in (-1, 1):
        s.body("leather", 1)
        s.ball((x * 20, 41, 0), (9, 7, 10), mix(color, "#ffe0b0", 0.15), (0, 0, x * -24))
    s.body("gold", 0)
    s.ring((0, 14, 0), 17, 2, LEATHER)
    for y in (22, 30, 38):
        for x in (-6, 6):
            s.ball((x, y, 12.4), 1.6, GOLD)


@thing("visored-helm")
def helm(s):
    with s.at((0, 24, 0), size=1.7):
        helmet(s, "great")
        plume(s, RED)


@thing("crested-helmet")
def crest(s):
    with s.at((0, 24, 0), size=1.7):
        helmet(s, "open")
        plume(s, RED)
        s.body("leather")
        s.ball((0, -1, -1), (9.4, 10, 9.6), "#1c1418")


@thing("gears")
def gears(s):
    for x, y, z, r, color, shift in ((-10, 22, 0, 18, "#b08848", 0), (17, 36, 4, 12, "#98a4b2", 0.3)):
        s.body("steel", 0)
        teeth = []
        for i in range(20):
            far = r * (1.18 if i % 4 < 2 else 0.9)
            teeth.append((far * math.sin(math.tau * i / 20 + shift), far * math.cos(math.tau * i / 20 + shift)))
        s.plate(teeth, 7, color, (x, y, z))
        s.tube((x, y, z - 8), (x, y, z + 8), r * 0.34, r * 0.34, cuts=True)


@thing("anvil-impact")
def anvil(s):
    s.body("wood", 0)
    s.tube((0, 0, 0), (0, 16, 0), 17, 15, DARK_WOOD, 0.8)
    s.body("steel", 2)
    s.box((0, 21, 0), (9, 6, 7), "#5c6470", edge=1.5)
    s.box((2, 31, 0), (20, 5, 9), "#707a88", edge=1.5)
    s.bone((-16, 32, 0), (-32, 34, 0), 5, 1.4, "#707a88")
    with s.at((14, 40, 2), (0, 0, -52)):
        s.body("wood")
        s.bone((0, -4, 0), (0, 26, 0), 2.2, 2.2, WOOD)
        s.body("steel", 0)
        s.box((0, 0, 0), (10, 5, 5), STEEL, edge=1)


@thing("spyglass")
def glass(s):
    for a, b, r, color in (((-24, 12, -4), (-8, 20, 0), 6, "#a8632c"), ((-8, 20, 0), (8, 28, 4), 8, "#8a4a24"), ((8, 28, 4), (24, 36, 8), 10, "#a8632c")):
        s.body("wood", 0)
        s.tube(a, b, r, r, color, 0.5)
        s.body("gold")
        way = [(q - p) / math.dist(a, b) for p, q in zip(a, b)]
        s.tube(tuple(q - 3 * w for q, w in zip(b, way)), b, r + 1.2, r + 1.2, GOLD, 0.5)
    s.body("gem")
    s.ball((24, 36, 8), (7, 8, 8), "#9ae0ff")


@thing("compass")
def compass(s):
    with s.at((0, 24, 0), (70, 0, 0)):
        s.body("gold", 0)
        s.tube((0, -4, 0), (0, 4, 0), 25, 25, GOLD, 1.4)
        s.body("cloth", 0)
        s.tube((0, 0, 0), (0, 4.8, 0), 20, 20, PAPER, 0.3)
        s.body("gold", 0)
        s.plate([(x * 28, y * 28) for x, y in STAR], 1.4, "#a8783a", (0, 5, 0), (-90, 0, 0))
        for color, way in (("#d8302a", 1), ("#3a5a9a", -1)):
            s.plate([(-3.4, 0), (3.4, 0), (0, way * 17)], 2, color, (0, 6.6, 0), (-90, 0, 24))


@thing("laurels")
def wreath(s):
    for x in (-1, 1):
        s.body("gold", 0.4)
        s.rope(curve((x * 3, 0, 0), (x * 21, 10, 0), (x * 25, 32, 0), (x * 13, 52, 0), steps=4), 1.4, GOLD)
        for i in range(8):
            a = -0.4 + i * 0.36
            px, py = x * 23 * math.cos(a - 0.9), 26 + 26 * math.sin(a - 0.9)
            for side in (-1, 1):
                s.body("gold", 0.2)
                s.ball((px + x * side * 4, py + 3, side), (3.2, 8, 1.8), "#f4ca58" if side > 0 else "#d8a030", (0, 0, -x * (60 - i * 22) + side * x * -28))
    s.body("cloth")
    s.ball((0, 0, 2), (5, 3.4, 3), RED)


@thing("laurels-trophy")
def victor(s):
    wreath(s)
    s.body("gold", 0)
    s.plate([(x * 25, y * 25) for x, y in STAR], 5, "#ffe27a", (0, 28, 0))


@thing("angel-wings")
def wings(s):
    for x in (-1, 1):
        for row, count, long in ((0, 7, 0.95), (1, 5, 0.6)):
            for i in range(count):
                share = i / (count - 1)
                s.body("cloth", 0)
                s.plate([(a * long, b * long) for a, b in FEATHER], 1.6, mix("#ffffff", "#a8c8ec", (1 - row) * (1 - share)), (x * (4 + share * 17), 36 + math.sin(share * 2.6) * 13, row * 2.4 - i * 0.3), (0, 0, -x * (166 - share * 104)))
    s.body("gold")
    s.ring((0, 56, 0), 8, 1.7, GOLD, (20, 0, 0))


@thing("feather")
def feather(s):
    with s.at((-14, 0, 0), (0, 0, -34), 1.5):
        s.body("cloth", 0)
        s.plate(FEATHER, 1.6, "#f8f2e6")
        s.body("wood")
        s.bone((0, -8, 0.4), (0, 36, 0.6), 0.9, 0.4, "#c8a870")


@thing("camping-tent")
def tent(s, cloth="#c8a870"):
    for x in (-1, 1):
        s.body("cloth", 0)
        s.box((x * 12, 20, 0), (1.6, 25, 27), cloth if x < 0 else mix(cloth, "#6a4a30", 0.25), (0, 0, x * 31), 0.5)
    s.body("cloth", 0)
    s.plate([(-24, 0), (-4, 0), (0, 34), (4, 0), (24, 0), (0, 41)], 1.6, mix(cloth, "#fff0d0", 0.25), (0, 0, 26))
    s.body("wood")
    for z in (-27, 27):
        s.bone((0, 0, z), (0, 47, z), 1.5, 1.5, DARK_WOOD)
    s.body("cloth", 0)
    s.plate([(0, 0), (15, -4), (0, -9)], 1, RED, (0, 57, 27))
    s.bone((0, 44, 27), (0, 58, 27), 1, 1, DARK_WOOD)


@thing("cooking-pot")
def pot(s):
    s.body("steel", 2)
    s.ball((0, 18, 0), (21, 18, 21), "#4e525e")
    s.box((0, 44, 0), (30, 14, 30), cuts=True)
    s.body("steel")
    s.ring((0, 30, 0), 18, 2.6, "#6c7280")
    s.body("gem", 2)
    s.ball((0, 28, 0), (16.6, 4, 16.6), "#d88a3a")
    for x, z, color in ((-6, 4, "#8ab83c"), (6, 6, "#d8442c"), (1, -5, "#f0d070")):
        s.ball((x, 31, z), 4, color)
    s.body("wood")
    s.bone((6, 30, 0), (22, 54, -4), 2.2, 2.2, WOOD)


@thing("hot-meal")
def meal(s): pot(s)


@thing("herbs-bundle")
def herbs(s):
    for i in range(9):
        lean = (i - 4) * 0.16
        s.body("cloth", 0.3)
        s.rope(curve((math.sin(lean) * -8, 0, i % 3 * 3), (0, 16, i % 3 * 3), (math.sin(lean) * 34, 16 + math.cos(lean) * 30, i % 3 * 3), steps=4), 1.1, "#4c8a3c")
        for k in range(4):
            along = 0.45 + k * 0.18
            for side in (-1, 1):
                s.ball((math.sin(lean) * 34 * along + side * 3, 16 + math.cos(lean) * 30 * along, i % 3 * 3), (3.6, 2.2, 1.6), "#6cb04c" if (i + k) % 2 else "#58983e", (0, 0, side * 30))
    s.body("cloth")
    s.ring((0, 14, 3), 5, 2, "#c8a468")


@thing("bandaged")
def bandage(s):
    s.body("cloth", 0)
    s.tube((-12, 15, 0), (12, 15, 0), 15, 15, "#f6efe2", 1)
    for x in (-12.4, 12.4):
        for r in (11, 7, 3):
            s.ring((x, 15, 0), r, 0.8, "#c8b89c", (0, 0, 90))
    s.box((0, 2, 18), (12, 1.2, 16), "#f6efe2", edge=0.5)
    s.plate([(-2.6, 8), (2.6, 8), (2.6, 2.6), (8, 2.6), (8, -2.6), (2.6, -2.6), (2.6, -8), (-2.6, -8), (-2.6, -2.6), (-8, -2.6), (-8, 2.6), (-2.6, 2.6)], 3, "#d8322a", (0, 19, 14), (-18, 0, 0))


@thing("wooden-crate")
def box(s): crate(s, 0, 0, 22, 0)


@thing("archery-target")
def aim(s): target(s, 0, 0)


@thing("gold-nuggets")
def nuggets(s):
    for x, y, z, r in ((-14, 8, 2, 12), (12, 8, 6, 11), (0, 22, 0, 12), (-2, 5, 18, 7), (22, 4, 18, 5)):
        s.body("gold", 2)
        s.ball((x, y, z), (r, r * 0.8, r * 0.9), GOLD, (20, x * 4, 20))
        s.ball((x + r * 0.4, y + r * 0.3, z + 2), r * 0.56, "#f8cc50")


@thing("stone-pile")
def pile(s):
    for x, y, z, r in ((-15, 9, 0, 13), (13, 9, 2, 13), (0, 24, 0, 13), (0, 6, 17, 9)):
        s.body("stone", 2)
        s.ball((x, y, z), (r, r * 0.84, r * 0.9), "#a49a8c", (10, x * 5, 14))


@thing("coal-wagon")
def tub(s):
    with s.at((0, 0, 0), (0, 90, 0)):
        s.body("wood", 0)
        s.box((0, 22, 0), (15, 12, 22), WOOD, edge=0.8)
        s.body("steel", 0)
        for y in (12, 33):
            s.box((0, y, 0), (16, 1.8, 23), STEEL, edge=0.5)
        for x in (-1, 1):
            for z in (-13, 13):
                wheel(s, (x * 17, 8, z), 8, 2, 6, side=x)
        for x, z, r in ((-5, -12, 8), (6, -2, 9), (-5, 9, 8), (6, 15, 6)):
            s.body("gem", 0)
            s.box((x, 37, z), (r * 0.8, r * 0.7, r * 0.8), "#b4c0d0", (30, x * 20, z * 4), 0.8)


@thing("flame")
def fire(s):
    flame(s, (0, 4, 0), 1.6)
    s.body("wood", 0)
    for turn in (20, 80, 140):
        a = math.radians(turn)
        s.bone((-22 * math.cos(a), 2, -16 * math.sin(a)), (22 * math.cos(a), 5, 16 * math.sin(a)), 3.6, 3.2, DARK_WOOD)


@thing("fireball")
def ball(s):
    with s.at((4, 4, 0), (0, 0, 28)):
        flame(s, (0, 12, -3), 1.7)
        s.body("stone", 2)
        s.ball((0, 13, 6), 12, "#5c4a48")
        s.body("fire", 0)
        s.rope([(-7, 18, 16), (-1, 13, 18.4), (6, 15, 17)], 1, "#ffb028")


@thing("firework-rocket")
def rocket(s):
    with s.at((-8, 4, 0), (0, 0, -30)):
        s.body("wood")
        s.bone((0, -10, 0), (0, 20, 0), 1.3, 1.3, WOOD)
        s.body("cloth", 0)
        s.tube((0, 16, 0), (0, 42, 0), 8, 8, RED, 0.6)
        s.tube((0, 42, 0), (0, 56, 0), 9.6, 0.6, GOLD, 0.3)
        s.ring((0, 24, 0), 8, 1.4, GOLD)


@thing("well")
def well(s):
    s.body("blocks", 0)
    s.tube((0, 0, 0), (0, 18, 0), 21, 20, "#b4a894", 0.8)
    s.body("gem")
    s.tube((0, 17, 0), (0, 18.6, 0), 16, 16, "#3a9ad0", 0.3)
    s.body("wood", 0)
    for x in (-18, 18):
        beam(s, (x, 14, 0), (x, 46, 0), 2, DARK_WOOD)
    s.body("scales", 0)
    for z in (-1, 1):
        s.box((0, 51, z * 9), (26, 1.6, 13), "#b8482e", (z * 32, 0, 0), 0.5)


@thing("pine-tree")
def pine(s):
    s.body("wood")
    s.bone((0, -2, 0), (0, 16, 0), 4, 3, DARK_WOOD)
    for k in range(4):
        s.body("cloth", 0.5)
        s.tube((0, 10 + k * 11, 0), (0, 30 + k * 11, 0), 21 - k * 4.4, 0.6, ("#3f7a3c", "#4c8a44")[k % 2], 0.6)


@thing("sun")
def sun(s):
    s.body("gold", 0)
    s.plate([((25 if i % 2 else 15) * math.sin(math.tau * i / 24), (25 if i % 2 else 15) * math.cos(math.tau * i / 24)) for i in range(24)], 5, "#f8b830", (0, 25, 0))
    s.ball((0, 25, 1), (15, 15, 6), "#ffd85c")


@thing("great-pyramid")
def tomb(s):
    from things import THINGS
    THINGS["pyramid"](s)


@thing("roman-shield")
def scutum(s):
    with s.at((0, 28, 0), (-6, -14, 0)):
        gear.shield(s, gear.TOWER, 27, RED, GOLD, STAR)


@thing("bullseye")
def butt(s):
    with s.at((0, 24, 0), (0, -14, 0)):
        gear.shield(s, ROUND, 24, "#f4ead2", RED, [(x * 0.5, y * 0.5) for x, y in ROUND], RED)


@thing("castle-ruins")
def ruins(s):
    s.body("blocks", 1)
    s.tube((-16, 0, 0), (-16, 34, 0), 11, 10, "#b0a48e", 0.6)
    s.ball((-8, 36, 4), (10, 9, 14), cuts=True)
    s.body("blocks", 1)
    s.box((10, 11, -4), (17, 11, 6), "#b8ac96", edge=0.8)
    s.ball((20, 24, 0), (12, 10, 14), cuts=True)
    for x, z, r in ((4, 14, 5), (16, 12, 6), (-6, 17, 4), (28, 6, 4)):
        s.body("stone", 1)
        s.box((x, r * 0.7, z), (r, r * 0.7, r), "#a89c88", (0, x * 9, 8), 0.8)


@thing("torch")
def torch(s):
    with s.at((0, 0, 0), (0, 0, -14)):
        s.body("wood")
        s.bone((0, -4, 0), (0, 32, 0), 3, 4.4, WOOD)
        s.body("gold")
        s.ring((0, 30, 0), 5.4, 1.8, GOLD)
        flame(s, (0, 31, 0), 1)


def coffer(s, wood, trim):
    from goods import strongbox
    strongbox(s, wood, trim)


for name, colors in {"bronze": ("#8a5230", "#c8824a"), "silver": ("#5c6a7c", "#ccd6e0"), "gold": ("#8a4a24", GOLD), "purple": ("#6a3a8c", "#f0c860"), "green": ("#3f7a3c", "#d8c070"), "blue": ("#2f5f9e", "#d0dae4"), "orange": ("#c8682a", "#ffe08a"), "red": ("#a82c28", GOLD),
                     "gray": ("#77726c", "#b4b0a8")}.items():
    thing(f"chest-{name}")(lambda s, colors=colors: coffer(s, *colors))


@thing("shaking-hands")
def hands(s):
    for x, cloth, skin in ((-1, "#3a69a8", "#e9b48a"), (1, "#b23a2a", "#c98a5e")):
        s.body("cloth", 1)
        s.tube((x * 36, 18 - x * 2, 0), (x * 16, 26 - x, 0), 11, 9, cloth, 1)
        s.body("gold")
        s.tube((x * 17, 25.6 - x, 0), (x * 14, 26.8 - x, 0), 9.8, 9.6, GOLD, 0.6)
        s.body("skin", 2)
        s.bone((x * 14, 27, 0), (x * 4, 30, 0), 6.4, 8, skin)
        s.bone((x * 6, 35, x * 3), (-x * 5, 41, x * 5), 3.2, 2.6, skin)
        for i in range(4):
            s.body("skin", 0.4)
            s.bone((x * 2, 33 - i * 4.4, 6.6 * x), (-x * 10, 33.6 - i * 4.6, 6.8 * x), 2.8, 2.4, skin)


@thing("graduate-cap")
def cap(s):
    s.body("cloth", 1)
    s.tube((0, 8, 0), (0, 24, 0), 16, 17, "#2f4a80", 1)
    s.body("cloth", 0)
    s.box((0, 27, 0), (26, 1.8, 26), "#3a5c9c", (0, 45, 0), 0.6)
    s.body("gold", 0.4)
    s.ball((0, 30, 0), 3, GOLD)
    s.rope(curve((0, 30, 0), (14, 30, 12), (23, 28, 18), (24, 14, 19), steps=4), 1.3, GOLD)
    s.tube((24, 14, 19), (24.6, 3, 19.4), 2, 4, GOLD, 0.5)


@thing("beveled-star")
def star(s):
    s.body("gold", 0)
    points = [((26 if i % 2 == 0 else 12) * math.sin(math.tau * i / 10), (26 if i % 2 == 0 else 12) * math.cos(math.tau * i / 10)) for i in range(10)]
    s.plate(points, 7, GOLD, (0, 26, 0))
    s.plate([(x * 0.6, y * 0.6) for x, y in points], 10, "#ffe88a", (0, 26, 0))


@thing("wooden-fence")
def fence(s):
    s.body("wood", 0)
    for y in (14, 32):
        beam(s, (-31, y, -2), (31, y, -2), 2.4, DARK_WOOD)
    for x in (-24, -12, 0, 12, 24):
        s.tube((x, 0, 2), (x, 42, 2), 4.8, 4.8, WOOD, 0.6)
        s.tube((x, 42, 2), (x, 51, 2), 4.8, 0.4, mix(WOOD, "#ffe0b0", 0.2), 0.2)


@thing("dungeon-gate")
def gate(s):
    s.body("blocks", 0)
    s.box((0, 26, 0), (28, 26, 9), "#a89c8a", edge=0.8)
    s.box((0, 14, 8), (15, 20, 12), cuts=True)
    s.tube((0, 32, -4), (0, 32, 24), 15, 15, cuts=True)
    s.body("leather", 0)
    s.box((0, 22, -2), (18, 22, 2), "#221620")
    for x in (-10, -3.4, 3.4, 10):
        s.body("steel")
        s.bone((x, 1, 6), (x, 44, 6), 1.4, 1.4, STEEL)
    for y in (12, 24, 36):
        s.body("steel")
        s.bone((-15, y, 6), (15, y, 6), 1.3, 1.3, STEEL)


@thing("padlock")
def lock(s):
    s.body("steel")
    s.rope(curve((-10, 24, 0), (-10, 38, 0), (0, 47, 0), (10, 38, 0), (10, 24, 0), steps=5), 3.2, "#b8c4d0")
    s.body("gold", 0)
    s.box((0, 13, 0), (17, 14, 7), GOLD, edge=3)
    s.body("leather")
    s.ball((0, 15, 7.6), (3.2, 3.2, 1), "#2a1810")
    s.bone((0, 14, 7.4), (0, 7, 7.4), 1.5, 1.9, "#2a1810")


@thing("mail")
def mail(s): post(s, "#f4e4c0", RED)


@thing("cloak")
def cloak(s):
    s.body("wood", 0)
    s.bone((-16, 50, 0), (16, 50, 0), 2.4, 2.4, DARK_WOOD)
    s.body("gold")
    s.rope(curve((0, 50, 0), (0, 58, 0), (5, 62, 0), (3, 56, 0), steps=3), 1.3, GOLD)
    s.body("cloth", 0)
    s.plate([(-8, 25), (8, 25), (19, 18), (27, -24), (14, -28), (0, -25), (-14, -28), (-27, -24), (-19, 18)], 5, "#8a3aa0", (0, 26, 0), folds=1.8, pleats=0.55)
    s.body("fur", 1.5)
    for i in range(9):
        a = (i - 4) / 4
        s.ball((a * 15, 50 - 7 * abs(a) ** 1.5, 4), 4.6, "#fbf5e8")
    s.body("gold")
    s.ball((0, 44, 8), (3.6, 3.6, 2), GOLD)


@thing("party-popper")
def cracker(s):
    with s.at((-12, 6, 0), (0, 0, -42)):
        s.body("cloth", 0)
        s.tube((0, -8, 0), (0, 26, 0), 1, 12, "#d8342e", 0.5)
        s.body("gold")
        s.ring((0, 26, 0), 11.6, 2, GOLD)
        s.ring((0, 10, 0), 6.6, 1.4, GOLD)
    for i, (x, y, color) in enumerate(((8, 38, "#3f8ad0"), (18, 30, "#f6d05a"), (22, 42, "#4ab04c"), (10, 52, "#e0507a"), (28, 28, "#a050c8"), (30, 52, "#f6d05a"), (2, 48, "#4ab04c"), (34, 40, "#d8342e"), (20, 56, "#3f8ad0"))):
        s.body("cloth", 0)
        if i % 2:
            s.ball((x, y, i % 3 * 3), 3.2, color)
        else:
            s.plate([(a * 7, b * 7) for a, b in STAR], 2.4, color, (x, y, i % 3 * 3), (0, 0, i * 24))
    s.body("cloth", 0.3)
    for way, color in (([(6, 28, 0), (14, 40, 3), (8, 48, 0), (16, 60, 2)], "#f08a3a"), ([(10, 24, 0), (22, 22, 3), (28, 34, 0), (40, 32, 2)], "#3ab0dc")):
        s.rope(curve(*way, steps=4), 1.4, color)
