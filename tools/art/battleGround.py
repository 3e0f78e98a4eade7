"""The ground of battles: in front of a city's walls, or in a clearing with a camp.

Points are counted from the middle of the battlefield to the right and down. Soldiers stay within FREE points
to either side.
"""
import math
import random

from buildings import PROPS, home1, home2, home3, home4
from ground import tuft
from isometric import Drawing, mix

WIDTH, HEIGHT = 990, 1540  # in points
DENSITY = 0.92
FREE = 262
WALL = -404  # where the towers of the wall stand
HOMES = ((262, -720), (330, -700), (405, -730), (286, -630), (362, -612), (440, -640), (250, -540), (322, -520), (396, -548), (466, -522), (290, -455), (370, -450), (448, -458))
STONES = ("#b8b0a4", "#9a948c", "#cfc6b4")


def ragged(x, y, rx, ry, rand, corners=14):
    points = []
    for i in range(corners):
        a, r = math.tau * i / corners, rand.uniform(0.8, 1.16)
        points.append((x + math.cos(a) * rx * r, y + math.sin(a) * ry * r))
    return Drawing.smooth(points)


def standing(draw, look, x, y, scale):
    """Returns what `draw` draws around its middle, moved to (x, y)."""
    d = Drawing(int(abs(x) * 7 + abs(y) * 3) + 1)
    draw(d, look)
    return f'<g transform="translate({x:.0f} {y:.0f}) scale({scale:.2f})">{d.svg()}</g>'


# ---- the land

