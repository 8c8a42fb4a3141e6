"""Draws pictures of the house's style: shapes in two tones with a dark outline, written as small SVG files.

    with Picture("Meadow/Moth_Head") as p:
        p.shape("M-20 0 C-20 -30 20 -30 20 0 Z", "#F5E2C0", "#C9A27A")     # the lit tone and its shade
        p.oval(6, -8, 5, light=INK, outline=0)

A path knows M L H V C Q Z with absolute numbers. y grows downwards, and 0 0 is the joint: where a part hangs on its bone, or
where a hand holds a weapon. The file is cut to what is drawn, and says where the joint lies (data-pivot).

Where the light falls (`lit`), from the upper right unless said otherwise:
    "o.1,.1,.53"  a round light: how far its middle lies to the right and above, and its radius, in sizes of the shape
    "v.7"         from above: the upper 70 % are lit;  "h.7" from the right;  "d.7" from the upper right corner
    ("r", x, y, rx, ry), ("l", x1, y1, x2, y2, share)  in numbers of the picture
"""
import math
import re
from pathlib import Path

ATLAS = Path(__file__).resolve().parents[2] / "content/Atlas"
INK = "#231A33"


def number(value):
    text = f"{value:.2f}".rstrip("0").rstrip(".")
    return "0" if text in ("-0", "") else text


def bounds(path):
    """The box around a path: left, top, right, bottom."""
    words = re.findall(r"[A-Za-z]|-?\d*\.?\d+", path)
    points, at, place, start, command = [], 0, (0, 0), (0, 0), ""
    counts = {"M": 2, "L": 2, "H": 1, "V": 1, "C": 6, "Q": 4}
    while at < len(words):
        if words[at].isalpha():
            command = words[at]
            at += 1
        if command == "Z":
            place = start
            continue
        values = [float(word) for word in words[at:at + counts[command]]]
        at += counts[command]
        if command == "H":
            values = [values[0], place[1]]
        if command == "V":
            values = [place[0], values[0]]
        curve = [place] + list(zip(values[::2], values[1::2]))
        if command == "M":
            curve, start, command = curve[1:], curve[1], "L"
        for step in range(17):
            between = curve
            while len(between) > 1:
                between = [(a[0] + (b[0] - a[0]) * step / 16, a[1] + (b[1] - a[1]) * step / 16)
                           for a, b in zip(between, between[1:])]
            points.append(between[0])
        place = curve[-1]
    xs, ys = zip(*points)
    return min(xs), min(ys), max(xs), max(ys)


