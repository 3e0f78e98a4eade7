"""What soldiers look like: by the type of a troop, its rank, and the words of its name."""
import engines
import gear
from gear import CROSS, GLOW, KITE, ROUND, STAR, TOWER
from horse import horse
from people import GOLD, LEATHER, STEEL, face, flame, hair, helmet, man, mix, plume, wings
from sculptor import curve
from traps import TRAPS

CLOTH = {1: "#3f74b8", 2: "#b23a2a", 3: "#7450a8", 4: "#2f8a7a", 5: "#5b8f34", 6: "#c07a28", 7: "#a83456", 8: "#b8452f"}
HATS = {1: ["leather", "kettle", "nasal", "open", "great", "crowned"], 2: ["cap", "leather", "nasal", "open", "open", "winged"],
        3: ["cap", "leather", "nasal", "open", "great", "winged"], 4: ["hood", "fur", "nasal", "open", "winged", "crowned"],
        5: ["hood", "feather", "kettle", "hood", "open", "winged"], 6: ["cap", "kettle", "nasal", "kettle", "open", "crowned"], 7: ["cap", "leather", "nasal", "open", "winged", "crowned"]}
COATS = ["#9a6238", "#c59a62", "#5e3a26", "#dcd3c4", "#3c3438", "#f2ece0"]
MANES = ["#2e1d16", "#f0e2c0", "#1e1412", "#8a8078", "#17110f", "#e8c878"]
SKINS = ["#e9b48a", "#d99f72", "#f0c49c", "#b87a50", "#e4aa7e", "#d2946a"]
HAIR = ["#5a3420", "#2a1c14", "#b4602a", "#1c1412", "#8a5a2c", "#d8a850"]
BEARDS = ["short", "", "full", "short", "full", "short"]

# ---- what soldiers hold. Each function draws the things in both hands; in pairs of places, the right hand is first.

RIGHT, LEFT = (-25, 50, 12), (23, 48, 12)


def raised(s, place):
    """Where a hand is during a blow. Only the right hand strikes."""
    x, y, z = place
    return (x + 6 * s.strike, y + 8 * s.strike, z + 14 * s.strike) if x < -8 else place


def held(s, place, turn, draw, *more, **named):
    swings = place[0] < -8  # only the right hand strikes
    with s.at(raised(s, place), (turn[0] + (64 * s.strike if swings else 0), *turn[1:])):
        draw(s, *more, **named)


def blade(s, tier, cloth):
    held(s, RIGHT, (8, 0, 14), gear.sword, tier, 36 + tier * 1.6, 3.2 + tier * 0.25)
    if tier:
        held(s, (27, 48, 17), (0, 22, 0), gear.shield, ROUND, 16, cloth, GOLD if tier > 2 else STEEL, STAR, "#f0e6d0")


def great_blade(s, tier, cloth):
    held(s, (-17, 52, 18), (0, -25, 24), gear.sword, tier, 56, 5)


def storm_blade(s, tier, cloth):
    held(s, RIGHT, (8, 0, 14), gear.sword, tier, 50, 5, glow=GLOW)
    held(s, (27, 48, 18), (0, 22, 0), gear.shield, ROUND, 16, cloth, GOLD, STAR)


def spear(s, tier, cloth):
    held(s, RIGHT, (0, 0, 5), gear.spear, tier)
    held(s, (27, 48, 17), (0, 22, 0), gear.shield, ROUND, 15, cloth, wood=tier < 2)


def lance(s, tier, cloth):
    held(s, (-28, 52, 6), (4, 0, 9), gear.spear, tier, -36, 54, flag=cloth if tier >= 2 else None)
    if tier >= 4:
        held(s, (23, 50, 14), (0, 40, 0), gear.shield, KITE, 15, cloth, GOLD, CROSS, boss=False)


def fork(s, tier, cloth):
    held(s, RIGHT, (0, 0, 7), gear.fork)
    held(s, (27, 48, 17), (0, 22, 0), gear.shield, ROUND, 14, "#a8723e", "#6a4226", wood=True)


def guard(s, tier, cloth):
    held(s, RIGHT, (0, 0, 5), gear.spear, tier)
    held(s, (27, 50, 18), (0, 22, 0), gear.shield, KITE, 21, cloth, STEEL, CROSS, "#f0e6d0", boss=False)


def wall_shield(s, tier, cloth):
    held(s, RIGHT, (8, 0, 14), gear.sword, tier, 34)
    held(s, (21, 46, 21), (0, 14, 0), gear.shield, TOWER, 27, cloth, STEEL, STAR, GOLD)


def bulwark(s, tier, cloth):
    held(s, RIGHT, (0, 0, 12), gear.hammer, tier)
    held(s, (20, 46, 22), (0, 12, 0), gear.shield, TOWER, 32, cloth, GOLD, CROSS, GOLD)


def axe(s, tier, cloth):
    held(s, (-24, 50, 14), (0, 0, 13), gear.axe, tier, size=1.15, double=True)


def halberd(s, tier, cloth):
    held(s, RIGHT, (0, -20, 5), gear.halberd, tier)


