"""Small signs that icons share, around 0 0 and about 20 high: sign(picture, "bell", x, y, 2, "#FFF4DE")."""

SIGNS = {
    "star": "M0 -10 L3 -3.4 L10 -2.8 L4.8 2 L6.4 9 L0 5.2 L-6.4 9 L-4.8 2 L-10 -2.8 L-3 -3.4 Z",
    "bell": "M-9 6 C-5 3 -7 -9 0 -9 C7 -9 5 3 9 6 Z M-3 8 H3 V10 H-3 Z",
    "up": "M0 -10 L9 0 H4 V10 H-4 V0 H-9 Z",
    "down": "M0 10 L9 0 H4 V-10 H-4 V0 H-9 Z",
    "crown": "M-9 7 L-10 -6 L-4 0 L0 -9 L4 0 L10 -6 L9 7 Z",
    "shield": "M0 -10 L9 -7 C9 2 6 7 0 10 C-6 7 -9 2 -9 -7 Z",
    "heart": "M0 9 C-14 0 -10 -10 -4 -9 C-1 -9 0 -6 0 -5 C0 -6 1 -9 4 -9 C10 -10 14 0 0 9 Z",
    "castle": "M-9 9 V-8 H-5 V-4 H-2 V-8 H2 V-4 H5 V-8 H9 V9 H3 V3 H-3 V9 Z",
    "bolt": "M3 -10 L-7 2 H-1 L-3 10 L7 -3 H1 Z",
    "skull": "M0 -10 C8 -10 10 -3 8 2 L5 4 V9 H-5 V4 L-8 2 C-10 -3 -8 -10 0 -10 Z",
    "sword": "M0 -10 L3 -6 V3 H7 V6 H2 V10 H-2 V6 H-7 V3 H-3 V-6 Z",
    "flame": "M1 -10 C9 -3 9 9 0 10 C-9 9 -8 1 -4 -3 C-3 0 0 -2 1 -10 Z",
    "drop": "M0 -10 C6 -2 8 2 8 4 C8 8 4 10 0 10 C-4 10 -8 8 -8 4 C-8 2 -6 -2 0 -10 Z",
    "leaf": "M-8 8 C-10 -4 -2 -10 10 -9 C10 3 4 10 -5 7 Z",
    "plus": "M-3 -9 H3 V-3 H9 V3 H3 V9 H-3 V3 H-9 V-3 H-3 Z",
    "dice": "M-8 -8 H8 V8 H-8 Z",
    "gem": "M-5 -8 H5 L10 -2 L0 9 L-10 -2 Z",
    "chevrons": "M-8 -2 L0 -10 L8 -2 V4 L0 -4 L-8 4 Z M-8 6 L0 -2 L8 6 V11 L0 3 L-8 11 Z",
}


def sign(picture, name, x, y, scale, color, turn=0, outline=0):
    picture.placed(x, y, turn, scale)
    if outline:
        picture.shape(SIGNS[name], color, outline=outline / scale)
    else:
        picture.flat(SIGNS[name], color)
    if name == "skull":
        picture.oval(-3.4, -1, 2.2, light="#231A33", outline=0).oval(3.4, -1, 2.2, light="#231A33", outline=0)
    if name == "dice":
        for dx, dy in ((-4, -4), (4, 4), (0, 0), (4, -4), (-4, 4)):
            picture.oval(dx, dy, 1.6, light="#231A33", outline=0)
    picture.end()
