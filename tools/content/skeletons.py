"""Turns each character's picture into a puppet: bones, slots, skins and animations, as the game plays them."""
import json

import numpy
from PIL import Image

import cast
import roster
import vector
from atlas import Sprite, write_atlas
from products import ContentError

MOTIONS = "content/art/motions.json"
HEIGHTS = {"pet": 128, "monster": 108, "prop": 150, "boss": 420}  # pixels of the 1920 × 1080 screen
LABELS = {"pet": "character", "witch": "character"}  # others: monster


def shadow():
    return Sprite("shadow", vector.draw("content/kit/parts/unit-shadow.svg"))


def make_units(folder, kind, address):
    """The atlas of all units of a kind, and a skeleton for each."""
    scale = 1 if kind == "boss" else 2
    label = LABELS.get(kind, "monster")
    sprites = [shadow()]
    for entry in roster.read(*kind.split()):
        picture = cast.unit(entry, HEIGHTS[entry["kind"]] * scale)
        if kind == "pet":  # the party looks to the right
            picture = picture.transpose(Image.FLIP_LEFT_RIGHT)
        sprites.append(Sprite(entry["code"], picture, scale))
        _write_puppet(folder, entry, address, label, picture.width / scale, picture.height / scale)
    write_atlas(folder, address, label, sprites)


def _write_puppet(folder, entry, atlas, label, width, height):
    body = _attachment(entry["code"], atlas, 0, height / 2, width, height)
    skins = {"default": {"body": {"body": body}, "shadow": {"shadow": _shadow(atlas, width)}}}
    if entry["kind"] == "monster":
        for attribute, tint in cast.TINTS.items():
            # Tables may write an attribute either way.
            skins[attribute] = skins[attribute.capitalize()] = {"body": {"body": {**body, "color": tint[1:] + "FF"}}}
    bones = [_bone("root", "", 0, -height / 2), _bone("body", "root", 0, 0)]
    slots = [_slot("shadow", "root"), _slot("body", "body")]
    forwards = 1 if entry["kind"] == "pet" else -1
    write_skeleton(folder, entry["code"], label, [atlas], bones, slots, skins,
                   motions(entry["kind"], height, forwards))


def write_skeleton(folder, code, label, atlases, bones, slots, skins, animations):
    events = sorted({event for animation in animations.values() for _, event in animation.get("events", [])})
    name = f"{code}_SkeletonData"
    folder.write_json(f"skeletons/{name}.json", {"atlases": atlases, "bones": bones, "slots": slots, "skins": skins,
                                                 "events": events, "animations": animations})
    folder.asset(name, "skeleton", label, [f"skeletons/{name}.json"])


def _bone(name, parent, x, y):
    return {"name": name, "parent": parent, "x": _round(x), "y": _round(y), "rotation": 0, "scaleX": 1, "scaleY": 1}


def _slot(name, bone):
    return {"name": name, "bone": bone, "attachment": name, "color": "FFFFFFFF"}


def _attachment(region, atlas, x, y, width, height, rotation=0):
    return {"region": region, "atlas": atlas, "x": _round(x), "y": _round(y), "width": _round(width),
            "height": _round(height), "rotation": rotation, "color": "FFFFFFFF"}


def _shadow(atlas, width):
    return _attachment("shadow", atlas, 0, 0, width * 0.92, width * 0.2)


def _round(number):
    return round(number, 3)


# --- motions

def motions(kind, height, forwards):
    """All animations of a kind. The file tells turns and ways forwards positive, ways in heights of the picture."""
    with open(MOTIONS, encoding="utf-8") as file:
        book = json.load(file)
    animations = {}
    for name, moves in book["kinds"][kind].items():
        if moves not in book["moves"]:
            raise ContentError(f"{MOTIONS}: kinds.{kind}.{name}: there is no move '{moves}'")
        animations[name] = _animation(book["moves"][moves], height, forwards)
    return animations


