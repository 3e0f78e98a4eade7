"""People: their bodies and what they wear. They stand on the ground and are 100 high, without their headgear."""
import math

from sculptor import curve

SKIN, STEEL, GOLD, WOOD, LEATHER = "#e9b48a", "#97a4b3", "#e9a92f", "#8e5f34", "#7a4d2c"
DARK = "#2a1c18"


def mix(a, b, t):
    return "#" + "".join(f"{round(int(a[i:i + 2], 16) * (1 - t) + int(b[i:i + 2], 16) * t):02x}" for i in (1, 3, 5))


# ---- heads; the middle of a head is the origin

def face(s, skin=SKIN, hair="#5a3420", beard="", eyes="#3a6a8a", lady=False):
    s.body("skin", 2.5)
    s.ball((0, 1, -0.5), (9.6, 10.4, 9.8), skin)
    s.ball((0, -5.4, 2.4), (6.4, 5.2, 6.4), skin)
    for x in (-1, 1):
        s.ball((x * 9.4, -0.5, -0.6), (1.5, 2.8, 2), mix(skin, "#c0503a", 0.15))
        s.ball((x * 5.2, -3.2, 6.2), (2.4, 2, 2), mix(skin, "#e0603a", 0.28))
    s.bone((0, 0.6, 9.2), (0, -2.6, 10.3), 0.9, 1.5, mix(skin, "#c0503a", 0.2))
    for x in (-1, 1):
        s.body("eye")
        s.ball((x * 3.7, 0.6, 7.9), (2.3, 2.2, 1.6), "#fffaf0", (0, x * 18, 0))
        s.body("eye")
        s.ball((x * 3.4, 0.5, 9.0), (1.35, 1.65, 0.8), eyes, (0, x * 18, 0))
        s.body("eye")
        s.ball((x * 3.4, 0.5, 9.6), (0.7, 0.95, 0.5), "#120c0a", (0, x * 18, 0))
        s.body("hair", 0.3)
        s.bone((x * 1.7, 3.1 - (0 if lady else 0.6), 9.6), (x * 6.0, 3.9, 7.6), 0.8 if lady else 1.15, 0.45, mix(hair, "#1a0f0a", 0.35))
    s.body("skin", 0.2)
    if lady:
        s.ball((0, -6.2, 8.3), (2.2, 0.9, 1), "#c0463c")
    elif not beard:
        s.bone((-2, -6.2, 8.2), (2, -6.0, 8.3), 0.5, 0.5, "#8a3a2a")
    if beard:
        s.body("hair", 2)
    if beard == "full":
        s.ball((0, -9.2, 4.4), (6.6, 5.6, 5.2), hair)
        s.bone((0, -11, 6), (0, -15, 6), 4, 1.6, hair)
        for x in (-1, 1):
            s.bone((x * 8.2, -1.6, 1.6), (x * 5, -9, 4.4), 1.8, 3, hair)
    if beard == "short":
        s.ball((0, -9.0, 4.2), (5.6, 3.6, 4.6), hair)
        for x in (-1, 1):
            s.bone((x * 8.4, -2, 1.4), (x * 4.6, -8.6, 4.6), 1.3, 2, hair)
    if beard:
        for x in (-1, 1):
            s.bone((x * 0.6, -4.7, 9.6), (x * 5, -6.4, 7.6), 1.4, 0.7, mix(hair, "#ffe0b0", 0.12))


def hair(s, color, long=False):
    s.body("hair", 1.5)
    s.ball((0, 3.4, -2.2), (10.6, 10, 9.8), color)
    s.ball((0, -7.5, 7.5), (13, 10.6, 8.6), cuts=True)
    if long:
        s.body("hair", 3)
        s.ball((0, -4, -6), (10, 12, 5), color)
        for x in (-1, 1):
            s.rope(curve((x * 9, 4, 2), (x * 10.6, -6, 0), (x * 11, -17, 1)), lambda t: 2.8 - t * 1.4, color)


def plume(s, color, tall=1.0):
    """A brush that runs from the front of a helmet to the back."""
    s.body("feathers", 1)
    points = curve((0, 15, 8), (0, 20 * tall, 2), (0, 17 * tall, -10), (0, 6, -17), (0, -5, -18))
    s.rope(points, lambda t: 1.6 + 3.0 * math.sin(min(1, t * 1.2 + 0.1) * math.pi * 0.85), color)


