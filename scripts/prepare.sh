# Makes sure of what the game needs on this machine. Read in by ./play and ./test.
# Installs what is missing through the package manager, as root or where sudo asks for no password;
# else it says in one line what to install. When nothing is missing it needs no network.

as_root() {
    if [ "$(id -u)" = 0 ]; then "$@"
    elif command -v sudo >/dev/null && sudo -n true 2>/dev/null; then sudo -n "$@"
    else return 1
    fi
}

# Asks nothing, and waits for an installation that is under way, as on a machine that has just started: five minutes in all.
patience=150
apt_get() {
    local log
    log=$(mktemp) || return
    until as_root env LANGUAGE=en DEBIAN_FRONTEND=noninteractive apt-get -o Dpkg::Options::=--force-confold "$@" >"$log" 2>&1 </dev/null; do
        if [ "$patience" = 0 ] || ! grep "Could not get lock" "$log" >/dev/null; then
            rm "$log"
            return 1
        fi
        patience=$((patience - 1))
        sleep 2
    done
    rm "$log"
}

install_packages() {
    if command -v apt-get >/dev/null; then
        set -- install -y --no-install-recommends "$@"
        # An old list of packages is the usual reason for a failure, so a new one is the second try.
        apt_get "$@" || { apt_get update && apt_get "$@"; }
    elif command -v dnf >/dev/null; then as_root dnf install -y "$@" >/dev/null 2>&1
    elif command -v pacman >/dev/null; then as_root pacman -S --needed --noconfirm "$@" >/dev/null 2>&1
    else return 1
    fi
}

# package_names DEBIAN FEDORA ARCH: the words for this machine's package manager
package_names() {
    if command -v apt-get >/dev/null; then echo "$1"
    elif command -v dnf >/dev/null; then echo "$2"
    elif command -v pacman >/dev/null; then echo "$3"
    else echo "$1"
    fi
}

# need WHAT PACKAGES: installs them, or says so. Fails if they are still missing.
need() {
    echo "Installing $1 ..."
    # shellcheck disable=SC2086
    install_packages $2 && return
    echo "Missing: $1. Please install: $2" >&2
    return 1
}

# No "grep -q" here: it may end before the list does, which counts as a failure where pipes are checked.
has_library() { (ldconfig -p 2>/dev/null || /sbin/ldconfig -p) | grep "$1" >/dev/null; }

has_font() { command -v fc-list >/dev/null && fc-list : family | grep -i "$1" >/dev/null; }

has_sdk() { command -v dotnet >/dev/null && dotnet --list-sdks 2>/dev/null | grep "^10\." >/dev/null; }

prepare() {
    if ! has_sdk; then
        need "the .NET 10 SDK" "$(package_names dotnet-sdk-10.0 dotnet-sdk-10.0 dotnet-sdk)" && has_sdk ||
            { echo "Skerrywar needs the .NET 10 SDK: https://dotnet.microsoft.com/download" >&2; return 1; }
    fi
    [ "$(uname)" = Linux ] || return 0

    has_library libGL.so.1 && has_library libEGL.so.1 ||
        need "OpenGL" "$(package_names "libgl1 libegl1 libgl1-mesa-dri" "mesa-libGL mesa-libEGL mesa-dri-drivers" "libglvnd mesa")" || return 1
    has_library libfontconfig.so.1 && command -v fc-list >/dev/null ||
        need "fontconfig" fontconfig || return 1
    # Without these the game runs, in whatever the system has.
    has_font "Vollkorn" || need "the font Vollkorn" "$(package_names fonts-vollkorn vollkorn-fonts ttf-vollkorn)" || true
    has_font "Noto Serif Thai" || need "the Noto fonts" "$(package_names fonts-noto-core google-noto-serif-fonts noto-fonts)" || true
    has_font "Noto Serif CJK" || need "the Noto fonts for Chinese, Japanese and Korean" "$(package_names fonts-noto-cjk google-noto-serif-cjk-fonts noto-fonts-cjk)" || true
}
