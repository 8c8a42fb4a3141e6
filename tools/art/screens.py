#!/usr/bin/env python3
"""Pictures that stand in screens: the clearing for a team, and what is seen where a list is empty (Common/Empty_WHAT)."""
import math
import random

from drawing import Picture
from scenes import CREAM, GOLD, IRON, WOOD, flame, hero

EARTH, RIM, GRASS, DARK = "#5A4A6E", "#4A3C69", "#57497C", "#2E2442"


def blot(x, y, rx, ry, seed, rough=0.05, count=22):
    """An oval that nobody has drawn with a compass."""
    random.seed(seed)
    spots = []
    for at in range(count):
        turn, far = 2 * math.pi * at / count, 1 + random.uniform(-rough, rough)
        spots.append((x + rx * far * math.cos(turn), y + ry * far * math.sin(turn)))
    middle = lambda a, b: ((a[0] + b[0]) / 2, (a[1] + b[1]) / 2)
    start = middle(spots[-1], spots[0])
    path = f"M{start[0]:.0f} {start[1]:.0f}"
    for at, spot in enumerate(spots):
        end = middle(spot, spots[(at + 1) % count])
        path += f" Q{spot[0]:.0f} {spot[1]:.0f} {end[0]:.0f} {end[1]:.0f}"
    return path + " Z"


def tuft(p, x, y, size, color=GRASS):
    p.placed(x, y, 0, size)
    p.flat("M-16 2 C-15 -6 -19 -14 -22 -18 C-12 -15 -8 -8 -7 -2 C-7 -12 -5 -20 0 -26 C4 -18 5 -10 5 -2 C8 -10 13 -15 22 -17 C17 -10 15 -4 15 2 Z",
           color)
    p.end()


# Seen from slightly above, without a horizon, in dusk violet, so that who stands there is brighter.
with Picture("Common/Camp_Ground", box=(0, 0, 800, 360), outline=0) as p:
    p.flat(blot(400, 186, 392, 168, 4, 0.025), "#44365F")                     # the meadow around it
    p.flat(blot(404, 196, 342, 134, 7), RIM)
    p.flat(blot(404, 190, 334, 126, 7), EARTH)
    p.flat(blot(430, 168, 230, 66, 2, 0.07), "#62517A")
    random.seed(11)
    for _ in range(26):                                                       # footprints and pebbles
        turn, far = random.uniform(0, 6.3), random.uniform(0.2, 0.86)
        p.oval(404 + 330 * far * math.cos(turn), 192 + 118 * far * math.sin(turn), random.uniform(3, 8), random.uniform(2, 4), light=RIM,
               opacity=0.8)
    for x, y, size in ((60, 226, 1.1), (148, 70, 0.9), (262, 40, 0.8), (470, 30, 0.9), (640, 58, 1.0), (748, 130, 1.1), (760, 250, 1.2),
                       (660, 318, 1.3), (500, 344, 1.2), (330, 346, 1.1), (180, 320, 1.2), (38, 160, 0.9), (714, 200, 0.8), (566, 44, 0.7)):
        tuft(p, x, y, size)
    for radius in (150, 112, 74):                                             # the fire lights a part of it
        p.oval(92, 196, radius, radius * 0.6, light="#FF9C4D", opacity=0.07)
    p.placed(0, 0)
    p.shape("M164 268 L262 292 C272 296 270 316 258 314 L156 288 C146 284 150 264 164 268 Z", "#7A6088", "#55446A", "v.5", outline=4)    # a log
    p.oval(160, 278, 9, 11, light="#A58BAA", outline=4)
    p.oval(160, 278, 3.5, 4.5, light="#7A6088")
    p.end()
    for turn in (-16, 15):
        p.placed(92, 218, turn)
        p.shape("M-38 -6 H38 V6 H-38 Z", "#8A6A72", "#604A5E", "v.5", outline=4)
        p.end()
    flame(p, 92, 214, 0.9)
    for x, y in ((46, 222), (62, 234), (90, 240), (118, 235), (138, 222)):
        p.oval(x, y, 11, 8, light="#8579A6", shade="#5F5488", outline=4)

# Nobody has written, and the postman has nothing to do.
with Picture("Common/Empty_Letters", box=(0, 0, 240, 150), outline=4) as p:
    p.oval(120, 132, 104, 12, light="#1E1730", outline=0, opacity=0.4)
    hero("1005", "die", 1.0, hide=("weapon",), face="closed").paint(p, 172, 125, 0.7)
    p.placed(160, 20)
    p.shape("M8 100 C6 86 20 80 36 80 H46 C60 80 68 88 66 102 L62 116 H14 Z", *WOOD, "h.6")
    p.shape("M8 98 C18 110 56 110 66 98 L64 84 C52 76 22 76 10 84 Z", "#D9A878", "#A87552", "v.6")
    p.oval(37, 105, 5, light=GOLD[0], outline=3)
    p.end()
    for x, y, size in ((70, 52, 0.7), (90, 34, 0.95), (116, 12, 1.25)):
        p.placed(x, y, -8, size)
        p.line("M0 0 H14 L0 18 H14", 9)
        p.line("M0 0 H14 L0 18 H14", 4.5, CREAM)
        p.end()

# No fight yet, and the sword is older than he says.
with Picture("Common/Empty_Fights", box=(0, 0, 240, 150), outline=4) as p:
    p.oval(120, 134, 96, 11, light="#1E1730", outline=0, opacity=0.4)
    p.placed(96, 128, 14)
    p.shape("M-11 0 V-58 L-4 -70 L3 -56 L8 -66 L11 -52 V0 Z", *IRON, "h.5")
    p.end()
    p.shape("M46 134 C50 114 76 110 92 118 C110 108 140 112 146 134 Z", "#8579A6", "#5F5488", "v.5")
    p.placed(176, 110, 74)
    p.shape("M-10 -8 L-4 -30 L2 -20 L6 -34 L10 -8 Z", *IRON, "h.5")
    p.shape("M-26 -8 H26 V4 H-26 Z", *GOLD, "v.5")
    p.shape("M-6 4 H6 V30 H-6 Z", *WOOD, "h.5")
    p.oval(0, 35, 8, light="#FF7A59", shade="#CF4440")
    p.end()
    p.line("M58 60 C66 50 74 62 82 52 M150 52 C158 42 166 54 174 44", 3.5, CREAM, 0.5)

# The bell of Torvale, on the curtain between two scenes. It has been mended once.
with Picture("Common/Bell", box=(0, 0, 200, 220), outline=6) as p:
    p.ring(100, 30, 15, 9, GOLD[0], 11)
    p.oval(100, 186, 19, light=GOLD[1], shade="#A8622A")
    p.shape("M100 40 C150 42 152 100 156 132 C160 156 178 164 182 178 C130 194 70 194 18 178 C22 164 40 156 44 132 C48 100 50 42 100 40 Z", *GOLD,
            "o.16,.1,.52")
    p.line("M44 134 C80 144 120 144 156 134 M28 168 C76 180 124 180 172 168", 5, "#A8622A")
    p.line("M116 176 L106 152 L118 134 L108 112", 6)
    p.line("M70 74 C64 88 62 100 61 112", 8, "#FFF4C8")
