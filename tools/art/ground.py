"""The ground of the city: meadows, streets, the river, in one picture of half the density.

The streets lie between the plots of res/config/realm/city.json and res/config/citySlots.json.
"""
import math
import random

from isometric import UX, UY, mix, project

# What the picture shows, in points; the middle of the city's first tile is the origin.
LEFT, TOP, WIDTH, HEIGHT = -1500, -344, 3000, 2000
DENSITY = 0.5

# From tile to tile: (width, corners)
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
    """A soft line through tiles."""
    flat = [project((x + offset[0], y + offset[1], 0)) for x, y in points]
    d = f"M{flat[0][0]:.1f} {flat[0][1]:.1f}"
    for i in range(1, len(flat) - 1):
        (x, y), (nx, ny) = flat[i], flat[i + 1]
        d += f"Q{x:.1f} {y:.1f} {(x + nx) / 2:.1f} {(y + ny) / 2:.1f}"
    return d + f"L{flat[-1][0]:.1f} {flat[-1][1]:.1f}"


def street(points, rand):
    """Straight stretches that waver a little."""
    way = []
    for (ax, ay), (bx, by) in zip(points, points[1:]):
        n = max(1, round(math.dist((ax, ay), (bx, by)) / 2.2))
        for i in range(n):
            t = i / n
            way.append((ax + (bx - ax) * t + rand.uniform(-0.11, 0.11), ay + (by - ay) * t + rand.uniform(-0.11, 0.11)))
    return way + [points[-1]]


def ground(look):
    """The SVG with its width and height."""
    rand = random.Random(7)
    grass, light, dark, soil, water = look.ground
    parts = [f'<rect x="{LEFT}" y="{TOP}" width="{WIDTH}" height="{HEIGHT}" fill="{grass}"/>']

    def spots(n, colors, r, opacity, inside=None):
        for _ in range(n):
            x, y = rand.uniform(LEFT, LEFT + WIDTH), rand.uniform(TOP, TOP + HEIGHT)
            q = rand.uniform(*r)
            parts.append(f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{q:.0f}" ry="{q * 0.5:.0f}" fill="{rand.choice(colors)}" opacity="{opacity}"/>')

    parts.append('<g filter="url(#wide)">')
    spots(110, [light, dark], (70, 260), 0.3)
    parts.append("</g>")
    # the land inside the walls is trodden and dry
    corner = [project((x, y, 0)) for x, y in ((1.5, 1.5), (39.5, 1.5), (39.5, 39.5), (1.5, 39.5))]
    inside = "M" + "L".join(f"{x:.0f} {y:.0f}" for x, y in corner) + "Z"
    parts.append(f'<path d="{inside}" fill="{mix(light, soil, 0.35)}" opacity="0.5" filter="url(#wide)"/>')
    # fields outside
    for x, y, w, d in FIELDS:
        field = [project(p) for p in ((x, y, 0), (x + w, y, 0), (x + w, y + d, 0), (x, y + d, 0))]
        path = "M" + "L".join(f"{a:.0f} {b:.0f}" for a, b in field) + "Z"
        crop = rand.choice(["#d9b84a", "#a9bf4e", "#c8a050"])
        parts.append(f'<path d="{path}" fill="{mix(soil, "#6b4a28", 0.5)}" stroke="{dark}" stroke-width="5" stroke-linejoin="round" opacity="0.9"/>')
        for i in range(1, int(d * 2.5)):
            (ax, ay), (bx, by) = project((x + 0.2, y + i / 2.5, 0)), project((x + w - 0.2, y + i / 2.5, 0))
            parts.append(f'<path d="M{ax:.0f} {ay:.0f}L{bx:.0f} {by:.0f}" stroke="{crop}" stroke-width="5.5" stroke-linecap="round"/>')
    # the river: bank, water, light
    river = curve(RIVER)
    for stroke, wide, opacity, extra in ((mix(dark, "#3a3018", 0.4), 156, 0.7, 'filter="url(#blur)"'), (mix(soil, "#fff0c8", 0.3), 142, 1, ""),
                                         (mix(water, "#0c3450", 0.45), 126, 1, ""), (water, 112, 1, 'filter="url(#blur)"'), (mix(water, "#d8fff4", 0.35), 46, 0.55, 'filter="url(#blur)"')):
        parts.append(f'<path d="{river}" fill="none" stroke="{stroke}" stroke-width="{wide}" opacity="{opacity}" stroke-linecap="round" {extra}/>')
    # streets: edge, sand, wheel tracks, stones
    ways = [(w, street(points, rand)) for w, points in STREETS]
    for color, more, opacity, extra in ((mix(soil, "#5a4422", 0.55), 9, 0.5, 'filter="url(#blur)"'), (mix(soil, "#fff0c8", 0.12), 0, 1, ""),
                                        (mix(soil, "#fff4d4", 0.42), -14, 0.6, 'filter="url(#blur)"')):
        parts.append("<g>")
        for w, way in ways:
            parts.append(f'<path d="{curve(way)}" fill="none" stroke="{color}" stroke-width="{w * 38 + more:.0f}" opacity="{opacity}" stroke-linecap="round" stroke-linejoin="round" {extra}/>')
        parts.append("</g>")
    for w, way in ways:
        for (ax, ay), (bx, by) in zip(way, way[1:]):
            for _ in range(int(9 * w * math.dist((ax, ay), (bx, by)))):
                t, s = rand.random(), rand.gauss(0, w * 0.2)
                length = math.dist((ax, ay), (bx, by)) or 1
                x, y = project((ax + (bx - ax) * t - (by - ay) / length * s, ay + (by - ay) * t + (bx - ax) / length * s, 0))
                r = rand.uniform(2.5, 5.5)
                tone = rand.choice(["#f6e8c4", "#a58a5c", "#8a7450"])
                parts.append(f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{r:.1f}" ry="{r * 0.55:.1f}" fill="{mix(soil, tone, 0.6)}" opacity="0.8"/>')
    # tufts and flowers
    for _ in range(3600):
        x, y = rand.uniform(LEFT, LEFT + WIDTH), rand.uniform(TOP, TOP + HEIGHT)
        r = rand.uniform(2, 4.5)
        tone = rand.choice([dark, dark, light, mix(light, "#fff6b0", 0.3)])
        parts.append(f'<path d="M{x - r:.0f} {y:.0f}l{r * .6:.1f} {-r * 1.5:.1f}l{r * .4:.1f} {r:.1f}l{r * .6:.1f} {-r * 1.3:.1f}l{r * .4:.1f} {r * 1.8:.1f}Z" fill="{tone}" opacity="0.55"/>')
    extra = ('<filter id="wide" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="26"/></filter>'
             '<filter id="blur" filterUnits="userSpaceOnUse" x="-3000" y="-1000" width="6000" height="4000"><feGaussianBlur stdDeviation="6"/></filter>'
             '<filter id="grain" x="0" y="0" width="100%" height="100%"><feTurbulence type="fractalNoise" baseFrequency="0.09 0.18" numOctaves="3" seed="4"/>'
             '<feColorMatrix values="0 0 0 0 0.1  0 0 0 0 0.14  0 0 0 0 0.04  0.9 0.5 0 0 -0.62"/></filter>')
    body = "".join(parts)
    width, height = WIDTH * DENSITY, HEIGHT * DENSITY
    noise = f'<rect width="{width}" height="{height}" filter="url(#grain)" opacity="0.5"/>'
    svg = f'<defs>{extra}</defs><g transform="scale({DENSITY}) translate({-LEFT} {-TOP})">{body}</g>{noise}'
    return svg, round(width), round(height)
