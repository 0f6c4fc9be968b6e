#!/usr/bin/env python3
"""Plays the campaign with the numbers of the tables, for players who never pay. Change a table, run it, compare.
"""
import csv, json, math, pathlib, random, statistics

CONTENT = pathlib.Path(__file__).resolve().parent.parent / "content"
DAYS, PLAYERS, MENUS = 60, 40, 1.9              # minutes between two battles: result, training, choosing squads


def load():
    global T, LEVELS, SETTING
    T = {p.stem: json.loads(p.read_text("utf-8")) for p in (CONTENT / "tables").glob("*.json")}
    SETTING = {int(k): row["Params"] for k, row in T["ConfigInfo"].items()}
    lines = (CONTENT / "levels/levels.tsv").read_text("utf-8").splitlines()
    LEVELS = {int(l["id"]): l for l in csv.DictReader(lines, delimiter="\t")}


class Hero:
    def __init__(self, id, hp=1, attack=1, rank=1):
        self.id, self.hp, self.attack, self.rank = id, hp, attack, rank
        self.job, self.skill = SETTING[103][id - 1], 0

    def strength(self):
        attribute, rank = T["AttributeLevelInfo"], T["ClassLevelInfo"][str(self.rank)]
        both = [1 + (attribute[str(level)][column] + rank[column]) / 1000 for level,
            column in ((self.hp, "HpAdd"), (self.attack, "AttackAdd"))]
        return both[0] * both[1]

    def offers(self):
        """(coins, runes, ribbons, what) of each next step."""
        for what in ("hp", "attack"):
            row = T["AttributeLevelInfo"][str(getattr(self, what))]
            if getattr(self, what) < len(T["AttributeLevelInfo"]): yield row["Cost"][2], 0, row["CostFrag"], what
        if self.job == 1:
            yield T["ClassJobInfo"]["2"]["CostRes"][0][2], 0, 0, "job"
            return
        row = T["ClassLevelInfo"][str(self.rank)]
        if self.rank < 9: yield row["CostRes"][0][2], 0, row["CostFrag"], "rank"
        row = T["SkillLevelInfo"].get(str(200 + self.skill + 1))
        if row and self.rank > row["SkillUnLock"][1]: yield *(sum(c[2] for c in row["Cost"] if c[1] == kind) for kind in (1, 4)), 0, "skill"


def chance(level, strength):
    """Of winning: from the island's hardness, and from how strong the player is beside the raiders."""
    raiders = max(int(e.split(":")[1]) for e in LEVELS[level]["enemies"].split())
    row = T["EnemyLevelInfo"][str(raiders)]
    expected = (1 + row["AddHp"] / 1000) * (1 + row["AddAttack"] / 1000)
    return 1 / (1 + math.exp(7.5 * float(LEVELS[level]["hardness"]) - 5 - 3 * math.log(strength / expected)))


def minutes(level):
    """From the squads' landing to the last blow: the first ship sails for a while, and the last raiders hold out for a while."""
    pauses = (int(LEVELS[level][column]) for column in ("minWaveSpacing", "maxWaveSpacing"))
    return ((int(LEVELS[level]["waves"]) - 1) * statistics.mean(pauses) + 60) / 60


