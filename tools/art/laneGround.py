"""The land on which alliances compete: a clearing between woods, and the roads that lead through it."""
import math
import random

from battleGround import DENSITY, HEIGHT, WIDTH, beside, is_clear, meadow, standing
from buildings import PROPS
from ground import tuft
from isometric import Drawing, mix

SUN = ('<filter id="wide" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="24"/></filter>'
       '<radialGradient id="edges" cx="0.5" cy="0.47" r="0.6"><stop offset="0.3" stop-color="#1c1428" stop-opacity="0.08"/><stop offset="1" stop-color="#1c1428" stop-opacity="0.55"/></radialGradient>')


def clearing(look):
    """Returns the SVG, its width and its height. What stands at the sides is only seen on wide screens."""
    rand = random.Random(5)
    things = []
    for y in range(-HEIGHT // 2 + 10, HEIGHT // 2 + 70, 36):
        for x in range(-WIDTH // 2, WIDTH // 2 + 40, 58):
            a, b = x + rand.uniform(-20, 20), y + rand.uniform(-13, 13)
            if (abs(a) > 340 or not -318 + 22 * math.sin(a / 70) < b < 300 + 22 * math.sin(a / 60)) and is_clear(a, b, things, 20):
                things.append((a, b, PROPS[rand.choice(("pine1", "pine2", "tree1", "tree2", "tree2"))], rand.uniform(1.5, 2.0)))
    things += beside(rand, 40, things)
    parts = meadow(look, rand)
    _, light, dark, _, _ = look.ground
    parts += [tuft(rand.uniform(-WIDTH / 2, WIDTH / 2), rand.uniform(-HEIGHT / 2, HEIGHT / 2), rand.uniform(4, 9), rand.choice([dark, dark, light]), rand) for _ in range(1300)]
    parts += [standing(draw, look, x, y, scale) for x, y, draw, scale in sorted(things, key=lambda thing: thing[1])]
    parts.append(f'<rect x="{-WIDTH / 2}" y="{-HEIGHT / 2}" width="{WIDTH}" height="{HEIGHT}" fill="url(#edges)"/>')
    return f'<defs>{SUN}</defs><g transform="scale({DENSITY}) translate({WIDTH / 2} {HEIGHT / 2})">{"".join(parts)}</g>', round(WIDTH * DENSITY), round(HEIGHT * DENSITY)


def road(look, long, wide, is_upright):
    """A road, dark enough for names to be read on it. It begins and ends in the grass."""
    rand = random.Random(long)
    dark, soil = look.ground[2], mix(look.ground[3], "#4a3018", 0.62)
    half = wide / 2 - 9

    def at(along, across):
        return (across, along) if is_upright else (along, across)

    def band(less):
        steps = range(0, long + 1, 20)

        def reach(s):  # the road is narrow at both ends
            return (half - less) * min(1, 0.55 + min(s, long - s) / 90) + rand.uniform(-2.5, 2.5)
        return Drawing.smooth([at(s, reach(s)) for s in steps] + [at(s, -reach(s)) for s in reversed(steps)])

    out = [f'<path d="{band(-3)}" fill="{mix(dark, "#3a2a14", 0.5)}" opacity="0.55" filter="url(#soft)"/>', f'<path d="{band(3)}" fill="{soil}"/>',
           f'<path d="{band(16)}" fill="{mix(soil, "#d8b078", 0.14)}" filter="url(#soft)"/>']
    for _ in range(long // 9):
        x, y = at(rand.uniform(20, long - 20), rand.uniform(-0.8, 0.8) * half)
        q = rand.uniform(6, 22)
        out.append(f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{q:.0f}" ry="{q * .34:.0f}" fill="{rand.choice([mix(soil, "#20120a", 0.4), mix(soil, "#f0d0a0", 0.3)])}" opacity="0.3"/>')
    for track in (-0.42, -0.24, 0.2, 0.38):
        way = "L".join("{:.0f} {:.1f}".format(*at(s, track * half + 3 * math.sin(s / 60 + track * 9))) for s in range(12, long - 11, 16))
        out.append(f'<path d="M{way}" fill="none" stroke="{mix(soil, "#20120a", 0.5)}" stroke-width="5" opacity="0.3" filter="url(#soft)"/>')
    for _ in range(long // 12):
        x, y = at(rand.uniform(8, long - 8), rand.choice((-1, 1)) * rand.uniform(0.7, 1) * half)
        r = rand.uniform(1.4, 3.6)
        out.append(f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{r:.1f}" ry="{r * .62:.1f}" fill="#b8b0a4" stroke="#4a4238" stroke-width="0.7"/>')
    for _ in range(long // 3):
        x, y = at(rand.uniform(0, long), rand.choice((-1, 1)) * (half + rand.gauss(0, 2.5)))
        out.append(tuft(x, y, rand.uniform(5, 8), rand.choice([dark, look.ground[0], mix(dark, "#203818", 0.3)]), rand))
    move = f"translate({wide / 2} 0)" if is_upright else f"translate(0 {wide / 2})"
    return (f'<g transform="{move}">{"".join(out)}</g>', *((wide, long) if is_upright else (long, wide)))
