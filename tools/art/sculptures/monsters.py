"""Monsters. They look along z and stand on the ground. MONSTERS has the function that draws each kind."""
import math

import gear
from engines import beam
from gear import ROUND
from people import FEATHER, GOLD, STEEL, face, hair, helmet, man, mix
from sculptor import curve

MONSTERS = {}


def monster(*names):
    def keep(draw):
        MONSTERS.update((name, draw) for name in names)
        return draw
    return keep


def eyes(s, x, y, z, r, color="#ffc83a", slit=False, turn=20):
    for side in (-1, 1):
        s.body("fire", 0.1)
        s.ball((side * x, y, z), (r, r * 0.86, r * 0.7), color, (0, side * turn, 0))
        s.body("eye")
        s.ball((side * (x + 0.1 * r), y, z + r * 0.55), (r * (0.22 if slit else 0.45), r * (0.66 if slit else 0.45), r * 0.4), "#140c0a", (0, side * turn, 0))


def teeth(s, points, long, color="#fff4da", thick=1.4):
    s.body("eye", 0.1)
    for x, y, z in points:
        s.bone((x, y, z), (x * 0.96, y - long, z + 0.4), thick, 0.3, color)


def claws(s, x, y, z, size, color="#3a2a24", count=3):
    s.body("eye", 0.1)
    for i in range(count):
        dx = (i - (count - 1) / 2) * size * 1.3
        s.bone((x + dx, y, z), (x + dx * 1.15, y - size * 0.8, z + size * 1.6), size * 0.55, 0.25, color)


@monster("wolf")
def wolf(s, fur="#8b93a0", belly="#d9dde2"):
    dark = mix(fur, "#1a1820", 0.45)
    for x, z in ((6, 17), (-6, 13), (7, -19), (-7, -15)):
        s.body("fur", 2)
        s.bone((x, 32, z), (x * 1.1, 16, z + (2 if z > 0 else -5)), 6 if z > 0 else 8, 3.8, fur)
        s.bone((x * 1.1, 16, z + (2 if z > 0 else -5)), (x * 1.15, 3.4, z + 1), 3.6, 2.8, belly)
        s.bone((x * 1.15, 2.6, z), (x * 1.15, 2.4, z + 5), 3.2, 2.8, belly)
        claws(s, x * 1.15, 2, z + 6.4, 1.4)
    s.body("fur", 6)
    s.ball((0, 34, 0), (9.4, 10, 21), fur)
    s.ball((0, 36, 13), (10.6, 13, 11), mix(fur, dark, 0.25))
    s.ball((0, 28, 15), (7.4, 9, 8), belly)
    s.ball((0, 35, -16), (9.4, 10, 10), fur)
    s.rope(curve((0, 40, 14), (0, 47, 22), (0, 52, 27), steps=4), 9.4, mix(fur, dark, 0.3))
    s.rope(curve((0, 38, -23), (0, 38, -34), (0, 28, -44), (0, 26, -50), steps=4), lambda t: 3 + 4.4 * math.sin(t * 2.7), lambda t: mix(fur, dark, t))
    s.body("fur", 2)
    s.ball((0, 54, 29), (9, 8, 8.6), fur)
    s.bone((0, 52, 34), (0, 49, 45), 5.2, 3.4, mix(fur, belly, 0.4))
    for x in (-1, 1):
        s.ball((x * 5.4, 50, 30.6), (4.4, 4.4, 4.6), mix(fur, belly, 0.6))
        s.bone((x * 5.6, 59, 27), (x * 8, 70, 25), 4, 0.6, dark)
    s.body("skin", 0.5)
    s.bone((0, 45.4, 34), (0, 44, 43), 4, 2.4, "#7c2c2c")
    s.ball((0, 51.4, 47.6), (2.4, 2, 1.8), "#1a1214")
    teeth(s, [(x, 47.6, z) for x in (-2.8, 2.8) for z in (44, 40)], 4)
    eyes(s, 4.4, 56, 35.6, 2, "#ffd040")
    s.body("fur", 0.3)
    for x in (-1, 1):
        s.bone((x * 2, 57.4, 38), (x * 7, 60, 34.6), 1.2, 0.9, dark)


