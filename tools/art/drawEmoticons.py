#!/usr/bin/env python3
"""Draws the chat's emoticons into res/art/pictures/: chat_face_1.png and so on, and the frames of the one that
moves, chat_laugh_01.png and so on.

Needs rsvg-convert and pngquant.
"""
import math
import pathlib
import subprocess

OUT = pathlib.Path(__file__).resolve().parents[2] / "res/art/pictures"
SIDE = 112  # pixels
INK = "#4a2408"

FRAME = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" width="{side}" height="{side}">
<defs>
<radialGradient id="skin" cx="0.42" cy="0.3" r="0.78"><stop offset="0" stop-color="{light}"/>
<stop offset="0.62" stop-color="{middle}"/><stop offset="1" stop-color="{dark}"/></radialGradient>
<linearGradient id="gloss" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#fff" stop-opacity="0.75"/>
<stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient>
</defs>
<g transform="rotate({turn} 50 54) translate(0 {lift})">
<circle cx="50" cy="51" r="43" fill="url(#skin)" stroke="{rim}" stroke-width="3"/>
<ellipse cx="46" cy="25" rx="26" ry="13" fill="url(#gloss)"/>
{face}</g></svg>"""

YELLOW = dict(light="#fff19a", middle="#fdc936", dark="#e8901c", rim="#8a4a0c")
RED = dict(light="#ffb08a", middle="#ee5a38", dark="#b52a1c", rim="#6a140c")
GREEN = dict(light="#e4f29a", middle="#a8c844", dark="#68902a", rim="#3c5a14")
BLUE = dict(light="#d4ecff", middle="#8cc0ee", dark="#4c82c0", rim="#24487a")


def line(path, width=4.5, color=INK, fill="none"):
    return (f'<path d="{path}" stroke="{color}" stroke-width="{width}" fill="{fill}"'
            ' stroke-linecap="round" stroke-linejoin="round"/>')


def eyes(rx=5.5, ry=8, y=42, gap=16):
    return "".join(f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="{INK}"/>'
                   f'<circle cx="{x - 1.6}" cy="{y - ry * 0.4}" r="{rx * 0.36}" fill="#fff"/>'
                   for x in (50 - gap, 50 + gap))


def wink():
    return (f'<ellipse cx="34" cy="42" rx="5.5" ry="8" fill="{INK}"/><circle cx="32.4" cy="39" r="2" fill="#fff"/>'
            + line("M58 44 Q66 36 75 43"))


def shut(bend=-9, y=44, gap=17):
    return "".join(line(f"M{x - 8} {y} Q{x} {y + bend} {x + 8} {y}") for x in (50 - gap, 50 + gap))


def brows(inner, outer, y=29):
    return line(f"M24 {y + outer} L42 {y + inner}") + line(f"M76 {y + outer} L58 {y + inner}")


def smile(depth=14, width=19, y=62):
    return line(f"M{50 - width} {y} Q50 {y + depth * 2} {50 + width} {y}")


def laugh(tongue=True, y=57):
    mouth = f"M26 {y} Q50 {y + 5} 74 {y} Q72 {y + 28} 50 {y + 28} Q28 {y + 28} 26 {y} Z"
    inside = f'<ellipse cx="50" cy="{y + 25}" rx="14" ry="8" fill="#f2705c"/>' if tongue else ""
    return (f'<clipPath id="mouth"><path d="{mouth}"/></clipPath>' + line(mouth, 3, INK, "#7a1c14")
            + f'<g clip-path="url(#mouth)"><rect x="26" y="{y}" width="48" height="8" fill="#fff"/>{inside}</g>')


def drop(x, y, size=1.0):
    return (f'<path transform="translate({x} {y}) scale({size})" d="M0 -9 Q8 3 5 8 Q0 13 -5 8 Q-8 3 0 -9 Z"'
            ' fill="#7cc8f8" stroke="#2c78b4" stroke-width="1.5"/>')


def heart(x, y, size):
    return (f'<path transform="translate({x} {y}) scale({size})" d="M0 10 C-16 -2 -9 -13 0 -5 C9 -13 16 -2 0 10 Z"'
            ' fill="#e8283c" stroke="#8a1020" stroke-width="1.5"/>')


def cheeks():
    return "".join(f'<ellipse cx="{x}" cy="60" rx="8" ry="5" fill="#f4683c" opacity="0.45"/>' for x in (19, 81))


GLASSES = ('<path d="M12 36 L88 36 L86 48 Q82 57 70 57 Q57 57 54 44 L46 44 Q43 57 30 57 Q18 57 14 48 Z"'
           ' fill="#1c1c26" stroke="#000" stroke-width="2"/>'
           '<path d="M20 40 L34 40 L26 52 Z M62 40 L76 40 L68 52 Z" fill="#fff" opacity="0.28"/>')
CROWN = ('<path d="M26 19 L22 -3 L37 8 L50 -8 L63 8 L78 -3 L74 19 Z" transform="translate(0 9)" fill="#ffd84a"'
         ' stroke="#8a4a0c" stroke-width="2.5" stroke-linejoin="round"/>'
         '<circle cx="50" cy="20" r="4" fill="#d8283c"/>')

FACES = [
    (YELLOW, eyes() + smile() + cheeks()),
    (YELLOW, shut() + laugh()),
    (YELLOW, shut() + laugh(False) + drop(15, 50) + drop(85, 50)),
    (YELLOW, heart(33, 42, 1.15) + heart(67, 42, 1.15) + smile(15, 20)),
    (YELLOW, wink() + line("M34 64 Q52 76 68 60") + cheeks()),
    (YELLOW, GLASSES + line("M36 70 Q54 78 68 66")),
    (YELLOW, eyes(6, 9) + brows(-3, 3) + line("M34 74 Q50 60 66 74") + drop(76, 60, 1.1)),
    (YELLOW, shut(9) + laugh(False, 62).replace("#fff", "#7a1c14") + drop(30, 60, 1.2) + drop(70, 60, 1.2)),
    (RED, brows(7, -3) + eyes(5, 6, 46) + line("M32 74 Q50 62 68 74")),
    (YELLOW, eyes(6.5, 9, 40, 17) + brows(-5, -3, 25) + f'<ellipse cx="50" cy="71" rx="9" ry="12" fill="#7a1c14" stroke="{INK}" stroke-width="3"/>'),
    (YELLOW, shut(7, 44) + line("M42 68 Q50 72 58 68")
     + f'<text x="66" y="26" font-family="DejaVu Sans" font-weight="bold" font-size="23" fill="#3c6cb4">z</text>'
     + f'<text x="80" y="14" font-family="DejaVu Sans" font-weight="bold" font-size="16" fill="#3c6cb4">z</text>'),
    (GREEN, brows(-3, 2) + shut(5, 42) + line("M28 70 Q35 62 42 70 T56 70 T72 68")),
    (YELLOW, eyes(5, 7, 44) + line("M36 68 L64 68") + brows(0, 0, 28)),
    (BLUE, eyes(6, 7, 42) + line("M30 68 L36 63 L43 70 L50 63 L57 70 L64 63 L70 68", 4)
     + drop(20, 30, 0.9)),
    (YELLOW, CROWN + eyes(5.5, 7, 46) + smile(12, 18, 65)),
]


def draw(name, colors, face, turn=0.0, lift=0.0):
    svg = FRAME.format(side=SIDE, face=face, turn=turn, lift=lift, **colors)
    picture = subprocess.run(["rsvg-convert"], input=svg.encode(), capture_output=True, check=True).stdout
    small = subprocess.run(["pngquant", "--speed", "1", "64", "-"], input=picture, capture_output=True, check=True)
    (OUT / name).write_bytes(small.stdout)


for number, (colors, face) in enumerate(FACES, 1):
    draw(f"chat_face_{number}.png", colors, face)
for number in range(6):
    phase = math.sin(number / 6 * 2 * math.pi)
    draw(f"chat_laugh_{number + 1:02}.png", YELLOW, FACES[2][1], turn=9 * phase, lift=-3 * abs(phase))
