"""Icons of skills on bright tiles, of passives on dark ones (Atlas/skill), and of buffs over the bars of HP (Atlas/Buff)."""
from drawing import Picture
from signs import sign

CREAM = "#FFF4DE"
GOLD = "#FFC44D", "#D9892B"
STEEL = "#E9EEFA", "#9AA5C8"
FRAME = (-48, -48, 96, 96)


def tile(name, light, shade):
    p = Picture("skill/" + name, box=FRAME)
    p.shape("M-28 -43 H28 C38 -43 43 -38 43 -28 V28 C43 38 38 43 28 43 H-28 C-38 43 -43 38 -43 28 V-28 C-43 -38 -38 -43 -28 -43 Z",
            light, shade, "d.56")
    return p


# --- skills ---

with tile("Skill_Peal", "#FF8F6B", "#D9534F") as p:
    p.line("M-31 -16 C-36 -4 -36 8 -31 20 M31 -16 C36 -4 36 8 31 20", 5, CREAM)
    p.shape("M-23 18 C-14 10 -20 -26 0 -26 C20 -26 14 10 23 18 Z", *GOLD)
    p.oval(0, 25, 6, light=GOLD[0])
    p.line("M0 -33 V-28", 7)

with tile("Skill_Spring", "#6FE0D0", "#2F9FB8") as p:
    p.shape("M-36 26 C-36 -10 -16 -30 8 -26 C26 -22 28 0 14 4 C6 6 0 -2 6 -8 C-8 -8 -8 12 10 14 C22 16 30 10 36 4 V26 C36 34 32 36 26 36 H-26 C-32 36 -36 34 -36 26 Z",
            "#E6FFFA", "#7FD3E8", "v.55")
    sign(p, "plus", 24, -24, 1.1, "#7ED957", outline=4)

with tile("Skill_Comet", "#6A62B0", "#3D3570") as p:
    p.shape("M38 -38 L-8 -8 L-20 18 L10 8 Z", "#FF9CC2", "#E0488B", "h.5", outline=4)
    p.oval(-10, 10, 20, light=GOLD[0], shade=GOLD[1])
    sign(p, "star", -10, 10, 1, CREAM)
    for x, y in ((-30, -26), (-16, -34), (30, 22)):
        p.oval(x, y, 2.6, light=CREAM, outline=0)

with tile("Skill_Gale", "#A9E06F", "#4E9E4B") as p:
    p.line("M-34 -18 C-10 -34 16 -30 10 -16 C6 -8 -4 -14 0 -20 M-34 22 C-8 10 22 12 18 28 C14 36 4 32 6 26", 6, CREAM)
    p.line("M-34 12 L22 -4", 12)
    p.line("M-34 12 L22 -4", 5, "#C18A5E")
    p.shape("M16 -16 L40 -9 L22 8 L24 -4 Z", *STEEL, "v.5", outline=4)

with tile("Skill_Gate", "#7CC0F2", "#3A78C0") as p:
    p.shape("M0 -34 L28 -26 C28 6 20 24 0 34 C-20 24 -28 6 -28 -26 Z", *STEEL, "h.5")
    sign(p, "castle", 0, 0, 1.6, "#3F87D6")

with tile("Skill_Anvil", "#FFB24D", "#D96A2B") as p:
    p.shape("M-34 34 L-22 18 L-28 8 L-10 14 L0 2 L10 14 L28 8 L22 18 L34 34 Z", "#FFF0A0", "#FF8A3D", "v.6", outline=4)
    p.placed(4, -12, 28)
    p.shape("M-5 -4 H5 V-32 H-5 Z", "#A8764F", "#7A4F3C", "h.5", outline=4)
    p.shape("M-27 -6 H27 V20 H-27 Z", "#AEB8D6", "#6E78A0", "v.6")
    p.line("M-15 -4 V18 M15 -4 V18", 5, GOLD[0])

with tile("Skill_Daggers", "#B58BEF", "#6B42B0") as p:
    for turn in (-44, 44, 0):
        p.placed(0, 26, turn)
        p.shape("M-7 -22 C-9 -40 -5 -50 0 -60 C5 -50 9 -40 7 -22 Z", *STEEL, "h.5", outline=4)
        p.shape("M-10 -23 H10 V-16 H-10 Z", GOLD[0], outline=4)
        p.shape("M-4 -16 H4 V-2 H-4 Z", "#4A3B66", outline=4)

# --- passives ---


def passive(name):
    return tile("Passive_" + name, "#5C4C80", "#41345E")


with passive("Fist") as p:
    p.shape("M-22 -12 C-22 -24 -10 -26 -6 -20 C-2 -28 8 -26 10 -20 C16 -26 26 -20 24 -10 V10 C24 24 12 30 0 30 C-14 30 -24 22 -24 8 Z", "#FFD8B1", "#F3AF83")
    p.line("M-6 -18 V-2 M9 -18 V-2 M-22 4 C-12 8 -6 4 -2 0", 4)

with passive("Wall") as p:
    for x, y, wide in ((-30, -22, 28), (0, -22, 30), (-30, -6, 16), (-12, -6, 26), (16, -6, 14), (-30, 10, 28), (0, 10, 30)):
        p.shape(f"M{x} {y} H{x + wide} V{y + 14} H{x} Z", "#F2A65E", "#C96A48", "v.55", outline=4)

