"""The list of everybody and everything that has a picture, and of the witch's robes."""
import csv

from products import ContentError

TABLE = "content/art/cast.csv"
SKINS = "content/art/witch-skins.csv"


class Entry(dict):
    """A row of the table, with its place for messages."""

    def fault(self, text):
        return ContentError(f"{self['place']}: {text}")


def read(*kinds):
    with open(TABLE, encoding="utf-8") as file:
        rows = [Entry(row, place=f"{TABLE}:{line}") for line, row in enumerate(csv.DictReader(file), 2)]
    return [row for row in rows if not kinds or row["kind"] in kinds]


def read_skins():
    with open(SKINS, encoding="utf-8") as file:
        return [(row["skin"], float(row["hue"]), float(row["saturation"]), float(row["value"]))
                for row in csv.DictReader(file)]
