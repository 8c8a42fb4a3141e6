"""Monsters on two legs, and the parts that monsters share: what content/spine/walker.puppet.xml puts together."""
from drawing import INK, Picture

# --- shared ---

# Far eye at +24.
with Picture("Monster/Eyes_Cross") as p:
    p.oval(0, 0, 6, 9, INK, outline=0)
    p.oval(2, -4, 2.4, light="#fff", outline=0)
    p.oval(24, 0, 5.5, 9, INK, outline=0)
    p.oval(26, -4, 2.4, light="#fff", outline=0)
    p.line("M-11 -18 L9 -11", 5.5)
    p.line("M18 -11 L30 -16", 5.5)

with Picture("Monster/Eyes_Hurt") as p:
    p.line("M-7 -7 L7 0 L-7 7", 5)
    p.line("M31 -7 L18 0 L31 7", 5)

with Picture("Monster/Eyes_Closed") as p:
    p.line("M-7 0 Q0 6 7 0", 5)
    p.line("M18 0 Q25 6 31 0", 5)
    p.line("M-9 -13 L8 -9", 5)
    p.line("M18 -9 L31 -13", 5)

# A leg, painted by its skin.
with Picture("Monster/Stump") as p:
    p.shape("M-8 -4 C-8 -10 8 -10 8 -4 L7 22 H-7 Z", "#FFFFFF", "#BDB6CE", "h.6")

with Picture("Monster/Shoe") as p:
    p.shape("M-10 -4 C-6 -8 6 -8 8 -4 L9 5 C18 6 22 12 21 19 H-10 Z", "#FFFFFF", "#BDB6CE", "v.62")
    p.line("M-10 19 H21", 6)

with Picture("Monster/Claw") as p:
    p.shape("M-7 -4 C-5 -8 6 -8 8 -4 L10 6 C18 7 25 12 25 19 H-13 C-14 10 -9 4 -7 -4 Z", "#FFFFFF", "#BDB6CE", "v.6")
    p.line("M4 19 V13 M15 19 V14", 3.5)

# --- 10101 Straw Lout ---
STRAW = "#FFDD7A", "#E0A53E"
SACK = "#F0D2A0", "#C7995F"
SHIRT = "#5F9BC9", "#3F6FA5"

with Picture("Meadow/StrawLout_Head") as p:
    p.shape("M-26 -2 L-44 8 L-28 12 L-24 26 L-8 14 L6 26 L14 12 L32 18 L28 2 L16 -8 Z", *STRAW, lit="h.75")
    p.shape("M-20 -64 C-30 -74 -44 -76 -52 -66 C-48 -86 -28 -92 -10 -82 C-2 -78 2 -72 4 -66 Z", *SACK, lit="d.7")
    p.shape("M-26 -4 C-46 -22 -44 -60 -14 -70 C14 -78 46 -58 46 -32 C46 -12 28 2 4 2 C-8 2 -18 1 -26 -4 Z", *SACK)
    p.shape("M-38 -38 L-20 -45 L-14 -25 L-32 -18 Z", "#FF8F6B", "#CF5A4A", "v.6", outline=3.5)
    p.oval(9, -37, 10, light="#4A3B66", outline=0)
    p.oval(12, -41, 3, light="#fff", outline=0)
    p.line("M28 -45 L40 -31 M40 -45 L28 -31", 5.5)
    p.line("M4 -15 C14 -8 28 -9 38 -17", 4)
    p.line("M12 -19 L11 -6 M25 -19 L27 -6", 4)

with Picture("Meadow/StrawLout_Body") as p:
    p.shape("M-20 0 L-24 16 L-8 10 L0 18 L9 10 L24 16 L19 0 Z", *STRAW, lit="v.6")
    p.shape("M-18 -38 C-8 -44 14 -44 20 -38 C24 -26 24 -8 22 3 C10 8 -10 8 -22 3 C-24 -10 -24 -28 -18 -38 Z", *SHIRT)
    p.shape("M4 -20 H18 V-6 H4 Z", "#FFC44D", None, outline=3.5)

