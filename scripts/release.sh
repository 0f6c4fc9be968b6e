#!/usr/bin/env bash
# Makes the archives for players, one a system, in artifacts/release: the game with .NET, its fonts and all else that it needs.
# Named systems only: scripts/release.sh linux
set -euo pipefail
here=$(dirname "$(dirname "$(readlink -f "$0")")")
. "$here/scripts/prepare.sh"
prepare
command -v zip >/dev/null || need zip zip

fonts=(Vollkorn:semibold Vollkorn:bold Vollkorn:black
    "Noto Serif:bold" "Noto Naskh Arabic:bold" "Noto Serif Thai:bold" "Noto Serif CJK SC:bold")

build="$here/artifacts/release/build"

# Pictures and sounds are the same for all systems.
dotnet build "$here/app" -c Release --artifacts-path "$build" -v quiet --nologo
dotnet "$build/bin/app/release/Skerrywar.dll" --make

# publish SYSTEM FOLDER OPTIONS
publish() {
    rm -rf "$2"
    dotnet publish "$here/app" -c Release -r "$1" --self-contained -p:PublishReadyToRun=true "${@:3}" \
        --artifacts-path "$build" -o "$2" -v quiet --nologo
    rm -f "$2"/lib*.pdb "$2"/Skerrywar.Server{,.exe,.runtimeconfig.json}    # for who debugs the libraries, and runs a server
    cp -r "$build/bin/app/release/made" "$2"
    mkdir "$2/content/fonts"
    for font in "${fonts[@]}"; do
        has_font "${font%:*}" || { echo "Missing: the font ${font%:*}. The archive has to bring it." >&2; return 1; }
        cp "$(fc-match -f '%{file}' "$font")" "$2/content/fonts"
    done
    cp "$here/scripts/licences/fonts.txt" "$2/content/fonts/LICENCE.txt"
    "$here/scripts/licences.py" "$build/obj/app/project.assets.json" "$1" "$2/LICENCES.txt"
}

mkdir -p "$here/artifacts/release"
cd "$here/artifacts/release"
[ $# -gt 0 ] || set -- linux windows macos
for system in "$@"; do
    archive=Skerrywar-$system
    rm -f "$archive".*
    case $system in
        linux)
            publish linux-x64 Skerrywar -p:PublishSingleFile=true    # players find it at once among few files
            tar -czf "$archive.tar.gz" Skerrywar ;;
        windows)
            publish win-x64 Skerrywar
            zip -qr "$archive.zip" Skerrywar ;;
        macos)
            publish osx-arm64 Skerrywar.app/Contents/MacOS
            cp "$here/app/Info.plist" Skerrywar.app/Contents
            zip -qr "$archive.zip" Skerrywar.app ;;
        *)
            echo "There are archives for linux, windows and macos." >&2
            exit 2 ;;
    esac
    rm -rf Skerrywar Skerrywar.app
    ls -sh "$archive".*
done
