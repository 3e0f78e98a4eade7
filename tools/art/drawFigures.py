#!/usr/bin/env python3
"""Makes the 3D figures in res/sprite3d/: the companions in each of their dresses, and the card that turns over.

    tools/art/drawFigures.py             all figures
    tools/art/drawFigures.py faguo       those with "faguo" in their names
    tools/art/drawFigures.py --clips     prints the frames of each movement, for res/config/beautyModel.json

Needs rsvg-convert and pngquant. Any other model in glTF 2.0 can replace one of these under the same name.
"""
import json
import pathlib
import subprocess
import sys

HERE = pathlib.Path(__file__).resolve().parent
sys.path.insert(0, str(HERE / "figures"))
from lady import JOINTS, lady  # noqa: E402
from moves import about, frames, tracks  # noqa: E402
from pictures import SIZE, head, outfit, shine  # noqa: E402
from solids import Area, Mesh, write  # noqa: E402

OUT = HERE.parents[1] / "res" / "sprite3d"

LADIES = {
    "eluosiwangfei": dict(
        skin="#e8c4a8", hair="#c89a4a", eyes="#3a78b4", stone="sapphire", style="braid", pieces=["wreath", "kokoshnik", "crown"],
        dresses=[dict(main="#3c6ca8", second="#dcd6c8", trim="#d8aa4c", panel="#dcd6c8", motif="flower", sleeves="wide", sleeve="#dcd6c8", collar="high"),
                 dict(main="#a83244", second="#e0d2b8", trim="#dcae50", panel="#c85060", motif="lily", sleeves="wide", sleeve="#e0d2b8", collar="high", fur=True, over=0.7, cape=None, piece="kokoshnik"),
                 dict(main="#d4dce4", second="#5c84b4", trim="#d4b060", panel="#a8c0d8", motif="star", sleeves="wide", collar="high", fur=True, cape="#46689c", over=0.8, width=1.08, piece="crown")]),
    "yidaliwangfei": dict(
        skin="#dcae88", hair="#4a2c1c", eyes="#4c7a44", stone="emerald", style="long", pieces=["circlet", "tiara", "wreath"],
        dresses=[dict(main="#4c7c58", second="#dccfa8", trim="#d2a648", panel="#dccfa8", motif="leaf", sleeves="puffed", collar="square"),
                 dict(main="#8a3450", second="#dcb890", trim="#dcae50", panel="#b85a70", motif="lily", sleeves="puffed", sleeve="#dcb890", collar="square", over=0.85, piece="circlet", necklace=121),
                 dict(main="#c89a40", second="#7a2c38", trim="#ecd490", panel="#ecdcb4", motif="paisley", sleeves="puffed", sleeve="#7a2c38", collar="square", cape="#7a2c38", over=0.9, width=1.1, piece="tiara", necklace=121)]),
    "faguowangfei": dict(
        skin="#ecc8b0", hair="#a8562c", eyes="#4a8a94", stone="ruby", flower="#e0788c", style="curls", pieces=["pearls", "pendant", "wreath"],
        dresses=[dict(main="#d490a0", second="#e8dcd0", trim="#e0c080", panel="#e8dcd0", motif="flower", sleeves="short", collar="heart", width=1.12),
                 dict(main="#74a4b8", second="#e8dcd0", trim="#e0c080", panel="#dce4e0", motif="flower", sleeves="short", collar="heart", width=1.16, over=0.75, piece="tiara", necklace=122),
                 dict(main="#7c5c9c", second="#e4d0dc", trim="#e4c484", panel="#c8a8cc", motif="lily", sleeves="puffed", collar="heart", width=1.2, over=0.85, cape="#5c3c7c", piece="crown", necklace=121)]),
    "bosiwangfei": dict(
        skin="#d0a07c", hair="#2a1a16", eyes="#6a4a24", stone="emerald", style="long", pieces=["pearls", "pendant", "circlet"],
        dresses=[dict(main="#2c7c84", second="#d8c08c", trim="#dcae50", motif="star", sleeves="wide", collar="boat", cut="slim", cape=None, veil=True),
                 dict(main="#6c3c80", second="#d8a860", trim="#e4bc60", motif="paisley", sleeves="wide", collar="boat", cut="slim", over=0.8, veil=True, piece="circlet", necklace=122),
                 dict(main="#b4444c", second="#244c74", trim="#ecc468", motif="star", sleeves="wide", collar="high", over=0.9, veil=True, piece="tiara")]),
    "yinduwangfei": dict(
        skin="#b47c54", hair="#1e1210", eyes="#4a3018", stone="ruby", lips="#a83c44", mark="#b8243c", style="braid", pieces=["pearls", "pendant", "circlet"],
        dresses=[dict(main="#d07c34", second="#a42c54", trim="#e4b650", motif="paisley", sleeves="short", collar="boat", cut="slim", over=0.8),
                 dict(main="#b42c64", second="#2c7c74", trim="#ecbc54", motif="paisley", sleeves="short", collar="boat", over=0.85, veil=True, piece="circlet", necklace=122),
                 dict(main="#3c8c6c", second="#c43c4c", trim="#f0c860", motif="flower", sleeves="narrow", collar="boat", over=0.9, veil=True, width=1.06, piece="tiara", necklace=121)]),
}