def helmet(s, kind, metal=STEEL, trim=GOLD, color="#b03a2c"):
    if kind == "cap":  # of cloth
        s.body("cloth", 2)
        s.ball((0, 5.5, -1.5), (10.8, 8.6, 10.6), color)
        s.ball((0, -4, 3), (14, 8, 14), cuts=True)
        s.bone((2, 12, -3), (7, 14, -10), 4.6, 2.2, color)
        s.body("cloth", 0.5)
        s.ring((0, 4.2, -0.6), 9.9, 1.5, mix(color, "#ffe8c0", 0.25), (8, 0, 0))
    if kind == "fur":
        s.body("cloth", 2)
        s.ball((0, 6, -1), (10.4, 8.4, 10.4), color)
        s.bone((0, 10, -1), (0, 20, -3), 6, 0.8, color)
        s.ball((0, -4, 3), (14, 8.4, 14), cuts=True)
        s.body("fur", 2)
        for i in range(14):
            a = math.tau * i / 14
            s.ball((10.4 * math.sin(a), 4.6 - math.cos(a), 10.2 * math.cos(a) - 0.8), 3.3, "#e2cfa8")
    if kind == "feather":
        s.body("cloth", 1)
        s.ball((0, 7, -0.6), (9.6, 7.6, 10), color)
        s.plate([(-12, -9), (0, -13), (12, -9), (12.5, 4), (7, 13), (0, 21), (-7, 13), (-12.5, 4)], 1.8, mix(color, "#1a2010", 0.15), (0, 5.6, -1), (82, 0, 0), bend=-0.02)
        s.body("feathers", 0.4)
        s.rope(curve((8, 7, 4), (14, 14, -4), (13, 20, -14), steps=4), lambda t: 1.2 + 2 * math.sin(t * 3), "#d8452f")
    if kind == "hood":
        s.body("cloth", 3)
        s.ball((0, 2, -2.6), (11.6, 12.2, 11), color)
        s.bone((0, 10, -6), (0, 12, -13), 6, 2, color)
        s.bone((0, -13, -2), (0, -6, -2), 12, 10, color)
        s.ball((0, -1.5, 11), (8.4, 10, 10), cuts=True)
    if kind == "leather":
        s.body("leather", 0.6)
        s.ball((0, 2.4, -0.8), (11, 10.4, 11), LEATHER)
        s.ball((0, -9.5, 4.5), (16, 12.4, 16), cuts=True)
        for x in (-1, 1):
            s.bone((x * 10, 2, -0.6), (x * 9.6, -7, 1.4), 2, 1.6, LEATHER)
        s.body("steel")
        s.ring((0, 3.6, -0.6), 10.6, 1.1, metal, (7, 0, 0))
        s.bone((0, 12.8, -1), (0, 14, -1), 1.6, 0.9, metal)
    if kind == "kettle":
        s.body("steel", 1)
        s.ball((0, 6, -0.6), (10.4, 8.4, 10.4), metal)
        s.ball((0, -3.4, 0), (16, 8, 16), cuts=True)
        s.body("steel", 1)
        s.tube((0, 3.2, -0.6), (0, 5.4, -0.6), 15.4, 10.4, metal)
        s.body("gold")
        s.ring((0, 5.8, -0.6), 10.4, 0.7, trim)
    if kind == "nasal":
        s.body("steel", 0.8)
        s.ball((0, 2.6, -0.8), (11, 10.6, 11), metal)
        s.bone((0, 11, -0.8), (0, 16, -0.8), 4, 0.6, metal)
        s.ball((0, -9.2, 4.5), (16, 12.4, 16), cuts=True)
        s.body("gold", 0.4)
        s.ring((0, 3.8, -0.5), 10.9, 1.0, trim, (7, 0, 0))
        s.body("steel")
        s.box((0, 0.6, 10.9), (1.3, 5, 0.8), metal, (-6, 0, 0))
    if kind in ("open", "winged", "crowned"):  # with cheeks
        s.body("steel", 1)
        s.ball((0, 2, -0.8), (11.4, 11.4, 11.6), metal)
        s.bone((0, -8, -3), (0, 0, -3), 10.4, 11, metal)
        s.ball((0, -2.4, 11), (7.0, 6.6, 11), cuts=True)
        s.box((0, -12, 9), (3.6, 9, 9), cuts=True)
        s.body("gold")
        s.rope(curve((-9.6, 2.4, 7), (-5, 5.8, 10), (0, 4.6, 11.6), (5, 5.8, 10), (9.6, 2.4, 7), steps=4), 0.95, trim)
        s.bone((0, 4.6, 11.4), (0, 13, 5), 1.2, 1, trim)
    if kind == "great":  # closed, with a slit
        s.body("steel", 0.8)
        s.tube((0, -11, -0.4), (0, 6, -0.4), 10.6, 11.4, metal, 1.5)
        s.ball((0, 6, -0.4), (11, 7, 11), metal)
        s.body("leather", 0)
        s.box((0, 0.8, 10.4), (7.6, 0.9, 1.6), "#120c0c", edge=0.2)
        s.body("gold", 0.2)
        s.box((0, -2.5, 11), (0.9, 8.6, 0.7), trim, (3, 0, 0), 0.3)
        s.box((0, 3.0, 10.8), (8.4, 0.9, 0.8), trim, edge=0.3)
        s.ring((0, -10, -0.4), 10.6, 0.9, trim)
    if kind == "winged":
        for x in (-1, 1):
            for i in range(4):
                s.body("feathers", 0.3)
                far = 21 - i * 4
                s.rope(curve((x * 10.5, 1 - i * 1.5, 1 - i), (x * 14.5, 4 + far * 0.3, -2 - i * 2), (x * 15.5, 4 + far * 0.95, -6 - i * 2.6), steps=4), lambda t: 2.4 - 1.5 * t, mix("#fdf6e4", trim, i * 0.16))
            s.body("gold")
            s.ball((x * 11.6, 0, 0.5), (1.8, 3.6, 3.6), trim)
    if kind == "crowned":
        s.body("gold")
        for i in range(9):
            a = math.radians(i * 40)
            s.bone((11 * math.sin(a), 6, 11 * math.cos(a) - 0.8), (12.6 * math.sin(a), 13 + (i == 0) * 4, 12.6 * math.cos(a) - 0.8), 1.9, 0.5, trim)
        s.body("gem")
        s.ball((0, 8.4, 12.4), 1.9, "#d0342c")


