"""Faces seen from near: lords and heroes. The middle of a head is the origin, and the face looks along z."""
import math

from people import GOLD, STEEL, mix
from sculptor import curve

DARK = "#1c100c"


def eye(s, x, skin, color, lash, lady):
    with s.at((x * 3.75, 0.8, 6.5), (0, x * 15, 0)):
        s.body("eye", 0.05)
        s.ball((0, 0, 0), (2.45, 2.3, 2.3), "#fbf4ea")
        s.body("gem", 0.05)
        s.ball((-x * 0.25, 0, 1.15), (1.38, 1.45, 1.3), color)
        s.body("eye", 0.05)
        s.ball((-x * 0.25, 0, 1.85), (0.72, 0.78, 0.7), "#0c0808")
        s.body("fire", 0.05)
        s.ball((-x * 0.25 - 0.55, 0.6, 2.32), 0.3, "#ffffff")
        s.body("skin", 0.1)  # lids
        s.ball((0, 0.1, -0.1), (2.8, 2.65, 2.62), mix(skin, "#a04a3a", 0.22 if lady else 0.14))
        s.box((0, -2.1 if not lady else -1.75, 2), (4, 3.1, 5), cuts=True, turn=(0, 0, -x * 4))
        s.body("skin", 0.1)
        s.ball((0, -0.2, -0.15), (2.7, 2.5, 2.5), mix(skin, "#a04a3a", 0.1))
        s.box((0, 2.3, 2), (4, 3.75, 5), cuts=True)
        s.body("hair", 0.1)
        s.rope(curve((-2.4 * x, 0.15, 1.35), (-1.2 * x, 1.2, 2.3), (0.6 * x, 1.3, 2.35), (2.5 * x, 0.35, 1.3), steps=3), 0.28 if lady else 0.22, lash)
        if lady:
            s.bone((2.3 * x, 0.3, 1.4), (3.4 * x, 1.3, 0.7), 0.34, 0.12, lash)


def face(s, look):
    skin, color, lady = look["skin"], look["hair"], bool(look.get("long")) and not look.get("beard")
    warm, shade = mix(skin, "#e0604a", 0.3), mix(skin, "#8a3a2a", 0.25)
    s.body("skin", 3.2)
    s.ball((0, 2, -1.2), (9.4, 10, 9.6), skin)
    s.ball((0, -4.6, 1.8), (7.2, 6, 6.6) if not lady else (6.4, 6.3, 6.5), skin)
    s.ball((0, -9, 4.9), (2.9, 2.1, 2) if not lady else (1.9, 1.7, 1.7), skin)
    for x in (-1, 1):
        s.ball((x * 4.9, -2.8, 5.4), (2.5, 2, 1.9), warm)
        s.ball((x * 9, -0.2, -0.8), (1.3, 2.7, 1.9), warm)
        if not lady:
            s.bone((x * 1.6, 3.6, 7.2), (x * 5.4, 3.9, 5.8), 1.3, 1.1, skin)
    s.body("skin", 1)
    s.bone((0, 2.8, 7.9), (0, -1.6, 10.1 if not lady else 9.5), 0.9, 1.2 if not lady else 0.9, mix(skin, warm, 0.4))
    for x in (-1, 1):
        s.ball((x * (1.2 if not lady else 0.9), -2.1, 8.9), (0.95, 0.8, 1) if not lady else (0.7, 0.6, 0.8), warm)
    s.body("skin", 0.6)  # lips
    lips = "#c04a44" if lady else mix(skin, "#a03a2c", 0.5)
    out = 2.5
    s.rope(curve((-out, -4.75, 8.0), (-0.8, -5.0, 8.85), (0, -5.15, 8.95), (0.8, -5.0, 8.85), (out, -4.75, 8.0), steps=3), lambda t: 0.16 + (0.2 if lady else 0.13) * math.sin(t * 3.14), lips)
    s.rope(curve((-out * 0.8, -5.3, 8.1), (0, -6.05, 8.8), (out * 0.8, -5.3, 8.1), steps=3), lambda t: 0.16 + (0.3 if lady else 0.24) * math.sin(t * 3.14), mix(lips, "#ffb0a0", 0.15))
    s.body("skin", 0.05)
    s.rope(curve((-out - 0.4, -4.5, 7.75), (0, -5.55, 9.25), (out + 0.4, -4.5, 7.75), steps=3), 0.16, mix(shade, DARK, 0.6))
    for x in (-1, 1):
        eye(s, x, skin, look["eyes"], mix(color, DARK, 0.75), lady)
        s.body("hair", 0.2)
        s.rope(curve((x * 1.9, 5.2 if lady else 4.8, 8.2), (x * 4.4, 6.0 if lady else 5.4, 7.5), (x * 6.9, 4.7 if lady else 4.4, 5.8), steps=4), lambda t: (0.42 if lady else 0.8) - (0.28 if lady else 0.4) * t, mix(color, DARK, 0.3))
    beard(s, look.get("beard"), color)
    if look.get("earring"):
        s.body("gold")
        for x in (-1, 1):
            s.ring((x * 9.9, -4.6, -0.6), 1.3, 0.42, GOLD, (0, 0, 90))
            s.ball((x * 9.9, -6.4, -0.6), 0.9, GOLD)


