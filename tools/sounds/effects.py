"""The short sounds. Each function is a file: Coin() becomes content/Sound/Coin.wav.

Each says how loud its loudest moment is, in LUFS. Music is played at about -20. What one waits for stands 5 above it, a
touch lies below it, and a blow far below: ten of them fall every second, for hours."""
import numpy as np

from synth import RATE, add, as_loud, drum, faded, heard, hertz, mixed, noise, room, string, struck, tone, wood


def notes(kind, names, gap, seconds, decay, volume=1.0, **more):
    """One after the other, ringing on."""
    return mixed(*((tone(kind, name, seconds, 0.003, 0.05, decay, **more), i * gap, volume) for i, name in enumerate(names)))


def chords(kind, steps, volume=0.5, **more):
    """Each step: (at, seconds, names)."""
    return mixed(*((tone(kind, name, length, **more), at, volume) for at, length, names in steps for name in names))


# Screens

def Bell():
    """The great bell of Torvale, far away at first light: the first that one hears of the game. Three strokes, ever softer."""
    stroke = struck("G3", 3.6, ((0.5, 0.5, 1.4), (1, 0.8, 1.1), (1.25, 0.35, 0.7), (1.5, 0.3, 0.7), (2, 0.8, 0.7), (2.51, 0.35, 0.45),
                                (3.02, 0.4, 0.4), (4.1, 0.3, 0.25), (5.4, 0.12, 0.12)))
    return heard(room(mixed((stroke, 0, 1), (stroke, 0.45, 0.6), (stroke, 0.9, 0.35)), 0.4, 2), -18)


def Open():
    return heard(mixed((string("G5", 0.35, 0.3), 0, 0.7), (string("D6", 0.35, 0.3), 0.05, 0.8), (noise(0.12, 0.04, 0.9, 0.4), 0, 0.1)), -21)


def Close():
    return heard(mixed((string("D6", 0.25, 0.4), 0, 0.6), (string("G5", 0.35, 0.5), 0.05, 0.8), (noise(0.1, 0.03, 0.9, 0.3), 0, 0.08)), -24)


def Tick():
    return heard(mixed((tone("ROUND", "A6", 0.02, 0.001, 0.02, 0.012), 0, 1), (noise(0.02, 0.004, 1), 0, 0.3)), -30)


def Touch():
    return heard(mixed((wood("E5", 0.14), 0, 1), (noise(0.02, 0.004, 0.8), 0, 0.2)), -26)


def Peg():
    return heard(mixed((wood("B5", 0.1), 0, 1), (noise(0.02, 0.003, 1), 0, 0.5)), -27)


def Confirm():
    return heard(notes("BELL", ["E5", "B5"], 0.07, 0.35, 0.13), -18.5)


def Error():
    """Two knocks on a dull door: no, but nobody is angry."""
    return heard(mixed((wood("Eb5", 0.2), 0, 1), (tone("REED", "Eb4", 0.07, 0.004, 0.04), 0, 0.25),
                       (wood("Bb4", 0.3), 0.11, 1), (tone("REED", "Bb3", 0.12, 0.004, 0.06), 0.11, 0.3)), -20)


# Riches

def Coin():
    return heard(mixed((tone("BELL", "F#6", 0.06, 0.001, 0.03, 0.1), 0, 0.6), (tone("BELL", "C#7", 0.35, 0.001, 0.05, 0.08), 0.05, 1),
                       (tone("ROUND", 5920, 0.2, 0.001, 0.02, 0.03), 0.05, 0.12)), -30)


def CoinFly():
    return heard(notes("BELL", ["A6", "C#7", "E7"], 0.035, 0.15, 0.05), -30)


def Reward():
    sparkle = notes("BELL", ["G6", "B6", "D7", "G7", "D7", "G7"], 0.06, 0.4, 0.12, 0.3)
    chord = mixed(*((tone("HORN", name, 0.5, 0.02, 0.25, 0.5), 0, 0.5) for name in ("G4", "B4", "D5", "G5")))
    return heard(room(add(chord, sparkle, 0.05)), -15)


# Boxes: the better what comes out, the longer the sound.

