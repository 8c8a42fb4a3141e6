#!/usr/bin/env python3
"""The infinity dungeon: its map with all tiles, and what stands behind its
screens (content/Atlas/Infinity). Run it again when a landscape or a puppet has changed.
"""
import math
import random

from drawing import INK, Picture
from scenes import (CORAL, CREAM, GOLD, HIGH, IRON, LEAF, ROSE, SKY, STONE, VIOLET, WIDE, WOOD, far_steps, flame, glow, hero,
                    icon, island, landscape, monster, moon, sky, stars)
from signs import sign


# --- behind the map: calm, so that the tiles stand out ---

with Picture("Infinity/Map", box=(0, 0, 1196, 396), outline=0) as p:
    sky(p, 1196, 396)
    random.seed(7)
    for _ in range(70):
        p.oval(random.uniform(0, 1196), random.uniform(0, 260), random.choice((1, 1.4, 1.9)), light=CREAM, outline=0,
               opacity=random.uniform(0.3, 0.8))
    moon(p, 1060, 66, 34)
    far_steps(p, ((90, 60), (260, 120), (520, 44), (760, 96), (930, 150), (1140, 190)), 0.9, "#5B4498")
    for y, color, seed in ((310, "#4B3786", 3), (346, "#3D2B73", 5)):
        random.seed(seed)
        top = "".join(f" L{x} {y + random.uniform(-26, 14):.0f}" for x in range(0, 1197, 92))
        p.flat(f"M0 396{top} V396 Z", color, 0.8)

# --- tiles: a slab of 104 x 104, and what stands on it ---


def slab(name, face, shade, shine, edge=INK, glowing=None):
    with Picture("Infinity/" + name, box=(-56, -56, 112, 116), outline=4) as p:
        if glowing:
            p.shape("M-30 -54 H30 C44 -54 54 -44 54 -30 V34 C54 48 44 58 30 58 H-30 C-44 58 -54 48 -54 34 V-30 C-54 -44 -44 -54 "
                    "-30 -54 Z", glowing, outline=0)
        p.shape("M-28 -46 H28 C40 -46 46 -40 46 -28 V36 C46 48 40 54 28 54 H-28 C-40 54 -46 48 -46 36 V-28 C-46 -40 -40 -46 -28 -46 Z",
                shade)
        p.shape("M-28 -46 H28 C40 -46 46 -40 46 -28 V26 C46 38 40 44 28 44 H-28 C-40 44 -46 38 -46 26 V-28 C-46 -40 -40 -46 -28 -46 Z",
                face)
        p.line("M-30 -36 H12", 5, "#FFFFFF", shine)


slab("Icon_Tile_Y", "#FFC44D", "#C9772A", 0.6, glowing="#FFE9A8")
slab("Icon_Tile_R", "#FF7A59", "#A8323A", 0.45)
slab("Icon_Tile_S", "#7A68AC", "#4A3C75", 0.2)
slab("Icon_Tile_B", "#4E4175", "#33294F", 0.1)
slab("Icon_Gemslot", "#5F8FB8", "#3A5F86", 0.25)


def tile(name):
    return Picture("Infinity/" + name, box=(-32, -32, 64, 64), outline=4)


with tile("Tile_Start") as p:
    p.line("M-14 26 V-26", 9)
    p.line("M-14 26 V-26", 3, WOOD[0])
    p.shape("M-12 -26 L24 -14 L-12 0 Z", *LEAF, "v.5")
with tile("Tile_Battle") as p:
    for turn in (-42, 42):
        p.placed(0, 0, turn)
        p.shape("M0 -29 L5 -22 V10 H-5 V-22 Z", *IRON, "h.5")
        p.shape("M-10 9 H10 V15 H-10 Z", *GOLD, "v.5")
        p.shape("M-3 15 H3 V26 H-3 Z", *WOOD)
        p.end()
