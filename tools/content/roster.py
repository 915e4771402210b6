"""The list of everybody and everything that has a picture, and of the witch's robes."""
from forms import read_table
from products import ContentError

TABLE = "content/art/cast.csv"
SKINS = "content/art/witch-skins.csv"


class Entry(dict):
    """A row of the table, with its place for messages."""

    def fault(self, text):
        return ContentError(f"{self['place']}: {text}")


def read(*kinds):
    rows = [Entry(row, place=f"{TABLE}:{line}") for line, row in read_table(TABLE)]
    return [row for row in rows if not kinds or row["kind"] in kinds]


def read_skins():
    return [(row["skin"], float(row["hue"]), float(row["saturation"]), float(row["value"]))
            for _, row in read_table(SKINS)]