@monster("bear")
def bear(s, fur="#7c4f30"):
    light, dark = mix(fur, "#ffe0b0", 0.3), mix(fur, "#1c0f0a", 0.4)
    for x in (-1, 1):
        s.body("fur", 3)
        s.bone((x * 11, 24, -2), (x * 13, 7, 4), 12, 8.4, fur)
        s.bone((x * 13, 5, 2), (x * 14, 4.4, 13), 6.4, 5.6, dark)
        claws(s, x * 14, 5, 18, 2.6, "#f0e2c4")
    s.body("fur", 8)
    s.ball((0, 36, -1), (22, 24, 19), fur)
    s.ball((0, 60, 1), (19, 17, 15), fur)
    s.body("fur", 5)
    s.ball((0, 38, 12), (13, 17, 9), light)
    for x, hand in ((-1, (-33, 74, 22)), (1, (31, 56, 24))):
        s.body("fur", 3)
        s.bone((x * 17, 64, 2), (x * 30, 58, 10), 9.6, 8, fur)
        s.bone((x * 30, 58, 10), hand, 8, 7.4, fur)
        s.ball(hand, 8.4, dark)
        s.body("eye", 0.1)
        for i in range(4):
            s.bone((hand[0] - 5 + i * 3.4, hand[1] + 3, hand[2] + 5), (hand[0] - 5.6 + i * 3.7, hand[1] - 1, hand[2] + 13), 1.6, 0.3, "#fff0d0")
    s.body("fur", 3)
    s.ball((0, 82, 6), (15, 13.4, 13), fur)
    s.ball((0, 78, 17), (8, 6.6, 7), light)
    for x in (-1, 1):
        s.ball((x * 12, 93, 3), (5, 5.4, 3.4), fur)
        s.ball((x * 12, 93, 5.4), (2.8, 3.2, 2), dark)
    s.body("skin", 1)
    s.ball((0, 71, 17), (6.4, 5, 5.4), "#7a2428")
    s.ball((0, 81.6, 23.4), (3.6, 2.6, 2.2), "#1a1012")
    teeth(s, [(x, 74.6, 21) for x in (-4, 4)], 3, thick=1.5)
    s.body("eye", 0.1)
    for x in (-3.4, 3.4):
        s.bone((x, 68, 20.6), (x, 70.6, 21.4), 1.1, 0.3, "#fff4da")
    eyes(s, 6.6, 86, 16.4, 2.1, "#ffb83a")
    s.body("fur", 0.5)
    for x in (-1, 1):
        s.bone((x * 3, 88, 18.6), (x * 10, 91.4, 14), 1.8, 1.2, dark)


def rogue(s, tier, cloth, head, skin="#d99f72", beard="short", metal=None, places=((-25, 50, 12), (23, 48, 12))):
    man(s, tier, cloth, *places, skin=skin, metal=metal)
    with s.at((0, 82, 0)):
        face(s, skin, "#2a1c14", beard, "#5a3a1c")
        head(s)


@monster("bandit")
def bandit(s, cloth="#4d6038"):
    def mask(s):
        helmet(s, "hood", color=mix(cloth, "#1c1a14", 0.3))
        s.body("cloth", 2)
        s.ball((0, -6, 3.4), (9.6, 6, 9.2), "#9a2f26")
        s.ball((0, 7, 8), (14, 8, 14), cuts=True)
        s.bone((0, -9, 8), (0, -17, 8), 6, 1.4, "#9a2f26")
    rogue(s, 1, cloth, mask, beard="")
    for place, turn in (((-25, 50, 12), (10, 0, 20)), ((23, 48, 12), (30, 0, -24))):
        with s.at(place, turn):
            gear.sword(s, 0, 27, 2.8)


@monster("outlaw")
def outlaw(s):
    def hat(s):
        hair(s, "#1c1412", True)
        helmet(s, "feather", color="#34282c")
        s.body("leather", 0.5)
        s.ball((-3.7, 0.6, 9.4), (2.8, 2.6, 1.2), "#17100e")
        s.bone((-8, 4, 6.4), (6, -1.6, 8.6), 0.6, 0.6, "#17100e")
    rogue(s, 1, "#8a2a2a", hat, "#e4aa7e", "short", places=((-25, 50, 12), (14, 47, 8)))
    with s.at((-25, 50, 12), (8, 0, 16)):
        gear.sword(s, 3, 44, 3)
    s.body("cloth", 0)
    s.plate([(-13, 30), (13, 30), (19, -24), (0, -27), (-19, -24)], 1.6, "#3a2a34", (0, 38, -11), (8, 0, 0), bend=0.012, folds=0.9, pleats=0.62)


def horns(s, out, up, thick=3.6, color="#f0e0bc"):
    s.body("eye", 0.3)
    for x in (-1, 1):
        s.rope(curve((x * 10, 4, 0), (x * out, 6, 1), (x * (out + 1), 6 + up, 3), steps=5), lambda t: thick * (1 - t * 0.88), lambda t: mix(color, "#5a4030", t * 0.6))


