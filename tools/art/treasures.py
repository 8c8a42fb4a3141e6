"""What can be won, owned or paid with (Atlas/Reward), boxes (Atlas/ShopGradeBox), the relics (Atlas/Relic) and the badges of the
account's level (Atlas/Badge)."""
from drawing import Picture
from figures import Figure
from signs import sign

CREAM = "#FFF4DE"
GOLD, IRON, WOOD = ("#FFC44D", "#D9892B"), ("#D5DCEC", "#8A93B4"), ("#C18A5E", "#8E5D43")
FRAME = {"box": (-52, -52, 104, 104), "size": (96, 96)}


def reward(name):
    return Picture("Reward/Reward_" + name, **FRAME)


# --- coins: the rim says how much they are worth, the sign what for ---


def coin(p, x, y, size, face, shade, name=None):
    p.oval(x, y, size, light=face, shade=shade, lit="o.06,.08,.5")
    p.ring(x, y, size * 0.7, 2.5, shade, 0)
    if name:
        sign(p, name, x, y, size * 0.045, CREAM)
    p.line(f"M{x - size * 0.62:g} {y - size * 0.3:g} Q{x - size * 0.45:g} {y - size * 0.62:g} {x - size * 0.14:g} "
           f"{y - size * 0.68:g}", 4, CREAM)


with reward("Gold") as p:
    coin(p, 0, 0, 36, *GOLD, "bell")
with Picture("Common/Icon_Coin", box=(-40, -40, 80, 80), size=(56, 56)) as p:      # the same on buttons and in texts
    coin(p, 0, 0, 36, *GOLD, "bell")
with reward("Gold_Pile") as p:
    for x, y, size in ((-20, 14, 22), (20, 14, 22), (0, -10, 25)):
        coin(p, x, y, size, *GOLD, "bell")
with reward("Gold_Sack") as p:
    p.shape("M-12 -26 C-40 -8 -42 38 -16 40 H16 C42 38 40 -8 12 -26 Z", *WOOD)
    p.shape("M-20 -40 C-8 -34 8 -34 20 -40 L12 -24 H-12 Z", *WOOD, "v.5")
    p.line("M-14 -24 H14", 8, GOLD[0])
    coin(p, 2, 12, 17, *GOLD, "bell")

for name, face, shade, kind in (
        ("Coin_Guild", "#7ED957", "#3F9C46", "shield"), ("Coin_Raid", "#FF7A59", "#CF4440", "skull"),
        ("Coin_Dice", "#FF9CC2", "#D9588F", "dice"), ("Coin_Infinity", "#B58BEF", "#7A4FC0", "chevrons"),
        ("Coin_Boss", "#8A93B4", "#565E80", "crown"), ("Point_Skill", "#4FB3E8", "#2F7FC1", "up"),
        ("Point_Star", "#6A62B0", "#453C7E", "star"), ("Point_Guest", "#FFF4DE", "#D9B98A", "crown"),
        ("Point_Mileage", "#5FD0C8", "#2F8F9C", "heart")):
    with reward(name) as p:
        coin(p, 0, 0, 36, face, shade, kind if name != "Point_Guest" else None)
        if name == "Point_Guest":
            sign(p, "crown", 0, 0, 1.7, "#E0488B")

# --- tickets ---


def ticket(name, face, shade, kind):
    with reward("Ticket_" + name) as p:
        p.placed(0, 0, -14)
        p.shape("M-42 -24 H42 V-9 C32 -8 32 8 42 9 V24 H-42 V9 C-32 8 -32 -8 -42 -9 Z", face, shade, "v.66")
        p.line("M-24 -18 V18 M24 -18 V18", 3, CREAM, 0.7)
        p.end()
        sign(p, kind, 0, 0, 1.5, CREAM, -14)


for look in (("Dungeon", "#FF7A59", "#CF4440", "dice"), ("Arena", "#4FB3E8", "#2F7FC1", "sword"),
             ("Kingdom", "#FFC44D", "#D9892B", "castle"), ("Raid", "#B58BEF", "#7A4FC0", "skull"),
             ("Level", "#7ED957", "#3F9C46", "up"), ("Draw", "#FF9CC2", "#D9588F", "star"),
             ("Stone", "#5FD0C8", "#2F8F9C", "gem")):
    ticket(*look)

# --- boxes for weapons, in five grades ---

