#!/usr/bin/env python3
"""Draws the troops of res/config/army.json into res/art/pictures/: army_figure_<id>.png and icon_army_<id>.png.

    tools/art/drawSoldiers.py                      all troops
    tools/art/drawSoldiers.py 405 409              only these
    tools/art/drawSoldiers.py --look out.png 405   side by side, to look at; quicker and coarser

A troop's look depends on its type, its rank and the words of its English name: see sculptures/soldiers.py.
Needs clang++, rsvg-convert and pngquant.
"""
import json
import pathlib
import sys

HERE = pathlib.Path(__file__).resolve().parent
sys.path.insert(0, str(HERE / "sculptures"))
from sculptor import Sculpture, page  # noqa: E402
from soldiers import soldier  # noqa: E402
from texts import english  # noqa: E402

RES = HERE.parents[1] / "res"
FIGURE, TRAP, ICON = (300, 380), (260, 200), (80, 80)


def main(args):
    troops = json.loads((RES / "config" / "army.json").read_text())
    names = english()
    look = args[1] if args[:1] == ["--look"] else None
    samples = 2 if look else 3
    figures, icons = [], []
    for id in [a for a in args if a in troops] or list(troops):
        s = Sculpture()
        view, icon = soldier(s, troops[id]["armyType"], int(id) % 100, names[f"armyName_{id}"])
        folder = None if look else RES / "art" / "pictures"
        figures.append(s.draw(*(TRAP if troops[id]["armyType"] == 9 else FIGURE), folder and folder / f"army_figure_{id}.png", view, samples=samples, colors=0 if look else 200))
        icons.append(s.draw(*ICON, folder and folder / f"icon_army_{id}.png", view, icon and (icon[0] - icon[2] / 2, icon[1] - icon[2] / 2, icon[2]), samples=samples + 1, outline=1.3, line=0.6, fades=bool(icon), colors=0 if look else 200))
    if look:
        page(look, figures, icons)


if __name__ == "__main__":
    main(sys.argv[1:])