@monster("raider")
def raider(s):
    def hat(s):
        helmet(s, "nasal", "#6c7480", "#8a6a3a")
        horns(s, 18, 15)
    rogue(s, 2, "#8a3226", hat, "#e4aa7e", "full")
    with s.at((-25, 50, 12), (0, 0, 14)):
        gear.axe(s, 2, size=1.1)
    with s.at((27, 48, 18), (0, 24, 0)):
        gear.shield(s, ROUND, 17, "#5a3a2a", STEEL, gear.CROSS, "#c8b088", wood=True)
    s.body("fur", 3)
    for i in range(12):
        a = math.radians(i * 30 + 15)
        s.ball((12 * math.sin(a), 67 - 1.6 * math.cos(a), 8 * math.cos(a)), 4.6, "#6a4c36")


@monster("giant")
def giant(s, rock="#958f86", moss="#6f9638", glow="#62ecff"):
    light, dark = mix(rock, "#fff4dc", 0.25), mix(rock, "#1c1a28", 0.3)

    def boulder(place, radii, color, turn=(0, 0, 0)):
        s.body("stone", 2)
        s.ball(place, radii, color, turn)
        s.box(place, tuple(r * 0.72 for r in radii), color, (turn[0] + 20, turn[1] + 35, turn[2] + 15), 2)
    for x in (-1, 1):
        boulder((x * 12, 12, 0), (9.4, 13, 10), dark)
        boulder((x * 13, 4, 5), (10, 5.6, 12), rock)
    boulder((0, 31, 0), (15, 11, 12), rock)
    boulder((0, 56, 0), (26, 20, 17), rock, (0, 0, 4))
    boulder((-15, 66, 2), (15, 12, 14), light, (0, 20, 10))
    boulder((16, 66, 2), (14, 12, 14), rock, (0, -20, -10))
    for x, hand in ((-1, (-40, 30, 15)), (1, (38, 33, 18))):
        boulder((x * 31, 60, 3), (11, 13, 11), dark, (0, 0, x * 20))
        boulder((x * 37, 43, 8), (9.4, 11, 9.4), rock)
        boulder(hand, (12, 10.4, 12), light)
    boulder((0, 82, 6), (13.4, 11.6, 11.4), light, (0, 0, 3))
    s.body("stone", 1)
    s.bone((-9, 86.4, 15), (9, 86.4, 15), 3.6, 3.6, dark)
    s.box((0, 74.4, 13), (9, 3.8, 5), rock, edge=2)
    eyes(s, 5, 81.6, 16.4, 2.3, glow)
    s.body("fire", 0)  # cracks that glow
    for way in ([(-7, 62, 17.4), (-2, 56, 18.2), (-5, 50, 17), (2, 43, 14)], [(9, 64, 17), (12, 57, 16.4), (8, 52, 16.6)]):
        s.rope(way, 0.8, glow)
    s.body("fur", 5)
    for x, y, z, r in ((-20, 78, 0, 8), (-10, 80, -4, 7), (20, 77, -2, 9), (0, 93, 2, 8), (33, 72, 2, 6)):
        s.ball((x, y, z), (r, r * 0.45, r), moss)


@monster("hydra")
def hydra(s, skin="#5c9a48", belly="#dde08e"):
    dark = mix(skin, "#12261c", 0.4)
    s.body("scales", 8)
    s.ball((0, 20, -6), (25, 20, 27), skin)
    s.rope(curve((6, 16, -24), (26, 9, -34), (44, 7, -22), (50, 10, -6), steps=4), lambda t: 13 * (1 - t) + 1.4, skin)
    s.body("scales", 4)
    s.ball((0, 17, 10), (17, 16, 14), belly)
    for x in (-1, 1):
        s.body("scales", 3)
        s.bone((x * 20, 20, 8), (x * 27, 6, 15), 9, 7, skin)
        s.bone((x * 27, 5, 14), (x * 28, 4, 23), 6.4, 5.4, dark)
        claws(s, x * 28, 5, 28, 2.6, "#fff0d0")
    heads = [((-3, 31, 2), (-28, 56, 6), (-33, 78, 14), -24, 1.0), ((4, 31, 2), (30, 52, 4), (34, 70, 16), 24, 0.95), ((0, 33, 4), (8, 64, 0), (0, 96, 10), 0, 1.16)]
    for root, bend, top, turn, size in heads:
        s.body("scales", 4)
        s.rope(curve(root, bend, top, steps=7), lambda t: 10.5 * size - 3.4 * t, lambda t: mix(skin, dark, 0.3 * math.sin(t * 3)))
        s.body("scales", 3)
        front = [(a[0], a[1] - 1, a[2] + 5.6 - 2 * i / 8) for i, a in enumerate(curve(root, bend, top, steps=4))]
        s.rope(front, lambda t: 6.4 * size - 2 * t, belly)
        with s.at(top, (8, turn, 0), size):
            snake(s, skin, dark, belly)