def BoxOpen():
    latch = mixed((drum(420, 190, 0.07), 0, 0.8), (drum(360, 150, 0.08), 0.09, 0.9), (noise(0.05, 0.01, 0.6, 0.9, 3), 0.09, 0.4))
    latch = add(latch, noise(0.5, 0.16, 0.8, 0.4, 5, 0.12), 0.2, 0.4)
    latch = add(latch, tone("FLUTE", "D5", 0.22, 0.04, 0.15, bend=1.5), 0.22, 0.5)
    latch = add(latch, notes("BELL", ["D6", "A6", "D7"], 0.045, 0.3, 0.12), 0.42, 0.6)
    return heard(room(latch), -16)


def CardTurn():
    return heard(mixed((noise(0.14, 0.05, 0.8, 0.5, 4, 0.03), 0, 0.4), (notes("BELL", ["A5", "E6"], 0.05, 0.3, 0.12), 0.03, 0.8)), -18.5)


def CardHero():
    run = mixed((noise(0.3, 0.12, 0.8, 0.5, 4, 0.05), 0, 0.3), (drum(190, 80, 0.25), 0.05, 0.6))
    run = add(run, notes("BELL", ["E5", "A5", "C#6", "E6", "A6"], 0.055, 0.4, 0.16), 0.03, 0.7)
    run = add(run, chords("HORN", [(0, 0.4, ("A4", "C#5", "E5"))], 0.35, attack=0.02, release=0.25, decay=0.4), 0.12)
    return heard(room(run, 0.3), -15.5)


def CardLegend():
    track = mixed((noise(0.5, 0.5, 0.9, 0.4, 6, 0.4), 0, 0.35), (tone("FLUTE", "G4", 0.42, 0.1, 0.1, bend=2.0), 0, 0.4))
    track = add(track, drum(170, 46, 0.6), 0.45, 1.1)
    track = add(track, noise(1.3, 0.4, 0.9, 1, 7), 0.45, 0.15)
    track = add(track, chords("HORN", [(0.45, 0.16, ("G4", "B4", "D5")), (0.63, 0.16, ("A4", "D5", "F#5")), (0.81, 1.0, ("B4", "D5", "G5", "B5"))],
                              attack=0.012, release=0.3, decay=0.9, vibrato=0.004))
    track = add(track, notes("BELL", ["G5", "B5", "D6", "G6", "B6", "D7", "G7", "D7", "G7"], 0.07, 0.5, 0.18), 0.5, 0.4)
    return heard(room(track, 0.35, 1.4), -13.5)


def endless(steps, seconds, glitter):
    """Chords that swell one into the other, and the last into the first."""
    track = np.zeros(round(seconds * len(steps) * RATE))
    step = len(track) / RATE / len(steps)
    for i, names in enumerate(steps):
        for name in names:
            add(track, tone("FLUTE", name, step, step * 0.6, step * 0.9), i * step, 0.5, True)
        for j in range(glitter):
            add(track, tone("BELL", 2 * 2 ** (j % 2) * hertz(names[j % len(names)]), 0.3, 0.004, 0.1, 0.16), (i + (j + 0.3) / glitter) * step, 0.16, True)
    return track


def AuraHero():
    return as_loud(room(endless([("A3", "E4", "C#5"), ("F#3", "C#4", "A4")], 1.4, 2), 0.3, around=True), -28)


def AuraLegend():
    return as_loud(room(endless([("G3", "D4", "B4"), ("E3", "B3", "G4"), ("C4", "G4", "E5"), ("D4", "A4", "F#5")], 1.1, 4), 0.35, around=True), -27)


def LevelUp():
    run = notes("REED", ["C5", "E5", "G5"], 0.08, 0.1, 0.15, 0.6)
    run = add(run, tone("REED", "C6", 0.4, 0.005, 0.2, 0.35, 0.006), 0.24, 0.8)
    run = add(run, notes("BELL", ["C7", "G7"], 0.06, 0.3, 0.1), 0.24, 0.2)
    return heard(room(run), -16)


def LevelUpSmall():
    return heard(notes("BELL", ["G5", "C6"], 0.05, 0.25, 0.09), -22)


# Fights: each weapon sounds of what it is made of.

def Hit():
    return heard(mixed((drum(320, 95, 0.13), 0, 1), (noise(0.09, 0.02, 0.6, 0.5), 0, 0.6)), -28)


