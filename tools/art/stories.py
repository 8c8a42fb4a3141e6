#!/usr/bin/env python3
"""The pictures of the cut-scenes (Atlas/Story), and what stands behind the heroes
(Portrait01/Portrait01/Back_ID). Run it again when a landscape or a puppet has changed.
"""
import math

from drawing import INK, Picture
from scenes import (WIDE, HIGH, NIGHT, CREAM, GOLD, IRON, WOOD, CORAL, SKY, LEAF, ROSE, VIOLET, STONE, landscape,
                    icon, stands, hero, monster, stars, capsule, soup, crystal, cave, ground, flame, glow, pennants)
from signs import sign


def story(name):
    return Picture("Story/" + name, box=(0, 0, WIDE, HIGH), outline=4)


# --- the night it rained capsules ---

with story("Intro") as p:
    landscape(p, "Meadow", 780, 400, 1380, NIGHT)
    stars(p, 3, 0, 170)
    for x, y, size, color in ((120, 90, 17, CORAL), (300, 168, 12, SKY), (560, 64, 20, LEAF), (700, 150, 13, ROSE),
                              (850, 84, 18, VIOLET)):
        capsule(p, x, y, size, color, -24, size * 8)
    stands(p, monster("flyer", "10104", "idle", 0.2), 640, 392, 0.66, "#D9D4F5")
    stands(p, monster("brute", "10103", "idle", 0.3), 862, 438, 0.92, "#D9D4F5")
    stands(p, monster("walker", "10102", "move", 0.1), 742, 452, 0.86, "#E6E2FA")
    stands(p, monster("walker", "10101", "attack1", 0.2), 622, 492, 0.98)
    capsule(p, 812, 504, 20, SKY, 72)
    stands(p, hero("1005", hide=("weapon",), face="happy"), 78, 432, 0.86, "#E6E2FA")
    stands(p, hero("1001", hide=("weapon",), face="happy"), 176, 466, 0.92)
    soup(p, 124, 366, 0.8)
    soup(p, 226, 392, 0.9)
    stands(p, hero("1000", "attack2", 0.25, face="fierce"), 348, 506, 1.12)

# --- three old windows below the hills ---

with story("Dungeon") as p:
    cave(p, (("#665690", "#54457A"), ("#4A3C6E", "#3E315F")), "#2A2140", 4)
    ground(p, 420, "#7A6AA0", "#54457A")
    p.shape("M196 424 L206 150 C300 84 660 84 754 150 L764 424 Z", "#8A7FAE", "#675C8C", "v.72", outline=6)   # the wall
    for path in ("M206 224 H330 M630 224 H758 M330 150 V118 M630 150 V118 M200 340 H290 M670 340 H762", "M480 98 V128"):
        p.line(path, 3, "#54497A")
    for x, face, picture in ((322, ROSE, "Reward/Reward_Diamond"), (480, GOLD, "Reward/Reward_Gold_Sack"),
                             (638, SKY, "Reward/Reward_Weapon")):
        glow(p, x, 226, 92, face[0], 0.14)
        p.oval(x, 226, 70, light="#2A2140")
        p.ring(x, 226, 64, 13, GOLD[0])
        for turn in range(0, 360, 45):
            a = math.radians(turn + 12)
            p.oval(x + 64 * math.cos(a), 226 + 64 * math.sin(a), 4.2, light=GOLD[1], outline=0)
        icon(p, picture, x, 226, 92)
    for x, size, look in ((150, 1.0, SKY), (182, 0.6, VIOLET), (800, 0.8, ROSE), (834, 1.1, SKY)):
        crystal(p, x, 448, size, *look, turn=-8 if x < 400 else 9)
    stands(p, hero("1002", "pose01", 0.4), 232, 506, 0.92)
    stands(p, hero("1006", "idle2", 0.4, face="happy"), 360, 524, 0.9)
    stands(p, monster("walker", "10201", "idle", 0.4), 716, 512, 0.94)

# --- heroes against heroes ---

