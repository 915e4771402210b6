"""Battlefields: each file of content/grounds becomes a background, and the pictures that only they show an atlas."""
import functools
import math
import os

import numpy
from PIL import Image

import cast
import vector
from atlas import Sprite, write_atlas
from forms import read_json, read_table
from products import ContentError

PICTURES = "content/grounds/pictures.csv"
BACKGROUNDS = "content/kit/backgrounds"
KIT = "content/kit/parts"

# Pixels of the screen count from its upper left corner; units of the world from its middle, upwards.
WIDTH, HEIGHT, UNIT = 1920, 1080, 40
ACROSS = 2 * WIDTH / UNIT  # as wide as the widest window
BEYOND = 33                # so far up and down goes plain colour, for high windows

# From behind to the front: order of drawing, with room for ten entries; screens that pass in a battle second; upper
# edge of pictures; pixels after which a row of things begins anew. What stands on the ground stays with its picture.
LAYERS = {
    "sky": (10, 0.0003, 0, 2560), "inSky": (20, 0, 0, 2560), "far": (30, 0.00125, 0, 2560),
    "near": (40, 0.0031, 0, 2560), "ground": (50, 0.00625, 330, WIDTH), "onGround": (60, 0.00625, 330, WIDTH),
    "front": (0, 0.0081, 910, WIDTH)}
IN_THE_AIR = 70  # before all layers but the front

PARTICLES = {
    "fall": {"Direction": 270, "Spread": 30, "Speed": [1.2, 2.2], "Life": [12, 16], "Turn": [0, 360], "Spin": [-60, 60]},
    "rise": {"Direction": 90, "Spread": 60, "Speed": [0.3, 1], "Life": [8, 12]}}
SPEED_LINES = {
    "PlayOnEnable": False, "Loop": True, "Rate": 5, "Shape": "Box", "ShapeSize": [0, 20], "Pictures": ["AtlasKit/spark"],
    "Direction": 180, "Spread": 0, "Speed": [16, 22], "Life": [2, 3], "Size": [0.5, 1.2], "StartColor": "#FFFFFF30",
    "EndColor": "#FFFFFF30", "SortingLayer": "Front"}


# --- pictures

@functools.cache
def _own():
    """The pictures that only battlefields show, as their table tells."""
    return {row["name"]: (f"{PICTURES}:{line}", row) for line, row in read_table(PICTURES)}


@functools.cache
def _sprite(name):
    """Layers keep their box, things are trimmed."""
    place, row = _own()[name]
    source, size = row["picture"], int(row["size"])
    if os.path.exists(f"{BACKGROUNDS}/{source}.svg"):
        image, scale = vector.draw_width(f"{BACKGROUNDS}/{source}.svg", size), size / WIDTH
    else:
        is_emoji = os.path.exists(f"{cast.EMOJI}/{source}.webp")
        image, scale = cast.emoji(source, place) if is_emoji else vector.icon(source, 2 * size, place=place), 1
        image = image.rotate(-float(row["turn"] or 0), Image.BICUBIC, expand=True)
        image = cast.fitted(image.crop(image.getchannel("A").getbbox()), size)
    return Sprite(name, _ready_for_tints(image, float(row["colour"])) if row["colour"] else image, scale)


def _ready_for_tints(image, share):
    """Takes its own hue out of a picture, keeps `share` of what colours are left, and makes the brightest white."""
    pixels = numpy.asarray(image).astype(float)
    colours, alpha = pixels[..., :3], pixels[..., 3]
    grey = numpy.asarray(image.convert("L"))[..., None]
    means = (colours * alpha[..., None]).mean((0, 1))
    colours[:] = share * colours * means.mean() / means + (1 - share) * grey
    colours *= 255 / numpy.percentile(colours[alpha > 127].mean(-1), 99)
    return Image.fromarray(pixels.clip(0, 255).astype(numpy.uint8), "RGBA")


def make_atlas(folder):
    write_atlas(folder, "AtlasPlaces", "background", [_sprite(name) for name in _own()])


@functools.cache
def _find(name):
    """Address, image and size of a picture: one of our own, a part of the kit, or one of its backgrounds."""
    if name in _own():
        address, image, scale = f"AtlasPlaces/{name}", _sprite(name).image, _sprite(name).scale
    elif os.path.exists(f"{KIT}/{name}.svg"):
        address, image, scale = f"AtlasKit/{name}", vector.draw(f"{KIT}/{name}.svg"), 1
    elif os.path.exists(f"{BACKGROUNDS}/{name}.svg"):
        address, image, scale = name, vector.draw(f"{BACKGROUNDS}/{name}.svg"), 1
    elif name.startswith("icon-"):
        address, image, scale = f"AtlasKit/{name}", vector.icon(name[len("icon-"):], 72), 1
    else:
        raise ContentError(f"there is no picture '{name}'")
    return address, image, [length / scale for length in image.size]


