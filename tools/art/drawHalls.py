#!/usr/bin/env python3
"""Draws the surroundings of the companions into res/art/pictures/: their halls (beauty_hall_1.png to
beauty_hall_6.png), the wardrobe, the curtain, and the table with the coffee.

    tools/art/drawHalls.py                 all pictures
    tools/art/drawHalls.py --look out.png  side by side, to look at
"""
import math
import pathlib
import random
import sys

from isometric import mix
from sheet import render

OUT = pathlib.Path(__file__).resolve().parents[2] / "res" / "art" / "pictures"
WIDTH, HEIGHT, FLOOR = 640, 1366, 880

# Colours of the wall, its panels, columns, floor, carpet, and the sky above and below; the view outside.
HALLS = [
    dict(wall="#3e5478", panel="#4f6a94", stone="#d8dce4", floor="#8a94a8", carpet="#7a2a3c", sky=("#16254a", "#6f8fc0"), view="snow"),
    dict(wall="#8a5a3c", panel="#a87450", stone="#ead8b8", floor="#b88a5c", carpet="#3c6a50", sky=("#5aa4d8", "#f4d8a4"), view="sea"),
    dict(wall="#8a6a84", panel="#a8869c", stone="#f0e4dc", floor="#c0a49c", carpet="#5c4a8a", sky=("#8ab8e0", "#f8e0e4"), view="garden"),
    dict(wall="#245a64", panel="#34767c", stone="#e0c88c", floor="#7c8c84", carpet="#7a3050", sky=("#1a1844", "#7a4a84"), view="stars"),
    dict(wall="#8a4430", panel="#a85c3c", stone="#f0d8a0", floor="#b07c58", carpet="#2c6a64", sky=("#f0a050", "#fce4a4"), view="palace"),
    dict(wall="#4a4a64", panel="#5e5e7c", stone="#c8c4cc", floor="#7c7a8c", carpet="#8a3a44", sky=("#c88aa4", "#f8dcd0"), view="sea"),
]


def arch(x, top, width, bottom): return f"M{x} {bottom}V{top + width / 2}A{width / 2} {width / 2} 0 0 1 {x + width} {top + width / 2}V{bottom}Z"


def hills(color, y, rise, seed):
    r = random.Random(seed)
    points = " ".join(f"L{x} {y - r.random() * rise:.0f}" for x in range(150, 520, 40))
    return f'<path d="M130 760V{y}{points}L520 {y}V760Z" fill="{color}"/>'


