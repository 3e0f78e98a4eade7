"""Lays out the lands of the world maps: where water, roads and woods are. Each land is a tile map,
res/tileMaps/kingdom_<class>.json. Its tiles are those of worldGround.py, each as wide as three tiles of
the game's map.

Players' cities stay dry: the realm's own map says where they stand.
"""
import heapq
import json
import pathlib

import numpy as np

RES = pathlib.Path(__file__).resolve().parents[2] / "res"
SPAN = 3  # map tiles on the side of a ground tile
DIGITS = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz"
# What grows on a ground tile.
BARE, TREES, LEAVES, PINES, HILLS, MOUNTAIN, ROCKS = range(7)
SIDES = ((0, -1), (1, 0), (0, 1), (-1, 0))  # in the order of their bits: see worldGround.py
SHADES = ["#ffffff", "#f2f7e4", "#fff6dc", "#f8e8bc", "#d8e8c4", "#c2d8ae", "#a4c096", "#d2c8aa", "#b8b4a4"]


def noise(n, cell, seed, octaves=4):
    """Noise between about -1 and 1 for n x n places. The widest wave takes `cell` places."""
    total = np.zeros((n, n))
    for k in range(octaves):
        wide = max(1.0, cell / 2 ** k)
        count = int(n / wide) + 2
        lattice = np.random.default_rng(seed + k).uniform(-1, 1, (count, count))
        at = np.arange(n) / wide
        i = at.astype(int)
        t = at - i
        t = t * t * (3 - 2 * t)
        rows = lattice[i] * (1 - t)[:, None] + lattice[i + 1] * t[:, None]
        total += (rows[:, i] * (1 - t) + rows[:, i + 1] * t) * 0.5 ** k
    return total / 1.5


def way(cost, start, ends, bend=0.0, straight=None):
    """The cheapest path from a place to one of `ends`. A turn costs `bend`, and places in `straight` allow none."""
    n, cost = len(cost), cost.tolist()
    best = {(start, -1): 0}
    came = {}
    queue = [(0, start, -1)]
    while queue:
        total, at, last = heapq.heappop(queue)
        if total > best[at, last]:
            continue
        if at in ends:
            path, state = [at], (at, last)
            while state in came:
                state = came[state]
                path.append(state[0])
            return path[::-1]
        for side, (dx, dy) in enumerate(SIDES):
            x, y = at[0] + dx, at[1] + dy
            if not (0 <= x < n and 0 <= y < n) or (last >= 0 and (side + 2) % 4 == last):
                continue
            if last >= 0 and side != last and straight is not None and straight[at]:
                continue
            new = total + cost[x][y] + (bend if side != last else 0)
            if new < best.get(((x, y), side), 1e18):
                best[(x, y), side] = new
                came[(x, y), side] = (at, last)
                heapq.heappush(queue, (new, (x, y), side))
    return []


def settled():
    """Returns what stands on the map and can't move, then what else stands there, as (x, y, size) in tiles of the map."""
    realm = RES / "config" / "realm"
    lords = json.loads((realm / "lords.json").read_text())["lords"]
    territory = json.loads((realm / "allianceTerritory.json").read_text())["buildings"]
    wild = json.loads((realm / "mapObjects.json").read_text())["objects"]
    fixed = [(l["x"], l["y"], 2) for l in lords if "x" in l]
    fixed += [(b["pos"]["x"], b["pos"]["y"], 3) for b in territory if "pos" in b]
    fixed += [(w["x"], w["y"], {9: 5, 10: 3}.get(w["type"], 2)) for w in wild if w["type"] not in (5, 6)]
    return fixed, [(w["x"], w["y"], 1) for w in wild if w["type"] in (5, 6)]


def near(n, things, reach):
    """Returns which ground tiles (or corners of them) are within `reach` tiles of the map from a thing."""
    close = np.zeros((n, n), bool)
    for x, y, size in things:
        for i in range(max(0, int((x - reach) / SPAN) - 1), min(n, int((x + size + reach) / SPAN) + 2)):
            for j in range(max(0, int((y - reach) / SPAN) - 1), min(n, int((y + size + reach) / SPAN) + 2)):
                if x - reach < i * SPAN < x + size + reach and y - reach < j * SPAN < y + size + reach:
                    close[i, j] = True
    return close


