"""Writes most of content/tables from the curves below and the names in make_names.py.

Turn a knob here, run `python3 make.py && python3 sim.py`, then the table test.
Every curve is a list of (stage, value) points; between them the value grows evenly in percent.
"""
import csv, io, math, os
from make_names import *

HERE = os.path.dirname(os.path.abspath(__file__))
CONTENT = os.path.join(HERE, "..", "..", "content")

# ---------------------------------------------------------------- knobs
EPISODES, PER_EPISODE = 16, 25
STAGES = EPISODES * PER_EPISODE

BOSS_HP = [(1, 3e4), (2, 4.4e4), (4, 1.1e5), (7, 3.8e5), (8, 8.2e5), (10, 1.2e6), (14, 3.1e6), (20, 9.5e6), (28, 3.1e7), (38, 8.6e7), (50, 2.3e8),
           (65, 1.9e9), (80, 1e10), (100, 6.5e10), (125, 4.4e11), (150, 2.6e12), (175, 1.5e13), (200, 1.05e14), (225, 7.5e14), (250, 5.2e15), (300, 1.3e17), (400, 5e19)]
GATE = {8: 1.85}         # a boss that asks the player to grow first
MONSTERS_PER_BOSS = [(1, 16), (5, 25), (20, 45), (50, 60), (400, 60)]    # a boss has the hit points of so many monsters
GOLD = [(1, 10), (7, 50), (10, 85), (25, 420), (50, 3e3), (100, 3e4), (250, 3e6), (400, 2e8)]       # per kill
MILK = [(1, 6), (10, 18), (25, 35), (50, 60), (100, 120), (250, 420), (400, 900)]          # pet potion per 15 s away
MILK_CLEAR = 150         # and for clearing a stage, in such quarter minutes
TOUGHER = 1.33           # newcomers and bosses of each episode have so much more life for the same attack
AWAY_KILLS = 2           # gold for 15 s away, in kills
VAULT_KILLS = 25         # gold for a kill in the gold dungeon, in kills of the main stage
FINALE = 1.25            # boss of an episode's last stage
TIME_ATTACK_BOSS = [boss[0] for boss in BOSSES].index("boss_bullseye")
TIME_ATTACK_LEVEL = 60  # its boss hits no harder than a monster of stage 36, which opens it: the score is what counts
STAT = [  # id, stat, value per level, bonus per devide_lv, top, devide_lv, step needed, price: base, multiply, pow
    (1, "Atk", 20, 0.1, 50000, 10, 0, 8, 0.05, 2.1),
    (2, "Hp", 200, 0.12, 50000, 10, 0, 8, 0.04, 2.1),
    (3, "Def", 3e8, 0, 3000, 10, 0, 8, 0.02, 2.1),
    (4, "Recovery", 8, 0.12, 50000, 10, 0, 8, 0.02, 2.1),
    (5, "Cri", 0.001, 0, 500, 1, 1, 200, 0.15, 3.3),
    (6, "CriDmg", 0.01, 0, 500, 1, 2, 1000, 12, 2.7),
    (7, "AtkPer", 0.015, 0, 1000, 1, 4, 20000, 100, 2.6),
    (8, "HpPer", 0.02, 0, 1000, 1, 4, 20000, 70, 2.6),
    (9, "DefPer", 0.002, 0, 100, 1, 7, 5e6, 6e5, 2.8),
    (10, "RecoveryPer", 0.03, 0, 1000, 1, 7, 5e6, 2000, 2.8),
]
WITCH = dict(atk=800, hp=16000, recovery=300, cri=0.05, cridmg=0, **{"def": 1.2e11})
STEP_COST = [0, 6, 25, 70, 160, 300, 500, 750, 1050, 1400, 1800, 2300]
STEP_SLOT = [1, 2, 3, 4, 5, 5, 5, 5, 5, 5, 5, 5]
STEP_GRADE = [None, 1, 2, 4, 6, 8, 10, 12, 14, 16, 18, 20]       # staff and book grade to own
STEP_TRIAL = [9, 20, 40, 65, 95, 130, 170, 215, 260, 310, 360]    # or, without stones: main stage the trial's boss is worth
GEAR_TOP, GEAR_BASE, GEAR_COST = 20, 1.42, 4                      # top level, multiplier per grade, copies per merge
GEAR_DEF, GEAR_DEF_TOP = 1.19, 13         # the same for a staff's defence, up to this grade; four grades beat the doubling of a last level
SUMMON_EXP = [30, 60, 120, 200, 320, 480, 700, 1000, 1400, 0]     # pulls to leave each summon level
RANK = {  # factor at level 1, per level, factor of defence, price in copies and arcane stones per elite grade
    "R": dict(f=0.60, add=0.020, defence=2.8, need=[2, 4, 7, 11, 16, 24], arcane=[5, 10, 20, 40, 60, 90]),
    "U": dict(f=0.80, add=0.026, defence=3.1, need=[2, 3, 6, 9, 13, 20], arcane=[8, 15, 30, 60, 90, 130]),
    "E": dict(f=1.15, add=0.036, defence=3.4, need=[1, 1, 2, 3, 4, 6], arcane=[12, 25, 50, 90, 140, 200]),
    "L": dict(f=1.70, add=0.050, defence=3.7, need=[1, 1, 1, 2, 2, 3], arcane=[20, 40, 80, 140, 210, 300]),
}
ELITE_LEVEL = {"R": [60, 90, 120, 150, 180, 220, 260], "U": [60, 100, 140, 180, 220, 270, 320],
               "E": [80, 130, 180, 230, 290, 350, 420], "L": [120, 180, 240, 310, 380, 450, 550]}
