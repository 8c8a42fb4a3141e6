#!/usr/bin/env python3
"""Paints the landscapes that only the run mode has, like those in backgrounds.py: a marsh, a ridge and a wood of thorns. And Atlas/Run: a view
of each of its five areas, for the map, in colour and in grey. Run it again after a landscape has changed."""
import math
import random
import re
import xml.etree.ElementTree as xml

import weather
from backgrounds import FOLDER, HEIGHT, WIDTH, Strip, bush, pebble, road, rock, tuft, waves
from figures import tinted
from scenes import box_of


# --- Mirror Marsh ------------------------------------------------------------------------------------------------------

def willow(s, x, ground, size, bark, shade, leaf):
    """Bare and bent, with long threads of moss."""
    s.blob(x + size * 0.1, ground, size * 0.7, size * 0.09, "#123A48", 0.25)
    at = lambda u, v: f"{x + u * size:.0f} {ground - v * size:.0f}"
    box = (x - size * 1.2, x + size * 1.2)
    s.add(f"M{at(-0.24, 0)} C{at(-0.1, 0.5)} {at(-0.2, 0.9)} {at(-0.5, 1.3)} L{at(-0.9, 1.62)} L{at(-0.44, 1.42)} "
          f"L{at(-0.3, 1.9)} L{at(-0.16, 1.34)} C{at(0, 1.2)} {at(0.2, 1.5)} {at(0.62, 1.7)} L{at(0.94, 1.6)} "
          f"C{at(0.5, 1.5)} {at(0.2, 1.1)} {at(0.16, 0.7)} C{at(0.14, 0.4)} {at(0.2, 0.2)} {at(0.34, 0)} Z", bark, 1, *box)
    s.add(f"M{at(-0.24, 0)} C{at(-0.1, 0.5)} {at(-0.2, 0.9)} {at(-0.5, 1.3)} L{at(-0.42, 1.34)} "
          f"C{at(-0.1, 1)} {at(0, 0.5)} {at(-0.04, 0)} Z", shade, 1, *box)
    for u, v, long in ((-0.86, 1.6, 0.7), (-0.66, 1.46, 0.5), (-0.3, 1.8, 0.44), (0.3, 1.5, 0.62), (0.54, 1.62, 0.8),
                       (0.78, 1.62, 0.56), (0.92, 1.58, 0.36)):
        s.add(f"M{at(u - 0.05, v)} Q{at(u - 0.02, v - long * 0.6)} {at(u + 0.03, v - long)} Q{at(u + 0.08, v - long * 0.5)} "
              f"{at(u + 0.06, v)} Z", leaf, 0.9, *box)


def pool(s, x, y, half, water, gleam, rim):
    s.blob(x, y + half * 0.03, half * 1.06, half * 0.17, rim)
    s.blob(x, y, half, half * 0.14, water)
    s.blob(x + half * 0.2, y - half * 0.02, half * 0.55, half * 0.05, gleam, 0.8)
    s.blob(x - half * 0.4, y + half * 0.05, half * 0.3, half * 0.025, gleam, 0.6)


def reeds(s, x, ground, size, stem, head):
    for i in range(5):
        lean, high = (i - 2) * 0.12, 1 + (i * 7 % 3) * 0.16
        foot, tip = x + (i - 2) * size * 0.16, x + (i - 2) * size * 0.16 + lean * size
        s.polygon([(foot - size * 0.03, ground), (tip, ground - high * size), (foot + size * 0.04, ground)], stem)
        s.blob(tip - lean * size * 0.12, ground - high * size * 0.86, size * 0.055, size * 0.15, head)


def wisp(s, x, y, size):
    s.glow(x, y, size * 5, "#D7FFE4", 0.55)
    s.add(f"M{x} {y - size * 1.7:.0f} C{x + size:.0f} {y - size * 0.6:.0f} {x + size:.0f} {y + size:.0f} {x} {y + size:.0f} "
          f"C{x - size:.0f} {y + size:.0f} {x - size:.0f} {y - size * 0.4:.0f} {x} {y - size * 1.7:.0f} Z", "#F2FFE8", 0.95)


