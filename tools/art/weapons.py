"""Twelve kinds of weapons in twenty steps, and a holy one: content/Atlas/Weapon/KIND_STEP.svg, KIND_01 to KIND_21.

Four steps make a grade. The grade decides the material and the form, the step within it what is added to the form and the
colour of the trimmings, so that no two look the same. 0 0 is where the hand holds it, the blade up; a bow lies flat.
"""
import math

from drawing import INK, Picture

# What blades, handles and trimmings are made of: iron, green bronze, blue steel, violet glass, gold.
METAL = ("#CDD2E0", "#8A92AD"), ("#CFE8CF", "#6FA88A"), ("#D3E8FF", "#6C9CDA"), ("#E7D2FF", "#A177DD"), ("#FFF0BE", "#F0A53E")
WOOD = ("#C18A5E", "#8E5D43"), ("#9A7A52", "#6B5140"), ("#5F78B8", "#3F5490"), ("#7A55B8", "#523888"), ("#B5483F", "#7E2E3C")
TRIM = ("#A9825F", "#7A5A48"), ("#4FA866", "#2C7A48"), ("#3F87D6", "#24589E"), ("#FFC44D", "#D9892B"), ("#FFF4DE", "#E0B878")
BONE = "#FFEBB0", "#DDB679"
ACCENT = "#F5E2C0", "#7ED957", "#4FC8F0", "#FF6F8E"  # of the first to the fourth step in a grade


class Step:
    def __init__(self, step):
        self.grade, self.star = (step - 1) // 4, (step - 1) % 4
        self.metal, self.wood, self.trim = METAL[self.grade], WOOD[self.grade], TRIM[self.grade]
        self.accent = ACCENT[self.star]


def gem(p, x, y, size, color):
    p.oval(x, y, size, light=color, outline=3.5)
    p.oval(x + size * 0.25, y - size * 0.3, size * 0.3, light="#FFFFFF", outline=0)


def mirrored(path):
    """The right half of a closed path, and its left half: points as (x, y), from the top down."""
    return "M" + " L".join(f"{x:g} {y:g}" for x, y in path + [(-x, y) for x, y in reversed(path)]) + " Z"


def sword(p, s):
    long, wide = -92 - 7 * s.grade - 4 * s.star, 9 + s.grade * 1.5 + s.star * 0.6
    p.shape("M-5 -6 H5 V20 H-5 Z", *s.wood, "h.5")
    if s.star > 1:
        p.line("M-5 2 L5 6 M-5 10 L5 14", 3, s.accent)
    blades = {
        0: [(0, long), (wide, long + 14), (wide, -10)],
        1: [(0, long), (wide + 2, long + 24), (wide - 2, long * 0.5), (wide + 1, -10)],
        2: [(0, long), (wide * 0.7, long + 10), (wide + 3, long + 26), (wide, long + 36), (wide, -10)],
        3: [(0, long), (wide, long + 20), (wide - 4, long + 34), (wide + 2, long + 46), (wide - 3, long + 62), (wide + 3,
            -26), (wide, -10)],
        4: [(0, long), (wide + 1, long + 22), (wide - 3, long + 30), (wide - 2, -40), (wide + 8, -30), (wide, -10)],
    }
    p.shape(mirrored(blades[s.grade]), *s.metal, "h.5")
    if s.grade > 1 or s.star > 1:
        p.line(f"M0 {long + 20:g} V-16", 4, s.accent)
    guard = 15 + s.star * 3
    lift = (0, 6, 12, 9)[s.star]
    p.shape(f"M{-guard} {-12 - lift} L-6 -12 H6 L{guard} {-12 - lift} L{guard - 1} {-2 - lift * 0.5:g} L8 0 H-8 "
            f"L{1 - guard} {-2 - lift * 0.5:g} Z", *s.trim, "v.6")
    if s.star == 3:
        gem(p, 0, -7, 7, s.accent)
    gem(p, 0, 23, 5 + s.star * 0.6, s.accent if s.star else s.trim[0])


