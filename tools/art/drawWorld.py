#!/usr/bin/env python3
"""Draws the world map: the things that stand on it into res/art/world/, its ground and its lands into
res/tileMaps/.

    tools/art/drawWorld.py                     everything; the lands take minutes
    tools/art/drawWorld.py things              one part: things, icons, ground, water, lands or scenes
    tools/art/drawWorld.py look out.png [zym] map_city_3 monster_1     a few pictures, to look at

Needs rsvg-convert, pngquant and python3-numpy.
"""
import json
import pathlib
import struct
import sys
import zlib

import numpy as np

import worldGround
import worldLand
from buildings import LOOKS
from isometric import Drawing
from sheet import listed, pack, render, write
from worldThings import THINGS

RES = pathlib.Path(__file__).resolve().parents[2] / "res"
OVERVIEW = 5  # pixels of a tile in the picture of a whole land
RIM = '<defs><filter id="rim" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="3"/></filter></defs>'


def png(pixels):
    height, width = pixels.shape[:2]
    kind = {1: 0, 3: 2, 4: 6}[1 if pixels.ndim == 2 else pixels.shape[2]]

    def chunk(name, data):
        return struct.pack(">I", len(data)) + name + data + struct.pack(">I", zlib.crc32(name + data))

    rows = b"".join(b"\0" + row.tobytes() for row in pixels)
    return (b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", struct.pack(">IIBBBBB", width, height, 8, kind, 0, 0, 0)) +
            chunk(b"IDAT", zlib.compress(rows, 6)) + chunk(b"IEND", b""))


def draw(name, look):
    d = Drawing(zlib.crc32(name.encode()) % 10000)
    d.put(RIM)
    THINGS[name](d, look)
    return d


def things():
    for edition, look in LOOKS.items():
        out = RES / "art" / "world" / f"{edition}.json"
        out.parent.mkdir(parents=True, exist_ok=True)
        frames = pack([([name], draw(name, look)) for name in THINGS], out)
        out.write_text(f'{{"frames": {{\n{listed(frames)}\n}}}}\n')


def icons():
    """The pictures for lists of things that also stand on the map."""
    d = draw("map_palace", LOOKS["kest"])
    left, top, right, bottom = d.box
    scale = 340 / (right - left)
    render(f'<g transform="scale({scale:.4f}) translate({-left:.1f} {-top:.1f})">{d.svg()}</g>', 340,
           round((bottom - top) * scale), RES / "art" / "pictures" / "palace_kingdom.png")


def ground():
    folder = RES / "tileMaps" / "World_png"
    folder.mkdir(parents=True, exist_ok=True)
    for edition, look in LOOKS.items():
        picture, mask = worldGround.sheet(look)
        write(png(picture), folder / f"{edition}.png")
        write(png(mask), folder / "World_mask.png", 32)


def water():
    """Repeating ripples for the light on the water."""
    folder = RES / "MainCity"
    folder.mkdir(exist_ok=True)
    line = (np.arange(256) + 0.5) / 256
    u, v = np.meshgrid(line, line)
    for name, cells, sharp, seed in (("citywater3", 6, 9, 1), ("citywater4", 3, 2, 2), ("citywater5", 5, 5, 3)):
        a, b = (worldGround.clouds(u, v, cells, seed * 10 + k, 3) for k in (0, 5))
        ridges = np.exp(-np.abs(a) * sharp) * 0.6 + np.exp(-np.abs(b) * sharp) * 0.6
        gray = np.clip((ridges - 0.25) * 235, 0, 255)
        write(png(gray.astype(np.uint8)), folder / f"{name}.png", 48)


def lands():
    for kingdom_class, land in worldLand.kingdoms().items():
        land.write(RES / "tileMaps" / f"kingdom_{kingdom_class}.json")
    overviews()


def scenes():
    for name, land in worldLand.scenes().items():
        land.write(RES / "tileMaps" / f"{name}.json")


def overviews():
    """Each land in one picture, for the view from far above. Like the tiles, it is seen straight from above."""
    for edition, look in LOOKS.items():
        tiles = worldGround.small_tiles(look, OVERVIEW)
        for file in (RES / "tileMaps").glob("kingdom_*.json"):
            picture = worldLand.overview(json.loads(file.read_text()), tiles, look, OVERVIEW)
            write(png(picture), RES / "tileMaps" / "World_png" / f"{edition}_{file.stem[-1]}.png")


def main(args):
    if args[:1] == ["look"]:
        look, x, tall, parts = LOOKS["zym" if "zym" in args else "kest"], 10, 0, []
        for name in [a for a in args[2:] if a != "zym"]:
            d = draw(name, look)
            parts.append(f'<g transform="translate({x - d.box[0]:.1f} {10 - d.box[1]:.1f})">{d.svg()}</g>')
            x += d.box[2] - d.box[0] + 12
            tall = max(tall, d.box[3] - d.box[1] + 20)
        body = f'<rect width="100%" height="100%" fill="{look.ground[0]}"/><g transform="scale(1.6)">{"".join(parts)}</g>'
        return render(body, round(x * 1.6), round(tall * 1.6), args[1])
    parts = {"things": things, "icons": icons, "ground": ground, "water": water, "lands": lands, "scenes": scenes}
    for name in args or parts:
        parts[name]()


if __name__ == "__main__":
    main(sys.argv[1:])
