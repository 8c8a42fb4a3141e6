"""The short sounds. Each function is a file: Coin() becomes content/Sound/Coin.wav."""
from synth import RATE, SAMPLES, add, drum, faded, hertz, level, mixed, noise, room, string, tone, wood


def notes(kind, names, gap, seconds, decay, volume=1.0, **more):
    """One after the other, ringing on."""
    return mixed(*((tone(kind, name, seconds, 0.003, 0.05, decay, **more), i * gap, volume) for i, name in enumerate(names)))


# Screens

def Open():
    return level(mixed((string("G5", 0.3, 0.3), 0, 0.7), (string("D6", 0.3, 0.3), 0.05, 0.8), (noise(0.12, 0.04, 1, 0.4), 0, 0.15)), 0.5)


def Close():
    return level(mixed((string("D6", 0.2, 0.4), 0, 0.6), (string("G5", 0.3, 0.5), 0.05, 0.8), (noise(0.1, 0.03, 1, 0.3), 0, 0.12)), 0.38)


def Tick():
    return level(mixed((tone("ROUND", "A6", 0.02, 0.001, 0.02, 0.012), 0, 1), (noise(0.02, 0.004, 1), 0, 0.3)), 0.4)


def Touch():
    return level(mixed((wood("E5", 0.12), 0, 1), (noise(0.02, 0.004, 0.8), 0, 0.2)), 0.3)


def Peg():
    return level(mixed((wood("B5", 0.08), 0, 1), (noise(0.02, 0.003, 1), 0, 0.5)), 0.3)


def Confirm():
    return level(notes("BELL", ["E5", "B5"], 0.07, 0.3, 0.12), 0.5)


def Error():
    return level(mixed((tone("REED", "D4", 0.09, 0.004, 0.03), 0, 0.7), (tone("REED", "Eb4", 0.09, 0.004, 0.03), 0, 0.5),
                       (tone("REED", "Bb3", 0.16, 0.004, 0.06), 0.12, 0.8), (tone("REED", "B3", 0.16, 0.004, 0.06), 0.12, 0.5)), 0.4)


# Riches

def Coin():
    return level(mixed((tone("BELL", "F#6", 0.06, 0.001, 0.03, 0.1), 0, 0.7), (tone("BELL", "C#7", 0.35, 0.001, 0.05, 0.09), 0.05, 1),
                       (tone("ROUND", 5920, 0.2, 0.001, 0.02, 0.03), 0.05, 0.2)), 0.28)


def CoinFly():
    return level(notes("BELL", ["A6", "C#7", "E7"], 0.035, 0.15, 0.05), 0.26)


def Reward():
    sparkle = notes("BELL", ["G6", "B6", "D7", "G7", "D7", "G7"], 0.06, 0.4, 0.12, 0.4)
    chord = mixed(*((tone("HORN", name, 0.5, 0.02, 0.25, 0.5), 0, 0.5) for name in ("G4", "B4", "D5", "G5")))
    return level(room(add(chord, sparkle, 0.05)), 0.6)


# Boxes: the better what comes out, the longer the sound.

def BoxOpen():
    latch = mixed((drum(420, 190, 0.07), 0, 0.8), (drum(360, 150, 0.08), 0.09, 0.9), (noise(0.05, 0.01, 0.6, 0.9, 3), 0.09, 0.4))
    add(latch, noise(0.5, 0.16, 0.8, 0.4, 5, 0.12), 0.2, 0.5)
    add(latch, tone("FLUTE", "D5", 0.22, 0.04, 0.15, bend=1.5), 0.22, 0.5)
    add(latch, notes("BELL", ["D6", "A6", "D7"], 0.045, 0.3, 0.12), 0.42, 0.6)
    return level(room(latch), 0.55)


def CardTurn():
    return level(mixed((noise(0.14, 0.05, 0.8, 0.5, 4, 0.03), 0, 0.5), (notes("BELL", ["A5", "E6"], 0.05, 0.25, 0.1), 0.03, 0.8)), 0.42)


def CardHero():
    run = mixed((noise(0.3, 0.12, 0.8, 0.5, 4, 0.05), 0, 0.4), (drum(190, 80, 0.25), 0.05, 0.6))
    add(run, notes("BELL", ["E5", "A5", "C#6", "E6", "A6"], 0.055, 0.4, 0.16), 0.03, 0.7)
    for name in ("A4", "C#5", "E5"):
        add(run, tone("HORN", name, 0.4, 0.02, 0.25, 0.4), 0.12, 0.35)
    return level(room(run, 0.3), 0.55)


