"""What larger scenes are put together from: the landscapes behind the battles, heroes and monsters in a moment of their clips,
pictures of other atlases, and small things that lie about.

    with Picture("Story/Raid", box=(0, 0, WIDE, HIGH), outline=4) as p:
        landscape(p, "Ruins", 200, 420, 1300, NIGHT)
        stands(p, hero("1003", "idle2", 0.2), 132, 470, 0.96)
"""
import random
import re
import xml.etree.ElementTree as xml

from drawing import ATLAS, INK, Picture, bounds
from figures import Figure, embed, numbers

WIDE, HIGH = 960, 540
NIGHT = "#7C78C8"
CREAM, GOLD, IRON, WOOD = "#FFF4DE", ("#FFC44D", "#D9892B"), ("#D5DCEC", "#8A93B4"), ("#C18A5E", "#8E5D43")
CORAL, SKY, LEAF = ("#FF7A59", "#CF4440"), ("#4FB3E8", "#2F7FC1"), ("#7ED957", "#3F9C46")
ROSE, VIOLET, STONE = ("#FF9CC2", "#D9588F"), ("#B58BEF", "#7A4FC0"), ("#9A92B8", "#6E668F")


def box_of(shape):
    """Where a shape of a landscape lies, as far as it can be told."""
    number = lambda key: float(shape.get(key, "0"))
    if shape.tag.endswith("path"):
        left, top, right, bottom = bounds(shape.get("d"))
    elif shape.tag.endswith("ellipse"):
        left, top = number("cx") - number("rx"), number("cy") - number("ry")
        right, bottom = number("cx") + number("rx"), number("cy") + number("ry")
    elif shape.tag.endswith("circle"):
        left, top = number("cx") - number("r"), number("cy") - number("r")
        right, bottom = number("cx") + number("r"), number("cy") + number("r")
    else:
        return 0, 0, 2880, 1620
    moved = re.match(r"translate\((-?\d+)", shape.get("transform", ""))
    shift, line = float(moved[1]) if moved else 0, number("stroke-width") / 2
    return left + shift - line, top - line, right + shift + line, bottom + line


def landscape(p, land, left, top, width, *tints, strips="Sky Hills Ground Scene Front"):
    """What lies behind a battle, from a window that is `width` wide; its whole painting is 2880 x 1620."""
    scale = p.box[2] / width
    right, bottom = left + width, top + p.box[3] / scale
    for strip in strips.split():
        drawing = xml.parse(ATLAS / f"Background/{land}_{strip}.svg").getroot()
        for shape in list(drawing):
            if shape.tag.endswith("defs"):
                continue
            a, b, c, d = box_of(shape)
            if c < left or a > right or d < top or b > bottom:
                drawing.remove(shape)
        embed(p, drawing, (scale, 0, 0, scale, -left * scale, -top * scale), tints)


def icon(p, path, x, y, size, turn=0):
    """A picture of another atlas, `size` wide, around x y."""
    drawing = xml.parse(ATLAS / f"{path}.svg").getroot()
    left, top, width, height = numbers(drawing.get("viewBox"))
    scale = size / width
    embed(p, drawing, (scale, 0, 0, scale, x - (left + width / 2) * scale, y - (top + height / 2) * scale))


def shadow(p, x, y, size=1.0):
    p.oval(x, y, 42 * size, 9 * size, light=INK, outline=0, opacity=0.25)


def stands(p, figure, x, y, size=1.0, tint=None):
    shadow(p, x, y, abs(size))
    figure.paint(p, x, y, size, tint)


def hero(skin, clip="idle", at=0, **more):
    figure = Figure("hero", skin, clip=clip, at=at, hide=("shadow",) + more.pop("hide", ()), **more)
    return figure if skin == "1000" else figure.armed(skin)      # Corin's sword belongs to the puppet


def monster(puppet, skin, clip="idle", at=0, **more):
    return Figure(puppet, skin, clip=clip, at=at, hide=("shadow",), **more)


