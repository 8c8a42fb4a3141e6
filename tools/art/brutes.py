"""Heavy monsters: the parts of content/spine/brute.puppet.xml."""
from drawing import INK, Picture

# A thick leg, painted by its skin.
with Picture("Monster/Pillar") as p:
    p.shape("M-17 -10 C-16 -20 16 -20 17 -10 L19 26 C26 30 30 38 28 46 H-22 C-24 34 -20 28 -19 20 Z", "#FFFFFF",
            "#BDB6CE", "h.66")
HAY = "#FFD968", "#DD9E38"
ROPE = "#C1583A", "#8E3A3A"

# --- 10103 Rickback ---
with Picture("Meadow/Rickback_Body") as p:
    p.shape("M-64 24 C-84 -30 -66 -104 -24 -128 L-30 -146 L-10 -138 L2 -156 L12 -138 L34 -144 L28 -126 C64 -104 84 -40 "
            "66 22 L54 14 L44 34 L30 18 L16 36 L2 18 L-12 36 L-26 18 L-42 34 L-50 16 Z", *HAY, lit="o.16,.14,.47")
    p.line("M10 -96 L14 -82 M-10 -84 L-6 -68 M34 -84 L32 -72 M-28 -58 L-22 -42 M-2 -52 L0 -38", 4, "#C98730")
    p.line("M-50 -60 L-44 -42 M-38 -96 L-32 -80 M-56 -16 L-48 0 M0 -122 L4 -108 M-24 -30 L-18 -14 M40 -98 L34 -84", 4,
           "#C98730")
    p.shape("M-71 -18 C-40 0 40 0 71 -20 L71 -6 C40 14 -40 14 -69 -4 Z", *ROPE, lit="v.5")
    p.flat("M6 -64 L34 -56 L30 -42 C20 -38 10 -46 6 -64 Z", INK)
    p.flat("M70 -62 L48 -56 L50 -42 C60 -40 68 -48 70 -62 Z", INK)
    p.oval(24, -51, 4.5, light="#FFF4DE", outline=0)
    p.oval(56, -51, 4.5, light="#FFF4DE", outline=0)
    p.shape("M14 -32 L24 -26 L34 -32 L44 -26 L54 -32 L62 -28 L56 -14 L46 -18 L36 -11 L26 -18 L18 -14 Z", "#5F2F3A", None,
            outline=4)

with Picture("Meadow/Rickback_Arm") as p:
    p.shape("M-18 -6 C-16 -22 16 -22 18 -6 L22 44 C10 52 -10 52 -22 44 Z", *HAY, lit="h.62")
    p.line("M-19 22 H20", 7, "#C1583A")
    p.line("M-6 0 L-4 12 M8 32 L6 42", 4, "#C98730")

with Picture("Meadow/Rickback_Fist") as p:
    p.shape("M-24 -6 L-30 16 L-18 14 L-14 32 L-2 20 L8 34 L14 18 L28 22 L23 -6 C8 -14 -10 -14 -24 -6 Z", *HAY, lit="h.66")

with Picture("Meadow/Rickback_Wheel") as p:
    d = "M0 -38 V38 M-38 0 H38 M-27 -27 L27 27 M-27 27 L27 -27"
    p.line(d, 15)
    p.line(d, 6, "#C18A5E")
    p.ring(0, 0, 38, 11, "#C18A5E", 10)
    p.oval(0, 0, 12, light="#C9D0E2", shade="#8A93B4")

# --- 10203 Boulderback ---
ROCK = "#E8835A", "#A94B42"
ROCK2 = "#F2A06F", "#BE5F4A"
GRASS = "#E9C46A", "#B98A3C"

