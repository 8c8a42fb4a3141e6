"""The bosses of the raids: the parts of content/spine/warden.puppet.xml. Each has a front and a back."""
from drawing import INK, Picture

GLOW = {"Root": "#C8FF6B", "Thorn": "#FF8DBB", "Stone": "#FFC44D", "Iron": "#7FE9FF", "Night": "#E3B8FF"}
CLOTH = {"Root": ("#7A6A3E", "#4C4430"), "Thorn": ("#7C4A78", "#4B2F58"), "Stone": ("#9AA0B8", "#666C8C"),
         "Iron": ("#4F6C8A", "#33476A"), "Night": ("#4A3C69", "#2E2442")}
TRIM = {"Root": ("#A9C95A", "#6C8A3E"), "Thorn": ("#E0488B", "#96305F"), "Stone": ("#C9B08A", "#8E7258"),
        "Iron": ("#C9D0E2", "#8A93B4"), "Night": ("#7A6BB0", "#544A88")}
SKIN = {"Root": ("#C18A5E", "#8A5A43"), "Thorn": ("#8FBF6A", "#557F4C"), "Stone": ("#C3C8DA", "#868DAA"),
        "Iron": ("#B9783F", "#7F4B32"), "Night": ("#2E2442", "#1E1730")}

# The lower edge of the mantle, from the left to the right.
HEM = {
    "Root": "L-98 44 L-78 34 L-66 58 L-48 36 L-30 60 L-10 38 L8 62 L26 38 L46 58 L62 36 L80 56 L96 40",
    "Thorn": "L-104 48 L-82 32 L-62 50 L-42 30 L-20 52 L0 32 L22 52 L42 30 L64 50 L82 32 L102 46",
    "Stone": "L-92 36 L-70 52 L-40 44 L-18 56 L12 46 L40 56 L66 44 L92 40",
    "Iron": "L-90 46 L-60 50 L-56 40 L-22 52 L-18 42 L18 52 L22 42 L56 50 L60 40 L90 46",
    "Night": "C-92 62 -76 30 -60 50 C-48 66 -32 32 -16 52 C-4 68 14 34 28 52 C42 66 60 32 72 50 C82 62 92 44 98 40",
}


def mantle(p, kind):
    if kind == "Night":                                    # nobody has ever seen his feet
        p.shape("M-40 -104 C-74 -92 -92 -40 -88 -6 C-84 20 -62 14 -64 36 C-52 30 -44 20 -40 30 C-36 46 -24 40 -26 62 C-12 50 -4 34 4 44 "
                "C10 56 26 52 30 68 C38 50 30 36 42 28 C54 22 62 34 70 38 C66 20 84 18 88 -4 C92 -40 76 -92 42 -104 C18 -114 -18 -114 "
                "-40 -104 Z", *CLOTH[kind], lit="o.2,.12,.5")
        return
    p.shape(f"M-40 -104 C-74 -92 -86 -30 -96 40 {HEM[kind]} C86 -30 76 -92 42 -104 C18 -114 -18 -114 -40 -104 Z",
            *CLOTH[kind], lit="o.2,.12,.5")
    if kind == "Thorn":                                    # a rose upside down
        for y, size, xs in ((22, 1.0, (-84, -50, -16, 18, 52, 84)), (0, 0.94, (-66, -33, 0, 33, 66))):
            for x in xs:
                p.shape(f"M{x - 21 * size:g} {y - 22} C{x - 30 * size:g} {y + 12} {x - 14 * size:g} {y + 34} {x} {y + 38} C{x + 14 * size:g} "
                        f"{y + 34} {x + 30 * size:g} {y + 12} {x + 21 * size:g} {y - 22} Z", "#F06CA6", "#B8407C", "v.5", outline=3.5)
        p.shape("M-74 -34 C-40 -14 40 -14 74 -34 L80 -12 C40 8 -40 8 -80 -12 Z", "#8FBF6A", "#557F4C", "v.5", outline=3.5)