def marsh():
    with Strip("Marsh_Sky", 0, 960) as s:
        s.shapes.append(f'<rect width="{WIDTH}" height="960" '
                        f'fill="{s.down(0, 830, "#2F6F86", "#5FA3A4", "#A9D3BE", "#E9E7C4")}"/>')
        s.glow(1240, 420, 620, "#F4FFE6", 0.85)
        s.blob(1240, 420, 84, 84, "#FBFFEF")
        for x, y, size in ((260, 300, 84), (860, 210, 66), (1700, 270, 96), (2300, 380, 74), (2700, 240, 60)):
            for dx, dy, r in ((-0.9, 0, 1.6), (0.8, -0.2, 1.5), (0.1, 0.24, 2.2)):
                s.blob(x + dx * size, y + dy * size, r * size, size * 0.16, "#DCEFDC", 0.6)
        s.crags([(330, 560, 330), (1010, 600, 280), (1840, 540, 360), (2520, 590, 300)], 860, "#9CC6BE", "#85B3B2")
        s.ridge(waves(103, 752, 20, 14, 8), 960, "#8FBFAE")
        # Water as far as one sees, and the moon in it.
        s.polygon([(0, 800), (WIDTH, 800), (WIDTH, 960), (0, 960)], "#B9DCCB")
        for y, half in ((816, 96), (832, 70), (848, 118), (866, 84)):
            s.blob(1240, y, half, 4, "#FBFFEF", 0.85)

    with Strip("Marsh_Hills", 560, 960) as s:
        line = waves(106, 818, 16, 12, 7)
        random.seed(107)
        for x, size in ((170, 118), (560, 92), (980, 130), (1420, 96), (1830, 122), (2260, 104), (2640, 128)):
            willow(s, x, line(x) + 12, size, "#5F9088", "#4C7C7A", "#74A894")
        s.ridge(line, 960, s.down(790, 930, "#7DB59A", "#5F9C8C"))
        for x in range(60, WIDTH, 170):
            pool(s, x + random.uniform(-40, 40), line(x) + random.uniform(34, 56), random.uniform(44, 80), "#A9D8CE", "#E6F8E8",
                 "#558E80")
        s.ridge(waves(109, 878, 9, 7, 5), 960, "#6BA78C")

    with Strip("Marsh_Ground", 830, HEIGHT) as s:
        s.ridge(waves(111, 868, 6, 5, 4), HEIGHT, s.down(850, 1500, (0, "#86BF8C"), (0.5, "#5F9F80"), (1, "#2C6468")))
        random.seed(112)
        for _ in range(10):
            pool(s, random.uniform(0, WIDTH), random.uniform(900, 922), random.uniform(70, 130), "#8FCFC9", "#DDF6EA", "#4F8F78")
        # A causeway of old planks.
        road(s, 113, 952, 1204, "#CDB991", "#7C7358", "#DCCBA6")
        x = 10
        while x < WIDTH - 70:
            wide = random.uniform(58, 92)
            tone = random.choice(("#C9B48A", "#BFA97F", "#D5C29B", "#B7A27A"))
            lean = random.uniform(-6, 6)
            s.polygon([(x + 4 + lean, 972), (x + wide - 4 + lean, 970), (x + wide - 4 - lean, 1186), (x + 4 - lean, 1188)], tone)
            s.polygon([(x + 4 + lean, 972), (x + 10 + lean, 972), (x + 10 - lean, 1188), (x + 4 - lean, 1188)], "#9C8964", 0.7)
            s.blob(x + wide / 2 + lean, 988, 4, 4, "#7C6B4C")
            s.blob(x + wide / 2 - lean, 1170, 4, 4, "#7C6B4C")
            x += wide
        for _ in range(15):
            pool(s, random.uniform(0, WIDTH), random.uniform(1256, 1540), random.uniform(90, 200), "#4F9A9C", "#A9DDD2", "#2C6468")
        for _ in range(40):
            tuft(s, random.uniform(0, WIDTH), random.choice((random.uniform(900, 946), random.uniform(1226, 1480))),
                 random.uniform(18, 36), random.choice(("#4F9A70", "#7CC089")), 4)

    with Strip("Marsh_Scene", 470, 960) as s:
        for x, ground, size in ((250, 908, 210), (1180, 904, 180), (1980, 908, 220), (2660, 902, 170)):
            willow(s, x, ground, size, "#7A7F6C", "#586458", "#7FB98A")
        for x, size in ((90, 120), (470, 96), (820, 130), (1420, 104), (1700, 124), (2260, 110), (2440, 90), (2840, 126)):
            reeds(s, x, 918, size, "#5F9A66", "#8E6A4C")
        for x, size in ((640, 40), (1560, 46), (2120, 38), (2780, 44)):
            bush(s, x, 916, size, "#74B47C", "#4A8A6C")
        for x, y, size in ((560, 800, 10), (1010, 760, 12), (1620, 812, 9), (2340, 772, 12)):
            wisp(s, x, y, size)

    with Strip("Marsh_Front", 1290, HEIGHT) as s:
        random.seed(121)
        for x in range(60, WIDTH, 200):
            reeds(s, x + random.uniform(-50, 50), 1500, random.uniform(120, 190), "#2F6F62", "#4F5348")
        s.ridge(waves(123, 1474, 12, 9, 8, 6), HEIGHT, "#1F5256")
        for _ in range(36):
            tuft(s, random.uniform(0, WIDTH), 1486, random.uniform(44, 84), random.choice(("#2F6F62", "#3F8570")), 5)