with Picture("Meadow/StrawLout_Arm") as p:
    p.shape("M-8 20 L-14 36 L-2 32 L4 42 L8 31 L18 32 L10 18 Z", *STRAW, lit="h.7")
    p.shape("M-10 -2 C-9 -11 9 -11 10 -2 L12 22 C6 27 -6 27 -12 22 Z", *SHIRT, lit="h.6")

with Picture("Meadow/StrawLout_Fork") as p:
    p.shape("M-5 -72 H5 V38 H-5 Z", "#C18A5E", "#8E5D43", "h.5")
    d = "M-19 -102 V-86 C-19 -74 19 -74 19 -86 V-112 M0 -114 V-76"
    p.line(d, 15)
    p.line(d, 6, "#D5DCEC")

# --- 10102 Seed Spitter ---
GREEN = "#8FD65E", "#4E9E4B"
PURPLE = "#D58BF0", "#9455C9"

with Picture("Meadow/SeedSpitter_Head") as p:
    p.shape("M-34 -34 L-48 -66 L-28 -58 L-24 -84 L-6 -64 L8 -90 L18 -62 L38 -78 L36 -54 L54 -56 L38 -30 Z", *PURPLE,
            lit="v.62")
    p.shape("M-42 6 C-46 -26 -24 -46 2 -46 C30 -46 50 -26 48 4 C46 30 26 44 2 44 C-24 44 -40 28 -42 6 Z", *GREEN)
    for x, y in ((-26, -22), (-8, -32), (-32, 2), (-14, -10)):
        p.shape("M%d %d L%d %d L%d %d Z" % (x - 7, y + 4, x - 3, y - 11, x + 7, y + 1), "#C9F08A", None, outline=3)
    p.oval(-4, 20, 14, 11, "#B9E87A", outline=0)
    p.oval(38, 17, 7, 10, "#B9E87A", outline=0)
    p.shape("M15 17 C17 9 31 9 33 17 C33 29 15 29 15 17 Z", "#F2A0C0", "#C9628F", "v.5", outline=4)
    p.oval(24, 18, 4, 4.5, INK, outline=0)

with Picture("Meadow/SeedSpitter_Arm") as p:
    p.shape("M-6 -4 C0 -10 8 -6 10 2 C16 14 14 28 4 38 C-8 30 -14 12 -6 -4 Z", *GREEN, lit="h.55")
    p.line("M0 4 C4 14 5 22 4 30", 3.5)

# --- 10201 Dust Pilferer ---
LIZ = "#5CC9A7", "#2F8F86"
SCARF = "#FF7A59", "#CF4440"

with Picture("Canyon/DustPilferer_Head") as p:
    p.shape("M-30 -50 L-44 -64 L-24 -66 L-22 -80 L-4 -70 Z", "#FFC44D", "#E8892B", "d.6")
    p.shape("M-30 -8 C-42 -28 -36 -62 -4 -68 C20 -72 34 -62 40 -46 C56 -44 70 -34 68 -20 C64 -4 36 2 8 2 C-12 2 -22 2 "
            "-30 -8 Z", *LIZ)
    p.shape("M-36 -14 C-20 -24 0 -24 20 -32 C40 -38 60 -36 69 -24 C72 -6 40 8 8 8 C-14 8 -28 4 -36 -14 Z", *SCARF,
            lit="v.6")
    p.line("M40 -22 C46 -20 52 -20 58 -22", 3.5)

with Picture("Canyon/DustPilferer_Body") as p:
    p.shape("M-18 -38 C-8 -44 14 -44 20 -38 C26 -24 26 -6 20 6 C8 11 -8 11 -20 6 C-26 -8 -24 -28 -18 -38 Z", *LIZ)
    p.flat("M4 -34 C16 -34 20 -20 18 0 C12 4 4 4 0 2 C-4 -12 -4 -26 4 -34 Z", "#F5E2B0")
    p.line("M0 -20 H19 M-1 -7 H19", 3.5, "#C7995F")

# Hangs at the back.
with Picture("Canyon/DustPilferer_Tail") as p:
    p.shape("M4 14 C-14 18 -22 34 -36 38 C-52 42 -62 30 -60 16 C-52 24 -44 22 -38 14 C-28 2 -14 -4 4 -4 Z", *LIZ,
            lit="v.55")

