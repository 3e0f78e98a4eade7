#!/usr/bin/env python3
"""Draws battles: their soldiers into res/art/battle/, the field and its towers into
res/art/pictures/.

    tools/art/drawBattle.py

Every type of troop is drawn as it walks, strikes and falls, from behind to the front. Soldiers who
look to the right are the same ones mirrored. Needs rsvg-convert and pngquant.
"""
import math
import pathlib
import random

from buildings import LOOKS, PROPS
from isometric import Drawing, mix
from sheet import listed, pack, render

ART = pathlib.Path(__file__).resolve().parents[2] / "res" / "art"
FIELD = (900, 1400)
LINE = "#2a1810"
SKIN, STEEL, WOOD, HORSE = "#edc294", "#c9d0d6", "#8a5a30", "#9a6a42"
CLOTH = {1: "#4f7fc0", 2: "#b8452f", 3: "#7a5aa8", 4: "#4f8f6a", 5: "#6f9a3c", 6: "#a8752c", 7: "#b03a5a", 8: "#6a6a72"}
ANGLES = (0, 45, 90, 135, 180)
ACTIONS = ("yd", "gj", "sw")
PHASES = 4  # drawn ones; the eight pictures of an action show each twice


def limb(x1, y1, x2, y2, color, width):
    way = f'M{x1:.1f} {y1:.1f}L{x2:.1f} {y2:.1f}'
    return (f'<path d="{way}" stroke="{LINE}" stroke-width="{width + 1.6}" stroke-linecap="round"/>'
            f'<path d="{way}" stroke="{color}" stroke-width="{width}" stroke-linecap="round"/>')


def ellipse(x, y, rx, ry, color, turn=0):
    return (f'<ellipse cx="{x:.1f}" cy="{y:.1f}" rx="{rx:.1f}" ry="{ry:.1f}" fill="{color}" stroke="{LINE}" '
            f'stroke-width="1.1" transform="rotate({turn} {x:.1f} {y:.1f})"/>')


def bow(x, y, draw, color):
    return (f'<path d="M{x:.1f} {y - 8:.1f}q-6 8 0 16" fill="none" stroke="{LINE}" stroke-width="2.8"/>'
            f'<path d="M{x:.1f} {y - 8:.1f}q-6 8 0 16" fill="none" stroke="{color}" stroke-width="1.5"/>'
            f'<path d="M{x:.1f} {y - 8:.1f}L{x + draw:.1f} {y:.1f}L{x:.1f} {y + 8:.1f}" fill="none" stroke="#fff" stroke-width=".7"/>')


def arm(kind, side, strike):
    """The weapon in the hand: `strike` goes from 0, at rest, to 1."""
    reach = -5 * side - 2
    if kind in (4, 5):
        return bow(reach - 2, -12, 1 + 5 * strike, WOOD)
    if kind == 6:
        return limb(2, -12, reach - 5, -12.5, WOOD, 2) + bow(reach - 5, -12.5, 1 + 4 * strike, STEEL)
    angle = math.radians(-70 + 75 * strike) if kind != 3 else math.radians(-20 + 22 * strike)
    length = 13 if kind == 1 else 19
    x, y = reach - length * math.cos(angle), -10 + length * math.sin(angle)
    blade = STEEL if kind == 1 else WOOD
    tip = "" if kind == 1 else ellipse(x, y, 2.6, 1.5, STEEL, math.degrees(angle))
    return limb(reach + 2, -10, x, y, blade, 1.7) + tip


