#!/usr/bin/env python3
"""Writes the landscapes of the road at other hours and in other weather, which come behind stage 30: content/UI/Background/*.xml.
They are the strips that backgrounds.py and areas.py paint, in another light and below another sky. Run it after a change; the
files are committed."""
from pathlib import Path

FOLDER = Path(__file__).resolve().parents[2] / "content/UI/Background"

# Where the strips of a land lie. Ground, front and sky are the same for all.
SCENE = {"Meadow": "0 0.95 28.8 4.9", "Canyon": "0 0.5 28.8 4", "Ruins": "0 0.6 28.8 4.2", "Ridge": "0 0.5 28.8 4",
         "Marsh": "0 0.95 28.8 4.9", "Isles": "0 0.2 28.8 3.4"}
HILLS = {"Meadow": "0 0.35 28.8 3.7", "Canyon": "0 0.8 28.8 4.6", "Ruins": "0 0.7 28.8 4.4", "Ridge": "0 0.7 28.8 4.4",
         "Marsh": "0 0.5 28.8 4", "Isles": "0 0.9 28.8 4.8"}

RAIN = ('at="2 2" picture="Atlas/Effects/Ray" rate="70" life="0.7 0.9" area="32 12" speed="14 18" angle="252 256" along="true" '
        'size="0.5 0.9" colors="0 #D6E8FF70"')
SNOW = ('at="2 4" picture="Atlas/Effects/Dot" rate="16" life="7 10" area="32 8" speed="0.7 1.5" angle="245 265" size="0.07 0.2" '
        'grow="0 0, 0.1 1, 0.9 1, 1 0" colors="0 #FFFFFFE0"')
LEAVES = ('at="4 3" picture="Atlas/Effects/Leaf" rate="1.6" life="7 9" area="30 5" speed="0.8 1.6" angle="205 235" spin="-90 90" '
          'turn="0 360" size="0.2 0.34" grow="0 0, 0.1 1, 0.9 1, 1 0" colors="0 #FFB86A"')
SAND = ('at="6 -1" picture="Atlas/Effects/Ray" rate="22" life="1.6 2.4" area="34 9" speed="9 14" angle="176 184" along="true" '
        'size="0.6 1.4" grow="0 0, 0.2 1, 0.8 1, 1 0" colors="0 #FFE2B470"')
FIREFLIES = ('at="0 -1" picture="Atlas/Effects/Dot" rate="3" life="4 7" area="30 5" speed="0.1 0.4" angle="40 140" '
             'size="0.07 0.17" grow="0 0, 0.3 1, 0.5 0.4, 0.7 1, 1 0" colors="0 #F4FFA8E0"')
STARDUST = ('at="4 3" picture="Atlas/Effects/Dot" rate="2.6" life="4 7" area="30 6" speed="0.4 0.9" angle="200 220" '
            'size="0.05 0.13" grow="0 0, 0.2 1, 0.8 1, 1 0" colors="0 #FFF3D0D0"')
MIST = ('at="4 -1" picture="Atlas/Effects/Dot" rate="2.2" life="9 13" area="34 5" speed="0.3 0.7" angle="175 185" size="1.6 3.4" '
        'grow="0 0, 0.3 1, 0.7 1, 1 0" colors="0 #FFFFFF24"')
PETALS = ('at="4 3" picture="Atlas/Effects/Leaf" rate="2.4" life="7 9" area="30 5" speed="0.7 1.4" angle="205 235" spin="-90 90" '
          'turn="0 360" size="0.12 0.2" grow="0 0, 0.1 1, 0.9 1, 1 0" colors="0 #FFD0E2"')
EMBERS = ('at="0 -3" picture="Atlas/Effects/Dot" rate="7" life="3 6" area="32 4" speed="0.8 1.8" angle="70 115" size="0.05 0.14" '
          'grow="0 0, 0.1 1, 0.6 0.8, 1 0" colors="0 #FFB060F0"')

