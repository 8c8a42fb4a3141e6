#!/usr/bin/env python3
"""Paints the backgrounds of the battle: content/Atlas/Background/*.svg. Run it after a change; the SVG files are committed.

Each landscape has five strips that fit together at their left and right ends, back to front: Sky, Hills, Ground, Scene (what
stands behind the road) and Front. 100 pixels are a unit of the battle; y 0 of the battle lies at 810. Heroes and monsters
stand between 950 and 1170, so the road runs there, and everything near it is calm and paler than they are.
"""
import math
import random
from pathlib import Path

WIDTH, HEIGHT = 2880, 1620
FOLDER = Path(__file__).resolve().parents[2] / "content/Atlas/Background"


class Strip:
    """One picture: a window of the full painting from `top` to `bottom`."""

    def __init__(self, name, top, bottom):
        self.name, self.top, self.bottom = name, top, bottom
        self.defs, self.shapes = [], []

    def __enter__(self):
        return self

    def __exit__(self, failed, *_):
        if failed:
            return
        FOLDER.mkdir(parents=True, exist_ok=True)
        height = self.bottom - self.top
        defs = "<defs>\n" + "\n".join(self.defs) + "\n</defs>\n" if self.defs else ""
        (FOLDER / f"{self.name}.svg").write_text(
            f'<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{height}" '
            f'viewBox="0 {self.top} {WIDTH} {height}">\n{defs}' + "\n".join(self.shapes) + "\n</svg>\n")

    def down(self, top, bottom, *colors):
        """A gradient from top to bottom; colors are evenly spread, or pairs of place and color."""
        name = f"g{len(self.defs)}"
        pairs = [c if isinstance(c, tuple) else (i / (len(colors) - 1), c) for i, c in enumerate(colors)]
        stops = "".join(f'<stop offset="{at:.3g}" stop-color="{color}"/>' for at, color in pairs)
        self.defs.append(f'<linearGradient id="{name}" gradientUnits="userSpaceOnUse" x1="0" y1="{top}" x2="0" '
                         f'y2="{bottom}">{stops}</linearGradient>')
        return f"url(#{name})"

    def glow(self, x, y, radius, color, strength=1.0):
        name = f"g{len(self.defs)}"
        stops = "".join(f'<stop offset="{t}" stop-color="{color if t < 0.7 else "#FFFFFF"}" '
                        f'stop-opacity="{strength * (1 - t) ** 2:.3g}"/>' for t in (0, 0.2, 0.4, 0.6, 0.8, 0.9, 1))
        self.defs.append(f'<radialGradient id="{name}" gradientUnits="userSpaceOnUse" cx="{x}" cy="{y}" r="{radius}">'
                         f'{stops}</radialGradient>')
        self.shapes.append(f'<circle cx="{x}" cy="{y}" r="{radius}" fill="url(#{name})"/>')

    def add(self, path, fill, opacity=1.0, left=None, right=None):
        """A closed path. When its ends `left` and `right` are given, what leaves one side comes back on the other."""
        look = f'fill="{fill}"' + (f' fill-opacity="{opacity:.2g}"' if opacity < 1 else "")
        for shift in (0, WIDTH, -WIDTH):
            if shift and (left is None or right + shift < 0 or left + shift > WIDTH):
                continue
            move = f' transform="translate({shift} 0)"' if shift else ""
            self.shapes.append(f'<path d="{path}" {look}{move}/>')

    def polygon(self, points, fill, opacity=1.0):
        text = "M" + " L".join(f"{x:.0f} {y:.0f}" for x, y in points) + " Z"
        self.add(text, fill, opacity, min(p[0] for p in points), max(p[0] for p in points))

    def blob(self, x, y, rx, ry, fill, opacity=1.0):
        look = f'fill="{fill}"' + (f' fill-opacity="{opacity:.2g}"' if opacity < 1 else "")
        for shift in (0, WIDTH, -WIDTH):
            if shift and (x + rx + shift < 0 or x - rx + shift > WIDTH):
                continue
            self.shapes.append(f'<ellipse cx="{x + shift:.0f}" cy="{y:.0f}" rx="{rx:.0f}" ry="{ry:.0f}" {look}/>')

    def ridge(self, height, bottom, fill, step=120, opacity=1.0):
        """Land from the line y = height(x), which must be the same at both ends, down to `bottom`."""
        xs = range(0, WIDTH + 1, step)
        slope = lambda x: (height((x + 1) % WIDTH) - height((x - 1) % WIDTH)) / 2 if 0 < x < WIDTH else height(1) - height(0)
        text = f"M0 {bottom} L0 {height(0):.0f}"
        for x in xs:
            if x == 0:
                continue
            a, b, third = x - step, x, step / 3
            text += (f" C{a + third:.0f} {height(a) + slope(a) * third:.0f} {b - third:.0f} "
                     f"{height(b % WIDTH) - slope(b) * third:.0f} {b} {height(b % WIDTH):.0f}")
        self.add(text + f" L{WIDTH} {bottom} Z", fill, opacity)

    def crags(self, points, bottom, light, dark, snow=None):
        """Mountains with a broken outline and their light from the right: (x, height, half width) each."""
        for x, top, half in points:
            high = bottom - top
            at = lambda u, v: (x + u * half, top + v * high)
            left = [at(-1, 1), at(-0.74, 0.74), at(-0.6, 0.7), at(-0.42, 0.42), at(-0.3, 0.4), at(-0.12, 0.1)]
            right = [at(0.16, 0.2), at(0.26, 0.2), at(0.5, 0.56), at(0.62, 0.56), at(1, 1)]
            inner = [at(-0.04, 0.22), at(-0.16, 0.36), at(-0.02, 0.52), at(-0.24, 0.76), at(-0.12, 1)]
            self.polygon(left + [at(0, 0)] + right, light)
            self.polygon(left + [at(0, 0)] + inner, dark)
            if snow:
                self.polygon([at(-0.12, 0.1), at(0, 0), at(0.16, 0.2), at(0.2, 0.2), at(0.14, 0.3), at(0.06, 0.22), at(0, 0.34),
                              at(-0.08, 0.24), at(-0.16, 0.32), at(-0.2, 0.24)], snow)


