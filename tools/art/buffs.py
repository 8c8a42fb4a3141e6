"""Signs of buffs over the bars of HP, seen no larger than a thumb nail: content/Atlas/Buff."""
from drawing import Picture
from signs import sign

CREAM = "#FFF4DE"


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
