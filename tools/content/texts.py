"""Joins the texts of the game into one file a language."""
import re
from dataclasses import dataclass

from forms import read_table
from products import ContentError

LANGUAGES = ["KOR", "ENG", "JA", "ZH_CH", "ZH_TW"]
PLACE = re.compile(r"\{\d[^{}]*\}")  # where a value goes: {0}, {1:N0}


@dataclass
class Text:
    text: str
    source: str  # file and line

    def places(self):
        return sorted(set(PLACE.findall(self.text)))


def _built_in(path):
    """The Korean texts that the code carries, by key."""
    with open(path, encoding="utf-8") as file:
        rows = re.findall(r'^ROW\((\w+), \w+, "(.*)"\)$', file.read(), re.MULTILINE)
    return {"Script/" + name: text.replace("\\n", "\n") for name, text in rows}


def make(folder, paths, built_in):
    """A key may stand in several files, as long as each holds other languages of it. What only the code has a text
    for shows that in every language until it is translated."""
    terms, faults = {}, []
    for path in paths:
        for line, row in read_table(path):
            key = row.pop("key", "")
            if not key or set(row) - set(LANGUAGES):
                raise ContentError(f"{path}:{line}: a text needs a key and languages: {', '.join(LANGUAGES)}")
            known = terms.setdefault(key, {})
            for language, text in row.items():
                if text and language in known:
                    faults.append(f"{path}:{line}: '{key}' stands in {known[language].source}, too")
                elif text:
                    known[language] = Text(text.replace("\\n", "\n"), f"{path}:{line}")
            if not any(row.values()):
                faults.append(f"{path}:{line}: '{key}' has no text")

    for key, known in terms.items():
        first = next(iter(known.values()), None)
        for language in LANGUAGES if first else []:
            if language not in known:
                faults.append(f"{first.source}: '{key}' has no text in {language}")
            elif known[language].places() != first.places():
                faults.append(f"{known[language].source}: '{key}' has the places {known[language].places()} in "
                              f"{language} but {first.places()} in {next(iter(known))}")
    if faults:
        raise ContentError("\n".join(faults))

    untranslated = {key: text for key, text in _built_in(built_in).items() if key not in terms}
    for language in LANGUAGES:
        name = f"texts/{language}.json"
        folder.write_json(name, untranslated | {key: known[language].text for key, known in terms.items()})
        folder.asset(f"Text/{language}.json", "text", "", [name])