class Land:
    """A land. x is the first index of all its tables."""

    def __init__(self, side, seed, towns, wild, rivers=0, roads=(), is_island=True):
        self.n = n = -(-side // SPAN)
        corners = n + 1
        self.rand = np.random.default_rng(seed)
        dry = near(corners, towns, 2.1)
        busy = near(corners, wild, 1.7)
        self.high = noise(corners, 46, seed)
        edge = np.minimum.outer(*[np.minimum(np.arange(corners), corners - 1 - np.arange(corners))] * 2)
        wet = (edge + 2.2 * noise(corners, 12, seed + 50) < 1.5) | (edge == 0)
        sea = {tuple(p) for p in np.argwhere(wet)}
        wet &= is_island
        wet |= (noise(corners, 17, seed + 60) > 0.74) & ~busy
        cost = 1 + 30 * np.abs(noise(corners, 11, seed + 70)) + 5 * np.maximum(0, self.high) + 4 * busy + 400 * dry
        for spring in self.springs(rivers, corners):
            for place in way(cost, spring, sea):
                wet[place] = True
                cost[place] = 0.4  # so that other rivers join this one
        self.wet = wet & ~dry
        self.wet[edge == 0] |= is_island
        self.roads = np.zeros((n, n), int)
        self.lay_roads(roads, [(x - 1.5, y - 1.5, s) for x, y, s in towns], [(x - 1.5, y - 1.5, s) for x, y, s in wild])
        self.grow(seed, towns)
        if not is_island:  # trees aren't drawn there, so only their shade would show
            self.growth[:] = BARE
            self.shade[:] = 0

    def springs(self, count, corners):
        inland = np.arange(corners)
        found = []
        for _ in range(count):
            best = None
            for _ in range(60):
                x, y = (int(v) for v in self.rand.uniform(0.18, 0.82, 2) * corners)
                apart = min([9e9] + [abs(x - a) + abs(y - b) for a, b in found])
                if apart > corners * 0.28 and (best is None or self.high[x, y] > self.high[best]):
                    best = (x, y)
            if best:
                found.append(best)
        return found

    def wet_corners(self):
        w = self.wet.astype(int)
        return w[:-1, :-1] + 2 * w[1:, :-1] + 4 * w[1:, 1:] + 8 * w[:-1, 1:]

    def lay_roads(self, roads, towns, wild):
        n = self.n
        water = self.wet_corners() > 0
        cost = 1 + 14 * np.abs(noise(n, 12, 900)) + 14 * water + 60 * near(n, towns, 0.4) + 4 * near(n, wild, 0.1)
        for a, b in roads:
            path = way(cost, tuple(v // SPAN for v in a), {tuple(v // SPAN for v in b)}, 0.3, water)
            for here, there in zip(path, path[1:]):
                side = SIDES.index((there[0] - here[0], there[1] - here[1]))
                self.roads[here] |= 1 << side
                self.roads[there] |= 1 << (side + 2) % 4
            for place in path:
                cost[place] = 0.3

    def grow(self, seed, towns):
        n = self.n
        woods, kinds = noise(n, 13, seed + 80) - 0.3 * near(n, towns, 6), noise(n, 30, seed + 90)
        high = (self.high[:-1, :-1] + self.high[1:, 1:]) / 2 + 0.35 * noise(n, 8, seed + 95)
        chance = self.rand.random((n, n))
        growth = np.full((n, n), BARE)
        growth[chance < 0.34] = TREES
        growth[(chance > 0.965)] = ROCKS
        growth[woods > 0.2] = np.where(kinds > 0, LEAVES, PINES)[woods > 0.2]
        high -= 0.5 * near(n, towns, 7)
        growth[high > 0.44] = HILLS
        growth[(high > 0.44) & (chance < 0.3)] = PINES
        growth[(high > 0.6) & (chance < 0.75)] = MOUNTAIN
        free = (self.wet_corners() == 0) & (self.roads == 0)
        self.growth = np.where(free, growth, BARE)
        # the colour of the ground, by corners
        shade = noise(n + 1, 22, seed + 110)
        tone = np.select([shade > 0.45, shade > 0.18, shade < -0.5, shade < -0.2], [3, 2, 4, 1], 0)
        pad = np.pad(self.growth, 1, mode="edge")
        around = [pad[i:i + n + 1, j:j + n + 1] for i in (0, 1) for j in (0, 1)]
        wooded = sum(np.isin(a, (LEAVES, PINES)).astype(int) for a in around)
        stony = sum((a == MOUNTAIN).astype(int) for a in around)
        tone = np.where(wooded >= 2, 5, tone)
        tone = np.where(wooded == 4, 6, tone)
        tone = np.where(stony >= 1, 7, tone)
        self.shade = np.where(stony >= 3, 8, tone)

    def tiles(self):
        corners = self.wet_corners()
        meadow = self.rand.choice([1, 1, 1, 1, 2, 2, 3, 4], corners.shape)
        water = self.rand.integers(19, 24, corners.shape)
        return np.select([corners == 0, corners == 15], [meadow, water], corners + 4)

    def ways(self):
        """Roads, and bridges where roads cross water."""
        crossing = (self.wet_corners() > 0) & (self.roads > 0)
        return np.select([self.roads == 0, crossing & (self.roads == 10), crossing & (self.roads == 5)], [0, 39, 40],
                         self.roads + 23)

    def write(self, file):
        def rows(layer):
            return "[\n" + ",\n".join('    "' + "".join(DIGITS[v] for v in column) + '"' for column in layer.T) + "]"

        layers = {"tile": self.tiles(), "road": self.ways(), "growth": self.growth, "shade": self.shade}
        body = ",\n".join(f'  "{name}": {rows(layer)}' for name, layer in layers.items())
        file.parent.mkdir(parents=True, exist_ok=True)
        file.write_text(f'{{"size": [{self.n}, {self.n}], "tile": [288, 144],\n"shades": {json.dumps(SHADES)},\n'
                        f'"layers": {{\n{body}\n}}}}\n')


def kingdoms():
    towns, wild = settled()
    middle = (380, 380)
    around = [(120, 110), (640, 130), (650, 380), (640, 640), (390, 655), (130, 650), (110, 390), (400, 110)]
    roads = [(middle, a) for a in around] + list(zip(around, around[1:] + around[:1]))
    roads += [((396, 414), middle), ((530, 474), (640, 640)), ((457, 484), (396, 414)), ((424, 549), (390, 655))]
    legends = json.loads((RES / "config" / "hegemonBuilding.json").read_text())
    halls = [(hall["x"], hall["y"]) for hall in legends.values()]
    return {1: Land(761, 5, towns, wild, 7, roads),
            3: Land(300, 34, [], [], 3, [((150, 30), (150, 270)), ((30, 150), (270, 150))]),
            4: Land(70, 12, [], [], 0, [((12, 36), (58, 33))]),
            6: Land(300, 23, [(x, y, 3) for x, y in halls], [], 1, [(halls[0], hall) for hall in halls[1:]])}


def scenes():
    """The grounds of maps that aren't a kingdom's, by file."""
    return {"WorldMapCG": Land(39, 41, [(17, 17, 6)], [], 1, [((3, 20), (36, 20))], False),
            "heroTrialMap/WorldMap1": Land(45, 52, [], [], 0, [((5, 22), (40, 22))], False)}


def overview(file, tiles, look, side):
    """The land of a tile map in one picture. `tiles` are those of worldGround.small_tiles."""
    layers = {name: np.array([[DIGITS.index(c) for c in row] for row in rows]) for name, rows in file["layers"].items()}

    def spread(numbers):
        n = numbers.shape[0]
        return tiles[numbers].transpose(0, 2, 1, 3, 4).reshape(n * side, n * side, 4)

    ground, roads = spread(layers["tile"]), spread(layers["road"])
    picture = ground[..., :3] * (1 - roads[..., 3:]) + roads[..., :3]
    shades = np.array([[int(c[i:i + 2], 16) / 255 for i in (1, 3, 5)] for c in file["shades"]])[layers["shade"]]
    at = (np.arange(picture.shape[0]) + 0.5) / side
    low, t = at.astype(int), (at % 1)[:, None]
    rows = shades[low] * (1 - t)[..., None] + shades[low + 1] * t[..., None]
    picture *= rows[:, low] * (1 - t) + rows[:, low + 1] * t
    # woods and hills tint the ground
    cover = {LEAVES: (look.leaf, 0.5), PINES: (look.pine, 0.6), MOUNTAIN: ("#a8a098", 0.75), HILLS: (look.ground[2], 0.25)}
    growth = layers["growth"].repeat(side, 0).repeat(side, 1)
    luck = np.random.default_rng(3).random(growth.shape)
    for kind, (color, share) in cover.items():
        tone = np.array([int(color[i:i + 2], 16) / 255 for i in (1, 3, 5)])
        part = (growth == kind) * share * (0.55 + 0.45 * luck)
        picture += (tone * (0.78 + 0.3 * luck[..., None]) - picture) * part[..., None]
    return (np.clip(picture, 0, 1) * 255).astype(np.uint8)