def _animation(move, height, forwards):
    bones = {}
    for bone, keys in move["bones"].items():
        tracks = {"scale": [], "rotate": [], "move": []}
        for time, values in keys:
            scale, turn, way = values.get("scale", [1, 1]), values.get("turn", 0), values.get("move", [0, 0])
            tracks["scale"].append([time, *scale])
            tracks["rotate"].append([time, _round(-turn * forwards)])  # degrees count against the clock
            tracks["move"].append([time, _round(way[0] * height * forwards), _round(way[1] * height)])
        rest = {"scale": [1, 1], "rotate": [0], "move": [0, 0]}
        bones[bone] = {name: keys for name, keys in tracks.items() if any(key[1:] != rest[name] for key in keys)}
    animation = {"length": move["length"], "bones": bones}
    if "colors" in move:
        animation["slots"] = {slot: {"color": keys} for slot, keys in move["colors"].items()}
    if "events" in move:
        animation["events"] = move["events"]
    return animation


# --- the witch: portrait, robe and what she flies on are parts of their own

def dyed(image, hue, saturation, value):
    """Turns the hue of what is blue (hat and robe) by degrees; hair and skin stay."""
    hsv = numpy.asarray(image.convert("RGB").convert("HSV")).astype(float)
    blue = (hsv[..., 0] > 130) & (hsv[..., 0] < 185) & (hsv[..., 1] > 60)
    hsv[blue] = numpy.clip(hsv[blue] * [1, saturation, value], 0, 255)
    hsv[blue, 0] = (hsv[blue, 0] + hue / 360 * 255) % 256
    changed = Image.fromarray(hsv.astype(numpy.uint8), "HSV").convert("RGB")
    changed.putalpha(image.getchannel("A"))
    return changed


def witch_parts():
    """Portrait with hair, and robe, in the box of the portrait's picture (256 wide)."""
    entry = roster.read("witch")[0]
    portrait = Image.alpha_composite(cast.emoji(entry["picture"], entry["place"]),
                                     vector.draw_width(f"{cast.PARTS}/witch-hair.svg", 256))
    return portrait, vector.draw_width(f"{cast.PARTS}/witch-robe.svg", 239)


def witch_picture(skin=None):
    """The whole witch on her broom, two pixels for each one of the battlefield."""
    portrait, robe = (dyed(part, *skin[1:]) if skin else part for part in witch_parts())
    canvas = cast.Canvas(256)
    canvas.put(robe, (-126 + 239 / 2) / 256, (79 + robe.height / 2) / 256, 239 / 256)
    canvas.put(portrait)
    canvas.put(cast.enlarged(cast.emoji("1f9f9", roster.TABLE), 512), -10 / 256, 157 / 256, 396 / 256, 36, behind=True)
    return canvas.image.crop(canvas.image.getchannel("A").getbbox())


def _page(emblem):
    """A loose page that shows what the book is about."""
    sheet = vector.shape('<path d="M20 10H66L82 26V90H20Z" fill="#17112E" stroke="#17112E" stroke-width="8" '
                         'stroke-linejoin="round"/><path d="M20 10H66L82 26V90H20Z" fill="#FFF8EC" stroke="#FFF8EC" '
                         'stroke-width="3" stroke-linejoin="round"/><path d="M66 10V26H82Z" fill="#D9C6AE"/>',
                         96, 96, "0 0 100 100")
    canvas = cast.Canvas(96, 1)
    canvas.put(sheet)
    canvas.put(cast.emoji(emblem, roster.TABLE), 0.01, 0.04, 0.44)
    return canvas.image


def _leans_left(picture):
    """A staff must rise to the right, as the broom does, or she would ride a pole."""
    y, x = numpy.nonzero(numpy.asarray(picture.getchannel("A")) > 128)
    return numpy.mean((x - x.mean()) * (y - y.mean())) > 0