def view(kind, sky):
    r = random.Random(kind)
    above, below = sky
    out = f'<rect x="130" y="120" width="380" height="660" fill="url(#sky)"/>'
    if kind in ("snow", "stars"):
        out += "".join(f'<circle cx="{r.randint(140, 500)}" cy="{r.randint(140, 480)}" r="{r.random() * 1.8 + .6:.1f}" fill="#fff8e0" opacity="{r.random() * .6 + .4:.2f}"/>' for _ in range(60))
        out += '<circle cx="420" cy="260" r="38" fill="#fff4d0"/><circle cx="404" cy="250" r="34" fill="' + mix(above, below, 0.2) + '"/>'
    if kind == "snow":
        out += hills("#a8bcd8", 620, 120, 1) + hills("#dce6f2", 690, 70, 2)
        out += "".join(f'<path d="M{x} 720l-22 0l14 -26l-9 0l17 -34l17 34l-9 0l14 26Z" fill="#42608a"/><path d="M{x} 662l8 16q-8 5 -16 0Z" fill="#fff"/>' for x in (170, 214, 436, 480))
    if kind == "stars":
        out += hills("#4a3a6c", 650, 60, 3) + "".join(f'<path d="M{x} 720V{y}q{w / 2} {-w} {w} 0V720Z" fill="#2e2450"/><path d="M{x + w / 2} {y - w * .62}v-16" stroke="#e0c060" stroke-width="3"/>' for x, y, w in ((160, 650, 50), (222, 620, 70), (380, 640, 60), (450, 660, 44)))
    if kind == "sea":
        out += '<circle cx="320" cy="520" r="46" fill="#fff0b8" opacity="0.9"/>' + f'<rect x="130" y="560" width="380" height="220" fill="{mix("#3c8ab4", below, 0.25)}"/>'
        out += "".join(f'<path d="M{r.randint(140, 470)} {y}h{r.randint(18, 50)}" stroke="#fff6d8" stroke-width="3" opacity="0.5" stroke-linecap="round"/>' for y in range(575, 760, 13))
        out += '<path d="M200 600h54l-10 16h-36Z" fill="#6a3a24"/><path d="M226 598V548q28 20 24 46Z" fill="#fff4dc"/><path d="M222 598V556q-20 18 -18 38Z" fill="#f0d8b0"/>'
    if kind == "garden":
        out += hills("#8ab88a", 640, 50, 4) + hills("#5c9464", 690, 40, 5)
        out += "".join(f'<circle cx="{r.randint(140, 500)}" cy="{r.randint(690, 760)}" r="{r.randint(4, 8)}" fill="{r.choice(("#f0a0b8", "#fff0f4", "#e0607c"))}"/>' for _ in range(50))
        out += '<path d="M318 720V640M290 644h60l-8 14h-44Z" stroke="#e8e4e0" stroke-width="9" fill="#e8e4e0"/><path d="M320 640q-34 -40 -44 0M320 640q34 -40 44 0M320 640V600" fill="none" stroke="#d8f0ff" stroke-width="4"/>'
    if kind == "palace":
        out += '<circle cx="330" cy="420" r="60" fill="#fff0c0" opacity="0.85"/>'
        out += "".join(f'<path d="M{x} 740V{y}h{w}V740Z" fill="{c}"/><path d="M{x - 4} {y}q{w / 2 + 4} {-w * 1.25} {w + 8} 0Z" fill="{mix(c, "#fff0d0", 0.3)}"/><path d="M{x + w / 2} {y - w * .62}v-18" stroke="#c8842c" stroke-width="4"/>' for x, y, w, c in ((270, 600, 110, "#c87a50"), (190, 640, 50, "#b86a48"), (410, 640, 50, "#b86a48"), (146, 670, 30, "#a85c40"), (474, 670, 30, "#a85c40")))
        out += '<rect x="130" y="720" width="380" height="60" fill="#4c8a5c"/>'
    return out


def column(x, look):
    stone = look["stone"]
    return (f'<rect x="{x}" y="70" width="54" height="{FLOOR - 60}" fill="url(#stone)"/>' + "".join(f'<path d="M{x + d} 110V{FLOOR - 30}" stroke="{mix(stone, "#3a2a30", 0.35)}" stroke-width="3" opacity="0.5"/>' for d in (13, 27, 41)) +
            "".join(f'<rect x="{x - 8}" y="{y}" width="70" height="24" rx="6" fill="{stone}" stroke="{mix(stone, "#3a2a30", 0.5)}" stroke-width="2"/>' for y in (66, 92, FLOOR - 30, FLOOR - 8)))