with Picture("Canyon/DustPilferer_Arm") as p:
    p.shape("M-8 -2 C-7 -10 7 -10 8 -2 L9 20 C13 24 12 34 2 35 C-9 35 -12 26 -9 20 Z", *LIZ, lit="h.6")

with Picture("Canyon/DustPilferer_Knife") as p:
    p.shape("M-6 -8 H6 V10 H-6 Z", "#8E5D43", None)
    p.shape("M-9 -8 C-14 -26 -8 -42 -14 -56 C6 -50 16 -30 9 -8 Z", "#E9EEFA", "#AEB8D6", "h.5")
    p.line("M-12 -8 H12", 7)

# --- 10202 Needle Slinger ---
CACT = "#7CC46A", "#3F8C5A"
PONCHO = "#FFB24D", "#D9752F"

with Picture("Canyon/NeedleSlinger_Head") as p:
    p.shape("M-32 10 C-38 -30 -32 -70 4 -72 C38 -70 44 -30 38 10 Z", *CACT)
    p.line("M-20 -46 V-34 M-22 -18 V-6 M-4 -64 V-54 M24 -60 L23 -52", 4, "#E9F7C0")
    p.shape("M-12 -72 C-26 -80 -18 -94 -6 -88 C-4 -102 14 -102 14 -88 C28 -92 32 -78 20 -72 C12 -66 -4 -66 -12 -72 Z",
            "#FF8DBB", "#E0488B", "v.55")
    p.oval(4, -80, 6, light="#FFD25E", outline=3)
    p.line("M12 -14 C18 -10 26 -10 31 -14", 4.5)

with Picture("Canyon/NeedleSlinger_Body") as p:
    p.shape("M-22 -46 C-8 -54 18 -54 28 -46 C38 -30 42 -12 44 6 L30 2 L18 16 L4 6 L-10 18 L-22 4 L-40 10 C-38 -14 -32 "
            "-32 -22 -46 Z", *PONCHO, lit="h.62")
    p.line("M-32 -20 C-10 -10 18 -10 37 -22", 8, "#3FA7B0")
    p.line("M-37 -4 C-10 8 20 8 42 -6", 4, "#FFF0C8")

with Picture("Canyon/NeedleSlinger_Arm") as p:
    p.shape("M-10 0 C-10 -11 10 -11 10 0 L11 26 C11 39 -11 39 -11 26 Z", *CACT, lit="h.6")
    p.line("M-3 8 V15 M4 22 V28", 3.5, "#E9F7C0")

with Picture("Canyon/NeedleSlinger_Sling") as p:
    d = "M0 4 C-8 -16 -14 -34 -12 -50 M0 4 C6 -16 12 -32 12 -50"
    p.line(d, 9)
    p.line(d, 3, "#E0B080")
    p.shape("M-17 -50 H17 C17 -40 -17 -40 -17 -50 Z", "#B07A50", None)
    p.oval(0, -58, 13, 12, "#F28B5E", "#B5543F")

# --- 10301 Rusty Sentry ---
IRON = "#B9C3DC", "#7D86A8"
RUST = "#D98A4F"
GLOW = "#8FF5F0"

with Picture("Ruins/RustySentry_Head") as p:
    p.shape("M-6 -70 C-20 -92 -44 -92 -52 -76 C-44 -78 -38 -70 -36 -58 Z", "#FF7A59", "#CF4440", "v.5")
    p.shape("M-34 0 C-40 -40 -30 -74 6 -74 C38 -74 46 -44 44 -20 L34 4 C16 8 -16 8 -34 0 Z", *IRON)
    p.flat("M-33 -6 C-36 -20 -34 -30 -30 -38 C-20 -36 -22 -22 -12 -20 C-8 -10 -18 -2 -20 4 Z", RUST)
    p.shape("M-8 -44 C10 -50 32 -50 45 -42 L44 -22 C30 -26 12 -26 -4 -20 Z", "#2E2442", None)
    p.oval(11, -34, 7, 6.5, GLOW, outline=0)
    p.oval(33, -35, 6, 6.5, GLOW, outline=0)
    p.oval(12, -35, 3, light="#fff", outline=0)
    p.oval(34, -36, 3, light="#fff", outline=0)
    p.line("M10 -10 V2 M21 -11 V2 M32 -12 V0", 4.5)

