"""The music: scores in beats, played by the instruments of synth.py into loops without a seam.

A tune is written as "note:beats", a chord line as one name a bar; "-" rests."""
from synth import RATE, SAMPLES, add, drum, half, level, noise, room, string, tone

CHORDS = {"G": "G B D", "D": "D F# A", "Em": "E G B", "C": "C E G", "Bm": "B D F#", "Am": "A C E", "F": "F A C",
          "E": "E G# B", "B": "B D# F#"}


class Piece:
    def __init__(self, beatsPerMinute, bars, beats=4):
        blocks = round(bars * beats * 60 / beatsPerMinute * RATE / SAMPLES)
        self.track = [0.0] * (blocks * SAMPLES)
        self.beat = blocks * SAMPLES / RATE / (bars * beats)  # the tempo gives way by a hair, so that the loop is whole
        self.beats = beats

    def play(self, sound, at, volume):
        add(self.track, sound, at * self.beat, volume, around=True)

    def tune(self, text, bar, volume, kind="FLUTE", octave=0, **how):
        at = bar * self.beats
        for word in text.replace("|", " ").split():
            name, length = word.split(":")
            if name != "-":
                name = name[:-1] + str(int(name[-1]) + octave)
                self.play(tone(kind, name, round(float(length) * self.beat * 0.92, 4), **how), at, volume)
            at += float(length)
        assert at % self.beats == 0, text

    def chords(self, text, bar):
        for i, name in enumerate(text.split()):
            yield (bar + i) * self.beats, CHORDS[name].split()

    def pad(self, text, bar, volume, octave=3, kind="HORN"):
        for at, names in self.chords(text, bar):
            for name in names:
                self.play(tone(kind, name + str(octave), round(self.beats * self.beat, 4), 0.35, 0.5), at, volume)

    def harp(self, text, bar, volume, order=(0, 1, 2, 4, 5, 4, 2, 1), octave=3):
        """Broken chords in half beats; 3 and above: the chord's notes an octave higher."""
        for at, names in self.chords(text, bar):
            for i, which in enumerate(order):
                name = names[which % 3]
                up = octave + which // 3 + (half(name) < half(names[0]))
                self.play(string(name + str(up), 1.4, 0.5), at + i * self.beats / len(order), volume)

    def bass(self, text, bar, volume, rhythm, octave=2, decay=0.35):
        """`rhythm`: (beat, which note of the chord, length)."""
        for at, names in self.chords(text, bar):
            for beat, which, length in rhythm:
                self.play(tone("ROUND", names[which] + str(octave), round(length * self.beat, 4), 0.008, 0.05, decay), at + beat, volume)

    def drums(self, bars, patterns):
        """Each pattern: (sound, volume, "x...x...") over one bar."""
        for bar in bars:
            for sound, volume, steps in patterns:
                for i, step in enumerate(steps):
                    if step != ".":
                        self.play(sound, (bar + i / len(steps)) * self.beats, volume * (1 if step == "X" else 0.6))

    def done(self, loudness, echo=0.22):
        return level(room(self.track, echo, around=True), loudness)


KICK, SNARE, HAT = drum(150, 48, 0.22), noise(0.16, 0.045, 0.5, 0.8, 21), noise(0.05, 0.012, 1, 1, 22)
TOM = drum(230, 85, 0.3)


def Title():
    """Calm and wide: harp, strings and a flute."""
    piece = Piece(86, 16)
    first, second = "G D Em C G D C D", "Em Bm C G Am Em C D"
    for chords, bar in ((first, 0), (second, 8)):
        piece.harp(chords, bar, 0.32)
        piece.pad(chords, bar, 0.05)
        piece.bass(chords, bar, 0.3, ((0, 0, 2), (2, 0, 2)), decay=1.2)
    how = dict(attack=0.05, release=0.18, vibrato=0.005)
    piece.tune("B4:1.5 D5:.5 G5:2 | F#5:1 E5:.5 D5:.5 A4:2 | G4:1 B4:1 E5:1.5 D5:.5 | E5:2 C5:1 D5:1 |"
               "B4:1.5 D5:.5 G5:1 B5:1 | A5:1.5 G5:.5 F#5:1 D5:1 | E5:1 G5:1 E5:1 C5:1 | D5:3 -:1", 0, 0.3, **how)
    piece.tune("G5:1.5 F#5:.5 E5:1 B4:1 | D5:1.5 E5:.5 F#5:2 | G5:1 E5:1 C5:1 E5:1 | D5:3 B4:1 |"
               "C5:1 E5:1 A5:1.5 G5:.5 | G5:1 B4:1 E5:2 | E5:1 D5:.5 C5:.5 G4:1 C5:1 | D5:2 A4:1 D5:1", 8, 0.3, **how)
    return piece.done(0.6, 0.3)