def waves(seed, level, *sizes):
    """A line that repeats over the width: one wave for each size, each with twice the frequency or so."""
    random.seed(seed)
    parts = [(size, count, random.uniform(0, 6.3)) for count, size in enumerate(sizes, 1)]
    return lambda x: level - sum(size * math.sin(2 * math.pi * count * x / WIDTH + phase) for size, count, phase in parts)


def cloud(s, x, y, size, light, shade, opacity=1.0):
    for dx, dy, r in ((-1.1, 0.1, 0.45), (-0.5, -0.2, 0.62), (0.25, -0.38, 0.75), (0.95, -0.05, 0.55), (1.45, 0.15, 0.32)):
        s.blob(x + dx * size, y + dy * size, r * size, r * size * 0.8, shade, opacity)
    for dx, dy, r in ((-0.45, -0.3, 0.5), (0.3, -0.5, 0.6), (0.98, -0.16, 0.42)):
        s.blob(x + dx * size, y + dy * size, r * size, r * size * 0.72, light, opacity)


def tree(s, x, ground, size, leaf, shade, gleam, trunk="#8A6248"):
    """Round, with its light from the upper right."""
    s.blob(x + size * 0.1, ground, size * 0.8, size * 0.13, "#1F3A4A", 0.18)
    s.polygon([(x - size * 0.1, ground), (x - size * 0.07, ground - size * 0.9), (x + size * 0.07, ground - size * 0.9),
               (x + size * 0.12, ground)], trunk)
    top = ground - size * 1.35
    for dx, dy, r in ((-0.48, 0.2, 0.46), (0.5, 0.22, 0.44), (0, -0.14, 0.66)):
        s.blob(x + dx * size, top + dy * size, r * size, r * size * 0.94, shade)
    for dx, dy, r in ((-0.36, 0.1, 0.33), (0.54, 0.12, 0.34), (0.1, -0.24, 0.54)):
        s.blob(x + dx * size, top + dy * size, r * size, r * size * 0.9, leaf)
    s.blob(x + size * 0.26, top - size * 0.42, size * 0.24, size * 0.18, gleam)


def fir(s, x, ground, size, leaf, shade):
    """Small and far away: two pointed tiers on a trunk."""
    s.polygon([(x - size * 0.12, ground), (x - size * 0.12, ground - size * 0.5), (x + size * 0.12, ground - size * 0.5),
               (x + size * 0.12, ground)], "#6F7F5C")
    for foot, top, half in ((0.35, 1.5, 0.85), (1, 2.2, 0.62)):
        s.polygon([(x - half * size, ground - foot * size), (x, ground - top * size), (x + half * size, ground - foot * size)],
                  leaf)
        s.polygon([(x - half * size, ground - foot * size), (x, ground - top * size), (x - size * 0.08, ground - foot * size)],
                  shade)


def pebble(s, x, y, size, light, dark):
    """A stone on the road: flat below, with corners, its light from the right."""
    at = lambda u, v: (x + u * size, y - v * size)
    s.blob(x + size * 0.1, y, size * 1.05, size * 0.16, "#5F4A3A", 0.16)
    s.polygon([at(-0.95, 0), at(-0.7, 0.44), at(-0.1, 0.66), at(0.55, 0.5), at(0.95, 0)], light)
    s.polygon([at(-0.95, 0), at(-0.7, 0.44), at(-0.1, 0.66), at(-0.22, 0.26), at(-0.05, 0)], dark)


def bush(s, x, ground, size, leaf, shade):
    for dx, r in ((-0.7, 0.5), (0.7, 0.5), (0, 0.75)):
        s.blob(x + dx * size, ground - r * size * 0.5, r * size, r * size * 0.72, shade)
    for dx, r in ((-0.55, 0.34), (0.75, 0.36), (0.1, 0.58)):
        s.blob(x + dx * size, ground - r * size * 0.78, r * size, r * size * 0.62, leaf)


def tuft(s, x, ground, size, color, blades=4, spread=0.9):
    """Grass: blades that lean away from the middle."""
    for i in range(blades):
        lean = (i / max(blades - 1, 1) - 0.5) * 2 * spread
        foot = x + lean * size * 0.25
        s.add(f"M{foot - size * 0.1:.0f} {ground:.0f} Q{foot + lean * size * 0.15:.0f} {ground - size * 0.6:.0f} "
              f"{foot + lean * size * 0.6:.0f} {ground - size * (1.1 - abs(lean) * 0.3):.0f} "
              f"Q{foot + lean * size * 0.35 + size * 0.1:.0f} {ground - size * 0.5:.0f} {foot + size * 0.12:.0f} "
              f"{ground:.0f} Z",
              color, 1.0, foot - size, foot + size)


