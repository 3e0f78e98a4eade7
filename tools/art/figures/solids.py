"""Surfaces of figures, whose points follow joints, and their glTF files."""
import json
import math
import struct


FINE = 64  # points are stored in steps of 1/FINE centimetres


def add(a, b): return (a[0] + b[0], a[1] + b[1], a[2] + b[2])
def sub(a, b): return (a[0] - b[0], a[1] - b[1], a[2] - b[2])
def mul(a, s): return (a[0] * s, a[1] * s, a[2] * s)
def dot(a, b): return a[0] * b[0] + a[1] * b[1] + a[2] * b[2]
def cross(a, b): return (a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0])
def mixed(a, b, t): return tuple(x + (y - x) * t for x, y in zip(a, b))


def unit(a):
    length = math.sqrt(dot(a, a)) or 1
    return mul(a, 1 / length)


def smooth(t):
    t = min(1, max(0, t))
    return t * t * (3 - 2 * t)


def along(points, t):
    """The values at `t`, in a smooth line through rows of (place, value, value, …)."""
    if t <= points[0][0]:
        return points[0][1:]
    for a, b in zip(points, points[1:]):
        if t <= b[0]:
            share = smooth((t - a[0]) / (b[0] - a[0])) * 0.4 + (t - a[0]) / (b[0] - a[0]) * 0.6
            return mixed(a[1:], b[1:], share)
    return points[-1][1:]


class Area:
    """A part of a picture, in shares of the picture's size from its upper left corner."""

    def __init__(self, x, y, width, height):
        self.x, self.y, self.width, self.height = x, y, width, height

    def at(self, u, v):
        edge = 0.012
        u, v = edge + u * (1 - 2 * edge), edge + v * (1 - 2 * edge)
        return (self.x + u * self.width, self.y + v * self.height)


class Mesh:
    def __init__(self, name, picture):
        self.name, self.picture = name, picture
        self.points, self.places, self.weights, self.triangles = [], [], [], []
        self.has_two_sides = False

    def surface(self, rows, columns, point, area, weight, flips=False):
        """Adds a surface. `point(v, u)` returns a point for shares from 0 to 1. Seen from outside, u runs anticlockwise and
        v downwards."""
        start = len(self.points)
        for r in range(rows + 1):
            for c in range(columns + 1):
                v, u = r / rows, c / columns
                p = point(v, u)
                self.points.append(p)
                self.places.append(area.at(u, v))
                self.weights.append(weight(p) if callable(weight) else weight)
        for r in range(rows):
            for c in range(columns):
                a = start + r * (columns + 1) + c
                b, d, e = a + 1, a + columns + 1, a + columns + 2
                for t in ((a, d, b), (b, d, e)):
                    self.triangles.append(t[::-1] if flips else t)

    def tube(self, path, radii, area, weight, columns=10, flat=1.0, side=(0, 0, 1), closes=True):
        """Adds a tube around a path. `radii` holds a radius for each point of the path, or is a function of the share of the
        path. A path that ends where it begins makes a ring. `flat` is the tube's thickness along `side`, as a share of
        its width."""
        n = len(path)
        rings, last = [], side
        for i, p in enumerate(path):
            ahead = unit(sub(path[min(i + 1, n - 1)], path[max(i - 1, 0)]))
            across = unit(sub(last, mul(ahead, dot(last, ahead))))
            last = across
            r = radii(i / (n - 1)) if callable(radii) else radii[i]
            rings.append((p, across, unit(cross(ahead, across)), r))
        if closes and path[0] != path[-1]:  # round ends
            (p, a, b, r), (q, c, d, s) = rings[0], rings[-1]
            back, ahead = unit(sub(path[0], path[1])), unit(sub(path[-1], path[-2]))
            rings = ([(add(p, mul(back, r * 0.6 * flat)), a, b, r * 0.02), (add(p, mul(back, r * 0.42 * flat)), a, b, r * 0.7)] + rings +
                     [(add(q, mul(ahead, s * 0.42 * flat)), c, d, s * 0.7), (add(q, mul(ahead, s * 0.6 * flat)), c, d, s * 0.02)])

        def point(v, u):
            p, a, b, r = rings[round(v * (len(rings) - 1))]
            angle = 2 * math.pi * u
            return add(p, add(mul(a, math.cos(angle) * r * flat), mul(b, math.sin(angle) * r)))
        self.surface(len(rings) - 1, columns, point, area, weight, flips=True)

    def ball(self, middle, radii, area, weight, rows=6, columns=8):
        def point(v, u):
            up, around = math.pi * v, 2 * math.pi * u
            return add(middle, (radii[0] * math.sin(up) * math.sin(around), radii[1] * math.cos(up), radii[2] * math.sin(up) * math.cos(around)))
        self.surface(rows, columns, point, area, weight)

    def normals(self):
        """Returns the normal of each point, smooth also where a surface meets itself."""
        def key(p): return tuple(round(x, 2) for x in p)
        sums = {}
        for a, b, c in self.triangles:
            pa, pb, pc = self.points[a], self.points[b], self.points[c]
            n = cross(sub(pb, pa), sub(pc, pa))
            for p in {key(pa), key(pb), key(pc)}:
                sums[p] = add(sums.get(p, (0, 0, 0)), n)
        return [unit(sums.get(key(p), (0, 1, 0))) for p in self.points]


