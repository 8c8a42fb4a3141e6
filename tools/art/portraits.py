"""Portraits, put together from the parts of the puppets: content/Atlas/Portrait01. Run it again when a hero or a monster has
changed.
"""
import math
import re
import xml.etree.ElementTree as xml

from drawing import ATLAS, Picture, number

SPINE = ATLAS.parent / "spine"
SIZE = 128

# The slots that make a face. Some monsters have none and are all face.
FACES = {"walker": "head face hat", "flyer": "jaw2 jaw head face", "brute": "body head face hat", "10901": "head hat",
         "10906": "head", "hero": "head face beard hair hat"}
BUST = "hair_back arm2 body head face beard hair hat arm"


def times(a, b):
    """Two affine maps, each (a b c d e f) as in SVG; b comes first."""
    return (a[0] * b[0] + a[2] * b[1], a[1] * b[0] + a[3] * b[1], a[0] * b[2] + a[2] * b[3], a[1] * b[2] + a[3] * b[3],
            a[0] * b[4] + a[2] * b[5] + a[4], a[1] * b[4] + a[3] * b[5] + a[5])


def numbers(text):
    return [float(part) for part in text.split()]


def place(look):
    """Where a bone or a part lies in what it hangs on, y upwards."""
    (x, y), (across, up) = numbers(look.get("at", "0 0")), numbers(look.get("scale", "1 1"))
    turn = math.radians(float(look.get("turn", "0")))
    return (across * math.cos(turn), across * math.sin(turn), -up * math.sin(turn), up * math.cos(turn), x, y)


def bones(element, outer=(1, 0, 0, 1, 0, 0)):
    for bone in element.findall("bone"):
        here = times(outer, place(bone))
        yield bone.get("name"), here
        yield from bones(bone, here)


def tinted(text, color):
    """Colors are multiplied, as the game does it."""
    factors = [int(color[at:at + 2], 16) / 255 for at in (1, 3, 5)]

    def times_color(found):
        digits = found[1] if len(found[1]) == 6 else "".join(digit * 2 for digit in found[1])
        return "#" + "".join(f"{round(int(digits[2 * at:2 * at + 2], 16) * factors[at]):02X}" for at in range(3))
    return re.sub(r"#([0-9A-Fa-f]{6}|[0-9A-Fa-f]{3})\b", times_color, text)


def looks_of(root, skins):
    """What each slot shows: its own part, changed by one skin after the other."""
    looks = {slot.get("name"): dict(slot.attrib) for slot in root.findall("slot")}
    for skin in skins:
        for part in root.find(f"skin[@name='{skin}']"):
            for slot in part.get("slot").split() if part.get("name") is None else ():
                if part.get("picture"):
                    drawing = xml.parse(ATLAS.parent / (part.get("picture") + ".svg")).getroot()
                    looks[slot] |= {"pivot": drawing.get("data-pivot", looks[slot].get("pivot", "0.5 0.5"))}
                looks[slot] |= part.attrib
    return looks


def portrait(path, root, skins, slots, mirrored):
    places, looks = dict(bones(root)), looks_of(root, skins)
    if looks.get("body", {}).get("picture") == "Atlas/Hero/Body_Robe":  # too long for a portrait
        looks["body"] |= {"picture": "Atlas/Hero/Body_Tunic", "pivot": root.find("slot[@name='body']").get("pivot")}
    parts, xs, ys = [], [], []
    for name, look in looks.items():
        if name not in slots or not look.get("picture"):
            continue
        drawing = xml.parse(ATLAS.parent / (look["picture"] + ".svg")).getroot()
        left, top, width, height = numbers(drawing.get("viewBox"))
        x, y = numbers(look.get("pivot") or drawing.get("data-pivot", "0.5 0.5"))
        # From the drawing, y down, to the part, y up; then to the bone, to the puppet, and back to a picture. Monsters look to
        # the left in battle, but all portraits look to the right.
        drawn = (1, 0, 0, -1, -left - x * width, top + height - y * height)
        bone = root.find(f"slot[@name='{name}']").get("bone", name)
        move = times((-1 if mirrored else 1, 0, 0, -1, 0, 0), times(places[bone], times(place(look), drawn)))
        parts.append((drawing, move, look))
        for px in (left, left + width):
            for py in (top, top + height):
                xs.append(move[0] * px + move[2] * py + move[4])
                ys.append(move[1] * px + move[3] * py + move[5])
    scale = (SIZE - 4) / max(max(xs) - min(xs), max(ys) - min(ys))
    view = (scale, 0, 0, scale, -scale * (min(xs) + max(xs)) / 2, -scale * (min(ys) + max(ys)) / 2)
    with Picture("Portrait01/" + path, box=(-SIZE / 2, -SIZE / 2, SIZE, SIZE)) as p:
        for drawing, move, look in parts:
            text = xml.tostring(drawing, "unicode").replace("ns0:", "")
            for color in (look.get("color"), look.get("shade")):
                text = tinted(text, color) if color else text
            for gradient in re.findall(r"<(?:linear|radial)Gradient.*?</\w+>", text):
                old, new = re.search('id="(.*?)"', gradient)[1], f"g{len(p.gradients)}"
                p.gradients[new] = (new, gradient.replace(f'id="{old}"', f'id="{new}"'))
                text = text.replace(f"url(#{old})", f"url(#{new}) ").replace(gradient, "")
            matrix = " ".join(number(part) if at > 3 else f"{part:.4g}" for at, part in enumerate(times(view, move)))
            shapes = re.search(r"<svg[^>]*>(.*)</svg>", text, re.S)[1]
            shapes = re.sub(r"\s*<defs>.*</defs>|[ \t]*\n", lambda found: "\n" if found[0][-1] == "\n" else "", shapes, flags=re.S)
            line = "" if "<g stroke" in shapes else ' stroke="none"'
            p.elements.append(f'<g transform="matrix({matrix})"{line}>\n{shapes.strip().replace(") " + chr(34), ")" + chr(34))}\n</g>')


for puppet in ("walker", "brute", "flyer"):
    file = xml.parse(SPINE / f"{puppet}.puppet.xml").getroot()
    for skin in file.findall("skin"):
        name = skin.get("name")
        portrait(f"Face01/Face_{name}", file, [name], FACES.get(name, FACES[puppet]).split(), True)

hero = xml.parse(SPINE / "hero.puppet.xml").getroot()
for number_of_hero in range(7):
    name, skin = f"face_{number_of_hero:02}", str(1000 + number_of_hero)
    portrait(f"Face01/{name}_01_s", hero, [skin], FACES["hero"].split(), False)
    portrait(f"Portrait01/{name}_01", hero, [skin], BUST.split(), False)
    for costume, clothes in enumerate(("gold", "night", "festival"), 2):
        if number_of_hero:
            portrait(f"Face01/{name}_{costume:02}", hero, [skin, clothes], BUST.split(), False)