def mace(s, tier, cloth):
    held(s, RIGHT, (6, 0, 14), gear.mace, tier, size=1.25)
    held(s, (26, 48, 19), (0, 20, 0), gear.shield, KITE, 22, mix(STEEL, cloth, 0.25), GOLD, CROSS, cloth, boss=False)


def bow(s, tier, cloth):
    held(s, (24, 54, 16), (0, -10, -8), gear.bow, tier, 0.78 + tier * 0.07)
    gear.quiver(s, [LEATHER, LEATHER, "#7a3a22", cloth, cloth, GOLD][tier], "#f4ead2" if tier < 4 else "#e05a3a")


def long_bow(s, tier, cloth):
    held(s, (24, 54, 16), (0, -10, -6), gear.bow, tier, 1.22)
    gear.quiver(s, "#7a3a22")


def drawn_bow(s, tier, cloth):
    held(s, (27, 62, 22), (0, -34, 0), gear.bow, tier, 0.75 + tier * 0.06, 0.75)
    gear.quiver(s, [LEATHER, LEATHER, "#7a3a22", cloth, cloth, GOLD][tier], "#f4ead2" if tier < 4 else "#e05a3a")


def wind_bow(s, tier, cloth):
    held(s, (27, 62, 22), (0, -34, 0), gear.bow, tier, 1.05, 0.75, GLOW)
    gear.quiver(s, cloth, GLOW)


def sling(s, tier, cloth):
    held(s, (-25, 62, 14), (0, 0, 6), gear.sling)
    with s.at((13, 40, 8)):
        s.body("leather", 1)
        s.ball((0, 0, 0), (6.5, 7, 5), LEATHER)


def crossbow(s, tier, cloth, **named):
    held(s, (2, 54, 21), (0, -22, 8), gear.crossbow, tier, 0.9 + tier * 0.06, **named)


def heavy_crossbow(s, tier, cloth):
    crossbow(s, tier, cloth)
    held(s, (0, 54, -16), (8, 180, 0), gear.shield, TOWER, 27, cloth, STEEL, STAR)


def double_crossbow(s, tier, cloth): crossbow(s, tier, cloth, double=True)
def thunder_crossbow(s, tier, cloth): crossbow(s, tier, cloth, glow=GLOW)


def falcon(s, tier, cloth):
    drawn_bow(s, tier, cloth)
    bird(s, (-19, 69, 2), 1.1)


def bird(s, place, size):
    with s.at(place, (0, 20, 0), size):
        s.body("feathers", 1.5)
        s.ball((0, 9, 0), (4.6, 7, 4.4), "#8a5a34", (-12, 0, 0))
        s.ball((0, 17, 2.4), (3.8, 3.8, 4), "#f2e4c8")
        s.bone((0, 6, -3), (0, -4, -7), 2.6, 1.6, "#5a3820")
        s.body("feathers", 0.5)
        for x in (-1, 1):
            s.bone((x * 4.6, 12, -1), (x * 4, 0, -6), 2.6, 1, "#6a4226")
        s.body("gold")
        s.bone((0, 17, 6), (0, 15, 8), 1.3, 0.4, GOLD)
        s.body("eye")
        for x in (-1, 1):
            s.ball((x * 2.4, 18, 5), 0.9, "#120c0a")


BOTH = {"front": ((-9, 52, 18), (12, 54, 20)), "draw": ((5, 62, 13), (27, 62, 22)), "up": ((-25, 62, 14), LEFT), "reins": ((-27, 52, 8), (9, 50, 18)),
        "great": ((-17, 52, 18), (-11, 47, 20)), "lance": ((-28, 52, 6), (16, 50, 14)), "": (RIGHT, LEFT), "hip": (RIGHT, (14, 47, 8)), "bow": ((-18, 46, 13), (24, 54, 16))}
# (words, what he holds, how his hands lie); the first row with a word of the soldier's name counts.
ARMS = [
    (["slinger"], sling, "up"), (["thunderbow"], thunder_crossbow, "front"), (["bolt"], double_crossbow, "front"), (["heavy crossbow"], heavy_crossbow, "front"),
    (["crossbow", "arbalest"], crossbow, "front"), (["falcon"], falcon, "draw"), (["wind rider", "eagle", "storm archer"], wind_bow, "draw"),
    (["wind", "marksman", "sharp"], drawn_bow, "draw"), (["longbow"], long_bow, "bow"), (["archer", "bow", "hunter", "ranger"], bow, "bow"),
    (["recruit"], blade, "hip"), (["sword"], blade, ""), (["militia"], fork, ""), (["spear"], spear, ""), (["guardsman"], guard, ""), (["shield"], wall_shield, ""),
    (["bulwark"], bulwark, ""), (["halberd"], halberd, ""), (["storm"], storm_blade, ""), (["champion"], great_blade, "great"), (["axe"], axe, ""), (["iron"], mace, ""),
]
OF_TYPE = {1: (guard, ""), 2: (blade, ""), 3: (lance, "lance"), 4: (bow, "bow"), 5: (bow, "bow"), 6: (crossbow, "front"), 7: (lance, "lance")}
ENGINES = [("ram", engines.ram), ("catapult", engines.catapult), ("ballista", engines.ballista), ("trebuchet", engines.trebuchet), ("tower", engines.siege_tower), ("breaker", engines.wall_breaker)]


