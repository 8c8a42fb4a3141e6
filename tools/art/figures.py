"""Puppets as drawings: whole figures or single parts of them, in any moment of their clips.

    hero = Figure("hero", "1003", clip="attack1", at=0.24)
    hero.paint(picture, 480, 500, 0.9)          # stands there, its size, mirrored with a negative one
"""
import math
import re
import xml.etree.ElementTree as xml

from drawing import ATLAS, number

SPINE = ATLAS.parent / "spine"

# What each hero holds in a picture: more than anybody has on the first day.
WEAPONS = {"1000": "Sword_01", "1001": "Oar_06", "1002": "Staff_01", "1003": "Bow_05", "1004": "Sword_05",
           "1005": "Hammer_02", "1006": "Dagger_05", "1007": "Scissors_06", "1008": "Brush_06", "1009": "Club_02",
           "1010": "Dipper_02", "1011": "Spade_06", "1013": "Key_06"}


def times(a, b):
    """Two affine maps, each (a b c d e f) as in SVG; b comes first."""
    return (a[0] * b[0] + a[2] * b[1], a[1] * b[0] + a[3] * b[1], a[0] * b[2] + a[2] * b[3], a[1] * b[2] + a[3] * b[3],
            a[0] * b[4] + a[2] * b[5] + a[4], a[1] * b[4] + a[3] * b[5] + a[5])


def numbers(text):
    return [float(part) for part in text.split()]


def place(look, moved=(0, 0), turned=0, scaled=(1, 1)):
    """Where a bone or a part lies in what it hangs on, y upwards."""
    (x, y), (across, up) = numbers(look.get("at", "0 0")), numbers(look.get("scale", "1 1"))
    across, up = across * scaled[0], up * scaled[1]
    turn = math.radians(float(look.get("turn", "0")) + turned)
    return (across * math.cos(turn), across * math.sin(turn), -up * math.sin(turn), up * math.cos(turn), x + moved[0],
            y + moved[1])


def tinted(text, color):
    """Colors are multiplied, as the game does it."""
    factors = [int(color[at:at + 2], 16) / 255 for at in (1, 3, 5)]

    def times_color(found):
        digits = found[1] if len(found[1]) == 6 else "".join(digit * 2 for digit in found[1])
        return "#" + "".join(f"{round(int(digits[2 * at:2 * at + 2], 16) * factors[at]):02X}" for at in range(3))
    return re.sub(r"#([0-9A-Fa-f]{6}|[0-9A-Fa-f]{3})\b", times_color, text)


def moment(track, at):
    """The values of a track of a clip: "0 0, 0.14 170 out, 0.24 62 in"."""
    keys = [[float(word) for word in key.split() if not word.isalpha()] for key in track.split(",")]
    before = max((key for key in keys if key[0] <= at), default=keys[0], key=lambda key: key[0])
    after = min((key for key in keys if key[0] >= at), default=keys[-1], key=lambda key: key[0])
    share = (at - before[0]) / (after[0] - before[0]) if after[0] > before[0] else 0
    return [a + (b - a) * share for a, b in zip(before[1:], after[1:])]


def embed(picture, drawing, matrix, colors=()):
    """Puts the shapes of an SVG file (its parsed root) into a picture, with gradients and all."""
    text = xml.tostring(drawing, "unicode").replace("ns0:", "")
    for color in colors:
        text = tinted(text, color) if color else text
    for gradient in re.findall(r"<(?:linear|radial)Gradient.*?</\w+>", text):
        old, new = re.search('id="(.*?)"', gradient)[1], f"g{len(picture.gradients)}"
        picture.gradients[new] = (new, gradient.replace(f'id="{old}"', f'id="{new}"'))
        text = text.replace(f"url(#{old})", f"url(#{new}) ").replace(gradient, "")
    words = " ".join(number(part) if at > 3 else f"{part:.4g}" for at, part in enumerate(matrix))
    shapes = re.search(r"<svg[^>]*>(.*)</svg>", text, re.S)[1]
    shapes = re.sub(r"\s*<defs>.*</defs>|[ \t]*\n", lambda found: "\n" if found[0][-1] == "\n" else "", shapes, flags=re.S)
    line = "" if "<g stroke" in shapes else ' stroke="none"'
    picture.elements.append(f'<g transform="matrix({words})"{line}>\n{shapes.strip().replace(") " + chr(34), ")" + chr(34))}\n</g>')