def beard(s, kind, color):
    light = mix(color, "#ffe4b4", 0.14)
    if kind in ("full", "short"):
        long = 7.5 if kind == "full" else 2.2
        s.body("hair", 1.2)
        for i in range(11):  # locks along the jaw
            a = (i - 5) / 5
            top = (a * 7.6, -3.4 - 3.4 * (1 - a * a) - (1.4 if abs(a) < 0.35 else 0), 2 + 5.4 * (1 - a * a))
            chin = (a * 5.4, -8.6 + abs(a) * 2.4, 3 + 4.4 * (1 - a * a))
            end = (a * (3.2 if kind == "full" else 4.8), -9.4 - long * (1 - 0.65 * abs(a)), 3.4 + 3.4 * (1 - a * a))
            s.rope(curve(top, chin, end, steps=3), lambda t: 1.9 - 1.1 * t, light if i % 2 else color)
        for x in (-1, 1):
            s.rope([(x * 8.9, 1.4, 0.6), (x * 8.2, -2.6, 2.4)], 1.3, color)
    if kind in ("full", "short", "moustache"):
        s.body("hair", 0.5)
        for x in (-1, 1):
            s.rope(curve((x * 0.3, -3.7, 9.5), (x * 2.4, -4.4, 8.8), (x * 4.9, -5.6 + (kind == "moustache") * 0.8, 6.9), steps=3), lambda t: 1.05 - 0.75 * t, light)


