#!/usr/bin/env python3
"""Draws the lords into res/art/pictures/: their heads (head_m_001.png to head_m_012.png), their busts (bust_m_…)
and their portraits (portrait_m_…); and on clear ground the heroes (hero_head_<id>.png) and those who guide the player.

    tools/art/portraits.py                 all of them
    tools/art/portraits.py --look out.png  side by side, to look at
"""
import pathlib
import sys

from drawCity import render
from isometric import mix

OUT = pathlib.Path(__file__).resolve().parents[2] / "res" / "art" / "pictures"
# width, height, and scale of the figure
HEAD = (110, 110, 0.905)
BUST = (118, 150, 1.25)
PORTRAIT = (260, 360, 2.85)
LINE = "#2a1810"

# skin, hair, what covers the head, beard, eyes, clothes, background; who has no beard and long hair is a lady
LORDS = [
    dict(skin="#f0c49a", hair="#7a4a26", hat="crown", long=True, eyes="#3f7a4a", cloth="#a8382c", back="#c99a4e", fur=True),
    dict(skin="#e2ac7c", hair="#3a2616", hat="crown", beard="full", eyes="#4a6a9a", cloth="#2f5f9e", back="#7e9cc4", fur=True),
    dict(skin="#f4d0ac", hair="#e0b04a", hat="circlet", long=True, eyes="#3f7ab0", cloth="#3f8a6a", back="#8fb88a"),
    dict(skin="#c98a5a", hair="#1f1612", hat="turban", beard="short", eyes="#5a3a1c", cloth="#d9b04a", back="#b8705a"),
    dict(skin="#f0c49a", hair="#b4502a", hat="helmet", beard="full", eyes="#3f7a8a", cloth="#8d9bb0", back="#8a7a9a", armor=True),
    dict(skin="#a86a42", hair="#1f1612", hat="none", long=True, eyes="#4a2c14", cloth="#c96a2a", back="#5fa0a0", earring=True),
    dict(skin="#e8b88c", hair="#d8d4cc", hat="hood", beard="full", eyes="#5a7a8a", cloth="#5a4a7a", back="#9a8fb8"),
    dict(skin="#f4d0ac", hair="#2a1c14", hat="none", long=True, bun=True, eyes="#4a2c14", cloth="#b83a5a", back="#e0a890", earring=True),
    dict(skin="#d8a070", hair="#4a2e18", hat="hat", beard="moustache", eyes="#3a5a3a", cloth="#6f8f3c", back="#c4ac78"),
    dict(skin="#f0c49a", hair="#5a3420", hat="helmet", long=True, eyes="#6a5a2a", cloth="#c8ced6", back="#c8705a", armor=True),
    dict(skin="#8a5434", hair="#1a1210", hat="crown", beard="short", eyes="#3a2010", cloth="#7a3a8a", back="#d0a850", fur=True),
    dict(skin="#eec8a0", hair="#c8c0b4", hat="hood", long=True, eyes="#5a8a9a", cloth="#2f6a7a", back="#84b0b8"),
]

HEROES = {
    1401: dict(skin="#9a5c38", hair="#17100c", hat="turban", beard="short", eyes="#3a2010", cloth="#7d8ba0", armor=True),
    1402: dict(skin="#f4cfa8", hair="#d2561e", hat="hat", long=True, eyes="#3f8a4a", cloth="#3f6a34"),
    1403: dict(skin="#e4b890", hair="#e8e6e0", hat="hood", beard="full", eyes="#4a7a9a", cloth="#4c5a48"),
    1404: dict(skin="#e8b88c", hair="#3a2616", hat="helmet", beard="short", eyes="#3f6a9a", cloth="#3a69a8", armor=True),
    1405: dict(skin="#8a5434", hair="#1a1210", hat="hood", long=True, eyes="#4a2c14", cloth="#e9e2d2"),
    1406: dict(skin="#eab48a", hair="#a8461e", hat="none", beard="full", eyes="#4a6a3a", cloth="#7a5230"),
    1407: dict(skin="#f8dabc", hair="#f0c75e", hat="crown", long=True, eyes="#3f7ac0", cloth="#b8456e", fur=True),
    1408: dict(skin="#eec39a", hair="#15131a", hat="none", bun=True, beard="moustache", eyes="#2a1a14", cloth="#2c3350"),
    1409: dict(skin="#d79a6c", hair="#1c1210", hat="circlet", long=True, eyes="#5a3a1c", cloth="#c2312a", earring=True),
    1410: dict(skin="#f4cfb0", hair="#e2b24e", hat="helmet", beard="full", eyes="#4a9ac0", cloth="#8d96a4", armor=True, fur=True),
    1411: dict(skin="#b87a4c", hair="#20140e", hat="turban", long=True, eyes="#3f8a7a", cloth="#2f8a8a", earring=True),
    1412: dict(skin="#f0c8a0", hair="#8a7a68", hat="none", beard="full", eyes="#5a4a3a", cloth="#6a4a2e"),
}