# --- Starfall Ridge ----------------------------------------------------------------------------------------------------

def crystal(s, x, ground, size, light, dark, gleam):
    """What fell from the sky, point upwards."""
    s.glow(x, ground - size * 0.6, size * 1.5, gleam, 0.5)
    for dx, high, half in ((-0.42, 0.8, 0.2), (0.46, 0.66, 0.18), (0, 1.3, 0.28)):
        at = lambda u, v: (x + (dx + u * half) * size, ground - v * high * size)
        s.polygon([at(-1, 0), at(-1.1, 0.66), at(-0.1, 1), at(1, 0.7), at(0.9, 0)], light)
        s.polygon([at(-1, 0), at(-1.1, 0.66), at(-0.1, 1), at(-0.2, 0.6), at(-0.15, 0)], dark)


def falling(s, x, y, long, width):
    """A star on its way down, to the left."""
    s.polygon([(x, y), (x + long, y - long * 0.56 - width), (x + long, y - long * 0.56), (x + width, y + width)], "#FFF3D0", 0.5)
    s.glow(x + width * 0.4, y, width * 7, "#FFF8E0", 0.9)
    s.blob(x + width * 0.4, y + width * 0.2, width, width, "#FFFFFF")


def ridge():
    with Strip("Ridge_Sky", 0, 960) as s:
        s.shapes.append(f'<rect width="{WIDTH}" height="960" '
                        f'fill="{s.down(0, 850, "#2B2C6E", "#5A458F", "#B2649A", "#F6A58A", "#FFD9A0")}"/>')
        random.seed(131)
        for _ in range(90):
            r = random.uniform(1.4, 3.2)
            s.blob(random.uniform(0, WIDTH), random.uniform(10, 480), r, r, "#FFF6DC", random.uniform(0.4, 0.95))
        for x, y, long, width in ((420, 300, 190, 7), (1130, 190, 150, 6), (1620, 400, 220, 8), (2380, 250, 180, 7)):
            falling(s, x, y, long, width)
        s.crags([(260, 470, 330), (800, 560, 260), (1340, 430, 370), (1930, 540, 290), (2500, 450, 350)], 860, "#A877AC",
                "#8A639F", "#FFD9C9")
        s.ridge(waves(133, 770, 22, 16, 10), 960, "#9A6DA6")

    with Strip("Ridge_Hills", 520, 960) as s:
        s.crags([(140, 640, 200), (600, 590, 250), (1180, 660, 190), (1720, 580, 270), (2240, 650, 200), (2720, 610, 230)], 900,
                "#7E5C9C", "#654A88", "#F4BFC4")
        line = waves(136, 826, 18, 13, 8)
        for x, size in ((380, 34), (930, 40), (1450, 32), (2010, 42), (2500, 34)):
            crystal(s, x, line(x) + 8, size, "#A9E8F4", "#6FB4DE", "#CFF8FF")
        s.ridge(line, 960, s.down(800, 940, "#7C62A4", "#64508E"))

    with Strip("Ridge_Ground", 830, HEIGHT) as s:
        s.ridge(waves(141, 868, 7, 5, 4), HEIGHT, s.down(850, 1500, (0, "#A888C4"), (0.5, "#7F66A8"), (1, "#3A3268")))
        random.seed(142)
        for _ in range(22):
            s.blob(random.uniform(0, WIDTH), random.uniform(888, 930), random.uniform(60, 150), random.uniform(4, 9), "#C4A8D6", 0.6)
        road(s, 143, 952, 1204, "#E3CBD6", "#8E719C", "#F2E0E4")
        for _ in range(9):           # where a small one came down
            x, y, half = random.uniform(0, WIDTH), random.uniform(1010, 1160), random.uniform(34, 64)
            s.blob(x, y, half, half * 0.24, "#BFA0B8")
            s.blob(x + half * 0.06, y + half * 0.05, half * 0.72, half * 0.15, "#A485A6")
            s.blob(x, y + half * 0.06, half * 0.2, half * 0.07, "#CFF8FF")
        for _ in range(22):
            pebble(s, random.uniform(0, WIDTH), random.uniform(985, 1185), random.uniform(7, 16), "#D4B8CC", "#A484A8")
        for _ in range(26):
            s.blob(random.uniform(0, WIDTH), random.uniform(1240, 1580), random.uniform(80, 200), random.uniform(6, 13), "#64508E", 0.6)
        for _ in range(14):
            rock(s, random.uniform(0, WIDTH), random.uniform(1250, 1450), random.uniform(16, 36), "#9C80BC", "#6B5596", "#1E1A4A")

    with Strip("Ridge_Scene", 560, 960) as s:
        for x, ground, size in ((190, 908, 78), (700, 904, 52), (1260, 910, 92), (1880, 904, 60), (2420, 910, 84)):
            crystal(s, x, ground, size, "#B6F0F8", "#6FB4E4", "#CFF8FF")
        for x, ground, size in ((420, 910, 74), (520, 916, 40), (980, 908, 90), (1560, 910, 66), (1660, 916, 38), (2140, 906, 96),
                                (2680, 912, 70)):
            rock(s, x, ground, size, "#9F82BE", "#6B5596", "#1E1A4A")
        for x in (340, 860, 1420, 1780, 2300, 2790):
            tuft(s, x, 918, 44, "#8FA0D0", 5)

    with Strip("Ridge_Front", 1290, HEIGHT) as s:
        random.seed(151)
        for x in range(80, WIDTH, 230):
            rock(s, x + random.uniform(-60, 60), 1500, random.uniform(70, 130), "#453A78", "#332B60", "#141138")
        s.ridge(waves(153, 1474, 12, 9, 8, 6), HEIGHT, "#332B60")
        for _ in range(26):
            tuft(s, random.uniform(0, WIDTH), 1486, random.uniform(44, 80), random.choice(("#4F4A8C", "#5F5AA0")), 4)