class File:
    """Collects the contents of a .glb file."""

    def __init__(self):
        self.bytes, self.views, self.accessors = bytearray(), [], []

    def view(self, data, kind, type_, count, share=False, stride=0, **more):
        while len(self.bytes) % 4:
            self.bytes.append(0)
        self.views.append({"buffer": 0, "byteOffset": len(self.bytes), "byteLength": len(data)} | ({"byteStride": stride} if stride else {}))
        self.bytes += data
        self.accessors.append({"bufferView": len(self.views) - 1, "componentType": kind, "type": type_, "count": count} |
                              ({"normalized": True} if share else {}) | more)
        return len(self.accessors) - 1

    def floats(self, rows, type_):
        flat = [x for row in rows for x in (row if isinstance(row, (tuple, list)) else (row,))]
        more = {}
        if type_ == "VEC3" or type_ == "SCALAR":
            columns = list(zip(*rows)) if type_ == "VEC3" else [rows]
            more = {"min": [float(f"{min(c):.6g}") for c in columns], "max": [float(f"{max(c):.6g}") for c in columns]}
        return self.view(struct.pack(f"<{len(flat)}f", *flat), 5126, type_, len(rows), **more)


def needed(keys, error):
    """Returns the keys without those that lie on a straight line between others, give or take `error`."""
    kept, start = [keys[0]], 0
    for end in range(2, len(keys)):
        (t0, a), (t1, b) = keys[start], keys[end]
        for t, v in keys[start + 1:end]:
            if any(abs(x + (y - x) * (t - t0) / (t1 - t0) - z) > error for x, y, z in zip(a, b, v)):
                start = end - 1
                kept.append(keys[start])
                break
    return kept + [keys[-1]]


