"""Things that events and rewards show. They stand on the ground around the middle, and are about 60 wide."""
import math
import random

import gear
from engines import DARK_WOOD, beam, wheel
from gear import STAR
from people import GOLD, LEATHER, STEEL, WOOD, flame, mix
from sculptor import curve

THINGS = {}
GEMS = "#c8302c", "#3a86d0", "#38a860", "#a050c8"


def thing(name):
    def keep(draw):
        THINGS[name] = draw
        return draw
    return keep


def coins(s, count, wide, deep, high=0.0, seed=1, middle=(0, 0, 0)):
    r = random.Random(seed)
    for i in range(count):
        a, far = r.uniform(0, math.tau), math.sqrt(r.random())
        x, z = math.sin(a) * far * wide, math.cos(a) * far * deep
        y = high * (1 - far * far) + 1.2
        s.body("gold", 0)
        with s.at((middle[0] + x, middle[1] + y, middle[2] + z), (r.uniform(-35, 35), 0, r.uniform(-35, 35))):
            s.tube((0, -0.9, 0), (0, 0.9, 0), 4.6, 4.6, mix(GOLD, "#fff0a8", r.random() * 0.4), 0.4)


def gem(s, place, size, color, turn=0):
    with s.at(place, (0, turn, 0), size):
        s.body("gem", 0.2)
        s.tube((0, -4.4, 0), (0, 1, 0), 0.4, 4.8, color, 0.2)
        s.tube((0, 1, 0), (0, 3, 0), 4.8, 2.8, mix(color, "#ffffff", 0.25), 0.2)


@thing("cup")
def cup(s, color=GOLD):
    s.body("blocks", 0)
    s.tube((0, 0, 0), (0, 7, 0), 20, 18, "#d8ccb8", 1)
    s.body("gold", 1)
    s.tube((0, 7, 0), (0, 13, 0), 13, 11, color, 1)
    s.bone((0, 12, 0), (0, 30, 0), 4.4, 3, color)
    s.ball((0, 21, 0), 5, color)
    s.body("gold", 2)
    s.ball((0, 50, 0), (18.5, 23, 18.5), color)
    s.box((0, 84, 0), (30, 22, 30), cuts=True)
    s.body("gold")
    s.ring((0, 62, 0), 17, 2, mix(color, "#fff4c0", 0.3))
    s.ring((0, 41, 0), 17, 1, mix(color, "#fff4c0", 0.3))
    for x in (-1, 1):
        s.rope(curve((x * 17, 59, 0), (x * 30, 59, 0), (x * 29, 42, 0), (x * 14, 36, 0), steps=5), 2.3, color)
    s.body("gold", 0)
    s.plate([(x * 12, y * 12) for x, y in STAR], 3, "#fff0a0", (0, 51, 18.6))
    for i, x in enumerate((-7, 0, 7)):
        gem(s, (x, 39, 17), 0.55, GEMS[i])


@thing("chest")
def chest(s, wood="#9a5a30", trim=GOLD):
    s.body("wood", 0)
    s.box((0, 14, 0), (30, 14, 19), wood, edge=1)
    with s.at((0, 28, -19), (-62, 0, 0)):  # the lid stands open
        s.body("wood", 0)
        s.tube((-29, 0, 19), (29, 0, 19), 19, 19, wood, 0.6)
        s.box((0, -20, 19), (40, 20, 30), cuts=True)
        s.tube((-27, -1, 19), (27, -1, 19), 16.4, 16.4, cuts=True)
        s.body("gold", 0)
        for x in (-26, 0, 26):
            s.tube((x - 2.6, 0, 19), (x + 2.6, 0, 19), 20, 20, trim, 0.5)
            s.tube((x - 4, 0, 19), (x + 4, 0, 19), 17, 17, cuts=True)
            s.box((0, -21, 19), (40, 20, 30), cuts=True)
    s.body("gold", 0)
    for x in (-26, 26):
        s.box((x, 14, 0), (2.8, 14.6, 19.8), trim, edge=0.6)
    s.box((0, 26.4, 0), (31, 2, 20), trim, edge=0.5)
    s.box((0, 19, 19.6), (6, 7, 1.6), trim, edge=0.8)
    s.body("leather")
    s.ball((0, 19, 21.4), (1.7, 2.4, 1), "#2a1810")
    s.body("gold", 3)
    s.ball((0, 27, 0), (27, 9, 16), GOLD)
    coins(s, 60, 25, 14, 8.5, 3, (0, 27, 0))
    for i, (x, y, z, size) in enumerate(((-13, 38, 5, 1.2), (11, 38, 7, 1.35), (1, 41, -3, 1.1), (20, 34, 2, 0.9))):
        gem(s, (x, y, z), size, GEMS[i], i * 20)
    coins(s, 12, 44, 30, 0, 5, (0, 0, 12))