def dagger(p, s):
    long = -50 - 4 * s.grade - 4 * s.star
    p.shape("M-5 -4 H5 V22 H-5 Z", *s.wood, "h.5")
    edge = {
        0: f"M-6 -6 V{long + 6} C-4 {long - 2} 8 {long} 9 {long + 16} L7 -6 Z",
        1: f"M-8 -6 L0 {long} L8 -6 Z",
        2: f"M-8 -6 C-10 -28 -2 {long + 14} 16 {long} C14 {long + 24} 12 -24 8 -6 Z",
        3: f"M-8 -6 C-16 -20 0 -28 -8 -42 C-12 {long + 6} 0 {long} 4 {long - 8} C10 {long + 12} 4 -42 10 -34 C16 -22 6 -16 8 "
           f"-6 Z",
        4: f"M-8 -6 C-22 -26 -16 {long + 4} 8 {long - 4} C-2 {long + 14} 0 {long + 24} 10 {long + 30} C18 -30 14 -16 8 -6 Z",
    }[s.grade]
    p.shape(edge, *s.metal, "h.52")
    if s.star:
        p.line(f"M0 {long * 0.62:g} V-14", 3.5, s.accent)
    if s.star < 2:
        p.shape(f"M{-12 - s.star * 3} -9 H{12 + s.star * 3} V-1 H{-12 - s.star * 3} Z", *s.trim, "v.55")
    else:
        p.shape("M-20 -20 C-18 -8 -8 -10 0 -10 C8 -10 18 -8 20 -20 C24 -4 12 1 0 1 C-12 1 -24 -4 -20 -20 Z", *s.trim, "v.6")
    if s.star == 3:
        gem(p, 0, -5, 6, s.accent)
    if s.star > 0:
        p.ring(0, 27, 5, 3.5, s.trim[0], 7)
    else:
        gem(p, 0, 23, 4.5, s.trim[0])


def hammer(p, s):
    p.shape("M-5 26 V-92 H5 V26 Z", *s.wood, "h.5")
    if s.star > 0:
        p.line("M-5 8 L5 12 M-5 16 L5 20", 3, s.accent)
    wide, top, low = 28 + 2 * s.grade + 2 * s.star, -116 - 2 * s.grade, -76
    heads = {
        0: f"M{-wide} {top + 8} H{wide} V{low} H{-wide} Z",
        1: f"M{-wide} {top} L{8 - wide} {top + 6} H{wide - 8} L{wide} {top} V{low + 4} L{wide - 8} {low - 2} H{8 - wide} "
           f"L{-wide} {low + 4} Z",
        2: f"M{-wide} {top + 12} L{14 - wide} {top} H{wide - 14} L{wide} {top + 12} V{low - 8} L{wide - 14} {low + 4} "
           f"H{14 - wide} L{-wide} {low - 8} Z",
        3: f"M{-wide - 4} {top + 22} L{10 - wide} {top} H{wide - 6} L{wide + 12} {top + 18} L{wide - 2} {top + 24} "
           f"L{wide + 12} {low - 4} L{wide - 6} {low + 6} H{10 - wide} Z",
        4: f"M{-wide - 6} {top - 4} C{8 - wide} {top + 10} {wide - 8} {top + 10} {wide + 6} {top - 4} C{wide - 2} {top + 24} "
           f"{wide - 2} {low - 14} {wide + 6} {low + 12} "
           f"C{wide - 8} {low - 2} {8 - wide} {low - 2} {-wide - 6} {low + 12} C{2 - wide} {low - 14} {2 - wide} {top + 24} "
           f"{-wide - 6} {top - 4} Z",
    }
    p.shape(heads[s.grade], *s.metal, "v.62")
    if s.star > 1:
        p.shape(f"M-10 {top + 1} L0 {top - 16 - 4 * s.star} L10 {top + 1} Z", *s.trim, "h.5")
    band = wide * 0.56
    for x in (-band, band):
        p.line(f"M{x:g} {top + 11} V{low - 4}", 9 if s.star else 6, s.trim[0] if s.star != 1 else s.accent)
    if s.star > 0:
        gem(p, 0, (top + low) / 2 + 3, 7 + s.star * 1.4, s.accent)


