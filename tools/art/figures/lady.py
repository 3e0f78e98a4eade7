"""The shape of a lady in her dress, in centimetres from the ground. She looks along z."""
import math

from pictures import BODICE, CAPE, CLOTHS, FACE, FACE_HEIGHT, HAIR, SKIRT, SLEEVE, SWATCHES
from solids import Mesh, add, along, cross, mixed, mul, smooth, sub, unit

HEAD = (0, 149.5, 0.6)
SHOULDER = (13.6, 127.5, -0.6)
ARM = (math.sin(0.42), -math.cos(0.42), 0.0)  # the direction in which an arm hangs in the model's pose of rest
UPPER, LOWER = 24.0, 22.5


def sided(p, side): return (p[0] * side, p[1], p[2])


ELBOW = add(SHOULDER, mul(ARM, UPPER))
HAND = add(ELBOW, mul(ARM, LOWER))
JOINTS = [
    ("root", None, (0, 0, 0)), ("hips", "root", (0, 96, 0)), ("spine", "hips", (0, 106, 0)), ("chest", "spine", (0, 117, 0)),
    ("neck", "chest", (0, 133, -1)), ("head", "neck", (0, 140, 0)), ("hair", "head", (0, 142, -9)), ("veil", "head", (0, 156, -9)),
    ("skirt_f", "root", (0, 92, 0)), ("skirt_b", "root", (0, 92, 0)), ("skirt_l", "root", (0, 92, 0)), ("skirt_r", "root", (0, 92, 0)),
] + [(f"{name}_{letter}", parent if parent == "chest" else f"{parent}_{letter}", sided(p, side)) for letter, side in (("l", 1), ("r", -1))
     for name, parent, p in (("arm", "chest", SHOULDER), ("elbow", "arm", ELBOW), ("hand", "elbow", HAND))]


# ---- which joints a point follows

def chain(names, heights, y):
    """Returns the weights of joints for a point at the height y. `names` go from the lowest joint to the highest; the
    point follows two of them where it lies between a pair of `heights`."""
    for name, above, (low, high) in zip(names, names[1:], heights):
        if y < high:
            t = smooth((y - low) / (high - low))
            return {name: 1 - t, above: t} if 0 < t else {name: 1}
    return {names[-1]: 1}


def by_body(p): return chain(("hips", "spine", "chest", "neck", "head"), ((97, 108), (110, 121), (130, 137), (137, 143)), p[1])


def by_skirt(p):
    t = smooth((97 - p[1]) / 42)
    if t <= 0:
        return by_body(p)
    length = math.hypot(p[0], p[2]) or 1
    x, z = p[0] / length, p[2] / length
    return {"hips": 1 - t, "skirt_f" if z > 0 else "skirt_b": t * z * z, "skirt_l" if x > 0 else "skirt_r": t * x * x}


def by_arm(letter, side):
    def weight(p):
        way = sum(a * b for a, b in zip(sub(sided(p, side), SHOULDER), ARM))
        if way < 3:
            t = smooth((way + 4) / 7)
            return {"chest": 1 - t, f"arm_{letter}": t}
        if way < UPPER + 5:
            t = smooth((way - UPPER + 5) / 10)
            return {f"arm_{letter}": 1 - t, f"elbow_{letter}": t}
        t = smooth((way - UPPER - LOWER + 2.5) / 4)
        return {f"elbow_{letter}": 1 - t, f"hand_{letter}": t}
    return weight


def by_hanging(joint, high, low):
    def weight(p):
        t = smooth((high - p[1]) / (high - low))
        return {"head": 1 - t, joint: t}
    return weight


# ---- the body

