"""The component kit: frames, buttons, bars, digits, white icons and backgrounds."""
import fnmatch
import glob
import os

import vector
from atlas import Sprite, write_atlas
from forms import read_table
from products import ContentError

PARTS = "content/kit/parts"
TABLE = "content/kit/parts.csv"
ICON_NAMES = "content/kit/icons.txt"
ICON_SIZE = 72


def read_icon_names():
    with open(ICON_NAMES, encoding="utf-8") as file:
        return file.read().split()


def _shapes():
    """(pattern, border, bleed, scale) in the order of the table; the first that fits a part holds."""
    for line, row in read_table(TABLE):
        try:
            border = [int(inset) for inset in row["border"].split()]
            if len(border) not in (0, 4):
                raise ValueError
            yield row["part"], border, int(row["bleed"] or 0), float(row["scale"])
        except ValueError:
            raise ContentError(f"{TABLE}:{line}: border takes 4 numbers or none, bleed and scale one") from None


def make_atlas(folder):
    shapes = list(_shapes())
    parts = []
    for path in sorted(glob.glob(f"{PARTS}/*.svg")):
        name = os.path.basename(path)[:-len(".svg")]
        parts.append((name, path, *next(shape[1:] for shape in shapes if fnmatch.fnmatchcase(name, shape[0]))))
    pictures = vector.draw_all([(path, scale) for _, path, _, _, scale in parts])
    sprites = [Sprite(name, picture, scale, tuple(inset * scale for inset in border), bleed * scale)
               for (name, _, border, bleed, scale), picture in zip(parts, pictures)]
    names = read_icon_names()
    sprites += [Sprite("icon-" + name, picture)
                for name, picture in zip(names, vector.icons(names, ICON_SIZE, ICON_NAMES))]
    write_atlas(folder, "AtlasKit", "ui", sprites)


def make_background(folder, path):
    name = os.path.basename(path)[:-len(".svg")]
    picture = vector.draw(path)
    if picture.getchannel("A").getextrema()[0] == 255:
        picture = picture.convert("RGB")
    picture.save(folder.file(name + ".png"), compress_level=3)
    folder.asset(name, "sprite", "background", [name + ".png"],
                 sprite={"size": list(picture.size), "scale": 1})


def make_icon(folder):
    """What the desktop shows for the game: the mark of its first scene."""
    vector.draw_width(f"{PARTS}/maker.svg", 128).save(folder.file("icon.png"))
    folder.asset("icon", "icon", "", ["icon.png"])
