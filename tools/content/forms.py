"""Copies what is written by hand (tables, waves, texts, templates) after a look at its form."""
import csv
import json
import os
import shutil

from products import ContentError

LABELS = ["monster", "character", "vfx", "ui", "wave", "csv", "launcher", "promotion", "ingame_object", "background",
          "tutorial", "illust", "event", "personal_shop", "ingame_notice"]


def copy(folder, path, address, kind, label):
    (read_table if kind == "table" else read_json if path.endswith(".json") else _check_text)(path)
    name = os.path.relpath(path, "content")
    shutil.copyfile(path, folder.file(name))
    folder.asset(address, kind, label, [name])


def _check_text(path):
    with open(path, "rb") as file:
        text = file.read()
    try:
        return text.decode("utf-8")
    except UnicodeDecodeError as error:
        line = text[:error.start].count(b"\n") + 1
        raise ContentError(f"{path}:{line}: this is not UTF-8") from None


def read_json(path):
    try:
        return json.loads(_check_text(path), object_pairs_hook=lambda pairs: _unique(path, pairs))
    except ValueError as error:
        place = f"{error.lineno}:{error.colno}" if isinstance(error, json.JSONDecodeError) else "1"
        raise ContentError(f"{path}:{place}: {getattr(error, 'msg', error)}") from None


def _unique(path, pairs):
    names = [name for name, _ in pairs]
    for name in set(names):
        if names.count(name) > 1:
            raise ContentError(f"{path}: the name '{name}' stands twice in one object")
    return dict(pairs)


def read_header(path):
    return next(csv.reader(_check_text(path).splitlines()), [])


def read_table(path):
    """The rows of a table with their lines, as [(line, {column: cell})]."""
    rows = csv.reader(_check_text(path).splitlines(keepends=True), strict=True)
    table = []
    try:
        header = next(rows, [])
        if not header or not all(header) or len(set(header)) < len(header):
            raise ContentError(f"{path}:1: every column needs a name of its own")
        for row in rows:
            if row and len(row) != len(header):
                raise ContentError(f"{path}:{rows.line_num}: {len(row)} cells under {len(header)} columns")
            if row:
                table.append((rows.line_num, dict(zip(header, row))))
    except csv.Error as error:
        raise ContentError(f"{path}:{rows.line_num}: {error}") from None
    return table