@thing("gift")
def gift(s, color="#c8342e", bow="#f6d05a", size=20):
    s.body("cloth", 0)
    s.box((0, size * 0.8, 0), (size, size * 0.8, size), color, edge=1)
    s.box((0, size * 1.64, 0), (size * 1.08, size * 0.2, size * 1.08), mix(color, "#ffffff", 0.12), edge=1)
    s.body("gold", 0)
    s.box((0, size * 0.9, 0), (size * 0.2, size * 0.95, size * 1.1), bow, edge=0.6)
    s.box((0, size * 0.9, 0), (size * 1.1, size * 0.95, size * 0.2), bow, edge=0.6)
    s.body("cloth", 0.5)
    for x in (-1, 1):
        s.rope(curve((0, size * 1.85, 0), (x * size * 0.5, size * 2.5, 0), (x * size * 0.95, size * 2.2, 0), (x * size * 0.45, size * 1.9, 0), (0, size * 1.88, 0), steps=4), size * 0.13, bow)
    s.ball((0, size * 1.95, 0), size * 0.2, bow)


@thing("gifts")
def gifts(s):
    with s.at((-5, 0, -10), (0, 16, 0)):
        gift(s)
    with s.at((24, 0, 14), (0, -14, 0)):
        gift(s, "#3a74c0", "#ffffff", 13)
    with s.at((-30, 0, 12), (0, 24, 0)):
        gift(s, "#4a9a4c", "#f6d05a", 11)
    coins(s, 16, 44, 20, 0, 2, (0, 0, 22))


@thing("pyramid")
def pyramid(s, size=1.0):
    with s.at((0, 0, 0), size=size):
        for i in range(9):
            s.body("blocks", 0)
            half = 44 - i * 4.7
            s.box((0, 3.4 + i * 6.8, 0), (half, 3.5, half), mix("#e0b870", "#f6dca4", i % 2 * 0.4), edge=0.5)
        s.body("gold", 0)
        s.tube((0, 61, 0), (0, 75, 0), 7, 0.4, GOLD, 0.2)
        s.body("leather", 0)
        s.box((0, 7, 44), (6, 8, 3), "#2e1c14", edge=0.5)
        for x in (-10, 10):
            s.body("blocks", 0)
            s.box((x, 8, 46), (3, 9, 3), "#f0d49c", edge=0.5)


def palm(s, x, z, tall=46):
    s.body("wood", 0.6)
    top = (x + 6, tall, z)
    s.rope(curve((x, 0, z), (x + 1, tall * 0.5, z), top, steps=5), lambda t: 3 - 1.2 * t, "#9a6c42")
    for i in range(9):
        a = math.tau * i / 9
        s.body("cloth", 0.3)
        end = (top[0] + 22 * math.sin(a), tall - 7, z + 22 * math.cos(a))
        s.rope(curve(top, (top[0] + 12 * math.sin(a), tall + 7, z + 12 * math.cos(a)), end, steps=4), lambda t: 0.8 + 2.1 * math.sin(0.4 + t * 2.6), "#5c9a3c" if i % 2 else "#74b04a")
    s.body("leather")
    for dx in (-2, 2):
        s.ball((top[0] + dx, tall - 2.6, z + 2.4), 2.1, "#7a4a28")