def road(s, seed, top, bottom, color, edge, light):
    """A band with uneven sides, a darker lip below and a pale crown."""
    above, below = waves(seed, top, 7, 5, 4, 5), waves(seed + 1, bottom, 8, 6, 4, 5)
    def band(fill, up, down, opacity=1.0):
        points = [(x, above(x % WIDTH) + up) for x in range(0, WIDTH + 1, 96)]
        points += [(x, below(x % WIDTH) + down) for x in range(WIDTH, -1, -96)]
        text = "M" + " L".join(f"{x:.0f} {y:.0f}" for x, y in points) + " Z"
        s.add(text, fill, opacity)
    band(edge, -9, 13)
    band(color, 0, 0)
    band(light, 46, -70, 0.5)


# --- Meadow ------------------------------------------------------------------------------------------------------------

def meadow():
    with Strip("Meadow_Sky", 0, 960) as s:
        s.shapes.append(f'<rect width="{WIDTH}" height="960" '
                        f'fill="{s.down(0, 820, "#5FB4EC", "#93D3F4", "#D6F0EE", "#FFF1CF")}"/>')
        s.glow(2020, 300, 640, "#FFF6CF", 0.95)
        s.blob(2020, 300, 74, 74, "#FFFBE6")
        for x, y, size in ((330, 330, 92), (980, 232, 120), (1560, 420, 70), (2560, 400, 104), (700, 500, 58), (2200, 540, 52)):
            cloud(s, x, y, size, "#FFFFFF", "#D7E6F6", 0.95)
        s.crags([(190, 520, 300), (900, 540, 280), (1560, 530, 300), (2140, 550, 260), (2760, 520, 280)],
                860, "#C3DCEC", "#B0CDE4")
        s.crags([(480, 430, 360), (1180, 490, 300), (1800, 450, 330), (2460, 420, 380)], 860, "#B4D0E8", "#9CBBDB", "#F3FAFD")
        s.ridge(waves(3, 690, 26, 20, 12), 960, "#A6D3C4")
        # The town of the great bell, far away.
        s.blob(1376, 742, 300, 62, "#A6D3C4")
        for x, w, h, roof in ((1300, 34, 46, 26), (1340, 30, 62, 30), (1376, 40, 40, 24), (1420, 32, 54, 26), (1262, 30, 36,
            20)):
            s.polygon([(x, 700), (x, 690 - h), (x + w, 690 - h), (x + w, 700)], "#F4E6D2")
            s.polygon([(x - 5, 690 - h), (x + w / 2, 690 - h - roof), (x + w + 5, 690 - h)], "#D98C7A")
        s.polygon([(1352, 700), (1354, 572), (1388, 572), (1390, 700)], "#FFF3E0")
        s.polygon([(1346, 574), (1371, 516), (1396, 574)], "#C9736B")
        s.blob(1371, 596, 9, 12, "#8A6A7E")
        s.ridge(waves(9, 738, 20, 16, 10), 960, "#8FCBA2")

    with Strip("Meadow_Hills", 590, 960) as s:
        s.ridge(waves(12, 764, 34, 26, 12), 960, s.down(690, 900, "#8BD07E", "#6DBB6E"))
        random.seed(5)
        for x in range(30, WIDTH, 96):
            size = random.uniform(16, 30)
            y = waves(12, 764, 34, 26, 12)(x) + 12
            fir(s, x, y + size * 0.3, size, "#74C077", "#56A467")
        # A windmill and its fields.
        line = waves(14, 822, 26, 20, 12)
        s.ridge(line, 960, s.down(780, 950, "#9ADA74", "#7CC766"))
        for i in range(5):
            s.polygon([(520 + i * 62, 846 - i * 2), (552 + i * 62, 842 - i * 2), (500 + i * 78, 900), (452 + i * 78, 904)],
                      "#E9D56C", 0.8)
        s.polygon([(2168, 826), (2180, 704), (2224, 704), (2238, 826)], "#FFF1DC")
        s.polygon([(2168, 826), (2180, 704), (2192, 704), (2186, 826)], "#DFC9BE")
        s.polygon([(2172, 706), (2202, 668), (2232, 706)], "#D9735F")
        for turn in (20, 110, 200, 290):
            a = math.radians(turn)
            c, d = math.cos(a), math.sin(a)
            at = lambda u, v: (2204 + u * c - v * d, 708 + u * d + v * c)
            s.polygon([at(0, -3), at(82, -3), at(82, 15), at(18, 15), at(16, 3), at(0, 3)], "#FFFAEE")
        random.seed(8)
        for x in (140, 330, 930, 1100, 1420, 1690, 1880, 2420, 2620, 2790):
            size = random.uniform(26, 44)
            bush(s, x, line(x) + 16, size, "#78C46A", "#56A45F")

    with Strip("Meadow_Ground", 830, HEIGHT) as s:
        s.ridge(waves(21, 866, 7, 6, 4), HEIGHT, s.down(850, 1500, (0, "#A9E06F"), (0.5, "#8BD05F"), (1, "#4F9E55")))
        random.seed(11)
        for _ in range(26):
            s.blob(random.uniform(0, WIDTH), random.uniform(884, 925), random.uniform(60, 150), random.uniform(5, 10),
                   "#C1EC86", 0.55)
        road(s, 23, 952, 1204, "#EBCF97", "#C99F68", "#F6E2B4")
        for _ in range(22):
            x, y, size = random.uniform(0, WIDTH), random.uniform(985, 1180), random.uniform(7, 17)
            pebble(s, x, y, size, "#E2C592", "#C09A66")
        for _ in range(18):
            x = random.uniform(0, WIDTH)
            s.blob(x, random.uniform(1010, 1165), random.uniform(70, 170), random.uniform(3, 5), "#D9B681", 0.7)
        for _ in range(30):
            s.blob(random.uniform(0, WIDTH), random.uniform(1240, 1560), random.uniform(70, 190), random.uniform(8, 16),
                   "#74BF5A", 0.6)
        for _ in range(34):
            tuft(s, random.uniform(0, WIDTH), random.choice((random.uniform(900, 944), random.uniform(1226, 1500))),
                 random.uniform(16, 30), random.choice(("#6DB956", "#9EDC68")), 3)
        for _ in range(26):
            x, y = random.uniform(0, WIDTH), random.uniform(1240, 1460)
            s.blob(x, y, 9, 7, random.choice(("#FFFFFF", "#FFD25E", "#FF9CC2")))
            s.blob(x, y, 3, 3, "#E8892B")

    with Strip("Meadow_Scene", 470, 960) as s:
        for x, ground, size in ((150, 905, 150), (392, 886, 104), (905, 890, 118), (1760, 888, 112), (2010, 908, 158), (2640,
            892, 124)):
            tree(s, x, ground, size, "#7FCB63", "#4C9C5C", "#B4E882")
        for x, size in ((280, 46), (560, 38), (1060, 52), (1520, 42), (1880, 50), (2180, 40), (2480, 54), (2790, 44)):
            bush(s, x, 914, size, "#86CF66", "#55A45C")
        for x in range(1160, 1500, 84):       # a fence, a little out of order
            s.polygon([(x, 922), (x + 2, 846 + x % 5 * 2), (x + 9, 838 + x % 5 * 2), (x + 16, 846 + x % 5 * 2), (x + 17,
                922)], "#D9AE7C")
            s.polygon([(x, 922), (x + 2, 846 + x % 5 * 2), (x + 6, 842 + x % 5 * 2), (x + 5, 922)], "#A87C58")
        s.polygon([(1140, 866), (1330, 860), (1516, 868), (1516, 879), (1330, 871), (1140, 877)], "#E6C08E")
        s.polygon([(1140, 894), (1330, 890), (1516, 897), (1516, 907), (1330, 900), (1140, 904)], "#C9996C")

    with Strip("Meadow_Front", 1290, HEIGHT) as s:
        random.seed(31)
        for x in range(60, WIDTH, 190):
            x += random.uniform(-50, 50)
            bush(s, x, 1480 + random.uniform(-14, 30), random.uniform(60, 110), "#3F8F57", "#2E7350")
        s.ridge(waves(33, 1466, 12, 9, 8, 6), HEIGHT, "#2E7350")
        for _ in range(40):
            tuft(s, random.uniform(0, WIDTH), 1478, random.uniform(44, 84), random.choice(("#3F8F57", "#357F53", "#55A45C")), 4)