def collar(p, kind):
    light, shade = TRIM[kind]
    if kind == "Root":
        p.shape("M-62 -86 L-78 -112 L-52 -104 L-48 -130 L-28 -108 L-12 -132 L2 -108 L22 -130 L32 -106 L56 -126 L52 -102 L78 -108 "
                "L62 -84 C30 -66 -30 -66 -62 -86 Z", light, shade, "v.6")
    elif kind == "Thorn":
        p.shape("M-64 -84 L-96 -118 L-54 -106 L-40 -126 L-20 -104 H22 L42 -126 L56 -106 L96 -118 L64 -84 C30 -64 -30 -64 -64 "
                "-84 Z", light, shade, "v.6")
    elif kind == "Stone":
        p.shape("M-76 -80 L-84 -116 L-40 -124 L-30 -104 H32 L42 -124 L84 -116 L76 -80 L40 -70 H-40 Z", light, shade, "d.6")
    elif kind == "Iron":
        p.shape("M-84 -72 C-92 -112 -58 -124 -34 -108 H36 C58 -124 92 -112 84 -72 L50 -82 H-50 Z", light, shade, "v.55")
        for x in (-66, 66):
            p.oval(x, -92, 5, light="#FFC44D", outline=3)
    else:
        p.shape("M-70 -78 C-84 -110 -52 -122 -30 -108 C-10 -98 12 -98 32 -108 C54 -122 86 -110 72 -78 C36 -62 -34 -62 -70 -78 Z",
                light, shade, "v.55")


for kind in GLOW:
    glow = GLOW[kind]
    with Picture(f"Warden/{kind}_Front", 4) as p:
        mantle(p, kind)
        low = "L20 -18 L4 -10 L-14 -18" if kind in ("Thorn", "Iron") else "L26 8 L4 26 L-20 8" if kind == "Night" else "L34 44 L4 58 L-28 44"
        p.shape(f"M-18 -96 H22 {low} Z", *SKIN["Night"], lit="h.7")                 # the dark between its halves
        if kind == "Root":
            p.line("M-6 -70 C10 -40 -10 -20 6 10 M18 -66 C8 -44 24 -20 14 12", 5, "#8A5A43")
            p.oval(4, -38, 11, light=glow, shade="#6C8A3E", outline=3.5)
        elif kind == "Thorn":
            p.line("M2 -84 C20 -66 -12 -46 4 -24", 6, "#7FB060")
            p.flat("M4 -64 L20 -70 L13 -55 Z M0 -42 L-14 -50 L-7 -34 Z", "#FF8DBB")
        elif kind == "Stone":
            p.line("M4 -80 L-8 -46 L10 -28 L-4 6 L8 34", 5, glow)
            p.line("M-8 -46 L-20 -40 M10 -28 L24 -22", 4, glow)
        elif kind == "Iron":
            for x in (-52, -18, 18, 54):                       # plates over the hips
                p.shape(f"M{x - 21} -12 H{x + 21} L{x + 24} 32 L{x} 42 L{x - 24} 32 Z", "#A9B2CC", "#6C7698", "h.6")
            p.shape("M-58 -90 C-70 -56 -66 -22 -52 -6 C-20 8 26 8 56 -6 C70 -22 74 -56 62 -90 C30 -76 -26 -76 -58 -90 Z", "#D5DCEC", "#8A93B4",
                    "o.14,.16,.5")
            p.line("M3 -78 V2 M-56 -30 C-20 -18 26 -18 60 -30", 4, "#6C7698")
            p.oval(3, -42, 15, light=glow, shade="#3FA9C8", outline=4)
        else:
            for x, y, r in ((0, -72, 3), (12, -50, 4), (-8, -34, 3), (14, -16, 3), (0, -2, 5), (6, 14, 3)):
                p.oval(x, y, r, light=glow, outline=0)
        collar(p, kind)

    with Picture(f"Warden/{kind}_Back", 4) as p:
        mantle(p, kind)
        if kind != "Thorn":
            p.line("M-44 -60 C-52 -20 -58 -4 -60 10 M44 -60 C52 -20 58 -4 60 10 M0 -64 V14", 4, INK, 0.45)
        # The sign of the cracked bell.
        p.shape("M-24 -2 C-20 -46 20 -46 24 -2 L32 8 H-32 Z", TRIM[kind][1], None, outline=3.5)
        p.line("M2 -32 L-6 -20 L4 -12 L-4 6", 4, INK)
        collar(p, kind)

    with Picture(f"Warden/{kind}_Arm", 4) as p:
        p.shape("M-20 -8 C-18 -24 18 -24 20 -8 L30 50 L12 42 L0 56 L-12 42 L-30 50 Z", *CLOTH[kind], lit="h.62")

    with Picture(f"Warden/{kind}_Hand", 4) as p:
        if kind in ("Stone", "Iron"):
            p.shape("M-20 -10 H20 L28 10 L24 34 H10 L6 20 L0 36 H-12 L-12 20 L-22 30 L-28 8 Z", *SKIN[kind], lit="h.66")
        else:
            p.shape("M-16 -10 C-4 -18 10 -16 18 -8 L28 16 L22 44 L14 22 L8 52 L0 24 L-8 48 L-12 20 L-26 30 L-22 4 Z",
                    *SKIN[kind], lit="h.66")