# --- Thornwood ---------------------------------------------------------------------------------------------------------

def cane(s, left, right, ground, high, thick, light, dark, thorn, roses=(), clear=1.0):
    """A bramble as thick as a tree: it rises at `left`, and comes down at `right`."""
    middle, top = (left + right) / 2, ground - high * 1.34
    at = lambda t: ((1 - t) ** 3 * left + 3 * (1 - t) ** 2 * t * (left + (middle - left) * 0.2) + 3 * (1 - t) * t ** 2 * (right - (right - middle) * 0.2)
                    + t ** 3 * right, (1 - t) ** 3 * ground + 3 * (1 - t) ** 2 * t * top + 3 * (1 - t) * t ** 2 * top + t ** 3 * ground)
    points = [at(i / 24) for i in range(25)]
    def band(fill, share, shift):
        outer, inner = [], []
        for i, (x, y) in enumerate(points):
            a, b = points[max(i - 1, 0)], points[min(i + 1, 24)]
            dx, dy = b[0] - a[0], b[1] - a[1]
            long = math.hypot(dx, dy)
            half = thick * share * (1.16 - 0.34 * math.sin(math.pi * i / 24)) / 2
            nx, ny = dy / long, -dx / long
            outer.append((x + nx * (half + shift), y + ny * (half + shift)))
            inner.append((x - nx * (half - shift), y - ny * (half - shift)))
        s.polygon(outer + inner[::-1], fill, clear)
    for at_thorn, i in enumerate(range(2, 23, 2)):
        (x, y), a, b = points[i], points[i - 1], points[i + 1]
        long = math.hypot(b[0] - a[0], b[1] - a[1])
        u, v = (b[0] - a[0]) / long * thick, (b[1] - a[1]) / long * thick
        side = 1 if at_thorn % 2 else -1
        nx, ny = side * v, -side * u
        s.polygon([(x - u * 0.3 + nx * 0.2, y - v * 0.3 + ny * 0.2), (x + u * 0.16 + nx * 0.92, y + v * 0.16 + ny * 0.92),
                   (x + u * 0.3 + nx * 0.2, y + v * 0.3 + ny * 0.2)], thorn, clear)
    band(dark, 1, 0)
    band(light, 0.5, thick * 0.16)
    for t, size in roses:
        rose(s, *at(t), size)


def rose(s, x, y, size, face="#FF9CC2", shade="#D9588F", heart="#B23A72"):
    """Open, and turned to whoever comes."""
    for side in (-1, 1):
        s.add(f"M{x:.0f} {y + size * 0.3:.0f} Q{x + side * size:.0f} {y - size * 0.3:.0f} {x + side * size * 1.6:.0f} {y + size * 0.7:.0f} "
              f"Q{x + side * size * 0.7:.0f} {y + size * 1.1:.0f} {x:.0f} {y + size * 0.3:.0f} Z", "#4F8F5E", 1, x - size * 2, x + size * 2)
    for count, far, r, color in ((5, 0.56, 0.52, shade), (5, 0.5, 0.44, face), (4, 0.27, 0.36, shade), (4, 0.23, 0.29, face)):
        for at in range(count):
            turn = 2 * math.pi * at / count - (0.3 if count == 4 else 1.57)
            s.blob(x + far * size * math.cos(turn), y + far * size * math.sin(turn), r * size, r * size * 0.94, color)
    s.blob(x, y, size * 0.22, size * 0.2, heart)
    s.blob(x + size * 0.05, y - size * 0.05, size * 0.11, size * 0.1, shade)


