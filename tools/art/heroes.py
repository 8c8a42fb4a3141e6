"""What the later heroes wear, and nobody else: parts of the puppet spine/hero in content/Atlas/Hero.

Each of them is known by the outline alone, so a part may stand out far. Grey and white tones are dyed by the skins.
`head` and `body` keep the frames of the other parts there: a face lies around 66 68, a body ends at 76, the ground is at 118.
"""
import math

from drawing import INK, Picture

CLOTH, SKIN = ("#FFFFFF", "#BDB6CE"), ("#FFD8B1", "#F3AF83")
GOLD, IRON, BONE = ("#FFD25E", "#D9892B"), ("#D5DCEC", "#8A93B4"), ("#FFEBB0", "#DDB679")


def head(name):
    return Picture("Hero/" + name).placed(-60, -112)


def body(name):
    return Picture("Hero/" + name).placed(-34, -62)


def belt(p, y=42):
    p.shape(f"M11 {y} C26 {y + 6} 44 {y + 6} 58 {y} L59 {y + 9} C44 {y + 15} 26 {y + 15} 10 {y + 9} Z", "#6B5A6E", outline=4)


# --- Tilda: pins in her bun, a tape around her neck, a wide skirt ---

with head("Hair_Pins") as p:
    for x, y, ex, ey, color in ((-24, -18, 60, 6, "#4FC8F0"), (14, -50, 48, 10, "#FFC44D"), (86, -40, 10, 2, "#7ED957")):
        p.line(f"M{x} {y} L{ex} {ey}", 10)
        p.line(f"M{x} {y} L{ex} {ey}", 4, "#E8EBF5")
        p.oval(x, y, 9, light=color, outline=4.5)
    p.shape("M10 34 C-16 14 -2 -20 32 -22 C68 -24 82 6 64 30 Z", "#E2688E", "#A93F6B", "o.1,.1,.5")
    p.line("M18 14 C14 -4 28 -12 40 -8 C50 -4 48 10 36 10", 4, "#A93F6B")
    p.shape("M17 78 C8 40 30 14 66 14 C98 14 118 36 115 64 C106 58 98 50 92 40 C80 50 64 54 50 58 C47 64 47 70 45 75 "
            "C39 67 31 67 28 75 C25 84 29 90 32 94 C24 92 19 86 17 78 Z", "#E2688E", "#A93F6B", "o.1,.16,.52")

with body("Body_Gown") as p:
    p.shape("M22 7 C30 12 42 12 50 7 C60 9 63 16 62 24 L57 44 C64 60 80 74 88 92 C70 106 -2 106 -20 92 C-12 74 6 60 12 44 "
            "L8 24 C7 16 12 9 22 7 Z", *CLOTH, "h.66")
    p.line("M22 54 C16 70 6 80 2 94 M36 56 V98 M48 54 C54 70 62 80 66 95", 3.5)
    belt(p)
    for path in ("M20 8 C16 24 20 40 18 62", "M50 8 C56 24 50 36 54 52"):                        # the tape
        p.line(path, 11.5)
        p.line(path, 6, "#FFD25E")
    for x, y in ((17, 22), (18, 32), (18, 42), (17, 52), (53, 18), (53, 28), (52, 38)):
        p.line(f"M{x - 1} {y} H{x + 3}", 2)

# --- Odo: white whiskers, round glasses, a watch chain ---

with head("Hair_Whiskers") as p:
    p.shape("M22 44 L6 50 L14 60 L-6 66 L6 76 L-16 88 L2 94 L-10 110 L10 110 L8 124 L28 116 C42 118 52 110 50 98 C42 92 42 84 40 "
            "78 C32 72 30 62 38 46 Z", "#FFFFFF", "#C9C4DC", "h.7")
    p.shape("M108 80 L124 72 L122 84 L140 86 L128 98 L138 112 L120 110 L112 120 C100 116 98 104 102 94 Z", "#FFFFFF", "#C9C4DC",
            "v.7")
    p.shape("M62 92 C68 80 79 80 83 86 C87 80 98 80 104 92 C96 98 88 96 83 92 C78 96 70 98 62 92 Z", "#FFFFFF", outline=4)
    p.line("M58 34 C66 28 78 28 86 33", 5, "#FFFFFF", 0.7)                                      # a polished head

