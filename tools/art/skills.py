"""Signs of what the later heroes can do: content/Atlas/skill/Skill_NAME.svg. First the six skills, then what each of them does
now and then by itself.
"""
import math
import pathlib
import re

from drawing import INK, Picture

CREAM, GOLD, IRON, WOOD = ("#FFF4DE", "#EBD5B0"), ("#FFC44D", "#E8892B"), ("#D5DCEC", "#8A93B4"), ("#C18A5E", "#8E5D43")
ROSE, LEAF, SKY, GHOST = ("#FF8DBB", "#E0488B"), ("#7ED957", "#3F9C46"), ("#4FB3E8", "#2F7FC1"), ("#D8FFF2", "#63D9C4")


def sign(name):
    return Picture("skill/Skill_" + name, box=(0, 0, 96, 96))


def cog(p, x, y, radius, count, look):
    points = []
    for at in range(count * 4):
        turn, far = 2 * math.pi * at / count / 4, radius if at % 4 < 2 else radius * 0.76
        points.append(f"{x + far * math.sin(turn):.1f} {y - far * math.cos(turn):.1f}")
    p.shape("M" + " L".join(points) + " Z", *look, "o")
    p.oval(x, y, radius * 0.3, light=INK, outline=0)


def bee(p, x, y, size=1.0):
    p.placed(x, y, -12, size)
    p.oval(-2, -13, 8, 11, light="#E8FAFF", outline=4)
    p.oval(9, -12, 7, 10, light="#E8FAFF", outline=4)
    p.oval(0, 0, 17, 12, light=GOLD[0], shade=GOLD[1])
    p.line("M-6 -10 V10 M3 -11 V11", 5)
    p.end()


with sign("Doll") as p:
    p.shape("M34 48 L8 60 L14 72 L36 64 L30 88 H66 L60 64 L82 72 L88 60 L62 48 Z", *ROSE, "h.6")
    p.shape("M48 10 C66 10 74 22 72 34 C70 48 60 54 48 54 C36 54 26 48 24 34 C22 22 30 10 48 10 Z", *CREAM, "o")
    p.line("M36 26 L44 34 M44 26 L36 34 M41 44 Q48 48 56 43", 4)
    p.oval(58, 30, 5, light=INK, outline=0)
    p.line("M48 62 V84 M43 68 H53 M43 77 H53", 3.5)
with sign("Winding") as p:
    cog(p, 34, 62, 28, 9, IRON)
    p.line("M46 50 L62 34", 15)
    p.line("M46 50 L62 34", 6, GOLD[0])
    p.ring(62, 18, 9, 6, GOLD[0], 9)
    p.ring(78, 34, 9, 6, GOLD[0], 9)
with sign("Chimney") as p:
    p.line("M10 86 C20 30 50 14 70 30", 6, "#FFF4DE")
    p.shape("M84 48 L56 40 L76 18 Z", *CREAM)
    p.shape("M54 60 H86 V92 H54 Z M48 50 H92 V64 H48 Z", "#E07A62", "#A84C4A", "h.6")
    p.oval(24, 72, 14, light="#6A6488", shade="#423C5E")
with sign("Quiet") as p:
    p.shape("M10 70 L22 58 L20 40 L38 48 L48 28 L58 48 L78 38 L74 58 L88 70 L70 74 L66 90 L48 80 L30 90 L26 74 Z", *GOLD, "o")
    p.shape("M40 64 L30 22 C30 4 66 4 66 22 L56 64 Z", *WOOD, "h.6")
    p.line("M34 28 Q48 34 62 28", 5, "#FFEBB0")
with sign("Hives") as p:
    p.shape("M16 70 C4 34 20 10 46 10 C72 10 88 34 76 70 Z", *GOLD, "o")
    p.line("M12 52 Q46 64 80 52 M14 36 Q46 46 78 36 M26 20 Q46 28 66 20", 4, "#A8662A")
    p.shape("M36 70 V60 C36 48 56 48 56 60 V70 Z", INK)
    bee(p, 70, 78, 0.9)
with sign("Rest") as p:
    p.shape("M14 88 V44 C14 4 66 4 66 44 V88 Z", "#9A92B8", "#6E668F", "h.6")
    p.line("M40 26 V58 M28 38 H52", 7, "#544A78")
    p.shape("M54 90 C54 60 60 46 74 46 C88 46 92 62 90 90 L82 82 L74 90 L64 82 Z", *GHOST, "o")
    p.line("M68 60 V64 M79 60 V64", 5)