def root(s, x, y, long, thick, light, dark, bend):
    """It crosses the road a hand high."""
    curve = lambda up: (f"M{x} {y - up:.0f} C{x + long * 0.3:.0f} {y - bend - up:.0f} {x + long * 0.6:.0f} {y + bend - up:.0f} {x + long:.0f} "
                        f"{y - bend * 0.4 - up:.0f} C{x + long * 0.6:.0f} {y + bend + thick - up:.0f} {x + long * 0.3:.0f} "
                        f"{y - bend + thick * 1.3 - up:.0f} {x} {y - up:.0f} Z")
    s.add(curve(0), dark, 1, x, x + long)
    s.add(curve(thick * 0.3), light, 1, x, x + long)


def thornwood():
    with Strip("Thornwood_Sky", 0, 960) as s:
        s.shapes.append(f'<rect width="{WIDTH}" height="960" '
                        f'fill="{s.down(0, 850, "#163F54", "#256A68", "#63A578", "#DCE08E")}"/>')
        s.glow(1500, 640, 760, "#FFF6B8", 0.8)
        for left, right, high, thick in ((-120, 420, 560, 30), (300, 980, 470, 26), (820, 1380, 600, 32), (1640, 2260, 580, 30),
                                         (2120, 2700, 450, 26), (2460, 2990, 620, 32)):
            cane(s, left, right, 840, high, thick, "#5F9F82", "#4F8C78", "#4F8C78", clear=0.75)
        s.ridge(waves(203, 786, 24, 16, 10), 960, "#6FAE80")

    with Strip("Thornwood_Hills", 560, 960) as s:
        line = waves(206, 826, 18, 13, 8)
        for left, right, high, thick, at in ((60, 520, 200, 26, 0.4), (640, 1060, 170, 24, 0.62), (1180, 1700, 210, 28, 0.5),
                                             (1820, 2200, 160, 22, 0.36), (2330, 2820, 200, 26, 0.6)):
            cane(s, left, right, line(left % WIDTH) + 16, high, thick, "#5D7F74", "#466660", "#466660", ((at, 21),))
        s.ridge(line, 960, s.down(800, 940, "#5F9C6C", "#437F62"))
        random.seed(207)
        for x in range(50, WIDTH, 210):
            bush(s, x + random.uniform(-50, 50), line(x) + 22, random.uniform(30, 50), "#6FAE6E", "#43805F")

    with Strip("Thornwood_Ground", 830, HEIGHT) as s:
        s.ridge(waves(211, 868, 7, 5, 4), HEIGHT, s.down(850, 1500, (0, "#7DB96C"), (0.5, "#4F9560"), (1, "#1F5450")))
        random.seed(212)
        for _ in range(22):
            s.blob(random.uniform(0, WIDTH), random.uniform(888, 930), random.uniform(60, 150), random.uniform(4, 9), "#A4D383", 0.55)
        road(s, 213, 952, 1204, "#C9AE92", "#86685E", "#DCC6A8")
        for at in range(34):         # trodden smooth by whoever was in a hurry
            x, y = at * WIDTH / 34 + random.uniform(-30, 30), random.uniform(985, 1180)
            root(s, round(x), round(y), random.uniform(130, 300), random.uniform(9, 17), "#B8957E", "#9A7668", random.uniform(-24, 24))
        for _ in range(26):
            s.blob(random.uniform(0, WIDTH), random.uniform(1240, 1560), random.uniform(80, 190), random.uniform(7, 14), "#3F8258", 0.6)
        for _ in range(38):
            tuft(s, random.uniform(0, WIDTH), random.choice((random.uniform(900, 944), random.uniform(1226, 1480))),
                 random.uniform(18, 34), random.choice(("#4F9560", "#8CC774")), 4)
        for _ in range(22):          # petals
            s.blob(random.uniform(0, WIDTH), random.choice((random.uniform(900, 944), random.uniform(1226, 1480))), 10, 5, "#FF9CC2")

    with Strip("Thornwood_Scene", 470, 960) as s:
        for left, right, high, thick, roses in ((-170, 330, 310, 70, ((0.56, 66),)), (470, 830, 210, 50, ((0.38, 42),)),
                                                (1000, 1560, 330, 76, ((0.34, 72), (0.74, 44))), (1700, 2040, 200, 46, ((0.6, 40),)),
                                                (2180, 2560, 300, 64, ((0.46, 62),))):
            s.blob(left, 910, 60, 11, "#123A38", 0.25)
            s.blob(right, 910, 60, 11, "#123A38", 0.25)
            cane(s, left, right, 912, high, thick, "#8A6A80", "#614A66", "#C9A0A4", roses)
        for x, size in ((60, 50), (420, 40), (900, 54), (1290, 40), (1640, 52), (2110, 46), (2640, 54)):
            bush(s, x, 916, size, "#6DB26A", "#3F8560")
            rose(s, x + size * 0.3, 916 - size * 0.9, 13)

    with Strip("Thornwood_Front", 1290, HEIGHT) as s:
        random.seed(221)
        for x in range(40, WIDTH, 360):
            x += random.uniform(-50, 50)
            cane(s, x, x + random.uniform(230, 330), 1530, random.uniform(110, 170), 30, "#3F4A60", "#2B3550", "#2B3550")
        s.ridge(waves(223, 1474, 12, 9, 8, 6), HEIGHT, "#17434A")
        for _ in range(34):
            tuft(s, random.uniform(0, WIDTH), 1486, random.uniform(44, 84), random.choice(("#23605A", "#2F7562")), 5)