# height; half the width, half the depth, and how far forward the middle lies
TORSO = [(96, 12.4, 9.6, 0), (101, 10.4, 8.0, 0), (105, 9.7, 7.5, 0), (111, 11.0, 8.2, 0.2), (117, 12.6, 9.2, 0.7), (121, 13.2, 9.5, 0.8), (125, 13.6, 8.4, 0.2),
         (128, 13.0, 7.2, -0.3), (130.5, 10.2, 6.0, -0.8), (132.5, 6.6, 4.9, -1.0), (134.5, 4.7, 4.4, -1.0), (138, 4.2, 4.2, -0.7), (143, 4.3, 4.4, 0)]


def around(y, angle, more=0.0):
    """A point of the torso. Angle 0 is her front, a quarter turn her left."""
    w, d, z = along(TORSO, y)
    bust = 1.5 * math.exp(-((y - 119.5) / 4.2) ** 2) * max(0, math.cos(angle)) * (1 - math.exp(-(math.sin(angle) / 0.22) ** 2) * 0.35)
    return ((w + more) * math.sin(angle), y, (d + more + bust) * math.cos(angle) + z)


def folded(u, n):
    """Where in a picture the share `u` of a turn lies. The picture is repeated n times around her, every other time
    mirrored."""
    t = u * n % 2
    return t if t <= 1 else 2 - t


class Folded:
    def __init__(self, area, n):
        self.area, self.n = area, n

    def at(self, u, v): return self.area.at(folded(u, self.n), v)


def face_point(v, u):
    a, up = 2 * math.pi * (u - 0.5), math.pi * v
    y, s = math.cos(up), math.sin(up)
    low = max(0, -y)
    front = max(0, math.cos(a))
    x = 8.5 * s * math.sin(a) * (1 - 0.30 * low ** 1.7)
    z = 9.4 * s * math.cos(a) * ((1 - 0.05 * low) if math.cos(a) > 0 else (1 - 0.5 * low))
    h = FACE_HEIGHT * y
    if front > 0:
        z += 0.9 * math.exp(-((h + 9.2) / 1.9) ** 2 - (x / 2.6) ** 2)  # chin
        z += 1.55 * math.exp(-(x / 0.95) ** 2) * (math.exp(-((h + 2.0) / 2.0) ** 2) if h > -2.0 else math.exp(-((h + 2.0) / 0.8) ** 2))
        z += 0.5 * math.exp(-(x / 1.7) ** 2 - ((h + 5.7) / 0.9) ** 2)
        z -= 0.55 * math.exp(-((abs(x) - 3.3) / 1.7) ** 2 - ((h - 0.1) / 1.5) ** 2)
    return add(HEAD, (x, h, z))


class FrontHalf:
    def at(self, u, v): return FACE.at(min(1, max(0, (u - 0.25) * 2)), v)


def skin(mesh):
    # more points in her face than behind it
    def at(v, u):
        t = (u - 0.5) * 2
        return face_point(v, 0.5 + 0.5 * (0.45 * t + 0.55 * t ** 3))

    class Places:
        def at(self, u, v):
            t = (u - 0.5) * 2
            return FrontHalf().at(0.5 + 0.5 * (0.45 * t + 0.55 * t ** 3), v)
    mesh.surface(26, 30, at, Places(), {"head": 1})
    mesh.surface(10, 20, lambda v, u: around(142 - 24 * v, 2 * math.pi * u, -0.35), SWATCHES["skin"], by_body)
    for letter, side in (("l", 1), ("r", -1)):
        hand(mesh, letter, side)
        ear = add(HEAD, (8.2 * side, -0.8, -0.6))
        mesh.ball(ear, (0.9, 1.9, 1.2), SWATCHES["skin"], {"head": 1}, 4, 6)