with sign("Snip") as p:
    p.ring(22, 74, 10, 6, ROSE[0], 9)
    p.ring(50, 82, 10, 6, ROSE[0], 9)
    p.shape("M26 64 L74 8 C82 22 74 36 34 68 Z", *IRON, "v.6")
    p.shape("M44 72 L30 10 C16 14 16 36 38 74 Z", *IRON, "h.6")
    p.line("M68 56 L88 50 M64 68 L86 74", 5, GOLD[0])
with sign("Late") as p:
    p.ring(48, 12, 7, 4, GOLD[0], 8)
    p.oval(48, 54, 35, light=GOLD[0], shade=GOLD[1])
    p.oval(48, 54, 25, light=CREAM[0])
    p.line("M48 54 V36 M48 54 L60 62", 6)
    p.shape("M10 90 C12 78 24 78 28 84 H42 V90 Z", *LEAF, outline=4)
with sign("Twice") as p:
    for x, look in ((-12, SKY), (14, GOLD)):
        p.shape(f"M{30 + x} 88 L{42 + x} 54 H{22 + x} L{50 + x} 8 L{46 + x} 40 H{66 + x} Z", *look, "h.6")
with sign("Rock") as p:
    p.line("M6 24 H30 M4 48 H22 M6 72 H30", 6, "#FFF4DE")
    p.shape("M36 30 L58 12 L82 22 L90 52 L76 80 L46 82 L28 60 Z", "#C77B62", "#8E4F52", "o")
    p.flat("M40 32 L58 16 L66 34 L52 48 L32 58 Z", "#E8A58C", 0.8).flat("M48 78 L74 76 L86 54 L62 58 Z", "#6E3A42", 0.6)
with sign("Swarm") as p:
    for x, y, size in ((28, 32, 0.9), (68, 26, 0.8), (50, 58, 1.1), (22, 78, 0.75), (78, 78, 0.8)):
        bee(p, x, y, size)
with sign("Lantern") as p:
    p.ring(48, 14, 9, 5, IRON[0], 8)
    p.shape("M28 24 H68 L76 36 H20 Z", "#6A7391", "#454B6B", "h.6")
    p.shape("M22 36 H74 L68 78 H28 Z", *GHOST, "o0,0,.4")
    p.line("M40 38 L42 76 M56 38 L54 76", 4)
    p.shape("M22 78 H74 V90 H22 Z", "#6A7391", "#454B6B", "h.6")

with sign("Toll") as p:
    p.shape("M64 34 L70 14 L74 34 L89 25 L82 42 L91 50 L79 54 L84 70 L69 59 Z", *GOLD)
    p.line("M10 84 L42 52", 16)
    p.line("M10 84 L42 52", 7, WOOD[1])
    p.shape("M26 34 L44 16 C48 12 54 12 58 16 L78 36 C82 40 82 46 78 50 L60 68 C56 72 50 72 46 68 L26 48 C22 44 22 38 26 34 Z",
            "#F2624F", "#B8404A", "h.6")
    p.line("M33 37 L47 23", 5, "#FFD2C8")

# --- The run mode: signs from above with a bell, when it is for the touch hero, or a bolt, when it takes the place of a blow ---

BELL = ('<path d="M78 4 C87 4 89 12 89.500 20 C90 26 93 28 95 32 H61 C63 28 66 26 66.500 20 C67 12 69 4 78 4 Z" fill="#FFC44D" '
        'stroke="#231A33" stroke-width="5" stroke-linejoin="round"/><circle cx="78" cy="36" r="4.500" fill="#E8892B" '
        'stroke="#231A33" stroke-width="4"/>')
BOLT = ('<path d="M80 2 L62 24 H74 L68 42 L93 18 H80 L88 2 Z" fill="#FFE48A" stroke="#231A33" stroke-width="5" '
        'stroke-linejoin="round"/>')


def marked(base, kind, badge):
    """The sign again, a little smaller, under its badge."""
    folder = pathlib.Path(__file__).parents[2] / "content/Atlas/skill"
    body = re.sub(r"^<svg[^>]*>|</svg>\s*$", "", (folder / f"Skill_{base}.svg").read_text())
    (folder / f"Skill_{base}_{kind}.svg").write_text(
        '<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 96 96">\n'
        f'<g transform="translate(0 11) scale(0.88)">{body.strip()}</g>\n{badge}\n</svg>\n')


for base in ("Spring", "Comet", "Spot", "Breakfast", "Anvil", "Vanish", "Snip", "Chimney", "Rock", "Swarm", "Lantern", "Late"):
    marked(base, "Bell", BELL)
for base in ("Soak", "Stardust", "Gale", "Gate", "Ears", "Daggers", "Doll", "Quiet", "Rest", "Hives", "Winding", "Twice"):
    marked(base, "Bolt", BOLT)
