"""What flies, bursts and falls in a battle: content/Atlas/Effects. White ones take the color of the effect that uses them.
What flies points to the right; the shots of monsters, who stand on the right, are mirrored by their templates."""
import math

from drawing import Picture
from signs import sign

CREAM, WHITE, GREY = "#FFF4DE", "#FFFFFF", "#CFC8DE"
GOLD, WATER, LEAF = ("#FFD873", "#F09A2E"), ("#8FE0FF", "#3A9BE0"), ("#8FDC5A", "#4E9E46")
WOOD, STONE, FIRE = ("#D9A06A", "#9A6545"), ("#B9B3C9", "#7F7796"), ("#FFC44D", "#F2703A")


def effect(name, outline=5):
    return Picture("Effects/" + name, outline)


def spiked(radii, inner, turn=0.0):
    """A star whose spikes reach as far as `radii` say."""
    points = []
    for i, radius in enumerate(radii):
        for part, reach in ((0, radius), (0.5, inner)):
            angle = math.radians(turn) + (i + part) / len(radii) * math.tau
            points.append(f"{reach * math.cos(angle):.1f} {-reach * math.sin(angle):.1f}")
    return "M" + " L".join(points) + " Z"


# --- blows ---

for name, scale in (("Burst", 1), ("Burst_Big", 2.4)):  # the outline stays as it is
    with effect(name, 6) as p:
        p.shape(spiked([scale * reach for reach in (62, 44, 56, 40, 64, 46, 54, 42, 60, 40)], scale * 30, 8), WHITE)
with effect("Spike", 5) as p:
    p.shape("M-88 0 C-30 -4 -12 -8 0 -24 C12 -8 30 -4 88 0 C30 4 12 8 0 24 C-12 8 -30 4 -88 0 Z", WHITE)
with effect("Bolt", 6) as p:                            # it hangs out of a cloud
    zigzag = "M-14 -232 L30 -232 L8 -120 L44 -128 L-6 18 L30 8 L-18 240 L-22 64 L-54 74 L-20 -60 L-52 -50 Z"
    p.shape(zigzag, WHITE)
    p.flat("M-10 -230 L6 -230 L-12 -86 L-40 -56 L-14 -66 L-26 60 L-48 70 L-18 60 L-19 200 L-24 62 L-54 74 L-20 -60 L-52 -50 Z", "#7CC4F2")
    for x, y, rx, ry in ((-46, -222, 34, 24), (56, -224, 36, 25), (6, -240, 48, 34), (-10, -214, 36, 22), (34, -212, 32, 20)):
        p.oval(x, y, rx, ry, light="#C9D6EC")
    for x, y, rx, ry in ((-46, -224, 32, 22), (56, -226, 34, 23), (6, -242, 46, 32), (-10, -214, 34, 20), (34, -212, 30, 18)):
        p.oval(x, y, rx, ry, light="#C9D6EC", outline=0)
    p.oval(2, -250, 34, 18, light="#EEF4FF", outline=0)
    p.oval(56, -234, 22, 11, light="#EEF4FF", outline=0)
with effect("Portal", 6) as p:                          # one ring of the way into a raid
    p.ring(0, 0, 168, 26, "#9A7BD0", 12)
    p.ring(0, 0, 174, 9, "#C9B8FF", 0)
    p.ring(0, 0, 134, 12, "#7FD4F2", 10)
    for turn in range(0, 360, 30):
        a = math.radians(turn)
        p.oval(168 * math.cos(a), 168 * math.sin(a), 8, light="#FFE9A8", outline=4)
with effect("Slash", 6) as p:
    p.shape("M-66 34 C-30 34 34 16 62 -48 C66 18 16 62 -66 34 Z", WHITE, GREY, ("l", 60, -30, -10, 60, 0.62))
with effect("Puff", 4) as p:
    p.shape("M-30 16 C-46 12 -44 -10 -28 -10 C-26 -30 2 -34 10 -20 C28 -26 42 -8 32 4 C38 18 22 28 10 20 C0 30 -22 30 -30 16 Z",
            WHITE, GREY, "o.1,.16,.5")
with effect("Drop", 4) as p:
    p.shape("M-22 0 C-8 -3 -2 -11 9 -11 C17 -11 20 -5 20 0 C20 5 17 11 9 11 C-2 11 -8 3 -22 0 Z", *WATER)