with Picture("Ruins/RustySentry_Body") as p:
    p.shape("M-18 -4 L-24 12 C-8 18 10 18 24 12 L19 -4 Z", "#7D86A8", "#565E80", "h.6")
    p.line("M-6 4 V15 M9 4 V15", 3.5)
    p.shape("M-20 -38 C-8 -46 16 -46 22 -38 C28 -24 26 -8 20 2 C8 7 -8 7 -20 2 C-26 -10 -26 -28 -20 -38 Z", *IRON)
    p.flat("M2 -20 C10 -26 20 -22 20 -12 C20 -4 12 0 4 -2 C-4 -6 -4 -14 2 -20 Z", RUST)

with Picture("Ruins/RustySentry_Arm") as p:
    p.shape("M-7 2 L7 2 L9 22 C13 28 10 37 0 37 C-10 37 -13 28 -9 22 Z", "#7D86A8", "#565E80", "h.6")
    p.shape("M-13 8 C-16 -14 14 -16 15 6 C6 12 -6 13 -13 8 Z", *IRON, lit="d.6")

with Picture("Ruins/RustySentry_Sword") as p:
    p.shape("M-5 0 H5 V20 H-5 Z", "#6B4A6E", None)
    p.shape("M-11 -8 V-58 L-2 -48 L4 -62 L11 -50 V-8 Z", "#DCE3F5", "#9AA5C8", "h.5")
    p.flat("M-9 -30 L2 -22 L-2 -10 H-9 Z", RUST)
    p.shape("M-20 -8 H20 V1 H-20 Z", "#E0A53E", None)

# --- 10302 Candle Acolyte ---
HOOD = "#8B6BD1", "#5A4394"

with Picture("Ruins/CandleAcolyte_Head") as p:
    p.shape("M-38 6 C-50 -32 -44 -72 -20 -92 C-14 -82 -2 -78 10 -76 C40 -72 52 -40 44 4 C20 14 -16 14 -38 6 Z", *HOOD)
    p.shape("M-6 2 C-16 -28 -8 -60 16 -60 C40 -58 44 -28 38 2 C24 8 6 8 -6 2 Z", "#2E2442", None)
    p.shape("M4 4 V-18 C4 -25 30 -25 30 -18 V4 C22 8 12 8 4 4 Z", "#FFF4DE", "#E0C08F", "h.6", outline=4)
    p.flat("M4 -18 C4 -25 30 -25 30 -18 L29 -8 L24 -13 L19 -4 L14 -12 L8 -10 Z", "#FFFFFF")
    p.shape("M17 -58 C30 -46 30 -28 17 -24 C4 -28 6 -44 17 -58 Z", "#FFC44D", "#FF8A3D", ("r", 17, -34, 7, 9), outline=3.5)

with Picture("Ruins/CandleAcolyte_Body") as p:
    p.shape("M-16 -38 C-6 -44 14 -44 22 -38 C28 -18 34 10 36 34 C14 43 -14 43 -34 34 C-32 8 -26 -18 -16 -38 Z", *HOOD,
            lit="h.6")
    p.shape("M-2 -40 H16 L20 37 C12 40 2 40 -6 38 Z", "#FFC44D", "#D9892B", "h.55", outline=4)
    p.line("M7 -14 V10 M0 -4 H14", 4)

with Picture("Ruins/CandleAcolyte_Arm") as p:
    p.shape("M-3 20 C-4 36 14 38 14 24 Z", "#FFF4DE", "#E0C08F", "h.6")
    p.shape("M-10 -2 C-9 -11 9 -11 11 -2 L20 24 C10 33 -8 33 -16 26 Z", *HOOD, lit="h.6")

