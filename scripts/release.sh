#!/usr/bin/env bash
# Makes the archives for players, one a system, in artifacts/release: the game with .NET, its fonts and all else that it needs.
# Named systems only: scripts/release.sh linux
set -euo pipefail
here=$(dirname "$(dirname "$(readlink -f "$0")")")
. "$here/scripts/prepare.sh"
prepare
[ "$*" = linux ] || command -v zip >/dev/null || need zip zip

fonts=(Vollkorn:semibold Vollkorn:bold Vollkorn:black
    "Noto Serif:bold" "Noto Naskh Arabic:bold" "Noto Serif Thai:bold" "Noto Serif CJK SC:bold")

build="$here/artifacts/release/build"
version=$(<"$here/content/version.txt")

# What the log needs to name the code is inside the program, without the folders of whoever builds it.
options=(-c Release --artifacts-path "$build" -p:DebugType=embedded "-p:PathMap=$here/=/" -v quiet --nologo)

# Pictures and sounds are the same for all systems.
dotnet build "$here/app" "${options[@]}"
dotnet "$build/bin/app/release/Skerrywar.dll" --make
mv "$build"/bin/app/release/made/emblem.* "$build"

# publish SYSTEM FOLDER OPTIONS: one program, which players find at once among few files
publish() {
    rm -rf "$2"
    dotnet publish "$here/app" -r "$1" -o "$2" --self-contained -p:PublishSingleFile=true -p:PublishReadyToRun=true \
        "${options[@]}" "${@:3}"
    # For who debugs the libraries, runs a server, and translates.
    rm -f "$2"/*.pdb "$2"/createdump* "$2"/Skerrywar.Server{,.exe,.runtimeconfig.json} "$2/content/README.md"
    cp -r "$build/bin/app/release/made" "$2"
    mkdir "$2/content/fonts"
    for font in "${fonts[@]}"; do
        has_font "${font%:*}" || { echo "Missing: the font ${font%:*}. The archive has to bring it." >&2; return 1; }
        cp "$(fc-match -f '%{file}' "$font")" "$2/content/fonts"
    done
    cp "$here/scripts/licences/fonts.txt" "$2/content/fonts/LICENCE.txt"
    "$here/scripts/licences.py" "$build/obj/app/project.assets.json" "$1" "$2/LICENCES.txt"
}

# Makes a Mac's program of what lies in Contents/MacOS. Only what can run may stay there, and nothing may change once it is signed.
bundle() {
    local contents=Skerrywar/Skerrywar.app/Contents name
    mkdir "$contents/Resources"
    cp "$contents/MacOS/LICENCES.txt" Skerrywar
    mv "$contents/MacOS/LICENCES.txt" "$contents/Resources"
    for name in content made; do
        mv "$contents/MacOS/$name" "$contents/Resources"
        ln -s "../Resources/$name" "$contents/MacOS/$name"
    done
    cp "$build/emblem.icns" "$contents/Resources"
    sed "s/VERSION/$version/" "$here/app/Info.plist" >"$contents/Info.plist"
    if command -v codesign >/dev/null; then codesign --force --deep --sign - Skerrywar/Skerrywar.app
    else "$here/scripts/sign-mac-app.py" Skerrywar/Skerrywar.app
    fi
}

# Where root unpacks the game, it must not belong to whoever has the number of its builder.
case $(tar --version) in
    *GNU*) owner=(--owner=root:0 --group=root:0) ;;
    *) owner=(--uid 0 --gid 0) ;;
esac

mkdir -p "$here/artifacts/release"
cd "$here/artifacts/release"
[ $# -gt 0 ] || set -- linux windows macos
for system in "$@"; do
    archive=Skerrywar-$version-$system
    rm -rf Skerrywar
    case $system in
        linux)
            publish linux-x64 Skerrywar
            cp "$build/emblem.png" Skerrywar ;;
        windows)
            publish win-x64 Skerrywar "-p:EmblemFile=$build/emblem.ico" ;;
        macos)
            archive+=-apple-silicon
            publish osx-arm64 Skerrywar/Skerrywar.app/Contents/MacOS
            bundle ;;
        *)
            echo "There are archives for linux, windows and macos." >&2
            exit 2 ;;
    esac
    cp "$here/scripts/read-me.txt" Skerrywar
    chmod -R u=rwX,go=rX Skerrywar    # also if its builder keeps his files to himself
    rm -f "$archive".*
    if [ "$system" = linux ]; then tar "${owner[@]}" -czf "$archive.tar.gz" Skerrywar
    else zip -qry "$archive.zip" Skerrywar
    fi
    rm -rf Skerrywar
    ls -sh "$archive".*
done
