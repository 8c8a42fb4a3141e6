"""The stones that weapons are changed with (Atlas/Stone), and the emblems, rings and brooches of the factions."""
from drawing import Picture
from signs import sign

CREAM, GOLD, IRON = "#FFF4DE", ("#FFC44D", "#D9892B"), ("#D5DCEC", "#8A93B4")
FRAME = {"box": (-52, -52, 104, 104), "size": (96, 96)}

# Ash, marsh, thorn, tide and star: the face, its shade, and the sign.
KINDS = [("#FF8A66", "#B8483F", "flame"), ("#8FD672", "#3F9C46", "leaf"), ("#B58BEF", "#7044B8", "up"),
         ("#62C4F0", "#2A74B8", "drop"), ("#FFD25E", "#D9892B", "star")]


def grain(p, face, shade, kind):
    for x, y, size in ((-17, 14, 14), (17, 16, 12), (1, -10, 17)):
        p.shape(f"M{x - size} {y + size * 0.3:g} L{x - size * 0.5:g} {y - size * 0.8:g} L{x + size * 0.6:g} {y - size * 0.7:g} "
                f"L{x + size} {y + size * 0.4:g} L{x + size * 0.2:g} {y + size:g} Z", face, shade, "d.55")


def pebble(p, face, shade, kind):
    p.shape("M-34 6 C-36 -20 -12 -32 8 -28 C32 -24 40 0 32 16 C24 34 -30 36 -34 6 Z", face, shade)
    p.line("M-20 -8 Q-14 -18 -2 -19", 4, CREAM, 0.8)
    sign(p, kind, 2, 4, 1.5, CREAM)


def stone(p, face, shade, kind):
    p.shape("M-34 14 L-28 -20 L2 -36 L32 -18 L34 16 L4 36 Z", face, shade, ("l", 34, -36, -26, 36, 0.56))
    p.line("M-28 -20 L2 -10 L32 -18 M2 -10 L4 34", 3.5)
    sign(p, kind, 0, 8, 1.7, CREAM)


def heart(p, face, shade, kind):
    for radius, strength in ((46, 0.22), (39, 0.3)):
        p.oval(0, 0, radius, light=face, outline=0, opacity=strength)
    p.shape("M0 36 L-34 0 L-30 -22 L-14 -30 L0 -18 L14 -30 L30 -22 L34 0 Z", face, shade, ("l", 34, -36, -26, 30, 0.56))
    p.line("M-30 -22 L-14 -6 L0 -18 L14 -6 L30 -22 M-14 -6 L0 34 L14 -6", 3.2)
    p.flat("M-24 -20 L-14 -26 L-5 -17 L-14 -10 Z", "#FFFFFF", 0.55)
    sign(p, kind, 0, 6, 1.2, CREAM)


for number, look in enumerate(KINDS, 1):
    for form, draw in enumerate((grain, pebble, stone, heart), 1):
        with Picture(f"Stone/Stone_{20000 + 100 * number + form}", **FRAME) as p:
            draw(p, *look)

# Against each of the five factions, and against what is hunted in raids.
for number, (face, shade, kind) in enumerate(KINDS + [("#F4E9D8", "#B9A68E", "skull")], 1):
    with Picture(f"Accessory/Ring_{number}", **FRAME) as p:
        p.ring(0, 12, 25, 9, GOLD[0], 10)
        p.line("M-22 24 C-14 42 14 42 22 24", 5, GOLD[1])
        p.shape("M-20 -24 L-11 -40 H11 L20 -24 L0 -2 Z", face, shade, ("l", 20, -40, -18, 0, 0.55))
        p.line("M-19 -24 H19 M-8 -24 L0 -4 L8 -24", 3)
    with Picture(f"Accessory/Brooch_{number}", **FRAME) as p:
        p.line("M-40 26 L40 -26", 12)
        p.line("M-40 26 L40 -26", 5, IRON[0])
        p.shape("M0 -38 L14 -26 L33 -20 L30 0 L33 20 L14 26 L0 38 L-14 26 L-33 20 L-30 0 L-33 -20 L-14 -26 Z", *GOLD, "d.6")
        p.oval(0, 0, 22, light=face, shade=shade)
        sign(p, kind, 0, 0, 1.45, CREAM if number < 6 else "#6E5B4E")

# --- the emblems of the factions ---

for number, (face, shade, kind) in enumerate(KINDS + [("#F4E9D8", "#B9A68E", "skull")], 1):
    with Picture(f"Faction/Faction_{number}", box=(-64, -64, 128, 128), size=(128, 128)) as p:
        p.shape("M-44 -46 H44 V14 C44 36 18 48 0 58 C-18 48 -44 36 -44 14 Z", *GOLD, "v.62")
        p.shape("M-33 -35 H33 V12 C33 27 14 36 0 44 C-14 36 -33 27 -33 12 Z", face, shade, "h.5")
        sign(p, kind, 0, 0, 2.7, CREAM if number < 6 else "#6E5B4E", outline=5)
        for x in (-44, 44):
            p.oval(x, -46, 6, light=IRON[0], shade=IRON[1], outline=4)
