#!/usr/bin/env python3
"""Draws the banners over events and rewards: res/art/pictures/banner_<theme>.png. Rules in res/art/rules/ say
which event shows which banner.

    tools/art/drawBanners.py                          all banners
    tools/art/drawBanners.py war chest                only these
    tools/art/drawBanners.py --look out.png war chest side by side, to look at

Needs clang++, rsvg-convert and pngquant.
"""
import base64
import math
import pathlib
import random
import sys

HERE = pathlib.Path(__file__).resolve().parent
sys.path.insert(0, str(HERE / "sculptures"))
from camps import banner, target, tower, wall  # noqa: E402
from monsters import MONSTERS  # noqa: E402
from people import flame, mix  # noqa: E402
from sculptor import Sculpture, page, svg_picture  # noqa: E402
from soldiers import soldier  # noqa: E402
from things import THINGS, coins, palm  # noqa: E402

OUT = HERE.parents[1] / "res" / "art" / "pictures"
SIZE, WIDE, LOW_ONE = (608, 160), (624, 208), (628, 150)
WIDTH, LOW = 400, -16  # the width of the view, and the height of the ground's front edge; a man is 100 high


def land(s, color, seed=1, hills=True, trees=0):
    """Ground up to the horizon, with hills behind it."""
    r = random.Random(seed)
    s.body("stone", 3)
    s.box((0, -20, 60), (420, 20, 210), color)
    if hills:
        for _ in range(9):
            s.ball((r.uniform(-230, 230), -12, -170), (r.uniform(40, 90), r.uniform(26, 62), 40), mix(color, r.choice(("#5c8a5a", "#7c8aa0")), 0.45))
    for _ in range(trees):
        x, z, high = r.uniform(-210, 210), r.uniform(-140, -90), r.uniform(26, 44)
        s.body("cloth", 0.5)
        for k in range(3):
            s.tube((x, high * (0.2 + 0.25 * k), z), (x, high * (0.6 + 0.25 * k), z), high * (0.3 - 0.07 * k), 0.4, "#3f6e3c")


def yard(s, color, cloth=None):
    wall(s, -130, 70, color)
    for x in (-150, 30, 170):
        tower(s, x, -134, 24, 92)
    for x in (-100, -20, 90, 130) if cloth else ():
        banner(s, x, 62, -124, cloth)


def placed(*parts):
    """Each part is (what, x, z, turn, size): `what` names a thing or a monster, or is a troop as (type, rank, name)."""
    def draw(s):
        for what, x, z, turn, size in parts:
            with s.at((x, 0, z), (0, turn, 0), size):
                if isinstance(what, tuple):
                    soldier(s, *what)
                else:
                    (THINGS.get(what) or MONSTERS[what])(s)
    return draw


def desert(s):
    land(s, "#dcb878", 3, False)
    for x, z, size in ((20, -130, 1.5), (130, -150, 1.2), (-110, -150, 1.0)):
        with s.at((x, 0, z), (0, 35, 0)):
            THINGS["pyramid"](s, size)
    palm(s, 78, -70, 60)
    palm(s, -60, -80, 52)


def burning(s, high=62, places=(30, 84, 130, 176)):
    land(s, "#9a6a4c", 5)
    yard(s, "#a8927c")
    for x in places:
        flame(s, (x, high, -112), 1.5)


def stormed(s): burning(s, 2, (-96, 16, 124, -176))


def meadow(s): land(s, "#8fb054", 2, True, 26)
def square(s): land(s, "#c8a874", 4, False), yard(s, "#ccb594", "#b23a2a")
def blue_square(s): land(s, "#c8a874", 4, False), yard(s, "#ccb594", "#3f74b8")
def ranges(s): land(s, "#8fa653", 6), yard(s, "#c2ab88"), target(s, 20, -90), target(s, 176, -90)


def hall(s):
    s.body("stone", 0)
    s.box((0, -20, 60), (420, 20, 210), "#a88c9c")
    s.body("blocks", 0)
    s.box((0, 90, -140), (420, 90, 8), "#6c5480")
    for x in range(-180, 200, 60):
        s.body("steel", 0.5)
        s.tube((x, 0, -110), (x, 120, -110), 8, 7, "#d8ccd8", 0.5)
    for x in (-150, -30, 90):
        banner(s, x, 84, -120, "#8a2c44")


