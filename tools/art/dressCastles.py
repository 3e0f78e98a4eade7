"""What castles and marches can wear, and how signs are drawn into pictures."""
import base64
import copy
import math
import pathlib

from buildings import LOOKS, castle, tower
from isometric import mix, project

SIGNS = pathlib.Path(__file__).resolve().parents[2] / "res" / "art" / "signs"


def looks(**values):
    look = copy.copy(LOOKS["kest"])
    look.__dict__.update(values)
    return look


def sign(name, x, y, size, color):
    """A sign in one colour, with its middle at (x, y)."""
    data = base64.b64encode((SIGNS / f"{name}.png").read_bytes()).decode()
    r, g, b = (int(color[i:i + 2], 16) / 255 for i in (1, 3, 5))
    return (f'<filter id="c{color[1:]}" color-interpolation-filters="sRGB"><feColorMatrix values="0 0 0 0 {r:.3f} 0 0 0 0 {g:.3f} 0 0 0 0 {b:.3f} 0 0 0 1 0"/></filter>'
            f'<image href="data:image/png;base64,{data}" x="{x - size / 2:.1f}" y="{y - size / 2:.1f}" width="{size}" height="{size}" filter="url(#c{color[1:]})"/>')


def outlined(name, x, y, size, color, line="#2a1a10"):
    return "".join(sign(name, x + a, y + b, size, line) for a, b in ((-1.5, 0), (1.5, 0), (0, -1.5), (0, 1.5))) + sign(name, x, y, size, color)


def top(d, look, x, y, r, h, kind, roof):
    """A tower with a roof of that kind."""
    if kind == "cone":
        return tower(d, look, x, y, r, h, roof, 1.0, look.flag)
    tower(d, look, x, y, r, h, roof, 0, look.flag if kind == "merlons" else None)
    if kind == "dome":
        d.drum(x, y, h + 0.36, r * 0.95, 0.12, look.wall, "plain", shadow=False, lid=False)
        d.dome(x, y, h + 0.48, r * 1.05, 0.85, roof)
        d.line((x, y, h + 1.3), (x, y, h + 1.65), look.gold, 2.4)


def fortress(d, look, towers="cone", keep="hip", roof=None, tall=1.0):
    """A keep between four towers and their walls."""
    roof = roof or look.roof2
    d.pad(7.0, 7.0, look.pad)
    d.block(-2.5, -2.5, 0, 5, 5, 0.28, look.dark_stone, "blocks", top=mix(look.pad, "#ffffff", 0.15), top_surface="blocks")
    top(d, look, -2.05, -2.05, 0.5, 2.0 * tall, towers, roof)
    for x, y, w, dep in ((-1.6, -2.2, 3.4, 0.35), (-2.2, -1.6, 0.35, 3.4)):
        d.block(x, y, 0.28, w, dep, 1.25, look.stone, "stone", shadow=False)
        d.merlons(x, y, 1.53, w, dep, look.stone)
    d.block(-1.35, -1.35, 0.28, 2.5, 2.5, 2.0 * tall, look.stone, "stone", top="none")
    d.shade([(a, b, 4.6) for a in (-0.9, 0.6) for b in (-0.9, 0.6)])
    high = 0.28 + 2.0 * tall
    for i in range(3):
        d.window("l", -1.1 + i * 0.78, 1.15, high - 0.85, 0.24, 0.52)
        d.window("r", 1.15, 0.9 - i * 0.78, high - 0.85, 0.24, 0.52)
    d.block(-1.47, -1.47, high - 0.06, 2.74, 2.74, 0.16, look.dark_stone, "blocks", shadow=False)
    d.merlons(-1.47, -1.47, high + 0.1, 2.74, 2.74, look.stone, 0.2, 0.2)
    if keep == "hip":
        d.block(-0.95, -0.95, high + 0.1, 1.7, 1.7, 0.85, look.wall, look.surface, top="none", shadow=False)
        d.hip(-0.95, -0.95, high + 0.95, 1.7, 1.7, 1.5, roof, look.tiles, 0.2)
        d.flag(-0.1, -0.1, high + 2.4, 0.75, look.flag, 1.5)
    if keep == "dome":
        d.drum(-0.1, -0.1, high + 0.1, 0.95, 0.75, look.wall, "plain", shadow=False)
        for i in range(5):
            a = math.radians(-20 + 32 * i)
            x, y = project((-0.1 + 0.95 * math.cos(a), -0.1 + 0.95 * math.sin(a), high + 0.25))
            d.put(f'<path d="M{x - 4:.1f} {y:.1f}v-13a4 4 0 0 1 8 0v13Z" fill="url(#glow)" stroke="#4a3018" stroke-width="1.2"/>')
        d.dome(-0.1, -0.1, high + 0.85, 1.05, 1.7, roof)
        d.line((-0.1, -0.1, high + 2.5), (-0.1, -0.1, high + 3.1), look.gold, 3.4)
    if keep == "merlons":
        d.block(-0.85, -0.85, high + 0.1, 1.5, 1.5, 1.2, look.stone, "stone", shadow=False)
        d.merlons(-0.85, -0.85, high + 1.3, 1.5, 1.5, look.stone, 0.22, 0.24)
        d.flag(-0.1, -0.1, high + 1.3, 1.5, look.flag, 1.8)
    d.banner("l", -0.35, 1.16, high - 0.15, 0.42, 0.95, look.flag2)
    d.banner("r", 1.16, 0.12, high - 0.15, 0.42, 0.95, look.flag2)
    top(d, look, 2.05, -2.05, 0.5, 2.0 * tall, towers, roof)
    top(d, look, -2.05, 2.05, 0.5, 2.0 * tall, towers, roof)
    for x, y, w, dep in ((1.85, -1.6, 0.35, 3.3), (-1.6, 1.85, 3.3, 0.35)):
        d.block(x, y, 0.28, w, dep, 1.15, look.stone, "stone", shadow=False)
        d.merlons(x, y, 1.43, w, dep, look.stone)
    d.block(-0.75, 1.7, 0.28, 1.5, 0.6, 1.6, look.stone, "stone", shadow=False)
    d.merlons(-0.75, 1.7, 1.88, 1.5, 0.6, look.stone, 0.2, 0.2)
    d.door("l", -0.4, 2.3, 0.28, 0.8, 1.12)
    d.window("r", 2.2, 1.0, 0.8, 0.2, 0.42)
    d.window("r", 2.2, -0.6, 0.8, 0.2, 0.42)
    top(d, look, 2.05, 2.05, 0.55, 2.15 * tall, towers, roof)