def make_witch(folder, address):
    """Atlas and skeleton of the witch. The atlas holds all staffs and books, too: she is seen with what she wears."""
    pixel = 150 / 256  # of the portrait's picture, on the battlefield
    portrait, robe = witch_parts()
    sprites = [shadow()]
    skins = {}
    for skin in roster.read_skins():
        name = skin[0]
        sprites += [Sprite(f"{name}_robe", dyed(robe, *skin[1:]), 2), Sprite(f"{name}_portrait",
                                                                             dyed(portrait, *skin[1:]), 2)]
        skins[name] = {
            "robe": {"robe": _attachment(f"{name}_robe", address, 0, 61.5, 239 * pixel, robe.height * pixel)},
            "portrait": {"portrait": _attachment(f"{name}_portrait", address, 4, 160, 150, 150)}}
    # What she flies on and reads is a square picture, so that one can stand in for another.
    things = {"broom": ("1f9f9", 448), "Book": ("1f4d6", 128)}
    for name, (code, size) in things.items():
        picture = cast.enlarged(cast.emoji(code, roster.TABLE), 512)
        sprites.append(Sprite(name, picture.resize((size, size), Image.LANCZOS), 2))
    sprites.append(Sprite("Book_page", _page("1f319"), 2))
    for entry in roster.read("staff", "book"):
        if entry["kind"] == "book":
            emblem = entry["overlay"].split()[0]
            sprites.append(Sprite(entry["code"].replace("book_", "book_page_"), _page(emblem), 2))
        picture = cast.item(entry, 384 if entry["kind"] == "staff" else 128)
        if entry["kind"] == "staff" and _leans_left(picture):
            picture = picture.transpose(Image.FLIP_LEFT_RIGHT)
        sprites.append(Sprite(entry["code"], picture, 2))
    skins["default"] = {
        **skins[roster.read_skins()[0][0]],
        "shadow": {"shadow": _attachment("shadow", address, 0, 0, 170, 34)},
        "broom": {"broom": _attachment("broom", address, -2, 68, 232, 232, -36)},
        "Book": {"Book": _attachment("Book", address, 0, 0, 60, 60, 8)},
        "Book_page": {"Book_page": _attachment("Book_page", address, 0, 0, 36, 36, -14)}}
    bones = [_bone("root", "", 0, -120), _bone("body", "root", 0, 0), _bone("broom", "root", 0, 0),
             _bone("book", "root", 100, 174), _bone("page", "root", 130, 216)]
    slots = [_slot("shadow", "root"), _slot("broom", "broom"), _slot("robe", "body"), _slot("portrait", "body"),
             _slot("Book_page", "page"), _slot("Book", "book")]
    write_skeleton(folder, "witch", "character", [address], bones, slots, skins, motions("witch", 240, 1))
    write_atlas(folder, address, "character", sprites)


# --- scenes: animated pieces of the interface and of the fight

def make_scene(folder, path, code, label):
    """A scene lists its pieces from back to front, each with its place and size, and moves them in animations."""
    with open(path, encoding="utf-8") as file:
        try:
            scene = json.load(file)
        except json.JSONDecodeError as error:
            raise ContentError(f"{path}:{error.lineno}:{error.colno}: {error.msg}") from None
    bones, slots, attachments = [_bone("root", "", 0, 0)], [], {}
    for piece in scene["pieces"]:
        name = piece["name"]
        bones.append(_bone(name, "root", *piece["at"]))
        count = piece.get("repeat", 1)
        for number in range(count):
            slot = name if count == 1 else f"{name}-{number + 1}"
            x = (number - (count - 1) / 2) * piece.get("step", 0)
            attachment = _attachment(piece["region"], scene["atlas"], x, 0, *piece["size"], -piece.get("turn", 0))
            slots.append({"name": slot, "bone": name, "attachment": slot, "color": piece.get("color", "FFFFFFFF")})
            attachments[slot] = {slot: attachment}
    animations = {}
    for title, moves in scene["animations"].items():
        animation = animations[title] = {"length": moves["length"], "bones": {}, "slots": {}}
        for piece, tracks in moves["pieces"].items():
            if all(bone["name"] != piece for bone in bones):
                raise ContentError(f"{path}: animations.{title}: there is no piece '{piece}'")
            tracks = dict(tracks)
            if "color" in tracks:
                colours = tracks.pop("color")
                animation["slots"].update({slot["name"]: {"color": colours} for slot in slots if slot["bone"] == piece})
            if tracks:
                animation["bones"][piece] = tracks
    write_skeleton(folder, code, label, [scene["atlas"]], bones, slots, {"default": attachments}, animations)
