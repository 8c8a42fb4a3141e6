#!/usr/bin/env python3
"""The cave of the golden windows: its monsters (skins of walker, brute and flyer), the gate at its end, and the wall with the
three windows on its screen. The strips of its landscape are in backgrounds.py.
"""
import math

from drawing import INK, Picture

STONE = "#9C90C2", "#6B5F95"
DARK = "#6B5F95", "#4A3F70"
GOLD = "#FFC44D", "#E8892B"
IRON = "#B9C3DC", "#7D86A8"


def circle(x, y, r, back=False):
    """A round path; `back`: the other way round, which makes a hole."""
    k = r * 0.5523
    points = [(x, y - r), (x + k, y - r), (x + r, y - k), (x + r, y), (x + r, y + k), (x + k, y + r), (x, y + r),
              (x - k, y + r), (x - r, y + k), (x - r, y), (x - r, y - k), (x - k, y - r), (x, y - r)]
    points = points[::-1] if back else points
    text = "M%.1f %.1f " % points[0]
    for i in range(1, 13, 3):
        text += "C%.1f %.1f %.1f %.1f %.1f %.1f " % (*points[i], *points[i + 1], *points[i + 2])
    return text + "Z"


# --- 300101 Dripstone: hangs from the roof like all the others ---

with Picture("Cave/Dripstone_Head") as p:
    p.shape("M-40 -2 L-46 -30 L-30 -44 L-26 -74 L-8 -84 L6 -132 L18 -82 L34 -68 L38 -40 L52 -24 L44 2 L12 12 L-18 10 Z", *STONE,
            lit="h.62")
    p.line("M6 -128 L2 -84 M-24 -72 L-16 -50 M30 -66 L24 -52", 3.5, "#574C7E")
    p.oval(6, -138, 7, 10, "#7FE0FF", "#3FA9DE", outline=4)

with Picture("Cave/Dripstone_Arm") as p:
    p.shape("M-10 -4 L8 -8 L13 14 L9 26 L0 48 L-10 26 L-13 10 Z", *STONE, lit="h.6")

# --- 300201 Thread Hanger: lets itself down on its own thread ---
FUZZ = "#5E4A86", "#3C2F5E"

with Picture("Cave/ThreadHanger_Head") as p:
    for side, lean in ((-1, 0), (-1, 18), (1, 0), (1, 18)):
        x = 4 + side * 34
        p.line(f"M{x} {-26 + lean} Q{x + side * 40} {-58 + lean} {x + side * 46} {2 + lean}", 11)
        p.line(f"M{x} {-26 + lean} Q{x + side * 40} {-58 + lean} {x + side * 46} {2 + lean}", 4.5, "#8F75C4")
    p.shape("M-40 -22 C-44 -62 -18 -84 8 -84 C38 -84 56 -58 52 -24 C48 4 30 16 6 16 C-20 16 -36 4 -40 -22 Z", *FUZZ)
    p.flat("M-14 -82 L-2 -62 L10 -84 L20 -60 L30 -78 L38 -70 L28 -44 L-6 -44 L-26 -74 Z", "#E0488B")
    for x, y, r in ((-2, -26, 10), (24, -28, 13), (44, -24, 8), (10, -46, 5), (34, -48, 5)):
        p.oval(x, y, r, light="#FFE07A", outline=4)
        p.oval(x + 2, y, r * 0.45, light=INK, outline=0)
    p.shape("M8 -2 L14 -4 L16 12 Z M26 -4 L34 -2 L28 12 Z", "#FFF4DE", None, outline=3.5)

with Picture("Cave/ThreadHanger_Arm") as p:
    p.shape("M-6 -4 C2 -8 10 -4 10 6 L6 28 L-2 44 L-6 26 Z", *FUZZ, lit="h.6")

# --- 300301 Mole Digger: would rather have the treasure alone ---
MOLE = "#A9805F", "#75523F"

with Picture("Cave/MoleDigger_Head") as p:
    p.shape("M-34 -4 C-44 -34 -30 -66 0 -68 C30 -68 42 -48 46 -32 C64 -30 76 -22 76 -12 C74 2 52 8 30 8 C4 12 -26 12 -34 -4 Z", *MOLE)
    p.oval(74, -17, 10, 9, "#FF9CC2", "#E0488B", outline=4)
    p.line("M40 -2 C48 2 56 2 62 -2", 4)
    p.shape("M-40 -44 C-36 -82 34 -88 42 -46 L50 -40 L46 -32 L-40 -36 Z", *GOLD, lit="v.6")
    p.shape("M12 -76 H36 V-52 H12 Z", *IRON, lit="h.5")
    p.oval(32, -64, 12, light="#FFFBE2", outline=4)
    p.oval(20, -22, 11, light="#CFF3FF", outline=4.5)
    p.oval(42, -22, 9, light="#CFF3FF", outline=4.5)
    p.oval(23, -21, 4, light=INK, outline=0)
    p.oval(44, -21, 3.5, light=INK, outline=0)