def hand(mesh, letter, side):
    """A slim hand with the palm towards her."""
    weight = {f"hand_{letter}": 1}
    across, down = (0, 0, 1), ARM
    out = unit(cross(down, across))

    def at(along_, ahead, outward=0.0): return sided(add(HAND, add(add(mul(down, along_), mul(across, ahead)), mul(out, outward))), side)
    area = SWATCHES["skin"]
    mesh.tube([at(-3, 0), at(0, 0), at(3, 0.2), at(6.4, 0.2)], [1.9, 1.75, 2.7, 2.5], area, weight, 8, 0.5, (1, 0, 0))
    for i, length in enumerate((5.2, 6.2, 5.9, 4.8)):
        z = 2.1 - i * 1.3
        mesh.tube([at(6, z), at(6 + length * 0.55, z * 1.04, 0.1), at(6 + length, z * 0.95, -0.5)], [0.72, 0.66, 0.48], area, weight, 5)
    mesh.tube([at(1.6, 2.0), at(4, 3.9, -0.3), at(6.6, 4.4, -0.7)], [0.95, 0.78, 0.55], area, weight, 5)


# ---- the dress

def gown(dress, cloth, trim):
    width, folds = dress.get("width", 1), dress.get("folds", 12)
    waist = 103.5

    def radius(t):  # of the skirt, from the waist to the ground
        return along([(0, 10.2), (0.06, 13.5), (0.2, 19.5), (0.45, 27), (0.75, 34), (1, 39)] if dress.get("cut", "bell") == "bell" else
                     [(0, 10.2), (0.08, 14.5), (0.2, 17), (0.5, 19.5), (0.8, 26), (1, 37)], t)[0]

    def skirt(v, u, more=0.0):
        a = 2 * math.pi * u
        r = radius(v) * (1 + (width - 1) * smooth(v * 3)) + more
        r *= 1 + 0.055 * smooth(v * 1.3) * math.cos(folds * a) + 0.015 * math.sin(5 * a + 1)
        return (r * math.sin(a), waist * (1 - v) + 0.8 * v, r * 0.86 * math.cos(a) - 2.5 * v)
    cloth.surface(16, 48, skirt, Folded(SKIRT, 4), by_skirt)
    if dress.get("over"):  # a second skirt, open in front
        def over(v, u):
            a = 0.55 + 0.35 * v + u * (2 * math.pi - 1.1 - 0.7 * v)
            return skirt(v * dress["over"], a / (2 * math.pi), 0.9 + 1.2 * v)
        cloth.surface(12, 36, over, Folded(CAPE, 1), by_skirt)

    cloth.has_two_sides = dress.get("sleeves") == "wide"
    collar = dress.get("collar", "boat")

    def top(a):  # the height at which the bodice ends
        front = max(0, math.cos(a))
        return {"high": 134.2, "boat": 127.6 - 2.6 * front ** 2, "heart": 127.4 - 4.6 * front ** 3 + 1.6 * front ** 24 * -1, "square": 127.8 - 4.4 * smooth(front * 3 - 1.4)}[collar]

    def bodice(v, u):
        a = 2 * math.pi * u
        return around(top(a) + (101 - top(a)) * v, a, 0.55 if v > 0 else 0.1)
    cloth.surface(15, 32, bodice, Folded(BODICE, 2), by_body)
    ring = [around(top(2 * math.pi * i / 36), 2 * math.pi * i / 36, 0.5) for i in range(37)]
    trim.tube(ring, lambda t: 0.62, CLOTHS["fur" if dress.get("fur") else "trim"], by_body, 6, 1)
    belt = [around(102.6 - 1.6 * max(0, math.cos(2 * math.pi * i / 32)) ** 4, 2 * math.pi * i / 32, 1.0) for i in range(33)]
    trim.tube(belt, lambda t: 1.05, CLOTHS["trim"], by_body, 6, 0.6, (0, 0, 1))
    for letter, side in (("l", 1), ("r", -1)):
        sleeve(dress, cloth, trim, letter, side)
        toe = (4.5 * side, 1.6, 31 * (1 + (width - 1)) )
        trim.ball(toe, (2.4, 1.6, 4.5), CLOTHS["second"], {"root": 1}, 4, 8)