@thing("crown")
def crown(s):
    s.body("cloth", 2)
    s.box((0, 7, 0), (27, 5, 21), "#a82c3c", edge=5)
    s.body("gold")
    for x in (-26, 26):
        for z in (-19, 19):
            s.ball((x, 7, z), 3, GOLD)
    s.body("gold", 0.4)
    s.ring((0, 15, 0), 18, 2.3, GOLD)
    s.ring((0, 20, 0), 18, 1.4, GOLD)
    for i in range(10):
        a = math.tau * i / 10
        high = 24 if i % 2 == 0 else 14
        s.body("gold", 0)
        with s.at((18 * math.sin(a), 16, 18 * math.cos(a)), (0, math.degrees(a), 0)):
            s.plate([(-5.4, 0), (5.4, 0), (2, high * 0.55), (0, high), (-2, high * 0.55)], 2, GOLD, turn=(8, 0, 0))
            s.ball((0, high + 1, 2.6), 2.2, "#fff2c0")
            gem(s, (0, 3.2, 2.4), 0.5, GEMS[i % 2])
    s.body("cloth", 1)
    s.ball((0, 20, 0), (15.6, 13, 15.6), "#a82c3c")


@thing("scrolls")
def scrolls(s):
    for i, (x, y, z, turn) in enumerate(((-16, 7, 8, 12), (14, 7, 0, -20), (0, 19, 2, 4))):
        with s.at((x, y, z), (0, turn, 0)):
            s.body("cloth", 0)
            s.tube((-25, 0, 0), (25, 0, 0), 7, 7, "#f0dcae", 0.6)
            for side in (-1, 1):
                s.tube((side * 25, 0, 0), (side * 25.8, 0, 0), 4.6, 4.6, "#c8a870", 0.2)
            s.body("cloth", 0)
            s.tube((-3, 0, 0), (3, 0, 0), 7.6, 7.6, "#b8302c", 0.3)
            s.body("gold")
            s.ball((0, 0, 7.6), (3.6, 3.6, 1.4), "#d84a3a")


@thing("horn")
def horn(s):
    s.body("eye", 1)
    s.rope(curve((-30, 12, 6), (-16, 14, 4), (2, 20, 0), (18, 36, -4), (23, 52, -6), steps=7), lambda t: 2.2 + 9 * t ** 1.5, lambda t: mix("#f6e8cc", "#a8743f", 0.8 - t * 0.8))
    s.body("gold")
    for place, r, turn in (((23.6, 54, -6), 11.4, (0, 0, -14)), ((9, 26, -1.4), 6.4, (0, 0, -45)), ((-22, 13, 5), 3.4, (0, 0, -86))):
        s.ring(place, r, 1.7, GOLD, turn)
    s.body("leather")
    s.tube((22.6, 50, -6), (24.2, 56, -6), 9, 9.6, "#3a2418", 0.3)
    s.body("cloth", 0.4)
    s.rope(curve((-22, 10, 6), (-8, 0, 12), (8, 8, 8), (10, 22, 1), steps=5), 1.3, "#b8302c")


@thing("wheel")
def fortune(s):
    s.body("wood", 0)
    for x in (-1, 1):
        beam(s, (x * 26, 0, -5), (x * 6, 46, -6), 3, DARK_WOOD)
    colors = "#c8342e", "#f4d060", "#3a74c0", "#f6ecd8", "#4a9a4c", "#f4d060", "#8a4ab0", "#f6ecd8"
    for i, color in enumerate(colors):
        s.body("cloth", 0)
        a, b = math.tau * i / 8, math.tau * (i + 1) / 8
        s.plate([(0, 0), *((29 * math.sin(a + (b - a) * k / 4), 29 * math.cos(a + (b - a) * k / 4)) for k in range(5))], 4, color, (0, 40, 0))
    s.body("gold")
    s.ring((0, 40, 0), 29.6, 2.8, GOLD, (90, 0, 0))
    s.ball((0, 40, 2), (5.6, 5.6, 4), GOLD)
    for i in range(16):
        a = math.tau * i / 16
        s.ball((29.6 * math.sin(a), 40 + 29.6 * math.cos(a), 2.6), 1.5, "#fff4c8")
    s.body("eye", 0)
    s.plate([(-5, 8), (5, 8), (0, -6)], 4, "#d8322a", (0, 70, 4))