with Picture("Cave/MoleDigger_Body") as p:
    p.shape("M-20 -38 C-8 -44 14 -44 22 -38 C28 -24 28 -6 22 6 C8 12 -8 12 -22 6 C-28 -8 -26 -28 -20 -38 Z", *MOLE)
    p.shape("M-22 -10 L-8 -12 V-34 H14 V-12 L26 -10 L22 6 C8 12 -8 12 -22 6 Z", "#4FB3E8", "#2F7FC1", "v.6")
    p.oval(3, -22, 5, light=GOLD[0], outline=3)

with Picture("Cave/MoleDigger_Arm") as p:
    p.shape("M-9 -2 C-8 -10 8 -10 9 -2 L11 20 L16 34 L8 30 L2 40 L-4 31 L-13 34 L-11 18 Z", *MOLE, lit="h.6")

with Picture("Cave/MoleDigger_Pick") as p:
    p.shape("M-5 -74 H5 V36 H-5 Z", "#C18A5E", "#8E5D43", "h.5")
    p.shape("M-52 -58 C-30 -88 30 -88 52 -58 L46 -56 C24 -70 -24 -70 -46 -56 Z", *IRON, lit="v.5")

# --- 300401 Glowcap: the light of the cave, and the cough ---
CAP = "#57D6D0", "#2A8FA8"
FLESH = "#F3E7FF", "#B9A6DA"

with Picture("Cave/Glowcap_Head") as p:
    p.shape("M-26 -30 C-32 -4 -28 24 -10 30 C6 34 26 34 34 22 C42 4 38 -20 34 -32 Z", *FLESH, lit="h.64")
    p.shape("M-58 -24 C-60 -70 -24 -100 6 -100 C40 -100 70 -70 66 -26 C44 -12 -36 -12 -58 -24 Z", *CAP)
    for x, y, rx, ry in ((-26, -56, 12, 10), (8, -80, 14, 9), (40, -54, 11, 10), (6, -40, 9, 7)):
        p.oval(x, y, rx, ry, "#EFFFE0", outline=3.5)
    p.oval(22, 14, 8, 7, INK, outline=0)

with Picture("Cave/Glowcap_Arm") as p:
    p.shape("M-6 -4 C0 -10 8 -6 10 2 C14 12 12 26 4 34 C-6 26 -12 10 -6 -4 Z", *FLESH, lit="h.55")

# --- 300501 Coffer Guard: whoever opens it is inside ---
WOOD = "#C1754A", "#83483C"

with Picture("Cave/CofferGuard_Body") as p:
    for x, y in ((-44, -96), (-18, -106), (10, -110), (38, -102), (-2, -94), (24, -94), (52, -92), (-30, -90)):
        p.oval(x, y, 13, 11, *GOLD, outline=4)
    p.shape("M-72 -20 L-66 -88 C-30 -76 40 -76 72 -88 L76 -20 L66 24 L-62 24 Z", *WOOD, lit="v.58")
    p.shape("M-70 -152 C-40 -178 46 -178 76 -152 L80 -112 C40 -126 -34 -126 -74 -112 Z", *WOOD, lit="v.6")
    p.line("M-74 -112 C-34 -126 40 -126 80 -112", 11)
    p.line("M-74 -112 C-34 -126 40 -126 80 -112", 5, GOLD[0])
    p.flat("M-66 -88 C-30 -76 40 -76 72 -88 L72 -74 C40 -62 -30 -62 -68 -74 Z", GOLD[0])
    p.line("M-66 -88 C-30 -76 40 -76 72 -88 M-68 -72 C-30 -60 40 -60 73 -72", 4)
    for x in (-52, 56):
        p.shape(f"M{x - 8} -80 H{x + 8} V24 H{x - 8} Z", *GOLD, lit="h.5")
    p.flat("M-14 -50 L20 -40 L16 -24 C4 -20 -12 -30 -14 -50 Z", INK)
    p.flat("M60 -48 L32 -40 L34 -24 C46 -20 58 -30 60 -48 Z", INK)
    p.oval(6, -35, 5, light="#FF7A59", outline=0)
    p.oval(44, -35, 5, light="#FF7A59", outline=0)
    p.shape("M-4 -8 L8 -2 L20 -8 L32 -2 L44 -8 L54 -2 L50 12 L0 12 Z", "#FFF4DE", None, outline=4)

