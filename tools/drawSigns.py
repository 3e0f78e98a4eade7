#!/usr/bin/env python3
"""Draws the signs that pictures carry: res/art/signs/<name>.png, white on transparent ground.

    tools/drawSigns.py              draws the signs that rules in res/art name and that have no file yet
    tools/drawSigns.py find sword   lists the signs with "sword" in their names

The signs are those of game-icons.net; the set is fetched with npm when it is first needed.
Needs rsvg-convert and optipng (librsvg2-bin and optipng in Debian).
"""
import json
import pathlib
import subprocess
import sys
import tarfile
import tempfile

SIZE = 80  # pixels of a sign
ART = pathlib.Path(__file__).resolve().parent.parent / "res" / "art"
SET = pathlib.Path.home() / ".cache" / "client-signs.json"
PACKAGE = "@iconify-json/game-icons"
# Our own signs, for which the set has none that is plain enough.
OWN = {"cross": {"body": '<path d="M116 116L396 396M396 116L116 396" stroke="currentColor"'
                         ' stroke-width="92" stroke-linecap="round"/>'}}


def all_signs():
    if not SET.exists():
        SET.parent.mkdir(parents=True, exist_ok=True)
        with tempfile.TemporaryDirectory() as folder:
            subprocess.run(["npm", "pack", "--silent", PACKAGE], cwd=folder, check=True,
                           stdout=subprocess.DEVNULL)
            with tarfile.open(next(pathlib.Path(folder).glob("*.tgz"))) as archive:
                icons = json.load(archive.extractfile("package/icons.json"))
        bodies = {name: {"body": icon["body"], "width": icon.get("width", icons.get("width", 512))}
                  for name, icon in icons["icons"].items()}
        SET.write_text(json.dumps(bodies))
    return json.loads(SET.read_text()) | OWN


def named_signs():
    rules = json.loads((ART / "rules.json").read_text())
    looks = list(rules["styles"].values()) + rules["rules"]
    for file in sorted((ART / "rules").glob("*.json")):
        looks += json.loads(file.read_text())
    names = set(rules["signs"])
    for look in looks:
        sign = look.get("sign", [])
        names.update(sign if isinstance(sign, list) else [sign])
    return sorted(names)


def draw(name, icon):
    width = icon.get("width", 512)
    svg = (f'<svg xmlns="http://www.w3.org/2000/svg" width="{SIZE}" height="{SIZE}"'
           f' viewBox="0 0 {width} {width}" color="#fff">{icon["body"]}</svg>')
    file = ART / "signs" / f"{name}.png"
    subprocess.run(["rsvg-convert", "--unlimited", "-o", file], input=svg.encode(), check=True)
    subprocess.run(["optipng", "-quiet", "-o2", file], check=True)


def main(words):
    if words:
        pattern = words[-1]
        print("\n".join(sorted(name for name in all_signs() if pattern in name)))
        return
    missing = [name for name in named_signs() if not (ART / "signs" / f"{name}.png").exists()]
    if not missing:
        return
    signs = all_signs()
    unknown = [name for name in missing if name not in signs]
    if unknown:
        sys.exit("no such signs: " + " ".join(unknown))
    (ART / "signs").mkdir(exist_ok=True)
    for name in missing:
        draw(name, signs[name])
    print("drawn:", " ".join(missing))


if __name__ == "__main__":
    main(sys.argv[1:])
