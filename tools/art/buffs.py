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
    sign(p, "sword", -4, -3, 1.75, "#E9EEFA", 45, outline=4)
    sign(p, "down", 12, 10, 0.9, "#FF7A59", outline=4)
with buff("Strong") as p:
    sign(p, "sword", -4, -3, 1.75, "#E9EEFA", 45, outline=4)
    sign(p, "up", 12, 10, 0.9, "#7ED957", outline=4)
with buff("Haste") as p:
    p.shape("M-17 -13 L0 0 L-17 13 Z M1 -13 L18 0 L1 13 Z", "#7ED957")
with buff("Slow") as p:
    p.oval(0, 0, 17, light="#FFF4DE")
    p.line("M0 0 V-10 M0 0 L7 4", 4.5)
with buff("Taunt") as p:
    p.shape("M-14 -12 L14 -16 L16 6 L4 8 L-2 17 L-5 9 L-16 10 Z", "#FF8DBB")
    p.line("M1 -9 L0 0", 4.5)
    p.oval(0, 4, 1.4, light="#231A33", outline=2)
with buff("Steal") as p:
    sign(p, "heart", -3, 0, 1.6, "#63D9C4", outline=5)
    sign(p, "up", 11, 9, 0.9, "#7ED957", outline=4)
