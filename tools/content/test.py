#!/usr/bin/python3
"""Tests of the content build: what would otherwise go wrong without a word."""
import contextlib
import io
import itertools
import json
import os
import re
import sys
import tempfile
import unittest

sys.dont_write_bytecode = True
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
sys.path.append(os.path.join(sys.path[0], "..", "pace"))

import numpy  # noqa: E402
from PIL import Image  # noqa: E402

import atlas  # noqa: E402
import check_tables  # noqa: E402
import forms  # noqa: E402
import grounds  # noqa: E402
import make as pace  # noqa: E402
import products  # noqa: E402
import sound  # noqa: E402
import texts  # noqa: E402
from products import ContentError, Folder, Product  # noqa: E402


def write(path, text):
    with open(path, "w", encoding="utf-8") as file:
        file.write(text)


class Rebuilding(unittest.TestCase):
    def setUp(self):
        self.home = tempfile.TemporaryDirectory()
        self.addCleanup(self.home.cleanup)
        self.addCleanup(os.chdir, os.getcwd())
        os.chdir(self.home.name)
        os.mkdir("content")
        for name in ("a", "b"):
            write(f"content/{name}.json", "{}")

    def build(self, *names):
        """Builds the named files. Returns exit code, number of parts made, and what was complained about."""
        wanted = [Product(name, "forms:copy", [f"content/{name}.json"],
                          {"path": f"content/{name}.json", "address": name, "kind": "json", "label": ""})
                  for name in names]
        said, complained = io.StringIO(), io.StringIO()
        with contextlib.redirect_stdout(said), contextlib.redirect_stderr(complained):
            code = products.build(wanted, "out")
        return code, int(said.getvalue().split()[2]) if said.getvalue() else 0, complained.getvalue()

    def manifest(self):
        with open("out/manifest.json", encoding="utf-8") as file:
            return json.load(file)["assets"]

    def test_only_what_changed_is_made(self):
        self.assertEqual(self.build("a", "b")[:2], (0, 2))
        self.assertEqual(self.build("a", "b")[:2], (0, 0))
        write("content/a.json", '{"new": 1}')
        self.assertEqual(self.build("a", "b")[:2], (0, 1))
        self.assertEqual(self.manifest()["a"]["size"], 10)
        os.remove(os.path.join("out", self.manifest()["b"]["file"]))
        self.assertEqual(self.build("a", "b")[:2], (0, 1))

    def test_what_is_no_longer_wanted_goes(self):
        self.build("a", "b")
        file = os.path.join("out", self.manifest()["b"]["file"])
        self.build("a")
        self.assertEqual(list(self.manifest()), ["a"])
        self.assertFalse(os.path.exists(file))

    def test_a_fault_is_told_until_it_is_mended_and_stops_nothing_else(self):
        write("content/b.json", "{]")
        for _ in range(2):
            code, _, complaint = self.build("a", "b")
            self.assertEqual(code, 1)
            self.assertIn("b.json:1:2", complaint)
            self.assertEqual(list(self.manifest()), ["a"])
        write("content/b.json", "{}")
        self.assertEqual(self.build("a", "b")[0], 0)
        self.assertEqual(list(self.manifest()), ["a", "b"])


class Atlases(unittest.TestCase):
    def test_every_sprite_comes_back_as_it_was_drawn(self):
        random = numpy.random.default_rng(3)
        pictures = {}
        for number in range(120):
            pixels = numpy.zeros((*random.integers(20, 400, 2), 4), numpy.uint8)
            top, left = random.integers(0, 9, 2)  # clear edges are cut off in the atlas
            pixels[top:-5, left:-3] = random.integers(1, 255, 4)
            pictures[f"sprite-{number}"] = Image.fromarray(pixels, "RGBA")
        pictures["same"] = pictures["sprite-7"]
        with tempfile.TemporaryDirectory() as home:
            atlas.write_atlas(Folder(home), "Test", "ui", [atlas.Sprite(*each) for each in pictures.items()])
            with open(home + "/Test.json", encoding="utf-8") as file:
                written = json.load(file)
            pages = [Image.open(f"{home}/{page['file']}").convert("RGBA") for page in written["pages"]]
            self.assertGreater(len(pages), 1)
            for name, picture in pictures.items():
                record = written["sprites"][name]
                x, y, width, height = (record[key] for key in "xywh")
                back = Image.new("RGBA", tuple(record["size"]))
                back.paste(pages[record["page"]].crop((x, y, x + width, y + height)), tuple(record["offset"]))
                self.assertEqual(back.tobytes(), picture.tobytes(), name)


