#!/usr/bin/env python3
"""Says what is wrong with the balance of content/tables, and nothing when all is well.

    check-tables.py                what the rules of the game take as given: prices, ranges, rows that it asks for by number
    check-tables.py --pictures     lists the pictures that the tables name

Missing columns, broken rows and numbers that lead nowhere are told when the game or ./test loads the tables.
"""
import json, pathlib, re, sys

ROOT = pathlib.Path(__file__).resolve().parent.parent
T, problems = {}, []


def wrong(where, what): problems.append(f"{where}: {what}")


def columns():
    """The texts' keys and the pictures among the columns of all tables, as the classes of their rows mark them."""
    for path in (ROOT / "protocol/tables").rglob("*Info.cs"):
        for mark, column in re.findall(r"\[(Term|Picture)\] public [^ ]+ (\w+)", path.read_text("utf-8")): yield mark, path.stem, column


def read(folder):
    for path in sorted(folder.glob("*.json")): T[path.stem] = json.loads(path.read_text("utf-8"))


def flat(value): return [n for v in value for n in flat(v)] if isinstance(value, list) else [value]


def named(wanted):
    """All texts' keys or pictures that the tables name."""
    return {text for mark, table, column in columns() if mark == wanted and table in T
            for row in T[table].values() for text in flat(row[column]) if text}


