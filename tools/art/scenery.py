"""What stands around the buildings: the walls, people's homes, trees where nothing else is, and the ways by land
and water. All places are tiles of the city, for res/art/city/<edition>.json."""
import json
import math
import pathlib
import random

from ground import FIELDS, RIVER, STREETS, off_line

CONFIG = pathlib.Path(__file__).resolve().parents[2] / "res" / "config"
LOW, HIGH, GATE = 1.4, 39.8, 23  # the walls' first and last tile, and where the street passes through them


def walls():
    def row(name, start, end, place):
        n = max(1, math.ceil((end - start) / 4))
        step = (end - start) / n
        return [[name, *place(round(start + step * (i + 0.5), 2))] for i in range(n)]

    out = row("wall_x", LOW, HIGH, lambda t: (t, LOW)) + row("wall_y", LOW, HIGH, lambda t: (LOW, t))
    out += row("wall_y", LOW, HIGH, lambda t: (HIGH, t))
    out += row("wall_x", LOW, GATE - 1.5, lambda t: (t, HIGH)) + row("wall_x", GATE + 1.5, HIGH, lambda t: (t, HIGH))
    out += [["wall_tower", x, y] for x in (LOW, HIGH) for y in (LOW, HIGH)]
    out += [["wall_tower", 13.5, LOW], ["wall_tower", 27, LOW], ["wall_tower", LOW, 13.5], ["wall_tower", LOW, 27],
            ["wall_tower", HIGH, 13.5], ["wall_tower", HIGH, 27], ["wall_tower", 11.4, HIGH], ["wall_tower", 32, HIGH]]
    return out


def plots(edition):
    if edition == "kest":
        slots = json.loads((CONFIG / "citySlots.json").read_text())
        return [(*s["at"], s.get("bid")) for s in slots.values()]
    return [(b["x"], b["y"], b["bid"]) for b in json.loads((CONFIG / "realm" / "city.json").read_text())["zym_builds"]]


# What the people of the city have built: how much room it takes, and how often it stands.
HOMES = (("home1", 1.0, 9), ("home2", 0.95, 9), ("home3", 1.0, 8), ("home4", 1.35, 9), ("garden", 1.1, 9), ("stall", 0.8, 5), ("well", 0.7, 4),
         ("hay", 0.6, 5), ("flowers", 0.45, 24))
MILLS = [(-9.5, 3), (13, -10.5)]


def small_places(edition):
    """Homes and gardens beside the streets, where the player can't build."""
    rand = random.Random(21)
    taken = [(x, y, 4.0 if bid == 101 else 1.75) for x, y, bid in plots(edition)]
    found = []
    for name, room, count in HOMES:
        for _ in range(2600):
            if count == 0:
                break
            p = (round(rand.uniform(3, 38.4), 1), round(rand.uniform(3, 38.4), 1))
            to_street = min(off_line(p, line) - width / 2 for width, line in STREETS)
            if not room * 0.62 < to_street < room * 0.62 + 1.5:
                continue
            if any(max(abs(p[0] - x), abs(p[1] - y)) < r + room * 0.62 for x, y, r in taken):
                continue
            taken.append((*p, room * 0.66))
            found.append([name, *p])
            count -= 1
    # lamps at the corners of the streets
    for width, line in STREETS:
        for x, y in line:
            p = (round(x + width / 2 + 0.25, 1), round(y + width / 2 + 0.25, 1))
            if LOW + 1 < x < HIGH - 1 and LOW + 1 < y < HIGH - 1 and all(max(abs(p[0] - a), abs(p[1] - b)) > r + 0.1 for a, b, r in taken):
                taken.append((*p, 1.6))
                found.append(["lamp", *p])
    return found


def trees(edition):
    rand = random.Random(11)
    taken = plots(edition)
    homes = small_places(edition)
    found = []

    def is_free(p, room):
        if any(off_line(p, line) < width / 2 + 0.6 for width, line in STREETS):
            return False
        if any(max(abs(p[0] - x), abs(p[1] - y)) < (4.3 if bid == 101 else 1.9) for x, y, bid in taken):
            return False
        if off_line(p, RIVER) < 2.6 or any(x - 1 < p[0] < x + w + 1 and y - 1 < p[1] < y + d + 1 for x, y, w, d in FIELDS):
            return False
        if any(min(abs(p[k] - edge) for edge in (LOW, HIGH)) < 1.3 for k in (0, 1)):
            return False
        if any(math.dist(p, mill) < 2.4 for mill in MILLS) or any(math.dist(p, (x, y)) < 1.2 for _, x, y in homes):
            return False
        return all(math.dist(p, (x, y)) > room for _, x, y in found)

    # a few trees within the walls
    for _ in range(900):
        p = (round(rand.uniform(2.6, 38.6), 1), round(rand.uniform(2.6, 38.6), 1))
        if len(found) < 46 and is_free(p, 1.3):
            found.append([rand.choice(["tree1", "bushes", "bushes", "tree2", "pine1", "rocks"]), *p])
    # woods outside the walls
    woods = [(rand.uniform(-16, 58), rand.uniform(-16, 58), rand.uniform(3, 7)) for _ in range(110)]
    for x, y, r in woods:
        kinds = rand.choice([["pine1", "pine2", "pine2"], ["tree1", "tree2", "bushes"], ["pine2", "tree2", "rocks"]])
        for _ in range(int(r * 4.6)):
            a, q = rand.uniform(0, math.tau), r * math.sqrt(rand.random())
            p = (round(x + math.cos(a) * q, 1), round(y + math.sin(a) * q, 1))
            is_inside = LOW - 1.5 < p[0] < HIGH + 1.5 and LOW - 1.5 < p[1] < HIGH + 1.5
            is_seen = abs(p[0] - p[1]) * 32 < 1480 and -10 < (p[0] + p[1]) / 2 < 50
            if not is_inside and is_seen and is_free(p, 1.25):
                found.append([rand.choice(kinds), *p])
    return homes + found + [["mill", *p] for p in MILLS]


def scenery(edition):
    return {"scenery": walls() + trees(edition), "streets": [[list(p) for p in line] for _, line in STREETS],
            "river": [[list(p) for p in RIVER]]}