# --- heads, from before and behind ---
with Picture("Warden/Root_Face", 4) as p:
    p.shape("M-38 -4 C-52 -40 -34 -82 6 -84 C44 -82 56 -44 44 -8 L30 16 L18 4 L8 26 L-4 6 L-18 22 L-24 2 Z", *SKIN["Root"])
    p.flat("M-10 -46 L18 -36 L12 -24 C0 -22 -8 -32 -10 -46 Z M50 -46 L30 -36 L34 -24 C44 -24 50 -34 50 -46 Z", INK)
    p.oval(7, -32, 5.5, light=GLOW["Root"], outline=0)
    p.oval(39, -32, 5, light=GLOW["Root"], outline=0)
    p.line("M-26 -56 L-14 -66 M-30 -30 L-20 -26 M10 -72 L14 -58", 4, "#8A5A43")
with Picture("Warden/Root_Nape", 4) as p:
    p.shape("M-42 0 C-54 -40 -36 -82 4 -84 C44 -82 56 -42 44 0 Z", *SKIN["Root"])
    p.line("M-20 -66 C-12 -40 -22 -20 -16 0 M6 -76 V0 M28 -64 C20 -40 30 -20 24 0", 4, "#8A5A43")
with Picture("Warden/Root_Crown", 4) as p:
    p.shape("M-40 10 L-64 -30 L-44 -24 L-52 -62 L-26 -26 L-18 -76 L4 -28 L22 -80 L28 -26 L58 -58 L46 -20 L70 -24 L42 12 Z",
            "#8A5A43", "#5F3D34", "h.6")
    for x, y in ((-64, -30), (-18, -76), (22, -80), (58, -58), (70, -24)):
        p.oval(x, y, 9, light="#A9C95A", shade="#6C8A3E", outline=3.5)

with Picture("Warden/Thorn_Face", 4) as p:
    p.shape("M-34 2 C-50 -34 -30 -78 8 -80 C42 -78 54 -44 42 -12 C36 10 22 26 8 28 C-10 26 -26 18 -34 2 Z", *SKIN["Thorn"])
    p.flat("M-8 -38 L18 -30 L14 -20 L-2 -24 Z M48 -38 L28 -30 L30 -20 L42 -24 Z", INK)
    p.oval(9, -27, 4.5, light=GLOW["Thorn"], outline=0)
    p.oval(37, -27, 4, light=GLOW["Thorn"], outline=0)
    p.shape("M4 4 C14 0 28 0 36 2 L28 14 H12 Z", "#96305F", None, outline=3.5)
with Picture("Warden/Thorn_Nape", 4) as p:
    p.shape("M-40 6 C-54 -34 -34 -78 4 -80 C42 -78 56 -36 44 6 Z", "#557F4C", "#3B5A40")
    p.line("M-14 -64 C-24 -30 -14 -10 -18 6 M20 -66 C32 -34 20 -10 26 6", 5, "#7C4A78")
with Picture("Warden/Thorn_Crown", 4) as p:
    p.shape("M-42 10 C-84 -4 -92 -44 -66 -64 C-62 -44 -50 -34 -36 -32 C-48 -62 -28 -94 2 -98 C32 -94 52 -62 40 -32 C54 -34 66 "
            "-44 70 -64 C96 -44 88 -4 46 10 C20 -2 -18 -2 -42 10 Z", "#E0488B", "#96305F", "o.1,.1,.5")
    p.line("M2 -90 V-14 M-60 -48 C-56 -26 -44 -12 -30 -8 M64 -48 C60 -26 48 -12 34 -8", 4, "#96305F")