# --- Sunken Bastion: the ruins, and what the sea has left between their stones -----------------------------------------


def water():
    with Strip("Ruins_Water", 870, 1530) as s:
        random.seed(231)
        for x in range(80, WIDTH, 240):
            pool(s, x + random.uniform(-60, 60), random.uniform(906, 926), random.uniform(70, 130), "#5FB4CC", "#C4F0F4", "#4A7F98")
        for x in range(150, WIDTH, 410):          # shallow, on the road itself
            pool(s, x + random.uniform(-90, 90), random.uniform(1010, 1150), random.uniform(60, 110), "#8FC4D4", "#D8F4F8", "#7C9CB0")
        for x in range(40, WIDTH, 300):
            pool(s, x + random.uniform(-80, 80), random.uniform(1270, 1480), random.uniform(120, 230), "#3F8FB0", "#A0DCE8", "#2F6480")
        for x in range(20, WIDTH, 470):
            reeds(s, x + random.uniform(-60, 60), 924, random.uniform(60, 90), "#5F9A8A", "#7C6E5C")


# --- The isles of the infinity dungeon: what its map shows from afar -----------------------------------------------------


def isle(s, x, y, half, top, edge, light, dark, drop=0.7):
    """A slab that floats, with rock below it."""
    at = lambda u, v: (x + u * half, y + v * half * drop)
    s.polygon([at(-0.9, 0.1), at(0.9, 0.1), at(0.6, 0.44), at(0.32, 0.5), at(0.1, 1), at(-0.18, 0.62), at(-0.58, 0.5)], light)
    s.polygon([at(-0.9, 0.1), at(0.05, 0.1), at(-0.04, 0.8), at(-0.18, 0.62), at(-0.58, 0.5)], dark)
    thick = max(half * 0.1, 6)
    s.add(f"M{x - half:.0f} {y:.0f} Q{x - half:.0f} {y - thick:.0f} {x - half * 0.92:.0f} {y - thick:.0f} L{x + half * 0.92:.0f} {y - thick:.0f} "
          f"Q{x + half:.0f} {y - thick:.0f} {x + half:.0f} {y:.0f} Q{x + half:.0f} {y + thick:.0f} {x + half * 0.92:.0f} {y + thick:.0f} "
          f"L{x - half * 0.92:.0f} {y + thick:.0f} Q{x - half:.0f} {y + thick:.0f} {x - half:.0f} {y:.0f} Z", edge, 1, x - half, x + half)
    s.polygon([(x - half * 0.94, y - thick), (x + half * 0.94, y - thick), (x + half * 0.9, y - thick * 0.2), (x - half * 0.9, y - thick * 0.2)], top)


def lantern(s, x, ground, size):
    s.polygon([(x - size * 0.05, ground), (x - size * 0.04, ground - size), (x + size * 0.04, ground - size), (x + size * 0.05, ground)], "#4B3A78")
    s.glow(x, ground - size * 1.12, size * 0.9, "#FFE9A8", 0.7)
    s.polygon([(x - size * 0.15, ground - size * 0.96), (x - size * 0.12, ground - size * 1.3), (x + size * 0.12, ground - size * 1.3),
               (x + size * 0.15, ground - size * 0.96)], "#FFDC8A")
    s.polygon([(x - size * 0.2, ground - size * 1.28), (x, ground - size * 1.46), (x + size * 0.2, ground - size * 1.28)], "#4B3A78")