with Picture("Canyon/Boulderback_Body") as p:
    p.shape("M-70 -92 L-84 -120 L-62 -108 L-56 -134 L-40 -114 L-24 -138 L-14 -112 L4 -128 L6 -100 Z", *GRASS, lit="v.55")
    p.shape("M-50 22 L-78 -20 L-80 -74 L-46 -110 L4 -108 L44 -86 L58 -40 L46 14 L14 28 Z", *ROCK, lit=("l", 30, -100, -50,
            20, 0.62))
    p.flat("M-46 -107 L4 -105 L18 -78 L-24 -70 L-54 -84 Z", "#F6B585")
    p.line("M-54 -84 L-24 -70 L18 -78 M-24 -70 L-30 -34 L-8 -20 M-76 -30 L-52 -24 M20 -10 L44 -20", 4)

with Picture("Canyon/Boulderback_Head") as p:
    p.shape("M-30 -22 L-22 -50 L8 -60 L36 -48 L44 -22 L34 8 L-2 16 L-26 4 Z", *ROCK2, lit=("l", 20, -56, -20, 14, 0.64))
    p.oval(6, -16, 6.5, light="#FFE07A", outline=3.5)
    p.oval(31, -15, 6, 6.5, light="#FFE07A", outline=3.5)
    p.shape("M-22 -40 L18 -30 L44 -40 L44 -24 L18 -18 L-18 -26 Z", "#C9614A", None, outline=4)
    p.shape("M-4 2 L8 -3 L20 2 L32 -3 L34 8 L-2 16 Z", "#6E2F3A", None, outline=4)

with Picture("Canyon/Boulderback_Arm") as p:
    p.shape("M-22 -2 L-12 -22 L14 -20 L24 0 L18 34 L0 44 L-18 34 Z", *ROCK, lit=("l", 20, -10, -20, 20, 0.62))
    p.line("M-20 2 L0 8 L22 2", 4)

with Picture("Canyon/Boulderback_Fist") as p:
    p.shape("M-26 -12 L-4 -20 L24 -12 L34 12 L24 34 L-10 38 L-32 20 Z", *ROCK2, lit=("l", 28, -10, -20, 34, 0.62))
    p.line("M8 38 L10 16 L32 12 M-10 37 L-8 16", 4)

# --- 10303 Gate Golem ---
STONE = "#B4BCD0", "#757D9E"
WOOD = "#B9784F", "#7F4B42"
STEEL = "#5C6486"

with Picture("Ruins/GateGolem_Body") as p:
    p.shape("M-62 20 V-84 H-70 V-128 H-48 V-114 H-32 V-128 H-10 V-114 H8 V-128 H30 V-114 H46 V-128 H70 V-84 H62 V20 Z",
            *STONE, lit="h.72")
    p.line("M-62 -60 H-46 M-62 -24 H-46 M62 -44 H50 M-60 -84 H60 M-28 -100 V-86 M14 -100 V-86 M62 -8 H50", 4)
    p.shape("M-44 20 V-36 C-44 -84 50 -84 50 -36 V20 Z", *WOOD, lit="h.7")
    p.line("M-20 20 V-62 M3 20 V-70 M27 20 V-62", 3.5, "#5F3440")
    p.shape("M-44 2 H50 V12 H-44 Z", STEEL, None, outline=4)
    p.shape("M-42 -48 C-40 -52 -38 -55 -36 -58 H42 L48 -48 Z", STEEL, None, outline=4)
    p.shape("M-12 -36 L14 -28 L10 -18 L-8 -20 Z M46 -36 L26 -28 L28 -18 L42 -20 Z", "#1E1730", None, outline=3)
    p.flat("M-4 -31 L10 -26 L7 -20 L-3 -22 Z", "#8FF5F0")
    p.flat("M40 -31 L29 -26 L30 -20 L38 -22 Z", "#8FF5F0")
    p.ring(20, -3, 11, 5.5, "#FFC44D")
    p.oval(20, -16, 6.5, light="#FFC44D", outline=4)

with Picture("Ruins/GateGolem_Arm") as p:
    p.shape("M-20 -20 H20 V10 H-20 Z", *STONE, lit="h.62")
    p.shape("M-16 10 H16 V42 H-16 Z", "#757D9E", "#565E80", "h.62")