def snake(s, skin, dark, belly, crest="#d8452f"):
    """A dragon's head. Its neck comes from behind."""
    s.body("scales", 3)
    s.ball((0, 2, 2), (11, 8.6, 11), skin)
    s.bone((0, 1, 8), (0, -0.6, 20), 8, 5.4, skin)
    s.body("scales", 2)
    s.bone((0, -7.4, 6), (0, -9.6, 18), 6.4, 4.2, belly)
    s.body("skin", 1)
    s.bone((0, -4, 8), (0, -5, 20), 5, 3, "#8a2230")
    teeth(s, [(x, -2, z) for x in (-4.6, 4.6) for z in (19, 13)] + [(x, -2.4, 23) for x in (-2.4, 2.4)], 5, thick=1.3)
    s.body("eye")
    for x in (-1, 1):
        s.ball((x * 2.4, 3, 24.6), 1, "#12100e")
    eyes(s, 7.4, 6.4, 9, 2.7, "#ffd63a", True, 40)
    s.body("scales", 1)
    for x in (-1, 1):
        s.bone((x * 4.4, 8.8, 14), (x * 10, 11.4, 6), 2.2, 2, dark)
        s.bone((x * 7, 8, -2), (x * 12, 17, -13), 3, 0.4, "#f2e2b8")
    s.body("cloth", 0.5)
    for i in range(4):
        s.bone((0, 8 - i * 1.6, 4 - i * 5), (0, 17 - i * 3, -2 - i * 6), 2.6, 0.4, crest)


@monster("boar")
def boar(s, hide="#5b6070", metal="#8f9cac"):
    dark = mix(hide, "#120f18", 0.45)
    for x, z in ((13, 18), (-13, 23), (13, -22), (-13, -18)):
        s.body("coat", 2)
        s.bone((x, 28, z), (x, 11, z + 2), 10.4, 6.4, hide)
        s.tube((x, 0, z + 2), (x, 10, z + 2), 6.4, 5.4, "#2a2226", 1)
    s.body("coat", 8)
    s.ball((0, 40, -2), (23, 22, 32), hide)
    s.ball((0, 47, 14), (24, 24, 19), hide)
    s.bone((0, 42, 28), (0, 33, 46), 17, 11, hide)
    s.body("coat", 3)
    s.bone((0, 30, 48), (0, 27, 59), 9.6, 8, mix(hide, "#d08a80", 0.35))
    s.body("skin", 1)
    s.ball((0, 27, 65), (8.4, 7.4, 3), "#c98a80")
    for x in (-3.4, 3.4):
        s.ball((x, 27.6, 67.6), (1.7, 2.4, 1.4), "#3a1a1a")
    s.body("eye", 0.3)
    for x in (-1, 1):
        s.rope(curve((x * 8, 21, 54), (x * 17, 24, 58), (x * 19, 36, 61), (x * 15, 45, 60), steps=4), lambda t: 3.8 * (1 - t) + 0.4, "#fff2d4")
        s.rope(curve((x * 8, 25, 48), (x * 14, 28, 49), (x * 15, 35, 51), steps=3), lambda t: 2.6 * (1 - t) + 0.3, "#fff2d4")
        s.body("coat", 1)
        s.bone((x * 12, 56, 32), (x * 21, 66, 27), 5, 1, dark)
        s.body("eye", 0.3)
    eyes(s, 10.6, 45, 43, 2.6, "#ff5a2a", turn=35)
    s.body("coat", 0.5)
    for x in (-1, 1):
        s.bone((x * 6, 48, 46), (x * 14, 50.6, 41), 2, 1.6, dark)
    s.body("fur", 1)
    for i in range(11):
        z = 34 - i * 6.4
        s.bone((0, 60 + 8 * math.sin(i * 0.33), z), (0, 74 + 9 * math.sin(i * 0.33) - i * 0.7, z - 9), 3.6, 0.6, "#2c2230" if i % 2 else "#443646")
    for i, z in enumerate((10, -8, -25)):  # plates of iron
        s.body("steel", 3)
        s.ball((0, 42, z), (25.4 - i * 0.6, 24 - i, 10), metal)
        s.box((0, 14, z), (40, 24, 14), cuts=True)
        s.body("gold")
        for x in (-1, 1):
            s.ball((x * 23.4, 45, z + 4), 1.9, GOLD)