LADY = dict(skin="#f4cfb0", hair="#7a3a1e", hat="circlet", long=True, eyes="#3f8a6a", cloth="#2f7a6a", back="#8fa8c0", earring=True)
KNIGHT = dict(skin="#e8b88c", hair="#5a3420", hat="none", beard="short", eyes="#3f6a9a", cloth="#8d9bb0", armor=True)
SOLDIER = dict(skin="#d79a6c", hair="#2a1c14", hat="helmet", beard="moustache", eyes="#4a2c14", cloth="#a8382c", armor=True)
# picture, who it shows, width, height, scale
GUIDES = [
    ("npc_female_normal_01", LADY, (300, 380, 2.9)),
    ("npc_male_normal_01", KNIGHT, (300, 380, 2.9)),
    ("icon_guide_mhmdes01", LADY, (220, 300, 2.3)),
    ("icon_guide_army", SOLDIER, (220, 300, 2.3)),
    ("hero_5502007", LADY, (220, 300, 2.3)),
    ("hero_5503004", KNIGHT, (220, 300, 2.3)),
]


def shape(d, fill, width=2.0, extra=""):
    return f'<path d="{d}" fill="{fill}" stroke="{LINE}" stroke-width="{width}" stroke-linejoin="round" stroke-linecap="round" {extra}/>'


def line(d, color=LINE, width=2.0, opacity=1):
    return f'<path d="{d}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round" opacity="{opacity}"/>'


def hat_of(lord, cloth):
    gold, kind = "#f1c75a", lord["hat"]
    if kind == "crown":
        return (shape("M34 34L31 14L43 23L55 9L67 23L79 14L76 34Q55 27 34 34Z", gold) + line("M36 30Q55 23.5 74 30", "#fff2b4", 2) +
                "".join(f'<circle cx="{x}" cy="{y}" r="2.6" fill="{c}" stroke="{LINE}" stroke-width="1"/>' for x, y, c in ((31, 13, "#fff2b4"), (55, 8, "#fff2b4"), (79, 13, "#fff2b4"), (55, 25, "#c8382c"), (44, 28, "#3f7ab0"), (66, 28, "#3f7ab0"))))
    if kind == "circlet":
        return line("M37 38Q55 27 73 38", LINE, 5.4) + line("M37 38Q55 27 73 38", gold, 3) + shape("M55 27l4 5.5l-4 6l-4 -6Z", "#58c6ea", 1.2)
    if kind == "turban":
        light = "#f3e8d0"
        return (shape("M32 39Q24 16 46 11Q72 4 79 24Q81 33 77 40Q55 28 32 39Z", light) + line("M33 34Q50 17 76 21M34 27Q48 14 68 11M40 36Q58 24 79 30", mix(light, "#8a6a40", 0.5), 1.8) +
                shape("M55 21l5 6l-5 7l-5 -7Z", "#c8382c", 1.4) + shape("M55 20q-5 -12 3 -17q6 8 -3 17Z", "#f7f4ec", 1.2))
    if kind == "helmet":
        steel = "#b8c0cc"
        return (shape("M34 44Q30 13 55 12Q80 13 76 44L70 42Q55 31 40 42Z", steel) + shape("M52 12Q40 4 30 8Q42 0 56 5Q68 6 58 13Z", "#c8382c", 1.6) +
                line("M55 13V33", mix(steel, LINE, 0.45), 3) + line("M41 24Q45 17 51 16", "#ffffff", 2.6, 0.8) + shape("M53 33h4l1 15l-3 3l-3 -3Z", mix(steel, "#ffffff", 0.2), 1.4))
    if kind == "hood":
        return shape("M24 84Q19 14 55 12Q91 14 86 84Q77 82 75 60Q74 33 55 32Q36 33 35 60Q33 82 24 84Z", cloth) + line("M34 62Q33 31 55 29Q77 31 76 62", mix(cloth, "#ffffff", 0.45), 2, 0.9)
    if kind == "hat":
        return (shape("M20 37Q55 21 90 37Q84 42 73 39Q55 32 37 39Q26 42 20 37Z", cloth) + shape("M36 32Q36 10 55 10Q74 10 74 32Q55 25 36 32Z", cloth) +
                line("M37 30Q55 23 73 30", gold, 3.4) + shape("M70 28Q84 22 88 6Q72 8 68 26Z", "#f7f4ec", 1.4))
    return ""