def CardLegend():
    track = mixed((noise(0.5, 0.5, 0.9, 0.4, 6, 0.4), 0, 0.5), (tone("FLUTE", "G4", 0.42, 0.1, 0.1, bend=2.0), 0, 0.4))
    add(track, drum(170, 46, 0.6), 0.45, 1.1)
    add(track, noise(1.3, 0.4, 0.9, 1, 7), 0.45, 0.2)
    for at, length, names in ((0.45, 0.16, ("G4", "B4", "D5")), (0.63, 0.16, ("A4", "D5", "F#5")), (0.81, 1.0, ("B4", "D5", "G5", "B5"))):
        for name in names:
            add(track, tone("HORN", name, length, 0.012, 0.3, 0.9, 0.004), at, 0.5)
    add(track, notes("BELL", ["G5", "B5", "D6", "G6", "B6", "D7", "G7", "D7", "G7"], 0.07, 0.5, 0.18), 0.5, 0.4)
    return level(room(track, 0.35), 0.68)


def endless(chords, seconds, glitter):
    """Chords that swell one into the other, and the last into the first. The length is that of whole blocks of the file."""
    track = [0.0] * (round(seconds * len(chords) * RATE / SAMPLES) * SAMPLES)
    step = len(track) / RATE / len(chords)
    for i, names in enumerate(chords):
        for name in names:
            add(track, tone("FLUTE", name, step, step * 0.6, step * 0.9), i * step, 0.5, True)
        for j in range(glitter):
            add(track, tone("BELL", 2 * 2 ** (j % 2) * hertz(names[j % len(names)]), 0.3, 0.004, 0.1, 0.16), (i + (j + 0.3) / glitter) * step, 0.16, True)
    return track


def AuraHero():
    return level(room(endless([("A3", "E4", "C#5"), ("F#3", "C#4", "A4")], 1.4, 2), 0.3, True), 0.3)


def AuraLegend():
    return level(room(endless([("G3", "D4", "B4"), ("E3", "B3", "G4"), ("C4", "G4", "E5"), ("D4", "A4", "F#5")], 1.1, 4), 0.35, True), 0.36)


def LevelUp():
    run = notes("REED", ["C5", "E5", "G5"], 0.08, 0.1, 0.15, 0.6)
    add(run, tone("REED", "C6", 0.4, 0.005, 0.2, 0.35, 0.006), 0.24, 0.8)
    add(run, notes("BELL", ["C7", "G7"], 0.06, 0.3, 0.1), 0.24, 0.3)
    return level(room(run), 0.55)


def LevelUpSmall():
    return level(notes("BELL", ["G5", "C6"], 0.05, 0.2, 0.08), 0.4)


# Fights. What comes a hundred times a minute is quieter than what comes once, and each weapon sounds of what it is made of.

def Hit():
    return level(mixed((drum(320, 95, 0.13), 0, 1), (noise(0.09, 0.02, 0.6, 0.7), 0, 0.8)), 0.44)


def HitBlade():
    return level(mixed((drum(340, 120, 0.09), 0, 0.8), (noise(0.12, 0.03, 1, 1, 31), 0, 0.5),
                       (tone("BELL", 2470, 0.12, 0.001, 0.04, 0.045), 0, 0.3), (tone("BELL", 3310, 0.1, 0.001, 0.04, 0.03), 0, 0.2)), 0.4)


def HitArrow():
    return level(mixed((wood("D5", 0.25), 0, 1), (noise(0.03, 0.006, 0.8, 1, 32), 0, 0.6), (tone("ROUND", 150, 0.12, 0.001, 0.04, 0.04, 0.03), 0.01, 0.5)), 0.36)


def HitWater():
    drops = [(tone("ROUND", f, 0.045, 0.003, 0.02, 0.04, bend=1.7), at, v) for at, f, v in ((0, 260, 1), (0.035, 420, 0.6), (0.075, 610, 0.4))]
    return level(mixed(*drops, (noise(0.16, 0.05, 0.6, 0.35, 33, 0.004), 0, 0.6)), 0.36)