with Picture("Warden/Stone_Face", 4) as p:
    p.shape("M-44 6 L-48 -46 L-22 -80 L28 -82 L52 -48 L46 8 L20 26 L-18 24 Z", *SKIN["Stone"], lit=("l", 30, -80, -30, 20, 0.6))
    p.shape("M-14 -46 L20 -36 L50 -46 L50 -30 L20 -22 L-12 -30 Z", "#666C8C", None, outline=3.5)
    p.oval(7, -24, 6, light=GLOW["Stone"], outline=3)
    p.oval(37, -24, 5.5, light=GLOW["Stone"], outline=3)
    p.shape("M0 2 H40 V12 H0 Z", "#3B2F52", None, outline=3.5)
with Picture("Warden/Stone_Nape", 4) as p:
    p.shape("M-48 10 L-50 -46 L-24 -80 L28 -82 L52 -46 L48 10 Z", *SKIN["Stone"], lit=("l", 30, -80, -30, 20, 0.6))
    p.line("M-24 -80 L-10 -50 L-30 -20 M28 -82 L18 -44 L34 -14", 4, "#666C8C")
with Picture("Warden/Stone_Crown", 4) as p:
    p.shape("M-50 12 L-58 -34 L-34 -20 L-30 -66 L-6 -30 L4 -84 L20 -30 L40 -68 L40 -20 L62 -38 L54 12 Z", "#C3C8DA", "#868DAA",
            ("l", 40, -60, -40, 10, 0.55))
    p.oval(3, -12, 9, light=GLOW["Stone"], outline=3.5)

with Picture("Warden/Iron_Face", 4) as p:
    p.shape("M-44 8 C-52 -44 -38 -84 6 -86 C48 -84 58 -44 50 8 L28 28 L6 18 L-18 26 Z", "#C9D0E2", "#8A93B4")
    p.flat("M-10 -42 H52 V-26 H26 V10 H14 V-26 H-10 Z", INK)
    p.oval(4, -34, 5, light=GLOW["Iron"], outline=0)
    p.oval(38, -34, 5, light=GLOW["Iron"], outline=0)
with Picture("Warden/Iron_Nape", 4) as p:
    p.shape("M-48 10 C-54 -44 -38 -84 4 -86 C48 -84 58 -44 50 10 Z", "#C9D0E2", "#8A93B4")
    p.line("M2 -84 V10 M-46 -20 H50", 4, "#5C6486")
with Picture("Warden/Iron_Crown", 4) as p:
    p.shape("M-10 8 C-40 -20 -60 -70 -30 -112 C-10 -94 18 -96 40 -74 C30 -70 20 -62 16 -50 C24 -30 20 -8 12 8 Z", "#CF4440",
            "#8A2F48", "h.6")
    p.line("M-22 -96 C-26 -60 -12 -26 0 2", 4, "#8A2F48")

with Picture("Warden/Night_Face", 4) as p:
    p.shape("M-46 14 C-66 -40 -40 -90 6 -92 C52 -90 66 -40 52 14 C24 30 -20 30 -46 14 Z", "#5C4C80", "#3B2F52")
    p.flat("M-20 8 C-34 -34 -14 -68 16 -68 C46 -68 54 -32 44 8 C26 18 -4 18 -20 8 Z", "#16101F")
    p.oval(4, -30, 7, light=GLOW["Night"], outline=0)
    p.oval(32, -30, 6.5, light=GLOW["Night"], outline=0)
    p.oval(18, -8, 3.5, light=GLOW["Night"], outline=0)
with Picture("Warden/Night_Nape", 4) as p:
    p.shape("M-46 14 C-66 -40 -40 -90 6 -92 C52 -90 66 -40 52 14 C24 30 -20 30 -46 14 Z", "#5C4C80", "#3B2F52")
    p.line("M4 -90 C-2 -50 6 -20 2 20", 4, "#2E2442")
with Picture("Warden/Night_Crown", 4) as p:
    p.shape("M-52 4 C-84 -34 -72 -78 -34 -94 C-56 -62 -44 -30 -14 -16 H18 C48 -30 60 -62 38 -94 C76 -78 88 -34 56 4 C24 -10 -20 "
            "-10 -52 4 Z", "#E3B8FF", "#9A7BD0", "v.55")
    p.oval(2, -44, 10, light="#FFF4DE", outline=3.5)
