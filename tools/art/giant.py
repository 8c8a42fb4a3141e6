#!/usr/bin/env python3
"""The giant of the stone dungeon, whose eyes look down from the ceiling of its story: the parts of
content/spine/giant.puppet.xml, the cave in which he stands, and the five lands whose stones he guards.
"""
import math
import random
import xml.etree.ElementTree as xml

from drawing import ATLAS, INK, Picture
from figures import embed
from scenes import crystal, glow, hero, landscape, stands
from stones import KINDS

ROCK, LOW, DEEP, EDGE = "#A9B6DC", "#7383B4", "#4E5B8C", "#C9D3F0"
AMBER = "#FFF0B8", "#F2A04A"
COLORS = [(face, shade) for face, shade, _ in KINDS]        # ash, marsh, thorn, tide and star


def plates(p, *lines):
    for path in lines:
        p.line(path, 6, DEEP, 0.75)


# --- the parts of his puppet ---

with Picture("Giant/Back", 6) as p:                           # behind his shoulders; the joint lies between them
    for x, y, size, kind, turn in ((-150, 30, 2.1, 3, -44), (150, 30, 2.1, 0, 44), (-112, 6, 2.7, 2, -24), (112, 6, 2.6, 4, 25),
                                   (-52, -6, 2.9, 1, -9), (56, -6, 2.8, 3, 10), (2, -8, 3.2, 0, 0)):
        crystal(p, x, y, size, *COLORS[kind], turn=turn)

with Picture("Giant/Body", 6) as p:                           # the joint is his hip
    p.shape("M-86 12 L-136 -52 L-176 -150 L-196 -226 L-150 -284 L-74 -304 L0 -296 L78 -306 L152 -284 L196 -224 L176 -148 L134 -50 "
            "L84 14 L0 28 Z", ROCK, LOW, ("l", 120, -310, -110, 30, 0.5))
    plates(p, "M-196 -226 L-136 -206 L-96 -236 L-74 -304", "M196 -224 L138 -208 L98 -238 L78 -306", "M-136 -52 L-98 -66 L-84 -34",
           "M134 -50 L100 -64 L84 -30", "M-176 -150 L-128 -136", "M176 -148 L130 -134")
    p.shape("M-92 -148 L-70 -212 L-14 -240 L52 -226 L92 -172 L86 -104 L44 -56 L-24 -50 L-78 -84 Z", EDGE, LOW, "d.45")
    p.shape("M-74 -146 L-56 -198 L-10 -220 L44 -208 L75 -164 L70 -110 L36 -74 L-20 -68 L-63 -96 Z", "#2A2140", "#1B1530", "v.4")
    random.seed(5)
    for many, size in ((11, 0.95), (5, 0.62)):                 # a geode: they all point to its middle
        for at in range(many):
            turn = at * 360 / many + random.uniform(-6, 6)
            a = math.radians(turn)
            crystal(p, 70 * math.sin(a), -145 + 73 * math.cos(a), size * random.uniform(0.8, 1.15), *COLORS[at % 5], turn=-turn)
    p.flat("M-150 -262 L-90 -288 L-104 -264 L-154 -238 Z M112 -290 L146 -270 L128 -262 Z", "#FFFFFF", 0.35)

with Picture("Giant/Head", 6) as p:                           # his neck
    p.shape("M-96 8 L-124 -34 L-112 -84 L-74 -116 L-20 -126 L40 -124 L92 -104 L122 -62 L116 -18 L92 10 L0 22 Z", ROCK, LOW,
            ("l", 90, -130, -60, 20, 0.52))
    for x, y, wide, high in ((-84, -106, 18, 44), (-40, -120, 20, 62), (8, -122, 22, 78), (56, -116, 19, 56), (92, -98, 14, 38)):
        p.shape(f"M{x - wide} {y + 8} L{x + wide * 0.1:g} {y - high} L{x + wide} {y + 8} Z", EDGE, LOW, "h.5")
    p.shape("M-112 -62 L-62 -78 L0 -68 L64 -80 L114 -58 L104 -44 L62 -56 L0 -46 L-60 -56 L-102 -44 Z", DEEP, "#3A4472", "v.5", outline=5)
    plates(p, "M-96 8 L-84 -14 M92 10 L84 -12")

with Picture("Giant/Jaw", 6) as p:                            # hangs below his face, teeth up
    p.shape("M-74 -6 L-58 -20 L-46 -4 L-30 -22 L-14 -4 L2 -24 L18 -4 L34 -22 L48 -4 L62 -18 L76 -6 L64 32 L30 50 L-28 50 L-62 32 Z",
            EDGE, LOW, "v.42")

