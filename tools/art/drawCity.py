#!/usr/bin/env python3
"""Draws the city of both editions into res/art/city/: the buildings in one sheet, and the ground.

    tools/art/drawCity.py                      everything
    tools/art/drawCity.py --look out.png 101 119 tree1     a few pictures, to look at
    tools/art/drawCity.py --ground out.png     only the ground; `--login` draws only the login's picture
    tools/art/drawCity.py --icons              only the buildings for lists: res/art/pictures/building_<id>.png

Needs rsvg-convert and pngquant. isometric.py draws the solids, also for other pictures.
"""
import json
import pathlib
import sys
import zlib

from buildings import DRAWN, LOOKS, PROPS, cloud_bank, hand
from ground import ground
from isometric import Drawing
from loginPicture import SKIES, login
from scenery import scenery
from sheet import listed, pack, render

OUT = pathlib.Path(__file__).resolve().parents[2] / "res" / "art" / "city"


def draw(name, look):
    d = Drawing(zlib.crc32(name.encode()) % 10000)
    (PROPS.get(name) or DRAWN[int(name)])(d, look)
    return d


def sheet(edition, names, out):
    look = LOOKS[edition]
    first, alike = {}, {}  # buildings that look alike share a picture
    for name in names:
        same = first.setdefault(PROPS.get(name) or DRAWN[int(name)], name)
        alike.setdefault(same, []).append(name)
    frames = pack([(others, draw(name, look)) for name, others in alike.items()], out, "city_")
    around = scenery(edition)
    lists = "".join(f',\n"{name}": [\n' + ",\n".join("  " + json.dumps(one) for one in all_) + "\n]" for name, all_ in around.items())
    out.with_suffix(".json").write_text(f'{{"frames": {{\n{listed(frames)}\n}}{lists}}}\n')


def icon(bid, side=110):
    """The picture of a single building, for lists."""
    d = draw(str(bid), LOOKS["kest"])
    width, height = d.box[2] - d.box[0], d.box[3] - d.box[1]
    scale = side / max(width, height)
    place = f"translate({side / 2 - (d.box[0] + width / 2) * scale:.2f} {side / 2 - (d.box[1] + height / 2) * scale:.2f}) scale({scale:.4f})"
    render(f'<g transform="{place}">{d.svg()}</g>', side, side, OUT.parent / "pictures" / f"building_{bid}.png", 96)


def main(args):
    if args[:1] == ["--icons"]:
        return [icon(bid) for bid in DRAWN]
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
    for bid in DRAWN:
        icon(bid)
    for name, picture, width, height in (("shouzhi", hand, 80, 88), ("scene_cloud", cloud_bank, 560, 360)):
        d = Drawing()
        picture(d)
        render(d.svg(), width, height, OUT.parent / "pictures" / f"{name}.png")


if __name__ == "__main__":
    main(sys.argv[1:])