with effect("Crown", 5) as p:
    p.shape("M-44 22 C-46 0 -56 -10 -60 -24 C-46 -18 -38 -10 -32 0 C-30 -18 -30 -30 -24 -44 C-14 -32 -12 -20 -8 -8 C-2 -24 4 "
            "-40 14 -54 C18 -36 16 -20 18 -6 C24 -18 32 -28 42 -36 C42 -20 38 -10 34 2 C42 -6 50 -10 62 -12 C54 0 48 8 44 22 "
            "C24 32 -24 32 -44 22 Z", *WATER, "v.55")
with effect("Star", 5) as p:
    sign(p, "star", 0, 0, 2.6, GOLD[0], outline=5)
    p.flat("M0 -18 L0 10 L-12 17 L-10 4 L-20 -5 L-6.5 -6.5 Z", "#FFF0B8")
with effect("Flame", 5) as p:
    p.shape("M3 -40 C30 -12 32 32 0 36 C-32 32 -28 4 -14 -12 C-12 -2 0 -6 3 -40 Z", *FIRE, "o.05,-.14,.42")
    p.flat("M3 -8 C16 6 14 26 0 28 C-14 26 -12 12 -6 6 C-4 10 2 6 3 -8 Z", CREAM)
with effect("Peal", 6) as p:
    p.shape("M-14 -54 C36 -38 36 38 -14 54 C6 26 6 -26 -14 -54 Z", *GOLD, "v.6")

# --- what flies off ---

with effect("Chip", 4) as p:
    p.shape("M-18 4 L-10 -13 L8 -15 L19 -2 L10 13 L-8 14 Z", WHITE, GREY, "d.55")
with effect("Straw", 4) as p:
    p.shape("M-27 4 L-25 -7 L20 -9 L28 -2 L22 5 L-22 10 Z", "#FFE07A", "#E0A83C", "v.5")
with effect("Leaf", 4) as p:
    p.shape("M-24 5 C-14 -14 10 -16 25 -6 C14 12 -10 16 -24 5 Z", *LEAF, "v.5")
    p.line("M-20 4 C-6 0 6 -2 16 -4", 3, LEAF[1])
with effect("Plume", 4) as p:
    p.shape("M-30 6 L-20 1 C-14 -13 14 -16 30 -8 C20 8 -6 13 -20 5 Z", WHITE, GREY, "v.55")
with effect("Rivet", 4) as p:
    p.shape("M-16 -6 L-4 -15 L14 -9 L16 6 L3 14 L-13 9 Z", "#D5DCEC", "#8A93B4", "d.5")
    p.oval(1, -1, 4.5, light="#6E7799", outline=0)
with effect("Page", 4) as p:
    p.shape("M-17 -13 L10 -17 L18 12 L-9 17 Z", CREAM, "#D9C39B", "v.62")
    p.line("M-9 -6 L8 -8 M-7 0 L10 -2 M-5 6 L4 5", 2.5, "#B39A78")
with effect("Splinter", 4) as p:
    p.shape("M-28 3 L-14 -8 L18 -9 L29 -1 L12 3 L8 8 L-16 8 Z", *WOOD, "v.5")
with effect("Sleep", 4) as p:
    p.shape("M-14 -16 H15 V-8 L-2 9 H15 V17 H-16 V9 L1 -8 H-14 Z", CREAM)

# --- buffs ---

with effect("Beam", 0) as p:
    for inset, opacity in ((0, 0.35), (14, 0.4), (30, 0.5)):
        p.flat(f"M{-60 + inset} 240 L{-44 + inset} -240 H{44 - inset} L{60 - inset} 240 C30 252 -30 252 {-60 + inset} 240 Z",
               WHITE, opacity)
with effect("Ray", 0) as p:
    p.flat("M-60 0 C-20 -7 30 -8 60 0 C30 8 -20 7 -60 0 Z", WHITE)
with effect("Plus", 5) as p:
    sign(p, "plus", 0, 0, 2.1, LEAF[0], outline=5)
with effect("Heart", 5) as p:
    sign(p, "heart", 0, 0, 2.3, "#FF7A59", outline=5)
    p.line("M-12 -8 C-14 -13 -10 -15 -7 -15", 4, CREAM)
