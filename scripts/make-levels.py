#!/usr/bin/env python3
"""Writes what follows from the levels: LevelInfo, ChapterInfo, StarCondtionInfo, StageExReward and the parcels of ProduceInfo, and into
levels.tsv how large the raids are, and how hard.

Run it again when levels have changed, or when another table names a parcel that ProduceInfo does not have yet.
A parcel's number says what is in it, so any reward column can name one and this script writes its row:
    resource x 10000 + amount      10200 = 200 coins, 20005 = 5 gems, 30030 = 30 bread, 40002 = 2 runes, 50002 = 2 harvest
    100000 + item x 100 + count    100201 = 1 gold key, 101103 = 3 ribbons of hero 1
    200000 + hero                  200004 = hero 4
Rows of ProduceInfo below 10000 (chests and the like) are written by hand and stay.
"""
import csv, json, math, pathlib

CONTENT = pathlib.Path(__file__).resolve().parent.parent / "content"
COINS, GEMS, BREAD, RUNES, HARVEST = range(1, 6)

# The rhythm of raids; n is the level's number. A ship needs some 17 seconds from the fog to the beach, and two waves are any time between these
# two apart: now two beaches are fought for at once, now there is a pause in which to walk, heal and look out. The first island is for learning.
# In chapter 5 squads need more time, to run down great bows, and so they do wherever brutes come: one of them is worth more than a small wave.
# Where waves follow closely anyway, they stay as they are.
usual_spacing = lambda n, has_giants: (19, 23) if n == 1 else (14, 24) if has_giants or 40 < n < 51 else (9, 21)
fleet_spacing = lambda n: (22, 26) if n < 11 else (24, 28)    # between few, but huge waves
closely, brute = 20, 4
raid_lasts = lambda n: 88 + 9 * ((n - 1) % 10) + 4 * ((n - 1) // 10)    # seconds from the first wave to the last

# The size of raids. A player who has come to an island beats every other time what costs so much a second, less the seconds that his squads
# are on their way, and the more often the less it is: `bench -- career` told all three numbers. With skills and gear, which all have from
# chapter 3 on, he beats a tenth more. For a fleet he has some seconds more to gather. Small bands that come one after another he beats one
# by one, which makes a third more.
pace, on_the_way, steepness = lambda n: (0.65 + 0.0008 * n) * (1.1 if n > 20 else 1), 3, 7
gathering = 10
one_by_one, quickly = 1.35, 17                  # seconds between two waves, below which that holds

# The least time in which all ships can have landed. The server believes no victory before, so it is a tenth below what the plan says: now and
# then a wave finds no room at the shore. `bench -- raids` tells when ships land.
sailing = 15
all_landed = lambda waves, shortest: int(0.9 * ((waves - 1) * shortest + sailing))
# How much of that comes. The first three islands forgive nearly everything, the others each ask for a little more than the one before, and the
# last chapter for most of all.
chapter_begins = (0, 0.65, 0.68, 0.62, 0.67, 0.62, 0.62, 0.86)
share = lambda n: 0.57 if n < 4 else 0.6 + 0.032 * n if n < 11 else chapter_begins[(n - 1) // 10] + 0.009 * ((n - 1) % 10)
gently = 0.85                                   # times that, where a new kind of raiders comes
# From chapter 5 on heroes learn fast, and more raiders come: so many times what pace says. It would be more if they didn't land in several
# places at once, see RaidPlanner
crowd = lambda n: 1 + 0.5 * max(0, n - 40) / 40

# The economy's dials for islands; n is the level's number
fought_for = lambda n: min(25, 9 * (n - 1))     # coins that also somebody gets who loses: raiders carry them
loot = lambda n: 200 + 16 * (n - 40) if n > 40 else 0    # what the raiders of the last four chapters have taken elsewhere: it pays for
                                                # the upper half of the lessons. A third of it is with them, the rest is found once
purse = lambda n: 30 + 2 * n + fought_for(n) + loot(n) // 3    # coins that all raiders of one battle carry
first_coins = lambda n: 30 + n // 2 - fought_for(n) + loot(n) * 2 // 3    # for the first win
first_runes = lambda n: 2 if n > 10 else 1
star_coins = lambda n: 15                       # first star
star_gems, star_harvest = 5, 2                  # second and third star
stars_to_open = lambda chapter: 12 * (chapter - 1)
boss_gems = 30                                  # for a chapter's last island, when nobody joins there
gear_place = 7                                  # this island of chapter c brings piece c of the equipment

# Who is not won on an island comes in ribbons: one for each first win from the first to the last level named
ribbons = {11: (21, 40), 12: (41, 60)}


def table_text(rows, wide=230, narrow=150):
    """JSON with one row a line, in even columns if there is room; a row too long for that is broken between its values."""
    cells = {id: [f"{json.dumps(k)}: {json.dumps(v, ensure_ascii=False)}" for k, v in row.items()] for id, row in rows.items()}
    edge = max((len(id) for id in rows), default=0) + 4
    short = [row for row in cells.values() if sum(map(len, row)) + 2 * len(row) + edge <= wide]
    widths = [max(map(len, column)) + 2 for column in zip(*short)]
    if sum(widths) + edge > wide: widths = [0] * len(widths)

    def line(id, row):
        start = f'"{id}": '.ljust(edge) + "{"
        if row in short: return start + "".join((cell + ", ").ljust(width) for cell, width in zip(row[:-1], widths)) + row[-1] + "}"
        lines = [start]
        for piece in "\n".join(cell + ", " for cell in row)[:-2].replace("], [", "], \n[").split("\n"):
            if len(lines[-1]) + len(piece) > narrow: lines.append(" " * (edge + 3))
            lines[-1] += piece
        return "\n".join(l.rstrip() for l in lines) + "}"

    return "{\n" + ",\n".join("  " + line(id, row) for id, row in cells.items()) + "\n}\n" if rows else "{}\n"


def load(tables, name):
    path = tables / f"{name}.json"
    return json.loads(path.read_text("utf-8")) if path.exists() else {}


def save(tables, name, rows):
    (tables / f"{name}.json").write_text(table_text(rows), "utf-8")


def parcel(number):
    """The row of a parcel, told by its number."""
    if number >= 200000: product = [4, number - 200000, 1, 10000]
    elif number >= 100000: product = [2, (number - 100000) // 100, number % 100, 10000]
    else: product = [1, number // 10000, number % 10000, 10000]
    return {"OutputType": 0, "OutputParam": 0, "Product": [product]}


resource = lambda kind, amount: kind * 10000 + amount
item = lambda id, count: 100000 + id * 100 + count


def flat(value):
    return [n for v in value for n in flat(v)] if isinstance(value, list) else [value]


def named_parcels(tables):
    """Every ProduceInfo number that some table names."""
    columns = """LevelInfo.FirstReward LevelInfo.NormalReward LevelInfo.StarReward StageExReward.Dropid TaskStripInfo.Reward
        SevenDayInfo.reward WarTokenInfo.NormalReward WarTokenInfo.HighReward
        GoodInfo.Awards RechargeInfo.Rewards TreasureBoxInfo.ProduceInfoId"""
    for table, column in (name.split(".") for name in columns.split()):
        for row in load(tables, table).values(): yield from flat([row[column]])
    for row in load(tables, "AdInfo").values():
        if row["RewardType"] == 1: yield row["RewardParams"][0]
    yield from load(tables, "ConfigInfo").get("16", {"Params": []})["Params"]


def plan_raids():
    """Writes what a wave costs, and how hard the island is for heroes as strong as the raiders."""
    path = CONTENT / "levels/levels.tsv"
    heads, *rows = (line.split("\t") for line in path.read_text("utf-8").splitlines())
    first = {}                                  # the island on which each kind of raiders comes first
    for row in rows:
        for enemy in row[heads.index("enemies")].split(): first.setdefault(enemy.split(":")[0], int(row[heads.index("id")]))
    for row in rows:
        l, column = dict(zip(heads, row)), heads.index
        n, is_fleet = int(l["id"]), l["ships"] == "22"
        is_gentle = n in first.values() and n > 1
        shortest, longest = int(l["minWaveSpacing"]), int(l["maxWaveSpacing"])
        if longest > closely:
            shortest, longest = fleet_spacing(n) if is_fleet else usual_spacing(n, f"{brute}:" in l["enemies"])
            if not is_fleet: row[column("waves")] = str(1 + round(raid_lasts(n) / ((shortest + longest) / 2)))
            row[column("minWaveSpacing")], row[column("maxWaveSpacing")] = str(shortest), str(longest)
        part, spacing = share(n) * (gently if is_gentle else 1), (shortest + longest) / 2
        size = pace(n) * (spacing - on_the_way + gathering * is_fleet) * float(l["ground"] or 1) * part * crowd(n)
        if spacing < quickly: size *= one_by_one
        if n > 1: row[column("bountyPerWave")] = str(round(size))    # one squad holds the first, see RaidPlanner
        odds = -steepness * math.log(part * crowd(n))
        row[column("hardness")] = f"{max(0.05, (5 - odds) / 7.5):.2f}"
    path.write_text("\n".join("\t".join(row) for row in [heads] + rows) + "\n", "utf-8")


def main():
    plan_raids()
    tables = CONTENT / "tables"
    levels, chapters, places = (list(csv.DictReader((CONTENT / "levels" / name).read_text("utf-8").splitlines(), delimiter="\t"))
                                for name in ("levels.tsv", "chapters.tsv", "map.tsv"))
    for l in levels: l.update({k: int(l[k] or 0) for k in ("id", "chapter", "index", "houses", "hero", "waves", "bountyPerWave")})

    ways = {int(p["id"]): [int(p["id"]) - int(p["index"]) + int(p[side]) for side in ("leftChild", "rightChild") if p[side]] for p in places}
    info, extra = {}, {}
    for l in levels:
        n, last = l["id"], l["index"] == 10
        first = [resource(COINS, first_coins(n) * (2 if last else 1)), resource(RUNES, first_runes(n) * (3 if last else 1))]
        first += [item(10 + hero, 1) for hero, (start, end) in ribbons.items() if start <= n <= end]
        info[str(n)] = {
            "ChapterBigIndex": l["chapter"], "ChapterSmallIndex": l["index"],
            "Enemies": [list(map(int, e.split(":"))) for e in l["enemies"].split()],
            "StarConditions": [1, 21 if l["chapter"] > 6 else 20, 30],
            "FirstReward": first, "NormalReward": [resource(COINS, purse(n)), 501 + (n - 1) % 12],
            "StarReward": [[resource(COINS, star_coins(n))], [resource(GEMS, star_gems)], [resource(HARVEST, star_harvest)]],
            "Houses": l["houses"], "Raiders": l["waves"] * l["bountyPerWave"], "AllLanded": all_landed(l["waves"], int(l["minWaveSpacing"])),
            "Ways": ways[n] or ([n + 1] if last and n < len(levels) else []),
            "TraitesRewards": [], "WaterBg": "", "IslandBg": "", "ButtomBg": "", "CenterBg": "", "HighBg": ""}
        gems = [resource(GEMS, boss_gems)] if last else []
        if l["hero"]: extra[str(n)] = {"LevelIndex": n, "Dropid": [200000 + l["hero"], *gems], "ShowType": 2}
        elif l["index"] == gear_place: extra[str(n)] = {"LevelIndex": n, "Dropid": [item(100 * l["chapter"] + 1, 1)], "ShowType": 2}
        elif last: extra[str(n)] = {"LevelIndex": n, "Dropid": gems, "ShowType": 3}
    save(tables, "LevelInfo", info)
    save(tables, "StageExReward", extra)

    save(tables, "ChapterInfo", {
        c["chapter"]: {"name": f"TABLE/CHAPTER/{c['chapter']}/NAME", "tupian": f"chapter-{c['chapter']}", "dectore": [],
                       "MaskColor": c["maskColor"], "UnlockNeedStars": stars_to_open(int(c["chapter"]))} for c in chapters})
    star = lambda kind, limit, term: {"ConditonType": kind, "ConditonParam": limit, "ConditonDesc": f"TABLE/STAR/{term}"}
    save(tables, "StarCondtionInfo", {"1": star(1, 0, "HELD"), "20": star(2, 0, "SQUADS_0"), "21": star(2, 1, "SQUADS_1"),
                                      "30": star(3, 0, "HOUSES_0"), "31": star(3, 1, "HOUSES_1")})

    pools = {id: row for id, row in load(tables, "ProduceInfo").items() if int(id) < 10000}
    parcels = sorted({n for n in named_parcels(tables) if n >= 10000})
    save(tables, "ProduceInfo", pools | {str(n): parcel(n) for n in parcels})


if __name__ == "__main__":
    main()