def stars(p, seed, top, bottom, count=40):
    random.seed(seed)
    for _ in range(count):
        p.oval(random.uniform(0, WIDE), random.uniform(top, bottom), random.choice((1.2, 1.6, 2.2)), light=CREAM, outline=0,
               opacity=random.uniform(0.5, 0.95))


def capsule(p, x, y, size, color, turn=0, tail=0):
    """It came from the sky, and something is in it: a long one with a window."""
    if tail:
        p.placed(x, y, turn)
        p.flat(f"M{-size * 0.7:g} 0 L0 {-tail:g} L{size * 0.7:g} 0 Z", CREAM, 0.28)
        p.end()
    p.placed(x, y, turn, size / 20)
    p.shape("M-16 -14 C-16 -36 16 -36 16 -14 V14 C16 36 -16 36 -16 14 Z", color[0], color[1], "h.6")
    p.shape("M-16 2 H16 V14 C16 36 -16 36 -16 14 Z", "#EDE6F7", "#B9AFD0", "h.6")
    p.oval(0, -12, 8, light="#FFF0B8", outline=3)
    p.line("M-10 12 V18", 4, "#FFFFFF")
    p.end()


def soup(p, x, y, size=1.0):
    p.placed(x, y, 0, size)
    p.line("M-8 -22 C-14 -30 -2 -36 -8 -46 M8 -22 C2 -30 14 -36 8 -46", 4, CREAM, 0.7)
    p.oval(0, -10, 24, 7, light="#F2A04A")
    p.shape("M-24 -10 C-22 14 22 14 24 -10 C14 -3 -14 -3 -24 -10 Z", "#F4E6D2", "#C9A68E", "h.6")
    p.end()


def crystal(p, x, y, size, face, shade, turn=0):
    p.placed(x, y, turn, size)
    p.shape("M-14 4 L-16 -44 L2 -70 L17 -40 L13 4 Z", face, shade, "h.52", outline=4 / size)
    p.flat("M-11 -42 L1 -60 L-1 -38 L-6 -6 Z", "#FFFFFF", 0.4)
    p.end()


def cave(p, wall, deep, seed=1):
    """Rock above and at the sides, with teeth of stone, the nearer the paler."""
    random.seed(seed)
    p.flat("M0 0 H960 V540 H0 Z", deep)
    for color, shade, low, side, step in ((*wall[1], 112, 108, 74), (*wall[0], 50, 54, 96)):
        x, teeth = side, []
        while x < WIDE - side - step:
            x += step * random.uniform(0.8, 1.2)
            teeth.append((x - step * 0.42, x, low + random.uniform(26, 78)))
        roof = "".join(f" L{left:.0f} {low - 8} L{(left + right) / 2:.0f} {tip:.0f} L{right:.0f} {low}" for left, right, tip in teeth)
        p.flat(f"M0 0 V540 H{side * 0.7:.0f} L{side * 0.5:.0f} 420 L{side} 310 L{side * 0.6:.0f} 200 L{side} {low}{roof} "
               f"L{WIDE - side} {low} L{WIDE - side * 0.6:.0f} 210 L{WIDE - side} 330 L{WIDE - side * 0.5:.0f} 430 "
               f"L{WIDE - side * 0.7:.0f} 540 H960 V0 Z", color)
        for left, right, tip in teeth:
            middle = (left + right) / 2
            p.flat(f"M{left:.0f} {low - 8} L{middle:.0f} {tip:.0f} L{middle + 3:.0f} {low - 26} Z", shade)
        p.flat(f"M0 0 V540 H{side * 0.3:.0f} L{side * 0.2:.0f} 420 L{side * 0.6:.0f} 310 L{side * 0.25:.0f} 200 L{side * 0.5:.0f} 0 Z", shade)