# Name: what it is; the land and the sky; the light on the ground, what stands behind the road, the front, the hills and the sky.
SIGHTS = {
    "RuinsDawn": ("The first sun on the old walls", "Ruins", "Canyon", "#FFE4C4 #FFD8BC #E8B49C #FFC8B0 #FFFFFF", FIREFLIES),
    "MeadowEvening": ("The bell has rung for supper", "Meadow", "Canyon", "#FFC890 #F4B088 #C88868 #F0A884 #FFD0C0", FIREFLIES),
    "MeadowAutumn": ("The leaves come down", "Meadow", "Meadow", "#FFC078 #FFB070 #E09058 #FFB478 #FFEAD0", LEAVES),
    "MeadowNight": ("The meadow sleeps", "Meadow", "Ruins", "#7C90D0 #6C80C4 #5060A0 #6478BC #A8B0F0", FIREFLIES),
    "CanyonSand": ("A storm out of the desert", "Canyon", "Canyon", "#F0C090 #E0A878 #B88058 #D89C70 #E8B080", SAND),
    "CanyonStars": ("A night below falling stars", "Canyon", "Ridge", "#B49CDC #A488CC #7C68A8 #A080C8 #FFFFFF", STARDUST),
    "CanyonMorning": ("Cool air between the rocks", "Canyon", "Marsh", "#E8E4D4 #D4D4C8 #ACB4A8 #C4D0C4 #FFFFFF", STARDUST),
    "RuinsSnow": ("Snow over the old road", "Ruins", "Marsh", "#F4F8FF #E4ECFF #D8E4FF #D4E0FA #D8E6FF", SNOW),
    "RuinsRain": ("Rain on the old road", "Ruins", "Ruins", "#98A4B8 #8894AC #68748C #808CA8 #7884A0", RAIN),
    "RuinsStars": ("Even the towers look up", "Ruins", "Ridge", "#E0B8DC #D0A4D0 #A880B0 #C898CC #FFFFFF", STARDUST),
    "MeadowRain": ("A good day for frogs", "Meadow", "Meadow", "#A8B8BC #98A8B0 #788890 #90A0AC #8898A8", RAIN),
    "MeadowStars": ("Wishes for everybody", "Meadow", "Ridge", "#C8A0D8 #B490D0 #7C68A8 #A888CC #FFFFFF", STARDUST),
    "MeadowMorning": ("Dew lies on the grass", "Meadow", "Marsh", "#DCF0E8 #C8E4DC #9CC4BC #C0DCD4 #FFFFFF", FIREFLIES),
    "CanyonMoon": ("The moon stands over the red rocks", "Canyon", "Ruins", "#9C94C8 #8880BC #645C94 #7C74B4 #FFFFFF", FIREFLIES),
    "CanyonRain": ("It rains once in a year", "Canyon", "Ruins", "#A89CA4 #948C98 #6C6474 #847C90 #807C98", RAIN),
    "MeadowSnow": ("The frogs have gone to bed", "Meadow", "Marsh", "#F0F6FF #E0EAFF #CCDCF8 #D0DEFA #D8E6FF", SNOW),
    "CanyonDawn": ("The first sun on the red rocks", "Canyon", "Canyon", "#FFE8CC #FFDCC0 #ECB8A0 #FFCCB4 #FFFFFF", FIREFLIES),
    "RuinsEvening": ("Long shadows over the old road", "Ruins", "Canyon", "#FFC490 #F0AC88 #C4846C #ECA488 #FFD0C0", STARDUST),
    "MeadowBlossom": ("All trees at once", "Meadow", "Meadow", "#FFF0E8 #FFDCE4 #F4B8C8 #FFD0DC #FFF4F8", PETALS),
    "CanyonSnow": ("Nobody here has seen it before", "Canyon", "Marsh", "#F4F4FF #E0E4FF #C8D0F4 #D0D8F8 #D8E6FF", SNOW),
    "RuinsAutumn": ("Leaves in the old halls", "Ruins", "Meadow", "#FFC484 #FFB47C #DC9464 #F8B080 #FFEAD0", LEAVES),
    "MeadowMist": ("Where has the road gone?", "Meadow", "Marsh", "#D4E0D8 #C0D0CC #9CB0AC #B4C6C2 #D4E0DC", MIST),
    "CanyonEvening": ("The rocks are warm still", "Canyon", "Canyon", "#FFB488 #EC9878 #B87060 #E09080 #FFC4B0", FIREFLIES),
    "RuinsNight": ("Somebody has left a light on", "Ruins", "Ruins", "#7C8CC8 #6C7CBC #505C98 #6474B4 #A8B0F0", FIREFLIES),
    "MeadowDawn": ("The larks are up already", "Meadow", "Canyon", "#FFECC8 #FFE0BC #ECC09C #FFD0B0 #FFFFFF", FIREFLIES),
    "CanyonEmbers": ("Something burns behind the hills", "Canyon", "Canyon", "#E89878 #C87860 #8C4C48 #B86858 #E88068", EMBERS),
    "RuinsMorning": ("Dew on cold stones", "Ruins", "Marsh", "#E0ECE4 #CCDCD4 #A4BCB4 #C0D4CC #FFFFFF", FIREFLIES),
    "MeadowMoon": ("The moon counts the sheep", "Meadow", "Ruins", "#94A4D0 #8090C0 #5C6C9C #7484B8 #FFFFFF", STARDUST),
    "CanyonMist": ("Only the tops look out", "Canyon", "Marsh", "#DCD4D0 #C8C0BE #A49C9C #BCB4B6 #DCD8D8", MIST),
    "RuinsBlossom": ("The old trees have not heard of it", "Ruins", "Meadow", "#FFECEC #FFD8E0 #F0B4C4 #FCCCD8 #FFF4F8", PETALS),
    "RidgeDawn": ("The last star is late", "Ridge", "Canyon", "#FFE0D4 #FFD0CC #E4ACB0 #FFC4C4 #FFFFFF", STARDUST),
    "MarshEvening": ("The water keeps the light", "Marsh", "Canyon", "#FFCC9C #F4B494 #C48C78 #ECAC94 #FFD0C0", FIREFLIES),
    "RuinsSand": ("The desert comes to visit", "Ruins", "Canyon", "#F0C498 #DCAC80 #B08460 #D0A078 #E8B888", SAND),
    "RidgeSnow": ("The stars fall softly", "Ridge", "Marsh", "#F0F0FF #E0E0FF #CCCCF4 #D4D4FA #D8E6FF", SNOW),
    "MarshRain": ("Water above, water below", "Marsh", "Ruins", "#A0B0B8 #8C9CA8 #6C7C88 #8494A0 #8494A0", RAIN),
    "MeadowEmbers": ("The harvest fires", "Meadow", "Canyon", "#E8A878 #D08C68 #945C4C #BC7C64 #F09878", EMBERS),
    "RidgeMoon": ("Two lights on the ridge", "Ridge", "Ruins", "#A89CD0 #948AC4 #6C629C #887EB8 #FFFFFF", FIREFLIES),
    "MarshAutumn": ("Golden boats", "Marsh", "Meadow", "#FFC880 #FFB878 #D89860 #F8B480 #FFEAD0", LEAVES),
    "CanyonNight": ("The rocks have eyes", "Canyon", "Ruins", "#8484C0 #7474B4 #545490 #6C6CAC #A8A8F0", FIREFLIES),
    "RidgeMorning": ("The ridge washes its face", "Ridge", "Marsh", "#E4ECF0 #D0DCE4 #A8B8C8 #C4D0DC #FFFFFF", STARDUST),
    "MarshSnow": ("The mirror is shut", "Marsh", "Marsh", "#F0FAFF #E0F0FF #C8E0F4 #D0E4FA #D8E6FF", SNOW),
    "RuinsMist": ("Towers without feet", "Ruins", "Marsh", "#D4D8E0 #C0C6D0 #9CA4B0 #B4BCC8 #D4DAE4", MIST),
    "RidgeRain": ("Not a wish to be seen", "Ridge", "Ruins", "#A0A0BC #8C8CAC #6C6C8C #8484A4 #8080A0", RAIN),
    "MarshBlossom": ("The lilies have company", "Marsh", "Meadow", "#FFF0F0 #FFDCE8 #F0B8CC #FCD0E0 #FFF4F8", PETALS),
    "RidgeEmbers": ("Where the stars have landed", "Ridge", "Canyon", "#E09890 #C07878 #845058 #AC6870 #E88078", EMBERS),
    "MeadowSand": ("The desert has lost its way", "Meadow", "Canyon", "#F0D0A0 #DCB888 #B09468 #CCAC80 #E8C898", SAND),
    "CanyonAutumn": ("The only tree gives its leaves", "Canyon", "Meadow", "#FFBC80 #F4A878 #C48058 #E8A074 #FFEAD0", LEAVES),
    "CanyonBlossom": ("The cacti are in love", "Canyon", "Meadow", "#FFE8E0 #FFD0D8 #ECACB8 #F8C4CC #FFF4F8", PETALS),
    "RuinsEmbers": ("The forge was never cold", "Ruins", "Canyon", "#E8A080 #CC8068 #905450 #B87060 #F08870", EMBERS),
    "RidgeEvening": ("The stars are called to supper", "Ridge", "Canyon", "#F8BCA4 #E8A49C #B47C84 #DC9C98 #FFD0C0", FIREFLIES),
    "RidgeAutumn": ("Even the stones turn gold", "Ridge", "Meadow", "#FFC48C #F4B088 #C48C70 #E8A884 #FFEAD0", LEAVES),
    "RidgeNight": ("The ridge holds its breath", "Ridge", "Ruins", "#8488C8 #7478BC #545698 #6C70B0 #A8B0F0", FIREFLIES),
    "RidgeSand": ("Dust between the stars", "Ridge", "Canyon", "#ECC0A0 #D8A890 #A87C70 #CC9C88 #E8B898", SAND),
    "RidgeMist": ("The mountains float", "Ridge", "Marsh", "#D8D8E4 #C4C4D4 #A0A0B4 #B8B8CC #D8D8E4", MIST),
    "RidgeBlossom": ("Spring takes the high road", "Ridge", "Meadow", "#FFECF4 #FFD8E8 #ECB4D0 #FCCCE0 #FFF4F8", PETALS),
    "MarshDawn": ("The herons are up first", "Marsh", "Canyon", "#FFE8CC #FFDCC0 #E4B8A0 #FCCCB0 #FFFFFF", FIREFLIES),
    "MarshMorning": ("The frogs clear their throats", "Marsh", "Marsh", "#E0F0E8 #CCE4DC #A0C4BC #C0DCD4 #FFFFFF", STARDUST),
    "MarshNight": ("Something splashes", "Marsh", "Ruins", "#7C94C4 #6C84B8 #506494 #6478AC #A8B0F0", FIREFLIES),
    "MarshMoon": ("Two moons, one of them wet", "Marsh", "Ruins", "#94A8D0 #8098C4 #5C749C #7490B8 #FFFFFF", STARDUST),
    "MarshMist": ("The boards know the way", "Marsh", "Marsh", "#D0DCD8 #BCCCC8 #98ACA8 #B0C4C0 #D0DCDC", MIST),
    "MarshEmbers": ("The reeds are lit for a feast", "Marsh", "Canyon", "#E8A884 #D08C74 #945C58 #BC7C70 #F09880", EMBERS),
    "MarshSand": ("The marsh tastes of desert", "Marsh", "Canyon", "#ECCCA0 #D8B48C #A88C70 #CCA888 #E8C49C", SAND),
    "MarshStars": ("As many below as above", "Marsh", "Ridge", "#B8A4DC #A494CC #7870A8 #9C8CC8 #FFFFFF", STARDUST),
    "RuinsMoon": ("A quiet watch", "Ruins", "Ruins", "#98A0CC #848CBC #606898 #7880B4 #FFFFFF", STARDUST),
    # Two areas of the run mode.
    "AshenRoad": ("What burned here burns still", "Canyon", "Ridge", "#F4A890 #D88878 #7C4450 #C4747C #FFB8A0", EMBERS),
    "SunkenBastion": ("The sea has come to stay", "Ruins", "Marsh", "#C4E4EC #B0D4E0 #7CA4B8 #9CC8D4 #E4FFFF", FIREFLIES),
    # The infinity dungeon, in the light of the land that is weaker in that week.
    "IslesEmber": ("A red moon", "Isles", "Isles", "#FFD4C4 #FFCCBC #FFC0B0 #FFC4B4 #FFB8B0", EMBERS),
    "IslesMarsh": ("A moon below water", "Isles", "Isles", "#C4F4F0 #BCF0EC #B0E8E4 #B4ECE8 #A8E8EC", MIST),
    "IslesThorn": ("A moon for roses", "Isles", "Isles", "#FFD8EC #FFD0E8 #F8C4E4 #FFC8E4 #FFC0E4", PETALS),
    "IslesBastion": ("A moon over cold stones", "Isles", "Isles", "#C8DCFF #C0D4FF #B4C8FF #B8CCFF #B0C8FF", FIREFLIES),
    "IslesRidge": ("Where the stars come from", "Isles", "Isles", "#FFFFFF #FFFFFF #FFFFFF #FFFFFF #FFFFFF", STARDUST),
}
WATER = ["SunkenBastion"]           # it stands between the stones of the road


def write(name, what, land, sky, light, air):
    ground, scene, front, hills, above = light.split()
    strips = [(f"{land}_Ground", "0 -4.15 28.8 7.9", 2, ground), (f"{land}_Scene", SCENE[land], 3, scene),
              (f"{land}_Front", "0 -6.45 28.8 3.3", 4, front), (f"{land}_Hills", HILLS[land], 1, hills),
              (f"{sky}_Sky", "0 3.3 28.8 9.6", 0, above)]
    if name in WATER:
        strips.insert(1, ("Ruins_Water", "0 -3.9 28.8 6.6", 2, "#FFFFFF"))
    lines = [f'  <sprite picture="Atlas/Background/{picture}" rect="{rect}" depth="{depth}" color="{color}"/>'
             for picture, rect, depth, color in strips]
    (FOLDER / f"{name}.xml").write_text(
        f"<!-- {what}. Made by tools/art/weather.py. -->\n" '<panel rect="0 0 28.8 16.2" layer="BottomEffect" order="-100">\n'
        + "\n".join(lines) + f'\n  <particles order="-99" layer="BottomEffect" loop="true" world="true" {air}/>\n</panel>\n')


if __name__ == "__main__":
    for name, sight in SIGHTS.items():
        write(name, *sight)