with Picture("Ruins/CandleAcolyte_Stick") as p:
    p.shape("M-4 -30 H4 V40 H-4 Z", "#FFC44D", "#D9892B", "h.5")
    p.shape("M-16 -38 H16 L9 -28 H-9 Z", "#FFC44D", "#D9892B", "v.5")
    p.shape("M-8 -60 H8 V-38 H-8 Z", "#FFF4DE", "#E0C08F", "h.55")
    p.shape("M0 -90 C12 -78 10 -64 0 -62 C-10 -64 -10 -76 0 -90 Z", "#FFF0A0", "#FF8A3D", ("r", 0, -70, 6, 8), outline=4)

# --- 10902 Mother Thistle (boss, scaled up: thinner lines) ---
LEAF = "#4FA06A", "#2C6B58"
FACE = "#B9DE8A", "#76AE62"

with Picture("Meadow/MotherThistle_Head", 4) as p:
    p.shape("M-30 -34 C-52 -24 -58 4 -48 30 C-40 22 -34 24 -30 34 C-22 22 -16 20 -10 24 L0 -30 Z", "#7B5BC0", "#543C8C",
            "h.6")
    p.shape("M-26 -8 C-36 -26 -30 -56 2 -58 C30 -58 38 -42 38 -30 C48 -30 60 -22 60 -14 C52 -18 44 -16 38 -14 C34 0 18 8 "
            "2 8 C-12 8 -22 2 -26 -8 Z", *FACE)
    p.line("M12 -8 C18 -3 25 -3 31 -8", 4)
    p.oval(50, -21, 3.5, light="#76AE62", outline=0)
    p.flat("M-4 -18 C4 -22 12 -20 14 -14 C8 -8 -2 -10 -4 -18 Z", "#F08AA8", 0.6)

with Picture("Meadow/MotherThistle_Hat", 4) as p:
    B = ("#E68BF2", "#A45AD1")
    p.shape("M-30 -56 L-50 -106 L-28 -88 L-24 -128 L-6 -98 L8 -138 L18 -98 L40 -124 L38 -86 L62 -98 L38 -54 Z", "#FF9CD0",
            "#D95CA8", "v.55")
    p.shape("M-70 -40 C-88 -44 -92 -60 -84 -66 C-74 -62 -68 -64 -62 -72 C-50 -66 -42 -70 -36 -80 C-26 -72 -14 -74 -8 -84 "
            "C2 -74 12 -74 20 -84 C26 -74 38 -70 48 -78 C54 -68 64 -64 78 -70 C86 -60 82 -44 66 -40 C30 -32 -34 -32 -70 "
                "-40 Z", *B, lit="v.55")
    p.line("M-40 -62 L-44 -48 M-10 -66 L-11 -48 M22 -66 L24 -48 M50 -60 L54 -48", 4, "#7B3FA8")

with Picture("Meadow/MotherThistle_Body", 4) as p:
    p.shape("M-18 6 L-40 38 L-20 32 L-10 42 L4 33 L18 42 L26 32 L46 36 L26 4 Z", *LEAF, lit="v.45")
    p.shape("M-18 -12 L-34 16 L-18 12 L-8 22 L4 12 L16 22 L24 12 L38 14 L24 -12 Z", "#7CC46A", "#4A8F58", "v.6")
    p.shape("M-16 -40 C-6 -46 14 -46 22 -40 C28 -28 28 -16 26 -6 C12 2 -8 2 -20 -6 C-24 -18 -22 -30 -16 -40 Z", *LEAF)
    p.oval(6, -26, 7, light="#FFD25E", shade="#E0A53E", outline=3.5)

with Picture("Meadow/MotherThistle_Arm", 4) as p:
    p.shape("M-8 -4 C-4 -11 8 -10 9 -2 L11 8 L17 6 L12 16 C14 24 12 34 2 36 C-8 36 -11 28 -9 20 L-15 16 L-9 10 Z", *LEAF,
            lit="h.6")