BOXES = [(WOOD, IRON), (("#8FBF7A", "#55875A"), IRON), (("#6FA8E8", "#3A6DB5"), IRON), (("#B58BEF", "#7348B5"), GOLD),
         (("#FF8A66", "#C94440"), GOLD)]
for grade, (side, trim) in enumerate(BOXES, 1):
    for state, lift in (("", 0), ("_Open", -22)):  # how far the lid stands above the box
        with Picture(f"ShopGradeBox/Icon_GradeFixBox{grade:02}{state}", **FRAME) as p:
            if lift:
                p.shape("M-34 -2 L-31 -28 H31 L34 -2 Z", "#3B2638", "#5A3A4A", "v.4")
                p.flat("M-31 -3 C-26 -20 26 -20 31 -3 Z", GOLD[0])
            p.shape("M-38 -4 H38 V34 H-38 Z", *side, "v.6")
            p.line("M-24 -2 V32 M24 -2 V32", 13)
            p.line("M-24 -1 V31 M24 -1 V31", 5.5, trim[0])
            if grade > 2:
                p.shape("M-46 38 L-38 22 L-30 38 Z M30 38 L38 22 L46 38 Z", *trim, "v.5", outline=4)
            p.placed(0, -4 + lift, 0, 0.55 if lift else 1, 1)
            p.shape("M-41 0 C-41 -34 -26 -32 0 -32 C26 -32 41 -34 41 0 Z", *side, "v.66")
            p.line("M-24 -29 V0 M24 -29 V0", 13)
            p.line("M-24 -28 V0 M24 -28 V0", 5.5, trim[0])
            p.line("M-40 1 H40", 5)
            if grade == 5:
                sign(p, "crown", 0, -38, 1.1, GOLD[0], outline=4)
                p.placed(0, -4 + lift, 0, 0.55 if lift else 1, 1)
            p.shape("M-11 -8 H11 V12 C11 18 -11 18 -11 12 Z", *trim, "v.6")
            p.oval(0, 2, 3.4, light="#231A33", outline=0)
            p.line("M0 3 V9", 3.4)

# The same boxes in two parts, as they lie on the road and open (content/spine/box.puppet.xml).
for grade, (side, trim) in enumerate(BOXES, 1):
    with Picture(f"Box/Box_{grade}_Body") as p:
        p.shape("M-50 -48 H50 V0 H-50 Z", *side, "v.6")
        p.line("M-32 -46 V-2 M32 -46 V-2", 16)
        p.line("M-32 -45 V-3 M32 -45 V-3", 7, trim[0])
        if grade > 2:
            p.shape("M-60 5 L-50 -16 L-40 5 Z M40 5 L50 -16 L60 5 Z", *trim, "v.5", outline=4)
    with Picture(f"Box/Box_{grade}_Lid") as p:
        p.shape("M-54 0 C-54 -44 -34 -42 0 -42 C34 -42 54 -44 54 0 Z", *side, "v.66")
        p.line("M-32 -38 V-2 M32 -38 V-2", 16)
        p.line("M-32 -37 V-3 M32 -37 V-3", 7, trim[0])
        p.line("M-53 0 H53", 6)
        p.shape("M-14 -12 H14 V14 C14 22 -14 22 -14 14 Z", *trim, "v.6")
        p.oval(0, 1, 4.4, light="#231A33", outline=0)
        p.line("M0 2 V10", 4.4)
with Picture("Box/Inside") as p:
    p.shape("M-46 6 L-42 -32 H42 L46 6 Z", "#3B2638", "#5A3A4A", "v.4")
    p.flat("M-40 8 C-36 -16 36 -16 40 8 Z", GOLD[0])

# --- everything else ---

# Wherever it is paid with, won or picked up, it is the same stone.
for diamond in (reward("Diamond"), Picture("Common/Icon_Gem", box=(-42, -37, 84, 78), size=(56, 52)),
                Picture("Effects/Diamond", box=(-42, -38, 84, 80), size=(50, 48))):
    with diamond as p:
        p.shape("M-20 -34 H20 L38 -10 L0 38 L-38 -10 Z", "#F76AA5", "#D9458A", ("l", 30, -30, -30, 20, 0.62))
        p.flat("M-19 -31 H19 L34 -11 H-34 Z", "#FF9CC2")
        p.flat("M-14 -11 L0 -31 L14 -11 Z", "#FFD0E3")
        p.line("M-32 -10 H32 M-14 -10 L0 29 L14 -10", 3, "#D9458A")