def picture(lord, number, form, has_frame=True):
    width, height, scale = form
    skin, hair, cloth = lord["skin"], lord["hair"], lord["cloth"]
    beard, is_lady = lord.get("beard"), lord.get("long") and not lord.get("beard")
    shade, light = mix(skin, "#7a3020", 0.32), mix(skin, "#ffffff", 0.35)
    dark_hair, light_hair = mix(hair, "#0a0608", 0.4), mix(hair, "#fff0c8", 0.35)
    back = lord.get("back", "#000000")
    frame = (f'<rect x="2" y="2" width="{width - 4}" height="{height - 4}" rx="11" fill="{LINE}"/><rect x="3" y="3" width="{width - 6}" height="{height - 6}" rx="10" fill="#e6ae3e"/>'
             f'<rect x="5.5" y="5.5" width="{width - 11}" height="{height - 11}" rx="8" fill="#94600f"/>') if has_frame else ""
    ground = f'<rect x="7" y="7" width="{width - 14}" height="{height - 14}" rx="7" fill="url(#back{number})"/>' if has_frame else ""
    out = [f'<defs><radialGradient id="back{number}" cx="0.36" cy="0.3" r="0.85"><stop offset="0" stop-color="{mix(back, "#ffffff", 0.42)}"/><stop offset="0.6" stop-color="{back}"/>'
           f'<stop offset="1" stop-color="{mix(back, "#1a1430", 0.55)}"/></radialGradient><clipPath id="frame{number}"><rect x="4" y="4" width="{width - 8}" height="{height - 8}" rx="9"/></clipPath>'
           f'<clipPath id="face{number}"><path d="M37 41Q36 24 55 24Q74 24 73 41L72 56Q70 72 55 78Q40 72 38 56Z"/></clipPath></defs>'
           f'{frame}'
           f'<g clip-path="url(#frame{number})">{ground}<g transform="translate({width / 2 - 55 * scale:.1f} {height + 4.2 - 114 * scale:.1f}) scale({scale})">']
    if lord.get("long"):  # hair behind
        out.append(shape("M33 42Q30 19 55 18Q80 19 77 42Q79 66 87 86Q70 94 55 90Q40 94 23 86Q31 66 33 42Z", dark_hair))
    if lord.get("bun"):
        out.append(shape("M42 17Q42 4 55 4Q68 4 68 17Q66 24 55 24Q44 24 42 17Z", hair))
    # shoulders
    out.append(shape("M3 114Q4 90 34 83Q44 92 55 92Q66 92 76 83Q106 90 107 114Z", cloth, 2.2))
    out.append(line("M12 104Q14 93 32 88", mix(cloth, "#ffffff", 0.5), 2.4, 0.7) + shape("M80 92Q100 96 104 112H84Z", mix(cloth, "#140c20", 0.4), 0, 'opacity="0.5"'))
    if lord.get("armor"):
        for x, s in ((20, 1), (90, -1)):
            out.append(shape(f"M{x - 15 * s} 106Q{x - 14 * s} 86 {x + 6 * s} 84Q{x + 13 * s} 94 {x + 8 * s} 108Z", mix(cloth, "#ffffff", 0.25)) + line(f"M{x - 11 * s} 100Q{x} 92 {x + 9 * s} 97", mix(cloth, LINE, 0.5), 1.8))
    out.append(shape("M45 68V84Q55 95 65 84V68Z", shade))
    if lord.get("fur"):
        for i in range(9):
            x = 23 + i * 8
            y = 88 + 7 * (1 - ((x - 55) / 32) ** 2)
            out.append(f'<circle cx="{x}" cy="{y:.1f}" r="6.4" fill="#f7f2e6" stroke="{LINE}" stroke-width="1.6"/>')
        for i in range(9):
            x = 23 + i * 8
            y = 88 + 7 * (1 - ((x - 55) / 32) ** 2)
            out.append(f'<circle cx="{x}" cy="{y:.1f}" r="5.2" fill="#f7f2e6"/><path d="M{x + 1} {y + 1:.1f}l1.4 2.4" stroke="#4a3a30" stroke-width="1.5" stroke-linecap="round"/>')
    # ears and face
    if lord["hat"] != "hood":
        out.append(shape("M38 49q-6 -2 -5 4q1 7 6 6Z", skin, 1.6) + shape("M72 49q6 -2 5 4q-1 7 -6 6Z", shade, 1.6))
    out.append(shape("M37 41Q36 24 55 24Q74 24 73 41L72 56Q70 72 55 78Q40 72 38 56Z", skin))
    out.append(f'<g clip-path="url(#face{number})"><path d="M62 20Q70 48 59 80H80V20Z" fill="{shade}" opacity="0.5"/><ellipse cx="45" cy="42" rx="7" ry="9" fill="{light}" opacity="0.45"/>'
               f'<ellipse cx="44" cy="61" rx="5" ry="3.4" fill="#e0553a" opacity="0.28"/><ellipse cx="66" cy="61" rx="5" ry="3.4" fill="#e0553a" opacity="0.28"/></g>')
    for x in (46.5, 63.5):
        s = -1 if x < 55 else 1
        out.append(f'<path d="M{x - 5} 52.4Q{x} 46.6 {x + 5} 52.4Q{x} 56.4 {x - 5} 52.4Z" fill="#fffaf0" stroke="{LINE}" stroke-width="1"/><circle cx="{x + .4}" cy="51.9" r="2.7" fill="{lord["eyes"]}"/><circle cx="{x + .4}" cy="51.9" r="1.4" fill="#140c08"/><circle cx="{x - .6}" cy="50.9" r="0.9" fill="#fff"/>')
        out.append(line(f"M{x - 5.4} 51.6Q{x} 46 {x + 5.4} 51.6", LINE, 2.1 if is_lady else 1.6))
        if is_lady:
            out.append(line(f"M{x + 5.2 * s} 51.2l{2.2 * s} -2", LINE, 1.4))
        out.append(line(f"M{x - 5.5} {45.4 - (0 if s < 0 else .8)}Q{x} {41.2 if is_lady else 42.4} {x + 5.5} {45.4 - (0 if s > 0 else .8)}", dark_hair, 1.9 if is_lady else 3))
    out.append(line("M56 52Q59.5 58.5 58.2 61.2Q55.6 62.8 52.8 61.2", mix(shade, LINE, 0.35), 1.6))
    if is_lady:
        out.append(f'<path d="M49 68Q52.6 65.8 55 67.2Q57.4 65.8 61 68Q55 73 49 68Z" fill="#c8483e" stroke="{mix("#c8483e", LINE, 0.6)}" stroke-width="1"/>')
    else:
        out.append(line("M48.6 68Q55 71 61.4 67.6", mix("#8a3a2a", LINE, 0.3), 2))
    if beard == "full":
        out.append(shape("M37.4 52Q40 63 46.5 63.4Q55 60.6 63.5 63.4Q70 63 72.6 52Q76 76 64 85Q55 93 46 85Q34 76 37.4 52Z", hair) + line("M47.6 69.4Q55 72.4 62.4 69", "#7a2a20", 2.6) +
                   line("M45 76Q48 84 53 87M64 75Q62 83 58 86M41 66Q42 74 45 78", light_hair, 1.5, 0.8))
    if beard == "short":
        out.append(shape("M38 56Q41 64 47.5 64Q55 62 62.5 64Q69 64 72 56Q72 70 64 76Q55 82 46 76Q38 70 38 56Z", hair, 1.4, 'opacity="0.92"') + line("M48.6 69.2Q55 71.6 61.4 68.8", "#8a3a2a", 2.2))
    if beard in ("moustache", "full"):
        out.append(shape("M55 63.6Q49 61.4 43 67.4Q49.6 69.6 55 66.4Q60.4 69.6 67 67.4Q61 61.4 55 63.6Z", mix(hair, "#fff0c8", 0.12), 1.3))
    # hair in front
    if lord["hat"] in ("none", "circlet", "crown", "hat", "helmet") and lord.get("long"):
        out.append(shape("M55 23Q40 20 34.4 36Q31 52 34 66Q39.6 56 39.4 46Q49 41 55 30Q61 41 70.6 46Q70.4 56 76 66Q79 52 75.6 36Q70 20 55 23Z", hair) +
                   line("M52 28Q42 32 38 44M58 28Q68 32 72 44M36 50Q35 57 36 61", light_hair, 1.7, 0.8))
    elif lord["hat"] not in ("hood", "turban"):
        out.append(shape("M36 50Q32 22 55 21Q78 22 74 50Q71.4 46 71 39Q63 34 55 36Q47 34 39 39Q38.6 46 36 50Z", hair) + line("M42 33Q48 27 56 27", light_hair, 2, 0.8))
    if lord.get("earring"):
        out.append(f'<circle cx="35.6" cy="63.4" r="2.8" fill="#f1c75a" stroke="{LINE}" stroke-width="1.1"/><circle cx="74.4" cy="63.4" r="2.8" fill="#f1c75a" stroke="{LINE}" stroke-width="1.1"/>')
    out.append(hat_of(lord, cloth))
    if not has_frame:
        return "".join(out) + "</g></g>"
    out.append(f'</g></g><rect x="6.5" y="6.5" width="{width - 13}" height="{height - 13}" rx="7.5" fill="none" stroke="#2a1810" stroke-width="1.6" opacity="0.8"/><path d="M10 5.4H{width - 22}" stroke="#fff2b4" stroke-width="1.8" opacity="0.9" stroke-linecap="round"/>')
    return "".join(out)