def hall(look):
    wall, panel, stone, floor, carpet = (look[k] for k in ("wall", "panel", "stone", "floor", "carpet"))
    gold, dark = "#dcae54", mix(wall, "#140c18", 0.5)
    defs = (f'<defs><linearGradient id="sky" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{look["sky"][0]}"/><stop offset="0.75" stop-color="{look["sky"][1]}"/></linearGradient>'
            f'<linearGradient id="stone"><stop offset="0" stop-color="{mix(stone, "#3a2a30", 0.4)}"/><stop offset="0.35" stop-color="{stone}"/><stop offset="1" stop-color="{mix(stone, "#3a2a30", 0.5)}"/></linearGradient>'
            f'<linearGradient id="floor" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{mix(floor, "#140c18", 0.45)}"/><stop offset="0.5" stop-color="{floor}"/></linearGradient>'
            f'<radialGradient id="light" cx="0.5" cy="0.4" r="0.7"><stop offset="0" stop-color="#fff4d0" stop-opacity="0.34"/><stop offset="1" stop-color="#100818" stop-opacity="0.42"/></radialGradient>'
            f'<clipPath id="window"><path d="{arch(150, 130, 340, 760)}"/></clipPath></defs>')
    out = defs + f'<rect width="{WIDTH}" height="{HEIGHT}" fill="{wall}"/>'
    for x in (84, 500):
        out += f'<rect x="{x}" y="150" width="56" height="{FLOOR - 200}" rx="8" fill="{panel}" stroke="{gold}" stroke-width="3"/>'
    out += f'<g clip-path="url(#window)">{view(look["view"], look["sky"])}</g><path d="{arch(150, 130, 340, 760)}" fill="none" stroke="{stone}" stroke-width="20"/><path d="{arch(150, 130, 340, 760)}" fill="none" stroke="{gold}" stroke-width="4"/>'
    out += f'<path d="M320 132V760M152 400H488M152 580H488" stroke="{stone}" stroke-width="7"/>'
    out += f'<path d="M120 760H520V800H120Z" fill="{stone}"/><path d="M120 800H520" stroke="{mix(stone, "#3a2a30", 0.5)}" stroke-width="4"/>'
    for side in (0, 1):  # drapes beside the window
        out += f'<g transform="{"" if not side else f"translate({WIDTH} 0) scale(-1 1)"}"><path d="M118 100H236Q232 330 152 470Q170 620 142 {FLOOR}H96Z" fill="{carpet}"/>' + \
            "".join(f'<path d="M{128 + i * 24} 104Q{130 + i * 18} 330 {126 + i * 8} 470" stroke="{mix(carpet, "#100818", 0.45)}" stroke-width="6" fill="none" opacity="0.55"/>' for i in range(5)) + \
            f'<path d="M112 452q24 22 50 10" stroke="{gold}" stroke-width="9" fill="none" stroke-linecap="round"/></g>'
    out += f'<rect y="0" width="{WIDTH}" height="100" fill="{dark}"/><rect y="92" width="{WIDTH}" height="12" fill="{gold}"/>' + "".join(f'<path d="M{x} 104q16 26 32 0Z" fill="{carpet}" stroke="{gold}" stroke-width="2"/>' for x in range(0, WIDTH, 32))
    out += column(18, look) + column(WIDTH - 72, look)
    out += f'<path d="M0 {FLOOR}H{WIDTH}V{HEIGHT}H0Z" fill="url(#floor)"/>'
    for i in range(-9, 10):
        out += f'<path d="M{320 + i * 40} {FLOOR}L{320 + i * 150} {HEIGHT}" stroke="{mix(floor, "#140c18", 0.35)}" stroke-width="2" opacity="0.6"/>'
    for i in range(1, 9):
        y = FLOOR + 486 * (i / 8) ** 1.7
        out += f'<path d="M0 {y:.0f}H{WIDTH}" stroke="{mix(floor, "#140c18", 0.35)}" stroke-width="2" opacity="0.6"/>'
    out += f'<ellipse cx="320" cy="1010" rx="280" ry="92" fill="{mix(carpet, "#100818", 0.3)}"/><ellipse cx="320" cy="1004" rx="276" ry="88" fill="{carpet}"/><ellipse cx="320" cy="1004" rx="250" ry="76" fill="none" stroke="{gold}" stroke-width="6"/>'
    out += "".join(f'<circle cx="{320 + 224 * math.cos(a):.0f}" cy="{1004 + 66 * math.sin(a):.0f}" r="6" fill="{gold}"/>' for a in (i * math.pi / 12 for i in range(24)))
    return out + f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#light)"/>'


