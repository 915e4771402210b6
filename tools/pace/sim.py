"""Plays the shipped tables with a sensible player and prints the pace of the game.

python3 sim.py            first hour, first day, 30 days of 30 minutes
python3 sim.py gold       the first hour of a player who only trains the witch
python3 sim.py none       the first hour of a player who spends nothing
python3 sim.py fit        which boss hit points the targets ask for (to set the curves of make.py)
"""
import csv, math, os, random, sys
from collections import Counter, defaultdict

# ---------------------------------------------------------------- how a fight goes; guesses where nothing else is said
GAME_SPEED = 1.2         # battle seconds in a second
SHOT_GAP = 1.0           # battle seconds between two shots of the witch and of a pet, one bullet each
HIT_SHARE = 0.95         # shots that hit something alive; measured
WAVE_SIZE = {"stage_trickle": 6, "stage_pairs": 8, "stage_columns": 10, "stage_swarm": 12}   # monsters in a wave script
GOLD_PLACES = 20         # monsters in a wave of the gold dungeon
WALK_IN = 2.4            # seconds until a wave stands and the bullets arrive; measured
MONSTER_GAP, BOSS_GAP = 2.5, 1.2    # battle seconds between hits of a monster, of a boss
HALVING_DEFENCE = 1e13   # takes away half of a hit
TURN = 9                 # seconds for loads, boss warning and result between two stages
RUN = 12                 # the same for a dungeon run

# ---------------------------------------------------------------- what quests, guide and attendance have to pay
DAILY = {600003: 800, 600006: 10, 600008: 20, 600007: 20, 600010: 12, 600012: 5, 610010: 15}
PER_STAGE = {600003: 20, 600008: 2, 600007: 2}          # guide steps, up to stage GUIDE_END
GUIDE_END = 40
TOURS = {"SummonStaff": {600008: 10}, "SummonBook": {600007: 10}, "SummonPet": {600006: 10}, "LabAlchemy": {610012: 10000},
         "PetLevelup": {600005: 30000}}

HERE = os.path.dirname(os.path.abspath(__file__))
GOLD, DIA, MILK, ARCANE, OBSIDIAN, STUDY, DICE = 600001, 600003, 600005, 610010, 610012, 600012, 600010
FOUR = ("Atk", "Def", "Hp", "Recovery")
KEEP_TOWER = 12          # tower floors a player has patience for in one sitting

def cell(s):
    try:
        return int(s)
    except ValueError:
        try:
            return float(s)
        except ValueError:
            return s

def table(name):
    with open(os.path.join(HERE, "..", "..", "content", "tables", name + ".csv"), encoding="utf-8") as f:
        return [{k: cell(v) for k, v in r.items()} for r in csv.DictReader(f)]

def parts(cell):
    """(item, lowest, highest count) of a reward cell, as a list that is empty for an empty cell."""
    p = [float(x) for x in str(cell).split(";")] if cell else []
    return [(int(p[0]), p[1], p[-1])] if p else []

def rewards(row, prefix):
    return [p for i in range(10) for p in parts(row.get(f"{prefix}{i}", ""))]

class Tables:
    def __init__(self):
        self.stages = table("StageTable")
        self.groups = {r["id"]: r for r in table("StageGroupTable")}
        self.monsters = {r["id"]: r for r in table("MonsterTable")}
        self.witch = table("WitchTable")[0]
        self.stats = table("WitchStatTable")
        self.steps = table("WitchStepInfoTable")
        self.trials = table("WitchStepupDungeonTable")
        self.pets = {r["id"]: r for r in table("PetTable")}
        self.elite = defaultdict(list)
        for r in table("PetEliteTable"):
            self.elite[r["rank"]].append(r)
        self.growth = table("PetGrowthTable")
        self.potentials = table("PetPotentialTable")
        self.slots = defaultdict(list)
        for r in table("PetPotentialConditionTable"):
            self.slots[r["rank"]].append(r["need_lv"])
        self.gear = {r["id"]: r for r in table("EquipmentTable")}
        self.gear_price = {r["lv"]: r for r in table("EquipmentLevelupTable")}
        self.summon = defaultdict(dict)
        for r in table("UserSummonLevelTable"):
            self.summon[r["summon_type"]][r["lv"]] = r
        self.summon_item = {r["summon_type"]: r for r in table("UserSummonItemTable")}
        self.skills = {r["id"]: r for r in table("SkillTable")}
        self.buffs = {r["id"]: r for r in table("BuffTable")}
        self.gbuffs = {r["id"]: r for r in table("GlobalBuffTable")}
        self.research = table("LabResearchTable")
        self.alchemy = table("LabAlchemyTable")[0]
        self.locks = {r["contents"]: r["value"] for r in table("ContentsLockTable")}
        self.attr, self.gold, self.exp = table("AttrDungeonTable"), table("GoldDungeonTable"), table("ExpDungeonTable")
        self.gold_rank = table("GoldDungeonRankTable")
        self.tower = table("TowerStageTable")
        self.exp_lv, self.exp_pool = table("ExpeditionInfoTable"), table("ExpeditionPoolTable")
        self.sets = table("CollectionTable")
        self.set_cond = {r["id"]: r for r in table("CollectionConditionTable")}
        self.medals = table("TimeAttackShopTable")
        self.by_rank = defaultdict(list)
        for r in self.pets.values():
            self.by_rank[r["rank"]].append(r["id"])
        self.opened_by = defaultdict(list)          # research: what must be at its top first
        for r in self.research:
            for k in str(r["condition"]).split(";"):
                if k:
                    self.opened_by[int(k)].append(r)

    def monster(self, id, lv):
        """Hit points and attack at a level."""
        m = self.monsters[id]
        return m["hp"] * (lv ** 3 + 5), m["atk"] * (lv ** 3 * 0.1 + 10)

    def boss(self, n):
        s = self.stages[n - 1]
        ease = 0.5 if n <= 3 else 0.75 if n <= 100 else 1
        return [x * ease for x in self.monster(s["boss"], s["boss_lv"])] + [s["limit_time"]]

    def crowd(self, group, lv):
        """Average hit points and attack of a group's monsters."""
        ids = [group[f"monster_id_{i}"] for i in range(21) if group[f"monster_id_{i}"]]
        v = [self.monster(i, lv) for i in ids]
        return sum(x[0] for x in v) / len(v), sum(x[1] for x in v) / len(v)

