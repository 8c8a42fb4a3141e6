"""Monsters in the air: the parts of content/spine/flyer.puppet.xml."""
from drawing import INK, Picture

# --- 10104 Lantern Moth ---
FUR = "#F5E2C0", "#C9A27A"
WING = "#F28B5E", "#B5543F"

with Picture("Meadow/LanternMoth_Body") as p:
    p.shape("M-24 -20 C-10 -36 20 -34 28 -16 C38 4 30 30 14 44 L8 38 L0 48 L-6 38 L-16 42 C-32 26 -36 -2 -24 -20 Z", *FUR)
    p.line("M-26 8 C-10 16 12 16 31 6 M-20 26 C-6 32 10 32 24 24", 5, "#A8764F")

with Picture("Meadow/LanternMoth_Head") as p:
    p.shape("M-8 -26 C-16 -52 -34 -64 -52 -60 C-46 -54 -46 -48 -38 -46 C-36 -40 -28 -40 -26 -34 C-20 -34 -16 -28 -12 -22 "
            "Z M16 -26 C22 -50 40 -62 56 -56 C50 -50 50 -44 42 -44 C38 -36 32 -38 30 -32 C26 -32 22 -28 20 -22 Z",
                "#B5785A", None, outline=4)
    p.shape("M-38 8 L-30 -4 L-36 -12 L-24 -18 C-16 -34 18 -36 28 -20 L40 -14 L34 -4 L44 6 L34 10 L34 22 L20 18 L12 28 L2 "
            "20 L-8 28 L-14 18 L-28 22 L-28 10 Z", *FUR)
    p.oval(4, -4, 10, 12, "#4A2F4F", outline=0)
    p.oval(28, -4, 8, 11, "#4A2F4F", outline=0)
    p.oval(8, -9, 3.5, light="#fff", outline=0)
    p.oval(31, -9, 3, light="#fff", outline=0)
    p.line("M12 13 Q17 17 22 13", 4)

# To the left of its joint.
with Picture("Meadow/LanternMoth_Wing") as p:
    p.shape("M2 4 C-10 -46 -58 -78 -92 -66 C-104 -40 -92 -12 -68 -2 C-72 20 -52 38 -34 30 C-16 26 0 18 2 4 Z", *WING)
    p.oval(-62, -36, 15, light="#FFDD7A", outline=4)
    p.oval(-62, -36, 6, light="#4A2F4F", outline=0)
    p.oval(-38, 12, 8, light="#FFDD7A", outline=0)

with Picture("Meadow/LanternMoth_Lantern") as p:
    p.line("M0 0 V12", 5)
    p.shape("M-12 12 H12 L17 22 H-17 Z", "#6E667D", None)
    p.shape("M-15 22 H15 V48 H-15 Z", "#FFF0A0", "#FFC44D", "h.6")
    p.flat("M0 28 C8 36 6 46 0 46 C-6 46 -8 36 0 28 Z", "#FF8A3D")
    p.line("M-15 35 H-8 M8 35 H15", 3)
    p.shape("M-19 48 H19 V55 H-19 Z", "#6E667D", None)

# --- 10204 Bone Buzzard ---
PLUM = "#8A6A8F", "#574262"
SKIN = "#F7A08A", "#CF6A66"

with Picture("Canyon/BoneBuzzard_Body") as p:
    p.shape("M-38 -14 C-24 -36 18 -38 32 -18 C42 2 28 30 4 36 L-6 46 L-12 36 L-24 42 L-26 30 L-42 30 C-50 14 -48 0 -38 "
            "-14 Z", *PLUM)
    for d in ("M-14 0 C-6 10 16 10 36 -2", "M-14 12 C-6 22 14 22 33 11", "M-12 24 C-4 33 8 33 22 25"):
        p.line(d, 10.5)
        p.line(d, 5, "#FFF4DE")

with Picture("Canyon/BoneBuzzard_Head") as p:
    p.shape("M-14 18 C-22 0 -16 -14 -6 -24 L18 -10 C10 -2 12 10 18 18 Z", *SKIN, lit="h.6")
    p.shape("M-34 10 C-42 4 -36 -8 -26 -4 C-22 -12 -10 -10 -6 -4 C0 -12 12 -10 16 -3 C24 -10 36 -4 32 6 C40 12 34 24 24 "
            "20 C18 28 6 26 2 20 C-4 28 -16 26 -20 19 C-30 24 -40 18 -34 10 Z", "#F0E6F2", "#B9A6C4", "v.55")
    p.shape("M-16 -26 C-22 -46 0 -60 18 -52 C30 -48 32 -34 28 -24 C22 -12 -10 -12 -16 -26 Z", *SKIN)
    p.shape("M22 -44 C38 -48 56 -38 54 -16 C50 -24 44 -24 38 -24 C30 -22 24 -24 22 -30 Z", "#FFC44D", "#D9892B", "v.55")
    p.shape("M-8 -52 L-18 -68 L-2 -62 L2 -76 L10 -56 Z", *PLUM, lit="v.6")
    p.oval(12, -36, 5.5, light="#fff", outline=3.5)
    p.oval(14, -35, 2.6, light=INK, outline=0)
    p.line("M3 -46 L20 -42", 5)

