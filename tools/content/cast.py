"""Puts the pictures of characters and things together from layers, as content/art/cast.csv tells."""
import functools
import os
import re

import numpy
from PIL import Image, ImageFilter

import vector
from atlas import spread_colour
from products import ContentError
from roster import TABLE

EMOJI = "node_modules/@lobehub/fluent-emoji-3d/assets"
PARTS = "content/art/parts"
ROOM = 2.6  # a canvas is so many widths of the main picture wide, so that nothing is cut off
TINTS = {"water": "#BFE4FF", "fire": "#FFC2A8", "nature": "#C8F0B0", "light": "#FFF2B8", "dark": "#C9B2F0"}


def colour(text, entry):
    if not re.fullmatch("#[0-9A-Fa-f]{6}", text):
        raise entry.fault(f"'{text}' is not a colour")
    return tuple(int(text[at:at + 2], 16) for at in (1, 3, 5))


def tinted(image, rgb):
    """Multiplies with a colour, as the game does when it draws."""
    pixels = numpy.asarray(image).astype(numpy.uint16)
    pixels[..., :3] = (pixels[..., :3] * numpy.array(rgb, numpy.uint16) + 127) // 255
    return Image.fromarray(pixels.astype(numpy.uint8), "RGBA")


@functools.lru_cache(64)
def emoji(code, entry_place):
    path = f"{EMOJI}/{code}.webp"
    if not os.path.exists(path):
        raise ContentError(f"{entry_place}: there is no picture '{code}'")
    return Image.open(path).convert("RGBA")


def enlarged(image, size):
    """Twice as large without soft edges: colour and outline are enlarged apart, and the outline is tightened."""
    pixels = spread_colour(numpy.asarray(image), 6)
    colours = Image.fromarray(numpy.ascontiguousarray(pixels[..., :3]), "RGB").resize((size, size), Image.LANCZOS)
    alpha = image.getchannel("A").resize((size, size), Image.BICUBIC)
    colours.putalpha(alpha.point(lambda value: max(0, min(255, round((value / 255 - 0.18) / 0.64 * 255)))))
    return colours


class Canvas:
    """Layers around a middle. Places and widths are in widths of the main picture, y downwards."""

    def __init__(self, unit, room=ROOM):
        self.unit = unit
        self.image = Image.new("RGBA", (round(unit * room),) * 2)

    def put(self, picture, x=0.0, y=0.0, width=1.0, turn=0.0, behind=False, mirror=False):
        size = max(1, round(width * self.unit))
        picture = picture.resize((size, max(1, round(size * picture.height / picture.width))), Image.LANCZOS)
        if mirror:
            picture = picture.transpose(Image.FLIP_LEFT_RIGHT)
        if turn:
            picture = picture.rotate(-turn, Image.BICUBIC, expand=True)
        layer = Image.new("RGBA", self.image.size)
        middle = self.image.width / 2
        layer.paste(picture, (round(middle + x * self.unit - picture.width / 2),
                              round(middle + y * self.unit - picture.height / 2)))
        self.image = Image.alpha_composite(*((layer, self.image) if behind else (self.image, layer)))


def _picture(code, entry, unit):
    image = emoji(code, entry["place"])
    return enlarged(image, 512) if unit > 256 else image


def layered(entry, unit):
    """All layers of an entry on a canvas, `unit` pixels for the main picture's width."""
    canvas = Canvas(unit)
    main = _picture(entry["picture"], entry, unit)
    canvas.put(tinted(main, colour(entry["tint"], entry)) if entry["tint"] else main, turn=float(entry["turn"] or 0))
    add_layers(canvas, entry)
    return canvas.image


def add_layers(canvas, entry):
    """Puts an entry's overlay on a canvas."""
    for text in filter(None, (layer.strip() for layer in entry["overlay"].split(";"))):
        if text[0] == "+":
            icon, tint = text[1:].split()
            canvas.put(disc(icon, tint, round(canvas.unit * 0.56), entry["place"]), -0.25, 0.22, 0.56)
            continue
        if text[0] == "*":
            canvas.put(vector.icon(text[1:], round(canvas.unit * 0.6), place=entry["place"]), width=0.6)
            continue
        try:
            code, x, y, width, *turn = text.lstrip("<").split()
            numbers = [float(number) for number in (x, y, width, *turn)]
        except ValueError:
            raise entry.fault(f"the layer '{text}' is not 'picture x y width turn'") from None
        code, _, tint = code.partition("#")
        part = f"{PARTS}/{code}.svg"
        image = (vector.draw_width(part, canvas.unit * numbers[2]) if os.path.exists(part)
                 else _picture(code, entry, canvas.unit))
        canvas.put(tinted(image, colour("#" + tint, entry)) if tint else image, *numbers, behind=text[0] == "<")


def disc(icon, tint, size, place):
    """A white icon on a coloured disc with a white rim."""
    return vector.badge(icon, size, f'<circle cx="50" cy="50" r="45.5" fill="{tint}" stroke="#fff" stroke-width="7"/>',
                        0.62, place)


def unit(entry, height):
    """Trimmed picture of a unit; its longer side has `height` times the entry's scale."""
    image = layered(entry, 512 if height > 300 else 256)
    return fitted(image.crop(image.getchannel("A").getbbox()), round(height * float(entry["scale"] or 1)))


def fitted(image, side):
    factor = side / max(image.size)
    return image.resize(tuple(max(1, round(length * factor)) for length in image.size), Image.LANCZOS)


def item(entry, size):
    """Square picture of a thing, a tenth of room on every side."""
    image = layered(entry, 256)
    side = round(256 * 1.2)
    corner = (image.width - side) // 2
    return image.crop((corner, corner, corner + side, corner + side)).resize((size, size), Image.LANCZOS)


def square(image, size):
    """The picture in the middle of a square."""
    canvas = Image.new("RGBA", (size, size))
    canvas.paste(image, ((size - image.width) // 2, (size - image.height) // 2))
    return canvas


def outlined(image, width, rgb):
    """With a rim in one colour around the shape."""
    canvas = Image.new("RGBA", (image.width + 2 * width, image.height + 2 * width))
    canvas.paste(image, (width, width))
    alpha = numpy.asarray(canvas.getchannel("A")).astype(float)
    rim = numpy.zeros_like(alpha)
    for step in range(32):
        angle = step * numpy.pi / 16
        shift = (round(width * numpy.sin(angle)), round(width * numpy.cos(angle)))
        rim = numpy.maximum(rim, numpy.roll(alpha, shift, (0, 1)))
    ground = Image.new("RGBA", canvas.size, (*rgb, 255))
    ground.putalpha(Image.fromarray(rim.astype(numpy.uint8), "L").filter(ImageFilter.GaussianBlur(0.8)))
    return Image.alpha_composite(ground, canvas)
