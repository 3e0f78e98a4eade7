"""The ground of the world map: square tiles that fit each other at every side, seen from above. The
client tilts them into the three-quarter view. A tile is named by its number on the map:

    1-4    meadow
    5-18   shores: 4 + the sum of the wet corners, which are 1 far, 2 right, 4 near, 8 left
    19-23  water
    24-38  roads: 23 + the sum of the sides by which they leave the tile, which are 1 upper right,
           2 lower right, 4 lower left, 8 upper left
    39-40  bridges from upper left to lower right, and from upper right to lower left

x runs to the lower right and y to the lower left, as in isometric.py.
"""
import numpy as np

SIDE, EDGE = 256, 8  # pixels of a tile, and of its neighbours' ground around it
COLUMNS = 7
PITCH = SIDE + 2 * EDGE

MEADOW, WATER, ROAD, BRIDGE = range(1, 5), range(19, 24), 24, (39, 40)
COUNT = 40


def rgb(color):
    return np.array([int(color[i:i + 2], 16) for i in (1, 3, 5)], float)


def smooth(t):
    t = np.clip(t, 0, 1)
    return t * t * (3 - 2 * t)


def step(low, high, value):
    return smooth((value - low) / (high - low))


def noise(u, v, cells, seed):
    """Noise between -1 and 1 that repeats with each tile."""
    lattice = np.random.default_rng(seed).uniform(-1, 1, (cells, cells))
    x, y = u * cells, v * cells
    i, j = np.floor(x).astype(int), np.floor(y).astype(int)
    s, t = smooth(x - i), smooth(y - j)

    def at(a, b):
        return lattice[(i + a) % cells, (j + b) % cells]

    return (at(0, 0) * (1 - s) + at(1, 0) * s) * (1 - t) + (at(0, 1) * (1 - s) + at(1, 1) * s) * t


def clouds(u, v, cells, seed, octaves=4):
    return sum(noise(u, v, cells * 2 ** k, seed + k) * 0.5 ** k for k in range(octaves)) / 1.6


def blend(a, b, share):
    return a + (b - a) * share[..., None]


def grid():
    line = (np.arange(PITCH) + 0.5 - EDGE) / SIDE
    return np.meshgrid(line, line, indexing="xy")  # u along x, v along y


def stamp(picture, x, y, color, share):
    """A dot. Beyond a side of the tile, it goes on at the opposite side."""
    i, j = int(x) % SIDE + EDGE, int(y) % SIDE + EDGE
    for a in (i, i - SIDE, i + SIDE):
        for b in (j, j - SIDE, j + SIDE):
            if 0 <= a < PITCH and 0 <= b < PITCH:
                picture[b, a] += (color - picture[b, a]) * share


def tufts(picture, color, count, rand, strength):
    """Blades of grass. They point up on the screen, which is towards the tile's far corner."""
    for _ in range(count):
        x, y = rand.uniform(0, SIDE, 2)
        long = rand.uniform(2.5, 6)
        for k in np.arange(0, long, 0.7):
            stamp(picture, x - k, y - k, color, strength * (1 - k / long * 0.6))


def inner(u, v):
    """0 at the sides of the tile and beyond, 1 in its middle."""
    return step(0.02, 0.3, np.minimum(np.minimum(u, 1 - u), np.minimum(v, 1 - v)))


def meadow(look, variant):
    grass, light, dark, soil, _ = (rgb(c) for c in look.ground)
    u, v = grid()
    rand = np.random.default_rng(100)
    tone = clouds(u, v, 3, 7) * 0.22 + clouds(u, v, 24, 21, 2) * 0.4
    own = clouds(u, v, 2, 40 + 9 * variant) * 0.7 * inner(u, v)
    picture = blend(np.broadcast_to(grass, u.shape + (3,)), light, step(-0.1, 0.9, tone + own) * 0.6)
    picture = blend(picture, dark, step(0.05, 1, -tone - own) * 0.6)
    tufts(picture, dark * 0.82, 330, rand, 0.5)
    tufts(picture, light * 0.4 + np.array([255, 250, 170]) * 0.6, 150, rand, 0.4)
    rand = np.random.default_rng(200 + variant)
    if variant == 2:  # a bare spot
        spot = inner(u, v) * step(0.1, 0.5, clouds(u, v, 3, 77))
        picture = blend(picture, soil * 0.93, spot * 0.75)
    if variant == 3:  # flowers
        for _ in range(46):
            x, y = (int(EDGE + SIDE * c) for c in np.clip(rand.normal(0.5, 0.15, 2), 0.1, 0.9))
            flower = rgb(["#fff6e0", "#ffe27a", "#f2a0b8"][rand.integers(3)])
            picture[y:y + 2, x:x + 2] = flower
            picture[y + 2, x + 2] = dark * 0.7
    return picture


