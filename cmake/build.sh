# What ./play and ./check share: install what is missing of Debian's packages, configure, build.

# Memory in large pages saves compilers a fifth of their time; the allocator only asks for them when it is told to.
export GLIBC_TUNABLES=${GLIBC_TUNABLES:+$GLIBC_TUNABLES:}glibc.malloc.hugetlb=1
# Caches and players' files lie below HOME. Where it isn't set, the shell takes it from the user's account.
[ "${HOME:-}" ] || unset HOME
export HOME=${HOME:-~}

# The remarks at the top of the script that was called, whose path is in `self`.
help() { sed -n '2,/^set/s/^# \{0,1\}//p' "$self"; }

# packages.txt is written like the dependencies of a Debian package, so that each Debian takes what it has.
install_packages() {
  command -v apt-get >/dev/null || return 0  # not a Debian: CMake tells what is missing
  # Asking takes a second, so it is done again only after something was installed or removed.
  if [[ build/packages -nt /var/lib/dpkg/status && build/packages -nt cmake/packages.txt ]]; then return; fi
  local wanted missing as_root=()
  wanted=$(sed "s/CLANG/$(sed -n 's/^set(CLANG \([0-9]*\)).*/\1/p' CMakeLists.txt)/g" cmake/packages.txt | xargs)
  if ! missing=$(apt-get satisfy --simulate --no-install-recommends "$wanted" 2>/dev/null) || [[ $missing = *Inst* ]]; then
    echo "Installing missing packages"
    if [ "$(id -u)" != 0 ]; then
      if ! command -v sudo >/dev/null; then
        echo "This needs root. Please run as root: apt-get update && apt-get satisfy \"$wanted\"" >&2
        exit 1
      fi
      as_root=(sudo)
    fi
    "${as_root[@]}" apt-get update -qq || true  # one unreachable source needn't stop us; the install below decides
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get satisfy -qq -y --no-install-recommends "$wanted" >/dev/null
  fi
  touch build/packages
}

# A compiler process takes up to 1 GB, with the sanitizers too; more of them than fit into memory make a machine crawl.
jobs() {
  local cores memory
  cores=$(nproc)
  memory=$(awk '/^MemAvailable/ {print int($2 / 1000000)}' /proc/meminfo)
  echo $((memory < 1 ? 1 : memory < cores ? memory : cores))
}

# Whether anything that a build reads has changed since that file was written. Folders count too: they change when a file
# comes or goes. This is several times quicker than asking the build.
changed_since() {
  [ ! -e "$1" ] || [ -n "$(find ./* -path ./build -prune -o -newer "$1" -print -quit)" ]
}

# A build folder is of no use once the project has been moved, because it holds absolute paths, nor after an upgrade to
# another Debian, which has other libraries.
is_configured() {
  [ -e "build/$1/build.ninja" ] && [ "build/$1/configured" -nt CMakePresets.json ] &&
    cmp -s /etc/os-release "build/$1/configured" &&
    [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$1/CMakeCache.txt")" -ef . ]
}

# build PRESET TARGET...
build() {
  local preset=$1 folder=build/$1
  shift
  mkdir -p "$folder"
  install_packages
  # Later ninja runs CMake by itself when it has to.
  if ! is_configured "$preset"; then
    cmake --preset "$preset" --fresh >"$folder/configured.log" || { cat "$folder/configured.log" >&2; exit 1; }
    cat /etc/os-release >"$folder/configured"
  fi
  ninja -C "$folder" -j "$(jobs)" "$@"
}

# Turns the build's output into one line that counts up. All else is kept in a file, for when the build fails.
progress() {
  local line
  printf 'Building the game'
  while IFS= read -r line; do
    if [[ $line =~ ^\[([0-9]+)/([0-9]+)\] ]]; then
      [ ! -t 1 ] || ((BASH_REMATCH[2] < 3)) || printf '\rBuilding the game: %3d %%' $((100 * BASH_REMATCH[1] / BASH_REMATCH[2]))
    else
      echo "$line" >&3
    fi
  done 3>"$1"
  echo
}

is_built() {
  [ -x build/release/brivantor ] && [ -x build/release/server ] && is_configured release &&
    ! changed_since build/release/built
}

# The game and its server, for a player: silent when they are up to date.
build_game() {
  is_built && return
  local folder=build/release
  mkdir -p $folder
  {
    flock --nonblock 9 || { echo "The game is being built already; waiting for that."; flock 9; }
    is_built && return
    install_packages
    touch $folder/building  # what changes from now on is newer than the result
    build release brivantor server 2>&1 | progress $folder/build.log || { cat $folder/build.log >&2; exit 1; }
    mv $folder/building $folder/built
  } 9>$folder/lock
}