def HitBlade():
    return heard(mixed((drum(340, 120, 0.09), 0, 0.8), (noise(0.12, 0.03, 1, 0.6, 31), 0, 0.35),
                       (tone("BELL", 2470, 0.12, 0.001, 0.04, 0.045), 0, 0.22), (tone("BELL", 3310, 0.1, 0.001, 0.04, 0.03), 0, 0.12)), -29)


def HitArrow():
    return heard(mixed((wood("D5", 0.25), 0, 1), (noise(0.03, 0.006, 0.8, 1, 32), 0, 0.5), (tone("ROUND", 150, 0.12, 0.001, 0.04, 0.04, 0.03), 0.01, 0.5)), -29)


def HitWater():
    drops = [(tone("ROUND", f, 0.045, 0.003, 0.02, 0.04, bend=1.7), at, v) for at, f, v in ((0, 260, 1), (0.035, 420, 0.6), (0.075, 610, 0.4))]
    return heard(mixed(*drops, (noise(0.16, 0.05, 0.6, 0.35, 33, 0.004), 0, 0.5)), -28)


def HitMagic():
    return heard(mixed((drum(280, 130, 0.1), 0, 0.7), (noise(0.14, 0.04, 0.8, 0.4, 34, 0.004), 0, 0.4),
                       (tone("BELL", "E6", 0.12, 0.002, 0.05, 0.06), 0, 0.3), (tone("BELL", "B6", 0.12, 0.002, 0.05, 0.06), 0.025, 0.2)), -29)


def HitStone():
    return heard(mixed((drum(230, 75, 0.16), 0, 1), (wood("G#4", 0.2), 0, 0.5), (noise(0.06, 0.012, 0.5, 0.5, 35), 0, 0.6),
                       (noise(0.05, 0.012, 0.5, 0.4, 36), 0.05, 0.3)), -28)


def HitBee():
    """A sting: it buzzes into somebody, and pops."""
    return heard(mixed((tone("REED", 205, 0.09, 0.01, 0.02, bend=1.25), 0, 0.6), (tone("REED", 214, 0.09, 0.01, 0.02, bend=1.25), 0, 0.5),
                       (tone("ROUND", 330, 0.04, 0.001, 0.02, 0.03, bend=2), 0.09, 1)), -29)


def HitHeavy():
    blow = mixed((drum(260, 62, 0.32), 0, 1.2), (noise(0.25, 0.06, 0.2, 0.5), 0, 1.2), (noise(0.05, 0.01, 0.8, 1, 3), 0, 0.4))
    return heard(np.tanh(blow * 1.5), -25)


def air(seconds, low, high, seed):
    """Something that passes."""
    t = np.linspace(0, 1, int(seconds * RATE))
    return noise(seconds * 1.6, 9, low, high, seed)[:len(t)] * np.sin(np.pi * t ** 0.7) ** 2


def Swing():
    return heard(air(0.2, 0.9, 0.35, 5), -35)


def Bow():
    """The string lets go, and the arrow is off."""
    return heard(mixed((string("A3", 0.16, 0.6), 0, 1), (air(0.16, 0.9, 0.5, 41), 0.02, 0.25)), -33)


def Cast():
    """A breath with a glimmer in it."""
    return heard(mixed((air(0.26, 0.8, 0.25, 42), 0, 0.8), (tone("FLUTE", "E5", 0.16, 0.05, 0.08, bend=1.5), 0.02, 0.25)), -34)


def Skill():
    gust = noise(0.5, 0.25, 0.7, 0.35, 7, 0.2)
    return heard(room(mixed((gust, 0, 0.35), (tone("FLUTE", "A4", 0.3, 0.05, 0.15, bend=2.0), 0, 0.6),
                            (notes("BELL", ["A5", "C6", "E6", "A6", "C7"], 0.05, 0.3, 0.1), 0.12, 0.4))), -20)


def Vanish():
    gust = noise(0.7, 0.3, 0.3, 0.5, 9, 0.25)
    return heard(room(mixed((gust, 0, 0.4), (tone("FLUTE", "E5", 0.55, 0.02, 0.3, bend=0.4), 0, 0.7),
                            (notes("BELL", ["E6", "C6", "G5", "Eb5"], 0.07, 0.35, 0.12), 0.05, 0.4)), 0.3), -18)