with story("PvP") as p:
    landscape(p, "Canyon", 1500, 470, 1240)
    for x in range(-20, 980, 62):                     # whoever could get a seat
        face = (x // 62 * 5) % 13
        name = ("face_05_01_s", "Face_10201", "face_03_02", "Face_10101", "face_06_04", "Face_10302", "face_02_03", "Face_10202",
                "face_01_04", "Face_10102", "face_04_03", "Face_10301", "face_06_02")[face]
        icon(p, f"Portrait01/Face01/{name}", x + 30, 304 + (x // 62) % 2 * 12, 66)
    p.shape("M-10 340 H970 V396 H-10 Z", *WOOD, "v.62")
    p.line("M-10 368 H970", 3, "#7A4F3C")
    for x in range(40, 960, 176):
        p.shape(f"M{x} 326 H{x + 20} V410 H{x} Z", "#D9A878", "#A87552", "h.6")
    pennants(p, -30, 84, 510, 46, ("#FF7A59", CREAM, "#4FB3E8"))
    pennants(p, 480, 84, 510, 46, (CREAM, "#FF7A59", "#4FB3E8"))
    p.shape("M470 40 H490 V120 H470 Z", *WOOD, "h.5")
    stands(p, hero("1003", "idle2", 0.3), 132, 470, 0.96)
    stands(p, hero("1006", "idle2", 0.6), 836, 470, -0.96)
    stands(p, hero("1004", "pose01", 0.5, hide=("weapon",)), 372, 510, 1.14)
    stands(p, hero("1005", "pose01", 0.2, hide=("weapon",)), 596, 510, -1.14)

# --- one tower, and every floor has a king ---

with story("Kingdom") as p:
    landscape(p, "Ruins", 900, 250, 1500)
    floors = ((CORAL, "Face_10901"), (SKY, "Face_10904"), (LEAF, "Face_10903"), (VIOLET, "Face_10902"))
    for place, (look, king) in enumerate(floors):
        y, half = 470 - place * 112, 158 - place * 13
        p.shape(f"M{560 - half} {y - 62} C{560 - half} {y - 120} {560 + half} {y - 120} {560 + half} {y - 62} V{y - 10} "
                f"C{560 + half} {y + 12} {560 - half} {y + 12} {560 - half} {y - 10} Z", *look, "h.66", outline=6)
        p.shape(f"M{560 - half} {y - 22} H{560 + half} V{y - 6} C{560 + half} {y + 14} {560 - half} {y + 14} {560 - half} {y - 6} Z",
                "#EDE6F7", "#B9AFD0", "h.66", outline=5)
        p.oval(560, y - 58, 40, light="#FFF0B8", shade="#F2C25E")
        icon(p, f"Portrait01/Face01/{king}", 560, y - 58, 70)
        for side in (-1, 1):
            p.oval(560 + side * (half - 34), y - 56, 11, 14, light="#FFF0B8", outline=4)
    sign(p, "crown", 560, 32, 3.2, GOLD[0], outline=5)
    p.line("M322 -10 V300 M352 -10 V300", 5)                     # the lift, and who is in it
    p.shape("M270 292 H404 V308 H270 Z", *WOOD, "v.5")
    p.flat("M278 308 H396 V440 H278 Z", "#3B2F52")
    hero("1000", "idle", 0.4, hide=("weapon",)).paint(p, 318, 440, 0.62)
    hero("1001", "idle", 0.4, hide=("weapon",), face="happy").paint(p, 366, 440, 0.54)
    p.line("M278 308 V440 M396 308 V440", 8)
    p.line("M278 308 V440 M396 308 V440", 3, GOLD[0])
    p.shape("M266 396 H408 V452 H266 Z", *GOLD, "v.6")
    for x in (292, 320, 354, 382):
        p.line(f"M{x} 404 V444", 4, GOLD[1])
    stands(p, hero("1004", "idle", 0.4), 150, 510, 0.98)
    stands(p, monster("walker", "10301", "idle", 0.3), 846, 506, 0.96)

# --- behind this gate ---

with story("Raid") as p:
    landscape(p, "Ruins", 200, 420, 1300, "#B8B0E8")
    p.shape("M386 468 V176 C386 20 838 20 838 176 V468 Z", "#8A7FAE", "#5F5488", "h.3", outline=7)
    for path in ("M388 250 H446 M388 350 H446 M778 250 H836 M778 350 H836 M470 96 L500 128 M754 96 L724 128 M612 60 V98",):
        p.line(path, 4, "#4A3F70")
    p.shape("M446 470 V190 C446 74 778 74 778 190 V470 Z", "#1C1430", outline=7)
    for x, y, size, color in ((612, 228, 36, "#FFC44D"), (520, 196, 20, "#FF7A59"), (704, 190, 22, "#FF7A59"), (550, 292, 24, "#7ED957"),
                              (680, 290, 26, "#4FB3E8"), (494, 262, 13, "#FFC44D"), (736, 256, 14, "#FFC44D"), (612, 150, 16, "#B58BEF"),
                              (610, 326, 13, "#FF9CC2"), (486, 340, 11, "#4FB3E8"), (742, 334, 12, "#7ED957")):
        glow(p, x, y, size * 1.7, color, 0.12)
        p.oval(x, y, size, size * 0.74, light=CREAM, shade=color, lit="o.05,.1,.42", outline=4)
        p.oval(x - size * 0.3, y + size * 0.08, size * 0.2, size * 0.48, light=INK, outline=0)
    p.shape("M500 400 L516 372 L532 400 L548 368 L566 400 L584 366 L604 400 L624 366 L642 400 L660 368 L678 400 L694 372 L712 400 "
            "C690 446 522 446 500 400 Z", CREAM, "#D9C4A0", "v.6", outline=4)
    for x in (356, 894):                              # torches
        p.shape(f"M{x - 7} 300 H{x + 7} L{x + 4} 470 H{x - 4} Z", *WOOD, "h.5")
        glow(p, x, 270, 76, "#FFB84D", 0.13)
        flame(p, x, 300, 0.62)
    for skin, x, y, size, clip, at in (("1003", 56, 440, 0.82, "idle2", 0.2), ("1006", 176, 440, 0.82, "idle2", 0.5),
                                       ("1002", 300, 448, 0.84, "idle2", 0.1), ("1005", 112, 524, 0.98, "idle2", 0.7),
                                       ("1004", 250, 528, 1.02, "idle2", 0.4)):
        stands(p, hero(skin, clip, at, face="hurt" if skin == "1006" else "fierce"), x, y, size)

# --- one fire ---

with story("Guild") as p:
    landscape(p, "Meadow", 60, 360, 1320, NIGHT)
    stars(p, 8, 0, 150, 60)
    for radius in (300, 250, 200, 150, 100):
        p.oval(480, 430, radius, radius * 0.8, light="#FF9C4D", outline=0, opacity=0.06)
    p.shape("M742 470 V150 H756 V470 Z", *WOOD, "h.5")                       # the guild's flag
    p.shape("M756 156 C800 140 830 178 884 158 L866 214 L884 262 C830 282 800 246 756 262 Z", *CORAL, "v.66")
    sign(p, "bell", 814, 208, 2.7, CREAM)
    stands(p, hero("1002", "pose01", 0.2, hide=("weapon",), face="happy"), 322, 420, 0.86, "#F2D9D0")
    stands(p, hero("1006", "pose01", 0.9, hide=("weapon",)), 676, 424, -0.88, "#F2D9D0")
    for turn in (-18, 16):
        p.placed(480, 478, turn)
        p.shape("M-78 -9 H78 V9 H-78 Z", *WOOD, "v.5")
        p.oval(78, 0, 7, 9, light="#E8C08E", outline=4)
        p.end()
    flame(p, 480, 476, 1.7)
    p.line("M392 480 L484 300 L572 480", 13)
    p.line("M392 480 L484 300 L572 480", 6, WOOD[0])
    p.line("M484 304 V352", 4)
    p.shape("M430 356 H538 C540 418 518 430 484 430 C450 430 428 418 430 356 Z", "#6E668F", "#453C66", "h.62")
    p.oval(484, 357, 54, 11, light="#F2A04A")
    p.line("M460 334 C452 322 468 314 460 300 M506 336 C498 324 514 316 506 302", 5, CREAM, 0.7)
    stands(p, hero("1001", "idle", 0.4, hide=("weapon",), face="happy"), 110, 500, 1.0)
    soup(p, 164, 418, 0.96)
    stands(p, hero("1005", "idle", 0.6, hide=("weapon",), face="happy"), 770, 508, -1.04)
    soup(p, 714, 422, 1.0)
    stands(p, hero("1003", "win", 0.4, hide=("weapon",), face="happy"), 254, 524, 0.96)

# --- the stones grow a little every day ---

with story("Stone") as p:
    cave(p, (("#566A96", "#465880"), ("#3C4C74", "#313F63")), "#1F2540", 9)
    for x, y, size in ((388, 60, 20), (520, 56, 24), (650, 64, 17)):         # the ceiling notices
        p.oval(x, y, size, size * 0.62, light="#FFF0B8", shade="#F2A04A", outline=4)
        p.oval(x - 2, y + 4, size * 0.2, size * 0.42, light=INK, outline=0)
    for x, look, size in ((170, CORAL, 1.9), (282, GOLD, 2.3), (396, LEAF, 2.7), (508, SKY, 3.0), (624, VIOLET, 2.6),
                          (736, ROSE, 2.2), (834, ("#5FD0C8", "#2F8F9C"), 1.8)):
        glow(p, x, 404 - size * 34, size * 46, look[0], 0.1)
        crystal(p, x - size * 17, 424, size * 0.62, *look, turn=-17)
        crystal(p, x + size * 17, 426, size * 0.54, *look, turn=19)
        crystal(p, x, 430, size, *look)
    ground(p, 424, "#6A7CA8", "#48587F")
    stands(p, hero("1005", "attack1", 0.24, face="fierce"), 330, 510, 1.04)
    stands(p, hero("1006", "idle", 0.5, hide=("weapon",)), 640, 514, -1.0)
    icon(p, "Reward/Reward_Gold_Sack", 566, 470, 92)
    for x, y, look, turn in ((446, 506, SKY, 64), (486, 520, ROSE, -50), (760, 500, GOLD, 70)):
        crystal(p, x, y, 0.42, *look, turn=turn)

# --- past the last signpost ---

with story("Road") as p:
    landscape(p, "Canyon", 1480, 470, 1280, strips="Sky Hills Ground")
    p.shape("M100 470 V196 H122 V470 Z", *WOOD, "h.5")
    for y, path, text in ((214, "M48 0 H176 L206 24 L176 48 H48 Z", "sword"), (278, "M38 0 H168 V44 H38 L12 22 Z", "bell")):
        p.placed(0, y, -3 if y < 250 else 2)
        p.shape(path, "#E0B07E", "#A87552", "v.62")
        p.end()
        sign(p, text, 112, y + 22, 1.6, "#6E4A38")
    stands(p, monster("walker", "10202", "move", 0.1), 876, 420, 0.78)
    stands(p, monster("brute", "10203", "move", 0.2), 742, 432, 0.84)
    stands(p, monster("walker", "10201", "move", 0.3), 820, 506, 0.96)
    for x, y, size in ((196, 458, 0.8), (322, 478, 0.9), (452, 514, 1.1)):       # dust
        for dx, dy, r in ((0, 0, 15), (-17, -5, 12), (-31, 1, 8), (-10, -13, 9)):
            p.oval(x + dx * size, y + dy * size, r * size, light="#E9C48E", outline=0, opacity=0.75)
    stands(p, hero("1006", "move", 0.02), 258, 462, 0.9)
    stands(p, hero("1003", "move", 0.26), 384, 482, 0.96)
    stands(p, hero("1000", "move", 0.0, face="happy"), 520, 516, 1.14)

# --- where the heroes come from ---


# The game tells a hero's land by the name of this picture.
LANDS = {"DadaZiZoZ": ("1001", "1006", "1008"), "SixHorn": ("1002", "1011"), "Ghost": ("1003", "1009", "1010"),
         "Reaper": ("1004", "1013"), "NineSnake": ("1005", "1007")}


def home(skin, land, left, top, width, *tints):
    name = "".join("_" + name for name, heroes in LANDS.items() if skin in heroes)
    p = Picture(f"Portrait01/Portrait01/Back_{skin}{name}", box=(0, 0, 460, 460), outline=4)
    landscape(p, land, left, top, width, *tints, strips="Sky Hills Ground Scene")
    return p


with home("1000", "Meadow", 1130, 470, 560) as p:                  # within sight of the bell
    pass
with home("1001", "Meadow", 380, 430, 620, "#FFE3C8") as p:        # at the ferry
    p.shape("M-10 352 C120 330 330 372 470 346 V470 H-10 Z", "#62C4F0", "#3A93CF", "v.5")
    for x, y, long in ((40, 388, 70), (210, 376, 90), (330, 420, 80), (110, 436, 60)):
        p.line(f"M{x} {y} Q{x + long / 2:g} {y - 8} {x + long} {y}", 4, "#D8F4FF", 0.8)
    p.shape("M300 352 H440 C432 392 316 392 300 352 Z", *WOOD, "v.5")
with home("1002", "Ruins", 1690, 120, 760) as p:                   # under the stars
    stars(p, 5, 0, 210, 26)
    p.placed(96, 330, -38)
    p.shape("M-16 -14 H96 V14 H-16 Z", *GOLD, "v.5")
    p.shape("M96 -20 H112 V20 H96 Z", *IRON, "v.5")
    p.end()
    p.line("M104 338 L66 440 M104 338 L144 440 M104 338 V446", 11)
    p.line("M104 338 L66 440 M104 338 L144 440 M104 338 V446", 4, WOOD[0])
with home("1003", "Meadow", 1660, 470, 560, "#F4FFD8") as p:       # where the sheep were
    for x, y, size in ((76, 372, 1.0), (388, 392, 0.8)):
        for dx, dy, r in ((-18, 0, 17), (16, 2, 18), (0, -10, 20)):
            p.oval(x + dx * size, y + dy * size, r * size, light="#FFFFFF", shade="#D9D3E6")
        p.oval(x + 34 * size, y - 8 * size, 11 * size, light="#5C4C80")
        p.line(f"M{x - 14 * size:g} {y + 18 * size:g} V{y + 30 * size:g} M{x + 14 * size:g} {y + 18 * size:g} V{y + 30 * size:g}", 5)
with home("1004", "Meadow", 1150, 420, 620, "#E6D4F2") as p:       # the north gate, or what is left of it
    p.shape("M-10 470 V214 H30 V240 H64 V214 H104 V240 H138 V300 L158 330 L140 372 L166 470 Z", *STONE, "h.6")
    p.shape("M470 470 V190 H424 V216 H392 V190 H352 V256 L334 290 L350 340 L326 470 Z", *STONE, "h.6")
    p.line("M-4 300 H60 M40 350 H140 M-4 400 H70 M370 300 H450 M352 360 H410 M380 420 H462", 3.5, "#544A78")
with home("1005", "Canyon", 1900, 430, 640, "#FFDCC8") as p:       # his forge
    p.shape("M-10 470 V250 L60 176 L156 250 V470 Z", "#8E5D6B", "#5F3E52", "h.6")
    p.shape("M86 130 H126 V226 H86 Z", "#8E5D6B", "#5F3E52", "h.5")
    p.shape("M24 470 V340 C24 290 116 290 116 340 V470 Z", "#3B2638")
    glow(p, 70, 420, 74, "#FF9C4D", 0.2)
    flame(p, 70, 446, 0.9)
    p.shape("M330 372 H440 C436 392 410 394 404 402 V424 H424 V440 H350 V424 H368 V402 C362 392 336 390 330 372 Z", *IRON, "v.5")
with home("1006", "Ruins", 300, 330, 620, "#B8B0E8") as p:         # over the roofs
    for x, top, wide, look in ((-30, 300, 190, CORAL), (300, 270, 200, VIOLET)):
        p.shape(f"M{x + 16} 470 V{top + 60} H{x + wide - 16} V470 Z", "#6A5F92", "#4A4070", "h.6")
        p.shape(f"M{x} {top + 66} L{x + wide / 2:g} {top} L{x + wide} {top + 66} Z", *look, "v.6")
        p.shape(f"M{x + wide / 2 - 14:g} {top + 92} H{x + wide / 2 + 14:g} V{top + 128} H{x + wide / 2 - 14:g} Z", "#FFE08A")
with home("1007", "Meadow", 700, 450, 560, "#FFE9F0") as p:        # washing day
    p.line("M-6 214 Q230 262 466 200", 4, "#FFF4DE")
    for x, y, look in ((44, 226, ROSE), (176, 240, GOLD), (318, 232, SKY)):
        p.placed(x, y, -3 if x > 200 else 3)
        p.shape("M14 0 H30 Q42 10 54 0 H70 L96 22 L82 42 L70 34 V104 H14 V34 L2 42 L-12 22 Z", *look, "h.6")
        for peg in (18, 64):
            p.shape(f"M{peg} -10 H{peg + 8} V8 H{peg} Z", *WOOD)
        p.end()
    p.shape("M140 176 H154 V236 H140 Z M440 160 H454 V470 H440 Z", *WOOD, "h.5")
    p.shape("M330 398 H430 L416 452 H344 Z", "#E8C38A", "#B5804E", "v.6")
    for x in (350, 378, 406):
        p.oval(x, 394, 20, 14, light="#FFFFFF", shade="#D9D3E6")
with home("1008", "Meadow", 1130, 430, 600, "#FFCFA8") as p:       # where he walks to work
    for x, top, wide, look in ((-40, 330, 260, CORAL), (230, 296, 270, VIOLET)):
        p.shape(f"M{x + wide * 0.62:g} {top + 30} V{top - 74} H{x + wide * 0.62 + 44:g} V{top + 60} Z", "#B5685E", "#7E4450", "h.6")
        p.shape(f"M{x + wide * 0.62 - 7:g} {top - 90} H{x + wide * 0.62 + 51:g} V{top - 70} H{x + wide * 0.62 - 7:g} Z",
                "#8E5D6B", "#5F3E52", "h.6")
        for dx, dy, r in ((24, -112, 14), (40, -140, 19), (68, -170, 25)):
            p.oval(x + wide * 0.62 + dx, top + dy, r, light="#FFFFFF", outline=0, opacity=0.55)
        p.shape(f"M{x} 480 V{top + 96} L{x + wide / 2:g} {top} L{x + wide} {top + 96} V480 Z", *look, "h.55")
        for row in range(3):
            p.line(f"M{x + 30} {top + 110 + 24 * row} H{x + wide - 30}", 3.5, look[1])
with home("1009", "Canyon", 900, 430, 620, "#FFE8D0") as p:        # a quiet place, once
    p.shape("M60 470 V250 C80 130 190 84 290 100 C400 112 440 210 470 250 V480 H60 Z", "#C77B62", "#8E4F52", "o.1,.2,.56")
    p.shape("M150 470 V340 C150 220 350 220 350 340 V470 Z", "#3B2638")
    p.shape("M176 446 C200 418 300 418 326 446 V470 H176 Z", "#A9825F", "#7A5A48", "v.5")
    p.shape("M186 436 C186 416 236 416 238 436 C236 448 190 448 186 436 Z", "#FFF4DE", "#D9C2A0", "v.5")
    p.placed(70, 366, -4)
    p.line("M0 0 V104", 12)
    p.line("M0 0 V104", 5, WOOD[0])
    p.shape("M-48 -16 H52 V34 H-48 Z", "#E0B07E", "#A87552", "v.6")
    p.line("M-26 -2 H-10 L-26 18 H-10 M2 2 H14 L2 18 H14 M26 6 H36 L26 18 H36", 5, "#6E4A38")
    p.end()
with home("1010", "Meadow", 1560, 470, 560, "#FFF8D0") as p:       # the hives
    for x, y, size in ((70, 420, 1.0), (388, 404, 0.9), (236, 366, 0.62)):
        p.placed(x, y, 0, size)
        p.shape("M-56 14 H56 V26 H-56 Z M-44 26 H-32 V54 H-44 Z M32 26 H44 V54 H32 Z", *WOOD, "v.5")
        p.shape("M-46 14 C-62 -34 -40 -92 0 -96 C40 -92 62 -34 46 14 Z", *GOLD, "o.1,.1,.52")
        p.line("M-52 -12 Q0 2 52 -12 M-50 -38 Q0 -24 50 -38 M-38 -66 Q0 -54 38 -66", 4, "#A8662A")
        p.shape("M-12 14 V0 C-12 -14 12 -14 12 0 V14 Z", INK)
        p.end()
    for x, y in ((130, 300), (190, 250), (300, 290), (330, 230), (420, 270), (40, 280)):
        p.oval(x + 2, y - 9, 6, 8, light="#E8FAFF", outline=2.5)
        p.oval(x, y, 10, 7, light="#FFC44D", outline=3)
        p.line(f"M{x - 2} {y - 6} V{y + 6} M{x + 4} {y - 5} V{y + 5}", 3)
with home("1011", "Ruins", 1100, 200, 700) as p:                   # his garden, as he calls it
    stars(p, 8, 0, 180, 18)
    for x, y, size, turn in ((70, 430, 1.0, -6), (210, 392, 0.74, 3), (384, 426, 1.06, 5)):
        p.placed(x, y, turn, size)
        p.shape("M-36 36 V-40 C-36 -84 36 -84 36 -40 V36 Z", *STONE, "h.6")
        p.line("M0 -52 V-14 M-13 -38 H13", 6, "#544A78")
        p.shape("M-52 40 C-40 24 40 24 52 40 Z", *LEAF, "v.5")
        p.end()
    for x, y in ((136, 330), (300, 322)):
        glow(p, x, y, 52, "#8FF5E0", 0.3)
        p.shape(f"M{x - 12} {y - 14} H{x + 12} L{x + 9} {y + 16} H{x - 9} Z", "#D8FFF2", "#63D9C4", "v.6")
        p.line(f"M{x} {y + 16} V{y + 96} M{x - 14} {y - 15} H{x + 14}", 6)
with home("1013", "Meadow", 1130, 470, 560, "#FFE0B8") as p:       # behind the face of a clock
    p.ring(230, 226, 176, 26, GOLD[0], 9)
    for hour in range(12):
        turn = math.pi * hour / 6
        x, y = math.sin(turn), -math.cos(turn)
        p.line(f"M{230 + 128 * x:.1f} {226 + 128 * y:.1f} L{230 + 152 * x:.1f} {226 + 152 * y:.1f}", 14 if hour % 3 == 0 else 8)
    p.line("M230 226 L166 138 M230 226 L334 196", 13)
    p.oval(230, 226, 17, light=GOLD[0], shade=GOLD[1])
    for x, y, radius, count, look in ((36, 426, 76, 12, IRON), (420, 440, 92, 14, GOLD)):
        teeth = []
        for at in range(count * 4):
            turn, far = 2 * math.pi * at / count / 4, radius if at % 4 < 2 else radius * 0.8
            teeth.append(f"{x + far * math.sin(turn):.1f} {y - far * math.cos(turn):.1f}")
        p.shape("M" + " L".join(teeth) + " Z", *look, "o")
        p.oval(x, y, radius * 0.3, light="#8E5D6B")