with effect("Shield", 6) as p:
    sign(p, "shield", 0, 0, 5, WATER[1], outline=6)
    p.flat("M0 -38 L35 -27 C35 5 24 27 0 38 Z", WATER[0])
    p.line("M-27 -18 C-27 2 -20 14 -12 22", 5, CREAM, 0.8)
with effect("Bubble", 5) as p:
    p.oval(0, 0, 100, light=WATER[0], outline=0, opacity=0.3)
    p.ring(0, 0, 97, 5, WATER[1], 0).ring(0, 0, 92, 5, "#D8F6FF", 0)
    p.line("M-72 -28 C-62 -54 -44 -68 -20 -76", 9, WHITE, 0.9)
    p.line("M74 26 C66 48 52 62 34 70", 6, WHITE, 0.6)
with effect("Up", 5) as p:
    p.shape("M0 -24 L24 2 V18 L0 -6 L-24 18 V2 Z", WHITE)

# --- shots ---

with effect("Arrow", 4) as p:
    p.line("M-42 0 H24", 8)
    p.line("M-42 0 H24", 3.5, WOOD[0])
    p.shape("M20 -10 L46 0 L20 10 L25 0 Z", "#E9EEFA", "#8A93B4", "v.5")
    p.shape("M-52 -10 H-36 L-28 0 L-36 10 H-52 L-45 0 Z", *LEAF, "v.5")
with effect("Water", 5) as p:
    p.shape("M-48 -8 C-22 -12 -14 -25 6 -25 C24 -25 32 -12 32 0 C32 14 22 25 6 25 C-10 25 -14 14 -34 12 C-24 8 -26 4 -44 2 "
            "C-36 -2 -36 -4 -48 -8 Z", *WATER)
    p.oval(14, -10, 6, 5, CREAM, outline=0)
with effect("Comet", 6) as p:
    p.shape("M-118 -22 C-66 -20 -44 -42 4 -40 C34 -40 50 -20 50 0 C50 22 34 40 4 40 C-34 42 -48 26 -96 28 C-76 18 -70 12 -122 "
            "6 C-86 0 -80 -8 -118 -22 Z", "#FF9A4A", "#E0484B", "o.24,.02,.42")
    p.oval(14, 0, 28, light="#FFE9A8", shade="#F5B53D", outline=0)
    p.oval(20, -10, 7, 5, CREAM, outline=0)
with effect("Gust", 14) as p:
    curls = ("M-74 -20 H18 C46 -20 44 -56 18 -54 C2 -52 4 -34 18 -36", "M-58 22 H30 C58 22 56 56 30 54 C16 52 18 38 30 38",
             "M-90 2 H40")
    for width, color in ((17, None), (8, "#D8F9E8")):
        for curl in curls:
            p.line(curl, width, color)
    p.shape("M34 -20 L76 2 L34 24 L44 2 Z", *LEAF, "v.5", outline=6)
with effect("Seed", 4) as p:
    p.shape("M-20 0 C-12 -13 10 -14 20 0 C10 14 -12 13 -20 0 Z", "#C98BE8", "#7F4BB0", "v.55")
    p.line("M-10 -3 C-2 -6 6 -5 11 -2", 3, CREAM, 0.8)
with effect("Fireball", 5) as p:
    p.shape("M-52 -12 C-30 -12 -18 -26 4 -25 C24 -25 32 -12 32 0 C32 14 22 26 4 25 C-16 26 -22 14 -46 14 C-34 6 -34 2 -56 0 "
            "C-40 -4 -40 -8 -52 -12 Z", *FIRE, "o.2,0,.42")
    p.oval(10, 0, 13, light=CREAM, outline=0)
with effect("Thorn", 4) as p:
    p.shape("M-32 -8 C-16 -12 14 -8 36 0 C14 8 -16 12 -32 8 C-26 2 -26 -2 -32 -8 Z", "#B58BEF", "#6F4BB5", "v.5")