# --- Canyon ------------------------------------------------------------------------------------------------------------

def mesa(s, x, top, bottom, half, light, dark, band, seed=0):
    """A table mountain: steep, in layers, with a slope of rubble; light from the right."""
    random.seed(seed + int(x))
    high = bottom - top
    edge = [(-0.62, 0.03), (-0.66, 0.2), (-0.6, 0.24), (-0.7, 0.44), (-0.66, 0.52), (-0.78, 0.62), (-1.1, 1)]
    left = [(x + u * half, top + v * high) for u, v in edge]
    right = [(x - u * half * 0.94, top + (v + 0.02) * high) for u, v in edge]
    s.polygon(left[::-1] + [(x - half * 0.3, top - high * 0.02), (x + half * 0.2, top + high * 0.02)] + right, light)
    inner = [(x - half * 0.22, top), (x - half * 0.3, top + high * 0.22), (x - half * 0.16, top + high * 0.3),
             (x - half * 0.34, top + high * 0.58), (x - half * 0.3, bottom)]
    s.polygon(left[::-1] + inner, dark)
    for v, thick in ((0.17, 0.05), (0.4, 0.04)):
        s.polygon([(x - half * 0.64, top + v * high), (x + half * 0.6, top + (v + 0.01) * high),
                   (x + half * 0.62, top + (v + thick) * high), (x - half * 0.66, top + (v + thick) * high)], band, 0.6)


def cactus(s, x, ground, size, face, shade):
    def arm(points, width, color):
        text = "M" + " L".join(f"{px:.0f} {py:.0f}" for px, py in points)
        for shift in (0, WIDTH, -WIDTH):
            if shift and (x + size + shift < 0 or x - size + shift > WIDTH):
                continue
            move = f' transform="translate({shift} 0)"' if shift else ""
            s.shapes.append(f'<path d="{text}" fill="none" stroke="{color}" stroke-width="{width:.0f}" '
                            f'stroke-linecap="round" stroke-linejoin="round"{move}/>')
    s.blob(x + size * 0.1, ground, size * 0.5, size * 0.09, "#5F2F3A", 0.22)
    for color, width, dx in ((shade, 0.3, 0), (face, 0.17, 0.05)):
        arm([(x + dx * size, ground - size * 0.08), (x + dx * size, ground - size * 1.5)], size * width, color)
        arm([(x + dx * size, ground - size * 0.6), (x - size * (0.48 - dx), ground - size * 0.66),
             (x - size * (0.48 - dx), ground - size * 1.1)], size * width * 0.75, color)
        arm([(x + dx * size, ground - size * 0.8), (x + size * (0.46 + dx), ground - size * 0.86),
             (x + size * (0.46 + dx), ground - size * 1.24)], size * width * 0.7, color)