with passive("Shield") as p:
    p.shape("M0 -32 L26 -24 C26 6 18 22 0 32 C-18 22 -26 6 -26 -24 Z", "#7CC0F2", "#3A78C0", "h.5")
    p.line("M-13 -14 C-13 0 -9 10 -2 16", 4, CREAM)

with passive("Attack") as p:
    p.placed(-4, 4, 40)
    p.shape("M0 -40 L8 -28 V10 H-8 V-28 Z", *STEEL, "h.5")
    p.shape("M-17 9 H17 V17 H-17 Z", GOLD[0])
    p.shape("M-4 17 H4 V30 H-4 Z", "#8E4B3A")
    p.end()
    sign(p, "up", 26, 20, 0.95, "#7ED957", outline=4)

with passive("Heart") as p:
    sign(p, "heart", 0, 1, 3, "#FF6F7E", outline=5)
    p.line("M-17 -10 C-18 -16 -12 -18 -9 -17", 4.5, "#FFD0D6")

with passive("Burst") as p:
    p.shape("M0 -34 L8 -14 L28 -22 L18 -4 L34 6 L14 10 L18 32 L2 18 L-14 32 L-12 12 L-34 10 L-18 -4 L-28 -24 L-8 -14 Z", "#FFE07A", "#FF8A3D", "v.6")
    sign(p, "bolt", 0, 0, 1.2, CREAM, outline=3.5)

with passive("Karma") as p:
    p.shape("M4 -34 C28 -10 30 30 0 32 C-28 30 -26 4 -14 -8 C-10 2 0 -6 4 -34 Z", "#C9A4FF", "#8A55D6", ("r", 4, 12, 17, 22))
    p.oval(-6, 12, 3.6, light="#231A33", outline=0)
    p.oval(9, 12, 3.6, light="#231A33", outline=0)
    p.line("M-3 21 Q2 25 7 21", 3.5)

with passive("Eye") as p:
    p.shape("M-34 2 C-20 -24 20 -24 34 2 C20 24 -20 24 -34 2 Z", CREAM, "#E0C9B0")
    p.oval(0, 0, 14, light="#FFC44D", shade="#D9892B")
    p.oval(0, 0, 6, light="#231A33", outline=0)
    p.oval(4, -5, 3, outline=0)
    p.line("M-26 -24 L-8 -28 M10 -30 L28 -24", 5, "#A8764F")

with passive("Gold") as p:
    for x, y in ((-14, 18), (14, 18), (0, 4), (0, -14)):
        p.oval(x, y, 17, 12, light=GOLD[0], shade=GOLD[1], lit="v.6", outline=4)
        p.oval(x, y - 2, 8, 5, light="#FFEBB0", outline=0)

with passive("Fear") as p:
    p.shape("M-24 30 V-4 C-24 -38 24 -38 24 -4 V30 L12 20 L0 30 L-12 20 Z", "#F1ECFF", "#B7A9DB")
    p.oval(-8, -6, 5, 8, light="#231A33", outline=0)
    p.oval(9, -6, 5, 8, light="#231A33", outline=0)
    p.oval(1, 10, 6, 7, light="#231A33", outline=0)

with passive("Stone") as p:
    p.shape("M-30 12 L-18 -18 L6 -30 L28 -8 L26 20 L-4 30 Z", "#9FE0D8", "#4A9AA0", ("l", 28, -30, -20, 30, 0.6))
    p.line("M-18 -18 L2 -6 L28 -8 M2 -6 L-4 28", 3.5)

with passive("Speed") as p:
    sign(p, "chevrons", 0, -2, 2.8, "#7ED957", 90, outline=5)

with passive("Luck") as p:
    p.line("M2 6 C4 18 10 26 18 30", 9)
    p.line("M2 6 C4 18 10 26 18 30", 4, "#3F9C46")
    for turn in (0, 90, 180, 270):
        p.placed(0, -2, turn + 45)
        p.shape("M0 -2 C-18 -8 -16 -28 -4 -26 C-1 -26 0 -23 0 -22 C0 -23 1 -26 4 -26 C16 -28 18 -8 0 -2 Z", "#8FE36A", "#3F9C46", "v.6", outline=4)

# --- buffs, seen no larger than a thumb nail ---


def buff(name):
    return Picture("Buff/Buff_" + name, outline=5, box=(-22, -22, 44, 44))


with buff("Shield") as p:
    sign(p, "shield", 0, 0, 1.75, "#4FB3E8", outline=5)
    p.line("M-7 -8 C-7 0 -5 5 -2 8", 3.5, CREAM)
with buff("Guard") as p:
    sign(p, "shield", 0, 0, 1.75, "#7ED957", outline=5)
    sign(p, "heart", 0, 0, 0.7, CREAM)
with buff("Stun") as p:
    sign(p, "star", 0, 0, 1.85, "#FFC44D", outline=5)
    p.line("M-4 -2 L-1 1 M-1 -2 L-4 1 M2 -2 L5 1 M5 -2 L2 1", 2)
with buff("Weak") as p:
    sign(p, "sword", -5, -2, 1.5, "#D5DCEC", 45, outline=4.5)
    sign(p, "down", 10, 8, 0.95, "#FF7A59", outline=4)
with buff("Strong") as p:
    sign(p, "sword", -5, -2, 1.5, "#D5DCEC", 45, outline=4.5)
    sign(p, "up", 10, 8, 0.95, "#7ED957", outline=4)
with buff("Haste") as p:
    sign(p, "chevrons", 0, -1, 1.75, "#7ED957", 90, outline=5)