with reward("Karma") as p:
    p.shape("M4 -42 C38 -8 36 38 0 40 C-36 38 -34 6 -18 -10 C-12 2 0 -8 4 -42 Z", "#E6D2FF", "#9A66E0", ("r", 4, 14, 21, 28))
    p.oval(-8, 14, 4.4, light="#231A33", outline=0)
    p.oval(11, 14, 4.4, light="#231A33", outline=0)
    p.line("M-4 25 Q2 30 8 25", 4)

with reward("Stone") as p:
    p.shape("M-36 16 L-24 -20 L4 -36 L32 -14 L34 18 L4 36 Z", "#A9E8E0", "#4A9AA0", ("l", 34, -36, -26, 36, 0.58))
    p.line("M-24 -20 L4 -8 L32 -14 M4 -8 L4 34", 4)
    sign(p, "star", 19, 10, 0.7, CREAM)

with reward("Rune") as p:
    p.shape("M-28 30 L-32 -14 C-30 -44 30 -44 32 -14 L28 30 C12 40 -12 40 -28 30 Z", "#C9B8E8", "#7F6BB0")
    p.line("M-10 18 V-18 L12 -4 L-10 10", 6, "#FFC44D")

with reward("Weapon") as p:
    for side in (-1, 1):
        p.placed(0, 4, 42 * side)
        p.shape("M0 -46 L8 -34 V12 H-8 V-34 Z", *IRON, "h.5")
        p.shape("M-16 12 H16 V19 H-16 Z", *GOLD, "v.5")
        p.shape("M-4 19 H4 V34 H-4 Z", "#8E4B3A")

with reward("Hero") as p:        # one of the cast
    Figure("hero", "1003", slots="arm2 body head face hair arm".split(), face="happy").paint(p, -3, 73, 0.57)

with reward("Costume") as p:
    p.shape("M-14 -34 C-6 -26 6 -26 14 -34 L42 -20 L32 4 L22 0 V36 H-22 V0 L-32 4 L-42 -20 Z", "#FF9CC2", "#D9588F", "h.7")
    sign(p, "star", 0, 6, 1.2, CREAM)

for name, drink, look in (("Boost", "#7ED957", "bolt"), ("Boost_Speed", "#4FB3E8", "bolt"), ("Boost_Skill", "#7ED957", "star"),
                          ("Boost_Touch", "#FF7A59", "down"), ("Boost_Gold", "#FFC44D", "bell"), ("Boost_Karma", "#9A66E0", "flame"),
                          ("Boost_Time", "#F76AA5", "up")):
    with reward(name) as p:
        p.shape("M-10 -30 V-12 C-36 0 -36 38 0 38 C36 38 36 0 10 -12 V-30 Z", "#BDEBFF", "#7AB8DC")
        p.flat("M-27 14 C-14 8 12 20 27 12 C26 30 14 35 0 35 C-14 35 -26 30 -27 14 Z", drink)
        p.shape("M-13 -40 H13 V-29 H-13 Z", *WOOD, "v.5")
        sign(p, look, 0, 18, 1, CREAM)

with reward("Turbo") as p:
    sign(p, "chevrons", 0, -2, 3.6, "#FFC44D", 90, outline=6)

with reward("Scrap") as p:
    for x, y, size in ((-12, 8, 1.0), (20, -18, 0.66)):
        p.placed(x, y, 10, size)
        p.line("M0 -31 V31 M-31 0 H31 M-22 -22 L22 22 M22 -22 L-22 22", 17)
        p.line("M0 -31 V31 M-31 0 H31 M-22 -22 L22 22 M22 -22 L-22 22", 8, IRON[1])
        p.oval(0, 0, 25, light=IRON[0], shade=IRON[1])
        p.oval(0, 0, 9, light="#5C4C80")
        p.end()

with reward("Film") as p:
    p.shape("M-40 -28 H40 V28 H-40 Z", "#5C4C80", "#41345E", "v.7")
    for x in (-30, -10, 10, 30):
        p.flat(f"M{x - 5} -24 H{x + 5} V-17 H{x - 5} Z M{x - 5} 17 H{x + 5} V24 H{x - 5} Z", CREAM)
    p.shape("M-9 -13 L15 0 L-9 13 Z", *GOLD, "v.6", outline=4)

