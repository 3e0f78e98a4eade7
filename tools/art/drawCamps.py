#!/usr/bin/env python3
"""Draws the yards in which troops are trained: res/art/pictures/camp_scene_<building>.png.

    tools/art/drawCamps.py                 all yards
    tools/art/drawCamps.py --look out.png  side by side, to look at

The yards are a little out of focus and darker towards the edges, so that the troops in front of them stand out.
Needs clang++, rsvg-convert and pngquant.
"""
import base64
import pathlib
import sys

HERE = pathlib.Path(__file__).resolve().parent
sys.path.insert(0, str(HERE / "sculptures"))
from camps import CAMPS  # noqa: E402
from sculptor import Sculpture, page, svg_picture  # noqa: E402

OUT = HERE.parents[1] / "res" / "art" / "pictures"
SIZE = 400, 625
AREA = -92.5, -159, 185  # left, bottom and width of the view; feet stand 45 % of its height below its top


def yard(draw, colors):
    s = Sculpture()
    draw(s)
    width, height = SIZE
    picture = s.draw(width, height, view=(12, 0), area=AREA, samples=2, outline=0, line=0.7, colors=0)
    return svg_picture(f'''<defs><linearGradient id="sky" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#7fb4dc"/><stop offset="0.3" stop-color="#f0e4c0"/></linearGradient>
<filter id="soft"><feGaussianBlur stdDeviation="0.8"/></filter>
<linearGradient id="top" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#1c1428" stop-opacity="0.7"/><stop offset="0.12" stop-color="#1c1428" stop-opacity="0"/></linearGradient>
<radialGradient id="light" cx="0.5" cy="0.36" r="0.62"><stop offset="0" stop-color="#ffeec4" stop-opacity="0.2"/><stop offset="0.5" stop-color="#ffeec4" stop-opacity="0.06"/><stop offset="1" stop-color="#1c1428" stop-opacity="0.5"/></radialGradient></defs>
<rect width="{width}" height="{height}" fill="url(#sky)"/><image width="{width}" height="{height}" filter="url(#soft)" href="data:image/png;base64,{base64.b64encode(picture).decode()}"/>
<rect width="{width}" height="{height}" fill="url(#light)"/><rect width="{width}" height="{height}" fill="url(#top)"/>''', width, height, colors)


def main(args):
    look = args[1] if args[:1] == ["--look"] else None
    pictures = {building: yard(draw, 0 if look else 128) for building, draw in CAMPS.items()}
    if look:
        return page(look, list(pictures.values()))
    for building, picture in pictures.items():
        (OUT / f"camp_scene_{building}.png").write_bytes(picture)


if __name__ == "__main__":
    main(sys.argv[1:])