@monster("roc")
def roc(s, feathers="#3d5290", light="#93aee6"):
    dark = mix(feathers, "#0c1024", 0.45)
    for x in (-1, 1):
        s.body("gold", 1)
        s.bone((x * 8, 22, 0), (x * 9, 7, 3), 3.6, 2.6, "#e0a83a")
        for dx in (-5, 0, 5):
            s.bone((x * 9, 4, 3), (x * 9 + dx, 2.4, 12), 2.4, 1.5, "#e0a83a")
        claws(s, x * 9, 3, 12, 2.6, "#241a1c")
        for row, count, long, color in ((0, 9, 1.5, dark), (1, 8, 1.1, feathers), (2, 7, 0.7, mix(feathers, light, 0.5))):
            for i in range(count):
                s.body("cloth", 0)
                share = i / (count - 1)
                root = (x * (12 + share * 36), 55 + math.sin(share * 2.4) * 26, -6 + row * 2.4 - i * 0.25)
                far = long * (0.75 + 0.4 * share)
                s.plate([(a * far * 1.15, b * far) for a, b in FEATHER], 1.8, color, root, (0, 0, -x * (172 - share * 122)))
        s.body("feathers", 3)
        s.rope(curve((x * 11, 52, -3), (x * 28, 79, -4), (x * 50, 74, -5), steps=4), lambda t: 8 - 4 * t, mix(feathers, light, 0.3))
    for i in range(5):
        s.body("cloth", 0)
        s.plate([(a * 1.2, b) for a, b in FEATHER], 1.8, dark if i % 2 else feathers, (0, 24, -14), (-30, 0, 180 + (i - 2) * 15))
    s.body("feathers", 5)
    s.ball((0, 38, 0), (16.5, 22, 14.5), feathers)
    s.ball((0, 42, 6), (12, 17, 10.6), light)
    s.bone((0, 56, 2), (0, 70, 6), 11, 9.4, feathers)
    s.ball((0, 75, 8), (11, 10.4, 11), mix(feathers, light, 0.25))
    s.body("gold", 1)
    s.bone((0, 75, 17), (0, 72, 25), 4.8, 3.2, "#f2b436")
    s.bone((0, 72, 25), (0, 65, 26), 3, 0.5, "#e09a24")
    eyes(s, 6.4, 78, 15.4, 2.8, "#ffe04a", turn=30)
    s.body("feathers", 0.5)
    for x in (-1, 1):
        s.bone((x * 2, 79.4, 19), (x * 10.4, 84.6, 12), 2.2, 1.6, dark)
    for i, x in enumerate((-7, 0, 7)):
        s.bone((x * 0.5, 83, 5), (x * 1.3, 98 + (i == 1) * 6, -5), 3, 0.6, dark)


@monster("kraken")
def kraken(s, skin="#b8486e", light="#f5b6c4"):
    dark = mix(skin, "#2a0c28", 0.4)
    s.body("gem", 4)
    s.ball((0, -2, 0), (58, 4, 44), "#2f88ac")
    for i in range(9):
        a = math.tau * i / 9
        s.body("gem", 2)
        s.ball((50 * math.sin(a), 1, 37 * math.cos(a)), (9, 2.4, 5), "#c8f0f6", (0, math.degrees(a), 0))
    arms = [((-14, 6, 10), (-36, 2, 24), (-50, 16, 20), (-44, 32, 16), (-35, 26, 18)), ((14, 6, 10), (34, 2, 26), (50, 14, 20), (48, 34, 14), (38, 34, 16)),
            ((-12, 8, -6), (-38, 14, -12), (-48, 46, -10), (-38, 72, -8), (-28, 66, -6)), ((12, 8, -6), (38, 16, -12), (47, 48, -10), (40, 78, -8), (29, 74, -6)),
            ((-5, 4, 16), (-14, 0, 36), (-26, 8, 42), (-22, 18, 40)), ((6, 4, 16), (14, 0, 38), (27, 7, 40), (25, 18, 38))]
    for way in arms:
        points = curve(*way, steps=5)
        s.body("skin", 2)
        s.rope(points, lambda t: 8.6 * (1 - t) + 1.6, skin)
        s.body("skin", 0.3)
        for i, (x, y, z) in enumerate(points[3:-2:2]):
            t = (i * 2 + 3) / len(points)
            r = 8.6 * (1 - t) + 1.6
            s.ball((x * (1 - 0.1 * t), y + r * 0.2, z + r * 0.75), (r * 0.42, r * 0.42, r * 0.4), light)
    s.body("skin", 8)
    s.ball((0, 26, 4), (19, 20, 17), skin)
    s.ball((0, 56, -4), (23, 27, 20), skin)
    s.bone((0, 70, -8), (0, 84, -16), 16, 8, dark)
    s.body("skin", 1)
    for x, y, z, r in ((-10, 72, 11, 3), (4, 76, 10, 2.4), (13, 66, 11, 2.8), (-4, 65, 14.6, 1.8)):
        s.ball((x, y, z), (r, r, 1.6), light)
    eyes(s, 9.6, 37, 17, 6, "#ffe27a", True, 24)
    s.body("skin", 1)
    for x in (-1, 1):
        s.bone((x * 3, 42, 23), (x * 16, 47.4, 15), 3.2, 2.8, dark)
    s.body("eye", 1)
    s.bone((0, 24, 20), (0, 17, 23), 4.6, 0.8, "#2c2226")