# ---- bodies

def arm(s, shoulder, elbow, hand, sleeve, glove, surface="cloth", thick=4.2):
    s.body(surface, 1.5)
    s.bone(shoulder, elbow, thick + 0.8, thick - 0.4, sleeve)
    s.body(surface if glove != SKIN else "skin", 1)
    s.bone(elbow, hand, thick - 0.3, thick - 1.2, glove)
    s.ball(hand, thick - 0.3, glove)


def man(s, tier, cloth, right, left, skin=SKIN, seated=False, stride=6, metal=None):
    """A man without his head. `tier` runs from 0 in linen to 5 in gold; `right` and `left` are the places of his hands."""
    trim = GOLD if tier >= 3 else mix(LEATHER, GOLD, 0.3)
    metal = metal or [LEATHER, LEATHER, "#7f8b98", STEEL, "#a3b1c2", "#b4bfcd"][tier]
    trousers = ["#6d5a46", "#5d4a3a", "#4f4238", "#4a4a54", "#4a4a5a", "#50465a"][tier]
    boots = LEATHER if tier < 3 else metal
    # legs
    if not seated:
        for x, z in ((-1, stride * 0.6 + s.step * 11), (1, -stride * 0.6 - s.step * 11)):
            lift = max(0, x * s.step) * 5
            hip, knee, foot = (x * 5.4, 37, 0), (x * 7.2, 20 + lift, z * 0.6 + 3), (x * 8, 4 + lift, z)
            s.body("steel" if tier >= 3 else "cloth", 1.5)
            s.bone(hip, knee, 5.4, 5.2, trousers if tier < 4 else metal)
            s.body("steel" if tier >= 3 else "leather", 1.5)
            s.bone(knee, foot, 5.2, 4.2, boots)
            s.bone((foot[0], foot[1] - 1, foot[2]), (foot[0] + x * 1.4, foot[1] - 1.4, foot[2] + 7), 3.6, 3.2, boots)
            s.body("gold" if tier >= 3 else "leather")
            if tier >= 3:
                s.ball((knee[0], knee[1], knee[2] + 2.6), (4.4, 4.4, 3.4), trim if tier > 3 else metal)
            else:
                s.ring((x * 7.4, 15.5, z + 1), 4.9, 1.1, mix(LEATHER, "#ffe0b0", 0.2))
    if seated:
        for x in (-1, 1):
            hip, knee, foot = (x * 6, 41, 1), (x * 17, 31, 11), (x * 17.5, 12, 4)
            s.body("steel" if tier >= 4 else "cloth", 1.5)
            s.bone(hip, knee, 6.4, 5.4, trousers if tier < 4 else metal)
            s.body("steel" if tier >= 3 else "leather", 1.5)
            s.bone(knee, foot, 5, 4, boots)
            s.bone((foot[0], 10.5, foot[2]), (foot[0] + x, 11.5, foot[2] + 8), 3.4, 2.8, boots)
            if tier >= 3:
                s.body("gold")
                s.ball((x * 18, 32, 13), (4, 4.6, 4), trim)
    # cape
    if tier >= 4:
        s.body("cloth", 0)
        low = 8 if not seated else 22
        s.plate([(-13, 30), (13, 30), (19, low - 34), (9, low - 37), (0, low - 34), (-9, low - 37), (-19, low - 34)], 1.6, mix(cloth, "#3a1020", 0.15), (0, 38, -11), (8, 0, 0), bend=0.012, folds=0.9, pleats=0.62)
    # skirt of the tunic, and the trunk
    s.body("cloth", 2)
    if seated:
        s.ball((0, 42, 0), (11, 8, 9), cloth)
    else:
        s.tube((0, 26, 0), (0, 46, 0), 14.2, 9.8, cloth, 1)
        for i in range(8):  # folds
            a = math.radians(i * 45 + 12)
            s.bone((13 * math.sin(a), 27.5, 12.6 * math.cos(a)), (8.8 * math.sin(a), 44, 8.6 * math.cos(a)), 2.2, 1, cloth)
    surface = ["cloth", "leather", "mail", "steel", "steel", "steel"][tier]
    color = [cloth, LEATHER, "#8f9aa6", metal, metal, metal][tier]
    s.body(surface, 4)
    s.ball((0, 46, 0), (9.6, 6, 7.8), color)
    s.ball((0, 58, 0.6), (13.2, 11, 9.4), color)
    if tier == 2:
        s.bone((0, 30, 0), (0, 42, 0), 11.4, 9.4, color)
    if tier in (2, 3):  # a coat of arms over it
        s.body("cloth", 0)
        s.plate([(-6.4, 11), (6.4, 11), (7.2, -30), (0, -33), (-7.2, -30)], 1.2, cloth, (0, 58, 11), (-3, 0, 0), bend=-0.035, arch=-0.0045)
        s.body("gold", 0.2)
        s.plate([(0, 6), (4, 0), (0, -6), (-4, 0)], 1.4, trim, (0, 55, 12), bend=-0.03)
    if tier >= 4:
        s.body("gold", 0.3)
        s.rope(curve((-10.5, 63, 6.4), (-6, 56, 10), (0, 52.5, 10.8), (6, 56, 10), (10.5, 63, 6.4), steps=4), 1, trim)
        if tier == 5:
            s.body("gem")
            s.ball((0, 57.4, 10.6), (2.8, 3.4, 1.6), mix(cloth, "#ffffff", 0.25))
        if not seated:  # plates over the hips
            s.body("steel", 0.4)
            for x in (-1, 1):
                s.plate([(-6, 6), (6, 6), (6.6, -8), (0, -11), (-6.6, -8)], 1.6, metal, (x * 6.6, 38, 10.6), (-14, x * 26, 0), bend=-0.03)
    # belt
    s.body("leather", 0)
    s.ring((0, 44.5, 0.2), 9.6, 1.7, LEATHER if tier < 4 else "#5a3020")
    s.body("gold")
    s.box((0, 44.5, 11), (2.6, 2.2, 0.8), trim)
    # shoulders and arms
    sleeve = [mix(cloth, "#ffe8c8", 0.25), cloth, "#8f9aa6", cloth, metal, metal][tier]
    glove = [skin, skin, LEATHER, metal, metal, metal][tier]
    kind = ["cloth", "cloth", "mail", "cloth", "steel", "steel"][tier]
    for x, hand in ((-1, right), (1, left)):
        shoulder = (x * 14, 63, 0)
        reach = [h - p for p, h in zip(shoulder, hand)]
        far = math.hypot(*reach)
        sag = max(2.0, 27 - far) * 0.45
        elbow = tuple(p + r * 0.48 for p, r in zip(shoulder, reach))
        elbow = (elbow[0] + x * sag, elbow[1] - sag * 0.7, elbow[2] - sag * 0.3)
        arm(s, shoulder, elbow, hand, sleeve, glove, kind)
        if tier >= 2:
            s.body("steel", 0.5)
            s.ball((x * 14.6, 65, 0), (6.8, 5.6, 6.8), metal if tier > 2 else "#9aa3ac", (0, 0, x * -20))
            if tier >= 4:
                s.ball((x * 17.6, 62, 0), (5.4, 4.6, 6), metal, (0, 0, x * -30))
                s.body("gold")
                s.ring((x * 15.6, 63.2, 0), 6.6, 0.8, trim, (0, 0, x * -24))
        elif tier == 1:
            s.body("leather", 0.5)
            s.ball((x * 14, 65, 0), (6, 4.6, 6), LEATHER, (0, 0, x * -20))
    s.body("cloth", 1.5)  # a collar
    s.ring((0, 69, 0), 6.4, 2.4, mix(cloth, "#ffe8c8", 0.12 if tier < 4 else 0.2))
    if tier == 5:
        s.body("fur", 2)
        for i in range(12):
            a = math.radians(i * 30 + 15)
            s.ball((11 * math.sin(a), 68 - 1.6 * math.cos(a), 7.4 * math.cos(a)), 3, "#fbf4e6")