DAY, DUSK, FIRE, NIGHT = ("#5a9cd4", "#f2e6c0"), ("#7a5aa8", "#f6c890"), ("#7a2c28", "#f0a050"), ("#2c3a6c", "#8a9cc8")
# Sky, background, and what stands in front. No text covers the picture around x = 120.
BANNERS = {
    "cup": (DUSK, square, placed(("cup", 122, 0, 0, 1.1), ("gifts", 72, -16, 20, 0.55), ((2, 5, "Swordsman"), 182, -20, -40, 0.8))),
    "war": (FIRE, burning, placed(((2, 9, "Champion"), 92, 0, 20, 0.92), ("raider", 158, 4, -70, 0.92))),
    "chest": (DAY, meadow, placed(("chest", 124, 0, -14, 1.25), ("gift", 66, -20, 20, 1.0), ("gift", 176, -26, -20, 0.8))),
    "pyramid": (("#6ab0dc", "#fae8b8"), desert, placed(((3, 5, "Lancer"), 122, 10, 30, 0.72),)),
    "field": (DAY, meadow, placed(((1, 6, "Shieldbearer"), 76, 8, 6, 0.86), ((1, 8, "Halberdier"), 122, 0, 6, 0.86), ((1, 4, "Guardsman"), 168, 8, 6, 0.86))),
    "call": (DUSK, blue_square, placed(("horn", 70, 6, 0, 0.95), ((1, 11, "Bulwark"), 124, -6, 0, 0.88), ("scrolls", 176, 10, -10, 0.8))),
    "castle": (("#c87a9c", "#fae0c0"), meadow, placed(("castle", 124, 0, -22, 1.35),)),
    "monster": (NIGHT, meadow, placed(("bear", 82, 0, 24, 0.82), ("wolf", 160, 10, -42, 1.0))),
    "hydra": (FIRE, meadow, placed(("hydra", 126, 0, -16, 0.96),)),
    "harvest": (("#6ab0dc", "#fae8b8"), meadow, placed(("harvest", 112, 6, 0, 1.3), ("cart", 182, -36, 20, 0.9))),
    "army": (DAY, ranges, placed(((2, 1, "Recruit"), 74, 6, 8, 0.84), ((5, 4, "Bowman"), 122, -4, 8, 0.84), ((2, 3, "Spearman"), 170, 6, 8, 0.84))),
    "gold": (DUSK, hall, placed(("chest", 122, 0, -10, 1.35), ("crown", 60, -10, 16, 0.7), ("cup", 184, -20, -10, 0.7))),
    "rose": (("#c87a9c", "#fae0c0"), meadow, placed(("rose", 104, 0, 0, 1.5), ("rose", 164, -14, 40, 1.2))),
    "wheel": (DUSK, square, placed(("wheel", 112, 0, -10, 1.4), ("gift", 174, 8, -16, 0.9))),
    "throne": (DUSK, hall, placed(("throne", 124, -6, -22, 1.1), ((1, 10, "Ironclad"), 68, 0, 16, 0.8), ((1, 10, "Ironclad"), 180, 0, -10, 0.8))),
    "market": (DAY, square, placed(("wares", 112, 0, -12, 1.45), ("gifts", 180, 6, 0, 0.7))),
    "letters": (("#b8443a", "#fad8a0"), square, placed(("envelope", 122, 0, -8, 1.55), ("gift", 62, -12, 16, 0.8))),
    "book": (DUSK, hall, placed(("book", 112, 4, -12, 1.3), ("scrolls", 178, -12, -16, 0.9))),
    "lamp": (NIGHT, square, placed(("lamp", 92, 0, 0, 1.3), ("lamp", 142, -20, 0, 1.1), ("lamp", 182, 6, 0, 0.9))),
    "arms": (FIRE, square, placed(("arms", 122, 0, 0, 1.35), ((2, 7, "Axeman"), 62, -10, 20, 0.8), ((2, 9, "Champion"), 182, -10, -20, 0.8))),
    "cart": (DAY, meadow, placed(("cart", 140, 0, 16, 1.3), ((3, 6, "Lancer"), 66, 0, 40, 0.66))),
}