EYES = ((-62, -26, 23), (2, -22, 28), (64, -28, 20))
for name, light, shade, slit in (("Eyes", *AMBER, 0.42), ("Eyes_Rage", "#FFE08A", "#FF5A3D", 0.2)):
    with Picture(f"Giant/{name}", 5) as p:
        for x, y, size in EYES:
            if name == "Eyes_Rage":
                p.oval(x, y, size * 1.5, light="#FF5A3D", outline=0, opacity=0.3)
            p.oval(x, y, size, size * 0.72, light=light, shade=shade)
            p.oval(x, y + 2, size * 0.24, size * (0.72 - slit * 0.6), light=INK, outline=0)
            p.oval(x + size * 0.34, y - size * 0.28, size * 0.15, light="#FFFFFF", outline=0)
            if name == "Eyes_Rage":
                p.shape(f"M{x - size * 1.2:g} {y - size * 0.9:g} L{x + size * 1.2:g} {y - size * 0.9:g} L{x + size:g} {y - size * 0.2:g} "
                        f"L{x - size:g} {y - size * 0.2:g} Z", DEEP, None)
with Picture("Giant/Eyes_Shut", 5) as p:
    for x, y, size in EYES:
        p.oval(x, y, size, size * 0.62, light=LOW, shade=DEEP, lit="v.55")
        p.line(f"M{x - size} {y + 2} Q{x} {y + size * 0.6:g} {x + size} {y + 2}", 5)

with Picture("Giant/Arm", 6) as p:                            # the shoulder
    p.shape("M-46 -28 L-12 -50 L34 -40 L52 -6 L40 60 L26 108 L-20 110 L-42 62 L-56 8 Z", ROCK, LOW, "h.56")
    plates(p, "M-56 8 L-14 22 L52 -6", "M-42 62 L0 70 L40 60")
with Picture("Giant/Fist", 6) as p:                           # the elbow
    p.shape("M-34 -18 L30 -20 L52 30 L72 86 L66 140 L28 168 L-30 168 L-68 142 L-74 86 L-52 28 Z", ROCK, LOW, "h.56")
    plates(p, "M-72 92 L-30 82 L30 82 L72 88", "M-34 92 L-32 162 M2 88 V168 M36 90 L34 162")
    for x, size, kind, turn in ((-44, 0.62, 3, -30), (44, 0.6, 4, 28)):
        crystal(p, x, 40, size, *COLORS[kind], turn=turn)
with Picture("Giant/Leg", 6) as p:                            # the hip
    p.shape("M-50 -24 L46 -28 L58 40 L62 92 L92 120 L88 138 L-70 138 L-74 116 L-54 88 L-60 36 Z", ROCK, LOW, "h.56")
    plates(p, "M-60 36 L0 50 L58 40", "M-54 88 L62 92")
with Picture("Giant/Whirl", 0) as p:                          # what is seen of him while he spins
    for y, wide, high, color, strength in ((-40, 330, 46, EDGE, 0.5), (-150, 390, 52, "#62C4F0", 0.45), (-236, 350, 44, "#FFD25E", 0.45),
                                           (-96, 360, 30, "#B58BEF", 0.5), (-300, 250, 36, "#FF8A66", 0.45), (-196, 300, 22, "#8FD672", 0.6)):
        p.flat(f"M{-wide} {y} C{-wide} {y - high} {wide} {y - high * 1.3:g} {wide} {y - 6} C{wide * 0.5:g} {y + high * 0.7:g} {-wide * 0.5:g} "
               f"{y + high * 0.9:g} {-wide} {y} Z", color, strength)

# His face alone, for whoever writes about him.
with Picture("Giant/Face", box=(-196, -258, 392, 392), size=(160, 160), outline=7) as p:
    for part in ("Back", "Jaw", "Head", "Eyes"):
        drawing = xml.parse(ATLAS / f"Giant/{part}.svg").getroot()
        embed(p, drawing, (0.86, 0, 0, 0.86, 0, {"Jaw": 34, "Back": 60}.get(part, 10)))

# --- the cave: a ring that is seen from its edge ---