def locks(s, color, long=False, bun=False, part=0.3, covered=0):
    """Hair, lock by lock from the parting. `covered` is the height at which the headgear begins."""
    tones = color, mix(color, "#ffe4b4", 0.13), mix(color, DARK, 0.16)
    s.body("hair", 0.9)
    s.ball((0, 3.6, -2.6), (9.8, 9.7, 9.3), tones[2])
    s.ball((0, -7.2, 6.5), (12, 10.6, 8), cuts=True)
    s.body("hair", 0.55)
    crown = (part * 4, 12.6, 1)
    for i in range(26):
        a = math.tau * i / 26
        x, z = math.sin(a), math.cos(a)
        if z > 0.55:  # the forehead stays free
            side = 1 if x > part * 0.5 else -1
            end = (side * (7.6 + abs(x) * 1.9), 5.6 - abs(x) * 1.6, 6.4 - abs(x) * 1.5)
            way = curve(crown, (x * 6 + side * 1.5, 11.2, 6.6 * z), end, steps=4)
            thick = 1.9
        else:
            low = (-17 if long else -3.4 - (z < -0.3) * 2.4) - (i % 3) * (1.3 if long else 0.4)
            spread = 1.12 if long else 0.96
            way = curve(crown, (x * 8.4, 9.4, z * 8 - 1.6), (x * 10.4, 1.5, z * 10 - 2), (x * 10.8 * spread, low * 0.55, z * 9.6 - 2.6), (x * 10.2 * spread, low, z * 8.6 - 2.4), steps=3)
            thick = 2.3 if long else 1.7
        s.rope(way, lambda t: thick * (1 - 0.55 * t), tones[i % 3])
    if covered:  # the hair ends below the headgear
        s.box((0, covered + 20, 0), (30, 20, 30), turn=(6, 0, 0), cuts=True)
    if bun:
        s.body("hair", 0.6)
        s.ball((0, 15.6, -3), (5.2, 4.6, 5.2), color)
        for i in range(8):
            a = math.tau * i / 8
            s.rope(curve((5 * math.sin(a), 13, -3 + 5 * math.cos(a)), (4.6 * math.sin(a + 0.7), 17, -3 + 4.6 * math.cos(a + 0.7)), (0, 20, -3), steps=3), 1.2, tones[i % 3])
        s.body("gold")
        s.ring((0, 12.3, -2.8), 4.6, 0.7, GOLD)


def crown(s, trim=GOLD, tall=1.0):
    s.body("gold", 0.3)
    s.ring((0, 7.4, -1), 10.3, 1.0, trim, (6, 0, 0))
    s.ring((0, 9.6, -1), 10.2, 0.6, trim, (6, 0, 0))
    for i in range(10):
        a = math.tau * i / 10
        x, z = math.sin(a), math.cos(a)
        high = (7.4 if i % 2 == 0 else 4.6) * tall
        s.body("gold", 0)
        with s.at((x * 10.3, 8 - z, z * 10.3 - 1), (0, math.degrees(a), 0)):
            s.plate([(-2.9, 0), (2.9, 0), (1.1, high * 0.55), (0, high), (-1.1, high * 0.55)], 0.9, trim, turn=(6, 0, 0))
            s.ball((0, high + 0.6, 0.6), 0.95, "#fff4d0")
            s.body("gem")
            s.ball((0, 1.2, 0.8), (1.15, 1.3, 0.8), ("#c8302c", "#3a7ac8")[i % 2])


