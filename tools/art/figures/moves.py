"""How ladies move: clips made of poses, one after another in a single animation."""
import math

from lady import ARM, ELBOW, HAND, JOINTS, LOWER, SHOULDER, UPPER, sided
from solids import add, cross, dot, mul, smooth, sub, unit

FPS, STEP = 30, 4  # STEP: frames from one key to the next

# A pose: how far she turns and sinks, degrees about x, y and z for her joints, and the places of her wrists while she stands
# upright.
IDLE = {"turn": (0,), "sink": (0,), "hips": (0, 0, 0), "spine": (1, 0, 0), "chest": (0, 0, 0), "neck": (3, 0, 0), "head": (0, 0, 0),
        "left": (3.2, 104.5, 15.0), "right": (-3.4, 103.5, 15.8), "skirt": (0, 0)}
APART = {"left": (25, 95, 12), "right": (-25, 95, 12)}

# The length of each clip in seconds, and its poses: their time, and what differs from IDLE. Each clip begins and ends
# with IDLE.
CLIPS = {
    "daiji": (4.0, []),
    "enter": (3.2, [(0.7, APART | {"head": (8, 0, 0)}),
                    (1.5, APART | {"sink": (9,), "spine": (12, 0, 0), "chest": (6, 0, 0), "head": (16, 0, 5), "skirt": (-4, 0)}),
                    (2.2, APART | {"head": (-3, 0, -4)})]),
    "up": (2.4, [(0.6, {"left": (11, 146, 9), "head": (4, -10, 12), "chest": (0, -6, 3)}),
                 (1.2, {"left": (12, 148, 8), "head": (2, 8, 14), "chest": (0, -4, 3), "hips": (0, 0, -3)}),
                 (1.7, {"left": (11, 145, 9), "head": (6, -4, 10)})]),
    "bottom": (2.4, [(0.4, {"spine": (-6, 0, 0), "head": (-4, 0, 0), "skirt": (9, 0), "left": (9, 114, 16), "right": (-9, 114, 16)}),
                     (1.0, APART | {"head": (14, 12, 0), "hips": (0, 14, 0), "skirt": (0, 7)}),
                     (1.6, APART | {"head": (10, -12, 0), "hips": (0, -14, 0), "skirt": (0, -7)})]),
    "div_1": (3.0, [(0.7, {"right": (-3, 134, 13.5), "left": (-4, 109, 16), "head": (6, -10, -8)}),
                    (1.5, {"right": (-3, 135, 13.5), "left": (-4, 109, 16), "head": (-4, 14, -6)}),
                    (2.3, {"right": (-3, 134, 13.5), "left": (-4, 109, 16), "head": (5, 4, 8)})]),
    "div_2": (2.6, [(0.5, {"left": (3, 123, 17), "right": (-3, 123, 17), "head": (-6, 0, 8), "sink": (2,)}),
                    (0.9, {"left": (3, 127, 17), "right": (-3, 127, 17), "head": (-8, 0, 8), "sink": (-2,), "skirt": (-3, 0)}),
                    (1.3, {"left": (3, 123, 17), "right": (-3, 123, 17), "head": (-5, 0, -8), "sink": (2,)}),
                    (1.8, {"left": (3, 126, 17), "right": (-3, 126, 17), "head": (-6, 0, -8), "sink": (-1,)})]),
    "div_3": (2.8, [(0.5, {"head": (8, 16, 0), "chest": (4, 0, 0)}), (0.9, {"head": (8, -16, 0), "chest": (5, 0, 0)}),
                    (1.3, {"head": (9, 14, 0), "chest": (5, 0, 0)}), (2.0, {"head": (18, -4, 6), "chest": (7, 0, 0), "right": (-5, 118, 14)})]),
    "gift_1": (2.4, [(0.6, {"left": (9, 108, 25), "right": (-9, 108, 25), "head": (8, 0, 0)}),
                     (1.3, {"left": (4, 116, 17), "right": (-4, 116, 17), "head": (16, 0, 6), "spine": (7, 0, 0)})]),
    "gift_2": (3.0, [(0.6, {"left": (9, 108, 25), "right": (-9, 108, 25), "head": (8, 0, 0)}),
                     (1.3, {"left": (2, 122, 14), "right": (-5, 119, 14.5), "head": (-6, 0, 10), "chest": (-3, 0, 0)}),
                     (2.0, {"left": (2, 122, 14), "right": (-5, 119, 14.5), "head": (14, 0, -8), "spine": (9, 0, 0), "sink": (4,)})]),
    "gift_3": (3.6, [(0.5, {"left": (4, 122, 17), "right": (-4, 122, 17), "head": (-8, 0, 0), "sink": (2,)}),
                     (1.1, {"turn": (90,), "left": (36, 122, 4), "right": (-36, 122, 4), "skirt": (-8, 0), "head": (-4, 12, 0)}),
                     (1.6, {"turn": (210,), "left": (38, 126, 2), "right": (-38, 126, 2), "skirt": (-10, 0), "head": (-4, 12, 0)}),
                     (2.2, {"turn": (330,), "left": (32, 116, 6), "right": (-32, 116, 6), "skirt": (-6, 0)}),
                     (2.7, {"turn": (360,), "left": (2, 122, 14), "right": (-5, 119, 14.5), "head": (4, 0, 10)}),
                     (3.6, {"turn": (360,)})]),
    "patronize": (3.2, [(0.8, {"left": (14, 112, 24), "right": (-14, 112, 24), "head": (6, 0, 0)}),
                        (1.5, {"left": (30, 146, 14), "right": (-30, 146, 14), "head": (-12, 0, 0), "chest": (-5, 0, 0)}),
                        (2.2, {"left": (27, 138, 18), "right": (-27, 138, 18), "head": (-6, 0, 0)})]),
    "cloth": (3.4, [(0.6, APART | {"head": (20, 0, 0)}), (1.3, APART | {"head": (18, 18, 0), "hips": (0, 20, 0), "skirt": (0, 5)}),
                    (2.1, APART | {"head": (18, -18, 0), "hips": (0, -20, 0), "skirt": (0, -5)}), (2.7, {"left": (4, 118, 17), "right": (-4, 118, 17), "head": (-4, 0, 8)})]),
}


