"""What sounds are made of: arrays of numbers from -1 to 1, RATE of them a second; two columns where left and right differ."""
import functools
import subprocess
import wave

import numpy as np

RATE = 44100
STEP = 4096
HIGHEST = 0.42 * RATE  # what lies above would fold back as wrong notes
NAMES = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def half(name):
    """How many half tones a note lies above C: "F#" is 6."""
    return NAMES[name[0]] + {"#": 1, "b": -1}.get(name[1:2], 0)


def hertz(name):
    """Of "A4", "F#5" or "Bb3"; a number stands for itself."""
    return 440 * 2 ** ((half(name) + 12 * int(name[-1]) - 57) / 12) if isinstance(name, str) else name


def room_for(count):
    """A little more, in a number that transforms take quickly."""
    return -(-count // STEP) * STEP


@functools.lru_cache(None)
def hiss(count, cut, seed=3):
    """Noise without its part below a frequency."""
    size = room_for(count + RATE // 10)
    shape = 1 / (1 + (cut / (np.fft.rfftfreq(size, 1 / RATE) + 1)) ** 4)
    return np.fft.irfft(np.fft.rfft(np.random.default_rng(seed).uniform(-1, 1, size)) * shape, size)[:count]


def times(seconds):
    return np.arange(int(seconds * RATE)) / RATE


# --- instruments ------------------------------------------------------------------------------------------------------

# How strong the 1st, 2nd, 3rd... harmonic of a wave is.
WAVES = {
    "FLUTE": (1, 0.3, 0.14, 0.07, 0.04, 0.02),
    "REED": (1, 0.5, 0.45, 0.25, 0.2, 0.1, 0.08, 0.05, 0.03),
    "HORN": (1, 0.8, 0.55, 0.38, 0.25, 0.17, 0.11, 0.07, 0.045, 0.03, 0.02),
    "ROUND": (1, 0.12),
    "DEEP": (1, 0.5, 0.3, 0.16, 0.08, 0.04),  # a bass that small speakers let one guess
    "BELL": (1, 0, 0.4, 0, 0.15, 0, 0, 0.1),
}


@functools.lru_cache(None)
def tone(kind, note, seconds, attack=0.01, release=0.08, decay=0.0, vibrato=0.0, bend=1.0):
    """A note of a wave by its name. `decay`: seconds to fall to a third; `bend`: how much higher it ends."""
    t = times(seconds + release)
    pitch = hertz(note) * bend ** (t / seconds)
    if vibrato:
        pitch = pitch * (1 + vibrato * np.sin(2 * np.pi * 5.2 * t) * np.clip((t - 0.12) / 0.3, 0, 1))
    phase = 2 * np.pi * np.cumsum(pitch) / RATE
    turn = 2 * np.pi * np.arange(1024) / 1024
    out = np.zeros(len(t))
    for i, strength in enumerate(WAVES[kind], 1):
        if strength and i * pitch.max() < HIGHEST:
            # The upper ones come a little later, and of what rings they go first: so a note lives.
            shape = 1 - np.exp(-t / (0.004 * i)) if not decay else np.exp(-t * 0.25 * (i - 1) / decay)
            out += strength * np.sin(i * phase) * shape
    out /= max(abs(sum(s * np.sin((i + 1) * turn) for i, s in enumerate(WAVES[kind]))))
    if kind == "FLUTE":
        out += hiss(len(t), 2500) * 0.05  # the player's breath
    loud = np.minimum(1, t / attack) * np.clip(1 - (t - seconds) / release, 0, 1)
    return out * loud * (np.exp(-t / decay) if decay else 1)


@functools.lru_cache(None)
def string(note, seconds, soft=0.5):
    """A plucked string: the higher its partials, the sooner they are gone."""
    t, base = times(seconds), hertz(note)
    out = np.zeros(len(t))
    for i in range(1, int(min(48, HIGHEST / base))):
        edge = np.pi * min(base * i / 22050, 0.5)
        strength = abs(np.sin(np.pi * i * 0.21)) / i ** 0.8 * np.cos(edge) ** (soft * 9)
        if strength > 1e-3:
            out += strength * np.sin(2 * np.pi * base * i * (1 + 3e-5 * i * i) * t + i) * np.exp(-t * base * (0.0045 + edge ** 2 / 2))
    out = level(out, 1) + hiss(len(t), 1800) * np.exp(-t / 0.006) * 0.22  # and the nail that lets it go
    return level(faded(out * np.minimum(1, t / 0.001), 0.08), 0.8)


def struck(note, seconds, partials):
    """Something that is hit once and rings. `partials`: (times the note's frequency, strength, seconds to fall to a third)."""
    t = times(seconds)
    out = sum(strength * np.sin(2 * np.pi * hertz(note) * by * t) * np.exp(-t / decay)
              for by, strength, decay in partials if hertz(note) * by < HIGHEST)
    out = out + hiss(len(t), 2500) * np.exp(-t / 0.004) * 0.12  # the stick
    return faded(out * np.minimum(1, t / 0.0007), 0.06)


@functools.lru_cache(None)
def wood(note, seconds=0.7):
    """A wooden bar; the deeper, the longer it rings."""
    ring = 0.22 * (440 / hertz(note)) ** 0.5
    return struck(note, seconds, ((1, 0.8, ring), (3.93, 0.2, ring / 4), (9.2, 0.08, 0.012)))


@functools.lru_cache(None)
def chime(note, seconds=1.8):
    """A small bell, as in a music box."""
    return struck(note, seconds, ((1, 0.7, 0.55), (2.002, 0.14, 0.35), (2.76, 0.12, 0.2), (5.4, 0.07, 0.07)))


@functools.lru_cache(None)
def noise(seconds, decay, low=0.0, high=1.0, seed=1, attack=0.001):
    """Hiss that fades; `low` and `high` from 0 to 1 say how much of the deep and of the bright part stays."""
    t = times(seconds)
    size = room_for(len(t) + RATE // 10)
    back = np.exp(-1j * np.pi * np.minimum(np.fft.rfftfreq(size, 1 / RATE) / 11025, 1))
    dark = high / (1 - (1 - high) * back)
    slow = (1 - low) * 0.2
    shape = dark * (1 - low * slow / (1 - (1 - slow) * back + 1e-9))
    hiss = np.fft.irfft(np.fft.rfft(np.random.default_rng(seed).uniform(-1, 1, size)) * shape, size)[:len(t)]
    return level(faded(hiss * np.exp(-t / decay) * np.minimum(1, t / attack), seconds * 0.35), 1)


@functools.lru_cache(None)
def drum(start, end, seconds):
    """A skin: a tone that drops fast."""
    t = times(seconds)
    pitch = end + (start - end) * np.exp(-t * 30)
    return faded(np.sin(2 * np.pi * np.cumsum(pitch) / RATE) * np.exp(-t * 5 / seconds) * np.minimum(1, t / 0.0015), 0.01)


# --- putting together -------------------------------------------------------------------------------------------------

def across(sound, pan):
    """From -1, all at the left, to 1, equally loud everywhere."""
    angle = (pan + 1) * np.pi / 4
    return np.outer(sound, (np.cos(angle) * 2 ** 0.5, np.sin(angle) * 2 ** 0.5))


def add(track, sound, at=0.0, volume=1.0, around=False):
    """A track with a sound over it from `at` seconds on. `around`: what hangs over the end continues at the beginning."""
    start = round(at * RATE)
    if around:
        for part in range(0, len(sound), len(track)):
            piece, first = sound[part:part + len(track)] * volume, (start + part) % len(track)
            fit = min(len(piece), len(track) - first)
            track[first:first + fit] += piece[:fit]
            track[:len(piece) - fit] += piece[fit:]
        return track
    out = np.zeros((max(len(track), start + len(sound)), *sound.shape[1:]))
    out[:len(track)] = track
    out[start:start + len(sound)] += sound * volume
    return out


def mixed(*parts):
    """Each part: (sound, at, volume)."""
    track = np.zeros(0)
    for sound, at, volume in parts:
        track = add(track, sound, at, volume)
    return track


def faded(sound, seconds):
    count = min(len(sound), int(seconds * RATE))
    out = sound.copy()
    out[len(out) - count:] *= np.linspace(1, 0, count)[(...,) + (None,) * (sound.ndim - 1)]
    return out


def level(sound, top):
    return sound * (top / (abs(sound).max() or 1))


def loudness(sound, window=None):
    """How loud it is for an ear, in LUFS, as both of two speakers play it: deep notes count less, bright ones more. With
    a window, in seconds, that of the loudest such moment."""
    both = sound if sound.ndim == 2 else np.stack([sound, sound], 1)
    size = room_for(len(both) + RATE // 2)
    back = np.exp(-2j * np.pi * np.fft.rfftfreq(size, 1 / RATE) / RATE)

    def ring(cut, width):
        k = np.tan(np.pi * cut / RATE)
        whole = 1 + k / width + k * k
        return k, whole, 1 + 2 * (k * k - 1) / whole * back + (1 - k / width + k * k) / whole * back ** 2

    k, whole, under = ring(1681.97, 0.7072)
    high, bend = 1.5849, 1.2587
    shelf = ((high + bend * k / 0.7072 + k * k) + 2 * (k * k - high) * back + (high - bend * k / 0.7072 + k * k) * back ** 2) / whole
    ear = shelf / under * (1 - 2 * back + back ** 2) / ring(38.135, 0.5003)[2]
    heard = np.fft.irfft(np.fft.rfft(both, size, 0) * ear[:, None], size, 0)[:len(both)]
    power = (heard ** 2).sum(1)
    if window:
        width = int(window * RATE)
        total = np.cumsum(np.concatenate([np.zeros(width), power, np.zeros(width)]))
        return -0.691 + 10 * np.log10((total[width:] - total[:-width]).max() / width)
    return -0.691 + 10 * np.log10(power.mean())


def bent(sound, top=0.89):
    """The few peaks that would not fit are bent."""
    knee, size = top * 0.75, abs(sound)
    return np.where(size <= knee, sound, np.sign(sound) * (knee + (top - knee) * np.tanh((size - knee) / (top - knee))))


def as_loud(sound, lufs):
    """All of it is that loud on the whole."""
    return bent(sound * 10 ** ((lufs - loudness(sound)) / 20))


def heard(sound, lufs):
    """Its loudest moment is that loud. Where nothing is heard any more it ends."""
    sound = bent(sound * 10 ** ((lufs - loudness(sound, 0.4)) / 20))
    last = np.nonzero(abs(sound).reshape(len(sound), -1).max(1) > abs(sound).max() / 1000)[0][-1]
    return faded(sound[:last + 1], 0.02)


@functools.lru_cache(None)
def hall(seconds):
    """What a room answers to a clap, at the left and at the right: a few walls, then everything at once, ever darker."""
    t = times(seconds)
    dice = np.random.default_rng(7)
    sides = []
    for walls in ((0.011, 0.023, 0.037, 0.053), (0.014, 0.021, 0.041, 0.049)):
        out = np.zeros(len(t))
        for cut, share in ((1500, 1.0), (4500, 0.45), (9000, 0.2)):  # the brighter, the sooner gone
            bins = np.fft.rfftfreq(len(t), 1 / RATE)
            hiss = np.fft.rfft(dice.normal(0, 1, len(t))) * (bins > 180) / (1 + (bins / cut) ** 4)
            out += np.fft.irfft(hiss, len(t)) * np.exp(-t * 6.9 / (seconds * share))
        out *= np.clip((t - 0.012) / 0.03, 0, 1)
        out /= (out ** 2).sum() ** 0.5
        for i, wall in enumerate(walls):
            out[int(wall * RATE)] += 0.3 * 0.75 ** i
        sides.append(out)
    return faded(np.stack(sides, 1), 0.1)


def room(sound, amount=0.25, seconds=0.9, around=False):
    """In a room, which makes it wide. `around`: of a loop, whose end sounds on at its beginning."""
    both = sound if sound.ndim == 2 else np.stack([sound, sound], 1)
    answer = hall(seconds)
    size = len(both) if around else room_for(len(both) + len(answer))
    answer = np.fft.rfft(answer, size, 0)
    wet = np.fft.irfft(np.fft.rfft(both, size, 0) * answer, size, 0) * amount
    wet[:len(both)] += both
    return wet


def airy(loop):
    """With more of what is bright, and a little less of the boom."""
    cuts = np.fft.rfftfreq(len(loop), 1 / RATE) + 1
    shape = (1 + 0.9 / (1 + (2500 / cuts) ** 2)) * (1 - 0.25 / (1 + (cuts / 130) ** 2)) / (1 + (32 / cuts) ** 4)
    return np.fft.irfft(np.fft.rfft(loop, axis=0) * shape[:, None], len(loop), 0)


# --- files ------------------------------------------------------------------------------------------------------------

def write(folder, name, sound):
    """Short sounds as they are; long ones packed, to a tenth of that."""
    for old in folder.glob(name + ".*"):
        old.unlink()
    packed = len(sound) > RATE
    path = folder / (name + ".wav")
    with wave.open(str(path), "wb") as file:
        file.setnchannels(sound.ndim)
        file.setsampwidth(2)
        file.setframerate(RATE)
        file.writeframes(np.round(sound * 32767).astype("<i2").tobytes())
    if packed:
        subprocess.run(["oggenc", "--quiet", "-q", "3", "-s", "1", path], check=True)
        path.unlink()
