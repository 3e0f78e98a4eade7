"""The pictures of figures: a face with hair and jewels, and the cloths of an outfit."""
import math
import pathlib
import sys

from solids import Area

sys.path.insert(0, str(pathlib.Path(__file__).resolve().parents[1]))
from isometric import mix  # noqa: E402

SIZE = 512
# ---- areas of a head's picture
FACE = Area(0, 0, 1, 0.6)  # the front half of the head
HAIR = Area(0, 0.6, 0.5, 0.4)
SWATCHES = {name: Area(0.5 + 0.125 * (i % 4), 0.6 + 0.2 * (i // 4), 0.125, 0.2)
            for i, name in enumerate(("skin", "gold", "pearl", "ruby", "sapphire", "emerald", "flower", "leaf"))}
# ---- areas of an outfit's picture; the cloths are repeated around the body, every other time mirrored
SKIRT = Area(0, 0, 0.5, 1)
BODICE = Area(0.5, 0, 0.5, 0.33)
SLEEVE = Area(0.5, 0.33, 0.5, 0.25)
CAPE = Area(0.5, 0.58, 0.5, 0.25)
CLOTHS = {name: Area(0.5 + 0.125 * i, 0.83, 0.125, 0.17) for i, name in enumerate(("trim", "fur", "plain", "second"))}
FACE_HEIGHT = 11.6  # half the height of a head, in centimetres


def group(area, body, dims=0.16, width=100, height=100):
    """A part of a picture. Its colours are dimmed, because the lights of the scene are strong."""
    body += rect("#180c18", f'opacity="{dims}"')
    x, y, w, h = (round(v * SIZE, 2) for v in (area.x, area.y, area.width, area.height))
    return (f'<svg x="{x}" y="{y}" width="{w}" height="{h}" viewBox="0 0 {width} {height}" preserveAspectRatio="none">{body}</svg>')


def rect(color, more=""): return f'<rect width="100%" height="100%" fill="{color}" {more}/>'


def eye(look, side):
    lash, lid = mix(look["hair"], "#1a0f10", 0.75), mix(look["skin"], "#a8505a", 0.4)
    return (f'<g transform="scale({side} 1)">'
            f'<path d="M-1.9 -.2Q-.4 -2.1 2.1 -.9Q1.2 -2.5 -.4 -2.3Q-1.6 -1.9 -1.9 -.2Z" fill="{lid}" opacity="0.55"/>'
            f'<path d="M-1.6 .15Q-.5 -1.45 1.75 -.35Q1.1 1.05 -.2 1.02Q-1.1 .95 -1.6 .15Z" fill="#fffaf4"/>'
            f'<circle cx=".05" cy="-.12" r=".98" fill="{mix(look["eyes"], "#101018", 0.35)}"/><circle cx=".05" cy="-.02" r=".8" fill="{look["eyes"]}"/>'
            f'<path d="M-.6 .3Q.05 .95 .7 .3Q.05 .6 -.6 .3Z" fill="{mix(look["eyes"], "#ffffff", 0.55)}"/>'
            f'<circle cx=".05" cy="-.12" r=".42" fill="#120c10"/><circle cx="{.05 - .34 * side}" cy="-.48" r=".27" fill="#fff"/>'
            f'<path d="M-1.75 .2Q-.5 -1.75 1.8 -.4L2.5 -1.05Q2.2 -.2 1.75 -.02Q-.4 -1.15 -1.75 .2Z" fill="{lash}"/>'
            f'<path d="M-.9 .98Q.6 1.3 1.7 -.1" fill="none" stroke="{lash}" stroke-width=".12" opacity="0.7"/>'
            f'<path d="M-1.9 -2.5Q.2 -3.9 2.7 -2.5Q.2 -3.35 -1.9 -2.5Z" fill="{mix(look["hair"], "#2a1612", 0.35)}" stroke="{mix(look["hair"], "#2a1612", 0.35)}" stroke-width=".12"/></g>')


def head(look):
    """The picture of a head. The face is drawn in centimetres from the middle of the head."""
    skin, lips = look["skin"], look.get("lips", "#c4505a")
    shade, light = mix(skin, "#b0604a", 0.35), mix(skin, "#ffffff", 0.4)

    def at(x, y, body):  # the face's picture covers half of the head
        u = 0.5 + math.asin(max(-1, min(1, x / 8.6))) / math.pi
        v = math.acos(max(-1, min(1, -y / FACE_HEIGHT))) / math.pi
        return f'<g transform="translate({u * 100:.2f} {v * 100:.2f}) scale({100 / math.pi / 9.1:.3f} {100 / math.pi / FACE_HEIGHT:.3f})">{body}</g>'
    face = (rect(skin) +
            "".join(at(x, 3.1, f'<ellipse rx="2.1" ry="1.5" fill="#e8607a" opacity="0.{o}"/>') for x in (-4.7, 4.7) for o in ("13",)) +
            "".join(at(x, 3.1, '<ellipse rx="1.4" ry="1" fill="#e8607a" opacity="0.14"/>') for x in (-4.7, 4.7)) +
            at(0, -5, f'<ellipse rx="3.4" ry="1.8" fill="{light}" opacity="0.4"/>') +
            at(-3.35, 0.2, eye(look, -1)) + at(3.35, 0.2, eye(look, 1)) +
            at(0, 2.7, f'<path d="M-.85 .1Q-.5 .55 -.2 .2M.85 .1Q.5 .55 .2 .2" fill="none" stroke="{mix(shade, "#803028", 0.4)}" stroke-width=".2" stroke-linecap="round"/>') +
            at(0, 5.7, f'<path d="M-1.75 -.1Q-.8 -.85 0 -.5Q.8 -.85 1.75 -.1Q.8 1 0 1Q-.8 1 -1.75 -.1Z" fill="{lips}"/><path d="M-1.95 -.25Q-.9 .15 0 .02Q.9 .15 1.95 -.25" fill="none" stroke="{mix(lips, "#501020", 0.6)}" stroke-width=".18" stroke-linecap="round"/>'
               f'<ellipse cy=".5" rx=".7" ry=".18" fill="#fff" opacity="0.45"/>'))
    if look.get("mark"):
        face += at(0, -3.1, f'<circle r=".42" fill="{look["mark"]}"/>')
    hair, dark, bright = look["hair"], mix(look["hair"], "#0a0608", 0.35), mix(look["hair"], "#fff0c8", 0.32)
    strands = rect(hair) + "".join(f'<path d="M{x} -2C{x + math.sin(x) * 3:.1f} 30 {x - math.cos(x) * 3:.1f} 70 {x} 102" stroke="{dark if i % 2 else bright}" stroke-width="{1.2 + i % 3 * .7}" fill="none" opacity="0.55"/>'
                                   for i, x in enumerate(range(1, 100, 4)))
    body = group(FACE, face, 0.1) + group(HAIR, strands)
    colors = dict(skin=skin, gold="#e0a83c", pearl="#ece6dc", ruby="#b8243c", sapphire="#2c62b8", emerald="#1f8a5c", flower=look.get("flower", "#e8849c"), leaf="#4c8a4a")
    return body + "".join(group(SWATCHES[name], rect(color), 0.1) for name, color in colors.items())


def shine(look):
    """A picture of how much each place of a head shines."""
    body = group(FACE, rect("#161616"), 0) + group(HAIR, rect("#2c2a26"), 0)
    shines = dict(skin="#161616", gold="#fff0b8", pearl="#d8d8d8", ruby="#f0f0f0", sapphire="#f0f0f0", emerald="#f0f0f0", flower="#181818", leaf="#181818")
    return body + "".join(group(SWATCHES[name], rect(color), 0) for name, color in shines.items())


def motif(kind, x, y, size, color, second):
    def turned(n, path, fill): return "".join(f'<path d="{path}" fill="{fill}" transform="rotate({360 / n * i})"/>' for i in range(n))
    body = {
        "flower": turned(5, "M0 0Q-.42 -.5 0 -1Q.42 -.5 0 0Z", color) + f'<circle r=".22" fill="{second}"/>',
        "lily": f'<path d="M0 -1Q.35 -.45 .16 0L.16 .2Q.5 -.5 .85 -.2Q.9 .3 .3 .35L.2 .8H-.2L-.3 .35Q-.9 .3 -.85 -.2Q-.5 -.5 -.16 .2L-.16 0Q-.35 -.45 0 -1Z" fill="{color}"/>',
        "star": turned(8, "M0 0L-.14 -.45L0 -1L.14 -.45Z", color) + f'<circle r=".2" fill="{second}"/>',
        "leaf": f'<path d="M0 1Q-.9 .2 0 -1Q.9 .2 0 1Z" fill="{color}"/><path d="M0 .8V-.6" stroke="{second}" stroke-width=".12"/>',
        "paisley": f'<path d="M.1 1Q-.9 .8 -.7 0Q-.5 -.7 .2 -.75Q.6 -.8 .5 -1Q1 -.6 .7 .1Q.5 .4 .6 .6Q.5 1 .1 1Z" fill="{color}"/><circle cx="-.05" cy=".3" r=".26" fill="{second}"/>',
        "dot": f'<circle r=".5" fill="{color}"/>',
    }[kind]
    return f'<g transform="translate({x:.2f} {y:.2f}) scale({size})">{body}</g>'


def scroll(y, height, color, width=100):
    step = width / 4
    return "".join(f'<path d="M{i * step} {y + height / 2}q{step / 4} {-height * .7} {step / 2} 0t{step / 2} 0" fill="none" stroke="{color}" stroke-width="1.3"/>'
                   f'<circle cx="{i * step + step / 4}" cy="{y + height * .62}" r="1.2" fill="{color}"/><circle cx="{i * step + step * .75}" cy="{y + height * .38}" r="1.2" fill="{color}"/>' for i in range(4))


def outfit(dress):
    """The picture of an outfit's cloths. `main`, `second` and `trim` are colours, and `motif` is strewn over the cloths."""
    main, second, trim = dress["main"], dress["second"], dress["trim"]
    dark = mix(main, "#180c20", 0.35)
    strewn = mix(main, trim, 0.75)
    skirt = rect(main) + f'<rect width="100" height="200" fill="url(#fall)"/>'
    for row in range(7):
        for column in range(3):
            skirt += motif(dress["motif"], 22 + column * 36 + row % 2 * 18, 18 + row * 20, 4 + row * .55, strewn, second)
    panel = dress.get("panel")
    if panel:  # down the middle of the front
        skirt += f'<path d="M0 0H9L20 200H0Z" fill="{panel}"/><path d="M9 0L20 200" stroke="{trim}" stroke-width="2.4"/><path d="M11.5 0L23 200" stroke="{dark}" stroke-width="1" opacity="0.5"/>'
        skirt += "".join(motif(dress["motif"], 0, 14 + i * 24, 5 + i * .6, trim, main) for i in range(7))
    skirt += (f'<rect y="163" width="100" height="26" fill="{second}"/><rect y="161" width="100" height="3" fill="{trim}"/><rect y="187" width="100" height="13" fill="{trim}"/>'
              f'<rect y="189.5" width="100" height="4" fill="{mix(trim, second, 0.5)}"/>' + scroll(165, 21, trim))
    bodice = (rect(main) + "".join(motif(dress["motif"], 14 + i * 17, 24 + i % 2 * 38, 6, strewn, second) for i in range(6)) +
              (f'<path d="M0 0H15L6 100H0Z" fill="{panel or second}"/><path d="M15 0L6 100" stroke="{trim}" stroke-width="3"/>' + "".join(f'<circle cx="0" cy="{y}" r="3" fill="{trim}"/>' for y in range(14, 100, 18))) +
              f'<rect y="90" width="100" height="10" fill="{trim}"/>')
    sleeve = rect(dress.get("sleeve", main)) + "".join(motif(dress["motif"], 10 + i % 5 * 21, 14 + i // 5 * 26 + i % 2 * 10, 5, mix(dress.get("sleeve", main), trim, 0.6), second) for i in range(15)) + \
        f'<rect y="88" width="100" height="12" fill="{trim}"/><rect y="85" width="100" height="3" fill="{second}"/>'
    cape = dress.get("cape") or second
    cape = rect(cape) + "".join(motif(dress["motif"], 12 + i % 5 * 20, 14 + i // 5 * 24, 4.6, mix(cape, trim, 0.6), main) for i in range(20)) + f'<rect y="90" width="100" height="10" fill="{trim}"/><rect width="5" height="100" fill="{trim}"/><rect x="95" width="5" height="100" fill="{trim}"/>'
    fur = rect("#e6e0d4") + "".join(f'<path d="M{i * 17 % 100} {i * 29 % 100}l2 7" stroke="{"#5a4a40" if i % 4 == 0 else "#fffdf6"}" stroke-width="2.6" stroke-linecap="round"/>' for i in range(36))
    lace = rect(trim) + "".join(f'<circle cx="{x}" cy="50" r="9" fill="{mix(trim, "#ffffff", 0.4)}"/>' for x in range(12, 100, 25))
    defs = f'<defs><linearGradient id="fall" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{dark}" stop-opacity="0.35"/><stop offset="0.5" stop-color="{dark}" stop-opacity="0"/></linearGradient></defs>'
    return (defs + group(SKIRT, skirt, height=200) + group(BODICE, bodice) + group(SLEEVE, sleeve) + group(CAPE, cape) +
            group(CLOTHS["trim"], lace) + group(CLOTHS["fur"], fur) + group(CLOTHS["plain"], rect(main)) + group(CLOTHS["second"], rect(second)))