def crystal(d, x, y, h, color):
    px, py = project((x, y, 0))
    d.soft_spot(x, y, 0.2)
    for dx, tall, w in ((-6, 0.6, 4), (5, 0.7, 4.5), (0, 1, 5.5)):
        t = h * tall
        d.flat([(px + dx - w, py), (px + dx - w, py - t * 0.7), (px + dx, py - t), (px + dx, py + 2)], mix(color, "#ffffff", 0.5))
        d.flat([(px + dx + w, py), (px + dx + w, py - t * 0.7), (px + dx, py - t), (px + dx, py + 2)], mix(color, "#12204a", 0.25))


def classic(d):
    castle(d, LOOKS["kest"])


def sandstone(d):
    look = looks(stone="#e2bd84", dark_stone="#b98f5a", wall="#f3d9a4", surface="plain", roof2="#c05a34", pad="#e0bd7c", flag="#d8862a")
    fortress(d, look, "merlons", "hip", tall=0.92)
    for x, y in ((3.0, 0.6), (-1.8, 3.0)):
        d.tree(x, y, 0.9, "#8fae4a")


def forest(d):
    look = looks(stone="#a98a62", dark_stone="#6f5b42", wall="#c99a5e", surface="planks", roof2="#5e9440", pad="#8fa457", flag="#e0c04a", flag2="#3f7d4a")
    for x, y in ((-3.0, -1.4), (-1.2, -3.0), (1.4, -3.1)):
        d.pine(x, y, 1.5, "#3f7d4a")
    fortress(d, look, "cone", "hip")
    for x, y, s in ((3.1, 1.2, 1.2), (3.1, -0.6, 1.4), (1.4, 3.1, 1.1), (-1.8, 3.1, 1.3)):
        d.pine(x, y, s, "#4d8f4a")


def frost(d):
    look = looks(stone="#bcd6ea", dark_stone="#8aa9c8", wall="#e6f3fb", surface="plain", roof2="#6fb2e4", pad="#e8f2f8", flag="#3f7fc8", flag2="#2f5f9e", gold="#dff1ff", leaf="#dbe9ef")
    fortress(d, look, "cone", "hip", tall=1.08)
    for x, y, h in ((3.0, 1.3, 46), (3.1, -0.4, 34), (1.2, 3.1, 30), (-2.2, 3.0, 42)):
        crystal(d, x, y, h, "#7cc4f0")