FEATHER = [(0, -2), (2.6, 2), (4.6, 14), (4.4, 26), (2.4, 35), (0, 39), (-2, 35), (-3.4, 24), (-3.2, 10), (-1.6, 0)]


def wings(s, colors, size=1.0):
    """Wings on a man's back: two rows of feathers, and the arms that hold them."""
    for x in (-1, 1):
        for row, count, long in ((0, 8, 1.25), (1, 6, 0.75)):
            for i in range(count):
                s.body("cloth", 0)
                share = i / (count - 1)
                root = (x * (7 + share * 21) * size, (64 + math.sin(share * 2.2) * 17) * 1.0, -15 + row * 2 - i * 0.2)
                far = long * (0.72 + 0.45 * share) * size
                s.plate([(a * far, b * far) for a, b in FEATHER], 1.5, mix(*colors, 0.9 * (1 - row) * (1 - share * 0.5)), root, (0, 0, -x * (168 - share * 118)))
        s.body("cloth", 1)
        s.rope(curve((x * 5, 60, -12), (x * 16, 79, -13), (x * 30, 80, -14), steps=4), lambda t: 4.2 - 1.6 * t, colors[0])


def flame(s, place, size=1.0, lean=0.0):
    x, y, z = place
    s.body("fire", 3 * size)
    for dx, tall, wide in ((0, 26, 6.4), (-6, 16, 4.4), (6, 19, 4.6)):
        s.rope(curve((x + dx * size, y, z), (x + (dx * 1.2 + 2) * size, y + tall * 0.5 * size, z), (x + (dx * 0.9 + lean) * size, y + tall * size, z), steps=4), lambda t: wide * size * (1 - t) ** 0.8 + 0.3, lambda t: mix("#ff5a1c", "#ffb028", t * 0.8))
    s.body("fire", 2 * size)
    s.rope(curve((x, y, z + 5 * size), (x + 1.4 * size, y + 8 * size, z + 4.4 * size), (x, y + 15 * size, z + 3 * size), steps=4), lambda t: 3.8 * size * (1 - t) + 0.3, "#ffe06a")