def write(path, meshes, joints, tracks):
    """Writes a .glb file. `joints` is a list of (name, parent or None, place), and `tracks` a list of
    (joint, "rotation" or "translation", [(second, value)])."""
    out = File()
    number = {name: i for i, (name, _, _) in enumerate(joints)}
    place = {name: p for name, _, p in joints}
    nodes = []
    for name, parent, p in joints:
        nodes.append({"name": name, "translation": [round(x, 4) for x in (sub(p, place[parent]) if parent else p)]})
        children = [number[n] for n, other, _ in joints if other == name]
        if children:
            nodes[-1]["children"] = children
    f = 1 / FINE
    inverse = [(f, 0, 0, 0, 0, f, 0, 0, 0, 0, f, 0, -p[0], -p[1], -p[2], 1) for _, _, p in joints]
    pictures = sorted({m.picture for m in meshes})
    gltf_meshes = []
    for m in meshes:
        n = len(m.points)
        rows = []
        for w in m.weights:
            most = sorted(w.items(), key=lambda one: -one[1])[:4]
            total = sum(x for _, x in most)
            shares = [round(255 * x / total) for _, x in most]
            shares[0] += 255 - sum(shares)
            rows.append(([number[j] for j, _ in most] + [0] * (4 - len(most)), shares + [0] * (4 - len(most))))
        triangles = [i for t in m.triangles for i in t]
        points = [tuple(round(x * FINE) for x in p) for p in m.points]
        gltf_meshes.append({"name": m.name, "primitives": [{
            "attributes": {
                "POSITION": out.view(b"".join(struct.pack("<4h", *p, 0) for p in points), 5122, "VEC3", n, stride=8,
                                     min=[min(c) for c in zip(*points)], max=[max(c) for c in zip(*points)]),
                "NORMAL": out.view(b"".join(struct.pack("<4b", *(round(127 * x) for x in p), 0) for p in m.normals()), 5120, "VEC3", n, True, stride=4),
                "TEXCOORD_0": out.view(b"".join(struct.pack("<2H", *(round(65535 * x) for x in p)) for p in m.places), 5123, "VEC2", n, True),
                "JOINTS_0": out.view(b"".join(bytes(r[0]) for r in rows), 5121, "VEC4", n),
                "WEIGHTS_0": out.view(b"".join(bytes(r[1]) for r in rows), 5121, "VEC4", n, True)},
            "indices": out.view(struct.pack(f"<{len(triangles)}H", *triangles), 5123, "SCALAR", len(triangles)),
            "material": pictures.index(m.picture) * 2 + m.has_two_sides}]})
    samplers, channels, times = [], [], {}
    for joint, what, keys in tracks:
        keys = needed(keys, 0.0012 if what == "rotation" else 0.02)
        seconds = tuple(t for t, _ in keys)
        if seconds not in times:
            times[seconds] = out.floats(list(seconds), "SCALAR")
        samplers.append({"input": times[seconds], "output": out.floats([v for _, v in keys], "VEC4" if what == "rotation" else "VEC3")})
        channels.append({"sampler": len(samplers) - 1, "target": {"node": number[joint], "path": what}})
    roots = [number[name] for name, parent, _ in joints if not parent]
    nodes += [{"name": m["name"], "mesh": i, "skin": 0} for i, m in enumerate(gltf_meshes)]
    gltf = {
        "asset": {"version": "2.0"}, "extensionsUsed": ["KHR_mesh_quantization"], "extensionsRequired": ["KHR_mesh_quantization"], "scene": 0, "scenes": [{"nodes": roots + list(range(len(joints), len(nodes)))}], "nodes": nodes,
        "meshes": gltf_meshes, "skins": [{"joints": list(range(len(joints))), "inverseBindMatrices": out.floats(inverse, "MAT4")}],
        "images": [{"uri": p} for p in pictures], "textures": [{"source": i} for i in range(len(pictures))],
        "materials": [{"pbrMetallicRoughness": {"baseColorTexture": {"index": i}, "metallicFactor": 0}} | ({"doubleSided": True} if two else {})
                      for i in range(len(pictures)) for two in (False, True)],
        "accessors": out.accessors, "bufferViews": out.views}
    if channels:
        gltf["animations"] = [{"samplers": samplers, "channels": channels}]
    out.bytes += b"\0" * (-len(out.bytes) % 4)
    gltf["buffers"] = [{"byteLength": len(out.bytes)}]
    text = json.dumps(gltf, separators=(",", ":")).encode()
    text += b" " * (-len(text) % 4)
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_bytes(struct.pack("<4sII", b"glTF", 2, 28 + len(text) + len(out.bytes)) + struct.pack("<I4s", len(text), b"JSON") + text +
                     struct.pack("<I4s", len(out.bytes), b"BIN\0") + bytes(out.bytes))
