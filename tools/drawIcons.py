#!/usr/bin/env python3
"""Draws the sheet of signs, res/art/icons.png, with all that res/art/rules.json names.

    npm pack @iconify-json/game-icons && tar xzf iconify-json-game-icons-*.tgz
    tools/drawIcons.py package/icons.json

Needs rsvg-convert and optipng.
"""
import json
import pathlib
import subprocess
import sys
import tempfile

SIZE = 80  # pixels of a sign
COLUMNS = 20
ART = pathlib.Path(__file__).resolve().parent.parent / "res" / "art"
# Signs of our own, where the set has none that is plain enough.
OWN = {"cross": {"body": '<path d="M116 116L396 396M396 116L116 396" stroke="currentColor"'
                         ' stroke-width="92" stroke-linecap="round"/>'}}


def named_signs(rules):
    names = set(rules["signs"])
    for look in list(rules["styles"].values()) + rules["rules"]:
        sign = look.get("sign", [])
        names.update(sign if isinstance(sign, list) else [sign])
    return sorted(names)


def main(source):
    icons = json.loads(pathlib.Path(source).read_text())
    icons["icons"].update(OWN)
    names = named_signs(json.loads((ART / "rules.json").read_text()))
    missing = [name for name in names if name not in icons["icons"]]
    if missing:
        sys.exit("no such signs: " + " ".join(missing))

    rows = (len(names) + COLUMNS - 1) // COLUMNS
    parts = []
    for i, name in enumerate(names):
        icon = icons["icons"][name]
        width = icon.get("width", icons.get("width", 512))
        x, y = i % COLUMNS * SIZE, i // COLUMNS * SIZE
        parts.append(f'<g transform="translate({x} {y}) scale({SIZE / width})">{icon["body"]}</g>')
    svg = (f'<svg xmlns="http://www.w3.org/2000/svg" width="{COLUMNS * SIZE}" height="{rows * SIZE}"'
           f' color="#fff">{"".join(parts)}</svg>')

    with tempfile.NamedTemporaryFile("w", suffix=".svg") as file:
        file.write(svg)
        file.flush()
        subprocess.run(["rsvg-convert", "--unlimited", file.name, "-o", ART / "icons.png"], check=True)
    subprocess.run(["optipng", "-quiet", "-o2", ART / "icons.png"], check=True)
    index = {"size": SIZE, "columns": COLUMNS, "names": names}
    (ART / "icons.json").write_text(json.dumps(index, indent=0) + "\n")
    print(len(names), "signs drawn")


if __name__ == "__main__":
    main(sys.argv[1])