with Picture("Canyon/BoneBuzzard_Wing") as p:
    p.shape("M4 4 C-6 -38 -44 -66 -98 -74 L-90 -56 L-106 -50 L-90 -38 L-102 -24 L-82 -20 L-86 -4 L-66 -4 L-62 12 L-46 6 "
            "C-30 20 -4 20 4 4 Z", *PLUM, lit="d.5")

with Picture("Canyon/BoneBuzzard_Claws") as p:
    p.line("M-8 0 L-10 16 M12 0 L12 16", 11)
    p.line("M-8 0 L-10 16 M12 0 L12 16", 4.5, "#FFC44D")
    p.shape("M-20 24 L-14 14 H-4 L0 24 L-6 20 L-10 27 L-14 20 Z M2 24 L8 14 H18 L22 24 L16 20 L12 27 L8 20 Z", "#FFC44D",
            None, outline=4)

with Picture("Canyon/BoneBuzzard_Tail") as p:
    p.shape("M10 -10 L-34 -6 L-28 4 L-44 12 L-28 16 L-34 30 L8 14 Z", *PLUM, lit="v.5")

# --- 10304 Biting Tome: two halves on the hinge at their left end ---
HIDE = "#A85AA8", "#6B3A7D"
PAGE = "#FFF0D0"
GOLD = "#FFC44D"

with Picture("Ruins/BitingTome_Lid") as p:
    p.shape("M2 2 L10 20 L20 2 L30 20 L40 2 L50 20 L60 2 L70 20 L80 2 L89 20 L98 2 Z", "#FFFFFF", None, outline=4)
    p.shape("M0 -10 H100 V3 H0 Z", PAGE, "#D9BE94", "v.55", outline=4)
    p.shape("M-8 -10 L14 -56 H118 L106 -10 Z", *HIDE, lit="v.72")
    p.shape("M-8 -16 H106 V-7 H-8 Z", "#6B3A7D", None, outline=4)
    p.shape("M14 -56 H32 L12 -38 L5 -38 Z M118 -56 H100 L112 -38 L114 -38 Z", GOLD, None, outline=4)
    p.shape("M28 -42 L56 -32 L52 -22 C38 -18 28 -26 28 -42 Z M94 -42 L68 -32 L70 -22 C84 -18 92 -26 94 -42 Z", "#1E1730",
            None, outline=4)
    p.oval(45, -28, 4.5, light="#8FF5F0", outline=0)
    p.oval(78, -28, 4.5, light="#8FF5F0", outline=0)

with Picture("Ruins/BitingTome_Base") as p:
    p.shape("M0 4 L16 -24 H112 L100 4 Z", "#8E2A3E", "#5F1F38", "v.5")
    p.shape("M22 -2 C30 -20 64 -22 84 -12 C92 -6 104 -4 112 4 C100 12 86 8 78 4 Z", "#FF8DA0", "#E0607F", "v.5", outline=4)
    p.shape("M2 6 L11 -12 L20 6 L30 -12 L40 6 L50 -12 L60 6 L70 -12 L80 6 L89 -12 L98 6 Z", "#FFFFFF", None, outline=4)
    p.shape("M0 4 H100 V18 H0 Z", PAGE, "#D9BE94", "v.5", outline=4)
    p.line("M6 11 H94", 2.5, "#B99A72")
    p.shape("M-8 16 H106 V25 H-8 Z", *HIDE, lit="v.5", outline=4)

with Picture("Ruins/BitingTome_Ribbon") as p:
    p.shape("M0 -4 C-14 4 -10 18 -22 26 C-26 32 -34 34 -40 32 L-36 42 L-24 46 C-10 40 0 24 8 6 Z", "#FF7A59", "#CF4440",
            "v.5")

# --- 10904 The Dune Duchess (boss, scaled up: thinner lines) ---
WHITE = "#FFFFFF", "#C9BEDD"
ROSE = "#FF9CC8", "#D9588F"
SEA = "#5FD0C8", "#2F8F9C"

