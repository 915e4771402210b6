#!/usr/bin/python3
"""Tests the tables as a whole: every cell against content/columns.txt, then what no single cell shows.

The content build runs this by itself. What the game's own managers can tell, the tests in tests/content do."""
import datetime
import glob
import json
import os
import re
import sys
from collections import defaultdict

sys.dont_write_bytecode = True
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))

from forms import read_header, read_table  # noqa: E402
from products import ContentError  # noqa: E402

COLUMNS = "content/columns.txt"
ENUMERATIONS = "src/foundation/enums/*.h"
ITEM_TABLES = ["ItemTable", "ItemBundleTable", "ItemRankBoxTable", "ItemShopProductTable", "ItemTimeGoldTable",
               "PetTable", "EquipmentTable", "WitchSkinTable"]


class Row(dict):
    """A row of a table: cells by column, and where it stands."""

    def __init__(self, table, line, cells):
        super().__init__(cells)
        self.table, self.line = table, line

    def number(self, column):
        return float(self.get(column) or 0)

    def cells(self, prefix):
        """The filled cells of numbered columns, by number: reward_0, reward_1 …"""
        numbered = ((re.fullmatch(re.escape(prefix) + r"(\d+)", column), cell) for column, cell in self.items())
        return {int(match[1]): cell for match, cell in numbered if match and cell not in ("", "0")}


class Column:
    def __init__(self, kind):
        name, *bounds = kind.split(" ", 1)
        self.kind, self.filled, self.bounds = name.rstrip("!"), name.endswith("!"), bounds[0] if bounds else ""

    def holds(self, number):
        if ".." in self.bounds:
            least, most = map(float, self.bounds.split(".."))
            return least <= number <= most
        sign, limit = re.fullmatch(r"(>=?|)(.*)", self.bounds).groups()
        return not sign or number > float(limit) or (sign == ">=" and number == float(limit))


def read_columns(path=COLUMNS):
    """{table: {column: Column}} and the columns that a table may lack."""
    tables, optional, block = {}, set(), {}
    with open(path, encoding="utf-8") as file:
        for number, line in enumerate(file, 1):
            if not line.strip() or line.startswith("#"):
                continue
            if not line.startswith(" "):
                name = line.split(":")[0].strip()
                block = tables.setdefault(name, {})
                continue
            names, *kind = re.split(r"\s{2,}", line.strip())
            if names.startswith("+ "):
                block.update(tables[names[2:]])
                continue
            if not kind:
                raise ContentError(f"{path}:{number}: two blanks part names and kind")
            for word in names.split():
                several = re.fullmatch(r"(.*?)(\d+)\.\.(\d+)", word)
                if not several:
                    block[word.rstrip("?")] = Column(kind[0])
                    if word.endswith("?"):
                        optional.add((name, word[:-1]))
                    continue
                prefix, first, last = several.groups()
                for i in range(int(first), int(last) + 1):
                    column = prefix + str(i).zfill(len(first))
                    block[column] = Column(kind[0])
                    if i > int(first):
                        optional.add((name, column))
    for name in ("item", "goal"):
        del tables[name]
    return tables, optional


def read_enumerations():
    names = {}
    for path in glob.glob(ENUMERATIONS):
        with open(path, encoding="utf-8") as file:
            text = re.sub(r"//.*", "", file.read())
        for name, members in re.findall(r"ENGINE_ENUM\(\s*(\w+),(.*?)\)", text, re.DOTALL):
            names[name] = {member.split("=")[0].strip() for member in members.split(",")}
    return names


