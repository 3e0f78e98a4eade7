#!/usr/bin/env python3
"""Draws what castles, their nameplates and marches can wear into res/art/pictures/.

    tools/art/drawDresses.py                everything
    tools/art/drawDresses.py dress_castle_4 …     only these

Needs rsvg-convert and pngquant. All castles have pictures of the same size and stand in the same place of them:
cityBuilding relies on that. drawWorld.py draws the castles for the map.
"""
import base64
import math
import pathlib
import sys
import zlib

from buildings import LOOKS, castle
from dressCastles import CASTLES, MARCHES, outlined, sign
from isometric import Drawing, mix
from sheet import render

ART = pathlib.Path(__file__).resolve().parents[2] / "res" / "art"
WIDTH, HEIGHT, GROUND = 460, 350, 262  # the middle of a castle's ground lies GROUND below the top


# ---- castles

def drawCastle(i):
    d = Drawing(zlib.crc32(CASTLES[i - 1].__name__.encode()) % 10000)
    CASTLES[i - 1](d)
    return f'<g transform="translate({WIDTH / 2} {GROUND})">{d.svg()}</g>', WIDTH, HEIGHT


# The classic castle of the second edition, as it looks in the city.
def drawClassic(_):
    d = Drawing(1)
    castle(d, LOOKS["zym"])
    return f'<g transform="translate({WIDTH / 2} {GROUND})">{d.svg()}</g>', WIDTH, HEIGHT


# ---- nameplates; the name is written on the middle part, which is stretched

def drawNameplate(i):
    fill, rim, mark, color = [("#2a2018", "#8a7458", None, None), ("#3f6a34", "#e4c860", "laurels", "#f4e08a"), ("#9a2420", "#f1c75a", "crown", "#ffd95a"),
                              ("#a8386a", "#ffd0e0", "rose", "#ff8ab4"), ("#1f6a9a", "#bfeaff", "anchor", "#d8f6ff")][i - 1]
    body = (f'<path d="M18 12H162L174 26L162 40H18L6 26Z" fill="{fill}" stroke="{rim}" stroke-width="2.5" stroke-linejoin="round"/>'
            f'<path d="M22 15H158L162 20H18Z" fill="#fff" opacity="0.22"/>')
    if mark:
        body += outlined(mark, 20, 26, 36, color) + f'<g transform="translate(180 0) scale(-1 1)">{outlined(mark, 20, 26, 36, color)}</g>'
    return body, 180, 52


# ---- marches, as lists show them

def drawMarch(i):
    _, color, mark, light = MARCHES[i - 1]
    return (f'<ellipse cx="80" cy="66" rx="70" ry="48" fill="{color}" opacity="0.6" filter="url(#haze)"/>'
            f'<path d="M26 96Q70 76 134 92" stroke="{light}" stroke-width="7" stroke-dasharray="14 9" fill="none" stroke-linecap="round"/>' + outlined(mark, 80, 54, 76, light)), 160, 120


# ---- effects around a castle, and the second edition's scenes around a city

EFFECTS = [None, ("#ff5a3a", "crossed-swords"), ("#5ab4ff", "laurels"), ("#ffd03a", "gold-bar"), ("#ff8a2a", "flame")]


def drawEffect(i):
    if not EFFECTS[i - 1]:
        return ('<circle cx="100" cy="70" r="40" fill="none" stroke="#e8dcc0" stroke-width="7"/><path d="M72 98L128 42" stroke="#e8dcc0" stroke-width="7"/>'), 200, 140
    color, mark = EFFECTS[i - 1]
    ring = "".join(sign(mark, 100 + 78 * math.cos(a), 76 + 44 * math.sin(a), 26, mix(color, "#ffffff", 0.45)) for a in [math.tau * k / 8 for k in range(8)])
    return (f'<ellipse cx="100" cy="76" rx="84" ry="50" fill="{color}" opacity="0.42" filter="url(#haze)"/>'
            f'<ellipse cx="100" cy="76" rx="78" ry="44" fill="none" stroke="{mix(color, "#ffffff", 0.5)}" stroke-width="3"/>{ring}'), 200, 140