with head("Hat_Glasses") as p:
    p.line("M56 72 L30 68", 4.5)
    for x in (69, 96):
        p.oval(x, 74, 13, light="#CFF1FF", outline=0, opacity=0.35)
        p.ring(x, 74, 13, 3, GOLD[0], 6)
    p.line("M80 70 Q83 67 86 70", 4)

with body("Body_Waistcoat") as p:
    p.shape("M14 30 C-2 44 -8 66 -22 86 C-8 88 0 82 6 90 C16 86 26 76 30 66 Z", *CLOTH, "h.5")      # tails of the coat
    p.shape("M22 7 C30 12 42 12 50 7 C62 9 70 18 74 34 C80 56 72 74 50 77 C30 80 10 76 6 62 C4 48 8 40 8 26 C8 16 12 9 22 7 "
            "Z", *CLOTH, "h.66")
    p.shape("M40 12 C58 20 74 30 74 48 C74 66 62 75 46 76 C40 56 38 34 40 12 Z", "#F3E3BE", "#CFAE7E", "h.7", outline=4)
    for y in (30, 44, 58):
        p.oval(50, y, 3.2, light=GOLD[0], outline=2.5)
    p.line("M52 46 C56 62 66 62 72 50", 7)
    p.line("M52 46 C56 62 66 62 72 50", 3, GOLD[0])
    p.shape("M36 9 L50 15 L62 9 L60 23 L50 18 L38 23 Z", "#4FB3E8", outline=4)

# --- Pip: a crushed top hat, soot, a coil of rope ---

with head("Hat_Crushed") as p:
    p.shape("M34 24 L26 2 L40 -8 L18 -26 L8 -50 C28 -66 62 -66 82 -52 L80 -28 L100 -10 L90 0 L96 22 C78 34 50 34 34 24 Z",
            "#6A6488", "#423C5E", "h.55")
    p.line("M40 -8 C54 2 76 2 98 -10 M18 -26 C36 -14 62 -16 80 -28", 4)
    p.shape("M33 12 C50 24 80 24 96 10 L97 24 C78 36 50 36 34 26 Z", "#E05A4A", "#A93A40", "h.6", outline=4)
    p.shape("M6 36 C10 22 26 20 34 24 C52 34 78 34 96 22 C108 16 124 20 126 32 C100 50 34 54 6 36 Z", "#6A6488", "#423C5E", "v.5")

with head("Hair_Sooty") as p:
    p.shape("M17 78 L8 66 L18 60 L12 44 C24 24 44 20 68 22 C96 22 112 36 114 58 L104 48 L98 56 L86 46 L76 58 L66 48 L54 60 "
            "L46 74 C39 66 31 67 28 75 C25 84 29 90 32 94 C24 92 19 86 17 78 Z", "#B8744A", "#7E4A38", "h.6")
    for x, y, rx, ry in ((52, 90, 8, 5), (104, 84, 5, 7), (62, 100, 5, 3)):
        p.oval(x, y, rx, ry, light=INK, outline=0, opacity=0.4)

with Picture("Hero/Rope") as p:                                     # hangs from the shoulder, behind the back
    p.placed(-24, 38)
    for radius in (27, 19):
        p.ring(0, 0, radius, 7, "#E3B877", 9)
    for x, y in ((-27, 0), (-19, -19), (0, -27), (-19, 19), (0, 27), (19, 19)):
        p.line(f"M{x - 3} {y - 3} L{x + 3} {y + 3}", 3, "#8E5D43")
    p.line("M10 26 C18 40 12 48 18 58", 11)
    p.line("M10 26 C18 40 12 48 18 58", 5.5, "#E3B877")

# --- Mogg: horns, tusks, a fur ---

with head("Head_Troll") as p:
    p.shape("M30 58 L-16 46 C-10 66 4 84 28 86 Z", "#9BCF8A", "#5D9A72", "v.5")
    p.shape("M64 22 C92 22 110 40 114 66 C124 80 120 106 98 114 C74 120 44 118 28 106 C14 96 14 78 20 66 C22 40 38 22 64 22 Z",
            "#9BCF8A", "#5D9A72", "o.12,.12,.54")
    p.oval(56, 92, 7, 4, light="#E8836A", outline=0, opacity=0.5)

