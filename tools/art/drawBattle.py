#!/usr/bin/env python3
"""Draws battles: soldiers into res/art/battle/, battlefields and towers into res/art/pictures/.

    tools/art/drawBattle.py             everything
    tools/art/drawBattle.py soldiers    only the soldiers; `grounds` draws only the battlefields and towers,
                                        `lanes` only the land of alliance competitions

Each type of troop is drawn walking, striking and falling, seen from behind, from the front and from between.
Soldiers who look to the right are the same pictures mirrored. Needs clang++, rsvg-convert and pngquant.
"""
import base64
import math
import pathlib
import sys

from battleGround import PLACES, battle_ground, standing
from buildings import LOOKS, PROPS
from isometric import Drawing
from laneGround import clearing, road
from sheet import DENSITY, listed, pack, render

sys.path.insert(0, str(pathlib.Path(__file__).resolve().parent / "sculptures"))
from sculptor import Sculpture  # noqa: E402
from soldiers import soldier  # noqa: E402

ART = pathlib.Path(__file__).resolve().parents[2] / "res" / "art"
LINE, STEEL = "#2a1810", "#c9d0d6"
TROOPS = {1: (6, "Shieldbearer"), 2: (5, "Swordsman"), 3: (6, "Lancer"), 4: (5, "Steppe Archer"), 5: (8, "Marksman"), 6: (5, "Arbalester"), 7: (6, "Armoured Cart"), 8: (3, "Catapult")}  # the rank and name that stand for each type
ANGLES = (0, 45, 90, 135, 180)  # from behind to the front
POINT = 0.42  # points for a hundredth of a man's height
# Steps, blows and falls. An action has eight pictures, two for each of these.
STEPS, BLOWS, FALLS = (0, 1, 0, -1), (0.1, 0.5, 1, 0.6), (14, 42, 72, 86)


def figure(type, angle, step=0, strike=0, fall=0):
    """A soldier on the ground. All pictures of a type have the same size."""
    s = Sculpture()
    s.step, s.strike = step, strike
    with s.at((0, 0, 0), (-fall, 0, 0)):
        soldier(s, type, *TROOPS[type])
    isLarge = type in (3, 4, 7, 8)
    half, high, low = (30, 72, 8) if isLarge else (24, 54, 6)
    width, height = (round(v * DENSITY) for v in (2 * half, high + low))
    picture = s.draw(width, height, view=(28, angle - 180), area=(-half / POINT, -low / POINT, 2 * half / POINT), samples=2, outline=1, line=0.5, colors=0)
    d = Drawing(1)
    d.reach([(-half, -high), (half, low)], 0)
    d.put(f'<ellipse rx="{14 if isLarge else 8}" ry="{4.4 if isLarge else 3}" fill="#1b2020" opacity="0.32"/>'
          f'<image x="{-half}" y="{-high}" width="{2 * half}" height="{high + low}" opacity="{1 if fall < 80 else 0.7}" href="data:image/png;base64,{base64.b64encode(picture).decode()}"/>')
    return d


def soldiers():
    out = ART / "battle" / "soldiers.json"
    out.parent.mkdir(parents=True, exist_ok=True)
    drawings = []
    for type in TROOPS:
        def named(act, angle, phases): return [f"soldier_{type}_{act}_{angle}_0{p * 2 + k}" for p in phases for k in (1, 2)]
        for angle in ANGLES:
            for step in sorted(set(STEPS)):
                drawings.append((named("yd", angle, [p for p, one in enumerate(STEPS) if one == step]), figure(type, angle, step)))
            drawings += [(named("gj", angle, [p]), figure(type, angle, strike=strike)) for p, strike in enumerate(BLOWS)]
        drawings += [([name for angle in ANGLES for name in named("sw", angle, [p])], figure(type, 135, fall=fall)) for p, fall in enumerate(FALLS)]
    out.write_text(f'{{"frames": {{\n{listed(pack(drawings, out))}\n}}}}\n')


def grounds():
    """The battlefields of both editions, and the towers of their walls."""
    for edition, look in LOOKS.items():
        start = "" if edition == "kest" else edition + "_"
        for place in PLACES:
            render(*battle_ground(look, place), ART / "pictures" / f"{start}battle_ground{place}.png", 128)
        render(standing(PROPS["wall_tower"], look, 60, 166, 1.4), 120, 200, ART / "pictures" / f"{start}battle_tower.png")


def lanes():
    """The land on which alliances compete, the same in both editions."""
    look = LOOKS["kest"]
    render(*clearing(look), ART / "pictures" / "competition_field.png", 96)
    render(*road(look, 640, 128, False), ART / "pictures" / "competition_lane.png", 96)
    render(*road(look, 520, 184, True), ART / "pictures" / "competition_road.png", 96)


def effects():
    flame = ('<path d="M30 78q-26 -6 -20 -34q4 -10 10 -14q-1 9 4 11q-3 -22 12 -38q0 14 9 23q9 10 8 25q-2 22 -23 27Z" fill="#f2681c"/>'
             '<path d="M31 76q-17 -5 -13 -24q3 -7 7 -9q1 8 5 8q-1 -13 7 -22q1 10 6 16q5 8 4 14q-2 13 -16 17Z" fill="#ffb52e"/>'
             '<path d="M31 74q-9 -4 -7 -14q3 -5 5 -6q2 5 4 4q2 -5 4 -7q5 8 4 13q-2 8 -10 10Z" fill="#fff0a0"/>')
    render(flame, 60, 80, ART / "pictures" / "battle_flame.png", 32)
    glow = ('<radialGradient id="g"><stop offset="0" stop-color="#ffb040" stop-opacity=".9"/><stop offset="1" stop-color="#ff7a20" stop-opacity="0"/>'
            '</radialGradient><ellipse cx="55" cy="40" rx="55" ry="40" fill="url(#g)"/>')
    render(glow, 110, 80, ART / "pictures" / "battle_fire_glow.png", 64)
    shot = (f'<path d="M2 6H36" stroke="{LINE}" stroke-width="3.4"/><path d="M2 6H36" stroke="#d9b27a" stroke-width="1.6"/>'
            f'<path d="M34 1L46 6L34 11Z" fill="{STEEL}" stroke="{LINE}"/><path d="M1 2L8 6L1 10" fill="none" stroke="#fff" stroke-width="1.6"/>')
    render(shot, 48, 12, ART / "pictures" / "battle_shot.png", 32)


if __name__ == "__main__":
    for part in sys.argv[1:] or ("soldiers", "grounds", "lanes", "effects"):
        globals()[part]()
