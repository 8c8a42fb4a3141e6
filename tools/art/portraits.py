"""Portraits, put together from the parts of the puppets: content/Atlas/Portrait01. Run it again when a hero or a monster has
changed.
"""
from drawing import Picture
from figures import Figure, embed, numbers, times

SIZE = 128

# The slots that make a face. Some monsters have none and are all face.
FACES = {"walker": "head face hat", "flyer": "jaw2 jaw head face", "brute": "body head face hat", "10901": "head hat",
         "10906": "head", "hero": "head face beard hair hat"}
BUST = "hair_back arm2 body head face beard hair hat arm"


def portrait(path, puppet, skins, slots, mirrored):
    """Monsters look to the left in battle, but all portraits look to the right."""
    figure = Figure(puppet, *skins, slots=slots.split())
    if figure.looks.get("body", {}).get("picture") == "Atlas/Hero/Body_Robe":  # too long for a portrait
        pivot = figure.root.find("slot[@name='body']").get("pivot")
        figure.looks["body"] |= {"picture": "Atlas/Hero/Body_Tunic", "pivot": pivot}
    parts, xs, ys = list(figure.drawings(mirrored)), [], []
    for drawing, move, _ in parts:
        left, top, width, height = numbers(drawing.get("viewBox"))
        for px in (left, left + width):
            for py in (top, top + height):
                xs.append(move[0] * px + move[2] * py + move[4])
                ys.append(move[1] * px + move[3] * py + move[5])
    scale = (SIZE - 4) / max(max(xs) - min(xs), max(ys) - min(ys))
    view = (scale, 0, 0, scale, -scale * (min(xs) + max(xs)) / 2, -scale * (min(ys) + max(ys)) / 2)
    with Picture("Portrait01/" + path, box=(-SIZE / 2, -SIZE / 2, SIZE, SIZE)) as p:
        for drawing, move, look in parts:
            embed(p, drawing, times(view, move), (look.get("color"), look.get("shade")))


for puppet in ("walker", "brute", "flyer"):
    for skin in Figure(puppet).root.findall("skin"):
        name = skin.get("name")
        portrait(f"Face01/Face_{name}", puppet, [name], FACES.get(name, FACES[puppet]), True)

for number_of_hero in range(7):
    name, skin = f"face_{number_of_hero:02}", str(1000 + number_of_hero)
    portrait(f"Face01/{name}_01_s", "hero", [skin], FACES["hero"], False)
    portrait(f"Portrait01/{name}_01", "hero", [skin], BUST, False)
    for costume, clothes in enumerate(("gold", "night", "festival"), 2):
        if number_of_hero:
            portrait(f"Face01/{name}_{costume:02}", "hero", [skin, clothes], BUST, False)