with tile("Tile_Boss") as p:
    p.shape("M-17 -14 L-19 -29 L-8 -21 L0 -31 L8 -21 L19 -29 L17 -14 Z", *GOLD, "v.6")
    p.shape("M0 -16 C20 -16 24 2 18 12 L11 16 V27 H-11 V16 L-18 12 C-24 2 -20 -16 0 -16 Z", CREAM, "#CDB8A0", "h.6")
    for x in (-8, 8):
        p.oval(x, 2, 5.6, light=INK, outline=0)
    p.line("M-4 20 V27 M4 20 V27", 3)
with tile("Tile_Box") as p:
    p.shape("M-27 -4 H27 V25 H-27 Z", *WOOD, "v.6")
    p.shape("M-27 -4 C-27 -24 -18 -26 0 -26 C18 -26 27 -24 27 -4 Z", "#D9A066", "#A36B45", "h.6")
    p.shape("M-6 -10 H6 V6 H-6 Z", *GOLD, "v.5")
with tile("Tile_Shop") as p:
    p.shape("M-24 27 L-16 6 H16 L24 27 Z", *STONE, "h.5")
    p.shape("M-20 0 H20 V9 H-20 Z", "#B9B1D0", "#8A82A8", "v.5")
    sign(p, "star", 0, -14, 1.5, GOLD[0], outline=4)
with tile("Tile_Heal") as p:
    p.shape("M-22 -4 H22 C22 20 14 27 0 27 C-14 27 -22 20 -22 -4 Z", *LEAF, "h.6")
    p.oval(0, -4, 22, 6, light="#D5F5C4")
    sign(p, "plus", 0, 13, 0.9, CREAM)
    p.line("M-8 -14 C-13 -20 -3 -23 -8 -29 M8 -14 C3 -20 13 -23 8 -29", 4, CREAM, 0.9)
with tile("Tile_Revive") as p:
    p.shape("M-16 27 V-4 C-16 -22 16 -22 16 -4 V27 Z", "#B9B1D0", "#857DA4", "h.55")
    p.shape("M-24 21 H24 V29 H-24 Z", *STONE, "v.5")
    flame(p, 0, 16, 0.44)
with tile("Tile_End") as p:
    for turn in range(0, 360, 45):
        a, b = math.radians(turn - 9), math.radians(turn + 9)
        p.flat(f"M0 0 L{31 * math.cos(a):.1f} {31 * math.sin(a):.1f} L{31 * math.cos(b):.1f} {31 * math.sin(b):.1f} Z", "#FFE9A8", 0.9)
    sign(p, "crown", 0, 0, 1.9, GOLD[0], outline=4)

# The player on his tile, the way to the next ones, and the number of a floor.
with Picture("Infinity/Mark", box=(-40, -84, 80, 88), outline=4) as p:
    p.shape("M0 0 L-14 -20 C-50 -30 -40 -82 0 -82 C40 -82 50 -30 14 -20 Z", *SKY, "h.6")
    p.oval(0, -48, 25, light="#FFF4DE")
    icon(p, "Portrait01/Face01/face_00_01_s", 0, -49, 46)
with Picture("Infinity/Arrow", box=(-18, -20, 36, 40), outline=4) as p:
    p.shape("M-12 -16 V16 L14 0 Z", *GOLD, "v.5")
with Picture("Infinity/Node", box=(-14, -14, 28, 28), outline=4) as p:
    p.oval(0, 0, 10, light="#B58BEF", shade="#7A4FC0")
with Picture("Infinity/Node_Boss", box=(-22, -22, 44, 44), outline=4) as p:
    p.oval(0, 0, 18, light=CORAL[0], shade=CORAL[1])
    sign(p, "skull", 0, 0, 1.05, CREAM)

# --- behind the fights, and the places on the way ---