SCENES = [("#8fd0f4", "#e4f4fb", "#6ea34a", "#8fbf5a", "tree"), ("#a9c4dc", "#eaf2f8", "#dfeaf2", "#ffffff", "pine"), ("#f0a860", "#fbe0b0", "#d8a45a", "#eec27c", "rock"), ("#a8d8f4", "#fdeef4", "#86b862", "#a8d07a", "blossom")]


def drawScene(i):
    """A scene as wide as the smallest screen. Lists show it reduced."""
    high, low, back, front, plant = SCENES[i - 1]
    d = Drawing(i)
    for k in range(14):
        x, y = (k * 137) % 640, 330 + (k * 53) % 190
        if 190 < x < 450 and y < 440:
            continue  # the castle stands there
        gx, gy = x - 320, y - 300
        at = ((gx / 32 + gy / 16) / 2, (gy / 16 - gx / 32) / 2)
        size = 1.6 + (y - 330) / 150
        if plant == "pine":
            d.pine(*at, size, "#7f9fa8")
        elif plant == "rock":
            d.rock(*at, size, "#c08a54")
        else:
            d.tree(*at, size, "#f2a4c4" if plant == "blossom" else "#5b9a3a")
    c = Drawing(3)
    castle(c, LOOKS["zym"])
    return (f'<defs><linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="{high}"/><stop offset="1" stop-color="{low}"/></linearGradient></defs>'
            f'<rect width="640" height="560" fill="url(#sky)"/>'
            f'<path d="M0 250Q90 170 190 235T380 220T560 205T640 240V560H0Z" fill="{mix(back, high, 0.45)}"/>'
            f'<path d="M0 290Q160 240 320 285T640 275V560H0Z" fill="{back}"/><path d="M0 390Q200 330 420 385T640 370V560H0Z" fill="{front}"/>'
            f'<g transform="translate(320 340) scale(0.9)">{c.svg()}</g><g transform="translate(320 300)">{d.svg()}</g>'), 640, 560


def drawBubble(i):
    fill, rim = [("#f6f1e4", "#8a7458"), ("#ffd6e2", "#c04a7a"), ("#cdeeff", "#2f7fb0")][i - 1]
    return (f'<path d="M12 14Q12 6 22 6H138Q148 6 148 14V62Q148 72 138 72H44L24 90L28 72H22Q12 72 12 62Z" fill="{fill}" stroke="{rim}" stroke-width="3"/>'
            f'<path d="M32 28H128M32 46H104" stroke="{rim}" stroke-width="6" stroke-linecap="round" opacity="0.7"/>'), 160, 96


# For each kind: the function that draws it, how many there are, and the names and scales of the pictures.
KINDS = [
    (drawCastle, 9, {"dress_castle": 0.56, "city_castle": 1}),
    (drawClassic, 1, {"zym_dress_castle": 0.56}),
    (drawNameplate, 5, {"dress_nameplate": 1.5, "map_nameplate": 1}),
    (drawMarch, 5, {"dress_march": 1}),
    (drawEffect, 5, {"dress_effect": 1.3}),
    (drawScene, 4, {"dress_scene": 0.16, "dress_land": 1}),
    (drawBubble, 3, {"dress_bubble": 1}),
]

for draw, count, pictures in KINDS:
    for i in range(1, count + 1):
        svg, width, height = draw(i)
        for name, size in pictures.items():
            if not sys.argv[1:] or f"{name}_{i}" in sys.argv[1:]:
                render(f'<g transform="scale({size})">{svg}</g>', round(width * size), round(height * size), ART / "pictures" / f"{name}_{i}.png")


def ground(edition, name):
    """A piece of the world map's grass, as background for what the player tries on."""
    data = base64.b64encode((ART.parent / "tileMaps" / "World_png" / f"{edition}.png").read_bytes()).decode()
    render(f'<image href="data:image/png;base64,{data}" width="1904" height="1632"/>', 272, 272, ART / "pictures" / f"{name}.png")


if not sys.argv[1:]:
    ground("kest", "tiledmap")
    ground("zym", "Bj001_761")