def staff(p, s):
    p.shape("M-4 62 L-5 -62 H5 L4 62 Z", *s.wood, "h.5")
    if s.star > 0:
        p.line("M-4 6 L4 10 M-4 14 L4 18", 3, s.accent)
    if s.grade == 0:      # what stood in the broom cupboard
        p.shape("M-15 -104 L-6 -98 L0 -108 L7 -98 L15 -104 L12 -66 H-12 Z", "#F5D98A", "#CF9A4B", "h.6")
        p.line("M-12 -74 H12", 7, s.accent)
    elif s.grade == 1:    # a crook
        path = "M0 -58 V-76 C-2 -114 34 -114 32 -88 C30 -74 14 -76 16 -88"
        p.line(path, 15)
        p.line(path, 6.5, s.trim[0])
    elif s.grade == 2:    # the moon
        p.shape("M6 -62 C-30 -66 -32 -112 4 -118 C-10 -104 -10 -82 6 -76 C18 -76 24 -84 26 -94 C34 -76 24 -60 6 -62 Z",
                *s.metal, "d.6")
    elif s.grade == 3:    # planets on their rings
        p.ring(0, -92, 25, 5, s.trim[0], 8)
        p.oval(0, -92, 13, light=s.metal[0], shade=s.metal[1], outline=4)
        gem(p, 22, -104, 6, s.accent)
    else:                 # the sun
        p.shape("M0 -134 L8 -116 L26 -124 L22 -104 L42 -96 L24 -86 L30 -66 L10 -72 L0 -56 L-10 -72 L-30 -66 L-24 -86 L-42 "
                "-96 L-22 -104 L-26 -124 L-8 -116 Z", *s.metal, "d.55")
        p.oval(0, -95, 15, light=s.accent, outline=4)
    for at in range(s.star if s.grade != 4 else s.star + 1):
        x, y = ((-27, -106), (30, -72), (-24, -70), (28, -118))[at]
        if s.grade == 4:
            x, y = x * 1.5, y
        p.shape(f"M{x:g} {y - 10} L{x + 4:g} {y - 3} L{x + 10:g} {y} L{x + 4:g} {y + 3} L{x:g} {y + 10} L{x - 4:g} {y + 3} "
                f"L{x - 10:g} {y} L{x - 4:g} {y - 3} Z", s.accent, outline=3.5)
    if s.grade in (1, 2):
        gem(p, 4 if s.grade == 2 else 24, -92 if s.grade == 2 else -90, 5 + s.star, s.accent)


def oar(p, s):
    p.shape("M-5 46 L-5 -52 H5 L5 46 Z", *s.wood, "h.5")
    p.shape("M-12 44 H12 V53 H-12 Z", *s.trim, "h.5")
    top = -124 - 2 * s.grade
    blades = {
        0: f"M-6 -44 L-15 -58 V{top + 10} L-12 {top} H12 L15 {top + 10} V-58 L6 -44 Z",
        1: f"M-6 -42 C-24 -64 -22 {top + 26} 0 {top - 6} C22 {top + 26} 24 -64 6 -42 Z",
        2: f"M-6 -42 C-26 -56 -24 {top + 20} -20 {top + 4} L-8 {top + 12} L0 {top - 2} L8 {top + 12} L20 {top + 4} C24 "
           f"{top + 20} 26 -56 6 -42 Z",
        3: f"M-6 -42 C-30 -52 -30 -84 -20 -96 C-30 {top + 20} -16 {top} 6 {top - 8} C0 {top + 6} 8 {top + 14} 18 {top + 8} "
           f"C32 {top + 40} 28 -54 6 -42 Z",
        4: f"M-6 -42 C-18 -44 -36 -58 -34 -80 L-22 -74 L-32 -104 L-18 -96 L0 {top - 14} L18 -96 L32 -104 L22 -74 L34 -80 C36 "
           f"-58 18 -44 6 -42 Z",
    }
    look = s.metal if s.grade else ("#DDAE78", "#A8764F")
    p.shape(blades[s.grade], *look, "h.55")
    for stripe in range(s.star):
        y = -66 - 12 * stripe
        p.line(f"M-11 {y} L0 {y + 5} L11 {y}", 5, s.accent)
    if s.grade > 1:
        gem(p, 0, -54, 6 + s.star * 0.7, s.accent)
    p.line("M-5 -34 L5 -30 M-5 -26 L5 -22", 3.5, s.trim[0] if s.star < 1 else s.accent)