class Pet:
    def __init__(self, row):
        self.row, self.lv, self.elite, self.stack = row, 1, 0, 0
        self.growth, self.pot = [0] * 6, []

class Player:
    def __init__(self, t, seed=1, spends="all"):
        self.t, self.rnd, self.spends = t, random.Random(seed), spends
        self.have, self.got, self.paid = Counter(), Counter(), Counter()
        self.stat = {r["id"]: 0 for r in t.stats}
        self.step, self.highest, self.mileage, self.first = 0, 0, 0, True
        self.gear = {731001: [1, 1], 732001: [1, 1]}
        self.worn = {"Staff": 731001, "Book": 732001}
        self.summon = {"Equip_Summon_Staff": [1, 0], "Equip_Summon_Book": [1, 0]}
        self.pets = {110208: Pet(t.pets[110208])}
        self.deck, self.lab, self.sets = [110208], Counter(), Counter()
        self.attr_step, self.gold_step, self.exp_step, self.floor = [0] * 5, -1, -1, 0
        self.trips, self.trip_exp, self.stuck = [], 0, False
        self.done = Counter()           # what quests count, by EBehaviour
        self.calc()

    # ------------------------------------------------ purse
    def gain(self, id, n):
        if n > 0:
            self.have[id] += n
            self.got[id] += n

    def pay(self, id, n):
        if self.have[id] < n:
            return False
        self.have[id] -= n
        self.paid[id] += n
        return True

    def grant(self, list, times=1):
        for id, lo, hi in list:
            self.gain(id, (lo if lo == hi else self.rnd.randint(int(lo), int(hi))) * times)

    def open(self, content):
        return self.highest >= self.t.locks.get(content, 0)

    # ------------------------------------------------ stats, as the game computes them
    def stat_value(self, r, lv):
        return r["base_stat_per"] * lv * (r["add_stat_per"] * (lv // r["devide_lv"]) + 1)

    def specials(self, p):
        return {r["special"] for r in self.t.elite[p.row["rank"]] if r["elite"] <= p.elite}

    def calc(self):
        t = self.t
        pools = {s: defaultdict(lambda: defaultdict(float)) for s in ("Lab", "Pet", "Equip", "Sets")}
        def add(source, id, lv, k=1, value=None):
            g = t.gbuffs.get(id)
            if g and lv > 0:
                pools[source][g["apply_type"]][g["stat_type"]] += k * (g["base_value"] + g["add_value"] * (lv - 1) if value is None else value)
        for r in t.research:
            add("Lab", r["buff_id"], self.lab[r["id"]])
        for p in self.pets.values():
            twice = 2 if "GlobalBuff" in self.specials(p) else 1
            for i in range(4):
                add("Pet", p.row[f"global_buff_{i}"], p.lv, twice)
        for id, (lv, _) in self.gear.items():
            g = t.gear[id]
            add("Equip", g["effect_0"], lv, 2 if lv >= g["max_lv"] else 1, g["effect_0_base_value"] + g["effect_0_add_value"] * (lv - 1))
        for r in t.sets:
            add("Sets", r["buff_id"], self.sets[r["id"]])
        self.rate = Counter()
        for s in pools.values():
            for a in s.values():
                for k in ("GoldPer", "BossDmg", "SkillDmg", "Obsidianper"):
                    self.rate[k] += a[k]
        pot = Counter()
        for id in self.deck:
            for st, v, _ in self.pets[id].pot:
                pot[st] += v
        self.potential = pot

        b = Counter({"Atk": t.witch["atk"], "Def": t.witch["def"], "Hp": t.witch["hp"], "Recovery": t.witch["recovery"], "Cri": t.witch["cri"], "CriDmg": t.witch["cridmg"]})
        for r in t.stats:
            b[r["stat_type"]] += self.stat_value(r, self.stat[r["id"]])
        self.org = Counter(b)
        base = [s["Base"] for s in pools.values()]
        for s in base:
            for k in FOUR + ("Cri", "CriDmg"):
                b[k] += s[k]
        for x in FOUR:
            b[x] *= 1 + b[x + "Multy"]
            for s in base:
                b[x] *= 1 + s[x + "Multy"]
            b[x] *= 1 + b[x + "Per"]
            for s in base:
                b[x] *= 1 + s[x + "Per"]
            b[x] *= 1 + pot[x + "Per"]
        b["CriDmg"] += pot["CriDmg"]
        self.base = b

        step = t.steps[self.step]
        worn = Counter()
        for id in self.worn.values():
            g, lv = t.gear[id], self.gear[id][0]
            for i in "01":
                worn[g["stat_type_" + i]] += (g["stat_value_" + i] + g["stat_add_value_" + i] * (lv - 1)) * (2 if lv >= g["max_lv"] else 1)
        self.witch = {x: b[x] * worn[x + "Multy"] * (1 + step[x.lower()]) for x in FOUR}

        self.line = {}
        for id, p in self.pets.items():
            r, e = p.row, t.elite[p.row["rank"]][p.elite]
            kinds = ("Pet", "Pet_" + r["attr"].capitalize(), "Pet_" + r["race"].capitalize())
            s = {}
            for i, x in enumerate(FOUR):
                v = b[x] * (r[x.lower()] + r[x.lower() + "_add_value"] * (p.lv - 1))
                for k in ("Multy", "Per"):
                    v *= 1 + sum(q[a][x + k] for q in pools.values() for a in kinds)
                v *= t.growth[i]["value_base"] + t.growth[i]["value_add"] * p.growth[i]
                v *= e["multiply_" + x.lower()]
                if r["elite_special_type"] == x + "Multy" and "Effect" in self.specials(p):
                    v *= r["elite_special_value"]
                s[x] = v
            s["fast"] = max(0.3, 1 - t.growth[4]["value_add"] * p.growth[4])
            s["normal"] = t.growth[5]["value_add"] * p.growth[5]
            self.line[id] = s

    def crit(self):
        c = min(1, self.base["Cri"])
        return 1 + c * (1 + self.base["CriDmg"])

    def fight(self, targets, deck=None):
        """Damage per second on a boss (targets 1) or a crowd, and shots per second."""
        t, deck = self.t, self.deck if deck is None else deck
        shots = GAME_SPEED / SHOT_GAP
        total, rate, cheer = self.witch["Atk"] * shots, shots, Counter()
        skill_up = 1 + self.potential["SkillDmg"] + self.rate["SkillDmg"]
        for id in deck:
            p, s = self.pets[id], self.line[id]
            own = Counter()
            ids = [p.row["skill_active_0"]] + ([p.row["skill_passive_0"]] if "Passive_Open" in self.specials(p) else [])
            cast = 0
            for k in ids:
                sk = t.skills.get(k)
                if not sk:
                    continue
                cool = max(5, sk["cool"])
                if sk["type"] != "passive":
                    cast += s[sk["dmg_add_stat"].capitalize()] * sk["dmg_add_rate"] * min(targets, sk["target_count"]) / cool * GAME_SPEED * skill_up
                for n in "1234":
                    b = t.buffs.get(sk["buff_id" + n])
                    if not b:
                        continue
                    cond = sk["buff_condition" + n]
                    every = {"use_active": cool if sk["type"] != "passive" else 10, "fire_5": 5 * SHOT_GAP, "start_wave": 15 if targets == 1 else 6, "attack": SHOT_GAP / max(sk["rate"], 0.01)}.get(cond, 8)
                    up = min(1, sk["buff_duration" + n] / every)
                    v, code = b["defalt_value"] * up, b["code"]
                    if code in ("burn", "poison", "blood"):
                        cast += s["Atk"] * v * GAME_SPEED * min(targets, sk["buff_target_count" + n])
                    elif sk["buff_target" + n] in ("ally_all", "pet_all"):
                        cheer[code] += v
                    else:
                        own[code] += v
            fast = max(0.3, s["fast"] - own["aspd_up"])
            total += s["Atk"] * (1 + own["atk_up"]) * (shots / fast * (1 + s["normal"] + own["add_damage_normal"])) + cast * (1 + own["add_damage_skill"])
            rate += shots / fast
        total *= (1 + cheer["atk_up"]) * (1 + 0.7 * cheer["add_damage_normal"]) * self.crit()
        if targets == 1:
            total *= 1 + self.potential["BossDmg"] + self.rate["BossDmg"]
        return total * HIT_SHARE, rate * HIT_SHARE

    def passes(self, defence):
        """Share of a hit that defence lets through."""
        return HALVING_DEFENCE / (defence + HALVING_DEFENCE)

    def lasts(self, atk, gap):
        """Seconds the witch lives under one attacker, her friends taking their share."""
        hurt = atk * self.passes(self.witch["Def"]) / gap * GAME_SPEED / (1 + 0.6 * len(self.deck)) - self.witch["Recovery"] * GAME_SPEED
        return self.witch["Hp"] / hurt if hurt > 0 else 9e9

    # ------------------------------------------------ growing
    def train(self, worry):
        """Spends gold on the stat that helps most; worry: the witch dies too early."""
        t, bought = self.t, False
        live = 1.5 if worry else 0.25
        useful = {"Hp": live, "Def": max(0.1, live * (1 - self.passes(self.witch["Def"]))), "Recovery": 0.5 if worry else 0.1}
        for _ in range(400):
            best = None
            o = self.org
            for r in t.stats:
                lv, name = self.stat[r["id"]], r["stat_type"]
                if lv >= r["max_lv"] or self.step < r["condition_stepup"]:
                    continue
                k = min(max(1, lv // 30), r["max_lv"] - lv)
                price = k * math.ceil(max(1, r["gold_base"] + (lv + k / 2) ** r["gold_factor_pow"] * r["gold_factor_multiply"] / r["gold_factor_divide"]))
                gain = self.stat_value(r, lv + k) - self.stat_value(r, lv)
                if name in ("Atk", "Hp", "Recovery", "Def"):
                    g = gain / o[name]
                elif name.endswith(("Per", "Multy")):
                    g = gain / (1 + o[name])
                elif name == "Cri":
                    g = gain * (1 + o["CriDmg"]) / self.crit()
                else:
                    g = gain * o["Cri"] / self.crit()
                g *= useful.get(name.replace("Per", "").replace("Multy", ""), 1 if not worry else 0.4)
                if best is None or g / price > best[0]:
                    best = (g / price, r, k, price)
            if not best or not self.pay(GOLD, best[3]):
                break
            _, r, k, _ = best
            self.stat[r["id"]] += k
            self.done["witch_stat_up"] += k
            bought = True
            v = self.stat_value
            self.org[r["stat_type"]] += v(r, self.stat[r["id"]]) - v(r, self.stat[r["id"]] - k)
        return bought

    def pull_gear(self, kind, ticket, n):
        t = self.t
        self.done["summon_" + kind[13:].lower()] += n
        for _ in range(n):
            s = self.summon[kind]
            s[1] += 1
            rows = t.summon[kind]
            while s[0] < len(rows) and s[1] >= rows[s[0]]["need_exp"]:
                s[1] -= rows[s[0]]["need_exp"]
                s[0] += 1
                self.grant(parts(rows[s[0]]["reward"]))
            row = rows[s[0]]
            cols = [c for c in row if c.startswith("dia_prob")]
            c = self.rnd.choices(cols, [row[c] for c in cols])[0]
            self.add_gear(t.summon_item[kind][c], 1)

    def add_gear(self, id, n):
        if id in self.gear:
            self.gear[id][1] += n
        else:
            self.gear[id] = [1, n]

    def tend_gear(self):
        t = self.t
        for id, r in t.gear.items():
            if id in self.gear and r["next_grade_id"] and self.gear[id][1] >= r["cost"]:
                n = self.gear[id][1] // r["cost"]
                self.gear[id][1] -= n * r["cost"]
                self.add_gear(r["next_grade_id"], n)
                self.done[r["eq_type"].lower() + "_merge"] += n
                self.gain(610014 if r["eq_type"] == "Staff" else 610013, n * r["merge_reward"])
        for kind, stone, main in (("Staff", 610014, "AtkMulty"), ("Book", 610013, "HpMulty")):
            own = sorted((i for i in self.gear if t.gear[i]["eq_type"] == kind), key=lambda i: -t.gear[i]["grade"])
            value = lambda i: (t.gear[i]["stat_value_0"] + t.gear[i]["stat_add_value_0"] * (self.gear[i][0] - 1)) * (2 if self.gear[i][0] >= t.gear[i]["max_lv"] else 1)
            self.worn[kind] = max(own, key=value)
            for i in own:                      # the best first, then the rest for their owner's bonus
                g = t.gear[i]
                while self.gear[i][0] < g["max_lv"]:
                    lv = self.gear[i][0]
                    price = t.gear_price[lv][f"gold_{g['grade']}"]
                    top = lv + 1 == g["max_lv"]
                    if top and self.have[ARCANE] < price + self.reserve():
                        break
                    if not self.pay(ARCANE if top else stone, price):
                        break
                    self.gear[i][0] += 1
                if self.gear[i][0] < g["max_lv"] - 1:
                    break                      # save up for this one
            self.worn[kind] = max(own, key=value)

    def reserve(self):
        """Arcane stones kept for the next step of the witch."""
        t = self.t
        return t.steps[self.step + 1]["cost"] if self.step + 1 < len(t.steps) and self.open("WitchStepup") else 0

    def pull_pet(self):
        t = self.t
        rank = self.rnd.choices("RUEL", (0.5, 0.4, 0.08, 0.02))[0]
        self.done["pet_summon"] += 1
        self.mileage += 1
        if self.first:
            self.first = False
            return self.add_pet(self.rnd.choice([110301, 110302, 110304, 110305, 110306, 110312]))
        if rank != "L" and self.mileage >= 150:
            self.mileage -= 150
            rank = "L"
        self.add_pet(self.rnd.choice(t.by_rank[rank]))

    def add_pet(self, id):
        if id in self.pets:
            self.pets[id].stack += 1
        else:
            self.pets[id] = Pet(self.t.pets[id])

    def tend_pets(self):
        t = self.t
        if self.open("PetElite"):
            for p in sorted(self.pets.values(), key=lambda p: (p.row["id"] not in self.deck, -"RUEL".index(p.row["rank"]))):
                while True:
                    r = t.elite[p.row["rank"]][p.elite]
                    if r["is_max"] == "true" or p.stack < r["need_count"]:
                        break
                    if self.have[ARCANE] < r["need_arcane"] + self.reserve():
                        break
                    self.pay(ARCANE, r["need_arcane"])
                    p.stack -= r["need_count"]
                    p.elite += 1
                    self.done["pet_eliteup"] += 1
        self.calc()
        slots = t.steps[self.step]["slot"]
        if self.open("PetDeckManagement"):
            worth = {}
            all_in = self.fight(1, self.deck)[0]
            for id, p in self.pets.items():
                alone = self.fight(1, [id])[0] - self.fight(1, [])[0]
                help = 0
                sk = t.skills[p.row["skill_active_0"]]
                for n in "1234":
                    b = t.buffs.get(sk["buff_id" + n])
                    if b and b["code"] == "atk_up" and sk["buff_target" + n] == "ally_all":
                        help += b["defalt_value"] * sk["buff_duration" + n] / max(5, sk["cool"])
                worth[id] = alone + help * all_in + 1e-9 * p.row["atk"]
            # a pet of better rank is raised at once, so judge it at the level of the others
            top = max(self.pets[i].lv for i in self.deck)
            for id, p in self.pets.items():
                f = p.row["atk"] + p.row["atk_add_value"] * (p.lv - 1)
                g = p.row["atk"] + p.row["atk_add_value"] * (max(p.lv, top * 0.9) - 1)
                worth[id] *= g / f
            self.deck = sorted(worth, key=lambda i: -worth[i])[:slots]
        if self.open("PetLevelup"):
            while True:
                can = [p for i, p in self.pets.items() if i in self.deck and p.lv < t.elite[p.row["rank"]][p.elite]["limit_level"]]
                if not can:
                    can = [p for p in self.pets.values() if p.lv < t.elite[p.row["rank"]][p.elite]["limit_level"]]
                    if not can:
                        break
                p = min(can, key=lambda p: p.lv)
                if not self.pay(MILK, 250 * p.lv + 750):
                    break
                p.lv += 1
                self.done["pet_lvup"] += 1
        if self.open("PetGrowthParts"):
            for id in self.deck:
                p = self.pets[id]
                stone = 621001 + ("water", "fire", "nature", "light", "dark").index(p.row["attr"])
                while True:
                    part = min((0, 5, 4, 2), key=lambda i: (p.growth[i] >= t.growth[i]["max_lv"], p.growth[i]))
                    if p.growth[part] >= t.growth[part]["max_lv"] or not self.pay(stone, t.growth[part]["cost_base"] + t.growth[part]["cost_add"] * p.growth[part]):
                        break
                    p.growth[part] += 1
                    self.done["pet_growth_up"] += 1
        if self.open("PetPotential"):
            good = {"AtkPer": 1, "BossDmg": 0.7, "SkillDmg": 0.4, "CriDmg": 0.4}
            for _ in range(60):
                can = [i for i in self.deck if "Potential" in self.specials(self.pets[i])]
                if not can:
                    break
                id = min(can, key=lambda i: sum(good.get(s, 0) * v for s, v, _ in self.pets[i].pot))
                p = self.pets[id]
                n = sum(1 for x in t.slots[p.row["rank"]] if x <= p.lv)
                p.pot += [("None", 0, 0)] * (n - len(p.pot))
                lock = [good.get(s, 0) * v >= 0.05 for s, v, _ in p.pot]
                if all(lock) or not self.pay(DICE, 5 + 5 * sum(lock)):
                    break
                self.done["pet_potential_roll"] += 1
                for i in range(n):
                    if not lock[i]:
                        r = self.rnd.choices(t.potentials, [x["rate"] for x in t.potentials])[0]
                        p.pot[i] = (r["stat_type"], self.rnd.uniform(r["min_value"], r["max_value"]), r["rank"])

    def manage(self, worry=False):
        """One look at all menus."""
        t = self.t
        if self.spends != "all":
            if self.spends == "gold":
                self.train(worry)
                self.calc()
            return
        if self.open("SummonStaff"):
            for kind, ticket, lock in (("Equip_Summon_Staff", 600008, "SummonStaff"), ("Equip_Summon_Book", 600007, "SummonBook")):
                if self.open(lock):
                    n = int(self.have[ticket])
                    self.pay(ticket, n)
                    self.pull_gear(kind, ticket, n)
        if self.open("SummonPet"):
            while self.pay(600006, 1):
                self.pull_pet()
            if self.stuck:                             # in need, even the last sweets go
                while self.pay(DIA, 300):
                    if self.rnd.random() < 0.5:
                        self.pull_pet()
                    else:
                        self.pull_gear("Equip_Summon_Staff", 0, 3)
            while self.have[DIA] >= 1500:              # half for pets, half for staffs and books
                self.pay(DIA, 1500)
                for _ in range(3):
                    self.pull_pet()
                self.pull_gear("Equip_Summon_Staff", 0, 3)
                self.pull_gear("Equip_Summon_Book", 0, 3)
        self.tend_gear()
        if self.open("WitchStepup") and self.step + 1 < len(t.steps):
            nxt = t.steps[self.step + 1]
            trial = t.trials[self.step]
            if all(not nxt[c] or nxt[c] in self.gear for c in ("condition_1", "condition_2")) and (
                    self.pay(ARCANE, nxt["cost"]) or self.beats(trial["boss"], trial["boss_lv"], trial["limit_time"])):
                self.step += 1
                self.event(f"witch step {self.step + 1}, {t.steps[self.step]['slot']} pet slots")
        self.tend_pets()
        if self.open("LabAlchemy"):
            n = int(self.have[OBSIDIAN] // 1000)
            self.pay(OBSIDIAN, 1000 * n)
            self.done["do_alchemy"] += n
            pool = [(t.alchemy[f"pool_{i}"], t.alchemy[f"pool_rate_{i}"]) for i in range(20) if f"pool_{i}" in t.alchemy]
            for _ in range(n):
                self.grant(parts(self.rnd.choices([x for x, _ in pool], [w for _, w in pool])[0]))
        if self.open("LabResearch"):
            while True:
                can = [r for r in t.research if self.lab[r["id"]] < r["max_lv"] and all(self.lab[q["id"]] >= q["max_lv"] for q in t.opened_by[r["id"]])]
                if not can:
                    break
                r = min(can, key=lambda r: self.lab[r["id"]])
                if not self.pay(STUDY, self.lab[r["id"]] + 1):
                    break
                self.lab[r["id"]] += 1
        if self.open("Collection"):
            for r in t.sets:
                while True:
                    c = t.set_cond.get(r["condition_id_start"] + self.sets[r["id"]])
                    if not c or c["id"] > r["condition_id_end"]:
                        break
                    pets = [c[f"pet_id_{i}"] for i in range(6) if c[f"pet_id_{i}"]]
                    if not all(i in self.pets and self.pets[i].elite >= c["goal"] for i in pets):
                        break
                    self.grant(parts(c["reward"]))
                    self.sets[r["id"]] += 1
        if self.open("TimeAttackShop"):
            for r in self.t.medals:
                id, n, _ = parts(r["cost"])[0]
                if self.rnd.random() < 0.5 and self.pay(id, n):
                    self.grant(parts(r["reward"]))
        self.calc()
        self.train(worry)
        self.calc()

    # ------------------------------------------------ the clock
    def quests(self, share):
        for id, n in DAILY.items():
            self.gain(id, math.floor(n * share))

    def event(self, text):
        self.news.append((self.clock, self.day, text))

    def spend_time(self, s):
        self.clock += s
        self.left -= s

    def expeditions(self, now):
        if not self.open("Expedition"):
            return
        t = self.t
        lv = next((r for r in t.exp_lv if r["need_exp"] > self.trip_exp), t.exp_lv[-1])
        for trip in [x for x in self.trips if x[0] <= now]:
            self.trips.remove(trip)
            self.grant(parts(trip[1]["reward"]))
            self.trip_exp += trip[1]["exp"]
            self.done["complete_expedition"] += 1
        spare = len(self.pets) - len(self.deck)
        while len(self.trips) < min(lv["max_slot_cnt"], spare // 2):
            rank = self.rnd.choices(range(1, 6), [lv[f"rate_{i}"] for i in range(5)])[0]
            offer = self.rnd.choice([r for r in t.exp_pool if r["rank"] == rank])
            self.trips.append((now + offer["time"] * 60, offer))
            self.done["start_expedition"] += 1

    def tickets(self):
        """Uses the day's dungeon tickets at the highest step that falls."""
        t = self.t
        seconds = 0
        if self.open("AttrDungeon"):
            weekday = self.day % 7
            attr = lambda i: ("water", "fire", "nature", "light", "dark").index(self.pets[i].row["attr"])
            while self.pay(680002, 1):
                needy = sorted(self.deck, key=lambda i: sum(self.pets[i].growth))
                a = next((attr(i) for i in needy if attr(i) == weekday), attr(needy[0]))
                rows = [r for r in t.attr if r["attribute"] == a + 1]
                s = self.attr_step[a]
                if s < len(rows) and self.beats(rows[s]["boss"], rows[s]["boss_lv"], rows[s]["limit_time"]):
                    self.attr_step[a] = s = s + 1
                    seconds += RUN + 15
                if s == 0:
                    self.have[680002] += 1
                    break
                self.grant(rewards(rows[s - 1], "reward_"), 2 if a == weekday or weekday > 4 else 1)
                self.done["play_attr"] += 1
        if self.open("GoldDungeon"):
            while self.pay(680006, 1):
                s, dps = self.gold_step, self.fight(GOLD_PLACES)
                def kills(s):
                    r = t.gold[s]
                    hp = t.monster(210001, r["monsterlv"])[0]
                    time, n = r["limit_time"] / GAME_SPEED, 0
                    for w in range(5):
                        each = max(1 / dps[1], hp * (1 + w * r["hp_add_rate"]) / dps[0])
                        k = min(GOLD_PLACES, int(max(0, time - 0.5) / each))
                        n += k
                        time -= 0.5 + GOLD_PLACES * each
                        if k < GOLD_PLACES:
                            break
                    return n
                rank = lambda n: next(r for r in t.gold_rank if r["min"] <= n <= r["max"])
                if s < 0 or (s + 1 < len(t.gold) and rank(kills(s))["open_next"]):
                    if s < 0 or kills(s + 1) >= 50:
                        self.gold_step = s = s + 1
                        seconds += RUN + 40
                n = kills(s)
                self.gain(GOLD, math.ceil(t.gold[s]["slain_gold"] * n * rank(n)["rate"]))
                self.grant(rewards(t.gold[s], "clearReward_"))
                self.done["play_gold_dg"] += 1
        if self.open("ExpDungeon"):
            while self.pay(680007, 1):
                s = self.exp_step + 1
                if s < len(t.exp) and self.beats(t.exp[s]["boss"], t.exp[s]["boss_lv"], t.exp[s]["limit_time"]):
                    self.exp_step = s
                    seconds += RUN + 15
                if self.exp_step < 0:
                    self.have[680007] += 1
                    break
                self.grant(rewards(t.exp[self.exp_step], "clear_reward_"))
                self.done["play_exp_dg"] += 1
        if self.open("TimeAttack") and self.pay(680008, 1):
            seconds += RUN + 50
            self.gain(600013, 60)
            self.done["play_timeattack"] += 1
        self.spend_time(seconds)

    def beats(self, boss, lv, limit):
        hp, atk = self.t.monster(boss, lv)
        need = hp / self.fight(1)[0]
        return need < limit / GAME_SPEED * 0.95 and self.lasts(atk, BOSS_GAP) > need

    def climb(self):
        """One tower floor, when it can be won."""
        t = self.t
        if not self.open("Tower") or self.floor >= len(t.tower) or self.floors_today >= KEEP_TOWER:
            return False
        r = t.tower[self.floor]
        limit = r["limit_time"] / GAME_SPEED
        if r["clear_type"] == "Boss_Kill":
            if not self.beats(r["boss_id"], r["monster_lv"], r["limit_time"]):
                return False
            seconds = 15
        else:
            hp, atk = t.crowd(t.groups[r["group_id"]], r["monster_lv"])
            dps, rate = self.fight(8)
            each = max(1 / rate, hp / dps)
            if r["clear_type"] == "Count_Kill" and r["target_kill_count"] * each * 1.2 > limit:
                return False
            if self.lasts(atk * 8, MONSTER_GAP) < limit:
                return False
            seconds = r["target_kill_count"] * each or limit
        self.spend_time(seconds + RUN)
        self.floor += 1
        self.floors_today += 1
        self.done["play_tower"] += 1
        self.grant(rewards(r, "reward_"))
        return True

    def farm_rate(self, n):
        """Seconds per kill on a stage's waves, 0 kills when the witch dies."""
        t = self.t
        s = t.stages[n - 1]
        g = t.groups[s["group_id"]]
        size = WAVE_SIZE[g["json_key"]]
        hp, atk = self.crowd_of(n)
        dps, rate = self.fight(size)
        wave = WALK_IN + size * max(1 / rate, hp / dps)
        if self.lasts(atk * size / 2, MONSTER_GAP) < wave:
            return wave / size * 3             # she falls now and then
        return wave / size

    def crowd_of(self, n):
        s = self.t.stages[n - 1]
        return self.t.crowd(self.t.groups[s["group_id"]], s["monsterlv"])

    def boss_of(self, n):
        return self.t.boss(n)

    def kill(self, n, count):
        s = self.t.stages[n - 1]
        self.done["slain_monster"] += count
        self.done["clr_wave"] += count / WAVE_SIZE[self.t.groups[s["group_id"]]["json_key"]]
        gold = s["gold_monster"] * (1 + self.potential["GoldPer"] + self.rate["GoldPer"])
        self.gain(GOLD, math.floor(gold) * count)
        self.gain(OBSIDIAN, count * min(1, s["monster_kill_reward_rate"] + self.potential["Obsidianper"] + self.rate["Obsidianper"]))

    def win(self, n):
        before = self.highest
        self.highest = n
        self.done["slain_boss"] += 1
        self.done["clr_stg"] += 1
        self.grant(rewards(self.t.stages[n - 1], "clear_reward_"))
        if n <= GUIDE_END:
            for id, c in PER_STAGE.items():
                self.gain(id, c)
        if self.day == 0 and n in (6, 12, 20):          # the first day's quests, as they open and get done
            self.quests(1 / 3)
        new = [c for c, v in self.t.locks.items() if before < v <= n]
        for c in new:
            for id, k in TOURS.get(c, {}).items():
                self.gain(id, k)
        if new:
            self.event("opens " + " ".join(new))
        self.log.append((n, self.clock, self.day, self.fails, self.clock - self.since))
        self.fails, self.since = 0, self.clock

    def play(self, sittings):
        """sittings: (seconds of play, seconds away after it). Returns the log of stages."""
        t = self.t
        self.log, self.news, self.purse, self.days = [], [], [], [Counter()]
        self.clock = self.since = self.fails = 0
        now = 0
        for day, (active, away) in enumerate(sittings):
            self.day, self.left, self.floors_today = day, active, 0
            start = self.clock
            for id, n in ((680002, 2), (680006, 2), (680007, 2), (680008, 1)):
                self.gain(id, n)
            if day:
                self.quests(1)
            self.expeditions(now)
            self.manage()
            self.tickets()
            self.manage()
            self.stuck = False
            while self.left > 0:
                n = min(self.highest + 1, len(t.stages))
                need = 40 * len(self.deck)
                if not self.stuck:
                    while need > 0 and self.left > 0:       # look at the menus every half minute
                        k = min(need, max(1, round(30 / self.farm_rate(n))))
                        self.spend_time(k * self.farm_rate(n))
                        self.kill(n, k)
                        need -= k
                        self.manage(self.worry(n))
                    if self.left <= 0:
                        break
                else:
                    if not self.climb():
                        rate = self.farm_rate(n)
                        self.kill(n, round(20 / rate))
                        self.spend_time(20)
                    self.manage(self.worry(n))
                    self.tickets()
                    if not self.ready(n):
                        continue
                hp, atk, limit = self.boss_of(n)
                dps = self.fight(1)[0] * self.rnd.uniform(0.93, 1.07)
                time = min(limit / GAME_SPEED, self.lasts(atk, BOSS_GAP))
                if hp / dps <= time:
                    self.spend_time(hp / dps + TURN)
                    self.win(n)
                    self.stuck = False
                    if n == len(t.stages):
                        break
                    if self.clock - start > 0:
                        self.expeditions(now + self.clock - start)
                        self.tickets()
                    self.manage(self.worry(n + 1))
                else:
                    self.spend_time(time + TURN)
                    self.fails += 1
                    self.stuck = True
            now += active + away
            s = t.stages[max(self.highest, 1) - 1]
            periods = int(min(away, 75600) / 15) if away >= 600 else 0
            for id, lo, hi in rewards(s, "off_reward_"):
                n = lo * periods
                if id == GOLD:
                    n = math.floor(n * (1 + self.potential["GoldPer"] + self.rate["GoldPer"]))
                self.gain(id, n)
            self.purse.append((self.highest, dict(self.have), self.fight(1)[0]))
            self.done.update({"login_day": 1})
            self.days.append(Counter(self.done, reach_stg=self.highest, reach_tower=self.floor, get_pet=len(self.pets),
                                     total_research_lv=sum(self.lab.values()), witch_stat_total=sum(self.stat.values())))
        return self.log

    def worry(self, n):
        hp, atk, limit = self.boss_of(min(n, len(self.t.stages)))
        return self.lasts(atk, BOSS_GAP) < 1.3 * limit / GAME_SPEED

    def ready(self, n):
        hp, atk, limit = self.boss_of(n)
        need = hp / self.fight(1)[0]
        return need < 0.97 * limit / GAME_SPEED and self.lasts(atk, BOSS_GAP) > need

class Fitter(Player):
    """Meets bosses that fall exactly when the plan says, and notes how strong they would be."""
    def start(self, plan, slack, known=None):
        self.plan, self.slack, self.noted, self.known = plan, slack, {}, known or {}
        return self

    def due(self, n):
        return self.plan(n)

    def crowd_of(self, n):
        dps, rate = self.fight(8)
        return dps * 0.3, self.base["Hp"] * 0.02

    def boss_of(self, n):
        dps = self.fight(1)[0]
        if n in self.known:
            return self.known[n], 0, 30
        if (self.day, self.clock) < self.due(n):
            return dps * 1e3, 0, 30
        return dps * 25 * self.slack, 0, 30

    def win(self, n):
        self.noted[n] = self.known.get(n, self.fight(1)[0] * 25 * self.slack)
        self.strength = getattr(self, "strength", {})
        self.strength[n] = (self.witch["Hp"], self.witch["Atk"], self.fight(1)[0])
        super().win(n)

def paid_by_quests(days):
    """What quests, attendance and events pay to a player whose counts stand in `days`, evening by evening."""
    total = Counter()
    def pay(row, times=1, column="reward"):
        for id, lo, hi in parts(row[column]):
            total[id] += (lo + hi) / 2 * times
    def period(length, rows, column, most):
        """Quests that begin anew every `length` days."""
        for first in range(0, len(days) - length, length):
            done = days[first + length] - days[first]
            tiers = {r["id"]: min(done[r["type"]] // r["goal"], most(r)) for r in rows}
            cleared = Counter({column: len([r for r in rows if tiers[r["id"]]])})
            for r in rows:
                pay(r, min(cleared[column] // r["goal"], 1) if r["type"] == column else tiers[r["id"]])
    quests = table("QuestTable")
    for length, kind, cleared in (1, "Daily_Quest", "clear_dailyquest"), (7, "Weekly_Quest", "clear_weeklyquest"):
        period(length, [r for r in quests if r["quest_type"] == kind], cleared, lambda r: 1)
    season = table("QuestTabListTable")[0]["quest_key"]
    period(7, [r for r in table("TimeLimitQuestTable") if r["quest_key"] == season], "", lambda r: r["max_level"])
    end = days[-1]
    for r in table("AchievementTable"):
        reached = end[r["type"]] // r["goal"]
        if r["goal_reset"]:             # each goal, one, two, three times as high, is counted from nothing
            reached = (math.isqrt(8 * int(reached) + 1) - 1) // 2
        pay(r, min(reached, r["max_level"] or math.inf))

    calendars = defaultdict(list)
    for r in table("EventLoginTable"):
        calendars[r["id"]].append(r)
    for rows in calendars.values():
        for day in range(len(days) - 1):
            pay(rows[day % len(rows)])
    for r in table("EventPassRewardTable"):
        pay(r, end["reach_stg"] >= r["quest_value"], "reward_normal")
    for r in table("EventQuestRewardTable"):
        pay(r, end["slain_boss"] >= r["goal"])
    week = days[min(10, len(days) - 1)]
    won = [r for r in table("EventQuest_SevenDayQuestTable") if week[r["type"]] >= r["goal"]]
    for r in won:
        pay(r)
    for r in table("EventSevenDayQuestTable"):
        for i in "1234":
            pay(r, len(won) >= r["clear_reward_cnt_" + i], "clear_reward_" + i)
    return total

def clock(s):
    return f"{int(s // 3600)}:{int(s % 3600 // 60):02}:{int(s % 60):02}"

NAMES = {GOLD: "gold", DIA: "diamonds", 600006: "pet ticket", 600008: "staff ticket", 600007: "book ticket", MILK: "milk", ARCANE: "arcane", OBSIDIAN: "obsidian", STUDY: "research coin", DICE: "dice", 610014: "staff stone", 610013: "book stone",
         621001: "water stone", 621002: "fire stone", 621003: "nature stone", 621004: "light stone", 621005: "dark stone", 600013: "time attack medal"}

def big(x):
    return f"{x:.0f}" if x < 1e5 else f"{x:.1e}".replace("e+", "e")

def purse(p):
    print("  currency        in        out       left")
    for id, name in NAMES.items():
        print(f"  {name:12}{big(p.got[id]):>9}{big(p.paid[id]):>11}{big(p.have[id]):>11}")

def state(p):
    deck = ", ".join(f"{p.pets[i].row['code'][4:]} {p.pets[i].row['rank']} lv{p.pets[i].lv} e{p.pets[i].elite}" for i in p.deck)
    stats = " ".join(f"{r['stat_type']} {p.stat[r['id']]}" for r in p.t.stats)
    print(f"  witch: attack {big(p.witch['Atk'])}, life {big(p.witch['Hp'])}, {1 - p.passes(p.witch['Def']):.0%} of a hit held off; damage a second {big(p.fight(1)[0])}; step {p.step + 1}; trained {stats}")
    print(f"  deck: {deck}")
    print(f"  staff grade {p.t.gear[p.worn['Staff']]['grade']} lv{p.gear[p.worn['Staff']][0]}, book grade {p.t.gear[p.worn['Book']]['grade']} lv{p.gear[p.worn['Book']][0]}; summon levels {[v[0] for v in p.summon.values()]}; "
          f"tower {p.floor}, attribute {p.attr_step}, gold {p.gold_step}, exp {p.exp_step}; research {sum(p.lab.values())}, pets {len(p.pets)}")

def main():
    t, mode = Tables(), sys.argv[1] if len(sys.argv) > 1 else ""
    if mode == "fit":
        return fit(t)
    habit = mode or "all"
    print("FIRST HOUR, spending: " + habit)
    p = Player(t, spends=habit)
    log = p.play([(3600, 0)])
    others = [Player(t, seed, habit) for seed in range(2, 11)]
    waits = defaultdict(list)
    for q in others:
        for n, c, d, f, took in q.play([(3600, 0)]):
            waits[n].append(took)
    print("  stage  falls at  took   lost before   nine others: usual, longest wait")
    for n, c, d, f, took in log:
        w = sorted(waits[n]) or [0]
        print(f"  {n:5}  {clock(c):>8}  {took:4.0f}s  {f or ' '}             {w[len(w) // 2]:4.0f}s {w[-1]:5.0f}s")
    for c, d, text in p.news:
        print(f"  {clock(c)}  {text}")
    state(p)
    purse(p)
    if mode:
        return
    print("\nFIRST DAY, two hours")
    runs = [Player(t, seed) for seed in range(5)]
    for q in runs:
        q.play([(7200, 0)])
    p = runs[0]
    print("  stage after 2 h, five players:", [q.highest for q in runs])
    print("  longest wait for a stage:", f"{max(x[4] for x in p.log):.0f}s at stage {max(p.log, key=lambda x: x[4])[0]}")
    for m in range(10, 121, 10):
        print(f"  {m:3} min: stage {max([x[0] for x in p.log if x[1] <= m * 60], default=0)}", end="\n" if m % 30 == 0 else "")
    state(p)
    purse(p)
    print("\n30 DAYS of 30 minutes")
    runs = [Player(t, seed) for seed in range(3)]
    for q in runs:
        q.play([(1800, 84600)] * 30)
    p = runs[0]
    print("  stage after 30 days, three players:", [q.highest for q in runs])
    gap = lambda q: max(b[0] for b in day_gaps(q.purse))
    print("  days in a row without a new stage, at most:", [gap(q) for q in runs])
    print("  day: stage, what lies in the purse in the evening")
    for d in (0, 1, 2, 3, 4, 6, 9, 13, 19, 24, 29):
        hi, have, dps = p.purse[d]
        print(f"  {d + 1:3}: {hi:4}  damage {big(dps)}  " + "  ".join(f"{NAMES[i]} {big(have.get(i, 0))}" for i in (DIA, MILK, ARCANE, STUDY, DICE, 610014, 610013, 621001)))
    state(p)
    purse(p)
    print("  quests, attendance and events a day: the tables pay, the simulation takes for granted (DAILY)")
    paid = paid_by_quests(p.days)
    for id, taken in DAILY.items():
        print(f"  {NAMES[id]:12}{paid[id] / 30:9.1f}{taken:9}")

def day_gaps(purse):
    out, last, run = [(0,)], 0, 0
    for hi, *_ in purse:
        run = 0 if hi > last else run + 1
        last = hi
        out.append((run,))
    return out

def fit(t):
    pts = [(0, 0), (1, 75), (5, 420), (8, 800), (10, 1080), (20, 2300), (28, 3600), (50, 7200), (60, 9500)]
    def hours(n):
        for (a, x), (b, y) in zip(pts, pts[1:]):
            if n <= b:
                return (0, x + (y - x) * (n - a) / (b - a))
        return (99, 0)
    f = Fitter(t).start(hours, 0.8)
    f.play([(7200, 0)])
    first = dict(f.noted)
    def days(n):
        d = 2.5 + 27.5 * ((n - 48) / 202) ** 1.08 if n > 48 else 0
        return (int(d), int(d) * 1800 + (d % 1) * 1500)
    g = Fitter(t).start(days, 0.8, first)
    g.play([(1800, 84600)] * 30)
    print("stage  boss hit points  gold/kill   witch life, attack, damage a second")
    for n in list(range(1, 13)) + list(range(15, 401, 5)):
        if n in g.noted:
            w = g.strength[n]
            print(f"{n:5}  {g.noted[n]:.2e}  {t.stages[n - 1]['gold_monster']}  {w[0]:.2e} {w[1]:.2e} {w[2]:.2e}")
    marks = [1, 2, 4, 7, 10, 14, 20, 28, 38, 50, 65, 80, 100, 125, 150, 175, 200, 225, 245]
    near = lambda n: math.exp(sum(math.log(g.noted[i]) for i in range(max(1, n - n // 6), n + n // 6 + 1) if i in g.noted) / sum(1 for i in range(max(1, n - n // 6), n + n // 6 + 1) if i in g.noted))
    print("BOSS_HP = [" + ", ".join(f"({n}, {near(n):.2g})" for n in marks if n in g.noted) + "]")
    print("stage in the evening of each day:", [x[0] for x in g.purse])
    state(f)
    state(g)
    purse(g)

if __name__ == "__main__":
    main()
