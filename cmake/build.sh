# What ./play and ./check share: install what is missing of Debian's packages, configure, build.

# The remarks at the top of the script that was called.
help() { sed -n '2,/^set/s/^# \{0,1\}//p' "$0"; }

install_packages() {
  command -v dpkg-query >/dev/null || return 0  # not a Debian: CMake tells what is missing
  local wanted present missing as_root=()
  wanted=$(tr -s ' \n' '\n' <cmake/packages.txt | sort -u)
  # shellcheck disable=SC2086
  present=$({ dpkg-query -W -f='${db:Status-Status} ${Package}\n' $wanted 2>/dev/null || true; } |
    sed -n 's/^installed //p' | sort -u)
  missing=$(comm -23 <(echo "$wanted") <(echo "$present") | xargs)
  [ -n "$missing" ] || return 0

  echo "Installing missing packages: $missing"
  if [ "$(id -u)" != 0 ]; then
    if ! command -v sudo >/dev/null; then
      echo "This needs root. Please run as root: apt-get update && apt-get install $missing" >&2
      exit 1
    fi
    as_root=(sudo)
  fi
  "${as_root[@]}" apt-get update -qq || true  # one unreachable source needn't stop us; the install below decides
  # shellcheck disable=SC2086
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -qq -y --no-install-recommends $missing \
    >/dev/null
}

# A compiler process takes up to 1 GB, with the sanitizers too; more of them than that make a machine crawl.
jobs() {
  local cores memory
  cores=$(nproc)
  memory=$(awk '/^MemAvailable/ {print int($2 / 1000000)}' /proc/meminfo)
  echo $((memory < 1 ? 1 : memory < cores ? memory : cores))
}

# build PRESET TARGET...
build() {
  local preset=$1
  shift
  install_packages
  mkdir -p build
  cmake --preset "$preset" >"build/$preset.log" || { cat "build/$preset.log" >&2; exit 1; }
  ninja -C "build/$preset" -j "$(jobs)" "$@"
}
