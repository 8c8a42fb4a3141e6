#!/usr/bin/env python3
"""The guild raid: its four lands for the map (Atlas/GuildStage) and for the news (Texture/GuildRaid), the map's parchment, and
the button that leads there. Run it again when a landscape has changed.
"""
from drawing import ATLAS, INK, Picture
from scenes import CORAL, CREAM, GOLD, flame, glow, landscape, stars
from signs import sign

CORNER = "#3B2F52"                                                            # of the panels
# The numbers are those of the screens' tables: the second land of the sheet has the fourth picture, and so on.
LANDS = {"01": ("Meadow", 640, 480, ()), "04": ("Canyon", 1180, 486, ()), "02": ("Ruins", 330, 420, ("#7A80CC",)),
         "03": ("Ruins", 1060, 486, ())}


def frame(p, wide, high, r, line):
    """Round corners in the colour of the panel, and an outline."""
    for x, dx in ((0, 1), (wide, -1)):
        for y, dy in ((0, 1), (high, -1)):
            p.flat(f"M{x} {y} V{y + dy * r} Q{x} {y} {x + dx * r} {y} Z", CORNER)
    # Drawn at some sizes, a picture is a pixel wider than its frame.
    p.flat(f"M{wide} 0 H{wide + 8} V{high + 8} H0 V{high} H{wide} Z", CORNER)
    half = line / 2
    p.line(f"M{r} {half} H{wide - r} Q{wide - half} {half} {wide - half} {r} V{high - r} Q{wide - half} {high - half} {wide - r} "
           f"{high - half} H{r} Q{half} {high - half} {half} {high - r} V{r} Q{half} {half} {r} {half} Z", line, INK)


(ATLAS / "GuildStage").mkdir(exist_ok=True)
(ATLAS.parent / "Texture/GuildRaid").mkdir(exist_ok=True)
for number, (land, left, top, tints) in LANDS.items():
    for path, wide, high, window in ((f"GuildStage/Guild_Stage{number}", 250, 160, 700),
                                     (f"../Texture/GuildRaid/Bg_GuildStage_{number}", 640, 250, 1100)):
        with Picture(path, box=(0, 0, wide, high), outline=4) as p:
            landscape(p, land, left, top, window, *tints, strips="Sky Hills Ground Scene")
            if tints:
                stars(p, 7, 0, high * 0.4, 24)
                glow(p, wide * 0.78, high * 0.24, high * 0.2, "#FFE9A8", 0.12)
                p.oval(wide * 0.78, high * 0.24, high * 0.09, light="#FFF4CE", outline=0)
            if wide > 300:
                frame(p, wide, high, 18, 5)
            else:                                                             # a card on the map
                p.line(f"M7 7 H{wide - 7} V{high - 7} H7 Z", 8, CREAM)
                p.line(f"M2 2 H{wide - 2} V{high - 2} H2 Z", 4, INK)

with Picture("GuildStage/Map", box=(0, 0, 600, 440), outline=4) as p:
    p.shape("M10 16 L90 8 L170 14 L260 6 L350 13 L440 7 L590 14 L584 110 L594 200 L585 300 L592 424 L470 432 L380 426 L280 434 L180 427 "
            "L90 433 L8 426 L15 320 L6 220 L14 120 Z", "#EBD5B0", "#D2B383", "v.97")
    p.line("M300 14 C270 90 340 150 300 222 C262 290 330 350 300 426", 16, "#8FBAD0", 0.6)
    for way in ("M150 108 C230 190 370 60 450 108", "M150 108 C110 190 190 250 150 330", "M450 108 C490 190 410 250 450 330",
                "M150 330 C230 260 370 400 450 330"):
        p.line(way, 5, "#9B6B43", 0.5)

with Picture("GuildStage/Overrun", box=(-36, -64, 72, 104), outline=4) as p:
    flame(p, 0, 34, 1)

with Picture("Common/Icon_Topmain_TribeBattleRanking02", box=(-32, -32, 64, 64), outline=4) as p:
    p.line("M-14 -28 V28", 9)
    p.line("M-14 -27 V27", 4, "#C98A54")
    p.shape("M-12 -26 H26 L16 -11 L26 4 H-12 Z", *CORAL, "h.6")
    sign(p, "skull", 4, -11, 1.0, CREAM)
    sign(p, "sword", 12, 18, 1.2, GOLD[0], 40, 4)