def Stage():
    """Light on its feet, for hours: the tune comes, hands over to the harp, and comes back."""
    piece = Piece(116, 32)
    first, second = "Am F C G Am F G G", "F G Em Am F G Am E"
    walk = ((0, 0, 0.5), (1, 2, 0.4), (1.5, 0, 0.4), (2, 0, 0.5), (3, 1, 0.4), (3.5, 2, 0.4))
    for chords, bar in ((first, 0), (first, 8), (second, 16), (first, 24)):
        piece.bass(chords, bar, 0.36, walk)
        piece.pad(chords, bar, 0.03)
        piece.harp(chords, bar, 0.17 if bar != 24 else 0.3, (0, 2, 3, 2, 4, 3, 2, 1))
    how = dict(kind="FLUTE", attack=0.015, release=0.08, decay=1.1, vibrato=0.004)
    tune = ("A4:.5 C5:.5 E5:1 D5:.5 C5:.5 E5:1 | F5:1 E5:.5 C5:.5 A4:2 | G4:.5 C5:.5 E5:1 D5:.5 E5:.5 G5:1 |"
            "D5:1 B4:.5 D5:.5 G4:2 | A4:.5 C5:.5 E5:1 A5:1 G5:.5 E5:.5 | F5:1.5 E5:.5 C5:1 F5:1 |"
            "G5:1 D5:.5 E5:.5 D5:1 B4:1 | D5:2 -:2")
    piece.tune(tune, 0, 0.26, **how)
    piece.tune(tune, 8, 0.2, **how)
    piece.tune("C5:2 E5:2 | C5:2 F5:2 | E5:2 G5:2 | B4:2 D5:2 | C5:2 E5:2 | A4:2 C5:2 | B4:2 D5:2 | B4:4", 8, 0.08, kind="REED",
               attack=0.08, release=0.15)
    piece.tune("C5:1 A4:.5 C5:.5 F5:2 | D5:1 B4:.5 D5:.5 G5:2 | E5:1 G5:.5 B5:.5 G5:1 E5:1 | A5:2 E5:1 C5:1 |"
               "F5:1 E5:.5 D5:.5 C5:1 A4:1 | B4:1 D5:1 G5:1 F5:1 | E5:3 -:1 | E5:1 D5:1 B4:1 G#4:1", 16, 0.26, **how)
    soft = [(KICK, 0.42, "X.....x.X......."), (HAT, 0.09, "..x...x...x...x."), (SNARE, 0.1, "....x.......x..x")]
    piece.drums(range(0, 24), soft)
    piece.drums(range(24, 32), soft[:2])
    return piece.done(0.6)


def Boss():
    """Drives forward: low horns, drums, a bass that never rests."""
    piece = Piece(146, 24)
    first, second = "Em Em C D Em Em C B", "Am Em F B Am Em F B"
    drive = tuple((i / 2, (0, 0, 2, 0, 0, 1, 2, 0)[i], 0.4) for i in range(8))
    for chords, bar in ((first, 0), (first, 8), (second, 16)):
        piece.bass(chords, bar, 0.42, drive, decay=0.2)
        piece.pad(chords, bar, 0.06)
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
    piece.drums(range(24), [(KICK, 0.6, "X...x...X.x.x..."), (SNARE, 0.22, "....X.......X..."), (HAT, 0.08, "x.x.x.x.x.x.x.x.")])
    piece.drums((7, 15, 23), [(TOM, 0.45, "........X.XxX.Xx")])
    return piece.done(0.65, 0.18)