def main(args):
    if args[:1] == ["--look"]:
        body = "".join(f'<g transform="translate({10 + i % 6 * 240} {10 + i // 6 * 240}) scale(2)">{picture(lord, i, HEAD)}</g>' for i, lord in enumerate(LORDS))
        body += "".join(f'<g transform="translate({10 + i % 6 * 240} {490 + i // 6 * 240}) scale(2)">{picture(hero, 100 + i, HEAD, False)}</g>' for i, hero in enumerate(HEROES.values()))
        return render(f'<rect width="100%" height="100%" fill="#51616e"/>{body}', 1450, 970, args[1])
    for i, lord in enumerate(LORDS):
        for name, form in (("head", HEAD), ("bust", BUST), ("portrait", PORTRAIT)):
            render(picture(lord, i, form), form[0], form[1], OUT / f"{name}_m_{i + 1:03d}.png")
    for hero, look in HEROES.items():
        render(picture(look, hero, HEAD, has_frame=False), HEAD[0], HEAD[1], OUT / f"hero_head_{hero}.png")
    render(picture(LADY, 99, HEAD), HEAD[0], HEAD[1], OUT / "common_npc.png")
    for i, (name, look, form) in enumerate(GUIDES):
        render(picture(look, 200 + i, form, has_frame=False), form[0], form[1], OUT / f"{name}.png")


if __name__ == "__main__":
    main(sys.argv[1:])