# --- what layers are made of: each function takes the fields of an entry and gives an object

class Layer:
    KINDS = ("picture", "thing", "light", "fade", "roof", "comet")

    def __init__(self, name, number, horizon):
        self.name = f"{name}{number or ''}"
        order, self.speed, self.top, self.round = LAYERS[name]
        self.bottom = horizon if 0 < order < LAYERS["ground"][0] else HEIGHT
        self.sorting = {"SortingLayer": "Front" if name == "front" else "Background", "SortingOrder": order + number}

    def make(self, entry):
        kind = next((kind for kind in self.KINDS if kind in entry), None)
        if not kind:
            raise ContentError("an entry is a " + " or ".join(self.KINDS))
        return getattr(self, "_" + kind)(**entry)

    def _picture(self, picture, tint="#FFFFFF", top=None, scale=1, height=None, mirror=False):
        """Repeats across. With a height, only so many of its lowest pixels show."""
        address, image, size = _find(picture)
        whole = size[1] * scale
        top = self.top if top is None else top
        bottom = top + (height or min(whole, HEIGHT - top))
        # What is clear or hidden behind the ground costs time, too.
        empty = image.getchannel("A").getbbox()[1] / image.height * whole
        high, low = max(top, bottom - whole + empty), min(bottom, self.bottom)
        across = -scale if mirror else scale
        return {"position": _place(WIDTH / 2, (high + low) / 2), "scale": [across, scale],
                "TiledSprite": {"Picture": address, "Color": tint, "Area": [ACROSS / scale, (low - high) / UNIT / scale],
                                "Offset": [0, (bottom - low) / whole], **self.sorting},
                "BackgroundScroller": {"ScrollSpeed": self.speed / across}}

    def _thing(self, thing, width, x, every=None, height=None, foot=None, middle=None, tint="#FFFFFF", turn=0, light=0,
               sway=(0, 0, 0), dim=1, seconds=6):
        """At one place, or a row of them: `x` is the first. Of lists each takes the next value."""
        address, _, own = _find(thing)
        if every and self.round % every:
            raise ContentError(f"{thing}: {self.round} pixels cannot be parted by {every}")
        things = []
        for index in range(self.round // every if every else 1):
            wide, high, low, centre, colour = (values[index % len(values)] if isinstance(values, list) else values
                                               for values in (width, height, foot, middle, tint))
            high = high or wide * own[1] / own[0]
            at = _place(x + index * (every or 0), low - high / 2 if centre is None else centre)
            # Three copies pass by, one behind the other: this one stands on the left, so that there is never a gap.
            at[0] = at[0] % (self.round / UNIT) - self.round / UNIT
            # What sways begins at one end of its way: copies take over the place where it stands.
            at = [at[0] - sway[0] / UNIT, at[1] - sway[1] / UNIT]
            made = {"name": str(index), "position": at, "rotation": turn - sway[2],
                    "scale": [wide / own[0], high / own[1]],
                    "SpriteRenderer": {"Picture": address, "Color": colour, "FlipX": index % 2 == 1, "Light": light,
                                       **self.sorting}}
            if any(sway) or dim < 1:
                # None keeps step with its neighbour.
                made["Animator"] = _to_and_fro(f"{self.name}/{index}", sway, int(colour[7:] or "FF", 16) / 255, dim,
                                               seconds * (1 + index % 5 / 10))
            things.append(made)
        return {"position": [0, 0], "children": things,
                "BackgroundScroller": {"Mode": "Sprite", "ScrollSpeed": self.speed * WIDTH / UNIT,
                                       "ContainerSize": self.round / UNIT}}

    def _light(self, light, **fields):
        return self._thing("glow", tint=light, light=1, **fields)

    def _fade(self, fade, top, bottom):
        """A colour that grows from nothing downwards."""
        address, _, own = _find("fade")
        return {"position": _place(WIDTH / 2, (top + bottom) / 2),
                "scale": [ACROSS * UNIT / own[0], (bottom - top) / own[1]],
                "SpriteRenderer": {"Picture": address, "Color": fade, **self.sorting}}

    def _roof(self, roof, bottom):
        """Plain colour from above."""
        return _plain(roof, _place(0, bottom)[1], BEYOND, **self.sorting)

    def _comet(self, comet, x, y):
        """Falls from there, now and then."""
        way, seconds = (-16, -5), 1.2
        flight = {"Move": [[0, 0, 0], [seconds, *way]], "Ease": "Linear",
                  "Alpha": [[0, 0], [0.3, 1], [0.8, 1], [seconds, 0]]}
        return {"position": _place(x, y), "rotation": math.degrees(math.atan2(way[1], way[0])), "scale": [0.6, 0.6],
                "SpriteRenderer": {"Picture": "AtlasLauncher/bullet_light", "Color": comet, "Light": 1, **self.sorting},
                "BackgroundEffect": {"RefAnimator": self.name},
                "Animator": {"States": [{"Name": "Gone", "Parts": [{"Target": self.name, "Alpha": [[0, 0]]}]},
                                        {"Next": "Gone", "Parts": [{"Target": self.name, **flight}]}]}}


def _to_and_fro(target, sway, strength, dim, seconds):
    """Moves there and back, twice so many pixels across, up and degrees, and lets a tint of that strength fade to a
    share of it."""
    across, up, turn = sway
    part = {"Target": target}
    if across or up:
        part["Move"] = [[0, 0, 0], [seconds / 2, 2 * across / UNIT, 2 * up / UNIT], [seconds, 0, 0]]
    if turn:
        part["Turn"] = [[0, 0], [seconds / 2, 2 * turn], [seconds, 0]]
    if dim < 1:
        part["Alpha"] = [[0, strength], [seconds / 2, strength * dim], [seconds, strength]]
    return {"States": [{"Name": "Sway", "Loop": True, "Length": seconds, "Parts": [part]}]}


def _place(x, y):
    return [(x - WIDTH / 2) / UNIT, (HEIGHT / 2 - y) / UNIT]


def _plain(colour, low, high, **sorting):
    return {"position": [0, (low + high) / 2],
            "TiledSprite": {"Color": colour, "Area": [ACROSS, high - low], "SortingLayer": "Background", **sorting}}


def _horizon(picture):
    """From here on downwards a ground hides all that lies behind it."""
    _, image, size = _find(picture)
    hides = (numpy.asarray(image.getchannel("A")) == 255).all(1)
    return max(LAYERS["ground"][2], HEIGHT - size[1] * (1 - numpy.argmax(hides) / len(hides)))


def _edge(row, entry):
    """The plain colour with which a picture goes on past its first or last row."""
    pixels = numpy.asarray(_find(entry["picture"])[1])[row, :, :3]
    tint = [int(entry.get("tint", "#FFFFFF")[at:at + 2], 16) / 255 for at in (1, 3, 5)]
    return "#" + "".join(f"{round(part):02X}" for part in numpy.median(pixels, 0) * tint)


def _particles(way, pictures, rate, size, tint):
    return {"position": [0, 9 if way == "fall" else -4],
            "ParticleSystem": {"Loop": True, "Rate": rate, "Shape": "Box", "ShapeSize": [ACROSS * 0.75, 14],
                               "Pictures": [_find(name)[0] for name in pictures], "Size": size, "StartColor": tint,
                               "EndColor": tint, "FadeIn": 0.15, "FadeOut": 0.15, "Light": int(pictures == ["glow"]),
                               "SortingLayer": "Background", "SortingOrder": IN_THE_AIR, **PARTICLES[way]}}


def make_ground(folder, path):
    ground = read_json(path)
    for name in ("sky", "ground", "front"):
        if name not in ground:
            raise ContentError(f"{path}: the layer '{name}' is missing")
    parts = {}
    try:
        horizon = _horizon(ground["ground"]["picture"])
        for name, entries in ground.items():
            if name in PARTICLES:
                parts[name] = _particles(name, **entries)
                continue
            if name not in LAYERS:
                raise ContentError("there is no such layer")
            for number, entry in enumerate(entries if isinstance(entries, list) else [entries]):
                layer = Layer(name, number, horizon)
                parts[layer.name] = layer.make(entry)
    except (ContentError, TypeError) as error:  # the latter for fields that are unknown or missing
        raise ContentError(f"{path}: {name}: {error}") from None
    scrollers, effects = ([name for name, part in parts.items() if kind in part]
                          for kind in ("BackgroundScroller", "BackgroundEffect"))
    for number, name in enumerate(effects):  # each plays the state of its number
        parts[name]["Animator"]["States"][-1]["Name"] = f"State_{number}"
    parts["above"] = _plain(_edge(0, ground["sky"]), HEIGHT / 2 / UNIT - 1, BEYOND)
    parts["below"] = _plain(_edge(-1, ground["ground"]), -BEYOND, 1 - HEIGHT / 2 / UNIT)
    parts["speed"] = {"position": [26, 0], "ParticleSystem": SPEED_LINES}

    address = os.path.basename(path)[:-len(".json")]
    folder.write_json(f"grounds/{address}.json", {
        "BackgroundScrollerManager": {"ScrollerArray": scrollers, "EffectArray": effects, "ParticleSpeed": "speed",
                                      "Front": "front"},
        "children": [{"name": name, **part} for name, part in parts.items()]})
    folder.asset(address, "template", "background", [f"grounds/{address}.json"])