with Picture("Canyon/DuneDuchess_Body", 4) as p:
    p.shape("M-40 -16 C-26 -42 20 -42 36 -18 C46 4 32 36 4 42 L-6 50 L-14 42 L-26 48 L-30 36 L-46 34 C-54 16 -52 0 -40 "
            "-16 Z", *WHITE)
    p.line("M-22 10 Q-16 16 -10 10 M-4 14 Q2 20 8 14 M-14 24 Q-8 30 -2 24 M4 28 Q10 34 16 28", 4, "#C9BEDD")

with Picture("Canyon/DuneDuchess_Head", 4) as p:
    p.shape("M-16 20 C-26 -6 -16 -24 -4 -36 L20 -18 C12 -6 14 8 22 20 Z", *SKIN, lit="h.6")
    p.shape("M-34 10 C-42 4 -36 -8 -26 -4 C-22 -12 -10 -10 -6 -4 C0 -12 12 -10 16 -3 C24 -10 36 -4 32 6 C40 12 34 24 24 "
            "20 C18 28 6 26 2 20 C-4 28 -16 26 -20 19 C-30 24 -40 18 -34 10 Z", *WHITE, lit="v.55")
    for x, y in ((-17, -8), (-9, -3), (0, -1), (9, -4), (16, -10)):
        p.oval(x, y, 6.5, light="#FFF9E8", shade="#E0C9B0", outline=3)
    p.shape("M-16 -56 C-36 -66 -44 -86 -38 -104 C-28 -100 -24 -96 -20 -88 C-20 -104 -12 -116 0 -122 C6 -112 8 -102 6 -90 "
            "C14 -98 24 -102 34 -100 C34 -84 26 -68 12 -58 Z", *SEA, lit="v.6")
    p.line("M-28 -90 L-12 -64 M0 -108 L-2 -66 M24 -90 L8 -66", 3.5, "#2F8F9C")
    p.shape("M-18 -36 C-24 -58 0 -72 20 -64 C34 -58 36 -44 32 -34 C24 -20 -12 -20 -18 -36 Z", *SKIN)
    p.shape("M26 -54 C44 -58 64 -46 62 -22 C56 -30 50 -32 42 -32 C34 -30 28 -32 26 -38 Z", *("#FFC44D", "#D9892B"),
            lit="v.55")
    p.oval(13, -46, 6.5, light="#fff", outline=3.5)
    p.oval(15.5, -45, 3, light=INK, outline=0)
    p.shape("M4 -50 C8 -58 20 -58 23 -50 Z", "#B46BD6", None, outline=3.5)
    p.line("M4 -51 L-4 -56 M7 -54 L2 -62", 3.5)
    p.oval(-6, -38, 4.5, light="#FFC44D", outline=3)

with Picture("Canyon/DuneDuchess_Wing", 4) as p:
    p.shape("M4 4 C-6 -42 -46 -76 -104 -88 C-100 -78 -98 -72 -94 -66 C-102 -64 -108 -60 -112 -54 C-104 -48 -98 -44 -92 "
            "-42 C-98 -36 -102 -30 -102 -22 C-92 -20 -86 -20 -80 -20 C-82 -12 -82 -6 -78 2 C-70 2 -64 0 -58 -2 C-56 6 "
                "-52 12 -46 14 C-26 20 -4 20 4 4 Z", *WHITE, lit="d.5")
    p.flat("M-101 -85 C-84 -80 -72 -76 -62 -70 L-76 -62 L-92 -66 Z M-109 -54 L-92 -62 L-78 -54 L-90 -43 Z M-99 -24 L-88 "
           "-38 L-74 -34 L-80 -22 Z", "#FFC44D")

with Picture("Canyon/DuneDuchess_Fan", 4) as p:
    for a, c in ((-56, ROSE), (56, ROSE), (-28, SEA), (28, SEA), (0, ROSE)):
        p.placed(0, 0, a)
        p.shape("M-3 -8 C-18 -40 -16 -66 0 -76 C16 -66 18 -40 3 -8 Z", *c, lit="v.5")
        p.oval(0, -58, 5, light="#FFE9A0", outline=3)
        p.end()
    p.shape("M-5 -16 H5 V16 H-5 Z", "#FFC44D", None)

with Picture("Canyon/DuneDuchess_Tail", 4) as p:
    p.shape("M10 -12 C-14 -26 -40 -24 -50 -12 L-40 -6 L-54 4 L-40 8 L-48 22 C-30 30 -6 24 8 16 Z", *WHITE, lit="v.5")
    p.flat("M-47 -11 L-30 -16 L-36 -6 Z M-50 4 L-34 0 L-38 8 Z M-45 20 L-32 12 L-28 22 Z", "#FFC44D")