with head("Hat_Great_Horns") as p:
    for path in ("M42 38 C14 36 -22 22 -26 -30 C-8 -6 18 4 54 12 Z", "M84 12 C108 4 130 -8 138 -34 C150 12 126 34 98 36 Z"):
        p.shape(path, *BONE, "v.6")
    p.line("M-12 8 L-2 -6 M8 24 L16 4 M128 6 L120 -8 M112 22 L106 4", 4, "#C08A52")
    p.shape("M26 48 L14 26 L36 26 L38 4 L54 18 L68 -6 L78 16 L96 8 L96 26 L112 40 L92 38 L82 50 L70 38 L56 52 L44 40 Z",
            "#8E6B58", "#5F4448", "v.6")

with head("Tusks") as p:
    p.oval(84, 84, 8, 6, light="#B4DD9E", shade="#6FAE7E", outline=4)
    p.shape("M62 104 C56 92 56 82 60 74 C66 82 72 92 74 102 Z", *BONE, "h.6", outline=4.5)
    p.shape("M96 102 C98 92 104 82 112 74 C114 86 112 96 106 104 Z", *BONE, "h.6", outline=4.5)

with body("Body_Fur") as p:
    p.shape("M12 44 L4 74 L14 70 L20 80 L30 72 L38 82 L46 72 L56 79 L62 70 L70 74 L60 44 Z", "#A9825F", "#7A5A48", "h.6")
    p.shape("M18 4 C30 12 44 12 56 4 C72 6 82 18 84 32 L74 32 L78 46 L66 42 L64 56 L54 48 L46 60 L36 50 L26 60 L18 48 L8 56 "
            "L4 42 L-8 46 L-6 32 L-16 32 C-14 16 0 5 18 4 Z", *CLOTH, "h.62")
    p.line("M14 24 L18 32 M32 30 L36 38 M54 24 L52 32", 3.5)

with Picture("Hero/Foot_Troll") as p:
    p.placed(-16, -8)
    p.shape("M5 5 C12 2 20 2 27 5 L28 16 C42 16 50 24 48 35 H5 Z", "#9BCF8A", "#5D9A72", "h.6")
    p.line("M36 35 V28 M43 35 V29", 3.5)

# --- Hazel: a wide hat with a veil, large gloves ---

with head("Hat_Veil") as p:
    veil = "M-4 34 C-14 70 -10 100 0 122 L18 114 L36 124 L54 114 L72 124 L90 114 L108 124 L122 114 L138 122 C148 96 150 66 142 34 Z"
    p.flat(veil, "#FFFFFF", 0.34)
    p.line(veil, 4)
    p.line("M16 42 C8 70 10 96 18 112 M122 42 C130 70 128 96 122 112 M-8 66 C40 78 100 78 144 66 M-8 92 C40 104 100 104 144 92", 2.5,
           "#FFFFFF", 0.6)
    p.shape("M30 30 C26 -2 42 -20 68 -20 C94 -20 110 -2 106 30 Z", "#FFDF8E", "#D9A04A", "h.6")
    p.shape("M29 14 C50 24 86 24 107 14 V32 H29 Z", "#8E5D43", outline=4)
    p.shape("M-34 38 C-20 24 14 22 30 24 C54 32 84 32 106 24 C124 22 158 24 172 38 C150 56 -8 56 -34 38 Z", "#FFDF8E", "#D9A04A",
            "v.55")

with Picture("Hero/Glove") as p:
    p.placed(-15, -7)
    p.shape("M8 8 C3 18 -2 30 4 40 C10 48 24 48 30 38 C34 30 28 18 22 8 Z", "#FFF4DE", "#D9B98A", "h.6")
    p.shape("M3 -4 H28 L24 13 H7 Z", "#FFC44D", "#D9892B", "h.6")
    p.line("M22 30 C20 36 14 36 12 34", 3.5)

with body("Body_Smock") as p:
    p.shape("M22 7 C30 12 42 12 50 7 C60 9 64 16 64 26 C66 44 72 58 70 78 C52 90 18 90 0 78 C-2 58 4 44 6 26 C6 16 12 9 22 7 Z",
            *CLOTH, "h.66")
    p.line("M36 14 V84 M2 66 C22 76 50 76 70 66", 3.5)
    p.shape("M42 44 H58 L57 60 H43 Z", "#FFD25E", "#D9892B", "v.6", outline=3.5)

# --- Silas: a long coat, a lantern at his belt ---