def rock(s, x, ground, size, light, dark, shadow="#5F2F3A"):
    s.blob(x + size * 0.1, ground, size * 1.1, size * 0.16, shadow, 0.2)
    at = lambda u, v: (x + u * size, ground - v * size)
    s.polygon([at(-1, 0), at(-0.86, 0.5), at(-0.3, 0.86), at(0.34, 0.78), at(0.8, 0.42), at(1, 0)], light)
    s.polygon([at(-1, 0), at(-0.86, 0.5), at(-0.3, 0.86), at(-0.14, 0.42), at(-0.36, 0)], dark)


def canyon():
    with Strip("Canyon_Sky", 0, 960) as s:
        s.shapes.append(f'<rect width="{WIDTH}" height="960" '
                        f'fill="{s.down(0, 830, "#58B9C9", "#A5DCCB", "#FFE3A8", "#FFC58A")}"/>')
        s.glow(900, 470, 640, "#FFF3C4", 0.95)
        s.blob(900, 470, 92, 92, "#FFFBE2")
        for x, y, size in ((300, 250, 60), (1500, 330, 78), (2150, 240, 56), (2640, 360, 70)):
            for dx, dy, r in ((-0.9, 0, 1.4), (0.7, -0.2, 1.5), (0.1, 0.22, 1.9)):
                s.blob(x + dx * size, y + dy * size, r * size, size * 0.17, "#FFF1D0", 0.75)
        for x, top, half in ((130, 560, 190), (640, 600, 150), (1240, 520, 230), (1790, 590, 170), (2330, 540, 210)):
            mesa(s, x, top, 850, half, "#F0B79A", "#DB9C92", "#F8CDA9")
        s.ridge(waves(41, 742, 18, 14, 8), 960, "#EBA780")

    with Strip("Canyon_Hills", 500, 960) as s:
        for x, top, half in ((380, 590, 210), (1010, 660, 130), (1560, 570, 240), (2060, 680, 120), (2620, 610, 200)):
            mesa(s, x, top, 880, half, "#E98E63", "#C96A58", "#F4AC7C", 3)
        line = waves(44, 806, 22, 16, 9)
        s.ridge(line, 960, s.down(770, 930, "#F2AE74", "#E2935F"))
        for x in (150, 700, 860, 1260, 1830, 2280, 2440):
            cactus(s, x, line(x) + 18, 34 + x % 3 * 7, "#8DB978", "#5F9468")
        line = waves(46, 848, 14, 10, 8)
        s.ridge(line, 960, "#EFB67E")

    with Strip("Canyon_Ground", 830, HEIGHT) as s:
        s.ridge(waves(51, 868, 7, 5, 4), HEIGHT, s.down(850, 1500, (0, "#F7C888"), (0.5, "#EBA76A"), (1, "#B9684F")))
        random.seed(52)
        for _ in range(24):
            s.blob(random.uniform(0, WIDTH), random.uniform(888, 930), random.uniform(70, 170), random.uniform(4, 9),
                   "#FBDCA4", 0.7)
        road(s, 53, 952, 1204, "#FAD9A2", "#D98F5C", "#FDE9BF")
        for _ in range(16):          # cracks in the dried mud
            x, y, size = random.uniform(0, WIDTH), random.uniform(1000, 1170), random.uniform(40, 90)
            s.polygon([(x, y), (x + size * 0.4, y - 7), (x + size * 0.7, y + 3), (x + size, y - 4), (x + size * 0.7, y + 7),
                       (x + size * 0.4, y - 2)], "#DDA36C")
        for _ in range(20):
            x, y, size = random.uniform(0, WIDTH), random.uniform(985, 1180), random.uniform(7, 16)
            pebble(s, x, y, size, "#F0B584", "#CF8A5C")
        for _ in range(26):
            s.blob(random.uniform(0, WIDTH), random.uniform(1240, 1580), random.uniform(80, 200), random.uniform(6, 13),
                   "#D98A5B", 0.6)
        for _ in range(12):
            rock(s, random.uniform(0, WIDTH), random.uniform(1250, 1440), random.uniform(16, 34), "#F0A877", "#C06B52")
        for _ in range(22):
            tuft(s, random.uniform(0, WIDTH), random.choice((random.uniform(900, 944), random.uniform(1226, 1460))),
                 random.uniform(18, 34), random.choice(("#D9B35A", "#B98A4A")), 4)

    with Strip("Canyon_Scene", 560, 960) as s:
        for x, ground, size in ((210, 908, 74), (1090, 896, 58), (1930, 904, 80), (2690, 898, 62)):
            cactus(s, x, ground, size * 1.5, "#7DBD74", "#4B8A66")
        for x, ground, size in ((420, 906, 60), (520, 914, 34), (1480, 904, 84), (1590, 914, 44), (2290, 908, 66), (2800,
            912, 40)):
            rock(s, x, ground, size, "#F0A06C", "#B95F50")
        # What is left of somebody big.
        for i, high in enumerate((54, 74, 84, 76, 56)):
            x = 760 + i * 36
            s.add(f"M{x} 914 C{x - 14} {914 - high} {x + 12} {890 - high} {x + 40} {898 - high} C{x + 18} {902 - high} "
                  f"{x + 2} {924 - high} {x + 13} 914 Z", "#FFF3DC")
        s.add("M700 916 C690 890 712 872 736 876 C752 880 754 900 744 914 Z", "#FFF3DC")
        s.blob(722, 896, 7, 9, "#A9705E")
        # A signpost to nowhere.
        s.polygon([(1702, 920), (1704, 800), (1716, 800), (1718, 920)], "#8E5D43")
        s.polygon([(1668, 812), (1738, 806), (1756, 822), (1740, 838), (1670, 842)], "#C98F5F")
        s.polygon([(1690, 852), (1744, 848), (1746, 872), (1690, 876), (1674, 864)], "#B07A50")

    with Strip("Canyon_Front", 1290, HEIGHT) as s:
        random.seed(61)
        for x in range(80, WIDTH, 230):
            rock(s, x + random.uniform(-60, 60), 1500, random.uniform(70, 130), "#9C4F4A", "#753A42")
        s.ridge(waves(63, 1474, 12, 9, 8, 6), HEIGHT, "#753A42")
        for _ in range(26):
            tuft(s, random.uniform(0, WIDTH), 1486, random.uniform(44, 80), random.choice(("#B5774A", "#94573F")), 4)