def hat(s, look):
    kind, cloth = look["hat"], look["cloth"]
    if kind == "crown":
        crown(s)
    if kind == "circlet":
        s.body("gold")
        s.rope(curve((-9.9, 4.4, 2), (-6, 7.2, 7.2), (0, 6.2, 9.6), (6, 7.2, 7.2), (9.9, 4.4, 2), steps=4), 0.62, GOLD)
        s.body("gem")
        s.ball((0, 6.6, 9.8), (1.5, 2, 1), "#4ac0ec")
    if kind == "turban":
        s.body("cloth", 0.8)
        s.ball((0, 7, -1.4), (10.4, 7.6, 10.2), "#f2e6cc")
        for i in range(7):
            lean = (i - 3) * 11
            s.ring((0, 7.4 + i * 0.55, -1.4), 10.2 - abs(i - 3) * 0.5, 1.9, ("#f6ecd4", "#e4d2ac")[i % 2], (12 + i * 3, 0, lean))
        s.body("gem")
        s.ball((0, 9.6, 9.8), (1.9, 2.4, 1.2), "#c8302c")
        s.body("gold")
        s.ring((0, 9.6, 9.4), 2.3, 0.5, GOLD, (78, 0, 0))
        s.body("feathers", 0.4)
        s.rope(curve((0, 11.6, 9.4), (-1, 17, 8.6), (2.4, 22, 6), steps=4), lambda t: 0.7 + 1.5 * math.sin(t * 2.9), "#ffffff")
    if kind == "helmet":
        metal = look.get("metal", STEEL)
        s.body("steel", 0.8)
        s.ball((0, 3, -1.4), (10.9, 11.2, 11), metal)
        s.ball((0, -9.4, 6.4), (16, 14, 13), cuts=True)
        s.body("gold", 0.3)
        s.rope(curve((-10.6, 1.4, 1.2), (-8, 5.4, 6.4), (0, 5.8, 9.9), (8, 5.4, 6.4), (10.6, 1.4, 1.2), steps=4), 0.8, GOLD)
        s.rope(curve((0, 5.8, 9.8), (0, 13.6, 4), (0, 14.2, -3), steps=4), 0.75, GOLD)
        s.body("feathers", 0.6)
        plume = look.get("plume", "#c8342a")
        s.rope(curve((0, 14.5, 1), (0, 20, -3), (0, 17, -11), (0, 7, -16), steps=5), lambda t: 1.2 + 2.6 * math.sin(0.3 + t * 2.6), lambda t: mix(plume, "#3a0c10", t * 0.4))
    if kind == "hood":
        s.body("cloth", 1.5)
        s.ball((0, 2.6, -2.8), (11.6, 12.2, 10.8), cloth)
        s.bone((0, -15, -2.4), (0, -5, -3), 13, 10.8, cloth)
        s.ball((0, -2.4, 11), (8.3, 11, 10.6), cuts=True)
        s.body("cloth", 0.4)
        s.rope(curve((-8.6, -12, 6), (-9.2, -2, 5.4), (-7.4, 6.6, 6.2), (0, 10.8, 7), (7.4, 6.6, 6.2), (9.2, -2, 5.4), (8.6, -12, 6), steps=4), 1.15, mix(cloth, "#fff0d0", 0.35))
    if kind == "hat":
        s.body("cloth", 0.8)
        s.ball((0, 9, -1.4), (8.6, 7, 8.8), cloth)
        s.plate([(11.6 * math.sin(i * 0.45) * 1.15, 13.4 * math.cos(i * 0.45)) for i in range(14)], 1.5, mix(cloth, DARK, 0.15), (0, 7.4, -0.6), (84, 0, 0), bend=-0.016)
        s.body("gold")
        s.ring((0, 8.4, -1.2), 8.8, 0.8, GOLD, (4, 0, 0))
        s.body("feathers", 0.4)
        s.rope(curve((7, 9, 3), (12, 15, -2), (12, 21, -10), steps=5), lambda t: 0.9 + 1.9 * math.sin(t * 2.9), look.get("plume", "#f6efe0"))


