"""Atlases of things, cards, skills, shots and frames, under the names that tables and code ask for."""
import glob
import os

from PIL import Image

import cast
import roster
import skeletons
import vector
from atlas import Sprite, write_atlas
from forms import read_table

KIT = "content/kit/parts"
ITEM = 144  # sizes in pixels
CARD = 144
SKILL = 120
RANKS = "R U E L".split()
ITEM_RANKS = "D C B A S SS SSS EX".split()
ATTRIBUTES = "Water Fire Nature Light Dark".split()
RACES = "Spirit Animal Hextech Ghost Demon".split()

# Names of kit parts under which code looks for them: name, part, values put into both.
CARD_PARTS = [
    ("FrameCharRank{}", "cell-char-{}", RANKS), ("FrameCharRank{}", "cell-{}", ITEM_RANKS),
    ("FrameItemRank{}", "cell-char-{}", RANKS), ("FrameItemRank{}", "cell-{}", ITEM_RANKS),
    ("IconGrade_{}", "grade-{}", ITEM_RANKS), ("Ui_Skin_Card_Rank_{}", "rank-{}", RANKS), ("Ui_Skin_Card_Rank_{}", "card-{}", ["Witch"]),
    ("Ui_Icon_Attribute_{}", "attr-{}", ATTRIBUTES), ("Ui_Icon_Race_{}", "race-{}", RACES),
    ("IconSmallAttr{}", "attr-{}", ATTRIBUTES)]
ITEM_PARTS = [CARD_PARTS[0], CARD_PARTS[1], CARD_PARTS[-1]]
SCREEN_PARTS = [
    ("Ui_Skin_Summon_Rank_{}", "rank-{}", RANKS), ("Ui_Skin_Summon_Result_Panel_{}", "card-{}", RANKS),
    ("IconRank{}", "rank-{}", RANKS), ("IconRank{}", "grade-{}", ITEM_RANKS),
    ("IconCardAttr{}", "attr-{}", ATTRIBUTES), ("IconBigAttr{}", "attr-{}", ATTRIBUTES),
    ("IconHPAttr{}", "attr-{}", ATTRIBUTES), ("IconCardRace{}", "race-{}", RACES), ("IconRace{}", "race-{}", RACES),
    ("IconSmallRace{}", "race-{}", RACES), ("IconHPRace{}", "race-{}", RACES),
    ("progressHP0103", "unit-player", [""]), ("progressHP0104", "unit-monster", [""])]
# Expeditions rise through ten ranks. The first ones have scenes.
REQUEST_RANKS = "cell-D cell-C cell-B cell-A cell-S cell-SS cell-SSS cell-EX cell-char-Witch cell-EX".split()


def _parts(names):
    pictures = {}
    for name, part, values in names:
        for value in values:
            path = f"{KIT}/{part.format(value)}.svg"
            if path not in pictures:
                pictures[path] = vector.draw(path)
            yield Sprite(name.format(value), pictures[path])


def _pet_ids():
    """Code → id, where the table of pets is at hand."""
    path = "content/tables/PetTable.csv"
    rows = read_table(path) if os.path.exists(path) else []
    return {row["code"]: row["id"] for _, row in rows if {"code", "id"} <= row.keys()}


def _portrait(entry):
    """The whole unit in a square that its longer side fills: cells and cards give it room of their own."""
    picture = cast.layered(entry, 256)
    return cast.square(cast.fitted(picture.crop(picture.getchannel("A").getbbox()), CARD), CARD)


def make_items(folder):
    sprites = [Sprite(entry["code"], cast.item(entry, ITEM)) for entry in roster.read("item", "box", "staff", "book")]
    ids = _pet_ids()
    for entry in roster.read("pet"):
        picture = _portrait(entry)
        sprites += [Sprite(name, picture) for name in (ids.get(entry["code"]), entry["code"]) if name]
        stone = cast.Canvas(ITEM, 1)
        stone.put(cast.emoji("1f52e", roster.TABLE), width=0.92)
        stone.put(picture, 0, -0.1, 0.56)
        sprites.append(Sprite(f"Ui_Icon_Pet_{entry['code']}_Soul_Stone", stone.image))
    write_atlas(folder, "AtlasItem", "ui", sprites + [Sprite("BasicPortrait", _head()), *_stars(), *_parts(ITEM_PARTS)])


def make_shop(folder):
    sprites = [Sprite(entry["code"], cast.item(entry, 200)) for entry in roster.read("shop")]
    sprites += [Sprite(entry["code"], cast.item(entry, 96)) for entry in roster.read("tab")]
    write_atlas(folder, "AtlasShop", "ui", sprites)


