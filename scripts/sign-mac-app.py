#!/usr/bin/env python3
"""Signs a program for Macs without a Mac, as "codesign --force --deep --sign -" does there: sign-mac-app.py FOLDER.app

A signature without a certificate only says that nothing has changed since. Without one macOS calls the program damaged.
Each library gets its own. Contents/_CodeSignature/CodeResources lists the hashes of all files, and the main program's signature
vouches for that list and for Info.plist.
"""
import hashlib, os, pathlib, plistlib, struct, sys

FOR_SEVERAL_PROCESSORS, APPLE_SILICON = 0xCAFEBABE, 0x0100000C
SEGMENT, SIGNATURE = 0x19, 0x1D     # commands to whoever loads a program
PROGRAM = 2                         # a file of this type can be started
PAGE, LOADED_PAGE = 0x1000, 0x4000
WITHOUT_CERTIFICATE = 2

# What codesign writes down about the kinds of files. Of a file that fits several of them the heaviest counts.
OLD_RULES = {
    "^Resources/": True,
    r"^Resources/.*\.lproj/": {"optional": True, "weight": 1000.0},
    r"^Resources/.*\.lproj/locversion.plist$": {"omit": True, "weight": 1100.0},
    r"^Resources/Base\.lproj/": {"weight": 1010.0},
    "^version.plist$": True,
}
RULES = {
    r".*\.dSYM($|/)": {"weight": 11.0},
    r"^(.*/)?\.DS_Store$": {"omit": True, "weight": 2000.0},
    "^(Frameworks|SharedFrameworks|PlugIns|Plug-ins|XPCServices|Helpers|MacOS|Library/(Automator|Spotlight|LoginItems))/":
        {"nested": True, "weight": 10.0},
    "^.*": True,
    r"^Info\.plist$": {"omit": True, "weight": 20.0},
    r"^PkgInfo$": {"omit": True, "weight": 20.0},
    "^Resources/": {"weight": 20.0},
    r"^Resources/.*\.lproj/": {"optional": True, "weight": 1000.0},
    r"^Resources/.*\.lproj/locversion.plist$": {"omit": True, "weight": 1100.0},
    r"^Resources/Base\.lproj/": {"weight": 1010.0},
    "^[^/]+$": {"nested": True, "weight": 10.0},
    r"^embedded\.provisionprofile$": {"weight": 20.0},
    r"^version\.plist$": {"weight": 20.0},
}


def sha256(data):
    return hashlib.sha256(data).digest()


def round_up(number, step):
    return -(-number // step) * step


def blob(kind, content):
    return struct.pack(">2I", kind, 8 + len(content)) + content


def for_apple_silicon(program):
    """The part for these processors, of a library that also serves others."""
    kind, count = struct.unpack_from(">2I", program)
    if kind != FOR_SEVERAL_PROCESSORS:
        return program
    parts = (struct.unpack_from(">5I", program, 8 + 20 * i) for i in range(count))
    return next(program[start:start + size] for processor, _, start, size, _ in parts if processor == APPLE_SILICON)


def sign(path, name, info=None, resources=None):
    """Puts a new signature into the place of the one that each program for Apple silicon has, and returns its hash."""
    program = bytearray(for_apple_silicon(path.read_bytes()))
    file_type, count = struct.unpack_from("<2I", program, 12)
    segments, at = {}, 32
    for _ in range(count):
        command, size = struct.unpack_from("<2I", program, at)
        if command == SEGMENT:
            segments[bytes(program[at + 8:at + 24]).rstrip(b"\0")] = at
        elif command == SIGNATURE:
            place = at + 8
        at += size
    end, = struct.unpack_from("<I", program, place)
    del program[end:]

    name = name.encode() + b"\0"
    requirements = blob(0xFADE0C01, bytes(4))   # none
    certificates = blob(0xFADE0B01, b"")
    sealed = [sha256(info) if info else bytes(32), sha256(requirements)] + ([sha256(resources)] if resources else [])
    pages = range(0, end, PAGE)
    first_hash = 88 + len(name) + 32 * len(sealed)
    directory_size = first_hash + 32 * len(pages)
    starts = [36, 36 + directory_size, 36 + directory_size + len(requirements)]
    size = round_up(starts[-1] + len(certificates), 16)

    # The program itself says where its signature lies and how long it is, so that has to stand there before anything is hashed.
    struct.pack_into("<2I", program, place, end, size)
    last = segments[b"__LINKEDIT"]
    last_start, = struct.unpack_from("<Q", program, last + 40)
    struct.pack_into("<Q", program, last + 32, round_up(end + size - last_start, LOADED_PAGE))
    struct.pack_into("<Q", program, last + 48, end + size - last_start)

    code_start, code_size = struct.unpack_from("<2Q", program, segments[b"__TEXT"] + 40)
    head = struct.pack(">7I4B4I4Q", 0x20400, WITHOUT_CERTIFICATE, first_hash, 88, len(sealed), len(pages), end,
        32, 2, 0, PAGE.bit_length() - 1, 0, 0, 0, 0, 0, code_start, code_size, file_type == PROGRAM)
    directory = blob(0xFADE0C02, head + name + b"".join(reversed(sealed)) + b"".join(sha256(program[at:at + PAGE]) for at in pages))
    assert len(directory) == directory_size
    index = struct.pack(">7I", 3, 0, starts[0], 2, starts[1], 0x10000, starts[2])
    program += blob(0xFADE0CC0, index + directory + requirements + certificates).ljust(size, b"\0")
    path.write_bytes(program)
    return sha256(directory)[:20]


def main(app):
    contents = pathlib.Path(app) / "Contents"
    info = (contents / "Info.plist").read_bytes()
    about = plistlib.loads(info)
    program = contents / "MacOS" / about["CFBundleExecutable"]
    old_files, files = {}, {}
    for path in sorted(contents.rglob("*")):
        name = path.relative_to(contents).as_posix()
        if path.is_symlink():
            files[name] = {"symlink": os.readlink(path)}
        elif path.is_dir() or path == program or name == "Info.plist" or name.startswith("_CodeSignature/"):
            continue
        elif name.startswith("MacOS/"):
            code = sign(path, path.stem)
            files[name] = {"cdhash": code, "requirement": f'cdhash H"{code.hex()}"'}
        else:
            content = path.read_bytes()
            old_files[name] = hashlib.sha1(content).digest()
            files[name] = {"hash2": sha256(content)}
    resources = plistlib.dumps({"files": old_files, "files2": files, "rules": OLD_RULES, "rules2": RULES})
    (contents / "_CodeSignature").mkdir(exist_ok=True)
    (contents / "_CodeSignature" / "CodeResources").write_bytes(resources)
    sign(program, about["CFBundleIdentifier"], info, resources)


main(*sys.argv[1:])