@thing("rose")
def rose(s):
    r = random.Random(4)
    for x, y, z, size in ((0, 46, 0, 1.0), (-18, 34, 6, 0.8), (17, 32, 8, 0.85)):
        s.body("cloth", 0.5)
        s.rope(curve((x * 0.2, 0, 0), (x * 0.5, y * 0.5, z * 0.5), (x, y - 8 * size, z), steps=4), 1.4, "#4c8a3c")
        for side in (-1, 1):
            s.body("cloth", 0)
            s.plate([(0, 0), (7, 4), (14, 1), (7, -4)], 1, "#5c9e44", (x * 0.6, y * 0.5, z * 0.6 + 2), (0, 0, 30 if side > 0 else 150))
        for ring, (count, wide, high) in enumerate(((7, 11, 0), (6, 8, 3), (4, 4.4, 5.4))):
            for i in range(count):
                a = math.tau * i / count + ring * 0.5
                s.body("cloth", 0.3)
                s.ball((x + wide * 0.62 * size * math.sin(a), y + high * size, z + wide * 0.62 * size * math.cos(a)), (6.4 * size, 6.8 * size, 2.6 * size),
                       mix("#c81e38", "#ff7a8c", 0.12 * ring + 0.1 * r.random()), (-24 + ring * 8, math.degrees(a), 0))


@thing("castle")
def castle(s, roof="#b8482e", wall="#d8c4a0"):
    def tower(x, z, r, high, cone):
        s.body("blocks", 0)
        s.tube((x, 0, z), (x, high, z), r, r * 0.94, wall, 0.4)
        s.tube((x, high - 4, z), (x, high, z), r * 1.12, r * 1.18, mix(wall, "#8a7050", 0.25), 0.4)
        s.body("scales", 0)
        s.tube((x, high, z), (x, high + cone, z), r * 1.25, 0.6, roof, 0.2)
        s.body("leather", 0)
        s.box((x, high * 0.66, z + r * 0.94), (1.5, 3.4, 1.2), "#2a1c18", edge=0.4)
        s.body("cloth", 0)
        s.plate([(0, 0), (9, -2.4), (0, -5)], 0.8, "#3a74c0", (x, high + cone + 5, z))
        s.bone((x, high + cone - 2, z), (x, high + cone + 5, z), 0.5, 0.5, DARK_WOOD)
    tower(-26, -22, 8, 36, 16)
    tower(26, -22, 8, 36, 16)
    s.body("blocks", 0)
    s.box((0, 13, 0), (27, 13, 22), wall, edge=0.5)
    s.box((0, 25, -4), (16, 25, 14), mix(wall, "#fff4dc", 0.2), edge=0.5)
    s.body("scales", 0)
    s.tube((0, 50, -4), (0, 70, -4), 23, 1, roof, 0.3)
    for i in range(6):
        s.body("blocks", 0)
        s.box((-22 + i * 8.8, 28, 21), (2.5, 3, 2.2), wall, edge=0.4)
    s.body("wood", 0)
    s.box((0, 8, 22), (6.4, 8, 1.4), "#7a4a28", edge=0.6)
    tower(-27, 22, 8.6, 32, 15)
    tower(27, 22, 8.6, 32, 15)


