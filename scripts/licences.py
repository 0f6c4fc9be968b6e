#!/usr/bin/env python3
"""Writes down whose work a built game contains, and under which licences: licences.py PROJECT.ASSETS.JSON SYSTEM FILE"""
import collections, json, pathlib, re, sys

texts = pathlib.Path(__file__).with_suffix("")


def tag(nuspec, name):
    found = re.search(rf"<{name}[^>]*>([^<]*)</{name}>", nuspec)
    return found[1].strip() if found else ""


def parts(assets, system):
    """Names and versions of all libraries in the build, .NET first."""
    for framework in assets["project"]["frameworks"].values():
        for pack in framework["downloadDependencies"]:
            if pack["name"].startswith("Microsoft.NETCore.App.Runtime."):
                yield pack["name"], pack["version"].strip("[]").split(",")[0]
    for name, part in next(target for key, target in assets["targets"].items() if key.endswith("/" + system)).items():
        files = [*part.get("runtime", {}), *part.get("native", {})]
        if part["type"] == "package" and any(not file.endswith("_._") for file in files):
            yield name.split("/")


def licences(folder):
    """The texts in a package, or else the one that it names, below the name of whom it belongs to."""
    own = sorted(file for file in folder.iterdir() if re.search("licen[sc]e|notice", file.name, re.I))
    if own:
        return [file.read_text("utf-8-sig", errors="replace").strip() for file in own]
    nuspec = next(folder.glob("*.nuspec")).read_text("utf-8-sig")
    owner = tag(nuspec, "copyright") or "Copyright (c) " + tag(nuspec, "authors")
    return [owner + "\n\n" + (texts / (tag(nuspec, "license") + ".txt")).read_text().strip()]


def main(file, system, target):
    assets = json.loads(pathlib.Path(file).read_text())
    roots = [pathlib.Path(root) for root in assets["packageFolders"]]
    owners = collections.defaultdict(list)
    for name, version in parts(assets, system):
        folder = next(root / name.lower() / version for root in roots if (root / name.lower() / version).is_dir())
        for text in licences(folder):
            owners[text].append(f"{name} {version}")
    rule = "\n\n" + "-" * 80 + "\n\n"
    head = "Skerrywar contains work of others, which they give away under these licences. That of the fonts lies beside them."
    pathlib.Path(target).write_text(rule.join([head, *(", ".join(names) + "\n\n" + text for text, names in owners.items())]) + "\n")


main(*sys.argv[1:])