def wardrobe():
    wood, gold = "#5c3424", "#dcae54"
    out = f'<defs><radialGradient id="light" cx="0.5" cy="0.42" r="0.7"><stop offset="0" stop-color="#fff0d0" stop-opacity="0.4"/><stop offset="1" stop-color="#100818" stop-opacity="0.5"/></radialGradient></defs><rect width="{WIDTH}" height="{HEIGHT}" fill="#84566a"/>'
    out += "".join(f'<rect x="{x}" width="20" height="{FLOOR}" fill="#784c60"/>' for x in range(0, WIDTH, 40))
    for side in (0, 1):
        out += f'<g transform="{"" if not side else f"translate({WIDTH} 0) scale(-1 1)"}"><rect x="-10" y="130" width="150" height="{FLOOR - 110}" rx="10" fill="{wood}" stroke="{gold}" stroke-width="4"/><rect x="8" y="160" width="116" height="{FLOOR - 200}" fill="#2c1810"/>'
        for i, c in enumerate(("#b85a70", "#5c84b4", "#d8b060", "#5c9464")):
            out += f'<path d="M{16 + i * 27} 200h22l6 300q-17 14 -34 0Z" fill="{c}"/><path d="M{27 + i * 27} 176v24" stroke="{gold}" stroke-width="3"/>'
        out += f'<path d="M8 180h116" stroke="{gold}" stroke-width="6"/><rect x="8" y="600" width="116" height="12" fill="{wood}"/>' + "".join(f'<rect x="{14 + i * 38}" y="{640}" width="32" height="26" rx="6" fill="{c}"/>' for i, c in enumerate(("#c89448", "#8a4a5c", "#4c7c8a"))) + '</g>'
    out += f'<ellipse cx="320" cy="440" rx="150" ry="250" fill="#b8ccd8" stroke="{gold}" stroke-width="16"/><path d="M230 300Q300 220 380 240" stroke="#ffffff" stroke-width="14" opacity="0.5" fill="none" stroke-linecap="round"/>'
    out += f'<path d="M0 {FLOOR}H{WIDTH}V{HEIGHT}H0Z" fill="#7c5040"/>' + "".join(f'<path d="M{320 + i * 40} {FLOOR}L{320 + i * 150} {HEIGHT}" stroke="#5c3828" stroke-width="3"/>' for i in range(-9, 10))
    out += '<ellipse cx="320" cy="1010" rx="250" ry="84" fill="#a8485c"/><ellipse cx="320" cy="1010" rx="226" ry="72" fill="none" stroke="#f0d8a0" stroke-width="6"/>'
    return out + f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#light)"/>'


def curtain():
    out = '<rect width="320" height="1136" fill="#8a2038"/>'
    for i in range(10):
        x = i * 33
        out += f'<path d="M{x} 0Q{x + 12} 560 {x} 1136H{x + 13}Q{x + 22} 560 {x + 13} 0Z" fill="#5c1024"/><path d="M{x + 21} 0Q{x + 28} 560 {x + 21} 1136" stroke="#c04860" stroke-width="4" fill="none" opacity="0.8"/>'
    return out + '<rect y="1066" width="320" height="70" fill="#dcae54"/>' + "".join(f'<path d="M{x} 1072v58" stroke="#a87828" stroke-width="3"/>' for x in range(4, 320, 9)) + '<rect y="1060" width="320" height="12" fill="#f4d88c"/>'


def table():
    return ('<defs><linearGradient id="top" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#f0e0c4"/><stop offset="1" stop-color="#d4b890"/></linearGradient></defs>'
            '<path d="M0 40Q320 -24 640 40V240H0Z" fill="#7a4a2c"/><path d="M0 52Q320 -10 640 52V240H0Z" fill="url(#top)"/><path d="M0 62Q320 2 640 62" fill="none" stroke="#b84a5c" stroke-width="5"/><path d="M0 74Q320 14 640 74" fill="none" stroke="#dcae54" stroke-width="3"/>' +
            "".join(f'<path d="M{x} {120 - 30 * math.cos((x - 320) / 320):.0f}q-10 -12 0 -24q10 12 0 24Z" fill="#c8a06c" opacity="0.6"/>' for x in range(40, 620, 58)) +
            '<ellipse cx="320" cy="128" rx="140" ry="46" fill="#b88a54" opacity="0.5"/><ellipse cx="320" cy="122" rx="136" ry="44" fill="#e8c878" stroke="#a87828" stroke-width="4"/><ellipse cx="320" cy="120" rx="112" ry="33" fill="#d4ac58"/>')


