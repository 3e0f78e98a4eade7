"""The ground of the city: meadows, paved streets, the river.

The streets lie between the plots of res/config/realm/city.json and res/config/citySlots.json.
"""
import math
import random

from isometric import UX, UY, mix, project

# The picture's area in points, counted from the middle of the city's first tile.
LEFT, TOP, WIDTH, HEIGHT = -1500, -344, 3000, 2000
DENSITY = 0.9

# Streets as (width, corners), in tiles.
STREETS = [
    (1.5, [(20, 23.6), (20, 24.1), (23, 24.4), (23, 44), (25, 52), (34, 74)]),  # from the castle through the gate
    (0.9, [(16, 16), (24.2, 16), (24.2, 24.2), (16, 24.2), (16, 16)]),
    (0.9, [(12, 3.5), (12, 38)]),
    (0.9, [(28.2, 3.5), (28.2, 38)]),
    (0.9, [(3.5, 28), (31.5, 28), (38, 28)]),
    (0.8, [(7.9, 9), (7.9, 38), (38, 38)]),
    (0.8, [(3.5, 9), (12, 9), (12, 11.8), (31, 11.8), (38, 11.6)]),
    (0.8, [(31.3, 4), (31.3, 24)]),
    (0.7, [(12, 18), (16, 18)]),
    (0.7, [(24.2, 17.6), (38, 17.9)]),
    (0.7, [(8, 33.7), (38, 33.7)]),
    (0.7, [(8, 22.6), (16, 22.6)]),
    (0.7, [(24.2, 23), (28.2, 23), (31, 24)]),
]
FIELDS = [(-6, 8, 5, 4), (-6.5, 14, 5, 5), (-6, 21, 4.5, 4), (10, -6, 5, 4), (17, -6.5, 5, 4.5), (8, 43, 5, 4.5),
          (14.5, 43, 4, 4.5)]  # x, y, width, depth
RIVER = [(44, -12), (45.5, -2), (43.6, 7), (45.2, 16), (43.4, 25), (45.6, 33), (43.6, 42), (46, 52), (48, 66)]


def curve(points, offset=(0, 0)):
    """A curved line through tiles, as an SVG path."""
    flat = [project((x + offset[0], y + offset[1], 0)) for x, y in points]
    d = f"M{flat[0][0]:.1f} {flat[0][1]:.1f}"
    for i in range(1, len(flat) - 1):
        (x, y), (nx, ny) = flat[i], flat[i + 1]
        d += f"Q{x:.1f} {y:.1f} {(x + nx) / 2:.1f} {(y + ny) / 2:.1f}"
    return d + f"L{flat[-1][0]:.1f} {flat[-1][1]:.1f}"


def street(points, rand):
    """A street's line: straight stretches that waver a little."""
    way = []
    for (ax, ay), (bx, by) in zip(points, points[1:]):
        n = max(1, round(math.dist((ax, ay), (bx, by)) / 2.2))
        for i in range(n):
            t = i / n
            way.append((ax + (bx - ax) * t + rand.uniform(-0.11, 0.11), ay + (by - ay) * t + rand.uniform(-0.11, 0.11)))
    return way + [points[-1]]


def off_line(p, line):
    """Returns how far a tile is from a line through corners."""
    best = 1e9
    for a, b in zip(line, line[1:]):
        length = math.dist(a, b) ** 2 or 1
        t = max(0, min(1, ((p[0] - a[0]) * (b[0] - a[0]) + (p[1] - a[1]) * (b[1] - a[1])) / length))
        best = min(best, math.dist(p, (a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t)))
    return best


def is_green(x, y):
    """Whether grass grows at a point of the picture."""
    p = ((y / UY + x / UX) / 2, (y / UY - x / UX) / 2)
    return (all(off_line(p, line) > width * 0.46 for width, line in STREETS) and off_line(p, RIVER) > 2.5 and
            not any(fx - .2 < p[0] < fx + w + .2 and fy - .2 < p[1] < fy + d + .2 for fx, fy, w, d in FIELDS))