@thing("harvest")
def harvest(s):
    """Grain, wood and ore."""
    for x in (-24, -15):
        with s.at((x, 0, 6 + x * 0.3), (0, x * 5, 5)):
            s.body("fur", 0.6)
            for i in range(14):
                a = math.tau * i / 14
                s.rope(curve((3 * math.sin(a), 0, 3 * math.cos(a)), (2.4 * math.sin(a), 20, 2.4 * math.cos(a)), (9 * math.sin(a), 40, 9 * math.cos(a)), steps=3), lambda t: 1.1 + 1.9 * max(0, t - 0.55), "#e4b23c" if i % 2 else "#f0c858")
            s.body("cloth")
            s.ring((0, 19, 0), 3.6, 1.4, "#b8302c")
    for i in range(5):
        s.body("wood", 0)
        x, y = (2 + i * 11, 5.4) if i < 3 else (7.4 + (i - 3) * 11, 14.8)
        s.tube((x, y, -12), (x, y, 22), 5.6, 5.6, "#8e5f38", 0.5)
        s.tube((x, y, 21), (x, y, 22.6), 4.6, 4.4, "#e0bd86", 0.2)
    for i, (x, z, r) in enumerate(((-4, 26, 6), (7, 30, 5), (-13, 30, 4.4))):
        s.body("gem", 1)
        s.ball((x, r * 0.7, z), (r, r * 0.9, r), "#8f9cb0")
        s.box((x + 1, r * 0.9, z), (r * 0.6, r * 0.6, r * 0.6), "#b8c6d8", (30, 40 + i * 20, 20), 0.4)


@thing("throne")
def throne(s):
    s.body("blocks", 0)
    s.box((0, 3, 4), (30, 3, 26), "#d8ccb8", edge=0.6)
    s.box((0, 8, 0), (24, 3, 20), "#e6dac6", edge=0.6)
    s.body("gold", 0.6)
    s.box((0, 40, -12), (16, 30, 3), GOLD, edge=1.4)
    s.box((0, 20, 0), (16, 9, 14), GOLD, edge=1.2)
    for x in (-1, 1):
        s.box((x * 16, 32, 2), (3, 3, 13), GOLD, edge=1.2)
        s.ball((x * 16, 33, 15), 4, GOLD)
        s.bone((x * 15, 68, -12), (x * 15, 78, -12), 3.6, 1, GOLD)
    s.ball((0, 75, -12), (9, 9, 3), GOLD)
    gem(s, (0, 75, -8.4), 0.9, GEMS[0])
    s.body("cloth", 0.5)
    s.box((0, 42, -8.4), (11.6, 22, 2), "#a82c3c", edge=1.8)
    s.box((0, 30.4, 3), (12.4, 3, 11.4), "#a82c3c", edge=2.4)


@thing("arms")
def arms(s):
    """A shield before crossed swords."""
    for x in (-1, 1):
        with s.at((x * 24, 8, -4), (0, 0, x * 40), 1.35):
            gear.sword(s, 3, 48, 4)
    with s.at((0, 36, 2)):
        gear.shield(s, gear.KITE, 27, "#3a69a8", GOLD, gear.CROSS, "#f4ead2", boss=False)


@thing("lamp")
def lamp(s):
    s.body("gold", 0.5)
    s.tube((0, 0, 0), (0, 7, 0), 15, 11, GOLD, 1)
    s.tube((0, 44, 0), (0, 56, 0), 17, 3, GOLD, 1)
    s.ring((0, 61, 0), 4.4, 1.2, GOLD, (90, 0, 0))
    for i in range(6):
        a = math.tau * i / 6
        s.bone((12 * math.sin(a), 6, 12 * math.cos(a)), (14 * math.sin(a), 45, 14 * math.cos(a)), 1.4, 1.4, GOLD)
    flame(s, (0, 8, 0), 1.1)


@thing("envelope")
def envelope(s):
    for x, z, turn in ((-12, -6, 12), (10, 4, -10)):
        with s.at((x, 24, z), (-8, 0, turn)):
            s.body("cloth", 0)
            s.box((0, 0, 0), (17, 23, 2), "#c8282c", edge=0.8)
            s.plate([(-17, 23), (17, 23), (0, 4)], 5, "#e04038")
            s.body("gold")
            s.ball((0, 5, 2.4), (5.4, 5.4, 1.6), GOLD)
    coins(s, 14, 34, 16, 0, 8, (0, 0, 16))


