"""What sounds are made of: lists of numbers from -1 to 1, at RATE numbers a second. Standard library only."""
import functools
import math
import random
import struct

RATE = 22050
NAMES = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def half(name):
    """How many half tones a note lies above C: "F#" is 6."""
    return NAMES[name[0]] + {"#": 1, "b": -1}.get(name[1:2], 0)


def hertz(name):
    """Of "A4", "F#5" or "Bb3"; a number stands for itself."""
    return 440 * 2 ** ((half(name) + 12 * int(name[-1]) - 57) / 12) if isinstance(name, str) else name


# --- instruments ------------------------------------------------------------------------------------------------------

def period(harmonics):
    """One turn of a wave with these strengths of the 1st, 2nd, 3rd... harmonic."""
    size = 1024
    wave = [sum(s * math.sin(2 * math.pi * (h + 1) * i / size) for h, s in enumerate(harmonics)) for i in range(size)]
    top = max(map(abs, wave))
    return [x / top for x in wave]


FLUTE = period([1, 0.25, 0.08, 0.03])
REED = period([1, 0.5, 0.45, 0.25, 0.2, 0.1, 0.08])
HORN = period([1, 0.8, 0.55, 0.35, 0.2, 0.12, 0.06])
ROUND = period([1, 0.12])
DEEP = period([1, 0.5, 0.3, 0.16, 0.08])  # a bass that small speakers let one guess
BELL = period([1, 0, 0.4, 0, 0.15, 0, 0, 0.1])


@functools.lru_cache(None)
def tone(kind, note, seconds, attack=0.01, release=0.08, decay=0.0, vibrato=0.0, bend=1.0):
    """A note of a wave by its name. `decay`: seconds to fall to a third; `bend`: how much higher it ends."""
    wave, start = globals()[kind], hertz(note)
    count = int((seconds + release) * RATE)
    out, phase = [0.0] * count, 0.0
    for i in range(count):
        t = i / RATE
        f = start * bend ** (t / seconds)
        if vibrato and t > 0.15:
            f *= 1 + vibrato * math.sin(2 * math.pi * 5.2 * t)
        loud = min(1, t / attack) * (1 if t < seconds else max(0, 1 - (t - seconds) / release))
        if decay:
            loud *= math.exp(-t / decay)
        phase = (phase + f * 1024 / RATE) % 1024
        out[i] = wave[int(phase)] * loud
    return out


@functools.lru_cache(None)
def string(note, seconds, soft=0.5, seed=1):
    """A plucked string: noise that runs around in a delay line and loses its edge."""
    length, dice = RATE / hertz(note), random.Random(seed)
    size = round(length)
    line, last = [dice.uniform(-1, 1) for _ in range(size)], 0.0
    for _ in range(int(soft * 8)):
        line = [(line[i - 1] + line[i]) / 2 for i in range(size)]
    middle = sum(line) / size
    line = level([x - middle for x in line], 1)
    step, out = (size + 0.5) / length, []  # the line alone sounds a little beside the note
    for i in range(int(seconds * RATE * step) + 2):
        now = line[i % size]
        line[i % size] = 0.996 * (now + last) / 2
        last = now
        out.append(now)
    return faded([(out[int(i * step)] * (1 - i * step % 1) + out[int(i * step) + 1] * (i * step % 1)) * min(1, i / 22)
                  for i in range(int(seconds * RATE))], 0.03)  # 22: a millisecond, without which it would click


def struck(note, seconds, partials):
    """Something that is hit once and rings. `partials`: (times the note's frequency, strength, seconds to fall to a third)."""
    out = [0.0] * int(seconds * RATE)
    for times, strength, decay in partials:
        turn = 2 * math.pi * hertz(note) * times / RATE
        if turn < 2.6:  # higher ones would fold back as wrong notes
            fall = math.exp(-1 / (decay * RATE))
            for i in range(len(out)):
                out[i] += strength * math.sin(turn * i)
                strength *= fall
    return faded(out, 0.05)


@functools.lru_cache(None)
def wood(note, seconds=0.7):
    """A wooden bar; the deeper, the longer it rings."""
    ring = 0.22 * (440 / hertz(note)) ** 0.5
    return struck(note, seconds, ((1, 0.8, ring), (3.93, 0.22, ring / 4), (9.2, 0.1, 0.012)))


@functools.lru_cache(None)
def chime(note, seconds=1.5):
    """A small bell, as in a music box."""
    return struck(note, seconds, ((1, 0.7, 0.5), (2.002, 0.14, 0.35), (2.76, 0.14, 0.2), (5.4, 0.08, 0.07)))


@functools.lru_cache(None)
def noise(seconds, decay, low=0.0, high=1.0, seed=1, attack=0.001):
    """Hiss that fades; `low` and `high` from 0 to 1 say how much of the deep and of the bright part stays."""
    dice, dark, deep, out = random.Random(seed), 0.0, 0.0, []
    for i in range(int(seconds * RATE)):
        t = i / RATE
        dark += (dice.uniform(-1, 1) - dark) * high
        deep += (dark - deep) * (1 - low) * 0.2
        out.append((dark - deep * low) * math.exp(-t / decay) * min(1, t / attack))
    return level(out, 1)


@functools.lru_cache(None)
def drum(start, end, seconds):
    """A skin: a tone that drops fast."""
    out, phase = [], 0.0
    for i in range(int(seconds * RATE)):
        t = i / RATE
        phase += (end + (start - end) * math.exp(-t * 30)) / RATE
        out.append(math.sin(2 * math.pi * phase) * math.exp(-t * 5 / seconds))
    return faded(out, 0.01)


# --- putting together -------------------------------------------------------------------------------------------------