def brute(s, skin, cloth, glow="#ffc83a", one_eye=False, tusks=True, fat=1.0, horn=False):
    """A giant of flesh, with a club."""
    light, dark = mix(skin, "#fff0d0", 0.3), mix(skin, "#1a1020", 0.4)
    for x in (-1, 1):
        s.body("skin", 3)
        s.bone((x * 10, 30, 0), (x * 13, 8, 2), 10, 7, skin)
        s.bone((x * 13, 5, 0), (x * 14, 4.4, 12), 6.6, 5.6, skin)
        claws(s, x * 14, 4, 16, 2.2)
    s.body("skin", 7)
    s.ball((0, 44, 2), (20 * fat, 20, 17 * fat), skin)
    s.ball((0, 62, 0), (25, 16, 15), skin)
    s.ball((0, 46, 10 * fat), (13 * fat, 15, 10), light)
    s.body("leather", 2)
    s.tube((0, 20, 1), (0, 36, 1), 19, 18.4 * fat, cloth, 2)
    for i in range(9):
        a = math.tau * i / 9
        s.bone((17 * math.sin(a), 30, 17 * math.cos(a)), (19 * math.sin(a), 16 + i % 3 * 2, 19 * math.cos(a)), 5, 2.6, cloth)
    s.body("gold")
    s.ring((0, 36, 1), 18.6 * fat, 2, "#a8783a")
    for x, hand in ((-1, (-36, 44, 18)), (1, (36, 40, 16))):
        s.body("skin", 3)
        s.bone((x * 23, 66, 0), (x * 35, 56, 4), 10.6, 8, skin)
        s.bone((x * 35, 56, 4), hand, 8, 7, skin)
        s.ball(hand, 8.4, light)
    with s.at((-36, 44, 18), (14, 0, 16), 1.7):
        gear.club(s)
    s.body("skin", 3)
    s.ball((0, 84, 6), (14, 13, 12.4), skin)
    s.ball((0, 76, 11), (11.4, 7.6, 9), light)
    for x in (-1, 1):
        s.bone((x * 13, 84, 4), (x * 23, 89, -1), 3.6, 0.8, skin)
    s.body("skin", 1)
    s.ball((0, 81, 20), (3.4, 3, 2.6), dark)
    s.bone((-6, 73.4, 19.4), (6, 73.4, 19.4), 1.2, 1.2, "#4a1a20")
    if tusks:
        s.body("eye", 0.2)
        for x in (-1, 1):
            s.bone((x * 5.4, 73, 19.6), (x * 6.6, 81, 21.4), 2, 0.4, "#fff2d4")
    if one_eye:
        s.body("eye", 0.1)
        s.ball((0, 88, 17), (6.4, 5.6, 3.6), "#fffaf0")
        s.body("fire", 0.1)
        s.ball((0, 88, 19.4), (3.3, 3.5, 2), glow)
        s.body("eye")
        s.ball((0, 88, 21), (1.5, 1.9, 0.9), "#120c0a")
        s.body("skin", 0.5)
        s.bone((-9, 93.4, 16), (9, 93.4, 16), 2.6, 2.6, dark)
    else:
        eyes(s, 5.4, 86.4, 16.8, 2.3, glow)
        s.body("skin", 0.5)
        for x in (-1, 1):
            s.bone((x * 1.8, 88.4, 19), (x * 10, 92, 15), 2.4, 1.8, dark)
    if horn:
        with s.at((0, 88, 4)):
            horns(s, 19, 13, 4)