def grass_edge(way, width, rand, colors):
    """Tufts that grow over both edges of a street."""
    out = []
    for (ax, ay), (bx, by) in zip(way, way[1:]):
        length = math.dist((ax, ay), (bx, by)) or 1
        for _ in range(int(length * 9)):
            t, side = rand.random(), rand.choice((-1, 1)) * (width / 2 + rand.uniform(-0.03, 0.12))
            x, y = project((ax + (bx - ax) * t - (by - ay) / length * side, ay + (by - ay) * t + (bx - ax) / length * side, 0))
            if is_green(x, y):
                out.append(tuft(x, y, rand.uniform(4, 7.5), rand.choice(colors), rand))
    return out


def tuft(x, y, r, color, rand):
    blades = "".join(f"M{x + k * r * .3:.1f} {y:.1f}q{k * r * .1:.1f} {-r * .6:.1f} {k * r * .42 + rand.uniform(-1, 1):.1f} {-r * rand.uniform(.8, 1.15):.1f}" for k in (-1, 0, 1))
    return f'<path d="{blades}" stroke="{color}" stroke-width="1.7" stroke-linecap="round" fill="none"/>'


def flagstones(way, width, rand, soil):
    """Worn slabs in rows across a street, the gaps filled with sand."""
    out, size = [], 0.36
    rows = max(2, round(width / size + 0.4))
    for (ax, ay), (bx, by) in zip(way, way[1:]):
        length = math.dist((ax, ay), (bx, by))
        if length < 0.1:
            continue
        ux, uy = (bx - ax) / length, (by - ay) / length
        steps = max(1, round(length / size))
        for i in range(steps):
            for k in range(rows):
                worn = 0.1 if k in (0, rows - 1) else 0.03
                if rand.random() < worn:
                    continue
                shift = 0.5 * (k % 2)
                u0, u1 = (i + shift) * length / steps, (i + 1 + shift) * length / steps
                v0, v1 = (k / rows - 0.5) * width * 0.94, ((k + 1) / rows - 0.5) * width * 0.94
                gap = 0.028
                quad = [project((ax + ux * u - uy * v + rand.uniform(-.018, .018), ay + uy * u + ux * v + rand.uniform(-.018, .018), 0))
                        for u, v in ((u0 + gap, v0 + gap), (u1 - gap, v0 + gap), (u1 - gap, v1 - gap), (u0 + gap, v1 - gap))]
                tone = rand.gauss(0, 0.13)
                color = mix(mix(soil, "#b9b0a2", 0.55), "#fffaf0" if tone > 0 else "#5a4a3c", min(0.4, abs(tone) * 1.5))
                d = "M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in quad) + "Z"
                out.append(f'<path d="{d}" fill="{color}" stroke="{mix(soil, "#4a3620", 0.62)}" stroke-width="1" stroke-linejoin="round"/>')
    return out