class Figure:
    def __init__(self, puppet, *skins, slots=None, clip=None, at=0, hide=(), **parts):
        """`parts` names what a slot shows, such as face="happy"; without `slots` all of it is drawn."""
        self.root = xml.parse(SPINE / f"{puppet}.puppet.xml").getroot()
        self.looks = self._looks(skins, parts)
        self.tracks = self._tracks(clip) if clip else {}
        self.slots = [name for name in self.looks if (slots is None or name in slots) and name not in hide]
        self.places = dict(self._bones(self.root, at))

    def _looks(self, skins, parts):
        """What each slot shows: its own part, changed by one skin after the other."""
        looks = {slot.get("name"): dict(slot.attrib) for slot in self.root.findall("slot")}
        for skin in skins:
            for part in self.root.find(f"skin[@name='{skin}']"):
                for slot in part.get("slot").split():
                    if part.get("name") in (None, looks[slot].get("part")):
                        self._change(looks[slot], part)
        for slot, name in parts.items():
            self._change(looks[slot], self.root.find(f"skin/part[@slot='{slot}'][@name='{name}']"))
        return looks

    def armed(self, hero):
        """With the weapon of a hero in its hand."""
        self._change(self.looks["weapon"], xml.Element("part", picture="Atlas/Weapon/" + WEAPONS[hero]))
        return self

    @staticmethod
    def _change(look, part):
        if part.get("picture"):
            drawing = xml.parse(ATLAS.parent / (part.get("picture") + ".svg")).getroot()
            look |= {"pivot": drawing.get("data-pivot", look.get("pivot", "0.5 0.5"))}
        look |= part.attrib

    def _tracks(self, clip):
        element = self.root.find(f"clip[@name='{clip}']")
        tracks = self._tracks(element.get("like")) if element.get("like") else {}
        for on in element.findall("on"):
            if on.get("bone"):
                tracks[on.get("bone")] = on.attrib
        return tracks

    def _bones(self, element, at, outer=(1, 0, 0, 1, 0, 0)):
        for bone in element.findall("bone"):
            track = self.tracks.get(bone.get("name"), {})
            value = lambda name, rest: moment(track[name], at) if name in track else rest
            here = times(outer, place(bone, value("move", (0, 0)), value("turn", (0,))[0], value("scale", (1, 1))))
            yield bone.get("name"), here
            yield from self._bones(bone, at, here)

    def drawings(self, mirrored=False):
        """Each visible part, back to front: its parsed file, how it lies in the puppet (y downwards), and its look."""
        for name in self.slots:
            look = self.looks[name]
            if not look.get("picture"):
                continue
            drawing = xml.parse(ATLAS.parent / (look["picture"] + ".svg")).getroot()
            left, top, width, height = numbers(drawing.get("viewBox"))
            x, y = numbers(look.get("pivot") or drawing.get("data-pivot", "0.5 0.5"))
            # From the drawing, y down, to the part, y up; then to the bone, to the puppet, and back to a picture.
            drawn = (1, 0, 0, -1, -left - x * width, top + height - y * height)
            bone = self.root.find(f"slot[@name='{name}']").get("bone", name)
            yield drawing, times((-1 if mirrored else 1, 0, 0, -1, 0, 0),
                                 times(self.places[bone], times(place(look), drawn))), look

    def paint(self, picture, x, y, size=1.0, tint=None):
        """With its feet there; a negative size looks the other way."""
        for drawing, move, look in self.drawings():
            view = (size, 0, 0, abs(size), x, y)
            embed(picture, drawing, times(view, move), (look.get("color"), look.get("shade"), tint))


def fitted(picture, figure, width, height, floor=None, lift=0, tint=None, mirrored=False):
    """A whole figure, as large as it fits: around the middle, or with its feet on a floor."""
    parts, xs, ys = list(figure.drawings(mirrored)), [], []
    for drawing, move, _ in parts:
        left, top, wide, high = numbers(drawing.get("viewBox"))
        for px in (left, left + wide):
            for py in (top, top + high):
                xs.append(move[0] * px + move[2] * py + move[4])
                ys.append(move[1] * px + move[3] * py + move[5])
    scale = min(width / (max(xs) - min(xs)), height / (max(ys) - min(ys)))
    down = lift - scale * (min(ys) + max(ys)) / 2 if floor is None else floor - scale * max(ys)
    view = (scale, 0, 0, scale, -scale * (min(xs) + max(xs)) / 2, down)
    for drawing, move, look in parts:
        embed(picture, drawing, times(view, move), (look.get("color"), look.get("shade"), tint))
