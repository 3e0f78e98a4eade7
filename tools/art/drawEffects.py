#!/usr/bin/env python3
"""Draws the pictures of small effects into res/art/pictures/: lights that run along borders and
across other pictures, the border of an area, and two crossed weapons.

Needs rsvg-convert.
"""
import pathlib
import subprocess

OUT = pathlib.Path(__file__).resolve().parents[2] / "res/art/pictures"

# A piece of a field's border. It rises by half its width, as borders on the map do.
BORDER = """<svg xmlns="http://www.w3.org/2000/svg" width="115" height="130">
<defs><filter id="soft" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="5"/></filter>
<linearGradient id="shine" x1="0" x2="115" y1="0" y2="0" gradientUnits="userSpaceOnUse">{stops}</linearGradient></defs>
<g stroke="url(#shine)" stroke-linecap="square">
<path d="M-4 120 L119 59" stroke-width="9" opacity="0.75" filter="url(#soft)"/>
<path d="M-4 120 L119 59" stroke-width="2.5"/></g></svg>"""

# A slanted beam at the right end of the picture.
BEAM = """<svg xmlns="http://www.w3.org/2000/svg" width="128" height="64">
<defs><linearGradient id="beam"><stop offset="0" stop-color="#fff" stop-opacity="0"/>
<stop offset="0.5" stop-color="#fff" stop-opacity="0.9"/><stop offset="1" stop-color="#fff" stop-opacity="0"/>
</linearGradient></defs><polygon points="108,64 119,64 127,0 116,0" fill="url(#beam)"/></svg>"""

# A piece of an area's border, repeated along it. Its upper side faces outwards.
AREA = """<svg xmlns="http://www.w3.org/2000/svg" width="128" height="16">
<defs><linearGradient id="glow" x2="0" y2="1"><stop offset="0" stop-color="#fff" stop-opacity="0"/>
<stop offset="1" stop-color="#fff" stop-opacity="0.55"/></linearGradient></defs>
<rect width="128" height="13" fill="url(#glow)"/><rect y="11" width="128" height="4" fill="#fff"/>
<path d="M8 6 H56 M72 6 H120" stroke="#fff" stroke-width="3" stroke-opacity="0.8" stroke-linecap="round"/></svg>"""

# A weapon that leans to the right; the other weapon is its mirror image.
WEAPON = """<svg xmlns="http://www.w3.org/2000/svg" width="90" height="90">
<defs><linearGradient id="steel"><stop offset="0" stop-color="#f6fbff"/><stop offset="0.5" stop-color="#b9c8d6"/>
<stop offset="0.5" stop-color="#8798a8"/><stop offset="1" stop-color="#dbe6ee"/></linearGradient></defs>
<g transform="{mirror} rotate(45 45 45)" stroke="#3a2a1c" stroke-width="2" stroke-linejoin="round">
<path d="M39 62 L39 4 L45 -9 L51 4 L51 62 Z" fill="url(#steel)"/>
<path d="M41 70 H49 V88 H41 Z" fill="#8a4a2a"/><circle cx="45" cy="92" r="5.5" fill="#f1c75a"/>
<path d="M25 61 Q45 70 65 61 L65 69 Q45 77 25 69 Z" fill="#f1c75a"/></g></svg>"""


def draw(name, svg):
    (OUT / name).write_bytes(subprocess.run(["rsvg-convert"], input=svg.encode(), capture_output=True, check=True).stdout)


def border(bright, dark, at):
    """A piece of border that is brightest at the share `at` of its width."""
    stops = [(0, dark), (at, bright), (1, dark)]
    return BORDER.format(stops="".join(f'<stop offset="{o}" stop-color="{c}"/>' for o, c in stops))


OUT.mkdir(parents=True, exist_ok=True)
draw("light_border.png", border("#fff", "#fff", 0.5))
for i in range(5):
    draw(f"bluelight_{i + 1}.png", border("#e8fbff", "#3fa8ff", 0.1 + 0.2 * i))
draw("light_slide.png", BEAM)
draw("zym_chengjian_bianjie.png", AREA)
draw("image_kegongdatx_special_01.png", WEAPON.format(mirror=""))
draw("image_kegongdatx_special_02.png", WEAPON.format(mirror="translate(90 0) scale(-1 1)"))