def ground(look):
    """Returns the SVG, its width and its height."""
    rand = random.Random(7)
    grass, light, dark, soil, water = look.ground
    parts = [f'<rect x="{LEFT}" y="{TOP}" width="{WIDTH}" height="{HEIGHT}" fill="{grass}"/>']

    def anywhere():
        return rand.uniform(LEFT, LEFT + WIDTH), rand.uniform(TOP, TOP + HEIGHT)

    parts.append('<g filter="url(#wide)">')
    for _ in range(110):
        (x, y), q = anywhere(), rand.uniform(70, 260)
        parts.append(f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{q:.0f}" ry="{q * 0.5:.0f}" fill="{rand.choice([light, dark])}" opacity="0.36"/>')
    parts.append("</g>")
    # the land inside the walls is trodden and dry
    corner = [project((x, y, 0)) for x, y in ((1.5, 1.5), (39.5, 1.5), (39.5, 39.5), (1.5, 39.5))]
    inside = "M" + "L".join(f"{x:.0f} {y:.0f}" for x, y in corner) + "Z"
    parts.append(f'<path d="{inside}" fill="{mix(light, soil, 0.35)}" opacity="0.42" filter="url(#wide)"/>')
    # strokes of lighter and darker grass
    for _ in range(1500):
        (x, y), q = anywhere(), rand.uniform(9, 34)
        parts.append(f'<path d="M{x - q:.0f} {y:.0f}q{q:.0f} {-q * .42:.1f} {2 * q:.0f} 0q{-q:.0f} {q * .42:.1f} {-2 * q:.0f} 0Z" fill="{rand.choice([light, light, dark])}" opacity="{rand.uniform(.14, .34):.2f}"/>')
    # fields outside
    for x, y, w, d in FIELDS:
        field = [project(p) for p in ((x, y, 0), (x + w, y, 0), (x + w, y + d, 0), (x, y + d, 0))]
        path = "M" + "L".join(f"{a:.0f} {b:.0f}" for a, b in field) + "Z"
        crop = rand.choice(["#dcb843", "#9fbf4a", "#cf9f46"])
        parts.append(f'<path d="{path}" fill="{mix(soil, "#6b4a28", 0.5)}" stroke="{mix(dark, "#2a3018", 0.35)}" stroke-width="5" stroke-linejoin="round"/>')
        for i in range(1, int(d * 2.9)):
            (ax, ay), (bx, by) = project((x + 0.2, y + i / 2.9, 0)), project((x + w - 0.2, y + i / 2.9, 0))
            parts.append(f'<path d="M{ax:.0f} {ay:.0f}L{bx:.0f} {by:.0f}" stroke="{mix(crop, "#5a4018", 0.4)}" stroke-width="6.4" stroke-linecap="round"/>')
            for k in range(int(w * 9)):
                t = (k + rand.random() * .6) / (w * 9)
                cx, cy = ax + (bx - ax) * t, ay + (by - ay) * t
                parts.append(f'<path d="M{cx:.1f} {cy + 1:.1f}l{rand.uniform(-1.5, 2):.1f} {-rand.uniform(6, 9.5):.1f}" stroke="{mix(crop, rand.choice(["#fff0a0", "#6b7a2a"]), rand.uniform(0, .45))}" stroke-width="2.1" stroke-linecap="round"/>')
    # the river: bank, water, light, ripples
    river = curve(RIVER)
    for stroke, wide, opacity, extra in ((mix(dark, "#3a3018", 0.4), 164, 0.7, 'filter="url(#blur)"'), (mix(soil, "#4a3a20", 0.4), 146, 1, ""), (mix(soil, "#fff0c8", 0.25), 140, 1, ""),
                                         (mix(water, "#ffffff", 0.62), 124, 1, ""), (mix(water, "#0c3450", 0.12), 117, 1, ""),
                                         (mix(water, "#0c3450", 0.42), 66, 0.8, 'filter="url(#blur)"')):
        parts.append(f'<path d="{river}" fill="none" stroke="{stroke}" stroke-width="{wide}" opacity="{opacity}" stroke-linecap="round" {extra}/>')
    for (ax, ay), (bx, by) in zip(RIVER, RIVER[1:]):
        for _ in range(44):
            t = rand.random()
            x, y = project((ax + (bx - ax) * t + rand.uniform(-1.0, 1.0), ay + (by - ay) * t, 0))
            q = rand.uniform(5, 13)
            parts.append(f'<path d="M{x - q:.0f} {y:.0f}q{q * .5:.1f} {-q * .3:.1f} {q:.0f} 0t{q:.0f} 0" fill="none" stroke="{mix(water, "#ffffff", 0.66)}" stroke-width="1.8" stroke-linecap="round" opacity="{rand.uniform(.25, .75):.2f}"/>')
        for _ in range(16):
            t, side = rand.random(), rand.choice((-1, 1)) * rand.uniform(1.45, 1.9)
            x, y = project((ax + (bx - ax) * t + side, ay + (by - ay) * t, 0))
            r = rand.uniform(3, 7)
            parts.append(f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{r:.1f}" ry="{r * .6:.1f}" fill="{rand.choice(["#b8b0a4", "#9a948c", "#cfc6b4"])}" stroke="#4a4238" stroke-width="1"/>')
    # the streets: the trodden edge, sand, then slabs inside the walls and wheel tracks outside
    ways = [(w, street(points, rand)) for w, points in STREETS]
    for color, more, opacity, extra in ((mix(soil, "#5a4422", 0.5), 14, 0.55, 'filter="url(#blur)"'), (mix(soil, "#6b5230", 0.45), 3, 1, ""), (mix(soil, "#8a6f48", 0.3), 0, 1, "")):
        for w, way in ways:
            parts.append(f'<path d="{curve(way)}" fill="none" stroke="{color}" stroke-width="{w * 40 + more:.0f}" opacity="{opacity}" stroke-linecap="round" stroke-linejoin="round" {extra}/>')
    main = [(x, y) for x, y in ways[0][1] if y > 40.5]
    for shift in (-0.34, 0.34):
        parts.append(f'<path d="{curve(main, (shift, shift * .2))}" fill="none" stroke="{mix(soil, "#fff4d4", 0.35)}" stroke-width="13" opacity="0.8"/>')
    slabs = []
    for w, way in ways[::-1]:
        slabs += flagstones([p for p in way if p[1] < 41], w * 0.92, rand, soil)
    parts += slabs
    for w, way in ways:
        parts += grass_edge([p for p in way if p[1] < 60], w * 0.96, rand, [mix(grass, dark, 0.6), grass, mix(grass, light, 0.7)])
    # tufts, flowers, pebbles
    for _ in range(5200):
        x, y = anywhere()
        if not is_green(x, y):
            continue
        parts.append(tuft(x, y, rand.uniform(4, 8), rand.choice([dark, dark, mix(dark, "#203818", 0.25), light]), rand).replace("/>", ' opacity="0.7"/>'))
    for _ in range(260):
        x, y = anywhere()
        if not is_green(x, y):
            continue
        color = rand.choice(["#fff6d8", "#ffe27a", "#f08a7a", "#d8b8f0"])
        for _ in range(rand.randint(3, 8)):
            a, b = x + rand.gauss(0, 9), y + rand.gauss(0, 5)
            parts.append(f'<circle cx="{a:.1f}" cy="{b:.1f}" r="2.2" fill="{color}" stroke="{mix(dark, "#203018", 0.4)}" stroke-width="0.7"/>')
    # the sun shines from the left
    parts.append(f'<rect x="{LEFT}" y="{TOP}" width="{WIDTH}" height="{HEIGHT}" fill="url(#sun)"/>')
    extra = ('<filter id="wide" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="26"/></filter>'
             '<filter id="blur" filterUnits="userSpaceOnUse" x="-3000" y="-1000" width="6000" height="4000"><feGaussianBlur stdDeviation="6"/></filter>'
             '<linearGradient id="sun" x1="0.1" y1="0" x2="0.9" y2="1"><stop offset="0" stop-color="#ffe9a0" stop-opacity="0.2"/><stop offset="0.5" stop-color="#ffe9a0" stop-opacity="0"/><stop offset="1" stop-color="#16305a" stop-opacity="0.2"/></linearGradient>')
    width, height = WIDTH * DENSITY, HEIGHT * DENSITY
    svg = f'<defs>{extra}</defs><g transform="scale({DENSITY}) translate({-LEFT} {-TOP})">{"".join(parts)}</g>'
    return svg, round(width), round(height)