with Picture("Cave/CofferGuard_Arm") as p:
    p.shape("M-18 -8 L16 -12 L23 22 L18 48 L-20 50 L-23 16 Z", *STONE, lit="h.62")
    p.line("M-20 18 L20 12", 7, GOLD[0])

with Picture("Cave/CofferGuard_Fist") as p:
    p.shape("M-26 -8 L-30 16 L-18 36 L14 38 L30 20 L26 -8 L0 -16 Z", *STONE, lit="h.64")
    p.line("M-10 34 L-8 18 M8 36 L8 18", 4)

# --- 300601 Echo Bat ---
BAT = "#7C5BB8", "#4C3680"

with Picture("Cave/EchoBat_Body") as p:
    p.shape("M-30 -16 C-18 -36 18 -36 30 -16 C40 8 26 38 0 42 C-26 38 -40 8 -30 -16 Z", *BAT)
    p.flat("M-6 -12 C10 -20 24 -10 24 6 C22 24 10 34 0 34 C-4 20 -10 4 -6 -12 Z", "#B79AE8")

with Picture("Cave/EchoBat_Head") as p:
    p.shape("M-30 -14 L-46 -70 L-8 -38 L14 -38 L44 -72 L38 -12 Z", *BAT, lit="v.55")
    p.flat("M-28 -28 L-37 -54 L-16 -36 Z M26 -38 L37 -56 L33 -28 Z", "#FF9CC2")
    p.shape("M-34 -8 C-34 -36 -10 -46 6 -46 C26 -46 44 -32 42 -6 C40 16 24 26 6 26 C-14 26 -32 14 -34 -8 Z", *BAT)
    p.oval(2, -16, 9, 10, "#FFE07A", outline=4)
    p.oval(28, -16, 7.5, 9, "#FFE07A", outline=4)
    p.oval(4, -15, 3.6, light=INK, outline=0)
    p.oval(29, -15, 3.2, light=INK, outline=0)
    p.shape("M-4 4 H32 C30 20 2 20 -4 4 Z", "#5F2F3A", None, outline=4)
    p.flat("M2 5 L6 14 L10 5 Z M20 5 L24 14 L28 5 Z", "#FFF4DE")

# To the left of its joint.
with Picture("Cave/EchoBat_Wing") as p:
    p.shape("M2 4 C-12 -44 -52 -72 -100 -62 C-92 -48 -92 -34 -98 -16 C-84 -18 -74 -10 -70 8 C-56 -2 -42 6 -36 22 C-24 12 -8 14 "
            "2 4 Z", *BAT, lit="v.5")
    p.line("M-2 -2 C-30 -34 -60 -52 -98 -60 M-4 2 C-34 -14 -54 -10 -70 6", 4)

# --- 300901 The Golden Gate. Feet stand at 0; its parts fly apart when it bursts ---

with Picture("Cave/Gate_Night") as p:                 # the light behind it, seen once it is open
    p.shape("M-118 0 V-220 C-118 -330 118 -330 118 -220 V0 Z", "#FFF1B8", "#FFC44D", "o0,-.1,.5")

with Picture("Cave/Gate_Pillar") as p:                # the left one
    p.shape("M-44 0 L-40 -64 L-46 -128 L-38 -196 L-42 -258 L34 -262 L38 -190 L32 -120 L40 -60 L44 0 Z", *STONE, lit="h.6")
    p.line("M-40 -64 L40 -60 M-44 -128 L32 -120 M-38 -196 L38 -190", 5, "#574C7E")
    p.shape("M-54 0 L-50 -28 H50 L54 0 Z", *DARK, lit="v.5")
    for x, y, h, face in ((-58, -2, 46, ("#7FE0FF", "#3FA9DE")), (-74, -2, 28, ("#FF9CC2", "#E0488B"))):
        p.shape(f"M{x - 11} {y} L{x - 8} {y - h * 0.7} L{x} {y - h} L{x + 9} {y - h * 0.64} L{x + 11} {y} Z", *face, lit="h.5")

with Picture("Cave/Gate_Top") as p:                   # hangs at the middle of its lower edge
    p.shape("M-196 6 L-190 -50 C-140 -146 140 -146 190 -50 L196 6 L118 12 C100 -64 -100 -64 -118 12 Z", *STONE, lit="v.6")
    p.line("M-104 -108 L-78 -30 M104 -108 L78 -30 M-160 -76 L-112 0 M160 -76 L112 0", 5, "#574C7E")
    p.shape("M-32 -136 L32 -136 L22 -44 L-22 -44 Z", *GOLD, lit="h.55")
    p.oval(0, -92, 14, light="#FF8DBB", shade="#E0488B")