def bow(p, s):
    wide, high = 70 + 4 * s.grade + 2 * s.star, 28 + 2 * s.grade
    p.placed(0, high - 17)  # the grip, not the arrow, lies in the hand
    p.line(f"M{-wide} 24 L0 {30 + s.star} L{wide} 24", 3, "#FFF4DE")
    for side in (-1, 1):
        x = lambda value: f"{side * value:g}"
        limb = {
            0: f"M0 {-high + 14} C{x(26)} {-high + 12} {x(wide - 16)} -4 {x(wide)} 24",
            1: f"M0 {-high + 14} C{x(34)} {-high} {x(wide - 18)} 4 {x(wide - 8)} 18 C{x(wide - 4)} 24 {x(wide + 4)} 24 "
               f"{x(wide + 8)} 14",
            2: f"M0 {-high + 22} C{x(16)} {-high - 12} {x(wide - 24)} {-high + 2} {x(wide)} 24",
            3: f"M0 {-high + 22} C{x(20)} {-high - 16} {x(wide - 26)} {-high} {x(wide - 6)} 18 C{x(wide)} 28 {x(wide + 10)} "
               f"20 {x(wide + 8)} 8",
            4: f"M0 {-high + 24} C{x(20)} {-high - 18} {x(wide - 26)} {-high - 2} {x(wide)} 24",
        }[s.grade]
        if s.grade == 4:
            p.shape(f"M{x(16)} {-high} L{x(30)} {-high - 26} L{x(40)} {-high - 4} L{x(56)} {-high - 18} L{x(58)} "
                    f"{-high + 10} L{x(76)} 0 L{x(wide - 8)} 16 L{x(40)} {-high + 14} Z", *s.metal, "v.55")
        p.line(limb, 15 + s.star * 0.7)
        p.line(limb, 6.5 + s.star * 0.7, s.trim[0] if s.grade > 2 else s.wood[0])
        if s.star > 0:
            wrap = -high + (12 if s.grade < 2 else 1)
            p.line(f"M{x(30)} {wrap} L{x(31)} {wrap + 9}", 6, s.accent)
        if s.star > 1:
            gem(p, side * (wide - 2), 20, 6, s.accent)
    if s.grade in (1, 3) and s.star != 1:
        p.shape(f"M-4 {-high + 6} C-22 {-high - 4} -26 {-high - 16} -24 {-high - 26} C-8 {-high - 22} 0 {-high - 10} 4 "
                f"{-high + 4} Z", "#8FD65E", "#4E9E4B", "v.5", outline=4)
    p.shape(f"M-11 {-high + 6} H11 V{-high + 28} H-11 Z", *(s.trim if s.grade < 3 else s.wood), "v.5")
    if s.star == 3:
        p.shape(f"M-9 {-high + 6} L0 {-high - 14} L9 {-high + 6} Z", s.accent)


def scissors(p, s):
    long = 88 + 5 * s.grade + 3 * s.star
    for side in (1, -1):
        x = lambda value: f"{side * value:g}"
        p.ring(-side * 13, 15, 10, 6, s.trim[0] if side < 0 else s.trim[1], 8)
        p.line(f"M{x(-8)} 6 L{x(4)} -24", 13)
        p.line(f"M{x(-8)} 6 L{x(4)} -24", 5.5, s.trim[0] if side < 0 else s.trim[1])
        blade = {
            0: f"M{x(-4)} -16 L{x(18)} {-long} L{x(16)} -30 Z",
            1: f"M{x(-4)} -16 C{x(2)} -50 {x(8)} {16 - long} {x(24)} {-long} C{x(28)} {30 - long} {x(26)} -40 {x(10)} -18 Z",
            2: f"M{x(-4)} -16 C{x(4)} -50 {x(2)} {24 - long} {x(14)} {-long} C{x(34)} {30 - long} {x(32)} -50 {x(10)} -18 Z",
            3: f"M{x(-4)} -16 L{x(7)} -38 L{x(3)} -44 L{x(12)} -56 L{x(8)} -62 L{x(17)} -76 L{x(14)} -82 L{x(26)} {-long} "
               f"L{x(27)} -50 L{x(10)} -18 Z",
            4: f"M{x(-4)} -16 C{x(4)} -50 {x(10)} {20 - long} {x(22)} {-long} L{x(26)} {22 - long} L{x(38)} {16 - long} L{x(32)} "
               f"{42 - long} L{x(42)} {42 - long} L{x(30)} -42 L{x(10)} -18 Z",
        }[s.grade]
        p.shape(blade, *s.metal, "v.6" if side > 0 else "h.6")
        if s.star > 1:
            p.line(f"M{x(9)} -34 L{x(17)} {34 - long}", 3.5, s.accent)
    gem(p, 0, -21, 5 + s.star, s.accent)
    if s.star > 0:                                        # a ribbon
        p.line("M-13 25 C-16 34 -8 38 -12 46", 9)
        p.line("M-13 25 C-16 34 -8 38 -12 46", 4, s.accent)
    if s.star == 3:
        p.line("M13 25 C16 34 8 38 12 46", 9)
        p.line("M13 25 C16 34 8 38 12 46", 4, s.accent)


