"""The picture behind the login: the castle on its hill, with the town below."""
import math
import random

from buildings import DRAWN, PROPS
from isometric import Drawing, mix

WIDTH, HEIGHT = 720, 1280


def ridge(rand, y, rough, steps):
    """A line of mountains."""
    points = [(0, HEIGHT), (0, y)]
    for i in range(1, steps):
        points.append((WIDTH * i / steps, y - abs(math.sin(i * 1.7)) * rough - rand.uniform(0, rough * 0.6)))
    points += [(WIDTH, y), (WIDTH, HEIGHT)]
    return "M" + "L".join(f"{a:.0f} {b:.0f}" for a, b in points) + "Z"


def hill(x, y, w, h, color, dark):
    return (f'<path d="M{x - w} {HEIGHT}C{x - w * .6} {y + h * .2} {x - w * .4} {y} {x} {y}S{x + w * .7} {y + h * .3} {x + w} {HEIGHT}Z" fill="{color}"/>'
            f'<path d="M{x + w * .1} {y + 2}C{x + w * .5} {y + h * .1} {x + w * .7} {y + h * .5} {x + w} {HEIGHT}H{x + w * .2}Z" fill="{dark}" opacity="0.35" filter="url(#far)"/>')


def login(look, sky):
    """Returns the SVG, its width and its height. `sky` holds colours from the top to the horizon."""
    rand = random.Random(5)
    grass, light, dark, soil, water = look.ground
    parts = [
        '<defs><filter id="far" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="16"/></filter>'
        '<filter id="mist" x="-30%" y="-80%" width="160%" height="260%"><feGaussianBlur stdDeviation="26"/></filter>'
        f'<linearGradient id="sky" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{sky[0]}"/><stop offset="0.34" stop-color="{sky[1]}"/><stop offset="0.56" stop-color="{sky[2]}"/></linearGradient>'
        f'<radialGradient id="sun"><stop offset="0" stop-color="#fffbe0" stop-opacity="0.95"/><stop offset="0.25" stop-color="{sky[3]}" stop-opacity="0.65"/><stop offset="1" stop-color="{sky[3]}" stop-opacity="0"/></radialGradient></defs>',
        f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/><circle cx="190" cy="330" r="330" fill="url(#sun)"/>']
    for i in range(12):  # rays
        a = math.tau * i / 12 + 0.1
        parts.append(f'<path d="M190 330L{190 + math.cos(a) * 900:.0f} {330 + math.sin(a) * 900:.0f}L{190 + math.cos(a + .13) * 900:.0f} {330 + math.sin(a + .13) * 900:.0f}Z" fill="#fff6d0" opacity="0.07"/>')
    for x, y, r in ((110, 190, 60), (520, 130, 74), (620, 300, 52), (330, 70, 44)):  # clouds
        parts.append('<g opacity="0.88">')
        for k in range(6):
            parts.append(f'<ellipse cx="{x + (k - 2.5) * r * .5:.0f}" cy="{y - abs(math.sin(k * 2.1)) * r * .4:.0f}" rx="{r * .6:.0f}" ry="{r * .4:.0f}" fill="#fffaf0"/>')
        parts.append(f'<ellipse cx="{x}" cy="{y + r * .16:.0f}" rx="{r * 1.7:.0f}" ry="{r * .26:.0f}" fill="{mix(sky[1], "#ffffff", 0.62)}"/></g>')
    parts.append(f'<path d="{ridge(rand, 610, 170, 9)}" fill="{mix(sky[1], "#5a6a9a", 0.45)}"/>')
    parts.append(f'<path d="{ridge(rand, 660, 120, 13)}" fill="{mix(sky[1], "#48607a", 0.7)}"/>')
    parts.append(f'<rect x="-50" y="600" width="{WIDTH + 100}" height="110" fill="#fff6e0" opacity="0.55" filter="url(#mist)"/>')
    parts.append(hill(90, 700, 420, 300, mix(grass, sky[2], 0.35), dark))
    parts.append(hill(640, 720, 460, 300, mix(grass, sky[2], 0.28), dark))
    parts.append(hill(370, 715, 560, 420, grass, dark))
    # the road to the gate
    road = f"M330 {HEIGHT}C250 1160 470 1080 400 1000S300 920 330 850"
    parts.append(f'<path d="{road}" fill="none" stroke="{mix(soil, "#5a4422", 0.5)}" stroke-width="66"/><path d="{road}" fill="none" stroke="{soil}" stroke-width="56"/><path d="{road}" fill="none" stroke="{mix(soil, "#fff4d4", 0.5)}" stroke-width="24" opacity="0.7"/>')

    def stand(name, x, y, size, seed):
        d = Drawing(seed)
        (PROPS.get(name) or DRAWN[int(name)])(d, look)
        return y, f'<g transform="translate({x} {y}) scale({size})">{d.svg()}</g>'

    things = [stand("101", 360, 770, 1.72, 901)]
    for i, (name, x, y, size) in enumerate((
            ("pine2", 70, 800, 1.7), ("pine2", 650, 800, 1.7), ("tree2", 130, 850, 1.6), ("tree2", 610, 860, 1.6),
            ("113", 575, 930, 1.25), ("104", 120, 965, 1.35), ("0", 240, 985, 1.3), ("112", 560, 1060, 1.4), ("115", 110, 1065, 1.3),
            ("pine1", 690, 1000, 1.8), ("tree1", 30, 1020, 1.8), ("0", 600, 1190, 1.5), ("201", 150, 1228, 1.45),
            ("tree2", 690, 1140, 2.0), ("bushes", 250, 1110, 1.8), ("rocks", 440, 1160, 1.8), ("bushes", 420, 1250, 2.2), ("pine2", 15, 1160, 2.1))):
        things.append(stand(name, x, y, size, 910 + i))
    parts += [svg for _, svg in sorted(things, key=lambda t: t[0])]
    for x, y in ((430, 260), (470, 285), (400, 300), (560, 380)):
        parts.append(f'<path d="M{x} {y}q8 -7 14 2q6 -9 14 -2q-9 0 -14 7q-5 -7 -14 -7Z" fill="#3a4458"/>')
    parts.append(f'<rect y="1020" width="{WIDTH}" height="260" fill="url(#dark)" opacity="0.35"/>')
    return "".join(parts), WIDTH, HEIGHT


SKIES = {"kest": ("#3f78b8", "#8fc3e6", "#fbe6c0", "#ffe2a0"), "zym": ("#4a5a9a", "#e89a6a", "#ffdca8", "#ffc070")}