class Checker:
    def __init__(self, out):
        self.out, self.faults = out, []
        self.columns, self.optional = read_columns()
        self.enumerations = read_enumerations()
        with open(out + "/manifest.json", encoding="utf-8") as file:
            self.assets = json.load(file)["assets"]
        self.texts = self._built("Text/KOR.json")
        self.sprites = {name: set(self._built(name)["sprites"])
                        for name, asset in self.assets.items() if asset["kind"] == "atlas"}
        self.tables = {}
        for path in sorted(glob.glob("content/tables/*.csv")):
            name = os.path.basename(path)[:-len(".csv")]
            self.tables[name] = [Row(name, line, cells) for line, cells in read_table(path)]
        self.ids = {name: {next(iter(row.values())) for row in rows} for name, rows in self.tables.items()}
        self.items = {next(iter(row.values())): row for table in ITEM_TABLES for row in self.tables.get(table, [])}

    def _built(self, address):
        with open(os.path.join(self.out, self.assets[address]["file"]), encoding="utf-8") as file:
            return json.load(file)

    def fault(self, row, column, text):
        self.faults.append(f"content/tables/{row.table}.csv:{row.line}: {column} '{row.get(column, '')}' {text}")

    def run(self):
        """All faults, each with file and line."""
        self.check_cells()
        if not self.faults:  # the rest trusts every cell
            for name in dir(self):
                if name.startswith("check_") and name != "check_cells":
                    getattr(self, name)()
        return self.faults

    # ---- cells

    def check_cells(self):
        for name in self.columns.keys() - self.tables.keys():
            self.faults.append(f"content/tables/{name}.csv: this table is missing")
        for name, rows in self.tables.items():
            columns = self.columns.get(name)
            if columns is None:
                self.faults.append(f"content/tables/{name}.csv: {COLUMNS} does not tell its columns")
                continue
            header = read_header(f"content/tables/{name}.csv")
            for column in header:
                if column not in columns:
                    self.faults.append(f"content/tables/{name}.csv:1: {COLUMNS} knows no column '{column}'")
            for column in columns:
                if column not in header and (name, column) not in self.optional:
                    self.faults.append(f"content/tables/{name}.csv:1: the column '{column}' is missing")
            seen = set()
            for row in rows:
                if not row[header[0]]:
                    self.fault(row, header[0], "is empty: the game skips such a row")
                for column, kind in columns.items():
                    if column in row:
                        problem = self._problem(row[column], kind)
                        if problem:
                            self.fault(row, column, problem)
                if header[0] in columns and columns[header[0]].kind == "id":
                    if row[header[0]] in seen:
                        self.fault(row, header[0], "stands twice")
                    seen.add(row[header[0]])

    def _problem(self, cell, column):
        kind = column.kind
        if kind in ("id", "whole", "number"):
            if not re.fullmatch(r"-?\d+" if kind != "number" else r"-?\d+(\.\d+)?", cell):
                return "is no number of this kind"
            if not column.holds(float(cell)) or (kind == "id" and int(cell) <= 0):
                return f"is out of bounds ({column.bounds or '>0'})"
            if kind != "number" and not -2**31 <= int(cell) < 2**31:
                return "is too large for the game"
            return None
        if not cell or (cell == "0" and kind not in self.enumerations):
            return "must be filled" if column.filled else None
        if kind == "text":
            return None
        if kind == "flag":
            return None if cell == "1" else "is neither 0 nor 1"
        if kind == "yes":
            return None if cell in ("true", "false") else "is neither true nor false"
        if kind == "name":
            return None if re.fullmatch(r"\w*[A-Za-z]\w*", cell, re.ASCII) else "needs letters, digits and _ only"
        if kind == "date":
            return None if self._date(cell) else "is no date like 2026-12-31 00:00:00"
        if kind == "key":
            return None if cell in self.texts else "has no text"
        if kind == "gift" and cell.count(";") > 1:
            return "has no fixed count"
        if kind in ("reward", "gift"):
            return self._reward_problem(cell)
        return self._name_problem(cell, kind)

    def _name_problem(self, cell, kind):
        """A cell that names something else."""
        if kind in ("attribute", "race"):
            members = self.enumerations["EAttr" if kind == "attribute" else "ERace"]
            return None if cell in {member.lower() for member in members} else f"is no {kind}"
        if kind in self.enumerations:
            return None if cell in self.enumerations[kind] else f"is no {kind}"
        if kind == "item":
            return None if cell in self.items else "is no item"
        if kind in self.ids:
            return None if cell in self.ids[kind] else f"is not in {kind}"
        if kind.startswith("Atlas"):
            return None if any(cell in self.sprites[atlas] for atlas in kind.split("|")) else f"is no sprite of {kind}"
        address = {"skeleton": cell + "_SkeletonData", "wave": f"Wave/{cell}.json", "asset": cell}[kind]
        atlas, _, sprite = cell.partition("/")
        return None if address in self.assets or sprite in self.sprites.get(atlas, ()) else f"is not built ({address})"

    @staticmethod
    def _date(cell):
        try:
            return datetime.datetime.strptime(cell, "%Y-%m-%d %H:%M:%S")
        except ValueError:
            return None

    def _reward_problem(self, cell):
        match = re.fullmatch(r"(\d+);(\d+)(?:;(\d+))?", cell)
        if not match:
            return "is no reward: item;count or item;least;most"
        item, least, most = match.groups()
        if item not in self.items:
            return "names no item"
        return None if 0 < int(least) <= int(most or least) else "has a count of 0, or more at least than at most"

    # ---- rows that belong together

    def check_numbering(self):
        """Numbers that run on without holes, in the order of the rows."""
        for table, column, first, *group in [
                ("StageTable", "stage", 1), ("StageTable", "stage_id", 1, "epi_id"), ("TowerStageTable", "stage_idx", 1),
                ("WitchStepupDungeonTable", "stage_id", 0), ("GoldDungeonTable", "stage_id", 0),
                ("ExpDungeonTable", "stage", 0), ("WitchStepInfoTable", "id", 1), ("EquipmentLevelupTable", "lv", 1),
                ("CollectionConditionTable", "id", 1), ("ExpeditionInfoTable", "lv", 1), ("EventLoginTable", "day", 1, "id"),
                ("EventPassRewardTable", "index", 1, "group_id", "group_index"), ("EventQuestRewardTable", "step", 1, "id"),
                ("EventShopTable", "index", 1, "id"), ("TutorialBasicTable", "step", 46), ("TutorialBasicTable", "index", 1),
                ("ContentsTutorialTable", "step", 1, "type")]:
            expected = defaultdict(lambda first=first: first)
            for row in self.tables[table]:
                key = tuple(row[name] for name in group)
                if int(row[column]) != expected[key]:
                    self.fault(row, column, f"should be {expected[key]}")
                expected[key] = int(row[column]) + 1

        for table, column, *group in [
                ("StageTable", "epi_id"), ("WitchStepInfoTable", "slot"), ("EventPassRewardTable", "quest_value", "group_id"),
                ("EventQuestRewardTable", "goal", "id")]:
            before = {}
            for row in self.tables[table]:
                key = tuple(row[name] for name in group)
                if row.number(column) < before.get(key, 0):
                    self.fault(row, column, "is less than in the row before")
                before[key] = row.number(column)

        steps = {row["stage_id"] for row in self.tables["AttrDungeonTable"]}
        for row in self.tables["AttrDungeonTable"]:
            following = str(int(row["stage_id"]) + 1)
            if row["next"] != (following if following in steps else "0"):
                self.fault(row, "next", "does not lead to the next step")
            if int(row["stage_id"]) // 100 != int(row["attribute"]):
                self.fault(row, "stage_id", "belongs to another element")
        for element in range(1, 6):
            if str(100 * element + 1) not in steps:
                self.faults.append(f"content/tables/AttrDungeonTable.csv: element {element} has no first step")
        for row in self.tables["ExpDungeonTable"]:
            following = int(row["stage"]) + 1
            if int(row["next"]) != (following if following < len(self.tables["ExpDungeonTable"]) else 0):
                self.fault(row, "next", "does not lead to the next step")
        if len(self.tables["WitchStepupDungeonTable"]) != len(self.tables["WitchStepInfoTable"]) - 1:
            self.faults.append("content/tables/WitchStepupDungeonTable.csv: every witch step but the last needs a trial")

        end = 0
        for row in self.tables["ExpeditionInfoTable"]:
            if int(row["pre_exp"]) != end:
                self.fault(row, "pre_exp", f"should be {end}, where the level before ends")
            end = int(row["need_exp"])
            if abs(sum(row.number(column) for column in row if column.startswith("rate_")) - 1) > 0.001:
                self.fault(row, "rate_0", "and the other rates do not add up to 1")

    def check_times(self):
        for rows in self.tables.values():
            for row in rows:
                for first, last in (("start_time", "end_time"), ("start_date", "end_date"), ("startTime", "endTime")):
                    begin, end = self._date(row.get(first, "")), self._date(row.get(last, ""))
                    if begin and end and begin >= end:
                        self.fault(row, last, f"is not after {first}")
        windows = sorted((row["start_date"], row["end_date"], row.line, row) for row in self.tables["PickupSummonTable"])
        for (_, end, *_), (start, *_, row) in zip(windows, windows[1:]):
            if start < end:
                self.fault(row, "start_date", "lies within the window of another pet")

    def check_fights(self):
        monsters = {row["id"]: row for row in self.tables["MonsterTable"]}
        for row in monsters.values():
            template = f"content/templates/monster/{row['prefab']}.json"
            if row["boss"] == "1" and not os.path.exists(template):
                self.fault(row, "prefab", f"has no {template}: a boss fights with one")
        for table, rows in self.tables.items():
            for row in rows:
                for column in ("boss", "boss_id"):
                    if table != "MonsterTable" and row.get(column) in monsters and monsters[row[column]]["boss"] != "1":
                        self.fault(row, column, "is no boss")
        for row in self.tables["PetTable"]:
            template = f"content/templates/character/{row['code']}.json"
            if not os.path.exists(template):
                self.fault(row, "code", f"has no {template}: it would never come to the fight")
        for row in self.tables["StageGroupTable"]:
            members = row.cells("monster_id_")
            if not members:
                self.fault(row, "monster_id_0", "is empty: nobody would come")
            for i, monster in members.items():
                if monsters[monster]["boss"] == "1":
                    self.fault(row, f"monster_id_{i}", "is a boss")
        for row in self.tables["TowerStageTable"]:
            needed = {"Boss_Kill": ["boss_id"], "Count_Kill": ["group_id", "target_kill_count"]}
            for column in needed.get(row["clear_type"], ["group_id"]):
                if row[column] == "0":
                    self.fault(row, column, f"is needed for {row['clear_type']}")

    def check_skills(self):
        never = {"damaged", "damaged2", "damaged3", "damaged4", "damaged10"}
        buffs = {row["id"]: row for row in self.tables["BuffTable"]}
        for row in self.tables["SkillTable"]:
            for i, buff in row.cells("buff_id").items():
                condition = row[f"buff_condition{i}"]
                if condition in never:
                    self.fault(row, f"buff_condition{i}", "never happens")
                if condition != "none" and not row.number("rate"):
                    self.fault(row, "rate", f"gives buff {i} no chance")
                if condition == "none" and row["type"] == "passive":
                    self.fault(row, f"buff_condition{i}", "gives a passive skill no moment to act")
                if condition == "attack" and buffs[buff]["code"] == "damage_hp_per":
                    self.fault(row, f"buff_id{i}", "would answer its own hits for ever")
            grown = [cell for cell in row.cells("lvup_stat_").values() if cell != "none"]
            if len(set(grown)) < len(grown):
                self.fault(row, "lvup_stat_01", "or another value grows twice")
            for column, cell in row.items():
                slot = re.search(r"buff_\w+?_?(\d)$", cell) if column.startswith(("lvup_stat_", "desc_value_")) else None
                if slot and row[f"buff_id{slot[1]}"] == "0":
                    self.fault(row, column, "belongs to an empty buff")

    def check_growth(self):
        grades = {row["id"]: int(row["grade"]) for row in self.tables["EquipmentTable"]}
        for row in self.tables["EquipmentTable"]:
            if row["next_grade_id"] != "0" and grades[row["next_grade_id"]] <= int(row["grade"]):
                self.fault(row, "next_grade_id", "is not better")
        research = {row["id"]: row for row in self.tables["LabResearchTable"]}
        for row in research.values():
            for opened in filter(None, row["condition"].split(";")):
                if opened not in research or int(research[opened]["group"]) != int(row["group"]) + 1:
                    self.fault(row, "condition", "opens what does not stand in the next column")
        for row in self.tables["LabAlchemyTable"]:
            if row.cells("pool_").keys() != row.cells("pool_rate_").keys():
                self.fault(row, "pool_0", "and the others do not each have a rate")
        for row in self.tables["CollectionTable"]:
            if int(row["condition_id_end"]) < int(row["condition_id_start"]):
                self.fault(row, "condition_id_end", "stands before the first level")
        shown = {(row["type"], row["rank"]) for row in self.tables["PortraitTable"]}
        for kind in ("Icon", "Frame"):
            for rank in "RUEL":
                if (kind, rank) not in shown:
                    self.faults.append(f"content/tables/PortraitTable.csv: there is no {kind} of rank {rank}")

    def check_shop(self):
        for row in self.items.values():
            if 621005 < int(row["id"]) < 626000 or 705000 <= int(row["id"]) < 705010:
                self.fault(row, "id", "is kept free for items of the game")
        sold, priorities = {}, set()
        for row in self.tables["ItemShopProductTable"]:
            if row["sku"] != "-" and sold.setdefault(row["sku"], row) is not row:
                self.fault(row, "sku", f"is sold in line {sold[row['sku']].line}, too")
            by_store, is_pass, advert = row["price_type"] == "600004", row["event_pass_key"], row["price_type"] == "0"
            if (row["sku"] != "-") != by_store:
                self.fault(row, "sku", "is for what the store sells, and - for all else")
            if (by_store or is_pass or advert) and row["popup_type"] != "Promotion":
                self.fault(row, "popup_type", "cannot sell this: it must be Promotion")
            if advert and (row["product_type"] != "FreeEvent" or row["term_limit"] == "0"):
                self.fault(row, "term_limit", "or product_type does not suit an advert (FreeEvent, with a limit)")
            if is_pass and (row["term"], row["term_limit"]) != ("Once", "1"):
                self.fault(row, "term_limit", "does not suit a pass: it is bought once")
            if not row.cells("content_"):
                self.fault(row, "content_0", "is empty: there are no goods")
            atlas = "AtlasItem" if row["use_item_icon"] == "1" else "AtlasShop"
            if row["icon"] not in self.sprites[atlas]:
                self.fault(row, "icon", f"is no sprite of {atlas}, as use_item_icon says")
        for row in self.tables["ShopListTable"]:
            if row["tab_priority"] in priorities:
                self.fault(row, "tab_priority", "stands twice")
            priorities.add(row["tab_priority"])

    def check_events(self):
        rows_of = {"LoginReward": "EventLoginTable", "SevenDayQuest": "EventSevenDayQuestTable",
                   "EventPass": "EventPassGroupTable", "Roulette": "EventRouletteRewardTable",
                   "Quest": "EventQuestRewardTable", "Shop": "EventShopTable"}
        for row in self.tables["TotalEventTable"]:
            key = "key" if row["type"] == "EventPass" else "table_id"
            if row["type"] in rows_of and row[key] not in self.ids[rows_of[row["type"]]]:
                self.fault(row, key, f"has no rows in {rows_of[row['type']]}")
            if row["is_limit"] == "true" and not (row["start_time"] and row["end_time"]):
                self.fault(row, "start_time", "and end_time must be filled")
            if row["is_custom"] == "true" and not row.number("custom_day"):
                self.fault(row, "custom_day", "would end the event at once")

        products = {row["id"]: row for row in self.tables["ItemShopProductTable"]}
        steps = {(row["group_id"], row["group_index"]) for row in self.tables["EventPassRewardTable"]}
        for row in self.tables["EventPassGroupTable"]:
            for step, product in row.cells("product_id_").items():
                sold = products[product]
                if (sold["event_pass_key"], sold["event_pass_index"]) != (row["id"], str(step)):
                    self.fault(row, f"product_id_{step}", "opens another pass or step")
                if (row["id"], str(step)) not in steps:
                    self.fault(row, f"product_id_{step}", "has no rewards")

        daily = sum(row["quest_type"] == "Daily_Quest" for row in self.tables["QuestTable"])
        weekly = len(self.tables["QuestTable"]) - daily
        for table in ("QuestTable", "AchievementTable", "TimeLimitQuestTable", "EventQuest_SevenDayQuestTable"):
            for row in self.tables[table]:
                most = {"clear_dailyquest": daily - 1, "clear_weeklyquest": weekly - 1}.get(row["type"])
                if most is not None and int(row["goal"]) > most:
                    self.fault(row, "goal", f"cannot be reached: there are {most} others")

    def check_tours(self):
        spent = {"WitchBookSummon": ("600007", 10), "WitchStaffSummon": ("600008", 10), "PetSummon": ("600006", 10),
                 "Lab_Alchemy": ("610012", 10000)}
        steps = defaultdict(list)
        for row in self.tables["ContentsTutorialTable"]:
            steps[row["type"]].append(row)
        for row in self.tables["ContentsTutorialGroupTable"]:
            paid = dict(cell.split(";")[:2] for cell in row.cells("reward_").values())
            item, count = spent.get(row["type"], ("", 0))
            if count > int(paid.get(item, 0)):
                self.fault(row, "reward_0", f"must pay what the tour spends: {item};{count}")
            if not steps[row["type"]]:
                self.fault(row, "type", "has no steps")
        challenge = [row["func_name"] for row in steps["ChallengeBoss"]]
        if "WaitLoad" in challenge and "OnEndDrag" not in challenge[challenge.index("WaitLoad"):]:
            self.fault(steps["ChallengeBoss"][-1], "func_name", "leaves the fight frozen: OnEndDrag must follow WaitLoad")


def passed(out):
    """Tells the faults, unless nothing changed since there were none. `out` is the folder of the built content."""
    mark = os.path.join(out, ".tables-passed")
    changed = max(map(os.path.getmtime, [out + "/manifest.json", COLUMNS, __file__, *glob.glob(ENUMERATIONS)]))
    if os.path.exists(mark) and os.path.getmtime(mark) == changed:
        return True
    faults = Checker(out).run()
    if not faults:
        with open(mark, "w", encoding="utf-8"):
            os.utime(mark, (changed, changed))
    for fault in faults:
        print(fault, file=sys.stderr)
    return not faults


def main():
    os.chdir(os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", ".."))
    try:
        faults = Checker(sys.argv[1] if len(sys.argv) > 1 else "build/content").run()
    except ContentError as error:
        faults = [str(error)]
    print("\n".join(faults) or "The tables are whole.")
    return 1 if faults else 0


if __name__ == "__main__":
    sys.exit(main())
