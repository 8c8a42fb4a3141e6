"""Portraits, put together from the parts of the puppets: content/Atlas/Portrait01. Run it again when a hero or a monster has
changed.
"""
import xml.etree.ElementTree as xml

from drawing import Picture
from figures import Figure, embed, numbers, times

SIZE = 128
WHOLE = 340, 350            # a figure from head to foot, and what it holds there: more than anybody has on the first day
WEAPONS = {0: "Sword_01", 1: "Oar_06", 2: "Staff_01", 3: "Bow_05", 4: "Sword_05", 5: "Hammer_02", 6: "Dagger_05",
           7: "Scissors_06", 8: "Brush_06", 9: "Club_02", 10: "Dipper_02", 11: "Spade_06", 13: "Key_06"}
SMILING = 0, 5, 8, 10

# The slots that make a face. Some monsters have none and are all face.
FACES = {"walker": "head face hat", "flyer": "jaw2 jaw head face", "brute": "body head face hat", "10901": "head hat",
         "10906": "head", "hero": "head face beard hair hat"}
BUST = "hair_back arm2 body head face beard hair hat arm"
LONG = "Atlas/Hero/Body_Robe", "Atlas/Hero/Body_Gown", "Atlas/Hero/Body_Coat"       # too long for a portrait


def portrait(path, puppet, skins, slots, mirrored):
    """Monsters look to the left in battle, but all portraits look to the right."""
    figure = Figure(puppet, *skins, slots=slots.split())
    if figure.looks.get("body", {}).get("picture") in LONG:
        pivot = figure.root.find("slot[@name='body']").get("pivot")
        figure.looks["body"] |= {"picture": "Atlas/Hero/Body_Tunic", "pivot": pivot}
    framed(path, figure, (SIZE, SIZE), mirrored)


def framed(path, figure, size, mirrored=False):
    """As large as it fits in there."""
    parts, xs, ys = list(figure.drawings(mirrored)), [], []
    for drawing, move, _ in parts:
        left, top, width, height = numbers(drawing.get("viewBox"))
        for px in (left, left + width):
            for py in (top, top + height):
                xs.append(move[0] * px + move[2] * py + move[4])
                ys.append(move[1] * px + move[3] * py + move[5])
    scale = min((size[0] - 4) / (max(xs) - min(xs)), (size[1] - 4) / (max(ys) - min(ys)))
    view = (scale, 0, 0, scale, -scale * (min(xs) + max(xs)) / 2, -scale * (min(ys) + max(ys)) / 2)
    with Picture("Portrait01/" + path, box=(-size[0] / 2, -size[1] / 2, *size)) as p:
        for drawing, move, look in parts:
            embed(p, drawing, times(view, move), (look.get("color"), look.get("shade")))


def whole(path, hero, weapon, smiling):
    figure = Figure("hero", str(1000 + hero), hide=("shadow",), **({"face": "happy"} if smiling else {}))
    Figure._change(figure.looks["weapon"], xml.Element("part", picture="Atlas/Weapon/" + weapon))
    framed(path, figure, WHOLE)


for puppet in ("walker", "brute", "flyer"):
    for skin in Figure(puppet).root.findall("skin"):
        name = skin.get("name")
        portrait(f"Face01/Face_{name}", puppet, [name], FACES.get(name, FACES[puppet]), True)

for number_of_hero, weapon in WEAPONS.items():
    name, skin = f"face_{number_of_hero:02}", str(1000 + number_of_hero)
    portrait(f"Face01/{name}_01_s", "hero", [skin], FACES["hero"], False)
    portrait(f"Portrait01/{name}_01", "hero", [skin], BUST, False)
    whole(f"Portrait01/R_{name}_01", number_of_hero, weapon, number_of_hero in SMILING)
    for costume, clothes in enumerate(("gold", "night", "festival"), 2):
        if number_of_hero:
            portrait(f"Face01/{name}_{costume:02}", "hero", [skin, clothes], BUST, False)
