#!/usr/bin/env python3
"""What the raids show: the bosses in their lobby, how an attempt ended, and the gate that leads there (content/Atlas/RaidBoss).
Run it again when a boss has changed.
"""
import math

from drawing import INK, Picture
from figures import Figure, fitted

SIZE = 360
# Who stands behind the five bosses of a chain, and the light in which each chain is seen.
BODIES = ("warden", "10911"), ("warden", "10912"), ("warden", "10913"), ("warden", "10914"), ("warden", "10915")
CHAINS = ("#C9B3FF", "#7A4FC0"), ("#9FE8D0", "#2E8F86"), ("#FFB199", "#B23A4A")


def rays(p, color, count, inner, outer):
    for at in range(count):
        a, b = (math.tau * (at + side) / count for side in (0.1, 0.6))
        points = " L".join(f"{r * math.cos(t):.1f} {r * math.sin(t):.1f}"
                           for r, t in ((inner, a), (outer, a), (outer, b), (inner, b)))
        p.flat(f"M{points} Z", color, 0.22)


for chain, (light, dark) in enumerate(CHAINS, 1):
    for boss, (puppet, skin) in enumerate(BODIES, 1):
        with Picture(f"RaidBoss/Boss_{100 * chain + boss}", box=(-SIZE / 2, -SIZE / 2, SIZE, SIZE), outline=4) as p:
            p.oval(0, 0, 168, light=dark, outline=0, opacity=0.55)
            rays(p, light, 9 + boss, 40, 166)
            p.oval(0, 0, 118, light=light, outline=0, opacity=0.3)
            p.oval(0, 146, 120, 20, light=INK, outline=0, opacity=0.45)
            fitted(p, Figure(puppet, skin, hide=("shadow",)), 300, 300, lift=-4, tint=(None, "#D6E6FF", "#FFDCD0")[chain - 1])

# --- how an attempt ended ---

with Picture("RaidBoss/Fallen", box=(-150, -90, 300, 180), outline=5) as p:
    p.oval(0, 66, 130, 16, light=INK, outline=0, opacity=0.4)
    p.shape("M-17 -26 L17 -26 L17 70 L-17 70 Z", "#D5DCEC", "#8A93B4", lit="h.5")              # a sword in the ground
    p.shape("M-9 -70 L9 -70 L9 -40 L-9 -40 Z", "#C18A5E", "#8E5D43", lit="h.5")
    p.shape("M-56 -42 L56 -42 L56 -24 L-56 -24 Z", "#FFC44D", "#D9892B", lit="v.5")
    p.oval(0, -74, 12, light="#FF7A59", shade="#CF4440")
    p.shape("M-128 70 C-120 34 -78 26 -60 46 C-44 30 -20 40 -14 70 Z", "#9A92B8", "#6E668F")
    p.shape("M14 70 C24 40 52 30 66 50 C84 30 122 40 128 70 Z", "#9A92B8", "#6E668F")
    for x, y in ((-84, -30), (84, -40), (-60, -66)):
        p.oval(x, y, 7, light="#7CCBF5", outline=3)

with Picture("RaidBoss/TimeUp", box=(-150, -90, 300, 180), outline=5) as p:
    p.oval(0, 76, 90, 12, light=INK, outline=0, opacity=0.4)
    p.shape("M-44 -64 C-44 -20 -10 -14 -10 0 C-10 14 -44 20 -44 64 L44 64 C44 20 10 14 10 0 C10 -14 44 -20 44 -64 Z",
            "#DDF1FF", "#9CC9EA", lit="h.5")
    p.flat("M-34 62 C-30 40 -12 30 0 26 C12 30 30 40 34 62 Z", "#FFC44D")                       # all of it has run down
    p.shape("M-60 -84 L60 -84 L60 -62 L-60 -62 Z", "#C18A5E", "#8E5D43", lit="v.5")
    p.shape("M-60 62 L60 62 L60 84 L-60 84 Z", "#C18A5E", "#8E5D43", lit="v.5")

# --- the gate, 200 pixels high; the joint is the middle of its threshold ---

with Picture("RaidBoss/Gate_Stones", outline=5) as p:
    arch = "M-92 0 L-92 -96 C-92 -206 92 -206 92 -96 L92 0 L62 0 L62 -94 C62 -166 -62 -166 -62 -94 L-62 0 Z"
    p.shape(arch, "#8E86A8", "#5F5780", lit="h.45")
    for at in range(7):                                                                        # joints between the stones
        turn = math.pi * (at + 0.5) / 7
        x, y = -math.cos(turn), -math.sin(turn)
        p.line(f"M{64 * x:.1f} {-94 + 56 * y:.1f} L{90 * x:.1f} {-96 + 82 * y:.1f}", 4)
    for y in (-34, -68):
        p.line(f"M-90 {y} L-64 {y}", 4).line(f"M64 {y} L90 {y}", 4)
    p.shape("M0 -208 L20 -184 L0 -158 L-20 -184 Z", "#FF7A59", "#CF4440", lit="h.5")             # a stone that glows
    p.shape("M-100 8 L-100 -12 L-54 -12 L-54 8 Z", "#A49CBC", "#6E668F", lit="v.5")
    p.shape("M54 8 L54 -12 L100 -12 L100 8 Z", "#A49CBC", "#6E668F", lit="v.5")

with Picture("RaidBoss/Gate_Night", outline=0) as p:
    p.flat("M-64 0 L-64 -94 C-64 -168 64 -168 64 -94 L64 0 Z", "#2A1B52")

with Picture("RaidBoss/Gate_Swirl", outline=0) as p:
    for at in range(3):
        a = math.tau * at / 3
        spiral = [(r * math.cos(a + r / 18), r * math.sin(a + r / 18)) for r in range(6, 60, 6)]
        p.line("M" + " L".join(f"{x:.1f} {y:.1f}" for x, y in spiral), 9, ("#B58BEF", "#7CCBF5", "#FF9CC2")[at], 0.9)
    p.oval(0, 0, 9, light="#FFFFFF")