def coffee():
    return ('<ellipse cx="85" cy="94" rx="76" ry="22" fill="#fff8ec" stroke="#7a3a4c" stroke-width="4"/><ellipse cx="85" cy="90" rx="48" ry="12" fill="#e4d4c0"/>'
            '<path d="M126 44q34 -6 30 16q-4 20 -38 18" fill="none" stroke="#7a3a4c" stroke-width="15"/><path d="M126 44q34 -6 30 16q-4 20 -38 18" fill="none" stroke="#fff8ec" stroke-width="8"/>'
            '<path d="M32 34Q34 92 66 94H104Q136 92 138 34Z" fill="#fff8ec" stroke="#7a3a4c" stroke-width="4"/><path d="M35 54Q85 74 135 54" fill="none" stroke="#c8485c" stroke-width="6"/><path d="M38 66Q85 84 132 66" fill="none" stroke="#dcae54" stroke-width="3"/>'
            '<ellipse cx="85" cy="34" rx="53" ry="16" fill="#fff8ec" stroke="#7a3a4c" stroke-width="4"/><ellipse cx="85" cy="36" rx="43" ry="11" fill="#4c2818"/><path d="M56 34q20 -8 44 -3" stroke="#8a5a38" stroke-width="3" fill="none" stroke-linecap="round"/>')


def steam(): return '<path d="M13 50Q2 38 13 26Q24 14 13 2" fill="none" stroke="#ffffff" stroke-width="7" stroke-linecap="round" opacity="0.8"/>'


def rays(): return "".join(f'<path d="M190 190L{190 + 190 * math.cos(a):.1f} {190 + 190 * math.sin(a):.1f}L{190 + 190 * math.cos(a + .14):.1f} {190 + 190 * math.sin(a + .14):.1f}Z" fill="url(#ray)"/>' for a in (i * math.pi / 9 for i in range(18))) + \
    '<defs><radialGradient id="ray" gradientUnits="userSpaceOnUse" cx="190" cy="190" r="190"><stop offset="0" stop-color="#fff4c0"/><stop offset="1" stop-color="#ffe08a" stop-opacity="0"/></radialGradient></defs>'


def main(args):
    pictures = {f"beauty_hall_{i}": (hall(look), WIDTH, HEIGHT) for i, look in enumerate(HALLS, 1)} | {
        "beauty_wardrobe": (wardrobe(), WIDTH, HEIGHT), "beauty_curtain": (curtain(), 320, 1136), "beauty_table": (table(), 640, 240),
        "beauty_coffee": (coffee(), 170, 120), "beauty_steam": (steam(), 26, 52), "beauty_rays": (rays(), 380, 380)}
    if args[:1] == ["--look"]:
        body, x = "", 0
        for i, (svg, width, height) in enumerate(pictures.values()):
            for name in ("sky", "stone", "floor", "light", "window", "top", "ray"):
                svg = svg.replace(f'id="{name}"', f'id="{name}{i}"').replace(f"url(#{name})", f"url(#{name}{i})")
            body += f'<svg x="{x}" width="{width / 3}" height="{height / 3}" viewBox="0 0 {width} {height}">{svg}</svg>'
            x += width / 3 + 8
        return render(f'<rect width="100%" height="100%" fill="#51616e"/>{body}', round(x), 460, args[1])
    for name, (svg, width, height) in pictures.items():
        render(svg, width, height, OUT / f"{name}.png", 128)


if __name__ == "__main__":
    main(sys.argv[1:])