with body("Belt_Lantern") as p:                                     # hangs well away from the coat, and is not dyed with it
    p.line("M10 46 C-6 44 -18 48 -22 58", 5)
    p.line("M-32 62 C-32 50 -12 50 -12 62", 4.5)
    p.shape("M-36 62 H-8 L-5 70 H-39 Z", "#6A7391", "#454B6B", "h.6")
    p.shape("M-37 70 H-7 L-9 96 H-35 Z", "#D8FFF2", "#63D9C4", "o0,0,.4")
    p.line("M-22 70 V96", 3.5)
    p.shape("M-39 95 H-5 V103 H-39 Z", "#6A7391", "#454B6B", "h.6")

with body("Body_Coat") as p:
    p.shape("M20 6 C30 12 42 12 52 6 C62 8 65 16 64 26 L58 46 L72 108 L58 104 L50 111 L42 104 L30 111 L20 104 L8 110 L-2 104 "
            "L11 46 L6 26 C5 16 10 8 20 6 Z", *CLOTH, "h.62")
    p.line("M44 12 C42 40 44 70 48 106", 3.5)
    for y in (26, 38, 66):
        p.oval(51, y, 3, light=GOLD[0], outline=2.5)
    belt(p)

with head("Hair_Grave") as p:
    p.shape("M18 82 C10 60 16 40 28 34 L50 34 C46 50 46 74 44 84 C44 98 40 108 32 120 L24 110 L12 116 C14 104 18 94 18 82 Z",
            "#C6CBDD", "#878CA8", "h.6")
    p.line("M60 96 C64 100 66 102 66 106 M102 94 C100 98 100 100 100 104", 3, INK, 0.35)          # hollow cheeks

with head("Hat_Tricorn") as p:
    p.shape("M30 26 C28 -6 46 -18 66 -18 C88 -18 102 -4 102 24 Z", "#6F7F9C", "#475372", "h.6")
    p.shape("M-26 8 C-6 6 10 12 28 18 C44 4 86 2 104 16 C120 8 136 4 154 4 C148 28 126 48 66 50 C10 50 -18 34 -26 8 Z", "#6F7F9C",
            "#475372", "v.55")
    p.line("M-14 18 C10 34 40 40 66 40 C96 40 122 34 142 14", 4, "#63D9C4")

with head("Collar_High") as p:
    p.shape("M-2 74 C0 96 8 110 20 128 H96 L112 112 C118 104 122 94 124 82 L100 96 L40 100 Z", *CLOTH, "v.6")

# --- Tilda's doll, who stands before the barricade in her place ---

with Picture("Hero/Doll_Head") as p:
    p.shape("M-34 -20 C-44 -66 44 -72 38 -22 C44 -14 46 -4 42 4 L30 -8 L-26 -8 L-38 6 C-44 -2 -42 -14 -34 -20 Z", "#E2688E", "#A93F6B", "v.6")
    p.oval(2, -24, 33, 29, light="#FFF4DE", shade="#E3C9A0")
    p.shape("M-30 -32 C-24 -60 30 -62 36 -32 C20 -44 -10 -46 -30 -32 Z", "#E2688E", "#A93F6B", "v.6")
    for x, color in ((-6, "#4FB3E8"), (20, "#7ED957")):
        p.oval(x, -22, 7, light=color, outline=4)
        p.line(f"M{x - 2} -22 H{x + 2}", 2.5)
    p.line("M-6 -8 Q7 0 20 -8 M-1 -9 V-3 M7 -7 V-1 M15 -9 V-3", 3)

with Picture("Hero/Doll_Body") as p:
    p.shape("M-18 4 L-16 38 H-2 V6 Z M4 6 V38 H18 L18 4 Z", "#FFF4DE", "#E3C9A0", "h.6")
    p.shape("M-14 -44 H14 L30 12 C12 20 -12 20 -30 12 Z", "#FF8DBB", "#D9588F", "h.62")
    p.shape("M-2 -24 H14 V-8 H-2 Z", "#FFD25E", outline=3.5)

with Picture("Hero/Doll_Arm") as p:
    p.shape("M-8 -4 H8 L9 26 C8 38 -8 38 -9 26 Z", "#FFF4DE", "#E3C9A0", "h.6")
    p.line("M-6 18 H6", 3)

# --- Costumes: three sets of clothes that anybody can put on over his own. All of it stands out from the body, because the body
# --- itself is only dyed. A collar lies on the chest (its joint is the hip), a cape hangs from the neck, a shoulder moves with the
# --- arm, and a favour is pinned where everybody has hair, a brim, a hood or a horn ---