class Picture:
    def __init__(self, path, outline=5, box=None, size=None):
        """`box` (left, top, width, height) keeps a fixed frame, as icons want it, shown at `size`; such a file has no joint."""
        self.path, self.outline, self.box, self.size = path, outline, box, size
        self.elements, self.gradients = [], {}
        self.left, self.top, self.right, self.bottom = 1e9, 1e9, -1e9, -1e9
        self.matrix = None

    def __enter__(self):
        return self

    def __exit__(self, failed, *_):
        if not failed:
            self.save()

    # --- shapes; each answers the picture, so that calls can follow each other ---

    def shape(self, path, light, shade=None, lit="o", outline=None):
        """Outlined, in two tones, or in one without a shade."""
        box = bounds(path)
        return self._add(f'<path d="{path}"', self._fill(light, shade, box, lit), box, outline)

    def flat(self, path, color, opacity=None):
        """Without an outline."""
        return self._add(f'<path d="{path}"', color, bounds(path), 0, opacity)

    def line(self, path, width=4, color=None, opacity=None):
        self._grow(bounds(path), width)
        look = f' stroke="{color}"' if color else ""
        fade = "" if opacity is None else f' stroke-opacity="{number(opacity)}"'
        self.elements.append(f'<path d="{path}" fill="none"{look} stroke-width="{number(width)}"{fade}/>')
        return self

    def oval(self, x, y, rx, ry=None, light="#FFFFFF", shade=None, lit="o", outline=None, opacity=None):
        ry = rx if ry is None else ry
        box = (x - rx, y - ry, x + rx, y + ry)
        form = f'<circle cx="{number(x)}" cy="{number(y)}" r="{number(rx)}"' if rx == ry else \
            f'<ellipse cx="{number(x)}" cy="{number(y)}" rx="{number(rx)}" ry="{number(ry)}"'
        return self._add(form, self._fill(light, shade, box, lit), box, outline, opacity)

    def ring(self, x, y, radius, width, color, outline=8):
        """A band of `width` with an outline of half of `outline` on both sides."""
        self._grow((x - radius, y - radius, x + radius, y + radius), width + outline)
        form = f'<circle cx="{number(x)}" cy="{number(y)}" r="{number(radius)}" fill="none"'
        self.elements.append(f'{form} stroke-width="{number(width + outline)}"/>')
        self.elements.append(f'{form} stroke="{color}" stroke-width="{number(width)}"/>')
        return self

    def placed(self, x, y, turn=0, scale=1, across=None):
        """What follows is moved, turned and scaled, until `end`. A negative `across` mirrors it."""
        self.end()
        across, angle = scale if across is None else across, math.radians(turn)
        self.matrix = (across * math.cos(angle), across * math.sin(angle), -scale * math.sin(angle),
                       scale * math.cos(angle), x, y)
        text = f"translate({number(x)} {number(y)})" + (f" rotate({number(turn)})" if turn else "")
        if (scale, across) != (1, 1):
            text += f" scale({number(scale)})" if scale == across else f" scale({number(across)} {number(scale)})"
        self.elements.append(f'<g transform="{text}">')
        return self

    def end(self):
        if self.matrix:
            self.elements.append("</g>")
            self.matrix = None
        return self

    # --- the file ---

    def _add(self, form, fill, box, outline, opacity=None):
        width = self.outline if outline is None else outline
        self._grow(box, width)
        line = ' stroke="none"' if width == 0 else "" if width == self.outline else f' stroke-width="{number(width)}"'
        fade = "" if opacity is None else f' fill-opacity="{number(opacity)}"'
        self.elements.append(f'{form} fill="{fill}"{fade}{line}/>')
        return self

    def _grow(self, box, width):
        a, b, c, d, e, f = self.matrix or (1, 0, 0, 1, 0, 0)
        for x in (box[0] - width / 2, box[2] + width / 2):
            for y in (box[1] - width / 2, box[3] + width / 2):
                px, py = a * x + c * y + e, b * x + d * y + f
                self.left, self.right = min(self.left, px), max(self.right, px)
                self.top, self.bottom = min(self.top, py), max(self.bottom, py)

    def _fill(self, light, shade, box, lit):
        """Two tones are a gradient with a hard edge."""
        if shade is None:
            return light
        left, top, right, bottom = box
        width, height, x, y = right - left, bottom - top, (left + right) / 2, (top + bottom) / 2
        if isinstance(lit, str):
            kind, rest = lit[0], lit[1:]
            if kind == "o":
                to_right, up, radius = (float(part) for part in (rest or ".1,.1,.53").split(","))
                lit = ("r", x + to_right * width, y - up * height, radius * width, radius * height)
            else:
                ends = {"v": (x, top, x, bottom), "h": (right, y, left, y), "d": (right, top, left, bottom)}[kind]
                lit = ("l", *ends, float(rest or ".65"))
        key = (light, shade, *(part if isinstance(part, str) else round(part, 1) for part in lit))
        if key not in self.gradients:
            name = chr(97 + len(self.gradients)) if len(self.gradients) < 26 else chr(39 + len(self.gradients))
            tones = f'stop-color="{light}"/><stop offset="{{}}" stop-color="{shade}"/>'
            if lit[0] == "r":
                edge = 1.2 / max(lit[3], lit[4])
                text = (f'<radialGradient id="{name}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="1" gradientTransform='
                        f'"translate({number(lit[1])} {number(lit[2])}) scale({number(lit[3])} {number(lit[4])})">'
                        f'<stop offset="{number(1 - edge)}" {tones.format(1)}</radialGradient>')
            else:
                edge = 0.6 / max(math.hypot(lit[3] - lit[1], lit[4] - lit[2]), 1)
                first, last = (f"{lit[5] + side:.3f}".lstrip("0") for side in (-edge, edge))
                ends = " ".join(f'{end}="{number(value)}"' for end, value in zip(("x1", "y1", "x2", "y2"), lit[1:5]))
                text = (f'<linearGradient id="{name}" gradientUnits="userSpaceOnUse" {ends}>'
                        f'<stop offset="{first}" {tones.format(last)}</linearGradient>')
            self.gradients[key] = (name, text)
        return f"url(#{self.gradients[key][0]})"

    def save(self):
        self.end()
        if self.box:
            left, top, width, height = self.box
            joint = ""
        else:
            left, top = math.floor(self.left - 1.2), math.floor(self.top - 1.2)
            width, height = math.ceil(self.right + 1.2) - left, math.ceil(self.bottom + 1.2) - top
            x, y = (f"{part:.4f}".rstrip("0").rstrip(".") for part in (-left / width, (height + top) / height))
            joint = f' data-pivot="{x} {y}"'
        wide, high = self.size or (width, height)
        text = (f'<svg xmlns="http://www.w3.org/2000/svg" width="{number(wide)}" height="{number(high)}" '
                f'viewBox="{number(left)} {number(top)} {number(width)} {number(height)}"{joint}>\n')
        if self.gradients:
            text += "<defs>\n" + "\n".join(gradient for _, gradient in self.gradients.values()) + "\n</defs>\n"
        text += (f'<g stroke="{INK}" stroke-width="{number(self.outline)}" stroke-linejoin="round" stroke-linecap="round">\n'
                 + "\n".join(self.elements) + "\n</g>\n</svg>\n")
        file = ATLAS / (self.path + ".svg")
        file.parent.mkdir(parents=True, exist_ok=True)
        file.write_text(text)