def HitMagic():
    return level(mixed((drum(280, 130, 0.1), 0, 0.7), (noise(0.14, 0.04, 0.8, 0.5, 34, 0.004), 0, 0.5),
                       (tone("BELL", "E6", 0.12, 0.002, 0.05, 0.06), 0, 0.35), (tone("BELL", "B6", 0.12, 0.002, 0.05, 0.06), 0.025, 0.25)), 0.4)


def HitStone():
    return level(mixed((drum(230, 75, 0.16), 0, 1), (wood("G#4", 0.2), 0, 0.5), (noise(0.06, 0.012, 0.5, 0.6, 35), 0, 0.8),
                       (noise(0.05, 0.012, 0.5, 0.5, 36), 0.05, 0.3)), 0.46)


def HitBee():
    """A sting: it buzzes into somebody, and pops."""
    return level(mixed((tone("REED", 205, 0.09, 0.01, 0.02, bend=1.25), 0, 0.6), (tone("REED", 214, 0.09, 0.01, 0.02, bend=1.25), 0, 0.5),
                       (tone("ROUND", 330, 0.04, 0.001, 0.02, 0.03, bend=2), 0.09, 1)), 0.36)


def HitHeavy():
    blow = mixed((drum(260, 52, 0.32), 0, 1.2), (noise(0.25, 0.06, 0.2, 0.4), 0, 0.9), (noise(0.05, 0.01, 0.8, 1, 3), 0, 0.6))
    return level([x / (1 + abs(x)) for x in blow], 0.46)


def Swing():
    rise = noise(0.24, 1, 0.9, 0.5, 5, 0.11)
    return level([x * (1 - i / len(rise)) ** 2 for i, x in enumerate(rise)], 0.28)


def Skill():
    gust = noise(0.5, 0.25, 0.7, 0.35, 7, 0.2)
    return level(room(mixed((gust, 0, 0.5), (tone("FLUTE", "A4", 0.3, 0.05, 0.15, bend=2.0), 0, 0.6),
                            (notes("BELL", ["A5", "C6", "E6", "A6", "C7"], 0.05, 0.3, 0.1), 0.12, 0.4))), 0.55)


def Vanish():
    gust = noise(0.7, 0.3, 0.3, 0.7, 9, 0.25)
    return level(room(mixed((gust, 0, 0.6), (tone("FLUTE", "E5", 0.55, 0.02, 0.3, bend=0.4), 0, 0.7),
                            (notes("BELL", ["E6", "C6", "G5", "Eb5"], 0.07, 0.35, 0.12), 0.05, 0.4)), 0.3), 0.55)


def WindUp():
    tremble = tone("HORN", "E3", 0.75, 0.2, 0.08, vibrato=0.02, bend=2.0)
    return level(mixed((tremble, 0, 0.8), (noise(0.8, 2, 0.8, 0.3, 9, 0.7), 0, 0.5), (drum(200, 80, 0.2), 0.78, 0.9)), 0.55)


def WaveStart():
    """Heard every few seconds, for hours: two wooden bars, no more."""
    return level(room(mixed((wood("A4"), 0, 0.8), (wood("E5"), 0.11, 1), (noise(0.12, 0.04, 0.9, 0.5, 37, 0.04), 0.02, 0.12)), 0.2), 0.36)


def Count():
    """Three, two, one."""
    return level(mixed((wood("G4", 0.4), 0, 1), (drum(240, 110, 0.1), 0, 0.5)), 0.5)


def Begin():
    """A horn over the benches: two teams start to run."""
    call = mixed(*((tone("HORN", name, length, 0.012, 0.1, 0.9, 0.004), at, 0.6)
                   for at, length, names in ((0, 0.12, ("C4", "G4")), (0.15, 0.6, ("G4", "C5", "E5"))) for name in names))
    add(call, drum(180, 70, 0.3), 0.15, 0.6)
    return level(room(call, 0.3), 0.55)


def Fanfare():
    track = []
    for at, length, names in ((0, 0.11, ("G4", "D5")), (0.14, 0.11, ("G4", "D5")), (0.28, 0.11, ("B4", "G5")),
                              (0.42, 0.24, ("C5", "E5", "G5")), (0.70, 0.8, ("D5", "G5", "B5"))):
        for name in names:
            add(track, tone("HORN", name, length, 0.012, 0.12, 0.9, 0.004), at, 0.6)
    add(track, noise(0.9, 0.3, 0.9, 1, 4), 0.70, 0.18)
    add(track, drum(180, 70, 0.3), 0.70, 0.6)
    return level(room(track, 0.3), 0.65)


