#!/usr/bin/env python3
"""Helps to translate the game's texts, without having to write their keys.

scripts/translate.py LANG            writes what LANG lacks into artifacts/texts/LANG-01.txt and so on: a number, the English text,
                                     about how many letters there is room for, where it is shown, and which of the game's words
                                     it has, parted by tabs
scripts/translate.py LANG FILE ...   takes in answers: the number, or a key, a tab and the text
scripts/translate.py LANG words      lists texts that name a thing, but not by the word that content/texts/words.tsv has for it.
                                     Some may: "all home" needs no "heroes"
"""
import json
import re
import sys
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
CONTENT = ROOT / "content"
LISTS = ROOT / "artifacts" / "texts"
BATCH = 150

# The first texts, which are needed before the others, have files with names of their own. The game's list of languages knows them.
LANGUAGES = (ROOT / "game/core/texts/LocalizationHelpers.cs").read_text("utf-8")
FIRST_FILES = dict(re.findall(r'"(\w+)"\) \{ FirstCode = "(\w+)"', LANGUAGES))
WIDE = {"ja", "ko", "cn", "tw"}
WORDS = [line.split("\t") for line in (CONTENT / "texts/words.tsv").read_text("utf-8").splitlines()]
WORDS_STAY = WIDE | {"th", "vi", "id", "ms"}    # the others bend them
OTHER_SCRIPTS = WIDE | {"ar", "ru", "th"}    # the others write names of people as English does
NO_BREAK = "\u00a0"


def rows(language):
    """Keys with the columns behind them."""
    file = CONTENT / "texts" / f"{language}.tsv"
    lines = file.read_text("utf-8").split("\n")[1:] if file.exists() else []
    return {key: columns for key, *columns in (line.split("\t") for line in lines if line)}


def first_file(language):
    return CONTENT / f"config_extend_{FIRST_FILES.get(language, language)}.ini"


def first_texts(language):
    file = first_file(language)
    return dict(re.findall(r"^(\w+) = ?(.*);$", file.read_text("utf-8"), re.M)) if file.exists() else {}


def words_in(text, language):
    """The things that an English text names, each with the words that a language has for it."""
    headings, *things = WORDS
    if language not in headings: return {}
    found = {}
    for english, *others in things:
        forms = "|".join(form.removesuffix("s") for form in english.split(", "))
        if re.search(rf"(?<![\w{{])({forms})(s|es|d|ed|ing)?(?![\w}}])", text, re.I):
            found[english] = others[headings.index(language) - 1]
    return found


def uses(text, word, language):
    """Whether a text has a word, however it ends."""
    parts = [word.rstrip("-")] if language in WORDS_STAY else [part[:max(3, -(-len(part) * 3 // 5))] for part in word.split()]
    return all(part.lower() in text.lower() for part in parts)


def write_unusual(language):
    have = rows(language)
    for key, (text, *_) in rows("en").items():
        if key not in have or is_name(key) or key.startswith("ISLAND_NAMES/"): continue
        for thing, words in words_in(text, language).items():
            if not any(uses(have[key][0], word, language) for word in words.split(", ")):
                print(f"{thing}: {words}\t{key}\t{text}\t{have[key][0]}")


def is_name(key):
    return key.startswith("HERO_NAMES/") or re.match(r"TABLE/HERO/\d+/NAME", key)


def lacks(language, have):
    """The keys without a text. Whoever writes as English does needs no names of people."""
    return [key for key in rows("en") if key not in have and (language in OTHER_SCRIPTS or not is_name(key))]


def letters(room, language):
    """How many letters fit at full size. A single line may shrink to 70 %."""
    width, lines, size = map(int, re.match(r"(\d+) × (\d+), (\d+)", room).groups())
    across = width / size / (1 if language in WIDE else 0.54 if "Black" in room else 0.48)
    return f"{across:.0f}, at most {across / 0.7:.0f}" if lines == 1 else f"{across * lines * 0.93:.0f} in {lines} lines"


def write_lists(language):
    have, have_first = rows(language), first_texts(language)
    wanted = {}    # the English text, with its keys, its smallest room, and where it is shown
    english = rows("en")
    for key in lacks(language, have):
        text, shown, room = english[key]
        entry = wanted.setdefault(text, ([], room, shown))
        entry[0].append(key)
        if int(room.split()[0]) < int(entry[1].split()[0]):
            wanted[text] = (entry[0], room, shown)
    for key, text in first_texts("en").items():
        if key not in have_first:
            wanted.setdefault(text, ([], "1160 × 3, 40 SemiBold", "while the game is brought up to date"))[0].append(key)

    LISTS.mkdir(parents=True, exist_ok=True)
    for old in LISTS.glob(f"{language}-*.txt"):
        old.unlink()
    keys, lines = {}, []
    for number, (text, (its_keys, room, shown)) in enumerate(wanted.items(), 1):
        keys[number] = its_keys
        words = "; ".join(f"{thing}: {its_words}" for thing, its_words in words_in(text, language).items())
        lines.append(f"{number}\t{text}\t{letters(room, language)}\t{shown}\t{words}\n")
    (LISTS / f"{language}.json").write_text(json.dumps(keys))
    for batch in range(0, len(lines), BATCH):
        file = LISTS / f"{language}-{batch // BATCH + 1:02}.txt"
        file.write_text("".join(lines[batch:batch + BATCH]), "utf-8")
        print(file.relative_to(ROOT))
    print(f"{len(lines)} texts to translate")


def take_in(language, files):
    keys = json.loads((LISTS / f"{language}.json").read_text())
    english, english_first = rows("en"), first_texts("en")
    texts, first = {key: columns[0] for key, columns in rows(language).items()}, first_texts(language)
    count = 0
    for file in files:
        for line in Path(file).read_text("utf-8").split("\n"):
            if not line.strip():
                continue
            number, _, text = line.rstrip("\r").partition("\t")
            text = text.split("\t")[0].strip()
            its_keys = keys.get(number.strip(), [number])
            if not text or not all(key in english or key in english_first for key in its_keys):
                print(f"not understood: {line}")
                continue
            for key in its_keys:
                if key in english_first:
                    first[key] = text
                else:    # code writes on behind some texts, and most editors lose the blank
                    ends_open = english[key][0].endswith(NO_BREAK) and not text.endswith("：")
                    texts[key] = text + NO_BREAK if ends_open else text
            count += 1
    lines = [f"{key}\t{texts[key]}\n" for key in sorted(texts)]
    (CONTENT / "texts" / f"{language}.tsv").write_text("key\ttext\n" + "".join(lines), "utf-8")
    if first:
        lines = [f"{key} = {first[key]};\n" for key in english_first if key in first]
        first_file(language).write_text("[MESSAGE]\n" + "".join(lines), "utf-8")
    print(f"{count} texts taken in, {len(lacks(language, texts))} keys left")


if __name__ == "__main__":
    if len(sys.argv) < 2:
        sys.exit(__doc__)
    if len(sys.argv) == 2:
        write_lists(sys.argv[1])
    elif sys.argv[2:] == ["words"]:
        write_unusual(sys.argv[1])
    else:
        take_in(sys.argv[1], sys.argv[2:])