def scarlet(d):
    look = looks(stone="#8d7a78", dark_stone="#5a4a4c", wall="#a04a3c", surface="blocks", roof2="#b8322c", pad="#a88f70", flag="#e02c24", flag2="#b8201c")
    fortress(d, look, "merlons", "merlons", tall=1.12)
    for x in (-1.5, 1.2):
        d.flag(x, 2.9, 0, 1.5, look.flag, 1.4)


def emerald(d):
    look = looks(stone="#e9eadb", dark_stone="#bcc4ae", wall="#f6f7ec", surface="plain", roof2="#2f9f76", pad="#cfd9a8", flag="#2f9f76", flag2="#1f7f6a", gold="#f1c75a")
    fortress(d, look, "dome", "dome", "#35a87c")
    for x, y in ((3.0, 0.9), (3.0, -0.7), (1.3, 3.0), (-1.9, 3.0)):
        d.bush(x, y, 1.5, "#5fb06a")


def golden(d):
    look = looks(stone="#f0dfb4", dark_stone="#cda65a", wall="#fbf0cf", surface="plain", roof2="#eab23a", pad="#ecd08a", flag="#b8342c", flag2="#b8342c", gold="#fff0a0")
    fortress(d, look, "dome", "dome", "#eeb436", tall=1.05)


def dragon(d):
    look = looks(stone="#5d5666", dark_stone="#3c3646", wall="#6e5f70", surface="blocks", roof2="#6a2430", pad="#6b5a52", flag="#ff7a2a", flag2="#8f2026", gold="#ff9a3a")
    for x, y, s in ((-3.0, -1.2, 2.4), (-1.0, -3.0, 2.6), (1.6, -3.0, 2.0)):
        d.rock(x, y, s, "#5a5260")
    fortress(d, look, "cone", "merlons", tall=1.1)
    x, y = project((-0.1, -0.1, 4.9))
    d.reach([(x - 50, y - 46), (x + 50, y + 40)])
    d.put(f'<ellipse cx="{x:.1f}" cy="{y + 6:.1f}" rx="50" ry="36" fill="#ff8a2a" opacity="0.35" filter="url(#haze)"/>' + outlined("spiked-dragon-head", x, y, 84, "#e8502e", "#2a0f14"))
    for x, y, s in ((3.0, 1.2, 1.5), (3.1, -0.5, 1.2), (-1.9, 3.0, 1.4), (1.3, 3.0, 1.1)):
        d.rock(x, y, s, "#6a5a60")


def moon(d):
    look = looks(stone="#9a92c4", dark_stone="#6a62a0", wall="#c9c2ee", surface="plain", roof2="#5a4fae", pad="#a8a4c8", flag="#dcd6ff", flag2="#4a3f9a", gold="#f4f0ff")
    fortress(d, look, "dome", "hip", "#6a5cc4")
    x, y = project((-0.1, -0.1, 5.7))
    d.reach([(x - 40, y - 40), (x + 40, y + 40)])
    d.put(f'<circle cx="{x:.1f}" cy="{y:.1f}" r="34" fill="#e8e0ff" opacity="0.55" filter="url(#haze)"/>' + outlined("moon", x, y, 44, "#fbf6d8", "#4a3f8a"))
    for x, y, h in ((3.0, 1.0, 34), (-2.0, 3.0, 30)):
        crystal(d, x, y, h, "#a58cf0")


CASTLES = [classic, sandstone, forest, frost, scarlet, emerald, golden, dragon, moon]


# ---- marches: the number of the look, the colour of its light, its sign, and the sign's colour
MARCHES = [(0, "#c9b48a", "horseshoe", "#f3e6c4"), (4, "#ffcf4a", "queen-crown", "#fff0a8"), (43, "#ff6a2a", "flame", "#ffd24a"),
           (66, "#8fd4ff", "snowflake-1", "#f2fbff"), (91, "#f4b030", "lion", "#ffe48a")]


def light(color, mark, bright):
    """Light on the ground around the troops."""
    def draw(d, look):
        d.reach([(-90, -60), (90, 60)])
        marks = "".join(sign(mark, x, y, 28, bright) for x, y in ((-64, 2), (0, -42), (64, 2), (0, 42)))
        d.put(f'<ellipse rx="76" ry="46" fill="{color}" opacity="0.5" filter="url(#haze)"/>'
              f'<ellipse rx="64" ry="40" fill="none" stroke="{bright}" stroke-width="4" opacity="0.85"/>{marks}')
    return draw