def add(track, sound, at=0.0, volume=1.0, around=False):
    """Lays a sound over a track from `at` seconds on. `around`: what hangs over the end continues at the beginning."""
    start, size = int(at * RATE), len(track)
    if not around and start + len(sound) > size:
        track.extend([0.0] * (start + len(sound) - size))
        size = len(track)
    for part in range(0, len(sound), size):
        piece = sound[part:part + size]
        first = (start + part) % size
        fit = min(len(piece), size - first)
        track[first:first + fit] = [a + b * volume for a, b in zip(track[first:first + fit], piece)]
        if fit < len(piece):
            track[:len(piece) - fit] = [a + b * volume for a, b in zip(track, piece[fit:])]
    return track


def mixed(*parts):
    """Each part: (sound, at, volume)."""
    track = []
    for sound, at, volume in parts:
        add(track, sound, at, volume)
    return track


def faded(sound, seconds):
    count = min(len(sound), int(seconds * RATE))
    return sound[:len(sound) - count] + [x * (1 - i / count) for i, x in enumerate(sound[len(sound) - count:])]


def level(sound, top):
    loudest = max(map(abs, sound)) or 1
    return [x * top / loudest for x in sound]


def loudness(sound):
    """How loud it is for an ear, in LUFS, as both of two speakers play it: deep notes count less, bright ones more."""
    def ear(sound, shape, ring):
        (b0, b1, b2), (a1, a2) = shape, ring
        x1 = x2 = y1 = y2 = 0.0
        for x in sound:
            y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2
            x1, x2, y1, y2 = x, x1, y, y1
            yield y

    def ringing(hertz, width):
        k = math.tan(math.pi * hertz / RATE)
        whole = 1 + k / width + k * k
        return k, whole, (2 * (k * k - 1) / whole, (1 - k / width + k * k) / whole)

    k, whole, ring = ringing(1681.97, 0.7072)
    high, bend = 1.5849, 1.2587
    bright = ear(sound, ((high + bend * k / 0.7072 + k * k) / whole, 2 * (k * k - high) / whole,
                         (high - bend * k / 0.7072 + k * k) / whole), ring)
    power = sum(y * y for y in ear(bright, (1, -2, 1), ringing(38.135, 0.5003)[2])) / len(sound)
    return -0.691 + 10 * math.log10(2 * power)


def as_loud(sound, lufs, top=0.89):
    """As loud as that; the few peaks that would not fit are bent."""
    times = 10 ** ((lufs - loudness(sound)) / 20)
    knee = top * 0.75

    def bent(x):
        size = abs(x)
        return x if size <= knee else math.copysign(knee + (top - knee) * math.tanh((size - knee) / (top - knee)), x)

    return [bent(x * times) for x in sound]


def room(sound, amount=0.25, around=False):
    """Echoes at uneven distances that lose their brightness."""
    track = list(sound) if around else sound + [0.0] * int(0.5 * RATE)
    dark, last = [], 0.0
    for x in sound:
        last += (x - last) * 0.35
        dark.append(last)
    for distance, strength in ((0.031, 0.8), (0.047, 0.7), (0.073, 0.6), (0.109, 0.5), (0.163, 0.4), (0.241, 0.28), (0.353, 0.18)):
        add(track, dark[:len(track)] if around else dark, distance, amount * strength, around)
    return track


# --- files ------------------------------------------------------------------------------------------------------------

STEPS = [7, 8, 9, 10, 11, 12, 13, 14, 16, 17, 19, 21, 23, 25, 28, 31, 34, 37, 41, 45, 50, 55, 60, 66, 73, 80, 88, 97, 107,
         118, 130, 143, 157, 173, 190, 209, 230, 253, 279, 307, 337, 371, 408, 449, 494, 544, 598, 658, 724, 796, 876, 963,
         1060, 1166, 1282, 1411, 1552, 1707, 1878, 2066, 2272, 2499, 2749, 3024, 3327, 3660, 4026, 4428, 4871, 5358, 5894,
         6484, 7132, 7845, 8630, 9493, 10442, 11487, 12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794,
         32767]
MOVES = [-1, -1, -1, -1, 2, 4, 6, 8]
BLOCK = 512                # bytes
SAMPLES = (BLOCK - 4) * 2 + 1  # of one block: sounds that loop must fill their last one


def write(path, sound):
    """As WAV with four bits a sample (IMA ADPCM)."""
    whole = [max(-32768, min(32767, round(x * 32767))) for x in sound]
    whole += [0] * (-len(whole) % SAMPLES)
    data, index = bytearray(), 0
    for start in range(0, len(whole), SAMPLES):
        block = whole[start:start + SAMPLES]
        guess, codes = block[0], []
        data += struct.pack("<hBB", guess, index, 0)
        for sample in block[1:]:
            step, gap = STEPS[index], sample - guess
            code, change = (8 if gap < 0 else 0), step >> 3
            gap = abs(gap)
            for bit, part in ((4, step), (2, step >> 1), (1, step >> 2)):
                if gap >= part:
                    code |= bit
                    gap -= part
                    change += part
            guess = max(-32768, min(32767, guess - change if code & 8 else guess + change))
            index = max(0, min(88, index + MOVES[code & 7]))
            codes.append(code)
        data += bytes(a | b << 4 for a, b in zip(codes[::2], codes[1::2]))
    form = struct.pack("<HHIIHHHH", 0x11, 1, RATE, RATE * BLOCK // SAMPLES, BLOCK, 4, 2, SAMPLES)
    chunks = b"".join(name + struct.pack("<I", len(body)) + body
                      for name, body in ((b"fmt ", form), (b"fact", struct.pack("<I", len(whole))), (b"data", bytes(data))))
    with open(path, "wb") as file:
        file.write(b"RIFF" + struct.pack("<I", 4 + len(chunks)) + b"WAVE" + chunks)