class Faults(unittest.TestCase):
    def test_faults_name_file_and_place(self):
        score = "tempo 100\nbeats 4\nform A\nsection A\nchords C | G\n"
        cases = [
            ("t.csv", "id,name\n1,a\n2\n", forms.read_table, ":3: 1 cells under 2 columns"),
            ("t.csv", "id,id\n", forms.read_table, ":1: every column"),
            ("t.json", '{"a": 1,\n "a": 2}', forms.read_json, "the name 'a' stands twice"),
            ("t.json", "{}", lambda path: grounds.make_ground(None, path), "the layer 'sky' is missing"),
            ("t.txt", score + "flute 1 0 c5w | c5h\n", sound.Score, ":6: bar 2 has 2 beats instead of 4"),
            ("t.txt", score + "flute 1 0 c5w\n", sound.Score, ":6: 1 bars over 2"),
            ("t.txt", score + "kazoo 1 0 c5w\n", sound.Score, ":6: there is no instrument 'kazoo'"),
        ]
        with tempfile.TemporaryDirectory() as home:
            for name, text, read, message in cases:
                with self.subTest(message):
                    write(f"{home}/{name}", text)
                    with self.assertRaises(ContentError) as caught:
                        read(f"{home}/{name}")
                    self.assertTrue(str(caught.exception).startswith(f"{home}/{name}"))
                    self.assertIn(message, str(caught.exception))


class Texts(unittest.TestCase):
    def test_what_is_wrong_with_a_text_is_told_with_its_place(self):
        whole = "key,KOR,ENG,JA,ZH_CH,ZH_TW\nA,{0}원,{0} won,{0}円,{0}元,{0}元\n"
        cases = [
            (whole + "B,가,b,,b,b\n", "", "a.csv:3: 'B' has no text in JA"),
            (whole + "B,{0:N0}번,{0} times,{0:N0},{0:N0},{0:N0}\n", "", "a.csv:3: 'B' has the places ['{0}'] in ENG"),
            (whole, "key,ENG\nA,Again\n", "b.csv:2: 'A' stands in"),
            (whole, "key,JA\nGone,x\n", "b.csv:2: 'Gone' has no text in KOR"),
            (whole, "key,KO\nB,가\n", "b.csv:2: a text needs a key and languages"),
        ]
        with tempfile.TemporaryDirectory() as home:
            paths = [home + "/a.csv", home + "/b.csv"]
            for first, second, message in cases:
                with self.subTest(message):
                    write(paths[0], first)
                    write(paths[1], second or "key,KOR\n")
                    with self.assertRaises(ContentError) as caught:
                        texts.make(Folder(home), paths, os.devnull)
                    self.assertIn(message, str(caught.exception))

    def test_languages_of_one_key_may_lie_in_several_files(self):
        with tempfile.TemporaryDirectory() as home:
            write(home + "/a.csv", "key,KOR,ENG\nA,\"가,\\n나\",a\n")
            write(home + "/b.csv", "key,JA,ZH_CH,ZH_TW\nA,j,c,t\n")
            write(home + "/built-in", 'ROW(DONE, true, "끝.\\n정말로")\n')
            folder = Folder(home)
            texts.make(folder, [home + "/a.csv", home + "/b.csv"], home + "/built-in")
            self.assertEqual(len(folder.assets), 5)
            with open(home + "/texts/KOR.json", encoding="utf-8") as file:
                self.assertEqual(json.load(file), {"A": "가,\n나", "Script/DONE": "끝.\n정말로"})