for half, side in (("Left", -1), ("Right", 1)):       # two leaves of the door, at their hinges
    with Picture("Cave/Gate_" + half) as p:
        e = -side * 118                               # where they meet
        p.shape(f"M0 0 V-214 C0 -290 {e * 0.6:.0f} -302 {e} -302 V0 Z", *GOLD, lit="h.6" if side > 0 else "h.42")
        p.line(f"M0 -30 H{e} M0 -206 H{e}", 6, "#B4601F")
        for y in (-14, -46, -190, -222):
            for part in (0.2, 0.5, 0.8):
                p.oval(e * part, y, 6, light="#FFE9A6", shade=GOLD[1], outline=3)
        x = e + side * 62
        p.shape(f"M{e} -180 C{e + side * 34} -180 {x} -152 {x} -118 C{x} -84 {e + side * 34} -56 {e} -56 Z", *DARK, lit="v.6")
        p.shape(f"M{e} -160 C{e + side * 24} -160 {e + side * 42} -141 {e + side * 42} -118 C{e + side * 42} -95 {e + side * 24} "
                f"-76 {e} -76 Z", "#FFE07A", "#FFB53A", "v.6")

with Picture("Cave/Gate_Rubble") as p:
    p.shape("M-210 8 L-196 -44 L-150 -66 L-120 -34 L-84 -52 L-40 -18 L-10 8 Z", *STONE, lit="d.6")
    p.shape("M10 8 L34 -24 L76 -58 L112 -30 L150 -74 L196 -40 L214 8 Z", *STONE, lit="d.6")
    p.shape("M-90 8 L-62 -26 L-12 -34 L10 -4 L6 8 Z", *GOLD, lit="d.6")
    p.shape("M66 8 L84 -18 L126 -22 L146 8 Z", *GOLD, lit="d.6")
    for x, y in ((-24, 2), (20, 4), (44, -4), (-110, 4), (160, 2), (30, -14)):
        p.oval(x, y, 11, 8, *GOLD, outline=4)

# --- the wall with the three windows, over what turns behind it ---
WIDE, HIGH, ROUND = 820, 360, 92
PLACES = (158, 410, 662)

with Picture("Cave/Wall", box=(0, 0, WIDE, HIGH), outline=6) as p:
    holes = " ".join(circle(x, 150, ROUND, back=True) for x in PLACES)
    p.shape(f"M14 354 L20 70 C60 -2 760 -2 800 70 L806 354 Z {holes}", "#8A7FAE", "#675C8C", "v.74")
    p.line("M284 40 V26 M536 40 V26 M26 268 H60 M256 268 H316 M504 268 H562 M760 268 H800 M284 96 V60 M536 96 V60", 4, "#54497A")
    for x in PLACES:
        p.ring(x, 150, ROUND, 20, GOLD[0], 9)
        for turn in range(0, 360, 30):
            a = math.radians(turn + 8)
            p.oval(x + ROUND * math.cos(a), 150 + ROUND * math.sin(a), 4.6, light="#FFF1B8" if turn % 60 else GOLD[1], outline=0)
        p.shape(f"M{x - 96} 262 H{x + 96} L{x + 84} 340 H{x - 84} Z", "#4A3C69", "#3B2F52", "v.7", outline=5)
    for x, size, face in ((30, 1, ("#7FE0FF", "#3FA9DE")), (60, 0.6, ("#D3B0FF", "#9B6BE0")), (788, 1.1, ("#FF9CC2", "#E0488B"))):
        p.shape(f"M{x - 15 * size:.0f} 356 L{x - 11 * size:.0f} {356 - 40 * size:.0f} L{x} {356 - 62 * size:.0f} "
                f"L{x + 13 * size:.0f} {356 - 38 * size:.0f} L{x + 16 * size:.0f} 356 Z", *face, lit="h.5", outline=5)

# A small gate, for the end of a track.
with Picture("Cave/Gate_Icon", box=(-50, -50, 100, 100), size=(64, 64), outline=6) as p:
    p.shape("M-42 42 V-4 C-42 -52 42 -52 42 -4 V42 Z", *STONE, lit="v.6")
    p.shape("M-26 42 V0 C-26 -32 26 -32 26 0 V42 Z", *GOLD, lit="h.5")
    p.line("M0 -22 V42", 5)
    p.oval(0, 12, 10, light="#FFE07A", shade=GOLD[1])
