"""The barricade: the parts of content/spine/barricade.puppet.xml."""
from drawing import Picture

LOG = "#C98F5F", "#84543F"
CUT = "#E8C08A", "#B98658"

with Picture("Barricade/Stake") as p:
    p.shape("M-18 4 V-100 L-2 -138 L18 -98 V4 Z", *LOG, lit="h.62")
    p.flat("M-2 -134 L15 -97 L2 -92 Z", CUT[0])
    p.flat("M-2 -134 L-15 -99 L2 -92 Z", CUT[1])
    p.line("M-17 -99 L2 -91 L17 -97", 3.5)
    p.line("M-8 -76 V-56 M7 -40 V-20", 3.5, "#84543F")

with Picture("Barricade/Stake_Broken") as p:
    p.shape("M-18 4 V-62 L-9 -50 L-4 -78 L4 -56 L11 -68 L18 -44 V4 Z", *LOG, lit="h.62")
    p.flat("M-15 -58 L-9 -48 L-4 -72 L4 -53 L11 -63 L15 -46 L6 -38 L-4 -42 Z", CUT[0])
    p.line("M6 -28 V-12", 3.5, "#84543F")

with Picture("Barricade/Beam") as p:
    p.shape("M-80 10 L80 -150 L96 -136 L-64 26 Z", "#E3B27C", "#A06E4C", ("l", -8, -76, 12, -56, 0.55))
    for x, y in ((-50, 6), (0, -44), (50, -94)):
        p.oval(x + 4, y - 8, 5.5, light="#C9D0E2", outline=3)

with Picture("Barricade/Sacks") as p:
    S = ("#EBD6A6", "#B08F62")

    def sack(x, y):
        p.placed(x, y, -8)
        p.shape("M-27 -8 C-28 -17 -18 -17 0 -17 C18 -17 28 -17 27 -8 L30 8 C30 17 18 16 0 16 C-18 16 -30 17 -30 8 Z", *S,
                lit="v.6")
        p.line("M-12 -16 V15", 3.5, "#B08F62")
        p.end()
    sack(60, -34)
    sack(34, -6)
    sack(8, 20)
    sack(42, -34)
    sack(16, -8)

# The bell of the town on a round shield.
with Picture("Barricade/Emblem") as p:
    p.oval(0, 0, 36, 37, "#FFC44D", "#D9892B")
    p.oval(0, 0, 25, 26, "#F2624F", "#B8404A", outline=4)
    p.shape("M-14 9 C-8 4 -10 -16 0 -16 C10 -16 8 4 14 9 Z", "#FFF4DE", None, outline=3.5)
    p.oval(0, 12, 4, light="#FFF4DE", outline=3)

with Picture("Barricade/Flag") as p:
    p.shape("M-3 4 V-62 H3 V4 Z", "#8E5D43", None, outline=4)
    p.shape("M3 -60 C16 -68 26 -52 44 -58 L36 -44 L46 -32 C28 -26 16 -42 3 -34 Z", "#FF7A59", "#CF4440", "v.6")

# How far monsters come: a stone of the row that lies across the road before the barricade.
with Picture("Barricade/Stone", 4) as p:
    p.oval(3, 14, 25, 6, light="#4A3C50", outline=0, opacity=0.22)
    p.shape("M-22 12 L-20 -4 L-9 -15 L8 -14 L20 -3 L23 12 Z", "#E6DCCF", "#B3A294", "d.6")