# --- Ruins -------------------------------------------------------------------------------------------------------------

def arch(s, x, ground, high, half, light, dark, broken=False):
    """Two pillars and what was built on them."""
    pillar = half * 0.26
    for side in (-1, 1):
        px = x + side * half
        top = ground - high * (0.55 if broken and side > 0 else 0.7)
        s.polygon([(px - pillar, ground), (px - pillar * 0.8, top), (px + pillar * 0.8, top), (px + pillar, ground)], light)
        s.polygon([(px - pillar, ground), (px - pillar * 0.8, top), (px - pillar * 0.1, top), (px - pillar * 0.1, ground)],
                  dark)
        s.polygon([(px - pillar * 1.25, top + 9), (px - pillar * 1.25, top - 6), (px + pillar * 1.25, top - 6),
                   (px + pillar * 1.25, top + 9)], light)
    top = ground - high * 0.7 - 6
    left, right = x - half - pillar, x + half + pillar
    if broken:
        right = x + half * 0.1
    bow = f"M{left:.0f} {top:.0f} L{left:.0f} {ground - high:.0f} L{right:.0f} {ground - high - 8:.0f} "
    if broken:
        bow += f"L{right - 14:.0f} {ground - high + 22:.0f} L{right + 8:.0f} {ground - high + 40:.0f} "
    else:
        bow += f"L{right:.0f} {top:.0f} L{x + half - pillar:.0f} {top:.0f} "
    bow += f"Q{x:.0f} {ground - high * 0.98:.0f} {x - half + pillar:.0f} {top:.0f} Z"
    s.add(bow, light, 1.0, left, x + half + pillar)


def pillar(s, x, ground, high, half, light, dark):
    s.blob(x + half * 0.3, ground, half * 2, half * 0.3, "#1E2A4A", 0.22)
    s.polygon([(x - half, ground), (x - half, ground - high), (x - half * 0.3, ground - high - half * 0.6), (x + half * 0.2,
        ground - high + half * 0.2),
               (x + half, ground - high - half * 0.2), (x + half, ground)], light)
    s.polygon([(x - half, ground), (x - half, ground - high), (x - half * 0.5, ground - high - half * 0.44), (x - half * 0.3,
        ground)], dark)
    s.polygon([(x + half * 0.2, ground - half * 0.3), (x + half * 0.2, ground - high + half * 0.5), (x + half * 0.36,
        ground - high + half * 0.5), (x + half * 0.36, ground - half * 0.3)], dark, 0.6)
    s.polygon([(x - half * 1.35, ground + 2), (x - half * 1.3, ground - half * 0.5), (x + half * 1.3, ground - half * 0.5),
               (x + half * 1.35, ground + 2)], light)


