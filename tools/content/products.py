"""Products of the content build: what each is made from, and making those anew whose sources changed."""
import concurrent.futures
import fcntl
import hashlib
import importlib
import json
import os
import re
import sys
import time
import traceback
from dataclasses import dataclass, field


class ContentError(Exception):
    """A fault in the content. Its text begins with the place: "file:line: what is wrong"."""


@dataclass
class Product:
    """Something that is built as a whole: an atlas, a piece of music, a table.

    `make` is "module:function". The function gets a Folder to write into and `options`; it tells the folder which
    assets there are. The product is made anew when one of `sources`, its options or the code behind it changes."""
    name: str
    make: str
    sources: list = field(default_factory=list)
    options: dict = field(default_factory=dict)
    weight: int = 0  # the heavier, the earlier: long work must not start last


class Folder:
    """Where a product writes its files, and the list of assets it adds to the manifest."""

    def __init__(self, path):
        self.path = path
        self.files = []
        self.assets = {}

    def file(self, name):
        """Path of a file to write."""
        path = os.path.join(self.path, name)
        os.makedirs(os.path.dirname(path), exist_ok=True)
        if name not in self.files:
            self.files.append(name)
        return path

    def write_json(self, name, value):
        with open(self.file(name), "w", encoding="utf-8") as file:
            json.dump(value, file, ensure_ascii=False, separators=(",", ":"))

    def asset(self, address, kind, label, files, **details):
        """Adds an asset. The first file is the one that the game opens."""
        paths = [os.path.join(self.path, name) for name in files]
        digest = hashlib.sha256()
        for path in paths:
            with open(path, "rb") as file:
                digest.update(file.read())
        self.assets[address] = {"file": files[0], "kind": kind, "label": label,
                                "size": sum(os.path.getsize(path) for path in paths),
                                "hash": digest.hexdigest()[:16], **details}


class Hashes:
    """Hashes of files; one that kept its time and size since the last build is not read again."""

    def __init__(self, known):
        self.known = known
        self.seen = {}
        self.code = {}

    def of(self, path):
        if path not in self.seen:
            try:
                stat = os.stat(path)
            except FileNotFoundError:
                raise ContentError(f"{path}: this file is missing") from None
            mark = [stat.st_mtime_ns, stat.st_size]
            known = self.known.get(path)
            if not known or known[:2] != mark:
                with open(path, "rb") as file:
                    known = mark + [hashlib.sha256(file.read()).hexdigest()]
            self.seen[path] = known
        return self.seen[path][2]

    def of_code(self, module):
        """Hash over a module of the build and all that it imports from beside it."""
        here = os.path.dirname(os.path.relpath(__file__))
        if module not in self.code:
            self.code[module] = ""  # for circles
            path = os.path.join(here, module + ".py")
            with open(path, encoding="utf-8") as file:
                imports = re.findall(r"^(?:import|from) (\w+)", file.read(), re.MULTILINE)
            parts = [self.of(path)]
            parts += [self.of_code(name) for name in imports if os.path.exists(os.path.join(here, name + ".py"))]
            self.code[module] = hashlib.sha256("".join(parts).encode()).hexdigest()
        return self.code[module]

    def of_product(self, product):
        parts = [product.make, json.dumps(product.options, sort_keys=True), self.of_code(product.make.split(":")[0])]
        parts += [path + self.of(path) for path in product.sources]
        return hashlib.sha256("\n".join(parts).encode()).hexdigest()


def _make(product, out):
    """Runs in a process of its own. Returns files, assets, the text of a fault, and seconds."""
    start = time.monotonic()
    folder = Folder(out)
    module, function = product.make.split(":")
    try:
        getattr(importlib.import_module(module), function)(folder, **product.options)
    except ContentError as error:
        return [], {}, str(error), 0
    except Exception:  # a fault of the build itself: tell where
        return [], {}, f"{product.name}: {traceback.format_exc()}", 0
    return folder.files, folder.assets, "", time.monotonic() - start


def _write_safely(path, value, **style):
    with open(path + ".new", "w", encoding="utf-8") as file:
        json.dump(value, file, ensure_ascii=False, **style)
    os.replace(path + ".new", path)


def build(products, out, only=""):
    """Makes what changed and writes the manifest. Returns the exit code."""
    os.makedirs(out, exist_ok=True)
    with open(os.path.join(out, ".lock"), "w") as lock:
        fcntl.flock(lock, fcntl.LOCK_EX)  # two builds into one folder take turns
        return _build(products, out, only)


def _build(products, out, only):
    state_path = os.path.join(out, ".state.json")
    try:
        with open(state_path, encoding="utf-8") as file:
            state = json.load(file)
    except (FileNotFoundError, ValueError):
        state = {"files": {}, "products": {}}
    hashes = Hashes(state["files"])
    made = state["products"]
    faults, todo = [], []
    for product in products:
        try:
            key = hashes.of_product(product)
        except ContentError as error:
            faults.append(str(error))
            continue
        known = made.get(product.name)
        if known and known["key"] == key and all(os.path.exists(os.path.join(out, name)) for name in known["files"]):
            continue
        if only in product.name:
            todo.append((product, key))
    names = {product.name for product in products}
    gone = [name for name in made if name not in names]
    if not todo and not gone and not faults and os.path.exists(os.path.join(out, "manifest.json")):
        if hashes.seen != state["files"]:
            _write_safely(state_path, {"files": hashes.seen, "products": made})
        return 0

    # What is about to be made counts as missing until it is whole, also when this run is ended half-way.
    before = {name for record in made.values() for name in record["files"]}
    for name in gone + [product.name for product, _ in todo]:
        made.pop(name, None)
    _write_safely(state_path, {"files": hashes.seen, "products": made})

    if todo:
        print(f"Building content: {len(todo)} of {len(products)} parts")
    todo.sort(key=lambda entry: -entry[0].weight)
    with concurrent.futures.ProcessPoolExecutor(max(1, min(len(todo), os.cpu_count()))) as pool:
        running = {pool.submit(_make, product, out): (product, key) for product, key in todo}
        for done in concurrent.futures.as_completed(running):
            product, key = running[done]
            files, assets, fault, seconds = done.result()
            if fault:
                faults.append(fault)
                continue
            made[product.name] = {"key": key, "files": files, "assets": assets, "seconds": round(seconds, 2)}

    assets = {}
    for product in products:
        for address, asset in made.get(product.name, {"assets": {}})["assets"].items():
            if address in assets:
                faults.append(f"{product.name}: the address '{address}' is taken by {assets[address]['file']}")
            assets[address] = asset
    _write_safely(os.path.join(out, "manifest.json"), {"assets": dict(sorted(assets.items()))}, indent=1)
    _write_safely(state_path, {"files": hashes.seen, "products": made})
    for name in before - {name for record in made.values() for name in record["files"]}:
        if os.path.exists(os.path.join(out, name)):
            os.remove(os.path.join(out, name))
    for fault in dict.fromkeys(faults):  # several parts may stumble over one file
        print(fault, file=sys.stderr)
    return 1 if faults else 0