SLEEVES = {  # radii by the share of the arm's length
    "narrow": [(0, 4.5), (0.12, 4.5), (0.5, 3.5), (0.9, 2.7), (1, 2.9)],
    "puffed": [(0, 5.2), (0.1, 7.6), (0.26, 7.2), (0.36, 4.0), (0.4, 3.8), (0.48, 5.2), (0.58, 3.6), (0.9, 2.7), (1, 3.0)],
    "wide": [(0, 4.5), (0.15, 4.5), (0.45, 4.2), (0.7, 5.2), (1, 7.2)],
    "short": [(0, 5.2), (0.12, 7.0), (0.28, 6.0), (0.36, 4.2)],
}


def sleeve(dress, cloth, trim, letter, side):
    form = SLEEVES[dress.get("sleeves", "narrow")]
    length, whole = form[-1][0], UPPER + LOWER - 0.5
    weight = by_arm(letter, side)
    path = [add(sided(SHOULDER, side), sided(p, side)) for p in ((-5.5, -0.6, 0), (-3.4, 0.1, 0), (-1.4, 0.2, 0))] + [sided(add(SHOULDER, mul(ARM, whole * length * i / 15)), side) for i in range(16)]
    radii = [1.6, 3.2, 4.1] + [along(form, length * i / 15)[0] for i in range(16)]
    cloth.tube(path, radii, Folded(SLEEVE, 2), weight, 14, closes=False)
    end, r = add(path[-1], sided(mul(ARM, -1.6), side)), radii[-1] * 0.97
    rim = unit(cross(ARM, (0, 0, 1)))
    ring = [add(end, sided(add(mul(rim, math.sin(2 * math.pi * i / 14) * r), (0, 0, math.cos(2 * math.pi * i / 14) * r)), side)) for i in range(15)]
    trim.tube(ring, lambda t: 1.3 if dress.get("fur") else 0.5, CLOTHS["fur" if dress.get("fur") else "trim"], weight, 5, 1, (0, 1, 0))
    if length < 1 or dress.get("sleeves") == "wide":  # the arm can be seen
        arm = [sided(add(SHOULDER, mul(ARM, UPPER * 0.2 + (whole - UPPER * 0.2) * i / 10)), side) for i in range(11)]
        dress["skin"].tube(arm, lambda t: 3.3 - 1.5 * t, SWATCHES["skin"], weight, 9)


def cape(dress, cloth, trim):
    """A cape that falls from the shoulders to the ground behind her."""
    def point(v, u):
        a = math.pi * (0.42 + 1.16 * u)
        y = 129.5 - 126 * v
        if v < 0.08:
            p = around(129.5 - 4 * v / 0.08, a, 2.2)
            return (p[0], y if v else p[1], p[2])
        r = along([(0.08, 15.2), (0.3, 18), (0.6, 30), (1, 45)], v)[0] * (1 + 0.05 * math.cos(11 * a) * v)
        return (r * math.sin(a), y, r * 0.92 * math.cos(a) - 3 - 5 * v)

    def weight(p):
        t = smooth((118 - p[1]) / 50)
        return {"chest": 1 - t, "skirt_b": t * 0.7, "skirt_l" if p[0] > 0 else "skirt_r": t * 0.3}
    cloth.has_two_sides = True
    cloth.surface(16, 24, point, CAPE, weight)
    shoulders = [around(130.3 - 3.2 * max(0, math.cos(a)), a, 1.5) for a in (2 * math.pi * i / 30 for i in range(31))]
    trim.tube(shoulders, lambda t: 2.6 if dress.get("fur") else 1.1, CLOTHS["fur" if dress.get("fur") else "trim"], by_body, 8, 0.8)


# ---- hair and headpieces

def on_head(height, angle, more):
    """A point at the distance `more` from the skull, `height` above the middle of the head."""
    s = math.sqrt(max(0, 1 - (height / (FACE_HEIGHT + more)) ** 2))
    return add(HEAD, ((8.5 + more) * s * math.sin(angle), height, (9.4 + more) * s * math.cos(angle)))