def make_cards(folder):
    ids = _pet_ids()
    sprites = []
    for entry in roster.read("pet", "monster", "boss", "prop"):
        picture = _portrait(entry)
        sprites += [Sprite(name, picture) for name in (ids.get(entry["code"]), entry["code"]) if name]
        if entry["kind"] == "monster":
            for attribute, tint in cast.TINTS.items():
                skin = cast.tinted(picture, cast.colour(tint, entry))
                sprites += [Sprite(f"{entry['code']}_{name}", skin) for name in (attribute, attribute.capitalize())]
    sprites += [Sprite(entry["code"], cast.item(entry, CARD)) for entry in roster.read("portrait")]
    for skin in roster.read_skins():
        sprites.append(Sprite(skin[0], cast.square(cast.fitted(skeletons.witch_picture(skin), CARD), CARD)))
        sprites.append(Sprite("portrait_" + skin[0], _head(skin)))
    sprites.append(Sprite("witch", cast.square(cast.fitted(skeletons.witch_picture(), CARD), CARD)))
    sprites += [Sprite(entry["code"], _disc(entry, SKILL)) for entry in roster.read("step")]
    crown = cast.emoji("1f451", roster.TABLE).resize((96, 96), Image.LANCZOS)
    sprites += [Sprite("BasicPortrait", _head()), Sprite("IconLord", crown)]
    write_atlas(folder, "AtlasCharacterCard", "ui", sprites + list(_parts(CARD_PARTS)))


def _head(skin=None):
    """The witch's face with her hat."""
    portrait = skeletons.witch_parts()[0]
    if skin:
        portrait = skeletons.dyed(portrait, *skin[1:])
    return portrait.crop((24, 0, 232, 208)).resize((CARD, CARD), Image.LANCZOS)


def make_skills(folder):
    sprites = [Sprite(entry["code"], _disc(entry, SKILL)) for entry in roster.read("skill", "research")]
    sprites += [Sprite("Buff_" + entry["code"], _tile(entry, 64)) for entry in roster.read("buff")]
    write_atlas(folder, "AtlasSkill", "ui", sprites)


def _shaded(icon, part, place):
    """A white icon with a soft shadow, in the middle of a box of 100 × 100."""
    corner, scale = 50 - 50 * part, part * 100 / 512
    shadow = vector.icon_shape(icon, place, "#17112E").replace("<path ", '<path fill-opacity="0.45" ')
    return (f'<g transform="translate({corner} {corner + part * 4}) scale({scale})">{shadow}</g>'
            f'<g transform="translate({corner} {corner}) scale({scale})">{vector.icon_shape(icon, place)}</g>')


def _gradient(name, top, bottom):
    return (f'<linearGradient id="{name}" x1="0%" y1="0%" x2="0%" y2="100%"><stop offset="0" stop-color="{top}"/>'
            f'<stop offset="1" stop-color="{bottom}"/></linearGradient>')


def _mixed(colour, other, share):
    """A colour moved towards another."""
    first, second = (tuple(int(text[at:at + 2], 16) for at in (1, 3, 5)) for text in (colour, other))
    return "#" + "".join(f"{round(a + (b - a) * share):02X}" for a, b in zip(first, second))


def _disc(entry, size):
    """A white icon on a disc. Skills with an attribute lie on its golden ring, others on a silver one."""
    tint = entry["tint"]
    cast.colour(tint, entry)
    rim = ("#FFF0C0", "#9A5A1E") if entry["kind"] == "skill" else ("#FFFFFF", "#9C8FD0")
    ground = (f"<defs>{_gradient('rim', *rim)}{_gradient('face', _mixed(tint, '#FFFFFF', 0.38), tint)}</defs>"
              f'<circle cx="50" cy="50" r="50" fill="#120C28"/><circle cx="50" cy="50" r="47" fill="url(#rim)"/>'
              f'<circle cx="50" cy="50" r="41.7" fill="{_mixed(tint, "#120C28", 0.55)}"/>'
              f'<circle cx="50" cy="50" r="40" fill="url(#face)"/>'
              f'<path d="M16.7 40A35 35 0 0 1 83.3 40Q50 51.7 16.7 40Z" fill="#fff" fill-opacity="0.16"/>')
    return vector.shape(ground + _shaded(entry["picture"], 0.56, entry["place"]), size, size, "0 0 100 100",
                        entry["code"])


