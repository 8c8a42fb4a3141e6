"""Portraits, put together from the parts of the puppets: content/Atlas/Portrait01. Run it again when a hero or a monster has
changed.
"""
import xml.etree.ElementTree as xml

from drawing import Picture
from figures import WEAPONS, Figure, fitted

SIZE = 128
WHOLE = 340, 350            # a figure from head to foot, and what it holds there
RAID = {"1003": "raid_thorn", "1004": "raid_rust", "1005": "raid_lantern"}      # costumes for raid coins
SMILING = "1000", "1005", "1008", "1010"

# The slots that make a face. Some monsters have none and are all face.
FACES = {"walker": "head face hat", "flyer": "jaw2 jaw head face", "brute": "body head face hat", "10901": "head hat",
         "10906": "head", "hero": "head face beard hair hat"}
UNSEEN = "300101", "300201", "300301", "300401", "300501", "300601"        # of the cave: no screen shows their faces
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
    with Picture("Portrait01/" + path, box=(-size[0] / 2, -size[1] / 2, *size)) as p:
        fitted(p, figure, size[0] - 4, size[1] - 4, mirrored=mirrored)


def whole(path, hero, *clothes):
    figure = Figure("hero", hero, *clothes, hide=("shadow",), **({"face": "happy"} if hero in SMILING else {}))
    framed(path, figure.armed(hero), WHOLE)


def costumes(hero):
    """What he can wear, in the order of the wardrobe."""
    if hero == "1000":
        return []
    gold = ["gold", "brocade"] if hero == "1005" else ["gold"]
    return [gold, ["night"], ["festival"]] + ([[RAID[hero]]] if hero in RAID else [])


for puppet in ("walker", "brute", "flyer"):
    for skin in Figure(puppet).root.findall("skin"):
        name = skin.get("name")
        if name not in UNSEEN:
            portrait(f"Face01/Face_{name}", puppet, [name], FACES.get(name, FACES[puppet]), True)

for hero in WEAPONS:
    name = f"face_{hero[2:]}"
    portrait(f"Face01/{name}_01_s", "hero", [hero], FACES["hero"], False)
    portrait(f"Portrait01/{name}_01", "hero", [hero], BUST, False)
    whole(f"Portrait01/R_{name}_01", hero)
    for costume, clothes in enumerate(costumes(hero), 2):
        portrait(f"Face01/{name}_{costume:02}", "hero", [hero, *clothes], FACES["hero"] + " collar favour", False)
        whole(f"Portrait01/R_{name}_{costume:02}", hero, *clothes)