def hair(look, mesh):
    style = look["style"]

    def line(a):  # how far down the hair reaches, by the angle from her front
        a = abs(a)
        return along([(0, 7.6), (0.35, 6.9), (0.75, 4.6), (1.05, 0.2), (1.3, -4.0), (1.75, -6.0), (2.3, -8.4), (math.pi, -9.2)], a)[0]

    def cap(v, u):
        a = 2 * math.pi * (u - 0.5)
        low, top = line(a), FACE_HEIGHT + 1.5
        up = math.acos(max(-1, min(1, low / top))) * v
        volume = 1.5 * (1 - smooth((v - 0.82) / 0.18) * 0.85) + 0.25 * math.cos(14 * a) * smooth(v * 2) * (1 - v)
        volume -= 0.9 * math.exp(-(a / 0.16) ** 2) * math.exp(-((v - 0.45) / 0.5) ** 2)  # the parting
        s, h = math.sin(up), math.cos(up) * (FACE_HEIGHT + volume)
        back = 1 + 0.05 * max(0, -math.cos(a))
        low_ = max(0, -h / FACE_HEIGHT)
        return add(HEAD, ((8.5 + volume) * s * math.sin(a) * (1 - 0.12 * low_), h, (9.4 + volume) * s * math.cos(a) * back * (1 - 0.3 * low_)))
    mesh.surface(14, 36, cap, HAIR, {"head": 1})
    for side in (1, -1):  # locks beside her face
        lock = [on_head(9.6, 0.16 * side, 1.3), on_head(6.6, 0.62 * side, 1.5), on_head(1.5, 1.08 * side, 1.4), on_head(-3.5, 1.3 * side, 1.2)]
        if style in ("long", "curls"):
            lock += [add(HEAD, (9.6 * side, -10, 3.4)), add(HEAD, (10.2 * side, -17, 4.8)), add(HEAD, (8.6 * side, -23, 6.6))]
        else:
            lock += [on_head(-5.5, 1.75 * side, 0.8)]
        path = smoothed(lock, 4)
        mesh.tube(path, lambda t: 2.1 * (1 - t) ** 0.35 * (0.55 + 0.45 * smooth(t * 6)) + 0.25, HAIR, by_hanging("hair", 142, 124), 8, 0.5)
    if style in ("long", "curls"):
        back = smoothed([add(HEAD, (0, 2, -9)), add(HEAD, (0, -8, -9.6)), add(HEAD, (0, -18, -10.5)), add(HEAD, (0, -30, -11.5)), add(HEAD, (0, -44, -12)), add(HEAD, (0, -54, -12))], 4)
        mesh.tube(back, lambda t: along([(0, 6), (0.2, 9.6), (0.55, 11.5), (0.85, 8), (1, 2)], t)[0], HAIR, by_hanging("hair", 144, 118), 14, 0.36, (0, 0, 1))
    if style == "curls":
        for side in (1, -1):
            for k in range(3):
                a = (1.35 + k * 0.42) * side
                start = on_head(-5, a, 1.2)
                path = [add(start, (math.sin(i * 1.1) * 0.9 + side * i * 0.1, -i * 1.5, math.cos(i * 1.1) * 0.9)) for i in range(13)]
                mesh.tube(path, lambda t: 1.5 - 0.6 * t, HAIR, by_hanging("hair", 142, 124), 6)
    if style == "braid":
        path = smoothed([add(HEAD, (0, -6, -9)), add(HEAD, (7.5, -14, -7)), add(HEAD, (12.5, -20.5, 1.5)), add(HEAD, (10.5, -27, 9.5)), add(HEAD, (8.5, -38, 11.5)), add(HEAD, (8, -50, 10.5))], 6)
        mesh.tube(path, lambda t: (2.6 - 0.9 * t) * (1 + 0.22 * math.cos(t * 62)), HAIR, lambda p: by_body(p) if p[1] < 138 else {"head": 1}, 9, 0.85)
        mesh.ball(path[-1], (1.7, 1.4, 1.7), SWATCHES["ruby"], by_body, 5, 8)
        mesh.tube([add(path[-1], (0, -1, 0)), add(path[-1], (0.3, -4, 0.3)), add(path[-1], (0, -7, 0))], [0.9, 1.7, 0.3], HAIR, by_body, 7)
    if style in ("bun", "curls"):
        mesh.ball(add(HEAD, (0, 8.6, -8.4)), (5.6, 4.8, 4.8), HAIR, {"head": 1}, 8, 14)
        ring = [add(HEAD, (5.4 * math.cos(t), 6.6 + 2.2 * math.sin(t), -8 + 4.4 * math.sin(t))) for t in (2 * math.pi * i / 24 for i in range(25))]
        mesh.tube(ring, lambda t: 1.1 + 0.25 * math.cos(t * 75), HAIR, {"head": 1}, 6)