def _tile(entry, size):
    tint = entry["tint"]
    cast.colour(tint, entry)
    ground = (f"<defs>{_gradient('face', _mixed(tint, '#FFFFFF', 0.25), tint)}</defs>"
              f'<rect width="100" height="100" rx="26" fill="#17112E"/>'
              f'<rect x="6" y="6" width="88" height="88" rx="21" fill="{_mixed(tint, "#FFFFFF", 0.7)}"/>'
              f'<rect x="12" y="12" width="76" height="76" rx="16" fill="url(#face)"/>')
    return vector.shape(ground + _shaded(entry["picture"], 0.66, entry["place"]), size, size, "0 0 100 100",
                        entry["code"])


def make_frames(folder):
    """Around portraits; the ground that belongs to a frame is a part of the kit."""
    paths = sorted(glob.glob(f"{cast.PARTS}/frame-*.svg"))
    names = [os.path.basename(path)[:-len(".svg")].replace("-", "_") for path in paths]
    write_atlas(folder, "AtlasPortraitFrame", "ui",
                [Sprite(name, vector.draw(path, 2), 2) for name, path in zip(names, paths)])


def make_screen_pictures(folder):
    """What single screens hold: trophies, ranks of expeditions, word marks, banners."""
    def emoji(code, size=128):
        return cast.emoji(code, roster.TABLE).resize((size, size), Image.LANCZOS)

    sprites = list(_parts(SCREEN_PARTS))
    for name, code in {"IconTrophy1st": "1f947", "IconTrophy2nd": "1f948", "IconTrophy3rd": "1f949",
                       "IconTrophy4rh": "1f396-fe0f", "IconMailslotPresent": "1f381", "IconMailslotTimeEvent": "23f0",
                       "IconMailslotAttend": "1f4c5", "IconMailslotPurchaseReward": "1f6cd-fe0f",
                       "IconGold150": "1fa99", "IconDiamond150": "1f48e", "warning": "26a0-fe0f"}.items():
        sprites.append(Sprite(name, emoji(code)))
    sprites += [Sprite("IconSmallGold01", emoji("1fa99", 64)), Sprite("IconSmallDiamond01", emoji("1f48e", 64))]
    for name in ("IconCardAttrAll", "IconSmallAttrAll", "IconBigAttrAll"):
        sprites.append(Sprite(name, vector.badge("triorb", 64, '<circle cx="50" cy="50" r="46" fill="#7C5BE0" '
                                                 'stroke="#fff" stroke-width="7"/>', 0.6, name)))
    for number, part in enumerate(REQUEST_RANKS, 1):
        scene = f"{cast.PARTS}/expedition-{number}.svg"
        picture = vector.draw(scene if os.path.exists(scene) else f"{KIT}/{part}.svg")
        sprites.append(Sprite(f"Ui_Icon_Request_Rank_Back_{number}", picture))
    ranks = [(RANKS, "cell-char-{}"), (ITEM_RANKS, "cell-{}")]
    for names, part in ranks:
        for low, least in enumerate(names):
            for most in names[low:]:
                sprites.append(Sprite("FrameAtdgReward" + (most if most == least else most + least),
                                      vector.draw(f"{KIT}/{part.format(most)}.svg")))
    sprites += [Sprite(entry["code"], _banner(entry, 640, 200)) for entry in roster.read("banner")]
    sprites += [Sprite("errand_" + entry["code"], cast.item(entry, 128)) for entry in roster.read("errand")]
    write_atlas(folder, "AtlasScreens", "ui", sprites)