with effect("Boulder", 6) as p:
    p.shape("M-46 16 L-38 -14 L-16 -22 L-8 -42 L24 -36 L30 -14 L46 -4 L40 26 L10 42 L-30 36 Z", "#F0A878", "#B5603F", "d.55")
    p.flat("M-38 -14 L-16 -22 L-4 -4 L-22 12 L-46 16 Z", "#FFC79C", 0.7)                      # facets, not cracks: two cracks are the hands of a clock
    p.flat("M10 42 L40 26 L18 10 L-4 20 Z", "#8E4630", 0.55)
with effect("Crow", 5) as p:
    p.shape("M40 -4 L56 2 L40 8 Z", *GOLD, "v.5")
    p.shape("M-52 -2 C-30 -2 -20 -14 4 -16 C24 -22 44 -16 44 0 C42 14 20 18 0 16 C-20 16 -34 12 -52 14 L-40 6 Z", "#5F568C",
            "#3B3460")
    p.oval(28, -4, 6, light=CREAM, outline=0).oval(30, -4, 2.6, light="#231A33", outline=0)
with effect("Crow_Wing", 5) as p:
    p.shape("M10 0 C16 -22 -6 -44 -40 -50 C-34 -42 -38 -36 -46 -34 C-36 -28 -36 -22 -40 -18 C-28 -14 -26 -8 -26 0 C-16 8 4 10 10 "
            "0 Z", "#75699F", "#4A4174", "v.6")

# --- of the later heroes ---

with effect("Needle", 4) as p:
    p.shape("M-40 -5 C-44 -5 -44 5 -40 5 L-10 4 L44 0 L-10 -4 Z", "#E8EBF5", "#9AA3C4", "v.5")
    p.line("M-36 0 H-26", 3)
with effect("Cog", 6) as p:
    teeth = []
    for at in range(32):
        turn, far = math.tau * at / 32, 40 if at % 4 < 2 else 30
        teeth.append(f"{far * math.sin(turn):.1f} {-far * math.cos(turn):.1f}")
    p.shape("M" + " L".join(teeth) + " Z", *GOLD, "o")
    p.oval(0, 0, 11, light="#8E5D6B", outline=5)
with effect("Bee", 5) as p:
    p.oval(-8, -19, 11, 15, light="#E8FAFF", outline=4)
    p.oval(7, -20, 10, 14, light="#E8FAFF", outline=4)
    p.shape("M-32 0 L-20 -5 V5 Z", "#231A33", outline=3)
    p.oval(0, 0, 23, 16, light=GOLD[0], shade=GOLD[1])
    p.line("M-9 -13 V13 M2 -14 V14", 6)
    p.oval(14, -4, 3.4, light="#231A33", outline=0)
with effect("Honey", 5) as p:
    p.shape("M-34 0 C-16 -4 -8 -20 12 -20 C28 -20 34 -8 34 0 C34 10 26 20 12 20 C-8 20 -16 4 -34 0 Z", *GOLD)
with effect("Hive", 6) as p:
    p.shape("M-46 40 C-64 -14 -40 -72 0 -74 C40 -72 64 -14 46 40 C20 52 -20 52 -46 40 Z", *GOLD, "o.1,.1,.52")
    p.line("M-52 16 Q0 32 52 16 M-50 -14 Q0 2 50 -14 M-38 -44 Q0 -30 38 -44", 5, "#A8662A")
    p.shape("M-13 44 V26 C-13 10 13 10 13 26 V44 Z", "#231A33", outline=0)
with effect("Wisp", 5) as p:
    p.shape("M34 0 C34 16 20 22 4 20 C-10 18 -14 10 -40 14 C-30 6 -32 2 -44 -4 C-28 -4 -20 -18 4 -20 C20 -22 34 -16 34 0 Z", "#D8FFF2",
            "#63D9C4", "o.2,.1,.45")
    p.oval(10, -4, 3.6, 5, light="#231A33", outline=0).oval(22, -4, 3.4, 5, light="#231A33", outline=0)
with effect("Lantern", 5) as p:
    p.line("M-12 -34 C-12 -50 12 -50 12 -34", 5)
    p.shape("M-18 -34 H18 L24 -22 H-24 Z M-20 24 H20 V34 H-20 Z", "#6A7391", "#454B6B", "h.6")
    p.shape("M-22 -22 H22 L18 24 H-18 Z", "#D8FFF2", "#63D9C4", "o0,0,.4")
    p.line("M0 -22 V24", 4)