def smoothed(points, n):
    """A rounded path through the points, with n steps from each to the next."""
    out = []
    for i in range(len(points) - 1):
        a, b, c, d = (points[min(max(i + k, 0), len(points) - 1)] for k in (-1, 0, 1, 2))
        for step in range(n):
            t = step / n
            out.append(tuple(0.5 * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t * t + (3 * q - p - 3 * r + s) * t ** 3) for p, q, r, s in zip(a, b, c, d)))
    return out + [points[-1]]


ON_HAIR = 1.2  # distance from the skull; headpieces sink into the hair a little, so that no gap shows when she bows


def band(mesh, height, tilt, radius, area, flat=0.6):
    """A ring around the head, higher in front by `tilt`."""
    ring = [on_head(height + tilt * math.cos(a), a, ON_HAIR) for a in (2 * math.pi * i / 40 for i in range(41))]
    mesh.tube(ring, lambda t: radius, area, {"head": 1}, 6, flat)


def gem(mesh, point, size, stone): mesh.ball(point, (size * 0.75, size, size * 0.6), SWATCHES[stone], {"head": 1}, 5, 7)


def tiara(mesh, stone, height=5.0):
    gold, head = SWATCHES["gold"], {"head": 1}
    band(mesh, 6.6, 1.2, 0.6, gold)
    for i in range(-4, 5):
        a = i * 0.2
        tall = height * (1 - abs(i) / 5.5)
        foot = on_head(6.6 + 1.2 * math.cos(a), a, ON_HAIR + 0.1)
        top = add(foot, (math.sin(a) * 0.6, tall, math.cos(a) * 0.5 - 0.4))
        mesh.tube([foot, mixed(foot, top, 0.5), top], [0.75, 0.5, 0.22], gold, head, 6)
        gem(mesh, top, 0.85 if i % 2 else 0.6, stone if i % 2 == 0 else "pearl")
    gem(mesh, add(on_head(8, 0, ON_HAIR + 0.4), (0, 1.2, 0.3)), 1.5, stone)


def crown(mesh, stone):
    gold, head = SWATCHES["gold"], {"head": 1}
    band(mesh, 8.0, 0.6, 0.9, gold)

    def wall(v, u, thick=0.0):
        a = 2 * math.pi * u
        tall = 3.2 + 3.4 * abs(math.cos(4 * a)) ** 1.4
        p = on_head(8 + 0.6 * math.cos(a), a, ON_HAIR)
        out = 1 + 0.16 * (1 - v) - thick
        return (HEAD[0] + (p[0] - HEAD[0]) * out, p[1] + tall * (1 - v), HEAD[2] + (p[2] - HEAD[2]) * out)
    mesh.surface(3, 64, wall, gold, head)
    mesh.surface(3, 64, lambda v, u: wall(v, u, 0.03), gold, head, flips=True)  # the inside, which shows when she bows
    for i in range(8):
        a = 2 * math.pi * i / 8
        p = on_head(8 + 0.6 * math.cos(a), a, ON_HAIR)
        out = 1.16
        gem(mesh, (HEAD[0] + (p[0] - HEAD[0]) * out, p[1] + 6.7, HEAD[2] + (p[2] - HEAD[2]) * out), 1.1, "pearl")
        gem(mesh, add(p, (math.sin(a) * 0.9, 1.6, math.cos(a) * 0.9)), 1.1, stone)


