"""The music: scores in beats, played by the instruments of synth.py into loops without a seam.

A tune is written as "note:beats", a chord line as one name a bar ("Am", "F#m", "Bb"); "-" rests. All pieces are equally
loud. Each has a colour of its own, so that one hears where one is."""
import numpy as np

from synth import RATE, across, add, airy, as_loud, chime, drum, half, hertz, mixed, noise, room, room_for, string, tone, wood

LOUDNESS = -17.0  # LUFS; the game's sheet CONST says how much of it is played
SCALE = "C C# D D# E F F# G G# A A# B".split()
STRUCK = {"WOOD": wood, "CHIME": chime, "PLUCK": lambda name: string(name, 1.2, 0.4)}
SEATS = {"FLUTE": 0.12, "REED": -0.22, "HORN": -0.12, "WOOD": -0.35, "CHIME": 0.4, "PLUCK": 0.3}  # from left, -1, to right


def chord(name):
    """Its three notes, from the root."""
    return [SCALE[(half(name) + step) % 12] for step in (0, 3 if name.endswith("m") else 4, 7)]


class Piece:
    def __init__(self, beatsPerMinute, bars, beats=4, swing=0.5):
        self.track = np.zeros((room_for(round(bars * beats * 60 / beatsPerMinute * RATE)), 2))
        self.beat = len(self.track) / RATE / (bars * beats)  # the tempo gives way by a hair
        self.beats = beats
        self.swing = swing  # where in a beat its second half begins

        self.hand = np.random.default_rng(bars)  # nobody strikes twice alike

    def play(self, sound, at, volume, pan=0.0):
        part = at % 1
        late = part * 2 * self.swing if part < 0.5 else self.swing + (part - 0.5) * 2 * (1 - self.swing)
        at = (at - part + late) * self.beat + self.hand.uniform(0, 0.007)
        add(self.track, across(sound, pan), at, volume * self.hand.uniform(0.88, 1.06), around=True)

    def tune(self, text, bar, volume, kind="FLUTE", octave=0, **how):
        at = bar * self.beats
        for word in text.replace("|", " ").split():
            name, length = word.split(":")
            if name != "-":
                name = name[:-1] + str(int(name[-1]) + octave)
                self.play(STRUCK[kind](name) if kind in STRUCK else
                          tone(kind, name, round(float(length) * self.beat * 0.92, 4), **how), at, volume, SEATS[kind])
            at += float(length)
        assert at % self.beats == 0, text

    def chords(self, text, bar):
        for i, name in enumerate(text.split()):
            yield (bar + i) * self.beats, chord(name)

    def pad(self, text, bar, volume, octave=3, kind="HORN"):
        for at, names in self.chords(text, bar):
            for name in names:
                for aside, pan in ((0.9978, -0.7), (1.0022, 0.7)):  # two of each, hardly apart, which makes it wide
                    note = hertz(name + str(octave)) * aside
                    self.play(tone(kind, note, round(self.beats * self.beat, 4), 0.35, 0.5), at, volume * 0.75, pan)

    def harp(self, text, bar, volume, order=(0, 1, 2, 4, 5, 4, 2, 1), octave=3, kind="HARP"):
        """Broken chords, evenly over the bar; 3 and above: the chord's notes an octave higher; None rests."""
        for at, names in self.chords(text, bar):
            for i, which in enumerate(order):
                if which is not None:
                    name = names[which % 3]
                    name += str(octave + which // 3 + (half(name) < half(names[0])))
                    self.play(string(name, 1.4, 0.5) if kind == "HARP" else STRUCK[kind](name),
                              at + i * self.beats / len(order), volume, -0.45 + 0.18 * which)

    def bass(self, text, bar, volume, rhythm, octave=2, decay=0.35):
        """`rhythm`: (beat, which note of the chord, length)."""
        for at, names in self.chords(text, bar):
            for beat, which, length in rhythm:
                self.play(tone("DEEP", names[which] + str(octave), round(length * self.beat, 4), 0.008, 0.05, decay), at + beat, volume * 0.62)

    def drums(self, bars, patterns):
        """Each pattern: (sound, volume, "x...x...") over one bar."""
        for bar in bars:
            for sound, volume, steps in patterns:
                pan = 0.25 if sound is HAT or sound is SHAKER else 0
                for i, step in enumerate(steps):
                    if step != ".":
                        self.play(sound, (bar + i / len(steps)) * self.beats, volume * (1 if step == "X" else 0.6), pan)

    def done(self, echo=0.22):
        return as_loud(airy(room(self.track, echo, 1.4, around=True)), LOUDNESS)


KICK, SNARE, HAT = drum(150, 48, 0.22), noise(0.16, 0.045, 0.5, 0.8, 21) * 2, noise(0.06, 0.014, 1, 1, 22) * 1.8
TOM = drum(230, 85, 0.3)
SHAKER = noise(0.09, 0.03, 1, 1, 23, 0.025) * 1.4
SNAP = mixed((noise(0.06, 0.012, 0.9, 0.8, 24), 0, 1), (tone("ROUND", 1900, 0.02, 0.001, 0.02, 0.008), 0, 0.6))
CLAP = mixed(*((noise(0.12, 0.02 + at, 0.7, 0.6, 25), at, 0.9) for at in (0, 0.011, 0.024)))
TICK, TOCK = (tone("BELL", f, 0.03, 0.001, 0.03, 0.014) * 1.6 for f in (1250, 940))


def Title():
    """Calm and wide: harp, strings and a flute."""
    piece = Piece(86, 16)
    first, second = "G D Em C G D C D", "Em Bm C G Am Em C D"
    for chords, bar in ((first, 0), (second, 8)):
        piece.harp(chords, bar, 0.32)
        piece.pad(chords, bar, 0.05)
        piece.bass(chords, bar, 0.42, ((0, 0, 2), (2, 0, 2)), decay=1.2)
    how = dict(attack=0.05, release=0.18, vibrato=0.005)
    piece.tune("B4:1.5 D5:.5 G5:2 | F#5:1 E5:.5 D5:.5 A4:2 | G4:1 B4:1 E5:1.5 D5:.5 | E5:2 C5:1 D5:1 |"
               "B4:1.5 D5:.5 G5:1 B5:1 | A5:1.5 G5:.5 F#5:1 D5:1 | E5:1 G5:1 E5:1 C5:1 | D5:3 -:1", 0, 0.3, **how)
    piece.tune("G5:1.5 F#5:.5 E5:1 B4:1 | D5:1.5 E5:.5 F#5:2 | G5:1 E5:1 C5:1 E5:1 | D5:3 B4:1 |"
               "C5:1 E5:1 A5:1.5 G5:.5 | G5:1 B4:1 E5:2 | E5:1 D5:.5 C5:.5 G4:1 C5:1 | D5:2 A4:1 D5:1", 8, 0.3, **how)
    return piece.done(0.3)


def Stage():
    """Light on its feet, for hours: the road, a rest by the water in another key, a cloud, the road again; then a hill with
    a view, a market, a night under the stars, and the way on. Five minutes pass before it begins anew."""
    piece = Piece(116, 144)
    first, second = "Am F C G Am F G G", "F G Em Am F G Am E"
    water, home = "F C Dm Am Bb F Gm C", "F C Dm Am Bb F C F"
    cloud, clears = "Dm Am Dm Am Bb F G E", "F G Em Am F G E E"
    hill, slope = "C G Am F C G F G", "Am Em F C Dm Am F G"
    market, stalls = "F Bb C F Dm Gm C C", "F Bb C F Dm Bb C F"
    night, dawn = "Dm Bb F C Gm Dm Bb A", "Dm Bb F C Gm F G E"
    walk = ((0, 0, 0.5), (1, 2, 0.4), (1.5, 0, 0.4), (2, 0, 0.5), (3, 1, 0.4), (3.5, 2, 0.4))
    stroll = ((0, 0, 1.2), (2, 2, 0.8), (3, 0, 0.6))
    steps = (0, 2, 3, 2, 4, 3, 2, 1)
    for chords, bar in ((first, 0), (first, 8), (second, 16), (first, 24), (clears, 56), (first, 64), (first, 72),
                        (slope, 88), (market, 96), (stalls, 104), (first, 128), (first, 136)):
        piece.bass(chords, bar, 0.36, walk)
        piece.pad(chords, bar, 0.03)
        piece.harp(chords, bar, 0.3 if bar == 24 else 0.17, steps)
    for chords, bar in ((water, 32), (home, 40), (cloud, 48), (hill, 80), (night, 112), (dawn, 120)):
        piece.bass(chords, bar, 0.4, stroll, decay=0.6)
        piece.pad(chords, bar, 0.055 if bar in (48, 112, 120) else 0.04)
        piece.harp(chords, bar, 0.2, (0, 2, 4, None, 5, None, 4, 2) if bar in (48, 112, 120) else (0, None, 2, 3, None, 4, 3, 2))
    how = dict(attack=0.015, release=0.08, decay=1.1, vibrato=0.004)
    slow = dict(kind="REED", attack=0.08, release=0.15)
    opening = ("A4:.5 C5:.5 E5:1 D5:.5 C5:.5 E5:1 | F5:1 E5:.5 C5:.5 A4:2 | G4:.5 C5:.5 E5:1 D5:.5 E5:.5 G5:1 |"
               "D5:1 B4:.5 D5:.5 G4:2 | A4:.5 C5:.5 E5:1 A5:1 G5:.5 E5:.5 | F5:1.5 E5:.5 C5:1 F5:1 |")
    tune = opening + "G5:1 D5:.5 E5:.5 D5:1 B4:1 | D5:2 -:2"
    under = "C5:2 E5:2 | C5:2 F5:2 | E5:2 G5:2 | B4:2 D5:2 | C5:2 E5:2 | A4:2 C5:2 | B4:2 D5:2 | B4:4"
    piece.tune(tune, 0, 0.26, **how)
    piece.tune(tune, 8, 0.2, **how)
    piece.tune(under, 8, 0.08, **slow)
    piece.tune("C5:1 A4:.5 C5:.5 F5:2 | D5:1 B4:.5 D5:.5 G5:2 | E5:1 G5:.5 B5:.5 G5:1 E5:1 | A5:2 E5:1 C5:1 |"
               "F5:1 E5:.5 D5:.5 C5:1 A4:1 | B4:1 D5:1 G5:1 F5:1 | E5:3 -:1 | E5:1 D5:1 B4:1 G#4:1", 16, 0.26, **how)
    piece.tune("-:2 E6:1 C6:1 | -:4 | -:2 G5:1 E6:1 | -:4 | -:2 C6:1 A5:1 | -:4 | -:2 B5:1 D6:1 | G5:4", 24, 0.1, "CHIME")
    # By the water: wooden bars, then the flute, with small bells where it breathes.
    piece.tune("C5:.5 A4:.5 C5:.5 D5:.5 F5:1 -:1 | E5:.5 G5:.5 E5:.5 D5:.5 C5:1 -:1 | D5:.5 F5:.5 A5:1 G5:.5 F5:.5 D5:1 |"
               "E5:1.5 C5:.5 A4:2 |"
               "D5:.5 F5:.5 D5:.5 Bb4:.5 D5:1 F5:1 | C5:.5 F5:.5 A5:1 G5:1 F5:1 | G5:.5 F5:.5 D5:.5 Bb4:.5 D5:1 G5:1 |"
               "E5:1 D5:.5 E5:.5 C5:1 -:1",
               32, 0.34, "WOOD")
    piece.tune("A5:1.5 G5:.5 F5:1 C5:1 | E5:1 G5:1 C5:2 | F5:1.5 E5:.5 D5:1 A4:1 | C5:1 E5:1 A4:2 |"
               "D5:1 F5:1 Bb5:1 A5:1 | A5:1 G5:.5 F5:.5 C5:2 | E5:1 G5:1 C6:1 Bb5:1 | A5:1 F5:1 F5:1 -:1", 40, 0.24, **how)
    piece.tune("-:4 | -:2 E6:.5 G6:.5 E6:1 | -:4 | -:2 C6:.5 E6:.5 C6:1 | -:4 | -:2 A5:.5 C6:.5 F6:1 | -:4 | -:3 C6:1", 40, 0.12, "CHIME")
    piece.tune("A4:2 D5:1 F5:1 | E5:3 C5:1 | D5:1 F5:1 A5:2 | G5:1 E5:1 C5:1 E5:1 | F5:2 D5:1 Bb4:1 | C5:2 A4:1 C5:1 |"
               "D5:1 E5:1 F5:1 D5:1 | E5:2 G#4:1 B4:1", 48, 0.13, **slow)
    clearing = ("A4:.5 C5:.5 F5:1 A5:1 F5:1 | G5:1 D5:.5 B4:.5 D5:2 | B4:.5 E5:.5 G5:1 B5:1 G5:1 | A5:1 E5:.5 C5:.5 E5:2 |"
                "F5:1 A5:1 C6:1 A5:1 | B5:1 G5:1 D5:1 G5:1 | G#5:1 B5:1 E5:2 | E5:1 D5:1 B4:1 G#4:1")
    piece.tune(clearing, 56, 0.2, **how)
    piece.tune(clearing, 56, 0.16, "WOOD")
    # The road again, now with everybody.
    piece.tune(tune, 64, 0.3, "WOOD")
    piece.tune(under, 64, 0.08, **slow)
    piece.tune(opening + "G5:.5 A5:.5 G5:.5 D5:.5 B4:1 D5:1 | G5:1 D5:1 B4:1 -:1", 72, 0.2, **how)
    piece.tune("E5:1 A5:1 C6:2 | A5:2 F5:2 | E5:1 G5:1 C6:2 | B5:2 G5:2 | C6:2 E6:2 | C6:2 A5:2 | B5:2 D6:2 | B5:4", 72, 0.08, "CHIME")
    # The hill: one sees far.
    piece.tune("G5:1.5 E5:.5 C5:1 E5:1 | D5:1.5 B4:.5 G4:1 B4:1 | C5:1 E5:.5 D5:.5 C5:1 A4:1 | A4:1 C5:1 F5:2 |"
               "E5:1.5 G5:.5 C6:1 G5:1 | B5:1 A5:.5 G5:.5 D5:2 | A5:1 G5:.5 F5:.5 C5:1 F5:1 | G5:3 -:1", 80, 0.24, **how)
    piece.tune("E5:1 A5:1 C6:1 A5:1 | B5:1 G5:.5 E5:.5 B4:2 | A4:.5 C5:.5 F5:1 A5:1 F5:1 | G5:1 E5:.5 D5:.5 C5:2 |"
               "D5:1 F5:.5 E5:.5 D5:1 A4:1 | C5:1 E5:1 A5:2 | F5:1 E5:.5 D5:.5 C5:1 A4:1 | B4:1 D5:1 G4:2", 88, 0.24, **how)
    piece.tune("-:4 | -:4 | -:2 E6:1 C6:1 | -:4 | -:4 | -:2 G5:1 B5:1 | -:4 | -:2 D6:1 B5:1", 80, 0.1, "CHIME")
    piece.tune("C5:4 | B4:4 | C5:4 | G4:4 | A4:4 | C5:4 | A4:4 | B4:4", 88, 0.07, **slow)
    # The market: everybody calls at once.
    calls = ("C5:.5 C5:.5 F5:.5 A5:.5 F5:1 C5:1 | D5:.5 D5:.5 F5:.5 Bb5:.5 F5:1 D5:1 | E5:.5 G5:.5 C6:.5 G5:.5 E5:1 G5:1 |"
             "A5:1 F5:.5 A5:.5 C6:1 -:1 | A5:.5 F5:.5 D5:.5 F5:.5 A5:1 D6:1 |")
    piece.tune(calls + "Bb5:.5 G5:.5 D5:.5 G5:.5 Bb5:1 G5:1 | C6:.5 Bb5:.5 G5:.5 E5:.5 C5:1 E5:1 | G5:1 E5:.5 D5:.5 C5:1 -:1", 96, 0.34, "WOOD")
    again = calls + "Bb5:.5 F5:.5 D5:.5 F5:.5 Bb5:1 D6:1 | C6:1 G5:.5 Bb5:.5 G5:1 E5:1 | F5:2 -:2"
    piece.tune(again, 104, 0.26, "PLUCK")
    piece.tune(again, 104, 0.16, **how)
    # A night under the stars.
    piece.tune("A4:3 F4:1 | D5:3 Bb4:1 | C5:2 A4:2 | G4:3 -:1 | Bb4:2 D5:2 | F5:3 D5:1 | D5:2 F5:1 D5:1 | C#5:3 -:1", 112, 0.13, **slow)
    piece.tune("F5:3 A5:1 | D5:2 F5:2 | A5:2 F5:1 C5:1 | E5:3 -:1 | D5:2 G5:2 | A5:2 C5:2 | B4:2 D5:1 G5:1 | G#4:2 B4:2", 120, 0.2, **how)
    piece.tune("-:2 D6:1 A5:1 | -:4 | -:3 C6:1 | -:2 E6:1 G5:1 | -:4 | -:2 A5:1 F5:1 | -:4 | -:2 E6:1 A5:1", 112, 0.12, "CHIME")
    # And on.
    piece.tune("E5:1 C5:.5 E5:.5 A5:2 | A5:1 F5:.5 A5:.5 C6:2 | G5:.5 E5:.5 G5:.5 C6:.5 E5:2 | D5:.5 B4:.5 D5:.5 G5:.5 B5:1 G5:1 |"
               "A5:1 E5:.5 C5:.5 A4:1 E5:1 | F5:1 A5:.5 G5:.5 F5:1 C5:1 | G5:1 B5:1 D6:1 B5:1 | G5:2 D5:1 -:1", 128, 0.24, **how)
    piece.tune(tune, 136, 0.16, **how)
    piece.tune(tune, 136, 0.24, "PLUCK")
    piece.tune(under, 136, 0.08, **slow)
    soft = [(KICK, 0.42, "X.....x.X......."), (HAT, 0.09, "..x...x...x...x."), (SNARE, 0.1, "....x.......x..x")]
    piece.drums([*range(0, 24), *range(56, 80), *range(88, 96), *range(128, 144)], soft)
    piece.drums(range(24, 32), soft[:2])
    piece.drums(range(96, 112), [*soft[:2], (CLAP, 0.08, "....x.......x...")])
    piece.drums([*range(32, 48), *range(80, 88)], [(KICK, 0.36, "X.......x......."), (SHAKER, 0.1, "x.x.X.x.x.x.X.xx"), (TICK, 0.12, "......x.....x...")])
    piece.drums([*range(48, 56), *range(120, 128)], [(TOM, 0.2, "X.........x.x..."), (SHAKER, 0.07, "....X.......X...")])
    return piece.done()


def Raid():
    """On tiptoe towards something large: a low reed leads the procession, the rest would rather be at home."""
    piece = Piece(102, 32)
    first, second = "Dm Dm Gm Dm Dm Bb A A", "F C Gm Dm Bb F Gm A"
    for chords, bar in ((first, 0), (first, 8), (second, 16), (first, 24)):
        piece.bass(chords, bar, 0.44, ((0, 0, 0.6), (2, 2, 0.6)), decay=0.4)
        piece.harp(chords, bar, 0.22, (None, 3, None, 4), kind="PLUCK")
        piece.pad(chords, bar, 0.03 if bar != 16 else 0.05)
    how = dict(attack=0.02, release=0.07, decay=0.8)
    tune = ("D5:1 F5:.5 E5:.5 D5:1 A4:1 | D5:1 F5:.5 G5:.5 A5:2 | Bb5:1 A5:.5 G5:.5 D5:1 G5:1 | F5:1 E5:.5 F5:.5 D5:2 |"
            "D5:1 F5:.5 E5:.5 D5:1 A4:1 | Bb4:1 D5:.5 F5:.5 Bb5:2 | A5:1 G5:.5 E5:.5 C#5:1 E5:1 | A4:2 -:2")
    piece.tune(tune, 0, 0.26, "REED", octave=-1, **how)
    piece.tune(tune, 8, 0.24, "REED", octave=-1, **how)
    piece.tune("-:3.5 A5:.5 | -:4 | -:3.5 D6:.5 | -:4 | -:3.5 F5:.5 | -:4 | -:4 | -:2 A5:.5 E5:.5 C#5:1", 8, 0.36, "WOOD")
    piece.tune("A5:1.5 G5:.5 F5:1 C5:1 | G5:1.5 F5:.5 E5:2 | D5:1 G5:1 Bb5:1 G5:1 | A5:2 F5:2 |"
               "D5:1 F5:1 Bb5:1 A5:1 | A5:1 G5:.5 F5:.5 C5:2 | Bb4:1 D5:1 G5:1 F5:1 |"
               "E5:2 C#5:1 A4:1", 16, 0.14, attack=0.03, release=0.12, vibrato=0.005)
    piece.tune("-:2 C6:2 | -:2 C6:2 | -:2 D6:2 | -:2 D6:2 | -:2 F6:2 | -:2 C6:2 | -:2 D6:2 | -:2 E6:2", 16, 0.1, "CHIME")
    piece.tune(tune, 24, 0.2, "REED", octave=-1, **how)
    piece.tune(tune, 24, 0.26, "WOOD")
    piece.drums(range(32), [(TOM, 0.3, "X.......x......."), (TICK, 0.1, "....x.......x..."), (SHAKER, 0.07, "..x...x...x...x.")])
    piece.drums((7, 15, 23, 31), [(TOM, 0.34, "........x.x.X.xx")])
    return piece.done(0.3)


def Boss():
    """Drives forward: low horns, drums, a bass that never rests, and one long breath before it begins again."""
    piece = Piece(146, 40)
    first, second, breath, rise = "Em Em C D Em Em C B", "Am Em F B Am Em F B", "Em Em Am Am C C D D", "C D Em Em C D B B"
    drive = tuple((i / 2, (0, 0, 2, 0, 0, 1, 2, 0)[i], 0.4) for i in range(8))
    for chords, bar in ((first, 0), (first, 8), (second, 16), (breath, 24), (rise, 32)):
        piece.bass(chords, bar, 0.42, drive if bar != 24 else ((0, 0, 1.4), (1.5, 0, 0.4), (2, 0, 1.4)), decay=0.2 if bar != 24 else 0.6)
        piece.pad(chords, bar, 0.06)
        if bar == 24:
            piece.harp(chords, bar, 0.2, (0, 2, 3, 4, 5, 4, 3, 2), kind="WOOD")
            continue
        for at, names in piece.chords(chords, bar):
            for beat in (0, 1.5, 3):
                for name in names:
                    piece.play(tone("REED", name + "4", 0.12, 0.005, 0.05, 0.1), at + beat, 0.1)
    how = dict(kind="HORN", attack=0.02, release=0.1, decay=1.4, vibrato=0.004)
    tune = ("E5:1.5 F#5:.5 G5:1 B5:1 | A5:1 G5:.5 F#5:.5 E5:2 | C5:1 E5:1 G5:1 E5:1 | F#5:1.5 E5:.5 D5:2 |"
            "E5:1.5 F#5:.5 G5:1 B5:1 | C6:1 B5:.5 A5:.5 G5:2 | E5:1 G5:1 A5:1 G5:1 | F#5:2 D#5:2")
    piece.tune(tune, 0, 0.24, octave=-1, **how)
    piece.tune(tune, 8, 0.2, octave=-1, **how)
    piece.tune(tune, 8, 0.1, kind="FLUTE", attack=0.02, release=0.1)
    piece.tune("A5:2 C6:1 B5:1 | G5:2 E5:2 | F5:1 A5:1 C6:2 | B5:1 A5:1 F#5:1 D#5:1 |"
               "A4:1 C5:1 E5:1 A5:1 | G5:3 F#5:1 | F5:1 E5:1 D5:1 C5:1 | B4:4", 16, 0.24, octave=-1, **how)
    piece.tune("E5:3 G5:1 | F#5:1 E5:1 B4:2 | A4:2 C5:1 E5:1 | E5:4 | G5:3 E5:1 | G5:1 A5:1 G5:1 E5:1 | F#5:2 A5:2 | A5:1 G5:1 F#5:1 D5:1",
               24, 0.22, octave=-1, **how)
    rising = ("E5:1 G5:1 C6:2 | B5:.5 A5:.5 F#5:1 D5:2 | G5:1 B5:1 E6:1 B5:1 | G5:2 E5:2 |"
              "E5:1 G5:1 C6:1 G5:1 | A5:1 F#5:1 D5:1 F#5:1 | F#5:2 D#5:2 | B4:2 D#5:1 F#5:1")
    piece.tune(rising, 32, 0.22, octave=-1, **how)
    piece.tune(rising, 32, 0.1, kind="FLUTE", attack=0.02, release=0.1)
    full = [(KICK, 0.6, "X...x...X.x.x..."), (SNARE, 0.22, "....X.......X..."), (HAT, 0.08, "x.x.x.x.x.x.x.x.")]
    piece.drums([*range(24), *range(32, 40)], full)
    piece.drums(range(24, 32), [(TOM, 0.4, "X.....x.X......."), full[2]])
    piece.drums((7, 15, 23, 31, 39), [(TOM, 0.45, "........X.XxX.Xx")])
    return piece.done(0.18)


def Arena():
    """Two sides that tease each other: horns ask, wooden bars answer, and the benches clap."""
    piece = Piece(126, 32)
    first, second = "C Bb F C C Bb F G", "Am F C G Am F D G"
    for chords, bar in ((first, 0), (second, 8), (first, 16), (second, 24)):
        piece.bass(chords, bar, 0.42, ((0, 0, 0.5), (1, 2, 0.4), (1.5, 0, 0.3), (2.5, 0, 0.4), (3, 2, 0.5)), decay=0.3)
        piece.pad(chords, bar, 0.03)
        piece.harp(chords, bar, 0.16, (None, 3, None, 4, None, 3, None, 5), kind="PLUCK")
    how = dict(kind="HORN", attack=0.012, release=0.07, decay=0.9)
    asked = ("E5:.5 C5:.5 G5:1 F5:.5 E5:.5 D5:1 | -:4 | A5:1 F5:.5 A5:.5 C6:2 | -:4 | E5:.5 C5:.5 G5:1 F5:.5 E5:.5 D5:1 | -:4 |"
             "A5:1 G5:.5 F5:.5 C5:1 F5:1 | G5:1 D5:.5 G5:.5 B5:1 -:1")
    answer = ("-:4 | -:.5 D6:.5 Bb5:.5 F5:.5 D5:.5 F5:.5 Bb5:1 | -:4 | -:.5 E5:.5 G5:.5 E5:.5 C5:1 -:1 | -:4 |"
              "-:.5 F5:.5 Bb5:.5 D6:.5 Bb5:1 F5:1 |"
              "C6:1 Bb5:.5 A5:.5 F5:1 A5:1 | B5:1 G5:.5 B5:.5 D6:1 -:1")
    chase = ("E5:.5 A5:.5 E5:.5 C5:.5 A4:1 C5:1 | A5:.5 C6:.5 A5:.5 F5:.5 C5:2 | G5:.5 E5:.5 C5:.5 E5:.5 G5:1 C6:1 |"
             "B5:1 A5:.5 G5:.5 D5:2 |"
             "E5:.5 A5:.5 E5:.5 C5:.5 A4:1 E5:1 | F5:.5 A5:.5 C6:1 A5:1 F5:1 | F#5:.5 A5:.5 D6:1 C6:.5 A5:.5 F#5:1 | G5:1 B5:1 D6:1 -:1")
    for bar in (0, 16):
        piece.tune(asked, bar, 0.26, octave=-1, **how)
        piece.tune(answer, bar, 0.4, "WOOD")
    piece.tune(asked, 16, 0.1, attack=0.015, release=0.07)
    piece.tune(answer, 16, 0.1, "CHIME")
    piece.tune(chase, 8, 0.24, attack=0.012, release=0.07, decay=0.9, vibrato=0.004)
    piece.tune(chase, 24, 0.36, "WOOD")
    piece.tune("A4:2 C5:2 | C5:2 F5:2 | E5:2 G5:2 | D5:2 B4:2 | C5:2 E5:2 | A4:2 C5:2 | A4:2 D5:2 |"
               "B4:2 D5:2", 24, 0.1, "REED", attack=0.05, release=0.12)
    piece.drums(range(32), [(KICK, 0.46, "X.....x...x....."), (CLAP, 0.2, "....X.......X..."), (SHAKER, 0.09, "x.x.x.x.x.x.x.x.")])
    piece.drums((7, 15, 23, 31), [(SNARE, 0.2, "........x.xxXxXx")])
    return piece.done(0.2)


def Kingdom():
    """A clockwork that lifts people from floor to floor, in three: small bells, cogs, and far up the sun."""
    piece = Piece(158, 48, beats=3)
    first, second, sun = "Gm Dm Eb Bb Cm Gm D D Gm Dm Eb Bb Cm D Gm Gm", "Bb F Gm Dm Eb Bb Cm F Bb F Gm Dm Eb Cm D D", \
                         "G D Em Bm C G Am D G D Em Bm C Cm D D"
    for chords, bar in ((first, 0), (second, 16), (sun, 32)):
        piece.bass(chords, bar, 0.46, ((0, 0, 0.8),), decay=0.4)
        piece.harp(chords, bar, 0.2, (None, 3, 4), kind="PLUCK")
        piece.pad(chords, bar, 0.03 if bar < 32 else 0.045)
    bells = ("G5:1 Bb5:1 D6:1 | A5:2 F5:1 | G5:1 Eb5:1 G5:1 | F5:2 D5:1 | Eb5:1 G5:1 C6:1 | Bb5:2 G5:1 | A5:1 F#5:1 D5:1 | F#5:2 -:1 |"
             "G5:1 Bb5:1 D6:1 | F6:2 D6:1 | Eb6:1 D6:1 Bb5:1 | D6:2 Bb5:1 | C6:1 G5:1 Eb5:1 | F#5:1 A5:1 C6:1 | Bb5:2 D5:1 | G5:2 -:1")
    piece.tune(bells, 0, 0.3, "CHIME")
    lift = ("D5:1.5 Eb5:.5 F5:1 | A5:2 F5:1 | Bb5:1.5 A5:.5 G5:1 | F5:2 A4:1 | G5:1.5 F5:.5 Eb5:1 | D5:2 F5:1 | Eb5:1 D5:1 C5:1 |"
            "F5:2 -:1 |"
            "D5:1.5 Eb5:.5 F5:1 | C6:2 A5:1 | Bb5:1 D6:1 Bb5:1 | A5:2 F5:1 | G5:1 Bb5:1 Eb6:1 | C6:1 G5:1 Eb5:1 | F#5:1.5 G5:.5 A5:1 |"
            "D5:2 -:1")
    piece.tune(lift, 16, 0.2, attack=0.02, release=0.1, decay=1.2, vibrato=0.004)
    piece.tune(lift, 16, 0.2, "WOOD")
    above = ("B5:1 D6:1 B5:1 | A5:2 F#5:1 | G5:1 B5:1 G5:1 | F#5:2 D5:1 | E5:1 G5:1 C6:1 | B5:2 G5:1 | A5:1 E5:1 C5:1 | D5:1 F#5:1 A5:1 |"
             "B5:1 D6:1 G6:1 | F#6:2 D6:1 | E6:1 B5:1 G5:1 | D6:2 B5:1 | C6:1 G5:1 E5:1 | Eb5:1 G5:1 C6:1 | A5:1 F#5:1 A5:1 | D6:2 -:1")
    piece.tune(above, 32, 0.24, "CHIME")
    piece.tune(above, 32, 0.14, octave=-1, attack=0.03, release=0.1, vibrato=0.004)
    piece.drums(range(48), [(TICK, 0.16, "x.....x....."), (TOCK, 0.16, "...x.....x.."), (KICK, 0.34, "X..........."), (HAT, 0.07, "....x...x...")])
    piece.drums(range(32, 48), [(SNARE, 0.07, "....x...x...")])
    return piece.done(0.26)


def Dungeon():
    """Somebody sneaks past the cashier: a walking bass, snapping fingers, notes that limp."""
    piece = Piece(118, 32, swing=0.64)
    first, second = "Am Am Dm Am Dm Am E Am", "F C F C Dm Am B E"
    for chords, bar in ((first, 0), (first, 8), (second, 16), (first, 24)):
        piece.bass(chords, bar, 0.4, ((0, 0, 0.8), (1, 1, 0.8), (2, 2, 0.8), (3, 1, 0.6), (3.5, 2, 0.3)), decay=0.35)
        piece.harp(chords, bar, 0.18, (None, 3, None, None, None, None, 4, None), kind="PLUCK")
        piece.pad(chords, bar, 0.025 if bar != 16 else 0.045)
    sneak = ("-:.5 E5:.5 A4:.5 C5:.5 E5:1 Eb5:1 | D5:.5 C5:.5 A4:1 -:2 | -:.5 A5:.5 F5:.5 D5:.5 F5:1 E5:1 | C5:.5 A4:.5 E5:1 -:2 |"
             "F5:.5 F5:.5 A5:1 F5:.5 D5:.5 A4:1 | E5:.5 E5:.5 A5:1 E5:.5 C5:.5 A4:1 | G#4:.5 B4:.5 E5:.5 D5:.5 B4:1 G#4:1 | A4:1 -:3")
    piece.tune(sneak, 0, 0.36, "WOOD")
    piece.tune(sneak, 8, 0.2, "REED", octave=-1, attack=0.012, release=0.06, decay=0.6)
    piece.tune("-:4 | -:2 E6:.5 A5:.5 -:1 | -:4 | -:2 A5:.5 C6:.5 -:1 | -:4 | -:4 | -:4 | -:1 A5:.5 E6:.5 A6:1 -:1", 8, 0.16, "CHIME")
    piece.tune("A5:1 C6:.5 A5:.5 F5:2 | G5:1 E5:.5 G5:.5 C5:2 | A5:.5 A5:.5 C6:1 A5:1 F5:1 | E5:.5 G5:.5 C6:1 G5:2 |"
               "F5:1 A5:.5 F5:.5 D5:1 F5:1 | E5:1 A5:.5 E5:.5 C5:2 | D#5:1 F#5:.5 A5:.5 B5:1 A5:1 | G#5:1 E5:1 B4:1 -:1", 16, 0.17,
               attack=0.015, release=0.08, decay=1, vibrato=0.005)
    piece.tune(sneak, 24, 0.3, "WOOD")
    piece.tune(sneak, 24, 0.14, attack=0.012, release=0.06, decay=0.6)
    piece.drums(range(32), [(KICK, 0.36, "X.....x."), (SNAP, 0.26, "..X...X."), (HAT, 0.08, "x.xxx.xx")])
    piece.drums((7, 15, 23, 31), [(TOM, 0.26, ".....xXx")])
    return piece.done(0.24)