ELITE_MULT = [1, 1.3, 1.7, 2.2, 2.9, 3.8, 5]
ELITE_DEF = [1, 1.03, 1.06, 1.09, 1.12, 1.15, 1.18]
ELITE_SPECIAL = {"R": ["None", "Potential", "Passive_Open", "Effect", "GlobalBuff", "None", "None"]}
ELITE_SPECIAL["U"] = ELITE_SPECIAL["R"]
ELITE_SPECIAL["E"] = ELITE_SPECIAL["L"] = ["Potential", "Passive_Open", "Effect", "GlobalBuff", "None", "None", "None"]
ROLE = {  # attack, defence, life, recovery beside the rank's factor
    "hitter": (1.15, 0.8, 0.8, 0.8), "quick": (1.05, 0.7, 0.8, 0.9), "sweeper": (1.0, 0.9, 1.0, 0.9), "hexer": (0.95, 0.9, 0.9, 1.0),
    "greedy": (0.9, 0.8, 1.0, 0.8), "leader": (0.9, 1.0, 1.1, 1.1), "healer": (0.8, 1.0, 1.2, 1.7), "guard": (0.85, 1.3, 1.7, 1.2),
}
EFFECT = {"hitter": "AtkMulty", "quick": "AtkMulty", "sweeper": "AtkMulty", "hexer": "AtkMulty", "greedy": "AtkMulty",
          "leader": "AtkMulty", "healer": "RecoveryMulty", "guard": "HpMulty"}
DUNGEON_STEPS = 40
DUNGEON_STAGE = lambda s: 12 + 9 * s                              # main stage that step s of a ticket dungeon is worth
LAST_YEAR = 2040         # of the seasons
TOWER_FLOORS = 200
TOWER_STAGE = lambda f: 9 + 1.9 * f

# ---------------------------------------------------------------- helpers
files = {}               # what is written: texts by their paths below content
texts = {}
def T(key, ko, en):
    """Registers a text and returns its key."""
    if texts.setdefault(key, (ko, en)) != (ko, en):
        raise SystemExit("two texts for " + key)
    return key

def at(points, x):
    """Value of a curve at x: even growth in percent between its points, beyond the last one too."""
    i = 0
    while i < len(points) - 2 and x > points[i + 1][0]:
        i += 1
    (x0, y0), (x1, y1) = points[i], points[i + 1]
    return y0 * (y1 / y0) ** ((x - x0) / (x1 - x0))

def num(v):
    if isinstance(v, float):
        if v.is_integer() and abs(v) < 1e18:
            return str(int(v))
        return format(v, ".6f").rstrip("0").rstrip(".")
    return str(v)

def nice(v):
    """Rounds to two leading digits."""
    if v < 10:
        return max(1, round(v))
    k = 10 ** (int(math.log10(v)) - 1)
    return int(round(v / k) * k)

def write(name, cols, rows):
    for r in rows:
        if len(r) != len(cols):
            raise SystemExit(f"{name}: {len(r)} cells for {len(cols)} columns: {r}")
    files[f"tables/{name}.csv"] = "".join(",".join(line) + "\n" for line in [cols, *([num(c) for c in r] for r in rows)])

ITEM = ["id", "loc_name", "loc_desc", "loc_get", "type", "item_rank", "limit_count", "daily_limit",
        "expand_limit_count_research", "expand_limit_count_crystal"]
def item(id, name, desc, get, type, rank):
    return [id, name, desc, T("Item/Get_" + get, *GET[get]), type, rank, 0, 0, "", 0]

def level(hp_int, hp):
    """Monster level at which a row with hp_int has about hp hit points."""
    return max(1, round(max(0, hp / hp_int - 5) ** (1 / 3)))

def boss_hp(stage):
    """Hit points the boss of a main stage should show, easing included."""
    return at(BOSS_HP, stage) * (FINALE if stage % PER_EPISODE == 0 else 1) * GATE.get(stage, 1)

def easing(stage):
    return 0.5 if stage <= 3 else 0.75 if stage <= 100 else 1

def reward(*pairs):
    """Reward cells; an amount of 0 leaves the cell empty."""
    return [f"{i};{num(int(c))}" if c else "" for i, c in pairs]

BG = ["bg_forest", "bg_cave", "bg_castle"]  # of dungeons
WAY = ["forest", "cave", "castle", "maple", "marsh", "lake", "candy", "ember", "harbour", "maple", "desert", "lake",
       "library", "candy", "harbour", "farmoon"]  # the ground of each episode