def picture(svg, out, colors, size=SIZE):
    text = f'<svg xmlns="http://www.w3.org/2000/svg" width="{size}" height="{size}" viewBox="0 0 {SIZE} {SIZE}">{svg}</svg>'
    png = subprocess.run(["rsvg-convert"], input=text.encode(), check=True, capture_output=True).stdout
    out.parent.mkdir(parents=True, exist_ok=True)
    out.write_bytes(subprocess.run(["pngquant", str(colors), "--speed", "1", "-"], input=png, check=True, capture_output=True).stdout)


def companion(name, movement):
    look, folder = LADIES[name], OUT / name
    picture(head(look), folder / "head_d.png", 200)
    picture(shine(look), folder / "head_s.png", 16, SIZE // 4)
    for stage, dress in enumerate(look["dresses"], 1):
        picture(outfit(dress), folder / f"cloth_{stage:03}_d.png", 64)
        write(folder / f"{name}_{stage:03}.glb", lady(look, dress, stage), JOINTS, movement)


def card():
    """A card of 100 by 100 points. It rests in frames 0 and 1, and turns over once in frames 2 to 38."""
    sides = []
    for name, z in (("Plane004", 0), ("Plane005", -1)):  # front and back
        plane = Mesh(name, "back.png")
        plane.surface(1, 1, lambda v, u: (u * 100 - 50, 50 - v * 100, z), Area(0, 0, 1, 1), {"card": 1}, flips=z < 0)
        plane.places = [(0, 0), (1, 0), (0, 1), (1, 1)]
        sides.append(plane)
    keys = [(0, about((0, 1, 0), 0)), (1 / 30, about((0, 1, 0), 0))]
    for frame in range(2, 39, 2):
        t = (frame - 2) / 36
        keys.append((frame / 30, about((0, 1, 0), 360 * t * t * (3 - 2 * t))))
    picture(f'<rect width="{SIZE}" height="{SIZE}" fill="#8a5a2c"/><rect x="24" y="24" width="464" height="464" rx="30" fill="#c89448"/>', OUT / "qiandao" / "back.png", 8, 64)
    write(OUT / "qiandao" / "qiandao.glb", sides, [("card", None, (0, 0, 0))], [("card", "rotation", keys)])


def main(args):
    if args[:1] == ["--clips"]:
        return print(",\n".join(f'  "{name}": {json.dumps(f)}' for name, f in frames().items()))
    movement = tracks()
    for name in LADIES:
        if not args or any(a in name for a in args):
            companion(name, movement)
    if not args or "qiandao" in args:
        card()


if __name__ == "__main__":
    main(sys.argv[1:])
