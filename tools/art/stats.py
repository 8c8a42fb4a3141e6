"""Signs of stats. Icon_Stat_NAME: of a hero; icon_ps_NN: what he lends to the touch hero, on a plate of its own colour.
Icon_L_Bus and Icon_Basic_Barricade say whose the stats are.
"""
from drawing import Picture
from signs import SIGNS

CORAL, SKY, LEAF, GOLD, VIOLET = ("#FF7A59", "#CF4440"), ("#4FB3E8", "#2F7FC1"), ("#7ED957", "#3F9C46"), \
    ("#FFC44D", "#E8892B"), ("#B58BEF", "#7A4FC0")
BOX = (-24, -24, 48, 48)

for name, sign, look in (("Attack", "sword", GOLD), ("Defense", "shield", SKY), ("HP", "heart", CORAL)):
    with Picture(f"Common/Icon_Stat_{name}", outline=4, box=BOX) as p:
        p.placed(0, 0, 45 if sign == "sword" else 0, 2).shape(SIGNS[sign], *look, "d.6", outline=2)

for number, (sign, look) in enumerate((("heart", CORAL), ("sword", GOLD), ("shield", SKY), ("star", LEAF),
                                       ("bolt", VIOLET)), 1):
    with Picture(f"Common/icon_ps_{number:02}", outline=4, box=BOX) as p:
        p.oval(0, 0, 21, light=look[0], shade=look[1])
        p.placed(0, 0, 0, 1.25).flat(SIGNS[sign], "#FFF4DE")

with Picture("Common/Icon_L_Bus", outline=4, box=BOX) as p:
    p.shape("M-20 10 V-10 C-20 -15 -16 -17 -12 -17 H8 C15 -17 20 -8 20 -2 V10 Z", *GOLD, "v.7")
    p.shape("M-14 -10 H-4 V-2 H-14 Z M2 -10 H8 C12 -10 14 -5 14 -2 H2 Z", "#FFF4DE", outline=3)
    p.oval(-10, 12, 6, light="#9A92A8").oval(10, 12, 6, light="#9A92A8")
with Picture("Common/Icon_Basic_Barricade", outline=4, box=BOX) as p:
    p.shape("M-20 17 V-5 L-14 -15 L-8 -5 V17 Z M-6 17 V-7 L0 -18 L6 -7 V17 Z M8 17 V-5 L14 -15 L20 -5 V17 Z",
            "#E0A66A", "#A8662A", "h.6")
    p.line("M-21 6 H21", 7).line("M-20 6 H20", 3, "#FFEBB0")
