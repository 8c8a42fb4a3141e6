"""How heroes strike and what monsters are made of: content/Atlas/Type/Type_KIND.svg, a cream sign for a coloured ground, and
Boss_KIND.svg, the mark of a boss of that kind.
"""
from drawing import Picture

CREAM = "#FFF4DE", "#E0C9A8"

KINDS = {
    "Blade": ("#FF7A59", "#CF4440", "M9 -15 L15 -15 L15 -9 L0 6 L5 11 L2 14 L-4 9 L-10 15 L-15 10 L-9 4 L-14 -2 L-11 -5 L-6 "
              "0 Z"),
    "Arrow": ("#7ED957", "#3F9C46", "M15 -15 L13 1 L8 -4 L-3 7 L-3 12 L-8 16 L-9 9 L-16 8 L-12 3 L-7 3 L4 -8 L-1 -13 Z"),
    "Magic": ("#B58BEF", "#7A4FC0", "M0 -17 L4.6 -4.6 L17 0 L4.6 4.6 L0 17 L-4.6 4.6 L-17 0 L-4.6 -4.6 Z"),
    "Plant": ("#8FD65E", "#4E9E4B", "M-14 14 C-18 -8 -4 -18 16 -16 C17 6 6 17 -8 12 L-12 16 Z"),
    "Stone": ("#E8835A", "#A94B42", "M-16 8 L-11 -8 L2 -15 L14 -6 L16 9 L4 14 L-10 14 Z"),
    "Iron": ("#9AA5C8", "#5C6486", "M-14 14 V-2 C-14 -20 14 -20 14 -2 V14 H3 V4 H10 V-1 H-10 V4 H-3 V14 Z"),
    "Ghost": ("#8FB8F0", "#5579C0", "M-13 15 V-2 C-13 -20 13 -20 13 -2 V15 L6 10 L0 15 L-6 10 Z"),
    "Wing": ("#FFC44D", "#D9892B", "M16 -14 C-4 -18 -18 -4 -15 14 C-9 8 -6 12 -2 8 C2 11 6 6 6 2 C12 3 15 -4 16 -14 Z"),
}

for kind, (face, shade, sign) in KINDS.items():
    with Picture(f"Type/Type_{kind}", outline=4.5, box=(-22, -22, 44, 44)) as p:
        p.shape(sign, *CREAM, "d.6")
        if kind == "Ghost":
            p.oval(-5, -3, 2.6, 3.6, light="#231A33", outline=0)
            p.oval(5, -3, 2.6, 3.6, light="#231A33", outline=0)
    with Picture(f"Type/Boss_{kind}", outline=4.5, box=(-32, -32, 64, 64)) as p:
        p.shape("M-16 -8 C-28 -10 -30 -20 -26 -28 C-22 -20 -14 -18 -8 -18 Z M16 -8 C28 -10 30 -20 26 -28 C22 -20 14 -18 8 "
                "-18 Z", *CREAM, "v.5")
        p.shape("M0 -20 C22 -20 24 -2 18 8 L12 11 V24 H-12 V11 L-18 8 C-24 -2 -22 -20 0 -20 Z", face, shade)
        p.oval(-8, 0, 5, 6, light="#231A33", outline=0)
        p.oval(8, 0, 5, 6, light="#231A33", outline=0)
        p.line("M-5 15 V23 M5 15 V23", 3)