def isles():
    with Strip("Isles_Sky", 0, 960) as s:
        s.shapes.append(f'<rect width="{WIDTH}" height="960" fill="{s.down(0, 930, "#1D1540", "#362868", "#5F4799", "#8E6CC0")}"/>')
        random.seed(241)
        for _ in range(130):
            r = random.uniform(1.3, 3.1)
            s.blob(random.uniform(0, WIDTH), random.uniform(10, 800), r, r, "#FFF4DE", random.uniform(0.35, 0.95))
        s.glow(1560, 330, 460, "#FFE9A8", 0.7)
        s.blob(1560, 330, 104, 104, "#FFF4CE")
        for dx, dy, r in ((-0.3, -0.2, 0.16), (0.34, 0.1, 0.22), (-0.1, 0.46, 0.12), (0.1, -0.55, 0.1)):
            s.blob(1560 + dx * 104, 330 + dy * 104, r * 104, r * 104, "#EBCB84", 0.8)
        for x, y, half in ((180, 520, 70), (520, 400, 56), (900, 600, 84), (1240, 470, 50), (1900, 560, 78), (2260, 420, 60), (2640, 610, 86)):
            isle(s, x, y, half, "#8A6BBE", "#7A5CB0", "#6A4FA0", "#5F4694")

    with Strip("Isles_Hills", 480, 960) as s:
        for x, y, half in ((120, 800, 150), (560, 700, 112), (1010, 820, 170), (1440, 690, 104), (1820, 790, 150), (2250, 690, 120),
                           (2660, 810, 160)):
            isle(s, x, y, half, "#C9A6EC", "#A884D6", "#7D65B0", "#6A5399", 0.62)
        for x, y, size in ((560, 690, 70), (1820, 776, 84), (2250, 679, 66)):
            lantern(s, x + 30, y, size)
        s.polygon([(980, 805), (984, 700), (1000, 688), (1016, 700), (1020, 805)], "#8D73BE")
        s.polygon([(1060, 805), (1063, 744), (1090, 760), (1092, 805)], "#8D73BE")

    with Strip("Isles_Ground", 830, HEIGHT) as s:
        s.polygon([(0, 960), (WIDTH, 960), (WIDTH, HEIGHT), (0, HEIGHT)], s.down(960, 1600, "#8063B4", "#3A2A70", "#1D1540"))
        random.seed(244)
        for x in range(0, WIDTH, 190):        # rock below the long slab
            half, low = random.uniform(90, 150), random.uniform(90, 220)
            s.polygon([(x - half, 1236), (x + half, 1236), (x + half * 0.3, 1236 + low), (x + half * 0.06, 1262 + low * 1.2), (x - half * 0.4, 1236 + low * 0.7)],
                      "#6F5AA0")
            s.polygon([(x - half, 1236), (x - half * 0.1, 1236), (x + half * 0.06, 1262 + low * 1.2), (x - half * 0.4, 1236 + low * 0.7)], "#594888")
        s.polygon([(0, 1210), (WIDTH, 1210), (WIDTH, 1262), (0, 1262)], "#D9892B")
        s.polygon([(0, 1210), (WIDTH, 1210), (WIDTH, 1240), (0, 1240)], "#FFC44D")
        s.polygon([(0, 890), (WIDTH, 890), (WIDTH, 1212), (0, 1212)], s.down(890, 1212, "#9C86CC", "#B5A2DC"))
        s.polygon([(0, 890), (WIDTH, 890), (WIDTH, 902), (0, 902)], "#FFD98A")
        x = 0
        while x < WIDTH - 90:                 # old flagstones
            for row, (up, down) in enumerate(((952, 1030), (1036, 1116), (1122, 1206))):
                wide = random.uniform(120, 250)
                lean = 12
                if random.random() < 0.56 and x + wide + 20 < WIDTH:
                    s.polygon([(x + 6 + lean, up), (x + wide + lean, up), (x + wide - lean, down), (x + 6 - lean, down)],
                              random.choice(("#C2B1E6", "#AB97D4", "#BBA9E2")), 0.8)
            x += 170
        for _ in range(14):
            s.blob(random.uniform(0, WIDTH), random.uniform(990, 1180), random.uniform(30, 70), 3, "#8E78C0", 0.7)

    with Strip("Isles_Scene", 620, 960) as s:
        for x, high, half in ((210, 190, 26), (330, 96, 24), (1090, 170, 28), (1700, 120, 26), (1830, 210, 28), (2480, 150, 26)):
            s.blob(x, 906, half * 1.7, 8, "#3A2A70", 0.3)
            s.polygon([(x - half, 906), (x - half * 0.86, 906 - high), (x - half * 0.1, 888 - high), (x + half * 0.3, 912 - high), (x + half * 0.86, 900 - high),
                       (x + half, 906)], "#A48FD2")
            s.polygon([(x - half, 906), (x - half * 0.86, 906 - high), (x - half * 0.1, 888 - high), (x - half * 0.2, 906)], "#8570B8")
            s.polygon([(x - half * 1.4, 908), (x - half * 1.3, 888), (x + half * 1.3, 888), (x + half * 1.4, 908)], "#B7A4E0")
        for x in (560, 1380, 2140, 2760):
            lantern(s, x, 908, 130)
        for x in (80, 740, 930, 1530, 1990, 2320, 2640):
            tuft(s, x, 906, 34, "#C9A6EC", 5)

    with Strip("Isles_Front", 1290, HEIGHT) as s:
        random.seed(251)
        for x in range(130, WIDTH, 420):
            isle(s, x + random.uniform(-80, 80), 1500 + random.uniform(-20, 30), random.uniform(90, 150), "#5B4498", "#4A3786", "#352664", "#2B1E55", 0.5)


