"""Everything that is built, by product. Adding a table, a text or a template takes no change here."""
import glob
import os
import re

import roster
from forms import LABELS, read_table
from products import ContentError, Product

PICTURES = "package-lock.json"  # stands for the packages that pictures come from

EFFECTS = "content/sound/effects.txt"
LOGOS = "content/art/logos.csv"
BUILT_IN_TEXTS = "src/foundation/ConstString.rows"
CAST = ["content/art/cast.csv", PICTURES, *sorted(glob.glob("content/art/parts/*.svg"))]

# Folder below content/, kind, address (with the path below the folder, without ending), label.
FORMS = [
    ("tables", "table", "{name}", "csv"),
    ("waves", "json", "Wave/{name}.json", "wave"),
    ("notices", "json", "IngameNotice/{name}.json", "ingame_notice"),
    ("documents", "text", "{name}", ""),  # policies and the like: there before anything is fetched
    ("clips", "clip", "{name}", "ui"),
    ("effects", "effect", "{name}", "vfx"),
]

# File from Debian's packages → addresses, each with its face in the file.
FONTS = {
    "/usr/share/fonts/truetype/nanum/NanumSquareRoundB.ttf": {"Font/Bold": 0},
    "/usr/share/fonts/truetype/nanum/NanumSquareRoundR.ttf": {"Font/Regular": 0},
    "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc": {
        "Font/Japanese": 0, "Font/SimplifiedChinese": 2, "Font/TraditionalChinese": 3},
    "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc": {
        "Font/JapaneseRegular": 0, "Font/SimplifiedChineseRegular": 2, "Font/TraditionalChineseRegular": 3},
}


def all_products():
    if not os.path.isdir("node_modules/@lobehub"):
        raise ContentError("node_modules: the pictures are not there yet; 'npm ci' fetches them")
    return _kit() + _grounds() + _units() + _icons() + _sounds() + _fonts() + _texts() + _forms() + _templates()


def _units():
    sources = CAST + ["content/art/motions.json", "content/kit/parts/unit-shadow.svg"]
    scenes = [Product("scene " + path, "skeletons:make_scene", [path],
                      {"path": path, "code": os.path.basename(path)[:-len(".json")], "label": "ui"})
              for path in sorted(glob.glob("content/art/scenes/*.json"))]
    atlases = [("AtlasPets", "pet", 6), ("AtlasMonsters", "monster prop", 6), ("AtlasBosses", "boss", 9)]
    units = [Product(address, "skeletons:make_units", sources, {"kind": kind, "address": address}, weight)
             for address, kind, weight in atlases]
    witch = Product("AtlasWitch", "skeletons:make_witch", sources + ["content/art/witch-skins.csv"],
                    {"address": "AtlasWitch"}, 9)
    return scenes + units + [witch]


def _kit():
    parts = sorted(glob.glob("content/kit/parts/*.svg"))
    lists = ["content/kit/parts.csv", "content/kit/icons.txt", PICTURES]
    products = [Product("AtlasKit", "kit:make_atlas", parts + lists, weight=8),
                Product("icon", "kit:make_icon", ["content/kit/parts/maker.svg"])]
    for path in sorted(glob.glob("content/kit/backgrounds/*.svg")):
        products.append(Product(path, "kit:make_background", [path], {"path": path}, weight=2))
    return products


def _grounds():
    pictures = ["content/grounds/pictures.csv", PICTURES, "content/kit/parts/glow.svg", "content/kit/parts/fade.svg",
                *sorted(glob.glob("content/kit/backgrounds/*-[1-5]-*.svg"))]
    return [Product("AtlasPlaces", "grounds:make_atlas", pictures, weight=5)] + [
        Product(path, "grounds:make_ground", [path, *pictures], {"path": path}, weight=2)
        for path in sorted(glob.glob("content/grounds/*.json"))]


def _icons():
    sources = CAST + ["content/art/witch-skins.csv"]
    kit = sorted(glob.glob("content/kit/parts/*.svg"))
    pets = glob.glob("content/tables/PetTable.csv")  # pictures of pets go by id, too
    products = [
        Product("AtlasItem", "icons:make_items", sources + kit + pets, weight=8),
        Product("AtlasShop", "icons:make_shop", sources, weight=5),
        Product("AtlasCharacterCard", "icons:make_cards", sources + kit + pets, weight=8),
        Product("AtlasSkill", "icons:make_skills", sources, weight=6),
        Product("AtlasLauncher", "icons:make_shots", sources, weight=4),
        Product("AtlasPortraitFrame", "icons:make_frames", sources, weight=3),
        Product("AtlasScreens", "icons:make_screen_pictures", sources + kit, weight=6)]
    codes = [entry["code"] for entry in roster.read("pet")]
    codes += ["witch_" + skin[0] for skin in roster.read_skins()]
    logos = [{"language": "KOR", "text": "", "font": ""}, *(row for _, row in read_table(LOGOS))]
    products += [Product("Title_Logo_" + logo["language"], "icons:make_logo",
                         ["content/kit/parts/logo-KOR.svg", *FONTS], logo) for logo in logos]
    return products + [Product("Illust_" + code, "icons:make_illustration", sources, {"code": code}, 1)
                       for code in codes]


def _sounds():
    products = []
    for path in sorted(glob.glob("content/sound/music/*.txt")):
        address = "Music/" + os.path.basename(path)[:-len(".txt")]
        products.append(Product(address, "sound:make_music", [path], {"path": path, "address": address}, 20))
    with open(EFFECTS, encoding="utf-8") as file:
        names = re.findall(r"^\[(\w+)\]", file.read(), re.MULTILINE)
    return products + [Product("Sfx/" + name, "sound:make_effect", [EFFECTS], {"name": name, "address": "Sfx/" + name})
                       for name in names]


def _fonts():
    return [Product(path, "fonts:copy", [path], {"path": path, "faces": faces}) for path, faces in FONTS.items()]


def _texts():
    paths = sorted(glob.glob("content/texts/*.csv"))
    return [Product("texts", "texts:make", [*paths, BUILT_IN_TEXTS], {"paths": paths, "built_in": BUILT_IN_TEXTS})]


def _form(path, kind, address, label):
    return Product(path, "forms:copy", [path], {"path": path, "kind": kind, "address": address, "label": label})


def _forms():
    products = [_form("content/style.json", "json", "style", ""), _form("content/CREDITS.md", "text", "credits", "")]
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
