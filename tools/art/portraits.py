#!/usr/bin/env python3
"""Draws the lords into res/art/pictures/: their heads (head_m_001.png to head_m_012.png), busts (bust_m_…) and
portraits (portrait_m_…). On transparent ground, it draws the heroes (hero_head_<id>.png, hero_portrait_<id>.png)
and the people who guide the player.

    tools/art/portraits.py                 all of them
    tools/art/portraits.py --look out.png  side by side, to look at
"""
import base64
import pathlib
import sys

HERE = pathlib.Path(__file__).resolve().parent
sys.path.insert(0, str(HERE / "sculptures"))
from heads import bust  # noqa: E402
from people import mix  # noqa: E402
from sculptor import Sculpture, fewer, page, svg_picture  # noqa: E402

OUT = HERE.parents[1] / "res" / "art" / "pictures"
# Forms of pictures: width and height, then the width and the lower edge of the view. The middle of a head is at 0.
HEAD = (110, 110, 46, -26.5)
BUST = (118, 150, 42, -32)
PORTRAIT = (260, 360, 44, -37)
HERO = (110, 110, 51, -27.5)  # with room for a hat
HERO_PORTRAIT = (264, 264, 55, -27.5)  # a hero who leads his army into a battle
LINE = "#2a1810"
VIEW = 3, -12

# A lord with long hair and no beard is a lady. `back` is the colour of the background.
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
# the picture's name, the person, and the form
GUIDES = [
    ("npc_female_normal_01", LADY, (300, 380, 53, -43)),
    ("npc_male_normal_01", KNIGHT, (300, 380, 53, -43)),
    ("icon_guide_mhmdes01", LADY, (220, 300, 53, -43)),
    ("icon_guide_army", SOLDIER, (220, 300, 53, -43)),
    ("hero_5502007", LADY, (220, 300, 53, -43)),
    ("hero_5503004", KNIGHT, (220, 300, 53, -43)),
]


def figure(lord, form, view=VIEW):
    """A person on transparent ground."""
    width, height, wide, low = form
    s = Sculpture()
    bust(s, lord)
    return s.draw(width, height, view=view, area=(-wide / 2, low, wide), outline=1.3, line=0.5, colors=0)


def picture(lord, form, colors=256):
    """A person in a frame."""
    width, height = form[:2]
    back = lord["back"]
    person = base64.b64encode(figure(lord, form)).decode()
    return svg_picture(f'''<defs><radialGradient id="back" cx="0.36" cy="0.3" r="0.85"><stop offset="0" stop-color="{mix(back, "#ffffff", 0.42)}"/><stop offset="0.6" stop-color="{back}"/>
<stop offset="1" stop-color="{mix(back, "#1a1430", 0.55)}"/></radialGradient><clipPath id="frame"><rect x="7" y="7" width="{width - 14}" height="{height - 14}" rx="7"/></clipPath></defs>
<rect x="2" y="2" width="{width - 4}" height="{height - 4}" rx="11" fill="{LINE}"/><rect x="3" y="3" width="{width - 6}" height="{height - 6}" rx="10" fill="#e6ae3e"/><rect x="5.5" y="5.5" width="{width - 11}" height="{height - 11}" rx="8" fill="#94600f"/>
<rect x="7" y="7" width="{width - 14}" height="{height - 14}" rx="7" fill="url(#back)"/><image width="{width}" height="{height}" clip-path="url(#frame)" href="data:image/png;base64,{person}"/>
<rect x="6.5" y="6.5" width="{width - 13}" height="{height - 13}" rx="7.5" fill="none" stroke="{LINE}" stroke-width="1.6" opacity="0.8"/><path d="M10 5.4H{width - 22}" stroke="#fff2b4" stroke-width="1.8" opacity="0.9" stroke-linecap="round"/>''', width, height, colors)


def main(args):
    if args[:1] == ["--look"]:
        return page(args[1], [picture(lord, HEAD, 0) for lord in LORDS], [figure(hero, HERO) for hero in HEROES.values()], columns=12)
    for i, lord in enumerate(LORDS, 1):
        for name, form in (("head", HEAD), ("bust", BUST), ("portrait", PORTRAIT)):
            (OUT / f"{name}_m_{i:03d}.png").write_bytes(picture(lord, form))
    for hero, look in HEROES.items():
        (OUT / f"hero_head_{hero}.png").write_bytes(fewer(figure(look, HERO), 256))
        (OUT / f"hero_portrait_{hero}.png").write_bytes(fewer(figure(look, HERO_PORTRAIT), 256))
    (OUT / "common_npc.png").write_bytes(picture(LADY, HEAD))
    for name, look, form in GUIDES:
        (OUT / f"{name}.png").write_bytes(fewer(figure(look, form), 256))


if __name__ == "__main__":
    main(sys.argv[1:])
