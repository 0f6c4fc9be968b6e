#!/usr/bin/env python3
"""Draws the raiders' faces and figures for the menus from the soldiers of the battle: content/pictures/raiders."""
import pathlib
import re

root = pathlib.Path(__file__).resolve().parent.parent / "content/pictures"
ink, ground, outline, scale = "#1d2b36", "#c98a72", 7, 2

# What the battle colours by itself: cloth, its shade, and a cape
cloth = {"#ff00ff": "#3a3542", "#0000ff": "#2a2630", "#8000ff": "#232028"}

# The part of each figure that is its face: middle, and half the side of the square
faces = {
    "sword": (4, -80, 31), "shield": (4, -80, 31), "archer": (6, -74, 31), "tank": (8, -112, 40), "axe": (4, -82, 31),
    "tank-archer": (12, -118, 40), "twohanded": (6, -84, 31), "berserker": (2, -80, 31),
}


def silhouette(drawing):
    """The same shapes in ink, a little larger."""
    drawing = re.sub(r'stroke-width="([\d.]+)"', lambda width: f'stroke-width="{float(width[1]) + outline:g}"', drawing)
    drawing = re.sub(r' (?:fill|stroke)="#\w+"', "", drawing)
    return re.sub(r'(id="|href="#)', r"\1ink-", drawing)


def draw(kind, name, box, before="", clip=""):
    figure = (root / f"soldiers/raider-{kind}.svg").read_text()
    shapes = re.search(r"<defs>(.*?)</defs>", figure, re.S)[1]
    body = re.search(r'<g id="body">.*?</g>\n', figure, re.S)[0].replace(' id="body"', "").strip()
    for key, colour in cloth.items():
        shapes, body = shapes.replace(key, colour), body.replace(key, colour)
    left, top, width, height = (side * scale for side in box)
    (root / "raiders").mkdir(exist_ok=True)
    (root / f"raiders/raider-{kind}-{name}.svg").write_text(
        f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{left} {top} {width} {height}">\n'
        f"  <!-- Drawn by scripts/make-raider-pictures.py. -->\n"
        f"  <defs>{shapes}{silhouette(shapes)}{clip}</defs>\n"
        f'  <g transform="scale({scale})"{clip and " clip-path=" + quote("url(#disc)")}>{before}\n'
        f'    <g fill="{ink}" stroke="{ink}" stroke-width="{outline}" stroke-linejoin="round">{silhouette(body)}</g>\n'
        f"    {body}\n  </g>\n</svg>\n")


def quote(text):
    return f'"{text}"'


for kind, (x, y, half) in faces.items():
    disc = f'<circle cx="{x}" cy="{y}" r="{half}"'
    draw(kind, "head", (x - half, y - half, 2 * half, 2 * half), f'{disc} fill="{ground}"/>', f'<clipPath id="disc">{disc}/></clipPath>')
    box = re.search(r'viewBox="([^"]*)"', (root / f"soldiers/raider-{kind}.svg").read_text())[1]
    left, top, width, _ = map(int, box.split())
    draw(kind, "body", (left, top, width, 12 - top))