def _banner(entry, width, height):
    """A wide picture: its scene, or soft light on a coloured ground; the entry's layers on the right half."""
    scene = f"{cast.PARTS}/{entry['code'].replace('_', '-')}.svg"
    picture = vector.draw(scene) if os.path.exists(scene) else _lit_ground(entry, width, height)
    things = cast.layered(roster.Entry(entry, tint=""), round(height * 0.72))
    picture.alpha_composite(_cropped(things, width * 2 // 3, height - 8), (width // 3 - 4, 4))
    return picture


def _lit_ground(entry, width, height):
    tint = entry["tint"]
    cast.colour(tint, entry)
    ground = (f'<defs><linearGradient id="face" x1="0%" y1="0%" x2="100%" y2="40%"><stop offset="0" '
              f'stop-color="{_mixed(tint, "#17112E", 0.45)}"/><stop offset="0.6" stop-color="{tint}"/><stop offset="1" '
              f'stop-color="{_mixed(tint, "#FFFFFF", 0.4)}"/></linearGradient>'
              f'<radialGradient id="light" cx="76%" cy="45%" r="45%"><stop offset="0" stop-color="#fff" '
              f'stop-opacity="0.55"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>'
              f'<rect width="{width}" height="{height}" rx="24" fill="#17112E"/>'
              f'<rect x="3" y="3" width="{width - 6}" height="{height - 6}" rx="21" fill="url(#face)"/>'
              f'<rect x="3" y="3" width="{width - 6}" height="{height - 6}" rx="21" fill="url(#light)"/>')
    return vector.shape(ground, width, height, f"0 0 {width} {height}")


def _cropped(image, width, height):
    """The middle of a picture."""
    left, top = (image.width - width) // 2, (image.height - height) // 2
    return image.crop((left, top, left + width, top + height))


# --- shots and what flies off them

# To be tinted: what particles are made of.
WHITE_SHAPES = {"drop": "drop", "flame": "flame", "leaf": "linden-leaf", "snow": "snowflake-2", "heart": "hearts",
                "bolt": "lightning-trio", "slash": "claw-slashes", "moon": "moon", "star": "round-star",
                "note": "musical-notes", "skull": "skull-crossed-bones", "feather": "feather", "sun": "sun"}
SHOTS = {"water": "#6FB8FF", "fire": "#FF9A4A", "nature": "#8CE078", "light": "#FFDF6A", "dark": "#C79BFF",
         "magic": "#7FC4FF", "monster": "#FF6A8C"}


def _soft(name, *stops):
    return f'<radialGradient id="{name}">' + "".join(
        f'<stop offset="{at}" stop-color="{colour}" stop-opacity="{alpha}"/>' for at, colour, alpha in stops
    ) + "</radialGradient>"


def _shot(colour):
    """A glowing ball with a tail, flying to the right."""
    spark = "M150 32L156 54L178 60L156 66L150 88L144 66L122 60L144 54Z"
    return vector.shape(
        f'<defs>{_soft("glow", (0, colour, 0.95), (0.45, colour, 0.5), (1, colour, 0))}'
        f'{_soft("core", (0, "#fff", 1), (0.5, "#fff", 0.9), (1, _mixed(colour, "#FFFFFF", 0.6), 0))}</defs>'
        f'<ellipse cx="96" cy="66" rx="96" ry="17" fill="url(#glow)"/>'
        f'<circle cx="150" cy="60" r="60" fill="url(#glow)"/>'
        f'<circle cx="150" cy="60" r="26" fill="url(#core)"/><path d="{spark}" fill="#fff"/>', 212, 120, "0 0 212 120")


def make_shots(folder):
    sprites = [Sprite(entry["code"], _disc(entry, 72)) for entry in roster.read("launcher")]
    sprites += [Sprite(entry["code"], cast.item(entry, 72)) for entry in roster.read("bullet")]
    sprites += [Sprite("bullet_" + name, _shot(colour)) for name, colour in SHOTS.items()]
    sprites += [Sprite("white_" + name, vector.icon(icon, 64)) for name, icon in WHITE_SHAPES.items()]
    sprites += [
        Sprite("white_ring", vector.shape(f'<defs>{_soft("r", (0.6, "#fff", 0), (0.86, "#fff", 0.9), (1, "#fff", 0))}'
                                          '</defs><circle cx="100" cy="100" r="100" fill="url(#r)"/>', 200, 200,
                                          "0 0 200 200")),
        Sprite("white_puff", vector.shape(f'<defs>{_soft("p", (0, "#fff", 0.9), (0.6, "#fff", 0.55), (1, "#fff", 0))}'
                                          '</defs>' + "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="url(#p)"/>'
                                                              for x, y, r in ((40, 60, 38), (70, 48, 44), (86, 74, 36),
                                                                              (60, 84, 34))), 128, 128, "0 0 128 128")),
        Sprite("white_ball", vector.shape('<circle cx="32" cy="32" r="30" fill="#fff"/>', 64, 64, "0 0 64 64")),
        Sprite("shield", vector.shape(
            f'<defs>{_soft("s", (0, "#9BD8FF", 0.1), (0.75, "#7FC4FF", 0.25), (0.93, "#DDF4FF", 0.95), (1, "#fff", 0))}'
            '</defs><circle cx="120" cy="120" r="120" fill="url(#s)"/><path d="M48 92A80 80 0 0 1 118 38Q74 58 48 92Z" '
            'fill="#fff" fill-opacity="0.7"/>', 240, 240, "0 0 240 240")),
        Sprite("beam", vector.shape(
            '<defs><linearGradient id="b" x1="0%" y1="0%" x2="0%" y2="100%"><stop offset="0" stop-color="#fff" '
            'stop-opacity="0"/><stop offset="0.3" stop-color="#fff" stop-opacity="0.55"/><stop offset="0.42" '
            'stop-color="#fff"/><stop offset="0.58" stop-color="#fff"/><stop offset="0.7" stop-color="#fff" '
            'stop-opacity="0.55"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient></defs>'
            '<rect width="64" height="64" fill="url(#b)"/>', 64, 64, "0 0 64 64"))]
    write_atlas(folder, "AtlasLauncher", "ui", sprites)


# --- illustrations: large, facing the enemy, with a cream outline

def make_illustration(folder, code):
    if code.startswith("witch_"):
        skin = next(skin for skin in roster.read_skins() if skin[0] == code[len("witch_"):])
        picture = cast.fitted(skeletons.witch_picture(skin), 560)
    else:
        entry = next(entry for entry in roster.read("pet") if entry["code"] == code)
        picture = cast.unit(entry, 440).transpose(Image.FLIP_LEFT_RIGHT)
    picture = cast.outlined(picture, 12, (255, 244, 220))
    name = f"illustrations/{code}.png"
    picture.save(folder.file(name), compress_level=3)
    folder.asset("Illust_" + code, "sprite", "illust", [name], sprite={"size": list(picture.size), "scale": 2})


# --- the game's name

LOGOS = "content/art/logos.csv"


def make_logo(folder, language, text, font):
    """The word mark in the manner of the Korean one: moon on the left, letters in honey with three rims."""
    if language == "KOR":
        picture = vector.draw(f"{KIT}/logo-KOR.svg")
    else:
        # Letters as large as the width allows.
        wide = all(ord(letter) > 0x2000 for letter in text)
        size = min(170, 690 / len(text) / (0.94 if wide else 0.5))
        letters = (f'<text x="505" y="{165 + size * 0.36}" text-anchor="middle" font-family="{font}" '
                   f'font-weight="bold" font-size="{size}" stroke-linejoin="round" ')
        moon = '<path d="M150 22A130 130 0 1 0 262 222A112 112 0 1 1 150 22Z" '
        rims = "".join(f'{letters} fill="{colour}" stroke="{colour}" stroke-width="{width}" {more}>{text}</text>'
                       for colour, width, more in (("#1B1236", 44, ""), ("#6A3FC0", 26, 'transform="translate(0 5)"'),
                                                   ("#FFFFFF", 9, "")))
        # The gradient runs over the letters' height.
        top, bottom = 165 - size * 0.45, 165 + size * 0.45
        picture = vector.shape(
            f'<defs><linearGradient id="moon" x1="0%" y1="0%" x2="0%" y2="100%"><stop offset="0" stop-color="#FFF6D0"/>'
            f'<stop offset="1" stop-color="#FFB93C"/></linearGradient><linearGradient id="honey" '
            f'gradientUnits="userSpaceOnUse" x1="0" y1="{top}" x2="0" y2="{bottom}"><stop offset="0" '
            f'stop-color="#FFF3B8"/><stop offset="0.5" stop-color="#FFC93C"/><stop offset="1" stop-color="#F0782E"/>'
            f'</linearGradient></defs>'
            f'{moon} fill="#1B1236" stroke="#1B1236" stroke-width="26" stroke-linejoin="round"/>'
            f'{moon} fill="url(#moon)"/>{rims}{letters} fill="url(#honey)">{text}</text>',
            900, 300, "0 0 900 300", f"{LOGOS}: {language}")
    name = f"Title_Logo_{language}"
    picture.save(folder.file(name + ".png"), compress_level=3)
    folder.asset(name, "sprite", "", [name + ".png"], sprite={"size": list(picture.size), "scale": 1})


STAR_COLOURS = [("#F4F6FF", "#A9B2D8", "#C9D0EA", "#3E4468"), ("#C8F4FF", "#2FA8F0", "#62C4F8", "#123C7A"),
                ("#FFD0F2", "#D24CD8", "#EC82E6", "#5A1668"), ("#FFF0A0", "#FFAE22", "#FFC838", "#7A3A08")]


def _stars():
    """A star for each of the four steps inside a rank."""
    with open(f"{KIT}/star-on.svg", encoding="utf-8") as file:
        star = file.read()
    for number, colours in enumerate(STAR_COLOURS, 1):
        recoloured = star
        for old, new in zip(STAR_COLOURS[3], colours):
            recoloured = recoloured.replace(old, new)
        yield Sprite(f"Ui_Icon_Star_Grade_Type_{number}", vector.draw_text(recoloured, 2), 2)