def man(kind, angle, phase, action, seated=False):
    side, front = math.sin(math.radians(angle)), -math.cos(math.radians(angle))
    step = (0, 3, 0, -3)[phase] if action == "yd" else 1.6
    strike = (0, 0.35, 1, 0.6)[phase] if action == "gj" else 0
    cloth = CLOTH[kind]
    lean = -2.2 * strike * side
    parts = []
    if not seated:
        wide = 1.4 + step * (0.35 + 0.65 * side)
        lift = abs(step) * (1 - side) * 0.5
        parts += [limb(-1.6, -7, -1.8 - wide, -0.6 - lift, "#5a4632", 2.6), limb(1.6, -7, 1.8 + wide, -0.6, "#6b5238", 2.6)]
    weapon = f'<g transform="translate({lean:.1f} 0)">{arm(kind, side, strike)}</g>'
    if front < 0:
        parts.append(weapon)
    half = 3.6 + 1.2 * (1 - side)
    parts.append(f'<path d="M{lean - half:.1f} -6.5q-1 -8 {half:.1f} -9.5q{half + 1:.1f} 1.5 {half:.1f} 9.5Z" fill="{cloth}" '
                 f'stroke="{LINE}" stroke-width="1.1"/>')
    parts.append(f'<path d="M{lean - half + .6:.1f} -8h{2 * half - 1.2:.1f}" stroke="{mix(cloth, LINE, 0.45)}" stroke-width="1.4"/>')
    head = lean - 0.8 * side
    parts.append(ellipse(head, -19, 3.6, 3.8, SKIN))
    if front > -0.1:
        for eye in ((-1.3, 1.3) if front > 0.9 else (-1.9, 0.2)):
            parts.append(f'<circle cx="{head + eye:.1f}" cy="-18.4" r=".55" fill="{LINE}"/>')
    deep = 1.4 if front > 0 else 3.4
    parts.append(f'<path d="M{head - 4.2:.1f} -19.6q0 -5 4.2 -5t4.2 5q-4.2 {deep} -8.4 0Z" fill="{STEEL}" stroke="{LINE}" stroke-width="1.1"/>'
                 f'<path d="M{head:.1f} -24.4q{1 + side * 3:.1f} -3.4 {2 + side * 3:.1f} .6" fill="none" stroke="{cloth}" stroke-width="2.2" stroke-linecap="round"/>')
    if kind in (1, 2) and front >= 0 or kind == 1:
        shield = ellipse(lean + (2.6 - 4.6 * side), -9.5, 3.2 + 1.4 * (1 - side), 5 if kind == 1 else 3.6, mix(cloth, "#ffffff", 0.25))
        parts.append(shield + f'<circle cx="{lean + 2.6 - 4.6 * side:.1f}" cy="-9.5" r="1.2" fill="#f1c75a"/>')
    if front >= 0:
        parts.append(weapon)
    return "".join(parts)


def horse(angle, phase, action):
    side, front = math.sin(math.radians(angle)), -math.cos(math.radians(angle))
    step = (0, 2.6, 0, -2.6)[phase] if action == "yd" else 1
    long = 5 + 6.5 * side
    parts = []
    for x, dir in ((-long + 2, 1), (-long + 5, -1), (long - 5, 1), (long - 2, -1)):
        parts.append(limb(x, -8, x + step * dir * side, -0.4 - abs(step) * (1 - side) * 0.3, mix(HORSE, LINE, 0.3), 2))
    body = ellipse(0, -10, long, 5, HORSE)
    neck = limb(-long + 2, -12, -long - 2.5 * side, -18 + 3 * (front > 0.5), HORSE, 4.4)
    muzzle = ellipse(-long - 3.6 * side - 0.4, -18.5 + 4 * (front > 0.5), 2 + 1.6 * side, 2.3, HORSE, -20)
    tail = limb(long - 1, -12, long + 2.5 * side, -6, "#4a3020", 2)
    parts += [neck, muzzle, body, tail] if front < 0 else [tail, body, neck, muzzle]
    return "".join(parts)


def wheels(angle, phase, action, gap, r):
    side = max(0.45, math.sin(math.radians(angle)))
    turn = phase * 22 if action == "yd" else 0
    out = []
    for x in (-gap, gap):
        out.append(f'<g transform="translate({x * side:.1f} {-r}) scale({side:.2f} 1) rotate({turn})"><circle r="{r}" fill="{WOOD}" stroke="{LINE}" stroke-width="1.3"/>'
                   f'<path d="M-{r} 0H{r}M0 -{r}V{r}" stroke="{LINE}" stroke-width="1.1"/><circle r="1.4" fill="#f1c75a"/></g>')
    return "".join(out)


def chariot(angle, phase, action):
    side = math.sin(math.radians(angle))
    rider = f'<g transform="translate({4 * side:.1f} -6)">{man(2, angle, phase, action, True)}</g>'
    cart = (f'<path d="M{-2 * side - 4:.1f} -13h{10 + 3 * side:.1f}l-1.5 8h-{8 + 2 * side:.1f}Z" fill="{CLOTH[7]}" stroke="{LINE}" stroke-width="1.2"/>')
    return (f'<g transform="translate({-9 * side:.1f} {3 * math.cos(math.radians(angle)) * -1:.1f}) scale(.8)">{horse(angle, phase, action)}</g>'
            f'<g transform="translate({6 * side:.1f} 0)">{rider}{cart}{wheels(angle, phase, action, 3, 4.6)}</g>')


def catapult(angle, phase, action):
    side = max(0.5, math.sin(math.radians(angle)))
    swing = (-30, -55, 40, 15)[phase] if action == "gj" else -30
    frame = (f'<path d="M{-11 * side:.1f} -7H{11 * side:.1f}" stroke="{LINE}" stroke-width="5.6"/><path d="M{-11 * side:.1f} -7H{11 * side:.1f}" stroke="{WOOD}" stroke-width="4"/>'
             f'{limb(-4 * side, -8, 0, -19, WOOD, 2.2)}{limb(4 * side, -8, 0, -19, WOOD, 2.2)}')
    beam = (f'<g transform="translate(0 -17) scale({side:.2f} 1) rotate({-swing})">{limb(-9, 0, 13, 0, "#a8753f", 2.4)}'
            f'{ellipse(13, 0, 3.4, 2.4, "#6b5238")}{"" if action == "gj" and phase > 1 else ellipse(13, -2, 2.4, 2.4, "#8d9297")}</g>')
    return wheels(angle, phase, action, 8, 4.4) + frame + beam