def shoulders(s, look):
    """Neck, shoulders and clothes."""
    cloth, skin, lady = look["cloth"], look["skin"], bool(look.get("long")) and not look.get("beard")
    wide = 15.5 if lady else 18.5
    s.body("skin", 2)
    s.bone((0, -24, -1.4), (0, -6, -1), 5.4 if lady else 6.6, 4.6 if lady else 5.8, mix(skin, "#8a3a2a", 0.1))
    if lady:
        s.ball((0, -22, 0), (11, 5.4, 6.4), skin)
    s.body("cloth", 3.5)
    for x in (-1, 1):
        s.bone((x * 5, -23 if lady else -20.4, -1.6), (x * wide, -25.4, -1.4), 5, 6, cloth)
        s.bone((x * wide, -26, -1.4), (x * (wide + 3), -46, 0), 6.6, 6, cloth)
    s.ball((0, -37, 1), (17 if lady else 19, 15, 10.4), cloth)
    if lady:
        s.ball((0, -17.4, 6.4), (8.4, 8.4, 7), cuts=True)
        s.body("gold")
        s.rope(curve((-9, -18.6, 2), (-6.4, -23.6, 6.4), (0, -26.2, 8.4), (6.4, -23.6, 6.4), (9, -18.6, 2), steps=4), 0.55, GOLD)
        s.body("gem")
        s.ball((0, -27.2, 9), (1.4, 1.8, 1), "#4ac0ec")
        if not look.get("armor"):
            for x in (-1, 1):  # puffed sleeves
                for i in range(5):
                    a = (i - 2) * 0.62
                    s.body("cloth", 1.2)
                    s.ball((x * (wide + 1.4) + 4.6 * math.sin(a), -28.6, 4.6 * math.cos(a) - 1.6), (4.2, 6.4, 4.2), mix(cloth, "#fff0d8", 0.14 if i % 2 else 0.5))
                s.body("gold")
                s.ring((x * (wide + 2), -34.4, -0.8), 6.6, 0.9, GOLD, (0, 0, x * 8))
            s.body("cloth", 0)  # a laced front
            s.plate([(-6.4, 8), (6.4, 8), (4.6, -20), (-4.6, -20)], 1.4, mix(cloth, "#fff0d8", 0.7), (0, -37, 10.9), bend=-0.018)
            s.body("gold", 0.1)
            for i in range(5):
                for x in (-1, 1):
                    s.bone((x * 4.4, -33 - i * 4.4, 11.6), (-x * 4.4, -36.4 - i * 4.4, 11.6), 0.42, 0.42, GOLD)
            for x in (-1, 1):
                s.rope([(x * 6.2, -29.4, 10.6), (x * 5, -44, 11), (x * 4.4, -57, 10)], 0.7, GOLD)
    else:
        s.body("cloth", 0.6)
        s.ring((0, -17.4, -0.6), 7.6, 1.9, mix(cloth, "#fff0d0", 0.2), (10, 0, 0))
        s.body("gold")
        for y in (-24, -30, -36, -42, -48):
            s.ball((0, y, 10.9 if y < -25 else 7.8), 1.1, GOLD)
        if not look.get("armor"):
            s.body("gold", 0.2)  # trimmed edges, and a strap across
            for x in (-1, 1):
                s.rope(curve((x * 2.6, -22, 7.6), (x * 2.8, -30, 10.8), (x * 2.8, -50, 11), steps=3), 0.55, GOLD)
            s.body("leather", 0)
            s.rope(curve((-15, -22, 3), (-9, -28, 9.6), (3, -39, 12), (14, -51, 9), steps=5), 1.7, "#7a4d2c")
            s.body("gold", 0)
            s.ring((-3.6, -33, 11.9), 2.4, 0.6, GOLD, (80, 0, 0))
    if look.get("armor"):
        metal = look.get("metal", STEEL)
        s.body("steel", 2)
        s.ball((0, -35, 1.4), (17.6, 14.5, 11.4), metal)
        s.ball((0, -15, 4), (11, 8.6, 12), cuts=True)
        for x in (-1, 1):
            for i in range(3):
                s.body("steel", 0.3)
                s.ball((x * (17.6 + i * 1.3), -23.4 - i * 4.2, -0.6), (7.4, 5, 8), metal, (0, 0, -x * (22 + i * 10)))
            s.body("gold")
            s.ring((x * 18, -22.4, -0.6), 6.8, 0.7, GOLD, (0, 0, -x * 24))
        s.body("gold", 0.3)
        s.rope(curve((-12, -24, 8), (0, -28.6, 12.6), (12, -24, 8), steps=5), 0.8, GOLD)
    if look.get("fur"):
        s.body("fur", 1.6)
        for row in range(3):
            for i in range(26):
                a = math.tau * i / 26 + row * 0.12
                x, z = math.sin(a), math.cos(a)
                s.ball(((10 + row * 3.4) * x, -19.6 - row * 1.9 - 3.6 * max(0, z), (7.6 + row * 1.6) * z), 2.7, "#fbf5e8" if (i + row * 2) % 5 else "#4a3a34")


def bust(s, look):
    with s.at((0, 4.5, 0)):
        shoulders(s, look)
    face(s, look)
    if look["hat"] not in ("hood",):
        if look["hat"] != "turban" or look.get("long"):
            locks(s, look["hair"], look.get("long"), look.get("bun"), covered={"helmet": 4, "turban": 4, "hat": 7}.get(look["hat"], 0))
    hat(s, look)