WINE, MIDNIGHT, POPPY = ("#D9486E", "#9C2C56"), ("#4C50A0", "#31316C"), ("#FF7A59", "#CF4440")


def star(x, y, radius, points=5, inner=0.46):
    spots = [(x + r * math.cos(a), y + r * math.sin(a)) for r, a in
             ((radius * (inner if at % 2 else 1), math.radians(at * 180 / points - 90)) for at in range(2 * points))]
    return "M" + " L".join(f"{px:.1f} {py:.1f}" for px, py in spots) + " Z"


def corn(p, x, y, turn, size=1):
    """An ear of it, its stalk at x y."""
    a, b = size * math.cos(math.radians(turn)), size * math.sin(math.radians(turn))
    for light, grow in ((INK, 3), ("#FFD25E", 0)):
        for along, aside in ((6, -4), (6, 4), (13, -4.5), (13, 4.5), (20, -4), (20, 4), (27, 0)):
            p.oval(x + along * a - aside * b, y + along * b + aside * a, 4.4 * size + grow, light=light, outline=0)


def poppy(p, x, y, size=1):
    for dx, dy in ((-6, -3), (6, -3), (0, 6)):
        p.oval(x + dx * size, y + dy * size, 7.5 * size, light=POPPY[0], shade=POPPY[1], outline=4)
    p.oval(x, y, 7 * size, light=POPPY[0], outline=0)
    p.oval(x, y, 3.6 * size, light="#4A2B4E", outline=0)


# Sunday Best: a ruff, a star, a golden shoulder, a short cape with a golden hem, a plume.

with body("Sunday_Ruff") as p:
    for x, y in ((0, 18), (9, 26), (20, 31), (32, 33), (44, 32), (55, 28), (65, 21), (72, 13)):
        p.oval(x, y, 9, 8, light="#FFFFFF", shade="#D5CCE6", outline=4.5)
    p.flat("M-2 4 H72 V16 C56 32 16 32 0 16 Z", "#FFFFFF")
    for x, y, ex, ey in ((5, 18, 3, 25), (15, 23, 13, 32), (26, 25, 25, 36), (38, 26, 38, 37), (49, 24, 51, 34), (60, 20, 63, 28)):
        p.line(f"M{x} {y} L{ex} {ey}", 3, "#B9AED0")
    p.shape(star(52, 38, 12), *GOLD, "v.55", outline=4)

with Picture("Hero/Sunday_Shoulder") as p:
    for width, color in ((8, None), (3.5, "#FFF0B8")):
        for x in (-12, -6, 0, 6, 12):
            p.line(f"M{x} 4 L{x * 1.15:.1f} 14", width, color)
    p.shape("M-17 4 C-17 -16 17 -16 17 4 C8 9 -8 9 -17 4 Z", "#FFE07A", "#E8892B", "v.6", outline=4.5)

with Picture("Hero/Sunday_Cape") as p:
    p.shape("M-2 -8 C6 -10 14 -6 16 0 C18 30 16 56 12 74 C0 64 -12 80 -26 70 C-38 62 -52 76 -68 64 C-48 42 -28 12 -2 -8 Z", *WINE,
            "d.6")
    p.line("M-8 10 C-20 30 -30 48 -42 60 M4 12 C0 34 -8 50 -16 66", 3.5, "#7D1F46")
    for width, color in ((12, None), (6, "#FFD25E")):
        p.line("M-65 63 C-51 73 -38 59 -26 67 C-12 77 0 61 11 71", width, color)

with head("Sunday_Plume") as p:
    p.shape("M30 44 C14 38 -10 24 -20 -4 C-24 -18 -18 -30 -6 -32 C2 -22 8 -10 14 0 C22 14 30 28 36 38 Z", *WINE, "d.55")
    p.line("M30 40 C16 26 2 6 -8 -18 M8 14 L-8 8 M16 24 L2 22", 3.5, "#FFD25E")
    p.shape(star(33, 43, 13), *GOLD, "v.55", outline=4.5)

# What grew over Sister Nettle: a rose on the hood, and thorns around the neck.