def kokoshnik(mesh, stone, high=1.0):
    """A tall plate around her forehead, set with pearls."""
    gold, head = SWATCHES["gold"], {"head": 1}

    def edge(a, out):
        tall = (11.5 * math.cos(a * 0.78) ** 0.7 + 0.4) * high
        inner = on_head(5.6 - 3.0 * (abs(a) / 1.5) ** 2, a, 1.9)
        return add(inner, (math.sin(a) * 3.0 * out, tall * out, -1.6 * out * out + math.cos(a) * 0.4 * out))

    def plate(v, u): return edge((u - 0.5) * 3.0, 1 - v)
    mesh.surface(5, 24, plate, SWATCHES[stone], head)
    mesh.surface(5, 24, lambda v, u: add(plate(v, u), (0, 0, -0.7)), gold, head, flips=True)
    mesh.tube([edge((i / 24 - 0.5) * 3.0, 1) for i in range(25)], lambda t: 0.75, gold, head, 6)
    mesh.tube([edge((i / 24 - 0.5) * 3.0, 0) for i in range(25)], lambda t: 0.7, gold, head, 6)
    for i in range(13):
        mesh.ball(add(edge((i / 12 - 0.5) * 2.9, 1.05), (0, 0, 0.3)), (0.8, 0.8, 0.8), SWATCHES["pearl"], head, 4, 6)
    for i in range(7):
        a = (i / 6 - 0.5) * 2.1
        gem(mesh, add(edge(a, 0.5), (math.sin(a) * 0.4, 0, math.cos(a) * 0.6)), 1.35 if i == 3 else 0.95, "pearl" if i % 2 else "ruby" if stone != "ruby" else "sapphire")


def wreath(mesh, look):
    head = {"head": 1}
    band(mesh, 6.4, 0.8, 0.5, SWATCHES["leaf"], 1)
    for i in range(17):
        a = 2 * math.pi * i / 17
        p = on_head(6.4 + 0.8 * math.cos(a), a, ON_HAIR + 0.5)
        if i % 3 == 2:
            mesh.ball(p, (1.5, 0.7, 1.5), SWATCHES["leaf"], head, 4, 6)
            continue
        for k in range(5):
            t = 2 * math.pi * k / 5
            side = (math.cos(a), 0, -math.sin(a))
            mesh.ball(add(p, add(mul(side, math.cos(t) * 0.95), (0, math.sin(t) * 0.95, 0))), (0.75, 0.75, 0.75), SWATCHES["flower" if i % 3 else "pearl"], head, 3, 5)
        mesh.ball(add(p, (math.sin(a) * 0.5, 0, math.cos(a) * 0.5)), (0.55, 0.55, 0.55), SWATCHES["gold"], head, 3, 5)


def circlet(mesh, stone):
    band(mesh, 5.4, 0.6, 0.34, SWATCHES["gold"], 1)
    drop = on_head(5.9, 0, ON_HAIR + 0.4)
    gem(mesh, add(drop, (0, -0.9, 0)), 1.25, stone)
    for side in (1, -1):
        for k in range(1, 4):
            mesh.ball(add(on_head(5.9, 0.17 * k * side, ON_HAIR + 0.3), (0, -0.3, 0)), (0.42, 0.42, 0.42), SWATCHES["pearl"], {"head": 1}, 3, 5)