def ruins():
    with Strip("Ruins_Sky", 0, 960) as s:
        s.shapes.append(f'<rect width="{WIDTH}" height="960" '
                        f'fill="{s.down(0, 840, "#3F4A8C", "#6470B5", "#9C92CC", "#E3B9CF")}"/>')
        random.seed(71)
        for _ in range(70):
            s.blob(random.uniform(0, WIDTH), random.uniform(10, 470), 0.5 + random.uniform(1.2, 2.6),
                   0.5 + random.uniform(1.2, 2.6), "#FFF6DC", random.uniform(0.4, 0.95))
        s.glow(1960, 330, 620, "#DDE8FF", 0.8)
        s.blob(1960, 330, 118, 118, "#F4F1FF")
        for x, y, r in ((1925, 300, 22), (1990, 372, 30), (2006, 280, 13), (1912, 378, 12)):
            s.blob(x, y, r, r, "#DAD5F0")
        for x, y, size in ((420, 420, 80), (1220, 360, 64), (2500, 470, 90)):
            for dx, dy, r in ((-0.9, 0, 1.5), (0.7, -0.24, 1.5), (0.1, 0.24, 2.1)):
                s.blob(x + dx * size, y + dy * size, r * size, size * 0.2, "#B9B0E0", 0.55)
        # A fallen city, and the rim of a bell that is larger than its towers.
        for x, half, high in ((90, 34, 190), (250, 26, 250), (420, 44, 150), (980, 30, 230), (1120, 46, 170), (1300, 28,
            280), (1660, 40, 160), (2280, 30, 240), (2420, 48, 180), (2620, 26, 290), (2780, 40, 150)):
            s.polygon([(x - half, 860), (x - half, 780 - high), (x - half * 0.4, 764 - high), (x, 790 - high),
                       (x + half * 0.5, 770 - high), (x + half, 800 - high), (x + half, 860)], "#8A86C2")
            s.polygon([(x - half, 860), (x - half, 780 - high), (x - half * 0.4, 764 - high), (x - half * 0.3, 860)], "#7873B2")
            s.polygon([(x + 2, 850 - high), (x + 2, 820 - high), (x + 9, 812 - high), (x + 16, 820 - high), (x + 16,
                850 - high)], "#5F5A9C")
        s.add("M560 860 C590 740 600 640 650 590 C700 548 800 556 838 600 L812 650 L842 690 L818 730 C830 780 850 830 868 "
              "860 Z", "#8A86C2")
        s.add("M560 860 C590 740 600 640 650 590 C664 578 684 570 700 566 C660 640 650 760 640 860 Z", "#7873B2")
        s.ridge(waves(72, 760, 20, 15, 9), 960, "#8C93C0")

    with Strip("Ruins_Hills", 520, 960) as s:
        line = waves(75, 806, 20, 14, 9)
        for x, high, half, broken in ((260, 210, 70, False), (640, 170, 58, True), (1490, 230, 76, True), (1840, 180, 60,
            False), (2500, 220, 74, True)):
            arch(s, x, line(x) + 20, high, half, "#8E9CC4", "#7381B0", broken)
        s.ridge(line, 960, s.down(770, 930, "#7FA3AE", "#6C93A0"))
        random.seed(76)
        for x in range(60, WIDTH, 150):
            x += random.uniform(-50, 50)
            bush(s, x, line(x) + 22, random.uniform(22, 40), "#7FB0A4", "#5F918F")
        s.ridge(waves(77, 850, 12, 9, 7), 960, "#86AFA8")

    with Strip("Ruins_Ground", 830, HEIGHT) as s:
        s.ridge(waves(81, 868, 6, 5, 4), HEIGHT, s.down(850, 1500, (0, "#9CC4B0"), (0.5, "#7FA9A0"), (1, "#486A80")))
        road(s, 83, 952, 1204, "#C9CDE0", "#8088AC", "#DADDEC")
        random.seed(84)
        # Flagstones: pale joints, here and there one that is missing.
        for row, y in enumerate((962, 1008, 1062, 1124)):
            high = (46, 54, 62, 70)[row]
            x = -60 + row * 45
            while x < WIDTH - 60:
                wide = random.uniform(110, 190)
                if x + wide > WIDTH - 30:
                    break
                lean = (1080 - y) * 0.1
                color = random.choice(("#D3D7E8", "#C2C6DC", "#CCD0E3", "#BCC1D8"))
                if x > 0 and random.random() < 0.72:
                    s.polygon([(x + 5 + lean, y + 5), (x + wide - 5 + lean, y + 5), (x + wide - 5, y + high - 4), (x + 5,
                        y + high - 4)], color)
                x += wide
        for _ in range(26):
            tuft(s, random.uniform(0, WIDTH), random.choice((random.uniform(900, 950), random.uniform(1000, 1190),
                random.uniform(1226, 1460))),
                 random.uniform(14, 28), random.choice(("#6FA08F", "#8FC2A0")), 4)
        for _ in range(26):
            s.blob(random.uniform(0, WIDTH), random.uniform(1240, 1580), random.uniform(80, 200), random.uniform(6, 13),
                   "#64929A", 0.6)

    with Strip("Ruins_Scene", 540, 960) as s:
        for x, ground, high, half in ((180, 910, 190, 34), (470, 902, 96, 30), (1180, 908, 240, 36), (1690, 904, 120, 32),
            (2380, 910, 210, 36), (2740, 904, 84, 30)):
            pillar(s, x, ground, high, half, "#B4BEDD", "#8390BC")
        for x, size in ((330, 30), (620, 22), (1340, 34), (1810, 26), (2550, 32)):
            rock(s, x, 914, size, "#AEB8D8", "#7F8BB6", "#1E2A4A")
        for x, size in ((90, 40), (1060, 46), (1560, 36), (2160, 44), (2860, 38)):
            bush(s, x, 914, size, "#7FB8A0", "#558A86")
        # Lights that nobody lights.
        for x in (800, 2060):
            s.polygon([(x - 6, 916), (x - 5, 800), (x + 5, 800), (x + 6, 916)], "#4F5678")
            s.polygon([(x - 24, 802), (x + 24, 802), (x + 15, 820), (x - 15, 820)], "#5F678C")
            s.glow(x, 770, 150, "#A8FFF4", 0.8)
            s.add(f"M{x} 728 C{x + 26} 764 {x + 20} 800 {x} 802 C{x - 20} 800 {x - 24} 768 {x} 728 Z", "#6FE3E6")
            s.add(f"M{x} 758 C{x + 13} 778 {x + 10} 800 {x} 800 C{x - 10} 800 {x - 12} 780 {x} 758 Z", "#E6FFFA")

    with Strip("Ruins_Front", 1290, HEIGHT) as s:
        random.seed(91)
        for x in range(90, WIDTH, 260):
            rock(s, x + random.uniform(-60, 60), 1500, random.uniform(60, 110), "#47587F", "#35436A", "#1E2A4A")
        s.ridge(waves(93, 1474, 12, 9, 8, 6), HEIGHT, "#35436A")
        for _ in range(36):
            tuft(s, random.uniform(0, WIDTH), 1486, random.uniform(44, 84), random.choice(("#3F6A7A", "#4F8088")), 5)


# --- Cave --------------------------------------------------------------------------------------------------------------

def spike(s, x, top, bottom, half, light, dark):
    """Hangs from the roof, or stands when `bottom` is above `top`; its light from the right."""
    s.polygon([(x - half, top), (x - half * 0.55, top + (bottom - top) * 0.45), (x, bottom),
               (x + half * 0.5, top + (bottom - top) * 0.5), (x + half, top)], light)
    s.polygon([(x - half, top), (x - half * 0.55, top + (bottom - top) * 0.45), (x, bottom), (x - half * 0.1, top)], dark)


