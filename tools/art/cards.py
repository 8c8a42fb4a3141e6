#!/usr/bin/env python3
"""The cards in the menu of modes (Atlas/Story/Card_MODE): one figure each. The menu writes over the lowest 56 of 316 units, and its
title covers the highest 50.
"""
import math

from drawing import INK, Picture
from scenes import (CORAL, CREAM, GOLD, IRON, LEAF, ROSE, SKY, STONE, VIOLET, WOOD, crystal, far_steps, flame, glow, hero, icon,
                    island, landscape, moon, sky)
from figures import Figure


def card(name):
    return Picture("Story/Card_" + name, box=(0, 0, 204, 316), outline=4)


def eye(p, x, y, size, color):
    glow(p, x, y, size * 1.7, color, 0.14)
    p.oval(x, y, size, size * 0.76, light=CREAM, shade=color, lit="o.05,.1,.42", outline=3.5)
    p.oval(x - size * 0.2, y + size * 0.06, size * 0.2, size * 0.5, light=INK, outline=0)


def teeth(left, right, y, long, count):
    """A row of them, from the left to the right."""
    step = (right - left) / count
    return "".join(f" L{left + step * (i + 0.5):.1f} {y + long} L{left + step * (i + 1):.1f} {y}" for i in range(count))


# --- the roulette's wheel snaps at whoever reaches in ---

with card("Dungeon") as p:
    p.flat("M0 0 H204 V316 H0 Z", "#3A2D5E")
    for x, top, wide, color in ((-14, 40, 60, "#54457A"), (158, 30, 64, "#54457A"), (-30, 90, 58, "#665690"), (176, 96, 60, "#665690")):
        p.flat(f"M{x} 316 L{x + wide * 0.2:g} {top} L{x + wide * 0.6:g} {top + 18} L{x + wide} 316 Z", color)
    glow(p, 102, 156, 104, "#FFC44D", 0.1)
    p.oval(102, 156, 76, light="#241A38")
    p.shape("M42 136 C58 92 146 92 162 136" + teeth(162, 42, 136, 26, 5) + " Z", CREAM, "#D9C4A0", "v.6", outline=3.5)
    p.shape("M44 182 C60 222 144 222 160 182" + teeth(160, 44, 182, -24, 5) + " Z", CREAM, "#D9C4A0", "v.6", outline=3.5)
    icon(p, "Reward/Reward_Diamond", 102, 163, 44)
    p.ring(102, 156, 76, 18, GOLD[0], 9)
    for turn in range(0, 360, 30):
        a = math.radians(turn + 15)
        p.oval(102 + 76 * math.cos(a), 156 + 76 * math.sin(a), 4.6, light=CREAM if turn % 60 else CORAL[0], outline=2.5)
    for x in (72, 132):
        eye(p, x, 78, 17, "#FFC44D")
    crystal(p, 22, 262, 0.8, *SKY, turn=-10)
    crystal(p, 184, 262, 0.9, *ROSE, turn=9)

# --- the lift, between two floors ---

with card("Kingdom") as p:
    landscape(p, "Ruins", 1000, 330, 560, strips="Sky Hills Ground")
    for y, look in ((66, VIOLET), (268, CORAL)):
        p.shape(f"M14 {y - 14} C14 {y - 66} 190 {y - 66} 190 {y - 14} V{y + 20} C190 {y + 42} 14 {y + 42} 14 {y + 20} Z", *look, "h.66")
        p.shape(f"M14 {y + 8} H190 V{y + 20} C190 {y + 42} 14 {y + 42} 14 {y + 20} Z", "#EDE6F7", "#B9AFD0", "h.66")
        for x in (38, 166):
            p.oval(x, y - 14, 11, 13, light="#FFF0B8", outline=3.5)
    p.line("M74 90 V126 M130 90 V126", 5)
    glow(p, 102, 166, 74, "#FFE9A8", 0.16)
    p.flat("M54 124 H150 V226 H54 Z", "#3B2F52")
    hero("1000", "idle", 0.4, hide=("weapon",), face="happy").paint(p, 104, 232, 0.56)
    p.line("M54 120 V226 M150 120 V226", 11)
    p.line("M54 120 V226 M150 120 V226", 4.5, GOLD[0])
    p.shape("M44 112 H160 V128 H44 Z", *GOLD, "v.55")
    p.shape("M42 194 H162 V232 H42 Z", *GOLD, "v.6")
    for x in (66, 90, 114, 138):
        p.line(f"M{x} 201 V225", 4, GOLD[1])

# --- the gate that looks back ---

with card("Raid") as p:
    landscape(p, "Ruins", 1250, 420, 460, "#B8B0E8")
    p.shape("M-8 320 V150 C-8 30 212 30 212 150 V320 Z", "#8A7FAE", "#5F5488", "h.35", outline=5)
    p.line("M4 168 H26 M4 226 H26 M178 168 H202 M178 226 H202 M50 84 L62 98 M154 84 L142 98", 3.5, "#4A3F70")
    p.shape("M24 320 V158 C24 66 180 66 180 158 V320 Z", "#1C1430", outline=5)
    for x, y, size, color in ((102, 136, 28, "#FFC44D"), (56, 148, 14, "#FF7A59"), (148, 144, 15, "#7ED957"), (70, 186, 15, "#4FB3E8"),
                              (136, 184, 16, "#B58BEF"), (102, 98, 10, "#FF9CC2"), (44, 184, 8, "#FFC44D"), (162, 180, 8, "#FF9CC2")):
        eye(p, x, y, size, color)
    p.shape("M40 220" + teeth(40, 164, 220, -20, 6) + " C156 258 48 258 40 220 Z", CREAM, "#D9C4A0", "v.6", outline=3.5)

# --- The Ceiling, between his crystals ---

with card("Stone") as p:
    p.flat("M0 0 H204 V316 H0 Z", "#2B3355")
    glow(p, 102, 150, 110, "#8FD0FF", 0.1)
    for x, y, size, look, turn in ((20, 210, 1.5, CORAL, -16), (186, 210, 1.6, ROSE, 15), (52, 196, 1.5, GOLD, -10), (154, 196, 1.6, VIOLET, 9)):
        crystal(p, x, y, size, *look, turn=turn)
    giant = Figure("giant", "320901", slots=("body", "jaw", "head", "eyes"), eyes="open")
    giant.paint(p, 102, 468, 0.66)
    for x, y, size, look, turn in ((8, 268, 1.0, LEAF, -14), (40, 274, 0.9, SKY, 6), (168, 274, 0.95, LEAF, -6), (198, 268, 1.1, SKY, 12)):
        crystal(p, x, y, size, *look, turn=turn)

# --- from island to island ---

with card("Infinity") as p:
    sky(p, 204, 316)
    for x, y, r in ((20, 70, 1.6), (58, 96, 1.2), (96, 62, 1.6), (30, 150, 1.2), (180, 190, 1.4), (84, 128, 1.2), (14, 206, 1.6), (120, 92, 1.2)):
        p.oval(x, y, r, light=CREAM, outline=0, opacity=0.8)
    moon(p, 158, 92, 25)
    far_steps(p, ((30, 118), (188, 146)), 0.4, "#8465BE")
    island(p, 40, 232, 0.66, GOLD)
    island(p, 176, 214, 0.56, VIOLET)
    hero("1003", "move", 0.26, face="happy").paint(p, 100, 212, 0.6)
