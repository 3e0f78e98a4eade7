#!/usr/bin/env python3
"""Draws a few pictures side by side, to look at: preview.py kest out.png 101 119 tree1"""
import subprocess
import sys

from buildings import DRAWN, LOOKS, PROPS
from isometric import DEFS, Drawing


def main(edition, out, *names):
    look, x, parts, tall = LOOKS[edition], 10, [], 0
    for i, name in enumerate(names or [str(b) for b in DRAWN]):
        d = Drawing(i + 1)
        (PROPS.get(name) or DRAWN[int(name)])(d, look)
        parts.append((x - d.box[0], -d.box[1] + 10, d.svg()))
        x += d.box[2] - d.box[0] + 12
        tall = max(tall, d.box[3] - d.box[1] + 20)
    body = "".join(f'<g transform="translate({a:.1f} {b:.1f})">{svg}</g>' for a, b, svg in parts)
    svg = (f'<svg xmlns="http://www.w3.org/2000/svg" width="{x:.0f}" height="{tall:.0f}"><defs>{DEFS}</defs>'
           f'<rect width="100%" height="100%" fill="#8fae5a"/>{body}</svg>')
    subprocess.run(["rsvg-convert", "--unlimited", "-z", "1.6", "-o", out], input=svg.encode(), check=True)


if __name__ == "__main__":
    main(*sys.argv[1:])