def play(daily, extras, seed):
    dice, purse = random.Random(seed), {1: SETTING[101][0], 2: 0, 3: SETTING[101][2], 4: 0, 5: 0}
    heroes = {h: Hero(h) for h in SETTING[102]}
    stars, ribbons, houses, battles, bought, log = {}, {}, 0, 0, [], {"dry": 0, "wins": 0, "heroes60": 0}
    played = 0.0

    def give(ids):
        for id in ids:
            for kind, what, count, weight in pick(T["ProduceInfo"][str(id)]["Product"]):
                if kind == 1: purse[what] += count
                elif kind == 4: join(what)
                elif what in (2, 3): give([what - 1])                       # a key opens its chest
                elif 10 < what < 23:
                    ribbons[what - 10] = ribbons.get(what - 10, 0) + count
                    if what - 10 not in heroes and ribbons[what - 10] >= SETTING[3][0]:
                        ribbons[what - 10] -= SETTING[3][0]
                        join(what - 10)

    def pick(product):
        if all(p[3] == 10000 for p in product): return product
        return dice.choices(product, [p[3] for p in product])[:1]

    def join(h):
        """Whoever joins has learnt as much as those who usually fight."""
        if h in heroes: return
        mean = lambda what: round(statistics.mean(sorted((getattr(x, what) for x in heroes.values()), reverse=True)[:4]))
        heroes[h] = Hero(h, mean("hp"), mean("attack"), mean("rank"))

    def team(): return sorted(heroes.values(), key=lambda h: -h.strength())[:4]

    for day in range(DAYS):
        hours = min(24 - daily / 60, SETTING[10][0] / 3600)
        an_hour = houses * 1.5 * SETTING[9][0] * 3600 / SETTING[15][0] / SETTING[21][0]         # 1.5: some houses are larger
        purse[1] += int(an_hour * hours * (1 + purse[5] / 1000))
        purse[3] = max(purse[3], SETTING[1][0])
        done = [l for l, s in stars.items() if len(s) == 3]
        for _ in range(SETTING[22][0] if done else 0): give(T["LevelInfo"][str(max(done))]["NormalReward"])
        if extras:                                                      # free chests, a task, a stop of the pass
            give([1, 2, 2] + T["TaskStripInfo"]["201"]["Reward"] + T["WarTokenInfo"][str(day % 30 + 1)]["NormalReward"])
        left = daily
        while left > 0:
            nxt = len(stars) + 1
            level = nxt if nxt <= 80 else dice.randint(41, 80)
            if 1 < nxt <= 80 and dice.random() < .18: level = dice.choice([l for l, s in stars.items() if len(s) < 3] or [nxt])
            if purse[3] < 5: log["dry"] += 1; break
            strength, time = statistics.mean(h.strength() for h in team()), minutes(level)
            won = dice.random() < chance(level, strength)
            if not won: time *= .75
            battles, left, played = battles + 1, left - time - MENUS, played + time + MENUS
            purse[3] = min(max(SETTING[1][0], purse[3]), purse[3] - (5 if won else 0) + (time + MENUS) / SETTING[2][0] * SETTING[2][1])
            row = T["LevelInfo"][str(level)]
            coins = T["ProduceInfo"][str(row["NormalReward"][0])]["Product"][0][2] + float(LEVELS[level]["coinTarget"])
            purse[1] += int(coins * (.95 if won else .5))
            if won:
                log["wins"] += 1
                give(row["NormalReward"][1:])
                earned = {0} | {s for s, odds in ((1, .6), (2, .5)) if dice.random() < odds}
                for s in earned - stars.get(level, set()): give(row["StarReward"][s])
                if 2 in earned - stars.get(level, set()): houses += int(LEVELS[level]["houses"])
                if level not in stars:
                    give(row["FirstReward"])
                    for extra in T["StageExReward"].values():
                        if extra["LevelIndex"] == level: give(extra["Dropid"])
                    log[level] = (played / 60, day + 1, battles, statistics.mean(h.strength() for h in team()), len(bought))
                    if level == 60: log["heroes60"] = len(heroes)
                stars[level] = stars.get(level, set()) | earned
            while True:
                def wanted(some): return [(*o, h) for h in some for o in h.offers() if o[1] <= purse[4] and o[2] <= ribbons.get(h.id, 0)]
                offers = wanted(team()) or wanted(heroes.values())
                if not offers: break
                c, r, ribbon, what, hero = min(offers, key=lambda o: o[0])
                if c > purse[1]: break
                purse[1], purse[4], ribbons[hero.id] = purse[1] - c, purse[4] - r, ribbons.get(hero.id, 0) - ribbon
                setattr(hero, what, 2 if what == "job" else getattr(hero, what) + 1)
                bought.append(battles)
    log.update(battles=battles, bought=bought, strength=statistics.mean(h.strength() for h in team()))
    return log


def main():
    load()
    mean = lambda values: statistics.mean(values) if values else float("nan")
    chapters, spans = (1, 4, 7, 8), ((1, 20), (21, 60), (61, 120), (121, 300))
    print("| minutes a day | chests and pass |", " | ".join(f"chapter {c} won" for c in chapters), "| battles an upgrade: to the 20th,",
          f"60th, 120th, 300th | in {DAYS} days: battles, upgrades, strength | heroes after chapter 6 | times out of bread |")
    print("|---" * 9 + "|")
    for daily in (20, 60, 180):
        for extras in (False, True):
            runs = [play(daily, extras, seed) for seed in range(PLAYERS)]

            def at(level):
                hours, days, _, strength, _ = map(mean, zip(*(r[level] for r in runs if level in r)))
                return f"{hours:.1f} h, day {days:.0f}, x{strength:.1f}"

            def pace(first, last):
                bought = mean([sum(first <= b <= last for b in r["bought"]) for r in runs if r["battles"] >= last])
                return f"{(last - first + 1) / bought:.1f}" if bought > 0 else "–"

            total = lambda of: f"{mean([of(r) for r in runs]):.0f}"
            end = f"{total(lambda r: r['battles'])}, {total(lambda r: len(r['bought']))}, x{mean([r['strength'] for r in runs]):.1f}"
            cells = [daily, "yes" if extras else "no", *(at(10 * c) for c in chapters), ", ".join(pace(*s) for s in spans), end,
                     total(lambda r: r["heroes60"]), sum(r["dry"] for r in runs)]
            print("|", " | ".join(map(str, cells)), "|")


if __name__ == "__main__":
    main()
