"""Horses. They look along z. The saddle is above the middle, at a height of 60."""
import math

from people import GOLD, LEATHER, STEEL, mix
from sculptor import curve


def leg(s, top, knee, foot, color, hoof, thick):
    s.body("coat", 2)
    s.bone(top, knee, thick, 3.7, color)
    s.bone(knee, foot, 3.7, 2.7, color)
    s.ball(foot, 3.3, mix(color, hoof, 0.5))
    s.body("leather", 0.5)
    s.tube((foot[0], foot[1] - 5.4, foot[2] + 1), foot, 4.6, 3, hoof, 0.6)


def horse(s, coat="#8c5a34", mane="#2e1d16", tier=0, cloth="#7a5aa8", metal=None, rears=False):
    dark = mix(coat, "#1c1210", 0.35)
    metal = metal or (GOLD if tier == 5 else STEEL)
    # legs
    go = s.step * 9
    leg(s, (7, 46, 19), (7.4, 27, 23 + go * 0.5), (7.4, 6, 19 + go), coat, "#2c211c", 6.6)
    leg(s, (-7, 46, 19), (-8, 34, 33 - go * 0.5), (-8, 17 - abs(go) * 0.5, 27 - go), coat, "#2c211c", 6.6)
    for x, z in ((7, -22 - go), (-7, -15 + go)):
        s.body("coat", 2)
        s.bone((x, 48, -19), (x * 1.05, 30, z + 2), 9, 5, coat)
        leg(s, (x * 1.05, 30, z + 2), (x * 1.1, 22, z - 5), (x * 1.1, 6, z - 2), coat, "#2c211c", 5)
    s.body("coat", 5)
    s.ball((0, 50, 0), (12.4, 12.6, 24), coat)
    s.ball((0, 51, 17), (12, 13.5, 11.5), coat)
    s.ball((0, 52, -18), (12.6, 12.8, 12.6), coat)
    s.rope(curve((0, 56, 21), (0, 70, 30), (0, 84, 35), steps=4), lambda t: 11 - 4.6 * t, coat)
    s.bone((0, 86, 36), (0, 80, 44), 7, 5.8, coat)
    s.bone((0, 80, 44), (0, 71, 54), 5.6, 4, mix(coat, dark, 0.4))
    s.ball((0, 70, 55), (4.2, 4, 4), dark)
    for x in (-1, 1):
        s.body("coat", 1)
        s.bone((x * 3.6, 91, 34), (x * 4.6, 99, 34), 2.6, 0.6, coat)
        s.body("eye")
        s.ball((x * 5.6, 84, 42.6), (1.4, 2, 2.2), "#17100d")
        s.ball((x * 6.4, 85, 43.2), (0.7, 0.7, 0.7), "#ffffff")
        s.body("leather")
        s.ball((x * 2.4, 71.5, 58), (0.9, 1.3, 1), "#120c0a")
    s.body("hair", 1.5)
    for i in range(9):  # the mane falls to one side
        t = i / 8
        y, z = 66 + t * 26, 19 + t * 14 + math.sin(t * 3) * 2
        s.rope(curve((0, y, z), (-5, y - 1, z - 2), (-7.5, y - 11 + t * 3, z - 3), steps=3), lambda u: 3.4 - 2 * u, mane)
    s.bone((0, 93, 34), (0, 87, 44), 3, 1.4, mane)
    s.rope(curve((0, 58, -29), (0, 60, -37), (0, 42, -43), (1, 20, -41)), lambda t: 2.4 + 3.6 * math.sin(t * 2.9), mane)
    # bridle
    s.body("leather", 0.3)
    color = "#5a3020" if tier < 4 else mix(cloth, "#1a1010", 0.2)
    s.ring((0, 76.4, 48.4), 5.3, 0.9, color, (138, 0, 0))
    s.ring((0, 84, 39), 7.2, 0.9, color, (118, 0, 0))
    for x in (-1, 1):
        s.rope([(x * 5.6, 76, 47.4), (x * 8, 66, 30), (x * 5, 66, 14)], 0.7, color)
    # the saddle, and a cloth on the back; a long cloth hangs down all around
    if tier < 3:
        s.body("cloth", 5)
        s.ball((0, 50, -2), (15.4, 14.8, 24), cloth)
        s.box((0, 50, 40), (20, 30, 32), cuts=True)
        s.box((0, 50, -44), (20, 30, 31), cuts=True)
        s.box((0, 28, 0), (20, 14, 40), cuts=True)
        s.body("gold" if tier else "cloth", 0)
        for x in (-1, 1):
            s.rope([(x * 15, 43, -12), (x * 15.4, 43, 7)], 1.2, GOLD if tier else mix(cloth, "#ffe8c8", 0.5))
    s.body("leather", 2)
    s.ball((0, 63, -2), (8, 3.6, 11), LEATHER)
    s.bone((-5, 67, -12), (5, 67, -12), 3, 3, LEATHER)
    s.bone((0, 65, 8), (0, 69, 9), 3, 2, LEATHER)
    if tier >= 3:  # the horse's own armour
        plates = metal
        s.body("cloth", 5)
        s.ball((0, 50, 0), (14.2, 14.4, 25), cloth)
        s.ball((0, 52, -18), (14.6, 14.8, 14.6), cloth)
        s.ball((0, 51, 17), (13.6, 14.6, 12.6), cloth)
        for x in (-1, 1):
            s.bone((x * 8.6, 46, -20), (x * 9.4, 26, -21), 11.6, 9.4, cloth)
            s.bone((x * 11, 42, -6), (x * 13, 31, -6), 6, 4.8, cloth)
            s.bone((x * 10, 42, 17), (x * 12, 30, 17), 5, 4.2, cloth)
        s.box((0, 20, 0), (30, 9 if tier == 3 else 7, 60), cuts=True)
        s.body("gold", 0.5)
        for x in (-1, 1):
            s.rope(curve((x * 9, 32, -31), (x * 15.4, 31, -24), (x * 16.4, 32.6, -8), (x * 15, 32.4, 8), (x * 14, 31.4, 20), steps=3), 1.3, GOLD)
        s.body("steel", 1)
        s.ball((0, 53, 19.6), (13, 12, 11.6), plates)
        s.ball((0, 36, 18), (20, 9, 20), cuts=True)
        s.body("gold")
        s.ring((0, 46, 19), 11.8, 1.2, GOLD, (6, 0, 0))
        s.body("gem")
        s.ball((0, 54, 31.6), 2.8, cloth)
    if tier >= 4:  # armour for neck and face
        for i in range(5):
            s.body("steel", 0.5)
            s.ball((0, 63 + i * 5.2, 25 + i * 2.7), (10.4 - i * 0.9, 3.8, 11 - i * 0.8), plates, (-55, 0, 0))
        s.body("steel", 1.5)
        s.bone((0, 89, 41), (0, 77, 52.6), 5.4, 3.4, plates)
        s.body("gold")
        s.bone((0, 90, 44), (0, 103, 52), 2.2, 0.3, GOLD)
