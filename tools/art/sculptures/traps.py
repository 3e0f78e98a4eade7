"""Traps in front of the walls."""
import math

from gear import BLADE, arrow
from people import STEEL, flame
from sculptor import curve


def log(s, a, b, r=8.0):
    s.body("wood", 0)
    s.tube(a, b, r, r, "#8e5f38", 0.8)
    s.body("wood", 0)
    for end, other in ((a, b), (b, a)):
        way = [(p - q) / math.dist(a, b) for p, q in zip(end, other)]
        s.tube(tuple(p - w for p, w in zip(end, way)), tuple(p + w * 0.7 for p, w in zip(end, way)), r * 0.8, r * 0.76, "#dcb67c", 0.2)
        s.tube(tuple(p + w * 0.3 for p, w in zip(end, way)), tuple(p + w for p, w in zip(end, way)), r * 0.36, r * 0.34, "#b98a52", 0.2)


def tar_pit(s):
    s.body("stone", 0.5)
    for i in range(15):
        a = math.tau * i / 15
        s.ball((43 * math.sin(a), 3, 30 * math.cos(a)), (9.5, 7 + i % 3, 7.5), ("#a89c8a", "#978b7a", "#b5a994")[i % 3], (0, math.degrees(a), 0))
    s.body("eye", 6)
    s.ball((0, 1, 0), (42, 4, 29), "#17101a")
    for x, z, r in ((-14, 6, 6.5), (10, -6, 5), (18, 12, 4.4), (-4, 16, 3.6)):
        s.ball((x, 4, z), r, "#241a26")
    for x, z, turn in ((-30, -8, 20), (26, -10, -14), (2, -22, 4)):
        s.body("wood", 0)
        s.bone((x, 0, z), (x + turn * 0.6, 34, z), 3.6, 0.5, "#9a6a3e")


def logs(s):
    for z in (-17, 0, 17):
        log(s, (-42, 9, z), (42, 9, z + 2), 8.6)
    for z in (-8.5, 8.5):
        log(s, (-40, 24, z), (41, 24, z - 1), 8.6)
    log(s, (-41, 39, 1), (40, 39, 0), 8.6)
    s.body("cloth", 0.4)
    for x in (-22, 22):
        s.rope(curve((x, 2, 27), (x, 20, 21), (x, 42, 9.6), (x, 49, 0), steps=4), 1.5, "#e2cc9c")


def fire_arrows(s):
    s.body("wood", 0)
    s.tube((0, 0, 0), (0, 28, 0), 19, 22, "#8e5f38", 1)
    s.body("steel")
    for y, r in ((6, 20), (22, 22)):
        s.ring((0, y, 0), r, 1.5, STEEL)
    for i, (x, z, lean) in enumerate(((-11, -4, -10), (11, -5, 11), (0, -8, 1), (-5, 7, -4), (7, 7, 6))):
        with s.at((x, 14, z), (0, 0, 90 - lean)):
            arrow(s, -4, 52 + i % 2 * 5)
        flame(s, (x + lean * 0.9, 60 + i % 2 * 5, z), 0.62, lean * 0.2)


def spikes(s):
    log(s, (-40, 20, 0), (40, 20, 0), 11)
    for i in range(7):
        for k in range(4):
            a = math.radians(k * 90 + i % 2 * 45 + 20)
            x = -33 + i * 11
            s.body("steel", 0)
            s.bone((x, 20 + 9 * math.cos(a), 9 * math.sin(a)), (x, 20 + 26 * math.cos(a), 26 * math.sin(a)), 2.8, 0.3, BLADE)


def boulders(s):
    for x, y, z, r, color in ((-22, 15, 0, 17, "#a39a8c"), (16, 16, -4, 19, "#8f877c"), (-2, 12, 20, 13, "#b3aa9a"), (28, 9, 18, 10, "#a39a8c"), (-4, 40, -2, 15, "#9a9184")):
        s.body("stone", 3)
        s.ball((x, y, z), (r, r * 0.88, r * 0.94), color, (20, x * 7, 14))
        s.ball((x + r * 0.3, y + r * 0.2, z + r * 0.2), (r * 0.78, r * 0.74, r * 0.8), color, (40, 0, 30))


def pitch(s):
    s.body("wood", 0)
    for x in (-1, 1):
        s.bone((x * 34, 0, 14), (x * 30, 56, 0), 2.8, 2.4, "#7a4d2c")
        s.bone((x * 34, 0, -14), (x * 30, 56, 0), 2.8, 2.4, "#7a4d2c")
    s.bone((-33, 55, 0), (33, 55, 0), 2.6, 2.6, "#8e5f38")
    s.body("steel", 2)
    s.ball((0, 28, 0), (23, 20, 23), "#4a4a54")
    s.box((0, 52, 0), (30, 10, 30), cuts=True)
    s.body("steel")
    s.ring((0, 41, 0), 20, 2.6, "#6a6a76")
    for x in (-1, 1):
        s.rope(curve((x * 20, 41, 0), (x * 16, 50, 0), (x * 8, 55, 0), steps=3), 1.3, STEEL)
    for x, z, size in ((-9, 0, 0.9), (9, -2, 1), (0, 8, 0.8)):
        flame(s, (x, 40, z), size)


TRAPS = [("tar", tar_pit), ("spiked", spikes), ("log", logs), ("arrow", fire_arrows), ("boulder", boulders), ("pitch", pitch)]
