#!/usr/bin/env python3
"""The capsule kingdom: who waits on its floors, and the numbers over the door of the lift (content/Atlas/Kingdom).
Run it again when a boss has changed.
"""
import xml.etree.ElementTree as xml

from drawing import INK, Picture
from figures import Figure, fitted

BODIES = {"10901": "brute", "10902": "walker", "10903": "brute", "10904": "flyer", "10905": "walker", "10906": "brute"}


for boss, puppet in BODIES.items():
    with Picture(f"Kingdom/Boss_{boss}", box=(-190, -190, 380, 380), outline=4) as p:
        p.oval(0, 168, 130, 18, light=INK, outline=0, opacity=0.4)
        fitted(p, Figure(puppet, boss, hide=("shadow",)), 340, 340, floor=174)

# --- the number of the floor: seven bars that glow, as on the panel of a lift ---

BARS = {"top": (-15, -36, 30, 9), "upper left": (-24, -30, 9, 27), "upper right": (15, -30, 9, 27), "middle": (-15, -4.5, 30, 9),
        "lower left": (-24, 3, 9, 27), "lower right": (15, 3, 9, 27), "bottom": (-15, 27, 30, 9)}
LIT = ("top|upper left|upper right|lower left|lower right|bottom", "upper right|lower right",
       "top|upper right|middle|lower left|bottom", "top|upper right|middle|lower right|bottom",
       "upper left|upper right|middle|lower right", "top|upper left|middle|lower right|bottom",
       "top|upper left|middle|lower left|lower right|bottom", "top|upper right|lower right",
       "top|upper left|upper right|middle|lower left|lower right|bottom", "top|upper left|upper right|middle|lower right|bottom")

for digit, lit in enumerate(LIT):
    with Picture(f"Kingdom/Num_0{digit}", box=(-30, -42, 60, 84), outline=0) as p:
        for name, (x, y, w, h) in BARS.items():
            on = name in lit.split("|")
            cut = 4
            if w > h:
                path = f"M{x} {y + h / 2} L{x + cut} {y} L{x + w - cut} {y} L{x + w} {y + h / 2} L{x + w - cut} {y + h} L{x + cut} {y + h} Z"
            else:
                path = f"M{x + w / 2} {y} L{x + w} {y + cut} L{x + w} {y + h - cut} L{x + w / 2} {y + h} L{x} {y + h - cut} L{x} {y + cut} Z"
            p.flat(path, "#FFC44D" if on else "#5C4C80", 1 if on else 0.35)

# --- the hall behind the door, and the two wings of the door; 100 pixels are a unit of the battle ---

HALF, HIGH = 1440, 810
SKIRTING = 40                                                                 # where wall and floor meet


def arch(x, half, top, bottom):
    """A tall window."""
    return f"M{x - half} {bottom} L{x - half} {top + half} C{x - half} {top} {x + half} {top} {x + half} {top + half} L{x + half} {bottom} Z"