def frames():
    """Returns the first and the last frame of each clip."""
    at, out = 0, {}
    for name, (seconds, _) in CLIPS.items():
        last = at + round(seconds * FPS / STEP) * STEP
        out[name] = (at, last)
        at = last + STEP
    return out


# ---- turns as quaternions

def times(a, b):
    return (a[3] * b[0] + a[0] * b[3] + a[1] * b[2] - a[2] * b[1], a[3] * b[1] - a[0] * b[2] + a[1] * b[3] + a[2] * b[0],
            a[3] * b[2] + a[0] * b[1] - a[1] * b[0] + a[2] * b[3], a[3] * b[3] - a[0] * b[0] - a[1] * b[1] - a[2] * b[2])


def back(q): return (-q[0], -q[1], -q[2], q[3])


def turned(q, v):
    x = times(times(q, (*v, 0)), back(q))
    return x[:3]


def about(axis, degrees):
    half = math.radians(degrees) / 2
    return (*mul(axis, math.sin(half)), math.cos(half))


def euler(x, y=0.0, z=0.0): return times(about((0, 1, 0), y), times(about((1, 0, 0), x), about((0, 0, 1), z)))


def between(a, b):
    """The shortest rotation from one direction to another."""
    a, b = unit(a), unit(b)
    c = cross(a, b)
    w = 1 + dot(a, b)
    length = math.sqrt(dot(c, c) + w * w) or 1
    return (*mul(c, 1 / length), w / length)