with Picture("Ruins/GateGolem_Fist") as p:
    p.shape("M-26 -14 H22 C30 -14 32 -8 32 0 V24 C32 32 28 36 20 36 H-20 C-26 36 -30 32 -30 26 V-8 C-30 -12 -28 -14 -26 "
            "-14 Z", *STONE, lit="h.7")
    p.line("M4 36 V12 H32 M-14 36 V12", 4)

# --- bosses, scaled up: thinner lines ---
STRAW = "#FFDD7A", "#E0A53E"
SACK = "#F0D2A0", "#C7995F"
GOLD = "#FFC44D", "#D9892B"
RED = "#C94A55", "#8A2F48"

# --- 10901 Old Rickety ---
with Picture("Meadow/OldRickety_Body", 4) as p:
    p.shape("M-46 8 L-58 40 L-40 32 L-30 44 L-16 30 L0 46 L14 30 L28 44 L38 30 L56 38 L46 8 Z", *STRAW, lit="v.55")
    p.shape("M-34 -96 C-10 -106 20 -104 40 -94 C62 -70 70 -20 72 22 L56 14 L44 30 L26 16 L6 32 L-14 16 L-32 30 L-46 14 "
            "L-68 24 C-66 -24 -58 -76 -34 -96 Z", *RED)
    p.shape("M2 -100 L24 -100 L30 16 L6 30 L-8 18 Z", "#7A6BB0", "#544A88", "h.7")
    p.shape("M8 -74 H24 V-58 H8 Z", "#7ED957", None, outline=3.5)
    p.shape("M-48 -30 L-26 -36 L-20 -14 L-42 -8 Z", "#FFB24D", None, outline=3.5)
    p.shape("M-44 -84 L-62 -64 L-40 -66 L-34 -46 L-16 -62 L2 -44 L16 -60 L36 -44 L42 -64 L62 -62 L46 -86 C20 -110 -20 "
            "-108 -44 -84 Z", *STRAW, lit="v.6")

with Picture("Meadow/OldRickety_Head", 4) as p:
    p.shape("M-44 -6 C-64 -36 -52 -84 -8 -90 C34 -94 58 -64 56 -36 C54 -10 34 6 4 6 C-18 6 -34 4 -44 -6 Z", *SACK)
    p.shape("M-8 -56 L26 -44 L20 -30 C6 -26 -6 -36 -8 -56 Z M56 -54 L38 -44 L40 -30 C50 -28 56 -38 56 -54 Z", "#2E2442",
            None)
    p.oval(14, -39, 4.5, light="#FFC44D", outline=0)
    p.oval(45, -39, 4, light="#FFC44D", outline=0)
    p.shape("M-4 -18 L10 -12 L22 -18 L34 -12 L50 -20 C46 -2 34 2 22 2 C8 2 0 -4 -4 -18 Z", "#2E2442", None, outline=3.5)
    p.line("M4 -20 V-8 M16 -18 L17 0 M30 -18 L29 0 M42 -20 L40 -8", 3.5, "#F0D2A0")

with Picture("Meadow/OldRickety_Crown", 4) as p:
    p.shape("M-46 0 L-56 -38 L-34 -22 L-22 -50 L-4 -24 L14 -52 L26 -22 L50 -40 L46 -2 C16 8 -18 8 -46 0 Z", *GOLD,
            lit="v.62")
    p.oval(0, -8, 6, light="#FF7A59", outline=3.5)
    p.oval(-26, -9, 5, light="#7ED957", outline=3.5)
    p.oval(27, -10, 5, light="#4FB3E8", outline=3.5)
    CROW = ("#5C5480", "#37305A")
    for x, y, k, f in ((-34, -40, 1, -1), (30, -46, 1.15, 1)):
        p.placed(x, y, 0, k, k * f)
        p.shape("M-30 4 L-14 -8 C-12 -24 10 -28 14 -14 C16 0 6 12 -8 10 L-14 8 L-30 12 Z", *CROW)
        p.shape("M13 -18 L30 -11 L13 -8 Z", "#FFB24D", None, outline=3.5)
        p.oval(6, -15, 3, light="#fff", outline=0)
        p.end()

