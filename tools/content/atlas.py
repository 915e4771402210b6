"""Packs sprites into atlas pages, with a grey and a white twin of each page."""
from dataclasses import dataclass

import numpy
from PIL import Image

PAGE = 2048
ROOM = 1  # repeated edge pixels around each sprite; neighbours are twice as far apart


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
        image = sprite.image
        box = (0, 0, *image.size) if sprite.border else image.getchannel("A").getbbox() or (0, 0, 1, 1)
        trimmed.append((sprite, image.crop(box), box))
    trimmed.sort(key=lambda entry: (-entry[1].height, -entry[1].width, entry[0].name))

    # One picture under several names takes its place once.
    boxes = {}
    for _, image, _ in trimmed:
        boxes.setdefault((image.size, image.tobytes()), len(boxes))
    places, sizes = _pack([(width + 2 * ROOM, height + 2 * ROOM) for (width, height), _ in boxes])
    pages = [numpy.zeros((height, width, 4), numpy.uint8) for width, height in sizes]
    records = {}
    for sprite, image, box in trimmed:
        page, x, y = places[boxes[image.size, image.tobytes()]]
        pixels = numpy.pad(spread_colour(numpy.asarray(image)), ((ROOM, ROOM), (ROOM, ROOM), (0, 0)), "edge")
        pages[page][y:y + pixels.shape[0], x:x + pixels.shape[1]] = pixels
        record = {"page": page, "x": x + ROOM, "y": y + ROOM, "w": image.width, "h": image.height,
                  "offset": [box[0], box[1]], "size": list(sprite.image.size), "scale": sprite.scale}
        if sprite.border:
            record["border"] = list(sprite.border)
        if sprite.bleed:
            record["bleed"] = sprite.bleed
        records[sprite.name] = record

    files = [address + ".json"]
    page_records = []
    for index, page in enumerate(pages):
        names = [f"{address}-{index}{twin}.png" for twin in ("", ".grey", ".white")]
        for name, twin in zip(names, (page, grey(page), white(page))):
            Image.fromarray(twin, "RGBA").save(folder.file(name), compress_level=3)
        page_records.append({"file": names[0], "grey": names[1], "white": names[2],
                             "width": page.shape[1], "height": page.shape[0]})
        files += names
    folder.write_json(files[0], {"pages": page_records, "sprites": dict(sorted(records.items()))})
    folder.asset(address, "atlas", label, files)


def grey(pixels):
    twin = pixels.copy()
    twin[..., :3] = (pixels[..., :3] @ numpy.array([0.299, 0.587, 0.114]) + 0.5).astype(numpy.uint8)[..., None]
    return twin


def white(pixels):
    twin = pixels.copy()
    twin[..., :3] = 255
    return twin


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
    """Places boxes, given from high to low, in rows. Returns (page, x, y) of each, and the size of each page."""
    places, pages = [], []
    rows = []  # of all pages: page, y, height, next x
    for width, height in sizes:
        assert width <= PAGE and height <= PAGE, "a sprite is larger than a page"
        # The lowest row that takes the box wastes least.
        fitting = [row for row in rows if row[2] >= height and row[3] + width <= PAGE]
        if fitting:
            row = min(fitting, key=lambda each: each[2])
        else:
            page = next((index for index, page in enumerate(pages) if page[1] + height <= PAGE), None)
            if page is None:
                page = len(pages)
                pages.append([0, 0])
            row = [page, pages[page][1], height, 0]
            pages[page][1] += height
            rows.append(row)
        places.append((row[0], row[3], row[1]))
        row[3] += width
        pages[row[0]][0] = max(pages[row[0]][0], row[3])
    return places, [tuple(page) for page in pages]