@thing("wares")
def wares(s):
    """A merchant's stall."""
    s.body("wood", 0)
    s.box((0, 12, 6), (30, 12, 11), WOOD, edge=0.8)
    for x in (-28, 28):
        beam(s, (x, 0, -4), (x, 60, -4), 2, DARK_WOOD)
        beam(s, (x, 0, 16), (x, 52, 16), 2, DARK_WOOD)
    for i in range(7):
        s.body("cloth", 0)
        s.box((-30 + i * 10, 58, 8), (5, 1.4, 17), "#c8342e" if i % 2 else "#f6ecd8", (20, 0, 0), 0.4)
    for i, (x, color) in enumerate(((-20, "#c8342e"), (-8, "#e8b23c"), (5, "#4a9a4c"), (18, "#8a4ab0"))):
        s.body("gem" if i % 2 else "cloth", 0.6)
        s.ball((x, 27, 8), (4.6, 5, 4.6), color)
        s.bone((x, 30, 8), (x, 36, 8), 1.7, 1.5, color)
    coins(s, 9, 26, 8, 0, 6, (0, 0, 24))


@thing("cart")
def cart(s):
    with s.at((0, 0, 0), (0, 90, 0)):
        s.body("wood", 0)
        s.box((0, 24, 0), (17, 2, 28), DARK_WOOD, edge=0.6)
        for x in (-1, 1):
            s.box((x * 17, 32, 0), (1.6, 9, 28), WOOD, edge=0.6)
            for z in (-17, 17):
                wheel(s, (x * 22, 14, z), 14, side=x)
        for z in (-28, 28):
            s.box((0, 32, z), (17, 9, 1.6), WOOD, edge=0.6)
        for x, z, r, color in ((-7, -14, 10, "#d8b070"), (7, -6, 11, "#c89a5c"), (-5, 8, 11, "#e0bc80"), (8, 17, 9, "#d0a468")):
            s.body("cloth", 3)
            s.ball((x, 42, z), (r, r * 1.1, r), color)
            s.bone((x, 48, z), (x, 56, z), r * 0.35, r * 0.5, color)


@thing("calendar")
def calendar(s):
    s.body("cloth", 0)
    s.box((0, 31, 0), (26, 27, 3), "#f6ecd8", (-10, 0, 0), 1)
    s.box((0, 52, -3.6), (26.6, 8, 3.8), "#c8342e", (-10, 0, 0), 1)
    for i in range(12):
        s.body("gold" if i == 5 else "cloth", 0)
        x, y = -17 + i % 4 * 11.4, 37 - i // 4 * 12
        s.box((x, y, 3.2 + (y - 31) * -0.176), (4, 4, 1.2), GOLD if i == 5 else "#c8b494", (-10, 0, 0), 0.8)
    s.body("steel")
    for x in (-14, 14):
        s.ring((x, 59, -4), 4, 1.1, STEEL, (0, 0, 90))


@thing("book")
def book(s):
    s.body("leather", 0)
    s.box((0, 6, 0), (32, 1.6, 23), LEATHER, edge=0.6)
    for x in (-1, 1):
        s.body("cloth", 1)
        s.box((x * 15.4, 10, 0), (14.6, 3.6, 21), "#f4e6c4", (0, 0, x * 6), 1.4)
        s.body("cloth", 0)
        for i in range(6):
            s.box((x * 15.4, 14.4 + 0.4, -14 + i * 5.4), (10, 0.3, 0.8), "#a88a60", (0, 0, x * 6), 0.2)
    s.body("feathers", 0.4)
    s.rope(curve((10, 13, 4), (16, 32, 0), (28, 52, -4), steps=4), lambda t: 0.7 + 3.2 * t * (1.15 - t) * 2.4, "#f6f2ea")
    s.body("gold")
    s.tube((-22, 14, 14), (-22, 23, 14), 5, 4, "#3a4a80", 0.8)