def reach(side, wrist):
    """The rotations of her upper arm and forearm that bring her wrist to a place."""
    shoulder, start = sided(SHOULDER, side), sided(ARM, side)
    way = sub(wrist, shoulder)
    length = min(math.sqrt(dot(way, way)), UPPER + LOWER - 0.6)
    way = unit(way)
    bend = (UPPER ** 2 + length ** 2 - LOWER ** 2) / (2 * length)
    aside = math.sqrt(max(0, UPPER ** 2 - bend ** 2))
    pole = (0.85 * side, -0.55, -0.45)
    pole = unit(sub(pole, mul(way, dot(pole, way))))
    elbow = add(mul(way, bend), mul(pole, aside))
    upper = between(start, elbow)
    lower = between(start, turned(back(upper), sub(mul(way, length), elbow)))
    return upper, lower


# ---- the animation

def pose(clip, second):
    seconds, keys = CLIPS[clip]
    rows = [(0, IDLE)] + [(t, IDLE | differs) for t, differs in keys]
    if rows[-1][0] < seconds:
        rows.append((seconds, IDLE))
    for (t0, a), (t1, b) in zip(rows, rows[1:]):
        if second <= t1 + 1e-6:
            share = smooth((second - t0) / (t1 - t0))
            now = {k: tuple(x + (y - x) * share for x, y in zip(a[k], b[k])) for k in IDLE}
            break
    # She breathes and sways, and ends each clip in the position in which she began it.
    wave = 2 * math.pi * second / seconds
    calm = math.sin(wave)
    now["chest"] = add(now["chest"], (-1.2 * math.sin(2 * wave), 0, 0.7 * calm))
    now["hips"] = add(now["hips"], (0, 1.6 * calm, -0.9 * calm))
    now["head"] = add(now["head"], (1.4 * math.sin(2 * wave), 2.6 * calm, 1.6 * math.sin(wave)))
    lift = (0, 0.45 * math.sin(2 * wave), 0)
    now["left"], now["right"] = add(now["left"], lift), add(now["right"], lift)
    return now, calm


def joints(clip, second):
    p, calm = pose(clip, second)
    before, _ = pose(clip, max(0, second - 0.25))
    out = {"root": euler(0, p["turn"][0]), "hips": euler(*p["hips"]), "spine": euler(*p["spine"]), "chest": euler(*p["chest"]),
           "neck": euler(*p["neck"]), "head": euler(*p["head"])}
    for letter, side, name in (("l", 1, "left"), ("r", -1, "right")):
        out[f"arm_{letter}"], out[f"elbow_{letter}"] = reach(side, p[name])
    # Hair, veil and skirt follow her movements late.
    lag = [a - b for a, b in zip(before["head"], p["head"])]
    out["hair"] = euler(-0.5 * p["head"][0] + 0.3 * lag[0] - 1, 0.35 * lag[1], -0.5 * p["head"][2] + 0.8 * calm)
    out["veil"] = euler(-0.6 * p["head"][0], 0.5 * lag[1], -0.6 * p["head"][2] + 0.6 * calm)
    forth, aside = p["skirt"]
    spread = 1.2 * (1 - math.cos(math.radians(p["turn"][0])))
    out["skirt_f"] = euler(-forth * 0.6 - spread + 0.4 * calm, aside)
    out["skirt_b"] = euler(forth * 0.6 + spread + 0.4 * calm, aside)
    out["skirt_l"] = euler(0, aside, spread - forth * 0.3 + 0.9 * calm)
    out["skirt_r"] = euler(0, aside, -spread + forth * 0.3 + 0.9 * calm)
    return out, p["sink"][0]


def tracks():
    turns, sinks = {}, []
    rest = dict((name, p) for name, _, p in JOINTS)["hips"]
    for clip, (first, last) in frames().items():
        for frame in range(first, last + 1, STEP):
            turned_, sink = joints(clip, (frame - first) / FPS * CLIPS[clip][0] / ((last - first) / FPS))
            for joint, q in turned_.items():
                turns.setdefault(joint, []).append((frame / FPS, q))
            sinks.append((frame / FPS, (rest[0], rest[1] - sink, rest[2])))
    return [(joint, "rotation", keys) for joint, keys in turns.items()] + [("hips", "translation", sinks)]