BOSS_ROWS = range(8)     # a boss has one for every 50 stages, each with more life for the same attack
def boss_at(k, stage):
    """Id of a boss and his life in MonsterTable."""
    row = min(int(stage - 1) // 50, BOSS_ROWS[-1])
    return 211001 + 1000 * row + 10 * k + BOSSES[k][3], round(BOSSES[k][5] * TOUGHER ** (2 * row))

def known_bosses(stage):
    """Two at first, a new one every nine stages up to the twelfth. From 213 on an heir takes the oldest one's place every 17 stages; the last guards 400."""
    heirs = max(0, int(stage - 196) // 17)
    return range(heirs, heirs + min(12, 2 + int(stage - 1) // 9))

def bosses_in_turn(stages):
    """A boss for each fight of a road, which is told by the main stages that they are worth: a newcomer, else who has waited longest."""
    last, bosses = {}, []
    for i, stage in enumerate(stages):
        k = min(known_bosses(stage), key=lambda k: last.get(k, -1))
        last[k] = i
        bosses.append(boss_at(k, stage))
    return bosses

def boss_of(attr, stage):
    """The latest of an attribute."""
    own = [k for k in range(12) if BOSSES[k][3] == attr]
    return boss_at(max([k for k in known_bosses(stage) if BOSSES[k][3] == attr], default=own[0]), stage)

# ---------------------------------------------------------------- tables
def buffs_and_skills():
    write("BuffTable", ["id", "code", "display", "is_infinity", "buff", "defalt_value", "vfx_name", "trigger", "trigger_value"],
          [[i, c, "true" if show else "false", "true" if endless else "false", kind, v, fx, 0, 0]
           for i, (c, kind, v, endless, show, fx) in BUFFS.items()])
    attr_name = ["Water", "Fire", "Nature", "Light", "Dark", "None"]
    fx = ["fx_water", "fx_fire", "fx_nature", "fx_light", "fx_dark", ""]
    cols = ["id", "loc_name", "icon_name", "category", "attr", "type", "cool", "rate", "vfx", "vfx_delay", "vfx_override_owner",
            "vfx_world_pos_x", "vfx_world_pos_y", "target", "target_count", "target_filter", "dmg_base", "dmg_add_stat", "dmg_add_rate"]
    for n in "1234":
        cols += ["buff_id" + n, "buff_target_count" + n, "buff_duration" + n, "buff_target" + n, "buff_traget_filter" + n, "buff_condition" + n]
    cols += ["loc_desc"] + [f"desc_value_{i:02}" for i in range(12)] + ["max_lv"]
    cols += [f"lvup_stat_{i:02}" for i in range(1, 6)] + [f"max_value_{i:02}" for i in range(1, 6)]
    meaning = {"dmg": "add_damage", "n": "target_count", "rate": "rate"}
    for n in "1234":
        meaning["t" + n], meaning["v" + n] = "buff_duration_" + n, "buff_defaultValue_" + n
    rows = []
    for i, (ko, en, cat, attr, typ, cool, rate, target, count, (stat, share), buffs, dko, den) in SKILLS.items():
        used = [k for k in meaning if "{" + k + "}" in dko + den]
        for j, k in enumerate(used):
            form = {"r": ":P0", "v": ":P0"}.get(k[0], "")
            dko, den = (t.replace("{" + k + "}", "{%d%s}" % (j, form)) for t in (dko, den))
        # Who strikes shows his light on each target: his template names it.
        at_caster = target.startswith(("ally", "pet", "self"))
        r = [i, T(f"Skill/Name_{i}", ko, en), f"skill_{i}", cat, attr_name[attr], typ, cool, rate, fx[attr] if typ == "active" and at_caster else "", 0,
             "true" if at_caster else "false", 10, 0, target, count, "none", 0, stat, share]
        for n in range(4):
            if n < len(buffs):
                b, bc, sec, who, cond = buffs[n]
                r += [b, bc, sec, who, "none", cond]
            else:
                r += [0, 0, 0, "none", "none", "none"]
        r += [T(f"Skill/Desc_{i}", dko, den)] + [meaning[k] for k in used] + ["none"] * (12 - len(used)) + [1] + ["none"] * 5 + [0] * 5
        rows.append(r)
    write("SkillTable", cols, rows)

GLOBAL = []
def gbuff(apply, stat, base, add):
    """Id of a global buff; equal ones share a row."""
    g = (apply, stat, base, add)
    if g not in GLOBAL:
        GLOBAL.append(g)
    return 7001 + GLOBAL.index(g)

def monsters():
    cols = ["id", "name_key", "prefab", "skeleton", "boss", "skin", "rank", "attr", "race", "atk", "def", "hp", "recovery", "cri", "cridmg"]
    cols += [f"skill_{i}" for i in range(6)] + ["skill_common_0", "skill_common_1"]
    rows = []
    for k, (sk, ko, en, race, hp, atk, attrs, ep) in enumerate(MONSTERS):
        name = T("Monster/" + sk, ko, en)
        for a in attrs:
            rows.append([210001 + 10 * k + a, name, "", sk, 0, 1, "R", ATTRS[a], race, atk, 1, kind_int(k), 0, 0, 0] + [0] * 6 + [20011 if hp == 5 else 0, 0])
    for row in BOSS_ROWS:
        for k, (code, ko, en, a, race, _, atk, skill) in enumerate(BOSSES if row == 0 else BOSSES[:TIME_ATTACK_BOSS]):
            id, hp = boss_at(k, 50 * row + 1)
            fights_like = code if k == TIME_ATTACK_BOSS else BOSSES[k % 12][0]
            rows.append([id, T("Monster/" + code, ko, en), fights_like, code, 1, 0, "L", ATTRS[a], race, atk, 1, hp, 0, 0, 0, skill] + [0] * 7)
    write("MonsterTable", cols, rows)

def kind_int(k):
    return round(MONSTERS[k][4] * TOUGHER ** (MONSTERS[k][7] - 1))

def group_of(episode):
    """Ordinary monsters of an episode: the newcomers and some old acquaintances, all colours."""
    known = [k for k, m in enumerate(MONSTERS) if m[7] <= episode]
    kinds = known[-3:] + [known[(episode * 5) % len(known)]] if episode > 13 else known[-4:]
    kinds = sorted(set(kinds))
    return [(k, a) for k in kinds for a in MONSTERS[k][6]]

def crowd_int(episode):
    g = group_of(episode)
    return sum(kind_int(k) for k, a in g) / len(g)

SCRIPTS = ["stage_trickle", "stage_pairs", "stage_columns", "stage_swarm"]
def script_of(episode):
    return SCRIPTS[min(episode - 1, 3)] if episode < 5 else SCRIPTS[2 + episode % 2]

def main_stages():
    gcols = ["id", "json_key"] + [f"monster_id_{i}" for i in range(21)]
    grows = []
    for e in range(1, EPISODES + 1):
        ids = [210001 + 10 * k + a for k, a in group_of(e)][:21]
        grows.append([e, script_of(e)] + ids + [0] * (21 - len(ids)))
    for t in range(4):       # tower: its own scripts
        ids = [210001 + 10 * k + a for k, a in group_of(4 * t + 3)][:21]
        grows.append([101 + t, ["tower_ring", "tower_rush"][t % 2]] + ids + [0] * (21 - len(ids)))
    write("StageGroupTable", gcols, grows)

    cols = ["stage", "difficulty", "boss", "group_id", "epi_id", "stage_id", "monsterlv", "boss_lv", "gold_monster", "monster_kill_reward_rate",
            "bg_prefab", "limit_time"] + [f"clear_reward_{i}" for i in range(4)] + [f"off_reward_{i}" for i in range(4)]
    rows, last_m = [], 0
    for n, (boss, boss_int) in enumerate(bosses_in_turn(range(1, STAGES + 1)), 1):
        e, s = (n - 1) // PER_EPISODE + 1, (n - 1) % PER_EPISODE + 1
        finale = s == PER_EPISODE
        avg = crowd_int(e)
        mlv = max(last_m, level(avg, at(BOSS_HP, n) / at(MONSTERS_PER_BOSS, n)))
        blv = level(boss_int, boss_hp(n) / easing(n))
        last_m = mlv
        gold = nice(at(GOLD, n))
        clear = reward((600001, nice(at(GOLD, n) * 150)), (600003, 100 if finale else 30),
                       (610010, 3 + n // 20 + (10 if finale else 0) if n >= 3 else 0),
                       (600005, nice(at(MILK, n) * MILK_CLEAR)))
        away = reward((600001, nice(at(GOLD, n) * AWAY_KILLS)), (600005, nice(at(MILK, n))), (610012, 1 + n // 80), (0, 0))
        rows.append([n, min(5, 1 + n // 80), boss, e, e, s, mlv, blv, gold, round(0.08 + 0.0003 * n, 4), "bg_" + WAY[e - 1], 45 if finale else 30]
                    + clear + away)
    write("StageTable", cols, rows)

def witch():
    write("WitchTable", ["id", "loc_name", "code", "attr", "race", "atk", "def", "hp", "recovery", "cri", "cridmg"],
          [[100001, T("Witch/Name", "마들렌", "Madeleine"), "witch", "none", "none"] + [WITCH[c] for c in ("atk", "def", "hp", "recovery", "cri", "cridmg")]])
    write("WitchStatTable", ["id", "stat_type", "base_stat_per", "add_stat_per", "max_lv", "devide_lv", "condition_stepup", "gold_base",
                             "gold_factor_divide", "gold_factor_multiply", "gold_factor_pow"],
          [[i, st, v, a, top, div, step, gb, 1, mul, p] for i, st, v, a, top, div, step, gb, mul, p in STAT])
    rows = []
    for i, (ko, en) in enumerate(STEPS):
        g = STEP_GRADE[i]
        bonus = [round(x * i, 3) for x in (0.25, 0.04, 0.3, 0.3)]
        rows.append([i + 1, T(f"Witch/Step_{i + 1}", ko, en), 731001 + g if g else 0, 732001 + g if g and i > 1 else 0, STEP_SLOT[i], STEP_COST[i],
                     f"step_{i // 3 + 1}", f"witch_step_{i // 3 + 1}"] + bonus)
    write("WitchStepInfoTable", ["id", "loc_desc", "condition_1", "condition_2", "slot", "cost", "skin_name", "icon_name", "atk", "def", "hp", "recovery"], rows)

def equipment():
    cols = ITEM + ["attr", "grade", "next_grade_id", "max_lv", "cost", "merge_reward", "stat_type_0", "stat_value_0", "stat_add_value_0",
                   "stat_type_1", "stat_value_1", "stat_add_value_1", "skill_id", "skeleton_img_name", "skeleton_img_sub_name", "icon_name",
                   "effect_0", "effect_0_base_value", "effect_0_add_value", "eq_type"]
    rows = []
    for first, names, kind, stats, code, own in ((731001, STAFFS, "Staff", ("AtkMulty", "DefMulty"), "staff", "AtkPer"),
                                                 (732001, BOOKS, "Book", ("HpMulty", "RecoveryMulty"), "book", "HpPer")):
        for g, (ko, en) in enumerate(names):
            tier = TIER[g // 4]
            v = GEAR_BASE ** g * (1.25 if kind == "Book" else 1) if g else 1
            second, rise = (GEAR_DEF ** min(g, GEAR_DEF_TOP), 0) if kind == "Staff" else (v, 0.05)
            b = gbuff("Base", own, 0.01, 0.001)
            rows.append(item(first + g, T(f"Equip/{code}_{g + 1:02}", ko, en), T("Equip/Desc_" + tier, *TIER_LINE[tier]), "Equip", "Equipment", tier)
                        + ["none", g, first + g + 1 if g + 1 < len(names) else 0, GEAR_TOP, GEAR_COST, 2 + 2 * g,
                           stats[0], round(v, 3), round(v * 0.05, 4), stats[1], round(second, 3), round(second * rise, 4), 0,
                           f"{code}_{g + 1:02}", f"book_page_{g + 1:02}" if kind == "Book" else "", f"{code}_{g + 1:02}",
                           b, round(0.01 + 0.006 * g, 4), round(0.0006 * (g + 1), 5), kind])
    write("EquipmentTable", cols, rows)
    lv = []
    for l in range(1, GEAR_TOP):
        top = l == GEAR_TOP - 1          # the last level is paid in arcane stones
        lv.append([l] + [nice((10 + 4 * g) * 1.0) if top else nice((2 + l) * 1.24 ** g) for g in range(30)])
    write("EquipmentLevelupTable", ["lv"] + [f"gold_{g}" for g in range(30)], lv)

def summons():
    keys = [(t, s) for t in range(6) for s in range(4)]              # tier, star: grade = 4 t + s
    names = [f"dia_prob_grade_{t}_{s}" for t, s in keys]
    rows, id = [], 1
    for kind, ticket in (("Equip_Summon_Staff", 600008), ("Equip_Summon_Book", 600007)):
        for l, exp in enumerate(SUMMON_EXP, 1):
            centre = (l - 1) * 1.7 + max(0, l - 6) * 0.8                  # grade with the best odds
            weights = []
            for t, s in keys:
                d = 4 * t + s - centre
                w = 60 * 0.25 ** abs(d)
                weights.append(round(w, 2) if w >= 0.3 and d < 3 else 0)
            if l == 1:
                weights[:3] = 50, 45, 5   # the witch wears the lowest one: ten draws bring a better one to all players but one in 1000
            gift = f"{ticket};{10 + 5 * l}" if l > 1 else ""
            rows.append([id, kind, l, exp, gift] + weights)
            id += 1
    write("UserSummonLevelTable", ["id", "summon_type", "lv", "need_exp", "reward"] + names, rows)
    write("UserSummonItemTable", ["id", "summon_type"] + names,
          [[1, "Equip_Summon_Staff"] + [731001 + 4 * t + s for t, s in keys], [2, "Equip_Summon_Book"] + [732001 + 4 * t + s for t, s in keys]])

def pets():
    power = {"R": 1, "U": 2, "E": 4, "L": 8}
    gift = {"hitter": ("AtkPer", 1), "quick": ("CriDmg", 0.5), "sweeper": ("SkillDmg", 1), "hexer": ("BossDmg", 1), "greedy": ("GoldPer", 1.5),
            "leader": ("AtkPer", 1.2), "healer": ("RecoveryPer", 2), "guard": ("HpPer", 1.5)}
    cols = ITEM + ["code", "attr", "race", "rank", "skill_active_0", "skill_passive_0", "atk", "def", "hp", "recovery", "atk_add_value", "def_add_value",
                   "hp_add_value", "recovery_add_value", "elite_special_type", "elite_special_value"] + [f"global_buff_{i}" for i in range(4)]
    cols += ["illust_x", "illust_y", "illust_scale"]
    rows = []
    for i, (code, ko, en, a, race, rank, role, act, pas, dko, den) in PETS.items():
        r, f = RANK[rank], ROLE[role]
        first = [x * k for x, k in zip(f, (r["f"], r["defence"], r["f"], r["f"]))]
        rise = [x * k for x, k in zip(f, (r["add"], 0.01, 4 * r["add"], r["add"]))]
        stat, m = gift[role]
        b1 = gbuff("Base", stat, round(0.005 * power[rank] * m, 4), round(0.0002 * power[rank] * m, 6))
        b2 = gbuff("Pet_" + ATTRS[a].capitalize(), "AtkPer", 0.05, 0.001) if rank == "L" else 0
        rows.append(item(i, T("Pet/" + code, ko, en), T("Pet/Desc_" + code, dko, den), "Summon", "Pet", {"R": "B", "U": "S", "E": "SS", "L": "EX"}[rank])
                    + [code, ATTRS[a], race, rank, act, pas] + [round(x, 3) for x in first] + [round(x, 4) for x in rise]
                    + [EFFECT[role], 1.5 if rank in "RU" else 1.8 if rank == "E" else 2.2, b1, b2, 0, 0, 0, 0, 1])
    write("PetTable", cols, rows)

    rows = []
    for rank, r in RANK.items():
        for g in range(7):
            last = g == 6
            m, defence = ELITE_MULT[g], ELITE_DEF[g]
            rows.append([rank, g, ELITE_LEVEL[rank][g], 0 if last else r["need"][g], 0 if last else r["arcane"][g], ELITE_SPECIAL[rank][g], "true" if last else "false", m, defence, m, m])
    write("PetEliteTable", ["rank", "elite", "limit_level", "need_count", "need_arcane", "special", "is_max",
                            "multiply_atk", "multiply_def", "multiply_hp", "multiply_recovery"], rows)
    rows = []
    for p, (ko, en) in enumerate(GROWTH):
        base, add, top = ((1, 0.03, 50), (1, 0.02, 50), (1, 0.04, 50), (1, 0.04, 50), (0, 0.01, 40), (0, 0.02, 50))[p]
        rows.append([p, T(f"Pet/Growth_{p}", ko, en), 20, 12 if p == 4 else 8, base, add, top])
    write("PetGrowthTable", ["parts", "loc_name", "cost_base", "cost_add", "value_base", "value_add", "max_lv"], rows)
    stats = [("AtkPer", 1), ("HpPer", 1.5), ("DefPer", 2), ("RecoveryPer", 2), ("GoldPer", 0.6), ("BossDmg", 1), ("SkillDmg", 1.2), ("CriDmg", 1), ("Obsidianper", 0.05)]
    tiers = [("C", 0.01, 0.02, 40), ("B", 0.02, 0.03, 30), ("A", 0.03, 0.05, 17), ("S", 0.05, 0.08, 9), ("SS", 0.08, 0.12, 3), ("SSS", 0.12, 0.18, 1)]
    rows = [[100 * (t + 1) + s + 1, st, round(lo * m, 5), round(hi * m, 5), rank, w]
            for t, (rank, lo, hi, w) in enumerate(tiers) for s, (st, m) in enumerate(stats)]
    write("PetPotentialTable", ["id", "stat_type", "min_value", "max_value", "rank", "rate"], rows)
    write("PetPotentialConditionTable", ["rank", "need_lv"],
          [[rank, lv] for rank, n in (("R", 3), ("U", 3), ("E", 4), ("L", 5)) for lv in (1, 60, 120, 180, 240)[:n]])

def items():
    write("ItemTable", ITEM, [item(i, T(f"Item/Name_{i}", ko, en), T(f"Item/Desc_{i}", dko, den), get, typ, rank)
                              for i, (typ, rank, ko, en, dko, den, get) in ITEMS.items()])

def laboratory():
    rows = [[i, "research_" + icon, gbuff(who, st, v, v), top, ";".join(map(str, opens)), col, 0, place]
            for i, icon, col, place, st, who, v, top, opens in RESEARCH]
    write("LabResearchTable", ["id", "icon_key", "buff_id", "max_lv", "condition", "group", "is_infinity", "pos_y"], rows)
    pool = [("600005;4000;8000", 22), ("610014;15;30", 14), ("610013;15;30", 14), ("600012;2;4", 14), ("610010;3;6", 12), ("600010;4;8", 10),
            ("600003;30;60", 6), ("600008;3;5", 3), ("600007;3;5", 3), ("600006;1;2", 1.5), ("600014;5;10", 0.5)]
    write("LabAlchemyTable", ["id"] + [f"pool_{i}" for i in range(len(pool))] + [f"pool_rate_{i}" for i in range(len(pool))],
          [[1] + [p for p, _ in pool] + [w for _, w in pool]])

def dungeons():
    cols = ["stage_id", "bg_prefab", "attribute", "boss", "boss_lv", "difficulty", "reward_0", "reward_1", "reward_2", "limit_time"]
    rows = []
    for a in range(5):
        for s in range(1, DUNGEON_STEPS + 1):
            st = DUNGEON_STAGE(s - 1)       # the first step falls to who has just found the dungeon
            boss, boss_int = boss_of(a, st)
            id = 100 * (a + 1) + s
            rows.append([id, BG[a % 3], a + 1, boss, level(boss_int, at(BOSS_HP, st)), min(5, 1 + s // 8),
                         f"{621001 + a};{nice(90 * 1.085 ** s)}", f"600010;{2 + s // 5}", "", 40, id + 1 if s < DUNGEON_STEPS else 0])
    write("AttrDungeonTable", cols + ["next"], rows)
    rows = []
    for i, (st, (boss, boss_int)) in enumerate(zip(STEP_TRIAL, bosses_in_turn(STEP_TRIAL))):
        rows.append([i, BG[i % 3], boss % 10, boss, level(boss_int, at(BOSS_HP, st) * 1.3), min(5, 1 + i // 2), f"600003;{100 + 50 * i}", 40])
    write("WitchStepupDungeonTable", ["stage_id", "bg_prefab", "attribute", "boss", "boss_lv", "difficulty", "reward_0", "limit_time"], rows)
    rows = []
    POT_GUARD = 210004  # one of those that come there: so strong is the dungeon
    for s in range(DUNGEON_STEPS):
        st = DUNGEON_STAGE(s)
        hp = at(BOSS_HP, st) / at(MONSTERS_PER_BOSS, st)
        rows.append([s, min(5, 1 + s // 8), level(kind_int(0), hp * 0.6), nice(at(GOLD, st) * VAULT_KILLS), 60, ["gold_rows", "gold_ring"][s % 2], 0.2, "gold_pot", POT_GUARD, "bg_cave",
                     f"600003;{10 + s}"])
    write("GoldDungeonTable", ["stage_id", "difficulty", "monsterlv", "slain_gold", "limit_time", "wave_json_name", "hp_add_rate", "pot_skeleton_name",
                               "boss_for_ui", "bg_prefab", "clearReward_0"], rows)
    write("GoldDungeonRankTable", ["rank", "min", "max", "rate", "open_next"],
          [[1, 0, 24, 0.6, 0], [2, 25, 49, 0.8, 0], [3, 50, 69, 0.9, 0], [4, 70, 89, 1, 1], [5, 90, 99, 1.2, 1], [6, 100, 1000000, 1.5, 1]])
    rows = []
    worth = [DUNGEON_STAGE(s) for s in range(DUNGEON_STEPS)]
    for s, (st, (boss, boss_int)) in enumerate(zip(worth, bosses_in_turn(worth))):
        rows.append([s, s + 1 if s + 1 < DUNGEON_STEPS else 0, BG[s % 3], boss, level(boss_int, at(BOSS_HP, st)), 40,
                     f"600005;{nice(at(MILK, st) * 1500)}", f"600003;{10 + s}"])
    write("ExpDungeonTable", ["stage", "next", "bg_prefab", "boss", "boss_lv", "limit_time", "clear_reward_0", "clear_reward_1"], rows)
    write("TimeAttackStageTable", ["stage", "bg_prefab", "boss", "boss_lv", "limit_time", "clear_reward_0"],
          [[1, "bg_castle", boss_at(TIME_ATTACK_BOSS, 1)[0], TIME_ATTACK_LEVEL, 60, "600013;60"]])
    give = [(3000, 30), (2000, 20), (1200, 12), (800, 8), (400, 4)]
    write("TimeAttackSeasonRewardTable", ["id", "str_rank", "reward_1", "reward_2"],
          [[i + 1, T(f"Contents/Season_{i + 1}", ko, en), f"600003;{d}", f"600015;{t}"] for i, ((ko, en), (d, t)) in enumerate(zip(RANK_BANDS, give))])
    shop = [("whistle", "600006;1", 5, 40), ("staff", "600008;5", 4, 30), ("book", "600007;5", 4, 30), ("arcane", "610010;20", 5, 40),
            ("study", "600012;5", 4, 30), ("dice", "600010;10", -1, 25)]
    write("TimeAttackShopTable", ["key", "name_key", "priority", "reward", "limit", "cost"],
          [["straw_" + k, "Item/Name_" + r.split(";")[0], i + 1, r, lim, f"600013;{c}"] for i, (k, r, lim, c) in enumerate(shop)])

def tower():
    rows = []
    bosses = iter(bosses_in_turn([TOWER_STAGE(f) for f in range(5, TOWER_FLOORS + 1, 5)]))
    for f in range(1, TOWER_FLOORS + 1):
        st = TOWER_STAGE(f)
        kind = "Boss_Kill" if f % 5 == 0 else ("Count_Kill", "Count_Kill", "Time_Survival", "Count_Kill")[f % 5 - 1]
        if kind == "Boss_Kill":
            boss, boss_int = next(bosses)
            group, lv = 0, level(boss_int, at(BOSS_HP, st))
        else:
            boss, group = 0, 101 + min(3, f // 50)
            lv = level(crowd_int(4 * min(3, f // 50) + 3), at(BOSS_HP, st) / at(MONSTERS_PER_BOSS, st))
        rows.append([f, "bg_castle", min(5, 1 + f // 40), 30 if kind == "Time_Survival" else 45, 60 if kind == "Count_Kill" else 0, kind, group, lv, boss]
                    + reward((600003, 60 if f % 5 == 0 else 15), (610010, 5 + f // 10 if f % 5 == 0 else 2 + f // 40), (600012, 3 if f % 5 == 0 else 0)))
    write("TowerStageTable", ["stage_idx", "bg_prefab", "difficulty", "limit_time", "target_kill_count", "clear_type", "group_id", "monster_lv", "boss_id",
                              "reward_0", "reward_1", "reward_2"], rows)

def contents():
    key = T("Contents/Lock_Stage", "스테이지 {0} 클리어 후 열립니다.", "Opens after stage {0}.")
    write("ContentsLockTable", ["contents", "type", "key_id", "value", "desc_key"], [[c, "reach_stg", 0, v, key] for c, v in LOCKS])

def expeditions():
    rates = [(1, 0, 0, 0, 0), (0.8, 0.2, 0, 0, 0), (0.6, 0.35, 0.05, 0, 0), (0.45, 0.4, 0.15, 0, 0), (0.3, 0.4, 0.25, 0.05, 0),
             (0.2, 0.35, 0.3, 0.13, 0.02), (0.1, 0.3, 0.35, 0.2, 0.05), (0.05, 0.25, 0.35, 0.25, 0.1)]
    need = [60, 180, 450, 1000, 2000, 3800, 6500, 9999999]
    slots = [2, 3, 3, 4, 4, 5, 6, 6]
    ranks = [("길잡이", "Scout"), ("나그네", "Wanderer"), ("짐꾼", "Porter"), ("탐험가", "Explorer"), ("항해사", "Navigator"), ("길의 현자", "Road Sage"), ("별 항해사", "Star Pilot"), ("전설의 일행", "Legendary Party")]
    # a first row with one place gives slot 1 its level
    rows = [[1, 1, 20, 0, T("Expedition/Lv_1", "첫 나들이", "First Outing"), 1] + list(rates[0]) + [0]]
    before = 20
    for i, n in enumerate(need):
        rows.append([i + 2, i + 2, n, before, T(f"Expedition/Lv_{i + 2}", *ranks[i]), slots[i]] + list(rates[i]) + [1 if i == len(need) - 1 else 0])
        before = n
    write("ExpeditionInfoTable", ["id", "lv", "need_exp", "pre_exp", "loc_name", "max_slot_cnt"] + [f"rate_{i}" for i in range(5)] + ["is_max"], rows)
    rows = []
    for i, (ko, en, rank, minutes, exp, (it, lo, hi), cond) in enumerate(EXPEDITIONS, 1):
        r = [i, T(f"Expedition/Offer_{i:02}", ko, en), rank, exp, minutes, f"{it};{lo};{hi}"]
        for c in cond:
            r += list(c)
        rows.append(r)
    write("ExpeditionPoolTable", ["id", "loc_name", "rank", "exp", "time", "reward", "type_0", "type_value_0", "type_1", "type_value_1"], rows)

def collections():
    rows, conds, id = [], [], 1
    for i, (ko, en, members, stat) in enumerate(COLLECTIONS, 1):
        start = id
        for goal in range(7):
            conds.append([id, "Awakening"] + members + [0] * (6 - len(members)) + [goal, f"600003;{50 + 50 * goal}"])
            id += 1
        v = {"AtkPer": 0.08, "GoldPer": 0.08, "BossDmg": 0.08, "DefPer": 0.02}.get(stat, 0.12)
        rows.append([i, T(f"Collection/Set_{i}", ko, en), "Awakening", start, id - 1, gbuff("Base", stat, v, v)])
    write("CollectionTable", ["id", "loc_name", "type", "condition_id_start", "condition_id_end", "buff_id"], rows)
    write("CollectionConditionTable", ["id", "type"] + [f"pet_id_{i}" for i in range(6)] + ["goal", "reward"], conds)

def calendar():
    """Quests for every season, and a legend a month that is easier to find, from December 2026 on."""
    day = lambda month: f"{2026 + month // 12}-{month % 12 + 1:02}-01 00:00:00"
    months = range(11, 12 * (LAST_YEAR + 1 - 2026))
    write("QuestTabListTable", ["quest_key", "loc_name", "loc_desc", "tab_icon", "start_date", "end_date"],
          [[key, "Quest/Tab_" + key, "Quest/Tab_Desc_" + key, icon, day(m), day(m + 3)]
           for i, m in enumerate(months[::3]) for key, icon in [SEASONS[i % len(SEASONS)]]])
    star = {}
    for since, pets in STARS.items():
        later = [m for m in months if day(m) >= since]
        star |= {m: pets[i % len(pets)] for i, m in enumerate(later)}
    if missing := {i for i, pet in PETS.items() if pet[5] == "L"} - set(star.values()):
        raise SystemExit(f"these legends are never the star of a month, see STARS: {missing}")
    write("PickupSummonTable", ["id", "pet_id", "start_date", "end_date", "spine_x", "spine_y"],
          [[i + 1, star[m], day(m), day(m + 1), 0, 0] for i, m in enumerate(months)])

def make():
    """Returns all that is written: texts by their paths below content."""
    for table in (items, buffs_and_skills, monsters, main_stages, witch, equipment, summons, pets, laboratory, dungeons, tower, contents, expeditions, collections, calendar):
        table()
    write("GlobalBuffTable", ["id", "apply_type", "stat_type", "base_value", "add_value"], [[7001 + i] + list(g) for i, g in enumerate(GLOBAL)])
    words = io.StringIO()
    w = csv.writer(words, lineterminator="\n")
    w.writerow(["key", "KOR", "ENG"])
    w.writerows([k, *v] for k, v in texts.items())
    files["texts/tables.csv"] = words.getvalue()
    return files

if __name__ == "__main__":
    for path, text in make().items():
        with open(os.path.join(CONTENT, path), "w", encoding="utf-8", newline="") as f:
            f.write(text)
