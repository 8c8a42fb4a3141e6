"""Faces of the monsters, put together from the parts of their puppets: content/Atlas/Portrait/Face_ID.svg. Run it again when a
monster has changed.
"""
import math
import re
import xml.etree.ElementTree as xml

from drawing import ATLAS, Picture, number

SPINE = ATLAS.parent / "spine"
SIZE = 128

# The slots that make a face. Some have none and are all face.
FACES = {"walker": "head face hat", "flyer": "jaw2 jaw head face", "brute": "body head face hat", "10901": "head hat",
         "10906": "head"}


def times(a, b):
    """Two affine maps, each (a b c d e f) as in SVG; b comes first."""
    return (a[0] * b[0] + a[2] * b[1], a[1] * b[0] + a[3] * b[1], a[0] * b[2] + a[2] * b[3], a[1] * b[2] + a[3] * b[3],
            a[0] * b[4] + a[2] * b[5] + a[4], a[1] * b[4] + a[3] * b[5] + a[5])


def numbers(element, name, usual):
    return [float(part) for part in element.get(name, usual).split()]


def place(element):
    """Where a bone or a part lies in what it hangs on, y upwards."""
    (x, y), (across, up) = numbers(element, "at", "0 0"), numbers(element, "scale", "1 1")
    turn = math.radians(float(element.get("turn", "0")))
    return (across * math.cos(turn), across * math.sin(turn), -up * math.sin(turn), up * math.cos(turn), x, y)


def bones(element, outer=(1, 0, 0, 1, 0, 0)):
    for bone in element.findall("bone"):
        here = times(outer, place(bone))
        yield bone.get("name"), here
        yield from bones(bone, here)


def face(root, name, slots):
    places = dict(bones(root))
    looks = {slot: part for part in root.find(f"skin[@name='{name}']") if part.get("name") is None
             for slot in part.get("slot").split()}
    parts, xs, ys = [], [], []
    for slot in root.findall("slot"):
        look = looks.get(slot.get("name"))
        if slot.get("name") not in slots or look is None:
            continue
        drawing = xml.parse(ATLAS.parent / (look.get("picture") + ".svg")).getroot()
        left, top, width, height = numbers(drawing, "viewBox", "")
        x, y = numbers(drawing, "data-pivot", "0.5 0.5")
        # From the drawing, y down, to the part, y up; then to the bone, to the puppet, and back to a picture. Monsters look to
        # the left in battle, but all portraits look to the right.
        drawn = (1, 0, 0, -1, -left - x * width, top + height - y * height)
        move = times((-1, 0, 0, -1, 0, 0), times(places[slot.get("bone", slot.get("name"))], times(place(look), drawn)))
        parts.append((drawing, move))
        for px in (left, left + width):
            for py in (top, top + height):
                xs.append(move[0] * px + move[2] * py + move[4])
                ys.append(move[1] * px + move[3] * py + move[5])
    scale = (SIZE - 4) / max(max(xs) - min(xs), max(ys) - min(ys))
    view = (scale, 0, 0, scale, -scale * (min(xs) + max(xs)) / 2, -scale * (min(ys) + max(ys)) / 2)
    with Picture(f"Portrait/Face_{name}", box=(-SIZE / 2, -SIZE / 2, SIZE, SIZE)) as p:
        for drawing, move in parts:
            text = xml.tostring(drawing, "unicode").replace("ns0:", "")
            for gradient in re.findall(r"<(?:linear|radial)Gradient.*?</\w+>", text):
                old, new = re.search('id="(.*?)"', gradient)[1], f"g{len(p.gradients)}"
                p.gradients[new] = (new, gradient.replace(f'id="{old}"', f'id="{new}"'))
                text = text.replace(f"url(#{old})", f"url(#{new}) ").replace(gradient, "")
            matrix = " ".join(number(part) if at > 3 else f"{part:.4g}" for at, part in enumerate(times(view, move)))
            shapes = re.search(r"<g .*</g>", text, re.S)[0].replace(") \"", ")\"")
            p.elements.append(f'<g transform="matrix({matrix})">\n{shapes}\n</g>')


for puppet in ("walker", "brute", "flyer"):
    file = xml.parse(SPINE / f"{puppet}.puppet.xml").getroot()
    for skin in file.findall("skin"):
        face(file, skin.get("name"), FACES.get(skin.get("name"), FACES[puppet]).split())