with reward("Apple") as p:
    p.shape("M0 -20 C-14 -32 -40 -20 -34 10 C-30 34 -14 42 0 35 C14 42 30 34 34 10 C40 -20 14 -32 0 -20 Z", "#FF7A6B",
            "#C93F4A")
    p.line("M0 -20 C0 -32 4 -38 10 -42", 7)
    p.shape("M6 -26 C10 -42 28 -44 38 -38 C32 -24 18 -20 6 -26 Z", "#8FE36A", "#3F9C46", "v.5")
    p.line("M-24 -6 C-23 -14 -18 -18 -13 -19", 5, CREAM)

with reward("Piece") as p:
    p.shape("M-30 -24 H-8 C-16 -42 16 -42 8 -24 H30 V-2 C48 -10 48 22 30 14 V36 H-30 V14 C-14 22 -14 -10 -30 -2 Z",
            "#FFDD7A", "#E0A53E", "d.62")

with reward("Badge") as p:
    p.shape("M-22 4 L-30 42 L-12 32 L0 40 L12 32 L30 42 L22 4 Z", "#4FB3E8", "#2F7FC1", "h.5")
    p.oval(0, -10, 29, light=GOLD[0], shade=GOLD[1])
    sign(p, "star", 0, -10, 1.6, CREAM)

with reward("Thread") as p:      # what accessories are made of
    p.shape("M-22 -22 H22 V22 H-22 Z", "#FF9CC2", "#D9588F", "h.62")
    p.line("M-20 -12 L20 -6 M-20 -2 L20 4 M-20 8 L20 14", 3, "#B8406F")
    p.shape("M-30 -36 H30 V-22 H-30 Z M-30 22 H30 V36 H-30 Z", *WOOD, "v.5")

with reward("Card") as p:
    p.placed(-10, 2, -12)
    p.shape("M-22 -34 H22 V34 H-22 Z", "#6A62B0", "#453C7E", "d.6")
    p.placed(8, 0, 9)
    p.shape("M-24 -36 H24 V36 H-24 Z", "#FFF4DE", "#E0C9A8", "d.7")
    p.end()
    sign(p, "flame", 8, 0, 1.8, "#FF8A3D", 9)

with reward("Experience") as p:
    sign(p, "star", 0, 0, 3.8, "#7ED957", outline=6)
    p.line("M-12 -4 L-8 -14", 5, CREAM)

# --- relics ---


def relic(name):
    return Picture("Relic/Relic_" + name, **FRAME)


with relic("Clapper") as p:
    p.ring(0, -33, 8, 5, "#8A93B4")
    p.shape("M-5 -26 H5 L8 8 H-8 Z", *IRON, "h.5")
    p.oval(0, 20, 20, light=IRON[0], shade=IRON[1])
    p.line("M-17 18 C-8 24 8 24 17 18", 4, "#6E78A0")
    p.line("M-30 4 C-36 14 -36 26 -30 36 M30 4 C36 14 36 26 30 36", 5, GOLD[0])

with relic("Purse") as p:
    p.shape("M-16 -16 C-42 0 -40 38 -14 38 H14 C40 38 42 0 16 -16 Z", "#B5603F", "#7E3E36")
    p.shape("M-26 -34 C-14 -24 14 -24 26 -34 L16 -12 H-16 Z", "#B5603F", "#7E3E36", "v.5")
    p.line("M-18 -13 H18", 9, GOLD[0])
    p.oval(0, 14, 13, light="#231A33", outline=0)
    p.line("M-8 10 C-4 4 4 4 8 10", 3, "#5C4C80")

with relic("Candle") as p:
    p.shape("M-34 24 H34 L26 40 H-26 Z", *GOLD, "v.5")
    p.shape("M-14 -8 C-14 -14 14 -14 14 -8 V24 H-14 Z", CREAM, "#E0C08F", "h.6")
    p.shape("M-14 -8 C-14 -14 14 -14 14 -8 V4 L8 -1 L3 9 L-4 0 L-10 6 L-14 2 Z", "#FFFFFF", outline=3.5)
    p.shape("M2 -44 C16 -30 14 -16 2 -13 C-12 -16 -12 -28 2 -44 Z", "#FFF0A0", "#FF8A3D", ("r", 2, -22, 7, 10))