class Pace(unittest.TestCase):
    """What tools/pace/make.py writes would lose every change made by hand."""

    def test_its_tables_are_as_it_writes_them_and_told_to_whoever_edits_tables(self):
        with open(os.path.join(pace.CONTENT, "README.md"), encoding="utf-8") as file:
            told = set(re.findall(r"`(\w+Table)`", file.read()))
        written = pace.make()
        self.assertEqual({f"tables/{name}.csv" for name in told} | {"texts/tables.csv"}, set(written))
        for path, text in written.items():
            with self.subTest(path), open(os.path.join(pace.CONTENT, path), encoding="utf-8", newline="") as file:
                for number, (line, made) in enumerate(itertools.zip_longest(file, io.StringIO(text)), 1):
                    self.assertEqual(line, made, f"content/{path}:{number} was changed by hand: change it in "
                                     "tools/pace/make.py or make_names.py, and run make.py")


class Tables(unittest.TestCase):
    """Spoils one cell of the shipped tables at a time. The content has to be built."""

    def setUp(self):
        self.addCleanup(os.chdir, os.getcwd())
        os.chdir(os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", ".."))

    def test_what_a_cell_cannot_hold_is_told_with_its_place(self):
        cases = [
            ("StageTable", "limit_time", "0", "is out of bounds"),
            ("StageTable", "clear_reward_0", "600001", "is no reward"),
            ("StageTable", "clear_reward_0", "699999;5", "names no item"),
            ("StageTable", "clear_reward_0", "600001;5;4", "has a count"),
            ("CollectionConditionTable", "reward", "600001;4;5", "has no fixed count"),
            ("StageTable", "boss", "7", "is not in MonsterTable"),
            ("StageTable", "boss", "", "must be filled"),
            ("StageTable", "monsterlv", "3000000000", "is too large"),
            ("ContentsLockTable", "type", "reach_stage", "is no EBehaviour"),
            ("PickupSummonTable", "start_date", "2026-13-01 00:00:00", "is no date"),
            ("PetTable", "attr", "Water", "is no attribute"),
            ("PetTable", "code", "pet_nobody", "is not built"),
            ("ShopListTable", "tab_icon", "tab_nothing", "is no sprite of AtlasShop"),
            ("QuestTable", "desc_key", "Quest/nothing", "has no text"),
            ("TotalEventTable", "key", "moon pass", "needs letters"),
        ]
        self.assert_faults([(table, 0, *rest) for table, *rest in cases])

    def test_rows_that_do_not_fit_together_are_told(self):
        cases = [
            ("StageTable", 7, "stage_id", "2", "should be 8"),
            ("AttrDungeonTable", 1, "next", "104", "does not lead to the next step"),
            ("ExpeditionInfoTable", 2, "rate_0", "0.5", "do not add up to 1"),
            ("PickupSummonTable", 1, "start_date", "2026-12-20 00:00:00", "window of another pet"),
            ("PetTable", 0, "code", "puddling", "has no content/templates/character/puddling.json"),
            ("MonsterTable", "boss_kingcroak", "prefab", "boss_hippo",
             "has no content/templates/monster/boss_hippo.json"),
            ("SkillTable", "use_active", "rate", "0", "gives buff 1 no chance"),
            ("SkillTable", 0, "desc_value_02", "buff_duration_2", "belongs to an empty buff"),
            ("LabResearchTable", 0, "condition", "4;9", "next column"),
            ("ItemShopProductTable", "diamond_1", "sku", "diamond_2", "is sold in line"),
            ("ItemShopProductTable", "diamond_1", "popup_type", "Normal", "must be Promotion"),
            ("EventPassGroupTable", 0, "product_id_2", "810017", "opens another pass"),
            ("QuestTable", "clear_dailyquest", "goal", "99", "cannot be reached"),
            ("ContentsTutorialTable", "OnEndDrag", "func_name", "", "leaves the fight frozen"),
        ]
        self.assert_faults(cases)

    def assert_faults(self, cases):
        """Table, row (its number, or a text that one of its cells holds), column, the spoilt cell, and what is told."""
        for table, row, column, cell, message in cases:
            with self.subTest(message):
                checker = check_tables.Checker("build/content")
                rows = checker.tables[table]
                chosen = rows[row] if isinstance(row, int) else next(each for each in rows if row in each.values())
                chosen[column] = cell
                faults = "\n".join(checker.run())
                self.assertIn(f"content/tables/{table}.csv:", faults)
                self.assertIn(message, faults)


if __name__ == "__main__":
    unittest.main()