with Picture("Meadow/MotherThistle_Staff", 4) as p:
    p.shape("M-4 50 C-8 20 4 -10 -4 -46 L6 -48 C12 -10 2 20 6 50 Z", "#9A6B4C", "#6E4B3A", "h.5")
    p.shape("M2 -14 L16 -20 L5 -4 Z M-3 18 L-16 12 L-3 28 Z", "#C18A5E", None)
    p.shape("M-16 -48 C-24 -66 -14 -78 0 -90 C14 -78 26 -66 18 -48 C10 -38 -8 -38 -16 -48 Z", "#FF8DBB", "#E0488B")
    p.shape("M-18 -46 L-8 -62 L0 -46 L10 -62 L20 -46 C10 -34 -8 -34 -18 -46 Z", "#7CC46A", "#4A8F58", "v.6")

# --- 10905 Captain Hollow (boss) ---
BLACK = "#5D5880", "#38324F"
FIRE = "#D2FFF8", "#4FC8F0"
GOLD = "#FFC44D", "#D9892B"

with Picture("Ruins/CaptainHollow_Head", 4) as p:
    p.shape("M-22 -50 C-40 -70 -30 -84 -38 -100 C-20 -94 -14 -88 -10 -78 C-8 -96 -2 -106 10 -116 C8 -100 18 -92 20 -78 "
            "C26 -84 30 -90 28 -98 C42 -80 40 -62 30 -50 Z", *FIRE, lit=("r", 2, -58, 26, 26))
    p.shape("M-34 2 C-42 -40 -30 -66 6 -66 C36 -66 46 -44 46 -24 L34 8 C16 12 -16 10 -34 2 Z", *BLACK)
    p.shape("M-30 -46 L-58 -72 C-58 -52 -48 -36 -34 -30 Z M28 -58 L52 -86 C56 -68 52 -52 42 -42 Z", *GOLD, lit="v.6")
    p.shape("M-4 -38 L18 -30 L46 -38 L42 -20 L22 -14 L22 4 L12 4 L12 -14 L-2 -20 Z", "#1E1730", None, outline=3)
    p.flat("M2 -30 L14 -24 L12 -18 L4 -22 Z", "#9CF4FF")
    p.flat("M40 -30 L26 -24 L26 -18 L38 -22 Z", "#9CF4FF")

with Picture("Ruins/CaptainHollow_Body", 4) as p:
    p.shape("M-20 -6 L-30 20 L-12 26 L-2 14 L10 28 L30 20 L22 -6 Z", "#8E3A5C", "#5F2747", "v.6")
    p.shape("M-24 -40 C-8 -48 18 -48 28 -40 C34 -24 30 -6 22 4 C8 10 -8 10 -20 4 C-30 -6 -32 -24 -24 -40 Z", *BLACK)
    p.line("M4 -44 V4 M-22 -10 C-4 -2 12 -2 27 -12", 4)
    p.shape("M4 -34 L14 -24 L4 -12 L-6 -24 Z", *FIRE, lit="v.5", outline=3.5)

with Picture("Ruins/CaptainHollow_Arm", 4) as p:
    p.shape("M-8 4 H8 L11 24 C14 32 9 40 0 40 C-9 40 -14 32 -11 24 Z", *BLACK, lit="h.6")
    p.line("M-11 24 H11", 3.5)
    p.shape("M-18 8 C-26 -20 20 -24 20 4 L28 0 C26 12 4 18 -18 8 Z", *BLACK, lit="d.55")
    p.line("M-15 6 C0 12 14 9 24 3", 4, "#FFC44D")

with Picture("Ruins/CaptainHollow_Cape", 4) as p:
    p.shape("M10 -4 C18 -2 22 4 22 10 C16 40 12 60 14 82 L2 70 L-6 88 L-18 72 L-30 86 L-34 68 L-52 76 C-40 50 -22 12 10 "
            "-4 Z", "#B0446A", "#702D50", "h.5")

with Picture("Ruins/CaptainHollow_Sword", 4) as p:
    p.shape("M-5 2 H5 V26 H-5 Z", "#702D50", None)
    p.oval(0, 30, 7, light="#FFC44D")
    p.shape("M-15 -6 L-13 -84 L0 -112 L13 -84 L15 -6 Z", "#8F8BB5", "#5D5880", "h.5")
    p.line("M0 -90 V-14", 5, "#9CF4FF")
    p.shape("M-28 -14 C-14 -6 14 -6 28 -14 L24 2 H-24 Z", *GOLD, lit="v.6")
