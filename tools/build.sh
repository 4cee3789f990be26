# Sourced by ./play, ./test and bench/run: `build PRESET [TARGET...]` installs what is missing and builds what changed.

packages=(g++ cmake ninja-build ccache lld pkg-config
          libsdl2-dev libsdl2-image-dev libsdl2-ttf-dev libbox2d-dev libopenal-dev
          libcurl4-openssl-dev nlohmann-json3-dev libfmt-dev libgtest-dev
          fonts-noto-cjk)

install_missing() {
  local missing=() package
  if ! command -v dpkg-query >/dev/null || ! command -v apt-get >/dev/null; then
    [[ -f build/$1/build.ninja ]] ||
      echo "Only Debian's packages are installed by themselves. Elsewhere the build needs: ${packages[*]}"
    return 0
  fi
  for package in "${packages[@]}"; do
    [[ $(dpkg-query -W -f='${db:Status-Status}' "$package" 2>/dev/null) == installed ]] || missing+=("$package")
  done
  ((${#missing[@]})) || return 0
  local root=()
  ((EUID == 0)) || root=(sudo)
  echo "Installing ${missing[*]}"
  "${root[@]}" apt-get update -q
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -q -y --no-install-recommends "${missing[@]}"
}

# How many compilers may run at once: each takes up to 1.2 GB.
compilers() {
  local count room
  count=$(nproc)
  room=$(awk '/MemAvailable/ {print int($2 / 1200000)}' /proc/meminfo)
  ((room < count)) && count=$((room > 0 ? room : 1))
  echo "$count"
}

build() {
  local preset=$1
  shift
  if ! mkdir -p "build/$preset" 2>/dev/null || [[ ! -w build/$preset ]]; then
    echo "$PWD/build can't be written. README.md says how to build the game elsewhere."
    return 1
  fi
  # Two builds at once would spoil each other: the second waits here.
  local lock
  exec {lock}>"build/$preset.lock"
  flock "$lock"
  install_missing "$preset" || return
  [[ -f build/$preset/build.ninja ]] || cmake --preset "$preset" || return
  cmake --build --preset "$preset" --parallel "$(compilers)" ${1:+--target "$@"} || return
  exec {lock}>&-  # else the game would keep the lock
}
