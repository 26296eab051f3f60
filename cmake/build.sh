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
  # Asking takes a second, so it is done again only after something was installed or removed, or on another computer.
  [ "$(cat build/packages 2>/dev/null)" != "$(known_packages)" ] || return 0
  local wanted as_root=()
  wanted=$(sed "s/CLANG/$(sed -n 's/^set(CLANG \([0-9]*\)).*/\1/p' CMakeLists.txt)/g" cmake/packages.txt | xargs)
  if misses_packages "$wanted"; then
    echo "Installing missing packages"
    [ "$(id -u)" = 0 ] || as_root=(sudo)
    # For the game nothing may be removed, and no changed file in /etc replaced. Packages that are half installed, or miss
    # something themselves, come first, because apt installs nothing before. A source that can't be reached needn't stop us,
    # nor somebody else's package that fails.
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive sh -c '
      # Another apt may be at work, as on a machine that has just been started.
      after_others() {
        while other=$(lslocks -n -o COMMAND,PATH | grep -m 1 -e /apt/lists/lock -e /apt/archives/lock -e /dpkg/lock); do
          other=${other%% *}
          [ "$other" = "$told" ] || echo "Waiting for $other, which is busy with packages" >&2
          told=$other
          sleep 1
        done
        "$@"
      }
      wanted=$1
      set -- -qq -y --no-remove --no-install-recommends -o DPkg::Lock::Timeout=600 -o Dpkg::Options::=--force-confold
      after_others dpkg --force-confold --configure -a
      after_others apt-get update -qq
      after_others apt-get install "$@" --fix-broken
      after_others apt-get satisfy "$@" "$wanted"' sh "$wanted" >/dev/null || ! misses_packages "$wanted" || {
      echo "The packages that the game needs couldn't be installed. Please run this as root. It shows the whole reason, and"
      echo "asks before it removes anything that is in the way:"
      echo "  apt-get update; apt-get satisfy --no-install-recommends \"$wanted\""
      exit 1
    } >&2
  fi
  known_packages >build/packages
}
misses_packages() {
  local simulated
  ! simulated=$(apt-get satisfy --simulate --no-install-recommends "$1" 2>/dev/null) || [[ $simulated = *Inst* ]]
}
known_packages() { stat -c '%i %Y' /var/lib/dpkg/status cmake/packages.txt; }

# A compiler process takes up to 1 GB, with the sanitizers too; more of them than fit into memory make a machine crawl.
jobs() {
  local cores memory
  cores=$(nproc)
  memory=$(awk '/^MemAvailable/ {print int($2 / 1000000)}' /proc/meminfo)
  echo $((memory < 1 ? 1 : memory < cores ? memory : cores))
}

# Whether anything that a build reads has changed since that file was written. Folders count too: they change when a file
# comes or goes. A date that is still to come tells nothing, so it counts as a change. This is several times quicker than
# asking the build.
changed_since() {
  [ ! -e "$1" ] || [ -n "$(find "$1" ./* -path ./build -prune -o \( -newer "$1" -o -newermt now \) -print -quit)" ]
}

# What was written while the clock was ahead has a date that is still to come. Ninja never gets done with such sources,
# and takes what was built then for newer than any change. The minute is for a build that runs beside this one. What
# can't be read or changed stays as it is.
mend_dates() {
  find ./* -path ./build -prune -o -newermt now -exec touch {} + || true
  find build/ -ignore_readdir_race -type f -newermt '1 minute' -delete || true
}

# A build folder is of no use once the project has been moved, because it holds absolute paths, nor after an upgrade to
# another Debian or without a library that its programs were linked to.
is_configured() {
  [ -e "build/$1/build.ninja" ] && [ "build/$1/configured" -nt CMakePresets.json ] &&
    cmp -s /etc/os-release "build/$1/configured" &&
    [[ $(ldd "build/$1/"{brivantor,server} 2>/dev/null) != *"not found"* ]] &&
    [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$1/CMakeCache.txt")" -ef . ]
}

# Makes a build folder, or says what to do where that isn't allowed, as after `sudo ./play`. In a folder that people share,
# the fonts and what CMake knows of the compiler are read-only for the others, but no build writes to these files.
make_folder() {
  if ! mkdir -p "$1" || [ -n "$(find build/packages "$1" ! -user "$(id -u)" ! -writable \
    ! -path "$1/fonts/*" ! -path "$1/CMakeFiles/[0-9]*/*" -print -quit 2>/dev/null)" ]; then
    echo "The folder build, or part of it, belongs to somebody else. To make it yours, please run as root:"
    printf '  cd %q && mkdir -p build && chown -R %q build\n' "$PWD" "$(id -un)"
    exit 1
  fi >&2
}

# build PRESET TARGET...
build() {
  local preset=$1 folder=build/$1
  shift
  make_folder "$folder"
  mend_dates
  install_packages
  # A computer that goes down while it builds leaves empty files, which ninja takes for finished. So there is a mark until
  # all is on the disk, and it bears the number of the computer's start. Its name does, for which even a full disk has room.
  local result=0 building=$folder/building.$(cat /proc/sys/kernel/random/boot_id 2>/dev/null)
  [ -e "$building" ] || ! ls "$folder"/building* &>/dev/null ||
    find "$folder" -mindepth 1 ! -path "$folder/lock" ! -path "$folder/build.log" -delete
  touch "$building"
  # Later ninja runs CMake by itself when it has to.
  if ! is_configured "$preset"; then
    cmake --preset "$preset" --fresh >"$folder/configured.log" || { cat "$folder/configured.log" >&2; exit 1; }
    cat /etc/os-release >"$folder/configured"
  fi
  ninja -C "$folder" -j "$(jobs)" "$@" || result=$?
  sync -f "$folder"
  rm -f "$building"
  return $result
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
  make_folder $folder
  {
    flock --nonblock 9 || { echo "The game is being built already; waiting for that."; flock 9; }
    is_built && return
    mend_dates
    install_packages
    # The first may be somebody else's, the second newer than all sources, as after the project was moved.
    rm -f build/begun $folder/built
    touch build/begun  # what changes from now on is newer than the result
    # A copy may have lost its run bits. Ninja doesn't see that, and only a file's owner may mend it, so they are linked anew.
    [ -x $folder/brivantor ] && [ -x $folder/server ] || rm -f $folder/{brivantor,server}
    build release brivantor server 2>&1 | progress $folder/build.log || {
      cat $folder/build.log
      # What fails frees its room again: the fonts, which need the most, 400 MB.
      (($(df --output=avail $folder | tail -n 1) > 500000)) ||
        echo $'\nThe disk is full, or nearly so. Once it has more room, the next start goes on from there.'
      exit 1
    } >&2
    mv build/begun $folder/built
  } 9>$folder/lock
}