def check():
    has = lambda table, id: str(id) in T[table]

    def run(table, first, last):
        """All numbers from first to last, in order."""
        if list(T[table]) != [str(n) for n in range(first, last + 1)]: wrong(table, f"needs the rows {first} to {last}, in order")

    def need(table, ids):
        for id in ids:
            if not has(table, id): wrong(table, f"row {id} is missing, the game asks for it")

    def price(where, triple):
        if len(triple) != 3: wrong(where, f"price {triple} needs [kind, id, count]")
        elif triple[0] not in (1, 2): wrong(where, f"price {triple}: kind is neither 1 (resource) nor 2 (item)")
        elif not has("ResourcesInfo" if triple[0] == 1 else "ItemInfo", triple[1]): wrong(where, f"price {triple}: nothing has this id")
        elif triple[2] < 0: wrong(where, f"price {triple} is below 0")

    # Levels and chapters
    levels = T["LevelInfo"]
    run("LevelInfo", 1, len(levels))
    run("ChapterInfo", 1, 8)
    if len(levels) > 1000: wrong("LevelInfo", "numbers end at 1000")
    places = [(r["ChapterBigIndex"], r["ChapterSmallIndex"]) for r in levels.values()]
    if places != sorted(set(places)): wrong("LevelInfo", "chapters and places in them do not rise with the rows")
    for id, r in levels.items():
        kinds = [e[0] for e in r["Enemies"]]
        if any(len(e) != 2 for e in r["Enemies"]) or len(set(kinds)) < len(kinds):
            wrong(f"LevelInfo {id}", "Enemies needs [kind, strength], each kind once")
        for kind, strength in (e for e in r["Enemies"] if len(e) == 2):
            if not has("MonsterInfo", kind): wrong(f"LevelInfo {id}", f"there is no raider {kind}")
            if not has("EnemyLevelInfo", strength): wrong(f"LevelInfo {id}", f"EnemyLevelInfo has no level {strength}")
        if not 1 <= len(r["StarConditions"]) <= 3: wrong(f"LevelInfo {id}", "needs one to three stars")
        if len(r["StarReward"]) != len(r["StarConditions"]): wrong(f"LevelInfo {id}", "needs a reward for each star")
    stars = 0
    for id, r in T["ChapterInfo"].items():
        if r["UnlockNeedStars"] > stars:
            wrong(f"ChapterInfo {id}", f"asks for more stars ({r['UnlockNeedStars']}) than there are before it ({stars})")
        stars += 3 * sum(l["ChapterBigIndex"] == int(id) for l in levels.values())
    rewarded = [r["LevelIndex"] for r in T["StageExReward"].values()]
    for n in {n for n in rewarded if rewarded.count(n) > 1}: wrong("StageExReward", f"two rows for level {n}, only the last one counts")
    for id, r in T["StageExReward"].items():
        kinds = {p[0] for d in r["Dropid"] if has("ProduceInfo", d) for p in T["ProduceInfo"][str(d)]["Product"]}
        if r["ShowType"] not in (1, 2, 3) or r["ShowType"] == 2 and not kinds & {2, 4} or r["ShowType"] == 3 and kinds != {1}:
            wrong(f"StageExReward {id}", "ShowType does not fit: 1 anything, 2 a hero or item, 3 a resource")
    for id, r in T["StarCondtionInfo"].items():
        if r["ConditonType"] not in (1, 2, 3): wrong(f"StarCondtionInfo {id}", "ConditonType is 1, 2 or 3")

    # What is given
    in_goods = {n for r in T["GoodInfo"].values() for n in r["Awards"]}
    for id, r in T["ProduceInfo"].items():
        for p in r["Product"]:
            if len(p) != 4: wrong(f"ProduceInfo {id}", f"{p} needs [kind, id, count, weight]"); continue
            target = {1: "ResourcesInfo", 2: "ItemInfo", 4: "HeroInfo"}.get(p[0])
            if target and not has(target, p[1]): wrong(f"ProduceInfo {id}", f"{target} {p[1]} is missing")
            elif not target and (p[0] != 5 or int(id) not in in_goods): wrong(f"ProduceInfo {id}", f"kind {p[0]} stands for nothing here")
        weights = [p[3] for p in r["Product"] if len(p) == 4]
        if not weights or set(weights) != {10000} and sum(weights) != 10000:
            wrong(f"ProduceInfo {id}", f"weights are all 10000 (all is given) or add up to it (one is drawn), not {sum(weights)}")

    # Heroes and what they learn
    run("ClassJobInfo", 1, 4)
    run("AttributeLevelInfo", 1, len(T["AttributeLevelInfo"]))
    need("ClassLevelInfo", range(1, 10))
    by_level = {}
    for id, r in T["ClassLevelInfo"].items(): by_level.setdefault((r["Class"], r["Level"]), id)
    for c in (1, 2, 3, 4):
        for l in range(1, 10 if c > 1 else 2):
            if (c, l) not in by_level: wrong("ClassLevelInfo", f"class {c} has no level {l}")
            elif has("ClassLevelInfo", l) and any(T["ClassLevelInfo"][by_level[c, l]][k] != T["ClassLevelInfo"][str(l)][k]
                for k in ("HpAdd", "AttackAdd")):
                wrong(f"ClassLevelInfo {by_level[c, l]}", f"battles take the bonus of row {l}; give both the same")
    for table, columns in {"AttributeLevelInfo": ("AttackIcon", "HpIcon"), "ClassLevelInfo": ("Icon",)}.items():
        for id, r in T[table].items():
            for c in columns:
                if len(r[c]) not in (3, 4): wrong(f"{table} {id}", f"{c} needs three or four pictures")
    for id, r in T["AttributeLevelInfo"].items():
        price(f"AttributeLevelInfo {id}", r["Cost"])
        if r["Cost"][:1] != [1]: wrong(f"AttributeLevelInfo {id}", "Cost is a resource, not an item")
        if min(r["HpAdd"], r["AttackAdd"]) < 1:
            wrong(f"AttributeLevelInfo {id}", "HpAdd and AttackAdd are 1 or more: with 0 in one of them squads take over neither")
    for table, column in (("ClassLevelInfo", "CostRes"), ("ClassJobInfo", "CostRes"), ("SkillLevelInfo", "Cost")):
        for id, r in T[table].items():
            for triple in r[column]: price(f"{table} {id}", triple)
    for id, r in T["SkillLevelInfo"].items():
        if int(id) != r["SkillId"] * 100 + r["Level"]: wrong(f"SkillLevelInfo {id}", "its number is skill x 100 + level")
        if len(r["SkillUnLock"]) != 2 or r["SkillUnLock"][0] not in (1, 2):
            wrong(f"SkillLevelInfo {id}", "SkillUnLock is [1, class level] or [2, level]")
        elif r["SkillUnLock"][0] == 2 and not has("LevelInfo", r["SkillUnLock"][1]):
            wrong(f"SkillLevelInfo {id}", "is unlocked by a level that is missing")
    for id in T["SkillInfo"]:
        if not has("SkillLevelInfo", int(id) * 100 + 1): wrong(f"SkillInfo {id}", "has no first level")
    for id, r in T["HeroInfo"].items():
        n = len(r["Traites"])
        if not n <= 3 or not n == len(r["TraitesLock"]) == len(r["TraitesDesc"]) == len(r["TraitesLockDesc"]):
            wrong(f"HeroInfo {id}", "needs a lock, a text and a lock text for each trait, three at most")
        if any(len(l) != 2 or l[0] != 1 for l in r["TraitesLock"]): wrong(f"HeroInfo {id}", "TraitesLock is [1, class level]")
        if len(r["ClassIcon"]) != 4 or len(r["ClassLevelIcon"]) != 4:
            wrong(f"HeroInfo {id}", "ClassIcon and ClassLevelIcon need four pictures")
        if not has("HeroHeadIconInfo", r["Rarity"] * 3 + 3):
            wrong(f"HeroInfo {id}", f"HeroHeadIconInfo {r['Rarity'] * 3 + 3} is missing for its rarity")
    for table, columns in {"HeroInfo": ("BgColor", "MoralesColor"), "VitalityInfo": ("Color",), "ChapterInfo": ("MaskColor",)}.items():
        for id, r in T[table].items():
            for c in columns:
                if not re.fullmatch("[0-9a-fA-F]{6}([0-9a-fA-F]{2})?", r[c]):
                    wrong(f"{table} {id}", f"{c} needs six or eight hexadecimal digits")
    for id, r in T["EquipInfo"].items():
        if r["Levels"] != [int(id) * 100 + l for l in (1, 2, 3)] or not all(has("ItemInfo", n) for n in r["Levels"]):
            wrong(f"EquipInfo {id}", "Levels are its number x 100 + 1, 2, 3, each of them an item, too")
    for id, r in T["EquipLevelInfo"].items(): price(f"EquipLevelInfo {id}", r["UpgradeCost"])
    on_trail = {thing for stop in T["WarTokenInfo"].values() for gift in stop["NormalReward"] if has("ProduceInfo", gift)
        for kind, thing, *_ in T["ProduceInfo"][str(gift)]["Product"] if kind == 2}
    for id, r in T["ItemInfo"].items():
        if r["DumpCount"] < 1: wrong(f"ItemInfo {id}", "DumpCount is 1 or more")
        if not set(r["GetPath"]) <= {1, 2, 3, 4, 5}: wrong(f"ItemInfo {id}", "GetPath knows 1 to 5")
        if 4 in r["GetPath"] and int(id) not in on_trail: wrong(f"ItemInfo {id}", "GetPath leads to the trail, where no stop has it")

    # Settings
    config = {int(id): r["Params"] for id, r in T["ConfigInfo"].items()}
    for id, count in {1: 1, 2: 2, 3: 1, 6: 1, 7: 1, 9: len(T["HouseTypeInfo"]), 10: 1, 12: 1, 13: 4, 14: 3, 15: 1, 16: 1, 17: 1, 21: 1,
        22: 1, 23: 1, 24: 3, 101: 5, 102: 1, 103: len(T["HeroInfo"]), 104: 2, 105: 1, 106: 1}.items():
        if len(config.get(id, [])) < count: wrong(f"ConfigInfo {id}", f"needs {count} values")
    for id in (15, 21):
        if config.get(id, [1])[:1] == [0]: wrong(f"ConfigInfo {id}", "divides, so it can't be 0")
    for n in config.get(16, []):
        if not has("ProduceInfo", n): wrong("ConfigInfo 16", f"ProduceInfo {n} is missing")
    for n in config.get(102, []):
        if not has("HeroInfo", n): wrong("ConfigInfo 102", f"there is no hero {n}")
    need("FunctionLockInfo", [1])
    for id, r in T["FunctionLockInfo"].items():
        if len(r["LockType"]) != 2 or r["LockType"][0] != 1 or not has("LevelInfo", r["LockType"][1]):
            wrong(f"FunctionLockInfo {id}", "LockType is [1, level]")
    need("ResourcesInfo", range(1, 6))
    need("MonsterInfo", range(1, 9))
    for id, r in T["ClassLevelInfo"].items():
        feared = [int(kind) for kind, raider in T["MonsterInfo"].items() if by_level[r["Class"], 1] in map(str, raider["Weakness"])]
        if r["Class"] > 1 and sorted(r["RestraintEnemy"]) != feared:
            wrong(f"ClassLevelInfo {id}", f"RestraintEnemy and the Weakness of raiders differ: {feared}")
    need("HouseTypeInfo", range(1, 4))
    need("ItemInfo", [2, 3])
    run("EnemyLevelInfo", 1, len(T["EnemyLevelInfo"]))
    before = {"AddHp": -1, "AddAttack": -1}
    for id, r in T["EnemyLevelInfo"].items():
        for c in before:
            if r[c] < before[c]: wrong(f"EnemyLevelInfo {id}", f"{c} is lower than a level before")
            before[c] = r[c]

    # Morale: the bands cover 0 to the maximum, each value once
    need("VitalityInfo", [2, 3])
    bands = {id: r["VitalityRange"] for id, r in T["VitalityInfo"].items()}
    if any(len(b) != 2 or b[0] <= b[1] for b in bands.values()): wrong("VitalityInfo", "VitalityRange is [upper, lower]")
    else:
        for v in range(config.get(6, [100])[0] + 1):
            n = sum(low <= v < up for up, low in bands.values())
            if n != 1: wrong("VitalityInfo", f"{n} bands hold a morale of {v}")
    for id, r in T["VitalityInfo"].items():
        if r["AttackAdd"] < 0: wrong(f"VitalityInfo {id}", "AttackAdd is a bonus, never below 0")

    # Chests and market
    run("TreasureBoxInfo", 1, 3)
    for id, r in T["TreasureBoxInfo"].items():
        if r["TokenCost"]: price(f"TreasureBoxInfo {id}", r["TokenCost"])
        elif id != "3": wrong(f"TreasureBoxInfo {id}", "needs a key")
        ranges = [c["TimesRange"] for c in T["TreasureBoxCostInfo"].values() if c["BoxId"] == int(id)]
        covered(f"TreasureBoxCostInfo, chest {id}", ranges)
    for id, r in T["TreasureBoxCostInfo"].items():
        price(f"TreasureBoxCostInfo {id}", r["CostResource"])
        if r["CostResource"][:2] != [1, 2]: wrong(f"TreasureBoxCostInfo {id}", "chests are paid in gems")
    bread = [r["price"] for r in T["BuyCountPriceInfo"].values() if r["type"] == 1]
    if any(len(p) != 3 for p in bread): wrong("BuyCountPriceInfo", "price is [first, last, gems]")
    covered("BuyCountPriceInfo, type 1", bread)
    for id, r in T["BuyCountPriceInfo"].items():
        if not r["rewards"]: wrong(f"BuyCountPriceInfo {id}", "rewards is empty")
    goods = [r for r in T["GoodInfo"].values() if r["ShopId"] == 1]
    if len(goods) < 4: wrong("GoodInfo", "the market has room for more goods")
    for id, r in T["GoodInfo"].items():
        if not r["Awards"] or len(r["Cost"]) != 3: wrong(f"GoodInfo {id}", "needs Awards and Cost [kind, resource, amount]")
        elif r["Cost"][0] != 3: price(f"GoodInfo {id}", r["Cost"])

    # Adverts, real money
    need("AdInfo", [1, 2, 3, 4, 5, 6, 8, 10, 11, 12, 13])
    for id, r in T["AdInfo"].items():
        if r["AdId"] != int(id) or r["ChannelId"] != 1: wrong(f"AdInfo {id}", "AdId is its number, ChannelId 1")
        if not r["RewardParams"]: wrong(f"AdInfo {id}", "RewardParams is empty")
        elif r["RewardType"] == 1 and not has("ProduceInfo", r["RewardParams"][0]):
            wrong(f"AdInfo {id}", f"ProduceInfo {r['RewardParams'][0]} is missing")
    if len({r["PlatformId"] for r in T["AdInfo"].values()}) > 1: wrong("AdInfo", "rows serve different platforms")
    need("RechargeInfo", [7, 8, 9998])
    kinds = [(id, r["ChargeType"]) for id, r in T["RechargeInfo"].items()]
    if next((id for id, kind in kinds if kind == 2), None) != "8":
        wrong("RechargeInfo", "8, the month card, has to be the first row of ChargeType 2")
    if not any(kind == 0 for _, kind in kinds): wrong("RechargeInfo", "has no gems (ChargeType 0)")
    for kind in (2, 3):
        if not any(r["Type"] == kind and r["Params"] for r in T["PrivilegeInfo"].values()):
            wrong("PrivilegeInfo", f"type {kind} needs a number")

    # Tasks, pass, sign-in
    run("SevenDayInfo", 1, 7)
    run("WarTokenInfo", 1, len(T["WarTokenInfo"]))
    for id, r in T["SevenDayInfo"].items():
        if not r["reward"]: wrong(f"SevenDayInfo {id}", "gives nothing")
        elif id in "27" and has("ProduceInfo", r["reward"][0]) and T["ProduceInfo"][str(r["reward"][0])]["Product"][0][0] not in (2, 4):
            wrong(f"SevenDayInfo {id}", "gives an item")
    exp = -1
    for id, r in T["WarTokenInfo"].items():
        if r["NeedExp"] <= exp: wrong(f"WarTokenInfo {id}", "NeedExp has to rise")
        exp = r["NeedExp"]
    for id, r in T["TaskStripInfo"].items():
        if len(r["Param"]) != {1: 1, 2: 2, 3: 1, 4: 3, 5: 3}.get(r["Type"]):
            wrong(f"TaskStripInfo {id}", "Type 1 and 3 need [target], 2 needs [raider, target], 4 and 5 need [kind, id, target]")
        elif r["Type"] == 2 and not has("MonsterInfo", r["Param"][0]): wrong(f"TaskStripInfo {id}", f"there is no raider {r['Param'][0]}")
    groups = {r["TaskGroup"] for r in T["TaskGroupInfo"].values()}
    if not {1, 2, 3} <= groups: wrong("TaskGroupInfo", "needs tasks for the places 1, 2 and 3")

    # Texts
    texts = dict(line.split("\t")[:2] for line in (ROOT / "content/texts/en.tsv").read_text("utf-8").splitlines())
    for key in sorted(named("Term")):
        if not texts.get(key): wrong("texts/en.tsv", f"has no text for {key}")


def covered(where, ranges):
    """First row first, from 1 on, without gap or overlap."""
    next_one = 1
    for first, last, *_ in ranges:
        if first != next_one or last < first: wrong(where, f"[{first}, {last}] should start at {next_one}")
        next_one = last + 1
    if not ranges: wrong(where, "has no price")


if __name__ == "__main__":
    read(ROOT / "content/tables")
    if "--pictures" in sys.argv: print("\n".join(sorted(named("Picture"))))
    else: check()
    print("\n".join(problems), end="\n" if problems else "")
    sys.exit(bool(problems))
