"""Solids whose parts blend into each other, and their pictures.

    s = Sculpture()
    s.body("steel", soft=2)            # the parts of this body blend into each other
    s.ball((0, 50, 0), 10, "#c0c8d0")
    with s.at((0, 50, 0), turn=(0, 30, 0)):
        s.bone((0, 0, 0), (0, 20, 0), 3, 2, "#8a5a30")
    s.draw(300, 380, "out.png")

x runs to the right, y upwards, z to the viewer; people look along z. Turns are degrees about x, then y, then z.
"""
import base64
import contextlib
import math
import pathlib
import struct
import subprocess
import tempfile
import zlib

HERE = pathlib.Path(__file__).resolve().parent
BALL, BONE, BOX, TUBE, RING, PLATE = range(6)
PATTERNS = ["plain", "mail", "wood", "fur", "scales", "cloth", "stone", "blocks", "hair"]
# How a surface looks: how softly its parts blend, its shine, its pattern, and the pattern's size.
SURFACES = {
    "skin": (1.5, 0.12, "plain", 1), "steel": (0.6, 0.9, "plain", 1), "gold": (0.4, 0.95, "plain", 1), "mail": (1.5, 0.35, "mail", 0.75), "cloth": (2, 0, "cloth", 1),
    "leather": (1, 0.15, "stone", 0.7), "wood": (0.4, 0.05, "wood", 1), "hair": (1.5, 0.2, "hair", 1), "fur": (3, 0, "fur", 0.8), "coat": (4, 0.12, "fur", 0.5),
    "scales": (3, 0.3, "scales", 0.35), "stone": (1, 0, "stone", 0.5), "feathers": (1.5, 0.08, "scales", 0.3), "gem": (0.3, 1, "plain", 1), "eye": (0.1, 0.6, "plain", 1), "fire": (2.5, -1, "plain", 1),
    "blocks": (0, 0, "blocks", 0.075),
}


def rgb(color): return [int(color[i:i + 2], 16) / 255 for i in (1, 3, 5)]


def times(m, v): return tuple(sum(m[i][k] * v[k] for k in range(3)) for i in range(3))


def product(a, b): return [[sum(a[i][k] * b[k][j] for k in range(3)) for j in range(3)] for i in range(3)]


def turned(x=0, y=0, z=0):
    (a, b, c), (d, e, f) = ([g(math.radians(v)) for v in (x, y, z)] for g in (math.cos, math.sin))
    return product([[c, -f, 0], [f, c, 0], [0, 0, 1]], product([[b, 0, e], [0, 1, 0], [-e, 0, b]], [[1, 0, 0], [0, a, -d], [0, d, a]]))


def towards(a, b):
    """Returns the rotation that turns y into the direction from a to b, and the distance between them."""
    up = [q - p for p, q in zip(a, b)]
    tall = math.dist(a, b) or 1e-6
    x, y, z = (v / tall for v in up)
    if y < -0.9999:
        return [[1, 0, 0], [0, -1, 0], [0, 0, -1]], tall
    k = 1 / (1 + y)
    return [[1 - x * x * k, x, -x * z * k], [-x, y, -z], [-x * z * k, z, 1 - z * z * k]], tall


def curve(*points, steps=10):
    """A smooth path through points."""
    out, all = [], [points[0], *points, points[-1]]
    for a, b, c, d in zip(all, all[1:], all[2:], all[3:]):
        for i in range(steps):
            t = i / steps
            out.append(tuple(0.5 * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t * t + (3 * q - p - 3 * r + s) * t ** 3) for p, q, r, s in zip(a, b, c, d)))
    return out + [points[-1]]


