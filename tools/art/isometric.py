"""Solid things in a three-quarter view, drawn as SVG.

A tile is one unit long; x runs to the lower right, y to the lower left, z upwards. The light comes
from the left: faces towards y are bright, those towards x lie in shade, shadows fall to the right.
Parts are drawn in the order of the calls, so what stands behind comes first.
"""
import math
import random

UX, UY, UZ = 32, 16, 39  # points on the screen for one unit: across, down, and up
SHADOW = (0.62, -0.34)  # where the shadow of something one unit high ends


def project(p):
    x, y, z = p
    return ((x - y) * UX, (x + y) * UY - z * UZ)


def rgb(color):
    return [int(color[i:i + 2], 16) for i in (1, 3, 5)]


def hexed(values):
    return "#" + "".join(f"{max(0, min(255, round(v))):02x}" for v in values)


def mix(a, b, share):
    return hexed([x + (y - x) * share for x, y in zip(rgb(a), rgb(b))])


def lit(color, light):
    """A colour in a light: brighter above 1, darker and cooler below."""
    if light >= 1:
        return mix(color, "#fff3cf", min(1, (light - 1) * 1.1))
    return mix(color, "#1c1a38", min(1, (1 - light) * 0.95))


def add(a, b, factor=1):
    return tuple(p + q * factor for p, q in zip(a, b))


def hull(points):
    """The convex outline of flat points."""
    points = sorted(set((round(x, 3), round(y, 3)) for x, y in points))
    if len(points) < 3:
        return points

    def half(points):
        out = []
        for p in points:
            while len(out) > 1 and ((out[-1][0] - out[-2][0]) * (p[1] - out[-2][1]) -
                                    (out[-1][1] - out[-2][1]) * (p[0] - out[-2][0])) <= 0:
                out.pop()
            out.append(p)
        return out[:-1]

    return half(points) + half(points[::-1])


