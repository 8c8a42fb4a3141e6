"""Six kinds of weapons in twenty steps: content/Atlas/Weapon/KIND_STEP.svg, KIND_01 to KIND_20.

Four steps make a grade. The grade decides the material and the form, the step within it what is added to the form and the
colour of the trimmings, so that no two look the same. 0 0 is where the hand holds it, the blade up; a bow lies flat.
"""
from drawing import Picture

# What blades, handles and trimmings are made of: iron, green bronze, blue steel, violet glass, gold.
METAL = ("#CDD2E0", "#8A92AD"), ("#CFE8CF", "#6FA88A"), ("#D3E8FF", "#6C9CDA"), ("#E7D2FF", "#A177DD"), ("#FFF0BE", "#F0A53E")
WOOD = ("#C18A5E", "#8E5D43"), ("#9A7A52", "#6B5140"), ("#5F78B8", "#3F5490"), ("#7A55B8", "#523888"), ("#B5483F", "#7E2E3C")
TRIM = ("#A9825F", "#7A5A48"), ("#4FA866", "#2C7A48"), ("#3F87D6", "#24589E"), ("#FFC44D", "#D9892B"), ("#FFF4DE", "#E0B878")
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


KINDS = {"Oar": oar, "Staff": staff, "Bow": bow, "Sword": sword, "Hammer": hammer, "Dagger": dagger}

for kind, draw in KINDS.items():
    for step in range(1, 21):
        with Picture(f"Weapon/{kind}_{step:02}") as p:
            draw(p, Step(step))