def WindUp():
    tremble = tone("HORN", "E3", 0.75, 0.2, 0.08, vibrato=0.02, bend=2.0)
    return heard(mixed((tremble, 0, 0.8), (noise(0.8, 2, 0.8, 0.3, 9, 0.5), 0, 0.35), (drum(200, 80, 0.2), 0.78, 0.9)), -18)


def WaveStart():
    """Heard every few seconds, for hours: two wooden bars, no more."""
    return heard(room(mixed((wood("A4"), 0, 0.8), (wood("E5"), 0.11, 1), (noise(0.12, 0.04, 0.9, 0.5, 37, 0.04), 0.02, 0.08)), 0.2), -26)


def Count():
    """Three, two, one."""
    return heard(mixed((wood("G4", 0.5), 0, 1), (drum(240, 110, 0.1), 0, 0.5)), -18)


def Begin():
    """A horn over the benches: two teams start to run."""
    call = chords("HORN", [(0, 0.12, ("C4", "G4")), (0.15, 0.6, ("G4", "C5", "E5"))], 0.6, attack=0.012, release=0.1, decay=0.9, vibrato=0.004)
    return heard(room(add(call, drum(180, 70, 0.3), 0.15, 0.6), 0.3), -15)


def Fanfare():
    track = chords("HORN", [(0, 0.11, ("G4", "D5")), (0.14, 0.11, ("G4", "D5")), (0.28, 0.11, ("B4", "G5")), (0.42, 0.24, ("C5", "E5", "G5")),
                            (0.7, 0.8, ("D5", "G5", "B5"))], 0.6, attack=0.012, release=0.12, decay=0.9, vibrato=0.004)
    track = add(track, noise(0.9, 0.3, 0.9, 1, 4), 0.70, 0.12)
    return heard(room(add(track, drum(180, 70, 0.3), 0.70, 0.6), 0.3, 1.2), -14.5)


def StageClear():
    """Every minute or so, for hours: three steps up, and on."""
    track = chords("HORN", [(0, 0.1, ("D5",)), (0.12, 0.1, ("B4", "G5")), (0.24, 0.45, ("D5", "G5", "B5"))], 0.4,
                   attack=0.015, release=0.15, decay=0.5, vibrato=0.004)
    return heard(room(add(track, notes("BELL", ["G6", "D7"], 0.07, 0.3, 0.12), 0.26, 0.2)), -18.5)


def Draw():
    return heard(room(chords("HORN", [(0, 0.2, ("G4", "B4")), (0.26, 0.2, ("F4", "A4")), (0.52, 0.7, ("G4", "C5"))],
                             attack=0.015, release=0.15, decay=0.8, vibrato=0.006)), -16)


def Fail():
    """Comes down with a shrug, and ends softly: one hears it again when one tries again."""
    track = chords("HORN", [(0, 0.22, ("E4", "C4")), (0.26, 0.22, ("Eb4", "B3")), (0.52, 0.22, ("D4", "Bb3")), (0.78, 0.8, ("C#4", "A3"))],
                   0.6, attack=0.02, release=0.2, decay=0.7, vibrato=0.008)
    return heard(room(add(track, tone("ROUND", "A2", 0.9, 0.02, 0.3, 0.5), 0.78, 0.5), 0.3), -17)


def BossAppear():
    """A gong and three drums. Its upper partials are what a phone can play of it."""
    gong = mixed(*((tone("ROUND", f, 1.5, 0.004, 0.3, d), 0, v)
                   for f, d, v in ((82, 0.9, 1), (131, 0.7, 0.8), (196, 0.6, 0.8), (311, 0.5, 0.9), (466, 0.45, 0.9), (740, 0.4, 0.6), (1109, 0.3, 0.35))))
    for at in (0, 0.22, 0.44):
        gong = add(gong, np.tanh(2 * drum(230, 62, 0.35)), at, 1)
    return heard(room(gong, 0.35, 1.4), -16.5)