class Sculpture:
    def __init__(self):
        self.bodies, self.parts = [], []
        self.place, self.turn, self.size = (0, 0, 0), turned(), 1
        self.step, self.strike = 0, 0  # how far a walking man's step is, from -1 to 1, and a fighter's blow, from 0 to 1

    @contextlib.contextmanager
    def at(self, place, turn=(0, 0, 0), size=1, flip=False):
        before = self.place, self.turn, self.size
        self.place = self.out(place)
        self.turn, self.size = product(self.turn, turned(*turn)), self.size * size
        if flip:
            self.turn = product(self.turn, [[-1, 0, 0], [0, 1, 0], [0, 0, 1]])
        yield self
        self.place, self.turn, self.size = before

    def out(self, p):
        return tuple(a + b * self.size for a, b in zip(self.place, times(self.turn, p)))

    def body(self, surface="cloth", soft=None):
        softness, shine, pattern, grain = SURFACES[surface]
        self.bodies.append(((softness if soft is None else soft) * self.size, shine, PATTERNS.index(pattern), grain / self.size))

    def put(self, shape, middle, turn, sizes, reach, color, cuts=False, outline=(), powers=(1, 1, 1, 1, 1)):
        axes = product(self.turn, turn)
        sizes = [v * self.size ** p for v, p in zip(list(sizes) + [0] * 5, powers)]
        corners = [v * self.size for p in outline for v in p]
        columns = [axes[i][k] for k in range(3) for i in range(3)]
        self.parts.append([shape, len(self.bodies) - 1, int(cuts), *self.out(middle), *columns, *sizes, *rgb(color), reach * self.size, len(outline), *corners])

    # ---- shapes

    def ball(self, middle, radius, color="#000000", turn=(0, 0, 0), cuts=False):
        r = radius if isinstance(radius, tuple) else (radius,) * 3
        self.put(BALL, middle, turned(*turn), r, max(r), color, cuts)

    def bone(self, a, b, low, high, color="#000000", cuts=False):
        """A rod that is round at both ends."""
        turn, tall = towards(a, b)
        if tall <= abs(low - high) + 1e-3:
            return self.ball(a if low > high else b, max(low, high), color, cuts=cuts)
        self.put(BONE, a, turn, (low, high, tall), tall + max(low, high), color, cuts)

    def rope(self, points, radii, color):
        """A rod through many points. `radii` is a number, one number for each point, or a function of the share of the path."""
        n = len(points) - 1
        r = [radii(i / n) if callable(radii) else radii if isinstance(radii, (int, float)) else radii[i] for i in range(n + 1)]
        colors = [color(i / n) if callable(color) else color for i in range(n)]
        for i in range(n):
            self.bone(points[i], points[i + 1], r[i], r[i + 1], colors[i])

    def box(self, middle, half, color="#000000", turn=(0, 0, 0), edge=0.6, cuts=False):
        self.put(BOX, middle, turned(*turn), [max(h - edge, 0.01) for h in half] + [edge], math.hypot(*half), color, cuts)

    def tube(self, a, b, low, high, color="#000000", edge=0.3, cuts=False):
        """A rod with flat ends."""
        turn, tall = towards(a, b)
        middle = tuple((p + q) / 2 for p, q in zip(a, b))
        self.put(TUBE, middle, turn, (tall / 2 - edge, max(low - edge, 0.01), max(high - edge, 0.01), edge), math.hypot(tall / 2, max(low, high)) + edge, color, cuts)

    def ring(self, middle, radius, thick, color="#000000", turn=(0, 0, 0)):
        """A ring around y."""
        self.put(RING, middle, turned(*turn), (radius, thick), radius + thick, color)

    def plate(self, outline, thick, color="#000000", middle=(0, 0, 0), turn=(0, 0, 0), bend=0, arch=0, folds=0, pleats=0, cuts=False):
        """A plate with that outline. `bend` curves it across x, and `arch` along y. `folds` is the depth of its folds, and
        `pleats` their number."""
        far = max(math.hypot(*p) for p in outline)
        self.put(PLATE, middle, turned(*turn), (thick / 2, bend, arch, folds, pleats), far + thick + abs(bend) * far * far + abs(arch) * far * far + folds, color, cuts, outline, (1, -1, -1, 1, -1))

    # ---- the picture

    def seen(self, width, height, view, area, samples, outline, line):
        """Returns the pixels of the area (x, y, width), where x and y are its lower left corner."""
        look = product(turned(view[0], 0, 0), turned(0, view[1], 0))
        x, y, wide = area
        scale = wide / width
        lines = [f"{width} {height} {samples} {scale} {x} {y + height * scale} {outline} {line}", str(len(self.bodies))]
        lines += [" ".join(f"{v:.5g}" for v in b) for b in self.bodies]
        lines.append(str(len(self.parts)))
        for p in self.parts:
            seen = times(look, p[3:6]), *(times(look, p[6 + 3 * k:9 + 3 * k]) for k in range(3))
            lines.append(" ".join(f"{v:.6g}" for v in [*p[:3], *(v for s in seen for v in s), *p[15:]]))
        return subprocess.run([program()], input="\n".join(lines).encode(), check=True, capture_output=True).stdout

    def fitting(self, width, height, view, floats=False):
        """Returns the area that shows the whole sculpture, which stands on the lower edge or, if it `floats`, in the middle."""
        x, y, wide, side, margin = -150, -60, 300, 120, 2 + height / 76
        for _ in range(2):  # first from afar, then from near
            opacity = self.seen(side, side, view, (x, y, wide), 1, 0, 0)[3::4]
            rows = [r for r in range(side) if any(opacity[r * side:(r + 1) * side])]
            columns = [c for c in range(side) if any(opacity[c::side])]
            scale = wide / side
            left, right = x + columns[0] * scale, x + (columns[-1] + 1) * scale
            low, high = y + (side - rows[-1] - 1) * scale, y + (side - rows[0]) * scale
            wide = max(right - left, high - low) + 2 * scale
            x, y = left - scale, low - scale
        point = max((right - left) / (width - 2 * margin), (high - low) / (height - 2 * margin))
        return (left + right - width * point) / 2, (low + high - height * point) / 2 if floats else low - margin * point, width * point

    def draw(self, width, height, out=None, view=(14, 0), area=None, samples=3, outline=1.6, line=0.9, fades=False, floats=False, colors=256):
        """Returns a PNG picture, and writes it to `out` if that is given.

        `view` is how many degrees the viewer looks down, and how many the sculpture is turned. `area` is (x, y, width) of
        the view, where x and y are its lower left corner; without it, the whole sculpture is shown: on the lower edge or,
        if it `floats`, in the middle. With `fades`, the picture becomes transparent towards its lower edge.
"""
        pixels = self.seen(width, height, view, area or self.fitting(width, height, view, floats), samples, outline, line)
        if fades:
            pixels = bytearray(pixels)
            for y in range(height * 5 // 6, height):
                for i in range(y * width * 4 + 3, (y + 1) * width * 4, 4):
                    pixels[i] = pixels[i] * (height - y) * 6 // height if (height - y) * 6 < height else pixels[i]
        picture = fewer(png(bytes(pixels), width, height), colors)
        if out:
            pathlib.Path(out).write_bytes(picture)
        return picture


def png(pixels, width, height):
    def chunk(name, data): return struct.pack(">I", len(data)) + name + data + struct.pack(">I", zlib.crc32(name + data))
    rows = b"".join(b"\0" + pixels[y * width * 4:(y + 1) * width * 4] for y in range(height))
    return b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", struct.pack(">IIBBBBB", width, height, 8, 6, 0, 0, 0)) + chunk(b"IDAT", zlib.compress(rows, 6)) + chunk(b"IEND", b"")


def page(out, *rows, columns=6, ground="#8a6a48"):
    """Writes one picture that shows others side by side."""
    body, y, wide = "", 4, 0
    for row in rows:
        for start in range(0, len(row), columns):
            x, tall = 4, 0
            for picture in row[start:start + columns]:
                width, height = struct.unpack(">II", picture[16:24])
                body += f'<image x="{x}" y="{y}" width="{width}" height="{height}" href="data:image/png;base64,{base64.b64encode(picture).decode()}"/>'
                x, tall = x + width + 4, max(tall, height)
            y, wide = y + tall + 4, max(wide, x)
    pathlib.Path(out).write_bytes(svg_picture(f'<rect width="100%" height="100%" fill="{ground}"/>{body}', wide, y))


def svg_picture(body, width, height, colors=0):
    svg = f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}">{body}</svg>'
    return fewer(subprocess.run(["rsvg-convert", "--unlimited"], input=svg.encode(), check=True, capture_output=True).stdout, colors)


def fewer(picture, colors):
    """Reduces a picture to that many colours, so that it takes fewer bytes. 0 leaves the picture as it is."""
    return subprocess.run(["pngquant", str(colors), "--speed", "1", "-"], input=picture, check=True, capture_output=True).stdout if colors else picture


def program():
    """Returns the path of the program that renders, and builds it if its source has changed."""
    source = HERE / "render.cpp"
    built = pathlib.Path(tempfile.gettempdir()) / f"sculptor-{zlib.crc32(source.read_bytes()):08x}"
    if not built.exists():
        fresh = built.with_suffix(".new")
        subprocess.run(["clang++", "-std=c++20", "-O3", "-ffast-math", "-march=native", "-pthread", "-o", fresh, source], check=True)
        fresh.rename(built)
    return built
