#!/usr/bin/env python3
"""Draws the city of both editions into res/art/city/: the buildings in one sheet, the ground.

    tools/art/drawCity.py                      everything
    tools/art/drawCity.py --look out.png 101 119 tree1     a few pictures, to look at
    tools/art/drawCity.py --ground out.png     the ground alone, or --login the login's picture

Needs rsvg-convert and pngquant. Who draws for other places finds solids in isometric.py.
"""
import json
import pathlib
import subprocess
import sys
import zlib

from buildings import DRAWN, LOOKS, PROPS, cloud_bank, hand
from ground import ground
from isometric import DEFS, Drawing
from loginPicture import SKIES, login
from scenery import scenery

OUT = pathlib.Path(__file__).resolve().parents[2] / "res" / "art" / "city"
DENSITY = 1.5  # pixels of a design point
SHEET = 2048  # the sheet's width in pixels
GAP = 2


def render(svg, width, height, out, colors=256):
    text = (f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}"><defs>{DEFS}</defs>{svg}</svg>')
    picture = subprocess.run(["rsvg-convert", "--unlimited"], input=text.encode(), check=True, capture_output=True).stdout
    packed = subprocess.run(["pngquant", str(colors), "--speed", "1", "-"], input=picture, check=True, capture_output=True).stdout
    pathlib.Path(out).write_bytes(packed)


def draw(name, look):
    d = Drawing(zlib.crc32(name.encode()) % 10000)
    (PROPS.get(name) or DRAWN[int(name)])(d, look)
    return d


def sheet(edition, names, out):
    """Packs the pictures on shelves, the highest first."""
    look = LOOKS[edition]
    first, alike = {}, {}  # buildings that look alike share a picture
    for name in names:
        same = first.setdefault(PROPS.get(name) or DRAWN[int(name)], name)
        alike.setdefault(same, []).append(name)
    drawn = [(name, draw(name, look)) for name in alike]
    sized = []
    for name, d in drawn:
        width, height = (round((d.box[i + 2] - d.box[i]) * DENSITY + 1) for i in (0, 1))
        sized.append((height, width, name, d))
    sized.sort(key=lambda s: (-s[0], s[2]))
    x = y = shelf = 0
    body, frames = [], {}
    for height, width, name, d in sized:
        if x + width > SHEET:
            x, y, shelf = 0, y + shelf + GAP, 0
        left, top = -d.box[0] * DENSITY, -d.box[1] * DENSITY
        body.append(f'<svg x="{x}" y="{y}" width="{width}" height="{height}" overflow="hidden">'
                    f'<g transform="translate({left:.2f} {top:.2f}) scale({DENSITY})">{d.svg()}</g></svg>')
        frame = {
            "area": [x, y, width, height],
            "size": [round(width / DENSITY, 2), round(height / DENSITY, 2)],
            # of the middle of its plot, as shares of the size from the lower left
            "anchor": [round(left / width, 4), round(1 - top / height, 4)]}
        frames.update({f"city_{other}.png": frame for other in alike[name]})
        x += width + GAP
        shelf = max(shelf, height)
    render("".join(body), SHEET, y + shelf, out.with_suffix(".png"))
    lines = ",\n".join(f'  "{name}": {json.dumps(frame)}' for name, frame in sorted(frames.items()))
    around = scenery(edition)
    things = ",\n".join("  " + json.dumps(thing) for thing in around["scenery"])
    streets = ",\n".join("  " + json.dumps(street) for street in around["streets"])
    out.with_suffix(".json").write_text(f'{{"frames": {{\n{lines}\n}},\n"scenery": [\n{things}\n],\n"streets": [\n{streets}\n]}}\n')


def main(args):
    if args[:1] == ["--look"]:
        edition, args = ("zym", args[1:]) if "zym" in args else ("kest", args[1:])
        x, parts, tall = 10, [], 0
        for name in [a for a in args[1:] if a != "zym"]:
            d = draw(name, LOOKS[edition])
            parts.append(f'<g transform="translate({x - d.box[0]:.1f} {10 - d.box[1]:.1f})">{d.svg()}</g>')
            x += d.box[2] - d.box[0] + 12
            tall = max(tall, d.box[3] - d.box[1] + 20)
        body = f'<rect width="100%" height="100%" fill="#8fae5a"/><g transform="scale(1.6)">{"".join(parts)}</g>'
        return render(body, round(x * 1.6), round(tall * 1.6), args[0])
    if args[:1] == ["--login"]:
        edition = "zym" if "zym" in args else "kest"
        return render(*login(LOOKS[edition], SKIES[edition]), args[1])
    if args[:1] == ["--ground"]:
        return render(*ground(LOOKS["zym" if "zym" in args else "kest"]), args[1])
    OUT.mkdir(parents=True, exist_ok=True)
    for edition in LOOKS:
        sheet(edition, [str(bid) for bid in DRAWN] + list(PROPS), OUT / edition)
        render(*ground(LOOKS[edition]), OUT / f"{edition}_ground.png")
        render(*login(LOOKS[edition], SKIES[edition]), OUT / f"{edition}_login.png")
    (OUT.parent / "pictures").mkdir(exist_ok=True)
    for name, picture, width, height in (("guide_hand", hand, 80, 88), ("scene_cloud", cloud_bank, 560, 360)):
        d = Drawing()
        picture(d)
        render(d.svg(), width, height, OUT.parent / "pictures" / f"{name}.png")


if __name__ == "__main__":
    main(sys.argv[1:])