def key(p, s):
    look = s.metal if s.grade else ("#F0C27A", "#B07A42")
    p.shape("M-6 30 V-52 H6 V30 Z", *look, "h.5")
    p.shape("M-11 22 H11 V42 H-11 Z", *s.trim, "h.5")
    p.shape("M-4 32 H4 V42 H-4 Z", INK, outline=0)
    for at in range(1 + s.star):
        p.line(f"M-8 {-16 - 9 * at} H8", 10)
        p.line(f"M-7 {-16 - 9 * at} H7", 4, s.accent if at else s.trim[0])
    size, y = 15 + s.star, -68 - s.grade
    if s.grade == 0:                                      # wings
        for side in (-1, 1):
            p.ring(side * (size + 3), y, size, 9, look[0])
    elif s.grade == 1:                                    # a clover
        for x, up in ((-size - 1, 0), (size + 1, 0), (0, size + 6)):
            p.ring(x, y - up, size - 3, 8, look[0])
    elif s.grade == 2:                                    # two hearts
        for side in (-1, 1):
            x = lambda value: f"{side * value:g}"
            p.shape(f"M0 {y + 14} C{x(14)} {y + 24} {x(44)} {y + 14} {x(40)} {y - 8} C{x(38)} {y - 24} {x(22)} {y - 22} {x(18)} {y - 14} "
                    f"C{x(12)} {y - 20} {x(4)} {y - 14} 0 {y} Z", *look, "v.6")
            p.oval(side * 24, y + 1, 5 + s.star, light=s.trim[1], outline=4)
    elif s.grade == 3:                                    # a cog
        p.shape(rays(0, y - 4, 12, 36 + s.star, 27, 0.3), *look, "o")
        p.oval(0, y - 4, 15, light=s.trim[1], outline=4)
    else:                                                 # a clock
        p.shape(rays(0, y - 8, 8, 46 + s.star, 30), *s.trim, "o")
        p.oval(0, y - 8, 28, light=look[0], shade=look[1])
        p.line(f"M0 {y - 8} V{y - 26} M0 {y - 8} L11 {y - 2}", 5)
    gem(p, 0, y + (-4, -2, 2, -4, -8)[s.grade], 6 + s.star * 0.8, s.accent)


def rays(x, y, count, outer, inner, flat=0.0):
    """A closed star, or a cog with `flat` teeth."""
    points = []
    for at in range(count):
        for radius, share in ((inner, -0.5), (outer, -flat), (outer, flat), (inner, 0.5 if flat else None)):
            if share is not None and (flat or share <= 0):
                turn = 2 * math.pi * (at + (share if radius == outer or not flat else share * 0.8)) / count
                points.append((x + radius * math.sin(turn), y - radius * math.cos(turn)))
    return "M" + " L".join(f"{px:.1f} {py:.1f}" for px, py in points) + " Z"