def Draw():
    track = []
    for at, length, names in ((0, 0.2, ("G4", "B4")), (0.26, 0.2, ("F4", "A4")), (0.52, 0.7, ("G4", "C5"))):
        for name in names:
            add(track, tone("HORN", name, length, 0.015, 0.15, 0.8, 0.006), at, 0.5)
    return level(room(track), 0.5)


def Fail():
    track = []
    for at, length, name in ((0, 0.22, "E4"), (0.26, 0.22, "Eb4"), (0.52, 0.22, "D4"), (0.78, 0.7, "C#4")):
        add(track, tone("HORN", name, length, 0.02, 0.15, 0.8, 0.012), at, 0.7)
        add(track, tone("ROUND", name[:-1] + "3", length, 0.02, 0.15), at, 0.5)
    return level(room(track), 0.55)


def BossAppear():
    gong = mixed(*((tone("ROUND", f, 1.3, 0.004, 0.3, d), 0, v)
                   for f, d, v in ((65, 0.9, 1), (98, 0.7, 0.6), (147, 0.5, 0.5), (233, 0.35, 0.35), (371, 0.25, 0.2))))
    for at in (0, 0.22, 0.44):
        add(gong, drum(170, 48, 0.35), at, 1.1)
    return level(room(gong, 0.35), 0.75)


def BossDead():
    crash = mixed((noise(1.1, 0.3, 0.1, 0.25, 11), 0, 1), (drum(200, 34, 0.8), 0, 1.3), (noise(0.5, 0.12, 0.4, 0.6, 12), 0.13, 0.5))
    return level(room([x / (1 + abs(x)) for x in crash], 0.35), 0.75)


def Fall():
    return level(mixed((drum(150, 42, 0.35), 0, 1), (noise(0.3, 0.07, 0, 0.15, 2), 0, 0.7)), 0.65)


def Barricade():
    return level(mixed(*((part, at, v) for at, v in ((0, 0.7), (0.09, 0.8), (0.2, 1))
                         for part in (drum(300, 130, 0.12), noise(0.07, 0.02, 0.3, 0.5, int(at * 100) + 1)))), 0.55)


# Dungeons

def Enter():
    return level(room(mixed((noise(0.6, 0.3, 0.6, 0.25, 6, 0.25), 0, 0.5), (tone("HORN", "A3", 0.5, 0.1, 0.2), 0.1, 0.5),
                            (tone("HORN", "E4", 0.4, 0.1, 0.2), 0.2, 0.5), (drum(140, 60, 0.3), 0, 0.8))), 0.55)


def SlotStart():
    return level(mixed(*((tone("ROUND", 500 + 40 * i, 0.02, 0.001, 0.015), i * 0.045, 0.8) for i in range(12))), 0.4)


def SlotStop():
    return level(mixed((drum(420, 180, 0.09), 0, 1), (tone("BELL", "E6", 0.25, 0.001, 0.05, 0.09), 0.02, 0.5)), 0.5)


def Jackpot():
    run = notes("BELL", ["C6", "E6", "G6", "C7", "E6", "G6", "C7", "E7"], 0.075, 0.35, 0.13, 0.6)
    for name in ("C5", "E5", "G5", "C6"):
        add(run, tone("HORN", name, 0.6, 0.01, 0.25, 0.6), 0.6, 0.4)
    return level(room(run), 0.6)


def LiftMove():
    hum = mixed((tone("REED", 62, 0.9, 0.25, 0.2, bend=1.25), 0, 0.8), (noise(1.1, 3, 0, 0.08, 8, 0.3), 0, 0.6))
    return level(faded(hum, 0.2), 0.45)


def LiftStop():
    return level(mixed((drum(130, 55, 0.25), 0, 1), (noise(0.35, 0.12, 0.9, 0.6, 10), 0.03, 0.3)), 0.55)


def LiftDoor():
    return level(mixed((noise(0.4, 1, 0.5, 0.2, 13, 0.1), 0, 0.7), (drum(240, 110, 0.12), 0.4, 1), (tone("BELL", "G5", 0.4, 0.002, 0.1, 0.2), 0.42, 0.5)), 0.5)