with relic("Rivet") as p:
    p.placed(0, 0, 24)
    p.shape("M-9 -8 H9 L7 40 H-7 Z", *IRON, "h.5")
    p.shape("M-30 -8 C-30 -44 30 -44 30 -8 Z", *IRON, "o.12,.12,.5")
    p.line("M-14 -22 L-4 -16 M12 -26 L18 -18", 4, "#B5703F")

with relic("Pillow") as p:
    p.shape("M-40 -24 C-22 -14 22 -14 40 -24 C30 -8 30 14 40 28 C22 20 -22 20 -40 28 C-30 14 -30 -8 -40 -24 Z", "#F1ECFF",
            "#B7A9DB")
    p.line("M-16 -12 L-10 18 M10 -12 L14 18", 5, "#8FB8E8")
    for x, y in ((-40, -25), (40, -25), (-40, 29), (40, 29)):
        p.oval(x * 0.98, y * 0.96, 5, light=GOLD[0], outline=4)

with relic("Button") as p:
    p.oval(0, 0, 36, light="#7A5F9C", shade="#4A3B66")
    p.ring(0, 0, 25, 3, "#4A3B66", 0)
    for x in (-8, 8):
        for y in (-8, 8):
            p.oval(x, y, 4.4, light="#231A33", outline=0)
    p.line("M-8 -8 L8 8 M8 -8 L-8 8", 4, "#FFDD7A")
    p.line("M8 8 C22 20 24 34 40 38", 4, "#FFDD7A")

with relic("Vane") as p:
    p.shape("M-4 -6 H4 V42 H-4 Z", *IRON, "h.5")
    p.line("M-32 18 H32", 10)
    p.line("M-32 18 H32", 4, GOLD[0])
    p.shape("M-36 -6 L-26 -30 L-14 -14 C-6 -10 2 -16 4 -28 C6 -40 20 -42 24 -32 L34 -27 L24 -22 C24 -6 12 4 -6 4 C-20 4 -28 "
            "0 -36 -6 Z", *GOLD, "v.6")
    p.shape("M8 -36 L10 -46 L16 -40 L22 -46 L23 -35 Z", "#FF7A59", outline=4)
    p.oval(16, -30, 2.6, light="#231A33", outline=0)

with relic("Scales") as p:
    p.shape("M-4 -34 H4 V30 H-4 Z M-20 30 H20 V39 H-20 Z", *GOLD, "h.5")
    p.line("M-32 -16 L32 -28", 10)
    p.line("M-32 -16 L32 -28", 4, GOLD[0])
    for x, y in ((-30, -16), (30, -28)):
        p.line(f"M{x} {y} L{x - 13} {y + 26} M{x} {y} L{x + 13} {y + 26}", 3.5)
        p.shape(f"M{x - 17} {y + 26} H{x + 17} C{x + 12} {y + 40} {x - 12} {y + 40} {x - 17} {y + 26} Z", *GOLD, "v.5",
                outline=4)
    p.oval(0, -37, 5.5, light="#FF7A59", outline=4)

# --- badges: ten levels of the account each ---

BADGES = [("#D9A07A", "#9C6247"), ("#D5DCEC", "#8A93B4"), ("#FFD25E", "#D9892B"), ("#8FE0C8", "#3A9A94"),
          ("#B9A0F5", "#7450C0"), ("#FF9CA8", "#CF4460")]
for level, (face, shade) in enumerate(BADGES, 1):
    with Picture(f"Badge/Badge_{level}", **FRAME) as p:
        if level > 3:
            p.shape("M-16 -6 C-30 -26 -40 -26 -46 -22 C-42 -4 -36 12 -16 18 Z M16 -6 C30 -26 40 -26 46 -22 C42 -4 36 12 16 "
                    "18 Z", CREAM, "#D9C4A0", "v.6")
        if level > 1:
            p.shape("M-16 10 L-26 42 L-8 34 L0 42 L8 34 L26 42 L16 10 Z", "#4FB3E8", "#2F7FC1", "h.5")
        p.shape("M0 -36 L30 -28 C30 4 22 20 0 32 C-22 20 -30 4 -30 -28 Z", face, shade, "h.5")
        sign(p, "bell", 0, -4, 1.5, CREAM, outline=0)
        if level > 2:
            sign(p, "crown", 0, -36, 1.0 + (level > 5) * 0.3, GOLD[0], outline=4)