# --- Views for the map -------------------------------------------------------------------------------------------------

def grey(match):
    red, green, blue = (int(match.group(1)[i:i + 2], 16) for i in (0, 2, 4))
    light = 0.3 * red + 0.59 * green + 0.11 * blue
    return "#" + "".join(f"{round(light * tone + 20):02X}" for tone in (0.62, 0.58, 0.72))


def view(area, landscape, left, top=486, wide=720, high=420, sight=None):
    """A window into the painting, with round corners in the colour of the panel; in the light of a sight of weather.py, if any."""
    def is_seen(shape):
        x, y, to_x, to_y = box_of(xml.fromstring(shape))
        return x < left + wide and to_x > left and y < top + high and to_y > top

    shapes, defs, sky, lights = "", "", landscape, {}
    strips = ["Sky", "Hills", "Ground", "Scene"]
    if sight:
        _, _, sky, light, _ = weather.SIGHTS[sight]
        lights = dict(zip(("Ground", "Scene", "Front", "Hills", "Sky"), light.split()))
        if sight in weather.WATER:
            strips.insert(3, "Water")
    for name in strips:
        text = (FOLDER / f"{sky if name == 'Sky' else landscape}_{name}.svg").read_text()
        text = tinted(text, lights[name]) if name in lights else text
        text = re.sub(r'"g(\d+)"|#g(\d+)\)', lambda m: f'"{name}{m[1]}"' if m[1] else f"#{name}{m[2]})", text)
        body = text[text.index(">") + 1:text.rindex("</svg>")]
        if "</defs>" in body:
            defs += body[body.index("<defs>") + 6:body.index("</defs>")]
            body = body[body.index("</defs>") + 7:]
        shapes += "\n".join(line for line in body.splitlines() if not line.startswith("<") or is_seen(line))
    right, bottom, r = left + wide, top + high, 44
    inner = (f"M{left + r} {top} H{right - r} Q{right} {top} {right} {top + r} V{bottom - r} Q{right} {bottom} {right - r} {bottom} "
             f"H{left + r} Q{left} {bottom} {left} {bottom - r} V{top + r} Q{left} {top} {left + r} {top} Z")
    corners = "".join(f'<path d="M{x} {y} V{y + dy * r} Q{x} {y} {x + dx * r} {y} Z" fill="#3B2F52"/>'
                      for x, dx in ((left, 1), (right, -1)) for y, dy in ((top, 1), (bottom, -1)))
    painting = f"<defs>{defs}</defs>{shapes}"
    for name, colours in ((f"Area_{area}", painting), (f"Area_{area}_Closed", re.sub(r"#([0-9A-F]{6})\b", grey, painting))):
        folder = FOLDER.parent / "Run"
        folder.mkdir(exist_ok=True)
        (folder / f"{name}.svg").write_text(
            f'<svg xmlns="http://www.w3.org/2000/svg" width="{wide // 3}" height="{high // 3}" '
            f'viewBox="{left} {top} {wide} {high}">\n{colours}{corners}'
            f'<path d="{inner}" fill="none" stroke="#231A33" stroke-width="14"/>\n</svg>\n')


if __name__ == "__main__":
    marsh()
    ridge()
    thornwood()
    water()
    isles()
    view(1, "Canyon", 1180, sight="AshenRoad")
    view(2, "Marsh", 900)
    view(3, "Thornwood", 960)
    view(4, "Ruins", 1060, sight="SunkenBastion")
    view(5, "Ridge", 1060)