def Roar():
    """A giant clears his throat."""
    throat = mixed(*((tone("REED", f, 0.7, 0.12, 0.35, vibrato=0.035, bend=b), 0, v) for f, b, v in ((98, 0.75, 1), (147.5, 0.72, 0.6), (199, 0.76, 0.5), (396, 0.74, 0.5))))
    flutter = 1 + 0.45 * np.sin(2 * np.pi * 27 * np.arange(len(throat)) / RATE)
    return heard(room(np.tanh(1.6 * add(throat * flutter, noise(0.9, 0.5, 0.3, 0.2, 44, 0.15), 0, 0.5)), 0.3, 1.2), -20)


def BossDead():
    crash = mixed((noise(1.1, 0.3, 0.1, 0.25, 11), 0, 1), (np.tanh(2 * drum(240, 50, 0.8)), 0, 1), (noise(0.5, 0.12, 0.4, 0.6, 12), 0.13, 0.4))
    return heard(room(np.tanh(crash), 0.35, 1.2), -16)


def Fall():
    return heard(mixed((np.tanh(2 * drum(210, 62, 0.3)), 0, 1), (noise(0.3, 0.07, 0, 0.3, 2), 0, 0.7), (wood("D5", 0.15), 0, 0.35)), -27)


def BoxAppear():
    """Something comes from above: look up!"""
    whistle = tone("FLUTE", "E6", 0.5, 0.05, 0.1, vibrato=0.01, bend=0.6)
    return heard(room(mixed((whistle, 0, 0.35), (notes("BELL", ["A5", "E6", "C#6", "A6"], 0.08, 0.35, 0.14), 0.02, 0.8))), -20)


def BoxFall():
    return heard(mixed((np.tanh(2 * drum(260, 80, 0.25)), 0, 0.8), (wood("A4", 0.3), 0, 0.8), (wood("E5", 0.3), 0.07, 0.5),
                       (noise(0.15, 0.04, 0.5, 0.4, 43), 0, 0.4)), -23)


def Barricade():
    return heard(mixed(*((part, at, v) for at, v in ((0, 0.7), (0.09, 0.8), (0.2, 1))
                         for part in (drum(300, 130, 0.12), noise(0.07, 0.02, 0.3, 0.4, int(at * 100) + 1) * 0.7))), -25)


# Dungeons

def Enter():
    return heard(room(mixed((noise(0.6, 0.3, 0.6, 0.25, 6, 0.25), 0, 0.4), (tone("HORN", "A3", 0.5, 0.1, 0.2), 0.1, 0.5),
                            (tone("HORN", "E4", 0.4, 0.1, 0.2), 0.2, 0.5), (drum(160, 70, 0.3), 0, 0.8))), -17)


def SlotStart():
    return heard(mixed(*((wood(500 + 40 * i, 0.08), i * 0.045, 0.8) for i in range(12))), -22)


def SlotStop():
    return heard(mixed((drum(420, 180, 0.09), 0, 1), (tone("BELL", "E6", 0.3, 0.001, 0.05, 0.1), 0.02, 0.5)), -20)


def Jackpot():
    run = notes("BELL", ["C6", "E6", "G6", "C7", "E6", "G6", "C7", "E7"], 0.075, 0.35, 0.13, 0.5)
    run = add(run, chords("HORN", [(0, 0.6, ("C5", "E5", "G5", "C6"))], 0.4, attack=0.01, release=0.25, decay=0.6), 0.6)
    return heard(room(run), -14)


def LiftMove():
    hum = mixed((tone("REED", 82, 0.9, 0.25, 0.2, bend=1.25), 0, 0.6), (tone("REED", 246, 0.9, 0.25, 0.2, bend=1.25), 0, 0.4), (noise(1.1, 3, 0, 0.12, 8, 0.3), 0, 0.6))
    return heard(faded(hum, 0.2), -23)


def LiftStop():
    return heard(mixed((np.tanh(2 * drum(190, 75, 0.25)), 0, 1), (noise(0.35, 0.12, 0.9, 0.4, 10), 0.03, 0.2), (wood("G4", 0.3), 0, 0.6)), -23)


def LiftDoor():
    return heard(mixed((noise(0.4, 1, 0.5, 0.2, 13, 0.1), 0, 0.5), (drum(240, 110, 0.12), 0.4, 1), (tone("BELL", "G5", 0.45, 0.002, 0.1, 0.2), 0.42, 0.5)), -20)