@monster("cyclops")
def cyclops(s):
    brute(s, "#b0806a", "#5a4a44", "#4aa0e0", one_eye=True)
    s.body("steel", 1)
    for x in (-1, 1):
        s.ball((x * 24, 71, 0), (12, 9, 12), "#7e8a98", (0, 0, x * -20))
        for i in range(3):
            s.bone((x * (20 + i * 6), 78 - i * 2, 2), (x * (22 + i * 8), 87 - i * 4, 2), 2, 0.3, "#b4c0cd")


@monster("troll")
def troll(s):
    brute(s, "#7fb0c8", "#e8eef2", "#d8f8ff", fat=0.95)
    s.body("fur", 2)
    for i in range(9):
        a = math.pi * i / 8
        s.bone((14 * math.cos(a), 92 + 6 * math.sin(a), 2), (20 * math.cos(a), 94 + 17 * math.sin(a), -4), 4, 0.8, "#eef8ff")
    s.rope(curve((-8, 72, 14), (0, 62, 18), (8, 72, 14), steps=4), 4.6, "#eef8ff")
    s.body("gem", 0)
    for x, y, z, h, lean in ((-24, 72, -3, 20, -8), (24, 72, -3, 18, 8), (-15, 75, -7, 15, -3), (15, 75, -7, 16, 3)):
        s.bone((x, y, z), (x + lean, y + h, z - 2), 4.4, 0.4, "#aee8fa")


@monster("ogre")
def ogre(s): brute(s, "#8fa04c", "#6e4428", fat=1.2, horn=True)


@monster("stronghold")
def pirates(s):
    """The place where pirates live: a ship's bow and a rock like a skull."""
    s.body("gem", 4)
    s.ball((0, -2, 0), (60, 4, 46), "#2f88ac")
    s.body("stone", 5)
    s.ball((0, 34, -8), (32, 31, 26), "#b5aa98")
    s.ball((0, 12, 4), (21, 14, 18), "#a89c8a")
    for x in (-1, 1):
        s.ball((x * 12, 34, 20), (8.4, 9, 12), cuts=True)
        s.ball((x * 26, 6, 2), (16, 10, 16), "#978c7c")
    s.plate([(-4, 0), (4, 0), (0, 10)], 20, middle=(0, 19, 18), cuts=True)
    s.box((0, 5, 22), (9, 8, 12), cuts=True)
    s.body("leather", 1)
    s.ball((0, 30, -4), (26, 22, 20), "#181014")
    eyes(s, 12, 33, 13, 3.4, "#ff8a2a")
    s.body("wood", 0)
    beam(s, (0, 60, -8), (0, 104, -8), 2.2)
    beam(s, (-22, 84, -8), (22, 84, -8), 1.6)
    s.body("cloth", 0)
    s.plate([(-20, 14), (20, 14), (17, -12), (0, -15), (-17, -12)], 1.4, "#2a2430", (0, 70, -4), bend=-0.008)
    s.body("eye", 0.5)
    s.ball((0, 73, -1), (5.4, 5, 3), "#f4ead2")
    s.bone((-7, 62, -1), (7, 67, -1), 1.3, 1.3, "#f4ead2")
    s.bone((7, 62, -1), (-7, 67, -1), 1.3, 1.3, "#f4ead2")
    s.body("eye")
    for x in (-2, 2):
        s.ball((x, 73, 2), (1.3, 1.5, 1), "#1a1014")


