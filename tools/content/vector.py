"""Draws vector pictures: files of the kit and white icons."""
import concurrent.futures
import functools
import io
import json
import subprocess

from PIL import Image

from products import ContentError

ICONS = "node_modules/@iconify-json/game-icons/icons.json"


def draw(path, scale=1):
    """A picture file, `scale` pixels for each of its own."""
    return _render(path, ["--zoom", str(scale), path], None)


def draw_text(svg, scale=1):
    """A picture given as text."""
    return _render("picture", ["--zoom", str(scale)], svg.encode())


def draw_width(path, width):
    return _render(path, ["--width", str(round(width)), "--keep-aspect-ratio", path], None)


def draw_all(paths_and_scales):
    with concurrent.futures.ThreadPoolExecutor(3) as pool:
        return list(pool.map(lambda each: draw(*each), paths_and_scales))


@functools.cache
def _icons():
    with open(ICONS, encoding="utf-8") as file:
        return json.load(file)


def icon_shape(name, place, colour="#fff"):
    """The shape of an icon in a box of 512 × 512."""
    icons = _icons()
    name = icons.get("aliases", {}).get(name, {}).get("parent", name)
    if name not in icons["icons"]:
        raise ContentError(f"{place}: there is no icon '{name}'")
    return icons["icons"][name]["body"].replace("currentColor", colour)


def icon(name, size, colour="#fff", place="icon"):
    """An icon by name, `size` pixels wide and high."""
    return shape(icon_shape(name, place, colour), size, size, "0 0 512 512", name)


def badge(name, size, ground, part, place):
    """An icon in the middle of a ground that is drawn in a box of 100 × 100; `part` is its share of the width."""
    corner = 50 - 50 * part
    return shape(f'{ground}<g transform="translate({corner} {corner}) scale({part * 100 / 512})">'
                 f"{icon_shape(name, place)}</g>", size, size, "0 0 100 100", name)


def shape(body, width, height, box, name="shape"):
    """Draws the inside of an SVG file."""
    svg = f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="{box}">{body}</svg>'
    return _render(name, [], svg.encode())


def icons(names, size, place):
    _icons()
    with concurrent.futures.ThreadPoolExecutor(3) as pool:
        return list(pool.map(lambda name: icon(name, size, place=place), names))


def _render(name, arguments, source):
    done = subprocess.run(["rsvg-convert", *arguments], input=source, capture_output=True, check=False)
    if done.returncode or not done.stdout:
        raise ContentError(f"{name}: cannot be drawn: {done.stderr.decode().strip()}")
    return Image.open(io.BytesIO(done.stdout)).convert("RGBA")
