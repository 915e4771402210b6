"""Everything that is built, by product. Adding a table, a text or a template takes no change here."""
import glob
import os

from forms import LABELS
from products import Product

PICTURES = "package-lock.json"  # stands for the packages that pictures come from

CAST = ["content/art/cast.csv", PICTURES, *sorted(glob.glob("content/art/parts/*.svg"))]

# Folder below content/, kind, address (with the path below the folder, without ending), label.
FORMS = [
    ("tables", "table", "{name}", "csv"),
    ("waves", "json", "Wave/{name}.json", "wave"),
    ("texts", "text", "Text/{name}.json", ""),
    ("notices", "json", "IngameNotice/{name}.json", "ingame_notice"),
    ("clips", "clip", "{name}", "ui"),
    ("effects", "effect", "{name}", "vfx"),
]

# Address, file of Debian's packages, face in the file.
FONTS = {
    "/usr/share/fonts/truetype/nanum/NanumSquareRoundB.ttf": {"Font/Bold": 0},
    "/usr/share/fonts/truetype/nanum/NanumSquareRoundR.ttf": {"Font/Regular": 0},
    "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc": {
        "Font/Japanese": 0, "Font/SimplifiedChinese": 2, "Font/TraditionalChinese": 3},
}


def all_products():
    return _kit() + _units() + _fonts() + _forms() + _templates()


def _units():
    sources = CAST + ["content/art/motions.json", "content/kit/parts/unit-shadow.svg"]
    return [Product("AtlasPets", "skeletons:make_units", sources, {"kind": "pet", "address": "AtlasPets"}, 6),
            Product("AtlasMonsters", "skeletons:make_units", sources,
                    {"kind": "monster prop", "address": "AtlasMonsters"}, 6),
            Product("AtlasBosses", "skeletons:make_units", sources, {"kind": "boss", "address": "AtlasBosses"}, 9),
            Product("AtlasWitch", "skeletons:make_witch", sources + ["content/art/witch-skins.csv"],
                    {"address": "AtlasWitch"}, 9)]


def _kit():
    parts = sorted(glob.glob("content/kit/parts/*.svg"))
    products = [Product("AtlasKit", "kit:make_atlas", parts + ["content/kit/parts.csv", "content/kit/icons.txt", PICTURES],
                      weight=8)]
    for path in sorted(glob.glob("content/kit/backgrounds/*.svg")):
        products.append(Product(path, "kit:make_background", [path], {"path": path}, weight=2))
    return products


def _fonts():
    return [Product(path, "fonts:copy", [path], {"path": path, "faces": faces}) for path, faces in FONTS.items()]


def _form(path, kind, address, label):
    return Product(path, "forms:copy", [path], {"path": path, "kind": kind, "address": address, "label": label})


def _forms():
    products = [_form("content/style.json", "json", "style", "")]
    for folder, kind, address, label in FORMS:
        for path in sorted(glob.glob(f"content/{folder}/**/*.*", recursive=True)):
            name = os.path.splitext(os.path.relpath(path, "content/" + folder))[0]
            products.append(_form(path, kind, address.format(name=name), label))
    return products


def _templates():
    """A template's address is its bare name; a folder named like a label gives that label, any other "ui"."""
    products = []
    for path in sorted(glob.glob("content/templates/**/*.json", recursive=True)):
        folders, name = os.path.split(os.path.relpath(path, "content/templates"))
        label = next((folder for folder in folders.split("/") if folder in LABELS), "ui")
        products.append(_form(path, "template", name[:-len(".json")], label))
    return products