for number, left in enumerate((1120, 460, 2080), 1):
    with Picture(f"Infinity/Fight_{number}", box=(0, 0, 372, 420), outline=4) as p:
        landscape(p, "Isles", left, 470, 680, strips="Sky Hills Ground Scene")
        for radius in (190, 150, 110):
            p.oval(186, 236, radius, light="#FFE9A8", outline=0, opacity=0.07)
        p.oval(186, 352, 120, 20, light=INK, outline=0, opacity=0.3)

with Picture("Infinity/Camp", box=(0, 0, 1100, 400), outline=4) as p:
    landscape(p, "Isles", 860, 560, 1420, strips="Sky Hills Ground Scene")
    p.shape("M820 330 L930 110 L1050 330 Z", "#F4E6D2", "#C9A68E", "h.6", outline=5)
    p.shape("M890 330 L930 214 L968 330 Z", "#5C4C80")
    sign(p, "plus", 930, 172, 1.6, LEAF[0])
    for radius in (150, 110, 70):
        p.oval(150, 300, radius, radius * 0.8, light="#FF9C4D", outline=0, opacity=0.08)
    flame(p, 150, 330, 1.1)
    p.line("M90 332 L150 210 L212 332", 11)
    p.line("M90 332 L150 210 L212 332", 5, WOOD[0])
    p.shape("M112 240 H190 C192 286 176 294 151 294 C126 294 110 286 112 240 Z", *STONE, "h.6")
    p.oval(151, 241, 39, 9, light="#7ED957")

with Picture("Infinity/Shrine", box=(0, 0, 1100, 400), outline=4) as p:
    sky(p, 1100, 400)
    stars(p, 31, 0, 200, 70)
    for x in (70, 250, 850, 1030):
        p.shape(f"M{x - 26} 400 V120 H{x + 26} V400 Z", "#8A7FAE", "#5F5488", "h.55")
        p.shape(f"M{x - 38} 96 H{x + 38} V124 H{x - 38} Z", "#A49CC4", "#6E668F", "v.5")
        flame(p, x, 96, 0.5)
    p.flat("M-10 330 C300 306 800 306 1110 330 V400 H-10 Z", "#4B3786")
    for radius in (420, 330, 240):
        p.oval(550, 330, radius, radius * 0.2, light="#FFE9A8", outline=0, opacity=0.08)

# --- the cards of a chest ---

with Picture("Infinity/Card_Back", box=(-125, -150, 250, 300), outline=5) as p:
    p.shape("M-99 -146 H99 C113 -146 121 -138 121 -124 V124 C121 138 113 146 99 146 H-99 C-113 146 -121 138 -121 124 V-124 C-121 -138 "
            "-113 -146 -99 -146 Z", "#5B4498", "#3D2B73", "v.7")
    p.line("M-93 -126 H93 C99 -126 103 -122 103 -116 V116 C103 122 99 126 93 126 H-93 C-99 126 -103 122 -103 116 V-116 C-103 -122 -99 "
           "-126 -93 -126 Z", 4, GOLD[0])
    for turn in range(0, 360, 30):
        a, b = math.radians(turn - 6), math.radians(turn + 6)
        p.flat(f"M0 0 L{74 * math.cos(a):.1f} {74 * math.sin(a):.1f} L{74 * math.cos(b):.1f} {74 * math.sin(b):.1f} Z", "#8F6FC4", 0.7)
    sign(p, "star", 0, 0, 4.2, GOLD[0], outline=5)
with Picture("Infinity/Card_Empty", box=(-60, -50, 120, 100), outline=4) as p:          # nothing but a moth
    icon(p, "Portrait01/Face01/Face_10104", 0, 0, 96)

# A fallen hero's badge, among the signs of all screens.
with Picture("Common/Icon_TopMain_Block", box=(-22, -22, 44, 44), outline=4) as p:
    p.oval(0, 0, 18, light="#5C4C80", shade="#41345E")
    sign(p, "skull", 0, 0, 1.15, CREAM)