HALF, HIGH = 1440, 810                                    # 100 pixels are a unit of the battle
with Picture("Giant/Cave", box=(-HALF, -HIGH, 2 * HALF, 2 * HIGH), outline=5) as p:
    p.shape(f"M{-HALF} {-HIGH} H{HALF} V{HIGH} H{-HALF} Z", "#2B3158", "#1B1F3D", "v.4")
    random.seed(11)
    for layer, (color, shade, low, step) in enumerate((("#38406E", "#30375F", -330, 150), ("#4A5687", "#3F4A78", -520, 190))):
        x = -HALF - 60
        teeth = ""
        marks = []
        while x < HALF + 60:
            wide, tip = step * random.uniform(0.7, 1.3), low + random.uniform(-60, 210)
            teeth += f" L{x + wide / 2:.0f} {tip:.0f} L{x + wide:.0f} {low - random.uniform(60, 120):.0f}"
            marks.append((x, x + wide / 2, tip))
            x += wide
        p.flat(f"M{-HALF - 60} {-HIGH} V{low - 80}{teeth} V{-HIGH} Z", color)
        for left, middle, tip in marks:
            p.flat(f"M{left:.0f} {low - 90} L{middle:.0f} {tip:.0f} L{middle + 10:.0f} {low - 110} Z", shade)
    # Crystals all around, in five colours, the nearer the larger.
    for y, size, step, faint in ((-20, 2.2, 116, 0.5), (60, 3.4, 196, 1)):
        x, at = -HALF - 20, 0
        while x < HALF + 40:
            look = COLORS[(at * 2 + int(size)) % 5]
            if faint < 1 or abs(x) > 300:
                glow(p, x, y - size * 34, size * 52, look[0], 0.07)
                for shift, part, turn in ((-22, 0.62, -22), (24, 0.55, 24), (0, 1, random.uniform(-8, 8))):
                    crystal(p, x + shift * size * 0.5, y + random.uniform(0, 14), size * part * random.uniform(0.8, 1.15), *look, turn=turn)
            x += step * random.uniform(0.8, 1.25)
            at += 1
        # They stand in rubble, and the ground goes on to the row before them.
        rubble = " ".join(f"L{at} {y - 8 - 16 * (1 - (at / HALF) ** 2) + 5 * math.sin(at / 37) + 4 * math.sin(at / 11):.0f}" for at in range(-HALF, HALF + 1, 24))
        p.flat(f"M{-HALF} {HIGH} {rubble} V{HIGH} Z", "#505C8F" if faint < 1 else "#59659A")
    # The floor of the ring, worn smooth by whoever turns on it.
    p.shape(f"M{-HALF} 78 C-700 50 700 50 {HALF} 78 V{HIGH} H{-HALF} Z", "#6372A8", outline=0)
    for rx, ry, color, strength in ((1330, 250, "#8492C6", 0.5), (1230, 222, "#6473AA", 1), (760, 138, "#8492C6", 0.5), (690, 122, "#6E7DB2", 1),
                                    (330, 60, "#8492C6", 0.45)):
        p.oval(0, 290, rx, ry, light=color, outline=0, opacity=strength)
    for _ in range(40):
        turn, far = random.uniform(0, 2 * math.pi), random.uniform(0.25, 1.02)
        p.oval(1290 * far * math.cos(turn), 290 + 240 * far * math.sin(turn), random.uniform(16, 60), random.uniform(3, 8), light="#4C588C",
               outline=0, opacity=0.4)

with Picture("Giant/Edge", box=(-HALF, -220, 2 * HALF, 330), outline=6) as p:          # before everybody
    for x, size, kind, turn in ((-1400, 3.6, 3, 8), (-1300, 2.4, 0, 24), (-1180, 1.5, 4, -12), (1400, 3.7, 2, -8), (1296, 2.5, 1, -22), (1180, 1.6, 3, 14)):
        crystal(p, x, 120, size, *COLORS[kind], turn=turn)
    p.shape("M-1450 92 L-1330 66 L-1190 84 L-980 72 L-700 96 L700 96 L960 74 L1180 86 L1320 64 L1450 90 V130 H-1450 Z", "#38406E", "#2B3158", "v.4")

# --- the lands: by the kind of their stones, with two of the heroes who use them ---

PLACES = {1: (4, "Ruins", 1200, 330, 760, "#BFD9FF", "1004", "1009"), 2: (3, "Meadow", 1500, 420, 760, "#D9C2F2", "1003", "1008"),
          3: (5, "Canyon", 700, 420, 760, "#FFE0A8", "1005", "1010"), 4: (1, "Ridge", 1180, 420, 760, "#FFB59A", "1001", "1006"),
          5: (2, "Marsh", 980, 420, 760, "#C2F0C8", "1002", "1007")}
for area, (kind, land, left, top, wide, tint, one, other) in PLACES.items():
    with Picture(f"Giant/Land_{area}", box=(0, 0, 420, 230), size=(420, 230), outline=4) as p:
        landscape(p, land, left, top, wide, tint, strips="Sky Hills Ground")
        look = COLORS[kind - 1]
        for x, y, size, turn in ((34, 214, 1.5, -10), (84, 222, 0.9, 14), (390, 214, 1.6, 9), (342, 222, 0.95, -12), (210, 206, 1.15, 0)):
            glow(p, x, y - size * 36, size * 50, look[0], 0.1)
            crystal(p, x, y, size, *look, turn=turn)
        stands(p, hero(one, "idle", 0.3), 140, 218, 0.86)
        stands(p, hero(other, "idle", 0.6), 284, 218, -0.86)