class Drawing:
    TOP, LEFT, RIGHT = 1.1, 1.0, 0.7  # light on the faces

    def __init__(self, seed=1):
        self.random = random.Random(seed)
        self.parts = []
        self.shadows = []
        self.ground = []
        self.box = [1e9, 1e9, -1e9, -1e9]
        self.clips = 0
        self.name = f"d{seed}"

    # ---- plain shapes

    def reach(self, points, margin=1):
        for x, y in points:
            self.box[0] = min(self.box[0], x - margin)
            self.box[1] = min(self.box[1], y - margin)
            self.box[2] = max(self.box[2], x + margin)
            self.box[3] = max(self.box[3], y + margin)

    @staticmethod
    def path(points):
        return "M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in points) + "Z"

    def put(self, svg):
        self.parts.append(svg)

    def flat(self, points, fill, extra=""):
        """A flat shape, given by points of the screen."""
        self.reach(points)
        self.put(f'<path d="{self.path(points)}" fill="{fill}" {extra}/>')

    def polygon(self, corners, fill, extra=""):
        self.flat([project(p) for p in corners], fill, extra)

    def line(self, a, b, color, width=1.0, extra=""):
        (x1, y1), (x2, y2) = project(a), project(b)
        self.reach([(x1, y1), (x2, y2)], width)
        self.put(f'<path d="M{x1:.1f} {y1:.1f}L{x2:.1f} {y2:.1f}" stroke="{color}" '
                 f'stroke-width="{width}" stroke-linecap="round" fill="none" {extra}/>')

    # ---- the ground below

    def shade(self, points3d):
        """The shadow of a solid with these corners."""
        cast = []
        for x, y, z in points3d:
            cast.append(project((x, y, 0)))
            cast.append(project((x + SHADOW[0] * z, y + SHADOW[1] * z, 0)))
        outline = hull(cast)
        self.reach(outline, 4)
        self.shadows.append(self.path(outline))

    def pad(self, width, depth, color, ragged=0.12, opacity=0.9, x=0, y=0):
        """Trodden ground around the middle."""
        points, steps = [], 28
        for i in range(steps):
            a = math.tau * i / steps
            c, s = math.cos(a), math.sin(a)
            r = 1 / max(abs(c), abs(s)) ** 0.72 * (1 + self.random.uniform(-ragged, ragged))
            points.append(project((x + c * r * width / 2, y + s * r * depth / 2, 0)))
        self.reach(points, 5)
        d = self.smooth(points)
        self.ground.append(f'<path d="{d}" fill="{color}" opacity="{opacity}" filter="url(#soft)"/>')

    @staticmethod
    def smooth(points):
        """A closed curve through the middles of the edges."""
        n = len(points)
        middle = [((points[i][0] + points[(i + 1) % n][0]) / 2,
                   (points[i][1] + points[(i + 1) % n][1]) / 2) for i in range(n)]
        d = f"M{middle[-1][0]:.1f} {middle[-1][1]:.1f}"
        for i in range(n):
            d += f"Q{points[i][0]:.1f} {points[i][1]:.1f} {middle[i][0]:.1f} {middle[i][1]:.1f}"
        return d + "Z"

    # ---- faces with a surface

    def face(self, origin, across, up, color, surface="plain", light=1.0, shape=None, dark=0.3):
        """A wall, from its lower left corner. `shape` is its outline, in shares of both directions."""
        def at(u, v):
            return project(add(add(origin, across, u), up, v))

        outline = [at(u, v) for u, v in (shape or [(0, 0), (1, 0), (1, 1), (0, 1)])]
        self.reach(outline)
        base = lit(color, light)
        d = self.path(outline)
        long = math.dist((0, 0, 0), across)
        high = math.dist((0, 0, 0), up)
        self.clips += 1
        clip = f"{self.name}c{self.clips}"
        self.put(f'<clipPath id="{clip}"><path d="{d}"/></clipPath><g clip-path="url(#{clip})">'
                 f'<path d="{d}" fill="{base}"/>')
        getattr(self, "surface_" + surface)(at, long, high, color, light)
        if dark:
            self.put(f'<path d="{d}" fill="url(#dark)" opacity="{dark}"/>')
        self.put("</g>")
        self.put(f'<path d="{d}" fill="none" stroke="{lit(mix(color, "#2a1a10", 0.62), light)}" '
                 'stroke-width="0.9" stroke-linejoin="round"/>')

    def cells(self, at, long, high, wide, tall, color, light, shift=0.5, gap=0.06, spread=0.12,
              line=0.35):
        """Rows of stones or tiles, each a little different from the next."""
        rows = max(1, round(high / tall))
        columns = max(1, round(long / wide))
        joint = lit(mix(color, "#2a1c14", line), light)
        for row in range(rows):
            v0, v1 = row / rows, (row + 1) / rows
            self.put(f'<path d="{self.path([at(0, v0), at(1, v0), at(1, v0 + gap / rows), at(0, v0 + gap / rows)])}" '
                     f'fill="{joint}" opacity="0.5"/>')
            for column in range(-1, columns + 1):
                u0 = (column + (row % 2) * shift) / columns
                u1 = u0 + 1 / columns
                if u1 <= 0 or u0 >= 1:
                    continue
                tone = self.random.gauss(0, spread)
                if abs(tone) < spread * 0.35:
                    continue
                g = gap / columns
                fill = lit(mix(color, "#fff2d0" if tone > 0 else "#2d1d1a", min(0.5, abs(tone) * 1.4)), light)
                quad = [at(u0 + g, v0 + gap / rows * 1.6), at(u1 - g, v0 + gap / rows * 1.6),
                        at(u1 - g, v1 - gap / rows), at(u0 + g, v1 - gap / rows)]
                self.put(f'<path d="{self.path(quad)}" fill="{fill}"/>')

    def surface_plain(self, at, long, high, color, light):
        pass

    def surface_stone(self, at, long, high, color, light):
        self.cells(at, long, high, 0.27, 0.15, color, light)

    def surface_blocks(self, at, long, high, color, light):
        self.cells(at, long, high, 0.42, 0.24, color, light, spread=0.1)

    def surface_tiles(self, at, long, high, color, light):
        self.cells(at, long, high, 0.12, 0.13, color, light, gap=0.16, spread=0.13, line=0.55)

    def surface_slate(self, at, long, high, color, light):
        self.cells(at, long, high, 0.2, 0.14, color, light, gap=0.12, spread=0.1, line=0.5)

    def surface_thatch(self, at, long, high, color, light):
        for _ in range(int(long * high * 90)):
            u, v = self.random.random(), self.random.random()
            tone = self.random.choice(["#fff0b8", "#5a3a14", "#7a5420"])
            (x1, y1), (x2, y2) = at(u, v), at(u + self.random.uniform(-0.02, 0.02), v - 0.16)
            self.put(f'<path d="M{x1:.1f} {y1:.1f}L{x2:.1f} {y2:.1f}" stroke="{lit(mix(color, tone, 0.4), light)}" stroke-width="0.9"/>')
        for v in (0.03, 0.36, 0.69):
            self.put(f'<path d="{self.path([at(0, v), at(1, v), at(1, v + 0.05), at(0, v + 0.05)])}" '
                     f'fill="{lit(mix(color, "#4a2f10", 0.45), light)}" opacity="0.6"/>')

    def surface_planks(self, at, long, high, color, light):
        n = max(2, round(long / 0.13))
        for i in range(n):
            tone = self.random.gauss(0, 0.12)
            fill = lit(mix(color, "#ffe9c0" if tone > 0 else "#2a160c", min(0.4, abs(tone) * 1.5)), light)
            self.put(f'<path d="{self.path([at(i / n, 0), at((i + 1) / n, 0), at((i + 1) / n, 1), at(i / n, 1)])}" '
                     f'fill="{fill}" stroke="{lit(mix(color, "#1d0f08", 0.55), light)}" stroke-width="0.6"/>')

    def surface_boards(self, at, long, high, color, light):
        """Boards that lie flat."""
        n = max(2, round(high / 0.13))
        for i in range(n):
            tone = self.random.gauss(0, 0.1)
            fill = lit(mix(color, "#ffe9c0" if tone > 0 else "#2a160c", min(0.4, abs(tone) * 1.5)), light)
            self.put(f'<path d="{self.path([at(0, i / n), at(1, i / n), at(1, (i + 1) / n), at(0, (i + 1) / n)])}" '
                     f'fill="{fill}" stroke="{lit(mix(color, "#1d0f08", 0.5), light)}" stroke-width="0.6"/>')

    def surface_timber(self, at, long, high, color, light):
        """Plaster between beams."""
        beam = lit("#6b4326", light * 0.95)
        edge = lit("#3b2212", light)
        for _ in range(int(long * high * 12)):
            u, v = self.random.random(), self.random.random()
            self.put(f'<ellipse cx="{at(u, v)[0]:.1f}" cy="{at(u, v)[1]:.1f}" rx="4" ry="2.4" '
                     f'fill="{lit(mix(color, "#a08050", 0.3), light)}" opacity="0.35"/>')

        def bar(u0, v0, u1, v1, thick):
            (x1, y1), (x2, y2) = at(u0, v0), at(u1, v1)
            for stroke, width in ((edge, thick + 1.1), (beam, thick)):
                self.put(f'<path d="M{x1:.1f} {y1:.1f}L{x2:.1f} {y2:.1f}" stroke="{stroke}" stroke-width="{width}"/>')

        fields = max(1, round(long / 0.62))
        for i in range(fields):
            if i % 2 == 0:
                bar(i / fields, 0.02, (i + 1) / fields, 0.55, 2.0)
        for v in (0.03, 0.55, 0.97):
            bar(0, v, 1, v, 2.6)
        for i in range(fields + 1):
            bar(i / fields, 0, i / fields, 1, 2.8)

    # ---- solids; x, y is the corner farthest from the viewer

    def block(self, x, y, z, w, d, h, color, surface="plain", top=None, shadow=True, dark=0.3,
              top_surface="plain"):
        if shadow and z < 0.05:
            self.shade([(x + a, y + b, c) for a in (0, w) for b in (0, d) for c in (0, h)])
        self.face((x, y + d, z), (w, 0, 0), (0, 0, h), color, surface, self.LEFT, dark=dark)
        self.face((x + w, y + d, z), (0, -d, 0), (0, 0, h), color, surface, self.RIGHT, dark=dark)
        if top != "none":
            self.face((x, y + d, z + h), (w, 0, 0), (0, -d, 0), top or color, top_surface, self.TOP, dark=0)

    def gable(self, x, y, z, w, d, h, color, surface="tiles", wall="#d9c49a", over=0.14,
              along="x", wall_surface="plain"):
        """A roof with its ridge along x or y; its walls go up into the gable."""
        if along == "x":
            self.face((x + w, y + d, z), (0, -d, 0), (0, 0, h), wall, wall_surface, self.RIGHT,
                      [(0, 0), (1, 0), (0.5, 1)], dark=0)
            low, slope = z - over * h / (d / 2), (0, -(d / 2 + over), h + over * h / (d / 2))
            back = (0, d / 2 + over, h + over * h / (d / 2))
            self.face((x - over, y - over, low), (w + 2 * over, 0, 0), back, color, surface, 0.82, dark=0.1)
            self.face((x - over, y + d + over, low), (w + 2 * over, 0, 0), slope, color, surface, 1.02, dark=0.25)
            self.edge([(x + w + over, y + d + over, low), (x + w + over, y + d / 2, z + h),
                       (x + w + over, y - over, low)], color)
            ridge = [(x - over, y + d / 2, z + h), (x + w + over, y + d / 2, z + h)]
        else:
            self.face((x, y + d, z), (w, 0, 0), (0, 0, h), wall, wall_surface, self.LEFT,
                      [(0, 0), (1, 0), (0.5, 1)], dark=0)
            low, slope = z - over * h / (w / 2), (-(w / 2 + over), 0, h + over * h / (w / 2))
            back = (w / 2 + over, 0, h + over * h / (w / 2))
            self.face((x - over, y + d + over, low), (0, -(d + 2 * over), 0), back, color, surface, 0.98, dark=0.1)
            self.face((x + w + over, y + d + over, low), (0, -(d + 2 * over), 0), slope, color, surface, 0.74, dark=0.25)
            self.edge([(x - over, y + d + over, low), (x + w / 2, y + d + over, z + h),
                       (x + w + over, y + d + over, low)], color)
            ridge = [(x + w / 2, y + d + over, z + h), (x + w / 2, y - over, z + h)]
        self.line(*ridge, mix(color, "#2a1410", 0.5), 3.4)
        self.line(*ridge, mix(color, "#ffe9c0", 0.25), 1.8)

    def edge(self, corners, color):
        """The board along the end of a roof."""
        for stroke, width in ((mix(color, "#20100a", 0.65), 3.6), (mix("#8a5f38", color, 0.15), 2.2)):
            d = "M" + "L".join("%.1f %.1f" % project(p) for p in corners)
            self.put(f'<path d="{d}" fill="none" stroke="{stroke}" stroke-width="{width}" stroke-linejoin="round" stroke-linecap="round"/>')

    def hip(self, x, y, z, w, d, h, color, surface="tiles", over=0.14, flat=0.0):
        """A roof with slopes on all sides, up to a point or, with `flat`, to a flat top of that share of its size."""
        x0, y0, x1, y1 = x - over, y - over, x + w + over, y + d + over
        cx, cy, fw, fd = (x0 + x1) / 2, (y0 + y1) / 2, (x1 - x0) * flat / 2, (y1 - y0) * flat / 2
        z0 = z - over * 0.5
        top = [(cx - fw, cy - fd, z + h), (cx + fw, cy - fd, z + h), (cx + fw, cy + fd, z + h), (cx - fw, cy + fd, z + h)]
        corner = [(x0, y0, z0), (x1, y0, z0), (x1, y1, z0), (x0, y1, z0)]
        for i, light in ((0, 0.8), (3, 0.98), (2, 1.04), (1, 0.72)):
            a, b = corner[i], corner[(i + 1) % 4]
            ta, tb = top[i], top[(i + 1) % 4]
            if i in (1, 2):  # seen from the left
                a, b, ta, tb = b, a, tb, ta
            self.slope(a, b, tb, ta, color, surface, light)
        if flat:
            self.polygon(top, lit(color, 1.12), f'stroke="{mix(color, "#2a1410", 0.5)}" stroke-width="1"')

    def slope(self, a, b, tb, ta, color, surface, light):
        """A face whose upper edge may be shorter than its lower one."""
        across = add(b, a, -1)
        length = sum(c * c for c in across)
        rise = add(ta, a, -1)
        share = sum(p * q for p, q in zip(rise, across)) / length
        up = add(rise, across, -share)
        end = sum(p * q for p, q in zip(add(tb, a, -1), across)) / length
        self.face(a, across, up, color, surface, light, [(0, 0), (1, 0), (end, 1), (share, 1)], dark=0.2)

    # ---- round solids

    def ring(self, x, y, z, r):
        cx, cy = project((x, y, z))
        return cx, cy, r * UX * math.sqrt(2), r * UY * math.sqrt(2)

    def drum(self, x, y, z, r, h, color, surface="stone", top=None, r_top=None, shadow=True, lid=True):
        """A round wall. With `r_top` it is narrower or wider at its top."""
        r_top = r if r_top is None else r_top
        cx, cy, rx, ry = self.ring(x, y, z, r)
        tx, ty, sx, sy = self.ring(x, y, z + h, r_top)
        self.reach([(cx - rx, cy), (cx + rx, cy + ry), (tx - sx, ty - sy), (tx + sx, ty)])
        if shadow and z < 0.05:
            self.shade([(x + math.cos(a) * q, y + math.sin(a) * q, c) for q, c in ((r, 0), (r_top, h))
                        for a in [math.tau * i / 16 for i in range(16)]])
        d = (f"M{cx - rx:.1f} {cy:.1f}A{rx:.1f} {ry:.1f} 0 0 0 {cx + rx:.1f} {cy:.1f}"
             f"L{tx + sx:.1f} {ty:.1f}A{sx:.1f} {sy:.1f} 0 0 1 {tx - sx:.1f} {ty:.1f}Z")
        self.clips += 1
        clip = f"{self.name}c{self.clips}"
        self.put(f'<clipPath id="{clip}"><path d="{d}"/></clipPath><g clip-path="url(#{clip})"><path d="{d}" fill="{color}"/>')
        if surface != "plain":
            tall = {"stone": 0.15, "blocks": 0.22, "tiles": 0.13, "planks": h, "slate": 0.13}[surface]
            wide = {"stone": 0.27, "blocks": 0.42, "tiles": 0.12, "planks": 0.13, "slate": 0.18}[surface]
            rows, columns = max(1, round(h / tall)), max(6, round(math.pi * max(r, r_top) / wide))
            for row in range(rows):
                for column in range(columns + 1):
                    tone = self.random.gauss(0, 0.12)
                    a0 = math.pi * (column - 0.5 * (row % 2)) / columns
                    a1 = a0 + math.pi / columns * 0.93
                    quad = []
                    for a, v in ((a0, row / rows), (a1, row / rows), (a1, (row + 0.9) / rows), (a0, (row + 0.9) / rows)):
                        q = rx + (sx - rx) * v
                        quad.append((cx - q * math.cos(a), cy + (ty - cy) * v + q / 2 * math.sin(a)))
                    self.put(f'<path d="{self.path(quad)}" fill="{mix(color, "#fff2d0" if tone > 0 else "#2d1d1a", min(0.45, abs(tone) * 1.5))}"/>')
        self.put(f'<path d="{d}" fill="url(#round)"/><path d="{d}" fill="url(#dark)" opacity="0.25"/></g>'
                 f'<path d="{d}" fill="none" stroke="{mix(color, "#2a1a10", 0.65)}" stroke-width="0.9"/>')
        if lid:
            self.put(f'<ellipse cx="{tx:.1f}" cy="{ty:.1f}" rx="{sx:.1f}" ry="{sy:.1f}" fill="{lit(top or color, 1.08)}" '
                     f'stroke="{mix(color, "#2a1a10", 0.6)}" stroke-width="0.9"/>')

    def cone(self, x, y, z, r, h, color, surface="tiles"):
        self.drum(x, y, z, r, h, color, surface, r_top=0.015, shadow=False, lid=False)

    def dome(self, x, y, z, r, h, color, ribs=7):
        cx, cy, rx, ry = self.ring(x, y, z, r)
        top = cy - h * UZ
        self.reach([(cx - rx, cy + ry), (cx + rx, top)])
        d = (f"M{cx - rx:.1f} {cy:.1f}A{rx:.1f} {ry:.1f} 0 0 0 {cx + rx:.1f} {cy:.1f}"
             f"C{cx + rx:.1f} {cy - h * UZ * 0.6:.1f} {cx + rx * 0.55:.1f} {top:.1f} {cx:.1f} {top:.1f}"
             f"S{cx - rx:.1f} {cy - h * UZ * 0.6:.1f} {cx - rx:.1f} {cy:.1f}Z")
        self.put(f'<path d="{d}" fill="{color}"/>')
        for i in range(1, ribs):
            a = math.pi * i / ribs
            bx, by = cx - rx * math.cos(a), cy + ry * math.sin(a)
            self.put(f'<path d="M{bx:.1f} {by:.1f}C{bx:.1f} {cy - h * UZ * 0.55:.1f} {cx + (bx - cx) * 0.5:.1f} {top + 2:.1f} {cx:.1f} {top:.1f}" '
                     f'fill="none" stroke="{mix(color, "#1c1a30", 0.4)}" stroke-width="0.9" opacity="0.8"/>')
        self.put(f'<path d="{d}" fill="url(#round)"/>'
                 f'<ellipse cx="{cx - rx * 0.4:.1f}" cy="{cy - h * UZ * 0.55:.1f}" rx="{rx * 0.2:.1f}" ry="{h * UZ * 0.2:.1f}" fill="#ffffff" opacity="0.32" filter="url(#soft)"/>'
                 f'<path d="{d}" fill="none" stroke="{mix(color, "#2a1a10", 0.65)}" stroke-width="1"/>')

    # ---- what stands on walls. `side` is "l" (towards y) or "r" (towards x).

    @staticmethod
    def wall_point(side, x, y, z, along, up):
        """`along` runs to the right on the screen, on both sides."""
        return (x + along, y, z + up) if side == "l" else (x, y - along, z + up)

    def opening(self, side, x, y, z, w, h, fill, arch=True, frame="#5a3a22", width=1.6, light=None):
        points = [(0, 0), (w, 0)]
        if arch:
            points += [(w / 2 + math.cos(a) * w / 2, h - w / 2 + math.sin(a) * w / 2)
                       for a in [math.pi * i / 8 for i in range(9)]]
        else:
            points += [(w, h), (0, h)]
        flat = [project(self.wall_point(side, x, y, z, u, v)) for u, v in points]
        self.flat(flat, fill, f'stroke="{lit(frame, light or (1 if side == "l" else 0.75))}" stroke-width="{width}" stroke-linejoin="round"')

    def window(self, side, x, y, z, w=0.16, h=0.3, arch=True, glow="#ffd77a"):
        self.opening(side, x, y, z, w, h, "#33241c", arch, width=2.2)
        self.opening(side, x + 0.02 * (side == "l"), y - 0.02 * (side == "r"), z + 0.02, w - 0.04, h - 0.05,
                     "url(#glow)" if glow else "#3c4a5c", arch, frame="#4a2c18", width=0.5)
        a = project(self.wall_point(side, x, y, z, w / 2, 0.02))
        b = project(self.wall_point(side, x, y, z, w / 2, h - 0.03))
        self.put(f'<path d="M{a[0]:.1f} {a[1]:.1f}L{b[0]:.1f} {b[1]:.1f}" stroke="#4a2c18" stroke-width="0.9"/>')

    def door(self, side, x, y, z, w=0.3, h=0.5, color="#7a4c28", arch=True):
        self.opening(side, x, y, z, w, h, "#2a1a12", arch, frame="#8f8674", width=3)
        self.opening(side, x + 0.03 * (side == "l"), y - 0.03 * (side == "r"), z, w - 0.06, h - 0.05,
                     lit(color, 1 if side == "l" else 0.75), arch, frame="#2a1a12", width=0.8)
        for i in (1, 2):
            a = project(self.wall_point(side, x, y, z, w * i / 3, 0))
            b = project(self.wall_point(side, x, y, z, w * i / 3, h * 0.8))
            self.put(f'<path d="M{a[0]:.1f} {a[1]:.1f}L{b[0]:.1f} {b[1]:.1f}" stroke="#2a1a12" stroke-width="0.7"/>')

    def merlons(self, x, y, z, w, d, color, size=0.16, tall=0.16, surface="plain"):
        """Merlons along the edges of a roof: first those at the back, then those in front."""
        def row(count, place):
            for i in range(count):
                px, py = place(i / max(1, count - 1))
                self.block(px, py, z, size, size, tall, color, surface, shadow=False, dark=0)

        nx, ny = max(2, round(w / size / 1.9)), max(2, round(d / size / 1.9))
        row(nx, lambda t: (x + t * (w - size), y))
        row(ny, lambda t: (x, y + t * (d - size)))
        row(ny, lambda t: (x + w - size, y + t * (d - size)))
        row(nx, lambda t: (x + t * (w - size), y + d - size))

    def round_merlons(self, x, y, z, r, color, count=12, size=0.13, tall=0.15):
        for a in sorted((math.tau * i / count for i in range(count)), key=lambda a: math.cos(a) + math.sin(a)):
            self.block(x + math.cos(a) * r * 0.9 - size / 2, y + math.sin(a) * r * 0.9 - size / 2, z, size, size, tall,
                       color, shadow=False, dark=0)

    # ---- small things

    def flag(self, x, y, z, h=0.7, color="#c23a2c", size=1.0, left=False):
        px, py = project((x, y, z))
        ty = py - h * UZ
        w, tall, s = 17 * size, 11 * size, -1 if left else 1
        self.reach([(px, py), (px + s * w, ty - 2), (px, ty + tall)])
        self.put(f'<path d="M{px:.1f} {py:.1f}V{ty - 2:.1f}" stroke="#3b2616" stroke-width="2.4" stroke-linecap="round"/>'
                 f'<path d="M{px:.1f} {py:.1f}V{ty - 2:.1f}" stroke="#b98a4e" stroke-width="1.1" stroke-linecap="round"/>')
        d = (f"M{px:.1f} {ty:.1f}q{s * w * .3:.1f} {-3 * size:.1f} {s * w * .55:.1f} {size:.1f}t{s * w * .45:.1f} 0"
             f"l{-s * w * .16:.1f} {tall * .5:.1f}l{s * w * .16:.1f} {tall * .5:.1f}q{-s * w * .3:.1f} {-3 * size:.1f} {-s * w * .5:.1f} 0t{-s * w * .5:.1f} 0Z")
        self.put(f'<path d="{d}" fill="{color}" stroke="{mix(color, "#1c0d0a", 0.6)}" stroke-width="0.9"/>'
                 f'<path d="{d}" fill="url(#cloth)" opacity="0.45"/>')
        self.put(f'<circle cx="{px:.1f}" cy="{ty - 3:.1f}" r="{1.9 * size:.1f}" fill="#f3cf6a" stroke="#6d4a14" stroke-width="0.6"/>')

    def banner(self, side, x, y, z, w=0.2, h=0.5, color="#2f5f9e"):
        """Cloth that hangs down a wall from the height z."""
        points = [self.wall_point(side, x, y, z, u, -v) for u, v in ((0, 0), (w, 0), (w, h), (w / 2, h * 0.82), (0, h))]
        self.polygon(points, lit(color, 1 if side == "l" else 0.78), f'stroke="{mix(color, "#140c10", 0.6)}" stroke-width="0.8"')
        cx, cy = project(self.wall_point(side, x, y, z, w / 2, -h * 0.38))
        self.put(f'<circle cx="{cx:.1f}" cy="{cy:.1f}" r="{w * 8:.1f}" fill="#f1cb62"/>')

    def crate(self, x, y, s=0.28, z=0.0, color="#a9743c"):
        self.block(x, y, z, s, s, s, color, "boards", shadow=z == 0)

    def barrel(self, x, y, z=0.0, r=0.11, h=0.3, color="#94602f"):
        self.drum(x, y, z, r, h, color, "planks", top="#6d4420", shadow=z == 0)
        for v in (0.25, 0.75):
            cx, cy, rx, ry = self.ring(x, y, z + h * v, r)
            self.put(f'<path d="M{cx - rx:.1f} {cy:.1f}A{rx:.1f} {ry:.1f} 0 0 0 {cx + rx:.1f} {cy:.1f}" fill="none" stroke="#3d3a3a" stroke-width="1.3"/>')

    def sack(self, x, y, color="#c9ab74"):
        px, py = project((x, y, 0))
        self.reach([(px - 6, py - 11), (px + 6, py + 2)])
        self.put(f'<path d="M{px - 5:.1f} {py:.1f}q-3 -7 3 -9l-1 -2h6l-1 2q6 2 3 9q-5 2 -10 0Z" fill="{color}" stroke="#5f4420" stroke-width="0.8"/>'
                 f'<path d="M{px + 1:.1f} {py:.1f}q4 -4 1 -9q6 2 3 9Z" fill="#4a3010" opacity="0.25"/>')

    def log(self, x, y, z, length, r=0.08, color="#8a5a30"):
        """A trunk that lies along x."""
        (x1, y1), (x2, y2) = project((x, y, z + r)), project((x + length, y, z + r))
        width = r * 2 * UZ
        self.reach([(x1 - width, y1 - width), (x2 + width, y2 + width)])
        self.put(f'<path d="M{x1:.1f} {y1:.1f}L{x2:.1f} {y2:.1f}" stroke="#331d0e" stroke-width="{width + 1.6:.1f}" stroke-linecap="round"/>'
                 f'<path d="M{x1:.1f} {y1:.1f}L{x2:.1f} {y2:.1f}" stroke="{color}" stroke-width="{width:.1f}" stroke-linecap="round"/>'
                 f'<path d="M{x1:.1f} {y1 - width * .25:.1f}L{x2:.1f} {y2 - width * .25:.1f}" stroke="{mix(color, "#ffdca0", 0.35)}" stroke-width="{width * .3:.1f}" stroke-linecap="round"/>'
                 f'<ellipse cx="{x2:.1f}" cy="{y2:.1f}" rx="{width * .42:.1f}" ry="{width * .52:.1f}" fill="#e0b478" stroke="#4a2c14" stroke-width="0.8"/>'
                 f'<ellipse cx="{x2:.1f}" cy="{y2:.1f}" rx="{width * .2:.1f}" ry="{width * .26:.1f}" fill="none" stroke="#a9743c" stroke-width="0.7"/>')

    def fence(self, a, b, color="#9a6b3c", tall=0.26):
        n = max(1, round(math.dist(a, b) / 0.34))
        for v in (0.55, 0.9):
            self.line((*a, tall * v), (*b, tall * v), "#4a2f18", 2.6)
            self.line((*a, tall * v), (*b, tall * v), color, 1.5)
        for i in range(n + 1):
            p = [a[k] + (b[k] - a[k]) * i / n for k in (0, 1)]
            self.line((*p, 0), (*p, tall * 1.15), "#4a2f18", 3.2)
            self.line((*p, 0), (*p, tall * 1.15), mix(color, "#ffe0b0", 0.2), 1.8)

    def blob(self, px, py, r, color, count=9):
        """Leaves: dark below and to the right, bright above and to the left."""
        self.reach([(px - r * 1.3, py - r * 1.2), (px + r * 1.3, py + r)])
        dark, bright = mix(color, "#10241c", 0.5), mix(color, "#f4f08c", 0.42)
        ring = [(px + math.cos(a) * r * self.random.uniform(0.55, 0.75), py + math.sin(a) * r * self.random.uniform(0.45, 0.62),
                 r * self.random.uniform(0.42, 0.58)) for a in [math.tau * i / count for i in range(count)]]
        shape = "".join(f"M{x - q:.1f} {y:.1f}a{q:.1f} {q:.1f} 0 1 0 {2 * q:.1f} 0a{q:.1f} {q:.1f} 0 1 0 {-2 * q:.1f} 0"
                        for x, y, q in ring + [(px, py, r * 0.7)])
        self.put(f'<path d="{shape}" fill="{mix(color, "#0a1810", 0.72)}" stroke="{mix(color, "#0a1810", 0.72)}" stroke-width="1.6"/>')
        self.put(f'<path d="{shape}" fill="{dark}"/>')
        for x, y, q in ring + [(px, py, r * 0.7)]:
            self.put(f'<circle cx="{x - q * .18:.1f}" cy="{y - q * .2:.1f}" r="{q * .8:.1f}" fill="{color}"/>')
        for x, y, q in ring:
            if x - px < r * 0.35 and y - py < r * 0.3:
                self.put(f'<circle cx="{x - q * .25:.1f}" cy="{y - q * .3:.1f}" r="{q * .45:.1f}" fill="{bright}" opacity="0.75"/>')

    def tree(self, x, y, size=1.0, color="#5b9a3a"):
        px, py = project((x, y, 0))
        self.soft_spot(x + 0.18 * size, y - 0.05, 0.34 * size)
        self.put(f'<path d="M{px - 2.6 * size:.1f} {py + 1:.1f}L{px - 1.5 * size:.1f} {py - 14 * size:.1f}H{px + 1.5 * size:.1f}L{px + 2.8 * size:.1f} {py + 1:.1f}Z" fill="#7a5230" stroke="#33200f" stroke-width="0.9"/>')
        self.blob(px, py - 22 * size, 12.5 * size, color)

    def pine(self, x, y, size=1.0, color="#3f7d4a"):
        px, py = project((x, y, 0))
        self.soft_spot(x + 0.16 * size, y - 0.05, 0.28 * size)
        self.reach([(px - 12 * size, py - 44 * size), (px + 12 * size, py + 3)])
        self.put(f'<path d="M{px - 2 * size:.1f} {py + 1:.1f}v{-9 * size:.1f}h{4 * size:.1f}v{9 * size:.1f}Z" fill="#6b4426" stroke="#33200f" stroke-width="0.8"/>')
        for i, w in enumerate((12, 9.6, 7)):
            top, low = py - (25 + i * 9) * size, py - (6 + i * 10) * size
            w *= size
            d = f"M{px:.1f} {top:.1f}L{px + w:.1f} {low:.1f}q{-w * .5:.1f} {2.4 * size:.1f} {-w:.1f} {2 * size:.1f}t{-w:.1f} {-2 * size:.1f}Z"
            self.put(f'<path d="{d}" fill="{color}" stroke="{mix(color, "#0a1810", 0.65)}" stroke-width="1"/>'
                     f'<path d="M{px:.1f} {top:.1f}L{px + w:.1f} {low:.1f}q{-w * .5:.1f} {2.4 * size:.1f} {-w * .9:.1f} {2 * size:.1f}Z" fill="#0d2420" opacity="0.35"/>'
                     f'<path d="M{px - w * .1:.1f} {top + 5 * size:.1f}L{px - w * .75:.1f} {low - size:.1f}" stroke="{mix(color, "#eaf0a0", 0.4)}" stroke-width="1.5" stroke-linecap="round" opacity="0.7"/>')

    def bush(self, x, y, size=1.0, color="#6aa53e"):
        px, py = project((x, y, 0))
        self.soft_spot(x + 0.08 * size, y, 0.2 * size)
        self.blob(px, py - 4 * size, 6.5 * size, color, 6)

    def rock(self, x, y, size=1.0, color="#9a958c"):
        px, py = project((x, y, 0))
        s = size
        self.soft_spot(x + 0.08 * s, y, 0.24 * s)
        self.reach([(px - 11 * s, py - 13 * s), (px + 11 * s, py + 4 * s)])
        points = [(-10, 1), (-8, -6), (-2, -12), (5, -10), (10, -3), (9, 2), (1, 4)]
        move = [(px + a * s, py + b * s) for a, b in points]
        self.flat(move, color, f'stroke="{mix(color, "#1c1612", 0.65)}" stroke-width="1" stroke-linejoin="round"')
        self.flat([move[2], move[3], move[4], move[5], move[6], (px + 1 * s, py - 5 * s)], mix(color, "#2a2638", 0.38))
        self.flat([move[1], move[2], (px + 1 * s, py - 5 * s), (px - 5 * s, py - 3 * s)], mix(color, "#fff6dc", 0.45))

    def soft_spot(self, x, y, r, opacity=0.3):
        cx, cy, rx, ry = self.ring(x, y, 0, r)
        self.reach([(cx - rx, cy - ry), (cx + rx, cy + ry)], 3)
        self.put(f'<ellipse cx="{cx:.1f}" cy="{cy:.1f}" rx="{rx:.1f}" ry="{ry:.1f}" fill="#1d2418" opacity="{opacity}" filter="url(#soft)"/>')

    def tent(self, x, y, w, d, h, color, stripe=None):
        """Cloth from the ground to a ridge along x."""
        self.shade([(x, y, 0), (x + w, y + d, 0), (x, y + d, 0), (x + w, y, 0), (x, y + d / 2, h), (x + w, y + d / 2, h)])
        a, b, c, e = (x, y + d, 0), (x + w, y + d, 0), (x + w, y + d / 2, h), (x, y + d / 2, h)
        self.polygon([(x, y, 0), (x + w, y, 0), c, e], lit(color, 0.8))
        self.polygon([a, b, c, e], lit(color, 1.04), f'stroke="{mix(color, "#2a1a10", 0.6)}" stroke-width="1"')
        if stripe:
            for i in range(1, 6, 2):
                p, q = x + w * i / 6, x + w * (i + 1) / 6
                self.polygon([(p, y + d, 0), (q, y + d, 0), (q, y + d / 2, h), (p, y + d / 2, h)], lit(stripe, 1.02))
        self.polygon([b, (x + w, y, 0), c], lit(color, 0.7), f'stroke="{mix(color, "#2a1a10", 0.6)}" stroke-width="1"')
        self.polygon([(x + w, y + d * .66, 0), (x + w, y + d * .34, 0), (x + w, y + d / 2, h * .72)], "#2c1c14")

    def awning(self, x, y, z, w, d, drop, color, stripe="#f7ead0"):
        """A striped cloth on four poles, lower towards the viewer's left."""
        for px, py in ((x, y), (x + w, y)):
            self.line((px, py, 0), (px, py, z), "#4a2f18", 2.6)
        for px, py in ((x, y + d), (x + w, y + d)):
            self.line((px, py, 0), (px, py, z - drop), "#4a2f18", 3)
            self.line((px, py, 0), (px, py, z - drop), "#a97c48", 1.6)
        n = max(3, round(w / 0.2)) | 1
        for i in range(n):
            p, q = x + w * i / n, x + w * (i + 1) / n
            fill = lit(color if i % 2 == 0 else stripe, 1.05)
            self.polygon([(p, y, z), (q, y, z), (q, y + d, z - drop), (p, y + d, z - drop)], fill)
            (ax, ay), (bx, by) = project((p, y + d, z - drop)), project((q, y + d, z - drop))
            self.put(f'<path d="M{ax:.1f} {ay:.1f}L{bx:.1f} {by:.1f}v3q{(ax - bx) / 2:.1f} 5 {ax - bx:.1f} {ay - by:.1f}Z" fill="{lit(color if i % 2 == 0 else stripe, 0.88)}"/>')
        self.polygon([(x, y, z), (x + w, y, z), (x + w, y + d, z - drop), (x, y + d, z - drop)], "none",
                     f'stroke="{mix(color, "#2a1410", 0.6)}" stroke-width="1"')
        self.shade([(x, y, z), (x + w, y, z), (x, y + d, z - drop), (x + w, y + d, z - drop)])

    # ---- the result

    def svg(self):
        shadows = "".join(f'<path d="{d}"/>' for d in self.shadows)
        return ("".join(self.ground) + f'<g fill="#1b2020" opacity="0.34"><g filter="url(#soft)">{shadows}</g></g>' +
                "".join(self.parts))


DEFS = """
<filter id="soft" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="2.2"/></filter>
<filter id="haze" x="-40%" y="-60%" width="180%" height="220%"><feGaussianBlur stdDeviation="12"/></filter>
<linearGradient id="dark" x1="0" y1="0" x2="0" y2="1"><stop offset="0.25" stop-color="#1a1230" stop-opacity="0"/><stop offset="1" stop-color="#1a1230" stop-opacity="1"/></linearGradient>
<linearGradient id="round"><stop offset="0" stop-color="#fff4d4" stop-opacity="0.1"/><stop offset="0.22" stop-color="#fff4d4" stop-opacity="0.3"/><stop offset="0.5" stop-color="#1c1a38" stop-opacity="0.02"/><stop offset="1" stop-color="#1c1a38" stop-opacity="0.52"/></linearGradient>
<linearGradient id="cloth"><stop offset="0" stop-color="#fff"/><stop offset="0.4" stop-color="#fff" stop-opacity="0"/><stop offset="0.7" stop-color="#000" stop-opacity="0.5"/><stop offset="1" stop-color="#fff" stop-opacity="0.2"/></linearGradient>
<linearGradient id="glow" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#fff3b4"/><stop offset="1" stop-color="#f0a63c"/></linearGradient>
"""