with Picture("Meadow/OldRickety_Arm", 4) as p:
    p.shape("M-18 -4 C-16 -20 16 -20 18 -4 L24 42 L8 36 L0 50 L-10 36 L-26 44 Z", *RED, lit="h.62")

with Picture("Meadow/OldRickety_Hand", 4) as p:
    p.shape("M-12 -16 H12 L18 8 L32 18 L20 22 L24 40 L8 26 L0 46 L-8 26 L-26 36 L-18 14 Z", *STRAW, lit="h.66")
    p.line("M-13 -6 H14", 7, "#8E5D43")

with Picture("Meadow/OldRickety_Scythe", 4) as p:
    p.shape("M-5 -104 H5 V66 H-5 Z", "#C18A5E", "#8E5D43", "h.5")
    p.shape("M-12 -108 C20 -134 64 -122 84 -78 C58 -98 24 -98 -6 -88 Z", "#E9EEFA", "#AEB8D6", "v.5")
    p.line("M-9 -92 H9 M-9 -78 H9", 6)

# --- 10903 Grumblestone ---

with Picture("Canyon/Grumblestone_Body", 4) as p:
    p.shape("M-86 26 L-92 -20 L-66 -50 L-58 -92 L-34 -112 L-20 -146 L14 -152 L36 -126 L44 -96 L66 -74 L76 -34 L92 -8 L84 "
            "28 L40 34 L0 28 L-44 34 Z", *ROCK, lit=("l", 50, -130, -50, 30, 0.66))
    p.flat("M-64 -52 L-58 -90 L-36 -108 L42 -98 L62 -74 L70 -56 L30 -66 L-10 -56 Z", "#F6B585")
    p.flat("M-88 -16 L-80 -30 L-40 -18 L10 -24 L50 -14 L80 -26 L90 -8 L88 8 L40 2 L0 8 L-50 2 L-88 8 Z", "#F6B585", 0.55)
    p.shape("M-32 -114 L-20 -146 L14 -152 L36 -126 L42 -104 L26 -114 L12 -100 L-4 -116 L-18 -102 Z", "#FFF4DE", "#E0C9B0",
            "d.62")
    p.shape("M-20 -62 L24 -50 L18 -34 C2 -30 -14 -38 -20 -62 Z M72 -62 L42 -50 L46 -34 C60 -32 70 -42 72 -62 Z",
            "#3B2038", None)
    p.oval(9, -46, 6, light="#FFE07A", outline=0)
    p.oval(53, -46, 5.5, light="#FFE07A", outline=0)
    p.shape("M-8 -16 L12 -24 H52 L66 -16 L60 6 L40 0 L24 8 L4 2 Z", "#3B2038", None)
    p.shape("M6 -22 L14 -10 L22 -23 Z M36 -24 L43 -11 L50 -23 Z M18 6 L24 -4 L32 4 Z", "#FFF4DE", None, outline=3)

with Picture("Canyon/Grumblestone_Tree", 4) as p:
    p.shape("M-8 10 L-5 -28 H6 L9 10 Z", "#9A6B4C", "#6E4B3A", "h.6")
    p.shape("M-34 -34 C-46 -44 -40 -62 -26 -62 C-24 -80 4 -86 12 -72 C30 -78 44 -62 36 -48 C46 -38 34 -24 22 -28 C10 -18 "
            "-6 -20 -12 -28 C-22 -22 -32 -26 -34 -34 Z", "#8FD65E", "#4E9E4B")

with Picture("Canyon/Grumblestone_Arm", 4) as p:
    p.shape("M-28 0 L-16 -26 L14 -28 L30 -4 L24 34 L2 46 L-22 36 Z", *ROCK, lit=("l", 26, -20, -24, 24, 0.62))
    p.shape("M-24 -10 L-16 -26 L14 -28 L26 -10 L12 -4 L2 -12 L-10 -4 Z", "#8FD65E", "#4E9E4B", "h.7")