def ground(p, y, face, shade):
    p.shape(f"M-10 {y + 6} C160 {y - 14} 330 {y + 16} 500 {y} C680 {y - 14} 800 {y + 14} 970 {y + 2} L970 560 L-10 560 Z", face,
            shade, "v.3")


def flame(p, x, y, size=1.0):
    for grow, color in ((1.5, "#FF7A3D"), (1.0, "#FFC44D"), (0.5, CREAM)):
        k = size * grow
        p.shape(f"M{x:g} {y:g} C{x - 26 * k:g} {y:g} {x - 24 * k:g} {y - 30 * k:g} {x - 8 * k:g} {y - 42 * k:g} "
                f"C{x - 8 * k:g} {y - 30 * k:g} {x + 2 * k:g} {y - 34 * k:g} {x + 4 * k:g} {y - 58 * k:g} "
                f"C{x + 24 * k:g} {y - 36 * k:g} {x + 28 * k:g} {y:g} {x:g} {y:g} Z", color, outline=4 if grow > 1.2 else 0)


def glow(p, x, y, radius, color, strength=0.16):
    for share in (1, 0.7, 0.42):
        p.oval(x, y, radius * share, light=color, outline=0, opacity=strength)


def pennants(p, x, y, wide, sag, colors):
    """A line of little flags between two points of the same height."""
    at = lambda t: (x + wide * t, y + sag * 4 * t * (1 - t))
    p.line(f"M{x} {y} Q{x + wide / 2:g} {y + 2 * sag:g} {x + wide} {y}", 4)
    count = int(wide / 46)
    for i in range(count):
        a, b = at((i + 0.15) / count), at((i + 0.85) / count)
        low = at((i + 0.5) / count)
        p.shape(f"M{a[0]:.1f} {a[1]:.1f} L{b[0]:.1f} {b[1]:.1f} L{low[0]:.1f} {low[1] + 30:.1f} Z", colors[i % len(colors)],
                outline=3)


# --- the sky of the infinity dungeon, and what floats in it ---


def sky(p, width, height):
    """From night above to a light behind the horizon."""
    top, bottom, bands = (0x1D, 0x15, 0x40), (0x6A, 0x4F, 0xA6), 18
    for at in range(bands):
        color = "#" + "".join(f"{round(a + (b - a) * at / (bands - 1)):02X}" for a, b in zip(top, bottom))
        p.flat(f"M0 {height * at / bands:.0f} H{width} V{height} H0 Z", color)


def far_steps(p, points, size, color):
    """Tiles that float so far away that only their shape is left."""
    for x, y in points:
        p.placed(x, y, 0, size)
        p.flat("M-32 -6 H32 C36 -6 36 2 32 2 H-32 C-36 2 -36 -6 -32 -6 Z", color, 0.75)
        p.flat("M-24 2 H24 L16 14 L4 17 L-3 30 L-10 18 L-18 14 Z", color, 0.5)
        p.end()


def island(p, x, y, size, face=GOLD):
    """A tile of the way: a slab with rock below it, which floats."""
    p.placed(x, y, 0, size)
    p.shape("M-62 4 L62 4 L44 34 L24 40 L8 74 L-14 46 L-40 38 Z", "#7D6BAA", "#54457F", "h.5")
    p.shape("M-72 -12 H72 C78 -12 78 8 72 8 H-72 C-78 8 -78 -12 -72 -12 Z", *face, "v.5")
    p.line("M-52 -5 H30", 4, "#FFFFFF", 0.45)
    p.end()


def moon(p, x, y, radius):
    glow(p, x, y, radius * 2.1, "#FFE9A8", 0.08)
    p.oval(x, y, radius, light="#FFF4CE", shade="#F2D48C", outline=0)
    for dx, dy, r in ((-0.3, -0.2, 0.16), (0.34, 0.1, 0.22), (-0.1, 0.46, 0.12)):
        p.oval(x + dx * radius, y + dy * radius, r * radius, light="#EBCB84", outline=0, opacity=0.8)
