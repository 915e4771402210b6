"""Packs sprites into atlas pages."""
from dataclasses import dataclass

import numpy
from PIL import Image

from products import ContentError

PAGE = 2048
STEP = 4  # the game also draws from copies of a half and a quarter of the size: no pixel there may mix two sprites


@dataclass
class Sprite:
    name: str
    image: Image.Image
    scale: float = 1  # pixels for each pixel of the 1920 × 1080 screen
    border: tuple = ()  # top, right, bottom, left of a nine-slice panel, in pixels of the picture
    bleed: float = 0


def write_atlas(folder, address, label, sprites):
    """Writes pages, twins and the list of sprites."""
    trimmed = []
    for sprite in sprites:
        if max(sprite.image.size) > PAGE - 3 * STEP:
            raise ContentError(f"{address}: the picture '{sprite.name}' is larger than a page")
        image = sprite.image
        box = (0, 0, *image.size) if sprite.border else image.getchannel("A").getbbox() or (0, 0, 1, 1)
        trimmed.append((sprite, image.crop(box), box))
    trimmed.sort(key=lambda entry: (-entry[1].height, -entry[1].width, entry[0].name))

    # One picture under several names takes its place once.
    boxes = {}
    for _, image, _ in trimmed:
        boxes.setdefault((image.size, image.tobytes()), len(boxes))
    places, sizes = _pack([tuple(_steps(length) + 2 * STEP for length in size) for size, _ in boxes])
    pages = [numpy.zeros((height, width, 4), numpy.uint8) for width, height in sizes]
    records = {}
    for sprite, image, box in trimmed:
        page, x, y = places[boxes[image.size, image.tobytes()]]
        pixels = _with_surroundings(sprite.image, box)
        pages[page][y:y + pixels.shape[0], x:x + pixels.shape[1]] = pixels
        record = {"page": page, "x": x + STEP, "y": y + STEP, "w": image.width, "h": image.height,
                  "offset": [box[0], box[1]], "size": list(sprite.image.size), "scale": sprite.scale}
        if sprite.border:
            record["border"] = list(sprite.border)
        if sprite.bleed:
            record["bleed"] = sprite.bleed
        records[sprite.name] = record

    files = [address + ".json"]
    for index, page in enumerate(pages):
        files.append(f"{address}-{index}.png")
        Image.fromarray(page, "RGBA").save(folder.file(files[-1]), compress_level=3)
    folder.write_json(files[0], {
        "pages": [{"file": name, "width": page.shape[1], "height": page.shape[0]}
                  for name, page in zip(files[1:], pages)],
        "sprites": dict(sorted(records.items()))})
    folder.asset(address, "atlas", label, files)


def _steps(length):
    return -(-length // STEP) * STEP


def _with_surroundings(image, box):
    """A part of a picture with what lies around it; past the picture's edge its last pixels go on."""
    left, top, right, bottom = box
    pixels = numpy.pad(numpy.asarray(image), ((STEP, 2 * STEP), (STEP, 2 * STEP), (0, 0)), "edge")
    return spread_colour(pixels[top:top + _steps(bottom - top) + 2 * STEP, left:left + _steps(right - left) + 2 * STEP])


def spread_colour(pixels, steps=2):
    """Gives clear pixels beside the shape its colour, or smooth scaling would draw a dark rim."""
    pixels = pixels.copy()
    known = pixels[..., 3] > 0
    if known.all() or not known.any():
        return pixels
    for _ in range(steps):
        colour = numpy.pad(pixels[..., :3] * known[..., None].astype(numpy.uint16), ((1, 1), (1, 1), (0, 0)))
        count = numpy.pad(known.astype(numpy.uint16), 1)
        height, width = known.shape
        shifts = [(y, x) for y in range(3) for x in range(3)]
        total = sum(colour[y:y + height, x:x + width] for y, x in shifts)
        number = sum(count[y:y + height, x:x + width] for y, x in shifts)
        new = ~known & (number > 0)
        pixels[new, :3] = total[new] // number[new][:, None]
        known = known | new
    return pixels


def _pack(sizes):
    """Lets boxes, from high to low, sink as deep as they can. Returns (page, x, y) of each, and sizes of pages."""
    places, pages = [], []  # a page is the height reached in each column, STEP pixels wide
    for width, height in sizes:
        columns = width // STEP
        for number in range(len(pages) + 1):
            if number == len(pages):
                pages.append(numpy.zeros(PAGE // STEP, int))
            reached = numpy.lib.stride_tricks.sliding_window_view(pages[number], columns).max(1)
            at = int(reached.argmin())
            y = int(reached[at])
            if y + height <= PAGE:
                break
        pages[number][at:at + columns] = y + height
        places.append((number, at * STEP, y))
    return places, [(int(numpy.nonzero(page)[0][-1] + 1) * STEP, int(page.max())) for page in pages]