def water(look, seed):
    deep = rgb(look.ground[4])
    u, v = grid()
    tone = clouds(u, v, 3, 300) + clouds(u, v, 2, 310 + seed) * 0.9 * inner(u, v)
    picture = blend(np.broadcast_to(deep * 0.9, u.shape + (3,)), deep * 0.74, step(-0.2, 0.9, tone))
    # glints are level on the screen: they run along x - y
    rand, bright = np.random.default_rng(340), np.minimum(deep * 1.15 + 34, 255)
    for _ in range(34):
        x, y = rand.uniform(0, SIDE, 2)
        long = rand.uniform(5, 13)
        for k in np.arange(-long, long, 0.7):
            bend = (k / long) ** 2 * long * 0.16
            stamp(picture, x + k - bend, y - k - bend, bright, 0.42 * (1 - abs(k) / long))
    return picture


def wetness(u, v, corners, wobble=0.1):
    """Above 0 in the water, and near 1 or -1 at the corners."""
    s, t = smooth(u), smooth(v)
    far, right, near, left = ((corners >> k & 1) * 2 - 1 for k in range(4))
    flat = (far * (1 - s) + right * s) * (1 - t) + (left * (1 - s) + near * s) * t
    return flat + wobble * 2 * clouds(u, v, 4, 400, 3)


def shore(look, ground, sea, wet):
    """Grass, its edge, sand, foam, shallow and deep water."""
    grass, light, dark, soil, blue = (rgb(c) for c in look.ground)
    sand = soil * 0.6 + np.array([255, 240, 205]) * 0.4
    u, v = grid()
    grain = clouds(u, v, 20, 420, 2)
    beach = np.broadcast_to(sand, u.shape + (3,)) * (1 + 0.06 * grain[..., None])
    beach = blend(beach, soil * 0.8, step(-0.1, 0, wet) * 0.75)  # wet sand
    shallow = blue * 0.45 + np.array([150, 235, 225]) * 0.55
    sea = blend(np.broadcast_to(shallow, u.shape + (3,)), sea, step(0.02, 0.5, wet))
    picture = blend(ground, dark * 0.72, step(-0.42, -0.31, wet) * 0.85)
    picture = blend(picture, beach, step(-0.33, -0.29, wet))
    picture = blend(picture, sea, step(-0.02, 0.02, wet))
    foam = np.exp(-((wet - 0.03) / 0.028) ** 2) * 0.9 + np.exp(-((wet - 0.17 - 0.04 * grain) / 0.02) ** 2) * 0.35
    return blend(picture, np.array([246.0, 255, 250]), np.clip(foam, 0, 1))


MIDDLES = ((0.5, 0.0), (1.0, 0.5), (0.5, 1.0), (0.0, 0.5))  # middles of the sides, in the order of their bits


def off_way(u, v, sides):
    """Returns how far each point is from the middle of a road that leaves the tile by these sides."""
    out = [k for k in range(4) if sides >> k & 1]
    bend = 0.035 * np.sin(2 * np.pi * u) * np.sin(np.pi * u), 0.035 * np.sin(2 * np.pi * v) * np.sin(np.pi * v)
    if sides == 5:
        return np.abs(u - 0.5 - bend[1])
    if sides == 10:
        return np.abs(v - 0.5 - bend[0])
    if len(out) == 2:  # the road curves from one side to the other
        x = next(MIDDLES[k][0] for k in out if k % 2)
        y = next(MIDDLES[k][1] for k in out if k % 2 == 0)
        return np.abs(np.hypot(u - x, v - y) - 0.5)
    best = np.full(u.shape, 9.0)
    for k in out:
        (x, y) = MIDDLES[k]
        dx, dy = x - 0.5, y - 0.5
        t = np.clip(((u - 0.5) * dx + (v - 0.5) * dy) / 0.25, 0, 1.2)
        best = np.minimum(best, np.hypot(u - 0.5 - t * dx, v - 0.5 - t * dy))
    return best


