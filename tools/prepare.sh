# Sourced by ./play and ./check: installs what is missing and sets what every build shares.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

missing=$(grep -v '^#' packages.txt | while read -r package; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'install ok installed' || echo "$package"
done)
if [ -n "$missing" ]; then
    echo "Installing:" $missing
    as_root=$([ "$(id -u)" = 0 ] || echo sudo)
    $as_root apt-get update -qq
    # shellcheck disable=SC2086
    $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing
fi

export JAVA_HOME=${JAVA_HOME:-/usr/lib/jvm/default-java}

# build FOLDER TARGET... [-- CMAKE OPTION...]
build() {
    local folder=build/$1 targets=()
    shift
    while [ $# -gt 0 ] && [ "$1" != -- ]; do targets+=("$1") && shift; done
    [ $# -eq 0 ] || shift
    [ -f "$folder/build.ninja" ] && [ $# -eq 0 ] || cmake -S . -B "$folder" -G Ninja "$@" >/dev/null
    cmake --build "$folder" ${JOBS:+-j "$JOBS"} --target "${targets[@]}"
}

# Without a display the program draws off-screen; the same picture on every machine.
headless() {
    env SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy LIBGL_ALWAYS_SOFTWARE=1 "$@"
}
