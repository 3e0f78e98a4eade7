#!/usr/bin/env python3
"""Draws the things that rules in res/art/ name ("picture": "thing_hourglass") and that have no file yet.

    tools/art/drawThings.py                 those that lack their file
    tools/art/drawThings.py hourglass key   these anew
    tools/art/drawThings.py --look out.png  all there are, side by side, to look at

sculptures/goods.py and things.py have them by their names. Needs clang++, rsvg-convert and pngquant.
"""
import pathlib
import re
import sys

HERE = pathlib.Path(__file__).resolve().parent
sys.path.insert(0, str(HERE / "sculptures"))
import tools  # noqa: E402, F401 (adds its things, and those of goods)
from sculptor import Sculpture, page  # noqa: E402
from things import THINGS  # noqa: E402

ART = HERE.parents[1] / "res" / "art"
SIDE = 96


def draw(name, **more):
    s = Sculpture()
    THINGS[name](s)
    return s.draw(SIDE, SIDE, view=(18, 18), outline=1.4, line=0.6, floats=True, **more)


def main(args):
    if args[:1] == ["--look"]:
        return page(args[1], [draw(name, colors=0) for name in THINGS], columns=16)
    rules = "".join(file.read_text() for file in [ART / "rules.json", *(ART / "rules").glob("*.json")])
    named = sorted(set(re.findall(r'"thing_([a-z-]+)"', rules)))
    for name in args or [n for n in named if not (ART / "pictures" / f"thing_{n}.png").exists()]:
        draw(name, out=ART / "pictures" / f"thing_{name}.png", colors=128)


if __name__ == "__main__":
    main(sys.argv[1:])
