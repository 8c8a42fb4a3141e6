#!/usr/bin/env python3
"""The arena: its stands, the wall before them, the judge's flags (content/Atlas/Arena), and the puppet of a gallery
(content/spine/gallery.puppet.xml), whose spectators are put together from the parts of the heroes.
"""
import random
from pathlib import Path

from drawing import INK, Picture

HALF, HIGH = 1440, 810                                    # 100 pixels are a unit of the battle
SAND = 70                                                 # where the sand begins, below the middle
RED, RED_LOW, BLUE, BLUE_LOW = "#FF7A59", "#CF4440", "#4FB3E8", "#2F7FC1"
draw = random.Random(7)


def box(left, top, right, bottom):
    return f"M{left} {top} L{right} {top} L{right} {bottom} L{left} {bottom} Z"


def pennant(p, x, y, color, low, side):
    p.line(f"M{x} {y} L{x} {y - 120}", 8, "#8A6B4C")
    p.shape(f"M{x} {y - 118} L{x + side * 74} {y - 96} L{x} {y - 70} Z", color, low, lit="v.5", outline=4)


with Picture("Arena/Stands", box=(-HALF, -HIGH, 2 * HALF, 2 * HIGH), outline=0) as p:
    p.shape(box(-HALF, -HIGH, HALF, SAND), "#6FB4E8", "#BFE3F2", lit="v.45")
    for x, y, size in ((-1100, -700, 90), (-360, -640, 70), (420, -720, 100), (1160, -650, 80)):
        for dx, dy, r in ((-1, 0, .7), (0, -.35, 1), (1, 0, .8), (.4, .2, .8)):
            p.oval(x + dx * size, y + dy * size, size * r, size * r * .62, light="#FFFFFF", outline=0, opacity=0.75)
    # Four rows, the higher the farther away, and in each of them people without faces.
    for row, (top, stone, low) in enumerate(((-520, "#C9B49A", "#B09A82"), (-400, "#D6C2A6", "#BBA58B"),
                                             (-280, "#E2CFB2", "#C7B195"), (-160, "#EBD9BD", "#D0BB9E"))):
        p.shape(box(-HALF, top + 56, HALF, SAND), stone, low, lit="v.16")
        p.line(f"M{-HALF} {top + 56} L{HALF} {top + 56}", 5, low)
        size = 21 + 4 * row
        x = -HALF - 20 + row * 13
        while x < HALF + 30:
            color = draw.choice(("#B98A7A", "#8E8FB5", "#A3B08A", "#C2A36A", "#9B84A8", "#86A6AE"))
            skin = draw.choice(("#E8C3A0", "#D9AC86", "#C0906E"))
            bob = draw.uniform(-7, 7)
            if draw.random() < 0.86:
                p.flat(f"M{x - size} {top + 62} C{x - size} {top + 14 + bob} {x + size} {top + 14 + bob} {x + size} {top + 62} Z", color)
                p.oval(x, top + 10 + bob, size * .62, light=skin, outline=0)
                p.flat(f"M{x - size * .62} {top + 8 + bob} C{x - size * .62} {top - size * .9 + bob + 6} {x + size * .62} "
                       f"{top - size * .9 + bob + 6} {x + size * .62} {top + 8 + bob} Z", draw.choice(("#6E4B3A", "#4A4366", "#B8763A", "#D9D3E6")))
            x += size * 2.25 + draw.uniform(-4, 6)
    for x in range(-1320, 1321, 240):
        if abs(x) > 150:
            pennant(p, x, -455, *((RED, RED_LOW, -1) if x < 0 else (BLUE, BLUE_LOW, 1)))
    # The sand, with the marks of many fights.
    for at, color in enumerate(("#F0D29A", "#EECF96", "#ECCB91", "#E9C78C", "#E6C386", "#E3BF81", "#E0BB7B")):
        top = SAND + at * 105
        p.flat(f"M{-HALF} {top} C-700 {top + 16 * (at % 3)} 700 {top - 14 * (at % 2)} {HALF} {top} L{HALF} {HIGH} L{-HALF} {HIGH} Z", color)
    for _ in range(46):
        x, y = draw.uniform(-HALF, HALF), draw.uniform(SAND + 60, HIGH - 40)
        p.oval(x, y, 30 + 60 * draw.random(), 5 + 5 * draw.random(), light="#C99F62", outline=0, opacity=0.35)
    for radius in (300, 318):
        p.line(f"M{-radius * 1.9} 300 C{-radius * 1.9} {300 - radius * .62} {radius * 1.9} {300 - radius * .62} {radius * 1.9} 300 "
               f"C{radius * 1.9} {300 + radius * .62} {-radius * 1.9} {300 + radius * .62} {-radius * 1.9} 300", 6, "#FFF4DE", 0.55)