def arms_of(name, type):
    return next(((draw, hands) for words, draw, hands in ARMS if any(w in name for w in words)), OF_TYPE[type])


def head(s, type, tier, cloth, number, metal=STEEL, hat=None):
    """The head on a man's neck."""
    with s.at((0, 82, 0)):
        hat = hat or HATS[type][tier]
        color = HAIR[(number + tier) % len(HAIR)]
        face(s, SKINS[(number * 2 + tier) % len(SKINS)], color, BEARDS[(tier + type) % len(BEARDS)])
        if hat in ("cap", "feather"):
            hair(s, color)
        helmet(s, hat, mix(metal, "#ffffff", 0.04 * tier), GOLD, cloth)
        if tier >= 3 and hat in ("open", "great", "nasal"):
            plume(s, cloth if tier < 5 else "#f4ead2", 1 + 0.1 * (tier - 3))


# ---- the elite: type, clothes, metal, headgear, what is behind him, what he holds, how his hands lie

def sun(s):
    with s.at((0, 80, -15)):
        s.body("gold", 0.4)
        s.ring((0, 0, 0), 24, 1.8, GOLD, (90, 0, 0))
        for i in range(12):
            s.plate([(-3, 26), (3, 26), (0, 36 + i % 2 * 6)], 1.4, GOLD, turn=(0, 0, i * 30))


def fires(s):
    for x in (-1, 1):
        flame(s, (x * 16, 68, -2), 0.75, x * 3)


ELITE = {
    "griffin": (1, "#a8641c", GOLD, "winged", lambda s: wings(s, ("#fff4dc", "#d89a3c")), halberd, ""),
    "storm": (5, "#2470a0", "#8fb4d0", "winged", lambda s: None, wind_bow, "draw"),
    "night": (3, "#4a2f7c", "#4c4a62", "great", lambda s: None, lance, "lance"),
    "flame": (2, "#b83a1c", "#7c4a3a", "open", fires, lambda s, tier, cloth: held(s, RIGHT, (8, 0, 14), gear.sword, 5, 50, 5.4, glow="#ff9a30"), "hip"),
    "sun": (2, "#f0e4c4", GOLD, "crowned", sun, lambda s, tier, cloth: (held(s, RIGHT, (0, 0, 12), gear.hammer, 5), held(s, (27, 48, 18), (0, 22, 0), gear.shield, ROUND, 19, "#f0e4c4", GOLD, STAR)), ""),
}


def soldier(s, type, rank, name):
    """Draws a soldier. Returns the view, in degrees down and around, and the part of him that his icon shows: its middle
    and its width, or None for all of him."""
    name, tier, cloth, metal, hat = name.lower(), min(5, (rank - 1) // 2), CLOTH.get(type), STEEL, None
    if type in (8, 9):
        things, usual = (ENGINES, engines.catapult) if type == 8 else (TRAPS, TRAPS[-1][1])
        next((draw for word, draw in things if word in name), usual)(s)
        return (18, 38) if type == 8 else (24, 24), None
    if type == 13:
        type, cloth, metal, hat, behind, draw, hands = next((look for word, look in ELITE.items() if word in name), ELITE["griffin"])
        tier = 5
    else:
        draw, hands = (lance, "lance") if type in (3, 7) else arms_of(name, type)
        if type == 4 and draw == bow:
            draw, hands = drawn_bow, "draw"
        def behind(s): return None
    skin = SKINS[(rank * 2 + tier) % len(SKINS)]
    place, seated, view, icon = (0, 0, 0), False, (12, 25), (-1, 74, 70)
    if type in (3, 4):
        horse(s, COATS[tier] if not hat else "#2c2830", MANES[tier] if not hat else "#6a4ab0", tier, cloth, metal if hat else None)
        place, seated, view, icon = (0, 22, -4), True, (12, 42), (8, 94, 84)
    if type == 7:
        with s.at((0, 0, 26), size=0.86):
            horse(s, COATS[tier], MANES[tier], tier, cloth)
        with s.at((0, 0, -34)):
            engines.cart(s, tier, cloth)
        s.body("leather", 0)
        for x in (-1, 1):  # reins
            s.rope(curve((16, 77, -21), (x * 9, 60, 20), (x * 4.8, 65, 66), steps=4), 0.7, "#5a3020")
        place, view, icon = (0, 26, -36), (12, 50), (-14, 72, 124)
    with s.at(place):
        behind(s)
        right, left = BOTH[hands]
        man(s, tier, cloth, raised(s, right), left, skin=skin, seated=seated, metal=metal if hat else None)
        head(s, type, tier, cloth, rank, metal, hat)
        draw(s, tier, cloth)
    return view, icon