def soldier(kind, angle, action, phase):
    d = Drawing(1)
    wide = 25 if kind in (3, 4, 7, 8) else 21
    d.reach([(-wide, -38 if kind in (3, 4, 7) else -33), (wide, 5)])
    moved = "yd" if action == "yd" else action
    if kind in (3, 4):
        picture = horse(angle, phase, moved) + f'<g transform="translate(1 -8)">{man(kind, angle, phase, moved, True)}</g>'
    elif kind == 7:
        picture = chariot(angle, phase, moved)
    elif kind == 8:
        picture = catapult(angle, phase, moved)
    else:
        picture = f'<g transform="scale(1.12)">{man(kind, angle, phase, moved)}</g>'
    shadow = f'<ellipse cx="1" cy="0" rx="{wide * 0.42:.1f}" ry="3.4" fill="#1b2020" opacity="0.3"/>'
    if action == "sw":
        turn, fade = (12, 40, 72, 86)[phase], (1, 1, 0.9, 0.6)[phase]
        picture = f'<g transform="rotate({turn} 3 -1)" opacity="{fade}">{picture}</g>'
    d.put(shadow + picture)
    return d


def soldiers():
    out = ART / "battle" / "soldiers.json"
    out.parent.mkdir(parents=True, exist_ok=True)
    drawings = []
    for kind in CLOTH:
        for action in ACTIONS:
            for angle in ANGLES:
                for phase in range(PHASES):
                    names = [f"soldier_{kind}_{action}_{angle}_0{phase * 2 + k}" for k in (1, 2)]
                    drawings.append((names, soldier(kind, angle, action, phase)))
    out.write_text(f'{{"frames": {{\n{listed(pack(drawings, out))}\n}}}}\n')


def blot(x, y, rx, ry, color, rand, opacity=1.0):
    """A ragged patch of ground."""
    points = []
    for i in range(14):
        a, r = math.tau * i / 14, rand.uniform(0.82, 1.15)
        points.append((x + math.cos(a) * rx * r, y + math.sin(a) * ry * r))
    return f'<path d="{Drawing.smooth(points)}" fill="{color}" opacity="{opacity}"/>'


def placed(name, x, y, scale=1.0):
    d = Drawing(int(x * 7 + y))
    PROPS[name](d, LOOKS["kest"])
    return f'<g transform="translate({x:.0f} {y:.0f}) scale({scale})">{d.svg()}</g>'


def field():
    """A meadow, trodden down in the middle, with woods on both sides."""
    rand, (width, height) = random.Random(11), FIELD
    grass, light, dark, soil, _ = LOOKS["kest"].ground
    out = [f'<rect width="{width}" height="{height}" fill="{grass}"/>']
    for _ in range(70):
        out.append(blot(rand.uniform(0, width), rand.uniform(0, height), rand.uniform(30, 90), rand.uniform(14, 40),
                        rand.choice((light, dark)), rand, 0.28))
    edges = [[(width / 2 + side * (170 + rand.uniform(-26, 26)), y) for y in range(-60, height + 120, 60)] for side in (-1, 1)]
    out.append(f'<path d="{Drawing.smooth(edges[0] + edges[1][::-1])}" fill="{soil}" opacity=".62" filter="url(#soft)"/>')
    out.append(blot(width / 2, height / 2, 300, 110, mix(soil, "#7a5a38", 0.3), rand, 0.45))
    for _ in range(40):
        out.append(blot(width / 2 + rand.uniform(-150, 150), rand.uniform(0, height), rand.uniform(8, 26), rand.uniform(4, 10),
                        mix(soil, "#7a5a38", 0.35), rand, 0.35))
    for _ in range(260):
        x, y = rand.uniform(0, width), rand.uniform(0, height)
        out.append(f'<path d="M{x:.0f} {y:.0f}l-3 -6m3 6l0 -8m0 8l3 -6" stroke="{dark}" stroke-width="1.4" fill="none" opacity=".55"/>')
    trees = []
    for y in range(20, height + 40, 46):
        for side in (0, 1):
            for x in (rand.uniform(296, 350), rand.uniform(370, 440)):
                trees.append((y + rand.uniform(-14, 14), width / 2 + (x if side else -x),
                              rand.choice(("pine1", "pine2", "tree1", "tree2", "rocks", "bushes"))))
    out += [placed(name, x, y, 1.15) for y, x, name in sorted(trees)]
    render("".join(out), width, height, ART / "pictures" / "battle_ground.png", 64)


def tower():
    render(placed("wall_tower", 60, 166, 1.4), 120, 200, ART / "pictures" / "battle_tower.png")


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
    soldiers()
    field()
    tower()
    effects()