with Picture("Arena/Wall", box=(-HALF, -170, 2 * HALF, 250), outline=5) as p:
    p.shape(box(-HALF - 9, -70, HALF + 9, 74), "#B7A08A", "#93806F", lit="v.6")
    for row in range(3):
        for at in range(-13, 14):
            x = at * 120 + 60 * (row % 2)
            p.line(f"M{x} {-40 + row * 38} L{x} {-4 + row * 38}", 4, "#7E6C5E", 0.6)
        p.line(f"M{-HALF} {-2 + row * 38} L{HALF} {-2 + row * 38}", 4, "#7E6C5E", 0.6)
    p.shape(box(-HALF - 9, -92, HALF + 9, -58), "#DCC9AE", "#B7A08A", lit="v.5")
    for x in (-1200, -960, -720, -480, 480, 720, 960, 1200):
        color, low = (RED, RED_LOW) if x < 0 else (BLUE, BLUE_LOW)
        p.shape(f"M{x - 46} -58 L{x + 46} -58 L{x + 46} 26 L{x} 50 L{x - 46} 26 Z", color, low, lit="h.6")
        p.oval(x, -8, 17, light="#FFF4DE", outline=4)
    # The judge's balcony.
    p.shape("M-170 -112 L170 -112 L150 74 L-150 74 Z", "#8A6B4C", "#6B4F38", lit="v.6")
    p.shape("M-190 -136 L190 -136 L190 -100 L-190 -100 Z", "#FFC44D", "#E8892B", lit="v.5")
    p.shape("M-126 -84 L0 -84 L0 46 L-114 46 Z", RED, RED_LOW, lit="h.5").shape("M0 -84 L126 -84 L114 46 L0 46 Z", BLUE, BLUE_LOW, lit="h.5")
    p.oval(0, -20, 34, light="#FFE9A0", shade="#FFC44D").line("M-14 -20 L-4 -8 L16 -32", 8)

for name, light, low, side in (("Red", RED, RED_LOW, -1), ("Blue", BLUE, BLUE_LOW, 1)):
    with Picture(f"Arena/Flag_{name}", outline=5) as p:          # held at its lower end, the cloth away from the judge
        p.shape("M-4 8 L4 8 L4 -118 L-4 -118 Z", "#B8763A", "#8A5A2C", lit="h.5")
        p.shape(f"M{side * 4} -114 C{side * 34} -128 {side * 52} -100 {side * 86} -112 L{side * 82} -58 C{side * 52} -46 {side * 34} -72 {side * 4} -60 Z",
                light, low, lit="v.55")

# --- a gallery: seven spectators in two rows, of whom the front ones wave ---

HAIRS = ("Hair_Short", "Hair_Spiky", "Hair_Long", "Hair_Bun")
COLORS = ("#8A5A3C", "#F07A35", "#4A3B33", "#D9D3E6", "#FFD25E", "#6E3F38", "#3D3552")
CLOTHES = ("#7CCB5B", "#9C77D9", "#FFC44D", "#5FBF9A", "#FF9CC2", "#8FC7F5", "#E8B98A")
PLACES = ((-150, 46), (-50, 52), (52, 48), (-210, 0), (-104, -4), (0, 2), (108, -2))

bones, slots, blue, idle, win = [], [], [], [], []
for at, (x, y) in enumerate(PLACES):
    bones.append(f'  <bone name="fan{at}" at="{x} {y}"> <bone name="head{at}" at="3 47"/> <bone name="arm{at}" at="17 36" turn="150"/> </bone>')
    slots += [f'  <slot name="arm{at}" bone="arm{at}" picture="Atlas/Hero/Arm" pivot="0.5 0.76" scale="0.9 1.3" color="{CLOTHES[at]}" shade="#CFC8DE"/>',
              f'  <slot name="body{at}" bone="fan{at}" picture="Atlas/Hero/Body_Tunic" pivot="0.486 0.225" color="{CLOTHES[at]}"/>',
              f'  <slot name="head{at}" bone="head{at}" picture="Atlas/Hero/Head" pivot="0.464 0.16"/>',
              f'  <slot name="face{at}" bone="head{at}" picture="Atlas/Hero/Face_{"Happy" if at % 3 else "Normal"}" pivot="0.464 0.16"/>',
              f'  <slot name="hair{at}" bone="head{at}" picture="Atlas/Hero/{HAIRS[at % 4]}" pivot="0.464 0.16" color="{COLORS[at]}"/>']
    # Those of the other side are other people.
    cloth, hair, color = CLOTHES[(at * 3 + 2) % 7], HAIRS[(at * 3 + 2) % 4], COLORS[(at * 2 + 3) % 7]
    blue += [f'    <part slot="body{at} arm{at}" color="{cloth}"/> <part slot="hair{at}" picture="Atlas/Hero/{hair}" color="{color}"/>',
             f'    <part slot="face{at}" picture="Atlas/Hero/Face_{"Happy" if at % 2 else "Normal"}" pivot="0.464 0.16"/>']
    a, b = 0.2 + 0.13 * at, 0.9 + 0.11 * at
    idle.append(f'    <on bone="fan{at}" move="0 0 0, {a:.2f} 0 3, {b:.2f} 0 -3, 2 0 0"/> <on bone="head{at}" turn="0 0, {b:.2f} {4 - at}, 2 0"/> <on bone="arm{at}" turn="0 60"/>')
    jump, back = 0.14 + 0.04 * (at * 3 % 5), 0.44 + 0.03 * (at * 2 % 5)
    win.append(f'    <on bone="fan{at}" move="0 0 0, {jump:.2f} 0 {26 + 4 * (at % 3)} out, {back:.2f} 0 0 in, 0.7 0 0"/> <on bone="head{at}" turn="0 0, {jump:.2f} 8, {back:.2f} 0"/> '
               f'<on bone="arm{at}" turn="0 -10, {jump:.2f} 20, {back:.2f} -14, 0.7 -10"/>')

text = '\n'.join(['<?xml version="1.0" encoding="UTF-8"?>',
                  '<!-- Those who watch the arena behind its wall, looking to the right. Drawn up by tools/art/arena.py. -->',
                  '<puppet unit="0.01">', *bones, *slots, '  <skin name="blue">', *blue, '  </skin>', '  <clip name="idle" length="2">', *idle, '  </clip>',
                  '  <clip name="win_idle" length="0.7">', *win, '  </clip>', '</puppet>', ''])
(Path(__file__).resolve().parents[2] / "content/spine/gallery.puppet.xml").write_text(text)
