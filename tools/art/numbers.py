"""The letters of floating numbers, white with a dark outline: content/Atlas/Damage. They are small ones, so that the units behind
a number are not taken for digits."""
from drawing import Picture

BOWL_LEFT, BOWL_RIGHT = "M14 -10 C14 -23 0 -23 0 -10 C0 3 14 3 14 -10", "M0 -10 C0 -23 14 -23 14 -10 C14 3 0 3 0 -10"
ARCH = "M0 -10 C0 -22 13 -24 13 -10 V0"
LETTERS = {
    "0": "M9 -32 C-3 -32 -3 0 9 0 C21 0 21 -32 9 -32 Z", "1": "M0 -24 L9 -32 V0",
    "2": "M1 -25 C3 -35 19 -34 17 -22 C16 -14 4 -8 1 0 H18",
    "3": "M1 -28 C8 -35 18 -32 17 -24 C16 -18 10 -17 7 -17 C12 -17 18 -15 18 -9 C18 1 6 2 0 -4", "4": "M14 0 V-32 L0 -10 H20",
    "5": "M17 -32 H4 L2 -18 C8 -22 18 -19 18 -10 C18 2 5 2 0 -4",
    "6": "M15 -31 C4 -30 0 -18 1 -9 C2 3 18 3 18 -9 C18 -20 3 -20 1 -9", "7": "M0 -32 H17 L6 0",
    "8": "M9 -17 C-1 -18 0 -32 9 -32 C18 -32 19 -18 9 -17 C-2 -16 -2 0 9 0 C20 0 20 -16 9 -17 Z",
    "9": "M3 -1 C14 -2 18 -14 17 -23 C16 -35 0 -35 0 -23 C0 -12 15 -12 17 -23", "a": f"M14 -20 V0 {BOWL_LEFT}",
    "b": f"M0 -32 V0 {BOWL_RIGHT}", "c": "M13 -17 C8 -23 0 -20 0 -10 C0 1 8 3 13 -3", "d": f"M14 -32 V0 {BOWL_LEFT}",
    "e": "M0 -11 H14 C14 -23 0 -23 0 -10 C0 2 9 2 13 -3", "f": "M13 -31 C7 -34 5 -30 5 -24 V0 M0 -19 H12",
    "g": f"M14 -20 V2 C14 11 3 10 1 7 {BOWL_LEFT}", "h": f"M0 -32 V0 {ARCH}", "i": "M0 -20 V0 M0 -31 V-30",
    "j": "M5 -20 V3 C5 9 2 9 0 8 M5 -31 V-30", "k": "M0 -32 V0 M11 -20 L0 -9 L12 0", "l": "M0 -32 V-4 C0 0 3 0 5 0",
    "m": "M0 -20 V0 M0 -11 C0 -21 10 -22 10 -11 V0 M10 -11 C10 -21 20 -22 20 -11 V0", "n": f"M0 -20 V0 {ARCH}",
    "o": "M7 -20 C-2 -20 -2 0 7 0 C16 0 16 -20 7 -20 Z", "p": f"M0 -20 V9 {BOWL_RIGHT}", "q": f"M14 -20 V9 {BOWL_LEFT}",
    "r": "M0 -20 V0 M0 -10 C0 -18 5 -21 10 -19", "s": "M12 -17 C8 -22 0 -20 1 -15 C2 -10 13 -11 13 -5 C12 1 4 1 0 -3",
    "t": "M5 -29 V-5 C5 0 9 1 12 -1 M0 -19 H11", "u": "M0 -20 V-9 C0 3 13 3 13 -9 M13 -20 V0", "v": "M0 -20 L7 0 L14 -20",
    "w": "M0 -20 L5 0 L10 -15 L15 0 L20 -20", "x": "M0 -20 L13 0 M13 -20 L0 0", "y": "M0 -20 L7 -2 M14 -20 L5 8",
    "z": "M0 -20 H13 L0 0 H14", "Dot": "M3 0 H5 V-1.5 H3 Z",
    "Bang": "M0 -32 V-12 M0 0 V-0.5",
}
WIDTHS = {"1": 9, "4": 20, "7": 17, "f": 12, "i": 0, "j": 5, "k": 12, "l": 5, "m": 20, "r": 10, "t": 12, "w": 20, "Dot": 8, "Bang": 0}

for name, path in LETTERS.items():
    width = WIDTHS.get(name, 18 if name.isdigit() else 14)
    with Picture("Damage/" + name, box=(-7, -41, width + 14, 60)) as p:
        p.line(path, 13)
        p.line(path, 6.5, "#CFC8DE")
        p.placed(0, -1).line(path, 5.5, "#FFFFFF").end()