with head("Thorn_Rose") as p:
    p.shape("M34 42 C16 60 2 60 -10 52 C2 44 14 36 30 36 Z", "#7ED957", "#3F9C46", "v.6", outline=4)
    p.oval(26, 32, 19, light="#FF8DBB", shade="#E0488B")
    p.line("M14 30 C14 18 36 16 38 30 C38 42 20 42 20 32 C20 24 32 24 32 31", 4)

with body("Thorn_Collar") as p:
    p.shape("M-6 8 L4 22 L4 36 L14 28 L22 44 L30 32 L40 46 L46 32 L56 42 L60 28 L72 34 L70 20 L78 8 C60 26 14 26 -6 8 Z", "#8E5FA0", "#5C2F4E",
            "v.6", outline=4.5)

# Night Shift: a scarf, a long cloak with stars along its hem, the moon.

with body("Night_Scarf") as p:
    p.shape("M12 22 C-6 26 -22 24 -38 34 L-30 40 L-40 48 C-24 48 -4 46 14 36 Z", "#8C7BE0", "#5B4BA6", "v.6")   # blown back
    p.line("M-24 32 L-22 45", 5, "#CFF1FF")
    p.shape("M-2 12 C10 30 56 32 72 10 L77 26 C64 44 14 46 -5 30 Z", "#8C7BE0", "#5B4BA6", "v.6")
    p.line("M10 25 L8 36 M26 31 L25 41 M44 31 L45 41 M60 25 L64 35", 5, "#CFF1FF")

with Picture("Hero/Night_Cloak") as p:
    p.shape("M-6 -8 C8 -12 22 -8 26 0 C36 30 44 64 46 92 C36 86 28 98 16 92 C4 86 -8 100 -22 93 C-36 86 -50 98 -68 86 C-48 58 -30 16 "
            "-6 -8 Z", *MIDNIGHT, "d.52")
    p.line("M-10 16 C-22 44 -32 64 -42 80 M4 18 C0 46 -4 66 -10 86", 3.5, "#24224E")
    for x, y, size in ((-52, 78, 8), (-36, 70, 5), (-27, 83, 8), (-42, 56, 4.5), (-14, 72, 5), (-3, 83, 7), (12, 78, 5), (24, 85, 7),
                       (38, 80, 5.5), (-26, 48, 5), (-18, 26, 4)):
        p.flat(star(x, y, size, 4, 0.38), "#E4F8FF")

with head("Night_Moon") as p:
    p.shape("M22 14 C2 18 -2 48 22 54 C34 56 42 50 44 42 C28 46 16 30 22 14 Z", "#F2FBFF", "#A9DDF5", "h.62")
    for x, y, size in ((42, 26, 11), (-14, 24, 12), (4, 0, 9)):
        p.shape(star(x, y, size, 4, 0.5), "#FFE9A8", outline=3.5)

# Harvest Fair: a garland of poppies and ears of corn, ribbons down the back, one more poppy.

with body("Fair_Garland") as p:
    for width, color in ((14, None), (8, "#63B35A")):
        p.line("M-2 16 C10 34 58 36 72 14", width, color)
    corn(p, 12, 26, 120, 0.8)
    corn(p, 34, 32, 75, 0.85)
    corn(p, 60, 27, 50, 0.8)
    for x, y, size in ((2, 22, 0.95), (24, 33, 1), (48, 33, 1.1), (70, 20, 0.95)):
        poppy(p, x, y, size)

with Picture("Hero/Fair_Ribbons") as p:
    for path, color, shade in (
            ("M2 -4 L14 0 C6 28 14 50 0 80 L-8 68 L-18 78 C-4 48 -10 24 2 -4 Z", "#FFD25E", "#D9892B"),
            ("M-4 -4 L8 0 C-8 30 -14 56 -38 80 L-40 66 L-54 70 C-30 48 -22 22 -4 -4 Z", "#7ED957", "#3F9C46"),
            ("M-10 -6 L2 4 C-18 26 -36 42 -64 52 L-60 39 L-72 34 C-46 26 -28 14 -10 -6 Z", "#6FC8F2", "#3A86C4")):
        p.shape(path, color, shade, "h.6", outline=4.5)

with head("Fair_Flower") as p:
    corn(p, 24, 38, -160, 1.15)
    corn(p, 26, 30, -118, 1.15)
    p.shape("M30 40 C20 52 8 58 -4 56 C2 44 12 36 26 34 Z", "#7ED957", "#3F9C46", "v.6", outline=4)
    poppy(p, 30, 38, 1.5)
