#!/usr/bin/env python3
"""Draws the raiders' signs and figures for the menus from the soldiers of the battle: content/pictures/raiders."""
import pathlib
import re

root = pathlib.Path(__file__).resolve().parent.parent / "content/pictures"
ink, ground, outline, scale = "#1d2b36", "#c98a72", 7, 2

# What the battle colours by itself: cloth, its shade, and a cape
cloth = {"#ff00ff": "#3a3542", "#0000ff": "#2a2630", "#8000ff": "#232028"}

# The square around each figure: its middle, and half its side
bodies = {
    "sword": (20, -54, 68), "shield": (14, -64, 76), "archer": (8, -53, 66), "tank": (24, -62, 100), "axe": (-4, -64, 76),
    "tank-archer": (19, -91, 105), "twohanded": (12, -82, 92), "berserker": (0, -57, 90),
}

# Half the side of a sign. Its middle is at 0, 0.
half = 68

# What each kind is known by, whole, and as much of his head as has room beside it: parts of his figure, each with its place.
signs = {
    "sword": [("trunk", "translate(-19,110) scale(1.35)"), ("blade", "translate(26,50) rotate(2) scale(1.42)"),
              ("hand", "translate(26,50) scale(1.4)")],
    "shield": [("trunk", "translate(-8,60) scale(1.25)"), ("shield", "translate(2,22) scale(1.18)")],
    "archer": [("trunk", "translate(-22,84) scale(1.2)"), ("darkbow", "translate(-24,59) scale(1.08)"),
               ("string", "translate(-24,59) scale(1.08)"), ("hand", "translate(38,0) scale(1.3)")],
    "tank": [("trunk", "translate(0,92) scale(0.95)")],
    "axe": [("trunk", "translate(-22,102) scale(1.25)"), ("hatchet", "translate(17,48) rotate(4) scale(1.5)"),
            ("hand", "translate(17,46) scale(1.4)")],
    "tank-archer": [("trunk", "translate(-22,54) scale(0.62)"), ("giantbow", "translate(-34,59) scale(0.66)"),
                    ("greatstring", "translate(-34,59) scale(0.66)"), ("hand", "translate(35,0) scale(0.9)")],
    "twohanded": [("trunk", "translate(-22,94) scale(1.15)"), ("greatsword", "translate(12,37) rotate(22) scale(1,0.72)"),
                  ("hand", "translate(6,48) scale(1.2)")],
    "berserker": [("trunk", "translate(0,88) scale(1)"), ("hatchet", "translate(-34,38) rotate(-2) scale(-0.8,1)"),
                  ("hatchet", "translate(34,38) rotate(2) scale(0.8,1)"),
                  ("hand", "translate(-34,50) scale(1.2)"), ("hand", "translate(34,50) scale(1.2)")],
}
strings = """<path id="string" d="M34-106V-4" fill="none" stroke="#c9c5cf" stroke-width="2"/>
    <path id="greatstring" d="M64-178V-2" fill="none" stroke="#c9c5cf" stroke-width="3.200"/>"""


def silhouette(drawing):
    """The same shapes in ink, a little larger."""
    drawing = re.sub(r'stroke-width="([\d.]+)"', lambda width: f'stroke-width="{float(width[1]) + outline:g}"', drawing)
    drawing = re.sub(r' (?:fill|stroke)="#\w+"', "", drawing)
    return re.sub(r'(id="|href="#)', r"\1ink-", drawing)


def draw(kind, name, box, body, before="", clip=""):
    """body: what of the figure is drawn, each with an outline around it."""
    shapes = re.search(r"<defs>(.*?)</defs>", figure_of(kind), re.S)[1] + (strings if clip else "")
    for key, colour in cloth.items():
        shapes, body = shapes.replace(key, colour), [part.replace(key, colour) for part in body]
    left, top, width, height = (side * scale for side in box)
    behind = f'<g fill="{ink}" stroke="{ink}" stroke-width="{outline}" stroke-linejoin="round">'
    parts = "\n".join(f"    {behind}{silhouette(part)}</g>\n    {part}" for part in body)
    (root / "raiders").mkdir(exist_ok=True)
    (root / f"raiders/raider-{kind}-{name}.svg").write_text(
        f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{left} {top} {width} {height}">\n'
        f"  <!-- Drawn by scripts/make-raider-pictures.py. -->\n"
        f"  <defs>{shapes}{silhouette(shapes)}{clip}</defs>\n"
        f'  <g transform="scale({scale})"{clip and " clip-path=" + quote("url(#disc)")}>{before}\n{parts}\n  </g>\n</svg>\n')


def figure_of(kind):
    return (root / f"soldiers/raider-{kind}.svg").read_text()


def quote(text):
    return f'"{text}"'


disc = f'<circle r="{half}"'
for kind, parts in signs.items():
    draw(kind, "head", (-half, -half, 2 * half, 2 * half), [f'<use href="#{part}" transform="{place}"/>' for part, place in parts],
         f'{disc} fill="{ground}"/>', f'<clipPath id="disc">{disc}/></clipPath>')
    body = re.search(r'<g id="body">.*?</g>\n', figure_of(kind), re.S)[0].replace(' id="body"', "").strip()
    x, y, side = bodies[kind]
    draw(kind, "body", (x - side, y - side, 2 * side, 2 * side), [body])