with Picture("Canyon/Grumblestone_Fist", 4) as p:
    p.shape("M-34 -12 L-8 -24 L28 -16 L42 10 L32 38 L-10 46 L-40 26 Z", *ROCK2, lit=("l", 34, -14, -26, 40, 0.62))
    p.line("M10 44 L12 18 L40 12 M-12 45 L-10 20", 4)

# --- 10906 The Bellkeeper ---
BRONZE = "#F0B04F", "#A8663B"
TEAL = "#4F8C9E", "#2F5873"

with Picture("Ruins/Bellkeeper_Body", 4) as p:
    p.shape("M-40 -88 C-10 -100 24 -100 46 -86 C66 -60 72 -16 70 34 C30 44 -30 44 -68 34 C-70 -16 -62 -66 -40 -88 Z", *TEAL)
    p.shape("M-4 -92 H24 L34 38 C20 42 2 42 -10 40 Z", "#E9E0F2", "#B3A6CC", "h.68")
    p.shape("M12 -46 C22 -46 24 -30 28 -20 H-4 C0 -30 2 -46 12 -46 Z", *GOLD, lit="h.6", outline=3.5)
    p.oval(12, -15, 4.5, light="#FFC44D", outline=3.5)
    p.line("M-66 4 C-30 14 40 14 70 2", 11)
    p.line("M-66 4 C-30 14 40 14 70 2", 4, "#FFC44D")

with Picture("Ruins/Bellkeeper_Head", 4) as p:
    p.ring(4, -116, 13, 6, "#D9892B")
    p.shape("M-26 -96 C-18 -108 26 -108 34 -96 C46 -82 44 -40 54 -16 C60 -6 68 -2 70 6 C40 22 -32 22 -62 6 C-60 -2 -52 "
            "-6 -46 -16 C-36 -40 -38 -82 -26 -96 Z", *BRONZE, lit="h.7")
    p.line("M-42 -26 C-10 -14 22 -14 50 -26 M-30 -84 C-10 -78 20 -78 38 -84", 4.5, "#7A4433")
    p.shape("M-2 -62 L18 -54 L14 -42 C4 -40 -2 -48 -2 -62 Z M48 -62 L32 -54 L34 -42 C42 -40 47 -50 48 -62 Z", "#2E1F33",
            None, outline=3)
    p.oval(9, -49, 4, light="#8FF5F0", outline=0)
    p.oval(39, -49, 4, light="#8FF5F0", outline=0)
    p.shape("M-18 14 L-8 -8 L-18 -20 L-6 -38 L-14 -52 L0 -32 L-10 -18 L2 -6 L-6 16 Z", "#2E1F33", None, outline=3)
    p.line("M-12 12 L-2 -7 L-13 -19 L-4 -34", 2.5, "#8FF5F0")

with Picture("Ruins/Bellkeeper_Arm", 4) as p:
    p.shape("M-18 0 H18 L22 44 C10 52 -10 52 -22 44 Z", *TEAL, lit="h.62")
    p.shape("M-30 8 C-34 -30 34 -32 32 8 C14 18 -14 18 -30 8 Z", *BRONZE, lit="d.6")

with Picture("Ruins/Bellkeeper_Fist", 4) as p:
    p.shape("M-24 -12 C-12 -20 12 -20 24 -12 C34 -2 32 24 22 34 C8 40 -10 40 -22 34 C-32 24 -34 -2 -24 -12 Z", "#C9B8D9",
            "#8E7FA8")
    p.line("M4 38 V16 M16 36 V16 M-8 38 V18", 3.5)
    p.line("M-25 -8 C-10 -2 10 -2 25 -8", 8, "#FFC44D")

with Picture("Ruins/Bellkeeper_Clapper", 4) as p:
    p.shape("M-6 40 V-70 H6 V40 Z", "#8A93B4", "#565E80", "h.5")
    p.oval(0, -92, 34, light="#8A93B4", shade="#4F5678")
    p.line("M-30 -92 C-14 -84 14 -84 30 -92", 5, "#4F5678")
    p.shape("M-12 -128 H12 L8 -116 H-8 Z", "#565E80", None)