def treasure(s):
    for what, x, z, turn, size in (("chest", 0, 0, -12, 1.5), ("gift", -80, -10, 22, 1.35), ("gifts", 92, -6, -10, 1.25), ("cup", -150, -10, 0, 1.05), ("crown", 168, 4, -14, 0.95)):
        with s.at((x, 0, z), (0, turn, 0), size):
            THINGS[what](s)
    coins(s, 70, 170, 26, 0, 4, (0, 0, 44))


def coliseum(s):
    s.body("stone", 0)
    s.box((0, -20, 60), (420, 20, 260), "#dcbc84")
    for row, (r, y, high) in enumerate(((190, 0, 46), (206, 46, 40), (222, 86, 40))):
        for i in range(-13, 14):
            a = i * 0.115
            x, z = r * math.sin(a), 40 - r * math.cos(a)
            with s.at((x, y, z), (0, -math.degrees(a), 0)):
                s.body("blocks", 0)
                s.box((0, high / 2, 0), (12, high / 2, 5), mix("#d8b888", "#fff0d0", row * 0.2), edge=0.5)
                s.box((0, high * 0.36, 0), (6, high * 0.36, 20), cuts=True)
                s.tube((0, high * 0.7, -20), (0, high * 0.7, 20), 6, 6, cuts=True)
                s.body("leather", 0)
                s.box((0, high / 2, -4), (12, high / 2, 1), "#4a2c20")
                s.body("cloth" if row == 1 and i % 4 == 0 else "blocks", 0)
                if row == 1 and i % 4 == 0:
                    s.plate([(-5, 0), (5, 0), (5, -26), (0, -31), (-5, -26)], 1.2, "#b23a2a", (0, 36, 7))


def gateway(s):
    land(s, "#8a8078", 5, False)
    wall(s, -90, 108, "#8d8578", 0)
    for x in (-70, 70):
        tower(s, x, -84, 32, 118, "#4a3a6c")
    for x in (-150, 150):
        banner(s, x, 88, -84, "#5c3a8a")


def sands(s):
    land(s, "#dcb878", 3, False)
    for x, z, size in ((-100, -130, 1.35), (20, -150, 1.7), (134, -130, 1.1)):
        with s.at((x, 0, z), (0, 35, 0)):
            THINGS["pyramid"](s, size)
    for x, z in ((-160, -60), (84, -70), (176, -50)):
        palm(s, x, z, 58)


WIDES = {
    "arena": (("#5a9cd4", "#f2e6c0"), coliseum, placed(((2, 9, "Champion"), -62, 4, 30, 1.0), ((1, 7, "Iron"), 22, 4, -52, 1.0))),
    "pyramids": (("#6ab0dc", "#fae8b8"), sands, placed(((3, 6, "Lancer"), -40, 8, 34, 0.74), ((4, 7, "Wind"), 40, 0, 34, 0.74), ((3, 10, "Cavalier"), 116, 10, 34, 0.74))),
    "gate": (("#4a3a6c", "#c88a7a"), gateway, placed(((1, 10, "Halberd"), -44, 4, 10, 0.95), ((1, 10, "Halberd"), 44, 4, -10, 0.95))),
    "champions": (("#7a5aa8", "#f6c890"), sands, placed(("cup", -84, 8, 0, 1.35), ((1, 11, "Bulwark"), 10, 0, -10, 0.98), ((2, 11, "Storm"), 88, 4, -16, 0.98))),
    "bazaar": (("#5a9cd4", "#f2e6c0"), square, placed(("wares", -90, 0, 14, 1.5), ("wares", 92, 0, -14, 1.5), ("gifts", 0, 10, 0, 1.1), ("cart", 176, -10, 10, 0.9))),
    "science": (("#3c5a8c", "#a8c8e0"), hall, placed(("book", -10, 6, -10, 1.45), ("scrolls", -112, -10, 14, 1.3), ("lamp", 100, -10, 0, 1.25))),
    "siege": (("#7a2c28", "#f0a050"), stormed, placed(((2, 9, "Champion"), -60, 6, 24, 0.62), ("raider", -18, 6, -60, 0.62), ((2, 7, "Axe"), 50, 4, 24, 0.62), ("raider", 92, 6, -60, 0.62), ((8, 3, "Catapult"), -130, -4, 60, 0.6), ((3, 8, "Heavy Rider"), 156, -4, -50, 0.5))),
    "kingdom": (("#5a9cd4", "#f2e6c0"), meadow, placed(("castle", 0, -20, -24, 1.5), ((1, 10, "Halberd"), -66, 14, 12, 0.72), ((1, 10, "Halberd"), 70, 14, -12, 0.72), ("gifts", 0, 40, 0, 0.5))),
    "treasure": (("#8a4ab0", "#f2a860"), None, treasure),
}