def hall(name, wall, wall_low, sky, sky_low, floor, floor_low, metal, metal_low, light):
    with Picture(f"Kingdom/{name}", box=(-HALF, -HIGH, 2 * HALF, 2 * HIGH), outline=0) as p:
        p.shape(f"M{-HALF} {-HIGH} L{HALF} {-HIGH} L{HALF} {SKIRTING} L{-HALF} {SKIRTING} Z", wall, wall_low, lit="v.55")
        for x in range(-1200, 1201, 480):
            p.flat(arch(x, 158, -700, -70), metal_low).shape(arch(x, 140, -680, -88), sky, sky_low, lit="v.6")
            for at, (dx, dy) in enumerate(((-80, -520), (60, -580), (20, -430), (-40, -330), (96, -360))):
                p.oval(x + dx, dy + 13 * ((at * 7 + x) % 5), 3 + at % 3, light="#FFFFFF", outline=0, opacity=0.5)
            tall = (x // 480 * 37) % 90
            p.flat(f"M{x - 140} -88 L{x - 140} {-190 - tall} L{x - 90} {-190 - tall} L{x - 90} {-260} L{x - 60} {-300} L{x - 30} {-260} "
                   f"L{x - 30} {-170 - tall} L{x + 40} {-170 - tall} L{x + 40} {-220 - tall} L{x + 140} {-220 - tall} L{x + 140} -88 Z", wall_low, 0.85)
            p.line(f"M{x} -680 L{x} -88 M{x - 140} -400 L{x + 140} -400", 8, metal_low)
        for x in range(-1440, 1441, 480):                                     # pillars, each with a lamp
            p.shape(f"M{x - 46} {-HIGH} L{x + 46} {-HIGH} L{x + 46} {SKIRTING} L{x - 46} {SKIRTING} Z", metal, metal_low, lit="h.6")
            p.shape(f"M{x - 62} -30 L{x + 62} -30 L{x + 62} {SKIRTING} L{x - 62} {SKIRTING} Z", metal, metal_low, lit="v.4")
            p.oval(x, -250, 90, light=light, outline=0, opacity=0.14).oval(x, -250, 54, light=light, outline=0, opacity=0.22)
            p.shape(f"M{x - 20} -282 L{x + 20} -282 L{x + 28} -226 L{x - 28} -226 Z", "#FFF4DE", light, lit="v.5")
        p.shape(f"M{-HALF} -772 L{HALF} -772 L{HALF} -724 L{-HALF} -724 Z", metal, metal_low, lit="v.5")
        p.shape(f"M{-HALF} {SKIRTING} L{HALF} {SKIRTING} L{HALF} {HIGH} L{-HALF} {HIGH} Z", floor, floor_low, lit="v.62")
        for y in (96, 250, 470):                                              # plates, larger in front
            p.line(f"M{-HALF} {y} L{HALF} {y}", 5, floor_low, 0.7)
        for at in range(-12, 13):
            p.line(f"M{at * 150} {SKIRTING} L{at * 232} 470", 5, floor_low, 0.7)
        p.flat(f"M{-HALF} 470 L{HALF} 470 L{HALF} 540 L{-HALF} 540 Z", "#FFC44D", 0.85)
        for at in range(-15, 16):
            p.flat(f"M{at * 100} 470 L{at * 100 + 50} 470 L{at * 100 + 10} 540 L{at * 100 - 40} 540 Z", INK, 0.75)
        p.flat(f"M{-HALF} 540 L{HALF} 540 L{HALF} {HIGH} L{-HALF} {HIGH} Z", INK, 0.45)


hall("Hall", "#5A5290", "#443D72", "#3A4C8C", "#6C7FBE", "#A39BC2", "#756C9E", "#8F83B8", "#635890", "#FFC44D")
hall("Cellar", "#4C5A5E", "#37444A", "#23363C", "#3A5A5C", "#93A39C", "#66776F", "#7E8C86", "#56625F", "#7ED957")

with Picture("Kingdom/Door", box=(-HALF, -HIGH, HALF, 2 * HIGH), outline=6) as p:            # its edge lies at x = 0
    hole = "M-560 -420 C-700 -420 -700 -420 -700 -280 L-700 60 C-700 200 -700 200 -560 200 L-420 200 C-280 200 -280 200 -280 60 L-280 -280 C-280 -420 -280 -420 -420 -420 Z"
    p.shape(f"M{-HALF} {-HIGH} L0 {-HIGH} L0 {HIGH} L{-HALF} {HIGH} Z {hole}", "#8F83B8", "#6E639B", lit="v.5")
    p.line("M-560 -456 L-420 -456 C-244 -456 -244 -456 -244 -280 L-244 60 C-244 236 -244 236 -420 236 L-560 236 C-736 236 -736 236 -736 60 L-736 -280 C-736 -456 -736 -456 -560 -456 Z", 26, "#FFC44D")
    for y in (-640, 420):
        p.line(f"M{-HALF} {y} L-60 {y}", 10, "#574C80")
    for x in (-1300, -1000, -130):
        for y in range(-700, 701, 175):
            p.oval(x, y, 13, light="#C3B9E0", shade="#8F83B8", outline=4)
    p.flat(f"M-60 {-HIGH} L0 {-HIGH} L0 {HIGH} L-60 {HIGH} Z", "#FFC44D")
    for at in range(-9, 10):
        p.flat(f"M-60 {at * 90} L0 {at * 90 - 50} L0 {at * 90 - 5} L-60 {at * 90 + 45} Z", INK)
    p.shape("M-214 300 L-114 300 L-114 330 L-214 330 Z", "#FFF4DE", "#EBD5B0", lit="v.5")

with Picture("Kingdom/Passing", box=(-220, -300, 440, 600), outline=0) as p:                  # a floor on its way past the window
    p.flat("M-220 -60 L220 -60 L220 60 L-220 60 Z", "#2E2442")
    p.flat("M-220 -44 L220 -44 L220 -20 L-220 -20 Z", "#FFE9A0")
    p.oval(-90, 170, 60, light="#FFC44D", outline=0, opacity=0.25).oval(-90, 170, 30, light="#FFE9A0", outline=0)
    p.oval(110, 170, 60, light="#FFC44D", outline=0, opacity=0.25).oval(110, 170, 30, light="#FFE9A0", outline=0)

with Picture("Kingdom/Rider", box=(-90, -190, 180, 210), outline=5) as p:                        # Corin waits, seen from behind
    p.oval(0, 6, 62, 10, light=INK, outline=0, opacity=0.3)
    for x in (-15, 15):
        p.shape(f"M{x - 11} -38 H{x + 11} V-10 H{x - 11} Z", "#5E6FA8", "#46527F", "h.6")
        p.shape(f"M{x - 14} -14 H{x + 14} V6 H{x - 14} Z", "#8E5D43", "#5F3D34", "v.6")
    p.shape("M-38 -86 C-46 -70 -48 -56 -44 -42 L-31 -44 L-26 -78 Z M38 -86 C46 -70 48 -56 44 -42 L31 -44 L26 -78 Z", "#E05A48", "#A93A40", "h.6")
    for x in (-39, 39):
        p.oval(x, -37, 10, light="#FFD8B1", shade="#F3AF83")
    p.shape("M-28 -92 H28 L33 -34 C18 -26 -18 -26 -33 -34 Z", "#F2624F", "#B84544", "h.66")
    p.line("M-31 -54 C-14 -48 14 -48 31 -54", 9, "#6B5A6E")
    p.shape("M-58 -112 L-72 -126 L-56 -134 L-66 -156 L-42 -156 L-40 -178 L-18 -166 L-2 -188 L14 -168 L36 -180 L40 -158 L64 -156 L54 -134 L72 -124 "
            "L56 -110 L60 -92 L38 -90 L26 -76 L12 -86 L-2 -72 L-16 -86 L-30 -76 L-40 -90 L-62 -92 Z", "#8A5A3C", "#5F3D34", "o.1,.14,.5")
    p.shape("M-58 -122 C-20 -106 20 -106 58 -122 L57 -108 C20 -92 -20 -92 -57 -108 Z", "#FFD25E", "#D9892B", "h.6")
    p.shape("M2 -104 L24 -84 L14 -78 L20 -64 L-2 -96 Z M-4 -104 L-22 -80 L-12 -78 L-14 -64 L4 -96 Z", "#FFD25E", "#D9892B", "v.6", outline=4)

# --- the lobby: what is seen through the glass of the lift, and the glass ---

with Picture("Kingdom/View", box=(-250, -190, 500, 380), outline=0) as p:
    p.shape("M-250 -190 L250 -190 L250 110 L-250 110 Z", "#5A5290", "#443D72", lit="v.55")
    for x in (-170, 0, 170):
        p.flat(arch(x, 66, -166, 62), "#635890").shape(arch(x, 56, -156, 54), "#3A4C8C", "#6C7FBE", lit="v.6")
        p.oval(x - 24, -96, 3, light="#FFFFFF", outline=0, opacity=0.6).oval(x + 22, -120, 2, light="#FFFFFF", outline=0, opacity=0.6)
        p.line(f"M{x} -156 L{x} 54 M{x - 56} -40 L{x + 56} -40", 4, "#635890")
    for x in (-85, 85):
        p.oval(x, -60, 44, light="#FFC44D", outline=0, opacity=0.2).oval(x, -60, 22, light="#FFE9A0", outline=0, opacity=0.8)
    p.shape("M-250 110 L250 110 L250 190 L-250 190 Z", "#A39BC2", "#756C9E", lit="v.5")
    for at in range(-4, 5):
        p.line(f"M{at * 60} 110 L{at * 92} 190", 3, "#756C9E", 0.7)

with Picture("Kingdom/Glass", box=(-270, -210, 540, 420), outline=6) as p:
    inner = "M-218 -158 L-218 158 C-218 174 -210 182 -194 182 L194 182 C210 182 218 174 218 158 L218 -158 C218 -174 210 -182 194 -182 L-194 -182 C-210 -182 -218 -174 -218 -158 Z"
    p.flat("M-120 -182 L-20 -182 L-180 182 L-218 182 L-218 40 Z", "#FFFFFF", 0.09).flat("M20 -182 L60 -182 L-100 182 L-140 182 Z", "#FFFFFF", 0.09)
    p.shape(f"M-242 -206 L242 -206 C258 -206 266 -198 266 -182 L266 182 C266 198 258 206 242 206 L-242 206 C-258 206 -266 198 -266 182 L-266 -182 C-266 -198 -258 -206 -242 -206 Z {inner}",
            "#8F83B8", "#6E639B", lit="v.5")
    for x in (-242, 242):
        for y in (-182, -60, 60, 182):
            p.oval(x, y, 7, light="#FFE9A0", shade="#E8892B", outline=3)