def meadow(look, rand):
    grass, light, dark, soil, _ = look.ground
    left, top = -WIDTH / 2, -HEIGHT / 2

    def anywhere():
        return rand.uniform(left, -left), rand.uniform(top, -top)

    out = [f'<rect x="{left}" y="{top}" width="{WIDTH}" height="{HEIGHT}" fill="{grass}"/><g filter="url(#wide)">']
    for _ in range(60):
        (x, y), q = anywhere(), rand.uniform(50, 170)
        out.append(f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{q:.0f}" ry="{q * .5:.0f}" fill="{rand.choice([light, dark])}" opacity="0.42"/>')
    out.append("</g>")
    for _ in range(900):
        (x, y), q = anywhere(), rand.uniform(8, 28)
        out.append(f'<path d="M{x - q:.0f} {y:.0f}q{q:.0f} {-q * .42:.1f} {2 * q:.0f} 0q{-q:.0f} {q * .42:.1f} {-2 * q:.0f} 0Z" fill="{rand.choice([light, light, dark])}" opacity="{rand.uniform(.16, .36):.2f}"/>')
    return out


def half_way(y):
    """Half the width of the trodden ground at the height y: a road that widens into the field."""
    return 118 + 128 * math.exp(-(y / 250) ** 2) + 9 * math.sin(y / 47) + 6 * math.sin(y / 19 + 1)


def trodden(look, rand):
    """A road, torn up where armies have met, with the tracks of wheels and feet."""
    dark, soil = look.ground[2], look.ground[3]
    rows = range(-HEIGHT // 2 - 40, HEIGHT // 2 + 60, 22)

    def edge(more):
        return Drawing.smooth([(half_way(y) + more + rand.uniform(-7, 7), y) for y in rows] +
                              [(-half_way(y + 31) - more + rand.uniform(-7, 7), y) for y in reversed(rows)])

    out = [f'<path d="{edge(12)}" fill="{mix(dark, "#5a4422", 0.4)}" opacity="0.5" filter="url(#blur)"/>',
           f'<path d="{edge(0)}" fill="{mix(soil, "#7a5a34", 0.34)}"/>',
           f'<path d="{edge(-16)}" fill="{mix(soil, "#8a6a40", 0.14)}" opacity="0.85" filter="url(#soft)"/>']
    for _ in range(150):  # dry and damp spots
        y = rand.uniform(-HEIGHT / 2, HEIGHT / 2)
        x, q = rand.uniform(-1, 1) * (half_way(y) - 20), rand.uniform(9, 44)
        out.append(f'<path d="{ragged(x, y, q, q * .36, rand, 9)}" fill="{rand.choice([mix(soil, "#6b4a2a", 0.5), mix(soil, "#fff0c8", 0.4)])}" opacity="{rand.uniform(.16, .38):.2f}"/>')
    for _ in range(26):  # where the ground was torn up
        x, y = rand.gauss(0, 105), rand.gauss(0, 85)
        if abs(x) < half_way(y) - 30:
            out.append(f'<path d="{ragged(x, y, rand.uniform(22, 62), rand.uniform(7, 18), rand)}" fill="{mix(soil, "#5a3a20", 0.55)}" opacity="0.3" filter="url(#soft)"/>')
    for track in (-58, -34, 30, 55):
        way = "".join(f"{'L' if i else 'M'}{track + 9 * math.sin(y / 120 + track / 30) + rand.uniform(-1.5, 1.5):.0f} {y}" for i, y in enumerate(rows))
        out.append(f'<path d="{way}" fill="none" stroke="{mix(soil, "#5a3f22", 0.6)}" stroke-width="9" opacity="0.2" filter="url(#soft)"/>'
                   f'<path d="{way}" transform="translate(3 0)" fill="none" stroke="{mix(soil, "#fff0cc", 0.45)}" stroke-width="3" opacity="0.22"/>')
    for _ in range(320):  # footprints and hoofprints
        y = rand.uniform(-HEIGHT / 2, HEIGHT / 2)
        x = rand.uniform(-1, 1) * (half_way(y) - 14)
        out.append(f'<path d="M{x:.0f} {y:.0f}q2 -5 4 0t-4 0" fill="{mix(soil, "#4a3018", 0.6)}" opacity="0.34"/>')
    for _ in range(170):
        y = rand.uniform(-HEIGHT / 2, HEIGHT / 2)
        x, r = rand.uniform(-1, 1) * (half_way(y) + 8), rand.uniform(1.4, 4.2)
        out.append(f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{r:.1f}" ry="{r * .62:.1f}" fill="{rand.choice(STONES)}" stroke="#4a4238" stroke-width="0.7"/>')
    return out


def growth(look, rand):
    """Grass over the edges of the trodden ground, and tufts and flowers behind it."""
    grass, light, dark, _, _ = look.ground
    blades = [mix(grass, dark, 0.6), grass, mix(grass, light, 0.7)]
    out = []
    for _ in range(900):
        y, side = rand.uniform(-HEIGHT / 2, HEIGHT / 2), rand.choice((-1, 1))
        x = side * (half_way(y if side > 0 else y + 31) + rand.gauss(2, 6))
        out.append(tuft(x, y, rand.uniform(5, 9), rand.choice(blades), rand))
    for _ in range(1500):
        x, y = rand.uniform(-WIDTH / 2, WIDTH / 2), rand.uniform(-HEIGHT / 2, HEIGHT / 2)
        if abs(x) > half_way(y) + 8:
            out.append(tuft(x, y, rand.uniform(4, 9), rand.choice([dark, dark, mix(dark, "#203818", 0.25), light]), rand))
    for _ in range(90):
        x, y = rand.uniform(-WIDTH / 2, WIDTH / 2), rand.uniform(-HEIGHT / 2, HEIGHT / 2)
        color = rand.choice(["#fff6d8", "#ffe27a", "#f08a7a", "#d8b8f0"])
        for _ in range(rand.randint(3, 7)):
            a, b = x + rand.gauss(0, 9), y + rand.gauss(0, 5)
            if abs(a) > half_way(b) + 12:
                out.append(f'<circle cx="{a:.1f}" cy="{b:.1f}" r="2.3" fill="{color}" stroke="{mix(dark, "#203018", 0.4)}" stroke-width="0.7"/>')
    return out


def remains(look, rand):
    """What earlier battles have left: arrows, shields, a wheel. All of it lies flat."""
    out = []
    for _ in range(46):
        y = rand.gauss(0, 210)
        x, lean = rand.uniform(-1, 1) * (half_way(y) + 18), rand.choice((-1, 1)) * rand.uniform(3, 9)
        out.append(f'<path d="M{x:.0f} {y:.0f}l{lean:.1f} -15" stroke="#4a2f18" stroke-width="2.4"/><path d="M{x:.0f} {y:.0f}l{lean:.1f} -15" stroke="#c89a5e" stroke-width="1.1"/>'
                   f'<path d="M{x + lean * .7:.1f} {y - 11:.0f}l{lean * .45 - 2.5:.1f} -5m{2.5 - lean * .1:.1f} 4l{lean * .45 + 1:.1f} -5" stroke="#f4efe2" stroke-width="1.8"/>')
    for _ in range(6):
        y = rand.gauss(0, 190)
        x, r, color = rand.uniform(-1, 1) * half_way(y), rand.uniform(8, 11), rand.choice([look.flag, look.flag2, look.wood])
        out.append(f'<g transform="translate({x:.0f} {y:.0f}) rotate({rand.uniform(-25, 25):.0f})"><ellipse cx="2" cy="2" rx="{r:.1f}" ry="{r * .5:.1f}" fill="#1d1810" opacity="0.35"/>'
                   f'<ellipse rx="{r:.1f}" ry="{r * .5:.1f}" fill="{mix(color, "#6b5a48", 0.35)}" stroke="#33241a" stroke-width="1.4"/>'
                   f'<ellipse rx="{r * .3:.1f}" ry="{r * .16:.1f}" fill="#b9b4a8" stroke="#33241a" stroke-width="0.8"/></g>')
    return out


# ---- what stands beside it

def camp_tent(color):
    def draw(d, look):
        d.pad(2.6, 2.2, look.pad, opacity=0.8)
        d.tent(-0.8, -0.6, 1.6, 1.2, 1.0, look.cloth, getattr(look, color))
        d.flag(-0.95, -0.4, 0, 1.5, getattr(look, color), 1.1)
        d.crate(0.85, 0.55)
        d.sack(0.3, 0.95)
    return draw


def campfire(d, look):
    d.soft_spot(0, 0, 0.5, 0.4)
    for i in range(9):
        a = math.tau * i / 9
        d.rock(0.36 * math.cos(a), 0.36 * math.sin(a), 0.32)
    d.put('<circle cy="-6" r="34" fill="#ffb040" opacity="0.28" filter="url(#haze)"/>'
          '<path d="M-9 2L10 -5M9 2L-10 -5" stroke="#4a2c14" stroke-width="4.5" stroke-linecap="round"/>'
          '<path d="M0 2q-11 -2 -8 -12q3 0 3 3q-1 -10 6 -16q0 7 4 10q5 5 3 10q-2 5 -8 5Z" fill="#f2681c"/><path d="M1 1q-6 -2 -4 -8q4 1 3 -4q6 5 5 9q-1 3 -4 3Z" fill="#ffd25a"/>')


def stakes(d, look):
    """Sharpened trunks that stop riders."""
    for x, y in ((-0.7, 0.7), (-0.35, 0.35), (0, 0), (0.35, -0.35), (0.7, -0.7)):
        d.soft_spot(x + 0.1, y, 0.16)
        for color, width in (("#33200f", 6.4), (look.wood, 4.4), (mix(look.wood, "#ffe2b0", 0.4), 1.4)):
            d.line((x, y, 0), (x + 0.3, y + 0.3, 0.78), color, width)
    d.line((-0.72, 0.78, 0.3), (0.78, -0.72, 0.3), "#33200f", 5)
    d.line((-0.72, 0.78, 0.3), (0.78, -0.72, 0.3), look.wood, 3)


def broken_cart(d, look):
    d.soft_spot(0, 0, 0.7)
    d.block(-0.5, -0.3, 0.12, 1.0, 0.55, 0.22, look.wood, "boards", top=mix(look.wood, "#2a1a10", 0.4))
    d.line((0.5, 0, 0.2), (1.15, 0.1, 0.02), "#3f2614", 4)
    for x, y in ((-14, 6), (16, 15)):
        d.put(f'<ellipse cx="{x}" cy="{y}" rx="9" ry="9.5" fill="none" stroke="#33200f" stroke-width="4"/><ellipse cx="{x}" cy="{y}" rx="9" ry="9.5" fill="none" stroke="{look.wood}" stroke-width="2"/>'
              f'<path d="M{x - 8} {y}h16M{x} {y - 9}v18" stroke="#5a3a20" stroke-width="1.8"/>')


def bones(d, look):
    d.soft_spot(0, 0, 0.35)
    d.put('<g fill="none" stroke-linecap="round"><path id="r" d="M-16 4q3 -17 12 -18M-8 7q2 -17 12 -18M1 9q2 -15 11 -17M-20 6q20 8 34 1" stroke="#4a4034" stroke-width="5"/>'
          '<path d="M-16 4q3 -17 12 -18M-8 7q2 -17 12 -18M1 9q2 -15 11 -17M-20 6q20 8 34 1" stroke="#efe6d0" stroke-width="3"/></g>')


def rampart(side):
    """The city wall from its tower to the edge of the picture. It runs across the view."""
    def draw(d, look):
        long = 4.3
        a = (-long / 2, long / 2, 0)
        across = (long, -long, 0)
        d.shade([(x, y, z) for x, y in ((a[0], a[1]), (-a[0], -a[1])) for z in (0, 1.25)])
        for k, (back, high) in enumerate(((-0.34, 1.45), (0, 1.45))):
            start = (a[0] + back, a[1] + back, 0)
            d.face(start, across, (0, 0, 1.3), look.stone, "stone", 1.0 if k else 0.72)
            for i in range(14):
                at = (start[0] + across[0] * (i + 0.2) / 14, start[1] + across[1] * (i + 0.2) / 14, 1.3)
                d.face(at, (across[0] * 0.6 / 14, across[1] * 0.6 / 14, 0), (0, 0, high - 1.22), look.stone, "plain", 1.05 if k else 0.8, dark=0.1)
            if not k:
                d.polygon([(start[0], start[1], 1.2), (start[0] + long, start[1] - long, 1.2), (start[0] + long + .34, start[1] - long + .34, 1.2), (start[0] + .34, start[1] + .34, 1.2)],
                          mix(look.stone, "#6a5a48", 0.3))
        d.polygon([(a[0] + .06, a[1] + .06, 0), (a[0] + long + .06, a[1] - long + .06, 0), (a[0] + long, a[1] - long, 0.14), (a[0], a[1], 0.14)], look.dark_stone)
        for x in (-0.9, 0.9):
            corners = [(x - w, -x + w, z) for w, z in ((0.16, 1.05), (-0.16, 1.05), (-0.16, 0.42), (0, 0.3), (0.16, 0.42))]
            d.polygon(corners, look.flag2 if side * x > 0 else look.flag, 'stroke="#2a1a14" stroke-width="1"')
            d.polygon([(x - w, -x + w, z) for w, z in ((0.06, 0.8), (-0.06, 0.8), (-0.06, 0.66), (0.06, 0.66))], look.gold)
    return draw


def pavement(look, rand):
    """The street that leads out between the towers and ends in the dust of the field."""
    soil, half, out = look.ground[3], 150, []
    out.append(f'<path d="M{-half - 8} {-HEIGHT / 2}H{half + 8}V{WALL - 10}Q0 {WALL + 44} {-half - 8} {WALL - 10}Z" fill="{mix(soil, "#6b5230", 0.42)}" filter="url(#soft)"/>')
    for row in range(44):
        y = -HEIGHT / 2 + row * 9
        x = -half + rand.uniform(0, 9)
        while x < half:
            wide = rand.uniform(11, 19)
            if rand.random() > max(0.03, (y - WALL + 40) / 70):
                tone = rand.gauss(0, 0.1)
                color = mix(mix(soil, "#a89c88", 0.5), "#fffaf0" if tone > 0 else "#5a4a3c", min(0.3, abs(tone) * 1.4))
                out.append(f'<path d="{ragged(x + wide / 2, y + rand.uniform(-1, 1), wide / 2 + 1.2, 5, rand, 7)}" fill="{color}" stroke="{mix(soil, "#4a3620", 0.5)}" stroke-width="0.8"/>')
            x += wide
    return out


def is_clear(x, y, things, below):
    return not any(abs(x - a) < 66 and -30 < y - b < below for a, b, *_ in things)


def woods(rand, near, things):
    """Trees on both sides of the field. `near` returns how far from the middle they begin at a height. None of them
    hides one of the `things`."""
    out = []
    for y in range(-HEIGHT // 2 + 10, HEIGHT // 2 + 70, 34):
        kinds = rand.choice((("pine1", "pine2", "pine2"), ("tree1", "tree2", "tree2"), ("pine2", "tree2", "bushes")))
        for side in (-1, 1):
            first = near(y, side)
            for k in range(3):
                x, low = side * (first + k * 62 + rand.uniform(-16, 16)), y + rand.uniform(-13, 13)
                if abs(x) < WIDTH / 2 + 30 and is_clear(x, low, things, 96):
                    out.append((x, low, PROPS[rand.choice(kinds)], rand.uniform(1.55, 2.0)))
    return out


def beside(rand, count, things):
    """Small things between the woods and the field."""
    out = []
    for _ in range(count):
        x, y = rand.choice((-1, 1)) * rand.uniform(FREE + 6, FREE + 64), rand.uniform(-330, HEIGHT / 2 - 40)
        if is_clear(x, y, things, 40):
            out.append((x, y, PROPS[rand.choice(("rocks", "bushes", "flowers", "flowers", "bushes"))], rand.uniform(1.2, 1.7)))
    return out


def before_city(look, rand):
    things = [(-300, -318, stakes, 1.35), (300, -318, stakes, 1.35), (306, -60, broken_cart, 1.5), (-306, 120, PROPS["hay"], 1.7), (-296, 470, camp_tent("flag2"), 1.5),
              (304, 500, camp_tent("flag2"), 1.5), (-290, 330, stakes, 1.2), (296, 300, PROPS["rocks"], 2.0)]
    things += beside(rand, 50, things) + woods(rand, lambda y, side: 900 if y < WALL + 90 else 338 + 26 * math.sin(y / 80 + side), things)
    for side in (-1, 1):
        things.append((side * 372, WALL - 6, rampart(side), 1.0))
        things += [(side * x, y, (home1, home2, home3, home4)[(row + (side > 0)) % 4], 1.35) for row, (x, y) in enumerate(HOMES)]
    return pavement(look, rand), things


def in_the_wild(look, rand):
    things = [(-290, -440, camp_tent("flag"), 1.7), (292, -470, camp_tent("flag"), 1.7), (-318, -320, camp_tent("flag"), 1.5), (296, -346, campfire, 1.5), (-270, -230, stakes, 1.2),
              (292, 40, bones, 1.5), (-296, -70, PROPS["rocks"], 2.6), (-308, 210, broken_cart, 1.5), (300, 290, PROPS["rocks"], 2.4), (-300, 480, camp_tent("flag2"), 1.5),
              (300, 520, camp_tent("flag2"), 1.5)]
    things += beside(rand, 60, things) + woods(rand, lambda y, side: 322 + 30 * math.sin(y / 95 + side * 2), things)
    return [], things


PLACES = {"": in_the_wild, "_city": before_city}


def battle_ground(look, place):
    """Returns the SVG, its width and its height."""
    rand = random.Random(11)
    below, things = PLACES[place](look, rand)
    parts = meadow(look, rand) + trodden(look, rand) + below + growth(look, rand) + remains(look, rand)
    parts += [standing(draw, look, x, y, scale) for x, y, draw, scale in sorted(things, key=lambda thing: thing[1])]
    left, top = -WIDTH / 2, -HEIGHT / 2
    area = f'x="{left}" y="{top}" width="{WIDTH}" height="{HEIGHT}"'
    # The sun shines from the left, and the edges are dark, so that the soldiers stand out.
    parts.append(f'<rect {area} fill="url(#sun)"/><rect {area} fill="url(#edges)"/>')
    defs = ('<filter id="wide" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="24"/></filter><filter id="blur"><feGaussianBlur stdDeviation="7"/></filter>'
            '<linearGradient id="sun" x1="0" y1="0.1" x2="1" y2="0.9"><stop offset="0" stop-color="#ffe9a0" stop-opacity="0.26"/><stop offset="0.5" stop-color="#ffe9a0" stop-opacity="0"/><stop offset="1" stop-color="#16305a" stop-opacity="0.2"/></linearGradient>'
            '<radialGradient id="edges" cx="0.5" cy="0.5" r="0.62"><stop offset="0" stop-color="#ffeec4" stop-opacity="0.16"/><stop offset="0.45" stop-color="#1c1428" stop-opacity="0"/><stop offset="1" stop-color="#1c1428" stop-opacity="0.42"/></radialGradient>')
    return f'<defs>{defs}</defs><g transform="scale({DENSITY}) translate({-left} {-top})">{"".join(parts)}</g>', round(WIDTH * DENSITY), round(HEIGHT * DENSITY)
