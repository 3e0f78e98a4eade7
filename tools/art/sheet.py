"""Packs drawings into one picture, and tells where in it each of them lies."""
import json
import pathlib
import subprocess

from isometric import DEFS

DENSITY = 1.5  # pixels of a design point
WIDTH = 2048  # of a sheet, in pixels
GAP = 2


def render(svg, width, height, out, colors=256):
    text = (f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}"><defs>{DEFS}</defs>{svg}</svg>')
    picture = subprocess.run(["rsvg-convert", "--unlimited"], input=text.encode(), check=True, capture_output=True).stdout
    write(picture, out, colors)


def write(png, out, colors=256):
    """Writes a picture reduced to that many colours, so that it takes fewer bytes."""
    packed = subprocess.run(["pngquant", str(colors), "--speed", "1", "-"], input=png, check=True, capture_output=True).stdout
    pathlib.Path(out).write_bytes(packed)


def pack(drawings, out, prefix=""):
    """Puts the drawings into rows, the highest first. `drawings` is a list of (names, drawing). Returns the frames by
    name; an anchor is the middle of the plot, in shares of the frame's size from the lower left."""
    sized = []
    for names, d in drawings:
        width, height = (round((d.box[i + 2] - d.box[i]) * DENSITY + 1) for i in (0, 1))
        sized.append((height, width, names, d))
    sized.sort(key=lambda s: (-s[0], s[2]))
    x = y = shelf = 0
    body, frames = [], {}
    for height, width, names, d in sized:
        if x + width > WIDTH:
            x, y, shelf = 0, y + shelf + GAP, 0
        left, top = -d.box[0] * DENSITY, -d.box[1] * DENSITY
        body.append(f'<svg x="{x}" y="{y}" width="{width}" height="{height}" overflow="hidden">'
                    f'<g transform="translate({left:.2f} {top:.2f}) scale({DENSITY})">{d.svg()}</g></svg>')
        frame = {"area": [x, y, width, height], "size": [round(width / DENSITY, 2), round(height / DENSITY, 2)],
                 "anchor": [round(left / width, 4), round(1 - top / height, 4)]}
        frames.update({f"{prefix}{name}.png": frame for name in names})
        x += width + GAP
        shelf = max(shelf, height)
    render("".join(body), WIDTH, y + shelf, out.with_suffix(".png"))
    return frames


def listed(frames):
    return ",\n".join(f'  "{name}": {json.dumps(frame)}' for name, frame in sorted(frames.items()))