def brush(p, s):
    p.shape("M-4 52 L-5 -64 H5 L4 52 Z", *s.wood, "h.5")
    y, size = -92 - s.grade, 34 + s.grade + 1.5 * s.star
    bristle = (("#8A8298", "#524A66"), ("#86B06A", "#4E7A52"), ("#6FA8E8", "#3F66AE"), ("#C59AF5", "#7A4FC0"), ("#FFD98A", "#E8892B"))[s.grade]
    count = (13, 18, 11, 9, 16)[s.grade]
    p.shape(rays(0, y, count, size, size * (0.66, 0.8, 0.72, 0.5, 0.6)[s.grade]), *bristle, "o")
    if s.grade in (1, 4):
        p.shape(rays(0, y, count // 2, size * 0.7, size * 0.46), s.trim[0], outline=3.5)
    p.oval(0, y, 10 + s.star, light=s.metal[0], shade=s.metal[1], outline=4)
    if s.star > 0:
        gem(p, 0, y, 4 + s.star, s.accent)
    for at in range(s.star + 1):
        p.line(f"M-5 {-50 + 9 * at} L5 {-46 + 9 * at}", 4, s.accent if at else s.trim[0])
    if s.star > 1:
        p.ring(0, 58, 6, 4, s.trim[0], 7)


def club(p, s):
    long, wide = 104 + 3 * s.grade + 3 * s.star, 18 + s.grade + s.star
    y = 26 - long                                         # the thickest place
    spikes = {0: BONE, 1: BONE, 2: s.metal, 3: s.metal, 4: s.trim}[s.grade]
    for at in range(s.star + (s.grade > 1)):
        for side in (-1, 1):
            up, far = y + 2 + 15 * at, wide - 4 - 2 * at
            p.shape(f"M{side * far} {up - 7} L{side * (far + 15)} {up - 4} L{side * far} {up + 7} Z", *spikes, "v.5", outline=4)
    if s.grade < 4:
        p.shape(f"M-6 24 L-6 -10 L{-wide} {y + 14} C{-wide - 4} {y - 12} {-wide * 0.6:g} {-long} 0 {-long} C{wide * 0.6:g} {-long} "
                f"{wide + 4} {y - 12} {wide} {y + 14} L6 -10 L6 24 Z", *s.wood, "h.55")
    else:                                                 # the clapper of a bell
        p.shape("M-6 24 V-60 H6 V24 Z", *s.wood, "h.5")
        p.shape(f"M-8 -46 L{-wide - 6} {y + 18} C{-wide - 12} {y - 16} {-wide * 0.6:g} {-long} 0 {-long} C{wide * 0.6:g} {-long} "
                f"{wide + 12} {y - 16} {wide + 6} {y + 18} L8 -46 Z", *s.metal, "h.6")
    if s.grade == 0:
        p.oval(4, y + 8, 6, 8, light=s.wood[1], outline=3.5)
    elif s.grade == 1:
        p.shape(f"M{wide - 4} {y + 20} C{wide + 6} {y + 4} {wide + 22} {y + 6} {wide + 26} {y + 12} C{wide + 18} {y + 26} {wide + 4} "
                f"{y + 28} {wide - 4} {y + 20} Z", "#8FD65E", "#4E9E4B", "v.5", outline=4)
    elif s.grade == 3:
        p.shape(f"M-10 {10 - long} L-4 {-24 - long} L4 {4 - long} L14 {-14 - long} L12 {14 - long} Z", *s.metal, "h.5")
    for at in range(1 + (s.star > 1)):
        far = wide * (0.72 - 0.22 * at)
        p.line(f"M{-far:g} {-44 + 17 * at} Q0 {-38 + 17 * at} {far:g} {-44 + 17 * at}", 7, s.accent if s.star else s.trim[0])
    if s.star == 3:
        gem(p, 0, y + 6, 8, s.accent)


def dipper(p, s):
    p.shape("M-4 42 L-5 -60 H5 L4 42 Z", *s.wood, "h.5")
    widths = ((16, 22, 22, 16), (12, 20, 25, 21, 13), (24, 17, 24, 17, 24), (9, 16, 23, 28, 22), (30, 27, 22, 16, 9))[s.grade]
    look = s.metal if s.grade else ("#E8BE86", "#A8764F")
    if s.grade == 4:                                      # it hums
        for side in (-1, 1):
            x = lambda value: f"{side * value:g}"
            p.shape(f"M{x(14)} -84 C{x(30)} -124 {x(60)} -118 {x(56)} -96 C{x(54)} -82 {x(34)} -78 {x(14)} -84 Z", "#E8FAFF", "#A8D8F0",
                    "v.6", outline=4)
    top = -56 - 12 * len(widths)
    for at, wide in enumerate(widths):
        p.oval(0, -58 - 12 * at, wide + s.star, 8, light=look[0], shade=look[1], lit="h.6", outline=4.5)
    if s.star > 0:                                        # honey
        drop = 8 * s.star
        p.shape(f"M-13 {top + 4} C-10 {top - 8} 10 {top - 8} 13 {top + 4} V{top + 12 + drop} C13 {top + 20 + drop} 4 {top + 20 + drop} 4 "
                f"{top + 12 + drop} V{top + 14} C2 {top + 10} -3 {top + 10} -4 {top + 14} V{top + 8 + drop * 0.6:g} C-4 "
                f"{top + 16 + drop * 0.6:g} -13 {top + 16 + drop * 0.6:g} -13 {top + 8 + drop * 0.6:g} Z", s.accent, outline=4)
    p.line("M-6 -44 H6", 10)
    p.line("M-5 -44 H5", 4.5, s.trim[0])
    if s.star > 1:
        p.ring(0, 47, 5, 3.5, s.trim[0], 7)
    if s.star == 3:
        gem(p, 0, -32, 7, s.accent)


def spade(p, s):
    p.shape("M-5 44 V-56 H5 V44 Z", *s.wood, "h.5")
    p.shape("M-15 42 H15 V52 H-15 Z", *s.trim, "h.5")
    top, wide = -112 - 3 * s.grade - 2 * s.star, 20 + s.star
    blades = {
        0: [(0, top), (wide - 3, top + 2), (wide, -58), (8, -50)],
        1: [(0, top - 10), (wide - 6, top + 8), (wide, top + 26), (wide, -58), (8, -48)],
        2: [(0, top - 8), (14, top + 12), (wide + 6, top + 34), (wide + 6, -66), (16, -54), (6, -56)],
        3: [(0, top - 12), (8, top + 6), (wide, top + 6), (wide - 5, top + 20), (wide + 7, -74), (wide, -54), (6, -48)],
        4: [(0, top - 6), (12, top + 14), (wide + 16, top - 4), (wide + 8, top + 30), (wide + 14, -68), (18, -60), (6, -46)],
    }
    p.shape(mirrored(blades[s.grade]), *s.metal, "h.55")
    if s.grade == 3:
        p.shape(f"M0 {top + 12} L6 {top + 26} L0 {top + 40} L-6 {top + 26} Z", INK, outline=0)
    else:
        p.line(f"M0 {top + 18} V-64", 4, s.accent if s.star > 1 else s.metal[1])
    if s.star > 0:
        p.line("M-12 -62 H12", 6, s.accent)
    for at in range(s.star):
        p.line(f"M-5 {-36 + 10 * at} L5 {-32 + 10 * at}", 4, s.accent)
    if s.star == 3:
        gem(p, 0, -62, 8, s.accent)
        gem(p, 0, 47, 6, s.accent)


HOLY = 21  # the form of the last legendary step in white and gold, before a light of its own


def holy(p, draw):
    s = Step(HOLY - 1)
    s.metal, s.wood, s.trim, s.accent = ("#FFFFFF", "#B9DCF7"), ("#FFE07A", "#E09A2C"), ("#FFF1B0", "#F0B840"), "#5FE0FF"
    draw(p, s)
    p.end()
    middle, top = (p.left + p.right) / 2, p.top
    size = min(p.right - p.left, p.bottom - p.top) * 0.62
    y = top + min((p.bottom - top) * 0.3, size)
    count = len(p.elements)
    p.flat(rays(middle, y, 12, size, size * 0.6), "#FFF3B0", 0.75)
    p.oval(middle, y, size * 0.56, light="#FFFFFF", outline=0, opacity=0.55)
    behind = p.elements[count:]
    p.elements[:] = behind + p.elements[:count]
    for x, up, far in ((-0.72, 0.1, 12), (0.8, -0.2, 10), (0.62, 0.75, 8)):
        x, up = middle + x * size, y + up * size
        p.shape(f"M{x:.1f} {up - far:.1f} L{x + far * 0.3:.1f} {up - far * 0.3:.1f} L{x + far:.1f} {up:.1f} L{x + far * 0.3:.1f} "
                f"{up + far * 0.3:.1f} L{x:.1f} {up + far:.1f} L{x - far * 0.3:.1f} {up + far * 0.3:.1f} L{x - far:.1f} {up:.1f} "
                f"L{x - far * 0.3:.1f} {up - far * 0.3:.1f} Z", "#FFF7D0", outline=3)


KINDS = {"Oar": oar, "Staff": staff, "Bow": bow, "Sword": sword, "Hammer": hammer, "Dagger": dagger, "Scissors": scissors,
         "Key": key, "Brush": brush, "Club": club, "Dipper": dipper, "Spade": spade}

for kind, draw in KINDS.items():
    for step in range(1, 21):
        with Picture(f"Weapon/{kind}_{step:02}") as p:
            draw(p, Step(step))
    with Picture(f"Weapon/{kind}_{HOLY}") as p:
        holy(p, draw)
