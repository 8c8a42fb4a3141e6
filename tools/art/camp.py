#!/usr/bin/env python3
"""The clearing on which a team stands while it is put together (Common/Camp_Ground): seen from slightly above, without a horizon, in
dusk violet, so that what stands there is brighter.
"""
import math
import random

from drawing import Picture
from scenes import flame, glow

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