@monster("dragon")
def dragon(s, skin="#a8322a", belly="#f2c878"):
    dark = mix(skin, "#20080c", 0.45)
    for x in (-1, 1):
        s.body("leather", 0)
        s.plate([(0, 0), (20, 30), (44, 44), (66, 34), (56, 24), (55, 8), (42, 6), (36, -10), (24, -6), (14, -16), (4, -10)], 2, mix(skin, "#f0884a", 0.3), (x * 8, 48, -12), (0, 0 if x > 0 else 180, 0), bend=0.002 * x)
        s.body("scales", 1)
        for end in ((66, 34), (55, 8), (36, -10)):
            s.bone((x * 28, 78, -11), (x * (8 + end[0]), 48 + end[1], -11), 2.6, 1, dark)
        s.bone((x * 8, 48, -11), (x * 28, 78, -11), 5, 3.4, dark)
        s.body("scales", 3)
        s.bone((x * 15, 24, 2), (x * 20, 8, 10), 10.5, 6.6, skin)
        s.bone((x * 20, 5, 9), (x * 21, 4, 18), 6, 5, dark)
        claws(s, x * 21, 4, 22, 2.6, "#fff0d0")
    s.body("scales", 8)
    s.ball((0, 30, -4), (20, 21, 22), skin)
    s.rope(curve((4, 18, -20), (28, 7, -30), (50, 6, -14), (52, 14, 4), steps=4), lambda t: 11 * (1 - t) + 1.6, skin)
    s.rope(curve((0, 40, 4), (-4, 62, 2), (0, 84, 12), steps=7), lambda t: 13 - 5 * t, skin)
    s.body("scales", 3)
    s.ball((0, 29, 10), (13, 17, 10), belly)
    s.rope(curve((0, 40, 15), (-4, 62, 11.4), (0, 80, 19), steps=7), lambda t: 9 - 3 * t, belly)
    s.body("gold", 0.4)
    for i in range(7):
        t = i / 6
        s.bone((-4 * math.sin(t * 3), 46 + t * 38, -9 + t * 12), (-4 * math.sin(t * 3), 52 + t * 39, -18 + t * 11), 2.8, 0.4, GOLD)
    with s.at((0, 88, 14), (10, 0, 0), 1.35):
        snake(s, skin, dark, belly, GOLD)
        horns(s, 14, 12, 3.6)


@monster("bull")
def bull(s, hide="#e0a42e", rider=False):
    dark = mix(hide, "#4a1c0c", 0.5)
    for x, z in ((12, 18), (-12, 24), (12, -22), (-12, -17)):
        s.body("coat", 2)
        s.bone((x, 32, z), (x, 12, z + 2), 10, 5.4, hide)
        s.tube((x, 0, z + 2), (x, 10, z + 2), 6.2, 5, dark, 1)
    s.body("gold" if not rider else "coat", 8)
    s.ball((0, 42, -4), (20, 20, 30), hide)
    s.ball((0, 50, 13), (22, 22, 18), hide)
    s.bone((0, 52, 22), (0, 50, 36), 15, 11, hide)
    s.body("coat", 3)
    s.bone((0, 53, 38), (0, 40, 51), 11, 7.4, hide)
    s.ball((0, 37, 54), (7.4, 6, 5), mix(hide, "#ffe8c8", 0.45))
    s.body("eye")
    for x in (-3, 3):
        s.ball((x, 38, 58.4), (1.5, 2, 1.2), "#2a1210")
    s.body("gold")
    s.ring((0, 33, 58), 4, 1, GOLD if rider else STEEL, (80, 0, 0))
    with s.at((0, 55, 33), (0, 0, 0), 1.25):
        s.body("eye", 0.3)
        for x in (-1, 1):
            s.rope(curve((x * 6, 2, 2), (x * 17, 6, 3), (x * 24, 18, 4), (x * 20, 28, 4), steps=5), lambda t: 4.6 * (1 - t * 0.9), lambda t: mix("#fff2d4", "#5a4030", t * 0.8))
    eyes(s, 9, 53, 45, 2.6, "#ff6a2a", turn=38)
    s.body("coat", 1)
    for x in (-1, 1):
        s.bone((x * 12, 57, 36), (x * 22, 53, 33), 3.6, 1.2, dark)
        s.bone((x * 4, 56, 48), (x * 12, 58.4, 42), 1.8, 1.6, dark)
    s.rope(curve((0, 54, -31), (0, 50, -42), (3, 26, -44), steps=4), 2, dark)
    s.ball((3, 22, -44), (4, 6, 4), dark)
    if not rider:
        s.body("gem")
        for i in range(7):
            a = math.tau * i / 7
            s.ball((19 * math.sin(a), 51 + 5 * math.cos(a), 27 + 2 * math.cos(a)), 2.6, "#c8302c" if i % 2 else "#2f86b8")


@monster("rider")
def rider(s):
    bull(s, "#7a4c30", True)
    with s.at((0, 24, -8), size=0.95):
        places = (-26, 58, 10), (10, 50, 18)
        man(s, 1, "#b0622c", *places, skin="#b87a50", seated=True)
        with s.at((0, 82, 0)):
            face(s, "#b87a50", "#1c1412", "", "#3a2010")
            hair(s, "#1c1412", True)
            helmet(s, "fur", color="#8a3226")
        with s.at(places[0], (0, 0, 10)):
            gear.spear(s, 1, -30, 46, "#b23a2a")
