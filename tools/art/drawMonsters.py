#!/usr/bin/env python3
"""Draws monsters and bosses into res/art/pictures/: icon_monster_<kind>.png and icon_boss_<number>.png.

    tools/art/drawMonsters.py                 all of them
    tools/art/drawMonsters.py --look out.png  side by side, to look at

A word in a monster's English name decides which one of sculptures/monsters.py is drawn. drawWorld.py draws
monsters for the map. Needs clang++, rsvg-convert and pngquant.
"""
import json
import pathlib
import sys

HERE = pathlib.Path(__file__).resolve().parent
sys.path.insert(0, str(HERE / "sculptures"))
from monsters import MONSTERS  # noqa: E402
from sculptor import Sculpture, page  # noqa: E402
from texts import english  # noqa: E402

RES = HERE.parents[1] / "res"
SIDE = 140


def main(args):
    texts = english()
    bosses = json.loads((RES / "config" / "worldBoss.json").read_text()).values()
    names = {f"icon_monster_{key[13:]}.png": name for key, name in texts.items() if key.startswith("monster_name_")} | {boss["icon"]: texts[boss["name"]] for boss in bosses}
    pictures = []
    for file, name in names.items():
        s = Sculpture()
        MONSTERS[next(word for word in MONSTERS if word in name.lower())](s)
        pictures.append(s.draw(SIDE, SIDE, None if args else RES / "art" / "pictures" / file, (14, -32), colors=0 if args else 200))
    if args:
        page(args[1], pictures)


if __name__ == "__main__":
    main(sys.argv[1:])