def earrings(mesh, stone):
    for side in (1, -1):
        p = add(HEAD, (8.9 * side, -3.4, -0.2))
        mesh.ball(p, (0.5, 0.5, 0.5), SWATCHES["gold"], {"head": 1}, 4, 6)
        gem(mesh, add(p, (0, -1.9, 0)), 1.25, stone)


def necklace(mesh, low, stone, has_pendant):
    """Pearls around her neck, hanging down to `low`."""
    def at(a): return around(133.4 - (133.4 - low) * max(0, math.cos(a)) ** 1.6, a, 0.45)
    count = 34
    for i in range(count):
        mesh.ball(at(2 * math.pi * i / count), (0.62, 0.62, 0.62), SWATCHES["pearl" if i % 4 else "gold"], by_body, 3, 5)
    if has_pendant:
        p = at(0)
        mesh.ball(add(p, (0, -1.5, 0.3)), (1.15, 1.5, 0.7), SWATCHES["gold"], by_body, 5, 8)
        mesh.ball(add(p, (0, -1.5, 0.7)), (0.8, 1.1, 0.6), SWATCHES[stone], by_body, 5, 8)


def veil(mesh):
    """Cloth over the back of her head and her hair, down to her hips."""
    top, brow = FACE_HEIGHT + 2.6, 0.35

    def point(v, u):
        a = math.pi * (0.5 + u)
        behind = math.sqrt(max(0, -math.cos(a)))
        if v < brow:
            t = v / brow
            p = on_head(top * math.cos(t * math.acos(-4.4 / top)), a, 2.6)
            return add(p, (0, 0, 1.6 * (1 - t) - 4 * t * behind))
        t = (v - brow) / (1 - brow)
        r = 12.6 + 8 * smooth(t)
        fold = 1 + 0.07 * t * math.cos(a * 9)
        return add(HEAD, (r * fold * math.sin(a), -4.4 - 52 * t, r * 0.8 * fold * math.cos(a) - 1 - 5 * t - 4 * (1 - t) * behind))
    mesh.has_two_sides = True
    mesh.surface(18, 26, point, CAPE, by_hanging("veil", 148, 112))


HEADPIECES = {"tiara": tiara, "crown": crown, "kokoshnik": kokoshnik, "circlet": circlet}


def lady(look, dress, stage):
    """Returns her meshes. With her first dress, each of her headpieces is a mesh of its own, and the client decides which
    of them are shown."""
    cloth, trim = Mesh("cloth_dress", f"cloth_{stage:03}_d.png"), Mesh("trim", f"cloth_{stage:03}_d.png")
    body, locks = Mesh("body", "head_d.png"), Mesh("hair", "head_d.png")
    dress = dress | {"skin": body}
    skin(body)
    gown(dress, cloth, trim)
    hair(look, locks)
    earrings(locks, look["stone"])
    meshes = [body, locks, trim, cloth]
    if dress.get("cape"):
        meshes.append(Mesh("cloth_cape", f"cloth_{stage:03}_d.png"))
        cape(dress, meshes[-1], trim)
    if dress.get("veil"):
        meshes.append(Mesh("cloth_veil", f"cloth_{stage:03}_d.png"))
        veil(meshes[-1])
    if dress.get("necklace"):
        necklace(locks, dress["necklace"], look["stone"], True)
    pieces = look["pieces"]

    def wear(mesh, piece):
        if piece == "wreath":
            wreath(mesh, look)
        elif piece == "pearls":
            necklace(mesh, 125.5, look["stone"], False)
        elif piece == "pendant":
            necklace(mesh, 121.5, look["stone"], True)
        else:
            HEADPIECES[piece](mesh, look["stone"])
    if stage == 1:
        for i, piece in enumerate(pieces):
            meshes.append(Mesh(f"headwear_{i + 1:03}", "head_d.png"))
            wear(meshes[-1], piece)
    else:
        wear(locks, dress["piece"])
    return meshes