def gem(s, x, ground, size, light, dark):
    for dx, high, half, lean in ((-0.55, 0.9, 0.24, -0.16), (0.5, 1.1, 0.26, 0.18), (0, 1.7, 0.34, 0.02)):
        at = lambda u, v: (x + (dx + u * half + lean * v) * size, ground - v * high * size)
        s.polygon([at(-1, 0), at(-0.8, 0.72), at(0, 1), at(0.9, 0.66), at(1, 0)], light)
        s.polygon([at(-1, 0), at(-0.8, 0.72), at(0, 1), at(-0.1, 0)], dark)


def cave():
    with Strip("Cave_Sky", 0, 960) as s:
        s.shapes.append(f'<rect width="{WIDTH}" height="960" fill="{s.down(0, 900, "#1F1833", "#2E2450", "#4A3A78")}"/>')
        random.seed(201)
        for x, y, r, color in ((560, 560, 420, "#7FE0FF"), (1500, 500, 520, "#FFC44D"), (2440, 590, 400, "#FF8DBB")):
            s.glow(x, y, r, color, 0.3)
        for x in range(40, WIDTH, 150):                  # the far end, in its own dusk
            x += random.uniform(-40, 40)
            spike(s, x, 0, random.uniform(200, 430), random.uniform(50, 90), "#3A2E62", "#30264F")
            spike(s, x + 70, 900, random.uniform(560, 760), random.uniform(60, 110), "#4B3B78", "#3F3267")
        for x, y, r in ((1360, 520, 46), (1500, 486, 56), (1640, 520, 46)):       # three golden lights, never any nearer
            s.glow(x, y, r * 2.6, "#FFC44D", 0.7)
            s.blob(x, y, r, r, "#E8A53A")
            s.blob(x, y, r * 0.74, r * 0.74, "#FFF1B8")
        s.ridge(waves(202, 830, 18, 14, 8), 960, "#4B3B78")

    with Strip("Cave_Hills", 0, 960) as s:
        random.seed(205)
        line = waves(206, 826, 18, 12, 8)
        for x in range(80, WIDTH, 240):                  # roof and floor, and here and there a pillar between them
            x += random.uniform(-70, 70)
            spike(s, x, -20, random.uniform(120, 300), random.uniform(60, 110), "#5C4C8A", "#4B3D74")
            spike(s, x + 110, line((x + 110) % WIDTH) + 40, random.uniform(620, 740), random.uniform(44, 84), "#6A5A9A", "#564886")
        for x in (430, 1230, 2050, 2720):
            s.polygon([(x - 90, -10), (x - 40, 260), (x - 30, 560), (x - 76, 880), (x + 80, 880), (x + 34, 560), (x + 44, 250),
                       (x + 92, -10)], "#6A5A9A")
            s.polygon([(x - 90, -10), (x - 40, 260), (x - 30, 560), (x - 76, 880), (x - 10, 880), (x - 4, 560), (x - 8, 250),
                       (x - 20, -10)], "#564886")
        s.ridge(line, 960, s.down(790, 940, "#6A5A9A", "#5C4C8A"))

    with Strip("Cave_Ground", 830, HEIGHT) as s:
        s.ridge(waves(211, 866, 6, 5, 4), HEIGHT, s.down(850, 1500, (0, "#7D6CAE"), (0.5, "#66569A"), (1, "#3E3268")))
        road(s, 213, 952, 1204, "#B9ABD8", "#7A6AA8", "#CABEE4")
        random.seed(214)
        for _ in range(30):
            x, y, size = random.uniform(0, WIDTH), random.uniform(985, 1180), random.uniform(7, 18)
            pebble(s, x, y, size, "#C9BCE4", "#9384BC")
        for _ in range(20):
            s.blob(random.uniform(0, WIDTH), random.uniform(1000, 1170), random.uniform(70, 170), random.uniform(3, 5), "#A698CC", 0.7)
        for _ in range(9):                               # what others have lost here
            x, y = random.uniform(0, WIDTH), random.uniform(960, 1190)
            s.blob(x, y, 9, 6, "#E8892B")
            s.blob(x + 1, y - 2, 7, 4.5, "#FFC44D")
        for _ in range(26):
            s.blob(random.uniform(0, WIDTH), random.uniform(1240, 1560), random.uniform(80, 200), random.uniform(7, 14), "#56488A", 0.6)

    with Strip("Cave_Scene", 560, 960) as s:
        random.seed(221)
        colors = (("#7FE0FF", "#3FA9DE"), ("#FF9CC2", "#E0488B"), ("#D3B0FF", "#9B6BE0"))
        for i, x in enumerate(range(120, WIDTH, 330)):
            x += random.uniform(-60, 60)
            light, dark = colors[i % 3]
            s.glow(x, 860, 150, light, 0.5)
            gem(s, x, 912, random.uniform(40, 74), light, dark)
            rock(s, x + 120, 914, random.uniform(34, 60), "#8A7AB8", "#6A5A9A", "#2A2140")
        for x in (600, 1440, 2300):
            spike(s, x, 914, random.uniform(640, 740), 52, "#8A7AB8", "#6A5A9A")

    with Strip("Cave_Front", 1290, HEIGHT) as s:
        random.seed(231)
        for x in range(80, WIDTH, 230):
            rock(s, x + random.uniform(-50, 50), 1500, random.uniform(70, 120), "#3E3268", "#312754", "#1F1833")
        s.ridge(waves(233, 1474, 12, 9, 8, 6), HEIGHT, "#31275A")
        for x in (300, 1250, 2180):
            gem(s, x, 1490, 60, "#4E7FA8", "#3C5F8C")


if __name__ == "__main__":
    meadow()
    canyon()
    ruins()
    cave()
