#!/usr/bin/env python3
"""Draws the things that rules in res/art/ name and that have no file yet. "picture": "thing_hourglass" names the
hourglass, "large_well" the well in a larger picture, for places that show it at more than twice the size.

    tools/art/drawThings.py                 the things that have no file yet
    tools/art/drawThings.py hourglass key   these things, even if they have files
    tools/art/drawThings.py --look out.png  all things, side by side, to look at

The drawings are in sculptures/goods.py, things.py and tools.py. Needs clang++, rsvg-convert and pngquant.
"""
import pathlib
import re
import sys

HERE = pathlib.Path(__file__).resolve().parent
sys.path.insert(0, str(HERE / "sculptures"))
import tools  # noqa: E402, F401 (registers its things, and those of goods.py)
from sculptor import Sculpture, page  # noqa: E402
from things import THINGS  # noqa: E402

ART = HERE.parents[1] / "res" / "art"
SIDE, LARGE = 96, 260


def draw(name, side=SIDE, **more):
    s = Sculpture()
    THINGS[name](s)
    return s.draw(side, side, view=(18, 18), outline=1.4, line=0.6, floats=True, **more)


def main(args):
    if args[:1] == ["--look"]:
        return page(args[1], [draw(name, colors=0) for name in THINGS], columns=16)
    rules = "".join(file.read_text() for file in [ART / "rules.json", *(ART / "rules").glob("*.json")])
    for kind, name in sorted(set(re.findall(r'"(thing|large)_([a-z-]+)"', rules))):
        file = ART / "pictures" / f"{kind}_{name}.png"
        if name in args or not args and not file.exists():
            draw(name, SIDE if kind == "thing" else LARGE, out=file, colors=128)


if __name__ == "__main__":
    main(sys.argv[1:])