def rays(width, height, x, y):
    turns = "".join(f'<path d="M{x} {y}L{x - 46} {y - 700}H{x + 46}Z" transform="rotate({i * 24} {x} {y})"/>' for i in range(15))
    return f'<g fill="#fff2c0" opacity="0.28">{turns}</g><circle cx="{x}" cy="{y}" r="{height * 0.8}" fill="url(#sun)"/>'


def composed(sky, far, near, size, dims, colors):
    width, height = size
    area = -WIDTH / 2, LOW, WIDTH
    layers = []
    for draw, options in ((far, dict(outline=0, line=0.7, samples=2)), (near, dict(outline=1.5, line=0.8, samples=3))):
        if draw:
            s = Sculpture()
            draw(s)
            layers.append(s.draw(width, height, view=(10, 0), area=area, colors=0, **options))
    images = [f'<image width="{width}" height="{height}" {extra} href="data:image/png;base64,{base64.b64encode(layer).decode()}"/>' for layer, extra in zip(layers, ('filter="url(#soft)"', "") if far else ("",))]
    veil = f'<rect width="{width}" height="{height}" fill="url(#text)"/>' if dims else "" if far else rays(width, height, width / 2, height * 0.66)
    veils = "".join(f'<stop offset="{at}" stop-color="{mix(sky[0], "#120c18", 0.8)}" stop-opacity="{dark}"/>' for at, dark in ((0.2, 0.88), (0.4, 0.8), (0.54, 0.6), (0.66, 0.26), (0.8, 0)))
    return svg_picture(f'''<defs><linearGradient id="sky" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{sky[0]}"/><stop offset="0.75" stop-color="{sky[1]}"/></linearGradient>
<linearGradient id="text">{veils}</linearGradient>
<radialGradient id="sun"><stop offset="0" stop-color="#fff8d8"/><stop offset="1" stop-color="#ffe08a" stop-opacity="0"/></radialGradient>
<filter id="soft"><feGaussianBlur stdDeviation="0.9"/></filter><filter id="shade"><feGaussianBlur in="SourceAlpha" stdDeviation="5"/><feOffset dx="8" dy="3"/><feComponentTransfer><feFuncA type="linear" slope="0.5"/></feComponentTransfer></filter></defs>
<rect width="{width}" height="{height}" fill="url(#sky)"/>{images[0] if far else ""}{veil}<g filter="url(#shade)">{images[-1]}</g>{images[-1]}''', width, height, colors)


def main(args):
    look = args[1] if args[:1] == ["--look"] else None
    chosen = [a for a in args if a in BANNERS or a in WIDES] or [*BANNERS, *WIDES]
    pictures = []
    for name in chosen:
        isWide = name in WIDES
        pictures.append(composed(*(WIDES if isWide else BANNERS)[name], LOW_ONE if name == "siege" else WIDE if isWide else SIZE, not isWide, 0 if look else 160))
        if not look:
            (OUT / f"banner_{name}.png").write_bytes(pictures[-1])
    if look:
        page(look, pictures, columns=2)


if __name__ == "__main__":
    main(sys.argv[1:])