def road(look, sides):
    """A road's pixels with their opacity."""
    _, _, dark, soil, _ = (rgb(c) for c in look.ground)
    u, v = grid()
    off = off_way(u, v, sides) + 0.012 * clouds(u, v, 9, 500, 2)
    half = 0.075
    tone = clouds(u, v, 16, 520, 3)
    picture = blend(np.broadcast_to(soil, u.shape + (3,)), soil * 0.55 + np.array([255, 244, 214]) * 0.45,
                    np.exp(-((off - 0.038) / 0.014) ** 2) * 0.8)  # wheel tracks
    picture = picture * (1 + 0.09 * tone[..., None])
    stones = noise(u, v, 60, 530)
    picture = blend(picture, soil * 0.62, step(0.55, 0.8, stones) * 0.7)
    rim = step(half * 0.72, half * 1.15, off)
    picture = blend(picture, dark * 0.55 + soil * 0.25, rim * 0.8)
    opacity = 1 - step(half, half * 1.45, off)
    return np.dstack([picture, opacity * 255])


def bridge(along_x):
    """Planks on beams, with their shadow on the water."""
    u, v = grid()
    along, off = (u, v - 0.5) if along_x else (v, u - 0.5)
    half, wood = 0.1, rgb("#a8743f")
    planks = np.floor(along * 34)
    tone = np.random.default_rng(9).uniform(-0.13, 0.13, 64)[planks.astype(int) % 34]
    picture = np.broadcast_to(wood, u.shape + (3,)) * (1 + tone[..., None])
    gap = np.abs(along * 34 - planks - 0.5) * 2
    picture = blend(picture, rgb("#3a2212"), step(0.8, 0.95, gap) * 0.8)
    rail = np.exp(-((np.abs(off) - half * 0.9) / 0.009) ** 2)
    picture = blend(picture, rgb("#e0b27a"), np.clip(rail, 0, 1) * 0.9)
    picture = blend(picture, rgb("#3a2212"), step(half * 0.98, half * 1.04, np.abs(off)))
    opacity = 1 - step(half * 1.05, half * 1.1, np.abs(off))
    shadow = 0.4 * (1 - step(half * 1.2, half * 1.7, np.abs(off - 0.045 * (1 if along_x else -1))))
    return np.dstack([picture * np.where(opacity > 0, 1, 0.0)[..., None] * 1.0,
                      np.maximum(opacity, shadow) * 255])


def tile(look, number):
    """Returns a tile's pixels in RGBA, with the ground around it."""
    if number in MEADOW:
        picture = meadow(look, number - 1)
    elif number in WATER:
        picture = water(look, number)
    elif number < WATER[0]:
        u, v = grid()
        picture = shore(look, meadow(look, 0), water(look, 19), wetness(u, v, number - 4))
    elif number < BRIDGE[0]:
        return road(look, number - ROAD + 1)
    else:
        return bridge(number == BRIDGE[0])
    return np.dstack([picture, np.full(picture.shape[:2], 255.0)])


def sheet(look):
    """Returns a picture of all tiles, row by row from the upper left, and a mask of the water in it."""
    rows = -(-COUNT // COLUMNS)
    picture = np.zeros((rows * PITCH, COLUMNS * PITCH, 4))
    mask = np.zeros((rows * PITCH, COLUMNS * PITCH))
    u, v = grid()
    for number in range(1, COUNT + 1):
        row, column = divmod(number - 1, COLUMNS)
        place = np.s_[row * PITCH:(row + 1) * PITCH, column * PITCH:(column + 1) * PITCH]
        picture[place] = tile(look, number)
        if number in WATER:
            mask[place] = 1
        elif number not in MEADOW and number < WATER[0]:
            mask[place] = step(0.05, 0.45, wetness(u, v, number - 4))
    return np.clip(picture, 0, 255).astype(np.uint8), np.clip(mask * 255, 0, 255).astype(np.uint8)


def small_tiles(look, side):
    """Returns all tiles by their numbers, `side` pixels wide, in RGBA with values from 0 to 1."""
    edges = np.linspace(EDGE, EDGE + SIDE, side + 1).round().astype(int)
    small = np.zeros((COUNT + 1, side, side, 4))
    for number in range(1, COUNT + 1):
        whole = tile(look, number) / 255
        whole[..., :3] *= whole[..., 3:]
        for j in range(side):
            for i in range(side):
                small[number, j, i] = whole[edges[j]:edges[j + 1], edges[i]:edges[i + 1]].mean((0, 1))
    return small
