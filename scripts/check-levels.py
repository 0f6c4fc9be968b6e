#!/usr/bin/env python3
"""Says what is wrong with the islands, charts and raids in content/levels, and nothing when all is well."""
import csv, itertools, math, pathlib, sys

LEVELS = pathlib.Path(__file__).resolve().parent.parent / "content/levels"
LONGEST, SAILING = 400, 30                      # seconds in which a raid has to be ashore, and that a ship needs to the beach
SHIPS = {"6", "12", "22"}                       # by the men whom they hold
ROOM = 1.35                                     # least distance of two islands, by the sum of their half diagonals
HIGHEST = 15                                    # units from the middle of a chart up to which islands and their names are seen whole
LONG_BLADE, FIRST_LONG_BLADE = 7, 41            # this kind of raider has looks only from this strength on

problems = []


def need(ok, what):
    if not ok: problems.append(what)


def table(name): return list(csv.DictReader((LEVELS / name).read_text("utf-8").splitlines(), delimiter="\t"))


def crosses(a, b, c, d):
    side = lambda p, q, r: (q[0] - p[0]) * (r[1] - p[1]) - (q[1] - p[1]) * (r[0] - p[0])
    return side(a, b, c) * side(a, b, d) < 0 and side(c, d, a) * side(c, d, b) < 0


def check_islands():
    levels = table("levels.tsv")
    scenes, kinds = {s["scene"] for s in table("scenes.tsv")}, {r["kind"] for r in table("raiders.tsv")}
    need([l["id"] for l in levels] == [str(n) for n in range(1, len(levels) + 1)], "levels.tsv: the numbers have gaps")
    need(len({l["name"] for l in levels}) == len(levels), "levels.tsv: a name is there twice")
    need(len({int(l["seed1"]) + int(l["seed2"]) for l in levels}) == len(levels), "levels.tsv: two levels have one island")
    heroes = [l["hero"] for l in levels if l["hero"]]
    for l in levels:
        n, who = int(l["id"]), f'level {l["id"]}'
        need((int(l["chapter"]), int(l["index"])) == ((n - 1) // 10 + 1, (n - 1) % 10 + 1), f"{who}: chapter or index")
        need(l["scene"] in scenes, f'{who}: there is no scene "{l["scene"]}"')
        need(6 <= int(l["width"]) <= 11 and 1 <= int(l["height"]) <= 4, f"{who}: size")
        need(3 <= int(l["houses"]) <= 6, f"{who}: houses")
        need(int(l["coinTarget"]) <= 2 * int(l["houses"]) + 1, f"{who}: the server doesn't believe in houses as rich as that")
        need(0 < int(l["minWaveSpacing"]) <= int(l["maxWaveSpacing"]) < 256, f"{who}: time between waves")
        need(int(l["minimumBeach"]) <= int(l["width"]), f"{who}: asks for more beach than an island of its size has")
        need((int(l["waves"]) - 1) * int(l["maxWaveSpacing"]) + SAILING < LONGEST, f"{who}: the last ship lands too late")
        need(l["ships"].split() and SHIPS.issuperset(l["ships"].split()), f"{who}: there are no such ships")
        for kind, strength in (enemy.split(":") for enemy in l["enemies"].split()):
            known = kind in kinds and int(strength) >= (FIRST_LONG_BLADE if int(kind) == LONG_BLADE else 1)
            need(known, f"{who}: raider {kind}:{strength}")
    need(len(set(heroes)) == len(heroes), "levels.tsv: a hero joins twice")


def check_charts():
    widths = {l["id"]: int(l["width"]) for l in table("levels.tsv")}
    for chapter in table("chapters.tsv"):
        who = f'chart {chapter["chapter"]}'
        places = {p["index"]: p for p in table("map.tsv") if p["chapter"] == chapter["chapter"]}
        point = lambda place: (float(place["x"]), float(place["y"]))
        order, queue = [], ["1"]
        while queue:
            order.append(place := queue.pop(0))
            children = [places[place][side] for side in ("leftChild", "rightChild") if places[place][side]]
            for child in children: need(places[child]["parent"] == place, f"{who}: {child} has another parent than {place}")
            if len(children) == 2: need(point(places[children[0]])[1] > point(places[children[1]])[1], f"{who}: the left child of {place} lies lower")
            queue += children
        need(order == list(places), f"{who}: from the first island on it reads {order}")
        need(max(places, key=lambda p: point(places[p])[0]) == order[-1], f"{who}: the last island doesn't lie farthest to the right")
        for a, b in itertools.combinations(places.values(), 2):
            room = ROOM * (widths[a["id"]] + widths[b["id"]]) * math.sqrt(2) / 2
            need(math.dist(point(a), point(b)) >= room, f'{who}: {a["index"]} and {b["index"]} lie too close')
        for p in places.values(): need(abs(point(p)[1]) <= HIGHEST, f'{who}: {p["index"]} lies beyond the screen\'s edge')
        ways = [(p, places[p["parent"]]) for p in places.values() if p["parent"]]
        for i, (a, b) in enumerate(ways):
            for c, d in ways[i + 1:]:
                meet = len({p["index"] for p in (a, b, c, d)}) < 4
                need(meet or not crosses(*map(point, (a, b, c, d))), f'{who}: the ways to {a["index"]} and {c["index"]} cross')


if __name__ == "__main__":
    check_islands()
    check_charts()
    print("\n".join(problems), end="\n" if problems else "")
    sys.exit(bool(problems))
